#pragma once

#include "Defin.h"

#include <QString>
#include <vector>

// Blocks: neighbouring chambers that are built as one. A block has a type of its own, with its length and its
// price, in the table Kompakty; the table knows pairs.

// Whether a product line builds blocks of these kinds. VzduchVen: the air goes from the first to the second.
struct TDvojiceKomor {
    TDruhElementu Druh = _deNeurcen;
    TDruhElementu DruhSouseda = _deNeurcen;
    bool VzduchVen = true;
};
bool LzeZkompaktnitDruhy(int ARada, const TDvojiceKomor &ADvojice);

// The type of the block of two types, empty when there is none. Beside each other they match in either order.
QString DejTypKompaktu(const QString &ATypID, const QString &ATypIDSouseda);
QString DejTypKonstrukcnihoKompaktu(const QString &ATypIDHorni, const QString &ATypIDDolni);
bool ChybiTypKompaktu(const QString &AKompaktTypID); // the catalogue has lost it; False for none

// What each chamber takes of the length of their block, in proportion to its own length and in whole
// millimetres; the last one takes the rest.
std::vector<double> RozdelDelkuKompaktu(double ADelkaKompaktu, std::vector<double> ADelkyKomor);
