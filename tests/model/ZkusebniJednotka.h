#pragma once

#include "Jednotky.h"

#include <gtest/gtest.h>

struct TZkusebniKomoraHodnoty {
    TMistoPripojeni Vstup = _stL;
};

// The least that a kind of chamber must do: it takes its box from its sizes, and air passes straight through.
class TZkusebniKomora : public Tqrv_WithValues<TKomora, TZkusebniKomoraHodnoty> {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    bool VolejPopisKomory() override;
    void NastavRozmeryDokonci() override;
    void NastavPokracovani() override;
    void NastavPoZmeneSmeruVzduchu() override;
    void ZrcadloveOtoc(int AOsa) override;
    TMistoPripojeni DejVstupVzduchu() const override { return Vstup; }
    TMistoPripojeni DejSmerVzduchu() const override { return DejProtilehlouPropojku(Vstup); }

    // What the user does in the dialog; False goes back.
    static inline std::function<bool(TZkusebniKomora &)> Dialog;
};

class TZkusebniFiltr : public TZkusebniKomora {
public:
    TZkusebniFiltr() : TZkusebniKomora(_deFiltr) {}
    void InitData() override;
};

class TZkusebniOhrivac : public TZkusebniKomora {
public:
    TZkusebniOhrivac() : TZkusebniKomora(_deOhrivacVodni) {}
    void InitData() override;
};

// A supply unit of the line GURAN with a small catalogue. Its size 10 is 457.8 mm wide and 407.3 mm high.
class ZkusebniJednotka : public testing::Test {
protected:
    void SetUp() override;
    void TearDown() override;

    // As the unit does it; null when the chamber was refused or the dialog cancelled.
    TKomora *Vloz(TDruhElementu ADruh, TKomora *ASoused = nullptr, TMistoPripojeni AMisto = _stP,
                  bool ADialog = false);

    // Edits it as AZmena does in the dialog.
    TVysledekUpravy Uprav(TKomora *AKomora, const std::function<void(TZkusebniKomora &)> &AZmena);

    void NastavKoty(); // the unit's sizes, its dimension lines and labels

    QString Rada() const; // the chambers from the left: "ID X1..X2, ..."; checks that their links agree
    QString Ceny() const; // codes of the price list, sorted

    std::unique_ptr<TJednotka> Jednotka;
};
