/*
 * Cuts, searches, pads, quotes and converts texts, and turns numbers and dates into text and back.
 * Lists are taken apart with Find and CutToken. Number texts are first cleaned and then parsed as
 * a whole by ReadNumber. The other way, a number becomes digits, then fills its field, then gets
 * its thousands separators and at last its sign and suffix, and that order matters. The functions
 * keep nothing between calls; RealToText reads the shared NumberTextDecimalSeparator, and
 * TextToDateAs depends on the current date.
 */
#include "qrv_StringBaseUtils.h"

#include <charconv>

static bool IsDigit(QChar AChar)
{
    // Only ASCII digits. QChar::isDigit would also accept those of other scripts, which
    // std::from_chars cannot read.
    return AChar >= '0' && AChar <= '9';
}

QString UpperCaseAscii(const QString &AText)
{
    QString Result = AText; // stays shared when nothing changes
    for (qsizetype I = 0; I < AText.size(); ++I)
        if (const QChar Char = UpperCaseAscii(AText[I]); Char != AText[I])
            Result[I] = Char;
    return Result;
}

bool SameTextAscii(QStringView AText1, QStringView AText2)
{
    // With both ends given, std::equal is false for texts of different length and does not read
    // past the shorter one.
    return std::equal(AText1.begin(), AText1.end(), AText2.begin(), AText2.end(),
                      [](QChar A, QChar B) { return UpperCaseAscii(A) == UpperCaseAscii(B); });
}

QString TrimText(const QString &AText)
{
    qsizetype First = 0, End = AText.size();
    while (First < End && AText[First] <= ' ')
        ++First;
    while (First < End && AText[End - 1] <= ' ')
        --End;
    return AText.mid(First, End - First);
}

TCharSet::TCharSet(const char *AChars)
{
    // The list ends at its zero byte, so code 0 has to come from Range. Without the cast, codes
    // above 127 would be negative where char is signed.
    for (; *AChars; ++AChars)
        FCodes.set(static_cast<unsigned char>(*AChars));
}

TCharSet TCharSet::Range(int AFirst, int ALast)
{
    TCharSet Result;
    // Both ends belong to the set, and a first code above the last gives an empty one. Codes must
    // lie in 0 to 255, because bitset::set throws beyond its size.
    for (int Code = AFirst; Code <= ALast; ++Code)
        Result.FCodes.set(Code);
    return Result;
}

TCharSet TCharSet::operator|(const TCharSet &ASet) const
{
    TCharSet Result;
    Result.FCodes = FCodes | ASet.FCodes;
    return Result;
}

// --- Delimited texts

// Where a text is found, from 0; -1 when it is absent. The empty text is nowhere.
static qsizetype Find(const QString &AText, const QString &ASub, qsizetype AFrom = 0)
{
    // indexOf would find the empty text at every place, and a loop that steps on by its length, as
    // in CountSubstring, would never end.
    return ASub.isEmpty() ? -1 : AText.indexOf(ASub, AFrom);
}

static qsizetype FindDelimiter(const QString &AText, const QString &ADelimiter, TCutOptions AOptions)
{
    if (!AOptions.Quoted && !AOptions.FromEnd)
        return Find(AText, ADelimiter);
    if (!AOptions.Quoted)
        return ADelimiter.isEmpty() ? -1 : AText.lastIndexOf(ADelimiter);

    // Goes from the left even for the last delimiter, because only the number of quotes before a
    // place tells whether it is quoted. In "a;b";c with its quotes, the delimiter at 2 follows one
    // quote and is skipped, and the one at 5 follows two and counts.
    qsizetype Found = -1;
    qsizetype Checked = 0;
    bool InQuotes = false;
    for (qsizetype At = Find(AText, ADelimiter); At >= 0; At = Find(AText, ADelimiter, At + 1)) {
        // Checked never goes back, so each quote flips the state once, however many delimiters are
        // tried.
        for (; Checked <= At; ++Checked)
            InQuotes ^= AText[Checked] == '"';
        if (InQuotes)
            continue;
        Found = At;
        if (!AOptions.FromEnd)
            break;
    }
    return Found;
}

QString CutToken(QString &AText, const QString &ADelimiter, TCutOptions AOptions)
{
    const qsizetype At = FindDelimiter(AText, ADelimiter, AOptions);
    QString Token;
    if (At < 0) {
        // Leaves the text empty, which ends the loops that cut tokens until nothing is left.
        Token = std::exchange(AText, {});
    } else if (AOptions.FromEnd) {
        Token = AText.mid(At + ADelimiter.size());
        AText.truncate(At);
    } else {
        Token = AText.left(At);
        AText.remove(0, At + ADelimiter.size());
    }
    return AOptions.Quoted ? UnquoteText(Token) : Token;
}

