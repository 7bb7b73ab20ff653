/*
 * The form edits a copy of a device. It builds its controls in rows, and each control writes
 * straight into that copy. Most changes go through Uprav(), which then shows the copy again in the
 * other controls and sets the OK button, so the device's fields are the only state and the
 * controls merely mirror them. ZadejParametryZarizeni() makes the copy, runs the form, and after
 * OK completes the copy, assigns it to the real device and lets that respond to the new flow.
 * After a cancel the real device is untouched.
 */
#include "_ZarizeniZadani.h"

#include "Akce.h"
#include "Cursor.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_FormUtils.h"
#include "qrv_GroupBox.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "Ventilatory_KV.h"

#include <QHBoxLayout>

TFZarizeniZadani::TFZarizeniZadani(TZarizeni &AZarizeni, bool AZadatPozici) : Zarizeni(AZarizeni)
{
    setWindowTitle("Požadované parametry zařízení");
    Okno->setVerticalSpacing(10);
    PanelPozice = new Tqrv_vcl_Panel;
    PanelPozice->setObjectName("PanelPozice");
    auto *Radky = new TRadky(PanelPozice);
    Radky->setContentsMargins(0, 0, 0, 0);
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(2, 0); // no unit
    Radky->Pridej(EditPozice, "EditPozice", "&Pozice");
    EditPozice->OnValueChange = [this] { Zarizeni.PoziceVProjektu = EditPozice->text(); };
    Okno->addWidget(PanelPozice, 0, 0);
    SestavDruh();
    SestavVetve();
    SestavRozsah();
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    // Needs all controls to exist, so it comes after the Sestav methods. With nullptr no control
    // counts as being edited, and every one is filled from the device.
    NastavOvladace(nullptr);
    NastavTlacitkoOK();
    PanelPozice->setVisible(AZadatPozici);
    QWidget *Prvni = EditPozice;
    if (!AZadatPozici)
        for (Tqrv_vcl_RadioButton *Radio : {RadioPrivod, RadioOdvod, RadioPrivodOdvod})
            if (Radio->isChecked())
                Prvni = Radio;
    Prvni->setFocus();
}

// Gives back the pointer with its own type, so that a control can be created, named and stored in
// one expression.
template<class T>
static T *Pojmenuj(T *AControl, const char *AName)
{
    AControl->setObjectName(AName);
    return AControl;
}

static Tqrv_vcl_RadioButton *NovyPrepinac(QBoxLayout &APanel, const char *AName, const QString &ACaption)
{
    auto *Radio = Pojmenuj(new Tqrv_vcl_RadioButton, AName);
    Radio->setText(ACaption);
    APanel.addWidget(Radio);
    return Radio;
}

