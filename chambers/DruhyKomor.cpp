/*
 * Ties the code of each kind of chamber to the class that implements it. The program has to call
 * the function before the first chamber is made by its kind. As the list is run by a plain call,
 * it does not depend on the order in which static objects of the chambers' files are initialised.
 */
#include "DruhyKomor.h"

#include "Kom_001_Ventilator.h"
#include "Kom_003_OhrivacVodni.h"
#include "Kom_004_ChladicVodni.h"
#include "Kom_005_ChladicPrimyVyparnik.h"
#include "Kom_006_Filtr.h"
#include "Kom_007_Tlumic.h"
#include "Kom_009_KoncovyElement.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_011_RekuperatorDeskovy.h"
#include "Kom_012_RekuperatorRotacni.h"
#include "Kom_017_Zvlhcovac.h"
#include "Kom_020_OhrivacElektricky.h"
#include "Kom_021_OhrivacPlynovy.h"
#include "Kom_025_SmesovaciKomora.h"
#include "Kom_026_Klapka.h"
#include "Kom_040_PruznaVlozka.h"
#include "Kom_041_Prechod.h"
#include "Kom_042_PrechodHranateKulate.h"
#include "Kom_043_Oblouk.h"
#include "Kom_044_Mezikus.h"
#include "TovarnaKomor.h"
#include "Ventilatory_KV.h"

void RegistrujDruhyKomor()
{
    // The class is the template argument and the kind an ordinary value, so it is up to this list
    // to pair them correctly. A new kind needs its header above and a line here.
    RegistrujDruhKomory<TKomoraVentilator>(_deVentilator);
    RegistrujDruhKomory<TKomoraOhrivacVodni>(_deOhrivacVodni);
    RegistrujDruhKomory<TKomoraChladicVodni>(_deChladicVodni);
    RegistrujDruhKomory<TKomoraChladicPrimyVyparnik>(_deChladicPrimyVyparnik);
    RegistrujDruhKomory<TKomoraFiltr>(_deFiltr);
    RegistrujDruhKomory<TKomoraTlumic>(_deTlumic);
    RegistrujDruhKomory<TKomoraKoncovyElement>(_deKoncovyElement);
    RegistrujDruhKomory<TKomoraVolnyProstor>(_deVolnyProstor);
    RegistrujDruhKomory<TKomoraRekuperatorDeskovy>(_deRekuperatorDeskovy);
    RegistrujDruhKomory<TKomoraRekuperatorRotacni>(_deRekuperatorRotacni);
    RegistrujDruhKomory<TKomoraZvlhcovac>(_deZvlhcovac);
    RegistrujDruhKomory<TKomoraOhrivacElektricky>(_deOhrivacElektricky);
    RegistrujDruhKomory<TKomoraOhrivacPlynovy>(_deOhrivacPlynovy);
    RegistrujDruhKomory<TKomoraSmesovaci>(_deSmesovaciKomora);
    RegistrujDruhKomory<TKomoraKlapka>(_deKlapka);
    RegistrujDruhKomory<TKomoraPruznaVlozka>(_dePruznaVlozka);
    RegistrujDruhKomory<TKomoraPrechod>(_dePrechod);
    RegistrujDruhKomory<TKomoraPrechodHranateKulate>(_dePrechodHranateKulate);
    RegistrujDruhKomory<TKomoraOblouk>(_deOblouk);
    RegistrujDruhKomory<TKomoraMezikus>(_deMezikus);
    // Registered as a class, without a kind, so it does not take part in the pairing above.
    RegisterClass<TVentilatorKV>(); // a device, no chamber
}
