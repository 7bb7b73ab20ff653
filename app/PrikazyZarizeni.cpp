/*
 * Carries out the menu commands for the devices of the open project and describes the menu that
 * offers them. Handlers get the main form and work on its active device or unit, mostly without a
 * null check, so the state test in each menu row has to let them run only when their object
 * exists. Commands that change the device list finish with ZmenaAkce on the form. Commands that
 * change the design of one device create a TZmenaNavrhu before the first write and call Potvrd
 * only when the edit has succeeded.
 */
#include "_CertifikaceEcodesign.h"
#include "_HlukJednotky.h"
#include "_Input.h"
#include "_RamStriska.h"
#include "_Smesovani.h"
#include "_VypoctoveKoeficienty.h"
#include "_ZarizeniVelikost.h"
#include "_ZarizeniZadani.h"
#include "_ZmenitSmerVzduchu.h"
#include "Akce.h"
#include "Cursor.h"
#include "ExportDXF.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "PrikazyTisk.h"
#include "qrv_LangVersions.h"
#include "Rady.h"
#include "UpravyKomor.h"
#include "UpravyZarizeni.h"
#include "UserInterface.h"
#include "ZmenaZarizeni.h"

// Only Yes counts as consent; any other way out of the dialog gives false.
static bool Dotaz(const QString &AText)
{
    return TUserInterface::Get().MessageMovieDlg(AText, mtConfirmation, mbYes + mbNo) == mrYes;
}

// --- Undo

static void Zpet(TFHlavni &F)
{
    const THourglass Hourglass;
    Kontext().AktualniAkce->ObnovZarizeniZHistorie(F.AktivniZarizeni);
    F.ZmenaAkce();
}

// Adds the name of the operation one step back to the menu text, as in "Zpět - name". Without a
// project, or when the name is empty, the plain text stays. The names given to TZmenaNavrhu in
// this file are templates such as $(TextZmenaRamu), so the text is expanded before it is shown.
static QString DejPopisekZpet(TFHlavni &F)
{
    const QString Text = GetLangText("TextZpetUndo", "Zpět");
    const TAkce *Akce = Kontext().AktualniAkce;
    const QString Operace =
        Akce ? ExpandTextTemplates(Akce->DejPredchoziOperaci(F.AktivniZarizeni, 1)) : QString();
    return Operace.isEmpty() ? Text : Text + " - " + Operace;
}

// --- Devices of the project

static void Pridat(TFHlavni &F)
{
    PridejNoveZarizeni(F);
}

// Proposes the first free position for the copy: from "A1" it tries "A1 - kopie 1", then "A1 -
// kopie 2", until the project has none of that name. Nothing is created before the dialog, so
// cancelling leaves the project as it was.
static void Zkopirovat(TFHlavni &F)
{
    TAkce &Akce = *Kontext().AktualniAkce;
    QString Pozice;
    int I = 0;
    do
        Pozice = F.AktivniZarizeni->PoziceVProjektu + " - " + GetLangText("TextKopie_m", "kopie") + " " +
                 QString::number(++I);
    while (!Akce.JeVolnaPozice(Pozice));
    if (!InputString(GetLangText("TextZkopirovatZarizeni", "Zkopírovat zařízení"),
                     GetLangText("TextNovaPozice", "Nová pozice"), Pozice, {.MaxLength = 40}))
        return;
    const THourglass Hourglass;
    auto Kopie = CreateCopy(F.AktivniZarizeni, &Akce);
    Kopie->NastavDruhouVetev(-1);
    Kopie->PoziceVProjektu = Pozice;
    // The project takes over the copy here. Kopie is empty after the move, so the device returned
    // by PridejZarizeni is the one to activate.
    F.NastavAktivniZarizeni(Akce.PridejZarizeni(std::move(Kopie)));
    F.ZmenaAkce();
}

