/*
 * Models a chamber whose faces can each be open, a panel, a damper or a door, with or without a
 * duct. The row of the chosen type gives what a face may be, the neighbours narrow it, and then
 * follow the face's kind, the need for a duct and the opening. NastavPovolenePokracovani runs this
 * chain in that order, so a change of type, neighbour or face has to go through it. Openings are
 * exchanged with end elements in both directions. The final state of the faces is written into
 * VyrobniKod, which also serves as the key to the price.
 */
#include "Kom_010_VolnyProstor.h"

#include "_Kom_010_VolnyProstor.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kom_009_KoncovyElement.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Elements.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

#include <QRegularExpression>

// --- A face

void TVolnyProstorJednoPokracovani::InitData()
{
    Tqrv_WithValues::InitData();
    Klapka->Servo->DataElementuSloupecVelikost = "VOLNY_PROSTOR";
}

bool TVolnyProstorJednoPokracovani::Load(TReader &R)
{
    // The oldest files hold the same fields without blocks, so their order here must stay. Up to
    // version 8 five more flags follow; they are read and dropped, or the sizes after them would
    // be read from the wrong place.
    const auto Nejstarsi = [&] {
        R.Fields(TypPropojeni);
        Volba(R, PripojeniNaPotrubi);
        R.Fields(VzduchVen);
        if (GlobalVerzeSouboru <= 8) {
            std::array<bool, 5> Nepouzite;
            R.Fields(Nepouzite);
        }
        R.Fields(Rozmer_A, Rozmer_B, Rozmer_L, Klapka, DverePrave);
    };
    return R.Record([&] { Bloky(R, *this); }, Nejstarsi);
}

bool TVolnyProstorJednoPokracovani::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// Used for reading and writing. Files older than 666 have no branch for the face; the chamber sets
// it in its own Load.
void TVolnyProstorJednoPokracovani::Bloky(auto &S, auto &O)
{
    S.Block(501, [&] {
        S.Fields(O.TypPropojeni);
        Volba(S, O.PripojeniNaPotrubi);
        S.Fields(O.VzduchVen, O.Rozmer_A, O.Rozmer_B, O.Rozmer_L, O.Klapka, O.DverePrave);
    });
    S.Block(666, [&] { S.Fields(O.Privod); });
}

TOtvor TVolnyProstorJednoPokracovani::DejVychoziOtvor() const
{
    // A square is the default if it is allowed and either stands first in the type's row or is the
    // only shape. "O;C" therefore gives the rectangle, "C;O" and "C" the square. With no shape
    // allowed the list is empty and the result is 0 x 0.
    const bool Ctverec = PovolenOtvorCtvercovy && (VychoziOtvorCtvercovy || !PovolenOtvorObdelnikovy);
    const auto Otvor = std::find_if(OtvorMozneRozmery.begin(), OtvorMozneRozmery.end(),
                                    [=](const TOtvor &A) { return A.JeCtverec() == Ctverec; });
    return Otvor == OtvorMozneRozmery.end() ? TOtvor() : *Otvor;
}

// --- The chamber

void TKomoraVolnyProstor::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().VolnyProstor.get();
    // Not chosen is a state of its own, which DejChybu reports until both sides are set.
    MistoPrivoduEnergie = StranaObsluhy = _stNezvoleno;
}

std::unique_ptr<TJednoPokracovani> TKomoraVolnyProstor::VytvorPokracovani()
{
    // The base keeps the faces; they are made here so that they have the permissions and lists of
    // openings with which this class works.
    return Create<TVolnyProstorJednoPokracovani>(this);
}

static void Bloky(auto &S, auto &O)
{
    // Each number is the file version that brought the block. Load fills in the length and, for
    // the oldest files, the code and the service side.
    S.Block(504, [&] { S.Fields(O.PokracovaniVzduchu, O.VyrobniKod, O.MistoPrivoduEnergie); });
    S.Block(549, [&] { S.Fields(O.StranaObsluhy); });
    S.Block(563, [&] { S.Fields(O.ZakladniDelka); });
}

bool TKomoraVolnyProstor::Load(TReader &R)
{
    if (!TKomoraSeStenami::Load(R))
        return false;
    // Up to version 10 a number follows the faces. It is read to move on in the file and then
    // forgotten.
    const auto Nejstarsi = [&] {
        R.Fields(PokracovaniVzduchu);
        double Nepouzity = 0;
        if (GlobalVerzeSouboru <= 10)
            R.Fields(Nepouzity);
    };
    if (!R.Record([&] { Bloky(R, *this); }, Nejstarsi, /*ARecordSince=*/504))
        return false;
    // Older files have no basic length of their own, and the length of the chamber stands in for
    // it.
    if (GlobalVerzeSouboru < 563)
        ZakladniDelka = XX;
    // Before 666 a face had no branch of its own, so the faces get that of the chamber.
    if (GlobalVerzeSouboru < 666)
        for (const TMistoPripojeni Misto : HlavniMista)
            DejPokracovani(Misto).Privod = Privod;
    // Has to equal Privod after loading. Otherwise the next NastavPokracovani would take the
    // difference for an exchange of branches and reverse all the faces.
    VetevSten = Privod;
    // The permissions and openings are not in the file; they are read again from the type's row.
    NactiMoznosti();
    if (GlobalVerzeSouboru < 504) {
        // The side goes first, because it is part of the code.
        ZkontrolujStranuObsluhy();
        UrciVyrobniKod();
    }
    return true;
}

