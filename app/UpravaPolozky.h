#pragma once

#include <optional>
#include <QString>

class TCenaPolozka;

// What the user writes into the lines of price lists, on the page of the project and in the specification.

// Of what was typed or pasted, digits, ",", "." and "-" count: "12 500,50 Kč", "1.200,-". An empty text is 0,
// and what is no number nothing.
std::optional<double> PrectiCenu(const QString &AText);

void NastavRabat(TCenaPolozka &APolozka, double ARabat); // %, limited to 0 … 100
void NastavCenu(TCenaPolozka &APolozka, double ACena);   // by hand