static void Odstranit(TFHlavni &F)
{
    if (!Dotaz(
            GetLangText("TextOpravduChceteOdstranitTotoZarizeni", "Opravdu chcete odstranit toto zařízení?")))
        return;
    const THourglass Hourglass;
    TAkce &Akce = *Kontext().AktualniAkce;
    // Both places must be read while the device is still in the project: Index is for the whole
    // list, Radek for the rows of the offer.
    const int Index = Akce.DejIndexZarizeni(F.AktivniZarizeni);
    const int Radek = Akce.DejIndexZarizeniVNabidce(F.AktivniZarizeni->ID);
    F.NastavAktivniZarizeni(nullptr); // before it goes
    Akce.VymazZarizeni(Index);
    // The device that follows moves into the freed row and becomes active. If the fifth of five
    // rows went, min(5, 4) gives the new last row, 4; if the second went, min(2, 4) gives 2.
    F.NastavAktivniZarizeni(Akce.DejZarizeniVNabidce(std::min(Radek, Akce.CenovyRozpisSouhrnny.Count())));
    F.ZmenaAkce();
}

// --- Their order

// Past the next device of the list, which shows only those of the offer.
static void Posun(TFHlavni &F, int AKrok)
{
    const THourglass Hourglass;
    TAkce &Akce = *Kontext().AktualniAkce;
    // Rows of the offer count from 1. Zero means that the device is not in the offer, and then it
    // has no neighbour to change places with.
    const int Poradi = Akce.DejIndexZarizeniVNabidce(F.AktivniZarizeni->ID);
    const TZarizeni *Soused = Poradi ? Akce.DejZarizeniVNabidce(Poradi + AKrok) : nullptr;
    if (!Soused)
        return;
    // The neighbour was found by its row in the offer, but the swap needs indices of the whole
    // list. The two may lie further apart there, with devices outside the offer between them, so
    // AKrok cannot be added to the index directly.
    Akce.ProhodZarizeni(Akce.DejIndexZarizeni(F.AktivniZarizeni), Akce.DejIndexZarizeni(Soused));
    F.NastavAktivniZarizeni(F.AktivniZarizeni); // in its new row
    F.ZmenaAkce();
}

static void PosunoutNahoru(TFHlavni &F)
{
    Posun(F, -1);
}

static void PosunoutDolu(TFHlavni &F)
{
    Posun(F, 1);
}

static void SeraditPodlePozice(TFHlavni &F)
{
    if (!Dotaz(GetLangText("TextChceteSeraditZarizeniVAkciPodlePozice",
                           "Chcete seřadit zařízení v akci podle pozice?")))
        return;
    const THourglass Hourglass;
    Kontext().AktualniAkce->SeradZarizeniPodlePozice();
    F.NastavAktivniZarizeni(F.AktivniZarizeni);
    F.ZmenaAkce();
}

// --- The active device

void EditovatAktivniZarizeni(TFHlavni &F)
{
    // Unlike the other handlers this one is not static and can be called from outside the menu, so
    // it cannot count on the state test of a menu row.
    if (!F.AktivniZarizeni)
        return;
    TZmenaNavrhu Zmena(F, "$(TextEditaceParametru)");
    if (F.AktivniZarizeni->Edituj())
        Zmena.Potvrd();
}

// One that was a price offer alone has neither size nor product line yet.
static bool VyberVelikost(TJednotka &AJednotka)
{
    // The product line is open to change only while the size is 0; a unit that has a size chooses
    // within the line it already has.
    TVyberVelikosti Vyber = {.Rada = AJednotka.Rada,
                             .Jednotka = &AJednotka,
                             .KontrolovatPrutokTlak = true,
                             .ZmenitRadu = AJednotka.Velikost == 0};
    return VyberVelikostZarizeni(Vyber);
}

// A unit without chambers keeps its old results, but the project's list shows its type and flows.
static void PotvrdZadani(TFHlavni &F, TZmenaNavrhu &AZmena)
{
    if (F.AktivniJednotka && F.AktivniJednotka->SeznamKomor.Count() == 0)
        F.AktivniJednotka->ProvedVypocty();
    AZmena.Potvrd();
}

