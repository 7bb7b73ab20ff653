#pragma once

#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"

// A unit of three chambers in a row, 2,200 x 600 x 700 mm, with a spigot at its left end, air arrows, labels,
// dimensions and points to drop at. The element of chamber I has the ID I, its middle is point I.

const TKnihovnaElementu &DejKnihovnuSestavy();
void NaplnSestavu(TCAD_Nakres &ONakres);
