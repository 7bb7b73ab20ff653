/*
 * Carries out component descriptions straight from their symbols, without building a tree first.
 * Analyzuj starts the outermost component through Preloz, which looks up its symbols and runs them
 * in a TBehSoucastky; a put statement calls Preloz again for the component that it places.
 * Branches that aren't taken are still read, with FMaUcinek off, because only reading moves
 * FPozice past them. Objects come back level by level, each time moved into the space of the
 * component around. Errors are thrown as TPopisChyby, collect the way through the put statements
 * and end in Analyzuj.
 */
#include "qrv_CAD_Interpreter.h"

#include "qrv_Arrays.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Statements.h"
#include "qrv_StringBaseUtils.h"

// --- TBehSoucastky

namespace {

// Runs a component: its declarations, and the statements that need more than arguments.
class TBehSoucastky : public TPrikazy {
public:
    // The names lead down to this component.
    TBehSoucastky(const TKnihovnaElementu &AKnihovna, const Tqrv_ArrayOfInteger &ASymboly,
                  const QStringList &AVlozeni, const TSoucastka &ASoucastka,
                  Tqrv_CAD_GraphicsParams &AParametry, TPromenne &APromenne, TSpotreba &ASpotreba)
        : TPrikazy(ASymboly, APromenne, ASpotreba, AParametry, ASoucastka.UzivatelskeParametry),
          FKnihovna(AKnihovna),
          FVlozeni(AVlozeni),
          FSoucastka(ASoucastka)
    {
    }

    Tqrv_CAD_Objects Proved(); // for once

private:
    void PrectiDeklaraci();
    TTyp PrectiTyp();
    THodnota PrectiKonstantu(TTyp ATyp);
    THodnota PrevedVstup(const TParametr &AParametr, TTyp ATyp) const;

    void ProvedPrikazy();
    bool ProvedRidiciPrikaz();
    void If();
    void For();
    void Set();
    void SetPrvek(Tqrv_ArrayOfPoints3D &ABody);
    void Put();
    Tqrv_CAD_GraphicsParams DejParametryVlozene() const;

    // The references have to outlive the run; the list of names is a copy of its own.
    const TKnihovnaElementu &FKnihovna;
    const QStringList FVlozeni;
    const TSoucastka &FSoucastka;
};

} // namespace

Tqrv_CAD_Objects TBehSoucastky::Proved()
{
    Ocekavej("component"_sym);
    // The name is only read past and not compared with the one that was looked up.
    PrectiNazev();
    Ocekavej("is"_sym);
    // After "var" at least one declaration has to follow; the list ends at the first symbol that
    // isn't a name.
    if (Prijmi("var"_sym))
        do
            PrectiDeklaraci();
        while (JeNazev());
    Ocekavej("begin"_sym);
    ProvedPrikazy();
    Ocekavej("endcomp"_sym);

    // Objects of placed components are in this list too, already moved by their own run, so
    // placements add up from the inside out: a point at X 10, in a component put at 100 within one
    // at 1000, goes to 110 and then to 1110.
    for (const Tqrv_CAD_ObjectPtr &Objekt : FObjekty)
        Objekt->Umisteni({FSoucastka.X, FSoucastka.Y, FSoucastka.Z},
                         {.X = FSoucastka.FiX, .Y = FSoucastka.FiY, .Z = FSoucastka.FiZ});
    // A member isn't moved on return by itself, and a vector of unique_ptr can't be copied. The
    // move takes the list away from this run.
    return std::move(FObjekty);
}

// --- Declarations

void TBehSoucastky::PrectiDeklaraci()
{
    const QString Nazev = PrectiNazev();
    if (FPromenne.contains(Nazev))
        Selhani(_chDuplicitniIdentifikator, Nazev);
    Ocekavej(":"_sym);
    const TTyp Typ = PrectiTyp();
    // Stays null if the variable is no input or the placing side gave no value for it.
    const TParametr *Vstup = Prijmi("input"_sym) ? FSoucastka.SeznamParametru.DejParametr(Nazev) : nullptr;
    std::optional<THodnota> Hodnota;
    // Read even if an input was given, because its symbols have to be passed; the input then wins.
    if (Prijmi("default"_sym))
        Hodnota = PrectiKonstantu(Typ);
    Ocekavej(";"_sym);
    if (Vstup)
        Hodnota = PrevedVstup(*Vstup, Typ);

    TPromenna &Promenna = FPromenne[Nazev];
    // With neither input nor default the variable exists but counts as having no value until set
    // or for gives it one.
    Promenna.Platna = Hodnota.has_value();
    if (Hodnota)
        Promenna.Hodnota = *Hodnota;
    // Comes last, since the assignment above brings the value's own type along, and set and for go
    // by the declared one.
    Promenna.Hodnota.Typ = Typ;
}

