/*
 * Holds the commands that change the items of a device's specification: adding, replacing,
 * removing, ordering, quantities, discounts and prices. A change of one device is framed by
 * TZmenaZarizeni, created before the data are touched and confirmed at the end. Changes of the
 * whole project go through ZmenVsechnaZarizeni, which stores each device in the history first.
 * Dialogs and questions mostly come before either, so that going back leaves nothing to undo. The
 * conditions near the end decide from the state of the window which commands are enabled.
 */
#include "_Cenik.h"
#include "_Input.h"
#include "_PolozkaSpecifikace.h"
#include "_Rabaty.h"
#include "Akce.h"
#include "Cursor.h"
#include "FrameAkce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "PageNew.h"
#include "PrikazyTisk.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "Rady.h"
#include "UpravaPolozky.h"
#include "Zarizeni.h"
#include "ZmenaZarizeni.h"

static bool Dotaz(const QString &AText)
{
    return TUserInterface::Get().MessageMovieDlg(AText, mtConfirmation, mbYes | mbNo) == mrYes;
}

// The line on which the command is: on the page of the project that of its list.
static TCenaPolozka *DejPolozku(const TFHlavni &F)
{
    if (F.Pages->currentWidget() != F.PageAkce)
        return F.PageZarizeniSpecifikace->DataZarizeniSpecifikace.GetActiveObject<TCenaPolozka>();
    // A row of the project's list is not the item of the device itself. DejPolozkuZarizeni finds
    // that item, so callers change the same object from both pages. Without a current row the
    // result is null.
    const auto *Radek = F.PageAkce->DataAkceZarizeni.GetActiveObject<TCenaPolozka>();
    return Radek ? TFrameAkce::DejPolozkuZarizeni(*Radek) : nullptr;
}

// A row without an item counts as not added.
static bool JePridana(const TFHlavni &F, int ARadek)
{
    const auto *Polozka = F.AktivniZarizeni->CenovyRozpis.GetObjectAt<TCenaPolozka>(ARadek);
    return Polozka && Polozka->PolozkuPridalUzivatel;
}

// --- Items that the user adds

static void PrejdiNaSpecifikaci(TFHlavni &F)
{
    if (F.Pages->currentWidget() != F.PageZarizeniSpecifikace)
        F.ZobrazStranku(F.PageZarizeniSpecifikace);
}

// Null: the user went back.
static std::unique_ptr<TCenaPolozka> NovaZCeniku(TZarizeni &AZarizeni, QString ACV = {})
{
    // ACV brings in the item to start from, empty for a new one, and afterwards holds the one that
    // was chosen.
    if (!VyberZCeniku(ACV))
        return nullptr;
    auto Polozka = Create<TCenaPolozka>(&AZarizeni);
    Polozka->Mnozstvi = 1;
    Polozka->NactiZCeniku(ACV);
    Polozka->PrevezmiZCeniku(ucParametry);
    // The discount follows from the discount group, so it can be looked up only after the data
    // from the price list are in the item.
    NastavRabat(*Polozka, AZarizeni.DejRabat(Polozka->RabatovaSkupina));
    // With this mark the item can be replaced, removed and moved; items without it belong to the
    // device.
    Polozka->PolozkuPridalUzivatel = true;
    return Polozka;
}

static std::unique_ptr<TCenaPolozka> NovaVlastni(TZarizeni &AZarizeni)
{
    auto Polozka = Create<TCenaPolozka>(&AZarizeni);
    Polozka->Mnozstvi = 1;
    Polozka->PolozkuPridalUzivatel = true;
    // The dialog fills in the item directly. When the user goes back, the item is dropped and the
    // caller gets null, as from NovaZCeniku.
    return EditujPolozkuSpecifikace(*Polozka) ? std::move(Polozka) : nullptr;
}

