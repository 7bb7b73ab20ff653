/*
 * Checks the chamber through its whole life: how it is stored and read from old files, how it
 * finds its type and sizes, how it is inserted, edited, joined, mirrored and taken out, and how
 * openings are placed on each other. Most tests build a row with Vloz and compare Rada(), which
 * gives the ID and the range in X of each chamber, and Ceny(), which gives the priced items.
 * ProjdiPripojeni moves chambers that an edit left out of place, so positions are read after it.
 * The last tests deal with copies of the unit and its catalogue sizes.
 */
#include "Datafile.h"
#include "Kontext.h"
#include "NakresPopisy.h"
#include "PripojovaciHrdla.h"
#include "Rady.h"
#include "Tabulky.h"
#include "TovarnaKomor.h"
#include "Ulozeni.h"
#include "ZkusebniJednotka.h"

// --- Stored form

TEST(Komora, IsStored)
{
    // Two openings, a spigot, a joint with two chambers
    ZkontrolujUlozeni<TKomora>("501 15f 14o 2o 2b 9f e o 4o; 503 7f 2b s 12b; 506 i; 521 i; 538 3f; 545 f;"
                               "552 2f; 562 b; 567 i; 602 e; 603 3f; 613 4o; 623 2b; 624 6b; 640 2f;"
                               "969 o 2i 2b s; 978 s; 985 b",
                               [] {
                                   RegisterClass<TPripojovaciHrdlo>();
                                   auto Komora = Create<TKomora>();
                                   Komora->NastavPropojku(_stP, {});
                                   Komora->NastavPropojku(_stOSL, {});
                                   Komora->VytvorHrdlo(_stH, 1, 2, 3, 4, 5);
                                   Komora->KonstrukcneSpojeneKomoryIDs = {7, 8};
                                   return Komora;
                               });
}

TEST_F(ZkusebniJednotka, OldChambersGetWhatTheyLack)
{
    Kontext().Filtry->NactiObsah(Radky("ID|VELIKOST|IZO|R_W|HM\nA|16|1|30|25"));
    Jednotka->Rada = _radaDAVLA;
    const auto Nacti = [&](int AVerze) {
        const auto Stara = Create<TZkusebniFiltr>(Jednotka.get());
        // The size 10 and the flange 50 differ on purpose from the 16 and 30 of the catalogue, so
        // the result shows where each value came from.
        Stara->TypID = "A";
        Stara->NastavPropojku(_stL, {});
        Stara->XX = 100;
        Stara->ZkompaktneneXX = 200;
        Stara->ZkompaktneneZZ = 300;
        Stara->Zkompaktneni[_stKSP] = true;
        Stara->Delka = 400;
        Stara->Priruba_Sirka = 50;
        Stara->Velikost = 10;
        TWriter W;
        {
            // Up to 506 two sizes stood in the file in the other order.
            const TVerzeSouboruScope Scope(AVerze == 506 ? 507 : AVerze);
            Stara->Save(W);
        }
        // The scope for writing ended with its block, and reading now follows the version of the
        // case. For 506 the file was written as 507, so the two sizes are read crosswise and 300
        // comes out in place of 200.
        const TVerzeSouboruScope Scope(AVerze);
        auto Nova = Create<TZkusebniFiltr>(Jednotka.get());
        TReader R(W.Bytes());
        EXPECT_TRUE(Nova->Load(R)) << AVerze;
        return Nova;
    };
    const auto Popis = [](const TKomora &K) {
        return QString("%1 %2 %3 %4 %5 %6 %7")
            .arg(K.ZkompaktneneXX)
            .arg(K.KompaktOsa)
            .arg(K.Delka)
            .arg(K.TepelneIzolovana)
            .arg(K.Velikost)
            .arg(K.Propojeni[_stL]->Velikost)
            .arg(K.Priruba_Sirka);
    };
    // The texts follow the order in Popis. At 561, for example, the length 400 comes from the
    // file, while the size 16 and the flange 30 still come from the catalogue; from 626 on the
    // stored size 10 holds, and from 627 on the stored flange 50.
    const std::pair<int, const char *> Cases[] = {
        {502, "100 -1 100 1 16 16 30"}, // compaction was not known yet
        {505, "200 1 100 1 16 16 30"},  // its axis follows from the place
        {506, "300 0 100 1 16 16 30"},  {561, "200 0 400 1 16 16 30"}, {571, "200 0 400 0 16 16 30"},
        {626, "200 0 400 0 10 0 30"},   {627, "200 0 400 0 10 0 50"},
    };
    for (const auto &[Verze, Nacteno] : Cases)
        EXPECT_EQ(Popis(*Nacti(Verze)), Nacteno) << Verze;
}

