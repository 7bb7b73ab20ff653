/*
 * Builds the frames from which the dialogs of chambers are put together. As a rule a constructor
 * creates the controls and their handlers, Zobraz copies the state of Komora into the controls,
 * and a click writes the change into the chamber before it calls OnZmena. The list of types and
 * the rotation report through OnTyp and OnOtoc instead, and the damper frame works on the damper
 * given to NastavKlapku. Handlers look at Komora when they run, so it must be set before the user
 * can click.
 */
#include "FrameKomory.h"

#include "_DebugSeznamTypu.h"
#include "ButtonNew.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Klapky.h"
#include "Kom_001_Ventilator.h"
#include "Kontext.h"
#include "OvladaceKomor.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_MathUtils.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QScrollArea>
#include <QScrollBar>
#include <QVBoxLayout>

// A click still gives the field focus, so its text can be selected and copied, but Tab passes over
// it.
void NastavJenKeCteni(Tqrv_vcl_Edit &AEdit)
{
    AEdit.SetReadOnly(true);
    AEdit.setFocusPolicy(Qt::ClickFocus);
}

// Rows below those that the frame has already, at the distance of another subject.
static TRadky *NovyBlok(QGridLayout &AOkno)
{
    // Has no parent here; addLayout hands it over to the grid. rowCount() lies just below the last
    // row, so successive calls stack their blocks downwards.
    auto *Radky = new TRadky;
    AOkno.addLayout(Radky, AOkno.rowCount(), 0);
    return Radky;
}

// --- Header

TFrameKomoraZahlavi::TFrameKomoraZahlavi()
{
    auto *Pozice = new TRadky;
    NastavJenKeCteni(*Pozice->Pridej(EditPozice, "EditPozice", "Pozice jednotky"));
    Okno->addLayout(Pozice, 0, 0);
    auto *Velikost = new TRadky;
    NastavJenKeCteni(*Velikost->Pridej(EditVelikost, "EditVelikost", "Velikost"));
    Okno->addLayout(Velikost, 0, 1);
    Okno->addWidget(LabelTyp = new Tqrv_vcl_Label, 0, 2);
    LabelTyp->setObjectName("LabelTyp");
    LabelTyp->OnClick = [this] { ZobrazSeznamTypuKomory(Komora); };
    auto *Kopirovat = new TMenuItem("Zkopírovat do schránky", this);
    Kopirovat->setObjectName("MenuItemZkopirovat");
    Kopirovat->OnClick = [this] { QApplication::clipboard()->setText(LabelTyp->GetCaption()); };
    LabelTyp->addAction(Kopirovat);
    LabelTyp->setContextMenuPolicy(Qt::ActionsContextMenu);
    // Neither field has a unit, so the third column shrinks to nothing and the edits get a fixed
    // least width. The spare width goes to the label with the type, in the third column of the
    // frame.
    for (TRadky *Radky : {Pozice, Velikost}) {
        Radky->setColumnStretch(0, 0);
        Radky->setColumnMinimumWidth(1, 110);
        Radky->setColumnMinimumWidth(2, 0);
    }
    Okno->setColumnStretch(2, 1);
}

void TFrameKomoraZahlavi::Zobraz()
{
    const TJednotka *Jednotka = Komora->DejJednotku();
    // A chamber that is in no unit leaves the header as it was.
    if (!Jednotka)
        return;
    EditPozice->SetText(Jednotka->PoziceVProjektu);
    EditVelikost->SetText(Jednotka->DejOznaceni({.VelikostVzdy = true}));
    // The identifier of the type shows to framework users or with manufacturer version 2; the
    // context menu that copies it belongs to the label and goes with it.
    LabelTyp->setVisible(FrameworkUser || Kontext().VerzeVyrobce == 2);
    LabelTyp->SetCaption(Komora->TypID.isEmpty()
                             ? GetLangText("TextNeniVybranZadnyTyp_m", "není vybrán žádný typ")
                             : Komora->TypID);
}

// --- Types

TFrameKomoraSeznamTypu::TFrameKomoraSeznamTypu()
    : Oblast(new QScrollArea), PanelSeznam(new Tqrv_vcl_Panel), Seznam(new QVBoxLayout(PanelSeznam))
{
    PanelSeznam->setObjectName("PanelSeznam");
    Seznam->setContentsMargins(2, 2, 2, 2);
    Seznam->setSpacing(1);
    Oblast->setWidget(PanelSeznam);
    Oblast->setWidgetResizable(true);
    // With no horizontal bar, anything wider than the area would be cut off. Zobraz therefore sets
    // the least width from the contents each time the list changes.
    Oblast->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    Oblast->setFocusPolicy(Qt::NoFocus);
    Oblast->setMinimumHeight(240);
    Okno->addWidget(Oblast, 0, 0);
}

