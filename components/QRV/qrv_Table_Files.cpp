/*
 * Moves a table between the grid and text files, workbooks or a data table. The loaders replace
 * the grid and fill in cell values only, so dimensions have to be calculated afterwards. Saving
 * leaves the table unchanged; text files receive just the values, while workbooks also get bold,
 * italic, wrapping, alignment and column widths.
 */
#include "Files.h"
#include "qrv_Data.h"
#include "qrv_FileUtils.h"
#include "qrv_Table.h"
#include "Workbook.h"

static constexpr int WorkbookFile = 2;

// 1 text, 2 a workbook, 0 another one.
static int FileTypeOf(const QString &AFileName)
{
    // The comparison is with the whole extension and its dot, so ".XLSX" counts as another type.
    const QString Extension = GetFileNameExtension(AFileName);
    return SameTextAscii(Extension, u".XLS") ? WorkbookFile : SameTextAscii(Extension, u".qrv_Tab") ? 1 : 0;
}

bool Tqrv_Table::LoadFromFile(const QString &AFileName)
{
    // A FileType other than -1 overrules the extension. SaveToFile goes by the extension alone.
    switch (FileType == -1 ? FileTypeOf(AFileName) : FileType) {
    case 1:
        return LoadFromTAB(AFileName);
    case WorkbookFile:
        return LoadFromXLS(AFileName);
    default:
        return false;
    }
}

bool Tqrv_Table::SaveToFile(const QString &AFileName) const
{
    switch (FileTypeOf(AFileName)) {
    case 1:
        return SaveToTAB(AFileName);
    case WorkbookFile:
        return SaveToXLS(AFileName, WorkbookFile);
    default:
        return false;
    }
}

// --- Text

bool Tqrv_Table::LoadFromTAB(const QString &AFileName)
{
    Tqrv_StringList Lines;
    // Fails before ClearContent, so an unreadable file leaves the old table in place.
    if (!Lines.LoadFromFile(AFileName))
        return false;
    ClearContent();
    SetRowCount(Lines.Count());
    for (int i = 1; i <= RowCount(); ++i) {
        const QStringList Values = Lines.GetStringAt(i - 1).split(FileTab_CharDelimiter);
        // The grid widens when a longer line comes and does not shrink for a shorter one, whose
        // remaining cells stay empty.
        SetColCount(std::max(ColCount(), int(Values.size())));
        for (int j = 1; j <= int(Values.size()); ++j)
            Cell(i, j)->Value = Values[j - 1];
    }
    return true;
}

bool Tqrv_Table::SaveToTAB(const QString &AFileName) const
{
    Tqrv_StringList Lines;
    for (const auto &Cells : FCells) {
        QStringList Values;
        // Remembers the position of the last filled cell: of a, empty, b, empty the first three
        // are written. A wholly empty row still becomes an empty line, which keeps the row
        // numbers.
        qsizetype Used = 0; // empty cells at the end are left out
        for (const Tqrv_TableCell &Cell : Cells) {
            // The mark is doubled inside a value, so a"b is written as "a""b". The replacement
            // works on a copy, as replace changes its string in place.
            Values += FileTab_CharCellBegin +
                      QString(Cell.Value).replace(FileTab_CharCellBegin, FileTab_CharCellBegin.repeated(2)) +
                      FileTab_CharCellEnd;
            if (!Cell.Value.isEmpty())
                Used = Values.size();
        }
        Lines.Add(Values.mid(0, Used).join(FileTab_CharDelimiter));
    }
    return Lines.SaveToFile(AFileName);
}

// --- Workbooks

bool Tqrv_Table::LoadFromXLS(const QString &AFileName, const QString &APassword, const QString &ASheetName)
{
    TWorkbook Workbook;
    if (Workbook.Open(AFileName, APassword) != TWorkbookResult::Ok)
        return false;
    const TWorkbookSheet *const Sheet =
        ASheetName.isEmpty() ? &Workbook.Sheet(1) : Workbook.FindSheet(ASheetName);
    if (Sheet)
        LoadFromXLS(*Sheet);
    return true;
}

