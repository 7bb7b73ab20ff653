#include "WorkbookFormats.h"
#include "WorkbookXlsxPackage.h"
#include "WorkbookXlsxPassword.h"

#include <charconv>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

namespace
{

// A new workbook is written the way a kept one is: parts are copied, and what the program knows better is put
// in on the way. These are the parts that a new one starts from.
constexpr char NewSheet[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<worksheet xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main"><sheetData/></worksheet>)";

constexpr char NewStyles[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<styleSheet xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main">
<fonts><font><sz val="10"/><name val="Arial"/><family val="2"/></font></fonts>
<fills><fill><patternFill patternType="none"/></fill><fill><patternFill patternType="gray125"/></fill></fills>
<borders><border><left/><right/><top/><bottom/><diagonal/></border></borders>
<cellStyleXfs><xf numFmtId="0" fontId="0" fillId="0" borderId="0"/></cellStyleXfs>
<cellXfs><xf numFmtId="0" fontId="0" fillId="0" borderId="0" xfId="0"/></cellXfs>
<cellStyles><cellStyle name="Normal" xfId="0" builtinId="0"/></cellStyles>
</styleSheet>)";

// Copies XML. AEdit sees every token first and answers whether it has dealt with it. Names keep their
// prefixes: other attributes of a workbook speak of these.
template<class TEdit>
QByteArray EditXml(const QByteArray &AXml, TEdit AEdit)
{
    QByteArray Result;
    QXmlStreamReader Reader(AXml);
    Reader.setNamespaceProcessing(false);
    QXmlStreamWriter Writer(&Result);
    while (!Reader.atEnd()) {
        if (Reader.readNext() == QXmlStreamReader::DTD)
            throw EWorkbookError("Document type in a workbook");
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
    return AName.mid(AName.indexOf(':') + 1);
}

// Writes elements with the prefix that the part gives those of workbooks, mostly none.
class TElementWriter
{
public:
    TElementWriter(QXmlStreamWriter &AWriter, const QXmlStreamReader &APart) : FWriter(AWriter)
    {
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
    if (!std::isfinite(AValue))
        throw EWorkbookError("No number");
    char Digits[32];
    return QString::fromLatin1(Digits, std::to_chars(Digits, std::end(Digits), AValue).ptr - Digits);
}

QString ColumnName(int AColumn)
{
    QString Name;
    for (; AColumn > 0; AColumn = (AColumn - 1) / 26)
        Name.prepend(QChar('A' + (AColumn - 1) % 26));
    return Name;
}

void WriteCell(TElementWriter &W, const TWorkbookCell &ACell, const QString &AReference, int AFormat,
               bool ADate1904)
{
    W.Begin("c");
    W.Attribute("r", AReference);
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
        W.Attribute("t", "inlineStr");
        W.Begin("is");
        W.Begin("t");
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
    int Before = 0;       // how many the workbook has

    explicit TWrittenFormats(const std::vector<TWorkbookSheet> &ASheets)
    {
        for (const auto &Sheet : ASheets)
            for (const auto &Row : Sheet.Rows())
                for (const auto &Cell : Row.Cells)
                    Formats.IndexOf(Cell);
    }

    int IndexOf(const TWorkbookCell &ACell)
    {
        const int Index = Formats.IndexOf(ACell);
        return Index == 0 ? 0 : Before + Index - 1;
    }
};

void WriteRows(TElementWriter &W, const TWorkbookSheet &ASheet, TWrittenFormats &AFormats, bool ADate1904)
{
    QStringList Columns; // their names, made once
    W.Begin("sheetData");
    for (const auto &Row : ASheet.Rows()) {
        const auto RowNumber = QString::number(Row.Row);
        W.Begin("row");
        W.Attribute("r", RowNumber);
        for (const auto &Cell : Row.Cells) {
            while (Columns.size() < Cell.Column)
                Columns += ColumnName(int(Columns.size()) + 1);
            WriteCell(W, Cell, Columns[Cell.Column - 1] + RowNumber, AFormats.IndexOf(Cell), ADate1904);
        }
        W.End();
    }
    W.End();
}

// Columns that look the same, as a sheet lists them.
struct TColumns {
    int First;
    int Last;
    QXmlStreamAttributes Look; // width, format and the like
};

// The columns of the sheet with the given widths in place of theirs.
void WriteColumns(TElementWriter &W, const std::vector<TColumns> &AColumns, const std::map<int, int> &AWidths)
{
    if (AColumns.empty() && AWidths.empty())
        return;
    const auto Write = [&](int AFirst, int ALast, QXmlStreamAttributes ALook, const int *AWidth) {
        W.BeginEmpty("col");
        W.Attribute("min", AFirst);
        W.Attribute("max", ALast);
        if (AWidth) {
            ALook.removeIf(
                [](const auto &A) { return A.name().endsWith(u"idth") || A.name() == u"bestFit"; });
            W.Attribute("width", NumberText(*AWidth / 256.0));
            W.Attribute("customWidth", 1);
        }
        W.Attributes(ALook);
    };

    W.Begin("cols");
    auto Width = AWidths.begin();
    for (const auto &Columns : AColumns) {
        int First = Columns.First;
        for (; Width != AWidths.end() && Width->first <= Columns.Last; ++Width) {
            const auto &[Column, NewWidth] = *Width;
            if (First < Column)
                Write(First, Column - 1, Columns.Look, nullptr);
            Write(Column, Column, Column < First ? QXmlStreamAttributes() : Columns.Look, &NewWidth);
            First = std::max(First, Column + 1);
        }
        if (First <= Columns.Last)
            Write(First, Columns.Last, Columns.Look, nullptr);
    }
    for (; Width != AWidths.end(); ++Width)
        Write(Width->first, Width->first, {}, &Width->second);
    W.End();
}

// The part of a sheet with other cells. What its file says of the old ones goes with them.
QByteArray SheetPart(const QByteArray &AOld, const TWorkbookSheet &ASheet, TWrittenFormats &AFormats,
                     bool ADate1904)
{
    std::vector<TColumns> Columns;
    return EditXml(AOld, [&](QXmlStreamReader &AReader, QXmlStreamWriter &AWriter) {
        const auto Name = AReader.isStartElement() ? WithoutPrefix(AReader.qualifiedName()) : QStringView();
        if (Name == u"cols") {
            while (AReader.readNextStartElement()) {
                auto Look = AReader.attributes();
                Columns.push_back({Look.value("min").toInt(), Look.value("max").toInt(), {}});
                Look.removeIf([](const auto &A) { return A.name() == u"min" || A.name() == u"max"; });
                Columns.back().Look = Look;
                AReader.skipCurrentElement();
            }
            return true;
        }
        if (Name == u"sheetData") {
            TElementWriter W(AWriter, AReader);
            WriteColumns(W, Columns, ASheet.ColumnWidths);
            WriteRows(W, ASheet, AFormats, ADate1904);
            AReader.skipCurrentElement();
            return true;
        }
        if (Name == u"dimension" || Name == u"mergeCells" || Name == u"tableParts") {
            AReader.skipCurrentElement();
            return true;
        }
        return false;
    });
}

// ---- Formats

// The workbook's default font: its size, name and so on, each an element without content.
using TFont = std::vector<std::pair<QString, QXmlStreamAttributes>>;

// Written behind the fonts of the workbook.
constexpr TCellStyle WrittenFonts[] = {{.Bold = true}, {.Italic = true}, {.Bold = true, .Italic = true}};

int FontOf(TCellStyle AStyle, int AFontsBefore)
{
    for (const auto Font : WrittenFonts) {
        if (AStyle.Bold == Font.Bold && AStyle.Italic == Font.Italic)
            return AFontsBefore;
        ++AFontsBefore;
    }
    return 0; // the default font
}

void WriteFont(TElementWriter &W, const TFont &ADefault, TCellStyle AStyle)
{
    W.Begin("font");
    if (AStyle.Bold)
        W.BeginEmpty("b");
    if (AStyle.Italic)
        W.BeginEmpty("i");
    for (const auto &[Name, Attributes] : ADefault) {
        W.BeginEmpty(Name);
        W.Attributes(Attributes);
    }
    W.End();
}

void WriteFormat(TElementWriter &W, const TCellFormat &AFormat, int AFont)
{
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
    W.BeginEmpty("alignment");
    W.Attribute("horizontal", Horizontal[AFormat.Style.Horizontal]);
    W.Attribute("vertical", Vertical[AFormat.Style.Vertical]);
    W.Attribute("wrapText", AFormat.Style.WrapText);
    W.End();
}

// The part of the formats with those of the written cells behind the others.
QByteArray StylesPart(const QByteArray &AOld, TWrittenFormats &AFormats)
{
    TFont DefaultFont;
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
                return true;
            }
            if (List == "cellXfs" && Name == u"xf")
                ++FormatCount;
            else if (List == "fonts" && Name == u"font")
                ++FontCount;
            else if (List == "fonts" && FontCount == 1 && Name != u"b" && Name != u"i")
                DefaultFont.emplace_back(Name.toString(), AReader.attributes());
        } else if (AReader.isEndElement() && Name == List) {
            if (List == "fonts") {
                for (const auto Style : WrittenFonts)
                    WriteFont(W, DefaultFont, Style);
            } else {
                AFormats.Before = FormatCount;
                const auto &Formats = AFormats.Formats.Formats();
                for (auto Format = Formats.begin() + 1; Format != Formats.end(); ++Format)
                    WriteFormat(W, *Format, FontOf(Format->Style, FontCount));
            }
            List.clear();
        }
        return false;
    });
}

