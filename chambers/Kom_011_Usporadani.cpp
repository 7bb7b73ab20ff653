/*
 * Works out, for each product line, how a plate exchanger sits in its chamber: which variant is
 * required of it, how big the chamber becomes, where the openings lie and how it is drawn.
 * TUsporadaniVymeniku::Dej picks one shared object by the line; it keeps no state, so every result
 * goes into the chamber, the requirements or the new drawing element that it handles. The sizes
 * must be set before the openings are placed, because the placing reads XX, YY, ZZ and the Rozmer_
 * fields. The chosen air paths steer both, so a change of path makes them stale.
 */
#include "Kom_011_Usporadani.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_CAD_Elements.h"
#include "qrv_MathUtils.h"
#include "Rady.h"

namespace {

using TVymenik = TKomoraRekuperatorDeskovy;

// At 45° the sine equals the cosine, so this one factor projects a length onto both X and Y.
const double Cos45 = CosDeg(45); // and the sine

// A size of the chosen type in mm. Without a data element it gives 0, which GURAN sizes take as a
// sign to fall back on the unit.
double RozmerTypu(const TVymenik &K, const QString &ASloupec)
{
    return K.DataElementu ? K.DataElementu->GetValueFloat(K.TypID, ASloupec) : 0;
}

// A size that belongs to the unit: the row names the dimension and the column is the unit's size.
double RozmerJednotky(const TVymenik &K, const QString &ARadek)
{
    return Kontext().Rozmery->GetValueFloat(ARadek, K.VelikostID());
}

Tqrv_Point3D DejStred(const TVymenik &K)
{
    return {(K.X1 + K.X2) / 2, (K.Y1 + K.Y2) / 2, (K.Z1 + K.Z2) / 2};
}

// How the element library counts the openings of both paths
void NastavCesty(TElementSceny &OPrvek, const TVymenik &K,
                 const std::function<int(TMistoPripojeni)> &ADejMistoVNakresu)
{
    OPrvek.NastavParametrR("POLOHA_VSTUPU_PRIVOD", ADejMistoVNakresu(K.PolohaVstupuVzduchuPrivod));
    OPrvek.NastavParametrR("POLOHA_VSTUPU_ODVOD", ADejMistoVNakresu(K.PolohaVstupuVzduchuOdvod));
    OPrvek.NastavParametrR("POLOHA_VYSTUPU_PRIVOD", ADejMistoVNakresu(K.PolohaVystupuVzduchuPrivod));
    OPrvek.NastavParametrR("POLOHA_VYSTUPU_ODVOD", ADejMistoVNakresu(K.PolohaVystupuVzduchuOdvod));
}

// --- Bends. They turn the openings of an exchanger that stands askew to the ends of the unit.

struct TMistoOblouku {
    TMistoPripojeni Misto;
    // Points to the chamber's field for this bend, so that one loop can fill all four.
    TRekuperatorDeskovySouradniceOblouk TVymenik::*Souradnice;
    // Direction of the bend at its halfway point, hence 22.5° off an axis: half of its 45°.
    double Uhel;
    // Signs, 1 or -1. Offsets are worked out once for a corner on the negative side of X and Y and
    // are mirrored by these into the other three.
    int X, Y; // towards the middle of the chamber
};

constexpr TMistoOblouku MistaOblouku[] = {{_stL, &TVymenik::Propojka_stL, -22.5, 1, -1},
                                          {_stLD, &TVymenik::Propojka_stLD, 202.5, 1, 1},
                                          {_stP, &TVymenik::Propojka_stP, 157.5, -1, 1},
                                          {_stPH, &TVymenik::Propojka_stPH, 22.5, -1, -1}};

// The bend begins at the middle of the exchanger's opening, AX and AY from that of the chamber.
void NastavOblouk(TVymenik &K, const TMistoOblouku &M, double AX, double AY, double AUmisteni_C)
{
    // The radius comes from the bend's own chamber, so K.Oblouk must exist and have its size
    // before this runs.
    const double R = K.Oblouk->Rozmer_R;
    TRekuperatorDeskovySouradniceOblouk &Oblouk = K.*M.Souradnice;
    // The centre of the arc is at AX - Cos45 * R, AY + Cos45 * R. Adding the 22.5° terms gives the
    // point halfway along the arc, not its centre.
    Oblouk.ObloukStred_X = M.X * (AX - Cos45 * R + SinDeg(22.5) * R);
    Oblouk.ObloukStred_Y = M.Y * (AY + Cos45 * R - CosDeg(22.5) * R);
    Oblouk.ObloukUhel = M.Uhel;
    if (TJednoPropojeni *Propojka = K.DejPropojku(M.Misto)) {
        // Over its 45° the bend moves the opening sideways by (1 - Cos45) * R, about 29 mm for R =
        // 100. Umisteni_A counts from the edge of the chamber, hence the added YY / 2.
        Propojka->Umisteni_A = K.YY / 2 + M.Y * (AY - (1 - Cos45) * R);
        Propojka->Umisteni_B = K.Vyska / 2;
        Propojka->Umisteni_C = AUmisteni_C;
    }
}

// --- GURAN and BRIMO: the exchanger stands in both storeys of the unit, or lies across its two halves.

class TUsporadaniGURAN : public TUsporadaniVymeniku {
public:
    int DejTvarKomory(const TVymenik &) const override { return 1; }

