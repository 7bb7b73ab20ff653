#include "_Rabaty.h"

#include "Datafile.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

#include <QVBoxLayout>

TFRabaty::TFRabaty(const QString &ACaption, const TRabatoveSkupiny &ARabaty, bool AZmenit) : Rabaty(ARabaty)
{
    setWindowTitle(ACaption);
    SestavRabaty();
    SestavPanelZmenit();
    PanelZmenit->setVisible(AZmenit);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    Napln();
}

void TFRabaty::SestavRabaty()
{
    auto *Radky = new TRadky;
    Radky->Pridej(ComboKategorie, "ComboKategorie", "Použít přednastavení dle kategorie");
    for (const QString &Kategorie : Kontext().Rabaty->GetRowIDs())
        ComboKategorie->AddIndexed(GetLangText("TextKategorie", "Kategorie") + ' ' + Kategorie, Kategorie);
    ComboKategorie->setCurrentIndex(-1);
    ComboKategorie->OnUserChange = [this] { ComboKategorieUserChange(); };

    for (TRabatoveSkupiny::TSkupina &Skupina : Rabaty.Skupiny) {
        Tqrv_vcl_Edit *Edit;
        Radky->Pridej(Edit, "EditRabat_" + Skupina.Nazev, Skupina.Nazev, "%");
        Edit->EditType = Tqrv_EditTypes::_etPositiveReal;
        Edit->EditPrecision = VsechnaMista;
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
        Edit->OnValueChange = [this, Edit, &Skupina] {
            ComboKategorie->setCurrentIndex(-1);
            Skupina.Rabat = std::clamp(Edit->GetValueFloat(), 0.0, 100.0);
        };
        Edit->OnExit = [this] { Napln(); };
        EditRabat.push_back(Edit);
    }
    Okno->addLayout(Radky, 0, 0);
}

void TFRabaty::SestavPanelZmenit()
{
    PanelZmenit = new Tqrv_vcl_Panel;
    PanelZmenit->setObjectName("PanelZmenit");
    auto *Volby = new QVBoxLayout(PanelZmenit);
    const auto Pridej = [&](Tqrv_vcl_RadioButton *&ARadio, const QString &AName, const QString &ACaption) {
        ARadio = new Tqrv_vcl_RadioButton;
        ARadio->setObjectName(AName);
        ARadio->setText(ACaption);
        Volby->addWidget(ARadio);
    };
    Pridej(RadioZmenitVsechny, "RadioZmenitVsechny", "změnit rabat u všech jednotek v akci");
    Pridej(RadioZmenitNove, "RadioZmenitNove", "použít pouze u nově vytvořených jednotek");
    Okno->addWidget(PanelZmenit, 1, 0);
}

void TFRabaty::ComboKategorieUserChange()
{
    const QString Kategorie = ComboKategorie->GetStringIndexedItemIndex();
    for (TRabatoveSkupiny::TSkupina &Skupina : Rabaty.Skupiny)
        Skupina.Rabat = Kontext().Rabaty->GetValueFloat(Kategorie, "RABAT_" + Skupina.Nazev);
    Napln();
}

void TFRabaty::Napln()
{
    for (std::size_t I = 0; I < EditRabat.size(); ++I)
        EditRabat[I]->SetValueFloat(Rabaty.Skupiny[I].Rabat);
}

bool EditujRabaty(const QString &ACaption, TRabatoveSkupiny &ARabaty, int *AZmenit)
{
    const auto F = Tqrv_Form::Create<TFRabaty>(ACaption, ARabaty, /*AZmenit=*/AZmenit);
    if (AZmenit)
        F->PanelZmenit->SetRadioItemIndex(*AZmenit);
    if (F->ShowModal() != mrOk)
        return false;
    ARabaty = F->Rabaty;
    if (AZmenit)
        *AZmenit = F->PanelZmenit->GetRadioItemIndex();
    return true;
}
