/*
 * Builds two windows for the same chamber class, one with five ways of ending the unit, an opening
 * size and a damper actuator, the other with louvre or grille and a position. In both, radio
 * buttons carry the chamber's own values as tags, so a click passes the tag to Komora and a
 * refresh selects the button by the stored value. NastavParametry calls the base class first and
 * then fills the controls that the window adds.
 */
#include "_Kom_009_KoncovyElement.h"

#include "OvladaceKomor.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

TFKomoraKoncovyElement::TFKomoraKoncovyElement()
{
    setWindowTitle("Koncový element");
    PridejFrame(FramePrutok, Vlevo);
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelTypUkonceni", "Způsob ukončení jednotky");
    TRadky *Typy = Radky->PridejPanel(PanelTypUkonceni, "PanelTypUkonceni");
    // Each tag is the value of TypUkonceni that the button stands for, so the order of the buttons
    // is free to change but a new button needs its own tag.
    Typy->Pridej(RadioKlapka, "RadioKlapka", "klapka")->Tag = _tuKlapka;
    Typy->Pridej(RadioKlapkaManzeta, "RadioKlapkaManzeta", "klapka a manžeta")->Tag = _tuKlapkaManzeta;
    Typy->Pridej(RadioManzeta, "RadioManzeta", "manžeta")->Tag = _tuManzeta;
    Typy->Pridej(RadioKryt, "RadioKryt", "protipovětrnostní kryt")->Tag = _tuKryt;
    Typy->Pridej(RadioKrytKlapka, "RadioKrytKlapka", "protipovětrnostní kryt a klapka")->Tag = _tuKrytKlapka;
    Radky->Pridej(ComboRozmer, "ComboRozmer", "Rozměry");
    Vlevo->addLayout(Radky);

    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->SkryjStranuObsluhy();
    Vpravo->addWidget(FrameKlapkaServo = new TFrameKlapkaServo);
    // Applying the current type again leaves the type as it is but repeats the work tied to a type
    // change.
    FrameKlapkaServo->OnZmena = [this] { Uprav([&] { ZmenTyp(Komora->TypID); }); }; // weight and price

    // Every handler captures its own button, so one lambda serves all five and hands over the tag
    // of the one clicked.
    for (Tqrv_vcl_RadioButton *Radio :
         {RadioKlapka, RadioKlapkaManzeta, RadioManzeta, RadioKryt, RadioKrytKlapka})
        Radio->OnUserClick = [this, Radio] { Uprav([&] { Komora->ZmenUkonceni(Radio->Tag); }); };
    ComboRozmer->OnUserClick = [this] {
        // The choice is looked up in the same list of sizes that NastavParametry used to fill the
        // box; the two calls must keep using one list.
        Uprav([&] { Komora->ZmenOtvor(DejZvolenyOtvor(*ComboRozmer, Komora->OtvorMozneRozmery)); });
    };
}

void TFKomoraKoncovyElement::NastavParametry()
{
    TFKomora::NastavParametry();
    PanelTypUkonceni->SetTagRadioItemIndex(Komora->TypUkonceni);
    NastavComboOtvoru(*ComboRozmer, Komora->OtvorMozneRozmery,
                      {Komora->PozadovanyRozmer_A, Komora->PozadovanyRozmer_B});
    FrameKlapkaServo->NastavKlapku(*Komora->Klapka);
}

// --- FENKO

TFKomoraKoncovyElement_FENKO::TFKomoraKoncovyElement_FENKO()
{
    setWindowTitle("Koncový element");
    PridejFrame(FramePrutok, Vlevo);
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelTypUkonceni", "Způsob ukončení jednotky");
    TRadky *Typy = Radky->PridejPanel(PanelTypUkonceni, "PanelTypUkonceni");
    // Go by the tags here, not by the object names: the first button selects the louvre and the
    // second the grille.
    Typy->Pridej(RadioButtonKlapka, "RadioButtonKlapka", "žaluzie")->Tag = _tuZaluzie;
    Typy->Pridej(RadioButtonKlapkaManzeta, "RadioButtonKlapkaManzeta", "mřížka")->Tag = _tuMrizka;
    Vlevo->addLayout(Radky);
    // The first block already belongs to Vlevo, so the variable can be reused for a second block
    // below it.
    Radky = new TRadky;
    TRadky *Poloha = Radky->PridejPanel(PanelPoloha, "PanelPoloha");
    Poloha->Nadpis("LabelPoloha", "Poloha");
    // The tags 1 and 0 match PolohaVertikalni taken as a number, which lets the refresh pass it on
    // directly and the handler compare with 1.
    Poloha->Pridej(RadioPolohaVertikalni, "RadioPolohaVertikalni", "vertikální")->Tag = 1;
    Poloha->Pridej(RadioPolohaHorizontalni, "RadioPolohaHorizontalni", "horizontální")->Tag = 0;
    Vlevo->addLayout(Radky);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->SkryjStranuObsluhy();

    for (Tqrv_vcl_RadioButton *Radio : {RadioButtonKlapka, RadioButtonKlapkaManzeta})
        Radio->OnUserClick = [this, Radio] { Uprav([&] { Komora->ZmenUkonceni(Radio->Tag); }); };
    for (Tqrv_vcl_RadioButton *Radio : {RadioPolohaVertikalni, RadioPolohaHorizontalni})
        Radio->OnUserClick = [this, Radio] { Uprav([&] { Komora->ZmenPolohu(Radio->Tag == 1); }); };
}

void TFKomoraKoncovyElement_FENKO::NastavParametry()
{
    TFKomora::NastavParametry();
    PanelTypUkonceni->SetTagRadioItemIndex(Komora->TypUkonceni);
    // The position is offered for the louvre only; with the grille the whole panel is hidden.
    PanelPoloha->setVisible(Komora->TypUkonceni == _tuZaluzie);
    PanelPoloha->SetTagRadioItemIndex(Komora->PolohaVertikalni);
}
