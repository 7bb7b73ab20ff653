/*
 * Drives a rich text field on a form by simulated keys and the clipboard, and compares its content
 * with strings of format codes. FormatCodesToRichEdit puts such a string into the field and
 * RichEditToFormatCodes reads it back, so many expectations are round trips. The form counts the
 * calls of OnUserChange, which must come for changes by the user but not for those by the program.
 * Keys go to the window, so a test shows the form and gives the field the focus before it types.
 */
#include "qrv_RichEdit.h"

#include "qrv_Forms.h"
#include "qrv_TextFormat.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QAction>
#include <QClipboard>
#include <QGuiApplication>
#include <QLineEdit>
#include <QMimeData>
#include <QTest>
#include <QTextCursor>

namespace {

struct TFText : Tqrv_Form {
    TFText()
    {
        Okno->addWidget(Edit = new Tqrv_RichEdit, 0, 0);
        Okno->addWidget(EditNazev = new QLineEdit, 1, 0);
        Edit->OnUserChange = [this] { ++Changes; };
    }

    // Sends the keys to the window and not to Edit, so they reach whichever widget has the focus,
    // as from a real keyboard.
    void Type(const char *AText)
    {
        for (; *AText; ++AText)
            QTest::keyClick(windowHandle(), *AText);
    }

    Tqrv_RichEdit *Edit;
    // Gives Tab a second field to move to.
    QLineEdit *EditNazev;
    int Changes = 0;
};

} // namespace

TEST(RichEdit, FormatCodesComeBack)
{
    // The number has ten digits, each stored as its character code less 28: '0' is 48 and becomes
    // 20, and the closing 22, 25, 25 stand for 2, 5, 5.
    const QString Red = "\x13\x13\x1C" + QString(7, QChar('0' - 28)) + "\x16\x19\x19"; // 255
    // The literals are split after a code because a hex escape takes in all hex digits that follow
    // it: "\x05a" would be the single character 0x5A.
    const struct {
        QString Text, Back;
        const char *What;
    } Cases[] = {
        {"", "", "nothing"},
        {"\x05"
         "A\x06"
         "b",
         "\x05"
         "A\x06"
         "b",
         "a bold letter"},
        {"a\x07"
         "b\x0B"
         "c\x08"
         "d\x0C"
         "e",
         "a\x07"
         "b\x0B"
         "c\x08"
         "d\x0C"
         "e",
         "styles that overlap"},
        {Red + "a", Red + "a", "red"},
        {"C:\\Data {1}\t2 < 3 & 4", "C:\\Data {1}\t2 < 3 & 4",
         "what other formats give a meaning, and a tab"},
        {"a\r\nb\n\rc", "a\rb\r\rc", "line ends of every kind, and an empty line"},
        {"\x15\x14\x15\x18"
         "a",
         "a", "a size of 18 is only shown"},
        {"\x05"
         "a\rb",
         "\x05"
         "a\r\x05"
         "b",
         "each line has its own codes"},
    };
    // Back may differ from Text: \r\n is one line end but \n\r is two, hence the empty line
    // between b and c.
    for (const auto &[Text, Back, What] : Cases) {
        SCOPED_TRACE(What);
        Tqrv_RichEdit Edit;
        FormatCodesToRichEdit(Edit, Text, /*ARepeatBaseFormat=*/false);
        EXPECT_EQ(RichEditToFormatCodes(Edit, /*AResetAtLineBreak=*/true), Back);
        // What is stored in that way reads the same.
        FormatCodesToRichEdit(Edit, Back, /*ARepeatBaseFormat=*/true);
        EXPECT_EQ(RichEditToFormatCodes(Edit, /*AResetAtLineBreak=*/true), Back);
    }
    // Now the two flags apart. Read without ARepeatBaseFormat, bold runs on past the line break,
    // and written without AResetAtLineBreak it is not stated again.
    Tqrv_RichEdit Edit;
    FormatCodesToRichEdit(Edit,
                          "\x05"
                          "a\rb",
                          /*ARepeatBaseFormat=*/false);
    EXPECT_EQ(RichEditToFormatCodes(Edit, /*AResetAtLineBreak=*/false), "\x05"
                                                                        "a\rb");
    // Here the second line starts from the base format, so b is not bold and \x06 has to switch
    // bold off.
    FormatCodesToRichEdit(Edit,
                          "\x05"
                          "a\rb",
                          /*ARepeatBaseFormat=*/true);
    EXPECT_EQ(RichEditToFormatCodes(Edit, /*AResetAtLineBreak=*/false), "\x05"
                                                                        "a\r\x06"
                                                                        "b");
}

