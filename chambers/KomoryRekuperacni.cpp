/*
 * Runs a heat exchanger chamber that two air paths cross, supply and exhaust, each with a winter
 * and a summer operating point. Placing it fits the paths to the neighbour, links rows of chambers
 * that wait for it and takes over their air. Editing compares the openings with the copy in
 * PuvodniPolohy and moves the neighbours accordingly. NastavPokracovani carries changed openings
 * into the links, so it has to run before those links are used. SpoctiPracovniBod resets the
 * results, calculates both seasons, draws the curves, and then remembers the outcome or falls back
 * on what was remembered.
 */
#include "KomoryRekuperacni.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

void TKomoraRekuperacni::InitData()
{
    Tqrv_WithValues::InitData();
    PolohaVertikalni = Create<Tqrv_UserChoice>(this);
    for (auto *Provoz : {&ZimniProvozOdvod, &LetniProvozOdvod})
        *Provoz = Create<TPracovniBod>(this);
    for (auto *Provoz : {&ZimniProvozRekuperace, &LetniProvozRekuperace})
        *Provoz = Create<TPracovniBodRekuperator>(this);
    for (auto *Funkce : {&FunkceUcinnostRekuperace, &FunkceTepelnyZiskZimni, &FunkceTepelnyZiskLetni})
        *Funkce = Create<TKrivka>(this);

    const auto NastavVstup = [](TPracovniBod &AProvoz, double ATeplota, double AVlhkost) {
        AProvoz.VstupniTeplota = ATeplota;
        AProvoz.VstupniVlhkost = AVlhkost;
    };
    const TParametry &P = Kontext().Parametry;
    NastavVstup(*ZimniProvoz, P.Teplota_Zimni_Privod_Vstup_Default, P.Vlhkost_Zimni_Privod_Vstup_Default);
    NastavVstup(*LetniProvoz, P.Teplota_Letni_Privod_Vstup_Default, P.Vlhkost_Letni_Privod_Vstup_Default);
    // Supply air starts from the parameters, but exhaust air from fixed values: 20 °C and 30 % in
    // winter, 26 °C and 40 % in summer.
    NastavVstup(*ZimniProvozOdvod, 20, 30);
    NastavVstup(*LetniProvozOdvod, 26, 40);
}

void TKomoraRekuperacni::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    // A source of another class gives no more than the base call could take. The rest are objects
    // that each chamber owns, so their contents are copied and not the pointers.
    const auto *Zdroj = CorrectSource<TKomoraRekuperacni>(ASource);
    if (!Zdroj)
        return;
    PolohaVertikalni->Assign(Zdroj->PolohaVertikalni.get());
    ZimniProvozOdvod->Assign(Zdroj->ZimniProvozOdvod.get());
    LetniProvozOdvod->Assign(Zdroj->LetniProvozOdvod.get());
    ZimniProvozRekuperace->Assign(Zdroj->ZimniProvozRekuperace.get());
    LetniProvozRekuperace->Assign(Zdroj->LetniProvozRekuperace.get());
    FunkceUcinnostRekuperace->Assign(Zdroj->FunkceUcinnostRekuperace.get());
    FunkceTepelnyZiskZimni->Assign(Zdroj->FunkceTepelnyZiskZimni.get());
    FunkceTepelnyZiskLetni->Assign(Zdroj->FunkceTepelnyZiskLetni.get());
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // Load and Save share this list, so its order is the stored layout. Moving a field would make
    // existing files unreadable.
    S.Fields(O.ZimniProvozOdvod, O.LetniProvozOdvod, O.ZimniProvozRekuperace, O.LetniProvozRekuperace);
    S.Fields(O.PolohaVstupuVzduchuPrivod, O.PolohaVystupuVzduchuPrivod, O.PolohaVstupuVzduchuOdvod,
             O.PolohaVystupuVzduchuOdvod);
    S.Fields(O.FunkceUcinnostRekuperace, O.FunkceTepelnyZiskZimni, O.FunkceTepelnyZiskLetni);
    THluk TlumeniOdvod; // no longer used: both paths have that of the chamber
    // Still passed through to keep its place in the layout. What is read here is dropped.
    S.Fields(TlumeniOdvod);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(615, [&] { S.Fields(O.PolohaVertikalni); });
}

bool TKomoraRekuperacni::Load(TReader &R)
{
    // Record gets two ways of reading: the numbered blocks, and the bare fields of Zaklad for a
    // record without blocks. Save writes blocks.
    if (!TKomora::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchuPrivod, PolohaVystupuVzduchuPrivod,
                                        PolohaVstupuVzduchuOdvod, PolohaVystupuVzduchuOdvod})
        if (!JeMistoPripojeni(Misto)) // "none" may be stored, but not for an opening
            return false;
    // Links from such files take the size of the chamber, whatever was read for them.
    if (GlobalVerzeSouboru < 576)
        for (const auto &Propojka : Propojeni)
            if (Propojka)
                Propojka->Velikost = Velikost;
    // Such files lack a usable choice of the vertical position, so it is switched on and made
    // mandatory. The dimensions are set afterwards, when the choice is known.
    if (GlobalVerzeSouboru <= 626) {
        PolohaVertikalni->NastavUzivatelPozaduje(true);
        PolohaVertikalni->NastavPovinnaNepovolena(/*IPovinna=*/true);
        NastavRozmery();
    }
    return true;
}

bool TKomoraRekuperacni::Save(TWriter &W) const
{
    return TKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- A new chamber

void TKomoraRekuperacni::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TKomora::Zaloz(ASousedniKomora, AMistoSouseda);
    // Gives all four operating points the unit's inlet as a start. The flows are replaced next,
    // and the inlet once more below when air comes in from the neighbour.
    if (const TJednotka *Jednotka = DejJednotku())
        for (const bool Odvod : {false, true})
            for (const bool Letni : {false, true})
                DejPracovniBod(!Odvod, Letni)->ZkopirujVstup(Jednotka->DejPracovniBod(!Odvod, Letni));
    PrevezmiPrutoky();
    if (const int Rada = DejRaduJednotky(); Rada == _radaGURAN || Rada == _radaBRIMO)
        PolohaVertikalni->NastavUzivatelPozaduje(true);
    else
        PolohaVertikalni->NastavPovinnaNepovolena(/*IPovinna=*/false);

    const TJednoPropojeni *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr;
    if (!Propojka)
        return;
    // Only air that leaves the neighbour enters here. When he takes air from this chamber, his
    // state says nothing about the inlet.
    if (Propojka->VzduchVen)
        PrevezmiVzduch(*Propojka);
}

// A path of the neighbour's branch has to begin or end on his side: that of a new chamber, and that of one
// which has stood elsewhere.
void TKomoraRekuperacni::PrizpusobSeSousedovi(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    // 255 means that no path meets the neighbour, and NastavPoPridani tests for it with >= 4.
    // Otherwise the number is 0 for the supply inlet, 1 for the supply outlet, 2 for the exhaust
    // inlet and 3 for the exhaust outlet. Others decode it by < 2 and % 2.
    TypMistaPripojeniKSousedovi = 255;
    const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr;
    if (!Propojka)
        return;
    const bool Privod = Propojka->Privod;
    // Openings meet in opposite roles: where his air goes out, it enters here.
    const bool Vystup = !Propojka->VzduchVen;
    const TMistoPripojeni Misto = DejProtilehlouPropojku(AMistoSouseda);
    // An opening that already lies on the right side is left alone, so an arrangement that fits is
    // not disturbed.
    if (DejStranuMista(Misto) != DejStranuMista(Dej(Privod, Vystup)))
        NastavCestyDleSouseda(Privod, Vystup, Misto);
    TypMistaPripojeniKSousedovi = (Privod ? 0 : 2) + Vystup;
    MistoPripojeniKSousedovi = Dej(Privod, Vystup);
}

