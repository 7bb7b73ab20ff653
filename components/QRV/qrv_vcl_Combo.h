#pragma once

#include "Event.h"
#include "qrv_Component.h"

#include <QComboBox>

// A drop-down list whose items have keys: a number, a text or both. Dialogs select and read by them.
//
//     ComboMedium->AddIndexed("voda", 1);
//     ComboMedium->AddIndexed("etylenglykol 30 %", 2);
//     ComboMedium->SetIndexedItemIndex(Komora->MediumID);
//
// A key belongs to a position: it stays when a change of language writes the items anew.
class Tqrv_vcl_ComboBox : public QComboBox, public Tqrv_Component {
public:
    Tqrv_vcl_ComboBox();

    // An item without a number has -1, one without a key text an empty one.
    void AddIndexed(const QString &AText, int AIndex) { AddIndexed(AText, {}, AIndex); }
    void AddIndexed(const QString &AText, const QString &AID) { AddIndexed(AText, AID, -1); }
    void AddIndexed(const QString &AText, const QString &AID, int AIndex);
    void clear(); // the keys too

    // The selected item; with an unknown key none is. -1 and an empty text when none is selected.
    void SetIndexedItemIndex(int AIndex);
    void SetStringIndexedItemIndex(const QString &AID); // in any letter case
    int GetIndexedItemIndex() const { return KeyAt(currentIndex()).Index; }
    QString GetStringIndexedItemIndex() const { return KeyAt(currentIndex()).ID; }

    // The first item with exactly that key.
    int GetIntegerIndexOf(int AIndex) const; // -1 when there is none
    int GetStringIndexOf(const QString &AID) const;
    QString GetIndexedValue(int AIndex) const { return itemText(GetIntegerIndexOf(AIndex)); }
    QString GetIndexedValue(const QString &AID) const { return itemText(GetStringIndexOf(AID)); }

    // Both come when the user has chosen an item.
    TEvent<> OnUserClick;
    TEvent<> OnUserChange;
    TEvent<QMouseEvent &> OnMouseDown;
    TEvent<QMouseEvent &> OnMouseUp;

    // The keys that were last asked for or chosen.
    int GetPreviousIndexedItemIndex() const { return FPrevious.Index; }
    QString GetPreviousStringIndexedItemIndex() const { return FPrevious.ID; }
    bool GetResultOK() const { return FResultOK; } // False when the list was left with Escape

    void BeginUpDate() { setUpdatesEnabled(false); }
    void EndUpDate() { setUpdatesEnabled(true); }

    bool AutoDroppedWidth = false; // the list is as wide as its longest item
    int GetNessesseryWidth() const;

    // For texts longer than the box.
    void SetHintByText(bool AHintByText) { Change(FHintByText, AHintByText); }
    void SetAutoColors(bool AAutoColors) { Change(FAutoColors, AAutoColors); }
    void SetColorOnEnabled(TColor AColor) { Change(FColorOnEnabled, AColor); }
    void SetColorOnNotEnabled(TColor AColor) { Change(FColorOnNotEnabled, AColor); }
    void SetColorOnEmptyState(TColor AColor) { Change(FColorOnEmptyState, AColor); }

    void showPopup() override;
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override;

protected:
    void changeEvent(QEvent *AEvent) override;
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void wheelEvent(QWheelEvent *AEvent) override;

private:
    struct TKey {
        int Index = 0;
        QString ID;
    };
    TKey KeyAt(int APosition) const;
    template<class TTest>
    int Find(TTest ATest) const;
    void UserChange();
    template<class T>
    void Change(T &AField, T AValue)
    {
        AField = AValue;
        Refresh();
    }
    void Refresh();

    std::vector<TKey> FKeys; // of the first positions
    TKey FPrevious = {-1, {}};
    bool FResultOK = true;
    bool FHintByText = false;
    bool FAutoColors = true;
    TColor FColorOnEnabled = clWindow;
    TColor FColorOnNotEnabled = clWindow;
    TColor FColorOnEmptyState = clWindow;
};
