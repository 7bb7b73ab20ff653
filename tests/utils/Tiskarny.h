#pragma once

#include "Printing.h"

#include <atomic>

// Printers that only record what they were asked to print.
class TTiskarny : public TPrinting {
public:
    std::vector<TPrinterInfo> GetPrinters() override
    {
        Mlci.wait(true);
        return Tiskarny;
    }
    std::optional<TPrinterProperties> GetProperties(const QString &) override
    {
        Mlci.wait(true);
        return TPrinterProperties{Okraje, Volby};
    }
    bool Print(const TPrintJob &AJob, QString &OError) override
    {
        OError = Chyba;
        if (Chyba.isEmpty())
            Ulohy.push_back(AJob);
        return Chyba.isEmpty();
    }

    // Never destroyed: a question that nobody waits for any more may read them while the program ends.
    static inline auto &Tiskarny = *new std::vector<TPrinterInfo>;
    static inline auto &Volby = *new std::vector<TPrinterOption>;
    static inline QMarginsF Okraje;
    static inline std::atomic<bool> Mlci = false; // until it is notified
    static inline QString Chyba;                  // refuses every job
    static inline std::vector<TPrintJob> Ulohy;
};
