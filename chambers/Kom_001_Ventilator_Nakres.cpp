/*
 * Works out the outer shape of a fan chamber and, from it, the openings, limits, picture and
 * dimension lines. NastavRozmeryDokonci sets Fenko_DelkaManzeta, on which JeRohovy and DejTelo
 * depend, so it has to run before openings, picture or lines are made. The small box helpers move
 * single faces, and motor, cuff and casing are all built with them. MotorVneStrana holds the
 * preferred side of the motor, while limits, picture and dimension line each ask
 * DejVolnouStranuMotoru for the side really used, so that they agree.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kom_001_Ventilator.h"
#include "Kontext.h"
#include "NakresPopisy.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

// --- A corner fan: a casing as wide and high as the unit, with a cuff at each of its openings

bool TKomoraVentilator::JeVzduchZalomeny() const
{
    // Compares axes, not places: openings on opposite faces, or both on the same face, count as
    // straight.
    return DejOsuMista(PolohaVstupuVzduchu) != DejOsuMista(PolohaVystupuVzduchu);
}

static double &DejRozmer(TKomora &AKomora, TOsa AOsa)
{
    // Returns a reference, so that the caller can write the chamber's size along an axis known
    // only at run time.
    return AOsa == _osaX ? AKomora.XX : AOsa == _osaY ? AKomora.YY : AKomora.ZZ;
}

// The coordinate of a box at that face.
static double &DejStenu(TKvadr &AKvadr, TMistoPripojeni AMisto)
{
    switch (DejStranuMista(AMisto)) {
    case _stP:
        return AKvadr.X2;
    case _stL:
        return AKvadr.X1;
    case _stH:
        return AKvadr.Z2;
    case _stD:
        return AKvadr.Z1;
    case _stOS:
        return AKvadr.Y2;
    default:
        return AKvadr.Y1;
    }
}

// Moves a face outwards, or inwards.
static void PosunStenu(TKvadr &AKvadr, TMistoPripojeni AMisto, double AOKolik)
{
    // The outward direction is plus at the far end of an axis and minus at its start, so a
    // positive AOKolik makes the box larger at either end and a negative one makes it smaller.
    DejStenu(AKvadr, AMisto) += JeNaKonciOsy(AMisto) ? AOKolik : -AOKolik;
}

// What stands out of that face.
static TKvadr DejPredStenou(TKvadr AKvadr, TMistoPripojeni AMisto, double ADelka)
{
    // The box is first flattened onto the face and only then drawn out; in the other order it
    // would have no thickness. With X from 0 to 500, the face _stP and a length of 100, the result
    // reaches from 500 to 600.
    DejStenu(AKvadr, DejProtilehleMisto(AMisto)) = DejStenu(AKvadr, AMisto);
    PosunStenu(AKvadr, AMisto, ADelka);
    return AKvadr;
}

TKvadr TKomoraVentilator::DejTelo() const
{
    // Local coordinates: whoever needs the place in the unit has to add X1, Y1 and Z1, as
    // DejNakres does.
    TKvadr Telo = {0, 0, 0, XX, YY, ZZ};
    if (JeRohovy())
        for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu})
            PosunStenu(Telo, Misto, -Fenko_DelkaManzeta);
    return Telo;
}

void TKomoraVentilator::NastavRozmeryDokonci()
{
    // The catalogue gives length and width with a cuff each.
    Fenko_DelkaManzeta = 0;
    // The cuff is what the type is wider than the casing of its size: 1100 against 1000 gives 100.
    // A type that is no wider gives 0, and JeRohovy then answers no even when the air turns.
    if (DejRaduJednotky() == _radaFENKO && !TypID.isEmpty())
        Fenko_DelkaManzeta = std::max(0.0, Sirka - Kontext().Rozmery->GetValueFloat("SIRKA", VelikostID()));
    TVentilatorJednotky::NastavRozmeryDokonci();
    if (!JeRohovy())
        return;

    // The cuffs lengthen it where the air passes, also upwards, and nowhere else.
    const double S = Sirka - Fenko_DelkaManzeta;
    // In a unit turned on its side the casing's height lies across and its width stands upright,
    // so Vyska and S change places below.
    const bool Otocena = JednotkaOtocena_X90();
    const TOsa OsaVstupu = DejOsuMista(PolohaVstupuVzduchu);
    const TOsa OsaVystupu = DejOsuMista(PolohaVystupuVzduchu);
    PripojeniSirka = XX = YY = Otocena ? Vyska : S;
    PripojeniVyska = ZZ = Otocena ? S : Vyska;
    // Delka belongs to the inlet axis, or to the outlet axis when the air enters vertically, so it
    // never lands on the height. One cuff is taken off here because the loop below adds it back.
    DejRozmer(*this, OsaVstupu == _osaZ ? OsaVystupu : OsaVstupu) = Delka - Fenko_DelkaManzeta;
    // The two axes differ in a corner fan, so each gets one cuff. With Delka 1300, Sirka 1100,
    // Vyska 900, a cuff of 100, the unit not turned, inlet along X and outlet along Z, this gives
    // XX 1300, YY 1000 and ZZ 1000.
    for (const TOsa Osa : {OsaVstupu, OsaVystupu})
        DejRozmer(*this, Osa) += Fenko_DelkaManzeta;
    // The sizes have changed since the call above, so the chamber's own finishing step has to see
    // the new ones; it is called directly, past that of TVentilatorJednotky.
    TKomora::NastavRozmeryDokonci();
}

void TKomoraVentilator::NastavPokracovani()
{
    TVentilatorJednotky::NastavPokracovani();
    if (!JeRohovy())
        return;
    // Openings are centred on the casing, not on the chamber. With a cuff of 100 on top of a
    // casing 900 high, a side opening has its centre at 450, where the whole chamber would give
    // 500.
    const TKvadr T = DejTelo();
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu}) {
        TJednoPropojeni *Otvor = DejPropojku(Misto);
        // Only openings that take a whole main face are placed here; the others keep what the base
        // call gave them.
        if (!Otvor || DejStranuMista(Misto) != Misto)
            continue;
        const TOsa Osa = DejOsuMista(Misto);
        // A and B are the two axes across the opening: Y and Z for one along X, X and Z for one
        // along Y, X and Y for one along Z. In the last case the two offsets also change places.
        const auto [A1, A2] = Osa == _osaX ? std::pair(T.Y1, T.Y2) : std::pair(T.X1, T.X2);
        const auto [B1, B2] = Osa == _osaZ ? std::pair(T.Y1, T.Y2) : std::pair(T.Z1, T.Z2);
        Otvor->Umisteni_A = (A1 + A2) / 2 + (Osa == _osaZ ? PripojeniPosunVyska : PripojeniPosunSirka);
        Otvor->Umisteni_B = (B1 + B2) / 2 + (Osa == _osaZ ? PripojeniPosunSirka : PripojeniPosunVyska);
        if (Otvor->PripojeniNaPotrubi && VolnaPropojka(Misto))
            continue; // as large as the cuff of the duct
        Otvor->Rozmer_A = A2 - A1;
        Otvor->Rozmer_B = B2 - B1;
    }
}

// --- The motor on the casing

TMistoPripojeni TKomoraVentilator::DejStranuMotoru() const
{
    // The motor stands on top unless the inlet occupies a main face and is vertical, or the unit
    // is turned.
    const bool Otocena = JednotkaOtocena_X90();
    const TOsa OsaVstupu = DejOsuMista(PolohaVstupuVzduchu);
    const TOsa OsaVystupu = DejOsuMista(PolohaVystupuVzduchu);
    TMistoPripojeni Strana = _stH;
    if (DejStranuMista(PolohaVstupuVzduchu) == PolohaVstupuVzduchu) {
        if (OsaVstupu == _osaZ)
            Strana = Otocena ? _stOS : _stP;
        else if (Otocena)
            Strana = OsaVstupu == _osaY ? _stP : _stKS;
    }
    // A fan blows round its axis, so in a corner fan the motor stands across both openings.
    if (JeVzduchZalomeny() && (DejOsuMista(Strana) == OsaVstupu || DejOsuMista(Strana) == OsaVystupu))
        for (const TMistoPripojeni Jina : {_stP, _stKS, _stH})
            if (DejOsuMista(Jina) != OsaVstupu && DejOsuMista(Jina) != OsaVystupu)
                return Jina;
    return Strana;
}

static double DejDelku(const TKvadr &AKvadr, TOsa AOsa)
{
    return AOsa == _osaX   ? AKvadr.X2 - AKvadr.X1
           : AOsa == _osaY ? AKvadr.Y2 - AKvadr.Y1
                           : AKvadr.Z2 - AKvadr.Z1;
}

TKvadr TKomoraVentilator::DejMotor(TMistoPripojeni AStrana) const
{
    const TKvadr Komora = DejKvadr();
    TKvadr Motor = Komora;
    // Both faces of each cross axis move by half the difference, which centres the motor. For a
    // diameter of 300 on a length of 1000 each face moves by -350, leaving 300 in the middle.
    for (const TMistoPripojeni Misto : HlavniMista)
        if (const TOsa Osa = DejOsuMista(Misto); Osa != DejOsuMista(AStrana))
            PosunStenu(Motor, Misto, (MotorVnePrumer - DejDelku(Komora, Osa)) / 2);
    return DejPredStenou(Motor, AStrana, MotorVnejsiVyska);
}

TMistoPripojeni TKomoraVentilator::DejVolnouStranuMotoru(TMistoPripojeni AStrana) const
{
    const TJednotka *Jednotka = DejJednotku();
    const TMistoPripojeni Druha = DejProtilehleMisto(AStrana);
    if (!Jednotka || JeVzduchZalomeny()) // a corner fan would be another type
        return AStrana;
    // The side changes only when the preferred one is blocked and the opposite one is free; with
    // both blocked the motor stays. MotorVneStrana itself is not altered, so the motor returns
    // once there is room.
    return !Jednotka->JeVolnyProstor(DejMotor(AStrana)) && Jednotka->JeVolnyProstor(DejMotor(Druha))
               ? Druha
               : AStrana;
}

bool TKomoraVentilator::JeProvedeniPrave() const
{
    if (PolohaVstupuVzduchu == PolohaVystupuVzduchu)
        return false;
    // Seen along the motor's axis, the outlet is either the next place forwards from the inlet or
    // not. Looking from the other end reverses that sense, so moving the motor to the opposite
    // side changes the hand.
    const bool Dopredu = DejSousedniPropojku(PolohaVstupuVzduchu, DejOsuMista(MotorVneStrana),
                                             /*ADopredu=*/true) == PolohaVystupuVzduchu;
    const bool Zprava = MotorVneStrana == _stP || MotorVneStrana == _stH || MotorVneStrana == _stKS;
    return Dopredu != Zprava;
}

