/*
 * Tests a chamber that air passes through: how it is saved, sized by the face it stands at,
 * turned, closed with end plates and priced. SetUp fills small tables and registers three thin
 * subclasses that read the same one, so the expected numbers follow from a few rows. A test
 * usually inserts chambers with Pridej or PridejPrvni, changes the line, the size or an opening,
 * and then calls the method that brings the rest in line. Results are compared as short texts,
 * made by Popis or a local lambda, or as the saved bytes from Ulozena.
 */
#include "KomoryPruchozi.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Nakres.h"
#include "Rady.h"
#include "Tabulky.h"
#include "TovarnaKomor.h"
#include "Ulozeni.h"
#include "ZkusebniJednotka.h"

TEST(PruchoziKomora, IsStored)
{
    const auto SCely = [] {
        auto Komora = Create<TPruchoziKomora>();
        Komora->CeloProPripojeniNaPotrubiSani = Create<TCeloNaPotrubi>(Komora.get());
        Komora->CeloProPripojeniNaPotrubiVytlak = Create<TCeloNaPotrubi>(Komora.get());
        return Komora;
    };
    // The two layouts differ only in the part for 592, which holds the plates. The end of
    // EndPlatesCloseInsulatedChambers builds on this when it saves as 591.
    ZkontrolujUlozeni<TPruchoziKomora>("501 2e b; 592 v o v o; 968 4b", SCely);
    ZkontrolujUlozeni<TPruchoziKomora>("501 2e b; 592 2v; 968 4b"); // without end plates

    // The saved chamber has no plates, but the one that loads it does. Its plate has to survive,
    // so a file without a plate does not take away an object that the chamber already owns.
    TWriter W;
    EXPECT_TRUE(Create<TPruchoziKomora>()->Save(W));
    TReader R(W.Bytes());
    const auto Komora = SCely();
    EXPECT_TRUE(Komora->Load(R));
    EXPECT_TRUE(Komora->CeloProPripojeniNaPotrubiSani);
}

namespace {

class TPruchoziFiltr : public TPruchoziKomora {
public:
    // The kind is a parameter so that the two subclasses below can pass their own and still read
    // the filter table.
    explicit TPruchoziFiltr(TDruhElementu ADruh = _deFiltr) : TPruchoziKomora(ADruh) {}
    void InitData() override
    {
        TPruchoziKomora::InitData();
        // Set after the base call, so this table stands whatever the base has chosen. Kontext
        // keeps the ownership; the chamber gets a plain pointer.
        DataElementu = Kontext().Filtry.get();
    }
};

// Differs from the filter by its kind alone, so when the same type gives another result, as with
// the plates of the fan, the kind is the reason.
class TPruchoziVentilator : public TPruchoziFiltr {
public:
    TPruchoziVentilator() : TPruchoziFiltr(_deVentilator) {}
};

class TKonec : public TPruchoziFiltr {
public:
    TKonec() : TPruchoziFiltr(_deKoncovyElement) {}
    bool JeKoncovyElement() const override { return true; }
};

// Its chambers are 300 long, 500 wide and 400 high.
class PruchoziKomory : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        // Both types have the same dimensions and price codes. IZO is empty for F and 1 for I, so
        // switching a chamber between them changes its insulation and leaves its size as it was.
        Kontext().Filtry->NactiObsah(Radky("ID|VELIKOST|DELKA|SIRKA|VYSKA|IZO|R_W|CV\n"
                                           "F|10|300|500|400||20|C-G4; C-F7; C-OHV\n"
                                           "I|10|300|500|400|1||C-G4; C-F7; C-OHV"));
        // With these ids gone, a fresh chamber cannot pick one of them instead of the rows loaded
        // above.
        for (const char *Typ : {"F10_G4", "F10_F7", "F16_F7"})
            Kontext().Filtry->OdstranIdentifikator(Typ);
        // One end plate for each size, CE for 10 and CEV for 16, so the type of a plate shows
        // which size it was chosen for.
        Kontext().MezikusyPruzneVlozky->NactiObsah(
            Radky("ID|DRUH|VELIKOST|CV\nMK|MEZIKUS|10|\nCE|CELO|10|C-CE\nCEV|CELO|16|C-CEV"));
        // The cuff of 450 x 350 is smaller than the 500 x 400 face, so an opening cut down to it
        // can be told from a full one.
        Kontext().Rozmery->NactiObsah(Radky("ID|GURAN_010\n"
                                            "ROZMER_A_MANZETA|450\nROZMER_B_MANZETA|350\n"
                                            "ROZMER_A_MANZETA_V|250\nROZMER_B_MANZETA_V|240"));
        RegistrujDruhKomory<TPruchoziFiltr>(_deFiltr);
        RegistrujDruhKomory<TPruchoziVentilator>(_deVentilator);
        RegistrujDruhKomory<TKonec>(_deKoncovyElement);
    }

    TPruchoziKomora *Pridej(TDruhElementu ADruh = _deFiltr, TKomora *ASoused = nullptr,
                            TMistoPripojeni AMisto = _stP)
    {
        // The cast is unchecked. It holds for the three kinds registered in SetUp, whose classes
        // all descend from TPruchoziKomora; another kind needs its own registration first.
        return static_cast<TPruchoziKomora *>(Vloz(ADruh, ASoused, AMisto));
    }

    // The air leaves it at that face.
    TPruchoziKomora *PridejPrvni(TMistoPripojeni AVystup)
    {
        TPruchoziKomora *Komora = Pridej();
        // The openings are assigned directly, so the dimensions, the continuation and the edges
        // are brought in line afterwards, before a neighbour is attached to this chamber.
        Komora->PolohaVystupuVzduchu = AVystup;
        Komora->PolohaVstupuVzduchu = DejProtilehleMisto(AVystup);
        Komora->NastavRozmery();
        Komora->NastavPokracovani();
        Komora->NastavOkraje(true, true, true);
        return Komora;
    }
};

