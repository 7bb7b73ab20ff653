/*
 * Gives the importer DXF files put together in memory and compares what it reads with short
 * descriptions. Dvojice turns a compact notation into code and value lines, Sekce wraps them in a
 * section, and Precti loads the bytes and describes the objects as seen from above, where y is
 * turned over: a point at 1, 2 appears as "1,-2". The tests go from single entities through
 * dimensions, fitted texts and nested blocks to whole files, and end with a file from our own
 * exporter.
 */
#include "qrv_CAD_DXF_Import.h"

#include "CodePage.h"
#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_DXF_Output.h"
#include "qrv_CAD_Lines.h"
#include "Zapis.h"

#include <gtest/gtest.h>

using enum Tqrv_CAD_ViewDirection;

// "0 LINE|10 5" stands for two pairs of lines.
static QByteArray Dvojice(const QString &ADvojice)
{
    QString Text;
    // Only the first space parts the code from the value, so "1 a b" gives code 1 and the value "a
    // b". Empty parts are skipped, which lets Sekce take an empty content or one that ends in a
    // bar.
    for (const QString &Dvojice : ADvojice.split('|', Qt::SkipEmptyParts))
        Text += "  " + Dvojice.section(' ', 0, 0) + "\r\n" + Dvojice.section(' ', 1) + "\r\n";
    return Text.toUtf8();
}

static QByteArray Sekce(const QString &ANazev, const QString &AObsah)
{
    return Dvojice("0 SECTION|2 " + ANazev + "|" + AObsah + "|0 ENDSEC");
}

static const QByteArray Konec = Dvojice("0 EOF");

// What the plan shows of each object, with its text. "-1" for a refused file.
static std::string Precti(const QByteArray &ASoubor)
{
    Tqrv_CAD_Objects Objekty;
    // A refused file must leave no objects behind; a partial load gives a text of its own that
    // matches no expected value.
    if (TImportDXF().LoadFromBytes(ASoubor, Objekty) != 0)
        return Objekty.empty() ? "-1" : "-1, but objects";
    std::string Popis;
    for (const Tqrv_CAD_ObjectPtr &Objekt : Objekty) {
        Popis += (Popis.empty() ? "" : "; ") + Prikazy(*Objekt, _qrv_ViewTop);
        // An object other than TObrys adds a space and its text even when that is empty, hence the
        // space at the end of the arc's expected value.
        if (!dynamic_cast<const TObrys *>(Objekt.get()))
            Popis += " " + Objekt->GetTextDescription().toStdString();
    }
    return Popis;
}

static std::string PrectiEntity(const QString &AEntity)
{
    return Precti(Sekce("ENTITIES", AEntity) + Konec);
}

