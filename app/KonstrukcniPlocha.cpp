/*
 * Turns mouse, keyboard and drag events on the drawing into choices and changes of the active
 * device, and redraws that device from scratch on request. A press stores the ID under the mouse;
 * a double click edits what has that ID, and a later move may start dragging it. During a drag,
 * FPosunElementu tells DragOver and DragDrop whether a chamber, a dimension line or something from
 * another widget is on its way, and EndDrag clears it. The choice of view and of dimension lines
 * is merely stored, so NastavKonstrukcniPlochu has to run before it shows.
 */
#include "KonstrukcniPlocha.h"

#include "_KotaUmisteni.h"
#include "Akce.h"
#include "Drag.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "PosunKoty.h"
#include "qrv_CAD_Commands.h"
#include "qrv_CAD_D.h"
#include "qrv_Debug.h"
#include "qrv_IniFile.h"
#include "Rady.h"
#include "UpravyZarizeni.h"
#include "ZmenaZarizeni.h"

#include <QMouseEvent>

// ZmenZvetseni keeps FZvetseni within this table, here 0 to 5. The entry at 0 is not multiplied
// by, as NastavVelikost takes the window size itself for that step.
constexpr double Faktory[] = {1, 1.5, 2, 2.5, 4, 6};
constexpr char Sekce[] = "OKNO HLAVNI";
constexpr char KlicKotyKomor[] = "ZOBRAZIT KONSTRUKCE KOTY KOMOR";
constexpr char KlicKotyZarizeni[] = "ZOBRAZIT KONSTRUKCE KOTY ZARIZENI";

// Chambers and dimension lines share one range of IDs, split here: 999 still counts as a chamber,
// 1000 as a dimension line. The 0 of an empty place also gives false, so callers that need an
// element test for it themselves.
static bool JeKota(int AID)
{
    return AID >= 1000;
}

TKonstrukcniPlocha::TKonstrukcniPlocha(TFHlavni &AHlavni) : KonstrukcniPlocha(new TCAD_D), FHlavni(AHlavni)
{
    setObjectName("ScrollKonstrukcniPlocha");
    setFrameShape(NoFrame);
    KonstrukcniPlocha->setObjectName("KonstrukcniPlocha");
    setWidget(KonstrukcniPlocha);
    for (QWidget *Podklad : {viewport(), widget()}) // or Qt paints the drawing twice when the page comes up
        Podklad->setAutoFillBackground(false);
    setFocusProxy(KonstrukcniPlocha);
    const Tqrv_IniFile &Ini = *Kontext().IniUziv;
    FKoty.Komory = Ini.ReadBool(Sekce, KlicKotyKomor, true);
    FKoty.Zarizeni = Ini.ReadBool(Sekce, KlicKotyZarizeni, true);

    TCAD_D &K = *KonstrukcniPlocha;
    K.setFocusPolicy(Qt::StrongFocus);
    K.SetSirkaOkraje(12);
    K.SortingMetod = 2; // by depth, the chambers of crossing branches would hide each other's signs
    K.OnMouseDown = [this](const QMouseEvent &E) { MouseDown(E); };
    K.OnMouseMove = [this](const QMouseEvent &E) { MouseMove(E); };
    K.OnMouseUp = [this](const QMouseEvent &) { EndDrag(); };
    K.OnDblClick = [this] { DblClick(); };
    K.OnKeyUp = [this](const QKeyEvent &E) { KeyUp(E); };
    K.OnEndDrag = [this] { EndDrag(); };
    K.OnDragOver = [this](QWidget &AZdroj, const QPoint &AMisto, bool &OPrijato) {
        DragOver(AZdroj, AMisto, OPrijato);
    };
    K.OnDragDrop = [this](QWidget &AZdroj, const QPoint &AMisto) { DragDrop(AZdroj, AMisto); };
}

// --- What it shows

static Tqrv_CAD_ViewDirection DejSmerPohledu(int APohled)
{
    return APohled == _pohledZpredu  ? Tqrv_CAD_ViewDirection::_qrv_ViewFront
           : APohled == _pohledShora ? Tqrv_CAD_ViewDirection::_qrv_ViewTop
                                     : Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry;
}