    // True when the supply inlet comes right after the exhaust outlet in the round _stL, _stLD,
    // _stP, _stPH. The remainder closes the round: an outlet at _stPH (3) fits an inlet at _stL
    // (0). Any other place counts as _stL.
    bool JeProvedeniPrave(const TVymenik &K) const override
    {
        const auto Poradi = [](TMistoPripojeni AMisto) { // round the exchanger
            return AMisto == _stLD ? 1 : AMisto == _stP ? 2 : AMisto == _stPH ? 3 : 0;
        };
        return Poradi(K.PolohaVstupuVzduchuPrivod) == (Poradi(K.PolohaVystupuVzduchuOdvod) + 1) % 4;
    }

    void NastavPozadovaneParametry(const TVymenik &K, TPozadovaneParametryElementu &P) const override
    {
        // A lying exchanger gets no requirement here; whatever P already holds stays in it.
        if (!K.PolohaVertikalni->JeZvoleno())
            return;
        switch (K.PolohaVystupuVzduchuOdvod) { // there the condensate leaves
        case _stP:
            P.PozadovaneProvedeni = "PS";
            break;
        case _stL:
            P.PozadovaneProvedeni = "PH";
            break;
        case _stPH:
            P.PozadovaneProvedeni = "LH";
            break;
        case _stLD:
            P.PozadovaneProvedeni = "LS";
            break;
        default:
            P.PozadovaneProvedeni.clear();
        }
    }

    void NastavRozmery(TVymenik &K) const override
    {
        // The length depends on the kind, the position and the count, all built into the row name:
        // two exchangers standing upright read the row that ends in "_V_2V".
        K.XX = RozmerJednotky(
            K, QString("DELKA_DESKOVY_VYMENIK_%1_%2_%3V")
                   .arg(TvaryVymeniku().value(K.Tvar), QString(K.PolohaVertikalni->JeZvoleno() ? "V" : "H"))
                   .arg(K.VymenikyPocet));
        K.YY = RozmerTypu(K, "SIRKA");
        K.ZZ = RozmerTypu(K, "VYSKA");
        // The type may give no width or height. The unit's size then stands in, with its height
        // doubled because the exchanger fills both storeys.
        if (K.YY <= 0)
            K.YY = RozmerJednotky(K, "SIRKA");
        if (K.ZZ <= 0)
            K.ZZ = 2 * RozmerJednotky(K, "VYSKA");
    }

    // The qualified call runs the common version directly. An unqualified one would go to the
    // override in TKomoraRekuperatorDeskovy instead.
    void NastavPolohyPropojek(TVymenik &K) const override { K.TKomoraRekuperacni::NastavPolohyPropojek(); }

