/*
 * Takes filters, silencers, humidifiers, dampers and connecting pieces through the edits of a
 * unit, and checks how they are drawn, stored and read from old files. Volby pairs a kind with a
 * type group; Zvol selects the first type of that group in the dialog's order of steps, and
 * Zkontroluj finds the chamber by its ID again and checks group, connections and prices. As the
 * group is compared and not the type, the type may change with the size while the user's choice
 * has to stay.
 */
#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kom_006_Filtr.h"
#include "Kom_007_Tlumic.h"
#include "Kom_017_Zvlhcovac.h"
#include "Kom_026_Klapka.h"
#include "Kom_040_PruznaVlozka.h"
#include "Kom_041_Prechod.h"
#include "Kom_042_PrechodHranateKulate.h"
#include "Kom_043_Oblouk.h"
#include "Kom_044_Mezikus.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "TovarnaKomor.h"
#include "Ulozeni.h"

namespace {

// What the user has chosen of a kind, by the group of its type.
struct TVolba {
    TDruhElementu Druh;
    const char *Skupina;
};

// The drawing test lines the kinds up in this order from left to right, skipping those a series
// does not offer.
const TVolba Volby[] = {{_deFiltr, "M5_F7"},    {_deTlumic, "1200"}, {_deZvlhcovac, "P1200"},
                        {_deKlapka, "KL"},      {_deMezikus, "500"}, {_dePrechod, "25_16"},
                        {_dePruznaVlozka, "1E"}};

class PasivniKomory : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        Kontext().VerzeVyrobce = 2; // humidifiers too
    }

    bool JeVNabidce(TDruhElementu ADruh) const
    {
        // The offer depends on the current unit, so NovaJednotka has to come first.
        const auto Druhy = DejSeznamDruhuKomor(*Jednotka);
        return std::find(Druhy.begin(), Druhy.end(), ADruh) != Druhy.end();
    }

    // As the dialog does it.
    void Zvol(TKomora *AKomora, const QString &ASkupina)
    {
        const auto Sloupec = AKomora->DataElementu->NajdiSloupec("SKUPINA_ID");
        TPozadovaneParametryElementu Parametry;
        Jednotka->NastavPozadovaneParametry(Parametry);
        Parametry.PozadovanyDruh = AKomora->DejDruhID();
        Parametry.PozadovanaVelikost = AKomora->Velikost;
        AKomora->NastavPredEditaci();
        // The first type of the group is taken. If none matches, the chamber keeps the type it
        // had, and it is left to Zkontroluj to notice.
        for (const QString &Typ : AKomora->DejSeznamTypu(Parametry))
            if (Sloupec.GetValue(AKomora->DataElementu->NajdiIdentifikator(Typ)) == ASkupina) {
                AKomora->NastavTyp(Typ);
                break;
            }
        AKomora->NastavPoEditaci();
        // The new type can have other dimensions, so the connections are walked from this chamber
        // before anything is calculated.
        Jednotka->ProjdiPripojeniOdKomory(AKomora);
        Jednotka->ProvedVypocty();
    }

    void Zkontroluj(int AKomoraID, const TVolba &AVolba, const char *APo)
    {
        SCOPED_TRACE(APo);
        const TKomora *Komora = Jednotka->DejKomoru(AKomoraID);
        // Leaves only this helper; the test itself goes on with its next step.
        ASSERT_TRUE(Komora);
        EXPECT_EQ(Komora->DataElementu->GetValue(Komora->TypID, "SKUPINA_ID"), AVolba.Skupina)
            << qPrintable(Komora->TypID);
        ZkontrolujPripojeni();
        TListObjects Ceny;
        Komora->ZapisDoCenovehoRozpisu(Ceny);
        EXPECT_GT(Ceny.Count(), 0);
        for (const TCenaPolozka *Polozka : Ceny.Items<TCenaPolozka>())
            EXPECT_GT(Polozka->Cena, 0) << qPrintable(Polozka->CenikID);
    }
};

} // namespace

TEST_F(PasivniKomory, KeepTheirTypeThroughAllEdits)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const TVolba &Volba : Volby) {
            SCOPED_TRACE(qPrintable(QString("%1 %2").arg(DejNazevRady(Rada)).arg(Volba.Druh)));
            NovaJednotka(Rada, 25);
            if (!JeVNabidce(Volba.Druh))
                continue;
            // IDs are kept instead of pointers, and the chamber is looked up anew after each edit.
            const int Prvni = Vloz(_deFiltr)->ID;
            const int Druha = Vloz(_deTlumic, Jednotka->DejKomoru(Prvni), _stP)->ID;
            // Prvni already has a neighbour on the right, so the new chamber goes between the two.
            const int Mezi = Vloz(Volba.Druh, Jednotka->DejKomoru(Prvni), _stP)->ID;
            Zvol(Jednotka->DejKomoru(Mezi), Volba.Skupina);
            Zkontroluj(Mezi, Volba, "between two");
            const int NaKonci = Vloz(Volba.Druh, Jednotka->DejKomoru(Druha), _stP)->ID;
            Zvol(Jednotka->DejKomoru(NaKonci), Volba.Skupina);
            Zkontroluj(NaKonci, Volba, "at an end");
            Jednotka->ZmenSmerVzduchu(true, true);
            Zkontroluj(Mezi, Volba, "reversed");
            Zkontroluj(NaKonci, Volba, "reversed");
            Jednotka->ZrcadloveOtoc();
            Zkontroluj(Mezi, Volba, "mirrored");
            Zkontroluj(NaKonci, Volba, "mirrored");
            EXPECT_EQ(Jednotka->PresunKomoru(Jednotka->DejKomoru(Mezi), Jednotka->DejKomoru(Prvni), _stP),
                      TVysledekUpravy::Hotovo);
            Zkontroluj(Mezi, Volba, "moved");

            ZkontrolujUlozeniJednotky();

            // The sizes are run through in the same unit, so a choice lost at one size is carried
            // on to the next instead of being set up again.
            for (const int Velikost : DejSeznamVelikosti(Rada)) {
                Jednotka->PrepniNaVelikost(Velikost);
                if (Volba.Druh == _dePrechod) { // the unit has one size again
                    EXPECT_FALSE(Jednotka->DejKomoru(Mezi));
                    continue;
                }
                Zkontroluj(Mezi, Volba, "resized");
                Zkontroluj(NaKonci, Volba, "resized");
            }
        }
}

