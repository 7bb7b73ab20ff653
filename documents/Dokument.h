#pragma once

#include "Output.h"
#include "qrv_LangVersions.h"

class TAkce;
class TJednotka;
class TKomora;
class TPracovniBodJednotka;
class TCAD_Nakres;
class TParametryKresleni;
class TVentilatorKV;
class TZarizeni;

// --- What the user has chosen for a document

struct TObsahSpecifikace {
    bool VcetneCen = true;
    bool VcetneRabatu = false; // with prices
    bool VcetneParametru = false;
    bool PouzeKonecneCeny = false; // these two in the table of a project
    bool VcetneDetailu = false;
};

struct TVolbyNakresu {
    bool Narys = true;
    bool Pudorys = false;
    bool Bokorys = false;
    bool KotyJednotky = true;
    bool KotyKomor = false;
};

struct TObsahZarizeni {
    bool TechnickeParametry = true;
    std::optional<TVolbyNakresu> Nakres = TVolbyNakresu();
    std::optional<TObsahSpecifikace> Specifikace = TObsahSpecifikace();
};

struct TObsahAkce {
    std::optional<TObsahSpecifikace> Specifikace = TObsahSpecifikace();
    TObsahZarizeni Zarizeni;
};

// --- Layout. Sizes are millimetres.

constexpr TColor SedaDokumentu = RGB(204, 204, 204);
constexpr double SirkaCaryDokumentu = 0.35;

inline QString TextDokumentu(const QString &AKlic)
{
    return GetSecondaryLangText(AKlic);
}
QString Tucne(const QString &AText);
QString SVelkym(QString AText);       // begins with a capital letter
QString TextDesetin(double AHodnota); // "12,0" and "12,25": a second decimal where it counts

struct TZarovnani {
    TTextAlign X = TTextAlign::Left;
    TTextAlignY Y = TTextAlignY::Top;
    double Sirka = 0; // of the room for it; 0 for any
};

// A column of the data sheet: boxes below each other, and rows of texts in them.
struct TSloupecListu {
    double X;
    double Sirka;
};
struct TTextRadku {
    double X; // from the left edge of the column
    QString Text;
    TTextAlign Zarovnani = TTextAlign::Left;
};
using TRadekListu = std::vector<TTextRadku>;

struct TUdajeVentilatoru {
    QString Titulek;
    QString Typ;
    double Tlak = 0; // Pa
    QString MotorTyp;
    TRadekListu Otacky; // beside it
    QString Napeti, Proud;
    double MotorVykon = 0; // kW
    QString JmenoviteOtacky;
    double Prikon = 0; // of the motor at the working point, kW
    std::optional<double> VykonNaHrideli = {};
    QString Kryti, Jisteni;
    bool MaRegulator = false;
    QString Regulator;
};

QString TextZtraty(double AZtrata); // "-124" Pa

// Writes the project's documents, each into an output that has begun. It lives for one run of a report, on
// whatever thread that is, and reads a copy of the project.
//
// Each subject has a source of its own: Dokument (texts, headers, footer), _Specifikace (price tables), _List
// (data sheet of a unit), _Komory (boxes of its chambers), _Ventilator (radial fans), _Nakres (dimension
// drawings), _Stitek (label).
class TDokument {
public:
    TDokument(TOutput &AOutput, const TAkce &AAkce) : T(AOutput), Akce(AAkce) {}

    void TiskniAkci(const TObsahAkce &AObsah);
    void TiskniZarizeni(TZarizeni &AZarizeni, const TObsahZarizeni &AObsah);
    void TiskniRozmerovyNakres(TZarizeni &AZarizeni, const TVolbyNakresu &AObsah);
    void TiskniSpecifikaci(TZarizeni &AZarizeni, const TObsahSpecifikace &AObsah);
    void TiskniStitekJednotky(TZarizeni &AZarizeni);
    void TiskniPatu();

private:
    // --- Texts, in the font of the output. What is wider than its room gets a smaller one.

    void Pis(double AX, double AY, const QString &AText, const TZarovnani &AZarovnani = {});
    void PisVeDvouRadcich(double AX, double AStred, const QString &AText, const TZarovnani &AZarovnani);
    void PisDoprostred(double AX1, double AX2, double AY, const QString &AText); // of a box's row
    void TiskniRadek(const TSloupecListu &AS, const TRadekListu &ARadek);        // at the present height

    // --- Lines and boxes

    void NastavSedouCaru();
    void TiskniRam(double AX1, double AY1, double AX2, double AY2, TColor ABarva = clWhite);
    void TiskniPruh(); // across the page; what follows stands below it

    // --- Headers

