/*
 * Drives the main window as a user would, by keys, clicks and answered dialogs, and compares the
 * project, the lists and the status bar with what should have come of it. Spust runs the program
 * for the length of a function, and a second call stands for the next start, which sees the files
 * and settings that the first one left. Handlers for dialogs are registered before the action that
 * opens them. Direct changes to the project reach the window by ZmenaAkce, AktualizujObsah or a
 * change of page. The test of reading prices needs no window.
 */
#include "Hlavni.h"

#include "_NazevAkce.h"
#include "_ZarizeniZadani.h"
#include "Files.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "FramePracovniBod.h"
#include "FrameSpecifikace.h"
#include "Instalace.h"
#include "PageNew.h"
#include "qrv_FormUtils.h"
#include "qrv_GridData.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "SouborAkce.h"
#include "TestMain.h"
#include "UpravaPolozky.h"
#include "UpravyKomor.h"
#include "UserInput.h"
#include "VzorAkce.h"
#include "ZmenaZarizeni.h"

#include <QAbstractButton>
#include <QClipboard>
#include <QFileDialog>
#include <QLabel>
#include <QMenuBar>
#include <QStatusBar>

class Hlavni : public Instalace {
protected:
    static void Otevri(TFHlavni &AHlavni, int APocetZarizeni = 3)
    {
        AHlavni.VymenAkci(VzorAkce(APocetZarizeni));
        AHlavni.ZobrazStranku(AHlavni.PageAkce);
    }

    // Clicks these buttons of the next questions, and keeps what those say.
    void Odpovez(QStringList ATlacitka)
    {
        WhenOpen<QWidget>([=, this](QWidget &ADotaz) mutable {
            for (const QLabel *Label : ADotaz.findChildren<QLabel *>())
                Dotazy += Label->text();
            // Each answer takes the first name off the list, and the wait for the next question
            // starts only after the click. {"ButYes", "ButCancel"} thus agrees to the first
            // question and cancels the second. The lambda is mutable because it shortens its own
            // copy of the list.
            ADotaz.findChild<QAbstractButton *>(ATlacitka.takeFirst())->click();
            if (!ATlacitka.isEmpty())
                Odpovez(ATlacitka);
        });
    }
    // Grows with each answered question and is never cleared, so a test can count how often
    // something was said.
    QString Dotazy;

    static QString Stav(const TFHlavni &AHlavni)
    {
        return AHlavni.StatusBar->findChild<QLabel *>("StatusPanel")->text();
    }

    static QAction *PolozkaMenu(TFHlavni &AHlavni, const QString &AText)
    {
        for (QAction *Item : dynamic_cast<QMenu *>(FindComponent(&AHlavni, "MenuAkce"))->actions())
            if (Item->text().contains(AText))
                return Item;
        return nullptr;
    }
};

TEST_F(Hlavni, AProjectComesBackFromTheRecentFiles)
{
    // The variable hides the method of the same name from here on, even in its own initializer,
    // hence this->.
    const QString Soubor = this->Soubor("Škola.nvr");
    Spust([&](TFHlavni &F) {
        EXPECT_FALSE(F.Pages->isVisible());
        WhenOpen<TFNazevAkce>([](TFNazevAkce &ADialog) {
            SavePicture(ADialog, "NazevAkce");
            Press(ADialog, Qt::Key_Escape);
        });
        Press(F, Qt::Key_N, Qt::ControlModifier);
        EXPECT_FALSE(Kontext().AktualniAkce);

        WhenOpen<TFNazevAkce>([](TFNazevAkce &ADialog) {
            Type(ADialog, "Škola");
            // Once the project has a name, the form of a device follows at once. Its handler must
            // be in place before Return closes the name dialog; giving that form up still leaves
            // the new project.
            WhenOpen<TFZarizeniZadani>([](TFZarizeniZadani &AZadani) { Press(AZadani, Qt::Key_Escape); });
            Press(ADialog, Qt::Key_Return);
        });
        Press(F, Qt::Key_N, Qt::ControlModifier);
        ASSERT_TRUE(Kontext().AktualniAkce);
        EXPECT_TRUE(F.Pages->isVisible());
        EXPECT_EQ(F.PageAkce->EditAkceNazev->text(), "Škola");
        EXPECT_EQ(Stav(F), "Změněna");
        EXPECT_TRUE(F.windowTitle().endsWith(" : nepojmenováno"));

        VyberSoubor(Soubor.chopped(4)); // gets its extension
        Press(F, Qt::Key_S, Qt::ControlModifier);
        EXPECT_EQ(Stav(F), "Uložena");
        EXPECT_TRUE(F.windowTitle().endsWith(" - " + Soubor)) << qPrintable(F.windowTitle());
    });
    Spust([&](TFHlavni &F) {
        QAction *Item = PolozkaMenu(F, "Škola.nvr");
        ASSERT_TRUE(Item);
        EXPECT_EQ(Item->toolTip(), Soubor + "-Škola");
        Item->trigger();
        ASSERT_TRUE(Kontext().AktualniAkce);
        EXPECT_EQ(Kontext().AktualniAkce->ParametryAkce->NazevAkce, "Škola");

        F.PageAkce->EditAkceNazev->setFocus();
        Type(F, "Nová škola");
        EXPECT_EQ(Stav(F), "Změněna");
        Odpovez({"ButYes", "ButCancel"}); // quits, but not without the project
        Press(F, Qt::Key_K, Qt::AltModifier);
        EXPECT_TRUE(F.isVisible());
        EXPECT_TRUE(Dotazy.contains("Akce Nová škola není uložena.")) << qPrintable(Dotazy);
        Odpovez({"ButYes"});
        EXPECT_TRUE(DotazUlozitAkci(F));
        EXPECT_EQ(TAkce::Load(Soubor)->ParametryAkce->NazevAkce, "Nová škola");
    });
}

