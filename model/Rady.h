#pragma once

#include "Defin.h"

#include <QStringList>
#include <vector>

class TTabulkaHodnot;

// Product lines with their sizes, and the codes and texts that the whole model shares.

// Product lines, by the numbers under which they are stored. Units are built of chambers.
enum TRada : int {
    _radaNeurcena = 0,
    _radaGURAN = 1,
    _radaFENKO = 2,
    _radaDAVLA = 3,
    _radaKVS = 4, // radial fans up to KVS_PR
    _radaKVT = 5,
    _radaKVS_PR = 6,
    _radaBRIMO = 7
};
constexpr int PocetRad = 8;
constexpr bool IsStored(TRada ARada)
{
    return ARada >= 0 && ARada < PocetRad;
}
// A device keeps its line as a plain number, by which it finds its tables.
void RadaZarizeni(auto &S, auto &ARada)
{
    TRada Rada = TRada(ARada);
    S.Fields(Rada);
    if constexpr (requires { ARada = Rada; })
        ARada = Rada;
}

constexpr bool JeRadaVentilatoru(int IRada)
{
    return IRada >= _radaKVS && IRada <= _radaKVS_PR;
}

QString DejNazevRady(int IRada); // as the catalogue calls it; empty for an unknown one
QString DejOznaceniRady(int IRada, const QString &ILangVersionID = {});
std::vector<int> DejSeznamVelikosti(int IRada);  // in the order of the catalogue
const TTabulkaHodnot *DejTabulkuRady(int IRada); // of its fans; null for an unknown one

// --- Codes of the catalogue. Elements store their places in these lists.

const QStringList &KodyVyrobcu();   // 0 is empty, 1 the manufacturer himself
const QStringList &KodyProvedeni(); // of casings; 0 is empty
const QStringList &TvaryVymeniku();

// The numbers of codes in any letter case, and of unknown ones.
int DejDruhFiltru(const QString &IKod);                    // 0
int DejProstredi(const QString &IKod);                     // 255
int DejIndexProvedeni(const QString &IKod);                // 0
TMistoPripojeni DejMistoZPismene(const QString &IPismeno); // _stNezvoleno; second places have no code
QString DejPismenoMista(TMistoPripojeni IMisto);

// --- Sides of a chamber. Users know them by numbers.

int DejCisloStrany(TMistoPripojeni IMisto); // 0 for second places
TMistoPripojeni DejMistoStrany(int ICislo);
TOsa DejOsuMista(TMistoPripojeni IMisto);  // the one across the side
bool JeNaKonciOsy(TMistoPripojeni IMisto); // right, service side or top; no second places

// --- Texts

QString DejTextHodnoceniErP(int IHodnoceni);
QString DejNazevPohledu(int IPohled, const QString &ILangVersionID = {}); // of a TPohled

// How drawings and documents call the air at an opening of a unit.
QString DejTextOznaceniVzduchu(bool IPrivod, bool IVzduchVen, bool ICirkulace,
                               const QString &ILangVersionID = {});
QString DejTextPopisuVzduchu(bool IPrivod, bool IVzduchVen, bool ICirkulace,
                             const QString &ILangVersionID = {});

int DejCisloZTextu(const QString &IText); // its digits alone
QString FormatujCislo(double ICislo);     // "1 234,50"; whole numbers without decimals

// With the values of local settings for references such as "#(Company_Name)". The field is that of the chosen
// variant, unless it is named.
QString NahradLokalniHodnoty(const QString &IText, const QString &IField = {});

// For the order of positions: P9, P10, P10A. 0 for equal texts, otherwise 1 unless A comes first. So two
// texts such as P1 and P01 give 1 both ways: std::sort cannot use it.
int PorovnejPrirozene(const QString &A, const QString &B);
