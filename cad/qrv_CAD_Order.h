#pragma once

#include "qrv_CAD_Defin.h"

// The order in which the commands of a view are painted: near things cover far ones.

void SeradPodleHloubky(Tqrv_CAD_Commands &APrikazy); // and by labels on one face
void SeradPodleZakryti(Tqrv_CAD_Commands &APrikazy); // also leaves out what is hidden

// Groups of element IDs, one over the other, such as "0~1~10; 2~11~20": order (2 by cover), first and last
// ID. What is in no group is left out.
void SeradPodlePlanu(Tqrv_CAD_Commands &APrikazy, const QString &APlan);
