/*
 * Decides which rows of a catalogue table fit the requirements made of an element. The constructor
 * of TKontroly turns the requirements that are set into a list of checks, and one that is not set
 * adds nothing. TypVyhovuje runs the checks on a row and stops at the first that fails, which also
 * gives the reason for refusal. TElement::DejSeznamTypu builds the list once and applies it to the
 * whole table, while TElement::TypVyhovuje does so for a single row. The checks keep references to
 * the table and the parameters, so both must outlive them.
 */
#include "Elementy_VyberTypu.h"

#include "Datafile.h"
#include "Elementy.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

#include <optional>

namespace {

// How a number is compared.
struct TCislo {
    // Left empty, it equals no number, so that just the required value itself fits.
    std::optional<double> Kazdemu = {}; // the value that fits everybody
    // Affects the text of the reason alone; the comparison uses the unrounded value.
    int Desetiny = 0;                   // of the reason
};

// The requirements that are made, in the order in which a type is refused. Columns are looked up once for all
// types, and the reason is written only for those who want it.
class TKontroly {
public:
    // The parameters must live as long.
    TKontroly(const TTabulkaHodnot &AData, const TPozadovaneParametryElementu &P, TDruhElementu ADruh);

    // ARadek is an index into GetRowIDs and must be valid. ODebugTyp may be null when no reason is
    // wanted.
    bool TypVyhovuje(int ARadek, TDebugTyp *ODebugTyp) const;

private:
    void PridejTypAVelikost(const TPozadovaneParametryElementu &P, TDruhElementu ADruh);
    void PridejVybaveni(const TPozadovaneParametryElementu &P);
    void PridejProvedeni(const TPozadovaneParametryElementu &P);

    using TVyhovuje = std::function<bool(const QString &ABunka)>;
    using TSkutecnost = std::function<QString(const QString &ABunka)>;
    void Pridej(
        const QString &ASloupec, const QString &APozadovano, const TVyhovuje &AVyhovuje,
        const TSkutecnost &ASkutecnost = [](const QString &ABunka) { return ABunka; });
    // An empty cell fits everybody.
    void PridejNepovinny(const QString &ASloupec, const QString &APozadovano, const TVyhovuje &AVyhovuje);
    void PridejText(const QString &ASloupec, const QString &APozadovano);
    void PridejStranu(const QString &ASloupec, TMistoPripojeni APozadovano);
    void PridejDruhFiltru(const QString &ASloupec, int APozadovano);
    void PridejAnoNe(const QString &ASloupec, int APozadovano);
    void PridejCislo(const QString &ASloupec, double APozadovano, TCislo ACislo = {});

    // The functions take the row and not the cell, so a check can read two columns or describe a
    // requirement that differs from row to row.
    struct TKontrola {
        QString Parametr;
        std::function<bool(int ARadek)> Vyhovuje;
        std::function<QString(int ARadek)> Pozadovano;
        std::function<QString(int ARadek)> Skutecnost;
    };
    const TTabulkaHodnot &FData;
    std::vector<TKontrola> FKontroly;
};

} // namespace

bool ObsahujePolozku(QStringView ASeznam, QStringView APolozka, Qt::CaseSensitivity ACase)
{
    // Entries are trimmed but APolozka is not, so callers pass it trimmed. An empty APolozka would
    // match an empty entry, as in "A;;B".
    for (const QStringView Polozka : ASeznam.tokenize(u';'))
        if (Polozka.trimmed().compare(APolozka, ACase) == 0)
            return true;
    return false;
}

static bool ObsahujeVelikost(QStringView ASeznam, int AVelikost)
{
    for (const QStringView Polozka : ASeznam.tokenize(u';')) {
        bool JeCislo = false; // nearly always, and this is much faster than TextToInteger
        const int Velikost = Polozka.toInt(&JeCislo);
        // Whatever toInt refuses still gets the more tolerant conversion before it is compared.
        if ((JeCislo ? Velikost : TextToInteger(Polozka.toString())) == AVelikost)
            return true;
    }
    return false;
}

