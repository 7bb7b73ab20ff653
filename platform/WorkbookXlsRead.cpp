/*
 * Turns the bytes of an XLS file into worksheets. The stream is taken out of the compound file and
 * decrypted when it is protected; then the globals are read, and after them each sheet at the
 * place the globals name. The globals must come first, since cells refer to shared texts and cell
 * formats by index. While a sheet is read, the place of the current cell is kept in fields,
 * because the text of a formula comes in a later record that has no place of its own.
 */
#include "WorkbookCrypt.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsRecords.h"

#include <bit>

namespace {

// Bit 1 tells a signed whole number in the upper 30 bits from the upper part of a double; bit 0
// asks for hundredths. So 49383 is 12345 * 4 + 3 and gives 123.45, while 0x3FF00000 gives 1.
double RkValue(quint32 ARk)
{
    const double Value = ARk & 2 ? qint32(ARk) >> 2 : std::bit_cast<double>(quint64(ARk & ~quint32(3)) << 32);
    return ARk & 1 ? Value / 100 : Value;
}

class TXlsReader {
public:
    explicit TXlsReader(const QByteArray &AStream) : FStream(AStream) {}

    std::vector<TWorkbookSheet> ReadSheets()
    {
        ReadGlobals();
        std::vector<TWorkbookSheet> Sheets;
        auto Room = FStream.size(); // sheets that lie in each other would take more than the file
        for (const auto &[Name, Place] : FSheets) {
            TXlsRecordReader Records(FStream, Place);
            if (Records.Next() != xrBof)
                throw EWorkbookError("Sheet not found");
            Records.Number<quint16>();
            // The number before it is read only to get past it. Other kinds of sheets are left out
            // before an entry is made for them.
            if (Records.Number<quint16>() != xbWorksheet)
                continue;
            auto &Sheet = Sheets.emplace_back();
            Sheet.Name = Name;
            ReadCells(Records);
            // Also empties the collector, so the next sheet starts without cells of this one.
            Sheet.SetRows(FCells.TakeRows());
            // Two entries that point to the same 60,000 bytes of a 100,000 byte stream leave
            // 40,000 and then -20,000, which throws.
            Room -= Records.Place() - Place;
            if (Room < 0)
                throw EWorkbookError("Sheets overlap");
        }
        return Sheets;
    }

private:
    void ReadGlobals()
    {
        TXlsRecordReader Records(FStream);
        if (Records.Next() != xrBof || Records.Number<quint16>() != XlsVersion)
            throw EWorkbookError("Not the XLS format of 1997");

        std::map<int, bool> DateFormats; // the file's own number formats
        std::vector<int> CellFormats;    // their number formats
        while (const auto Record = Records.Next()) {
            if (Record == xrEof)
                break;
            switch (Record) {
            case xrDateMode:
                FDate1904 = Records.Number<quint16>() != 0;
                break;
            case xrFormat: {
                const int Number = Records.Number<quint16>();
                // The length of the text comes first and is read as the argument of Text.
                DateFormats[Number] = IsDateFormat(Records.Text(Records.Number<quint16>()));
                break;
            }
            case xrXf:
                Records.Skip(2); // font
                // A cell names its format by the position in this list, so each XF record must add
                // an entry, whatever it holds.
                CellFormats.push_back(Records.Number<quint16>());
                break;
            case xrBoundSheet: {
                const auto Place = Records.Number<quint32>();
                Records.Skip(1); // hidden or not
                const auto Kind = Records.Number<quint8>();
                const int Length = Records.Number<quint8>();
                if (Kind == 0)
                    FSheets.push_back({Records.Text(Length), Place});
                break;
            }
            case xrSst:
                FTexts = Records.SharedTexts();
                break;
            }
        }
        // Done after the loop, so that it does not matter whether a format's code comes before or
        // after the cell formats that use it. A code in the file goes before the built-in meaning
        // of its number.
        for (const int Number : CellFormats) {
            const auto Own = DateFormats.find(Number);
            FIsDate.push_back(Own == DateFormats.end() ? IsDateFormat(Number) : Own->second);
        }
    }

    // The sheet's own BOF has been read by the caller, hence the depth of 1. Records at a greater
    // depth belong to a chart and are passed over.
    void ReadCells(TXlsRecordReader &Records)
    {
        int Depth = 1; // charts in the sheet lie in it with their own BOF and EOF
        while (Depth > 0) {
            const auto Record = Records.Next();
            if (Record == xrBof)
                ++Depth;
            else if (Record == xrEof)
                --Depth;
            else if (Depth == 1)
                ReadCell(Record, Records);
        }
    }

