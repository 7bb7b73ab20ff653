#pragma once

#include "qrv_Forms.h"

class Tqrv_RichEdit;
class Tqrv_vcl_Edit;
struct TChybaAkce;

// What is wrong with a device, in the user's words.
class TFHlaseniChybyEmailem : public Tqrv_Form {
public:
    TFHlaseniChybyEmailem(const TChybaAkce &AChyba, bool AJenCist);

    Tqrv_vcl_Edit *EditPozice, *EditNazev;
    Tqrv_RichEdit *RichPopis;
    TButtonNew *ButOK, *ButCancel;
};

// False: the user went back, or could only read.
bool EditujHlaseniChyby(TChybaAkce &AChyba, bool AJenCist);