// One type of each group that fits the chamber as it stands in the unit.
static TPozadovaneParametryElementu DejParametryNabidky(const TKomora &AKomora)
{
    // Starts from everything the chamber requires and takes back the criteria by which the offered
    // types differ from one another. What is not reset below, such as criteria given by the place
    // in the unit, goes on filtering.
    TPozadovaneParametryElementu P = AKomora.DejPozadovaneParametry();
    P.PouzeReprezentantyTypu = true;
    // By these the types on offer differ.
    const TPozadovaneParametryElementu Bez;
    // A criterion left set here would narrow the list to types like the one already chosen, and
    // the user could not change to another. The values come from a fresh object, so they follow
    // the defaults of the structure.
    P.PozadovanaSkupina.clear();
    P.PozadovanyStupenFiltrace1.clear();
    P.PozadovanyStupenFiltrace2.clear();
    P.PozadovanyDruhFiltru1 = Bez.PozadovanyDruhFiltru1;
    P.PozadovanyDruhFiltru2 = Bez.PozadovanyDruhFiltru2;
    P.PozadovanyManProstorStrana = Bez.PozadovanyManProstorStrana;
    P.PozadovaneNapeti = Bez.PozadovaneNapeti;
    P.PozadovanyVykon = Bez.PozadovanyVykon;
    P.PozadovanyPocetRad = Bez.PozadovanyPocetRad;
    P.PozadovanyPocetOkruhu = Bez.PozadovanyPocetOkruhu;
    P.PozadovanaDelka = Bez.PozadovanaDelka;
    P.PozadovanFrekvencniMenic = Bez.PozadovanFrekvencniMenic;
    P.PozadovanyPocet_RV_Vymeniku = Bez.PozadovanyPocet_RV_Vymeniku;
    P.PozadovanaPouzePriprava = Bez.PozadovanaPouzePriprava;
    P.PozadovanyVyrobce = Bez.PozadovanyVyrobce;
    P.PozadovanyVentilatorFENKO_MotorVne = Bez.PozadovanyVentilatorFENKO_MotorVne;
    P.PozadovaneOtacky = Bez.PozadovaneOtacky;
    P.PozadovanaStranaVytlaku = Bez.PozadovanaStranaVytlaku;
    if (AKomora.DruhElementu != _deFiltr) // a filter is made for its inlet
        P.PozadovanaStranaSani = Bez.PozadovanaStranaSani;
    return P;
}

// Returns headings and types in the order of display. A heading is an entry with an empty TypID.
// One is added whenever the region differs from the last one met; a type without a region stays
// under the heading before it.
std::vector<TFrameKomoraSeznamTypu::TPolozka> TFrameKomoraSeznamTypu::DejPolozky() const
{
    std::vector<TPolozka> Polozky;
    const TTabulkaHodnot *Data = Komora->DataElementu;
    if (!Data || !Komora->DejJednotku())
        return Polozky;
    const QString ZvolenaSkupina = Data->GetValue(Komora->TypID, "SKUPINA_ID");
    // Hides the member of the same name, the scroll area, for the rest of this method.
    QString Oblast;
    for (const QString &ID : Komora->DejSeznamTypu(DejParametryNabidky(*Komora))) {
        const QString OblastTypu = Data->GetValue(ID, "OBLAST_ID");
        if (!OblastTypu.isEmpty() && OblastTypu != Oblast) {
            Oblast = OblastTypu;
            // A region may come again further down.
            Polozky.push_back({.Klic = QString("%1 %2").arg(Polozky.size()).arg(Oblast),
                               .Text = GetLangText("Text_" + Oblast, Oblast)});
        }
        const QString Skupina = Data->GetValue(ID, "SKUPINA_ID");
        // A group is represented by one type, so it counts as chosen when the chamber has any
        // variant of that group. A type without a group is compared by its own identifier, because
        // two empty groups would be equal and mark types that are not chosen.
        Polozky.push_back({Skupina.isEmpty() ? ID : Skupina,
                           Komora->DejTypNazev(Data->GetValue(ID, "SKUPINA_NAZEV")), ID,
                           Skupina.isEmpty() ? ID == Komora->TypID : Skupina == ZvolenaSkupina});
    }
    return Polozky;
}

QWidget *TFrameKomoraSeznamTypu::DejOvladac(const TPolozka &APolozka)
{
    // Takes the control kept under this key, or an empty place for a new one, so that a refresh
    // changes controls instead of replacing them. The casts below are not checked: a key must
    // stand for a heading or for a type throughout the life of the frame.
    QWidget *&Ovladac = Ovladace[APolozka.Klic];
    if (APolozka.TypID.isEmpty()) {
        auto *Nadpis = Ovladac ? static_cast<Tqrv_vcl_Label *>(Ovladac) : new Tqrv_vcl_Label;
        Nadpis->SetCaption(APolozka.Text);
        return Ovladac = Nadpis;
    }
    auto *Tlacitko = static_cast<TSpeedButtonNew *>(Ovladac);
    if (!Tlacitko) {
        Ovladac = Tlacitko = new TSpeedButtonNew;
        Tlacitko->SetGroupIndex(1);
        Tlacitko->setAutoRaise(true);
        Tlacitko->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        // Lets eventFilter see the focus and the keys of the button before the button does.
        Tlacitko->installEventFilter(this);
        Tlacitko->OnClick = [this] { ZvolStisknuty(); };
    }
    Tlacitko->SetCaption(APolozka.Text);
    Tlacitko->TagString = APolozka.TypID;
    // Marks the type that the chamber has, while Down marks the one pressed now. ZvolStisknuty
    // tells a new choice by the difference.
    Tlacitko->Tag = APolozka.Zvolena;
    // The buttons share one group, where one of them is to stay pressed. Allowing none for a
    // moment lets this one be released before the newly chosen one is set.
    Tlacitko->AllowAllUp = true;
    Tlacitko->SetDown(APolozka.Zvolena);
    Tlacitko->AllowAllUp = false;
    QFont Font = Tlacitko->font();
    Font.setBold(APolozka.Zvolena);
    Tlacitko->setFont(Font);
    return Tlacitko;
}

