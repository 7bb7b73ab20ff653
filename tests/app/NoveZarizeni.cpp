/*
 * Checks the building of air handling units the way a user does it: through the dialogs, the
 * chamber buttons, the keyboard and the mouse in the drawing. V prepares the action for a modal
 * window before the command that opens it, Vloz joins a chamber button with a click in the
 * drawing, and Komory sums up the active unit in a short text that the tests compare. Tests end
 * with VymenAkci(nullptr) where an open project would otherwise be left with changes. The last
 * test needs no window and checks where a dragged dimension line comes to rest.
 */
#include "_MemoMsg.h"
#include "_NazevAkce.h"
#include "_ZarizeniVelikost.h"
#include "_ZarizeniZadani.h"
#include "Datafile.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "KonstrukcniPlocha.h"
#include "OknoKomory.h"
#include "PanelKomor.h"
#include "PosunKoty.h"
#include "qrv_CAD_D.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "RadioNew.h"
#include "Rady.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "TovarnaKomor.h"
#include "UserInput.h"
#include "VzorAkce.h"
#include "ZmenaZarizeni.h"

#include <QAbstractButton>
#include <QMenu>
#include <QTest>

// Without a display, Qt finds what is dropped on the first monitor alone.
static constexpr QRect NakresNaPrvnimMonitoru(-150, 0, 940, 700);

class NoveZarizeni : public Instalace {
protected:
    // In the next window of class T. The present one may still be open.
    template<class T>
    static void V(const std::function<void(T &)> &AUzivatel, int APokusu = 10000)
    {
        // The action runs later, from the event loop of the window it waits for, so it is captured
        // by copy.
        QTimer::singleShot(1, [=] {
            auto *Okno = dynamic_cast<T *>(QApplication::activeModalWidget());
            if (Okno && BecomesActive(*Okno))
                return AUzivatel(*Okno);
            // With at least 1 ms a try, 10000 tries make ten seconds or more. After that the
            // missing window is reported and the waiting ends.
            if (APokusu == 0)
                ADD_FAILURE() << typeid(T).name() << " did not open";
            else
                V(AUzivatel, APokusu - 1);
        });
    }

    static void KlikniNaKomoru(TFHlavni &F, int AKod)
    {
        // The Tag of a button is the code of its chamber. Hidden buttons are passed over, as a
        // user could not click them either.
        for (QObject *Child : F.PageZarizeniKonstrukce->PanelKomoryIkony->children())
            if (auto *Tlacitko = dynamic_cast<TSpeedButtonNew *>(Child);
                Tlacitko && Tlacitko->Tag == AKod && Tlacitko->isVisible())
                return Click(*Tlacitko);
        ADD_FAILURE() << "no button " << AKod;
    }

    // The dialog of the chamber that is inserted next
    static void PotvrdKomoru()
    {
        // Must be called before the insertion, because the dialog opens during it. Return accepts
        // what the dialog offers.
        V<TOknoKomory>([](TOknoKomory &ADialog) { Press(ADialog, Qt::Key_Return); });
    }

    // A place of the unit in the drawing: 0 is its left end, 1 its right one.
    static QPoint Misto(TFHlavni &F, double AX)
    {
        QCoreApplication::processEvents(); // the drawing gets its scale when it is painted
        const TJednotka &J = *F.AktivniJednotka;
        // The place lies in the middle of the height and depth. For a unit from 0 to 2000, an AX
        // of 0.1 gives X = 200.
        const auto Bod = F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha->UrciSouradnicePlochy(
            {J.X1 + AX * (J.X2 - J.X1), (J.Y1 + J.Y2) / 2, (J.Z1 + J.Z2) / 2});
        return {int(Bod.X), int(Bod.Y)};
    }
    static void KlikniNaNakres(TFHlavni &F, double AX)
    {
        Click(*F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha, Misto(F, AX));
        QCoreApplication::processEvents(); // a drop waits until the click is over
    }
    static void Vloz(TFHlavni &F, int AKod, double AX)
    {
        KlikniNaKomoru(F, AKod);
        KlikniNaNakres(F, AX);
    }
    static void Pretahni(TFHlavni &F, double AOdkud, double AKam)
    {
        const QWidget &Plocha = *F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha;
        // Both points are worked out before the press, while the drawing is at rest, and in the
        // coordinates of the main window, to which the mouse events are sent.
        const QPoint Odkud = Plocha.mapTo(&F, Misto(F, AOdkud)), Kam = Plocha.mapTo(&F, Misto(F, AKam));
        QTest::mousePress(F.windowHandle(), Qt::LeftButton, {}, Odkud);
        QTest::qWait(450); // a quick move is none
        // A short move first, so that the drag has begun before the mouse jumps to its target.
        QTest::mouseMove(F.windowHandle(), Odkud + QPoint(10, 0));
        QTest::mouseMove(F.windowHandle(), Kam);
        QTest::mouseRelease(F.windowHandle(), Qt::LeftButton, {}, Kam);
        QCoreApplication::processEvents();
    }

