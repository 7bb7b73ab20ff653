#pragma once

#include <QString>

// The order in which tables are sorted and searched: letters in Czech order, then digits. Code unit by code
// unit, so that "Č" always follows "C"; the longer of two texts that begin alike is the greater one. The
// result is -1, 0 or 1.
int CompareTextsCollated(QStringView AText1, QStringView AText2); // a to z count as capitals
int CompareTextsCollatedCase(QStringView AText1, QStringView AText2);

quint32 CollationWeight(QChar AChar); // every code unit has its own