TTyp TBehSoucastky::PrectiTyp()
{
    if (Prijmi("real"_sym))
        return _tReal;
    if (Prijmi("string"_sym))
        return _tString;
    if (Prijmi("boolean"_sym))
        return _tBoolean;
    if (Prijmi("points_array_1D"_sym))
        return _t1D_points_array;
    if (Prijmi("points_array_2D"_sym))
        return _t2D_points_array;
    if (Prijmi("points_array_3D"_sym))
        return _t3D_points_array;
    // Selhani doesn't come back, so no return has to follow.
    Selhani(_qrv_CAD_err_UnSpecified);
}

THodnota TBehSoucastky::PrectiKonstantu(TTyp ATyp)
{
    // The minus is a symbol of its own and has to be taken before the number.
    const auto PrectiRealSeZnamenkem = [this] { return Prijmi('-') ? -PrectiCislo() : PrectiCislo(); };
    switch (ATyp) {
    case _tReal:
        return PrectiRealSeZnamenkem();
    case _tString:
        return PrectiText();
    case _tBoolean:
        if (Prijmi("true"_sym))
            return true;
        Ocekavej("false"_sym);
        return false;
    // (0, 100, -50) becomes three points with these values as X; Y and Z keep their defaults.
    case _t1D_points_array: {
        Tqrv_ArrayOfPoints3D Body;
        Ocekavej("("_sym);
        do
            Body.push_back({.X = PrectiRealSeZnamenkem()});
        while (Prijmi(","_sym));
        Ocekavej(")"_sym);
        return {ATyp, Body};
    }
    // Arrays of 2D and 3D points have no constant form. They get their values as an input or point
    // by point through set.
    default:
        Selhani(_qrv_CAD_err_UnSpecified);
    }
}

THodnota TBehSoucastky::PrevedVstup(const TParametr &AParametr, TTyp ATyp) const
{
    // Without AllowTypeConversion the types have to match exactly; the message names the parameter
    // and both types.
    if (AParametr.Hodnota.Typ != ATyp && !Parametry.AllowTypeConversion)
        Selhani(_chNesouladTypu,
                AParametr.Nazev + ": " + TypToStr(AParametr.Hodnota.Typ) + " x " + TypToStr(ATyp));
    return AParametr.Hodnota.ConvertHodnota(ATyp);
}

// --- Statements

void TBehSoucastky::ProvedPrikazy()
{
    // Lives as long as this list of statements. If and For come back here for their bodies, so
    // there is one for each level of nesting.
    const TVnoreni Vnoreni(*this);
    // Ends at the first symbol that begins no statement, such as else, endif, endfor or endcomp,
    // and leaves it to the caller to check which one it is. The last statement needs its ";" too.
    while (ProvedPrikaz() || ProvedRidiciPrikaz())
        Ocekavej(";"_sym);
}

bool TBehSoucastky::ProvedRidiciPrikaz()
{
    if (Prijmi("set"_sym))
        Set();
    else if (Prijmi("if"_sym))
        If();
    else if (Prijmi("for"_sym))
        For();
    else if (Prijmi("put"_sym))
        Put();
    else
        return false;
    return true;
}

void TBehSoucastky::If()
{
    // Inside a branch without effect neither part may act, so the outer state is joined to both
    // conditions and put back at the end. With the outer one false, an inner condition that holds
    // still gives false.
    const bool MaUcinek = FMaUcinek;
    const bool Plati = PrectiBoolean();
    Ocekavej("then"_sym);
    FMaUcinek = MaUcinek && Plati;
    ProvedPrikazy();
    if (Prijmi("else"_sym)) {
        FMaUcinek = MaUcinek && !Plati;
        ProvedPrikazy();
    }
    FMaUcinek = MaUcinek;
    Ocekavej("endif"_sym);
}

