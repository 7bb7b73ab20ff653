#pragma once

#include "Font.h"
#include "qrv_StringBaseUtils.h"

// Formatted texts (notes, document texts, table cells, mails) carry their formatting as control characters
// inside the string. Digits in a code are shifted down by 28, so that they are control characters too.

enum TFormatCode : int {
    fcNone = -1,
    fcBoldOn = 5,
    fcBoldOff = 6,
    fcItalicOn = 7,
    fcItalicOff = 8,
    fcUnderlineOn = 11,
    fcUnderlineOff = 12,
    fcFontSize = 21, // with 3 digits: points
    fcColor = 1928,  // with 10 digits: blue, green, red
    fcCharset = 1929,
    fcWebStart = 192015, // the text up to fcLinkEnd is a web address
    fcLinkEnd = 192016,
    fcEmailStart = 192017
};

// The code that begins at the position, which moves to its last character. Other characters are their own
// code; fcNone past the end and for codes that nobody knows. ADigits receives the digits of the code as they
// stand in the text.
int ReadFormatCode(const QString &AText, int &APosition, QString *ADigits = nullptr);

// A text that is written in one font.
struct TTextRun {
    QString Text;
    QString WebAddress; // the same text when it is a link
    QString EmailAddress;
};

// Cuts the first run off the text and applies the codes in front of it to the font and the colour. Called
// until the text is empty.
TTextRun FormatCodesToFont(QString &AText, TFont &AFont, TColor &AColor);

QString MakeColorFormatCode(TColor AColor);
QString ColorToCodeDigits(TColor AColor);

// Numbers made of shifted digits.
int DecodeCodeInteger(const QString &ADigits); // -1 when it is none
int DecodeCodeDigits(const QString &ADigits);  // 0 when it is none
// The value of a table cell's code, which has two decimals. ALength receives the length of the whole code.
double DecodeCodeReal(const QString &ACode, int *ALength = nullptr);

struct TTextColumn {
    int Width; // characters
    TTextAlign Align = TTextAlign::Left;
};

// Lays lines out in columns. Their cells are separated by tabs and may have several lines, separated by CR.
// A line that begins with the character 1 becomes a rule of the character after it.
QStringList FormatTableText(const QStringList &ALines, const std::vector<TTextColumn> &AColumns);

// The text may hold markup of its own: "<", ">" and "&" stay.
QString FormatCodesToHtml(const QString &AText);
QString FormatLinksToHtml(const QString &AText);

struct TRtfOptions {
    QString DocumentFont = {};     // makes a whole document in this font
    bool ExtraBlank = false;       // for documents without "\uc0", where a character follows each "\u"
    bool CloseAtParagraph = false; // bold and italic end with the paragraph
};

// The caller escapes "\", "{" and "}" first, because the text may hold RTF of its own.
QByteArray FormatCodesToRtf(const QString &AText, const TRtfOptions &AOptions = {});

// Control characters for text files: "#<13>" is the character 13.
QString EncodeCharEscapes(const QString &AText, const TCharSet &ASet);
QString DecodeCharEscapes(const QString &AText);
