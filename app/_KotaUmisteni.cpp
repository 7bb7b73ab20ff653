/*
 * Lets the user choose where dimension lines are drawn, for one line or for the four of a chamber.
 * The frame writes each change at once into the line it was given, so both dialogs hand it copies,
 * and leaving without OK drops them. After OK the copies are assigned back, then the unit sets its
 * free space and places its lines again. Frames do not own their line: whoever replaces a copy
 * must call Nastav again.
 */
#include "_KotaUmisteni.h"

#include "Cursor.h"
#include "FrameKomory.h"
#include "Jednotky.h"
#include "PosunKoty.h"
#include "qrv_GroupBox.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "RadioNew.h"

#include <QVBoxLayout>

// --- The frame. Where a line stands is a number: below 0 above, left of or before what it measures, with 1
// at the chamber and with 2 at the whole unit; 0 is not drawn.

TFrameKotaUmisteni::TFrameKotaUmisteni()
{
    GroupKota = new Tqrv_GroupBox;
    GroupKota->setObjectName("GroupKota");
    auto *Radky = new TRadky(GroupKota);
    // The order of the five calls below gives the tags -2, -1, 0, 1 and 2, the numbers that
    // UmistiKotu and Nastav work with. Moving a call changes what its button means.
    int Umisteni = -2;
    const auto PridejUmisteni = [&](Tqrv_vcl_RadioButton *&ARadio, const char *AName) {
        Radky->Pridej(ARadio, AName, {});
        ARadio->Tag = Umisteni++;
        // Captures only this, because Umisteni is a local that is gone when the user clicks.
        ARadio->OnUserClick = [this] { Uprav([this] { UmistiKotu(GroupKota->GetTagRadioItemIndex()); }); };
    };
    PridejUmisteni(RadioNadJednotkou, "RadioNadJednotkou");
    PridejUmisteni(RadioNadKomorou, "RadioNadKomorou");
    PridejUmisteni(RadioNekresliSe, "RadioNekresliSe");
    PridejUmisteni(RadioPodKomorou, "RadioPodKomorou");
    PridejUmisteni(RadioPodJednotkou, "RadioPodJednotkou");
    Radky->Pridej(CheckAutomaticky, "CheckAutomaticky", "nastavovat automaticky");
    Radky->Pridej(EditOdstup, "EditOdstup", "odstup kótovací čáry", "mm");
    Radky->Pridej(EditText, "EditText", "text kóty");
    Okno->addWidget(GroupKota, 0, 0);

    CheckAutomaticky->OnUserClick = [this] {
        // The box shows the opposite of the flag: checked means the user has not set the line by
        // hand.
        Uprav([this] { Kota->ZadanoUzivatelem = !CheckAutomaticky->isChecked(); });
    };
    EditOdstup->EditType = Tqrv_EditTypes::_etPositiveInteger;
    EditOdstup->SetMaxLength(2);
    // The line gets the limited value while the edit keeps what was typed, so typing is not
    // disturbed; OnExit then shows the limited one.
    EditOdstup->OnValueChange = [this] {
        Uprav([this] {
            Kota->Odstup = std::clamp(EditOdstup->GetValueFloat(), NejmensiOdstupKoty, NejvetsiOdstupKoty);
        });
    };
    EditOdstup->OnExit = [this] {
        if (Kota)
            EditOdstup->SetValueFloat(Kota->Odstup); // as it was limited
    };
    NastavJenKeCteni(*EditText);
}

// Stores the pointer and loads the controls from the line. With null the frame hides, and Uprav
// ignores changes.
void TFrameKotaUmisteni::Nastav(TJednotkaKota *AKota, const QString &ACaption)
{
    Kota = AKota;
    setVisible(Kota);
    if (!Kota)
        return;
    GroupKota->setTitle(ACaption);
    EditText->SetText(Kota->Text);
    NastavPopisky();
    CheckAutomaticky->setChecked(!Kota->ZadanoUzivatelem);
    const TMistoPripojeni Strana = Kota->StranaKoty;
    // Must mirror UmistiKotu: the sides chosen there for a negative number give -1 here.
    const int Smer = Strana == _stH || Strana == _stL || Strana == _stKS ? -1 : 1;
    // A visible line on side _stL that belongs to the whole unit gives 2 * -1 = -2, the first
    // button; a hidden line gives 0 whatever its side.
    GroupKota->SetTagRadioItemIndex(!Kota->Viditelna ? 0 : Kota->KotovatKElementu ? Smer : 2 * Smer);
    EditOdstup->SetValueFloat(Kota->Odstup);
    PovolOvladace();
}

