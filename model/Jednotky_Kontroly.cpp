/*
 * Decides whether a chamber may be added to, moved within or taken out of an air handling unit,
 * and whether its chambers still have catalogue types after a change. LzePripojitKomoru runs the
 * tests for adding in turn and stops at the first refusal. Questions about types, space or removal
 * are answered by trial, on a probe chamber or a copy. The checks after a change read the TypID
 * that an earlier search has left, so types must be determined before them.
 * KontrolaOhrivacuChladicuPredRekuperaci is the one check here that can rearrange the unit.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Arrays.h"
#include "qrv_Debug.h"
#include "qrv_LangVersions.h"
#include "Rady.h"
#include "TovarnaKomor.h"
#include "UserInterface.h"

static bool JeOhrivacNeboChladic(TDruhElementu ADruh)
{
    return JeOhrivac(ADruh) || JeChladic(ADruh);
}

// --- Whether the catalogue has a type

static bool NajdeTyp(TKomora &AKomora)
{
    // The search works on the chamber it is given, so callers pass a probe or a copy. The size is
    // kept, and the working point is left out, since only the existence of a type is asked for. A
    // chamber that needs no type passes even with an empty TypID.
    AKomora.UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/false);
    return !AKomora.TypID.isEmpty() || !AKomora.JeTypNutny();
}

// Whether the chamber could stand with an end element, and so with a duct, at that place. A copy tries it; it
// knows its neighbours, but leaves the block alone that they form with the chamber.
static bool NajdeTypNaPotrubi(const TKomora &AKomora, TMistoPripojeni AMisto, QString *OPripojeni = nullptr)
{
    const auto Kopie = CreateCopy(&AKomora, AKomora.Owner);
    Kopie->Zkompaktneni = {};
    Kopie->KonstrukcneSpojeneKomoryIDs.clear();
    for (const auto &Propojka : Kopie->Propojeni)
        if (Propojka)
            Propojka->MistoSouseda = _stNezvoleno;
    // The type is searched for as if a duct were already attached at this face.
    if (TJednoPropojeni *Propojka = Kopie->DejPropojku(AMisto))
        Propojka->PripojeniNaPotrubi = true;
    Kopie->PrevezmiTypZKatalogu(); // as the edit will do first
    const bool Nalezen = NajdeTyp(*Kopie);
    // Read from the copy, with its duct, so that a message can name the execution that would be
    // needed.
    if (OPripojeni) {
        TPozadovaneParametryElementu Parametry;
        Kopie->NastavPozadovaneParametry(Parametry);
        *OPripojeni = Parametry.PozadovanePripojeni;
    }
    return Nalezen;
}

// "filter - execution T3"
static QString DejTextProvedeni(const TKomora &AKomora, const QString &APripojeni)
{
    const QString Nazev = GetLangTextItem("TextOznaceniKomory_m", AKomora.DruhElementu);
    return APripojeni.isEmpty()
               ? Nazev
               : Nazev + " - " + GetLangText("TextProvedeni_m", "provedení") + " " + APripojeni;
}

// --- Before a chamber is connected

bool TJednotka::LzePripojitVentilator(const TKomora *APosouvany, bool APrivod, bool ASmesuje) const
{
    // The fan being moved is left out, because it gives up its old place.
    const auto MaVentilator = [&](bool AVetev) {
        const std::vector<TKomora *> &Vetev = AVetev ? SeznamKomor.PrivodniVetev : SeznamKomor.OdvodniVetev;
        return std::any_of(Vetev.begin(), Vetev.end(), [&](const TKomora *K) {
            return K->DruhElementu == _deVentilator && K != APosouvany;
        });
    };
    const bool Privodni = MaVentilator(true);
    const bool Odvodni = MaVentilator(false);
    // A unit with one branch is full with one fan, a unit with both branches only when each has
    // its own.
    if (DruhZarizeni == _druhZarizeniPrivod  ? Privodni
        : DruhZarizeni == _druhZarizeniOdvod ? Odvodni
                                             : Privodni && Odvodni)
        return false;
    // With a fan in the supply branch alone, another is refused at a supply face and allowed at an
    // extract face. Where the air mixes, either face will do while one branch is still without a
    // fan.
    return ASmesuje || !(APrivod ? Privodni : Odvodni);
}

// In the line GURAN the types depend on the neighbours, and an end element needs a face with its opening.
bool TJednotka::ExistujeTypProPripojeni(const TNovaKomora &ANova, TKomora &AKomora, TMistoPripojeni AMisto)
{
    const auto Sonda = VytvorKomoru(ANova.Druh, ANova.Provedeni, this, &AKomora, AMisto);
    if (!Sonda)
        return false;
    // Only a missing opening ends the test here; after other results the type search below
    // decides.
    if (Sonda->NastavPredPridanim(&AKomora, AMisto, /*ASpocitatPracovniBod=*/false) ==
        TVysledekUpravy::NeniPropojka)
        return false; // the face has no room for its opening
    const auto NastavPotrubi = [&](TMistoPripojeni AMistoSondy, const TKomora *ASoused) {
        TJednoPropojeni *Propojka = Sonda->DejPropojku(AMistoSondy);
        if (Propojka && ASoused && ASoused->JeKoncovyElement())
            Propojka->PripojeniNaPotrubi = true;
    };
    const TMistoPripojeni Dotyk = Sonda->MistoPripojeniKSousedovi;
    NastavPotrubi(Dotyk, &AKomora);
    // Between two chambers, the present neighbour of AKomora comes to stand at the far side of the
    // probe, so a duct there counts as well.
    NastavPotrubi(Sonda->DejProtilehlouPropojku(Dotyk), AKomora.DejSousedniKomoru(AMisto));
    return NajdeTyp(*Sonda);
}

