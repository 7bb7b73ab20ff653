#pragma once

#include "Printing.h"

#include <future>
#include <QStringList>

// The printers and the one in use, with what the user has chosen for it. For the user-interface thread.
//
// A printer or print server that is switched off can be silent for a minute. So they are asked in the
// background, and these operations tell what is known by then.
class Tqrv_Printer {
public:
    const QStringList &Printers(); // asked of the system on the first call, and after Refresh
    void Refresh();                // the printer in use stays, if it is still there
    // The system may have been silent until now. True when the list or the printer in use is another one,
    // which has to be shown before anything is printed.
    bool TakeLateAnswer();

    int GetPrinterIndex(); // the default printer's until another is chosen; -1 without printers
    void SetPrinterIndex(int AIndex);
    QString GetPrinterName() { return Printers().value(GetPrinterIndex()); }
    // In any letter case. False when there is no such printer; before the system has answered there is.
    bool SelectByName(const QString &AName);

    // Gives the printer in use some seconds, and lets events through. Afterwards the next two know it.
    bool WaitForAnswer();
    std::vector<TPrinterOption> GetOptions();
    QMarginsF GetUnprintableMargins(); // mm of an upright sheet

    std::vector<TPrintJob::TOption> ChosenOptions;      // until another printer is chosen
    bool Print(const TPrintJob &AJob, QString &OError); // as TPrinting, but lets events through

private:
    void FForgetPrinter();
    const std::optional<TPrinterProperties> &FGetProperties();

    bool FLoaded = false;
    std::future<std::vector<TPrinterInfo>> FPrintersAnswer;
    QStringList FPrinters;
    int FDefault = -1;
    QString FName; // of the chosen one; empty for the default printer

    bool FAsked = false; // the printer in use
    std::future<std::optional<TPrinterProperties>> FAnswer;
    std::optional<TPrinterProperties> FProperties;
};

Tqrv_Printer &GetPrinterObject();
bool SelectPrinterByName(const QString &AName);
