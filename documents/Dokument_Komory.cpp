/*
 * Prints the boxes of a unit's data sheet: chambers of a branch, fans, working points and heat
 * recovery. The table DruhyRamecku ties a kind of chamber to its title, its height and the
 * function that builds its rows. TiskniJednotkaVetev prints a branch's heading and working point,
 * then TiskniKomory goes through the table, measures each remaining chamber, prints what fits and
 * takes it out of the branch's list, so what is left can go on a later page. Measuring and
 * printing call the same row functions, and the two must agree. The boxes stand below each other
 * by T.PositionY.
 */
#include "Dokument.h"
#include "Jednotky.h"
#include "Kom_001_Ventilator.h"
#include "Kom_003_OhrivacVodni.h"
#include "Kom_004_ChladicVodni.h"
#include "Kom_005_ChladicPrimyVyparnik.h"
#include "Kom_006_Filtr.h"
#include "Kom_007_Tlumic.h"
#include "Kom_020_OhrivacElektricky.h"
#include "Kom_021_OhrivacPlynovy.h"
#include "qrv_LangStore.h"
#include "qrv_MathUtils.h"

// Boxes of the data sheet. All share one grid: a title, then rows of label, symbol, value and unit.

// --- Rows

static constexpr double RoztecRadku = 4;

// A single label gets a capital and a colon here. The form with two keys has neither;
// TMrizka::Radek adds the capital, after callers have put a word such as supply or exhaust in
// front.
static QString Popis(const QString &AKlic)
{
    return SVelkym(TextDokumentu(AKlic)) + ":";
}

static QString Popis(const QString &AKlic1, const QString &AKlic2)
{
    return TextDokumentu(AKlic1) + " / " + TextDokumentu(AKlic2);
}

namespace {

// A figure as text with its unit. The constructors are implicit so that rows can be written with
// braces: {x, 1, "%"} formats a number to one decimal, while two texts are taken as they are, as
// for connections given in words or fixed limits.
struct TUdajListu {
    TUdajListu(double AHodnota, int ADesetin, QString AJednotka)
        : TUdajListu(RealToText(AHodnota, ADesetin), std::move(AJednotka))
    {
    }
    TUdajListu(QString AHodnota, QString AJednotka)
        : Hodnota(std::move(AHodnota)), Jednotka(std::move(AJednotka))
    {
    }

    QString Hodnota;
    QString Jednotka;
};

// Where a row has its symbol, and where values end: a single one, or two. Units follow them.
struct TMrizka {
    double Symbol;
    double Jedna;
    double Prvni;
    double Druha;

    // The label comes first in the list and the symbol second. DejDruhVymeniku relies on that when
    // it drops the label and keeps the rest.
    TRadekListu Radek(const QString &APopis, const QString &ASymbol, const TUdajListu &AVelicina) const
    {
        TRadekListu Texty = {{1, SVelkym(APopis)}, {Symbol, ASymbol}};
        Pridej(Texty, Jedna, AVelicina);
        return Texty;
    }
    // For a pair such as temperature and humidity. It uses Prvni and Druha instead of Jedna, so a
    // single value does not line up with either of the two.
    TRadekListu Radek(const QString &APopis, const QString &ASymbol, const TUdajListu &APrvni,
                      const TUdajListu &ADruha) const
    {
        TRadekListu Texty = {{1, SVelkym(APopis)}, {Symbol, ASymbol}};
        Pridej(Texty, Prvni, APrvni);
        Pridej(Texty, Druha, ADruha);
        return Texty;
    }

private:
    static void Pridej(TRadekListu &OTexty, double AKonec, const TUdajListu &AVelicina)
    {
        // Right alignment at AKonec puts the last digits below each other whatever their number,
        // and the unit starts 1 mm further on. An empty unit stays empty and takes no room from
        // its neighbours in TiskniRadek.
        OTexty.push_back({AKonec, Tucne(AVelicina.Hodnota), TTextAlign::Right});
        OTexty.push_back({AKonec + 1, Tucne(AVelicina.Jednotka)});
    }
};

} // namespace

// Between the two value positions lie 13.5 mm, which the first unit and the second figure have to
// share: the unit starts at 70.5 and the second figure ends at 83.
static constexpr TMrizka MrizkaKomor = {.Symbol = 48, .Jedna = 74, .Prvni = 69.5, .Druha = 83};
// The symbol stands 5 mm further right than for chambers, which gives more room to labels that
// begin with supply or exhaust.
static constexpr TMrizka MrizkaRekuperace = {.Symbol = 53, .Jedna = 80, .Prvni = 74, .Druha = 86};

// --- The content of each kind

using TRadkyListu = std::vector<TRadekListu>;

