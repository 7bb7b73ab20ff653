/*
 * Tests the export of graphics objects to the text of an IFC file. A helper hands the objects to
 * the exporter, runs it and returns the text, which is empty if nothing could be written. One test
 * checks that the numbering holds together, the others look for values, escaped texts and the
 * placement of bodies. Model lengths are in millimetres and the file has metres.
 */
#include "qrv_CAD_IFC_Export.h"

#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Solids.h"
#include "Zapis.h"

#include <gtest/gtest.h>
#include <QRegularExpression>

static const Tqrv_CAD_GraphicsParams P;
static const Tqrv_StringList U;

// Takes the parameters by value, so the pointer to the objects stays in this copy. The objects
// must live until Execute is done.
static std::string Zapis(Tqrv_IFC_ExportParameters AParams, const Tqrv_CAD_Objects &AObjekty)
{
    AParams.Commands = &AObjekty;
    Tqrv_IFC_Export Vystup(AParams);
    Vystup.Execute();
    return Vystup.GetOutput().toStdString();
}

// Numbers that are not defined exactly once, whether something refers to them or not.
static QStringList DejChybnaCisla(const std::string &ASoubor)
{
    QHash<QString, int> Definice;
    // Quoted texts go first, since a # inside them is no reference.
    const QString Text = QString::fromStdString(ASoubor).remove(QRegularExpression("'[^']*'"));
    // The first group takes part only at the start of a line, where a number is defined. It is
    // empty even then, so it must be asked whether it was captured, not what it holds.
    static const QRegularExpression Cislo("(^)?(#\\d+)", QRegularExpression::MultilineOption);
    for (auto Nalezy = Cislo.globalMatch(Text); Nalezy.hasNext();) {
        const QRegularExpressionMatch Nalez = Nalezy.next();
        // A reference adds 0 but still creates the entry. From #5 = X(#6); comes 1 for #5 and 0
        // for #6, so a number that is never defined is reported just as one defined twice.
        Definice[Nalez.captured(2)] += Nalez.hasCaptured(1) ? 1 : 0;
    }
    QStringList Chybna;
    for (auto I = Definice.cbegin(); I != Definice.cend(); ++I)
        if (I.value() != 1)
            Chybna += I.key();
    return Chybna;
}

TEST(IFCExport, EveryNumberIsDefinedOnce)
{
    // Brings a line with a number of its own. The placeholder #ncommand must become the number of
    // the object, and double quotes become single ones.
    const Tqrv_StringList Ocel({"~IFC_COMMAND:COLOR_STYLE=Ocel;255;0.5",
                                "~IFC_PARAM=#900 = IFCPRESENTATIONLAYERASSIGNMENT(\"a\",$,(#ncommand),$);"});
    const Tqrv_StringList TazOcel({"~IFC_COMMAND:COLOR_STYLE=Ocel;255;0.5"});
    // Mixes objects with a style, without one and of many shapes, because each writes a different
    // set of numbered lines.
    const Tqrv_CAD_Objects Vykres =
        Objekty(TCube({0, 0, 0}, {100, 200, 300}, P, Ocel), TCylinder({0, 0, 0}, {0, 0, 9}, 5, 5, P, TazOcel),
                TPyramide_N({0, 0, 0}, {0, 0, 9}, 1, 2, 3, 4, P, U), TCircle({0, 0, 0}, {1, 1, 1}, 5, P, U),
                TPolygon3D(Tqrv_Axis::Y, 0, 50, {{0, 0}, {9, 0}, {9, 9}}, P, U), TLine({}, {9, 9, 9}, P, U),
                TRectangle({}, true, P, U), TPolygon({{0, 0, 0}, {9, 0, 0}, {9, 9, 0}}, P, U));
    Tqrv_IFC_ExportParameters Params;
    const std::string BezJednotek = Zapis(Params, Vykres);
    EXPECT_NE(BezJednotek, "");
    EXPECT_EQ(DejChybnaCisla(BezJednotek), QStringList());
    Params.Units = {{"LENGTH", "METRE", ""}, {"TIME", "SECOND", "MILLI"}};
    // The second group has no values, which must not leave a number without its definition.
    Params.Attribs = {{"Vykon", {{"Prutok", "REAL", "12,5"}}}, {"Nic", {}}};
    const std::string Soubor = Zapis(Params, Vykres);
    EXPECT_EQ(DejChybnaCisla(Soubor), QStringList());

    // One style for the colour of both.
    const QString Text = QString::fromStdString(Soubor);
    // 255 has its red in the lowest byte, so the colour is 1,0,0. It is written once, although two
    // objects use it.
    EXPECT_EQ(Text.count("IFCCOLOURRGB($,1.0,0.0,0.0)"), 1);
    EXPECT_EQ(Text.count("IFCSTYLEDITEM"), 2);
    EXPECT_TRUE(Text.contains("#900 = IFCPRESENTATIONLAYERASSIGNMENT('a',$,(#10"));
    EXPECT_TRUE(Text.contains("IFCSIUNIT(*,.TIMEUNIT.,.MILLI.,.SECOND.)"));
}

