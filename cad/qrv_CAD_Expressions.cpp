/*
 * Reads a component symbol by symbol and computes its expressions on the way, by recursive descent
 * without a syntax tree. Each level of precedence calls the next: a sum its terms, a term its
 * factors, and a factor comes back to the sum for what stands in parentheses. They share the
 * position FPozice and the budget FSpotreba, and Selhani leaves them all by an exception. While
 * FMaUcinek is false, symbols are still read and names still looked up, but a missing value, a
 * zero divisor or an infinite result is no error.
 */
#include "qrv_CAD_Expressions.h"

#include "qrv_MathUtils.h"
#include "qrv_StringBaseUtils.h"

// Clamped first, because converting a double outside the range of int is undefined. In the default
// rounding mode halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
int ZaokrouhliNaCele(double AHodnota)
{
    return int(std::nearbyint(ClampReal(AHodnota, INT_MIN, INT_MAX)));
}

// --- Symbols

void TVyrazy::Selhani(TChyba AChyba, const QString &AHlaseni, int AOcekavanySymbol) const
{
    throw TPopisChyby{AChyba, FPozice, AHlaseni, AOcekavanySymbol};
}

// Moving FPozice back refunds nothing, so symbols that are read twice count twice.
void TVyrazy::Spotrebuj(qint64 APrace)
{
    FSpotreba.Prace += APrace;
    if (FSpotreba.Prace > TSpotreba::MaxPrace)
        Selhani(_chDlouhyVstup);
}

void TVyrazy::PrectiSymbol()
{
    Spotrebuj(1);
    ++FPozice;
}

bool TVyrazy::Prijmi(int ASymbol)
{
    if (Symbol() != ASymbol)
        return false;
    PrectiSymbol();
    return true;
}

void TVyrazy::Ocekavej(int ASymbol)
{
    if (!Prijmi(ASymbol))
        Selhani(_chOcekavanySymbol, {}, ASymbol);
}

static bool JeCislice(int ASymbol)
{
    return ASymbol >= '0' && ASymbol <= '9';
}

static bool ZacinaNazev(int ASymbol)
{
    return (ASymbol >= 'A' && ASymbol <= 'Z') || (ASymbol >= 'a' && ASymbol <= 'z') || ASymbol == '_' ||
           ASymbol == '~' || (ASymbol >= 128 && ASymbol <= 254);
}

bool TVyrazy::JeNazev() const
{
    return ZacinaNazev(Symbol());
}

// At once, since most of a component is names.
QString TVyrazy::PrectiNazev()
{
    if (!JeNazev())
        Selhani(_qrv_CAD_err_UnSpecified);
    // JeNazev has seen a symbol, so FPozice lies inside the array. Digits may follow in a name but
    // not begin it.
    const auto Zacatek = FSymboly.begin() + FPozice;
    const auto Konec = std::find_if_not(
        Zacatek, FSymboly.end(), [](int ASymbol) { return ZacinaNazev(ASymbol) || JeCislice(ASymbol); });
    QString Nazev(Konec - Zacatek, Qt::Uninitialized);
    std::transform(Zacatek, Konec, Nazev.begin(), [](int ASymbol) { return QChar(char16_t(ASymbol)); });
    // Charged by length, as PrectiSymbol would have done one at a time.
    Spotrebuj(Nazev.size());
    FPozice += int(Nazev.size());
    return std::move(Nazev).toUpper();
}

QString TVyrazy::PrectiText()
{
    Ocekavej("'"_sym);
    QString Text;
    // Symbol() gives 0 past the end, which stops the loop; an unclosed text then fails at the
    // closing quote below.
    for (; Symbol() != 0 && Symbol() != "'"_sym; PrectiSymbol())
        Text += QChar(char16_t(Symbol()));
    Ocekavej("'"_sym);
    return Text;
}

double TVyrazy::PrectiCislo()
{
    if (!JeCislice(Symbol()))
        Selhani(_qrv_CAD_err_UnSpecified);
    double Cislo = 0;
    for (; JeCislice(Symbol()); PrectiSymbol())
        Cislo = 10 * Cislo + (Symbol() - '0');
    if (Prijmi('.')) {
        // Digit by digit, so that 0.3 is what three steps of 0.1 reach: loops of stored elements count on it.
        double Rad = 0.1;
        for (; JeCislice(Symbol()); PrectiSymbol()) {
            // For 0.3 this adds 0.1 * 3 = 0.30000000000000004, the same double as 0.1 + 0.1 + 0.1.
            Cislo += Rad * (Symbol() - '0');
            Rad *= 0.1;
        }
    }
    return Cislo;
}