// Two chambers count as equal when these bytes are equal, which compares what is stored and needs
// no comparison operator.
QByteArray Ulozena(const TKomora &AKomora)
{
    TWriter W;
    EXPECT_TRUE(AKomora.Save(W));
    return W.Bytes();
}

QString Popis(const TPruchoziKomora &K)
{
    // Describes the outlet, so the chamber must have a link at that face. In "500x400@250,200" the
    // position is half of each dimension, which means the opening sits in the middle of its face.
    const TJednoPropojeni &P = *K.DejPropojku(K.PolohaVystupuVzduchu);
    TPozadovaneParametryElementu Pozadavky;
    K.NastavPozadovaneParametry(Pozadavky);
    return QString("%1x%2x%3 %4x%5@%6,%7 %8")
        .arg(K.XX)
        .arg(K.YY)
        .arg(K.ZZ)
        .arg(P.Rozmer_A)
        .arg(P.Rozmer_B)
        .arg(P.Umisteni_A)
        .arg(P.Umisteni_B)
        .arg(Pozadavky.PozadovanaStranaObsluhy + Pozadavky.PozadovanePripojeni);
}

} // namespace

// The 300 mm length follows the air: it is the first dimension at _stP and _stL, the second at
// _stOS and _stKS, the third at _stH and _stD. In a unit on its side the 500 and the 400 change
// places. Four lines, six faces and two positions make 48 units.
TEST_F(PruchoziKomory, StandAtEveryFace)
{
    const struct {
        TMistoPripojeni Misto;
        const char *Stojici; // box, opening @ its middle, side of service and connection
        const char *Otocena; // in a unit that lies on its side
    } Cases[] = {
        {_stP, "300x500x400 500x400@250,200 PT4", "300x400x500 400x500@200,250 PT4"},
        {_stL, "300x500x400 500x400@250,200 LT4", "300x400x500 400x500@200,250 LT4"},
        {_stOS, "500x300x400 500x400@250,200 LT4", "400x300x500 400x500@200,250 LT4"},
        {_stKS, "500x300x400 500x400@250,200 LT4", "400x300x500 400x500@200,250 LT4"},
        {_stH, "400x500x300 400x500@200,250 LT4D", "500x400x300 500x400@250,200 LT4D"},
        {_stD, "400x500x300 400x500@200,250 LT4H", "500x400x300 500x400@250,200 LT4H"},
    };
    for (const int Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const auto &Case : Cases)
            for (const bool Otocena : {false, true}) {
                SCOPED_TRACE(qPrintable(QString("%1 %2 %3").arg(Rada).arg(Case.Misto).arg(Otocena)));
                // A new unit for each case, so that chambers and links of the previous one cannot
                // affect the result.
                Jednotka = Create<TJednotka>();
                Jednotka->Rada = Rada;
                Jednotka->Velikost = 10;
                Jednotka->JednotkaOtocena_X90 = Otocena;
                TPruchoziKomora *Prvni = PridejPrvni(Case.Misto);
                TPruchoziKomora *Komora = Pridej(_deFiltr, Prvni, Case.Misto);
                ASSERT_TRUE(Komora);
                EXPECT_EQ(Komora->PolohaVystupuVzduchu, Case.Misto);
                EXPECT_EQ(Komora->DejSousedniKomoru(Komora->PolohaVstupuVzduchu), Prvni);
                EXPECT_FALSE(Komora->ZmenaPolohyPovolena);
                QString Ocekavano = Otocena ? Case.Otocena : Case.Stojici;
                // The cut starts at the T and keeps the side of service: "PT4" becomes "P", and
                // "LT4D" becomes "L" because the D goes too.
                if (Rada == _radaBRIMO) // asks for no connection
                    Ocekavano.truncate(Ocekavano.indexOf('T'));
                EXPECT_EQ(Popis(*Komora), Ocekavano);
                EXPECT_EQ(Komora->JeSmerVzduchuDoprava(),
                          Case.Misto == _stP || Case.Misto == _stOS || Case.Misto == _stH);
                EXPECT_EQ(Komora->CeloProPripojeniNaPotrubiSani != nullptr, Rada == _radaDAVLA);
                EXPECT_EQ(Komora->CeloProPripojeniNaPotrubiVytlak != nullptr, Rada == _radaDAVLA);

                // A copy and a loaded chamber have to save to the same bytes as the original, so a
                // stored field that either way loses would show here.
                const auto Kopie = CreateCopy(Komora, Jednotka.get());
                EXPECT_EQ(Ulozena(*Kopie), Ulozena(*Komora));
                const auto Nactena = Create<TPruchoziFiltr>(Jednotka.get());
                TReader R(Ulozena(*Komora));
                EXPECT_TRUE(Nactena->Load(R));
                EXPECT_EQ(Ulozena(*Nactena), Ulozena(*Komora));

                // Against the air it stands before the first one.
                const TPruchoziKomora *Predchozi = Pridej(_deFiltr, Prvni, DejProtilehleMisto(Case.Misto));
                EXPECT_EQ(Predchozi->PolohaVystupuVzduchu, Case.Misto);
                EXPECT_EQ(Predchozi->DejSousedniKomoru(Case.Misto), Prvni);

                // One that has lain along the unit turns.
                TPruchoziKomora *Presunuta = Pridej();
                // Moving has to end with the same text as direct insertion at that face gave for
                // Komora.
                EXPECT_EQ(Jednotka->PresunKomoru(Presunuta, Komora, Case.Misto), TVysledekUpravy::Hotovo);
                EXPECT_EQ(Popis(*Presunuta), Ocekavano);
            }
}

