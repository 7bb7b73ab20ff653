/*
 * Works out the size of a chamber, places its box in the unit and carries changes over to
 * connections, neighbours and drawing labels. Dimensions come first from the table of the
 * chamber's type and, where that gives zero, from the size table of the unit; chambers built as
 * one are then made equal. The box depends on XX, YY and ZZ, and the graphic outline on the box,
 * so sizes have to be final before NastavOkraje runs. The reactions further down pass air
 * direction, flow and size changes on to the connections and start the recalculation.
 */
#include "Komory.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "NakresPopisy.h"
#include "PripojovaciHrdla.h"
#include "qrv_Data.h"

// --- Sizes

// The row of the unit sizes with the length of a kind whose types have none of their own.
static QString DejRadekDelky(TDruhElementu ADruh)
{
    switch (ADruh) {
    case _deVentilator:
        return "DELKA_VENTILATOR";
    case _deOhrivacVodni:
        return "DELKA_OHRIVAC_VODNI";
    case _deChladicVodni:
    case _deChladicPrimyVyparnik:
        return "DELKA_CHLADIC_VODNI";
    case _deKlapka:
        return "DELKA_KLAPKA";
    case _dePruznaVlozka:
        return "DELKA_PRUZNA_VLOZKA";
    case _deMezikus:
        return "DELKA_MEZIKUS";
    default:
        return {};
    }
}

void TKomora::NastavRozmery()
{
    // Only Delka, Sirka and Vyska are filled from the tables below; XX, YY and ZZ stay zero here
    // unless a chamber built together with this one lends its size.
    XX = YY = ZZ = 0;
    NastavRozmeryKompaktu();
    const auto RozmerTypu = [this](const QString &ASloupec) {
        return DataElementu ? DataElementu->GetValueFloat(TypID, ASloupec) : 0;
    };
    const auto RozmerJednotky = [SloupecID = VelikostID()](const QString &ARadek) {
        return Kontext().Rozmery->GetValueFloat(ARadek, SloupecID);
    };

    Delka = RozmerTypu("DELKA");
    Sirka = RozmerTypu("SIRKA");
    Vyska = RozmerTypu("VYSKA");
    if (Delka == 0)
        Delka = RozmerJednotky(DejRadekDelky(DruhElementu));
    // An insulated DAVLA type reads SIRKA_IZO and VYSKA_IZO. The length has no such variant, so
    // its row is chosen before the suffix.
    const bool Izolovana =
        DejRaduJednotky() == _radaDAVLA && DataElementu && DataElementu->GetValueBool(TypID, "IZO");
    const QString Pripona = Izolovana ? "_IZO" : "";
    if (Sirka == 0)
        Sirka = RozmerJednotky("SIRKA" + Pripona);
    if (Vyska == 0)
        Vyska = RozmerJednotky("VYSKA" + Pripona);

    Priruba_Delka = RozmerTypu("R_DW");
    Priruba_Sirka = RozmerTypu("R_W");
    // Without a type table these offsets keep their values, while the two Priruba sizes above drop
    // to zero.
    if (DataElementu) {
        PripojeniPosunDelka = RozmerTypu("PRIPOJENI_POSUN_DELKA");
        PripojeniPosunSirka = RozmerTypu("PRIPOJENI_POSUN_SIRKA");
        PripojeniPosunVyska = RozmerTypu("PRIPOJENI_POSUN_VYSKA");
    }
    NastavRozmeryDokonci();
}

// The order matters: equalizing may change XX, YY and ZZ of this chamber, and it refreshes the
// derived sizes of the other chambers only. The second call does it for this one.
void TKomora::NastavRozmeryDokonci()
{
    NastavKonstrukcniZkompaktneniDelky();
    NastavRozmeryKompaktu();
}

// Collapses the box onto its lower corner: X1 = 100 and X2 = 600 become 100 and 100.
void TKomora::VynulujRozmery()
{
    XX = YY = ZZ = 0;
    NastavRozmeryKompaktu(); // the old size would move the corner
    X2 = X1;
    Y2 = Y1;
    Z2 = Z1;
}

// Makes the chamber count as a block of its own, so the results of any earlier joining are
// overwritten. The overall block size follows XX, the length.
void TKomora::NastavRozmeryKompaktu()
{
    NezkompaktneneXX = ZkompaktneneXX = CelkovyRozmerKompaktu = XX;
    NezkompaktneneYY = ZkompaktneneYY = YY;
    NezkompaktneneZZ = ZkompaktneneZZ = ZZ;
}