bool TKomoraVolnyProstor::Save(TWriter &W) const
{
    return TKomoraSeStenami::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Life

TVysledekUpravy TKomoraVolnyProstor::NastavPredPridanim(TKomora *ASousedniKomora,
                                                        TMistoPripojeni AMistoSouseda,
                                                        bool ASpocitatPracovniBod)
{
    // Has to be asked before UrciVyrobniKod at the end, which fills the code and so marks the
    // chamber as placed.
    const bool Nova = VyrobniKod.isEmpty(); // otherwise it is moved, and keeps the faces that can stay
    const TVysledekUpravy Vysledek =
        TKomoraSeStenami::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    // The permissions must be known before Nastav below chooses between an open face and a damper.
    NastavPovolenePokracovani();
    if (Nova)
        for (const TMistoPripojeni Misto : HlavniMista)
            DejPokracovani(Misto).Privod = Privod;
    VetevSten = Privod;

    // Gives a face its direction and opens it if it is still closed. A face that lets air through
    // keeps its kind, and in a moved chamber a closed face without a neighbour stays closed. If
    // neither an open face nor an outer damper is allowed, the kind remains.
    const auto Nastav = [&](TMistoPripojeni AMisto, bool AVzduchVen) {
        TVolnyProstorJednoPokracovani &Stena = DejPokracovani(AMisto);
        Stena.VzduchVen = AVzduchVen;
        if (Stena.JePruchozi() || (!Nova && !DejSousedniKomoru(AMisto, /*APouzitZEditace=*/true)))
            return;
        if (Stena.PovolenVolnyProstor)
            Stena.TypPropojeni = _tpVolnyProstor;
        else if (Stena.PovolenaKlapkaVnejsi)
            Stena.TypPropojeni = _tpKlapkaVnejsi;
    };
    const TJednoPropojeni *Protejsi = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr;
    if (Protejsi) {
        // The air goes straight through: if the neighbour blows out, the face towards it takes air
        // in and the opposite one lets it out. Both join the neighbour's branch, which can differ
        // from that of the chamber.
        const TMistoPripojeni Naproti = DejProtilehlouPropojku(MistoPripojeniKSousedovi);
        Nastav(MistoPripojeniKSousedovi, !Protejsi->VzduchVen);
        Nastav(Naproti, Protejsi->VzduchVen);
        DejPokracovani(MistoPripojeniKSousedovi).Privod = DejPokracovani(Naproti).Privod = Protejsi->Privod;
    } else if (!ASousedniKomora && Nova) {
        // The first chamber has no neighbour to follow, so air goes from _stL to _stP. For _stH
        // just the direction is prepared; the face is not opened.
        Nastav(_stP, /*AVzduchVen=*/true);
        Nastav(_stL, /*AVzduchVen=*/false);
        DejPokracovani(_stH).VzduchVen = true;
    }
    if (Nova)
        MistoPrivoduEnergie = _stBezPrivoduEnergie;
    NastavPovolenePokracovani(); // the openings that the new faces have
    // The openings of end elements are taken over after the general ones have been set. The
    // service side is checked once the kinds of the faces are final, and the code comes last
    // because it contains all of this.
    NastavStenyDleKoncovychElementu();
    NastavPokracovani();
    ZkontrolujStranuObsluhy();
    UrciVyrobniKod();
    return Vysledek;
}

TVysledekUpravy TKomoraVolnyProstor::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TKomoraSeStenami::NastavPredEditaci();
    NastavPovolenePokracovani();
    return Vysledek;
}

// --- What the faces may be

// From the type's row alone.
void TKomoraVolnyProstor::NactiMoznosti()
{
    // Reads what the row allows for each face, without looking at neighbours and without changing
    // the kind of a face. Load and the end element can therefore call it at any time;
    // NastavPovolenePokracovani adds the rest.
    const auto Otvor = [this](const QString &APripona) {
        return TOtvor{DejRozmerJednotky("ROZMER_A_MANZETA" + APripona),
                      DejRozmerJednotky("ROZMER_B_MANZETA" + APripona)};
    };
    const TOtvor Bocni = Otvor(""), Svisly = Otvor("_V");
    for (const TMistoPripojeni Misto : HlavniMista) {
        TVolnyProstorJednoPokracovani &Stena = DejPokracovani(Misto);
        const QString Sloupec = QString("STENA%1").arg(DejCisloStrany(Misto));
        const QString Druhy = DataElementu->GetValue(TypID, Sloupec);
        const QString Tvary = DataElementu->GetValue(TypID, Sloupec + "_TVAR");
        Stena.PovolenVolnyProstor = ObsahujePolozku(Druhy, u"VP");
        Stena.PovolenPanelSOtvorem = ObsahujePolozku(Druhy, u"CE");
        // The first shape in the list is the preferred one; DejVychoziOtvor uses this.
        Stena.VychoziOtvorCtvercovy =
            TrimText(Tvary.section(';', 0, 0)).compare("C", Qt::CaseInsensitive) == 0;
        Stena.PovolenOtvorCtvercovy = ObsahujePolozku(Tvary, u"C");
        Stena.PovolenOtvorObdelnikovy = ObsahujePolozku(Tvary, u"O");
        // The square has the side B of the cuff. A cuff of 800x400 with the shapes "O;C" gives
        // 800x400 and 400x400.
        const TOtvor &Rozmer = DejOsuMista(Misto) == _osaZ ? Svisly : Bocni;
        Stena.OtvorMozneRozmery.clear();
        if (Stena.PovolenOtvorObdelnikovy)
            Stena.OtvorMozneRozmery.push_back(Rozmer);
        if (Stena.PovolenOtvorCtvercovy)
            Stena.OtvorMozneRozmery.push_back({Rozmer.B, Rozmer.B});
    }
}

// Where a neighbour stands, the air must have its way.
static TTypPropojeni DejPovolenyTyp(const TVolnyProstorJednoPokracovani &A)
{
    // Returns the first kind in the list that is allowed. If none is, the face keeps its kind.
    const auto Prvni = [&](std::initializer_list<std::pair<bool, TTypPropojeni>> AMozne) {
        for (const auto &[Povoleny, Typ] : AMozne)
            if (Povoleny)
                return Typ;
        return A.TypPropojeni;
    };
    const std::pair Volny(A.PovolenVolnyProstor, _tpVolnyProstor), Panel(A.PovolenPanel, _tpPanel),
        Vnitrni(A.PovolenaKlapkaVnitrni, _tpKlapkaVnitrni), Vnejsi(A.PovolenaKlapkaVnejsi, _tpKlapkaVnejsi),
        Dvere(A.PovolenyDvere, _tpDvere);
    // The present kind stands first in each list, so an allowed face does not change. A panel at
    // which a neighbour now stands is no longer allowed: it becomes an open face, or else an inner
    // damper, or else an outer one.
    switch (A.TypPropojeni) {
    case _tpVolnyProstor:
        return Prvni({Volny, Panel, Vnitrni});
    case _tpPanel:
        return Prvni({Panel, Volny, Vnitrni, Vnejsi});
    case _tpKlapkaVnitrni:
        return Prvni({Vnitrni, Volny});
    case _tpKlapkaVnejsi:
        return Prvni({Vnejsi, Vnitrni, Volny});
    case _tpDvere:
        return Prvni({Dvere, Panel});
    default:
        return A.TypPropojeni;
    }
}

