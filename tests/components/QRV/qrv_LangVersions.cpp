/*
 * Tests a store of texts in several languages that is filled from tables, and the functions that
 * fetch and expand its texts and put them into windows. The tests share one global store, which
 * TearDown clears; a test loads a table, then selects a language and compares the results.
 * Languages count from 1 in the order of the columns: in Table CZ is 1, EN 2 and DE 3. A text that
 * a language lacks comes from its alternative language or from the first one, and the caller's
 * default is the last resort.
 */
#include "Files.h"
#include "Ohrivac.h"
#include "qrv_FormUtils.h"
#include "qrv_LangStore.h"
#include "qrv_Menu.h"
#include "qrv_Types.h"
#include "TestMain.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QLabel>
#include <QPushButton>
#include <QTemporaryDir>
#include <thread>

// Loads tables that the tests write as they are read: one row a line, "|" between the cells.
class LangVersions : public testing::Test {
protected:
    void TearDown() override { GlobalLangVersions().ClearData(); }

    static void Load(const QString &ATable, Tqrv_LangVersions &AStore = GlobalLangVersions())
    {
        const QTemporaryDir Folder;
        const QString FileName = Folder.filePath("Texty.tab");
        // The test tables have "|" between cells where the file has tabs; the byte order mark at
        // its start marks it as UTF-8.
        const QByteArray Bytes = "\xEF\xBB\xBF" + QString(ATable).replace('|', '\t').toUtf8();
        ASSERT_TRUE(ReplaceFile(FileName, Bytes));
        ASSERT_TRUE(AStore.Load(FileName));
    }
};

// Begins with a line break, so the loader meets an empty line and a remark before the header.
// TRANS_EN belongs to EN and is no language of its own, and a row that starts with "$" describes
// the languages or their fonts.
static const QString Table = R"(
# Texts for the tests
ID|STATUS|TEXT_CZ|TEXT_EN|TRANS_EN|TEXT_DE
$NAME||Čeština|English||Deutsch
$NAME_CZ||Čeština|Czech||
$NAME_EN||Angličtina|English||
$NAME_DE||Němčina|German||
$PUBLISHED||1|||0
$MARK_ALTERNATIVE_VERSION||||EN|EN
$FONT_NAME||Tahoma|Courier New||
$PRINT_FONT_NAME||Arial|||
$PRINT_FONT_NAME_STITKY||Courier New|||
$PRINT_FONT_CHARSET||238|||
TextCena||Cena|Price|A|
TextKomor||Jednotka má <19><1>1;%scount komoru<19><1>2÷4;%scount komory<19><1>;%scount komor|||
TextJenCesky||česky|||
TextPrazdny|||||
TextStrana_00||levá|left||
TextStrana_01||pravá|right||
TextMisto_01_12||vlevo nahoře|||
TextKody||a<62>b###13c###0d<x><9999999>|||
)";

TEST_F(LangVersions, TextsWithoutAStoreAreTheirDefaults)
{
    EXPECT_EQ(GetLangText("TextChyba", "Chyba"), "Chyba");
    EXPECT_EQ(GetLangText("TextChyba"), "");
    EXPECT_EQ(GetLangTextItem("TextStrana", 1, "levá", "CZ"), "levá");
    EXPECT_EQ(GetSecondaryLangText("TextKus", "kus", 3), "kus");
}

