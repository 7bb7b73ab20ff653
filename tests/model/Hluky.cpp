/*
 * Checks arithmetic with sound levels kept per frequency band: maximum, difference and sum, the
 * weighted total, the drop with distance and back, and access to bands by name. Pasmo fills a
 * single band, so comparing whole THluk objects also shows whether the other bands were left
 * alone.
 */
#include "Hluky.h"

#include <gtest/gtest.h>

static THluk Pasmo(int APasmo, double AHladina)
{
    THluk Hluk;
    Hluk[APasmo] = AHladina;
    return Hluk;
}

TEST(Hluky, BandByBand)
{
    const struct {
        double A, B, Maximum, Rozdil, Soucet;
    } Cases[] = {
        {60, 60, 60, 0, 63.01}, {60, 0, 60, 60, 60}, {0, 60, 60, -60, 60},
        {-3, 0, 0, -3, 0},      {0, 0, 0, 0, 0},     {60, 50, 60, 10, 60.41},
    };
    // Levels add as powers, 10 log(10^6 + 10^6) = 63.01, but 0 or less counts as silence: 0 and 0
    // stay 0 instead of giving 3.01.
    for (const auto &Case : Cases) {
        const THluk A = Pasmo(_fr8000, Case.A);
        const THluk B = Pasmo(_fr8000, Case.B);
        EXPECT_EQ(MaximumHluku(A, B), Pasmo(_fr8000, Case.Maximum));
        EXPECT_EQ(RozdilHluku(A, B), Pasmo(_fr8000, Case.Rozdil));
        EXPECT_NEAR(SectiHluky(A, B)[_fr8000], Case.Soucet, 0.005);
    }
}

TEST(Hluky, WeightedTotal)
{
    EXPECT_NEAR(DejHladinuA({}), 9.83, 0.005); // 10 log(7 + 10^0.12 + 10^0.11): each band at least 0 dB
    EXPECT_NEAR(DejHladinuA(Pasmo(_fr1000, 80)), 80, 1e-5);
    EXPECT_NEAR(DejHladinuA(Pasmo(_fr63, 80)), 53.8, 0.001); // 80 - 26.2
    EXPECT_EQ(DejHladinuA(Pasmo(_fr31_5, std::nan(""))), 1);
}

TEST(Hluky, AtADistance)
{
    THluk Zdroj = Pasmo(_fr500, 60);
    Zdroj[_fr63] = 5;
    Zdroj[_fr125] = -5;
    const THluk Hluk = DejHlukVeVzdalenosti(Zdroj, {.Q = 2, .r = 1});
    EXPECT_NEAR(Hluk[_fr500], 60 - 7.98, 0.005); // 10 log(2 / 4π)
    // 5 - 7.98 would be negative, so a band that sounds at the source is kept at 1. One that was
    // not above 0 becomes 0.
    EXPECT_EQ(Hluk[_fr63], 1);
    EXPECT_EQ(Hluk[_fr125], 0);
    EXPECT_EQ(DejHlukVeVzdalenosti(Zdroj, {.Q = 2, .r = 0}), Zdroj);
    EXPECT_EQ(DejHlukVeVzdalenosti(Zdroj, {.Q = 0, .r = 0}), THluk());

    // Back at the source, wherever one has listened
    for (const double r : {0.0, 0.5, 1.0, 3.0, 100.0})
        EXPECT_NEAR(DejVykonSkrine(DejHlukVeVzdalenosti(Zdroj, {.Q = 2, .r = r}), r), DejHladinuA(Zdroj),
                    0.05)
            << r;
}

TEST(Hluky, BandsByTheirNames)
{
    // Values start at 1 because 0 is the answer to an unknown name.
    THluk Hluk;
    for (int I = 0; I < PocetPasem; ++I)
        Hluk[I] = I + 1;
    for (int I = 0; I < PocetPasem; ++I) {
        EXPECT_EQ(DejHodnotuHlukuFrekvence(Hluk, FrekvencePasem[I]), I + 1);
        EXPECT_EQ(DejHodnotuHlukuPasma(Hluk, NazvyPasem[I]), I + 1);
        EXPECT_EQ(DejHodnotuHlukuPasma(Hluk, NazvyPasemKratce[I]), I + 1);
    }
    EXPECT_EQ(DejHodnotuHlukuPasma(Hluk, "31,5"), 1);
    EXPECT_EQ(DejHodnotuHlukuPasma(Hluk, "16k"), 0);
}
