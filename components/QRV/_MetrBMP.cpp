/*
 * Keeps a progress window alive during an operation that does not return to the event loop. Show
 * resets the stop flag, sets up text, gauge and animation and opens the window while FWait holds a
 * TWait; ChangeText and the log methods process events so that the window can repaint and take
 * clicks. Esc, the small cancel button and closing lead to AskCancel, which only records the
 * answer in FStopped for the operation to read. Hiding the window ends the wait.
 */
#include "_MetrBMP.h"

#include "Cianimat.h"
#include "Picture.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_RichEdit.h"
#include "qrv_TextSize.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "SpeedButtonNew.h"

#include <QKeyEvent>
#include <QScreen>
#include <QWindow>

TFMetrBMP::TFMetrBMP()
{
    setWindowTitle("Čekejte prosím...");
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint); // nothing to close it with
    setWindowModality(Qt::ApplicationModal); // so the desktop gives it the focus whatever the user clicks

    Okno->addWidget(Image = new TciAnimated, 0, 0);
    Image->SetInterval(350);
    Okno->addWidget(LabelText = new Tqrv_vcl_Label, 0, 1);
    Okno->setColumnStretch(1, 1);
    LabelText->setAlignment(Qt::AlignCenter);

    auto *PanelGauge = new QHBoxLayout;
    PanelGauge->setSpacing(6);
    PanelGauge->addWidget(Gauge = new TDragGauge, 1);
    PanelGauge->addWidget(CancelSBtn = new TSpeedButtonNew, 0, Qt::AlignRight);
    Okno->addLayout(PanelGauge, 1, 0, 1, 2);
    Gauge->AllowUserDrag = false;
    Gauge->BarColor = clNavy;
    SetFont(Gauge, TFont{.Color = clWhite, .Style = fsBold});
    CancelSBtn->setObjectName("CancelSBtn");
    CancelSBtn->setToolTip("Přerušení probíhající akce - klávesa ESC");
    CancelSBtn->OnClick = [this] { AskCancel(); };
    LoadGlyph(*CancelSBtn, GetKindGlyph(bkAbort));

    Okno->addWidget(RichProgress = new Tqrv_RichEdit, 2, 0, 1, 2);
    RichProgress->AutoColor = true;
    RichProgress->SetReadOnly(true);
    RichProgress->hide();

    // Hidden until ActivateCancelButton. KeyDown and reject take its visibility as the sign that
    // the operation has ended.
    PridejTlacitko(ButCancel, "ButCancel", bkCancel)->hide();
}

// --- Showing

void TFMetrBMP::Show(const QString &AText, double IMax, bool ICanCancel, const QString &AAnimation)
{
    if (!FWait) // before the window is there, for it closes those that are
        FWait.emplace();
    FStopped = false;
    SetControlVisible(CancelSBtn, ICanCancel);
    const QImage Animation = LoadBitmapResource(AAnimation);
    Image->setVisible(!Animation.isNull());
    if (!Animation.isNull())
        Image->PlaySquares(Animation);
    // ShowText passes -1, which hides the gauge.
    Gauge->setVisible(IMax >= 0);
    Gauge->SetMaxValue(std::max(0.0, IMax));
    Gauge->SetCurValue(0);
    // Each Show starts again from this minimum, while ChangeText passes the present one, so there
    // the label can only grow.
    SetWindowText(AText, QSize(230, 32));

    // A window has no windowHandle until it is first shown, so this must come before the wait
    // below.
    ShowInFront();
    FWait->Until([this] { return windowHandle()->isExposed(); }, 1000); // the operation may not let it paint
    FWait->ProcessEvents();
}

void TFMetrBMP::ShowProgressText(const QString &AText, double AMax, const QSize &ALogSize, bool ACanCancel,
                                 const QString &AAnimation)
{
    // The log is sized and shown before Show, so the window opens with room for it.
    RichProgress->clear();
    RichProgress->setFixedSize(ALogSize.boundedTo(screen()->availableSize()));
    RichProgress->show();
    Show(AText, AMax, ACanCancel, AAnimation);
}

void TFMetrBMP::hideEvent(QHideEvent *AEvent)
{
    Tqrv_Form::hideEvent(AEvent);
    // When minimised, for example, the operation still runs, so the wait must stay. A hide by the
    // program, the destructor's included, goes on and ends it.
    if (AEvent->spontaneous()) // the desktop hides it
        return;
    Image->SetPlay(false);
    FWait.reset();
}