void TFZarizeniZadani::SestavDruh()
{
    GroupDruhJednotky = Pojmenuj(new Tqrv_GroupBox, "GroupDruhJednotky");
    GroupDruhJednotky->setTitle("Druh jednotky");
    auto *Radky = new QHBoxLayout(GroupDruhJednotky);
    Radky->setSpacing(16);
    // The index of the checked radio is cast to TDruhZarizeni below, and NastavOvladace() sets it
    // from the same enum, so the order of these three must agree with the enum's values.
    RadioPrivod = NovyPrepinac(*Radky, "RadioPrivod", "p&řívod");
    RadioOdvod = NovyPrepinac(*Radky, "RadioOdvod", "o&dvod");
    RadioPrivodOdvod = NovyPrepinac(*Radky, "RadioPrivodOdvod", "přívod &a odvod");
    Radky->addStretch();
    for (Tqrv_vcl_RadioButton *Radio : {RadioPrivod, RadioOdvod, RadioPrivodOdvod})
        Radio->OnUserClick = [this] {
            Uprav(GroupDruhJednotky, [this] {
                Zarizeni.PrepniNaDruhZarizeni(TDruhZarizeni(GroupDruhJednotky->GetItemIndex()));
            });
        };
    Okno->addWidget(GroupDruhJednotky, 1, 0);

    auto *Druha = new QHBoxLayout;
    Druha->addWidget(LabelDruhaVetev = Pojmenuj(new Tqrv_vcl_Label, "LabelDruhaVetev"));
    Druha->addWidget(ComboDruhaVetev = Pojmenuj(new Tqrv_vcl_ComboBox, "ComboDruhaVetev"), 1);
    // Hidden, both keep their place in the layout, so the rows below do not jump when the kind of
    // the device is switched.
    for (QWidget *Control : std::initializer_list<QWidget *>{LabelDruhaVetev, ComboDruhaVetev}) {
        QSizePolicy Policy = Control->sizePolicy();
        Policy.setRetainSizeWhenHidden(true);
        Control->setSizePolicy(Policy);
    }
    // Does without Uprav(), because neither another control nor the OK button depends on this ID.
    ComboDruhaVetev->OnUserClick = [this] {
        Zarizeni.DruhaVetevZarizeniID = ComboDruhaVetev->GetIndexedItemIndex();
    };
    Okno->addLayout(Druha, 2, 0);

    CheckCertifikaceEcodesign = Pojmenuj(new Tqrv_vcl_CheckBox, "CheckCertifikaceEcodesign");
    CheckCertifikaceEcodesign->setText("navrhovat dle směrnice EU 1254/2014");
    CheckCertifikaceEcodesign->setFocusPolicy(Qt::NoFocus); // it only shows
    // With no focus and no mouse events the user cannot toggle it, while setChecked() in
    // NastavOvladace() still works and it need not look disabled.
    CheckCertifikaceEcodesign->setAttribute(Qt::WA_TransparentForMouseEvents);
    Okno->addWidget(CheckCertifikaceEcodesign, 4, 0);
}

void TFZarizeniZadani::SestavVetve()
{
    auto *Mrizka = new QGridLayout;
    Mrizka->setHorizontalSpacing(6);
    Mrizka->setVerticalSpacing(4);
    Mrizka->setColumnStretch(0, 1);
    const auto Nadpis = [&](const char *AName, const QString &ACaption, int ASloupec, int ASirka) {
        Mrizka->addWidget(Pojmenuj(new Tqrv_vcl_Label(ACaption), AName), 0, ASloupec, 1, ASirka);
    };
    // Column 0 holds the captions of the rows. Then each edit takes one column and its unit the
    // next: the two flows fill columns 1 to 4 and the pressure 5 and 6, which gives the spans of
    // these headings.
    Nadpis("LabelPrutokVzduchu", "Průtok vzduchu", 1, 4);
    Nadpis("LabelExterniTlak", "Externí tlak", 5, 2);
    Privod = NovaVetev(*Mrizka, 1, "Privod", *Zarizeni.PracovniBodZimniPrivod);
    Odvod = NovaVetev(*Mrizka, 2, "Odvod", *Zarizeni.PracovniBodZimniOdvod);
    const auto Popisek = [&](const char *AName, const QString &ACaption, int ARadek) {
        Mrizka->addWidget(Pojmenuj(new Tqrv_vcl_Label(ACaption), AName), ARadek, 0);
    };
    Popisek("LabelPrivod", "Přívod", 1);
    Popisek("LabelOdvod", "Odvod", 2);
    Okno->addLayout(Mrizka, 3, 0);
}