TEST_F(PasivniKomory, AreDrawnWithTheAirAtTheirOpenEnds)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        NovaJednotka(Rada, 25);
        TKomora *Posledni = nullptr;
        for (const TVolba &Volba : Volby)
            if (JeVNabidce(Volba.Druh))
                Posledni = Vloz(Volba.Druh, Posledni, _stP);
        const QString Nazev = "PasivniKomory" + DejNazevRady(Rada);
        QStringList Ceske = Nakresli(Nazev + "CZ", "CZ"), Anglicke = Nakresli(Nazev + "EN", "EN");
        // The order in the scene does not matter, hence the sorting. Two views with a title and
        // both ends of the row give six texts.
        Ceske.sort();
        Anglicke.sort();
        EXPECT_EQ(Ceske.join(' '), "ODA ODA Pohled shora Pohled zpředu SUP SUP");
        EXPECT_EQ(Anglicke.join(' '), "Front view ODA ODA SUP SUP Top view");
    }
}

// --- Stored form

TEST(PasivniKomoryUlozeni, AreStored)
{
    ZkontrolujUlozeni<TKomoraFiltr>("501 2s 2i f; 580 i");
    ZkontrolujUlozeni<TKomoraTlumic>("501 f o; 639 2f e");
    ZkontrolujUlozeni<TKomoraZvlhcovac>("501 f i f s");
    ZkontrolujUlozeni<TKomoraKlapka>("501 2o");
    ZkontrolujUlozeni<TKomoraPruznaVlozka>("573 2f");
    ZkontrolujUlozeni<TKomoraPrechod>("533 8f v 2f; 566 e");
    ZkontrolujUlozeni<TKomoraPrechodHranateKulate>("535 8f");
    ZkontrolujUlozeni<TKomoraOblouk>("535 i 6f");
    ZkontrolujUlozeni<TKomoraMezikus>("501 f");
}

TEST_F(PasivniKomory, ReadTheOldestFiles)
{
    // Writes a record as a file of AVerze holds it and loads it. The scope puts writer and reader
    // on the same version, and AVlastni adds the fields of the kind after the common ones.
    const auto Nacti = [&](auto &AKomora, int AVerze, const QString &ATypID, auto AVlastni) {
        const TVerzeSouboruScope Scope(AVerze);
        TWriter W;
        ZapisNejstarsiKomoru(W, AKomora.DruhElementu, ATypID);
        W.Fields(_stP, _stL, true); // the air enters it at the right
        AVlastni(W);
        TReader R(W.Bytes());
        EXPECT_TRUE(AKomora.Load(R)) << AVerze;
        // A field read too often or left over would shift whatever follows in a file.
        EXPECT_EQ(R.Position(), W.Bytes().size()) << AVerze;
    };
    // The versions lie on both sides of two changes: the filter has two more numbers after 6, and
    // the humidifier is read differently after 13.
    for (const int Verze : {6, 13, 499}) {
        const auto Filtr = Create<TKomoraFiltr>(Jednotka.get());
        Nacti(*Filtr, Verze, "FILTR_GURAN_010_M5_F7", [&](TWriter &W) {
            W.Fields(QString("M5"), QString("F7"));
            if (Verze > 6)
                W.Fields(3, 3);
            W.Fields(60.0);
        });
        // Version 6 holds no number for DruhFiltru1, yet 3 is expected there too, so loading has
        // to supply it.
        EXPECT_EQ(std::tuple(Filtr->StupenFiltrace2, Filtr->DruhFiltru1, Filtr->MaximalniTeplota),
                  std::tuple("F7", 3, 60));

        const auto Tlumic = Create<TKomoraTlumic>(Jednotka.get());
        Nacti(*Tlumic, Verze, "TLUMIC_GURAN_010_900",
              [&](TWriter &W) { W.Fields(900.0, false, false, true); });
        // The one stored length of 900 has to appear in both DelkaTlumice and XX.
        EXPECT_EQ(std::tuple(Tlumic->DelkaTlumice, Tlumic->XX, Tlumic->ZakladniVyska),
                  std::tuple(900, 900, 400));

        // These two have stored inlet and outlet twice; the second ones hold.
        const auto Zvlhcovac = Create<TKomoraZvlhcovac>(Jednotka.get());
        Nacti(*Zvlhcovac, Verze, "ZV_GURAN_010_P1200", [](TWriter &W) { W.Fields(_stH, _stD, false); });
        EXPECT_EQ(Zvlhcovac->DX, Verze <= 13 ? 1200 : 0);
        EXPECT_EQ(Zvlhcovac->PolohaVstupuVzduchu, _stH);
        const auto Klapka = Create<TKomoraKlapka>(Jednotka.get());
        Nacti(*Klapka, Verze, "KL_FENKO_025", [](TWriter &W) { W.Fields(_stH, _stD, false); });
        EXPECT_EQ(Klapka->PolohaVystupuVzduchu, _stD);
    }
}
