/*
 * Reads the record stream of an Excel workbook with one cursor: Open enters a record, and the
 * other methods consume its content and, where a value may go on, step into the CONTINUE records
 * behind it. Next has to come first, since no record is open until then. Sizes found in the stream
 * are compared with the bytes left before content is read, and a mismatch throws EWorkbookError.
 */
#include "WorkbookXlsRecords.h"

#include "WorkbookFormats.h"

QString XlsErrorText(quint8 ACode)
{
    switch (ACode) {
    case 0x00:
        return QStringLiteral("#NULL!");
    case 0x07:
        return QStringLiteral("#DIV/0!");
    case 0x0F:
        return QStringLiteral("#VALUE!");
    case 0x17:
        return QStringLiteral("#REF!");
    case 0x1D:
        return QStringLiteral("#NAME?");
    case 0x24:
        return QStringLiteral("#NUM!");
    default:
        return QStringLiteral("#N/A");
    }
}

TXlsRecordReader::TXlsRecordReader(const QByteArray &AStream, qsizetype APlace)
    : FBegin(AStream.constData()), FEnd(FBegin + AStream.size())
{
    if (APlace > AStream.size())
        throw EWorkbookError("Record behind the end");
    FNext = FBegin + APlace;
}

quint16 TXlsRecordReader::Next()
{
    // Open moves FNext past the whole record, so unread content and CONTINUE records of the last
    // one are passed over however much was read.
    do
        Open();
    while (FRecord == xrContinue);
    return FRecord;
}

bool TXlsRecordReader::AtEnd()
{
    // A CONTINUE record may be empty, hence the loop. Asking can thus move the reader into the
    // next record, which Number, Skip and SharedTexts rely on.
    while (Left() == 0 && ContinueFollows())
        Open();
    return Left() == 0;
}

QByteArray TXlsRecordReader::Content(int AMinSize)
{
    CheckLeft(AMinSize);
    const QByteArray Result(FPosition, Left());
    FPosition = FContentEnd;
    return Result;
}

QString TXlsRecordReader::Text(int ALength)
{
    enum : quint8 { Wide = 1, Phonetic = 4, Rich = 8 };
    auto Flags = Number<quint8>();
    const int Runs = Flags & Rich ? Number<quint16>() : 0;
    const quint32 PhoneticSize = Flags & Phonetic ? Number<quint32>() : 0;

    QString Result;
    while (true) {
        // With 10 characters to go and 6 bytes left, wide characters give a Count of 3; the other
        // 7 must come from the next CONTINUE record, perhaps one byte each.
        const int CharacterSize = Flags & Wide ? 2 : 1;
        const auto Count = std::min<qsizetype>(ALength, Left() / CharacterSize);
        QString Part;
        if (Flags & Wide) {
            Part = QString(Count, Qt::Uninitialized);
            qFromLittleEndian<char16_t>(FPosition, Count, Part.data());
        } else {
            Part = QString::fromLatin1(FPosition, Count);
        }
        if (Result.isEmpty())
            Result = std::move(Part);
        else
            Result += Part;
        FPosition += Count * CharacterSize;
        ALength -= int(Count);
        if (ALength == 0)
            break;
        if (FPosition != FContentEnd || !ContinueFollows())
            throw EWorkbookError("Text too short");
        Open();
        Flags = Number<quint8>(); // each part of a text says anew how wide it is
    }
    // Runs and phonetic data stand behind the characters; unless they are passed, the next shared
    // text would be read from the middle of them.
    Skip(Runs * 4 + qsizetype(PhoneticSize));
    return Result;
}

std::deque<QString> TXlsRecordReader::SharedTexts()
{
    Skip(4); // how often they are used
    const auto Count = Number<quint32>();
    std::deque<QString> Result;
    // The count is only a claim of the stream, so the end of the content stops the loop too.
    while (Result.size() < Count && !AtEnd()) {
        const int Length = Number<quint16>();
        Result.push_back(Text(Length));
    }
    return Result;
}

void TXlsRecordReader::Skip(qsizetype ASize)
{
    while (ASize > 0) {
        if (AtEnd())
            throw EWorkbookError("Record too short");
        const auto Step = std::min(ASize, Left());
        FPosition += Step;
        ASize -= Step;
    }
}

void TXlsRecordReader::Open()
{
    if (FEnd - FNext < XlsHeaderSize)
        throw EWorkbookError("Stream without end");
    FRecord = XlsNumber<quint16>(FNext);
    const auto Size = XlsNumber<quint16>(FNext + 2);
    FPosition = FNext + XlsHeaderSize;
    if (FEnd - FPosition < Size)
        throw EWorkbookError("Record cut off");
    FContentEnd = FNext = FPosition + Size;
}

bool TXlsRecordReader::ContinueFollows() const
{
    return FEnd - FNext >= XlsHeaderSize && XlsNumber<quint16>(FNext) == xrContinue;
}

void TXlsRecordReader::CheckLeft(qsizetype ASize) const
{
    if (Left() < ASize)
        throw EWorkbookError("Record too short");
}
