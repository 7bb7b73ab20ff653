/*
 * Turns sheets into the bytes of an .xls file by copying an existing record stream and exchanging
 * the cells of chosen worksheets. WriteXls gets that stream from the original or from
 * EmptyWorkbook, hands it to TXlsWriter and packs the result, encrypted if there is a password.
 * The writer first reads the globals, then makes the cell records, which collects new texts, fonts
 * and formats in its tables, and only then copies the stream part by part, adding the collected
 * records to the globals. Since parts change in size, the places of the sheets are corrected at
 * the end.
 */
#include "WorkbookCrypt.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsRecords.h"

#include <span>

// A workbook is always written by replacing cells in a finished one: in the original when that is kept, else
// in a new one with empty sheets.

namespace {

// By which programs know a compound file as a workbook.
const char ClassId[] = "\x20\x08\x02\x00\x00\x00\x00\x00\xC0\x00\x00\x00\x00\x00\x00\x46";

constexpr int StyleFormats = 15; // formats of named styles, which stand before those of cells
// A bit of the number at byte 4 of a format's content; ReadGlobals tests it to find the first
// format meant for cells.
constexpr quint16 IsStyleFormat = 4;

// The characters of a text, one byte each where that is enough, after a flag that tells.
QByteArray Characters(QStringView AText)
{
    // One character above 255 makes the whole text wide: "a€" takes 1 + 2 * 2 = 5 bytes, while
    // "aé" takes 3.
    if (std::all_of(AText.begin(), AText.end(), [](QChar C) { return C.unicode() < 256; }))
        return XlsBytes(quint8(0), AText.toLatin1());
    QByteArray Result(1 + 2 * AText.size(), Qt::Uninitialized);
    Result[0] = 1;
    qToLittleEndian<char16_t>(AText.utf16(), AText.size(), Result.data() + 1);
    return Result;
}

// Searches by way of XlsErrorText, so both directions share one table. A text that is not found
// ends as #N/A, just as an unknown code does there.
quint8 ErrorCode(const QString &AText)
{
    for (const quint8 Code : {0x00, 0x07, 0x0F, 0x17, 0x1D, 0x24}) {
        if (XlsErrorText(Code) == AText)
            return Code;
    }
    return 0x2A; // #N/A
}

void AddBof(QByteArray &AStream, TXlsBof AKind)
{
    constexpr quint16 Build = 0x0DBB;
    constexpr quint16 BuildYear = 1996;
    AddXlsRecord(
        AStream, xrBof,
        XlsBytes(XlsVersion, quint16(AKind), Build, BuildYear, quint32(0), quint32(XlsVersion >> 8)));
}

// A new workbook without cells.
QByteArray EmptyWorkbook(const std::vector<TWorkbookSheet> &ASheets)
{
    // No table of shared texts is written here; WriteGlobals adds one before EOF if the cells
    // bring texts.
    QByteArray Stream;
    AddBof(Stream, xbGlobals);
    constexpr quint16 Utf16 = 1200;
    AddXlsRecord(Stream, xrCodePage, XlsBytes(Utf16));
    // Window of 15000 by 9000 twips with scroll bars and tabs; the first sheet is shown and selected.
    AddXlsRecord(Stream, xrWindow1,
                 XlsBytes(quint16(0), quint16(0), quint16(15000), quint16(9000), quint16(0x38), quint16(0),
                          quint16(0), quint16(1), quint16(600)));
    AddXlsRecord(Stream, xrDateMode, XlsBytes(quint16(0)));
    const auto Name = QByteArray("Arial");
    for (int I = 0; I < 4; ++I) { // fewer there never are
        AddXlsRecord(Stream, xrFont,
                     XlsBytes(quint16(200), quint16(0), quint16(0x7FFF), quint16(400), quint16(0), quint8(0),
                              quint8(0), quint8(0), quint8(0), quint8(Name.size()), quint8(0), Name));
    }
    // Numbers 0 to 14 are style formats and 15 is the one for cells, which ReadGlobals then takes
    // as the default. Each is 20 bytes long, the least that ReadGlobals accepts.
    for (int I = 0; I <= StyleFormats; ++I) {
        const bool IsStyle = I < StyleFormats;
        const quint16 Kind = IsStyle ? 0xFFF0 | 1 | IsStyleFormat : 1; // no parent, locked
        const quint8 Unused = IsStyle && I > 0 ? 0xF4 : 0;
        AddXlsRecord(Stream, xrXf,
                     XlsBytes(quint16(0), quint16(0), Kind, quint8(0x20), quint8(0), quint8(0), Unused,
                              quint32(0), quint32(0), quint16(0x20C0)));
    }
    AddXlsRecord(Stream, xrStyle, XlsBytes(quint16(0x8000), quint8(0), quint8(0xFF))); // "Normal"

    std::vector<qsizetype> Places;
    for (const auto &Sheet : ASheets) {
        // Remembers where the sheet's place stands, which is 0 until the sheet is added below. An
        // offset is kept, not a pointer, as the stream may move in memory while it grows.
        Places.push_back(Stream.size() + XlsHeaderSize);
        AddXlsRecord(
            Stream, xrBoundSheet,
            XlsBytes(quint32(0), quint8(0), quint8(0), quint8(Sheet.Name.size()), Characters(Sheet.Name)));
    }
    AddXlsRecord(Stream, xrEof, {});
    for (const auto Place : Places) {
        qToLittleEndian(quint32(Stream.size()), Stream.data() + Place);
        AddBof(Stream, xbWorksheet);
        // Empty is enough, as WriteSheet puts its own record in place of this one, but without any
        // it would throw.
        AddXlsRecord(Stream, xrDimensions, {});
        // Grid, headings and zeros are shown; the first sheet is selected.
        const quint16 Options = Place == Places.front() ? 0x06B6 : 0x00B6;
        AddXlsRecord(
            Stream, xrWindow2,
            XlsBytes(Options, quint16(0), quint16(0), quint32(0x40), quint16(0), quint16(0), quint32(0)));
        AddXlsRecord(Stream, xrEof, {});
    }
    return Stream;
}

// The texts that cells share.
class TSharedTexts {
public:
    // Must run before the first IndexOf, as the index of a text is its position in the table. Of
    // equal old texts the last index is kept, while the count still grows for each, so new texts
    // are numbered on from the table's full length.
    void SetOld(const std::deque<QString> &ATexts)
    {
        for (const auto &Text : ATexts)
            FIndexes.insert(Text, FCount++);
    }