TEST_F(PruchoziKomory, VerticalAirCanBeTurnedRound)
{
    TPruchoziKomora *Filtr = PridejPrvni(_stD);
    // The moved opening takes the face of the other one, which goes to the opposite face. The
    // outlet goes from _stD to _stH and sends the inlet down; moving the inlet to _stH then sends
    // the outlet down again.
    Filtr->PresunOtvor(/*AVytlak=*/true, _stH);
    EXPECT_EQ(Filtr->PolohaVystupuVzduchu, _stH);
    EXPECT_EQ(Filtr->PolohaVstupuVzduchu, _stD);
    Filtr->PresunOtvor(/*AVytlak=*/false, _stH);
    EXPECT_EQ(Filtr->PolohaVystupuVzduchu, _stD);
    EXPECT_EQ(Filtr->PolohaVstupuVzduchu, _stH);
}

TEST_F(PruchoziKomory, AFreeDuctOpeningIsAsLargeAsItsCuff)
{
    TPruchoziKomora *Filtr = Pridej();
    const TKomora *Konec = Pridej(_deKoncovyElement, Filtr, _stP);
    // Inserted at the face where Konec already stands, so it comes between the two and has a
    // neighbour at both ends.
    TPruchoziKomora *Mezi = Pridej(_deFiltr, Filtr, _stP);
    Jednotka->ProjdiPripojeni();
    EXPECT_EQ(Popis(*Filtr), "300x500x400 500x400@250,200 PT4");
    EXPECT_EQ(Popis(*Mezi), "300x500x400 500x400@250,200 PT2");
    Jednotka->SeznamKomor.VyjmiKomoru(Konec);
    // With Konec gone the outlet is free and is worked out again: it shrinks from 500x400 to
    // 450x350, while its middle stays at 250,200.
    Mezi->NastavPokracovani();
    EXPECT_EQ(Popis(*Mezi), "300x500x400 450x350@250,200 PT2");
}

