/*
 * Checks TElement against small catalogues held in tables: how it is stored and read back, which
 * types it offers for given requirements, how it moves between forbidden, optional and mandatory,
 * and what it costs. An element reaches its catalogue through the pointer DataElementu, so the
 * tests can change the table under it. The price tests also need the global Kontext and language
 * texts, which their fixture fills and clears again. There the codes of the chosen type become
 * price lines, and codes sold together are merged afterwards.
 */
#include "Elementy.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_Data.h"
#include "qrv_LangStore.h"
#include "Rady.h"
#include "Tabulky.h"
#include "Ulozeni.h"

#include <gtest/gtest.h>
#include <QCoreApplication>

static std::unique_ptr<TTabulkaHodnot> Tabulka(const QString &AObsah)
{
    auto Nova = Create<TTabulkaHodnot>();
    Nova->NactiObsah(Radky(AObsah));
    return Nova;
}

static std::unique_ptr<TElement> Element(const std::unique_ptr<TTabulkaHodnot> &ATabulka,
                                         TDruhElementu ADruh = _deFiltr)
{
    auto Novy = Create<TElement>(nullptr, ADruh);
    // The element gets a bare pointer, so the table has to outlive it.
    Novy->DataElementu = ATabulka.get();
    return Novy;
}

// --- Stored form

TEST(Elementy, AreStored)
{
    ZkontrolujUlozeni<TElement>("501 2i 5s f s 5f b s 4b; 521 b; 530 4s 4b; 555 o; 585 2s; 667 i; 674 s");
}

TEST(Elementy, OldFilesTakeFromTheCatalogueWhatTheyLack)
{
    const auto Data = Tabulka("ID|PROVEDENI|DXF_SOUBOR|DXF_SOUBOR_NAKRES|VYROBCE\nA|pravé|a.dxf|b.dxf|LLC");
    // Higher versions leave less to the catalogue. At 587 everything but TypID still comes from
    // the row of A. At 666 stary.dxf is kept, and the drawing name that was saved empty stays
    // empty, while pravé and LLC are filled in. At 673 the manufacturer VUD is kept too, and at
    // 674 also levé.
    const struct {
        int Verze;
        const char *Nacteno;
    } Cases[] = {
        {499, "A;pravé;a.dxf;b.dxf;LLC"}, {500, ";;;;"}, // no block was known yet
        {587, "A;pravé;a.dxf;b.dxf;LLC"}, {666, "A;pravé;stary.dxf;;LLC"},
        {673, "A;pravé;stary.dxf;;VUD"},  {674, "A;levé;stary.dxf;;VUD"},
    };
    for (const auto &Case : Cases) {
        const TVerzeSouboruScope Scope(Case.Verze);
        const auto Stary = Element(Data);
        Stary->TypID = "A";
        Stary->Provedeni = "levé";
        Stary->DXF_FileName = "stary.dxf";
        Stary->VyrobceElementuID = int(KodyVyrobcu().indexOf("VUD"));
        TWriter W;
        if (Case.Verze < 500) { // the fields one after another
            // Order and types match the first block of AreStored: two integers, five strings, a
            // real and so on. A value left out or moved would shift what Load reads after it.
            W.Fields(1, _deFiltr, Stary->TypID);
            for (int I = 0; I < 4; ++I)
                W.WriteString({});
            W.Fields(1.0, QString(), 2.0, 3.0, 4.0, 5.0, 6.0, true, QString(), true, false, false, true);
        } else {
            Stary->Save(W);
        }
        const auto Novy = Element(Data);
        TReader R(W.Bytes());
        EXPECT_TRUE(Novy->Load(R)) << Case.Verze;
        EXPECT_EQ((QStringList{Novy->TypID, Novy->Provedeni, Novy->DXF_FileName, Novy->DXF_NakresFileName,
                               KodyVyrobcu().value(Novy->VyrobceElementuID)})
                      .join(';'),
                  Case.Nacteno)
            << Case.Verze;
    }
}

// --- Choice of the type

using TPozadavky = TPozadovaneParametryElementu;