void Tqrv_Table::LoadFromXLS(const TWorkbookSheet &ASheet)
{
    ClearContent();
    SetRowCount(ASheet.RowCount());
    SetColCount(ASheet.ColumnCount());
    for (int i = 1; i <= RowCount(); ++i)
        for (int j = 1; j <= ColCount(); ++j)
            Cell(i, j)->Value = TrimText(ASheet.GetText(i, j));
}

bool Tqrv_Table::SaveToXLS(const QString &AFileName, int AFileType, const QString &APassword) const
{
    TWorkbook Workbook;
    // The table starts in the sheet's top left cell. Any AFileType but 2 is saved as XLSX.
    SaveToXLS(Workbook.Sheet(1), 1, 1);
    return Workbook.Save(AFileName, AFileType == WorkbookFile ? TWorkbookKind::Xls : TWorkbookKind::Xlsx,
                         APassword);
}

// The column comes before the row here, while SetText and SetStyle take the row first. ACol and
// ARow are where the table's first cell goes.
void Tqrv_Table::SaveToXLS(TWorkbookSheet &ASheet, int ACol, int ARow) const
{
    static constexpr TCellStyle::THorizontal Horizontal[] = {TCellStyle::AlignLeft, TCellStyle::AlignCenter,
                                                             TCellStyle::AlignRight};
    static constexpr TCellStyle::TVertical Vertical[] = {TCellStyle::AlignTop, TCellStyle::AlignMiddle,
                                                         TCellStyle::AlignBottom};
    static constexpr double WidthUnits = 132; // of the sheet in a millimetre

    for (int i = 1; i <= RowCount(); ++i) {
        for (int j = 1; j <= ColCount(); ++j) {
            const Tqrv_TableCell &Source = *Cell(i, j);
            // The pair has to be replaced first, otherwise its two characters would become two
            // line breaks.
            const QString Text = QString(Source.Value).replace("\r\n", "\n").replace('\r', '\n');
            TCellStyle Style;
            Style.Bold = Source.Font.Style.testFlag(fsBold);
            Style.Italic = Source.Font.Style.testFlag(fsItalic);
            // A text with line breaks is wrapped even if the cell is not, since a sheet shows its
            // lines only then.
            Style.WrapText = Source.WordWrap || Text.contains('\n');
            Style.Horizontal = Horizontal[int(Source.AlignmentHorizontal)];
            Style.Vertical = Vertical[int(Source.AlignmentVertical)];
            ASheet.SetText(ARow + i - 1, ACol + j - 1, Text);
            ASheet.SetStyle(ARow + i - 1, ACol + j - 1, Style);
        }
    }
    // A column of 25 mm gets 3300 units. The minimum of 1 keeps a column without a width from
    // getting 0.
    for (int j = 1; j <= ColCount(); ++j)
        ASheet.SetColumnWidth(ACol + j - 1, std::max(1, int(std::nearbyint(Column(j)->Width * WidthUnits))));
}

// --- Table engine

void Tqrv_Table::WriteToData(Tqrv_Data &AData) const
{
    // Empty until the first row that is no remark has named the fields; this is how the loop tells
    // names from records.
    QStringList Names;
    for (const auto &Cells : FCells) {
        if (Cells.empty() || Cells.front().Value.startsWith('#')) // a remark
            continue;
        QStringList Values;
        // Values.size() is the index of the current cell, as one item is added per cell. With the
        // names Id and Name, a row 7, Pen becomes "Id=7" and "Name=Pen".
        for (const Tqrv_TableCell &Cell : Cells)
            Values += Names.isEmpty() ? Cell.Value : Names[Values.size()] + '=' + Cell.Value;
        if (Names.isEmpty())
            AData.InsertFields(Names = Values);
        else
            AData.InsertRecord(Values);
    }
}