static TRadkyListu DejRadkyFiltru(const TKomora &AKomora)
{
    // Throws std::bad_cast when the chamber's class does not match its DruhElementu. The other row
    // functions that cast a reference depend on the pairing in DruhyRamecku in the same way.
    const auto &K = dynamic_cast<const TKomoraFiltr &>(AKomora);
    const QString Jazyk = GlobalLangVersions().Secondary().VersionID;
    // The key's text holds "%s" for the number of the stage. Kind and class of the filter follow
    // at 13 mm, in the document's second language like the labels.
    const auto Stupen = [&](const char *ACislo, int ADruh, const QString &AStupen) {
        const QString Druh = TKomoraFiltr::DejTextDruhFiltru(ADruh, Jazyk);
        return TRadekListu{{1, SVelkym(ReplaceFirst(TextDokumentu("TextStupen_s_m"), "%s", ACislo)) + ":"},
                           {13, Tucne(AppendWithDelimiter(Druh, AStupen, " "))}};
    };
    TRadkyListu Radky = {Stupen("1", K.DruhFiltru1, K.StupenFiltrace1)};
    // The highest temperature belongs to the whole filter, so it stands once, at the right of the
    // first stage.
    Radky[0].push_back({48, Popis("TextMaxTeplota_K_m")});
    Radky[0].push_back({66, Tucne(RealToText(K.MaximalniTeplota, 0) + " " + TextDokumentu("TextstC"))});
    // An empty class means that there is no second stage. With one, the box grows from 14 to 18
    // mm.
    if (!K.StupenFiltrace2.isEmpty())
        Radky.push_back(Stupen("2", K.DruhFiltru2, K.StupenFiltrace2));
    return Radky;
}

static TRadkyListu DejRadkyTlumice(const TKomora &AKomora)
{
    TRadekListu Delka = {{1, Popis("TextDelka")},
                         {13, Tucne(RealToText(AKomora.Delka, 0) + " " + TextDokumentu("TextMM_m"))}};
    TRadekListu Utlum = {{1, Popis("TextUtlum")}};
    for (int Pasmo = 0; Pasmo < PocetPasem; ++Pasmo) {
        // The band's name and its damping share this position, so they stand in one column. The
        // third band, Pasmo 2, is centred at 30 + 2 * 6.6 = 43.2 mm.
        const double X = 30 + 6.6 * Pasmo;
        Delka.push_back({X, NazvyPasem[Pasmo], TTextAlign::Center});
        Utlum.push_back({X, Tucne(RealToText(AKomora.Tlumeni[Pasmo], 0)), TTextAlign::Center});
    }
    Delka.push_back({89.5, TextDokumentu("TextDB_m"), TTextAlign::Center});
    return {Delka, Utlum};
}

static TUdajListu Teplota(double AHodnota)
{
    return {AHodnota, 1, TextDokumentu("TextstC")};
}

// Inlet above outlet, each with temperature and relative humidity. The caller picks the working
// point.
static TRadkyListu DejStavyVzduchu(const TPracovniBod &ABod)
{
    return {MrizkaKomor.Radek(Popis("TextVstupniTeplota_m", "TextRelVlhkostVzduchu_m"), "tv1 / fi1",
                              Teplota(ABod.VstupniTeplota), {ABod.VstupniVlhkost, 1, "%"}),
            MrizkaKomor.Radek(Popis("TextVystupniTeplota_m", "TextRelVlhkostVzduchu_m"), "tv2 / fi2",
                              Teplota(ABod.VystupniTeplota), {ABod.VystupniVlhkost, 1, "%"})};
}

static TRadekListu DejDruh(const QString &APopis, const QString &ADruh)
{
    // The value starts at 26 mm and leaves the right half, from 48 mm on, free for the limit that
    // DejDruhVymeniku may add.
    return {{1, APopis}, {26, Tucne(ADruh)}};
}

// What a coil is and what it bears.
static TRadkyListu DejDruhVymeniku(const TRadekListu &ADruh, const QString &ANejvetsiTlak,
                                   const TRadekListu &AMedium, const QString &ANejvyssiTeplota)
{
    // Joins a limit to a row that already has its label. The grid builds a row with an empty
    // label, and all but that first text are appended, so the limit's name stands at 48, its value
    // ends at 74 and its unit starts at 75.
    const auto Doplnit = [](TRadekListu ARadek, const QString &APopis, const TUdajListu &AMez) {
        const TRadekListu Mez = MrizkaKomor.Radek({}, APopis, AMez);
        ARadek.insert(ARadek.end(), Mez.begin() + 1, Mez.end());
        return ARadek;
    };
    return {Doplnit(ADruh, Popis("TextMaxTlak_m"), {ANejvetsiTlak, TextDokumentu("TextMPa")}),
            Doplnit(AMedium, Popis("TextMaxTeplota_m"), {ANejvyssiTeplota, TextDokumentu("TextstC")})};
}

static TUdajListu Vykon(const TKomoraOhrivacChladic &AKomora)
{
    return {AKomora.SkutecnyVykon, 1, TextDokumentu("TextKW_m")};
}

static TRadekListu DejKondenzat(const TKomoraVymeniku &AKomora)
{
    return MrizkaKomor.Radek(Popis("TextOdvlhceni_m", "TextKondenzaceVody_m"), "dx / qw",
                             {AKomora.Odvlhceni, 1, TextDokumentu("TextGKg_m")},
                             {AKomora.KondenzaceVody, 1, TextDokumentu("TextLh_m")});
}

static void Pripoj(TRadkyListu &ORadky, const TRadkyListu &ADalsi)
{
    ORadky.insert(ORadky.end(), ADalsi.begin(), ADalsi.end());
}

