#include "OutputPDF.h"

#include "qrv_LangVersions.h"

#include <QPdfWriter>

TOutputPDF::TOutputPDF(TOutputKind AKind) : TOutputBMP(AKind) {}

TOutputPDF::~TOutputPDF()
{
    // Memory may have ended while the document was made; writing its end would throw again.
    FBuffer.close();
    FBuffer.setData({});
}

bool TOutputPDF::BeginPrint(const QString &ATitle)
{
    FCloseDocument();
    FBuffer.setData({}); // an earlier document may have no end
    FTitle = ATitle;
    return TOutputBMP::BeginPrint(ATitle);
}

bool TOutputPDF::EndPrint()
{
    TOutputBMP::EndPrint();
    FCloseDocument();
    const QByteArray PDF = FBuffer.data();
    if (IsCancelled())
        return false;
    if (PDF.isEmpty())
        ErrorText = GetLangText("TextDokumentNemaZadnouStranku", "Dokument nemá žádnou stránku.");
    Error = PDF.isEmpty() || !FOutputPDF(PDF);
    return !Error;
}

// Writes what is still missing into the buffer.
void TOutputPDF::FCloseDocument()
{
    FCanvas.reset();
    FWriter.reset();
    FBuffer.close();
}

TCanvas *TOutputPDF::FOpenPage()
{
    const auto Orientation =
        PaperOrientation() == poPortrait ? QPageLayout::Portrait : QPageLayout::Landscape;
    const QPageLayout Layout(QPageSize(QPageSize::A4), Orientation, QMarginsF(0, 0, 0, 0));
    if (FWriter) {
        FWriter->setPageLayout(Layout);
        FWriter->newPage();
    } else {
        FBuffer.open(QIODevice::WriteOnly);
        FWriter = std::make_unique<QPdfWriter>(&FBuffer);
        FWriter->setResolution(X_DPI());
        FWriter->setPageLayout(Layout);
        FWriter->setTitle(FTitle);
        FCanvas = std::make_unique<TCanvas>(FWriter.get());
    }
    return FCanvas.get();
}