void TKomoraVolnyProstor::NastavPovolenePokracovani()
{
    // Without a type there is no row to read, and the faces stay as they are.
    if (!DataElementu || TypID.isEmpty())
        return;
    NactiMoznosti();
    for (const TMistoPripojeni Misto : HlavniMista) {
        TVolnyProstorJednoPokracovani &Stena = DejPokracovani(Misto);
        const TKomora *Soused = DejSousedniKomoru(Misto, /*APouzitZEditace=*/true);
        // Neighbours remembered for an edit count here too, or a face could be closed although the
        // chamber will stand beside another again.
        Stena.PovolenPanel = !Soused;
        Stena.PovolenyDvere =
            !Soused &&
            ObsahujePolozku(DataElementu->GetValue(TypID, QString("STENA%1").arg(DejCisloStrany(Misto))),
                            u"D");
        // A damper needs an opening, so it depends on the shapes in the row.
        Stena.PovolenaKlapkaVnitrni = Stena.PovolenOtvorCtvercovy || Stena.PovolenOtvorObdelnikovy;
        // An outer damper takes room in the next chamber, which is accepted beside a filter or
        // another free space.
        Stena.PovolenaKlapkaVnejsi =
            Stena.PovolenaKlapkaVnitrni &&
            (!Soused || Soused->DruhElementu == _deFiltr || Soused->DruhElementu == _deVolnyProstor);
        // Has to come after all the permissions above, from which the kind is chosen.
        Stena.TypPropojeni = DejPovolenyTyp(Stena);
    }
    // Whether a duct is needed depends on the final kind, and the opening in turn on the duct.
    NastavPripojeniNaPotrubi();
}

// Whether a duct may or must be connected to a face.
void TKomoraVolnyProstor::NastavPripojeniNaPotrubi()
{
    if (!DataElementu || TypID.isEmpty())
        return;
    for (const TMistoPripojeni Misto : HlavniMista) {
        TVolnyProstorJednoPokracovani &Stena = DejPokracovani(Misto);
        const TKomora *Soused = DejSousedniKomoru(Misto, /*APouzitZEditace=*/true);
        // An end element stands for a duct, while another chamber excludes one in most cases;
        // hence the two are kept apart.
        const bool NaKonci = Soused && Soused->JeKoncovyElement();
        const bool UKomory = Soused && !NaKonci;
        bool Nepovolene = false, Povinne = false;
        // An open face needs a duct at an end element, if its row has "CE". An inner damper needs
        // one on the Y faces, and on a Z face when something stands opposite. A panel with "CE"
        // leaves it to the user, and a door excludes it.
        switch (Stena.TypPropojeni) {
        case _tpVolnyProstor:
            Nepovolene = UKomory || !Stena.PovolenPanelSOtvorem;
            Povinne = NaKonci;
            break;
        case _tpPanel:
            Nepovolene = !Stena.PovolenPanelSOtvorem;
            break;
        case _tpKlapkaVnitrni:
            Nepovolene = UKomory;
            Povinne = NaKonci || DejOsuMista(Misto) == _osaY ||
                      (DejOsuMista(Misto) == _osaZ &&
                       DejSousedniKomoru(DejProtilehleMisto(Misto), /*APouzitZEditace=*/true));
            break;
        case _tpKlapkaVnejsi:
            Povinne = Soused && Soused->DruhElementu != _deVolnyProstor;
            break;
        default:
            Nepovolene = true;
        }
        // -1 forbids the duct, 1 demands it and 0 leaves it to the user. A ban is tested first, so
        // it wins over a demand: an open face at an end element gets -1 if its row lacks "CE".
        Stena.PripojeniNaPotrubi->NastavPovinnaNepovolena(Nepovolene ? -1 : Povinne ? 1 : 0);
    }
    NastavOtvory();
}

void TKomoraVolnyProstor::NastavPovolenePokracovani_V654()
{
    // Goes first, because the call below looks for neighbours with those of the edit included.
    ZrusEditaceSousedniKomory();
    NastavPovolenePokracovani();
}

int TKomoraVolnyProstor::DejPocetPokracovani() const
{
    // Counts a panel too if a duct is connected to it, since air passes through its opening
    // although the panel itself is not a passage.
    return int(std::count_if(PokracovaniVzduchu.begin(), PokracovaniVzduchu.end(), [](const auto &Stena) {
        return Stena->JePruchozi() || (Stena->TypPropojeni == _tpPanel && Stena->JeNaPotrubi());
    }));
}

bool TKomoraVolnyProstor::JeSmesovaciKomora() const
{
    // Two free spaces of different branches side by side mix supply and exhaust air.
    return std::any_of(std::begin(HlavniMista), std::end(HlavniMista), [this](TMistoPripojeni Misto) {
        const TKomora *Soused = DejSousedniKomoru(Misto);
        return Soused && Soused->DruhElementu == _deVolnyProstor && Soused->Privod != Privod;
    });
}

bool TKomoraVolnyProstor::DejVetevSteny(TMistoPripojeni AMisto) const
{
    const TJednotka *Jednotka = DejJednotku();
    // In a unit for exhaust alone the faces cannot differ, so the chamber's own branch holds for
    // all of them, whatever they have stored.
    const bool JenOdvod = Jednotka && Jednotka->DruhZarizeni == _druhZarizeniOdvod;
    return JenOdvod ? Privod : DejPokracovani(AMisto).Privod;
}