TEST_F(Hlavni, TheProjectStaysWhenANewOneIsGivenUp)
{
    Spust([&](TFHlavni &F) {
        Otevri(F);
        TAkce &Akce = *Kontext().AktualniAkce;
        ASSERT_TRUE(Akce.Save(Soubor("Škola.nvr")));
        F.NastavAktivniZarizeni(Akce.DejZarizeni(2));
        F.ZmenaAkce();
        // Two windows in turn: the question whether to save gets Yes, then the name of the new
        // project is given up. The inner handler has to wait before the click, as the click brings
        // up the name dialog.
        WhenOpen<QWidget>([](QWidget &ADotaz) {
            WhenOpen<TFNazevAkce>([](TFNazevAkce &ADialog) { Press(ADialog, Qt::Key_Escape); });
            Click(*ADotaz.findChild<QWidget *>("ButYes")); // saves
        });
        Press(F, Qt::Key_N, Qt::ControlModifier);
        const Tqrv_GridData &Grid = *F.PageAkce->GridAkceZarizeni;
        EXPECT_EQ(Grid.GetRowCount(), 4);
        EXPECT_EQ(Grid.GetCell(1, Grid.GetRow()), "VZT 2");
        EXPECT_EQ(F.AktivniZarizeni, Akce.DejZarizeni(2));
        EXPECT_EQ(Stav(F), "Uložena");
    });
}

TEST_F(Hlavni, OpensTheProjectOfTheCommandLine)
{
    Spust([&](TFHlavni &) { EXPECT_TRUE(VzorAkce()->Save(Soubor("Akce.nvr"))); });
    Spust(
        [&](TFHlavni &F) {
            ASSERT_TRUE(F.AktivniJednotka);
            EXPECT_EQ(F.AktivniJednotka->PoziceVProjektu, "VZT 1");
            EXPECT_TRUE(PolozkaMenu(F, "Akce.nvr"));
        },
        {Soubor("Akce.nvr")});
    // The message comes while the program starts, before the function gets control, so the answer
    // is prepared ahead of Spust.
    Odpovez({"ButCancel"});
    Spust([&](TFHlavni &) { EXPECT_FALSE(Kontext().AktualniAkce); }, {Soubor("Chybí.nvr")});
    EXPECT_TRUE(Dotazy.contains("Chybí.nvr"));
}

// On the disk, "akce" and "Akce" would be one project to the program.
TEST_F(Hlavni, AsksBeforeItReplacesAFile)
{
    Zapis("Akce.nvr", "jiná");
    const auto Obsah = [&] {
        QByteArray Bytes;
        EXPECT_TRUE(ReadWholeFile(Soubor("Akce.nvr"), Bytes));
        return Bytes;
    };
    Spust([&](TFHlavni &F) {
        Otevri(F);
        for (const char *Odpoved : {"ButCancel", "ButYes"}) {
            // The second round looks at what Cancel left: the file still has its old content. Only
            // then does Yes replace it.
            EXPECT_EQ(Obsah(), "jiná");
            VyberSoubor(Soubor("akce"));
            QTimer::singleShot(100, [&, Odpoved] { Odpovez({Odpoved}); });
            Press(F, Qt::Key_S, Qt::ControlModifier | Qt::ShiftModifier);
        }
        EXPECT_TRUE(Dotazy.contains("Akce.nvr"));
        EXPECT_GT(Obsah().size(), 1000);
        // The chosen name was "akce", yet no second file lies beside Akce.nvr: the existing one
        // was replaced under its own spelling.
        EXPECT_EQ(QDir(Soubor(".")).entryList({"*.nvr"}).size(), 1);

        // What cannot be read leaves the project as it is.
        Zapis("Vadná.nvr", "nic");
        const TAkce *Akce = Kontext().AktualniAkce;
        for (const char *Name : {"Vadná.nvr", "Chybí.nvr"}) {
            Odpovez({"ButCancel"});
            EXPECT_FALSE(NacistAkci(F, {.FileName = Soubor(Name)}));
            EXPECT_TRUE(Dotazy.contains(Name));
            // The same object, not just an equal project: a failed load must not have replaced it
            // on the way.
            EXPECT_EQ(Kontext().AktualniAkce, Akce);
        }
    });
}

