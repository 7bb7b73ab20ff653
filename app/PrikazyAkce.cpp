#include "_NazevAkce.h"
#include "Akce.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "PrikazyTisk.h"
#include "SouborAkce.h"
#include "UpravyZarizeni.h"

static void Nova(TFHlavni &F)
{
    if (!DotazUlozitAkci(F))
        return;
    TZarizeni *Zarizeni = F.AktivniZarizeni;
    std::unique_ptr<TAkce> Puvodni = F.VymenAkci(TAkce::Nova());
    if (!EditujNazevAkce(*Kontext().AktualniAkce)) {
        F.VymenAkci(std::move(Puvodni));
        F.NastavAktivniZarizeni(Zarizeni);
        return;
    }
    Kontext().AktualniAkce->SetUlozeno(false);
    F.ZobrazStranku(F.PageAkce);
    PridejNoveZarizeni(F);
}

static void Otevrit(TFHlavni &F)
{
    OtevritAkci(F, {.SlozkaID = "Akce"});
}

static void Uloz(TFHlavni &F, bool AJako)
{
    UlozitAkci(F, {.ZobrazitSaveDialog = AJako});
    F.AktualizujObsah();
    F.NastavHistoriiSouboru();
}

static void Ulozit(TFHlavni &F)
{
    Uloz(F, /*AJako=*/false);
}

static void UlozitJako(TFHlavni &F)
{
    Uloz(F, /*AJako=*/true);
}

static void Nastaveni(TFHlavni &F)
{
    if (!EditujNazevAkce(*Kontext().AktualniAkce))
        return;
    Kontext().AktualniAkce->SetUlozeno(false);
    F.AktualizujObsah();
}

static void Konec(TFHlavni &F)
{
    F.close();
}

static bool NazvyRucne(const TStavOkna &S)
{
    return !S.NazvyAutomaticky;
}

TPrikaz PrikazyAkce()
{
    return {.Nazev = "MenuAkce",
            .Popisek = "&Akce",
            .Polozky = {
                {"MenuItemAkceNova", "&Nová", "Ctrl+N", {}, Nova},
                {"MenuItemAkceOtevrit", "&Otevřít ...", "Ctrl+O", NazvyRucne, Otevrit, NazvyRucne},
                {},
                {"MenuItemAkceUlozit", "&Uložit", "Ctrl+S", &TStavOkna::Akce, Ulozit},
                {"MenuItemAkceUlozitJako", "Uložit j&ako ...", "Shift+Ctrl+S", &TStavOkna::Akce, UlozitJako,
                 NazvyRucne},
                {},
                {"MenuItemAkceNastaveni", "Nastavení ...", {}, &TStavOkna::Akce, Nastaveni},
                {"MenuItemAkceTisk", "Tisk ...", "Ctrl+P", &TStavOkna::Akce, TiskAkce},
                {},
                {"MenuItemAkceKonec", "Konec ...", "Alt+K", {}, Konec},
            }};
}
