/*
 * Translates between the numbers used for product lines, catalogue codes and chamber sides and
 * their names, letters and display texts, and offers helpers for formatting, references in texts
 * and natural sorting. Most lookups use the position in a fixed list as the number, so reordering
 * a list changes what its numbers mean. Sizes, fan tables and local values come from Kontext(),
 * which has to be filled before they are asked for.
 */
#include "Rady.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_Arrays.h"
#include "qrv_LangVersions.h"

// --- Product lines

QString DejNazevRady(int IRada)
{
    static const QStringList Nazvy = {"", "GURAN", "FENKO", "DAVLA", "KVS", "KVT", "KVS_PR", "BRIMO"};
    // A number outside the list gives an empty name, which DejOznaceniRady returns without looking
    // for a translation.
    return Nazvy.value(IRada);
}

QString DejOznaceniRady(int IRada, const QString &ILangVersionID)
{
    const QString Nazev = DejNazevRady(IRada);
    return Nazev.isEmpty() ? Nazev : GetLangText("TextOznaceniRady_" + Nazev, Nazev, ILangVersionID);
}

const TTabulkaHodnot *DejTabulkuRady(int IRada)
{
    return IRada >= 0 && IRada < PocetRad ? Kontext().Ventilatory[IRada].get() : nullptr;
}

static std::vector<int> DejVelikostiVentilatoru(const TTabulkaHodnot &ATabulka)
{
    std::vector<int> Velikosti;
    // Several rows may share a size; each size is taken once, in the order of its first row.
    for (int I = 0; I < ATabulka.GetRowIDs().size(); ++I)
        if (const int Velikost = ATabulka.GetValueInteger(I, "VELIKOST"); !ArrayContains(Velikosti, Velikost))
            Velikosti.push_back(Velikost);
    return Velikosti;
}

std::vector<int> DejSeznamVelikosti(int IRada)
{
    // The table is dereferenced without a check, so a fan line must have its table loaded.
    if (JeRadaVentilatoru(IRada))
        return DejVelikostiVentilatoru(*DejTabulkuRady(IRada));
    std::vector<int> Velikosti;
    // The name is a copy because CutToken shortens it: "GURAN_010" splits into "GURAN" and "010",
    // which gives size 10. Columns of other lines and those without a positive number are skipped.
    for (QString Sloupec : Kontext().Rozmery->GetColIDs()) // "GURAN_010"
        if (const QString Rada = CutToken(Sloupec, "_"); !Rada.isEmpty() && Rada == DejNazevRady(IRada))
            if (const int Velikost = int(TextToInteger(Sloupec)); Velikost > 0)
                Velikosti.push_back(Velikost);
    return Velikosti;
}

// --- Codes of the catalogue

const QStringList &KodyVyrobcu()
{
    static const QStringList Kody = {"", "NVR", "ZA", "TCHKL", "HEAT", "VUD", "LLC"};
    return Kody;
}

const QStringList &KodyProvedeni()
{
    static const QStringList Kody = {"", "POZINK", "EMAIL", "AKV1", "AKV2"};
    return Kody;
}

const QStringList &TvaryVymeniku()
{
    static const QStringList Kody = {"KRIZOVY", "PROTIPROUDY"};
    return Kody;
}

static int DejIndexKodu(const QStringList &AKody, const QString &IKod, int ANeznamy)
{
    // Only the searched code is put in capitals, so the lists themselves must be in capitals:
    // "pozink" is found as "POZINK" and gives 1.
    const int Index = int(AKody.indexOf(IKod.toUpper()));
    return Index < 0 ? ANeznamy : Index;
}

int DejDruhFiltru(const QString &IKod)
{
    return DejIndexKodu({"", "DESK", "DESK_V", "KAPS", "RAM"}, IKod, 0);
}

int DejProstredi(const QString &IKod)
{
    // Unknown codes need a number of their own here, because 0 already means "BNV".
    return DejIndexKodu({"BNV", "EX1", "EX1-FM", "EX2-FM"}, IKod, 255);
}

int DejIndexProvedeni(const QString &IKod)
{
    return DejIndexKodu(KodyProvedeni(), IKod, 0);
}

// Those of second places are only shown.
static const QStringList &PismenaMist()
{
    static const QStringList Pismena = {"P", "H", "L", "D", "R", "F", "PS", "", "PH"};
    return Pismena;
}

TMistoPripojeni DejMistoZPismene(const QString &IPismeno)
{
    // Only the first six letters are searched, so "PS" gives _stNezvoleno. So does an empty text,
    // as the empty entry stands further back.
    return TMistoPripojeni(DejIndexKodu(PismenaMist().first(6), IPismeno, _stNezvoleno));
}

QString DejPismenoMista(TMistoPripojeni IMisto)
{
    return PismenaMist().value(IMisto);
}

// --- Sides of a chamber

constexpr TMistoPripojeni Strany[] = {_stL, _stP, _stKS, _stOS, _stH, _stD}; // from number 1

int DejCisloStrany(TMistoPripojeni IMisto)
{
    // _stL gives 1 and _stD gives 6; second places are not in the list and give 0. DejMistoStrany
    // is the way back and answers numbers outside 1 to 6 with _stNezvoleno.
    const auto *Strana = std::find(std::begin(Strany), std::end(Strany), IMisto);
    return Strana == std::end(Strany) ? 0 : int(Strana - Strany) + 1;
}

TMistoPripojeni DejMistoStrany(int ICislo)
{
    return ICislo >= 1 && ICislo <= int(std::size(Strany)) ? Strany[ICislo - 1] : _stNezvoleno;
}