// --- The page of the project

TEST_F(Hlavni, PricesAreEditedWithTheKeyboardAlone)
{
    Spust([](TFHlavni &F) {
        Otevri(F, 60);
        TFrameAkce &P = *F.PageAkce;
        Tqrv_GridData &Grid = *P.GridAkceZarizeni;
        const TAkce &Akce = *Kontext().AktualniAkce;
        // The grid counts its columns one lower than the view counts its fields.
        const auto Sloupec = [&](const char *ANazev) { return P.ViewAkceZarizeni.GetFieldIndex(ANazev) - 1; };
        // Writes into a cell as a user does: arrows to the column, text, Return. The row, the
        // scroll position, the column and the focus have to be the same afterwards. Returns what
        // the cell then shows, which tells accepted input from refused.
        const auto Napis = [&](const char *ASloupec, const QString &AText) {
            while (Grid.GetCol() != Sloupec(ASloupec))
                Press(F, Grid.GetCol() < Sloupec(ASloupec) ? Qt::Key_Right : Qt::Key_Left);
            const QPoint Misto(Grid.GetRow(), Grid.GetTopRow());
            Type(F, AText);
            Press(F, Qt::Key_Return);
            EXPECT_EQ(QPoint(Grid.GetRow(), Grid.GetTopRow()), Misto) << ASloupec;
            EXPECT_EQ(Grid.GetCol(), Sloupec(ASloupec));
            EXPECT_TRUE(Grid.hasFocus());
            return Grid.GetCell(Grid.GetCol(), Grid.GetRow());
        };
        // From row 1, that of the first device, 49 steps lead to row 50, far enough to scroll the
        // list.
        for (int I = 0; I < 49; ++I)
            Press(F, Qt::Key_Down);
        TZarizeni &Zarizeni = *Akce.DejZarizeni(50);
        EXPECT_EQ(F.AktivniZarizeni, &Zarizeni);
        EXPECT_GT(Grid.GetTopRow(), 1);
        EXPECT_EQ(Zarizeni.Cena, 25250);

        EXPECT_EQ(Napis("POZICE", "Kuchyň"), "Kuchyň");
        EXPECT_EQ(Zarizeni.PoziceVProjektu, "Kuchyň");
        EXPECT_EQ(Napis("MNOZSTVI", "2 ks"), "2");
        EXPECT_EQ(Napis("MNOZSTVI", "dva"), "2");
        EXPECT_EQ(Napis("MNOZSTVI", "-2"), "2");
        // 59 devices at one piece and this one at two make 61 pieces: 61 x 25 250 = 1 540 250.
        EXPECT_EQ(P.EditAkceCenaCelkem->text(), "1 540 250"); // 61 of them
        auto &Prvni = *Zarizeni.CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
        NastavRabat(Prvni, 50);
        Zarizeni.SpoctiCelkovouCenu();
        F.ZmenaAkce();
        // The first item has 50 % now and the device shows an average of its items. Writing that
        // same number back is still an edit: it gives the average to each item, so the first one
        // loses its 50 %.
        const QString Prumer = Grid.GetCell(Sloupec("RABAT"), Grid.GetRow());
        EXPECT_EQ(Napis("RABAT", Prumer), Prumer); // now for each of its items
        EXPECT_EQ(Prvni.DejHodnotu("RABAT"), Prumer);
        // Cut to 100 %, which takes both pieces of this device out of the total: 59 x 25 250 = 1
        // 489 750.
        EXPECT_EQ(Napis("RABAT", "120"), "100");
        EXPECT_EQ(P.EditAkceCenaCelkemPoRabatu->text(), "1 489 750"); // 59
        EXPECT_EQ(Napis("POZNAMKA", "patro 2 | sklad"), "patro 2 | sklad");
        EXPECT_EQ(Napis("CENA", "1"), ""); // that of its items
        QGuiApplication::clipboard()->setText("7");
        Press(F, Qt::Key_V, Qt::ControlModifier);
        EXPECT_EQ(P.EditAkceCenaCelkemPoRabatu->text(), "1 489 750");
        EXPECT_EQ(Stav(F), "Změněna");

        Click(*P.CheckAkceZobrazitDetailniRozpis);
        EXPECT_EQ(F.AktivniZarizeni, &Zarizeni);
        EXPECT_EQ(Grid.GetCell(Sloupec("POZICE"), Grid.GetRow()), "Kuchyň");
        Press(F, Qt::Key_Down);
        const QString Cena = Grid.GetCell(Sloupec("CENA"), Grid.GetRow());
        EXPECT_EQ(Napis("CENA", Cena), Cena + " *)"); // given by hand, whatever the list has
        EXPECT_EQ(Napis("CENA", "12 500,50 Kč"), "12 500,50 *)");
        EXPECT_TRUE(P.LabelAkceRucneZadanaCena->isVisible());
        EXPECT_EQ(Napis("CENA", "dohodou"), "12 500,50 *)");
        EXPECT_EQ(Napis("RABAT", "12,25 %"), "12,25");
        EXPECT_EQ(Napis("MNOZSTVI", "5"), "2"); // that of the unit's own parts is its own matter

        auto *Pridana = Zarizeni.CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
        Pridana->PolozkuPridalUzivatel = true;
        F.ZmenaAkce();
        EXPECT_EQ(Napis("MNOZSTVI", "6"), "6");
        EXPECT_EQ(Napis("MNOZSTVI", "-4"), "6");
        // The cell shows the amount for all devices, the item keeps that for one: 6 pieces for 2
        // devices are 3. The refused -4 changes nothing.
        EXPECT_EQ(Pridana->Mnozstvi, 3);
        // No devices at all: the share of one cannot come from a division by their count, and the
        // item ends with 1.
        Zarizeni.Mnozstvi = 0;
        Napis("MNOZSTVI", "0");
        EXPECT_EQ(Pridana->Mnozstvi, 1);
        SavePicture(F, "Akce_detail");
        F.ZobrazStranku(F.PageZarizeniSpecifikace);
        EXPECT_TRUE(F.PageZarizeniSpecifikace->LabelSpecifikaceRucneZadanaHodnota->isVisible());
        SavePicture(F, "Specifikace");
        F.VymenAkci(nullptr);
    });
}

