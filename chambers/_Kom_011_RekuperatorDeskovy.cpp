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

TFKomoraRekuperatorDeskovy::TFKomoraRekuperatorDeskovy()
{
    setWindowTitle("Deskový rekuperátor");
    PridejSeznamTypu();
    PridejFrame(FrameGrafy, Vlevo);
    PridejFrame(FrameCesty, Vlevo);

    auto *Obdobi = new QHBoxLayout;
    Obdobi->setSpacing(16);
    PridejFrame(FrameRekuperacePrutokTeplotyZimni, Obdobi, /*ALetni=*/false);
    PridejFrame(FrameRekuperacePrutokTeplotyLetni, Obdobi, /*ALetni=*/true);
    FrameRekuperacePrutokTeplotyLetni->EditUcinnostRekuperaceSucha->hide(); // it is that of the winter
    FrameRekuperacePrutokTeplotyLetni->LabelVyvazenyPrutok->hide();
    Vpravo->addLayout(Obdobi);
    auto *Konstrukce = new QHBoxLayout;
    Konstrukce->setSpacing(24);
    PridejVymeniky(*Konstrukce);
    PridejStrany(*Konstrukce);
    PridejKlapky(*Konstrukce);
    Konstrukce->addStretch(1);
    Vpravo->addLayout(Konstrukce);
}

void TFKomoraRekuperatorDeskovy::NastavParametry()
{
    TFKomora::NastavParametry();
    NastavVymeniky();
    NastavStrany();
    NastavKlapky();
}

static TRadky *PridejSloupec(QBoxLayout &ARada)
{
    auto *Radky = new TRadky;
    auto *Sloupec = new QVBoxLayout;
    Sloupec->addLayout(Radky);
    Sloupec->addStretch(1);
    ARada.addLayout(Sloupec);
    return Radky;
}

// --- Exchangers

