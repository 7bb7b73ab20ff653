/*
 * Turns separated text and workbook sheets into the fields and records of a table, and writes them
 * back. Both readers skip blank and comment lines before the header, let TColumns map file columns
 * to fields, and pass each record on as a list of values in field order. A file stands in
 * FUnreadFiles from before it is read until it has been read or written completely, and
 * CanWriteOver relies on that to refuse a save. Reading a sheet lets events through between rows,
 * so the table may be freed meanwhile.
 */
#include "CodePage.h"
#include "Files.h"
#include "Progress.h"
#include "qrv_Data.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_StringBaseUtils.h"
#include "Wait.h"
#include "Workbook.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QPointer>

// --- What text files and workbooks have in common

static bool IsComment(const QString &AText, const QString &ACommentStart)
{
    // Every text starts with an empty string, so without the first test an empty comment start
    // would turn all lines into comments.
    return !ACommentStart.isEmpty() && AText.startsWith(ACommentStart);
}

// A header may say more than the name: "CENA:cena v Kč".
static QString FieldNameOf(const QString &AHeader)
{
    // A colon goes before a comma: "A,B:C" gives "A,B", while "A,B" gives "A". With neither,
    // left(-1) returns the whole header.
    const qsizetype Colon = AHeader.indexOf(':');
    return AHeader.left(Colon >= 0 ? Colon : AHeader.indexOf(','));
}

namespace {

// The column of each field in a file. Of columns with the same name the last one counts.
class TColumns {
public:
    void Add(int AField, int AColumn)
    {
        // Fields count from 1. If field 3 is the first one added, fields 1 and 2 get -1 and later
        // yield empty values.
        if (AField > int(FColumns.size()))
            FColumns.resize(AField, -1);
        FColumns[AField - 1] = AColumn;
    }

    template<class TCell>
    QStringList GetValues(TCell ACell) const
    {
        QStringList Values;
        Values.reserve(FColumns.size());
        for (int Column : FColumns)
            Values.append(Column < 0 ? QString() : ACell(Column));
        return Values;
    }

private:
    std::vector<int> FColumns; // -1 for a field that the file lacks
};

} // namespace

// --- Text files

static QStringView WithoutEnd(QStringView ALine)
{
    // Tabs go too, so empty cells at the end of a line are lost: "A", tab, "B", tab, tab leaves
    // two cells. Readers must therefore accept lines with fewer cells than the header.
    while (!ALine.isEmpty() && ALine.back() <= ' ')
        ALine.chop(1);
    return ALine;
}

// Valid as long as the text that it looks at.
static QString WithoutCopy(QStringView AText)
{
    return QString::fromRawData(AText.data(), AText.size());
}

static std::size_t HashOf(const QByteArray &ABytes)
{
    return std::hash<std::string_view>()({ABytes.constData(), std::size_t(ABytes.size())});
}

bool Tqrv_Data::LoadFromTAB(const QString &AFileName)
{
    if (IsLoading())
        return false;
    const QString File = FindFile(AFileName);
    // Entered before reading, so that each early return leaves the file marked as unread.
    FUnreadFiles.insert(File);
    QByteArray Bytes;
    Active = ReadWholeFile(File, Bytes);
    const QString Text = TextFromFileBytes(Bytes);
    Tqrv_StringList Lines;
    Lines.SetText(Text);
    // Runs after a failed read as well, so the old fields and records are gone either way.
    ReadFromLines(Lines.Lines());
    if (!Active)
        return false;
    FTextHash = HashOf(Bytes);
    EndsInLineEnd = Text.endsWith('\n') || Text.endsWith('\r');
    FUnreadFiles.remove(File);
    return true;
}

