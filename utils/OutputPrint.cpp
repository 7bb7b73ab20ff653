/*
 * Hands a complete PDF to the printer in use as one job, keeps its unprintable borders free and
 * words the message for a silent printer.
 */
#include "OutputPrint.h"

#include "Cursor.h"
#include "qrv_LangVersions.h"
#include "qrv_Printer.h"
#include "UserInterface.h"

static QString GetSilenceText()
{
    return GetLangText("TextTiskarnaNeodpovida", "Tiskárna neodpovídá.");
}

TOutputPrint::TOutputPrint() : TOutputPDF(okPrinter)
{
    SetUnprintableBorders(GetPrinterBorders());
}

bool TOutputPrint::FOutputPDF(const QByteArray &APDF)
{
    Tqrv_Printer &Printer = GetPrinterObject();
    const TPrintJob Job = {
        .Printer = Printer.GetPrinterName(), .Title = FTitle, .PDF = APDF, .Options = Printer.ChosenOptions};
    const bool Done = Printer.Print(Job, ErrorText);
    // A reason that Print has already given is kept.
    if (!Done && ErrorText.isEmpty())
        ErrorText = GetSilenceText();
    return Done;
}

bool WaitForPrinter()
{
    {
        // Lives only in this block, so that it is gone before the message opens.
        const THourglass Hourglass;
        if (GetPrinterObject().WaitForAnswer())
            return true;
    }
    TUserInterface::Get().MessageMovieDlg(GetSilenceText(), mtError, mbOK);
    return false;
}

QMarginsF GetPrinterBorders()
{
    // Added to each of the four margins.
    constexpr double Reserve = 2;
    const QMarginsF Margins = GetPrinterObject().GetUnprintableMargins();
    return Margins + Reserve;
}
