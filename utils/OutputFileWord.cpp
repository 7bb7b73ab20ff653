/*
 * Turns recorded pages into a WordprocessingML package, or hands them to the RTF writer for the
 * Word 97 kind. MakeFlow first makes the pages into sections of paragraphs and tables in twips;
 * MakeDocument then writes them through one TPartWriter for the document and one for each header
 * and footer, which all share a TPictures. Each writer gathers its XML in memory with its own
 * relations, and Save closes it and puts both into the package. The content types are written
 * after the sections, since they list the header and footer parts met on the way.
 */
#include "OutputFileWord.h"

#include "OutputFlow.h"
#include "qrv_LangVersions.h"
#include "XmlPackage.h"

#include <QXmlStreamWriter>

namespace {

// Only rels and png have a default type, so each XML part needs an Override of its own; those of
// headers and footers go in at %1.
constexpr char Types[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">
<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Default Extension="png" ContentType="image/png"/>
<Override PartName="/docProps/core.xml"
 ContentType="application/vnd.openxmlformats-package.core-properties+xml"/>
<Override PartName="/word/document.xml"
 ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/>
<Override PartName="/word/styles.xml"
 ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.styles+xml"/>
<Override PartName="/word/settings.xml"
 ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.settings+xml"/>
%1</Types>)";
constexpr char BandType[] = R"(<Override PartName="/word/%1"
 ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.%2+xml"/>
)";

constexpr char PackageRelations[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">
<Relationship Id="rId1" Target="word/document.xml"
 Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/officeDocument"/>
<Relationship Id="rId2" Target="docProps/core.xml"
 Type="http://schemas.openxmlformats.org/package/2006/relationships/metadata/core-properties"/>
</Relationships>)";

constexpr char Relations[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">
%1</Relationships>)";
constexpr char Relation[] = R"(<Relationship Id="%1" Target="%2"
 Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/%3"/>
)";

// Paragraphs get no spacing and no widow control, since Word would otherwise add heights or move
// lines that the flow has already placed. The size of 20 is in half points, thus 10 points.
constexpr char Styles[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<w:styles xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"><w:docDefaults>
<w:rPrDefault><w:rPr><w:rFonts w:ascii="Arial" w:hAnsi="Arial" w:cs="Arial"/><w:sz w:val="20"/></w:rPr></w:rPrDefault>
<w:pPrDefault><w:pPr><w:widowControl w:val="0"/><w:spacing w:before="0" w:after="0"/></w:pPr></w:pPrDefault>
</w:docDefaults><w:style w:type="paragraph" w:default="1" w:styleId="Normal"><w:name w:val="Normal"/></w:style>
</w:styles>)";

// Since Word 2013 a table begins where its border is, and not its text.
constexpr char Settings[] = R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<w:settings xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"><w:compat>
<w:compatSetting w:name="compatibilityMode" w:uri="http://schemas.microsoft.com/office/word" w:val="15"/>
</w:compat></w:settings>)";

constexpr char WordNames[] = "http://schemas.openxmlformats.org/wordprocessingml/2006/main";
constexpr char RelationNames[] = "http://schemas.openxmlformats.org/officeDocument/2006/relationships";
constexpr char PlaceNames[] = "http://schemas.openxmlformats.org/drawingml/2006/wordprocessingDrawing";
constexpr char DrawingNames[] = "http://schemas.openxmlformats.org/drawingml/2006/main";
constexpr char PictureNames[] = "http://schemas.openxmlformats.org/drawingml/2006/picture";

// Without what XML cannot hold.
QString CleanText(const QString &AText)
{
    QString Text;
    // Tabs and line feeds become blanks, as the gaps of a line are written as w:tab elements; "a",
    // tab, "b" gives "a b".
    for (qsizetype i = 0; i < AText.size(); ++i)
        if (FitsXml(AText, i))
            Text += AText[i] == '\t' || AText[i] == '\n' ? QChar(' ') : AText[i];
    return Text;
}

// The two constructors let one brace list mix texts and numbers. The name is kept as a pointer, so
// it must outlive the attribute, as a literal does.
struct TAttribute {
    const char *Name;
    QString Value;

    TAttribute(const char *AName, const QString &AValue) : Name(AName), Value(AValue) {}
    TAttribute(const char *AName, int AValue) : Name(AName), Value(QString::number(AValue)) {}
};
using TAttributes = std::initializer_list<TAttribute>;

