#pragma once

#include "Firmy.h"
#include "qrv_Data.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "Ravex.h"

class Tqrv_GridData;
class Tqrv_vcl_Edit;

// The partners of the business database. The user finds one as he types, and sees its persons.
class TFSeznamPartneruRavex : public Tqrv_Form {
public:
    explicit TFSeznamPartneruRavex(const TFiltrPartneru &AFiltr);

    void NactiVyber(TFirma &OFirma, std::vector<TFirmaOsobaUdaje> &OOsoby);

    void done(int AResult) override;

    Tqrv_vcl_Edit *EditFiltrRetezec;
    Tqrv_GridData *GridFirmy, *GridOsoby;
    TButtonNew *ButOK, *ButZpet;
    Tqrv_Data DataFirmy, DataOsoby;
    Tqrv_View ViewFirmy, ViewOsoby;

private:
    void SestavSeznamy();
    void ProvedFiltraciFirem();
    void ProvedFiltraciOsob();

    TFiltrPartneru FFiltr;
    // Plain timers: a search that came before the next click would exchange the row under the mouse.
    QTimer FHledaniFirem, FHledaniOsob;
};

// With all its persons. False without a connection, which the user has been told, or when he went back.
bool VyberPartneraRavex(TFirma &OFirma, std::vector<TFirmaOsobaUdaje> &OOsoby, const TFiltrPartneru &AFiltr);
