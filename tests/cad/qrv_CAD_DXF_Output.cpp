/*
 * Exports small drawings to DXF and checks the groups that come out. Zapis runs the exporter in a
 * fixed order, attributes first, then Execute, then the result, and DejSekci flattens one section
 * of it into a line that can be compared whole. With default settings the export is a 3D model;
 * Vystup3D = false gives a flat drawing of the view in Pohled, with the coordinates turned into
 * its plane. The tests cover names, blocks with attributes, single entities, texts, hidden parts
 * and saving to disk.
 */
#include "qrv_CAD_DXF_Output.h"

#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Solids.h"
#include "Zapis.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

using enum Tqrv_CAD_ViewDirection;

static const Tqrv_CAD_GraphicsParams P;
static const Tqrv_StringList U;

// The groups of a section in one line: "0=LINE 8=0 10=0.00 ...".
static std::string DejSekci(const QByteArray &ASoubor, const char *ANazev)
{
    QStringList Radky = QString::fromLatin1(ASoubor).split("\r\n");
    std::string Sekce;
    bool JeUvnitr = false;
    // Lines go in pairs, code then value. The flag is raised only after the pair has been handled,
    // so the section's own name stays out of the result. An empty section and a missing one both
    // give an empty string.
    for (int I = 0; I + 1 < Radky.size(); I += 2) {
        if (JeUvnitr && Radky[I + 1] == "ENDSEC")
            break;
        if (JeUvnitr)
            Sekce += (Sekce.empty() ? "" : " ") + (Radky[I].trimmed() + "=" + Radky[I + 1]).toStdString();
        JeUvnitr |= Radky[I + 1] == ANazev;
    }
    return Sekce;
}

static QByteArray Zapis(const Tqrv_CAD_Objects &AObjekty, Tqrv_DXF_ExportFormat AParametry = {},
                        const QStringList &AAtributy = {})
{
    // The exporter gets only a pointer, so the objects must live until Execute is done. A
    // temporary list in the caller's argument does, as it lasts to the end of the caller's whole
    // expression.
    AParametry.Prikazy = &AObjekty;
    Tqrv_DXF_Output Vystup(AParametry);
    Vystup.PridejAtributy(AAtributy);
    Vystup.Execute();
    return Vystup.GetVystup();
}

static Tqrv_CAD_GraphicsParams Parametry(const QString &ABlok, const QString &AHladina)
{
    Tqrv_CAD_GraphicsParams Result;
    Result.Blok = ABlok;
    Result.Hladina = AHladina;
    return Result;
}

TEST(DXFOutput, Names)
{
    // Accents go, letters become capitals, and a run of other characters becomes one underscore.
    // The result is cut to 28 characters; the time takes 14 of them, "-261231-145517", which
    // leaves 14 for "OHRIVAC_VODNI_".
    EXPECT_EQ(MakeDxfName("Žlutá  komora/1"), "ZLUTA_KOMORA_1");
    EXPECT_EQ(MakeDxfName("Ohřívač vodní s velmi dlouhým názvem"), "OHRIVAC_VODNI_S_VELMI_DLOUHY");
    const QDateTime Cas(QDate(2026, 12, 31), QTime(14, 55, 17));
    EXPECT_EQ(MakeDxfName("Ohřívač vodní s velmi dlouhým názvem", Cas), "OHRIVAC_VODNI_-261231-145517");
}

TEST(DXFOutput, BoxInBlock)
{
    const QByteArray Soubor =
        Zapis(Objekty(TCube({0, 0, 0}, {100, 200, 300}, Parametry("Komora 1", "Skrin"), U)));
    // Six faces in the whole file mean that each side of the box is written once, in the block,
    // and not again in ENTITIES.
    EXPECT_EQ(Soubor.count("\r\n3DFACE\r\n"), 6);
    EXPECT_TRUE(
        DejSekci(Soubor, "BLOCKS")
            .starts_with("0=BLOCK 2=Komora 1 8=Skrin 70=64 10=0 20=0 0=3DFACE 8=Skrin 10=0.00 20=0.00 "
                         "30=0 11=0.00 21=0.00 31=300 12=100.00 22=0.00 32=300 13=100.00"));
    EXPECT_EQ(DejSekci(Soubor, "ENTITIES"), "0=INSERT 2=Komora 1 8=Skrin 10=0.0 20=0.0 30=0");
}

