/*
 * Fits a fan to the duty point of its unit: the point is calculated first, then the best speed and
 * motor are sought for it, and a changed motor power leads to a second search.
 */
#include "Ventilatory.h"

#include "Rady.h"

static void NastavOptimalniHodnoty(TVentilatorJednotky &AVentilator)
{
    const auto DejHodnoty = [&] {
        return std::tuple(AVentilator.TypID, AVentilator.MotorVykon, AVentilator.Otacky,
                          AVentilator.MotorJmenoviteOtacky);
    };
    // A copy by value, so the comparison after the search shows whether type, motor or speed has
    // changed.
    const auto Puvodni = DejHodnoty();
    AVentilator.UrciOptimalniHodnoty({.Vykon = AVentilator.NastavovatOptimalniVykon,
                                      .Otacky = AVentilator.NastavovatOptimalniOtacky,
                                      .JmenoviteOtacky = AVentilator.JeOptimalizaceJmenovitychOtacek()});
    if (AVentilator.NastavovatOptimalniOtacky && DejHodnoty() != Puvodni)
        AVentilator.NastavOtacky(AVentilator.OptimalniOtacky, AVentilator.OptimalniOtackyStupen);
}

bool TVentilatorJednotky::JeMotorPodleVykonu() const
{
    const int Rada = DejRaduJednotky();
    return Rada == _radaGURAN || Rada == _radaDAVLA || Rada == _radaBRIMO;
}

void TVentilatorJednotky::PrizpusobPozadavkum()
{
    // It has been asked before all losses were known, and one from the outside library answers by them.
    SpoctiPracovniBod();
    NastavOptimalniHodnoty(*this);
    OptimalniVykon = DejOptimalniVykon();
    if (JeMotorPodleVykonu() && NastavovatOptimalniVykon && OptimalniVykon > 0 &&
        OptimalniVykon != MotorVykon) {
        // The search is repeated once with the new power, not until it settles. An optimum of zero
        // or less leaves the motor alone.
        NastavVykon(OptimalniVykon);
        NastavOptimalniHodnoty(*this);
    }
}