TEST(IFCExport, ValuesAndTexts)
{
    // Five attributes are given, but the one without a name is left out, so four are counted
    // below.
    Tqrv_IFC_ExportParameters Params;
    Params.TargetFileName = "/tmp/Jednotka.ifc";
    Params.ExportDate = QDateTime(QDate(2026, 1, 2), QTime(3, 4, 5));
    // Letters beyond ASCII are written as hexadecimal codes, and a backslash is doubled. A double
    // quote turns into an apostrophe, and apostrophes are doubled.
    Params.Company = "Větr \"u lípy\" \\ O'Hara";
    Params.Attribs = {{"A",
                       {{"a", "INT", "3"},
                        {"b", "REAL", "12,5"},
                        {"c", "TEXT", "3"},
                        {"d", "LENGTH", "2"},
                        {"", "INT", "1"}}}};
    const std::string Soubor =
        Zapis(Params, Objekty(TLine({1500, 0, -0.4}, {0, 0, 0}, P, U), TCircle({}, {0, 0, 0}, 5, P, U)));
    for (const char *Ocekavano : {"FILE_NAME('Jednotka.ifc',\r\n'2026-01-02T03:04:05',",
                                  "'V\\X2\\011B\\X0\\tr ''u l\\X2\\00ED\\X0\\py'' \\\\ O''Hara'",
                                  "IFCCARTESIANPOINT((1.500,0.000,0.000))", "IFCDIRECTION((0.0,0.0,1.0))",
                                  "IFCINTEGER(3)", "IFCREAL(12.5)", "IFCLABEL('3')", "IFCLENGTHMEASURE(2.0)"})
        EXPECT_NE(Soubor.find(Ocekavano), std::string::npos) << Ocekavano;
    EXPECT_EQ(QString::fromStdString(Soubor).count("IFCPROPERTYSINGLEVALUE"), 4);

    // Nothing that has a form here.
    EXPECT_EQ(Zapis(Params, Objekty(TSphere({}, 5, P, U), TCylinder({}, {}, 5, 5, P, U))), "");
    // The helper filled only its own copy, so this exporter was given no objects and has not been
    // run.
    EXPECT_FALSE(Tqrv_IFC_Export(Params).SaveToFile("/tmp/Jednotka.ifc"));
}

// A body begins where its profile is not mirrored.
TEST(IFCExport, ProfilesAlongEachAxis)
{
    const struct {
        Tqrv_Axis Osa;
        // The levels may come in either order, and the placement must be the same for both.
        double Uroven1;
        double Uroven2;
        const char *UserParam;
        // Origin, axis and reference direction. Along Y the body starts at the far level, 0.050,
        // and runs back towards zero, unless the user parameter turns the mirroring off.
        const char *Umisteni;
    } Cases[] = {
        {Tqrv_Axis::X, 0, 50, "", "0.000,0.000,0.000 1.0,0.0,0.0 0.0,1.0,0.0"},
        {Tqrv_Axis::X, 50, 0, "", "0.000,0.000,0.000 1.0,0.0,0.0 0.0,1.0,0.0"},
        {Tqrv_Axis::Y, 0, 50, "", "0.000,0.050,0.000 0.0,-1.0,0.0 1.0,0.0,0.0"},
        {Tqrv_Axis::Y, 0, 50, "~IFC_POLYGON_NO_MIRROR_Y=1", "0.000,0.000,0.000 0.0,1.0,0.0 1.0,0.0,0.0"},
        {Tqrv_Axis::Y, 50, 0, "", "0.000,0.050,0.000 0.0,-1.0,0.0 1.0,0.0,0.0"},
        {Tqrv_Axis::Z, 0, 50, "", "0.000,0.000,0.000 0.0,0.0,1.0 1.0,0.0,0.0"},
        {Tqrv_Axis::Z, 50, 0, "", "0.000,0.000,0.000 0.0,0.0,1.0 1.0,0.0,0.0"},
    };
    // Finds the first point with three coordinates that two directions follow at once, which is a
    // placement. Points of the profile have only two coordinates and do not match.
    static const QRegularExpression Umisteni(
        "IFCCARTESIANPOINT\\(\\(([^,]+,[^,]+,[^,]+)\\)\\);\\s+\\S+ = "
        "IFCDIRECTION\\(\\((.*)\\)\\);\\s+\\S+ = IFCDIRECTION\\(\\((.*)\\)\\);");
    for (const auto &Case : Cases) {
        const std::string Soubor =
            Zapis({}, Objekty(TPolygon3D(Case.Osa, Case.Uroven1, Case.Uroven2, {{0, 0}, {9, 0}, {9, 9}}, P,
                                         QStringList(Case.UserParam))));
        const QRegularExpressionMatch Nalez = Umisteni.match(QString::fromStdString(Soubor));
        EXPECT_EQ(Nalez.captured(1) + " " + Nalez.captured(2) + " " + Nalez.captured(3), Case.Umisteni);
        // Stays positive even where the body runs backwards: 50 mm in metres.
        EXPECT_NE(Soubor.find(",0.050);"), std::string::npos); // its length
    }
}