// Once the new flows are entered there are three ways on. A unit without a size must get one, or
// the change is not confirmed. A unit whose working point does not suit gets a message and, unless
// it has the largest size, a choice of another; cancelling that choice still confirms the new
// flows. In other cases, including a device that is not a unit, the change is confirmed at once.
static void ZmenitPrutokVzduchu(TFHlavni &F)
{
    TZmenaNavrhu Zmena(F, "$(TextZmenaPrutokuVzduchu)");
    if (!ZadejParametryZarizeni(F.AktivniZarizeni, /*AZadatPozici=*/false))
        return;
    TJednotka *Jednotka = F.AktivniJednotka;
    if (Jednotka && Jednotka->RozsahVypoctu == 0 && Jednotka->Velikost == 0) {
        if (!VyberVelikost(*Jednotka))
            return; // no chamber fits into it without one
    } else if (QString Text = Jednotka ? DejTextNevyhovujicihoBodu(*Jednotka) : QString(); !Text.isEmpty()) {
        const std::vector<int> Velikosti = DejSeznamVelikosti(Jednotka->Rada);
        // The last size in the list is taken as the largest. With 2, 4 and 6, a unit of size 6
        // gets only the message, while one of size 4 is also offered the choice. An empty list
        // counts as not the largest, and testing it first keeps back() from being called on it.
        const bool Nejvetsi = !Velikosti.empty() && Jednotka->Velikost == Velikosti.back();
        if (!Nejvetsi)
            Text += "\r" + GetLangText("TextZvolteJinouVelikostJednotky", "Zvolte jinou velikost jednotky.");
        TUserInterface::Get().MessageMovieDlg(Text, mtError, mbCancel);
        if (!Nejvetsi)
            VyberVelikost(*Jednotka);
    }
    PotvrdZadani(F, Zmena);
}

static void ZmenitVelikost(TFHlavni &F)
{
    TZmenaNavrhu Zmena(F, "$(TextZmenaVelikostiJednotky)");
    if (VyberVelikost(*F.AktivniJednotka))
        PotvrdZadani(F, Zmena);
}

static void Smesovani(TFHlavni &F)
{
    // The dialog edits a separate set of values, so cancelling it leaves the device untouched, and
    // the change is opened only after the dialog.
    TSmesovani Hodnoty = DejSmesovani(*F.AktivniZarizeni);
    if (!EditujSmesovani(Hodnoty))
        return;
    const THourglass Hourglass;
    TZmenaNavrhu Zmena(F, "$(TextSmesovani)");
    NastavSmesovani(*F.AktivniZarizeni, Hodnoty);
    // The calculation has to follow the new values and precede Potvrd, so that the confirmed
    // design holds results that belong to them.
    F.AktivniJednotka->ProvedVypocty();
    Zmena.Potvrd();
}

static void ZrcadloveOtoc(TFHlavni &F)
{
    const THourglass Hourglass;
    TZmenaNavrhu Zmena(F, "$(TextZrcadloveOtoceni)");
    F.AktivniJednotka->ZrcadloveOtoc();
    Zmena.Potvrd();
}

// A rotary exchanger turns the air of both branches.
static bool LzeVolitVetev(const TJednotka &AJednotka)
{
    return AJednotka.MaObeVetve() && !AJednotka.DejKomoruPodleDruhu(_deRekuperatorRotacni);
}

