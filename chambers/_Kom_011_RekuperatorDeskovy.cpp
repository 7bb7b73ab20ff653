/*
 * Builds the window of a plate heat recovery chamber: charts, winter and summer air data, and
 * three columns for the exchangers, the sides or bypass, and the mixing. Each Pridej method
 * creates one group with its handlers, and the matching Nastav method refreshes it from Komora,
 * with panels shown or hidden by the unit's line. Both dampers share PridejKlapku, which receives
 * the damper as a pointer to member. Mixing is edited on a copy, kept in Smesovani once accepted
 * and written to the unit by Potvrd.
 */
#include "_Kom_011_RekuperatorDeskovy.h"

#include "Jednotky.h"
#include "OvladaceKomor.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "Rady.h"

static TRadky *PridejSloupec(QBoxLayout &ARada)
{
    auto *Radky = new TRadky;
    for (const int I : {1, 2})
        Radky->setColumnMinimumWidth(I, 0); // nothing has a unit, and a hidden column takes no room
    auto *Sloupec = new QVBoxLayout;
    Sloupec->addLayout(Radky);
    // The stretch below the rows keeps columns of different height aligned at the top.
    Sloupec->addStretch(1);
    ARada.addLayout(Sloupec);
    return Radky;
}

TFKomoraRekuperatorDeskovy::TFKomoraRekuperatorDeskovy()
{
    setWindowTitle("Deskový rekuperátor");
    PridejSeznamTypu();
    PridejFrame(FrameGrafy, Vlevo);
    PridejFrame(FrameCesty, Vlevo);

    auto *Obdobi = new QHBoxLayout;
    Obdobi->setSpacing(16);
    // The winter and summer frames are the same type and differ by the flag passed here.
    PridejFrame(FrameRekuperacePrutokTeplotyZimni, Obdobi, /*ALetni=*/false);
    PridejFrame(FrameRekuperacePrutokTeplotyLetni, Obdobi, /*ALetni=*/true);
    FrameRekuperacePrutokTeplotyLetni->EditUcinnostRekuperaceSucha->hide(); // it is that of the winter
    FrameRekuperacePrutokTeplotyLetni->LabelVyvazenyPrutok->hide();
    Vpravo->addLayout(Obdobi);
    auto *Konstrukce = new QHBoxLayout;
    Konstrukce->setSpacing(24);
    PridejVymeniky(*PridejSloupec(*Konstrukce));
    TRadky *Uprostred = PridejSloupec(*Konstrukce); // no line has both
    PridejStrany(*Uprostred);
    PridejBypass(*Uprostred);
    PridejSmesovani(*PridejSloupec(*Konstrukce));
    Konstrukce->addStretch(1);
    Vpravo->addLayout(Konstrukce);
}

void TFKomoraRekuperatorDeskovy::NastavParametry()
{
    TFKomora::NastavParametry();
    // The base class comes first, then each group is filled from the state Komora has at that
    // moment.
    NastavVymeniky();
    NastavStrany();
    NastavKlapky();
}

// --- Exchangers

