#include "Jednotky.h"

void TJednotka::ProvedVypocty() {}

void TJednotka::NastavZkompaktneni() {}

void TJednotka::SpojKonstrukcneKomory(TKomora &, TKomora &, int) {}

void TJednotka::OdpojKonstrukcneKomory(TKomora &, TKomora &) {}

void TJednotka::SpoctiPlochuPlaste() {}
