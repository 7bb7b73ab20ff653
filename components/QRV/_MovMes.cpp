/*
 * Shows message boxes with an icon, formatted text, buttons chosen by a bit mask and further
 * controls from the caller. ShowMessageMovie first constructs the form with icon and buttons and
 * then calls SetMessageText, which needs both to work out the room for the text and the place of
 * the buttons. Shown points to the innermost open box, for CloseMessageMovie to close; each call
 * puts the outer one back when its own box ends, so boxes can be nested.
 */
#include "_MovMes.h"

#include "Cianimat.h"
#include "qrv_Forms.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_TextLabels.h"
#include "qrv_vcl_Image.h"

#include <QHBoxLayout>
#include <QScreen>
#include <QScrollArea>

class TFMessageMovie : public Tqrv_Form {
public:
    TFMessageMovie(TMsgDlgType ADlgType, int AButtons, const TMessageOptions &AOptions);

    void SetMessageText(const QString &AMsg, int AMaxTextWidth);

private:
    void SetMessageIcon(TMsgDlgType ADlgType);
    void SetDialogButtons(int AButtons, const QList<TExtraControl> &AExtraControls);
    TButtonNew *FirstButton(std::initializer_list<TMsgDlgBtn> AOrder) const;

    TciAnimated *ImageAnim = nullptr;
    QScrollArea *PanelTextu; // a text that is too long for the monitor
    // Keyed by the bit of the button; holds only those this box has, which is what FirstButton
    // relies on.
    std::map<int, TButtonNew *> Buttons;
};

namespace {

struct TMessageKind {
    const char *CaptionKey, *Caption, *Icon;
};
struct TMessageButton {
    TMsgDlgBtn Button;
    const char *Name;
    TBitBtnKind Kind;
    const char *Caption = "", *Glyph = ""; // of a button that is not a standard one
    // Passed on for bkCustom only; buttons of the other kinds are added without it.
    int Result = mrNone;
};

} // namespace

static const TMessageKind &KindOf(TMsgDlgType ADlgType)
{
    // The type itself is the index, so the rows must follow the order of TMsgDlgType, and a new
    // type needs a row of its own.
    static constexpr TMessageKind Kinds[] = {{"TextVarovani", "Varování", "EXCLAM"},
                                             {"TextChyba", "Chyba", "ERROR"},
                                             {"TextInformace", "Informace", "INFORM"},
                                             {"TextDotaz", "Dotaz", "INTERR"},
                                             {"", " ", ""}};
    return Kinds[ADlgType];
}

TFMessageMovie::TFMessageMovie(TMsgDlgType ADlgType, int AButtons, const TMessageOptions &AOptions)
{
    const TMessageKind &Kind = KindOf(ADlgType);
    setWindowTitle(GetLangText(Kind.CaptionKey, Kind.Caption));
    setWindowFlag(Qt::WindowStaysOnTopHint, AOptions.StayOnTop);
    if (AOptions.ShowIcon)
        SetMessageIcon(ADlgType);
    PanelTextu = new QScrollArea;
    PanelTextu->setFrameShape(QFrame::NoFrame);
    // Keeps Tab and clicks from moving the focus from the buttons to the text.
    PanelTextu->setFocusPolicy(Qt::NoFocus);
    Okno->addWidget(PanelTextu, 0, 1, Qt::AlignCenter);
    Okno->setColumnStretch(1, 1);
    SetDialogButtons(AButtons, AOptions.ExtraControls);

    // The caller's control comes first, then the default button if the box has it, then the fixed
    // order: with No and Cancel and no default among them, No gets the focus.
    QWidget *Focused = AOptions.ActiveControl;
    if (!Focused)
        Focused = FirstButton({TMsgDlgBtn(AOptions.DefaultButton), mbYes, mbYesToAll, mbOK, mbNo, mbNoToAll,
                               mbCancel, mbRetry, mbIgnore, mbAbort, mbHelp});
    if (Focused)
        Focused->setFocus();
}

void TFMessageMovie::SetMessageIcon(TMsgDlgType ADlgType)
{
    const QImage Strip = LoadBitmapResource(KindOf(ADlgType).Icon);
    // ImageAnim stays null without a picture, and SetMessageText then reserves no width for it.
    if (Strip.isNull())
        return;
    ImageAnim = new TciAnimated;
    ImageAnim->SetInterval(250);
    ImageAnim->PlaySquares(Strip);
    Okno->addWidget(ImageAnim, 0, 0, Qt::AlignTop);
}

