#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "TovarnaKomor.h"

namespace {

// What the user has chosen of a kind, by the group of its type.
struct TVolba {
    TDruhElementu Druh;
    const char *Skupina;
};

QByteArray Uloz(const TJednotka &AJednotka)
{
    TWriter W;
    EXPECT_TRUE(AJednotka.Save(W));
    return W.Bytes();
}

class PasivniKomory : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        Kontext().VerzeVyrobce = 2; // humidifiers too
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
        for (const QString &Typ : AKomora->DejSeznamTypu(Parametry))
            if (Sloupec.GetValue(AKomora->DataElementu->NajdiIdentifikator(Typ)) == ASkupina) {
                AKomora->NastavTyp(Typ);
                break;
            }
        AKomora->NastavPoEditaci();
        Jednotka->ProjdiPripojeniOdKomory(AKomora);
        Jednotka->ProvedVypocty();
    }

    void Zkontroluj(int AKomoraID, const TVolba &AVolba, const char *APo)
    {
        SCOPED_TRACE(APo);
        const TKomora *Komora = Jednotka->DejKomoru(AKomoraID);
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
    const TVolba Volby[] = {{_deFiltr, "M5_F7"}, {_deTlumic, "1200"},     {_deZvlhcovac, "P1200"},
                            {_deKlapka, "KL"},   {_dePruznaVlozka, "1E"}, {_dePrechod, "25_16"},
                            {_deMezikus, "500"}};
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const TVolba &Volba : Volby) {
            SCOPED_TRACE(qPrintable(QString("%1 %2").arg(DejNazevRady(Rada)).arg(Volba.Druh)));
            NovaJednotka(Rada, 25);
            const auto Druhy = DejSeznamDruhuKomor(*Jednotka);
            if (std::find(Druhy.begin(), Druhy.end(), Volba.Druh) == Druhy.end())
                continue;
            const int Prvni = Vloz(_deFiltr)->ID;
            const int Druha = Vloz(_deTlumic, Jednotka->DejKomoru(Prvni), _stP)->ID;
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

            const QByteArray Ulozena = Uloz(*Jednotka);
            EXPECT_EQ(Uloz(*CreateCopy(Jednotka.get(), nullptr)), Ulozena);
            const auto Nactena = Create<TJednotka>();
            TReader R(Ulozena);
            EXPECT_TRUE(Nactena->Load(R));
            EXPECT_EQ(Uloz(*Nactena), Ulozena);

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
        for (const TDruhElementu Druh : DejSeznamDruhuKomor(*Jednotka))
            Posledni = Vloz(Druh, Posledni, _stP);
        const QStringList Ceske = Nakresli(DejNazevRady(Rada) + "_CZ"),
                          Anglicke = Nakresli(DejNazevRady(Rada) + "_EN", "EN");
        printf("%s | %s\n", qPrintable(Ceske.join(",")), qPrintable(Anglicke.join(",")));
    }
}
