#include "Files.h"
#include "qrv_RegisterClasses.h"
#include "RegisterClasses.h"
#include "ZkusebniAkce.h"

#include <cstdlib>

// Feeds the loader of projects with altered files: tests/fuzz/run Projects 300
extern "C" int LLVMFuzzerInitialize(int *, char ***)
{
    RegisterFrameworkClasses();
    RegisterModelClasses();
    const auto Akce = ZkusebniAkce();
    for (const int Verze : {501, 600, 995}) {
        const TVerzeSouboruScope Scope(Verze);
        TWriter W;
        if (!Akce->Save(W, {.PocetOperaciHistorie = 1}) ||
            !ReplaceFile(QString("build/fuzz/Projects/sample%1").arg(Verze), W.Bytes()))
            std::abort();
    }
    return 0;
}

static std::unique_ptr<TAkce> Nactena(const QByteArray &AObsah)
{
    auto Akce = Create<TAkce>();
    TReader R(AObsah);
    return Akce->Load(R) ? std::move(Akce) : nullptr;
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
    }
    Akce->PridejZarizeni(Create<TZarizeni>());
    Akce->SeradZarizeniPodlePozice();
    return 0;
}
