#pragma once

#include <bitset>
#include <QByteArray>
#include <QDateTime>
#include <QString>
#include <QStringList>

// Texts and number texts for the whole program. Positions count from 1, and 0 means that there is none.
// Wherever case is ignored or changed, only the letters a to z are meant: accented letters keep their case.

constexpr QChar UpperCaseAscii(QChar AChar)
{
    const char16_t Code = AChar.unicode();
    return Code >= u'a' && Code <= u'z' ? QChar(char16_t(Code - u'a' + u'A')) : AChar;
}
QString UpperCaseAscii(const QString &AText);
bool SameTextAscii(QStringView AText1, QStringView AText2); // equal but for the case of a to z

constexpr bool IsControlChar(QChar AChar) // those below the blank
{
    return AChar.unicode() < u' ';
}

// Blanks and control characters removed at both ends. QString::trimmed takes other characters.
QString TrimText(const QString &AText);

// A set of characters with codes up to 255.
class TCharSet {
public:
    TCharSet() = default;
    TCharSet(const char *AChars); // the characters of a Latin-1 text
    static TCharSet Range(int AFirst, int ALast);

    bool Contains(QChar AChar) const { return AChar.unicode() < 256 && FCodes[AChar.unicode()]; }
    bool IsEmpty() const { return FCodes.none(); }
    TCharSet operator|(const TCharSet &ASet) const;

private:
    std::bitset<256> FCodes;
};

// --- Delimited texts. A delimiter may have several characters.

struct TCutOptions {
    bool Quoted = false;  // delimiters inside double quotes do not count, and the token is unquoted
    bool FromEnd = false; // cut the last token
};

// Cuts the first token off the text, with its delimiter. Without a delimiter the whole text is the token.
QString CutToken(QString &AText, const QString &ADelimiter, TCutOptions AOptions = {});

// Token N from 1, or from the end: -1 is the last. Empty when there is none.
QString GetNthToken(const QString &AText, int N, const QString &ADelimiter);
QString GetTextLine(const QString &AText, int N); // lines end in CR

// Empty tokens are added when the text has fewer than N.
QString ReplaceNthToken(const QString &AText, int N, const QString &ADelimiter, const QString &AReplacement);

struct TItemDelimiters {
    QString Items = QStringLiteral(";");
    QString Keys = QStringLiteral("=");
};

// The value of the first item "key=value" with that key. Items may stand in double quotes.
QString GetDelimitedValue(const QString &AList, const QString &AKey, const TItemDelimiters &ADelimiters = {});

struct TItemMatch {
    bool SplitSecond = true; // otherwise the second text is one item
    bool CaseSensitive = false;
};

// True when the first list holds an item of the second one.
bool ContainsAnyItem(const QString &AList1, const QString &AList2, const QString &ADelimiter,
                     TItemMatch AMatch = {});

// Both texts, with the delimiter between them when neither is empty.
QString AppendWithDelimiter(const QString &AText, const QString &AAdd, const QString &ADelimiter);
inline QString JoinWithSeparator(const QString &AText1, const QString &AText2, const QString &ASeparator)
{
    return AppendWithDelimiter(AText1, AText2, ASeparator);
}

struct TTakeOptions {
    bool DeleteMarker = false;
    bool DeleteValue = false;
};

// The characters from the marker to the next control character.
QString TakeValueAfterMarker(QString &AText, const QString &AMarker, TTakeOptions AOptions = {});

// --- Searching and counting

int PosFrom(const QString &ASub, const QString &AText, int AStart = 1);
// A start beyond the text means its last character.
int PosFromCase(const QString &ASub, const QString &AText, int AStart = 1,
                Qt::CaseSensitivity ACase = Qt::CaseInsensitive);

// The last character of the last occurrence, counted from the start of the text or from its end.
enum class TCountedFrom { Start, End };
int LastPos(const QString &ASub, const QString &AText, TCountedFrom AFrom = TCountedFrom::Start);

int NthPos(const QString &ASub, const QString &AText, int N);  // occurrences may overlap
int CountSubstring(const QString &AText, const QString &ASub); // without overlap
int CountLines(const QString &AText);                          // whatever ends the lines
QString ReverseText(const QString &AText);

// --- Replacing and filtering

enum class TBlanks { Keep, Collapse }; // Collapse leaves one of several blanks, when something was replaced

QString ReplaceFirst(const QString &AText, const QString &AOld, const QString &ANew,
                     Qt::CaseSensitivity ACase = Qt::CaseSensitive, TBlanks ABlanks = TBlanks::Keep);
// ACount grows by the number of replacements.
QString ReplaceAll(const QString &AText, const QString &AOld, const QString &ANew,
                   TBlanks ABlanks = TBlanks::Keep, int *ACount = nullptr);
QString ReplaceEachOf(const QString &AText, const QStringList &AOlds, const QString &ANew,
                      TBlanks ABlanks = TBlanks::Keep, int *ACount = nullptr);