TEST(RichEdit, ReportsWhatTheUserChanges)
{
    const auto F = Tqrv_Form::Create<TFText>();
    Show(*F);
    // Text set by the program in these three ways is not reported.
    F->Edit->setPlainText("a");
    FormatCodesToRichEdit(*F->Edit, "b", false);
    F->Edit->clear();
    EXPECT_EQ(F->Changes, 0);

    F->Edit->setFocus();
    F->Type("ab");
    EXPECT_EQ(F->Changes, 2);
    Press(*F, Qt::Key_Left);
    EXPECT_EQ(F->Changes, 2);
    // One undo takes back both typed letters and counts as a change by the user.
    Press(*F, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(F->Changes, 3);
    EXPECT_EQ(F->Edit->toPlainText(), "");
    Press(*F, Qt::Key_Z, Qt::ControlModifier); // the program's text stays
    EXPECT_EQ(F->Changes, 3);

    // The handler changes the text itself, which must not call it again: Changes goes from 3 to 4
    // once and the text stays "4".
    F->Edit->OnUserChange = [&] { F->Edit->setPlainText(QString::number(++F->Changes)); };
    F->Type("x");
    EXPECT_EQ(F->Edit->toPlainText(), "4");
}

TEST(RichEdit, WaitsForSilence)
{
    const auto F = Tqrv_Form::Create<TFText>();
    Show(*F);
    F->Edit->setFocus();
    // A minute will not run out during the test, so the two letters stay unreported.
    F->Edit->ValueChangeDelay = 60000;
    F->Type("ab");
    EXPECT_EQ(F->Changes, 0);
    // The short delay applies from the next key on. One report then covers a, b and c, so the
    // count is 1 and not 3.
    F->Edit->ValueChangeDelay = 1;
    F->Type("c");
    EXPECT_TRUE(QTest::qWaitFor([&] { return F->Changes > 0; }));
    EXPECT_EQ(F->Changes, 1);

    F->Edit->ValueChangeDelay = 60000;
    F->Type("d");
    // Leaving the field reports a pending change at once. Tab moves the focus and is not typed
    // into the text.
    Press(*F, Qt::Key_Tab);
    EXPECT_EQ(QGuiApplication::focusObject(), F->EditNazev);
    EXPECT_EQ(F->Changes, 2);
    F->Edit->setFocus();
    F->Type("e");
    // Closing the form must not lose a pending change either.
    F->close();
    EXPECT_EQ(F->Changes, 3);
}

TEST(RichEdit, FormatsTheSelectedTextByKeys)
{
    const auto F = Tqrv_Form::Create<TFText>();
    Show(*F);
    F->Edit->setFocus();
    F->Type("ab");
    // Selects b, which stays selected for the keys below.
    Press(*F, Qt::Key_Left, Qt::ShiftModifier);
    // Without UseFontHotKey the key changes nothing.
    Press(*F, Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(RichEditToFormatCodes(*F->Edit, false), "ab");

    // Qt gives a key to a matching shortcut unless the focused widget claims it first, so the
    // field has to claim Ctrl+U to underline here.
    QAction Item; // of a menu that has the same key
    Item.setShortcut(QKeySequence("Ctrl+U"));
    F->addAction(&Item);
    F->Edit->UseFontHotKey = true;
    // Typing ab has already been counted.
    F->Changes = 0;
    // Each key toggles its own style and leaves the others: with all three on, the second Ctrl+B
    // takes away just \x05.
    const std::pair<Qt::Key, const char *> Keys[] = {{Qt::Key_B, "a\x05"
                                                                 "b"},
                                                     {Qt::Key_I, "a\x05\x07"
                                                                 "b"},
                                                     {Qt::Key_U, "a\x05\x07\x0B"
                                                                 "b"},
                                                     {Qt::Key_B, "a\x07\x0B"
                                                                 "b"},
                                                     {Qt::Key_I, "a\x0B"
                                                                 "b"},
                                                     {Qt::Key_U, "ab"}};
    for (const auto &[Key, Codes] : Keys) {
        Press(*F, Key, Qt::ControlModifier);
        EXPECT_EQ(RichEditToFormatCodes(*F->Edit, false), Codes);
    }
    EXPECT_EQ(F->Changes, 6);

    F->Edit->SetReadOnly(true);
    Press(*F, Qt::Key_B, Qt::ControlModifier);
    EXPECT_EQ(RichEditToFormatCodes(*F->Edit, false), "ab");
}

TEST(RichEdit, TheClipboard)
{
    const auto F = Tqrv_Form::Create<TFText>();
    Show(*F);
    F->Edit->setFocus();
    FormatCodesToRichEdit(*F->Edit,
                          "\x05"
                          "Filtr\x06 G4",
                          false);
    QClipboard &Clipboard = *QGuiApplication::clipboard();
    // With the field's own service the clipboard gets no HTML. False comes last, so that the paste
    // below finds a formatted copy.
    for (const bool Own : {true, false}) {
        F->Edit->OwnClipBoardService = Own;
        Press(*F, Qt::Key_A, Qt::ControlModifier);
        Press(*F, Qt::Key_Insert, Qt::ControlModifier);
        EXPECT_EQ(Clipboard.text(), "Filtr G4");
        EXPECT_EQ(Clipboard.mimeData()->hasHtml(), !Own);
    }
    Press(*F, Qt::Key_End);
    Press(*F, Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(RichEditToFormatCodes(*F->Edit, false), "\x05"
                                                      "Filtr\x06 G4\x05"
                                                      "Filtr\x06 G4");
    // Copying is no change, and the paste counts once.
    EXPECT_EQ(F->Changes, 1);

    // From a web page: what cannot be stored is not shown either.
    auto Page = std::make_unique<QMimeData>();
    Page->setHtml("<h1>Filtr</h1><img src='x.png'><table><tr><td><i>G4</i></td><td>592</td></tr></table>");
    // The clipboard takes ownership of the object, hence release().
    Clipboard.setMimeData(Page.release());
    Press(*F, Qt::Key_A, Qt::ControlModifier);
    Press(*F, Qt::Key_V, Qt::ControlModifier);
    const QString Codes = RichEditToFormatCodes(*F->Edit, false);
    // The heading survives as bold text and the table as the text of its cells, with G4 still in
    // italics.
    EXPECT_TRUE(Codes.startsWith("\x05"
                                 "Filtr"))
        << qPrintable(Codes);
    EXPECT_TRUE(Codes.contains("\x07"
                               "G4"))
        << qPrintable(Codes);
    EXPECT_FALSE(F->Edit->toHtml().contains("<table"));

    // From a dark one: what white paper would hide is black. The user's own yellow stays.
    Page = std::make_unique<QMimeData>();
    Page->setHtml("<span style='color:#e8eaed'>Filtr</span> <span style='color:#ff0000'>G4</span>");
    Clipboard.setMimeData(Page.release());
    Press(*F, Qt::Key_A, Qt::ControlModifier);
    Press(*F, Qt::Key_V, Qt::ControlModifier);
    const QString Red = MakeColorFormatCode(clRed), Yellow = MakeColorFormatCode(clYellow);
    // The nearly white word has become plain black, which needs no code, while red can be read on
    // white and is kept.
    EXPECT_EQ(RichEditToFormatCodes(*F->Edit, false), "Filtr " + Red + "G4");
    FormatCodesToRichEdit(*F->Edit, Yellow + "F7", false);
    Press(*F, Qt::Key_A, Qt::ControlModifier);
    // Cutting and pasting has to give back the same codes, although yellow is a light colour too.
    Press(*F, Qt::Key_X, Qt::ControlModifier);
    Press(*F, Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(RichEditToFormatCodes(*F->Edit, false), Yellow + "F7");
}

TEST(RichEdit, UndoTakesBackAPasteAlone)
{
    const auto F = Tqrv_Form::Create<TFText>();
    Show(*F);
    F->Edit->setFocus();
    for (const bool Formatted : {false, true}) {
        auto Word = std::make_unique<QMimeData>();
        Formatted ? Word->setHtml("filtr") : Word->setText("filtr");
        QGuiApplication::clipboard()->setMimeData(Word.release());
        F->Type("VZT 1: ");
        // Two equal pastes in a row must stay two undo steps, and the first must not join the text
        // typed before it.
        for (int i = 0; i < 2; ++i)
            Press(*F, Qt::Key_V, Qt::ControlModifier);
        // The texts expected before each undo, newest first. The typed text goes in one step,
        // which leaves the field empty for the second round.
        for (const char *Left : {"VZT 1: filtrfiltr", "VZT 1: filtr", "VZT 1: ", ""}) {
            EXPECT_EQ(F->Edit->toPlainText(), Left) << Formatted;
            Press(*F, Qt::Key_Z, Qt::ControlModifier);
        }
    }
}

TEST(RichEdit, ShowsWhetherItCanBeChanged)
{
    const auto F = Tqrv_Form::Create<TFText>();
    Show(*F);
    const auto Color = [&] { return F->Edit->palette().color(QPalette::Base); };
    const QColor Normal = Color();
    // Without AutoColor the background does not follow the state.
    F->Edit->SetReadOnly(true);
    EXPECT_EQ(Color(), Normal);
    F->Edit->AutoColor = true;
    // The state is the same as before, but with AutoColor on the call must still set the colour.
    F->Edit->SetReadOnly(true);
    EXPECT_EQ(Color(), ToQColor(clBtnFace));
    F->Edit->setFocus();
    F->Type("a");
    EXPECT_EQ(F->Edit->toPlainText(), "");
    F->Edit->SetReadOnly(false);
    EXPECT_EQ(Color(), ToQColor(clWindow));
    F->Type("a");
    EXPECT_EQ(F->Edit->toPlainText(), "a");
}

TEST(RichEdit, CountsWrappedLinesAsRows)
{
    const auto F = Tqrv_Form::Create<TFText>();
    // Narrow enough to wrap the second paragraph. The rows below are lines as displayed, not
    // paragraphs.
    F->Edit->setFixedWidth(100);
    F->Edit->setPlainText("Krátký\nDlouhý řádek, který se nevejde na jeden\nPoslední");
    Show(*F);
    const auto Place = [&](int ARow, int ACol) {
        F->Edit->SetCursor(ARow, ACol);
        return F->Edit->textCursor();
    };
    EXPECT_EQ(Place(0, 3).position(), 3);
    // The first paragraph takes positions 0 to 5 and its line end 6, so the second starts at 7 and
    // its column 2 is 9.
    EXPECT_EQ(Place(1, 2).position(), 9);
    // Row 2 is still the second paragraph, after its first wrap. Where it breaks depends on the
    // font, so the position has just a lower bound.
    EXPECT_EQ(Place(2, 0).blockNumber(), 1);
    EXPECT_GT(Place(2, 0).positionInBlock(), 5);

    const int Height = F->Edit->NeededHeight();
    F->Edit->append("Další");
    EXPECT_GT(F->Edit->NeededHeight(), Height);
}
