/*
 * Takes one chamber of an air-handling unit through its life: it fills a new chamber from the unit
 * and a neighbour, picks its catalogue type, links it into the row and carries through an edit.
 * Adding runs in two halves round the dialog, NastavPredPridanim before it and NastavPoPridani
 * after it, and editing has the same shape. A newly picked type goes through NastavTyp, which
 * derives size, dimensions and openings from it; an empty TypID means that nothing fitted.
 * Editace_SousedniKomory keeps the IDs of the neighbours from before the change, because the links
 * themselves change on the way.
 */
#include "Komory.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "PripojovaciHrdla.h"
#include "qrv_Debug.h"
#include "Rady.h"
#include "TovarnaKomor.h"

void TKomora::InitData()
{
    Tqrv_WithValues::InitData();
    // The chamber owns both working points. Their inlet temperature starts as unknown, and
    // PrevezmiVzduch treats any value up to TeplotaNenastavena as such.
    for (auto *Provoz : {&ZimniProvoz, &LetniProvoz}) {
        *Provoz = Create<TPracovniBod>(this);
        (*Provoz)->VstupniTeplota = TeplotaNenastavena;
    }
    for (auto *Kota : {&KotaDelkaNarys, &KotaVyskaNarys, &KotaDelkaPudorys, &KotaSirkaPudorys})
        *Kota = Create<TKotaUmisteni>(this);
}

void TKomora::Assign(const Tqrv_Persistent *ASource)
{
    // The base copies the plain values. What hangs on pointers follows below, as objects of this
    // chamber's own, so that a copy edited in a dialog shares nothing of them with its source.
    Tqrv_WithValues::Assign(ASource);
    const auto *Zdroj = CorrectSource<TKomora>(ASource);
    // A source of another class gives only what the base could take; the openings and working
    // points here stay as they were.
    if (!Zdroj)
        return;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        AssignPersistentField(Propojeni[Misto], Zdroj->Propojeni[Misto].get(), this);
    AssignPersistentField(ZimniProvoz, Zdroj->ZimniProvoz.get(), this);
    AssignPersistentField(LetniProvoz, Zdroj->LetniProvoz.get(), this);
    PripojovaciHrdla.AssignWithNewObjects(&Zdroj->PripojovaciHrdla, this);
    AssignPersistentField(KotaDelkaNarys, Zdroj->KotaDelkaNarys.get(), this);
    AssignPersistentField(KotaVyskaNarys, Zdroj->KotaVyskaNarys.get(), this);
    AssignPersistentField(KotaDelkaPudorys, Zdroj->KotaDelkaPudorys.get(), this);
    AssignPersistentField(KotaSirkaPudorys, Zdroj->KotaSirkaPudorys.get(), this);
}

// --- The unit

TJednotka *TKomora::DejJednotku() const
{
    // Looks at the direct owner only, so a part inside another chamber gets null here.
    return ObjectAsClassOrNil<TJednotka>(Owner);
}

int TKomora::DejRaduJednotky() const
{
    const TJednotka *Jednotka = DejJednotku();
    return Jednotka ? Jednotka->Rada : 0;
}

bool TKomora::JednotkaOtocena_X90() const
{
    // Searches up through the owners, unlike DejJednotku, so a part finds the unit of the chamber
    // that holds it.
    const auto *Jednotka = FindOwnerOfClass<TJednotka>(Owner);
    return Jednotka && Jednotka->JednotkaOtocena_X90;
}

// --- Type

void TKomora::NastavTyp(const QString &AID, bool ASpocitatPracovniBod)
{
    TElement::NastavTyp(AID, ASpocitatPracovniBod);
    if (DataElementu && !TypID.isEmpty()) { // without one it still asks for its size
        // The type dictates the size, also over one that was set before. With an empty type the
        // old size stays, and NastavPozadovaneParametry goes on asking for it.
        Velikost = DataElementu->GetValueInteger(TypID, "VELIKOST");
        // The openings of a transition keep sizes of their own. UrciTypPodleSouseda reads the size
        // from the opening and not from the chamber, so overwriting them would give the next
        // chamber a wrong size.
        if (Velikost > 0 && DruhElementu != _dePrechod)
            for (const auto &Propojka : Propojeni)
                if (Propojka)
                    Propojka->Velikost = Velikost;
    }
    NastavZkompaktneni();
    NastavRozmery();
    NastavParametry();
    NastavParametryPropojek();
    // The results come last because they rest on the type and sizes set above. Callers that only
    // need the type, such as NahradTyp for its helper chamber, pass False.
    if (ASpocitatPracovniBod) {
        SpoctiTlakovouZtratu();
        SpoctiTlumeni();
    }
}

