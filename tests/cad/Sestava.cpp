/*
 * Fills a drawing with a sample unit built from one table of chambers. NaplnSestavu hands the
 * drawing the element library first, then walks the table twice: once to set the chambers end to
 * end along X, once to put a point, a label and a dimension on them. The chambers go in before
 * anything else and in table order, the order in which the second walk numbers the points from 1.
 */
#include "Sestava.h"

static constexpr double Sirka = 600;
static constexpr double Vyska = 700;
static constexpr TColor TmaveModra = RGB(0, 0, 128);

const TKnihovnaElementu &DejKnihovnuSestavy()
{
    // Read once, at the first call, and kept until the program ends. NaplnSestavu gives a drawing
    // the bare address of this library, so it has to outlive the drawings.
    static const std::unique_ptr<TKnihovnaElementu> Knihovna = [] {
        auto K = std::make_unique<TKnihovnaElementu>();
        K->NactiSouborZdrojovychTextu(SESTAVA);
        return K;
    }();
    return *Knihovna;
}

// Width and height are the same for the whole row; just the length, the colour and the place along
// X differ.
static std::unique_ptr<TElementSceny> Komora(const QString &ANazev, double AX, double ADelka, TColor ABarva)
{
    auto Komora = std::make_unique<TElementSceny>(ANazev);
    Komora->NastavParametrR("DELKA", ADelka);
    Komora->NastavParametrR("SIRKA", Sirka);
    Komora->NastavParametrR("VYSKA", Vyska);
    Komora->NastavParametrR("BARVA_PODKLADU", ABarva);
    Komora->Poloha({AX, 0, 0});
    return Komora;
}

void NaplnSestavu(TCAD_Nakres &ONakres)
{
    const struct {
        const char *Element;
        const char *Popis;
        double Delka;
        TColor Barva;
    } Komory[] = {{"FILTR", "Filtr", 500, RGB(240, 240, 240)},
                  {"SKRIN", "Ohřívač", 700, RGB(255, 225, 200)}, // the chosen one
                  {"VENTILATOR", "Ventilátor", 1000, RGB(240, 240, 240)}};
    ONakres.KnihovnaElementu = &DejKnihovnuSestavy();

    // The left end of the next chamber: 0, 500, 1200, and 2200 after the last.
    double X = 0;
    for (const auto &K : Komory) {
        ONakres.PridejElementSceny(Komora(K.Element, X, K.Delka, K.Barva));
        X += K.Delka;
    }

    auto Hrdlo = std::make_unique<TElementSceny>("HRDLO");
    Hrdlo->NastavParametrR("R", 200);
    Hrdlo->NastavParametrR("H", 150);
    // Stands before the first chamber by its own H of 150, at half the width and half the height:
    // (-150, 300, 350).
    Hrdlo->Poloha({-150, Sirka / 2, Vyska / 2});
    ONakres.PridejElementSceny(std::move(Hrdlo));

    // The second walk adds up the same lengths again, so the middles fall at 250, 850 and 1700.
    X = 0;
    int I = 0;
    for (const auto &K : Komory) {
        const double Konec = X + K.Delka;
        ONakres.PridejElementSceny(std::make_unique<TPointElement>(
            Tqrv_Point3D{(X + Konec) / 2, Sirka / 2, Vyska / 2}, Tqrv_Vector_3D(), ++I));
        ONakres.PridejElementSceny(
            std::make_unique<TText>(Tqrv_Point3D{(X + Konec) / 2, 0, Vyska}, Tqrv_Vector_3D{0, 0, 1},
                                    TTextOut::TZarovnani{1, 1, 2}, "NA", K.Popis, TmaveModra, clWhite));
        ONakres.PridejElementSceny(std::make_unique<TKota>(Tqrv_Point3D{X, 0, 0}, Tqrv_Point3D{Konec, 0, 0},
                                                           Tqrv_Vector_3D{0, -1, -1}, 8, "NP",
                                                           QString::number(K.Delka), TmaveModra, TmaveModra));
        X = Konec;
    }
    // X has come to the right end by now, so this dimension reads 2200. Its 16, against the 8
    // above, keeps it apart from those of the chambers.
    ONakres.PridejElementSceny(std::make_unique<TKota>(Tqrv_Point3D{0, 0, 0}, Tqrv_Point3D{X, 0, 0},
                                                       Tqrv_Vector_3D{0, -1, -1}, 16, "NP",
                                                       QString::number(X), TmaveModra, TmaveModra));
    ONakres.PridejElementSceny(std::make_unique<TKota>(Tqrv_Point3D{X, 0, 0}, Tqrv_Point3D{X, 0, Vyska},
                                                       Tqrv_Vector_3D{1, -1, 0}, 18, "NL",
                                                       QString::number(Vyska), TmaveModra, TmaveModra));
    ONakres.PridejElementSceny(std::make_unique<TKota>(Tqrv_Point3D{X, 0, 0}, Tqrv_Point3D{X, Sirka, 0},
                                                       Tqrv_Vector_3D{1, 0, -1}, 18, "PL",
                                                       QString::number(Sirka), TmaveModra, TmaveModra));
    // Both arrows point to the right. At -150 the tip touches the spigot and the tail reaches out
    // to the left; at 2200 the tail stands at the unit and the tip is at the far end. The sign of
    // the place picks the case.
    for (const double Misto : {-150.0, X})
        ONakres.PridejElementSceny(std::make_unique<TSipka>(
            Tqrv_Point3D{Misto, Sirka / 2, Vyska / 2},
            TArrow::TTvar{
                .Smer = {Misto < 0 ? -12.0 : 12.0, 0, 0}, .Orientace = Misto < 0 ? 0 : 1, .Provedeni = 2},
            "NPA", TmaveModra, RGB(160, 200, 255)));
}
