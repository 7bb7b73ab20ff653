/*
 * Writes sheets as an XLSX package, either a new one or a copy of an original in which one sheet
 * gets other cells. Parts go through EditXml, which copies them token by token while a callback
 * replaces elements. TWrittenFormats gathers the formats of the cells, StylesPart adds them to the
 * workbook's and notes where they begin, and after that SheetPart can write cells that refer to
 * them. WriteXlsx checks the limits, decrypts an original where needed and encrypts the result if
 * there is a password.
 */
#include "WorkbookFormats.h"
#include "WorkbookXlsxPackage.h"
#include "WorkbookXlsxPassword.h"

#include <charconv>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>
#include <span>

namespace {

// A new workbook is written the way a kept one is: parts are copied, and what the program knows better is put
// in on the way. These are the parts that a new one starts from.
constexpr char NewTypes[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">
<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Override PartName="/xl/workbook.xml"
 ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.sheet.main+xml"/>
<Override PartName="/xl/styles.xml"
 ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.styles+xml"/>
%1</Types>)";
// The name of the part must agree with the target in NewSheetRelation and with the name under
// which WriteNew stores the sheet.
constexpr char NewSheetType[] = R"(<Override PartName="/xl/worksheets/sheet%1.xml"
 ContentType="application/vnd.openxmlformats-officedocument.spreadsheetml.worksheet+xml"/>
)";

constexpr char NewRelations[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">
<Relationship Id="rId1" Target="xl/workbook.xml"
 Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/officeDocument"/>
</Relationships>)";

constexpr char NewWorkbook[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<workbook xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main"
 xmlns:r="http://schemas.openxmlformats.org/officeDocument/2006/relationships"><sheets>%1</sheets></workbook>)";
// The relation id must match the one in NewSheetRelation.
constexpr char NewSheetInList[] = R"(<sheet name="%2" sheetId="%1" r:id="rId%1"/>)";

constexpr char NewWorkbookRelations[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">
<Relationship Id="styles" Target="styles.xml"
 Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/styles"/>
%1</Relationships>)";
constexpr char NewSheetRelation[] = R"(<Relationship Id="rId%1" Target="worksheets/sheet%1.xml"
 Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/worksheet"/>
)";

// StylesPart depends on the order here: the fonts stand before cellXfs, and the first entry of
// each list is the default.
constexpr char NewStyles[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<styleSheet xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main">
<fonts><font><sz val="10"/><name val="Arial"/><family val="2"/></font></fonts>
<fills><fill><patternFill patternType="none"/></fill><fill><patternFill patternType="gray125"/></fill></fills>
<borders><border><left/><right/><top/><bottom/><diagonal/></border></borders>
<cellStyleXfs><xf numFmtId="0" fontId="0" fillId="0" borderId="0"/></cellStyleXfs>
<cellXfs><xf numFmtId="0" fontId="0" fillId="0" borderId="0" xfId="0"/></cellXfs>
<cellStyles><cellStyle name="Normal" xfId="0" builtinId="0"/></cellStyles>
</styleSheet>)";