// FieldDelimiter and CommentStartChar must be set before the call. Lines without a header leave a
// table with no fields.
void Tqrv_Data::ReadFromLines(const QStringList &ALines)
{
    if (IsLoading())
        return;
    ClearFieldsAndRecords();
    const auto IsBeforeHeader = [&](const QString &ALine) {
        const QString Text = TrimText(ALine);
        return Text.isEmpty() || IsComment(Text, CommentStartChar);
    };
    int Line = 0;
    while (Line < ALines.size() && IsBeforeHeader(ALines[Line]))
        ++Line;
    if (Line == ALines.size())
        return;

    TColumns Columns;
    int Column = 0;
    const QString Header = TrimLeadingSpaces(ALines[Line]);
    // Each name takes a column, even a repeated one, so that the numbers keep matching the cells
    // of the lines below. Split gives views into Header, which therefore has to be a variable that
    // outlives the loop.
    for (QStringView Name : WithoutEnd(Header).split(FieldDelimiter))
        Columns.Add(AddFieldFromFile(DecodeCharCodes(FieldNameOf(Name.toString()))), Column++);

    for (++Line; Line < ALines.size(); ++Line) {
        const QStringView Text = WithoutEnd(ALines[Line]);
        if (Text.isEmpty())
            continue;
        const QList<QStringView> Cells = Text.split(FieldDelimiter);
        // Cells.value gives an empty view where the line is too short. WithoutCopy may be used
        // because the text lies in ALines, which outlives the call.
        AddRecordFromFile(Columns.GetValues([&](int AColumn) {
            return DecodeCharCodes(WithoutCopy(Cells.value(AColumn)));
        }),
                          Line);
    }
}

// Unlike SaveToFile, this leaves the index file and the modified flags alone. FileName changes
// before the writing, whatever its result.
bool Tqrv_Data::SaveToTAB(const QString &AFileName)
{
    TLogProc Log("Tqrv_Data.SaveToTAB:", AFileName);
    if (!AFileName.isEmpty())
        FileName = AFileName;
    return Log.Result(WriteTAB(FileName));
}

bool Tqrv_Data::WriteTAB(const QString &AFileName)
{
    if (!CanWriteOver(AFileName))
        return false;
    // The empty string at the end makes join finish the last line too: lines A and B become
    // "A\r\nB\r\n".
    const QStringList Lines = MakeLines(IncludeHeader, IncludeCommentLine, EncodeCellText) + QStringList("");
    const QByteArray Bytes = TextToUtf16(Lines.join("\r\n"));
    if (!ReplaceFile(AFileName, Bytes)) {
        GlobalDebugLog().WriteError("Not saved to file: " + AFileName);
        return false;
    }
    // The hash is taken from the very bytes in the file, as LoadFromTAB does. SaveIndexesOfFile
    // then stores it, and LoadIndexes recognizes by it that the orders belong to this text.
    FTextHash = HashOf(Bytes);
    FUnreadFiles.remove(FindFile(AFileName));
    GlobalDebugLog().Write("Saved to file: " + AFileName);
    return true;
}

// Appends to what ALines already holds. Cells are not encoded here, as they are for a file.
void Tqrv_Data::SaveToLines(QStringList &ALines, bool AIncludeHeader, bool AIncludeCommentLine) const
{
    ALines += MakeLines(AIncludeHeader, AIncludeCommentLine, [](const QString &AText) { return AText; });
}

void Tqrv_Data::SaveToClipBoard(bool AIncludeHeader, bool AIncludeCommentLine) const
{
    QStringList Lines;
    SaveToLines(Lines, AIncludeHeader, AIncludeCommentLine);
    QGuiApplication::clipboard()->setText(Tqrv_StringList(Lines).Text());
}

