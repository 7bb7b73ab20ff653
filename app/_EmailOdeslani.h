#pragma once

#include "qrv_Forms.h"

class Tqrv_RichEdit;
class Tqrv_vcl_Edit;

struct TEmailAkce {
    QString Adresati; // one a line
    QString Predmet;
    QString Obsah;
};

// To whom the project goes, and what the mail says.
class TFEmailOdeslani : public Tqrv_Form {
public:
    explicit TFEmailOdeslani(const TEmailAkce &AEmail);

    TEmailAkce DejEmail() const;

    Tqrv_RichEdit *RichAdresati, *RichObsah;
    Tqrv_vcl_Edit *EditPredmet;
    TButtonNew *ButNavrhar, *ButVypracoval, *ButZakaznik, *ButVyrobce;
    TButtonNew *ButVychoziText, *ButOK, *ButCancel;

private:
    void SestavAdresy(class QBoxLayout &APanel);
};

bool EditujEmail(TEmailAkce &AEmail); // False: the user went back
