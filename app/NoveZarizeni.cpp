#include "_ZarizeniVelikost.h"
#include "_ZarizeniZadani.h"
#include "Akce.h"
#include "Cursor.h"
#include "FrameKonstrukce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Rady.h"
#include "UpravyZarizeni.h"

// Cancelling a step goes back to the one before. For a price offer alone the first one is enough.
static bool ZadejNovouJednotku(TJednotka &AJednotka)
{
    TVyberVelikosti Vyber = {.Rada = AJednotka.Rada, .Jednotka = &AJednotka, .ZmenitRadu = true};
    int Krok = 0;
    while (Krok >= 0 && Krok < (AJednotka.RozsahVypoctu == 0 ? 2 : 1)) {
        const bool Dal = Krok == 0 ? ZadejParametryZarizeni(&AJednotka, /*AZadatPozici=*/true)
                                   : VyberVelikostZarizeni(Vyber);
        Krok += Dal ? 1 : -1;
    }
    return Krok > 0;
}

bool PridejNoveZarizeni(TFHlavni &F)
{
    TAkce &Akce = *Kontext().AktualniAkce;
    auto Jednotka = Create<TJednotka>(&Akce);
    Jednotka->Zaloz();
    Jednotka->Rada = _radaGURAN;
    if (!ZadejNovouJednotku(*Jednotka))
        return false;

    const THourglass Hourglass;
    const int DruhaVetev = Jednotka->DruhaVetevZarizeniID;
    Jednotka->Pohled =
        Jednotka->Rada == _radaFENKO || Jednotka->Rada == _radaDAVLA ? _pohledShora : _pohledZpredu;
    TZarizeni *Zarizeni = Akce.PridejZarizeni(std::move(Jednotka));
    Zarizeni->PripojDruhouVetev(DruhaVetev); // which needs its ID
    Akce.SetUlozeno(false);
    F.NastavAktivniZarizeni(Zarizeni);
    F.ZobrazStranku(Zarizeni->RozsahVypoctu == 0 ? static_cast<QWidget *>(F.PageZarizeniKonstrukce)
                                                 : F.PageZarizeniSpecifikace);
    return true;
}
