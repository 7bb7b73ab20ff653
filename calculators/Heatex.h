#pragma once

#include "VymenikyRekuperace.h"

class TSpolehlivost;

// Heat recovery exchangers of the library DR_RR: plates and wheels.

// For the start-up. Without the library nothing is calculated.
bool NactiKnihovnuHeatex(const QString &AFileName);
bool JeKnihovnaHeatex(); // tries to load one that was missing
TSpolehlivost &DejSpolehlivostHeatex();

TVysledekRekuperace SpoctiDeskovyRekuperacniVymenikHeatex(const TDeskovyVymenik &AVymenik,
                                                          const TProudyRekuperace &AProudy,
                                                          const TZpusobRekuperace &AZpusob = {});
TVysledekRekuperace SpoctiRotacniRegeneracniVymenikHeatex(const TRotacniVymenik &AVymenik,
                                                          const TProudyRekuperace &AProudy,
                                                          const TZpusobRekuperace &AZpusob = {});