void TKomoraVentilator::NastavRozmery()
{
    TVentilatorJednotky::NastavRozmery();
    if (!DataElementu || !DejJednotku())
        return;
    const TMistoPripojeni Strana = DejStranuMotoru();
    // Only the axis is compared, so a choice of the opposite end survives a recalculation, while a
    // motor left on a wrong axis after the openings moved is put right.
    if (DejOsuMista(MotorVneStrana) != DejOsuMista(Strana)) // the user may have chosen the other end
        MotorVneStrana = Strana;
    NastavRozmeryManzety();
}

void TKomoraVentilator::MezeRozmeru(TMeze &OMeze, bool AVnitrek) const
{
    TVentilatorJednotky::MezeRozmeru(OMeze, AVnitrek);
    if (AVnitrek)
        return;
    // One box is stretched for both motor and cuff, so it also takes in the corner between them.
    // Inner limits stop above, as both stand outside the casing.
    TKvadr Cela = DejKvadr();
    if (MotorVne)
        PosunStenu(Cela, DejVolnouStranuMotoru(MotorVneStrana), MotorVnejsiVyska);
    if (MaManzetu())
        PosunStenu(Cela, PolohaVystupuVzduchu, ManzetaNaVytlaku->Delka);
    OMeze.Pridej(Cela);
}

