/*
 * Gives tests a unit with a tiny catalogue and chambers simple enough to check by hand. SetUp
 * fills the tables of the shared context, registers both kinds of chambers and creates the unit;
 * TearDown drops it all, so that the next test starts afresh. A chamber stores the side where air
 * enters and derives its openings from that side and its box. The helpers insert and edit chambers
 * through the unit's own calls and return the result as short text that a test can compare.
 */
#include "ZkusebniJednotka.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_Data.h"
#include "Tabulky.h"
#include "TovarnaKomor.h"

// --- Kinds of chambers

void TZkusebniKomora::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    Tqrv_WithValues::Zaloz(ASousedniKomora, AMistoSouseda);
    // If air leaves the neighbour at the joint, it enters here on the joining side. Otherwise this
    // chamber blows into the neighbour, so its inlet is the opposite side. Without a neighbour
    // Vstup stays as it was, _stL by default.
    if (const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr)
        Vstup =
            Propojka->VzduchVen ? MistoPripojeniKSousedovi : DejProtilehlouPropojku(MistoPripojeniKSousedovi);
    NastavPokracovani();
}

bool TZkusebniKomora::VolejPopisKomory()
{
    // The dialog changes a copy, so going back leaves the chamber untouched. With no Dialog set
    // the copy is accepted as it is.
    const auto Kopie = CreateCopy(this, Owner);
    const bool OK = !Dialog || Dialog(*Kopie);
    if (OK)
        Assign(Kopie.get());
    return OK;
}

void TZkusebniKomora::NastavRozmeryDokonci()
{
    XX = Delka;
    YY = Sirka;
    ZZ = Vyska;
    Tqrv_WithValues::NastavRozmeryDokonci();
}

void TZkusebniKomora::NastavPokracovani()
{
    const TMistoPripojeni Vystup = DejProtilehlouPropojku(Vstup);
    // Only free openings are removed; one that VolnaPropojka does not report stays, even off the
    // path of the air.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (Misto != Vstup && Misto != Vystup && VolnaPropojka(Misto))
            ZrusPropojku(Misto);
    for (const TMistoPripojeni Misto : {Vstup, Vystup}) {
        const int Osa = DejOsuMista(Misto);
        // An opening fills its whole face, and its centre lies at half of both sizes. Across X
        // these are YY and ZZ: 457.8 x 407.3 gives the centre 228.9, 203.65. Across Y they are XX
        // and ZZ, across Z XX and YY.
        const double A = Osa == _osaX ? YY : XX;
        const double B = Osa == _osaZ ? YY : ZZ;
        NastavPropojku(Misto, {.VzduchVen = Misto == Vystup,
                               .Umisteni_A = A / 2,
                               .Umisteni_B = B / 2,
                               .Rozmer_A = A,
                               .Rozmer_B = B});
    }
    Tqrv_WithValues::NastavPokracovani();
}

void TZkusebniKomora::NastavPoZmeneSmeruVzduchu()
{
    Tqrv_WithValues::NastavPoZmeneSmeruVzduchu();
    // Vstup is read back from the openings after the base has dealt with them. If several main
    // sides let air in, the last one wins.
    for (const TMistoPripojeni Misto : HlavniMista)
        if (DejPropojku(Misto) && !DejPropojku(Misto)->VzduchVen)
            Vstup = Misto;
}

void TZkusebniKomora::ZrcadloveOtoc(int AOsa)
{
    Tqrv_WithValues::ZrcadloveOtoc(AOsa);
    // The stored side must be mirrored along with the openings, or DejVstupVzduchu and
    // DejSmerVzduchu would still name the old sides.
    Vstup = DejZrcadlovouPropojku(AOsa, Vstup);
}

void TZkusebniFiltr::InitData()
{
    TZkusebniKomora::InitData();
    DataElementu = Kontext().Filtry.get();
}

void TZkusebniOhrivac::InitData()
{
    TZkusebniKomora::InitData();
    DataElementu = Kontext().OhrivaceVodni.get();
}

// --- The unit