// An unknown name is an error even in a branch that isn't taken. The reference leads to the stored
// variable, so writing through it changes the variable.
TPromenne::value_type &TVyrazy::PrectiPromennou()
{
    const QString Nazev = PrectiNazev();
    const auto Promenna = FPromenne.find(Nazev);
    if (Promenna == FPromenne.end())
        Selhani(_chNeznamyIdentifikator, Nazev);
    return *Promenna;
}

const THodnota &TVyrazy::PrectiHodnotuPromenne()
{
    const auto &[Nazev, Promenna] = PrectiPromennou();
    if (FMaUcinek && !Promenna.Platna)
        Selhani(_chNeniInicializovana, Nazev);
    return Promenna.Hodnota;
}

// --- Numbers

double TVyrazy::PrectiReal()
{
    // Caps the recursion, so that too many nested parentheses end in _chDlouhyVstup and not in a
    // stack overflow.
    const TVnoreni Vnoreni(*this);
    // The minus covers the whole first term: -2 * 3 is -(2 * 3). A factor cannot begin with one,
    // so 2 * -3 fails and 2 * (-3) is read.
    double Soucet = Prijmi('-') ? -PrectiClen() : PrectiClen();
    for (;;) {
        if (Prijmi('+'))
            Soucet += PrectiClen();
        else if (Prijmi('-'))
            Soucet -= PrectiClen();
        else
            break;
    }
    // Stops an overflow here, before infinity or NaN gets into a comparison or a stored value.
    if (FMaUcinek && !std::isfinite(Soucet))
        Selhani(_qrv_CAD_err_UnSpecified);
    return Soucet;
}

// a * b / c is a * (b / c), but a / b * c is (a / b) * c.
double TVyrazy::PrectiClen()
{
    const TVnoreni Vnoreni(*this);
    double Soucin = PrectiCinitel();
    for (;;) {
        // The recursion takes the rest of the term: 8 / 2 * 3 arrives here with 4 and gives 12.
        // Each * goes one level deeper, so a very long product can reach MaxVnoreni, which a long
        // sum doesn't.
        if (Prijmi('*'))
            return Soucin * PrectiClen();
        if (!Prijmi('/'))
            return Soucin;
        const double Delitel = PrectiCinitel();
        // In a branch that isn't taken the divisor may come from a variable without a value, so a
        // zero is skipped there.
        if (Delitel != 0)
            Soucin /= Delitel;
        else if (FMaUcinek)
            Selhani(_chDeleniNulou);
    }
}

double TVyrazy::PrectiCinitel()
{
    if (JeCislice(Symbol()))
        return PrectiCislo();
    if (JeNazev())
        return PrectiPrvek(PrectiHodnotuPromenne());
    // Functions are symbols of their own and not names. Whatever is left goes to PrectiFunkci,
    // which also rejects what is no function.
    if (!Prijmi("("_sym))
        return PrectiFunkci();
    const double Hodnota = PrectiReal();
    Ocekavej(")"_sym);
    return Hodnota;
}

// A number, or one coordinate of a point in an array. Points count from 0 here.
double TVyrazy::PrectiPrvek(const THodnota &AHodnota)
{
    if (AHodnota.Typ == _tReal)
        return AHodnota.HReal;
    // Other types count as 0, and no index is read after them.
    if (AHodnota.Typ != _t1D_points_array && AHodnota.Typ != _t3D_points_array)
        return 0;

    Ocekavej("("_sym);
    const double Index = std::nearbyint(PrectiReal());
    Ocekavej(")"_sym);
    QString Slozka = "X";
    if (AHodnota.Typ == _t3D_points_array) {
        Ocekavej(":"_sym);
        Slozka = PrectiNazev();
    }
    const double Tqrv_Point3D::*Souradnice = DejSouradnici(Slozka);
    const Tqrv_ArrayOfPoints3D &Body = AHodnota.HArrayOfPoints;
    // An index outside the array or an unknown coordinate gives 0 and no error: with three points,
    // P(2):X is that of the last one and P(3):X is 0.
    return Souradnice && Index >= 0 && Index < double(Body.size()) ? Body[std::size_t(Index)].*Souradnice : 0;
}

