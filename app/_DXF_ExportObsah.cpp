/*
 * Lets the user choose what of a device goes into a DXF drawing, with a preview beside the
 * choices. The state is in Obsah, which belongs to the caller: a click writes the controls into
 * it, sets the controls from it again and starts the timer FNahled. When the timer runs out, the
 * device draws itself into Nakres according to Obsah. Text typed into the edits gets into Obsah at
 * the next click or after OK.
 */
#include "_DXF_ExportObsah.h"

#include "Cursor.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_D.h"
#include "qrv_GroupBox.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

#include <QVBoxLayout>

constexpr char Sekce[] = "OKNO EXPORT DXF";
constexpr int ProdlevaNahledu = 1500; // ms

// Gives the control back with its own type, so that it can be named inside an assignment or a
// call.
template<class T>
static T *Pojmenuj(T *AControl, const char *AName)
{
    AControl->setObjectName(AName);
    return AControl;
}

// T follows from the member passed in, so the same call makes a radio button or a check box.
template<class T>
static T *NovaVolba(T *&AVolba, const char *AName, const QString &ACaption)
{
    AVolba = Pojmenuj(new T, AName);
    AVolba->setText(ACaption);
    return AVolba;
}

// FJednotka tells whether the device is a TJednotka: the cast of a pointer gives null for another
// kind. The device and Obsah are kept as references and must outlive the form.
TFDXF_ExportObsah::TFDXF_ExportObsah(TZarizeni &AZarizeni, TObsahExportuDXF &AObsah)
    : Zarizeni(AZarizeni), Obsah(AObsah), FJednotka(dynamic_cast<TJednotka *>(&AZarizeni))
{
    setWindowTitle("Výstup do souboru DXF - náhled");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1000, 600);
    Okno->addLayout(SestavVystup(), 0, 0);
    Okno->addWidget(Nakres = Pojmenuj(new TCAD_D, "Nakres"), 0, 1);
    Okno->setColumnStretch(1, 1);
    Nakres->SetVisibleScrollBarX(false);
    Nakres->SetVisibleScrollBarY(false);
    Nakres->KnihovnaElementu = Kontext().KnihovnaElementu.get();
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // Without this the timer would go on drawing every 1500 ms after a single click.
    FNahled.setSingleShot(true);
    FNahled.callOnTimeout(TEvent<>([this] { NakresliNahled(); }));
    ZobrazObsah();
    // The first preview is drawn at once, without the delay.
    NakresliNahled();
}

QLayout *TFDXF_ExportObsah::SestavVystup()
{
    auto *Sloupec = new QVBoxLayout;
    PanelVystup3D = Pojmenuj(new Tqrv_vcl_Panel, "PanelVystup3D");
    auto *Vystup = new QVBoxLayout(PanelVystup3D);
    // ZobrazObsah and ZapisObsah take index 0 in this panel as 3D and 1 as 2D, so the order of the
    // two buttons matters.
    Vystup->addWidget(NovaVolba(RadioButtonNew1, "RadioButtonNew1", "&3D výstup"), 0, Qt::AlignLeft);
    Vystup->addWidget(NovaVolba(RadioButtonNew2, "RadioButtonNew2", "&2D výstup"), 0, Qt::AlignLeft);
    Sloupec->addWidget(PanelVystup3D);
    Sloupec->addWidget(SestavHladiny());
    PanelPohledy2D = Pojmenuj(new Tqrv_vcl_Panel, "PanelPohledy2D");
    auto *Pohledy = new QVBoxLayout(PanelPohledy2D);
    Pohledy->addWidget(NovaVolba(CheckPohledNarys, "CheckPohledNarys", "&Nárys"), 0, Qt::AlignLeft);
    Pohledy->addWidget(NovaVolba(CheckPohledPudorys, "CheckPohledPudorys", "&Půdorys"), 0, Qt::AlignLeft);
    Sloupec->addWidget(PanelPohledy2D);
    Sloupec->addStretch();

    for (Tqrv_vcl_RadioButton *Radio : {RadioButtonNew1, RadioButtonNew2})
        Radio->OnUserClick = [this] { RefreshObsah(); };
    // Two of these boxes are made in SestavHladiny, so the handlers can be set only after it has
    // run.
    for (Tqrv_vcl_CheckBox *Check : {CheckDetaily, CheckKoty, CheckPohledNarys, CheckPohledPudorys})
        Check->OnUserClick = [this] { RefreshObsah(); };
    // Only a TJednotka offers the choice between 3D and 2D and between the views. For other
    // devices the panels are hidden, but their controls are still set and read.
    PanelVystup3D->setVisible(FJednotka);
    PanelPohledy2D->setVisible(FJednotka);
    return Sloupec;
}