QString HexColor(TColor AColor)
{
    return ToQColor(AColor).name().mid(1).toUpper();
}

// The pictures of the file, each of which is stored once.
class TPictures {
public:
    explicit TPictures(TXmlPackage &APackage) : FPackage(APackage) {}

    QString PartOf(const QByteArray &APNG)
    {
        // The map is searched by the whole PNG data. A new entry is in it before size() is read,
        // so the first picture becomes image1.png, and an equal one later gets the same name
        // without being written.
        QString &Part = FParts[APNG];
        if (Part.isEmpty()) {
            Part = QString("media/image%1.png").arg(FParts.size());
            FPackage.WritePart("word/" + Part, APNG);
        }
        return Part;
    }
    // Counts placements, not stored pictures, and goes on through document, headers and footers,
    // so that no drawing ID comes twice.
    int NextID() { return ++FCount; }

private:
    TXmlPackage &FPackage;
    std::map<QByteArray, QString> FParts;
    int FCount = 0;
};

// Writes one part of the package: the document, a header or a footer.
class TPartWriter {
public:
    TPartWriter(const char *ARoot, TPictures &APictures);

    void WriteFlow(const TFlow &AFlow, const std::function<void()> &AWriteSection = {});
    void WriteSection(const TFlowSection &ASection);
    void WriteReference(const char *AName, const QString &APart, const char *AType);
    void Begin(const char *AName, TAttributes AAttributes = {});
    void Empty(const char *AName, TAttributes AAttributes = {});
    void End() { FXml.writeEndElement(); }
    void Save(TXmlPackage &APackage, const QString &AName); // with its relations
    QString GetRelation(const QString &APart, const QString &AType);

private:
    void WriteParagraph(const TFlowParagraph &AParagraph, const std::function<void()> &AWriteSection = {});
    void WriteRun(const TFormattedRun &ARun);
    void WriteBorder(const char *AName, double AWidthMM, TColor AColor);
    void WriteFont(const TFont &AFont);
    void WriteText(const QString &AText);
    void WritePicture(const TFlowPicture &APicture);
    void WriteTable(const TFlowTable &ATable);
    void WriteCell(const TFlowTable &ATable, const TFlowCell &ACell);

    TPictures &FPictures;
    // Stands before FXml, which writes into it: members are constructed in this order and
    // destroyed in reverse.
    QByteArray FContent;
    QXmlStreamWriter FXml;
    std::map<QString, std::pair<QString, QString>> FRelations; // number and type by the part
};

// Leaves the root element open for the content; Save closes it. The namespaces are written as
// plain attributes because the element names passed to Begin already carry their prefixes.
TPartWriter::TPartWriter(const char *ARoot, TPictures &APictures) : FPictures(APictures), FXml(&FContent)
{
    FXml.writeStartDocument("1.0", true);
    Begin(ARoot, {{"xmlns:w", WordNames},
                  {"xmlns:r", RelationNames},
                  {"xmlns:wp", PlaceNames},
                  {"xmlns:a", DrawingNames},
                  {"xmlns:pic", PictureNames}});
}

void TPartWriter::Begin(const char *AName, TAttributes AAttributes)
{
    FXml.writeStartElement(AName);
    for (const TAttribute &Attribute : AAttributes)
        FXml.writeAttribute(Attribute.Name, Attribute.Value);
}

void TPartWriter::Empty(const char *AName, TAttributes AAttributes)
{
    Begin(AName, AAttributes);
    End();
}

QString TPartWriter::GetRelation(const QString &APart, const QString &AType)
{
    // An entry is made at the first call and counted at once, so numbering starts at rId1; later
    // calls for the same part return the same ID.
    auto &[ID, Type] = FRelations[APart];
    if (ID.isEmpty())
        ID = QString("rId%1").arg(FRelations.size());
    Type = AType;
    return ID;
}

void TPartWriter::Save(TXmlPackage &APackage, const QString &AName)
{
    // Closes whatever is still open, such as the root and w:body, so FContent is complete only
    // from here on.
    FXml.writeEndDocument();
    APackage.WritePart(AName, FContent);
    QString List;
    for (const auto &[Part, Target] : FRelations)
        List += QString(Relation).arg(Target.first, Part, Target.second);
    if (!List.isEmpty())
        APackage.WritePart(TXmlPackage::RelationsPart(AName), QString(Relations).arg(List).toUtf8());
}