// Serves heaters and coolers alike; Ohriva() chooses the labels and whether condensate is listed.
// A heater has 8 rows and a cooler 9, which makes boxes of 14 + 7 * 4 = 42 and 46 mm.
static TRadkyListu DejRadkyVodnihoVymeniku(const TKomora &AKomora)
{
    const auto &K = dynamic_cast<const TKomoraVodnihoVymeniku &>(AKomora);
    // The name may contain templates, which are expanded in the second language, the one used for
    // the rest of the document.
    QString Medium = ExpandTextTemplates(K.MediumNazev, lvSecondary);
    // The concentration is added for media other than water, for example 30 as " 30%" after the
    // name.
    if (K.MediumID != "WATER")
        Medium += " " + RealToText(K.MediumKoncentrace, 0) + "%";
    TRadkyListu Radky =
        DejDruhVymeniku(DejDruh(K.Ohriva() ? Popis("TextDruhOhrivace_m") : Popis("TextDruhChladice_m"),
                                TextDokumentu("TextVodni_m")),
                        "1,5", DejDruh(Popis("TextCinnaKapalina"), Medium), "100");
    Radky.push_back(MrizkaKomor.Radek(TextDokumentu("TextPripojkaMedia"), "G",
                                      {K.MediumPripojkaPrumer, 0, TextDokumentu("TextMM_m")}));
    Radky.push_back(MrizkaKomor.Radek(K.Ohriva() ? TextDokumentu("TextTepelnyVykon_m")
                                                 : TextDokumentu("TextChladiciVykon_m"),
                                      "Qt", Vykon(K)));
    Pripoj(Radky, DejStavyVzduchu(K.DejProvoz()));
    Radky.push_back(MrizkaKomor.Radek(TextDokumentu("TextTeplotaVstupniVystupniVody_m"), "tw1 / tw2",
                                      Teplota(K.MediumVstupniTeplota), Teplota(K.MediumVystupniTeplota)));
    Radky.push_back(MrizkaKomor.Radek(
        K.Ohriva() ? Popis("TextPrutocneMnozstvi_m", "TextTlakovaZtrataKapaliny_K_m")
                   : Popis("TextMaxPrutocneMnozstvi_k_m", "TextMaxTlakovaZtrataKapaliny_k_m"),
        "Qw / pzw", {K.MediumPrutokKg_S, 3, TextDokumentu("TextKgS_m")},
        {K.MediumTlakovaZtrata, 1, TextDokumentu("TextKPa_m")}));
    if (!K.Ohriva())
        Radky.push_back(DejKondenzat(K));
    return Radky;
}

// Five rows of its own and two of air states make 7, so the box is 14 + 6 * 4 = 38 mm high.
static TRadkyListu DejRadkyElektrickehoOhrivace(const TKomora &AKomora)
{
    const auto &K = dynamic_cast<const TKomoraOhrivacElektricky &>(AKomora);
    TRadkyListu Radky = {
        DejDruh(Popis("TextDruhOhrivace_m"), TextDokumentu("TextElektricky_m")),
        DejDruh(Popis("TextNapeti_m"), K.JmenoviteNapeti),
        DejDruh(Popis("TextJmenovityPrikon_m"), K.DejTextPrikonu() + " " + TextDokumentu("TextkW_m")),
        {{1, Popis("TextDimenzeJisteni_m")}, {74, Tucne(K.JisteniText), TTextAlign::Center}},
        MrizkaKomor.Radek(TextDokumentu("TextTepelnyVykon_m"), "Qt", Vykon(K))};
    Pripoj(Radky, DejStavyVzduchu(K.DejProvoz()));
    return Radky;
}

// Three rows and two of air states; with the base height of 18 mm the box takes 18 + 4 * 4 = 34
// mm.
static TRadkyListu DejRadkyPlynovehoOhrivace(const TKomora &AKomora)
{
    const auto &K = dynamic_cast<const TKomoraOhrivacPlynovy &>(AKomora);
    TRadkyListu Radky = {DejDruh(Popis("TextDruhOhrivace_m"), TextDokumentu("TextPlynovy_m")),
                         DejDruh(Popis("TextRozsahVykonu_m"), RealToText(K.MinimalniVykon, 0) + " - " +
                                                                  RealToText(K.MaximalniVykon, 0) + " " +
                                                                  TextDokumentu("TextkW_m")),
                         MrizkaKomor.Radek(TextDokumentu("TextTepelnyVykon_m"), "Qt", Vykon(K))};
    Pripoj(Radky, DejStavyVzduchu(K.DejProvoz()));
    return Radky;
}

static TRadkyListu DejRadkyVyparniku(const TKomora &AKomora)
{
    const auto &K = dynamic_cast<const TKomoraChladicPrimyVyparnik &>(AKomora);
    // A chamber that is only prepared for a coil gets this single row, and none of the values
    // below are printed for it. Its box keeps the base height of 14 mm.
    if (K.PouzePriprava)
        return {DejDruh(Popis("TextDruhChladice_m"), TextDokumentu("TextKatalogPriprava"))};
    TRadkyListu Radky =
        DejDruhVymeniku(DejDruh(Popis("TextDruhChladice_m"), TextDokumentu("TextPrimyVyparnik_m")), "2,6",
                        DejDruh(Popis("TextChladiciMedium"), K.MediumNazev), "10");
    Radky.push_back(MrizkaKomor.Radek(TextDokumentu("TextVyparovaciTeplota"), "tvyp",
                                      Teplota(K.MediumVyparovaciTeplota)));
    Radky.push_back(MrizkaKomor.Radek(TextDokumentu("TextPripojkaMedia"), "G",
                                      {K.MediumPripojkaPrumerText, TextDokumentu("TextMM_m")}));
    Radky.push_back(MrizkaKomor.Radek(TextDokumentu("TextChladiciVykon_m"), "Qt", Vykon(K)));
    Pripoj(Radky, DejStavyVzduchu(K.DejProvoz()));
    Radky.push_back(DejKondenzat(K));
    return Radky;
}

