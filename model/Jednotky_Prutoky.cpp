/*
 * Carries air, pressure and sound through the chambers of a unit. Four working points of the unit,
 * for supply and exhaust in winter and summer, hand flows to the chambers and gather their
 * pressure losses. The main calculation sends out the required flows, sums the losses, lets the
 * fans adapt, and sends the flows again if the fans reach something else; sound follows, since it
 * reads the final flows and fan pressures. Changes of flow or size reuse these steps and likewise
 * save the corners of the chambers first, because new types can move their boxes.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Rady.h"

// --- Flows

static std::array<TPracovniBodJednotka *, 4> DejPracovniBody(const TJednotka &AJednotka)
{
    // The order is fixed: winter supply, summer supply, winter exhaust, summer exhaust. DejPrutoky
    // and VratPrutoky match flows to points by index, so both depend on it. All four points must
    // exist, as the users dereference them without a test.
    return {AJednotka.PracovniBodZimniPrivod.get(), AJednotka.PracovniBodLetniPrivod.get(),
            AJednotka.PracovniBodZimniOdvod.get(), AJednotka.PracovniBodLetniOdvod.get()};
}

static std::array<double, 4> DejPrutoky(const TJednotka &AJednotka)
{
    std::array<double, 4> Prutoky;
    std::ranges::transform(DejPracovniBody(AJednotka), Prutoky.begin(),
                           [](const TPracovniBodJednotka *Bod) { return Bod->PrutokVzduchu; });
    return Prutoky;
}

// To the unit and its fans.
static void VratPrutoky(const TJednotka &AJednotka, const std::array<double, 4> &APrutoky)
{
    const auto Body = DejPracovniBody(AJednotka);
    for (size_t I = 0; I < Body.size(); ++I)
        Body[I]->PrutokVzduchu = APrutoky[I];
    for (const bool Privod : {true, false})
        if (const TVentilatorJednotky *Ventilator = AJednotka.DejVentilator(Privod))
            for (const bool Letni : {false, true})
                Ventilator->DejPracovniBod(Privod, Letni)->PrutokVzduchu =
                    AJednotka.DejPracovniBod(Privod, Letni)->PrutokVzduchu;
}

static void NastavPozadovanePrutoky(const TJednotka &AJednotka)
{
    // A flow reached by a fan in an earlier calculation would otherwise be the starting point of
    // the next one.
    for (TPracovniBodJednotka *Bod : DejPracovniBody(AJednotka))
        Bod->PrutokVzduchu = Bod->PozadovanyPrutokVzduchu;
}

static void SpoctiSmesovanePrutoky(const TJednotka &AJednotka)
{
    for (const bool Letni : {false, true}) {
        const double Podil = AJednotka.DejPodilSmesovani(Letni);
        TPracovniBodJednotka &Privod = *AJednotka.DejPracovniBod(/*APrivod=*/true, Letni);
        TPracovniBodJednotka &Odvod = *AJednotka.DejPracovniBod(/*APrivod=*/false, Letni);
        // The share is a percentage of the supply. With 30 %, a supply of 10000 and an exhaust of
        // 8000, both mix 3000 and keep partial flows of 7000 and 5000. The exhaust part is capped
        // at its own flow, so its partial flow cannot fall below zero.
        Privod.SmesovanyPrutokVzduchu = Podil / 100 * Privod.PrutokVzduchu;
        Odvod.SmesovanyPrutokVzduchu = std::min(Odvod.PrutokVzduchu, Privod.SmesovanyPrutokVzduchu);
        for (TPracovniBodJednotka *Bod : {&Privod, &Odvod})
            Bod->CastecnyPrutokVzduchu = Bod->PrutokVzduchu - Bod->SmesovanyPrutokVzduchu;
    }
}