static QStringList Tokens(const QString &AText, const QString &ADelimiter)
{
    // An empty delimiter makes the text one token, where split would cut it into its characters.
    // An empty text still gives one empty token.
    return ADelimiter.isEmpty() ? QStringList(AText) : AText.split(ADelimiter);
}

QString GetNthToken(const QString &AText, int N, const QString &ADelimiter)
{
    if (N <= 0) {
        const QStringList All = Tokens(AText, ADelimiter);
        // With three tokens -1 gives index 2, the last. 0 gives index 3, and value returns an
        // empty text for this and for an index below 0.
        return All.value(All.size() + N);
    }
    qsizetype Start = 0;
    // Moves Start behind N - 1 delimiters without splitting the text. For token 2 of "a,b,c" Start
    // becomes 2, the next delimiter is at 3, and "b" is left.
    for (int I = 1; I < N; ++I) {
        const qsizetype At = Find(AText, ADelimiter, Start);
        if (At < 0)
            return {};
        Start = At + ADelimiter.size();
    }
    const qsizetype End = Find(AText, ADelimiter, Start);
    return AText.mid(Start, End < 0 ? -1 : End - Start);
}

QString GetTextLine(const QString &AText, int N)
{
    return GetNthToken(AText, N, "\r");
}

QString ReplaceNthToken(const QString &AText, int N, const QString &ADelimiter, const QString &AReplacement)
{
    if (N < 1)
        return AText;
    QStringList All = Tokens(AText, ADelimiter);
    // Setting token 4 of "a;b" to "x" gives "a;b;;x".
    while (All.size() < N)
        All.append(QString());
    All[N - 1] = AReplacement;
    return All.join(ADelimiter);
}

QString GetDelimitedValue(const QString &AList, const QString &AKey, const TItemDelimiters &ADelimiters)
{
    for (QString Rest = AList; !Rest.isEmpty();) {
        // Cutting the key off leaves just the value in Value. Quotes may enclose the whole item or
        // the value alone: the first pair goes with the item here, the second is removed on
        // return. An item without a key delimiter is all key, so its value is empty, which looks
        // the same as a missing key.
        QString Value = CutToken(Rest, ADelimiters.Items, {.Quoted = true});
        if (SameTextAscii(TrimText(CutToken(Value, ADelimiters.Keys)), AKey))
            return UnquoteText(TrimText(Value));
    }
    return {};
}

static QStringList TrimmedItems(QString AList, const QString &ADelimiter)
{
    QStringList Items;
    // A delimiter at the very end adds no empty item: "a;b;" gives two items, where Tokens would
    // give three.
    while (!AList.isEmpty())
        Items.append(TrimText(CutToken(AList, ADelimiter)));
    return Items;
}

bool ContainsAnyItem(const QString &AList1, const QString &AList2, const QString &ADelimiter,
                     TItemMatch AMatch)
{
    const auto Prepared = [&](const QString &AList) {
        return TrimText(AMatch.CaseSensitive ? AList : UpperCaseAscii(AList));
    };
    const QStringList Items = TrimmedItems(Prepared(AList1), ADelimiter);
    if (!AMatch.SplitSecond)
        return Items.contains(Prepared(AList2));
    // Empty items count like others: "a;;b" and "c;;d" match through theirs. An empty second list
    // wants nothing and gives false.
    const QStringList Wanted = TrimmedItems(Prepared(AList2), ADelimiter);
    return std::any_of(Wanted.begin(), Wanted.end(),
                       [&](const QString &Item) { return Items.contains(Item); });
}

QString AppendWithDelimiter(const QString &AText, const QString &AAdd, const QString &ADelimiter)
{
    return AText.isEmpty() || AAdd.isEmpty() ? AText + AAdd : AText + ADelimiter + AAdd;
}

QString TakeValueAfterMarker(QString &AText, const QString &AMarker, TTakeOptions AOptions)
{
    const qsizetype Marker = Find(AText, AMarker);
    if (Marker < 0)
        return {};
    const qsizetype Start = Marker + AMarker.size();
    // The end of the text ends the value too when no control character follows.
    const qsizetype End = std::find_if(AText.cbegin() + Start, AText.cend(), IsControlChar) - AText.cbegin();
    const QString Value = AText.mid(Start, End - Start);
    // The value goes first because it stands behind the marker. Removing the marker earlier would
    // shift Start and End.
    if (AOptions.DeleteValue)
        AText.remove(Start, End - Start);
    if (AOptions.DeleteMarker)
        AText.remove(Marker, AMarker.size());
    return Value;
}

// --- Searching and counting

