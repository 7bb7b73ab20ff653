#include "DruhyKomor.h"

#include "Kom_011_RekuperatorDeskovy.h"
#include "Kom_012_RekuperatorRotacni.h"
#include "Kom_040_PruznaVlozka.h"
#include "Kom_041_Prechod.h"
#include "Kom_043_Oblouk.h"
#include "TovarnaKomor.h"

void RegistrujDruhyKomor()
{
    RegistrujDruhKomory<TKomoraRekuperatorDeskovy>(_deRekuperatorDeskovy);
    RegistrujDruhKomory<TKomoraRekuperatorRotacni>(_deRekuperatorRotacni);
    RegistrujDruhKomory<TKomoraPruznaVlozka>(_dePruznaVlozka);
    RegistrujDruhKomory<TKomoraPrechod>(_dePrechod);
    RegistrujDruhKomory<TKomoraOblouk>(_deOblouk);
}