void TKomora::NastavKonstrukcniZkompaktneniDelky()
{
    const TJednotka *Jednotka = DejJednotku();
    // An axis outside X to Z means that the chamber stands in no block. IDs that the unit no
    // longer knows are skipped below.
    if (!Jednotka || KonstrukcneSpojeneKomoryIDs.empty() || KompaktOsa < _osaX || KompaktOsa > _osaZ)
        return;
    std::vector<TKomora *> Komory = {this};
    for (const int KomoraID : KonstrukcneSpojeneKomoryIDs)
        if (TKomora *Komora = Jednotka->DejKomoru(KomoraID))
            Komory.push_back(Komora);

    // Chambers that are built as one are equal across the axis on which they stand.
    const auto SrovnejRozmer = [&](double TKomoraHodnoty::*ARozmer, double APevny = 0) {
        // A positive APevny is imposed on all; otherwise the largest value wins, so widths of 700
        // and 800 both become 800.
        double Rozmer = APevny;
        if (APevny <= 0)
            for (const TKomora *Komora : Komory)
                Rozmer = std::max(Rozmer, Komora->*ARozmer);
        for (TKomora *Komora : Komory)
            Komora->*ARozmer = Rozmer;
    };
    // Only a block stacked along Z takes its length from the catalogue. A zero there falls back to
    // the longest chamber.
    const double DelkaBloku =
        KompaktOsa == _osaZ ? Kontext().Kompakty->GetValueFloat(KompaktKonstrukcneTypID, "ID", "DELKA") : 0;
    // The axis of the block itself is left out, as the chambers follow each other along it:
    // stacked on Z, they share XX and YY but each keeps its ZZ.
    if (KompaktOsa != _osaX)
        SrovnejRozmer(&TKomoraHodnoty::XX, DelkaBloku);
    if (KompaktOsa != _osaY)
        SrovnejRozmer(&TKomoraHodnoty::YY);
    if (KompaktOsa != _osaZ)
        SrovnejRozmer(&TKomoraHodnoty::ZZ);
    for (TKomora *Komora : Komory)
        if (Komora != this)
            Komora->NastavRozmeryKompaktu();
}

// --- The box

// Chambers find each other by equal coordinates, so a face must have the same ones on whatever way it was
// reached.
static double ZaokrouhliSouradnici(double AHodnota)
{
    // Rounds to thousandths, so that 0.1 + 0.2 and 0.3 end up as the same number.
    return std::round(AHodnota * 1000) / 1000;
}

// True holds the lower edge of an axis and moves the upper one, false the reverse. With X1 = 100,
// X2 = 600 and XX = 400, true gives 100 to 500 and false 200 to 600. The outline is renewed last
// because it is built from the new box.
void TKomora::NastavOkraje(bool ALX, bool ALY, bool ALZ)
{
    const auto NastavOsu = [](double &A1, double &A2, double ARozmer, bool AOdDolniho) {
        (AOdDolniho ? A2 : A1) = AOdDolniho ? A1 + ARozmer : A2 - ARozmer;
        A1 = ZaokrouhliSouradnici(A1);
        A2 = ZaokrouhliSouradnici(A2);
    };
    NastavOsu(X1, X2, XX, ALX);
    NastavOsu(Y1, Y2, YY, ALY);
    NastavOsu(Z1, Z2, ZZ, ALZ);
    NastavGrafickyOkraj();
}

// Starts from the whole box and narrows the two axes that lie across the face; along the axis of
// the place the chamber's full extent remains. A place without a connection returns the whole box.
TKvadr TKomora::DejKvadrOtvoru(TMistoPripojeni AMisto, double AOkraj) const
{
    TKvadr Otvor = DejKvadr();
    const TJednoPropojeni *P = DejPropojku(AMisto);
    if (!P)
        return Otvor;
    const auto NastavOsu = [&](double &A1, double &A2, double AUmisteni, double ARozmer) {
        // Umisteni is the distance of the opening's centre from the lower edge, so the centre must
        // be taken before A1 is overwritten. From A1 = 0, placement 400, size 300 and margin 30
        // the result is 220 to 580.
        const double Stred = A1 + AUmisteni;
        A1 = Stred - ARozmer / 2 - AOkraj;
        A2 = Stred + ARozmer / 2 + AOkraj;
    };
    // Rozmer_A runs along Y on the sides of the X axis and along X elsewhere; Rozmer_B runs along
    // Y on the sides of the Z axis and along Z elsewhere.
    const int Osa = DejOsuMista(AMisto);
    if (Osa == _osaX)
        NastavOsu(Otvor.Y1, Otvor.Y2, P->Umisteni_A, P->Rozmer_A);
    else
        NastavOsu(Otvor.X1, Otvor.X2, P->Umisteni_A, P->Rozmer_A);
    if (Osa == _osaZ)
        NastavOsu(Otvor.Y1, Otvor.Y2, P->Umisteni_B, P->Rozmer_B);
    else
        NastavOsu(Otvor.Z1, Otvor.Z2, P->Umisteni_B, P->Rozmer_B);
    return Otvor;
}

