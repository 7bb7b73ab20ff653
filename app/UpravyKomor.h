#pragma once

#include "Propojeni.h"

#include <QStringList>

class QWidget;
class TFHlavni;

// What users do with the chambers of the active unit: commands, tool buttons, and what they drop on the
// drawing. A refusal tells its reason and leaves the unit as it was.

// Inserts the chamber of a tool button when there is only one place for it. Otherwise the button follows the
// mouse to the drawing.
void VlozKomoruTlacitkem(TFHlavni &F, QWidget &ATlacitko, int AKod);

bool PridatKomoru(TFHlavni &F, const TMistoKomory &ASoused, int AKod);
bool PresunoutKomoru(TFHlavni &F, TKomora *AKomora, const TMistoKomory &ASoused);

void EditovatKomoru(TFHlavni &F);
void OdstranitKomoru(TFHlavni &F);
void OdstranitVsechnyKomory(TFHlavni &F);

// Tells which chambers are not made in the form that they would need. The first line says what was refused.
void ZobrazNevyrabeneKomory(const QString &AUvod, const QStringList &AHlaseni);

// The code of a tool button
inline TDruhElementu DejDruhZKodu(int AKod)
{
    return TDruhElementu(AKod % 1000);
}
inline int DejProvedeniZKodu(int AKod)
{
    return AKod / 1000 % 1000;
}
