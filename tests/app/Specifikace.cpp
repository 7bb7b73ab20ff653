/*
 * Drives the main window with simulated keys and clicks and checks what becomes of a device's
 * price items, their totals, discounts and texts. Most tests go through Otevri, which shows the
 * specification page of a sample project; they then compare the window with the model behind
 * F.AktivniZarizeni and Kontext().AktualniAkce. A dialog is handled by a callback given to
 * WhenOpen, which has to be registered before the key or command that opens it. Steps within a
 * test build on the list and the current row left by earlier ones, so they cannot be reordered
 * freely.
 */
#include "_Cenik.h"
#include "_PolozkaSpecifikace.h"
#include "_Rabaty.h"
#include "FrameAkce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "Kom_010_VolnyProstor.h"
#include "PageNew.h"
#include "qrv_GridData.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "TestMain.h"
#include "TreeViewNew.h"
#include "UpravaPolozky.h"
#include "UserInput.h"
#include "Ventilatory_KV.h"
#include "VzorAkce.h"

#include <QAbstractButton>
#include <QLabel>
#include <QTabBar>
#include <QTest>

class Specifikace : public Instalace {
protected:
    // A project whose specification is shown.
    void Otevri(const std::function<void(TFHlavni &F, TFrameSpecifikace &Stranka)> &AUzivatel) const
    {
        Spust([&](TFHlavni &F) {
            F.setGeometry(800, 0, 1280, 680);
            F.VymenAkci(VzorAkce(2));
            F.ZobrazStranku(F.PageZarizeniSpecifikace);
            AUzivatel(F, *F.PageZarizeniSpecifikace);
            F.VymenAkci(nullptr);
        });
    }

    // AIndex counts from 0, while the rows of the grid and the records of its data count from 1:
    // Polozka(F, 4) is row 5. The item must exist, because the result is dereferenced unchecked.
    static TCenaPolozka &Polozka(const TFHlavni &F, int AIndex)
    {
        return *F.AktivniZarizeni->CenovyRozpis.GetObjectAt<TCenaPolozka>(AIndex);
    }

    // The beginnings of the order numbers, the current row in brackets.
    static std::string Rozpis(const TFHlavni &F)
    {
        QStringList Cisla;
        // Seven characters are enough to tell the items apart here: G06-010-04 is written as
        // G06-010.
        for (const TCenaPolozka *P : F.AktivniZarizeni->CenovyRozpis.Items<TCenaPolozka>())
            Cisla += P->CenikID.left(7);
        // Stands for the blank row after the last item, so that DejRadek, counted from 0, has an
        // entry there too. With the cursor on it the text ends in "[]"; otherwise trimmed()
        // removes the space that the empty entry leaves.
        Cisla += QString();
        QString &Aktivni = Cisla[F.PageZarizeniSpecifikace->DejRadek()];
        Aktivni = '[' + Aktivni + ']';
        return Cisla.join(' ').trimmed().toStdString();
    }

    // Opens the price list, types into its filter and takes the first item.
    static void ZCeniku(TFHlavni &F, const QString &AText, Qt::Key AKey = Qt::Key_Insert,
                        Qt::KeyboardModifiers AModifiers = {})
    {
        // The filter is typed without a pause and Return takes the first match. What happens to
        // the chosen item depends on the key: Insert puts it before the current row, which stays
        // on the item that stood there, and Ctrl+E replaces the current item.
        WhenOpen<TFCenik>([=](TFCenik &ACenik) {
            ACenik.EditFiltr->setFocus();
            Type(ACenik, AText);
            Press(ACenik, Qt::Key_Return);
        });
        Press(F, AKey, AModifiers);
    }

    // Answers the next question by clicking the button with the object name ATlacitko, which must
    // exist in it. The texts of the labels are appended to ODotaz, not assigned; only the pointer
    // is captured, so the string has to live until the question has been answered.
    static void Odpovez(const char *ATlacitko, QString *ODotaz = nullptr)
    {
        WhenOpen<QWidget>([=](QWidget &ADotaz) {
            for (const QLabel *Label : ADotaz.findChildren<QLabel *>())
                if (ODotaz)
                    *ODotaz += Label->text();
            ADotaz.findChild<QAbstractButton *>(ATlacitko)->click();
        });
    }
};