static QString VelkymiPismeny(const QString &AText)
{
    return AText.toUpper();
}

TKontroly::TKontroly(const TTabulkaHodnot &AData, const TPozadovaneParametryElementu &P, TDruhElementu ADruh)
    : FData(AData)
{
    // The order of these calls, and of the checks within them, decides which reason is reported
    // when a type fails several. It does not change which types fit.
    PridejTypAVelikost(P, ADruh);
    PridejVybaveni(P);
    PridejProvedeni(P);
}

void TKontroly::PridejTypAVelikost(const TPozadovaneParametryElementu &P, TDruhElementu ADruh)
{
    if (P.PozadovanyVyrobce > 0) {
        // Codes are compared by their place in KodyVyrobcu. An unknown code gives -1, which cannot
        // equal a required place above 0.
        const auto Index = [](const QString &B) { return KodyVyrobcu().indexOf(B); };
        Pridej(
            "VYROBCE", KodyVyrobcu().value(P.PozadovanyVyrobce),
            [=, &P](const QString &B) { return Index(B) == P.PozadovanyVyrobce; },
            [=](const QString &B) { return KodyVyrobcu().value(Index(B)); });
        // Renames the check that Pridej has just appended, so it must follow directly.
        FKontroly.back().Parametr = "Výrobce";
    }
    // Just the cell is converted to upper case, so the required group has to arrive in upper case.
    if (!P.PozadovanaSkupina.isEmpty())
        Pridej(
            "SKUPINA_ID", P.PozadovanaSkupina,
            [&P](const QString &B) { return B.toUpper() == P.PozadovanaSkupina; }, VelkymiPismeny);
    if (P.PozadovanyPouzeStandardniTypy)
        FKontroly.push_back({"ATYP", [S = FData.NajdiSloupec("ATYP")](int I) { return !S.GetValueBool(I); },
                             [](int) { return "1"; }, [](int) { return "0"; }});
    if (!P.PozadovanaRada.isEmpty())
        PridejNepovinny("RADA", P.PozadovanaRada, [Rada = TrimText(P.PozadovanaRada)](const QString &B) {
            return ObsahujePolozku(B, Rada);
        });
    // The roles are swapped here: the requirement is the list and the cell is a single entry.
    // "A;B" accepts a cell with B, and an empty cell is refused.
    if (!P.PozadovanyDruh.isEmpty())
        Pridej(
            "DRUH", P.PozadovanyDruh,
            [&P](const QString &B) { return !B.isEmpty() && ObsahujePolozku(P.PozadovanyDruh, B); },
            VelkymiPismeny);
    // A transition has two sizes and fits when either column lists the required one; two empty
    // columns do not fit. Other kinds have one column, where an empty cell fits any size.
    if (const int Velikost = P.PozadovanaVelikost; Velikost > 0 && ADruh == _dePrechod)
        FKontroly.push_back(
            {"VELIKOST1 ; VELIKOST2",
             [=, S1 = FData.NajdiSloupec("VELIKOST1"), S2 = FData.NajdiSloupec("VELIKOST2")](int I) {
                 return ObsahujeVelikost(S1.GetValue(I), Velikost) ||
                        ObsahujeVelikost(S2.GetValue(I), Velikost);
             },
             [=](int) { return IntegerToText(Velikost); },
             [this](int I) {
                 return FData.GetValue(I, "VELIKOST1") + " ; " + FData.GetValue(I, "VELIKOST2");
             }});
    else if (Velikost > 0)
        PridejNepovinny("VELIKOST", IntegerToText(Velikost),
                        [=](const QString &B) { return ObsahujeVelikost(B, Velikost); });
    if (P.PozadovanaVelikostPripojkyA > 0 && P.PozadovanaVelikostPripojkyB > 0) {
        using TRozmery = std::pair<double, double>;
        const TRozmery Pozadovane(P.PozadovanaVelikostPripojkyA, P.PozadovanaVelikostPripojkyB);
        const auto Skutecne = [SA = FData.NajdiSloupec("PRIPOJKA_A"), SB = FData.NajdiSloupec("PRIPOJKA_B")](
                                  int I) { return TRozmery(SA.GetValueFloat(I), SB.GetValueFloat(I)); };
        const auto Vzestupne = [](const TRozmery &R) {
            // Sorting makes the orientation irrelevant: 500 x 300 fits 300 x 500, and 299.6 counts
            // as 300. The braces matter, for this form of minmax returns values. With two plain
            // arguments it would return references to temporaries that are gone by the time of the
            // comparison.
            return std::minmax({std::nearbyint(R.first), std::nearbyint(R.second)});
        };
        const auto Text = [](const TRozmery &R) {
            return RealToText(R.first, -1) + " x " + RealToText(R.second, -1);
        };
        FKontroly.push_back({"PRIPOJKA_A x PRIPOJKA_B",
                             [=](int I) { return Vzestupne(Skutecne(I)) == Vzestupne(Pozadovane); },
                             [=](int) { return Text(Pozadovane); },
                             [=](int I) { return Text(Skutecne(I)); }});
    }
    // Unlike the series above, the connection is compared with regard to case.
    if (!P.PozadovanePripojeni.isEmpty())
        PridejNepovinny("PRIPOJENI", P.PozadovanePripojeni, [&P](const QString &B) {
            return ObsahujePolozku(B, P.PozadovanePripojeni, Qt::CaseSensitive);
        });
}

