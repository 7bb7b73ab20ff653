#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"

#include <gtest/gtest.h>
#include <QRegularExpression>

// The elements that drawings are made of. PICTURES=/tmp ./test -R Prvky saves sheets with all of them, on the
// screen and on paper.

using enum Tqrv_CAD_ViewDirection;

namespace {

constexpr Tqrv_CAD_ViewDirection Pohledy[] = {_qrv_ViewFront, _qrv_ViewTop, _qrv_ViewLeft,
                                              _qrv_ViewAxonometry};

struct TVzorek {
    const char *Nazev;
    const char *Parametry; // as chambers send them
    Tqrv_Point3D Bod = {};
    double Natoceni = 0;
};

const TKnihovnaElementu &DejKnihovnu()
{
    static const std::unique_ptr<TKnihovnaElementu> Knihovna = [] {
        auto K = std::make_unique<TKnihovnaElementu>();
        K->NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
        return K;
    }();
    return *Knihovna;
}

struct TBarvy {
    TColor Cara;
    TColor Podklad;
    TColor Plocha;
    int Znacky;
};
constexpr TBarvy Obrazovka = {clWhite, 128, 0xAAAAAA, 1};
constexpr TBarvy Aktivni = {clWhite, 255, 0xAAAAAA, 1};
constexpr TBarvy Papir = {clBlack, clWhite, 0xAAAAAA, 1};

std::unique_ptr<TElementSceny> Prvek(const TVzorek &AVzorek, const TBarvy &ABarvy)
{
    auto Prvek = std::make_unique<TElementSceny>(AVzorek.Nazev);
    Prvek->NastavParametrR("BARVA_CARY", ABarvy.Cara);
    Prvek->NastavParametrR("BARVA_PODKLADU", ABarvy.Podklad);
    Prvek->NastavParametrR("BARVA_PLOCHY", ABarvy.Plocha);
    Prvek->NastavParametrR("SIRKA_CARY_OBRYSY", ABarvy.Znacky);
    Prvek->NastavParametrR("SIRKA_CARY_ZNACKY", ABarvy.Znacky);
    for (const QString &Parametr : QString(AVzorek.Parametry).split(' ', Qt::SkipEmptyParts)) {
        const QString Nazev = Parametr.section('=', 0, 0), Hodnota = Parametr.section('=', 1);
        bool JeCislo;
        const double Cislo = Hodnota.toDouble(&JeCislo);
        if (JeCislo)
            Prvek->NastavParametrR(Nazev, Cislo);
        else if (Hodnota == "true" || Hodnota == "false")
            Prvek->NastavParametrB(Nazev, Hodnota == "true");
        else
            Prvek->NastavParametrS(Nazev, Hodnota);
    }
    Prvek->Poloha(AVzorek.Bod, {.Z = AVzorek.Natoceni});
    return Prvek;
}

const TVzorek Vzorky[] = {
    {"KOMORA", "X=800 Y=950 Z=700 TYP_KOMORY=1 DRUH_KOMORY=VENT STRANA_OBSLUHY=3 STRANA_1_PANEL=2 "
               "STRANA_2_PANEL=2"},
    {"KOMORA", "X=800 Y=950 Z=700 TYP_KOMORY=1 DRUH_KOMORY=VENT STRANA_OBSLUHY=3 POLOHA_VYTLAK=1 "
               "STRANA_1_PANEL=2 STRANA_2_PANEL=2"},
    {"KOMORA", "X=400 Y=950 Z=700 TYP_KOMORY=3 STRANA_OBSLUHY=3 STRANA_1_PANEL=2 STRANA_2_PANEL=2"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=4 STRANA_OBSLUHY=3 STRANA_1_PANEL=2 STRANA_2_PANEL=2"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=5 STRANA_OBSLUHY=3 SMER_VZDUCHU=0 STRANA_1_PANEL=2"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=6 STRANA_OBSLUHY=3 STRANA_1_PANEL=2"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=6 STRANA_OBSLUHY=3 STRANA_5_PANEL=2 POLOHA_VYTLAK=1"},
    {"KOMORA", "X=1000 Y=950 Z=700 TYP_KOMORY=7 STRANA_OBSLUHY=3 STRANA_1_PANEL=2"},
    {"KOMORA", "X=800 Y=950 Z=700 TYP_KOMORY=17 DRUH_KOMORY=VLHCENI_P STRANA_OBSLUHY=3 STRANA_1_PANEL=2"},
    {"KOMORA", "X=800 Y=950 Z=700 TYP_KOMORY=17 DRUH_KOMORY=VLHCENI_V STRANA_OBSLUHY=3 STRANA_1_PANEL=2"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=20 STRANA_OBSLUHY=3 STRANA_1_PANEL=2"},
    {"KOMORA", "X=200 Y=950 Z=700 TYP_KOMORY=26 STRANA_OBSLUHY=0 STRANA_1_PANEL=2"},
    {"KOMORA", "X=150 Y=950 Z=700 TYP_KOMORY=40 STRANA_OBSLUHY=0 STRANA_1_PANEL=2"},
    {"KOMORA_PRIPOJENI_NA_POTRUBI",
     "X=600 Y=950 Z=700 POTRUBI_1=true A_1=850 B_1=600 POTRUBI_2=true A_2=850 B_2=600 "
     "POTRUBI_5=true A_5=500 B_5=500"},
    {"HRDLO_HRANATE", "A=500 B=300 H=200"},
    {"RAM", "X=1200 Y=950 Z_RAM=100 Z_NOZICKY=200"},
    {"STRISKA", "X=1200 Y=950 Z=100 KRESLIT_PRUHLEDNE=false"},
    {"STRISKA", "X=1200 Y=950 Z=100 KRESLIT_PRUHLEDNE=true"},
    {"KONCOVY_ELEMENT", "X=150 Y=850 Z=600 DELKA_KLAPKA=150"},
    {"KONCOVY_ELEMENT", "X=300 Y=850 Z=600 DELKA_KLAPKA=150 DELKA_MANZETA=150"},
    {"KONCOVY_ELEMENT", "X=150 Y=850 Z=600 DELKA_MANZETA=150"},
    {"PROTIPOVETRNOSTNI_KRYT", "X=400 Y=850 Z=600"},
    {"PROTIPOVETRNOSTNI_KRYT", "X=550 Y=850 Z=600 DELKA_KLAPKA=150"},
    {"ZALUZIE", "X=60 Y=850 Z=600"},
    {"ZALUZIE", "X=60 Y=850 Z=600 POLOHA_VERTIKALNI=true"},
    {"MRIZKA", "X=60 Y=850 Z=600"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=3 STRANA_OBSLUHY=3 STRANA_1_PANEL=2 STRANA_2_PANEL=2 "
               "STRANA_PRIPOJKY_MEDIA=6 "
               "PRIPOJKA_MEDIA_PRUMER=40 PRIPOJKA_MEDIA_2_PRUMER=40 PRIPOJKA_MEDIA_TEXT=DN40"},
    {"KOMORA", "X=500 Y=950 Z=700 TYP_KOMORY=5 STRANA_OBSLUHY=3 STRANA_5_PANEL=2 STRANA_6_PANEL=2 "
               "STRANA_PRIPOJKY_MEDIA=6 "
               "PRIPOJKA_MEDIA_1_PRUMER=22 PRIPOJKA_MEDIA_2_PRUMER=28 PRIPOJKA_MEDIA_1_TEXT=DN22 "
               "PRIPOJKA_MEDIA_2_TEXT=DN28"},
    {"KOMORA",
     "X=1000 Y=950 Z=900 TYP_KOMORY=7 STRANA_OBSLUHY=3 STRANA_1_PANEL=2 STRANA_2_PANEL=2 ZAKLADNI_VYSKA=600 "
     "TLUMIC_ROZMER_C=900 TLUMIC_UMISTENI_KULIS=1 TLUMIC_DIFUSOROVE_PROVEDENI=true"},
    {"KOMORA_FENKO",
     "X=700 Y=950 Z=700 TYP_KOMORY=1 STRANA_OBSLUHY=3 STRANA_1_PANEL=2 STRANA_2_PANEL=2 PRIRUBA_F=30 "
     "VENTILATOR_MOTOR_VNE=true VENTILATOR_MOTOR_STRANA=5 VENTILATOR_MOTOR_VYSKA=200"},
    {"KOMORA_FENKO",
     "X=700 Y=950 Z=700 TYP_KOMORY=1 STRANA_OBSLUHY=5 STRANA_1_PANEL=3 STRANA_3_PANEL=3 POLOHA_VYTLAK=5 "
     "STRANA_1_MANZETA_DELKA=120 STRANA_3_MANZETA_DELKA=120"},
    {"KOMORA_FENKO", "X=400 Y=950 Z=700 TYP_KOMORY=6 STRANA_OBSLUHY=5 STRANA_3_PANEL=2 STRANA_4_PANEL=2 "
                     "POLOHA_VYTLAK=5 PRIRUBA_F=30"},
    {"KOMORA_VOLNA", "X=800 Y=950 Z=700 STRANA_1=1 STRANA_2=2 STRANA_3=5 A_3=600 B_3=600 SMER_DVERE_3=1 "
                     "STRANA_5=2 POTRUBI_5=true "
                     "A_5=500 B_5=500 POTRUBI_2=true A_2=850 B_2=600 KRESLIT_KRUH=true"},
    {"KOMORA_VOLNA", "X=800 Y=950 Z=700 STRANA_1=1 STRANA_2=3 X_KLAPKA_2=120 A_2=850 B_2=600 STRANA_5=4 "
                     "X_KLAPKA_5=120 A_5=500 B_5=500"},
    {"KOMORA_SMESOVACI", "X=800 Y=850 Z=700 PRIRUBA_H=120 PRIRUBA_F=30 DELKA_KLAPKA_2=120"},
    {"KOMORA_REKUPERATOR_DESKOVY",
     "X=1300 Y=950 Z=1400 POLOHA_KLAPKA_BP=2 POLOHA_ELIMINATOR=1 POLOHA_VANICKA=1"},
    {"KOMORA_REKUPERATOR_DESKOVY",
     "X=1800 Y=950 Z=1400 TVAR=1 KRESLIT_SMER_VZDUCHU=true POLOHA_VSTUPU_PRIVOD=2 "
     "POLOHA_VYSTUPU_PRIVOD=4 POLOHA_VSTUPU_ODVOD=3 POLOHA_VYSTUPU_ODVOD=1"},
    {"KOMORA_REKUPERATOR_DESKOVY", "X=2000 Y=950 Z=1400 VYMENIKY_POCET=2"},
    {"KOMORA_REKUPERATOR_DESKOVY_FENKO",
     "X=1000 Y=1100 Z=600 E=150 E2=50 F=100 W=30 ODVOD_KONDENZATU_DELKA=80 "
     "ODVOD_KONDENZATU_PRUMER=32 KRESLIT_SMER_VZDUCHU=true POLOHA_VSTUPU_PRIVOD=7 "
     "POLOHA_VYSTUPU_PRIVOD=5 POLOHA_VSTUPU_ODVOD=1 POLOHA_VYSTUPU_ODVOD=3"},
    {"KOMORA_REKUPERATOR_ROTACNI", "X=600 Y=950 Z=1400"},
    {"KOMORA_REKUPERATOR_ROTACNI",
     "X=600 Y=1400 Z=950 DELENI_SVISLE=true KRESLIT_SMER_VZDUCHU=true C=700 D=500 H=125 K=100 M=100 W=30"},
    {"KOMORA_REKUPERATOR_ROTACNI",
     "X=600 Y=950 Z=1400 KRESLIT_SMER_VZDUCHU=true C=700 D=500 H=125 K=100 M=100 W=30"},
    {"ROTACNI_REKUPERATOR_NAKRES_VZDUCHU", "POLOHA_VSTUPU_PRIVOD=2 POLOHA_VSTUPU_ODVOD=4"},
    {"KOMORA_FENKO", "X=1200 Y=1200 Z=400 TYP_KOMORY=11 KRESLIT_SMER_VZDUCHU=true POLOHA_VSTUPU_PRIVOD=2 "
                     "POLOHA_VYSTUPU_PRIVOD=4 POLOHA_VSTUPU_ODVOD=3 POLOHA_VYSTUPU_ODVOD=1"},
    {"KOMORA_FENKO", "X=900 Y=900 Z=400 TYP_KOMORY=11 NATOCIT_45=true", {}, 45},
    {"PRECHOD_HRANATY", "X=400 A=900 B=650 C=700 D=550 AS=960 BS=710 CS=760 DS=610"},
    {"KOMORA_OHRIVAC_PLYNOVY",
     "X=1600 Y=950 Z=900 PRECHOD_1_A=800 PRECHOD_1_B=850 PRECHOD_1_C=600 PRECHOD_1_D=800 PRECHOD_1_X=250 "
     "PRECHOD_1_PRIRUBA=30 PRECHOD_2_A=800 PRECHOD_2_B=850 PRECHOD_2_C=600 PRECHOD_2_D=800 PRECHOD_2_X=250 "
     "PRECHOD_2_PRIRUBA=30"},
    {"OBLOUK_45", "Y=850 Z=600 R=1000 W=30"},
};

// A unit in millimetres: chambers in a row from X on, all of them one after another.
struct TJednotka {
    void Pridej(const QString &ANazev, const QString &AParametry, const Tqrv_Point3D &ABod)
    {
        Prvky.push_back({ANazev.toStdString(), AParametry.toStdString(), ABod});
    }
    void PridejRadu(double AX, double AZ, const std::vector<std::pair<QString, double>> &AKomory)
    {
        for (const auto &[Parametry, Delka] : AKomory) {
            const Tqrv_Point3D Stred = {AX + Delka / 2, 0, AZ + Vyska / 2};
            const QString Rozmery = QString(" X=%1 Y=%2 Z=%3").arg(Delka).arg(Sirka).arg(Vyska);
            Pridej(Rada, "STRANA_OBSLUHY=3 STRANA_1_PANEL=2 STRANA_2_PANEL=2 " + Parametry + Rozmery, Stred);
            AX += Delka;
        }
    }

    struct TPrvek {
        std::string Nazev;
        std::string Parametry;
        Tqrv_Point3D Bod;
    };
    QString Rada = "KOMORA";
    double Sirka = 950;
    double Vyska = 700;
    std::vector<TPrvek> Prvky = {};
};

TJednotka DejMalou()
{
    TJednotka J = {.Sirka = 500, .Vyska = 400};
    J.PridejRadu(0, 0, {{"TYP_KOMORY=6", 300}, {"TYP_KOMORY=3", 300}, {"TYP_KOMORY=1", 500}});
    J.Pridej("KONCOVY_ELEMENT", "X=250 Y=400 Z=300 DELKA_KLAPKA=120 DELKA_MANZETA=130", {-125, 0, 200});
    J.Pridej("KOMORA_PRIPOJENI_NA_POTRUBI", "X=500 Y=500 Z=400 POTRUBI_2=true A_2=400 B_2=300",
             {850, 0, 200});
    return J;
}

// Supply below, exhaust above.
TJednotka DejVelkou()
{
    TJednotka J;
    const QString Doleva = " SMER_VZDUCHU=0 POLOHA_VYTLAK=2";
    J.PridejRadu(0, 0, {{"TYP_KOMORY=6", 300}, {"TYP_KOMORY=7", 900}});
    J.PridejRadu(2600, 0,
                 {{"TYP_KOMORY=3", 300},
                  {"TYP_KOMORY=4", 300},
                  {"TYP_KOMORY=17 DRUH_KOMORY=VLHCENI_P", 900},
                  {"TYP_KOMORY=1", 900},
                  {"TYP_KOMORY=7", 900}});
    J.PridejRadu(0, 700, {{"TYP_KOMORY=7" + Doleva, 600}, {"TYP_KOMORY=1" + Doleva, 600}});
    J.PridejRadu(2600, 700, {{"TYP_KOMORY=6" + Doleva, 300}, {"TYP_KOMORY=7" + Doleva, 1200}});
    J.Pridej("KOMORA_REKUPERATOR_DESKOVY",
             "X=1400 Y=950 Z=1400 POLOHA_KLAPKA_BP=2 POLOHA_ELIMINATOR=1 POLOHA_VANICKA=1", {1900, 0, 700});
    J.Pridej(
        "KOMORA_VOLNA",
        "X=600 Y=950 Z=700 STRANA_1=1 STRANA_3=5 A_3=500 B_3=600 STRANA_5=4 X_KLAPKA_5=150 A_5=450 B_5=450",
        {4400, 0, 1050});
    J.Pridej("KOMORA_PRIPOJENI_NA_POTRUBI", "X=900 Y=950 Z=700 POTRUBI_2=true A_2=850 B_2=600",
             {5450, 0, 350});
    J.Pridej("KONCOVY_ELEMENT", "X=300 Y=850 Z=600 DELKA_KLAPKA=150 DELKA_MANZETA=150", {-150, 0, 350});
    J.Pridej("PROTIPOVETRNOSTNI_KRYT", "X=400 Y=850 Z=600", {-200, 0, 1050});
    J.Pridej("RAM", "X=2600 Y=950 Z_RAM=100 Z_NOZICKY=150", {1300, 0, 0});
    J.Pridej("RAM", "X=3300 Y=950 Z_RAM=100 Z_NOZICKY=150", {4250, 0, 0});
    return J;
}

TJednotka DejPotrubni()
{
    TJednotka J = {.Rada = "KOMORA_FENKO", .Sirka = 900, .Vyska = 650};
    J.PridejRadu(0, 0,
                 {{"PRIRUBA_F=25 TYP_KOMORY=40", 150},
                  {"PRIRUBA_F=25 TYP_KOMORY=26", 200},
                  {"PRIRUBA_F=25 TYP_KOMORY=6", 500},
                  {"PRIRUBA_F=25 TYP_KOMORY=3", 350},
                  {"PRIRUBA_F=25 TYP_KOMORY=1 VENTILATOR_MOTOR_VNE=true VENTILATOR_MOTOR_STRANA=5 "
                   "VENTILATOR_MOTOR_VYSKA=180",
                   800},
                  {"PRIRUBA_F=25 TYP_KOMORY=44", 300},
                  {"PRIRUBA_F=25 TYP_KOMORY=7", 1000}});
    J.Pridej("PRECHOD_HRANATY", "X=300 A=900 B=650 C=700 D=550 AS=950 BS=700 CS=750 DS=600", {3450, 0, 325});
    return J;
}

void Nakresli(TCAD_Nakres &ANakres, QImage &AObraz, const QRect &AMisto, Tqrv_CAD_ViewDirection APohled,
              bool APapir, int ADPI = 96)
{
    TCanvas Canvas(&AObraz, ADPI);
    Tqrv_CAD_PaintInfo PI;
    PI.Assign(ANakres.PaintInfo());
    PI.Canvas = &Canvas;
    PI.Pohled = APohled;
    PI.PosunX = AMisto.x();
    PI.PosunY = AMisto.y();
    PI.Width = AMisto.width();
    PI.Height = AMisto.height();
    PI.X_DPI = PI.Y_DPI = ADPI;
    PI.SirkaOkraje = 10;
    PI.NazevPohleduZobrazovat = false;
    PI.VlastniBarvy = APapir;
    PI.BarvaPodkladu = PI.BarvaVyplne = clWhite;
    PI.BarvaCary = clBlack;
    ANakres.NakresliPlochu(PI);
}

void Uloz(const QImage &AObraz, const QString &ANazev)
{
    const QString Slozka = qEnvironmentVariable("PICTURES");
    if (!Slozka.isEmpty()) {
        EXPECT_TRUE(AObraz.save(Slozka + "/" + ANazev + ".png"));
    }
}

} // namespace

TEST(Prvky, AreDrawnInEveryView)
{
    constexpr int Pole = 200;
    constexpr int Radku = 9; // on a sheet
    QImage List(8 * Pole, Radku * Pole, QImage::Format_RGB32);
    for (int V = 0; V < int(std::size(Vzorky)); ++V) {
        if (V % Radku == 0)
            List.fill(Qt::white);
        for (const bool NaPapire : {false, true}) {
            TCAD_Nakres Nakres(&DejKnihovnu());
            Nakres.PridejElementSceny(Prvek(Vzorky[V], NaPapire ? Papir : Obrazovka));
            for (int I = 0; I < 4; ++I)
                Nakresli(Nakres, List, {(I + 4 * NaPapire) * Pole, V % Radku * Pole, Pole, Pole}, Pohledy[I],
                         NaPapire);
            EXPECT_EQ(Nakres.GetError().TextChyba(), "") << Vzorky[V].Nazev << " " << Vzorky[V].Parametry;
        }
        Uloz(List, "Prvky" + QString::number(V / Radku + 1));
    }
}

TEST(Prvky, MakeUnits)
{
    const std::pair<QString, TJednotka> Jednotky[] = {
        {"Mala", DejMalou()}, {"Velka", DejVelkou()}, {"Potrubni", DejPotrubni()}};
    for (const auto &[Nazev, Jednotka] : Jednotky) {
        constexpr QSize Pole = {800, 330};
        QImage List(2 * Pole.width(), 4 * Pole.height(), QImage::Format_RGB32);
        List.fill(Qt::white);
        for (const bool NaPapire : {false, true}) {
            TCAD_Nakres Nakres(&DejKnihovnu());
            for (const TJednotka::TPrvek &P : Jednotka.Prvky) {
                const bool JeAktivni = &P == &Jednotka.Prvky[1];
                Nakres.PridejElementSceny(
                    Prvek({P.Nazev.c_str(), P.Parametry.c_str(), P.Bod}, NaPapire    ? Papir
                                                                         : JeAktivni ? Aktivni
                                                                                     : Obrazovka));
            }
            for (int I = 0; I < 4; ++I)
                Nakresli(Nakres, List, {{NaPapire * Pole.width(), I * Pole.height()}, Pole}, Pohledy[I],
                         NaPapire);
            EXPECT_EQ(Nakres.GetError().TextChyba(), "");
            if (NaPapire && qEnvironmentVariableIsSet("PICTURES")) {
                QImage L2(1600, 1200, QImage::Format_RGB32);
                L2.fill(Qt::white);
                for (int I = 0; I < 3; ++I) {
                    const QString Soubor = qEnvironmentVariable("PICTURES") + "/" + Nazev + QString::number(I) + ".dxf";
                    EXPECT_TRUE(Nakres.VystupDoDXF({.VystupniSoubor = Soubor, .OpenFile = false, .OpenFileDialog = false, .Pohled = Pohledy[I], .Vystup3D = I == 2}));
                    TCAD_Nakres D;
                    EXPECT_EQ(D.LoadFromDXFFile(Soubor), 0);
                    Nakresli(D, L2, {0, I * 400, 1600, 400}, I == 2 ? _qrv_ViewAxonometry : _qrv_ViewTop, true);
                }
                Uloz(L2, "DXF" + Nazev);
            }
        }
        Uloz(List, "Jednotka" + Nazev);
    }
}
