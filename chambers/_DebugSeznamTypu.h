#pragma once

class TKomora;

// For those who maintain the catalogue: all types of the chamber's table, each with the first requirement of
// the chamber that it fails. Nothing for a chamber without a table.
void ZobrazSeznamTypuKomory(const TKomora *AKomora);
