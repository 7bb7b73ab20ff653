/*
 * Edits the offer of a project on a detached copy. TNabidka takes the offer data and the choice of
 * devices out of a project, and the window writes what the user enters straight into it. After
 * each such change the two confirming buttons are enabled or disabled by comparing the copy with
 * the project, which stays const throughout. Potvrd checks the number before it closes the window,
 * and EditujNabidku turns the modal result into the kind of change. The project itself changes
 * only when the caller runs Zapis.
 */
#include "_Nabidka.h"

#include "_SeznamFirem.h"
#include "Akce.h"
#include "EmailAkce.h"
#include "Ovladace.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "SeznamAkci.h"
#include "Zarizeni.h"

#include <QListWidget>

TNabidka::TNabidka(const TAkce &AAkce) : Parametry(CreateCopy(AAkce.ParametryAkce.get(), nullptr))
{
    // Devices are numbered from 1 and the vector from 0, so device 3 is Zvolena[2]. Zapis, the
    // check list and LisiSe count on this order.
    for (int I = 1; I <= AAkce.DejPocetZarizeni(); ++I)
        Zvolena.push_back(AAkce.DejZarizeni(I)->ElementZvolenProTisk);
}

TNabidka::~TNabidka() = default;

void TNabidka::Zapis(TAkce &AAkce) const
{
    TParametryAkce &P = *AAkce.ParametryAkce; // a save may have given it a number meanwhile
    // Field by field, because assigning the whole copy would also overwrite the data of the
    // project that does not belong to the offer.
    P.CisloNabidky = Parametry->CisloNabidky;
    P.DatumNabidky = Parametry->DatumNabidky;
    P.Zakaznik->Assign(Parametry->Zakaznik.get());
    P.Vypracoval->Assign(Parametry->Vypracoval.get());
    PrevezmiEmail(P, *Parametry);
    // The project must have no more devices than when this object was built, as the index is not
    // checked.
    for (int I = 1; I <= AAkce.DejPocetZarizeni(); ++I)
        AAkce.DejZarizeni(I)->ElementZvolenProTisk = Zvolena[I - 1];
}

// --- The window

TFNabidka::TFNabidka(const TAkce &AAkce, TNabidka &ANabidka)
    : AkcePuvodni(AAkce), Nabidka(ANabidka), Parametry(*ANabidka.Parametry)
{
    setWindowTitle("Nabídka");
    SestavUdaje();
    SestavZarizeni();
    PridejTlacitko(ButVytvoritNovou, "ButVytvoritNovou", "Vytvořit &novou");
    PridejTlacitko(ButUpravitStavajici, "ButUpravitStavajici", "&Upravit stávající");
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    ButVytvoritNovou->OnClick = [this] { Potvrd(unNova); };
    ButUpravitStavajici->OnClick = [this] { Potvrd(unStavajici); };
    // Needs both confirming buttons, so it comes after they are made. The methods above must not
    // reach it while they fill the window.
    NastavTlacitka();
}

void TFNabidka::SestavUdaje()
{
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(1, 380);
    Radky->Pridej(EditCislo, "EditCislo", "Číslo nabídky")->SetText(Parametry.CisloNabidky);
    Radky->Pridej(EditDatum, "EditDatum", "Datum nabídky")->SetText(Parametry.DatumNabidky);
    Radky->Pridej(EditZakaznik, "EditZakaznik", "Zákazník");
    Radky->Pridej(EditVypracoval, "EditVypracoval", "Vypracoval");
    Okno->addLayout(Radky, 0, 0);

    // Connected only after the first texts are set, so filling the edits cannot call
    // NastavTlacitka before the buttons exist.
    const auto Pripoj = [this](Tqrv_vcl_Edit *AEdit, QString TParametryAkceHodnoty::*AUdaj) {
        AEdit->OnValueChange = [=, this] {
            // Trimmed, so that a number of blanks only counts as empty in NastavTlacitka.
            Parametry.*AUdaj = TrimText(AEdit->text());
            NastavTlacitka();
        };
    };
    Pripoj(EditCislo, &TParametryAkceHodnoty::CisloNabidky);
    Pripoj(EditDatum, &TParametryAkceHodnoty::DatumNabidky);
    const auto PridejFirmu = [&](Tqrv_vcl_Edit *AEdit, const QString &AName, TRoleFirmy ARole,
                                 TFirma &AFirma) {
        ZobrazAdresuFirmy(*AEdit, AFirma);
        // The handler outlives this call, so the edit and the role are captured by value. AFirma
        // refers to the company inside Parametry, which lives as long as the offer.
        return PridejVyberFirmy(*Radky, *AEdit, AName, [this, AEdit, ARole, &AFirma] {
            if (!VyberFirmu(ARole, AFirma))
                return;
            PrevezmiEmail(Parametry, *AkcePuvodni.ParametryAkce);
            ZobrazAdresuFirmy(*AEdit, AFirma);
            NastavTlacitka();
        });
    };
    ButZakaznik = PridejFirmu(EditZakaznik, "ButZakaznik", rfZakaznik, *Parametry.Zakaznik);
    ButVypracoval = PridejFirmu(EditVypracoval, "ButVypracoval", rfVypracoval, *Parametry.Vypracoval);
}