// Rows make room for a new chamber, but not what stands above or below an open face.
bool TJednotka::JeMistoNadSebou(const TNovaKomora &ANova, TKomora &AKomora, TMistoPripojeni AMisto)
{
    if (DejOsuMista(AMisto) != _osaZ || !AKomora.VolnaPropojka(AMisto))
        return true;
    const auto Sonda = VytvorKomoru(ANova.Druh, ANova.Provedeni, this, &AKomora, AMisto);
    // A probe that cannot be built or set up says nothing about space, so it is not refused here.
    if (!Sonda || Sonda->NastavPredPridanim(&AKomora, AMisto, /*ASpocitatPracovniBod=*/false) !=
                      TVysledekUpravy::Hotovo)
        return true;
    Sonda->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/false);
    // Without joining, this only places the probe, so that its box can be tested for free space.
    PripojKomory(&AKomora, AMisto, Sonda.get(), Sonda->MistoPripojeniKSousedovi, /*APropojit=*/false);
    return JeVolnyProstor(Sonda->DejKvadr(), ANova.PosouvanaKomora);
}

// Heat exchangers stand in a row along the unit, flat ones also in a row across it.
static bool LzePripojitRekuperator(TDruhElementu ADruh, int ARada, TMistoPripojeni AMisto)
{
    const bool JePlochy = ADruh == _deRekuperatorDeskovy && (ARada == _radaFENKO || ARada == _radaDAVLA);
    const int Osa = DejOsuMista(AMisto);
    return Osa == _osaX || (Osa == _osaY && JePlochy);
}

