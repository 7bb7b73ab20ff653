/*
 * Appends the parts of a DXF file that come before its blocks and entities, and formats numbers
 * for the whole output. All of it goes through PridejSkupiny, which turns pairs of code and value
 * into lines at the end of the given buffer. PridejHlavicku and PridejTabulky each write one
 * closed section, the first with settings, the second with line types, layers, styles and the
 * opening view. Header and dimension style draw on one table of values. Nothing is kept between
 * calls, so the order of the sections is up to the caller.
 */
#include "qrv_CAD_DXF_Text.h"

#include "qrv_StringBaseUtils.h"

QString DXFNaSetiny(double AHodnota)
{
    // The separator is fixed, because DXF numbers have a point whatever the language of the user.
    return RealToText(AHodnota, 2, {.Separator = "."});
}

QString DXFKratce(double AHodnota)
{
    return RealToText(AHodnota, -10, {.Separator = "."});
}

void PridejSkupiny(QByteArray &AText, TDXFSkupiny ASkupiny)
{
    // Code and value each end with CR LF, and readers count on this strict alternation. A value
    // must therefore hold no line break, and nothing beyond Latin-1, which the conversion would
    // lose. Names and texts have to be reduced or coded before they come here.
    for (const auto &[Kod, Hodnota] : ASkupiny)
        AText.append(Kod).append("\r\n").append(Hodnota.toLatin1()).append("\r\n");
}

// How dimensions look that are added to the drawing later. The style repeats the header, as far as it can.
struct TRozmer {
    // One row serves two places. $DIMASZ goes into the header as its name with code 40 and the
    // value 10, and into the style as code 41 with the same value.
    const char *Nazev;
    const char *Kod;
    // Null for what only the header can hold; PridejStylKot passes over such rows.
    const char *KodStylu;
    const char *Hodnota;
};
// A value changed here changes in header and style alike. The order of the rows is the order of
// the groups in the style, while the header sorts them by name.
static constexpr TRozmer Rozmery[] = {
    {"$DIMPOST", "  1", "  3", ""},
    {"$DIMAPOST", "  1", "  4", ""},
    {"$DIMBLK", "  1", "  5", ""},
    {"$DIMBLK1", "  1", "  6", ""},
    {"$DIMBLK2", "  1", "  7", ""},
    {"$DIMSCALE", "  40", " 40", "10"},
    {"$DIMASZ", "  40", " 41", "10"},
    {"$DIMEXO", "  40", " 42", "0.625"},
    {"$DIMDLI", "  40", " 43", "3.75"},
    {"$DIMEXE", "  40", " 44", "1.25"},
    {"$DIMRND", "  40", " 45", "0"},
    {"$DIMDLE", "  40", " 46", "0"},
    {"$DIMTP", "  40", " 47", "0"},
    {"$DIMTM", "  40", " 48", "0"},
    {"$DIMTXT", "  40", "140", "4.0"},
    {"$DIMCEN", "  40", "141", "2.5"},
    {"$DIMTSZ", "  40", "142", "0"},
    {"$DIMALTF", "  40", "143", "0.394"},
    {"$DIMLFAC", "  40", "144", "1.0"},
    {"$DIMTVP", "  40", "145", "1"},
    {"$DIMTFAC", "  40", "146", "1"},
    {"$DIMGAP", "  40", "147", "0.9"},
    {"$DIMTOL", "  70", " 71", "0"},
    {"$DIMLIM", "  70", " 72", "0"},
    {"$DIMTIH", "  70", " 73", "0"},
    {"$DIMTOH", "  70", " 74", "0"},
    {"$DIMSE1", "  70", " 75", "0"},
    {"$DIMSE2", "  70", " 76", "0"},
    {"$DIMTAD", "  70", " 77", "1"},
    {"$DIMZIN", "  70", " 78", "8"},
    {"$DIMALT", "  70", "170", "0"},
    {"$DIMALTD", "  70", "171", "4"},
    {"$DIMTOFL", "  70", "172", "1"},
    {"$DIMSAH", "  70", "173", "0"},
    {"$DIMTIX", "  70", "174", "0"},
    {"$DIMSOXD", "  70", "175", "0"},
    {"$DIMCLRD", "  70", "176", "0"},
    {"$DIMCLRE", "  70", "177", "0"},
    {"$DIMCLRT", "  70", "178", "0"},
    {"$DIMUNIT", "  70", "270", "2"},
    {"$DIMDEC", "  70", "271", "4"},
    {"$DIMTDEC", "  70", "272", "4"},
    {"$DIMALTU", "  70", "273", "8"},
    {"$DIMALTTD", "  70", "274", "4"},
    {"$DIMAUNIT", "  70", "275", "0"},
    {"$DIMJUST", "  70", "280", "0"},
    {"$DIMSD1", "  70", "281", "0"},
    {"$DIMSD2", "  70", "282", "0"},
    {"$DIMTOLJ", "  70", "283", "1"},
    {"$DIMTZIN", "  70", "284", "0"},
    {"$DIMALTZ", "  70", "285", "0"},
    {"$DIMALTTZ", "  70", "286", "0"},
    {"$DIMFIT", "  70", "287", "3"},
    {"$DIMUPT", "  70", "288", "0"},
    {"$DIMASO", "  70", nullptr, "1"},
    {"$DIMSHO", "  70", nullptr, "1"},
    {"$DIMSTYLE", "  2", nullptr, "STANDARD"},
    {"$DIMTXSTY", "  7", nullptr, "STANDARD"},
};

