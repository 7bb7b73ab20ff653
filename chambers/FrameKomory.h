#pragma once

#include "Defin.h"
#include "qrv_Forms.h"
#include "qrv_Radky.h"

#include <map>

class QScrollArea;
class QVBoxLayout;
class TButtonNew;
class TKlapka;
class TKomora;
class TKomoraVentilator;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;
class TSpeedButtonNew;

// An edit that only shows a value: Tab passes it by.
void NastavJenKeCteni(Tqrv_vcl_Edit &AEdit);

// A part of chamber dialogs. It shows a chamber, writes what the user changes into it and then tells so.
class TFrameKomory : public Tqrv_Frame {
public:
    void NastavKomoru(TKomora &AKomora)
    {
        Komora = &AKomora;
        Zobraz();
    }
    TEvent<> OnZmena;

    // What it changes decides on the chamber's type, so that is to be chosen anew.
    virtual bool UrcujeTyp() const { return true; }

protected:
    virtual void Zobraz() = 0;

    TKomora *Komora = nullptr; // until the first one is shown
};

// The unit's position and designation. Those who maintain the catalogue see the chamber's type too.
class TFrameKomoraZahlavi : public TFrameKomory {
public:
    TFrameKomoraZahlavi();

    Tqrv_vcl_Edit *EditPozice, *EditVelikost;
    Tqrv_vcl_Label *LabelTyp;

protected:
    void Zobraz() override;
};

// A button for each type that the unit offers, under headings. The button of a type stays as long as the type
// is on offer: a value that is typed just before a click on a type may change the list, and the click must
// still arrive.
class TFrameKomoraSeznamTypu : public TFrameKomory {
public:
    TFrameKomoraSeznamTypu();

    TEvent<const QString & /*ATypID*/> OnTyp; // the user chooses another one; the dialog sets it
    TSpeedButtonNew *DejTlacitko(const QString &ATypID) const; // null when it is not on offer
    void BeforeCloseQuery() override { Volba.Finish(); }

protected:
    void Zobraz() override;
    bool eventFilter(QObject *ATyp, QEvent *AEvent) override;

private:
    struct TPolozka {
        QString Klic;
        QString Text;
        QString TypID = {}; // empty for a heading
        bool Zvolena = false;
    };
    std::vector<TPolozka> DejPolozky() const;
    QWidget *DejOvladac(const TPolozka &APolozka);
    std::vector<TSpeedButtonNew *> DejTypy() const; // from the top
    void NastavZastavku(QWidget &ATyp);
    bool PrejdiKlavesou(TSpeedButtonNew &AOdTypu, int AKlavesa);
    void ZvolStisknuty();

    TDelayedEvent Volba{[this] { ZvolStisknuty(); }}; // while a key that moves in the list is held
    QScrollArea *Oblast;
    Tqrv_vcl_Panel *PanelSeznam;
    QVBoxLayout *Seznam;
    std::map<QString, QWidget *> Ovladace; // by TPolozka::Klic
};

class TFrameKomoraPrutok : public TFrameKomory {
public:
    TFrameKomoraPrutok();
    // Its pressure, and whether both are what its branch needs. For the dialog, after each showing.
    void NastavParametryVentilatoru(const TKomoraVentilator &AVentilator);

    Tqrv_vcl_Edit *EditPrutok, *EditTlakovaZtrata;
    Tqrv_vcl_Label *LabelTlakovaZtrata;

protected:
    void Zobraz() override;
};

class TFrameProvedeniPlaste : public TFrameKomory {
public:
    TFrameProvedeniPlaste();

    Tqrv_vcl_Panel *RadioProvedeni;
    Tqrv_vcl_RadioButton *RadioPozink, *RadioPozink_RAL_7035;

protected:
    void Zobraz() override;
};

// Whether the two open sides lead to a duct or to another chamber.
class TFramePokracovani : public TFrameKomory {
public:
    TFramePokracovani();

