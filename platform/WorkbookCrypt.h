#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

QByteArray RandomBytes(int ASize); // for salts and keys of every form

// The RC4 encryption of XLS workbooks: the standard form and the one of the cryptographic providers.
class TXlsCipher {
public:
    explicit TXlsCipher(const QString &APassword); // standard form with a new salt

    // That of a workbook's stream; none when it is not protected. Throws EWorkbookError when the form is
    // unknown.
    static std::optional<TXlsCipher> Of(const QByteArray &AStream, const QString &APassword);

    bool PasswordFits() const { return FPasswordFits; }
    const QByteArray &FilePass() const { return FFilePass; } // content of the record that describes it

    // Encrypts or decrypts the workbook's stream, which is the same. Record headers stay plain, and so do
    // a few records that are needed before the password is known.
    QByteArray Apply(const QByteArray &AStream) const;

private:
    TXlsCipher(QByteArrayView AFilePass, const QString &APassword);

    void MakeStandardKey(QByteArrayView ASalt, const QString &APassword);
    void MakeProviderKey(QByteArrayView ASalt, const QString &APassword, int AKeyBits);
    QByteArray BlockKey(quint32 ABlock) const;

    QByteArray FFilePass;
    const char *FHash = nullptr;
    QByteArray FKeyBase; // hashed with a block's number it gives the block's key
    int FKeySize = 0;    // bytes
    bool FPasswordFits = true;
};