void TKomora::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    // Later steps win: first the element, then the unit, then the chamber. A chamber size above 0
    // therefore replaces one that the unit asks for, while 0 leaves the unit's in force.
    TElement::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovaneProvedeni = Provedeni;
    if (const auto *Jednotka = FindOwnerOfClass<TJednotka>(Owner))
        Jednotka->NastavPozadovaneParametry(AParametry);
    if (Velikost > 0)
        AParametry.PozadovanaVelikost = Velikost;
    AParametry.PozadovaneNevybusneProvedeni = NevybusneProvedeni;
    if (ProvedeniPlaste > 0)
        AParametry.PozadovaneProvedeniPlaste = ProvedeniPlaste;
}

void TKomora::UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                      const TPozadovaneParametryElementu *APozadovaneParametry)
{
    TLogProc Log("UrciTyp");
    TPozadovaneParametryElementu Parametry =
        APozadovaneParametry ? *APozadovaneParametry : DejPozadovaneParametry();
    // With False only the required output is given up; a required size stays in the parameters.
    if (!AZachovatVelikost)
        Parametry.PozadovanyVykon = 0;

    // Nearly always the present type still fits, and the others need not be looked at.
    if (Parametry.PouzeReprezentantyTypu || !TypVyhovuje(TypID, Parametry)) {
        // Reached also with a type that fits when only representatives are wanted, since that type
        // need not be one of them.
        const QStringList Typy = DejSeznamTypu(Parametry);
        if (!Typy.contains(TypID, Qt::CaseInsensitive)) {
            const auto Vychozi = std::find_if(Typy.begin(), Typy.end(), [this](const QString &ID) {
                return DataElementu->GetValueBool(ID, "DEFAULT");
            });
            // The type marked as default goes first, then the first of the list. For an empty list
            // value(0) is an empty string, so the chamber loses its type, which is how
            // UrciTypSUstupky and NahradTyp see that the search failed.
            NastavTyp(Vychozi == Typy.end() ? Typy.value(0) : *Vychozi, ASpocitatPracovniBod);
        }
    }
    Log.Result(TypID);
}

void TKomora::UrciTypSUstupky(TPozadovaneParametryElementu AParametry, const std::vector<TUstupek> &AUstupky,
                              bool AZachovatVelikost)
{
    // AParametry is a copy that lives through all rounds, so what one entry gave up stays given up
    // in the next. Without entries there is no search at all.
    for (const TUstupek &Ustupek : AUstupky) {
        // Each entry is a pointer to a member of type int, double or QString. The visitor sets
        // that member back to its value in freshly made parameters, whatever its type.
        for (const auto &Pozadavek : Ustupek)
            std::visit([&](auto AClen) { AParametry.*AClen = TPozadovaneParametryElementu().*AClen; },
                       Pozadavek);
        UrciTyp(AZachovatVelikost, /*ASpocitatPracovniBod=*/true, &AParametry);
        if (!TypID.isEmpty())
            return;
    }
}

void TKomora::UrciTypPodleSouseda(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    // The neighbour's opening outranks the chamber's own size: beside an opening of size 10 a
    // chamber of size 6 looks for a type of size 10. Without a neighbour, as NahradTyp calls it,
    // the chamber's own requirements hold.
    if (const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr) {
        if (Propojka->Velikost > 0)
            Parametry.PozadovanaVelikost = Propojka->Velikost;
        DoplnPozadavkyDleSouseda(Parametry, *Propojka);
    }
    using P = TPozadovaneParametryElementu;
    // The empty first entry makes the first round keep every requirement. Only when that finds
    // nothing are output, rows, circuits, speed and voltage dropped together; the size is kept in
    // both rounds.
    UrciTypSUstupky(Parametry,
                    {{},
                     {&P::PozadovanyVykon, &P::PozadovanyPocetRad, &P::PozadovanyPocetOkruhu,
                      &P::PozadovaneOtacky, &P::PozadovaneNapeti}},
                    /*AZachovatVelikost=*/false);
}

