#pragma once

#include "qrv_Persistent.h"
#include "qrv_Types.h"

#include <numbers>
#include <optional>

// Small numeric functions for the whole program. Angles are in degrees where the name does not say
// radians.

// --- Limits

constexpr int ClampInteger(int AValue, int AMin, int AMax)
{
    return AValue < AMin ? AMin : AValue > AMax ? AMax : AValue;
}
constexpr double ClampReal(double AValue, double AMin, double AMax)
{
    return AValue < AMin ? AMin : AValue > AMax ? AMax : AValue;
}
constexpr bool IsInRangeInteger(int AValue, int AMin, int AMax)
{
    return AMin <= AValue && AValue <= AMax;
}
constexpr bool IsInRangeReal(double AValue, double AMin, double AMax)
{
    return AMin <= AValue && AValue <= AMax;
}

// The smallest and the largest of the values; 0 when there are none.
double MinOfReals(const Tqrv_ArrayOfReal &AValues);
double MaxOfReals(const Tqrv_ArrayOfReal &AValues);
int MaxOfIntegers(const Tqrv_ArrayOfInteger &AValues);

// --- Rounding

struct Tqrv_RoundOptions {
    double Step;
    bool Truncate = false; // towards 0, not to the nearest
};

// RoundToMultiple(Tlak, {.Step = 10}). A half goes to the even multiple.
double RoundToMultiple(double AValue, const Tqrv_RoundOptions &AOptions);

// The power of ten with as many digits as the value, and its sign: 100 for 350, -0.01 for -0.042.
// 1 for 0 and for what is no finite number.
double DecadeOf(double AValue, int *OExponent = nullptr);

// The first value of the series, scaled by the decade of AValue, that is not below it; AValue itself when
// all are. Chart axes end at such values: {1, 2.5, 5}.
double RoundUpToSeries(const Tqrv_ArrayOfReal &ASeries, double AValue);

// The rest of a division, with the sign of AValue; AValue itself when the modulus is not positive.
double ModuloReal(double AValue, int AModulus);
double ModuloReal(int, double) = delete; // the value comes first

// --- Powers and angles

double PowerReal(double ABase, double AExponent); // 0 when the base is not positive

constexpr double DegToRad(double AAngle)
{
    return AAngle * std::numbers::pi / 180;
}
constexpr double RadToDeg(double AAngle)
{
    return AAngle * 180 / std::numbers::pi;
}
double SinDeg(double AAngle);
double CosDeg(double AAngle);

// Arguments beyond -1 and 1, as rounding leaves them, count as -1 and 1.
double ArcSinRad(double AValue);
double ArcCosRad(double AValue);
double ArcSinDeg(double AValue);
double ArcCosDeg(double AValue);
double ArcTanDeg(double AValue);

// --- Plane and space

using Tqrv_Vector_3D = Tqrv_Point3D;

struct Tqrv_Spherical_3D {
    double R = 0;
    double Azimuth = 0;   // from X towards Y, from -90 up to 270
    double Elevation = 0; // from the plane XY towards Z, -90 to 90
};

Tqrv_Spherical_3D CartesianToSpherical(const Tqrv_Vector_3D &AVector);
Tqrv_Vector_3D SphericalToCartesian(const Tqrv_Spherical_3D &ASpherical);
Tqrv_Point2D RotatePoint2D(const Tqrv_Point2D &APoint, double AAngle); // about the origin, from X towards Y

Tqrv_Vector_3D VectorBetween(const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo);
double VectorLength3D(const Tqrv_Vector_3D &AVector);
Tqrv_Vector_3D CrossProduct3D(const Tqrv_Vector_3D &A, const Tqrv_Vector_3D &B);
Tqrv_Vector_3D NormalizeVector3D(const Tqrv_Vector_3D &AVector); // of length 1; zero stays zero

// --- Objects

// Lets a real ride as the object of a list.
class Tqrv_NumberReal : public Tqrv_Persistent {
public:
    explicit Tqrv_NumberReal(double AHodnota = 0) : Hodnota(AHodnota) {}
    double Hodnota;
};

// A small matrix. Rows and columns count from 1.
class Tqrv_Matrix_2D {
public:
    Tqrv_Matrix_2D() = default;
    Tqrv_Matrix_2D(int ARadku, int ASloupcu); // of zeros

    int GetPocetRadku() const { return FPocetRadku; }
    int GetPocetSloupcu() const { return FPocetSloupcu; }
    void SetPocetRadku(int ARadku) { *this = Tqrv_Matrix_2D(ARadku, FPocetSloupcu); }
    void SetPocetSloupcu(int ASloupcu) { *this = Tqrv_Matrix_2D(FPocetRadku, ASloupcu); }

    double FReadA(int I, int J) const; // 0 outside
    void FWriteA(int I, int J, double A);

    double Determinant() const; // 0 when it is not square

    // The solution X of this matrix times X = AVector, when there is exactly one.
    std::optional<Tqrv_ArrayOfReal> SolveLinearSystem(const Tqrv_ArrayOfReal &AVector) const;

private:
    bool IsInside(int I, int J) const { return I >= 1 && I <= FPocetRadku && J >= 1 && J <= FPocetSloupcu; }
    Tqrv_Matrix_2D Without(int ARadek, int ASloupec) const;

    Tqrv_ArrayOfReal FArray; // row by row
    int FPocetRadku = 0;
    int FPocetSloupcu = 0;
};
