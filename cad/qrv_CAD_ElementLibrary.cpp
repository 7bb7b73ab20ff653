/*
 * Keeps the drawing components in a map by name, each with its source and its symbols, and serves
 * them to several threads. Whatever is read, from a symbol file, a source file or
 * NastavPopisElementu, ends in Zarad, which translates sources that come without symbols and
 * merges them into the map. The methods that look at the map get their lock from Zamkni, which
 * first reads the last file again if it has changed and SynchronizedRead is on. FZamek isn't
 * recursive, so nobody who holds it may call Zamkni, Nacti, Zarad or Zapis.
 */
#include "qrv_CAD_ElementLibrary.h"

#include "CodePage.h"
#include "Files.h"
#include "Pathes.h"
#include "qrv_Arrays.h"
#include "qrv_CAD_Interpreter.h"
#include "qrv_CAD_Lexer.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"

#include <QCoreApplication>
#include <QDir>
#include <QRegularExpression>

// --- Files

static bool PrectiSymboly(const QByteArray &ABytes, std::vector<TPopisElementu> &OElementy)
{
    TReader R(ABytes);
    return R.Guarded([&] {
        int Verze = 0;
        // A heading is a text and a version number, as ZapisSouborLexikalnichSymbolu writes them.
        // Without it the version stays 0, the elements have no group field and go to Main.
        if (R.NextValue() == vaString) { // the oldest files have no heading
            R.ReadString();
            Verze = R.ReadInteger();
        }
        for (int Zbyva = R.ReadInteger(); Zbyva > 0; --Zbyva) {
            TPopisElementu Element;
            R.List([&] {
                Element.Nazev = R.ReadString();
                if (Verze > 0)
                    Element.Skupina = R.ReadString();
                Element.Popis = R.ReadString();
                Element.Symboly = std::make_shared<Tqrv_ArrayOfInteger>(LoadIntegerArray(R));
            });
            if (Element.Skupina.isEmpty())
                Element.Skupina = "Main";
            // Added one by one, so that those ahead of a damaged place are kept.
            OElementy.push_back(Element);
        }
    });
}

// Components begin and end at the beginning of a line. What stands between them is for the reader only.
static std::vector<TPopisElementu> VyjmiElementy(const QStringList &ALines)
{
    static const QRegularExpression Hlavicka("^COMPONENT\\s+(\\S+)\\s+IS\\b");
    std::vector<TPopisElementu> Elementy;
    bool JeUvnitr = false;
    for (const QString &Line : ALines) {
        const QString Text = TrimText(Line).toUpper();
        // The text is in upper case by now, so "Component Flange is" opens FLANGE. A heading
        // inside an open component is just another line of it.
        if (const auto Shoda = Hlavicka.match(Text); !JeUvnitr && Shoda.hasMatch()) {
            JeUvnitr = true;
            Elementy.push_back({.Nazev = Shoda.captured(1)});
        }
        // Stands between the two changes of JeUvnitr, so that the source includes its heading and
        // its ENDCOMP. Line is added and not Text, which has lost the letter case.
        if (JeUvnitr)
            Elementy.back().Popis += Line + "\r\n";
        if (Text.startsWith("ENDCOMP"))
            JeUvnitr = false;
    }
    if (JeUvnitr) // without an end
        Elementy.pop_back();
    return Elementy;
}

bool TKnihovnaElementu::Nacti(const QString &AFileName, TDruhSouboru ADruh) const
{
    // Taken before the reading: a change made meanwhile is newer than Cas, and Zamkni can notice
    // it.
    const QDateTime Cas = GetFileDateTime(AFileName);
    if (!Cas.isValid()) {
        GlobalDebugLog().WriteError(Name + ": Nemohu najít soubor " + AFileName);
        return false;
    }
    {
        const std::lock_guard Zamek(FZamek);
        // Noted even if the reading then fails, so that a bad file isn't tried again by every
        // query, only after its next change.
        FSoubor = {AFileName, ADruh, Cas};
    }

    std::vector<TPopisElementu> Elementy;
    bool Result;
    if (ADruh == Symboly) {
        QByteArray Bytes;
        Result = ReadWholeFile(AFileName, Bytes) && PrectiSymboly(Bytes, Elementy);
    } else {
        Tqrv_StringList Lines;
        Result = Lines.LoadFromFile(AFileName);
        Elementy = VyjmiElementy(Lines.Lines());
    }
    if (!Result)
        GlobalDebugLog().WriteError(Name + ": Nemohu přečíst soubor " + AFileName);
    // After an error too, for the elements that were read before it.
    Zarad(std::move(Elementy));
    return Result;
}

