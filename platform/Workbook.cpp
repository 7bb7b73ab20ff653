/*
 * Keeps a workbook in memory as sheets of sparse rows and cells, and moves it from and to files
 * through readers and writers chosen by format. Rows and cells are sorted vectors with unique
 * numbers from 1, and lookup and insertion rely on that order. Single cells are changed through
 * CellAt, which also drops the cached used range. Opening replaces the sheets only after a
 * successful read and can keep the file's bytes, which Save hands to the writer of the same kind.
 */
#include "Workbook.h"

#include "Ensure.h"
#include "Files.h"
#include "UserInterface.h"
#include "WorkbookFormats.h"

#include <charconv>
#include <QDate>

namespace {

// With this password spreadsheet programs encrypt a workbook when only its structure is protected.
constexpr char StructurePassword[] = "VelvetSweatshop";

constexpr qint64 SecondsOfDay = 86400;

QString NumberText(double AValue)
{
    if (!std::isfinite(AValue))
        return {};
    if (AValue == 0)
        return QStringLiteral("0"); // also for -0

    constexpr int MaxDigits = 15;
    char Digits[40];
    auto End = Digits;
    const double Size = std::abs(AValue);
    if (Size >= 1e-4 && Size < 1e15) // the shortest text of the very number is quick, and mostly short enough
        End = std::to_chars(Digits, std::end(Digits), AValue, std::chars_format::fixed).ptr;
    // One more than 15 for the decimal point. The sum 0.1 + 0.2 is 0.30000000000000004, 19
    // characters, so it is made again with 15 digits and becomes 0,3.
    if (End == Digits || End - Digits > MaxDigits + 1)
        End = std::to_chars(Digits, std::end(Digits), AValue, std::chars_format::general, MaxDigits).ptr;
    std::replace(Digits, End, '.', ',');
    std::replace(Digits, End, 'e', 'E');
    return QString::fromLatin1(Digits, End - Digits);
}

QString TwoDigits(qint64 ANumber)
{
    return QString::number(ANumber).rightJustified(2, '0');
}

QString DateText(double AValue)
{
    constexpr double FirstDayOf10000 = 2958466;
    // Written as a negation so that NaN, too, goes to NumberText, which returns an empty text.
    if (!(AValue >= 0 && AValue < FirstDayOf10000))
        return NumberText(AValue);

    // Rounded to whole seconds before splitting, so that a carry reaches minutes, hours and day.
    // 1.5 gives 129600: day 1 and 43200 seconds, or 1.1.1900 12:00:00.
    auto Seconds = qint64(std::nearbyint(AValue * SecondsOfDay));
    // 0.999999 rounds to 86400 and is held at 86399, which is 23:59:59.
    if (AValue < 1)
        Seconds = std::min(Seconds, SecondsOfDay - 1); // a time does not round up to a date
    const auto Day = Seconds / SecondsOfDay;
    const auto Time = Seconds % SecondsOfDay;
    QString Result;
    // Days 59 and 60 both come out as 28.2.1900, and day 61 as 1.3.1900.
    if (Day > 0) {
        // The format counts a 29.2.1900, which there never was: up to it every date is one day later.
        const auto Date = QDate(1899, 12, 30).addDays(Day < 60 ? Day + 1 : Day);
        Result = QStringLiteral("%1.%2.%3").arg(Date.day()).arg(Date.month()).arg(Date.year());
    }
    // Midnight is left out behind a date, but a value of 0 has no date and gives 0:00:00.
    if (Time > 0 || Day == 0) {
        if (Day > 0)
            Result += ' ';
        Result += QString::number(Time / 3600) + ':' + TwoDigits(Time / 60 % 60) + ':' + TwoDigits(Time % 60);
    }
    return Result;
}

// The item whose number is ANumber, or the place to insert it. Items are sorted and their numbers begin at
// 1, so an item never stands behind the place of its number, and without gaps it stands right there.
template<class TItems, class TNumber>
auto Find(TItems &AItems, int ANumber, TNumber AItemNumber)
{
    const auto Begin = AItems.begin();
    // ANumber must be at least 1, as 0 would wrap around in size_t. With items 1, 2 and 5, a
    // search for 5 starts at the end, and lower_bound finds the third item. A search for 3 starts
    // at that third item, whose number differs, and lower_bound returns it as the place to insert.
    const auto Place = Begin + std::min(size_t(ANumber - 1), AItems.size());
    if (Place != AItems.end() && AItemNumber(*Place) == ANumber)
        return Place;
    return std::lower_bound(Begin, Place, ANumber,
                            [&](const auto &AItem, int AWanted) { return AItemNumber(AItem) < AWanted; });
}

template<class TRows>
auto FindRow(TRows &ARows, int ARow)
{
    return Find(ARows, ARow, [](const TWorkbookSheet::TRow &R) { return R.Row; });
}

template<class TCells>
auto FindCell(TCells &ACells, int AColumn)
{
    return Find(ACells, AColumn, [](const TWorkbookCell &C) { return C.Column; });
}

} // namespace