static TRadekListu DejOtacky(const TKomoraVentilator &K)
{
    // The outside library tells revolutions; the others run at a frequency.
    return {{58, TextDokumentu("TextTiskOtacky")},
            {74, Tucne(K.JeVentilatorZA() ? RealToText(K.Otacky, 0) + " / " + RealToText(K.MaximalniOtacky, 0)
                                          : RealToText(K.Otacky, 0) + " " + TextDokumentu("TextHz"))}};
}

// Collects what TiskniVentilator prints from the winter values of the chamber. DejVyskuKomory
// calls it too, only to measure, so it must not have side effects. VykonNaHrideli stays unset,
// which makes the box show the motor's power alone.
static TUdajeVentilatoru DejUdajeVentilatoru(const TKomoraVentilator &K)
{
    const TPracovniBodVentilator *Bod = K.DejPracovniBodVentilator(/*ALetni=*/false);
    TUdajeVentilatoru U;
    U.Titulek = TextDokumentu("TextVentilator_V");
    U.Typ = K.DejTypNazev();
    U.Tlak = K.ZimniProvoz->TlakovaZtrata;
    U.MotorTyp = K.MotorTyp;
    U.Otacky = DejOtacky(K);
    U.Napeti = K.MotorNapetiText;
    U.Proud = K.MotorProudText;
    U.MotorVykon = K.MotorVykon;
    U.JmenoviteOtacky = K.MotorJmenoviteOtackyText;
    // Without a working point the power input is printed as 0.
    U.Prikon = Bod ? Bod->SkutecnyPrikon : 0;
    U.Kryti = K.MotorKryti;
    U.Jisteni = K.DoporuceneJisteni;
    U.Regulator = K.RegulatorOtacek->ElementOsazen ? K.RegulatorOtacek->DejTypNazev() : QString();
    // Decides about a row of its own and the suffix behind the fan's type, so height and content
    // both depend on it.
    U.MaRegulator = K.RegulatorOtacek->ElementOsazen;
    return U;
}

namespace {

struct TDruhRamecku {
    TDruhElementu Druh;
    const char *Titulek;
    double Vyska; // with one row; each further one adds to it
    // Null for the fan, whose height and rows come from TUdajeVentilatoru. DejVyskuKomory and
    // TiskniKomoru branch off for fans before they would call it.
    TRadkyListu (*DejRadky)(const TKomora &AKomora);
    bool CekaSloupec = false; // when one does not fit, what follows waits with it for the next page
    // Takes the pressure loss in the box's head from the summer working point instead of the
    // winter one.
    bool LetniZtrata = false;
};

} // namespace

// In the order of the data sheet
static const TDruhRamecku DruhyRamecku[] = {
    {_deVentilator, "TextVentilator_V", 0, nullptr, /*CekaSloupec=*/true},
    {_deFiltr, "TextFiltr_V", 14, DejRadkyFiltru, /*CekaSloupec=*/true},
    {_deTlumic, "TextTlumic_V", 14, DejRadkyTlumice, /*CekaSloupec=*/true},
    {_deOhrivacVodni, "TextVodniOhrivac_V", 14, DejRadkyVodnihoVymeniku},
    {_deOhrivacElektricky, "TextElektrickyOhrivac_V", 14, DejRadkyElektrickehoOhrivace},
    {_deOhrivacPlynovy, "TextPlynovyOhrivac_V", 18, DejRadkyPlynovehoOhrivace},
    {_deChladicVodni, "TextVodniChladic_V", 14, DejRadkyVodnihoVymeniku},
    {_deChladicPrimyVyparnik, "TextPrimyVyparnik_V", 14, DejRadkyVyparniku, false, /*LetniZtrata=*/true},
};

// Null for a kind that has no box of its own. DejKomoryVetve leaves such chambers out, and
// DejVyskuKomory and TiskniKomoru use the result without a test, so they may get only chambers
// from that list.
static const TDruhRamecku *NajdiDruh(const TKomora &AKomora)
{
    const auto Druh = std::find_if(std::begin(DruhyRamecku), std::end(DruhyRamecku),
                                   [&](const TDruhRamecku &D) { return D.Druh == AKomora.DruhElementu; });
    return Druh == std::end(DruhyRamecku) ? nullptr : Druh;
}

// --- A branch

static std::vector<const TKomora *> DejKomoryVetve(const TJednotka &AJednotka, bool APrivod)
{
    // Built again on each call of TiskniKomory; the order by ID keeps the numbers of the chambers
    // the same from page to page.
    std::vector<const TKomora *> Komory;
    for (const TKomora *Komora : AJednotka.SeznamKomor.DejPodleID())
        if (Komora->Privod == APrivod && NajdiDruh(*Komora))
            Komory.push_back(Komora);
    return Komory;
}

TDokument::TVetevListu TDokument::DejVetevListu(TJednotka &AJednotka, bool APrivod)
{
    // The branch may be missing or belong to another unit. The cast turns a null or a device of
    // another class into null, and the list of chambers is then empty.
    auto *Jednotka = dynamic_cast<TJednotka *>(AJednotka.DejVetevZarizeni(APrivod));
    return {Jednotka, APrivod,
            Jednotka ? DejKomoryVetve(*Jednotka, APrivod) : std::vector<const TKomora *>()};
}

