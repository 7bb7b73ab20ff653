/*
 * Builds a price table row by row and prints it with column widths fitted to its texts. The
 * constructor makes the heading row, the Pridej methods append rows through NovyRadek, and the
 * finished rows wait in FTabulka. Tiskni comes last, because NastavSirky measures the texts of all
 * rows. It first shrinks the font if need be, then gives the other columns their widths and
 * divides the remainder between name and type. Table rows and columns count from 1, while FSloupce
 * counts from 0.
 */
#include "CenovaTabulka.h"

#include "Dokument.h"

static Tqrv_TableLine SedaCara()
{
    Tqrv_TableLine Cara;
    Cara.PenWidthMM = SirkaCaryDokumentu;
    Cara.PenColor = SedaDokumentu;
    return Cara;
}

TCenovaTabulka::TCenovaTabulka(TOutput &AOutput, std::vector<TSloupecCen> ASloupce, double APodilNazvu)
    : T(AOutput), FSloupce(std::move(ASloupce)), FPodilNazvu(APodilNazvu)
{
    T.SetTable(FTabulka);
    FTabulka.OdstupTextuX = 1;
    FTabulka.OdstupTextuY = 0.7;
    // Needed before the first row, as NovyRadek formats as many cells as there are columns.
    FTabulka.SetColCount(int(FSloupce.size()));
    std::vector<TBunka> Nadpisy;
    for (const TSloupecCen &Sloupec : FSloupce)
        Nadpisy.push_back({Sloupec.Nadpis});
    PridejRadek(Nadpisy, /*ATucne=*/true);
    FTabulka.Row(1)->Header = true;
    for (int J = 1; J <= FTabulka.ColCount(); ++J) {
        FTabulka.Cell(1, J)->WordWrap = true;
        FTabulka.Cell(1, J)->LineTop = SedaCara();
    }
    // Draws under the last row, which is still the heading at this point.
    PridejCaru();
}

int TCenovaTabulka::NovyRadek(bool ATucne)
{
    const int Radek = FTabulka.RowCount() + 1;
    FTabulka.SetRowCount(Radek);
    for (int J = 1; J <= FTabulka.ColCount(); ++J) {
        Tqrv_TableCell &Bunka = *FTabulka.Cell(Radek, J);
        Bunka.AlignmentHorizontal = FSloupce[J - 1].Zarovnani;
        // Columns of the kind Cely keep their texts on one line, which DejSirku later respects
        // when it measures them.
        Bunka.WordWrap = FSloupce[J - 1].Druh != TSloupecCen::Cely;
        Bunka.Font.Style = ATucne ? TFontStyles(fsBold) : TFontStyles();
    }
    return Radek;
}

void TCenovaTabulka::PridejRadek(const std::vector<TBunka> &ABunky, bool ATucne)
{
    const int Radek = NovyRadek(ATucne);
    FTabulka.Row(Radek)->KeepWithNext = ATucne; // it heads the lines below it
    // A row may have fewer cells than the table; the rest stay empty, and surplus ones are left
    // out.
    for (int J = 1; J <= std::min(int(ABunky.size()), FTabulka.ColCount()); ++J) {
        Tqrv_TableCell &Bunka = *FTabulka.Cell(Radek, J);
        Bunka.Value = QString(ABunky[J - 1].Text).replace('\t', ' ');
        // An alignment given with the cell overrides that of its column.
        Bunka.AlignmentHorizontal = ABunky[J - 1].Zarovnani.value_or(Bunka.AlignmentHorizontal);
    }
}

void TCenovaTabulka::PridejPoznamku(const QString &APoznamka)
{
    const int Radek = NovyRadek(/*ATucne=*/false);
    Tqrv_TableCell &Bunka = *FTabulka.Cell(Radek, 2);
    Bunka.Value = QString(APoznamka).replace('\t', ' ');
    Bunka.WordWrap = true;
    // The note begins in column 2 and reaches column 4 at most: of 6 columns, cells 2 and 3 are
    // merged to the right, and 5 and 6 stay separate.
    for (int J = 2; J <= FTabulka.ColCount(); ++J)
        FTabulka.Cell(Radek, J)->MergeToRight = J < std::min(FTabulka.ColCount(), 4);
}