QString TWorkbookCell::AsText() const
{
    switch (Kind) {
    case Empty:
        return {};
    case Text:
    case Error:
        return TextValue;
    case Number:
        return NumberText(Value);
    case Date:
        return DateText(Value);
    case Boolean:
        return Value != 0 ? QStringLiteral("TRUE") : QStringLiteral("FALSE");
    }
    return {};
}

QString TWorkbookSheet::GetText(int ARow, int AColumn) const
{
    if (ARow < 1 || AColumn < 1)
        return {};
    const auto Row = FindRow(FRows, ARow);
    // Find returns a place for a missing number too, so the number has to be compared.
    if (Row == FRows.end() || Row->Row != ARow)
        return {};
    const auto Cell = FindCell(Row->Cells, AColumn);
    return Cell != Row->Cells.end() && Cell->Column == AColumn ? Cell->AsText() : QString();
}

void TWorkbookSheet::SetText(int ARow, int AColumn, const QString &AText)
{
    auto &Cell = CellAt(ARow, AColumn);
    Cell.Kind = AText.isEmpty() ? TWorkbookCell::Empty : TWorkbookCell::Text;
    Cell.TextValue = AText;
}

void TWorkbookSheet::SetNumber(int ARow, int AColumn, double AValue)
{
    auto &Cell = CellAt(ARow, AColumn);
    Cell.Kind = TWorkbookCell::Number;
    Cell.Value = AValue;
    Cell.TextValue.clear();
}

void TWorkbookSheet::SetStyle(int ARow, int AColumn, TCellStyle AStyle)
{
    CellAt(ARow, AColumn).Style = AStyle;
}

void TWorkbookSheet::SetColumnWidth(int AColumn, int AWidth)
{
    Ensure(AColumn >= 1, "Columns of a workbook count from 1");
    FColumnWidths[AColumn] = std::clamp(AWidth, 0, 255 * 256);
}

void TWorkbookSheet::Clear()
{
    FRows.clear();
    FUsed.reset();
    FColumnWidths.clear();
}

void TWorkbookSheet::SetRows(std::vector<TRow> ARows)
{
    FRows = std::move(ARows);
    // Column widths stay. The order of the rows is not checked here, and Find would miss items in
    // unsorted ones.
    FUsed.reset();
}

const TWorkbookSheet::TUsed &TWorkbookSheet::Used() const
{
    if (!FUsed) {
        FUsed = TUsed();
        for (const auto &Row : FRows) {
            const auto Last = std::find_if(Row.Cells.rbegin(), Row.Cells.rend(),
                                           [](const auto &C) { return C.Kind != TWorkbookCell::Empty; });
            // Rows ascend, so the last one with a value gives the row count, while columns need
            // the maximum: values in D2 and B7 give 7 rows and 4 columns.
            if (Last != Row.Cells.rend())
                FUsed = TUsed{Row.Row, std::max(FUsed->Columns, Last->Column)};
        }
    }
    return *FUsed;
}