TEST(UpravaPolozky, ReadsPricesAsPeopleWriteThem)
{
    // A dot before groups of three digits parts thousands, so 1.200 is 1200, but 1.5 stays a
    // decimal number. A comma is decimal even before three digits: 0,125. An empty text is a price
    // of 0, while {} is the empty optional for text that is no price, such as 5-3 or one with two
    // commas. The second -500 has the typographic minus sign.
    const std::pair<const char *, std::optional<double>> Ceny[] = {
        {"", 0},        {"12 500 Kč", 12500}, {"12 500,50 Kč", 12500.5}, {"-500", -500},
        {"−500", -500}, {"1.200,-", 1200},    {"1.200", 1200},           {"1.234.567,89", 1234567.89},
        {"1.5", 1.5},   {"0,125", 0.125},     {"12500.", 12500},         {"abc", {}},
        {"1,2,3", {}},  {"5-3", {}},
    };
    for (const auto &[Text, Cena] : Ceny)
        EXPECT_EQ(PrectiCenu(Text), Cena) << Text;
}

TEST_F(Hlavni, OnlyAChangeThatIsKeptBringsNewPrices)
{
    Spust([&](TFHlavni &F) {
        Otevri(F);
        const TParametryAkce &Parametry = *Kontext().AktualniAkce->ParametryAkce;
        const double Letosni = Parametry.CenaCelkem;
        ProdejZaLonskeCeny(*Kontext().AktualniAkce);
        const double Lonska = Parametry.CenaCelkem;
        {
            // Without Potvrd the change is dropped at the end of the block. The calculation inside
            // it must leave no trace: last year's prices, their version and the saved state stay.
            const TZmenaZarizeni Zpet(F, "$(TextEditaceKomory)");
            F.AktivniJednotka->ProvedVypocty();
        }
        EXPECT_EQ(Parametry.CenaCelkem, Lonska);
        EXPECT_EQ(Parametry.CenikVerze, "loni");
        EXPECT_TRUE(Kontext().AktualniAkce->GetUlozeno());
        TZmenaZarizeni(F, "$(TextEditaceKomory)").Potvrd();
        EXPECT_EQ(Parametry.CenaCelkem, Letosni);
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZpetOperace"));
        // Undo takes the edit back, not the price list: the prices stay this year's.
        EXPECT_EQ(Parametry.CenaCelkem, Letosni);
        F.VymenAkci(nullptr);
    });
}