    Tqrv_vcl_Label *LabelLevaStrana, *LabelPravaStrana;
    Tqrv_vcl_Panel *PanelLevaStrana, *PanelPravaStrana;
    Tqrv_vcl_RadioButton *RadioLevaKomora, *RadioLevaPotrubi, *RadioPravaKomora, *RadioPravaPotrubi;

protected:
    void Zobraz() override;

private:
    struct TStrana {
        Tqrv_vcl_Label *Label;
        Tqrv_vcl_Panel *Panel;
        TMistoPripojeni Misto = _stNezvoleno;
    };
    std::array<TStrana, 2> Strany;
};

// Branch, direction of the air and service side.
class TFrameKomoraNastaveniVzduchu : public TFrameKomory {
public:
    TFrameKomoraNastaveniVzduchu();

    // For chambers that have only some of these
    void SkryjSmerVzduchu();
    void SkryjStranuObsluhy();

    Tqrv_vcl_Panel *RadioPrivodOdvod, *PanelSmerVzduchu, *PanelStranaObsluhy;
    Tqrv_vcl_Label *LabelSmerVzduchu, *LabelStranaObsluhy;
    Tqrv_vcl_RadioButton *RadioPrivod, *RadioOdvod, *RadioDoleva, *RadioDoprava;
    Tqrv_vcl_RadioButton *RadioMediumPripojkaPredniStrana, *RadioMediumPripojkaZadniStrana;

protected:
    void Zobraz() override;
};

// Inlet or outlet along the unit, at the top or at the bottom. The dialog shows the panels and the directions
// that its chamber has.
class TFrameSaniVytlak : public TFrameKomory {
public:
    TFrameSaniVytlak();

    Tqrv_vcl_Panel *PanelProvedeniSani, *PanelProvedeniVytlaku;
    Tqrv_vcl_RadioButton *RadioSaniHorizontalni, *RadioSaniVertikalniNahoru, *RadioSaniVertikalniDolu;
    Tqrv_vcl_RadioButton *RadioVytlakHorizontalni, *RadioVytlakVertikalniNahoru, *RadioVytlakVertikalniDolu;

protected:
    void Zobraz() override;

private:
    struct TOtvor {
        Tqrv_vcl_Panel *Panel;
        std::array<Tqrv_vcl_RadioButton *, 3> Radia;
    };
    std::array<TOtvor, 2> Otvory; // inlet and outlet
};

// End plates towards ducts, in the product line that has them.
class TFrameCelaNaPotrubi : public TFrameKomory {
public:
    TFrameCelaNaPotrubi();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_CheckBox *CheckSaniCelo, *CheckVytlakCelo;
    Tqrv_vcl_Label *LabelVytlakCelo;

protected:
    void Zobraz() override;
};

// Whether the chamber is built as one with that above or below it.
class TFrameKompaktVertikalni : public TFrameKomory {
public:
    TFrameKompaktVertikalni();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_CheckBox *CheckZkompaktneniV_Nahore, *CheckZkompaktneniV_Dole;

protected:
    void Zobraz() override;

private:
    void Spoj(bool ADole, bool ASpojit);
};

// Turns a chamber by a quarter about each axis; the dialog does it.
class TFrameOtoceni : public Tqrv_Frame {
public:
    TFrameOtoceni();
    TEvent<int /*AOsa*/, bool /*ADopredu*/> OnOtoc;

    struct TOtoceni {
        TButtonNew *Zpet, *Dopredu;
    };
    std::array<TOtoceni, 3> Otoceni; // by the axis

private:
    TButtonNew *NoveTlacitko(int AOsa, bool ADopredu);
};

// The actuator of a damper and the end of the axis at which it sits. Chambers have one or several dampers, so
// the dialog says which one it shows.
class TFrameKlapkaServo : public Tqrv_Frame {
public:
    TFrameKlapkaServo();
    void NastavKlapku(TKlapka &AKlapka);
    TEvent<> OnZmena;

    Tqrv_vcl_ComboBox *ComboServopohon;
    Tqrv_vcl_Panel *PanelOsaKlapky;
    Tqrv_vcl_RadioButton *RadioOsaKlapky1, *RadioOsaKlapky2;

private:
    void ZmenServo();

    TKlapka *Klapka = nullptr;
};
