/*
 * Holds the steps that reading and writing workbooks have in common. Cells pass through
 * TCellCollector, which hands them out as rows in ascending order with one cell for each column,
 * and CheckLimits relies on that order when it looks only at the last cell of a row. Numbers
 * become dates by their format and are moved between the two day counts on the way in and out.
 * Compound files are read through libgsf into a sorted map of paths and written back from it, and
 * the writer depends on the sorting.
 */
#include "WorkbookFormats.h"

#include <gsf/gsf.h>

namespace {

constexpr int MaxNameLength = 31;
constexpr int MaxTextLength = 32767;

// Day 0 of the 1904 system, 1 January 1904, is day 1462 of the 1900 system.
constexpr int DaysFrom1900To1904 = 1462;

// Built-in number formats for written dates.
constexpr quint8 DateFormat = 14;
constexpr quint8 TimeFormat = 21;
constexpr quint8 DateAndTimeFormat = 22;

// The value decides: 0.75 is a time alone, 45000 a date alone and 45000.5 both. Cells of other
// kinds get 0.
quint8 NumberFormatOf(const TWorkbookCell &ACell)
{
    if (ACell.Kind != TWorkbookCell::Date)
        return 0;
    if (ACell.Value < 1)
        return TimeFormat;
    return ACell.Value == std::floor(ACell.Value) ? DateFormat : DateAndTimeFormat;
}

// Takes a void pointer so that one deleter serves all of libgsf's object types.
struct TUnref {
    void operator()(void *AObject) const { g_object_unref(AObject); }
};
template<class T>
using TGsf = std::unique_ptr<T, TUnref>;

constexpr int ClassIdSize = 16;
constexpr int MaxStorageDepth = 20;

const guint8 *Bytes8(const QByteArray &ABytes)
{
    return reinterpret_cast<const guint8 *>(ABytes.constData());
}

// Gives null when the signature is missing or libgsf cannot open the file. The bytes are borrowed
// and not copied, so ABytes must outlive the result; the input itself is kept alive by the
// reference that the infile takes.
TGsf<GsfInfile> OpenCompound(const QByteArray &ABytes)
{
    if (!IsCompoundFile(ABytes))
        return nullptr;
    gsf_init();
    const TGsf<GsfInput> Memory(gsf_input_memory_new(Bytes8(ABytes), ABytes.size(), /*needs_free=*/false));
    return TGsf<GsfInfile>(gsf_infile_msole_new(Memory.get(), nullptr));
}

// ARoom is what the streams may still hold: streams that share their sectors would take more than the file.
void ReadStorage(GsfInfile *AStorage, const QString &APath, qsizetype &ARoom, TCompoundFile &OFile)
{
    if (APath.count('/') > MaxStorageDepth)
        throw EWorkbookError("Storages nested too deeply");
    QByteArray ClassId(ClassIdSize, 0);
    gsf_infile_msole_get_class_id(GSF_INFILE_MSOLE(AStorage), reinterpret_cast<guint8 *>(ClassId.data()));
    OFile[APath.isEmpty() ? "/" : APath] = ClassId;

    const int Count = gsf_infile_num_children(AStorage);
    for (int I = 0; I < Count; ++I) {
        const TGsf<GsfInput> Child(gsf_infile_child_by_index(AStorage, I));
        if (!Child)
            throw EWorkbookError("Broken compound file");
        const auto Path = APath + QString::fromUtf8(gsf_infile_name_by_index(AStorage, I));
        // Streams can be of the infile type too; a count of children below zero tells them from
        // storages, even from empty ones.
        if (GSF_IS_INFILE(Child.get()) && gsf_infile_num_children(GSF_INFILE(Child.get())) >= 0) {
            ReadStorage(GSF_INFILE(Child.get()), Path + '/', ARoom, OFile);
            continue;
        }
        const auto Size = gsf_input_size(Child.get());
        ARoom -= Size;
        // Checked before the buffer is made, so that a false size cannot ask for more memory than
        // the file has bytes.
        if (Size < 0 || ARoom < 0)
            throw EWorkbookError("Broken compound file");
        QByteArray Bytes(Size, Qt::Uninitialized);
        if (Size > 0 && !gsf_input_read(Child.get(), Size, reinterpret_cast<guint8 *>(Bytes.data())))
            throw EWorkbookError("Broken compound file");
        OFile[Path] = Bytes;
    }
}

} // namespace

// EndRow must come before the new row is added, as it gives the gathered cells to the last row.
// FSorted survives only strictly ascending rows and columns, so a repeated cell clears it as well.
void TCellCollector::Add(int ARow, TWorkbookCell ACell)
{
    if (FRows.empty() || FRows.back().Row != ARow) {
        EndRow();
        FSorted = FSorted && (FRows.empty() || FRows.back().Row < ARow);
        FRows.push_back({ARow, {}});
    }
    FSorted = FSorted && (FCells.empty() || FCells.back().Column < ACell.Column);
    FCells.push_back(std::move(ACell));
}

