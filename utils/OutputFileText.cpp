/*
 * Writes recorded pages as plain text, turning millimetres into columns of letters. FMakeFile
 * passes the header, body and footer of each page in turn to AddBand, which makes lines from
 * texts, tables and separating lines, sorts them by their tops and appends them to one shared
 * list. The TextOf overloads render runs, a line and a table; a table becomes tab-separated rows
 * that FormatTableText lays out. Blanks at line ends go last, once nothing more is added.
 */
#include "OutputFileText.h"

#include "OutputFlow.h"
#include "qrv_LangVersions.h"
#include "qrv_TextFormat.h"

static constexpr double LetterWidth = 1.6; // mm of the page

static int ToColumn(double AX)
{
    return int(std::nearbyint(AX / LetterWidth));
}

static QString TextOf(const std::vector<TFormattedRun> &ARuns)
{
    QString Text;
    for (const TFormattedRun &Run : ARuns)
        Text += Run.Text;
    return TextWithoutFields(Text);
}

static QString TextOf(const TTextLine &ALine)
{
    static constexpr double Touch = 0.2;
    QString Line;
    double End = 0;
    for (const TRecordedText *Recorded : ALine.Texts) {
        const QString Text = TextOf(Recorded->Runs);
        const double Width = Recorded->Size.width();
        // The alignment, 0 to 2, moves the anchor from the left edge over the middle to the right
        // one. A right-aligned text of 5 letters at 16 mm and 32 mm wide ends at 48 mm, column 30,
        // so it starts in column 25.
        const int Column = ToColumn(Recorded->X + Width * int(Recorded->Align) / 2) -
                           int(Text.size()) * int(Recorded->Align) / 2;
        if (!Line.isEmpty() && std::abs(Recorded->X - End) > Touch) // or else it goes on
            Line += ' ';
        // Only a line that is empty or ends in a blank is padded. leftJustified does not cut, so a
        // line already past the column just goes on.
        if (Line.isEmpty() || Line.endsWith(' '))
            Line = Line.leftJustified(Column);
        Line += Text;
        End = Recorded->X + Width;
    }
    return Line;
}

static QStringList TextOf(const TRecordedTable &ATable)
{
    const Tqrv_Table &Table = *ATable.Table;
    std::vector<TTextColumn> Columns;
    for (int j = 1; j <= Table.ColCount(); ++j)
        Columns.push_back({ToColumn(Table.Column(j)->Width)});
    QStringList Rows;
    for (int i = 1; i <= Table.RowCount(); ++i) {
        QStringList Cells;
        for (int j = 1; j <= Table.ColCount(); ++j) {
            const Tqrv_TableCell &Cell = *Table.Cell(i, j);
            QStringList Lines;
            TFont Font = Cell.Font;
            if (!Table.IsCovered(i, j))
                for (const QString &Line : Cell.Lines.isEmpty() ? QStringList(Cell.Value) : Cell.Lines)
                    Lines += TextOf(SplitFormattedText(QString(Line).remove(Tqrv_Table::IndentedLine), Font));
            TTextColumn &Column = Columns[j - 1];
            // The text of a merged cell may reach over its neighbours, so it does not widen its
            // own column; other texts get one letter more as a gap.
            if (!Cell.MergeToRight)
                for (const QString &Line : Lines)
                    Column.Width = std::max(Column.Width, int(Line.size()) + 1);
            if (!Table.Row(i)->Header)
                Column.Align = Cell.AlignmentHorizontal;
            // A merged cell reaches over those that it covers.
            static const QString Covers = QStringLiteral("\x14\x12\x0F");
            // Tabs part the cells and carriage returns the lines in a cell, so a tab in the text
            // itself becomes a blank.
            Cells += (Cell.MergeToRight ? Covers : QString()) + Lines.join('\r').replace('\t', ' ');
        }
        Rows += Cells.join('\t');
    }
    QStringList Lines = FormatTableText(Rows, Columns);
    for (QString &Line : Lines)
        Line.prepend(QString(ToColumn(ATable.X), ' '));
    return Lines;
}

// With a blank line where the page has a gap.
static void AddBand(QStringList &ALines, const TRecordedBand &ABand, double AWidth)
{
    struct TItem {
        double Top;
        double Bottom;
        QStringList Lines;
    };
    std::vector<TItem> Items;
    for (const TTextLine &Line : GatherLines(ABand.Texts))
        Items.push_back({Line.Top, Line.Baseline, {TextOf(Line)}});
    for (const TRecordedTable &Table : ABand.Tables)
        Items.push_back({Table.Table->Printing_Top, Table.Table->Printing_Bottom, TextOf(Table)});
    for (const TRecordedLine &Line : ABand.SeparatingLines)
        Items.push_back({Line.Y, Line.Y, {QString(ToColumn(AWidth), '-')}});
    std::stable_sort(Items.begin(), Items.end(),
                     [](const TItem &A, const TItem &B) { return A.Top < B.Top; });
    static constexpr double Gap = 3;
    double Bottom = 0;
    for (const TItem &Item : Items) {
        // The bottom of a text is its baseline. After one at 20 mm, an item at 24 mm gets a blank
        // line, one at 22 mm none.
        if (Item.Top > Bottom + Gap && !ALines.isEmpty() && !ALines.last().isEmpty())
            ALines += QString();
        ALines += Item.Lines;
        Bottom = Item.Bottom;
    }
}

QString TOutputFileText::FiltrKoncovky() const
{
    return GetLangText("TextSouboryTXT", "Textové soubory") + "|*.txt";
}

QByteArray TOutputFileText::FMakeFile(const std::vector<TRecordedPage> &APages) const
{
    QStringList Lines;
    for (const TRecordedPage &Page : APages) {
        const double Width = Page.Size.Width - Page.Size.Borders.left() - Page.Size.Borders.right();
        for (const TRecordedBand *Band : {&Page.Header, &Page.Body, &Page.Footer}) {
            AddBand(Lines, *Band, Width);
            if (!Lines.isEmpty() && !Lines.last().isEmpty())
                Lines += QString();
        }
    }
    for (QString &Line : Lines)
        Line = TrimSpaces(Line, TTextEnds::End);
    return Lines.join("\r\n").toUtf8();
}
