/*
 * Turns lists of shape lines into one DXF drawing. BuildDrawing takes the sources in order: an
 * .xls source sets the names that formulas may use, other sources are read line by line. The
 * formulas in a line are filled first; then "let" stores a name, or the shape table picks a
 * function that appends its entities to one shared byte array. A name must therefore be set before
 * the line that uses it, and a later .xls source replaces everything known so far. The file is
 * written once, after the last source.
 */
#include "BuildData.h"
#include "BuildDataFormula.h"
#include "Files.h"
#include "qrv_CAD_DXF_Text.h"
#include "qrv_Data.h"

#include <cmath>
#include <map>
#include <QFileInfo>

// Drawings as DXF files. Several sources become one drawing; see Vykresy/README.md.

using TPoint = std::pair<double, double>;

// "12 -3.5"
static std::vector<double> ReadNumbers(const TSourceLine &ALine, int ACell, int ACount)
{
    std::vector<double> Numbers;
    // A missing cell reads as an empty text, gives no numbers and so fails the count below.
    for (const QString &Text : ALine.Cells.value(ACell).split(' ', Qt::SkipEmptyParts)) {
        bool IsNumber = false;
        Numbers.push_back(Text.toDouble(&IsNumber));
        Check(IsNumber, ALine.Place + Text + " is no number");
    }
    // Cells count from 0 in the code but from 1 in the message; cell 0 holds the shape's name.
    Check(int(Numbers.size()) == ACount,
          ALine.Place + QString("cell %1 needs %2 numbers").arg(ACell + 1).arg(ACount));
    return Numbers;
}

static TPoint ReadPoint(const TSourceLine &ALine, int ACell)
{
    const std::vector<double> Numbers = ReadNumbers(ALine, ACell, 2);
    return {Numbers[0], Numbers[1]};
}

static void AddLine(QByteArray &ADrawing, const TPoint &A, const TPoint &B)
{
    PridejSkupiny(ADrawing, {{"0", "LINE"},
                             {"8", "0"},
                             {"10", DXFKratce(A.first)},
                             {"20", DXFKratce(A.second)},
                             {"11", DXFKratce(B.first)},
                             {"21", DXFKratce(B.second)}});
}

static void AddText(QByteArray &ADrawing, const TPoint &APlace, bool ACentred, double AHeight,
                    const QString &AText)
{
    constexpr auto Middle = "2"; // between the base line and the top
    // As 73 is not zero, DXF places the text by the second point, 11 and 21, so the place has to
    // be written there too.
    PridejSkupiny(ADrawing, {{"0", "TEXT"},
                             {"8", "0"},
                             {"10", DXFKratce(APlace.first)},
                             {"20", DXFKratce(APlace.second)},
                             {"11", DXFKratce(APlace.first)},
                             {"21", DXFKratce(APlace.second)},
                             {"40", DXFKratce(AHeight)},
                             {"72", ACentred ? "1" : "0"},
                             {"73", Middle},
                             {"1", AText}});
}

static void DrawLine(const TSourceLine &ALine, QByteArray &ADrawing)
{
    // Starts at 2 so that each point is joined to the one before it: three points give two lines,
    // a single point gives none.
    for (int i = 2; i < ALine.Cells.size(); ++i)
        AddLine(ADrawing, ReadPoint(ALine, i - 1), ReadPoint(ALine, i));
}

static void DrawRectangle(const TSourceLine &ALine, QByteArray &ADrawing)
{
    const auto [X1, Y1] = ReadPoint(ALine, 1);
    const auto [X2, Y2] = ReadPoint(ALine, 2);
    // The first corner stands again at the end, so that four steps close the outline. "0 0" and
    // "10 5" give 0,0 then 10,0 then 10,5 then 0,5 and 0,0 again.
    const TPoint Corners[] = {{X1, Y1}, {X2, Y1}, {X2, Y2}, {X1, Y2}, {X1, Y1}};
    for (int i = 0; i < 4; ++i)
        AddLine(ADrawing, Corners[i], Corners[i + 1]);
}

static void DrawCircle(const TSourceLine &ALine, QByteArray &ADrawing)
{
    const auto [X, Y] = ReadPoint(ALine, 1);
    const double R = ReadNumbers(ALine, 2, 1)[0];
    PridejSkupiny(
        ADrawing,
        {{"0", "CIRCLE"}, {"8", "0"}, {"10", DXFKratce(X)}, {"20", DXFKratce(Y)}, {"40", DXFKratce(R)}});
}

static void DrawArc(const TSourceLine &ALine, QByteArray &ADrawing)
{
    const auto [X, Y] = ReadPoint(ALine, 1);
    const double R = ReadNumbers(ALine, 2, 1)[0];
    // Not a point but two angles in degrees. DXF draws counterclockwise from the first to the
    // second, so "0 90" is the upper right quarter.
    const auto [From, To] = ReadPoint(ALine, 3);
    PridejSkupiny(ADrawing, {{"0", "ARC"},
                             {"8", "0"},
                             {"10", DXFKratce(X)},
                             {"20", DXFKratce(Y)},
                             {"40", DXFKratce(R)},
                             {"50", DXFKratce(From)},
                             {"51", DXFKratce(To)}});
}

