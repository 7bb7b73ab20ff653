#pragma once

#include "Firmy.h"
#include "Katalog.h"
#include "Parametry.h"

#include <functional>

class TAkce;
class TKnihovnaElementu;
class TLokalniHodnotyData;
class Tqrv_IniFile;

// What the whole program shares while it runs, with the tables of the catalogue. The start-up fills it in.
struct TKontext : TKatalog {
    TKontext();
    ~TKontext();
    TKontext &operator=(TKontext &&);

    // --- The program

    QString SouborProgramu;
    QStringList PrikazovaRadka; // without the program itself
    QString VerzeProgramu;
    QString DatumVytvoreni;
    QString DatumInstalace;
    bool HlavniVerze = true; // the desktop opens project files with this installation
    int VerzeVyrobce = 0;    // 1: there is an internal folder, 2: it is the maker's own

    // --- Folders. Each ends in "/"; an empty one is not set.

    QString ProgramPath;
    QString SitovaProgramPath; // from which this program was copied to the local drive, or ProgramPath
    QString DataPath;
    QString VypoctyDataPath; // outside calculators
    QString DataInterniPath;
    QString AkcePath;
    QString PicturePath;
    QString JazykyPath;
    QString REcalcPath;
    QString LLCPath;
    QString TextyVzoryPath;
    QString UsersPath;
    QString UserDataPath;
    QString DXFPath;

    // --- Settings. They end before the windows do, which save in FormClose and never in a destructor.

    QString KonfigUziv; // file names
    QString KonfigWin;
    std::unique_ptr<Tqrv_IniFile> IniUziv;    // of the user
    std::unique_ptr<Tqrv_IniFile> IniWin;     // of the computer: places of windows
    std::unique_ptr<Tqrv_IniFile> IniInterni; // these two are shared by all users of the internal folder
    std::unique_ptr<Tqrv_IniFile> IniSeznamAkci;
    std::unique_ptr<Tqrv_Data> DataAkce;  // the register of projects; null without an internal folder
    bool NazevSouboruAutomaticky = false; // projects are named and registered by the program

    // --- Local settings: of the country or sales organisation

    QString HesloTabulek;      // opens the protected tables; never shown or logged
    QString FANselectUzivatel; // of the library that selects fans; as secret
    QString FANselectHeslo;
    std::unique_ptr<TLokalniHodnotyData> LokalniHodnoty;
    QString FirmaNazev;
    QString FirmaAdresa1;
    QString FirmaAdresa2;
    QString FirmaTelefon;
    QString FirmaEmail;
    int VypocetERP = 0;
    QString PriponaAkce = "nvr";   // of project files
    double PrutokVzduchuMin = 100; // m³/h
    double PrutokVzduchuMax = 30000;

    // --- Project

    TAkce *AktualniAkce = nullptr; // the one that is open; only looks

    // The contacts among which a company of a project is found; without it, nothing is found.
    std::function<TTabulkyKontaktu(TRoleFirmy)> DejTabulkyKontaktu;

    // --- Drawings

    std::unique_ptr<TKnihovnaElementu> KnihovnaElementu; // which draws the chambers

    // --- Calculations

    TParametry Parametry;
    double KoeficientKOCH = 5; // of new units
    double KoeficientKOCHV = 5;

    // --- Export of projects for the business database

    bool ImportRavexMode = false;
    QString ImportRavexPath;
};

TKontext &Kontext();
