#include "VentilatoryZA.h"

#include "Kalkulator.h"
#include "Kontext.h"
#include "Library.h"
#include "qrv_FileUtils.h"
#include "qrv_StringBaseUtils.h"
#include "UJsonExe.h"

#include <QFileInfo>

static std::function<QString(const QString &)> Posli;
static QString SouborKnihovny;
static QHash<QString, std::optional<TVentilatorZA>>
    Odpovedi; // by request: one edit asks the same several times

void NastavFANselect(std::function<QString(const QString &)> APosli)
{
    Posli = std::move(APosli);
    SouborKnihovny.clear();
    Odpovedi.clear();
}

// --- The library

static QString DejMistniSoubor(const QString &AFileName)
{
    const QFileInfo Soubor(AFileName);
    if (GetDriveTypeOfPath(Soubor.path()) != dtNetwork || !QFile::exists(TLibrary::FilePath(AFileName)))
        return AFileName;
    const QString Kopie = GetTempDirectory() + "DLL/Fans_za/";
    return CopyDirectoryFiles(Soubor.path(), Kopie, {.OnlyNewer = true}) ? Kopie + Soubor.fileName()
                                                                         : AFileName;
}

bool NactiKnihovnuFANselect(const QString &AFileName)
{
    const TLibrary Knihovna(DejMistniSoubor(AFileName));
    auto *const ZAJsonRequestW = Knihovna.Function<const char16_t *(const char16_t *)>("ZAJsonRequestW");
    if (ZAJsonRequestW)
        NastavFANselect([=](const QString &APozadavek) {
            const char16_t *const Odpoved = ZAJsonRequestW(APozadavek.toStdU16String().c_str());
            return Odpoved ? QString::fromUtf16(Odpoved) : QString();
        });
    else
        NastavFANselect(nullptr);
    SouborKnihovny = AFileName;
    return Knihovna.IsLoaded();
}

TSpolehlivost &DejSpolehlivostFANselect()
{
    return TSpolehlivost::Dej(TLibrary::FilePath(SouborKnihovny));
}

// Tries to load one that was missing.
static bool JeKnihovna()
{
    return Posli || DejSpolehlivostFANselect().NactiZnovu([] {
        return !SouborKnihovny.isEmpty() && NactiKnihovnuFANselect(QString(SouborKnihovny)) && Posli;
    });
}

// --- Requests

static QString CisloJson(double ACislo)
{
    return '"' + RealToText(ACislo, 0) + '"';
}

static QString PosliPozadavekFANselect(const QString &AObsah)
{
    if (!JeKnihovna())
        return {};
    const QString Odpoved =
        Posli('{' + AObsah + ",\"username\": " + ZapisTextJson(Kontext().FANselectUzivatel) +
              ",\"password\": " + ZapisTextJson(Kontext().FANselectHeslo) + '}');
    if (Odpoved.isEmpty())
        DejSpolehlivostFANselect().ZapisBezOdpovedi("no answer");
    else
        DejSpolehlivostFANselect().ZapisOdpoved();
    return Odpoved;
}

namespace {

struct TClanek {
    int Pocet;
    QString Cislo;
};

} // namespace

static TClanek RozeberClanek(const QString &AText)
{
    const QString Text = AText.toUpper();
    const qsizetype Hvezdicka = Text.indexOf('*');
    if (Hvezdicka < 0)
        return {1, Text};
    return {int(TextToInteger(Text.left(Hvezdicka))), Text.mid(Hvezdicka + 1)};
}

