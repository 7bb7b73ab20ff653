/*
 * Finds the chambers of a unit by ID, kind, position and the way the air takes, and looks up its
 * size and casing finishes. The searches run over SeznamKomor and return pointers to its chambers,
 * or nullptr or an empty vector when nothing fits. Chambers above each other are recognised by
 * their coordinates, the air's way by the connections between neighbours. Rada and Velikost
 * together form the key to the Rozmery table.
 */
#include "Jednotky.h"

#include "Datafile.h"
#include "Kompakty.h"
#include "Kontext.h"
#include "qrv_StringBaseUtils.h"

void TJednotka::InitData()
{
    Tqrv_WithValues::InitData();
    ID = -1;
}

void TJednotka::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    if (const auto *Zdroj = CorrectSource<TJednotka>(ASource)) {
        SeznamKomor.Assign(this, Zdroj->SeznamKomor);
        // Not taken over from the source: a copy starts with 0.
        Priznak = 0;
    }
}

// --- Chambers

TKomora *TJednotka::DejAktivniKomoru() const
{
    return DejKomoru(AktivniKomoraID);
}

void TJednotka::NastavAktivniKomoru(int AID)
{
    // An unknown ID changes nothing. Choosing the active chamber again makes it the previous one
    // as well.
    if (!DejKomoru(AID))
        return;
    PredchoziAktivniKomoraID = AktivniKomoraID;
    AktivniKomoraID = AID;
}

TKomora *TJednotka::DejKomoru(int AID) const
{
    return SeznamKomor.DejKomoru(AID);
}

TKomora *TJednotka::DejKomoruPodleDruhu(TDruhElementu ADruh, std::optional<bool> APrivod) const
{
    // Without APrivod the chamber's own value is compared with itself, so both directions fit. The
    // first in list order wins.
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        if (K->DruhElementu == ADruh && K->Privod == APrivod.value_or(K->Privod))
            return K;
    return nullptr;
}

bool TJednotka::MaKomoru(bool (*AJeDruh)(TDruhElementu)) const
{
    for (const TKomora *K : SeznamKomor.Items<TKomora>())
        if (AJeDruh(K->DruhElementu))
            return true;
    return false;
}

const TKomora *TJednotka::DejRekuperator() const
{
    for (const TKomora *Komora : SeznamKomor.DejPodleID())
        if (Komora->DejPracovniBodRekuperace(/*ALetni=*/false))
            return Komora;
    return nullptr;
}

// The order of the list changes with each edit, also when the unit is only mirrored, so it does not count.
TVentilatorJednotky *TJednotka::DejVentilator(bool APrivod) const
{
    TVentilatorJednotky *Ventilator = nullptr;
    // Of several fans in one direction the one with the highest ID is taken.
    for (TVentilatorJednotky *V : SeznamKomor.Items<TVentilatorJednotky>())
        if (V->Privod == APrivod && (!Ventilator || V->ID > Ventilator->ID))
            Ventilator = V;
    return Ventilator;
}

std::vector<TVentilatorJednotky *> TJednotka::DejVentilatory() const
{
    std::vector<TVentilatorJednotky *> Ventilatory;
    for (TKomora *Komora : SeznamKomor.DejPodleID())
        if (auto *Ventilator = dynamic_cast<TVentilatorJednotky *>(Komora))
            Ventilatory.push_back(Ventilator);
    // Puts the fans with Privod first; being stable, it keeps the order by ID within both groups.
    std::stable_partition(Ventilatory.begin(), Ventilatory.end(),
                          [](const TVentilatorJednotky *V) { return V->Privod; });
    return Ventilatory;
}

// They share more than 50 mm at each end, and all of their depth.
bool TJednotka::StojiNaSobe(const TKomora &AHorni, const TKomora &ADolni)
{
    // With the lower chamber from 0 to 1000, an upper one starting at 940 stands on it, one
    // starting at 960 does not. Depth may differ by less than 100 at front and back, and the lower
    // top must meet the upper bottom within 5.
    return ADolni.X2 - 50 > AHorni.X1 && ADolni.X1 + 50 < AHorni.X2 &&
           std::abs(ADolni.Y1 - AHorni.Y1) < 100 && std::abs(ADolni.Y2 - AHorni.Y2) < 100 &&
           std::abs(ADolni.Z2 - AHorni.Z1) < 5;
}

TKomora *TJednotka::DejKomoruProBlok(const TKomora &AKomora, bool ADole) const
{
    // The smallest rank wins, and false sorts before true: first a chamber already joined to
    // AKomora, then one that has a compact type for this pair and is joined to nothing, then the
    // lowest ID. A free chamber 7 with such a type therefore beats chamber 4 without one.
    const auto DejPoradi = [&](const TKomora &K) {
        const std::vector<int> &Spojene = AKomora.KonstrukcneSpojeneKomoryIDs;
        const TKomora &Horni = ADole ? AKomora : K, &Dolni = ADole ? K : AKomora;
        return std::tuple(std::ranges::find(Spojene, K.ID) == Spojene.end(),
                          DejTypKonstrukcnihoKompaktu(Horni.TypID, Dolni.TypID).isEmpty() ||
                              !K.KonstrukcneSpojeneKomoryIDs.empty(),
                          K.ID);
    };
    TKomora *Nalezena = nullptr;
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        if (K != &AKomora && (ADole ? StojiNaSobe(AKomora, *K) : StojiNaSobe(*K, AKomora)) &&
            (!Nalezena || DejPoradi(*K) < DejPoradi(*Nalezena)))
            Nalezena = K;
    return Nalezena;
}

