/*
 * Writes the noise calculation of a unit as rows of a text table. Each fan gets three blocks, for
 * discharge, suction and surroundings: the source, its correction, the attenuation on the way and
 * the result. The levels are read from the working points and chambers, and nothing is summed
 * here. Rows are added to the caller's list through one small writer, which keeps the columns the
 * same.
 */
#include "Jednotky.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"

namespace {

// The first two follow the air through the chambers, Okoli goes through the casing.
enum class TMistoHluku { Vytlak, Sani, Okoli };

// The lines of the sheet: a name, the total and the nine bands. FormatTableText lays them out.
class TListVypoctu {
public:
    // Holds a reference, so the caller's list must outlive the writer.
    explicit TListVypoctu(QStringList &ORadky) : FRadky(ORadky) {}

    void PridejNadpis(const QString &ANadpis) { FRadky += ANadpis; }
    // The leading QChar(1) tells a rule from a text row; the second character is the one to draw
    // it with.
    void PridejCaru(QChar AZnak) { FRadky += QString(QChar(1)) + AZnak; }
    void PridejHlavicku()
    {
        // Starts with a tab, because the column of names has no heading.
        QString Radek = "\tLwA/LpA";
        for (const QString &Pasmo : NazvyPasem)
            Radek += '\t' + Pasmo;
        FRadky += Radek;
    }
    void Pridej(const QString &APopis, double AHladina, const THluk &AHluk, int AKoeficient = 1)
    {
        // A zero level means that there is no total. The cell stays empty but keeps its tab, so
        // the bands do not slip to the left.
        QString Radek = APopis + '\t' + (AHladina != 0 ? RealToText(AHladina * AKoeficient, 1) : QString());
        for (const double Hladina : AHluk)
            Radek += '\t' + RealToText(Hladina * AKoeficient, 1);
        FRadky += Radek;
    }
    void PridejUtlum(const QString &APopis, const THluk &AHluk)
    {
        // Attenuation is stored as a positive number and shown as a loss: 12 is written as -12.
        Pridej(APopis, /*AHladina=*/0, AHluk, /*AKoeficient=*/-1);
    }

private:
    QStringList &FRadky;
};

// One side of a fan
struct TZdrojHluku {
    // The bands are references into a working point, so the struct is good only while that point
    // lives. It is filled by position, and the compiler would not notice two swapped bands, as
    // they share one type.
    const THluk &Zdroj;
    double ZdrojLwA;
    const THluk &Korekce;
    const THluk &PoKorekci;
    double PoKorekciLwA;
};

} // namespace

static QString DejTextVykonu()
{
    return GetLangText("TextAkustickyVykon_m", "akustický výkon");
}

static QString DejTextTlaku()
{
    return GetLangText("TextAkustickyTlak_m", "akustický tlak");
}

static QString DejTextSaniVytlak(bool AVytlak)
{
    // The flag serves as the index of the text: false takes item 0, true item 1.
    return GetLangTextItem("TextSaniVytlak_m", AVytlak);
}

static void PridejZdroj(TListVypoctu &OList, const TZdrojHluku &AZdroj)
{
    OList.Pridej(DejTextVykonu() + " - " + GetLangText("TextVentilator_m", "ventilátor"), AZdroj.ZdrojLwA,
                 AZdroj.Zdroj);
    OList.PridejUtlum(GetLangText("TextKorekce_m", "korekce"), AZdroj.Korekce);
    OList.PridejCaru('-');
    OList.Pridej(DejTextVykonu() + " - " + GetLangText("TextPoKorekci_m", "po korekci"), AZdroj.PoKorekciLwA,
                 AZdroj.PoKorekci);
}

// From the fan through the chambers to the openings of the unit, or to the next fan
static void PridejPotrubi(TListVypoctu &OList, const TJednotka &AJednotka, TVentilatorJednotky &AVentilator,
                          bool AVytlak)
{
    for (const TKomora *Komora :
         AJednotka.NajdiCestuKVystupuVzduchu(&AVentilator, AVentilator.Privod, AVytlak)) {
        // Behind another fan the noise is no longer this fan's alone. The return also leaves out
        // the rows of the openings, which this path does not reach. The fan itself may be on the
        // path and does not end it.
        if (Komora->DruhElementu == _deVentilator && Komora != &AVentilator)
            return;
        OList.PridejUtlum(GetLangTextItem("TextOznaceniKomory_m", Komora->DruhElementu) + " - " +
                              GetLangText("TextUtlum_m", "útlum"),
                          Komora->Tlumeni);
    }
    // One row for each opening that DejHluky gives for this branch and side.
    for (const THlukVystupZJednotky &Vystup : AJednotka.DejHluky(AVentilator.Privod, AVytlak))
        OList.Pridej(DejTextVykonu() + " " + DejTextSaniVytlak(Vystup.Vytlak) + " - " +
                         GetLangTextItem("TextOdvodPrivod_m", Vystup.Privod) + " - " +
                         GetLangText("TextVysledny_m", "výsledný"),
                     Vystup.HladinaHluku, Vystup.Hluk);
}