void TFrameKomoraSeznamTypu::Zobraz()
{
    // A layout item does not own its widget, so this empties the layout and leaves the controls
    // alive for DejOvladac.
    while (QLayoutItem *Item = Seznam->takeAt(0))
        delete Item;
    // Begins as a copy of the known controls and loses those that are shown again. What remains at
    // the end belongs to types or headings no longer on offer.
    std::map<QString, QWidget *> Zbyle = Ovladace;
    QWidget *Zvoleny = nullptr; // or the first one
    for (const TPolozka &Polozka : DejPolozky()) {
        QWidget *Ovladac = DejOvladac(Polozka);
        Seznam->addWidget(Ovladac);
        Ovladac->show(); // the list is as wide as what shows in it
        Zbyle.erase(Polozka.Klic);
        // The first type serves until the chosen one is met; headings are passed over.
        if (Polozka.Zvolena || (!Zvoleny && !Polozka.TypID.isEmpty()))
            Zvoleny = Ovladac;
    }
    if (Zvoleny) {
        NastavZastavku(*Zvoleny);
        // Focus is taken before the window shows, or when it is in the list already. Otherwise a
        // refresh caused by another control would pull the user away from it.
        if (!window()->isVisible() || PanelSeznam->isAncestorOf(window()->focusWidget()))
            Zvoleny->setFocus();
    }
    Seznam->addStretch();
    for (const auto &[Klic, Ovladac] : Zbyle) {
        Ovladac->hide();
        Ovladac->deleteLater(); // it may be the one that is being clicked
        // Klic comes from the copy, so erasing from Ovladace disturbs neither the loop nor the
        // key.
        Ovladace.erase(Klic);
    }
    // Room for the vertical bar is kept even while it is hidden, so the width does not jump when
    // the list grows. A panel of 200, a bar of 17 and a frame of 1 give 200 + 17 + 2 * 1 = 219.
    Oblast->setMinimumWidth(PanelSeznam->minimumSizeHint().width() +
                            Oblast->verticalScrollBar()->sizeHint().width() + 2 * Oblast->frameWidth());
}

// Tab stops at one type alone.
void TFrameKomoraSeznamTypu::NastavZastavku(QWidget &ATyp)
{
    for (TSpeedButtonNew *Typ : DejTypy())
        Typ->setFocusPolicy(Typ == &ATyp ? Qt::StrongFocus : Qt::ClickFocus);
    Oblast->setFocusPolicy(Qt::TabFocus); // setTabOrder passes over controls without one
    // New buttons join the tab chain at its end. This moves the type to the place right after the
    // list's area, so Tab reaches it where the list stands in the window.
    setTabOrder(Oblast, &ATyp);
    Oblast->setFocusPolicy(Qt::NoFocus);
}

// Reads the layout, so the order is that of the display, which the arrow keys rely on. Headings
// fail the cast, and the stretch at the end has no widget.
std::vector<TSpeedButtonNew *> TFrameKomoraSeznamTypu::DejTypy() const
{
    std::vector<TSpeedButtonNew *> Typy;
    for (int i = 0; i < Seznam->count(); ++i)
        if (auto *Typ = dynamic_cast<TSpeedButtonNew *>(Seznam->itemAt(i)->widget()))
            Typy.push_back(Typ);
    return Typy;
}

// Watches the buttons of the types. Returning true for a key that moved the choice keeps the
// button from handling it again; the other events go on to the button.
bool TFrameKomoraSeznamTypu::eventFilter(QObject *ATyp, QEvent *AEvent)
{
    switch (AEvent->type()) {
    case QEvent::FocusIn:
        Oblast->ensureWidgetVisible(static_cast<QWidget *>(ATyp));
        return false;
    case QEvent::FocusOut:
        // Moving from type to type inside the list also takes focus from a button, and must not
        // end the waiting. Once focus has left the list, the pending choice is settled at once.
        if (!PanelSeznam->isAncestorOf(QApplication::focusWidget()))
            Volba.Finish();
        return false;
    case QEvent::KeyPress:
        return PrejdiKlavesou(*static_cast<TSpeedButtonNew *>(ATyp), static_cast<QKeyEvent *>(AEvent)->key());
    case QEvent::KeyRelease:
        // While a key is held, a release may be followed at once by another press, and that press
        // sets the long wait again. The 50 ms therefore run out after the last release.
        if (Volba.IsWaiting())
            Volba.Start(50); // X11 also tells so between the repeats of a held key, and Qt can't always tell
        return false;
    default:
        return false;
    }
}