// The suffix stands in the same edit, but is stored apart.
TEST_F(Hlavni, TheMakerWritesTheNumberOfTheOffer)
{
    Spust([](TFHlavni &F) {
        Otevri(F);
        TParametryAkce &P = *Kontext().AktualniAkce->ParametryAkce;
        EXPECT_TRUE(F.PageAkce->EditAkceCisloNabidky->isReadOnly());
        EXPECT_TRUE(F.PageAkce->EditAkceDatumNabidky->isVisible());
        Kontext().VerzeVyrobce = 2;
        P.CisloNabidkyDodatek = "02";
        F.AktualizujObsah();
        EXPECT_FALSE(F.PageAkce->EditAkceDatumNabidky->isVisible());
        EXPECT_FALSE(F.PageAkce->SpeedAkceZakaznik->isEnabled()); // it belongs to an offer
        F.PageAkce->EditAkceCisloNabidky->setFocus();
        // The spaces around it are dropped and the stored suffix is taken off: " N27-02 " leaves
        // N27 as the number, and the whole reads N27-02 again.
        Type(F, " N27-02 ");
        EXPECT_TRUE(F.PageAkce->SpeedAkceZakaznik->isEnabled());
        EXPECT_EQ(P.CisloNabidky, "N27");
        EXPECT_EQ(P.DejCeleCisloNabidky(), "N27-02");
        F.VymenAkci(nullptr);
    });
}

// On the smallest window too: the others give up what they don't need.
TEST_F(Hlavni, ParametersHaveRoomAndAllColumnsShow)
{
    const auto Zkontroluj = [](const Tqrv_GridData &AGrid) {
        EXPECT_GE(AGrid.GetFieldWidth("PARAMETRY"), 150);
        EXPECT_LE(AGrid.CalcTotalWidth(), AGrid.viewport()->width());
    };
    Spust([&](TFHlavni &F) {
        F.setGeometry(800, 0, 1000, 700);
        Otevri(F);
        // Headings differ in length from language to language. Each round looks at the short list,
        // the detailed one and the specification, and clicks the box back, as the next round
        // counts on the short list.
        for (QAction *Jazyk : F.MenuItemJazyky->actions()) {
            Jazyk->trigger();
            Zkontroluj(*F.PageAkce->GridAkceZarizeni);
            Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
            Zkontroluj(*F.PageAkce->GridAkceZarizeni);
            F.ZobrazStranku(F.PageZarizeniSpecifikace);
            Zkontroluj(*F.PageZarizeniSpecifikace->GridZarizeniSpecifikace);
            F.ZobrazStranku(F.PageAkce);
            Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
        }
        F.VymenAkci(nullptr);
    });
}

// In every language and after the next start. Only one column follows the window.
TEST_F(Hlavni, ColumnsKeepTheWidthsOfTheUser)
{
    const auto Sirky = [](TFHlavni &AHlavni) {
        const Tqrv_GridData &Grid = *AHlavni.PageAkce->GridAkceZarizeni;
        return std::pair(Grid.GetFieldWidth("POZICE"), Grid.GetFieldWidth("PARAMETRY"));
    };
    int Parametry = 0;
    Spust([&](TFHlavni &F) {
        F.setGeometry(800, 0, 1280, 700);
        Otevri(F);
        F.PageAkce->GridAkceZarizeni->SetColWidth(1, 222);
        // Wide, narrow and back: the column of the parameters has to follow the window. Its width
        // is noted only after the last resize, at the size that the later comparisons use.
        F.setGeometry(800, 0, 2000, 700);
        EXPECT_GT(Sirky(F).second, 600);
        F.setGeometry(800, 0, 1000, 700);
        F.setGeometry(800, 0, 1280, 700);
        Parametry = Sirky(F).second;
        F.MenuItemJazyky->actions().last()->trigger();
        EXPECT_EQ(Sirky(F).first, 222);
        EXPECT_TRUE(F.PageAkce->GridAkceZarizeni->GetCell(1, 0).startsWith("Position"));
        F.MenuItemJazyky->actions().first()->trigger();
        EXPECT_EQ(Sirky(F), std::pair(222, Parametry));

        // Order numbers show in the detailed list only, and take their room from the parameters.
        Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
        EXPECT_LT(Sirky(F).second, Parametry);
        // Column 2 is OBJ_CISLO here, which the short list hides. Its width is remembered for
        // itself and must not disturb the short list.
        F.PageAkce->GridAkceZarizeni->SetColWidth(2, 99);
        Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
        EXPECT_EQ(Sirky(F), std::pair(222, Parametry));

        F.AktivniZarizeni->Typ = "GURAN 10, přívodní, odvodní";
        F.ZmenaAkce();
        EXPECT_GT(F.PageAkce->GridAkceZarizeni->GetFieldWidth("TYP"), 160); // not cut
        F.VymenAkci(nullptr);
    });
    Spust([&](TFHlavni &F) {
        F.setGeometry(800, 0, 1280, 700);
        Otevri(F);
        EXPECT_EQ(Sirky(F), std::pair(222, Parametry));
        Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
        EXPECT_EQ(F.PageAkce->GridAkceZarizeni->GetFieldWidth("OBJ_CISLO"), 99);
    });
}

