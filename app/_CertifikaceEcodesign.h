#pragma once

#include "qrv_Forms.h"

class Tqrv_GroupBox;
class Tqrv_RichEdit;
class Tqrv_StringAlignGrid;
class Tqrv_vcl_RadioButton;
class TZarizeni;

// Which stage of the Ecodesign regulation a device has to meet, and how it compares with both.
class TFCertifikaceEcodesign : public Tqrv_Form {
public:
    explicit TFCertifikaceEcodesign(TZarizeni &AZarizeni); // a copy
    void AfterSetLangVersion() override { NastavParametry(); }

    Tqrv_GroupBox *GroupEcodesign;
    Tqrv_vcl_RadioButton *RadioEcodesignNepozadovano, *RadioEcodesign2016, *RadioEcodesign2018;
    Tqrv_StringAlignGrid *GridHodnoty;
    Tqrv_RichEdit *MemoHlaseni;
    TButtonNew *ButOK, *ButCancel;

private:
    void NastavParametry();
    void NastavGrid();
    void ZmenPozadavek(int AStupen);

    TZarizeni &Zarizeni;
};

// False: the user went back.
bool ZobrazCertifikaciEcodesign(TZarizeni &AZarizeni);
