#include "OutputFlow.h"

#include <QBuffer>

// The part of a line above the baseline. Word processors put it there in lines of an exact height too.
static constexpr double Ascent = 0.8;
static constexpr int SmallestParagraph = 20;

int MmToTwips(double AMM)
{
    return int(std::nearbyint(AMM * 1440 / 25.4));
}

int ToHalfPoints(double AFontSize)
{
    static constexpr double Rounding = 0.01;
    return std::max(2, int(AFontSize * 2 + Rounding)); // word processors have none below a point
}

// --- Page fields

std::vector<TFlowPiece> SplitPageFields(const QString &AText)
{
    std::vector<TFlowPiece> Pieces;
    TFlowPiece Piece;
    const auto Finish = [&](QChar ANextField) {
        if (!Piece.Text.isEmpty())
            Pieces.push_back(Piece);
        Piece = {{}, ANextField};
    };
    for (const QChar Char : AText) {
        if (Char == TPageField::Page || Char == TPageField::Count)
            Finish(Char);
        else if (Char == TPageField::End)
            Finish({});
        else
            Piece.Text += Char;
    }
    Finish({});
    return Pieces;
}

QString TextWithoutFields(const QString &AText)
{
    QString Text;
    for (const TFlowPiece &Piece : SplitPageFields(AText))
        Text += Piece.Text;
    return Text;
}

// --- Lines

static double BaselineOf(const TRecordedText &AText)
{
    return AText.Y + Ascent * AText.Size.height();
}

static bool Overlap(const TRecordedText &A, const TRecordedText &B)
{
    static constexpr double Touch = 1;
    return A.X + A.Size.width() > B.X + Touch && B.X + B.Size.width() > A.X + Touch;
}

using TTextRow = std::vector<const TRecordedText *>;

static bool Overlap(const TTextRow &A, const TTextRow &B)
{
    return std::any_of(A.begin(), A.end(), [&](const TRecordedText *TextA) {
        return std::any_of(B.begin(), B.end(),
                           [&](const TRecordedText *TextB) { return Overlap(*TextA, *TextB); });
    });
}

// Texts that stand side by side, from top to bottom. In different fonts they are a little off the level.
static std::vector<TTextRow> GatherRows(const std::vector<TRecordedText> &ATexts)
{
    static constexpr double OffLevel = 0.8;
    TTextRow Texts;
    for (const TRecordedText &Text : ATexts)
        if (!Text.IsTurned)
            Texts.push_back(&Text);
    std::stable_sort(Texts.begin(), Texts.end(), [](const TRecordedText *A, const TRecordedText *B) {
        return BaselineOf(*A) < BaselineOf(*B);
    });
    std::vector<TTextRow> Rows;
    for (const TRecordedText *Text : Texts) {
        if (Rows.empty() || BaselineOf(*Text) - BaselineOf(*Rows.back().back()) > OffLevel ||
            Overlap(Rows.back(), {Text}))
            Rows.push_back({});
        Rows.back().push_back(Text);
    }
    return Rows;
}

// Two columns side by side are rarely level. A row belongs to the line when its baseline lies less than three
// quarters of the line's height below that of the first one.
static TTextLine TakeLine(std::vector<TTextRow> &ARows)
{
    const double First = BaselineOf(*ARows.front().front());
    TTextLine Line = {.Top = 0, .Baseline = First, .Height = 0, .Texts = {}};
    std::vector<TTextRow> Others;
    for (const TTextRow &Row : ARows) {
        if (!Line.Texts.empty() &&
            (BaselineOf(*Row.front()) - First >= 0.75 * Line.Height || Overlap(Line.Texts, Row))) {
            Others.push_back(Row);
            continue;
        }
        for (const TRecordedText *Text : Row) {
            Line.Texts.push_back(Text);
            if (Text->Size.height() > Line.Height) {
                Line.Height = Text->Size.height();
                Line.Baseline = BaselineOf(*Text);
            }
        }
    }
    ARows = Others;
    std::stable_sort(Line.Texts.begin(), Line.Texts.end(),
                     [](const TRecordedText *A, const TRecordedText *B) { return A->X < B->X; });
    return Line;
}