void TKontroly::PridejVybaveni(const TPozadovaneParametryElementu &P)
{
    PridejText("STRANA", P.PozadovanaStranaObsluhy);
    PridejText("PROVEDENI", P.PozadovaneProvedeni);
    if (P.PozadovanyPrutok > 0) {
        const auto Maximum = [S = FData.NajdiSloupec("QM_MAX")](int I) { // the catalogue has m³/s
            return S.GetValueFloat(I) * 3600;
        };
        // The limit belongs to the type, so here the required text depends on the row. A QM_MAX of
        // 0.5 gives 1800 m³/h: a flow of 1800 fits, and 1801 is refused with "<= 1800".
        FKontroly.push_back({"QM_MAX", [=, &P](int I) { return P.PozadovanyPrutok <= Maximum(I); },
                             [=](int I) { return "<= " + RealToText(Maximum(I), 0); },
                             [&P](int) { return RealToText(P.PozadovanyPrutok, 0); }});
    }
    if (P.PozadovanyVykon > 0)
        PridejCislo("VYK", P.PozadovanyVykon);
    // A 0 in the table fits any number of rows. The power above has no such value and must match
    // exactly.
    if (P.PozadovanyPocetRad > 0)
        PridejCislo("POCET_RAD", P.PozadovanyPocetRad, {.Kazdemu = 0});
    if (P.PozadovanyPocetOkruhu > 0)
        PridejCislo("POCET_OKRUHU", P.PozadovanyPocetOkruhu, {.Kazdemu = 0});
    PridejText("FILTRACE_1", P.PozadovanyStupenFiltrace1);
    PridejText("FILTRACE_2", P.PozadovanyStupenFiltrace2);
    PridejDruhFiltru("DRUH_1", P.PozadovanyDruhFiltru1);
    PridejDruhFiltru("DRUH_2", P.PozadovanyDruhFiltru2);
    if (P.PozadovanyManProstorStrana > 0)
        PridejCislo("MPROSTOR", P.PozadovanyManProstorStrana, {.Kazdemu = 0});
    if (P.PozadovanaDelka > 0)
        PridejCislo("DELKA", P.PozadovanaDelka, {.Kazdemu = 0, .Desetiny = -1});
    // Here 0 is a requirement of its own, so a negative number stands for none. The same holds for
    // the other tests with >= 0.
    if (P.PozadovanFrekvencniMenic >= 0) {
        // A cell that is not a whole number from 0 up becomes -1 and fits both with and without.
        const auto Menic = [](const QString &B) { // -1 for either
            return IsValidNumber(B, TNumberKind::WholeNotNegative) ? TextToInteger(B) : -1;
        };
        Pridej(
            "FM", IntegerToText(P.PozadovanFrekvencniMenic),
            [=, &P](const QString &B) { return Menic(B) == -1 || Menic(B) == P.PozadovanFrekvencniMenic; },
            [=](const QString &B) { return IntegerToText(Menic(B)); });
    }
    // Any number but 0 asks for "D", and 0 for "S". The cell must hold exactly that letter, so an
    // empty one is refused.
    if (P.PozadovanyTlumicDifusorovy >= 0)
        Pridej("DIF", IntegerToText(P.PozadovanyTlumicDifusorovy),
               [&P](const QString &B) { return B == (P.PozadovanyTlumicDifusorovy ? "D" : "S"); });
    PridejAnoNe("MOTOR_VNE", P.PozadovanyVentilatorFENKO_MotorVne);
    PridejStranu("STRANA_SANI", P.PozadovanaStranaSani);
    PridejStranu("STRANA_VYTLAKU", P.PozadovanaStranaVytlaku);
    PridejAnoNe("MOTOR_DVOUOTACKOVY", P.PozadovanyMotorDvouOtackovy);
}