TEST_F(ZkusebniJednotka, TheOldestChambersHaveNoBlocks)
{
    Kontext().Filtry->NactiObsah(Radky("ID|HM\nA|25"));
    for (const int Verze : {7, 8, 499}) {
        const TVerzeSouboruScope Scope(Verze);
        TWriter W;
        // The record is written by hand, field by field. Order and type are the whole format, so
        // one field more or less would shift everything behind it.
        W.Fields(1, _deFiltr, QString("A"));
        for (int I = 0; I < 4; ++I)
            W.WriteString({});
        W.Fields(1.0, QString(), 2.0, 3.0, 4.0, 5.0, 6.0, true, QString(), true, false, false, true);
        for (int I = 0; I < 15; ++I)
            W.WriteFloat(I);
        for (int I = 0; I < PocetMistPripojeni; ++I)
            W.WriteBoolean(false);
        for (int Provoz = 0; Provoz < 2; ++Provoz)
            for (int I = 0; I < 9 + PocetPasem + 1; ++I)
                W.WriteFloat(I);
        W.Fields(false, true);
        if (Verze <= 7)
            W.WriteFloat(99);
        // Only files up to version 7 have this number. It has to be read past, or the sound values
        // behind it would be wrong.
        W.Fields(THluk{{1, 2, 3}}, _stOS);
        W.List([] {});
        W.Fields(1, 2, 3, 4);

        const auto Komora = Create<TZkusebniFiltr>();
        TReader R(W.Bytes());
        ASSERT_TRUE(Komora->Load(R)) << Verze;
        // The reader has used up the record exactly, with nothing left over.
        EXPECT_EQ(R.Position(), W.Bytes().size());
        EXPECT_EQ(Komora->Tlumeni[_fr125], 3);
        EXPECT_EQ(Komora->KotaSirkaPudorys->Umisteni, 4);
        // Up to version 7 the weight is taken from the catalogue, 25; later it is the stored 1.
        EXPECT_EQ(Komora->Hmotnost, Verze <= 7 ? 25 : 1);
        // Such a file knows no joined block, so the whole size of the block is that of the chamber
        // itself.
        EXPECT_EQ(Komora->CelkovyRozmerKompaktu, Komora->XX);
    }
}

// --- Type

TEST_F(ZkusebniJednotka, ATypeThatFitsStays)
{
    const auto Filtr = Create<TZkusebniFiltr>(Jednotka.get());
    Filtr->UrciTyp(true, true);
    EXPECT_EQ(Filtr->TypID, "F10_F7"); // the default one
    Filtr->NastavTyp("F10_G4");
    // F10_G4 is not the default, but it fits size 10 and therefore must not be replaced.
    Filtr->UrciTyp(true, true);
    EXPECT_EQ(Filtr->TypID, "F10_G4");

    // Beside a larger chamber it gets that one's size.
    const auto Soused = Create<TZkusebniFiltr>(Jednotka.get());
    Soused->NastavPropojku(_stP, {});
    Soused->DejPropojku(_stP)->Velikost = 16;
    // The size comes from the opening of the neighbour, not from the unit. F10_G4 does not fit 16,
    // and the default filter of that size is chosen.
    Filtr->UrciTypPodleSouseda(Soused.get(), _stP);
    EXPECT_EQ(Filtr->TypID, "F16_F7");
    // No filter has size 99; the type is emptied and the old one does not stay.
    Soused->DejPropojku(_stP)->Velikost = 99;
    Filtr->UrciTypPodleSouseda(Soused.get(), _stP);
    EXPECT_EQ(Filtr->TypID, "");
}

// --- Sizes