// Through the casing
static void PridejOkoli(TListVypoctu &OList, const TJednotka &AJednotka, const TPracovniBodVentilator &ABod,
                        double AVzdalenost)
{
    const QString Vysledny = GetLangText("TextVyslednyProVentilator_m", "výsledný pro ventilátor");
    OList.PridejUtlum(GetLangText("TextTlumeni_m", "tlumení"), AJednotka.UtlumPanelu);
    OList.PridejCaru('-');
    OList.Pridej(DejTextVykonu() + " - " + Vysledny, ABod.AkustickyVykonOkoliVneLwA,
                 ABod.AkustickyVykonOkoliVne);
    // Pressure, unlike power, depends on the distance, so the row names it.
    OList.Pridej(DejTextTlaku() + " - " + Vysledny + " " + RealToText(AVzdalenost, -3) + "m",
                 ABod.AkustickyTlakOkoliLpA, ABod.AkustickyTlakOkoli);
}

static void PridejVentilator(TListVypoctu &OList, const TJednotka &AJednotka,
                             TVentilatorJednotky &AVentilator, bool ALetni, TMistoHluku AMisto)
{
    const TPracovniBodVentilator *Bod = AVentilator.DejPracovniBodVentilator(ALetni);
    // A fan without a working point for the season gets no rows, not even a heading.
    if (!Bod)
        return;
    const auto &B = *Bod;
    const QString Nazev = AVentilator.Privod ? GetLangText("TextPrivodniVentilator", "Přívodní ventilátor")
                                             : GetLangText("TextOdvodniVentilator", "Odvodní ventilátor");
    OList.PridejNadpis(Nazev + " - " +
                       (AMisto == TMistoHluku::Okoli ? GetLangText("TextDoOkoli_m", "do okolí")
                                                     : DejTextSaniVytlak(AMisto == TMistoHluku::Vytlak)));
    OList.PridejCaru('-');
    switch (AMisto) {
    case TMistoHluku::Vytlak:
        PridejZdroj(OList,
                    {B.AkustickyVykonVytlak_VentilatorZdroj, B.AkustickyVykonVytlak_VentilatorZdrojLwA,
                     B.AkustickyVykonVytlak_Korekce, B.AkustickyVykonVytlak, B.AkustickyVykonVytlakLwA});
        PridejPotrubi(OList, AJednotka, AVentilator, /*AVytlak=*/true);
        break;
    case TMistoHluku::Sani:
        PridejZdroj(OList, {B.AkustickyVykonSani_VentilatorZdroj, B.AkustickyVykonSani_VentilatorZdrojLwA,
                            B.AkustickyVykonSani_Korekce, B.AkustickyVykonSani, B.AkustickyVykonSaniLwA});
        PridejPotrubi(OList, AJednotka, AVentilator, /*AVytlak=*/false);
        break;
    case TMistoHluku::Okoli:
        // The corrected level is the one inside the chamber. PridejOkoli then subtracts the casing
        // from it on the sheet and shows the level outside.
        PridejZdroj(OList, {B.AkustickyVykonOkoli_VentilatorZdroj, B.AkustickyVykonOkoli_VentilatorZdrojLwA,
                            B.AkustickyVykonOkoli_Korekce, B.AkustickyVykonOkoliVKomore,
                            B.AkustickyVykonOkoliVKomoreLwA});
        // The distance is taken from the unit's working point for the same branch and season as
        // the fan.
        PridejOkoli(OList, AJednotka, B,
                    AJednotka.DejPracovniBod(AVentilator.Privod, ALetni)->AkustickyTlakOkoliVzdalenost);
        break;
    }
    OList.PridejCaru('=');
    // An empty row parts this block from the next one.
    OList.PridejNadpis({});
}

// Rows are appended and whatever the list already holds stays, so a caller who wants a new sheet
// passes an empty list.
void TJednotka::DejVypocetHluku(QStringList &AVypocet, bool ALetni) const
{
    TListVypoctu List(AVypocet);
    List.PridejHlavicku();
    List.PridejCaru('=');
    const std::vector<TVentilatorJednotky *> Ventilatory = DejVentilatory();
    for (TVentilatorJednotky *Ventilator : Ventilatory)
        for (const auto Misto : {TMistoHluku::Vytlak, TMistoHluku::Sani, TMistoHluku::Okoli})
            PridejVentilator(List, *this, *Ventilator, ALetni, Misto);
    // The joint result has a meaning from two fans up; with one, its own block says it all.
    if (Ventilatory.size() < 2)
        return;
    // The joint pressure is read from the supply working point, whichever branches the fans belong
    // to.
    const TPracovniBodJednotka &Bod = *DejPracovniBod(/*APrivod=*/true, ALetni);
    List.Pridej(DejTextTlaku() + " - " +
                    GetLangText("TextVyslednyProObaVentilatory_m", "výsledný pro oba ventilátory"),
                Bod.AkustickyTlakOkoliLpA, Bod.AkustickyTlakOkoli);
}