void TFMessageMovie::SetDialogButtons(int AButtons, const QList<TExtraControl> &AExtraControls)
{
    // The order here is the order in the window, whatever the mask. The & marks the access key of
    // a caption.
    static constexpr TMessageButton All[] = {
        {mbYes, "ButYes", bkYes},
        {mbYesToAll, "ButYesToAll", bkCustom, "An&o všem", "CheckAll", mrYesToAll},
        {mbNo, "ButNo", bkNo},
        {mbNoToAll, "ButNoToAll", bkCustom, "N&e všem", "CrossAll", mrNoToAll},
        {mbOK, "ButOK", bkOK},
        {mbCancel, "ButCancel", bkCancel},
        {mbRetry, "ButRetry", bkCustom, "&Opakovat", "Retry", mrRetry},
        {mbAbort, "ButAbort", bkCustom, "&Zrušit", "Stop", mrAbort},
        {mbIgnore, "ButIgnore", bkIgnore},
        {mbHelp, "ButHelp", bkCustom, "&Nápověda", "Help"},
    };
    for (const auto &[Button, Name, Kind, Caption, Glyph, Result] : All) {
        if (!(AButtons & Button))
            continue;
        if (Kind != bkCustom)
            PridejTlacitko(Buttons[Button], Name, Kind);
        else
            LoadGlyph(*PridejTlacitko(Buttons[Button], Name, Caption, Result), Glyph);
    }
    for (const auto &[Control, Result] : AExtraControls) {
        Tlacitka->addWidget(Control);
        // A push button with a result closes the box with it. Other controls are only placed in
        // the row, and reacting to them is up to the caller.
        if (auto *Button = qobject_cast<QPushButton *>(Control); Button && Result != mrNone)
            connect(Button, &QPushButton::clicked, this, TEvent<>([this, R = Result] { done(R); }));
    }
    Tlacitka->addStretch(); // in the middle
    // Replaces whatever adding the buttons has set. A box with Yes and No gets No; one with OK
    // alone gets none.
    CancelButton = FirstButton({mbCancel, mbNo, mbIgnore, mbAbort, mbNoToAll});
}

TButtonNew *TFMessageMovie::FirstButton(std::initializer_list<TMsgDlgBtn> AOrder) const
{
    for (TMsgDlgBtn Button : AOrder)
        if (const auto Found = Buttons.find(Button); Found != Buttons.end())
            return Found->second;
    return nullptr;
}

void TFMessageMovie::SetMessageText(const QString &AMsg, int AMaxTextWidth)
{
    // The box is not on the screen yet, so the window in front tells which monitor to measure.
    const QWidget *Front = WindowInFront();
    const QSize Monitor = (Front ? Front : this)->screen()->availableSize();
    const int IconWidth = ImageAnim ? ImageAnim->width() + Okno->horizontalSpacing() : 0;
    const QSize Room = Monitor - QSize(IconWidth + 64, 200); // beside the rest of the box
    // On a monitor of 1920 by 1080 with 38 for the icon, Room is 1818 by 880 and MaxWidth 1650, so
    // lines wrap at 1650 or at a smaller AMaxTextWidth. On one 600 wide without an icon MaxWidth
    // is 568 but Room only 536, and the smaller one holds.
    const int MaxWidth = std::max(Monitor.width() - 200, 600) - IconWidth - 32;

    auto *Text = new QWidget;
    const TTextLayout Layout{.Align = TTextAlign::Center,
                             .Gap = 2,
                             .MinHeight = 32,
                             .MaxWidth = std::min({MaxWidth, Room.width(), AMaxTextWidth}),
                             .Font = ToTFont(font())};
    Text->setFixedSize(LayoutFormattedText(Text, ExpandTextTemplates(AMsg), Layout,
                                           [](Tqrv_vcl_Label &ALabel) { WWW_LabelClick(ALabel); }));
    PanelTextu->setWidget(Text);
    // As large as the text, but limited to Room; a longer text is scrolled.
    PanelTextu->setFixedSize(FitWithScrollBars(*PanelTextu, Text->size(), Room));
    // Measured after the text is in place, since that sets the width of the box. Buttons of 200 in
    // a box of 500 pass the test and move right by the icon's width, so that they are centred
    // under the text; a row of 300 keeps the full width.
    if (2 * Tlacitka->sizeHint().width() <= sizeHint().width())
        Tlacitka->setContentsMargins(IconWidth, 0, 0, 0); // a few buttons stand below the text
}

// Becomes null by itself if the box is destroyed.
static QPointer<Tqrv_Form> Shown;

int ShowMessageMovie(const QString &AMsg, TMsgDlgType ADlgType, int AButtons, const TMessageOptions &AOptions)
{
    const auto Form = Tqrv_Form::Create<TFMessageMovie>(ADlgType, AButtons, AOptions);
    Form->SetMessageText(AMsg, AOptions.MaxTextWidth);
    // Remembers the box that was open before, or null, while this one takes its place.
    const QPointer<Tqrv_Form> Outer = std::exchange(Shown, Form.get());
    const int Result = Form->ShowModal();
    Shown = Outer;
    return Result;
}

void CloseMessageMovie()
{
    if (Shown)
        Shown->close();
}