// The members that a search and a chart share; AClenyGrafu are those of the chart alone.
static QString DejPozadavek(const TDotazVentilatoruZA &ADotaz, const QString &AClenyGrafu = {})
{
    const TClanek Clanek = RozeberClanek(ADotaz.Clanek);
    QString Obsah = "\"qv\": " + CisloJson(ADotaz.Prutok) + ",\"psf\": " + CisloJson(ADotaz.Tlak) +
                    ",\"spec_products\" : \"PF_00\",\"article_no\": " + ZapisTextJson(Clanek.Cislo) + ',';
    if (Clanek.Pocet > 1)
        Obsah += "\"zawall_mode\": \"ZAWALL\", \"zawall_size\": " + CisloJson(Clanek.Pocet) + ", ";
    return Obsah + AClenyGrafu + "\"installation_width_mm\": " + CisloJson(ADotaz.Sirka) +
           ",\"installation_height_mm\": " + CisloJson(ADotaz.Vyska) +
           ",\"airflow_volume_reserve\": \"0\",\"search_tolerance\": \"0\"";
}

static bool JeDotaz(const TDotazVentilatoruZA &ADotaz)
{
    const TClanek Clanek = RozeberClanek(ADotaz.Clanek);
    return Clanek.Pocet >= 1 && !Clanek.Cislo.isEmpty();
}

// --- Replies. They are no strict JSON, so they are taken apart by their quotes, commas and colons.

namespace {

class THodnoty {
public:
    explicit THodnoty(QString AObjekt);

    QString Text(const char *ANazev) const { return FHodnoty.value(ANazev); }
    double Cislo(const char *ANazev) const { return DejCisloOdpovedi(Text(ANazev)); }
    int CeleCislo(const char *ANazev) const { return int(TextToReal(Text(ANazev))); }
    THluk Hluk(const char *ANazev) const;

private:
    void Pridej(const QString &AClen);

    QHash<QString, QString> FHodnoty;
};

} // namespace

THodnoty::THodnoty(QString AObjekt)
{
    AObjekt = TrimText(AObjekt.remove('\r').remove('\n'));
    for (const auto &[Zacatek, Konec] : {std::pair('[', ']'), std::pair('{', '}')}) {
        if (AObjekt.startsWith(Zacatek))
            AObjekt.remove(0, 1);
        if (AObjekt.endsWith(Konec))
            AObjekt.chop(1);
    }
    bool JeText = false;
    qsizetype Od = 0;
    for (qsizetype I = 0; I < AObjekt.size(); ++I) {
        if (AObjekt[I] == '"')
            JeText = !JeText;
        if (AObjekt[I] == ',' && !JeText) {
            Pridej(AObjekt.mid(Od, I - Od));
            Od = I + 1;
        }
    }
    Pridej(AObjekt.mid(Od));
}

void THodnoty::Pridej(const QString &AClen)
{
    const auto Cast = [](const QString &AText) { return TrimText(StripQuotes(TrimText(AText))); };
    const QString Nazev = Cast(AClen.section(':', 0, 0));
    if (!FHodnoty.contains(Nazev)) // the first one counts
        FHodnoty.insert(Nazev, Cast(AClen.section(':', 1)));
}

// Eight levels from 63 Hz on
THluk THodnoty::Hluk(const char *ANazev) const
{
    const QStringList Hladiny = Text(ANazev).split(',');
    THluk Vysledek;
    for (int I = _fr63; I < PocetPasem; ++I)
        Vysledek[I] = DejCisloOdpovedi(Hladiny.value(I - _fr63));
    return Vysledek;
}

// The first object of the reply, which loses it.
static std::optional<THodnoty> VyjmiObjekt(QString &AOdpoved)
{
    const qsizetype Od = AOdpoved.indexOf('{');
    const qsizetype Do = AOdpoved.indexOf('}');
    if (Od < 0 || Do < Od)
        return {};
    const THodnoty Objekt(AOdpoved.mid(Od + 1, Do - Od - 1));
    AOdpoved.remove(Od, Do - Od + 1);
    return Objekt;
}

