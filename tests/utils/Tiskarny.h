#pragma once

#include "Printing.h"

// Printers that only record what they were asked to print.
class TTiskarny : public TPrinting {
public:
    std::vector<TPrinterInfo> GetPrinters() override { return Tiskarny; }
    std::vector<TPrinterOption> GetOptions(const QString &) override { return Volby; }
    QMarginsF GetUnprintableMargins(const QString &) override { return Okraje; }
    bool Print(const TPrintJob &AJob, QString &OError) override
    {
        OError = Chyba;
        if (Chyba.isEmpty())
            Ulohy.push_back(AJob);
        return Chyba.isEmpty();
    }

    static inline std::vector<TPrinterInfo> Tiskarny;
    static inline std::vector<TPrinterOption> Volby;
    static inline QMarginsF Okraje;
    static inline QString Chyba; // refuses every job
    static inline std::vector<TPrintJob> Ulohy;
};