TEST_F(ZkusebniJednotka, SizesComeFromTheTypeOrFromTheUnit)
{
    const auto Ohrivac = Create<TZkusebniOhrivac>(Jednotka.get());
    Ohrivac->NastavTyp("O10");
    // The width and the height are those of a unit of size 10, and the outer box takes over all
    // three sizes.
    EXPECT_EQ(std::tuple(Ohrivac->Delka, Ohrivac->Sirka, Ohrivac->Vyska), std::tuple(300, 457.8, 407.3));
    EXPECT_EQ(std::tuple(Ohrivac->XX, Ohrivac->YY, Ohrivac->ZZ), std::tuple(300, 457.8, 407.3));

    Jednotka->Rada = _radaDAVLA;
    Kontext().OhrivaceVodni->NactiObsah(Radky("ID|IZO|VELIKOST\nI10|1|10"));
    Ohrivac->NastavTyp("I10");
    EXPECT_EQ(Ohrivac->Sirka, 560); // insulated
    EXPECT_TRUE(Ohrivac->TepelneIzolovana);
}

TEST_F(ZkusebniJednotka, FlangesWidenTheDrawing)
{
    const auto Komora = Create<TKomora>(Jednotka.get());
    Komora->X1 = 1000;
    Komora->XX = Komora->YY = Komora->ZZ = 100;
    Komora->Priruba_Sirka = 30;
    Komora->NastavPropojku(_stH, {.Umisteni_A = 500, .Umisteni_B = 400, .Rozmer_A = 400, .Rozmer_B = 300});
    Komora->NastavOkraje(true, true, true);
    // 1000 + 500 + 400 / 2 + 30 and 400 + 300 / 2 + 30; at the other side the box reaches further
    EXPECT_EQ(Komora->GrafickyOkrajX2, 1730);
    EXPECT_EQ(Komora->GrafickyOkrajY2, 580);
    // The flange begins at 1000 + 500 - 200 - 30 = 1270, inside the box, so the edge stays at X1.
    EXPECT_EQ(Komora->GrafickyOkrajX1, 1000);
    EXPECT_EQ(Komora->GrafickyOkrajZ2, 100);
    // The sizes go to zero but X1 does not, so X2 falls back to 1000.
    Komora->VynulujRozmery();
    EXPECT_EQ(Komora->X2, 1000); // stays where it is
}

TEST_F(ZkusebniJednotka, AChamberGrowsFromItsLowerCorner)
{
    TKomora *Filtr = Vloz(_deFiltr);
    const double X1 = Filtr->X1;
    // Unit and chamber change together, since the sizes of a chamber depend on both.
    Jednotka->Velikost = Filtr->Velikost = 16;
    Filtr->NastavPoZmeneVelikosti();
    Filtr->NastavOkraje(true, true, true);
    // The filter of size 16 is 500 long. The growth goes to the right only; X1 must not move.
    EXPECT_EQ(std::pair(Filtr->X1, Filtr->X2), std::pair(X1, X1 + 500));
}

// --- Life in a unit

TEST_F(ZkusebniJednotka, ChambersStandInARowWithoutGaps)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    // The new chamber goes to the left of the first, which stays at 0, so its range is negative.
    // IDs follow the order of insertion and not the position.
    TKomora *Prvni = Vloz(_deFiltr, Filtr, _stL);
    EXPECT_EQ(Rada(), "3 -433.3..0, 1 0..433.3, 2 433.3..733.3");

    // Both places were taken. The new filter fills 433.3 to 866.6, and the heater with its 300
    // moves on to 1166.6.
    const TKomora *Mezi = Vloz(_deFiltr, Filtr, _stP); // pushes the heater away
    EXPECT_EQ(Rada(), "3 -433.3..0, 1 0..433.3, 4 433.3..866.6, 2 866.6..1166.6");
    EXPECT_EQ(Ohrivac->DejSmerVzduchu(), _stP);
    EXPECT_EQ(Prvni->DejSmerVzduchu(), _stP);
    EXPECT_EQ(Mezi->DejPocetSousedu(), 2);
    EXPECT_EQ(Mezi->StranaObsluhy, _stKS); // the openings lie in the middle of the depth
    EXPECT_TRUE(Filtr->JeKonecVetve(false));
    EXPECT_FALSE(Filtr->JeKonecVetve(true));

    // A refused insertion returns null and adds nothing to the list.
    EXPECT_EQ(Vloz(_deFiltr, Ohrivac, _stH), nullptr); // there is no opening
    EXPECT_EQ(Jednotka->SeznamKomor.Count(), 4);
}