// ---- The package

QByteArray Element(const QByteArray &AName,
                   std::initializer_list<std::pair<const char *, QString>> AAttributes)
{
    auto Text = '<' + AName;
    for (const auto &[Name, Value] : AAttributes)
        Text += QByteArray(" ") + Name + "=\"" + EncodeXmlText(Value).toHtmlEscaped().toUtf8() + '"';
    return Text + "/>";
}

constexpr char Declaration[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>)"
                               "\n";
const QString OfficeTypes = "http://schemas.openxmlformats.org/officeDocument/2006/relationships/";
const QString ContentTypes = "application/vnd.openxmlformats-officedocument.spreadsheetml.";

QByteArray RelationsText(const std::vector<std::pair<QString, QString>> &ATypesAndTargets)
{
    QByteArray Text = Declaration;
    Text += R"(<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">)";
    int Number = 0;
    for (const auto &[Type, Target] : ATypesAndTargets)
        Text += Element(
            "Relationship",
            {{"Id", "rId" + QString::number(++Number)}, {"Type", OfficeTypes + Type}, {"Target", Target}});
    return Text + "</Relationships>";
}

QByteArray WriteNew(const std::vector<TWorkbookSheet> &ASheets)
{
    TWrittenFormats Formats(ASheets);
    const auto Styles = StylesPart(NewStyles, Formats);

    QByteArray Types = Declaration;
    Types += R"(<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">)";
    Types +=
        Element("Default", {{"Extension", "rels"},
                            {"ContentType", "application/vnd.openxmlformats-package.relationships+xml"}});
    const auto AddType = [&](const QString &APart, const QString &AType) {
        Types +=
            Element("Override", {{"PartName", '/' + APart}, {"ContentType", ContentTypes + AType + "+xml"}});
    };
    AddType("xl/workbook.xml", "sheet.main");
    AddType("xl/styles.xml", "styles");

    QByteArray Workbook = Declaration;
    Workbook += R"(<workbook xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main" )"
                R"(xmlns:r="http://schemas.openxmlformats.org/officeDocument/2006/relationships"><sheets>)";
    std::vector<std::pair<QString, QString>> Relations;
    for (const auto &Sheet : ASheets) {
        const auto Number = QString::number(Relations.size() + 1);
        Relations.emplace_back("worksheet", "worksheets/sheet" + Number + ".xml");
        AddType("xl/" + Relations.back().second, "worksheet");
        Workbook += Element("sheet", {{"name", Sheet.Name}, {"sheetId", Number}, {"r:id", "rId" + Number}});
    }
    Relations.emplace_back("styles", "styles.xml");

    TXlsxPackage Package;
    Package.WritePart("[Content_Types].xml", Types + "</Types>");
    Package.WritePart("_rels/.rels", RelationsText({{"officeDocument", "xl/workbook.xml"}}));
    Package.WritePart("xl/workbook.xml", Workbook + "</sheets></workbook>");
    Package.WritePart("xl/_rels/workbook.xml.rels", RelationsText(Relations));
    Package.WritePart("xl/styles.xml", Styles);
    for (size_t I = 0; I < ASheets.size(); ++I)
        Package.WritePart("xl/" + Relations[I].second,
                          SheetPart(NewSheet, ASheets[I], Formats, /*ADate1904=*/false));
    return Package.Save();
}

} // namespace

QByteArray WriteXlsx(const std::vector<TWorkbookSheet> &ASheets, const QString &APassword,
                     const TWorkbookOriginal *AOriginal)
{
    CheckLimits(ASheets, XlsxRows, XlsxColumns);
    (void)AOriginal; // comes next
    const auto Package = WriteNew(ASheets);
    return APassword.isEmpty() ? Package : EncryptPackage(Package, APassword);
}
