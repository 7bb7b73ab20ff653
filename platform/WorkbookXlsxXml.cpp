#include "WorkbookXlsxXml.h"

#include "WorkbookFormats.h"

#include <cstring>
#include <exception>
#include <libxml/parser.h>

std::string_view TXmlAttributes::operator[](std::string_view AName) const
{
    for (int I = 0; I < FCount; ++I) {
        const unsigned char **Attribute = FAttributes + 5 * I;
        const auto Name = reinterpret_cast<const char *>(Attribute[0]);
        if (Name[0] == AName[0] && Name == AName) // the first letter nearly always decides
            return {reinterpret_cast<const char *>(Attribute[3]), size_t(Attribute[4] - Attribute[3])};
    }
    return {};
}

// The parser compares every attribute of an element with all others, and every prefix with all that are
// known. Workbooks have a few dozen; many thousands would keep it busy for hours.
static constexpr int MaxAttributes = 500;

// So many "=" and still no end of the element: these must be attributes. A text comes in smaller pieces.
static constexpr qsizetype MaxEqualSigns = 10'000;

// The parser is written in C, so exceptions wait here until it has returned.
struct TXmlParse {
    const TXmlSource &Source;
    TXmlHandler &Handler;
    xmlParserCtxt *Context = nullptr;
    std::exception_ptr Error;
    bool HasFound = false;    // something in what was last read
    qsizetype EqualSigns = 0; // read since then

    template<class TAction>
    static void Run(void *AParse, TAction AAction)
    {
        TXmlParse &Parse = *static_cast<TXmlParse *>(AParse);
        if (Parse.Error)
            return;
        try {
            Parse.HasFound = true;
            AAction(Parse);
        } catch (...) {
            Parse.Error = std::current_exception();
            xmlStopParser(Parse.Context);
        }
    }
};

static std::string_view View(const xmlChar *AText)
{
    return reinterpret_cast<const char *>(AText);
}

static xmlSAXHandler Callbacks()
{
    xmlSAXHandler Sax = {};
    Sax.initialized = XML_SAX2_MAGIC;
    Sax.startElementNs = [](void *AParse, const xmlChar *AName, const xmlChar *, const xmlChar *, int,
                            const xmlChar **, int ACount, int, const xmlChar **AAttributes) {
        TXmlParse::Run(AParse, [&](TXmlParse &Parse) {
            const int Namespaces = Parse.Context->nsNr / 2; // prefixes and addresses
            if (ACount > MaxAttributes || Namespaces > MaxAttributes)
                throw EWorkbookError("Too many attributes");
            Parse.Handler.BeginElement(View(AName), TXmlAttributes(AAttributes, ACount));
        });
    };
    Sax.endElementNs = [](void *AParse, const xmlChar *AName, const xmlChar *, const xmlChar *) {
        TXmlParse::Run(AParse, [&](TXmlParse &Parse) { Parse.Handler.EndElement(View(AName)); });
    };
    Sax.characters = Sax.cdataBlock =
        Sax.ignorableWhitespace = [](void *AParse, const xmlChar *AText, int ASize) {
            TXmlParse::Run(AParse, [&](TXmlParse &Parse) {
                Parse.Handler.AddText({reinterpret_cast<const char *>(AText), size_t(ASize)});
            });
        };
    Sax.internalSubset = [](void *AParse, const xmlChar *, const xmlChar *, const xmlChar *) {
        TXmlParse::Run(AParse, [](TXmlParse &) { throw EWorkbookError("Document type in a workbook"); });
    };
    Sax.serror = [](void *, xmlError *) {}; // or it goes to standard error
    return Sax;
}

static int ReadSource(void *AParse, char *ABuffer, int ASize)
{
    TXmlParse &Parse = *static_cast<TXmlParse *>(AParse);
    try {
        if (Parse.Error)
            return -1;
        const int Size = Parse.Source(ABuffer, ASize);
        if (std::exchange(Parse.HasFound, false))
            Parse.EqualSigns = 0;
        else
            Parse.EqualSigns += std::count(ABuffer, ABuffer + Size, '=');
        if (Parse.EqualSigns > MaxEqualSigns)
            throw EWorkbookError("Too many attributes");
        return Size;
    } catch (...) {
        Parse.Error = std::current_exception(); // while it reads, the parser cannot be stopped
        return -1;
    }
}