// Each path has the flow of its branch, whichever the neighbour belongs to.
void TKomoraRekuperacni::PrevezmiPrutoky()
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return;
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true}) {
            TPracovniBod &Bod = *DejPracovniBod(Privod, Letni);
            // Both seasons take the required flow of the unit's winter point, and the actual flow
            // starts equal to it.
            Bod.PrutokVzduchu = Bod.PozadovanyPrutokVzduchu =
                Jednotka->DejPracovniBod(Privod, /*ALetni=*/false)->PozadovanyPrutokVzduchu;
        }
}

TVysledekUpravy TKomoraRekuperacni::NastavPredPridanim(TKomora *ASousedniKomora,
                                                       TMistoPripojeni AMistoSouseda,
                                                       bool ASpocitatPracovniBod)
{
    // The paths are fitted before the base class places the chamber, so that the opening towards
    // the neighbour already exists on his side.
    PrizpusobSeSousedovi(ASousedniKomora, AMistoSouseda);
    const TVysledekUpravy Vysledek =
        TKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    // Comes after the base call, so that each path ends with the flow of its own branch even if
    // that call took the neighbour's for both.
    PrevezmiPrutoky();
    // Finds the chamber that the air comes from. If it doesn't flow out of the neighbour, it comes
    // from whatever stands on the other side of the new place. That may be nothing, and then the
    // inlet is free to be entered.
    if (const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr)
        NastavPriznakyVstupu(Propojka->Privod, Propojka->VzduchVen
                                                   ? ASousedniKomora
                                                   : ASousedniKomora->DejSousedniKomoru(AMistoSouseda));
    // Rows are linked only for the exchanger that the unit regards as its own, and only at a free
    // end. Where a chamber already follows the neighbour, this one is being put between two that
    // are in place.
    if (const TJednotka *Jednotka = DejJednotku(); Jednotka && ASousedniKomora &&
                                                   Jednotka->DejRekuperator() == this &&
                                                   !ASousedniKomora->DejSousedniKomoru(AMistoSouseda))
        PripojCekajiciRady({ASousedniKomora, AMistoSouseda});
    // Has to follow the linking, which may have given the inlets new neighbours, and precede the
    // calculation, which needs their air.
    PrevezmiVzduchRad();
    SpoctiPracovniBod();
    // The starting point for PresunSousedy and NastavPoPridani, which detect by it whether the
    // user has turned a path since.
    PuvodniPolohy = *this;
    return Vysledek;
}

constexpr double PresnostMista = 0.1; // mm

// Where another exchanger has stood, the rows wait to be linked: that of an opening has its branch and side,
// and its end is the nearest one to that of the neighbour.
TMistoKomory TKomoraRekuperacni::NajdiCekajiciRadu(const TMistoKomory &ASoused, TMistoPripojeni AMisto,
                                                   double &OVzdalenost) const
{
    const TMistoPripojeni Strana = DejStranuMista(AMisto);
    const bool USouseda = Strana == DejProtilehleMisto(DejStranuMista(ASoused.Misto));
    // Makes positions grow outwards, whichever side is sought. At the far end of the axis, a row
    // at 900 and a neighbour at 600 give a gap of 300. At the near end, -100 and 200 become 100
    // and -200, and the gap is 300 again.
    const auto DejPolohu = [Strana](const TMistoKomory &AKonec) {
        const auto [X, Y, Z] = AKonec.Komora->DejSouradnicePropojky(AKonec.Misto);
        const double Poloha = DejOsuMista(Strana) == _osaX ? X : DejOsuMista(Strana) == _osaY ? Y : Z;
        return JeNaKonciOsy(Strana) ? Poloha : -Poloha;
    };
    TMistoKomory Nejblizsi;
    // Relies on there being a unit, which NastavPredPridanim has checked before it starts the
    // search.
    for (TKomora *Komora : DejJednotku()->SeznamKomor.Items<TKomora>())
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            // A row qualifies with a free opening that faces this side and belongs to the same
            // branch. The exchanger itself must not find its own openings.
            if (Komora == this || !Komora->VolnaPropojka(Misto) ||
                DejStranuMista(Misto) != DejProtilehleMisto(Strana) ||
                Komora->DejPropojku(Misto)->Privod != DejPropojku(AMisto)->Privod)
                continue;
            const double Mezera = DejPolohu({Komora, Misto}) - DejPolohu(ASoused);
            // On the neighbour's side an end may lie before or behind his, so the distance counts
            // both ways. On other sides the row has to lie beyond him, with a tolerance of 0.1 mm.
            const double Vzdalenost = USouseda ? std::abs(Mezera) : Mezera;
            // OVzdalenost is the limit on entry and the best distance on return. The strict
            // comparison keeps the first of equally distant rows.
            if (Vzdalenost > -PresnostMista && Vzdalenost < OVzdalenost) {
                Nejblizsi = {Komora, Misto};
                OVzdalenost = Vzdalenost;
            }
        }
    return Nejblizsi;
}

static Tqrv_Point3D operator-(const Tqrv_Point3D &A, const Tqrv_Point3D &B)
{
    return {A.X - B.X, A.Y - B.Y, A.Z - B.Z};
}

std::vector<TKomoraRekuperacni::TCekajiciRada>
TKomoraRekuperacni::DejCekajiciRady(const TMistoKomory &ASoused)
{
    const TMistoPripojeni Dotyk = Dej(TypMistaPripojeniKSousedovi < 2, TypMistaPripojeniKSousedovi % 2 == 1);
    // The coordinates of the openings are read from the links, so these have to match the present
    // paths first.
    NastavPokracovani();
    const auto DejPosun = [this](TMistoPripojeni AMisto, const TMistoKomory &AKonec) {
        return DejSouradnicePropojky(AMisto) - AKonec.Komora->DejSouradnicePropojky(AKonec.Misto);
    };
    // The neighbour himself goes in with a zero shift, as the reference for the others. He is
    // taken out again at the end.
    std::vector<TCekajiciRada> Rady = {{Dotyk, ASoused}};
    // Looks either at the openings on the neighbour's side or at the remaining ones, and returns
    // the smallest distance found. With no row found, that is the limit it was given.
    const auto Pridej = [&](bool AUSouseda, double ANejvetsiVzdalenost) {
        double Nejmensi = ANejvetsiVzdalenost;
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            if (!DejPropojku(Misto) || Misto == Dotyk ||
                (DejStranuMista(Misto) == DejStranuMista(Dotyk)) != AUSouseda)
                continue;
            double Vzdalenost = ANejvetsiVzdalenost;
            // The shift is relative to the neighbour's. If he has to move by 100 mm to touch and
            // the row by 130, 30 is stored, and 0 would mean that both fit as they stand.
            if (const auto Konec = NajdiCekajiciRadu(ASoused, Misto, Vzdalenost); Konec.Komora)
                Rady.push_back({Misto, Konec, DejPosun(Misto, Konec) - DejPosun(Dotyk, ASoused)});
            Nejmensi = std::min(Nejmensi, Vzdalenost);
        }
        return Nejmensi;
    };
    // Beside the neighbour they end where he does, or in the gap that the other exchanger has left: without
    // it, a heater may have become longer.
    const double Mezera = Pridej(/*AUSouseda=*/false, INFINITY);
    // Infinity means that no row waits on the other sides, and only ends level with the
    // neighbour's are accepted. Otherwise the gap found there is the limit, so the other sides
    // have to be searched first.
    Pridej(/*AUSouseda=*/true, std::isfinite(Mezera) ? std::max(Mezera, PresnostMista) : PresnostMista);

    // What something else joins, such as a mixing section, only moves together.
    const std::vector<TCekajiciRada> Vsechny = Rady;
    // Rows that other chambers connect can't be shifted apart. If one needs no shift and its
    // connected partner needs 50 mm, the row is dropped. The comparison uses the copy because
    // erase_if moves the elements of Rady while it works.
    std::erase_if(Rady, [&](const TCekajiciRada &A) {
        return A.Misto == Dotyk || std::ranges::any_of(Vsechny, [&](const TCekajiciRada &B) {
                   const Tqrv_Point3D Rozdil = A.Posun - B.Posun;
                   return std::abs(Rozdil.X) + std::abs(Rozdil.Y) + std::abs(Rozdil.Z) > PresnostMista &&
                          DejJednotku()->ExistujeCesta(A.Konec.Komora, B.Konec.Komora);
               });
    });
    return Rady;
}

