/*
 * Joins neighbouring chambers into blocks and keeps both partners' data in step. Blocks along the
 * air rest on the Zkompaktneni flags, which must agree on both sides of a joint; construction
 * blocks of an upper and a lower chamber rest on stored IDs. NastavZkompaktneni settles one
 * neighbour, aligns the flags, records the block's type and then sets the lengths, while
 * ZkontrolujZkompaktneni takes apart what no longer fits. ZnovuPripojit marks chambers touched by
 * such a change. The rest picks the chamber with the price, moves branches to another side and
 * gives bounds and casings.
 */
#include "Jednotky.h"
#include "Kompakty.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "Rady.h"

#include <numeric>

// Indexed by the axis constant, so the order has to stay X, Y, Z. JeOsa is asked before KompaktOsa
// is used as an index.
static constexpr double TKomoraHodnoty::*RozmerVOse[] = {&TKomoraHodnoty::XX, &TKomoraHodnoty::YY,
                                                         &TKomoraHodnoty::ZZ};
// The sizes that the chambers have on their own. They are kept beside the current ones so that a
// block can be taken apart or divided anew.
static constexpr double TKomoraHodnoty::*NezkompaktnenyRozmerVOse[] = {
    &TKomoraHodnoty::NezkompaktneneXX, &TKomoraHodnoty::NezkompaktneneYY, &TKomoraHodnoty::NezkompaktneneZZ};

static bool JeOsa(int AOsa)
{
    return AOsa >= _osaX && AOsa <= _osaZ;
}

// --- What can be joined

bool TKomora::LzeZkompaktnitSKomorou(const TKomora *AKomora, TMistoPripojeni AMisto) const
{
    // A null chamber or a place without a connection gives false, on which ZkontrolujZkompaktneni
    // relies. The direction of the air counts as well as the two kinds, and a block type must
    // exist for the pair.
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    return AKomora && Propojka &&
           LzeZkompaktnitDruhy(DejRaduJednotky(),
                               {DruhElementu, AKomora->DruhElementu, Propojka->VzduchVen}) &&
           !DejTypKompaktu(TypID, AKomora->TypID).isEmpty();
}

bool TKomora::LzeZkompaktnit(TMistoPripojeni AStrana, std::optional<TDruhElementu> ADruhSouseda) const
{
    // A side that is no place of connection stands for all sides. Without a wanted kind the
    // neighbour's is compared with itself, so each kind passes.
    return std::any_of(std::begin(MistaPripojeni), std::end(MistaPripojeni), [&](TMistoPripojeni Misto) {
        const TKomora *Soused = DejSousedniKomoru(Misto, /*APouzitZEditace=*/true);
        return Soused && (!JeMistoPripojeni(AStrana) || AStrana == Misto) &&
               Soused->DruhElementu == ADruhSouseda.value_or(Soused->DruhElementu) &&
               LzeZkompaktnitSKomorou(Soused, Misto);
    });
}

TKomora *TKomora::DejKomoruProKonstrukcniZkompaktneni(bool ADole) const
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return nullptr;
    TKomora *Druha = ADole ? Jednotka->DejKomoruPodKomorou(this) : Jednotka->DejKomoruNadKomorou(this);
    if (!Druha)
        return nullptr;
    // The upper chamber's type goes first, so the two are exchanged when the partner is sought
    // above.
    const QString Typ = ADole ? DejTypKonstrukcnihoKompaktu(TypID, Druha->TypID)
                              : DejTypKonstrukcnihoKompaktu(Druha->TypID, TypID);
    // A block has a price for two: a third one would be sold for nothing.
    const std::vector<int> &Spojene = KonstrukcneSpojeneKomoryIDs;
    // Either both are free or they are already each other's block. If 1 is joined with 2, asking
    // for a partner 3 on the other side gives null.
    const bool JsouVolne = Spojene.empty() && Druha->KonstrukcneSpojeneKomoryIDs.empty();
    const bool JeBlok = std::ranges::find(Spojene, Druha->ID) != Spojene.end();
    return !Typ.isEmpty() && (JsouVolne || JeBlok) ? Druha : nullptr;
}

