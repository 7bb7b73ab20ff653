#include "Ventilatory.h"

#include "Rady.h"

static void NastavOptimalniHodnoty(TVentilatorJednotky &AVentilator)
{
    const auto DejHodnoty = [&] {
        return std::tuple(AVentilator.TypID, AVentilator.MotorVykon, AVentilator.Otacky,
                          AVentilator.MotorJmenoviteOtacky);
    };
    const auto Puvodni = DejHodnoty();
    AVentilator.UrciOptimalniHodnoty({.Vykon = AVentilator.NastavovatOptimalniVykon,
                                      .Otacky = AVentilator.NastavovatOptimalniOtacky,
                                      .JmenoviteOtacky = AVentilator.JeOptimalizaceJmenovitychOtacek()});
    if (AVentilator.NastavovatOptimalniOtacky && DejHodnoty() != Puvodni)
        AVentilator.NastavOtacky(AVentilator.OptimalniOtacky, AVentilator.OptimalniOtackyStupen);
}

void TVentilatorJednotky::PrizpusobPozadavkum()
{
    // It has been asked before all losses were known, and one from the outside library answers by them.
    SpoctiPracovniBod();
    NastavOptimalniHodnoty(*this);
    OptimalniVykon = DejOptimalniVykon();
    // In the other lines the type does not depend on the power of the motor.
    const int Rada = DejRaduJednotky();
    const bool PodleVykonu = Rada == _radaGURAN || Rada == _radaDAVLA;
    if (PodleVykonu && NastavovatOptimalniVykon && OptimalniVykon > 0 && OptimalniVykon != MotorVykon) {
        NastavVykon(OptimalniVykon);
        NastavOptimalniHodnoty(*this);
    }
}
