/*
 * Reads and writes little-endian values in a byte array held in memory. Every read passes through
 * Take, which checks the bytes left and moves the position on, while writes append at the end and
 * leave that position alone.
 */
#include "qrv_Stream.h"

#include "Stream.h"

#include <bit>
#include <QtEndian>

const char *Tqrv_FileStream::Take(qint64 ACount, int ASize)
{
    // Dividing the bytes left, not multiplying the count, keeps a huge count from overflowing.
    // With 10 bytes left and ASize 4, at most 2 values pass.
    if (ACount < 0 || ACount > (FBytes.size() - FPosition) / ASize)
        throw EStreamError("Stream read error");
    const char *Place = FBytes.constData() + FPosition;
    FPosition += ACount * ASize;
    // Points into FBytes, so it must be used up before the next write, which may move the bytes.
    return Place;
}

template<class T>
T Tqrv_FileStream::Read()
{
    return qFromLittleEndian<T>(Take(1, sizeof(T)));
}

template<class T>
void Tqrv_FileStream::Write(T AValue)
{
    const T Value = qToLittleEndian(AValue);
    FBytes.append(reinterpret_cast<const char *>(&Value), sizeof(T));
}

int Tqrv_FileStream::ReadInteger()
{
    return Read<qint32>();
}

double Tqrv_FileStream::ReadFloat()
{
    return std::bit_cast<double>(Read<quint64>());
}

QString Tqrv_FileStream::ReadString(int ALength)
{
    // Counts UTF-16 units: a length of 5 takes 10 bytes.
    const int Length = ALength == -1 ? ReadInteger() : ALength;
    const char *Place = Take(Length, sizeof(char16_t));
    QString Text(Length, Qt::Uninitialized);
    qFromLittleEndian<char16_t>(Place, Length, Text.data());
    return Text;
}

Tqrv_ArrayOfInteger Tqrv_FileStream::ReadIntegers()
{
    const int Count = ReadInteger();
    const char *Place = Take(Count, sizeof(qint32));
    Tqrv_ArrayOfInteger Values(Count);
    if (Count > 0) // otherwise there is no memory to copy to
        qFromLittleEndian<qint32>(Place, Count, Values.data());
    return Values;
}

void Tqrv_FileStream::WriteInteger(int AValue)
{
    Write<qint32>(AValue);
}

void Tqrv_FileStream::WriteFloat(double AValue)
{
    Write(std::bit_cast<quint64>(AValue));
}

void Tqrv_FileStream::WriteString(const QString &AText, int ALength)
{
    if (ALength == -1)
        WriteInteger(int(AText.size()));
    // A fixed length is not written, so the reader must pass the same one.
    for (QChar Char : ALength == -1 ? AText : AText.leftJustified(ALength, ' ', /*truncate=*/true))
        Write<char16_t>(Char.unicode());
}

void Tqrv_FileStream::WriteIntegers(const Tqrv_ArrayOfInteger &AValues)
{
    WriteInteger(int(AValues.size()));
    for (int Value : AValues)
        WriteInteger(Value);
}