void TKomoraVolnyProstor::NastavPokracovani()
{
    // The exchange stores the new branch while comparing the old one, so a second call does not
    // reverse the faces again. They are reversed one by one and not set to Privod, which keeps the
    // difference of a mixing chamber: five supply faces and one exhaust face become five exhaust
    // faces and one supply face.
    if (std::exchange(VetevSten, Privod) != Privod) // the unit has exchanged its branches
        for (const TMistoPripojeni Misto : HlavniMista)
            DejPokracovani(Misto).Privod = !DejPokracovani(Misto).Privod;
    TKomoraSeStenami::NastavPokracovani();
}

std::vector<TMistoPripojeni> TKomoraVolnyProstor::DejMozneStranyProPrivodEnergie() const
{
    std::vector<TMistoPripojeni> Strany;
    // The order of the numbers matters: ZkontrolujStranuObsluhy takes the first side that is left
    // in this list.
    for (int Cislo = 1; Cislo <= 6; ++Cislo)
        Strany.push_back(DejMistoStrany(Cislo));
    return Strany;
}

std::vector<TMistoPripojeni> TKomoraVolnyProstor::DejMozneStranyProObsluhu() const
{
    std::vector<TMistoPripojeni> Strany = DejMozneStranyProPrivodEnergie();
    // A side through which air passes cannot be opened for service; this includes a panel with a
    // duct.
    std::erase_if(Strany, [this](TMistoPripojeni Misto) {
        const TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        return Stena.JePruchozi() || (Stena.TypPropojeni == _tpPanel && Stena.JeNaPotrubi());
    });
    return Strany;
}

void TKomoraVolnyProstor::ZkontrolujStranuObsluhy()
{
    // Keeps the chosen side as long as it is possible and otherwise takes the one with the lowest
    // number. If air passes through all six, the side is not chosen and DejChybu reports it. The
    // code contains the side, so callers rebuild it afterwards.
    const std::vector<TMistoPripojeni> Strany = DejMozneStranyProObsluhu();
    if (std::find(Strany.begin(), Strany.end(), StranaObsluhy) == Strany.end())
        StranaObsluhy = Strany.empty() ? _stNezvoleno : Strany.front();
}

// --- Type and sizes

void TKomoraVolnyProstor::NastavTyp(const QString &AID, bool ASpocitatPracovniBod)
{
    TKomoraSeStenami::NastavTyp(AID, ASpocitatPracovniBod);
    // Another row can forbid the present kinds and openings, so the faces are adapted at once.
    NastavPovolenePokracovani();
}

void TKomoraVolnyProstor::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TKomoraSeStenami::NastavPozadovaneParametry(AParametry);
    // The search for a type keeps to the present length. DejTypyDelek takes this demand out again
    // to see the others.
    AParametry.PozadovanaDelka = ZakladniDelka;
}

void TKomoraVolnyProstor::NastavRozmery()
{
    // Without a type the length stays as it was, for instance as loaded from a file, and the box
    // below still has a size.
    if (DataElementu && !TypID.isEmpty()) {
        Delka = ZakladniDelka = DataElementu->GetValueFloat(TypID, "DELKA");
        // NastavOtvory below compares the openings with these lists, so they have to belong to the
        // new type.
        NactiMoznosti();
    }
    XX = ZakladniDelka;
    YY = Sirka = DejRozmerJednotky("SIRKA");
    ZZ = Vyska = DejRozmerJednotky("VYSKA");
    NastavOtvory();
    NastavRozmeryDokonci();
}

// Gives each face its depth and opening. It needs the length and height of the chamber, because a
// door is cut out of them: a length of 900 with a margin of 100 leaves a door of 800.
void TKomoraVolnyProstor::NastavOtvory()
{
    for (const TMistoPripojeni Misto : HlavniMista) {
        TVolnyProstorJednoPokracovani &Stena = DejPokracovani(Misto);
        const bool Dvere = Stena.TypPropojeni == _tpDvere;
        Stena.Rozmer_L = Stena.JeKlapka() ? DejRozmerJednotky("DELKA_KLAPKA")
                         : Dvere          ? DejRozmerJednotky("DELKA_DVERE")
                                          : 0;
        // A face without door, damper and duct ends with 0 x 0. An opening chosen earlier is thus
        // lost when the face is closed, and the usual one comes when it is opened again.
        TOtvor Otvor;
        if (Dvere)
            Otvor = {ZakladniDelka - DejRozmerJednotky("OKRAJ_B_DVERE"),
                     ZZ - DejRozmerJednotky("OKRAJ_A_DVERE")};
        else if (Stena.JeKlapka() || Stena.JeNaPotrubi())
            Otvor = DejOtvorNaPotrubi(Misto);
        Stena.Rozmer_A = Otvor.A;
        Stena.Rozmer_B = Otvor.B;
    }
}

TOtvor TKomoraVolnyProstor::DejOtvorNaPotrubi(TMistoPripojeni AMisto) const
{
    // The present size stays if the type offers it. Anything else, 0 x 0 included, is replaced by
    // the usual opening, so a size of the user survives repeated calls but not a type that lacks
    // it.
    const TVolnyProstorJednoPokracovani &Stena = DejPokracovani(AMisto);
    const auto &Mozne = Stena.OtvorMozneRozmery;
    const TOtvor Nynejsi = {Stena.Rozmer_A, Stena.Rozmer_B};
    return std::find(Mozne.begin(), Mozne.end(), Nynejsi) == Mozne.end() ? Stena.DejVychoziOtvor() : Nynejsi;
}

void TKomoraVolnyProstor::NastavStenyDleKoncovychElementu()
{
    // Writes the opening of an end element into the wall without comparing it with the list; the
    // next NastavOtvory replaces it if the type does not have it. An element without an opening
    // leaves the wall alone.
    for (const TMistoPripojeni Misto : HlavniMista)
        if (const auto *Konec = dynamic_cast<const TKomoraKoncovyElement *>(
                DejSousedniKomoru(Misto, /*APouzitZEditace=*/true));
            Konec && Konec->PozadovanyRozmer_A > 0) {
            DejPokracovani(Misto).Rozmer_A = Konec->PozadovanyRozmer_A;
            DejPokracovani(Misto).Rozmer_B = Konec->PozadovanyRozmer_B;
        }
}

