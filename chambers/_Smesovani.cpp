/*
 * Moves the air mixing settings of a device into a winter and summer dialog and back. DejSmesovani
 * copies the inlet air states and minimum recirculation shares out of the device, EditujSmesovani
 * lets the user change such a copy, and NastavSmesovani writes it back. The copy stands apart from
 * the device, so editing alone changes nothing there. A missing branch travels through as an empty
 * optional: its fields are disabled and no state is read or written for it.
 */
#include "_Smesovani.h"

#include "KomoryRekuperacni.h"
#include "Kontext.h"
#include "OknoKomory.h"
#include "qrv_Forms.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Zarizeni.h"

// --- The values of the device

static TSmesovaniObdobi DejObdobi(const TZarizeni &AZarizeni, bool ALetni, double APodil)
{
    TSmesovaniObdobi Obdobi;
    Obdobi.Podil = APodil;
    // The inlet of the supply branch is the outdoor air, that of the extract branch the room air.
    // Without an operating point the optional stays empty.
    if (const TPracovniBodJednotka *Bod = AZarizeni.DejPracovniBod(/*APrivod=*/true, ALetni))
        Obdobi.Venkovni = Bod->DejVstup();
    if (const TPracovniBodJednotka *Bod = AZarizeni.DejPracovniBod(/*APrivod=*/false, ALetni))
        Obdobi.Odsavany = Bod->DejVstup();
    return Obdobi;
}

TSmesovani DejSmesovani(const TZarizeni &AZarizeni)
{
    return {DejObdobi(AZarizeni, /*ALetni=*/false, AZarizeni.SmesovaniMinimalniRozsahZimni),
            DejObdobi(AZarizeni, /*ALetni=*/true, AZarizeni.SmesovaniMinimalniRozsahLetni)};
}

void NastavSmesovani(TZarizeni &AZarizeni, const TSmesovani &ASmesovani)
{
    const auto Nastav = [&](bool APrivod, bool ALetni, const std::optional<TStavVzduchu> &AStav) {
        TPracovniBodJednotka *Bod = AZarizeni.DejPracovniBod(APrivod, ALetni);
        // Either side may lack the branch: the device has no operating point, or the settings
        // carry no state. The device's values then stay as they are.
        if (!Bod || !AStav)
            return;
        Bod->VstupniTeplota = AStav->Teplota;
        Bod->VstupniVlhkost = AStav->RelativniVlhkost.Hodnota;
    };
    Nastav(/*APrivod=*/true, /*ALetni=*/false, ASmesovani.Zimni.Venkovni);
    Nastav(/*APrivod=*/false, /*ALetni=*/false, ASmesovani.Zimni.Odsavany);
    Nastav(/*APrivod=*/true, /*ALetni=*/true, ASmesovani.Letni.Venkovni);
    Nastav(/*APrivod=*/false, /*ALetni=*/true, ASmesovani.Letni.Odsavany);
    // The shares belong to the device and not to a branch, so they are written even when no state
    // was.
    AZarizeni.SmesovaniMinimalniRozsahZimni = ASmesovani.Zimni.Podil;
    AZarizeni.SmesovaniMinimalniRozsahLetni = ASmesovani.Letni.Podil;
}

// --- One season

class TFrameSmesovaniTeplotyVlhkosti : public Tqrv_Frame {
public:
    explicit TFrameSmesovaniTeplotyVlhkosti(bool ALetni);
    void Nastav(const TSmesovaniObdobi &AObdobi);
    void Precti(TSmesovaniObdobi &OObdobi) const;

    Tqrv_vcl_Label *LabelObdobi;

private:
    // Pairs the two fields of one branch, so that Ukaz and Precti serve outdoor and room air
    // alike.
    struct TStav {
        Tqrv_vcl_Edit *Teplota, *Vlhkost;
    };
    static void Ukaz(const TStav &AEdity, const std::optional<TStavVzduchu> &AStav);
    static void Precti(const TStav &AEdity, std::optional<TStavVzduchu> &OStav);

    Tqrv_vcl_Edit *EditVstupniTeplotaPrivod, *EditVstupniVlhkostPrivod;
    Tqrv_vcl_Edit *EditVstupniTeplotaOdvod, *EditVstupniVlhkostOdvod;
    Tqrv_vcl_Edit *EditSmesovaniRozsah;
};