void TFKomoraRekuperatorDeskovy::PridejVymeniky(TRadky &ARadky)
{
    ARadky.Nadpis("LabelTvar", "Druh");
    TRadky *Tvar = ARadky.PridejPanel(PanelTvar, "PanelTvar");
    Tvar->Pridej(RadioKrizovy, "RadioKrizovy", "křížový")->Tag = _tvarKrizovy;
    Tvar->Pridej(RadioProtiproudy, "RadioProtiproudy", "protiproudý")->Tag = _tvarProtiproudy;
    ARadky.Nadpis("LabelPoloha", "Poloha");
    TRadky *Poloha = ARadky.PridejPanel(PanelKonstrukcePoloha, "PanelKonstrukcePoloha");
    Poloha->Pridej(RadioKonstrukcePolohaVertikalni, "RadioKonstrukcePolohaVertikalni", "vertikální")->Tag = 1;
    Poloha->Pridej(RadioKonstrukcePolohaHorizontalni, "RadioKonstrukcePolohaHorizontalni", "horizontální");
    ARadky.Pridej(ComboPocetVymeniku, "ComboPocetVymeniku", "Počet výměníků");

    RadioKrizovy->OnUserClick = RadioProtiproudy->OnUserClick = [this] {
        Uprav([&] {
            // The shape is set only if Komora accepts it, and the flag makes the check tell the
            // user why it does not. A refused shape leaves Komora unchanged.
            if (const int Tvar = PanelTvar->GetTagRadioItemIndex();
                Komora->LzeNastavitTvar(Tvar, /*AZobrazitHlaseni=*/true))
                Komora->NastavTvarVymeniku(Tvar);
        });
    };
    RadioKonstrukcePolohaVertikalni->OnUserClick = RadioKonstrukcePolohaHorizontalni->OnUserClick = [this] {
        Uprav([&] {
            const bool Vertikalni = RadioKonstrukcePolohaVertikalni->isChecked();
            // The request is stored before the check, because LzeNastavitTvar is given only the
            // shape and has to find the position in Komora. If vertical is refused, the request is
            // turned back to horizontal, so a failed attempt leaves no trace.
            Komora->PolohaVertikalni->NastavUzivatelPozaduje(Vertikalni);
            if (Komora->LzeNastavitTvar(Komora->Tvar, /*AZobrazitHlaseni=*/true))
                Komora->NastavPoZmeneKonstrukce();
            else
                Komora->PolohaVertikalni->NastavUzivatelPozaduje(!Vertikalni);
        });
    };
    ComboPocetVymeniku->OnUserClick = [this] {
        Uprav([&] { Komora->NastavPocetVymeniku(ComboPocetVymeniku->GetIndexedItemIndex()); });
    };
}

void TFKomoraRekuperatorDeskovy::NastavVymeniky()
{
    PanelTvar->SetTagRadioItemIndex(Komora->Tvar);
    PanelKonstrukcePoloha->SetTagRadioItemIndex(Komora->PolohaVertikalni->JeZvoleno());
    PanelKonstrukcePoloha->setEnabled(Komora->PolohaVertikalni->JeVolitelna());
    // The permitted counts are listed afresh on every refresh, as they can change with the
    // construction; the box is cleared so that old items do not pile up.
    ComboPocetVymeniku->clear();
    for (const int Pocet : Komora->DejPoctyVymeniku())
        ComboPocetVymeniku->AddIndexed(QString::number(Pocet), Pocet);
    ComboPocetVymeniku->SetIndexedItemIndex(Komora->VymenikyPocet);
}

// --- Sides and bends of the line FENKO

void TFKomoraRekuperatorDeskovy::PridejStrany(TRadky &ARadky)
{
    TRadky *Kriz = ARadky.PridejPanel(PanelKriz, "PanelKriz");
    Kriz->Nadpis("LabelPopis", "Popis");
    Kriz->Pridej(CheckOblouky45, "CheckOblouky45", "Použít oblouky 45°");
    TRadky *Obsluha = ARadky.PridejPanel(PanelKonstrukceStranaObsluhy, "PanelKonstrukceStranaObsluhy");
    Obsluha->Nadpis("LabelStranaObsluhy", "Strana obsluhy");
    // The tags tell the side, not the last letters of the button names: "shora" stores _stH and
    // "zdola" stores _stD.
    Obsluha->Pridej(RadioKonstrukceStranaObsluhyD, "RadioKonstrukceStranaObsluhyD", "shora")->Tag = _stH;
    Obsluha->Pridej(RadioKonstrukceStranaObsluhyH, "RadioKonstrukceStranaObsluhyH", "zdola")->Tag = _stD;
    TRadky *Odvod =
        ARadky.PridejPanel(PanelKonstrukcePolohaOdvoduKondenzatu, "PanelKonstrukcePolohaOdvoduKondenzatu");
    Odvod->Nadpis("LabelOdvodKondenzatu", "Odvod kondenzátu");
    // The captions are empty because NastavStrany gives both buttons their text and tag, which
    // depend on the direction of the air.
    Odvod->Pridej(RadioOdvodKondenzatuPoloha1, "RadioOdvodKondenzatuPoloha1", {});
    Odvod->Pridej(RadioOdvodKondenzatuPoloha2, "RadioOdvodKondenzatuPoloha2", {});

    CheckOblouky45->OnUserClick = [this] {
        Uprav([&] { Komora->PouzijOblouky(CheckOblouky45->isChecked()); });
    };
    RadioKonstrukceStranaObsluhyD->OnUserClick = RadioKonstrukceStranaObsluhyH->OnUserClick = [this] {
        Uprav([&] {
            Komora->StranaObsluhy = TMistoPripojeni(PanelKonstrukceStranaObsluhy->GetTagRadioItemIndex());
            Komora->NastavPoZmeneKonstrukce();
        });
    };
    RadioOdvodKondenzatuPoloha1->OnUserClick = RadioOdvodKondenzatuPoloha2->OnUserClick = [this] {
        Uprav([&] {
            // The tag is the place that NastavStrany last assigned to the button, so the same
            // button can store the left side in one layout and _stKS in another.
            Komora->OdvodKondenzatuPoloha =
                TMistoPripojeni(PanelKonstrukcePolohaOdvoduKondenzatu->GetTagRadioItemIndex());
            Komora->NastavPoZmeneKonstrukce();
        });
    };
}

