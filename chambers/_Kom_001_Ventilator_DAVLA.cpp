/*
 * Builds the window for a fan of this line, shows the chamber's state in its controls and writes
 * the user's changes back. The constructor ties the controls to handlers, which change Komora
 * inside Uprav or UpravVentilator, while NastavParametry goes the other way, from Komora to the
 * controls. The chart calls DejKrivkyTypu for its curves. The box for all nominal speeds belongs
 * to the window alone: it alters the chart and nothing in the chamber.
 */
#include "_Kom_001_Ventilator_DAVLA.h"

#include "Datafile.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"

TFKomoraVentilator_DAVLA::TFKomoraVentilator_DAVLA()
{
    setWindowTitle("Ventilátor");
    auto *Radky = new TRadky;
    NastavJenKeCteni(
        *Radky->Pridej(EditSynchronniOtacky, "EditSynchronniOtacky", "Synchronní otáčky", "ot/min"));
    Radky->Pridej(CheckMotorDvouOtackovy, "CheckMotorDvouOtackovy", "použít dvouotáčkový");
    NastavJenKeCteni(*Radky->Pridej(EditVykon, "EditVykon", "Zvolený jmen. výkon motoru", "kW"));
    Hodnoty->addLayout(Radky);
    PridejFrame(FrameMotorUcinnost, Hodnoty);

    // The pointer can be used again, since addLayout has handed the former rows to their parent
    // layout.
    Radky = new TRadky;
    Radky->Pridej(CheckZobrazitVsechnyOtacky, "CheckZobrazitVsechnyOtacky",
                  "Zobrazit všechny jmenovité otáčky");
    // DejKrivkyTypu reads this box, so the chart starts with the curves of all the nominal speeds.
    CheckZobrazitVsechnyOtacky->setChecked(true);
    PodGrafem->addLayout(Radky);

    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->LabelStranaObsluhy->hide();
    FrameNastaveniVzduchu->PanelStranaObsluhy->hide();
    PridejFrame(FrameCela, Vpravo);
    FrameCela->LabelVytlakCelo->hide(); // there it has a cuff
    FrameCela->CheckVytlakCelo->hide();
    Radky = new TRadky;
    Radky->Nadpis("LabelVytlak", "Výtlak");
    Radky->Pridej(CheckVytlakManzeta, "CheckVytlakManzeta", "osazena manžeta");
    Radky->Pridej(ComboManzetaRozmer, "ComboManzetaRozmer", "Rozměr");
    Vpravo->addLayout(Radky);
    Radky = new TRadky;
    Radky->Pridej(CheckZkompaktneni, "CheckZkompaktneni", "zkompaktnění s ohřívačem");
    Vpravo->addLayout(Radky);
    PridejFrame(FrameProvedeniPlaste, Vpravo);

    FrameGraf->DejKrivky = [this](const TKomoraVentilator &) { return DejKrivkyTypu(); };
    // Only the chart is drawn anew; the chamber has not changed, so Uprav is not needed.
    CheckZobrazitVsechnyOtacky->OnUserClick = [this] { FrameGraf->NastavKomoru(*Komora); };
    CheckMotorDvouOtackovy->OnUserClick = [this] { ZmenMotorDvouOtackovy(); };
    CheckZkompaktneni->OnUserClick = [this] { Uprav([&] { Zkompaktni(); }); };
    CheckVytlakManzeta->OnUserClick = [this] {
        Uprav([&] { Komora->NastavManzetuNaVytlaku(CheckVytlakManzeta->isChecked()); });
    };
    ComboManzetaRozmer->OnUserClick = [this] {
        Uprav([&] {
            // The string behind the item is the type ID that NastavManzetu stored with AddIndexed,
            // not the size shown.
            Komora->ManzetaNaVytlaku->NastavTyp(ComboManzetaRozmer->GetStringIndexedItemIndex());
            Komora->NastavRozmery(); // its opening too
        });
    };
}

// --- What they show

void TFKomoraVentilator_DAVLA::NastavParametry()
{
    TOknoVentilatoru::NastavParametry();
    CheckMotorDvouOtackovy->setChecked(Komora->MotorDvouOtackovy);
    // Hiding the box does not untick it: DejKrivkyTypu still goes by its state.
    CheckZobrazitVsechnyOtacky->setVisible(!Komora->JeVentilatorZA());
    const auto &Priznaky = Komora->Zkompaktneni;
    // There is one flag for each place of connection, and the box is ticked when at least one is
    // set.
    CheckZkompaktneni->setChecked(std::find(Priznaky.begin(), Priznaky.end(), true) != Priznaky.end());
    CheckZkompaktneni->setEnabled(Komora->LzeZkompaktnit());
    NastavManzetu();
}

void TFKomoraVentilator_DAVLA::NastavManzetu()
{
    const TKomoraPruznaVlozka &Manzeta = *Komora->ManzetaNaVytlaku;
    CheckVytlakManzeta->setChecked(Komora->MaManzetu());
    CheckVytlakManzeta->setEnabled(Manzeta.ElementVolitelny() && Komora->JeVytlakVolny());
    ComboManzetaRozmer->clear();
    ComboManzetaRozmer->setEnabled(Komora->MaManzetu());
    // The list has been cleared by now, so without a cuff it stays empty. DataElementu must be
    // there for the sizes read below.
    if (!Komora->MaManzetu() || !Manzeta.DataElementu)
        return;
    TPozadovaneParametryElementu Parametry = Manzeta.DejPozadovaneParametry();
    Parametry.PozadovanaVelikostPripojkyA = Parametry.PozadovanaVelikostPripojkyB = 0; // the user chooses it
    for (const QString &ID : Manzeta.DejSeznamTypu(Parametry)) {
        const auto Rozmer = [&](const char *ASloupec) {
            return RealToText(Manzeta.DataElementu->GetValueFloat(ID, ASloupec), 0);
        };
        // A type with ROZMER_A 400 and ROZMER_B 300 reads "400 x 300 mm", with its ID kept behind
        // the text.
        ComboManzetaRozmer->AddIndexed(
            Rozmer("ROZMER_A") + " x " + Rozmer("ROZMER_B") + ' ' + GetLangText("TextMM_m", "mm"), ID);
    }
    ComboManzetaRozmer->SetStringIndexedItemIndex(Manzeta.TypID);
}

