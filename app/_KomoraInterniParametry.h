#pragma once

class TKomora;

// For developers: where a chamber stands, its working points, sound and neighbours. False for null, and when
// the window was not closed with OK.
bool ZobrazInterniParametryKomory(const TKomora *AKomora);
