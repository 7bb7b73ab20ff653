#pragma once

#include "Output.h"

// A table of prices. Its columns become as wide as their content asks, so no figure is ever cut:
//
//     TCenovaTabulka Tabulka(Output, {{.Nadpis = "Název", .Druh = TSloupecCen::Nazev},
//                                     {.Nadpis = "Cena", .Sirka = 18, .Zarovnani = TTextAlign::Right}});
//     Tabulka.PridejRadek({"Filtr", "12 500"});
//     Tabulka.PridejSoucet("Celkem", "12 500");
//     Tabulka.Tiskni();
struct TSloupecCen {
    enum TDruh {
        Cely,   // is never wrapped
        Pozice, // gives room to the others first
        Nazev,  // these two share the rest
        Typ
    };

    QString Nadpis;
    double Sirka = 0; // mm, when that is enough
    TTextAlign Zarovnani = TTextAlign::Left;
    TDruh Druh = Cely;
};

class TCenovaTabulka {
public:
    TCenovaTabulka(TOutput &AOutput, std::vector<TSloupecCen> ASloupce, double APodilNazvu);

    struct TBunka {
        QString Text; // lines end in CR
        std::optional<TTextAlign> Zarovnani = {};
    };
    void PridejRadek(const std::vector<TBunka> &ABunky, bool ATucne = false);
    // Reaches from the second column over as many more as there are texts.
    void PridejPoznamku(const QString &APoznamka);
    // These two stay on the page of the line above them. AHodnota takes the last columns.
    void PridejSoucet(const QString &APopis, const QString &AHodnota, int ASloupcuHodnoty);
    void PridejDodatek(const QString &AText); // over the whole width
    void PridejCaru();                        // below the last line
    void Tiskni();                            // at the output's position, which moves below it

private:
    int NovyRadek(bool ATucne);
    int NovyRadekPodPolozkami(bool ATucne);
    void NastavSirky();
    double DejSirku(int ASloupec, bool AZalomit) const;
    void ZmensiPismo(); // of texts that would fill more than the page

    TOutput &T;
    const std::vector<TSloupecCen> FSloupce;
    const double FPodilNazvu; // of the room for name and type
    Tqrv_Table FTabulka;
};