// The arguments of a function, from its name on.
Tqrv_ArrayOfReal TVyrazy::PrectiArgumenty(std::size_t ANejvyse)
{
    PrectiSymbol();
    Ocekavej("("_sym);
    Tqrv_ArrayOfReal Argumenty = {PrectiReal()};
    // The loop stops at ANejvyse, so a surplus argument meets the closing parenthesis expected
    // below: sin(30, 60) fails at the comma.
    while (Argumenty.size() < ANejvyse && (Prijmi(","_sym) || Prijmi(";"_sym)))
        Argumenty.push_back(PrectiReal());
    Ocekavej(")"_sym);
    return Argumenty;
}

// The symbol of the function is still unread here; PrectiArgumenty and PrectiPocetBodu step over
// it themselves.
double TVyrazy::PrectiFunkci()
{
    const auto Argument = [this] { return PrectiArgumenty(1)[0]; };
    const auto Uhel = [](double AHodnota, double (*AFunkce)(double)) {
        return IsInRangeReal(AHodnota, 0, 1) ? AFunkce(AHodnota) : 0;
    };
    switch (Symbol()) {
    case "sin"_sym:
        return SinDeg(Argument());
    case "cos"_sym:
        return CosDeg(Argument());
    case "arcsin"_sym:
        return Uhel(Argument(), ArcSinDeg);
    case "arccos"_sym:
        return Uhel(Argument(), ArcCosDeg);
    case "arctg"_sym:
        return ArcTanDeg(Argument());
    case "abs"_sym:
        return std::abs(Argument());
    case "round"_sym:
        return std::nearbyint(Argument());
    case "min"_sym:
        return MinOfReals(PrectiArgumenty());
    case "max"_sym:
        return MaxOfReals(PrectiArgumenty());
    case "exp"_sym: {
        const Tqrv_ArrayOfReal Argumenty = PrectiArgumenty(2);
        if (Argumenty.size() < 2)
            Selhani(_chMaloParametru);
        return PowerReal(Argumenty[0], Argumenty[1]);
    }
    case "count"_sym:
        return PrectiPocetBodu();
    default:
        Selhani(_qrv_CAD_err_UnSpecified);
    }
}

// Takes the name of an array, not an expression. Platna isn't asked for, so an array without a
// value can be counted too, but the type must fit even in a branch that isn't taken.
double TVyrazy::PrectiPocetBodu()
{
    PrectiSymbol();
    Ocekavej("("_sym);
    const auto &[Nazev, Promenna] = PrectiPromennou();
    if (!Promenna.Hodnota.JePole())
        Selhani(_chNesouladTypu, Nazev + ": " + TypToStr(Promenna.Hodnota.Typ) +
                                     " x _t1D_points_array ; _t2D_points_array ; _t3D_points_array");
    Ocekavej(")"_sym);
    return double(Promenna.Hodnota.HArrayOfPoints.size());
}

// Knows capitals only, which is what PrectiNazev delivers.
double Tqrv_Point3D::*DejSouradnici(const QString &ANazev)
{
    return ANazev == "X"   ? &Tqrv_Point3D::X
           : ANazev == "Y" ? &Tqrv_Point3D::Y
           : ANazev == "Z" ? &Tqrv_Point3D::Z
                           : nullptr;
}

// --- Conditions. All parts are computed, also when the first one decides.

bool TVyrazy::PrectiBoolean()
{
    const TVnoreni Vnoreni(*this);
    bool Plati = PrectiKonjunkci();
    // Not ||, because computing is also reading: a right side passed over would leave its symbols
    // in the way. Hence N <> 0 and 1 / N > 0 still fails with a division by zero when N is 0.
    while (Prijmi("or"_sym))
        Plati |= PrectiKonjunkci();
    return Plati;
}

bool TVyrazy::PrectiKonjunkci()
{
    bool Plati = PrectiPodminku();
    while (Prijmi("and"_sym))
        Plati &= PrectiPodminku();
    return Plati;
}