std::optional<TKvadr> TKomoraVentilator::DejManzetu() const
{
    if (!MaManzetu())
        return {};
    return DejPredStenou(DejKvadrOtvoru(PolohaVystupuVzduchu), PolohaVystupuVzduchu, ManzetaNaVytlaku->Delka);
}

void TKomoraVentilator::ZrcadloveOtoc(int AOsa)
{
    TVentilatorJednotky::ZrcadloveOtoc(AOsa);
    // The side of the motor is a value of this class, so it has to be mirrored here along with the
    // openings; otherwise the motor would stay behind on its old side.
    MotorVneStrana = DejZrcadlovouPropojku(AOsa, MotorVneStrana);
}

void TKomoraVentilator::NatocOkoloZ(int APocetOtoceni90)
{
    MotorVneStrana = DejOtocenouPropojku(MotorVneStrana, APocetOtoceni90, _osaZ);
    TVentilatorJednotky::NatocOkoloZ(APocetOtoceni90);
}

// --- Directions of the air

void TKomoraVentilator::NastavMozneSaniVytlak()
{
    const TJednotka *Jednotka = DejJednotku();
    constexpr double Misto = 1000; // mm that the air needs
    // The space tested is a slab over the full plan of the chamber, from its top face upwards; a
    // fan without a unit has nothing in its way.
    const bool Nahore = !Jednotka || Jednotka->JeVolnyProstor({X1, Y1, Z2, X2, Y2, Z2 + Misto});
    const bool Dole = !Jednotka || Jednotka->JeVolnyProstor({X1, Y1, Z1 - Misto, X2, Y2, Z1});
    const bool JeSani = DejSousedniKomoru(PolohaVstupuVzduchu, /*APouzitZEditace=*/true);
    const bool JeVytlak = DejSousedniKomoru(PolohaVystupuVzduchu, /*APouzitZEditace=*/true);
    SaniSmerH_Mozny = !JeSani && Nahore;
    SaniSmerD_Mozny = !JeSani && Dole;
    VytlakSmerH_Mozny = !JeVytlak && Nahore;
    VytlakSmerD_Mozny = !JeVytlak && Dole;
    // An opening with a neighbour stays, and the other one keeps away from it.
    for (const TMistoPripojeni Strana : HlavniMista) {
        // The arrays are indexed by the place itself, so the main places have to be numbered from
        // 0 without gaps. With a neighbour at the inlet only, the inlet may stay just where it is
        // and the outlet may go anywhere else; without neighbours every main place is open to
        // both.
        SaniSmerMozny[Strana] =
            JeSani ? Strana == PolohaVstupuVzduchu : !JeVytlak || Strana != PolohaVystupuVzduchu;
        VytlakSmerMozny[Strana] =
            JeVytlak ? Strana == PolohaVystupuVzduchu : !JeSani || Strana != PolohaVstupuVzduchu;
    }
    ManzetaNaVytlaku->Velikost = Velikost;
    ManzetaNaVytlaku->NastavNepovolenyVolitelny(/*IVolitelny=*/DejRaduJednotky() == _radaDAVLA);
}