static void PrectiNalezeny(const THodnoty &H, TVentilatorZA &O)
{
    O.VyrobceObjCislo = H.Text("ARTICLE_NO");
    O.Druh = H.CeleCislo("IS_EC");
    O.CelkovyTlak = H.Cislo("ZA_PF");
    O.DynamickyTlak = H.Cislo("ZA_PD");
    O.StatickyTlak = H.Cislo("ZA_PSF");
    O.Napeti = H.Cislo("ZA_U");
    O.Proud = H.Cislo("ZA_I");
    O.Otacky = H.Cislo("ZA_N");
    O.MaximalniOtacky = H.Cislo("ZA_NMAX");
    O.PocetPolu = H.CeleCislo("MOTOR_POLES");
    O.Hmotnost = H.Cislo("ZA_WEIGHT");
    if (O.Druh) {
        O.Frekvence = 50;
        O.Prikon = H.Cislo("ZA_PSYS") / 1000;
        O.UcinnostAgregatuZakladni = O.UcinnostVentilatoru = H.Cislo("ZA_ETAF_SYS");
    } else {
        O.Frekvence = H.Cislo("ZA_FBP");
        O.Prikon = H.Cislo("ZA_PL") / 1000;
        O.Prikon2 = H.Cislo("ZA_P1") / 1000;
        O.UcinnostAgregatuZakladni = H.Cislo("ZA_ETAF");
        O.UcinnostVentilatoru = H.Cislo("ZA_ETAF_L");
    }
    O.AkustickyVykonVytlakLwA = O.AkustickyVykonOkoliLwA = H.Cislo("ZA_LWA6");
    O.AkustickyVykonSaniLwA = H.Cislo("ZA_LWA5");
}

static void PrectiVybrany(const THodnoty &H, TVentilatorZA &O)
{
    O.VypocetPlatny = H.Cislo("IS_VALID") > 0;
    O.JmenoviteNapeti = H.Cislo("NOMINAL_VOLTAGE");
    O.JmenovitaFrekvence = H.Cislo("NOMINAL_FREQUENCY");
    O.JmenovityPrikon = O.Pocet * H.Cislo(O.Druh ? "POWER_INPUT_KW" : "POWER_OUTPUT_KW");
    O.JmenovityProud = O.Pocet * H.Cislo(O.Druh ? "MAX_CURRENT" : "NOMINAL_CURRENT");
    O.JmenoviteOtacky = H.Cislo("NOMINAL_SPEED");
    O.MaximalniFrekvence = H.Cislo("MAX_FREQUENCY");
    O.MaximalniTeplota = H.Cislo("MAX_TEMPERATURE_C");
    O.AkustickyVykonVytlak = O.AkustickyVykonOkoli = H.Hluk("CALC_LW6_OKT");
    O.AkustickyVykonSani = H.Hluk("CALC_LW5_OKT");
}

// --- Selection

// The first fan of the reply that has the pressure and can be selected.
static std::optional<TVentilatorZA> VyberZNalezenych(QString AOdpoved, const TDotazVentilatoruZA &ADotaz)
{
    for (int Poradi = 0; const std::optional<THodnoty> Nalezeny = VyjmiObjekt(AOdpoved); ++Poradi) {
        TVentilatorZA Ventilator{.Pocet = RozeberClanek(ADotaz.Clanek).Pocet};
        PrectiNalezeny(*Nalezeny, Ventilator);
        if (Ventilator.StatickyTlak < std::nearbyint(ADotaz.Tlak - 1))
            continue;
        const QString Vybrany = PosliPozadavekFANselect("\"cmd\": \"select\", \"cmd_param\": \"" +
                                                        QString::number(Poradi) + " \"");
        if (Vybrany.isEmpty() || Vybrany == "[]")
            continue;
        PrectiVybrany(THodnoty(Vybrany), Ventilator);
        return Ventilator;
    }
    return {};
}