TEST_F(PruchoziKomory, EndPlatesCloseInsulatedChambers)
{
    // Set before the first chamber is inserted, because the lambda below dereferences both plates
    // and chambers have them on this line only.
    Jednotka->Rada = _radaDAVLA;
    const auto Cela = [](const TPruchoziKomora &K) {
        QStringList Stavy;
        for (const auto *Celo :
             {K.CeloProPripojeniNaPotrubiSani.get(), K.CeloProPripojeniNaPotrubiVytlak.get()})
            Stavy += (Celo->ElementNepovoleny ? "no" : Celo->ElementPovinny ? "must" : "may") + Celo->TypID;
        return Stavy.join(' ');
    };
    TPruchoziKomora *Filtr = Pridej();
    EXPECT_EQ(Cela(*Filtr), "no no");
    Filtr->NastavTyp("I");
    EXPECT_EQ(Cela(*Filtr), "may may");
    TPruchoziKomora *Druhy = Pridej(_deFiltr, Filtr, _stP);
    // The neighbour is still of type F, without insulation, so the insulated chamber must be
    // closed on that side. Once both are of type I, neither may have a plate between them.
    EXPECT_EQ(Cela(*Filtr), "may mustCE");
    Druhy->NastavTyp("I");
    // The type was changed on Druhy, so Filtr is told separately that its neighbour is different.
    Filtr->NastavPoZmeneSousedniKomory();
    EXPECT_EQ(Cela(*Filtr), "may no");
    EXPECT_EQ(Cela(*Druhy), "no may");
    TPruchoziKomora *Ventilator = Pridej(_deVentilator);
    Ventilator->NastavTyp("I");
    // The fan was added without a neighbour, like the filter above, and yet its outlet takes no
    // plate.
    EXPECT_EQ(Cela(*Ventilator), "may no");

    // When the air turns, each end keeps its plate.
    Filtr->CeloProPripojeniNaPotrubiSani->NastavOsazeno(true);
    Filtr->ZmenSmerVzduchu(true, true);
    EXPECT_EQ(Cela(*Filtr), "no mayCE");
    Filtr->ZmenSmerVzduchu(true, true);
    EXPECT_EQ(Cela(*Filtr), "mayCE no");

    // Their lines follow those of the chamber.
    Druhy->NastavTyp("F");
    Filtr->NastavPoZmeneSousedniKomory();
    TListObjects Polozky;
    Polozky.Add(Create<TCenaPolozka>()); // of another chamber
    Filtr->ZapisDoCenovehoRozpisu(Polozky);
    QStringList Radky;
    for (const TCenaPolozka *P : Polozky.Items<TCenaPolozka>())
        Radky += QString("%1/%2 %3").arg(P->ElementID).arg(P->ElementIndex).arg(P->CenikID);
    // The foreign line stays first and does not shift the numbering, which starts at 1. Three
    // lines come from the codes of type I, the fourth from the mounted plate at the inlet and the
    // fifth from the obligatory one at the outlet.
    EXPECT_EQ(Radky.join(", "), "0/0 , 1/1 C-G4, 1/2 C-F7, 1/3 C-OHV, 1/4 C-CE, 1/5 C-CE");

    // A unit of another size gets other plates.
    Jednotka->Velikost = 16;
    Filtr->NastavParametry();
    EXPECT_EQ(Cela(*Filtr), "mayCEV mustCEV");

    // Old files have none.
    const TVerzeSouboruScope Scope(591);
    const auto Stara = Create<TPruchoziFiltr>(Jednotka.get());
    TReader R(Ulozena(*Filtr));
    EXPECT_TRUE(Stara->Load(R));
    Stara->NastavParametry();
    EXPECT_EQ(Cela(*Stara), "may mustCEV");
}

