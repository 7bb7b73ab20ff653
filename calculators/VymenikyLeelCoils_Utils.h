#pragma once

#include <QString>

class TLeelCoil;
class TLeelCoilObject;

// The codes of LEEL coils, and the texts of their calculator.

struct TVymenikyLeelCoils_Konstrukce {
    bool KodPlatny = false;
    QString GeometrieID;
    QString PovrchZeberID;
    int PocetRadTrubek = 0;
    int PocetTrubekVRade = 0;
    double SirkaVymeniku = 0;   // finned length, mm
    double VzdalenostZeber = 0; // mm
    int PocetCest = 0;          // passes
    int PocetOkruhu = 0;
    int MaterialZeber = 0;  // 1 to 4
    int PovrchTrubek = 0;   // 2 to 6
    int MaterialSkrine = 0; // 0 or 1
};

// A code of 24 characters, such as XG25A041010002500062ALXG. What a shorter one lacks stays empty.
TVymenikyLeelCoils_Konstrukce RozlozKodLeelCoils(const QString &AKod);
void NastavKonstrukciLeelCoil(TLeelCoil &AVymenik, const TVymenikyLeelCoils_Konstrukce &AKonstrukce);

// What the calculator's result codes mean
void NactiVysledkyLeelCoils(); // for the start-up
void UvolniVysledkyLeelCoils();
QString DejHodnotuLeelCoils(int AKod); // empty for an unknown one

// For the framework's developers: every member with its name, and a file of such lines among the temporary
// ones.
QString DejTextVlastnostiObjektu(const TLeelCoilObject &AObjekt, const QString &AOddelovac,
                                 const QString &AKonec);
void UlozLadiciVypisLeelCoils(const QString &ANazev, const QString &AText);
