#pragma once

#include <memory>
#include <QByteArray>
#include <QString>
#include <vector>

// Workbooks of spreadsheet programs: catalogues, price list and language texts. Reads and writes XLS and
// XLSX, with opening passwords. Rows, columns and sheets count from 1.

enum class TWorkbookKind { Xls, Xlsx };

// How opening a workbook ended.
enum class TWorkbookResult { Ok, CannotOpen, WrongPassword, Broken };

struct TCellStyle {
    enum THorizontal : quint8 { AlignGeneral, AlignLeft, AlignCenter, AlignRight };
    enum TVertical : quint8 { AlignTop, AlignMiddle, AlignBottom };

    bool Bold = false;
    bool Italic = false;
    bool WrapText = false;
    THorizontal Horizontal = AlignGeneral;
    TVertical Vertical = AlignBottom;

    bool operator==(const TCellStyle &) const = default;
};

class TWorkbookCell
{
public:
    enum TKind : quint8 { Empty, Text, Number, Date, Boolean, Error };

    int Column = 0;
    TKind Kind = Empty;
    quint8 Style = 0;  // index in the workbook's styles
    double Value = 0;  // Number; Date in days as the workbook counts them; Boolean as 0 or 1
    QString TextValue; // Text and Error
};

// One sheet. Only cells that hold something take room.
class TWorkbookSheet
{
public:
    struct TRow {
        int Row;
        std::vector<TWorkbookCell> Cells; // by column
    };

    QString Name;

    // The used range begins at A1 and ends at the last cell with a value.
    int RowCount() const;
    int ColumnCount() const;

    // The cell as the text that every table of the program takes: numbers with "," and at most 15 digits,
    // dates as d.m.yyyy and H:mm:ss, TRUE and FALSE.
    QString GetText(int ARow, int AColumn) const;

    void SetText(int ARow, int AColumn, const QString &AText);
    void SetNumber(int ARow, int AColumn, double AValue);
    void SetCell(int ARow, TWorkbookCell ACell);
    void SetStyle(int ARow, int AColumn, const TCellStyle &AStyle);
    void SetColumnWidth(int AColumn, int AWidth); // in 1/256 of a character

    const std::vector<TRow> &Rows() const;
};

class TWorkbook
{
public:
    TWorkbook(); // with one empty sheet

    // A file's kind is known by its first bytes, not by its name. The password of an unprotected file is
    // not looked at. When opening fails, the workbook keeps its old content.
    TWorkbookResult Open(const QString &AFileName, const QString &APassword = {});
    TWorkbookResult OpenBytes(const QByteArray &ABytes, const QString &APassword = {});

    int SheetCount() const;
    TWorkbookSheet &Sheet(int ASheet);
    TWorkbookSheet *FindSheet(const QString &AName); // null when there is none of that name

    // False when it cannot be written, or holds what the format cannot: nothing is cut, and the old file
    // stays until the new one is whole.
    bool Save(const QString &AFileName, TWorkbookKind AKind, const QString &APassword = {});
};
