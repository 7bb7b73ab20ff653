#pragma once

#include "qrv_CAD_Interpreter.h"
#include "qrv_CAD_Lexer.h"

// What one element of a drawing uses up, with all that it places. Real ones stay far below these limits: only
// a mistake, such as a loop without an end, goes beyond 20 000 objects or 200 000 passes.
struct TSpotreba {
    static constexpr qint64 MaxPrace = 10'000'000; // symbols read and points copied, and for each
    static constexpr qint64 PraceObjektu = 500;    // object or placed component
    static constexpr qint64 PraceBodu = 50;        // point that stays
    static constexpr qint64 PracePruchodu = 50;    // pass of a loop
    static constexpr int MaxVnoreni = 200;

    qint64 Prace = 0;
    int Vnoreni = 0; // of statements, expressions and placed components
};

// Reads a component symbol by symbol, and computes the expressions in it on the way. What cannot be read
// throws a TPopisChyby, since an error ends the whole element from whatever depth.
class TVyrazy {
public:
    // --- Symbols

    int Symbol() const { return FPozice < int(FSymboly.size()) ? FSymboly[FPozice] : 0; } // the next one
    bool Prijmi(int ASymbol); // reads it when it is the next one
    void Ocekavej(int ASymbol);
    bool JeNazev() const; // whether a name comes next
    QString PrectiNazev();
    QString PrectiText();                     // in quotes
    double PrectiCislo();                     // of digits
    TPromenne::value_type &PrectiPromennou(); // whether it has a value or not
    const THodnota &PrectiHodnotuPromenne();  // which it must have

    // The position is that of the next symbol; the source isn't there.
    [[noreturn]] void Selhani(TChyba AChyba, const QString &AHlaseni = {}, int AOcekavanySymbol = 0) const;

    // --- Expressions

    double PrectiReal();
    bool PrectiBoolean();
    QString PrectiRetezec(); // texts and numbers joined by "+"
    THodnota PrectiHodnotu();

protected:
    TVyrazy(const Tqrv_ArrayOfInteger &ASymboly, TPromenne &APromenne, TSpotreba &ASpotreba)
        : FSpotreba(ASpotreba), FPromenne(APromenne), FSymboly(ASymboly)
    {
    }

    void Spotrebuj(qint64 APrace);

    class TVnoreni { // while it lives, one level deeper
    public:
        explicit TVnoreni(TVyrazy &AVyrazy) : FSpotreba(AVyrazy.FSpotreba)
        {
            if (FSpotreba.Vnoreni == TSpotreba::MaxVnoreni)
                AVyrazy.Selhani(_chDlouhyVstup);
            ++FSpotreba.Vnoreni;
        }
        ~TVnoreni() { --FSpotreba.Vnoreni; }
        TVnoreni(const TVnoreni &) = delete;
        TVnoreni &operator=(const TVnoreni &) = delete;

    private:
        TSpotreba &FSpotreba;
    };

    int FPozice = 0; // of the next symbol
    // What stands in a branch that isn't taken has none, but it must be right all the same.
    bool FMaUcinek = true;
    TSpotreba &FSpotreba;
    TPromenne &FPromenne;

private:
    void PrectiSymbol();
    double PrectiClen();
    double PrectiCinitel();
    double PrectiPrvek(const THodnota &AHodnota);
    double PrectiFunkci();
    Tqrv_ArrayOfReal PrectiArgumenty(std::size_t ANejvyse = SIZE_MAX);
    double PrectiPocetBodu();
    bool PrectiKonjunkci();
    bool PrectiPodminku();
    bool PrectiPodminkuPromenne();
    bool PrectiPorovnani();
    QString PrectiClenRetezce();

    const Tqrv_ArrayOfInteger &FSymboly;
};

int ZaokrouhliNaCele(double AHodnota); // within the range of whole numbers

// The coordinate of points that is called X, Y or Z; null for other names.
double Tqrv_Point3D::*DejSouradnici(const QString &ANazev);
