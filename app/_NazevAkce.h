#pragma once

#include "qrv_Forms.h"

class TAkce;
class TParametryAkce;
class Tqrv_RichEdit;
class Tqrv_vcl_Edit;

// The head of a project.
class TFNazevAkce : public Tqrv_Form {
public:
    explicit TFNazevAkce(TParametryAkce &AParametry);

    Tqrv_vcl_Edit *EditNazev, *EditNavrhar, *EditCislo, *EditDatum, *EditKurs;
    Tqrv_RichEdit *RichPoznamka;
    TButtonNew *ButOK, *ButCancel;

private:
    void Napln();

    TParametryAkce &Parametry;
};

bool EditujNazevAkce(TAkce &AAkce); // False: the user went back
