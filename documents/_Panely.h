#pragma once

#include "qrv_Forms.h"

class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Label;
class Tqrv_vcl_Panel;
class TZarizeni;

// The options of all documents. The window itself is never shown: the print dialog borrows the panel of its
// document. So the user's choices stay as long as the program runs.
//
// A document reads them on the user-interface thread, before its report begins.
class TFPanely : public Tqrv_Form {
public:
    TFPanely();

    // What can be chosen now; to be called before the panel is lent.
    void NastavParametryTiskAkce();
    void NastavParametryTiskZarizeni(const TZarizeni *AZarizeni);
    void NastavParametryTiskRozpisJednotky();

    // --- Project
    Tqrv_vcl_Panel *PanelTiskAkce;
    Tqrv_vcl_CheckBox *CheckTiskAkceSpecifikaceAkce;
    Tqrv_vcl_CheckBox *CheckTiskAkceVcetneCen;
    Tqrv_vcl_CheckBox *CheckTiskAkceVcetneRabatu;
    Tqrv_vcl_CheckBox *CheckTiskAkceSpecifikacePouzeKonecneCeny;
    Tqrv_vcl_CheckBox *CheckTiskAkceVcetneDetailu;
    Tqrv_vcl_CheckBox *CheckTiskAkceVcetneParametru;
    Tqrv_vcl_CheckBox *CheckTiskAkceTechnickeParametryJednotek;
    Tqrv_vcl_CheckBox *CheckTiskAkceRozmerovyNakresJednotek;
    Tqrv_vcl_CheckBox *CheckTiskAkceJednotkaNarys;
    Tqrv_vcl_CheckBox *CheckTiskAkceJednotkaPudorys;
    Tqrv_vcl_CheckBox *CheckTiskAkceJednotkaBokorys;
    Tqrv_vcl_CheckBox *CheckTiskAkceJednotkaKotovatJednotku;
    Tqrv_vcl_CheckBox *CheckTiskAkceJednotkaKotovatKomory;
    Tqrv_vcl_CheckBox *CheckTiskAkceSpecifikaceJednotek;
    Tqrv_vcl_CheckBox *CheckTiskAkceSpecifikaceJednotekVcetneCen;
    Tqrv_vcl_CheckBox *CheckTiskAkceSpecifikaceJednotekVcetneRabatu;
    Tqrv_vcl_CheckBox *CheckTiskAkceSpecifikaceJednotekVcetneParametru;

    // --- Unit or fan
    Tqrv_vcl_Panel *PanelTiskJednotky;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaTechnickeParametry;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaRozmerovyNakres;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaNarys;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaPudorys;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaBokorys;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaKotovatJednotku;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaKotovatKomory;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaSpecifikace;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaVcetneCen;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaVcetneRabatu;
    Tqrv_vcl_CheckBox *CheckTiskJednotkaVcetneParametru;

    // --- Dimension drawing
    Tqrv_vcl_Panel *PanelTiskRozmeru;
    Tqrv_vcl_Label *LabelKreslit;
    Tqrv_vcl_CheckBox *CheckTiskRozmeryNarys;
    Tqrv_vcl_CheckBox *CheckTiskRozmeryPudorys;
    Tqrv_vcl_CheckBox *CheckTiskRozmeryBokorys;
    Tqrv_vcl_CheckBox *CheckTiskRozmeryKotyJednotky;
    Tqrv_vcl_CheckBox *CheckTiskRozmeryKotyKomor;

    // --- Specification of a device
    Tqrv_vcl_Panel *PanelSpecifikaceZarizeni;
    Tqrv_vcl_CheckBox *CheckTiskSpecifikaceVcetneCen;
    Tqrv_vcl_CheckBox *CheckTiskSpecifikaceVcetneRabatu;
    Tqrv_vcl_CheckBox *CheckTiskSpecifikaceVcetneParametru;

    // --- Label of a unit, without options
    Tqrv_vcl_Panel *PanelTiskStitku;

private:
    void NastavParametryTiskZarizeni();
    void VytvorPanelAkce();
    void VytvorPanelJednotky();
    void VytvorPanelRozmeru();
    void VytvorPanelSpecifikace();

    void TiskAkceUserClick(const Tqrv_vcl_CheckBox *ASender);
    void TiskJednotkaUserClick(const Tqrv_vcl_CheckBox *ASender);
    void TiskRozmeryUserClick(const Tqrv_vcl_CheckBox *ASender);
    void TiskSpecifikaceJednotkaUserClick();

    bool UplnyNavrh = true; // of the device whose panel is lent, or a price offer only
};

inline std::unique_ptr<TFPanely> FPanely; // made when the program starts