int PosFrom(const QString &ASub, const QString &AText, int AStart)
{
    // A start below 1 counts as 1. Adding 1 turns both the index into a position and the -1 for
    // "absent" into 0.
    return Find(AText, ASub, std::max(AStart, 1) - 1) + 1;
}

int PosFromCase(const QString &ASub, const QString &AText, int AStart, Qt::CaseSensitivity ACase)
{
    const int Start = std::max(1, std::min<int>(AStart, AText.size()));
    if (ACase == Qt::CaseSensitive)
        return PosFrom(ASub, AText, Start);
    // Upper-casing a to z keeps every character at its place, so the position also holds for the
    // original text.
    return PosFrom(UpperCaseAscii(ASub), UpperCaseAscii(AText), Start);
}

int LastPos(const QString &ASub, const QString &AText, TCountedFrom AFrom)
{
    const qsizetype At = ASub.isEmpty() ? -1 : AText.lastIndexOf(ASub);
    if (At < 0)
        return 0;
    // For "." in "a.b.c" the last match is at index 3, so the result is 4 from the start and 5 - 4
    // + 1 = 2 from the end.
    const int Last = At + ASub.size();
    return AFrom == TCountedFrom::Start ? Last : AText.size() - Last + 1;
}

int NthPos(const QString &ASub, const QString &AText, int N)
{
    int Position = 0;
    while (N-- > 0) {
        // Starts one character behind the previous match, not behind its end: "aa" is found in
        // "aaaa" at 1, 2 and 3. Fewer than N matches give 0, as does N below 1.
        Position = PosFrom(ASub, AText, Position + 1);
        if (Position == 0)
            break;
    }
    return Position;
}

int CountSubstring(const QString &AText, const QString &ASub)
{
    int Count = 0;
    // Steps over the whole match, as QString::replace does, so that ReplaceAll can use this as its
    // number of replacements. "aa" counts twice in "aaaa".
    for (qsizetype At = Find(AText, ASub); At >= 0; At = Find(AText, ASub, At + ASub.size()))
        ++Count;
    return Count;
}

int CountLines(const QString &AText)
{
    if (AText.isEmpty())
        return 0;
    // The pairs must go before the single LF, or each would count as two line ends. A line end at
    // the end of the text opens one more line: "a" with a CR has 2.
    const QString Lines = QString(AText).replace("\r\n", "\r").replace("\n\r", "\r").replace('\n', '\r');
    return Lines.count('\r') + 1;
}

QString ReverseText(const QString &AText)
{
    QString Result = AText;
    std::reverse(Result.begin(), Result.end());
    return Result;
}

// --- Replacing and filtering

static QString WithBlanks(const QString &AText, TBlanks ABlanks)
{
    // Collapses the blanks of the whole text, not just those around a replacement.
    return ABlanks == TBlanks::Collapse ? CollapseRepeatedChar(AText, ' ') : AText;
}

QString ReplaceFirst(const QString &AText, const QString &AOld, const QString &ANew,
                     Qt::CaseSensitivity ACase, TBlanks ABlanks)
{
    const int Position = PosFromCase(AOld, AText, 1, ACase);
    if (Position == 0 || AOld == ANew)
        return AText;
    return WithBlanks(QString(AText).replace(Position - 1, AOld.size(), ANew), ABlanks);
}

QString ReplaceAll(const QString &AText, const QString &AOld, const QString &ANew, TBlanks ABlanks,
                   int *ACount)
{
    if (AOld.isEmpty() || AOld == ANew)
        return AText;
    // Adds to the caller's count and does not reset it, which lets ReplaceEachOf sum over several
    // texts.
    if (ACount)
        *ACount += CountSubstring(AText, AOld);
    return WithBlanks(QString(AText).replace(AOld, ANew), ABlanks);
}

QString ReplaceEachOf(const QString &AText, const QStringList &AOlds, const QString &ANew, TBlanks ABlanks,
                      int *ACount)
{
    QString Result = AText;
    // Each text is searched in the result of the ones before, so their order matters. With "a" and
    // "xb" replaced by "x", "aab" becomes "xxb" and then "xx".
    for (const QString &Old : AOlds)
        Result = ReplaceAll(Result, Old, ANew, ABlanks, ACount);
    return Result;
}

QString CollapseRepeatedChar(const QString &AText, QChar AChar)
{
    QString Result = AText;
    // Two neighbours are equal only when both are AChar, so other doubled characters stay: "aa  b"
    // becomes "aa b" for the blank.
    Result.erase(
        std::unique(Result.begin(), Result.end(), [&](QChar A, QChar B) { return A == AChar && B == AChar; }),
        Result.end());
    return Result;
}

QString RemoveCharsInSet(const QString &AText, const TCharSet &ASet)
{
    return QString(AText).removeIf([&](QChar C) { return ASet.Contains(C); });
}

