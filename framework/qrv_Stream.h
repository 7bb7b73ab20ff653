#pragma once

#include "qrv_Types.h"

#include <QByteArray>

// The plain numbers and texts of a binary file, little-endian. Reading beyond the end throws EStreamError.
class Tqrv_FileStream {
public:
    explicit Tqrv_FileStream(QByteArray ABytes = {}) : FBytes(std::move(ABytes)) {}

    bool AtEnd() const { return FPosition == FBytes.size(); }
    int ReadInteger();
    double ReadFloat();
    QString ReadString(int ALength = -1); // -1: its length stands before it
    Tqrv_ArrayOfInteger ReadIntegers();   // after their number

    void WriteInteger(int AValue);
    void WriteFloat(double AValue);
    void WriteString(const QString &AText, int ALength = -1); // cut or filled with blanks to a length
    void WriteIntegers(const Tqrv_ArrayOfInteger &AValues);

    const QByteArray &Bytes() const { return FBytes; }

private:
    template<class T>
    T Read();
    template<class T>
    void Write(T AValue);
    const char *Take(qint64 ACount, int ASize); // ACount values of ASize bytes

    QByteArray FBytes;
    qint64 FPosition = 0;
};
