#pragma once

#include <deque>
#include <QByteArray>
#include <QString>
#include <QtEndian>

// A workbook's stream is a row of records: number, size of the content, content. The globals come first,
// then each sheet, all between BOF and EOF.
enum TXlsRecord : quint16 {
    xrFormula = 0x0006,
    xrEof = 0x000A,
    xrDateMode = 0x0022,
    xrFilePass = 0x002F,
    xrFont = 0x0031,
    xrContinue = 0x003C, // goes on with the record before
    xrWindow1 = 0x003D,
    xrCodePage = 0x0042,
    xrColInfo = 0x007D,
    xrBoundSheet = 0x0085,
    xrMulRk = 0x00BD,
    xrMulBlank = 0x00BE,
    xrRString = 0x00D6,
    xrDbCell = 0x00D7,
    xrXf = 0x00E0, // a cell format
    xrInterfaceHdr = 0x00E1,
    xrMergedCells = 0x00E5,
    xrSst = 0x00FC,
    xrLabelSst = 0x00FD,
    xrExtSst = 0x00FF,
    xrRrdHead = 0x0138,
    xrUsrExcl = 0x0194,
    xrFileLock = 0x0195,
    xrRrdInfo = 0x0196,
    xrDimensions = 0x0200,
    xrBlank = 0x0201,
    xrNumber = 0x0203,
    xrLabel = 0x0204,
    xrBoolErr = 0x0205,
    xrString = 0x0207, // the text that the formula before results in
    xrRow = 0x0208,
    xrIndex = 0x020B,
    xrArray = 0x0221,
    xrTable = 0x0236,
    xrWindow2 = 0x023E,
    xrRk = 0x027E,
    xrStyle = 0x0293,
    xrFormat = 0x041E,
    xrSharedFormula = 0x04BC,
    xrBof = 0x0809,
};

constexpr int XlsHeaderSize = 4;
constexpr int XlsMaxContent = 8224;
constexpr int XlsMaxRows = 65536;
constexpr int XlsMaxColumns = 256;

constexpr quint16 XlsVersion = 0x0600;

enum TXlsBof : quint16 { xbGlobals = 0x0005, xbWorksheet = 0x0010 };

template<class T>
T XlsNumber(const char *APlace)
{
    return qFromLittleEndian<T>(APlace);
}

// Numbers, each as wide as its type, and bytes one after another.
template<class... T>
QByteArray XlsBytes(const T &...AParts)
{
    QByteArray Result;
    const auto Add = [&](const auto &APart) {
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(APart)>>) {
            const auto Little = qToLittleEndian(APart);
            Result.append(reinterpret_cast<const char *>(&Little), sizeof Little);
        } else {
            Result.append(APart);
        }
    };
    (Add(AParts), ...);
    return Result;
}

QString XlsErrorText(quint8 ACode);

inline void AddXlsRecord(QByteArray &AStream, quint16 ARecord, QByteArrayView AContent)
{
    AStream += XlsBytes(ARecord, quint16(AContent.size()));
    AStream += AContent;
}

// Calls AAction(record, place, content) for the records of a stream, also for CONTINUE, while it answers
// True. What is cut off at the end is left out.
template<class TAction>
void ForEachRecord(const QByteArray &AStream, TAction AAction)
{
    const auto Begin = AStream.constData();
    for (qsizetype Place = 0; Place + XlsHeaderSize <= AStream.size();) {
        const auto Size = XlsNumber<quint16>(Begin + Place + 2);
        const auto Content = Place + XlsHeaderSize;
        if (Content + Size > AStream.size() ||
            !AAction(XlsNumber<quint16>(Begin + Place), Place, QByteArrayView(Begin + Content, Size)))
            return;
        Place = Content + Size;
    }
}

// Steps through the records of a stream and reads their content, which may go on in CONTINUE records.
// Throws EWorkbookError at the end of the stream and when a content is too short.
class TXlsRecordReader {
public:
    explicit TXlsRecordReader(const QByteArray &AStream, qsizetype APlace = 0);

    quint16 Next(); // the next record that does not just continue the last one

    qsizetype Place() const { return FNext - FBegin; }         // of the next record
    qsizetype Left() const { return FContentEnd - FPosition; } // of the content, without CONTINUE records
    bool AtEnd();                                              // of the content

    template<class T>
    T Number()
    {
        AtEnd(); // numbers are not split
        CheckLeft(sizeof(T));
        const auto Value = XlsNumber<T>(FPosition);
        FPosition += sizeof(T);
        return Value;
    }

    QByteArray Content(int AMinSize);  // what is left, without CONTINUE records
    QString Text(int ALength);         // flags and characters
    std::deque<QString> SharedTexts(); // the whole content of an SST record

    void Skip(qsizetype ASize);

private:
    void Open();
    bool ContinueFollows() const;
    void CheckLeft(qsizetype ASize) const;

    const char *FBegin;
    const char *FEnd;
    const char *FNext;
    const char *FPosition = nullptr;
    const char *FContentEnd = nullptr;
    quint16 FRecord = 0;
};
