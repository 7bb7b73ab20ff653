/*
 * Creates the tables of the catalogue, fills them from workbooks and reads the parameters of the
 * calculations. DejTabulky ties each table to its file, group and protection, and both the
 * constructor and DataInit walk that list. DataInit reads into a separate TKatalog and hands the
 * contents over in a second pass, so a failure during reading has touched nothing in use.
 * ParametryInit works the same way with a local TParametry. Folders and the password come from
 * Kontext(), which also holds the catalogue in use.
 */
#include "Katalog.h"

#include "Datafile.h"
#include "Files.h"
#include "Kontext.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Workbook.h"

#include <QFileInfo>

static const QString SouborParametru = "Parametry.xls";

// --- The tables

static void Vytvor(std::unique_ptr<TTabulkaHodnot> &ATabulka)
{
    // The two overloads let one generic visitor create either kind of table, each in its own way.
    ATabulka = Create<TTabulkaHodnot>();
}

static void Vytvor(std::unique_ptr<Tqrv_Data> &ATabulka)
{
    ATabulka = std::make_unique<Tqrv_Data>();
}

TKatalog::TKatalog()
{
    // Only listed tables are created. KoncoveElementy has no row for _radaDAVLA, for example, so
    // that pointer stays null and has to be tested before use.
    for (const TTabulkaKatalogu &Tabulka : DejTabulky())
        std::visit([](auto *ATabulka) { Vytvor(*ATabulka); }, Tabulka.Tabulka);
}

// Defined here because the header only declares the table classes, and unique_ptr needs the
// complete type to delete them.
TKatalog::~TKatalog() = default;
TKatalog &TKatalog::operator=(TKatalog &&) = default;

// The rows point into this object, so the list must not outlive it. DataInit pairs the lists of
// two catalogues by index, so the order must not depend on the state of the object. A new table
// needs both a member and a row here, or it is neither created nor loaded.
std::vector<TTabulkaKatalogu> TKatalog::DejTabulky()
{
    constexpr bool Volna = false, Chranena = true;
    return {
        {&Cenik, "Cenik.xls", skCenik, Volna},
        {&CenikSlouceneKody, "Cenik-SlouceneKody.xls", skCenik, Volna},
        {&Skupiny, "Skupiny.xls", skCenik, Volna},
        {&Rabaty, "Rabaty.xls", skCenik, Volna, /*Interni=*/true},
        {&Rozmery, "Rozmery.xls", skKomponenty, Chranena},
        {&Rady, "Rady.xls", skKomponenty, Chranena},
        {&Kompakty, "Kompakty.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaGURAN], "Komory-K-ventilatory-GURAN.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaBRIMO], "Komory-K-ventilatory-BRIMO.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaFENKO], "Komory-K-ventilatory-FENKO.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaDAVLA], "Komory-K-ventilatory-DAVLA.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaKVS], "KVS-ventilatory.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaKVT], "KVT-ventilatory.xls", skKomponenty, Chranena},
        {&Ventilatory[_radaKVS_PR], "KVS-PR-ventilatory.xls", skKomponenty, Chranena},
        {&DeskoveVymeniky, "Komory-RV-deskove_vymeniky.xls", skKomponenty, Chranena},
        {&RotacniVymeniky, "Komory-ROV-rotacni_vymeniky.xls", skKomponenty, Chranena},
        {&OhrivaceVodni, "Komory-V-ohrivace_vodni.xls", skKomponenty, Chranena},
        {&OhrivaceElektricke, "Komory-E-ohrivace_elektricke.xls", skKomponenty, Chranena},
        {&OhrivacePlynove, "Komory-P-ohrivace_plynove.xls", skKomponenty, Chranena},
        {&ChladiceVodni, "Komory-CHV-chladice_vodni.xls", skKomponenty, Chranena},
        {&MediaVody, "Komory-ohrivace-chladice_vodni_Media.xls", skKomponenty, Chranena},
        {&ChladiceVypar, "Komory-CH-chladice_vypar.xls", skKomponenty, Chranena},
        {&Chladiva, "Komory-CH-chladice_vypar_Media.xls", skKomponenty, Chranena},
        {&Filtry, "Komory-Filtry.xls", skKomponenty, Chranena},
        {&Tlumice, "Komory-tlumice.xls", skKomponenty, Chranena},
        {&KoncoveElementy[_radaGURAN], "Komory-koncove_elementy-GURAN.xls", skKomponenty, Chranena},
        {&KoncoveElementy[_radaBRIMO], "Komory-koncove_elementy-BRIMO.xls", skKomponenty, Chranena},
        {&KoncoveElementy[_radaFENKO], "Komory-koncove_elementy-FENKO.xls", skKomponenty, Chranena},
        {&VolnyProstor, "Komory-VP-volny_prostor.xls", skKomponenty, Chranena},
        {&VolnyProstorVyrobniKody, "Komory-VP-volny_prostor_Vyrobni_Kody.xls", skKomponenty, Chranena},
        {&Zvlhcovace, "Komory-Z-zvlhcovace.xls", skKomponenty, Chranena},
        {&Klapky, "Komory-klapky.xls", skKomponenty, Chranena},
        {&SmesovaciKlapky, "Komory-smesovaci_klapky.xls", skKomponenty, Chranena},
        {&MezikusyPruzneVlozky, "Komory-mezikusy-pruzne_vlozky.xls", skKomponenty, Chranena},
        {&Prechody, "Komory-prechody.xls", skKomponenty, Chranena},
        {&Oblouky, "Komory-oblouky.xls", skKomponenty, Chranena},
        {&Serva, "Serva.xls", skKomponenty, Chranena},
        {&PrislusenstviKV, "KVS-KVT-prislusenstvi.xls", skKomponenty, Chranena},
        {&Ecodesign, "Ecodesign.xls", skKomponenty, Chranena},
        {&KlasifikaceFiltru, "Energeticka_klasifikace_filtru.xls", skKomponenty, Chranena},
    };
}

