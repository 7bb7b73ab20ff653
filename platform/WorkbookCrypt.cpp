/*
 * Derives RC4 keys from a password and runs a workbook's stream through them. A cipher is made
 * either with a new salt, which also builds the FILEPASS content, or from the FILEPASS record
 * found in a stream; both ways set the hash name, key base and key size that BlockKey later turns
 * into one key per block. Reading a record also decrypts its verifier to find out whether the
 * password fits, which a caller should ask before it uses Apply. A wrong password is no exception,
 * while a broken or unknown header throws EWorkbookError.
 */
#include "WorkbookCrypt.h"

#include "WorkbookFormats.h"
#include "WorkbookXlsRecords.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/provider.h>
#include <openssl/rand.h>
#include <QStringEncoder>

namespace {

constexpr quint16 Rc4Form = 1;

constexpr int BlockSize = 1024; // each block of the stream has its own key
constexpr int SaltSize = 16;
constexpr int VerifierSize = 16;

// Where the standard form keeps its parts in the FILEPASS record.
constexpr int SaltPlace = 6;

struct TFree {
    void operator()(OSSL_LIB_CTX *P) const { OSSL_LIB_CTX_free(P); }
    void operator()(OSSL_PROVIDER *P) const { OSSL_PROVIDER_unload(P); }
    void operator()(EVP_CIPHER *P) const { EVP_CIPHER_free(P); }
    void operator()(EVP_CIPHER_CTX *P) const { EVP_CIPHER_CTX_free(P); }
};

// RC4 is in OpenSSL's legacy provider. That has a context of its own here: in the default one it would take
// away the ciphers of the whole program.
class TRc4 {
public:
    // The cipher is fetched only when the provider has loaded, so one check of FCipher covers both
    // failures.
    TRc4()
        : FLibrary(OSSL_LIB_CTX_new()),
          FProvider(OSSL_PROVIDER_load(FLibrary.get(), "legacy")),
          FCipher(FProvider ? EVP_CIPHER_fetch(FLibrary.get(), "RC4", nullptr) : nullptr),
          FContext(EVP_CIPHER_CTX_new())
    {
        if (!FCipher) {
            qWarning("RC4 of OpenSSL's legacy provider is missing: no XLS files with passwords");
            throw EWorkbookError("No RC4");
        }
    }

    // Starts the key stream anew. The cipher is set first without a key, because the key length
    // must be known before the key is handed over: a key of 56 bits has 7 bytes, not RC4's usual
    // 16.
    void SetKey(const QByteArray &AKey)
    {
        const auto Key = reinterpret_cast<const unsigned char *>(AKey.constData());
        Check(EVP_EncryptInit_ex2(FContext.get(), FCipher.get(), nullptr, nullptr, nullptr) &&
              EVP_CIPHER_CTX_set_key_length(FContext.get(), int(AKey.size())) &&
              EVP_EncryptInit_ex2(FContext.get(), nullptr, Key, nullptr, nullptr));
    }

    // Goes on in the key stream where the last call stopped; only SetKey begins it again.
    void Apply(const char *ASource, char *ATarget, int ASize)
    {
        int Written = 0;
        Check(EVP_EncryptUpdate(FContext.get(), reinterpret_cast<unsigned char *>(ATarget), &Written,
                                reinterpret_cast<const unsigned char *>(ASource), ASize) &&
              Written == ASize);
    }

    QByteArray Apply(QByteArrayView ASource)
    {
        QByteArray Result(ASource.size(), Qt::Uninitialized);
        Apply(ASource.data(), Result.data(), int(ASource.size()));
        return Result;
    }

private:
    static void Check(bool ADone)
    {
        if (!ADone)
            throw EWorkbookError("RC4 failed");
    }