void TFKomoraRekuperatorDeskovy::NastavStrany()
{
    const bool JeFENKO = Komora->DejRaduJednotky() == _radaFENKO;
    PanelKriz->setVisible(JeFENKO);
    CheckOblouky45->setChecked(Komora->PouzitOblouky45->JeZvoleno());
    // The bends can be switched only while the chamber has no neighbour at any place; a single
    // connected chamber locks the box.
    CheckOblouky45->setEnabled(Komora->PouzitOblouky45->JeVolitelna() &&
                               std::ranges::none_of(MistaPripojeni, [this](TMistoPripojeni AMisto) {
                                   return Komora->DejSousedniKomoru(AMisto);
                               }));

    PanelKonstrukceStranaObsluhy->setVisible(JeFENKO);
    PanelKonstrukceStranaObsluhy->SetTagRadioItemIndex(Komora->StranaObsluhy);

    PanelKonstrukcePolohaOdvoduKondenzatu->setVisible(JeFENKO && Komora->Tvar == _tvarProtiproudy);
    // The drain leaves across the supply air: with its inlet on the X axis the choice is _stL or
    // _stP, otherwise _stKS or _stOS.
    const bool Podel = DejOsuMista(Komora->PolohaVstupuVzduchuPrivod) == _osaX;
    const auto Nastav = [](Tqrv_vcl_RadioButton &ATlacitko, TMistoPripojeni AMisto) {
        ATlacitko.setText(GetLangTextItem("TextOznaceniMistoPripojeni", AMisto));
        ATlacitko.Tag = AMisto;
    };
    // Both tags have to be renewed before the selection below, which looks for the button by its
    // tag.
    Nastav(*RadioOdvodKondenzatuPoloha1, Podel ? _stL : _stKS);
    Nastav(*RadioOdvodKondenzatuPoloha2, Podel ? _stP : _stOS);
    PanelKonstrukcePolohaOdvoduKondenzatu->SetTagRadioItemIndex(Komora->OdvodKondenzatuPoloha);
}

// --- Dampers

void TFKomoraRekuperatorDeskovy::PridejBypass(TRadky &ARadky)
{
    TRadky *Panel = ARadky.PridejPanel(PanelByPass, "PanelByPass");
    Panel->Nadpis("LabelByPass", "Bypass přívodu");
    Panel->Pridej(CheckBypass, "CheckBypass", "osazen");
    // The pointer to member names the damper without fetching it now, so the handler looks it up
    // in the Komora of the moment.
    PridejKlapku(*Panel, *CheckBypass, FrameKlapkaBypassServo, &TKomoraRekuperatorDeskovy::BypassovaKlapka);
}

void TFKomoraRekuperatorDeskovy::PridejSmesovani(TRadky &ARadky)
{
    TRadky *Panel = ARadky.PridejPanel(PanelSmesovani, "PanelSmesovani");
    Panel->Nadpis("LabelSmesovani", "Směšování");
    Panel->Pridej(CheckSmesovani, "CheckSmesovani", "osazeno");
    PridejKlapku(*Panel, *CheckSmesovani, FrameKlapkaSmesovaniServo,
                 &TKomoraRekuperatorDeskovy::SmesovaciKlapka);
    Panel->Pridej(ButSmesovani, "ButSmesovani", "Směšování");
    ButSmesovani->OnClick = [this] { UpravSmesovani(); };
}