void TCellCollector::EndRow()
{
    // There may be many rows, so each takes no more room than it needs.
    if (!FRows.empty())
        FRows.back().Cells.assign(std::make_move_iterator(FCells.begin()),
                                  std::make_move_iterator(FCells.end()));
    FCells.clear();
}

// Leaves the collector empty and ready for the next sheet. Rows that came in order are returned
// untouched; the rest of the work is for the others.
std::vector<TWorkbookSheet::TRow> TCellCollector::TakeRows()
{
    EndRow();
    auto Rows = std::exchange(FRows, {});
    if (std::exchange(FSorted, true))
        return Rows;

    // Stable, so that parts of one row stay in the order they were read: rows 5, 6, 5 become 5, 5,
    // 6, and the two parts are then joined with the later cells behind.
    std::stable_sort(Rows.begin(), Rows.end(), [](const auto &A, const auto &B) { return A.Row < B.Row; });
    std::vector<TWorkbookSheet::TRow> Result;
    for (auto &Row : Rows) {
        if (Result.empty() || Result.back().Row != Row.Row)
            Result.push_back(std::move(Row));
        else
            std::move(Row.Cells.begin(), Row.Cells.end(), std::back_inserter(Result.back().Cells));
    }
    for (auto &Row : Result) {
        auto &Cells = Row.Cells;
        // Backwards, so that the later of two cells comes first and stays.
        std::reverse(Cells.begin(), Cells.end());
        std::stable_sort(Cells.begin(), Cells.end(),
                         [](const auto &A, const auto &B) { return A.Column < B.Column; });
        // Unique keeps the first of equal columns. Cells read as 2a, 1b, 2c are reversed to 2c,
        // 1b, 2a and sorted to 1b, 2c, 2a, and 2a is dropped.
        Cells.erase(std::unique(Cells.begin(), Cells.end(),
                                [](const auto &A, const auto &B) { return A.Column == B.Column; }),
                    Cells.end());
    }
    return Result;
}

void CheckLimits(const std::vector<TWorkbookSheet> &ASheets, int AMaxRows, int AMaxColumns)
{
    for (const auto &Sheet : ASheets) {
        if (Sheet.Name.isEmpty() || Sheet.Name.size() > MaxNameLength)
            throw EWorkbookError("Sheet name empty or too long");
        if (!Sheet.ColumnWidths().empty() && Sheet.ColumnWidths().rbegin()->first > AMaxColumns)
            throw EWorkbookError("Too many columns");
        // Each row must have at least one cell and be sorted by column, so that its last cell is
        // the farthest. TakeRows gives rows of this kind.
        for (const auto &Row : Sheet.Rows()) {
            if (Row.Row > AMaxRows || Row.Cells.back().Column > AMaxColumns)
                throw EWorkbookError("Too many rows or columns");
            for (const auto &Cell : Row.Cells) {
                if (Cell.TextValue.size() > MaxTextLength)
                    throw EWorkbookError("Text too long");
            }
        }
    }
}

bool IsDateFormat(int ANumber)
{
    const auto Between = [&](int AFirst, int ALast) { return ANumber >= AFirst && ANumber <= ALast; };
    return Between(14, 22) || Between(27, 36) || Between(45, 47) || Between(50, 58);
}

// Looks for a letter of a date or time outside quotes, escapes and brackets. "[h]:mm" is a date by
// its bracket; "[Red]0.00" is none, as the bracket is passed over and no such letter follows.
bool IsDateFormat(const QString &ACode)
{
    for (qsizetype I = 0; I < ACode.size(); ++I) {
        const auto C = ACode[I].toLower().unicode();
        if (C == ';') {
            return false; // the first section is the one for positive numbers
        } else if (C == '"') {
            I = ACode.indexOf('"', I + 1);
        } else if (C == '\\' || C == '_' || C == '*') {
            ++I; // the next character is shown, left free or repeated
        } else if (C == '[') {
            // [h], [mm] and [ss] count on beyond a day; colours, conditions and currencies are no dates.
            const auto End = ACode.indexOf(']', I);
            const auto Inside = ACode.mid(I + 1, End - I - 1).toLower();
            // The bracket must repeat a single letter: "[mm]" counts, "[hm]" does not.
            if (!Inside.isEmpty() && QString("hms").contains(Inside[0]) &&
                Inside.count(Inside[0]) == Inside.size())
                return true;
            I = End;
        } else if (C == 'y' || C == 'm' || C == 'd' || C == 'h' || C == 's') {
            return true;
        }
        if (I < 0)
            return false; // a quote or bracket that never ends
    }
    return false;
}