TEST(Elementy, TypesFitOrSayWhyNot)
{
    // Each case is a catalogue with the single type A and one column besides the ID, and a lambda
    // that sets at most one requirement. Those left unset reject nothing, except that ATYP 1 is
    // refused by default, because standard types are asked for unless the flag is cleared.
    const struct {
        const char *Sloupec;
        // What an empty cell means depends on the column: with an empty RADA, VELIKOST or STRANA
        // the type fits, with an empty DRUH, EX or FAZE it is refused. Lists are compared by whole
        // items, so 1 is not found in 6;16, while "1 0" matches 10 because spaces are dropped.
        // PRIPOJENI minds the case, so t2 is not T2; RADA, DRUH and SKUPINA_ID do not.
        const char *Hodnota;
        // Request and catalogue can use different units and codes. Flow is asked for in m³/h and
        // listed in m³/s, so 0,99 becomes 3564 and misses 3600. Manufacturers are asked for by
        // number and listed by code, ZA being 2. For EX and SANI_H a -1 in the catalogue answers a
        // request for 1.
        std::function<void(TPozadavky &)> Nastav;
        const char *Duvod; // empty for a type that fits
    } Cases[] = {
        {"VYROBCE", "ZA", [](TPozadavky &P) { P.PozadovanyVyrobce = 2; }, ""},
        {"VYROBCE", "ZA", [](TPozadavky &P) { P.PozadovanyVyrobce = 1; }, "Výrobce: NVR, ZA"},
        {"VYROBCE", "ABC", [](TPozadavky &P) { P.PozadovanyVyrobce = 1; }, "Výrobce: NVR, "},
        {"SKUPINA_ID", "g1", [](TPozadavky &P) { P.PozadovanaSkupina = "G1"; }, ""},
        {"SKUPINA_ID", "g1", [](TPozadavky &P) { P.PozadovanaSkupina = "G2"; }, "SKUPINA_ID: G2, G1"},
        {"ATYP", "1", [](TPozadavky &) {}, "ATYP: 1, 0"},
        {"ATYP", "1", [](TPozadavky &P) { P.PozadovanyPouzeStandardniTypy = false; }, ""},
        {"RADA", "", [](TPozadavky &P) { P.PozadovanaRada = "FENKO"; }, ""},
        {"RADA", "guran; fenko", [](TPozadavky &P) { P.PozadovanaRada = " FENKO"; }, ""},
        {"RADA", "GURAN", [](TPozadavky &P) { P.PozadovanaRada = "FENKO"; }, "RADA: FENKO, GURAN"},
        {"DRUH", "celo", [](TPozadavky &P) { P.PozadovanyDruh = "MEZIKUS;CELO"; }, ""},
        {"DRUH", "", [](TPozadavky &P) { P.PozadovanyDruh = "A;;B"; }, "DRUH: A;;B, "},
        {"VELIKOST", "6; 1 0 ;16", [](TPozadavky &P) { P.PozadovanaVelikost = 10; }, ""},
        {"VELIKOST", "", [](TPozadavky &P) { P.PozadovanaVelikost = 10; }, ""},
        {"VELIKOST", "6;16", [](TPozadavky &P) { P.PozadovanaVelikost = 1; }, "VELIKOST: 1, 6;16"},
        {"PRIPOJENI", "T1; T2", [](TPozadavky &P) { P.PozadovanePripojeni = "T2"; }, ""},
        {"PRIPOJENI", "t2", [](TPozadavky &P) { P.PozadovanePripojeni = "T2"; }, "PRIPOJENI: T2, t2"},
        {"STRANA", "", [](TPozadavky &P) { P.PozadovanaStranaObsluhy = "P"; }, ""},
        {"STRANA", "L", [](TPozadavky &P) { P.PozadovanaStranaObsluhy = "P"; }, "STRANA: P, L"},
        {"PROVEDENI", "LH", [](TPozadavky &P) { P.PozadovaneProvedeni = "PS"; }, "PROVEDENI: PS, LH"},
        {"QM_MAX", "1", [](TPozadavky &P) { P.PozadovanyPrutok = 3600; }, ""}, // 1 m³/s is 3600 m³/h
        {"QM_MAX", "0,99", [](TPozadavky &P) { P.PozadovanyPrutok = 3600; }, "QM_MAX: <= 3564, 3600"},
        {"VYK", "15", [](TPozadavky &P) { P.PozadovanyVykon = 12; }, "VYK: 12, 15"},
        {"POCET_RAD", "0", [](TPozadavky &P) { P.PozadovanyPocetRad = 3; }, ""},
        {"POCET_RAD", "2", [](TPozadavky &P) { P.PozadovanyPocetRad = 3; }, "POCET_RAD: 3, 2"},
        {"POCET_OKRUHU", "2", [](TPozadavky &P) { P.PozadovanyPocetOkruhu = 3; }, "POCET_OKRUHU: 3, 2"},
        {"FILTRACE_1", "G4", [](TPozadavky &P) { P.PozadovanyStupenFiltrace1 = "F7"; }, "FILTRACE_1: F7, G4"},
        {"FILTRACE_2", "G4", [](TPozadavky &P) { P.PozadovanyStupenFiltrace2 = "F7"; }, "FILTRACE_2: F7, G4"},
        {"DRUH_1", "KAPS", [](TPozadavky &P) { P.PozadovanyDruhFiltru1 = 3; }, ""},
        {"DRUH_1", "?", [](TPozadavky &P) { P.PozadovanyDruhFiltru1 = 3; }, ""},
        {"DRUH_2", "RAM", [](TPozadavky &P) { P.PozadovanyDruhFiltru2 = 3; }, "DRUH_2: 3, 4"},
        {"MPROSTOR", "1", [](TPozadavky &P) { P.PozadovanyManProstorStrana = 2; }, "MPROSTOR: 2, 1"},
        {"DELKA", "0", [](TPozadavky &P) { P.PozadovanaDelka = 500; }, ""},
        {"DELKA", "250,5", [](TPozadavky &P) { P.PozadovanaDelka = 500; }, "DELKA: 500, 250.5"},
        {"FM", "", [](TPozadavky &P) { P.PozadovanFrekvencniMenic = 0; }, ""},
        {"FM", "1", [](TPozadavky &P) { P.PozadovanFrekvencniMenic = 0; }, "FM: 0, 1"},
        {"DIF", "D", [](TPozadavky &P) { P.PozadovanyTlumicDifusorovy = true; }, ""},
        {"DIF", "D", [](TPozadavky &P) { P.PozadovanyTlumicDifusorovy = false; }, "DIF: 0, D"},
        {"MOTOR_VNE", "A", [](TPozadavky &P) { P.PozadovanyVentilatorFENKO_MotorVne = 0; },
         "MOTOR_VNE: 0, 1"},
        {"STRANA_SANI", "", [](TPozadavky &P) { P.PozadovanaStranaSani = _stH; }, ""},
        {"STRANA_SANI", "H", [](TPozadavky &P) { P.PozadovanaStranaSani = _stH; }, ""},
        {"STRANA_SANI", "L", [](TPozadavky &P) { P.PozadovanaStranaSani = _stH; }, "STRANA_SANI: H, L"},
        {"STRANA_SANI", "L", [](TPozadavky &P) { P.PozadovanaStranaSani = _stKS; }, ""}, // not asked for
        {"STRANA_VYTLAKU", "?", [](TPozadavky &P) { P.PozadovanaStranaVytlaku = _stP; },
         "STRANA_VYTLAKU: P, "},
        {"PLAST", "POZINK;akv1", [](TPozadavky &P) { P.PozadovaneProvedeniPlaste = 3; }, ""},
        {"PLAST", "POZINK", [](TPozadavky &P) { P.PozadovaneProvedeniPlaste = 3; }, "PLAST: AKV1, POZINK"},
        {"EX", "-1", [](TPozadavky &P) { P.PozadovaneNevybusneProvedeni = 1; }, ""},
        {"EX", "", [](TPozadavky &P) { P.PozadovaneNevybusneProvedeni = 1; }, "EX: 1, 0"},
        {"PROSTREDI", "BNV; ex1-fm", [](TPozadavky &P) { P.PozadovaneProstredi = 2; }, ""},
        {"PROSTREDI", "BNV", [](TPozadavky &P) { P.PozadovaneProstredi = 1; }, "PROSTREDI: 1, BNV"},
        {"NAP_N", "230", [](TPozadavky &P) { P.PozadovaneNapeti = 400; }, "NAP_N: 400, 230"},
        {"FAZE", "", [](TPozadavky &P) { P.PozadovanyPocetFazi = 3; }, "FAZE: 3, 0"},
        {"OT_50_HZ", "1450", [](TPozadavky &P) { P.PozadovaneOtacky = 2900; }, "OT_50_HZ: 2900, 1450"},
        {"SANI_H", "-1", [](TPozadavky &P) { P.PozadovaneHorizontalniSani = 1; }, ""},
        {"VERTIKALNI", "0", [](TPozadavky &P) { P.PozadovanaVertikalniPoloha = 1; }, "VERTIKALNI: 1, 0"},
        {"TVAR", "", [](TPozadavky &P) { P.PozadovanyTvar = 0; }, ""},
        {"TVAR", "PROTIPROUDY", [](TPozadavky &P) { P.PozadovanyTvar = 0; }, "TVAR: KRIZOVY, PROTIPROUDY"},
        {"OVM", "90", [](TPozadavky &P) { P.PozadovanaVyskaProMotor = 0; }, "OVM: 0, 90"},
        {"VYMENIKY_POCET", "1", [](TPozadavky &P) { P.PozadovanyPocet_RV_Vymeniku = 2; },
         "VYMENIKY_POCET: 2, 1"},
        {"SMESOVACI_KLAPKA", "", [](TPozadavky &P) { P.PozadovanaSmesovaciKlapka = 1; }, ""},
        {"SMESOVACI_KLAPKA", "0", [](TPozadavky &P) { P.PozadovanaSmesovaciKlapka = 1; },
         "SMESOVACI_KLAPKA: 1, 0"},
        {"PRAZDNA_KOMORA", "", [](TPozadavky &P) { P.PozadovanaPouzePriprava = 1; }, "PRAZDNA_KOMORA: 1, 0"},
    };
    for (const auto &Case : Cases) {
        const auto Data = Tabulka(QString("ID|%1\nA|%2").arg(Case.Sloupec, Case.Hodnota));
        TPozadavky Pozadavky;
        Case.Nastav(Pozadavky);
        // Takes an entry for each type that was looked at, fitting or not, so there has to be one
        // in every case.
        Tqrv_StringListObjects Duvody;
        const QStringList Typy = Element(Data)->DejSeznamTypu(Pozadavky, &Duvody);
        ASSERT_EQ(Duvody.Count(), 1);
        const auto *Duvod = Duvody.GetObjectAt<TDebugTyp>(0);
        const QString Text = Duvod->Vyhovuje ? QString()
                                             : Duvod->NevyhovujiciParametr + ": " + Duvod->PozadovanaHodnota +
                                                   ", " + Duvod->SkutecnaHodnota;
        EXPECT_EQ(Text, Case.Duvod) << Case.Sloupec << " " << Case.Hodnota;
        EXPECT_EQ(Typy.size(), Duvod->Vyhovuje) << Case.Sloupec;
        EXPECT_EQ(Duvod->TypID, "A");
    }
}