// The type that it comes to is chosen once the key is let go: each may start a calculation.
bool TFrameKomoraSeznamTypu::PrejdiKlavesou(TSpeedButtonNew &AOdTypu, int AKlavesa)
{
    const std::vector<TSpeedButtonNew *> Typy = DejTypy();
    const int Posledni = int(Typy.size()) - 1;
    // One row less than fits, so that a row of the previous page stays in sight, but at least 1. A
    // view of 240 with buttons of 24 gives 240 / 24 - 1 = 9.
    const int Stranka = std::max(1, Oblast->viewport()->height() / AOdTypu.height() - 1);
    int I = int(std::find(Typy.begin(), Typy.end(), &AOdTypu) - Typy.begin());
    switch (AKlavesa) {
    case Qt::Key_Up:
    case Qt::Key_Left:
        --I;
        break;
    case Qt::Key_Down:
    case Qt::Key_Right:
        ++I;
        break;
    case Qt::Key_PageUp:
        I -= Stranka;
        break;
    case Qt::Key_PageDown:
        I += Stranka;
        break;
    case Qt::Key_Home:
        I = 0;
        break;
    case Qt::Key_End:
        I = Posledni;
        break;
    default:
        return false;
    }
    // Movement stops at the ends of the list and does not wrap: Page Up by 9 from index 3 gives
    // -6, which becomes 0. There is at least one type, the one that received the key.
    TSpeedButtonNew &Typ = *Typy[std::clamp(I, 0, Posledni)];
    NastavZastavku(Typ);
    // The old button loses focus to one in the same panel, so eventFilter does not finish the
    // choice, and the new one is scrolled into view.
    Typ.setFocus(Qt::TabFocusReason);
    Typ.SetDown(true);
    // In practice this waits without end, about 24 days; the release of the key shortens it, or
    // focus leaving the list ends it.
    Volba.Start(INT_MAX);
    return true;
}

void TFrameKomoraSeznamTypu::ZvolStisknuty()
{
    for (const TSpeedButtonNew *Typ : DejTypy())
        if (Typ->GetDown() && Typ->Tag == 0) // the chosen one keeps its variant
            return OnTyp(QString(Typ->TagString));
}

TSpeedButtonNew *TFrameKomoraSeznamTypu::DejTlacitko(const QString &ATypID) const
{
    // The buttons carry the type that represents a group, so the identifier of another variant
    // finds nothing and gives null.
    for (TSpeedButtonNew *Typ : DejTypy())
        if (Typ->TagString == ATypID)
            return Typ;
    return nullptr;
}

// --- Flow

TFrameKomoraPrutok::TFrameKomoraPrutok()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelVzduch", "Vzduch");
    NastavJenKeCteni(*Radky->Pridej(EditPrutok, "EditPrutok", "Průtok", "m³/h"));
    NastavJenKeCteni(*Radky->Pridej(EditTlakovaZtrata, "EditTlakovaZtrata", "Tlaková ztráta", "Pa"));
    // Kept because NastavParametryVentilatoru gives the same row another meaning.
    LabelTlakovaZtrata = Radky->DejPopisek(EditTlakovaZtrata);
    Okno->addLayout(Radky, 0, 0);
}

void TFrameKomoraPrutok::Zobraz()
{
    // Coolers show the summer working point, other chambers the winter one.
    const TPracovniBod *Bod =
        Komora->DejPracovniBod(Komora->Privod, /*ALetni=*/JeChladic(Komora->DruhElementu));
    if (Bod) {
        EditPrutok->SetValueFloat(Bod->PrutokVzduchu);
        EditTlakovaZtrata->SetValueFloat(std::abs(Bod->TlakovaZtrata));
    } else {
        // Empty fields tell a missing calculation from a flow or a loss of 0.
        EditPrutok->SetText({});
        EditTlakovaZtrata->SetText({});
    }
}

// Replaces the pressure that Zobraz has written by the total pressure of the fan, so it has to
// come after Zobraz. Without a working point just the caption changes.
void TFrameKomoraPrutok::NastavParametryVentilatoru(const TKomoraVentilator &AVentilator)
{
    LabelTlakovaZtrata->SetCaption(GetLangText("TextCelkovyTlakVentilatoru", "Celkový tlak ventilátoru"));
    const auto Bod = AVentilator.DejBodVetve();
    if (!Bod)
        return;
    // Shown in steps of 10 Pa, so 347 appears as 350. The colours below come from the working
    // point's own tests, not from the rounded number.
    EditTlakovaZtrata->SetValueFloat(RoundToMultiple(std::abs(Bod->TlakVentilatoru), {.Step = 10}));
    NastavBarvuEditu(*EditPrutok, !Bod->PrutokVyhovuje());
    NastavBarvuEditu(*EditTlakovaZtrata, !Bod->TlakVyhovuje());
}

// --- Casing

TFrameProvedeniPlaste::TFrameProvedeniPlaste()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelProvedeniPlaste", "Provedení pláště");
    TRadky *Volby = Radky->PridejPanel(RadioProvedeni, "RadioProvedeni");
    // The tags are the values stored in ProvedeniPlaste; the panel is read and set by tag, so the
    // order of the buttons does not matter.
    Volby->Pridej(RadioPozink, "RadioPozink", "pozinkovaný plech")->Tag = 1;
    Volby->Pridej(RadioPozink_RAL_7035, "RadioPozink_RAL_7035", "lakovaný plech")->Tag = 2;
    Okno->addLayout(Radky, 0, 0);
    for (Tqrv_vcl_RadioButton *Radio : {RadioPozink, RadioPozink_RAL_7035})
        Radio->OnUserClick = [this] {
            Komora->ProvedeniPlaste = RadioProvedeni->GetTagRadioItemIndex();
            OnZmena();
        };
}

void TFrameProvedeniPlaste::Zobraz()
{
    RadioProvedeni->SetTagRadioItemIndex(Komora->ProvedeniPlaste);
    int PocetMoznych = 0;
    Tqrv_vcl_RadioButton *Mozny = nullptr;
    for (Tqrv_vcl_RadioButton *Radio : {RadioPozink, RadioPozink_RAL_7035}) {
        Radio->setEnabled(Komora->LzeProvedeniPlaste(Radio->Tag));
        if (Radio->isEnabled()) {
            ++PocetMoznych;
            Mozny = Radio;
        }
    }
    // Where a single finish is possible its button is shown as selected, whatever the chamber
    // holds. Mozny is not null then, as the count was raised together with it.
    if (PocetMoznych == 1)
        RadioProvedeni->SetTagRadioItemIndex(Mozny->Tag);
}

