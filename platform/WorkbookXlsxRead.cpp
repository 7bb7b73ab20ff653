/*
 * Reads an XLSX file into sheets of cells. ReadXlsx decrypts a compound file first, then reads the
 * list of sheets, then the shared texts and formats, and last the sheets, because their cells
 * refer to texts and formats by index. TTextHandler gathers the text of elements, and the handlers
 * of shared strings and of sheets decide when a text is complete.
 */
#include "WorkbookFormats.h"
#include "WorkbookXlsxPackage.h"
#include "WorkbookXlsxPassword.h"

#include <charconv>
#include <deque>
#include <QDateTime>

namespace {

template<class T>
T ToNumber(std::string_view AText)
{
    constexpr char Blanks[] = " \t\r\n"; // may stand around
    // For a text of blanks nothing is found, and the minimum turns that into its whole size. The
    // line below then adds 1 to npos, which gives 0, so it removes nothing more from the empty
    // text.
    AText.remove_prefix(std::min(AText.find_first_not_of(Blanks), AText.size()));
    AText.remove_suffix(AText.size() - (AText.find_last_not_of(Blanks) + 1));
    T Number = 0;
    const auto [End, Error] = std::from_chars(AText.data(), AText.data() + AText.size(), Number);
    // The whole text must be a number: 12 with blanks around it passes, while an empty text or 12x
    // throws.
    if (Error != std::errc() || End != AText.data() + AText.size())
        throw EWorkbookError("No number");
    return Number;
}

// Puts together the texts and values of elements. The reading aids (rPh) of East Asian texts are left out.
class TTextHandler : public TXmlHandler {
public:
    void BeginElement(std::string_view AName, const TXmlAttributes &) override
    {
        if (AName == "rPh")
            FInAid = true;
        FTaken = !FInAid && (AName == "t" || AName == "v");
    }

    void EndElement(std::string_view AName) override
    {
        if (AName == "rPh")
            FInAid = false;
        FTaken = false;
    }

    void AddText(std::string_view AText) override
    {
        if (FTaken)
            FText += AText;
    }

protected:
    // Grows over several elements until a derived handler clears it, so runs of ab and cd in one
    // text give abcd.
    std::string FText;

private:
    bool FInAid = false;
    bool FTaken = false;
};

class TSharedStringsHandler : public TTextHandler {
public:
    std::deque<QString> Strings;

    void EndElement(std::string_view AName) override
    {
        TTextHandler::EndElement(AName);
        // An entry without text is added too, or the indexes of those after it would be wrong.
        if (AName == "si") {
            Strings.push_back(DecodeXmlText(FText));
            FText.clear();
        }
    }
};

// Finds out which of the formats that cells refer to show dates.
class TStylesHandler : public TXmlHandler {
public:
    // In the order of cellXfs, as the cells refer to a format by its place there.
    std::vector<bool> AreDates;

    void BeginElement(std::string_view AName, const TXmlAttributes &AAttributes) override
    {
        if (AName == "numFmts" || AName == "cellXfs") {
            FList = AName;
        } else if (AName == "numFmt" && FList == "numFmts") {
            FOwnFormats[ToNumber<int>(AAttributes["numFmtId"])] =
                IsDateFormat(DecodeXmlText(AAttributes["formatCode"]));
        } else if (AName == "xf" && FList == "cellXfs") {
            const auto Text = AAttributes["numFmtId"];
            // A format without a number counts as 0. Formats that the workbook defines come before
            // those known by number, so numFmts must have been read by now, and it does stand
            // before cellXfs.
            const int Number = Text.empty() ? 0 : ToNumber<int>(Text);
            const auto Own = FOwnFormats.find(Number);
            AreDates.push_back(Own == FOwnFormats.end() ? IsDateFormat(Number) : Own->second);
        }
    }

