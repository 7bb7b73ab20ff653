#pragma once

#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "SirkySloupcu.h"

class TCenaPolozka;
class TFHlavni;
class Tqrv_GridData;
class Tqrv_vcl_Edit;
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
    int DejRadek() const; // the current one from 0; behind the last item, when it is the empty one
    void PrejdiNaRadek(int ARadek);
    void ZobrazDetailniSloupce(bool AZobrazit); // for developers
    bool MaDetailniSloupce() const;
    void PrelozHlavicky() { FSirky.PrelozHlavicky(); }
    void UlozSirkySloupcu() const { FSirky.Uloz(); }

    Tqrv_GridData *GridZarizeniSpecifikace;
    Tqrv_vcl_Label *LabelSpecifikaceRucneZadanaHodnota;
    Tqrv_vcl_Edit *EditSpeciffikacePozice, *EditSpecifikaceCenaCelkem, *EditSpecifikaceCenaCelkemPoRabatu;
    Tqrv_DataDirect DataZarizeniSpecifikace;
    Tqrv_View ViewZarizeniSpecifikace;

protected:
    void resizeEvent(QResizeEvent *AEvent) override;
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override;

private:
    void SestavSeznam();
    void SestavSloupce();
    void SestavPatu();

    TCenaPolozka *DejPolozku(int ARadek) const; // from 1
    bool LzeEditovat(const QString &ASloupec, int ARadek) const;
    void ZapisHodnotu(const Tqrv_DataListPlace &AMisto, const QString &AHodnota);
    void PridejMysi(const QMouseEvent &AEvent);

    TFHlavni &FHlavni;
    TSirkySloupcu FSirky;
};

void NastavSloupceSpecifikace(Tqrv_View &V); // the columns of a price breakdown
