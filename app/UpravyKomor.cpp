/*
 * Carries out the commands on the chambers of the active unit. A command first checks that it can
 * apply, then opens a change object, which stores the device, lets the unit do the edit, and
 * finally confirms or restores. The change must be opened before the unit is touched, or there
 * would be nothing to go back to. A confirmation can still be refused when a remaining chamber is
 * not made in the form it now needs; the device is then restored and the user told.
 */
#include "UpravyKomor.h"

#include "_MemoMsg.h"
#include "Akce.h"
#include "Cursor.h"
#include "Drag.h"
#include "FrameKonstrukce.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Debug.h"
#include "qrv_LangVersions.h"
#include "TovarnaKomor.h"
#include "UserInterface.h"
#include "ZmenaZarizeni.h"

#include <QGuiApplication>

static void ZobrazChybu(const QString &AText)
{
    // An outcome without a text ends silently.
    if (!AText.isEmpty())
        TUserInterface::Get().MessageMovieDlg(AText, mtError, mbCancel);
}

static bool Dotaz(const QString &AText)
{
    // Any answer other than Yes counts as a refusal.
    return TUserInterface::Get().MessageMovieDlg(AText, mtConfirmation, mbYes + mbNo) == mrYes;
}

void ZobrazNevyrabeneKomory(const QString &AUvod, const QStringList &AHlaseni)
{
    const QString Duvod = GetLangText("TextNektereKomorySeVPozadovemProvedeniNevyrabeji",
                                      "Některé komory se v požadovaném provedení nevyrábějí:");
    ShowMemoMessage(GetLangText("TextChyba", "Chyba"), (QStringList{AUvod, Duvod} + AHlaseni).join('\r'));
}

// Many desktops take Alt with a click for themselves.
static bool ChceDialog()
{
    // The keys are read at the moment of insertion; holding either one leaves out the dialog.
    return !(QGuiApplication::keyboardModifiers() & (Qt::AltModifier | Qt::ControlModifier));
}

// Arrow keys and commands go on from there.
static TJednotka &DejJednotkuNakresu(const TFHlavni &F)
{
    // Callers must have checked that there is an active unit, for it is dereferenced here.
    F.PageZarizeniKonstrukce->setFocus();
    return *F.AktivniJednotka;
}

// With a chamber more or less, heaters and fans have other types. Whoever only tries it has his prices again.
static bool Potvrd(TZmenaNavrhu &AZmena, TJednotka &AJednotka, const QString &AUvod = {})
{
    // Comes before the confirmation, because that leads to the new totals.
    Kontext().AktualniAkce->VratNastaveniCen(AJednotka);
    return AZmena.Potvrd(AUvod);
}

// --- Inserting

static QString DejDuvodOdmitnuti(const TJednotka &AJednotka, TDruhElementu ADruh)
{
    // An empty result means that nothing speaks against the kind. One recuperator of any kind
    // rules out another.
    if (JeRekuperator(ADruh) && AJednotka.MaKomoru(JeRekuperator))
        return GetLangText("TextRekuperacniKomoraJeJizVJednotceObsazzena",
                           "Rekuperační komora je již v jednotce obsažena.");
    if (ADruh != _deVentilator)
        return {};
    const bool Privod = AJednotka.DejKomoruPodleDruhu(_deVentilator, /*APrivod=*/true);
    const bool Odvod = AJednotka.DejKomoruPodleDruhu(_deVentilator, /*APrivod=*/false);
    // Refused only when both fans are there. With one present the insertion may go on.
    if (AJednotka.DruhZarizeni == _druhZarizeniPrivodOdvod)
        return Privod && Odvod ? GetLangText("TextObaVentilatoryJsouJizVJednotceObsazeny",
                                             "Oba ventilátory jsou již v jednotce obsaženy.")
                               : QString();
    // A supply unit is judged by its supply fan, the remaining kinds by their exhaust fan.
    return (AJednotka.DruhZarizeni == _druhZarizeniPrivod ? Privod : Odvod)
               ? GetLangText("TextVentilatorJeJizVJednotceObsazen", "Ventilátor je již v jednotce obsažen.")
               : QString();
}

// Where a new chamber goes without a choice: nothing for a unit that has several places.
static std::optional<TMistoKomory> DejJedineMisto(const TJednotka &AJednotka)
{
    // Three outcomes: an empty unit gives a place without a neighbour, a unit with a single place
    // gives a chamber and its side, and anything else gives nothing.
    const TSeznamKomor &Seznam = AJednotka.SeznamKomor;
    auto *Prvni = Seznam.GetObjectAt<TKomora>(0);
    if (!Prvni)
        return TMistoKomory();
    const auto *Druha = Seznam.GetObjectAt<TKomora>(1);
    // Single means a lone chamber with one free connection, or exactly two chambers with none
    // free, so that the new one can only go between them.
    const bool Jedine = Druha ? Seznam.Count() == 2 && Prvni->DejPocetVolnychPropojek() == 0 &&
                                    Druha->DejPocetVolnychPropojek() == 0
                              : Prvni->DejPocetVolnychPropojek() == 1;
    if (Jedine)
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (Prvni->DejPropojku(Misto))
                return TMistoKomory{Prvni, Misto};
    return {};
}

static TVysledekUpravy Vloz(TJednotka &AJednotka, const TMistoKomory &ASoused, int AKod)
{
    // The code holds the kind in its last three digits and the form in the three before: 2005 is
    // kind 5 in form 2.
    return AJednotka.VlozKomoru(DejDruhZKodu(AKod), DejProvedeniZKodu(AKod), ASoused.Komora, ASoused.Misto,
                                ChceDialog());
}