// The chamber and those behind it in the supply, or before it in the exhaust.
static std::vector<const TKomora *> DejCestuOd(const TKomora *AKomora, bool APrivod)
{
    // In the supply the walk leaves through openings with air going out, so it runs downstream; in
    // the exhaust it takes those with air coming in and runs upstream. Both callers may pass null
    // and count on an empty path for it.
    return DejDosazitelneKomory(AKomora, [APrivod](const TJednoPropojeni &APropojka) {
        return APropojka.Privod == APrivod && APropojka.VzduchVen == APrivod;
    });
}

// The chambers through which the mixed air passes too: those of the exhaust up to where it is taken, and
// those of the supply from where it is added. Empty when nothing mixes.
static std::vector<const TKomora *> DejCestuSmesovani(const TSeznamKomor &ASeznam)
{
    const TKomora *MistoPrivodu = nullptr;
    const TKomora *MistoOdvodu = nullptr;
    for (const TKomora *Komora : ASeznam.Items<TKomora>())
        if (Komora->JeSmesovaciKomora()) {
            if (Komora->PatriDoVetve(/*APrivod=*/true))
                MistoPrivodu = Komora;
            if (Komora->PatriDoVetve(/*APrivod=*/false))
                MistoOdvodu = Komora;
        }

    std::vector<const TKomora *> Cesta = DejCestuOd(MistoOdvodu, /*APrivod=*/false);
    std::ranges::copy(DejCestuOd(MistoPrivodu, /*APrivod=*/true), std::back_inserter(Cesta));
    return Cesta;
}

static bool MaVsechenVzduch(const std::vector<const TKomora *> &ACestaSmesovani, const TKomora *AKomora)
{
    return ACestaSmesovani.empty() || std::ranges::find(ACestaSmesovani, AKomora) != ACestaSmesovani.end();
}

// Returns a fraction, not a percentage: a share of 30 gives 0.7. Apart from a mixing chamber
// itself, a chamber gets the lower value only when it carries the whole flow and some chamber
// further down the supply adds exhaust air.
double TJednotka::DejPodilCerstvehoVzduchu(const TKomora &AKomora, bool ALetni) const
{
    const double Podil = DejPodilSmesovani(ALetni);
    if (AKomora.JeSmesovaciKomora())
        return 1 - Podil / 100;
    const TKomora *Komora = DejKomoru(AKomora.ID); // its copy in a dialog may have turned the openings
    if (Podil <= 0 || !Komora || !MaVsechenVzduch(DejCestuSmesovani(SeznamKomor), Komora))
        return 1;
    const TMistoPripojeni Vystup = Komora->DejVystupPrivodu();
    const TKomora *Dalsi = Komora->DejSousedniKomoru(Vystup);
    if (!Dalsi) // a new one is only linked after its dialog
        Dalsi = Komora->DejSousedniKomoru(DejStranuMista(Vystup), /*APouzitZEditace=*/true);
    const bool Cirkuluje = std::ranges::any_of(DejCestuOd(Dalsi, /*APrivod=*/true),
                                               [](const TKomora *K) { return K->PridavaOdvadenyVzduch(); });
    return Cirkuluje ? 1 - Podil / 100 : 1;
}

namespace {

struct TPrutok {
    double Pozadovany = 0;
    double Skutecny = 0;
};

} // namespace

static TPrutok DejPrutok(const TPracovniBodJednotka &ABod, bool ASeSmesovanym)
{
    const double Pozadovany = ABod.PozadovanyPrutokVzduchu;
    if (ASeSmesovanym)
        return {Pozadovany, ABod.PrutokVzduchu > 0 ? ABod.PrutokVzduchu : Pozadovany};
    // The required flow shrinks in the same ratio as the real one. With a real flow of 8000, a
    // partial one of 6000 and 10000 required, the ratio is 0.75 and the chamber gets 7500 required
    // and 6000 real. Without a real flow the ratio is 1, which avoids a division by zero.
    const double Podil = ABod.PrutokVzduchu > 0 ? ABod.CastecnyPrutokVzduchu / ABod.PrutokVzduchu : 1;
    return {Pozadovany * Podil, ABod.CastecnyPrutokVzduchu};
}