void TKomoraVentilator::ZmenSmerVzduchu(bool APrivod, bool AOdvod)
{
    TVentilatorJednotky::ZmenSmerVzduchu(APrivod, AOdvod);
    // A supply fan heeds APrivod alone and any other fan AOdvod alone; when its own stream is not
    // reversed, the flags stay.
    if (Privod ? !APrivod : !AOdvod)
        return;
    std::swap(SaniSmerH_Mozny, VytlakSmerH_Mozny);
    std::swap(SaniSmerD_Mozny, VytlakSmerD_Mozny);
}

// --- Drawing

std::unique_ptr<TElementSceny> TKomoraVentilator::DejNakres() const
{
    auto Prvek = TVentilatorJednotky::DejNakres();
    if (!Prvek)
        return nullptr;
    Prvek->NastavParametrB("VENTILATOR_MOTOR_VNE", MotorVne);
    Prvek->NastavParametrB("VENTILATOR_MOTOR_KRESLIT", true);
    Prvek->NastavParametrR("VENTILATOR_MOTOR_STRANA", DejCisloStrany(DejVolnouStranuMotoru(MotorVneStrana)));
    Prvek->NastavParametrR("VENTILATOR_MOTOR_VYSKA", MotorVnejsiVyska);
    Prvek->NastavParametrR("VENTILATOR_MOTOR_VYSKA_VNITRNI", MotorVnitrniVyska);

    const auto NastavStranu = [&](TMistoPripojeni AMisto, const char *AParametr, double AHodnota) {
        Prvek->NastavParametrR(QString("STRANA_%1_%2").arg(DejCisloStrany(AMisto)).arg(AParametr), AHodnota);
    };
    const auto NastavManzetu = [&](TMistoPripojeni AMisto, double ADelka, double A, double B) {
        NastavStranu(AMisto, "MANZETA_DELKA", ADelka);
        NastavStranu(AMisto, "MANZETA_SIRKA", A);
        NastavStranu(AMisto, "MANZETA_VYSKA", B);
    };
    // Zeros go to all main faces first, so that a face without a cuff has defined values; the
    // outlet's are then overwritten.
    for (const TMistoPripojeni Misto : HlavniMista)
        NastavManzetu(Misto, 0, 0, 0);
    if (const TKomoraPruznaVlozka &M = *ManzetaNaVytlaku; MaManzetu())
        NastavManzetu(PolohaVystupuVzduchu, M.Delka, M.Rozmer_A, M.Rozmer_B);
    if (!JeRohovy())
        return Prvek;

    const TKvadr T = DejTelo();
    // The position is the middle of the casing in the unit. With X1 at 2000 and a casing from 0 to
    // 1200, X is 2600; the middle of the chamber would be shifted by half a cuff.
    Prvek->Poloha({X1 + (T.X1 + T.X2) / 2, Y1 + (T.Y1 + T.Y2) / 2, Z1 + (T.Z1 + T.Z2) / 2});
    Prvek->NastavParametrR("X", T.X2 - T.X1);
    Prvek->NastavParametrR("Y", T.Y2 - T.Y1);
    Prvek->NastavParametrR("Z", T.Z2 - T.Z1);
    for (const TMistoPripojeni Misto : HlavniMista)
        NastavStranu(Misto, "PANEL", 1);
    // Has to follow the loop over all faces, which would otherwise overwrite the two openings.
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu}) {
        NastavStranu(Misto, "PANEL", 3);
        NastavStranu(Misto, "MANZETA_DELKA", Fenko_DelkaManzeta);
    }
    return Prvek;
}

