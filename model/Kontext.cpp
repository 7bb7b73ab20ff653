#include "Kontext.h"

#include "Datafile.h"
#include "Katalog.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_IniFile.h"

static void Vytvor(std::unique_ptr<TTabulkaHodnot> &ATabulka)
{
    ATabulka = Create<TTabulkaHodnot>();
}

static void Vytvor(std::unique_ptr<Tqrv_Data> &ATabulka)
{
    ATabulka = std::make_unique<Tqrv_Data>();
}

TKontext::TKontext()
{
    for (const TTabulkaKatalogu &Tabulka : DejTabulkyKatalogu(*this))
        std::visit([](auto *ATabulka) { Vytvor(*ATabulka); }, Tabulka.Tabulka);
}

TKontext::~TKontext() = default;
TKontext &TKontext::operator=(TKontext &&) = default;

TKontext &Kontext()
{
    static TKontext Kontext;
    return Kontext;
}
