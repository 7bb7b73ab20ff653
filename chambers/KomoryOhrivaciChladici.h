#pragma once

#include "KomoryPruchozi.h"

struct TMezeVodnihoVymeniku;

struct TKomoraOhrivacChladicHodnoty {      // temperatures in °C, capacities in kW
    double PozadovanaVystupniTeplota = 20; // what the user wants, or what the capacity that he wants leads to
    double PozadovanyVykon = 0;
    bool ZadanPozadovanyVykon = false; // by the user, who otherwise gives the temperature
    double KrajniVystupniTeplota = 0;  // at full load: the highest of a heater, the lowest of a cooler
    double MaximalniVykon = 0;
    double SkutecnyVykon = 0;
    bool VymenikVyhovuje = false;           // meets the requirement
    bool NastavovatOptimalniVymenik = true; // whenever something changes
    // --- Not stored
    bool JeSpocteno = true; // the calculator of a coil answers, and knows it
};

// Heater or cooler. Heaters work in winter and coolers in summer.
class TKomoraOhrivacChladic : public Tqrv_WithValues<TPruchoziKomora, TKomoraOhrivacChladicHodnoty> {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    virtual bool Ohriva() const = 0;
    TPracovniBod &DejProvoz() const { return Ohriva() ? *ZimniProvoz : *LetniProvoz; }
    const TMezeVodnihoVymeniku &DejMeze() const; // of what the user enters
    // What is required of the present air: a heater warms it by 1 °C at least, and a cooler cools it so.
    double DejPozadovanouVystupniTeplotu() const;

    void InitData() override;
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;
    void NastavPoZmenePrutoku() override;
    void NastavPoZmeneVelikosti() override;
    void PrizpusobVstupu() override;
    double DejSkutecnyVykon() const override { return SkutecnyVykon; }

    // Takes the smallest type of the same size that meets the requirement, or else the strongest.
    virtual void NastavOptimalniVymenik() = 0;

    // --- What the user does in the dialog. Values are kept within their limits, and the rest follows.

    void NastavVstupniTeplotu(double ATeplota); // of the unit too, when its air comes here first
    void NastavVstupniVlhkost(double AVlhkost);
    void NastavVystupniTeplotu(double ATeplota);
    void NastavVykon(double AVykon);
    void ZvolTyp(const QString &AID);
    void NastavVzdyOptimalni(bool AVzdy);
    void Prepocitej(); // with another type where that is wanted

protected:
    struct TNabidka {
        double Vykon = 0; // 0 is left out
        bool Vyhovuje = false;
    };
    // Among one type of each group, in the order of the catalogue. The chamber keeps its own when one of them
    // could not be calculated.
    void VyberVymenik(const std::function<std::optional<TNabidka>(const QString &AID)> &AOcen);
    QStringList DejNabidkuVymeniku() const;
    void VymenTyp(const QString &AID); // nothing for none or the present one
    void NahradTyp() override;
    void NechVybratTyp() override { NastavovatOptimalniVymenik = true; }
    virtual bool JeSlabsi(const QString &ATypID) const = 0; // than the type of the chamber

    // The outlet and the capacity that the requirement and the full load lead to.
    void NastavSkutecnyVykon();

private:
    QString DejStejneSilnyTyp() const;
    void NastavPriznakVstupu();
    TPracovniBod *DejVstupJednotky() const; // null when other air comes here
};

// Electric and gas heaters: all their power goes into the air.
class TKomoraPrimyOhrivac : public TKomoraOhrivacChladic {
public:
    using TKomoraOhrivacChladic::TKomoraOhrivacChladic;

    bool Ohriva() const override { return true; }
    void UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                 const TPozadovaneParametryElementu *APozadovaneParametry = nullptr) override;

protected:
    double DejVykonNaStupen() const; // kW that warm the air by 1 °C
    double DejPotrebnyVykon() const;
    void SpoctiOhrev(); // from MaximalniVykon
};

// Whether a value reaches another one as the user sees them, with one decimal.
bool JeDost(double AHodnota, double APozadovana);