// Encloses the box, the connection points and, if Priruba_Sirka is positive, the openings widened
// by it. The box goes in first, so Meze.Kvadr is filled even when there is no connection.
void TKomora::NastavGrafickyOkraj()
{
    TMeze Meze;
    Meze.Pridej(DejKvadr());
    for (const TMistoPripojeni Misto : HlavniMista)
        if (DejPropojku(Misto)) {
            const Tqrv_Point3D P = DejSouradnicePropojky(Misto); // may stand in front of the face
            Meze.Pridej({P.X, P.Y, P.Z, P.X, P.Y, P.Z});
            if (Priruba_Sirka > 0)
                Meze.Pridej(DejKvadrOtvoru(Misto, Priruba_Sirka));
        }
    GrafickyOkrajX1 = Meze.Kvadr->X1;
    GrafickyOkrajY1 = Meze.Kvadr->Y1;
    GrafickyOkrajZ1 = Meze.Kvadr->Z1;
    GrafickyOkrajX2 = Meze.Kvadr->X2;
    GrafickyOkrajY2 = Meze.Kvadr->Y2;
    GrafickyOkrajZ2 = Meze.Kvadr->Z2;
}

// Places the chamber after a change of size, by the number of its neighbours. Alone, it keeps its
// upper corner; with one neighbour, the unit attaches it there again; with more, the work is only
// marked for later through ZnovuPripojit and Priznak.
void TKomora::NastavNoveUmisteni()
{
    TJednotka *Jednotka = DejJednotku();
    if (Jednotka)
        Jednotka->Priznak = 0;
    const int PocetSousedu = DejPocetSousedu();
    if (PocetSousedu == 0)
        return NastavOkraje(false, false, false);
    if (PocetSousedu == 1) {
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (TKomora *Soused = DejSousedniKomoru(Misto))
                Jednotka->PripojKomory(Soused, DejMistoPripojeniSouseda(Misto), this, Misto,
                                       /*APropojit=*/true);
        return;
    }
    // The chambers on its other sides have to make room.
    ZnovuPripojit = ZnovuPripojit || XX != OldXX || YY != OldYY || ZZ != OldZZ;
    if (ZnovuPripojit)
        Jednotka->Priznak = 1;
}

// --- Reactions

void TKomora::NastavParametry()
{
    if (!DataElementu)
        return;
    Hmotnost = DataElementu->GetValueFloat(TypID, "HM");
    // Index zero leaves the present casing as it is.
    if (const int Provedeni = DejIndexProvedeni(DataElementu->GetValue(TypID, "PLAST")))
        ProvedeniPlaste = Provedeni;
    TepelneIzolovana = DataElementu->GetValueBool(TypID, "IZO");
}

void TKomora::NastavPropojkyPripojeniNaPotrubi()
{
    // Free connections are passed over and keep their earlier flag.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TKomora *Soused = DejSousedniKomoru(Misto))
            Propojeni[Misto]->PripojeniNaPotrubi = Soused->JeKoncovyElement();
}

void TKomora::NastavPoZmeneSousedniKomory()
{
    // Lines other than GURAN do not react to a changed neighbour. The size is kept while the type
    // is determined again, unlike in NastavPoZmeneVelikosti.
    if (DejRaduJednotky() != _radaGURAN)
        return;
    NastavProvedeni();
    NastavParametry();
    NastavPropojkyPripojeniNaPotrubi();
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    ZkontrolujZkompaktneni();
    NastavZkompaktneni();
}

// Reverses the connections of the chosen streams instead of setting them, so a second identical
// call restores the first state.
void TKomora::ZmenSmerVzduchu(bool APrivod, bool AOdvod)
{
    for (const auto &Propojka : Propojeni)
        if (Propojka && (Propojka->Privod ? APrivod : AOdvod))
            Propojka->VzduchVen = !Propojka->VzduchVen;
    NastavPoZmeneSmeruVzduchu();
}

// Sets the flag alone: neither the neighbour nor the follow-up of ZmenSmerVzduchu is involved.
void TKomora::NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen)
{
    if (TJednoPropojeni *Propojka = DejPropojku(AMisto))
        Propojka->VzduchVen = AVzduchVen;
}

