/*
 * Implements a change that undoes itself unless it is confirmed. The constructor stores the device
 * in the project's history, and the first of Potvrd, Vrat or Zapomen ends the change; FZarizeni is
 * null from then on, which turns later calls, the destructor's among them, into no-ops. A change
 * of the design adds a step into the catalogue at the start and a check of types at the end.
 */
#include "ZmenaZarizeni.h"

#include "_MemoMsg.h"
#include "Akce.h"
#include "Cursor.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kalkulator.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"
#include "UpravyKomor.h"
#include "UserInterface.h"

// Needs an active device, which is dereferenced here.
TZmenaZarizeni::TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace)
    : TZmenaZarizeni(AHlavni, AOperace, *AHlavni.AktivniZarizeni)
{
}

TZmenaZarizeni::TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace, TZarizeni &AZarizeni)
    : FHlavni(AHlavni), FZarizeni(&AZarizeni)
{
    Kontext().AktualniAkce->UlozZArizeniDoHistorie(FZarizeni, AOperace);
    // The project holds one such device. A second change opened inside this one would clear the
    // entry when it ends.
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
    // Copied first, because Ukonci clears the member. The change has thus ended before the
    // restoring starts, and the destructor does not try again if that throws.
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

// --- Changes of the design

TZmenaNavrhu::TZmenaNavrhu(TFHlavni &AHlavni, const QString &AOperace) : TZmenaZarizeni(AHlavni, AOperace)
{
    // The base class has stored the device by now, so Vrat also takes back types replaced by the
    // catalogue. If a step here throws, the base destructor restores the device.
    const THourglass Hourglass;
    FHlavni.AktivniZarizeni->PrevezmiKatalog();
    OhlasNahrazeneTypy();
}

bool TZmenaNavrhu::Potvrd(const QString &AUvod)
{
    QStringList Hlaseni;
    const TZarizeni &Zarizeni = *FHlavni.AktivniZarizeni;
    const TJednotka *Jednotka = FHlavni.AktivniJednotka;
    if (Zarizeni.ChybiTypVKatalogu()) // a fan
        Hlaseni += Zarizeni.Typ;
    else if (!Jednotka || Jednotka->ZkontrolujTypyKomorPoZmene(&Hlaseni)) {
        TZmenaZarizeni::Potvrd();
        return true;
    }
    // Hlaseni holds copies of the texts, so it outlives the chambers that are replaced here.
    Vrat();
    ZobrazNevyrabeneKomory(
        AUvod.isEmpty() ? GetLangText("TextTutoZmenuNelzeProvest", "Tuto změnu nelze provést.") : AUvod,
        Hlaseni);
    return false;
}

void OhlasNahrazeneTypy()
{
    QStringList Radky;
    for (TZarizeni *Zarizeni : Kontext().AktualniAkce->DejSeznamZarizeni()) {
        // Emptied while it is read, so that the next call does not report the same types again.
        QStringList Typy = std::exchange(Zarizeni->NahrazeneTypy, {});
        Typy.removeDuplicates();
        if (!Typy.isEmpty())
            Radky += QStringList{QString(), Zarizeni->DejTextPozice() + ":"} + Typy;
    }
    if (Radky.isEmpty())
        return;
    const QString Uvod = GetLangText("TextTypySeJizNevyrabeji",
                                     "Některé typy se již nevyrábějí nebo mají jiné parametry. Změnilo se:");
    ShowMemoMessage(GetLangText("TextInformace", "Informace"), (QStringList{Uvod} + Radky).join('\r'),
                    /*AOKButton=*/true);
}