    quint32 IndexOf(const QString &AText)
    {
        const auto Known = FIndexes.constFind(AText);
        if (Known != FIndexes.cend())
            return *Known;
        Append(AText);
        FIndexes.insert(AText, FCount);
        return FCount++;
    }

    quint32 Count() const { return FCount; }
    const std::vector<QByteArray> &NewParts() const { return FNewParts; } // each for a record of its own

private:
    void Append(const QString &AText)
    {
        constexpr int MaxPart = XlsMaxContent - 8; // leaves room for the counts before the first text
        constexpr int MinStart = 5;                // length, flag and a character stay together
        // A text starts in the last part only if that holds at most 8211 bytes. With the length it
        // then has 8213, which leaves a Room of 2, enough for one wide character, so the loop
        // below gets on.
        if (FNewParts.empty() || FNewParts.back().size() > MaxPart - MinStart)
            FNewParts.emplace_back();
        FNewParts.back() += XlsBytes(quint16(AText.size()));

        QStringView Rest = AText;
        while (true) {
            const auto Room = MaxPart - 1 - FNewParts.back().size();
            auto Bytes = Characters(Rest);
            if (Bytes.size() - 1 <= Room) {
                FNewParts.back() += Bytes;
                break;
            }
            // Half the room in characters fits even when they are wide: a fresh part has a Room of
            // 8215 and takes 4107. The rest gets a flag of its own in the next part, as
            // TXlsRecordReader::Text expects.
            FNewParts.back() += Characters(Rest.first(Room / 2));
            FNewParts.emplace_back();
            Rest = Rest.sliced(Room / 2);
        }
    }

    QHash<QString, quint32> FIndexes;
    quint32 FCount = 0;
    std::vector<QByteArray> FNewParts;
};

// Fonts or formats of a workbook: records that are found by their content and added when new.
class TRecordTable {
public:
    // Equal records are all kept, because fonts and formats are referred to by position. To be
    // called before IndexOf adds something, or OldCount would take in new records.
    void AddOld(const QByteArray &AContent)
    {
        FContents.push_back(AContent);
        FOldCount = FContents.size();
    }

