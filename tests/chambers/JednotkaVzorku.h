#pragma once

#include "Jednotky.h"
#include "Rady.h"

#include <gtest/gtest.h>

class TKnihovnaElementu;

// A unit made of the sample catalogue, as it is delivered.
class JednotkaVzorku : public testing::Test {
protected:
    void SetUp() override;
    void TearDown() override;

    void NovaJednotka(TRada ARada, int AVelikost, TDruhZarizeni ADruh = _druhZarizeniPrivod,
                      double APrutok = 3600, double AExterniTlak = 200);

    // As the main window does it, without the dialog; null when the chamber was refused.
    TKomora *Vloz(TDruhElementu ADruh, TKomora *ASoused = nullptr, TMistoPripojeni AMisto = _stP,
                  int AProvedeni = 0);

    // Chambers that are linked touch each other at opposite faces, their records agree, and no boxes overlap.
    void ZkontrolujPripojeni() const;
    // The unit comes back from a copy and from its stored form.
    void ZkontrolujUlozeniJednotky() const;

    static const TKnihovnaElementu &DejKnihovnu(); // of the drawings
    // Front view and plan of the unit; PICTURES=/tmp saves them. Returns the texts that stand in them.
    QStringList Nakresli(const QString &ANazev, const QString &ALangVersionID = "CZ") const;

    std::unique_ptr<TJednotka> Jednotka;
};

// What files held of a chamber before they knew blocks; it is 1200 long. The fields of its kind follow.
void ZapisNejstarsiKomoru(TWriter &W, TDruhElementu ADruh, const QString &ATypID);