// The cuff would cover the label of its air.
void TKomoraVentilator::NastavPripojeniNaVzduchPopisy(TListObjects &OSeznam) const
{
    // The list may already hold labels of others; only those added by the base call from this
    // index on are moved, and of them only those of the outgoing air.
    const int Prvni = OSeznam.Count();
    TVentilatorJednotky::NastavPripojeniNaVzduchPopisy(OSeznam);
    if (!MaManzetu())
        return;
    for (int I = Prvni; I < OSeznam.Count(); ++I)
        if (auto *Popis = OSeznam.GetObjectAt<TNakresPopisPripojeni>(I); Popis && Popis->VzduchVen) {
            Popis->X += Popis->DX * ManzetaNaVytlaku->Delka;
            Popis->Y += Popis->DY * ManzetaNaVytlaku->Delka;
            Popis->Z += Popis->DZ * ManzetaNaVytlaku->Delka;
        }
}

// --- Dimension lines

// The same ends along the axis, whatever lies between them.
static bool JeZmereno(const TListObjects &AKoty, const TKvadr &AKvadr, TPohled APohled, TOsa AOsa)
{
    // The ends are compared exactly, so a line that differs by any fraction counts as another one
    // and both are drawn.
    for (const TJednotkaKota *K : AKoty.Items<TJednotkaKota>())
        if (K->Pohled == APohled && K->OsaRozmeru == AOsa &&
            (AOsa == _osaX   ? K->X1 == AKvadr.X1 && K->X2 == AKvadr.X2
             : AOsa == _osaY ? K->Y1 == AKvadr.Y1 && K->Y2 == AKvadr.Y2
                             : K->Z1 == AKvadr.Z1 && K->Z2 == AKvadr.Z2))
            return true;
    return false;
}