void TKontroly::PridejProvedeni(const TPozadovaneParametryElementu &P)
{
    if (P.PozadovaneProvedeniPlaste > 0) {
        const QString Plast = KodyProvedeni().value(P.PozadovaneProvedeniPlaste);
        PridejNepovinny("PLAST", Plast, [=](const QString &B) { return ObsahujePolozku(B, Plast); });
    }
    if (P.PozadovaneNevybusneProvedeni >= 0)
        PridejCislo("EX", P.PozadovaneNevybusneProvedeni, {.Kazdemu = -1});
    // The cell may list several codes. Each is translated by DejProstredi before the comparison,
    // and one match is enough.
    if (P.PozadovaneProstredi >= 0)
        PridejNepovinny("PROSTREDI", IntegerToText(P.PozadovaneProstredi), [&P](const QString &B) {
            const QStringList Kody = B.split(';');
            return std::any_of(Kody.begin(), Kody.end(), [&](const QString &Kod) {
                return DejProstredi(TrimText(Kod)) == P.PozadovaneProstredi;
            });
        });
    PridejAnoNe("VYKON_PRVKY", P.PozadovaneVestaveneVykonovePrvky_EO);
    if (P.PozadovaneNapeti > 0)
        PridejCislo("NAP_N", P.PozadovaneNapeti);
    if (P.PozadovanyPocetFazi > 0)
        PridejCislo("FAZE", P.PozadovanyPocetFazi);
    if (P.PozadovaneOtacky > 0)
        PridejCislo("OT_50_HZ", P.PozadovaneOtacky);
    PridejAnoNe("ROHOVY", P.PozadovanRohovyVentilator);
    if (P.PozadovaneHorizontalniSani >= 0)
        PridejCislo("SANI_H", P.PozadovaneHorizontalniSani, {.Kazdemu = -1});
    if (P.PozadovanaVertikalniPoloha >= 0)
        PridejCislo("VERTIKALNI", P.PozadovanaVertikalniPoloha, {.Kazdemu = -1});
    if (P.PozadovanyTvar >= 0)
        Pridej("TVAR", TvaryVymeniku().value(P.PozadovanyTvar), [&P](const QString &B) {
            // A shape that is not among the known ones gives -1 and is taken to fit any
            // requirement.
            const qsizetype Tvar = TvaryVymeniku().indexOf(B);
            return Tvar == -1 || Tvar == P.PozadovanyTvar;
        });
    if (P.PozadovanaVyskaProMotor > -1)
        PridejCislo("OVM", P.PozadovanaVyskaProMotor, {.Kazdemu = -1, .Desetiny = -1});
    if (P.PozadovanyPocet_RV_Vymeniku > 0)
        PridejCislo("VYMENIKY_POCET", P.PozadovanyPocet_RV_Vymeniku);
    // PridejNepovinny lets an empty cell pass before the conversion, so it is not mistaken for a
    // number.
    if (P.PozadovanaSmesovaciKlapka >= 0)
        PridejNepovinny("SMESOVACI_KLAPKA", IntegerToText(P.PozadovanaSmesovaciKlapka),
                        [&P](const QString &B) { return TextToInteger(B) == P.PozadovanaSmesovaciKlapka; });
    PridejAnoNe("PRAZDNA_KOMORA", P.PozadovanaPouzePriprava);
}

