#pragma once

#include "VymenikyRekuperace.h"

class TSpolehlivost;

// Counterflow plate heat exchangers, calculated by the library vexolan.

// For the start-up. False when the library or one of its functions is missing; nothing is calculated then.
bool NactiKnihovnuVexolan(const QString &AFileName);
bool JeKnihovnaVexolan(); // tries to load one that was missing
TSpolehlivost &DejSpolehlivostVexolan();

TVysledekRekuperace SpoctiDeskovyRekuperacniVymenikDorvatek(const TDeskovyVymenik &AVymenik,
                                                            const TProudyRekuperace &AProudy,
                                                            const TZpusobRekuperace &AZpusob = {});
