/*
 * Converts texts to and from single-byte Windows code pages, with tables made once from Qt's
 * decoders. The functions that take a charset first turn it into a code page number, and a number
 * without a table falls back to AnsiCodePage. Bytes of a file are recognised by their byte order
 * mark or as UTF-8 before the code page is tried, and writing checks its result by reading it
 * back.
 */
#include "CodePage.h"

#include "Ensure.h"

#include <QStringConverter>

static constexpr int AnsiCodePage = 1250;

class TCodePage {
public:
    explicit TCodePage(int ANumber)
    {
        QByteArray Codes(256, Qt::Uninitialized);
        for (int Code = 0; Code < 256; ++Code)
            Codes[Code] = char(Code);
        // Each byte value stands at its own index, so the decoded letters can be looked up by
        // byte.
        FLetters = QStringDecoder("windows-" + QByteArray::number(ANumber))(Codes);
        // Decode indexes FLetters with any byte and relies on all 256 being there.
        Ensure(FLetters.size() == 256, "A code page is missing");
        // Encode handles codes below 128 without the table. Bytes that mean nothing in this code
        // page are left out, so the replacement character becomes '?' and not one of them.
        for (int Code = 128; Code < 256; ++Code)
            if (FLetters[Code] != QChar::ReplacementCharacter)
                FCodes[FLetters[Code]] = char(Code);
    }

    QString Decode(QByteArrayView ABytes) const
    {
        QString Text(ABytes.size(), Qt::Uninitialized);
        // A char may be signed: 0xE1 could be -31, but has to index 225.
        std::transform(ABytes.begin(), ABytes.end(), Text.begin(),
                       [this](char Code) { return FLetters[static_cast<unsigned char>(Code)]; });
        return Text;
    }

    QByteArray Encode(const QString &AText) const
    {
        QByteArray Bytes(AText.size(), Qt::Uninitialized);
        std::transform(AText.begin(), AText.end(), Bytes.begin(), [this](QChar Letter) {
            // Works on single QChars, so a letter stored as a surrogate pair becomes two question
            // marks.
            return Letter.unicode() < 128 ? Letter.toLatin1() : FCodes.value(Letter, '?');
        });
        return Bytes;
    }

private:
    QString FLetters; // by code
    QHash<QChar, char> FCodes;
};

static const TCodePage &FindCodePage(int ANumber)
{
    // All tables are made at the first call. AnsiCodePage has to be among the numbers, as the
    // fallback below relies on it.
    static const std::map<int, TCodePage> CodePages = [] {
        std::map<int, TCodePage> Result;
        for (int Number : {874, 1250, 1251, 1252, 1253, 1254, 1255, 1256, 1257, 1258})
            Result.emplace(Number, Number);
        return Result;
    }();
    const auto Found = CodePages.find(ANumber);
    return Found == CodePages.end() ? CodePages.at(AnsiCodePage) : Found->second;
}

QString TextFromAnsi(QByteArrayView ABytes)
{
    return TextFromCodePage(ABytes, AnsiCodePage);
}

QByteArray TextToAnsi(const QString &AText)
{
    return TextToCodePage(AText, AnsiCodePage);
}

QString TextFromCodePage(QByteArrayView ABytes, int ACodePage)
{
    // The object stream reads many texts, and nearly all are plain.
    if (std::none_of(ABytes.begin(), ABytes.end(), [](char Code) { return Code & 0x80; }))
        return QString::fromLatin1(ABytes);
    return FindCodePage(ACodePage).Decode(ABytes);
}

QByteArray TextToCodePage(const QString &AText, int ACodePage)
{
    return FindCodePage(ACodePage).Encode(AText);
}

int CharsetToCodePage(int ACharset)
{
    static const std::map<int, int> CodePages = {{0, 1252},   {161, 1253}, {162, 1254}, {163, 1258},
                                                 {177, 1255}, {178, 1256}, {186, 1257}, {204, 1251},
                                                 {222, 874},  {238, 1250}};
    // A charset that is not listed gives 0, for which FindCodePage takes AnsiCodePage.
    const auto Found = CodePages.find(ACharset);
    return Found == CodePages.end() ? 0 : Found->second;
}

QString AnsiToUnicodeByCharset(int ACharset, QByteArrayView ABytes)
{
    return TextFromCodePage(ABytes, CharsetToCodePage(ACharset));
}

QByteArray UnicodeToAnsiByCharset(int ACharset, const QString &AText)
{
    return TextToCodePage(AText, CharsetToCodePage(ACharset));
}

QByteArray TextToUtf16(const QString &AText)
{
    // By the mark, TextFromFileBytes recognises the encoding again.
    return QStringEncoder(QStringConverter::Utf16LE, QStringConverter::Flag::WriteBom)(AText);
}

QString TextFromFileBytes(QByteArrayView ABytes)
{
    if (const auto Encoding = QStringConverter::encodingForData(ABytes))
        return QStringDecoder(*Encoding).decode(ABytes);
    // The code page comes last because it accepts any bytes, while accented text in it is seldom
    // valid UTF-8.
    return ABytes.isValidUtf8() ? QString::fromUtf8(ABytes) : TextFromAnsi(ABytes);
}

QByteArray TextToFileBytes(const QString &AText)
{
    const QByteArray Bytes = TextToAnsi(AText);
    // A letter that the code page lacks comes back as '?'. The bytes 0xC3 0xA1 are two characters
    // in 1250 but would be read as one UTF-8 letter. Either way the texts differ, and UTF-16 is
    // written.
    return TextFromFileBytes(Bytes) == AText ? Bytes : TextToUtf16(AText);
}