// --- A newer catalogue

void TKomora::NactiTypZnovu()
{
    // Must be read before the catalogue data, which may overwrite it.
    const bool Nevybusne = NevybusneProvedeni;
    NactiParametryZDat();
    if (NevybusneProvedeni != Nevybusne && DataElementu->GetValueInteger(TypID, "EX") < 0)
        NevybusneProvedeni = Nevybusne; // it fits both, and the user has chosen
    NastavRozmery();
    NastavParametry();
    if (MaZtratuZKatalogu())
        SpoctiTlakovouZtratu(); // by which the fan is chosen, and of a fan its curve
}

// By a type that meets the same requirements, or else by the one that a new chamber would get.
void TKomora::NahradTyp()
{
    TJednotka *Jednotka = DejJednotku();
    // A helper chamber of the same kind, with no neighbour, that shows what a new one would get.
    // Outside of a unit there is none, and only the search by the chamber's own requirements
    // remains.
    const auto Nova = Jednotka ? VytvorKomoru(DruhElementu, 0, Jednotka, nullptr, _stP) : nullptr;
    if (Nova) { // a lost type takes them along
        Nova->Velikost = Velikost;
        Nova->ProvedeniPlaste = ProvedeniPlaste;
        Nova->NevybusneProvedeni = NevybusneProvedeni;
    }
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    if (!TypID.isEmpty() || !Nova)
        return;
    // The helper searches with its own requirements, not with those of this chamber. Its type is
    // then only a starting point: the search after it runs again with what this chamber asks for.
    Nova->UrciTyp(/*AZachovatVelikost=*/false, /*ASpocitatPracovniBod=*/false);
    NastavTyp(Nova->TypID);
    UrciTypPodleSouseda(nullptr, _stNezvoleno); // in the form that its place needs
    NechVybratTyp();
}

// --- A new chamber

void TKomora::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    if (const TJednotka *Jednotka = DejJednotku()) {
        const TJednoPropojeni *Propojka =
            ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr;
        // The branch comes from the neighbour's opening. Without one it is supply, except in a
        // unit for exhaust only. It must be known before the next lines, which copy the inlet
        // state of that branch.
        Privod = Propojka ? Propojka->Privod : Jednotka->DruhZarizeni != _druhZarizeniOdvod;
        ZimniProvoz->ZkopirujVstup(Jednotka->DejPracovniBod(Privod, /*ALetni=*/false));
        LetniProvoz->ZkopirujVstup(Jednotka->DejPracovniBod(Privod, /*ALetni=*/true));
        ProvedeniPlaste = Jednotka->DejMoznaProvedeniPlaste().Vychozi;
    }
    UrciNastaveniPodlePripojovanehoSouseda(ASousedniKomora, AMistoSouseda);
    NastavPokracovani();
}

void TKomora::UrciNastaveniPodlePripojovanehoSouseda(const TKomora *ASousedniKomora,
                                                     TMistoPripojeni AMistoSouseda)
{
    const TJednotka *Jednotka = DejJednotku();
    const TJednoPropojeni *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr;
    PripojovanaKomoraID = ASousedniKomora ? ASousedniKomora->ID : -1;
    // Only a unit with both branches leaves a choice. A neighbour takes it away again below,
    // unless one of the two chambers is a free space.
    ZmenaPrivodOdvodPovolena = Jednotka && Jednotka->DruhZarizeni == _druhZarizeniPrivodOdvod;
    MistoPripojeniKSousedovi = _stP;
    if (Propojka) {
        Privod = Propojka->Privod;
        if (DruhElementu != _deVolnyProstor && ASousedniKomora->DruhElementu != _deVolnyProstor)
            ZmenaPrivodOdvodPovolena = false;
        // The new chamber faces the neighbour: attached at its right side, it is joined by its own
        // left one.
        MistoPripojeniKSousedovi = DejProtilehlouPropojku(AMistoSouseda);
        if (DejRaduJednotky() == _radaGURAN && ASousedniKomora->KompaktOsa == _osaX &&
            Jednotka->JeVZadniPolovine(ASousedniKomora->Y1 + Propojka->Umisteni_A))
            StranaObsluhy = _stOS;
    }
    // The unit's winter point gives the airflow for both seasons. This follows the branch set
    // above, since the two branches have points of their own.
    if (Jednotka)
        for (TPracovniBod *Provoz : {ZimniProvoz.get(), LetniProvoz.get()})
            Provoz->PrutokVzduchu = Provoz->PozadovanyPrutokVzduchu =
                Jednotka->DejPracovniBod(Privod, /*ALetni=*/false)->PozadovanyPrutokVzduchu;

    // Where air enters the neighbour, it comes from the chamber that has stood there.
    if (Propojka && !Propojka->VzduchVen)
        if (const TKomora *Predchozi = ASousedniKomora->DejSousedniKomoru(AMistoSouseda))
            Propojka = Predchozi->DejPropojku(Propojka->MistoSouseda);
    // When nothing stood before the neighbour, the opening is still an inlet and is skipped here,
    // so the chamber keeps the inlet state it already has.
    if (Propojka && Propojka->VzduchVen)
        PrevezmiVzduch(*Propojka);
}

