/*
 * Keeps a table of texts, one row for each key and one column for each language, and moves it
 * between memory and tab-separated or spreadsheet files. Both formats pass through the same list
 * of lines, so reading ends in AddLines and writing starts from GetLines, and a merge simply feeds
 * the lines of one table into another. The rows own the texts and stay sorted by upper-case key
 * for binary search, while a hash points at the same texts for direct lookup. Whatever changes the
 * rows must update both.
 */
#include "qrv_LangTable.h"

#include "CodePage.h"
#include "Files.h"
#include "qrv_Debug.h"
#include "qrv_Lists.h"
#include "qrv_StringBaseUtils.h"
#include "Workbook.h"

// Copies the own fields only when the source is a Tqrv_Text. The row that holds a text keeps its
// key separately, so assigning another ID to a text inside a table does not move it.
void Tqrv_Text::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<Tqrv_Text>(ASource)) {
        ID = Source->ID;
        Status = Source->Status;
        UserKey = Source->UserKey;
        Values = Source->Values;
        Translate = Source->Translate;
    }
}

QString Tqrv_Text::GetValue(int AVersionIndex) const
{
    // Rows can hold fewer values than the table has languages, for example those loaded before a
    // merge brought a new one, so the upper bound matters as much as the lower.
    return AVersionIndex >= 1 && AVersionIndex <= int(Values.size()) ? Values[AVersionIndex - 1] : QString();
}

// --- Rows

QString UpperKey(const QString &AKey)
{
    const bool IsAscii =
        std::all_of(AKey.begin(), AKey.end(), [](QChar Char) { return Char.unicode() < 0x80; });
    return IsAscii ? UpperCaseAscii(AKey) : AKey.toUpper(); // much slower
}

QString IndexedKey(const QString &AKey, int AItem)
{
    return AKey + '_' + IntegerToText(AItem, {.Width = -2});
}

Tqrv_Text *Tqrv_LangTable::GetTextAt(int ARow) const
{
    // The table keeps ownership; the pointer is good until that row is deleted.
    return ARow >= 0 && ARow < Count() ? FRows[ARow].Text.get() : nullptr;
}

int Tqrv_LangTable::LowerBound(const QString &AKey) const
{
    // Needs sorted rows and an upper-case key. With keys A, C and D, asking for B gives 1 and
    // asking for E gives 3, which equals Count().
    return int(std::lower_bound(FRows.begin(), FRows.end(), AKey,
                                [](const TRow &Row, const QString &Key) { return Row.Key < Key; }) -
               FRows.begin());
}

// Takes ownership. With a key that exists already, the new row goes in front of the old one and
// lookups by key find the new text.
void Tqrv_LangTable::Add(std::unique_ptr<Tqrv_Text> AText)
{
    const QString Key = UpperKey(AText->ID);
    FTexts[Key] = AText.get();
    FRows.insert(FRows.begin() + LowerBound(Key), TRow{Key, std::move(AText)});
}

void Tqrv_LangTable::Delete(const QString &AKey)
{
    const Tqrv_Text *Text = FTexts.take(AKey);
    // The row is matched by its text, not by its key, so of several rows with one key only the one
    // that lookups found is removed. An unknown key gives a null pointer, which matches no row.
    std::erase_if(FRows, [&](const TRow &Row) { return Row.Text.get() == Text; });
    // A spreadsheet program allows a second row with the same key.
    if (const int Row = LowerBound(AKey); Row < Count() && FRows[Row].Key == AKey)
        FTexts[AKey] = FRows[Row].Text.get();
}

// --- Reading

static bool IsHeader(const QStringList &ALine)
{
    // The header is the first line whose first cell is neither blank nor a comment; what that cell
    // says is not checked.
    const QString First = TrimText(ALine.value(0));
    return !First.isEmpty() && !First.startsWith('#');
}

static bool IsTranslated(const QString &ACell)
{
    return TCharSet("1ATX").Contains(CharAtOrBlank(TrimText(ACell), 1));
}

bool Tqrv_LangTable::AddLines(const std::vector<QStringList> &ALines)
{
    // Nothing is changed before the header is found, so a failed call leaves the table as it was.
    const auto Header = std::find_if(ALines.begin(), ALines.end(), IsHeader);
    if (Header == ALines.end())
        return false;

    int Status = -1, UserKey = -1;
    std::map<QString, int> Texts, Translated; // columns by language
    for (int Column = 1; Column < Header->size(); ++Column) {
        const QString Name = TrimText(Header->at(Column));
        // Everything after the first underscore is the language: "TEXT_CZ" gives "CZ", and
        // "TEXT_EN_US" would give "EN_US".
        const QString VersionID = Name.section('_', 1);
        if (Name.startsWith("STATUS")) {
            Status = Column;
        } else if (Name.startsWith("USER_KEY")) {
            UserKey = Column;
        } else if (Name.startsWith("TRANS_")) {
            Translated[VersionID] = Column;
        } else if (Name.startsWith("TEXT_")) {
            Texts[VersionID] = Column;
            // A new language is appended, so the indexes of those already known stay valid for the
            // rows that are there.
            if (!VersionIDs.contains(VersionID))
                VersionIDs.append(VersionID);
        }
    }

    const auto ColumnOf = [](const std::map<QString, int> &AColumns, const QString &AVersionID) {
        const auto Found = AColumns.find(AVersionID);
        // A column that is not there becomes -1, for which value() returns an empty cell. The same
        // covers lines shorter than the header.
        return Found == AColumns.end() ? -1 : Found->second;
    };
    for (auto Line = Header + 1; Line != ALines.end(); ++Line) {
        auto Text = Create<Tqrv_Text>();
        Text->ID = TrimText(Line->value(0));
        Text->Status = Line->value(Status);
        Text->UserKey = Line->value(UserKey);
        // Goes through the languages of the table, not those of the header, so that values line up
        // with VersionIDs. If the table has CZ and EN and the new lines only EN, each new row gets
        // an empty CZ value first.
        for (const QString &VersionID : VersionIDs) {
            Text->Values.push_back(Line->value(ColumnOf(Texts, VersionID)));
            Text->Translate.push_back(IsTranslated(Line->value(ColumnOf(Translated, VersionID))));
        }
        const QString Key = UpperKey(Text->ID);
        // Of rows with the same key the last one read wins the lookup; the earlier ones stay in
        // the list.
        FTexts[Key] = Text.get();
        FRows.push_back({Key, std::move(Text)});
    }
    // Restores the order LowerBound relies on. Sorting moves the owning pointers but not the
    // texts, so the pointers in the hash stay valid. Rows with equal keys keep their order.
    std::stable_sort(FRows.begin(), FRows.end(), [](const TRow &A, const TRow &B) { return A.Key < B.Key; });
    return true;
}