// True means that the edit may go ahead; nothing is connected here. Without AKomora there is no
// neighbour to respect, while a place without a connection is refused. The tests on plain fields
// come before those that build trial chambers.
bool TJednotka::LzePripojitKomoru(const TNovaKomora &ANova, TKomora *AKomora, TMistoPripojeni AMisto)
{
    TLogProc Log("LzePripojitKomoru");
    if (!AKomora)
        return true;
    const TJednoPropojeni *Propojka = AKomora->DejPropojku(AMisto);
    if (!Propojka)
        return false;
    const TKomora *Soused = AKomora->DejSousedniKomoru(AMisto);
    const bool JeKoncovyElement = ANova.Druh == _deKoncovyElement;
    if (JeKoncovyElement && Soused)
        return false;
    if (JeRekuperator(ANova.Druh) && !LzePripojitRekuperator(ANova.Druh, Rada, AMisto))
        return false;
    if (!JeMistoMeziKomorami(*AKomora, AMisto))
        return false;

    // Free space in a mixing unit with both branches is exempt from the rules that tie fans,
    // heaters and coolers to one branch.
    const bool Smesuje =
        AKomora->DruhElementu == _deVolnyProstor && DruhZarizeni == _druhZarizeniPrivodOdvod && Smesovani;
    if (ANova.Druh == _deVentilator &&
        !LzePripojitVentilator(ANova.PosouvanaKomora, Propojka->Privod, Smesuje))
        return false;
    if (JeOhrivacNeboChladic(ANova.Druh) &&
        (DruhZarizeni == _druhZarizeniOdvod || (!Propojka->Privod && !Smesuje)))
        return false;
    if (JeChladic(ANova.Druh)) {
        // The search follows the supply air downstream for a plate exchanger still to come. If the
        // cooler goes behind a chamber that lies in both branches, it starts at the neighbour
        // there, so that this chamber is not taken for one still ahead.
        const TKomora *Pred = AKomora->JeVObouVetvich() && Propojka->VzduchVen ? Soused : AKomora;
        if (DejPocetKomorNaTrase(Pred, {.Druh = _deRekuperatorDeskovy, .Privod = true, .VzduchVen = true}))
            return false;
    }
    if (!JeMistoNadSebou(ANova, *AKomora, AMisto))
        return false;
    // In other lines, a chamber that is no end element is not refused for want of a type;
    // ZkontrolujTypyKomorPoZmene can report it after the change.
    if ((Rada == _radaGURAN || JeKoncovyElement) && !ExistujeTypProPripojeni(ANova, *AKomora, AMisto))
        return false;
    if (Rada != _radaGURAN)
        return true;
    // The existing chamber needs a type with a duct at this face too, or the end element would
    // leave it without one.
    if (JeKoncovyElement && !NajdeTypNaPotrubi(*AKomora, AMisto))
        return false;
    // Both chambers beside the new one must accept a neighbour, each asked about its own face. A
    // fan is exempt.
    return ANova.Druh == _deVentilator ||
           (AKomora->PrijimaSouseda(AMisto) &&
            (!Soused || Soused->PrijimaSouseda(AKomora->DejMistoPripojeniSouseda(AMisto))));
}

// --- Before one is moved or taken out

bool TJednotka::LzePosunoutKomoru(const TKomora *AKomora) const
{
    if (!AKomora || AKomora->JeVObouVetvich() || SeznamKomor.Count() < 2)
        return false;
    return AKomora->DejPropojku(_stP) || AKomora->DejPropojku(_stL) || AKomora->DejPropojku(_stPH) ||
           AKomora->DejPropojku(_stLD);
}

bool TJednotka::LzePosunoutKomoruDoMista(const TKomora *APosouvanaKomora, const TKomora *ACilovaKomora,
                                         TMistoPripojeni AMistoCile) const
{
    if (!APosouvanaKomora || !ACilovaKomora || APosouvanaKomora == ACilovaKomora ||
        ACilovaKomora->DejSousedniKomoru(AMistoCile) == APosouvanaKomora)
        return false;
    // Chambers that do not touch need no trial on a copy.
    if (std::none_of(std::begin(MistaPripojeni), std::end(MistaPripojeni), [&](TMistoPripojeni Misto) {
            return APosouvanaKomora->DejSousedniKomoru(Misto) == ACilovaKomora;
        }))
        return true;
    // A neighbour that hangs at the moved chamber alone would be taken out with it.
    const auto Kopie = CreateCopy(this, Owner);
    Kopie->VyjmiKomoru(Kopie->DejKomoru(APosouvanaKomora->ID), /*ASpojitKomory=*/true);
    // The target is looked up in the copy by its ID; null means that it went out with the moved
    // chamber.
    return Kopie->DejKomoru(ACilovaKomora->ID);
}

bool TJednotka::LzeVyjmoutKomoru(TKomora *AKomora, QStringList *OHlaseni)
{
    if (!AKomora || AKomora->JeVObouVetvich())
        return true;
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        const TKomora *Koncova = AKomora->DejSousedniKomoru(Misto);
        if (!Koncova || !Koncova->JeKoncovyElement())
            continue;
        // The chamber on the other side would face the end element.
        const TMistoPripojeni Protejsi = AKomora->DejProtilehlouPropojku(Misto);
        const TKomora *Dalsi = AKomora->DejSousedniKomoru(Protejsi);
        QString Pripojeni;
        // In a row of end element, filter and heater, taking out the filter asks whether the
        // heater has a type with a duct at the face now turned to the filter. With nothing on the
        // far side there is no objection.
        if (!Dalsi || NajdeTypNaPotrubi(*Dalsi, AKomora->DejMistoPripojeniSouseda(Protejsi), &Pripojeni))
            continue;
        if (OHlaseni)
            *OHlaseni += DejTextProvedeni(*Dalsi, Pripojeni);
        return false;
    }
    return true;
}

