#pragma once

#include "Firmy.h"

// Companies and persons as rows of the contact tables. Writing a value can move the row, if the table is in
// order of it; ORadek follows.

// Only what differs from AZnama, so that others keep what they have changed meanwhile.
void ZapisFirmuDoDat(Tqrv_Data &AData, int &ORadek, const TFirma &AFirma, const TFirmaAdresa &AZnama = {});
void ZapisOsobuDoDat(Tqrv_Data &AData, int &ORadek, const TFirmaOsobaUdaje &AOsoba,
                     const TFirmaOsobaUdaje &AZnama = {});
void NactiFirmuZDat(const Tqrv_Data &AData, int ARadek, TFirma &OFirma); // with its IDs
void NactiOsobuZDat(const Tqrv_Data &AData, int ARadek, TFirmaOsobaUdaje &OOsoba);
