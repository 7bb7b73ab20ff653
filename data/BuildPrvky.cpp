/*
 * Builds an element library: loads all sources, draws each element once without parameters and
 * then saves the library. Drawing waits for the last source, so the interpreter has the whole
 * library at hand. The first mistake throws, and no file is written then.
 */
#include "BuildPrvky.h"

#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Interpreter.h"

static void Check(bool ACondition, const QString &AError)
{
    if (!ACondition)
        throw std::runtime_error(AError.toStdString());
}

// Every element can be drawn without parameters, so mistakes come to light here.
static void TryOut(const TKnihovnaElementu &ALibrary, const QString &AName)
{
    Tqrv_CAD_Objects Objects;
    TPopisAnalyza Interpreter(&ALibrary);
    if (Interpreter.Analyzuj({.Nazev = AName}, Objects))
        return;
    const TPopisChyby Error = Interpreter.GetError();
    const int Line = ALibrary.DejPopisElementu(AName).left(Error.ErrorPosition).count('\n') + 1;
    throw std::runtime_error(
        QString("%1, line %2: %3").arg(AName).arg(Line).arg(Error.TextChyba()).toStdString());
}

void BuildElementLibrary(const QString &AFileName, const QStringList &ASources)
{
    TKnihovnaElementu Library;
    for (const QString &Source : ASources)
        Check(Library.NactiSouborZdrojovychTextu(Source), Source + ": cannot be read");
    for (int i = 1; i <= Library.DejPocetElementu(); ++i)
        TryOut(Library, Library.DejNazevElementu(i));
    Check(Library.ZapisSouborLexikalnichSymbolu(AFileName, /*AUkladatPopis=*/false),
          AFileName + ": cannot be written");
}