// The same four buttons serve three directions, so their captions follow the side of the line.
// Opposite sides share a set, and moving a line from one to the other needs no new captions. For
// an unlisted side the four captions stay as they are.
void TFrameKotaUmisteni::NastavPopisky()
{
    const auto Nastav = [this](const QString &ANadJednotkou, const QString &ANadKomorou,
                               const QString &APodKomorou, const QString &APodJednotkou) {
        RadioNadJednotkou->setText(ANadJednotkou);
        RadioNadKomorou->setText(ANadKomorou);
        RadioPodKomorou->setText(APodKomorou);
        RadioPodJednotkou->setText(APodJednotkou);
    };
    RadioNekresliSe->setText(GetLangText("TextNezobrazovat_m", "nekreslí se"));
    switch (Kota->StranaKoty) {
    case _stH:
    case _stD:
        return Nastav(GetLangText("TextNadJednotkou_m", "nad jednotkou"),
                      GetLangText("TextNadKomorou_m", "nad komorou"),
                      GetLangText("TextPodKomorou_m", "pod komorou"),
                      GetLangText("TextPodJednotkou_m", "pod jednotkou"));
    case _stOS:
    case _stKS:
        return Nastav(GetLangText("TextPredJednotkou_m", "před jednotkou"),
                      GetLangText("TextPredKomorou_m", "před komorou"),
                      GetLangText("TextZaKomoru_m", "za komorou"),
                      GetLangText("TextZaJednotkou_m", "za jednotkou"));
    case _stP:
    case _stL:
        return Nastav(GetLangText("TextVlevoOdJednotky_m", "vlevo od jednotky"),
                      GetLangText("TextVlevoOdKomory_m", "vlevo od komory"),
                      GetLangText("TextVpravoOdKomory_m", "vpravo od komory"),
                      GetLangText("TextVpravoOdJednotky_m", "vpravo od jednotky"));
    default:
        return;
    }
}

// Position and distance can be changed only while the line is set by hand; the check box itself
// stays enabled, as it is the way to switch.
void TFrameKotaUmisteni::PovolOvladace()
{
    const bool Uzivatel = Kota && Kota->ZadanoUzivatelem;
    for (Tqrv_vcl_RadioButton *Radio :
         {RadioNadJednotkou, RadioNadKomorou, RadioNekresliSe, RadioPodKomorou, RadioPodJednotkou})
        Radio->setEnabled(Uzivatel);
    EditOdstup->SetReadOnly(!Uzivatel);
}

// The common path for user changes: without a line nothing happens. The controls are updated after
// the change, since it may have been the check box, and the event comes last, when the line holds
// its new values.
void TFrameKotaUmisteni::Uprav(const std::function<void()> &AZmena)
{
    if (!Kota)
        return;
    AZmena();
    PovolOvladace();
    OnChangeEvent();
}

// The sign picks the side and the size picks chamber or unit. For -2 in the front view along X the
// side becomes _stH and KotovatKElementu false. Zero just hides the line and keeps its side for
// later.
void TFrameKotaUmisteni::UmistiKotu(int AUmisteni)
{
    Kota->Viditelna = AUmisteni != 0;
    if (!Kota->Viditelna)
        return;
    const bool Nahore = AUmisteni < 0;
    if (Kota->Pohled == _pohledZpredu && Kota->OsaRozmeru == _osaX)
        Kota->StranaKoty = Nahore ? _stH : _stD;
    else if (Kota->Pohled == _pohledShora && Kota->OsaRozmeru == _osaX)
        Kota->StranaKoty = Nahore ? _stKS : _stOS;
    else if ((Kota->Pohled == _pohledZpredu && Kota->OsaRozmeru == _osaZ) ||
             (Kota->Pohled == _pohledShora && Kota->OsaRozmeru == _osaY))
        Kota->StranaKoty = Nahore ? _stL : _stP;
    Kota->KotovatKElementu = std::abs(AUmisteni) == 1;
    // Takes no arguments, so the side and KotovatKElementu must be set in the line before it.
    Kota->NastavSouradniceKoty();
}

