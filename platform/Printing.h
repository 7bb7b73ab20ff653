#pragma once

#include <memory>
#include <optional>
#include <QMarginsF>
#include <QString>
#include <vector>

struct TPrinterInfo {
    QString Name;
    bool IsDefault = false;
};

// A setting in which the user may choose. The first choice is his own for this printer, or the printer's.
struct TPrinterOption {
    struct TChoice {
        QString Value;
        QString Text; // as the printer calls it
    };
    QString Name; // "sides", "print-color-mode", "media-source"
    std::vector<TChoice> Choices;
};

struct TPrinterProperties {
    QMarginsF UnprintableMargins; // mm of an upright sheet
    std::vector<TPrinterOption> Options;
};

struct TPrintJob {
    struct TOption {
        QString Name;
        QString Value;
    };
    QString Printer;
    QString Title;
    QByteArray PDF;
    std::vector<TOption> Options; // chosen among those of the printer
};

// The printers that the system knows. Pages are A4, and each job is one complete PDF.
//
// A printer or server that is switched off may keep whoever asks waiting for a minute, so don't ask on the
// user-interface thread. Tqrv_Printer has the answers.
class TPrinting {
public:
    virtual ~TPrinting() = default;

    static std::shared_ptr<TPrinting> Get(); // the system's, unless another one is installed
    static void Install(std::shared_ptr<TPrinting> APrinting);

    virtual std::vector<TPrinterInfo> GetPrinters() = 0;                                  // as they are now
    virtual std::optional<TPrinterProperties> GetProperties(const QString &APrinter) = 0; // if it answers
    // Whether the job has been accepted. The reason is empty when the printer was not there at all.
    virtual bool Print(const TPrintJob &AJob, QString &OError) = 0;
};