TEST_F(ZkusebniJednotka, AnEditedChamberStaysBesideItsNeighbours)
{
    TKomora *Filtr = Vloz(_deFiltr);
    Vloz(_deOhrivacVodni, Filtr, _stP);
    const auto NastavG4 = [](TKomora &K) { K.NastavTyp("F10_G4"); };
    EXPECT_EQ(Uprav(Filtr, NastavG4), TVysledekUpravy::Hotovo);
    // F10_G4 is 333.1 long. The end at the heater stays at 433.3 and the free end gives way: 433.3
    // - 333.1 = 100.2.
    EXPECT_EQ(Rada(), "1 100.2..433.3, 2 433.3..733.3");
    EXPECT_EQ(Ceny(), "C-G4 C-OHV");
    // The left side was free, so no neighbour has to move and no pass over the unit is asked for.
    EXPECT_EQ(Jednotka->Priznak, 0);

    TKomora *Prvni = Vloz(_deFiltr, Filtr, _stL);
    EXPECT_EQ(Rada(), "3 -333.1..100.2, 1 100.2..433.3, 2 433.3..733.3");
    // The filter grows by 100.2 between two neighbours, and neither side is free to take it.
    Uprav(Filtr, [](TKomora &K) { K.NastavTyp("F10_F7"); });
    EXPECT_EQ(Jednotka->Priznak, 1); // one of the two has to move
    EXPECT_TRUE(Filtr->ZnovuPripojit);
    // The pass keeps the left end at 100.2 and moves the heater, which now begins at 100.2 + 433.3
    // = 533.5.
    Jednotka->ProjdiPripojeni();
    EXPECT_EQ(Rada(), "3 -333.1..100.2, 1 100.2..533.5, 2 533.5..833.5");

    // The dialog changes the type and then returns false, which means it was cancelled; the edit
    // has to take the change back.
    TZkusebniKomora::Dialog = [&](TZkusebniKomora &K) { return NastavG4(K), false; };
    EXPECT_EQ(Prvni->EditujKomoru(), TVysledekUpravy::Zruseno);
    EXPECT_EQ(Prvni->TypID, "F10_F7");
    EXPECT_FALSE(Prvni->Editace_SousedniKomory);
    // When the dialog of a new chamber is cancelled, the chamber is not added and the opening of
    // its neighbour stays free.
    EXPECT_EQ(Vloz(_deFiltr, Prvni, _stL, /*ADialog=*/true), nullptr);
    EXPECT_TRUE(Prvni->VolnaPropojka(_stL));
}

TEST_F(ZkusebniJednotka, ACancelledDialogLeavesTheAirOfTheUnit)
{
    Jednotka->NastavAktivniKomoru(Vloz(_deFiltr)->ID);
    TPracovniBod &Bod = *Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false);
    Bod.VstupniTeplota = -12;
    TZkusebniKomora::Dialog = [&](TZkusebniKomora &) {
        // The working point belongs to the unit and not to the chamber, so restoring the chamber
        // alone would leave -20 here.
        Bod.VstupniTeplota = -20;
        return false;
    };
    EXPECT_EQ(Jednotka->EditujAktivniKomoru(), TVysledekUpravy::Zruseno);
    TZkusebniKomora::Dialog = nullptr;
    EXPECT_EQ(Bod.VstupniTeplota, -12);
}

TEST_F(ZkusebniJednotka, AnEditJoinsTwoChambersAndPartsThem)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    Uprav(Filtr, [](TKomora &K) { K.Zkompaktneni[_stP] = K.LzeZkompaktnit(_stP); });
    Jednotka->ProjdiPripojeni();
    // The joined filter has 355 and the heater 245 instead of 433.3 and 300. The block is priced
    // as one item.
    EXPECT_EQ(Rada(), "1 78.3..433.3, 2 433.3..678.3"); // 600 mm in all
    EXPECT_EQ(Ceny(), "C-FO");

    // The block was joined from the side of the filter and is parted from that of the heater; both
    // have to get their full length and their own price back.
    Uprav(Ohrivac, [](TKomora &K) { K.Zkompaktneni[_stL] = false; });
    Jednotka->ProjdiPripojeni();
    EXPECT_EQ(Rada(), "1 0..433.3, 2 433.3..733.3");
    EXPECT_EQ(Ceny(), "C-F7 C-OHV");
}