void TKomoraVolnyProstor::NastavParametry()
{
    TKomoraSeStenami::NastavParametry();
    // Many changes by the user end in this method, so the code follows them from here.
    UrciVyrobniKod();
}

void TKomoraVolnyProstor::NastavPoZmeneSousedniKomory()
{
    // The end element's opening is written first, because NastavPripojeniNaPotrubi ends in
    // NastavOtvory, which keeps it if it is allowed. The code comes last and reads the result.
    NastavStenyDleKoncovychElementu();
    TKomoraSeStenami::NastavPoZmeneSousedniKomory();
    NastavPripojeniNaPotrubi();
    UrciVyrobniKod();
}

void TKomoraVolnyProstor::NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen)
{
    TKomoraSeStenami::NastavSmerVzduchuNaPropojce(AMisto, AVzduchVen);
    // The face repeats the direction of its connection. A place can lie beyond the six faces,
    // hence the test.
    if (AMisto < PokracovaniVzduchu.size())
        PokracovaniVzduchu[AMisto]->VzduchVen = AVzduchVen;
}

void TKomoraVolnyProstor::ZrcadloveOtoc(int AOsa)
{
    TKomoraSeStenami::ZrcadloveOtoc(AOsa);
    // The values for "not chosen" and "without energy supply" are not places and have no mirror
    // image, so they stay.
    for (TMistoPripojeni *Strana : {&StranaObsluhy, &MistoPrivoduEnergie})
        if (JeMistoPripojeni(*Strana))
            *Strana = DejZrcadlovouPropojku(AOsa, *Strana);
    UrciVyrobniKod();
}

void TKomoraVolnyProstor::NastavPoPresunuNaJinouStranu()
{
    TKomoraSeStenami::NastavPoPresunuNaJinouStranu();
    // The possible sides have changed with the move; the code is built after the side has been
    // settled.
    ZkontrolujStranuObsluhy();
    UrciVyrobniKod();
}

// --- Another unit size

// Whether the faces can stay as they are.
bool TKomoraVolnyProstor::VyhovujeTyp(const QString &ATypID) const
{
    // Compares the faces with the row of another type and changes nothing, so several types can be
    // tried in turn.
    return std::all_of(std::begin(HlavniMista), std::end(HlavniMista), [&](TMistoPripojeni Misto) {
        const TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        const TKomora *Soused = DejSousedniKomoru(Misto);
        // A duct, or an end element in its place, demands "CE". An open face with a duct is
        // therefore not asked for "VP" as well.
        const bool NaPotrubi = (Soused && Soused->JeKoncovyElement()) ||
                               (Stena.JeNaPotrubi() && !Stena.JeKlapka() && Stena.TypPropojeni != _tpDvere);
        const QString Druhy = DataElementu->GetValue(ATypID, QString("STENA%1").arg(DejCisloStrany(Misto)));
        return (!NaPotrubi || ObsahujePolozku(Druhy, u"CE")) &&
               (!Stena.JeKlapka() || ObsahujePolozku(Druhy, u"K")) &&
               (Stena.TypPropojeni != _tpDvere || ObsahujePolozku(Druhy, u"D")) &&
               (Stena.TypPropojeni != _tpVolnyProstor || NaPotrubi || ObsahujePolozku(Druhy, u"VP"));
    });
}

// Looks for the first type that is long enough and fits the faces, then for one of any length that
// fits, and last takes the first in the list. For 900 with types of 600, 1000 and 1200, of which
// 1000 does not fit, it takes 1200. An empty list gives an empty type.
void TKomoraVolnyProstor::UrciTypDleSten(double ANejmensiDelka)
{
    const QStringList Typy = DejTypyDelek();
    const auto Najdi = [&](double ADelka) {
        return std::find_if(Typy.begin(), Typy.end(), [&](const QString &ID) {
            return DataElementu->GetValueFloat(ID, "DELKA") >= ADelka && VyhovujeTyp(ID);
        });
    };
    auto Typ = Najdi(ANejmensiDelka);
    if (Typ == Typy.end())
        Typ = Najdi(0);
    NastavTyp(Typ == Typy.end() ? Typy.value(0) : *Typ);
}

void TKomoraVolnyProstor::NastavPoZmeneVelikosti()
{
    // The openings have to be remembered before the type changes, because NastavTyp replaces those
    // that the new size does not have.
    std::array<TOtvor, std::size(HlavniMista)> Puvodni;
    for (const TMistoPripojeni Misto : HlavniMista)
        Puvodni[Misto] = {PokracovaniVzduchu[Misto]->Rozmer_A, PokracovaniVzduchu[Misto]->Rozmer_B};
    VynulujRozmery();
    // The old length is the lower limit, so the chamber does not get shorter if a longer type
    // fits.
    if (DataElementu)
        UrciTypDleSten(ZakladniDelka);
    ZkontrolujPovrchovouUpravu();

    // Keeps the shape of the opening, not its measure. With 1000x500 and 500x500 on offer, a
    // former 800x400 becomes 1000x500 and a former 400x400 becomes 500x500.
    for (const TMistoPripojeni Misto : HlavniMista) {
        TVolnyProstorJednoPokracovani &Stena = DejPokracovani(Misto);
        // It had none in a size that is no longer made, and gets the usual one.
        if (Stena.Rozmer_A == 0 || Puvodni[Misto].A == 0 || Stena.TypPropojeni == _tpDvere)
            continue;
        for (const TOtvor &Otvor : Stena.OtvorMozneRozmery)
            if (Otvor.JeCtverec() == Puvodni[Misto].JeCtverec())
                std::tie(Stena.Rozmer_A, Stena.Rozmer_B) = std::tie(Otvor.A, Otvor.B);
    }
    UrciVyrobniKod();
    // Has to be last: the end elements take their opening from the walls, which are final only
    // now.
    for (const TMistoPripojeni Misto : HlavniMista)
        if (TKomora *Soused = DejSousedniKomoru(Misto); Soused && Soused->JeKoncovyElement())
            Soused->NastavPoZmeneSousedniKomory();
}

