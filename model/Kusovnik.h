#pragma once

#include <QString>
#include <vector>

class TAkce;

// A line of the bill of materials, for the business database.
struct TKusovnikPolozka {
    QString CenikID; // order number
    QString Nazev;
    double Mnozstvi = 0;
    double CenaCelkem = 0;
    double Rabat = 0; // %
    double CenaCelkemPoRabatu = 0;
    QString NazevZarizeni; // its position in the project
};

// The detailed price list without the lines of the devices themselves.
std::vector<TKusovnikPolozka> VytvorKusovnik(const TAkce &AAkce);
