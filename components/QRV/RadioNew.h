#pragma once

#include "Font.h"
#include "qrv_GroupBox.h"
#include "qrv_LabelInc.h"
#include "qrv_Types.h"

#include <optional>

class QVBoxLayout;

// Radio buttons on one panel, group box or frame exclude each other. Who clicks the chosen one changes
// nothing, so that is no OnUserClick.
class Tqrv_vcl_RadioButton : public Tqrv_CaptionButton<QRadioButton> {
protected:
    void nextCheckState() override;
    void UserClick() override;

private:
    bool FChosenAnew = false; // by the click that is being handled
};

// A group box that makes its radio buttons itself, one per item. An item has a key, a number or a text.
class Tqrv_vcl_RadioGroup : public Tqrv_GroupBox {
public:
    Tqrv_vcl_RadioGroup();

    void AddIndexed(const QString &AText, int AKey);
    void AddIndexed(const QString &AText, const QString &AKey);

    // The item with that key, the first if there are several. -1 and an empty text: none, or one without it.
    int GetIndexedItemIndex() const;
    void SetIndexedItemIndex(int AKey);
    QString GetStringIndexedItemIndex() const;
    void SetStringIndexedItemIndex(const QString &AKey);

    std::optional<TFont> FontCaption; // unless the caption is written like the items

    TEvent<> OnUserClick;

protected:
    void paintEvent(QPaintEvent *AEvent) override;

private:
    void Add(const QString &AText, int ANumber, const QString &AKeyText);

    QVBoxLayout *FItems;
    Tqrv_ArrayOfInteger FNumbers; // the keys of each item: -1 or an empty text for the one that it lacks
    Tqrv_ArrayOfString FKeyTexts;
};