void TKomoraRekuperacni::PripojCekajiciRady(const TMistoKomory &ASoused)
{
    // Their air keeps its direction, unless the exchanger can't be passed so.
    const bool Druha = TypMistaPripojeniKSousedovi >= 2;
    // Looks at rows of the other branch than the neighbour's. When both openings blow out, or both
    // take air in, the streams oppose each other.
    const auto TeceProti = [&](const TCekajiciRada &ARada) {
        const TJednoPropojeni &Konec = *ARada.Konec.Komora->DejPropojku(ARada.Konec.Misto);
        return Konec.Privod == Druha && Konec.VzduchVen == DejPropojku(ARada.Misto)->VzduchVen;
    };
    // Only the path that the neighbour does not use is turned, so his own link stays valid. Paths
    // that have to run the same way can't be turned singly.
    if (!MajiCestySpolecnySmer() && std::ranges::any_of(DejCekajiciRady(ASoused), TeceProti))
        ZmenSmerCesty(Druha);

    // A mixing section may only fit when the paths exchange their storeys.
    const TPolohyCest Vychozi = *this;
    // The exchange of storeys is a trial: rows are counted as the paths stand and again with each
    // path moved to the next opening on the same side. It is kept only when more rows fit, so a
    // tie leaves the paths as they were.
    std::vector<TCekajiciRada> Rady = DejCekajiciRady(ASoused);
    for (const bool Privod : {true, false})
        NastavCestuOd(Privod, DejDalsiPropojkuNaStejneStrane(Dej(Privod, /*AVystup=*/false)));
    if (const auto Jine = DejCekajiciRady(ASoused); Jine.size() > Rady.size()) {
        Rady = Jine;
        NastavPoZmeneCest();
    } else {
        static_cast<TPolohyCest &>(*this) = Vychozi;
    }
    // DejCekajiciRady has built the links for the arrangement on trial. They are built again for
    // the one that was kept, or PropojMista would use openings that no longer apply.
    NastavPokracovani();
    for (const TCekajiciRada &R : Rady)
        DejJednotku()->PropojMista(*this, R.Misto, *R.Konec.Komora, R.Konec.Misto);
}

void TKomoraRekuperacni::PrevezmiVzduchRad()
{
    const TJednotka *Jednotka = DejJednotku();
    for (const bool Privod : {true, false}) {
        const TMistoPripojeni Vstup = Dej(Privod, /*AVystup=*/false);
        TMistoKomory Rada = {DejSousedniKomoru(Vstup), DejMistoPripojeniSouseda(Vstup)};
        // Without a linked neighbour, a chamber that merely touches the inlet may supply the air.
        if (!Rada.Komora && Jednotka)
            Rada = Jednotka->NajdiDotyk(*this, Vstup);
        const TJednoPropojeni *Propojka = Rada.Komora ? Rada.Komora->DejPropojku(Rada.Misto) : nullptr;
        if (!Propojka || !Propojka->VzduchVen || Propojka->Privod != Privod)
            continue;
        // The flags compare the inlet with that of the unit, so the air has to be taken over
        // first.
        PrevezmiVzduch(*Propojka);
        NastavPriznakyVstupu(Privod, Rada.Komora);
    }
}

TVysledekUpravy TKomoraRekuperacni::NastavPoPridani(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    // Passed on before anything is moved or linked, so that the unit already has the entered air
    // when the rest is worked out.
    ZapisZadaneVstupy();
    // No path meets the neighbour, so there is nothing to turn and the base class does the rest.
    if (TypMistaPripojeniKSousedovi >= 4)
        return TKomora::NastavPoPridani(ASousedniKomora, AMistoSouseda);

    PresunSousedy();
    const bool Privod = TypMistaPripojeniKSousedovi < 2;
    const bool Vystup = TypMistaPripojeniKSousedovi % 2 == 1;
    // The same role in the old and the new arrangement. Only a change of side matters below, and a
    // change of storey on the same side does not move the row.
    const TMistoPripojeni Puvodni = PuvodniPolohy.Dej(Privod, Vystup);
    MistoPripojeniKSousedovi = Dej(Privod, Vystup);
    if (ASousedniKomora && DejStranuMista(Puvodni) != DejStranuMista(MistoPripojeniKSousedovi)) {
        // The user has turned the path, and both ends of the row change their sides.
        TKomora *Dalsi = ASousedniKomora->DejSousedniKomoru(AMistoSouseda);
        PresunVetevNaJinouStranu(ASousedniKomora, Puvodni, MistoPripojeniKSousedovi);
        PresunVetevNaJinouStranu(Dalsi, DejProtilehleMisto(Puvodni),
                                 DejProtilehleMisto(MistoPripojeniKSousedovi));
        // The neighbour has been mirrored too, so the opening passed in is out of date for both
        // calls that follow.
        AMistoSouseda = DejProtilehleMisto(MistoPripojeniKSousedovi);
        // The chamber stays where it was put: other rows may wait round it.
        NastavPokracovani();
        DejJednotku()->PripojKomory(this, MistoPripojeniKSousedovi, ASousedniKomora, AMistoSouseda,
                                    /*APropojit=*/false);
        DejJednotku()->ProjdiPripojeniOdKomory(ASousedniKomora);
    }
    return TKomora::NastavPoPridani(ASousedniKomora, AMistoSouseda);
}

// --- Editing

TVysledekUpravy TKomoraRekuperacni::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TKomora::NastavPredEditaci();
    // Looks at what stands before each inlet. With nothing there, the air may be entered.
    for (const bool Privod : {true, false})
        NastavPriznakyVstupu(Privod, DejSousedniKomoru(Dej(Privod, /*AVystup=*/false)));
    PuvodniPolohy = *this;
    return Vysledek;
}

TVysledekUpravy TKomoraRekuperacni::NastavPoEditaci()
{
    // Both steps use up what the editing has left: the entered values, and the difference from
    // PuvodniPolohy.
    ZapisZadaneVstupy();
    PresunSousedy();
    return TKomora::NastavPoEditaci();
}

