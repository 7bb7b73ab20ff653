#include "_qrv_FrameTextEdit.h"

#include "qrv_FormUtils.h"
#include "qrv_RichEdit.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Combo.h"
#include "SpeedButtonNew.h"

#include <QColorDialog>
#include <QFontDatabase>
#include <QKeyEvent>

Tqrv_FrameTextEdit::Tqrv_FrameTextEdit()
{
    Okno->setVerticalSpacing(6);
    Okno->addWidget(PanelTop = new QWidget, 0, 0);
    auto *Nastroje = new QHBoxLayout(PanelTop);
    Nastroje->setContentsMargins(0, 0, 0, 0);

    Nastroje->addWidget(ComboFontName = new Tqrv_vcl_ComboBox);
    ComboFontName->addItems(QFontDatabase::families());
    ComboFontName->setFixedWidth(180);
    ComboFontName->AutoDroppedWidth = true;
    ComboFontName->OnUserClick = [this] { ApplyFontName(); };

    Nastroje->addWidget(ComboFontSize = new Tqrv_vcl_ComboBox);
    ComboFontSize->addItems({"8", "10", "12", "14", "16", "18", "20", "22", "24", "28", "30"});
    ComboFontSize->setEditable(true);
    ComboFontSize->setCompleter(nullptr);
    ComboFontSize->setInsertPolicy(QComboBox::NoInsert);
    ComboFontSize->OnUserClick = [this] { ApplyFontSize(); };

    const auto Tool = [&](TSpeedButtonNew *&AButton, const char *AName, const QString &ACaption,
                          TFontStyle AStyle, TEvent<> AOnClick) {
        Nastroje->addWidget(AButton = new TSpeedButtonNew(ACaption));
        AButton->setObjectName(AName);
        SetFont(AButton, TFont{.Size = 9, .Style = AStyle});
        AButton->OnClick = AOnClick;
        // It takes no focus from the box in which a size was typed.
        connect(AButton, &QToolButton::pressed, this, [this] { BeforeCloseQuery(); });
    };
    Tool(SpeedBold, "SpeedBold", "B", fsBold, [this] { SpeedBoldClick(); });
    Tool(SpeedItalic, "SpeedItalic", "I", fsItalic, [this] { SpeedItalicClick(); });
    Tool(SpeedUnderline, "SpeedUnderline", "U", fsUnderline, [this] { SpeedUnderlineClick(); });
    Tool(SpeedColor, "SpeedColor", "C", fsBold, [this] { SpeedColorClick(); });
    int Group = 0;
    for (TSpeedButtonNew *Button : {SpeedBold, SpeedItalic, SpeedUnderline}) {
        Button->SetGroupIndex(++Group);
        Button->AllowAllUp = true;
    }
    Nastroje->addStretch();

    Okno->addWidget(RichEdit = new Tqrv_RichEdit, 1, 0);
    RichEdit->UseFontHotKey = true;
    RichEdit->OwnClipBoardService = true;
    const auto Update = [this] { UpdateFormatControls(); };
    connect(RichEdit, &QTextEdit::cursorPositionChanged, this, Update);
    connect(RichEdit, &QTextEdit::selectionChanged, this, Update);
    connect(RichEdit, &QTextEdit::currentCharFormatChanged, this, Update); // of the next letter typed
    connect(RichEdit, &QTextEdit::textChanged, this, Update);              // its formats too

    ComboFontSize->installEventFilter(this);
    PanelTop->installEventFilter(this); // a box whose text can't be edited leaves Enter to its parent
}

void Tqrv_FrameTextEdit::Init(const QString &AText, int AOptions, const std::optional<TFont> &AFont)
{
    SetControlVisible(ComboFontName, AOptions & teFontName);
    SetControlVisible(ComboFontSize, AOptions & teFontSize);
    for (TSpeedButtonNew *Button : {SpeedBold, SpeedItalic, SpeedUnderline})
        SetControlVisible(Button, AOptions & teFontStyle);
    SetControlVisible(SpeedColor, AOptions & teColor);
    PanelTop->setVisible(AOptions & (teFontName | teFontSize | teFontStyle | teColor));

    if (AFont)
        SetFont(RichEdit, *AFont);
    RichEdit->setLineWrapMode(AOptions & teWordWrap ? QTextEdit::WidgetWidth : QTextEdit::NoWrap);
    SetEnabled(!(AOptions & teReadOnly));
    FormatCodesToRichEdit(*RichEdit, AText, /*ARepeatBaseFormat=*/true);
    UpdateFormatControls();
}