QStringList Tqrv_Data::MakeLines(bool AIncludeHeader, bool AIncludeCommentLine,
                                 QString (*AEncode)(const QString &AText)) const
{
    const QStringList Fields = GetLineFields();
    QStringList Lines;
    const auto AddLine = [&](auto AGetCell) {
        QString Line;
        for (int I = 0; I < Fields.size(); ++I)
            Line += (I ? FieldDelimiter : QString()) + AEncode(AGetCell(I));
        Lines += Line;
    };
    if (AIncludeCommentLine)
        Lines += CommentStartChar;
    if (AIncludeHeader)
        AddLine([&](int I) { return Fields[I]; });
    // The short way reads by field number, so GetLineFields has to list the fields in their stored
    // order whenever it is taken. A handler in OnGetValue may change what is shown, so its
    // presence forces the slow way.
    const bool AsStored = HoldsValues() && !OnGetValue;
    // SaveIndexesOfFile numbers the records of a text file in this same order. If the two
    // differed, the saved orders would point to wrong records.
    for (int Record : GetRecordsInOrder()) {
        AddLine([&](int I) {
            return AsStored ? TrimText(WithoutCopy(GetStoredValue(Record, I + 1)))
                            : GetValueAbs(Record, Fields[I]);
        });
        if (ProcessBar)
            ProcessBar->AddProgress(1);
    }
    return Lines;
}

// --- Workbooks

bool Tqrv_Data::LoadFromXLS(const QString &AFileName, const QString &APassword, const QString &ASheetName)
{
    if (IsLoading())
        return false;
    const QString File = FindFile(AFileName);
    // Taken before opening, so that a write during the reading makes IsActual return false.
    const QDateTime Date = GetFileDateTime(File);
    FUnreadFiles.insert(File);

    // This local pointer keeps the sheet alive while events run, even when a handler frees the
    // table and FXLS with it.
    const auto Workbook = std::make_shared<TWorkbook>();
    Workbook->KeepOriginalFile = KeepOriginalFile;
    if (Workbook->Open(File, APassword) != TWorkbookResult::Ok || Workbook->SheetCount() == 0)
        return false;
    const TWorkbookSheet *Sheet =
        ASheetName.isEmpty() ? &Workbook->Sheet(1) : Workbook->FindSheet(ASheetName);
    if (!Sheet)
        return false;
    // Sheets lie next to each other in memory and count from 1: for the third one the difference
    // is 2, which gives 3. SaveToXLS later writes to that sheet.
    Workbook->ReplacedSheet = int(Sheet - &Workbook->Sheet(1)) + 1;
    DataName = Sheet->Name;
    FFileNames[File] = Date;
    FXLS = KeepOriginalFile ? Workbook : nullptr;

    const bool IsEmpty = Sheet->RowCount() == 0; // no table, but it has been read
    if (!LoadFromXLS(*Sheet) && !IsEmpty)        // the table may be gone
        return false;
    // An empty sheet gets here as well. The result is false, but a table with fields may then be
    // saved over the file.
    FUnreadFiles.remove(File);
    return !IsEmpty;
}

// A negative last column or row in ARange means the end of the sheet. The rows are added to the
// table without clearing it first.
bool Tqrv_Data::LoadFromXLS(const TWorkbookSheet &ASheet, const Tqrv_DataRange &ARange)
{
    TLogProc Log("Tqrv_Data.LoadFromXLS:", DataName);
    const int LastColumn = ARange.LastColumn < 0 ? ASheet.ColumnCount() : ARange.LastColumn;
    const int LastRow = ARange.LastRow < 0 ? ASheet.RowCount() : ARange.LastRow;
    if (IsLoading() || LastColumn < ARange.FirstColumn || LastRow < ARange.FirstRow)
        return Log.Result(false);

    const auto CellText = [&](int ARow, int AColumn) { return TrimText(ASheet.GetText(ARow, AColumn)); };
    const auto IsBeforeHeader = [&](int ARow) {
        QStringList Cells;
        for (int Column = ARange.FirstColumn; Column <= LastColumn; ++Column)
            Cells += CellText(ARow, Column);
        const QString Text = Cells.join('\t');
        return TrimText(Text).isEmpty() || IsComment(Text, CommentStartChar) ||
               (Text.startsWith('"') && IsComment(Text.mid(1), CommentStartChar));
    };
    // The last row is not tested. If rows 1 and 2 of 3 are comments, row 3 becomes the header and
    // no records follow.
    int Row = ARange.FirstRow;
    while (Row < LastRow && IsBeforeHeader(Row))
        ++Row;

    TColumns Columns;
    for (int Column = ARange.FirstColumn; Column <= LastColumn; ++Column)
        if (const QString Header = CellText(Row, Column); !Header.isEmpty())
            Columns.Add(AddFieldFromFile(TrimText(FieldNameOf(Header))), Column);

    // Set before events are let through: Open, Close and CanWriteOver refuse while IsLoading, so
    // no handler can start them on a half-read table.
    const auto Loading = std::make_shared<bool>();
    FLoading = Loading;
    const QPointer<Tqrv_Data> Self(this);
    TWait Wait;
    for (++Row; Row <= LastRow; ++Row) {
        const QStringList Values = Columns.GetValues([&](int AColumn) { return CellText(Row, AColumn); });
        const bool IsEmpty =
            std::all_of(Values.begin(), Values.end(), [](const QString &Value) { return Value.isEmpty(); });
        // Comments are known by the value of the first field, which need not stand in the first
        // column. Values.value(0) also copes with a sheet that gave no fields.
        if (!(IsEmpty && IgnoreEmptyLines) &&
            !(IgnoreCommentLines && IsComment(Values.value(0), CommentStartChar)))
            AddRecordFromFile(Values, Row);
        Wait.ProcessEvents();
        // Once the table is gone, only local variables such as Log may be touched.
        if (!Self)
            return Log.Result(false);
    }
    Active = true;
    return Log.Result(true);
}