// --- Continuation

TFramePokracovani::TFramePokracovani()
{
    TRadky *Radky = NovyBlok(*Okno);
    LabelLevaStrana = Radky->Nadpis("LabelLevaStrana", "Levá strana");
    TRadky *Leva = Radky->PridejPanel(PanelLevaStrana, "PanelLevaStrana");
    Leva->Pridej(RadioLevaKomora, "RadioLevaKomora", "pokračuje další komorou");
    Leva->Pridej(RadioLevaPotrubi, "RadioLevaPotrubi", "je připojena na potrubí");
    Radky = NovyBlok(*Okno);
    LabelPravaStrana = Radky->Nadpis("LabelPravaStrana", "Pravá strana");
    TRadky *Prava = Radky->PridejPanel(PanelPravaStrana, "PanelPravaStrana");
    Prava->Pridej(RadioPravaKomora, "RadioPravaKomora", "pokračuje další komorou");
    Prava->Pridej(RadioPravaPotrubi, "RadioPravaPotrubi", "je připojena na potrubí");

    Strany = {{{LabelLevaStrana, PanelLevaStrana}, {LabelPravaStrana, PanelPravaStrana}}};
    // The handlers keep a reference to an element of Strany, so that member must stay in place as
    // long as the buttons live. Misto is read at the click, since Zobraz assigns the places later.
    const auto Klik = [this](const TStrana &AStrana) {
        return [this, &AStrana] {
            if (TJednoPropojeni *Propojka = Komora->DejPropojku(AStrana.Misto))
                Propojka->PripojeniNaPotrubi = AStrana.Panel->GetRadioItemIndex() == 1;
            OnZmena();
        };
    };
    RadioLevaKomora->OnUserClick = RadioLevaPotrubi->OnUserClick = Klik(Strany[0]);
    RadioPravaKomora->OnUserClick = RadioPravaPotrubi->OnUserClick = Klik(Strany[1]);
}

void TFramePokracovani::Zobraz()
{
    auto Strana = Strany.begin();
    // Places are dealt out anew each time: the first main place with a connection goes to the
    // upper block, the second to the lower one, and further ones are ignored. A side that gets
    // none keeps _stNezvoleno from here.
    for (TStrana &S : Strany)
        S.Misto = _stNezvoleno;
    for (const TMistoPripojeni Misto : HlavniMista)
        if (Komora->DejPropojku(Misto) && Strana != Strany.end())
            (Strana++)->Misto = Misto;

    for (const TStrana &S : Strany) {
        const TJednoPropojeni *Propojka = Komora->DejPropojku(S.Misto);
        // While a new chamber is being inserted, only it knows its neighbour.
        const bool MaSouseda =
            Komora->DejSousedniKomoru(S.Misto) ||
            (Komora->PripojovanaKomoraID >= 0 && S.Misto == Komora->MistoPripojeniKSousedovi);
        S.Label->SetCaption(Propojka ? GetLangTextItem("TextStrana", S.Misto) : QString());
        // Index 1 is the duct, also used for a side without a connection. With a neighbour the
        // choice is locked, as the side then continues with that chamber.
        S.Panel->SetRadioItemIndex(!Propojka || Propojka->PripojeniNaPotrubi);
        S.Panel->setEnabled(!MaSouseda);
    }
}

// --- Air setting

TFrameKomoraNastaveniVzduchu::TFrameKomoraNastaveniVzduchu()
{
    TRadky *Radky = NovyBlok(*Okno);
    Radky->Nadpis("LabelVetev", "Větev");
    TRadky *Vetev = Radky->PridejPanel(RadioPrivodOdvod, "RadioPrivodOdvod");
    Vetev->Pridej(RadioPrivod, "RadioPrivod", "přívod");
    Vetev->Pridej(RadioOdvod, "RadioOdvod", "odvod");
    Radky = NovyBlok(*Okno);
    LabelSmerVzduchu = Radky->Nadpis("LabelSmerVzduchu", "Směr vzduchu");
    TRadky *Smer = Radky->PridejPanel(PanelSmerVzduchu, "PanelSmerVzduchu");
    Smer->Pridej(RadioDoleva, "RadioDoleva", "doleva");
    Smer->Pridej(RadioDoprava, "RadioDoprava", "doprava");
    Radky = NovyBlok(*Okno);
    LabelStranaObsluhy = Radky->Nadpis("LabelStranaObsluhy", "Strana obsluhy");
    TRadky *Obsluha = Radky->PridejPanel(PanelStranaObsluhy, "PanelStranaObsluhy");
    Obsluha->Pridej(RadioMediumPripojkaPredniStrana, "RadioMediumPripojkaPredniStrana", "přední strana");
    Obsluha->Pridej(RadioMediumPripojkaZadniStrana, "RadioMediumPripojkaZadniStrana", "zadní strana");

    RadioPrivod->OnUserClick = RadioOdvod->OnUserClick = [this] {
        Komora->Privod = RadioPrivod->isChecked();
        OnZmena();
    };
    // The unit turns the air round when the dialog has been confirmed.
    RadioDoleva->OnUserClick = RadioDoprava->OnUserClick = [this] {
        // Stores a wish to turn the air, not a direction. If the air goes right, a click on left
        // sets it, and a click on right takes it back.
        Komora->ZmenitSmerVzduchu = RadioDoprava->isChecked() != Komora->JeSmerVzduchuDoprava();
        OnZmena();
    };
    RadioMediumPripojkaPredniStrana->OnUserClick = RadioMediumPripojkaZadniStrana->OnUserClick = [this] {
        Komora->StranaObsluhy = RadioMediumPripojkaZadniStrana->isChecked() ? _stOS : _stKS;
        OnZmena();
    };
}

