/*
 * Declares the window that shows a single device on two tabs, and the function that opens it.
 */
#pragma once

#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"

class TCAD_D;
class TFramePracovniBod;
class TPageControlNew;
class Tqrv_GridData;
class Tqrv_vcl_Edit;
class TZarizeni;

// Shows a device of another project: its construction and its specification.
class TFNahledZarizeni : public Tqrv_Form {
public:
    explicit TFNahledZarizeni(TZarizeni &AZarizeni);

    TPageControlNew *Pages;
    QWidget *PageZarizeniKonstrukce, *PageZarizeniSpecifikace;
    TCAD_D *KonstrukcniPlocha;
    TFramePracovniBod *PanelPracovniBod;
    Tqrv_GridData *GridZarizeniSpecifikace;
    Tqrv_vcl_Edit *EditSpeciffikacePozice, *EditSpecifikaceCenaCelkem, *EditSpecifikaceCenaCelkemPoRabatu;
    // The grid works on these two members through pointers, so they belong to the window and not
    // to the method that sets them up.
    Tqrv_DataDirect DataZarizeniSpecifikace;
    Tqrv_View ViewZarizeniSpecifikace;
    TButtonNew *ButCancel;

private:
    void SestavKonstrukci();
    void SestavSpecifikaci();
    // Fills only the page in front; the other one waits until it is shown.
    void AktualizujObsah();
    void PrepniNaZarizeniKonstrukce();
    void PrepniNaZarizeniSpecifikace();
    void NastavKonstrukcniPlochu();

    // Not a copy: the device must live as long as the window.
    TZarizeni &Zarizeni;
};

void ZobrazNahledZarizeni(TZarizeni *AZarizeni); // nothing for null
