#pragma once

#include "qrv_CurveComponent.h"

// Measured properties of air and of the liquids in coils.
struct TVzduchotechnika {
    TVzduchotechnika();

    const TKrivkaComp EntalpieMezniKrivka; // of saturated air at sea level, kJ per kg of dry air, over °C
    const TKrivkaComp HustotaVzduchu;      // kg/m³ over °C

    // The same as the makers of heat recovery exchangers measure it; mass flows for their calculators.
    const TKrivkaComp HustotaVzduchuDleHeatex101325Pa;

    // Freezing point, °C, over the share of glycol, %
    const TKrivkaComp CurveEthylenCongealingTemperature;
    const TKrivkaComp CurveProphylenCongealingTemperature;
};

const TVzduchotechnika &DejVzduchotechniku();