QString KeepCharsInSet(const QString &AText, const TCharSet &ASet)
{
    return QString(AText).removeIf([&](QChar C) { return !ASet.Contains(C); });
}

QString ToOneLine(QString AText)
{
    // Comes first so that the one chop below removes a whole CR LF. Only the last line end is
    // dropped; those inside become blanks.
    AText.replace("\r\n", "\n");
    if (AText.endsWith('\n'))
        AText.chop(1);
    return AText.replace('\n', ' ').replace('\t', ' ');
}

QString StripHotkeyMarks(const QString &AText)
{
    QString Result;
    for (qsizetype I = 0; I < AText.size(); ++I) {
        // "&File && Edit" becomes "File && Edit". A pair is copied and skipped as one, or its
        // second half would be taken for a mark of its own.
        if (AText[I] != '&') {
            Result += AText[I];
        } else if (I + 1 < AText.size() && AText[I + 1] == '&') {
            Result += "&&";
            ++I;
        }
    }
    return Result;
}

// --- Trimming, padding and cutting

QString TrimSpaces(const QString &AText, TTextEnds AEnds)
{
    qsizetype First = 0, End = AText.size();
    while (AEnds != TTextEnds::End && First < End && AText[First] == ' ')
        ++First;
    while (AEnds != TTextEnds::Start && First < End && AText[End - 1] == ' ')
        --End;
    return AText.mid(First, End - First);
}

// Removes visible characters at the end until only that many are left. Codes stay, so that bold ends.
static QString CutVisible(const QString &AText, int ALength)
{
    QString Result;
    // The count goes down only for visible characters, because || stops at a control character.
    for (QChar Char : AText)
        if (IsControlChar(Char) || ALength-- > 0)
            Result += Char;
    return Result;
}

QString PadText(const QString &AText, int ALength, TTextAlign AAlign, QChar AFill)
{
    // To cut at the front, a right-aligned text is reversed, cut at its end and reversed back:
    // "12345" in 3 gives "345". The other alignments lose their end.
    const int Missing = ALength - std::count_if(AText.begin(), AText.end(), std::not_fn(IsControlChar));
    if (Missing < 0)
        return AAlign == TTextAlign::Right ? ReverseText(CutVisible(ReverseText(AText), ALength))
                                           : CutVisible(AText, ALength);
    // When centred, an odd blank goes to the left: "abc" in 6 lacks 3, so 2 stand before it and 1
    // behind.
    const int Left = AAlign == TTextAlign::Left    ? 0
                     : AAlign == TTextAlign::Right ? Missing
                                                   : (Missing + 1) / 2;
    return QString(Left, AFill) + AText + QString(Missing - Left, AFill);
}

QString CopyFromTo(const QString &AText, int AFrom, int ATo)
{
    const int Size = AText.size();
    // Negative positions count from the end, then both are limited to the text. For "abcde" from 2
    // to -2, To becomes 4 and the result is "bcd".
    const int From = std::max(AFrom < 0 ? Size + AFrom + 1 : AFrom, 1);
    const int To = std::min(ATo < 0 ? Size + ATo + 1 : ATo, Size);
    return From > To ? QString() : AText.mid(From - 1, To - From + 1);
}

QString CopyFromToEnd(const QString &AText, int AFrom, int ALastFromEnd)
{
    // Values below 1 count as 1, since 0 would ask for an end before the first character and give
    // nothing.
    return CopyFromTo(AText, AFrom, -std::max(ALastFromEnd, 1));
}

QChar CharAtOrBlank(const QString &AText, int AIndex)
{
    return AIndex >= 1 && AIndex <= AText.size() ? AText[AIndex - 1] : QChar(' ');
}

QString InsertBlanksBetweenChars(const QString &AText)
{
    QString Result;
    for (QChar Char : AText) {
        // A low surrogate stays next to its high one; a blank between them would destroy the
        // character.
        if (!Result.isEmpty() && !Char.isLowSurrogate())
            Result += ' ';
        Result += Char;
    }
    return Result;
}

static bool IsWordBreak(QChar AChar)
{
    return QStringView(u"\r *+,-/|").contains(AChar);
}

// "one two" gives Word "one" and Rest "two" for First, and the blank is kept only in Break. For
// Last it gives Word "two" and Rest "one ", so Rest and Word together are the whole text again.
TWordBreak SplitAtWordBreak(const QString &AText, TBreakPlace APlace)
{
    if (APlace == TBreakPlace::First) {
        const auto Found = std::find_if(AText.begin(), AText.end(), IsWordBreak);
        if (Found == AText.end())
            return {AText, {}, {}};
        const qsizetype At = Found - AText.begin();
        return {AText.left(*Found == ' ' ? At : At + 1), AText.mid(At + 1), *Found};
    }
    // The final character breaks nothing.
    for (qsizetype At = AText.size() - 2; At >= 0; --At)
        if (IsWordBreak(AText[At]))
            return {AText.mid(At + 1), AText.left(At + 1), AText[At]};
    return {AText, {}, {}};
}

