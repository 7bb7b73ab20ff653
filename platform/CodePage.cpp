#include "CodePage.h"

#include <QStringConverter>

static constexpr char AnsiCodePage[] = "windows-1250";

QString TextFromAnsi(QByteArrayView ABytes)
{
    // Nearly all texts are plain, and then no converter has to be opened.
    if (std::none_of(ABytes.begin(), ABytes.end(), [](char C) { return C & 0x80; }))
        return QString::fromLatin1(ABytes);
    return QStringDecoder(AnsiCodePage)(ABytes);
}

QByteArray TextToAnsi(const QString &AText)
{
    QByteArray Bytes = QStringEncoder(AnsiCodePage)(AText);
    // Qt puts the character 26 for letters that the code page lacks.
    if (Bytes.contains('\x1A')) {
        const QList<uint> Letters = AText.toUcs4();
        for (qsizetype I = 0; I < Bytes.size(); ++I)
            if (Bytes[I] == '\x1A' && Letters[I] != 0x1A)
                Bytes[I] = '?';
    }
    return Bytes;
}