TEST_F(LangVersions, MissingTextsComeFromAnotherLanguage)
{
    Load(Table);
    struct {
        const char *Current, *Key, *VersionID, *Text;
    } Cases[] = {
        {"", "TextCena", "", "Cena"}, // no language is selected: the first one
        {"CZ", "textCENA", "", "Cena"},       {"en", "TextCena", "", "Price"},
        {"CZ", "TextCena", "en", "Price"},    {"EN", "TextCena", "XX", "Price"},
        {"CZ", "TextCena", "DE", "Price"},   // by $MARK_ALTERNATIVE_VERSION
        {"DE", "TextJenCesky", "", "česky"}, // else by the first language
        {"CZ", "TextPrazdny", "", "default"}, {"CZ", "TextNeznamy", "", "default"},
    };
    // Upper and lower case do not matter in keys and language names, and an unknown language such
    // as XX gives way to the selected one, so EN answers with Price.
    for (const auto &[Current, Key, VersionID, Text] : Cases) {
        GlobalLangVersions().SetVersion(QString(Current));
        EXPECT_EQ(GetLangText(Key, "default", VersionID), Text) << Current << Key << VersionID;
    }
    EXPECT_EQ(GetLangText("TextJenCesky", "default", "EN", {.UseAlternative = false}), "default");
    // Looks for the key TextStrana_00: the number is added with two digits. DE lacks it, so EN
    // answers.
    EXPECT_EQ(GetLangTextItem("TextStrana", 0, "", "DE"), "left");
    EXPECT_EQ(GetLangTextItem("TextStrana", 1, "", "CZ"), "pravá");
    EXPECT_EQ(GetLangTextAB("TextMisto", 1, 12), "vlevo nahoře");
}

TEST_F(LangVersions, TextsAgreeWithTheirCount)
{
    // A part is a range, ";" and a text. "5÷" has no end and fits just 5, as the counts 6 and 7
    // show; a part without a range counts when none fits, and of two such parts the first.
    Load(Table +
         R"(TextMeze||<19><1>5÷;pět<19><1>1÷6; %scount %scount <19><1>;jinak<19><1>x÷9;nikdy<19><1>;ani|||
)");
    // For 5 both first parts fit: "pět", then "5 %scount" from " %scount %scount ", without its
    // outer blanks and with just the first %scount replaced.
    const std::tuple<const char *, int, const char *> Cases[] = {
        {"TextKomor", 1, "Jednotka má 1 komoru"},
        {"TextKomor", 3, "Jednotka má 3 komory"},
        {"TextKomor", 7, "Jednotka má 7 komor"},
        {"TextMeze", 5, "pět5 %scount"}, // all that fit
        {"TextMeze", 6, "6 %scount"},
        {"TextMeze", 7, "jinak"},
    };
    for (const auto &[Key, Count, Text] : Cases)
        EXPECT_EQ(GetLangText(Key, {}, {}, {.Count = Count}), Text);
    EXPECT_EQ(ExpandTextTemplates("$(TextKomor;%scount=3)."), "Jednotka má 3 komory.");
}

TEST_F(LangVersions, CodesStandForCharacters)
{
    Load(Table);
    // 62 is the decimal code of ">", ###13 is "\r" and ###0 vanishes; what is no valid code stays
    // as it is.
    EXPECT_EQ(GetLangText("TextKody"), "a>b\rcd<x><9999999>");
}

TEST_F(LangVersions, ExpandsReferences)
{
    Load(Table + R"(TextVeta||$(TextCena): %s ($(TextNic:nic))|||
TextAdresa||Ulice###13Město|||
TextKruh||$(TextKruh)|||
TextLavina||$(TextLavina)$(TextLavina)|||
)");
    // After the key may follow ":" with a default and then ";" with replacements. A default may
    // hold references itself, $LINE=-1 picks the last line, and a reference that is not closed,
    // circular, or unknown and without a default is left as it stands.
    const std::pair<const char *, const char *> Cases[] = {
        {"a $(TextCena:Kč) b", "a Cena b"},
        {"$(textNic:Cena $(TextMena:v Kč)) bez DPH", "Cena v Kč bez DPH"},
        {"$(TextVeta;%S=5 Kč)", "Cena: 5 Kč (nic)"},
        {"$(TextNic:%scount ks;%scount=3)", "3 ks"},
        {"$(TextAdresa;$LINE=-1)", "Město"},
        {"$(TextCena; = x;)", "Cena"},
        {"$(TextCena:Cena", "$(TextCena:Cena"},
        {"$(DataPath) a###13b###0", "$(DataPath) a\rb"},
        {"$(TextKruh)", "$(TextKruh)"}};
    for (const auto &[Text, Expanded] : Cases)
        EXPECT_EQ(ExpandTextTemplates(Text), Expanded) << Text;
    EXPECT_EQ(ExpandTextTemplatesIn("$(TextCena:Cena)", "EN"), "Price");
    // The text doubles itself: the 13 characters of the reference would be over 3.4 million after
    // 18 rounds, so the expansion has to stop on its own.
    EXPECT_LT(ExpandTextTemplates("$(TextLavina)").size(), 2'000'000);
}

