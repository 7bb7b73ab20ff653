/*
 * Prints the label of one unit, from the logo and company lines through the table of values to the
 * statement on Ecodesign and the CE mark. DejRadkyStitku works the values out and returns them as
 * finished texts, NaplnTabulku puts them into table cells, and TiskniStitekJednotky places
 * everything from the top down. Y carries the position from one part to the next, and the frame is
 * drawn last because its height is known only then. A value that does not apply or cannot be
 * computed leaves its cell blank, but most rows stay.
 */
#include "Akce.h"
#include "Dokument.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_FileUtils.h"
#include "qrv_LangStore.h"
#include "qrv_MathUtils.h"
#include "qrv_TextFormat.h"

// The label that is stuck on a unit. Its rows are in Czech, whatever the language of the program.

namespace {

// A value for each branch that has air, and one of the whole unit.
struct TRadekStitku {
    QString Popis; // bold, but for what follows fcBoldOff
    QString Jednotka;
    // A row of values fills either Privod and Odvod or Celkem; only the heading row may fill all
    // three.
    QString Privod = {};
    QString Odvod = {};
    QString Celkem = {};
};

} // namespace

static QString DejSoubor(const QString &ANazev)
{
    // The callers take an empty result to mean that there is no such picture and leave it out.
    return FindFileByExtensions(Kontext().DataPath, ANazev, {"jpg", "png", "bmp", "gif", "wmf"});
}

// Empty for what cannot be worked out, such as a division by an efficiency of 0.
static QString TextHodnoty(double AHodnota, int ADesetin)
{
    // Catches both infinity, from a number divided by 0, and the undefined result of 0 divided by
    // 0.
    return std::isfinite(AHodnota) ? RealToText(AHodnota, ADesetin) : QString();
}

// Nothing where the data sheet and the main window say nothing either.
static QString DejTextEcodesignu(const TZarizeni &AZarizeni)
{
    const TCertifikaceEcodesign &E = *AZarizeni.CertifikaceEcodesignParametry;
    if (E.PodlehaEcodesignu())
        return E.DejTextHodnoceni(/*IVcetneVyhovuje=*/true, {});
    // A unit outside Ecodesign says so only if a certification was required; otherwise the line
    // stays empty.
    return AZarizeni.CertifikaceEcodesignPozadovane > 0 ? TextDokumentu("TextZarizeni_Nepodleha_Ecodesign")
                                                        : QString();
}