// It takes the current row, and the item that was there stays the current one.
static void PridatPolozkuDoSpecifikace(TFHlavni &F, bool AZCeniku)
{
    PrejdiNaSpecifikaci(F);
    TZarizeni &Zarizeni = *F.AktivniZarizeni;
    // The item is complete before the change begins, so going back leaves the device untouched.
    auto Polozka = AZCeniku ? NovaZCeniku(Zarizeni) : NovaVlastni(Zarizeni);
    if (!Polozka)
        return;
    TZmenaZarizeni Zmena(F, "$(TextPridaniPolozky)");
    // With row 2 current, the new item gets row 2 and the former one moves to row 3, which then
    // becomes current.
    const int Radek = F.PageZarizeniSpecifikace->DejRadek();
    Zarizeni.CenovyRozpis.InsertAt(Radek, std::move(Polozka));
    Zarizeni.SpoctiCelkovouCenu();
    F.PageZarizeniSpecifikace->PrejdiNaRadek(Radek + 1);
    Zmena.Potvrd();
}

static void PridatZCeniku(TFHlavni &F)
{
    PridatPolozkuDoSpecifikace(F, /*AZCeniku=*/true);
}

static void PridatVlastni(TFHlavni &F)
{
    PridatPolozkuDoSpecifikace(F, /*AZCeniku=*/false);
}

static void ZamenitPolozku(TFHlavni &F)
{
    const TCenaPolozka *Puvodni = DejPolozku(F);
    // Tested here as well, since DejPolozku can return null and an item of the device must not be
    // replaced.
    if (!Puvodni || !Puvodni->PolozkuPridalUzivatel)
        return;
    TZarizeni &Zarizeni = *F.AktivniZarizeni;
    auto Polozka = NovaZCeniku(Zarizeni, Puvodni->CenikID);
    if (!Polozka)
        return;
    TZmenaZarizeni Zmena(F, "$(TextZamenaPolozky)");
    // The new item takes the place of the old one, so the order of the rows stays. Nothing else is
    // carried over here: the new item was created with a quantity of 1.
    Zarizeni.CenovyRozpis.SetItem(Zarizeni.CenovyRozpis.IndexOf(Puvodni), std::move(Polozka));
    Zarizeni.SpoctiCelkovouCenu();
    Zmena.Potvrd();
}

// After the last item comes the one that is the last now, not the empty row.
static void OmezRadek(TFHlavni &F)
{
    // With three items left, row 3 becomes row 2. With none left, Posledni is -1 and the outer
    // limit gives row 0.
    const int Posledni = F.AktivniZarizeni->CenovyRozpis.Count() - 1;
    F.PageZarizeniSpecifikace->PrejdiNaRadek(
        std::max(std::min(F.PageZarizeniSpecifikace->DejRadek(), Posledni), 0));
}

static void Odstranit(TFHlavni &F)
{
    const TCenaPolozka *Polozka = DejPolozku(F);
    if (!Polozka)
        return;
    // Taken before anything is removed, because the messages need it. An item without a type is
    // called by its name.
    const QString Typ = NahradLokalniHodnoty(Polozka->DejHodnotu(Polozka->Typ.isEmpty() ? "NAZEV" : "TYP"));
    if (!Polozka->PolozkuPridalUzivatel) {
        const QString Text = GetLangText("TextTutoPolozkus1NeniMozneOdstranit",
                                         "Položku %s1 není možné odstranit, patří k zařízení.");
        TUserInterface::Get().MessageMovieDlg(QString(Text).replace("%s1", Typ), mtError, mbCancel);
        return;
    }
    const QString Text = GetLangText("TextOpravduChceteOdstranitTutoPolozkusZeSpecifikace",
                                     "Opravdu chcete odstranit položku %s ze specifikace?");
    // Text is constant and replace changes the string it is called on, hence the copy.
    if (!Dotaz(QString(Text).replace("%s", Typ)))
        return;
    TZmenaZarizeni Zmena(F, "$(TextOdstraneniPolozky)");
    F.AktivniZarizeni->OdstranCenovouPolozku(Polozka);
    OmezRadek(F);
    Zmena.Potvrd();
}

