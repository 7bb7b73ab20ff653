#pragma once

#include "qrv_Forms.h"

class Tqrv_GroupBox;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;
class TPracovniBodJednotka;
class TZarizeni;

// What a device has to do: its branches, their flows and pressures.
class TFZarizeniZadani : public Tqrv_Form {
public:
    TFZarizeniZadani(TZarizeni &AZarizeni, bool AZadatPozici); // a copy

    Tqrv_vcl_Panel *PanelPozice;
    Tqrv_vcl_Edit *EditPozice;
    Tqrv_GroupBox *GroupDruhJednotky;
    Tqrv_vcl_RadioButton *RadioPrivod, *RadioOdvod, *RadioPrivodOdvod;
    Tqrv_vcl_Label *LabelDruhaVetev;
    Tqrv_vcl_ComboBox *ComboDruhaVetev;
    Tqrv_vcl_CheckBox *CheckCertifikaceEcodesign;
    struct TVetev {
        Tqrv_vcl_Edit *EditPrutok;   // m³/h
        Tqrv_vcl_Edit *EditPrutokMS; // the same in m³/s
        Tqrv_vcl_Edit *EditExterniTlak;
    };
    TVetev Privod, Odvod;
    Tqrv_vcl_Panel *PanelRozsahNavrhu;
    Tqrv_vcl_RadioButton *RadioTechnickaSpecifikaceCena, *RadioCena;
    TButtonNew *ButOK, *ButCancel;

    void AfterSetLangVersion() override;
    void done(int AResult) override;

private:
    void SestavDruh();
    void SestavVetve();
    TVetev NovaVetev(QGridLayout &AMrizka, int ARadek, const QString &AID, TPracovniBodJednotka &ABod);
    void SestavRozsah();

    void Uprav(QWidget *AOvladac, const std::function<void()> &AZmena); // by that control
    void NastavOvladace(const QWidget *AOvladac);                       // not the one that is being edited
    void NaplnDruhouVetev();
    void NastavTlacitkoOK();
    // False when the flow was out of range. It is then in it, and the user back in the edit.
    bool ZkontrolujPrutok(const TVetev &AVetev, Tqrv_vcl_Edit &AEdit);

    TZarizeni &Zarizeni;
};

// False: the user went back. A device that is not in the project yet is not paired with that of the other
// branch, it only keeps the other's ID.
bool ZadejParametryZarizeni(TZarizeni *AZarizeni, bool AZadatPozici);