static bool LoadFromTAB(const QString &AFileName, std::vector<QStringList> &OLines)
{
    Tqrv_StringList File;
    if (!File.LoadFromFile(AFileName))
        return false;
    // Empty cells are kept by split, so each cell stays under its column.
    for (const QString &Line : File.Lines())
        OLines.push_back(Line.split('\t'));
    return true;
}

static bool LoadFromXLS(const QString &AFileName, const QString &APassword, std::vector<QStringList> &OLines)
{
    TWorkbook Workbook;
    if (Workbook.Open(AFileName, APassword) != TWorkbookResult::Ok)
        return false;
    const TWorkbookSheet &Sheet = Workbook.Sheet(1);
    for (int Row = 1; Row <= Sheet.RowCount(); ++Row) {
        OLines.emplace_back();
        for (int Column = 1; Column <= Sheet.ColumnCount(); ++Column)
            OLines.back().append(Sheet.GetText(Row, Column));
    }
    return true;
}

// Adds to what the table already holds. The type must be settled by the caller: anything but
// ftText and ftXls counts as unreadable. The log tells a file that could not be read from one
// without a header.
bool Tqrv_LangTable::Load(const QString &AFileName, int AFileType, const QString &APassword)
{
    std::vector<QStringList> Lines;
    const bool IsRead = AFileType == ftText  ? LoadFromTAB(AFileName, Lines)
                        : AFileType == ftXls ? LoadFromXLS(AFileName, APassword, Lines)
                                             : false;
    const bool Loaded = IsRead && AddLines(Lines);
    if (!Loaded)
        GlobalDebugLog().WriteError(AFileName + (IsRead ? " - nenalezeno záhlaví" : " - nelze přečíst"));
    return Loaded;
}

// --- Writing

std::vector<QStringList> Tqrv_LangTable::GetLines() const
{
    // The "#" line is skipped as a comment on reading. The header has to be last here, because the
    // loop below appends the language columns to the last line.
    std::vector<QStringList> Lines{{"#"}, {"ID", "STATUS", "USER_KEY"}};
    for (const QString &VersionID : VersionIDs)
        Lines.back() << "TEXT_" + VersionID << "TRANS_" + VersionID;
    for (const TRow &Row : FRows) {
        const Tqrv_Text &Text = *Row.Text;
        Lines.push_back({Text.ID, Text.Status, Text.UserKey});
        for (std::size_t i = 0; i < std::size_t(VersionIDs.size()); ++i)
            Lines.back() << Text.GetValue(int(i) + 1)
                         << (i < Text.Translate.size() && Text.Translate[i] ? "T" : "");
    }
    return Lines;
}

// What would end a cell or a line is written as its code, which every lookup decodes.
static QString EncodeCell(QString AText)
{
    return AText.replace('\t', "<9>").replace('\n', "<10>").replace('\r', "<13>");
}

static bool SaveToTAB(const QString &AFileName, std::vector<QStringList> ALines)
{
    QString Text;
    for (QStringList &Line : ALines) {
        // Works on the function's own copy of the lines. Without the codes, a tab in a text would
        // shift all later cells of its line.
        std::transform(Line.begin(), Line.end(), Line.begin(), EncodeCell);
        Text += Line.join('\t') + "\r\n";
    }
    return ReplaceFile(AFileName, TextToUtf16(Text));
}

static bool SaveToXLS(const QString &AFileName, const QString &APassword,
                      const std::vector<QStringList> &ALines)
{
    TWorkbook Workbook;
    // Lines and cells count from 0, the sheet from 1. Tabs and line ends are written as they are,
    // since a cell can hold them.
    for (std::size_t Row = 0; Row < ALines.size(); ++Row)
        for (int Column = 0; Column < ALines[Row].size(); ++Column)
            Workbook.Sheet(1).SetText(int(Row) + 1, Column + 1, ALines[Row][Column]);
    const bool IsXlsx = AFileName.endsWith(".xlsx", Qt::CaseInsensitive);
    return Workbook.Save(AFileName, IsXlsx ? TWorkbookKind::Xlsx : TWorkbookKind::Xls, APassword);
}

bool Tqrv_LangTable::Save(const QString &AFileName, int AFileType, const QString &APassword) const
{
    // For any other file type nothing is written and the result is false.
    return AFileType == ftText  ? SaveToTAB(AFileName, GetLines())
           : AFileType == ftXls ? SaveToXLS(AFileName, APassword, GetLines())
                                : false;
}
