#include "VentilatoryVypocty.h"

#include "Datafile.h"
#include "Krivky.h"
#include "qrv_StringBaseUtils.h"

static double PrutokoveCislo(double APrutok, double AOtacky, double APrumer)
{
    return APrutok / 3600 / (0.0411 * AOtacky * std::pow(APrumer, 3));
}

// The share of the pressure that is left near and above the reference frequency. Up to a fiftieth of it the
// formula has no value, and so slow a fan loses nothing.
static double KorekceTlaku(double APrutok, double APomerFrekvenci)
{
    if (APomerFrekvenci <= 0.02)
        return 1;
    const double K = 7.14 * 1.35 * (1 / std::pow(APomerFrekvenci - 0.02, 15) + 0.14);
    return 1 / (1 + std::pow(APrutok / 3600 / K, 2));
}

static double Polynom(const std::array<double, 4> &A, double X)
{
    return A[0] + X * (A[1] + X * (A[2] + X * A[3]));
}

static QString Sloupec(const char *AZacatek, double AFrekvence)
{
    return AZacatek + RealToText(AFrekvence, 0) + "_HZ";
}

double TTypVentilatoru::Cislo(const QString &ASloupec) const
{
    return FTabulka ? FTabulka->GetValueFloat(FTypID, ASloupec) : 0;
}

// "FP" stands for the columns A1FP to A4FP.
TTypVentilatoru::TKoeficienty TTypVentilatoru::DejKoeficienty(const QString &ASloupce) const
{
    return {Cislo("A1" + ASloupce), Cislo("A2" + ASloupce), Cislo("A3" + ASloupce), Cislo("A4" + ASloupce)};
}

std::optional<double> TTypVentilatoru::DejPrutokoveCislo(const TChodVentilatoru &AChod) const
{
    const double Prumer = Cislo("D2");
    const double Otacky = DejOtacky(AChod.Frekvence);
    if (!(Prumer > 0) || !(Otacky > 0))
        return {};
    return PrutokoveCislo(AChod.Prutok, Otacky, Prumer);
}

// --- Speeds

Tqrv_ArrayOfReal TTypVentilatoru::DejFrekvence() const
{
    Tqrv_ArrayOfReal Frekvence;
    if (!FTabulka)
        return Frekvence;
    for (const QString &Nazev : FTabulka->GetColIDs()) {
        if (!Nazev.startsWith("OT_", Qt::CaseInsensitive) || !Nazev.endsWith("_HZ", Qt::CaseInsensitive))
            continue;
        const double Hz = TextToReal(Nazev.section('_', 1, -2));
        if (Hz > 0 && Cislo(Nazev) > 0)
            Frekvence.push_back(Hz);
    }
    return Frekvence;
}

double TTypVentilatoru::DejOtacky(double AFrekvence) const
{
    return Cislo(Sloupec("OT_", AFrekvence));
}

double TTypVentilatoru::DejNejvetsiPrutok(double AFrekvence) const
{
    return std::nearbyint(Cislo(Sloupec("QM_", AFrekvence)) * 3600);
}

// --- Pressure and power

void TTypVentilatoru::VytvorFunkciTlaku(TKrivka &OFunkce, double AFrekvence,
                                        std::optional<double> AReferencniFrekvence) const
{
    OFunkce.SmazVsechnyBody();
    const double Prumer = Cislo("D2");
    const double Otacky = DejOtacky(AFrekvence);
    if (AFrekvence == 0 || !(Prumer > 0) || !(Otacky > 0))
        return;
    const double Referencni = AReferencniFrekvence ? *AReferencniFrekvence : Cislo("F_REF");
    const double NejvetsiPrutok = DejNejvetsiPrutok(AFrekvence);
    const TKoeficienty Psi = DejKoeficienty("FP");
    constexpr int PocetBodu = 40;
    for (int I = 1; I <= PocetBodu; ++I) {
        const double Prutok = std::nearbyint(I * NejvetsiPrutok / PocetBodu);
        const double Fi = PrutokoveCislo(Prutok, Otacky, Prumer);
        const double Korekce =
            Prutok > 0 && Referencni > 0 ? KorekceTlaku(Prutok, AFrekvence / Referencni) : 1;
        const double Tlak = 0.001645 * Korekce * Polynom(Psi, Fi) * std::pow(Prumer * Otacky, 2);
        if (Tlak > 0)
            OFunkce.PridejBod(Prutok, Tlak);
    }
}

TVykonVentilatoru TTypVentilatoru::SpoctiVykon(const TChodVentilatoru &AChod, double AMotorVykon) const
{
    TVykonVentilatoru V;
    const std::optional<double> Fi = DejPrutokoveCislo(AChod);
    if (!Fi)
        return V;
    V.Ucinnost = Polynom(DejKoeficienty("NY"), *Fi);
    if (V.Ucinnost > 0)
        V.Vykon = std::min(AMotorVykon, AChod.Prutok / 3600 * AChod.Tlak / 1000 / V.Ucinnost);
    const double UcinnostMotoru = Cislo("NYMO");
    if (UcinnostMotoru > 0 && UcinnostMotoru < 1)
        V.Prikon = V.Vykon / UcinnostMotoru;
    return V;
}

// --- Noise

// The level of each band is that of its column, the specific level of the impeller, and what AZmena adds.
THlukVentilatoru TTypVentilatoru::SpoctiHluk(const TChodVentilatoru &AChod, const QString &APoloha,
                                             int APasmoHluku, double AZmena) const
{
    THlukVentilatoru V;
    const std::optional<double> Fi = DejPrutokoveCislo(AChod);
    if (!Fi || !(AChod.Tlak > 0))
        return V;
    double Hladina = Polynom(DejKoeficienty("FL"), *Fi) + 20 * std::log10(AChod.Tlak) + AZmena;
    if (AChod.Prutok > 0)
        Hladina += 10 * std::log10(AChod.Prutok / 3600);
    const QString Sloupce = APasmoHluku == 1 ? APoloha + 'A' : APasmoHluku == 2 ? APoloha + 'B' : QString();
    for (int I = 0; I < PocetPasem; ++I)
        V.Hluk[I] = Cislo(Sloupce + NazvyPasemKratce[I]) + Hladina;
    V.HladinaA = DejHladinuA(V.Hluk);
    return V;
}

THlukVentilatoru TTypVentilatoru::SpoctiVykonVytlak(const TChodVentilatoru &AChod, int APasmoHluku) const
{
    return SpoctiHluk(AChod, "I", APasmoHluku, 0);
}

THlukVentilatoru TTypVentilatoru::SpoctiVykonSani(const TChodVentilatoru &AChod, int APasmoHluku) const
{
    return SpoctiHluk(AChod, "II", APasmoHluku, 0);
}

THlukVentilatoru TTypVentilatoru::SpoctiTlakOkoli(const TChodVentilatoru &AChod, int APasmoHluku,
                                                  double AVzdalenost) const
{
    if (!(AVzdalenost > 0) || !(AChod.Prutok > 0))
        return {};
    return SpoctiHluk(AChod, "IV", APasmoHluku, -20 * std::log10(AVzdalenost));
}