void TPartWriter::WriteBorder(const char *AName, double AWidthMM, TColor AColor)
{
    static constexpr int Eighths = 8; // of a point
    // A width of 0 writes no border at all. 0.25 mm is 5.67 eighths and becomes 6; 0.05 mm would
    // be 1 and is raised to 2, a quarter of a point.
    if (AWidthMM > 0)
        Empty(AName, {{"w:val", "single"},
                      {"w:sz", std::max(2, int(std::nearbyint(AWidthMM / 25.4 * 72 * Eighths)))},
                      {"w:space", 0},
                      {"w:color", HexColor(AColor)}});
}

// --- Texts

void TPartWriter::WriteFont(const TFont &AFont)
{
    const QString Name = CleanText(AFont.Name);
    const int Size = ToHalfPoints(AFont.Size);
    // The schema sets the order of these children, with w:u behind the sizes; a new property must
    // go in its place there.
    Begin("w:rPr");
    Empty("w:rFonts", {{"w:ascii", Name}, {"w:hAnsi", Name}, {"w:cs", Name}});
    if (AFont.Style.testFlag(fsBold))
        Empty("w:b");
    if (AFont.Style.testFlag(fsItalic))
        Empty("w:i");
    if (AFont.Style.testFlag(fsStrikeOut))
        Empty("w:strike");
    Empty("w:sz", {{"w:val", Size}});
    Empty("w:szCs", {{"w:val", Size}});
    if (AFont.Style.testFlag(fsUnderline))
        Empty("w:u", {{"w:val", "single"}});
    End();
}

void TPartWriter::WriteText(const QString &AText)
{
    // Without this attribute blanks at the ends may be lost, as after "Page " where a field
    // follows.
    Begin("w:t", {{"xml:space", "preserve"}});
    FXml.writeCharacters(CleanText(AText));
    End();
}

void TPartWriter::WriteRun(const TFormattedRun &ARun)
{
    // A text such as "Page 3 of 7" with two fields comes apart into four pieces. The recorded
    // number stays inside the field as the result to show until it is counted anew.
    for (const TFlowPiece &Piece : SplitPageFields(ARun.Text)) {
        const bool IsField = !Piece.Field.isNull();
        if (IsField)
            Begin("w:fldSimple", {{"w:instr", Piece.Field == TPageField::Page ? " PAGE " : " NUMPAGES "}});
        Begin("w:r");
        WriteFont(ARun.Font);
        WriteText(Piece.Text);
        End();
        if (IsField)
            End();
    }
}

void TPartWriter::WriteParagraph(const TFlowParagraph &AParagraph, const std::function<void()> &AWriteSection)
{
    static constexpr const char *Aligns[] = {"left", "center", "right"};
    Begin("w:p");
    // The schema sets the order here too: borders, tabs, spacing, indents, alignment, the font of
    // the paragraph's end and the section last.
    Begin("w:pPr");
    if (AParagraph.KeepWithNext)
        Empty("w:keepNext");
    if (AParagraph.IsNewPage)
        Empty("w:pageBreakBefore");
    if (AParagraph.Line) {
        Begin("w:pBdr");
        WriteBorder("w:top", AParagraph.Line->Width, AParagraph.Line->Color);
        End();
    }
    const auto HasTab = [](const TFlowText &AText) { return AText.Tab > 0; };
    if (std::any_of(AParagraph.Texts.begin(), AParagraph.Texts.end(), HasTab)) {
        Begin("w:tabs");
        for (const TFlowText &Text : AParagraph.Texts)
            if (HasTab(Text))
                Empty("w:tab", {{"w:val", Aligns[int(Text.TabAlign)]}, {"w:pos", Text.Tab}});
        End();
    }
    // Line heights are in twips and exact, so fonts cannot stretch a line and shift what stands
    // below.
    Empty("w:spacing", {{"w:line", AParagraph.LineHeight}, {"w:lineRule", "exact"}});
    // Word counts the first line from the left indent. Left 567 and first 0 give w:hanging 567;
    // left 567 and first 850 give w:firstLine 283.
    const int Hanging = AParagraph.LeftIndent - AParagraph.FirstIndent;
    if (AParagraph.LeftIndent != 0 || AParagraph.RightIndent != 0 || Hanging != 0)
        Empty("w:ind", {{"w:left", AParagraph.LeftIndent},
                        {"w:right", AParagraph.RightIndent},
                        {Hanging >= 0 ? "w:hanging" : "w:firstLine", std::abs(Hanging)}});
    Empty("w:jc", {{"w:val", Aligns[int(AParagraph.Align)]}});
    Begin("w:rPr"); // of the paragraph's end, which must not be taller than the line
    Empty("w:sz", {{"w:val", 2}});
    End();
    // A section is described in the properties of its last paragraph, so this has to run before
    // w:pPr is closed.
    if (AWriteSection)
        AWriteSection();
    End();
    for (const TFlowPicture &Picture : AParagraph.Pictures)
        WritePicture(Picture);
    for (const TFlowText &Text : AParagraph.Texts) {
        // A run of its own holds the tab that leads to the stop set above; texts without a stop
        // just follow the one before.
        if (HasTab(Text)) {
            Begin("w:r");
            if (!Text.Runs.empty()) {
                TFont Font = Text.Runs.front().Font;
                Font.Style &= ~(fsUnderline | fsStrikeOut); // lines that would be drawn through the gap
                WriteFont(Font);
            }
            Empty("w:tab");
            End();
        }
        for (const TFormattedRun &Run : Text.Runs)
            WriteRun(Run);
    }
    End();
}

