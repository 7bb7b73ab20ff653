#include "Files.h"
#include "Jednotky.h"
#include "qrv_RegisterClasses.h"
#include "Rady.h"
#include "RegisterClasses.h"
#include "ZkusebniAkce.h"

#include <cstdlib>

// A unit whose chambers stand in a row. The kinds of the catalogue store more, but read no otherwise.
static std::unique_ptr<TJednotka> ZkusebniJednotka(TAkce &AAkce)
{
    auto Jednotka = Create<TJednotka>(&AAkce);
    Jednotka->Rada = _radaBRIMO; // has the most to bring up to date
    Jednotka->Velikost = 10;
    TKomora *Predchozi = nullptr;
    for (const TDruhElementu Druh : {_deFiltr, _deChladicPrimyVyparnik, _dePrechod}) {
        auto Nova = Create<TPruchoziKomora>(Jednotka.get(), Druh);
        TKomora *Komora = Jednotka->SeznamKomor.PridejKomoru(std::move(Nova));
        Komora->XX = Komora->Delka = Komora->YY = Komora->Sirka = Komora->ZZ = Komora->Vyska = 500;
        Komora->NastavPropojku(_stL, {.VzduchVen = false, .Umisteni_A = 250, .Umisteni_B = 250});
        Komora->NastavPropojku(_stP, {.VzduchVen = true, .Umisteni_A = 250, .Umisteni_B = 250});
        Jednotka->PripojKomory(Predchozi, _stP, Komora, _stL, /*APropojit=*/true);
        Predchozi = Komora;
    }
    Jednotka->ProvedVypocty();
    return Jednotka;
}

static std::unique_ptr<TAkce> Nactena(const QByteArray &AObsah)
{
    auto Akce = Create<TAkce>();
    TReader R(AObsah);
    return Akce->Load(R) ? std::move(Akce) : nullptr;
}

// Feeds the loader of projects with altered files: tests/fuzz/run Projects 300
extern "C" int LLVMFuzzerInitialize(int *, char ***)
{
    RegisterFrameworkClasses();
    RegisterModelClasses();
    RegisterClass<TPruchoziKomora>();
    const auto Akce = ZkusebniAkce();
    Akce->PridejZarizeni(ZkusebniJednotka(*Akce));
    for (const int Verze : {501, 600, 995}) {
        const TVerzeSouboruScope Scope(Verze);
        TWriter W;
        if (!Akce->Save(W, {.PocetOperaciHistorie = 1}) || !Nactena(W.Bytes()) ||
            !ReplaceFile(QString("build/fuzz/Projects/sample%1").arg(Verze), W.Bytes()))
            std::abort();
    }
    return 0;
}

static QByteArray Ulozena(const TAkce *AAkce)
{
    TWriter W;
    if (!AAkce || !AAkce->Save(W))
        std::abort();
    return W.Bytes();
}

// What was loaded comes back the same when saved and loaded again, and can be worked with.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char *AData, std::size_t ASize)
{
    const auto Akce = Nactena(QByteArray(reinterpret_cast<const char *>(AData), qsizetype(ASize)));
    if (!Akce)
        return 0;
    const QByteArray Obsah = Ulozena(Akce.get());
    if (Ulozena(Nactena(Obsah).get()) != Obsah)
        std::abort();
    for (TZarizeni *Zarizeni : Akce->DejSeznamZarizeni()) {
        Akce->ObnovZarizeniZHistorie(Zarizeni);
        Zarizeni->DejPoziciVProjektu();
        if (auto *Jednotka = dynamic_cast<TJednotka *>(Zarizeni))
            Jednotka->ProvedVypocty();
    }
    Akce->PridejZarizeni(Create<TZarizeni>());
    Akce->SeradZarizeniPodlePozice();
    return 0;
}