TEST(DXFImport, Entities)
{
    // For a line, coordinates that are missing or not numbers count as 0. Bit 1 of group 70 closes
    // an LWPOLYLINE: 129 gives four lines for four points, 128 one line for two. SOLID lists its
    // last two corners crosswise and 3DFACE goes round the edge, so different groups give the same
    // face. A text without group 72 stands at its first point (x = 1), a justified one at its
    // second (x = 5). A dimension rounds its length, 350.4 to 350, and puts it in place of "<>".
    const struct {
        const char *Entity;
        const char *Popis;
    } Cases[] = {
        {"", ""},
        {"0 LINE|10 1|20 2|30 3", "line 1,-2 0,0 @-2"},
        {"0 3DLINE|10 1,5e1|20 +2|11 nan|21 x", "line 15,-2 0,0 @0"},
        {"0 POLYLINE|70 1|0 VERTEX|10 1|0 VERTEX|10 2|42 1|0 VERTEX|10 3|0 SEQEND|8 0|0 LINE|10 9",
         "line 1,0 2,0 @0; line 2,0 3,0 @0; line 9,0 0,0 @0"},
        {"0 POLYLINE|0 VERTEX|10 1|0 SEQEND", ""},
        {"0 LWPOLYLINE|70 129|10 0|20 0|10 5|20 0|10 5|20 5|10 0|20 5",
         "line 0,0 5,0 @0; line 5,0 5,-5 @0; line 5,-5 0,-5 @0; line 0,-5 0,0 @0"},
        {"0 LWPOLYLINE|70 128|10 0|20 0|10 5|20 0", "line 0,0 5,0 @0"},
        {"0 LWPOLYLINE|10 0|20 0", "-1"},
        {"0 LWPOLYLINE|10 0|20 0|10 1", "-1"},
        {"0 SOLID|10 0|20 0|11 9|21 0|12 0|22 4|13 9|23 4", "face 0,0 9,0 9,-4 0,-4 @0"},
        {"0 3DFACE|10 0|20 0|11 9|21 0|12 9|22 4|13 0|23 4", "face 0,0 9,0 9,-4 0,-4 @0"},
        {"0 ARC|10 0|20 0|40 10|50 350|51 5", "line 10,2 10,0 @0 +1 "},
        {"0 ELLIPSE|10 5|2 x|0 LINE|10 1", "line 1,0 0,0 @0"},
        // Texts by their justification.
        {"0 TEXT|1 a b|10 1|11 5", "text 1,0 moved 0,0 aligned 02 @0 a b"},
        {"0 TEXT|1 a|10 1|11 5|72 1", "text 5,0 moved 0,0 aligned 12 @0 a"},
        {"0 TEXT|1 a|10 1|11 5|72 4", "text 5,0 moved 0,0 aligned 11 @0 a"},
        {"0 TEXT|1 a|10 1|11 5|72 2|73 3", "text 5,0 moved 0,0 aligned 20 @0 a"},
        {"0 TEXT|1 a|10 1|11 5|72 2|73 3|50 90", "text 5,0 moved 0,0 aligned 02 @0 a"},
        {"0 TEXT|1 a|10 1|11 5|72 6", ""},
        {"0 TEXT|1 \\U+0158ada \\U+01|10 1", "text 1,0 moved 0,0 aligned 02 @0 Řada \\U+01"},
        {"0 TEXT|1 $(TextChybi:kus)|10 1", "text 1,0 moved 0,0 aligned 02 @0 kus"},
        {"0 DIMENSION|13 0|23 0|14 350.4|24 90|10 350.4|20 200",
         "dimension 0,0 350,-90 line 350,-200 moved 0,0 @0 350"},
        {"0 DIMENSION|1 R<>|13 0|23 0|14 350.4|24 0|10 350.4|20 0",
         "dimension 0,0 350,0 line 350,0 moved 0,0 @0 R350"},
        {"0 DIMENSION|1 %%C200 \\U+0159", "dimension 0,0 0,0 line 0,0 moved 0,0 @0 pr.200 ř"},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(PrectiEntity(Case.Entity), Case.Popis) << Case.Entity;

    Tqrv_CAD_Objects Objekty;
    EXPECT_EQ(
        TImportDXF().LoadFromBytes(
            Sekce("ENTITIES", "0 CIRCLE|8 Díra|10 1|20 2|40 5|0 SOLID|8 Díra|0 TEXT|40 7|50 30|8 Popis") +
                Konec,
            Objekty),
        0);
    ASSERT_EQ(Objekty.size(), 3);
    EXPECT_EQ(Objekty[0]->Parametry.Hladina, "Díra");
    EXPECT_EQ(Objekty[0]->Parametry.StyleBrush, bsClear);
    EXPECT_EQ(Objekty[1]->Parametry.ColorFill, Objekty[1]->Parametry.ColorPen);
    EXPECT_EQ(Objekty[2]->Parametry.Hladina, "Popis");

    TImportDXF BezPrekladu;
    BezPrekladu.LangVersionTranslate = false;
    EXPECT_EQ(BezPrekladu.LoadFromBytes(Sekce("ENTITIES", "0 TEXT|1 $(TextChybi:kus)") + Konec, Objekty), 0);
    EXPECT_EQ(Objekty.back()->GetTextDescription(), "$(TextChybi:kus)"); // added to the others
}

TEST(DXFImport, DimensionsMeasureThemselves)
{
    // From 0, 0 to 30, 40 a dimension can measure 30 across, 40 up or 50 along. In the case with
    // 70 33, the point -25, 50 lies 50 away from the line through both points; that distance in
    // the direction (-0.8, 0.6), added to 30, 40, gives the end -10, 70. The last case takes its
    // text from group 42, not from the points.
    const struct {
        const char *Skupiny; // further ones, of a dimension from 0, 0 to 30, 40
        const char *Text;
        Tqrv_Point2D Konec; // of the dimension line, at the second point
    } Cases[] = {
        {"10 30|20 90", "30", {30, 90}},      // the line runs level, and ends above the second point
        {"10 90|20 40", "40", {90, 40}},      // upright
        {"10 -10|20 70", "50", {-10, 70}},    // along both points
        {"10 30|20 40", "50", {30, 40}},      // through the second point
        {"70 32|10 7|20 90", "30", {30, 90}}, // others put the point anywhere on the line
        {"50 90|10 90|20 7", "40", {90, 40}},    {"70 33|10 -25|20 50", "50", {-10, 70}},
        {"42 123.4|70 4|10 30", "123", {30, 0}},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Skupiny);
        Tqrv_CAD_Objects Objekty;
        TImportDXF().LoadFromBytes(
            Sekce("ENTITIES", QString("0 DIMENSION|13 0|23 0|14 30|24 40|") + Case.Skupiny) + Konec, Objekty);
        const auto &Kota = dynamic_cast<const TDimension &>(*Objekty.at(0));
        EXPECT_EQ(Kota.KotaText, Case.Text);
        EXPECT_NEAR(Kota.KotovaciCara.X, Case.Konec.X, 1e-9);
        EXPECT_NEAR(Kota.KotovaciCara.Y, Case.Konec.Y, 1e-9);
    }
}

