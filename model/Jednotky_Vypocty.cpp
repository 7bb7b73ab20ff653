/*
 * Brings a unit back into a consistent state after an edit or a change of catalogue. ProvedVypocty
 * runs the steps in a fixed order: types, joined chambers, dimensions, operating point, then
 * price, weight and labels. The chambers in SeznamKomor are the shared state, changed in place by
 * one step and read by the next, so moving a step changes what later ones see. PrevezmiKatalog
 * tries the first step on a copy and starts the whole sequence only if that changes the saved
 * chambers.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kompakty.h"

// --- The whole recalculation

// Another coil or fan has changed the size of a chamber after all were placed.
static bool MajiKomoryNoveRozmery(const TSeznamKomor &ASeznam)
{
    // A corner distance of 1000.004 against a size of 1000 counts as equal, while 1000.02 is a new
    // size.
    constexpr double Presnost = 0.01; // mm; the corners are rounded
    for (const TKomora *K : ASeznam.Items<TKomora>())
        if (K->ZnovuPripojit || std::abs(K->X2 - K->X1 - K->XX) > Presnost ||
            std::abs(K->Y2 - K->Y1 - K->YY) > Presnost || std::abs(K->Z2 - K->Z1 - K->ZZ) > Presnost)
            return true;
    return false;
}

void TJednotka::ProvedVypocty(bool ANovyKatalog)
{
    // PrevezmiTypy overwrites the types in the elements, so this list keeps the earlier ones for
    // PrenesPolozky and OznamNahrazene below.
    const TPredchoziTypy Predchozi = PrevezmiTypy();
    SeradKomoryVeVetvich();
    NastavZkompaktneni();
    UrciVelikost();
    SpoctiRozmery();
    NastavStranyObsluhyPoPresunu();

    SpoctiPracovniBod();
    // The joints depend on the sizes, so they are settled again only when SpoctiPracovniBod has
    // left a chamber whose corners no longer fit its size.
    if (MajiKomoryNoveRozmery(SeznamKomor))
        NastavZkompaktneni();
    SpoctiRozmery();

    // They follow the body of the unit, and it is as high as they make it.
    Striska->NastavRozmery();
    Striska->SpoctiPlochuDelkuObvodu();
    Ram->NastavProvedeni(Ram->Provedeni);
    SpoctiRozmery();

    // Otherwise another type is what the edit has asked for.
    const bool Nahrazene = ANovyKatalog || std::ranges::any_of(Predchozi, &TPredchoziTyp::JeNahrazen);
    if (Nahrazene)
        PrenesPolozky(Predchozi);
    SpoctiCenu();
    SpoctiCelkovouCenu();
    SpoctiHmotnost();
    SpoctiPlochuPlaste();
    UrciKlasifikaciFiltru();
    SpoctiPrurezovouRychlost();
    NastavVolnoOkoloKomor();
    NastavUmisteniKot();
    NastavPripojeniNaVzduchPopisy();
    UrciTypoveOznaceni();
    if (Nahrazene)
        OznamNahrazene(Predchozi);
}

// --- A newer catalogue

static std::vector<TElement *> DejPrislusenstviAKomoru(TKomora *AKomora)
{
    // This is a local copy, so adding the chamber to it leaves the chamber's own list of
    // accessories alone.
    std::vector<TElement *> Elementy = AKomora->DejPrislusenstvi();
    Elementy.push_back(AKomora);
    return Elementy;
}

TZarizeni::TPredchoziTypy TJednotka::DejTypy() const
{
    TPredchoziTypy Typy;
    for (TKomora *K : SeznamKomor.DejPodleID())
        for (const TElement *Element : DejPrislusenstviAKomoru(K))
            Typy.emplace_back(Element, K->ID);
    return Typy;
}

// Blocks that are no longer made, with the types of their chambers as their own.
TZarizeni::TPredchoziTypy TJednotka::DejZruseneKompakty() const
{
    TPredchoziTypy Zrusene;
    for (const TKomora *K : SeznamKomor.DejPodleID()) {
        const std::vector<const TKomora *> Komory = K->DejKomoryKompaktu();
        // Only the chamber at the front of its block makes an entry, so a block of three gives one
        // and not three. The list must not be empty, even for a chamber that stands alone.
        if (Komory.front() != K || !ChybiTypKompaktu(K->DejKompaktTypID()))
            continue;
        TPredchoziTyp &Kompakt = Zrusene.emplace_back(K, K->ID);
        Kompakt.TypID = K->DejKompaktTypID();
        Kompakt.Typ = K->DejTypyKompaktu();
        Kompakt.Chybel = true;
        Kompakt.Nastupci.assign(Komory.begin(), Komory.end());
    }
    return Zrusene;
}

TZarizeni::TPredchoziTypy TJednotka::PrevezmiTypy()
{
    TPredchoziTypy Predchozi = DejTypy();
    const std::vector<TKomora *> Komory = SeznamKomor.DejPodleID();
    // Taken before the loops below, because they replace the types and undo the joints that these
    // entries describe.
    const TPredchoziTypy Kompakty = DejZruseneKompakty();
    for (TKomora *K : Komory)
        for (TElement *Element : DejPrislusenstviAKomoru(K))
            Element->PrevezmiTypZKatalogu();
    for (TKomora *K : Komory)
        if (ChybiTypKompaktu(K->DejKompaktTypID())) {
            K->ZkontrolujZkompaktneni();
            K->NastavZkompaktneni();
        }
    NastavDelkyKompaktu();
    for (const TPredchoziTyp &Kompakt : Kompakty)
        if (DejKomoru(Kompakt.ElementID)->DejKompaktTypID().isEmpty()) // with another type they still are one
            Predchozi.push_back(Kompakt);
    return Predchozi;
}

QStringList TJednotka::DejSlozeni() const
{
    QStringList Slozeni = Tqrv_WithValues::DejSlozeni();
    const auto PridejRozmery = [&](double AX, double AY, double AZ) {
        // Sizes are rounded to whole numbers, so 1199.6 and 1200.4 both read as 1200 and such a
        // difference does not show in the result.
        Slozeni += QString("%1 x %2 x %3").arg(AX, 0, 'f', 0).arg(AY, 0, 'f', 0).arg(AZ, 0, 'f', 0);
    };
    for (const TKomora *K : SeznamKomor.DejPodleID()) {
        Slozeni += K->DejKompaktTypID();
        PridejRozmery(K->XX, K->YY, K->ZZ);
    }
    PridejRozmery(CelaDelka, CelaSirka, CelaVyska);
    return Slozeni;
}

void TJednotka::PrevezmiKatalog()
{
    if (ChybiVelikost())
        return;
    const auto DejObsah = [](const TJednotka &AJednotka) {
        TWriter W;
        AJednotka.SeznamKomor.Save(W);
        return W.Bytes();
    };
    const auto Kopie = CreateCopy(this, Owner);
    Kopie->PrevezmiTypy();
    // The saved bytes are compared, so a change counts only if Save writes it. When they are
    // equal, this unit is left without a recalculation.
    if (DejObsah(*Kopie) != DejObsah(*this))
        ProvedVypocty(/*ANovyKatalog=*/true);
}

