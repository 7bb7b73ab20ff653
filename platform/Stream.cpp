/*
 * Writes and reads values as bytes, each value led by a byte that tells its type and the numbers
 * stored with the lowest byte first. TWriter chooses a compact form for integers and texts and
 * appends it to a growing buffer. TReader moves a position through bytes that it owns; Take and
 * NextValue guard the end and throw EStreamError there. Because the type stands before the
 * content, SkipValue can pass over a value that the caller does not want.
 */
#include "Stream.h"

#include "CodePage.h"

#include <bit>
#include <QtEndian>

// A new stored field gets a block of its own, whose number is the next version; so files of today are read
// without it.
const int VerzeSouboru = 995;
int GlobalVerzeSouboru = VerzeSouboru;

static constexpr int ExtendedBias = 16383;

// The 80-bit real with the value of a double: sign and exponent in the last two bytes, before them the
// mantissa with its leading one.
static void StoreExtended(double AValue, char *ABytes)
{
    const quint64 Bits = std::bit_cast<quint64>(AValue);
    const int DoubleExponent = int(Bits >> 52) & 0x7FF;
    // Puts the 52 bits of the fraction right below the top bit, where the leading one belongs.
    quint64 Mantissa = Bits << 11;
    int Exponent = 0;
    if (DoubleExponent == 0x7FF) { // infinity or not a number
        Exponent = 0x7FFF;
        Mantissa = quint64(Mantissa << 1 ? 3 : 2) << 62; // its top bit came from the exponent
    } else if (DoubleExponent != 0) {
        // Changes the bias from 1023 to 16383: for 1.0 the exponent becomes 16383 and the mantissa
        // has only its top bit set.
        Exponent = DoubleExponent - 1023 + ExtendedBias;
        Mantissa |= quint64(1) << 63;
    } else if (Mantissa != 0) { // too small for a leading one in a double, not here
        // Moves the highest set bit to the top and lowers the exponent by as much. The smallest
        // double has 52 zeros in front, which gives 16383 - 1022 - 52 = 15309, that is 2 to the
        // power of -1074.
        const int Shift = std::countl_zero(Mantissa);
        Mantissa <<= Shift;
        Exponent = ExtendedBias - 1022 - Shift;
    }
    qToLittleEndian(Mantissa, ABytes);
    qToLittleEndian(quint16(Exponent | (Bits >> 63 << 15)), ABytes + 8);
}

// The mantissa is read as a whole number with its leading one at bit 63, hence the 63 taken off
// the exponent. What a double cannot hold is rounded, or becomes infinity or zero.
static double FetchExtended(const char *ABytes)
{
    const quint64 Mantissa = qFromLittleEndian<quint64>(ABytes);
    const quint16 Head = qFromLittleEndian<quint16>(ABytes + 8);
    const int Exponent = Head & 0x7FFF;
    double Value;
    if (Exponent == 0x7FFF)
        Value = Mantissa << 1 ? std::numeric_limits<double>::quiet_NaN()
                              : std::numeric_limits<double>::infinity();
    else
        Value = std::ldexp(double(Mantissa), Exponent - ExtendedBias - 63);
    return Head >> 15 ? -Value : Value;
}

TWriter::TWriter(qsizetype AReserved)
    : FBuffer(std::max<qsizetype>(AReserved, 64), Qt::Uninitialized), FData(FBuffer.data())
{
}

// Doubling keeps moves rare; the second size serves a value that needs still more. Resizing can
// move the buffer, so FData is fetched again, and places handed out earlier must not be used any
// more.
void TWriter::Grow(qsizetype ASize)
{
    FBuffer.resize(std::max(2 * FBuffer.size(), FSize + ASize));
    FData = FBuffer.data();
}

void TWriter::WriteInteger(qint64 AValue)
{
    // A value fits if the cast leaves it unchanged: 300 as qint8 would be 44, so it takes the
    // three bytes of vaInt16.
    if (AValue == qint8(AValue)) {
        char *Place = Room(2);
        Place[0] = vaInt8;
        Place[1] = char(AValue);
    } else if (AValue == qint16(AValue)) {
        char *Place = Room(3);
        Place[0] = vaInt16;
        qToLittleEndian(qint16(AValue), Place + 1);
    } else if (AValue == qint32(AValue)) {
        char *Place = Room(5);
        Place[0] = vaInt32;
        qToLittleEndian(qint32(AValue), Place + 1);
    } else {
        char *Place = Room(9);
        Place[0] = vaInt64;
        qToLittleEndian(AValue, Place + 1);
    }
}

