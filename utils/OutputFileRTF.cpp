/*
 * Turns recorded pages into an RTF file. MakeFlow first makes sections of paragraphs and tables
 * out of them, and TRTFWriter writes these to FOut, from the section down to the single run. On
 * the way, fonts and colours are collected and referred to by their index. Write puts the head
 * with both tables in front only at the end, when they are complete.
 */
#include "OutputFileRTF.h"

#include "OutputFlow.h"
#include "qrv_LangVersions.h"
#include "qrv_TextFormat.h"
#include "qrv_VCL_GraphicsUtils.h"

namespace {

QByteArray Number(int AValue)
{
    return QByteArray::number(AValue);
}

// Writes the flow. Fonts and colours get their numbers on the way, so the head of the file comes last.
class TRTFWriter {
public:
    QByteArray Write(const std::vector<TFlowSection> &ASections, const QString &ATitle);

private:
    QByteArray FontTable() const;
    QByteArray ColorTable() const;
    int GetFontIndex(const TFont &AFont);
    int GetColorIndex(TColor AColor);

    void WriteSection(const TFlowSection &ASection);
    void WriteFlow(const TFlow &AFlow, const QByteArray &AEnd);
    void WriteParagraph(const TFlowParagraph &AParagraph, const QByteArray &AEnd, bool AInTable = false);
    void WriteRun(const TFormattedRun &ARun);
    void WritePicture(const TFlowPicture &APicture);
    void WriteTable(const TFlowTable &ATable);
    void WriteRow(const TFlowTable &ATable, const TFlowRow &ARow);
    void WriteCellFormat(const TFlowTable &ATable, const TFlowCell &ACell);
    void WriteBorder(const char *ASide, const Tqrv_TableLine &ALine, const Tqrv_Table &ATable);

