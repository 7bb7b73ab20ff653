/*
 * Splits coded text into measured runs and wraps it into lines of a given width. WrapFormattedText
 * adds one word from CutWord after another, measuring the whole line each time, and closes the
 * line with Finish when the next word no longer fits. AFont there is the font at the start of the
 * current line: Measure works on a copy, and only Finish moves it on.
 */
#include "qrv_TextWrap.h"

#include "qrv_StringBaseUtils.h"
#include "qrv_TextFormat.h"
#include "qrv_TextSize.h"

// Pasted texts have tabs. As control characters they would vanish, and "Type 2" and "500" read "Type 2500".
static QString TabsToBlanks(QString AText)
{
    return AText.replace('\t', ' ');
}

std::vector<TFormattedRun> SplitFormattedText(QString AText, TFont &AFont)
{
    AText = TabsToBlanks(AText);
    std::vector<TFormattedRun> Runs;
    TColor Color = AFont.Color;
    while (!AText.isEmpty()) {
        const QString Text = FormatCodesToFont(AText, AFont, Color).Text;
        if (!Text.isEmpty())
            Runs.push_back({Text, AFont, GetTextSizeMMByFont(Text, AFont)});
    }
    return Runs;
}

QSizeF GetRunsSize(const std::vector<TFormattedRun> &ARuns)
{
    QSizeF Size(0, 0);
    for (const TFormattedRun &Run : ARuns)
        Size = {Size.width() + Run.Size.width(), std::max(Size.height(), Run.Size.height())};
    return Size;
}

// Whether the blank or sign belongs to a number: "1 250,50", "-5", "2026-014".
static bool IsInsideNumber(const QString &AText, qsizetype AAt)
{
    const auto CountDigits = [&](qsizetype AFrom, int AStep) {
        int Count = 0;
        for (qsizetype At = AFrom; At >= 0 && At < AText.size() && AText[At] >= '0' && AText[At] <= '9';
             At += AStep)
            ++Count;
        return Count;
    };
    // In "1 250" the blank has 1 digit before and 3 behind, so it holds the number together; in
    // "12 34" only 2 follow, and the line may break there. The "-" of "A-5" follows a letter, so
    // it is no sign of the number.
    const int Before = CountDigits(AAt - 1, -1), After = CountDigits(AAt + 1, 1);
    const QChar Char = AText[AAt];
    if (Char == ' ')
        return Before >= 1 && Before <= 3 && After == 3;
    const bool IsSign = (Char == '-' || Char == '+') && (AAt == 0 || !AText[AAt - 1].isLetterOrNumber());
    return After > 0 && (Before > 0 || IsSign);
}

// Cuts the first word off, with the sign or the blanks behind it.
static QString CutWord(QString &AText)
{
    static const QString Signs = QStringLiteral("*+,-/|");
    qsizetype End = 0;
    while (End < AText.size()) {
        const QChar Char = AText[End++];
        if ((Char != ' ' && !Signs.contains(Char)) || IsInsideNumber(AText, End - 1))
            continue;
        // The blanks stay with the word, so that the words put together give the text again.
        while (End < AText.size() && AText[End] == ' ')
            ++End;
        break;
    }
    const QString Word = AText.left(End);
    AText.remove(0, End);
    return Word;
}

std::vector<TWrappedLine> WrapFormattedText(const QString &AText, TFont AFont, const TWrapWidths &AWidths)
{
    std::vector<TWrappedLine> Lines;
    // The blanks at its end hang over.
    const auto Measure = [&](const QString &ALine) {
        TFont Font = AFont;
        return GetRunsSize(SplitFormattedText(TrimSpaces(ALine, TTextEnds::End), Font));
    };
    const auto Finish = [&](const QString &ALine) {
        const QSizeF Size = Measure(ALine);
        Lines.push_back({TrimSpaces(ALine, TTextEnds::End), AFont, Size.width(), Size.height()});
        // Only for its effect on AFont: the next line begins in the font that this one ends with.
        // It must come after push_back, which stores the font of the beginning.
        SplitFormattedText(ALine, AFont);
    };

    QString Line;
    for (QString Rest = TabsToBlanks(AText); !Rest.isEmpty();) {
        const QString Word = CutWord(Rest);
        const double Width = Lines.empty() ? AWidths.FirstLine : AWidths.Lines;
        // An empty line must take even a word that is too wide, or that word would go back into
        // Rest for ever.
        const bool MayEnd = !Line.isEmpty() || (Lines.empty() && AWidths.MayLeaveFirstEmpty);
        if (!MayEnd || Measure(Line + Word).width() <= Width) {
            Line += Word;
            continue;
        }
        const qsizetype Mark = Line.indexOf(QChar(14));
        // With character 14 behind "ab" in a line "ab", "cd " and the next word "efg", the line
        // ends as "ab" and "cd efg" is wrapped anew. A mark at position 0 does not count, as it
        // would leave an empty line.
        Rest.prepend((Mark > 0 ? TrimLeadingSpaces(Line.mid(Mark + 1)) : QString()) + Word);
        Finish(Mark > 0 ? Line.left(Mark) : Line);
        Line.clear();
    }
    Finish(Line);
    return Lines;
}
