/*
 * Decrypts and encrypts workbook packages that are wrapped in a compound file. DecryptPackage
 * takes the version from the EncryptionInfo stream and goes on with the agile or the standard
 * scheme. Both hash the password with a salt, derive keys from that hash and compare a stored
 * verifier before they decrypt the EncryptedPackage stream. A wrong password gives an empty
 * optional, broken data an exception. EncryptPackage goes the agile way in the other direction,
 * with random salts and keys.
 */
#include "WorkbookXlsxPassword.h"

#include "WorkbookCrypt.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsRecords.h"
#include "WorkbookXlsxXml.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <QStringEncoder>
#include <QtEndian>

namespace {

constexpr int AesBlock = 16;

// Spreadsheet programs hash a password 50,000 or 100,000 times. A file may ask for more, but not for hours.
constexpr int WrittenRounds = 100'000;
// DecryptAgile refuses a larger count from the file before any hashing of the password begins.
constexpr int MostRounds = 1'000'000;

quint32 NumberAt(const QByteArray &ABytes, qsizetype APlace)
{
    // Sizes are signed, so a place behind the end gives a negative difference and is caught too.
    // With 10 bytes and place 8 there are 2 left, which is too few.
    if (ABytes.size() - APlace < 4)
        throw EWorkbookError("Broken encryption");
    return qFromLittleEndian<quint32>(ABytes.constData() + APlace);
}

// Cut to the size, or filled up the way the format does it.
QByteArray Fitted(const QByteArray &ABytes, qsizetype ASize)
{
    return ABytes.leftJustified(ASize, '\x36', /*truncate=*/true);
}

// One hash method together with a context that is used again for each hash. The call operator is
// const but changes that context, so two threads must not share an object.
class THash {
public:
    // Agile files bring the name in their XML, so a name that OpenSSL does not know ends here with
    // an exception.
    explicit THash(const QByteArray &AName) // as files name it
        : FMethod(EVP_MD_fetch(nullptr, AName, nullptr), EVP_MD_free),
          FContext(EVP_MD_CTX_new(), EVP_MD_CTX_free)
    {
        if (!FMethod || !FContext)
            throw EWorkbookError("Unknown hash");
    }

    int Size() const { return EVP_MD_get_size(FMethod.get()); }

    QByteArray operator()(const QByteArray &AFirst, const QByteArray &ASecond = {}) const
    {
        QByteArray Hash(Size(), Qt::Uninitialized);
        // Starting anew drops what an earlier call left in the context. The two parts are hashed
        // as if they were one piece, and an empty second part adds nothing.
        if (!EVP_DigestInit_ex2(FContext.get(), FMethod.get(), nullptr) ||
            !EVP_DigestUpdate(FContext.get(), AFirst.constData(), size_t(AFirst.size())) ||
            !EVP_DigestUpdate(FContext.get(), ASecond.constData(), size_t(ASecond.size())) ||
            !EVP_DigestFinal_ex(FContext.get(), reinterpret_cast<unsigned char *>(Hash.data()), nullptr))
            throw EWorkbookError("Hash failed");
        return Hash;
    }

    // Salt and password, hashed so often that guessing takes long.
    QByteArray OfPassword(const QByteArray &ASalt, const QString &APassword, int ARounds) const
    {
        auto Hash = (*this)(ASalt, QStringEncoder(QStringConverter::Utf16LE)(APassword));
        // The number of the round goes before the previous hash; the other order would give other
        // keys. With no rounds the hash of salt and password is the result.
        for (int I = 0; I < ARounds; ++I)
            Hash = (*this)(XlsBytes(quint32(I)), Hash);
        return Hash;
    }

    QByteArray Hmac(const QByteArray &AKey, const QByteArray &AData) const
    {
        QByteArray Hash(Size(), Qt::Uninitialized);
        if (!HMAC(FMethod.get(), AKey.constData(), int(AKey.size()),
                  reinterpret_cast<const unsigned char *>(AData.constData()), size_t(AData.size()),
                  reinterpret_cast<unsigned char *>(Hash.data()), nullptr))
            throw EWorkbookError("Hash failed");
        return Hash;
    }

private:
    std::unique_ptr<EVP_MD, void (*)(EVP_MD *)> FMethod;
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX *)> FContext;
};