TEST_F(ZkusebniJednotka, AMirroredRowRunsTheOtherWay)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    Vloz(_deFiltr, Ohrivac, _stP);
    Uprav(Filtr, [](TKomora &K) { K.Zkompaktneni[_stP] = true; });
    Jednotka->ProjdiPripojeni();
    const QString Puvodni = Rada();
    const auto Otoc = [&] {
        for (TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            Komora->ZrcadloveOtoc(_osaX);
        // A second loop, because the joined state depends on the neighbours: all the chambers have
        // to be mirrored before the first one is asked.
        for (TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            Komora->NastavZkompaktneni();
        Jednotka->ProjdiPripojeni();
    };
    Otoc();
    // The lengths 433.3, 245 and 355 are the same as before, only in the opposite order along X.
    EXPECT_EQ(Rada(), "3 -1166.6..-733.3, 2 -733.3..-488.3, 1 -488.3..-133.3");
    EXPECT_EQ(Filtr->DejSmerVzduchu(), _stL);
    EXPECT_EQ(Filtr->XX, 355);
    EXPECT_EQ(Ceny(), "C-F7 C-FO"); // the heater now begins the block
    // Mirroring twice has to give the very same row, so no position may drift on the way.
    Otoc();
    EXPECT_EQ(Rada(), Puvodni);
}

TEST_F(ZkusebniJednotka, ATakenOutChamberLeavesNothingBehind)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    TKomora *Posledni = Vloz(_deFiltr, Ohrivac, _stP);
    Uprav(Filtr, [](TKomora &K) { K.Zkompaktneni[_stP] = true; });

    // The list hands over the chamber, and the variable keeps it alive to the end of the test
    // while its former neighbours are checked.
    const auto Vyjmuta = Jednotka->SeznamKomor.VyjmiKomoru(Ohrivac);
    EXPECT_TRUE(Filtr->VolnaPropojka(_stP));
    EXPECT_TRUE(Posledni->VolnaPropojka(_stL));
    // Taking the heater out frees the opening, but the filter still has to be told before it gives
    // up the joined state.
    Filtr->NastavPoZmeneSousedniKomory();
    EXPECT_FALSE(Filtr->JeKompaktVzduchove);
    EXPECT_EQ(Jednotka->PripojKomory(Filtr, _stP, Posledni, _stL, /*APropojit=*/true),
              TVysledekUpravy::Hotovo);
    Jednotka->ProjdiPripojeni();
    // The last filter follows straight after the first, and the place of the heater is closed up.
    EXPECT_EQ(Rada().section(' ', -1), QString("%1..%2").arg(Filtr->X2).arg(Filtr->X2 + 433.3));
    EXPECT_EQ(Ceny(), "C-F7 C-F7");
}

TEST_F(ZkusebniJednotka, OpenPlacesAreLabelled)
{
    TKomora *Filtr = Vloz(_deFiltr);
    Vloz(_deOhrivacVodni, Filtr, _stP);
    const auto Popisy = [&] {
        TListObjects Seznam;
        Filtr->NastavPripojeniNaVzduchPopisy(Seznam);
        QStringList Texty;
        for (const auto *P : Seznam.Items<TNakresPopisPripojeni>())
            Texty += QString("%1 %2 %3").arg(P->X).arg(P->DX).arg(P->Cirkulace ? "cirkulace" : "");
        return Texty;
    };
    // Only the left opening is free, so there is one label, at X 0 and pointing to the left.
    EXPECT_EQ(Popisy(), QStringList("0 -1 "));
    Filtr->DejPropojku(_stL)->Privod = false; // exhaust air that a supply chamber takes in
    EXPECT_EQ(Popisy(), QStringList("0 -1 cirkulace"));
}