// --- Texts of both dialogs

static QString DejNadpis(const QString &ACo)
{
    const QString Text = GetLangText("TextUmisteniKot", "Umístění kót");
    return ACo.isEmpty() ? Text : Text + " - " + ACo;
}

// An axis other than X and Y gets the text for height.
static QString DejNazevRozmeru(TOsa AOsa)
{
    return AOsa == _osaX   ? GetLangText("TextKotaDelky", "Kóta délky")
           : AOsa == _osaY ? GetLangText("TextKotaSirky", "Kóta šířky")
                           : GetLangText("TextKotaVysky", "Kóta výšky");
}

static QString DejTextPohledu(int APohled)
{
    return APohled == _pohledShora
               ? GetLangText("TextKotaProPohledShora", "Kóta pro pohled shora")
               : GetLangText("TextKotaProPohledZeStranyObsluhy", "Kóta pro pohled ze strany obsluhy");
}

static QString DejNazevElementu(const TJednotka &AJednotka, const TJednotkaKota &AKota)
{
    // Frame, roof and unit are named by kind alone; only the rest are looked up as chambers by ID.
    // An unknown ID gives an empty name, and DejNadpis then leaves out the dash.
    switch (AKota.ElementDruh) {
    case _deRam:
        return GetLangText("TextRam_m", "rám");
    case _deStriska:
        return GetLangText("TextStriska_m", "stříška");
    case _deJednotka:
        return GetLangText("TextJednotka_m", "jednotka");
    default:
        const TKomora *Komora = AJednotka.DejKomoru(AKota.ElementID);
        return Komora ? GetLangTextItem("TextOznaceniKomory_m", Komora->DruhElementu) : QString();
    }
}

// --- One line