// The values go straight to EVP_CipherInit_ex2, where 0 decrypts and 1 encrypts, so the order must
// stay.
enum TDirection { Decrypt, Encrypt };

// AES over whole blocks: chained (CBC) from the start value, or each block alone (ECB) without one.
QByteArray Aes(TDirection ADirection, const QByteArray &AKey, const QByteArray &AStart,
               const QByteArray &AData)
{
    // The size of the key picks the cipher: 32 bytes with a start value give AES-256-CBC, 16 bytes
    // without one AES-128-ECB. For a size that AES does not have, the fetch finds nothing and the
    // check below throws.
    const auto Name =
        QByteArray("AES-") + QByteArray::number(AKey.size() * 8) + (AStart.isEmpty() ? "-ECB" : "-CBC");
    const std::unique_ptr<EVP_CIPHER, void (*)(EVP_CIPHER *)> Cipher(EVP_CIPHER_fetch(nullptr, Name, nullptr),
                                                                     EVP_CIPHER_free);
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX *)> Context(EVP_CIPHER_CTX_new(),
                                                                              EVP_CIPHER_CTX_free);
    QByteArray Result(AData.size(), Qt::Uninitialized);
    int Size = 0;
    const auto Bytes = [](const QByteArray &AFrom) {
        return reinterpret_cast<const unsigned char *>(AFrom.constData());
    };
    // The tests run from left to right, so cipher and context are known to exist before they are
    // used. OpenSSL takes the size as int, hence the limit. As the data are whole blocks and
    // padding is off, the update puts out everything and no final call is needed.
    if (!Cipher || !Context || AData.size() % AesBlock != 0 || AData.size() > INT_MAX ||
        !EVP_CipherInit_ex2(Context.get(), Cipher.get(), Bytes(AKey), Bytes(AStart), ADirection, nullptr) ||
        !EVP_CIPHER_CTX_set_padding(Context.get(), 0) ||
        !EVP_CipherUpdate(Context.get(), reinterpret_cast<unsigned char *>(Result.data()), &Size,
                          Bytes(AData), int(AData.size())))
        throw EWorkbookError("Broken encryption");
    return Result;
}

// The encrypted stream begins with the size of the package, without the bytes that fill its last block.
constexpr qsizetype SizeOfSize = 8;

QByteArray WholeBlocks(const QByteArray &AStream)
{
    // An incomplete block at the end is left out: of 43 bytes, 8 are the size, and of the other 35
    // the first 32 are taken. The stream must have at least 8 bytes, which DecryptPackage checks.
    return AStream.mid(SizeOfSize, (AStream.size() - SizeOfSize) / AesBlock * AesBlock);
}

QByteArray WithoutFilling(const QByteArray &AStream, const QByteArray &APackage)
{
    // Compared without a sign, so that a huge number in the file cannot turn negative and pass. A
    // size of 20 with 32 decrypted bytes gives the first 20.
    const auto Size = qFromLittleEndian<quint64>(AStream.constData());
    if (Size > quint64(APackage.size()))
        throw EWorkbookError("Broken encryption");
    return APackage.first(qsizetype(Size));
}

// ---- The standard scheme: SHA-1 and AES without chaining

// Key from the hash of the password, as CryptDeriveKey does it.
QByteArray StandardKey(const THash &AHash, const QByteArray &APasswordHash, qsizetype ASize)
{
    // Lays the hash over the start of 64 equal bytes with XOR and hashes the result. The hash must
    // not be longer than 64 bytes; that of SHA-1 has 20.
    const auto Filled = [&](char AFilling) {
        QByteArray Bytes(64, AFilling);
        for (qsizetype I = 0; I < APasswordHash.size(); ++I)
            Bytes[I] = char(Bytes[I] ^ APasswordHash[I]);
        return AHash(Bytes);
    };
    // Two SHA-1 hashes are 40 bytes together, enough for the longest key of 32.
    return (Filled('\x36') + Filled('\x5C')).first(ASize);
}