    size_t IndexOf(const QByteArray &AContent)
    {
        // Equal content shares the first matching position. The position at the end means that it
        // is new, and after the push it is the right index.
        const auto Index = std::find(FContents.begin(), FContents.end(), AContent) - FContents.begin();
        if (size_t(Index) == FContents.size())
            FContents.push_back(AContent);
        return Index;
    }

    const QByteArray &operator[](size_t AIndex) const { return FContents[AIndex]; }
    size_t Count() const { return FContents.size(); }
    size_t OldCount() const { return FOldCount; }

private:
    std::vector<QByteArray> FContents;
    size_t FOldCount = 0;
};

// Good for one Write, since the output and the tables grow in its fields. The old stream and the
// sheets are only referred to, so they have to outlive the writer.
class TXlsWriter {
public:
    // AOld is a workbook without encryption. Its worksheets from AFirst, which counts from 0, get the cells
    // of ASheets.
    TXlsWriter(const QByteArray &AOld, std::span<const TWorkbookSheet> ASheets, size_t AFirst)
        : FOld(AOld), FSheets(ASheets), FFirst(AFirst)
    {
    }

    QByteArray Write(const std::optional<TXlsCipher> &ACipher)
    {
        // Cells needs what is read here: the default format, the date mode and the texts that
        // exist already.
        ReadGlobals();
        std::vector<QByteArray> Tables; // first, because they add texts and formats to the globals
        for (const auto &Sheet : FSheets)
            Tables.push_back(Cells(Sheet));

        std::map<quint32, quint32> NewPlaces; // of the sheets, by their old ones
        // Goes through globals and sheets one after another and ends where no complete part
        // begins; what stands from there on is not copied.
        for (qsizetype Place = 0, Size; (Size = PartSize(Place)) > 0; Place += Size) {
            const auto Part = FOld.sliced(Place, Size);
            NewPlaces[quint32(Place)] = quint32(FNew.size());
            // The number among the worksheets. A part of another kind, such as a chart sheet, gets
            // FOldPlaces.size().
            const auto Sheet =
                size_t(std::find(FOldPlaces.begin(), FOldPlaces.end(), quint32(Place)) - FOldPlaces.begin());
            if (Place == 0)
                WriteGlobals(Part, ACipher);
            else if (Sheet >= FFirst && Sheet < FFirst + FSheets.size())
                WriteSheet(Part, FSheets[Sheet - FFirst], Tables[Sheet - FFirst]);
            else
                MoveSheet(Part, quint32(FNew.size() - Place));
        }

        // The copied sheet entries still hold the old places. They can be replaced only now that
        // the last part has its new one.
        for (const auto Place : FPlacesToSet) {
            const auto New = NewPlaces.find(XlsNumber<quint32>(FNew.constData() + Place));
            if (New == NewPlaces.end())
                throw EWorkbookError("Sheet not found");
            qToLittleEndian(New->second, FNew.data() + Place);
        }
        return FNew;
    }

private:
    void ReadGlobals()
    {
        TXlsRecordReader Records(FOld);
        // The globals come first, so the first EOF ends them; a stream without one makes Next
        // throw.
        for (auto Record = Records.Next(); Record != xrEof; Record = Records.Next()) {
            switch (Record) {
            case xrDateMode:
                FDate1904 = Records.Number<quint16>() != 0;
                break;
            case xrFont:
                FFonts.AddOld(Records.Content(/*AMinSize=*/14));
                break;
            case xrXf: {
                // Cells without a format of their own have the first one that is not a named style's.
                const auto Format = Records.Content(/*AMinSize=*/20);
                // Count is taken before AddOld, so it is the number of this very format.
                if (!FDefaultFormat && !(XlsNumber<quint16>(Format.constData() + 4) & IsStyleFormat))
                    FDefaultFormat = FCellFormats.Count();
                FCellFormats.AddOld(Format);
                break;
            }
            case xrBoundSheet: {
                const auto Place = Records.Number<quint32>();
                Records.Skip(1); // hidden or not
                // Only type 0, a worksheet, is noted, so chart sheets do not count for FFirst.
                // Their places are corrected all the same, since WriteGlobals notes the entries of
                // every type.
                if (Records.Number<quint8>() == 0)
                    FOldPlaces.push_back(Place);
                break;
            }
            case xrSst:
                FTexts.SetOld(Records.SharedTexts());
                break;
            }
        }
        // AddFormat and ColumnInfos use the default format without asking whether there is one.
        if (!FDefaultFormat)
            throw EWorkbookError("Workbook without formats");
    }