void TWriter::WriteFloat(double AValue)
{
    char *Place = Room(11);
    Place[0] = vaExtended;
    StoreExtended(AValue, Place + 1);
}

// Writes the type and the length and returns the place for ASize bytes of content, which the
// caller must fill before anything else is written. ALength is the number stored: for vaWString it
// counts 16-bit units, half of ASize.
char *TWriter::WriteLength(TValueType AKind, qsizetype ALength, qsizetype ASize)
{
    if (ALength > INT_MAX)
        throw EStreamError("Text too long");
    char *Place = Room(5 + ASize);
    Place[0] = char(AKind);
    qToLittleEndian(qint32(ALength), Place + 1);
    return Place + 5;
}

void TWriter::WriteString(const QString &AText)
{
    const qsizetype Length = AText.size();
    const char16_t *Units = reinterpret_cast<const char16_t *>(AText.utf16());
    if (Length > 0 && Length < 256) { // most texts are short and plain, and need no conversion
        char *Place = Room(2 + Length);
        // Collects the bits of all characters, so that one comparison after the loop tells whether
        // each is below 0x80.
        char16_t All = 0;
        for (qsizetype I = 0; I < Length; ++I) {
            All |= Units[I];
            Place[2 + I] = char(Units[I]);
        }
        if (All < 0x80) {
            Place[0] = vaString;
            Place[1] = char(Length);
            return;
        }
        // Gives the room back; the text is written in another form below.
        FSize -= 2 + Length;
    }

    const QByteArray Utf8 = AText.toUtf8();
    const qsizetype Size = Utf8.size();
    // UTF-8 is used only while it is shorter than UTF-16. Ten letters of which three take two
    // bytes make 13 bytes, fewer than 20, and become vaUTF8String. As many bytes as characters
    // means plain text, here of 256 characters or more, for vaLString. An empty text meets 0 >= 0
    // and becomes a vaWString of length 0.
    if (Size >= 2 * Length || !AText.isValidUtf16()) // half a surrogate pair survives only here
        qToLittleEndian<char16_t>(Units, Length, WriteLength(vaWString, Length, 2 * Length));
    else
        std::memcpy(WriteLength(Size > Length ? vaUTF8String : vaLString, Size, Size), Utf8.constData(),
                    Size);
}

void TWriter::WriteBinary(const QByteArray &ABytes)
{
    std::copy(ABytes.begin(), ABytes.end(), WriteLength(vaBinary, ABytes.size(), ABytes.size()));
}

TReader::TReader(QByteArray ABytes)
    : FBytes(std::move(ABytes)), FPosition(FBytes.constData()), FEnd(FPosition + FBytes.size())
{
}

const char *TReader::Take(qsizetype ASize)
{
    // A damaged length can be negative or reach beyond the end. Both are refused before the
    // position moves.
    if (ASize < 0 || FEnd - FPosition < ASize)
        throw EStreamError("Stream read error");
    const char *Place = FPosition;
    FPosition += ASize;
    return Place;
}

template<class T>
T TReader::TakeNumber()
{
    return qFromLittleEndian<T>(Take(sizeof(T)));
}

static EStreamError InvalidValue()
{
    return EStreamError("Invalid property value");
}

TValueType TReader::NextValue() const
{
    if (FPosition == FEnd)
        throw EStreamError("Stream read error");
    return TValueType(*FPosition);
}

TValueType TReader::ReadValue()
{
    return TValueType(*Take(1));
}

// Passes the type byte only if it matches; otherwise the position stays before the value.
void TReader::CheckValue(TValueType AKind)
{
    if (NextValue() != AKind)
        throw InvalidValue();
    ++FPosition;
}

