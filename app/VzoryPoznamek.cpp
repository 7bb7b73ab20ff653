/*
 * Loads and saves note templates as text files in one folder. Reading and writing must agree on
 * the format: the name is the first line, the text follows, and control characters are escaped.
 */
#include "VzoryPoznamek.h"

#include "CodePage.h"
#include "Files.h"
#include "Kontext.h"
#include "qrv_FileUtils.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextFormat.h"

#include <QDir>
#include <QFile>

std::vector<TPoznamkaVzor> NactiVzoryPoznamek()
{
    const QDir Slozka(Kontext().TextyVzoryPath);
    std::vector<TPoznamkaVzor> Vzory;
    for (const QString &Soubor : Slozka.entryList({"*.txt"}, QDir::Files, QDir::Name)) {
        QByteArray Obsah;
        if (!ReadWholeFile(Slozka.filePath(Soubor), Obsah))
            continue;
        // "\r\n" goes first, or it would become two line ends. Splitting yields at least one part,
        // so takeFirst works on an empty file too, which is then skipped for want of a name.
        QStringList Radky = TextFromFileBytes(Obsah).replace("\r\n", "\r").replace('\n', '\r').split('\r');
        if (const QString Nazev = TrimText(DecodeCharEscapes(Radky.takeFirst())); !Nazev.isEmpty())
            Vzory.push_back({Slozka.filePath(Soubor), Nazev, DecodeCharEscapes(Radky.join('\r'))});
    }
    return Vzory;
}

// Made at once, so that two users who save at the same time get a file each.
static QString ZalozSoubor()
{
    MakeFolder(Kontext().TextyVzoryPath);
    for (int I = 1;; ++I) {
        const QString Soubor = Kontext().TextyVzoryPath + "Text" + QString::number(I) + ".txt";
        // A name that is taken leads on to the next number. A failure without such a file ends the
        // search, which would otherwise run forever; saving then reports it.
        if (MakeFile(Soubor) || !QFile::exists(Soubor)) // the folder cannot be written
            return Soubor;
    }
}

bool UlozPoznamkuJakoVzor(const QString &ANazev, const QString &AObsah, const QString &ASoubor)
{
    // All but those that end lines.
    const TCharSet Ridici = TCharSet::Range(0, 9) | TCharSet::Range(11, 12) | TCharSet::Range(14, 31);
    const QString Soubor = ASoubor.isEmpty() ? ZalozSoubor() : ASoubor;
    const bool Ulozeno = ReplaceFile(Soubor, TextToUtf16(EncodeCharEscapes(ANazev + '\r' + AObsah, Ridici)));
    if (!Ulozeno) {
        // Removes the file that ZalozSoubor has just made. A file that the caller named is kept.
        if (ASoubor.isEmpty())
            QFile::remove(Soubor);
        ShowFileSaveError(Soubor);
    }
    return Ulozeno;
}