    std::unique_ptr<TElementSceny> DejNakres(const TVymenik &K) const override
    {
        auto Prvek = std::make_unique<TElementSceny>("KOMORA_REKUPERATOR_DESKOVY");
        const bool Vertikalni = K.PolohaVertikalni->JeZvoleno();
        // The element is modelled upright. For a lying exchanger it is turned about X, and so Y
        // and Z change places in the sizes below.
        Prvek->Poloha(DejStred(K), {.X = Vertikalni ? 0.0 : 270.0});
        Prvek->NastavParametrR("TVAR", K.Tvar);
        Prvek->NastavParametrR("X", K.XX);
        Prvek->NastavParametrR("Y", Vertikalni ? K.YY : K.ZZ);
        Prvek->NastavParametrR("Z", Vertikalni ? K.ZZ : K.YY);
        const int Odvod = DejMistoVNakresu(K.PolohaVystupuVzduchuOdvod);
        // -1 stands for no damper; 0 could not, as the numbering uses it for a place.
        Prvek->NastavParametrR("POLOHA_KLAPKA_BP", K.BypassovaKlapka->ElementOsazen
                                                       ? DejMistoVNakresu(K.PolohaVstupuVzduchuPrivod)
                                                       : -1);
        Prvek->NastavParametrR("POLOHA_ELIMINATOR", Odvod);
        Prvek->NastavParametrR("POLOHA_VANICKA", Odvod);
        NastavCesty(*Prvek, K, DejMistoVNakresu);
        return Prvek;
    }
};

// --- FENKO: the exchanger lies between ducts, with an opening on each side; with bends they all lie at the
// ends. The condensate leaves on one side, and the service is above or below.

class TUsporadaniFENKO : public TUsporadaniVymeniku {
public:
    // With bends, the variant is right when the two outlets lie on different sides. Without them
    // it is decided by the neighbour of the exhaust outlet, going backwards round Z: the variant
    // is right unless that neighbour is the supply outlet.
    bool JeProvedeniPrave(const TVymenik &K) const override
    {
        if (K.PouzitOblouky45->JeZvoleno())
            return !JeNaStraneOdvodu(K, K.PolohaVystupuVzduchuPrivod);
        return K.DejSousedniPropojku(K.PolohaVystupuVzduchuOdvod, _osaZ, /*ADopredu=*/false) !=
               K.PolohaVystupuVzduchuPrivod;
    }

    // Puts back choices that no longer fit after a change of kind or path. Values that still fit
    // are kept.
    void ZkontrolujPolohy(TVymenik &K) const override
    {
        if (K.Tvar == _tvarProtiproudy && DejOsuMista(K.StranaObsluhy) != _osaZ)
            K.StranaObsluhy = _stH;
        // The drain may lie at either end of the axis of the supply outlet. An unset place is
        // caught first, so its axis is never asked for.
        if (!JeMistoPripojeni(K.OdvodKondenzatuPoloha) ||
            DejOsuMista(K.OdvodKondenzatuPoloha) != DejOsuMista(K.PolohaVystupuVzduchuPrivod))
            K.OdvodKondenzatuPoloha = K.PolohaVystupuVzduchuPrivod;
    }

    void NastavPozadovaneParametry(const TVymenik &K, TPozadovaneParametryElementu &P) const override
    {
        // This relies on the order of the enum: a place after _stKS is no service side here, and P
        // is left as it was.
        if (K.StranaObsluhy > _stKS)
            return;
        // The first letter is the variant, the second the side of the drain: a right one that
        // drains to the left is "PL".
        P.PozadovaneProvedeni =
            QString(K.JeProvedeniPrave() ? "P" : "L") + (K.JeOdvodKondenzatuVpravo() ? "P" : "L");
        P.PozadovanaStranaObsluhy = DejPismenoMista(K.StranaObsluhy);
    }