static std::optional<TVentilatorZA> VyhledejVentilatorZA(const TDotazVentilatoruZA &ADotaz)
{
    const QString Pozadavek = "\"cmd\": \"search\"," + DejPozadavek(ADotaz);
    if (!Odpovedi.contains(Pozadavek)) {
        const QString Odpoved = PosliPozadavekFANselect(Pozadavek);
        if (Odpoved.isEmpty()) // the library may answer next time
            return {};
        Odpovedi.insert(Pozadavek, VyberZNalezenych(Odpoved, ADotaz));
    }
    std::optional<TVentilatorZA> Ventilator = Odpovedi.value(Pozadavek);
    // The request holds the flow without its decimals.
    if (Ventilator && Ventilator->VypocetPlatny)
        Ventilator->MaximalniPrutok = ADotaz.Prutok;
    return Ventilator;
}

std::optional<TVentilatorZA> VyberVentilatorZA(const TDotazVentilatoruZA &ADotaz)
{
    if (!JeDotaz(ADotaz))
        return {};
    std::optional<TVentilatorZA> Ventilator = VyhledejVentilatorZA(ADotaz);
    if (!Ventilator || Ventilator->VypocetPlatny)
        return Ventilator;
    TDotazVentilatoruZA Mensi = ADotaz;
    Mensi.Tlak = 10;
    for (int Dil = 2; Dil <= 6 && !(Ventilator->MaximalniPrutok > 0); ++Dil) {
        Mensi.Prutok = ADotaz.Prutok / Dil;
        if (const auto Pokus = VyhledejVentilatorZA(Mensi))
            Ventilator->MaximalniPrutok = Pokus->MaximalniPrutok;
    }
    return Ventilator;
}

TPicture DejGrafVentilatoruZA(const TDotazVentilatoruZA &ADotaz)
{
    if (!JeDotaz(ADotaz))
        return TPicture();
    QString Odpoved = PosliPozadavekFANselect(
        "\"cmd\": \"get_chart\",\"cmd_param\" : \"air_performance\"," +
        DejPozadavek(ADotaz, "\"chart_height\" : \"407\",\"chart_width\" : \"620\","));
    const std::optional<THodnoty> Graf = VyjmiObjekt(Odpoved);
    // Read at once: the library may write the next chart into the same file.
    return Graf ? LoadPicture(Graf->Text("CHART_FILE")) : TPicture();
}

// --- Working points

double ZapisVentilatorZA(const std::optional<TVentilatorZA> &AVentilator, double AUcinnostMotoru,
                         const TProvozVentilatoru &AProvoz)
{
    auto &[Jednotka, Komora, Bod] = AProvoz;
    const TVentilatorZA V = AVentilator.value_or(TVentilatorZA());
    const double Prutok = std::min(V.MaximalniPrutok, Jednotka.PozadovanyPrutokVzduchu);
    Jednotka.TlakVentilatoru = V.CelkovyTlak;
    Komora.PrutokVzduchu = Jednotka.PrutokVzduchu = Prutok;
    if (!AVentilator) {
        Komora.AkustickyVykon = {};
        Komora.AkustickyVykonLwA = 0;
    }
    Bod.Ucinnost = V.UcinnostVentilatoru;
    Bod.SkutecnyVykon = V.Prikon * AUcinnostMotoru;
    Bod.SkutecnyPrikon = V.Prikon;

    const auto Celkem = [&](const THluk &AHluk) { return AVentilator ? DejHladinuA(AHluk) : 0; };
    Bod.AkustickyVykonVytlak_VentilatorZdroj = V.AkustickyVykonVytlak;
    Bod.AkustickyVykonVytlak_VentilatorZdrojLwA = Celkem(V.AkustickyVykonVytlak);
    Bod.AkustickyVykonSani_VentilatorZdroj = V.AkustickyVykonSani;
    Bod.AkustickyVykonSani_VentilatorZdrojLwA = Celkem(V.AkustickyVykonSani);
    Bod.AkustickyVykonOkoli_VentilatorZdroj = V.AkustickyVykonOkoli;
    Bod.AkustickyVykonOkoli_VentilatorZdrojLwA = Celkem(V.AkustickyVykonOkoli);
    return Prutok;
}