TEST_F(Specifikace, ItemsAreEditedWithTheKeyboardAlone)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        EXPECT_EQ(Rozpis(F), "[G06-010] G03-010 G01-010 G07-010");
        // More presses than there are rows: the cursor stops on the blank row after the four items
        // of the unit, and what is added next comes at the end.
        for (int I = 0; I < 9; ++I)
            Press(F, Qt::Key_Down);
        ZCeniku(F, "Z93-005-A");
        ZCeniku(F, "G90-010");
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 G07-010 Z93-005 G90-010 []");
        EXPECT_FALSE(S.LabelSpecifikaceRucneZadanaHodnota->isVisible()); // nothing differs from the list
        EXPECT_EQ(Polozka(F, 4).Parametry, "5 Nm");

        Press(F, Qt::Key_Up);
        // Up has moved from the blank row to G90-010, so that is the item replaced by Z93-010;
        // Ctrl+Up then lifts it above Z93-005.
        ZCeniku(F, "Z93-010-B", Qt::Key_E, Qt::ControlModifier);
        Press(F, Qt::Key_Up, Qt::ControlModifier);
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 G07-010 [Z93-010] Z93-005");
        Press(F, Qt::Key_Up, Qt::ControlModifier); // never above those of the unit
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 G07-010 [Z93-010] Z93-005");

        // The moved Z93-010 item. The reference is used until the item is deleted further down and
        // must not be touched after that.
        TCenaPolozka &P = Polozka(F, 4);
        // The discounted price of everything else, so that the later check depends on this one
        // item alone.
        const double Ostatni = F.AktivniZarizeni->CenaPoRabatu - P.CenaCelkemPoRabatu;
        // Ctrl+U edits the quantity and Ctrl+R the discount. 2,6 is rounded to 3, the negative
        // quantity is refused and leaves 3, and the discount becomes 10 %.
        for (const auto &[Klavesa, Hodnota] :
             {std::pair(Qt::Key_U, "2,6"), std::pair(Qt::Key_U, "-2"), std::pair(Qt::Key_R, "10")}) {
            Press(F, Klavesa, Qt::ControlModifier);
            Type(F, Hodnota);
            Press(F, Qt::Key_Return);
        }
        EXPECT_EQ(P.Mnozstvi, 3);
        // GetFieldIndex counts from 1 and grid columns from 0, hence the subtraction.
        while (S.GridZarizeniSpecifikace->GetCol() != S.ViewZarizeniSpecifikace.GetFieldIndex("CENA") - 1)
            Press(F, Qt::Key_Left);
        // Spaces and the currency are accepted in a price: this is read as 1000, which less 10 %
        // is 900, and three pieces add 2700 to the others.
        Type(F, "1 000 Kč");
        Press(F, Qt::Key_Return);
        EXPECT_EQ(F.AktivniZarizeni->CenaPoRabatu, Ostatni + 3 * 900);
        EXPECT_EQ(S.EditSpecifikaceCenaCelkemPoRabatu->text(),
                  FormatujCislo(F.AktivniZarizeni->CenaCelkemPoRabatu));
        EXPECT_TRUE(S.LabelSpecifikaceRucneZadanaHodnota->isVisible());
        SavePicture(F, "Specifikace_upravena");

        // Confirmed as it was, a marked price is no change.
        Kontext().AktualniAkce->SetUlozeno(true);
        S.GridZarizeniSpecifikace->EditujHodnotu(5, "CENA");
        Press(F, Qt::Key_Return);
        EXPECT_TRUE(Kontext().AktualniAkce->GetUlozeno());

        // The list of the project shows the same, also what was still being typed, and edits it too.
        S.GridZarizeniSpecifikace->EditujHodnotu(5, "CENA");
        Type(F, "2000");
        Click(*F.Pages->tabBar(), F.Pages->tabBar()->tabRect(0).center());
        EXPECT_EQ(P.Cena, 2000);
        EXPECT_EQ(F.PageAkce->EditAkceCenaCelkemPoRabatu->text(),
                  FormatujCislo(Kontext().AktualniAkce->ParametryAkce->CenaCelkemPoRabatu));
        // The items appear as rows of the project list only in the detailed view. From the row of
        // the device, five presses then lead to its fifth item, index 4.
        Click(*F.PageAkce->CheckAkceZobrazitDetailniRozpis);
        for (int I = 0; I < 5; ++I)
            Press(F, Qt::Key_Down);
        // Compares addresses: the row of the project list has to lead back to the very item of the
        // device, not to one that merely looks the same.
        EXPECT_EQ(
            TFrameAkce::DejPolozkuZarizeni(*F.PageAkce->DataAkceZarizeni.GetActiveObject<TCenaPolozka>()),
            &P);
        // Drops the 2000 typed by hand: the price is again the one listed under the item's number
        // and the mark of a manual price is cleared.
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemSpecifikaceCenaZeCeniku"));
        EXPECT_FALSE(P.CenuZadalUzivatelPrimo);
        EXPECT_EQ(P.Cena, Kontext().Cenik->GetValueFloat(P.CenikID, "CV", "CENA"));
        Press(F, Qt::Key_U, Qt::ControlModifier);
        Type(F, "5");
        Press(F, Qt::Key_Return);
        EXPECT_EQ(P.Mnozstvi, 5);

        F.ZobrazStranku(F.PageZarizeniSpecifikace);
        QString Dotaz;
        Odpovez("ButYes", &Dotaz);
        Press(F, Qt::Key_Delete);
        EXPECT_TRUE(Dotaz.contains("SP 10B")) << qPrintable(Dotaz);
        // After a deletion the following item becomes current. When the last item goes, as in the
        // next step, the cursor moves back to the one before it and not to the blank row.
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 G07-010 [Z93-005]");
        Odpovez("ButYes");
        Press(F, Qt::Key_Delete);
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 [G07-010]");
        // No answer is prepared here, as no question is expected for an item that belongs to the
        // unit.
        Press(F, Qt::Key_Delete); // not an item of the unit
        ZCeniku(F, "Z93-005");
        Odpovez("ButYes");
        // Ctrl+Delete removes the added items together, wherever the cursor is: it stands on
        // G07-010, before which Z93-005 has just been inserted.
        Press(F, Qt::Key_Delete, Qt::ControlModifier);
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 [G07-010]");
        TAkce &Akce = *Kontext().AktualniAkce;
        EXPECT_EQ(Akce.DejPredchoziOperaci(F.AktivniZarizeni, 1), "$(TextOdstraneniPolozek)");
        Akce.ObnovZarizeniZHistorie(F.AktivniZarizeni);
        // The cursor keeps its position, index 3. The restored item is back in front of G07-010
        // and so becomes the current one.
        EXPECT_EQ(Rozpis(F), "G06-010 G03-010 G01-010 [Z93-005] G07-010");
    });
}

