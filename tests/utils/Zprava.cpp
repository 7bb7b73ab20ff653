/*
 * Prints a sample quotation to the TOutput it is given, and can draw a logo file for it.
 * TiskniZpravu sets up the header and footer, then prints paragraphs, a framed box with shapes, a
 * long price table and finally a landscape part with a chart and a drawing. The upright sections
 * follow one another through the output's current position, which TiskniRamecek reads at its start
 * and moves on at its end. Fonts, pens and colours stay set in the output, so a section sets those
 * it depends on.
 */
#include "Zprava.h"

#include "Grafy.h"
#include "Sestava.h"

static constexpr TColor Seda = RGB(204, 204, 204);

static void TiskniHlavicku(TOutput &T, const QString &ALogo)
{
    T.PrintImage(ALogo, {.X1 = 0, .Y1 = 0, .X2 = 40, .Y2 = 14});
    T.SetFont("Arial", 14, fsBold);
    T.PrintTextAt(T.ClientPaperWidth(), 0, "Cenová nabídka", TTextAlign::Right);
    T.SetFont(8, {});
    // The placeholders are filled in by the output, as in "Strana 2 / 4".
    T.PrintTextAt(T.ClientPaperWidth(), 7, "Strana %spage%spgdelim( / )%scount", TTextAlign::Right);
    T.SetColorLine(Seda);
    T.SetPenWidth(0.35);
    // The header ends with this line at 16 mm, within the HeaderHeight of 20 that TiskniZpravu
    // reserves.
    T.SetPosition(0, 16);
    T.PrintLineSeparating(0);
}

static void TiskniRamecek(TOutput &T)
{
    // On upright A4 with side borders of 15 and 10 mm the width is 185, so W is 91.5. The shapes
    // then begin at X = 101.5 and reach X + 70 = 171.5, still inside the page.
    const double Y = T.PositionY, W = T.ClientPaperWidth() / 2 - 1;
    T.SetColorLine(Seda);
    T.SetPenWidth(0.35);
    T.PrintRectangleColor(0, Y, W, Y + 5, Seda, Seda);
    T.PrintRectangleColor(0, Y, W, Y + 23, Seda, clWhite);
    // The white filling of the frame has covered the strip at its top, so the band is painted over
    // it again before the texts go in.
    T.PrintRectangleColor(0, Y, W, Y + 5, Seda, Seda);
    T.SetFont(9);
    T.PrintTextAt(2, Y + 2.5, "\x05Ohřívač vodní", TTextAlign::Left, TTextAlignY::Center);
    T.PrintTextAt(W - 2, Y + 2.5, "\x05OV-30", TTextAlign::Right, TTextAlignY::Center);
    static const std::tuple<const char *, double, const char *> Radky[] = {
        {"Vstupní teplota", -12, "°C"}, {"Výstupní teplota", 21.5, "°C"}, {"Výkon", 104.25, "kW"}};
    T.SetFont(7);
    // Three rows 4 mm apart start at 6.5, 10.5 and 14.5 below Y, inside the frame that ends at 23.
    double RadekY = Y + 6.5;
    for (const auto &[Nazev, Hodnota, Jednotka] : Radky) {
        T.PrintTextAt(1, RadekY, QString(Nazev) + ":");
        T.PrintTextAt(74, RadekY, "\x05" + RealToText(Hodnota, 1), TTextAlign::Right);
        T.PrintTextAt(75, RadekY, Jednotka);
        RadekY += 4;
    }

    const double X = W + 10;
    T.SetColorLine(clBlack);
    T.SetPenWidth(0);
    T.PrintRectangle(X, Y, X + 20, Y + 10);
    T.SetPenWidth(1);
    T.PrintRectangle(X + 25, Y, X + 45, Y + 10);
    T.SetPenWidth(0.35);
    T.SetPenStyle(psDash);
    T.PrintLine(X, Y + 13, X + 45, Y + 13);
    T.SetPenStyle(psDot);
    T.PrintLine(X, Y + 15, X + 45, Y + 15);
    T.SetPenStyle(psSolid);
    T.SetColorBackground(RGB(255, 240, 200));
    T.PrintRoundRectangle(X + 50, Y, X + 70, Y + 10, 4);
    T.PrintCircle(X + 5, Y + 21, 4);
    T.PrintEllipse(X + 20, Y + 21, 8, 4);
    T.PrintPolygon({{X + 32, Y + 25}, {X + 38, Y + 17}, {X + 44, Y + 25}});
    T.PrintTextRotate90(X + 50, Y + 12, "ZIMA", TTextAlign::Left, TTextAlignY::Top);
    T.PrintTextColorAt(X + 56, Y + 14, " vyhovuje ", clWhite, RGB(0, 128, 0));
    // The drawing above used coordinates of its own, so the position is moved by hand. The frame
    // ends at Y + 23 and the polygon at Y + 25; 28 leaves a gap before the table.
    T.SetPosition(0, Y + 28);
}

