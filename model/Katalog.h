#pragma once

#include <memory>
#include <QString>
#include <variant>
#include <vector>

class Tqrv_Data;
class TTabulkaHodnot;
struct TKontext;

enum TSkupinaKatalogu { skKomponenty = 1, skCenik = 2, skVse = skKomponenty | skCenik };

// One table of the catalogue: where it stands in the program and on the disk.
struct TTabulkaKatalogu {
    std::variant<std::unique_ptr<TTabulkaHodnot> *, std::unique_ptr<Tqrv_Data> *> Tabulka;
    QString Soubor;
    TSkupinaKatalogu Skupina;
    bool Chranena; // by the password of the tables
};

// All of them, in the order in which they are loaded.
std::vector<TTabulkaKatalogu> DejTabulkyKatalogu(TKontext &AKontext);
