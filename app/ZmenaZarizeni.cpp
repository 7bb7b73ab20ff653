#include "ZmenaZarizeni.h"

#include "Akce.h"
#include "Hlavni.h"
#include "Kalkulator.h"
#include "Kontext.h"
#include "UserInterface.h"

TZmenaZarizeni::TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace)
    : TZmenaZarizeni(AHlavni, AOperace, *AHlavni.AktivniZarizeni)
{
}

TZmenaZarizeni::TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace, TZarizeni &AZarizeni)
    : FHlavni(AHlavni), FZarizeni(&AZarizeni)
{
    Kontext().AktualniAkce->UlozZArizeniDoHistorie(FZarizeni, AOperace);
    Kontext().AktualniAkce->MeneneZarizeni = FZarizeni;
}

// An error here must not end the program, and with it the user's work.
TZmenaZarizeni::~TZmenaZarizeni()
{
    try {
        Vrat();
    } catch (const std::exception &E) {
        TUserInterface::Get().WriteError(E.what());
    }
}

bool TZmenaZarizeni::Ukonci()
{
    if (!FZarizeni)
        return false;
    Kontext().AktualniAkce->MeneneZarizeni = FZarizeni = nullptr;
    return true;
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
    Kontext().AktualniAkce->SpoctiCelkovouCenu(); // the edit may have done it with what was refused
    FHlavni.AktualizujObsah();                    // what it shows has been replaced
    OhlasVypadkyKalkulatoru();                    // perhaps why the user went back
}

void TZmenaZarizeni::Zapomen()
{
    const TZarizeni *Zarizeni = FZarizeni;
    if (Ukonci())
        Kontext().AktualniAkce->OdstranZarizeniZHistorie(Zarizeni);
}