// The label and the panel form one block and are hidden together; Zobraz goes on filling them
// without showing them.
void TFrameKomoraNastaveniVzduchu::SkryjSmerVzduchu()
{
    LabelSmerVzduchu->hide();
    PanelSmerVzduchu->hide();
}

void TFrameKomoraNastaveniVzduchu::SkryjStranuObsluhy()
{
    LabelStranaObsluhy->hide();
    PanelStranaObsluhy->hide();
}

void TFrameKomoraNastaveniVzduchu::Zobraz()
{
    RadioPrivodOdvod->SetRadioItemIndex(Komora->Privod ? 0 : 1);
    RadioPrivodOdvod->setEnabled(Komora->ZmenaPrivodOdvodPovolena);
    const auto Popis = [this](const QString &AZpet, const QString &AVpred) {
        RadioDoleva->setText(AZpet);
        RadioDoprava->setText(AVpred);
    };
    // The buttons keep their meaning for the chamber and are merely renamed by the axis of the
    // main air flow, so the second one stands for JeSmerVzduchuDoprava even where it reads up or
    // back.
    switch (DejOsuMista(Komora->DejHlavniSmerVzduchu())) {
    case _osaY:
        Popis(GetLangText("TextDopredu_m", "dopředu"), GetLangText("TextDozadu_m", "dozadu"));
        break;
    case _osaZ:
        Popis(GetLangText("TextDolu_m", "dolů"), GetLangText("TextNahoru_m", "nahoru"));
        break;
    default:
        Popis(GetLangText("TextDoleva_m", "doleva"), GetLangText("TextDoprava_m", "doprava"));
        break;
    }
    // Shows the direction as it will be after confirmation: air that goes right with a change
    // requested gives true != true, which is index 0, left.
    PanelSmerVzduchu->SetRadioItemIndex(Komora->JeSmerVzduchuDoprava() != Komora->ZmenitSmerVzduchu);
    PanelStranaObsluhy->SetRadioItemIndex(Komora->StranaObsluhy == _stOS);
}

// --- Inlet and outlet

TFrameSaniVytlak::TFrameSaniVytlak()
{
    auto *Radky = new TRadky;
    TRadky *Sani = Radky->PridejPanel(PanelProvedeniSani, "PanelProvedeniSani");
    Sani->Nadpis("LabelSani", "Sání");
    // The tags are places of connection. Horizontal has _stNezvoleno, which leaves it to the
    // chamber to find the place, whereas up and down name theirs.
    Sani->Pridej(RadioSaniHorizontalni, "RadioSaniHorizontalni", "horizontální")->Tag = _stNezvoleno;
    Sani->Pridej(RadioSaniVertikalniNahoru, "RadioSaniVertikalniNahoru", "nahoru")->Tag = _stH;
    Sani->Pridej(RadioSaniVertikalniDolu, "RadioSaniVertikalniDolu", "dolů")->Tag = _stD;
    TRadky *Vytlak = Radky->PridejPanel(PanelProvedeniVytlaku, "PanelProvedeniVytlaku");
    Vytlak->Nadpis("LabelVytlak", "Výtlak");
    Vytlak->Pridej(RadioVytlakHorizontalni, "RadioVytlakHorizontalni", "horizontální")->Tag = _stNezvoleno;
    Vytlak->Pridej(RadioVytlakVertikalniNahoru, "RadioVytlakVertikalniNahoru", "nahoru")->Tag = _stH;
    Vytlak->Pridej(RadioVytlakVertikalniDolu, "RadioVytlakVertikalniDolu", "dolů")->Tag = _stD;
    Okno->addLayout(Radky, 0, 0);

    // Indexed by a bool throughout the frame: false is the inlet, true the outlet.
    Otvory = {
        {{PanelProvedeniSani, {RadioSaniHorizontalni, RadioSaniVertikalniNahoru, RadioSaniVertikalniDolu}},
         {PanelProvedeniVytlaku,
          {RadioVytlakHorizontalni, RadioVytlakVertikalniNahoru, RadioVytlakVertikalniDolu}}}};
    for (const bool Vytlak : {false, true})
        for (Tqrv_vcl_RadioButton *Radio : Otvory[Vytlak].Radia)
            Radio->OnUserClick = [this, Radio, Vytlak] {
                // The cast to a reference throws when the chamber is of another kind, so the frame
                // belongs in dialogs of chambers derived from TPruchoziKomora.
                dynamic_cast<TPruchoziKomora &>(*Komora).PresunOtvor(Vytlak, TMistoPripojeni(Radio->Tag));
                OnZmena();
            };
}