// Fans are served only with AAktivniPrvky, the other chambers only with APasivniPrvky. The mixed
// parts are computed before anything is handed out, because DejPrutok reads the partial flows.
void TJednotka::RozesliPrutoky(bool AAktivniPrvky, bool APasivniPrvky)
{
    std::vector<const TKomora *> Cesta;
    // While neither season has a mixing share, Cesta stays empty and MaVsechenVzduch lets the full
    // flow through everywhere.
    if (SmesovaniMinimalniRozsahZimni > 0 || SmesovaniMinimalniRozsahLetni > 0)
        Cesta = DejCestuSmesovani(SeznamKomor);
    SpoctiSmesovanePrutoky(*this);

    // All flows before the first chamber reacts: a fan writes what it can reach into the unit.
    std::vector<TKomora *> Zmenene;
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        if (!(Komora->DruhElementu == _deVentilator ? AAktivniPrvky : APasivniPrvky))
            continue;
        const bool SeSmesovanym = MaVsechenVzduch(Cesta, Komora);
        for (const bool Privod : {true, false})
            for (const bool Letni : {false, true})
                if (TPracovniBod *Bod = Komora->DejPracovniBod(Privod, Letni)) {
                    const TPrutok Prutok = DejPrutok(*DejPracovniBod(Privod, Letni), SeSmesovanym);
                    Bod->PozadovanyPrutokVzduchu = Prutok.Pozadovany;
                    Bod->PrutokVzduchu = Prutok.Skutecny;
                }
        Zmenene.push_back(Komora);
    }
    for (TKomora *Komora : Zmenene)
        Komora->NastavPoZmenePrutoku();
    NastavVychoziTeploty();
    for (const bool Privod : {true, false}) {
        const std::vector<TKomora *> &Vetev = SeznamKomor.DejVetev(Privod);
        if (Vetev.empty())
            continue;
        // Where the ways of several inlets meet, the air of the first one counts. So it comes last.
        for (TKomora *Vstup : NajdiVstupyVetve(Privod))
            if (Vstup != Vetev.front())
                ProjdiTeploty(Vstup);
        ProjdiTeploty(Vetev.front());
    }
}

void TJednotka::SpoctiPrurezovouRychlost()
{
    // Sizes in mm give mm², hence the division by 1e6. A section of 1000 by 1000 is 1 m², and 7200
    // m³/h makes 2 m/s. With no area the speeds keep their former values.
    const double Plocha = VnitrniPrurezovaSirka * VnitrniPrurezovaVyska / 1e6; // m²
    if (Plocha > 0)
        for (TPracovniBodJednotka *Bod : DejPracovniBody(*this))
            Bod->PrurezovaRychlost = Bod->PrutokVzduchu / 3600 / Plocha;
}

double TJednotka::DejMaximalniPrutok() const
{
    const TTabulkaHodnot *Ventilatory = DejTabulkuRady(Rada);
    if (!Ventilatory)
        return 0;
    // The highest value among the rows of the unit's size counts. The table holds m³/s and the
    // result is in m³/h, so 2.5 becomes 9000; without a table or a matching row it is 0.
    double Maximum = 0; // m³/s
    const auto Velikosti = Ventilatory->NajdiSloupec("VELIKOST");
    const auto Prutoky = Ventilatory->NajdiSloupec("QM_MAX");
    for (int I = 0; I < Ventilatory->GetRowIDs().size(); ++I)
        if (Velikosti.GetValueFloat(I) == Velikost)
            Maximum = std::max(Maximum, Prutoky.GetValueFloat(I));
    return Maximum * 3600;
}

// --- Pressures and fans