void TKomoraVentilator::VytvorKoty(TListObjects &OSeznamKot)
{
    // The lines are gathered in a list of their own, so that JeZmereno compares only those of this
    // fan and a line of another chamber with the same ends does not suppress one here.
    TListObjects Koty;
    TVentilatorJednotky::VytvorKoty(Koty);
    if (DejRaduJednotky() == _radaFENKO)
        for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu})
            PridejKotyOtvoru(Koty, Misto);
    if (DejJednotku() && MotorVne && MotorVnejsiVyska > 0)
        PridejKotuMotoru(Koty);
    // Taking from the front keeps the order; the loop ends when the emptied list gives null.
    while (auto Kota = Koty.Take(0))
        OSeznamKot.Add(std::move(Kota));
}

void TKomoraVentilator::PridejKotyOtvoru(TListObjects &OKoty, TMistoPripojeni AMisto) const
{
    if (!DejPropojku(AMisto) || DejStranuMista(AMisto) != AMisto)
        return;
    const TOsa OsaOtvoru = DejOsuMista(AMisto);
    const TKvadr Otvor = DejKvadrOtvoru(AMisto);
    const auto Kota = [&](TPohled APohled, TOsa AOsa, TMistoPripojeni AStrana) {
        // An opening has no extent along its own axis, so that line is left out. One along X thus
        // gets at most Y and Z, one along Y gets X in both views and Z.
        if (AOsa == OsaOtvoru || JeZmereno(OKoty, Otvor, APohled, AOsa))
            return;
        VytvorKotu(OKoty, Otvor,
                   {.Pohled = APohled,
                    .Priorita = 2,
                    .StranaKoty = AStrana,
                    .OsaRozmeru = AOsa,
                    .Text = RealToText(DejDelku(Otvor, AOsa), 0)});
    };
    const bool Vpredu = AMisto == _stOS || AMisto == _stKS;
    // Each line is put on the side where the opening lies, as far as the view shows it, and on a
    // fixed side otherwise.
    Kota(_pohledZpredu, _osaX, Vpredu || AMisto == _stD ? _stD : _stH);
    Kota(_pohledShora, _osaX, AMisto == _stOS ? _stOS : _stKS);
    Kota(_pohledShora, _osaY, AMisto == _stP ? _stP : _stL);
    Kota(_pohledZpredu, _osaZ, AMisto == _stP ? _stP : _stL);
}

void TKomoraVentilator::PridejKotuMotoru(TListObjects &OKoty) const
{
    TKvadr SMotorem = DejKvadr();
    PosunStenu(SMotorem, DejVolnouStranuMotoru(MotorVneStrana), MotorVnejsiVyska);
    // The preferred side is enough here even if the motor stands opposite, since both share the
    // axis. An extent along Y cannot be seen from the front, hence the view from above. A casing
    // of 1000 with a motor of 350 is labelled 1350.
    const TOsa Osa = DejOsuMista(MotorVneStrana);
    VytvorKotu(OKoty, SMotorem,
               {.Pohled = Osa == _osaY ? _pohledShora : _pohledZpredu,
                .Priorita = 7, // nearer than the height of both storeys, whose text it could cross
                .StranaKoty = Osa == _osaX ? _stH : _stL,
                .OsaRozmeru = Osa,
                .IndexRozmeru = 1,
                .Text = RealToText(DejDelku(SMotorem, Osa), 0)});
}