static void OdstranitVsechny(TFHlavni &F)
{
    if (!Dotaz(GetLangText("TextOpravduChceteOdstranitZeSpecifikaceVsechnyPolozkyPridanePrimoZCeniku",
                           "Opravdu chcete ze specifikace odstranit všechny přidané položky?")))
        return;
    TZmenaZarizeni Zmena(F, "$(TextOdstraneniPolozek)");
    TListObjects &Rozpis = F.AktivniZarizeni->CenovyRozpis;
    // Goes from the end, as removing an item shifts those after it. Going forward with rows 1 and
    // 2 both added, removing row 1 would move the other into its place and the loop would step
    // over it.
    for (int I = Rozpis.Count() - 1; I >= 0; --I)
        if (JePridana(F, I))
            Rozpis.FreeItem(I);
    // The total and the current row are settled once, after all removals.
    F.AktivniZarizeni->SpoctiCelkovouCenu();
    OmezRadek(F);
    Zmena.Potvrd();
}

// --- Order

static void Prohod(TFHlavni &F, int ARadek, int ANovyRadek)
{
    // The current row goes along with the moved item, so repeating the command moves the same item
    // further.
    TZmenaZarizeni Zmena(F, "$(TextPosunPolozky)");
    F.AktivniZarizeni->CenovyRozpis.Exchange(ARadek, ANovyRadek);
    F.PageZarizeniSpecifikace->PrejdiNaRadek(ANovyRadek);
    Zmena.Potvrd();
}

static void PosunoutNahoru(TFHlavni &F)
{
    const int Radek = F.PageZarizeniSpecifikace->DejRadek();
    // The empty row after the last item has an index equal to the count and is refused here.
    if (Radek < F.AktivniZarizeni->CenovyRozpis.Count() && JePridana(F, Radek - 1))
        Prohod(F, Radek, Radek - 1);
}

static void PosunoutDolu(TFHlavni &F)
{
    const int Radek = F.PageZarizeniSpecifikace->DejRadek();
    // The last item has nothing below it to change places with: with 4 items, row 3 gives 4 < 4
    // and nothing happens.
    if (Radek + 1 < F.AktivniZarizeni->CenovyRozpis.Count() && JePridana(F, Radek))
        Prohod(F, Radek, Radek + 1);
}

// --- Quantity, discounts and prices

static void EditujSloupec(TFHlavni &F, const QString &ASloupec)
{
    // On the page of the project the value is edited right in its list. From any other page the
    // specification is shown first, so the editor opens in a grid that the user can see.
    const bool VAkci = F.Pages->currentWidget() == F.PageAkce;
    if (!VAkci)
        PrejdiNaSpecifikaci(F);
    Tqrv_GridData &Grid =
        VAkci ? *F.PageAkce->GridAkceZarizeni : *F.PageZarizeniSpecifikace->GridZarizeniSpecifikace;
    Grid.EditujHodnotu(Grid.GetRow(), ASloupec);
}

static void ZmenitMnozstvi(TFHlavni &F)
{
    EditujSloupec(F, "MNOZSTVI");
}

static void RabatProPolozku(TFHlavni &F)
{
    EditujSloupec(F, "RABAT");
}

static void RabatProZarizeni(TFHlavni &F)
{
    // The dialog gets a copy, so the device keeps its discounts when the user goes back. Only
    // after confirmation is the copy moved in and passed on to the items by PreNastavRabaty.
    TRabatoveSkupiny Rabaty = F.AktivniZarizeni->RabatoveSkupiny;
    if (!EditujRabaty(GetLangText("TextZadejteRabatyProTotoZarizeni", "Zadejte rabaty pro toto zařízení"),
                      Rabaty))
        return;
    TZmenaZarizeni Zmena(F, OperaceZmenaRabatu);
    F.AktivniZarizeni->RabatoveSkupiny = std::move(Rabaty);
    F.AktivniZarizeni->PreNastavRabaty();
    Zmena.Potvrd();
}

// Each device can take it back by itself.
static void ZmenVsechnaZarizeni(TFHlavni &F, const QString &AOperace,
                                const std::function<void(TZarizeni &)> &AZmen)
{
    const THourglass Hourglass;
    TAkce &Akce = *Kontext().AktualniAkce;
    // Devices are numbered from 1. Each one is stored in the history before AZmen runs, otherwise
    // the history would hold the changed state. Its total is recounted here, so AZmen need not do
    // it.
    for (int I = 1; I <= Akce.DejPocetZarizeni(); ++I) {
        TZarizeni &Zarizeni = *Akce.DejZarizeni(I);
        Akce.UlozZArizeniDoHistorie(&Zarizeni, AOperace);
        AZmen(Zarizeni);
        Zarizeni.SpoctiCelkovouCenu();
    }
    F.ZmenaAkce();
}

