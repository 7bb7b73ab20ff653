#pragma once

#include "Firmy.h"
#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "SirkySloupcu.h"

class TAkce;
class TCenaPolozka;
class TFHlavni;
class TMenu;
class TParametryAkce;
class Tqrv_GridData;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;
class TRadky;
class TZarizeni;
struct TParametryAkceHodnoty;
struct TStavOkna;

// The page of the project: its head, and the list of its devices with their prices.
class TFrameAkce : public Tqrv_Frame {
public:
    explicit TFrameAkce(TFHlavni &AHlavni);

    void PrepniNaAkci(); // shows the project anew
    void NastavTlacitka(const TStavOkna &AStav);
    void NastavDataAkceZarizeniList(TAkce *AAkce); // null detaches the list
    void VyberRadekZarizeni(const TZarizeni *AZarizeni);
    // The line of the device that a line of the detailed list shows; null for the head of a device.
    static TCenaPolozka *DejPolozkuZarizeni(const TCenaPolozka &ARadek);
    void PrelozHlavicky() { FSirky.PrelozHlavicky(); }
    void UlozSirkySloupcu() const { FSirky.Uloz(); }

    Tqrv_vcl_Edit *EditAkceNazev, *EditAkceZakaznik, *EditAkceNavrhar, *EditAkceVypracoval;
    TButtonNew *SpeedAkceZakaznik, *SpeedAkceNavrhar, *SpeedAkceVypracoval; // to choose another company
    Tqrv_vcl_Edit *EditAkceCisloAkce, *EditAkceDatumAkce, *EditAkceCisloNabidky, *EditAkceDatumNabidky;
    Tqrv_vcl_Edit *EditAkceCenikVerze, *EditAkceCenaCelkem, *EditAkceCenaCelkemPoRabatu;
    Tqrv_vcl_CheckBox *CheckAkceZobrazitDetailniRozpis;
    Tqrv_vcl_Label *LabelAkceRucneZadanaCena;
    Tqrv_GridData *GridAkceZarizeni;
    Tqrv_DataDirect DataAkceZarizeni; // the lines of the summary, or of the detailed list
    Tqrv_View ViewAkceZarizeni;

protected:
    void resizeEvent(QResizeEvent *AEvent) override;

private:
    void SestavHlavicku();
    void VyberFirmuAkce(TRoleFirmy ARole, std::unique_ptr<TFirma> TParametryAkce::*AFirma);
    void SestavSeznam();
    void SestavSloupce();
    void NastavSloupce(); // those of the summary, or of the detailed list

    // Stores what the user has written into the head.
    void Pripoj(Tqrv_vcl_Edit *AEdit, QString TParametryAkceHodnoty::*AUdaj);
    void EditAkceCisloNabidkyValueChange();

    TCenaPolozka *DejPolozku(int ARadek) const;
    QString DejHodnotu(const TCenaPolozka &APolozka, const QString &ASloupec) const;
    bool LzeEditovat(const QString &ASloupec, int ARadek) const;
    void ZapisHodnotu(const Tqrv_DataListPlace &AMisto, const QString &AHodnota);
    void ZmenaRadku();
    void NastavBarvy(int ARadek, bool AVybrany, TFont &AFont, TColor &ABarva) const;

    TFHlavni &FHlavni;
    TSirkySloupcu FSirky;
};