// --- Loading

static int PocetRadku(const TTabulkaHodnot &ATabulka)
{
    return int(ATabulka.GetRowIDs().size());
}

static int PocetRadku(const Tqrv_Data &ATabulka)
{
    return ATabulka.GetRecordCount();
}

static bool PrectiSoubor(auto &ATabulka, const QString &ASoubor, const QString &AHeslo)
{
    TWorkbook Sesit;
    // The tests stop at the first failure: a sheet is asked for only when the workbook has opened
    // and has one. The caller gets the same false for each cause, and the log gets the path.
    const bool Precteno = Sesit.Open(ASoubor, AHeslo) == TWorkbookResult::Ok && Sesit.SheetCount() > 0 &&
                          ATabulka.LoadFromXLS(Sesit.Sheet(1));
    if (!Precteno)
        GlobalDebugLog().WriteError(ASoubor + " - nelze přečíst");
    return Precteno;
}

static bool Precti(const TTabulkaKatalogu &ATabulka, const TTabulkaKatalogu &AStara)
{
    const TKontext &K = Kontext();
    const QString Slozka = ATabulka.Interni ? K.DataInterniPath : K.DataPath;
    const QString Soubor = FindFile(Slozka + ATabulka.Soubor);
    // A missing internal file counts as read, with the new table still empty, and DataInit then
    // hands over that empty table. A file that exists but cannot be read is still a failure.
    if (ATabulka.Interni && (Slozka.isEmpty() || !QFileInfo::exists(Soubor)))
        return true;
    const QString Heslo = ATabulka.Chranena ? K.HesloTabulek : QString();
    // Both rows come from the same index of DejTabulky, so they hold the same kind of table. With
    // different kinds std::get would throw.
    return std::visit(
        [&](auto *ACil) {
            // Somebody may be saving the file: nothing does not replace what is there.
            const auto &Stara = **std::get<decltype(ACil)>(AStara.Tabulka);
            // With 120 rows in use, a file with 5 rows is accepted and one with none is refused.
            // If the table in use is empty as well, no rows are accepted.
            return PrectiSoubor(**ACil, Soubor, Heslo) && (PocetRadku(**ACil) > 0 || PocetRadku(Stara) == 0);
        },
        ATabulka.Tabulka);
}

