#include "RegisterClasses.h"

#include "NakresPopisy.h"
#include "PripojovaciHrdla.h"
#include "Zarizeni.h"

void RegisterModelClasses()
{
    RegisterClass<TElement>();
    RegisterClass<TZarizeni>();
    RegisterClass<TCenaPolozka>();
    RegisterClass<TStriskaCast>();
    RegisterClass<TJednotkaKota>();
    RegisterClass<TNakresPopis>();
    RegisterClass<TNakresPopisPripojeni>();
    RegisterClass<TPripojovaciHrdlo>();
}