TWorkbookCell NumberCell(int AColumn, double AValue, bool AIsDate, bool ADate1904)
{
    TWorkbookCell Cell;
    Cell.Column = AColumn;
    Cell.Kind = AIsDate ? TWorkbookCell::Date : TWorkbookCell::Number;
    // Day 100 of a 1904 workbook becomes 1562. Values below 1 are times without a day and stay as
    // they are.
    Cell.Value = AIsDate && ADate1904 && AValue >= 1 ? AValue + DaysFrom1900To1904 : AValue;
    return Cell;
}

double StoredNumber(const TWorkbookCell &ACell, bool ADate1904)
{
    const bool Shifted = ADate1904 && ACell.Kind == TWorkbookCell::Date && ACell.Value > DaysFrom1900To1904;
    return Shifted ? ACell.Value - DaysFrom1900To1904 : ACell.Value;
}

TCellFormats::TCellFormats()
{
    IndexOf({});
}

// Formats are only ever appended, so an index once given stays valid. Two whole dates of the same
// style share one.
int TCellFormats::IndexOf(const TWorkbookCell &ACell)
{
    const TCellFormat Format{ACell.Style, NumberFormatOf(ACell)};
    const auto Index = std::find(FFormats.begin(), FFormats.end(), Format) - FFormats.begin();
    if (Index == qsizetype(FFormats.size()))
        FFormats.push_back(Format);
    return int(Index);
}

bool IsCompoundFile(const QByteArray &ABytes)
{
    return ABytes.startsWith("\xD0\xCF\x11\xE0\xA1\xB1\x1A\xE1");
}

// Looks only among the direct children of the root; AName is not taken apart as a path.
bool HasStream(const QByteArray &ABytes, const QString &AName)
{
    const auto Root = OpenCompound(ABytes);
    return Root && TGsf<GsfInput>(gsf_infile_child_by_name(Root.get(), AName.toUtf8()));
}

TCompoundFile ReadCompoundFile(const QByteArray &ABytes)
{
    const auto Root = OpenCompound(ABytes);
    if (!Root)
        throw EWorkbookError("No compound file");
    TCompoundFile Result;
    auto Room = ABytes.size();
    ReadStorage(Root.get(), {}, Room, Result);
    return Result;
}

// Needs an entry for each storage, not only for the streams in it. The map's order puts "A/"
// before "A/x" and keeps all of its content together, so a storage can be closed for good at the
// first path outside it.
QByteArray WriteCompoundFile(const TCompoundFile &AFile)
{
    const TGsf<GsfOutput> Memory(gsf_output_memory_new());
    // A storage stands before its content, and is closed after it.
    std::vector<std::pair<QString, TGsf<GsfOutfile>>> Open;
    Open.emplace_back("", gsf_outfile_msole_new(Memory.get()));
    const auto CloseLast = [&] {
        if (!gsf_output_close(GSF_OUTPUT(Open.back().second.get())))
            throw EWorkbookError("Compound file cannot be written");
        Open.pop_back();
    };

    // For "A/", "A/x", "B" the storage A is opened, x is written into it, and A is closed before B
    // goes into the root.
    for (const auto &[Path, Bytes] : AFile) {
        while (!Path.startsWith(Open.back().first))
            CloseLast();
        const auto Storage = Open.back().second.get();
        const bool IsStorage = Path.endsWith('/');
        const auto Name = Path.mid(Open.back().first.size()).chopped(IsStorage ? 1 : 0).toUtf8();
        if (!IsStorage) {
            const TGsf<GsfOutput> Stream(gsf_outfile_new_child(Storage, Name, /*is_dir=*/false));
            if (!Stream || !gsf_output_write(Stream.get(), Bytes.size(), Bytes8(Bytes)) ||
                !gsf_output_close(Stream.get()))
                throw EWorkbookError("Compound file cannot be written");
            continue;
        }
        if (!Name.isEmpty())
            Open.emplace_back(Path, GSF_OUTFILE(gsf_outfile_new_child(Storage, Name, /*is_dir=*/true)));
        // This is the storage just opened, or the root for the path "/". Content of another size
        // sets no class identifier.
        if (Bytes.size() == ClassIdSize)
            gsf_outfile_msole_set_class_id(GSF_OUTFILE_MSOLE(Open.back().second.get()), Bytes8(Bytes));
    }
    // The inner storages are closed before the outer ones, the root last; only then is the file in
    // memory complete.
    while (!Open.empty())
        CloseLast();

    // The memory belongs to the output object, so the bytes are copied before that is released.
    const auto Written = gsf_output_memory_get_bytes(GSF_OUTPUT_MEMORY(Memory.get()));
    return QByteArray(reinterpret_cast<const char *>(Written), gsf_output_size(Memory.get()));
}
