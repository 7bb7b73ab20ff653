/*
 * Selects and sizes a silencer by its length, its neighbours and, in the _radaGURAN range, its
 * diffuser design. NastavProvedeni finds out from the neighbours and the catalogue whether that
 * design is free, forced or barred, so it runs again whenever the chamber is added, edited or its
 * air direction changes. UrciTyp then picks a type that meets the requirements, and NastavRozmery
 * takes length and splitter height from it. Splitters higher than the unit raise the chamber, and
 * NastavPokracovani keeps the openings down to the base height.
 */
#include "_Kom_007_Tlumic.h"

#include "Datafile.h"
#include "Kontext.h"
#include "qrv_CAD_Elements.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

void TKomoraTlumic::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Tlumice.get();
    ProvedeniDifusorove = Create<Tqrv_UserChoice>(this);
}

void TKomoraTlumic::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    // The choice is held by pointer, so its content is copied into the chamber's own object.
    if (const auto *Zdroj = CorrectSource<TKomoraTlumic>(ASource))
        ProvedeniDifusorove->Assign(Zdroj->ProvedeniDifusorove.get());
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.DelkaTlumice, O.ProvedeniDifusorove);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(639, [&] { S.Fields(O.ZakladniVyska, O.Rozmer_C, O.UmisteniKulis); });
}

bool TKomoraTlumic::Load(TReader &R)
{
    if (!TPruchoziKomora::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    if (GlobalVerzeSouboru <= 13)
        DelkaTlumice = XX;
    // Fills ZakladniVyska and Rozmer_C, which these files lack, from the present height and the
    // catalogue type.
    if (GlobalVerzeSouboru <= 638)
        NastavRozmery();
    return true;
}

bool TKomoraTlumic::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Life

TVysledekUpravy TKomoraTlumic::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                  bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        TPruchoziKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    NastavProvedeni(); // now it knows its neighbours
    return Vysledek;
}

TVysledekUpravy TKomoraTlumic::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TPruchoziKomora::NastavPredEditaci();
    NastavProvedeni();
    return Vysledek;
}

void TKomoraTlumic::ZmenSmerVzduchu(bool APrivod, bool AOdvod)
{
    // The base class goes first, because the design depends on which neighbour is at the inlet and
    // which at the outlet.
    TPruchoziKomora::ZmenSmerVzduchu(APrivod, AOdvod);
    NastavProvedeni();
}

// --- Type

void TKomoraTlumic::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TPruchoziKomora::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanaDelka = DelkaTlumice;
    const TJednoPropojeni *Vstup = DejPropojku(PolohaVstupuVzduchu);
    const TJednoPropojeni *Vystup = DejPropojku(PolohaVystupuVzduchu);
    // The side matters only when exactly one end is on a duct. Example: with the outlet on the
    // duct StranaP is _stKS, so an inlet at _stL with service side _stKS gives "P". An inlet at
    // _stP gives "P" with the opposite service side, and other combinations give "L".
    if (Vstup && Vystup && Vstup->PripojeniNaPotrubi != Vystup->PripojeniNaPotrubi) {
        // Seen from the duct: towards it the air flows one way, from it the other.
        const TMistoPripojeni StranaP = Vystup->PripojeniNaPotrubi ? _stKS : _stOS;
        const bool Vpravo = (PolohaVstupuVzduchu == _stL && StranaObsluhy == StranaP) ||
                            (PolohaVstupuVzduchu == _stP && StranaObsluhy == DejProtilehleMisto(StranaP));
        AParametry.PozadovanaStranaObsluhy = Vpravo ? "P" : "L";
    }
    NastavPozadavkyProvedeni(AParametry, ProvedeniDifusorove->JeZvoleno());
}

bool TKomoraTlumic::JeNaPotrubi(TMistoPripojeni AMisto) const
{
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    const TKomora *Soused = DejSousedniKomoru(AMisto, /*APouzitZEditace=*/true);
    // An end element as neighbour counts like a duct, even if the connection itself is not marked
    // as one.
    return (Propojka && Propojka->PripojeniNaPotrubi) || (Soused && Soused->JeKoncovyElement());
}

