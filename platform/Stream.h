#pragma once

#include <QByteArray>
#include <QString>

#include <climits>
#include <concepts>
#include <stdexcept>
#include <type_traits>
#include <utility>

// The object stream: tagged binary values, little-endian. Projects, lists, curves and the element library
// are stored on it. An object writes one record per class level, each made of numbered blocks. Reading and
// writing run the same list, so that no field is read otherwise than it was written:
//
//   static void Bloky(auto &S, auto &O)
//   {
//       S.Block(501, [&] { S.Fields(O.Napeti, O.Ovladani); });
//       S.Block(580, [&] { S.Fields(O.Pruzina); });
//   }
//
//   bool TServo::Load(TReader &R)
//   {
//       return TElement::Load(R) && R.Record([&] { Bloky(R, *this); });
//   }
//
//   bool TServo::Save(TWriter &W) const
//   {
//       return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
//   }
//
// Blocks newer than the file are left out, and those that the reader does not know skipped. What only one of
// the two does, such as setting values that old files lack, stands in Load behind the record. The oldest
// files hold the fields one after another: R.Record(Blocks, OldFields).

enum TValueType : unsigned char {
    vaNull = 0x00, // ends a list
    vaList = 0x01,
    vaInt8 = 0x02,
    vaInt16 = 0x03,
    vaInt32 = 0x04,
    vaExtended = 0x05, // 80-bit real
    vaString = 0x06,   // up to 255 bytes of the ANSI code page
    vaIdent = 0x07,
    vaFalse = 0x08,
    vaTrue = 0x09,
    vaBinary = 0x0A,
    vaSet = 0x0B,
    vaLString = 0x0C, // bytes of the ANSI code page
    vaNil = 0x0D,     // an empty place in a list of objects
    vaCollection = 0x0E,
    vaSingle = 0x0F,
    vaCurrency = 0x10,
    vaDate = 0x11,
    vaWString = 0x12, // UTF-16
    vaInt64 = 0x13,
    vaUTF8String = 0x14,
    vaDouble = 0x15
};

extern const int VerzeSouboru; // of the project files that are written
extern int GlobalVerzeSouboru; // of the project file that is being read or written

// Reads with another file version for a moment; the old one comes back, also after an error.
class TVerzeSouboruScope {
public:
    explicit TVerzeSouboruScope(int AVerze) : FPrevious(GlobalVerzeSouboru) { GlobalVerzeSouboru = AVerze; }
    ~TVerzeSouboruScope() { GlobalVerzeSouboru = FPrevious; }
    TVerzeSouboruScope(const TVerzeSouboruScope &) = delete;
    TVerzeSouboruScope &operator=(const TVerzeSouboruScope &) = delete;

private:
    int FPrevious;
};

// An error of the stream; Record and Guarded turn it into False.
class EStreamError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// What reader and writer share.
class TStreamUser {
public:
    // Runs the action; False when it threw.
    template<class TAction>
    bool Guarded(TAction AAction)
    {
        try {
            AAction();
            return true;
        } catch (...) {
            return false;
        }
    }
};

class TWriter : public TStreamUser {
public:
    explicit TWriter(qsizetype AReserved = 4096);

    // What was written so far.
    QByteArray Bytes() const { return FBuffer.first(FSize); }

    void WriteValue(TValueType AKind) { *Room(1) = char(AKind); }
    void WriteInteger(qint64 AValue);                     // with the narrowest kind
    void WriteInteger(std::floating_point auto) = delete; // would lose the decimals
    void WriteFloat(double AValue);
    void WriteString(const QString &AText);
    void WriteBoolean(bool AValue) { WriteValue(AValue ? vaTrue : vaFalse); }
    void WriteBinary(const QByteArray &ABytes);

    // A member object or list in place. Throws when it cannot be saved.
    template<class T, class... TArgs>
    void WriteObject(const T &AObject, TArgs &&...AArgs)
    {
        if (!AObject.Save(*this, std::forward<TArgs>(AArgs)...))
            throw EStreamError("Object could not be saved");
    }

    // List begin, the contents, list end.
    template<class TContents>
    void List(TContents AContents)
    {
        WriteValue(vaList);
        AContents();
        WriteValue(vaNull);
    }

    // Plain values, enums as whole numbers, arrays of them, and member objects or lists in place.
    template<class... T>
    void Fields(const T &...AFields)
    {
        (Field(AFields), ...);
    }
    // A member object whose Load takes arguments.
    template<class T, class... TArgs>
    void Object(const T &AObject, const TArgs &...)
    {
        WriteObject(AObject);
    }

    // The record of one class level; False when anything in it threw.
    template<class TBlocks>
    bool Record(TBlocks ABlocks)
    {
        return Guarded([&] { List(ABlocks); });
    }

    // A block of the record. One that is newer than the file is left out, as in a file of that version.
    template<class TFields>
    void Block(int ANumber, TFields AFields)
    {
        if (GlobalVerzeSouboru < ANumber)
            return;
        List([&] {
            WriteInteger(ANumber);
            AFields();
        });
    }

private:
    template<class T>
    void Field(const T &AField)
    {
        if constexpr (std::is_same_v<T, bool>)
            WriteBoolean(AField);
        else if constexpr (std::is_enum_v<T>)
            WriteInteger(qint64(AField));
        else if constexpr (std::is_integral_v<T>)
            WriteInteger(AField);
        else if constexpr (std::is_floating_point_v<T>)
            WriteFloat(AField);
        else if constexpr (std::is_same_v<T, QString>)
            WriteString(AField);
        else if constexpr (requires { *AField; }) // an owned member
            WriteObject(*AField);
        else if constexpr (requires { AField.Save(*this); })
            WriteObject(AField);
        else
            for (const auto &Item : AField)
                Field(Item);
    }

