/*
 * Takes the caption, dialog result and glyph of a standard button from one table indexed by its
 * kind, and builds the visible text from the caption and the shortcut. The plain caption is kept
 * apart from that text, so a new caption or shortcut can rebuild it through RefreshCaption. The
 * caption last taken from the table is remembered too, which lets a change of language tell it
 * from a caption set by someone else.
 */
#include "ButtonNew.h"

#include "qrv_FileUtils.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Image.h"
#include "UserInterface.h"

struct TKind {
    const char *CaptionKey, *Caption;
    int Result;
    const char *Glyph;
};

static const TKind &KindOf(TBitBtnKind AKind)
{
    static constexpr int mrAll = 8;
    // The rows must stand in the order of TBitBtnKind, because KindOf uses the kind as an index
    // with no range check. A new kind needs its row at the same place.
    static constexpr TKind Kinds[] = {
        {"", "", mrNone, ""},
        {"TextTlacitkoOK", "OK", mrOk, "Check"},
        {"TextTlacitkoZpet", "&Zpět", mrCancel, "Back"},
        {"TextTlacitkoNapoveda", "Ná&pověda", mrNone, "Help"},
        {"TextTlacitkoAno", "&Ano", mrYes, "Check"},
        {"TextTlacitkoNe", "&Ne", mrNo, "Cross"},
        {"TextTlacitkoZavrit", "&Zavřít", mrCancel, "Close"},
        {"TextTlacitkoPrerusit", "Př&erušit", mrAbort, "Stop"},
        {"TextTlacitkoOpakovat", "Opa&kovat", mrRetry, "Retry"},
        {"TextTlacitkoIgnorovat", "&Ignorovat", mrIgnore, "Skip"},
        {"TextTlacitkoVse", "&Vše", mrAll, "CheckAll"},
    };
    return Kinds[AKind];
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

static QString GetKindCaption(TBitBtnKind AKind)
{
    const TKind &Kind = KindOf(AKind);
    return GetLangText(Kind.CaptionKey, Kind.Caption);
}

void TButtonNew::SetKind(TBitBtnKind AKind)
{
    FKind = AKind;
    FKindCaption = GetKindCaption(AKind);
    SetCaption(FKindCaption);
    LoadGlyph(*this, GetKindGlyph(AKind));
}

void TButtonNew::TranslateCompTexts()
{
    // A caption that differs from the one last taken from the table was set separately and must
    // survive the change of language.
    if (FKind == bkCustom || FCaption != FKindCaption)
        return;
    FKindCaption = GetKindCaption(FKind);
    SetCaption(FKindCaption);
}

void TButtonNew::OpenHelpOnClick()
{
    OnClick = [] {
        const QString HelpFile = GlobalLangVersions().HelpFile();
        if (!AskOpenFileInAssociatedProgram(HelpFile, /*AAsk=*/false))
            ShowFileLoadError(HelpFile);
    };
    setVisible(!GlobalLangVersions().HelpFile().isEmpty());
}

void TButtonNew::SetShortCut(TShortCut AShortCut, TShortCutTextPosition APosition)
{
    FShortCut = AShortCut;
    FShortCutTextPosition = APosition;
    RefreshCaption();
}

bool TButtonNew::IsShortCut(const QKeyEvent &AEvent) const
{
    // 0 means no shortcut. Without the first test, a key event that translates to 0 would match
    // every button that has none.
    return FShortCut != 0 && ShortCutFromKeyMessage(AEvent) == FShortCut;
}

void TButtonNew::RefreshCaption()
{
    const QString Keys = "(" + ShortCutToText(FShortCut) + ")";
    // Keys has its brackets even when there is no shortcut, so that case must be caught before
    // they reach the text.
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
    // With TextShowMnemonic the & that marks a letter takes no width.
    const int Width = Glyph + fontMetrics().size(Qt::TextShowMnemonic, text()).width();
    // A glyph of 16 and a text of 100 ask for at least 16 + 100 + 24 = 140. The height of 0 leaves
    // that of the style.
    return QPushButton::sizeHint().expandedTo(QSize(Width + 2 * Room, 0));
}