// --- Placing

TEST_F(ZkusebniJednotka, OpeningsLieOnEachOther)
{
    // Makes a chamber with a single opening off the centre. The two shifts, 20 and 7.3, give the
    // pair different sizes and offsets, so the openings can meet only if the placing counts from
    // them and not from the boxes.
    const auto Komora = [&](TMistoPripojeni AMisto, double APosun) {
        TKomora *Nova = Jednotka->SeznamKomor.PridejKomoru(Create<TKomora>(Jednotka.get()));
        Nova->XX = 457.8 + APosun;
        Nova->YY = 407.3;
        Nova->ZZ = 333.1;
        Nova->NastavPropojku(AMisto, {.Umisteni_A = 100 + APosun, .Umisteni_B = 50.7, .Umisteni_C = APosun});
        Nova->NastavOkraje(true, true, true);
        return Nova;
    };
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        TKomora *Prvni = Komora(Misto, 20);
        const TMistoPripojeni Protejsi = DejProtilehleMisto(Misto);
        TKomora *Druha = Komora(Protejsi, 7.3);
        ASSERT_EQ(Jednotka->PripojKomory(Prvni, Misto, Druha, Protejsi, true), TVysledekUpravy::Hotovo);
        const Tqrv_Point3D A = Prvni->DejSouradnicePropojky(Misto);
        const Tqrv_Point3D B = Druha->DejSouradnicePropojky(Protejsi);
        // The sum of the three distances is zero only when the openings agree in every axis.
        EXPECT_NEAR(std::abs(A.X - B.X) + std::abs(A.Y - B.Y) + std::abs(A.Z - B.Z), 0, 1e-9) << int(Misto);
        const TKvadr P = Prvni->DejKvadr(), D = Druha->DejKvadr();
        // The comparisons are strict: along at least one axis there has to be a gap, and boxes
        // that merely touch would fail.
        EXPECT_TRUE(P.X2 < D.X1 || D.X2 < P.X1 || P.Y2 < D.Y1 || D.Y2 < P.Y1 || P.Z2 < D.Z1 || D.Z2 < P.Z1);
        EXPECT_EQ(Prvni->DejSousedniKomoru(Misto), Druha);
        EXPECT_EQ(Druha->DejSousedniKomoru(Protejsi), Prvni);

        // The place is now on the same side of both chambers, and such a pair is refused.
        EXPECT_EQ(Jednotka->PripojKomory(Prvni, Misto, Druha, DejStranuMista(Misto), true),
                  TVysledekUpravy::MistaNejsouProtilehla);
    }
    EXPECT_EQ(Jednotka->PripojKomory(nullptr, _stP, nullptr, _stL, true), TVysledekUpravy::ChybiKomora);
}

namespace {

// A wheel: supply air to the right, exhaust air to the left through the second places.
class TZkusebniKolo : public TKomora {
public:
    TZkusebniKolo() : TKomora(_deRekuperatorRotacni) {}

    bool JeVObouVetvich() const override { return true; }
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda, bool) override
    {
        // The wheel first offers the place opposite the neighbour, which belongs to the supply.
        // For a neighbour on exhaust air it moves to the other place on that side, here from _stP
        // to _stPH.
        if (!ASousedniKomora->DejPropojku(AMistoSouseda)->Privod)
            MistoPripojeniKSousedovi = DejDalsiPropojkuNaStejneStrane(MistoPripojeniKSousedovi);
        return TVysledekUpravy::Hotovo;
    }
    void NastavRozmeryDokonci() override { XX = YY = ZZ = 500; }
    void NastavPokracovani() override
    {
        NastavPropojku(_stL, {.VzduchVen = false});
        NastavPropojku(_stP, {.VzduchVen = true});
        NastavPropojku(_stLD, {.VzduchVen = true});
        NastavPropojku(_stPH, {.VzduchVen = false});
    }
    void NastavParametryPropojek() override
    {
        // The second pair carries exhaust air, in at _stPH and out at _stLD. The openings come
        // from NastavPokracovani and have to exist by now.
        DejPropojku(_stLD)->Privod = DejPropojku(_stPH)->Privod = false;
    }
};

} // namespace

