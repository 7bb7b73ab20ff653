/*
 * Reads a drawing in DXF text form into graphics objects. TSkupiny cuts the text into groups,
 * CtiZaznam gathers those of one entity into a TZaznamDxf, and the table Entity picks the method
 * that makes objects from it, in the drawing or in a block. Inserted blocks are merely noted while
 * reading; Rozloz puts in the copies once the sections have been read. The methods of TCteniDXF
 * share one position in the text, which has already passed the entity when its method runs. A
 * broken rule throws out of all this, and the caller's list stays as it was.
 */
#include "qrv_CAD_DXF_Import.h"

#include "CodePage.h"
#include "Files.h"
#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Curves.h"
#include "qrv_CAD_Lines.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextSize.h"

#include <bitset>
#include <charconv>
#include <QStringConverter>

namespace {

class TPoskozenySoubor : public std::exception {};

// A failed condition gives up the whole file, not just the entity at hand: LoadFromBytes catches
// the exception and returns -1.
void Vyzaduj(bool APodminka)
{
    if (!APodminka)
        throw TPoskozenySoubor();
}

template<class T>
std::optional<T> CtiCislo(std::string_view AText)
{
    T Cislo = 0;
    const char *const Konec = AText.data() + AText.size();
    const auto [Precteno, Chyba] = std::from_chars(AText.data(), Konec, Cislo);
    // The number has to fill the whole text: "12" is taken, while "12a", an empty text, a leading
    // plus or a value out of range gives none.
    return Chyba == std::errc() && Precteno == Konec ? std::optional(Cislo) : std::nullopt;
}

int DejCeleCislo(std::string_view AText)
{
    return CtiCislo<int>(AText).value_or(0);
}

QString DejText(std::string_view AText)
{
    return QString::fromUtf8(AText.data(), qsizetype(AText.size()));
}

double DejCislo(std::string_view AText)
{
    const std::optional<double> Cislo = CtiCislo<double>(AText);
    return Cislo && std::isfinite(*Cislo) ? *Cislo : TextToReal(DejText(AText)); // such as "+1,5"
}

// What the file consists of: pairs of lines, a group code and its value. Comments are passed over. Beyond the
// end stands a group 0 without a value.
class TSkupiny {
public:
    explicit TSkupiny(std::string_view AText) : FText(AText) { Dalsi(); }

    void Dalsi()
    {
        do {
            const std::string_view RadekKodu = DejRadek();
            // Asked between the two lines, so that a last pair of 0 and EOF still counts although
            // nothing follows it. A code without a line for its value is the end.
            JeKonec = FText.empty();
            Kod = JeKonec ? 0 : DejCeleCislo(RadekKodu);
            Hodnota = DejRadek();
        } while (Kod == Komentar);
    }
    bool Je(int AKod, std::string_view AHodnota) const { return Kod == AKod && Hodnota == AHodnota; }

    int Kod = 0;
    std::string_view Hodnota;
    bool JeKonec = false;

private:
    static constexpr int Komentar = 999;

    std::string_view DejRadek() // without blanks around it
    {
        const auto JeKonecRadku = [](char Znak) { return Znak == '\n' || Znak == '\r'; };
        const std::size_t Delka = std::find_if(FText.begin(), FText.end(), JeKonecRadku) - FText.begin();
        std::string_view Radek = FText.substr(0, Delka);
        // For "10\r\n5" Delka is 2 and four characters go. The last line may lack its line end,
        // hence the limit.
        FText.remove_prefix(std::min(FText.size(), Delka + (FText.substr(Delka, 2) == "\r\n" ? 2 : 1)));

        const auto JeMezera = [](char Znak) { return static_cast<unsigned char>(Znak) <= ' '; };
        while (!Radek.empty() && JeMezera(Radek.front()))
            Radek.remove_prefix(1);
        while (!Radek.empty() && JeMezera(Radek.back()))
            Radek.remove_suffix(1);
        return Radek;
    }

