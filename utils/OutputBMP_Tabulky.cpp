/*
 * Lays a table out over pages and prints it row by row. The main loop asks PotrebnaVyska how much
 * room a row needs, breaks the page where that is missing, and prints the row whole or, where its
 * full height does not fit, in parts. Each printed part goes into Vytisteno, from which TiskniCary
 * draws the borders, so that must run before the page changes. Y is the shared cursor: rows move
 * it down and a page break sets it anew.
 */
#include "OutputBMP_Tabulky.h"

void TTiskTabulky::Tiskni()
{
    // A new page may begin with something of its own.
    const bool NovaStranka = !Output.FDonePrintAtPage;
    const double Zacatek = Output.PositionY;
    // May start a page and move PositionY, so both values above must be read first. If the
    // position goes from 0 to 12, the table moves down by 12 as well.
    Output.FNeedPage();
    const double Nahore = Output.PositionY - Zacatek;
    Y += Nahore;
    Table.Printing_ProcessedPageCount = 1;
    UrciHlavicku();

    // Where nothing stands above the first row of data but the table's head, a new page gains nothing.
    bool NaZacatku = Y <= Nahore;
    double Uvod = 0;
    int Data = 1;
    for (; Data < Table.RowCount() && Table.Row(Data)->Header; ++Data)
        Uvod += Table.Row(Data)->Height;
    if (Table.Row(Data))
        Uvod += PotrebnaVyska(Data);
    if (!NaZacatku && !VejdeSe(Uvod)) {
        if (!NovaStranka)
            Output.AddNewPage();
        // On a page that had nothing on it yet, the table moves up to the top, as a further page
        // would leave this one empty.
        Y = NovaStranka ? Nahore : Output.PositionY;
        NaZacatku = true;
    }
    Table.Printing_Top = Y;
    Table.Printing_PageRows.clear();

    for (int i = 1; i <= Table.RowCount(); ++i) {
        if (!NaZacatku && !VejdeSe(PotrebnaVyska(i))) {
            Table.Printing_PageRows.push_back(i);
            ZalomStranku(/*ASHlavickou=*/i > PosledniHlavicka);
        }
        // PotrebnaVyska may have settled for the first line of a tall row, so the full height is
        // tested here, after any break.
        if (VejdeSe(Table.Row(i)->Height))
            TiskniRadek(i);
        else
            TiskniDlouhyRadek(i);
        // Stays true while only head rows have been printed, so no break comes between them and
        // the first row of data.
        NaZacatku = NaZacatku && Table.Row(i)->Header;
    }
    TiskniCary();
    Table.Printing_Bottom = Y;
    Table.Printing_EndPage = Output.Page();
}

void TTiskTabulky::UrciHlavicku()
{
    // Without a head this runs past the last row: 5 rows give PrvniHlavicka 6 and PosledniHlavicka
    // 5. No row is then above PosledniHlavicka, so nothing is repeated and no room is kept for it.
    while (Table.Row(PrvniHlavicka) && !Table.Row(PrvniHlavicka)->Header)
        ++PrvniHlavicka;
    PosledniHlavicka = PrvniHlavicka - 1;
    while (Table.Row(PosledniHlavicka + 1) && Table.Row(PosledniHlavicka + 1)->Header)
        ++PosledniHlavicka;
}

// The room without which the row waits for the next page. Rows that a cell joins stay together, and so does
// one with the next if it asks for that. A row that is taller than a page only needs its first line.
double TTiskTabulky::PotrebnaVyska(int ARadek) const
{
    double Stranka = Output.ClientPaperHeight();
    if (ARadek > PosledniHlavicka && Table.Printing_RepeatHeaderAfterPageBreak)
        for (int i = PrvniHlavicka; i <= PosledniHlavicka; ++i)
            Stranka -= Table.Row(i)->Height;
    double Radek = 0, Spojene = Table.Row(ARadek)->Height;
    for (int j = 1; j <= Table.ColCount(); ++j) {
        const Tqrv_TableCell &Bunka = *Table.Cell(ARadek, j);
        Radek = std::max(Radek, Table.GetCalcTextHeight(ARadek, j) + 2 * Table.OdstupTextuY);
        // A joined cell that is taller than a page cannot be kept together, so it does not count
        // here.
        if (!Table.IsCovered(ARadek, j) && Bunka.Bottom - Bunka.Top <= Stranka)
            Spojene = std::max(Spojene, Bunka.Bottom - Bunka.Top);
    }
    const double Vyska = Spojene <= Stranka ? Spojene : Radek;
    if (!Table.Row(ARadek)->KeepWithNext || ARadek == Table.RowCount())
        return Vyska;
    // Looks ahead through the whole chain of kept rows. With a page of 250 and three rows of 100,
    // the first two kept with the next, row 2 needs 200. Row 1 would need 300, which no page has,
    // so it asks for its own 100 only.
    const double SDalsim = Table.Row(ARadek)->Height + PotrebnaVyska(ARadek + 1);
    return SDalsim <= Stranka ? SDalsim : Vyska;
}