TEST(Elementy, TypesWithTwoSizesFitInEitherOrder)
{
    // A fits through its second list. B has 8 in neither column and reports both sizes as one
    // text.
    const auto Prechody = Tabulka("ID|VELIKOST1|VELIKOST2\nA|6;7|8 ; 9\nB|6|7");
    TPozadavky Pozadavky;
    Pozadavky.PozadovanaVelikost = 8;
    Tqrv_StringListObjects Duvody;
    EXPECT_EQ(Element(Prechody, _dePrechod)->DejSeznamTypu(Pozadavky, &Duvody), QStringList("A"));
    EXPECT_EQ(Duvody.GetObjectAt<TDebugTyp>(1)->SkutecnaHodnota, "6 ; 7");

    // A has the two connections swapped and still fits. B fits after rounding, 499,6 to 500 and
    // 300,2 to 300. C has 500 twice but no 300, and one matching size is not enough.
    const auto Pripojky = Tabulka("ID|PRIPOJKA_A|PRIPOJKA_B\nA|300|500\nB|499,6|300,2\nC|500|500");
    Pozadavky = {};
    Pozadavky.PozadovanaVelikostPripojkyA = 500;
    Pozadavky.PozadovanaVelikostPripojkyB = 300;
    // Duvody still holds two entries from the first call; index 2 is C only if this call starts
    // the list anew.
    EXPECT_EQ(Element(Pripojky)->DejSeznamTypu(Pozadavky, &Duvody), (QStringList{"A", "B"}));
    EXPECT_EQ(Duvody.GetObjectAt<TDebugTyp>(2)->PozadovanaHodnota, "500 x 300");
}