// The scene is emptied and rebuilt between BeginUpDate and EndUpDate. Without an active device it
// stays empty; with a device but no active unit the device is shown from above, whatever view is
// stored for units.
void TKonstrukcniPlocha::NastavKonstrukcniPlochu()
{
    TCAD_D &K = *KonstrukcniPlocha;
    FLastDragOverZdroj = nullptr; // the unit may have changed
    K.BeginUpDate();
    K.KnihovnaElementu = Kontext().KnihovnaElementu.get();
    K.SmazVsechnyElementySceny();
    if (TZarizeni *Zarizeni = FHlavni.AktivniZarizeni) {
        const auto Parametry = Create<TParametryKresleni>();
        Parametry->Obsah = _obsahVnitrniSipky;
        if (FKoty.Komory)
            Parametry->Obsah |= _obsahKotyKomorX | _obsahKotyKomorY | _obsahKotyKomorZ;
        if (FKoty.Zarizeni)
            Parametry->Obsah |= _obsahKotyJednotkyX | _obsahKotyJednotkyY | _obsahKotyJednotkyZ;
        if (TJednotka *Jednotka = FHlavni.AktivniJednotka) {
            Jednotka->Pohled = FTypNakresuJednotky;
            Parametry->Obsah |= _obsahBodyPripojeni; // by which a place under the mouse is found
            Parametry->PohledCelkovy = Parametry->PohledDilci = FTypNakresuJednotky;
        }
        K.ResitViditelnost = FHlavni.AktivniJednotka;
        K.SetPohled(DejSmerPohledu(FHlavni.AktivniJednotka ? FTypNakresuJednotky : _pohledShora));
        Zarizeni->NastavNakres(K, *Parametry);
    }
    K.EndUpDate();
    K.update();
}

void TKonstrukcniPlocha::NastavNazvyPohledu()
{
    for (const int Pohled : {_pohledZpredu, _pohledShora, _pohledPerspektiva})
        KonstrukcniPlocha->NastavNazevPohledu(DejSmerPohledu(Pohled), DejNazevPohledu(Pohled));
}

void TKonstrukcniPlocha::NastavPohled(int APohled)
{
    FTypNakresuJednotky = APohled;
}

void TKonstrukcniPlocha::SetKoty(const TKoty &AKoty)
{
    FKoty = AKoty;
    Kontext().IniUziv->WriteBool(Sekce, KlicKotyKomor, FKoty.Komory);
    Kontext().IniUziv->WriteBool(Sekce, KlicKotyZarizeni, FKoty.Zarizeni);
}

// Both ends are clamped: enlarging at step 5 stays at 5, reducing at 0 stays at 0. From 0 the
// first enlargement goes to the factor 1.5.
void TKonstrukcniPlocha::ZmenZvetseni(TZvetseni AZmena)
{
    const int Nejvetsi = int(std::size(Faktory)) - 1;
    FZvetseni = AZmena == TZvetseni::Prizpusobit ? 0
                : AZmena == TZvetseni::Zvetsit   ? std::min(FZvetseni + 1, Nejvetsi)
                                                 : std::max(FZvetseni - 1, 0);
    NastavVelikost();
}

// Step 0 gives the drawing the size of the window, without scroll bars. Otherwise the bars stay on
// and the size is computed: a width of 800 at step 1 becomes 800 * 1.5 - 16 = 1184.
void TKonstrukcniPlocha::NastavVelikost()
{
    const Qt::ScrollBarPolicy Posuvniky = FZvetseni ? Qt::ScrollBarAlwaysOn : Qt::ScrollBarAlwaysOff;
    setHorizontalScrollBarPolicy(Posuvniky);
    setVerticalScrollBarPolicy(Posuvniky);
    constexpr int Okraj = 16;
    const auto Rozmer = [this](int AOkno) {
        return FZvetseni ? int(std::nearbyint(AOkno * Faktory[FZvetseni] - Okraj)) : AOkno;
    };
    KonstrukcniPlocha->resize(Rozmer(width()), Rozmer(height()));
}

void TKonstrukcniPlocha::resizeEvent(QResizeEvent *AEvent)
{
    QScrollArea::resizeEvent(AEvent);
    NastavVelikost();
}

// --- Choosing

void TKonstrukcniPlocha::MouseDown(const QMouseEvent &AEvent)
{
    // A negative result becomes 0, the mark for no element. This is stored before the return
    // below, because DblClick needs it even when no unit is active.
    FMouseDownElement =
        std::max(KonstrukcniPlocha->UrciVybratelnyElementID(AEvent.pos().x(), AEvent.pos().y()), 0);
    TJednotka *Jednotka = FHlavni.AktivniJednotka;
    if (!FMouseDownElement || !Jednotka)
        return;
    FLzePosunout = true;
    // MouseMove starts no drag until these 400 ms are over, so a quick click with a slight slip of
    // the hand just chooses.
    FPosunElementuStart.setRemainingTime(400);
    FPosunElementuMisto = AEvent.pos();
    if (!JeKota(FMouseDownElement) && FMouseDownElement != Jednotka->AktivniKomoraID) {
        Jednotka->NastavAktivniKomoru(FMouseDownElement);
        FHlavni.AktualizujObsah();
    }
}