    void EndElement(std::string_view AName) override
    {
        if (AName == FList)
            FList.clear();
    }

private:
    std::string FList; // the same elements stand in others too
    std::map<int, bool> FOwnFormats;
};

// What sheets need of the rest of the workbook.
struct TShared {
    std::deque<QString> Strings;
    std::vector<bool> AreDates; // by format
    bool Date1904 = false;
};

// Days since the start of 1900 as the format counts them, from a date, a time or both as ISO 8601 writes it.
double DaysOfIsoDate(const QString &AText)
{
    const auto Parts = AText.split('T');
    const bool HasDate = Parts[0].contains('-');
    const auto Date = QDate::fromString(Parts[0], Qt::ISODate);
    // A time may stand alone, with or without a T before it; the last part is right for both.
    // 12:00 gives 0.5, and 2024-01-02T12:00:00Z gives 45293.5.
    const auto TimeText = HasDate ? Parts.value(1) : Parts.last();
    const auto Time = TimeText.isEmpty()
                          ? QTime(0, 0)
                          : QTime::fromString(TimeText.chopped(TimeText.endsWith('Z')), Qt::ISODateWithMs);
    if ((HasDate && !Date.isValid()) || !Time.isValid())
        throw EWorkbookError("No date");
    // 1.1.1900 is 2 days after this start and becomes 1, 28.2.1900 is 60 days after and becomes
    // 59. 1.3.1900 stays at 61, which leaves 60 for the day that never was.
    const auto Days = HasDate ? QDate(1899, 12, 30).daysTo(Date) : 0;
    // The format counts a 29.2.1900, which there never was.
    return double(HasDate && Days <= 60 ? Days - 1 : Days) + Time.msecsSinceStartOfDay() / 86'400'000.0;
}

// Collects the cells of one sheet. Formulas are not among the elements whose text is taken, so a
// cell with one gives its stored result.
class TSheetHandler : public TTextHandler {
public:
    // Keeps a reference, so the shared data must outlive the handler.
    explicit TSheetHandler(const TShared &AShared) : FShared(AShared) {}

    TCellCollector Cells;

    void BeginElement(std::string_view AName, const TXmlAttributes &AAttributes) override
    {
        TTextHandler::BeginElement(AName, AAttributes);
        if (AName == "sheetData")
            FInData = true;
        else if (!FInData)
            return; // rows are also what drawings are fixed to
        else if (AName == "c")
            BeginCell(AAttributes);
        else if (AName == "row")
            BeginRow(AAttributes["r"]);
    }

    void EndElement(std::string_view AName) override
    {
        TTextHandler::EndElement(AName);
        if (AName == "sheetData")
            FInData = false;
        else if (AName == "c" && FInData)
            EndCell();
    }

private:
    void BeginRow(std::string_view ANumber)
    {
        // A row without a number follows the one before it, and so do cells without a reference in
        // BeginCell.
        FRow = Checked(ANumber.empty() ? FRow + 1 : ToNumber<int>(ANumber), XlsxRows);
        FColumn = 0;
    }

    void BeginCell(const TXmlAttributes &AAttributes)
    {
        Checked(FRow, XlsxRows); // without a row it is still 0
        const auto Reference = AAttributes["r"];
        FColumn = Checked(Reference.empty() ? FColumn + 1 : ColumnOf(Reference), XlsxColumns);
        FType = AAttributes["t"];
        const auto Format = AAttributes["s"];
        FFormat = Format.empty() ? 0 : ToNumber<unsigned>(Format);
        FText.clear();
    }

    static int Checked(int APlace, int ALast)
    {
        if (APlace < 1 || APlace > ALast)
            throw EWorkbookError("Cell outside the sheet");
        return APlace;
    }