bool TVyrazy::PrectiPodminku()
{
    const TVnoreni Vnoreni(*this);
    // Takes the next condition only: not A and B is (not A) and B.
    if (Prijmi("not"_sym))
        return !PrectiPodminku();
    if (Prijmi("true"_sym))
        return true;
    if (Prijmi("false"_sym))
        return false;
    if (Prijmi("("_sym)) { // never the beginning of a comparison
        const bool Plati = PrectiBoolean();
        Ocekavej(")"_sym);
        return Plati;
    }
    if (JeNazev())
        return PrectiPodminkuPromenne();

    const int Zacatek = Symbol();
    // Other functions cannot open a condition: sin(X) > 0 fails here, while 0 < sin(X) is read.
    if (!JeCislice(Zacatek) && Zacatek != '-' && Zacatek != "min"_sym && Zacatek != "max"_sym &&
        Zacatek != "count"_sym && Zacatek != "exp"_sym)
        Selhani(_qrv_CAD_err_UnSpecified);
    return PrectiPorovnani();
}

bool TVyrazy::PrectiPodminkuPromenne()
{
    const int Zacatek = FPozice;
    const THodnota &Hodnota = PrectiHodnotuPromenne();
    switch (Hodnota.Typ) {
    case _tReal:
        // Back to the name, since it may open a longer sum, as in A + 1 > 2.
        FPozice = Zacatek;
        return PrectiPorovnani();
    case _tBoolean:
        return Hodnota.HBoolean;
    case _tString:
        if (Prijmi("="_sym))
            return Hodnota.HString == PrectiRetezec();
        if (Prijmi("<>"_sym))
            return Hodnota.HString != PrectiRetezec();
        return false;
    default:
        return false;
    }
}

// Equality is exact, without a tolerance. The order of the tests is free, because >= is one symbol
// and not > followed by =.
bool TVyrazy::PrectiPorovnani()
{
    const double A = PrectiReal();
    if (Prijmi("="_sym))
        return A == PrectiReal();
    if (Prijmi("<>"_sym))
        return A != PrectiReal();
    if (Prijmi(">"_sym))
        return A > PrectiReal();
    if (Prijmi("<"_sym))
        return A < PrectiReal();
    if (Prijmi(">="_sym))
        return A >= PrectiReal();
    if (Prijmi("<="_sym))
        return A <= PrectiReal();
    Selhani(_qrv_CAD_err_UnSpecified);
}

// --- Texts and values of any type

QString TVyrazy::PrectiRetezec()
{
    QString Text = PrectiClenRetezce();
    while (Prijmi('+'))
        Text += PrectiClenRetezce();
    return Text;
}

QString TVyrazy::PrectiClenRetezce()
{
    if (Symbol() == "'"_sym)
        return PrectiText();
    if (!JeNazev()) {
        if (!JeCislice(Symbol()) && Symbol() != '-')
            Selhani(_qrv_CAD_err_UnSpecified);
        // PrectiReal takes the whole sum, so 'L' + 1 + 2 joins L with 3. A variable is a member by
        // itself: 'L' + A + 2 joins three texts.
        return RealToText(PrectiReal(), 0);
    }
    const THodnota &Hodnota = PrectiHodnotuPromenne();
    if (Hodnota.Typ == _tBoolean)
        Selhani(_qrv_CAD_err_UnSpecified);
    return Hodnota.ConvertHodnota(_tString).HString;
}

THodnota TVyrazy::PrectiHodnotu()
{
    switch (Symbol()) {
    case "'"_sym:
        return PrectiText();
    case "true"_sym:
    case "false"_sym:
    case "not"_sym:
        return PrectiBoolean();
    }
    if (JeNazev()) {
        const int Zacatek = FPozice;
        const THodnota &Hodnota = PrectiHodnotuPromenne();
        const bool JePrvek = Hodnota.Typ == _t1D_points_array && Symbol() == "("_sym;
        if (Hodnota.Typ != _tReal && !JePrvek) {
            // Returning the value copies its points, so they are charged first; otherwise copying
            // large arrays in a loop would cost next to nothing.
            Spotrebuj(qint64(Hodnota.HArrayOfPoints.size()));
            return Hodnota;
        }
        // A number or an element of an array may begin a sum, so PrectiReal reads it again from
        // its name.
        FPozice = Zacatek;
    }
    return PrectiReal();
}