std::optional<QByteArray> DecryptStandard(const QByteArray &AInfo, const QByteArray &AStream,
                                          const QString &APassword)
{
    constexpr int Rounds = 50'000;
    constexpr qsizetype Header = 12; // behind version, flags and its own size; the verifier follows it
    // The file gives the size in bits: 128 becomes 16 bytes.
    const auto KeySize = NumberAt(AInfo, Header + 16) / 8;
    // Added in 64 bits, as the size of the header comes from the file and could overflow 32. With
    // a header of 140 bytes the verifier begins at 152, and the check below asks for 224 bytes.
    // The last field read there begins at 40 and has 32 bytes, which makes the 72.
    const auto Verifier = Header + qint64(NumberAt(AInfo, 8));
    if ((KeySize != 16 && KeySize != 24 && KeySize != 32) || AInfo.size() < Verifier + 72)
        throw EWorkbookError("Broken encryption");

    const THash Hash("SHA1");
    const auto PasswordHash = Hash.OfPassword(AInfo.mid(Verifier + 4, 16), APassword, Rounds);
    // The hash of the password is hashed once more with the number 0 behind it before the key is
    // made from it.
    const auto Key = StandardKey(Hash, Hash(PasswordHash, XlsBytes(quint32(0))), KeySize);
    const auto Input = Aes(Decrypt, Key, {}, AInfo.mid(Verifier + 20, 16));
    const auto Expected = Aes(Decrypt, Key, {}, AInfo.mid(Verifier + 40, 32));
    // The stored hash was filled up to 32 bytes for AES, while SHA-1 gives 20, so only the
    // beginning can be compared.
    if (!Expected.startsWith(Hash(Input)))
        return {};

    return WithoutFilling(AStream, Aes(Decrypt, Key, {}, WholeBlocks(AStream)));
}

// ---- The agile scheme: described in XML

constexpr quint32 AgileVersion = 0x00040004;

// Each encrypted value has a key or start value of its own, made with these.
constexpr char VerifierInputBlock[] = "\xFE\xA7\xD2\x76\x3B\x4B\x9E\x79";
// These become QByteArray when they are passed on, and that conversion stops at the first zero
// byte. A block with a zero inside would be cut short.
constexpr char VerifierHashBlock[] = "\xD7\xAA\x0F\x6D\x30\x61\x34\x4E";
constexpr char PackageKeyBlock[] = "\x14\x6E\x0B\xE7\xAB\xAC\xD0\xD6";
constexpr char HmacKeyBlock[] = "\x5F\xB2\xAD\x01\x0C\xB9\xE1\xF6";
constexpr char HmacValueBlock[] = "\xA0\x67\x7F\x02\xB2\x2C\x84\x33";

// What to encrypt with: the package, or with the password the package's key.
struct TAgileCipher {
    QByteArray HashName = "SHA512";
    QByteArray Salt;
    int KeySize = 32;

    // Gives the start value for one piece of data. The block is the number of a segment or one of
    // the constants above, so equal contents in different places are encrypted differently.
    QByteArray Start(const THash &AHash, const QByteArray &ABlock) const
    {
        return Fitted(AHash(Salt, ABlock), AesBlock);
    }
};

// Package describes how the content is encrypted, Password how the key of the package and the
// verifier are. The byte arrays hold the values as they stand in the XML after Base64, still
// encrypted.
struct TAgileInfo {
    TAgileCipher Package;
    QByteArray HmacKey;
    QByteArray HmacValue;

    TAgileCipher Password;
    int Rounds = WrittenRounds;
    QByteArray VerifierInput;
    QByteArray VerifierHash;
    QByteArray PackageKey;
};

class TAgileHandler : public TXmlHandler {
public:
    TAgileInfo Info;