void PridejHlavicku(QByteArray &AText)
{
    PridejSkupiny(AText, {{"  0", "SECTION"}, {"  2", "HEADER"}});
    // AC1009 is the mark of release 12. Readers judge by it which entities and groups to expect.
    PridejSkupiny(AText, {{"  9", "$ACADVER"}, {"  1", "AC1009"}});
    PridejSkupiny(AText, {{"  9", "$MEASUREMENT"}, {"  70", "1"}});
    PridejSkupiny(AText, {{"  9", "$DWGCODEPAGE"}, {"  3", "ANSI_1250"}});
    // The map puts the variables in order of their names. It holds only pointers into the static
    // table, so nothing is copied.
    std::map<QString, const TRozmer *> PodleAbecedy;
    for (const TRozmer &Rozmer : Rozmery)
        PodleAbecedy[Rozmer.Nazev] = &Rozmer;
    for (const auto &[Nazev, Rozmer] : PodleAbecedy)
        PridejSkupiny(AText, {{"  9", Nazev}, {Rozmer->Kod, Rozmer->Hodnota}});
    PridejSkupiny(AText, {{"  0", "ENDSEC"}});
}

static void PridejTypyCar(QByteArray &AText)
{
    // Positive lengths are dashes and zero is a dot. CONTINUOUS has to stay in the list, since the
    // layers and the lines of the drawing name it.
    static const struct {
        const char *Nazev;
        const char *Popis;
        std::vector<double> Carky; // gaps are negative
    } Typy[] = {{"CONTINUOUS", "_____", {}},
                {"HIDDEN", "__ __", {0.5, -0.25}},
                {"DOT", ". .", {0, -0.25}},
                {"DASHDOT", "_ . _", {0.5, -0.25, 0, -0.25}},
                {"PHANTOM", "__ _ _ __", {1.25, -0.25, 0.25, -0.25, 0.25, -0.25}}};
    PridejSkupiny(AText, {{"  0", "TABLE"}, {"  2", "LTYPE"}, {"  70", IntegerToText(std::size(Typy))}});
    for (const auto &Typ : Typy) {
        // The length of one whole pattern, gaps included: DASHDOT has 0.5 + 0.25 + 0 + 0.25 = 1,
        // PHANTOM has 2.5 and CONTINUOUS has 0.
        double Delka = 0;
        for (const double Carka : Typ.Carky)
            Delka += std::abs(Carka);
        PridejSkupiny(AText, {{"  0", "LTYPE"},
                              {"  2", Typ.Nazev},
                              {"  70", "64"},
                              {"  3", Typ.Popis},
                              {"  72", "65"},
                              {"  73", IntegerToText(Typ.Carky.size())},
                              {"  40", DXFNaSetiny(Delka)}});
        // As many groups as code 73 has announced above. Both come from the same list, so a new
        // type needs no more than its row.
        for (const double Carka : Typ.Carky)
            PridejSkupiny(AText, {{"  49", DXFNaSetiny(Carka)}});
    }
    PridejSkupiny(AText, {{"  0", "ENDTAB"}});
}

static void PridejHladiny(QByteArray &AText, const QStringList &AHladiny)
{
    // The names are written as they come, so they must already be fit for the file and free of
    // duplicates, as DejHladiny delivers them.
    PridejSkupiny(AText, {{"  0", "TABLE"}, {"  2", "LAYER"}, {"  70", IntegerToText(AHladiny.size())}});
    for (const QString &Hladina : AHladiny)
        PridejSkupiny(
            AText, {{"  0", "LAYER"}, {"  2", Hladina}, {"  70", "0"}, {"  62", "7"}, {"  6", "CONTINUOUS"}});
    PridejSkupiny(AText, {{"  0", "ENDTAB"}});
}