// --- Joined chambers

// The chamber and those behind it on that side, one after another. Damaged files may link them in a ring.
template<class T>
static std::vector<T *> DejRaduKomor(T *AKomora, TMistoPripojeni AStrana, bool APouzeZkompaktnene)
{
    // A chamber that isn't null is itself in the row, so callers may take back() without a test.
    std::vector<T *> Rada;
    while (AKomora && std::find(Rada.begin(), Rada.end(), AKomora) == Rada.end()) {
        Rada.push_back(AKomora);
        // The flag is read on the chamber being left, not on the one being entered.
        AKomora = !APouzeZkompaktnene || AKomora->Zkompaktneni[AStrana] ? AKomora->DejSousedniKomoru(AStrana)
                                                                        : nullptr;
    }
    return Rada;
}

// All that hang together with the chamber without what stands on that side of it.
static std::vector<TKomora *> DejZaveseneKomory(TKomora *AKomora, TMistoPripojeni AStrana)
{
    // The list grows while it is walked, hence the index instead of an iterator. The side is
    // closed only for the first chamber; the others are followed in all directions, and the search
    // for known ones stops rings.
    std::vector<TKomora *> Komory = {AKomora};
    for (size_t I = 0; I < Komory.size(); ++I)
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            TKomora *Soused = Komory[I]->DejSousedniKomoru(Misto);
            if (Soused && (I > 0 || DejStranuMista(Misto) != AStrana) &&
                std::find(Komory.begin(), Komory.end(), Soused) == Komory.end())
                Komory.push_back(Soused);
        }
    return Komory;
}

const TKomora *TKomora::DejPrvniKomoruVKompaktu() const
{
    // The first chamber is the one farthest to the left, down or towards _stKS. Without a joint in
    // these directions the chamber is the first itself.
    for (const TMistoPripojeni Zpet : {_stL, _stD, _stKS})
        if (Zkompaktneni[Zpet])
            return DejRaduKomor(this, Zpet, /*APouzeZkompaktnene=*/true).back();
    return this;
}

std::vector<const TKomora *> TKomora::DejKomoryKompaktu() const
{
    std::vector<const TKomora *> Komory = {this};
    const auto Pridej = [&](const TKomora *ADalsi) {
        if (ADalsi && std::find(Komory.begin(), Komory.end(), ADalsi) == Komory.end())
            Komory.push_back(ADalsi);
    };
    // Both kinds of joints are followed from each chamber found, so a block joined along the air
    // and by construction comes out whole.
    for (size_t I = 0; I < Komory.size(); ++I) {
        const TKomora &Komora = *Komory[I];
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (Komora.Zkompaktneni[Misto])
                Pridej(Komora.DejSousedniKomoru(Misto));
        if (const TJednotka *Jednotka = Komora.DejJednotku())
            for (const int ID : Komora.KonstrukcneSpojeneKomoryIDs)
                Pridej(Jednotka->DejKomoru(ID));
    }
    // From top to bottom, then by X and Y. Z2 is rounded so that tiny differences don't split a
    // level: 1200.2 and 1199.9 both count as 1200, and X1 decides. The ID settles full ties.
    std::ranges::sort(
        Komory, {}, [](const TKomora *K) { return std::tuple(-std::nearbyint(K->Z2), K->X1, K->Y1, K->ID); });
    return Komory;
}

QString TKomora::DejTypyKompaktu() const
{
    QStringList Typy;
    for (const TKomora *Komora : DejKomoryKompaktu())
        Typy += Komora->Typ;
    return Typy.join(" + ");
}

QString TKomora::DejKompaktTypID() const
{
    // The type along the air takes precedence when the chamber has both.
    return KompaktVzduchoveTypID.isEmpty() ? KompaktKonstrukcneTypID : KompaktVzduchoveTypID;
}