TFKotaUmisteni::TFKotaUmisteni(const TJednotka &AJednotka, TJednotkaKota &AKota)
    : Jednotka(AJednotka), Kota(AKota)
{
    Okno->addWidget(LabelPohled = new Tqrv_vcl_Label, 0, 0);
    LabelPohled->setObjectName("LabelPohled");
    Okno->addWidget(FrameKota = new TFrameKotaUmisteni, 1, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    FrameKota->CheckAutomaticky->setFocus();
}

// The frame gets its line here and not in the constructor. Calling it again is harmless to edits,
// as they are already in the line.
void TFKotaUmisteni::AfterSetLangVersion()
{
    setWindowTitle(DejNadpis(DejNazevElementu(Jednotka, Kota)));
    LabelPohled->SetCaption(DejTextPohledu(Kota.Pohled));
    FrameKota->Nastav(&Kota, DejNazevRozmeru(Kota.OsaRozmeru));
}

bool EditujKotyJednotky(TJednotka &AJednotka, TJednotkaKota &AKota)
{
    const auto Kopie = CreateCopy(&AKota, &AJednotka);
    if (Tqrv_Form::Create<TFKotaUmisteni>(AJednotka, *Kopie)->ShowModal() != mrOk)
        return false;
    const THourglass Hourglass;
    // Needs the line both before and after the change, so it must run before Assign makes the two
    // alike.
    AJednotka.NastavStejneKotyDle(AKota, *Kopie);
    AKota.Assign(Kopie.get());
    AJednotka.NastavVolnoOkoloKomor();
    AJednotka.NastavUmisteniKot();
    return true;
}

// --- Those of a chamber

namespace {

struct TRozmerPohledu {
    TPohled Pohled;
    TOsa Osa;
};

} // namespace

static constexpr TRozmerPohledu Rozmery[] = {
    {_pohledZpredu, _osaX}, {_pohledZpredu, _osaZ}, {_pohledShora, _osaX}, {_pohledShora, _osaY}};

// Keeps the ID and kind instead of the chamber, because AKomora comes from the caller's unit while
// AJednotka is a copy, whose lines are searched by these two values.
TFKomoraKotyUmisteni::TFKomoraKotyUmisteni(TJednotka &AJednotka, const TKomora &AKomora)
    : Jednotka(AJednotka), KomoraID(AKomora.ID), DruhKomory(AKomora.DruhElementu)
{
    const auto PridejPohled = [&](const char *AName, const QString &ACaption, int ARadek) {
        auto *Label = new Tqrv_vcl_Label(ACaption);
        Label->setObjectName(AName);
        Okno->addWidget(Label, ARadek, 0, 1, 2);
    };
    PridejPohled("LabelPohledZpredu", "Kóta pro pohled ze strany obsluhy", 0);
    PridejPohled("LabelPohledShora", "Kóta pro pohled shora", 2);
    // Two frames to a row, under the label of their view: frames 0 and 1 go to row 1, and frame 3
    // to row 3/2*2+1 = 3, column 1.
    for (int I = 0; I < int(FrameKoty.size()); ++I)
        Okno->addWidget(FrameKoty[I] = new TFrameKotaUmisteni, I / 2 * 2 + 1, I % 2);
    PridejTlacitko(ButAutomatickyVse, "ButAutomatickyVse", "Nastavovat &automaticky vše");
    ButAutomatickyVse->OnClick = [this] { ButAutomatickyVseClick(); };
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    NajdiKoty();
    FrameKoty[0]->CheckAutomaticky->setFocus();
}

void TFKomoraKotyUmisteni::AfterSetLangVersion()
{
    setWindowTitle(DejNadpis(GetLangTextItem("TextOznaceniKomory_m", DruhKomory)));
    NastavParametry();
}

// IDs alone do not tell a chamber from the unit, its roof or its frame.
void TFKomoraKotyUmisteni::NajdiKoty()
{
    for (int I = 0; I < int(Koty.size()); ++I) {
        // Frees the earlier copy, so a frame still showing it needs NastavParametry before it is
        // used again.
        Koty[I] = {};
        // Runs on after a match, so the last fitting line wins.
        for (TJednotkaKota *Kota : Jednotka.SeznamKot.Items<TJednotkaKota>())
            if (Kota->ElementID == KomoraID && Kota->ElementDruh == DruhKomory &&
                Kota->Pohled == Rozmery[I].Pohled && Kota->OsaRozmeru == Rozmery[I].Osa)
                Koty[I].Puvodni = Kota; // behind those of its ducts
        // Without a match both pointers stay null and the frame hides.
        if (Koty[I].Puvodni)
            Koty[I].Nova = CreateCopy(Koty[I].Puvodni, &Jednotka);
    }
}

void TFKomoraKotyUmisteni::NastavParametry()
{
    for (int I = 0; I < int(Koty.size()); ++I)
        FrameKoty[I]->Nastav(Koty[I].Nova.get(), DejNazevRozmeru(Rozmery[I].Osa));
}

void TFKomoraKotyUmisteni::PrevezmiKoty()
{
    // Nova exists whenever Puvodni does, so one test is enough for both.
    for (const auto &[Puvodni, Nova] : Koty)
        if (Puvodni) {
            Jednotka.NastavStejneKotyDle(*Puvodni, *Nova);
            Puvodni->Assign(Nova.get());
        }
}

// Works in the copied unit, so leaving the window without OK still undoes it. Changes waiting in
// the frames are taken over too, now marked as automatic.
void TFKomoraKotyUmisteni::ButAutomatickyVseClick()
{
    const THourglass Hourglass;
    for (const TEditovanaKota &Kota : Koty)
        if (Kota.Nova)
            Kota.Nova->ZadanoUzivatelem = false;
    PrevezmiKoty();
    Jednotka.NastavUmisteniKot(); // makes all lines anew
    // The pointers in Koty led to the lines before they were made anew, so they are looked up
    // again; after that the frames must get the new copies.
    NajdiKoty();
    NastavParametry();
}

bool EditujKotyKomory(TJednotka &AJednotka, const TKomora &AKomora)
{
    // The whole unit is copied, not just four lines, because the button for all lines rebuilds
    // them inside it. Declared before F, the copy outlives the form that refers to it.
    const auto Kopie = CreateCopy(&AJednotka, AJednotka.Owner);
    const auto F = Tqrv_Form::Create<TFKomoraKotyUmisteni>(*Kopie, AKomora);
    if (F->ShowModal() != mrOk)
        return false;
    const THourglass Hourglass;
    // The edits are still in the separate copies of the lines; they must reach the copied unit
    // before that is assigned to the caller's.
    F->PrevezmiKoty();
    AJednotka.Assign(Kopie.get());
    AJednotka.NastavVolnoOkoloKomor();
    AJednotka.NastavUmisteniKot();
    return true;
}
