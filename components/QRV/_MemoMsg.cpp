/*
 * Shows a formatted text, read-only, in a modal window sized to fit it. The constructor fills the
 * text and adds the buttons named in a bit mask; the size is worked out when AfterSetLangVersion
 * calls FitMemoMessageSize, which measures the document and limits it to the monitor.
 */
#include "_MemoMsg.h"

#include "qrv_FormUtils.h"
#include "qrv_RichEdit.h"

#include <QKeyEvent>
#include <QScreen>

TFMemoMessage::TFMemoMessage(const QString &ACaption, const QString &AText, int AButtons)
{
    setWindowTitle(ACaption);
    RichMessage = new Tqrv_RichEdit;
    RichMessage->setObjectName("RichMessage");
    RichMessage->SetReadOnly(true);
    RichMessage->OwnClipBoardService = true;
    // Ignored makes the layout disregard the control's own size hint, so the minimum size set in
    // FitMemoMessageSize decides.
    RichMessage->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    RichMessage->setLineWrapMode(QTextEdit::NoWrap);
    FormatCodesToRichEdit(*RichMessage, AText, /*ARepeatBaseFormat=*/true);
    Okno->addWidget(RichMessage, 0, 0);

    static constexpr std::tuple<TMsgDlgBtn, const char *, TBitBtnKind> Kinds[] = {
        {mbYes, "ButAno", bkYes},
        {mbNo, "ButNe", bkNo},
        {mbOK, "ButOK", bkOK},
        {mbCancel, "ButZpet", bkCancel}};
    TButtonNew *Last = nullptr;
    for (const auto &[Button, Name, Kind] : Kinds)
        if (AButtons & Button)
            PridejTlacitko(Last, Name, Kind);
    // If adding the buttons has set no CancelButton, the last one added serves as it.
    if (!CancelButton)
        CancelButton = Last;
    if (Last)
        Last->setFocus();
}

void TFMemoMessage::FitMemoMessageSize()
{
    constexpr int MinWidth = 164, Around = 120; // of the window's frame and buttons
    const QSize Monitor = screen()->availableSize() - QSize(Around, Around);
    RichMessage->document()->adjustSize();
    const int Frame = 2 * RichMessage->frameWidth();
    // toSize rounds to the nearest, so a width of 200.4 becomes 200; the extra pixel makes up for
    // the lost fraction.
    const QSize Size = RichMessage->document()->size().toSize() + QSize(Frame + 1, Frame + 1);
    RichMessage->setMinimumSize(
        FitWithScrollBars(*RichMessage, Size, Monitor).expandedTo(QSize(MinWidth, 0)));
}

bool TFMemoMessage::KeyDown(QKeyEvent &AEvent)
{
    // A hot key of 0 means none, and other keys are left to the caller.
    if (HotKeySelectAll == 0 || ShortCutFromKeyMessage(AEvent) != HotKeySelectAll)
        return false;
    RichMessage->selectAll();
    RichMessage->setFocus(); // to be copied
    return true;
}

void ShowMemoMessage(const QString &ACaption, const QString &AText, bool AOKButton,
                     TShortCut AHotKeySelectAll)
{
    const auto F = Tqrv_Form::Create<TFMemoMessage>(ACaption, AText, AOKButton ? mbOK : mbCancel);
    F->HotKeySelectAll = AHotKeySelectAll;
    F->ShowModal();
}
