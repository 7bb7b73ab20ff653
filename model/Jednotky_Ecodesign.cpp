#include "Jednotky.h"

void TJednotka::SpoctiCertifikaciEcodesign() {}

void TJednotka::UrciKlasifikaciFiltru() {}
