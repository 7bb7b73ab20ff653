#include "DruhyKomor.h"

#include "Kom_001_Ventilator.h"
#include "Kom_006_Filtr.h"
#include "Kom_007_Tlumic.h"
#include "Kom_009_KoncovyElement.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_017_Zvlhcovac.h"
#include "Kom_025_SmesovaciKomora.h"
#include "Kom_026_Klapka.h"
#include "Kom_040_PruznaVlozka.h"
#include "Kom_041_Prechod.h"
#include "Kom_042_PrechodHranateKulate.h"
#include "Kom_043_Oblouk.h"
#include "Kom_044_Mezikus.h"
#include "TovarnaKomor.h"

void RegistrujDruhyKomor()
{
    RegistrujDruhKomory<TKomoraVentilator>(_deVentilator);
    RegistrujDruhKomory<TKomoraFiltr>(_deFiltr);
    RegistrujDruhKomory<TKomoraTlumic>(_deTlumic);
    RegistrujDruhKomory<TKomoraKoncovyElement>(_deKoncovyElement);
    RegistrujDruhKomory<TKomoraVolnyProstor>(_deVolnyProstor);
    RegistrujDruhKomory<TKomoraZvlhcovac>(_deZvlhcovac);
    RegistrujDruhKomory<TKomoraSmesovaci>(_deSmesovaciKomora);
    RegistrujDruhKomory<TKomoraKlapka>(_deKlapka);
    RegistrujDruhKomory<TKomoraPruznaVlozka>(_dePruznaVlozka);
    RegistrujDruhKomory<TKomoraPrechod>(_dePrechod);
    RegistrujDruhKomory<TKomoraPrechodHranateKulate>(_dePrechodHranateKulate);
    RegistrujDruhKomory<TKomoraOblouk>(_deOblouk);
    RegistrujDruhKomory<TKomoraMezikus>(_deMezikus);
}