// The other page had a longer list.
TEST_F(Specifikace, ANewItemStandsInTheListOfItsDevice)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        for (int I = 0; I < 4; ++I)
            Press(F, Qt::Key_Down);
        F.ZobrazStranku(F.PageAkce);
        Press(F, Qt::Key_Down);
        // The items are freed directly in the model, while the specification page was left on
        // index 4, a row that a list with one item does not have. The new item must follow the
        // first one instead of going to that old position.
        while (F.AktivniZarizeni->CenovyRozpis.Count() > 1)
            F.AktivniZarizeni->CenovyRozpis.FreeItem(1);
        ZCeniku(F, "Z93-005-A");
        EXPECT_EQ(F.Pages->currentWidget(), F.PageZarizeniSpecifikace);
        EXPECT_EQ(Rozpis(F), "G06-010 Z93-005 []");

        // The right button adds too, with Ctrl an item of one's own.
        QWidget *Seznam = S.GridZarizeniSpecifikace->viewport();
        const QPoint Misto = PlaceOf(*S.GridZarizeniSpecifikace, 1, 2);
        WhenOpen<TFPolozkaSpecifikace>([](TFPolozkaSpecifikace &D) { Press(D, Qt::Key_Escape); });
        QTest::mouseClick(Seznam, Qt::RightButton, Qt::ControlModifier, Misto);
        // Return without typing takes the item at which the price list opens, that of the clicked
        // row, hence a second Z93-005. The form cancelled with Escape before it added nothing.
        WhenOpen<TFCenik>([](TFCenik &C) { Press(C, Qt::Key_Return); });
        QTest::mouseClick(Seznam, Qt::RightButton, {}, Misto);
        EXPECT_EQ(Rozpis(F), "G06-010 Z93-005 [Z93-005]");

        // Developers see more columns.
        for (const int Sloupcu : {12, 10}) {
            // The first pass turns the detailed columns on, the second off. The two extra ones
            // stand on the left, so the order number is in column 2 of 12 and in column 0 of 10.
            S.ZobrazDetailniSloupce(!S.MaDetailniSloupce());
            EXPECT_EQ(S.GridZarizeniSpecifikace->GetColCount(), Sloupcu);
            EXPECT_EQ(S.GridZarizeniSpecifikace->GetCell(Sloupcu - 10, 2), "Z93-005-A");
        }
    });
}