// Needs the certification data and both winter working points, even for a unit with one branch, as
// they are dereferenced before it is known which branches exist.
static std::vector<TRadekStitku> DejRadkyStitku(const TZarizeni &AZarizeni)
{
    const TCertifikaceEcodesign &E = *AZarizeni.CertifikaceEcodesignParametry;
    const TPracovniBodJednotka &Privod = *AZarizeni.DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false);
    const TPracovniBodJednotka &Odvod = *AZarizeni.DejPracovniBod(/*APrivod=*/false, /*ALetni=*/false);
    // A branch that was taken away keeps its flow.
    const bool SUP = AZarizeni.DruhZarizeni != _druhZarizeniOdvod && Privod.PrutokVzduchu > 0;
    const bool ETA = AZarizeni.DruhZarizeni != _druhZarizeniPrivod && Odvod.PrutokVzduchu > 0;
    // Builds a row with one value for each branch. ADejHodnotu gets the working point and the fan
    // efficiency in percent, and is not called for a branch that has no air.
    const auto Vetve = [&](const QString &APopis, const QString &AJednotka, int ADesetin, auto ADejHodnotu) {
        return TRadekStitku{
            APopis, AJednotka,
            SUP ? TextHodnoty(ADejHodnotu(Privod, E.ParametryPrivod->VentilatorUcinnost), ADesetin)
                : QString(),
            ETA ? TextHodnoty(ADejHodnotu(Odvod, E.ParametryOdvod->VentilatorUcinnost), ADesetin)
                : QString()};
    };
    const auto Celkem = [](const QString &APopis, const QString &AJednotka, const QString &AHodnota) {
        return TRadekStitku{APopis, AJednotka, {}, {}, AHodnota};
    };
    using B = const TPracovniBodJednotka &;
    // Null for a device of another type. Its rows that need the casing, the chambers or the
    // filters are still printed, with blank cells.
    const auto *Jednotka = dynamic_cast<const TJednotka *>(&AZarizeni);

    // The headings are an ordinary first row, so NaplnTabulku needs no special case for them.
    std::vector<TRadekStitku> Radky = {{"", "", SUP ? Tucne("SUP") : "", ETA ? Tucne("ETA") : "",
                                        E.JednotkaJeSRekuperaci ? Tucne("CELK.") : ""}};
    if (E.JednotkaJeSRekuperaci)
        Radky.push_back(Celkem("Tepelná účinnost ZZT:", "%", RealToText(E.UcinnostRekuperace, 1)));
    // From m³/h to m³/s: 5400 gives 1.50.
    Radky.push_back(
        Vetve("Jmenovitý průtok:", "m³/s", 2, [](B ABod, double) { return ABod.PrutokVzduchu / 3600; }));
    Radky.push_back(Vetve("Efektivní jmenovitý příkon:", "kW", 3, [](B ABod, double AUcinnost) {
        // Pressure times flow gives watts, which are then divided by the efficiency and turned
        // into kW. 500 Pa at 3600 m³/h is 500 W, and at an efficiency of 50 % the row says 1.000
        // kW. With an efficiency of 0 the cell stays blank.
        const double Vykon = RoundToMultiple(ABod.TlakVentilatoru, {.Step = 10}) * ABod.PrutokVzduchu / 3600;
        return Vykon / (AUcinnost / 100) / 1000;
    }));
    // A 0 leaves the whole row out. The label is set in bold later as a whole, so it switches bold
    // off for its middle part and on again for the colon.
    if (E.Jednotka_SFP != 0)
        Radky.push_back(
            Celkem(QString("SFP") + QChar(fcBoldOff) + "int. (v ref. konfig)" + QChar(fcBoldOn) + ":",
                   "W/(m³/s)", RealToText(E.Jednotka_SFP, 0)));
    Radky.push_back(
        Vetve("Nátoková rychlost:", "m/s", 1, [](B ABod, double) { return ABod.PrurezovaRychlost; }));
    Radky.push_back(Vetve("Externí tlak:", "Pa", 0, [](B ABod, double) { return ABod.VystupniTlak; }));
    Radky.push_back(
        Vetve("Vnitřní tlaková ztráta:", "Pa", 0, [](B ABod, double) { return ABod.TlakovaZtrataZarizeni; }));
    Radky.push_back(
        Vetve("Stat. účinnost ventilátorů:", "%", 1, [](B, double AUcinnost) { return AUcinnost; }));
    // The larger flow of the existing branches, turned from m³/h into l/s: 3600 gives 1000.
    // Without any branch it is 0, and the division below then yields a blank cell.
    const double Prutok = std::max(SUP ? Privod.PrutokVzduchu : 0, ETA ? Odvod.PrutokVzduchu : 0) / 3.6;
    // A PlochaPlaste of 20 million at 1000 l/s gives 20 / 1000 * 0.63 * 100, printed as 1.26 %.
    Radky.push_back(
        Celkem("Vnější netěsnost:", "%",
               Jednotka ? TextHodnoty(Jednotka->PlochaPlaste / 1e6 / Prutok * 0.63 * 100, 2) : QString()));
    // A fixed text, not a computed value, and only for a unit with a rotary exchanger.
    Radky.push_back(Celkem("Vnitřní netěsnost:", "%",
                           Jednotka && Jednotka->DejKomoruPodleDruhu(_deRekuperatorRotacni) ? "6,5" : ""));
    Radky.push_back({"Energetická třída filtrů:", "",
                     Jednotka && SUP ? Jednotka->EnergetickaKlasifikacePrivod : QString(),
                     Jednotka && ETA ? Jednotka->EnergetickaKlasifikaceOdvod : QString()});
    const TPracovniBodJednotka &Bod = AZarizeni.DejBodHluku();
    const double Vykon = DejVykonSkrine(Bod.AkustickyTlakOkoli, Bod.AkustickyTlakOkoliVzdalenost);
    Radky.push_back(Celkem("Akustický výkon skříně:", "dB",
                           Bod.AkustickyTlakOkoliLpA == 0 ? QString() : TextHodnoty(Vykon, 1))); // no fan
    return Radky;
}