TOsa DejOsuMista(TMistoPripojeni IMisto)
{
    // Second places share the axis of their face. Whatever is not listed falls to X, including
    // _stNezvoleno.
    switch (IMisto) {
    case _stH:
    case _stD:
    case _stHL:
    case _stDP:
        return _osaZ;
    case _stOS:
    case _stKS:
    case _stOSL:
    case _stKSP:
        return _osaY;
    default:
        return _osaX;
    }
}

bool JeNaKonciOsy(TMistoPripojeni IMisto)
{
    // Tells the faces at the higher coordinate, and only by their main places: a second place
    // gives false on either end.
    return IMisto == _stP || IMisto == _stOS || IMisto == _stH;
}

// --- Texts

QString DejTextHodnoceniErP(int IHodnoceni)
{
    static const QStringList Texty = {"---", "ErP 2016", "2018"};
    return Texty.value(IHodnoceni);
}

QString DejNazevPohledu(int IPohled, const QString &ILangVersionID)
{
    switch (IPohled) {
    case _pohledZpredu:
        return GetLangText("TextPohledZpredu", "Pohled zpředu", ILangVersionID);
    case _pohledShora:
        return GetLangText("TextPohledShora", "Pohled shora", ILangVersionID);
    case _pohledPerspektiva:
        return GetLangText("TextPohledZPerspektivy", "Pohled z perspektivy", ILangVersionID);
    default:
        return {};
    }
}

QString DejTextOznaceniVzduchu(bool IPrivod, bool IVzduchVen, bool ICirkulace, const QString &ILangVersionID)
{
    // Recirculated air has one text of its own, whatever the other two flags say.
    return ICirkulace ? GetLangText("TextVzduchOznaceni_Cirkulacni", {}, ILangVersionID)
                      : GetLangTextAB("TextVzduchOznaceni", IPrivod, IVzduchVen, {}, ILangVersionID);
}

QString DejTextPopisuVzduchu(bool IPrivod, bool IVzduchVen, bool ICirkulace, const QString &ILangVersionID)
{
    return ICirkulace ? GetLangText("TextVzduchPopis_Cirkulační_m", {}, ILangVersionID)
                      : GetLangTextAB("TextVzduchPopis_m", IPrivod, IVzduchVen, {}, ILangVersionID);
}

int DejCisloZTextu(const QString &IText)
{
    // Digits are joined from the whole text, so "10/2" gives 102 and a minus sign is lost.
    return int(TextToInteger(KeepCharsInSet(IText, TCharSet::Range('0', '9'))));
}

QString FormatujCislo(double ICislo)
{
    // The comparison is exact: 1250 is written without decimals, 2.004 with two.
    return RealToText(ICislo, ICislo == std::nearbyint(ICislo) ? 0 : 2, {.Thousands = " "});
}

QString NahradLokalniHodnoty(const QString &IText, const QString &IField)
{
    const TLokalniHodnotyData *Hodnoty = Kontext().LokalniHodnoty.get();
    QString Text = IText;
    // Each round replaces the first reference and then searches from the beginning again, so
    // references inside inserted values are resolved too. The limits on rounds and growth end a
    // value that refers to itself; what is left then stays in the text.
    for (int I = 0; I < MaxReferenceRounds && Text.size() < IText.size() + MaxReferenceGrowth; ++I) {
        const int Zacatek = int(Text.indexOf("#("));
        const int Konec = Zacatek < 0 ? -1 : int(Text.indexOf(')', Zacatek));
        if (Konec < 0)
            break;
        // In "A #(X) B" the reference starts at 2 and ends at 5, so the key is the one character
        // at 4 and four characters are replaced. Without local values the reference simply
        // disappears.
        const QString Klic = Text.mid(Zacatek + 2, Konec - Zacatek - 2);
        Text.replace(Zacatek, Konec - Zacatek + 1, Hodnoty ? Hodnoty->GetValue(Klic, IField) : QString());
    }
    return Text;
}

// --- Natural order

static bool JeCislice(QChar AZnak)
{
    return AZnak >= '0' && AZnak <= '9';
}

// Cuts off the digits at the beginning of a text, or what stands before the first digit.
static QString OdeberUsek(QString &AText)
{
    int Delka = 0;
    // The length is tested first, so an empty text never reaches AText[0] and gives an empty
    // piece.
    while (Delka < AText.size() && JeCislice(AText[Delka]) == JeCislice(AText[0]))
        ++Delka;
    const QString Usek = AText.left(Delka);
    AText.remove(0, Delka);
    return Usek;
}

static bool ZacinaCislici(const QString &AText)
{
    return !AText.isEmpty() && JeCislice(AText[0]);
}

int PorovnejPrirozene(const QString &A, const QString &B)
{
    QString ZbytekA = A.toUpper();
    QString ZbytekB = B.toUpper();
    // The loop below relies on this exit: it stops at the first differing piece, and equal texts
    // would never yield one.
    if (ZbytekA == ZbytekB)
        return 0;
    QString UsekA, UsekB;
    while (UsekA == UsekB) {
        UsekA = OdeberUsek(ZbytekA);
        UsekB = OdeberUsek(ZbytekB);
    }
    // "K9" and "K10" share "K", then 9 < 10 puts "K9" first, where plain text order would not. If
    // either piece is not digits, or one text has ended, they are compared as text, so "K" comes
    // before "K1".
    const bool AJeMensi = ZacinaCislici(UsekA) && ZacinaCislici(UsekB)
                              ? TextToInteger(UsekA) < TextToInteger(UsekB)
                              : UsekA < UsekB;
    return AJeMensi ? -1 : 1;
}
