#pragma once

#include "Colors.h"
#include "qrv_Lists.h"
#include "qrv_Types.h"

// What drawings hand to the components of the element library: values, parameters and the place.

// Stored parameters hold these numbers.
enum TTyp {
    _tAny,
    _tReal,
    _tString,
    _tBoolean,
    _t2D_points_array,
    _t3D_points_array,
    _t1D_points_array // X alone
};
QString TypToStr(TTyp ATyp); // "real"

struct THodnota {
    THodnota() = default;
    THodnota(double AHodnota) : HReal(AHodnota) {}
    THodnota(const QString &AHodnota) : Typ(_tString), HString(AHodnota) {}
    THodnota(std::same_as<bool> auto AHodnota) : Typ(_tBoolean), HBoolean(AHodnota) {} // no pointers
    THodnota(TTyp ATyp, Tqrv_ArrayOfPoints3D ABody) : Typ(ATyp), HArrayOfPoints(std::move(ABody)) {}

    bool JePole() const { return Typ >= _t2D_points_array; }
    THodnota ConvertHodnota(TTyp ATyp) const; // 0, False or empty where nothing fits

    // Only the one that belongs to the type counts.
    TTyp Typ = _tReal;
    double HReal = 0;
    QString HString;
    bool HBoolean = false;
    Tqrv_ArrayOfPoints3D HArrayOfPoints;
};

struct TParametr {
    bool Load(TReader &AReader);
    bool Save(TWriter &AWriter) const; // arrays without their points

    QString TypToStr() const;     // empty for arrays, as is the next one
    QString HodnotaToStr() const; // with all decimals
    QString Text() const;         // "SIRKA=real:12.5"

    QString Nazev; // in upper case
    THodnota Hodnota;
};

// Sorted by name. Letter case doesn't count.
class TSeznamParametru {
public:
    void NastavParametr(const QString &ANazev, const THodnota &AHodnota); // of whatever type it was before
    const TParametr *DejParametr(const QString &ANazev) const;            // null when absent

    auto begin() const { return FParametry.begin(); }
    auto end() const { return FParametry.end(); }

private:
    std::vector<TParametr> FParametry;
};

// A component of the element library as it stands in a drawing.
struct TSoucastka {
    QString Nazev; // in upper case
    int ID = 0;    // go to the graphics objects
    int IntID = 0;
    TSeznamParametru SeznamParametru = {};
    Tqrv_StringList UzivatelskeParametry = {}; // NAME=VALUE, go to the graphics objects too
    double X = 0;
    double Y = 0;
    double Z = 0;
    double FiX = 0; // degrees
    double FiY = 0;
    double FiZ = 0;
};

// Colours in drawings: a negative number stands for one of the palette's.
TColor DejBarvu(int ABarva);