    // Destroyed from the last to the first: context and cipher go before the provider they come
    // from, and the library context goes last. Keep this order.
    std::unique_ptr<OSSL_LIB_CTX, TFree> FLibrary;
    std::unique_ptr<OSSL_PROVIDER, TFree> FProvider;
    std::unique_ptr<EVP_CIPHER, TFree> FCipher;
    std::unique_ptr<EVP_CIPHER_CTX, TFree> FContext;
};

// The buffer has room for the longest digest and is cut to the real size, for MD5 from 64 bytes to
// 16. The null context is OpenSSL's default one, not that of TRc4.
QByteArray Hash(const char *AName, const QByteArray &ABytes)
{
    QByteArray Result(EVP_MAX_MD_SIZE, Qt::Uninitialized);
    size_t Size = 0;
    if (!EVP_Q_digest(nullptr, AName, nullptr, ABytes.constData(), ABytes.size(),
                      reinterpret_cast<unsigned char *>(Result.data()), &Size))
        throw EWorkbookError("Hash failed");
    return Result.first(Size);
}

// Two bytes for each UTF-16 unit, low byte first, without byte order mark or closing zero: "ab"
// gives 61 00 62 00.
QByteArray PasswordBytes(const QString &APassword)
{
    return QStringEncoder(QStringConverter::Utf16LE)(APassword);
}

// Records that are never encrypted.
bool IsPlain(quint16 ARecord)
{
    switch (ARecord) {
    case xrBof:
    case xrFilePass:
    case xrInterfaceHdr:
    case xrRrdHead:
    case xrUsrExcl:
    case xrFileLock:
    case xrRrdInfo:
        return true;
    default:
        return false;
    }
}

} // namespace

QByteArray RandomBytes(int ASize)
{
    QByteArray Result(ASize, Qt::Uninitialized);
    // Without this check a failure would hand out uninitialized memory as a salt.
    if (RAND_bytes(reinterpret_cast<unsigned char *>(Result.data()), ASize) != 1)
        throw EWorkbookError("No random numbers");
    return Result;
}

// Verifier and hash are encrypted in one run of block 0's key, as the reading constructor decrypts
// them. FPasswordFits keeps its default of true, since the password is the one just set.
TXlsCipher::TXlsCipher(const QString &APassword)
{
    const auto Salt = RandomBytes(SaltSize);
    const auto Verifier = RandomBytes(VerifierSize);
    MakeStandardKey(Salt, APassword);

    TRc4 Rc4;
    Rc4.SetKey(BlockKey(0));
    FFilePass = XlsBytes(Rc4Form, quint16(1), quint16(1), Salt, Rc4.Apply(Verifier + Hash("MD5", Verifier)));
}

std::optional<TXlsCipher> TXlsCipher::Of(const QByteArray &AStream, const QString &APassword)
{
    std::optional<TXlsCipher> Result;
    // The search ends at FILEPASS or at the first EOF, so a stream without FILEPASS in its globals
    // gives no cipher.
    ForEachRecord(AStream, [&](quint16 ARecord, qsizetype, QByteArrayView AContent) {
        if (ARecord == xrFilePass)
            Result = TXlsCipher(AContent, APassword);
        return ARecord != xrFilePass && ARecord != xrEof;
    });
    return Result;
}

TXlsCipher::TXlsCipher(QByteArrayView AFilePass, const QString &APassword)
    : FFilePass(AFilePass.toByteArray())
{
    // A part of the record; throws when the record is too short.
    const auto Part = [&](qsizetype APlace, qsizetype ASize) {
        // Written as a subtraction, so that it also holds for a record shorter than the part: the
        // right side is then negative and every place is too far.
        if (APlace > FFilePass.size() - ASize)
            throw EWorkbookError("Broken encryption header");
        return FFilePass.mid(APlace, ASize);
    };
    const auto Number = [&](qsizetype APlace) { return XlsNumber<quint32>(Part(APlace, 4).constData()); };

    const auto Form = XlsNumber<quint16>(Part(0, 2).constData());
    const auto Major = XlsNumber<quint16>(Part(2, 2).constData());
    const auto Minor = XlsNumber<quint16>(Part(4, 2).constData());
    QByteArray Proof; // verifier and its hash, encrypted
    if (Form == Rc4Form && Major == 1 && Minor == 1) {
        MakeStandardKey(Part(SaltPlace, SaltSize), APassword);
        Proof = Part(SaltPlace + SaltSize, 2 * VerifierSize);
    } else if (Form == Rc4Form && Major >= 2 && Major <= 4 && Minor == 2) {
        // Places in this form: header size at 10, header at 14 with the algorithm at 22 and the
        // key bits at 30. The verifier part follows the header, so with a header of 100 bytes it
        // begins at 114, its salt at 118, the encrypted verifier at 134 and the encrypted hash at
        // 154.
        constexpr quint32 Rc4Algorithm = 0x6801;
        constexpr int HeaderPlace = 14;
        const auto HeaderSize = Number(10);
        if (HeaderSize > 0xFFFF || Number(HeaderPlace + 8) != Rc4Algorithm)
            throw EWorkbookError("Unknown encryption");
        const auto VerifierPlace = HeaderPlace + qsizetype(HeaderSize);
        if (Number(VerifierPlace) != SaltSize)
            throw EWorkbookError("Broken encryption header");
        MakeProviderKey(Part(VerifierPlace + 4, SaltSize), APassword, int(Number(HeaderPlace + 16)));
        constexpr int Sha1Size = 20;
        // The 4 bytes between verifier and hash are not encrypted. They are left out, as the key
        // stream runs from the one straight into the other.
        Proof = Part(VerifierPlace + 4 + SaltSize, VerifierSize) +
                Part(VerifierPlace + 4 + SaltSize + VerifierSize + 4, Sha1Size);
    } else {
        throw EWorkbookError("Unknown encryption");
    }

    TRc4 Rc4;
    Rc4.SetKey(BlockKey(0));
    const auto Plain = Rc4.Apply(Proof);
    const auto Expected = Hash(FHash, Plain.first(VerifierSize));
    const auto Stored = Plain.mid(VerifierSize);
    // The sizes are compared first, because CRYPTO_memcmp reads the full length from both sides.
    FPasswordFits = Stored.size() == Expected.size() &&
                    CRYPTO_memcmp(Stored.constData(), Expected.constData(), Expected.size()) == 0;
}

