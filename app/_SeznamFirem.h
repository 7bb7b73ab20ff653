#pragma once

#include "Kontakty.h"
#include "qrv_Forms.h"
#include "qrv_View.h"

class QSplitter;
class Tqrv_GridData;
class Tqrv_vcl_Edit;

// The contacts of one role. The user finds a company and its person by a few letters, adds, edits and deletes
// them, or takes them over from the business database.
class TFSeznamFirem : public Tqrv_Form {
public:
    TFSeznamFirem(TKontakty &AKontakty, TRoleFirmy ARole);

    void Najdi(const TFirma &AFirma);
    void NactiVyber(TFirma &OFirma); // nothing when the list is empty

    void AfterSetLangVersion() override;

    Tqrv_vcl_Edit *EditHledatFirmu, *EditHledatOsobu;
    Tqrv_GridData *GridFirmy, *GridOsoby;
    TButtonNew *ButPridatFirmu, *ButUpravitFirmu, *ButOdstranitFirmu, *ButPridatZRavexu;
    TButtonNew *ButPridatOsobu, *ButUpravitOsobu, *ButOdstranitOsobu;
    TButtonNew *ButVybrat, *ButZpet;
    Tqrv_DataFilter DataFiltrFirmy, DataFiltrOsoby;
    Tqrv_View ViewFirmy, ViewOsoby;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;

private:
    QGridLayout *NovyPanel(const QString &ANazev, const QString &ANadpis, Tqrv_GridData *&AGrid,
                           const QString &ANazevHledani, const QString &APopisekHledani,
                           Tqrv_vcl_Edit *&AHledat);
    void SestavFirmy();
    void SestavOsoby();

    void Filtruj();
    void FiltrujOsoby();
    void NastavTlacitka();
    QString DejIDFirmy();
    QString DejIDOsoby();
    void UkazFirmu(const QString &AID); // after the table has changed
    void UkazOsobu(const QString &AFirmaID, const QString &AID);

    void PridejFirmu();
    void UpravFirmu();
    void OdstranFirmu();
    void PridejOsobu();
    void UpravOsobu();
    void OdstranOsobu();
    void PridejZRavexu();

    TKontakty &FKontakty;
    const TRoleFirmy FRole;
    QString SFirma; // what the company is called in its dialogs
    QSplitter *FPanely;
    bool FFiltruje = false;
};

// Shows the contacts with the company as the current one. False: the user went back, and it stays as it was.
bool VyberFirmu(TRoleFirmy ARole, TFirma &AFirma);