// Works on the ID that MouseDown stored. Without an active unit the whole device is edited; with
// one it is the active chamber, which the press has already set, or the dimension line that was
// hit.
void TKonstrukcniPlocha::DblClick()
{
    if (!FMouseDownElement)
        return;
    if (!FHlavni.AktivniJednotka)
        EditovatAktivniZarizeni(FHlavni);
    else if (!JeKota(FMouseDownElement))
        EditovatKomoru(FHlavni);
    else if (TJednotkaKota *Kota = FHlavni.AktivniJednotka->DejKotuDleGrafickehoID(FMouseDownElement)) {
        TZmenaZarizeni Zmena(FHlavni, "$(TextUmisteniKot)");
        if (EditujKotyJednotky(*FHlavni.AktivniJednotka, *Kota))
            Zmena.Potvrd();
    }
}

void TKonstrukcniPlocha::KeyUp(const QKeyEvent &AEvent)
{
    TJednotka *Jednotka = FHlavni.AktivniJednotka;
    // Arrow keys of the numeric keypad carry this flag; without the mask they would be turned away
    // like those pressed with Ctrl or Alt.
    const Qt::KeyboardModifiers Modifikatory = AEvent.modifiers() & ~Qt::KeypadModifier;
    if (!Jednotka || (Modifikatory && Modifikatory != Qt::ShiftModifier))
        return;
    TMistoPripojeni Smer = SkutecnySmer(AEvent.key(), Modifikatory == Qt::ShiftModifier);
    if (Smer == _stNezvoleno)
        return;
    if (const TKomora *Komora = Jednotka->DejAktivniKomoru(); Komora && !Komora->DejPropojku(Smer))
        Smer = Komora->DejDalsiPropojkuNaStejneStrane(Smer); // plate exchangers have one of the two
    if (Jednotka->PosunKurzor(Smer))
        FHlavni.AktualizujObsah();
}

// A heat exchanger has two openings on a side; Shift goes to the other neighbour.
TMistoPripojeni TKonstrukcniPlocha::SkutecnySmer(int AKlavesa, bool AShift) const
{
    const TKomora *Komora = FHlavni.AktivniJednotka->DejAktivniKomoru();
    const bool Rekuperator = Komora && JeRekuperator(Komora->DruhElementu);
    const bool Zpredu = KonstrukcniPlocha->GetPohled() == Tqrv_CAD_ViewDirection::_qrv_ViewFront;
    // For other chambers Shift makes no difference. Seen from the front, Up on a heat exchanger
    // gives _stHL and Shift+Up gives _stH, while an ordinary chamber gets _stH both times.
    const auto Vyber = [&](TMistoPripojeni AShiftem, TMistoPripojeni ABez, TMistoPripojeni AOstatni) {
        return !Rekuperator ? AOstatni : AShift ? AShiftem : ABez;
    };
    switch (AKlavesa) {
    case Qt::Key_Right:
        return Vyber(_stP, _stPH, _stP);
    case Qt::Key_Left:
        return Vyber(_stLD, _stL, _stL);
    case Qt::Key_Up:
        return Zpredu ? Vyber(_stH, _stHL, _stH) : Vyber(_stOS, _stOSL, _stOS);
    case Qt::Key_Down:
        return Zpredu ? Vyber(_stDP, _stD, _stD) : Vyber(_stKSP, _stKS, _stKS);
    default:
        return _stNezvoleno;
    }
}

// --- Dragging

void TKonstrukcniPlocha::MouseMove(const QMouseEvent &AEvent)
{
    const QPoint Misto = AEvent.pos();
    if (!AEvent.buttons() && !AEvent.modifiers())
        KonstrukcniPlocha->setCursor(JeKota(KonstrukcniPlocha->UrciVybratelnyElementID(Misto.x(), Misto.y()))
                                         ? Qt::PointingHandCursor
                                         : Qt::ArrowCursor);
    // Measured from the place of the press, not from the last move, so a slow drag counts too. A
    // shift of 2 pixels in either direction is still a click, 3 pixels can be a drag.
    const QPoint Posun = Misto - FPosunElementuMisto;
    TJednotka *Jednotka = FHlavni.AktivniJednotka;
    if (!Jednotka || !(AEvent.buttons() & Qt::LeftButton) || !FLzePosunout ||
        !FPosunElementuStart.hasExpired() || std::max(std::abs(Posun.x()), std::abs(Posun.y())) <= 2)
        return;
    TKomora *Komora = Jednotka->DejKomoru(FMouseDownElement);
    if (JeKota(FMouseDownElement) ||
        (Jednotka->LzePosunoutKomoru(Komora) && Jednotka->LzeVyjmoutKomoru(Komora)))
        ZacniPosun(FMouseDownElement);
}

