/*
 * Builds the window for fans of two kinds, told apart by JeVentilatorZA, and shows for each the
 * speeds and powers that apply to it. The handlers store only whether the optimal speed or power
 * is to be used, inside UpravVentilator. NastavParametry then fills the fields from Komora, picks
 * the panels to show and lets NastavSaniVytlak enable the vertical directions.
 */
#include "_Kom_001_Ventilator_GURAN_BRIMO.h"

#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

TFKomoraVentilator::TFKomoraVentilator()
{
    setWindowTitle("Ventilátor");
    auto *Radky = new TRadky;
    TRadky *Otacky = Radky->PridejPanel(PanelOtacky, "PanelOtacky");
    PridejOtacky(*Otacky, "Zvolené otáčky", "Hz");
    Otacky->Pridej(CheckOtackyOptimalni, "CheckOtackyOptimalni", "použít vždy optimální");
    NastavJenKeCteni(*Radky->Pridej(EditOtackyOptimalni, "EditOtackyOptimalni", "Optimální otáčky", "Hz"));
    TRadky *Otacky2 = Radky->PridejPanel(PanelOtacky2, "PanelOtacky2");
    NastavJenKeCteni(
        *Otacky2->Pridej(EditOtackyPracBod, "EditOtackyPracBod", "Otáčky v prac. bodě", "ot/min"));
    NastavJenKeCteni(*Otacky2->Pridej(EditOtackyMax, "EditOtackyMax", "Maximální otáčky", "ot/min"));
    Hodnoty->addLayout(Radky);

    Radky = new TRadky;
    NastavJenKeCteni(*Radky->Pridej(EditVykon, "EditVykon", "Zvolený jmen. výkon motoru", "kW"));
    Radky->Pridej(CheckVykonOptimalni, "CheckVykonOptimalni", "použít vždy optimální");
    NastavJenKeCteni(
        *Radky->PridejPanel(PanelVykonOptimalni, "PanelVykonOptimalni")
             ->Pridej(EditVykonOptimalni, "EditVykonOptimalni", "Optimální jmen. výkon motoru", "kW"));
    // Set apart from the other fields, to the same precision constant for power that the window
    // shares.
    EditVykonOptimalni->EditPrecision = PresnostVykonu;
    Hodnoty->addLayout(Radky);
    PridejFrame(FrameMotorUcinnost, Hodnoty);

    PridejFrame(FrameKompaktVertikalni, PodGrafem);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    PridejFrame(FrameSaniVytlak, Vpravo);
    PridejFrame(FramePokracovani, PodGrafem);

    CheckOtackyOptimalni->OnUserClick = [this] {
        // Only the flag is written here, not the speed itself.
        UpravVentilator([&] { Komora->NastavovatOptimalniOtacky = CheckOtackyOptimalni->isChecked(); });
    };
    CheckVykonOptimalni->OnUserClick = [this] {
        UpravVentilator([&] { Komora->NastavovatOptimalniVykon = CheckVykonOptimalni->isChecked(); });
    };
}

void TFKomoraVentilator::NastavParametry()
{
    TOknoVentilatoru::NastavParametry();
    const bool ZA = Komora->JeVentilatorZA();
    EditOtackyOptimalni->SetValueFloat(Komora->OptimalniOtacky);
    // The two speed panels exclude each other. Both are filled in any case, so only their
    // visibility depends on the kind of fan.
    PanelOtacky->setVisible(!ZA);
    CheckOtackyOptimalni->setChecked(Komora->NastavovatOptimalniOtacky);
    PanelOtacky2->setVisible(ZA);
    EditOtackyPracBod->SetValueFloat(Komora->Otacky);
    EditOtackyMax->SetValueFloat(Komora->MaximalniOtacky);
    PanelVykonOptimalni->setVisible(!ZA);
    EditVykonOptimalni->SetValueFloat(Komora->OptimalniVykon);
    CheckVykonOptimalni->setVisible(!ZA);
    CheckVykonOptimalni->setChecked(Komora->NastavovatOptimalniVykon);
    NastavSaniVytlak();
}

void TFKomoraVentilator::NastavSaniVytlak()
{
    const TFrameSaniVytlak &F = *FrameSaniVytlak;
    const TKomoraVentilator &K = *Komora;
    const bool Otocit = K.ZmenitSmerVzduchu; // until then each opening is still the other one
    // With ZmenitSmerVzduchu set, the intake buttons go by the outlet's flags and the reverse. If
    // VytlakSmerH_Mozny is then false, intake upwards is disabled even when SaniSmerH_Mozny is
    // true.
    F.RadioSaniVertikalniNahoru->setEnabled(Otocit ? K.VytlakSmerH_Mozny : K.SaniSmerH_Mozny);
    F.RadioSaniVertikalniDolu->setEnabled(Otocit ? K.VytlakSmerD_Mozny : K.SaniSmerD_Mozny);
    F.RadioVytlakVertikalniNahoru->setEnabled(Otocit ? K.SaniSmerH_Mozny : K.VytlakSmerH_Mozny);
    F.RadioVytlakVertikalniDolu->setEnabled(Otocit ? K.SaniSmerD_Mozny : K.VytlakSmerD_Mozny);
}
