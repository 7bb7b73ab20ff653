/*
 * Connects the PDF output with files: it supplies the extension and the dialog filter, and saves
 * what the base class hands over.
 */
#pragma once

#include "OutputPDF.h"

// PDF files, one for each document.
class TOutputFilePDF : public TOutputPDF {
public:
    TOutputFilePDF() : TOutputPDF(okPDF) {}

    QString DefaultKoncovka() const override { return "pdf"; }
    QString FiltrKoncovky() const override;
    bool SaveToFile(const QString &AFileName) override;

protected:
    bool FOutputPDF(const QByteArray &APDF) override;

private:
    QByteArray FPDF;
};
