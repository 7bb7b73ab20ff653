#include "OutputPrint.h"

#include "qrv_Printer.h"

TOutputPrint::TOutputPrint() : TOutputPDF(okPrinter)
{
    SetUnprintableBorders(GetPrinterBorders());
}

bool TOutputPrint::FOutputPDF(const QByteArray &APDF)
{
    Tqrv_Printer &Printer = GetPrinterObject();
    return TPrinting::Get().Print(
        {.Printer = Printer.GetPrinterName(), .Title = FTitle, .PDF = APDF, .Options = Printer.ChosenOptions},
        ErrorText);
}

QMarginsF GetPrinterBorders()
{
    constexpr double Reserve = 2;
    const QMarginsF Margins = GetPrinterObject().GetUnprintableMargins();
    return Margins + Reserve;
}