static void ZmenSmerVzduchu(TFHlavni &F)
{
    TJednotka &Jednotka = *F.AktivniJednotka;
    bool Privod = true, Odvod = true;
    // Both flags stay true when there is no branch to choose, so a unit with one branch or with a
    // rotary exchanger is turned as a whole without a question. A unit without chambers has
    // nothing to turn.
    if (Jednotka.SeznamKomor.Count() == 0 || (LzeVolitVetev(Jednotka) && !VyberSmerVzduchu(Privod, Odvod)))
        return;
    const THourglass Hourglass;
    TZmenaNavrhu Zmena(F, "$(TextZmenaSmeruVzduchu)");
    // The turn is tried on a copy. The unit itself changes only in Assign below, after both checks
    // have passed, so each early return leaves its chambers as they were.
    const auto Kopie = CreateCopy(&Jednotka, Jednotka.Owner);
    Kopie->ZmenSmerVzduchu(Privod, Odvod);
    if (QStringList Hlaseni; !Kopie->ZkontrolujTypyKomorPoZmene(&Hlaseni)) {
        // The change is withdrawn before the message with the chambers that cannot be made is
        // shown.
        Zmena.Vrat();
        return ZobrazNevyrabeneKomory(GetLangText("TextTutoZmenuNelzeProvest", "Tuto změnu nelze provést."),
                                      Hlaseni);
    }
    // This check may adjust what it is given, so it too works on the copy; if it fails, its
    // adjustments go with the copy.
    if (!Kopie->KontrolaOhrivacuChladicuPredRekuperaci(/*AHlaseni=*/true, /*AUpravit=*/true))
        return;
    // Before the exchanger, heaters had other types for a while, and so lost what the user had set in prices.
    Kopie->CenovyRozpis.AssignWithNewObjects(&Jednotka.CenovyRozpis, Kopie.get());
    // The price is counted only after the breakdown has been taken over from the unit; in the
    // reverse order it would not reflect what the user had set there.
    Kopie->SpoctiCenu();
    Jednotka.Assign(Kopie.get());
    Zmena.Potvrd();
}

static void Ram(TFHlavni &F)
{
    // The change is opened before the dialog because the dialog works on the unit itself, not on
    // separate values. Potvrd is called only when the dialog returns true; the three commands
    // below follow the same order.
    TZmenaNavrhu Zmena(F, "$(TextZmenaRamu)");
    if (EditujRam(*F.AktivniJednotka))
        Zmena.Potvrd();
}

static void Striska(TFHlavni &F)
{
    TZmenaNavrhu Zmena(F, "$(TextZmenaStrisky)");
    if (EditujStrisku(*F.AktivniJednotka))
        Zmena.Potvrd();
}

static void AkustickeUdaje(TFHlavni &F)
{
    TZmenaNavrhu Zmena(F, "$(TextZmenaAkustickychUdaju)");
    if (ZobrazAkustickeUdajeJednotky(*F.AktivniZarizeni))
        Zmena.Potvrd();
}

static void Ecodesign(TFHlavni &F)
{
    TZmenaNavrhu Zmena(F, "$(TextZmenaEcodesign)");
    if (ZobrazCertifikaciEcodesign(*F.AktivniZarizeni))
        Zmena.Potvrd();
}

// --- The menu

static bool LzeEditovat(const TStavOkna &S)
{
    // Holds for a device that is not a unit, with full calculation and the developer flag. Its
    // menu row uses it twice, as the enabling test and again after the handler.
    return S.PlnyVypocet && !S.Jednotka && S.Vyvojar;
}

// Moving goes by the rows of the project page, so it is offered only there and outside the
// detailed breakdown. The first row has nothing above it to change places with.
static bool LzeNahoru(const TStavOkna &S)
{
    return S.StrankaAkce && !S.DetailniRozpis && !S.PrvniVNabidce;
}

static bool LzeDolu(const TStavOkna &S)
{
    return S.StrankaAkce && !S.DetailniRozpis && !S.PosledniVNabidce;
}

static bool LzeSeradit(const TStavOkna &S)
{
    return S.StrankaAkce && S.PocetZarizeni > 1;
}

// Decides only about the shortcut: on the specification page the rows with this test give up their
// keys, while Povolen still decides about the command itself.
static bool MimoSpecifikaci(const TStavOkna &S)
{
    return !S.StrankaSpecifikace;
}