bool TKomora::MaCenuKompaktu() const
{
    const bool MaTyp = (JeKompaktVzduchove && !KompaktVzduchoveTypID.isEmpty()) ||
                       (JeKompaktKonstrukcne && !KompaktKonstrukcneTypID.isEmpty());
    // One chamber that isn't part of the block's price is enough to leave the whole block without
    // one.
    return MaTyp && std::ranges::all_of(DejKomoryKompaktu(), &TKomora::JeSoucastiCenyKompaktu);
}

const TKomora *TKomora::DejKomoruSCenou() const
{
    // Along the air the first chamber carries the price. In a construction block without that
    // flag, the partner is the one whose only ID is this chamber's: for the pair 4 and 7, chamber
    // 7 finds the one with the list {7}, which is 4. Otherwise the chamber answers for itself.
    if (MaCenuKompaktu() && !KompaktVzduchoveTypID.isEmpty())
        return DejPrvniKomoruVKompaktu();
    if (MaCenuKompaktu() && !JeKompaktKonstrukcnePrvniKomora)
        for (const TKomora *Komora : DejKomoryKompaktu())
            if (Komora->KonstrukcneSpojeneKomoryIDs == std::vector{ID})
                return Komora;
    return this;
}

// The flag by which the neighbour counts the chamber to its block; null without a neighbour.
static bool *DejPriznakSouseda(const TKomora &AKomora, TMistoPripojeni AMisto)
{
    // The pointer leads into the neighbour's own flags, so callers can change them through it.
    TKomora *Soused = AKomora.DejSousedniKomoru(AMisto);
    const TMistoPripojeni Protejsi = AKomora.DejMistoPripojeniSouseda(AMisto);
    return Soused && JeMistoPripojeni(Protejsi) ? &Soused->Zkompaktneni[Protejsi] : nullptr;
}

static bool JeZkompaktnena(const TKomora &AKomora)
{
    const auto &Priznaky = AKomora.Zkompaktneni;
    return std::find(Priznaky.begin(), Priznaky.end(), true) != Priznaky.end();
}

// All chambers of the block stand alone again.
static void RozpustKompakt(TKomora &AKomora)
{
    // The flags are copied, since the next call clears them and they are still needed to find the
    // neighbours. Clearing them before going on also ends the recursion: a neighbour finds the
    // flag towards this chamber already down.
    const TPodleMist<bool> Spojene = AKomora.Zkompaktneni;
    AKomora.ZrusZkompaktneni();
    AKomora.ZnovuPripojit = true;
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        const bool *Protejsi = Spojene[Misto] ? DejPriznakSouseda(AKomora, Misto) : nullptr;
        if (Protejsi && *Protejsi)
            RozpustKompakt(*AKomora.DejSousedniKomoru(Misto));
    }
}

// Frees this chamber alone; neighbours keep their flags unless RozpustKompakt visits them. The
// construction block isn't touched.
void TKomora::ZrusZkompaktneni()
{
    Zkompaktneni = {};
    JeKompaktVzduchove = false;
    JePrvniKompaktniKomora = false;
    KompaktVzduchoveTypID.clear();
    // Gives back the size along the axis of the block. A chamber that never had an axis is left as
    // it is.
    if (JeOsa(KompaktOsa))
        this->*RozmerVOse[KompaktOsa] = this->*NezkompaktnenyRozmerVOse[KompaktOsa];
    CelkovyRozmerKompaktu = NezkompaktneneXX;
    NastavOkraje(false, false, false);
}

void TKomora::ZkontrolujZkompaktneni()
{
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        TKomora *Soused = DejSousedniKomoru(Misto);
        if (!Zkompaktneni[Misto] || LzeZkompaktnitSKomorou(Soused, Misto))
            continue;
        // Lowered before the neighbour's block is dissolved, so that this chamber isn't drawn into
        // it.
        Zkompaktneni[Misto] = false;
        if (!Soused)
            continue;
        ZnovuPripojit = true;
        if (const bool *Protejsi = DejPriznakSouseda(*this, Misto); Protejsi && *Protejsi)
            RozpustKompakt(*Soused);
    }
    // Only when the last joint is gone does the chamber lose its block data and get its own size
    // back.
    if (JeKompaktVzduchove && !JeZkompaktnena(*this))
        ZrusZkompaktneni();
}