static void Prevezmi(TTabulkaHodnot &ATabulka, TTabulkaHodnot &ANova)
{
    ATabulka.PrevezmiObsah(ANova);
}

static void Prevezmi(Tqrv_Data &ATabulka, Tqrv_Data &ANova)
{
    ATabulka.TakeContent(ANova);
}

bool DataInit(int ASkupiny, QStringList &ONeprectene)
{
    TLogProc Log("DataInit");
    // An inactive table of sizes means that no components have been loaded yet. It is asked before
    // anything is taken over, since that may change the answer.
    const bool JeStart = !Kontext().Rozmery->GetActive();
    TKatalog Novy;
    const std::vector<TTabulkaKatalogu> Nove = Novy.DejTabulky();
    const std::vector<TTabulkaKatalogu> Stare = Kontext().DejTabulky();
    std::vector<std::size_t> Prectene;
    for (std::size_t I = 0; I < Nove.size(); ++I) {
        // The groups are bits: skCenik (2) skips the component tables (1), while skVse (3) lets
        // both through.
        if (!(Nove[I].Skupina & ASkupiny))
            continue;
        if (Precti(Nove[I], Stare[I])) {
            Prectene.push_back(I);
            continue;
        }
        // At the start an unreadable Cenik.xls is only noted here and the loop goes on, so the
        // result can be true with ONeprectene filled. An unreadable Filtry.xls ends the loading,
        // and so does Rabaty.xls, being internal.
        ONeprectene += Nove[I].Soubor;
        // Units can be designed without prices, but new types with old prices would end in an offer.
        if (!JeStart || Nove[I].Skupina == skKomponenty || Nove[I].Interni)
            return Log.Result(false);
    }
    // Reached only when no failure has ended the loop above. Tables of other groups, and price
    // files that were only noted, are not in Prectene and keep their content.
    for (std::size_t I : Prectene)
        std::visit(
            [&](auto *ATabulka) {
                Prevezmi(**ATabulka, **std::get<decltype(ATabulka)>(Nove[I].Tabulka));
                (*ATabulka)->DataName = Stare[I].Soubor;
            },
            Stare[I].Tabulka);
    return Log.Result(true);
}

void OhlasNeprecteneTabulky(const QStringList &ASoubory)
{
    if (ASoubory.isEmpty())
        return;
    ShowFileError(
        GetLangText("TextPriNacitaniSouborusNastalaChyba", "Při načítání souboru %s nastala chyba !"),
        ASoubory.join(", "));
}

// --- Limits and defaults of calculations, by their names in the table

using TCileParametru = std::vector<std::pair<QString, double *>>;

// Pairs a name in the table with the place for its value: "DR_" gives
// "DR_Teplota_Zimni_Privod_Vstup_Min" and "RR_" the same limit for the other set. The pointers
// lead into M, which must outlive the list. The type of M chooses between the overloads.
static TCileParametru DejCile(const QString &AZacatek, TMezeRekuperace &M)
{
    return {
        {AZacatek + "Teplota_Zimni_Privod_Vstup_Min", &M.Teplota_Zimni_Privod_Vstup_Min},
        {AZacatek + "Teplota_Zimni_Privod_Vstup_Max", &M.Teplota_Zimni_Privod_Vstup_Max},
        {AZacatek + "Teplota_Zimni_Odvod_Vstup_Min", &M.Teplota_Zimni_Odvod_Vstup_Min},
        {AZacatek + "Teplota_Zimni_Odvod_Vstup_Max", &M.Teplota_Zimni_Odvod_Vstup_Max},
        {AZacatek + "Teplota_Letni_Privod_Vstup_Min", &M.Teplota_Letni_Privod_Vstup_Min},
        {AZacatek + "Teplota_Letni_Privod_Vstup_Max", &M.Teplota_Letni_Privod_Vstup_Max},
        {AZacatek + "Teplota_Letni_Odvod_Vstup_Min", &M.Teplota_Letni_Odvod_Vstup_Min},
        {AZacatek + "Teplota_Letni_Odvod_Vstup_Max", &M.Teplota_Letni_Odvod_Vstup_Max},
    };
}