void TFKomoraRekuperatorDeskovy::PridejVymeniky(QBoxLayout &ARada)
{
    TRadky *Radky = PridejSloupec(ARada);
    Radky->Nadpis("LabelTvar", "Druh");
    TRadky *Tvar = Radky->PridejPanel(PanelTvar, "PanelTvar");
    Tvar->Pridej(RadioKrizovy, "RadioKrizovy", "křížový")->Tag = _tvarKrizovy;
    Tvar->Pridej(RadioProtiproudy, "RadioProtiproudy", "protiproudý")->Tag = _tvarProtiproudy;
    Radky->Nadpis("LabelPoloha", "Poloha");
    TRadky *Poloha = Radky->PridejPanel(PanelKonstrukcePoloha, "PanelKonstrukcePoloha");
    Poloha->Pridej(RadioKonstrukcePolohaVertikalni, "RadioKonstrukcePolohaVertikalni", "vertikální")->Tag = 1;
    Poloha->Pridej(RadioKonstrukcePolohaHorizontalni, "RadioKonstrukcePolohaHorizontalni", "horizontální");
    Radky->Pridej(ComboPocetVymeniku, "ComboPocetVymeniku", "Počet výměníků");

    RadioKrizovy->OnUserClick = RadioProtiproudy->OnUserClick = [this] {
        Uprav([&] {
            if (const int Tvar = PanelTvar->GetTagRadioItemIndex();
                Komora->LzeNastavitTvar(Tvar, /*AZobrazitHlaseni=*/true))
                Komora->NastavTvarVymeniku(Tvar);
        });
    };
    RadioKonstrukcePolohaVertikalni->OnUserClick = RadioKonstrukcePolohaHorizontalni->OnUserClick = [this] {
        Uprav([&] {
            const bool Vertikalni = RadioKonstrukcePolohaVertikalni->isChecked();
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
    ComboPocetVymeniku->clear();
    for (const int Pocet : Komora->DejPoctyVymeniku())
        ComboPocetVymeniku->AddIndexed(QString::number(Pocet), Pocet);
    ComboPocetVymeniku->SetIndexedItemIndex(Komora->VymenikyPocet);
}

// --- Sides and bends of the line FENKO

void TFKomoraRekuperatorDeskovy::PridejStrany(QBoxLayout &ARada)
{
    TRadky *Radky = PridejSloupec(ARada);
    TRadky *Kriz = Radky->PridejPanel(PanelKriz, "PanelKriz");
    Kriz->Nadpis("LabelPopis", "Popis");
    Kriz->Pridej(CheckOblouky45, "CheckOblouky45", "Použít oblouky 45°");
    TRadky *Obsluha = Radky->PridejPanel(PanelKonstrukceStranaObsluhy, "PanelKonstrukceStranaObsluhy");
    Obsluha->Nadpis("LabelStranaObsluhy", "Strana obsluhy");
    Obsluha->Pridej(RadioKonstrukceStranaObsluhyD, "RadioKonstrukceStranaObsluhyD", "shora")->Tag = _stH;
    Obsluha->Pridej(RadioKonstrukceStranaObsluhyH, "RadioKonstrukceStranaObsluhyH", "zdola")->Tag = _stD;
    TRadky *Odvod =
        Radky->PridejPanel(PanelKonstrukcePolohaOdvoduKondenzatu, "PanelKonstrukcePolohaOdvoduKondenzatu");
    Odvod->Nadpis("LabelOdvodKondenzatu", "Odvod kondenzátu");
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
    CheckOblouky45->setEnabled(Komora->PouzitOblouky45->JeVolitelna() &&
                               std::ranges::none_of(MistaPripojeni, [this](TMistoPripojeni AMisto) {
                                   return Komora->DejSousedniKomoru(AMisto);
                               }));

    PanelKonstrukceStranaObsluhy->setVisible(JeFENKO);
    PanelKonstrukceStranaObsluhy->SetTagRadioItemIndex(Komora->StranaObsluhy);

    PanelKonstrukcePolohaOdvoduKondenzatu->setVisible(JeFENKO && Komora->Tvar == _tvarProtiproudy);
    const bool Podel = DejOsuMista(Komora->PolohaVstupuVzduchuPrivod) == _osaX;
    const auto Nastav = [](Tqrv_vcl_RadioButton &ATlacitko, TMistoPripojeni AMisto) {
        ATlacitko.setText(GetLangTextItem("TextNazevStrany", AMisto));
        ATlacitko.Tag = AMisto;
    };
    Nastav(*RadioOdvodKondenzatuPoloha1, Podel ? _stL : _stKS);
    Nastav(*RadioOdvodKondenzatuPoloha2, Podel ? _stP : _stOS);
    PanelKonstrukcePolohaOdvoduKondenzatu->SetTagRadioItemIndex(Komora->OdvodKondenzatuPoloha);
}

// --- Dampers

void TFKomoraRekuperatorDeskovy::PridejKlapky(QBoxLayout &ARada)
{
    TRadky *ByPass = PridejSloupec(ARada)->PridejPanel(PanelByPass, "PanelByPass");
    ByPass->Nadpis("LabelByPass", "Bypass přívodu");
    ByPass->Pridej(CheckBypass, "CheckBypass", "osazen");
    ByPass->addWidget(FrameKlapkaBypassServo = new TFrameKlapkaServo, ByPass->rowCount(), 0, 1, -1);
    TRadky *Smes = PridejSloupec(ARada)->PridejPanel(PanelSmesovani, "PanelSmesovani");
    Smes->Nadpis("LabelSmesovani", "Směšování");
    Smes->Pridej(CheckSmesovani, "CheckSmesovani", "osazeno");
    Smes->addWidget(FrameKlapkaSmesovaniServo = new TFrameKlapkaServo, Smes->rowCount(), 0, 1, -1);
    Smes->Pridej(ButSmesovani, "ButSmesovani", "Směšování");

    const auto Osad = [this](Tqrv_vcl_CheckBox &ACheck,
                             std::unique_ptr<TKlapka> TKomoraRekuperatorDeskovy::*AKlapka) {
        ACheck.OnUserClick = [this, &ACheck, AKlapka] {
            Uprav([&] {
                (Komora->*AKlapka)->NastavOsazeno(ACheck.isChecked());
                Komora->NastavPoZmeneKonstrukce();
            });
        };
    };
    Osad(*CheckBypass, &TKomoraRekuperatorDeskovy::BypassovaKlapka);
    Osad(*CheckSmesovani, &TKomoraRekuperatorDeskovy::SmesovaciKlapka);
    FrameKlapkaBypassServo->OnZmena = FrameKlapkaSmesovaniServo->OnZmena = [this] {
        Uprav([&] { Komora->NastavParametry(); }); // the weight
    };
    for (TFrameKlapkaServo *Frame : {FrameKlapkaBypassServo, FrameKlapkaSmesovaniServo}) {
        Frame->ComboServopohon->setFixedWidth(140); // two of them beside each other
        Frame->ComboServopohon->AutoDroppedWidth = true;
        Frame->ComboServopohon->SetHintByText(true);
    }
    ButSmesovani->OnClick = [this] { UpravSmesovani(); };
}

void TFKomoraRekuperatorDeskovy::NastavKlapky()
{
    const int Rada = Komora->DejRaduJednotky();
    PanelByPass->setVisible(Rada == _radaGURAN || Rada == _radaDAVLA);
    NastavOvladaceElementu({.CheckOsazeno = CheckBypass}, Komora->BypassovaKlapka.get());
    FrameKlapkaBypassServo->NastavKlapku(*Komora->BypassovaKlapka);
    PanelSmesovani->setVisible(Rada == _radaDAVLA);
    NastavOvladaceElementu({.CheckOsazeno = CheckSmesovani}, Komora->SmesovaciKlapka.get());
    FrameKlapkaSmesovaniServo->NastavKlapku(*Komora->SmesovaciKlapka);
    ButSmesovani->setVisible(Komora->SmesovaciKlapka->ElementOsazen);
}

// Both windows show the air that enters the unit, and what was typed last holds.
void TFKomoraRekuperatorDeskovy::UpravSmesovani()
{
    TSmesovani S = Smesovani.value_or(DejSmesovani(*Jednotka));
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true}) {
            TSmesovaniObdobi &Obdobi = Letni ? S.Letni : S.Zimni;
            std::optional<TStavVzduchu> &Stav = Privod ? Obdobi.Venkovni : Obdobi.Odsavany;
            const auto &Zadany = Komora->ZadaneVstupy[Privod][Letni];
            if (Stav)
                Stav = {Zadany.Teplota.value_or(Stav->Teplota),
                        TRelativniVlhkost(Zadany.Vlhkost.value_or(Stav->RelativniVlhkost.Hodnota))};
        }
    if (!EditujSmesovani(S))
        return;
    Smesovani = S;
    Komora->ZadaneVstupy = {};
}

void TFKomoraRekuperatorDeskovy::Potvrd()
{
    if (Smesovani)
        NastavSmesovani(*Jednotka, *Smesovani);
}
