#include "BuildData.h"
#include "BuildDataFormula.h"

#include <QDir>
#include <QFileInfo>
#include <QHash>

// The catalogue: every source in data/Katalog makes the workbook of its name. ARCHITECTURE.md describes the
// form of the sources.

using TCells = QHash<QString, QString>;
using TRow = std::vector<std::pair<QString, QString>>; // column and cell

namespace {

struct TCatalogueTable {
    void Set(const QString &AID, const QString &AColumn, const QString &AValue);

    QStringList Columns; // in the order of the source, as the rows are
    QStringList IDs;
    QHash<QString, TCells> Rows;
};

// "for Rada | GURAN | BRIMO", with the lines that go along with it: one row for each value.
struct TAxis {
    TSourceLine Line;
    std::vector<TSourceLine> Companions;
};

struct TRule {
    std::vector<TAxis> Axes;
    std::vector<TSourceLine> Lines;
};

// What stands fixed while the axes are walked.
struct TScope {
    void Set(const QString &AName, const QString &AValue)
    {
        Known[AName] = AValue;
        Row.push_back({AName, AValue});
    }

    TCells Known; // to the formulas
    TRow Row;     // of that, what the new row holds
};

class TCatalogue {
public:
    explicit TCatalogue(const QStringList &ASources);

    void Write(const QString &AFolder);

private:
    const TCatalogueTable &Table(const QString &AName);
    void Read(const QString &AName, const std::vector<TSourceLine> &ALines);
    void AddPlainRow(const QString &ATable, const QStringList &AHeader, const TSourceLine &ALine);
    void AddRows(const QString &ATable, const TRule &ARule, std::size_t AAxis, const TScope &AScope);
    void AddRowsOfTable(const QString &ATable, const TRule &ARule, std::size_t AAxis, const TScope &AScope,
                        const QString &AOther, const QString &ABeginning);
    void AddRow(const QString &ATable, const TRule &ARule, TScope AScope);
    void TakeColumns(const QString &AOther, TScope &AScope);
    void WriteRow(const QString &ATable, const TRow &ARow);
    QString Fill(const QString &AText, const TCells &AKnown, int ADigits = 15);

    std::map<QString, QString> Sources; // file names, by table
    std::map<QString, TCatalogueTable> Tables;
    QStringList Begun; // tables whose source has been read, or is being read
    QStringList Done;
};

} // namespace

// Names in capitals are columns; others only serve the formulas.
static bool IsColumn(const QString &AName)
{
    return AName == AName.toUpper();
}

static QString KeyColumn(const QString &ATable)
{
    return ATable == "Cenik" ? "CV" : "ID";
}

static const QString *FindCell(const TRow &ARow, const QString &AColumn)
{
    const auto Cell =
        std::find_if(ARow.begin(), ARow.end(), [&](const auto &Each) { return Each.first == AColumn; });
    return Cell == ARow.end() ? nullptr : &Cell->second;
}

void TCatalogueTable::Set(const QString &AID, const QString &AColumn, const QString &AValue)
{
    if (!Columns.contains(AColumn))
        Columns.append(AColumn);
    if (!Rows.contains(AID))
        IDs.append(AID);
    TCells &Cells = Rows[AID];
    const auto Old = Cells.find(AColumn);
    Check(Old == Cells.end() || *Old == AValue, AID + ": " + AColumn + " is \"" + AValue + "\" here and \"" +
                                                    Cells.value(AColumn) + "\" elsewhere");
    Cells[AColumn] = AValue;
}

// --- Reading a source

// Names that stand for several: noise bands, frequencies of a motor, languages of the price list.
static const std::pair<QString, QStringList> Series[] = {
    {"<b>", {"31.5", "63", "125", "250", "500", "1K", "2K", "4K", "8K"}},
    {"<f>", {"30", "35", "40", "45", "50", "55", "60", "65", "70"}},
    {"<l>", {"CZ", "EN"}},
};

// A line for each member of the series in its name.
static std::vector<TSourceLine> ExpandSeries(const TSourceLine &ALine)
{
    for (const auto &[Sign, Members] : Series) {
        if (!ALine.Cells[0].contains(Sign))
            continue;
        Check(ALine.Cells.size() == 2 || ALine.Cells.size() == 1 + Members.size(),
              ALine.Place + "neither one value nor one for each " + Sign);
        std::vector<TSourceLine> Lines;
        for (int i = 0; i < Members.size(); ++i) {
            TSourceLine Line = ALine;
            Line.Cells = {ALine.Cells[0], ALine.Cells[ALine.Cells.size() == 2 ? 1 : i + 1]};
            Line.Cells.replaceInStrings(Sign, Members[i]);
            Lines.push_back(Line);
        }
        return Lines;
    }
    return {ALine};
}

static bool IsAxis(const TSourceLine &ALine)
{
    return ALine.Cells[0].startsWith("for ");
}