    void NastavRozmery(TVymenik &K) const override
    {
        K.Vyska = RozmerJednotky(K, "VYSKA");
        K.Rozmer_C = RozmerTypu(K, "RC");
        K.Rozmer_D = RozmerTypu(K, "RD");
        K.Rozmer_E = RozmerTypu(K, "RE");
        K.Rozmer_E2 = RozmerTypu(K, "RE2");
        K.Rozmer_F = RozmerTypu(K, "RF");
        K.Rozmer_W = RozmerTypu(K, "RW");
        // What remains of a side after both its edges: C = 500, E = 60 and E2 = 40 leave A = 400.
        K.Rozmer_A = K.Rozmer_C - K.Rozmer_E - K.Rozmer_E2;
        K.Rozmer_B = K.Rozmer_D - K.Rozmer_E - K.Rozmer_F;
        K.Delka = K.Rozmer_D;
        K.Sirka = K.Rozmer_C;
        K.ZZ = K.Vyska;
        // Without bends the chamber is just the exchanger, with its length on X or Y by the
        // exhaust inlet. The spans below are not refreshed in this case.
        if (!K.PouzitOblouky45->JeZvoleno()) { // it lies along the exhaust air
            const bool Podel = DejOsuMista(K.PolohaVstupuVzduchuOdvod) == _osaX;
            K.XX = Podel ? K.Delka : K.Sirka;
            K.YY = Podel ? K.Sirka : K.Delka;
            return;
        }
        K.Rozmer_R = RozmerTypu(K, "RR");
        const double A = K.Rozmer_A;
        K.Rozmer_RXX = Cos45 * (2 * A + K.Rozmer_E2 + K.Rozmer_F);
        K.Rozmer_RYY = Cos45 * (2 * A + 2 * K.Rozmer_E - K.Rozmer_E2 + K.Rozmer_F);
        const TMistoPripojeni Odvod = K.PolohaVystupuVzduchuOdvod;
        // The spans above hold for one pairing of variant and corner. Changing either of the two
        // mirrors the exchanger and swaps them; changing both brings them back.
        if (K.JeProvedeniPrave() != (Odvod == _stPH || Odvod == _stLD))
            std::swap(K.Rozmer_RXX, K.Rozmer_RYY);
        const double R = K.Oblouk->Rozmer_R;
        // These sizes make the bends end exactly at the ends of the chamber and put the middle of
        // an exhaust opening A / 2 from its side. With A = 400 and R = 300, XX is RXX + 141.4 and
        // YY is RYY + 292.9. NastavOblouk uses the same geometry, so the two must change together.
        K.XX = K.Rozmer_RXX + 2 * Cos45 * (R - A / 2);
        K.YY = K.Rozmer_RYY + 2 * (1 - Cos45) * (R + A / 2);
    }

    void NastavPolohyPropojek(TVymenik &K) const override
    {
        if (K.PouzitOblouky45->JeZvoleno())
            return NastavObloukyPropojek(K);
        // Both distances add up to C, so they are one line seen from opposite edges: with A = 400,
        // E = 60 and E2 = 40 they are 260 and 240. Swapping them therefore mirrors the opening.
        const double VstupPrivodu = K.Rozmer_A / 2 + K.Rozmer_E;
        const double VystupPrivodu = K.Rozmer_A / 2 + K.Rozmer_E2;
        double VstupOdvodu = VstupPrivodu;
        double VystupOdvodu = VystupPrivodu;
        const TMistoPripojeni Odvod = K.PolohaVstupuVzduchuOdvod;
        if (K.JeProvedeniPrave() == (Odvod == _stL || Odvod == _stOS))
            std::swap(VstupOdvodu, VystupOdvodu);
        // The supply air passes near the inlet of the exhaust air.
        const double Delka = Odvod == _stP ? K.XX : Odvod == _stOS ? K.YY : 0;
        const auto OdOdvodu = [Delka](double AUmisteni) { return Delka > 0 ? Delka - AUmisteni : AUmisteni; };
        const auto Umisti = [&K](TMistoPripojeni AMisto, double AUmisteni) {
            // A place without a connection is passed over.
            if (TJednoPropojeni *Propojka = K.DejPropojku(AMisto)) {
                Propojka->Umisteni_A = AUmisteni;
                Propojka->Umisteni_B = K.ZZ / 2;
                Propojka->Umisteni_C = 0;
            }
        };
        Umisti(K.PolohaVstupuVzduchuPrivod, OdOdvodu(VstupPrivodu));
        Umisti(K.PolohaVystupuVzduchuPrivod, OdOdvodu(VystupPrivodu));
        Umisti(K.PolohaVstupuVzduchuOdvod, VstupOdvodu);
        Umisti(K.PolohaVystupuVzduchuOdvod, VystupOdvodu);
    }

