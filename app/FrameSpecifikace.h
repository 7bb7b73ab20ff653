#pragma once

#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "SirkySloupcu.h"

class TFHlavni;
class Tqrv_GridData;
class Tqrv_vcl_Label;
class TZarizeni;
struct TStavOkna;

// The specification of the active device: the lines of its price breakdown.
class TFrameSpecifikace : public Tqrv_Frame {
public:
    explicit TFrameSpecifikace(TFHlavni &AHlavni);

    void PrepniNaZarizeniSpecifikace(); // shows the active device anew
    void NastavTlacitka(const TStavOkna &AStav);
    void NastavZarizeni(const TZarizeni *AZarizeni); // null detaches the list
    void PrelozHlavicky() { FSirky.PrelozHlavicky(); }
    void UlozSirkySloupcu() const { FSirky.Uloz(); }

    Tqrv_GridData *GridZarizeniSpecifikace;
    Tqrv_vcl_Label *LabelSpecifikaceRucneZadanaHodnota;
    Tqrv_DataDirect DataZarizeniSpecifikace;
    Tqrv_View ViewZarizeniSpecifikace;

protected:
    void resizeEvent(QResizeEvent *AEvent) override;

private:
    void SestavSloupce();

    TFHlavni &FHlavni;
    TSirkySloupcu FSirky;
};

void NastavSloupceSpecifikace(Tqrv_View &V); // the columns of a price breakdown