void TBehSoucastky::For()
{
    TPromenne::value_type &Promenna = PrectiPromennou();
    THodnota &Hodnota = Promenna.second.Hodnota;
    if (Hodnota.Typ != _tReal)
        Selhani(_chNesouladTypu, Promenna.first);
    FOddelovac = ","_sym;
    // Declarators of one declaration are evaluated from left to right, so start, end and step are
    // read in the order of the source.
    const double Od = Real(), Do = Real(), Krok = Real();
    // A step of zero would never reach the end. In a branch without effect it does no harm, as the
    // body is read only once there.
    if (FMaUcinek && Krok == 0)
        Selhani(_qrv_CAD_err_CycleStepZero);
    Ocekavej("do"_sym);

    Nastav(Promenna.second.Platna, true);
    Nastav(Hodnota.HReal, Od);
    // Each pass jumps back to this symbol and reads the body anew; after the last one FPozice
    // stands behind endfor.
    const int Telo = FPozice;
    const auto Projdi = [&] {
        // Charged on each pass to the account that one analysis shares among its nested
        // components.
        Spotrebuj(TSpotreba::PracePruchodu);
        FPozice = Telo;
        ProvedPrikazy();
        Ocekavej("endfor"_sym);
        Nastav(Hodnota.HReal, Hodnota.HReal + Krok);
    };
    // At least once, and downwards at most twice.
    Projdi();
    // From 1 to 3 by 1 the body runs with 1, 2 and 3 and leaves 4 in the variable; from 1 to 0 it
    // runs once. By -1, from 3 to 1 gives one pass and from 1 to 3 gives two, with 1 and 0. The
    // variable itself is tested, so a body that sets it changes the count.
    while (FMaUcinek && Hodnota.HReal <= Do) {
        Projdi();
        if (Krok < 0)
            break;
    }
}

void TBehSoucastky::Set()
{
    TPromenna &Promenna = PrectiPromennou().second;
    THodnota &Hodnota = Promenna.Hodnota;
    if (Hodnota.JePole()) {
        SetPrvek(Hodnota.HArrayOfPoints);
    } else {
        Ocekavej(":"_sym);
        Ocekavej("="_sym);
        // A real takes an expression, a text or a truth value only a constant. The declared type
        // decides what is read.
        const THodnota Nova = Hodnota.Typ == _tReal ? PrectiReal() : PrectiKonstantu(Hodnota.Typ);
        Nastav(Hodnota, Nova);
    }
    // An array counts as having a value from its first point on.
    Nastav(Promenna.Platna, true);
}

// Points count from 1 here.
void TBehSoucastky::SetPrvek(Tqrv_ArrayOfPoints3D &ABody)
{
    Ocekavej("("_sym);
    const int Index = ZaokrouhliNaCele(PrectiReal());
    Ocekavej(")"_sym);
    Ocekavej(":"_sym);
    // Null for a name that is no coordinate. The rest of the statement is read all the same, and
    // then nothing is set.
    double Tqrv_Point3D::*Souradnice = DejSouradnici(PrectiNazev());
    Ocekavej(":"_sym);
    Ocekavej("="_sym);
    const double Hodnota = PrectiReal();
    if (!FMaUcinek || !Souradnice || Index < 1)
        return;
    // Setting point 5 of an array of two adds three points, of which 3 and 4 keep default values.
    // The difference is taken in 64 bits with a sign, as an unsigned one would wrap round for a
    // smaller index. The charge comes before the memory is taken.
    if (const qint64 Pridano = Index - qint64(ABody.size()); Pridano > 0) {
        Spotrebuj(TSpotreba::PraceBodu * Pridano);
        ABody.resize(std::size_t(Index));
    }
    ABody[std::size_t(Index - 1)].*Souradnice = Hodnota;
}

// --- Placed components