namespace {

// Keeps the chambers where they stand. Each new type moves the box of its chamber, and a coil that was chosen
// for the required flow may be taken back when the fan reaches less.
class TRohyKomor {
public:
    // Pointers to the chambers are kept, so none may be removed before Vrat. Nothing is put back
    // by itself at the end of the scope: Vrat has to be called.
    explicit TRohyKomor(const TSeznamKomor &ASeznam)
    {
        for (TKomora *Komora : ASeznam.Items<TKomora>())
            Rohy.push_back({Komora, {Komora->X1, Komora->Y1, Komora->Z1}});
    }
    void Vrat() const
    {
        for (const auto &[Komora, Roh] : Rohy)
            if (std::tie(Komora->X1, Komora->Y1, Komora->Z1) != Roh) {
                std::tie(Komora->X1, Komora->Y1, Komora->Z1) = Roh;
                Komora->NastavOkraje(true, true, true);
                Komora->ZnovuPripojit = true;
            }
    }

private:
    std::vector<std::pair<TKomora *, std::tuple<double, double, double>>> Rohy;
};

} // namespace

void TJednotka::RozesliPozadovanePrutoky()
{
    const TRohyKomor Rohy(SeznamKomor);
    NastavPozadovanePrutoky(*this);
    RozesliPrutoky(/*AAktivniPrvky=*/false, /*APasivniPrvky=*/true);
    SpoctiCelkovouTlakovouZtratu();
    Rohy.Vrat();
}

void TJednotka::SpoctiPracovniBod()
{
    const TRohyKomor Rohy(SeznamKomor);
    NastavPozadovanePrutoky(*this);
    // Taken before the fans adapt, as the reference that shows whether they changed a flow. If
    // they reach 9400 instead of 10000, the chambers are served a second time with 9400; if all
    // four flows stay equal, that round is skipped.
    const auto Rozeslane = DejPrutoky(*this);
    RozesliPrutoky(/*AAktivniPrvky=*/false, /*APasivniPrvky=*/true);
    SpoctiCelkovouTlakovouZtratu();

    // The fans are chosen for the required flows. Only then the chambers get what the fans can reach.
    for (const bool Privod : {false, true})
        NastavVentilator(Privod);
    if (const auto Skutecne = DejPrutoky(*this); Skutecne != Rozeslane) {
        RozesliPrutoky(/*AAktivniPrvky=*/false, /*APasivniPrvky=*/true);
        // With less air a coil promises a smaller loss for the required flow too, and a fan near its limit
        // would take back that it is too weak.
        VratPrutoky(*this, Skutecne);
        // The fans are not asked again here, so the losses follow the reached flows while the
        // choice of the fans stays.
        SpoctiCelkovouTlakovouZtratu();
    }
    Rohy.Vrat();
    SpoctiHluk();
    SpoctiCertifikaciEcodesign();
}

void TJednotka::SpoctiCelkovouTlakovouZtratu()
{
    for (const bool Privod : {true, false}) {
        const TVentilatorJednotky *Ventilator = DejVentilator(Privod);
        for (const bool Letni : {false, true}) {
            TPracovniBodJednotka &Celkem = *DejPracovniBod(Privod, Letni);
            if (Ventilator)
                Celkem.TlakVentilatoru = Ventilator->ZimniProvoz->TlakovaZtrata;
            // The sums start from zero, so the method can be repeated. Losses are added by size,
            // whatever their sign: -120 and 80 give 200. Fans are left out, since the field that
            // holds a loss elsewhere holds the pressure they deliver, as the value taken for
            // TlakVentilatoru shows.
            Celkem.TlakovaZtrataZarizeni = Celkem.TlakovaZtrataPriPozadovanemPrutoku = 0;
            Celkem.KoeficientTlakuA = Celkem.KoeficientTlakuB = 0;
            for (const TKomora *Komora : SeznamKomor.Items<TKomora>()) {
                // The pressures of a unit are those of the winter, also in its summer points.
                const TPracovniBod *Bod = Komora->DejPracovniBod(Privod, /*ALetni=*/false);
                if (!Bod || Komora->DruhElementu == _deVentilator)
                    continue;
                Celkem.TlakovaZtrataZarizeni += std::abs(Bod->TlakovaZtrata);
                Celkem.TlakovaZtrataPriPozadovanemPrutoku +=
                    std::abs(Bod->TlakovaZtrataPriPozadovanemPrutoku);
                Celkem.KoeficientTlakuA += Bod->KoeficientTlakuA;
                Celkem.KoeficientTlakuB += Bod->KoeficientTlakuB;
            }
            Celkem.DopoctiTlak();
        }
    }
}

