/*
 * Keeps the window of a fan in step with its chamber. A change of type, casing or speed goes
 * through Uprav, is followed by Komora->PrizpusobPozadavkum, and ends in NastavParametry, which
 * shows what came out of it. A derived dialog has to create EditVykon before the first fill, while
 * the two speed controls are tested for null and may be missing.
 */
#include "OknoVentilatoru.h"

#include "OvladaceKomor.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "UserInterface.h"

TOknoVentilatoru::TOknoVentilatoru() : Hodnoty(new QVBoxLayout), PodGrafem(new QVBoxLayout)
{
    PridejSeznamTypu();
    PridejFrame(FramePrutok, Hodnoty);
    PridejFrame(FrameGraf, PodGrafem);
    auto *Parametry = new QHBoxLayout;
    Parametry->setSpacing(16);
    for (QVBoxLayout *Sloupec : {Hodnoty, PodGrafem}) {
        Sloupec->setSpacing(Vlevo->spacing());
        auto *SMezerou = new QVBoxLayout;
        SMezerou->addLayout(Sloupec);
        SMezerou->addStretch(1);
        Parametry->addLayout(SMezerou);
    }
    Vlevo->addLayout(Parametry);
}

void TOknoVentilatoru::PridejOtacky(TRadky &ARadky, const QString &APopis, const QString &AJednotka)
{
    ARadky.Pridej(ComboOtacky, "ComboOtacky", APopis, AJednotka);
    ComboOtacky->OnUserClick = [this] { ZmenOtacky(); };
}

// --- What they show

void TOknoVentilatoru::NastavParametry()
{
    TFKomora::NastavParametry();
    FramePrutok->NastavParametryVentilatoru(*Komora);
    EditVykon->EditPrecision = PresnostVykonu;
    EditVykon->SetValueFloat(Komora->MotorVykon);
    if (EditSynchronniOtacky)
        EditSynchronniOtacky->SetValueFloat(Komora->MotorJmenoviteOtacky);
    if (ComboOtacky)
        NastavOtacky();
}

void TOknoVentilatoru::NastavOtacky()
{
    // The box is keyed by whole numbers, so the speed is rounded in the same way before it is
    // looked up: 49.6 selects the entry 50.
    const int Otacky = int(std::nearbyint(Komora->Otacky));
    ComboOtacky->setEnabled(!Komora->JeVentilatorZA());
    if (Komora->JeVentilatorZA()) { // the library has found them, in other units
        ComboOtacky->clear();
        ComboOtacky->AddIndexed(QString::number(Otacky) + ' ' + GetLangText("TextOtmin_m", "ot/min"), Otacky);
    } else {
        NastavComboFrekvence(*ComboOtacky, *Komora, Komora->PouzivatOtackyStupen);
    }
    ComboOtacky->SetIndexedItemIndex(Otacky);
}

// --- Changes

void TOknoVentilatoru::UpravVentilator(const std::function<void()> &AZmena)
{
    Uprav([&] {
        AZmena();
        Komora->PrizpusobPozadavkum();
    });
}

void TOknoVentilatoru::ZmenTyp(const QString &ATypID)
{
    const auto Zvol = [&] {
        Komora->NastavTyp(ATypID);
        Komora->PrizpusobPozadavkum();
    };
    // The adaptation inside Zvol may replace the type just set, so the result is compared with the
    // click. The second pass has to set the type again, for the first one has already moved away
    // from it.
    Zvol();
    if (Komora->TypID != ATypID) { // the program would take a motor that it finds better
        Komora->NastavovatOptimalniVykon = false;
        Zvol();
    }
}

void TOknoVentilatoru::ZmenProvedeni()
{
    TFKomora::ZmenProvedeni();
    Komora->PrizpusobPozadavkum();
}

void TOknoVentilatoru::ZmenOtacky()
{
    const int Otacky = ComboOtacky->GetIndexedItemIndex();
    // Compared as shown: with a speed of 49.6, choosing 50 counts as no change and leaves the
    // automatic choice of the speed on.
    if (Otacky == int(std::nearbyint(Komora->Otacky)))
        return;
    UpravVentilator([&] {
        Komora->NastavovatOptimalniOtacky = false;
        Komora->NastavOtacky(Otacky, Komora->DejStupenOtacek(Otacky));
    });
}

void TOknoVentilatoru::done(int AResult)
{
    // The label serves as the source of both the reason and its text, so it has to be up to date
    // here. The message does not hold back the OK; the result is passed on after it.
    const Tqrv_vcl_Label &Nevyhovuje = *FrameGraf->LabelNevyhovujeZA;
    if (AResult == mrOk && Komora->JeOdmitnut() && !Nevyhovuje.isHidden())
        TUserInterface::Get().MessageMovieDlg(Nevyhovuje.GetCaption(), mtError, mbCancel);
    TFKomora::done(AResult);
}