TEST_F(Specifikace, ItemsOfAFanAreRemovedToo)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        TAkce &Akce = *Kontext().AktualniAkce;
        auto Ventilator = Create<TVentilatorKV>(&Akce);
        Ventilator->Zaloz();
        F.NastavAktivniZarizeni(Akce.PridejZarizeni(std::move(Ventilator)));
        F.ZobrazStranku(&S);
        // The fan's own items are not spelled out; the list is only compared with its state before
        // the insertion.
        const std::string Puvodni = Rozpis(F);
        ZCeniku(F, "Z93-005-A");
        EXPECT_NE(Rozpis(F), Puvodni);
        Press(F, Qt::Key_Up);
        Odpovez("ButYes");
        Press(F, Qt::Key_Delete);
        EXPECT_EQ(Rozpis(F), Puvodni);
    });
}

TEST_F(Specifikace, WhatTheUserHasWrittenStays)
{
    Otevri([&](TFHlavni &F, TFrameSpecifikace &S) {
        WhenOpen<TFPolozkaSpecifikace>([](TFPolozkaSpecifikace &D) {
            // Each tab moves to the next field, so the order of the values is the tab order of the
            // form, ending with the discount, the price and the quantity. 12500 times 2 is 25 000;
            // the discount of 150 is cut to 100 %, which leaves 0. With 10 % it is 22500.
            Type(D, "M1\tMontáž\tMontáž jednotky\tna střeše\tGURAN\t150\t12500\t2");
            Press(D, Qt::Key_Tab);
            EXPECT_EQ(D.EditCenaCelkem->text(), "25 000");
            EXPECT_EQ(D.EditCenaCelkemPoRabatu->text(), "0");
            D.EditRabat->setFocus();
            Type(D, "10");
            Press(D, Qt::Key_Tab);
            SavePicture(D, "PolozkaSpecifikace");
            Press(D, Qt::Key_Return);
        });
        Press(F, Qt::Key_Insert, Qt::ControlModifier | Qt::ShiftModifier);
        EXPECT_EQ(Rozpis(F), "M1 [G06-010] G03-010 G01-010 G07-010");
        EXPECT_EQ(Polozka(F, 0).CenaCelkemPoRabatu, 22500);

        // Only the names that the list has change with the language.
        S.DataZarizeniSpecifikace.SetValue(2, "PARAMETRY", "vlastní");
        S.DataZarizeniSpecifikace.SetValue(2, "CENA", "1");
        S.DataZarizeniSpecifikace.SetValue(2, "TYP", "nelze");
        F.MenuItemJazyky->actions().last()->trigger();
        Odpovez("ButYes");
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemAktualizovatNazvySpecifikace"));
        // Writes name, parameters and price of the first two items, with an asterisk where a value
        // was entered by hand. It takes the device as an argument so that the saved and reloaded
        // project can be compared with the same text.
        const auto Stav = [](const TZarizeni &AZarizeni) {
            QStringList Texty;
            for (int I : {0, 1}) {
                const auto &P = *AZarizeni.CenovyRozpis.GetObjectAt<TCenaPolozka>(I);
                Texty += P.Nazev + '/' + P.Parametry + '/' + QString::number(P.Cena) +
                         (MaRucniHodnotu(P) ? "*" : "");
            }
            return Texty.join(' ');
        };
        // M1 is not in the price list and keeps its Czech name. The listed item gets the name
        // "Filter", but its own parameters and its price of 1 stay.
        const QString Ocekavany = "Montáž jednotky/na střeše/12500* Filter/vlastní/1*";
        EXPECT_EQ(Stav(*F.AktivniZarizeni), Ocekavany);
        SavePicture(F, "Specifikace_EN");
        EXPECT_TRUE(Kontext().AktualniAkce->Save(Soubor("Akce.nvr")));
        EXPECT_EQ(Stav(*TAkce::Load(Soubor("Akce.nvr"))->DejZarizeni(1)), Ocekavany);

        Odpovez("ButYes");
        // Unlike the update of names, this one does overwrite a manual price: the 1 is replaced
        // from the list. M1 has no price there and keeps 12500.
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemAktualizovatCeny"));
        EXPECT_EQ(Polozka(F, 0).Cena, 12500);
        EXPECT_GT(Polozka(F, 1).Cena, 1);
        // Back to the first language, whose texts the other tests expect.
        F.MenuItemJazyky->actions().first()->trigger();
    });
}