TFrameSmesovaniTeplotyVlhkosti::TFrameSmesovaniTeplotyVlhkosti(bool ALetni)
{
    auto *Radky = new TRadky;
    // The heading starts empty; the form's AfterSetLangVersion fills it in through LabelObdobi.
    LabelObdobi = Radky->Nadpis("LabelObdobi", {});
    Radky->Pridej(EditVstupniTeplotaPrivod, "EditVstupniTeplotaPrivod", "Teplota venkovního vzduchu", "°C");
    Radky->Pridej(EditVstupniVlhkostPrivod, "EditVstupniVlhkostPrivod", "Vlhkost venkovního vzduchu", "%");
    Radky->Pridej(EditVstupniTeplotaOdvod, "EditVstupniTeplotaOdvod",
                  "Teplota vzduchu odsávaného z místnosti", "°C");
    Radky->Pridej(EditVstupniVlhkostOdvod, "EditVstupniVlhkostOdvod",
                  "Vlhkost vzduchu odsávaného z místnosti", "%");
    Radky->Pridej(EditSmesovaniRozsah, "EditSmesovaniRozsah",
                  "Podíl cirkulačního vzduchu na celkovém množství přiváděného vzduchu", "%");
    Okno->addLayout(Radky, 0, 0);

    // What the user changes stays within the limits.
    const auto Nastav = [](Tqrv_vcl_Edit *AEdit, Tqrv_EditTypes ADruh,
                           const std::function<double(double)> &AOmez) {
        AEdit->EditType = ADruh;
        AEdit->EditPrecision = -2;
        AEdit->ValueChangeDelay = ZpozdeniVypoctu;
        // Captured by value, because the handler outlives this call and with it the parameters
        // AEdit and AOmez.
        AEdit->OnValueChange = [=] {
            const double Zadana = AEdit->GetValueFloat();
            // Written back only on a difference, so a valid entry is left alone: a share of 120
            // becomes 100, while 45 stays.
            if (const double Omezena = AOmez(Zadana); Omezena != Zadana)
                AEdit->SetValueFloat(Omezena);
        };
    };
    // The temperature limits depend on the branch and the season. DR is read from the context at
    // each change, not once when the frame is built.
    for (const bool Privod : {true, false})
        Nastav(Privod ? EditVstupniTeplotaPrivod : EditVstupniTeplotaOdvod, Tqrv_EditTypes::_etReal,
               [=](double t) { return OmezTeplotu(Kontext().Parametry.DR, Privod, ALetni, t); });
    for (Tqrv_vcl_Edit *Edit : {EditVstupniVlhkostPrivod, EditVstupniVlhkostOdvod, EditSmesovaniRozsah})
        Nastav(Edit, Tqrv_EditTypes::_etPositiveReal, [](double A) { return std::clamp(A, 0.0, 100.0); });
}

void TFrameSmesovaniTeplotyVlhkosti::Ukaz(const TStav &AEdity, const std::optional<TStavVzduchu> &AStav)
{
    // Disabled fields mark a branch that the device lacks; their content is left alone, as there
    // is no state to show.
    AEdity.Teplota->setEnabled(AStav.has_value());
    AEdity.Vlhkost->setEnabled(AStav.has_value());
    if (!AStav)
        return;
    AEdity.Teplota->SetValueFloat(AStav->Teplota);
    AEdity.Vlhkost->SetValueFloat(AStav->RelativniVlhkost.Hodnota);
}

void TFrameSmesovaniTeplotyVlhkosti::Precti(const TStav &AEdity, std::optional<TStavVzduchu> &OStav)
{
    // Replaces an existing state but does not create one, so whatever stands in the disabled
    // fields of a missing branch is ignored.
    if (OStav)
        OStav = {AEdity.Teplota->GetValueFloat(), TRelativniVlhkost(AEdity.Vlhkost->GetValueFloat())};
}

void TFrameSmesovaniTeplotyVlhkosti::Nastav(const TSmesovaniObdobi &AObdobi)
{
    Ukaz({EditVstupniTeplotaPrivod, EditVstupniVlhkostPrivod}, AObdobi.Venkovni);
    Ukaz({EditVstupniTeplotaOdvod, EditVstupniVlhkostOdvod}, AObdobi.Odsavany);
    EditSmesovaniRozsah->SetValueFloat(AObdobi.Podil);
}

void TFrameSmesovaniTeplotyVlhkosti::Precti(TSmesovaniObdobi &OObdobi) const
{
    Precti({EditVstupniTeplotaPrivod, EditVstupniVlhkostPrivod}, OObdobi.Venkovni);
    Precti({EditVstupniTeplotaOdvod, EditVstupniVlhkostOdvod}, OObdobi.Odsavany);
    OObdobi.Podil = EditSmesovaniRozsah->GetValueFloat();
}

// --- Both

class TFSmesovani : public Tqrv_Form {
public:
    TFSmesovani();
    void AfterSetLangVersion() override;

    TFrameSmesovaniTeplotyVlhkosti *FrameTeplotyZimni, *FrameTeplotyLetni;

private:
    TButtonNew *ButOK, *ButCancel;
};

TFSmesovani::TFSmesovani()
{
    setWindowTitle("Směšování");
    Okno->addWidget(FrameTeplotyZimni = new TFrameSmesovaniTeplotyVlhkosti(/*ALetni=*/false), 0, 0);
    Okno->addWidget(FrameTeplotyLetni = new TFrameSmesovaniTeplotyVlhkosti(/*ALetni=*/true), 1, 0);
    FrameTeplotyZimni->setObjectName("FrameTeplotyZimni");
    FrameTeplotyLetni->setObjectName("FrameTeplotyLetni");
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}

void TFSmesovani::AfterSetLangVersion()
{
    FrameTeplotyZimni->LabelObdobi->SetCaption(GetLangText("TextZimniProvoz", "Zimní provoz"));
    FrameTeplotyLetni->LabelObdobi->SetCaption(GetLangText("TextLetniProvoz", "Letní provoz"));
}

bool EditujSmesovani(TSmesovani &ASmesovani)
{
    const auto F = Tqrv_Form::Create<TFSmesovani>();
    F->FrameTeplotyZimni->Nastav(ASmesovani.Zimni);
    F->FrameTeplotyLetni->Nastav(ASmesovani.Letni);
    // The fields are read back only after OK, so ASmesovani is unchanged when the user cancels.
    if (F->ShowModal() != mrOk)
        return false;
    F->FrameTeplotyZimni->Precti(ASmesovani.Zimni);
    F->FrameTeplotyLetni->Precti(ASmesovani.Letni);
    return true;
}
