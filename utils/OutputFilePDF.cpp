/*
 * Keeps the finished PDF in FPDF and writes it to the document's file; without a file name nothing
 * is written and SaveToFile can do it later.
 */
#include "OutputFilePDF.h"

#include "Files.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"

QString TOutputFilePDF::FiltrKoncovky() const
{
    return GetLangText("TextSouboryPDF", "Soubory PDF") + "|*.PDF";
}

bool TOutputFilePDF::FOutputPDF(const QByteArray &APDF)
{
    FPDF = APDF;
    const QString FileName = FileNames.value(DocCount() - 1);
    return FileName.isEmpty() || SaveToFile(FileName);
}

bool TOutputFilePDF::SaveToFile(const QString &AFileName)
{
    if (ReplaceFile(AFileName, FPDF))
        return true;
    ShowFileSaveError(AFileName);
    return false;
}
