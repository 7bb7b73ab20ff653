/*
 * Drives the text editing dialog, its frame and the bevel as a user would: keys, clicks, input
 * method events and the clipboard go in; the returned text with its format codes, the state of the
 * controls and painted pixels are checked. A dialog blocks the call that opens it, so its handler
 * is given to WhenOpen beforehand and has to close it. The formatting tests show a form of their
 * own instead. There the selection and focus left by one step are the start of the next.
 */
#include "_qrv_TextEditor.h"
#include "qrv_Bevel.h"
#include "qrv_RichEdit.h"
#include "qrv_TextFormat.h"
#include "qrv_vcl_Combo.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "UserInput.h"

#include <QClipboard>
#include <QColorDialog>
#include <QInputMethodEvent>
#include <QTextDocumentFragment>

static constexpr int All = teFontName | teFontStyle | teFontSize | teColor | teWordWrap;

TEST(TextEditor, GivesBackTheTextOnlyWhenItIsConfirmed)
{
    // The literal is split because F is a hexadecimal digit and would be read as part of the
    // escape.
    QString Text = "\x05"
                   "Filtr\x06 G4";
    const QString Old = Text;
    WhenOpen<TFqrv_EditText>([](TFqrv_EditText &F) {
        Type(F, "x");
        SavePicture(F, "EditText");
        Press(F, Qt::Key_Escape);
    });
    EXPECT_FALSE(EditujText("Poznámka", Text, All));
    EXPECT_EQ(Text, Old);

    WhenOpen<TFqrv_EditText>([](TFqrv_EditText &F) {
        EXPECT_EQ(F.windowTitle(), "Poznámka");
        Press(F, Qt::Key_End);
        Type(F, " 592");
        Click(*F.ButOK);
    });
    // With 0 for the options the text can still be edited, and the format codes already in it come
    // back unchanged.
    EXPECT_TRUE(EditujText("Poznámka", Text, 0));
    EXPECT_EQ(Text, Old + " 592");

    QStringList Lines = {"63 Hz", "125 Hz"};
    // End goes to the end of the first line, not of the whole text, so Return adds an empty line
    // between the two.
    WhenOpen<TFqrv_EditText>([](TFqrv_EditText &F) {
        Press(F, Qt::Key_End);
        Press(F, Qt::Key_Return);
        Click(*F.ButOK);
    });
    EXPECT_TRUE(EditujRadkyTextu("Hluk", Lines, 0));
    EXPECT_EQ(Lines, QStringList({"63 Hz", "", "125 Hz"}));
}

TEST(TextEditor, OffersWhatItIsAskedFor)
{
    QString Text = "63 Hz";
    WhenOpen<TFqrv_EditText>([](TFqrv_EditText &F) {
        EXPECT_EQ(F.size(), QSize(700, 300));
        EXPECT_FALSE(F.ButOK->isVisible());
        EXPECT_FALSE(F.FrameEditor->SpeedBold->isVisible());
        // Reading only has to hold on two paths: for a key, and for text committed by an input
        // method, which comes without one.
        Type(F, "x");
        QInputMethodEvent Accent;
        Accent.setCommitString("á");
        QCoreApplication::sendEvent(F.FrameEditor->RichEdit, &Accent);
        EXPECT_EQ(F.FrameEditor->RichEdit->toPlainText(), "63 Hz");
        EXPECT_EQ(F.FrameEditor->RichEdit->lineWrapMode(), QTextEdit::NoWrap);
        SavePicture(F, "EditText-read");
        Click(*F.ButCancel);
    });
    EXPECT_FALSE(EditujText("Výpočet akustických údajů", Text, teReadOnly, {.Width = 700, .Height = 300}));

    Tqrv_FrameTextEdit Frame;
    Frame.Init("a", teFontStyle | teWordWrap);
    Frame.show();
    EXPECT_TRUE(Frame.SpeedBold->isVisible());
    EXPECT_FALSE(Frame.ComboFontName->isVisible());
    EXPECT_FALSE(Frame.SpeedColor->isVisible());
    EXPECT_EQ(Frame.RichEdit->lineWrapMode(), QTextEdit::WidgetWidth);
}