void TKomora::NastavSmerVzduchuSousedu()
{
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        TKomora *Soused = DejSousedniKomoru(Misto);
        const TMistoPripojeni MistoSouseda = DejMistoPripojeniSouseda(Misto);
        const TJednoPropojeni *Protejsi = Soused ? Soused->DejPropojku(MistoSouseda) : nullptr;
        const bool VzduchVen = Protejsi && DejPropojku(Misto)->VzduchVen;
        // Air that leaves one chamber enters the next, so two facing connections must have
        // opposite flags. Equal ones mean that the neighbour has to be turned, which goes through
        // the unit.
        if (Protejsi && Protejsi->VzduchVen == VzduchVen)
            DejJednotku()->ZmenSmerVzduchu(Soused, MistoSouseda, VzduchVen);
    }
}

void TKomora::NastavPoZmeneSmeruVzduchu()
{
    NastavPropojkyPripojeniNaPotrubi();
}

void TKomora::NastavPoZmenePrutoku()
{
    // The connections carry the winter flow; the summer one is not used here.
    for (const auto &Propojka : Propojeni)
        if (Propojka)
            Propojka->PrutokVzduchu = ZimniProvoz->PrutokVzduchu;
    SpoctiPracovniBod();
}

void TKomora::NastavPoZmeneVelikosti()
{
    // The old box is collapsed before a type is determined, and a casing that the unit does not
    // offer is replaced at the end.
    VynulujRozmery();
    UrciTyp(/*AZachovatVelikost=*/false, /*ASpocitatPracovniBod=*/true);
    ZkontrolujPovrchovouUpravu();
}

void TKomora::NastavPrivodOdvod()
{
    for (const auto &Propojka : Propojeni)
        if (Propojka)
            Propojka->Privod = Privod;
}

// --- Labels

void TKomora::NastavPripojeniNaVzduchPopisy(TListObjects &OSeznam) const
{
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        if (!VolnaPropojka(Misto))
            continue;
        const TJednoPropojeni &P = *Propojeni[Misto];
        auto *Popis = OSeznam.Add(Create<TNakresPopisPripojeni>(DejJednotku()));
        Popis->KomoraID = ID;
        Popis->Privod = P.Privod;
        Popis->VzduchVen = P.VzduchVen;
        // Three things must hold together: an extract connection, air flowing in, and a chamber
        // outside the extract branch.
        Popis->Cirkulace = !P.Privod && !P.VzduchVen && !PatriDoVetve(/*APrivod=*/false);

        const auto Umisti = [&](Tqrv_Point3D ABod, Tqrv_Point3D ASmer, std::tuple<int, int, int> AZarovnani) {
            std::tie(Popis->X, Popis->Y, Popis->Z) = std::tie(ABod.X, ABod.Y, ABod.Z);
            std::tie(Popis->DX, Popis->DY, Popis->DZ) = std::tie(ASmer.X, ASmer.Y, ASmer.Z);
            std::tie(Popis->ZarovnaniX, Popis->ZarovnaniY, Popis->ZarovnaniZ) = AZarovnani;
        };
        // The label stands off the centre, at three quarters of the opening: centre 400 and size
        // 200 give 450 in an opening from 300 to 500.
        const double A = P.Umisteni_A + 0.25 * P.Rozmer_A;
        const double B = P.Umisteni_B + 0.25 * P.Rozmer_B;
        // Along X the alignment is 0 for the positive direction and 2 for the negative; along Y
        // and Z it is the other way round.
        switch (DejStranuMista(Misto)) {
        case _stP:
            Umisti({X2, Y1 + A, Z1 + B}, {1, 0, 0}, {0, 1, 1});
            break;
        case _stH:
            Umisti({X1 + A, Y1 + B, Z2}, {0, 0, 1}, {1, 1, 2});
            break;
        case _stL:
            Umisti({X1, Y1 + A, Z1 + B}, {-1, 0, 0}, {2, 1, 1});
            break;
        case _stD:
            Umisti({X1 + A, Y1 + B, Z1}, {0, 0, -1}, {1, 1, 0});
            break;
        case _stOS:
            // On the two sides of the Y axis the label follows the chamber and not the opening: at
            // X1 = 0 and XX = 1000 it stands at 750.
            Umisti({X1 + 0.75 * XX, Y2, Z1 + 0.75 * ZZ}, {0, 1, 0}, {1, 2, 1});
            break;
        default:
            Umisti({X1 + 0.75 * XX, Y1, Z1 + 0.75 * ZZ}, {0, -1, 0}, {1, 0, 1});
        }
        // Moves the label outwards with the connection. On the side _stL, where DX is -1, an
        // Umisteni_C of 50 gives X1 - 50.
        Popis->X += P.Umisteni_C * Popis->DX;
        Popis->Y += P.Umisteni_C * Popis->DY;
        Popis->Z += P.Umisteni_C * Popis->DZ;
    }
}