    void ReadCell(quint16 ARecord, TXlsRecordReader &Records)
    {
        switch (ARecord) {
        case xrLabelSst: {
            ReadPlace(Records);
            const auto Index = Records.Number<quint32>();
            // The index comes from the file and may point past the texts that were read.
            if (Index >= FTexts.size())
                throw EWorkbookError("Text not found");
            AddText(FTexts[Index]);
            break;
        }
        case xrLabel:
        case xrRString:
            ReadPlace(Records);
            AddText(Records.Text(Records.Number<quint16>()));
            break;
        case xrNumber:
            ReadPlace(Records);
            AddNumber(Records.Number<double>());
            break;
        case xrRk:
            ReadPlace(Records);
            AddNumber(RkValue(Records.Number<quint32>()));
            break;
        case xrMulRk: {
            FRow = Records.Number<quint16>() + 1;
            FColumn = Records.Number<quint16>() + 1;
            // Each cell has 6 bytes, format and number, and the last 2 bytes of the record are no
            // cell. With 20 bytes left, (20 - 2) / 6 gives 3 cells in neighbouring columns.
            for (auto Count = (Records.Left() - 2) / 6; Count > 0; --Count, ++FColumn) {
                FFormat = Records.Number<quint16>();
                AddNumber(RkValue(Records.Number<quint32>()));
            }
            break;
        }
        case xrBoolErr: {
            ReadPlace(Records);
            // Read in a statement of its own, as C++ does not fix the order in which arguments are
            // evaluated.
            const auto Value = Records.Number<quint8>();
            AddBooleanOrError(Value, /*AIsError=*/Records.Number<quint8>() != 0);
            break;
        }
        case xrFormula:
            ReadPlace(Records);
            ReadFormulaResult(Records.Number<quint64>());
            break;
        case xrString: // follows its formula
            // The flag is taken back at once, so only one text is added for a formula, at the
            // place the formula left behind. A text without such a formula is ignored.
            if (std::exchange(FTextFollows, false))
                AddText(Records.Text(Records.Number<quint16>()));
            break;
        }
    }

    // The upper 16 bits are 0xFFFF when the result is no number; then the lowest byte is the kind
    // and the third byte the value. 0xFFFF000000010001 is thus the boolean true. An empty text
    // adds no cell.
    void ReadFormulaResult(quint64 AResult)
    {
        enum : quint8 { Text = 0, Boolean = 1, Error = 2, EmptyText = 3 };
        if (AResult >> 48 != 0xFFFF) {
            AddNumber(std::bit_cast<double>(AResult));
            return;
        }
        const auto Value = quint8(AResult >> 16);
        switch (quint8(AResult)) {
        case Text:
            FTextFollows = true;
            break;
        case Boolean:
        case Error:
            AddBooleanOrError(Value, /*AIsError=*/quint8(AResult) == Error);
            break;
        }
    }

    // The file counts rows and columns from 0, the cells from 1. A text still awaited is given up
    // here, since it would otherwise land in the new cell.
    void ReadPlace(TXlsRecordReader &Records)
    {
        FRow = Records.Number<quint16>() + 1;
        FColumn = Records.Number<quint16>() + 1;
        FFormat = Records.Number<quint16>();
        FTextFollows = false;
    }

    void AddNumber(double AValue)
    {
        // A format index beyond the list makes a plain number and no error.
        Add(NumberCell(FColumn, AValue, FFormat < FIsDate.size() && FIsDate[FFormat], FDate1904));
    }

    void AddText(const QString &AText)
    {
        if (!AText.isEmpty())
            Add({FColumn, TWorkbookCell::Text, {}, 0, AText});
    }

    void AddBooleanOrError(quint8 AValue, bool AIsError)
    {
        if (AIsError)
            Add({FColumn, TWorkbookCell::Error, {}, 0, XlsErrorText(AValue)});
        else
            Add({FColumn, TWorkbookCell::Boolean, {}, double(AValue != 0), {}});
    }

    // Only the column needs a check: rows are 16-bit numbers plus 1 and so end at 65,536.
    void Add(TWorkbookCell ACell)
    {
        if (ACell.Column > XlsMaxColumns)
            throw EWorkbookError("Cell beyond the last column");
        FCells.Add(FRow, std::move(ACell));
    }

    struct TSheetPlace {
        QString Name;
        quint32 Place;
    };

    // Only a reference, so the stream must live as long as the reader.
    const QByteArray &FStream;
    bool FDate1904 = false;
    std::deque<QString> FTexts; // shared by the cells
    std::vector<bool> FIsDate;  // by cell format
    std::vector<TSheetPlace> FSheets;

    TCellCollector FCells; // of the sheet that is being read
    int FRow = 0;
    int FColumn = 0;
    size_t FFormat = 0;
    bool FTextFollows = false; // the result of the last formula is a text in a record of its own
};

} // namespace

// ASheets is assigned only after everything has been read; a wrong password or an exception leaves
// it as it was.
TWorkbookResult ReadXls(const QByteArray &ABytes, const QString &APassword,
                        std::vector<TWorkbookSheet> &ASheets)
{
    auto Stream = ReadCompoundFile(ABytes)["Workbook"];
    // Without a FILEPASS record there is no cipher, and the password is not looked at.
    if (const auto Cipher = TXlsCipher::Of(Stream, APassword)) {
        if (!Cipher->PasswordFits())
            return TWorkbookResult::WrongPassword;
        Stream = Cipher->Apply(Stream);
    }
    ASheets = TXlsReader(Stream).ReadSheets();
    return TWorkbookResult::Ok;
}