// Selects the second letter of "ab" before each step.
TEST(TextEditor, FormatsTheSelectedText)
{
    const auto F = Tqrv_Form::Create<TFqrv_EditText>();
    Tqrv_FrameTextEdit &Editor = *F->FrameEditor;
    int Changes = 0;
    Editor.OnChange = [&] { ++Changes; };
    Editor.Init("ab", All);
    Show(*F);
    // The focus is set each time because the boxes take it. The selection runs backwards, so the
    // cursor ends between the letters.
    const auto Select = [&] {
        Editor.RichEdit->setFocus();
        Press(*F, Qt::Key_End);
        Press(*F, Qt::Key_Left, Qt::ShiftModifier);
    };
    for (TSpeedButtonNew *Button : {Editor.SpeedBold, Editor.SpeedItalic, Editor.SpeedUnderline}) {
        Select();
        Click(*Button);
    }
    // The codes stand before the letter they apply to, in the order bold, italic, underline.
    // Taking bold off below removes \x05 alone.
    EXPECT_EQ(Editor.GetText(), "a\x05\x07\x0B"
                                "b");
    EXPECT_EQ(Changes, 3);
    Press(*F, Qt::Key_Home);
    EXPECT_FALSE(Editor.SpeedBold->GetDown());
    Select();
    EXPECT_TRUE(Editor.SpeedBold->GetDown());
    Click(*Editor.SpeedBold);
    EXPECT_EQ(Editor.GetText(), "a\x07\x0B"
                                "b");

    const auto Size = [&] { return Editor.ComboFontSize->currentText(); };
    // AEnd is the key that confirms the size. Selecting again afterwards makes the box show the
    // size the letter really has, not what was typed.
    const auto TypeSize = [&](const QString &AText, Qt::Key AEnd) {
        Select();
        Editor.ComboFontSize->setFocus();
        Press(*F, Qt::Key_A, Qt::ControlModifier);
        Type(*F, AText);
        Press(*F, AEnd);
        Select();
    };
    const QString Normal = Size();
    TypeSize("20", Qt::Key_Return);
    EXPECT_TRUE(F->isVisible()); // Enter was not for the window
    EXPECT_EQ(Size(), "20");
    Editor.ComboFontName->setFocus();
    const int Before = Changes;
    Press(*F, Qt::Key_Return);
    EXPECT_TRUE(F->isVisible());
    EXPECT_EQ(Changes, Before + 1);
    TypeSize("0", Qt::Key_Tab); // leaves it as it is
    EXPECT_EQ(Size(), "20");
    // A negative size is raised to 1, while the 0 above was ignored.
    TypeSize("-5", Qt::Key_Return);
    EXPECT_EQ(Size(), "1");
    TypeSize("12", Qt::Key_Tab);
    EXPECT_EQ(Size(), "12");
    Press(*F, Qt::Key_Home);
    EXPECT_EQ(Size(), Normal);
    // Both letters are selected now. The 14 is not confirmed by any key before the button is
    // clicked, and must not be lost.
    Press(*F, Qt::Key_End, Qt::ShiftModifier);
    Editor.ComboFontSize->setFocus();
    Press(*F, Qt::Key_A, Qt::ControlModifier);
    Type(*F, "14");
    Click(*Editor.SpeedBold); // leaves the focus in the box
    EXPECT_EQ(Size(), "14");

    Select();
    WhenOpen<QColorDialog>([](QColorDialog &ADialog) {
        ADialog.setCurrentColor(Qt::red);
        ADialog.accept();
    });
    Click(*Editor.SpeedColor);
    EXPECT_EQ(Editor.RichEdit->SelectedFormat().foreground().color(), QColor(Qt::red));
}