// Brings the neighbour's flag into line with that of the chamber. True when something has changed.
static bool SrovnejPriznakSouseda(const TKomora &AKomora, TMistoPripojeni AMisto)
{
    bool *Protejsi = DejPriznakSouseda(AKomora, AMisto);
    if (!Protejsi)
        return false;
    const bool Zkompaktnena = AKomora.Zkompaktneni[AMisto];
    // Lowering the neighbour's flag first means that the test below sees only its joints with
    // others, and that dissolving its block doesn't come back to this chamber. The final value is
    // written afterwards.
    const bool Zmena = std::exchange(*Protejsi, false) != Zkompaktnena;
    TKomora &Soused = *AKomora.DejSousedniKomoru(AMisto);
    // A block is a pair: the neighbour leaves its former one.
    const bool Rozpustit = Zkompaktnena ? JeZkompaktnena(Soused) : Zmena;
    // If this chamber joins a neighbour that belongs to a third one, that block is dissolved
    // before the new joint is set. If this chamber has left, the neighbour's remaining block is
    // dissolved too. When both flags agree and there is no other joint, nothing happens.
    if (Rozpustit)
        RozpustKompakt(Soused);
    *Protejsi = Zkompaktnena;
    return Zmena || Rozpustit;
}

static QString SpojTypy(const QString &APrvni, const QString &ADruhy)
{
    return APrvni + (APrvni.isEmpty() || ADruhy.isEmpty() ? "" : " + ") + ADruhy;
}

// What a chamber knows of the block that it forms with the neighbour at that place.
static void ZapisKompakt(TKomora &AKomora, TMistoPripojeni AMisto, const TKomora &ASoused,
                         const QString &AKompaktID)
{
    AKomora.JeKompaktVzduchove = true;
    // With the neighbour at _stP, _stH or _stOS this chamber is the first of the two. Called once
    // from each side, it marks one as first and the other not.
    AKomora.JePrvniKompaktniKomora = AMisto != _stL && AMisto != _stD && AMisto != _stKS;
    AKomora.KompaktOsa = DejOsuMista(AMisto);
    AKomora.KompaktVzduchoveTypID = AKompaktID;
    AKomora.KompaktTyp = SpojTypy(AKomora.Typ, ASoused.Typ);
}

static void NastavKonstrukcniZkompaktneni(TKomora &AKomora)
{
    // Only the first ID is followed, as a construction block is a pair. The type is cleared at
    // once, so it doesn't survive when the partner can't be found.
    AKomora.JeKompaktKonstrukcne = !AKomora.KonstrukcneSpojeneKomoryIDs.empty();
    AKomora.KompaktKonstrukcneTypID.clear();
    const TJednotka *Jednotka = AKomora.DejJednotku();
    TKomora *Druha = AKomora.JeKompaktKonstrukcne && Jednotka
                         ? Jednotka->DejKomoru(AKomora.KonstrukcneSpojeneKomoryIDs.front())
                         : nullptr;
    if (!Druha)
        return;
    const bool JeHorni = AKomora.Z2 > Druha->Z2;
    const TKomora &Horni = JeHorni ? AKomora : *Druha;
    const TKomora &Dolni = JeHorni ? *Druha : AKomora;
    // Both get the same text, upper type first. It replaces the text of a block along the air,
    // since this step runs last.
    AKomora.KompaktTyp = Druha->KompaktTyp = SpojTypy(Horni.Typ, Dolni.Typ);
    AKomora.KompaktKonstrukcneTypID = Druha->KompaktKonstrukcneTypID =
        DejTypKonstrukcnihoKompaktu(Horni.TypID, Dolni.TypID);
    // One of the two carries the price, and stays the same one: the user may have changed its line.
    AKomora.JeKompaktKonstrukcnePrvniKomora = !Druha->JeKompaktKonstrukcnePrvniKomora;
}