// Turned texts stand level in the first line that they cover, before what stands beside them.
static void AddTurned(std::vector<TTextLine> &ALines, const TRecordedText &AText)
{
    const auto Line = std::find_if(ALines.begin(), ALines.end(), [&](const TTextLine &ALine) {
        return ALine.Baseline >= AText.Y &&
               ALine.Baseline - Ascent * ALine.Height <= AText.Y + AText.Size.width();
    });
    if (Line != ALines.end())
        Line->Texts.insert(std::find_if(Line->Texts.begin(), Line->Texts.end(),
                                        [&](const TRecordedText *A) { return A->X >= AText.X; }),
                           &AText);
    else
        ALines.push_back({AText.Y, BaselineOf(AText), AText.Size.height(), {&AText}});
}

std::vector<TTextLine> GatherLines(const std::vector<TRecordedText> &ATexts)
{
    std::vector<TTextRow> Rows = GatherRows(ATexts);
    std::vector<TTextLine> Lines;
    double Top = 0;
    while (!Rows.empty()) {
        Lines.push_back(TakeLine(Rows));
        Lines.back().Top = Top = std::max(Top, Lines.back().Baseline - Ascent * Lines.back().Height);
    }
    for (const TRecordedText &Text : ATexts)
        if (Text.IsTurned)
            AddTurned(Lines, Text);
    return Lines;
}

static std::vector<TFlowText> PlaceTexts(const std::vector<const TRecordedText *> &ATexts)
{
    static constexpr double Touch = 0.2;
    std::vector<TFlowText> Result;
    double End = 0; // of the text so far
    TTextAlign Align = TTextAlign::Left;
    for (const TRecordedText *Text : ATexts) {
        const double Width = Text->Size.width();
        TFlowText Placed = {.TabAlign = Text->Align, .Runs = Text->Runs};
        // What follows a text that grows to the left must not grow with it.
        if (Text->X > End + Touch || Align != TTextAlign::Left) {
            const double X = std::max(Text->X, End + Touch / 2);
            Placed.Tab = MmToTwips(X + Width * int(Text->Align) / 2);
            End = X + Width;
        } else {
            Placed.TabAlign = TTextAlign::Left;
            if (Text->X < End - Touch) // a turned text stands in its place
                Placed.Runs.front().Text.prepend(' ');
            End = std::max(End, Text->X) + Width;
        }
        Align = Placed.TabAlign;
        Result.push_back(Placed);
    }
    return Result;
}

// --- Wrapped texts

// The lines of a text as one again. A blank stands between them only where the text has one; what begins
// behind a sign may still begin a line there. ARest is the text from this line on.
static void AppendLine(std::vector<TFormattedRun> &ARuns, std::vector<TFormattedRun> ALine,
                       QStringView &ARest)
{
    QString Line;
    for (const TFormattedRun &Run : ALine)
        Line += Run.Text;
    QChar Between(0x200B);
    for (; !ARest.isEmpty() && !ARest.startsWith(Line); ARest = ARest.mid(1))
        Between = ' ';
    ARest = ARest.mid(Line.size());
    if (!ARuns.empty() && !ALine.empty())
        ALine.front().Text.prepend(Between);
    for (const TFormattedRun &Run : ALine) {
        if (!ARuns.empty() && ARuns.back().Font == Run.Font)
            ARuns.back().Text += Run.Text;
        else
            ARuns.push_back(Run);
    }
}

// --- Tables

static int GetCellLineHeight(const Tqrv_Table &ATable, int ARow, int ACol)
{
    return std::max(SmallestParagraph, MmToTwips(ATable.GetCalcTextHeight(ARow, ACol) + ATable.OdstupTextuY));
}