// Adds the graphics objects. The names are those of the components around this one.
static void Preloz(const TKnihovnaElementu &AKnihovna, const QStringList &AVnejsi,
                   const TSoucastka &ASoucastka, Tqrv_CAD_GraphicsParams &AParametry, TPromenne &APromenne,
                   TSpotreba &ASpotreba, Tqrv_CAD_Objects &OObjekty)
{
    // Upper case throughout, so that the search for a circle below doesn't depend on how a put
    // statement spells the name.
    const QString Nazev = ASoucastka.Nazev.toUpper();
    const TSymboly Symboly = AKnihovna.DejLexikalniPopisElementu(Nazev);
    if (!Symboly)
        throw TPopisChyby{_qrv_CAD_err_ElementNotFound};
    if (Symboly->empty()) // a text or a comment in its source isn't closed
        throw TPopisChyby{_qrv_CAD_err_UnSpecified};
    // If A puts B and B puts A, the list is A, B when A comes up again. Each run gets its own
    // longer list, so the same component may still be put twice side by side.
    if (AVnejsi.contains(Nazev))
        throw TPopisChyby{_chCyclickeVlozeni};
    TBehSoucastky Beh(AKnihovna, *Symboly, AVnejsi + QStringList(Nazev), ASoucastka, AParametry, APromenne,
                      ASpotreba);
    // Handed on only after the whole run has succeeded. An error thus leaves the caller's list
    // without part of a component.
    Tqrv_CAD_Objects Objekty = Beh.Proved();
    std::move(Objekty.begin(), Objekty.end(), std::back_inserter(OObjekty));
}

void TBehSoucastky::Put()
{
    const int PoziceNazvu = FPozice;
    TSoucastka Vlozena;
    Vlozena.Nazev = PrectiNazev();
    FOddelovac = "at"_sym;
    // A braced list goes in order, so the position is read before the angles.
    for (double *Souradnice : {&Vlozena.X, &Vlozena.Y, &Vlozena.Z, &Vlozena.FiX, &Vlozena.FiY, &Vlozena.FiZ})
        *Souradnice = Real();
    if (Prijmi("where"_sym))
        do {
            const QString Nazev = PrectiNazev();
            Ocekavej("is"_sym);
            Vlozena.SeznamParametru.NastavParametr(Nazev, PrectiHodnotu());
        } while (Prijmi(","_sym));
    // All symbols of the statement are read by now. Leaving before the library is asked means that
    // a component named in a branch without effect needn't exist.
    if (!FMaUcinek)
        return;

    Spotrebuj(TSpotreba::PraceObjektu);
    Vlozena.UzivatelskeParametry = UzivatelskeParametry;
    Tqrv_CAD_GraphicsParams ParametryVlozene = DejParametryVlozene();
    // The placed component has variables of its own and sees nothing of this one's except what
    // "where" hands it.
    TPromenne Promenne;
    try {
        Preloz(FKnihovna, FVlozeni, Vlozena, ParametryVlozene, Promenne, FSpotreba, FObjekty);
    } catch (TPopisChyby &Chyba) { // is reported here, with the way down to it
        // Each level puts its own position and name in, so an error in C, put by B, put by A,
        // arrives with the place in A and the way B -> C. Caught by reference, the changed error
        // is what "throw" passes on.
        Chyba.ErrorPosition = PoziceNazvu;
        Chyba.ErrorMessage = AppendWithDelimiter(Vlozena.Nazev, Chyba.ErrorMessage, " -> ");
        throw;
    }
}

Tqrv_CAD_GraphicsParams TBehSoucastky::DejParametryVlozene() const
{
    // Starts from defaults, so what isn't copied here doesn't reach the placed component,
    // AllowTypeConversion and the Global flags among it.
    Tqrv_CAD_GraphicsParams Result;
    Result.ID = Parametry.ID;
    Result.IntID = Parametry.IntID;
    Result.ColorPen = Parametry.ColorPen;
    Result.ColorFill = Parametry.ColorFill;
    Result.ColorBackground = Parametry.ColorBackground;
    // Width, line style and brush go down only if they are marked as global; colours go down in
    // any case.
    if (Parametry.WidthPenGlobal)
        Result.WidthPen = Parametry.WidthPen;
    if (Parametry.StylePenGlobal)
        Result.StylePen = Parametry.StylePen;
    if (Parametry.StyleBrushGlobal)
        Result.StyleBrush = Parametry.StyleBrush;
    // The current label becomes the base for the labels of the placed component.
    Result.ZakladniNalepka = Parametry.Nalepka;
    Result.Blok = Parametry.Blok;
    Result.Hladina = Parametry.Hladina;
    Result.Viditelny = Parametry.Viditelny;
    Result.Font = Parametry.Font;
    return Result;
}