int TCenovaTabulka::NovyRadekPodPolozkami(bool ATucne)
{
    // Ties the last row so far to the new one, so that a total does not start a page alone. It
    // must come before NovyRadek, which changes RowCount.
    FTabulka.Row(FTabulka.RowCount())->KeepWithNext = true;
    return NovyRadek(ATucne);
}

void TCenovaTabulka::PridejSoucet(const QString &APopis, const QString &AHodnota, int ASloupcuHodnoty)
{
    const int Radek = NovyRadekPodPolozkami(/*ATucne=*/true);
    const int Prvni = FTabulka.ColCount() + 1 - ASloupcuHodnoty;
    // Makes two merged cells, broken just before Prvni. With 6 columns and 2 for the value, Prvni
    // is 5: the description covers 1 to 4 and the value 5 and 6. At least one column must be left
    // for the description.
    for (int J = 1; J < FTabulka.ColCount(); ++J)
        FTabulka.Cell(Radek, J)->MergeToRight = J != Prvni - 1;
    Tqrv_TableCell &Popis = *FTabulka.Cell(Radek, 1), &Hodnota = *FTabulka.Cell(Radek, Prvni);
    Popis.Value = APopis;
    Popis.AlignmentHorizontal = TTextAlign::Left;
    Hodnota.Value = AHodnota;
    Hodnota.AlignmentHorizontal = TTextAlign::Right;
    Hodnota.WordWrap = false;
}

void TCenovaTabulka::PridejDodatek(const QString &AText)
{
    const int Radek = NovyRadekPodPolozkami(/*ATucne=*/false);
    FTabulka.Cell(Radek, 1)->Value = AText;
    for (int J = 1; J < FTabulka.ColCount(); ++J)
        FTabulka.Cell(Radek, J)->MergeToRight = true;
}

void TCenovaTabulka::PridejCaru()
{
    // Only the row that is last at the time of the call gets the line, so call this right after
    // adding it.
    for (int J = 1; J <= FTabulka.ColCount(); ++J)
        FTabulka.Cell(FTabulka.RowCount(), J)->LineBottom = SedaCara();
}

// --- Widths

// Of the longest text, or of the longest piece that a line may hold.
double TCenovaTabulka::DejSirku(int ASloupec, bool AZalomit) const
{
    double Sirka = 0;
    for (int I = 1; I <= FTabulka.RowCount(); ++I) {
        const Tqrv_TableCell &Bunka = *FTabulka.Cell(I, ASloupec);
        if (ASloupec == FTabulka.ColCount() && FTabulka.IsCovered(I, ASloupec) &&
            !FTabulka.IsCovered(I, ASloupec - 1)) // a total, which the column before it shares
            for (const QString &Cast : FTabulka.Cell(I, ASloupec - 1)->Value.split('\r')) {
                TFont Font = Bunka.Font;
                // The last column needs only what the total takes beyond the least width of the
                // column before it: 50 against 20 leaves 30. The inner call asks for a column that
                // is not the last, so it goes no deeper.
                Sirka = std::max(Sirka, GetRunsSize(SplitFormattedText(Cast, Font)).width() -
                                            DejSirku(ASloupec - 1, /*AZalomit=*/true));
            }
        // A text that spans several columns would make a single one too wide.
        if (Bunka.MergeToRight || FTabulka.IsCovered(I, ASloupec) || Bunka.Value.isEmpty())
            continue;
        const double Radek = AZalomit && Bunka.WordWrap ? 1 : 1e6;
        for (const QString &Cast : Bunka.Value.split('\r'))
            for (const TWrappedLine &Text : WrapFormattedText(Cast, Bunka.Font, {Radek, Radek}))
                Sirka = std::max(Sirka, Text.Width);
    }
    constexpr double Zaokrouhleni = 0.1;
    // The slight surplus keeps a text that just fits from being wrapped through rounding.
    return Sirka + 2 * FTabulka.OdstupTextuX + Zaokrouhleni;
}