void TKomoraTlumic::NastavPozadavkyProvedeni(TPozadovaneParametryElementu &AParametry, bool ADifusorove) const
{
    // Other ranges have no diffuser design: the wish is ignored and no connection code is set
    // here.
    if (DejRaduJednotky() != _radaGURAN) {
        AParametry.PozadovanyTlumicDifusorovy = false;
        return;
    }
    AParametry.PozadovanyTlumicDifusorovy = ADifusorove;
    const bool Vstup = JeNaPotrubi(PolohaVstupuVzduchu);
    const bool Vystup = JeNaPotrubi(PolohaVystupuVzduchu);
    // T1 has ducts at both ends, T3 only at the inlet, T2 only at the outlet, T4 at neither. A
    // diffuser design without an inlet duct adds "K", giving T2K or T4K.
    AParametry.PozadovanePripojeni = Vstup ? (Vystup ? "T1" : "T3") : (Vystup ? "T2" : "T4");
    if (ADifusorove && !Vstup)
        AParametry.PozadovanePripojeni += "K";
}

void TKomoraTlumic::UrciTyp(bool /*AZachovatVelikost*/, bool ASpocitatPracovniBod,
                            const TPozadovaneParametryElementu *APozadovaneParametry)
{
    TPozadovaneParametryElementu Parametry =
        APozadovaneParametry ? *APozadovaneParametry : DejPozadovaneParametry();
    // A type that still fits is kept without a search, except when only representatives of types
    // are wanted.
    if (!Parametry.PouzeReprezentantyTypu && TypVyhovuje(TypID, Parametry))
        return; // nearly always
    QStringList Typy = DejSeznamTypu(Parametry);
    // Only where the user is free to choose may the search go on to the design opposite to his
    // wish; a forced or barred design is not swapped.
    if (Typy.isEmpty() && ProvedeniDifusorove->JeVolitelna()) {
        NastavPozadavkyProvedeni(Parametry, !ProvedeniDifusorove->UzivatelPozaduje);
        Typy = DejSeznamTypu(Parametry);
    }
    if (Typy.isEmpty())
        return NastavTyp({});
    if (Typy.contains(TypID, Qt::CaseInsensitive))
        return;
    // In another size or casing it rather has splitters as high as before.
    const auto Stejny = std::find_if(Typy.begin(), Typy.end(), [this](const QString &ID) {
        // Compares only whether ROZMER_C is above zero, not its value: coming from 900, a type
        // with 1200 is accepted and one with 0 passed over. If none matches, the first type of the
        // list is taken.
        return (DataElementu->GetValueFloat(ID, "ROZMER_C") > 0) == (Rozmer_C > 0);
    });
    NastavTyp(Stejny == Typy.end() ? Typy.front() : *Stejny, ASpocitatPracovniBod);
}

bool TKomoraTlumic::ExistujeTyp(bool ADifusorove) const
{
    // Tries the design on a copy of the requirements, so neither the current type nor the user's
    // choice changes.
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    NastavPozadavkyProvedeni(Parametry, ADifusorove);
    return !DejSeznamTypu(Parametry).isEmpty();
}

void TKomoraTlumic::NastavProvedeni()
{
    TPruchoziKomora::NastavProvedeni();
    if (DejRaduJednotky() != _radaGURAN)
        return ProvedeniDifusorove->NastavPovinnaNepovolena(/*IPovinna=*/false);
    const TKomora *Pred = DejSousedniKomoru(PolohaVstupuVzduchu, /*APouzitZEditace=*/true);
    const TKomora *Za = DejSousedniKomoru(PolohaVystupuVzduchu, /*APouzitZEditace=*/true);
    // The design needs a fan or nothing before it, and anything but a fan behind it. Fan,
    // silencer, filter is allowed; filter, silencer, filter is not.
    const bool DovolujiSousede =
        (!Pred || Pred->DruhElementu == _deVentilator) && (!Za || Za->DruhElementu != _deVentilator);
    const bool Standardni = ExistujeTyp(/*ADifusorove=*/false);
    const bool Difusorovy = ExistujeTyp(/*ADifusorove=*/true);
    // Has to come before the two flags are set anew, as it works from their previous state.
    ProvedeniDifusorove->NastavDleNepovolenaPovinna(); // what was forced on the user becomes his wish
    // While the unit has no type of its length at all, the wish stays.
    ProvedeniDifusorove->VolbaNepovolena = (Standardni && !Difusorovy) || !DovolujiSousede;
    ProvedeniDifusorove->VolbaPovinna = Difusorovy && !Standardni;
}

