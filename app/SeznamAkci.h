#pragma once

#include <functional>
#include <optional>
#include <QString>

class TAkce;
class TParametryAkce;
class Tqrv_Data;

// The register of projects, Kontext().DataAkce: a table that all users of an installation share. A project
// has one row, which opens its file, and one for each device. From it come the numbers of new projects and
// offers, and with the numbers the names of their files.
//
// Rows are found by their values: whatever is entered reads the table anew.

enum TDruhCisla { dcAkce = 1, dcNabidka = 2 };

void SeznamAkciInit(); // without an internal folder there is no register

// Reads what others have entered. False: there is none, or it cannot be read, which the user may be told.
bool OtevriSeznamAkci(bool AHlasitChybu = true);

// For a damaged file with the settings of numbers: without them every project gets the same. The user is
// told.
void ZkontrolujCislovani();
// Without a prefix or suffix all get the same number, also one that is taken.
QString DejDalsiCisloAkce(const Tqrv_Data &ASeznam, TDruhCisla ADruh,
                          const std::function<bool(const QString &ACislo)> &AJeObsazene = {});
// Nothing when the register cannot be read; the user knows.
std::optional<bool> JeCisloAkceJedinecne(const QString &ACislo, TDruhCisla ADruh);
void OhlasObsazeneCisloNabidky();

// The name by number and settings, in the folder of projects; empty without a number. A unique one is free.
QString DejNazevSouboruAkce(const TParametryAkce &AParametry, bool AUnikatni);
// The first of the names that is free; all but the first get a number.
QString DejVolnySoubor(const std::function<QString(const QString &ADodatek)> &ADejNazev);

// The rows of the project take the place of those that the file has.
void ZapisAkciDoSeznamu(const TAkce &AAkce, Tqrv_Data &ASeznam, const QString &ASoubor);

// Devices are found by their numbers, so whoever writes a file that has rows makes them anew.
bool JeSouborVSeznamu(const QString &ASoubor);

struct TZapisAkce {
    bool PridelitCisloAkce = true; // when it has none
    bool PridelitCisloNabidky = false;
    bool PridelitNazevSouboru = false;                // when it has none
    bool NovaNabidka = false;                         // its number must not stand with another file
    std::function<void(const QString &ASoubor)> Uloz; // the file, before others can take its name
};
// Numbers the project, names its file and enters both. False: the register cannot be changed, or the number
// of the offer is taken, which the user has been told; number and name are as before, and nothing is saved.
bool UlozAkciDoSeznamu(TAkce &AAkce, QString &ASoubor, const TZapisAkce &AZapis);
// For a file that could not be written: the rows of the project that it holds, or none.
void VratSouborDoSeznamu(const QString &ASoubor, const TAkce *AAkce);

void ObnovSeznamAkci(); // from the files in the folder of projects, and those elsewhere that it names

QString DejSouborAkce(const QString &ASoubor); // the full name of the file that a row names
bool JeVeSlozceAkci(const QString &AFileName);