// --- Quotes and character codes

QString UnquoteText(const QString &AText)
{
    return StripDelimiters(AText, '"', '"', '"');
}

QString StripQuotes(const QString &AText)
{
    return StripDelimiters(AText, '"', '"');
}

QString AddQuotes(const QString &AText)
{
    // An empty text stays empty, and only the missing side is added to the others.
    if (AText.isEmpty())
        return AText;
    return (AText.startsWith('"') ? "" : "\"") + AText + (AText.endsWith('"') ? "" : "\"");
}

QString StripDelimiters(const QString &AText, QChar AOpen, QChar AClose, QChar ADoubled)
{
    // Needs two characters, because a single quote would otherwise serve as opening and closing
    // delimiter at once.
    if (AText.size() < 2 || AText.front() != AOpen || AText.back() != AClose)
        return AText;
    const QString Inside = AText.mid(1, AText.size() - 2);
    return ADoubled.isNull() ? Inside : ReplaceAll(Inside, QString(2, ADoubled), ADoubled);
}

QString EncodeCharCodes(const QString &AText, const TCharSet &ASet)
{
    QString Result;
    // Encoding both brackets keeps a written group from being decoded: "<65>" becomes
    // "<60>65<62>", which DecodeCharCodes turns back into "<65>".
    for (QChar Char : AText)
        if (Char == '<' || Char == '>' || ASet.Contains(Char))
            Result += '<' + QString::number(Char.unicode()) + '>';
        else
            Result += Char;
    return Result;
}

QString DecodeCharCodes(const QString &AText)
{
    // The lowest code is 1, so "<0>" stays as written.
    return DecodeCodeGroups(AText, "<", 1);
}

QString EncodeCellText(const QString &AText)
{
    if (std::none_of(AText.begin(), AText.end(),
                     [](QChar Char) { return Char == '<' || Char == '\t' || Char == '\r' || Char == '\n'; }))
        return AText;
    QString Result = AText;
    if (DecodeCharCodes(AText) != AText) // "size <65>" would come back as "size A"
        Result.replace("<", "<60>");
    // These follow the step for "<", which would otherwise encode the brackets of the new codes as
    // well.
    return Result.replace("\t", "<9>").replace("\r", "<13>").replace("\n", "<10>");
}

QString DecodeCodeGroups(const QString &AText, const QString &AOpening, int AMinCode)
{
    QString Result;
    // Everything before Copied is already in Result. It is still 0 at the end only if no group was
    // decoded, and then the text is returned as it came.
    qsizetype Copied = 0;
    for (qsizetype At = Find(AText, AOpening); At >= 0; At = Find(AText, AOpening, At + 1)) {
        const qsizetype First = At + AOpening.size();
        qsizetype End = First;
        int Code = 0;
        // The limit is tested before each digit, so Code stays below 11141120 and cannot overflow
        // however many digits follow.
        while (End < AText.size() && IsDigit(AText[End]) && Code <= int(QChar::LastValidCodePoint))
            Code = 10 * Code + AText[End++].digitValue();
        // What is no complete group is left alone, and the search goes on one character later, so
        // "<<65>" still becomes "<A".
        if (End == First || End == AText.size() || AText[End] != '>' || Code < AMinCode ||
            Code > int(QChar::LastValidCodePoint))
            continue;
        Result += QStringView(AText).mid(Copied, At - Copied);
        // Above 0xFFFF a character takes two QChars, a surrogate pair, which fromUcs4 supplies.
        if (Code <= 0xFFFF)
            Result += QChar(Code);
        else
            Result += QChar::fromUcs4(Code);
        Copied = End + 1;
        At = End;
    }
    if (!Copied)
        return AText;
    return Result += QStringView(AText).mid(Copied);
}

// --- Numbers

// Reads the whole text as a number with "." as decimal point. Only digits count, not "inf" and "nan".
template<class T>
static std::optional<T> ReadNumber(const QString &AText)
{
    const QByteArray Bytes = AText.toLatin1();
    const char *First = Bytes.constData();
    // An empty text is fine here: constData then points to a zero byte, which fails the test
    // below.
    const char *Digits = First + (Bytes.startsWith('+') || Bytes.startsWith('-'));
    if (!IsDigit(QLatin1Char(*Digits)) && *Digits != '.')
        return std::nullopt;
    T Value = 0;
    const char *const Last = First + Bytes.size();
    // from_chars accepts "-" but no "+", so a plus is stepped over. "+-5" has already failed
    // above, as no digit follows the first sign.
    const auto [End, Error] = std::from_chars(*First == '+' ? Digits : First, Last, Value);
    // The number must fill the text. Read as an integer, "12.5" is therefore no number rather than
    // 12, and neither is a value too large for T.
    if (Error != std::errc() || End != Last)
        return std::nullopt;
    return Value;
}

