#pragma once

#include <functional>
#include <QByteArray>
#include <QString>
#include <string_view>

// XML as workbook packages hold it. Reading is what opening a catalogue waits for, so it goes through
// callbacks without a tree, and texts stay in the parser's buffer.

// The attributes of an element, by their names without prefix. Lives as long as the call that gets it.
class TXmlAttributes {
public:
    TXmlAttributes(const unsigned char **AAttributes, int ACount) : FAttributes(AAttributes), FCount(ACount)
    {
    }

    std::string_view operator[](std::string_view AName) const; // empty when there is none of that name

private:
    const unsigned char **FAttributes; // name, prefix, namespace, begin and end of the value, and the next
    int FCount;
};

// Takes what the parser finds, with element names without prefix. It may throw.
class TXmlHandler {
public:
    virtual ~TXmlHandler() = default;
    virtual void BeginElement(std::string_view AName, const TXmlAttributes &AAttributes) = 0;
    virtual void EndElement(std::string_view) {}
    virtual void AddText(std::string_view) {} // a piece; texts come in several
};

// Puts the next bytes of the file at the place given, at most so many; 0 at the end.
using TXmlSource = std::function<int(char *, int)>;

// Throws EWorkbookError when the XML is broken or brings a document type, which no workbook needs and which
// could name other files or grow without end.
void ParseXml(const TXmlSource &ASource, TXmlHandler &AHandler);
void ParseXml(const QByteArray &ABytes, TXmlHandler &AHandler);

// Workbooks write a character that XML cannot hold by its number: "_x000D_" for a carriage return.
QString DecodeXmlText(std::string_view AText);
QString EncodeXmlText(const QString &AText);

// Whether XML 1.0 can hold the character. Pairs of surrogates are looked at together.
bool FitsXml(const QString &AText, qsizetype APlace);