namespace {

// A minimal chamber that agrees to keep the texts of its items. An item tied to it through
// ElementID gets an editable type.
class TKomoraSTexty : public TKomora {
public:
    bool UchovavaTextyPolozek() const override { return true; }
};

} // namespace

TEST_F(Specifikace, AFreeSpaceKeepsTheTextsOfItsLine)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        const TKomora *Komora = F.AktivniJednotka->SeznamKomor.PridejKomoru(
            Create<TKomoraSTexty>(static_cast<Tqrv_Persistent *>(F.AktivniJednotka)));
        TCenaPolozka &P = Polozka(F, 0);
        const QString Typ = P.Typ;
        const auto Lze = [&](const char *ASloupec) {
            return S.GridZarizeniSpecifikace->EditujHodnotu(1, ASloupec);
        };
        // The item is not yet tied to the chamber, so its type is locked; the assignment of
        // ElementID below is what unlocks it.
        EXPECT_FALSE(Lze("TYP"));
        P.ElementID = Komora->ID;
        // First a text of one's own, which the chamber must store, then the original one, which
        // must clear the stored text and its flag again instead of being kept as a copy.
        for (const QString &Text : {QString("Zvláštní"), Typ}) {
            ASSERT_TRUE(Lze("TYP"));
            Press(F, Qt::Key_A, Qt::ControlModifier);
            Type(F, Text);
            Press(F, Qt::Key_Return);
            // Copies the cell and pastes it back over itself. P.Typ must come out of this as the
            // bare text.
            Press(F, Qt::Key_C, Qt::ControlModifier);
            Press(F, Qt::Key_V, Qt::ControlModifier); // without the mark
            EXPECT_EQ(P.Typ, Text);
            EXPECT_EQ(Komora->SpecifikaceTypVlastni, Text != Typ);
            EXPECT_EQ(Komora->SpecifikaceTyp, Text != Typ ? Text : "");
        }
        EXPECT_FALSE(Lze("MNOZSTVI"));
    });
}

TEST_F(Specifikace, AFreeSpaceIsPricedByTheNumberThatItIsGiven)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        TJednotka &Jednotka = *F.AktivniJednotka;
        Jednotka.Rada = _radaGURAN;
        Jednotka.Velikost = 25;
        Jednotka.RabatoveSkupiny.Skupiny = {{"GURAN", 10}};
        ASSERT_EQ(Jednotka.VlozKomoru(_deVolnyProstor, 0, nullptr, _stP, /*ADialog=*/false),
                  TVysledekUpravy::Hotovo);
        auto &Komora = dynamic_cast<TKomoraVolnyProstor &>(*Jednotka.DejAktivniKomoru());
        Komora.ZmenPripojeniNaPotrubi(_stL, true);
        Komora.ZmenDruhSteny(_stP, _tpKlapkaVnejsi);
        Komora.ZmenMistoPrivoduEnergie(_stKS);
        Jednotka.ProvedVypocty();
        F.ZmenaAkce();
        ASSERT_EQ(Polozka(F, 0).CenikID, "");
        // Nothing in the unit has a price yet, so the total shown later is that of this single
        // item.
        EXPECT_EQ(Jednotka.Cena, 0);

        ASSERT_TRUE(S.GridZarizeniSpecifikace->EditujHodnotu(1, "OBJ_CISLO"));
        Type(F, "G10-025-3A3");
        Press(F, Qt::Key_Return);
        const double Cena = Kontext().Cenik->GetValueFloat("G10-025-3A3", "CV", "CENA");
        // With a price of 0 the comparisons below would hold even if nothing had been priced.
        EXPECT_GT(Cena, 0);
        EXPECT_EQ(S.EditSpecifikaceCenaCelkem->text(), FormatujCislo(Cena));
        EXPECT_EQ(Polozka(F, 0).Cena, Cena);
        // The unit's discount of 10 % for the group GURAN applies to an item priced through its
        // number as well.
        EXPECT_EQ(Polozka(F, 0).CenaPoRabatu, 0.9 * Cena);
    });
}