static void TiskniCenik(TOutput &T)
{
    QStringList Radky = {"\x01", "\x14\x12\x12\x05\x14\x10\x11Č.\tNázev\tTyp\tCena / Kč\tPočet\tCelkem / Kč",
                         "\x01"};
    double Celkem = 0;
    // Enough rows to carry the table over several pages. The preview test expects four pages of
    // the whole report, so a change of this number can break it.
    for (int i = 1; i <= 70; ++i) {
        // Row 2 costs 2501 and has the count 2 % 3 + 1 = 3, so its total is 7503. The same product
        // goes into Celkem, which keeps the last row equal to the sum of the column.
        const double Cena = 1250.5 * i;
        const auto Castka = [](double A) { return RealToText(A, 2, {.Thousands = " "}); };
        Celkem += Cena * (i % 3 + 1);
        Radky += QString::number(i) +
                 "\t\x14\x10\x11Ventilátorová komora s volným oběžným kolem\t\x14\x10\x11GURAN 30 Příliš "
                 "žluťoučký kůň, 1,5 kW\t" +
                 Castka(Cena) + '\t' + QString::number(i % 3 + 1) + '\t' + Castka(Cena * (i % 3 + 1));
    }
    // The literal is broken before "Cena" because C is a hexadecimal digit and would be read as
    // part of the escape.
    Radky += {"\x01",
              "\x14\x12\x0F\x14\x12\x0F\x14\x12\x0F\x14\x12\x0F\x05"
              "Cena celkem\t\t\t\t\t\x05" +
                  RealToText(Celkem, 2, {.Thousands = " "}),
              "\x01"};
    Tqrv_Table Tabulka;
    T.SetFont(8, {});
    T.SetTable(Tabulka);
    Tabulka.DefaultLineColor = Seda;
    Tabulka.DefaultLineWidthMM = 0.35;
    Tabulka.SetContent(Radky, {.ColumnWidths = {10, 40, -1, 24, 12, 26},
                               .Alignments = {0, 0, 0, 2, 2, 2},
                               .LineWidths = {-1},
                               .TotalWidth = T.ClientPaperWidth()});
    // The dimensions come from the content, column widths and font, so this follows all of them
    // and precedes the printing.
    Tabulka.CalcDimensions();
    T.PrintTable(0, T.PositionY, Tabulka, {.DistanceY_After = 2});
}

void TiskniZpravu(TOutput &T, const QString &ALogo)
{
    T.BeginPrint("Nabídka Kuchyně");
    T.SetBorders(15, 10, 10, 10);
    T.HeaderHeight = 20;
    T.FooterHeight = 8;
    // The header is printed later, from inside the output, so the lambda keeps its own copy of the
    // logo's name.
    T.PageHeaderProc = [ALogo](TOutput &AOutput) { TiskniHlavicku(AOutput, ALogo); };
    T.FooterPageText = "Vzorová s.r.o., Praha\x0Dstrana %spage";
    T.SetFont("Arial", 10);
    T.PrintTextCenterLF("\x05Větrání kuchyně\x06 a jídelny");
    T.PrintTextLF("Příliš žluťoučký kůň úpěl ďábelské ódy.");
    T.PrintTextRightLF("V Praze 31. 12. 2026");
    T.NewLine(2);
    T.PrintParagraph(
        "\x05Poznámka:\x06 Jednotka je určena pro větrání kuchyně s průtokem 3 600 m³/h a tlakovou ztrátou "
        "potrubí 250 Pa. Hmotnost 1 250,5 kg, příkon 2,2 kW; dodávka obsahuje i regulaci.",
        {.LevyOkraj1R = 5, .LevyOkraj = 10, .PravyOkraj = 90});
    T.NewLine(3);
    TiskniRamecek(T);
    TiskniCenik(T);
    T.PrintTextLF("Uvedené ceny jsou bez DPH.");

    // From here ClientPaperWidth gives the width of the landscape page, which the drawing's
    // rectangle below relies on.
    T.SetPaperOrientation(poLandscape);
    TGraf Graf;
    Graf.SetSize({460, 330});
    NaplnGrafVentilatoru(Graf);
    T.SetFont(8, {});
    T.SetGraf(Graf);
    T.PrintGraf(0, 0, 120, 80, Graf);
    TCAD_Nakres Nakres(&DejKnihovnuSestavy());
    NaplnSestavu(Nakres);
    Tqrv_CAD_PaintInfo PI;
    T.SetPaintInfo(PI, {125, 0, T.ClientPaperWidth(), 80}, 10);
    T.PrintImage(Nakres, PI);
    T.EndPrint();
}

void VytvorLogo(const QString &AFileName)
{
    // 40 / 25.4 * 600 gives 945 dots and 14 / 25.4 * 600 gives 330.
    QImage Logo(945, 330, QImage::Format_RGB32); // 40 x 14 mm at 600 dots per inch
    Logo.fill(Qt::white);
    TCanvas Canvas(&Logo, 600);
    Canvas.Brush.Color = RGB(0, 90, 160);
    Canvas.RoundRect(0, 0, 945, 330, 80, 80);
    Canvas.Font = {.Name = "Arial", .Size = 26, .Color = clWhite, .Style = fsBold};
    Canvas.TextOut(110, 20, "VZOR");
    // Qt takes the image format from the extension of the name.
    Logo.save(AFileName);
}