int TReader::ReadInteger()
{
    switch (ReadValue()) {
    case vaInt8:
        return TakeNumber<qint8>();
    case vaInt16:
        return TakeNumber<qint16>();
    case vaInt32:
        return TakeNumber<qint32>();
    // vaInt64 ends here too, since its value might not fit into an int.
    default:
        throw InvalidValue();
    }
}

qint64 TReader::ReadInt64()
{
    // Only looks at the type, because ReadInteger reads that byte itself.
    if (NextValue() != vaInt64)
        return ReadInteger();
    ++FPosition;
    return TakeNumber<qint64>();
}

double TReader::ReadFloat()
{
    switch (NextValue()) {
    case vaExtended:
        ++FPosition;
        return FetchExtended(Take(10));
    case vaDouble:
        ++FPosition;
        return std::bit_cast<double>(TakeNumber<quint64>());
    default:
        // A number stored as an integer is accepted as well; beyond 2 to the power of 53 it may be
        // rounded.
        return double(ReadInt64());
    }
}

QString TReader::ReadString()
{
    switch (ReadValue()) {
    case vaString: {
        const qsizetype Length = TakeNumber<quint8>();
        return TextFromAnsi(QByteArrayView(Take(Length), Length));
    }
    case vaLString: {
        const qsizetype Length = TakeNumber<qint32>();
        return TextFromAnsi(QByteArrayView(Take(Length), Length));
    }
    case vaUTF8String: {
        const qsizetype Length = TakeNumber<qint32>();
        return QString::fromUtf8(Take(Length), Length);
    }
    case vaWString: {
        const qsizetype Length = TakeNumber<qint32>();
        // Taken before the text is made, so a length beyond the data fails before memory is
        // requested for it.
        const char *Bytes = Take(2 * Length);
        QString Text(Length, Qt::Uninitialized);
        qFromLittleEndian<char16_t>(Bytes, Length, Text.data());
        return Text;
    }
    default:
        throw InvalidValue();
    }
}

bool TReader::ReadBoolean()
{
    switch (ReadValue()) {
    case vaFalse:
        return false;
    case vaTrue:
        return true;
    default:
        throw InvalidValue();
    }
}

QByteArray TReader::ReadBinary()
{
    CheckValue(vaBinary);
    const qsizetype Size = TakeNumber<qint32>();
    return QByteArray(Take(Size), Size);
}

// Must know the size of each type it passes over; with an unknown one the next value could not be
// found, so it throws.
void TReader::SkipValue()
{
    switch (ReadValue()) {
    case vaNull:
    case vaFalse:
    case vaTrue:
    case vaNil:
        return;
    case vaList:
        SkipListRest();
        // SkipListRest stops before the closing vaNull, which is taken here.
        return CheckValue(vaNull);
    case vaInt8:
        Take(1);
        return;
    case vaInt16:
        Take(2);
        return;
    case vaInt32:
    case vaSingle:
        Take(4);
        return;
    case vaCurrency:
    case vaDate:
    case vaInt64:
    case vaDouble:
        Take(8);
        return;
    case vaExtended:
        Take(10);
        return;
    case vaString:
    case vaIdent:
        Take(TakeNumber<quint8>());
        return;
    case vaBinary:
    case vaLString:
    case vaUTF8String:
        Take(TakeNumber<qint32>());
        return;
    case vaWString:
        // Doubled in 64 bits, where a large length cannot overflow.
        Take(2 * qint64(TakeNumber<qint32>()));
        return;
    case vaSet:
        // A set is a row of short names, ended by one of length 0.
        while (const int Length = TakeNumber<quint8>())
            Take(Length);
        return;
    default: // also a collection: no version of the program has written one
        throw InvalidValue();
    }
}

void TReader::SkipListRest()
{
    // Nested lists are counted here instead of calling SkipValue for them, so deep nesting does
    // not use up the stack. The vaNull that brings Depth to 0 is left for the caller.
    for (int Depth = 1;;) {
        switch (NextValue()) {
        case vaNull:
            if (--Depth == 0)
                return;
            ++FPosition;
            break;
        case vaList:
            ++FPosition;
            ++Depth;
            break;
        default:
            SkipValue();
        }
    }
}