    // The kinds of the chambers from left to right, the active one in brackets.
    static std::string Komory(const TFHlavni &F)
    {
        std::vector<const TKomora *> Seznam;
        for (const TKomora *K : F.AktivniJednotka->SeznamKomor.Items<TKomora>())
            Seznam.push_back(K);
        // The list need not follow the position, so the chambers are put in order by their left
        // edges. The text 6 [1] then means a filter on the left and the active fan on its right.
        std::sort(Seznam.begin(), Seznam.end(),
                  [](const TKomora *A, const TKomora *B) { return A->X1 < B->X1; });
        QStringList Druhy;
        for (const TKomora *K : Seznam)
            Druhy += QString(K == F.AktivniJednotka->DejAktivniKomoru() ? "[%1]" : "%1").arg(K->DruhElementu);
        return Druhy.join(' ').toStdString();
    }
    static QStringList Nakres(const TFHlavni &F)
    {
        return F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha->GetElementsOnScene();
    }
    static double Cena() { return Kontext().AktualniAkce->ParametryAkce->CenaCelkem; }
};

// From the first start to a project that is opened again.
TEST_F(NoveZarizeni, AUserBuildsAUnitAndGoesOnWithItLater)
{
    // These outlive the first run of the program; everything else the second run knows comes from
    // the files.
    QStringList UlozenyNakres;
    double UlozenaCena = 0;
    Spust([&](TFHlavni &F) {
        F.setGeometry(NakresNaPrvnimMonitoru);
        // This and the next two handlers wait at the same time. Each reacts to its own class of
        // window, so they act in the order in which Ctrl+N opens the dialogs.
        V<TFNazevAkce>([](TFNazevAkce &ADialog) {
            Type(ADialog, "Škola");
            Press(ADialog, Qt::Key_Return);
        });
        V<TFZarizeniZadani>([](TFZarizeniZadani &ADialog) {
            Type(ADialog, "VZT 1 - kuchyně a jídelna v přízemí, pavilon B");
            // A name alone is not enough; the flow is still missing.
            EXPECT_FALSE(ADialog.ButOK->isEnabled());
            for (int I = 0; I < 3; ++I)
                Press(ADialog, Qt::Key_Tab);
            Type(ADialog, "3600");
            // 3600 m³/h divided by 3600 s is 1 m³/s, shown with a decimal comma and three places.
            EXPECT_EQ(ADialog.Privod.EditPrutokMS->text(), "1,000");
            SavePicture(ADialog, "ZarizeniZadani");
            Press(ADialog, Qt::Key_Return);
        });
        V<TFZarizeniVelikost>([](TFZarizeniVelikost &ADialog) {
            SavePicture(ADialog, "ZarizeniVelikost");
            Press(ADialog, Qt::Key_Return);
        });
        Press(F, Qt::Key_N, Qt::ControlModifier);
        ASSERT_TRUE(F.AktivniJednotka);
        const TJednotka &Jednotka = *F.AktivniJednotka;
        // The end of the long name is checked, as that is what would be lost if it were cut.
        EXPECT_TRUE(Jednotka.PoziceVProjektu.endsWith("pavilon B")) << qPrintable(Jednotka.PoziceVProjektu);
        EXPECT_EQ(Jednotka.Velikost, 40); // 2 m/s
        EXPECT_TRUE(F.PageZarizeniKonstrukce->isVisible());
        const auto *Radek = Kontext().AktualniAkce->CenovyRozpisSouhrnny.GetObjectAt<TCenaPolozka>(0);
        EXPECT_TRUE(Radek->Typ.startsWith("GURAN 40")) << qPrintable(Radek->Typ);
        EXPECT_TRUE(Radek->Parametry.contains("3600 m³/h")) << qPrintable(Radek->Parametry);

        PotvrdKomoru();
        // In an empty unit there is no place to choose, so the button alone inserts the chamber.
        // Later chambers need a click in the drawing as well.
        KlikniNaKomoru(F, _deFiltr);
        EXPECT_EQ(Komory(F), "[6]");
        const double CenaFiltru = Cena();
        EXPECT_GT(CenaFiltru, 0);
        PotvrdKomoru();
        Vloz(F, _deVentilator, 1);
        EXPECT_EQ(Komory(F), "6 [1]");
        EXPECT_GT(Cena(), CenaFiltru);
        // The working point needs a fan, so it is checked only after one has been inserted.
        EXPECT_GE(Jednotka.PracovniBodZimniPrivod->PrutokVzduchu, 3600);
        EXPECT_GT(Jednotka.PracovniBodZimniPrivod->VystupniTlak, 0);
        EXPECT_GT(Jednotka.Hmotnost, 0);

        // The filter is picked up near the left end and dropped behind the fan. It stays active,
        // and one undo restores the order together with the active chamber.
        Pretahni(F, 0.1, 0.98);
        EXPECT_EQ(Komory(F), "1 [6]");
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_EQ(Komory(F), "[6] 1");
        Press(F, Qt::Key_Right);
        EXPECT_EQ(Komory(F), "6 [1]");

        PotvrdKomoru();
        // The button 3009 also gives a chamber of kind 9, here at the right end. The next one puts
        // a 9 at the left end.
        Vloz(F, 3009, 1);
        PotvrdKomoru();
        Vloz(F, 9, 0);
        EXPECT_EQ(Komory(F), "[9] 6 1 9");
        // No PotvrdKomoru comes before this, since nothing is inserted and no dialog opens.
        Vloz(F, 9, 0); // there is one already
        EXPECT_EQ(Komory(F), "[9] 6 1 9");
        PotvrdKomoru();
        Vloz(F, _deTlumic, 0); // another chamber may go there
        // The place was the left end, but the 9 stays outermost and the 7 goes in behind it.
        EXPECT_EQ(Komory(F), "9 [7] 6 1 9");
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_EQ(Komory(F), "[9] 6 1 9");
        // Escape drops the chosen chamber. The click that follows must therefore only make the fan
        // active and insert nothing.
        KlikniNaKomoru(F, _deTlumic);
        Press(F, Qt::Key_Escape);
        QCoreApplication::processEvents();
        KlikniNaNakres(F, 0.5);
        EXPECT_EQ(Komory(F), "9 6 [1] 9");
        // Any modal window will do here: a second fan is refused with a message, which has to be
        // closed.
        V<QWidget>([](QWidget &AHlaseni) { Press(AHlaseni, Qt::Key_Escape); });
        KlikniNaKomoru(F, _deVentilator); // the unit has its fan

        VyberSoubor(Soubor("Škola"));
        Press(F, Qt::Key_S, Qt::ControlModifier);
        EXPECT_TRUE(Kontext().AktualniAkce->GetUlozeno());
        SavePicture(F, "Konstrukce_jednotka");
        UlozenyNakres = Nakres(F);
        UlozenaCena = Cena();
    });
    Spust([&](TFHlavni &F) {
        F.setGeometry(NakresNaPrvnimMonitoru);
        // The project is opened from the list of last files in the menu, which the first run must
        // have stored.
        for (QAction *Item : dynamic_cast<QMenu *>(FindComponent(&F, "MenuAkce"))->actions())
            if (Item->text().contains("Škola.nvr"))
                Item->trigger();
        ASSERT_TRUE(F.AktivniJednotka);
        F.ZobrazStranku(F.PageZarizeniKonstrukce);
        // The brackets show that the active chamber, too, is restored with the project.
        EXPECT_EQ(Komory(F), "9 6 [1] 9");
        EXPECT_EQ(Nakres(F), UlozenyNakres);
        EXPECT_EQ(Cena(), UlozenaCena);

        PotvrdKomoru();
        // 0.98 lies at the right end, yet the new chamber goes in before the last 9.
        Vloz(F, _deTlumic, 0.98);
        EXPECT_EQ(Komory(F), "9 6 1 [7] 9");
        V<QWidget>([](QWidget &ADotaz) { Click(*ADotaz.findChild<QWidget *>("ButYes")); });
        Press(F, Qt::Key_Delete);
        EXPECT_EQ(F.AktivniJednotka->SeznamKomor.Count(), 4);
        // Deleting the inserted chamber must bring back exactly the stored price, with no
        // remainder from it.
        EXPECT_EQ(Cena(), UlozenaCena);
        // Closes the changed project, so that the end of the program finds nothing to ask about.
        F.VymenAkci(nullptr);
    });
}