void TKomoraRekuperacni::PresunSousedy()
{
    if (PuvodniPolohy == *this)
        return;
    struct TPresun {
        TKomora *Soused;
        TMistoPripojeni MistoSouseda;
        TMistoPripojeni Puvodni;
        TMistoPripojeni Nove;
    };
    // The links are collected first, then all cut, and only then made anew. If two openings have
    // changed places, linking at once would overwrite a neighbour that was not yet read.
    std::vector<TPresun> Presuny;
    for (const bool Privod : {true, false})
        for (const bool Vystup : {false, true}) {
            const TMistoPripojeni Puvodni = PuvodniPolohy.Dej(Privod, Vystup);
            if (TKomora *Soused = DejSousedniKomoru(Puvodni))
                Presuny.push_back({Soused, DejMistoPripojeniSouseda(Puvodni), Puvodni, Dej(Privod, Vystup)});
        }
    for (const TPresun &Presun : Presuny)
        OdpojSouseda(Presun.Puvodni);
    // The old openings are free now, so their links are removed and those of the new places are
    // created. The loop below relies on each of them being there.
    NastavPokracovani();
    for (const auto &[Soused, MistoSouseda, Puvodni, Nove] : Presuny) {
        TJednoPropojeni &Propojka = *DejPropojku(Nove);
        Propojka.SousedniKomoraID = Soused->ID;
        Propojka.MistoSouseda = MistoSouseda;
        PresunVetevNaJinouStranu(Soused, Puvodni, Nove);
        // The place is read from the link again, since the mirroring may have altered it. Both
        // ends must name each other, or the row would be joined from one side only.
        if (TJednoPropojeni *Protejsi = Soused->DejPropojku(Propojka.MistoSouseda)) {
            Protejsi->SousedniKomoraID = ID;
            Protejsi->MistoSouseda = Nove;
        }
    }
    // Their boxes are only mirrored yet, and one could touch another opening by chance.
    if (TJednotka *Jednotka = DejJednotku())
        Jednotka->ProjdiPripojeniOdKomory(this);
}

// --- The openings

void TKomoraRekuperacni::NastavCestuOd(bool APrivod, TMistoPripojeni AVstup)
{
    // The inlet decides and the outlet is its counterpart. NastavCestuDo does the same from the
    // other end, so a path can't be left half changed.
    Nastav(APrivod, /*AVystup=*/false, AVstup);
    Nastav(APrivod, /*AVystup=*/true, OdpovidajiciPropojka(AVstup));
}

void TKomoraRekuperacni::NastavCestuDo(bool APrivod, TMistoPripojeni AVystup)
{
    Nastav(APrivod, /*AVystup=*/true, AVystup);
    Nastav(APrivod, /*AVystup=*/false, OdpovidajiciPropojka(AVystup));
}

TMistoPripojeni TKomoraRekuperacni::DejKonecCesty(TMistoPripojeni AMisto) const
{
    for (const bool Privod : {true, false})
        for (const bool Vystup : {false, true})
            if (Dej(Privod, Vystup) == AMisto)
                return Dej(Privod, !Vystup);
    // An opening that no path uses is its own end.
    return AMisto;
}

void TKomoraRekuperacni::ZmenSmerCesty(bool APrivod)
{
    // The counterpart of the old inlet becomes the new inlet, and NastavCestuOd derives the outlet
    // from it. The links are brought into line afterwards.
    NastavCestuOd(APrivod, OdpovidajiciPropojka(Dej(APrivod, /*AVystup=*/false)));
    NastavPoZmeneCest();
}

void TKomoraRekuperacni::NastavPoZmeneSmeruVzduchu()
{
    TKomora::NastavPoZmeneSmeruVzduchu();
    // Here the links lead: the base class has turned them, and the paths are read back from their
    // branch and direction.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TJednoPropojeni *Propojka = DejPropojku(Misto))
            Nastav(Propojka->Privod, Propojka->VzduchVen, Misto);
}

void TKomoraRekuperacni::ZrcadloveOtoc(int AOsa)
{
    TKomora::ZrcadloveOtoc(AOsa);
    for (const bool Privod : {true, false})
        for (const bool Vystup : {false, true})
            Nastav(Privod, Vystup, DejZrcadlovouPropojku(AOsa, Dej(Privod, Vystup)));
}

// One that stands in a row of another exchanger
void TKomoraRekuperacni::NatocOkoloZ(int APocetOtoceni90)
{
    TKomora::NatocOkoloZ(APocetOtoceni90);
    for (const bool Privod : {true, false})
        for (const bool Vystup : {false, true})
            Nastav(Privod, Vystup, DejOtocenouPropojku(Dej(Privod, Vystup), APocetOtoceni90, _osaZ));
    NastavPoZmeneCest();
}

void TKomoraRekuperacni::NastavPokracovani()
{
    // Only free links are dropped. Those with a neighbour survive, and so does what they know
    // about him.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (VolnaPropojka(Misto))
            ZrusPropojku(Misto);
    for (const bool Privod : {true, false})
        for (const bool Vystup : {false, true})
            NastavPropojku(Dej(Privod, Vystup),
                           {.VzduchVen = Vystup, .Rozmer_A = PripojeniSirka, .Rozmer_B = PripojeniVyska});
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (TJednoPropojeni *Propojka = DejPropojku(Misto)) {
            // The branch follows from the place alone: whatever is not an opening of the supply
            // path counts as exhaust.
            Propojka->Privod = Misto == PolohaVstupuVzduchuPrivod || Misto == PolohaVystupuVzduchuPrivod;
            Propojka->Velikost = Velikost;
        }
    NastavOkraje(true, true, true);
    NastavPolohyPropojek();

    // The outlets carry the calculated air of both seasons, from which the next chamber takes its
    // inlet. After a new calculation the links hold old values until this runs again.
    for (const bool Privod : {true, false}) {
        TJednoPropojeni &Vystup = *DejPropojku(Dej(Privod, /*AVystup=*/true));
        const TPracovniBod &Zimni = *DejPracovniBod(Privod, /*ALetni=*/false);
        const TPracovniBod &Letni = *DejPracovniBod(Privod, /*ALetni=*/true);
        Vystup.TeplotaZimni = Zimni.VystupniTeplota;
        Vystup.VlhkostZimni = Zimni.VystupniVlhkost;
        Vystup.TeplotaLetni = Letni.VystupniTeplota;
        Vystup.VlhkostLetni = Letni.VystupniVlhkost;
    }
    NastavPropojkyPripojeniNaPotrubi();
}

void TKomoraRekuperacni::NastavPolohyPropojek()
{
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        TJednoPropojeni *Propojka = DejPropojku(Misto);
        if (!Propojka)
            continue;
        const auto [A, B] = DejZakladniRozmeryPropojky(Misto);
        // The factor gives the centre of an opening in widths of that opening. With A = 600, the
        // first lies at 300 and the second at 900, which is side by side without overlap. In the
        // vertical position the same holds for B.
        const double Pul = Misto == _stL || Misto == _stPH ? 1.5 : 0.5; // above or behind the other path
        const bool Vertikalni = PolohaVertikalni->JeZvoleno();
        Propojka->Umisteni_A = Vertikalni ? YY / 2 : Pul * A;
        Propojka->Umisteni_B = Vertikalni ? Pul * B : B / 2;
    }
}

