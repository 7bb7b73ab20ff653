#pragma once

#include "Komory.h"

// Which class makes the chambers of a kind. The program registers the kinds at its start.
template<class T>
void RegistrujDruhKomory(TDruhElementu ADruh);

bool JeDruhKomory(TDruhElementu ADruh); // there is a class for it

// A chamber for the unit, beside a neighbour or alone; null for a kind without a class.
std::unique_ptr<TKomora> VytvorKomoru(TDruhElementu ADruh, int AProvedeni, TJednotka *AJednotka,
                                      TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);

// The kinds that are offered for the unit, in the order in which they are shown.
std::vector<TDruhElementu> DejSeznamDruhuKomor(const TJednotka &AJednotka);

// --- Only used above

void RegistrujDruhKomory(TDruhElementu ADruh, Tqrv_PersistentClass ATrida);

template<class T>
void RegistrujDruhKomory(TDruhElementu ADruh)
{
    RegisterClass<T>();
    RegistrujDruhKomory(ADruh, ClassOf<T>());
}
