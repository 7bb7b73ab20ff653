/*
 * Follows the production code of a humidifier, built by UrciVyrobniKod, as its unit is reversed,
 * mirrored and resized.
 */
#include "Kom_017_Zvlhcovac.h"

#include "JednotkaVzorku.h"

using Zvlhcovac = JednotkaVzorku;

TEST_F(Zvlhcovac, HasAProductionCode)
{
    const int ID = Vloz(_deZvlhcovac)->ID;
    const auto Dej = [&]() -> TKomoraZvlhcovac & {
        return static_cast<TKomoraZvlhcovac &>(*Jednotka->DejKomoru(ID));
    };
    Dej().MediumVlhceni = 40;
    Dej().UrciVyrobniKod();
    EXPECT_EQ(Dej().VyrobniKod, "GURAN 10ZV-PAR-900-P-40-PO3"); // served from the front, the air flows right
    EXPECT_EQ(Dej().DejHodnotu("PARAMETRY", {}, "EN"), "steam 40 kg");
    // Reversing the air swaps the P in the code for L; mirroring afterwards swaps it back.
    Jednotka->ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);
    EXPECT_EQ(Dej().VyrobniKod, "GURAN 10ZV-PAR-900-L-40-PO3");
    Jednotka->ZrcadloveOtoc();
    EXPECT_EQ(Dej().VyrobniKod, "GURAN 10ZV-PAR-900-P-40-PO3");
    Jednotka->PrepniNaVelikost(16);
    EXPECT_EQ(Dej().VyrobniKod, "GURAN 16ZV-PAR-900-P-40-PO3");

    // Without a unit or a type the series and size are missing from the code, and both numbers are
    // 0.
    const auto Samotny = Create<TKomoraZvlhcovac>();
    Samotny->UrciVyrobniKod();
    EXPECT_EQ(Samotny->VyrobniKod, "-0-L-0-PO3");
    Samotny->NastavTyp("ZV_GURAN_010_V1200");
    EXPECT_EQ(Samotny->DejHodnotu("PARAMETRY", {}, "EN"), "water 0 kg");
}