TMistoPripojeni TKomoraRekuperacni::DejSousedniPropojku(TMistoPripojeni AMisto, int AOsa, bool ADopredu) const
{
    using TKruh = std::array<TMistoPripojeni, 8>;
    // Each ring names the openings in the order in which they follow round one axis. The axis is
    // the index, so the rings must stay in the order X, Y, Z.
    static constexpr std::array<TKruh, 3> Kruhy = {
        {{_stH, _stHL, _stKS, _stKSP, _stD, _stDP, _stOSL, _stOS},
         {_stP, _stPH, _stH, _stHL, _stL, _stLD, _stD, _stDP},
         {_stP, _stPH, _stOS, _stOSL, _stL, _stLD, _stKS, _stKSP}}};
    if (DejTvarKomory() == 0 || AOsa < _osaX || AOsa > _osaZ)
        return TKomora::DejSousedniPropojku(AMisto, AOsa, ADopredu);
    const TKruh &Kruh = Kruhy[AOsa];
    const auto Poloha = std::find(Kruh.begin(), Kruh.end(), AMisto);
    // A step back is a step of 7 forwards, which keeps the index from going below zero: from 0 it
    // leads to 7. An opening outside the ring stays where it is.
    return Poloha == Kruh.end() ? AMisto : Kruh[(Poloha - Kruh.begin() + (ADopredu ? 1 : 7)) % 8];
}

TMistoPripojeni TKomoraRekuperacni::DejZrcadlovouPropojku(int AOsa, TMistoPripojeni AMisto) const
{
    if (AOsa == _osaY && DejTvarKomory() == 0) // in a row across the unit
        return TKomora::DejZrcadlovouPropojku(AOsa, AMisto);
    // Checked before the tables are used, since the place is their index. Mirroring along another
    // axis does not move these openings.
    if (AOsa != _osaX || !JeMistoPripojeni(AMisto))
        return AMisto;
    // Paths across the unit lie beside each other, and change their halves.
    static constexpr TPodleMist<TMistoPripojeni> Spolecne = {_stLD, _stH,  _stPH, _stD,  _stOSL, _stKSP,
                                                             _stOS, _stKS, _stL,  _stHL, _stP,   _stDP};
    // Leads only to openings that take a whole side. Both tables are read by the number of the
    // place, so their order must follow that of the enumeration.
    static constexpr TPodleMist<TMistoPripojeni> Samostatne = {_stL,  _stH,  _stP, _stD, _stOS, _stKS,
                                                               _stOS, _stKS, _stL, _stH, _stP,  _stD};
    return (DejTvarKomory() == 0 ? Samostatne : Spolecne)[AMisto];
}

int DejMistoVNakresu(TMistoPripojeni AMisto)
{
    switch (AMisto) {
    case _stL:
        return 1;
    case _stLD:
        return 2;
    case _stP:
        return 3;
    case _stPH:
        return 4;
    case _stOS:
        return 5;
    case _stKS:
        return 7;
    default:
        return 0;
    }
}

// --- Air

TPracovniBod *TKomoraRekuperacni::DejPracovniBod(bool APrivod, bool ALetni) const
{
    // The chamber keeps ownership, and the pointer is good only as long as the chamber lives.
    return APrivod ? (ALetni ? LetniProvoz : ZimniProvoz).get()
                   : (ALetni ? LetniProvozOdvod : ZimniProvozOdvod).get();
}

const TMezeRekuperace &TKomoraRekuperacni::DejMezeVstupu() const
{
    return Kontext().Parametry.DR;
}

double OmezTeplotu(const TMezeRekuperace &M, bool APrivod, bool ALetni, double ATeplota)
{
    if (APrivod)
        return ALetni
                   ? std::clamp(ATeplota, M.Teplota_Letni_Privod_Vstup_Min, M.Teplota_Letni_Privod_Vstup_Max)
                   : std::clamp(ATeplota, M.Teplota_Zimni_Privod_Vstup_Min, M.Teplota_Zimni_Privod_Vstup_Max);
    return ALetni ? std::clamp(ATeplota, M.Teplota_Letni_Odvod_Vstup_Min, M.Teplota_Letni_Odvod_Vstup_Max)
                  : std::clamp(ATeplota, M.Teplota_Zimni_Odvod_Vstup_Min, M.Teplota_Zimni_Odvod_Vstup_Max);
}

void TKomoraRekuperacni::NastavVstupniTeplotu(bool APrivod, bool ALetni, double ATeplota)
{
    ATeplota = OmezTeplotu(DejMezeVstupu(), APrivod, ALetni, ATeplota);
    DejPracovniBod(APrivod, ALetni)->VstupniTeplota = ATeplota;
    // The entry is noted apart from the operating point, and the unit is not touched yet.
    // ZapisZadaneVstupy hands it over after the chamber has been added or edited.
    ZadaneVstupy[APrivod][ALetni].Teplota = ATeplota;
}

void TKomoraRekuperacni::NastavVstupniVlhkost(bool APrivod, bool ALetni, double AVlhkost)
{
    AVlhkost = std::clamp(AVlhkost, 0.0, 100.0);
    DejPracovniBod(APrivod, ALetni)->VstupniVlhkost = AVlhkost;
    ZadaneVstupy[APrivod][ALetni].Vlhkost = AVlhkost;
}

void TKomoraRekuperacni::NastavPriznakyVstupu(bool APrivod, TKomora *APredchoziKomora)
{
    const TJednotka *Jednotka = DejJednotku();
    for (const bool Letni : {false, true})
        PriznakyZapisovatVstup[APrivod][Letni] =
            !Jednotka || !APredchoziKomora ||
            (Jednotka->MaNeupravenyVzduch(APredchoziKomora, APrivod, Letni ? JeChladic : JeOhrivac) &&
             DejPracovniBod(APrivod, Letni)->MaStejnyVstup(*Jednotka->DejPracovniBod(APrivod, Letni)));
}

void TKomoraRekuperacni::ZapisZadaneVstupy()
{
    const TJednotka *Jednotka = DejJednotku();
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true}) {
            // Emptied while it is read, even without a unit, so that an old entry can't be written
            // again after a later edit. What was not entered leaves the unit's value alone.
            const TZadanyVstup Zadany = std::exchange(ZadaneVstupy[Privod][Letni], {});
            if (!Jednotka)
                continue;
            TPracovniBod &Bod = *Jednotka->DejPracovniBod(Privod, Letni);
            Bod.VstupniTeplota = Zadany.Teplota.value_or(Bod.VstupniTeplota);
            Bod.VstupniVlhkost = Zadany.Vlhkost.value_or(Bod.VstupniVlhkost);
        }
}

void TKomoraRekuperacni::SpoctiPracovniBod()
{
    TKomora::SpoctiPracovniBod();
    const bool Pocita = JeKnihovna();
    for (const bool Letni : {false, true}) {
        // Each season starts from a fresh result of its inlet streams. SpoctiRekuperaci may end
        // early, and what the last run left must not pass for a new result.
        NastavVysledek(Letni, TVysledekRekuperace(DejProudy(Letni)));
        SpoctiRekuperaci(Letni);
    }
    // Comes before the heat gain, since DejTepelnyZisk reads the efficiency from this curve.
    VytvorFunkciUcinnostiRekuperace();
    VytvorFunkciTepelnehoZisku();
    // A result is remembered when the library is there and has either accepted the input or
    // refused it for good reason. In other cases the season falls back on what was remembered.
    for (const bool Letni : {false, true})
        if (Pocita && (!Odmitnuto[Letni] || PlatiOdmitnuti(Letni)))
            ZapamatujVypocet(Letni);
        else
            PouzijPosledniVypocet(Letni);
}