// --- Steps of it

void TJednotka::NastavZkompaktneni()
{
    for (TKomora *K : SeznamKomor.Items<TKomora>()) {
        const auto &Spojena = K->Zkompaktneni;
        K->PriznakDelkaKompaktu = false;
        K->JeKompaktVzduchove = std::find(Spojena.begin(), Spojena.end(), true) != Spojena.end();
        // The block is led by the joined chamber that has no joint on these three sides. In a row
        // joined through _stL, that is the one with nothing joined at its _stL.
        K->JePrvniKompaktniKomora =
            K->JeKompaktVzduchove && !Spojena[_stL] && !Spojena[_stKS] && !Spojena[_stD];
        if (!K->JeKompaktVzduchove)
            K->KompaktVzduchoveTypID.clear();
    }
    NastavDelkyKompaktu();
    ProjdiPripojeni();
    // Detaching changes the sizes of the chambers, so lengths and connections are worked out once
    // more.
    if (OdpojVzdaleneKomory()) {
        NastavDelkyKompaktu();
        ProjdiPripojeni();
    }
}

void TJednotka::NastavDelkyKompaktu()
{
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        if (K->JePrvniKompaktniKomora)
            K->NastavDelkuKompaktnihoBloku();
}

bool TJednotka::OdpojVzdaleneKomory()
{
    bool Zmena = false;
    // The IDs are copied because OdpojKonstrukcneKomory erases from the original during the loop.
    // It erases the pair on both sides, so the second chamber does not meet it again.
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        for (const int ID : std::vector(K->KonstrukcneSpojeneKomoryIDs)) {
            TKomora *Druha = DejKomoru(ID);
            if (!Druha || StojiNaSobe(*K, *Druha) || StojiNaSobe(*Druha, *K))
                continue;
            OdpojKonstrukcneKomory(*K, *Druha);
            Zmena = true;
        }
    return Zmena;
}

void TJednotka::SpojKonstrukcneKomory(TKomora &AKomora1, TKomora &AKomora2, int AOsa)
{
    // A link is kept in both chambers and only once in each, so joining the same pair again adds
    // nothing. The axis is that of the latest joint.
    const auto Spoj = [AOsa](TKomora &AKomora, int ADruhaID) {
        std::vector<int> &IDs = AKomora.KonstrukcneSpojeneKomoryIDs;
        AKomora.KompaktOsa = AOsa;
        if (std::find(IDs.begin(), IDs.end(), ADruhaID) == IDs.end())
            IDs.push_back(ADruhaID);
        AKomora.JeKompaktKonstrukcne = true;
    };
    Spoj(AKomora1, AKomora2.ID);
    Spoj(AKomora2, AKomora1.ID);
}

void TJednotka::OdpojKonstrukcneKomory(TKomora &AKomora1, TKomora &AKomora2)
{
    // Both first: the size of a joined chamber follows from the others.
    std::erase(AKomora1.KonstrukcneSpojeneKomoryIDs, AKomora2.ID);
    std::erase(AKomora2.KonstrukcneSpojeneKomoryIDs, AKomora1.ID);
    for (TKomora *K : {&AKomora1, &AKomora2}) {
        // A chamber linked to two others stays joined after losing one. With the last link gone,
        // its mark as the first chamber and its block type go too.
        K->JeKompaktKonstrukcne = !K->KonstrukcneSpojeneKomoryIDs.empty();
        if (!K->JeKompaktKonstrukcne) {
            K->JeKompaktKonstrukcnePrvniKomora = false;
            K->KompaktKonstrukcneTypID.clear();
        }
        K->NastavRozmery();
    }
}

void TJednotka::NastavStranyObsluhyPoPresunu()
{
    // Reading the flag also clears it, so a move is handled once and the next recalculation does
    // not repeat it.
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        if (std::exchange(K->PriznakPresunu, false))
            K->NastavPoPresunuNaJinouStranu();
}

void TJednotka::SpoctiPlochuPlaste()
{
    PlochaPlaste = 0;
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        PlochaPlaste += K->DejPlochuPlaste();
}