    // The records of a sheet's cells.
    QByteArray Cells(const TWorkbookSheet &ASheet)
    {
        QByteArray Result;
        for (const auto &Row : ASheet.Rows()) {
            for (const auto &Cell : Row.Cells) {
                // Each cell record begins with these six bytes. Rows and columns count from 1 in
                // the sheet but from 0 in the file: row 1, column 3 becomes 0, 2.
                const auto Start = XlsBytes(quint16(Row.Row - 1), quint16(Cell.Column - 1), FormatOf(Cell));
                switch (Cell.Kind) {
                case TWorkbookCell::Empty:
                    AddXlsRecord(Result, xrBlank, Start);
                    break;
                case TWorkbookCell::Text:
                    AddXlsRecord(Result, xrLabelSst, XlsBytes(Start, FTexts.IndexOf(Cell.TextValue)));
                    // Counts cells, not different texts; the table of texts states both numbers.
                    ++FTextUses;
                    break;
                case TWorkbookCell::Number:
                case TWorkbookCell::Date:
                    AddXlsRecord(Result, xrNumber, XlsBytes(Start, StoredNumber(Cell, FDate1904)));
                    break;
                case TWorkbookCell::Boolean:
                    // The last byte tells a truth value from an error: true is stored as 1, 0 and
                    // #REF! as 0x17, 1.
                    AddXlsRecord(Result, xrBoolErr, XlsBytes(Start, quint8(Cell.Value != 0), quint8(0)));
                    break;
                case TWorkbookCell::Error:
                    AddXlsRecord(Result, xrBoolErr, XlsBytes(Start, ErrorCode(Cell.TextValue), quint8(1)));
                    break;
                }
            }
        }
        return Result;
    }

    quint16 FormatOf(const TWorkbookCell &ACell)
    {
        const size_t Index = FUsedFormats.IndexOf(ACell);
        // FFormatNumbers runs parallel to FUsedFormats.Formats(), so a format goes through
        // AddFormat once and later cells just look up its number.
        while (FFormatNumbers.size() <= Index)
            FFormatNumbers.push_back(AddFormat(FUsedFormats.Formats()[FFormatNumbers.size()]));
        return FFormatNumbers[Index];
    }

    quint16 AddFormat(const TCellFormat &AFormat)
    {
        if (AFormat == TCellFormat())
            return quint16(*FDefaultFormat);

        const auto &Style = AFormat.Style;
        // A copy of the default, so that borders, colours and whatever else is not set below stay
        // as the workbook has them.
        auto Format = FCellFormats[*FDefaultFormat];
        // The type of the number decides how many bytes are overwritten, so the casts below
        // matter.
        const auto Set = [&](int APlace, auto ANumber) { qToLittleEndian(ANumber, Format.data() + APlace); };
        if (Style.Bold || Style.Italic)
            Set(0, AddFont(XlsNumber<quint16>(Format.constData()), Style));
        if (AFormat.NumberFormat != 0)
            Set(2, quint16(AFormat.NumberFormat));
        // Horizontal stands in the lowest bits, wrapping in bit 3, Vertical from bit 4 on: 2, true
        // and 1 give 2 + 8 + 16 = 26.
        Set(6, quint8(Style.Horizontal | Style.WrapText << 3 | Style.Vertical << 4));
        constexpr quint8 OwnNumberFontAndAlignment = 0x1C;
        // Says that these attributes are the format's own and not its parent's; bits that were set
        // before are kept.
        Set(9, quint8(Format[9] | OwnNumberFontAndAlignment));
        return quint16(FCellFormats.IndexOf(Format));
    }

