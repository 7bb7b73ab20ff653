/*
 * Reads and writes a unit and brings units from older files up to the present form. One pair of
 * templates describes the stored fields for both directions, so reading and writing keep the same
 * order. After reading, the list is checked to hold chambers alone, and DoplnStareSoubory then
 * runs the steps that the file's version calls for. Those steps build on one another: the branches
 * are ordered early, and the overall dimensions are taken after chambers have been resized or
 * moved.
 */
#include "Jednotky.h"
#include "Kontext.h"
#include "Rady.h"

// --- Stored form

static void Zaklad(auto &S, auto &O, const TListLoadOptions &ASeznam)
{
    // S is a reader or a writer, and O the unit to be filled or stored. The order of the fields is
    // the file format: moving, adding or dropping one here would shift the values read from
    // existing files.
    S.Fields(O.Velikost);
    RadaZarizeni(S, O.Rada);
    S.Fields(O.Delka, O.Sirka, O.Vyska, O.CelaDelka, O.CelaSirka, O.CelaVyska);
    S.Fields(O.X1, O.Y1, O.Z1, O.X2, O.Y2, O.Z2, O.XV1, O.YV1, O.ZV1, O.XV2, O.YV2, O.ZV2);
    S.Fields(O.GrafickyOkrajX1, O.GrafickyOkrajY1, O.GrafickyOkrajZ1, O.GrafickyOkrajX2, O.GrafickyOkrajY2,
             O.GrafickyOkrajZ2);
    S.Fields(O.Hmotnost, O.Pohled, O.AktivniKomoraID);
    S.Object(O.SeznamKomor, ASeznam);
}

static void Bloky(auto &S, auto &O, const TListLoadOptions &ASeznam = {})
{
    // Load also reads the content of this block bare, through its second callback. The list
    // options matter for reading; Save leaves them at their defaults.
    S.Block(501, [&] { Zaklad(S, O, ASeznam); });
    S.Block(524, [&] { S.Fields(O.JednotkaOtocena_X90); });
    S.Block(668, [&] {
        S.Fields(O.VnitrniPrurezovaSirka, O.VnitrniPrurezovaVyska, O.TloustkaPaneluSirka,
                 O.TloustkaPaneluVyska, O.UtlumPanelu);
    });
}

static bool JsouJenKomory(const TSeznamKomor &ASeznam)
{
    // An empty list passes.
    for (int I = 0; I < ASeznam.Count(); ++I)
        if (!ASeznam.GetObjectAt<TKomora>(I))
            return false;
    return true;
}

bool TJednotka::Load(TReader &R)
{
    if (!Tqrv_WithValues::Load(R))
        return false;
    const TListLoadOptions Seznam = {.Owner = this};
    // The chain fixes the order: the upgrade starts once the fields are read and the list has
    // passed the check, because its steps dereference the chambers without testing them. A failure
    // at one link makes Load return false and skips the rest.
    return R.Record([&] { Bloky(R, *this, Seznam); }, [&] { Zaklad(R, *this, Seznam); }) &&
           JsouJenKomory(SeznamKomor) && R.Guarded([&] { DoplnStareSoubory(); });
}