// --- The page of the construction

TEST_F(Hlavni, TheWorkingPointKeepsItsPlace)
{
    Spust([](TFHlavni &F) {
        Otevri(F);
        TZarizeni &Zarizeni = *F.AktivniZarizeni;
        const TFramePracovniBod &P = *F.PageZarizeniKonstrukce->PanelSpodni;
        // Four digits for what the panel shows: the flow of the supply, the flow of the extract,
        // the velocity of the extract, and whether the extract's flow is marked as too low.
        // Pending events are handled first, so that the layout is settled before places are
        // compared.
        const auto Stav = [&] {
            F.ZobrazStranku(F.PageZarizeniKonstrukce);
            QCoreApplication::processEvents();
            return QString("%1 %2 %3 %4")
                .arg(P.Privod.EditPrutok->isVisible())
                .arg(P.Odvod.EditPrutok->isVisible())
                .arg(P.Odvod.EditPrurezovaRychlost->isVisible())
                .arg(P.Odvod.EditPrutok->GetState() == Tqrv_EditState::_stateLowValue);
        };
        TPracovniBodJednotka &Odvod = *Zarizeni.PracovniBodZimniOdvod;
        Odvod.PozadovanyPrutokVzduchu = 1500;
        EXPECT_EQ(Stav(), "1 0 0 0");
        const QRect Misto = P.geometry();
        const QPoint MistoErP = P.LabelErP_Hlaseni->mapTo(&F, QPoint());
        Zarizeni.DruhZarizeni = _druhZarizeniOdvod;
        EXPECT_EQ(Stav(), "0 1 1 0");
        EXPECT_EQ(P.Odvod.EditPrutok->text(), "1 500");
        // 1400 against the required 1500 sets the low mark. The pressure of 254 is shown rounded,
        // as 250.
        Odvod.PrutokVzduchu = 1400; // not what is required
        Odvod.VystupniTlak = 254;
        EXPECT_EQ(Stav(), "0 1 1 1");
        EXPECT_EQ(P.Odvod.EditVystupniTlak->text(), "250");
        SavePicture(F, "Konstrukce");
        Zarizeni.Rada = _radaKVS;
        Zarizeni.CertifikaceEcodesignPozadovane = 0;
        EXPECT_EQ(Stav(), "0 1 0 1");
        EXPECT_FALSE(P.LabelErP_Hlaseni->isVisible());
        // Fields that disappear must not move the others, so the panel and the hidden label lie
        // where they did in the first state.
        EXPECT_EQ(P.geometry(), Misto);
        EXPECT_EQ(P.LabelErP_Hlaseni->mapTo(&F, QPoint()), MistoErP);
    });
}

// --- Commands

TEST_F(Hlavni, ReloadsTheCatalogueOrSaysWhatIsMissing)
{
    Spust([&](TFHlavni &F) {
        // Before VerzeVyrobce is 2, the command cannot be carried out, and Proved says so by
        // false.
        EXPECT_FALSE(F.Prikazy.Proved("MenuItemZnovuNacteniDat"));
        Kontext().VerzeVyrobce = 2;
        F.AktualizujObsah();
        Odpovez({"ButOK"});
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZnovuNacteniDat"));
        EXPECT_EQ(Dotazy, "Data a ceník byly znovu načteny.");
        // With a file of the catalogue gone, the command still runs, but ends in a message that
        // names it; the report of success must not come a second time.
        ASSERT_TRUE(QFile::remove(Soubor("Data/Serva.xls")));
        Odpovez({"ButCancel"});
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZnovuNacteniDat"));
        EXPECT_TRUE(Dotazy.contains("Serva.xls"));
        EXPECT_EQ(Dotazy.count("znovu načteny"), 1);
    });
}

