/*
 * Tests the editor of the program's texts, on a copy of the real file in a temporary folder. Edit
 * queues the user's act, opens the editor through EditLanguageTexts, which blocks, and returns
 * whether the user confirmed. A correction can be seen in three places, which the tests tell
 * apart: the grid, GetLangText for the texts in memory, and Stored for the file. Texts and
 * settings are global, so SetUp and TearDown load and clear them for each test.
 */
#include "_qrv_LangVersion_TextEdit1.h"
#include "Files.h"
#include "Messages.h"
#include "qrv_Debug.h"
#include "qrv_GridData.h"
#include "qrv_LangStore.h"
#include "qrv_Types.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "UserInput.h"

#include <QTemporaryDir>
#include <QTest>

namespace {

using TEditor = TFqrv_LangVersion_TextEdit1;

// The program's own texts in a file of the test.
class LanguageTextEditor : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(QFile::copy(QCoreApplication::applicationDirPath() + "/Data/Texty.xls", FileName));
        ASSERT_TRUE(GlobalLangVersions().Load(FileName));
        GlobalLangVersions().SetVersion(QString("CZ"));
        // The size of the window is kept in the test's own folder, so it lasts from one opening to
        // the next but not to another test.
        LanguageTextEditing.Window = {.WindowIniFileName = Folder.filePath("okna.ini"),
                                      .WindowSection = "OKNO_EDITACE_TEXTU"};
    }
    void TearDown() override
    {
        GlobalLangVersions().ClearData();
        LanguageTextEditing = {};
        FrameworkUser = false;
    }

    static bool Edit(Tqrv_Form::TEditedTexts AMode, const std::function<void(TEditor &F)> &AAct,
                     const QString &AKeyPath = {})
    {
        WhenOpen<TEditor>(AAct);
        return EditLanguageTexts(AKeyPath, AMode);
    }
    // Of all rows but the header.
    static QStringList Column(const TEditor &F, int ACol = 0)
    {
        QStringList Texts;
        // Row 0 is the header.
        for (int Row = 1; Row < F.Grid->GetRowCount(); ++Row)
            Texts += F.Grid->GetCell(ACol, Row);
        return Texts;
    }
    static void Filter(TEditor &F, const QString &AText)
    {
        // Without a delay the grid follows the typing at once, and the test need not wait.
        F.EditFilter->ValueChangeDelay = 0;
        // Ctrl+F moves to the filter and Ctrl+A selects the old text, so that the new one replaces
        // it.
        Press(F, Qt::Key_F, Qt::ControlModifier);
        Press(F, Qt::Key_A, Qt::ControlModifier);
        Type(F, AText);
    }
    QString Stored(const QString &AKey) const // as a restarted program reads it
    {
        // A store of its own reads the file anew, so corrections that are only in memory do not
        // show. Version 1 is the Czech text here, whereas index 1 in LanguageButtons is English.
        Tqrv_LangVersions Store;
        EXPECT_TRUE(Store.Load(FileName));
        return Store.GetString(AKey, 1);
    }

    // Must stay before FileName, which is initialised from it.
    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("Texty.xls");
};

} // namespace