bool TJednotka::Save(TWriter &W) const
{
    return Tqrv_WithValues::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Old files

void TJednotka::DoplnStareSoubory()
{
    // A file goes through each step whose limit it does not exceed: version 660 skips those up to
    // 659 and takes the ones for 662, 663 and so on. The steps are not sorted by version, so a new
    // one has to be placed by what it needs from the others.
    const int Verze = GlobalVerzeSouboru;
    NastavTypyPolozekKompaktu();
    // Runs for every version, and before NastavVstupyPracovnichBodu_V596, which searches the
    // branches in the order of the air.
    SeradKomoryVeVetvich();
    if (Verze <= 7)
        SpoctiHmotnost();
    if (Verze <= 506)
        NastavLetniPracovniBody_V506();
    if (Verze <= 512 && Ram->JeOsazen())
        Ram->SpoctiDelkuObvodu();
    if (Verze <= 596)
        NastavVstupyPracovnichBodu_V596();
    // Before the chambers are placed anew, for that chooses their types by the openings that meet.
    if (Verze <= 656)
        for (int Kolo = 1; Kolo <= 2; ++Kolo) // behind another one they find their sizes in the second round
            for (TKomora *Komora : SeznamKomor.Items<TKomora>())
                Komora->OpravVelikostiPropojek_V656();
    if (Verze <= 654) {
        PrepocitejUmisteniKomor_V654();
        NastavVolnoOkoloKomor();
    }
    if (Verze <= 501)
        Striska->NastavProvedeni(Striska->Provedeni); // makes its parts
    if (Verze <= 659)
        OpravRozmeryPrechodu_V659();
    if (Verze <= 662)
        NastavPripojeniNaVzduchPopisy();
    if (Verze <= 663)
        NastavUmisteniKot();
    // Needed even after PrepocitejUmisteniKomor_V654 has done the same, since the transitions may
    // have been resized in between.
    if (Verze <= 667)
        SpoctiRozmery();
    if (Verze <= 959)
        SpoctiCertifikaciEcodesign();
    if (Verze <= 975 && Rada == _radaFENKO) {
        ProjdiPripojeni();
        SpoctiRozmery();
    }
    if (Verze <= 979 && Rada == _radaBRIMO)
        PrepocitejKomory_V979();
    // Stands after the recalculation for _radaBRIMO, so there it judges the new results and not
    // the stored ones.
    if (Verze <= 979)
        ZkontrolujPrimeVyparniky_V979();
    // False when both branches are fitted, true with one or none.
    if (Verze <= 980)
        CertifikaceEcodesignParametry->UvazovatVentilatoryUcinnost =
            !(PrivodniVetevOsazena && OdvodniVetevOsazena);
    if (Verze <= 991)
        NastavRekuperator_V991();
    if (Verze <= 992)
        OpravPropojeni_V992();
}

// Earlier programs wrote the type of the first chamber into the line of a block.
void TJednotka::NastavTypyPolozekKompaktu()
{
    for (TCenaPolozka *Polozka : DejSpoctene(CenovyRozpis)) {
        // A line is changed only while it still has the chamber's own type; lines without a
        // chamber stay as they are.
        const TKomora *Komora = DejKomoru(Polozka->ElementID);
        if (Komora && Polozka->TypID == Komora->TypID)
            Polozka->TypID = Komora->DejTypIDVRozpisu();
    }
}

// There was no summer operation.
void TJednotka::NastavLetniPracovniBody_V506()
{
    PracovniBodLetniPrivod->Assign(PracovniBodZimniPrivod.get());
    PracovniBodLetniOdvod->Assign(PracovniBodZimniOdvod.get());
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        if (JeChladic(Komora->DruhElementu)) {
            // Flow and pressure loss alone are taken over from winter; the cooler's other summer
            // values stay as read.
            Komora->LetniProvoz->PrutokVzduchu = Komora->ZimniProvoz->PrutokVzduchu;
            Komora->LetniProvoz->TlakovaZtrata = Komora->ZimniProvoz->TlakovaZtrata;
        }
}

static void NahradChybejici(double &OHodnota, double AVychozi)
{
    // Zero stands for a value that was not stored.
    if (OHodnota == 0)
        OHodnota = AVychozi;
}

// Only the chambers knew the air that enters the unit: in each branch the first one that changes it.
void TJednotka::NastavVstupyPracovnichBodu_V596()
{
    // Four searches, one for each branch and season. A chamber in both branches ends any of them;
    // otherwise a heater is sought for winter and a cooler for summer. The break leaves just the
    // walk along the branch, and where nothing is found the working point keeps its values.
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true})
            for (const TKomora *Komora : SeznamKomor.DejVetev(Privod))
                if (Komora->JeVObouVetvich() || (Letni ? JeChladic : JeOhrivac)(Komora->DruhElementu)) {
                    DejPracovniBod(Privod, Letni)->ZkopirujVstup(Komora->DejPracovniBod(Privod, Letni));
                    break;
                }
    // The defaults below are for the extract air of units without heat recovery.
    if (MaKomoru(JeRekuperator))
        return;

    const TParametry &P = Kontext().Parametry;
    NahradChybejici(PracovniBodZimniOdvod->VstupniTeplota, P.Teplota_Zimni_Odvod_Vstup_Default);
    NahradChybejici(PracovniBodZimniOdvod->VstupniVlhkost, P.Vlhkost_Zimni_Odvod_Vstup_Default);
    NahradChybejici(PracovniBodLetniOdvod->VstupniTeplota, P.Teplota_Letni_Odvod_Vstup_Default);
    NahradChybejici(PracovniBodLetniOdvod->VstupniVlhkost, P.Vlhkost_Letni_Odvod_Vstup_Default);
}

