#pragma once

class TFHlavni;

// The documents of the open project and its active device; several menus have them.
void TiskAkce(TFHlavni &F);
void TiskZarizeni(TFHlavni &F);
void TiskStitku(TFHlavni &F);
void TiskRozmeru(TFHlavni &F);
void TiskSpecifikace(TFHlavni &F);
