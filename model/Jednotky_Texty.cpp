/*
 * Builds the texts that present a unit in lists and documents: its designation, a summary of air
 * flows and outputs, and sections on electrical data and connections. The summary of outputs and
 * the sections collect their content from the chambers in the order given by DejPodleID, and
 * groups or sections without content are left out. The summary is made in the language asked for,
 * whereas type and name keep references that are resolved later.
 */
#include "Akce.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "qrv_LangStore.h"
#include "qrv_TextFormat.h"
#include "Rady.h"

// --- Designation

QString TJednotka::DejOznaceni(TOznaceni AOznaceni, const QString &ALangVersionID) const
{
    const QString Text = AOznaceni.Rada ? DejOznaceniRady(Rada, ALangVersionID) : QString();
    // For _radaGURAN and the series from _radaKVS on, the size counts as part of the name even
    // without VelikostVzdy. The second test depends on the order of the series' values.
    const bool SVelikosti = AOznaceni.VelikostVzdy || Rada == _radaGURAN || Rada >= _radaKVS;
    return AOznaceni.Velikost && SVelikosti ? AppendWithDelimiter(Text, IntegerToText(Velikost), " ") : Text;
}

// The references are replaced where the texts are shown, so they follow the language.
void TJednotka::UrciTypoveOznaceni()
{
    if (JeBezNavrhu()) {
        Typ.clear();
        Nazev.clear();
        return;
    }
    Typ = DejOznaceni({});
    if (DruhZarizeni == _druhZarizeniPrivod)
        Typ += " - $(TextPrivodni_m)";
    else if (DruhZarizeni == _druhZarizeniOdvod)
        Typ += ", $(TextOdvodni_m)";
    else
        Typ += ", $(TextPrivodni_m), $(TextOdvodni_m)";
    Nazev = "$(TextKlimatizacniJednotka)";
}

// --- Texts for lists and documents

static QString DejTextPrutoku(const QString &ANazev, const TPracovniBodJednotka &ABod, const QString &AJazyk)
{
    // One arg() call fills all five places, so a percent sign with a digit inside a name is not
    // taken for another place. A result looks like "přívod 800 m³/h, 250 Pa".
    return QString("%1 %2 %3, %4 %5")
        .arg(ANazev, RealToText(ABod.PrutokVzduchu, 0), GetLangText("TextM3H_m", "m³/h", AJazyk),
             RealToText(ABod.VystupniTlak, 0), GetLangText("TextPa", "Pa", AJazyk));
}

// A chamber may only be prepared for its coil.
static bool MaVymenik(const TKomora &AKomora)
{
    // Without a data record the chamber counts as having its coil.
    return !AKomora.DataElementu || !AKomora.DataElementu->GetValueBool(AKomora.TypID, "PRAZDNA_KOMORA");
}

// Such as "ohřev: 12,5 kW + 8,0 kW, rekuperace: 20,1 kW"
static QString DejTextVykonu(const TSeznamKomor &ASeznam, const QString &AJazyk)
{
    QStringList Ohrev, Chlazeni, Rekuperace;
    const auto DejVykon = [&](double AVykon) {
        return RealToText(AVykon, 1) + " " + GetLangText("TextKW_m", "kW", AJazyk);
    };
    // Among heaters just the water ones are listed. A cooler prepared without its coil falls
    // through to the last test, and a chamber without a winter recovery point adds nothing.
    for (const TKomora *Komora : ASeznam.DejPodleID())
        if (Komora->DruhElementu == _deOhrivacVodni)
            Ohrev += DejVykon(Komora->DejSkutecnyVykon());
        else if (JeChladic(Komora->DruhElementu) && MaVymenik(*Komora))
            Chlazeni += DejVykon(Komora->DejSkutecnyVykon());
        else if (const auto *Bod = Komora->DejPracovniBodRekuperace(/*ALetni=*/false))
            Rekuperace += DejVykon(Bod->TepelnyZisk);

    QStringList Skupiny;
    if (!Ohrev.isEmpty())
        Skupiny += GetLangText("TextOhrev_m", "ohřev", AJazyk) + ": " + Ohrev.join(" + ");
    if (!Chlazeni.isEmpty())
        Skupiny += GetLangText("TextChlazeni_m", "chlazení", AJazyk) + ": " + Chlazeni.join(" + ");
    if (!Rekuperace.isEmpty())
        Skupiny += GetLangText("TextRekuperace_m", "rekuperace", AJazyk) + ": " + Rekuperace.join(", ");
    return Skupiny.join(", ");
}

QString TJednotka::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                              const QString &ALangVersionID) const
{
    if (AFieldName != "PARAMETRY")
        return Tqrv_WithValues::DejHodnotu(AFieldName, AParametry, ALangVersionID);
    if (JeBezNavrhu())
        return {};
    // Without a language that of the document, if one is being made
    const QString Jazyk =
        ALangVersionID.isEmpty() ? GlobalLangVersions().Secondary().VersionID : ALangVersionID;
    // A unit for both directions gets two lines of flow, supply before extract, and then one line
    // of outputs if there are any.
    QStringList Radky;
    if (DruhZarizeni != _druhZarizeniOdvod)
        Radky += DejTextPrutoku(GetLangText("TextPrivod_m", "přívod", Jazyk), *PracovniBodZimniPrivod, Jazyk);
    if (DruhZarizeni != _druhZarizeniPrivod)
        Radky += DejTextPrutoku(GetLangText("TextOdvod_m", "odvod", Jazyk), *PracovniBodZimniOdvod, Jazyk);
    if (const QString Vykony = DejTextVykonu(SeznamKomor, Jazyk); !Vykony.isEmpty())
        Radky += Vykony;
    return Radky.join('\r');
}

// --- Sections of documents, one for each unit

static void PridejOddil(QStringList &ALines, const TJednotka &AJednotka, const TAkce *AAkce,
                        void (TKomora::*AZapis)(QStringList &) const)
{
    // AZapis chooses what the chambers write, so both kinds of section share one layout. The lines
    // are gathered first because the heading is added only if there are some.
    QStringList Radky;
    for (const TKomora *Komora : AJednotka.SeznamKomor.DejPodleID())
        (Komora->*AZapis)(Radky);
    if (Radky.isEmpty())
        return;
    // A unit without a position of its own is named by its index in the project, such as "Pozice
    // 3", or by 1 when it belongs to none.
    QString Pozice = AJednotka.PoziceVProjektu;
    if (Pozice.isEmpty())
        Pozice = GetSecondaryLangText("TextPozice", "Pozice") + " " +
                 IntegerToText(AAkce ? AAkce->DejIndexZarizeni(&AJednotka) : 1);
    ALines += QString(QChar(fcBoldOn)) + QChar(fcUnderlineOn) + Pozice;
    ALines += QString();
    ALines += Radky;
}

void TJednotka::PrintElektrickeParametry(QStringList &ALines) const
{
    PridejOddil(ALines, *this, DejAkci(), &TKomora::PrintElektrickeParametry);
}

void TJednotka::PrintInstalacniPripojky(QStringList &ALines) const
{
    PridejOddil(ALines, *this, DejAkci(), &TKomora::PrintInstalacniPripojky);
}