// --- What the user chooses

QStringList TKomoraVolnyProstor::DejTypyDelek() const
{
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    // With the present length still demanded, the list would hold no other lengths to choose from.
    Parametry.PozadovanaDelka = 0;
    QStringList Typy = DejSeznamTypu(Parametry);
    erase_if(Typy, [this](const QString &ID) { return DataElementu->GetValueFloat(ID, "DELKA") <= 0; });
    return Typy;
}

void TKomoraVolnyProstor::ZmenDelku(const QString &ATypID)
{
    // The new type can change the kinds of the faces, so the service side is checked afterwards,
    // and only then is the code built in NastavParametry.
    NastavTyp(ATypID);
    ZkontrolujStranuObsluhy();
    NastavParametry();
    NastavOkraje(true, true, true);
}

void TKomoraVolnyProstor::ZmenVetev(bool APrivod)
{
    // Both are set together, so that NastavPokracovani sees no exchange and does not reverse the
    // faces. A face with a neighbour keeps its branch, as it belongs to the air of that neighbour.
    Privod = VetevSten = APrivod;
    for (const TMistoPripojeni Misto : HlavniMista)
        if (!DejSousedniKomoru(Misto, /*APouzitZEditace=*/true))
            DejPokracovani(Misto).Privod = APrivod;
    NastavParametry();
}

void TKomoraVolnyProstor::ZmenMistoPrivoduEnergie(TMistoPripojeni AMisto)
{
    // The side is marked in the code with PE and its number.
    MistoPrivoduEnergie = AMisto;
    UrciVyrobniKod();
}

void TKomoraVolnyProstor::ZmenStranuObsluhy(TMistoPripojeni AMisto)
{
    // The side is marked in the code with PO and its number.
    StranaObsluhy = AMisto;
    UrciVyrobniKod();
}

void TKomoraVolnyProstor::ZmenDruhSteny(TMistoPripojeni AMisto, TTypPropojeni ATyp)
{
    // The wish is corrected at once: a kind that the type or a neighbour does not allow becomes
    // the next allowed one. Connections are made after that, from the final kind.
    DejPokracovani(AMisto).TypPropojeni = ATyp;
    NastavPovolenePokracovani();
    NastavPokracovani();
    NastavParametry();
}

void TKomoraVolnyProstor::ZmenPripojeniNaPotrubi(TMistoPripojeni AMisto, bool APotrubi)
{
    // The user's wish is stored first; the chain that follows decides whether a duct is demanded,
    // forbidden or free, and sets the opening to match.
    DejPokracovani(AMisto).PripojeniNaPotrubi->NastavUzivatelPozaduje(APotrubi);
    NastavPovolenePokracovani();
    NastavParametry();
}

void TKomoraVolnyProstor::ZmenOtvor(TMistoPripojeni AMisto, const TOtvor &AOtvor)
{
    // The size is not compared with the list here. One that the type does not offer would be
    // replaced at the next NastavOtvory.
    DejPokracovani(AMisto).Rozmer_A = AOtvor.A;
    DejPokracovani(AMisto).Rozmer_B = AOtvor.B;
    UrciVyrobniKod();
}

void TKomoraVolnyProstor::ZmenZkompaktneni(TMistoPripojeni AMisto, bool AZkompaktnit)
{
    // One face at most can be set, so the others are cleared first. A face without a connection
    // cannot be chosen.
    Zkompaktneni = {};
    Zkompaktneni[AMisto] = AZkompaktnit && DejPropojku(AMisto);
}

// Counts the faces by kind and returns the first rule that is broken, or an empty text if all
// hold. The rules about the faces come before those about the two sides.
QString TKomoraVolnyProstor::DejChybu() const
{
    int Volne = 0, Klapky = 0, Dvere = 0, Potrubi = 0, Dovnitr = 0, Ven = 0;
    for (const TMistoPripojeni Misto : HlavniMista) {
        const TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        const TKomora *Soused = DejSousedniKomoru(Misto, /*APouzitZEditace=*/true);
        Volne += Stena.TypPropojeni == _tpVolnyProstor;
        Klapky += Stena.JeKlapka();
        Dvere += Stena.TypPropojeni == _tpDvere;
        // A face with both a duct and an end element counts once.
        Potrubi += Stena.JeNaPotrubi() || (Soused && Soused->JeKoncovyElement());
        // Just the faces through which air passes have a direction that matters; a closed one
        // keeps its old value.
        if (Stena.JePruchozi() || Stena.JeNaPotrubi())
            ++(Stena.VzduchVen ? Ven : Dovnitr);
    }
    const auto Nejvyse = [](QString AText, int AMez) { return AText.replace("%s", QString::number(AMez)); };
    if (Volne > 3)
        return Nejvyse(GetLangText("TextVolnyProstorMuzeMitNejvysesVolneStrany",
                                   "Volný prostor může mít nejvýše %s volné strany."),
                       3);
    if (Klapky > 2)
        return Nejvyse(GetLangText("TextVolnyProstorMuzeMitNejvyssesKlapky",
                                   "Volný prostor může mít nejvýše %s klapky."),
                       2);
    if (Dvere > 1)
        return Nejvyse(
            GetLangText("TextVolnyProstorMuzeMitNejvyssesDvere", "Volný prostor může mít nejvýše %s dveře."),
            1);
    if (Potrubi > 3)
        return Nejvyse(GetLangText("TextVolnyProstorMuzeMitNejvyssesPripojeniNaPotrubi",
                                   "Volný prostor může mít nejvýše %s připojení na potrubí."),
                       3);
    if (!Dovnitr || !Ven)
        return GetLangText("TextVolnyProstorMusiMitAlesponJednuStranuSaniAJednuStranuVytlaku",
                           "Volný prostor musí mít alespoň jednu stranu sání a jednu stranu výtlaku.");
    if (MistoPrivoduEnergie == _stNezvoleno)
        return GetLangText("TextZvolteNejprveMistoPrivoduEnergie", "Zvolte nejprve stranu přívodu energie.");
    if (StranaObsluhy == _stNezvoleno)
        return GetLangText("TextZvolteNejprveStranuObsluhy", "Zvolte nejprve stranu obsluhy.");
    return {};
}

