/*
 * Handles texts whose formatting sits inside them as control characters. ReadFormatCode recognises
 * one code at a time; FormatCodesToFont calls it repeatedly to peel a text into runs, and gets
 * sizes, colours and charsets from the digits through DecodeCodeInteger. The writing side builds
 * colour codes that this reader accepts. The table, HTML and RTF functions do not go through the
 * reader: they strip control characters or translate a few codes by themselves. The escape
 * functions at the end serve text files and are independent of the codes.
 */
#include "qrv_TextFormat.h"

// '0' (48) becomes 20 and '9' (57) becomes 29. Shifted digits thus share numbers with characters
// that begin codes, such as 21 and 22, so a reader has to consume them together with their code.
static constexpr int DigitShift = 28;
// These are the longer forms 19 20 23 15 and 19 20 23 16.
static const QString LinkStart = QStringLiteral("\x13\x14\x17\x0F");
static const QString LinkEnd = QStringLiteral("\x13\x14\x17\x10");

// Changes a copy and checks nothing: every character is moved, whether it is a digit or not.
// Reading passes 28, writing -28.
static QString ShiftDigits(const QString &ADigits, int AShift)
{
    QString Result = ADigits;
    for (QChar &Char : Result)
        Char = QChar(char16_t(Char.unicode() + AShift));
    return Result;
}

// --- Reading

int ReadFormatCode(const QString &AText, int &APosition, QString *ADigits)
{
    // Places count from 1, so APosition must be at least 1. Past the end the result is -1, which
    // lies in none of the ranges tested below, so a truncated code ends the skipping without a
    // read beyond the text.
    const auto Char = [&](int APlace) { return APlace <= AText.size() ? AText[APlace - 1].unicode() : -1; };
    const auto InRange = [](int ACode, int AFirst, int ALast) { return ACode >= AFirst && ACode <= ALast; };
    // A broken code may lack some of its characters. What follows it then is left alone.
    const auto Skip = [&](int ACount, int AFirst, int ALast) {
        // Looks at the next character before moving, so APosition always rests on the last
        // character that belongs to the code.
        while (ACount-- > 0 && InRange(Char(APosition + 1), AFirst, ALast))
            ++APosition;
    };
    const auto SkipDigits = [&](int ACount) {
        // The 1-based place of the last character read is also the 0-based index of the one after
        // it. With the code at place 1 and digits at 2 to 4, Start is 1 and mid(1, 3) gives the
        // digits.
        const int Start = APosition;
        Skip(ACount, '0' - DigitShift, '9' - DigitShift);
        if (ADigits)
            *ADigits = AText.mid(Start, APosition - Start);
    };

    const int First = Char(APosition);
    if (First == 21) {
        SkipDigits(3);
        return fcFontSize;
    }
    // Both characters are reported as 22, together with up to three control characters of any kind
    // after them.
    if (First == 22 || First == 23) {
        Skip(3, 0, 31);
        return 22;
    }
    // Single-character codes, ordinary characters and the -1 past the end, which equals fcNone,
    // are all returned as they are.
    if (First != 19)
        return First;

    // Colours and links are written in a longer form too: 19 19 28 and 19 20 23.
    const auto IsLink = [&](int APlace) { return Char(APlace) == 23 && InRange(Char(APlace + 1), 15, 17); };
    // Stepping over one character makes the longer form look like the short one: the next
    // character is then 28 or 23 in both, and the tests below serve both.
    if ((Char(APosition + 1) == 19 && Char(APosition + 2) == 28) ||
        (Char(APosition + 1) == 20 && IsLink(APosition + 2)))
        ++APosition;
    // 19 23 15 gives 192000 + 15 = 192015, which is fcWebStart; 16 and 17 give the link end and
    // the e-mail start.
    if (IsLink(APosition + 1)) {
        APosition += 2;
        return 192000 + Char(APosition);
    }

    const int Second = Char(APosition + 1);
    // Here only the 19 is consumed, so a visible character after it stays in the text.
    if (!InRange(Second, 0, 31))
        return fcNone;
    ++APosition;
    if (Second == 28) {
        SkipDigits(10);
        return fcColor;
    }
    if (Second == 29) {
        SkipDigits(3);
        return fcCharset;
    }
    // An unknown second character is consumed too, though the result is fcNone.
    return InRange(Second, 16, 22) ? 1900 + Second : fcNone;
}