void ParseXml(const TXmlSource &ASource, TXmlHandler &AHandler)
{
    static xmlSAXHandler Sax = (xmlInitParser(), Callbacks());
    TXmlParse Parse{ASource, AHandler, nullptr, nullptr};
    const std::unique_ptr<xmlParserCtxt, void (*)(xmlParserCtxt *)> Context(
        xmlCreateIOParserCtxt(&Sax, &Parse, ReadSource, nullptr, &Parse, XML_CHAR_ENCODING_NONE),
        xmlFreeParserCtxt);
    if (!Context)
        throw EWorkbookError("XML cannot be read");
    Parse.Context = Context.get();
    // Without NOENT an "&" in an attribute would come as "&#38;". There is no document type, so no entity
    // but the five of XML itself.
    xmlCtxtUseOptions(Context.get(), XML_PARSE_NOENT | XML_PARSE_NONET);
    const bool Whole = xmlParseDocument(Context.get()) == 0;
    if (Parse.Error)
        std::rethrow_exception(Parse.Error);
    if (!Whole)
        throw EWorkbookError("Broken XML");
}

void ParseXml(const QByteArray &ABytes, TXmlHandler &AHandler)
{
    qsizetype Position = 0;
    ParseXml(
        [&](char *ABuffer, int ASize) {
            const int Size = int(std::min<qsizetype>(ASize, ABytes.size() - Position));
            std::memcpy(ABuffer, ABytes.constData() + Position, size_t(Size));
            Position += Size;
            return Size;
        },
        AHandler);
}

static constexpr qsizetype CharacterNumberSize = 7;

// Whether the text has a character's number, "_xHHHH_", at the place.
static bool IsCharacterNumber(const QString &AText, qsizetype APlace)
{
    if (AText.size() - APlace < CharacterNumberSize || AText[APlace] != '_' || AText[APlace + 1] != 'x' ||
        AText[APlace + 6] != '_')
        return false;
    const QStringView Digits = QStringView(AText).mid(APlace + 2, 4);
    return std::all_of(Digits.begin(), Digits.end(),
                       [](QChar C) { return C < u'\x80' && std::isxdigit(C.unicode()); });
}

QString DecodeXmlText(std::string_view AText)
{
    const QString Text = QString::fromUtf8(AText.data(), qsizetype(AText.size()));
    if (AText.find("_x") == AText.npos)
        return Text;
    QString Decoded;
    qsizetype Copied = 0;
    for (qsizetype I = Text.indexOf("_x"); I >= 0; I = Text.indexOf("_x", std::max(Copied, I + 1))) {
        if (!IsCharacterNumber(Text, I))
            continue;
        Decoded += QStringView(Text).mid(Copied, I - Copied);
        Decoded += QChar(QStringView(Text).mid(I + 2, 4).toUShort(nullptr, 16));
        Copied = I + CharacterNumberSize;
    }
    return Decoded + Text.mid(Copied);
}

bool FitsXml(const QString &AText, qsizetype APlace)
{
    const QChar C = AText[APlace];
    if (C.isHighSurrogate())
        return APlace + 1 < AText.size() && AText[APlace + 1].isLowSurrogate();
    if (C.isLowSurrogate())
        return APlace > 0 && AText[APlace - 1].isHighSurrogate();
    return (C >= u' ' && C < u'\xFFFE') || C == u'\t' || C == u'\n';
}

QString EncodeXmlText(const QString &AText)
{
    QString Text;
    qsizetype Copied = 0;
    for (qsizetype I = 0; I < AText.size(); ++I) {
        // A text that looks like a number would be taken for one, so its "_" is written by number.
        if (FitsXml(AText, I) && !IsCharacterNumber(AText, I))
            continue;
        Text += QStringView(AText).mid(Copied, I - Copied);
        Text += QString::asprintf("_x%04X_", unsigned(AText[I].unicode()));
        Copied = I + 1;
    }
    return Text + AText.mid(Copied);
}