void TDokument::TiskniJednotkaVetev(TVetevListu &AVetev, const TSloupecListu &AS)
{
    TiskniNadpisSloupce(AS, AVetev.Privod ? TextDokumentu("TextPrivodniCast_V")
                                          : TextDokumentu("TextOdvodniCast_V"));
    // What follows, TiskniKomory included, uses the unit without a test.
    if (!AVetev.Jednotka)
        return TiskniNeniOsazena(AS);
    NastavSedouCaru();
    TiskniRam(AS.X, T.PositionY, AS.X + AS.Sirka, T.PositionY + 5);
    T.SetFont(9, {});
    Pis(AS.X + 1, T.PositionY + 2.5, TextDokumentu("TextTypJednotky") + ": ", {.Y = TTextAlignY::Center});
    Pis(AS.X + 50, T.PositionY + 2.5,
        Tucne(AVetev.Jednotka->DejOznaceni({}, GlobalLangVersions().Secondary().VersionID)),
        {.Y = TTextAlignY::Center, .Sirka = AS.Sirka - 51});
    // The box of 5 mm and a gap of 1 mm.
    T.PositionY += 6;
    TiskniPracovniBod(AS, *AVetev.Jednotka->DejPracovniBod(AVetev.Privod, /*ALetni=*/false),
                      /*ASRychlosti=*/true,
                      /*ASVentilatorem=*/AVetev.Jednotka->DejVentilator(AVetev.Privod) != nullptr);
    TiskniKomory(AVetev, AS);
}

// Takes those that fit out of the list. They are numbered among all of their kind in the branch, on whatever
// page these are.
void TDokument::TiskniKomory(TVetevListu &AVetev, const TSloupecListu &AS)
{
    // Two lists are needed: this one gives the numbers, and AVetev.Zbyva tells what is still to be
    // printed. With three filters, two of them on an earlier page, the third is found here at I =
    // 2 and is still called 3.
    const std::vector<const TKomora *> Vsechny = DejKomoryVetve(*AVetev.Jednotka, AVetev.Privod);
    for (const TDruhRamecku &Druh : DruhyRamecku) {
        std::vector<const TKomora *> Komory;
        std::copy_if(Vsechny.begin(), Vsechny.end(), std::back_inserter(Komory),
                     [&](const TKomora *AKomora) { return AKomora->DruhElementu == Druh.Druh; });
        for (size_t I = 0; I < Komory.size(); ++I) {
            const auto Misto = std::find(AVetev.Zbyva.begin(), AVetev.Zbyva.end(), Komory[I]);
            // Printed on an earlier page; it is passed over but keeps its number.
            if (Misto == AVetev.Zbyva.end())
                continue;
            // A box that ends exactly at the page's edge still fits, and the gap of 1 mm after it
            // is not counted. What does not fit stays in Zbyva. For fans, filters and silencers
            // the column ends here; for other kinds only the rest of the kind waits, so a lower
            // box of a later kind may still fill the page.
            if (T.PositionY + DejVyskuKomory(*Komory[I]) > T.ClientPaperHeight()) {
                if (Druh.CekaSloupec)
                    return;
                break;
            }
            // Misto is invalid after this, so the chamber is taken from Komory below.
            AVetev.Zbyva.erase(Misto);
            // A chamber that is the only one of its kind in the branch gets no number.
            TiskniKomoru(*Komory[I], Komory.size() > 1 ? " " + QString::number(I + 1) : QString(), AS);
        }
    }
}

// Must give the height that TiskniKomoru really uses, because TiskniKomory decides by it about the
// page.
double TDokument::DejVyskuKomory(const TKomora &AKomora) const
{
    if (const auto *Ventilator = dynamic_cast<const TKomoraVentilator *>(&AKomora))
        return DejVyskuVentilatoru(DejUdajeVentilatoru(*Ventilator));
    const TDruhRamecku &Druh = *NajdiDruh(AKomora);
    // Vyska covers the title, the pressure loss and the first row. A filter with two stages takes
    // 14 + 4 * (2 - 1) = 18 mm. The cast comes before the subtraction, so the unsigned size cannot
    // wrap round.
    return Druh.Vyska + RoztecRadku * (double(Druh.DejRadky(AKomora).size()) - 1);
}

void TDokument::TiskniKomoru(const TKomora &AKomora, const QString &ACislo, const TSloupecListu &AS)
{
    if (const auto *Ventilator = dynamic_cast<const TKomoraVentilator *>(&AKomora)) {
        TUdajeVentilatoru Udaje = DejUdajeVentilatoru(*Ventilator);
        Udaje.Titulek += ACislo;
        return TiskniVentilator(AS, Udaje);
    }
    const TDruhRamecku &Druh = *NajdiDruh(AKomora);
    // Fixed before anything moves T.PositionY. The next box starts from this edge and not from
    // where the last row happened to end.
    const double Dole = T.PositionY + DejVyskuKomory(AKomora);
    TiskniRamecek(AS, Dole - T.PositionY, TextDokumentu(Druh.Titulek) + ACislo, AKomora.DejTypNazev());
    const TPracovniBod &Bod = *(Druh.LetniZtrata ? AKomora.LetniProvoz : AKomora.ZimniProvoz);
    TiskniTlakovouZtratu(AS, {48, TextDokumentu("TextTlakovaZtrata_m")}, {80, TextZtraty(Bod.TlakovaZtrata)});
    T.SetFont(7, {});
    // The rows are built a second time here, after DejVyskuKomory has counted them, so a row
    // function must give the same number of rows on both calls.
    for (const TRadekListu &Radek : Druh.DejRadky(AKomora)) {
        TiskniRadek(AS, Radek);
        T.PositionY += RoztecRadku;
    }
    T.PositionY = Dole + 1;
}