// Rows that are written out come first, rules after them.
void TCatalogue::Read(const QString &AName, const std::vector<TSourceLine> &ALines)
{
    Tables[AName].Columns.append(KeyColumn(AName));
    auto Line = ALines.begin();
    if (Line != ALines.end() && !IsAxis(*Line)) {
        const QStringList Header = Line->Cells;
        Check(Header[0] == KeyColumn(AName), Line->Place + "the first column is not " + KeyColumn(AName));
        Tables[AName].Columns = Header;
        for (++Line; Line != ALines.end() && !IsAxis(*Line); ++Line)
            AddPlainRow(AName, Header, *Line);
    }
    while (Line != ALines.end()) {
        TRule Rule;
        for (; Line != ALines.end() && (IsAxis(*Line) || Line->IsIndented); ++Line)
            if (IsAxis(*Line))
                Rule.Axes.push_back({*Line, {}});
            else
                Rule.Axes.back().Companions.push_back(*Line);
        for (; Line != ALines.end() && !IsAxis(*Line); ++Line)
            for (const TSourceLine &Single : ExpandSeries(*Line)) {
                Check(Single.Cells.size() == 2, Single.Place + "not a name and its value");
                Rule.Lines.push_back(Single);
            }
        AddRows(AName, Rule, 0, {});
    }
}

TCatalogue::TCatalogue(const QStringList &ASources)
{
    for (const QString &Source : ASources)
        Sources[QFileInfo(Source).completeBaseName()] = Source;
}

// Reads the source when its table is first asked for.
const TCatalogueTable &TCatalogue::Table(const QString &AName)
{
    const auto Source = Sources.find(AName);
    Check(Source != Sources.end(), "there is no table " + AName);
    if (!Begun.contains(AName)) {
        Begun.append(AName);
        Read(AName, ReadLines(Source->second));
        Done.append(AName);
    }
    return Tables[AName];
}

// --- Making rows

// A number alone is read by the program, one in a text ("{VYK} kW") by people.
static bool IsFormulaAlone(const QString &AText)
{
    return AText.startsWith('{') && AText.indexOf('}') == AText.size() - 1;
}

QString TCatalogue::Fill(const QString &AText, const TCells &AKnown, int ADigits)
{
    const TFormulaNames Names = {
        [&](const QString &AName) {
            Check(AKnown.contains(AName), "nothing is called " + AName);
            return AKnown.value(AName);
        },
        [&](const QString &ATable, const QString &AID, const QString &AColumn) {
            const TCatalogueTable &Other = Table(ATable);
            Check(Other.Rows.contains(AID), ATable + " has no row " + AID);
            Check(Other.Columns.contains(AColumn), ATable + " has no column " + AColumn);
            return Other.Rows[AID].value(AColumn);
        },
    };
    return FillFormulas(AText, Names, ADigits, IsFormulaAlone(AText) ? '.' : ',');
}

void TCatalogue::AddPlainRow(const QString &ATable, const QStringList &AHeader, const TSourceLine &ALine)
{
    Check(ALine.Cells.size() == AHeader.size(), ALine.Place + "not as many cells as in the header");
    At(ALine.Place, [&] {
        Check(!Tables[ATable].Rows.contains(ALine.Cells[0]), ALine.Cells[0] + " stands twice");
        TCells Known;
        for (int i = 0; i < AHeader.size(); ++i) {
            Known[AHeader[i]] = Fill(ALine.Cells[i], Known);
            Tables[ATable].Set(ALine.Cells[0], AHeader[i], Known[AHeader[i]]);
        }
    });
}

void TCatalogue::AddRows(const QString &ATable, const TRule &ARule, std::size_t AAxis, const TScope &AScope)
{
    if (AAxis == ARule.Axes.size())
        return AddRow(ATable, ARule, AScope);
    const auto &[Line, Companions] = ARule.Axes[AAxis];
    const QString Name = Line.Cells[0].mid(4).trimmed();
    for (int i = 1; i < Line.Cells.size(); ++i) {
        const QString Value = At(Line.Place, [&] { return Fill(Line.Cells[i], AScope.Known); });
        if (Sources.count(Name)) {
            Check(Companions.empty(), Line.Place + "the rows of a table bring their own values");
            AddRowsOfTable(ATable, ARule, AAxis, AScope, Name, Value);
            continue;
        }
        TScope Scope = AScope;
        Scope.Set(Name, Value);
        for (const TSourceLine &Companion : Companions) {
            Check(Companion.Cells.size() == Line.Cells.size(),
                  Companion.Place + "not as many values as in the line with \"for\"");
            Scope.Set(Companion.Cells[0],
                      At(Companion.Place, [&] { return Fill(Companion.Cells[i], Scope.Known); }));
        }
        AddRows(ATable, ARule, AAxis + 1, Scope);
    }
}