QString Tqrv_FrameTextEdit::GetText() const
{
    return RichEditToFormatCodes(*RichEdit, /*AResetAtLineBreak=*/true);
}

void Tqrv_FrameTextEdit::SetEnabled(bool AEnabled)
{
    RichEdit->SetReadOnly(!AEnabled);
    PanelTop->setEnabled(AEnabled);
}

// --- The tool bar shows the format of the selected text, and changes it

static QFont FontOf(const Tqrv_RichEdit &AEdit)
{
    return AEdit.SelectedFormat().font().resolve(AEdit.document()->defaultFont());
}

static int SizeOf(const Tqrv_RichEdit &AEdit)
{
    return int(std::nearbyint(ToTFont(FontOf(AEdit)).Size));
}

void Tqrv_FrameTextEdit::UpdateFormatControls()
{
    const QFont Font = FontOf(*RichEdit);
    ComboFontName->setCurrentIndex(ComboFontName->findText(Font.family()));
    ComboFontSize->setCurrentText(QString::number(SizeOf(*RichEdit)));
    SpeedBold->SetDown(Font.bold());
    SpeedItalic->SetDown(Font.italic());
    SpeedUnderline->SetDown(Font.underline());
}

void Tqrv_FrameTextEdit::ChangeFormat(const QTextCharFormat &AFormat)
{
    RichEdit->mergeCurrentCharFormat(AFormat);
    OnChange();
}

void Tqrv_FrameTextEdit::ApplyFontName()
{
    QTextCharFormat Format;
    Format.setFontFamilies({ComboFontName->currentText()});
    ChangeFormat(Format);
}

void Tqrv_FrameTextEdit::ApplyFontSize()
{
    const int Size = std::max(1, int(TextToInteger(ComboFontSize->currentText())));
    QTextCharFormat Format;
    Format.setProperty(QTextFormat::FontPixelSize, ToQFont({.Size = double(Size)}).pixelSize());
    ChangeFormat(Format);
}

void Tqrv_FrameTextEdit::SpeedBoldClick()
{
    QTextCharFormat Format;
    Format.setFontWeight(SpeedBold->GetDown() ? QFont::Bold : QFont::Normal);
    ChangeFormat(Format);
}

void Tqrv_FrameTextEdit::SpeedItalicClick()
{
    QTextCharFormat Format;
    Format.setFontItalic(SpeedItalic->GetDown());
    ChangeFormat(Format);
}

void Tqrv_FrameTextEdit::SpeedUnderlineClick()
{
    QTextCharFormat Format;
    Format.setFontUnderline(SpeedUnderline->GetDown());
    ChangeFormat(Format);
}

void Tqrv_FrameTextEdit::SpeedColorClick()
{
    const QColor Color = QColorDialog::getColor(RichEdit->SelectedFormat().foreground().color(), this);
    if (!Color.isValid()) // left with Cancel
        return;
    QTextCharFormat Format;
    Format.setForeground(Color);
    ChangeFormat(Format);
}

// Enter is for the box, not for the window's OK; a size that was typed counts without it.
bool Tqrv_FrameTextEdit::eventFilter(QObject *ABox, QEvent *AEvent)
{
    if (AEvent->type() == QEvent::KeyPress) {
        const auto &Key = *static_cast<QKeyEvent *>(AEvent);
        if ((Key.key() != Qt::Key_Return && Key.key() != Qt::Key_Enter) ||
            Key.modifiers() & ~Qt::KeypadModifier)
            return false;
        ABox == ComboFontSize ? ApplyFontSize() : ApplyFontName();
        return true;
    }
    if (AEvent->type() == QEvent::FocusOut && ABox == ComboFontSize &&
        IsLeaving(*static_cast<QFocusEvent *>(AEvent)))
        FinishFontSize();
    return false;
}

void Tqrv_FrameTextEdit::BeforeCloseQuery()
{
    if (ComboFontSize->hasFocus())
        FinishFontSize();
}

void Tqrv_FrameTextEdit::FinishFontSize()
{
    const auto Size = TextToInteger(ComboFontSize->currentText());
    if (Size > 0 && Size != SizeOf(*RichEdit))
        ApplyFontSize();
}