void TKomora::PrevezmiVzduch(const TJednoPropojeni &AVystup)
{
    const auto Prevezmi = [&](bool ALetni, double ATeplota, double AVlhkost, bool AJenZnamou) {
        // Exhaust air enters heat recovery on its exhaust side.
        TPracovniBod *Provoz = DejPracovniBod(JeVObouVetvich() ? AVystup.Privod : Privod, ALetni);
        // An unknown state would spoil a calculated one in the season in which the chamber works.
        if (!Provoz || (AJenZnamou && ATeplota <= TeplotaNenastavena))
            return;
        Provoz->VstupniTeplota = ATeplota;
        Provoz->VstupniVlhkost = AVlhkost;
    };
    // The guard against unknown air holds for a heater in winter, for a cooler in summer, and for
    // heat recovery in both. A heater thus keeps its winter inlet when the air before it is
    // unknown, but takes over an unknown summer state.
    Prevezmi(/*ALetni=*/false, AVystup.TeplotaZimni, AVystup.VlhkostZimni,
             JeVObouVetvich() || JeOhrivac(DruhElementu));
    Prevezmi(/*ALetni=*/true, AVystup.TeplotaLetni, AVystup.VlhkostLetni,
             JeVObouVetvich() || JeChladic(DruhElementu));
}

void TKomora::VytvorEditaceSousedniKomory(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    // Starts an empty record even without a neighbour, so entries of an earlier edit cannot be
    // read by mistake.
    TPodleMist<TSoused> &Sousede = Editace_SousedniKomory.emplace();
    if (!ASousedniKomora || !JeMistoPripojeni(MistoPripojeniKSousedovi))
        return;
    // Has to run while the neighbour is still linked to the chamber beyond it. For B put between A
    // and C, at the right of A, this notes A at B's left and C at B's right.
    Sousede[MistoPripojeniKSousedovi] = {ASousedniKomora->ID, AMistoSouseda};
    if (const TKomora *Dalsi = ASousedniKomora->DejSousedniKomoru(AMistoSouseda))
        Sousede[DejProtilehlouPropojku(MistoPripojeniKSousedovi)] = {
            Dalsi->ID, ASousedniKomora->DejMistoPripojeniSouseda(AMistoSouseda)};
}

TVysledekUpravy TKomora::PridejNovouKomoru(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                           bool ADialog)
{
    TLogProc Log("PridejNovouKomoru");
    TVysledekUpravy Vysledek =
        NastavPredPridanim(ASousedniKomora, AMistoSouseda, /*ASpocitatPracovniBod=*/true);
    if (Vysledek != TVysledekUpravy::Hotovo)
        return Log.Result(Vysledek);
    // Searched again because the preparation may have changed the branch and the inlet air after
    // its own search.
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    if (ADialog && !VolejPopisKomory())
        Vysledek = TVysledekUpravy::Zruseno;
    if (Vysledek == TVysledekUpravy::Hotovo)
        Vysledek = NastavPoPridani(ASousedniKomora, AMistoSouseda);
    if (Vysledek == TVysledekUpravy::Hotovo)
        NastavZkompaktneni();
    // Runs also after a cancelled dialog or a failed link, so that no later call takes the
    // recorded neighbours for present ones.
    ZrusEditaceSousedniKomory();
    PripojovanaKomoraID = -1;
    return Log.Result(Vysledek);
}