void TTiskTabulky::ZalomStranku(bool ASHlavickou)
{
    const auto TiskniDelici = [&] {
        if (Table.Printing_PageBreakLine.PenWidthMM > 0)
            TiskniCaru(Table.Printing_PageBreakLine, Table.Left, Y, Table.Right, Y);
    };
    // The borders belong to the page that ends here, so they must be drawn before the break. The
    // dividing line is printed twice, below the old part and above the new one.
    TiskniCary();
    TiskniDelici();
    Output.FAutoPageBreak();
    Output.FNeedPage();
    ++Table.Printing_ProcessedPageCount;
    Y = Output.PositionY;
    TiskniDelici();
    if (ASHlavickou && Table.Printing_RepeatHeaderAfterPageBreak && PosledniHlavicka >= PrvniHlavicka) {
        Y += Table.Printing_RepeatHeaderAfterPageBreakOfssetY;
        // TiskniRadek enters the head into Vytisteno, which TiskniCary has just emptied, so its
        // borders are drawn with those of the new page.
        for (int i = PrvniHlavicka; i <= PosledniHlavicka; ++i)
            TiskniRadek(i);
    }
}

void TTiskTabulky::TiskniRadek(int ARadek)
{
    const TCastRadku Cast = {ARadek, Y, Table.Row(ARadek)->Height};
    for (int j = 1; j <= Table.ColCount(); ++j)
        if (!Table.IsCovered(ARadek, j))
            TiskniBunku(Cast, j, {0, Table.Cell(ARadek, j)->LinesCount()});
    Vytisteno.push_back(Cast);
    Y += Cast.Vyska;
}

// Goes on with the following pages, after the lines that fit.
void TTiskTabulky::TiskniDlouhyRadek(int ARadek)
{
    // For each column, the first line and the number of lines in the current part. Each pass adds
    // the number to the first line, so a column goes on where it stopped.
    std::vector<TRadkyTextu> Radky(Table.ColCount(), {0, 0});
    TCastRadku Cast = {ARadek, Y, 0};
    do {
        Cast.Y = Y;
        Cast.Vyska = 0;
        Cast.Konec = true;
        for (int j = 1; j <= Table.ColCount(); ++j) {
            if (Table.IsCovered(ARadek, j))
                continue;
            // The lower bound keeps the division below away from zero.
            const double Roztec = std::max(0.1, Table.GetCalcTextHeight(ARadek, j) + Table.OdstupTextuY);
            const int Vejde = int((Output.ClientPaperHeight() - Y - Table.OdstupTextuY) / Roztec);
            TRadkyTextu &R = Radky[j - 1];
            R.Prvni += R.Pocet;
            const int Zbyva = Table.Cell(ARadek, j)->LinesCount() - R.Prvni;
            // At least one line is taken while some are left, or the loop might never end. With
            // 100 lines, a pitch of 5, a margin of 1 and 200 left on the page, 39 are printed now
            // and 61 wait.
            R.Pocet = std::min(Zbyva, std::max(1, Vejde));
            Cast.Vyska = std::max(Cast.Vyska, Table.OdstupTextuY + R.Pocet * Roztec);
            Cast.Konec = Cast.Konec && R.Pocet == Zbyva;
        }
        // A second pass, because backgrounds need the height of the part and its Konec, which are
        // known only after all columns have been measured.
        for (int j = 1; j <= Table.ColCount(); ++j)
            if (!Table.IsCovered(ARadek, j))
                TiskniBunku(Cast, j, Radky[j - 1]);
        Vytisteno.push_back(Cast);
        Y += Cast.Vyska;
        Cast.Zacatek = false;
        if (!Cast.Konec)
            ZalomStranku(/*ASHlavickou=*/ARadek > PosledniHlavicka);
    } while (!Cast.Konec);
}

