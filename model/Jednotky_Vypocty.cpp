#include "Akce.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kompakty.h"

// --- The whole recalculation

// Another coil or fan has changed the size of a chamber after all were placed.
static bool MajiKomoryNoveRozmery(const TSeznamKomor &ASeznam)
{
    constexpr double Presnost = 0.01; // mm; the corners are rounded
    for (const TKomora *K : ASeznam.Items<TKomora>())
        if (K->ZnovuPripojit || std::abs(K->X2 - K->X1 - K->XX) > Presnost ||
            std::abs(K->Y2 - K->Y1 - K->YY) > Presnost || std::abs(K->Z2 - K->Z1 - K->ZZ) > Presnost)
            return true;
    return false;
}

void TJednotka::ProvedVypocty()
{
    const TPredchoziTypy Predchozi = PrevezmiTypy();
    SeradKomoryVeVetvich();
    NastavZkompaktneni();
    UrciVelikost();
    SpoctiRozmery();
    NastavStranyObsluhyPoPresunu();

    SpoctiPracovniBod();
    if (MajiKomoryNoveRozmery(SeznamKomor))
        NastavZkompaktneni();
    SpoctiRozmery();

    // They follow the body of the unit, and it is as high as they make it.
    Striska->NastavRozmery();
    Striska->SpoctiPlochuDelkuObvodu();
    Ram->NastavProvedeni(Ram->Provedeni);
    SpoctiRozmery();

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
    OznamNahrazene(Predchozi);
}

// --- A newer catalogue

// The chamber is part of a block that is no longer made.
static bool ChybiKompakt(const TKomora &AKomora)
{
    return ChybiTypKompaktu(AKomora.KompaktVzduchoveTypID) ||
           ChybiTypKompaktu(AKomora.KompaktKonstrukcneTypID);
}

TZarizeni::TPredchoziTypy TJednotka::PrevezmiTypy()
{
    TPredchoziTypy Predchozi;
    for (TKomora *K : SeznamKomor.DejPodleID()) {
        std::vector<TElement *> Elementy = K->DejPrislusenstvi();
        Elementy.push_back(K);
        PrevezmiTypyZKatalogu(K->ID, Elementy, Predchozi);
    }
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        if (ChybiKompakt(*K)) {
            K->ZkontrolujZkompaktneni();
            K->NastavZkompaktneni();
        }
    NastavDelkyKompaktu();
    return Predchozi;
}

void TJednotka::PrevezmiKatalog()
{
    const auto DejObsah = [](const TJednotka &AJednotka) {
        TWriter W;
        AJednotka.SeznamKomor.Save(W);
        return W.Bytes();
    };
    const auto Kopie = CreateCopy(this, Owner);
    Kopie->PrevezmiTypy();
    if (DejObsah(*Kopie) != DejObsah(*this))
        ProvedVypocty();
}

bool TJednotka::LzePrepocitat() const
{
    const auto Kopie = CreateCopy(this, Owner);
    Kopie->ProvedVypocty();
    return Kopie->ZkontrolujTypyKomorPoZmene();
}

// What is paid for under the same ID is something else now.
static bool MaJineOznaceni(const TKomora *AKomora)
{
    return (AKomora->MaTypVKatalogu() &&
            AKomora->DataElementu->GetValue(AKomora->TypID, "TYP") != AKomora->Typ) ||
           ChybiKompakt(*AKomora);
}

static bool ChybiTyp(const TKomora *AKomora)
{
    return AKomora->ChybiTypVKatalogu() ||
           std::ranges::any_of(AKomora->DejPrislusenstvi(), &TElement::ChybiTypVKatalogu);
}

// A unit with other types is recalculated as a whole. What is no longer made gives way then, which the user
// can take back; earlier states keep it.
void TJednotka::PrevezmiCenik()
{
    SpoctiCenu();
    const std::vector<TKomora *> Komory = SeznamKomor.DejPodleID();
    if (std::ranges::none_of(Komory, MaJineOznaceni))
        return;
    const bool Chybi = std::ranges::any_of(Komory, ChybiTyp);
    TAkce *Akce = DejAkci();
    if (Chybi && (!Akce || !Akce->DejIndexZarizeni(this)))
        return;
    if (!LzePrepocitat())
        return;
    if (Chybi)
        Akce->UlozZArizeniDoHistorie(this, "$(TextNovyKatalog)");
    ProvedVypocty();
}

// --- Steps of it

void TJednotka::NastavZkompaktneni()
{
    for (TKomora *K : SeznamKomor.Items<TKomora>()) {
        const auto &Spojena = K->Zkompaktneni;
        K->PriznakDelkaKompaktu = false;
        K->JeKompaktVzduchove = std::find(Spojena.begin(), Spojena.end(), true) != Spojena.end();
        K->JePrvniKompaktniKomora =
            K->JeKompaktVzduchove && !Spojena[_stL] && !Spojena[_stKS] && !Spojena[_stD];
        if (!K->JeKompaktVzduchove)
            K->KompaktVzduchoveTypID.clear();
    }
    NastavDelkyKompaktu();
    ProjdiPripojeni();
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