// The empty sheetData is needed, as SheetPart puts columns and rows in its place.
constexpr char NewSheet[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<worksheet xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main"><sheetData/></worksheet>)";

// Copies XML. AEdit sees every token first and answers whether it has dealt with it. Names keep their
// prefixes: other attributes of a workbook speak of these.
template<class TEdit>
QByteArray EditXml(const QByteArray &AXml, TEdit AEdit)
{
    QByteArray Result;
    QXmlStreamReader Reader(AXml);
    // With this off, namespace declarations arrive as plain attributes and are copied with the
    // others.
    Reader.setNamespaceProcessing(false);
    QXmlStreamWriter Writer(&Result);
    while (!Reader.atEnd()) {
        if (Reader.readNext() == QXmlStreamReader::DTD)
            throw EWorkbookError("Document type in a workbook");
        // If AEdit moved the reader, it has to leave it at the end of the element and answer true;
        // the loop goes on behind that. It may also write something and answer false, which puts
        // its output in front of the current token. An error ends the loop and is thrown below.
        if (Reader.hasError() || AEdit(Reader, Writer))
            continue;
        if (Reader.isStartElement()) {
            Writer.writeStartElement(Reader.qualifiedName().toString());
            Writer.writeAttributes(Reader.attributes());
        } else {
            Writer.writeCurrentToken(Reader);
        }
    }
    if (Reader.hasError() || Writer.hasError())
        throw EWorkbookError("Broken XML");
    return Result;
}

QStringView WithoutPrefix(QStringView AName)
{
    // Without a colon the search gives -1, so the name is taken from 0, as a whole. x:row gives
    // row.
    return AName.mid(AName.indexOf(':') + 1);
}

// Writes elements with the prefix that the part gives those of workbooks, mostly none.
class TElementWriter {
public:
    TElementWriter(QXmlStreamWriter &AWriter, const QXmlStreamReader &APart) : FWriter(AWriter)
    {
        // The prefix comes from the element that the reader stands on, colon included, and is
        // empty if there is none. It is copied, so the reader may move on afterwards.
        const auto Name = APart.qualifiedName();
        FPrefix = Name.left(Name.indexOf(':') + 1).toString();
    }

    void Begin(const QString &AName) { FWriter.writeStartElement(Prefixed(AName)); }
    void BeginEmpty(const QString &AName) { FWriter.writeEmptyElement(Prefixed(AName)); }
    void Attribute(const QString &AName, const QString &AValue) { FWriter.writeAttribute(AName, AValue); }
    void Attribute(const QString &AName, int AValue)
    {
        FWriter.writeAttribute(AName, QString::number(AValue));
    }
    void Attributes(const QXmlStreamAttributes &AAttributes) { FWriter.writeAttributes(AAttributes); }
    void Text(const QString &AText) { FWriter.writeCharacters(AText); }
    void End() { FWriter.writeEndElement(); }

private:
    QString Prefixed(const QString &AName) const { return FPrefix.isEmpty() ? AName : FPrefix + AName; }

    QXmlStreamWriter &FWriter;
    QString FPrefix;
};

QString NumberText(double AValue)
{
    // Infinity and NaN have no form in a cell.
    if (!std::isfinite(AValue))
        throw EWorkbookError("No number");
    char Digits[32];
    // Writes the shortest digits that give the same double again, with a point in any locale.
    // There is no zero at the end, so the length comes from the returned pointer.
    return QString::fromLatin1(Digits, std::to_chars(Digits, std::end(Digits), AValue).ptr - Digits);
}

QString ColumnName(int AColumn)
{
    QString Name;
    // Letters count from 1 and there is no zero digit, hence the subtraction. 28 gives B, as 27 %
    // 26 is 1, then 27 / 26 = 1 gives A: AB. ColumnOf in the reader is the reverse.
    for (; AColumn > 0; AColumn = (AColumn - 1) / 26)
        Name.prepend(QChar('A' + (AColumn - 1) % 26));
    return Name;
}

void WriteCell(TElementWriter &W, const TWorkbookCell &ACell, const QString &AReference, int AFormat,
               bool ADate1904)
{
    W.Begin("c");
    W.Attribute("r", AReference);
    // Format 0 is what a cell has without the attribute. Attributes must be written before any
    // content, as the writer closes the start tag with the first child.
    if (AFormat > 0)
        W.Attribute("s", AFormat);

    const auto Value = [&](const QString &AValue) {
        W.Begin("v");
        W.Text(AValue);
        W.End();
    };
    switch (ACell.Kind) {
    case TWorkbookCell::Empty:
        break;
    case TWorkbookCell::Text:
        // The text stands in the cell itself, so the part with shared strings needs no new
        // entries.
        W.Attribute("t", "inlineStr");
        W.Begin("is");
        W.Begin("t");
        // Without this attribute, programs may drop blanks. Texts with blanks at the ends, with
        // double ones or with line breaks differ from their simplified form.
        if (ACell.TextValue != ACell.TextValue.simplified())
            W.Attribute("xml:space", "preserve");
        W.Text(EncodeXmlText(ACell.TextValue));
        W.End();
        W.End();
        break;
    case TWorkbookCell::Number:
    case TWorkbookCell::Date:
        Value(NumberText(StoredNumber(ACell, ADate1904)));
        break;
    case TWorkbookCell::Boolean:
        W.Attribute("t", "b");
        Value(ACell.Value != 0 ? "1" : "0");
        break;
    case TWorkbookCell::Error:
        W.Attribute("t", "e");
        Value(EncodeXmlText(ACell.TextValue));
        break;
    }
    W.End();
}

// The formats of the written cells behind those that the workbook has already.
struct TWrittenFormats {
    TCellFormats Formats; // the first is the workbook's default
    // Set by StylesPart. Numbers from IndexOf are wrong for the file until then.
    int Before = 0;       // how many the workbook has

    // Asks for the index of all cells so that the list is complete before the formats are written.
    explicit TWrittenFormats(std::span<const TWorkbookSheet> ASheets)
    {
        for (const auto &Sheet : ASheets)
            for (const auto &Row : Sheet.Rows())
                for (const auto &Cell : Row.Cells)
                    Formats.IndexOf(Cell);
    }

    int IndexOf(const TWorkbookCell &ACell)
    {
        const int Index = Formats.IndexOf(ACell);
        // The default is not written a second time, so the others move up by one. In a workbook
        // with 5 formats, index 1 becomes 5 and index 2 becomes 6.
        return Index == 0 ? 0 : Before + Index - 1;
    }
};

// Attributes of rows and columns that stay when the cells go: heights, widths, formats.
using TLook = QXmlStreamAttributes;

TLook Without(TLook ALook, std::initializer_list<QStringView> ANames)
{
    ALook.removeIf(
        [&](const auto &A) { return std::count(ANames.begin(), ANames.end(), A.qualifiedName()) > 0; });
    return ALook;
}

std::map<int, TLook> ReadRows(QXmlStreamReader &AReader)
{
    std::map<int, TLook> Rows;
    int Number = 0;
    // Begins on the start of sheetData and leaves the reader on its end, where EditXml goes on.
    // The cells inside the rows are skipped.
    for (; AReader.readNextStartElement(); AReader.skipCurrentElement()) {
        const auto Attributes = AReader.attributes();
        // A row without a number follows the one before.
        Number = Attributes.hasAttribute("r") ? Attributes.value("r").toInt() : Number + 1;
        // The number is written anew by WriteRows and would otherwise stand there twice; the spans
        // speak of the old cells. Rows with nothing else to keep are left out.
        if (const auto Look = Without(Attributes, {u"r", u"spans"}); !Look.isEmpty())
            Rows[Number] = Look;
    }
    return Rows;
}

void WriteRows(TElementWriter &W, std::map<int, TLook> ALooks, const TWorkbookSheet &ASheet,
               TWrittenFormats &AFormats, bool ADate1904)
{
    const auto BeginRow = [&](int ANumber, const TLook &ALook) {
        W.Begin("row");
        W.Attribute("r", ANumber);
        W.Attributes(ALook);
    };
    // Goes through the old looks alongside the rows with cells. Both must ascend, as the rows of
    // the file have to. With looks for 2 and 5 and cells in 3 and 5, the rows 2, 3 and 5 are
    // written.
    auto Look = ALooks.begin();
    const auto WriteRowsWithoutCells = [&](int AEnd) {
        for (; Look != ALooks.end() && Look->first < AEnd; ++Look) {
            BeginRow(Look->first, Look->second);
            W.End();
        }
    };

    QStringList Columns; // their names, made once
    W.Begin("sheetData");
    for (const auto &Row : ASheet.Rows()) {
        WriteRowsWithoutCells(Row.Row);
        // Moves on to the next look when this one is used, so that the row is not written once
        // more without cells.
        BeginRow(Row.Row, Look != ALooks.end() && Look->first == Row.Row ? Look++->second : TLook());
        const auto RowNumber = QString::number(Row.Row);
        for (const auto &Cell : Row.Cells) {
            while (Columns.size() < Cell.Column)
                Columns += ColumnName(int(Columns.size()) + 1);
            WriteCell(W, Cell, Columns[Cell.Column - 1] + RowNumber, AFormats.IndexOf(Cell), ADate1904);
        }
        W.End();
    }
    // Writes the looks below the last row with cells; those beyond the sheet are dropped.
    WriteRowsWithoutCells(XlsxRows + 1);
    W.End();
}

std::map<int, TLook> ReadColumns(QXmlStreamReader &AReader)
{
    std::map<int, TLook> Columns;
    int Next = 1; // each column stands there once
    for (; AReader.readNextStartElement(); AReader.skipCurrentElement()) {
        const auto Attributes = AReader.attributes();
        const auto Look = Without(Attributes, {u"min", u"max"});
        // A missing end gives 0 and so no columns. The limit keeps a range from filling the map
        // beyond the sheet.
        const int Last = std::min(Attributes.value("max").toInt(), XlsxColumns);
        // Begins behind the columns already taken, so the first range wins: after 1 to 3, a range
        // of 2 to 5 adds just 4 and 5. However many ranges a file has, no column is gone through
        // twice.
        for (Next = std::max(Next, Attributes.value("min").toInt()); Next <= Last; ++Next)
            Columns[Next] = Look;
    }
    return Columns;
}

// Columns that look the same are written as one, or a format for whole rows would give 16,384 of them.
void WriteColumns(TElementWriter &W, std::map<int, TLook> ALooks, const std::map<int, int> &AWidths)
{
    for (const auto &[Column, Width] : AWidths) {
        // Adds an entry if the column had none. Other attributes of an old one, such as its
        // format, stay.
        auto &Look = ALooks[Column];
        // The old widths have to go first, or the attributes would stand there twice.
        Look = Without(Look, {u"width", u"customWidth", u"bestFit"});
        // Widths come in 256ths: 2560 is written as 10.
        Look.append("width", NumberText(Width / 256.0));
        Look.append("customWidth", "1");
    }
    // The format does not allow cols without a col in it.
    if (ALooks.empty())
        return;

    W.Begin("cols");
    for (auto First = ALooks.begin(); First != ALooks.end();) {
        auto Last = First;
        auto Next = std::next(First);
        // Joins neighbours with equal attributes: columns 1, 2, 3 and 5 of one look become 1 to 3
        // and 5.
        while (Next != ALooks.end() && Next->first == Last->first + 1 && Next->second == First->second)
            Last = Next++;
        W.BeginEmpty("col");
        W.Attribute("min", First->first);
        W.Attribute("max", Last->first);
        W.Attributes(First->second);
        First = Next;
    }
    W.End();
}

// The part of a sheet with other cells.
QByteArray SheetPart(const QByteArray &AOld, const TWorkbookSheet &ASheet, TWrittenFormats &AFormats,
                     bool ADate1904)
{
    // Kept from cols until sheetData, which stands behind it. The columns are written there, so
    // that a sheet that had no cols gets its widths too.
    std::map<int, TLook> Columns;
    return EditXml(AOld, [&](QXmlStreamReader &AReader, QXmlStreamWriter &AWriter) {
        // Other tokens get an empty name and are copied, as none of the comparisons fits.
        const auto Name = AReader.isStartElement() ? WithoutPrefix(AReader.qualifiedName()) : QStringView();
        if (Name == u"cols") {
            Columns = ReadColumns(AReader);
        } else if (Name == u"sheetData") {
            // Must be made before ReadRows moves the reader away from the start tag.
            TElementWriter W(AWriter, AReader);
            WriteColumns(W, Columns, ASheet.ColumnWidths());
            WriteRows(W, ReadRows(AReader), ASheet, AFormats, ADate1904);
        } else if (Name == u"dimension" || Name == u"mergeCells" || Name == u"tableParts") {
            AReader.skipCurrentElement(); // said of the old cells; merged ones would hide the new
        } else {
            return false;
        }
        return true;
    });
}

// ---- Formats

// The workbook's default font: its size, name and so on, each an element without content.
using TFontParts = std::vector<std::pair<QString, QXmlStreamAttributes>>;

// Takes just what fonts differ in, so formats that differ in alignment or number share a font.
TCellStyle FontOf(const TCellFormat &AFormat)
{
    return {.Bold = AFormat.Style.Bold, .Italic = AFormat.Style.Italic};
}

// The fonts that the written cells need besides the default one.
std::vector<TCellStyle> FontsOf(const TCellFormats &AFormats)
{
    std::vector<TCellStyle> Fonts;
    for (const auto &Format : AFormats.Formats()) {
        const auto Font = FontOf(Format);
        // The order found here is the order in which StylesPart writes the fonts and works out
        // their numbers.
        if (Font != TCellStyle() && std::find(Fonts.begin(), Fonts.end(), Font) == Fonts.end())
            Fonts.push_back(Font);
    }
    return Fonts;
}

void WriteFont(TElementWriter &W, const TFontParts &ADefault, TCellStyle AStyle)
{
    W.Begin("font");
    if (AStyle.Bold)
        W.BeginEmpty("b");
    if (AStyle.Italic)
        W.BeginEmpty("i");
    // The default's own bold and italic are not in this list, so they cannot contradict the style.
    for (const auto &[Name, Attributes] : ADefault) {
        W.BeginEmpty(Name);
        W.Attributes(Attributes);
    }
    W.End();
}

void WriteFormat(TElementWriter &W, const TCellFormat &AFormat, int AFont)
{
    // Indexed by the values of the style, so the order here must follow theirs.
    static const QString Horizontal[] = {"general", "left", "center", "right"};
    static const QString Vertical[] = {"top", "center", "bottom"};
    W.Begin("xf");
    W.Attribute("numFmtId", AFormat.NumberFormat);
    W.Attribute("fontId", AFont);
    W.Attribute("fillId", 0);
    W.Attribute("borderId", 0);
    W.Attribute("xfId", 0);
    W.Attribute("applyNumberFormat", 1);
    W.Attribute("applyFont", 1);
    W.Attribute("applyAlignment", 1);
    // An empty element needs no end of its own; the End below closes the xf.
    W.BeginEmpty("alignment");
    W.Attribute("horizontal", Horizontal[AFormat.Style.Horizontal]);
    W.Attribute("vertical", Vertical[AFormat.Style.Vertical]);
    W.Attribute("wrapText", AFormat.Style.WrapText);
    W.End();
}

// The part of the formats with those of the written cells behind the others.
QByteArray StylesPart(const QByteArray &AOld, TWrittenFormats &AFormats)
{
    const auto Fonts = FontsOf(AFormats.Formats);
    TFontParts DefaultFont;
    int FontCount = 0;
    int FormatCount = 0;
    QString List; // the same elements stand in others too
    return EditXml(AOld, [&](QXmlStreamReader &AReader, QXmlStreamWriter &AWriter) {
        const auto Name = WithoutPrefix(AReader.qualifiedName());
        TElementWriter W(AWriter, AReader);
        if (AReader.isStartElement()) {
            if (Name == u"fonts" || Name == u"cellXfs") {
                List = Name.toString();
                W.Begin(List); // without the count, which would no longer be true
                // The start tag is already written, so it must not be copied too. Entries and end
                // tag are copied as usual.
                return true;
            }
            // Counts the entries that exist. While the count of fonts is 1, the elements belong to
            // the first font, the default, and are kept for the new ones.
            if (List == "cellXfs" && Name == u"xf")
                ++FormatCount;
            else if (List == "fonts" && Name == u"font")
                ++FontCount;
            else if (List == "fonts" && FontCount == 1 && Name != u"b" && Name != u"i")
                DefaultFont.emplace_back(Name.toString(), AReader.attributes());
        } else if (AReader.isEndElement() && Name == List) {
            // The end tag has not been copied yet, so what is written here becomes the last
            // entries of the list.
            if (List == "fonts") {
                for (const auto Font : Fonts)
                    WriteFont(W, DefaultFont, Font);
            } else {
                // All old formats are counted by now, so the new ones begin at this number.
                AFormats.Before = FormatCount;
                const auto &Formats = AFormats.Formats.Formats();
                // Skips the first, which is the default that the workbook has already.
                for (auto Format = Formats.begin() + 1; Format != Formats.end(); ++Format) {
                    const auto Font = std::find(Fonts.begin(), Fonts.end(), FontOf(*Format));
                    // New fonts stand behind the old ones: with 4 in the workbook, the second new
                    // one has number 5. The fonts must have been read before, or the count would
                    // still be 0.
                    WriteFormat(W, *Format, Font == Fonts.end() ? 0 : FontCount + int(Font - Fonts.begin()));
                }
            }
            List.clear();
        }
        return false;
    });
}

// ---- The package

constexpr char TypesPart[] = "[Content_Types].xml";

QByteArray WriteNew(const std::vector<TWorkbookSheet> &ASheets)
{
    QString Types;
    QString Relations;
    QString List;
    for (size_t I = 1; I <= ASheets.size(); ++I) {
        const auto Number = QString::number(I);
        Types += QString(NewSheetType).arg(Number);
        Relations += QString(NewSheetRelation).arg(Number);
        // Both values go in with one call, so a name that contains %1 itself is left as it is.
        List += QString(NewSheetInList).arg(Number, EncodeXmlText(ASheets[I - 1].Name).toHtmlEscaped());
    }

    TWrittenFormats Formats(ASheets);
    TXmlPackage Package;
    Package.WritePart(TypesPart, QString(NewTypes).arg(Types).toUtf8());
    Package.WritePart("_rels/.rels", NewRelations);
    Package.WritePart("xl/workbook.xml", QString(NewWorkbook).arg(List).toUtf8());
    Package.WritePart("xl/_rels/workbook.xml.rels", QString(NewWorkbookRelations).arg(Relations).toUtf8());
    // Must come before the sheets, which need the number of the first new format. Here that is 1,
    // as NewStyles has one format.
    Package.WritePart("xl/styles.xml", StylesPart(NewStyles, Formats));
    for (size_t I = 1; I <= ASheets.size(); ++I)
        Package.WritePart(QString("xl/worksheets/sheet%1.xml").arg(I),
                          SheetPart(NewSheet, ASheets[I - 1], Formats, /*ADate1904=*/false));
    return Package.Save();
}

// A copy without the elements whose attributes fulfil the condition.
template<class TCondition>
QByteArray WithoutElements(const QByteArray &AXml, TCondition ACondition)
{
    return EditXml(AXml, [&](QXmlStreamReader &AReader, QXmlStreamWriter &) {
        if (!AReader.isStartElement() || !ACondition(AReader.attributes()))
            return false;
        // Moves to the end of the element, so its content and end tag go as well.
        AReader.skipCurrentElement();
        return true;
    });
}

// Takes the relations of the type out of a part. Answers which parts they led to.
QStringList RemoveRelations(TXmlPackage &APackage, const QString &APart, const QString &AType)
{
    QStringList Parts;
    for (const auto &[Id, Relation] : APackage.Relations(APart)) {
        if (Relation.Type == AType)
            Parts += Relation.Part;
    }
    // With nothing to remove the part of the relations is not touched.
    if (!Parts.isEmpty()) {
        const auto RelationsPart = TXmlPackage::RelationsPart(APart);
        APackage.WritePart(RelationsPart,
                           WithoutElements(APackage.ReadPart(RelationsPart), [&](const auto &A) {
                               // In the file the type is a whole address that ends in the name,
                               // while Relation.Type is compared with the name alone. The slash
                               // keeps longer names with the same ending from matching.
                               return A.value("Type").endsWith('/' + AType);
                           }));
    }
    return Parts;
}

// The workbook with other cells in the sheet of that index.
QByteArray WriteOver(const QByteArray &AOriginal, const std::vector<TWorkbookSheet> &ASheets, int AIndex)
{
    TXmlPackage Package(AOriginal);
    const TXlsxWorkbook Workbook(Package);
    // Without a sheet on either side there is nothing to replace. Otherwise AIndex, counted from
    // 0, must be valid in both lists.
    if (Workbook.Sheets.empty() || ASheets.empty())
        return AOriginal;

    const auto Styles = Workbook.PartOfType("styles");
    const auto Sheet = Workbook.Sheets[AIndex].Part;
    // Covers the one sheet that is written; the others keep their parts and the old format numbers
    // in them, which stay valid as new formats go behind.
    TWrittenFormats Formats({&ASheets[AIndex], 1});
    Package.WritePart(Styles, StylesPart(Package.ReadPart(Styles), Formats));
    Package.WritePart(Sheet, SheetPart(Package.ReadPart(Sheet), ASheets[AIndex], Formats, Workbook.Date1904));

    // Formulas of other sheets may ask for the new cells.
    Package.WritePart(
        Workbook.Part, EditXml(Package.ReadPart(Workbook.Part), [](auto &AReader, auto &AWriter) {
            if (!AReader.isStartElement() || WithoutPrefix(AReader.qualifiedName()) != u"calcPr")
                return false;
            TElementWriter W(AWriter, AReader);
            W.Begin("calcPr");
            // The old value is taken out first, or the attribute would stand there twice. The end
            // tag is copied later, as the callback answers false for it.
            W.Attributes(Without(AReader.attributes(), {u"fullCalcOnLoad"}));
            W.Attribute("fullCalcOnLoad", 1);
            return true;
        }));

    // The order of calculation names formulas that are gone, and a table its old head.
    const auto Removed =
        RemoveRelations(Package, Workbook.Part, "calcChain") + RemoveRelations(Package, Sheet, "table");
    Package.WritePart(TypesPart, WithoutElements(Package.ReadPart(TypesPart), [&](const auto &A) {
                          // Names in the list of types begin with a slash, those of the relations
                          // do not: /xl/calcChain.xml is compared as xl/calcChain.xml. Case does
                          // not count in the names of parts.
                          return Removed.contains(A.value("PartName").mid(1), Qt::CaseInsensitive);
                      }));
    for (const auto &Part : Removed) {
        Package.RemovePart(Part);
        // The relations of a removed part would otherwise stay behind without an owner.
        Package.RemovePart(TXmlPackage::RelationsPart(Part));
    }
    return Package.Save();
}

} // namespace

QByteArray WriteXlsx(const std::vector<TWorkbookSheet> &ASheets, const QString &APassword,
                     const TWorkbookOriginal *AOriginal)
{
    CheckLimits(ASheets, XlsxRows, XlsxColumns);
    auto Password = APassword;
    QByteArray Package;
    if (!AOriginal) {
        Package = WriteNew(ASheets);
    } else if (IsCompoundFile(AOriginal->Bytes)) {
        // The password kept with the original has to fit, or value() throws. The sheet counts from
        // 1 there and from 0 in WriteOver.
        Package = WriteOver(DecryptPackage(AOriginal->Bytes, AOriginal->Password).value(), ASheets,
                            AOriginal->Sheet - 1);
        // An encrypted original is encrypted again with its old password if no new one is given.
        if (Password.isEmpty())
            Password = AOriginal->Password;
    } else {
        Package = WriteOver(AOriginal->Bytes, ASheets, AOriginal->Sheet - 1);
    }
    return Password.isEmpty() ? Package : EncryptPackage(Package, Password);
}