// Every name that the user types is the same wherever the file has it.
TEST(DXFOutput, TypedNamesAndAttributes)
{
    // The first two block names differ only in case and outer spaces, so both lines share one
    // block. The third line has no block and stands directly in ENTITIES. "Skříň" and "SKŘÍŇ"
    // likewise make one layer.
    const Tqrv_CAD_Objects Vykres = Objekty(TLine({}, {1, 0, 0}, Parametry("Ohřívač <1>", "Skříň"), U),
                                            TLine({}, {2, 0, 0}, Parametry(" ohřívač <1> ", "b"), U),
                                            TLine({}, {3, 0, 0}, Parametry("", "SKŘÍŇ"), U));
    // The fields, separated by tabs, are block, tag, value, visibility and position. Visibility 1
    // becomes 70=0, and 0 becomes the hidden flag 70=1. The second entry repeats the block and tag
    // of the first in another case, and the first value stays; an entry without a tag is dropped.
    const QByteArray Soubor =
        Zapis(Vykres, {},
              {"Ohřívač <1>\tKÓD\tŘada 5\t1\t100,0\t-5.5\t7,0", "OHŘÍVAČ <1>\tkód\tjiný\t1\t0\t0\t0",
               "Ohřívač <1>\tSKRYTY\tx\t0\t0\t0\t0", "Ohřívač <1>\t\tbez jména\t0\t0\t0\t0"});
    EXPECT_EQ(Soubor.count("\r\nBLOCK\r\n"), 1);
    EXPECT_TRUE(Soubor.contains("  2\r\nLAYER\r\n  70\r\n2\r\n")); // SKRIN and b
    EXPECT_EQ(DejSekci(Soubor, "ENTITIES"),
              "0=LINE 8=SKRIN 6=CONTINUOUS 10=0.00 20=0.00 30=0 11=3.00 21=0.00 31=0 "
              "0=INSERT 2=OHRIVAC_1_ 8=SKRIN 10=0.0 20=0.0 30=0 66=1 "
              "0=ATTRIB 2=KOD 1=\\U+0158ada 5 70=0 10=100.0 20=-5.5 30=7 "
              "0=ATTRIB 2=SKRYTY 1=x 70=1 10=0.0 20=0.0 30=0 0=SEQEND");
    // 70=66 is the 64 of a block without attributes plus 2, which says that attribute definitions
    // follow.
    EXPECT_TRUE(
        DejSekci(Soubor, "BLOCKS").starts_with("0=BLOCK 2=OHRIVAC_1_ 8=SKRIN 70=66 10=0 20=0 0=ATTDEF"));

    const QByteArray BezBloku = Zapis(Vykres, {.VystupBloky = false});
    EXPECT_FALSE(BezBloku.contains("BLOCK"));
    EXPECT_EQ(BezBloku.count("\r\nLINE\r\n"), 3);
    EXPECT_TRUE(Zapis(Objekty(TLine({}, {1, 0, 0}, P, U))).contains("  0\r\nLAYER\r\n  2\r\n0\r\n"));
}

TEST(DXFOutput, BlocksStayApart)
{
    Tqrv_CAD_Objects Vykres;
    const QString Nazev = "Ohřívač vodní s velmi dlouhým názvem";
    for (const QString &Blok :
         {Nazev + " 1", Nazev + " 2", Nazev.toUpper() + " 1", QString("a?"), QString("a*")})
        Vykres.push_back(
            std::make_unique<TLine>(Tqrv_Point3D(), Tqrv_Point3D{1, 0, 0}, Parametry(Blok, ""), U));
    // Both long names shorten to the same 28 characters. Zapis passes the attributes before
    // Execute, so " 2" is met first and takes the plain name, while " 1" gives up two characters
    // for "_2". The spelling in capitals is the same block as " 1", so five lines make four
    // inserts.
    EXPECT_EQ(DejSekci(Zapis(Vykres, {}, {Nazev + " 2\tTYP\tx\t1\t0\t0\t0"}), "ENTITIES"),
              "0=INSERT 2=OHRIVAC_VODNI_S_VELMI_DLOU_2 10=0.0 20=0.0 30=0 "
              "0=INSERT 2=OHRIVAC_VODNI_S_VELMI_DLOUHY 10=0.0 20=0.0 30=0 66=1 "
              "0=ATTRIB 2=TYP 1=x 70=0 10=0.0 20=0.0 30=0 0=SEQEND "
              "0=INSERT 2=A_ 10=0.0 20=0.0 30=0 0=INSERT 2=A__2 10=0.0 20=0.0 30=0");
}

