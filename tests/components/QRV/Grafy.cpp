/*
 * Fills two sample charts, one linear and one logarithmic, and shows them side by side in a form.
 * The fill functions take a bare TGraf, so the tests use them for images and print without a
 * window. Objects are made with Create, moved into the chart and then set up further through the
 * pointer it returns; the chart owns them from then on.
 */
#include "Grafy.h"

static constexpr TColor Seda = RGB(215, 215, 215);
static constexpr TColor TmaveSeda = RGB(160, 160, 160);
static constexpr TColor Zelena = RGB(0, 128, 0);
static constexpr TColor Oranzova = RGB(200, 90, 0);

// The right margin differs between the charts: 52 leaves room for the extra power axis, 20 does
// for a chart without one.
static TGrafVzhled Vzhled(const QString &APopisOsyY, int AOkrajPravy)
{
    return {.PopisOsyX = "Průtok vzduchu [m³/h]",
            .PopisOsyY = APopisOsyY,
            .OkrajLevy = 58,
            .OkrajPravy = AOkrajPravy,
            .OkrajDolni = 40,
            .OkrajHorni = 12,
            .BarvaRamecek = clWhite,
            .BarvaMrizkaRamecek = TmaveSeda,
            .BarvaMrizka = Seda,
            .BarvaOsy = TmaveSeda};
}

static std::unique_ptr<TKrivka> Parabola(const QString &AID, TColor ABarva, double A, double C, double AMaxX)
{
    auto Krivka = Create<TKrivka>();
    Krivka->VytvorParabolu(A, 0, C, 0, AMaxX);
    Krivka->ID = AID;
    Krivka->Barva = ABarva;
    Krivka->SirkaCaryMM = 0.4;
    return Krivka;
}

static TGrafLegenda *PridejPopis(TGraf &AGraf, const QString &AText, double AX, double AY)
{
    TGrafLegenda *Legenda = AGraf.PridejLegendu(Create<TGrafLegenda>());
    Legenda->Text = AText;
    // The note is tied to a point in chart values, so it stays with that point when the bounds or
    // the size change.
    Legenda->VztazenoKPracovnimuBodu = true;
    Legenda->PracovniBodX = AX;
    Legenda->PracovniBodY = AY;
    return Legenda;
}

void NaplnGrafVentilatoru(TGraf &AGraf)
{
    AGraf.SetVzhled(Vzhled("Tlak ventilátoru [Pa]", 52));

    auto Vykon = Create<TGrafSouradnice>();
    Vykon->PopisOsy = "Příkon [kW]";
    Vykon->Maximum = 2.3;
    TGrafSouradnice *OsaVykonu = AGraf.PridejPridavneSouradnice(std::move(Vykon));

    auto Oblast = Create<TGrafOblast>();
    // The two borders meet where 0.00001 X² = 850 - 0.000016 X², at about X 5717, so the area
    // closes to a point there.
    Oblast->KrivkaDolni->VytvorParabolu(0.00001, 0, 0, 2000, 5717);
    Oblast->KrivkaHorni->VytvorParabolu(-0.000016, 0, 850, 2000, 5717);
    Oblast->BarvaPodklad = RGB(232, 244, 232);
    Oblast->BarvaCaryOkraje = RGB(170, 210, 170);
    AGraf.PridejOblast(std::move(Oblast));

    // Flow grows with the speed and pressure with its square. At 0.6 the curve ends at 4320 and
    // starts at 850 * 0.36 = 306. The factor of X² stays the same, since both sides scale alike.
    for (double Otacky : {0.6, 0.8, 1.0}) {
        const double MaxX = 7200 * Otacky;
        AGraf.PridejKrivku(Parabola("TLAK", clNavy, -0.000016, 850 * Otacky * Otacky, MaxX));
        PridejPopis(AGraf, QString("%1 ot/min").arg(2900 * Otacky), 150, 850 * Otacky * Otacky)->ZarovnaniY =
            TGrafLegenda::NaKonec;
    }
    auto Prikon = Parabola("PRIKON", Oranzova, 0.00000002, 1.1, 7000);
    Prikon->StylCary = psDash;
    // On the pressure axis, values of 1.1 to about 2.1 would lie flat at the bottom. The axis must
    // belong to this same chart.
    Prikon->Souradnice = OsaVykonu;
    AGraf.PridejKrivku(std::move(Prikon));
    auto Sit = Parabola("SIT", Zelena, 0.0000235, 0, 5400);
    Sit->StylCary = psDot;
    AGraf.PridejKrivku(std::move(Sit));

    TGrafKurzor *Bod = AGraf.PridejKurzor(Create<TGrafKurzor>());
    // Here the curve for full speed, 850 - 0.000016 * 4640², meets the dotted one, 0.0000235 *
    // 4640²; both give about 505.
    Bod->PolohaX = 4640;
    Bod->PolohaY = 505;
    Bod->Styl = TGrafKurzor::Cary;
    Bod->StylCary = psDash;
    Bod->Barva = clRed;
    Bod->SirkaCaryMM = 0.25;
    TGrafKurzor *Kolecko = AGraf.PridejKurzor(Create<TGrafKurzor>());
    // Copies position and colour first; the changes below must follow, or the copy would undo
    // them.
    Kolecko->Assign(Bod);
    Kolecko->Styl = TGrafKurzor::Kolecko;
    Kolecko->PresahMM = 0.8;

    TGrafLegenda *Popis = PridejPopis(AGraf, "Pracovní bod\r4640 m³/h, 505 Pa", 4640, 505);
    Popis->X_MM = 8;
    Popis->Y_MM = -14;
    Popis->KreslitPodklad = true;
    Popis->SirkaOkrajePodklad = 3;
    Popis->BarvaPodklad = RGB(255, 255, 225);
    Popis->KreslitOdkazovouCaru = true;
    Popis->OdkazovaCara = {
        .VztazenoKPracovnimuBodu = true, .PracovniBodX = Bod->PolohaX, .PracovniBodY = Bod->PolohaY};
}

