/*
 * Tests of the numeric helpers, in the main tables of inputs with expected results, and of a small
 * matrix class. Many cases sit at the edges: empty lists, zero steps and divisors, infinities,
 * signed zeros and values just outside a function's domain, where a defined number is expected in
 * place of NaN or a crash. Exact comparison is used where the result has to be exact, and a
 * tolerance where sines, cosines or roots are involved.
 */
#include "qrv_MathUtils.h"

#include <gtest/gtest.h>

static constexpr double Infinity = std::numeric_limits<double>::infinity();

TEST(MathUtils, LimitsAndRanges)
{
    EXPECT_EQ(ClampReal(5, 0, 3), 3);
    EXPECT_EQ(ClampInteger(-1, 0, 10), 0);
    // Both limits belong to the range. The maximum of negative numbers must not start from 0,
    // though an empty list does give 0.
    EXPECT_TRUE(IsInRangeReal(1, 1, 1));
    EXPECT_FALSE(IsInRangeInteger(4, 1, 3));
    EXPECT_EQ(MinOfReals({2, -3, 5}), -3);
    EXPECT_EQ(MaxOfReals({-2, -3}), -2);
    EXPECT_EQ(MaxOfIntegers({}), 0);
}

TEST(MathUtils, RoundToMultiple)
{
    // 12.5 / 5 is 2.5 and goes to 2, giving 10. Truncation goes towards zero, so -14 becomes -10
    // and not -15. A step of 0 leaves the value alone, and 1e200 shows that the quotient may not
    // pass through an integer type.
    const struct {
        double Value;
        Tqrv_RoundOptions Options;
        double Expected;
    } Cases[] = {
        {7.5, {.Step = 5}, 10}, // a half goes to the even multiple, here 2
        {12.5, {.Step = 5}, 10},
        {14, {.Step = 5, .Truncate = true}, 10},
        {-14, {.Step = 5, .Truncate = true}, -10},
        {14, {.Step = 0}, 14},
        {0, {.Step = 5}, 0},
        {1e200, {.Step = 7}, 1e200},
        {Infinity, {.Step = 5}, Infinity},
    };
    for (const auto &Case : Cases)
        EXPECT_DOUBLE_EQ(RoundToMultiple(Case.Value, Case.Options), Case.Expected) << Case.Value;
}

TEST(MathUtils, DecadeOf)
{
    // The decade is the power of ten at or below the absolute value, with the sign kept: -0.042
    // gives -0.01 and exponent -2. Zero, NaN, infinity and the smallest subnormal number have no
    // usable decade and give 1 and 0.
    const struct {
        double Value;
        double Decade;
        int Exponent;
    } Cases[] = {
        {350, 100, 2},  {-0.042, -0.01, -2},   {1, 1, 0},         {10, 10, 1},
        {0, 1, 0},      {1.5e308, 1e308, 308}, {-Infinity, 1, 0}, {std::nan(""), 1, 0},
        {5e-324, 1, 0},
    };
    for (const auto &Case : Cases) {
        // No case expects -1, so an exponent that is not written shows up.
        int Exponent = -1;
        EXPECT_DOUBLE_EQ(DecadeOf(Case.Value, &Exponent), Case.Decade) << Case.Value;
        EXPECT_EQ(Exponent, Case.Exponent) << Case.Value;
    }
}

TEST(MathUtils, RoundUpToSeries)
{
    // The series is scaled by the decade of the value: 120, 300, 600, and 600 is the first not
    // below 350. For 700 there is none, and the value comes back as it is instead of going on to
    // 1200.
    EXPECT_DOUBLE_EQ(RoundUpToSeries({1.2, 3, 6}, 350), 600);
    EXPECT_DOUBLE_EQ(RoundUpToSeries({1.2, 3, 6}, 700), 700);
}

TEST(MathUtils, ModuloAndPower)
{
    EXPECT_EQ(ModuloReal(370.0, 360), 10);
    // The remainder keeps the sign of the value, as with fmod, and a divisor of 0 returns the
    // value.
    EXPECT_EQ(ModuloReal(-30.0, 360), -30);
    EXPECT_EQ(ModuloReal(-30.0, 0), -30);
    EXPECT_EQ(PowerReal(0, 2), 0);
    // std::pow would give NaN for a negative base with a broken exponent; here it is 0.
    EXPECT_EQ(PowerReal(-8, 1.0 / 3), 0);
    EXPECT_DOUBLE_EQ(PowerReal(4, 0.5), 2);
}

TEST(MathUtils, InverseFunctionsBearRoundingErrors)
{
    // Arguments are limited to -1 to 1 first, since a computed cosine such as 1 + 1e-15 would
    // otherwise yield NaN.
    EXPECT_DOUBLE_EQ(ArcSinDeg(1.2), 90);
    EXPECT_DOUBLE_EQ(ArcSinDeg(-3), -90);
    EXPECT_DOUBLE_EQ(ArcCosDeg(0), 90);
    EXPECT_NEAR(ArcCosDeg(0.5), 60, 1e-12);
    EXPECT_NEAR(ArcCosDeg(-0.5), 120, 1e-12);
    EXPECT_EQ(ArcCosDeg(1 + 1e-15), 0);
}