void TKomora::NastavZkompaktneni()
{
    TMistoPripojeni MistoSouseda = _stNezvoleno;
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        // The first flagged place with a neighbour wins, also one known only from the edit; the
        // loop lowers all other flags. With flags at two places, one remains.
        if (Zkompaktneni[Misto] && MistoSouseda == _stNezvoleno &&
            (DejSousedniKomoru(Misto) || DejSousedniKomoru(Misto, /*APouzitZEditace=*/true)))
            MistoSouseda = Misto;
        Zkompaktneni[Misto] = Misto == MistoSouseda;
    }
    // Every place is visited, not just the chosen one, because neighbours that are no longer
    // joined must drop their flag too.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (SrovnejPriznakSouseda(*this, Misto))
            ZnovuPripojit = true;

    if (TKomora *Soused = DejSousedniKomoru(MistoSouseda)) {
        const QString KompaktID = DejTypKompaktu(TypID, Soused->TypID);
        ZapisKompakt(*this, MistoSouseda, *Soused, KompaktID);
        // The partner gets the same ID but its own view of the place, so that the axis and the
        // first chamber come out right for both.
        ZapisKompakt(*Soused, DejMistoPripojeniSouseda(MistoSouseda), *this, KompaktID);
    } else {
        KompaktTyp.clear();
        ZrusZkompaktneni();
        // A new chamber is not linked yet when its dialog joins it to the neighbour.
        if (JeMistoPripojeni(MistoSouseda))
            Zkompaktneni[MistoSouseda] = true;
    }
    // The length is looked up by the type ID just written, so it can't be set earlier.
    NastavDelkuKompaktnihoBloku();
    NastavKonstrukcniZkompaktneni(*this);
}

void TKomora::NastavDelkuKompaktnihoBloku()
{
    if (!JeKompaktVzduchove) {
        // The own size is given back only while the mark is down. Once it is raised, further calls
        // leave XX alone.
        if (!PriznakDelkaKompaktu)
            XX = CelkovyRozmerKompaktu = NezkompaktneneXX;
        PriznakDelkaKompaktu = true;
        return;
    }
    if (!JeOsa(KompaktOsa))
        return;
    static constexpr std::pair<TMistoPripojeni, TMistoPripojeni> Smery[] = {
        {_stL, _stP}, {_stKS, _stOS}, {_stD, _stH}};
    const auto [Zpet, Vpred] = Smery[KompaktOsa];
    TKomora *Prvni = DejRaduKomor(this, Zpet, /*APouzeZkompaktnene=*/true).back();
    // The row has ended although this chamber still claims a joint further back, so the sizes stay
    // as they are.
    if (Prvni->Zkompaktneni[Zpet])
        return; // joined to nothing

    const std::vector<TKomora *> Komory = DejRaduKomor(Prvni, Vpred, /*APouzeZkompaktnene=*/true);
    std::vector<double> Delky;
    // Taken from the sizes before joining, so repeated calls don't divide lengths that were
    // divided already.
    for (const TKomora *Komora : Komory)
        Delky.push_back(Komora->*NezkompaktnenyRozmerVOse[KompaktOsa]);
    double DelkaKompaktu = Kontext().Kompakty->GetValueFloat(Prvni->KompaktVzduchoveTypID, "ID", "DELKA");
    // A length given for the block type is shared out among the chambers. Without one they keep
    // their own: 400 and 600 make a block of 1000. Both then carry the total beside their share.
    if (DelkaKompaktu > 0)
        Delky = RozdelDelkuKompaktu(DelkaKompaktu, Delky);
    else
        DelkaKompaktu = std::accumulate(Delky.begin(), Delky.end(), 0.0);
    for (size_t I = 0; I < Komory.size(); ++I) {
        Komory[I]->*RozmerVOse[KompaktOsa] = Delky[I];
        Komory[I]->CelkovyRozmerKompaktu = DelkaKompaktu;
    }
}