// Finds the cell, or inserts an empty one at its sorted place. The reference holds only until the
// next insertion, which can move rows and cells.
TWorkbookCell &TWorkbookSheet::CellAt(int ARow, int AColumn)
{
    Ensure(ARow >= 1 && AColumn >= 1, "Cells of a workbook count from 1");
    FUsed.reset();

    auto Row = FindRow(FRows, ARow);
    if (Row == FRows.end() || Row->Row != ARow)
        Row = FRows.insert(Row, {ARow, {}});
    auto Cell = FindCell(Row->Cells, AColumn);
    if (Cell == Row->Cells.end() || Cell->Column != AColumn) {
        Cell = Row->Cells.emplace(Cell);
        Cell->Column = AColumn;
    }
    return *Cell;
}

TWorkbook::TWorkbook() : FSheets(1)
{
    FSheets[0].Name = "Sheet1";
}

TWorkbookResult TWorkbook::Open(const QString &AFileName, const QString &APassword)
{
    QByteArray Bytes;
    return ReadWholeFile(AFileName, Bytes) ? OpenBytes(Bytes, APassword) : TWorkbookResult::CannotOpen;
}

TWorkbookResult TWorkbook::OpenBytes(const QByteArray &ABytes, const QString &APassword)
{
    // An XLSX with a password is a compound file too; its content is one encrypted stream.
    const bool IsXls = IsCompoundFile(ABytes) && !HasStream(ABytes, "EncryptedPackage");
    const auto Read = IsXls ? ReadXls : ReadXlsx;

    auto Result = TWorkbookResult::WrongPassword;
    // The given password goes first, and only WrongPassword leads to another round. When none is
    // given, StructurePassword still gets its round, so that an unprotected file is read as well.
    for (const auto &Password : {APassword, QString(StructurePassword)}) {
        if (Password.isEmpty())
            continue;
        try {
            // Filled apart from FSheets, so that a read that fails halfway leaves the old content.
            std::vector<TWorkbookSheet> Sheets;
            Result = Read(ABytes, Password, Sheets);
            if (Result == TWorkbookResult::Ok) {
                FSheets = std::move(Sheets);
                FOriginal.reset();
                ReplacedSheet = 1;
                // Keeps the password of the successful round, which may be StructurePassword.
                if (KeepOriginalFile)
                    FOriginal = {IsXls ? TWorkbookKind::Xls : TWorkbookKind::Xlsx, ABytes, Password};
            }
        } catch (const std::exception &) { // EWorkbookError, std::bad_alloc
            Result = TWorkbookResult::Broken;
        }
        if (Result != TWorkbookResult::WrongPassword)
            break;
    }
    return Result;
}

TWorkbookSheet &TWorkbook::Sheet(int ASheet)
{
    Ensure(ASheet >= 1 && ASheet <= SheetCount(), "Workbook without a sheet of this number");
    return FSheets[ASheet - 1];
}

TWorkbookSheet *TWorkbook::FindSheet(const QString &AName)
{
    // Names differ by more than their case in every workbook.
    const auto Sheet = std::find_if(FSheets.begin(), FSheets.end(), [&](const auto &S) {
        return S.Name.compare(AName, Qt::CaseInsensitive) == 0;
    });
    return Sheet == FSheets.end() ? nullptr : &*Sheet;
}

bool TWorkbook::Save(const QString &AFileName, TWorkbookKind AKind, const QString &APassword) const
{
    try {
        const auto Write = AKind == TWorkbookKind::Xls ? WriteXls : WriteXlsx;
        std::optional<TWorkbookOriginal> Original;
        if (FOriginal && FOriginal->Kind == AKind) {
            // A copy, as Save is const and ReplacedSheet may have changed since opening. For
            // another kind the writer gets no original and has only FSheets to work from.
            Original = FOriginal;
            Original->Sheet = ReplacedSheet;
        }
        // The bytes are complete before ReplaceFile is called, so a writer that throws leaves the
        // file on disk as it was.
        if (ReplaceFile(AFileName, Write(FSheets, APassword, Original ? &*Original : nullptr)))
            return true;
        TUserInterface::Get().WriteError("Workbook cannot be written: " + AFileName);
    } catch (const std::exception &E) { // EWorkbookError, std::bad_alloc
        TUserInterface::Get().WriteError("Workbook " + AFileName + " cannot be made: " + E.what());
    }
    return false;
}