static void PridejStylKot(QByteArray &AText)
{
    PridejSkupiny(AText, {{"  0", "TABLE"}, {"  2", "DIMSTYLE"}, {"  70", " 1"}});
    // The name has to match $DIMSTYLE in the header, which makes this style the current one.
    PridejSkupiny(AText, {{"  0", "DIMSTYLE"}, {"  2", "STANDARD"}, {"  70", " 0"}});
    for (const TRozmer &Rozmer : Rozmery)
        if (Rozmer.KodStylu)
            PridejSkupiny(AText, {{Rozmer.KodStylu, Rozmer.Hodnota}});
    PridejSkupiny(AText, {{"  0", "ENDTAB"}});
}

static void PridejStylPisma(QByteArray &AText)
{
    PridejSkupiny(AText, {{"  0", "TABLE"}, {"  2", "STYLE"}, {" 70", "     1"}});
    // $DIMTXSTY in the header refers to this style by its name, so the two have to change
    // together.
    PridejSkupiny(AText, {{"  0", "STYLE"}, {"  2", "STANDARD"}, {" 70", "     0"}});
    PridejSkupiny(AText, {{" 40", "0.0"}, {" 41", "1.0"}, {" 50", "0.0"}, {" 71", "     0"}, {" 42", "0.2"}});
    PridejSkupiny(AText, {{"  3", "txt"}, {"  4", ""}, {"  0", "ENDTAB"}});
}

static void PridejVyrez(QByteArray &AText, const Tqrv_Bounds3D &AMeze)
{
    // The view is as wide as it is high, so the longer side decides: a drawing of 200 by 100 gets
    // the height 200 and the centre (100, 50) if it starts at the origin. At least 1 is taken,
    // because a single point would otherwise give a view without height.
    const double Vyska = std::max({AMeze.MaxY - AMeze.MinY, AMeze.MaxX - AMeze.MinX, 1.0});
    PridejSkupiny(AText, {{"  0", "TABLE"}, {"  2", "VPORT"}, {"  70", "1"}});
    PridejSkupiny(AText, {{"  0", "VPORT"}, {"  2", "*ACTIVE"}, {"  70", "0"}});
    PridejSkupiny(AText, {{"  10", "0"}, {"  20", "0"}, {"  11", "1"}, {"  21", "1"}});
    PridejSkupiny(AText, {{"  12", DXFKratce((AMeze.MinX + AMeze.MaxX) / 2)},
                          {"  22", DXFKratce((AMeze.MinY + AMeze.MaxY) / 2)}});
    PridejSkupiny(AText, {{" 13", "0.0"}, {" 23", "0.0"}, {" 14", "1.0"}, {" 24", "1.0"}});
    PridejSkupiny(AText, {{" 15", "0.0"}, {" 25", "0.0"}, {"  16", "0"}, {"  26", "0"}, {"  36", "1"}});
    PridejSkupiny(AText, {{"  17", "0"}, {"  27", "0"}, {"  37", "0"}, {"  40", DXFKratce(Vyska)}});
    PridejSkupiny(AText, {{"  41", "1"}, {" 42", "50.0"}, {" 43", "0.0"}, {" 44", "0.0"}});
    PridejSkupiny(AText, {{" 50", "0.0"}, {" 51", "0.0"}, {" 71", " 0"}, {" 72", "   100"}, {" 73", " 1"}});
    PridejSkupiny(AText, {{" 74", " 1"}, {" 75", " 0"}, {" 76", " 0"}, {" 77", " 0"}, {" 78", " 0"}});
    PridejSkupiny(AText, {{"  0", "ENDTAB"}});
}

void PridejTabulky(QByteArray &AText, const QStringList &AHladiny, const Tqrv_Bounds3D &AMeze)
{
    // Line types stand before the layers that refer to them. Each function called here opens and
    // closes its own table, so only the section itself is framed at this level.
    PridejSkupiny(AText, {{"  0", "SECTION"}, {"  2", "TABLES"}});
    PridejTypyCar(AText);
    PridejHladiny(AText, AHladiny);
    PridejStylKot(AText);
    PridejStylPisma(AText);
    PridejVyrez(AText, AMeze);
    PridejSkupiny(AText, {{"  0", "ENDSEC"}});
}
