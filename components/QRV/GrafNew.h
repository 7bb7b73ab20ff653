#pragma once

#include "Event.h"
#include "Graf.h"
#include "qrv_Component.h"

#include <QCursor>
#include <QWidget>

// The mouse over the plot area of a chart.
struct TGrafMys {
    Qt::MouseButton Button; // none for a move
    Qt::MouseButtons Buttons;
    Qt::KeyboardModifiers Modifiers;
    int X; // pixels of the chart
    int Y;
    double ValueX; // chart values there
    double ValueY;
};

// The chart as a control. A dialog refills it and has it drawn once:
//
//     GrafTlak->BeginUpDate();
//     GrafTlak->Clear();
//     GrafTlak->PridejKrivku(CreateCopy(Komora->FunkceTlakuVentilatoru.get(), nullptr));
//     GrafTlak->EndUpDate();
//     GrafTlak->update();
class TGrafNew : public QWidget, public Tqrv_Component, public TGraf {
public:
    explicit TGrafNew(QWidget *AParent = nullptr);

    void Assign(const TGrafNew &ASource); // with its place and OnGrafMouseDown

    QSize GetSize() const override { return size(); }
    void SetSize(const QSize &ASize) override { resize(ASize); }
    QSize sizeHint() const override { return {200, 150}; }
    std::optional<TTextProperty> FindOwnText(const QString &AName) override;

    void BeginUpDate() { FRefreshing = false; } // changes wait for the next painting
    void EndUpDate() { FRefreshing = true; }
    bool Refreshing() const { return FRefreshing; }

    QCursor GetGrafCursor() const; // over the plot area
    void SetGrafCursor(const QCursor &ACursor);

    TEvent<const TGrafMys &> OnGrafMouseDown;
    TEvent<const TGrafMys &> OnGrafMouseMove; // also without a pressed button
    TEvent<const TGrafMys &> OnGrafMouseUp;
    TEvent<> OnGrafClick;
    TEvent<> OnGrafDblClick;
    TEvent<> OnClick; // outside the plot area
    TEvent<> OnDblClick;

protected:
    void Zmeneno() override;
    void paintEvent(QPaintEvent *AEvent) override;
    void resizeEvent(QResizeEvent *AEvent) override;
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override;

private:
    class TPlocha;

    QWidget *FKresliciPlocha; // takes the mouse over the plot area and paints nothing
    bool FRefreshing = true;
    TKlik FKlik;
};