TEST(DXFImport, FittedTexts)
{
    const auto DejRozmery = [](const char *AEntita) {
        Tqrv_CAD_Objects Objekty;
        TImportDXF().LoadFromBytes(Sekce("ENTITIES", AEntita) + Konec, Objekty);
        Tqrv_Bounds3D Meze;
        Objekty.at(0)->SetBorders(Meze);
        return std::array{Meze.MinX, Meze.MaxX, Meze.MinY, Meze.MaxY};
    };
    // The entity gives no height of its own, so the test bounds the height only roughly and uses
    // the measured value in the comparisons below.
    const auto Lezici = DejRozmery("0 TEXT|1 Ohrivac|10 100|20 50|11 200|21 50|72 5");
    const double Vyska = Lezici[3] - 50;
    EXPECT_GT(Vyska, 10);
    EXPECT_LT(Vyska, 50);
    EXPECT_EQ(Lezici, (std::array{100.0, 200.0, 50.0, 50 + Vyska}));
    EXPECT_EQ(DejRozmery("0 TEXT|1 Ohrivac|10 100|20 50|11 200|21 50|72 3"), Lezici);
    // Turned by 90 degrees, the text climbs from y = 50 to 150 and its top points left, so the
    // height is taken off x = 100.
    EXPECT_EQ(DejRozmery("0 TEXT|1 Ohrivac|10 100|20 50|11 100|21 150|72 5|50 90"),
              (std::array{100 - Vyska, 100.0, 50.0, 150.0}));
    EXPECT_EQ(DejRozmery("0 TEXT|1 |10 100|20 50|11 200|21 50|72 5"), (std::array{100.0, 200.0, 50.0, 50.0}));
}