bool TKomoraVolnyProstor::VolejPopisKomory()
{
    return DejJednotku() && PopisKomory<TFKomoraVolnyProstor>(*this);
}

// --- Production code and price

QString TKomoraVolnyProstor::DejKodSteny(TMistoPripojeni AMisto) const
{
    // Builds the part of the code for one face, which can be empty. Side 2 with a duct of A = 600
    // that is also the service side gives "CE2 : 600 - PO2".
    const TJednoPokracovani &Stena = *PokracovaniVzduchu[AMisto];
    const QString Cislo = QString::number(DejCisloStrany(AMisto));
    const bool NaPotrubi = Stena.JeNaPotrubi();
    QString Kod;
    switch (Stena.TypPropojeni) {
    case _tpVolnyProstor:
        // With a duct the open face is sold as a panel with an opening, so both kinds get the same
        // "CE".
        Kod = (NaPotrubi ? "CE" : "VP") + Cislo;
        break;
    case _tpPanel:
        Kod = NaPotrubi ? "CE" + Cislo : "";
        break;
    case _tpKlapkaVnitrni:
    case _tpKlapkaVnejsi:
        Kod = (Stena.TypPropojeni == _tpKlapkaVnitrni ? "KI" : "KE") + Cislo;
        // The drive adds its own code if it is fitted, so changing it changes the product.
        if (const TServo &Servo = *Stena.Klapka->Servo; Servo.ElementOsazen)
            Kod += Servo.DataElementu->GetValue(Servo.TypID, "TYP_KOD");
        break;
    case _tpDvere:
        Kod = "DV" + Cislo;
        break;
    default:
        break;
    }
    // A damper has its size in the code even without a duct. Only the side A is written.
    if (Stena.JeKlapka() || (!Kod.isEmpty() && NaPotrubi))
        Kod += " : " + RealToText(Stena.Rozmer_A, 0);
    if (AMisto == StranaObsluhy)
        Kod = AppendWithDelimiter(Kod, "PO" + Cislo, " - ");
    if (AMisto == MistoPrivoduEnergie)
        Kod = AppendWithDelimiter(Kod, "PE" + Cislo, " - ");
    return Kod;
}

void TKomoraVolnyProstor::UrciVyrobniKod()
{
    // Remembered to tell a text that the user has written from one that was filled in here. The
    // latter equals the former code and follows the new one; the former stays.
    const QString Predchozi = VyrobniKod;
    VyrobniKod.clear();
    if (const TJednotka *Jednotka = DejJednotku())
        VyrobniKod = Jednotka->DejOznaceni({}) + " VP - " + RealToText(ZakladniDelka, 0);
    // The sides go in the order of their numbers, so equal chambers get equal codes and the price
    // is found by them.
    for (int Cislo = 1; Cislo <= 6; ++Cislo)
        VyrobniKod = AppendWithDelimiter(VyrobniKod, DejKodSteny(DejMistoStrany(Cislo)), " - ");
    if (SpecifikaceTyp.isEmpty() || SpecifikaceTyp == Predchozi) // not what the user has written
        SpecifikaceTyp = VyrobniKod;
}

QString TKomoraVolnyProstor::DejIdentifikatorZVyrobnihoKodu(const QString &AKod)
{
    // Runs of spaces, colons, underscores and hyphens become one underscore: "VP - 900 - CE2 :
    // 600" turns into "VP_900_CE2_600". The keys of the price table have to be written in this
    // form.
    static const QRegularExpression Oddelovace("[ :_-]+");
    return QString(AKod).replace(Oddelovace, "_");
}

bool TKomoraVolnyProstor::JeSoucastiCenyKompaktu() const
{
    // Open faces and plain panels are included in the price of a compact unit; a damper, a duct or
    // a door makes it a product of its own.
    return std::none_of(PokracovaniVzduchu.begin(), PokracovaniVzduchu.end(), [](const auto &Stena) {
        return Stena->JeKlapka() || Stena->JeNaPotrubi() || Stena->TypPropojeni == _tpDvere;
    });
}

QString TKomoraVolnyProstor::DejOdkazDoCenikuCV() const
{
    // A chamber of its own is looked up by its whole code, so each combination of faces needs a
    // row. Without one the result is empty and ZapisDoCenovehoRozpisu takes the other way.
    return MaCenuKompaktu() ? TKomoraSeStenami::DejOdkazDoCenikuCV()
                            : Kontext().VolnyProstorVyrobniKody->GetValue(
                                  DejIdentifikatorZVyrobnihoKodu(VyrobniKod), "CV");
}

void TKomoraVolnyProstor::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    if (MaCenuKompaktu() || !DejOdkazDoCenikuCV().isEmpty())
        return TKomoraSeStenami::ZapisDoCenovehoRozpisu(OCenovyRozpis);
    // Priced on request
    auto Polozka = Create<TCenaPolozka>();
    Polozka->PolozkaJeZCeniku = true;
    Polozka->ElementID = ID;
    Polozka->TypID = TypID;
    Polozka->Typ = VyrobniKod;
    Polozka->Nazev = DejTypNazev(Nazev);
    // Done before the user's texts are filled in below, so that those have the last word.
    Polozka->NastavDatabazoveHodnoty();
    Polozka->CenikID = SpecifikaceObjednaciCislo;
    if (!SpecifikaceTyp.isEmpty())
        Polozka->Typ = SpecifikaceTyp;
    if (!SpecifikaceNazev.isEmpty())
        Polozka->Nazev = SpecifikaceNazev;
    Polozka->Parametry = SpecifikaceParametry;
    Polozka->Mnozstvi = 1;
    // CenikID has to be set by now. The discount group is taken first because the discount depends
    // on it; without a match in the price list the item stays without a price.
    if (Polozka->PrevezmiZCeniku(ucRabatovaSkupina)) { // by the user's own number
        Polozka->Rabat = DejRabat(Polozka->RabatovaSkupina);
        Polozka->PrevezmiZCeniku(ucCena);
    }
    OCenovyRozpis.Add(std::move(Polozka));
}