TKomora *TJednotka::DejKomoruPodKomorou(const TKomora *AKomora) const
{
    return DejKomoruProBlok(*AKomora, /*ADole=*/true);
}

TKomora *TJednotka::DejKomoruNadKomorou(const TKomora *AKomora) const
{
    return DejKomoruProBlok(*AKomora, /*ADole=*/false);
}

std::vector<TKomora *> TJednotka::NajdiCestuKVystupuVzduchu(TKomora *AKomora, bool APrivod,
                                                            bool AVytlak) const
{
    std::vector<TKomora *> Cesta;
    std::vector<const TKomora *> Navstivene;
    // Searches in depth. Cesta is the present trail and loses a chamber that leads nowhere, while
    // Navstivene keeps it, so that a loop of chambers ends and no dead end is tried twice. If no
    // way leads out, Cesta ends up empty.
    const std::function<bool(TKomora *)> JdiOd = [&](TKomora *Komora) {
        if (std::find(Navstivene.begin(), Navstivene.end(), Komora) != Navstivene.end())
            return false;
        Navstivene.push_back(Komora);
        Cesta.push_back(Komora);
        if (Komora->JePripojeniJednotkyNaVzduch(
                {.Privod = APrivod, .VzduchVen = AVytlak, .BezVzduchuZJineKomory = true}))
            return true;
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            const TJednoPropojeni *Propojka = Komora->DejPropojku(Misto);
            if (!Propojka || Propojka->Privod != APrivod || Propojka->VzduchVen != AVytlak)
                continue;
            TKomora *Soused = Komora->DejSousedniKomoru(Misto);
            // A connection of the right direction with no neighbour behind it also counts as the
            // end of the way.
            if (!Soused || JdiOd(Soused))
                return true;
        }
        Cesta.pop_back();
        return false;
    };
    if (AKomora)
        JdiOd(AKomora);
    return Cesta;
}

bool TJednotka::MaNeupravenyVzduch(TKomora *AKomora, bool APrivod, bool (*AJeDruh)(TDruhElementu)) const
{
    // The chamber asked about is tested too. An empty path, from a null chamber or one without a
    // way out, counts as untreated air.
    return std::ranges::none_of(
        NajdiCestuKVystupuVzduchu(AKomora, APrivod, /*AVytlak=*/false),
        [&](const TKomora *K) { return K->JeVObouVetvich() || AJeDruh(K->DruhElementu); });
}

// --- Size and casing

void TJednotka::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    // A series without a name leaves the requested one as it was; the size is replaced in either
    // case.
    if (const QString NazevRady = DejNazevRady(Rada); !NazevRady.isEmpty())
        AParametry.PozadovanaRada = NazevRady;
    AParametry.PozadovanaVelikost = Velikost;
}

QString TJednotka::VelikostID(int AVelikost) const
{
    const QString NazevRady = DejNazevRady(Rada);
    if (NazevRady.isEmpty())
        return {};
    // A size of 0 means the unit's own. Size 10 is padded to "010", the form of the table's keys.
    return QString("%1_%2").arg(NazevRady).arg(AVelikost ? AVelikost : Velikost, 3, 10, QChar('0'));
}

double TJednotka::DejSirku() const
{
    return Kontext().Rozmery->GetValueFloat("SIRKA", VelikostID());
}

double TJednotka::DejVysku() const
{
    return Kontext().Rozmery->GetValueFloat("VYSKA", VelikostID());
}

TJednotka::TProvedeniPlaste TJednotka::DejMoznaProvedeniPlaste() const
{
    // Such as "POZINK=DEF;EMAIL"
    TProvedeniPlaste Provedeni;
    bool NeznameVychozi = false;
    for (const QString &Polozka : Kontext().Rozmery->GetValue("POVRCHOVE_UPRAVY", VelikostID()).split(';')) {
        // An unknown finish has index 0 and is not offered, but its "=DEF" is still remembered.
        const int Index = DejIndexProvedeni(TrimText(Polozka.section('=', 0, 0)));
        if (Index)
            Provedeni.Mozna.push_back(Index);
        if (TrimText(Polozka.section('=', 1)).compare("DEF", Qt::CaseInsensitive) == 0) {
            Provedeni.Vychozi = Index;
            NeznameVychozi = !Index;
        }
    }
    // When the marked default is unknown, the first known finish takes its place: of an unknown
    // one with "=DEF" followed by EMAIL, EMAIL becomes the default. Without a mark Vychozi keeps
    // its initial value.
    if (NeznameVychozi && !Provedeni.Mozna.empty())
        Provedeni.Vychozi = Provedeni.Mozna.front();
    return Provedeni;
}