void TKontroly::Pridej(const QString &ASloupec, const QString &APozadovano, const TVyhovuje &AVyhovuje,
                       const TSkutecnost &ASkutecnost)
{
    // The column is looked up here once, and the functions keep their own copies of it, of the
    // required text and of the callbacks. Callers can therefore pass temporaries; what their
    // callbacks hold by reference must still live.
    const TTabulkaHodnot::TSloupec S = FData.NajdiSloupec(ASloupec);
    FKontroly.push_back({ASloupec, [=](int I) { return AVyhovuje(S.GetValue(I)); },
                         [=](int) { return APozadovano; },
                         [=](int I) { return ASkutecnost(S.GetValue(I)); }});
}

void TKontroly::PridejNepovinny(const QString &ASloupec, const QString &APozadovano,
                                const TVyhovuje &AVyhovuje)
{
    // Emptiness is tested first, so AVyhovuje gets no empty cell.
    Pridej(ASloupec, APozadovano, [=](const QString &B) { return B.isEmpty() || AVyhovuje(B); });
}

void TKontroly::PridejText(const QString &ASloupec, const QString &APozadovano)
{
    if (!APozadovano.isEmpty())
        PridejNepovinny(ASloupec, APozadovano, [=](const QString &B) { return B == APozadovano; });
}

void TKontroly::PridejStranu(const QString &ASloupec, TMistoPripojeni APozadovano)
{
    // Values above _stOS mean that no side is required. A cell whose letter translates to such a
    // value is shown as an empty text in the reason.
    if (APozadovano > _stOS)
        return;
    Pridej(
        ASloupec, DejPismenoMista(APozadovano),
        [=](const QString &B) { return B.isEmpty() || DejMistoZPismene(B) == APozadovano; },
        [](const QString &B) {
            const TMistoPripojeni Strana = DejMistoZPismene(B);
            return Strana > _stOS ? QString() : DejPismenoMista(Strana);
        });
}

void TKontroly::PridejDruhFiltru(const QString &ASloupec, int APozadovano)
{
    if (APozadovano <= 0)
        return;
    // A filter kind of 0 in the cell fits any requirement. The translated kind is compared and
    // shown, not the text of the cell.
    Pridej(
        ASloupec, IntegerToText(APozadovano),
        [=](const QString &B) { return DejDruhFiltru(B) == 0 || DejDruhFiltru(B) == APozadovano; },
        [](const QString &B) { return IntegerToText(DejDruhFiltru(B)); });
}

void TKontroly::PridejAnoNe(const QString &ASloupec, int APozadovano)
{
    if (APozadovano < 0)
        return;
    const TTabulkaHodnot::TSloupec S = FData.NajdiSloupec(ASloupec);
    // The cell counts as 0 or 1 in the comparison, so APozadovano must be 0 or 1; a 2 would refuse
    // all rows.
    FKontroly.push_back({ASloupec, [=](int I) { return S.GetValueBool(I) == APozadovano; },
                         [=](int) { return IntegerToText(APozadovano); },
                         [=](int I) { return IntegerToText(S.GetValueBool(I)); }});
}

void TKontroly::PridejCislo(const QString &ASloupec, double APozadovano, TCislo ACislo)
{
    const TTabulkaHodnot::TSloupec S = FData.NajdiSloupec(ASloupec);
    FKontroly.push_back({ASloupec,
                         [=](int I) {
                             const double Hodnota = S.GetValueFloat(I);
                             // The comparison is exact. With 3 required and Kazdemu 0, cells of 3
                             // and 0 fit and 4 does not; without Kazdemu the 0 is refused too.
                             return Hodnota == APozadovano || Hodnota == ACislo.Kazdemu;
                         },
                         [=](int) { return RealToText(APozadovano, ACislo.Desetiny); },
                         [=](int I) { return RealToText(S.GetValueFloat(I), ACislo.Desetiny); }});
}