void ZkusebniJednotka::SetUp()
{
    TKontext &K = Kontext();
    // This table has a column for each size and a row for each property; the ones below have a row
    // for each item.
    K.Rozmery->NactiObsah(Radky("ID|GURAN_010|GURAN_016|DAVLA_010\n"
                                "SIRKA|457.8|600|500\n"
                                "VYSKA|407.3|500|450\n"
                                "SIRKA_IZO|||560\n"
                                "DELKA_OHRIVAC_VODNI|300|350|250\n"
                                "POVRCHOVE_UPRAVY|POZINK=DEF; EMAIL|POZINK|EMAIL"));
    K.Filtry->NactiObsah(Radky("ID|TYP|VELIKOST|DELKA|HM|PZ|PZL|DA63|CV|DEFAULT|R_W\n"
                               "F10_G4|G4|10|333.1|11|2|30|1|C-G4|0|\n"
                               "F10_F7|F7|10|433.3|12|4|60|2|C-F7|1|\n"
                               "F16_F7|F7|16|500|20|3|40|2|C-F7V|0|30"));
    K.OhrivaceVodni->NactiObsah(Radky("ID|TYP|VELIKOST|HM|PZ|CV\n"
                                      "O10|OHV|10|25|8|C-OHV\n"
                                      "O16|OHV|16|30|8|C-OHV"));
    // FO10 joins the filter F10_F7 and the heater O10. It is 600 long instead of 433.3 + 300, and
    // costs 5000 instead of 1500 + 4000, so a test can tell which was used.
    K.Kompakty->ReadFromLines(Radky("ID|ID_KOM_1|ID_KOM_2|DELKA|CV\n"
                                    "FO10|F10_F7|O10|600|C-FO"));
    K.Cenik->ReadFromLines(Radky("CV|CENA\n"
                                 "C-G4|1000\nC-F7|1500\nC-F7V|1800\nC-OHV|4000\nC-FO|5000"));
    RegistrujDruhKomory<TZkusebniFiltr>(_deFiltr);
    RegistrujDruhKomory<TZkusebniOhrivac>(_deOhrivacVodni);
    Jednotka = Create<TJednotka>();
    Jednotka->Rada = _radaGURAN;
    Jednotka->Velikost = 10;
}

void ZkusebniJednotka::TearDown()
{
    // The unit goes before the context, as its chambers point into the tables that the last line
    // replaces. Dialog is static and would outlive the test.
    Jednotka = nullptr;
    TZkusebniKomora::Dialog = nullptr;
    Kontext() = TKontext();
}

TKomora *ZkusebniJednotka::Vloz(TDruhElementu ADruh, TKomora *ASoused, TMistoPripojeni AMisto, bool ADialog)
{
    const TVysledekUpravy Vysledek = Jednotka->VlozKomoru(ADruh, /*AProvedeni=*/0, ASoused, AMisto, ADialog);
    return Vysledek == TVysledekUpravy::Hotovo ? Jednotka->DejAktivniKomoru() : nullptr;
}

QString ZkusebniJednotka::Rada() const
{
    // The map sorts the chambers by their left edge, whatever their order in the list. Of two with
    // the same X1 only the later would be printed.
    std::map<double, QString> Popisy;
    for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>()) {
        Popisy[Komora->X1] =
            QString("%1 %2..%3").arg(Komora->ID).arg(Komora->X1, 0, 'g', 9).arg(Komora->X2, 0, 'g', 9);
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (const TKomora *Soused = Komora->DejSousedniKomoru(Misto)) {
                // Each link is followed to the neighbour and back: it must return to this chamber
                // and this side, and air must leave one of the two openings and enter the other.
                const TMistoPripojeni Protejsi = Komora->DejMistoPripojeniSouseda(Misto);
                EXPECT_EQ(Soused->DejSousedniKomoru(Protejsi), Komora);
                EXPECT_EQ(Soused->DejMistoPripojeniSouseda(Protejsi), Misto);
                EXPECT_NE(Soused->DejPropojku(Protejsi)->VzduchVen, Komora->DejPropojku(Misto)->VzduchVen);
            }
    }
    QStringList Rada;
    for (const auto &[X, Popis] : Popisy)
        Rada += Popis;
    return Rada.join(", ");
}

TVysledekUpravy ZkusebniJednotka::Uprav(TKomora *AKomora,
                                        const std::function<void(TZkusebniKomora &)> &AZmena)
{
    TZkusebniKomora::Dialog = [&](TZkusebniKomora &AKopie) {
        AZmena(AKopie);
        return true;
    };
    const TVysledekUpravy Vysledek = AKomora->EditujKomoru();
    // The lambda refers to AZmena, which may be gone after the return, so it must not stay in the
    // static Dialog.
    TZkusebniKomora::Dialog = nullptr;
    return Vysledek;
}

QString ZkusebniJednotka::Ceny() const
{
    TListObjects Polozky;
    for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
        Komora->ZapisDoCenovehoRozpisu(Polozky);
    QStringList Kody;
    for (const TCenaPolozka *Polozka : Polozky.Items<TCenaPolozka>())
        Kody += Polozka->CenikID;
    // Sorting makes the text independent of the order of chambers. Equal codes stay, so an item
    // charged twice shows twice.
    Kody.sort();
    return Kody.join(' ');
}

void ZkusebniJednotka::NastavKoty()
{
    Jednotka->SpoctiRozmery();
    Jednotka->NastavVolnoOkoloKomor();
    Jednotka->NastavUmisteniKot();
    Jednotka->NastavPripojeniNaVzduchPopisy();
}