TEST_F(Specifikace, ParametersFollowTheLanguage)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        TJednotka &Jednotka = *F.AktivniJednotka;
        Jednotka.Rada = _radaGURAN;
        Jednotka.Velikost = 25;
        for (int I = 0; I < 2; ++I)
            Jednotka.VlozKomoru(_deOhrivacVodni, 0, nullptr, _stP, /*ADialog=*/false);
        // Inserted before the current first row, so the servo drive is item 0 and the two heaters
        // are items 1 and 2. Record 3 in the next step is therefore the second heater.
        ZCeniku(F, "Z93-005-A");
        S.DataZarizeniSpecifikace.SetValue(3, "PARAMETRY", "vlastní");
        // A price set aside to show that updating the texts leaves prices alone.
        Polozka(F, 1).Cena = 123;
        // Joins the first word of the device's line in the project list with the last
        // comma-separated part of the parameters of three items. Parameters without a comma, such
        // as "vlastní", are taken whole. It also switches to the project page.
        const auto Text = [&] { // the first words
            F.ZobrazStranku(F.PageAkce);
            const Tqrv_GridData &Grid = *F.PageAkce->GridAkceZarizeni;
            const int Sloupec = F.PageAkce->ViewAkceZarizeni.GetFieldIndex("PARAMETRY") - 1;
            QStringList Texty = {Grid.GetCell(Sloupec, 1).section(' ', 0, 0)};
            for (int I = 0; I < 3; ++I)
                Texty += Polozka(F, I).Parametry.section(", ", -1);
            return Texty.join("; ");
        };
        EXPECT_EQ(Text(), "přívod; 5 Nm; voda 80/60 °C; vlastní");
        F.MenuItemJazyky->actions().last()->trigger();
        // Changing the language translates the line of the device at once, but the texts stored in
        // the items wait for the command below. That one turns "voda" into "water" and spares the
        // text written by the user.
        EXPECT_EQ(Text(), "supply; 5 Nm; voda 80/60 °C; vlastní");
        Odpovez("ButYes");
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemAktualizovatNazvySpecifikace"));
        EXPECT_EQ(Text(), "supply; 5 Nm; water 80/60 °C; vlastní");
        EXPECT_EQ(Polozka(F, 1).Cena, 123);
        F.MenuItemJazyky->actions().first()->trigger();
    });
}

// --- Discounts