static QString CleanNumberText(const QString &AText)
{
    // Spreadsheets write non-breaking blanks between the thousands.
    const auto IsBlank = [](QChar Char) { return Char == ' ' || Char == u'\u00A0' || Char == u'\u202F'; };
    // "1 234,50" becomes "1234.50". "1.234,50" gets two points and is then no number. TrimText
    // removes what IsBlank leaves at the ends, such as tabs.
    return TrimText(StripQuotes(AText).removeIf(IsBlank)).replace(',', '.');
}

qint64 TextToInteger(const QString &AText)
{
    return ReadNumber<qint64>(CleanNumberText(AText)).value_or(0);
}

double TextToReal(const QString &AText)
{
    QString Text = CleanNumberText(AText);
    // The comma is already a point here. ".--" must be tried first: with ".-" first, "12.--" would
    // become "12.0-", which is no number.
    if (Text.contains(QLatin1String(".-"))) // "12,--" and "12,-" are ways to write an amount without pennies
        Text = ReplaceFirst(ReplaceFirst(Text, ".--", ".00"), ".-", ".0");
    return ReadNumber<double>(Text).value_or(0);
}

bool IsValidNumber(const QString &AText, TNumberKind AKind)
{
    const std::optional<double> Value = ReadNumber<double>(CleanNumberText(AText));
    if (!Value)
        return false;
    const bool FromZero = AKind == TNumberKind::NotNegative || AKind == TNumberKind::WholeNotNegative;
    const bool Whole = AKind == TNumberKind::Whole || AKind == TNumberKind::WholeNotNegative;
    // Judges the value and not its spelling, so "5,00" is whole.
    return (!FromZero || *Value >= 0) && (!Whole || *Value == std::trunc(*Value));
}

// The number right-aligned in the field; it grows when the number needs more.
static QString InField(const QString &ANumber, int AWidth)
{
    if (AWidth >= 0)
        return ANumber.rightJustified(AWidth, ' ');
    // The sign is taken off and put before the zeros: -42 with a width of -6 gives "-00042".
    const bool Negative = ANumber.startsWith('-');
    return (Negative ? "-" : "") + ANumber.mid(Negative).rightJustified(-AWidth - Negative, '0');
}

// Separators before every third digit to the left of AEnd. In the empty part of a field blanks stand for
// them, so that the numbers of a column stay aligned.
static void InsertThousands(QString &AText, qsizetype AEnd, const QString &ASeparator)
{
    // Going from right to left, an insertion does not move the places still to come. With "." a
    // field of 8 holding 1234 gets one point and one more blank, and so is 10 wide like "
    // 1.234.567" from 1234567. The sign of "-123" is no digit, so no separator follows it.
    qsizetype Blanks = 0;
    for (qsizetype At = AEnd - 3; At > 0; At -= 3)
        if (IsDigit(AText[At - 1]))
            AText.insert(At, ASeparator);
        else
            Blanks += ASeparator.size();
    if (AText.startsWith(' '))
        AText.prepend(QString(Blanks, ' '));
}

static QString WithSigns(const QString &AText, const TNumberFormat &AFormat)
{
    // TextToInteger gives 0 for a text with decimals, so "2.50" gets no plus.
    const bool Plus = AFormat.Plus && !AText.startsWith('+') && TextToInteger(AText) > 0;
    return (Plus ? "+" : "") + AText + AFormat.Suffix;
}

QString IntegerToText(qint64 AValue, const TNumberFormat &AFormat)
{
    if (AFormat.EmptyForOne && AValue == 1)
        return {};
    // The field is filled first because InsertThousands relies on its blanks. Separators can
    // therefore make the result wider than Width.
    QString Text = InField(QString::number(AValue), AFormat.Width);
    InsertThousands(Text, Text.size(), AFormat.Thousands);
    return WithSigns(Text, AFormat);
}