TEST(DXFImport, Blocks)
{
    const auto PrectiBloky = [](const QString &ABloky, const QString &AEntity) {
        return Precti(Sekce("BLOCKS", ABloky) + Sekce("ENTITIES", AEntity) + Konec);
    };
    const QString Cara = "0 BLOCK|8 0|2 Čára|10 10|20 0|0 LINE|10 10|11 30|0 ENDBLK|8 0|";
    // An unknown block refuses the file when ENTITIES inserts it, but is passed over inside
    // another block. Names match regardless of case. Blocks that insert each other stop where the
    // circle closes: A gives its own line and B's, and the A inside B adds nothing.
    const struct {
        QString Bloky;
        const char *Entity;
        const char *Popis;
    } Cases[] = {
        {Cara, "0 INSERT|2 čÁRA|10 100|20 5|0 LINE|10 1", "line 100,-5 120,-5 @0; line 1,0 0,0 @0"},
        // It turns about its base point.
        {Cara, "0 INSERT|2 Čára|10 100|50 90", "line 100,0 100,-20 @0"},
        {Cara, "0 INSERT|2 Jiná", "-1"},
        // Whatever comes first, what is inserted stays between its neighbours.
        {"0 BLOCK|2 A|0 LINE|10 1|0 INSERT|2 Čára|0 LINE|10 2|0 ENDBLK|" + Cara, "0 INSERT|2 A|20 7",
         "line 1,-7 0,-7 @0; line 0,-7 20,-7 @0; line 2,-7 0,-7 @0"},
        {"0 BLOCK|2 A|0 INSERT|2 Chybí|0 LINE|10 1|0 ENDBLK", "0 INSERT|2 A", "line 1,0 0,0 @0"},
        {"0 BLOCK|2 A|0 LINE|10 1|0 INSERT|2 B|0 ENDBLK|0 BLOCK|2 B|0 LINE|10 2|0 INSERT|2 A|0 ENDBLK",
         "0 INSERT|2 A", "line 1,0 0,0 @0; line 2,0 0,0 @0"},
        // Entities that are not read have names and points of their own.
        {"0 BLOCK|2 A|0 ATTDEF|2 KOD|10 5|0 HATCH|2 SOLID|10 5|0 LINE|10 1|0 ENDBLK", "0 INSERT|2 A",
         "line 1,0 0,0 @0"},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(PrectiBloky(Case.Bloky, Case.Entity), Case.Popis) << Case.Bloky.toStdString();
    // Blocks have to come before the entities that insert them; the same sections the other way
    // round are refused.
    EXPECT_EQ(Precti(Sekce("ENTITIES", "0 INSERT|2 Čára") + Sekce("BLOCKS", Cara) + Konec), "-1");

    // Twenty levels of ten blocks each, and a chain of blocks without end.
    QString Nasobene = "0 BLOCK|2 B0|0 LINE|0 ENDBLK|";
    // Each block inserts the previous one ten times, so B1 stands for 10 lines, B2 for 100 and B19
    // for 10^19, more than a signed 64-bit count can hold. The importer has to give up long before
    // it builds them.
    for (int I = 1; I < 20; ++I)
        Nasobene += QString("0 BLOCK|2 B%1|").arg(I) + QString("0 INSERT|2 B%1|").arg(I - 1).repeated(10) +
                    "0 ENDBLK|";
    EXPECT_EQ(PrectiBloky(Nasobene, "0 INSERT|2 B19"), "-1");
    QString Retezec;
    // The chain ends in a block that does not exist, but a missing block inside another is merely
    // passed over above, so here it is the length that must be refused. Plain recursion would go
    // 100,000 calls deep.
    for (int I = 0; I < 100'000; ++I)
        Retezec += QString("0 BLOCK|2 B%1|0 INSERT|2 B%2|0 ENDBLK|").arg(I).arg(I + 1);
    EXPECT_EQ(PrectiBloky(Retezec, "0 INSERT|2 B0"), "-1");
}

TEST(DXFImport, Files)
{
    const QByteArray Cara = Sekce("ENTITIES", "0 LINE|10 1");
    const QByteArray Popis = Sekce("ENTITIES", "0 TEXT|1 Ohřívač") + Konec;
    // The bytes FF FE announce little-endian UTF-16, while utf16() gives the machine's own order,
    // so the two agree on little-endian machines. The length is in bytes, two for each unit.
    const QByteArray UTF16 = QByteArray::fromHex("fffe") +
                             QByteArray(reinterpret_cast<const char *>(QString::fromUtf8(Popis).utf16()),
                                        2 * QString::fromUtf8(Popis).size());
    const std::string Ohrivac = "text 0,0 moved 0,0 aligned 02 @0 Ohřívač";
    // The last line may lack its line end, but EOF itself must be there. chopped(13) removes
    // exactly "  0", "ENDSEC" and their line ends: 3 + 2 + 6 + 2. The binary header states its
    // length, 22, because its last byte is a zero, where a plain C string would stop.
    const struct {
        QByteArray Soubor;
        std::string Popis;
    } Cases[] = {
        {Konec, ""},
        {"0\nEOF", ""},
        {"", "-1"},
        {Cara, "-1"},
        {Cara + "0\n", "-1"},
        {Cara.chopped(13) + Konec, "-1"}, // without ENDSEC
        {Cara + Dvojice("0 LINE") + Konec, "-1"},
        {Sekce("HEADER", "9 $ACADVER|1 AC1009") + Sekce("OBJECTS", "0 LINE|10 1") + Cara + Konec,
         "line 1,0 0,0 @0"},
        {Dvojice("999 made by hand") + Cara + Konec, "line 1,0 0,0 @0"},
        {QByteArray(Cara + Konec).replace("\r\n", "\r"), "line 1,0 0,0 @0"},
        {Popis, Ohrivac},
        {"\xEF\xBB\xBF" + Popis, Ohrivac},
        {UTF16, Ohrivac},
        {TextToAnsi(QString::fromUtf8(Popis)), Ohrivac},
        {QByteArray("AutoCAD Binary DXF\r\n\x1a\0", 22), "-1"},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(Precti(Case.Soubor), Case.Popis) << Case.Soubor.toStdString();

    Tqrv_CAD_Objects Objekty;
    EXPECT_EQ(TImportDXF().LoadFromFile("/chybi.dxf", Objekty), -1);
}

TEST(DXFImport, ReadsWhatWeWrite)
{
    Tqrv_CAD_GraphicsParams P;
    // Both objects get this block, so the importer has to follow an INSERT to find their shapes
    // again.
    P.Blok = "Kříž";
    Tqrv_CAD_Objects Vykres;
    Vykres.push_back(
        std::make_unique<TLine>(Tqrv_Point3D{1, 2, 0}, Tqrv_Point3D{30, 4, 0}, P, Tqrv_StringList()));
    Vykres.push_back(std::make_unique<TRectangle>(TRectangle::RohyVRovine(Tqrv_Axis::Z, 0, {0, 0}, {9, 5}),
                                                  false, P, Tqrv_StringList()));
    Tqrv_DXF_Output Vystup({.Prikazy = &Vykres});
    Vystup.Execute();
    EXPECT_EQ(Precti(Vystup.GetVystup()), "line 1,-2 30,-4 @0; face 0,0 0,-5 9,-5 9,0 @0");
}