// It lies behind the texts.
void TPartWriter::WritePicture(const TFlowPicture &APicture)
{
    // Drawings measure in EMU: 914400 to the inch and 1440 twips to the inch give 635.
    static constexpr int UnitsOfTwip = 635;
    const int ID = FPictures.NextID();
    const QString Name = QString("Picture %1").arg(ID);
    const auto Offset = [&](const char *AName, const char *AFrom, int ATwips) {
        Begin(AName, {{"relativeFrom", AFrom}});
        Begin("wp:posOffset");
        FXml.writeCharacters(QString::number(ATwips * UnitsOfTwip));
        End();
        End();
    };
    const TAttribute Width("cx", APicture.Width * UnitsOfTwip), Height("cy", APicture.Height * UnitsOfTwip);
    Begin("w:r");
    Begin("w:drawing");
    // The growing ID as relativeHeight lays later pictures over earlier ones. The offsets below
    // count from the column and from the paragraph that holds the anchor.
    Begin("wp:anchor", {{"distT", 0},
                        {"distB", 0},
                        {"distL", 0},
                        {"distR", 0},
                        {"simplePos", 0},
                        {"relativeHeight", ID},
                        {"behindDoc", 1},
                        {"locked", 0},
                        {"layoutInCell", 1},
                        {"allowOverlap", 1}});
    Empty("wp:simplePos", {{"x", 0}, {"y", 0}});
    Offset("wp:positionH", "column", APicture.X);
    Offset("wp:positionV", "paragraph", APicture.Y);
    Empty("wp:extent", {Width, Height});
    Empty("wp:wrapNone");
    Empty("wp:docPr", {{"id", ID}, {"name", Name}});
    Begin("a:graphic");
    Begin("a:graphicData", {{"uri", PictureNames}});
    Begin("pic:pic");
    Begin("pic:nvPicPr");
    Empty("pic:cNvPr", {{"id", ID}, {"name", Name}});
    Empty("pic:cNvPicPr");
    End();
    Begin("pic:blipFill");
    // PartOf stores the picture when it is new, while the relation belongs to this part alone: a
    // logo in the document and in a header is one file with two relations.
    Empty("a:blip", {{"r:embed", GetRelation(FPictures.PartOf(APicture.PNG), "image")}});
    Begin("a:stretch");
    Empty("a:fillRect");
    End();
    End();
    Begin("pic:spPr");
    Begin("a:xfrm");
    Empty("a:off", {{"x", 0}, {"y", 0}});
    Empty("a:ext", {Width, Height});
    End();
    Begin("a:prstGeom", {{"prst", "rect"}});
    Empty("a:avLst");
    // Closes a:prstGeom, pic:spPr, pic:pic, a:graphicData, a:graphic, wp:anchor, w:drawing and
    // w:r; the count must follow any change in the nesting above.
    for (int i = 0; i < 8; ++i) // up to the run
        End();
}

// --- Tables