// --- Cells

double TTiskTabulky::DolniOkraj(const TCastRadku &ACast, const Tqrv_TableCell &ABunka) const
{
    // A row printed whole uses the cell's own height, which may span joined rows. A part of a
    // split row ends where the part does.
    const bool Cela = ACast.Zacatek && ACast.Konec;
    const double Dole = ACast.Y + (Cela ? ABunka.Bottom - ABunka.Top : ACast.Vyska);
    // Rows joined over more than a page share what the first one has.
    return Output.FIsBelowBody(Dole) ? Output.ClientPaperHeight() : Dole;
}

void TTiskTabulky::TiskniBunku(const TCastRadku &ACast, int ASloupec, const TRadkyTextu &ARadky)
{
    TCanvas *const Canvas = Output.FPrepareCanvas();
    // Only the drawing is left out. The callers still move Y and break pages, so the layout is the
    // same without a canvas.
    if (!Canvas)
        return;
    const Tqrv_TableCell &Bunka = *Table.Cell(ACast.Radek, ASloupec);
    if (ColorToRGB(Bunka.BrushColor) != clWhite) {
        Canvas->Brush = {.Color = Bunka.BrushColor};
        Canvas->FillRect(
            Output.FToDots({X + Bunka.Left, ACast.Y, X + Bunka.Right, DolniOkraj(ACast, Bunka)}));
    }
    if (Bunka.Picture && ACast.Zacatek) {
        const Tqrv_TablePicture &P = *Bunka.Picture;
        TPicture Picture;
        Picture.Bitmap = P.Bitmap;
        Output.PrintImage(Picture, {.X1 = X + Bunka.Left + P.Left,
                                    .Y1 = ACast.Y + P.Top,
                                    .X2 = X + Bunka.Left + P.Right,
                                    .Y2 = ACast.Y + P.Bottom,
                                    .KeepAspectRatio = false});
    }
    TiskniText(ACast, ASloupec, ARadky);
}

// Takes a character away with the codes outside of it.
static void ZkratText(QString &AText, bool AOdKonce)
{
    // AText must not be empty. With C for a code, "abcC" cut at the end gives "ab", while "Cabc"
    // cut at the front gives "Cbc": the codes in front stay, as they format what follows.
    qsizetype Znak = AOdKonce ? AText.size() - 1 : 0;
    if (AOdKonce) {
        while (Znak > 0 && IsControlChar(AText[Znak]))
            --Znak;
        AText.truncate(Znak);
    } else {
        while (Znak + 1 < AText.size() && IsControlChar(AText[Znak]))
            ++Znak;
        AText.remove(Znak, 1);
    }
}