    // Reads the letters and stops at the first other character: AB7 gives 1 * 26 + 2 = 28. It also
    // stops once past the last column, so a long row of letters cannot overflow; Checked then
    // refuses the result, as it does the 0 of a reference without letters.
    static int ColumnOf(std::string_view AReference)
    {
        int Column = 0;
        for (const char C : AReference) {
            if (C < 'A' || C > 'Z' || Column > XlsxColumns)
                break;
            Column = Column * 26 + C - 'A' + 1;
        }
        return Column;
    }

    void EndCell()
    {
        if (FText.empty())
            return; // a format alone
        auto New = Cell();
        // Shared texts can be empty although the cell had an index; those are left out as well.
        if (New.Kind != TWorkbookCell::Text || !New.TextValue.isEmpty())
            Cells.Add(FRow, std::move(New));
    }

    TWorkbookCell Cell() const
    {
        // No type means a number. A format index behind the list counts as no date.
        if (FType.empty() || FType == "n")
            return NumberCell(FColumn, ToNumber<double>(FText),
                              FFormat < FShared.AreDates.size() && FShared.AreDates[FFormat],
                              FShared.Date1904);
        // DaysOfIsoDate counts from 1900 whatever the workbook does, so its setting must not be
        // applied here.
        if (FType == "d")
            return NumberCell(FColumn, DaysOfIsoDate(DecodeXmlText(FText)), /*AIsDate=*/true,
                              /*ADate1904=*/false);

        TWorkbookCell Cell;
        Cell.Column = FColumn;
        if (FType == "b") {
            Cell.Kind = TWorkbookCell::Boolean;
            Cell.Value = FText == "1" || FText == "true";
        } else if (FType == "s") {
            const auto Index = ToNumber<size_t>(FText);
            if (Index >= FShared.Strings.size())
                throw EWorkbookError("Text missing");
            Cell.Kind = TWorkbookCell::Text;
            Cell.TextValue = FShared.Strings[Index];
        } else {
            // Results of formulas and texts inside the cell both end up here as text.
            Cell.Kind = FType == "e" ? TWorkbookCell::Error : TWorkbookCell::Text;
            Cell.TextValue = DecodeXmlText(FText);
        }
        return Cell;
    }

    const TShared &FShared;
    bool FInData = false;
    int FRow = 0;
    int FColumn = 0;
    std::string FType;
    unsigned FFormat = 0;
};

// A part that is missing leaves its list empty. Numbers are then no dates, and a cell that asks
// for a shared text throws.
TShared ReadShared(TXmlPackage &APackage, const TXlsxWorkbook &AWorkbook)
{
    TSharedStringsHandler Strings;
    if (const auto Part = AWorkbook.PartOfType("sharedStrings"); !Part.isEmpty())
        APackage.ParsePart(Part, Strings);
    TStylesHandler Styles;
    if (const auto Part = AWorkbook.PartOfType("styles"); !Part.isEmpty())
        APackage.ParsePart(Part, Styles);
    return {std::move(Strings.Strings), std::move(Styles.AreDates), AWorkbook.Date1904};
}

} // namespace

TWorkbookResult ReadXlsx(const QByteArray &ABytes, const QString &APassword,
                         std::vector<TWorkbookSheet> &ASheets)
{
    auto Bytes = ABytes;
    if (IsCompoundFile(ABytes)) {
        const auto Decrypted = DecryptPackage(ABytes, APassword);
        if (!Decrypted)
            return TWorkbookResult::WrongPassword;
        Bytes = *Decrypted;
    }

    TXmlPackage Package(Bytes);
    const TXlsxWorkbook Workbook(Package);
    const auto Shared = ReadShared(Package, Workbook);
    for (const auto &[Name, Part] : Workbook.Sheets) {
        // A new handler for each sheet, as the place of the last cell must not carry over to the
        // next.
        TSheetHandler Handler(Shared);
        Package.ParsePart(Part, Handler);
        auto &Sheet = ASheets.emplace_back();
        Sheet.Name = Name;
        Sheet.SetRows(Handler.Cells.TakeRows());
    }
    return TWorkbookResult::Ok;
}