static std::vector<TFlowParagraph> MakeCellTexts(const Tqrv_Table &ATable, int ARow, int ACol)
{
    const Tqrv_TableCell &Cell = *ATable.Cell(ARow, ACol);
    const TFlowParagraph Empty = {.LineHeight = GetCellLineHeight(ATable, ARow, ACol),
                                  .KeepWithNext = ATable.Row(ARow)->KeepWithNext,
                                  .Align = Cell.AlignmentHorizontal,
                                  .LeftIndent = MmToTwips(Cell.WordWrap_NewLineIntendation)};
    std::vector<TFlowParagraph> Paragraphs;
    TFont Font = Cell.Font; // codes run on into the next line
    const QString Value = QString(Cell.Value).removeIf(IsControlChar);
    QStringView Rest = Value;
    for (QString Line : Cell.Lines.isEmpty() ? QStringList(Cell.Value) : Cell.Lines) {
        const bool GoesOn = Line.startsWith(Tqrv_Table::IndentedLine) && !Paragraphs.empty();
        if (GoesOn)
            Line.remove(0, Tqrv_Table::IndentedLine.size());
        else
            Paragraphs.push_back(Empty);
        std::vector<TFlowText> &Texts = Paragraphs.back().Texts;
        if (Texts.empty())
            Texts.push_back({});
        AppendLine(Texts.back().Runs, SplitFormattedText(Line, Font), Rest);
    }
    if (Cell.Picture && !Cell.Picture->Bitmap.isNull()) {
        const Tqrv_TablePicture &P = *Cell.Picture;
        QBuffer Buffer;
        Buffer.open(QIODevice::WriteOnly);
        P.Bitmap.save(&Buffer, "PNG");
        Paragraphs.front().Pictures.push_back({.X = MmToTwips(P.Left - ATable.OdstupTextuX),
                                               .Y = MmToTwips(P.Top),
                                               .Width = MmToTwips(P.Right - P.Left),
                                               .Height = MmToTwips(P.Bottom - P.Top),
                                               .PNG = Buffer.data()});
    }
    return Paragraphs;
}

// Texts and lines fill the row, and no more: it would grow. Word processors put the line between two rows
// into the lower one.
static int GetBottomMargin(const Tqrv_Table &ATable, int ARow, int ARowHeight)
{
    int Texts = 0;
    double Top = 0, Bottom = 0;
    for (int j = 1; j <= ATable.ColCount(); ++j) {
        const Tqrv_TableCell &Cell = *ATable.Cell(ARow, j), *Upper = ATable.Cell(ARow - 1, j);
        Top = std::max(
            {Top, Cell.LineTop.GetWidthMM(ATable), Upper ? Upper->LineBottom.GetWidthMM(ATable) : 0});
        if (ARow == ATable.RowCount())
            Bottom = std::max(Bottom, Cell.LineBottom.GetWidthMM(ATable));
        if (!Cell.MergeToDown && !ATable.IsCovered(ARow, j))
            Texts = std::max(Texts, Cell.LinesCount() * GetCellLineHeight(ATable, ARow, j));
    }
    static constexpr int Rounding = 2;
    return std::clamp(ARowHeight - Texts - MmToTwips(Top + Bottom), 0,
                      MmToTwips(ATable.OdstupTextuY) + Rounding);
}

// The cells of a row, also those that belong to a cell above.
static std::vector<TFlowCell> MakeCells(const TRecordedTable &ATable, int ARow, int ARowHeight)
{
    const Tqrv_Table &Table = *ATable.Table;
    const auto IsBelow = [&](int ACol) {
        const Tqrv_TableCell *Upper = Table.Cell(ARow - 1, ACol);
        return Upper && Upper->MergeToDown;
    };
    const int BottomMargin = GetBottomMargin(Table, ARow, ARowHeight);
    std::vector<TFlowCell> Cells;
    for (int j = 1; j <= Table.ColCount();) {
        int Last = j;
        while (Last < Table.ColCount() && Table.Cell(ARow, Last)->MergeToRight)
            ++Last;
        int Row = ARow;
        while (Row > 1 && Table.Cell(Row - 1, j)->MergeToDown)
            --Row;
        const bool IsMerged = IsBelow(j);
        Cells.push_back(
            {.Column = j,
             .Columns = Last - j + 1,
             .Left = MmToTwips(ATable.X + Table.Column(j)->Left),
             .Right = MmToTwips(ATable.X + Table.Column(Last)->Right),
             .BottomMargin = BottomMargin,
             .BeginsMerge = !IsMerged && Table.Cell(ARow, j)->MergeToDown,
             .IsMerged = IsMerged,
             .Cell = Table.Cell(Row, j),
             .Paragraphs = IsMerged ? std::vector<TFlowParagraph>(1) : MakeCellTexts(Table, ARow, j)});
        j = Last + 1;
    }
    return Cells;
}

// --- The flow

