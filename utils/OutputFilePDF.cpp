#include "OutputFilePDF.h"

#include "Files.h"
#include "qrv_LangVersions.h"
#include "UserInterface.h"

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
    TUserInterface::Get().MessageMovieDlg(
        GetLangText("TextPriUkladaniSouboruSNastalaChyba", "Při ukládání souboru %s nastala chyba !")
            .replace("%s", AFileName),
        mtError, mbOK);
    return false;
}
