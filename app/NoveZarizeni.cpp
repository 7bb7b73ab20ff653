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
#include "Ventilatory_KV.h"

// What the new device may become, until the product line decides.
struct TNoveZarizeni {
    std::unique_ptr<TJednotka> Jednotka;
    std::unique_ptr<TVentilatorKV> Ventilator;
    int Rada = _radaGURAN;
};

// The fan knows as much as the unit.
static void PrevezmiZadani(TVentilatorKV &AVentilator, const TJednotka &AJednotka)
{
    AVentilator.PoziceVProjektu = AJednotka.PoziceVProjektu;
    AVentilator.RozsahVypoctu = AJednotka.RozsahVypoctu;
    AVentilator.PrepniNaDruhZarizeni(AJednotka.DruhZarizeni);
    AVentilator.PrivodniVetevOsazena = AJednotka.PrivodniVetevOsazena;
    AVentilator.OdvodniVetevOsazena = AJednotka.OdvodniVetevOsazena;
    for (const bool Privod : {true, false})
        for (const bool Letni : {true, false})
            AVentilator.DejPracovniBod(Privod, Letni)->Assign(AJednotka.DejPracovniBod(Privod, Letni));
}

// Cancelling a step goes back to the one before. For a price offer alone the first one is enough.
static bool ZadejNoveZarizeni(TNoveZarizeni &ANove)
{
    TVyberVelikosti Vyber = {.Rada = ANove.Rada,
                             .Jednotka = ANove.Jednotka.get(),
                             .Ventilator = ANove.Ventilator.get(),
                             .ZmenitRadu = true};
    int Krok = 0;
    while (Krok >= 0 && Krok < (ANove.Jednotka->RozsahVypoctu == 0 ? 2 : 1)) {
        const bool Dal = Krok == 0 ? ZadejParametryZarizeni(ANove.Jednotka.get(), /*AZadatPozici=*/true)
                                   : VyberVelikostZarizeni(Vyber);
        if (Dal && Krok == 0)
            PrevezmiZadani(*ANove.Ventilator, *ANove.Jednotka);
        Krok += Dal ? 1 : -1;
    }
    ANove.Rada = Vyber.Rada;
    return Krok > 0;
}

static std::unique_ptr<TZarizeni> VyberZarizeni(TNoveZarizeni &ANove)
{
    if (JeRadaVentilatoru(ANove.Rada) && ANove.Jednotka->RozsahVypoctu == 0) {
        ANove.Ventilator->NastavRadu(ANove.Rada);
        return std::move(ANove.Ventilator);
    }
    ANove.Jednotka->Pohled = ANove.Jednotka->Rada == _radaFENKO || ANove.Jednotka->Rada == _radaDAVLA
                                 ? _pohledShora
                                 : _pohledZpredu;
    return std::move(ANove.Jednotka);
}

bool PridejNoveZarizeni(TFHlavni &F)
{
    TAkce &Akce = *Kontext().AktualniAkce;
    TNoveZarizeni Nove = {Create<TJednotka>(&Akce), Create<TVentilatorKV>(&Akce)};
    Nove.Jednotka->Zaloz();
    Nove.Jednotka->Rada = Nove.Rada;
    Nove.Ventilator->Zaloz();
    Nove.Ventilator->NastavRadu(_radaKVS);
    if (!ZadejNoveZarizeni(Nove))
        return false;

    const THourglass Hourglass;
    const int DruhaVetev = Nove.Jednotka->DruhaVetevZarizeniID;
    TZarizeni *Zarizeni = Akce.PridejZarizeni(VyberZarizeni(Nove));
    Zarizeni->PripojDruhouVetev(DruhaVetev); // which needs its ID
    F.NastavAktivniZarizeni(Zarizeni);
    F.ZobrazStranku(Zarizeni->RozsahVypoctu == 0 ? static_cast<QWidget *>(F.PageZarizeniKonstrukce)
                                                 : F.PageZarizeniSpecifikace);
    if (auto *Ventilator = dynamic_cast<TVentilatorKV *>(Zarizeni)) {
        if (!Ventilator->Edituj()) { // then the program chooses
            Ventilator->UrciTyp();
            Ventilator->SpoctiCenu();
        }
    } else if (F.AktivniJednotka) {
        F.AktivniJednotka->ProvedVypocty(); // the project's list shows its type and flows
    }
    F.ZmenaAkce();
    return true;
}