TEST(Elementy, EachGroupIsListedOnce)
{
    // T0 is not a standard type, so it must not stand for group A; T1 does. T2 is in the same
    // group in spite of the lower case. T4 and T5 have no group, and each stands for itself.
    const auto Data = Tabulka("ID|SKUPINA_ID|ATYP|HM\nT0|A|1|1\nT1|A||2\nT2|a||3\nT3|B||4\nT4|||5\nT5|||6");
    TPozadavky Pozadavky;
    Pozadavky.PouzeReprezentantyTypu = true;
    const auto Filtr = Element(Data);
    EXPECT_EQ(Filtr->DejSeznamTypu(Pozadavky), (QStringList{"T1", "T3", "T4", "T5"}));

    // The elements that come back are filled from their rows: the second is T3 with HM 4. The
    // element that was asked keeps its empty TypID.
    const TListObjects Elementy = Filtr->DejSeznamElementu(Pozadavky);
    ASSERT_EQ(Elementy.Count(), 4);
    EXPECT_EQ(Elementy.GetObjectAt<TElement>(1)->Hmotnost, 4);
    EXPECT_EQ(Filtr->TypID, "");
}

// --- Optional elements

TEST(Elementy, AnOptionalElementGetsItsTypeBack)
{
    auto Data = Tabulka("ID|TYP\nA|Alfa\nB|Beta");
    const auto Stav = [](const TElement &E) {
        return QString(E.ElementOsazen ? "osazen " : "neosazen ") + E.Typ;
    };
    const auto E = Element(Data);
    E->NastavTyp("B");
    E->NastavNepovoleny();
    EXPECT_EQ(Stav(*E), "neosazen ");
    E->NastavVolitelny();
    EXPECT_EQ(Stav(*E), "osazen Beta");

    E->NastavPovinny();
    E->NastavVolitelny(); // it was fitted before, too
    EXPECT_EQ(Stav(*E), "osazen Beta");

    // The user takes it out. Mandatory then brings in the first type of the table, Alfa, and going
    // back to optional takes it out again. B is still remembered and returns once the user fits
    // the element.
    E->NastavOsazeno(false);
    EXPECT_EQ(Stav(*E), "neosazen ");
    E->NastavVolitelnyPovinny(/*IPovinny=*/true);
    EXPECT_EQ(Stav(*E), "osazen Alfa");
    E->NastavVolitelnyPovinny(/*IPovinny=*/false);
    EXPECT_EQ(Stav(*E), "neosazen ");
    E->NastavOsazeno(true);
    EXPECT_EQ(Stav(*E), "osazen Beta");

    E->NastavNepovolenyPovinny(/*IPovinny=*/false);
    // The remembered type is no longer in the table, so the element falls back to the first one
    // left. Once A is gone as well, it stays fitted but has no type.
    Data->OdstranIdentifikator("B");
    E->NastavNepovolenyVolitelny(/*IVolitelny=*/true);
    EXPECT_EQ(Stav(*E), "osazen Alfa");

    Data->OdstranIdentifikator("A");
    E->ZkontrolujTyp();
    EXPECT_EQ(Stav(*E), "osazen ");
    EXPECT_EQ(E->TypID, "");

    // Without a table there is nothing to check against, so ZkontrolujTyp must leave the ID alone.
    const auto BezTabulky = Create<TElement>();
    BezTabulky->TypID = "REG-1";
    BezTabulky->ZkontrolujTyp();
    EXPECT_EQ(BezTabulky->TypID, "REG-1");
}

