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
    FTabulka.Printing_PageBreakLine = SedaCara();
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
    PridejCaru();
}

int TCenovaTabulka::NovyRadek(bool ATucne)
{
    const int Radek = FTabulka.RowCount() + 1;
    FTabulka.SetRowCount(Radek);
    for (int J = 1; J <= FTabulka.ColCount(); ++J) {
        Tqrv_TableCell &Bunka = *FTabulka.Cell(Radek, J);
        Bunka.AlignmentHorizontal = FSloupce[J - 1].Zarovnani;
        Bunka.WordWrap = FSloupce[J - 1].Druh != TSloupecCen::Cely;
        Bunka.Font.Style = ATucne ? TFontStyles(fsBold) : TFontStyles();
    }
    return Radek;
}

void TCenovaTabulka::PridejRadek(const std::vector<TBunka> &ABunky, bool ATucne)
{
    const int Radek = NovyRadek(ATucne);
    for (int J = 1; J <= std::min(int(ABunky.size()), FTabulka.ColCount()); ++J) {
        Tqrv_TableCell &Bunka = *FTabulka.Cell(Radek, J);
        Bunka.Value = QString(ABunky[J - 1].Text).replace('\t', ' ');
        Bunka.AlignmentHorizontal = ABunky[J - 1].Zarovnani.value_or(Bunka.AlignmentHorizontal);
    }
}

void TCenovaTabulka::PridejPoznamku(const QString &APoznamka)
{
    const int Radek = NovyRadek(/*ATucne=*/false);
    Tqrv_TableCell &Bunka = *FTabulka.Cell(Radek, 2);
    Bunka.Value = QString(APoznamka).replace('\t', ' ');
    Bunka.WordWrap = true;
    for (int J = 2; J <= FTabulka.ColCount(); ++J)
        FTabulka.Cell(Radek, J)->MergeToRight = J < std::min(FTabulka.ColCount(), 4);
}

void TCenovaTabulka::PridejSoucet(const QString &APopis, const QString &AHodnota, int ASloupcuHodnoty)
{
    const int Radek = NovyRadek(/*ATucne=*/true);
    const int Prvni = FTabulka.ColCount() + 1 - ASloupcuHodnoty;
    for (int J = 1; J < FTabulka.ColCount(); ++J)
        FTabulka.Cell(Radek, J)->MergeToRight = J != Prvni - 1;
    Tqrv_TableCell &Popis = *FTabulka.Cell(Radek, 1), &Hodnota = *FTabulka.Cell(Radek, Prvni);
    Popis.Value = APopis;
    Popis.AlignmentHorizontal = TTextAlign::Left;
    Hodnota.Value = AHodnota;
    Hodnota.AlignmentHorizontal = TTextAlign::Right;
    Hodnota.WordWrap = false;
}

void TCenovaTabulka::PridejCaru()
{
    for (int J = 1; J <= FTabulka.ColCount(); ++J)
        FTabulka.Cell(FTabulka.RowCount(), J)->LineBottom = SedaCara();
}

// --- Widths

double TCenovaTabulka::DejSirku(int ASloupec, bool ASlova) const
{
    double Sirka = 0;
    for (int I = 1; I <= FTabulka.RowCount(); ++I) {
        const Tqrv_TableCell &Bunka = *FTabulka.Cell(I, ASloupec);
        if (Bunka.MergeToRight || FTabulka.IsCovered(I, ASloupec) || Bunka.Value.isEmpty())
            continue;
        const double Radek = ASlova || Bunka.WordWrap ? 1 : 1e6; // so wide that no text or every word ends it
        for (const QString &Cast : Bunka.Value.split('\r'))
            for (const TWrappedLine &Text : WrapFormattedText(Cast, Bunka.Font, {Radek, Radek}))
                Sirka = std::max(Sirka, Text.Width);
    }
    constexpr double Zaokrouhleni = 0.1;
    return Sirka + 2 * FTabulka.OdstupTextuX + Zaokrouhleni;
}

double TCenovaTabulka::DejNejmensiSirku() const
{
    double Sirka = 0;
    for (int J = 1; J <= FTabulka.ColCount(); ++J)
        Sirka += DejSirku(J, /*ASlova=*/FSloupce[J - 1].Druh != TSloupecCen::Cely);
    return Sirka;
}

void TCenovaTabulka::NastavSirky()
{
    // Only texts that are made to fill a table need smaller letters.
    constexpr double NejmensiPismo = 5;
    while (DejNejmensiSirku() > T.ClientPaperWidth() && FTabulka.Cell(1, 1)->Font.Size > NejmensiPismo)
        for (int I = 1; I <= FTabulka.RowCount(); ++I)
            for (int J = 1; J <= FTabulka.ColCount(); ++J)
                FTabulka.Cell(I, J)->Font.Size -= 0.5;

    struct TSirka {
        Tqrv_TableColumn *Sloupec = nullptr;
        double Nejmensi = 0;
    };
    TSirka Pozice, Nazev, Typ;
    double Zbyva = T.ClientPaperWidth();
    for (int J = 1; J <= FTabulka.ColCount(); ++J) {
        const TSloupecCen &Popis = FSloupce[J - 1];
        const double Nejmensi = DejSirku(J, /*ASlova=*/Popis.Druh != TSloupecCen::Cely);
        Tqrv_TableColumn *Sloupec = FTabulka.Column(J);
        Sloupec->Width = std::max(Popis.Sirka, Nejmensi);
        if (Popis.Druh == TSloupecCen::Nazev)
            Nazev = {Sloupec, Nejmensi};
        else if (Popis.Druh == TSloupecCen::Typ)
            Typ = {Sloupec, Nejmensi};
        else
            Zbyva -= Sloupec->Width;
        if (Popis.Druh == TSloupecCen::Pozice)
            Pozice = {Sloupec, Nejmensi};
    }
    if (!Nazev.Sloupec || !Typ.Sloupec)
        return;
    // What the columns with a fixed width take beyond it comes from the positions.
    double Navic = 0;
    for (int J = 1; J <= FTabulka.ColCount(); ++J)
        if (FSloupce[J - 1].Druh == TSloupecCen::Cely)
            Navic += FTabulka.Column(J)->Width - FSloupce[J - 1].Sirka;
    if (Pozice.Sloupec) {
        const double Chybi = std::max(Navic, Nazev.Nejmensi + Typ.Nejmensi - Zbyva);
        const double Ustoupi = std::clamp(Chybi, 0.0, Pozice.Sloupec->Width - Pozice.Nejmensi);
        Pozice.Sloupec->Width -= Ustoupi;
        Zbyva += Ustoupi;
    }
    constexpr double NejsirsiNazev = 40;
    Nazev.Sloupec->Width = std::max(
        Nazev.Nejmensi, std::min({FPodilNazvu * Zbyva, NejsirsiNazev, std::max(Zbyva - Typ.Nejmensi, 0.0)}));
    Typ.Sloupec->Width = std::max(Zbyva - Nazev.Sloupec->Width, Typ.Nejmensi);
}

void TCenovaTabulka::Tiskni()
{
    NastavSirky();
    FTabulka.CalcDimensions();
    T.PrintTable(0, T.PositionY, FTabulka);
}