    void BeginElement(std::string_view AName, const TXmlAttributes &AAttributes) override
    {
        const auto Text = [&](std::string_view AAttribute) {
            const auto Value = AAttributes[AAttribute];
            return QByteArray(Value.data(), qsizetype(Value.size()));
        };
        const auto Bytes = [&](std::string_view AAttribute) {
            return QByteArray::fromBase64(Text(AAttribute));
        };
        const auto Cipher = [&] {
            if (Text("cipherAlgorithm") != "AES" || Text("cipherChaining") != "ChainingModeCBC")
                throw EWorkbookError("Unknown encryption");
            // A missing attribute or one that is no number gives 0, which the next check refuses.
            const int KeySize = Text("keyBits").toInt() / 8;
            if (KeySize != 16 && KeySize != 24 && KeySize != 32)
                throw EWorkbookError("Unknown encryption");
            return TAgileCipher{Text("hashAlgorithm"), Bytes("saltValue"), KeySize};
        };

        if (AName == "keyData") {
            Info.Package = Cipher();
        } else if (AName == "dataIntegrity") {
            Info.HmacKey = Bytes("encryptedHmacKey");
            Info.HmacValue = Bytes("encryptedHmacValue");
        } else if (AName == "encryptedKey" &&
                   !AAttributes["spinCount"].empty()) { // others are for certificates
            Info.Password = Cipher();
            Info.Rounds = Text("spinCount").toInt();
            Info.VerifierInput = Bytes("encryptedVerifierHashInput");
            Info.VerifierHash = Bytes("encryptedVerifierHashValue");
            Info.PackageKey = Bytes("encryptedKeyValue");
        }
    }
};

// Encrypts or decrypts the package in its segments.
QByteArray AgilePackage(TDirection ADirection, const TAgileCipher &ACipher, const QByteArray &AKey,
                        const QByteArray &AData)
{
    // Each segment is chained by itself, from a start value made with its number. 10,000 bytes are
    // done as 4096, 4096 and 1808. Segments are whole blocks except perhaps the last, so callers
    // must pass whole blocks or Aes throws.
    constexpr qsizetype Segment = 4096;
    const THash Hash(ACipher.HashName);
    QByteArray Result;
    Result.reserve(AData.size());
    for (qsizetype I = 0; I * Segment < AData.size(); ++I)
        Result +=
            Aes(ADirection, AKey, ACipher.Start(Hash, XlsBytes(quint32(I))), AData.mid(I * Segment, Segment));
    return Result;
}

std::optional<QByteArray> DecryptAgile(const QByteArray &AInfo, const QByteArray &AStream,
                                       const QString &APassword)
{
    TAgileHandler Handler;
    ParseXml(AInfo, Handler);
    const auto &Info = Handler.Info;
    // The salt is still empty when the XML had no key that is made from a password.
    if (Info.Rounds < 0 || Info.Rounds > MostRounds || Info.Password.Salt.isEmpty())
        throw EWorkbookError("Unknown encryption");

    const THash Hash(Info.Password.HashName);
    const auto PasswordHash = Hash.OfPassword(Info.Password.Salt, APassword, Info.Rounds);
    // Here the salt itself is the start value and the block goes into the key. For the package it
    // is the other way round: one key, and the block goes into the start value.
    const auto Value = [&](const QByteArray &ABlock, const QByteArray &AEncrypted) {
        const auto Key = Fitted(Hash(PasswordHash, ABlock), Info.Password.KeySize);
        return Aes(Decrypt, Key, Fitted(Info.Password.Salt, AesBlock), AEncrypted);
    };
    const auto Input = Value(VerifierInputBlock, Info.VerifierInput);
    // Behind the hash there may be filling, such as 12 bytes after the 20 of SHA-1, so the
    // beginning is compared.
    if (!Value(VerifierHashBlock, Info.VerifierHash).startsWith(Hash(Input)))
        return {};

    // Cuts off filling as well: a key of 24 bytes is stored in 32.
    const auto Key = Value(PackageKeyBlock, Info.PackageKey).left(Info.Package.KeySize);
    if (!Info.HmacValue.isEmpty()) {
        const THash PackageHash(Info.Package.HashName);
        const auto Stored = [&](const QByteArray &ABlock, const QByteArray &AEncrypted) {
            return Aes(Decrypt, Key, Info.Package.Start(PackageHash, ABlock), AEncrypted)
                .left(PackageHash.Size());
        };
        // The HMAC is taken over the stream as it is stored, encrypted and with the size in front,
        // so it can be compared before the package is decrypted.
        if (Stored(HmacValueBlock, Info.HmacValue) !=
            PackageHash.Hmac(Stored(HmacKeyBlock, Info.HmacKey), AStream))
            throw EWorkbookError("The encrypted package was changed");
    }
    return WithoutFilling(AStream, AgilePackage(Decrypt, Info.Package, Key, WholeBlocks(AStream)));
}