TEST(Elementy, WhatTheUserLeftOutStaysOut)
{
    const auto Data = Tabulka("ID\nA");
    const auto E = Element(Data);
    // This choice has to outlast both the mandatory and the forbidden state; otherwise
    // NastavVolitelny would fit the element again.
    E->NastavOsazeno(false);
    E->NastavPovinny();
    E->NastavNepovoleny();
    E->NastavVolitelny();
    EXPECT_FALSE(E->ElementOsazen);
}

// The file does not tell whether the user had fitted it before.
TEST(Elementy, WhatWasMandatoryInAFileGoesWhenNothingAsksForIt)
{
    const auto Data = Tabulka("ID\nA\nB");
    const auto Ulozeny = Element(Data);
    Ulozeny->NastavTyp("B");
    Ulozeny->NastavPovinny();
    TWriter W;
    Ulozeny->Save(W);
    // A second element knows no more than what was saved. In AnOptionalElementGetsItsTypeBack the
    // same step from mandatory to optional keeps the type, because there the element itself
    // remembers that it was fitted.
    const auto E = Element(Data);
    TReader R(W.Bytes());
    ASSERT_TRUE(E->Load(R));
    E->NastavVolitelny();
    EXPECT_FALSE(E->ElementOsazen);
    EXPECT_EQ(E->TypID, "");
}

