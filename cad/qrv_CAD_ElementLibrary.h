#pragma once

#include "qrv_Types.h"

#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <QDateTime>
#include <QStringList>

// The element library: components that draw the parts of a unit, each described in the element language.
// Every thread may ask it.

// The symbols of a component, see qrv_CAD_Lexer.h. They never change, so that one thread may read them while
// another puts new ones in their place.
using TSymboly = std::shared_ptr<const Tqrv_ArrayOfInteger>;

struct TPopisElementu {
    QString Nazev; // in upper case
    QString Skupina = {};
    QString Popis = {}; // the source, empty where the file has only the symbols
    TSymboly Symboly = {};
};

// Letter case of names doesn't count; indexes count from 1 in the order of the names.
class TKnihovnaElementu {
public:
    explicit TKnihovnaElementu(const QString &AName = "KnihovnaElementu") : Name(AName) {}

    // Reads the files that are set below; for the start-up.
    void Loaded();

    // Files add up: a later one replaces elements of the same name. After an error those read before it stay.
    bool NactiSouborLexikalnichSymbolu(const QString &AFileName);
    bool NactiSouborZdrojovychTextu(const QString &AFileName);
    bool ZapisSouborLexikalnichSymbolu(const QString &AFileName, bool AUkladatPopis) const;
    bool ZapisSouborZdrojovychTextu(const QString &AFileName) const; // False for an empty library

    int DejPocetElementu() const;
    QString DejNazevElementu(int I) const { return GetElement(I).Nazev; }
    int DejIndexElementu(const QString &ANazev) const;      // 0 when absent
    TPopisElementu GetElement(const QString &ANazev) const; // empty when absent, as is the next one
    TPopisElementu GetElement(int I) const;
    QString DejPopisElementu(const QString &ANazev) const { return GetElement(ANazev).Popis; }
    TSymboly DejLexikalniPopisElementu(const QString &ANazev) const; // null when absent, which is logged
    QStringList GetGroupList() const;

    // Only a new element takes the group.
    void NastavPopisElementu(const QString &ANazev, const QString &APopis, const QString &ASkupina);
    void ChangeElementName(const QString &AOldName, const QString &ANewName); // not to one that exists
    void OdstranElement(const QString &ANazev);
    void OdstranVsechnyElementy();

    // The names of those that fail to translate without parameters.
    QStringList ProvedKontroluVsechElementu() const;

    QString Name; // in the log
    bool Active = false;
    QString SouborLexikalnichSymbolu; // several are separated by "|"
    QString SouborZdrojovychTextu;    // when there is none of the others
    bool SynchronizedRead = false;    // the file read last is read again when it has changed

private:
    enum TDruhSouboru { Symboly, ZdrojoveTexty };
    struct TSoubor {
        QString Nazev;
        TDruhSouboru Druh;
        QDateTime Cas; // of its last change
    };

    bool Nacti(const QString &AFileName, TDruhSouboru ADruh) const;
    bool Zapis(const QString &AFileName, const QByteArray &ABytes) const;
    void Zarad(std::vector<TPopisElementu> AElementy) const;
    std::unique_lock<std::mutex> Zamkni() const; // after reading a changed file

    // To read a changed file again is no change of the library.
    mutable std::mutex FZamek;                           // for what follows
    mutable std::map<QString, TPopisElementu> FElementy; // by names in upper case
    mutable std::optional<TSoubor> FSoubor;              // the one read last
};