    // A font like the one of that number, but bold or italic. The number 4 is never used.
    quint16 AddFont(size_t ANumber, TCellStyle AStyle)
    {
        // Closes the gap in the numbers: 3 stays 3, 5 becomes 4 and 6 becomes 5.
        const size_t Index = ANumber > 4 ? ANumber - 1 : ANumber;
        if (Index >= FFonts.Count())
            throw EWorkbookError("Font not found");
        constexpr quint16 ItalicFlag = 2;
        constexpr quint16 BoldWeight = 700;
        // Changes a copy, as other cells may use the font itself. ReadGlobals has asked for at
        // least 14 bytes, so bytes 2, 6 and 7 exist.
        auto Font = FFonts[Index];
        if (AStyle.Italic)
            Font[2] = char(Font[2] | ItalicFlag);
        if (AStyle.Bold)
            qToLittleEndian(BoldWeight, Font.data() + 6);
        const auto New = FFonts.IndexOf(Font);
        // Opens the gap again: a new workbook has fonts 0 to 3, so the first one added has index 4
        // and gets number 5.
        return quint16(New >= 4 ? New + 1 : New);
    }

    void WriteGlobals(const QByteArray &APart, const std::optional<TXlsCipher> &ACipher)
    {
        // The counters tell when the last old font or format has gone by. New ones must follow it
        // at once, as their numbers go on from there.
        size_t Fonts = 0;
        size_t Formats = 0;
        bool HasTexts = false;
        bool InTexts = false;
        ForEachRecord(APart, [&](quint16 ARecord, qsizetype, QByteArrayView AContent) {
            // The old table may run over several CONTINUE records, so the new parts wait for the
            // first other record. A part ends with EOF, so there is one.
            if (InTexts && ARecord != xrContinue) {
                InTexts = false;
                for (const auto &Part : FTexts.NewParts())
                    AddXlsRecord(FNew, xrContinue, Part);
            }
            if (ARecord == xrFilePass || ARecord == xrExtSst)
                return true; // the latter is an index of the texts, which programs do without
            if (ARecord == xrEof && !HasTexts)
                WriteNewTexts();
            // Numbers within these 8 bytes are overwritten, those of the texts below and the place
            // of a sheet in Write.
            if ((ARecord == xrSst || ARecord == xrBoundSheet) && AContent.size() < 8)
                throw EWorkbookError("Record too short");
            AddXlsRecord(FNew, ARecord, AContent);

            // Taken after the append, since FNew may have moved. Adding further records may move
            // it again, so Content must not be used behind that.
            const auto Content = FNew.data() + FNew.size() - AContent.size();
            switch (ARecord) {
            case xrBof:
                // The new FILEPASS goes right behind BOF, while an old one is left out above.
                if (ACipher)
                    AddXlsRecord(FNew, xrFilePass, ACipher->FilePass());
                break;
            case xrFont:
                if (++Fonts == FFonts.OldCount())
                    WriteNew(xrFont, FFonts);
                break;
            case xrXf:
                if (++Formats == FCellFormats.OldCount())
                    WriteNew(xrXf, FCellFormats);
                break;
            case xrBoundSheet:
                FPlacesToSet.push_back(Content - FNew.constData());
                break;
            case xrSst:
                HasTexts = InTexts = true;
                // The new uses are added to the old number, but the number of texts is set, as
                // Count includes the old ones.
                qToLittleEndian(XlsNumber<quint32>(Content) + FTextUses, Content);
                qToLittleEndian(FTexts.Count(), Content + 4);
                break;
            }
            return true;
        });
    }

    void WriteNew(TXlsRecord ARecord, const TRecordTable &ATable)
    {
        for (auto Index = ATable.OldCount(); Index < ATable.Count(); ++Index)
            AddXlsRecord(FNew, ARecord, ATable[Index]);
    }

    void WriteNewTexts()
    {
        // The two counts stand only before the first part; with its 8216 bytes at most that makes
        // 8224, which is XlsMaxContent. Without new texts no record is written.
        auto Start = XlsBytes(FTextUses, FTexts.Count());
        quint16 Record = xrSst;
        for (const auto &Part : FTexts.NewParts()) {
            AddXlsRecord(FNew, Record, Start + Part);
            Start.clear();
            Record = xrContinue;
        }
    }