bool TKomoraRekuperacni::PlatiOdmitnuti(bool ALetni) const
{
    // As much air in both streams as usually passes through the unit
    const auto VyresiSnadne = [this] {
        constexpr double Rychlost = 2; // m/s
        const TJednotka *Jednotka = DejJednotku();
        const double Plocha =
            Jednotka ? Jednotka->VnitrniPrurezovaSirka * Jednotka->VnitrniPrurezovaVyska / 1e6 : 0;
        const auto Proud = [&](double t) {
            // An inner section of 1000 by 1000 mm is 1 m², and at 2 m/s 7200 m³/h pass through it.
            // Streams of 0 and 20 °C at this flow should be easy. Without a unit the flow is 0,
            // which the formula of the catalogue can't answer, so the test fails.
            return TProudVzduchu{3600 * Rychlost * Plocha, {t, TRelativniVlhkost(50)}};
        };
        return DejUcinnost({.A = Proud(0), .B = Proud(20)}).value_or(0) > 0;
    };
    return PosledniVypocet[ALetni].PlatiOdmitnuti(DejZadani(ALetni), VyresiSnadne);
}

// The exchanger, and the air with the share that is recirculated. What stands behind it does not count: in a
// unit that is being read it may be missing yet.
TPosledniVypocet::TZadani TKomoraRekuperacni::DejZadani(bool ALetni) const
{
    // The key under which a calculation is remembered. Whatever influences the result has to be
    // part of it, or an old result would be taken for that of a changed input.
    TPosledniVypocet::TZadani Zadani;
    // Describes the exchanger by its properties and not by its ID, so types that agree in all four
    // share their results.
    for (const char *Sloupec : {"VYMENIK_TYP", "VYMENIK_DELKA", "VYMENIKY_POCET", "VYMENIK_MATERIAL"})
        Zadani.Texty += DataElementu ? DataElementu->GetValue(TypID, Sloupec) : QString();
    for (const bool Privod : {true, false}) {
        const TPracovniBod &Bod = *DejPracovniBod(Privod, ALetni);
        Zadani.Cisla.insert(Zadani.Cisla.end(), {Bod.PrutokVzduchu, Bod.VstupniTeplota, Bod.VstupniVlhkost});
    }
    if (const TJednotka *Jednotka = DejJednotku())
        Zadani.Cisla.push_back(Jednotka->DejPodilSmesovani(ALetni));
    Zadani.Cisla.push_back(JeSmesovaciKomora());
    return Zadani;
}

// Of both paths
static void ProBody(const TKomoraRekuperacni &AKomora, bool ALetni, auto AKrok)
{
    // Supply comes first. Stored bytes carry no names, so reading relies on the same order as
    // writing.
    for (const bool Privod : {true, false})
        AKrok(*AKomora.DejPracovniBod(Privod, ALetni));
}

static void Vysledky(auto &S, auto &O, bool ALetni)
{
    // Serves the writer and the reader alike, which keeps both in step. The efficiency curve goes
    // with winter because it is built from the winter streams.
    if (ALetni)
        S.Fields(O.LetniProvozRekuperace, O.FunkceTepelnyZiskLetni);
    else
        S.Fields(O.ZimniProvozRekuperace, O.FunkceTepelnyZiskZimni, O.FunkceUcinnostRekuperace);
    ProBody(O, ALetni, [&](TPracovniBod &ABod) {
        S.Fields(ABod.VystupniTeplota, ABod.VystupniVlhkost, ABod.TlakovaZtrata,
                 ABod.TlakovaZtrataPriPozadovanemPrutoku);
    });
}

void TKomoraRekuperacni::ZapamatujVypocet()
{
    for (const bool Letni : {false, true})
        ZapamatujVypocet(Letni);
}

void TKomoraRekuperacni::ZapamatujVypocet(bool ALetni)
{
    const TPosledniVypocet::TZadani Zadani = DejZadani(ALetni);
    TWriter Vse;
    Vysledky(Vse, *this, ALetni);
    PosledniVypocet[ALetni].Zapamatuj(Zadani, Vse.Bytes(),
                                      DejPracovniBodRekuperace(ALetni)->UcinnostRekuperace > 0);

    // The losses are also kept under the exchanger alone, without numbers, so they can still be
    // found after the flow or the air has changed.
    TWriter Ztraty;
    ProBody(*this, ALetni, [&](const TPracovniBod &ABod) {
        Ztraty.Fields(ABod.PozadovanyPrutokVzduchu, ABod.TlakovaZtrataPriPozadovanemPrutoku);
    });
    PosledniZtraty[ALetni].Zapamatuj({Zadani.Texty, {}}, Ztraty.Bytes());
}

void TKomoraRekuperacni::PouzijPosledniVypocet(bool ALetni)
{
    ZapisNespocteny();
    const TPosledniVypocet::TZadani Zadani = DejZadani(ALetni);
    // An exact match restores the whole season. With only the exchanger matching, the losses alone
    // are estimated, since temperatures and heat would not fit the new air.
    if (const QByteArray *Vse = PosledniVypocet[ALetni].Najdi(Zadani)) {
        TReader R(*Vse);
        Vysledky(R, *this, ALetni);
    } else if (const QByteArray *Ztraty = PosledniZtraty[ALetni].Najdi({Zadani.Texty, {}})) {
        // They go by the square of the flow. Without them too weak a fan would be chosen.
        TReader R(*Ztraty);
        ProBody(*this, ALetni, [&](TPracovniBod &ABod) {
            double Prutok = 0;
            double Ztrata = 0;
            R.Fields(Prutok, Ztrata);
            // A loss of 100 Pa remembered at 2000 m³/h becomes 225 at 3000, as 1.5 squared is
            // 2.25. A remembered flow of 0 gives no loss instead of a division by zero.
            const double Odpor = Prutok > 0 ? Ztrata / Prutok / Prutok : 0;
            ABod.TlakovaZtrata = Odpor * ABod.PrutokVzduchu * ABod.PrutokVzduchu;
            ABod.TlakovaZtrataPriPozadovanemPrutoku =
                Odpor * ABod.PozadovanyPrutokVzduchu * ABod.PozadovanyPrutokVzduchu;
        });
    }
}

void TKomoraRekuperacni::SpoctiTlakovouZtratu()
{
    TKomora::SpoctiTlakovouZtratu();
    // These points belong to this class, so the base call can't cover them. Their coefficient
    // comes from a column of its own, because the exhaust path may resist differently.
    for (TPracovniBod *Provoz : {ZimniProvozOdvod.get(), LetniProvozOdvod.get()}) {
        Provoz->KoeficientTlakuA = DataElementu ? DataElementu->GetValueFloat(TypID, "PZ_ODVOD") : 0;
        Provoz->KoeficientTlakuB = 0;
        Provoz->SpoctiTlakovouZtratu();
    }
}

TProudyRekuperace TKomoraRekuperacni::DejProudy(bool ALetni, bool APozadovane) const
{
    const auto DejProud = [&](bool APrivod) {
        const TPracovniBod &Bod = *DejPracovniBod(APrivod, ALetni);
        return TProudVzduchu{APozadovane ? Bod.PozadovanyPrutokVzduchu : Bod.PrutokVzduchu, Bod.DejVstup()};
    };
    // A is the supply in winter and the exhaust in summer, so it is usually the colder stream in
    // both seasons. NastavVysledek turns the same assignment back, and the two must agree.
    return {.A = DejProud(/*APrivod=*/!ALetni), .B = DejProud(/*APrivod=*/ALetni)};
}