static void DrawBlades(const TSourceLine &ALine, QByteArray &ADrawing)
{
    const auto [X, Y] = ReadPoint(ALine, 1);
    const auto [Inner, Outer] = ReadPoint(ALine, 2);
    const double Count = ReadNumbers(ALine, 3, 1)[0], Turn = ReadNumbers(ALine, 4, 1)[0];
    const auto At = [X = X, Y = Y](double ARadius, double AAngle) {
        return TPoint(X + ARadius * std::cos(AAngle), Y + ARadius * std::sin(AAngle));
    };
    for (int i = 0; i < Count; ++i) {
        // The blades are spread evenly over the circle, and the turn, in degrees, moves only the
        // outer end. With 4 blades and a turn of 30, the second one runs from 90 degrees inside to
        // 120 outside.
        const double Angle = 2 * M_PI * i / Count;
        AddLine(ADrawing, At(Inner, Angle), At(Outer, Angle + Turn * M_PI / 180));
    }
}

static void DrawText(const TSourceLine &ALine, QByteArray &ADrawing)
{
    AddText(ADrawing, ReadPoint(ALine, 1), /*ACentred=*/false, ReadNumbers(ALine, 2, 1)[0],
            ALine.Cells.value(3));
}

// A line with strokes at its ends and its text above or to the left.
static void DrawDimension(const TSourceLine &ALine, QByteArray &ADrawing)
{
    constexpr double Stroke = 0.8, Height = 2.6;
    const TPoint A = ReadPoint(ALine, 1), B = ReadPoint(ALine, 2);
    AddLine(ADrawing, A, B);
    for (const auto &[X, Y] : {A, B})
        AddLine(ADrawing, {X - Stroke, Y - Stroke}, {X + Stroke, Y + Stroke});
    // Only an exactly level line has its text above; a slanted one is treated like an upright one.
    // From 0,0 to 40,0 the middle of the text is at 20,2, which leaves 0.7 between the line and a
    // text 2.6 high.
    const bool IsLevel = A.second == B.second;
    AddText(ADrawing,
            {(A.first + B.first) / 2 - (IsLevel ? 0 : 4), (A.second + B.second) / 2 + (IsLevel ? 2 : 0)},
            /*ACentred=*/true, Height, ALine.Cells.value(3));
}

// Looked up by the first cell of a line. "let" is handled before the lookup, so a shape of that
// name would never be reached.
static const std::map<QString, void (*)(const TSourceLine &, QByteArray &ADrawing)> Shapes = {
    {"line", DrawLine}, {"rectangle", DrawRectangle}, {"circle", DrawCircle}, {"arc", DrawArc},
    {"text", DrawText}, {"dimension", DrawDimension}, {"blades", DrawBlades},
};

// The catalogue's row of the first type that the drawing shows.
static std::map<QString, QString> ReadType(const QString &AWorkbook, const QString &ADrawing)
{
    Tqrv_Data Types;
    Check(Types.LoadFromXLS(AWorkbook), AWorkbook + ": cannot be read");
    const int Row = Types.FindValue(ADrawing, "DXF_SOUBOR", {.OnlyEqual = true});
    Check(Row > 0, AWorkbook + ": no type has the drawing " + ADrawing);
    // The column names become the names that formulas can use, with the values of this row.
    std::map<QString, QString> Cells;
    for (int i = 1; i <= Types.GetFieldCount(); ++i)
        Cells[Types.GetFieldName(i)] = Types.GetValue(Row, Types.GetFieldName(i));
    return Cells;
}

void BuildDrawing(const QString &AFileName, const QStringList &ASources)
{
    std::map<QString, QString> Known; // to the formulas
    // Value looks into Known by reference, so it sees every later change. Cell is left empty and
    // throws std::bad_function_call when called, so cell() does not work in drawings.
    const TFormulaNames Names = {.Value =
                                     [&](const QString &AName) {
                                         Check(Known.contains(AName), "nothing is called " + AName);
                                         return Known[AName];
                                     },
                                 .Cell = {}};
    const auto Draw = [&](TSourceLine &ALine, QByteArray &ADrawing) {
        // Cells are filled in place, the first one too, so even the name of a shape may come from
        // a formula.
        for (QString &Cell : ALine.Cells)
            Cell = FillFormulas(Cell, Names, /*ADigits=*/7);
        // The value is kept as a text already rounded to 7 digits: with a set to {1/3}, a later
        // {a*3} gives 0.9999999 and not 1.
        if (ALine.Cells[0] == "let") {
            Known[ALine.Cells.value(1)] = ALine.Cells.value(2);
            return;
        }
        const auto Shape = Shapes.find(ALine.Cells[0]);
        Check(Shape != Shapes.end(), "no such shape: " + ALine.Cells[0]);
        Shape->second(ALine, ADrawing);
    };

    QByteArray Drawing;
    PridejSkupiny(Drawing, {{"0", "SECTION"}, {"2", "ENTITIES"}});
    for (const QString &Source : ASources)
        if (Source.endsWith(".xls"))
            Known = ReadType(Source, QFileInfo(AFileName).fileName());
        else
            for (TSourceLine &Line : ReadLines(Source))
                At(Line.Place, [&] { Draw(Line, Drawing); });
    PridejSkupiny(Drawing, {{"0", "ENDSEC"}, {"0", "EOF"}});
    Check(ReplaceFile(AFileName, Drawing), AFileName + ": cannot be written");
}