QByteArray AgileInfoText(const TAgileInfo &AInfo)
{
    const auto Text = [](const QByteArray &ABytes) { return QString::fromLatin1(ABytes.toBase64()); };
    // These values are fixed and must agree with the defaults of TAgileCipher, a key of 32 bytes
    // and SHA512 with its 64, and with the salts of 16 bytes that EncryptPackage makes. Change one
    // and the others have to follow.
    const QString Cipher = R"(saltSize="16" blockSize="16" keyBits="256" hashSize="64" cipherAlgorithm="AES"
 cipherChaining="ChainingModeCBC" hashAlgorithm="SHA512")";
    return QString(R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<encryption xmlns="http://schemas.microsoft.com/office/2006/encryption"
 xmlns:p="http://schemas.microsoft.com/office/2006/keyEncryptor/password"><keyData %1
 saltValue="%2"/><dataIntegrity encryptedHmacKey="%3"
 encryptedHmacValue="%4"/><keyEncryptors><keyEncryptor
 uri="http://schemas.microsoft.com/office/2006/keyEncryptor/password"><p:encryptedKey spinCount="%5" %1
 saltValue="%6" encryptedVerifierHashInput="%7"
 encryptedVerifierHashValue="%8"
 encryptedKeyValue="%9"/></keyEncryptor></keyEncryptors></encryption>)")
        .arg(Cipher, Text(AInfo.Package.Salt), Text(AInfo.HmacKey), Text(AInfo.HmacValue),
             QString::number(AInfo.Rounds), Text(AInfo.Password.Salt), Text(AInfo.VerifierInput),
             Text(AInfo.VerifierHash), Text(AInfo.PackageKey))
        .toLatin1();
}

// A text of the streams below: its size in bytes, UTF-16, filled up to whole numbers.
QByteArray SizedText(const QString &AText)
{
    // The size counts the text without its filling: three letters are 6 bytes, so 6 is written and
    // the text filled up to 8.
    const QByteArray Text = QStringEncoder(QStringConverter::Utf16LE)(AText);
    return XlsBytes(quint32(Text.size())) + Text.leftJustified((Text.size() + 3) / 4 * 4, '\0');
}

// The streams that say how the package is encrypted. They are the same in every file.
void AddDataSpaces(TCompoundFile &AFile)
{
    const auto Versions = XlsBytes(1, 1, 1); // of reader, updater and writer

    const auto Entry =
        XlsBytes(1, 0) + SizedText("EncryptedPackage") + SizedText("StrongEncryptionDataSpace");
    const auto Transform = XlsBytes(1) + SizedText("{FF9A3F03-56EF-4613-BDD5-5A41C1D07246}");

    const auto Folder = QChar(6) + QString("DataSpaces/");
    AFile[Folder] = {};
    AFile[Folder + "Version"] = SizedText("Microsoft.Container.DataSpaces") + Versions;
    // The length of the entry includes the 4 bytes of the length field itself, hence the addition.
    AFile[Folder + "DataSpaceMap"] = XlsBytes(8, 1, int(Entry.size() + 4)) + Entry;
    AFile[Folder + "DataSpaceInfo/"] = {};
    AFile[Folder + "DataSpaceInfo/StrongEncryptionDataSpace"] =
        XlsBytes(8, 1) + SizedText("StrongEncryptionTransform");
    AFile[Folder + "TransformInfo/"] = {};
    AFile[Folder + "TransformInfo/StrongEncryptionTransform/"] = {};
    // The escape ends before the P, as that is no hexadecimal digit.
    AFile[Folder + "TransformInfo/StrongEncryptionTransform/\x06Primary"] =
        XlsBytes(int(Transform.size() + 4)) + Transform +
        SizedText("Microsoft.Container.EncryptionTransform") + Versions + XlsBytes(0, 0, 0, 4);
}

} // namespace