    // The text of all sections without the head. It only grows, so one writer serves for one
    // document.
    QByteArray FOut;
    std::vector<TFont> FFonts; // different in name and character set
    QByteArrayList FColors;
    int FPictureCount = 0;
};

// Signs of the user's own that RTF would take for its own.
QByteArray EscapeText(QString AText)
{
    // The backslash must come first, or those put before the braces would be doubled. A tab
    // becomes a space, because WriteParagraph uses tabs to place texts.
    AText.replace('\\', "\\\\").replace('{', "\\{").replace('}', "\\}").replace('\t', ' ');
    // Comes after the escaping, so that the RTF words it adds stay as they are.
    return FormatCodesToRtf(AText);
}

// --- Head

int TRTFWriter::GetFontIndex(const TFont &AFont)
{
    const auto Found = std::find_if(FFonts.begin(), FFonts.end(), [&](const TFont &A) {
        // Size and style do not count, as WriteRun writes them with each run. The index is already
        // in the text, so the order of FFonts must not change.
        return A.Name == AFont.Name && A.Charset == AFont.Charset;
    });
    if (Found != FFonts.end())
        return int(Found - FFonts.begin());
    FFonts.push_back(AFont);
    return int(FFonts.size()) - 1;
}

// Color 0 is the automatic one.
int TRTFWriter::GetColorIndex(TColor AColor)
{
    const QColor Color = ToQColor(AColor);
    const QByteArray Entry = "\\red" + Number(Color.red()) + "\\green" + Number(Color.green()) + "\\blue" +
                             Number(Color.blue()) + ";";
    if (!FColors.contains(Entry))
        FColors.append(Entry);
    // One more than the place in the list, because the colour table begins with the empty entry 0.
    // The first colour is 1.
    return int(FColors.indexOf(Entry)) + 1;
}

QByteArray TRTFWriter::FontTable() const
{
    const auto Family = [](const TFont &AFont) -> QByteArray {
        switch (GetFontFamilyBits(AFont)) {
        case 16:
            return "\\froman";
        case 32:
            return "\\fswiss";
        case 48:
            return "\\fmodern";
        case 64:
            return "\\fscript";
        case 80:
            return "\\fdecor";
        default:
            return "\\fnil";
        }
    };
    QByteArray Table = "{\\fonttbl";
    for (size_t i = 0; i < FFonts.size(); ++i)
        Table += "{\\f" + Number(int(i)) + Family(FFonts[i]) + "\\fcharset" + Number(FFonts[i].Charset) +
                 ' ' + EscapeText(FFonts[i].Name) + ";}";
    return Table + "}\r\n";
}

QByteArray TRTFWriter::ColorTable() const
{
    // The semicolon right after the keyword is that empty entry. With red alone this gives
    // {\colortbl;\red255\green0\blue0;}.
    return FColors.isEmpty() ? QByteArray() : "{\\colortbl;" + FColors.join() + "}\r\n";
}

// --- Texts

void TRTFWriter::WriteRun(const TFormattedRun &ARun)
{
    const TFont &Font = ARun.Font;
    const auto Style = [&](const char *AWord, TFontStyle AStyle) {
        return Font.Style.testFlag(AStyle) ? QByteArray(AWord) : QByteArray();
    };
    // The braces keep the font and style inside the run, so nothing has to be switched off after
    // it.
    FOut += "{\\f" + Number(GetFontIndex(Font)) + "\\fs" + Number(ToHalfPoints(Font.Size)) +
            Style("\\b", fsBold) + Style("\\i", fsItalic) + Style("\\ul", fsUnderline) +
            Style("\\strike", fsStrikeOut) + ' ';
    for (const TFlowPiece &Piece : SplitPageFields(ARun.Text)) {
        const QByteArray Text = EscapeText(Piece.Text);
        if (Piece.Field.isNull())
            FOut += Text;
        else
            FOut += QByteArray("{\\field{\\*\\fldinst{ ") +
                    (Piece.Field == TPageField::Page ? "PAGE" : "NUMPAGES") + " }}{\\fldrslt{" + Text + "}}}";
    }
    FOut += "}";
}

void TRTFWriter::WriteParagraph(const TFlowParagraph &AParagraph, const QByteArray &AEnd, bool AInTable)
{
    // Indexed by the alignment, so the order must match the enumeration: left, centre, right. A
    // left tab is the default and needs no word.
    static constexpr const char *Aligns[] = {"\\ql", "\\qc", "\\qr"}, *Tabs[] = {"", "\\tqc", "\\tqr"};
    // Drops what the paragraph before has set; every property needed must be written again after
    // it.
    FOut += "\\pard\\plain\\nowidctlpar";
    if (AInTable)
        FOut += "\\intbl";
    if (AParagraph.KeepWithNext)
        FOut += "\\keepn";
    if (AParagraph.IsNewPage)
        FOut += "\\pagebb";
    FOut += Aligns[int(AParagraph.Align)];
    // RTF counts the first line from the left indent. With a first indent of 300 and a left one of
    // 500 this writes \fi-200\li500.
    FOut += "\\fi" + Number(AParagraph.FirstIndent - AParagraph.LeftIndent) + "\\li" +
            Number(AParagraph.LeftIndent) + "\\ri" + Number(AParagraph.RightIndent);
    // The minus sign makes the height exact. A positive one would let tall characters push the
    // lines apart.
    FOut += "\\sl-" + Number(AParagraph.LineHeight) + "\\slmult0"; // exactly
    if (AParagraph.Line)
        FOut += "\\brdrt\\brdrs\\brdrw" + Number(std::max(5, MmToTwips(AParagraph.Line->Width))) +
                "\\brdrcf" + Number(GetColorIndex(AParagraph.Line->Color));
    // Tab stops are paragraph settings, so all of them come before the text. The loop further down
    // then writes one \tab for each.
    for (const TFlowText &Text : AParagraph.Texts)
        if (Text.Tab > 0)
            FOut += Tabs[int(Text.TabAlign)] + QByteArray("\\tx") + Number(Text.Tab);
    // Applies to what stands outside the runs, such as the paragraph mark, so that it does not
    // need more height than the line has. The runs set their own size.
    FOut += "\\fs2\r\n";
    for (const TFlowPicture &Picture : AParagraph.Pictures)
        WritePicture(Picture);
    for (const TFlowText &Text : AParagraph.Texts) {
        if (Text.Tab > 0)
            FOut += "\\tab ";
        for (const TFormattedRun &Run : Text.Runs)
            WriteRun(Run);
    }
    FOut += AEnd + "\r\n";
}

// It lies behind the texts.
void TRTFWriter::WritePicture(const TFlowPicture &APicture)
{
    // Decoded only for its size in dots. The PNG itself goes into the file unchanged, as
    // hexadecimal digits.
    const QImage Bitmap = QImage::fromData(APicture.PNG);
    FOut +=
        "{\\shp{\\*\\shpinst\\shpleft" + Number(APicture.X) + "\\shptop" + Number(APicture.Y) + "\\shpright" +
        Number(APicture.X + APicture.Width) + "\\shpbottom" + Number(APicture.Y + APicture.Height) +
        "\\shpbxcolumn\\shpbypara\\shpwr3\\shpwrk0\\shpfblwtxt1\\shpz0"
        "{\\sp{\\sn shapeType}{\\sv 75}}{\\sp{\\sn fLine}{\\sv 0}}{\\sp{\\sn fBehindDocument}{\\sv 1}}"
        "{\\sp{\\sn pib}{\\sv {\\pict\\picw" +
        Number(Bitmap.width()) + "\\pich" + Number(Bitmap.height()) + "\\picwgoal" + Number(APicture.Width) +
        "\\pichgoal" + Number(APicture.Height) + "\\pngblip\\bliptag-" + Number(++FPictureCount) + "\r\n";
    // Bytes of the picture on each line of the file, which makes 1024 digits.
    static constexpr int LineBytes = 512;
    for (qsizetype i = 0; i < APicture.PNG.size(); i += LineBytes)
        FOut += APicture.PNG.mid(i, LineBytes).toHex().toUpper() + "\r\n";
    FOut += "}}}}}\r\n";
}

// --- Tables

void TRTFWriter::WriteBorder(const char *ASide, const Tqrv_TableLine &ALine, const Tqrv_Table &ATable)
{
    const double Width = ALine.GetWidthMM(ATable);
    // A line without width writes no border. A very thin one gets at least 1, so that rounding
    // does not remove it.
    if (Width > 0)
        FOut += QByteArray("\\clbrdr") + ASide + "\\brdrs\\brdrw" +
                Number(std::max(1, int(std::nearbyint(Width * 50)))) + "\\brdrcf" +
                Number(GetColorIndex(ALine.PenColor));
}

void TRTFWriter::WriteCellFormat(const TFlowTable &ATable, const TFlowCell &ACell)
{
    static constexpr const char *Aligns[] = {"\\clvertalt", "\\clvertalc", "\\clvertalb"};
    const Tqrv_TableCell &Cell = *ACell.Cell;
    // The first cell of a vertical merge and those that continue it are marked differently; the
    // continued ones still need their own definition in their row.
    if (ACell.BeginsMerge)
        FOut += "\\clvmgf";
    if (ACell.IsMerged)
        FOut += "\\clvmrg";
    FOut += Aligns[int(Cell.AlignmentVertical)];
    WriteBorder("t", Cell.LineTop, *ATable.Table);
    WriteBorder("l", Cell.LineLeft, *ATable.Table);
    WriteBorder("b", Cell.LineBottom, *ATable.Table);
    WriteBorder("r", Cell.LineRight, *ATable.Table);
    if (ColorToRGB(Cell.BrushColor) != clWhite)
        FOut += "\\clcbpat" + Number(GetColorIndex(Cell.BrushColor));
    // Word processors take the upper padding for the left one, and the left for the upper.
    const QByteArray Margin = Number(ATable.TextMargin);
    // \cellx closes the definition of the cell, so all its other properties must stand before it.
    // It takes the right edge, not the width.
    FOut += "\\clpadt" + Margin + "\\clpadft3\\clpadl0\\clpadfl3\\clpadr" + Margin + "\\clpadfr3\\clpadb" +
            Number(ACell.BottomMargin) + "\\clpadfb3\\clftsWidth3\\clwWidth" +
            Number(ACell.Right - ACell.Left) + "\\cellx" + Number(ACell.Right) + "\r\n";
}

void TRTFWriter::WriteRow(const TFlowTable &ATable, const TFlowRow &ARow)
{
    FOut += "\\trowd\\trgaph0\\trleft" + Number(ATable.Left);
    if (ARow.IsHeader)
        FOut += "\\trhdr";
    if (!ARow.MaySplit)
        FOut += "\\trkeep\\trrh" + Number(ARow.Height);
    FOut += "\r\n";
    // RTF wants the definitions of all cells first, then their contents, then \row.
    for (const TFlowCell &Cell : ARow.Cells)
        WriteCellFormat(ATable, Cell);
    for (const TFlowCell &Cell : ARow.Cells)
        for (const TFlowParagraph &Paragraph : Cell.Paragraphs)
            WriteParagraph(Paragraph, &Paragraph == &Cell.Paragraphs.back() ? "\\cell" : "\\par",
                           /*AInTable=*/true);
    FOut += "\\row\r\n";
}

// Not every word processor repeats the header rows of an RTF file. So they are written on each page, where
// another table begins.
void TRTFWriter::WriteTable(const TFlowTable &ATable)
{
    for (const TFlowRow &Row : ATable.Rows) {
        if (Row.BeginsPage && ATable.Rows.front().IsHeader && !Row.IsHeader) {
            // This paragraph starts the new page and also parts the tables, since rows that follow
            // each other directly would join into one.
            WriteParagraph({.IsNewPage = true}, "\\par");
            for (const TFlowRow &Header : ATable.Rows)
                if (Header.IsHeader)
                    WriteRow(ATable, Header);
        }
        WriteRow(ATable, Row);
    }
}

// --- Document

void TRTFWriter::WriteFlow(const TFlow &AFlow, const QByteArray &AEnd)
{
    for (const auto &Item : AFlow) {
        if (const auto *Table = std::get_if<TFlowTable>(&Item))
            WriteTable(*Table);
        else
            WriteParagraph(std::get<TFlowParagraph>(Item), &Item == &AFlow.back() ? AEnd : "\\par");
    }
}

void TRTFWriter::WriteSection(const TFlowSection &ASection)
{
    FOut += "\\sectd\\sbkpage\\pgwsxn" + Number(ASection.Width) + "\\pghsxn" + Number(ASection.Height) +
            (ASection.IsLandscape ? "\\lndscpsxn" : "") + "\\marglsxn" + Number(ASection.Left) +
            "\\margrsxn" + Number(ASection.Right) + "\\margtsxn" + Number(ASection.Top) + "\\margbsxn" +
            Number(ASection.Bottom) + "\\headery" + Number(ASection.HeaderTop) + "\\footery" +
            Number(ASection.FooterBottom) + "\r\n";
    const auto WriteBand = [&](const char *AWord, const TFlow &AFlow) {
        if (AFlow.empty())
            return;
        // Headers and footers are written before the body, as RTF expects them ahead of the
        // section's text. An empty one writes nothing.
        FOut += QByteArray("{\\") + AWord + "\\uc0 ";
        WriteFlow(AFlow, "\\par");
        FOut += "}\r\n";
    };
    WriteBand("header", ASection.Header);
    WriteBand("footer", ASection.Footer);
}

QByteArray TRTFWriter::Write(const std::vector<TFlowSection> &ASections, const QString &ATitle)
{
    for (const TFlowSection &Section : ASections) {
        WriteSection(Section);
        // \sect stands between sections only. After the last one it would open another, empty
        // section.
        WriteFlow(Section.Body, &Section == &ASections.back() ? "\\par" : "\\sect");
    }
    // ASections must not be empty. The first section also gives the paper and margins of the whole
    // document, while each section repeats its own.
    const TFlowSection &First = ASections.front();
    // The tables can be made only now, after the loop above has met every font and colour.
    return "{\\rtf1\\ansi\\ansicpg1250\\uc0\\deff0\r\n" + FontTable() + ColorTable() + "{\\info{\\title " +
           EscapeText(ATitle) + "}}\r\n\\paperw" + Number(First.Width) + "\\paperh" + Number(First.Height) +
           "\\margl" + Number(First.Left) + "\\margr" + Number(First.Right) + "\\margt" + Number(First.Top) +
           "\\margb" + Number(First.Bottom) + "\r\n" + FOut + "}\r\n";
}

} // namespace

QString TOutputFileRTF::FiltrKoncovky() const
{
    return GetLangText("TextSouboryRTF", "Soubory rtf") + "|*.rtf";
}

QByteArray TOutputFileRTF::FMakeFile(const std::vector<TRecordedPage> &APages) const
{
    static constexpr int TableBeginning = 40; // a paragraph and a line, where a table goes on
    // Each file gets a new writer, because text, fonts and colours pile up in its fields.
    return TRTFWriter().Write(MakeFlow(APages, TableBeginning), FTitle);
}
