#pragma once

#include <QByteArray>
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
    xrXf = 0x00E0,
    xrInterfaceHdr = 0x00E1,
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