// --- Drawing

std::unique_ptr<TElementSceny> TKomoraVolnyProstor::DejNakres() const
{
    auto Prvek = std::make_unique<TElementSceny>("KOMORA_VOLNA");
    Prvek->Poloha({(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2});
    Prvek->NastavParametrR("X", XX);
    Prvek->NastavParametrR("Y", YY);
    Prvek->NastavParametrR("Z", ZZ);
    bool MaKlapku = false;
    for (const TMistoPripojeni Misto : HlavniMista) {
        const TVolnyProstorJednoPokracovani &Stena = DejPokracovani(Misto);
        const QString Cislo = "_" + QString::number(DejCisloStrany(Misto));
        // Collected over all the faces, as the circle is drawn only in a chamber without dampers.
        MaKlapku = MaKlapku || Stena.JeKlapka();
        Prvek->NastavParametrR("STRANA" + Cislo, Stena.TypPropojeni);
        // Where a neighbour stands, a duct would be drawn into it.
        Prvek->NastavParametrB("POTRUBI" + Cislo, Stena.JeNaPotrubi() && !DejSousedniKomoru(Misto));
        Prvek->NastavParametrR("X_KLAPKA" + Cislo, Stena.JeKlapka() ? Stena.Rozmer_L : 0);
        // -1 means no door, since 0 and 1 are the two directions of one.
        Prvek->NastavParametrR("SMER_DVERE" + Cislo,
                               Stena.TypPropojeni == _tpDvere ? double(Stena.DverePrave) : -1);
        Prvek->NastavParametrR("A" + Cislo, Stena.Rozmer_A);
        Prvek->NastavParametrR("B" + Cislo, Stena.Rozmer_B);
    }
    Prvek->NastavParametrB("KRESLIT_KRUH", !MaKlapku);
    return Prvek;
}

// The ducts at its faces: depth of the damper and size of the opening.
void TKomoraVolnyProstor::VytvorKoty(TListObjects &OSeznamKot)
{
    TKomoraSeStenami::VytvorKoty(OSeznamKot);
    if (!DejJednotku())
        return;
    // Numbers the dimensions through all the faces. The order of the calls and of the increments
    // must stay, or stored numbers would belong to other lines.
    int Index = 0;
    const auto DejText = [](double A, double B = 0) {
        return RealToText(A, 0) + (B > 0 ? "x" + RealToText(B, 0) : "");
    };
    for (const TMistoPripojeni Misto : HlavniMista) {
        const TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        const TJednoPropojeni *Propojka = DejPropojku(Misto);
        const bool MaRozmer = Propojka && Propojka->Rozmer_A != 0 && Propojka->Rozmer_B != 0; // has its lines
        // Leaves out faces whose dimensions come from elsewhere, with a connection that has a size
        // or a neighbour, and open faces.
        if (!Stena.JeNaPotrubi() || Stena.TypPropojeni == _tpVolnyProstor || MaRozmer ||
            DejSousedniKomoru(Misto))
            continue;
        const double A = Stena.Rozmer_A / 2, B = Stena.Rozmer_B / 2;
        // Only an outer damper stands in front of the face and moves the opening outwards. With X2
        // = 1000 and a depth of 125 the opening at _stP lies at 1125; behind an inner damper it
        // stays at 1000.
        const double L = Stena.TypPropojeni == _tpKlapkaVnejsi ? Stena.Rozmer_L : 0;
        const bool MaHloubku = Stena.JeKlapka(); // has a number in any case, which files know
        const double X = (X1 + X2) / 2, Y = (Y1 + Y2) / 2, Z = (Z1 + Z2) / 2;
        const auto Kota = DejKotovaniPotrubi(OSeznamKot, Misto);
        switch (Misto) {
        case _stP:
        case _stL: {
            const double Celo = Misto == _stP ? X2 : X1, Konec = Misto == _stP ? X2 + L : X1 - L;
            if (L > 0) {
                const TKvadr Hloubka = {std::min(Celo, Konec), Y - A, Z - B,
                                        std::max(Celo, Konec), Y + A, Z + B};
                Kota(Hloubka, _pohledZpredu, _osaX, _stD, DejText(L), Index, /*APriorita=*/2);
                Kota(Hloubka, _pohledShora, _osaX, _stKS, DejText(L), Index, /*APriorita=*/2);
            }
            // A damper uses up a number even when its depth is not drawn. With an inner damper on
            // the first face number 0 stays free, the opening gets 1 and 2, and the next face
            // begins with 3.
            Index += MaHloubku;
            const TKvadr Otvor = {Konec, Y - A, Z - B, Konec, Y + A, Z + B};
            // The face is seen from its edge in both views, so the line carries both sizes, the
            // visible one first.
            Kota(Otvor, _pohledZpredu, _osaZ, Misto, DejText(2 * B, 2 * A), Index++);
            Kota(Otvor, _pohledShora, _osaY, Misto, DejText(2 * A, 2 * B), Index++);
            break;
        }
        case _stH: {
            if (L > 0)
                Kota({X - A, Y - B, Z2, X + A, Y + B, Z2 + L}, _pohledZpredu, _osaZ, _stH, DejText(L), Index,
                     /*APriorita=*/2);
            Index += MaHloubku;
            const TKvadr Otvor = {X - A, Y - B, Z2 + L, X + A, Y + B, Z2 + L};
            Kota(Otvor, _pohledZpredu, _osaX, _stP, DejText(2 * A, 2 * B), Index++);
            // From above the whole opening is visible, so its sides get a line each; in the front
            // view above one line carries both.
            Kota(Otvor, _pohledShora, _osaX, _stKS, DejText(2 * A), Index++);
            Kota(Otvor, _pohledShora, _osaY, _stL, DejText(2 * B), Index++);
            break;
        }
        case _stKS:
            // Visible as an edge from above, with one line for both sizes. The depth has neither a
            // line nor a number here.
            Kota({X - A, Y1 - L, Z - B, X + A, Y1 - L, Z + B}, _pohledShora, _osaX, _stOS,
                 DejText(2 * A, 2 * B), Index++);
            break;
        default:
            break;
        }
    }
}
