#pragma once

#include "qrv_Forms.h"

class TAkce;
class TParametryAkce;
class Tqrv_RichEdit;
class Tqrv_vcl_Edit;

// The head of a project.
class TFNazevAkce : public Tqrv_Form {
public:
    TFNazevAkce(TParametryAkce &AParametry, const TParametryAkce &APuvodni);

    void done(int AResult) override;
    bool ZmenenoCislo() const; // or its suffix

    Tqrv_vcl_Edit *EditNazev, *EditNavrhar, *EditCislo, *EditDatum, *EditKurs;
    Tqrv_vcl_Edit *EditCisloDodatek, *EditCisloNabidky; // at the maker's only
    Tqrv_RichEdit *RichPoznamka;
    TButtonNew *ButNavrhar, *ButOK, *ButCancel;

private:
    void Napln();
    void ZmenaDodatku();
    bool LzePotvrdit();

    TParametryAkce &Parametry;
    const TParametryAkce &PuvodniParametry;
};

bool EditujNazevAkce(TAkce &AAkce); // False: the user went back