void TJednotka::NastavVentilator(bool APrivod)
{
    TVentilatorJednotky *Ventilator = DejVentilator(APrivod);
    // Each tells the unit what flow it reaches, so the one that counts comes last.
    for (TVentilatorJednotky *Dalsi : SeznamKomor.Items<TVentilatorJednotky>())
        if (Dalsi->Privod == APrivod && Dalsi != Ventilator)
            Dalsi->PrizpusobPozadavkum();
    if (Ventilator)
        Ventilator->PrizpusobPozadavkum();
    // The pressure is read again because the fan may just have changed it. The winter value serves
    // both seasons, and a branch without a fan gets 0.
    for (const bool Letni : {false, true}) {
        TPracovniBodJednotka &Bod = *DejPracovniBod(APrivod, Letni);
        Bod.TlakVentilatoru = Ventilator ? Ventilator->ZimniProvoz->TlakovaZtrata : 0;
        Bod.DopoctiTlak();
    }
}

// --- After a change of the device

// The chamber takes its box from its type again, alone or within its block.
static void ObnovRozmery(TKomora &AKomora)
{
    AKomora.NastavRozmery();
    AKomora.ZkontrolujZkompaktneni();
    AKomora.NastavZkompaktneni();
    AKomora.NastavPokracovani();
}

void TJednotka::ZmenPrutokVzduchu()
{
    if (SeznamKomor.Count() == 0)
        return;
    const TRohyKomor Rohy(SeznamKomor);
    Priznak = 0;
    NastavPozadovanePrutoky(*this);
    RozesliPrutoky(/*AAktivniPrvky=*/true, /*APasivniPrvky=*/true);
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        const auto DejRozmery = [&] { return std::tuple(Komora->XX, Komora->YY, Komora->ZZ); };
        // The tuple holds copies, not references, so the comparison below still knows the sizes
        // from before the change.
        const auto Puvodni = DejRozmery();
        Komora->NastavPoZmenePrutoku(); // now with its air
        ObnovRozmery(*Komora);
        if (DejRozmery() != Puvodni) {
            Komora->NastavOkraje(true, true, true);
            Priznak = 1;
        }
        Komora->NastavParametry();
        Komora->SpoctiPracovniBod();
    }
    Rohy.Vrat();
    ProvedVypocty();
}

void TJednotka::PrepniNaDruhZarizeni(TDruhZarizeni ADruh)
{
    Tqrv_WithValues::PrepniNaDruhZarizeni(ADruh);
    // A device for both branches leaves each chamber in its own. Otherwise all chambers move into
    // one branch: the supply for _druhZarizeniPrivod, the exhaust for any other kind.
    if (ADruh != _druhZarizeniPrivodOdvod)
        for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
            Komora->Privod = ADruh == _druhZarizeniPrivod;
            Komora->NastavPrivodOdvod();
        }
    SeradKomoryVeVetvich();
}