TPrikaz PrikazyZarizeni()
{
    // Rows without member names follow the order of members in TPrikaz, so a later optional member
    // needs {} for those skipped before it. Names and plain values cannot be mixed in one
    // initializer, which is why some rows name everything. Povolen takes either a member of
    // TStavOkna or a function of that state. A row of {} holds no command and separates the
    // groups.
    return {.Nazev = "MenuItemZarizeni",
            .Popisek = "&Zařízení",
            .Povolen = &TStavOkna::Akce,
            .Polozky = {
                {.Nazev = "MenuItemZpetOperace",
                 .Popisek = "Zpět",
                 .Zkratka = "Ctrl+Z",
                 .Povolen = &TStavOkna::LzeZpet,
                 .Proved = Zpet,
                 .DejPopisek = DejPopisekZpet},
                {},
                {"MenuItemZarizeniPridat", "&Přidat ...", "Ctrl+J", &TStavOkna::Akce, Pridat},
                {"MenuItemZarizeniZkopirovat", "Zkopírovat ...", {}, &TStavOkna::Zarizeni, Zkopirovat},
                {"MenuItemZarizeniOdstranit", "Odstranit ...", "Ctrl+Y", &TStavOkna::Zarizeni, Odstranit},
                {"MenuItemZarizeniEditovat",
                 "Editovat ...",
                 {},
                 LzeEditovat,
                 EditovatAktivniZarizeni,
                 LzeEditovat},
                {},
                {"MenuItemZarizeniZmenitPrutokVzduchu", "Změnit průtok vzduchu ...", "Ctrl+D",
                 &TStavOkna::Zarizeni, ZmenitPrutokVzduchu},
                {"MenuItemZarizeniZmenitVelikost", "Změnit velikost ...", "Ctrl+L", &TStavOkna::Jednotka,
                 ZmenitVelikost},
                {"MenuItemZarizeniZrcadloveOtoc", "Zrcadlově otoč", {}, &TStavOkna::Jednotka, ZrcadloveOtoc},
                {"MenuItemSmesovani", "Směšování ...", {}, &TStavOkna::Jednotka, Smesovani},
                {"MenuItemZarizeniZmenSmerVzduchu",
                 "Změň směr vzduchu",
                 {},
                 &TStavOkna::Jednotka,
                 ZmenSmerVzduchu},
                {.Nazev = "MenuItemZarizeniRam",
                 .Popisek = "Rám ...",
                 .Zkratka = "Ctrl+R",
                 .Povolen = &TStavOkna::Jednotka,
                 .Proved = Ram,
                 .MaZkratku = MimoSpecifikaci},
                {"MenuItemZarizeniStriska", "Stříška ...", "Ctrl+T", &TStavOkna::Jednotka, Striska},
                {"MenuItemAkustickeUdaje", "Akustické údaje ...", "Ctrl+H", &TStavOkna::PlnyVypocet,
                 AkustickeUdaje},
                {"MenuItemZarizeniEcodesign", "Ecodesign ...", {}, &TStavOkna::PlnyVypocet, Ecodesign},
                {"MenuItemVypoctoveKoeficienty",
                 "Výpočtové koeficienty ...",
                 {},
                 &TStavOkna::Jednotka,
                 ZmenVypoctoveKoeficienty},
                {},
                {"MenuItemZarizeniExportDoDXF", "Export do DXF ...", {}, &TStavOkna::Zarizeni, ExportDoDXF},
                {},
                {"MenuItemZarizeniTisk", "Tisk ...", "Shift+Ctrl+P", &TStavOkna::Zarizeni, TiskZarizeni},
                {"MenuItemTiskStitku", "Tisk štítku", {}, &TStavOkna::Jednotka, TiskStitku},
                {"MenuItemZarizeniTiskRozmery", "Tisk rozměrového nákresu ...", "Shift+Ctrl+R",
                 &TStavOkna::PlnyVypocet, TiskRozmeru},
                {"MenuItemZarizeniTiskSpecifikace",
                 "Tisk specifikace ...",
                 "Shift+Ctrl+K",
                 &TStavOkna::Zarizeni,
                 TiskSpecifikace,
                 {},
                 MimoSpecifikaci},
                {},
                {"MenuItemZarizeniPosunoutNahoru", "Posunout zařízení v seznamu nahoru ...", "Ctrl+Up",
                 LzeNahoru, PosunoutNahoru},
                {"MenuItemZarizeniPosunoutDolu", "Posunout zařízení v seznamu dolů ...", "Ctrl+Down", LzeDolu,
                 PosunoutDolu},
                {"MenuItemZarizeniSeraditPodlePozice",
                 "Seřadit zařízení v seznamu podle pozice ...",
                 {},
                 LzeSeradit,
                 SeraditPodlePozice},
            }};
}