// Builds one row of the grid and ties its edits to ABod. The handlers keep a reference to ABod, so
// the working point has to outlive the form's controls and must not be replaced while the form is
// open.
TFZarizeniZadani::TVetev TFZarizeniZadani::NovaVetev(QGridLayout &AMrizka, int ARadek, const QString &AID,
                                                     TPracovniBodJednotka &ABod)
{
    int Sloupec = 1;
    const auto NovyEdit = [&](const QString &AName, const QString &AJednotka) {
        auto *Edit = new Tqrv_vcl_Edit;
        Edit->setObjectName(AName);
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
        Edit->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        AMrizka.setColumnMinimumWidth(Sloupec, 80);
        AMrizka.addWidget(Edit, ARadek, Sloupec++);
        auto *Jednotka = new Tqrv_vcl_Label(AJednotka);
        // For example, EditPrutokPrivodMS gets the label LabelPrutokPrivodMSJednotka. The name is
        // copied first because replace() changes the string in place.
        Jednotka->setObjectName(QString(AName).replace("Edit", "Label") + "Jednotka");
        AMrizka.addWidget(Jednotka, ARadek, Sloupec++);
        return Edit;
    };
    // Braced initialisers are evaluated from left to right. NovyEdit relies on it, as each call
    // moves Sloupec on by two.
    const TVetev V = {NovyEdit("EditPrutok" + AID, "m³/h"), NovyEdit("EditPrutok" + AID + "MS", "m³/s"),
                      NovyEdit("EditExterniTlak" + AID, "Pa")};
    V.EditPrutok->EditType = Tqrv_EditTypes::_etPositiveInteger;
    V.EditPrutok->EditNumberThousendSeperator = " ";
    V.EditPrutokMS->EditType = Tqrv_EditTypes::_etPositiveReal;
    V.EditPrutokMS->EditPrecision = 3;
    V.EditExterniTlak->EditType = Tqrv_EditTypes::_etInteger;

    // Both flow edits write the same field, which is kept in m³/h: 0.5 typed in m³/s is stored as
    // 0.5 * 3600 = 1800. Uprav() then refreshes the other edit, but not the one being typed in.
    const auto Pripoj = [&](Tqrv_vcl_Edit *AEdit, double TPracovniBodJednotka::*AHodnota,
                            double AKoeficient) {
        AEdit->OnValueChange = [=, this, &ABod] {
            Uprav(AEdit, [&] { ABod.*AHodnota = AEdit->GetValueFloat() * AKoeficient; });
        };
    };
    Pripoj(V.EditPrutok, &TPracovniBodJednotka::PozadovanyPrutokVzduchu, 1);
    Pripoj(V.EditPrutokMS, &TPracovniBodJednotka::PozadovanyPrutokVzduchu, 3600);
    Pripoj(V.EditExterniTlak, &TPracovniBodJednotka::PozadovanyExterniTlak, 1);
    // V is captured by value since the local one is gone when the handler runs; it holds only
    // pointers to the controls. The range is checked on leaving and not on each key, because a
    // half-typed number is often too small.
    for (Tqrv_vcl_Edit *Edit : {V.EditPrutok, V.EditPrutokMS})
        Edit->OnExit = [this, V, Edit] {
            if (isVisible() && !ButCancel->hasFocus()) // what is given up may be wrong
                ZkontrolujPrutok(V, *Edit);
        };
    return V;
}

void TFZarizeniZadani::SestavRozsah()
{
    PanelRozsahNavrhu = Pojmenuj(new Tqrv_vcl_Panel, "PanelRozsahNavrhu");
    auto *Radky = new QVBoxLayout(PanelRozsahNavrhu);
    Radky->setContentsMargins(0, 0, 0, 0);
    Radky->setSpacing(4);
    // The index of the checked radio becomes RozsahVypoctu. The first one is 0, the value that the
    // rest of the form tests for when it decides whether the technical parameters are needed.
    RadioTechnickaSpecifikaceCena =
        NovyPrepinac(*Radky, "RadioTechnickaSpecifikaceCena", "&Technická specifikace a cenová nabídka");
    RadioCena = NovyPrepinac(*Radky, "RadioCena", "C&enová nabídka");
    for (Tqrv_vcl_RadioButton *Radio : {RadioTechnickaSpecifikaceCena, RadioCena})
        Radio->OnUserClick = [this] {
            Uprav(PanelRozsahNavrhu,
                  [this] { Zarizeni.RozsahVypoctu = PanelRozsahNavrhu->GetRadioItemIndex(); });
        };
    Okno->addWidget(PanelRozsahNavrhu, 5, 0);
}