// The font and colour carry over from run to run because the caller passes the same objects again.
// A text that is not empty gets shorter with each call, by codes, by visible characters or by
// both, so a loop until it is empty ends. Codes at the very end of the text yield an empty run.
TTextRun FormatCodesToFont(QString &AText, TFont &AFont, TColor &AColor)
{
    bool IsWeb = false, IsEmail = false;
    int Start = 0; // of the run
    while (Start < AText.size() && IsControlChar(AText[Start])) {
        // ReadFormatCode counts from 1. The place it returns, that of the code's last character,
        // is therefore already the 0-based index at which to go on.
        int Position = Start + 1;
        QString Digits;
        const int Code = ReadFormatCode(AText, Position, &Digits);
        Start = Position;
        const int Number = DecodeCodeInteger(Digits);
        switch (Code) {
        case fcBoldOn:
        case fcBoldOff:
            AFont.Style.setFlag(fsBold, Code == fcBoldOn);
            break;
        case fcItalicOn:
        case fcItalicOff:
            AFont.Style.setFlag(fsItalic, Code == fcItalicOn);
            break;
        case fcUnderlineOn:
        case fcUnderlineOff:
            AFont.Style.setFlag(fsUnderline, Code == fcUnderlineOn);
            break;
        case fcFontSize:
            // A size of 0 is ignored like a broken number, whereas 0 is accepted below as a colour
            // and as a charset.
            if (Number > 0)
                AFont.Size = Number;
            break;
        case fcColor:
            if (Number >= 0)
                AColor = Number;
            break;
        case fcCharset:
            if (Number >= 0)
                AFont.Charset = Number;
            break;
        case fcWebStart:
            IsWeb = true;
            break;
        case fcEmailStart:
            IsEmail = true;
            break;
        case fcLinkEnd:
            IsWeb = IsEmail = false;
            break;
        }
    }
    const int End = std::find_if(AText.cbegin() + Start, AText.cend(), IsControlChar) - AText.cbegin();
    const QString Run = AText.mid(Start, End - Start);
    AText.remove(0, End);
    return {Run, IsWeb ? Run : QString(), IsEmail ? Run : QString()};
}

// The characters 20 21 22 become "012" and give 12. Ten digits can reach 9999999999, more than an
// int holds, hence the 64-bit value; anything above INT_MAX counts as no number.
int DecodeCodeInteger(const QString &ADigits)
{
    const QString Text = ShiftDigits(ADigits, DigitShift);
    const qint64 Value = IsValidNumber(Text, TNumberKind::WholeNotNegative) ? TextToInteger(Text) : -1;
    return Value > INT_MAX ? -1 : int(Value);
}

int DecodeCodeDigits(const QString &ADigits)
{
    return int(TextToInteger(ShiftDigits(ADigits, DigitShift)));
}

// The code is three leading characters and five digits, 8 in all. Digits that read 12345 give
// 123.45.
double DecodeCodeReal(const QString &ACode, int *ALength)
{
    if (ALength)
        *ALength = 8;
    return DecodeCodeDigits(ACode.mid(3, 5)) / 100.0;
}

// --- Writing

QString ColorToCodeDigits(TColor AColor)
{
    // ReadFormatCode takes up to ten digits for a colour. With fewer, it could swallow a following
    // code such as 21, which looks like a shifted '1'.
    return ShiftDigits(IntegerToText(ColorToRGB(AColor), {.Width = -10}), -DigitShift);
}