// --- The text

// A line that is somewhat too wide becomes two of about the same width.
static QStringList WrapLine(const QString &ALine, int AMaxWidth, const QWidget &AControl)
{
    const auto Width = [&](const QString &AText) { return GetControlTextSize(AControl, AText).width(); };
    if (Width(ALine) <= AMaxWidth)
        return {ALine};
    qsizetype Cut = 0;
    // End stands just after a space, and Cut keeps the last head that fits. The search stops once
    // the head is as wide as the rest or reaches the limit. With a limit of 600 and ten words of
    // 80 each, it stops at 400 against 400; with thirty such words it stops at 640 and cuts at
    // 560.
    for (qsizetype End = ALine.indexOf(' ') + 1; End > 0; End = ALine.indexOf(' ', End) + 1) {
        const int Head = Width(ALine.left(End));
        if (Head <= AMaxWidth)
            Cut = End;
        if (Head >= std::min(AMaxWidth, Width(ALine.mid(End))))
            break;
    }
    // No space gives a head that fits, so characters are dropped from the end until one does. At
    // least one stays, so that each recursive call gets a shorter line.
    if (Cut == 0) // a long file name
        for (Cut = ALine.size(); Cut > 1 && Width(ALine.left(Cut)) > AMaxWidth;)
            --Cut;
    return QStringList(ALine.left(Cut).trimmed()) + WrapLine(ALine.mid(Cut), AMaxWidth, AControl);
}

void TFMetrBMP::SetWindowText(const QString &AText, QSize AMinimum)
{
    const int MaxWidth = std::max(600, screen()->availableSize().width() - 200);
    QStringList Lines;
    // Empty lines are dropped, so two CRs in a row leave no gap.
    for (const QString &Line : AText.split('\r', Qt::SkipEmptyParts))
        Lines += WrapLine(Line, MaxWidth, *LabelText);
    LabelText->SetCaption(Lines.join('\r'));
    LabelText->setMinimumSize(AMinimum.expandedTo(LabelText->sizeHint()));
}

void TFMetrBMP::ChangeText(const QString &AText)
{
    SetWindowText(AText, LabelText->minimumSize());
    TWait().ProcessEvents();
}

// --- The log

void TFMetrBMP::AddProgressText(const QString &AText)
{
    RichProgress->append(AText);
    ShowLogEnd();
}

void TFMetrBMP::AddToLastProgressText(const QString &AText)
{
    // Without a last line there is nothing to extend, and the text is dropped.
    if (RichProgress->document()->isEmpty())
        return;
    // The insertion goes to the cursor, which the user may have moved by clicking in the log.
    RichProgress->moveCursor(QTextCursor::End);
    RichProgress->insertPlainText(AText);
    ShowLogEnd();
}

void TFMetrBMP::ShowLogEnd()
{
    RichProgress->moveCursor(QTextCursor::End);
    TWait().ProcessEvents();
}

// --- Stopping

bool TFMetrBMP::KeyDown(QKeyEvent &AEvent)
{
    if (AEvent.key() != Qt::Key_Escape || ButCancel->isVisible())
        return false;
    AskCancel();
    return true;
}

void TFMetrBMP::reject()
{
    ButCancel->isVisible() ? Tqrv_Form::reject() : AskCancel();
}

void TFMetrBMP::AskCancel()
{
    // After a yes the question is not repeated, and a hidden button means that stopping is not
    // allowed.
    if (FStopped || CancelSBtn->isHidden())
        return;
    Image->SetPlay(false);
    FStopped = TUserInterface::Get().MessageMovieDlg(GetLangText("TextPrerusitOperaci", "Přerušit operaci ?"),
                                                     mtConfirmation, mbYes | mbNo) == mrYes;
    // Plays on only if Show found a picture; otherwise Image is hidden.
    Image->SetPlay(!Image->isHidden());
}

void TFMetrBMP::ActivateCancelButton()
{
    // With this button hidden AskCancel returns at once, while the visible ButCancel lets Esc and
    // reject close the window as in other forms. The call blocks until the window is hidden.
    CancelSBtn->hide();
    ButCancel->show();
    ButCancel->setFocus();
    TWait().Until([this] { return !isVisible(); });
}