void TKomoraRekuperacni::NastavVysledek(bool ALetni, const TVysledekRekuperace &AVysledek)
{
    DejPracovniBod(/*APrivod=*/!ALetni, ALetni)->NastavVystup(AVysledek.VystupA);
    DejPracovniBod(/*APrivod=*/ALetni, ALetni)->NastavVystup(AVysledek.VystupB);
    // Must follow the outlets, since it mixes into the supply outlet that was just set.
    SmesejVzduch(ALetni);
    TPracovniBodRekuperator &Rekuperace = ALetni ? *LetniProvozRekuperace : *ZimniProvozRekuperace;
    // Heat and condensate are amounts and shrink with the fresh share: 40 kW at 0.75 become 30.
    // Efficiency and dehumidification describe the exchanger itself and are left whole.
    const double Podil = DejPodilCerstvehoVzduchu(ALetni);
    Rekuperace.TepelnyZisk = Podil * AVysledek.TepelnyZisk;
    Rekuperace.UcinnostRekuperace = AVysledek.Ucinnost;
    Rekuperace.Odvlhceni = AVysledek.Odvlhceni;
    Rekuperace.KondenzaceVody = Podil * AVysledek.Kondenzat;
    Odmitnuto[ALetni] = AVysledek.Odmitnuto;
}

// Of the supply air. The rest is recirculated, and gains nothing in the exchanger.
double TKomoraRekuperacni::DejPodilCerstvehoVzduchu(bool ALetni) const
{
    const TJednotka *Jednotka = DejJednotku();
    return Jednotka ? Jednotka->DejPodilCerstvehoVzduchu(*this, ALetni) : 1;
}

// Part of the exhaust air goes back into the supply air, behind the exchanger.
void TKomoraRekuperacni::SmesejVzduch(bool ALetni)
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka || !JeSmesovaciKomora())
        return;
    const double Cerstvy = Jednotka->DejPracovniBod(/*IPrivod=*/true, ALetni)->CastecnyPrutokVzduchu;
    const double Smesovany = Jednotka->DejPracovniBod(/*IPrivod=*/false, ALetni)->SmesovanyPrutokVzduchu;
    if (Smesovany <= 0)
        return;
    TPracovniBod &Privod = *DejPracovniBod(/*APrivod=*/true, ALetni);
    // The exhaust air is taken as it enters, since the recirculated part has not given its heat to
    // the exchanger. If the streams can't be mixed, the supply outlet stays as calculated.
    const TPracovniBod &Odvod = *DejPracovniBod(/*APrivod=*/false, ALetni);
    if (const auto Smes = SmesejProudyVzduchu({.Prutok = Cerstvy, .Stav = Privod.DejVystup()},
                                              {.Prutok = Smesovany, .Stav = Odvod.DejVstup()}))
        Privod.NastavVystup(*Smes);
}

void TKomoraRekuperacni::NastavTlakoveZtraty(
    bool ALetni, const TVysledekRekuperace &AVysledek,
    const std::function<TVysledekRekuperace(const TProudyRekuperace &)> &ASpocti)
{
    TPracovniBod &A = *DejPracovniBod(/*APrivod=*/!ALetni, ALetni);
    TPracovniBod &B = *DejPracovniBod(/*APrivod=*/ALetni, ALetni);
    // When both flows are already the required ones, the losses are reused and a further
    // calculation is saved.
    const bool Stejne =
        A.PrutokVzduchu == A.PozadovanyPrutokVzduchu && B.PrutokVzduchu == B.PozadovanyPrutokVzduchu;
    // The calculators refuse streams that differ too much. But each has the loss of its own flow, and without
    // it too weak a fan would be chosen.
    const auto DejZtraty = [&](const TVysledekRekuperace &V, const TProudyRekuperace &P) {
        // After a refusal each stream is calculated with a partner of its own flow. Streams of
        // 5000 and 2000 m³/h lead to runs with 5000 on both sides for the loss of A, and with 2000
        // on both sides for that of B.
        return V.Spocteno ? std::pair(V.TlakovaZtrataA, V.TlakovaZtrataB)
                          : std::pair(ASpocti({P.A, {P.A.Prutok, P.B.Stav}}).TlakovaZtrataA,
                                      ASpocti({{P.B.Prutok, P.A.Stav}, P.B}).TlakovaZtrataB);
    };
    std::tie(A.TlakovaZtrata, B.TlakovaZtrata) = DejZtraty(AVysledek, DejProudy(ALetni));
    const TProudyRekuperace Pozadovane = DejProudy(ALetni, /*APozadovane=*/true);
    std::tie(A.TlakovaZtrataPriPozadovanemPrutoku, B.TlakovaZtrataPriPozadovanemPrutoku) =
        Stejne ? std::pair(A.TlakovaZtrata, B.TlakovaZtrata) : DejZtraty(ASpocti(Pozadovane), Pozadovane);
}

// --- Heat recovery by coefficients of the catalogue

// The efficiency is a polynomial of the flow, and falls with the ratio of the streams.
std::optional<double> TKomoraRekuperacni::DejUcinnost(const TProudyRekuperace &AProudy) const
{
    const auto Koeficient = [this](const char *ASloupec) {
        return DataElementu ? DataElementu->GetValueFloat(TypID, ASloupec) : 0;
    };
    const double KDR = Koeficient("KDR");
    const double q = AProudy.A.Prutok / 3600; // m³/s
    const double Pomer = AProudy.A.Prutok / AProudy.B.Prutok;
    // Written as a negation so that NaN, from 0 divided by 0, is caught too. An exhaust of 0 gives
    // infinity, and a KDR of 0 would divide by zero in the exponent.
    if (KDR == 0 || !(Pomer > 0) || !std::isfinite(Pomer))
        return {};
    const double Polynom = Koeficient("A1RV") + Koeficient("A2RV") * q + Koeficient("A3RV") * q * q +
                           Koeficient("A4RV") * q * q * q;
    // Equal streams have a ratio of 1 and the divisor is 1, so a polynomial of 0.7 gives 70 %.
    // With a ratio of 2 and a KDR of 4, the divisor is the square root of 2, and 49.5 % remain.
    return 100 * Polynom / std::pow(Pomer, Pomer / KDR);
}