namespace {

// Writes one band after another below each other: the pages of a section, or a header.
class TFlowMaker {
public:
    explicit TFlowMaker(TFlow &AFlow) : FFlow(AFlow) {}

    void AddPage(const TRecordedPage &APage, int AIndex);
    void AddBand(const TRecordedBand &ABand, double AWidth);
    void Finish(); // the section ends in a paragraph
    void FillUpTo(int AY);
    int Y() const { return FY; }
    int Excess() const { return FExcess; } // by which the fullest page is too long

private:
    TFlowParagraph &Add(TFlowParagraph AParagraph, int ALines = 1);
    void AddLine(const TTextLine &ALine);
    size_t AddWrapped(const std::vector<TTextLine> &ALines, size_t AFirst, double AWidth);
    void AddTable(const TRecordedTable &ATable);
    void AddPicture(const TRecordedPicture &APicture);
    int LineHeight(double ABaseline, double AHeight) const;

    TFlow &FFlow;
    int FY = 0;
    int FExcess = 0;
    int FBodyHeight = 0;
    int FTableEndPage = -1; // on which the last table ends,
    int FTableBottom = 0;   // and where
    bool FHasPage = false;
    std::optional<int> FOldPage; // a page is due, and how far the old one is filled
    bool FIsContinuous = false;
    std::vector<std::pair<size_t, int>> FBreaks; // continuous pages: first paragraph, what it lacks before
    std::optional<int> FParagraphTop;            // of the last one, when it can hold pictures
};

} // namespace

TFlowParagraph &TFlowMaker::Add(TFlowParagraph AParagraph, int ALines)
{
    if (FOldPage) {
        AParagraph.IsNewPage = !FIsContinuous;
        if (FIsContinuous)
            FBreaks.emplace_back(FFlow.size(), *FOldPage + AParagraph.LineHeight - FBodyHeight);
        FOldPage.reset();
    }
    FParagraphTop = FY;
    FY += AParagraph.LineHeight * ALines;
    return std::get<TFlowParagraph>(FFlow.emplace_back(std::move(AParagraph)));
}

void TFlowMaker::FillUpTo(int AY)
{
    if (AY - FY >= SmallestParagraph)
        Add({.LineHeight = AY - FY});
}

// A line that would stand too low may be a little lower itself; the rest is taken from the next gap.
int TFlowMaker::LineHeight(double ABaseline, double AHeight) const
{
    const int Height = MmToTwips(AHeight);
    return std::clamp(int((MmToTwips(ABaseline) - FY) / Ascent), Height * 4 / 5, Height + SmallestParagraph);
}

void TFlowMaker::AddLine(const TTextLine &ALine)
{
    FillUpTo(MmToTwips(ALine.Baseline - Ascent * ALine.Height));
    Add({.LineHeight = LineHeight(ALine.Baseline, ALine.Height), .Texts = PlaceTexts(ALine.Texts)});
}

// The lines of a paragraph that has the width for itself. Returns how many there are; 0 when it has not.
size_t TFlowMaker::AddWrapped(const std::vector<TTextLine> &ALines, size_t AFirst, double AWidth)
{
    static constexpr double Allowance = 0.1; // word processors measure a little differently
    const auto Paragraph = ALines[AFirst].Texts.front()->Paragraph;
    size_t End = AFirst;
    while (Paragraph && End < ALines.size() && ALines[End].Texts.size() == 1 &&
           ALines[End].Texts.front()->Paragraph == Paragraph && !ALines[End].Texts.front()->IsTurned)
        ++End;
    // Beside other texts each line has its own place.
    const bool IsAlone = End == ALines.size() || ALines[End].Texts.front()->Paragraph != Paragraph;
    if (End == AFirst || !IsAlone)
        return 0;

    const TTextLine &First = ALines[AFirst];
    const int Count = int(End - AFirst);
    const double Pitch = Count > 1 ? (ALines[End - 1].Baseline - First.Baseline) / (Count - 1) : First.Height;
    FillUpTo(MmToTwips(First.Baseline - Ascent * Pitch));
    const TParagraph &Edges = Paragraph->Edges;
    QStringView Rest = Paragraph->Text;
    TFlowText Text;
    for (size_t i = AFirst; i < End; ++i)
        AppendLine(Text.Runs, ALines[i].Texts.front()->Runs, Rest);
    Add({.LineHeight = Count > 1 ? MmToTwips(Pitch) : LineHeight(First.Baseline, First.Height),
         .Align = Edges.Zarovnani,
         .FirstIndent = MmToTwips(Edges.LevyOkraj1R),
         .LeftIndent = MmToTwips(Edges.LevyOkraj),
         .RightIndent = MmToTwips(AWidth - Edges.PravyOkraj - Allowance),
         .Texts = {Text}},
        Count);
    return size_t(Count);
}