TEST_F(PruchoziKomory, ABendLeadsTheAirUpwards)
{
    TPruchoziKomora *Spodni = Pridej();
    // Only the outlet is moved, so the inlet stays at the side and the air makes a right angle
    // inside the chamber.
    Spodni->PolohaVystupuVzduchu = _stH;
    Spodni->NastavPokracovani();
    const TPruchoziKomora *Horni = Pridej(_deFiltr, Spodni, _stH);
    EXPECT_EQ(Horni->X1, -50); // 400 mm above the middle of 300 mm
    EXPECT_EQ(Horni->Z1, 400);
    EXPECT_EQ(Popis(*Spodni), "300x500x400 300x500@150,250 PT4");
    EXPECT_EQ(Popis(*Horni), "400x500x300 400x500@200,250 PT4D"); // served like the one below

    const auto Parametr = [](const TPruchoziKomora &K, const char *ANazev) {
        return K.DejNakres()->SeznamParametru.DejParametr(ANazev)->Hodnota.HReal;
    };
    EXPECT_EQ(Parametr(*Spodni, "SMER_VZDUCHU"), 1); // to the right, and then up
    EXPECT_EQ(Parametr(*Spodni, "POLOHA_VYTLAK"), _stH);
    EXPECT_EQ(Parametr(*Spodni, "STRANA_1_PANEL"), 2);
    EXPECT_EQ(Parametr(*Horni, "STRANA_6_PANEL"), 2);
}

TEST_F(PruchoziKomory, FlangesWidenTheOtherFaces)
{
    TPruchoziKomora *Filtr = Pridej();
    const auto Rozmery = [&](bool AVnitrek) {
        TMeze Meze;
        Filtr->MezeRozmeru(Meze, AVnitrek);
        const TKvadr &K = *Meze.Kvadr;
        return QString("%1x%2x%3").arg(K.X2 - K.X1).arg(K.Y2 - K.Y1).arg(K.Z2 - K.Z1);
    };
    EXPECT_EQ(Rozmery(false), "300x500x400");
    // No method of the chamber is called after this change, so the flanges are worked out from the
    // unit at the moment the bounds are asked for. They add 40 mm across the air and nothing along
    // it.
    Jednotka->Rada = _radaFENKO;
    EXPECT_EQ(Rozmery(false), "300x540x440"); // 20 mm on each side
    EXPECT_EQ(Rozmery(true), "300x500x400");
}

TEST_F(PruchoziKomory, TheAirTurns)
{
    TPruchoziKomora *Filtr = Pridej();
    EXPECT_TRUE(Filtr->JeSmerVzduchuDoprava());
    EXPECT_TRUE(Filtr->JeProvedeniPrave(false));
    EXPECT_TRUE(Filtr->JeProvedeniPrave(_stKS));
    Filtr->ZmenitSmerVzduchu = true; // not done yet
    // While the flag is up, both questions are asked with the opposite argument, true for false
    // and _stOS for _stKS, and the answer stays the same.
    EXPECT_TRUE(Filtr->JeProvedeniPrave(true));
    EXPECT_TRUE(Filtr->JeProvedeniPrave(_stOS));
    Filtr->ZmenitSmerVzduchu = false;

    Filtr->ZmenSmerVzduchu(true, true);
    EXPECT_EQ(Filtr->PolohaVstupuVzduchu, _stP);
    EXPECT_EQ(Filtr->PolohaVystupuVzduchu, _stL);
    EXPECT_FALSE(Filtr->JeSmerVzduchuDoprava());
    // Mirroring by _osaY leaves the inlet at _stP; mirroring by _osaX carries it over to _stL.
    Filtr->ZrcadloveOtoc(_osaY);
    EXPECT_EQ(Filtr->PolohaVstupuVzduchu, _stP);
    Filtr->ZrcadloveOtoc(_osaX);
    EXPECT_EQ(Filtr->PolohaVstupuVzduchu, _stL);

    // This kind takes no air from above.
    Filtr->PolohaVstupuVzduchu = _stH;
    // The check replaces the inlet at _stH by one at _stL, but an outlet upwards stays possible,
    // as ABendLeadsTheAirUpwards needs.
    Filtr->ZkontrolujMozneSaniVytlak();
    EXPECT_EQ(Filtr->PolohaVstupuVzduchu, _stL);
    EXPECT_TRUE(Filtr->VytlakSmerH_Mozny);
}