std::optional<QByteArray> DecryptPackage(const QByteArray &ABytes, const QString &APassword)
{
    const auto File = ReadCompoundFile(ABytes);
    // The smallest size that callers ask for makes their later reads at fixed places possible: 8
    // bytes before the XML, and the 8 of the package's size.
    const auto Stream = [&](const QString &AName, qsizetype ASize) {
        const auto Found = File.find(AName);
        if (Found == File.end() || Found->second.size() < ASize)
            throw EWorkbookError("Broken encryption");
        return Found->second;
    };
    const auto Info = Stream("EncryptionInfo", 8);
    const auto Package = Stream("EncryptedPackage", SizeOfSize);

    const auto Version = NumberAt(Info, 0);
    if (Version == AgileVersion)
        return DecryptAgile(Info.mid(8), Package, APassword);
    // The upper half decides and the lower is not looked at: 0x00020003 shifted by 16 is 2.
    if (Version >> 16 == 2)
        return DecryptStandard(Info, Package, APassword);
    throw EWorkbookError("Unknown encryption");
}

QByteArray EncryptPackage(const QByteArray &APackage, const QString &APassword)
{
    TAgileInfo Info;
    Info.Package.Salt = RandomBytes(16);
    Info.Password.Salt = RandomBytes(16);
    const THash Hash(Info.Package.HashName);

    const auto Key = RandomBytes(Info.Package.KeySize);
    // 35 bytes are filled up to 48. The true size goes in front of the stream, so that
    // WithoutFilling can cut the zeros off again.
    const auto Filled = APackage.leftJustified((APackage.size() + AesBlock - 1) / AesBlock * AesBlock, '\0');
    const auto Stream = XlsBytes(quint64(APackage.size())) + AgilePackage(Encrypt, Info.Package, Key, Filled);

    // As long as the hash, 64 bytes, and thus whole blocks for Aes, which would refuse others. The
    // same holds for the package key of 32 bytes and the verifier of 16.
    const auto HmacKey = RandomBytes(Hash.Size());
    Info.HmacKey = Aes(Encrypt, Key, Info.Package.Start(Hash, HmacKeyBlock), HmacKey);
    // Needs the finished stream, so the package must be encrypted before this.
    Info.HmacValue = Aes(Encrypt, Key, Info.Package.Start(Hash, HmacValueBlock), Hash.Hmac(HmacKey, Stream));

    const auto PasswordHash = Hash.OfPassword(Info.Password.Salt, APassword, Info.Rounds);
    const auto Value = [&](const QByteArray &ABlock, const QByteArray &APlain) {
        // The salt has the 16 bytes of a block, so it can be the start value as it is;
        // DecryptAgile has to fit salts of other sizes.
        return Aes(Encrypt, Fitted(Hash(PasswordHash, ABlock), Info.Password.KeySize), Info.Password.Salt,
                   APlain);
    };
    // A random value is stored along with its hash, both encrypted by way of the password. When
    // reading, a password is right if the two match again.
    const auto Input = RandomBytes(16);
    Info.VerifierInput = Value(VerifierInputBlock, Input);
    Info.VerifierHash = Value(VerifierHashBlock, Hash(Input));
    Info.PackageKey = Value(PackageKeyBlock, Key);

    TCompoundFile File;
    File["EncryptedPackage"] = Stream;
    // The XML is made last, when all encrypted values are in Info.
    File["EncryptionInfo"] = XlsBytes(AgileVersion, quint32(0x40)) + AgileInfoText(Info);
    AddDataSpaces(File);
    return WriteCompoundFile(File);
}