QString MakeColorFormatCode(TColor AColor)
{
    return "\x13\x13\x1C" + ColorToCodeDigits(AColor);
}

// --- Tables of fixed-width characters

// The cell's line without codes; empty when the cell has fewer lines.
static QString CellLine(const QStringList &ACells, int AColumn, int ALine)
{
    // value() yields an empty cell when the row has fewer cells than there are columns.
    return GetTextLine(ACells.value(AColumn), ALine).removeIf(IsControlChar);
}

static bool MayCoverNextCells(const QString &ACell)
{
    // Searches the whole cell, not just one line, so all lines of a cell are treated alike.
    return ACell.contains("\x14\x10\x0F") || ACell.contains("\x14\x12\x0F") || ACell.contains("\x14\x12\x15");
}

static QString FormatRow(const QStringList &ACells, int ALine, const std::vector<TTextColumn> &AColumns)
{
    QString Row;
    const int Count = int(AColumns.size());
    for (int Column = 0; Column < Count; ++Column) {
        const TTextAlign Align = AColumns[Column].Align;
        const bool Covers = MayCoverNextCells(ACells.value(Column));
        int Width = AColumns[Column].Width;
        QString Text = CellLine(ACells, Column, ALine);
        // A text too long for its column takes in the following ones until it fits. With widths 5
        // and 10, a text of 8 characters gets 15, and the next cell's line is appended to it.
        // Advancing Column here keeps the outer loop from writing those cells again; the alignment
        // stays that of the first column.
        while (Covers && Text.size() > Width && Column + 1 < Count) {
            ++Column;
            Width += AColumns[Column].Width;
            Text += CellLine(ACells, Column, ALine);
        }
        // Longer texts are not cut, so they push the rest of the row to the right.
        Row += Text.size() < Width ? PadText(Text, Width, Align) : Text;
    }
    return Row;
}

QStringList FormatTableText(const QStringList &ALines, const std::vector<TTextColumn> &AColumns)
{
    QStringList Result;
    for (const QString &Line : ALines) {
        // The rule is as long as all columns together: widths 10 and 5 with "-" give 15 dashes.
        if (Line.size() > 1 && Line[0] == QChar(1)) {
            int Width = 0;
            for (const TTextColumn &Column : AColumns)
                Width += Column.Width;
            Result.append(QString(Width, Line[1]));
            continue;
        }
        const QStringList Cells = Line.split('\t');
        int Height = 1;
        // The cell with the most lines sets the height; "a\rb" needs 2. Shorter cells are filled
        // up with blanks by FormatRow.
        for (const QString &Cell : Cells)
            Height = std::max<int>(Height, Cell.count('\r') + 1);
        for (int I = 1; I <= Height; ++I)
            Result.append(FormatRow(Cells, I, AColumns));
    }
    return Result;
}

// --- HTML and RTF

QString FormatLinksToHtml(const QString &AText)
{
    QString Result = AText;
    qsizetype Start = 0;
    // Between the two codes stands the caption, then "|", then the target.
    while ((Start = Result.indexOf(LinkStart, Start)) >= 0) {
        const qsizetype Inside = Start + LinkStart.size();
        const qsizetype End = Result.indexOf(LinkEnd, Inside);
        // A link that is never closed stays in the text as it is, with all that follows it.
        if (End < 0)
            break;
        QString Target = Result.mid(Inside, End - Inside);
        // Without a "|" there is no separate target; the text and its codes stay, and the search
        // goes on at the end code.
        if (!Target.contains('|')) {
            Start = End;
            continue;
        }
        const QString Caption = CutToken(Target, "|");
        const QString Link = "<a href=\"" + Target + "\">" + Caption + "</a>";
        Result.replace(Start, End + LinkEnd.size() - Start, Link);
        // Continues behind the inserted link, so its own text is not searched again.
        Start += Link.size();
    }
    return Result;
}