TEST_F(LanguageTextEditor, ACorrectionIsThereAfterARestart)
{
    const QString Key = "FMessageMovie.ButRetry.Caption";
    LanguageTextEditing.LogFileName = Folder.filePath("Opravy.tab");
    EXPECT_TRUE(Edit(
        Tqrv_Form::etControl,
        [&](TEditor &F) {
            // etControl with the path of one button shows only the text of that button.
            EXPECT_EQ(Column(F), QStringList("&Opakovat"));
            EXPECT_EQ(Column(F, 1), QStringList("&Retry"));
            EXPECT_FALSE(F.EditFilter->isVisible());
            Press(F, Qt::Key_Return); // opens the cell
            Press(F, Qt::Key_A, Qt::ControlModifier);
            Type(F, "x");
            Press(F, Qt::Key_Escape); // ends the editing of the cell only
            ASSERT_TRUE(F.isVisible());
            EXPECT_EQ(Column(F), QStringList("&Opakovat"));
            Press(F, Qt::Key_Return);
            Press(F, Qt::Key_A, Qt::ControlModifier);
            Type(F, "storno");
            // Makes the first letter a capital: "storno" becomes "Storno".
            Press(F, Qt::Key_U, Qt::ControlModifier | Qt::ShiftModifier);
            EXPECT_EQ(Column(F), QStringList("Storno"));
            SavePicture(F, "TextEdit-control");
            Click(*F.ButOK);
        },
        "FMessageMovie.ButRetry"));
    EXPECT_EQ(GetLangText(Key), "Storno");
    EXPECT_EQ(Stored(Key), "Storno");

    // Record 1 holds the word as typed, before the change of case. The four fields are joined so
    // that one comparison checks them all.
    Tqrv_Data Log(LanguageTextEditing.LogFileName);
    ASSERT_TRUE(Log.Open());
    EXPECT_EQ(Log.GetRecordCount(), 2);
    EXPECT_EQ(Log.GetValue(1, "ID") + Log.GetValue(1, "COLUMN") + Log.GetValue(1, "OLD_VALUE") +
                  Log.GetValue(1, "NEW_VALUE"),
              Key + "TEXT_CZ&Opakovatstorno");
}

TEST_F(LanguageTextEditor, FindsTextsInTheLanguagesThatShow)
{
    Edit(Tqrv_Form::etAll, [](TEditor &F) {
        const int All = F.Grid->GetRowCount();
        EXPECT_GT(All, 50);
        SavePicture(F, "TextEdit");
        // The filter ignores case, also in letters with accents.
        Filter(F, "čekejte PROSÍM");
        EXPECT_EQ(Column(F), QStringList({"Čekejte prosím...", "Čekejte prosím"}));
        // The '&' that marks the shortcut letter is skipped in the search.
        Filter(F, "ano v"); // "An&o všem"
        EXPECT_EQ(Column(F), QStringList("An&o všem"));
        Filter(F, "please wait");
        EXPECT_EQ(Column(F).size(), 2);
        const int Languages = F.Grid->GetColCount();
        Click(*F.LanguageButtons[1]); // English goes
        EXPECT_EQ(F.Grid->GetColCount(), Languages - 1);
        // "please wait" is found only in the English texts, so nothing is left once they are
        // hidden. The grid then still has one empty row, hence one empty string.
        EXPECT_EQ(Column(F), QStringList(""));
        // A blank alone does not filter.
        Filter(F, " ");
        EXPECT_EQ(F.Grid->GetRowCount(), All);
        Press(F, Qt::Key_Escape);
    });
}

TEST_F(LanguageTextEditor, OpensAsItWasLeft)
{
    GlobalLangVersions().DeleteString("$MARK_ALTERNATIVE_VERSION"); // a language that always shows
    Edit(Tqrv_Form::etAll, [](TEditor &F) {
        // Odd sizes that are unlikely to be the default. The editor is left by close() and not by
        // OK, and must remember them all the same.
        F.resize(700, 333);
        F.Grid->SetColWidth(0, 222);
        Click(*F.LanguageButtons[1]);
        F.close();
    });
    Edit(Tqrv_Form::etAll, [](TEditor &F) {
        EXPECT_EQ(F.size(), QSize(700, 333));
        EXPECT_EQ(F.Grid->GetColWidth(0), 222);
        // The language hidden before must still be hidden.
        EXPECT_EQ(F.Grid->GetColCount(), GlobalLangVersions().GetVersionCount() - 1);
        F.close();
    });
}

TEST_F(LanguageTextEditor, ShowsTheTextsUsedLastFirst)
{
    GetLangText("TextChyba");
    GetLangText("TextDotaz");
    Edit(Tqrv_Form::etHistory, [](TEditor &F) {
        // The text asked for last comes first. Only two rows are compared, as other texts may have
        // been used before them.
        EXPECT_EQ(Column(F).mid(0, 2), QStringList({"Dotaz", "Chyba"}));
        F.close();
    });
}

