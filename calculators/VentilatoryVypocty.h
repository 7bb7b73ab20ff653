#pragma once

#include "Hluky.h"
#include "qrv_Types.h"

#include <array>
#include <optional>

class TKrivka;
class TTabulkaHodnot;

// What a fan does at its shaft and at the mains.
struct TVykonVentilatoru {
    double Ucinnost = 0; // 0 to 1
    double Vykon = 0;    // kW, at the shaft
    double Prikon = 0;   // kW, electrical
};

struct THlukVentilatoru {
    THluk Hluk;
    double HladinaA = 0; // dB(A)
};

// Where a fan works.
struct TChodVentilatoru {
    double Frekvence = 0; // Hz
    double Prutok = 0;    // m³/h
    double Tlak = 0;      // Pa
};

// A fan of our own as its row of the catalogue describes it: polynomials over the flow coefficient. Without
// the table, the row or the frequency all results are 0.
//
//     TTypVentilatoru(DataElementu, TypID).VytvorFunkciTlaku(*FunkceTlaku, Otacky);
class TTypVentilatoru {
public:
    TTypVentilatoru(const TTabulkaHodnot *ATabulka, const QString &ATypID)
        : FTabulka(ATabulka), FTypID(ATypID)
    {
    }

    Tqrv_ArrayOfReal DejFrekvence() const;             // Hz, in the order of the table's columns
    double DejOtacky(double AFrekvence) const;         // 1/min
    double DejNejvetsiPrutok(double AFrekvence) const; // m³/h, whole

    // Pressure in Pa over the flow in m³/h. The reference frequency is that of the row, unless another is
    // given.
    void VytvorFunkciTlaku(TKrivka &OFunkce, double AFrekvence,
                           std::optional<double> AReferencniFrekvence = {}) const;

    TVykonVentilatoru SpoctiVykon(const TChodVentilatoru &AChod, double AMotorVykon) const;

    // APasmoHluku is the unit's: 1 or 2.
    THlukVentilatoru SpoctiVykonVytlak(const TChodVentilatoru &AChod, int APasmoHluku) const;
    THlukVentilatoru SpoctiVykonSani(const TChodVentilatoru &AChod, int APasmoHluku) const;
    THlukVentilatoru SpoctiTlakOkoli(const TChodVentilatoru &AChod, int APasmoHluku,
                                     double AVzdalenost) const; // m

private:
    using TKoeficienty = std::array<double, 4>; // of a polynomial, from the constant on

    double Cislo(const QString &ASloupec) const;
    TKoeficienty DejKoeficienty(const QString &ASloupce) const;
    std::optional<double> DejPrutokoveCislo(const TChodVentilatoru &AChod) const;
    THlukVentilatoru SpoctiHluk(const TChodVentilatoru &AChod, const QString &APoloha, int APasmoHluku,
                                double AZmena) const;

    const TTabulkaHodnot *FTabulka;
    QString FTypID;
};