TEST_F(Specifikace, DiscountsAreGivenToTheDeviceAndToTheProject)
{
    const QString Tabulka = "Data/Interni/Rabaty.xls";
    // QFile::copy does not overwrite and returns false if the target exists, so the table must not
    // be there yet.
    ASSERT_TRUE(QFile::copy(QCoreApplication::applicationDirPath() + '/' + Tabulka, Soubor(Tabulka)));
    Otevri([](TFHlavni &F, TFrameSpecifikace &) {
        // The discount of the first item and the one the device holds for the group GURAN; devices
        // are numbered from 1.
        const auto Rabaty = [](int AZarizeni) {
            const TZarizeni &Z = *Kontext().AktualniAkce->DejZarizeni(AZarizeni);
            return std::pair(Z.CenovyRozpis.GetObjectAt<TCenaPolozka>(0)->Rabat, Z.DejRabat("GURAN"));
        };
        WhenOpen<TFRabaty>([](TFRabaty &D) {
            EXPECT_FALSE(D.PanelZmenit->isVisible());
            D.EditRabat[0]->setFocus();
            Type(D, "150\t");
            // Leaving the field cuts the value to 100. Choosing a category afterwards replaces it,
            // here with the 22 of category B.
            EXPECT_EQ(D.EditRabat[0]->text(), "100");
            D.ComboKategorie->setFocus();
            Press(D, Qt::Key_Down);
            Press(D, Qt::Key_Down); // B
            EXPECT_EQ(D.EditRabat[0]->text(), "22");
            SavePicture(D, "Rabaty");
            D.EditRabat[1]->setFocus();
            Type(D, "12,25\t");
            EXPECT_EQ(D.EditRabat[1]->text(), "12,25");
            EXPECT_EQ(D.Rabaty.Skupiny[1].Rabat, 12.25);
            // A discount changed by hand no longer matches the category, so none stays selected.
            EXPECT_EQ(D.ComboKategorie->currentIndex(), -1);
            Press(D, Qt::Key_Return);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemSpecifikaceRabatProZarizeni"));
        // Only the active device takes the discounts; the second one keeps 0.
        EXPECT_EQ(Rabaty(1), std::pair(22.0, 22.0));
        EXPECT_EQ(Rabaty(2), std::pair(0.0, 0.0));

        WhenOpen<Tqrv_Form>([](Tqrv_Form &D) {
            Type(D, "150");
            SavePicture(D, "RabatProAkci");
            Press(D, Qt::Key_Return);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemSpecifikaceRabatProAkci"));
        // The command for the project reaches both devices. The 150 is cut to 100 here too, which
        // is why the whole project then costs 0.
        EXPECT_EQ(Rabaty(1).first, 100);
        EXPECT_EQ(Rabaty(2).first, 100);
        EXPECT_EQ(Kontext().AktualniAkce->ParametryAkce->CenaCelkemPoRabatu, 0);
    });
}

TEST_F(Specifikace, AsksForWhichUnitsDiscountsCount)
{
    Spust([](TFHlavni &) {
        // Goes in as the preselected choice and comes back as the chosen one: 1 is preselected,
        // and the button for all units returns 0.
        int Zmenit = 1;
        TRabatoveSkupiny Rabaty = {{{"GURAN", 3}}};
        WhenOpen<TFRabaty>([](TFRabaty &D) {
            EXPECT_EQ(D.PanelZmenit->GetRadioItemIndex(), 1);
            SavePicture(D, "Rabaty_zmenit");
            Click(*D.RadioZmenitVsechny, {8, 8});
            Press(D, Qt::Key_Return);
        });
        EXPECT_TRUE(EditujRabaty("Rabaty", Rabaty, &Zmenit));
        EXPECT_EQ(Zmenit, 0);
    });
}

// --- The price list

TEST_F(Specifikace, ThePriceListFindsByGroupAndWords)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &) {
        // Applies the group and the text at once and returns the number of rows left. An empty
        // argument does not restrict, and a subgroup is given as a path with a bar, as in
        // "GURAN|FILTRY".
        const auto Najdi = [](TFCenik &C, const QString &ASkupina, const QString &AText) {
            C.TreeViewSkupiny->SetSelectedNodeByTagString(ASkupina);
            C.EditFiltr->SetText(AText);
            C.NastavFiltry();
            return C.DataCenik.GetRecordCount();
        };
        QString CV = "G06-010-04";
        WhenOpen<TFCenik>([&](TFCenik &C) {
            EXPECT_EQ(C.DataCenik.GetValue(C.DataCenik.GetActiveRecord(), "CV"), CV);
            SavePicture(C, "Cenik");
            const int Vse = Najdi(C, "", "");
            EXPECT_EQ(C.DataCenik.FindValue("CENIK_VERZE", "CV", {.OnlyEqual = true}), 0);
            const int Guran = Najdi(C, "GURAN", "");
            const int Filtry = Najdi(C, "GURAN|FILTRY", "");
            EXPECT_TRUE(0 < Filtry && Filtry < Guran && Guran < Vse) << Filtry << ' ' << Guran << ' ' << Vse;
            EXPECT_EQ(Najdi(C, "PRISLUSENSTVI", "servopohon"), Najdi(C, "", "Z93"));
            // The words may come in any order and may be mere parts of words, but one column has
            // to contain them all.
            EXPECT_EQ(Najdi(C, "", "klapky servo"), Najdi(C, "", "Z93"));
            EXPECT_EQ(Najdi(C, "", "servo Z93"), 0); // not in one column
            EXPECT_FALSE(C.ButOK->isEnabled());

            Najdi(C, "", "");
            C.GridCenik->setFocus();
            // Typed while the grid has the focus: the text must land in the filter, first letter
            // included.
            Type(C, "chladič");
            EXPECT_TRUE(C.EditFiltr->hasFocus());
            EXPECT_EQ(C.EditFiltr->text(), "chladič");
            // NastavFiltry is not called here, so pending events are processed to let the typed
            // filter take effect before Down goes to the grid.
            QCoreApplication::processEvents();
            Press(C, Qt::Key_Down);
            EXPECT_TRUE(C.GridCenik->hasFocus());
            EXPECT_EQ(C.DataCenik.GetActiveRecord(), 2);
            SavePicture(C, "Cenik_filtr");
            Press(C, Qt::Key_Return);
        });
        // CV goes in as the item to start from and comes back as the chosen one. The result is
        // true after Return and false after Escape.
        EXPECT_TRUE(VyberZCeniku(CV));
        EXPECT_TRUE(CV.startsWith("G0")) << qPrintable(CV);

        // What the filters hide is found all the same.
        CV = "Z93-005-A";
        WhenOpen<TFCenik>([&](TFCenik &C) {
            EXPECT_EQ(C.DataCenik.GetValue(C.DataCenik.GetActiveRecord(), "CV"), CV);
            EXPECT_EQ(C.EditFiltr->text(), "");
            Press(C, Qt::Key_Escape);
        });
        EXPECT_FALSE(VyberZCeniku(CV));

        F.MenuItemJazyky->actions().last()->trigger();
        WhenOpen<TFCenik>([&](TFCenik &C) {
            // The filter searches the names in the current language.
            EXPECT_GT(Najdi(C, "", "damper actuator"), 0);
            SavePicture(C, "Cenik_EN");
            Press(C, Qt::Key_Escape);
        });
        EXPECT_FALSE(VyberZCeniku(CV));
        F.MenuItemJazyky->actions().first()->trigger();
    });
}

TEST_F(Specifikace, AnOwnItemReadsPricesAsPeopleWriteThem)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &) {
        // The dot separates thousands and the comma decimals, so "1.200" means 1200 and not 1.2; a
        // trailing ",-" is ignored.
        const std::tuple<const char *, double, const char *> Ceny[] = {
            {"1.200,-", 1200, "1 200"}, {"1.234,56", 1234.56, "1 234,56"}, {"1.200", 1200, "1 200"}};
        for (const auto &[Text, Cena, Zobrazeno] : Ceny)
            for (const bool Opustit : {false, true}) {
                const auto Vlastni = Create<TCenaPolozka>(F.AktivniZarizeni);
                WhenOpen<TFPolozkaSpecifikace>([&, T = Text, Z = Zobrazeno](TFPolozkaSpecifikace &D) {
                    D.EditCena->setFocus();
                    Type(D, T);
                    if (Opustit) {
                        Press(D, Qt::Key_Tab);
                        EXPECT_EQ(D.EditCena->text().toStdString(), Z);
                    }
                    Press(D, Qt::Key_Return);
                });
                EXPECT_TRUE(EditujPolozkuSpecifikace(*Vlastni));
                EXPECT_EQ(Vlastni->Cena, Cena) << Text;
            }
    });
}