TEST_F(LangVersions, DocumentsHaveALanguageOfTheirOwn)
{
    Load(Table);
    Tqrv_LangVersions &Store = GlobalLangVersions();
    Store.SetVersion("CZ");
    Store.OtevriSekundarniVerzi("EN", "_STITKY");
    EXPECT_EQ(GetSecondaryLangText("TextCena"), "Price");
    EXPECT_EQ(GetSecondaryLangTextN("TextStrana", 1), "right");
    EXPECT_EQ(GetLangText("TextCena"), "Cena");
    EXPECT_EQ(Store.Secondary().PrintFontName, "Courier New");
    EXPECT_EQ(Store.Secondary().PrintFontCharset, 0); // "$PRINT_FONT_CHARSET_STITKY" is missing
    EXPECT_EQ(Store.Current().PrintFontCharset, 238);

    // The table anew, with its columns in another order.
    Load("ID|TEXT_EN|TEXT_CZ\nTextCena|New price|Cena\n$PRINT_FONT_NAME_STITKY|Arial|\n");
    EXPECT_EQ(GetSecondaryLangText("TextCena"), "New price");
    EXPECT_EQ(Store.Secondary().PrintFontName, "Arial");

    Store.ZavriSekundarniVerzi();
    // Once closed, secondary texts come from the selected language, while LastSecondary still
    // knows the one before.
    EXPECT_EQ(GetSecondaryLangText("TextCena"), "Cena");
    EXPECT_EQ(Store.LastSecondary().VersionID, "EN");
}

TEST_F(LangVersions, OffersThePublishedLanguages)
{
    Load(Table);
    Tqrv_LangVersions &Store = GlobalLangVersions();
    Store.SetVersion("CZ");
    const auto Offer = [&] {
        return Store.GetVersionsList(Tqrv_LangVersions::Shown, TVersionName::Native).join(' ');
    };
    // EN has an empty cell in $PUBLISHED and is offered; DE has 0 and is not.
    EXPECT_EQ(Offer(), "CZ EN");
    // Replaces the choice of $PUBLISHED, so even DE is offered. The order stays that of the table.
    Store.SetShownLanguages(" de;EN ");
    EXPECT_EQ(Offer(), "EN DE");
    // EN is number 2 in the store, while DE is number 2 among the offered ones: the two functions
    // count differently.
    EXPECT_EQ(Store.GetFirstPublishedVersionIndex(), 2);
    EXPECT_EQ(Store.GetPublishedVersionIndex("DE"), 2);
    EXPECT_EQ(Store.GetPublishedVersionIndex("CZ"), -1);

    TMenu Menu;
    int Chosen = 0;
    FillLanguageMenu(Menu, 2, TVersionName::Translated, [&](int AIndex) { Chosen = AIndex; });
    ASSERT_EQ(Menu.actions().size(), 2);
    EXPECT_EQ(Menu.actions()[1]->text(), "Němčina");
    EXPECT_TRUE(Menu.actions()[0]->isChecked());
    Menu.actions()[1]->trigger();
    EXPECT_EQ(Chosen, 3);

    Store.SetShownLanguages("");
    EXPECT_EQ(Offer(), "CZ EN");
}