QWidget *TFDXF_ExportObsah::SestavHladiny()
{
    auto *Group = Pojmenuj(new Tqrv_GroupBox, "GroupObsah");
    Group->setTitle("Obsah výstupu");
    auto *Mrizka = new QGridLayout(Group);
    Mrizka->addWidget(Pojmenuj(new Tqrv_vcl_Label("Hladina"), "LabelHladina"), 0, 1);
    int Radek = 0;
    // The check box opens a new row and the edit goes beside it. Row 0 has the heading, so the
    // first pair is in row 1 and the block name ends up in row 4.
    const auto Pridej = [&](Tqrv_vcl_CheckBox *&ACheck, const char *ACheckName, const QString &ACaption,
                            Tqrv_vcl_Edit *&AEdit, const char *AEditName) {
        Mrizka->addWidget(NovaVolba(ACheck, ACheckName, ACaption), ++Radek, 0);
        Mrizka->addWidget(AEdit = Pojmenuj(new Tqrv_vcl_Edit, AEditName), Radek, 1);
    };
    Pridej(CheckJednotka, "CheckJednotka", "Jednotka", EditHladinaJednotka, "EditHladinaJednotka");
    Pridej(CheckDetaily, "CheckDetaily", "&Detaily", EditHladinaDetaily, "EditHladinaDetaily");
    Pridej(CheckKoty, "CheckKoty", "Kóty", EditHladinaKoty, "EditHladinaKoty");
    CheckJednotka->setEnabled(false); // always goes out
    // Though hidden, this pair is still filled from Obsah and read back, so the setting the caller
    // came with passes through unchanged.
    CheckKoty->hide();
    EditHladinaKoty->hide();
    auto *LabelNazevBloku = Pojmenuj(new Tqrv_vcl_Label("Název &bloku"), "LabelNazevBloku");
    Mrizka->addWidget(LabelNazevBloku, ++Radek, 0);
    Mrizka->addWidget(EditNazevBloku = Pojmenuj(new Tqrv_vcl_Edit, "EditNazevBloku"), Radek, 1);
    LabelNazevBloku->SetFocusControl(EditNazevBloku);
    EditNazevBloku->SetMaxLength(28);
    EditNazevBloku->setMinimumWidth(200);
    return Group;
}

void TFDXF_ExportObsah::ZobrazObsah()
{
    // A part that is switched off shows an empty read-only edit. Its layer name stays in Obsah and
    // comes back when the part is ticked again.
    const auto Zobraz = [](Tqrv_vcl_CheckBox &ACheck, Tqrv_vcl_Edit &AEdit, bool AKreslit,
                           const QString &AHladina) {
        ACheck.setChecked(AKreslit);
        AEdit.SetReadOnly(!AKreslit);
        AEdit.SetText(AKreslit ? AHladina : QString());
    };
    Zobraz(*CheckJednotka, *EditHladinaJednotka, true, Obsah.HladinaZarizeni);
    Zobraz(*CheckDetaily, *EditHladinaDetaily, Obsah.KreslitDetaily, Obsah.HladinaDetaily);
    Zobraz(*CheckKoty, *EditHladinaKoty, Obsah.KreslitKoty, Obsah.HladinaKoty);
    EditNazevBloku->SetText(Obsah.NazevBloku);
    PanelVystup3D->SetRadioItemIndex(Obsah.Vystup3D ? 0 : 1);
    // In 3D both boxes are unticked and disabled whatever Obsah says; Obsah keeps the views for a
    // return to 2D.
    const auto ZobrazPohled = [&](Tqrv_vcl_CheckBox &ACheck, bool APohled) {
        ACheck.setVisible(!Obsah.Vystup3D);
        ACheck.setEnabled(!Obsah.Vystup3D);
        ACheck.setChecked(!Obsah.Vystup3D && APohled);
    };
    ZobrazPohled(*CheckPohledNarys, Obsah.Pohled_Narys);
    ZobrazPohled(*CheckPohledPudorys, Obsah.Pohled_Pudorys);
    // In 2D at least one view must be chosen, or OK stays off.
    ButOK->setEnabled(Obsah.Vystup3D || Obsah.Pohled_Narys || Obsah.Pohled_Pudorys);
}