// The note of the device stands above the values, over the whole width.
static void NaplnTabulku(Tqrv_Table &OTabulka, const TZarizeni &AZarizeni)
{
    // The number of columns follows from this list, and Texty below has to keep the same order.
    constexpr double Sirky[] = {60, 20, 15, 15, 15};
    constexpr int Sloupcu = int(std::size(Sirky));
    const std::vector<TRadekStitku> Radky = DejRadkyStitku(AZarizeni);
    OTabulka.SetColCount(Sloupcu);
    OTabulka.SetRowCount(1 + int(Radky.size()));
    for (int J = 1; J <= Sloupcu; ++J) {
        OTabulka.Column(J)->Width = Sirky[J - 1];
        // Joins the first row into a single cell for the note; the last column has nothing to its
        // right to join.
        OTabulka.Cell(1, J)->MergeToRight = J < Sloupcu;
    }
    OTabulka.Cell(1, 1)->Value = AZarizeni.PoznamkaZarizeni;
    OTabulka.Cell(1, 1)->WordWrap = true;
    for (int I = 0; I < int(Radky.size()); ++I) {
        const TRadekStitku &R = Radky[I];
        const QString Texty[Sloupcu] = {Tucne(R.Popis), R.Jednotka, R.Privod, R.Odvod, R.Celkem};
        for (int J = 1; J <= Sloupcu; ++J) {
            // Table rows count from 1 and the note takes the first, so the row with index 0 goes
            // to row 2.
            Tqrv_TableCell &Bunka = *OTabulka.Cell(I + 2, J);
            Bunka.Value = Texty[J - 1];
            Bunka.AlignmentHorizontal = J <= 2 ? TTextAlign::Left : TTextAlign::Center;
        }
    }
    // Measures the table, so it comes after all widths and texts are set.
    OTabulka.CalcDimensions();
}

void TDokument::TiskniStitekJednotky(TZarizeni &AZarizeni)
{
    constexpr double X0 = 23, Nahore = 1;
    const double Sirka = T.ClientPaperWidth() / 1.43;
    const TCertifikaceEcodesign &E = *AZarizeni.CertifikaceEcodesignParametry;
    const QString Jazyk = GlobalLangVersions().Secondary().VersionID;
    double Y = Nahore + 2;
    // The picture is stretched to its box. Y does not move, as the company lines stand beside the
    // logo.
    if (const QString Logo = DejSoubor("print_logo_stitek"); !Logo.isEmpty())
        T.PrintImage(
            Logo, {.X1 = X0 + 3, .Y1 = Y, .X2 = X0 + Sirka / 2.56, .Y2 = Y + 12, .KeepAspectRatio = false});
    T.SetFont(8, {});
    for (const char *Klic : {"Company_Label_Line_1", "Company_Label_Line_2", "Company_Label_Line_3"}) {
        // Without local values the lines are empty but still take their height, so the rest of the
        // label keeps its place.
        const TLokalniHodnotyData *Hodnoty = Kontext().LokalniHodnoty.get();
        Pis(X0 + Sirka / 2 + 3, Y, Hodnoty ? Hodnoty->GetValue(Klic) : QString(), {.Sirka = Sirka / 2 - 13});
        Y += T.GetStandardLineHeight();
    }

    Y += 5;
    T.SetFont(11, {});
    const QString Druh = E.JednotkaJeSRekuperaci ? TextDokumentu("TextParametryObousmerneVetraciJednotky_m")
                                                 : TextDokumentu("TextParametryJednosmerneVetraciJednotky_m");
    Pis(X0 + 4, Y, Tucne(SVelkym(Druh) + " " + AZarizeni.DejOznaceni({}, Jazyk)), {.Sirka = Sirka - 8});
    Y += 5;
    T.SetFont(10, {});
    const TParametryAkce &P = *Akce.ParametryAkce;
    // Number 120 with the addition A and position 4 gives "120 - A / 4"; without a position the
    // number stands alone.
    QString Cislo = P.CisloAkce;
    if (const QString Pozice = AZarizeni.DejPoziciVProjektu(); !Pozice.isEmpty())
        Cislo = AppendWithDelimiter(AppendWithDelimiter(Cislo, P.CisloAkceDodatek, " - "), Pozice, " / ");
    Pis(X0 + 4, Y, Cislo, {.Sirka = Sirka - 8});
    Y += 6;
    T.SetFont(8, {});
    Tqrv_Table Tabulka;
    T.SetTable(Tabulka);
    NaplnTabulku(Tabulka, AZarizeni);
    T.PrintTable(X0 + 2, Y, Tabulka);

    // PrintTable leaves PositionY below the table, whose height depends on the note and the rows;
    // from here Y goes on from there.
    Y = T.PositionY + 3;
    Pis(X0 + 18, Y, DejTextEcodesignu(AZarizeni), {.Sirka = Sirka - 20});
    if (const QString Znacka = DejSoubor("CE-Logo"); !Znacka.isEmpty())
        T.PrintImage(Znacka, {.X1 = X0 + 5, .Y1 = Y - 1.5, .X2 = X0 + 14, .Y2 = Y + 4.5});
    // The mark reaches 4.5 below the old Y, so 2.5 remain between it and the frame.
    Y += 7;
    T.SetColorLine(clBlack);
    T.SetPenWidth(0);
    T.PrintRectangle(X0, Nahore, X0 + Sirka, Y);
}
