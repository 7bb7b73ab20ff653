#pragma once

#include "Canvas.h"
#include "Cursor.h"
#include "qrv_StringBaseUtils.h"

#include <optional>
#include <vector>

class Tqrv_Data;
class Tqrv_Table;
class Tqrv_View;
class TWorkbookSheet;

enum class TTextAlignY { Top = 0, Center = 1, Bottom = 2 };

// One border of a cell.
struct Tqrv_TableLine {
    enum TWidthUnit { TabLine, MM };
    void SetWidth(double AWidth, TWidthUnit AUnit);
    double GetWidthMM(const Tqrv_Table &ATable) const;
    int GetWidthPixels(const Tqrv_Table &ATable, int ADPI) const; // at least 1 for a line with a width

    double PenWidthTabLine = 0; // in units of the table's DefaultLineWidthMM
    double PenWidthMM = 0;      // wins when it is above 0
    TPenStyle PenStyle = psSolid;
    TColor PenColor = clBlack;
    // Of a top or bottom line: so much shorter are the cell's upright lines there.
    double DistanceToBorder = 0;
};

struct Tqrv_TablePicture {
    double Left = 0; // from the cell's top left corner
    double Top = 0;
    double Right = 0;
    double Bottom = 0;
    QImage Bitmap;
};

enum class Tqrv_TableCellValueType { vaNumber, vaString, vaBoolean, vaRichText };

struct Tqrv_TableCell {
    int LinesCount() const { return std::max(1, int(Lines.size())); }

    QString Value;     // with format codes
    QStringList Lines; // of a value that has several; made by CalcTextLinesCount
    QString Poznamka;
    std::optional<Tqrv_TablePicture> Picture;
    Tqrv_TableCellValueType TypHodnoty = Tqrv_TableCellValueType::vaString;
    TFont Font;
    TColor BrushColor = clWhite;
    TTextAlignY AlignmentVertical = TTextAlignY::Top;
    TTextAlign AlignmentHorizontal = TTextAlign::Left;
    bool WordWrap = false;
    double WordWrap_NewLineIntendation = 0; // of the lines after the first

    Tqrv_TableLine LineLeft;
    Tqrv_TableLine LineRight;
    Tqrv_TableLine LineTop;
    Tqrv_TableLine LineBottom;
    bool MergeToRight = false; // one cell with its neighbour
    bool MergeToDown = false;

    double Left = 0; // from the table's top left corner; made by CalcDimensions
    double Right = 0;
    double Top = 0;
    double Bottom = 0;

    bool IsLink = false;
    bool IsEditable = false;
    QString LinkTarget;
    int Cursor = 0;
    int Tag = 0;
    QString TagString;
};

struct Tqrv_TableColumn {
    double Width = 0;
    double Left = 0;
    double Right = 0;
    QString Comment;
};

struct Tqrv_TableRow {
    double Height = 0;
    double Top = 0;
    double Bottom = 0;
    bool Header = false; // repeated on every page
    bool Footer = false;
    bool KeepWithNext = false; // it never ends a page
    QString Comment;
};

// How lines of text become a table.
struct Tqrv_TableLayout {
    // A negative one takes the rest of TotalWidth. When it is the only one, all columns are so wide as it
    // says without its sign.
    std::vector<double> ColumnWidths;
    std::vector<int> Alignments = {};    // 0 left, 1 centre, 2 right
    std::vector<double> LineWidths = {}; // upright lines from the left edge on; one negative: all of them
    double TotalWidth = 0;
    bool ScaleToTotal = false; // the widths are parts of it
    Tqrv_TableLine::TWidthUnit LineWidthUnit = Tqrv_TableLine::TabLine;
    std::optional<TColor> BackgroundColor = {}; // of all cells, whatever their codes say
};

// A table for documents: cells with fonts, borders and backgrounds, some of them merged. It is filled,
// measured and handed to an output, which splits it across pages.
//
//     Tqrv_Table Tabulka;
//     Output.SetTable(Tabulka);
//     Tabulka.SetContent(Radky, {.ColumnWidths = {60, 20, -1}, .TotalWidth = Output.ClientPaperWidth()});
//     Tabulka.CalcDimensions();
//     Output.PrintTable(0, Output.PositionY, Tabulka);
//
// Rows and columns count from 1, and outside there is null. Sizes are millimetres, or pixels of the screen
// without MeasurementMM.
class Tqrv_Table {
public:
    // --- Grid. New cells get the table's defaults.

    int RowCount() const { return int(FRows.size()); }
    int ColCount() const { return int(FColumns.size()); }
    void SetRowCount(int ACount);
    void SetColCount(int ACount);
    Tqrv_TableCell *Cell(int ARow, int ACol);
    const Tqrv_TableCell *Cell(int ARow, int ACol) const;
    Tqrv_TableColumn *Column(int ACol);
    const Tqrv_TableColumn *Column(int ACol) const;
    Tqrv_TableRow *Row(int ARow);
    const Tqrv_TableRow *Row(int ARow) const;
    // Part of a merged cell that begins above or to the left.
    bool IsCovered(int ARow, int ACol) const;