QString FormatCodesToHtml(const QString &AText)
{
    // The order matters: CR LF has to be replaced before CR and LF alone, or one line end would
    // give two breaks. Shifted digits are 20 to 29, so no entry hits one.
    static const std::pair<QString, QString> Tags[] = {{"\x05", "<b>"},  {"\x06", "</b>"}, {"\x07", "<i>"},
                                                       {"\x08", "</i>"}, {"\x0B", "<u>"},  {"\x0C", "</u>"},
                                                       {"\r\n", "<br>"}, {"\r", "<br>"},   {"\n", "<br>"}};
    QString Text = FormatLinksToHtml(AText);
    for (const auto &[Code, Tag] : Tags)
        Text.replace(Code, Tag);

    QString Result;
    // Works on whole code points, so a surrogate pair becomes one reference and not two invalid
    // ones. The character 233 is written as "&#233;", and the result is pure ASCII.
    for (uint Char : Text.toUcs4())
        if (Char < 128)
            Result += QChar(Char);
        else
            Result += "&#" + QString::number(Char) + ';';
    return Result;
}

QByteArray FormatCodesToRtf(const QString &AText, const TRtfOptions &AOptions)
{
    QByteArray Result;
    bool Bold = false, Italic = false;
    for (qsizetype I = 0; I < AText.size(); ++I) {
        const QChar Char = AText[I];
        QByteArray Words;
        switch (Char.unicode()) {
        case fcBoldOn:
        case fcBoldOff:
            Bold = Char == QChar(fcBoldOn);
            Words = Bold ? "\\b1" : "\\b0";
            break;
        case fcItalicOn:
        case fcItalicOff:
            Italic = Char == QChar(fcItalicOn);
            Words = Italic ? "\\i1" : "\\i0";
            break;
        case '\r':
            Words = "\\par";
            // Closes only what is still on. The reset after it keeps the next paragraph from
            // closing the same formatting again.
            if (AOptions.CloseAtParagraph)
                Words += QByteArray(Bold ? "\\b0" : "") + (Italic ? "\\i0" : "");
            Bold = Italic = false;
            break;
        default:
            // RTF counts the codes as signed 16-bit numbers.
            if (Char.unicode() > 127)
                Result +=
                    "\\u" + QByteArray::number(qint16(Char.unicode())) + (AOptions.ExtraBlank ? "  " : " ");
            else
                Result += char(Char.unicode());
            continue;
        }
        Result += Words;
        // The blank ends the control word and is not shown by RTF readers. Before another bold,
        // italic or paragraph code it is not needed, because the backslash of the next word ends
        // this one.
        if (I + 1 < AText.size() && !IsControlChar(AText[I + 1]))
            Result += ' ';
    }
    if (AOptions.DocumentFont.isEmpty())
        return Result;
    return "{\\rtf1\\ansi\\deff0{\\fonttbl{\\f0\\fnil\\fcharset0 " + TextToLowBytes(AOptions.DocumentFont) +
           ";}}\r" + Result + "}";
}

// --- Character escapes

QString EncodeCharEscapes(const QString &AText, const TCharSet &ASet)
{
    QString Result;
    for (qsizetype I = 0; I < AText.size(); ++I) {
        const QChar Char = AText[I];
        // A "#<" of the user's own must not read as an escape later.
        const bool LooksLikeEscape = Char == '#' && I + 1 < AText.size() && AText[I + 1] == '<';
        // A user's "#<13>" is written as "#<35><13>", since "#" is 35, and so reads back as the
        // same five characters instead of a CR.
        if (LooksLikeEscape || ASet.Contains(Char))
            Result += "#<" + QString::number(Char.unicode()) + '>';
        else
            Result += Char;
    }
    return Result;
}

QString DecodeCharEscapes(const QString &AText)
{
    return DecodeCodeGroups(AText, "#<", 0);
}