QByteArray TXlsCipher::Apply(const QByteArray &AStream) const
{
    QByteArray Result(AStream.size(), Qt::Uninitialized);
    TRc4 Rc4;
    // A stream of 2,500 bytes takes the keys of blocks 0, 1 and 2, the last for 452 bytes.
    // Everything is run through the cipher, headers too, so that a byte's place in the stream
    // alone decides its key byte.
    for (qsizetype Place = 0; Place < AStream.size(); Place += BlockSize) {
        Rc4.SetKey(BlockKey(quint32(Place / BlockSize)));
        const auto Size = std::min<qsizetype>(BlockSize, AStream.size() - Place);
        Rc4.Apply(AStream.constData() + Place, Result.data() + Place, int(Size));
    }

    // The key runs on under what stays plain, so that is put back afterwards.
    bool Encrypted = false; // from the FILEPASS record on
    // Walks the source and not the result: its record headers are plain in both directions.
    // FILEPASS itself is still copied whole, since Encrypted is set after the copy.
    ForEachRecord(AStream, [&](quint16 ARecord, qsizetype APlace, QByteArrayView AContent) {
        qsizetype PlainSize = XlsHeaderSize;
        if (!Encrypted || IsPlain(ARecord))
            PlainSize += AContent.size();
        else if (ARecord == xrBoundSheet)
            PlainSize += std::min<qsizetype>(AContent.size(), 4); // where the sheet begins
        std::copy_n(AStream.constData() + APlace, PlainSize, Result.data() + APlace);
        Encrypted = Encrypted || ARecord == xrFilePass;
        return true;
    });
    return Result;
}

void TXlsCipher::MakeStandardKey(QByteArrayView ASalt, const QString &APassword)
{
    constexpr int UsedSize = 5; // 40 bits, as once was the law
    const auto Short = Hash("MD5", PasswordBytes(APassword)).first(UsedSize);
    FHash = "MD5";
    // Salt and shortened hash are 21 bytes, repeated to 336. Only the base is cut to 5 bytes; the
    // block keys keep all 16 bytes of their MD5, so BlockKey adds no zeros here.
    FKeyBase = Hash("MD5", (Short + ASalt.toByteArray()).repeated(16)).first(UsedSize);
    FKeySize = 16;
}

void TXlsCipher::MakeProviderKey(QByteArrayView ASalt, const QString &APassword, int AKeyBits)
{
    FHash = "SHA1";
    FKeyBase = Hash("SHA1", ASalt.toByteArray() + PasswordBytes(APassword));
    // A size of 0 stands for 40 bits. So 0 and 40 give 5 bytes and 128 gives 16; anything outside
    // 5 to 16 bytes is refused.
    FKeySize = AKeyBits == 0 ? 5 : AKeyBits / 8;
    if (FKeySize < 5 || FKeySize > 16)
        throw EWorkbookError("Unknown encryption");
}

// Needs one of the two Make methods to have run, as they set the hash, the base and the size.
QByteArray TXlsCipher::BlockKey(quint32 ABlock) const
{
    auto Key = Hash(FHash, FKeyBase + XlsBytes(ABlock)).first(FKeySize);
    if (FKeySize == 5)
        Key.append(11, 0); // the provider's keys of 40 bits are filled up with zeros
    return Key;
}