bool TKnihovnaElementu::NactiSouborLexikalnichSymbolu(const QString &AFileName)
{
    if (!Nacti(AFileName, Symboly))
        return false;
    SouborLexikalnichSymbolu = AFileName;
    return true;
}

bool TKnihovnaElementu::NactiSouborZdrojovychTextu(const QString &AFileName)
{
    if (!Nacti(AFileName, ZdrojoveTexty))
        return false;
    SouborZdrojovychTextu = AFileName;
    return true;
}

bool TKnihovnaElementu::Zapis(const QString &AFileName, const QByteArray &ABytes) const
{
    if (!ReplaceFile(AFileName, ABytes))
        return false;
    const std::lock_guard Zamek(FZamek);
    if (FSoubor && FSoubor->Nazev == AFileName)
        FSoubor->Cas = GetFileDateTime(AFileName); // it need not be read again
    return true;
}

bool TKnihovnaElementu::ZapisSouborLexikalnichSymbolu(const QString &AFileName, bool AUkladatPopis) const
{
    TWriter W;
    W.WriteString("ELEMENTS");
    W.WriteInteger(1);
    {
        // The block lets go of the lock before Zapis, which takes it again.
        const auto Zamek = Zamkni();
        W.WriteInteger(qint64(FElementy.size()));
        for (const auto &[Klic, Element] : FElementy)
            W.List([&, &Element = Element] {
                W.WriteString(Element.Nazev);
                W.WriteString(Element.Skupina);
                // Left empty rather than out, because the reader expects the field.
                W.WriteString(AUkladatPopis ? Element.Popis : QString());
                SaveIntegerArray(*Element.Symboly, W);
            });
    }
    return Zapis(AFileName, W.Bytes());
}

bool TKnihovnaElementu::ZapisSouborZdrojovychTextu(const QString &AFileName) const
{
    QString Text;
    {
        const auto Zamek = Zamkni();
        // The line end keeps the next COMPONENT at the start of a line, even after a source that
        // was set without a final one.
        for (const auto &[Klic, Element] : FElementy)
            Text += Element.Popis + "\r\n";
    }
    return !Text.isEmpty() && Zapis(AFileName, TextToFileBytes(Text));
}

// Names of files, separated by "|", as they are opened.
static QString DejUplneNazvy(const QString &ASoubory)
{
    const QDir SlozkaProgramu(QCoreApplication::applicationDirPath());
    QStringList Nazvy;
    // Relative names are taken from the program's folder and absolute ones stay as they are, which
    // is how filePath works; otherwise the current folder would decide.
    for (const QString &Soubor : GlobalUsedPathes().TranslatePath(ASoubory).split('|', Qt::SkipEmptyParts))
        Nazvy += SlozkaProgramu.filePath(TrimText(Soubor));
    return Nazvy.join('|');
}

void TKnihovnaElementu::Loaded()
{
    SouborLexikalnichSymbolu = DejUplneNazvy(SouborLexikalnichSymbolu);
    SouborZdrojovychTextu = DejUplneNazvy(SouborZdrojovychTextu);
    if (!Active)
        return;
    if (!SouborLexikalnichSymbolu.isEmpty()) {
        // split makes a list of its own, so the loop isn't disturbed when each successful reading
        // sets SouborLexikalnichSymbolu to its one file.
        for (const QString &Soubor : SouborLexikalnichSymbolu.split('|'))
            Active = NactiSouborLexikalnichSymbolu(Soubor);
    } else if (!SouborZdrojovychTextu.isEmpty()) {
        Active = NactiSouborZdrojovychTextu(SouborZdrojovychTextu);
    } else {
        Active = false;
        GlobalDebugLog().WriteError(Name + ": Není nastaven žádný soubor k otevření !");
    }
}

// --- Elements

std::unique_lock<std::mutex> TKnihovnaElementu::Zamkni() const
{
    std::unique_lock Zamek(FZamek);
    if (SynchronizedRead && FSoubor && GetFileDateTime(FSoubor->Nazev) > FSoubor->Cas) {
        // Nacti takes the lock itself and replaces FSoubor, hence the copy and the unlocking.
        // Callers must hold the returned lock as long as they use FElementy.
        const TSoubor Soubor = *FSoubor;
        Zamek.unlock();
        Nacti(Soubor.Nazev, Soubor.Druh);
        Zamek.lock();
    }
    return Zamek;
}