// --- What the controls show

void TFZarizeniZadani::AfterSetLangVersion()
{
    // The caption and the entry for no device are put together from GetLangText(), so they have to
    // be made again in the new language.
    NaplnDruhouVetev();
}

// The change comes first, since the controls and the OK button are then set from the changed
// device. AOvladac is the control that the user is working with.
void TFZarizeniZadani::Uprav(QWidget *AOvladac, const std::function<void()> &AZmena)
{
    AZmena();
    NastavOvladace(AOvladac);
    NastavTlacitkoOK();
}

// Only a TJednotka can have both; for another kind of device the cast gives null and the answer is
// false.
static bool MaObeVetve(const TZarizeni &AZarizeni)
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(&AZarizeni);
    return Jednotka && Jednotka->MaObeVetve();
}

// Shows the device in the controls. AOvladac is not written to, because its text would be
// reformatted under the user's hands: while 1800 is being typed in m³/h, only the m³/s edit is
// rewritten, to 0.5.
void TFZarizeniZadani::NastavOvladace(const QWidget *AOvladac)
{
    const bool Plny = Zarizeni.RozsahVypoctu == 0;
    if (AOvladac != EditPozice)
        EditPozice->SetText(Zarizeni.PoziceVProjektu);
    if (AOvladac != PanelRozsahNavrhu)
        PanelRozsahNavrhu->SetRadioItemIndex(Zarizeni.RozsahVypoctu);
    CheckCertifikaceEcodesign->setEnabled(Plny);
    CheckCertifikaceEcodesign->setChecked(Zarizeni.ProvedeniCertifikovaneEcodesign->JeZvoleno());
    // A unit that already has both branches cannot be reduced to one here, so only the radio for
    // both stays enabled. For a price offer alone all three are disabled and none is checked.
    const bool JednaVetev = Plny && !MaObeVetve(Zarizeni);
    RadioPrivod->setEnabled(JednaVetev);
    RadioOdvod->setEnabled(JednaVetev);
    RadioPrivodOdvod->setEnabled(Plny);
    if (AOvladac != GroupDruhJednotky)
        GroupDruhJednotky->SetItemIndex(Plny ? Zarizeni.DruhZarizeni : -1);

    // The edits of a branch that the chosen kind does not have are read-only, which
    // ZkontrolujPrutok() also uses to skip them.
    const auto Nastav = [&](const TVetev &AVetev, bool AOsazena, const TPracovniBodJednotka &ABod) {
        const auto Zapis = [&](Tqrv_vcl_Edit *AEdit, double AHodnota) {
            AEdit->SetReadOnly(!Plny || !AOsazena);
            AEdit->setEnabled(Plny);
            if (AEdit != AOvladac)
                SetEditValueOrClear(AEdit, AHodnota);
        };
        Zapis(AVetev.EditPrutok, ABod.PozadovanyPrutokVzduchu);
        Zapis(AVetev.EditPrutokMS, ABod.PozadovanyPrutokVzduchu / 3600);
        Zapis(AVetev.EditExterniTlak, ABod.PozadovanyExterniTlak);
    };
    Nastav(Privod, Zarizeni.DruhZarizeni != _druhZarizeniOdvod, *Zarizeni.PracovniBodZimniPrivod);
    Nastav(Odvod, Zarizeni.DruhZarizeni != _druhZarizeniPrivod, *Zarizeni.PracovniBodZimniOdvod);
    NaplnDruhouVetev();
}