// What a new kind of chamber needs to be named and offered.
TEST_F(NoveZarizeni, EveryKindHasItsNamesAndItsButton)
{
    Spust([](TFHlavni &F) {
        int Druhu = 0;
        for (int Druh = 1; Druh < _deJednotka; ++Druh)
            if (JeDruhKomory(TDruhElementu(Druh))) {
                ++Druhu;
                for (const char *Nazev : {"TextOznaceniKomory", "TextOznaceniKomory_m"})
                    EXPECT_FALSE(GetLangTextItem(Nazev, Druh).isEmpty()) << Nazev << ' ' << Druh;
            }
        // Keeps the loop from passing without having checked anything, should JeDruhKomory turn
        // down too many kinds.
        EXPECT_GE(Druhu, 20);

        F.VymenAkci(VzorAkce(1));
        Kontext().VerzeVyrobce = 2; // has them all
        TPanelKomor &Panel = *F.PageZarizeniKonstrukce->PanelKomoryIkony;
        for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
            // The panel chooses its buttons by the active unit, so the unit is changed first and
            // the panel set up afterwards.
            F.AktivniJednotka->Rada = Rada;
            F.AktivniJednotka->DruhZarizeni = _druhZarizeniPrivodOdvod;
            Panel.NastavPanelKomoryIkony();
            int Tlacitek = 0;
            // isHidden tells whether the button itself was hidden. isVisible would also be false
            // when just the page around it is not shown.
            for (QObject *Child : Panel.children())
                if (auto *Tlacitko = dynamic_cast<TSpeedButtonNew *>(Child);
                    Tlacitko && !Tlacitko->isHidden()) {
                    ++Tlacitek;
                    EXPECT_FALSE(Tlacitko->icon().isNull()) << "Komora_" << Tlacitko->Tag << ".svg";
                    EXPECT_FALSE(Tlacitko->toolTip().isEmpty()) << "TextTlacitkoKomory " << Tlacitko->Tag;
                }
            EXPECT_GT(Tlacitek, 10) << Rada;
        }
        F.VymenAkci(nullptr);
    });
}

