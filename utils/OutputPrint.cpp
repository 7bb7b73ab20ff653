#include "OutputPrint.h"

#include "qrv_LangVersions.h"
#include "qrv_Printer.h"

TOutputPrint::TOutputPrint() : TOutputPDF(okPrinter)
{
    SetUnprintableBorders(GetPrinterBorders());
}

bool TOutputPrint::FOutputPDF(const QByteArray &APDF)
{
    Tqrv_Printer &Printer = GetPrinterObject();
    const TPrintJob Job = {
        .Printer = Printer.GetPrinterName(), .Title = FTitle, .PDF = APDF, .Options = Printer.ChosenOptions};
    const bool Done = TPrinting::Get().Print(Job, ErrorText);
    if (!Done && ErrorText.isEmpty())
        ErrorText = GetLangText("TextTiskarnaNeodpovida", "Tiskárna neodpovídá.");
    return Done;
}

QMarginsF GetPrinterBorders()
{
    constexpr double Reserve = 2;
    const QMarginsF Margins = GetPrinterObject().GetUnprintableMargins();
    return Margins + Reserve;
}