// Whether a chamber has other sizes than its copy, which has been computed anew.
static bool JsouJineRozmery(const TKomora &AKomora, const TKomora &AKopie)
{
    // A connection size of zero or another length settles it without looking at the openings.
    if (AKomora.PripojeniSirka == 0 || AKomora.PripojeniVyska == 0 || AKomora.Delka != AKopie.Delka)
        return true;
    // The first eight places are compared: an opening that exists on one side alone, or sits
    // elsewhere, counts as a difference.
    return std::any_of(std::begin(MistaPripojeni), std::begin(MistaPripojeni) + 8, [&](TMistoPripojeni M) {
        const TJednoPropojeni *A = AKomora.DejPropojku(M), *B = AKopie.DejPropojku(M);
        return !A != !B || (A && (A->Umisteni_A != B->Umisteni_A || A->Umisteni_B != B->Umisteni_B));
    });
}

static bool JsouStejneKvadry(const TKvadr &A, const TKvadr &B)
{
    // Compares exactly, without tolerance, so even a rounding difference counts as a move.
    return std::tie(A.X1, A.Y1, A.Z1, A.X2, A.Y2, A.Z2) == std::tie(B.X1, B.Y1, B.Z1, B.X2, B.Y2, B.Z2);
}

// Whether a neighbour would stand elsewhere beside the chamber's new copy.
bool TJednotka::JePosunutySoused_V654(const TKomora &AKomora, TKomora &AKopie)
{
    return std::any_of(std::begin(MistaPripojeni), std::begin(MistaPripojeni) + 8, [&](TMistoPripojeni M) {
        const TKomora *Soused = AKomora.DejSousedniKomoru(M);
        // The trial is made on copies: the neighbour's copy is joined to the chamber's new copy,
        // and its box is then compared with that of the real neighbour, which is only read.
        const auto KopieSouseda = CreateCopy(Soused, this);
        PripojKomory(&AKopie, M, KopieSouseda.get(), AKomora.DejMistoPripojeniSouseda(M),
                     /*APropojit=*/true);
        return Soused && !JsouStejneKvadry(Soused->DejKvadr(), KopieSouseda->DejKvadr());
    });
}

void TJednotka::PrepocitejUmisteniKomor_V654()
{
    bool Prepocitane = false, Posunute = false;
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        // The sizes are computed on a copy first, so a chamber whose stored sizes still hold is
        // not touched in this loop.
        const auto Kopie = CreateCopy(Komora, this);
        Kopie->NastavRozmery();
        Kopie->NastavPokracovani();
        if (JsouJineRozmery(*Komora, *Kopie)) {
            Komora->NastavPovolenePokracovani_V654();
            Komora->NastavRozmery();
            Komora->NastavOkraje(false, false, false);
            Komora->NastavPokracovani();
            Komora->ZrusEditaceSousedniKomory();
            Prepocitane = true;
        } else if (!Prepocitane && !Posunute) {
            // One moved neighbour is enough to have the unit placed anew, so this test stops after
            // the first hit. The test of sizes goes on, because each chamber that differs has to
            // be corrected itself.
            Posunute = JePosunutySoused_V654(*Komora, *Kopie);
        }
    }
    if (Prepocitane || Posunute)
        NastavZkompaktneni(); // places them anew, joined chambers in their common length
    SpoctiRozmery();
}