void TPartWriter::WriteCell(const TFlowTable &ATable, const TFlowCell &ACell)
{
    static constexpr const char *Aligns[] = {"top", "center", "bottom"};
    // For a cell that is merged with one above, this is the topmost cell, so its borders and
    // colour go on through the lower rows.
    const Tqrv_TableCell &Cell = *ACell.Cell;
    const auto WriteLine = [&](const char *AName, const Tqrv_TableLine &ALine) {
        WriteBorder(AName, ALine.GetWidthMM(*ATable.Table), ALine.PenColor);
    };
    Begin("w:tc");
    Begin("w:tcPr");
    Empty("w:tcW", {{"w:w", ACell.Right - ACell.Left}, {"w:type", "dxa"}});
    // Cells covered from the left are not written, so the span must count them: one over columns 2
    // and 3 gets 2. Those covered from above are written, with w:vMerge: over three rows restart,
    // continue, continue.
    if (ACell.Columns > 1)
        Empty("w:gridSpan", {{"w:val", ACell.Columns}});
    if (ACell.BeginsMerge || ACell.IsMerged)
        Empty("w:vMerge", {{"w:val", ACell.BeginsMerge ? "restart" : "continue"}});
    Begin("w:tcBorders");
    WriteLine("w:top", Cell.LineTop);
    WriteLine("w:left", Cell.LineLeft);
    WriteLine("w:bottom", Cell.LineBottom);
    WriteLine("w:right", Cell.LineRight);
    End();
    if (ColorToRGB(Cell.BrushColor) != clWhite)
        Empty("w:shd", {{"w:val", "clear"}, {"w:color", "auto"}, {"w:fill", HexColor(Cell.BrushColor)}});
    // Only the bottom differs by row; the other sides come from w:tblCellMar of the table.
    Begin("w:tcMar");
    Empty("w:bottom", {{"w:w", ACell.BottomMargin}, {"w:type", "dxa"}});
    End();
    Empty("w:vAlign", {{"w:val", Aligns[int(Cell.AlignmentVertical)]}});
    End();
    // Word needs a paragraph in every cell; MakeCells gives one even to a merged cell, though it
    // is empty.
    for (const TFlowParagraph &Paragraph : ACell.Paragraphs)
        WriteParagraph(Paragraph);
    End();
}

void TPartWriter::WriteTable(const TFlowTable &ATable)
{
    const auto WriteMargin = [&](const char *AName, int AWidth) {
        Empty(AName, {{"w:w", AWidth}, {"w:type", "dxa"}});
    };
    Begin("w:tbl");
    Begin("w:tblPr");
    WriteMargin("w:tblW", MmToTwips(ATable.Table->Right - ATable.Table->Left));
    WriteMargin("w:tblInd", ATable.Left);
    Empty("w:tblLayout", {{"w:type", "fixed"}});
    Begin("w:tblCellMar");
    WriteMargin("w:top", 0);
    WriteMargin("w:left", ATable.TextMargin);
    WriteMargin("w:bottom", 0);
    WriteMargin("w:right", ATable.TextMargin);
    End();
    End();
    Begin("w:tblGrid");
    for (int i = 1; i <= ATable.Table->ColCount(); ++i)
        Empty("w:gridCol", {{"w:w", MmToTwips(ATable.Table->Column(i)->Width)}});
    End();
    for (const TFlowRow &Row : ATable.Rows) {
        Begin("w:tr");
        Begin("w:trPr");
        // Rows taller than the page body may split and get no height; others stay whole and can
        // still grow, as the height is only a minimum.
        if (!Row.MaySplit) {
            Empty("w:cantSplit");
            Empty("w:trHeight", {{"w:val", Row.Height}, {"w:hRule", "atLeast"}});
        }
        // Set only for header rows that follow each other from the first row, the ones Word can
        // repeat.
        if (Row.IsHeader)
            Empty("w:tblHeader");
        End();
        for (const TFlowCell &Cell : Row.Cells)
            WriteCell(ATable, Cell);
        End();
    }
    End();
}

// --- Sections

void TPartWriter::WriteFlow(const TFlow &AFlow, const std::function<void()> &AWriteSection)
{
    // The address tells the last item, and only a paragraph can carry the section's properties. A
    // flow written with AWriteSection must therefore end in a paragraph, as TFlowMaker::Finish
    // ensures.
    for (const auto &Item : AFlow) {
        if (const auto *Table = std::get_if<TFlowTable>(&Item))
            WriteTable(*Table);
        else
            WriteParagraph(std::get<TFlowParagraph>(Item), &Item == &AFlow.back() ? AWriteSection : nullptr);
    }
}