// --- Parts of the boxes

void TDokument::TiskniNadpisSloupce(const TSloupecListu &AS, const QString &AText)
{
    NastavSedouCaru();
    TiskniRam(AS.X, T.PositionY, AS.X + AS.Sirka, T.PositionY + 5, SedaDokumentu);
    T.SetFont(9, {});
    // The blanks go in before the bold mark, so the mark is not spaced as if it were a letter.
    PisDoprostred(AS.X, AS.X + AS.Sirka, T.PositionY + 2.5, Tucne(InsertBlanksBetweenChars(AText)));
    T.PositionY += 6;
}

void TDokument::TiskniNeniOsazena(const TSloupecListu &AS)
{
    TiskniRam(AS.X, T.PositionY, AS.X + AS.Sirka, T.PositionY + 5);
    T.SetFont(8, {});
    PisDoprostred(AS.X, AS.X + AS.Sirka, T.PositionY + 2.5, TextDokumentu("TextNeniOsazena_m"));
    T.PositionY += 6;
}

// The frame with its title; the content begins below that.
void TDokument::TiskniRamecek(const TSloupecListu &AS, double AVyska, const QString &ATitulek,
                              const QString &ATyp)
{
    const double Y = T.PositionY;
    NastavSedouCaru();
    TiskniRam(AS.X, Y, AS.X + AS.Sirka, Y + AVyska);
    // A frame of 5 mm or less is a title alone and needs no line below it.
    if (AVyska > 5)
        T.PrintLine(AS.X, Y + 5, AS.X + AS.Sirka, Y + 5);
    T.SetFont(9, {});
    const QString Titulek = Tucne(ATitulek);
    // Measured while the title's font is still set. The 6 mm taken off below are 2 at the left
    // edge, 2 at the right and 2 between title and type.
    const double Sirka = T.GetTextPrintedWidth(Titulek);
    Pis(AS.X + 2, Y + 2.5, Titulek, {.Y = TTextAlignY::Center});
    T.SetFont(8, {});
    Pis(AS.X + AS.Sirka - 2, Y + 2.5, Tucne(ATyp),
        {.X = TTextAlign::Right, .Y = TTextAlignY::Center, .Sirka = AS.Sirka - Sirka - 6});
    T.PositionY = Y + 6;
}

// Uses the caller's font and leaves T.PositionY alone: TiskniPracovniBod writes its first row
// beside the pressure, and TiskniVentilator steps below it by itself.
void TDokument::TiskniTlak(const TSloupecListu &AS, const QString &APopis, double ATlak)
{
    Pis(AS.X + 48, T.PositionY, APopis);
    Pis(AS.X + 80, T.PositionY, Tucne(RealToText(ATlak, 0)), {.X = TTextAlign::Right});
    Pis(AS.X + AS.Sirka - 1, T.PositionY, Tucne(TextDokumentu("TextPa")), {.X = TTextAlign::Right});
}

void TDokument::TiskniPracovniBod(const TSloupecListu &AS, const TPracovniBodJednotka &ABod, bool ASRychlosti,
                                  bool ASVentilatorem)
{
    // The title takes 6 mm, each row 4 and the lower edge 1: 6 + 3 * 4 + 1 = 19 with the velocity
    // and 15 without it.
    const double Dole = T.PositionY + (ASRychlosti ? 19 : 15);
    TiskniRamecek(AS, Dole - T.PositionY, TextDokumentu("TextPracovniBod"), {});
    T.SetFont(9, {});
    // With a fan the external pressure is shown, rounded to a step of 10. Without one it is the
    // unit's own pressure loss, rounded to whole pascals.
    if (ASVentilatorem)
        TiskniTlak(AS, "dp cel. ext . =", RoundToMultiple(ABod.VystupniTlak, {.Step = 10}));
    else
        TiskniTlak(AS, "dp cel. =", std::nearbyint(ABod.TlakovaZtrataZarizeni));
    // Has positions of its own, since the pressure takes the right half from 48 mm on. Unlike
    // TiskniRadek it moves down after the row.
    const auto Radek = [&](const QString &APopis, const TUdajListu &AVelicina) {
        Pis(AS.X + 1, T.PositionY, APopis);
        Pis(AS.X + 25, T.PositionY, Tucne(AVelicina.Hodnota), {.X = TTextAlign::Right});
        Pis(AS.X + 32, T.PositionY, Tucne(AVelicina.Jednotka));
        T.PositionY += RoztecRadku;
    };
    Radek("Qv =", {ABod.PrutokVzduchu, 0, TextDokumentu("TextM3H_m")});
    // The same flow once more, per second: 5400 m3/h gives 1.50 m3/s. The empty label shows that
    // it belongs to the row above.
    Radek({}, {ABod.PrutokVzduchu / 3600, 2, TextDokumentu("TextM3s_m")});
    if (ASRychlosti)
        Radek("v =", {ABod.PrurezovaRychlost, 2, TextDokumentu("TextMS_m")});
    T.PositionY = Dole + 1;
}

// "-124"; one that rounds to 0 has no sign.
QString TextZtraty(double AZtrata)
{
    // The sign of the input is dropped, so 124 and -124 both give "-124". Comparing the rounded
    // text and not the number turns 0.3 into "0" instead of "-0".
    const QString Text = RealToText(std::abs(AZtrata), 0);
    return Text == "0" ? Text : "-" + Text;
}