static void RabatProAkci(TFHlavni &F)
{
    double Rabat = 0;
    if (!InputValue(GetLangText("TextDotaz", "Dotaz"), GetLangText("TextRabat", "Rabat"), Rabat,
                    TTypHodnoty::_InputValueReal, {.Precision = VsechnaMista, .TextAfter = "%"}))
        return;
    // Sets one discount on every item of every device, whatever its group. The discounts kept by
    // group are not written here.
    ZmenVsechnaZarizeni(F, OperaceZmenaRabatu, [&](TZarizeni &AZarizeni) {
        for (TCenaPolozka *Polozka : AZarizeni.CenovyRozpis.Items<TCenaPolozka>())
            NastavRabat(*Polozka, Rabat);
    });
}

static void CenaZCeniku(TFHlavni &F)
{
    TCenaPolozka *Polozka = DejPolozku(F);
    if (!Polozka)
        return;
    TZmenaZarizeni Zmena(F, "$(TextCenaZCeniku)");
    // The price is written straight into the item, so the change must already have begun. When the
    // price list gives none, the change is dropped and no total is recounted.
    if (!Polozka->PrevezmiZCeniku(ucCena))
        return Zmena.Zapomen();
    F.AktivniZarizeni->SpoctiCelkovouCenu();
    Zmena.Potvrd();
}

static void AktualizovatCeny(TFHlavni &F)
{
    if (!Dotaz(GetLangText("TextChceteMastavitCenyDleAktualnihoCenikuProCelouAkci",
                           "Chcete nastavit ceny podle aktuálního ceníku pro celou akci?")))
        return;
    // Comes before the loop, so that the devices are updated with the price list already taken
    // over by the project.
    Kontext().AktualniAkce->PrevezmiCenik(); // which may know a line by another order number
    ZmenVsechnaZarizeni(F, OperaceAktualizaceCen, [](TZarizeni &AZarizeni) { AZarizeni.AktualizujCeny(); });
}

static void AktualizovatNazvy(TFHlavni &F)
{
    if (Dotaz(GetLangText("TextChceteZmenitNazvyPolozekVeSpecifikaciPodleAktualnihoJazyka",
                          "Chcete změnit názvy položek ve specifikaci podle aktuálního jazyka?")))
        ZmenVsechnaZarizeni(F, "$(TextAktualizaceNazvu)", [](TZarizeni &AZarizeni) {
            AZarizeni.AktualizujTexty();
            // The order of the two tests matters: PrevezmiZCeniku already changes the item, so
            // items with a different designation have to be ruled out before it is called.
            for (TCenaPolozka *Polozka : AZarizeni.CenovyRozpis.Items<TCenaPolozka>())
                if (!AZarizeni.MaJineOznaceni(*Polozka) && // otherwise it says the same as the data sheet
                    Polozka->PrevezmiZCeniku(ucNazvy)) {   // a chamber may keep other ones
                    ZapisText(AZarizeni, *Polozka, "TYP", Polozka->Typ);
                    ZapisText(AZarizeni, *Polozka, "NAZEV", Polozka->Nazev);
                }
        });
}

// --- States

static bool MaPridanou(const TStavOkna &S)
{
    // The current row counts only on its own page, so the commands are disabled elsewhere even if
    // the row was added by the user.
    return S.StrankaSpecifikace && S.RadekSpecifikace.PridalUzivatel;
}

static bool MaPridane(const TStavOkna &S)
{
    return S.StrankaSpecifikace && S.SpecifikaceMaPridane;
}

static bool LzeMnozstvi(const TStavOkna &S)
{
    // The quantity can be edited on two pages, and each one looks at its own current row.
    return (S.StrankaAkce && S.RadekAkce.PridalUzivatel) || MaPridanou(S);
}