void TKnihovnaElementu::Zarad(std::vector<TPopisElementu> AElementy) const
{
    // Translated before the lock is taken, so that other threads needn't wait for it. A source
    // that can't be analysed gets an empty list of symbols, not null; null thus means that there
    // is no such element.
    for (TPopisElementu &Element : AElementy) {
        Element.Nazev = Element.Nazev.toUpper();
        if (!Element.Symboly || Element.Symboly->empty())
            Element.Symboly = std::make_shared<Tqrv_ArrayOfInteger>(
                ProvedLexikalniAnalyzu(Element.Popis).value_or(TLexikalniSymboly()).Symboly);
    }
    const std::lock_guard Zamek(FZamek);
    for (TPopisElementu &Element : AElementy) {
        // An element already there keeps its group. Its symbols are replaced by a new pointer, so
        // a thread still reading the old ones isn't disturbed.
        const auto [Misto, JeNovy] = FElementy.try_emplace(Element.Nazev, Element);
        if (!JeNovy) {
            Misto->second.Popis = Element.Popis;
            Misto->second.Symboly = Element.Symboly;
        }
    }
}

int TKnihovnaElementu::DejPocetElementu() const
{
    const auto Zamek = Zamkni();
    return int(FElementy.size());
}

int TKnihovnaElementu::DejIndexElementu(const QString &ANazev) const
{
    const auto Zamek = Zamkni();
    const auto Element = FElementy.find(ANazev.toUpper());
    // Counted along the map: with A, B and C in it, "b" is found after 1 step and gives 1 + 1 = 2.
    return Element == FElementy.end() ? 0 : int(std::distance(FElementy.begin(), Element)) + 1;
}

TPopisElementu TKnihovnaElementu::GetElement(const QString &ANazev) const
{
    const auto Zamek = Zamkni();
    const auto Element = FElementy.find(ANazev.toUpper());
    return Element == FElementy.end() ? TPopisElementu() : Element->second;
}

TPopisElementu TKnihovnaElementu::GetElement(int I) const
{
    const auto Zamek = Zamkni();
    return I < 1 || I > int(FElementy.size()) ? TPopisElementu()
                                              : std::next(FElementy.begin(), I - 1)->second;
}

TSymboly TKnihovnaElementu::DejLexikalniPopisElementu(const QString &ANazev) const
{
    const TSymboly Symboly = GetElement(ANazev).Symboly;
    if (!Symboly)
        GlobalDebugLog().WriteError(Name + ": nenalezen element " + ANazev);
    return Symboly;
}

QStringList TKnihovnaElementu::GetGroupList() const
{
    const auto Zamek = Zamkni();
    QStringList Skupiny;
    for (const auto &[Klic, Element] : FElementy)
        Skupiny += Element.Skupina;
    Skupiny.removeDuplicates();
    Skupiny.sort();
    return Skupiny;
}

void TKnihovnaElementu::NastavPopisElementu(const QString &ANazev, const QString &APopis,
                                            const QString &ASkupina)
{
    if (!ANazev.isEmpty() && !APopis.isEmpty())
        Zarad({{.Nazev = ANazev, .Skupina = ASkupina, .Popis = APopis}});
}

void TKnihovnaElementu::ChangeElementName(const QString &AOldName, const QString &ANewName)
{
    const auto Zamek = Zamkni();
    // Checked before the extraction, or insert would refuse the node and the element would be
    // lost. A change of letter case alone ends here too, as the key is the same.
    if (FElementy.contains(ANewName.toUpper()))
        return;
    auto Element = FElementy.extract(AOldName.toUpper());
    if (!Element)
        return;
    Element.key() = ANewName.toUpper();
    Element.mapped().Nazev = ANewName;
    FElementy.insert(std::move(Element));
}

void TKnihovnaElementu::OdstranElement(const QString &ANazev)
{
    const auto Zamek = Zamkni();
    FElementy.erase(ANazev.toUpper());
}

void TKnihovnaElementu::OdstranVsechnyElementy()
{
    const auto Zamek = Zamkni();
    FElementy.clear();
}

QStringList TKnihovnaElementu::ProvedKontroluVsechElementu() const
{
    // Names are gathered first, since the translation is given this library, and asking it takes
    // the lock again.
    QStringList Nazvy;
    {
        const auto Zamek = Zamkni();
        for (const auto &[Klic, Element] : FElementy)
            Nazvy += Element.Nazev;
    }
    const auto JeSpravny = [this](const QString &ANazev) {
        Tqrv_CAD_Objects Objekty;
        return TPopisAnalyza(this).Analyzuj({.Nazev = ANazev}, Objekty);
    };
    Nazvy.erase(std::remove_if(Nazvy.begin(), Nazvy.end(), JeSpravny), Nazvy.end());
    return Nazvy;
}