TEST(MathUtils, SphericalCoordinates)
{
    // Azimuths run from above -90 up to 270: negative ones occur for positive X, while negative X
    // gives 90 to 270. The signed zeros matter because atan2 tells -0.0 from 0 and would turn 180
    // into -180, or 0 into 180 on the vertical axis.
    const struct {
        Tqrv_Vector_3D Vector;
        double R, Azimuth, Elevation;
    } Cases[] = {
        {{-1, 0, 0}, 1, 180, 0},
        {{-1, -0.0, 0}, 1, 180, 0},
        {{0, 0, 5}, 5, 0, 90},
        {{-0.0, 0, -5}, 5, 0, -90},
        {{0, 0, 0}, 0, 0, 0},
        {{0, -2, 0}, 2, 270, 0},
        {{1, -1, 0}, std::sqrt(2), -45, 0},
        {{-1, -1, std::sqrt(2)}, 2, 225, 45},
    };
    for (const auto &Case : Cases) {
        const Tqrv_Spherical_3D Spherical = CartesianToSpherical(Case.Vector);
        EXPECT_NEAR(Spherical.R, Case.R, 1e-12);
        EXPECT_NEAR(Spherical.Azimuth, Case.Azimuth, 1e-12);
        EXPECT_NEAR(Spherical.Elevation, Case.Elevation, 1e-12);
        const Tqrv_Vector_3D Back = SphericalToCartesian(Spherical);
        EXPECT_NEAR(Back.X, Case.Vector.X, 1e-12);
        EXPECT_NEAR(Back.Y, Case.Vector.Y, 1e-12);
        EXPECT_NEAR(Back.Z, Case.Vector.Z, 1e-12);
    }
}

TEST(MathUtils, Vectors)
{
    const Tqrv_Point2D Turned = RotatePoint2D({2, 0}, 90); // counter-clockwise
    EXPECT_NEAR(Turned.X, 0, 1e-12);
    EXPECT_NEAR(Turned.Y, 2, 1e-12);
    EXPECT_EQ(CrossProduct3D({1, 0, 0}, {0, 1, 0}), (Tqrv_Vector_3D{0, 0, 1}));
    // The length is 5, hence 0.6 and -0.8. A zero vector stays zero instead of being divided by 0.
    // The parentheses round the expected value keep its commas from splitting the macro's
    // arguments.
    EXPECT_EQ(NormalizeVector3D({0, 3, -4}), (Tqrv_Vector_3D{0, 0.6, -0.8}));
    EXPECT_EQ(NormalizeVector3D({}), Tqrv_Vector_3D());
}

// Turns rows counted from 0 into the matrix's indices from 1. The first row sets the number of
// columns, so there must be at least one row.
static Tqrv_Matrix_2D Matrix(const std::vector<std::vector<double>> &ARows)
{
    Tqrv_Matrix_2D Result(int(ARows.size()), int(ARows[0].size()));
    for (size_t I = 0; I < ARows.size(); ++I)
        for (size_t J = 0; J < ARows[I].size(); ++J)
            Result.FWriteA(int(I) + 1, int(J) + 1, ARows[I][J]);
    return Result;
}

TEST(MathUtils, LinearSystems)
{
    // 2x + y = 5, x - y = 1
    EXPECT_EQ(Matrix({{2, 1}, {1, -1}}).SolveLinearSystem({5, 1}), (Tqrv_ArrayOfReal{2, 1}));
    // x + z = 4, y - z = -1, 2x + y = 4
    EXPECT_EQ(Matrix({{1, 0, 1}, {0, 1, -1}, {2, 1, 0}}).SolveLinearSystem({4, -1, 4}),
              (Tqrv_ArrayOfReal{1, 2, 3}));
    // The third row is the sum of the first two, so there is no single solution. Proportional
    // rows, too few right sides and an empty matrix are answered with nullopt as well.
    EXPECT_EQ(Matrix({{1, 0, 1}, {0, 1, -1}, {1, 1, 0}}).SolveLinearSystem({4, -1, 4}), std::nullopt);
    EXPECT_EQ(Matrix({{1, 2}, {2, 4}}).SolveLinearSystem({1, 1}), std::nullopt);
    EXPECT_EQ(Matrix({{2, 1}, {1, -1}}).SolveLinearSystem({5}), std::nullopt);
    EXPECT_EQ(Tqrv_Matrix_2D().SolveLinearSystem({}), std::nullopt);
    // The zero in the top left corner forces an exchange of rows, which turns the sign: -(2 * 1 *
    // 3 * 4).
    EXPECT_EQ(Matrix({{0, 2, 0, 0}, {1, 0, 0, 0}, {0, 0, 3, 0}, {0, 0, 0, 4}}).Determinant(), -24);
}

TEST(MathUtils, MatrixReadsZeroOutsideAndAfterResizing)
{
    Tqrv_Matrix_2D Numbers = Matrix({{1, 2}, {3, 4}});
    // Writing outside is ignored and does not enlarge the matrix. Changing the number of columns
    // clears the numbers but keeps the two rows.
    Numbers.FWriteA(3, 1, 9);
    EXPECT_EQ(Numbers.FReadA(3, 1), 0);
    EXPECT_EQ(Numbers.FReadA(2, 1), 3);
    Numbers.SetPocetSloupcu(3);
    EXPECT_EQ(Numbers.FReadA(2, 1), 0);
    EXPECT_EQ(Numbers.GetPocetRadku(), 2);
}