// Of each nominal speed one type, if possible with the present motor.
std::optional<TTlakVentilatoru> TFKomoraVentilator_DAVLA::DejKrivkyTypu() const
{
    if (Komora->TypID.isEmpty())
        return {};
    TPozadovaneParametryElementu Parametry = Komora->DejPozadovaneParametry();
    // The present speed and motor power must not narrow the list, or there would be no other
    // speeds to compare.
    Parametry.PozadovaneOtacky = -1;
    Parametry.PozadovanyVykon = 0;
    const QStringList Typy = Komora->DejSeznamTypu(Parametry);
    std::map<double, QString> TypPodleOtacek;
    // The first pass takes only types with the present motor power, the second takes the rest;
    // try_emplace keeps whichever came first for a speed. With a 1.5 kW motor and types A (1450,
    // 1.1 kW), B (1450, 1.5 kW) and C (2900, 2.2 kW), the first pass stores B, and the second
    // leaves B and adds C.
    for (const bool SMotorem : {true, false})
        for (const QString &ID : Typy)
            if (!SMotorem || Komora->DataElementu->GetValueFloat(ID, "VYK") == Komora->MotorVykon)
                TypPodleOtacek.try_emplace(Komora->DataElementu->GetValueFloat(ID, "OT_50_HZ"), ID);
    // Types with no speed given would otherwise count as a speed of zero.
    TypPodleOtacek.erase(0);

    TTlakVentilatoru Tlak;
    Tlak.Otacky = Komora->MotorJmenoviteOtacky;
    // The map is sorted by speed, so its last key is the highest. It does not depend on the box,
    // which decides only about the other curves.
    Tlak.NejvyssiOtacky = TypPodleOtacek.empty() ? Tlak.Otacky : TypPodleOtacek.rbegin()->first;
    if (CheckZobrazitVsechnyOtacky->isChecked())
        for (const auto &[Otacky, ID] : TypPodleOtacek)
            Tlak.JineOtacky.push_back(Otacky);
    // The map is captured by copy because the function is called after this method has ended.
    // Apart from the motor's own nominal speed, only speeds that are keys of the map may be asked
    // for: at() throws for others. The chosen type is drawn at its present Otacky, the others at
    // the fixed 50.
    Tlak.VytvorFunkci = [this, TypPodleOtacek](double AOtacky) {
        auto Funkce = ::Create<TKrivka>();
        if (AOtacky == Komora->MotorJmenoviteOtacky)
            Komora->VytvorFunkciTlakuVentilatoru(*Funkce, Komora->TypID, Komora->Otacky);
        else
            Komora->VytvorFunkciTlakuVentilatoru(*Funkce, TypPodleOtacek.at(AOtacky), 50);
        return Funkce;
    };
    return Tlak;
}

// --- Changes

void TFKomoraVentilator_DAVLA::ZmenTyp(const QString &ATypID)
{
    // There is no box for it: whoever takes the best motor leaves it to the program again.
    Komora->NastavovatOptimalniVykon = true;
    TOknoVentilatoru::ZmenTyp(ATypID);
}

void TFKomoraVentilator_DAVLA::ZmenMotorDvouOtackovy()
{
    UpravVentilator([&] {
        // Set before the request is built from Komora, and taken back at the end if no type is
        // found.
        Komora->MotorDvouOtackovy = CheckMotorDvouOtackovy->isChecked();
        TPozadovaneParametryElementu Parametry = Komora->DejPozadovaneParametry();
        QStringList Typy = Komora->DejSeznamTypu(Parametry);
        // Nothing fits the full request, so the power is let go and the nearest one is looked for
        // instead.
        if (Typy.isEmpty()) {
            Parametry.PozadovanyVykon = 0;
            Typy = Komora->DejSeznamTypu(Parametry);
        }
        // MotorVykon is still that of the old type here, as NastavTyp comes only after the choice.
        // From 1.5 kW, a type with 1.1 differs by 0.4 and one with 2.2 by 0.7, so 1.1 wins.
        const auto Rozdil = [&](const QString &AID) {
            return std::abs(Komora->DataElementu->GetValueFloat(AID, "VYK") - Komora->MotorVykon);
        };
        const auto Nejblizsi =
            std::min_element(Typy.begin(), Typy.end(),
                             [&](const QString &A, const QString &B) { return Rozdil(A) < Rozdil(B); });
        if (Nejblizsi != Typy.end())
            Komora->NastavTyp(*Nejblizsi);
        else // none is made
            Komora->MotorDvouOtackovy = !Komora->MotorDvouOtackovy;
    });
}

void TFKomoraVentilator_DAVLA::Zkompaktni()
{
    // All flags are cleared first, so at most one is set afterwards: that of the first place, in
    // the order of MistaPripojeni, with a connection whose VzduchVen is not set. If there is none,
    // all stay cleared.
    Komora->Zkompaktneni = {};
    if (!CheckZkompaktneni->isChecked())
        return;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TJednoPropojeni *Propojka = Komora->DejPropojku(Misto); Propojka && !Propojka->VzduchVen) {
            Komora->Zkompaktneni[Misto] = true;
            return;
        }
}
