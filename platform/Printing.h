#pragma once

#include <memory>
#include <QMarginsF>
#include <QString>
#include <vector>

struct TPrinterInfo {
    QString Name;
    bool IsDefault = false;
};

// A setting in which the user may choose. The first choice is the printer's own.
struct TPrinterOption {
    struct TChoice {
        QString Value;
        QString Text; // as the printer calls it
    };
    QString Name; // "sides", "print-color-mode", "media-source"
    std::vector<TChoice> Choices;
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
class TPrinting {
public:
    virtual ~TPrinting() = default;

    static TPrinting &Get(); // the system's, unless another one is installed
    static void Install(std::unique_ptr<TPrinting> APrinting);

    virtual std::vector<TPrinterInfo> GetPrinters() = 0; // as they are now
    virtual std::vector<TPrinterOption> GetOptions(const QString &APrinter) = 0;
    virtual QMarginsF GetUnprintableMargins(const QString &APrinter) = 0; // mm of an upright sheet
    // Whether the job has been accepted. The reason is empty when the printer was not there at all.
    virtual bool Print(const TPrintJob &AJob, QString &OError) = 0;
};