void TDokument::TiskniTlakovouZtratu(const TSloupecListu &AS, const TTextRadku &APopis,
                                     const TTextRadku &AZtrata)
{
    T.SetFont(9, {});
    // Taken while the larger font is set, because the step to the next row has to clear the figure
    // and not just the small label.
    const double Vyska = T.GetStandardLineHeight();
    Pis(AS.X + AZtrata.X, T.PositionY, Tucne(AZtrata.Text), {.X = TTextAlign::Right});
    Pis(AS.X + AS.Sirka - 1, T.PositionY, Tucne(TextDokumentu("TextPa")), {.X = TTextAlign::Right});
    T.SetFont(7, {});
    // The shift of 0.6 mm lowers the smaller label towards the foot of the larger figure.
    Pis(AS.X + APopis.X, T.PositionY + 0.6, SVelkym(APopis.Text));
    T.PositionY += Vyska + 1;
}

// --- Fans

// An empty motor type keeps the height of a line.
double TDokument::DejVyskuVentilatoru(const TUdajeVentilatoru &AUdaje) const
{
    // A copy of the font, so that measuring leaves the output unchanged. Size, bold style and the
    // width of 30 mm must match the paragraph in TiskniVentilator, which runs from 25 to 55 mm;
    // otherwise the text would wrap differently there and the frame would not fit.
    TFont Font = T.OutputFont();
    Font.Size = 7;
    Font.Style = fsBold;
    double Motor = 0;
    for (const TWrappedLine &Radek : WrapFormattedText(AUdaje.MotorTyp, Font, {30, 30}))
        Motor += Radek.Height;
    // Title and pressure take 6 mm each, then come the motor type with at least 3 mm, a gap of 1,
    // four or five rows of 4 and an edge of 1. With a motor type of one line no higher than 3 mm
    // that is 12 + 3 + 1 + 16 + 1 = 33 mm, or 37 with a regulator.
    return 12 + std::max(Motor, RoztecRadku - 1) + 1 + RoztecRadku * (AUdaje.MaRegulator ? 5 : 4) + 1;
}

void TDokument::TiskniVentilator(const TSloupecListu &AS, const TUdajeVentilatoru &AUdaje)
{
    const TUdajeVentilatoru &U = AUdaje;
    const double Dole = T.PositionY + DejVyskuVentilatoru(U);
    const QString Doplnek =
        U.MaRegulator ? "-" + TextDokumentu("TextFrekvencniMenicDoplnekTypuVentilatoru") : QString();
    TiskniRamecek(AS, Dole - T.PositionY, U.Titulek, U.Typ + Doplnek);
    T.SetFont(9, {});
    TiskniTlak(AS, "dp cel.vent. =", RoundToMultiple(U.Tlak, {.Step = 10}));
    T.PositionY += 6;

    T.SetFont(7, {});
    const double Motor = T.PositionY;
    T.SetFont(7, fsBold);
    // The motor type is printed before its label, because only the paragraph shows how far down it
    // reaches. T.PositionY then goes back up for the label and the revolutions, which stand beside
    // its first line.
    T.PrintParagraph(U.MotorTyp, {.LevyOkraj1R = AS.X + 25, .LevyOkraj = AS.X + 25, .PravyOkraj = AS.X + 55});
    T.SetFont(7, {});
    // The same minimum and gap as in DejVyskuVentilatoru; the two have to change together.
    const double PodMotorem = std::max(T.PositionY, Motor + RoztecRadku - 1) + 1;
    T.PositionY = Motor;
    // A copy, since the label goes in front of the revolutions and AUdaje is constant.
    TRadekListu Prvni = U.Otacky;
    Prvni.insert(Prvni.begin(), {1, Popis("TextMotor_m")});
    TiskniRadek(AS, Prvni);
    T.PositionY = PodMotorem;

    // As fine as the rated power: "0,6 kW" would overload a motor of 0,55 kW.
    const int Desetin = U.MotorVykon < 1 ? 2 : 1;
    const QString Prikon = RealToText(U.Prikon, Desetin);
    // When the power at the shaft is known it comes first and the motor's input follows in
    // brackets, as in "3,1 (3,4)". The row's label changes with it.
    const QString Vykon =
        U.VykonNaHrideli ? RealToText(*U.VykonNaHrideli, Desetin) + " (" + Prikon + ")" : Prikon;
    const QString KW = " " + TextDokumentu("TextKW_m");
    TRadkyListu Radky = {
        {{1, Popis("TextNapeti_m")}, {25, Tucne(U.Napeti)}, {58, Popis("TextProud_m")}, {74, Tucne(U.Proud)}},
        {{1, Popis("TextJmVykonMotoru_K_m")},
         {25, Tucne(TextDesetin(U.MotorVykon) + KW)},
         {58, Popis("TextOtackyMotoruJmenovite_K_m")},
         {74, Tucne(U.JmenoviteOtacky + " " + TextDokumentu("TextOtmin_m"))}},
        {{1, Popis(U.VykonNaHrideli ? "TextVykonNaHrideliVPracbode_m" : "TextVykonMotoruVPracbode_m")},
         {74, Tucne(Vykon + KW)}},
        {{1, Popis("TextKryti_m")},
         {25, Tucne(U.Kryti)},
         {58, Popis("TextDoporuceneJisteni_K_m")},
         {74, Tucne(U.Jisteni)}}};
    // This row is the fifth one that DejVyskuVentilatoru counts for a regulator.
    if (U.MaRegulator)
        Radky.push_back({{1, Popis("TextRegulatorOtacek_m")}, {25, Tucne(U.Regulator)}});
    for (const TRadekListu &Radek : Radky) {
        TiskniRadek(AS, Radek);
        T.PositionY += RoztecRadku;
    }
    T.PositionY = Dole + 1;
}

