#pragma once

#include "Navrhar_S_Ceny.h"
#include "qrv_Forms.h"

class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;

// The discount of each group, typed or taken from a category of customers.
class TFRabaty : public Tqrv_Form {
public:
    TFRabaty(const QString &ACaption, const TRabatoveSkupiny &ARabaty, bool AZmenit);

    TRabatoveSkupiny Rabaty;

    Tqrv_vcl_ComboBox *ComboKategorie;
    std::vector<Tqrv_vcl_Edit *> EditRabat; // in the order of the groups
    Tqrv_vcl_Panel *PanelZmenit;            // for which units they count
    Tqrv_vcl_RadioButton *RadioZmenitVsechny, *RadioZmenitNove;
    TButtonNew *ButOK, *ButCancel;

private:
    void SestavRabaty();
    void SestavPanelZmenit();
    void ComboKategorieUserChange();
    void Napln();
};

// False: the user went back. AZmenit asks for which units: 0 for all of the project, 1 for new ones only.
bool EditujRabaty(const QString &ACaption, TRabatoveSkupiny &ARabaty, int *AZmenit = nullptr);