void TJednotka::PrepniNaVelikost(int AVelikost)
{
    if (AVelikost == Velikost)
        return;
    Tqrv_WithValues::PrepniNaVelikost(AVelikost);
    if (SeznamKomor.Count() == 0)
        return;
    // Comes before the corners and the list are taken, as both keep pointers to chambers that this
    // step may remove.
    OdstranPrechody();

    const TRohyKomor Rohy(SeznamKomor);
    const auto Komory = SeznamKomor.Items<TKomora>();
    // Each pass runs over all chambers before the next one begins. So when the first chamber
    // reacts to its new size, its neighbours and their openings already have it too.
    for (TKomora *Komora : Komory) {
        Komora->VynulujRozmery();
        Komora->Velikost = AVelikost;
        for (const auto &Propojka : Komora->Propojeni)
            if (Propojka)
                Propojka->Velikost = AVelikost;
    }
    for (TKomora *Komora : Komory) {
        Komora->NastavPoZmeneVelikosti();
        Komora->SpoctiPracovniBod();
    }
    for (TKomora *Komora : Komory) {
        ObnovRozmery(*Komora);
        Komora->NastavOkraje(true, true, true);
        Komora->NastavParametry();
        Komora->SpoctiPracovniBod();
    }

    SpoctiCelkovouTlakovouZtratu();
    for (auto *Ventilator : SeznamKomor.Items<TVentilatorJednotky>())
        Ventilator->UrciOptimalniHodnoty({.Vykon = true, .Otacky = true, .JmenoviteOtacky = true});
    // The corners return first; the walk then starts from them and joins the boxes in their new
    // sizes.
    Rohy.Vrat();
    ProjdiPripojeni();
    ProvedVypocty();
}

void TJednotka::UrciVelikost()
{
    // Only for two series does the size follow the fan. The supply is asked first, and the first
    // fan with a positive size decides; otherwise the size stays.
    if (Rada != _radaGURAN && Rada != _radaFENKO)
        return;
    for (const bool Privod : {true, false})
        if (const TVentilatorJednotky *Ventilator = DejVentilator(Privod);
            Ventilator && Ventilator->Velikost > 0) {
            Velikost = Ventilator->Velikost;
            return;
        }
}

// --- Sound

// Where the flow is large for the pressure, the second columns of the tables apply.
static int DejPasmoHluku(const TVentilatorJednotky *AVentilator, const TPracovniBodJednotka &ABod)
{
    if (!AVentilator || !AVentilator->DataElementu)
        return 1;
    const double AB = AVentilator->DataElementu->GetValueFloat(AVentilator->TypID, "AB");
    // With AB 0.00001 and a flow of 5000 the product is 250: a fan pressure of 200 selects 2, one
    // of 300 selects 1. Equality selects 2.
    return AB * ABod.PrutokVzduchu * ABod.PrutokVzduchu >= ABod.TlakVentilatoru ? 2 : 1;
}

// The sound of the fan goes on through the chambers on both of its sides, up to the next fan.
static void RozesliHluk(TVentilatorJednotky &AVentilator)
{
    const TPracovniBodVentilator *Zimni = AVentilator.DejPracovniBodVentilator(/*ALetni=*/false);
    const TPracovniBodVentilator *Letni = AVentilator.DejPracovniBodVentilator(/*ALetni=*/true);
    if (!Zimni || !Letni)
        return;
    const auto Predej = [&](TMistoPripojeni AMisto, const TKomora::THlukVzduchu &AHluk) {
        if (TKomora *Soused = AVentilator.DejSousedniKomoru(AMisto))
            Soused->NastavHlukVKomore(AHluk, AVentilator.DejMistoPripojeniSouseda(AMisto));
    };
    Predej(AVentilator.PolohaVstupuVzduchu, {.Zimni = Zimni->AkustickyVykonSani,
                                             .Letni = Letni->AkustickyVykonSani,
                                             .Vytlak = false,
                                             .Privod = AVentilator.Privod});
    Predej(AVentilator.PolohaVystupuVzduchu, {.Zimni = Zimni->AkustickyVykonVytlak,
                                              .Letni = Letni->AkustickyVykonVytlak,
                                              .Vytlak = true,
                                              .Privod = AVentilator.Privod});
}