bool TKontroly::TypVyhovuje(int ARadek, TDebugTyp *ODebugTyp) const
{
    // Stops at the first failed check. With no checks at all, any row fits.
    const auto Nesplnena = std::find_if(FKontroly.begin(), FKontroly.end(),
                                        [&](const TKontrola &K) { return !K.Vyhovuje(ARadek); });
    const bool Vyhovuje = Nesplnena == FKontroly.end();
    if (ODebugTyp) {
        ODebugTyp->TypID = FData.GetRowIDs()[ARadek];
        ODebugTyp->Vyhovuje = Vyhovuje;
        // Nesplnena points to a check only when one has failed, so it must not be read for a type
        // that fits.
        if (!Vyhovuje) {
            ODebugTyp->NevyhovujiciParametr = Nesplnena->Parametr;
            ODebugTyp->PozadovanaHodnota = Nesplnena->Pozadovano(ARadek);
            ODebugTyp->SkutecnaHodnota = Nesplnena->Skutecnost(ARadek);
        }
    }
    return Vyhovuje;
}

bool TElement::TypVyhovuje(const QString &AID, const TPozadovaneParametryElementu &APozadovaneParametry) const
{
    const int Radek = DataElementu && !AID.isEmpty() ? DataElementu->NajdiIdentifikator(AID) : -1;
    // The row is tested first, which also keeps a null table from being dereferenced: without a
    // table or an ID it is -1. The checks are built for this one call and write no reasons.
    return Radek >= 0 &&
           TKontroly(*DataElementu, APozadovaneParametry, DruhElementu).TypVyhovuje(Radek, nullptr);
}

QStringList TElement::DejSeznamTypu(const TPozadovaneParametryElementu &APozadovaneParametry,
                                    Tqrv_StringListObjects *OSeznamParametru) const
{
    // Cleared before the table is tested, so that no results of an earlier call remain when there
    // is no table.
    if (OSeznamParametru)
        OSeznamParametru->Clear();
    if (!DataElementu)
        return {};

    // Built once for the whole table, since looking up the columns for each row would be slow.
    const TKontroly Kontroly(*DataElementu, APozadovaneParametry, DruhElementu);
    const TTabulkaHodnot::TSloupec Skupiny = DataElementu->NajdiSloupec("SKUPINA_ID");
    QSet<QString> ZnameSkupiny;
    // Of each group only the first one, when that is asked for; a type without a group stands for itself.
    const auto JeDalsiVeSkupine = [&](int ARadek) {
        if (!APozadovaneParametry.PouzeReprezentantyTypu || Skupiny.GetValue(ARadek).isEmpty())
            return false;
        const qsizetype Pocet = ZnameSkupiny.size();
        ZnameSkupiny.insert(Skupiny.GetValue(ARadek).toUpper());
        // If the insertion has not enlarged the set, the group was there already. The question
        // itself records the group, so it may be asked once per row.
        return ZnameSkupiny.size() == Pocet;
    };

    QStringList Typy;
    const QStringList &IDs = DataElementu->GetRowIDs();
    for (int I = 0; I < int(IDs.size()); ++I) {
        if (IDs[I].isEmpty())
            continue;
        TDebugTyp *DebugTyp = nullptr;
        if (OSeznamParametru) {
            OSeznamParametru->AddObject({}, Create<TDebugTyp>());
            DebugTyp = static_cast<TDebugTyp *>(OSeznamParametru->GetLastObject());
        }
        // The fit must be tested first. Otherwise a refused type would claim its group and hide
        // the ones that fit: with A1 refused and A2 and A3 fitting in one group, the result is A2.
        // The debug entry of A3 still says that it fits, since it describes the checks alone.
        if (Kontroly.TypVyhovuje(I, DebugTyp) && !JeDalsiVeSkupine(I))
            Typy += IDs[I];
    }
    return Typy;
}