// --- TPopisAnalyza

void TPopisAnalyza::SetColor(int APen, int AFill, int ABack)
{
    ParametryPrekladu.ColorPen = DejBarvu(APen);
    ParametryPrekladu.ColorFill = DejBarvu(AFill);
    ParametryPrekladu.ColorBackground = DejBarvu(ABack);
}

// Where in its source a component has that symbol; 0 when the library doesn't hold the source.
static int DejZdrojovouPozici(const QString &APopis, int ASymbol)
{
    // The analysis is done again, as the symbols that the library hands out come without their
    // places in the source.
    const auto Vystup = ProvedLexikalniAnalyzu(APopis);
    if (!Vystup)
        return 0;
    const Tqrv_ArrayOfInteger &Pozice = Vystup->ZdrojovePozice;
    // A symbol past the end gets the last known place. The test for empty has to come first,
    // because back() is evaluated even when the default isn't needed.
    return Pozice.empty() ? 0 : ArrayItemOrDefault(Pozice, ASymbol, Pozice.back());
}

bool TPopisAnalyza::Analyzuj(const TSoucastka &ASoucastka, Tqrv_CAD_Objects &OObjekty)
{
    FChyba = {};
    // Names left from an earlier run would be reported as duplicates.
    FPromenne.clear();
    ParametryPrekladu.ID = ASoucastka.ID;
    ParametryPrekladu.IntID = ASoucastka.IntID;
    try {
        if (ASoucastka.Nazev.isEmpty())
            throw TPopisChyby{_qrv_CAD_err_ElementNoName};
        if (!KnihovnaElementu)
            throw TPopisChyby{_qrv_CAD_err_NoLibrary};
        // New for each analysis and passed down by reference, so the nested components draw on one
        // account.
        TSpotreba Spotreba;
        Preloz(*KnihovnaElementu, {}, ASoucastka, ParametryPrekladu, FPromenne, Spotreba, OObjekty);
        return true;
    } catch (const TPopisChyby &Chyba) {
        FChyba = Chyba;
    }
    // The put statements have gathered B -> A; with the outermost name in front it reads A -> B ->
    // A.
    if (FChyba.ErrorNumber == _chCyclickeVlozeni) // the whole circle
        FChyba.ErrorMessage = ASoucastka.Nazev + " -> " + FChyba.ErrorMessage;
    // Until here the position counts symbols of the outermost component, as the put statements
    // moved it there, so that component's source is the one to look in.
    if (KnihovnaElementu)
        FChyba.ErrorPosition =
            DejZdrojovouPozici(KnihovnaElementu->DejPopisElementu(ASoucastka.Nazev), FChyba.ErrorPosition);
    return false;
}

// --- TPopisChyby

QString TPopisChyby::TextChyba() const
{
    // Indexed by ErrorNumber, so the order has to follow that of the error numbers, and a new
    // number needs its text at the same place.
    static const char *const Texty[] = {"Bez chyby",
                                        "Neznámá chyba",
                                        "Nezadáno jméno elementu",
                                        "Nebyla nastavena knihovna elementů",
                                        "Byl očekáván symbol",
                                        "Popis součástky je příliš dlouhý",
                                        "Proměnná není inicializována",
                                        "Nesoulad typů",
                                        "Duplicitní identifikátor",
                                        "Neznámý identifikátor",
                                        "Dělení nulou",
                                        "Byl očekáván další parametr",
                                        "Došlo k zacyklení příkazu put",
                                        "Nenalezen element",
                                        "Krok cyklu je nula"};
    if (ErrorNumber == _chNeni)
        return {};
    QString Text = Texty[ErrorNumber];
    // Here the message and the expected symbol share one pair of quotes, with a comma between
    // them.
    if (ErrorNumber == _chOcekavanySymbol)
        Text += " \"" + AppendWithDelimiter(ErrorMessage, SymbolToStr(ErrorExpectedSymbol), ", ") + "\"";
    else if (!ErrorMessage.isEmpty())
        Text += " \"" + ErrorMessage + "\" ";
    return Text + " !";
}