static bool MaRucniCenu(const TStavOkna &S)
{
    return (S.StrankaAkce && S.RadekAkce.RucniCena) || (S.StrankaSpecifikace && S.RadekSpecifikace.RucniCena);
}

static bool LzeNahoru(const TStavOkna &S)
{
    // The first row has nowhere to go up, just as the last has nowhere to go down in LzeDolu.
    return MaPridanou(S) && !S.RadekSpecifikacePrvni;
}

static bool LzeDolu(const TStavOkna &S)
{
    return MaPridanou(S) && !S.RadekSpecifikacePosledni;
}

TPrikaz PrikazySpecifikace()
{
    // Ctrl+R has a condition of its own: the command works on the project page too, but there the
    // shortcut is taken from it. The submenu is built beforehand and stands in the table below as
    // one row.
    const TPrikaz Rabaty = {
        .Nazev = "MenuItemSpecifikaceRabat",
        .Popisek = "Nastavit rabat",
        .Polozky = {
            {"MenuItemSpecifikaceRabatProAkci", "pro celou akci ...", {}, &TStavOkna::Akce, RabatProAkci},
            {"MenuItemSpecifikaceRabatProZarizeni",
             "pro toto zařízení ...",
             {},
             &TStavOkna::Zarizeni,
             RabatProZarizeni},
            {.Nazev = "MenuItemSpecifikaceRabatProPolozku",
             .Popisek = "pro tuto položku",
             .Zkratka = "Ctrl+R",
             .Povolen = &TStavOkna::Zarizeni,
             .Proved = RabatProPolozku,
             .MaZkratku = &TStavOkna::StrankaSpecifikace},
        }};
    // Adding is enabled with any device, since those commands go to the specification page by
    // themselves. Commands for the current item also require the right page. In the row for
    // printing, the empty braces skip the visibility condition, so that the last value limits only
    // the shortcut.
    return {
        .Nazev = "MenuitemSpecifikace",
        .Popisek = "&Specifikace",
        .Povolen = &TStavOkna::Zarizeni,
        .Polozky = {
            {"MenuItemSpecifikacePridatZCeniku", "Přidat položku z ceníku ...", "Ins", &TStavOkna::Zarizeni,
             PridatZCeniku},
            {"MenuItemSpecifikacePridatVlastni", "Přidat vlastní položku ...", "Shift+Ctrl+Ins",
             &TStavOkna::Zarizeni, PridatVlastni},
            {"MenuItemSpecifikaceZamenitPolozku", "Zaměnit položku ...", "Ctrl+E", MaPridanou,
             ZamenitPolozku},
            {},
            {"MenuItemSpecifikaceOdstranit", "Odstranit položku ...", "Del", MaPridanou, Odstranit},
            {"MenuItemSpecifikaceOdstranitVsechny", "Odstranit všechny položky ...", "Ctrl+Del", MaPridane,
             OdstranitVsechny},
            {},
            {"MenuItemSpecifikaceZmenitMnozstvi", "Změnit množství", "Ctrl+U", LzeMnozstvi, ZmenitMnozstvi},
            Rabaty,
            {"MenuItemSpecifikaceCenaZeCeniku",
             "Nastavit cenu položky z ceníku",
             {},
             MaRucniCenu,
             CenaZCeniku},
            {},
            {"MenuItemAktualizovatCeny", "Aktualizovat ceny v akci", {}, &TStavOkna::Akce, AktualizovatCeny},
            {"MenuItemAktualizovatNazvySpecifikace",
             "Aktualizovat názvy položek",
             {},
             &TStavOkna::Akce,
             AktualizovatNazvy},
            {},
            {"MenuItemSpecifikacePosunoutNahoru", "Posunout položku nahoru", "Ctrl+Up", LzeNahoru,
             PosunoutNahoru},
            {"MenuItemSpecifikacePosunoutDolu", "Posunout položku dolů", "Ctrl+Down", LzeDolu, PosunoutDolu},
            {},
            {"MenuItemSpecifikaceTisk",
             "Tisk ...",
             "Shift+Ctrl+K",
             &TStavOkna::Zarizeni,
             TiskSpecifikace,
             {},
             &TStavOkna::StrankaSpecifikace},
        }};
}