// The value in fixed notation. Rounded is the shortest text that stands for the value: 2.675 is stored a
// little below, and still becomes 2.68.
static QString FixedText(double AValue, int ADecimals)
{
    if (!std::isfinite(AValue))
        return std::isnan(AValue) ? "NAN" : AValue < 0 ? "-INF" : "INF";

    // "1.2345e+02" gives the digits 12345, of which 3 stand before the decimal point.
    char Buffer[32];
    // Without a precision to_chars writes the fewest digits that read back as the same double. The
    // sign is left out and added at the end.
    const char *const End =
        std::to_chars(Buffer, std::end(Buffer), std::abs(AValue), std::chars_format::scientific).ptr;
    const char *const Exponent = std::find<const char *>(Buffer, End, 'e') + 1;
    QByteArray Digits = QByteArray(Buffer, Exponent - 1 - Buffer).replace(".", "");
    const int Whole = QByteArray(Exponent, End - Exponent).toInt() + 1;

    // Cut and rounded, they are the value times 10 to the power of ADecimals.
    const int Kept = Whole + ADecimals;
    // For 2.675 with 2 decimals the digits are 2675 and Kept is 3, so the final 5 rounds 267 up to
    // 268. If Kept is negative, the value is below half of the last decimal and becomes 0.
    const bool RoundUp = Kept >= 0 && Kept < Digits.size() && Digits[Kept] >= '5';
    Digits = Digits.left(std::max(Kept, 0)).leftJustified(Kept, '0');
    if (RoundUp) {
        qsizetype At = Digits.size();
        // Carries over nines: 9.996 with 2 decimals keeps 999, which turns to 000 and gets a 1 in
        // front, giving "10.00".
        while (At > 0 && Digits[At - 1] == '9')
            Digits[--At] = '0';
        if (At > 0)
            ++Digits[At - 1];
        else
            Digits.prepend('1');
    }
    // A value rounded to nothing loses its sign: -0.004 with 2 decimals is "0.00".
    const bool Zero = Digits.count('0') == Digits.size();
    // Ensures a digit before the point: 0.006 with 2 decimals leaves just "1", which becomes "001"
    // and then "0.01".
    Digits = Digits.rightJustified(ADecimals + 1, '0');
    if (ADecimals > 0)
        Digits.insert(Digits.size() - ADecimals, '.');
    return (AValue < 0 && !Zero ? "-" : "") + QString::fromLatin1(Digits);
}

QString RealToText(double AValue, int ADecimals, const TNumberFormat &AFormat)
{
    if (AFormat.EmptyForOne && AValue == 1)
        return {};
    QString Text = InField(FixedText(AValue, std::abs(ADecimals)), AFormat.Width);
    if (ADecimals < 0) {
        // The point stops this loop, so zeros of the whole part stay: 100 with -2 goes from
        // "100.00" to "100." and then "100".
        while (Text.endsWith('0'))
            Text.chop(1);
        if (Text.endsWith('.'))
            Text.chop(1);
    }
    const qsizetype Point = Text.indexOf('.');
    // Only the character at Point changes, so Point still marks the end of the whole part below.
    // An empty Separator leaves the ".".
    if (Point >= 0 && !AFormat.Separator.isEmpty())
        Text.replace(Point, 1,
                     AFormat.Separator == "x" ? QString(NumberTextDecimalSeparator) : AFormat.Separator);
    InsertThousands(Text, Point >= 0 ? Point : Text.size(), AFormat.Thousands);
    return WithSigns(Text, AFormat);
}

// --- Versions

QString VersionWithoutBeta(const QString &AText)
{
    const QString Text = UpperCaseAscii(AText);
    // Without ".BETA" indexOf gives -1, and left then returns the whole text.
    return Text.left(Text.indexOf(".BETA"));
}

int CompareVersionTexts(const QString &AVersion1, const QString &AVersion2)
{
    // Separators become points before the beta is cut, because VersionWithoutBeta looks for
    // ".BETA" with its point: "2.1-beta3" leaves the parts 2 and 1.
    const auto Parts = [](QString Version) {
        for (char Separator : {'_', '-', ','})
            Version.replace(Separator, '.');
        return VersionWithoutBeta(Version.remove(' ')).split('.');
    };
    // "2.1" against "2.1.3" is decided at index 2, where value supplies an empty text and 0 is
    // compared with 3. A part that is no number also counts as 0.
    const QStringList Parts1 = Parts(AVersion1), Parts2 = Parts(AVersion2);
    // The first part that one version lacks is compared as 0, and ends the comparison.
    for (qsizetype I = 0; I <= std::min(Parts1.size(), Parts2.size()); ++I)
        if (const int Result = CompareInt(TextToInteger(Parts1.value(I)), TextToInteger(Parts2.value(I))))
            return Result;
    return 0;
}

// --- Dates

