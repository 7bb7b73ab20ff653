/*
 * Builds one element library from several source texts and proves its elements by drawing them.
 * Each source is loaded into the shared library and its "same" lines are applied at once, so the
 * element they refer to must stand in that source or an earlier one. Trying out waits until all
 * sources are in, so the interpreter works with the whole library, second names included.
 */
#include "BuildData.h"

#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Interpreter.h"

#include <QRegularExpression>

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

// A line "same A as B" outside the components gives an element a second name.
static void AddSecondNames(TKnihovnaElementu &ALibrary, const QString &ASource)
{
    // With the multiline option ^ and $ match at each line, so an indented "same" is not found.
    static const QRegularExpression Line("^same (\\S+) as (\\S+)\\s*$", QRegularExpression::MultilineOption);
    for (auto Lines = Line.globalMatch(ReadText(ASource)); Lines.hasNext();) {
        const QRegularExpressionMatch Names = Lines.next();
        const QString Text = ALibrary.DejPopisElementu(Names.captured(2));
        Check(!Text.isEmpty(), ASource + ": no element " + Names.captured(2));
        ALibrary.NastavPopisElementu(Names.captured(1), Text, {});
    }
}

void BuildElementLibrary(const QString &AFileName, const QStringList &ASources)
{
    TKnihovnaElementu Library;
    for (const QString &Source : ASources) {
        Check(Library.NactiSouborZdrojovychTextu(Source), Source + ": cannot be read");
        AddSecondNames(Library, Source);
    }
    for (int i = 1; i <= Library.DejPocetElementu(); ++i)
        TryOut(Library, Library.DejNazevElementu(i));
    Check(Library.ZapisSouborLexikalnichSymbolu(AFileName, /*AUkladatPopis=*/false),
          AFileName + ": cannot be written");
}