void NaplnGrafZtrat(TGraf &AGraf)
{
    AGraf.SetVzhled(Vzhled("Tlaková ztráta [Pa]", 20));
    // Switched off first, so that the curves added below can't replace the bounds set here.
    AGraf.SetAutomatickeMeze(false);
    AGraf.SetAxisX_Logarithmic(true);
    AGraf.SetAxisY_Logarithmic(true);
    AGraf.SetDolniMezX(100);
    AGraf.SetHorniMezX(10000);
    AGraf.SetDolniMezY(1);
    AGraf.SetHorniMezY(1000);
    Tqrv_ArrayOfReal Mrizka;
    for (double Dekada : {1, 10, 100, 1000})
        for (int I = 2; I < 10; ++I)
            Mrizka.push_back(I * Dekada);
    AGraf.SetGridX(Mrizka);
    AGraf.SetGridY(Mrizka);
    AGraf.SetCoordinatesX("100;200;500;1000;2000;5000;10000");
    AGraf.SetCoordinatesY({1, 10, 100, 1000});

    const std::pair<double, TColor> Filtry[] = {{0.00001, clNavy}, {0.00004, Zelena}, {0.00016, clRed}};
    for (const auto &[Koeficient, Barva] : Filtry) {
        auto Krivka = Create<TKrivka>();
        // Runs past the bound 10000 so that the curve reaches the edge.
        for (double X = 0; X <= 12000; X += 200)
            Krivka->PridejBod(X, Koeficient * X * X);
        Krivka->Barva = Barva;
        Krivka->SirkaCaryMM = 0.4;
        AGraf.PridejKrivku(std::move(Krivka));
    }
    TGrafKurzor *Bod = AGraf.PridejKurzor(Create<TGrafKurzor>());
    // Lies on the middle curve: 0.00004 * 2000² = 160.
    Bod->PolohaX = 2000;
    Bod->PolohaY = 160;
    Bod->Barva = clBlack;
    Bod->PresahMM = 1.5;
    Bod->SirkaCaryMM = 0.25;
}

TFGrafy::TFGrafy()
{
    setWindowTitle("Grafy");
    GrafVentilator = new TGrafNew;
    GrafVentilator->setMinimumSize(460, 330);
    NaplnGrafVentilatoru(*GrafVentilator);
    Okno->addWidget(GrafVentilator, 0, 0);
    GrafZtraty = new TGrafNew;
    GrafZtraty->setMinimumSize(400, 330);
    NaplnGrafZtrat(*GrafZtraty);
    Okno->addWidget(GrafZtraty, 0, 1);
}