void TCenovaTabulka::ZmensiPismo()
{
    const auto SeVejde = [this] {
        double Sirka = 0;
        for (int J = 1; J <= FTabulka.ColCount(); ++J)
            Sirka += DejSirku(J, /*AZalomit=*/true);
        return Sirka <= T.ClientPaperWidth();
    };
    constexpr double NejmensiPismo = 5;
    // All cells shrink together, half a point at a time, and the first cell stands for them in the
    // test. At 5 the loop ends even if the table is still too wide.
    while (!SeVejde() && FTabulka.Cell(1, 1)->Font.Size > NejmensiPismo)
        for (int I = 1; I <= FTabulka.RowCount(); ++I)
            for (int J = 1; J <= FTabulka.ColCount(); ++J)
                FTabulka.Cell(I, J)->Font.Size -= 0.5;
}

// Name and type share what the other columns leave. When their texts need more, the positions make room, then
// the others as far as they have some to spare.
void TCenovaTabulka::NastavSirky()
{
    constexpr double NejsirsiNazev = 40;
    // Comes first, because every width below is measured with the font it leaves.
    ZmensiPismo();
    // The columns must include one for the name and one for the type, as 0 is no column of the
    // table.
    int Nazev = 0, Typ = 0;
    double Zbyva = T.ClientPaperWidth();
    std::vector<int> Ostatni; // the positions first
    for (int J = 1; J <= FTabulka.ColCount(); ++J) {
        const TSloupecCen &Sloupec = FSloupce[J - 1];
        if (Sloupec.Druh == TSloupecCen::Nazev) {
            Nazev = J;
        } else if (Sloupec.Druh == TSloupecCen::Typ) {
            Typ = J;
        } else {
            // Uvolni goes through this list in order, so the positions give way first.
            Ostatni.insert(Sloupec.Druh == TSloupecCen::Pozice ? Ostatni.begin() : Ostatni.end(), J);
            Zbyva -= FTabulka.Column(J)->Width = std::max(Sloupec.Sirka, DejSirku(J, /*AZalomit=*/true));
        }
    }
    const auto Uvolni = [&](double APotreba, bool AZalomit) {
        for (const int J : Ostatni) {
            double &Sirka = FTabulka.Column(J)->Width;
            // A Cely column may always be measured as wrapped: its values do not wrap anyway, only
            // its heading does.
            const double Navic = Sirka - DejSirku(J, AZalomit || FSloupce[J - 1].Druh == TSloupecCen::Cely);
            // Gives no more than is still missing. If 90 is needed and 80 is left, a column with 7
            // to spare gives 7 and the next one gives 3.
            const double Ustoupi = std::clamp(APotreba - Zbyva, 0.0, std::max(Navic, 0.0));
            Sirka -= Ustoupi;
            Zbyva += Ustoupi;
        }
    };
    const double SlovoNazvu = DejSirku(Nazev, /*AZalomit=*/true),
                 SlovoTypu = DejSirku(Typ, /*AZalomit=*/true);
    const double CelyNazev = std::min(DejSirku(Nazev, /*AZalomit=*/false), NejsirsiNazev),
                 CelyTyp = DejSirku(Typ, /*AZalomit=*/false), Texty = CelyNazev + CelyTyp;
    constexpr double DobreCitelne = 60;
    // First the others give up only what their unwrapped texts do not use. Then they may wrap too,
    // but just until name and type have a readable width, or room for their longest words.
    Uvolni(Texty, /*AZalomit=*/false);
    Uvolni(std::max(std::min(Texty, DobreCitelne), SlovoNazvu + SlovoTypu), /*AZalomit=*/true);
    // The name leaves no room empty for which the type would be wrapped.
    const double Sirka = std::min(
        {FPodilNazvu * Zbyva, NejsirsiNazev, std::max(CelyNazev, Zbyva - CelyTyp), Zbyva - SlovoTypu});
    // With 90 left, a share of 0.5, a name of 30 and a type of 70, the name gets 30 instead of 45
    // and the type 60. The longest word of the name still fits, even at the expense of the type.
    FTabulka.Column(Nazev)->Width = std::max(Sirka, SlovoNazvu);
    FTabulka.Column(Typ)->Width = Zbyva - FTabulka.Column(Nazev)->Width;
}

void TCenovaTabulka::Tiskni()
{
    // The dimensions depend on the widths and the font, so this precedes CalcDimensions.
    NastavSirky();
    FTabulka.CalcDimensions();
    T.PrintTable(0, T.PositionY, FTabulka);
}