    // The sheet with other cells. What is said of rows and columns stays.
    void WriteSheet(const QByteArray &APart, const TWorkbookSheet &ASheet, const QByteArray &ACells)
    {
        // Sorted into three so that new records can go between them: columns into Before, then the
        // dimensions, Rows, the new cells and Behind.
        QByteArray Before;
        QByteArray Rows;
        QByteArray Behind;
        std::optional<qsizetype> ColumnsPlace;
        bool TableReached = false;
        bool Dropped = false;
        int Depth = 0; // charts in the sheet have cells of their own
        ForEachRecord(APart, [&](quint16 ARecord, qsizetype, QByteArrayView AContent) {
            // BOF counts before the tests and EOF after them, so both belong to what they enclose:
            // the sheet is at depth 1, a chart in it at 2, where nothing is dropped.
            Depth += ARecord == xrBof;
            // A CONTINUE record shares the fate of the record it goes on with.
            if (ARecord != xrContinue)
                Dropped = Depth == 1 && BelongsToOldCells(ARecord);
            // Column records are dropped, so this is the spot where the first one stood and the
            // new ones go.
            if (Depth == 1 && ARecord == xrColInfo && !ColumnsPlace)
                ColumnsPlace = Before.size();
            if (Depth == 1 && ARecord == xrDimensions)
                TableReached = true;
            if (!Dropped)
                AddXlsRecord(ARecord == xrRow ? Rows : TableReached ? Behind : Before, ARecord, AContent);
            Depth -= ARecord == xrEof;
            return true;
        });
        if (!TableReached)
            throw EWorkbookError("Sheet without dimensions");

        // A sheet that had no column records gets them right before the dimensions.
        FNew += Before.insert(ColumnsPlace.value_or(Before.size()), ColumnInfos(APart, ASheet));
        // First row, row behind the last, the same for columns, then an unused number: counts of 3
        // rows and 2 columns give 0, 3, 0, 2, 0.
        AddXlsRecord(FNew, xrDimensions,
                     XlsBytes(quint32(0), quint32(ASheet.RowCount()), quint16(0),
                              quint16(ASheet.ColumnCount()), quint16(0)));
        FNew += Rows;
        FNew += ACells;
        FNew += Behind;
    }

    // Arrays, shared formulas and formula results mean nothing without their formulas, and the
    // index records refer to rows at their old places. xrRow is not listed, so row heights stay.
    static bool BelongsToOldCells(quint16 ARecord)
    {
        switch (ARecord) {
        case xrFormula:
        case xrMulRk:
        case xrMulBlank:
        case xrRString:
        case xrDbCell:
        case xrLabelSst:
        case xrBlank:
        case xrNumber:
        case xrLabel:
        case xrBoolErr:
        case xrString:
        case xrIndex:
        case xrArray:
        case xrTable:
        case xrRk:
        case xrSharedFormula:
        case xrMergedCells: // would hide new cells
        case xrColInfo:     // written anew, like the dimensions
        case xrDimensions:
            return true;
        default:
            return false;
        }
    }

    // The sheet's column records with the widths that are new.
    QByteArray ColumnInfos(const QByteArray &APart, const TWorkbookSheet &ASheet) const
    {
        constexpr quint16 WidthSetByUser = 2;
        struct TColumn {
            quint16 Width;
            quint16 Format;
            quint16 Options;
        };
        std::map<int, TColumn> Columns;
        int Depth = 0;
        ForEachRecord(APart, [&](quint16 ARecord, qsizetype, QByteArrayView AContent) {
            Depth += ARecord == xrBof;
            if (Depth == 1 && ARecord == xrColInfo && AContent.size() >= 10) {
                const auto Number = [&](int AIndex) {
                    return XlsNumber<quint16>(AContent.data() + 2 * AIndex);
                };
                // A record covers a range, which is split so that single columns can change: 2 to
                // 4 become three records. A range that goes beyond column 255 is cut there.
                for (int Column = Number(0); Column <= std::min<int>(Number(1), XlsMaxColumns - 1); ++Column)
                    Columns[Column] = {Number(2), Number(3), Number(4)};
            }
            Depth -= ARecord == xrEof;
            return true;
        });
        for (const auto &[Column, Width] : ASheet.ColumnWidths()) {
            // A column that has a record keeps its format and other options; one without starts
            // from the default format.
            auto &Info =
                Columns.try_emplace(Column - 1, TColumn{0, quint16(*FDefaultFormat), 0}).first->second;
            Info.Width = quint16(Width);
            Info.Options |= WidthSetByUser;
        }

        QByteArray Result;
        for (const auto &[Column, Info] : Columns) {
            AddXlsRecord(Result, xrColInfo,
                         XlsBytes(quint16(Column), quint16(Column), Info.Width, Info.Format, Info.Options,
                                  quint16(0)));
        }
        return Result;
    }