void TFKomoraRekuperatorDeskovy::PridejKlapku(TRadky &ARadky, Tqrv_vcl_CheckBox &ACheck,
                                              TFrameKlapkaServo *&AFrame, TUkazatelKlapky AKlapka)
{
    // AFrame is a reference to the member pointer, so this sets the member that NastavKlapky uses
    // later.
    AFrame = new TFrameKlapkaServo;
    ARadky.addWidget(AFrame, ARadky.rowCount(), 0, 1, -1);

    // The box is captured by reference and must outlive the handler; here it is a control of this
    // same window. AKlapka is copied, as the parameter ends with this call.
    ACheck.OnUserClick = [this, &ACheck, AKlapka] {
        Uprav([&] {
            (Komora->*AKlapka)->NastavOsazeno(ACheck.isChecked());
            // Fitting or removing a damper alters the construction, so it is followed by the same
            // update as the other construction changes.
            Komora->NastavPoZmeneKonstrukce();
        });
    };
    AFrame->OnZmena = [this] { Uprav([&] { Komora->NastavParametry(); }); }; // the weight
}

void TFKomoraRekuperatorDeskovy::NastavKlapky()
{
    const int Rada = Komora->DejRaduJednotky();
    // A panel is filled before it shows, or there would be no room for the names of its actuators.
    NastavOvladaceElementu({.CheckOsazeno = CheckBypass}, Komora->BypassovaKlapka.get());
    FrameKlapkaBypassServo->NastavKlapku(*Komora->BypassovaKlapka);
    // The bypass is offered for two lines and the mixing below for DAVLA alone, so GURAN shows the
    // first panel without the second.
    PanelByPass->setVisible(Rada == _radaGURAN || Rada == _radaDAVLA);
    NastavOvladaceElementu({.CheckOsazeno = CheckSmesovani}, Komora->SmesovaciKlapka.get());
    FrameKlapkaSmesovaniServo->NastavKlapku(*Komora->SmesovaciKlapka);
    PanelSmesovani->setVisible(Rada == _radaDAVLA);
    // Mixing can be edited only with its damper fitted; ticking the box brings the button up on
    // the next refresh.
    ButSmesovani->setVisible(Komora->SmesovaciKlapka->ElementOsazen);
}

// Both windows show the air that enters the unit, and what was typed last holds.
void TFKomoraRekuperatorDeskovy::UpravSmesovani()
{
    // Starts from the mixing accepted earlier in this window or, failing that, from the unit. It
    // is a copy, so nothing is changed until the user accepts.
    TSmesovani S = Smesovani.value_or(DejSmesovani(*Jednotka));
    // The loops visit four air states: supply stands for the outdoor air and the other branch for
    // the extracted air, each in winter and summer.
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true}) {
            TSmesovaniObdobi &Obdobi = Letni ? S.Letni : S.Zimni;
            std::optional<TStavVzduchu> &Stav = Privod ? Obdobi.Venkovni : Obdobi.Odsavany;
            const auto &Zadany = Komora->ZadaneVstupy[Privod][Letni];
            // Only a state that exists is overridden, and each value on its own: a typed
            // temperature of -15 without a humidity replaces the temperature and keeps the
            // humidity already there.
            if (Stav)
                Stav = {Zadany.Teplota.value_or(Stav->Teplota),
                        TRelativniVlhkost(Zadany.Vlhkost.value_or(Stav->RelativniVlhkost.Hodnota))};
        }
    if (!EditujSmesovani(S))
        return;
    Smesovani = S;
    // The typed inputs are now part of the accepted mixing. If they stayed, they would overwrite
    // it the next time the window opens.
    Komora->ZadaneVstupy = {};
}

void TFKomoraRekuperatorDeskovy::Potvrd()
{
    // An empty Smesovani means that no mixing was accepted here, so the unit's own is not touched.
    if (Smesovani)
        NastavSmesovani(*Jednotka, *Smesovani);
}
