/*
 * Computes a doubled stack as one wide stack, then corrects pressure drops and weight and puts the
 * pack width back.
 */
#include "Calculation.h"
#include "PlateCalculation.h"

namespace vexolan {

void CalculateCombi(PlateCalculation &Calculation)
{
    if (!Calculation.Model.HasDoubledStack()) {
        // This also empties the warnings, so the new one has to be added afterwards.
        Calculation.ResetResults();
        Calculation.Warnings.Add(WarningRekWidth);
        Calculation.Status = CalculationStatus::CalculatedWithWarnings;
        return;
    }

    const double PackWidth = Calculation.RekWidth;
    // Two packs of 750 mm count as (750 - 5) * 2 = 1490 mm.
    Calculation.SetRekWidth((PackWidth - 5) * 2);
    Calculate(Calculation);
    if (Calculation.IsCalculated()) {
        // The air meets more resistance than in a single stack of this width.
        Calculation.Stream1.PressureDrop *= 1.112;
        Calculation.Stream2.PressureDrop *= 1.112;
        Calculation.Weight = Calculation.Model.DoubledWeight.WeightAt(PackWidth);
    }
    Calculation.SetRekWidth(PackWidth);
}

} // namespace vexolan
