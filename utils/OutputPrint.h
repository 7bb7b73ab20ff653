#pragma once

#include "OutputPDF.h"

// Prints on the printer in use. A document is a job of its own, which begins when it is complete: a cancelled
// or failed one never reaches the printer.
class TOutputPrint : public TOutputPDF {
public:
    TOutputPrint();

protected:
    bool FOutputPDF(const QByteArray &APDF) override;
};

// Gives the printer in use some seconds to answer. False when it is silent, which the user has been told.
bool WaitForPrinter();

// What the printer in use cannot print on, and a little more, for no sheet lies quite straight.
QMarginsF GetPrinterBorders();
