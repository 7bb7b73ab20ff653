#pragma once

#include "Workbook.h"

#include <stdexcept>

// What the workbook model and the formats XLS and XLSX share. Only their own sources include it.

// A reader fills the worksheets in the order of their tabs. It throws EWorkbookError when the file is broken,
// and answers WrongPassword when the password does not fit. The password of an unprotected file is not
// looked at.
TWorkbookResult ReadXls(const QByteArray &ABytes, const QString &APassword,
                        std::vector<TWorkbookSheet> &ASheets);
TWorkbookResult ReadXlsx(const QByteArray &ABytes, const QString &APassword,
                         std::vector<TWorkbookSheet> &ASheets);

// A writer gives the bytes of the whole file, or throws EWorkbookError when the format cannot hold the
// sheets. Given an original of its own kind, it writes that with the cells of the sheet that the original
// names in place of the old ones, and carries the rest through, also what it does not understand. The
// original's password then stays unless there is a new one.
QByteArray WriteXls(const std::vector<TWorkbookSheet> &ASheets, const QString &APassword,
                    const TWorkbookOriginal *AOriginal);
QByteArray WriteXlsx(const std::vector<TWorkbookSheet> &ASheets, const QString &APassword,
                     const TWorkbookOriginal *AOriginal);

class EWorkbookError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Gathers the cells of a sheet while a file is read. They nearly always come in order; another order is
// sorted at the end, so that no file takes more time than others of its size.
class TCellCollector {
public:
    void Add(int ARow, TWorkbookCell ACell);
    std::vector<TWorkbookSheet::TRow> TakeRows(); // of two cells in one place the later one

private:
    void EndRow();

    std::vector<TWorkbookSheet::TRow> FRows; // the last one is empty until it is complete
    std::vector<TWorkbookCell> FCells;       // of the last row
    bool FSorted = true;
};

// Throws when a sheet reaches beyond the format's last row or column, or a cell has more than 32,767
// characters.
void CheckLimits(const std::vector<TWorkbookSheet> &ASheets, int AMaxRows, int AMaxColumns);

// Number formats that show a date, a time or both: by the number of a built-in one, or by its code.
bool IsDateFormat(int ANumber);
bool IsDateFormat(const QString &ACode);

// A cell of a stored number. Workbooks of the 1904 system count their days from another one.
TWorkbookCell NumberCell(int AColumn, double AValue, bool AIsDate, bool ADate1904);
double StoredNumber(const TWorkbookCell &ACell, bool ADate1904); // the way back

// How a written cell looks: its style, and for dates the built-in number format (14, 21 or 22; otherwise 0).
struct TCellFormat {
    TCellStyle Style;
    quint8 NumberFormat = 0;

    bool operator==(const TCellFormat &) const = default;
};

// The different formats of the cells written, in the order of their first use.
class TCellFormats {
public:
    TCellFormats(); // with the default format as the first

    int IndexOf(const TWorkbookCell &ACell); // adds the cell's format when it is new
    const std::vector<TCellFormat> &Formats() const { return FFormats; }

private:
    std::vector<TCellFormat> FFormats;
};

// A compound file: the content of its streams by their path ("EncryptionInfo", "Storage/Stream"). A path
// that ends in "/" is a storage with its class identifier; "/" alone is the file's own.
using TCompoundFile = std::map<QString, QByteArray>;

bool IsCompoundFile(const QByteArray &ABytes); // by its first bytes
bool HasStream(const QByteArray &ABytes, const QString &AName);
TCompoundFile ReadCompoundFile(const QByteArray &ABytes); // throws when it is broken
QByteArray WriteCompoundFile(const TCompoundFile &AFile);
