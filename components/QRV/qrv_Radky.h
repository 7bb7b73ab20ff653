#pragma once

#include <QGridLayout>

class Tqrv_vcl_Label;
class Tqrv_vcl_Panel;

// Rows of a caption, a control and its unit. Check boxes, radio buttons and buttons carry their own caption
// and take the whole row.
class TRadky : public QGridLayout {
public:
    explicit TRadky(QWidget *AParent = nullptr);

    // Makes the control and its labels and names them: EditVystup, LabelVystup, LabelVystupJednotka.
    template<class T>
    T *Pridej(T *&AControl, const QString &AName, const QString &ACaption, const QString &AUnit = {})
    {
        AControl = new T;
        PridejRadek(AControl, AName, ACaption, AUnit);
        return AControl;
    }

    Tqrv_vcl_Label *Nadpis(const QString &AName,
                           const QString &ACaption); // a heading over the rows that follow

    Tqrv_vcl_Label *DejPopisek(const QWidget *AControl) const; // its caption, for texts that change

    // Rows on a panel of their own: there radio buttons exclude each other, and all are hidden together.
    TRadky *PridejPanel(Tqrv_vcl_Panel *&APanel, const QString &AName);

    // Hides and shows the labels with their control.
    bool eventFilter(QObject *AControl, QEvent *AEvent) override;

private:
    void PridejRadek(QWidget *AControl, const QString &AName, const QString &ACaption, const QString &AUnit);
};