TEST_F(NoveZarizeni, TheFlowStaysInItsRange)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        F.ZobrazStranku(F.PageAkce);
        V<TFZarizeniZadani>([](TFZarizeniZadani &ADialog) {
            ADialog.Privod.EditPrutok->setFocus();
            Type(ADialog, "50");
            QString Hlaseni;
            // Set up before the Tab key, which leaves the field and brings up the message. Press
            // returns after the message is closed, so its text is complete in the checks below.
            V<QWidget>([&](QWidget &AHlaseni) {
                for (const QLabel *Label : AHlaseni.findChildren<QLabel *>())
                    Hlaseni += Label->text();
                Press(AHlaseni, Qt::Key_Escape);
            });
            Press(ADialog, Qt::Key_Tab);
            EXPECT_TRUE(Hlaseni.contains("100 až 30000 m³/h")) << qPrintable(Hlaseni);
            // The 50 is raised to the lower limit of 100, and the cursor stays in the field for
            // another try.
            EXPECT_EQ(ADialog.Privod.EditPrutok->GetValueFloat(), 100);
            EXPECT_TRUE(ADialog.Privod.EditPrutok->hasFocus());
            Type(ADialog, "50"); // what is given up may be wrong
            Press(ADialog, Qt::Key_Escape);
        });
        Press(F, Qt::Key_J, Qt::ControlModifier);
        // The dialog was cancelled, so the one device of the sample is still alone.
        EXPECT_EQ(Kontext().AktualniAkce->DejPocetZarizeni(), 1);
    });
}

