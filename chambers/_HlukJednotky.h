#pragma once

#include "Hluky.h"
#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"

class Tqrv_GridData;
class Tqrv_vcl_Edit;
class TZarizeni;

// The sound at the openings of a device, and around it at a distance that the user sets.
class TFHlukJednotky : public Tqrv_Form {
public:
    explicit TFHlukJednotky(TZarizeni &AZarizeni); // a copy
    void AfterSetLangVersion() override;

    struct TTabulka {
        struct TRadek {
            QString Misto;
            double HladinaHluku; // dB(A)
            THluk Hluk;
        };
        std::vector<TRadek> Radky;
        Tqrv_DataDirect Data;
        Tqrv_View View;
        Tqrv_GridData *Grid = nullptr;
    };
    TTabulka AkustickyVykon, AkustickyTlak;
    Tqrv_vcl_Edit *EditAkustickyTlakOkoliVzdalenost;
    TButtonNew *ButDetailVypoctu, *ButOK, *ButCancel;

private:
    void SestavTabulku(TTabulka &ATabulka, const char *AGrid, int AVyska);
    QString DejHodnotu(const TTabulka::TRadek &ARadek, const QString &ASloupec) const;
    void NaplnSeznamy();
    void ZmenVzdalenost();
    void ZobrazVzdalenost();
    void ButDetailVypoctuClick();

    TZarizeni &Zarizeni;
    bool ZobrazovatFrekvenci_31_5 = true; // it is known for all
};

// False: the user went back.
bool ZobrazAkustickeUdajeJednotky(TZarizeni &AZarizeni);
