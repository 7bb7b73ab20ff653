/*
 * Checks the formulas for moist air and heat exchange directly, without the exported functions
 * around them. Expected values are worked out by hand or found by applying a formula and its
 * inverse in turn.
 */
#include "DivideByZeroException.h"
#include "HeatExchange.h"
#include "MoistAir.h"

#include <gtest/gtest.h>

using namespace vexolan;

TEST(MoistAir, AgreesWithHandCalculations)
{
    // The heat is per kg of moist air: 1 kg of dry air with 0.01 kg of vapour weighs 1.01 kg.
    EXPECT_NEAR(MoistAirSpecificHeat(0.01), 1018.1 / 1.01, 1e-9);
    EXPECT_NEAR(MoistAirDensity(101325, 20, 0), 1.2041, 1e-4);
    // 1000 * 20 + 0.01 * (2500000 + 1840 * 20) = 45368.
    EXPECT_DOUBLE_EQ(MoistAirEnthalpy(20, 1000, 1840, 0.01), 45368);
    EXPECT_NEAR(TemperatureFromEnthalpy(45368, 0.01, 1000, 1840), 20, 1e-12);
    EXPECT_NEAR(HumidityRatioFromEnthalpy(45368, 20, 1000, 1840), 0.01, 1e-12);

    // The saturation pressure at 20 degC is 2339.3 Pa.
    const double x = HumidityRatioFromRelative(20, 100140, 0.5);
    EXPECT_NEAR(x, 0.622 * 1169.65 / (100140 - 1169.65), 1e-6);
    EXPECT_NEAR(RelativeHumidityFromRatio(20, 100140, x), 0.5, 1e-12);

    EXPECT_DOUBLE_EQ(PressureFromAltitude(0), 101400);
    EXPECT_DOUBLE_EQ(AltitudeFromPressure(101.4), 0);
    // The pressure comes out in Pa but goes in as kPa, hence the division.
    EXPECT_NEAR(AltitudeFromPressure(PressureFromAltitude(100) / 1000), 100, 1e-9);
}

TEST(MoistAir, FindsDewPoints)
{
    // 8.65 g of water in 1.2 kg of air
    const DewPointAndVapour Room = DewPointAndVapourDensity(20, 50, 1200);
    EXPECT_NEAR(Room.DewPoint, 9.26, 0.01);
    EXPECT_NEAR(Room.VapourContent, 8.65 / 1.2, 0.01);
    EXPECT_NEAR(RelativeHumidityFromDewPoint(20, Room.DewPoint), 50, 1e-9);

    EXPECT_NEAR(DewPointAndVapourDensity(0, 100, 1200).DewPoint, 0, 1e-12);
    // Perfectly dry air has no dew point, so 0 % is treated like 0.1 %.
    EXPECT_EQ(DewPointAndVapourDensity(20, 0, 1200).DewPoint,
              DewPointAndVapourDensity(20, 0.1, 1200).DewPoint);
}

TEST(HeatExchange, AgreesWithHandCalculations)
{
    // 3600 m3/h are 1 m3/s, through 1 m by 0.5 m.
    EXPECT_DOUBLE_EQ(FaceVelocity(3600, 1000, 500), 2);
    // 10 * 2^2 + 5 * 2 - 1 = 49.
    EXPECT_DOUBLE_EQ(PressureDropPolynomial(2, 10, 5, -1), 49);
    // Without flow the drop is 0 and not the constant term -3.886.
    EXPECT_EQ(PressureDropPolynomial(0, 22.559, 47.429, -3.886), 0);
    EXPECT_EQ(RoundToDecimals(2.5, 0), 3);
    // Halves are rounded up, not away from zero.
    EXPECT_EQ(RoundToDecimals(-2.5, 0), -2);

    // 1 kg/s against 2 kg/s: what the first gains, the second loses by half.
    const double Outlet1 = CounterflowOutletTemperature(0, 3600, 1000, 30, 7200, 1000, 50, 1, 1, 40, 1);
    // 50 * 40 = 2000 W/K against 1000 W/K of the weaker stream make 2 transfer units; times 1 -
    // 1/2 this gives the exponent 1.
    EXPECT_NEAR(Outlet1, 30 * (1 - std::exp(-1.0)) / (1 - std::exp(-1.0) / 2), 1e-12);
    EXPECT_NEAR(EnergyBalanceOutletTemperature(0, Outlet1, 3600, 1000, 30, 7200, 1000, 1, 1),
                30 - Outlet1 / 2, 1e-12);
}

TEST(HeatExchange, ExchangesAllThatItCanInAnEndlessStack)
{
    // The stream with half the capacity leaves as the other enters.
    EXPECT_DOUBLE_EQ(CounterflowOutletTemperature(0, 7200, 1000, 30, 3600, 1000, 1e9, 1, 1, 40, 1), 15);
    EXPECT_DOUBLE_EQ(CounterflowOutletTemperature(0, 3600, 1000, 30, 7200, 1000, 1e9, 1, 1, 40, 1), 30);
}

// Each case makes one divisor 0: the absolute temperature, the temperature plus 235.6, the width
// of the face, and finally the counterflow formula, which becomes 0/0 when both streams have the
// same capacity rate.
TEST(HeatExchange, RefusesToDivideByZero)
{
    EXPECT_THROW(MoistAirDensity(101325, -273.15, 0), DivideByZeroException);
    EXPECT_THROW(HumidityRatioFromRelative(-235.6, 101325, 0.5), DivideByZeroException);
    EXPECT_THROW(FaceVelocity(1000, 0, 500), DivideByZeroException);
    // Equal heat capacity rates
    EXPECT_THROW(CounterflowOutletTemperature(0, 3600, 1000, 30, 3600, 1000, 50, 1, 1, 40, 1),
                 DivideByZeroException);
}