// Only a device of the project can be named by the other one.
TEST_F(NoveZarizeni, ANewDeviceIsPairedWithTheOtherBranch)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(2));
        F.ZobrazStranku(F.PageAkce);
        TAkce &Akce = *Kontext().AktualniAkce;
        TZarizeni &Privod = *Akce.DejZarizeni(1), &Odvod = *Akce.DejZarizeni(2);
        Odvod.DruhZarizeni = _druhZarizeniOdvod;
        Privod.PripojDruhouVetev(Odvod.ID);
        const auto Vyber = [&](TFZarizeniZadani &AZadani) {
            AZadani.ComboDruhaVetev->SetIndexedItemIndex(Odvod.ID);
            // The choice was made by code and not by a click, so the reaction to a user's choice
            // is called by hand.
            AZadani.ComboDruhaVetev->OnUserClick();
            AZadani.Privod.EditPrutok->setFocus();
            Type(AZadani, "2000");
            Press(AZadani, Qt::Key_Return);
        };
        V<TFZarizeniZadani>(Vyber);
        V<TFZarizeniVelikost>([](TFZarizeniVelikost &AVelikost) {
            // Waits for the second opening of this dialog, to which Escape in the size window
            // leads back. It is cancelled there, and the old pair must be unchanged.
            V<TFZarizeniZadani>([](TFZarizeniZadani &AZadani) { Press(AZadani, Qt::Key_Escape); });
            Press(AVelikost, Qt::Key_Escape); // one step back
        });
        Press(F, Qt::Key_J, Qt::ControlModifier);
        EXPECT_EQ(Odvod.DruhaVetevZarizeniID, Privod.ID);

        V<TFZarizeniZadani>(Vyber);
        // A digit key picks the row and confirms it at once, so no Return follows.
        V<TFZarizeniVelikost>([](TFZarizeniVelikost &AVelikost) {
            Click(*AVelikost.RadioFENKO);
            Press(AVelikost, Qt::Key_2); // the second size
        });
        Press(F, Qt::Key_J, Qt::ControlModifier);
        ASSERT_EQ(Akce.DejPocetZarizeni(), 3);
        EXPECT_EQ(F.AktivniZarizeni, Akce.DejZarizeni(3));
        EXPECT_EQ(F.AktivniZarizeni->Rada, _radaFENKO);
        EXPECT_EQ(F.AktivniJednotka->Pohled, _pohledShora);
        // The extract device changes partners. The link must stand on both sides, and the former
        // partner is released, which -1 expresses.
        EXPECT_EQ(Odvod.DruhaVetevZarizeniID, F.AktivniZarizeni->ID);
        EXPECT_EQ(F.AktivniZarizeni->DruhaVetevZarizeniID, Odvod.ID);
        EXPECT_EQ(Privod.DruhaVetevZarizeniID, -1);
        for (const TZarizeni *Z : {&Odvod, F.AktivniZarizeni})
            EXPECT_TRUE(Z->PrivodniVetevOsazena && Z->OdvodniVetevOsazena);

        // Not one that then serves both branches itself.
        V<TFZarizeniZadani>([](TFZarizeniZadani &AZadani) {
            Click(*AZadani.RadioPrivodOdvod, {8, 8});
            AZadani.Odvod.EditPrutok->setFocus();
            Type(AZadani, "2000");
            Press(AZadani, Qt::Key_Return);
        });
        Press(F, Qt::Key_D, Qt::ControlModifier);
        EXPECT_EQ(F.AktivniZarizeni->DruhZarizeni, _druhZarizeniPrivodOdvod);
        EXPECT_EQ(F.AktivniZarizeni->PracovniBodZimniOdvod->PrutokVzduchu, 2000);
        // The edited device now has both branches, so its partner is set free and loses the supply
        // branch.
        EXPECT_EQ(Odvod.DruhaVetevZarizeniID, -1);
        EXPECT_FALSE(Odvod.PrivodniVetevOsazena);
        // One undo has to restore the partner as well, although only the other device was edited.
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_EQ(Odvod.DruhaVetevZarizeniID, F.AktivniZarizeni->ID);
        F.VymenAkci(nullptr);
    });
}