void TFlowMaker::AddTable(const TRecordedTable &ATable)
{
    const Tqrv_Table &Table = *ATable.Table;
    FillUpTo(MmToTwips(Table.Printing_Top));
    // Two tables would become one, and only a paragraph can begin a page.
    if (FOldPage || (!FFlow.empty() && std::holds_alternative<TFlowTable>(FFlow.back())))
        Add({});
    TFlowTable Result = {.Table = ATable.Table,
                         .Left = MmToTwips(ATable.X + Table.Left),
                         .TextMargin = MmToTwips(Table.OdstupTextuX)};
    static constexpr int BelowTexts = 4; // some word processors split a table too early whose rows are taller
    const std::vector<int> &PageRows = Table.Printing_PageRows;
    // Some word processors split a table too early when its header is to be repeated, even if it fits.
    const bool RepeatsHeader = Table.Printing_RepeatHeaderAfterPageBreak && !PageRows.empty();
    for (int i = 1; i <= Table.RowCount(); ++i) {
        const Tqrv_TableRow &Row = *Table.Row(i);
        // The first row gives back what the table begins too low.
        const int Bottom = MmToTwips(Table.Printing_Top + Row.Bottom);
        const int Height = std::max(Bottom - FY, MmToTwips(Row.Height) - SmallestParagraph);
        Result.Rows.push_back(
            {.Height = Height - BelowTexts,
             .BeginsPage = std::find(PageRows.begin(), PageRows.end(), i) != PageRows.end(),
             .IsHeader = RepeatsHeader && Row.Header && (i == 1 || Result.Rows.back().IsHeader),
             .MaySplit = FBodyHeight > 0 && Height > FBodyHeight,
             .Cells = MakeCells(ATable, i, Height)});
        FY += Height;
    }
    FFlow.push_back(Result);
    FParagraphTop.reset();
    FTableEndPage = ATable.EndPage;
    FTableBottom = MmToTwips(Table.Printing_Bottom);
}

void TFlowMaker::AddPicture(const TRecordedPicture &APicture)
{
    if (FOldPage || !FParagraphTop)
        Add({});
    const Tqrv_RectFloat &P = APicture.Place;
    std::get<TFlowParagraph>(FFlow.back())
        .Pictures.push_back({.X = MmToTwips(P.X1),
                             .Y = MmToTwips(P.Y1) - *FParagraphTop,
                             .Width = MmToTwips(P.X2 - P.X1),
                             .Height = MmToTwips(P.Y2 - P.Y1),
                             .PNG = APicture.PNG});
}

void TFlowMaker::AddBand(const TRecordedBand &ABand, double AWidth)
{
    const std::vector<TTextLine> Lines = GatherLines(ABand.Texts);
    std::vector<std::pair<double, std::function<void()>>> Items; // by their tops
    for (const TRecordedPicture &Picture : ABand.Pictures)
        Items.emplace_back(Picture.Place.Y1, [&] { AddPicture(Picture); });
    for (const TRecordedLine &Line : ABand.SeparatingLines)
        Items.emplace_back(Line.Y, [&] {
            FillUpTo(MmToTwips(Line.Y));
            Add({.Line = Line});
        });
    for (const TRecordedTable &Table : ABand.Tables)
        Items.emplace_back(Table.Table->Printing_Top, [&] { AddTable(Table); });
    std::vector<bool> IsWritten(Lines.size());
    for (size_t i = 0; i < Lines.size(); ++i)
        Items.emplace_back(Lines[i].Top, [&, i] {
            if (IsWritten[i])
                return;
            const size_t Wrapped = AddWrapped(Lines, i, AWidth);
            std::fill_n(IsWritten.begin() + i, std::max<size_t>(1, Wrapped), true);
            if (Wrapped == 0)
                AddLine(Lines[i]);
        });
    std::stable_sort(Items.begin(), Items.end(),
                     [](const auto &A, const auto &B) { return A.first < B.first; });
    for (const auto &[Top, Write] : Items)
        Write();
}