    void SetCellDefaultParameters(Tqrv_TableCell &ACell) const;
    void ClearContent();
    void DeleteRows(int ARow, int ACount);
    void DeleteCols(int ACol, int ACount);

    // --- Content

    // Lines with TABs between the cells. They carry codes, see qrv_Table_Content.cpp; a line that begins with
    // the character 1 is a rule.
    void SetContent(const QStringList &ALines, const Tqrv_TableLayout &ALayout);
    // The same with the layout in the first line, as texts hold their tables. Nothing for an incomplete
    // block.
    void SetContent(const QStringList &ABlock);
    void SetContent(const Tqrv_View &AView, const Tqrv_TableLayout &ALayout);

    struct TCellContent {
        QString Text;
        int LeftLine = 0; // widths in units of DefaultLineWidthMM
        int RightLine = 0;
        int TopLine = 0;
        int BottomLine = 0;
        std::optional<TTextAlign> AlignHoriz = {};
        std::optional<TTextAlignY> AlignVert = {};
    };
    void SetCell(int ARow, int ACol, const TCellContent &AContent); // the grid grows with it

    // --- Geometry. Call CalcDimensions again after every change of the content.

    void CalcDimensions();
    void CalcTotalWidth();
    void SetRowsHeight();
    void CalcTotalHeight();
    void CalcTextLinesCount();
    double GetCalcTextHeight(int ARow, int ACol) const; // of one line
    double CalcNecesseryCellWidth(int ARow, int ACol, const QString &AText) const;
    void SetColumnsWidth(); // as wide as their texts
    void CalcColumnWidthFromTotal(int ACol, double ATotalWidth);
    void SetRowHeight(int ARow, double AHeight);
    void SetBottom(double ABottom);               // only further down
    void SetHorizontalLine(int ARow, int AWidth); // below the row; row 0: above the first

    // --- Files: ".qrv_Tab", which is text, and ".XLS". False when it cannot be read or written.

    bool LoadFromFile(const QString &AFileName);
    bool SaveToFile(const QString &AFileName) const;
    bool LoadFromTAB(const QString &AFileName);
    bool SaveToTAB(const QString &AFileName) const;
    bool LoadFromXLS(const QString &AFileName, const QString &APassword = {}, const QString &ASheetName = {});
    void LoadFromXLS(const TWorkbookSheet &ASheet);
    bool SaveToXLS(const QString &AFileName, int AFileType, const QString &APassword = {}) const; // 2: XLS
    void SaveToXLS(TWorkbookSheet &ASheet, int ACol, int ARow) const;
    void WriteToData(Tqrv_Data &AData) const; // the first row names the fields

    // --- Settings

    double OdstupTextuX = 2;   // between a border and the text
    double OdstupTextuY = 0.5; // above and below the text, and between its lines
    TFont DefaultFont;
    TColor DefaultBarvaBunky = clWhite;
    bool DefaultWordWrap = false;
    TColor DefaultLineColor = clBlack;
    int DefaultLineWidth = 1;         // of rules, in units
    double DefaultLineWidthMM = 0.25; // of one unit
    int DefaultLinkCursor = crHandPoint;
    TFont DefaultLinkFont;
    int DefaultEditCursor = -4; // that of texts
    TFont DefaultEditFont;
    TColor DefaultEditBackgroundColor = clWindow;
    bool MeasurementMM = true;

    bool Printing_RepeatHeaderAfterPageBreak = true;
    double Printing_RepeatHeaderAfterPageBreakOfssetY = 0; // where the repeated rows begin on the page
    Tqrv_TableLine Printing_PageBreakLine;                 // where the table is split; with PenWidthMM

    QString FileTab_CharDelimiter = "\t";
    QString FileTab_CharCellBegin = "\"";
    QString FileTab_CharCellEnd = "\"";
    int FileType = -1; // for loading: 1 text, 2 workbook, -1 by the extension

    // --- Results

    double Left = 0; // made by CalcDimensions
    double Right = 0;
    double Top = 0;
    double Bottom = 0;
    int Printing_ProcessedPageCount = 0; // made by the output
    double Printing_Top = 0;             // where it begins on its first page
    double Printing_Bottom = 0;          // where the page goes on below the table
    int Printing_EndPage = 0;
    std::vector<int> Printing_PageRows; // that begin a further page

    // Begins the lines of a wrapped text that are indented.
    static inline const QString IndentedLine = QStringLiteral("\x13\x13\x1E");

private:
    struct TMerge {
        int Row;
        int Col;
        int ToRight;
        int ToDown;
    };

    bool IsInside(int ARow, int ACol) const;
    Tqrv_TableCell NewCell() const;
    double FMeasure(double AMM) const; // in the table's measure
    QStringList FMakeLines(const Tqrv_TableCell &ACell) const;
    void FAddRule(const QString &ALine);
    void FAddRow(const QString &ALine, const Tqrv_TableLayout &ALayout);
    void FReadFields(const QString &ALine, bool AIsNewRow);
    void FFinishContent(bool ARuleAbove);

    std::vector<Tqrv_TableColumn> FColumns;
    std::vector<Tqrv_TableRow> FRows;
    std::vector<std::vector<Tqrv_TableCell>> FCells; // row by row
    std::vector<TMerge> FMerges;                     // while lines are read
};