    std::unique_ptr<TElementSceny> DejNakres(const TVymenik &K) const override
    {
        auto Prvek = std::make_unique<TElementSceny>("KOMORA_REKUPERATOR_DESKOVY_FENKO");
        const bool Oblouky = K.PouzitOblouky45->JeZvoleno();
        Prvek->NastavParametrR("TVAR", K.Tvar);
        Prvek->NastavParametrB("POUZITY_OBLOUKY", Oblouky);
        Prvek->NastavParametrB("PROVEDENI_PRAVE", K.JeProvedeniPrave());
        Prvek->NastavParametrB("ODVOD_KONDENZATU_POLOHA_PRAVA", K.JeOdvodKondenzatuVpravo());
        Prvek->NastavParametrR("ODVOD_KONDENZATU_DELKA", K.OdvodKondenzatuDelka);
        Prvek->NastavParametrR("ODVOD_KONDENZATU_PRUMER", K.OdvodKondenzatuPrumer);

        // In the element the exhaust air leaves to the right. Round from there:
        static constexpr std::array<TMistoPripojeni, 4> SOblouky = {_stPH, _stL, _stLD, _stP};
        static constexpr std::array<TMistoPripojeni, 4> BezOblouku = {_stP, _stOS, _stL, _stKS};
        const auto &Mista = Oblouky ? SOblouky : BezOblouku;
        // Gives 4 for a place outside the list, which the code below treats as not found.
        const auto Poradi = [&Mista](TMistoPripojeni AMisto) {
            return int(std::find(Mista.begin(), Mista.end(), AMisto) - Mista.begin());
        };
        const int Odvod = Poradi(K.PolohaVystupuVzduchuOdvod);
        // One quarter turn for each step in the list, and 45° more with bends. An exhaust outlet
        // outside the list leaves the element without a position.
        if (Odvod < 4)
            Prvek->Poloha(DejStred(K), {.Z = Odvod * 90.0 + (Oblouky ? 45 : 0)});
        // The element is already turned to the exhaust outlet, so places are numbered relative to
        // it. Without bends, an outlet at _stL (2) and a supply outlet at _stKS (3) are one step
        // apart, which gives number 5; the exhaust outlet itself gets 3.
        NastavCesty(*Prvek, K, [&](TMistoPripojeni AMisto) {
            static constexpr int CislaSOblouky[] = {1, 5, 3, 7};
            static constexpr int CislaBezOblouku[] = {3, 5, 1, 7};
            const int Misto = Poradi(AMisto);
            return Misto == 4 ? 0 : (Oblouky ? CislaSOblouky : CislaBezOblouku)[(Misto - Odvod + 4) % 4];
        });
        // The exchanger's own length and width, not XX and YY: the turn is already in the
        // position, and with bends the chamber is larger than the exchanger.
        Prvek->NastavParametrR("X", K.Delka);
        Prvek->NastavParametrR("Y", K.Sirka);
        Prvek->NastavParametrR("Z", K.ZZ);
        Prvek->NastavParametrR("E", K.Rozmer_E);
        Prvek->NastavParametrR("E2", K.Rozmer_E2);
        Prvek->NastavParametrR("F", K.Rozmer_F);
        Prvek->NastavParametrR("W", K.Rozmer_W);
        return Prvek;
    }

private:
    static bool JeNaStraneOdvodu(const TVymenik &K, TMistoPripojeni AMisto)
    {
        return DejStranuMista(AMisto) == DejStranuMista(K.PolohaVystupuVzduchuOdvod);
    }