void TFDXF_ExportObsah::ZapisObsah()
{
    const auto Zapis = [](const Tqrv_vcl_Edit &AEdit, QString &OHladina) {
        // A read-only edit is empty, and writing it would wipe the stored name. During a click the
        // edit still shows the state before it: a part just ticked keeps its stored name, and one
        // just unticked has its typed name saved first.
        if (!AEdit.isReadOnly())
            OHladina = AEdit.text();
    };
    Zapis(*EditHladinaJednotka, Obsah.HladinaZarizeni);
    Zapis(*EditHladinaDetaily, Obsah.HladinaDetaily);
    Zapis(*EditHladinaKoty, Obsah.HladinaKoty);
    Obsah.KreslitDetaily = CheckDetaily->isChecked();
    Obsah.KreslitKoty = CheckKoty->isChecked();
    Obsah.Vystup3D = PanelVystup3D->GetRadioItemIndex() == 0;
    // Just after a switch from 3D to 2D the boxes are still disabled and unticked. Reading them
    // then would clear both views, so they are read only once ZobrazObsah has enabled them.
    if (!Obsah.Vystup3D && CheckPohledNarys->isEnabled()) {
        Obsah.Pohled_Narys = CheckPohledNarys->isChecked();
        Obsah.Pohled_Pudorys = CheckPohledPudorys->isChecked();
    }
    Obsah.NazevBloku = EditNazevBloku->text();
}

// Writing must come first; showing first would put the old state back over the user's click.
void TFDXF_ExportObsah::RefreshObsah()
{
    ZapisObsah();
    ZobrazObsah();
    // Starting a running timer sets it back: clicks at 0, 1000 and 2000 ms lead to one drawing, at
    // about 3500 ms.
    FNahled.start(ProdlevaNahledu);
}

void TFDXF_ExportObsah::NakresliNahled()
{
    const THourglass Hourglass;
    Nakres->BeginUpDate();
    // The scene keeps its elements between drawings, so the old ones must go before the device
    // adds its own.
    Nakres->SmazVsechnyElementySceny();
    // The condition is the whole of FJednotka && Obsah.Vystup3D, so a device of another kind is
    // seen from the top even if Obsah asks for 3D.
    Nakres->SetPohled(FJednotka && Obsah.Vystup3D ? Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry
                                                  : Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    Obsah.TypExportu = 0;
    Zarizeni.NastavNakresProDXF(*Nakres, Obsah);
    Nakres->EndUpDate();
    Nakres->update();
}

void TFDXF_ExportObsah::resizeEvent(QResizeEvent *AEvent)
{
    Tqrv_Form::resizeEvent(AEvent);
    if (isVisible())
        Nakres->update(); // it takes its scale from the new size
}

bool NastavDXFExport(TZarizeni &AZarizeni, TObsahExportuDXF &AObsah)
{
    const auto F = Tqrv_Form::Create<TFDXF_ExportObsah>(AZarizeni, AObsah);
    LoadWindowSize(*F, *Kontext().IniWin, Sekce, /*ASetPosition=*/false);
    const bool Potvrzeno = F->ShowModal() == mrOk;
    // What was typed after the last click is still only in the edits, so the controls are written
    // once more.
    if (Potvrzeno)
        F->ZapisObsah();
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    return Potvrzeno;
}