// No chamber fits into a unit without a size.
TEST_F(NoveZarizeni, APriceOfferBecomesAUnitWithASize)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        F.ZobrazStranku(F.PageAkce);
        V<TFZarizeniZadani>([](TFZarizeniZadani &AZadani) {
            Click(*AZadani.RadioCena, {8, 8});
            Press(AZadani, Qt::Key_Return);
        });
        Press(F, Qt::Key_J, Qt::ControlModifier);
        ASSERT_EQ(Kontext().AktualniAkce->DejPocetZarizeni(), 2);
        // 1 stands for a price offer alone and 0 for the full calculation, as the loop below
        // shows. No size window is expected here.
        EXPECT_EQ(F.AktivniZarizeni->RozsahVypoctu, 1);
        EXPECT_EQ(F.AktivniZarizeni->Typ, ""); // not a size 0 in the offer
        EXPECT_EQ(F.AktivniZarizeni->DejHodnotu("PARAMETRY"), "");

        // Escape in the size window must leave the price offer as it was; Return turns it into a
        // unit. The flow of 3600 then leads to size 40, as in the first test.
        for (const Qt::Key Klavesa : {Qt::Key_Escape, Qt::Key_Return}) { // without a size it stays an offer
            V<TFZarizeniZadani>([](TFZarizeniZadani &AZadani) {
                Click(*AZadani.RadioTechnickaSpecifikaceCena, {8, 8});
                AZadani.Privod.EditPrutok->setFocus();
                Type(AZadani, "3600");
                Press(AZadani, Qt::Key_Return);
            });
            V<TFZarizeniVelikost>([=](TFZarizeniVelikost &AVelikost) { Press(AVelikost, Klavesa); });
            Press(F, Qt::Key_D, Qt::ControlModifier);
            EXPECT_EQ(F.AktivniZarizeni->RozsahVypoctu, Klavesa == Qt::Key_Escape ? 1 : 0);
        }
        EXPECT_EQ(F.AktivniZarizeni->Velikost, 40);
        F.VymenAkci(nullptr);
    });
}

TEST_F(NoveZarizeni, ASizeInWhichAChamberIsNotMadeIsRefused)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        TJednotka &J = *F.AktivniJednotka;
        J.Rada = _radaGURAN;
        J.Velikost = 40;
        J.VlozKomoru(_deFiltr, 0, nullptr, _stP, /*ADialog=*/false);
        TTabulkaHodnot &Filtry = *Kontext().Filtry;
        // Takes the filters of size 63 away from the range of the unit, so that its second size
        // has no filter for the chamber inserted above.
        for (const QString &ID : Filtry.GetRowIDs())
            if (Filtry.GetValueInteger(ID, "VELIKOST") == 63)
                Filtry.SetValue(ID, "RADA", "FENKO");
        V<TFZarizeniVelikost>([](TFZarizeniVelikost &AVelikost) {
            // Set up before the key 2 is pressed, because the refusal appears while that key is
            // being handled.
            V<TFMemoMessage>([](TFMemoMessage &AHlaseni) {
                SavePicture(AHlaseni, "VelikostNelze");
                Press(AHlaseni, Qt::Key_Escape);
            });
            Press(AVelikost, Qt::Key_2);
            EXPECT_TRUE(AVelikost.isVisible()); // for another one
            // The refused size stays selected, so the user can see what the message was about.
            EXPECT_EQ(AVelikost.GridZarizeni->GetRow(), 2);
            SavePicture(AVelikost, "VelikostPoOdmitnuti");
            Press(AVelikost, Qt::Key_3);
        });
        Press(F, Qt::Key_L, Qt::ControlModifier);
        EXPECT_EQ(J.Velikost, 100);
        // The filter has followed the unit: its type is now the one made for size 100.
        EXPECT_EQ(J.DejKomoru(1)->TypID, "FILTR_GURAN_100_F7");
        F.VymenAkci(nullptr);
    });
}