TEST_F(LangVersions, TestSwitchesShowWhatIsTranslated)
{
    Load(Table);
    Tqrv_LangVersions Store;
    Load(Table, Store);
    Store.SetVersion("DE");
    const auto Texts = [&] { return Store.GetString("TextCena") + ' ' + Store.GetString("TextCena", 2); };
    Store.TestTranslate = true;
    EXPECT_EQ(Texts(), "TextCena XXX");
    Store.TestTranslatePouzePredpona = true;
    EXPECT_EQ(Texts(), "XXX Cena Price");
    Store.TestTranslate = false;
    Store.TestLongestText = true;
    EXPECT_EQ(Store.GetString("TextStrana_01"), "pravá");
    EXPECT_EQ(Store.GetLongestText_VersionID("TextStrana_01"), "CZ");
    Store.TestKeys = true;
    EXPECT_EQ(Texts(), "X X");
    EXPECT_EQ(Store.GetString("TextNeznamy"), "");
    EXPECT_EQ(Store.GetVersionName(2, TVersionName::Native), "English");

    // TestTranslatePouzePredpona is still on, but without TestTranslate it changes nothing.
    Store.TestKeys = Store.TestLongestText = false;
    Store.OnGetTextFunc = [](const QString &AText, const QString &AID) { return AID + ':' + AText; };
    // The function is told the language that was asked for, so the text that DE borrows from EN
    // still comes with DE.
    EXPECT_EQ(Texts(), "DE:Price EN:Price");
}

TEST_F(LangVersions, RememberTheKeysInTheOrderOfTheirLastUse)
{
    Load(Table);
    GlobalLangVersions().ClearData();
    Load(Table);
    const qsizetype Before = GlobalLangVersions().RequiredKeysHistory().size();
    for (const char *Key : {"TextCena", "TextNeznamy", "TextKody", "TEXTneznamy", "textcena"})
        GetLangText(Key);
    // A key asked for again moves to the end and is kept once. Known keys are in upper case, an
    // unknown one as it was last written.
    EXPECT_EQ(GlobalLangVersions().RequiredKeysHistory().mid(Before).join(' '),
              "TEXTKODY TEXTneznamy TEXTCENA");
}

TEST_F(LangVersions, PackAllLanguagesIntoOneText)
{
    Load(Table);
    const Tqrv_LangVersions &Store = GlobalLangVersions();
    QString Packed = Store.NastavRetezceDoStringu("TextCena");
    // Name, "\r" and text for each language, with "\n" between languages; DE has no text and gets
    // the English one.
    EXPECT_EQ(Packed, "CZ\rCena\nEN\rPrice\nDE\rPrice");
    // Since "\n" ends a language's part, the "\r\n" inside a text is stored as "\r".
    Packed = Store.NastavRetezecDoStringu(Packed, "Cost\r\nper piece", 2);
    EXPECT_EQ(Store.DejRetezecZeStringu(Packed, 2), "Cost\rper piece");
    EXPECT_EQ(Store.DejRetezecZeStringu("cz\rCena", 1), "Cena");
    EXPECT_EQ(Store.DejRetezecZeStringu("CZ\rCena", 2), "");
}

TEST_F(LangVersions, RowsAreEditedAsCopies)
{
    Load(Table + "FOKNO.BUTOK.CAPTION||OK|||\nFOKNO.BUTOK.HINT||Potvrdí|||\nFOKNO.CAPTION||Okno|||\n");
    Tqrv_LangVersions &Store = GlobalLangVersions();
    QStringList Keys, Properties;
    EXPECT_TRUE(Store.GetPropertyList("FOkno.ButOK", Keys, Properties));
    EXPECT_EQ(Keys.join(' '), "FOKNO.BUTOK.CAPTION FOKNO.BUTOK.HINT");
    EXPECT_EQ(Properties.join(' '), "CAPTION HINT");

    const auto Text = Store.GetTextStore("textcena");
    Text->Values[0] = "Celkem";
    EXPECT_EQ(GetLangText("TextCena"), "Cena");
    Store.SetTextStore(*Text);
    EXPECT_EQ(GetLangText("TextCena"), "Celkem");

    EXPECT_TRUE(Store.CopyString("TEXTCENA", "TextBCena"));
    EXPECT_FALSE(Store.CopyString("TextKody", "textbcena"));
    EXPECT_EQ(Store.GetTextStore("TextBCena")->ID, "TextBCena");
    Store.DeleteString("TextCena");
    EXPECT_FALSE(Store.ExistujeRetezec("TextCena"));
    EXPECT_EQ(GetLangText("TextBCena"), "Celkem");

    Load("ID|TEXT_CZ\nTextDvakrat|první\nTextDvakrat|druhý\n");
    // Of two rows with the same ID this deletes the second, so the first answers.
    Store.DeleteString("TextDvakrat");
    EXPECT_EQ(GetLangText("TextDvakrat"), "první");
}