TEST_F(LanguageTextEditor, KeepsCorrectionsInMemoryForDevelopers)
{
    FrameworkUser = true;
    const auto Correct = [](TEditor &F) {
        // For developers column 0 shows the key and the texts start at column 1, which is
        // therefore selected before the change.
        EXPECT_EQ(F.Grid->GetCell(0, 1), "TextChyba");
        F.Grid->SetCol(1);
        // Turns the whole text of the selected cell to capitals, without opening the cell.
        Press(F, Qt::Key_U, Qt::ControlModifier);
        SavePicture(F, "TextEdit-developer");
        // With this checked, OK changes the text in memory and leaves the file alone: "CHYBA"
        // against "Chyba" below. The next opening finds it still checked.
        Click(*F.CheckNeukladat);
        Click(*F.ButOK);
    };
    GetLangText("TextChyba");
    EXPECT_TRUE(Edit(Tqrv_Form::etHistory, Correct));
    EXPECT_EQ(GetLangText("TextChyba"), "CHYBA");
    EXPECT_EQ(Stored("TextChyba"), "Chyba");
    Edit(Tqrv_Form::etAll, [](TEditor &F) {
        EXPECT_TRUE(F.CheckNeukladat->isChecked());
        F.close();
    });
}

TEST_F(LanguageTextEditor, AddsAndDeletesRowsForDevelopers)
{
    FrameworkUser = true;
    // Call it right before the click that opens the question. If events were handled in between,
    // the active modal window would still be the editor, and WhenOpen would take that one.
    const auto Answer = [](const QString &AKey) {
        WhenOpen<Tqrv_Form>([AKey](Tqrv_Form &AInput) {
            Press(AInput, Qt::Key_A, Qt::ControlModifier);
            Type(AInput, AKey);
            Press(AInput, Qt::Key_Return);
        });
    };
    GetLangText("TextChyba");
    Edit(Tqrv_Form::etHistory, [&](TEditor &F) {
        Answer("TextOmyl");
        F.ButPridat->click();
        // Removes the row of "TextChyba", not the one just added, as the file shows below.
        Click(*F.ButOdstranit);
        F.close();
    });
    // The new key got the text of the row it was added from. Both changes are in the file although
    // the editor was closed without OK.
    EXPECT_EQ(Stored("TextOmyl"), "Chyba");
    EXPECT_EQ(Stored("TextChyba"), "");
}

TEST_F(LanguageTextEditor, TellsWhenTheFileCannotBeWritten)
{
    const TMessageRecorder User;
    ASSERT_TRUE(QFile::remove(FileName));
    // A folder that is not empty now has the name of the file, so it can be neither written nor
    // replaced.
    ASSERT_TRUE(QDir().mkpath(FileName + "/x")); // in the way
    EXPECT_FALSE(Edit(Tqrv_Form::etAll, [](TEditor &F) {
        Click(*F.ButOK);
        // After the error the editor stays open, so the corrections are not lost.
        EXPECT_TRUE(F.isVisible());
        Click(*F.ButCancel);
    }));
    EXPECT_EQ(User.Messages, QStringList("Při ukládání souboru " + FileName + " nastala chyba !"));
}

TEST_F(LanguageTextEditor, OffersAllTextsForAControlWithoutOne)
{
    WhenOpen<Tqrv_Form>([](Tqrv_Form &AQuestion) {
        SavePicture(AQuestion, "TextEdit-question");
        Press(AQuestion, Qt::Key_Return);
        // Queued only once the question is answered. Queued earlier, it would meet the question
        // and report it as another window.
        WhenOpen<TEditor>([](TEditor &F) {
            EXPECT_GT(F.Grid->GetRowCount(), 50);
            EXPECT_TRUE(F.EditFilter->hasFocus());
            F.close();
        });
    });
    EXPECT_FALSE(EditLanguageTexts("FHlavni.PanelNakres", Tqrv_Form::etControl));

    // Closing the question opens no editor, and the result is false as well.
    WhenOpen<Tqrv_Form>([](Tqrv_Form &AQuestion) { AQuestion.close(); });
    EXPECT_FALSE(EditLanguageTexts("FHlavni.PanelNakres", Tqrv_Form::etControl));
}
