/*
 * Picks extremes from lists, rounds, works with angles and vectors, and solves small linear
 * systems. The free functions keep no state; the degree versions convert and rely on the radian
 * ones. The matrix solves a system through determinants, which it breaks down into those of ever
 * smaller matrices.
 */
#include "qrv_MathUtils.h"

#include <algorithm>
#include <cmath>

double MinOfReals(const Tqrv_ArrayOfReal &AValues)
{
    return AValues.empty() ? 0 : *std::min_element(AValues.begin(), AValues.end());
}

double MaxOfReals(const Tqrv_ArrayOfReal &AValues)
{
    return AValues.empty() ? 0 : *std::max_element(AValues.begin(), AValues.end());
}

int MaxOfIntegers(const Tqrv_ArrayOfInteger &AValues)
{
    return AValues.empty() ? 0 : *std::max_element(AValues.begin(), AValues.end());
}

double RoundToMultiple(double AValue, const Tqrv_RoundOptions &AOptions)
{
    // Written as a negation so that a NaN step is refused along with 0 and negative ones. The
    // range test also returns 0, NaN and infinities unchanged.
    if (!(AOptions.Step > 0) || !IsInRangeReal(std::abs(AValue), 1e-150, 1e150))
        return AValue;
    const double Multiple = AValue / AOptions.Step;
    // With Step 10, 25 gives 2.5 multiples, which the default rounding mode takes to 2, so 20; 35
    // gives 40.
    return AOptions.Step * (AOptions.Truncate ? std::trunc(Multiple) : std::nearbyint(Multiple));
}

double DecadeOf(double AValue, int *OExponent)
{
    double Decade = 1;
    int Exponent = 0;
    if (std::isnormal(AValue)) {
        const double Size = std::abs(AValue);
        // 350 shrinks over 35 to 3.5, so the decade is 100 and the exponent 2; 0.042 grows over
        // 0.42 to 4.2, so 0.01 and -2.
        for (; Size / Decade >= 10; ++Exponent)
            Decade *= 10;
        for (; Size / Decade < 1; --Exponent)
            Decade /= 10;
        Decade = std::copysign(Decade, AValue);
    }
    if (OExponent)
        *OExponent = Exponent;
    return Decade;
}

double RoundUpToSeries(const Tqrv_ArrayOfReal &ASeries, double AValue)
{
    const double Decade = DecadeOf(AValue);
    // The first hit wins, so the order of the series matters. For 350, {1, 2.5, 5} is tried as
    // 100, 250 and 500, and 500 is returned.
    for (double Item : ASeries)
        if (Item * Decade >= AValue)
            return Item * Decade;
    return AValue;
}

double ModuloReal(double AValue, int AModulus)
{
    return AModulus > 0 ? std::fmod(AValue, AModulus) : AValue;
}

double PowerReal(double ABase, double AExponent)
{
    return ABase > 0 ? std::pow(ABase, AExponent) : 0;
}

double SinDeg(double AAngle)
{
    return std::sin(DegToRad(AAngle));
}

double CosDeg(double AAngle)
{
    return std::cos(DegToRad(AAngle));
}

double ArcSinRad(double AValue)
{
    // Without the clamp, a quotient that rounding left just above 1 would give NaN.
    return std::asin(ClampReal(AValue, -1, 1));
}

double ArcCosRad(double AValue)
{
    return std::acos(ClampReal(AValue, -1, 1));
}

double ArcSinDeg(double AValue)
{
    return RadToDeg(ArcSinRad(AValue));
}

double ArcCosDeg(double AValue)
{
    return RadToDeg(ArcCosRad(AValue));
}

double ArcTanDeg(double AValue)
{
    return RadToDeg(std::atan(AValue));
}

Tqrv_Spherical_3D CartesianToSpherical(const Tqrv_Vector_3D &AVector)
{
    const double InPlane = std::hypot(AVector.X, AVector.Y);
    Tqrv_Spherical_3D Result;
    Result.R = std::hypot(InPlane, AVector.Z);
    if (InPlane != 0)
        Result.Azimuth = RadToDeg(std::atan2(AVector.Y, AVector.X));
    // atan2 jumps from 180 to -180 on the negative X axis. This moves the jump to the negative Y
    // axis: (-1, -1) turns from -135 into 225, while (1, -1) stays at -45.
    if (AVector.X <= 0 && Result.Azimuth < 0)
        Result.Azimuth += 360;
    Result.Elevation = RadToDeg(std::atan2(AVector.Z, InPlane));
    return Result;
}