TVysledekUpravy TKomora::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                            bool ASpocitatPracovniBod)
{
    TLogProc Log("TKomora.NastavPredPridanim");
    // The type goes first, since the working point and the loss below are calculated for it.
    UrciTypPodleSouseda(ASousedniKomora, AMistoSouseda);
    UrciNastaveniPodlePripojovanehoSouseda(ASousedniKomora, AMistoSouseda);
    if (ASpocitatPracovniBod) {
        SpoctiPracovniBod();
        SpoctiTlakovouZtratu();
    }
    NastavRozmery();
    NastavParametry();
    NastavProvedeni();
    NastavOkraje(true, true, true);
    ZnovuPripojit = ZmenitSmerVzduchu = PriznakZapisovatVstupniHodnoty = false;
    VytvorEditaceSousedniKomory(ASousedniKomora, AMistoSouseda);
    if (TJednotka *Jednotka = DejJednotku(); Jednotka && ASousedniKomora) {
        NastavPokracovani();
        // Called without linking; NastavPoPridani repeats it with APropojit true once the dialog
        // is confirmed, when the sizes are final.
        Jednotka->PripojKomory(ASousedniKomora, AMistoSouseda, this, MistoPripojeniKSousedovi,
                               /*APropojit=*/false);
    }
    NastavMozneSaniVytlak();
    return Log.Result(TVysledekUpravy::Hotovo);
}

TVysledekUpravy TKomora::NastavPoPridani(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    NastavZkompaktneni();
    NastavRozmery();
    NastavParametry();
    NastavOkraje(false, false, false);
    NastavPokracovani();
    NastavParametryPropojek();
    SpoctiTlakovouZtratu();
    SpoctiTlumeni();
    SpoctiCenu();

    // Must be asked before linking, because VlozMeziKomory detaches this chamber from the
    // neighbour.
    TKomora *Dalsi = ASousedniKomora ? ASousedniKomora->DejSousedniKomoru(AMistoSouseda) : nullptr;
    TVysledekUpravy Vysledek = TVysledekUpravy::Hotovo;
    if (TJednotka *Jednotka = DejJednotku()) {
        // Three cases: between two chambers, at a free opening of one, or alone in the unit, where
        // nothing is linked and the result stays Hotovo.
        if (Dalsi)
            Vysledek = VlozMeziKomory(*ASousedniKomora, AMistoSouseda, *Dalsi);
        else if (ASousedniKomora)
            Vysledek = Jednotka->PripojKomory(ASousedniKomora, AMistoSouseda, this, MistoPripojeniKSousedovi,
                                              /*APropojit=*/true);
        if (Vysledek == TVysledekUpravy::Hotovo) {
            NastavSmerVzduchuSousedu(); // the user may have turned its openings
            Jednotka->PripojVsechnySousedy(this);
        }
    }
    NastavZkompaktneni(); // with the neighbour, before that one looks at its new neighbour
    NastavPropojkyPripojeniNaPotrubi();
    // Both are told even when linking failed, as their links may have changed by then.
    for (TKomora *Soused : {ASousedniKomora, Dalsi})
        if (Soused) {
            Soused->ZrusEditaceSousedniKomory();
            Soused->NastavPoZmeneSousedniKomory();
        }
    return Vysledek;
}

TVysledekUpravy TKomora::VlozMeziKomory(TKomora &APrvni, TMistoPripojeni AMistoPrvni, TKomora &ADruha)
{
    // Both the place and the opening of the second chamber are looked up before the detaching,
    // which removes the link that leads to them. The caller has made sure that there is a unit.
    const TMistoPripojeni MistoDruhe = APrvni.DejMistoPripojeniSouseda(AMistoPrvni);
    const TJednoPropojeni *PropojkaDruhe = ADruha.DejPropojku(MistoDruhe);
    APrvni.OdpojSouseda(AMistoPrvni);
    ZnovuPripojit = true;
    const TVysledekUpravy Vysledek =
        DejJednotku()->PripojKomory(&APrvni, AMistoPrvni, this, MistoPripojeniKSousedovi, /*APropojit=*/true);
    if (Vysledek != TVysledekUpravy::Hotovo)
        return Vysledek;

    // A wheel has two openings on a face, one for each branch.
    TMistoPripojeni Misto = DejProtilehlouPropojku(MistoDruhe);
    const TMistoPripojeni Vedlejsi = DejDalsiPropojkuNaStejneStrane(Misto);
    const TJednoPropojeni *PropojkaVedlejsi = DejPropojku(Vedlejsi);
    // Changes to the other opening on that face only if the opposite one is of the wrong branch
    // and the other of the right one. If the second chamber has an exhaust opening and the
    // opposite one here is supply, the exhaust one beside it is taken.
    if (DejPropojku(Misto) && PropojkaVedlejsi && PropojkaDruhe &&
        DejPropojku(Misto)->Privod != PropojkaDruhe->Privod &&
        PropojkaVedlejsi->Privod == PropojkaDruhe->Privod)
        Misto = Vedlejsi;
    return DejJednotku()->PripojKomory(this, Misto, &ADruha, MistoDruhe, /*APropojit=*/true);
}

