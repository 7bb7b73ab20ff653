#pragma once

#include "KomoryPruchozi.h"
#include "qrv_UserChoice.h"

// What the combo boxes of fans show, for chambers and for fan devices.
class IVentilator {
public:
    virtual ~IVentilator() = default;
    virtual std::vector<double> DejMozneSynchronniOtackyVentilatoru() const = 0;               // 1/min
    virtual std::vector<double> DejMozneFrekvenceVentilatoru(const QString &ATypID) const = 0; // Hz
};

struct TVentilatorHodnoty {
    double Otacky = 0; // Hz; 1/min for fans that the outside library selects
    double OptimalniOtacky = 0;
    bool NastavovatOptimalniOtacky = false;
    int OptimalniOtackyStupen = 0;
    double OptimalniVykon = 0; // kW
    bool NastavovatOptimalniVykon = true;
    double MotorVykon = 0;           // kW
    double MotorJmenoviteOtacky = 0; // 1/min
};

// The fan as the unit sees it: it asks for the best speed and motor, and for the sound.
class TVentilatorJednotky : public Tqrv_WithValues<TPruchoziKomora, TVentilatorHodnoty>, public IVentilator {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    struct TOptimalniHodnoty {
        bool Vykon = false;
        bool Otacky = false;
        bool JmenoviteOtacky = false;
    };
    // Finds the best values, and sets them and those named.
    virtual void UrciOptimalniHodnoty(TOptimalniHodnoty ANastavovat) = 0;
    virtual void NastavOtacky(double AOtacky, int AOtackyStupen) = 0;
    virtual void NastavVykon(double AVykon) = 0;
    virtual double DejOptimalniVykon() const = 0;
    virtual void SpoctiHluk() = 0;
    virtual TPracovniBodVentilator *DejPracovniBodVentilator(bool ALetni) const = 0;
    virtual bool JeOptimalizaceJmenovitychOtacek() const = 0; // the option is chosen
    bool JeMotorPodleVykonu() const; // in its line the program finds the motor, unless the user has

    // What the unit does with its fan in every recalculation: speed and motor for the required flow and
    // pressure, as far as the user leaves them to the program.
    void PrizpusobPozadavkum();
};
