#pragma once

#include "qrv_Lists.h"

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

// From the detailed price list of a project: every line but those of the devices themselves.
std::vector<TKusovnikPolozka> VytvorKusovnik(const TListObjects &ACenovyRozpis);
