#pragma once

#include "Rady.h"

#include <array>
#include <memory>
#include <QStringList>
#include <variant>
#include <vector>

class Tqrv_Data;
class TTabulkaHodnot;

// Tables of the catalogue are loaded in these groups.
enum TSkupinaKatalogu { skKomponenty = 1, skCenik = 2, skVse = skKomponenty | skCenik };

// One of the tables, and how it lies on the disk.
struct TTabulkaKatalogu {
    std::variant<std::unique_ptr<TTabulkaHodnot> *, std::unique_ptr<Tqrv_Data> *> Tabulka;
    QString Soubor;
    TSkupinaKatalogu Skupina;
    bool Chranena;        // by the password of the tables
    bool Interni = false; // in the internal folder, where it may be missing
};

// The manufacturer's catalogue. Its tables are there from the start, and empty until they are loaded. Loading
// them anew fills the same objects, so elements keep pointers to them.
struct TKatalog {
    TKatalog();
    ~TKatalog();
    TKatalog &operator=(TKatalog &&);

    std::vector<TTabulkaKatalogu> DejTabulky(); // in the order in which they are loaded

    std::unique_ptr<Tqrv_Data> Cenik;
    std::unique_ptr<Tqrv_Data> CenikSlouceneKody; // codes that are sold as one
    std::unique_ptr<Tqrv_Data> Skupiny;           // of the price list
    std::unique_ptr<TTabulkaHodnot> Rabaty;

    std::unique_ptr<TTabulkaHodnot> Rozmery; // a column for each size of unit
    std::unique_ptr<TTabulkaHodnot> Rady;
    std::unique_ptr<Tqrv_Data> Kompakty; // chambers that can be joined into one

    // By product line; null where a line has none.
    using TTabulkyRad = std::array<std::unique_ptr<TTabulkaHodnot>, PocetRad>;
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
};

// Reads the limits and defaults of the calculations. When one of them is missing, a message names the file.
bool ParametryInit();

// Reads the tables of the groups, and takes them over when all have been read. Otherwise the result is False
// and the catalogue stays as it was. At the start the program can do without the price list. ONeprectene gets
// the files that could not be read, for OhlasNeprecteneTabulky.
bool DataInit(int ASkupiny, QStringList &ONeprectene);

void OhlasNeprecteneTabulky(const QStringList &ASoubory); // no message when there is none
