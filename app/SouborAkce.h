#pragma once

#include <QString>

class TFHlavni;

// Opening and saving the project of the main window. What cannot be read or written is reported, and the
// project stays as it was.

struct TNacteniAkce {
    QString FileName = {}; // without one, the user is asked
    QString SlozkaID = {}; // where the folder is remembered; empty: it is not
};
// False when another project is open afterwards as before. The caller refreshes the window.
bool NacistAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni);
void OtevritAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni); // and show it

struct TUlozeniSouboru {
    bool ZobrazitSaveDialog = false; // also when the project has a file already
    QString SlozkaID = "Akce";
};
bool UlozitAkci(TFHlavni &AHlavni, const TUlozeniSouboru &AUlozeni = {});

void PridejDoPoslednichSouboru();
bool DotazUlozitAkci(TFHlavni &AHlavni);     // False: the user wants to go on with the project
bool DotazUkoncitProgram(TFHlavni &AHlavni); // True: he wants to quit, and nothing is left unsaved
