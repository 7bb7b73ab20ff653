#pragma once

#include <memory>
#include <QString>

class TAkce;
class TFHlavni;
class TZarizeni;

// Opening and saving the project of the main window. What cannot be read or written is reported, and the
// project stays as it was.

struct TNacteniAkce {
    QString FileName = {}; // without one, the user is asked
    QString SlozkaID = {}; // where the folder is remembered, and where the question begins; empty: it is not
};
// False when another project is open afterwards as before. The caller refreshes the window.
bool NacistAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni);
void OtevritAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni); // and show it
// When the program names projects: asks whether one from elsewhere is to get into their folder and register.
void DotazZaraditAkci(TFHlavni &AHlavni);

struct TUlozeniSouboru {
    bool ZobrazitSaveDialog = false; // also when the project has a file already
    QString SlozkaID = "Akce";
    QString Slozka = {}; // where the question begins; empty: where the last project was
    // Number it and enter it into the register, if there is one. Otherwise only a file that is there already
    // has its rows made anew.
    bool ZapsatDoSeznamu = true;
    bool PridelitCisloNabidky = false;
    bool NovaNabidka = false; // saved only when no other offer has its number

    // A copy, after which the project is what it was.
    bool NastavitNazevSouboruDoAkce = true;
    QString ZadanyNazevSouboru = {};
    bool ZapsatChyboveInformace = false;
    int PocetOperaciHistorie = 0;
};
bool UlozitAkci(TFHlavni &AHlavni, const TUlozeniSouboru &AUlozeni = {});

void PridejDoPoslednichSouboru();
bool DotazUlozitAkci(TFHlavni &AHlavni);     // False: the user wants to go on with the project
bool DotazUkoncitProgram(TFHlavni &AHlavni); // True: he wants to quit, and nothing is left unsaved

// A device of another project. That comes along, for there may be its second branch. Without a device, the
// user has been told.
struct TNacteneZarizeni {
    std::unique_ptr<TAkce> Akce;
    TZarizeni *Zarizeni = nullptr;
};
TNacteneZarizeni NactiZarizeniZeSouboru(const QString &ASoubor, int AIndex);

// The save dialog, until the user has chosen a name that he may write over, or gives up: then AFileName
// stays.
struct TVyberSouboru {
    QString Titulek;
    QString Filtr; // name of the kind of files
    QString Pripona;
    QString Slozka;
};
bool VyberJmenoSouboru(TFHlavni &AHlavni, const TVyberSouboru &AVyber, QString &AFileName);