// Two enabled commands with one shortcut would both be dead.
TEST_F(Hlavni, EveryShortcutDoesWhatItsItemSays)
{
    Spust([](TFHlavni &F) {
        Otevri(F);
        QString Spusteny;
        std::map<TMenuItem *, TEvent<>> Puvodni;
        // The real handlers are put aside and each item only writes down its name, so that a
        // shortcut can be pressed without opening forms or changing the project.
        for (QAction *Action : F.findChildren<QAction *>())
            if (auto *Item = dynamic_cast<TMenuItem *>(Action))
                Puvodni[Item] =
                    std::exchange(Item->OnClick, [&Spusteny, Item] { Spusteny += Item->objectName(); });
        for (QWidget *Page : std::initializer_list<QWidget *>{F.PageAkce, F.PageZarizeniKonstrukce,
                                                              F.PageZarizeniSpecifikace}) {
            F.ZobrazStranku(Page);
            int Pocet = 0;
            for (const QAction *Item : F.findChildren<QAction *>()) {
                if (Item->shortcut().isEmpty() || !Item->isEnabled())
                    continue;
                Spusteny.clear();
                const QKeyCombination Klavesy = Item->shortcut()[0];
                Press(F, Klavesy.key(), Klavesy.keyboardModifiers());
                // Equal, not contained: an empty text means a dead shortcut, a longer one that two
                // items answered.
                EXPECT_EQ(Spusteny, Item->objectName());
                ++Pocet;
            }
            EXPECT_GT(Pocet, 5);
        }
        // The window outlives this function, so the items get their real handlers back.
        for (const auto &[Item, OnClick] : Puvodni)
            Item->OnClick = OnClick;
    });
}

TEST_F(Hlavni, CommandsFollowTheDevice)
{
    Spust([](TFHlavni &F) {
        const auto Tlacitko = [&](const char *ANazev) {
            return qobject_cast<QWidget *>(FindComponent(&F, ANazev));
        };
        // One letter per button in the order new, save, previous, next, list: "xx-xx" is the first
        // of several devices, which has none before it, and "xxx-x" the last.
        const auto Povolena = [&] {
            QString Povolena;
            for (const char *Nazev : {"SpeedAkceNova", "SpeedUlozitAkci", "SpeedPredchoziZarizeni",
                                      "SpeedNasledujiciZarizeni", "SpeedSeznamZarizeni"})
                Povolena += Tlacitko(Nazev)->isEnabled() ? 'x' : '-';
            return Povolena;
        };
        EXPECT_EQ(Povolena(), "x----");
        Otevri(F);
        EXPECT_EQ(Povolena(), "xx-xx");
        Click(*Tlacitko("SpeedNasledujiciZarizeni"));
        EXPECT_EQ(Povolena(), "xxxxx");
        EXPECT_EQ(F.PageAkce->GridAkceZarizeni->GetRow(), 2);
        Click(*Tlacitko("SpeedSeznamZarizeni"));
        QMenu *Seznam = Tlacitko("SpeedSeznamZarizeni")->findChild<QMenu *>();
        ASSERT_TRUE(Seznam);
        EXPECT_TRUE(Seznam->actions()[1]->isChecked());
        Click(*Seznam, Seznam->actionGeometry(Seznam->actions()[2]).center());
        EXPECT_EQ(Povolena(), "xxx-x");
        EXPECT_EQ(F.AktivniZarizeni->PoziceVProjektu, "VZT 3");

        // The price offer alone has no construction.
        F.ZobrazStranku(F.PageZarizeniKonstrukce);
        // The page is hidden while it is the current one, so the window has to move to another.
        F.AktivniZarizeni->RozsahVypoctu = 1;
        F.AktualizujObsah();
        EXPECT_FALSE(F.Pages->isTabVisible(F.Pages->indexOf(F.PageZarizeniKonstrukce)));
        EXPECT_NE(F.Pages->currentWidget(), F.PageZarizeniKonstrukce);
        F.VymenAkci(nullptr);
        F.AktualizujObsah();
        EXPECT_EQ(Povolena(), "x----");
    });
}

TEST_F(Hlavni, ADeviceMovesPastTheNextOneOfTheOffer)
{
    Spust([](TFHlavni &F) {
        Otevri(F);
        const TAkce &Akce = *Kontext().AktualniAkce;
        Akce.DejZarizeni(2)->ElementZvolenProTisk = false; // the list does not show it
        F.ZmenaAkce();
        Press(F, Qt::Key_Down, Qt::ControlModifier);
        // From 1, 2, 3 the order becomes 2, 3, 1: a single step would only pass the hidden device
        // and change nothing in the list. The way up passes both again.
        EXPECT_EQ(Akce.DejIndexZarizeni(F.AktivniZarizeni), 3);
        Press(F, Qt::Key_Up, Qt::ControlModifier);
        EXPECT_EQ(Akce.DejIndexZarizeni(F.AktivniZarizeni), 1);
        F.VymenAkci(nullptr);
    });
}

