#pragma once

#include "Parametry.h"

#include <array>
#include <memory>
#include <QStringList>

class TLokalniHodnotyData;
class Tqrv_Data;
class Tqrv_IniFile;
class TTabulkaHodnot;

// What the whole program shares while it runs. The start-up fills it in.
struct TKontext {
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
    bool NazevSouboruAutomaticky = false; // projects are named and registered by the program

    // --- Local settings: of the country or sales organisation

    QString HesloTabulek; // opens the protected tables; never shown or logged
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

    // --- Catalogue. The tables are there from the start, empty until they are loaded. Loading anew fills the
    // same objects, so elements keep pointers to them.

    TParametry Parametry;

    std::unique_ptr<Tqrv_Data> Cenik;
    std::unique_ptr<Tqrv_Data> CenikSlouceneKody; // codes that are sold as one
    std::unique_ptr<Tqrv_Data> Skupiny;           // of the price list
    std::unique_ptr<TTabulkaHodnot> Rabaty;

    std::unique_ptr<TTabulkaHodnot> Rozmery; // a column for each size of unit
    std::unique_ptr<TTabulkaHodnot> Rady;
    std::unique_ptr<Tqrv_Data> Kompakty; // chambers that can be joined into one

    // By product line; null where a line has none.
    using TTabulkyRad = std::array<std::unique_ptr<TTabulkaHodnot>, 8>;
    TTabulkyRad Ventilatory;
    TTabulkyRad KoncoveElementy;

    std::unique_ptr<TTabulkaHodnot> DeskoveVymeniky;
    std::unique_ptr<TTabulkaHodnot> RotacniVymeniky;
    std::unique_ptr<TTabulkaHodnot> OhrivaceVodni;
    std::unique_ptr<TTabulkaHodnot> OhrivaceElektricke;
    std::unique_ptr<TTabulkaHodnot> OhrivacePlynove;
    std::unique_ptr<TTabulkaHodnot> ChladiceVodni;
    std::unique_ptr<TTabulkaHodnot> MediaVody;
    std::unique_ptr<TTabulkaHodnot> ChladiceVypar;
    std::unique_ptr<TTabulkaHodnot> Chladiva;
    std::unique_ptr<TTabulkaHodnot> Filtry;
    std::unique_ptr<TTabulkaHodnot> Tlumice;
    std::unique_ptr<TTabulkaHodnot> VolnyProstor;
    std::unique_ptr<TTabulkaHodnot> VolnyProstorVyrobniKody;
    std::unique_ptr<TTabulkaHodnot> Zvlhcovace;
    std::unique_ptr<TTabulkaHodnot> Klapky;
    std::unique_ptr<TTabulkaHodnot> SmesovaciKlapky;
    std::unique_ptr<TTabulkaHodnot> MezikusyPruzneVlozky;
    std::unique_ptr<TTabulkaHodnot> Prechody;
    std::unique_ptr<TTabulkaHodnot> Oblouky;
    std::unique_ptr<TTabulkaHodnot> Serva;
    std::unique_ptr<TTabulkaHodnot> PrislusenstviKV; // of the radial fans

    std::unique_ptr<Tqrv_Data> Ecodesign;
    std::unique_ptr<Tqrv_Data> KlasifikaceFiltru;

    // --- Calculation coefficients of new units

    double KoeficientKOCH = 5;
    double KoeficientKOCHV = 5;

    // --- Export of projects for the business database

    bool ImportRavexMode = false;
    QString ImportRavexPath;
};

TKontext &Kontext();