void TFlowMaker::AddPage(const TRecordedPage &APage, int AIndex)
{
    FBodyHeight = MmToTwips(APage.Size.BodyHeight());
    FIsContinuous = APage.IsContinuous;
    FParagraphTop.reset();
    if (AIndex <= FTableEndPage) {
        FY = AIndex == FTableEndPage ? FTableBottom : FBodyHeight;
    } else {
        if (FHasPage)
            FOldPage = FY;
        FY = 0;
    }
    FHasPage = true;
    AddBand(APage.Body, APage.Size.Width - APage.Size.Borders.left() - APage.Size.Borders.right());
    if (FOldPage) // a page without texts is a page too
        Add({});
    if (AIndex >= FTableEndPage)
        FExcess = std::max(FExcess, FY - FBodyHeight);
    else
        FY = FBodyHeight;
}

void TFlowMaker::Finish()
{
    if (FFlow.empty() || std::holds_alternative<TFlowTable>(FFlow.back()))
        Add({});
    static constexpr int Rounding = 10; // what does not fit on the last page would begin an empty one
    FExcess = std::max(FExcess, FY + Rounding - FBodyHeight);
    // A word processor that would break a page by itself may do so also when the text has changed. It has the
    // room of the fullest page on all of them.
    static constexpr int Certain = 100;
    for (const auto &[First, Lacking] : FBreaks)
        if (Lacking < FExcess + Certain)
            std::get<TFlowParagraph>(FFlow[First]).IsNewPage = true;
}

static TFlowSection MakeSection(const std::vector<TRecordedPage> &APages, int AFirst, int AEnd, int ARoom)
{
    static constexpr int Rounding = 15;
    const TPageSize &Size = APages[AFirst].Size;
    const double Width = Size.Width - Size.Borders.left() - Size.Borders.right();
    TFlowSection Section = {.IsLandscape = Size.Orientation == poLandscape,
                            .Width = MmToTwips(Size.Width),
                            .Height = MmToTwips(Size.Height),
                            .Left = MmToTwips(Size.Borders.left()),
                            .Right = MmToTwips(Size.Borders.right()),
                            .Top = MmToTwips(Size.Borders.top() + Size.HeaderHeight),
                            .HeaderTop = MmToTwips(Size.Borders.top())};
    TFlowMaker Body(Section.Body), Header(Section.Header), Footer(Section.Footer);
    for (int i = AFirst; i < AEnd; ++i)
        Body.AddPage(APages[i], i);
    Body.Finish();
    Header.AddBand(APages[AFirst].Header, Width);
    Footer.AddBand(APages[AFirst].Footer, Width);
    if (!Section.Header.empty())
        Header.Finish();
    if (!Section.Footer.empty()) {
        Footer.Finish();
        Footer.FillUpTo(MmToTwips(Size.FooterHeight)); // it stands on its last line
    }
    const int Bottom = MmToTwips(Size.Borders.bottom() + Size.FooterHeight);
    Section.Bottom = std::max(0, Bottom - Body.Excess() - Rounding - ARoom);
    Section.FooterBottom = std::max(0, Section.Bottom - Footer.Y());
    return Section;
}

std::vector<TFlowSection> MakeFlow(const std::vector<TRecordedPage> &APages, int ARoom)
{
    std::vector<TFlowSection> Sections;
    for (size_t First = 0, End = 0; First < APages.size(); First = End) {
        while (End < APages.size() && APages[End].Size == APages[First].Size)
            ++End;
        Sections.push_back(MakeSection(APages, int(First), int(End), ARoom));
        // Without a header of its own a section would repeat that before it.
        if (First > 0 && !Sections[Sections.size() - 2].Header.empty() && Sections.back().Header.empty())
            Sections.back().Header.push_back(TFlowParagraph());
        if (First > 0 && !Sections[Sections.size() - 2].Footer.empty() && Sections.back().Footer.empty())
            Sections.back().Footer.push_back(TFlowParagraph());
    }
    return Sections;
}
