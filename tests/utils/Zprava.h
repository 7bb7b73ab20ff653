#pragma once

#include "Output.h"

// A report that uses every operation, as the program's documents do: upright pages with a long table, then
// one in landscape with a chart and a drawing. The logo is a file.
void TiskniZpravu(TOutput &AOutput, const QString &ALogo);
void VytvorLogo(const QString &AFileName);