// It costs what the window says, and the quantity is the one that is printed.
TEST_F(Specifikace, AnOwnItemIsSoldByTheMetreToo)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &S) {
        // An own item keeps decimals in its quantity, rounded to three places, and the total uses
        // the rounded value: 0,3336 becomes 0,334, which at 10000 makes 3340 and not 3336.
        const std::tuple<const char *, const char *, double> Mnozstvi[] = {
            {"12,5", "12,5", 125000}, {"0,3336", "0,334", 3340}, {"2", "2", 20000}};
        for (const auto &[Text, Zobrazeno, Celkem] : Mnozstvi)
            for (const bool Opustit : {false, true}) {
                WhenOpen<TFPolozkaSpecifikace>([&, T = Text, Z = Zobrazeno, C = Celkem](auto &D) {
                    D.EditCena->setFocus();
                    Type(D, QString("10000\t") + T);
                    if (Opustit) {
                        Press(D, Qt::Key_Tab);
                        EXPECT_EQ(D.EditMnozstvi->text().toStdString(), Z);
                        EXPECT_EQ(D.EditCenaCelkem->text(), FormatujCislo(C));
                    }
                    Press(D, Qt::Key_Return);
                });
                Press(F, Qt::Key_Insert, Qt::ControlModifier | Qt::ShiftModifier);
                // DejRadek counts from 0 and the new item stands just before that row. Its index
                // is therefore Radek - 1, and its record, counted from 1, is Radek itself.
                const int Radek = S.DejRadek(); // of the item that stood there
                EXPECT_EQ(Polozka(F, Radek - 1).CenaCelkem, Celkem) << Text;
                EXPECT_EQ(S.DataZarizeniSpecifikace.GetValue(Radek, "MNOZSTVI").toStdString(), Zobrazeno);
            }
    });
}

TEST_F(Specifikace, AnOwnItemKeepsItsTextsWhenThePriceIsPassed)
{
    Otevri([](TFHlavni &F, TFrameSpecifikace &) {
        const auto Vlastni = Create<TCenaPolozka>(F.AktivniZarizeni);
        WhenOpen<TFPolozkaSpecifikace>([](TFPolozkaSpecifikace &D) {
            D.EditTyp->setFocus();
            Type(D, "Doprava");
            // The price is entered and left twice without a change, first with Tab, then with
            // Return. Neither may replace the type already written.
            D.EditCena->setFocus();
            Press(D, Qt::Key_Tab);
            EXPECT_EQ(D.EditTyp->text(), "Doprava");
            D.EditCena->setFocus();
            Press(D, Qt::Key_Return);
        });
        EXPECT_TRUE(EditujPolozkuSpecifikace(*Vlastni));
        EXPECT_EQ(Vlastni->Typ, "Doprava");
    });
}