// The water temperature difference has a lower limit only, so it has no Max row like the others.
static TCileParametru DejCile(const QString &AZacatek, TMezeVodnihoVymeniku &M)
{
    return {
        {AZacatek + "Teplota_Vstup_Min", &M.Teplota_Vstup_Min},
        {AZacatek + "Teplota_Vstup_Max", &M.Teplota_Vstup_Max},
        {AZacatek + "Teplota_Vystup_Min", &M.Teplota_Vystup_Min},
        {AZacatek + "Teplota_Vystup_Max", &M.Teplota_Vystup_Max},
        {AZacatek + "Teplota_Vstup_Voda_Min", &M.Teplota_Vstup_Voda_Min},
        {AZacatek + "Teplota_Vstup_Voda_Max", &M.Teplota_Vstup_Voda_Max},
        {AZacatek + "Teplota_Vystup_Voda_Min", &M.Teplota_Vystup_Voda_Min},
        {AZacatek + "Teplota_Vystup_Voda_Max", &M.Teplota_Vystup_Voda_Max},
        {AZacatek + "TepelnySpad_Voda_Min", &M.TepelnySpad_Voda_Min},
    };
}

static TCileParametru DejVychoziVzduch(TParametry &P)
{
    return {
        {"Teplota_Zimni_Privod_Vstup_Default", &P.Teplota_Zimni_Privod_Vstup_Default},
        {"Vlhkost_Zimni_Privod_Vstup_Default", &P.Vlhkost_Zimni_Privod_Vstup_Default},
        {"Teplota_Zimni_Odvod_Vstup_Default", &P.Teplota_Zimni_Odvod_Vstup_Default},
        {"Vlhkost_Zimni_Odvod_Vstup_Default", &P.Vlhkost_Zimni_Odvod_Vstup_Default},
        {"Teplota_Letni_Privod_Vstup_Default", &P.Teplota_Letni_Privod_Vstup_Default},
        {"Vlhkost_Letni_Privod_Vstup_Default", &P.Vlhkost_Letni_Privod_Vstup_Default},
        {"Teplota_Letni_Odvod_Vstup_Default", &P.Teplota_Letni_Odvod_Vstup_Default},
        {"Vlhkost_Letni_Odvod_Vstup_Default", &P.Vlhkost_Letni_Odvod_Vstup_Default},
        {"Teplota_Zimni_Privod_Vystup_Default", &P.Teplota_Zimni_Privod_Vystup_Default},
        {"Teplota_Letni_Privod_Vystup_Default", &P.Teplota_Letni_Privod_Vystup_Default},
    };
}

static bool DejParametrZTabulky(const TTabulkaHodnot &ATabulka, const QString &AID, double &OHodnota)
{
    // The text is tested before the conversion, and OHodnota keeps its value when the test fails.
    const QString Text = ATabulka.GetValue(AID, "VALUE");
    if (!IsValidNumber(Text))
        return false;
    OHodnota = TextToReal(Text);
    return true;
}

bool ParametryInit()
{
    TLogProc Log("ParametryInit");
    const auto Tabulka = Create<TTabulkaHodnot>();
    TParametry P;
    bool Precteno = PrectiSoubor(*Tabulka, Kontext().DataPath + SouborParametru, Kontext().HesloTabulek);
    // The targets lie in the local P, so values read before a failure do not reach the context.
    // After the first missing value nothing more is looked up.
    for (const TCileParametru &Cile : {DejCile("DR_", P.DR), DejCile("RR_", P.RR), DejCile("VO_", P.VO),
                                       DejCile("VCH_", P.VCH), DejVychoziVzduch(P)})
        for (const auto &[ID, Hodnota] : Cile)
            Precteno = Precteno && DejParametrZTabulky(*Tabulka, ID, *Hodnota);
    // The parameters are replaced as a whole or not at all, so limits from two versions of the
    // table never mix.
    if (Precteno)
        Kontext().Parametry = P;
    else
        OhlasNeprecteneTabulky({SouborParametru});
    return Log.Result(Precteno);
}
