#pragma once

#include "Printing.h"

#include <optional>
#include <QStringList>

// The printers and the one in use, with what the user has chosen for it. For the user-interface thread.
class Tqrv_Printer {
public:
    const QStringList &Printers(); // asked of the system on the first call, and after Refresh
    void Refresh();                // the printer in use stays, if it is still there

    int GetPrinterIndex(); // the default printer's until another is chosen; -1 without printers
    void SetPrinterIndex(int AIndex);
    QString GetPrinterName() { return Printers().value(GetPrinterIndex()); }

    std::vector<TPrinterOption> GetOptions() { return TPrinting::Get().GetOptions(GetPrinterName()); }
    std::vector<TPrintJob::TOption> ChosenOptions; // until another printer is chosen

    QMarginsF GetUnprintableMargins(); // mm of an upright sheet

private:
    void FLoad();
    void FForgetPrinter();

    bool FLoaded = false;
    QStringList FPrinters;
    int FDefault = -1;
    QString FName; // of the chosen one; empty for the default printer
    std::optional<QMarginsF> FMargins;
};

Tqrv_Printer &GetPrinterObject();

// In any letter case. False when there is no such printer.
bool SelectPrinterByName(const QString &AName);
