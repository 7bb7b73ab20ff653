#pragma once

#include "JednotkyKoty.h"
#include "qrv_Forms.h"

#include <array>

class TKomora;
class Tqrv_GroupBox;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;
class Tqrv_vcl_RadioButton;

// Where a dimension line is drawn. It writes what the user changes into the line.
class TFrameKotaUmisteni : public Tqrv_Frame {
public:
    TFrameKotaUmisteni();

    void Nastav(TJednotkaKota *AKota, const QString &ACaption); // without a line it hides
    TEvent<> OnChangeEvent;

    Tqrv_GroupBox *GroupKota;
    Tqrv_vcl_RadioButton *RadioNadJednotkou, *RadioNadKomorou, *RadioNekresliSe, *RadioPodKomorou,
        *RadioPodJednotkou;
    Tqrv_vcl_CheckBox *CheckAutomaticky;
    Tqrv_vcl_Edit *EditOdstup, *EditText;

private:
    void NastavPopisky();
    void PovolOvladace();
    void Uprav(const std::function<void()> &AZmena);
    void UmistiKotu(int AUmisteni);

    TJednotkaKota *Kota = nullptr;
};

// One line of the drawing.
class TFKotaUmisteni : public Tqrv_Form {
public:
    TFKotaUmisteni(const TJednotka &AJednotka, TJednotkaKota &AKota); // a copy of the line
    void AfterSetLangVersion() override;

    TFrameKotaUmisteni *FrameKota;
    TButtonNew *ButOK, *ButCancel;

private:
    const TJednotka &Jednotka;
    TJednotkaKota &Kota;
    Tqrv_vcl_Label *LabelPohled;
};

// The lines of one chamber: its length and height from the front, its length and width from above.
class TFKomoraKotyUmisteni : public Tqrv_Form {
public:
    TFKomoraKotyUmisteni(TJednotka &AJednotka, const TKomora &AKomora); // of a copy of the unit
    void AfterSetLangVersion() override;
    void PrevezmiKoty(); // into the copy, once the user has confirmed

    std::array<TFrameKotaUmisteni *, 4> FrameKoty;
    TButtonNew *ButAutomatickyVse, *ButOK, *ButCancel;

private:
    void NajdiKoty();
    void NastavParametry();
    void ButAutomatickyVseClick();

    struct TEditovanaKota {
        TJednotkaKota *Puvodni = nullptr; // of the copied unit; null when the chamber lacks it
        std::unique_ptr<TJednotkaKota> Nova;
    };
    std::array<TEditovanaKota, 4> Koty;
    TJednotka &Jednotka;
    const int KomoraID;
    const TDruhElementu DruhKomory;
};

// False: the user went back.
bool EditujKotyJednotky(TJednotka &AJednotka, TJednotkaKota &AKota);
bool EditujKotyKomory(TJednotka &AJednotka, const TKomora &AKomora);