void TJednotka::OpravRozmeryPrechodu_V659()
{
    bool Zmena = false;
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        if (Komora->DruhElementu == _dePrechod) {
            // The box has to be noted before the sizes are set, or no change would show.
            const TKvadr Puvodni = Komora->DejKvadr();
            Komora->NastavRozmery();
            Komora->NastavOkraje(true, true, true);
            Zmena = Zmena || !JsouStejneKvadry(Puvodni, Komora->DejKvadr());
        }
    if (Zmena)
        ProjdiPripojeni();
}

void TJednotka::PrepocitejKomory_V979()
{
    if (SeznamKomor.Count() == 0)
        return;
    OdstranPrechody();
    // All sizes are cleared before the first is computed, so no chamber can take over an old one
    // from a neighbour.
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        Komora->VynulujRozmery();
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        Komora->NastavRozmery();
        Komora->NastavOkraje(true, true, true);
        Komora->NastavPokracovani();
        Komora->NastavParametry();
        Komora->ZkontrolujZkompaktneni();
        Komora->NastavZkompaktneni();
        Komora->SpoctiPracovniBod();
    }
    // The total needs the working points of all chambers, so it waits until the loop has finished.
    SpoctiCelkovouTlakovouZtratu();
    ProjdiPripojeni();
    ProvedVypocty();
}

void TJednotka::ZkontrolujPrimeVyparniky_V979()
{
    // One evaporator without summer air or output is enough to recompute the whole unit. The
    // negated comparison also catches NaN, which a test for <= 0 would let through.
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        if (Komora->DruhElementu == _deChladicPrimyVyparnik &&
            (Komora->LetniProvoz->PrutokVzduchu == 0 || !(Komora->DejSkutecnyVykon() > 0)))
            return SpoctiPracovniBod();
}

void TJednotka::NastavRekuperator_V991()
{
    TKomora *Rekuperator = Rada == _radaDAVLA ? DejKomoruPodleDruhu(_deRekuperatorDeskovy) : nullptr;
    // The pointer is null for other series as well as for units without a plate exchanger. When
    // the chamber's own step returns false, connections and dimensions are left as they are.
    if (!Rekuperator || !Rekuperator->NastavRekuperator_V991())
        return;
    ProjdiPripojeni();
    SpoctiRozmery();
    NastavUmisteniKot();
}

// Links to chambers that are gone or stand against another one.
void TJednotka::OpravPropojeni_V992()
{
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            TJednoPropojeni *Propojka = Komora->DejPropojku(Misto);
            if (!Propojka || Misto >= 8 || Propojka->SousedniKomoraID == -1)
                continue;
            // A link is kept if the opposite opening names this chamber in return. Chamber 3
            // pointing at 5 stays while 5 points back at 3; if 5 points at 7, the link of 3
            // becomes -1, which means no neighbour. Places from 8 on are not checked.
            const TKomora *Soused = DejKomoru(Propojka->SousedniKomoraID);
            const TJednoPropojeni *Protejsi = Soused ? Soused->DejPropojku(Propojka->MistoSouseda) : nullptr;
            if (!Protejsi || Protejsi->SousedniKomoraID != Komora->ID)
                Propojka->SousedniKomoraID = -1;
        }
}

bool TJednotka::OdstranKomoryBezID_V650()
{
    bool Odstranene = false;
    while (const TKomora *Komora = DejKomoru(-1)) {
        // The chamber has to leave the list here, otherwise DejKomoru(-1) would find it again and
        // the loop would not end.
        SeznamKomor.VyjmiKomoru(Komora);
        Odstranene = true;
    }
    return Odstranene;
}