    // The openings of the supply air lie farther from the corners, by the edges F and E2.
    static void NastavObloukyPropojek(TVymenik &K)
    {
        // From the middle of the chamber to the middle of a turned opening: half of the span
        // outwards, then half of the projected opening back.
        const double X = Cos45 * K.Rozmer_A / 2 - K.Rozmer_RXX / 2;
        const double Y = Cos45 * K.Rozmer_A / 2 - K.Rozmer_RYY / 2;
        // The difference of the two edges as seen at 45°: F = 80 and E2 = 30 give 35.4 mm. It is
        // negative when E2 is the larger.
        const double Posun = Cos45 * (K.Rozmer_F - K.Rozmer_E2);
        for (const TMistoOblouku &M : MistaOblouku) {
            const bool Privod =
                M.Misto == K.PolohaVstupuVzduchuPrivod || M.Misto == K.PolohaVystupuVzduchuPrivod;
            if (!Privod)
                NastavOblouk(K, M, X, Y, 0);
            else if (JeNaStraneOdvodu(K, M.Misto))
                NastavOblouk(K, M, X + Posun, Y, -Posun);
            else
                NastavOblouk(K, M, X, Y + Posun, 0);
        }
    }
};

// --- DAVLA: a flat exchanger between two units side by side

class TUsporadaniDAVLA : public TUsporadaniVymeniku {
public:
    int DejTvarKomory(const TVymenik &) const override { return 1; }

    bool JeProvedeniPrave(const TVymenik &K) const override
    {
        // Right when the two outlets lie on different axes.
        return DejOsuMista(K.PolohaVystupuVzduchuOdvod) != DejOsuMista(K.PolohaVystupuVzduchuPrivod);
    }

    void NastavPozadovaneParametry(const TVymenik &K, TPozadovaneParametryElementu &P) const override
    {
        P.PozadovanaStranaObsluhy = K.JeProvedeniPrave() ? "P" : "L";
        // The variant repeats the letter of the service side and adds "1" for a mixing damper, as
        // in "P1".
        P.PozadovaneProvedeni = P.PozadovanaStranaObsluhy + (K.SmesovaciKlapka->ElementOsazen ? "1" : "");
    }

    void NastavRozmery(TVymenik &K) const override
    {
        K.Delka = RozmerTypu(K, "RD");
        K.Sirka = RozmerTypu(K, "RC");
        // In this line the column RF holds the height, whereas FENKO reads an edge from it.
        K.Vyska = RozmerTypu(K, "RF");
        const bool Podel = DejOsuMista(K.PolohaVstupuVzduchuOdvod) == _osaX;
        K.XX = Podel ? K.Delka : K.Sirka;
        K.YY = Podel ? K.Sirka : K.Delka;
        K.ZZ = K.Vyska;
        if (!K.PouzitOblouky45->JeZvoleno())
            return;
        K.Rozmer_C = K.Sirka;
        K.Rozmer_D = K.Delka;
        // The diagonal of the exchanger serves as the span in both directions.
        K.Rozmer_RXX = K.Rozmer_RYY = std::hypot(K.Rozmer_C, K.Rozmer_D);
        const double R = K.Oblouk->Rozmer_R;
        // As in FENKO, the bends end at the ends of the chamber. Across it, the middle of an
        // opening comes out at half of the bend's Rozmer_B from the side.
        K.XX = K.Rozmer_RXX + Cos45 * (2 * R - K.Rozmer_C);
        K.YY = K.Rozmer_RYY + 2 * R - Cos45 * (2 * R + K.Rozmer_C) + K.Oblouk->Rozmer_B;
    }