TEST(Elementy, TheCatalogueDecidesWhatIsOptional)
{
    const struct {
        Tqrv_Volba Volba;
        bool Osazen, Nepovoleny, Povinny;
    } Cases[] = {
        {Tqrv_Volba::Nepovolena, false, true, false},
        {Tqrv_Volba::Volitelna, true, false, false},
        {Tqrv_Volba::VychoziNezvolena, false, false, false},
        {Tqrv_Volba::VychoziZvolena, true, false, false},
        {Tqrv_Volba::Povinna, true, false, true},
    };
    const auto Data = Tabulka("ID\nA");
    const auto E = Element(Data);
    // One element goes through the cases in order, so each also tests the change from the state
    // before it. A new or moved case changes what the next one starts from.
    for (const auto &Case : Cases) {
        E->NastavDleVolby(Case.Volba, /*INastavitTyp=*/true, /*INastavitVychozi=*/true);
        EXPECT_EQ(E->ElementOsazen, Case.Osazen) << int(Case.Volba);
        EXPECT_EQ(E->ElementNepovoleny, Case.Nepovoleny) << int(Case.Volba);
        EXPECT_EQ(E->ElementPovinny, Case.Povinny) << int(Case.Volba);
        EXPECT_EQ(E->TypID, Case.Osazen ? "A" : "") << int(Case.Volba);
        if (Case.Volba == Tqrv_Volba::Nepovolena) // what the next one begins with
            E->NastavVolitelny();
    }
}

// --- Prices

// The price list, in which 100 is sold with 10 % off; two codes are sold as one.
class ElementyCeny : public testing::Test {
protected:
    struct TVentilator : TElement, TVlastnikRabatu {
        using TElement::TElement;
        // An accessory owned by this fan takes its size from here, which makes P16 fit and P10
        // not.
        int DejVelikostPrislusenstvi() const override { return 16; }
    };

    ElementyCeny()
    {
        // EXPECT is used because ASSERT returns from its function and cannot stand in a
        // constructor. The language set next has to agree with the price list, whose texts are in
        // columns ending in _CZ.
        EXPECT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
        GlobalLangVersions().SetVersion(QString("CZ"));
        Kontext().Cenik->ReadFromLines(Radky("CV|TYP_CZ|NAZEV_CZ|CENA|RABAT\n"
                                             "100|Typ 100|Ventilátor|1000|VENT\n"
                                             "EX-110||Motor|500,5|MOT\n"
                                             "200|Typ 200|Deska|20|\n"
                                             "300|Typ 300|Kryt|30|\n"
                                             "M1|Sada 1|Sada|45|\n"
                                             "M2|Sada 2|Návod|0|"));
        Ventilator->DataElementu = Data.get();
        Ventilator->ID = 7;
        // In the price list VENT belongs to code 100 alone, so 1000 becomes 900. MOT takes nothing
        // off, and the other codes have no group.
        Ventilator->RabatoveSkupiny.Skupiny = {{"VENT", 10}, {"MOT", 0}};
        Ventilator->NastavTyp("V");
    }
    ~ElementyCeny() override
    {
        Kontext() = {};
        GlobalLangVersions().ClearData();
    }

    // Code, type, quantity and total of each line.
    static QString Rozpis(const TListObjects &ACenovyRozpis)
    {
        // Besides building the text, this checks that the lines are numbered from 1 without a gap,
        // also after merging, and that lines of accessories carry the ID of the fan, 7.
        QStringList Polozky;
        int Poradi = 0;
        for (const TCenaPolozka *P : ACenovyRozpis.Items<TCenaPolozka>()) {
            EXPECT_EQ(P->ElementIndex, ++Poradi);
            EXPECT_EQ(P->ElementID, 7);
            Polozky += QString("%1 %2 %3x %4").arg(P->CenikID, P->Typ).arg(P->Mnozstvi).arg(P->CenaCelkem);
        }
        return Polozky.join("; ");
    }
    QString Rozpis() const
    {
        TListObjects Polozky;
        Ventilator->ZapisDoCenovehoRozpisu(Polozky);
        Ventilator->UpravSloucenePolozkyVCenovemRozpisu(Polozky);
        return Rozpis(Polozky);
    }