// --- Files

TEST_F(LangVersions, ComeBackFromEveryKindOfFile)
{
    Load(Table);
    Tqrv_LangVersions &Store = GlobalLangVersions();
    const auto Text = Store.GetTextStore("TextCena");
    // A tab and a line break would split a row of the text format, so each format must find a way
    // to carry them.
    Text->Values[0] = "Cena\tv\r\nKč";
    Store.SetTextStore(*Text);

    const QTemporaryDir Folder;
    for (const char *Name : {"Texty.tab", "Texty.xls", "Texty.xlsx"}) {
        const QString FileName = Folder.filePath(Name);
        const bool IsTab = FileName.endsWith("tab");
        ASSERT_TRUE(Store.Save(FileName, IsTab ? ftText : ftXls, IsTab ? "" : "heslo"));
        Tqrv_LangVersions Copy;
        // The tab file takes no password, so it alone can be read here; a failed Load must leave
        // Copy fit for the next one.
        EXPECT_EQ(Copy.Load(FileName), IsTab) << "the password is missing";
        ASSERT_TRUE(Copy.Load(FileName, ftByName, "heslo"));
        ASSERT_EQ(Copy.GetTextStoresCount(), Store.GetTextStoresCount());
        for (int Row = 1; Row <= Store.GetTextStoresCount(); ++Row) {
            const auto Old = Store.GetTextStore(Row), New = Copy.GetTextStore(Row);
            EXPECT_EQ(New->ID, Old->ID);
            EXPECT_EQ(New->Translate, Old->Translate);
            EXPECT_EQ(Copy.GetString(Row), Store.GetString(Row));
        }
    }
    EXPECT_EQ(Text->Translate, Tqrv_ArrayOfBoolean({false, true, false}));
}

TEST_F(LangVersions, AreNotSavedOverAFileThatCouldNotBeRead)
{
    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("Texty.xls");
    Load(Table);
    Tqrv_LangVersions &Store = GlobalLangVersions();
    ASSERT_TRUE(Store.Save(FileName, ftXls));
    ASSERT_TRUE(Store.Load(FileName));
    Store.SetVersion("EN");

    ASSERT_TRUE(ReplaceFile(FileName, "another program is just writing it"));
    EXPECT_FALSE(Store.Load(FileName));
    EXPECT_EQ(GetLangText("TextCena"), "Price"); // the old texts stay
    // Would overwrite a file whose content the store could not read; under another name saving is
    // allowed.
    EXPECT_FALSE(Store.Save());
    EXPECT_TRUE(Store.Save(Folder.filePath("Kopie.xls"), ftXls));

    ASSERT_TRUE(QFile::remove(FileName));
    EXPECT_FALSE(Store.Load(FileName));
    EXPECT_TRUE(Store.Save()); // nothing is lost
    EXPECT_TRUE(Store.Load(FileName));
    EXPECT_TRUE(Store.Save());
    EXPECT_EQ(Store.Current().VersionID, "EN");
}

TEST_F(LangVersions, AddTheTextsOfASecondTable)
{
    const QTemporaryDir Folder;
    Tqrv_LangVersions Store;
    Load("ID|TEXT_EN|TEXT_FR\nTextDalsi|more|plus\n", Store);
    ASSERT_TRUE(Store.Save(Folder.filePath("Dalsi.xls"), ftXls));
    Load(Table, Store);
    ASSERT_TRUE(Store.Load(Folder.filePath("Dalsi.xls"), ftByName, {}, /*AClear=*/false));
    // Columns are matched by language: EN is the first column there and the second here, and FR,
    // new to the store, becomes number 4.
    EXPECT_EQ(Store.GetVersionIndex("FR"), 4);
    EXPECT_EQ(Store.GetString("TextDalsi", 2), "more");
    EXPECT_EQ(Store.GetString("TextCena", 2), "Price");
}

