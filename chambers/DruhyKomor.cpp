#include "DruhyKomor.h"

#include "Kom_001_Ventilator.h"
#include "Kom_040_PruznaVlozka.h"
#include "Kom_041_Prechod.h"
#include "Kom_043_Oblouk.h"
#include "TovarnaKomor.h"

void RegistrujDruhyKomor()
{
    RegistrujDruhKomory<TKomoraVentilator>(_deVentilator);
    RegistrujDruhKomory<TKomoraPruznaVlozka>(_dePruznaVlozka);
    RegistrujDruhKomory<TKomoraPrechod>(_dePrechod);
    RegistrujDruhKomory<TKomoraOblouk>(_deOblouk);
}
