#include "DruhyKomor.h"

#include "TovarnaKomor.h"

void RegistrujDruhyKomor() {}
