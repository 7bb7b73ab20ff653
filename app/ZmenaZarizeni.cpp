#include "ZmenaZarizeni.h"

#include "Akce.h"
#include "Hlavni.h"
#include "Kontext.h"

TZmenaZarizeni::TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace)
    : FHlavni(AHlavni), FZarizeni(AHlavni.AktivniZarizeni)
{
    Kontext().AktualniAkce->UlozZArizeniDoHistorie(FZarizeni, AOperace);
}

bool TZmenaZarizeni::Ukonci()
{
    return std::exchange(FZarizeni, nullptr);
}

void TZmenaZarizeni::Potvrd()
{
    if (Ukonci())
        FHlavni.ZmenaAkce();
}

void TZmenaZarizeni::Vrat()
{
    const TZarizeni *Zarizeni = FZarizeni;
    if (!Ukonci())
        return;
    Kontext().AktualniAkce->ObnovZarizeniZHistorie(Zarizeni);
    FHlavni.AktualizujObsah(); // what it shows has been replaced
}

void TZmenaZarizeni::Zapomen()
{
    const TZarizeni *Zarizeni = FZarizeni;
    if (Ukonci())
        Kontext().AktualniAkce->OdstranZarizeniZHistorie(Zarizeni);
}
