/*
 * Registers one class per call; a new class whose objects are stored as items of a list read by
 * class name needs its own line here.
 */
#include "RegisterClasses.h"

#include "CelaNaPotrubi.h"
#include "Jednotky.h"
#include "NakresPopisy.h"
#include "PripojovaciHrdla.h"

void RegisterModelClasses()
{
    RegisterClass<TElement>();
    RegisterClass<TZarizeni>();
    RegisterClass<TJednotka>();
    RegisterClass<TKomora>();
    RegisterClass<TCeloNaPotrubi>();
    RegisterClass<TCenaPolozka>();
    RegisterClass<TStriskaCast>();
    RegisterClass<TJednotkaKota>();
    RegisterClass<TNakresPopis>();
    RegisterClass<TNakresPopisPripojeni>();
    RegisterClass<TPripojovaciHrdlo>();
}
