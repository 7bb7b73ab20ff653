#pragma once

class TFHlavni;

// What users do with whole devices.

bool PridejNoveZarizeni(TFHlavni &F); // asks for its requirements and its size; False: the user went back
void EditovatAktivniZarizeni(TFHlavni &F);