// --- After a change

bool TJednotka::ChybiVelikost() const
{
    // A size of 0 is not judged, nor is any size while the table of dimensions has no columns.
    return Velikost > 0 && !Kontext().Rozmery->GetColIDs().isEmpty() &&
           !ArrayContains(DejSeznamVelikosti(Rada), Velikost);
}

// With OHlaseni, each chamber that lacks a needed type adds one text; with null the result is the
// same without texts. A missing size does not stop the check of the chambers.
bool TJednotka::ZkontrolujTypyKomorPoZmene(QStringList *OHlaseni) const
{
    bool Vyhovuji = !ChybiVelikost();
    if (!Vyhovuji && OHlaseni)
        *OHlaseni += {GetLangText("TextVelikost", "Velikost") + " " + DejOznaceni({.VelikostVzdy = true}),
                      GetLangText("TextZvolteJinouVelikostJednotky", "Zvolte jinou velikost jednotky.")};
    for (const TKomora *K : SeznamKomor.Items<TKomora>()) {
        if (!K->TypID.isEmpty() || !K->JeTypNutny())
            continue;
        Vyhovuji = false;
        if (!OHlaseni)
            continue;
        TPozadovaneParametryElementu Parametry;
        K->NastavPozadovaneParametry(Parametry);
        *OHlaseni += DejTextProvedeni(*K, Parametry.PozadovanePripojeni);
    }
    return Vyhovuji;
}

bool TJednotka::LzeNatocit_X90() const
{
    return Rada == _radaFENKO && !MaKomoru(JeChladic);
}

// Returns true if nothing stands before the exchanger or all moves succeed, and false if moving is
// not wanted or one fails. Without AHlaseni, AUpravit moves the chambers unasked.
bool TJednotka::KontrolaOhrivacuChladicuPredRekuperaci(bool AHlaseni, bool AUpravit)
{
    const TKomora *Rekuperator = DejKomoruPodleDruhu(_deRekuperatorDeskovy);
    if (!Rekuperator)
        return true;
    std::vector<int> PredRekuperatorem; // in the order of the air
    for (const TKomora *K : SeznamKomor.PrivodniVetev)
        if (JeOhrivacNeboChladic(K->DruhElementu) &&
            DejPocetKomorNaTrase(K, {.Druh = _deRekuperatorDeskovy, .Privod = true, .VzduchVen = true}))
            PredRekuperatorem.push_back(K->ID);
    if (PredRekuperatorem.empty())
        return true;

    if (AHlaseni) {
        QString Text = GetLangText("TextOhrivaceAChladiceNesmiBytUmistenyPredRekuperatorem",
                                   "Ohřívače a chladiče nesmí být umístěny před rekuperátorem.");
        if (AUpravit)
            Text += "\r" +
                    GetLangText("TextChceteJePresunoutZaRekuperator", "Chcete je přesunout za rekuperátor?");
        const int Odpoved = TUserInterface::Get().MessageMovieDlg(Text, AUpravit ? mtConfirmation : mtError,
                                                                  AUpravit ? mbYes + mbNo : mbCancel);
        AUpravit = AUpravit && Odpoved == mrYes;
    }
    if (!AUpravit)
        return false;
    // Each comes right behind the exchanger, so the last one goes first.
    const int RekuperatorID = Rekuperator->ID;
    bool Presunuty = true;
    // From A, B, exchanger, moving B gives A, exchanger, B, and moving A then gives exchanger, A,
    // B, so their order is kept.
    for (auto ID = PredRekuperatorem.rbegin(); ID != PredRekuperatorem.rend(); ++ID) {
        // Looked up by ID on each pass, so no pointer to a chamber is held across a move.
        TKomora *Cil = DejKomoru(RekuperatorID);
        if (PresunKomoru(DejKomoru(*ID), Cil, Cil->DejVystupPrivodu()) != TVysledekUpravy::Hotovo)
            Presunuty = false;
    }
    return Presunuty;
}