    static QString DejTitulek(const QString &AObsah); // "Nabídka - technické údaje"
    static QString DejTitulekSpecifikace(const TObsahSpecifikace &AObsah);
    // APozice is that of the device whose page it is, or of both devices where the page tells of both.
    void TiskniHlavickuVelka(const std::optional<QString> &APozice, const QString &ATitulek);
    void TiskniHlavickuMala(const QString &APozice, const QString &ATitulek);
    void TiskniLogo(double AY);
    void TiskniTitulekACislo(double AY, const QString &ATitulek, bool ATucne);
    void TiskniUdajHlavicky(double &OY, const QString &APopis, const QString &AUdaj);
    void TiskniAkciAZarizeni(double &OY, const std::optional<QString> &APozice);
    void TiskniUdajPodPopisem(double AX1, double AX2, double ADole, const QString &APopis,
                              const QString &AUdaj);

    // --- Price tables

    void TiskniSpecifikaciAkce(const TObsahSpecifikace &AObsah);
    void TiskniZarizeniSpecifikace(const TZarizeni &AZarizeni, const TObsahSpecifikace &AObsah);
    void TiskniPoznamku(const QString &APoznamka);

    // --- Data sheet of a unit, and that of a fan

    void TiskniVentilatorKV(TVentilatorKV &AVentilator, const TObsahZarizeni &AObsah);
    void TiskniVentilatorKV_Parametry(const TVentilatorKV &AVentilator, const TSloupecListu &AS);
    struct TSloupce {
        TSloupecListu Levy;
        TSloupecListu Pravy;
    };
    TSloupce DejSloupce() const;
    void TiskniJednotku(TJednotka &AJednotka, const TObsahZarizeni &AObsah);
    void TiskniTechnickeUdaje(TJednotka &AJednotka);
    void TiskniZarizeniSmesovani(TZarizeni &AZarizeni, double ASloupec2);
    void TiskniZarizeniHluky(TZarizeni &AZarizeni);
    void TiskniZarizeniEcodesign(TZarizeni &AZarizeni);
    // Begins the next page when so much does not fit on this one.
    void ZajistiMisto(double AVyska, TZarizeni &AZarizeni, bool ASPruhem);
    void TiskniNadpisOddilu(double ASirka, const QString &AText);

    // One branch of it, with the chambers that are still to be printed.
    struct TVetevListu {
        TJednotka *Jednotka; // null when the branch is not fitted
        bool Privod;
        std::vector<const TKomora *> Zbyva;
    };
    static TVetevListu DejVetevListu(TJednotka &AJednotka, bool APrivod);
    void TiskniJednotkaVetev(TVetevListu &AVetev, const TSloupecListu &AS);
    void TiskniKomory(TVetevListu &AVetev, const TSloupecListu &AS);
    double DejVyskuKomory(const TKomora &AKomora) const;
    void TiskniKomoru(const TKomora &AKomora, const QString &ACislo, const TSloupecListu &AS);
    void TiskniJednotkaRekuperator(TJednotka &AJednotka, const TSloupecListu &AS);
    void TiskniRekuperaci(const TKomora &AKomora, bool ALetni, const TSloupecListu &AS);

    // Parts of the boxes, each at the present height
    void TiskniNadpisSloupce(const TSloupecListu &AS, const QString &AText);
    void TiskniNeniOsazena(const TSloupecListu &AS);
    void TiskniRamecek(const TSloupecListu &AS, double AVyska, const QString &ATitulek, const QString &ATyp);
    void TiskniPracovniBod(const TSloupecListu &AS, const TPracovniBodJednotka &ABod, bool ASRychlosti,
                           bool ASVentilatorem);
    void TiskniTlak(const TSloupecListu &AS, const QString &APopis, double ATlak);
    void TiskniTlakovouZtratu(const TSloupecListu &AS, const TTextRadku &APopis, const TTextRadku &AZtrata);
    double DejVyskuVentilatoru(const TUdajeVentilatoru &AUdaje) const;
    void TiskniVentilator(const TSloupecListu &AS, const TUdajeVentilatoru &AUdaje);

    // --- Drawings

    void NastavCAD(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, const Tqrv_RectFloat &AMisto) const;
    static std::unique_ptr<TParametryKresleni> DejParametryKresleni(const Tqrv_CAD_PaintInfo &PI, int APohled,
                                                                    quint64 AObsah);
    void TiskniVentilatorRozmerovyNakres(TVentilatorKV &AVentilator);
    void TiskniJednotkaRozmerovyNakres(TJednotka &AJednotka, const TVolbyNakresu &AObsah);
    double TiskniRamNakresu(TZarizeni &AZarizeni); // with its header; returns its upper edge
    void TiskniLegenduVzduchu(const TJednotka &AJednotka);
    void TiskniRazitko(const TZarizeni &AZarizeni, const QString &ARozmery);

    TOutput &T;
    const TAkce &Akce;
};
