#pragma once

#include "Hluky.h"
#include "HX_Diagram.h"
#include "qrv_Persistent.h"

// Working points: the air and the results of one operating case. Their owners keep one for winter and one for
// summer. Air flows are in m³/h, pressures in Pa, temperatures in °C, humidities relative in %, sound in dB,
// its totals (LwA, LpA) in dB(A).

struct TPracovniBodHodnoty {
    double PrutokVzduchu = 0;
    double PozadovanyPrutokVzduchu = 0;
    double TlakovaZtrata = 0;
    double TlakovaZtrataPriPozadovanemPrutoku = 0;
    double PrurezovaRychlost = 0; // m/s
    double VstupniTeplota = 0;
    double VystupniTeplota = 0;
    double VstupniVlhkost = 0;
    double VystupniVlhkost = 0;
    double KoeficientTlakuA = 0; // Pa per (m³/s)²
    double KoeficientTlakuB = 0; // Pa per m³/s
    THluk AkustickyVykon;
    double AkustickyVykonLwA = 0;
};

// Air that passes through a chamber.
class TPracovniBod : public Tqrv_WithValues<Tqrv_Persistent, TPracovniBodHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TStavVzduchu DejVstup() const { return {VstupniTeplota, TRelativniVlhkost(VstupniVlhkost)}; }
    TStavVzduchu DejVystup() const { return {VystupniTeplota, TRelativniVlhkost(VystupniVlhkost)}; }
    void NastavVystup(const TStavVzduchu &AStav);
    void ZapisVstupNaVystup() { NastavVystup(DejVstup()); } // the chamber leaves the air as it is
    void ZkopirujVstup(const TPracovniBod *ISource);        // nothing for null
    bool MaStejnyVstup(const TPracovniBod &ABod) const;     // as the user sees it

    void SpoctiTlakovouZtratu();         // both losses, from the coefficients
    void SpoctiKoeficientyTlakuZpetne(); // the loss counts as quadratic
};

struct TPracovniBodJednotkaHodnoty {
    double PozadovanyExterniTlak = 0;
    double SmesovanyPrutokVzduchu = 0; // the recirculated share
    double CastecnyPrutokVzduchu = 0;  // the rest of the flow
    double TlakVentilatoru = 0;
    double TlakovaRezerva = 0;
    double VystupniTlak = 0;          // left for the ducts
    double TlakovaZtrataZarizeni = 0; // of the chambers
    double CelkovaTlakovaZtrata = 0;  // with the required external pressure
    int PasmoHluku = 1;               // 1 or 2: which attenuation columns of the chambers' tables apply
    double AkustickyTlakOkoliVzdalenost = 1; // m
    THluk AkustickyTlakOkoli;
    double AkustickyTlakOkoliLpA = 0;
};

// Air of a whole branch of a device.
class TPracovniBodJednotka : public Tqrv_WithValues<TPracovniBod, TPracovniBodJednotkaHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void DopoctiTlak(); // what the fan's pressure leaves after the losses
    bool PrutokVyhovuje() const { return PrutokVzduchu >= PozadovanyPrutokVzduchu; }
    bool TlakVyhovuje() const { return VystupniTlak >= PozadovanyExterniTlak; }
};

struct TPracovniBodVentilatorHodnoty {
    // The fan alone, before the corrections for its place in the chamber
    THluk AkustickyVykonVytlak_VentilatorZdroj;
    double AkustickyVykonVytlak_VentilatorZdrojLwA = 0;
    THluk AkustickyVykonSani_VentilatorZdroj;
    double AkustickyVykonSani_VentilatorZdrojLwA = 0;
    THluk AkustickyVykonOkoli_VentilatorZdroj;
    double AkustickyVykonOkoli_VentilatorZdrojLwA = 0;
    THluk AkustickyVykonVytlak_Korekce;
    THluk AkustickyVykonSani_Korekce;
    THluk AkustickyVykonOkoli_Korekce;

    THluk AkustickyVykonVytlak;
    double AkustickyVykonVytlakLwA = 0;
    THluk AkustickyVykonSani;
    double AkustickyVykonSaniLwA = 0;
    THluk AkustickyVykonOkoliVKomore; // not stored
    double AkustickyVykonOkoliVKomoreLwA = 0;
    THluk AkustickyVykonOkoliVne; // outside the unit
    double AkustickyVykonOkoliVneLwA = 0;
    THluk AkustickyTlakOkoli;
    double AkustickyTlakOkoliLpA = 0;

    double SkutecnyPrikon = 0; // kW, electrical
    double SkutecnyVykon = 0;  // kW, at the shaft
    double Ucinnost = 0;       // %
};

// Sound and power of a fan.
class TPracovniBodVentilator : public Tqrv_WithValues<Tqrv_Persistent, TPracovniBodVentilatorHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};

struct TPracovniBodRekuperatorHodnoty {
    double TepelnyZisk = 0;             // kW
    double UcinnostRekuperace = 0;      // %
    double UcinnostRekuperaceEN308 = 0; // %, at the standard's conditions
    double Odvlhceni = 0;               // g per kg of dry air
    double KondenzaceVody = 0;          // l/h
};

class TPracovniBodRekuperator : public Tqrv_WithValues<Tqrv_Persistent, TPracovniBodRekuperatorHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};