TEST_F(LangVersions, AreLookedUpOnAllThreads)
{
    Load(Table);
    std::atomic<bool> Done = false;
    // Opens a secondary language again and again while the main thread switches the language and
    // loads the table, so it must at no time find a store half filled.
    std::thread Preview([&] {
        while (!Done) {
            GlobalLangVersions().OtevriSekundarniVerzi("EN");
            EXPECT_EQ(GetSecondaryLangText("TextCena"), "Price");
        }
    });
    for (int i = 0; i < 300; ++i) {
        GlobalLangVersions().SetVersion(1 + i % 2);
        EXPECT_EQ(GetLangText("TextCena"), i % 2 ? "Price" : "Cena");
        if (i % 100 == 0)
            Load(Table);
    }
    Done = true;
    Preview.join();
}

// --- Windows

using LangForms = LangVersions;

// Traps among the rows: the window's own row for FrameProvedeni.LabelProvedeni goes before the
// frame's, RadioPozink without the frame in its key must not reach the button in the frame, and
// ButOK has N in STATUS, so its texts are not used.
static const QString Dialog = R"(ID|STATUS|TEXT_CZ|TEXT_EN
$FONT_NAME||Tahoma|Courier New
FOhrivac.Caption||Ohřívač elektrický|Electric heater
FOhrivac.LabelVzduch.Caption||Vzduch|Air
FOhrivac.LabelPrutok.Caption||Průtok|Air flow
FOhrivac.LabelVystup.Caption||Výstupní teplota|Required outlet air temperature
FOhrivac.LabelVykon.Caption||Výkon|Heating capacity
FOhrivac.LabelNapeti.Caption||Jmenovité napětí|Rated voltage
FOhrivac.ComboNapeti.Items[0]||3 x 400 V|3-phase, 400 V
FOhrivac.ComboNapeti.Items[1]||230 V|1-phase, 230 V
FOhrivac.CheckOptimalni.Caption||Zvolit vždy optimální ohřívač|Always choose the optimal heater
FOhrivac.CheckOptimalni.Hint||Po každé změně|After every change
FOhrivac.EditVykon.MaxLength||8|5
FOhrivac.EditPrutok.MaxLength|||mnoho
FOhrivac.ButOK.Caption|N|Ano|Yes
FOhrivac.ButCancel.Caption||&Zpět|&Back
FOhrivac.FrameProvedeni.LabelProvedeni.Caption||Provedení ohřívače|Heater casing
FOhrivac.RadioPozink.Caption||nepatří oknu|not the window's
FrameProvedeni.LabelProvedeni.Caption||Provedení pláště|Casing
FrameProvedeni.RadioPozink.Caption||pozinkovaný plech|galvanised sheet steel
FrameProvedeni.RadioLak.Caption||lakovaný plech|painted sheet steel
)";

TEST_F(LangForms, HaveStandardButtonsWithoutLinesOfTheirOwn)
{
    Load("ID|STATUS|TEXT_CZ|TEXT_EN\nTextTlacitkoOK||OK|OK\nTextTlacitkoZpet||&Zpět|&Cancel\n"
         "FOhrivac.ButOK.Caption||Hotovo|Done\n");
    GlobalLangVersions().SetVersion("CZ");
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    EXPECT_EQ(F->ButOK->GetCaption() + F->ButCancel->GetCaption(), "Hotovo&Zpět");
    GlobalLangVersions().SetVersion("EN");
    SetFormLanguage(*F);
    EXPECT_EQ(F->ButOK->GetCaption() + F->ButCancel->GetCaption(), "Done&Cancel");
}