void TKomora::PresunVetevNaJinouStranu(TKomora *AKomora, TMistoPripojeni APuvodni, TMistoPripojeni ANova)
{
    const TMistoPripojeni Puvodni = DejStranuMista(APuvodni);
    const TMistoPripojeni Nova = DejStranuMista(ANova);
    if (!AKomora || Puvodni == Nova)
        return;
    const int Osa = DejOsuMista(Puvodni);
    // Within one axis the branch is mirrored, otherwise it is turned about Z. The bound of four
    // quarter turns ends the search when the new side can't be reached that way.
    const bool Zrcadlit = DejOsuMista(Nova) == Osa;
    int Otoceni = 0; // to a side of the other axis it turns
    if (!Zrcadlit)
        for (TMistoPripojeni Misto = Puvodni; Misto != Nova && Otoceni < 4; ++Otoceni)
            Misto = DejDalsiMisto(Misto, _osaZ, /*ADopredu=*/true);
    // The connection must name the place by which the branch is held after the move, so it is
    // mirrored or turned just like the chambers.
    if (TJednoPropojeni *Propojka = DejPropojku(ANova))
        Propojka->MistoSouseda = Zrcadlit
                                     ? AKomora->DejZrcadlovouPropojku(Osa, Propojka->MistoSouseda)
                                     : AKomora->DejOtocenouPropojku(Propojka->MistoSouseda, Otoceni, _osaZ);
    // A mirror image keeps what stands at the sides of the row. When the row turns, that turns with it.
    for (TKomora *Komora : Zrcadlit ? DejRaduKomor(AKomora, Puvodni, /*APouzeZkompaktnene=*/false)
                                    : DejZaveseneKomory(AKomora, DejProtilehleMisto(Puvodni))) {
        // The list is gathered in full before the first chamber moves, so the search isn't
        // disturbed by places that have already changed.
        if (Zrcadlit)
            Komora->ZrcadloveOtoc(Osa);
        else
            Komora->NatocOkoloZ(Otoceni);
        Komora->PriznakPresunu = true;
    }
}

void TKomora::NastavPoPresunuNaJinouStranu()
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka || Jednotka->Rada != _radaGURAN || KompaktOsa != _osaX)
        return;
    // The middle of the chamber's depth decides: with Y1 0 and Y2 800 it is the half in which 400
    // lies.
    StranaObsluhy = Jednotka->JeVZadniPolovine((Y1 + Y2) / 2) ? _stOS : _stKS;
}

// --- Bounds and casing

void TKomora::MezeRozmeru(TMeze &OMeze, bool AVnitrek) const
{
    // End elements don't count towards the inner bounds, but they do towards the outer ones.
    if (!AVnitrek || !JeKoncovyElement())
        OMeze.Pridej(DejKvadr());
}

void TKomora::MezeGrafickychRozmeru(TMeze &OMeze) const
{
    // The call is virtual, so what a kind adds to its outer bounds, such as flanges, is covered
    // here too.
    MezeRozmeru(OMeze, /*AVnitrek=*/false);
    OMeze.Pridej({GrafickyOkrajX1, GrafickyOkrajY1, GrafickyOkrajZ1, GrafickyOkrajX2, GrafickyOkrajY2,
                  GrafickyOkrajZ2});
}

bool TKomora::LzeProvedeniPlaste(int AProvedeni) const
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return false;
    // An electric heater has a single casing outside the line BRIMO, whatever the unit offers.
    // Without a unit no casing is possible.
    if (DruhElementu == _deOhrivacElektricky && Jednotka->Rada != _radaBRIMO)
        return AProvedeni == DejIndexProvedeni("POZINK");
    const std::vector<int> Mozna = Jednotka->DejMoznaProvedeniPlaste().Mozna;
    return std::find(Mozna.begin(), Mozna.end(), AProvedeni) != Mozna.end();
}