TEST(DXFOutput, Entities)
{
    const Tqrv_DXF_ExportFormat Model;
    const Tqrv_DXF_ExportFormat Palce = {.JednotkyRozmeru = Tqrv_DimmensionsUnits::Inches};
    const Tqrv_DXF_ExportFormat Narys = {.Pohled = _qrv_ViewFront, .Vystup3D = false};
    const Tqrv_DXF_ExportFormat Pudorys = {.Pohled = _qrv_ViewTop, .Vystup3D = false};
    const Tqrv_DXF_ExportFormat Bokorys = {.Pohled = _qrv_ViewLeft, .Vystup3D = false};
    const Tqrv_DXF_ExportFormat Rez = {.Pohled = _qrv_ViewThrough, .Vystup3D = false};
    Tqrv_CAD_GraphicsParams Tlusta;
    Tlusta.WidthPen = -0.5;
    // 30.125 is exact in binary, so it shows the rounding: x and y get two decimals with the half
    // rounded up, 30.13, while the third coordinate keeps 30.125.
    const TLine Cara({1, 2, 3}, {10, 20, 30.125}, P, U);
    const TCylinder Valec({0, 0, 0}, {100, 0, 0}, 20, 10, P, U);

    // The temporaries in the braces live as long as Cases, since they bind directly to its
    // reference members. Circles and arcs are written in the plane of their normal: for (3, 0, 4),
    // shortened to (0.6, 0, 0.8), its axes are (0, 1, 0) and (-0.8, 0, 0.6), so the centre 1, 2, 3
    // becomes 2, 1, 3. From below, an angle a becomes 180 - a and the ends swap, so 0 to 90 turns
    // into 90 to 180. In the divided polygon, 70=12 and 70=5 hide the cut between the triangles.
    const struct {
        const Tqrv_CAD_GraphicsObject &Objekt;
        const Tqrv_DXF_ExportFormat &Format;
        const char *Entity;
    } Cases[] = {
        {Cara, Model, "0=LINE 8=0 6=CONTINUOUS 10=1.00 20=2.00 30=3 11=10.00 21=20.00 31=30.125"},
        {Cara, Narys, "0=LINE 8=0 6=CONTINUOUS 10=1.00 20=3.00 30=0 11=10.00 21=30.13 31=0"},
        {Cara, Bokorys, "0=LINE 8=0 6=CONTINUOUS 10=2.00 20=3.00 30=0 11=20.00 21=30.13 31=0"},
        {Cara, Rez, ""},
        {TLine({0, 0, 0}, {254, 0, 0}, Tlusta, U), Palce,
         "0=LINE 8=0 6=CONTINUOUS 10=0.00 20=0.00 30=0 11=10.00 21=0.00 31=0 39=5"},
        // From side to side, in the plane of the face.
        {TRectangle({{{0, 0, 5}, {9, 0, 5}, {9, 4, 5}, {0, 4, 5}}}, false, P, U), Model,
         "0=SOLID 8=0 10=0.00 20=0.00 30=5 11=9.00 21=0.00 31=5 12=0.00 22=4.00 32=5 13=9.00 23=4.00 33=5 "
         "210=0.00 220=0.00 230=1.00"},
        {TRectangle({{{0, 7, 0}, {9, 7, 0}, {9, 7, 4}, {0, 7, 4}}}, false, P, U), Model,
         "0=SOLID 8=0 10=0.00 20=0.00 30=-7 11=9.00 21=0.00 31=-7 12=0.00 22=4.00 32=-7 13=9.00 23=4.00 "
         "33=-7 "
         "210=0.00 220=-1.00 230=0.00"},
        {TPolygon({{0, 0, 0}, {9, 0, 0}, {9, 4, 0}, {0, 4, 0}}, P, U), Model,
         "0=3DFACE 8=0 70=12 10=0.00 20=0.00 30=0 11=9.00 21=0.00 31=0 12=9.00 22=4.00 32=0 13=9.00 23=4.00 "
         "33=0 "
         "0=3DFACE 8=0 70=5 10=0.00 20=0.00 30=0 11=9.00 21=4.00 31=0 12=0.00 22=4.00 32=0 13=0.00 23=4.00 "
         "33=0"},
        {TPolygon({{0, 0, 0}, {9, 0, 0}}, P, U), Model, ""},
        {TCircle({1, 2, 3}, {0, 0, -5}, 4, P, U), Model,
         "0=CIRCLE 8=0 10=1.00 20=2.00 30=3 40=4.00 210=0.00 220=0.00 230=1.00"},
        {TCircle({1, 2, 3}, {3, 0, 4}, 4, P, U), Model,
         "0=CIRCLE 8=0 10=2.00 20=1.00 30=3 40=4.00 210=0.60 220=0.00 230=0.80"},
        {TCircle({1, 2, 3}, {0, -1, 0}, 4, P, U), Pudorys,
         "0=LINE 8=0 6=CONTINUOUS 10=5.00 20=2.00 30=0 11=-3.00 21=2.00 31=0"},
        {TCircle({1, 2, 3}, {0, 0, 0}, 4, P, U), Model, ""},
        // The same quarter from above and from below.
        {TArc({1, 2, 3}, {0, 0, 1}, 4, 350, 10, P, U), Model,
         "0=ARC 8=0 10=1.00 20=2.00 30=3 40=4.00 50=350.00 51=370.00 210=0.00 220=0.00 230=1.00"},
        {TArc({1, 2, 3}, {0, 0, -1}, 4, 0, 90, P, U), Model,
         "0=ARC 8=0 10=1.00 20=2.00 30=3 40=4.00 50=90.00 51=180.00 210=0.00 220=0.00 230=1.00"},
        {TArc({1, 2, 3}, {0, -1, 0}, 4, 0, 90, P, U), Narys,
         "0=ARC 8=0 10=1.00 20=3.00 30=0 40=4.00 50=0.00 51=90.00 210=0.00 220=0.00 230=1.00"},
        {Valec, Pudorys,
         "0=3DFACE 8=0 10=0.00 20=-20.00 30=0 11=0.00 21=20.00 31=0 12=100.00 22=10.00 32=0 13=100.00 "
         "23=-10.00 "
         "33=0"},
        {Valec, Bokorys, "0=CIRCLE 8=0 10=0.00 20=0.00 30=0 40=20.00 210=0.00 220=0.00 230=1.00"},
        {TDimension({0, 0, 0}, {100, 0, 0}, {0, 1, 0}, 5, "NPLA", "100", P, U), Model, ""},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(DejSekci(Zapis(Objekty(Case.Objekt), Case.Format), "ENTITIES"), Case.Entity);

    const auto PocetPloch = [](const Tqrv_CAD_GraphicsObject &AObjekt, Tqrv_DXF_ExportFormat AFormat) {
        return Zapis(Objekty(AObjekt), AFormat).count("\r\n3DFACE\r\n");
    };
    const TTube Trubka({0, 0, 0}, {100, 0, 0}, 20, 10, 5, 5, P, U, 24);
    EXPECT_EQ(PocetPloch(Valec, Model), 16);
    EXPECT_EQ(PocetPloch(Trubka, Model), 24);
    EXPECT_EQ(PocetPloch(Trubka, {.Pohled = _qrv_ViewAxonometry}), 4 * 24);
    // This axis runs along neither x nor y, so the cylinder is written in faces and not as the
    // single outline that Valec gets in the same view.
    EXPECT_EQ(PocetPloch(TCylinder({0, 0, 0}, {100, 50, 0}, 20, 10, P, U), Pudorys), 16);
}

TEST(DXFOutput, Texts)
{
    const auto DejText = [](const Tqrv_Point3D &ARoh, const char *AText, Tqrv_DXF_ExportFormat AFormat = {}) {
        AFormat.VystupTexty = true;
        return DejSekci(Zapis(Objekty(TTextTo({0, 0, 0}, ARoh, 1, 1, {}, "NPLA", AText, P, U)), AFormat),
                        "ENTITIES");
    };
    // The four texts that use this are 80 wide and 10 high in their own plane, so only the normal
    // in groups 210 to 230 tells which way they face. 72=5 fits a text between its two points.
    const std::string Zacatek =
        "0=TEXT 8=0 1=\\U+0159 10=0.00 20=0.00 30=0 11=80.00 21=0.00 31=0 40=10.00 50=0 "
        "72=5 73=0 ";
    EXPECT_EQ(DejText({80, 10, 0}, "ř"), Zacatek + "210=0.00 220=0.00 230=1.00");
    EXPECT_EQ(DejText({80, 0, 10}, "ř"), Zacatek + "210=0.00 220=-1.00 230=0.00");
    EXPECT_EQ(DejText({0, 80, 10}, "ř"), Zacatek + "210=1.00 220=0.00 230=0.00");
    EXPECT_EQ(DejText({80, 0, 10}, "ř", {.Pohled = _qrv_ViewFront, .Vystup3D = false}),
              Zacatek + "210=0.00 220=0.00 230=1.00");
    EXPECT_EQ(DejText({80, 0, 10}, "ř", {.Vystup3D = false}), ""); // from its edge
    // A line break inside the value would upset the pairing of code and value lines; such a text
    // is left out.
    EXPECT_EQ(DejText({80, 10, 0}, "a\rb"), "");
    EXPECT_EQ(DejText({80, 0, 0}, "a"), "");
}

TEST(DXFOutput, FlatViewsLeaveOutWhatIsHidden)
{
    const auto Deska = [](double AZ) {
        return TRectangle(TRectangle::RohyVRovine(Tqrv_Axis::Z, AZ, {0, 0}, {100, 100}), true, P, U);
    };
    // Seen from above, the board at 10 covers the board at 0 and the first line. The second line
    // reaches out to x = 190 and the third lies higher, at 20, so both stay. The circle is counted
    // in both exports although it lies beneath the board.
    const Tqrv_CAD_Objects Vykres =
        Objekty(Deska(10), TLine({10, 10, 0}, {90, 90, 0}, P, U), TLine({10, 10, 0}, {190, 90, 0}, P, U),
                TLine({10, 10, 20}, {90, 90, 20}, P, U), TCircle({50, 50, 0}, {0, 0, 1}, 10, P, U), Deska(0));
    const auto Pocty = [&](const Tqrv_DXF_ExportFormat &AFormat) {
        const QByteArray Soubor = Zapis(Vykres, AFormat);
        return std::array{Soubor.count("\r\n3DFACE\r\n"), Soubor.count("\r\nLINE\r\n"),
                          Soubor.count("\r\nCIRCLE\r\n")};
    };
    EXPECT_EQ(Pocty({}), (std::array<qsizetype, 3>{2, 3, 1}));
    EXPECT_EQ(Pocty({.Vystup3D = false}), (std::array<qsizetype, 3>{1, 2, 1}));

    // A box behind a board that covers its top edge alone.
    const Tqrv_CAD_Objects Zepredu =
        Objekty(TCube({0, 50, 0}, {100, 100, 100}, P, U),
                TRectangle({{{0, 0, 90}, {100, 0, 90}, {100, 0, 110}, {0, 0, 110}}}, true, P, U));
    // Six sides of the box and one board: a box that is covered only in part is written in full.
    EXPECT_EQ(Zapis(Zepredu, {.Pohled = _qrv_ViewFront, .Vystup3D = false}).count("\r\n3DFACE\r\n"), 7);
}

TEST(DXFOutput, ViewNumbersAndFiles)
{
    Tqrv_DXF_ExportFormat Format;
    EXPECT_EQ(Format.GetView(), 0);
    Format.SetView(3);
    EXPECT_EQ(Format.GetView(), 3);
    EXPECT_EQ(Format.Pohled, _qrv_ViewLeft);

    const QTemporaryDir Slozka;
    // The line spans x from -10 to 30 and y from 0 to 8, so its middle is 10, 4 and its width 40,
    // the numbers expected in groups 12, 22 and 40 below.
    const Tqrv_CAD_Objects Vykres = Objekty(TLine({-10, 0, 0}, {30, 8, 0}, P, U));
    Format = {.Prikazy = &Vykres};
    Tqrv_DXF_Output Vystup(Format);
    EXPECT_FALSE(Vystup.SaveToFile(Slozka.filePath("a.dxf"))); // nothing written yet
    Vystup.Execute();
    EXPECT_FALSE(Vystup.SaveToFile(Slozka.filePath("chybi/a.dxf")));
    EXPECT_TRUE(Vystup.SaveToFile(Slozka.filePath("a.dxf")));
    QFile Soubor(Slozka.filePath("a.dxf"));
    EXPECT_TRUE(Soubor.open(QIODevice::ReadOnly));
    const QByteArray Obsah = Soubor.readAll();
    EXPECT_TRUE(Obsah.startsWith("  0\r\nSECTION\r\n  2\r\nHEADER\r\n  9\r\n$ACADVER\r\n  1\r\nAC1009\r\n"));
    EXPECT_TRUE(Obsah.endsWith("  0\r\nENDSEC\r\n  0\r\nEOF\r\n"));
    EXPECT_TRUE(Obsah.contains("  12\r\n10\r\n  22\r\n4\r\n")); // seen first: the middle
    EXPECT_TRUE(Obsah.contains("  40\r\n40\r\n  41\r\n1\r\n"));
}