TEST(TextEditor, NewTextLooksLikeTheOneItReplaces)
{
    const auto F = Tqrv_Form::Create<TFqrv_EditText>();
    Tqrv_FrameTextEdit &Editor = *F->FrameEditor;
    Show(*F);
    Editor.RichEdit->setFocus();
    // AShown is only displayed at the cursor, AText is really inserted. An accent is thus shown
    // first, and the second event puts the letter in its place.
    const auto Compose = [&](const QString &AShown, const QString &AText) {
        QInputMethodEvent Event(AShown, {});
        Event.setCommitString(AText);
        QCoreApplication::sendEvent(Editor.RichEdit, &Event);
    };
    const std::pair<const char *, std::function<void()>> Ways[] = {
        {"a key", [&] { Type(*F, "x"); }},
        {"an accent before its letter", [&] { Compose("´", ""), Compose("", "x"); }},
        {"both at once", [&] { Compose("", "x"); }},
        {"a plain text from the clipboard",
         [&] {
             QGuiApplication::clipboard()->setText("x");
             Press(*F, Qt::Key_V, Qt::ControlModifier);
         }},
    };
    // The letter "a" stays plain, so that a format taken from the neighbour instead of the
    // replaced text would show.
    const QString Formats = "a\x05\x07\x0B" + MakeColorFormatCode(clRed);
    for (const auto &[Way, Write] : Ways)
        for (const bool Backwards : {false, true}) {
            SCOPED_TRACE(Way);
            Editor.Init(Formats + "bc", All);
            // Both directions select "bc". Backwards, the cursor ends right behind the plain "a",
            // yet the new letter must look like the selection.
            Press(*F, Backwards ? Qt::Key_End : Qt::Key_Right);
            for (int i = 0; i < 2; ++i)
                Press(*F, Backwards ? Qt::Key_Left : Qt::Key_Right, Qt::ShiftModifier);
            EXPECT_TRUE(Editor.SpeedBold->GetDown());
            Write();
            EXPECT_EQ(Editor.GetText(), Formats + "x");
            EXPECT_TRUE(Editor.SpeedBold->GetDown());
        }
    Press(*F, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(Editor.GetText(), Formats + "bc");

    Editor.Init("ab", All);
    Press(*F, Qt::Key_End);
    Press(*F, Qt::Key_Left, Qt::ShiftModifier);
    Press(*F, Qt::Key_B, Qt::ControlModifier);
    EXPECT_TRUE(Editor.SpeedBold->GetDown());
    // Left drops the selection at its start, between the plain "a" and the bold "b". The button
    // must follow although the position is the same.
    Press(*F, Qt::Key_Left); // the cursor stays where it is
    EXPECT_FALSE(Editor.SpeedBold->GetDown());
}

TEST(Bevel, DrawsItsFrameOrOneOfItsSides)
{
    const struct {
        TBevelShape Shape;
        QRect Drawn;
    } Cases[] = {
        {bsBox, {0, 0, 40, 20}},     {bsTopLine, {0, 0, 40, 1}},    {bsBottomLine, {0, 19, 40, 1}},
        {bsLeftLine, {0, 0, 1, 20}}, {bsRightLine, {39, 0, 1, 20}}, {bsSpacer, {}},
    };
    for (const auto &[Shape, Drawn] : Cases) {
        Tqrv_Bevel Bevel;
        Bevel.resize(40, 20);
        Bevel.Shape = Shape;
        const QImage Image = Bevel.grab().toImage();
        QRegion Changed;
        for (int Y = 0; Y < 20; ++Y)
            for (int X = 0; X < 40; ++X)
                if (Image.pixelColor(X, Y) != Bevel.palette().color(QPalette::Window))
                    Changed += QRect(X, Y, 1, 1);
        // Something must be drawn, and nothing outside Drawn. Gaps within it are allowed, as a box
        // leaves its inside empty.
        EXPECT_EQ(Changed.isEmpty(), Drawn.isEmpty()) << Shape;
        EXPECT_TRUE((Changed - Drawn).isEmpty()) << Shape;
    }
}