Tqrv_Vector_3D SphericalToCartesian(const Tqrv_Spherical_3D &ASpherical)
{
    const double InPlane = ASpherical.R * CosDeg(ASpherical.Elevation);
    return {InPlane * CosDeg(ASpherical.Azimuth), InPlane * SinDeg(ASpherical.Azimuth),
            ASpherical.R * SinDeg(ASpherical.Elevation)};
}

Tqrv_Point2D RotatePoint2D(const Tqrv_Point2D &APoint, double AAngle)
{
    const double Sin = SinDeg(AAngle);
    const double Cos = CosDeg(AAngle);
    return {APoint.X * Cos - APoint.Y * Sin, APoint.X * Sin + APoint.Y * Cos};
}

Tqrv_Vector_3D VectorBetween(const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo)
{
    return {ATo.X - AFrom.X, ATo.Y - AFrom.Y, ATo.Z - AFrom.Z};
}

double VectorLength3D(const Tqrv_Vector_3D &AVector)
{
    return std::hypot(AVector.X, AVector.Y, AVector.Z);
}

Tqrv_Vector_3D CrossProduct3D(const Tqrv_Vector_3D &A, const Tqrv_Vector_3D &B)
{
    return {A.Y * B.Z - A.Z * B.Y, A.Z * B.X - A.X * B.Z, A.X * B.Y - A.Y * B.X};
}

Tqrv_Vector_3D NormalizeVector3D(const Tqrv_Vector_3D &AVector)
{
    const double Length = VectorLength3D(AVector);
    if (Length == 0)
        return {};
    return {AVector.X / Length, AVector.Y / Length, AVector.Z / Length};
}

Tqrv_Matrix_2D::Tqrv_Matrix_2D(int ARadku, int ASloupcu)
    : FArray(size_t(ARadku) * ASloupcu), FPocetRadku(ARadku), FPocetSloupcu(ASloupcu)
{
}

double Tqrv_Matrix_2D::FReadA(int I, int J) const
{
    return IsInside(I, J) ? FArray[(I - 1) * FPocetSloupcu + J - 1] : 0;
}

void Tqrv_Matrix_2D::FWriteA(int I, int J, double A)
{
    if (IsInside(I, J))
        FArray[(I - 1) * FPocetSloupcu + J - 1] = A;
}

Tqrv_Matrix_2D Tqrv_Matrix_2D::Without(int ARadek, int ASloupec) const
{
    Tqrv_Matrix_2D Result(FPocetRadku - 1, FPocetSloupcu - 1);
    // The comparisons add 1 from the removed row or column on: without row 2 of 3, rows 1 and 2
    // are read from 1 and 3.
    for (int I = 1; I < FPocetRadku; ++I)
        for (int J = 1; J < FPocetSloupcu; ++J)
            Result.FWriteA(I, J, FReadA(I + (I >= ARadek), J + (J >= ASloupec)));
    return Result;
}

// Without a division, so that parallel lines with whole coordinates give exactly 0.
double Tqrv_Matrix_2D::Determinant() const
{
    if (FPocetRadku != FPocetSloupcu || FPocetRadku == 0)
        return 0;
    if (FPocetRadku == 1)
        return FArray[0];
    if (FPocetRadku == 2)
        return FArray[0] * FArray[3] - FArray[1] * FArray[2];
    double Result = 0;
    // Expands along the first row with alternating signs. Each term needs a determinant one size
    // smaller, so the work grows factorially with the size.
    for (int J = 1; J <= FPocetSloupcu; ++J)
        Result += (J % 2 ? 1 : -1) * FReadA(1, J) * Without(1, J).Determinant();
    return Result;
}

// Cramer's rule.
std::optional<Tqrv_ArrayOfReal> Tqrv_Matrix_2D::SolveLinearSystem(const Tqrv_ArrayOfReal &AVector) const
{
    const double Denominator = Determinant();
    // A matrix that is not square has determinant 0, so it is refused here too.
    if (!std::isnormal(Denominator) || AVector.size() != size_t(FPocetRadku))
        return std::nullopt;
    Tqrv_ArrayOfReal Solution;
    for (int J = 1; J <= FPocetSloupcu; ++J) {
        // A fresh copy for each unknown, so that only column J is replaced. For rows (2, 1) and
        // (1, 3) with AVector (5, 10), the determinants 5 and 15 over 5 give (1, 3).
        Tqrv_Matrix_2D Replaced = *this;
        for (int I = 1; I <= FPocetRadku; ++I)
            Replaced.FWriteA(I, J, AVector[I - 1]);
        Solution.push_back(Replaced.Determinant() / Denominator);
    }
    return Solution;
}