    // The CV of V mixes plain codes, a quantity before x, an empty item that is skipped, and 999,
    // which still gets a line with the price 0. The table is declared before the fan, so it is
    // destroyed after it and DataElementu stays valid.
    const std::unique_ptr<TTabulkaHodnot> Data =
        Tabulka("ID|TYP|CV\nV|KVS 16|100; 2 x EX-110;;EX-110; 999\nZ|KVS 20|100");
    const std::unique_ptr<TTabulkaHodnot> Prislusenstvi =
        Tabulka("ID|DRUH|VELIKOST|CV\nP10|POD_DESKA|10|300\nP16|POD_DESKA|16|200;300");
    const std::unique_ptr<TVentilator> Ventilator = Create<TVentilator>();
};

TEST_F(ElementyCeny, LinesAddUpToThePrice)
{
    const auto Deska = Create<TElement>(Ventilator.get(), _dePodstavnaDeska);
    Deska->DataElementu = Prislusenstvi.get();
    Deska->ZkontrolujTyp();
    EXPECT_EQ(Deska->TypID, "P16"); // the fan says its size
    // Has the same type as Deska but is not fitted, so it must add neither lines nor money.
    const auto Kryt = CreateCopy(Deska.get(), Ventilator.get());
    Kryt->NastavOsazeno(false);
    Ventilator->PodrizeneElementy.Add(Deska.get());
    Ventilator->PodrizeneElementy.Add(Kryt.get());

    // 999 is not in the price list
    EXPECT_EQ(Rozpis(), "100 Typ 100 1x 1000; EX-110 KVS 16 2x 1001; EX-110 KVS 16 1x 500; 999 KVS 16 1x 0; "
                        "200 Typ 200 1x 20; 300 Typ 300 1x 30");
    // Cena is for one fan, CenaCelkem for three: 3 * 2551 = 7653. Two motors cost 2 * 500.5 = 1001
    // while a single one counts as 500, so the fraction is dropped after multiplying. The discount
    // is 10 % of the 1000 for code 100, hence 2451.
    Ventilator->Mnozstvi = 3;
    for (int I = 0; I < 2; ++I) { // the same every time
        Ventilator->SpoctiCenu();
        EXPECT_EQ(Ventilator->Cena, 2551); // 1000 + 1001 + 500 + 20 + 30
        EXPECT_EQ(Ventilator->CenaPoRabatu, 2451);
        EXPECT_EQ(Ventilator->CenaCelkem, 7653);
        EXPECT_EQ(Ventilator->CenaCelkemPoRabatu, 7353);
        EXPECT_TRUE(Ventilator->CenaNaDotaz); // for 999
    }
    Ventilator->PodrizeneElementy.Clear();
    // A negative quantity takes a part off, here 30. The new CV counts at once, without setting
    // the type again.
    Data->SetValue("V", "CV", "100;-1x300"); // without a part of it
    EXPECT_EQ(Rozpis(), "100 Typ 100 1x 1000; 300 Typ 300 -1x -30");
    Ventilator->NastavTyp("Z");
    Ventilator->SpoctiCenu();
    EXPECT_EQ(Ventilator->Cena, 1000);
    EXPECT_FALSE(Ventilator->CenaNaDotaz);
    // An element that is left out costs 0, yet CenaNaDotaz is expected to be set, as it was for
    // 999.
    Ventilator->NastavOsazeno(false);
    Ventilator->SpoctiCenu();
    EXPECT_EQ(Ventilator->CenaCelkem, 0);
    EXPECT_TRUE(Ventilator->CenaNaDotaz);
}