// Writes a format: AValue gives the number for a letter, and -1 for what is written as it stands.
static QString FormatNumbers(const QString &AFormat, const std::function<int(QChar)> &AValue)
{
    QString Result;
    // Each pass handles one run of the same letter, whose length is the least number of digits. 5
    // March 2024 is "5.3.2024" in "d.m.yyyy" and "05.03.24" in "dd.mm.yy".
    for (qsizetype I = 0, End; I < AFormat.size(); I = End) {
        const QChar Letter = AFormat[I].toLower();
        for (End = I + 1; End < AFormat.size() && AFormat[End].toLower() == Letter;)
            ++End;
        const int Value = AValue(Letter);
        if (Value < 0)
            Result += QStringView(AFormat).mid(I, End - I);
        else if (Letter == 'y' && End - I <= 2)
            Result += QString::number(Value % 100).rightJustified(2, '0');
        else
            Result += QString::number(Value).rightJustified(End - I, '0');
    }
    return Result;
}

QString DateToTextAs(const QString &AFormat, QDate ADate)
{
    if (!ADate.isValid())
        return {};
    return FormatNumbers(AFormat, [&](QChar Letter) {
        return Letter == 'd'   ? ADate.day()
               : Letter == 'm' ? ADate.month()
               : Letter == 'y' ? ADate.year()
                               : -1;
    });
}

QString TimeToTextAs(const QString &AFormat, QTime ATime)
{
    if (!ATime.isValid())
        return {};
    return FormatNumbers(AFormat, [&](QChar Letter) {
        // Both "m" and "n" mean minutes; months cannot interfere, as dates have their own
        // function.
        return Letter == 'h'                    ? ATime.hour()
               : Letter == 'm' || Letter == 'n' ? ATime.minute()
               : Letter == 's'                  ? ATime.second()
                                                : -1;
    });
}

QDate TextToDateAs(const QString &AText, const QString &AFormat)
{
    const QStringList Numbers = TrimText(AText).split('.');
    // Only the order of the letters is used, not the separators of the format: the text must have
    // points between its numbers.
    QString Order; // such as "dmy"
    for (QChar Letter : AFormat.toLower())
        if (QStringView(u"dmy").contains(Letter) && !Order.contains(Letter))
            Order += Letter;
    if (Numbers.size() != Order.size())
        return {};

    // What the format lacks stays 1: "3.2024" in "m.yyyy" is 1 March 2024.
    int Year = 1, Month = 1, Day = 1;
    for (qsizetype I = 0; I < Order.size(); ++I) {
        const std::optional<int> Number = ReadNumber<int>(TrimText(Numbers[I]));
        if (!Number)
            return {};
        (Order[I] == 'd' ? Day : Order[I] == 'm' ? Month : Year) = *Number;
    }
    if (Year < 100) { // two digits mean the year that is nearest to now
        // If the year is 2025, Earliest is 1975: 75 becomes 1975, while 74 gives 1974, is too
        // early and becomes 2074.
        const int Earliest = QDate::currentDate().year() - 50;
        Year += Earliest / 100 * 100;
        if (Year < Earliest)
            Year += 100;
    }
    // QDate is itself invalid for a day that does not exist, such as 31 February.
    return Year >= 1 && Year <= 9999 ? QDate(Year, Month, Day) : QDate(); // not 20226
}

// --- Plain letters

QString ReduceToAscii(const QString &AText, QChar AReplacement)
{
    static constexpr char16_t Accented[] =
        u"ŠŚŤŽŹšśťžźŁĄŞŻłąşĽľżŔÁÂĂÄĹĆÇČÉĘËĚÍÎĎĐŃŇÓÔŐÖŘŮÚŰÜÝŢßŕáâăäĺćçčéęëěíîďđńňóôőöřůúűüýţ";
    static constexpr char Plain[] =
        "SSTZZsstzzLASZlasLlzRAAAALCCCEEEEIIDDNNOOOORUUUUYTsraaaalccceeeeiiddnnooooruuuuyt";
    // Both tables are read with the same index, so a letter added to one needs its partner at the
    // same place in the other.
    static_assert(std::size(Accented) == std::size(Plain));

    QString Result = AText;
    for (QChar &Char : Result) {
        if (Char.unicode() <= 126)
            continue;
        const char16_t *const Found = std::find(Accented, std::end(Accented), Char.unicode());
        // One character replaces one, so "ß" becomes a single "s" and all positions stay valid.
        if (Found != std::end(Accented))
            Char = Plain[Found - Accented];
        else if (!AReplacement.isNull())
            Char = AReplacement;
    }
    return Result;
}

QByteArray TextToLowBytes(const QString &AText)
{
    QByteArray Result(AText.size(), Qt::Uninitialized);
    // Codes above 255 lose their high byte: "Ł", 0x141, becomes 0x41, the byte of "A".
    std::transform(AText.begin(), AText.end(), Result.begin(), [](QChar C) { return char(C.unicode()); });
    return Result;
}