// --- Heat recovery

// g/kg; less than 0 where the air gets drier.
static double DejZvlhceni(const TPracovniBod &ABod)
{
    // The factor turns kg of water per kg of air into grams, outlet minus inlet: from 0.004 to
    // 0.006 gives 2.
    return 1000 * (AbsolutniVlhkostZRelativni(ABod.DejVystup()).Hodnota -
                   AbsolutniVlhkostZRelativni(ABod.DejVstup()).Hodnota);
}

void TDokument::TiskniRekuperaci(const TKomora &AKomora, bool ALetni, const TSloupecListu &AS)
{
    const TPracovniBod *Privod = AKomora.DejPracovniBod(/*APrivod=*/true, ALetni);
    const TPracovniBod *Odvod = AKomora.DejPracovniBod(/*APrivod=*/false, ALetni);
    const TPracovniBodRekuperator *R = AKomora.DejPracovniBodRekuperace(ALetni);
    // Without both air flows and the recovery's own values nothing is printed and T.PositionY
    // stays where it was.
    if (!Privod || !Odvod || !R)
        return;
    const bool Deskovy = AKomora.DruhElementu == _deRekuperatorDeskovy;
    // The 4 mm of difference are the row for condensate, which only the plate exchanger gets.
    const double Y = T.PositionY, Dole = Y + (Deskovy ? 30 : 26);
    NastavSedouCaru();
    TiskniRam(AS.X, Y, AS.X + AS.Sirka, Dole);
    // A strip of 3 mm for the season's name, turned upright. It lies outside the column, so the
    // caller has to keep that room free at its left.
    TiskniRam(AS.X - 3, Y, AS.X, Dole);
    T.SetFont(7, {});
    T.PrintTextRotate90(AS.X - 1.5, (Y + Dole) / 2,
                        ALetni ? TextDokumentu("TextLetniProvoz_m") : TextDokumentu("TextZimniProvoz_m"),
                        TTextAlign::Center, TTextAlignY::Center);

    T.PositionY = Y + 2;
    const QString TextPrivod = TextDokumentu("TextPrivod_m"), TextOdvod = TextDokumentu("TextOdvod_m");
    // Both losses share one row, in the order named by the label: supply, then exhaust.
    TiskniTlakovouZtratu(AS, {1, TextDokumentu("TextTlakovaZtrata_m") + " " + TextPrivod + " / " + TextOdvod},
                         {86, TextZtraty(Privod->TlakovaZtrata) + " / " + TextZtraty(Odvod->TlakovaZtrata)});

    const QString Vstup = Popis("TextVstupniTeplota_m", "TextRelVlhkostVzduchu_m");
    const QString Vystup = Popis("TextVystupniTeplota_m", "TextRelVlhkostVzduchu_m");
    const auto Stav = [](const QString &APopis, const QString &ASymbol, const TStavVzduchu &AStav) {
        return MrizkaRekuperace.Radek(APopis, ASymbol, Teplota(AStav.Teplota),
                                      {AStav.RelativniVlhkost.Hodnota, 1, "%"});
    };
    // For a plate exchanger the value comes from the recovery's results and tells how much water
    // is removed. For other kinds it is the change in the supply air, which may be negative. The
    // label in the list below has to follow the same choice.
    const double ZmenaVlhkosti = Deskovy ? R->Odvlhceni : DejZvlhceni(*Privod);
    // Supply air is listed with inlet and outlet, exhaust air with its inlet only. Together with
    // the power and the row for moisture and efficiency that makes five rows.
    TRadkyListu Radky = {MrizkaRekuperace.Radek(TextDokumentu("TextTepelnyVykon_m"), "Qt",
                                                {R->TepelnyZisk, 1, TextDokumentu("TextkW_m")}),
                         Stav(TextPrivod + " " + Vstup, "tv1 / fi1", Privod->DejVstup()),
                         Stav(TextPrivod + " " + Vystup, "tv2 / fi2", Privod->DejVystup()),
                         Stav(TextOdvod + " " + Vstup, "tv1 / fi1", Odvod->DejVstup()),
                         MrizkaRekuperace.Radek(Deskovy ? Popis("TextOdvlhceni_m", "TextTeplotniUcinnost_m")
                                                        : Popis("TextVlhceni_m", "TextTeplotniUcinnost_m"),
                                                "dx / ný", {ZmenaVlhkosti, 1, TextDokumentu("TextGKg_m")},
                                                {R->UcinnostRekuperace, 0, "%"})};
    if (Deskovy)
        Radky.push_back(MrizkaRekuperace.Radek(TextDokumentu("TextKondenzaceVody_m"), "qw",
                                               {R->KondenzaceVody, 1, TextDokumentu("TextLh_m")}));
    for (const TRadekListu &Radek : Radky) {
        TiskniRadek(AS, Radek);
        T.PositionY += RoztecRadku;
    }
    // No gap is added here, unlike after the other boxes: what is printed next starts right at
    // this lower edge unless the caller moves on.
    T.PositionY = Dole;
}