void TPartWriter::WriteReference(const char *AName, const QString &APart, const char *AType)
{
    Empty(AName, {{"w:type", "default"}, {"r:id", GetRelation(APart, AType)}});
}

void TPartWriter::WriteSection(const TFlowSection &ASection)
{
    // Begin instead of Empty, as an attribute can be added only until the element gets content or
    // is closed.
    Begin("w:pgSz", {{"w:w", ASection.Width}, {"w:h", ASection.Height}});
    if (ASection.IsLandscape)
        FXml.writeAttribute("w:orient", "landscape");
    End();
    Empty("w:pgMar", {{"w:top", ASection.Top},
                      {"w:right", ASection.Right},
                      {"w:bottom", ASection.Bottom},
                      {"w:left", ASection.Left},
                      {"w:header", ASection.HeaderTop},
                      {"w:footer", ASection.FooterBottom},
                      {"w:gutter", 0}});
}

QByteArray MakeProperties(const QString &ATitle)
{
    QByteArray Content;
    QXmlStreamWriter Xml(&Content);
    Xml.writeStartDocument("1.0", true);
    Xml.writeStartElement("cp:coreProperties");
    Xml.writeAttribute("xmlns:cp", "http://schemas.openxmlformats.org/package/2006/metadata/core-properties");
    Xml.writeAttribute("xmlns:dc", "http://purl.org/dc/elements/1.1/");
    Xml.writeTextElement("dc:title", CleanText(ATitle));
    Xml.writeEndDocument();
    return Content;
}

QByteArray MakeDocument(const std::vector<TFlowSection> &ASections, const QString &ATitle)
{
    TXmlPackage Package;
    TPictures Pictures(Package);
    QString BandTypes;
    TPartWriter Document("w:document", Pictures);
    Document.GetRelation("styles.xml", "styles");
    Document.GetRelation("settings.xml", "settings");
    Document.Begin("w:body");
    for (size_t i = 0; i < ASections.size(); ++i) {
        const TFlowSection &Section = ASections[i];
        // Runs while w:sectPr of the document is open, which works because the band has a writer
        // and buffer of its own. The second section's header becomes word/header2.xml.
        const auto WriteBand = [&](const char *ARoot, const char *AReference, const char *AType,
                                   const TFlow &AFlow) {
            const QString Part = QString("%1%2.xml").arg(AType).arg(i + 1);
            TPartWriter Band(ARoot, Pictures);
            Band.WriteFlow(AFlow);
            Band.Save(Package, "word/" + Part);
            BandTypes += QString(BandType).arg(Part, AType);
            Document.WriteReference(AReference, Part, AType);
        };
        const auto WriteSection = [&] {
            Document.Begin("w:sectPr");
            if (!Section.Header.empty())
                WriteBand("w:hdr", "w:headerReference", "header", Section.Header);
            if (!Section.Footer.empty())
                WriteBand("w:ftr", "w:footerReference", "footer", Section.Footer);
            Document.WriteSection(Section);
            Document.End();
        };
        // The last section is described at the end of w:body, the others in their last paragraphs.
        // With three sections, the first two calls come from within WriteFlow and the third from
        // here.
        const bool IsLast = i + 1 == ASections.size();
        Document.WriteFlow(Section.Body, IsLast ? std::function<void()>() : WriteSection);
        if (IsLast)
            WriteSection();
    }
    Document.Save(Package, "word/document.xml");
    Package.WritePart("[Content_Types].xml", QString(Types).arg(BandTypes).toUtf8());
    Package.WritePart("_rels/.rels", PackageRelations);
    Package.WritePart("docProps/core.xml", MakeProperties(ATitle));
    Package.WritePart("word/styles.xml", Styles);
    Package.WritePart("word/settings.xml", Settings);
    return Package.Save();
}

} // namespace

QString TOutputFileWord::FiltrKoncovky() const
{
    return GetLangText("TextDokumentyWordu", "Dokumenty Wordu") +
           (Kind == okWord97 ? " 97|*.doc" : "|*.docx");
}

QByteArray TOutputFileWord::FMakeFile(const std::vector<TRecordedPage> &APages) const
{
    // The class name keeps the call from coming back here, as FMakeFile is virtual.
    return Kind == okWord97 ? TOutputFileRTF::FMakeFile(APages) : MakeDocument(MakeFlow(APages), FTitle);
}