// Starts the same drag as MouseMove does, but without a press, a delay or a test whether the
// chamber can be moved; LzePustit judges the target later.
void TKonstrukcniPlocha::PresunoutAktivniKomoru()
{
    if (const TJednotka *Jednotka = FHlavni.AktivniJednotka)
        ZacniPosun(Jednotka->AktivniKomoraID);
}

void TKonstrukcniPlocha::ZacniPosun(int AID)
{
    // Set before BeginDrag, because the drag handlers read it to learn what is moving. Clearing
    // FLzePosunout keeps further mouse moves from starting a second drag.
    FPosunElementu = AID;
    FLzePosunout = false;
    KonstrukcniPlocha->BeginDrag();
}

// Or the mouse button was released without a drag.
void TKonstrukcniPlocha::EndDrag()
{
    // FMouseDownElement stays as it is: a double click comes after the first release and still
    // needs it.
    FPosunElementu = 0;
    FLzePosunout = false;
}

namespace {

struct TNejblizsiMisto {
    TMistoPripojeni Misto = _stNezvoleno;
    int Vzdalenost = 0; // pixels
    double Hloubka = 0; // in places at the same distance the one in front counts
};

} // namespace

// First the nearest drawn point within 250 pixels gives the chamber, then the openings of that
// chamber are compared by their distance from the mouse. The result is empty without a chamber,
// and has _stNezvoleno as its place when no opening is left to compare.
TMistoKomory TKonstrukcniPlocha::UrciKomoruPodKurzorem(const QPoint &AMisto) const
{
    constexpr int Dosah = 250; // pixels
    const TPointD *Bod =
        KonstrukcniPlocha->NajdiNejblizsiPoint(/*AID_Element=*/-1, AMisto.x(), AMisto.y(), Dosah);
    // The last four digits of a point's ID are the chamber: 20007 gives 7.
    TKomora *Komora = Bod && FHlavni.AktivniJednotka
                          ? FHlavni.AktivniJednotka->DejKomoru(Bod->Parametry.ID % 10000)
                          : nullptr;
    if (!Komora)
        return {};
    const Tqrv_CAD_ViewDirection Pohled = KonstrukcniPlocha->GetPohled();
    const bool Zpredu = Pohled == Tqrv_CAD_ViewDirection::_qrv_ViewFront;
    const bool Shora = Pohled == Tqrv_CAD_ViewDirection::_qrv_ViewTop;
    std::optional<TNejblizsiMisto> Nejblizsi;
    for (const TMistoPripojeni Misto :
         {_stP, _stPH, _stL, _stLD, _stH, _stHL, _stD, _stDP, _stOS, _stOSL, _stKS, _stKSP}) {
        const TOsa Osa = DejOsuMista(Misto);
        if (!Komora->DejPropojku(Misto) || (Zpredu && Osa == _osaY) || (Shora && Osa == _osaZ))
            continue; // the view looks along the opening
        const Tqrv_Point3D Stred = Komora->DejSouradnicePropojky(Misto);
        const Tqrv_Point2D Pixel = KonstrukcniPlocha->UrciSouradnicePlochy(Stred);
        // Whole pixels make openings that lie behind each other equal in distance: 11.8 and 12.3
        // both count as 12. Then the greater Hloubka wins, which from the front is the smaller Y
        // (Y = -5 gives 5, Y = 10 gives -10) and from above the higher Z. In other views it is 0
        // and the first in the list stays.
        const TNejblizsiMisto M = {
            Misto, int(std::nearbyint(std::hypot(Pixel.X - AMisto.x(), Pixel.Y - AMisto.y()))),
            Zpredu  ? -Stred.Y
            : Shora ? Stred.Z
                    : 0};
        if (!Nejblizsi || M.Vzdalenost < Nejblizsi->Vzdalenost ||
            (M.Vzdalenost == Nejblizsi->Vzdalenost && M.Hloubka > Nejblizsi->Hloubka))
            Nejblizsi = M;
    }
    return {Komora, Nejblizsi ? Nejblizsi->Misto : _stNezvoleno};
}