TEST_F(NoveZarizeni, AChangeThatIsNotConfirmedIsTakenBack)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        F.ZobrazStranku(F.PageAkce);
        const TAkce &Akce = *Kontext().AktualniAkce;
        const auto Zmen = [&](const std::function<void(TZmenaZarizeni &)> &AKonec) {
            // The object brackets the change: if it goes out of scope without Potvrd, the device
            // gets back its former state.
            TZmenaZarizeni Zmena(F, "Změna");
            F.AktivniZarizeni->PoznamkaZarizeni += "x";
            AKonec(Zmena);
        };
        // Joins the note with the number of undo steps. x1 is a kept change with one step, and 0
        // an empty note with no step left behind.
        const auto Stav = [&] {
            return F.AktivniZarizeni->PoznamkaZarizeni +
                   QString::number(Akce.DejPocetPredchozichOperaci(F.AktivniZarizeni));
        };
        Zmen([](TZmenaZarizeni &) {});
        EXPECT_EQ(Stav(), "0");
        // The way out through an exception must take the change back just like an ordinary return.
        EXPECT_THROW(Zmen([](TZmenaZarizeni &) { throw std::runtime_error("x"); }), std::runtime_error);
        EXPECT_EQ(Stav(), "0");
        Zmen([](TZmenaZarizeni &AZmena) { AZmena.Potvrd(); });
        EXPECT_EQ(Stav(), "x1");
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_EQ(Stav(), "0");
        F.VymenAkci(nullptr);
    });
}

// A unit of 3 m with an element from 1 to 2 m, drawn with 0.1 pixels a millimetre.
TEST(PosunKoty, PutsTheLineWhereItIsDropped)
{
    struct TPripad {
        double X;
        TMistoPripojeni Strana;
        bool KElementu;
        double Odstup;
    };
    // 96 dots are 25.4 mm; the distance counts from the side on which the line then stands
    for (const auto &[X, Strana, KElementu, Odstup] : std::initializer_list<TPripad>{{4000, _stP, false, 25},
                                                                                     {9000, _stP, false, 30},
                                                                                     {2400, _stP, true, 10},
                                                                                     {-1000, _stL, false, 20},
                                                                                     {2010, _stP, true, 5}}) {
        // A fresh unit for each case, since PosunKotu changes the line.
        const auto Jednotka = Create<TJednotka>();
        Jednotka->X2 = Jednotka->GrafickyOkrajX2 = 3000;
        const auto Kota = Create<TJednotkaKota>(Jednotka.get());
        // The line starts on the right, so the drop at -1000 has to move it to the other side.
        Kota->StranaKoty = _stP;
        Kota->X1 = 1000;
        Kota->X2 = 2000;
        // A drop at 4000 is 1000 mm past the unit, or 100 dots, or 26.5 mm on the screen, which
        // becomes 25. At 2400 it is 400 mm past the element, 40 dots or 10.6 mm, which becomes 10
        // and ties the line to the element. The drop at 9000 would give 159 mm but ends at 30, and
        // the one at 2010 would give 0.3 mm but ends at 5.
        PosunKotu(*Kota, *Jednotka, {X, 0, 0}, {.BoduNaMM = 0.1, .DPI = 96});
        EXPECT_EQ(Kota->StranaKoty, Strana) << X;
        EXPECT_EQ(Kota->KotovatKElementu, KElementu) << X;
        EXPECT_EQ(Kota->Odstup, Odstup) << X;
        EXPECT_TRUE(Kota->ZadanoUzivatelem);
    }
}