QString CollapseRepeatedChar(const QString &AText, QChar AChar);
QString RemoveCharsInSet(const QString &AText, const TCharSet &ASet);
QString KeepCharsInSet(const QString &AText, const TCharSet &ASet);
QString StripHotkeyMarks(const QString &AText); // "&&" stays
// For edits of one line: a cell pasted from a spreadsheet program brings its line end along.
QString ToOneLine(QString AText);

// --- Trimming, padding and cutting

enum class TTextEnds { Both, Start, End };
QString TrimSpaces(const QString &AText, TTextEnds AEnds = TTextEnds::Both); // blanks only
inline QString TrimLeadingSpaces(const QString &AText)
{
    return TrimSpaces(AText, TTextEnds::Start);
}

// The numbers are those of the alignment codes in tables and views.
enum class TTextAlign { Left = 0, Center = 1, Right = 2 };

// The text filled up or cut to that many visible characters; control characters stay and do not count.
QString PadText(const QString &AText, int ALength, TTextAlign AAlign = TTextAlign::Left, QChar AFill = ' ');

QString CopyFromTo(const QString &AText, int AFrom, int ATo); // -1 is the last character
QString CopyFromToEnd(const QString &AText, int AFrom, int ALastFromEnd = 1);
QChar CharAtOrBlank(const QString &AText, int AIndex);
QString InsertBlanksBetweenChars(const QString &AText);

// A text split at one of the characters where a line may break. Without one, all is in Word.
struct TWordBreak {
    QString Word;
    QString Rest;
    QChar Break; // null when there is none
};

// At the first break Word ends in it, but for a blank. At the last one Word follows it, and Rest ends in it.
enum class TBreakPlace { First, Last };
TWordBreak SplitAtWordBreak(const QString &AText, TBreakPlace APlace = TBreakPlace::First);

// --- Quotes and character codes

QString UnquoteText(const QString &AText); // doubled quotes inside become one
QString StripQuotes(const QString &AText); // leaves them as they are
QString AddQuotes(const QString &AText);
// The text between the delimiters, if it has both. Pairs of ADoubled inside become one.
QString StripDelimiters(const QString &AText, QChar AOpen, QChar AClose, QChar ADoubled = {});

// Characters as their decimal code in angle brackets: "<13>".
QString EncodeCharCodes(const QString &AText, const TCharSet &ASet); // "<" and ">" always
QString DecodeCharCodes(const QString &AText);
// For one cell of a text file: TAB and line ends as their codes. Decoding gives the text back.
QString EncodeCellText(const QString &AText);

// Every group of AOpening, a code not below AMinCode and ">" as the character with that code. Other groups
// stay as written.
QString DecodeCodeGroups(const QString &AText, const QString &AOpening, int AMinCode);

// --- Numbers. The locale never has a say.

// The decimal separator of number texts for the user. Start-up sets ",".
inline QChar NumberTextDecimalSeparator = '.';

// These take "," and "." and ignore blanks and surrounding quotes; a text that is no number is 0.
qint64 TextToInteger(const QString &AText);
double TextToReal(const QString &AText);

enum class TNumberKind { Any, NotNegative, Whole, WholeNotNegative };
bool IsValidNumber(const QString &AText, TNumberKind AKind = TNumberKind::Any);

struct TNumberFormat {
    int Width = 0;                           // filled with blanks, a negative one with zeros
    QString Separator = QStringLiteral("x"); // "x": the program's own
    QString Thousands = {};
    QString Suffix = {};
    bool EmptyForOne = false;
    bool Plus = false; // "+" before whole numbers above 0
};
QString IntegerToText(qint64 AValue, const TNumberFormat &AFormat = {});

// With that many decimals, halves rounded away from zero. -2: up to two, as few as needed.
QString RealToText(double AValue, int ADecimals, const TNumberFormat &AFormat = {});
QString RealToText(double, double, const TNumberFormat & = {}) = delete; // the number comes first

// --- Versions: "2.10" is newer than "2.9", "2.1-beta3" is "2.1"

constexpr int CompareInt(qint64 A, qint64 B)
{
    return A > B ? 1 : A < B ? -1 : 0;
}
int CompareVersionTexts(const QString &AVersion1, const QString &AVersion2);
QString VersionWithoutBeta(const QString &AText);

// --- Dates, in formats such as "d.m.yyyy" and "hh:mm"

QString DateToTextAs(const QString &AFormat, QDate ADate);
QString TimeToTextAs(const QString &AFormat, QTime ATime);
QDate TextToDateAs(const QString &AText, const QString &AFormat); // null when it is none

// --- Plain letters

// Accented letters become plain ones; what else is no ASCII becomes AReplacement, if there is one.
QString ReduceToAscii(const QString &AText, QChar AReplacement = {});
QByteArray TextToLowBytes(const QString &AText); // the low byte of every character