static int DejKodTlacitka(const QWidget &AZdroj)
{
    const auto *Tlacitko = dynamic_cast<const Tqrv_Component *>(&AZdroj);
    return Tlacitko ? Tlacitko->Tag : 0;
}

// LzePustit runs when the source changes or the mouse is at least 5 pixels from the place last
// judged. That place moves only with a new answer, so small steps add up: after 3 and 3 pixels to
// the right it is asked again. A null FLastDragOverZdroj matches no source and forces a new
// answer.
void TKonstrukcniPlocha::DragOver(const QWidget &AZdroj, const QPoint &AMisto, bool &OPrijato)
{
    const TLogProc Log("KonstrukcniPlochaDragOver");
    const QPoint Posun = AMisto - FLastDragOver;
    if (&AZdroj != FLastDragOverZdroj || std::max(std::abs(Posun.x()), std::abs(Posun.y())) >= 5) {
        FLastDragOver = AMisto;
        FLastDragOverZdroj = &AZdroj;
        FLastDragOverAccept = LzePustit(AZdroj, AMisto);
    }
    OPrijato = FLastDragOverAccept;
}

bool TKonstrukcniPlocha::LzePustit(const QWidget &AZdroj, const QPoint &AMisto) const
{
    TJednotka *Jednotka = FHlavni.AktivniJednotka;
    if (!Jednotka || Jednotka->SeznamKomor.Count() == 0)
        return false;
    if (JeKota(FPosunElementu))
        return true;
    const auto [Cil, Misto] = UrciKomoruPodKurzorem(AMisto);
    if (!Cil)
        return false;
    if (const TKomora *Posouvana = Jednotka->DejKomoru(FPosunElementu))
        return &AZdroj != KonstrukcniPlocha ||
               (Jednotka->LzePosunoutKomoruDoMista(Posouvana, Cil, Misto) &&
                Jednotka->LzePripojitKomoru({.Druh = Posouvana->DruhElementu, .PosouvanaKomora = Posouvana},
                                            Cil, Misto));
    const int Kod = DejKodTlacitka(AZdroj);
    return Kod <= 0 || Jednotka->LzePripojitKomoru(
                           {.Druh = DejDruhZKodu(Kod), .Provedeni = DejProvedeniZKodu(Kod)}, Cil, Misto);
}

void TKonstrukcniPlocha::DragDrop(const QWidget &AZdroj, const QPoint &AMisto)
{
    const TLogProc Log("KonstrukcniPlochaDragDrop");
    TJednotka *Jednotka = FHlavni.AktivniJednotka;
    if (!Jednotka)
        return;
    if (JeKota(FPosunElementu))
        return PustKotu(AMisto);
    // Found anew at the exact place of the drop, since DragOver's answer may come from a few
    // pixels away.
    const TMistoKomory Soused = UrciKomoruPodKurzorem(AMisto);
    if (!Soused.Komora || !Soused.Komora->DejPropojku(Soused.Misto))
        return;
    if (TKomora *Posouvana = Jednotka->DejKomoru(FPosunElementu)) {
        if (&AZdroj == KonstrukcniPlocha)
            PresunoutKomoru(FHlavni, Posouvana, Soused);
    } else if (const int Kod = DejKodTlacitka(AZdroj); Kod > 0) {
        PridatKomoru(FHlavni, Soused, Kod);
    }
}

void TKonstrukcniPlocha::PustKotu(const QPoint &AMisto)
{
    TJednotka &Jednotka = *FHlavni.AktivniJednotka;
    TJednotkaKota *Kota = Jednotka.DejKotuDleGrafickehoID(FPosunElementu);
    if (!Kota)
        return;
    TZmenaZarizeni Zmena(FHlavni, "$(TextUmisteniKot)");
    // Copied before PosunKotu changes the dimension line, as NastavStejneKotyDle below takes both
    // the old and the new state.
    const auto Puvodni = CreateCopy(Kota, Kota->Owner);
    const Tqrv_CAD_PaintInfo &PI = KonstrukcniPlocha->PaintInfo();
    PosunKotu(*Kota, Jednotka,
              KonstrukcniPlocha->UrciSouradniceSceny({double(AMisto.x()), double(AMisto.y())}),
              {.BoduNaMM = PI.Umisteni.Meritko, .DPI = PI.X_DPI});
    Jednotka.NastavStejneKotyDle(*Puvodni, *Kota);
    Jednotka.NastavVolnoOkoloKomor();
    Jednotka.NastavUmisteniKot();
    Zmena.Potvrd();
}
