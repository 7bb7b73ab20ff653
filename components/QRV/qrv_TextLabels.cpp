/*
 * Turns a text with format codes into rows of child labels. ReadLines splits the text at its line
 * ends and each line into runs of one font, with the link target in TagString. LayoutFormattedText
 * has CutAtWidth break the lines that are too wide, makes a label for each run and only then
 * places them, because the alignment needs the widest row and the total height. The labels are
 * measured after they have their final font, so underlining and colour are settled in CreateLabel
 * first.
 */
#include "qrv_TextLabels.h"

#include "Cursor.h"
#include "qrv_TextFormat.h"
#include "qrv_TextSize.h"
#include "qrv_vcl_Label.h"

namespace {

struct TLabelRun {
    QString Text;
    QString TagString;
    TFont Font;
};
using TLine = std::vector<TLabelRun>;

} // namespace

// As labels draw it, with its size in whole pixels.
static TFont AsShown(const TFont &AFont, TColor AColor)
{
    TFont Font = ToTFont(ToQFont(AFont));
    Font.Color = AColor;
    return Font;
}

static std::vector<TLine> ReadLines(QString AText, TFont AFont)
{
    TColor Color = AFont.Color;
    std::vector<TLine> Lines;
    // "a\r\nb\nc" gives three lines. An empty line stays as a TLine without runs, so it still
    // takes up a row.
    for (QString Line : AText.replace("\r\n", "\r").replace('\n', '\r').split('\r')) {
        TLine &Runs = Lines.emplace_back();
        while (!Line.isEmpty()) {
            // Takes what it has read off the front of Line, which is what ends the loop. AFont and
            // Color live outside both loops, so a code in one line goes on working in the next.
            const TTextRun Run = FormatCodesToFont(Line, AFont, Color);
            const QString TagString = !Run.WebAddress.isEmpty()     ? "WWW|" + Run.WebAddress
                                      : !Run.EmailAddress.isEmpty() ? "EMAIL|" + Run.EmailAddress
                                                                    : QString();
            if (!Run.Text.isEmpty())
                Runs.push_back({Run.Text, TagString, AsShown(AFont, Color)});
        }
    }
    return Lines;
}

// Cuts the line where it gets too wide and returns the rest of it. The first word of a run stays, for it may
// continue that of the run before.
static TLine CutAtWidth(TLine &ALine, int AMaxWidth)
{
    int Left = 0;
    for (auto Run = ALine.begin(); Run != ALine.end(); ++Run) {
        const auto Right = [&](const QString &AText) { return Left + GetTextWidthByFont(AText, Run->Font); };
        if (Right(Run->Text) > AMaxWidth) {
            QStringList Words = Run->Text.split(' ');
            QString Kept = Words.takeFirst();
            // With letters 10 wide and a limit of 100, "aaaa bbbb cccc" keeps "aaaa bbbb" (90) and
            // hands on "cccc", since all three would need 140.
            while (!Words.isEmpty() && Right(Kept + ' ' + Words.first()) < AMaxWidth)
                Kept += ' ' + Words.takeFirst();
            if (const QString Rest = TrimLeadingSpaces(Words.join(' ')); !Rest.isEmpty()) {
                // Copied before Run->Text is shortened, so the rest starts with the same font and
                // TagString and takes the later runs along.
                TLine Next(Run, ALine.end());
                Next.front().Text = Rest;
                Run->Text = Kept;
                ALine.erase(Run + 1, ALine.end());
                return Next;
            }
        }
        Left = Right(Run->Text);
    }
    return {};
}

static Tqrv_vcl_Label *CreateLabel(QWidget *AParent, const TLabelRun &ARun,
                                   const std::function<void(Tqrv_vcl_Label &)> &AOnClick)
{
    // In Qt captions a single & marks a shortcut letter and a double one shows as itself: "A & B"
    // goes in as "A && B".
    auto *Label = new Tqrv_vcl_Label(QString(ARun.Text).replace("&", "&&"));
    Label->TagString = ARun.TagString;
    TFont Font = ARun.Font;
    if (!ARun.TagString.isEmpty()) {
        Font.Color = Font.Color == clBlack ? clBlue : Font.Color;
        Font.Style |= fsUnderline;
        Label->setCursor(GetCursor(crHandPoint));
    }
    SetFont(Label, Font);
    // AOnClick is copied into the handler, for the reference ends with the layout while the label
    // lives on.
    if (AOnClick)
        Label->OnClick = [Label, AOnClick] { AOnClick(*Label); };
    Label->setParent(AParent);
    Label->adjustSize();
    // setParent hides a widget, and one added to a visible parent stays hidden until it is shown.
    Label->show();
    return Label;
}

QSize LayoutFormattedText(QWidget *AParent, const QString &AText, const TTextLayout &ALayout,
                          const std::function<void(Tqrv_vcl_Label &ALabel)> &AOnClick)
{
    std::vector<TLine> Lines = ReadLines(AText, ALayout.Font);
    // The rest goes in right behind its line and is cut in the next pass if it is still too wide.
    // The index stays valid when insert moves the vector; an iterator would not.
    for (size_t i = 0; i < Lines.size(); ++i)
        if (TLine Rest = CutAtWidth(Lines[i], ALayout.MaxWidth); !Rest.empty())
            Lines.insert(Lines.begin() + i + 1, std::move(Rest));

    struct TRow {
        std::vector<Tqrv_vcl_Label *> Labels;
        int Width, Height;
    };
    std::vector<TRow> Rows;
    int TextWidth = 0, TextHeight = 0;
    for (const TLine &Line : Lines) {
        TRow Row{{}, 0, GetTextHeightByFont(AsShown(ALayout.Font, clBlack))};
        for (const TLabelRun &Run : Line) {
            Row.Labels.push_back(CreateLabel(AParent, Run, AOnClick));
            Row.Width += Row.Labels.back()->width();
            Row.Height = std::max(Row.Height, Row.Labels.back()->height());
        }
        TextWidth = std::max(TextWidth, Row.Width);
        TextHeight += Row.Height + ALayout.Gap;
        Rows.push_back(Row);
    }

    const QSize Needed(std::max(ALayout.MinWidth, ALayout.Place.x() + TextWidth),
                       std::max(ALayout.MinHeight, TextHeight));
    // A text 60 high in a MinHeight of 100 starts 20 lower. The difference is never negative, as
    // Needed is at least TextHeight high.
    int Y = ALayout.Place.y() + (Needed.height() - TextHeight) / 2;
    for (const TRow &Row : Rows) {
        const int Free = Needed.width() - Row.Width;
        int X = ALayout.Place.x() + (ALayout.Align == TTextAlign::Left     ? 0
                                     : ALayout.Align == TTextAlign::Center ? Free / 2
                                                                           : Free);
        for (Tqrv_vcl_Label *Label : Row.Labels) {
            // Labels of a row stand on a common bottom edge: in a row 20 high, a label of 12 moves
            // down by 8.
            Label->move(X, Y + Row.Height - Label->height());
            X += Label->width();
        }
        Y += Row.Height + ALayout.Gap;
    }
    return Needed;
}
