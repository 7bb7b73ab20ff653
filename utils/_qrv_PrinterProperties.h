#pragma once

#include "qrv_Forms.h"
#include "qrv_Printer.h"

class Tqrv_vcl_ComboBox;

// What a printer lets the user choose: two-sided printing, colour, paper trays.
class TFqrv_PrinterProperties : public Tqrv_Form {
public:
    explicit TFqrv_PrinterProperties(Tqrv_Printer &APrinter);

    bool IsEmpty() const { return Options.empty(); }
    void Accept(); // the choices hold for the printer from now on

    Tqrv_vcl_ComboBox *ComboSides;
    Tqrv_vcl_ComboBox *ComboColor;
    Tqrv_vcl_ComboBox *ComboTray;
    TButtonNew *ButOK;
    TButtonNew *ButCancel;

private:
    void Fill(Tqrv_vcl_ComboBox &ACombo, const QString &AOption);

    Tqrv_Printer &Printer;
    const std::vector<TPrinterOption> Options;
};

// Tells the user when the printer offers nothing. True when he has confirmed his choice.
bool EditPrinterProperties(Tqrv_Printer &APrinter);