// One step for each row of another table whose ID begins so. The formulas know all that stands in it.
void TCatalogue::AddRowsOfTable(const QString &ATable, const TRule &ARule, std::size_t AAxis,
                                const TScope &AScope, const QString &AOther, const QString &ABeginning)
{
    const QString &Place = ARule.Axes[AAxis].Line.Place;
    const TCatalogueTable &Other = At(Place, [&]() -> const TCatalogueTable & { return Table(AOther); });
    Check(Done.contains(AOther), Place + "the table is made of itself");
    bool IsAny = false;
    for (const QString &ID : Other.IDs)
        if (ID.startsWith(ABeginning)) {
            IsAny = true;
            TScope Scope = AScope;
            for (const QString &Column : Other.Columns)
                Scope.Known[Column] = Other.Rows[ID].value(Column);
            AddRows(ATable, ARule, AAxis + 1, Scope);
        }
    Check(IsAny, Place + "no row of " + AOther + " begins with " + ABeginning);
}

void TCatalogue::AddRow(const QString &ATable, const TRule &ARule, TScope AScope)
{
    std::map<QString, TRow> OtherRows; // which other tables get along with it ("Cenik.CENA")
    for (const TSourceLine &Line : ARule.Lines) {
        const QString &Name = Line.Cells[0];
        const int Digits = IsColumn(Name) ? 7 : 15;
        const QString Value = At(Line.Place, [&] { return Fill(Line.Cells[1], AScope.Known, Digits); });
        const QString Other = Name.section('.', 0, 0);
        if (Name == "if") {
            if (Value == "0")
                return;
        } else if (Name == "take")
            At(Line.Place, [&] { TakeColumns(Value, AScope); });
        else if (Other != Name && Sources.count(Other))
            OtherRows[Other].push_back({Name.mid(Other.size() + 1), Value});
        else
            AScope.Set(Name, Value);
    }
    At(ARule.Axes.front().Line.Place, [&] {
        WriteRow(ATable, AScope.Row);
        for (auto &[Other, Row] : OtherRows) {
            const QString Key = KeyColumn(Other);
            if (!FindCell(Row, Key))
                if (const QString *Own = FindCell(AScope.Row, Key))
                    Row.push_back({Key, *Own});
            WriteRow(Other, Row);
        }
    });
}

// The columns of the other table whose rows the rule walks, but for those that the row already has.
void TCatalogue::TakeColumns(const QString &AOther, TScope &AScope)
{
    for (const QString &Column : Table(AOther).Columns)
        if (IsColumn(Column) && !FindCell(AScope.Row, Column))
            AScope.Set(Column, AScope.Known.value(Column));
}

// Without an ID, a rule only makes rows of other tables; an empty order number has no price.
void TCatalogue::WriteRow(const QString &ATable, const TRow &ARow)
{
    const QString *ID = FindCell(ARow, KeyColumn(ATable));
    if (!ID)
        Check(std::none_of(ARow.begin(), ARow.end(), [](const auto &ACell) { return IsColumn(ACell.first); }),
              "the rows have no " + KeyColumn(ATable));
    if (!ID || ID->isEmpty())
        return;
    for (const auto &[Column, Value] : ARow)
        Tables[ATable].Set(*ID, Column, Value);
}

// --- Writing

// Quantities are the rows of this workbook, as they are the lines of its source.
static bool IsTurned(const QString &ATable)
{
    return ATable == "Rozmery";
}

static std::vector<QStringList> Turned(const std::vector<QStringList> &ARows)
{
    std::vector<QStringList> Result(ARows.front().size());
    for (const QStringList &Row : ARows)
        for (int i = 0; i < Row.size(); ++i)
            Result[i].append(Row[i]);
    return Result;
}

// "Interni/" for Katalog/Interni/Rabaty.txt: the workbooks lie in the folders of their sources.
static QString PlaceInCatalogue(const QString &ASource)
{
    const QString Folder = QFileInfo(ASource).path() + '/';
    const qsizetype Root = Folder.lastIndexOf("Katalog/");
    Check(Root >= 0, ASource + ": not in Katalog");
    return Folder.mid(Root + int(qstrlen("Katalog/")));
}

void TCatalogue::Write(const QString &AFolder)
{
    for (const auto &[Name, Source] : Sources)
        Table(Name);
    for (const auto &[Name, Source] : Sources) {
        if (Name[0].isLower()) // only for the formulas of others
            continue;
        const TCatalogueTable &Content = Tables[Name];
        QStringList Header;
        std::copy_if(Content.Columns.begin(), Content.Columns.end(), std::back_inserter(Header), IsColumn);
        std::vector<QStringList> Rows = {Header};
        for (const QString &ID : Content.IDs) {
            Rows.emplace_back();
            for (const QString &Column : Header)
                Rows.back().append(Content.Rows[ID].value(Column));
        }
        const QString Folder = AFolder + '/' + PlaceInCatalogue(Source);
        Check(QDir().mkpath(Folder), Folder + ": cannot be made");
        WriteWorkbook(Folder + Name + ".xls", IsTurned(Name) ? Turned(Rows) : Rows);
    }
}

void BuildCatalogue(const QString &AFolder, const QStringList &ASources)
{
    TCatalogue(ASources).Write(AFolder);
}