void TFrameSaniVytlak::Zobraz()
{
    const auto &Pruchozi = dynamic_cast<const TPruchoziKomora &>(*Komora);
    const auto MaSouseda = [&](TMistoPripojeni AMisto) {
        return Pruchozi.DejSousedniKomoru(AMisto, /*APouzitZEditace=*/true) != nullptr;
    };
    for (const bool Vytlak : {false, true}) {
        const TMistoPripojeni Misto = Pruchozi.DejOtvor(Vytlak), Druhe = Pruchozi.DejOtvor(!Vytlak);
        // An opening on any side but the top and the bottom is shown as horizontal.
        Otvory[Vytlak].Panel->SetTagRadioItemIndex(DejOsuMista(Misto) == _osaZ ? Misto : _stNezvoleno);
        // An opening with a neighbour stays, and the other one cannot go there.
        Otvory[Vytlak].Panel->setEnabled(!MaSouseda(Misto));
        for (Tqrv_vcl_RadioButton *Radio : Otvory[Vytlak].Radia)
            Radio->setEnabled(Radio->Tag != Druhe || !MaSouseda(Druhe));
    }
}

// --- End plates

TFrameCelaNaPotrubi::TFrameCelaNaPotrubi()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelSaniCelo", "Sání");
    Radky->Pridej(CheckSaniCelo, "CheckSaniCelo", "osazeno čelo pro připojení na potrubí");
    LabelVytlakCelo = Radky->Nadpis("LabelVytlakCelo", "Výtlak");
    Radky->Pridej(CheckVytlakCelo, "CheckVytlakCelo", "osazeno čelo pro připojení na potrubí");
    Okno->addLayout(Radky, 0, 0);

    for (const bool Vytlak : {false, true}) {
        Tqrv_vcl_CheckBox *Check = Vytlak ? CheckVytlakCelo : CheckSaniCelo;
        // The end plate is looked up at the click, not remembered, so the handler works on the
        // plate that the chamber has at that moment.
        Check->OnUserClick = [this, Check, Vytlak] {
            dynamic_cast<TPruchoziKomora &>(*Komora).DejCelo(Vytlak)->NastavOsazeno(Check->isChecked());
            OnZmena();
        };
    }
}

void TFrameCelaNaPotrubi::Zobraz()
{
    const auto &Pruchozi = dynamic_cast<const TPruchoziKomora &>(*Komora);
    const TElement *Sani = Pruchozi.DejCelo(/*AVytlak=*/false);
    const TElement *Vytlak = Pruchozi.DejCelo(/*AVytlak=*/true);
    NastavOvladaceElementu({.CheckOsazeno = CheckSaniCelo}, Sani);
    NastavOvladaceElementu({.CheckOsazeno = CheckVytlakCelo}, Vytlak);
    // With no plate on either side the whole frame disappears; with one, both rows stay.
    setVisible(Sani || Vytlak);
}

// --- Blocks with the chamber above or below

TFrameKompaktVertikalni::TFrameKompaktVertikalni()
{
    auto *Radky = new TRadky;
    Radky->Pridej(CheckZkompaktneniV_Nahore, "CheckZkompaktneniV_Nahore", {});
    Radky->Pridej(CheckZkompaktneniV_Dole, "CheckZkompaktneniV_Dole", {});
    Okno->addLayout(Radky, 0, 0);
    CheckZkompaktneniV_Nahore->OnUserClick = [this] {
        Spoj(/*ADole=*/false, CheckZkompaktneniV_Nahore->isChecked());
    };
    CheckZkompaktneniV_Dole->OnUserClick = [this] {
        Spoj(/*ADole=*/true, CheckZkompaktneniV_Dole->isChecked());
    };
}

// Joins the chamber with the one above or below, or parts them. Without a unit or a chamber in
// that direction nothing changes and OnZmena is not called.
void TFrameKompaktVertikalni::Spoj(bool ADole, bool ASpojit)
{
    TJednotka *Jednotka = Komora->DejJednotku();
    TKomora *Druha = !Jednotka ? nullptr
                     : ADole   ? Jednotka->DejKomoruPodKomorou(Komora)
                               : Jednotka->DejKomoruNadKomorou(Komora);
    if (!Druha)
        return;
    if (ASpojit)
        Jednotka->SpojKonstrukcneKomory(*Komora, *Druha, _osaZ);
    else
        Jednotka->OdpojKonstrukcneKomory(*Komora, *Druha);
    // Joining and parting concern both chambers, so both set their dimensions again, and they do
    // so before OnZmena lets others read them.
    Komora->NastavRozmery();
    Druha->NastavRozmery();
    OnZmena();
}

void TFrameKompaktVertikalni::Zobraz()
{
    NastavCheckBoxZkompaktneni(*CheckZkompaktneniV_Nahore, *Komora, /*ADole=*/false);
    NastavCheckBoxZkompaktneni(*CheckZkompaktneniV_Dole, *Komora, /*ADole=*/true);
    setVisible(Komora->DejRaduJednotky() == _radaBRIMO);
}

// --- Rotation