void TFNabidka::SestavZarizeni()
{
    CheckListZarizeni = new QListWidget;
    CheckListZarizeni->setObjectName("CheckListZarizeni");
    CheckListZarizeni->setMinimumHeight(160);
    for (int I = 1; I <= AkcePuvodni.DejPocetZarizeni(); ++I) {
        auto *Polozka = new QListWidgetItem(AkcePuvodni.DejZarizeni(I)->PoziceVProjektu, CheckListZarizeni);
        Polozka->setFlags(Qt::ItemIsEnabled | Qt::ItemIsSelectable | Qt::ItemIsUserCheckable);
        Polozka->setCheckState(Nabidka.Zvolena[I - 1] ? Qt::Checked : Qt::Unchecked);
    }
    CheckListZarizeni->setCurrentRow(0);
    // Connected after the list is filled, for the same reason as the edits. Row 0 is device 1, so
    // the row is directly the index into Zvolena.
    connect(CheckListZarizeni, &QListWidget::itemChanged, this, [this](QListWidgetItem *APolozka) {
        Nabidka.Zvolena[CheckListZarizeni->row(APolozka)] = APolozka->checkState() == Qt::Checked;
        NastavTlacitka();
    });
    auto *Label = new Tqrv_vcl_Label("&Do nabídky zahrnout tato zařízení");
    Label->setObjectName("LabelZarizeni");
    Label->SetFocusControl(CheckListZarizeni);
    Okno->addWidget(Label, 1, 0);
    Okno->addWidget(CheckListZarizeni, 2, 0);
}

// Compares the present values, not whether something was touched: a device unchecked and checked
// again makes no difference. Texts are trimmed on both sides, since the edits trim what they store
// and the project may still hold blanks.
bool TFNabidka::LisiSe() const
{
    const TParametryAkce &Puvodni = *AkcePuvodni.ParametryAkce;
    if (TrimText(Parametry.CisloNabidky) != TrimText(Puvodni.CisloNabidky) ||
        TrimText(Parametry.DatumNabidky) != TrimText(Puvodni.DatumNabidky) ||
        !JsouFirmyStejne(*Parametry.Zakaznik, *Puvodni.Zakaznik) ||
        !JsouFirmyStejne(*Parametry.Vypracoval, *Puvodni.Vypracoval))
        return true;
    for (int I = 1; I <= AkcePuvodni.DejPocetZarizeni(); ++I)
        if (Nabidka.Zvolena[I - 1] != AkcePuvodni.DejZarizeni(I)->ElementZvolenProTisk)
            return true;
    return false;
}

void TFNabidka::NastavTlacitka()
{
    const TParametryAkce &Puvodni = *AkcePuvodni.ParametryAkce;
    // Without a number or without a difference neither button works. If only the devices differ,
    // both do; once the full number differs from that of the project, only a new offer can be
    // made.
    const bool Lze = !Parametry.CisloNabidky.isEmpty() && LisiSe();
    ButVytvoritNovou->setEnabled(Lze);
    ButUpravitStavajici->setEnabled(Lze && Parametry.DejCeleCisloNabidky() == Puvodni.DejCeleCisloNabidky());
}

// While the register cannot be read, no number is known to be free; the user has been told.
void TFNabidka::Potvrd(TUpravaNabidky AUprava)
{
    const QString Cislo = Parametry.DejCeleCisloNabidky();
    // An existing offer that keeps its number skips the check, because its own number would be
    // found as taken.
    if (AUprava != unStavajici || Cislo != AkcePuvodni.ParametryAkce->DejCeleCisloNabidky()) {
        const std::optional<bool> Jedinecne = JeCisloAkceJedinecne(Cislo, dcNabidka);
        // An empty optional equals neither true nor false: it gives no message here, but the next
        // test still keeps the window open.
        if (Jedinecne == false)
            OhlasObsazeneCisloNabidky();
        if (Jedinecne != true)
            return EditCislo->setFocus();
    }
    // The two results only tell the buttons apart; EditujNabidku translates them back.
    done(AUprava == unNova ? mrYes : mrOk);
}

TUpravaNabidky EditujNabidku(const TAkce &AAkce, TNabidka &ANabidka)
{
    // Filled in the copy only. For a project without a date this already counts as a difference in
    // LisiSe, so a number is all that is needed to confirm.
    if (TrimText(ANabidka.Parametry->DatumNabidky).isEmpty())
        ANabidka.Parametry->DatumNabidky = DateToTextAs("d.m.yyyy", QDate::currentDate());
    // Other results, such as that of the cancel button, give unZadna. ANabidka keeps the edits
    // even then, so the caller has to go by the return value.
    const int Vysledek = Tqrv_Form::Create<TFNabidka>(AAkce, ANabidka)->ShowModal();
    return Vysledek == mrYes ? unNova : Vysledek == mrOk ? unStavajici : unZadna;
}