void TKomoraRekuperacni::SpoctiRekuperaci(bool ALetni)
{
    const TProudyRekuperace Proudy = DejProudy(ALetni);
    const auto &[A, B] = Proudy;
    TVysledekRekuperace V(Proudy);
    V.Ucinnost = DejUcinnost(Proudy).value_or(0);
    // Leaves the fresh result that SpoctiPracovniBod has set, so the air goes through unchanged.
    if (V.Ucinnost == 0)
        return;
    // With 60 % between 0 and 20 °C, A is warmed by 12 °C. If A is the warmer stream, the change
    // is negative and A is cooled, which is why the gain takes the absolute value. At 3000 m³/h
    // the gain is 12 kW.
    const double Zmena = V.Ucinnost / 100 * (B.Stav.Teplota - A.Stav.Teplota);
    V.VystupA = DejStavPriTeplote(A.Stav, A.Stav.Teplota + Zmena);
    V.TepelnyZisk = std::abs(1.2 * A.Prutok / 3600 * Zmena);

    THX_Diagram Chlazeni;
    Chlazeni.PrutokVzduchu = B.Prutok;
    Chlazeni.StredniTeplotaMedia = (A.Stav.Teplota + B.Stav.Teplota) / 2;
    Chlazeni.SetVstup(B.Stav);
    // B has to give up the heat that A has gained. If this can't be solved, the gain and the
    // outlet of A are still passed on, and B keeps the outlet that V started with.
    if (Chlazeni.OchladVykonem(V.TepelnyZisk, TZpusobChlazeni::PoPrimce)) { // dry air without condensation
        V.VystupB = Chlazeni.GetVystup();
        V.Odvlhceni = 1000 * (Chlazeni.GetVstup().AbsolutniVlhkost.Hodnota -
                              Chlazeni.GetVystup().AbsolutniVlhkost.Hodnota);
        const double Hustota = HustotaVody(V.VystupB.Teplota);
        V.Kondenzat = Hustota > 0 ? 4460.4 * A.Prutok / 3600 * V.Odvlhceni / Hustota : 0;
    }
    NastavVysledek(ALetni, V);
}

std::optional<double> TKomoraRekuperacni::DejTepelnyZisk(bool ALetni, const TProudyRekuperace &AProudy) const
{
    const auto &[A, B] = AProudy;
    // The flow of the supply in either season. The curve is built over the winter supply flow, and
    // summer reads its efficiency from it as well.
    const double Prutok = ALetni ? B.Prutok : A.Prutok;
    return std::abs(1.2 * Prutok / 3600 * FunkceUcinnostRekuperace->DejY(Prutok) / 100 *
                    (B.Stav.Teplota - A.Stav.Teplota));
}

// --- Curves

void TKomoraRekuperacni::VytvorFunkciUcinnostiRekuperace()
{
    VytvorFunkci(/*ALetni=*/false, *FunkceUcinnostRekuperace,
                 [this](const TProudyRekuperace &AProudy) { return DejUcinnost(AProudy); });
}

void TKomoraRekuperacni::VytvorFunkciTepelnehoZisku()
{
    for (const bool Letni : {false, true}) {
        TKrivka &Funkce = Letni ? *FunkceTepelnyZiskLetni : *FunkceTepelnyZiskZimni;
        const double Podil = DejPodilCerstvehoVzduchu(Letni);
        VytvorFunkci(Letni, Funkce, [=, this](const TProudyRekuperace &AProudy) {
            std::optional<double> Zisk = DejTepelnyZisk(Letni, AProudy);
            // The recirculated part gains nothing, so the curve is reduced by the same share as
            // the result in NastavVysledek and passes through the working point in the same scale.
            if (Zisk)
                *Zisk *= Podil;
            return Zisk;
        });
        // Without flow there is no gain. The origin is added only to a curve that has points, so
        // an empty one remains recognisable as empty.
        if (Funkce.GetPocetBodu() > 0)
            Funkce.PridejBod(0, 0);
    }
}

// Round the working point, with both streams in their present ratio. Without one of them it has no points.
void TKomoraRekuperacni::VytvorFunkci(bool ALetni, TKrivka &OFunkce, const TDejHodnotu &ADejHodnotu) const
{
    constexpr int PocetBodu = 7;
    OFunkce.SmazVsechnyBody();
    TProudyRekuperace Proudy = DejProudy(ALetni);
    // References into Proudy: changing the flows below changes what ADejHodnotu receives,
    // whichever of A and B the supply is.
    TProudVzduchu &Privod = ALetni ? Proudy.B : Proudy.A;
    TProudVzduchu &Odvod = ALetni ? Proudy.A : Proudy.B;
    // Must stand before the ratio is formed, which divides by the supply flow.
    if (!(Privod.Prutok > 0 && Odvod.Prutok > 0))
        return;
    const double Nejvyssi = 2 * Privod.Prutok;
    const double Pomer = Odvod.Prutok / Privod.Prutok;
    for (int I = 1; I <= PocetBodu; ++I) {
        // The seven points reach up to twice the present flow: 3500 m³/h gives 1000, 2000 and so
        // on to 7000. The exhaust follows in proportion, and a point without a value is left out.
        Privod.Prutok = std::nearbyint(I * Nejvyssi / PocetBodu);
        Odvod.Prutok = Privod.Prutok * Pomer;
        if (const std::optional<double> Hodnota = ADejHodnotu(Proudy))
            OFunkce.PridejBod(Privod.Prutok, *Hodnota);
    }
}

// --- Noise

bool TKomoraRekuperacni::NastavHlukVKomore(const THlukVzduchu &AHluk, TMistoPripojeni AMistoVstupu)
{
    constexpr int JeZdroj = 3;
    const TJednoPropojeni *Vstup = DejPropojku(AMistoVstupu);
    // Noise of the discharge side travels with the air and has to come in at an inlet; that of the
    // suction side travels against it and comes in at an outlet. A chamber marked as the source is
    // not overwritten.
    if (!Vstup || Vstup->VzduchVen == AHluk.Vytlak || PriznakHluk == JeZdroj)
        return false;

    THlukVzduchu Dalsi = AHluk;
    bool Zmena = false;
    for (const bool Letni : {false, true}) {
        TPracovniBod &Provoz = *DejPracovniBod(AHluk.Privod, Letni);
        THluk &Hluk = Letni ? Dalsi.Letni : Dalsi.Zimni;
        // The damped noise is joined with what is already there, so a weaker one arriving later
        // can't lower the level. The test for a change needs the old value and stands before the
        // assignment.
        Hluk = MaximumHluku(Provoz.AkustickyVykon, RozdilHluku(Hluk, Tlumeni));
        Zmena = Zmena || !JsouHlukyStejne(Provoz.AkustickyVykon, Hluk);
        Provoz.AkustickyVykon = Hluk;
        Provoz.AkustickyVykonLwA = Hluk == THluk() ? 0 : DejHladinuA(Hluk);
    }
    // Ends the spreading. Without it, chambers linked in a ring could pass the same noise on
    // without end.
    if (!Zmena)
        return false;

    PriznakHluk = AHluk.Vytlak ? 2 : 1;
    // Goes on to neighbours of the same branch only, as the other path is not affected. The sender
    // is not left out here, so the tests of direction and change have to stop the noise there.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (TKomora *Soused = DejSousedniKomoru(Misto); Soused && DejPropojku(Misto)->Privod == AHluk.Privod)
            Soused->NastavHlukVKomore(Dalsi, DejMistoPripojeniSouseda(Misto));
    return true;
}

// --- Texts

QString TKomoraRekuperacni::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                       const QString &ALangVersionID) const
{
    if (AFieldName != "PARAMETRY")
        return TKomora::DejHodnotu(AFieldName, AParametry, ALangVersionID);
    // Shows winter values only: both flows, the efficiency, and the heat gain with one decimal, as
    // in "3000 / 2800 m³/h, 75% 12.5 kW".
    return QString("%1 / %2 %3, %4% %5 %6")
        .arg(RealToText(ZimniProvoz->PrutokVzduchu, 0), RealToText(ZimniProvozOdvod->PrutokVzduchu, 0),
             GetLangText("TextM3H_m", "m³/h", ALangVersionID),
             RealToText(ZimniProvozRekuperace->UcinnostRekuperace, 0),
             RealToText(ZimniProvozRekuperace->TepelnyZisk, 1),
             GetLangText("TextKW_m", "kW", ALangVersionID));
}