void VlozKomoruTlacitkem(TFHlavni &F, QWidget &ATlacitko, int AKod)
{
    if (!F.AktivniJednotka || !JeDruhKomory(DejDruhZKodu(AKod)))
        return;
    TJednotka &Jednotka = DejJednotkuNakresu(F);
    // Tested before the place, so that the user learns the reason at once instead of dragging a
    // chamber that fits nowhere.
    if (const QString Duvod = DejDuvodOdmitnuti(Jednotka, DejDruhZKodu(AKod)); !Duvod.isEmpty())
        return ZobrazChybu(Duvod);
    const std::optional<TMistoKomory> Misto = DejJedineMisto(Jednotka);
    // Leaves before a change is opened, so a drag that comes to nothing stores no operation.
    if (!Misto ||
        !Jednotka.LzePripojitKomoru({.Druh = DejDruhZKodu(AKod), .Provedeni = DejProvedeniZKodu(AKod)},
                                    Misto->Komora, Misto->Misto))
        return BeginDrag(ATlacitko); // the cursor shows where it may stand

    TZmenaNavrhu Zmena(F, "$(TextVlozeniKomory)");
    const TVysledekUpravy Vysledek = Vloz(Jednotka, *Misto, AKod);
    if (Vysledek == TVysledekUpravy::Hotovo) {
        // The result is not needed: a refusal has already restored the device and told the user.
        Potvrd(Zmena, Jednotka);
        return;
    }
    // Restored before the message, so that no half-made unit stands behind it.
    Zmena.Vrat();
    ZobrazChybu(TJednotka::TextChyby(Vysledek));
}

bool PridatKomoru(TFHlavni &F, const TMistoKomory &ASoused, int AKod)
{
    const TLogProc Log("PridatKomoru");
    // A place without a neighbour is let through, as for an empty unit. A neighbour must have a
    // connection on the given side.
    if (!F.AktivniJednotka || (ASoused.Komora && !ASoused.Komora->DejPropojku(ASoused.Misto)))
        return false;
    TJednotka &Jednotka = DejJednotkuNakresu(F);
    TZmenaNavrhu Zmena(F, "$(TextPridaniKomory)");
    const TVysledekUpravy Vysledek = Vloz(Jednotka, ASoused, AKod);
    if (Vysledek == TVysledekUpravy::Hotovo)
        return Potvrd(Zmena, Jednotka);
    Zmena.Vrat();
    ZobrazChybu(TJednotka::TextChyby(Vysledek));
    return false;
}

// --- Moving, editing, removing

bool PresunoutKomoru(TFHlavni &F, TKomora *AKomora, const TMistoKomory &ASoused)
{
    if (!F.AktivniJednotka || (ASoused.Komora && !ASoused.Komora->DejPropojku(ASoused.Misto)))
        return false;
    TJednotka &Jednotka = DejJednotkuNakresu(F);
    const THourglass Hourglass;
    TZmenaNavrhu Zmena(F, "$(TextPresunKomory)");
    const TVysledekUpravy Vysledek = Jednotka.PresunKomoru(AKomora, ASoused.Komora, ASoused.Misto);
    if (Vysledek == TVysledekUpravy::Hotovo)
        return Potvrd(Zmena, Jednotka);
    // Restoring replaces all chambers, so AKomora and ASoused.Komora must not be used after this,
    // nor by the caller once it gets False. The same goes for a refusal by Potvrd above.
    Zmena.Vrat();
    ZobrazChybu(TJednotka::TextChyby(Vysledek));
    return false;
}

void EditovatKomoru(TFHlavni &F)
{
    if (!F.AktivniJednotka)
        return;
    TJednotka &Jednotka = DejJednotkuNakresu(F);
    TZmenaNavrhu Zmena(F, "$(TextEditaceKomory)");
    // With any other outcome the destructor of Zmena restores the device, without a message from
    // here. The number of chambers stays the same, so the price settings are not reset as they are
    // after inserting or removing.
    if (Jednotka.EditujAktivniKomoru() == TVysledekUpravy::Hotovo)
        Zmena.Potvrd();
}

void OdstranitKomoru(TFHlavni &F)
{
    if (!F.AktivniJednotka || !F.AktivniJednotka->DejAktivniKomoru() ||
        !Dotaz(GetLangText("TextOpravduChceteOdstranitTutoKomoru", "Opravdu chcete odstranit tuto komoru?")))
        return;
    TJednotka &Jednotka = DejJednotkuNakresu(F);
    const THourglass Hourglass;
    TZmenaNavrhu Zmena(F, "$(TextOdstraneniKomory)");
    Jednotka.OdstranAktivniKomoru();
    // The chambers that remain may now need a form that is not made. The removal is then taken
    // back, and this text opens the message.
    Potvrd(Zmena, Jednotka, GetLangText("TextTutoKomoruNelzeVymazat", "Tuto komoru nelze odstranit."));
}

void OdstranitVsechnyKomory(TFHlavni &F)
{
    if (!F.AktivniJednotka || F.AktivniJednotka->SeznamKomor.Count() == 0 ||
        !Dotaz(GetLangText("TextOpravduChceteOdstranitVsechnyKomory",
                           "Opravdu chcete odstranit všechny komory?")))
        return;
    TJednotka &Jednotka = DejJednotkuNakresu(F);
    const THourglass Hourglass;
    // No chamber is left to be checked against the catalogue, so the plain change will do; its
    // Potvrd cannot refuse.
    TZmenaZarizeni Zmena(F, "$(TextOdstraneniVsechKomor)");
    Jednotka.OdstranVsechnyKomory();
    Zmena.Potvrd();
}