// Offers the devices that can serve the missing branch: for a supply device those that only
// extract, and the other way round. A device with both branches needs no partner, so the row is
// hidden.
void TFZarizeniZadani::NaplnDruhouVetev()
{
    const bool Viditelna = Zarizeni.RozsahVypoctu == 0 && Zarizeni.DruhZarizeni != _druhZarizeniPrivodOdvod;
    LabelDruhaVetev->setVisible(Viditelna);
    ComboDruhaVetev->setVisible(Viditelna);
    LabelDruhaVetev->SetCaption((Zarizeni.DruhZarizeni == _druhZarizeniPrivod
                                     ? GetLangText("TextPrivodOdvod_00", "Odvod")
                                     : GetLangText("TextPrivodOdvod_01", "Přívod")) +
                                " " + GetLangText("TextZajistujeZarizeni_m", "zajišťuje zařízení"));
    // The ID is left alone here, so a switch to the price offer and back does not lose the choice.
    // DokonciZadani() clears it for a device with both branches.
    if (!Viditelna)
        return;
    ComboDruhaVetev->clear();
    ComboDruhaVetev->AddIndexed(GetLangText("TextZadneZarizeni_m", "žádné"), -1);
    // The form works on a copy, so the device itself is left out by its ID and not by its address.
    // Without a current project only the entry with -1 is offered.
    if (const TAkce *Akce = Kontext().AktualniAkce)
        for (const TZarizeni *Z : Akce->DejSeznamZarizeni())
            if (Z->ID != Zarizeni.ID && Z->DruhZarizeni != _druhZarizeniPrivodOdvod &&
                Z->DruhZarizeni != Zarizeni.DruhZarizeni)
                ComboDruhaVetev->AddIndexed(Z->PoziceVProjektu, Z->ID);
    // One that the changed kind no longer goes with is not kept unseen.
    if (ComboDruhaVetev->GetIntegerIndexOf(Zarizeni.DruhaVetevZarizeniID) < 0)
        Zarizeni.DruhaVetevZarizeniID = -1;
    ComboDruhaVetev->SetIndexedItemIndex(Zarizeni.DruhaVetevZarizeniID);
}

// A price offer needs no flow. Otherwise each branch that the kind has must have a flow above
// zero: an extract device with 1800 m³/h is enough, whatever its supply flow is. The limits are
// checked later, by ZkontrolujPrutok().
void TFZarizeniZadani::NastavTlacitkoOK()
{
    ButOK->setEnabled(Zarizeni.RozsahVypoctu != 0 ||
                      ((Zarizeni.DruhZarizeni == _druhZarizeniOdvod ||
                        Zarizeni.PracovniBodZimniPrivod->PozadovanyPrutokVzduchu > 0) &&
                       (Zarizeni.DruhZarizeni == _druhZarizeniPrivod ||
                        Zarizeni.PracovniBodZimniOdvod->PozadovanyPrutokVzduchu > 0)));
}

// --- The range of the flow

bool TFZarizeniZadani::ZkontrolujPrutok(const TVetev &AVetev, Tqrv_vcl_Edit &AEdit)
{
    const double Min = Kontext().PrutokVzduchuMin, Max = Kontext().PrutokVzduchuMax;
    // The branch is recognised by its edit, as AVetev may be a copy of Privod or Odvod. Prutok is
    // a reference, so the correction below goes into the device.
    double &Prutok = (AVetev.EditPrutok == Privod.EditPrutok ? Zarizeni.PracovniBodZimniPrivod
                                                             : Zarizeni.PracovniBodZimniOdvod)
                         ->PozadovanyPrutokVzduchu;
    if (AEdit.isReadOnly() || (Prutok >= Min && Prutok <= Max))
        return true;
    // The limits are kept in m³/h and shown in the unit of the edit: 1800 is divided by 3600 and
    // given as 0.5 with three decimals.
    const bool MS = &AEdit == AVetev.EditPrutokMS;
    const auto Mez = [&](double AMez) { return RealToText(MS ? AMez / 3600 : AMez, MS ? 3 : 0); };
    QString Text = GetLangText("TextZadejtePrutokVzduchuVRozmezis1Azs2s3",
                               "Zadejte průtok vzduchu v rozmezí %s1 až %s2 %s3.");
    Text.replace("%s1", Mez(Min)).replace("%s2", Mez(Max));
    Text.replace("%s3", MS ? GetLangText("TextM3s_m", "m³/s") : GetLangText("TextM3H_m", "m³/h"));
    TUserInterface::Get().MessageMovieDlg(Text, mtError, mbCancel);
    // With limits of 500 and 10000, a flow of 200 becomes 500. The nullptr on the next line makes
    // the edit in question show the corrected value too.
    Prutok = std::clamp(Prutok, Min, Max);
    NastavOvladace(nullptr);
    NastavTlacitkoOK();
    AEdit.setFocus();
    AEdit.selectAll();
    return false;
}