TEST_F(ZkusebniJednotka, AWheelMeetsBothNeighboursWithTheSameBranch)
{
    RegistrujDruhKomory<TZkusebniKolo>(_deRekuperatorRotacni);
    Jednotka->DruhZarizeni = _druhZarizeniOdvod;
    TKomora *Prvni = Vloz(_deFiltr);
    // The air of the first filter is turned to the left, and the filter inserted on its right
    // takes over that direction.
    Prvni->ZmenSmerVzduchu(true, true);
    TKomora *Druha = Vloz(_deFiltr, Prvni, _stP);
    EXPECT_EQ(Druha->DejSmerVzduchu(), _stL);
    const TKomora *Kolo = Vloz(_deRekuperatorRotacni, Druha, _stL);
    // The wheel stands between the two filters and meets both through its exhaust places; with a
    // supply place on either side the branch would be broken.
    EXPECT_EQ(Kolo->DejSousedniKomoru(_stPH), Druha);
    EXPECT_EQ(Kolo->DejSousedniKomoru(_stLD), Prvni);
    EXPECT_EQ(Kolo->DejPocetSousedu(), 2);
}

// --- The unit

TEST_F(ZkusebniJednotka, ACopyHasChambersOfItsOwn)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    // The branch holds plain pointers to chambers. In the copy they have to point to the chambers
    // of the copy, which is checked below.
    Jednotka->SeznamKomor.PrivodniVetev = {Filtr, Ohrivac};
    Jednotka->NastavAktivniKomoru(2);
    // An unknown ID changes nothing; chamber 2 stays the active one, as the copy shows.
    Jednotka->NastavAktivniKomoru(99); // there is none
    Jednotka->Delka = 733.3;

    const auto Kopie = CreateCopy(Jednotka.get(), nullptr);
    TKomora *Aktivni = Kopie->DejAktivniKomoru();
    ASSERT_NE(Aktivni, nullptr);
    EXPECT_NE(Aktivni, Ohrivac);
    // The links are found among the chambers of the copy, so changing the copy does not reach the
    // original.
    EXPECT_EQ(Aktivni->DejSousedniKomoru(_stL), Kopie->DejKomoru(1));
    EXPECT_EQ(Kopie->SeznamKomor.PrivodniVetev.back(), Aktivni);
    EXPECT_EQ(Kopie->Delka, 733.3);
    EXPECT_EQ(Kopie->NajdiCestuKVystupuVzduchu(Aktivni, true, false),
              std::vector({Aktivni, Kopie->DejKomoru(1)}));
}

TEST_F(ZkusebniJednotka, SizeAndCasingsComeFromTheCatalogue)
{
    // The ID is made of the series and the size filled up to three digits: 4 gives GURAN_004. A
    // series that does not exist gives an empty ID.
    EXPECT_EQ(Jednotka->VelikostID(), "GURAN_010");
    EXPECT_EQ(Jednotka->VelikostID(4), "GURAN_004");
    EXPECT_EQ(std::pair(Jednotka->DejSirku(), Jednotka->DejVysku()), std::pair(457.8, 407.3));
    Jednotka->Rada = 0;
    EXPECT_EQ(Jednotka->VelikostID(), "");

    Jednotka->Rada = _radaGURAN;
    const struct {
        // The finishes keep the order of the text, upper and lower case count the same, and an
        // unknown one is left out. When two are known and neither is marked as the default, the
        // default is 0.
        const char *Text;
        std::vector<int> Mozna;
        int Vychozi;
    } Cases[] = {
        {"pozink=def; EMAIL", {1, 2}, 1},
        {"EMAIL;POZINK", {2, 1}, 0},
        {"EMAIL;NEREZ=DEF", {2}, 2}, // an unknown one
        {"", {}, 0},
    };
    for (const auto &Case : Cases) {
        Kontext().Rozmery->SetValue("POVRCHOVE_UPRAVY", "GURAN_010", Case.Text);
        EXPECT_EQ(Jednotka->DejMoznaProvedeniPlaste().Mozna, Case.Mozna) << Case.Text;
        EXPECT_EQ(Jednotka->DejMoznaProvedeniPlaste().Vychozi, Case.Vychozi) << Case.Text;
    }
}
