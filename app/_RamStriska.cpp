#include "_RamStriska.h"

#include "Cursor.h"
#include "Jednotky.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

TFZarizeniRam::TFZarizeniRam(TJednotka &AJednotka) : Jednotka(AJednotka)
{
    setWindowTitle("Rám jednotky");
    auto *Radky = new TRadky;
    TRadky *Provedeni = Radky->PridejPanel(PanelProvedeni, "PanelProvedeni");
    Provedeni->Pridej(RadioBezRamu, "RadioBezRamu", "&bez rámu");
    Provedeni->Pridej(RadioRam, "RadioRam", "&rám");
    Provedeni->Pridej(RadioRamNozicky, "RadioRamNozicky", "rám a &nožičky");
    int Tag = 0;
    for (Tqrv_vcl_RadioButton *Radio : {RadioBezRamu, RadioRam, RadioRamNozicky}) {
        Radio->Tag = Tag++;
        Radio->OnUserClick = [this] {
            Jednotka.Ram->NastavProvedeni(PanelProvedeni->GetTagRadioItemIndex());
            NastavOvladace();
        };
    }
    TRadky *Vyska = Radky->PridejPanel(PanelVyska, "PanelVyska");
    Vyska->Pridej(ComboVyska, "ComboVyska", "&výška", "mm");
    ComboVyska->OnUserClick = [this] {
        TRam &Ram = *Jednotka.Ram;
        if (!Ram.MaNozicky())
            return; // the plain frame has one height
        Ram.VyskaNozickyIndex = ComboVyska->GetIndexedItemIndex();
        Ram.NastavProvedeni(Ram.Provedeni);
    };
    QSizePolicy Policy = PanelVyska->sizePolicy();
    Policy.setRetainSizeWhenHidden(true);
    PanelVyska->setSizePolicy(Policy);
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    NastavOvladace();
    for (Tqrv_vcl_RadioButton *Radio : {RadioBezRamu, RadioRam, RadioRamNozicky})
        if (Radio->isChecked())
            Radio->setFocus();
}

void TFZarizeniRam::NastavOvladace()
{
    const TRam &Ram = *Jednotka.Ram;
    PanelProvedeni->SetTagRadioItemIndex(Ram.Provedeni);
    PanelVyska->setVisible(Ram.JeOsazen());
    RadioRam->setEnabled(!Ram.DejMozneVysky(1).empty());
    RadioRamNozicky->setEnabled(!Ram.DejMozneVysky(2).empty());
    NaplnVysky();
}

void TFZarizeniRam::NaplnVysky()
{
    const TRam &Ram = *Jednotka.Ram;
    ComboVyska->clear();
    int Index = 0;
    for (const double Vyska : Ram.DejMozneVysky(Ram.Provedeni))
        ComboVyska->AddIndexed(RealToText(Vyska, 0), ++Index);
    ComboVyska->SetIndexedItemIndex(Ram.MaNozicky() ? Ram.VyskaNozickyIndex : Ram.JeOsazen() ? 1 : -1);
}

TFZarizeniStriska::TFZarizeniStriska()
{
    setWindowTitle("Stříška jednotky");
    auto *Radky = new TRadky;
    TRadky *Striska = Radky->PridejPanel(PanelStriska, "PanelStriska");
    Striska->Pridej(RadioNeniOsazena, "RadioNeniOsazena", "&není osazena");
    Striska->Pridej(RadioJeOsazena, "RadioJeOsazena", "&je osazena");
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}

// All that follows from frame and roof; the air passes them by.
static void PrepocitejRamAStrisku(TJednotka &AJednotka)
{
    AJednotka.SpoctiHmotnost();
    AJednotka.SpoctiRozmery();
    AJednotka.NastavUmisteniKot();
    AJednotka.SpoctiCenu();
}

bool EditujRam(TJednotka &AJednotka)
{
    const auto Kopie = CreateCopy(&AJednotka, AJednotka.Owner);
    if (Tqrv_Form::Create<TFZarizeniRam>(*Kopie)->ShowModal() != mrOk)
        return false;
    const THourglass Hourglass;
    AJednotka.Assign(Kopie.get());
    PrepocitejRamAStrisku(AJednotka);
    return true;
}

bool EditujStrisku(TJednotka &AJednotka)
{
    const auto F = Tqrv_Form::Create<TFZarizeniStriska>();
    F->PanelStriska->SetRadioItemIndex(AJednotka.Striska->Provedeni);
    (AJednotka.Striska->JeOsazena() ? F->RadioJeOsazena : F->RadioNeniOsazena)->setFocus();
    if (F->ShowModal() != mrOk)
        return false;
    const THourglass Hourglass;
    AJednotka.Striska->NastavProvedeni(F->PanelStriska->GetRadioItemIndex());
    PrepocitejRamAStrisku(AJednotka);
    return true;
}