void TJednotka::SpoctiHluk()
{
    constexpr int JeZdroj = 3;
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true}) {
            TPracovniBodJednotka &Bod = *DejPracovniBod(Privod, Letni);
            Bod.PasmoHluku = DejPasmoHluku(DejVentilator(Privod), Bod);
        }
    const std::vector<TVentilatorJednotky *> Ventilatory = DejVentilatory(); // the sum depends on their order
    for (TVentilatorJednotky *Ventilator : Ventilatory)
        Ventilator->SpoctiHluk();

    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        Komora->PriznakHluk = 0;
        // What the outside library has found for its fans stays.
        const bool ZKnihovny = KodyVyrobcu().value(Komora->VyrobceElementuID) == "ZA";
        for (const bool Privod : {true, false})
            for (const bool Letni : {false, true})
                if (TPracovniBod *Bod = Komora->DejPracovniBod(Privod, Letni); Bod && !ZKnihovny) {
                    Bod->AkustickyVykon = {};
                    Bod->AkustickyVykonLwA = 0;
                }
        Komora->SpoctiTlumeni();
    }

    // Around the device the fans of both branches are heard together, so supply and exhaust get
    // the same sum for a season. When no sound was added, Okoli is still the default one and the
    // level is set to 0.
    for (const bool Letni : {false, true}) {
        THluk Okoli;
        for (const TVentilatorJednotky *Ventilator : Ventilatory)
            if (const TPracovniBodVentilator *Bod = Ventilator->DejPracovniBodVentilator(Letni))
                Okoli = SectiHluky(Okoli, Bod->AkustickyTlakOkoli);
        for (const bool Privod : {true, false}) {
            DejPracovniBod(Privod, Letni)->AkustickyTlakOkoli = Okoli;
            DejPracovniBod(Privod, Letni)->AkustickyTlakOkoliLpA = Okoli == THluk() ? 0 : DejHladinuA(Okoli);
        }
    }
    // All fans are marked before the first one sends its sound; otherwise a walk could reach a fan
    // that does not yet count as a source.
    for (TVentilatorJednotky *Ventilator : Ventilatory)
        Ventilator->PriznakHluk = JeZdroj;
    for (TVentilatorJednotky *Ventilator : Ventilatory)
        RozesliHluk(*Ventilator);
}

// Gives winter values only, and nothing for a branch without a fan. SpoctiHluk has to run before,
// as the sounds are read from the working points it fills. The entries point to chambers of the
// unit, so they must not outlive them.
std::vector<THlukVystupZJednotky> TJednotka::DejHluky(bool APrivod, bool AVytlak) const
{
    std::vector<THlukVystupZJednotky> Hluky;
    if (!DejVentilator(APrivod))
        return Hluky;
    const auto Pridej = [&](const TKomora &AKomora, const THluk &AHluk, double AHladina) {
        Hluky.push_back({&AKomora, APrivod, AVytlak, AHluk, AHladina});
    };
    for (const TKomora *Komora : SeznamKomor.DejPodleID()) {
        if (!Komora->JePripojeniJednotkyNaVzduch({.Privod = APrivod, .VzduchVen = AVytlak}))
            continue;
        // A fan that itself ends the branch gives its own sound of that side, while another
        // chamber gives what has reached it.
        if (const auto *Ventilator = dynamic_cast<const TVentilatorJednotky *>(Komora)) {
            const TPracovniBodVentilator *Bod = Ventilator->DejPracovniBodVentilator(/*ALetni=*/false);
            if (Bod && AVytlak)
                Pridej(*Komora, Bod->AkustickyVykonVytlak, Bod->AkustickyVykonVytlakLwA);
            else if (Bod)
                Pridej(*Komora, Bod->AkustickyVykonSani, Bod->AkustickyVykonSaniLwA);
        } else if (const TPracovniBod *Bod = Komora->DejPracovniBod(APrivod, /*ALetni=*/false)) {
            Pridej(*Komora, Bod->AkustickyVykon, Bod->AkustickyVykonLwA);
        }
    }
    return Hluky;
}
