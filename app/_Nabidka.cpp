#include "_Nabidka.h"

#include "_SeznamFirem.h"
#include "Akce.h"
#include "Ovladace.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "SeznamAkci.h"
#include "SouborAkce.h"
#include "Zarizeni.h"

#include <QListWidget>

TFNabidka::TFNabidka(const TAkce &AAkce, TParametryAkce &AParametry)
    : AkcePuvodni(AAkce), Parametry(AParametry)
{
    setWindowTitle("Nabídka");
    SestavUdaje();
    SestavZarizeni();
    PridejTlacitko(ButVytvoritNovou, "ButVytvoritNovou", "Vytvořit &novou");
    PridejTlacitko(ButUpravitStavajici, "ButUpravitStavajici", "&Upravit stávající");
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    ButVytvoritNovou->OnClick = [this] { Potvrd(unNova); };
    ButUpravitStavajici->OnClick = [this] { Potvrd(unStavajici); };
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

    const auto Pripoj = [this](Tqrv_vcl_Edit *AEdit, QString TParametryAkceHodnoty::*AUdaj) {
        AEdit->OnValueChange = [=, this] {
            Parametry.*AUdaj = TrimText(AEdit->text());
            NastavTlacitka();
        };
    };
    Pripoj(EditCislo, &TParametryAkceHodnoty::CisloNabidky);
    Pripoj(EditDatum, &TParametryAkceHodnoty::DatumNabidky);
    const auto PridejFirmu = [&](Tqrv_vcl_Edit *AEdit, const QString &AName, TRoleFirmy ARole,
                                 TFirma &AFirma) {
        ZobrazAdresuFirmy(*AEdit, AFirma);
        return PridejVyberFirmy(*Radky, *AEdit, AName, [this, AEdit, ARole, &AFirma] {
            if (!VyberFirmu(ARole, AFirma))
                return;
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
        const TZarizeni &Zarizeni = *AkcePuvodni.DejZarizeni(I);
        auto *Polozka = new QListWidgetItem(Zarizeni.PoziceVProjektu, CheckListZarizeni);
        Polozka->setFlags(Qt::ItemIsEnabled | Qt::ItemIsSelectable | Qt::ItemIsUserCheckable);
        Polozka->setCheckState(Zarizeni.ElementZvolenProTisk ? Qt::Checked : Qt::Unchecked);
    }
    CheckListZarizeni->setCurrentRow(0);
    connect(CheckListZarizeni, &QListWidget::itemChanged, this, [this] { NastavTlacitka(); });
    auto *Label = new Tqrv_vcl_Label("&Do nabídky zahrnout tato zařízení");
    Label->setObjectName("LabelZarizeni");
    Label->SetFocusControl(CheckListZarizeni);
    Okno->addWidget(Label, 1, 0);
    Okno->addWidget(CheckListZarizeni, 2, 0);
}

bool TFNabidka::JeZvoleno(int AZarizeni) const
{
    return CheckListZarizeni->item(AZarizeni - 1)->checkState() == Qt::Checked;
}

bool TFNabidka::LisiSe() const
{
    const TParametryAkce &Puvodni = *AkcePuvodni.ParametryAkce;
    if (TrimText(Parametry.CisloNabidky) != TrimText(Puvodni.CisloNabidky) ||
        TrimText(Parametry.DatumNabidky) != TrimText(Puvodni.DatumNabidky) ||
        !JsouFirmyStejne(*Parametry.Zakaznik, *Puvodni.Zakaznik) ||
        !JsouFirmyStejne(*Parametry.Vypracoval, *Puvodni.Vypracoval))
        return true;
    for (int I = 1; I <= AkcePuvodni.DejPocetZarizeni(); ++I)
        if (JeZvoleno(I) != AkcePuvodni.DejZarizeni(I)->ElementZvolenProTisk)
            return true;
    return false;
}

void TFNabidka::NastavTlacitka()
{
    const TParametryAkce &Puvodni = *AkcePuvodni.ParametryAkce;
    const bool Lze = !Parametry.CisloNabidky.isEmpty() && LisiSe();
    ButVytvoritNovou->setEnabled(Lze);
    ButUpravitStavajici->setEnabled(Lze && Parametry.DejCeleCisloNabidky() == Puvodni.DejCeleCisloNabidky());
}

// While the register cannot be read, no number is known to be free; the user has been told.
void TFNabidka::Potvrd(TUpravaNabidky AUprava)
{
    const QString Cislo = Parametry.DejCeleCisloNabidky();
    if (AUprava != unStavajici || Cislo != AkcePuvodni.ParametryAkce->DejCeleCisloNabidky()) {
        const std::optional<bool> Jedinecne = JeCisloAkceJedinecne(Cislo, dcNabidka);
        if (Jedinecne == false)
            TUserInterface::Get().MessageMovieDlg(
                GetLangText("TextTotoCisloNabidkyJizByloPouzitoProJinouNabidku",
                            "Toto číslo nabídky již bylo použito pro jinou nabídku !"),
                mtError, mbCancel);
        if (Jedinecne != true)
            return EditCislo->setFocus();
    }
    done(AUprava == unNova ? mrYes : mrOk);
}

TUpravaNabidky EditujNabidku(TFHlavni &AHlavni, TAkce &AAkce)
{
    const auto Parametry = CreateCopy(AAkce.ParametryAkce.get(), &AAkce);
    if (TrimText(Parametry->DatumNabidky).isEmpty())
        Parametry->DatumNabidky = DateToTextAs("d.m.yyyy", QDate::currentDate());
    const auto F = Tqrv_Form::Create<TFNabidka>(AAkce, *Parametry);
    const int Vysledek = F->ShowModal();
    if ((Vysledek != mrOk && Vysledek != mrYes) || (Vysledek == mrYes && !DotazUlozitAkci(AHlavni)))
        return unZadna;
    TParametryAkce &P = *AAkce.ParametryAkce; // saving may have given it a number
    P.CisloNabidky = Parametry->CisloNabidky;
    P.DatumNabidky = Parametry->DatumNabidky;
    P.Zakaznik->Assign(Parametry->Zakaznik.get());
    P.Vypracoval->Assign(Parametry->Vypracoval.get());
    for (int I = 1; I <= AAkce.DejPocetZarizeni(); ++I)
        AAkce.DejZarizeni(I)->ElementZvolenProTisk = F->JeZvoleno(I);
    return Vysledek == mrYes ? unNova : unStavajici;
}
