#include "ButtonNew.h"

#include "UserInterface.h"

struct TKind {
    const char *Caption;
    int Result;
    const char *Glyph;
};

static const TKind &KindOf(TBitBtnKind AKind)
{
    static constexpr int mrAll = 8;
    static constexpr TKind Kinds[] = {
        {"", mrNone, ""},
        {"OK", mrOk, "Check"},
        {"&Zpět", mrCancel, "Back"},
        {"Ná&pověda", mrNone, "Help"},
        {"&Ano", mrYes, "Check"},
        {"&Ne", mrNo, "Cross"},
        {"&Zavřít", mrCancel, "Close"},
        {"Př&erušit", mrAbort, "Stop"},
        {"Opa&kovat", mrRetry, "Retry"},
        {"&Ignorovat", mrIgnore, "Skip"},
        {"&Vše", mrAll, "CheckAll"},
    };
    return Kinds[AKind];
}

QString GetKindCaption(TBitBtnKind AKind)
{
    return KindOf(AKind).Caption;
}

int GetKindResult(TBitBtnKind AKind)
{
    return KindOf(AKind).Result;
}

QString GetKindGlyph(TBitBtnKind AKind)
{
    return KindOf(AKind).Glyph;
}

TButtonNew::TButtonNew(const QString &ACaption)
{
    SetCaption(ACaption);
    connect(this, &QPushButton::clicked, this, [this] { OnClick(); });
}

void TButtonNew::SetCaption(const QString &ACaption)
{
    FCaption = ACaption;
    RefreshCaption();
}

void TButtonNew::SetShortCut(TShortCut AShortCut, TShortCutTextPosition APosition)
{
    FShortCut = AShortCut;
    FShortCutTextPosition = APosition;
    RefreshCaption();
}

bool TButtonNew::IsShortCut(const QKeyEvent &AEvent) const
{
    return FShortCut != 0 && ShortCutFromKeyMessage(AEvent) == FShortCut;
}

void TButtonNew::RefreshCaption()
{
    const QString Keys = "(" + ShortCutToText(FShortCut) + ")";
    if (FShortCut == 0 || FShortCutTextPosition == _shcPosNone)
        setText(FCaption);
    else if (FShortCutTextPosition == _shcPosLeft)
        setText(Keys + "   " + FCaption);
    else
        setText(FCaption + "   " + Keys);
}

// The style leaves a long caption no room at its sides.
QSize TButtonNew::sizeHint() const
{
    constexpr int Room = 12;
    const int Glyph = icon().isNull() ? 0 : iconSize().width();
    const int Width = Glyph + fontMetrics().size(Qt::TextShowMnemonic, text()).width();
    return QPushButton::sizeHint().expandedTo(QSize(Width + 2 * Room, 0));
}
