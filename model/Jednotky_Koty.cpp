#include "Jednotky.h"

void TJednotka::NastavUmisteniKot() {}

void TJednotka::NastavStejneKotyDle(const TJednotkaKota &, const TJednotkaKota &) {}

void TJednotka::NastavPripojeniNaVzduchPopisy() {}