TEST_F(ElementyCeny, CodesThatAreSoldTogetherBecomeOne)
{
    // A rule applies when its codes are all there, and a code named twice needs two lines: 200;200
    // changes 200;100;200 but not 200;100. The new codes stand before the remaining lines, M2
    // ahead of M1. If the rule names no new code, the old line just disappears, and a rule without
    // old codes matches nothing.
    const struct {
        const char *Sloucene;
        const char *CV;
        const char *Rozpis;
    } Cases[] = {
        {"200; 300|M1;M2", "200;100;300", "M2 Sada 2 1x 0; M1 Sada 1 1x 45; 100 Typ 100 1x 1000"},
        {"200;999|M1", "200;100", "200 Typ 200 1x 20; 100 Typ 100 1x 1000"},
        {"200|", "200;100", "100 Typ 100 1x 1000"},
        {"200;200|M1", "200;100;200", "M1 Sada 1 1x 45; 100 Typ 100 1x 1000"},
        {"200;200|M1", "200;100", "200 Typ 200 1x 20; 100 Typ 100 1x 1000"},
        {"|M1", "200", "200 Typ 200 1x 20"},
    };
    for (const auto &Case : Cases) {
        // Each read has to replace the rule before it: the third one, left in place, would strip
        // the 200 that the fifth case expects to keep.
        Kontext().CenikSlouceneKody->ReadFromLines(Radky(QString("ID|CV_SLOUCENE\n") + Case.Sloucene));
        Data->SetValue("V", "CV", Case.CV);
        EXPECT_EQ(Rozpis(), Case.Rozpis) << Case.Sloucene;
    }
}

TEST_F(ElementyCeny, TheUserWritesOtherTexts)
{
    Data->SetValue("V", "CV", "EX-110");
    Ventilator->SpecifikaceTyp = "Vlastní typ";
    Ventilator->SpecifikaceObjednaciCislo = "X1";
    // The user's texts are set in both rounds, and the flags alone decide whether they are used.
    // The price list has no TYP_CZ for this code, so the type KVS 16 comes from the catalogue row.
    for (bool Vlastni : {false, true}) {
        Ventilator->SpecifikaceTypVlastni = Ventilator->SpecifikaceObjednaciCisloVlastni = Vlastni;
        TListObjects Polozky;
        Ventilator->ZapisDoCenovehoRozpisu(Polozky);
        const auto *Polozka = Polozky.GetObjectAt<TCenaPolozka>(0);
        EXPECT_EQ(Polozka->CenikID, Vlastni ? "X1" : "EX-110");
        EXPECT_EQ(Polozka->DatabazeCenikID, "EX-110");
        EXPECT_EQ(Polozka->Typ, Vlastni ? "Vlastní typ" : "KVS 16");
        EXPECT_EQ(Polozka->DatabazeTyp, "KVS 16"); // so that it does not count as written by the user
        EXPECT_EQ(Polozka->Nazev, "Motor");
        EXPECT_TRUE(Polozka->PolozkaJeZCeniku);
        EXPECT_FALSE(Polozka->PolozkaNenalezenaVCeniku);
    }
}

TEST_F(ElementyCeny, TheNearestOwnerGivesDiscounts)
{
    struct TProjekt : Tqrv_Persistent, TVlastnikRabatu {};
    const auto Projekt = Create<TProjekt>();
    Projekt->RabatoveSkupiny.Skupiny = {{"VENT", 20}, {"DESKY", 30}};
    Ventilator->Owner = Projekt.get();
    // The search stops at the first owner that gives discounts. The fan has no DESKY, so the
    // answer is 0, although the project above it would give 30.
    const auto Deska = Create<TElement>(Ventilator.get());
    EXPECT_EQ(Deska->DejRabat("VENT"), 10);
    EXPECT_EQ(Deska->DejRabat("DESKY"), 0);
    Deska->Owner = Projekt.get();
    EXPECT_EQ(Deska->DejRabat("DESKY"), 30);
    Deska->Owner = nullptr;
    EXPECT_EQ(Deska->DejRabat("DESKY"), 0);
}

TEST_F(ElementyCeny, TypeFromThePriceList)
{
    const auto Regulator = Create<TElement>();
    // No catalogue table is set here: the code itself becomes the TypID, and type and name come
    // from the price list.
    Regulator->NastavTypZCeniku("100");
    EXPECT_EQ(Regulator->TypID + ";" + Regulator->Typ + ";" + Regulator->Nazev, "100;Typ 100;Ventilátor");
}
