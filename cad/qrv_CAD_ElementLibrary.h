#pragma once

#include "qrv_Types.h"

#include <map>
#include <memory>
#include <mutex>
#include <QDateTime>
#include <QStringList>

// The element library: components that draw the parts of a unit, each described in the element language.
// Every thread may ask it.

// The symbols of a component, see qrv_CAD_Lexer.h. They never change, so that one thread may read them while
// another puts new ones in their place.
using TSymboly = std::shared_ptr<const Tqrv_ArrayOfInteger>;

struct TPopisElementu {
    QString Nazev; // in upper case
    QString Skupina;
    QString Popis; // the source, empty where the file has only the symbols
    TSymboly Symboly;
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
    QString DejNazevElementu(int I) const; // empty outside, as are the next two
    TPopisElementu GetElement(const QString &ANazev) const;
    TPopisElementu GetElement(int I) const;
    int DejIndexElementu(const QString &ANazev) const; // 0 when absent
    QString DejPopisElementu(const QString &ANazev) const { return GetElement(ANazev).Popis; }
    TSymboly DejLexikalniPopisElementu(const QString &ANazev) const; // null when absent, which is logged
    QStringList GetGroupList() const;

    void NastavPopisElementu(const QString &ANazev, const QString &APopis, const QString &ASkupina);
    void ChangeElementName(const QString &AOldName, const QString &ANewName);
    void OdstranElement(const QString &ANazev);
    void OdstranVsechnyElementy();

    // Translates every element without parameters and returns the names of those that fail.
    QStringList ProvedKontroluVsechElementu() const;

    QString Name; // in the log
    bool Active = false;
    QString SouborLexikalnichSymbolu; // several are separated by "|"
    QString SouborZdrojovychTextu;    // when there is none of the others
    bool SynchronizedRead = false;    // a changed file is read again before the next answer
};