// Enter presses OK without leaving the edit.
void TFZarizeniZadani::done(int AResult)
{
    // Returning without the base call keeps the form open. The edit with the focus decides the
    // unit of the message and where the user is put back; if neither flow edit of the branch has
    // it, that is the one in m³/h.
    if (AResult == mrOk && Zarizeni.RozsahVypoctu == 0)
        for (const TVetev &Vetev : {Privod, Odvod})
            if (!ZkontrolujPrutok(Vetev,
                                  Vetev.EditPrutokMS->hasFocus() ? *Vetev.EditPrutokMS : *Vetev.EditPrutok))
                return;
    Tqrv_Form::done(AResult);
}

// --- Taking over

static void DokonciZadani(TZarizeni &AZarizeni)
{
    if (AZarizeni.DruhZarizeni == _druhZarizeniPrivodOdvod)
        AZarizeni.DruhaVetevZarizeniID = -1; // chosen before the kind was changed
    AZarizeni.UrciOsazeneVetve();
    // The form edits only the winter points. The summer ones get the same required flow and
    // pressure, in both branches.
    for (const bool JePrivod : {true, false}) {
        const TPracovniBodJednotka &Zimni = *AZarizeni.DejPracovniBod(JePrivod, /*ALetni=*/false);
        TPracovniBodJednotka &Letni = *AZarizeni.DejPracovniBod(JePrivod, /*ALetni=*/true);
        Letni.PozadovanyPrutokVzduchu = Zimni.PozadovanyPrutokVzduchu;
        Letni.PozadovanyExterniTlak = Zimni.PozadovanyExterniTlak;
    }
}

// Gives true only when the device was changed. A null device gives false without showing the form.
bool ZadejParametryZarizeni(TZarizeni *AZarizeni, bool AZadatPozici)
{
    if (!AZarizeni)
        return false;
    const auto Kopie = CreateCopy(AZarizeni, AZarizeni->Owner);
    if (Tqrv_Form::Create<TFZarizeniZadani>(*Kopie, AZadatPozici)->ShowModal() != mrOk)
        return false;
    const THourglass Hourglass;
    DokonciZadani(*Kopie);
    const TAkce *Akce = Kontext().AktualniAkce;
    AZarizeni->Assign(Kopie.get());
    // An index above 0 means that the device is in the project, and only then is it paired. The ID
    // comes from the copy, as the user chose it there.
    if (Akce && Akce->DejIndexZarizeni(AZarizeni) > 0)
        AZarizeni->PripojDruhouVetev(Kopie->DruhaVetevZarizeniID);
    // Comes last, so that the device already carries the assigned flow when it responds to the
    // change.
    if (auto *Jednotka = dynamic_cast<TJednotka *>(AZarizeni))
        Jednotka->ZmenPrutokVzduchu();
    else if (auto *Ventilator = dynamic_cast<TVentilatorKV *>(AZarizeni))
        Ventilator->ZmenPrutokVzduchu();
    return true;
}
