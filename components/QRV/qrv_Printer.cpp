#include "qrv_Printer.h"

const QStringList &Tqrv_Printer::Printers()
{
    if (!FLoaded)
        FLoad();
    return FPrinters;
}

void Tqrv_Printer::FLoad()
{
    FLoaded = true;
    FPrinters.clear();
    FDefault = -1;
    for (const TPrinterInfo &Printer : TPrinting::Get().GetPrinters()) {
        if (Printer.IsDefault)
            FDefault = int(FPrinters.size());
        FPrinters.append(Printer.Name);
    }
    if (FDefault < 0 && !FPrinters.isEmpty())
        FDefault = 0;
}

void Tqrv_Printer::Refresh()
{
    const QString Name = GetPrinterName();
    FLoad();
    FMargins.reset();
    if (GetPrinterName() != Name)
        FForgetPrinter();
}

void Tqrv_Printer::FForgetPrinter()
{
    ChosenOptions.clear();
    FMargins.reset();
}

int Tqrv_Printer::GetPrinterIndex()
{
    const int Chosen = int(Printers().indexOf(FName));
    return Chosen < 0 ? FDefault : Chosen;
}

void Tqrv_Printer::SetPrinterIndex(int AIndex)
{
    if (AIndex != GetPrinterIndex())
        FForgetPrinter();
    FName = Printers().value(AIndex);
}

QMarginsF Tqrv_Printer::GetUnprintableMargins()
{
    if (!FMargins)
        FMargins = TPrinting::Get().GetUnprintableMargins(GetPrinterName());
    return *FMargins;
}

Tqrv_Printer &GetPrinterObject()
{
    static Tqrv_Printer Printer;
    return Printer;
}

bool SelectPrinterByName(const QString &AName)
{
    Tqrv_Printer &Printer = GetPrinterObject();
    for (int i = 0; i < Printer.Printers().size(); ++i)
        if (Printer.Printers()[i].compare(AName, Qt::CaseInsensitive) == 0) {
            Printer.SetPrinterIndex(i);
            return true;
        }
    return false;
}