TEST_F(LangForms, SwitchAnOpenWindowInPlace)
{
    Load(Dialog);
    GlobalLangVersions().SetVersion("CZ");
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    F->FrameProvedeni->setObjectName("FrameProvedeni");
    F->ComboNapeti->setCurrentIndex(1);
    // A change of language sets many properties, but must not look like an input of the user.
    F->CheckOptimalni->OnUserClick = [] { ADD_FAILURE(); };
    F->EditVykon->OnValueChange = [] { ADD_FAILURE(); };
    F->EditVykon->SetText("12,5");
    F->show();

    struct {
        const char *VersionID, *Title, *Casing, *Galvanised, *Voltage, *Hint, *FontName;
        int MaxLength;
    } Cases[] = {
        {"EN", "Electric heater", "Heater casing", "galvanised sheet steel", "1-phase, 230 V",
         "After every change", "Liberation Mono", 5},
        {"CZ", "Ohřívač elektrický", "Provedení ohřívače", "pozinkovaný plech", "230 V", "Po každé změně",
         "Liberation Sans", 8},
    };
    for (const auto &Case : Cases) {
        GlobalLangVersions().SetVersion(QString(Case.VersionID));
        SetFormLanguage(*F);
        // The new texts change what the layout needs, so it has to settle before widths are
        // compared.
        QCoreApplication::processEvents();
        SavePicture(*F, QString("FOhrivac-") + Case.VersionID);
        EXPECT_EQ(F->windowTitle(), Case.Title);
        EXPECT_EQ(F->findChild<QLabel *>("LabelProvedeni")->text(), Case.Casing);
        EXPECT_EQ(F->FrameProvedeni->RadioPozink->text(), Case.Galvanised);
        EXPECT_EQ(F->ComboNapeti->currentText(), Case.Voltage);
        EXPECT_EQ(F->CheckOptimalni->toolTip(), Case.Hint);
        EXPECT_EQ(F->FrameProvedeni->RadioPozink->font().family(), Case.FontName);
        EXPECT_EQ(F->EditVykon->maxLength(), Case.MaxLength);
        EXPECT_EQ(F->EditPrutok->maxLength(), 32767); // the row holds no number
        EXPECT_EQ(F->ButOK->text(), "OK");
        EXPECT_EQ(F->EditVykon->text(), "12,5");
        for (QWidget *Control : GetChildControls(F.get(), /*ARecursive=*/true))
            EXPECT_GE(Control->width(), Control->minimumSizeHint().width())
                << qPrintable(Control->objectName());
    }
}

TEST_F(LangForms, KeepTheBlanksOfTheDesign)
{
    struct TFMezery : Tqrv_Form {
        TFMezery()
        {
            PridejTlacitko(Tlacitko, "Tlacitko", "  Uložit ");
            Seznam.setObjectName("Seznam");
            Seznam.addItems({" a", "|b", "c"});
            Okno->addWidget(&Seznam, 0, 0);
        }
        QPushButton *Tlacitko;
        // A member that is also a child of the window: it is destroyed before the window's base
        // class and takes itself off the list of children, so it is not deleted twice.
        QComboBox Seznam;
    };
    TFMezery F;
    Load("ID|TEXT_CZ\nMEZERY.SEZNAM.ITEMS[0]|první\nMEZERY.SEZNAM.ITEMS[1]|druhý\n"
         "MEZERY.TLACITKO.CAPTION|Otevřít\n");
    // The second round shows that the blanks are not added again.
    for (int Times = 1; Times <= 2; ++Times) {
        EXPECT_TRUE(GlobalLangVersions().SetControlTexts(&F, "Mezery"));
        EXPECT_EQ(F.Tlacitko->text(), "  Otevřít ");
        // A leading "|" is kept like a blank. Item "c" has no row, and nothing of it remains.
        EXPECT_EQ(F.Seznam.itemText(0) + F.Seznam.itemText(1) + F.Seznam.itemText(2), " první|druhý");
    }
    EXPECT_FALSE(GlobalLangVersions().SetControlTexts(&F, "Mezer"));
}