    // Points into the caller's text, as Hodnota does, so that text must outlive the reader.
    std::string_view FText; // the lines that follow
};

// The values of one entity, by their group codes.
class TZaznamDxf {
public:
    // Besides the three texts, codes 10 to 79 are kept as numbers and others are passed over. When
    // a code comes again its last value stays; groups 10 and 20 also keep all of theirs in the
    // lists.
    void Uloz(int AKod, std::string_view AHodnota)
    {
        if (AKod == 1)
            Text = DejText(AHodnota);
        else if (AKod == 2)
            Nazev = DejText(AHodnota);
        else if (AKod == 8)
            Hladina = DejText(AHodnota);
        else if (AKod >= 10 && AKod < int(Cisla.size())) {
            Cisla[AKod] = DejCislo(AHodnota);
            Uvedena.set(AKod);
        }
        if (AKod == 10)
            VrcholyX.push_back(Cisla[AKod]);
        else if (AKod == 20)
            VrcholyY.push_back(Cisla[AKod]);
    }

    bool Ma(int AKod) const { return Uvedena[AKod]; }
    double operator[](int AKod) const { return Cisla[AKod]; } // 0 for a group that is missing
    // Clamped first, since converting a double beyond the range of int is undefined.
    int DejCele(int AKod) const { return int(ClampReal(Cisla[AKod], INT_MIN, INT_MAX)); }
    // AKod is the group of X: 11 reads groups 11, 21 and 31.
    Tqrv_Point3D DejBod(int AKod) const { return {Cisla[AKod], Cisla[AKod + 10], Cisla[AKod + 20]}; }

    QString Text;
    QString Nazev;
    QString Hladina;
    Tqrv_ArrayOfReal VrcholyX; // every value of group 10, for entities that repeat it
    Tqrv_ArrayOfReal VrcholyY;

private:
    std::array<double, 80> Cisla = {};
    std::bitset<80> Uvedena;
};

class TCteniDXF {
public:
    TCteniDXF(std::string_view AText, bool ALangVersionTranslate)
        : FSkupiny(AText), FLangVersionTranslate(ALangVersionTranslate)
    {
    }

    Tqrv_CAD_Objects Precti();

private:
    // A block that stands inside another one, or in the drawing.
    struct TVlozeni {
        QString Blok;
        Tqrv_Point3D Bod;
        double Uhel;
        std::size_t Misto; // before that object
    };
    struct TBlok {
        Tqrv_Point3D Pocatek;
        Tqrv_CAD_Objects Objekty;
        std::vector<TVlozeni> Vlozeni;
        // Set while Rozloz is at work on this block and its list of objects is partly emptied.
        bool Rozklada = false;
    };

    void CtiSekci();
    void CtiBlok();
    void CtiEntitu(TBlok &ABlok);
    TZaznamDxf CtiZaznam(); // up to the next entity
    bool JeKonecSekce() const;

