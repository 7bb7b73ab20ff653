#pragma once

#include <map>
#include <optional>
#include <QByteArray>
#include <QString>
#include <vector>

// Workbooks of spreadsheet programs: catalogues, price list and language texts. Reads and writes XLS and
// XLSX, with opening passwords. Rows, columns and sheets count from 1.

enum class TWorkbookKind { Xls, Xlsx };

// How opening a workbook ended.
enum class TWorkbookResult { Ok, CannotOpen, WrongPassword, Broken };

// One byte, so that every cell carries its own.
struct TCellStyle {
    enum THorizontal : quint8 { AlignGeneral, AlignLeft, AlignCenter, AlignRight };
    enum TVertical : quint8 { AlignTop, AlignMiddle, AlignBottom };

    bool Bold : 1 = false;
    bool Italic : 1 = false;
    bool WrapText : 1 = false;
    THorizontal Horizontal : 2 = AlignGeneral;
    TVertical Vertical : 2 = AlignBottom;

    bool operator==(const TCellStyle &) const = default;
};

struct TWorkbookCell {
    enum TKind : quint8 { Empty, Text, Number, Date, Boolean, Error };

    int Column = 0;
    TKind Kind = Empty; // an empty cell can still have a style
    TCellStyle Style;
    double Value = 0;  // Number; Date in days, 1 being 1.1.1900, below 1 a time of day; Boolean as 0 or 1
    QString TextValue; // Text and Error

    // What every table of the program takes: numbers with "," and at most 15 digits, dates as d.m.yyyy,
    // H:mm:ss or both, TRUE and FALSE.
    QString AsText() const;
};

// One sheet. Only cells that hold something take room.
class TWorkbookSheet {
public:
    struct TRow {
        int Row;
        std::vector<TWorkbookCell> Cells; // by column
    };

    QString Name;

    // The used range begins at A1 and ends at the last cell with a value.
    int RowCount() const { return Used().Rows; }
    int ColumnCount() const { return Used().Columns; }

    // The cell as text; empty where there is none.
    QString GetText(int ARow, int AColumn) const;

    // A text or number keeps the style of its cell. An empty text empties it.
    void SetText(int ARow, int AColumn, const QString &AText);
    void SetNumber(int ARow, int AColumn, double AValue);
    void SetStyle(int ARow, int AColumn, TCellStyle AStyle);

    // In 1/256 of a character, up to the 255 characters that a column can have.
    void SetColumnWidth(int AColumn, int AWidth);
    const std::map<int, int> &ColumnWidths() const { return FColumnWidths; }

    void Clear(); // cells and widths

    const std::vector<TRow> &Rows() const { return FRows; }
    void SetRows(std::vector<TRow> ARows); // sorted by row, their cells by column

private:
    struct TUsed {
        int Rows = 0;
        int Columns = 0;
    };

    const TUsed &Used() const;
    TWorkbookCell &CellAt(int ARow, int AColumn);

    std::vector<TRow> FRows;
    std::map<int, int> FColumnWidths;   // those that were set
    mutable std::optional<TUsed> FUsed; // counted when asked for
};

// The file that a workbook was read from, kept to be written again.
struct TWorkbookOriginal {
    TWorkbookKind Kind;
    QByteArray Bytes; // as read
    QString Password; // that opens it; not looked at when it is not protected
    int Sheet = 1;    // whose cells are written anew
};

class TWorkbook {
public:
    TWorkbook(); // with one empty sheet

    // Set before opening: saving in the same kind then writes the opened file again with the cells of one
    // sheet replaced. Other sheets, formats, widths and the opening password stay.
    bool KeepOriginalFile = false;
    int ReplacedSheet = 1; // the first one again after opening

    // A file's kind is known by its first bytes, not by its name. The password of an unprotected file is
    // not looked at. When opening fails, the workbook keeps its old content.
    TWorkbookResult Open(const QString &AFileName, const QString &APassword = {});
    TWorkbookResult OpenBytes(const QByteArray &ABytes, const QString &APassword = {});

    int SheetCount() const { return int(FSheets.size()); }
    TWorkbookSheet &Sheet(int ASheet);
    TWorkbookSheet *FindSheet(const QString &AName); // null when there is none of that name

    // False when it cannot be written, or holds what the format cannot; the log says which. Nothing is cut,
    // and the old file stays until the new one is whole.
    bool Save(const QString &AFileName, TWorkbookKind AKind, const QString &APassword = {}) const;

private:
    std::vector<TWorkbookSheet> FSheets;
    std::optional<TWorkbookOriginal> FOriginal;
};