    // A sheet that stays, but begins elsewhere: its index holds places in the stream.
    void MoveSheet(const QByteArray &APart, quint32 ADistance)
    {
        constexpr int FirstPlace = 12;
        const auto Start = FNew.size();
        FNew += APart;
        ForEachRecord(APart, [&](quint16 ARecord, qsizetype APlace, QByteArrayView AContent) {
            if (ARecord == xrIndex) {
                const auto Content = FNew.data() + Start + APlace + XlsHeaderSize;
                for (qsizetype Place = FirstPlace; Place + 4 <= AContent.size(); Place += 4) {
                    const auto Old = XlsNumber<quint32>(Content + Place);
                    // The globals begin at 0, so this cannot be a place in the sheet and is left
                    // alone.
                    if (Old != 0)
                        qToLittleEndian(Old + ADistance, Content + Place);
                }
            }
            return true;
        });
    }

    // The size of the globals or sheet that begins there; 0 when none does.
    qsizetype PartSize(qsizetype APlace) const
    {
        int Depth = 0;
        qsizetype Size = 0;
        // Looks at the rest of the stream without copying it; record places are thus counted from
        // APlace.
        ForEachRecord(QByteArray::fromRawData(FOld.constData() + APlace, FOld.size() - APlace),
                      [&](quint16 ARecord, qsizetype ARecordPlace, QByteArrayView AContent) {
                          Depth += ARecord == xrBof;
                          // A chart inside raises the depth, so its EOF does not end the part. If
                          // the first record is no BOF or the closing EOF is missing, Size stays
                          // 0.
                          Depth -= ARecord == xrEof;
                          if (Depth == 0 && ARecord == xrEof)
                              Size = ARecordPlace + XlsHeaderSize + AContent.size();
                          return Depth > 0;
                      });
        return Size;
    }

    const QByteArray &FOld;
    std::span<const TWorkbookSheet> FSheets;
    size_t FFirst;
    QByteArray FNew;

    bool FDate1904 = false;
    TRecordTable FFonts;
    TRecordTable FCellFormats;
    std::optional<size_t> FDefaultFormat;
    TSharedTexts FTexts;
    std::vector<quint32> FOldPlaces;     // of the worksheets
    std::vector<qsizetype> FPlacesToSet; // where the globals say where a sheet begins

    TCellFormats FUsedFormats;
    std::vector<quint16> FFormatNumbers; // their numbers in the workbook
    quint32 FTextUses = 0;
};

} // namespace

QByteArray WriteXls(const std::vector<TWorkbookSheet> &ASheets, const QString &APassword,
                    const TWorkbookOriginal *AOriginal)
{
    CheckLimits(ASheets, XlsMaxRows, XlsMaxColumns);
    TCompoundFile File;
    QByteArray Old;
    QString Password = APassword;
    if (AOriginal) {
        File = ReadCompoundFile(AOriginal->Bytes);
        Old = File["Workbook"];
        // Apply serves both ways: here it decrypts, at the end it encrypts. An encrypted original
        // keeps its password unless a new one is given.
        if (const auto Cipher = TXlsCipher::Of(Old, AOriginal->Password)) {
            Old = Cipher->Apply(Old);
            if (Password.isEmpty())
                Password = AOriginal->Password;
        }
        File.erase("Book");       // the same in the format of 1995
        File.erase("encryption"); // file properties, encrypted with the old key
    } else {
        // The length is given because the id holds zero bytes, at which it would otherwise end.
        File["/"] = QByteArray(ClassId, 16);
        Old = EmptyWorkbook(ASheets);
    }

    std::optional<TXlsCipher> Cipher;
    if (!Password.isEmpty())
        Cipher.emplace(Password);
    // Sheet counts from 1, FFirst from 0.
    const size_t First = AOriginal ? AOriginal->Sheet - 1 : 0;
    std::span<const TWorkbookSheet> Replaced(ASheets);
    // Of the sheets given, only the one at First is replaced; the others are taken over from the
    // original. Without sheets nothing is replaced.
    if (AOriginal && !ASheets.empty()) // there are workbooks that hold only charts
        Replaced = Replaced.subspan(First, 1);
    const auto New = TXlsWriter(Old, Replaced, First).Write(Cipher);
    // Encryption comes last, because the writer reads and corrects plain numbers in the stream.
    File["Workbook"] = Cipher ? Cipher->Apply(New) : New;
    return WriteCompoundFile(File);
}