// Commands act on the device that the list marks: not on the one before it, nor on one that it leaves out.
TEST_F(Hlavni, TheListMarksTheActiveDevice)
{
    Spust([](TFHlavni &F) {
        Otevri(F);
        Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
        TZarizeni &Zarizeni = *F.AktivniZarizeni;
        // Goes down to the last item of the first device. When one item is freed, that row belongs
        // to the next device, so the list must find its mark by the device and not by the row.
        for (int I = 0; I < Zarizeni.CenovyRozpis.Count(); ++I)
            Press(F, Qt::Key_Down);
        F.ZobrazStranku(F.PageZarizeniKonstrukce);
        Zarizeni.CenovyRozpis.FreeItem(0); // as with its chamber
        F.ZmenaAkce();
        F.ZobrazStranku(F.PageAkce);
        EXPECT_EQ(F.AktivniZarizeni, &Zarizeni);
        EXPECT_EQ(F.PageAkce->GridAkceZarizeni->GetRow(), 1);

        // With every device left out of the list there is nothing to mark, hence no active device
        // and nothing to copy.
        for (TZarizeni *Vynechane : Kontext().AktualniAkce->DejSeznamZarizeni())
            Vynechane->ElementZvolenProTisk = false;
        F.ZmenaAkce();
        EXPECT_FALSE(F.AktivniZarizeni);
        EXPECT_FALSE(F.findChild<QAction *>("MenuItemZarizeniZkopirovat")->isEnabled());
        F.VymenAkci(nullptr);
    });
}

// The new heater has 0 kW then. He is told when the edit is done, and not after each one.
TEST_F(Hlavni, TheUserHearsThatACalculatorIsMissing)
{
    ASSERT_TRUE(QFile::remove(Soubor("Data/LLC")));
    Spust([&](TFHlavni &F) {
        Otevri(F, 1);
        Odpovez({"ButOK"});
        // Both insertions miss the calculator, but only one answer is prepared and the message is
        // counted once.
        for (int I = 0; I < 2; ++I) {
            TZmenaZarizeni Zmena(F, "Vložení komory");
            EXPECT_EQ(F.AktivniJednotka->VlozKomoru(_deOhrivacVodni, 0, F.AktivniJednotka->DejAktivniKomoru(),
                                                    _stP, /*ADialog=*/false),
                      TVysledekUpravy::Hotovo);
            Zmena.Potvrd();
        }
        EXPECT_EQ(Dotazy.count("LeelCoilsWrapperConsole.exe"), 1) << qPrintable(Dotazy);
        F.VymenAkci(nullptr);
    });
}

// What is saved then leaves the new chamber out, which has neither results nor prices yet.
TEST_F(Hlavni, TheDesktopEndsWhileAChamberIsInserted)
{
    Spust([&](TFHlavni &F) {
        Otevri(F, 1);
        WhenOpen<Tqrv_Form>([&](Tqrv_Form &) {
            // The form is still open: the chamber already stands in the unit, but the saved file
            // must come without it.
            EXPECT_EQ(F.AktivniJednotka->SeznamKomor.Count(), 1);
            EXPECT_TRUE(Kontext().AktualniAkce->Save(Soubor("Akce.nvr")));
            const auto Ulozena = TAkce::Load(Soubor("Akce.nvr"));
            EXPECT_EQ(dynamic_cast<TJednotka &>(*Ulozena->DejZarizeni(1)).SeznamKomor.Count(), 0);

            // Quitting asks a question, so the answer waits before the event is sent. sendEvent
            // handles the event before it returns, which allows Konec to live on the stack.
            Odpovez({"ButYes"});
            QEvent Konec(QEvent::Quit);
            QCoreApplication::sendEvent(qApp, &Konec);
        });
        EXPECT_FALSE(PridatKomoru(F, {}, _deFiltr));
        EXPECT_FALSE(F.isVisible());
    });
}

TEST_F(Hlavni, RecirculationIsSetAndTakenBack)
{
    Spust([](TFHlavni &F) {
        Otevri(F, 1);
        const auto Teplota = [&] { return F.AktivniJednotka->PracovniBodZimniPrivod->VstupniTeplota; };
        const double Puvodni = Teplota();
        // trigger() returns only when the form is closed, so its input is prepared first.
        WhenOpen<Tqrv_Form>([](Tqrv_Form &ASmesovani) {
            Type(ASmesovani, "-20"); // the first edit has the focus
            Press(ASmesovani, Qt::Key_Return);
        });
        F.findChild<QAction *>("MenuItemSmesovani")->trigger();
        EXPECT_EQ(Teplota(), -20);
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_EQ(Teplota(), Puvodni);
        F.VymenAkci(nullptr);
    });
}
