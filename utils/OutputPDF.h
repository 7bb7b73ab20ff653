#pragma once

#include "OutputBMP.h"

#include <QBuffer>

class QPdfWriter;

// Makes a PDF in memory, for a file or a printer, which get it when it is complete.
class TOutputPDF : public TOutputBMP {
public:
    explicit TOutputPDF(TOutputKind AKind);
    ~TOutputPDF() override;

    bool BeginPrint(const QString &ATitle) override;
    bool EndPrint() override;

protected:
    // The document is complete. False when it cannot be handed over.
    virtual bool FOutputPDF(const QByteArray &APDF) = 0;

    TCanvas *FOpenPage() override;

    QString FTitle;

private:
    void FCloseDocument();

    QBuffer FBuffer;
    std::unique_ptr<QPdfWriter> FWriter; // from the first page on, which it opens by itself
    std::unique_ptr<TCanvas> FCanvas;
};