    void NastavPolohyPropojek(TVymenik &K) const override
    {
        if (K.PouzitOblouky45->JeZvoleno()) {
            // Here the whole side C is the opening, so half of it is projected at 45°. All four
            // bends get the same offsets and differ only by their signs.
            const double Stred = Cos45 * K.Rozmer_C / 2;
            for (const TMistoOblouku &M : MistaOblouku)
                NastavOblouk(K, M, Stred - K.Rozmer_RXX / 2, Stred - K.Rozmer_RYY / 2, 0);
            return;
        }
        // The two distances mirror each other across the width: RC = 600 and RE = 150 give 150 and
        // 450. They are read from the type because Rozmer_C is filled only with bends.
        const double Blizsi = RozmerTypu(K, "RE");
        const double Vzdalenejsi = RozmerTypu(K, "RC") - Blizsi;
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (TJednoPropojeni *Propojka = K.DejPropojku(Misto)) {
                const bool JeBlizsi = Misto == _stP || Misto == _stLD || Misto == _stOSL || Misto == _stKS;
                Propojka->Umisteni_A = JeBlizsi ? Blizsi : Vzdalenejsi;
                Propojka->Umisteni_B = K.ZZ / 2;
                Propojka->Umisteni_C = 0;
            }
    }

    std::unique_ptr<TElementSceny> DejNakres(const TVymenik &K) const override
    {
        // Starts from the element of the plain chamber and adds to it, so the position and sizes
        // need replacing only when bends turn the exchanger.
        auto Prvek = K.TKomora::DejNakres();
        const bool Oblouky = K.PouzitOblouky45->JeZvoleno();
        if (Oblouky) {
            Prvek->Poloha(DejStred(K), {.Z = 45});
            Prvek->NastavParametrR("X", K.Delka);
            Prvek->NastavParametrR("Y", K.Sirka);
            Prvek->NastavParametrR("Z", K.ZZ);
        }
        const int Privod = DejMistoVNakresu(K.PolohaVstupuVzduchuPrivod);
        const int Odvod = DejMistoVNakresu(K.PolohaVystupuVzduchuOdvod);
        Prvek->NastavParametrR("POLOHA_PRIVODU", K.PolohaVystupuVzduchuPrivod);
        Prvek->NastavParametrR("POLOHA_ODVODU", K.PolohaVstupuVzduchuOdvod);
        Prvek->NastavParametrR("POLOHA_KLAPKA_BP", K.BypassovaKlapka->ElementOsazen ? Privod : -1);
        Prvek->NastavParametrR("POLOHA_KLAPKA_CK", K.SmesovaciKlapka->ElementOsazen
                                                       ? DejMistoVNakresu(K.PolohaVstupuVzduchuOdvod)
                                                       : -1);
        Prvek->NastavParametrR("POLOHA_ELIMINATOR", Odvod);
        Prvek->NastavParametrR("POLOHA_VANICKA", Odvod);
        NastavCesty(*Prvek, K, [Oblouky](TMistoPripojeni AMisto) {
            if (!Oblouky)
                return DejMistoVNakresu(AMisto);
            // The turn is a fixed 45° whatever the paths are, so each corner has a fixed number.
            // They match those of FENKO with its exhaust outlet at _stPH.
            return AMisto == _stPH ? 1 : AMisto == _stLD ? 3 : AMisto == _stL ? 5 : AMisto == _stP ? 7 : 0;
        });
        Prvek->NastavParametrB("NATOCIT_45", Oblouky);
        return Prvek;
    }
};

} // namespace

// The objects are created on the first call and last until the program ends, so the reference may
// be kept. All chambers share them, so nothing about a single chamber may be stored in them. A
// line not named here gets the base class with its default behaviour.
const TUsporadaniVymeniku &TUsporadaniVymeniku::Dej(int ARada)
{
    static const TUsporadaniGURAN Guran;
    static const TUsporadaniFENKO Fenko;
    static const TUsporadaniDAVLA Davla;
    static const TUsporadaniVymeniku Jina;
    switch (ARada) {
    case _radaGURAN:
    case _radaBRIMO:
        return Guran;
    case _radaFENKO:
        return Fenko;
    case _radaDAVLA:
        return Davla;
    default:
        return Jina;
    }
}
