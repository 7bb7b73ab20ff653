#pragma once

#include "Picture.h"
#include "PracovniBod.h"

#include <functional>
#include <optional>

class TSpolehlivost;

// Fans of the maker ZA, which the library FANselect knows.

// For the start-up. Without the library no fan is found; the next request looks for it again. One on a
// network drive runs from a local copy.
bool NactiKnihovnuFANselect(const QString &AFileName);
TSpolehlivost &DejSpolehlivostFANselect();

// What sends a request and returns the reply, in place of the library; null for nothing.
void NastavFANselect(std::function<QString(const QString &APozadavek)> APosli);

struct TDotazVentilatoruZA {
    QString Clanek;    // number of the article; "2*116123" for two fans side by side
    double Prutok = 0; // m³/h, of all fans
    double Tlak = 0;   // Pa, static, at that flow
    double Sirka = 0;  // mm, where the fans are built in
    double Vyska = 0;

    bool operator==(const TDotazVentilatoruZA &) const = default;
};

struct TVentilatorZA {
    int Pocet = 1;
    bool VypocetPlatny = false; // the fan reaches the flow and the pressure
    double MaximalniPrutok = 0; // m³/h, the largest that it is known to reach

    QString VyrobceObjCislo = {};
    int Druh = 0; // of the motor: not 0 for EC
    double JmenoviteNapeti = 0;
    double JmenovitaFrekvence = 0;
    double JmenovityPrikon = 0; // kW, of all fans
    double JmenovityProud = 0;  // A, of all fans
    double JmenoviteOtacky = 0; // 1/min
    int PocetPolu = 0;
    double MaximalniFrekvence = 0;
    double MaximalniTeplota = 0;
    double MaximalniOtacky = 0;
    double Hmotnost = 0; // kg

    // At the working point
    double CelkovyTlak = 0; // Pa
    double DynamickyTlak = 0;
    double StatickyTlak = 0;
    double Napeti = 0;
    double Frekvence = 0;
    double Prikon = 0;  // kW
    double Prikon2 = 0; // kW, not of EC motors
    double Proud = 0;
    double Otacky = 0;
    double UcinnostAgregatuZakladni = 0; // %
    double UcinnostVentilatoru = 0;      // %
    THluk AkustickyVykonVytlak = {};
    double AkustickyVykonVytlakLwA = 0;
    THluk AkustickyVykonSani = {};
    double AkustickyVykonSaniLwA = 0;
    THluk AkustickyVykonOkoli = {};
    double AkustickyVykonOkoliLwA = 0;
};

// Nothing when no fan fits. One that does not reach the working point comes with a flow that it reaches, if
// there is one.
std::optional<TVentilatorZA> VyberVentilatorZA(const TDotazVentilatoruZA &ADotaz);

// The chart of the fan with its working point; empty when there is none.
TPicture DejGrafVentilatoruZA(const TDotazVentilatoruZA &ADotaz);

// The points of one season: of the unit's branch, the chamber and the fan.
struct TProvozVentilatoru {
    TPracovniBodJednotka &Jednotka;
    TPracovniBod &Komora;
    TPracovniBodVentilator &Ventilator;
};
// Writes the fan, or that there is none, into the points. Returns the flow in m³/h that it carries.
double ZapisVentilatorZA(const std::optional<TVentilatorZA> &AVentilator, double AUcinnostMotoru,
                         const TProvozVentilatoru &AProvoz);