void TTiskTabulky::TiskniText(const TCastRadku &ACast, int ASloupec, const TRadkyTextu &ARadky)
{
    const Tqrv_TableCell &Bunka = *Table.Cell(ACast.Radek, ASloupec);
    const double Mezera = Table.OdstupTextuY;
    const double Roztec = Table.GetCalcTextHeight(ACast.Radek, ASloupec) + Mezera;
    // The height left over by the lines. In a cell of 20 with a margin of 1 and two lines at a
    // pitch of 5 it is 9, so centred text moves down by 4.5 and text at the bottom by 9.
    const double Volno = DolniOkraj(ACast, Bunka) - ACast.Y - Mezera - ARadky.Pocet * Roztec;
    double RadekY = ACast.Y + Mezera;
    if (ACast.Zacatek && ACast.Konec)
        RadekY += Volno * int(Bunka.AlignmentVertical) / 2;

    const QStringList Radky = Bunka.Lines.isEmpty() ? QStringList(Bunka.Value) : Bunka.Lines;
    TFont Font = Bunka.Font; // codes run on into the next line
    // Starts at 0 even when earlier lines are already on previous pages, since their codes decide
    // the font of the first line printed here.
    for (int i = 0; i < ARadky.Prvni + ARadky.Pocet; ++i) {
        QString Text = Output.CorrectPageText(Radky.value(i));
        double Odsazeni = 0;
        if (Text.startsWith(Table.IndentedLine)) {
            Text.remove(0, Table.IndentedLine.size());
            Odsazeni = Bunka.WordWrap_NewLineIntendation;
        }
        const TFont FontRadku = Font;
        const auto Rozdel = [&](const QString &AText) {
            // Every split must start from the font at the beginning of the line, because the split
            // before has changed Font.
            Font = FontRadku;
            return SplitFormattedText(AText, Font);
        };
        std::vector<TFormattedRun> Useky = Rozdel(Text);
        const TFont FontDalsi = Font;
        if (i < ARadky.Prvni)
            continue;

        const double Sirka = Bunka.Right - Bunka.Left - Table.OdstupTextuX - Odsazeni;
        while (GetRunsSize(Useky).width() > Sirka && !Text.isEmpty()) {
            // Cuts the side away from the alignment. Centred text loses characters at both ends in
            // turn: "abcdef" loses f at length 6, then a at length 5.
            ZkratText(Text, Bunka.AlignmentHorizontal == TTextAlign::Left ||
                                (Bunka.AlignmentHorizontal == TTextAlign::Center && Text.size() % 2 == 0));
            Useky = Rozdel(Text);
        }
        // The font after the uncut line, as the cutting may have removed codes that the next line
        // depends on.
        Font = FontDalsi;

        const double SirkaTextu = GetRunsSize(Useky).width();
        const double TextX = Bunka.AlignmentHorizontal == TTextAlign::Left
                                 ? Bunka.Left + Table.OdstupTextuX + Odsazeni
                             : Bunka.AlignmentHorizontal == TTextAlign::Center
                                 ? (Bunka.Left + Bunka.Right - SirkaTextu) / 2
                                 : Bunka.Right - Table.OdstupTextuX - SirkaTextu - Odsazeni;
        Output.FPrintRuns(X + TextX, RadekY, Useky);
        RadekY += Roztec;
    }
}

// --- Lines

void TTiskTabulky::TiskniCary()
{
    for (const TCastRadku &Cast : Vytisteno) {
        for (int j = 1; j <= Table.ColCount(); ++j) {
            if (Table.IsCovered(Cast.Radek, j))
                continue;
            const Tqrv_TableCell &Bunka = *Table.Cell(Cast.Radek, j);
            const double Dole = DolniOkraj(Cast, Bunka);
            // Side lines keep their distance only at real ends of the row. Where a page break cuts
            // it, they run through and no horizontal line closes the part.
            const double Od = Cast.Y + (Cast.Zacatek ? Bunka.LineTop.DistanceToBorder : 0);
            const double Do = Dole - (Cast.Konec ? Bunka.LineBottom.DistanceToBorder : 0);
            TiskniCaru(Bunka.LineLeft, Bunka.Left, Od, Bunka.Left, Do);
            TiskniCaru(Bunka.LineRight, Bunka.Right, Od, Bunka.Right, Do);
            if (Cast.Zacatek)
                TiskniCaru(Bunka.LineTop, Bunka.Left, Cast.Y, Bunka.Right, Cast.Y);
            if (Cast.Konec)
                TiskniCaru(Bunka.LineBottom, Bunka.Left, Dole, Bunka.Right, Dole);
        }
    }
    // The next page must begin empty, or these borders would be drawn again on it.
    Vytisteno.clear();
}

void TTiskTabulky::TiskniCaru(const Tqrv_TableLine &ACara, double AX1, double AY1, double AX2, double AY2)
{
    const int Sirka = ACara.GetWidthPixels(Table, Output.X_DPI());
    if (Sirka == 0)
        return;
    TPen Pen;
    TBrush Brush;
    // Pen and brush are put back afterwards, so a border does not change the settings of the
    // report.
    Output.SaveCanvasSettings(Pen, Brush);
    Output.RestoreCanvasSettings({.Color = ACara.PenColor, .Style = ACara.PenStyle, .Width = Sirka}, Brush);
    Output.PrintLine(X + AX1, AY1, X + AX2, AY2);
    Output.RestoreCanvasSettings(Pen, Brush);
}