// --- Editing

TVysledekUpravy TKomora::EditujKomoru()
{
    TVysledekUpravy Vysledek = NastavPredEditaci();
    if (Vysledek != TVysledekUpravy::Hotovo)
        return Vysledek;
    if (!VolejPopisKomory())
        Vysledek = TVysledekUpravy::Zruseno;
    else
        Vysledek = NastavPoEditaci();
    if (Vysledek == TVysledekUpravy::Hotovo) {
        // The edit may have changed what the chamber requires; a type that still meets it is kept.
        UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        NastavZkompaktneni();
    }
    ZrusEditaceSousedniKomory();
    PripojovanaKomoraID = -1;
    return Vysledek;
}

TVysledekUpravy TKomora::NastavPredEditaci()
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return TVysledekUpravy::Hotovo;
    // A chamber with neighbours would no longer match their branch, so it may change only when it
    // stands alone or is a free space.
    ZmenaPrivodOdvodPovolena = Jednotka->DruhZarizeni == _druhZarizeniPrivodOdvod &&
                               (DejPocetSousedu() == 0 || DruhElementu == _deVolnyProstor);
    ZnovuPripojit = ZmenitSmerVzduchu = PriznakZapisovatVstupniHodnoty = false;
    OldXX = XX;
    OldYY = YY;
    OldZZ = ZZ;
    TPodleMist<TSoused> &Sousede = Editace_SousedniKomory.emplace();
    // Only the main places are recorded, whereas NastavPoEditaci tells the neighbours at all
    // places.
    for (const TMistoPripojeni Misto : HlavniMista)
        if (const TKomora *Soused = DejSousedniKomoru(Misto))
            Sousede[Misto] = {Soused->ID, DejMistoPripojeniSouseda(Misto)};
    NastavMozneSaniVytlak();
    return TVysledekUpravy::Hotovo;
}

TVysledekUpravy TKomora::NastavPoEditaci()
{
    TLogProc Log("NastavPoEditaci");
    // Blocks are settled twice: here before the sizes are set, and again once the openings have
    // theirs.
    NastavZkompaktneni();
    NastavRozmery();
    NastavParametry();
    NastavPokracovani();
    NastavParametryPropojek();
    NastavZkompaktneni();
    NastavNoveUmisteni();
    if (!ProvedeniPlaste) // one that is no longer made is still what the customer asks for
        ZkontrolujPovrchovouUpravu();
    OldXX = OldYY = OldZZ = 0;

    SpoctiTlakovouZtratu();
    SpoctiTlumeni();
    SpoctiCenu();
    SpoctiCelkovouCenu();

    // Links come before the reactions, because the loop below finds the neighbours through them.
    if (TJednotka *Jednotka = DejJednotku())
        Jednotka->PripojVsechnySousedy(this);
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (TKomora *Soused = DejSousedniKomoru(Misto))
            Soused->NastavPoZmeneSousedniKomory();
    ZrusEditaceSousedniKomory();
    return TVysledekUpravy::Hotovo;
}

void TKomora::NastavPriznakZapisovatVstupniHodnoty(bool (*AJeDruh)(TDruhElementu))
{
    const TJednotka *Jednotka = DejJednotku();
    // Reads the recorded neighbour, so it also works in the dialog of a new chamber that is not
    // linked yet. Outside of a unit the mark is True.
    TKomora *Predchozi = DejSousedniKomoru(DejVstupVzduchu(), /*APouzitZEditace=*/true);
    PriznakZapisovatVstupniHodnoty = !Jednotka || Jednotka->MaNeupravenyVzduch(Predchozi, Privod, AJeDruh);
}