bool Tqrv_Data::SaveToXLS(const QString &AFileName, int AFileType, const QString &APassword)
{
    if (!CanWriteOver(AFileName))
        return false;
    // With KeepOriginalFile the workbook that was read is used again, and just its ReplacedSheet
    // gets new rows. A new workbook is remembered in the same way for the next save.
    const auto Workbook = KeepOriginalFile && FXLS ? FXLS : std::make_shared<TWorkbook>();
    FXLS = KeepOriginalFile ? Workbook : nullptr;
    SaveToXLS(Workbook->Sheet(Workbook->ReplacedSheet));
    // A file named XLSX has the kind XLS too, unless it was chosen, and other programs look at the name.
    const bool IsXls = AFileType == ftXls && !AFileName.endsWith(".xlsx", Qt::CaseInsensitive);
    if (!Workbook->Save(AFileName, IsXls ? TWorkbookKind::Xls : TWorkbookKind::Xlsx, APassword))
        return false;
    FUnreadFiles.remove(FindFile(AFileName));
    return true;
}

// Records go out in stored order, not in that of the active index. SaveIndexesOfFile counts on
// this when it numbers the records of a workbook.
void Tqrv_Data::SaveToXLS(TWorkbookSheet &ASheet) const
{
    const int FieldCount = GetFieldCount();
    std::vector<TWorkbookSheet::TRow> Rows;
    const auto AddRow = [&](const QStringList &AValues) {
        std::vector<TWorkbookCell> Cells(FieldCount);
        for (int I = 0; I < FieldCount; ++I) {
            Cells[I].Column = I + 1;
            Cells[I].Style.WrapText = true;
            Cells[I].TextValue = AValues.value(I);
            Cells[I].Kind = Cells[I].TextValue.isEmpty() ? TWorkbookCell::Empty : TWorkbookCell::Text;
        }
        if (FieldCount > 0)
            Rows.push_back({int(Rows.size()) + 1, std::move(Cells)});
    };
    const auto ShownValues = [&](int ARecord) {
        QStringList Values;
        for (const QString &Field : GetFields().Lines())
            Values += GetValueAbs(ARecord, Field);
        return Values;
    };
    AddRow(GetFields().Lines());
    for (int Record = 1; Record <= GetRecordCount(); ++Record) {
        AddRow(HoldsValues() ? GetStoredValues(Record) : ShownValues(Record));
        if (ProcessBar)
            ProcessBar->AddProgress(1);
    }
    ASheet.SetRows(std::move(Rows)); // none of a longer table that stood there stays below

    for (int I = 1; I <= FieldCount; ++I)
        if (const int Length = GetField(I)->Length; Length > 0)
            ASheet.SetColumnWidth(I, std::max(Length, 8) * 254);
}