    using TCtiEntitu = void (TCteniDXF::*)(const TZaznamDxf &AZaznam, TBlok &ABlok);
    static const std::map<std::string_view, TCtiEntitu> Entity;
    void Line(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void PolyLine(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void LWPolyLine(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Solid(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Face(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Circle(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Arc(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Text(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Dimension(const TZaznamDxf &AZaznam, TBlok &ABlok);
    void Insert(const TZaznamDxf &AZaznam, TBlok &ABlok);

    template<class T, class... TArgs>
    T &Pridej(TBlok &ABlok, const TArgs &...AArgs)
    {
        auto Objekt = std::make_unique<T>(AArgs..., Tqrv_StringList());
        // The object lives on the heap, so the reference stays good when the list grows.
        T &Result = *Objekt;
        PridejObjekt(ABlok.Objekty, std::move(Objekt));
        return Result;
    }
    void PridejObjekt(Tqrv_CAD_Objects &OObjekty, Tqrv_CAD_ObjectPtr AObjekt);

    void Rozloz(TBlok &ABlok, int AUroven);
    void PridejKopie(const TBlok &AZdroj, const TVlozeni &AVlozeni, Tqrv_CAD_Objects &OObjekty);

    TSkupiny FSkupiny;
    bool FLangVersionTranslate;
    std::map<QString, TBlok> FBloky; // names without regard to case
    TBlok FVykres;
    int FPocetObjektu = 0;
};

const std::map<std::string_view, TCteniDXF::TCtiEntitu> TCteniDXF::Entity = {
    {"LINE", &TCteniDXF::Line},         {"3DLINE", &TCteniDXF::Line},
    {"POLYLINE", &TCteniDXF::PolyLine}, {"LWPOLYLINE", &TCteniDXF::LWPolyLine},
    {"SOLID", &TCteniDXF::Solid},       {"3DFACE", &TCteniDXF::Face},
    {"CIRCLE", &TCteniDXF::Circle},     {"ARC", &TCteniDXF::Arc},
    {"TEXT", &TCteniDXF::Text},         {"DIMENSION", &TCteniDXF::Dimension},
    {"INSERT", &TCteniDXF::Insert},
};

// --- Sections

Tqrv_CAD_Objects TCteniDXF::Precti()
{
    while (FSkupiny.Je(0, "SECTION"))
        CtiSekci();
    Vyzaduj(FSkupiny.Je(0, "EOF"));
    // A block may insert one that stands later in the file, so nothing is expanded before all
    // sections have been read.
    Rozloz(FVykres, 0);
    return std::move(FVykres.Objekty);
}

bool TCteniDXF::JeKonecSekce() const
{
    // A text may break off inside a section. Dalsi then gives empty groups for ever, so the loops
    // that read sections and blocks need this test to stop; CtiSekci refuses the file afterwards.
    return FSkupiny.JeKonec || FSkupiny.Je(0, "ENDSEC") || FSkupiny.Je(0, "EOF");
}

void TCteniDXF::CtiSekci()
{
    FSkupiny.Dalsi();
    const bool MaEntity = FSkupiny.Je(2, "ENTITIES");
    const bool MaBloky = FSkupiny.Je(2, "BLOCKS");
    while (!JeKonecSekce()) {
        if (MaEntity)
            CtiEntitu(FVykres);
        else if (MaBloky && FSkupiny.Je(0, "BLOCK"))
            CtiBlok();
        else
            FSkupiny.Dalsi();
    }
    Vyzaduj(FSkupiny.Je(0, "ENDSEC"));
    FSkupiny.Dalsi();
}

void TCteniDXF::CtiBlok()
{
    const TZaznamDxf Zaznam = CtiZaznam();
    TBlok Blok;
    Blok.Pocatek = Zaznam.DejBod(10);
    while (!JeKonecSekce() && !FSkupiny.Je(0, "ENDBLK"))
        CtiEntitu(Blok);
    // When a name comes twice the first block stays, as emplace replaces nothing.
    FBloky.emplace(Zaznam.Nazev.toCaseFolded(), std::move(Blok));
}

TZaznamDxf TCteniDXF::CtiZaznam()
{
    TZaznamDxf Zaznam;
    // Steps past the group that named the entity and stops at the next group 0, which is left for
    // the caller.
    for (FSkupiny.Dalsi(); FSkupiny.Kod != 0; FSkupiny.Dalsi())
        Zaznam.Uloz(FSkupiny.Kod, FSkupiny.Hodnota);
    return Zaznam;
}

void TCteniDXF::CtiEntitu(TBlok &ABlok)
{
    // Looked up before CtiZaznam moves on and Hodnota changes. An entity that is not in the table
    // is still read to its end, or the calling loops would stand still.
    const auto Entita = Entity.find(FSkupiny.Kod == 0 ? FSkupiny.Hodnota : "");
    const TZaznamDxf Zaznam = CtiZaznam();
    if (Entita != Entity.end())
        (this->*Entita->second)(Zaznam, ABlok);
}

// --- Entities

void TCteniDXF::PridejObjekt(Tqrv_CAD_Objects &OObjekty, Tqrv_CAD_ObjectPtr AObjekt)
{
    // Enough for any drawing. A few blocks that enter each other many times would fill the memory.
    static constexpr int NejviceObjektu = 1'000'000;
    // Counts over the whole file what is read and what PridejKopie makes, also inside blocks.
    // Rozloz moves finished objects without coming here, so they do not count twice.
    Vyzaduj(++FPocetObjektu <= NejviceObjektu);
    OObjekty.push_back(std::move(AObjekt));
}

Tqrv_CAD_GraphicsParams DejParametry(const TZaznamDxf &AZaznam)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.Hladina = AZaznam.Hladina;
    return Parametry;
}

void TCteniDXF::Line(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    Pridej<TLine>(ABlok, AZaznam.DejBod(10), AZaznam.DejBod(11), DejParametry(AZaznam));
}

// Its vertices follow as entities of their own.
void TCteniDXF::PolyLine(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    // The only entity method that reads on by itself, from the first VERTEX past the SEQEND. Four
    // vertices give three lines, all on the layer of the polyline; a single one gives none.
    std::optional<Tqrv_Point3D> Predchozi;
    while (FSkupiny.Je(0, "VERTEX")) {
        const Tqrv_Point3D Vrchol = CtiZaznam().DejBod(10);
        if (Predchozi)
            Pridej<TLine>(ABlok, *Predchozi, Vrchol, DejParametry(AZaznam));
        Predchozi = Vrchol;
    }
    Vyzaduj(FSkupiny.Je(0, "SEQEND"));
    CtiZaznam();
}

void TCteniDXF::LWPolyLine(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    const Tqrv_ArrayOfReal &X = AZaznam.VrcholyX;
    const Tqrv_ArrayOfReal &Y = AZaznam.VrcholyY;
    // After an X without its Y the coordinates could no longer be paired, so the file is refused.
    Vyzaduj(X.size() == Y.size() && X.size() >= 2);
    const auto PridejUsecku = [&](std::size_t A, std::size_t B) {
        Pridej<TLine>(ABlok, Tqrv_Point3D{X[A], Y[A], 0}, Tqrv_Point3D{X[B], Y[B], 0}, DejParametry(AZaznam));
    };
    for (std::size_t I = 1; I < X.size(); ++I)
        PridejUsecku(I - 1, I);
    const bool Uzavrena = AZaznam.DejCele(70) & 1;
    // Four vertices give three lines above and a fourth here, from index 3 back to 0.
    if (Uzavrena)
        PridejUsecku(X.size() - 1, 0);
}

// Its corners go from side to side.
void TCteniDXF::Solid(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.StyleBrush = bsSolid;
    Parametry.ColorFill = Parametry.ColorPen;
    // Corners (0, 0), (1, 0), (0, 1), (1, 1) in groups 10 to 13 have to change to (0, 0), (1, 0),
    // (1, 1), (0, 1) to go round the shape; otherwise its sides would cross.
    Pridej<TRectangle>(ABlok,
                       TRohy{AZaznam.DejBod(10), AZaznam.DejBod(11), AZaznam.DejBod(13), AZaznam.DejBod(12)},
                       /*ASolid3D=*/true, Parametry);
}

void TCteniDXF::Face(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    Pridej<TRectangle>(ABlok,
                       TRohy{AZaznam.DejBod(10), AZaznam.DejBod(11), AZaznam.DejBod(12), AZaznam.DejBod(13)},
                       /*ASolid3D=*/true, DejParametry(AZaznam));
}

constexpr Tqrv_Vector_3D Nahoru = {0, 0, 1};

void TCteniDXF::Circle(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    Tqrv_CAD_GraphicsParams Parametry = DejParametry(AZaznam);
    Parametry.StyleBrush = bsClear;
    Pridej<TCircle>(ABlok, AZaznam.DejBod(10), Nahoru, AZaznam[40], Parametry);
}

void TCteniDXF::Arc(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    Pridej<TArc>(ABlok, AZaznam.DejBod(10), Nahoru, AZaznam[40], AZaznam[50], AZaznam[51],
                 DejParametry(AZaznam));
}

// --- Texts

// Letters may stand in the file as "\U+0159".
QString DekodujZnaky(const QString &AText)
{
    static const QString Znacka = "\\U+";
    QStringList Casti = AText.split(Znacka);
    // "P\U+0159ed" splits into "P" and "0159ed", and the second part becomes one letter followed
    // by "ed". Where four hexadecimal digits do not follow, the mark is put back.
    for (int I = 1; I < Casti.size(); ++I) {
        bool JeKod = false;
        const ushort Kod = Casti[I].left(4).toUShort(&JeKod, 16);
        Casti[I] = JeKod && Casti[I].size() >= 4 ? QChar(Kod) + Casti[I].mid(4) : Znacka + Casti[I];
    }
    return Casti.join(QString());
}

const QString PohledyTextu = "NP";

void TCteniDXF::Text(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    enum TVodorovne { Vlevo, Uprostred, Vpravo, MeziBody, VeStredu, VyplnitMeziBody };
    const int Vodorovne = AZaznam.DejCele(72);
    const int Svisle = AZaznam.DejCele(73); // 1 at the bottom to 3 at the top; 0 on the base line
    const double Uhel = AZaznam[50];
    QString Text = DekodujZnaky(AZaznam.Text);
    if (FLangVersionTranslate)
        Text = ExpandTextTemplates(Text);

    if (Svisle == 0 && (Vodorovne == MeziBody || Vodorovne == VyplnitMeziBody)) {
        // The box is as high as the text becomes when it fills the width.
        const auto [X1, Y1, Z1] = AZaznam.DejBod(10);
        const auto [X2, Y2, Z2] = AZaznam.DejBod(11);
        const QSizeF Velikost = GetTextSizeMMByFont(Text, {});
        // A text measured as 20 by 5 has the ratio 0.25, so between points 40 apart it is 10 high.
        // An upright one runs along Y, and its height goes to the left of X1.
        const double Pomer = Velikost.width() > 0 ? Velikost.height() / Velikost.width() : 0;
        const bool Nastojato = Vodorovne == VyplnitMeziBody && std::nearbyint(Uhel) == 90;
        const Tqrv_Point3D Roh = Nastojato ? Tqrv_Point3D{X1 - std::abs(Y2 - Y1) * Pomer, Y2, Z2}
                                           : Tqrv_Point3D{X2, Y1 + std::abs(X2 - X1) * Pomer, Z2};
        Pridej<TTextTo>(ABlok, Tqrv_Point3D{X1, Y1, Z1}, Roh, 1, Vodorovne == MeziBody ? 0 : 2,
                        TTextToD::TFontSizes(), PohledyTextu, Text, DejParametry(AZaznam))
            .UhelNatoceni = Uhel;
        return;
    }
    if (!IsInRangeInteger(Vodorovne, Vlevo, VyplnitMeziBody))
        return;
    // X counts from the left, Y from the top, both 0 to 2. Svisle 3 gives 0 and 1 gives 2; the
    // base line would give 3 and is clamped to the bottom. MeziBody and VyplnitMeziBody get here
    // only when Svisle is not 0, and count as Vpravo.
    TTextOut::TZarovnani Zarovnani = {Vodorovne == VeStredu ? 1 : std::min<int>(Vodorovne, Vpravo),
                                      ClampInteger(3 - Svisle, 0, 2)};
    if (Svisle == 0 && Vodorovne == VeStredu)
        Zarovnani.Y = 1;
    if (Uhel == 90)
        std::swap(Zarovnani.X, Zarovnani.Y);
    // Only a text at the left on the base line stands at its first point; otherwise group 11 holds
    // the place.
    const bool UPrvnihoBodu = Svisle == 0 && Vodorovne == Vlevo;
    auto &Objekt = Pridej<TTextOut>(ABlok, AZaznam.DejBod(UPrvnihoBodu ? 10 : 11), Tqrv_Vector_3D(),
                                    Zarovnani, PohledyTextu, Text, DejParametry(AZaznam));
    Objekt.Velikost = AZaznam[40];
    Objekt.UhelNatoceni = Uhel;
}

// --- Dimensions

// From its end at the first measured point to that at the second one.
Tqrv_Line2D DejKotovaciCaru(const TZaznamDxf &AZaznam)
{
    const auto DejBod = [&](int AKod) { return Tqrv_Point2D{AZaznam[AKod], AZaznam[AKod + 10]}; };
    const Tqrv_Point2D Bod1 = DejBod(13);
    const Tqrv_Point2D Bod2 = DejBod(14);
    const Tqrv_Point2D NaCare = DejBod(10); // at its end, but some programs put it anywhere
    const bool PodelBodu = (AZaznam.DejCele(70) & 7) == 1;
    // Without a direction, the line runs across the way from there to the second point.
    Tqrv_Point2D Dalsi = PerpendicularPoint({NaCare, Bod2});
    // An aligned dimension runs parallel to the way between the measured points. Others follow the
    // angle in group 50, which is 0 when only the type is given.
    if (PodelBodu)
        Dalsi = {NaCare.X + Bod2.X - Bod1.X, NaCare.Y + Bod2.Y - Bod1.Y};
    else if (AZaznam.Ma(70) || AZaznam.Ma(50))
        Dalsi = {NaCare.X + CosDeg(AZaznam[50]), NaCare.Y + SinDeg(AZaznam[50])};
    // For (0, 0) and (30, 40), with group 10 at (30, 60) and angle 0, the ends are (0, 60) and
    // (30, 60). A point that cannot be projected stands for itself.
    return {ProjectPointOnLine(Bod1, {NaCare, Dalsi}).value_or(Bod1),
            ProjectPointOnLine(Bod2, {NaCare, Dalsi}).value_or(Bod2)};
}

void TCteniDXF::Dimension(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    const auto &[Konec1, Konec2] = DejKotovaciCaru(AZaznam);
    const double Zmereno = AZaznam[42]; // by the program that drew it
    // Without a measured value the length is taken along the dimension line: (0, 0) and (30, 40)
    // at angle 0 give 30, not 50.
    const QString Delka =
        RealToText(Zmereno > 0 ? Zmereno : std::hypot(Konec2.X - Konec1.X, Konec2.Y - Konec1.Y), 0);
    QString Text = DekodujZnaky(AZaznam.Text);
    // The length replaces an empty text or the mark inside one: "<> mm" becomes "30 mm".
    Text = Text.isEmpty() ? Delka : ReplaceFirst(Text, "<>", Delka);
    Text.replace("%%c", "pr.", Qt::CaseInsensitive);
    Pridej<TDimension>(ABlok, AZaznam.DejBod(13), AZaznam.DejBod(14), Tqrv_Vector_3D(), 0.0, PohledyTextu,
                       Text, DejParametry(AZaznam))
        .KotovaciCara = {Konec2.X, Konec2.Y, AZaznam[30]};
}

// --- Blocks

void TCteniDXF::Insert(const TZaznamDxf &AZaznam, TBlok &ABlok)
{
    const QString Blok = AZaznam.Nazev.toCaseFolded();
    // The drawing may insert only blocks already read, or the file is refused. Inside a block the
    // name may be defined later.
    Vyzaduj(&ABlok != &FVykres || FBloky.contains(Blok));
    ABlok.Vlozeni.push_back({Blok, AZaznam.DejBod(10), AZaznam[50], ABlok.Objekty.size()});
}

// Puts copies of the inserted blocks in their places. What would enter itself, or is missing, is left out.
void TCteniDXF::Rozloz(TBlok &ABlok, int AUroven)
{
    static constexpr int NejviceUrovni = 500;
    if (ABlok.Vlozeni.empty())
        return;
    // The recursion goes as deep as the blocks are nested, and the limit keeps it from using up
    // the stack.
    Vyzaduj(AUroven < NejviceUrovni);
    ABlok.Rozklada = true;
    Tqrv_CAD_Objects Objekty;
    std::size_t Vlastni = 0;
    const auto PresunVlastni = [&](std::size_t AKonec) {
        while (Vlastni < AKonec)
            Objekty.push_back(std::move(ABlok.Objekty[Vlastni++]));
    };
    // Taking the list away means that a block is expanded once; when it is inserted again, Rozloz
    // returns at once and the finished objects are copied.
    for (const TVlozeni &Vlozeni : std::exchange(ABlok.Vlozeni, {})) {
        PresunVlastni(Vlozeni.Misto);
        const auto Vlozeny = FBloky.find(Vlozeni.Blok);
        // A block marked by Rozklada is still being expanded further up. Copying it would meet
        // pointers already moved away.
        if (Vlozeny == FBloky.end() || Vlozeny->second.Rozklada)
            continue;
        Rozloz(Vlozeny->second, AUroven + 1);
        PridejKopie(Vlozeny->second, Vlozeni, Objekty);
    }
    // With three objects and a block inserted at Misto 2, two went before the copies and the third
    // follows here.
    PresunVlastni(ABlok.Objekty.size());
    ABlok.Objekty = std::move(Objekty);
    ABlok.Rozklada = false;
}

void TCteniDXF::PridejKopie(const TBlok &AZdroj, const TVlozeni &AVlozeni, Tqrv_CAD_Objects &OObjekty)
{
    const Tqrv_Rotation3D Natoceni = {.Z = AVlozeni.Uhel};
    // The turn is about the origin, so the shift starts at the turned base point. Base (10, 0),
    // angle 90 and place (100, 50) give a turned base of (0, 10) and a shift of (100, 40).
    const Tqrv_Vector_3D Posun = VectorBetween(RotatePoint3D(AZdroj.Pocatek, Natoceni), AVlozeni.Bod);
    for (const Tqrv_CAD_ObjectPtr &Objekt : AZdroj.Objekty) {
        Tqrv_CAD_ObjectPtr Kopie = Objekt->CreateCopy();
        Kopie->Umisteni(Posun, Natoceni);
        PridejObjekt(OObjekty, std::move(Kopie));
    }
}

} // namespace

// --- TImportDXF

// As UTF-8.
static QByteArray DejTextSouboru(const QByteArray &ABytes)
{
    // Bytes with a byte order mark, or not valid as UTF-8, are converted; the rest, plain ASCII
    // included, is used as it is.
    const bool JeUtf8 = !QStringConverter::encodingForData(ABytes) && QByteArrayView(ABytes).isValidUtf8();
    return JeUtf8 ? ABytes : TextFromFileBytes(ABytes).toUtf8();
}

int TImportDXF::LoadFromFile(const QString &AFileName, Tqrv_CAD_Objects &OObjekty) const
{
    QByteArray Bytes;
    return ReadWholeFile(AFileName, Bytes) ? LoadFromBytes(Bytes, OObjekty) : -1;
}

int TImportDXF::LoadFromBytes(const QByteArray &ABytes, Tqrv_CAD_Objects &OObjekty) const
{
    const QByteArray Text = DejTextSouboru(ABytes);
    try {
        // Collected apart first, so that a file failing half way adds nothing to OObjekty.
        Tqrv_CAD_Objects Nove =
            TCteniDXF({Text.data(), std::size_t(Text.size())}, LangVersionTranslate).Precti();
        std::move(Nove.begin(), Nove.end(), std::back_inserter(OObjekty));
        return 0;
    } catch (const TPoskozenySoubor &) {
        return -1;
    }
}