    char *Room(qsizetype ASize)
    {
        if (FBuffer.size() - FSize < ASize)
            Grow(ASize);
        char *Place = FData + FSize;
        FSize += ASize;
        return Place;
    }
    void Grow(qsizetype ASize);
    // Tag and length of a text; returns the place of its ASize bytes.
    char *WriteLength(TValueType AKind, qsizetype ALength, qsizetype ASize);

    QByteArray FBuffer;
    char *FData; // that of FBuffer, which is never shared while writing
    qsizetype FSize = 0;
};

class TReader : public TStreamUser {
public:
    explicit TReader(QByteArray ABytes);

    // Bytes consumed so far.
    qsizetype Position() const { return FPosition - FBytes.constData(); }

    TValueType NextValue() const; // the next kind, not consumed
    TValueType ReadValue();       // the same, consumed
    void CheckValue(TValueType AKind);
    bool EndOfList() const { return NextValue() == vaNull; }

    int ReadInteger();
    qint64 ReadInt64();
    double ReadFloat(); // integers count too
    QString ReadString();
    bool ReadBoolean();
    QByteArray ReadBinary();

    void SkipValue();    // the next value whole, with its payload or contents
    void SkipListRest(); // up to the end of the list in which the reader stands

    // A member object or list in place. Throws when it cannot be loaded.
    template<class T, class... TArgs>
    void ReadObject(T &AObject, TArgs &&...AArgs)
    {
        if (!AObject.Load(*this, std::forward<TArgs>(AArgs)...))
            throw EStreamError("Object could not be loaded");
    }

    // The mirror image of the writer's Fields and Object.
    template<class... T>
    void Fields(T &...AFields)
    {
        (Field(AFields), ...);
    }
    template<class T, class... TArgs>
    void Object(T &AObject, const TArgs &...AArgs)
    {
        ReadObject(AObject, AArgs...);
    }

    // List begin, the contents, list end. Everything that nests goes through here, so that a hostile
    // file cannot exhaust the stack.
    template<class TContents>
    void List(TContents AContents)
    {
        TDepth Depth(*this);
        CheckValue(vaList);
        AContents();
        CheckValue(vaNull);
    }

    // The record of one class level; False when anything in it threw. Blocks that follow the known ones
    // were written by newer versions and are skipped.
    template<class TBlocks>
    bool Record(TBlocks ABlocks)
    {
        return Guarded([&] {
            List([&] {
                ABlocks();
                SkipListRest();
            });
        });
    }

    // The same of a class that wrote its fields without a record before that version.
    template<class TBlocks, class TOldFields>
    bool Record(TBlocks ABlocks, TOldFields AOldFields, int ARecordSince = 500)
    {
        return GlobalVerzeSouboru < ARecordSince ? Guarded(AOldFields) : Record(ABlocks);
    }

    // A block of the record. One that is newer than the file is not expected: its fields keep their values.
    template<class TFields>
    void Block(int ANumber, TFields AFields)
    {
        if (GlobalVerzeSouboru < ANumber)
            return;
        List([&] {
            if (ReadInteger() != ANumber)
                throw EStreamError("Unexpected block");
            AFields();
        });
    }

private:
    // Counts the lists that are open.
    class TDepth {
    public:
        explicit TDepth(TReader &AReader) : FReader(AReader)
        {
            if (FReader.FDepth == MaxDepth)
                throw EStreamError("Nested too deeply");
            ++FReader.FDepth;
        }
        ~TDepth() { --FReader.FDepth; }
        TDepth(const TDepth &) = delete;
        TDepth &operator=(const TDepth &) = delete;

    private:
        TReader &FReader;
    };
    static constexpr int MaxDepth = 500; // a project nests some 30 deep

    template<class T>
    void Field(T &AField)
    {
        if constexpr (std::is_same_v<T, bool>)
            AField = ReadBoolean();
        else if constexpr (std::is_enum_v<T>)
            AField = ReadEnum<T>();
        else if constexpr (std::is_integral_v<T>)
            AField = ReadWhole<T>();
        else if constexpr (std::is_floating_point_v<T>)
            AField = ReadFloat();
        else if constexpr (std::is_same_v<T, QString>)
            AField = ReadString();
        else if constexpr (requires { *AField; }) // an owned member
            ReadObject(*AField);
        else if constexpr (requires { AField.Load(*this); })
            ReadObject(AField);
        else
            for (auto &Item : AField)
                Field(Item);
    }
    template<class T>
    T ReadWhole()
    {
        const qint64 Value = ReadInt64();
        if (!std::in_range<T>(Value))
            throw EStreamError("Number too large for its field");
        return T(Value);
    }
    // Whatever lies in an enum's type is read. An enum that indexes something says which values it has:
    //     constexpr bool IsStored(TDruhFiltru AValue) { return AValue <= _dfRamecek; }
    template<class T>
    T ReadEnum()
    {
        const T Value = T(ReadWhole<std::underlying_type_t<T>>());
        if constexpr (requires { IsStored(Value); })
            if (!IsStored(Value))
                throw EStreamError("Unknown value");
        return Value;
    }

    const char *Take(qsizetype ASize);
    template<class T>
    T TakeNumber();

    QByteArray FBytes;
    const char *FPosition;
    const char *FEnd;
    int FDepth = 0;
};
