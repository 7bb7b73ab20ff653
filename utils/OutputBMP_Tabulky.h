#pragma once

#include "OutputBMP.h"

// Prints one table, over as many pages as it needs. On each page the lines come last, on top of the
// backgrounds.
class TTiskTabulky {
public:
    TTiskTabulky(TOutputBMP &AOutput, Tqrv_Table &ATable, double AX, double AY)
        : Output(AOutput), Table(ATable), X(AX), Y(AY)
    {
    }

    void Tiskni();

private:
    // What a page holds of a row: all of it, unless it is taller than a page.
    struct TCastRadku {
        int Radek;
        double Y;
        double Vyska;
        bool Zacatek = true;
        bool Konec = true;
    };
    struct TRadkyTextu {
        int Prvni;
        int Pocet;
    };

    bool VejdeSe(double AVyska) const { return !Output.FIsBelowBody(Y + AVyska); }
    double PotrebnaVyska(int ARadek) const;
    double DolniOkraj(const TCastRadku &ACast, const Tqrv_TableCell &ABunka) const;

    void UrciHlavicku();
    void ZalomStranku(bool ASHlavickou);
    void TiskniRadek(int ARadek);
    void TiskniDlouhyRadek(int ARadek);

    void TiskniBunku(const TCastRadku &ACast, int ASloupec, const TRadkyTextu &ARadky);
    void TiskniText(const TCastRadku &ACast, int ASloupec, const TRadkyTextu &ARadky);
    void TiskniCary(); // of all rows of the page
    void TiskniCaru(const Tqrv_TableLine &ACara, double AX1, double AY1, double AX2, double AY2);

    TOutputBMP &Output;
    Tqrv_Table &Table;
    const double X;
    double Y; // of the next row
    int PrvniHlavicka = 1;
    int PosledniHlavicka = 0;
    std::vector<TCastRadku> Vytisteno; // on the page
};