TFrameOtoceni::TFrameOtoceni()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelOtoceni", "Otočení");
    // Both arrays are indexed by the axis, so their order has to follow the values of _osaX, _osaY
    // and _osaZ, which start at 0.
    static const QString Osy[] = {"okolo podélné osy", "okolo příčné osy", "okolo svislé osy"};
    static const QString Nazvy[] = {"LabelOsaX", "LabelOsaY", "LabelOsaZ"};
    for (const int Osa : {_osaX, _osaY, _osaZ}) {
        Otoceni[Osa] = {NoveTlacitko(Osa, /*ADopredu=*/false), NoveTlacitko(Osa, /*ADopredu=*/true)};
        auto *Label = Radky->Nadpis(Nazvy[Osa], Osy[Osa]);
        // Takes away the font of a heading, as these are captions of rows under the real heading.
        Label->setFont({});
        auto *Tlacitka = new QHBoxLayout;
        Tlacitka->addWidget(Otoceni[Osa].Zpet);
        Tlacitka->addWidget(Otoceni[Osa].Dopredu);
        Radky->addLayout(Tlacitka, Radky->rowCount(), 0, 1, -1);
    }
    Okno->addLayout(Radky, 0, 0);
}

TButtonNew *TFrameOtoceni::NoveTlacitko(int AOsa, bool ADopredu)
{
    auto *Tlacitko = new TButtonNew;
    Tlacitko->SetCaption(ADopredu ? "+90°" : "-90°");
    // The axis gives the tens and the direction the units: axis 1 forwards is 11, and the button
    // is named ButOtocit11. Object names stay unique this way.
    Tlacitko->Tag = 10 * AOsa + ADopredu;
    Tlacitko->setObjectName(QString("ButOtocit%1").arg(Tlacitko->Tag));
    Tlacitko->OnClick = [=, this] { OnOtoc(AOsa, ADopredu); };
    return Tlacitko;
}

// --- Dampers

static const QString BezServa = "-"; // a row of the catalogue too

TFrameKlapkaServo::TFrameKlapkaServo()
{
    auto *Radky = new TRadky;
    Radky->setColumnMinimumWidth(2, 0); // nothing has a unit
    Radky->Nadpis("LabelOsaKlapky", "Osa klapky");
    TRadky *Osa = Radky->PridejPanel(PanelOsaKlapky, "PanelOsaKlapky");
    // The captions depend on the damper, and NastavKlapku fills them in. It has to be called
    // before a click, because the handlers work on Klapka.
    Osa->Pridej(RadioOsaKlapky1, "RadioOsaKlapky1", {});
    Osa->Pridej(RadioOsaKlapky2, "RadioOsaKlapky2", {});
    Radky->Pridej(ComboServopohon, "ComboServopohon", "Servopohon");
    ComboServopohon->setSizeAdjustPolicy(QComboBox::AdjustToContents); // it is filled before the first show
    ComboServopohon->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Fixed); // also where the window scrolls
    Okno->addLayout(Radky, 0, 0);

    ComboServopohon->OnUserClick = [this] { ZmenServo(); };
    RadioOsaKlapky1->OnUserClick = RadioOsaKlapky2->OnUserClick = [this] {
        Klapka->StranaOsy = RadioOsaKlapky2->isChecked();
        OnZmena();
    };
}

void TFrameKlapkaServo::ZmenServo()
{
    const QString ID = ComboServopohon->GetStringIndexedItemIndex();
    // An empty choice and the catalogue's row for no drive both mean that none is fitted. The type
    // is stored in either case, so the combo can show that row again.
    Klapka->Servo->ElementOsazen = !ID.isEmpty() && ID != BezServa;
    Klapka->Servo->NastavTyp(ID);
    OnZmena();
}

// "SP 10B, 24 V, tříbodové ovládání"
static QString DejPopisServa(const TTabulkaHodnot &AData, const QString &AID)
{
    QString Text = AData.GetValue(AID, "TYP");
    const QString Volty = ' ' + GetLangText("TextV", "V");
    if (const int Napeti = AData.GetValueInteger(AID, "NAPETI"); Napeti > 0)
        Text += ", " + QString::number(Napeti) + Volty;
    // The comparison ignores case. A control of another kind is left out of the text, as is a
    // voltage that is not above 0.
    const QString Ovladani = AData.GetValue(AID, "OVLADANI").toUpper();
    if (Ovladani == "3B")
        Text += ", " + GetLangText("TextTribodoveOvladani_m", "tříbodové ovládání");
    else if (Ovladani == "0_10V")
        Text += ", " + GetLangText("TextOvladani_m", "ovládání") + " 0 - 10" + Volty;
    if (AData.GetValueBool(AID, "PRUZINA"))
        Text += ' ' + GetLangText("TextSPruzinou_m", "s pružinou");
    return ExpandTextTemplates(Text);
}

// Keeps the address of the damper, so the damper must live as long as the frame may be clicked, or
// be replaced by another call. One that is not fitted leaves the choice of drives empty and
// disabled.
void TFrameKlapkaServo::NastavKlapku(TKlapka &AKlapka)
{
    Klapka = &AKlapka;
    RadioOsaKlapky1->setText(Klapka->DejNazevStrany(false));
    RadioOsaKlapky2->setText(Klapka->DejNazevStrany(true));
    PanelOsaKlapky->SetRadioItemIndex(Klapka->StranaOsy);
    PanelOsaKlapky->setEnabled(Klapka->ElementOsazen);
    ComboServopohon->setEnabled(Klapka->ElementOsazen);
    ComboServopohon->clear();
    if (!Klapka->ElementOsazen)
        return;
    const TServo &Servo = *Klapka->Servo;
    for (const QString &ID : Servo.DejTypyProVelikost())
        ComboServopohon->AddIndexed(DejPopisServa(*Servo.DataElementu, ID), ID);
    // Comes after the filling, since the type can be selected only among rows that are already
    // there.
    ComboServopohon->SetStringIndexedItemIndex(Servo.TypID);
}
