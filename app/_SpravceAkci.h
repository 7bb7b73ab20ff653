#pragma once

#include "qrv_DataFilter.h"
#include "qrv_Forms.h"
#include "qrv_View.h"

class TFHlavni;
class Tqrv_GridData;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Edit;

// The project manager: all registered projects with their devices. The user finds one by some words, looks
// into a device, opens the project or takes a device over.
class TFSpravceAkci : public Tqrv_Form {
public:
    TFSpravceAkci();

    QString DejSoubor();    // of the current row, as the register names it
    int DejZarizeniIndex(); // 0 for the row of a project

    Tqrv_vcl_Edit *EditHledat;
    Tqrv_vcl_CheckBox *CheckVcetneZarizeni, *CheckZobrazitAkce, *CheckZobrazitNabidky;
    Tqrv_GridData *GridAkce;
    TButtonNew *ButOK, *ButCancel, *ButVlozitZarizeniDoAkce, *ButNahledZarizeni, *ButImportovatDoRavexu,
        *ButOznacitZaznam;
    Tqrv_DataFilter DataFiltrAkce;
    Tqrv_View ViewAkce;

    void UlozNastaveni() const;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;

private:
    void SestavFiltr();
    void SestavSeznam();
    void NastavBunku(int ARadek, bool AVybrana, TFont &AFont, TColor &ABarva);
    void PrepniZobrazeni(Tqrv_vcl_CheckBox &AZmeneny, Tqrv_vcl_CheckBox &ADruhy);
    void Filtruj();
    bool Vyhovuje(const Tqrv_Data &AData, int AAbsZaznam) const;
    void NastavTlacitka();
    void Nahled();
    void OznacZaznam();
    void ImportujDoRavexu();

    QStringList FSlova; // in upper case
};

// The result of the window: mrOk opens the file, mrYes takes the device with that index over.
int ZobrazSpravceAkci(QString &ASoubor, int &AZarizeniIndex);
