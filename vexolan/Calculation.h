#pragma once

namespace vexolan {

class PlateCalculation;

// Computes the exchanger from its inputs. What came of it stands in the calculation's Status.
void Calculate(PlateCalculation &Calculation);

// The same for a doubled stack: two packs side by side, each as wide as the calculation says.
void CalculateCombi(PlateCalculation &Calculation);

} // namespace vexolan