// --- Size

void TKomoraTlumic::NastavRozmery()
{
    TPruchoziKomora::NastavRozmery();
    if (!DataElementu)
        return;
    // Must be kept before Vyska is raised below; NastavPokracovani and the drawing need the height
    // without the splitters' excess.
    ZakladniVyska = Vyska;
    if (!TypID.isEmpty()) { // without a type it still asks for what the user has chosen
        DelkaTlumice = DataElementu->GetValueFloat(TypID, "DELKA");
        Rozmer_C = DataElementu->GetValueFloat(TypID, "ROZMER_C");
        if (Rozmer_C > 0) {
            // The openings stay in line with those of the neighbours.
            const double Posun = (Rozmer_C - Vyska) / 2;
            double &PripojeniPosun = JednotkaOtocena_X90() ? PripojeniPosunSirka : PripojeniPosunVyska;
            PripojeniPosun = UmisteniKulis == _stH ? -Posun : Posun;
            Vyska = Rozmer_C;
        }
    }
    // Outside the condition, so that a silencer without a type still gets the length chosen by the
    // user.
    Delka = DelkaTlumice;
    NastavRozmeryDokonci();
}

void TKomoraTlumic::NastavPokracovani()
{
    TPruchoziKomora::NastavPokracovani();
    if (Rozmer_C <= 0)
        return;
    // The openings are not as high as the splitters.
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu})
        if (TJednoPropojeni *Propojka = DejPropojku(Misto)) {
            // Which side of the opening is its height depends on the axis and on the turn of the
            // unit, and the two cancel out: Rozmer_A if just one of them applies, Rozmer_B if both
            // or neither.
            const bool Svisle = DejOsuMista(Misto) == _osaZ;
            double &VyskaOtvoru = Svisle != JednotkaOtocena_X90() ? Propojka->Rozmer_A : Propojka->Rozmer_B;
            // Only ever reduces: with a base height of 600 an opening of 900 becomes 600, and one
            // of 500 stays.
            VyskaOtvoru = std::min(VyskaOtvoru, ZakladniVyska);
        }
}

// --- Texts and drawing

QString TKomoraTlumic::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                  const QString &ALangVersionID) const
{
    if (AFieldName != "PARAMETRY")
        return TPruchoziKomora::DejHodnotu(AFieldName, AParametry, ALangVersionID);
    QStringList Hodnoty;
    // Attenuations are rounded to whole numbers and listed in stored order, such as "5; 12; 20".
    for (const double Utlum : Tlumeni)
        Hodnoty += RealToText(Utlum, 0);
    return GetLangText("TextUtlum", "Útlum", ALangVersionID) + ": " + Hodnoty.join("; ");
}

std::unique_ptr<TElementSceny> TKomoraTlumic::DejNakres() const
{
    auto Prvek = TPruchoziKomora::DejNakres();
    if (!Prvek)
        return nullptr;
    Prvek->NastavParametrR("ZAKLADNI_VYSKA", ZakladniVyska);
    Prvek->NastavParametrR("TLUMIC_ROZMER_C", Rozmer_C);
    Prvek->NastavParametrR("TLUMIC_UMISTENI_KULIS", UmisteniKulis);
    Prvek->NastavParametrB("TLUMIC_DIFUSOROVE_PROVEDENI", ProvedeniDifusorove->JeZvoleno());
    return Prvek;
}

bool TKomoraTlumic::VolejPopisKomory()
{
    return PopisKomory<TFKomoraTlumic>(*this);
}
