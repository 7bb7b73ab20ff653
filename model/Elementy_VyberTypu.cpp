#include "Elementy_VyberTypu.h"

#include "Datafile.h"
#include "Elementy.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

#include <optional>

namespace {

// What one requirement asks of a row of the table.
struct TKontrola {
    using TText = std::function<QString(int ARadek)>;

    QString Parametr;
    std::function<bool(int ARadek)> Vyhovuje;
    TText Pozadovano; // both values for the reason
    TText Skutecnost;
};

// The requirements that are made, in the order in which a type is refused. Columns are looked up once.
class TKontroly {
public:
    TKontroly(const TTabulkaHodnot &AData, const TPozadovaneParametryElementu &P, TDruhElementu ADruh);

    bool TypVyhovuje(int ARadek, TDebugTyp *ODebugTyp) const;

private:
    void PridejTypAVelikost(const TPozadovaneParametryElementu &P, TDruhElementu ADruh);
    void PridejVybaveni(const TPozadovaneParametryElementu &P);
    void PridejProvedeni(const TPozadovaneParametryElementu &P);

    // An empty cell fits everybody.
    void PridejText(const QString &ASloupec, const QString &APozadovano);
    // AKazdemu is the value that fits everybody.
    void PridejCislo(const QString &ASloupec, int APozadovano, std::optional<int> AKazdemu = {});
    void PridejAnoNe(const QString &ASloupec, int APozadovano);
    void PridejStranu(const QString &ASloupec, TMistoPripojeni APozadovano);
    void PridejDruhFiltru(const QString &ASloupec, int APozadovano);

    using TSloupec = TTabulkaHodnot::TSloupec;
    TSloupec Sloupec(const QString &ANazev) const { return FData.NajdiSloupec(ANazev); }

    const TTabulkaHodnot &FData;
    std::vector<TKontrola> FKontroly;
};

} // namespace

static TKontrola::TText Text(const QString &AText)
{
    return [=](int) { return AText; };
}

static TKontrola::TText Bunka(const TTabulkaHodnot::TSloupec &ASloupec)
{
    return [=](int I) { return ASloupec.GetValue(I); };
}

static bool ObsahujePolozku(QStringView ASeznam, QStringView APolozka,
                            Qt::CaseSensitivity ACase = Qt::CaseInsensitive)
{
    for (const QStringView Polozka : ASeznam.tokenize(u';'))
        if (Polozka.trimmed().compare(APolozka, ACase) == 0)
            return true;
    return false;
}

static bool ObsahujeVelikost(QStringView ASeznam, int AVelikost)
{
    for (const QStringView Polozka : ASeznam.tokenize(u';')) {
        bool JeCislo = false;
        const int Velikost = Polozka.toInt(&JeCislo);
        if ((JeCislo ? Velikost : TextToInteger(Polozka.toString())) == AVelikost)
            return true;
    }
    return false;
}

void TKontroly::PridejText(const QString &ASloupec, const QString &APozadovano)
{
    if (APozadovano.isEmpty())
        return;
    const TSloupec S = Sloupec(ASloupec);
    FKontroly.push_back({ASloupec,
                         [=](int I) { return S.GetValue(I).isEmpty() || S.GetValue(I) == APozadovano; },
                         Text(APozadovano), Bunka(S)});
}

void TKontroly::PridejCislo(const QString &ASloupec, int APozadovano, std::optional<int> AKazdemu)
{
    const TSloupec S = Sloupec(ASloupec);
    FKontroly.push_back({ASloupec,
                         [=](int I) {
                             const int Hodnota = S.GetValueInteger(I);
                             return Hodnota == APozadovano || Hodnota == AKazdemu;
                         },
                         Text(IntegerToText(APozadovano)),
                         [=](int I) { return IntegerToText(S.GetValueInteger(I)); }});
}

void TKontroly::PridejAnoNe(const QString &ASloupec, int APozadovano)
{
    if (APozadovano < 0)
        return;
    const TSloupec S = Sloupec(ASloupec);
    FKontroly.push_back({ASloupec, [=](int I) { return S.GetValueBool(I) == APozadovano; },
                         Text(IntegerToText(APozadovano)),
                         [=](int I) { return IntegerToText(S.GetValueBool(I)); }});
}

void TKontroly::PridejStranu(const QString &ASloupec, TMistoPripojeni APozadovano)
{
    if (APozadovano > _stOS)
        return;
    const TSloupec S = Sloupec(ASloupec);
    const auto Strana = [=](int I) { return DejMistoZPismene(S.GetValue(I)); };
    FKontroly.push_back({ASloupec, [=](int I) { return S.GetValue(I).isEmpty() || Strana(I) == APozadovano; },
                         Text(DejPismenoMista(APozadovano)),
                         [=](int I) { return Strana(I) > _stOS ? QString() : DejPismenoMista(Strana(I)); }});
}

void TKontroly::PridejDruhFiltru(const QString &ASloupec, int APozadovano)
{
    if (APozadovano <= 0)
        return;
    const TSloupec S = Sloupec(ASloupec);
    const auto Druh = [=](int I) { return DejDruhFiltru(S.GetValue(I)); };
    FKontroly.push_back({ASloupec, [=](int I) { return Druh(I) == 0 || Druh(I) == APozadovano; },
                         Text(IntegerToText(APozadovano)), [=](int I) { return IntegerToText(Druh(I)); }});
}

TKontroly::TKontroly(const TTabulkaHodnot &AData, const TPozadovaneParametryElementu &P, TDruhElementu ADruh)
    : FData(AData)
{
    PridejTypAVelikost(P, ADruh);
    PridejVybaveni(P);
    PridejProvedeni(P);
}

void TKontroly::PridejTypAVelikost(const TPozadovaneParametryElementu &P, TDruhElementu ADruh)
{
    if (const int Vyrobce = P.PozadovanyVyrobce; Vyrobce > 0) {
        const TSloupec S = Sloupec("VYROBCE");
        FKontroly.push_back(
            {"Výrobce", [=](int I) { return KodyVyrobcu().indexOf(S.GetValue(I)) == Vyrobce; },
             Text(KodyVyrobcu().value(Vyrobce)),
             [=](int I) { return KodyVyrobcu().value(KodyVyrobcu().indexOf(S.GetValue(I))); }});
    }
    if (const QString Skupina = P.PozadovanaSkupina; !Skupina.isEmpty()) {
        const TSloupec S = Sloupec("SKUPINA_ID");
        FKontroly.push_back({"SKUPINA_ID", [=](int I) { return S.GetValue(I).toUpper() == Skupina; },
                             Text(Skupina), [=](int I) { return S.GetValue(I).toUpper(); }});
    }
    if (P.PozadovanyPouzeStandardniTypy) {
        const TSloupec S = Sloupec("ATYP");
        FKontroly.push_back({"ATYP", [=](int I) { return !S.GetValueBool(I); }, Text("1"), Text("0")});
    }
    if (const QString Rada = P.PozadovanaRada; !Rada.isEmpty()) {
        const TSloupec S = Sloupec("RADA");
        const QString Polozka = TrimText(Rada);
        FKontroly.push_back(
            {"RADA",
             [=](int I) { return S.GetValue(I).isEmpty() || ObsahujePolozku(S.GetValue(I), Polozka); },
             Text(Rada), Bunka(S)});
    }
    if (const QString Druhy = P.PozadovanyDruh; !Druhy.isEmpty()) {
        const TSloupec S = Sloupec("DRUH");
        FKontroly.push_back(
            {"DRUH", [=](int I) { return !S.GetValue(I).isEmpty() && ObsahujePolozku(Druhy, S.GetValue(I)); },
             Text(Druhy), [=](int I) { return S.GetValue(I).toUpper(); }});
    }
    if (const int Velikost = P.PozadovanaVelikost; Velikost > 0) {
        if (ADruh == _dePrechod) {
            const TSloupec S1 = Sloupec("VELIKOST1");
            const TSloupec S2 = Sloupec("VELIKOST2");
            FKontroly.push_back({"VELIKOST1 ; VELIKOST2",
                                 [=](int I) {
                                     return ObsahujeVelikost(S1.GetValue(I), Velikost) ||
                                            ObsahujeVelikost(S2.GetValue(I), Velikost);
                                 },
                                 Text(IntegerToText(Velikost)),
                                 [=](int I) { return S1.GetValue(I) + " ; " + S2.GetValue(I); }});
        } else {
            const TSloupec S = Sloupec("VELIKOST");
            FKontroly.push_back(
                {"VELIKOST",
                 [=](int I) { return S.GetValue(I).isEmpty() || ObsahujeVelikost(S.GetValue(I), Velikost); },
                 Text(IntegerToText(Velikost)), Bunka(S)});
        }
    }
    if (const double A = P.PozadovanaVelikostPripojkyA, B = P.PozadovanaVelikostPripojkyB; A > 0 && B > 0) {
        const TSloupec SA = Sloupec("PRIPOJKA_A");
        const TSloupec SB = Sloupec("PRIPOJKA_B");
        const auto Rozmery = [](double ARozmerA, double ARozmerB) {
            return RealToText(ARozmerA, -1) + " x " + RealToText(ARozmerB, -1);
        };
        const auto JeStejny = [](double A1, double A2) { return std::nearbyint(A1) == std::nearbyint(A2); };
        FKontroly.push_back({"PRIPOJKA_A x PRIPOJKA_B",
                             [=](int I) {
                                 const double RadekA = SA.GetValueFloat(I), RadekB = SB.GetValueFloat(I);
                                 return (JeStejny(A, RadekA) && JeStejny(B, RadekB)) ||
                                        (JeStejny(A, RadekB) && JeStejny(B, RadekA));
                             },
                             Text(Rozmery(A, B)),
                             [=](int I) { return Rozmery(SA.GetValueFloat(I), SB.GetValueFloat(I)); }});
    }
    if (const QString Pripojeni = P.PozadovanePripojeni; !Pripojeni.isEmpty()) {
        const TSloupec S = Sloupec("PRIPOJENI");
        FKontroly.push_back({"PRIPOJENI",
                             [=](int I) {
                                 return S.GetValue(I).isEmpty() ||
                                        ObsahujePolozku(S.GetValue(I), Pripojeni, Qt::CaseSensitive);
                             },
                             Text(Pripojeni), Bunka(S)});
    }
}

void TKontroly::PridejVybaveni(const TPozadovaneParametryElementu &P)
{
    PridejText("STRANA", P.PozadovanaStranaObsluhy);
    PridejText("PROVEDENI", P.PozadovaneProvedeni);
    if (const double Prutok = P.PozadovanyPrutok; Prutok > 0) {
        const TSloupec S = Sloupec("QM_MAX"); // m³/s
        const auto Maximum = [=](int I) { return S.GetValueFloat(I) * 3600; };
        FKontroly.push_back({"QM_MAX", [=](int I) { return Prutok <= Maximum(I); },
                             [=](int I) { return "<= " + RealToText(Maximum(I), 0); },
                             Text(RealToText(Prutok, 0))});
    }
    if (const double Vykon = P.PozadovanyVykon; Vykon > 0) {
        const TSloupec S = Sloupec("VYK");
        FKontroly.push_back({"VYK", [=](int I) { return S.GetValueFloat(I) == Vykon; },
                             Text(RealToText(Vykon, 0)),
                             [=](int I) { return RealToText(S.GetValueFloat(I), 0); }});
    }
    if (P.PozadovanyPocetRad > 0)
        PridejCislo("POCET_RAD", P.PozadovanyPocetRad, /*AKazdemu=*/0);
    if (P.PozadovanyPocetOkruhu > 0)
        PridejCislo("POCET_OKRUHU", P.PozadovanyPocetOkruhu, /*AKazdemu=*/0);
    PridejText("FILTRACE_1", P.PozadovanyStupenFiltrace1);
    PridejText("FILTRACE_2", P.PozadovanyStupenFiltrace2);
    PridejDruhFiltru("DRUH_1", P.PozadovanyDruhFiltru1);
    PridejDruhFiltru("DRUH_2", P.PozadovanyDruhFiltru2);
    if (P.PozadovanyManProstorStrana > 0)
        PridejCislo("MPROSTOR", P.PozadovanyManProstorStrana, /*AKazdemu=*/0);
    if (const double Delka = P.PozadovanaDelka; Delka > 0) {
        const TSloupec S = Sloupec("DELKA");
        FKontroly.push_back(
            {"DELKA", [=](int I) { return S.GetValueFloat(I) == 0 || S.GetValueFloat(I) == Delka; },
             Text(RealToText(Delka, -1)), [=](int I) { return RealToText(S.GetValueFloat(I), -1); }});
    }
    if (const int Menic = P.PozadovanFrekvencniMenic; Menic >= 0) {
        const TSloupec S = Sloupec("FM");
        const auto MenicTypu = [=](int I) { // -1 fits both
            return IsValidNumber(S.GetValue(I), TNumberKind::WholeNotNegative) ? S.GetValueInteger(I) : -1;
        };
        FKontroly.push_back({"FM", [=](int I) { return MenicTypu(I) == -1 || MenicTypu(I) == Menic; },
                             Text(IntegerToText(Menic)), [=](int I) { return IntegerToText(MenicTypu(I)); }});
    }
    if (const int Difusorovy = P.PozadovanyTlumicDifusorovy; Difusorovy >= 0) {
        const TSloupec S = Sloupec("DIF");
        FKontroly.push_back({"DIF", [=](int I) { return S.GetValue(I) == (Difusorovy ? "D" : "S"); },
                             Text(IntegerToText(Difusorovy)), Bunka(S)});
    }
    PridejAnoNe("MOTOR_VNE", P.PozadovanyVentilatorFENKO_MotorVne);
    PridejStranu("STRANA_SANI", P.PozadovanaStranaSani);
    PridejStranu("STRANA_VYTLAKU", P.PozadovanaStranaVytlaku);
    PridejAnoNe("MOTOR_DVOUOTACKOVY", P.PozadovanyMotorDvouOtackovy);
}

void TKontroly::PridejProvedeni(const TPozadovaneParametryElementu &P)
{
    if (P.PozadovaneProvedeniPlaste > 0) {
        const TSloupec S = Sloupec("PLAST");
        const QString Kod = KodyProvedeni().value(P.PozadovaneProvedeniPlaste);
        FKontroly.push_back(
            {"PLAST", [=](int I) { return S.GetValue(I).isEmpty() || ObsahujePolozku(S.GetValue(I), Kod); },
             Text(Kod), Bunka(S)});
    }
    if (P.PozadovaneNevybusneProvedeni >= 0)
        PridejCislo("EX", P.PozadovaneNevybusneProvedeni, /*AKazdemu=*/-1);
    if (const int Prostredi = P.PozadovaneProstredi; Prostredi >= 0) {
        const TSloupec S = Sloupec("PROSTREDI");
        FKontroly.push_back({"PROSTREDI",
                             [=](int I) {
                                 if (S.GetValue(I).isEmpty())
                                     return true;
                                 const QStringList Kody = S.GetValue(I).split(';');
                                 return std::any_of(Kody.begin(), Kody.end(), [&](const QString &Kod) {
                                     return DejProstredi(TrimText(Kod)) == Prostredi;
                                 });
                             },
                             Text(IntegerToText(Prostredi)), Bunka(S)});
    }
    PridejAnoNe("VYKON_PRVKY", P.PozadovaneVestaveneVykonovePrvky_EO);
    if (P.PozadovaneNapeti > 0)
        PridejCislo("NAP_N", P.PozadovaneNapeti);
    if (P.PozadovanyPocetFazi > 0)
        PridejCislo("FAZE", P.PozadovanyPocetFazi);
    if (const double Otacky = P.PozadovaneOtacky; Otacky > 0) {
        const TSloupec S = Sloupec("OT_50_HZ");
        FKontroly.push_back({"OT_50_HZ", [=](int I) { return S.GetValueInteger(I) == Otacky; },
                             Text(RealToText(Otacky, 0)),
                             [=](int I) { return IntegerToText(S.GetValueInteger(I)); }});
    }
    PridejAnoNe("ROHOVY", P.PozadovanRohovyVentilator);
    if (P.PozadovaneHorizontalniSani >= 0)
        PridejCislo("SANI_H", P.PozadovaneHorizontalniSani, /*AKazdemu=*/-1);
    if (P.PozadovanaVertikalniPoloha >= 0)
        PridejCislo("VERTIKALNI", P.PozadovanaVertikalniPoloha, /*AKazdemu=*/-1);
    if (const int Tvar = P.PozadovanyTvar; Tvar >= 0) {
        const TSloupec S = Sloupec("TVAR");
        FKontroly.push_back({"TVAR",
                             [=](int I) {
                                 const qsizetype TvarTypu = TvaryVymeniku().indexOf(S.GetValue(I));
                                 return TvarTypu == -1 || TvarTypu == Tvar;
                             },
                             Text(TvaryVymeniku().value(Tvar)), Bunka(S)});
    }
    if (const double Vyska = P.PozadovanaVyskaProMotor; Vyska > -1) {
        const TSloupec S = Sloupec("OVM");
        FKontroly.push_back(
            {"OVM", [=](int I) { return S.GetValueInteger(I) == -1 || S.GetValueInteger(I) == Vyska; },
             Text(RealToText(Vyska, -1)), [=](int I) { return RealToText(S.GetValueFloat(I), -1); }});
    }
    if (P.PozadovanyPocet_RV_Vymeniku > 0)
        PridejCislo("VYMENIKY_POCET", P.PozadovanyPocet_RV_Vymeniku);
    if (const int Klapka = P.PozadovanaSmesovaciKlapka; Klapka >= 0) {
        const TSloupec S = Sloupec("SMESOVACI_KLAPKA");
        FKontroly.push_back({"SMESOVACI_KLAPKA",
                             [=](int I) { return S.GetValue(I).isEmpty() || S.GetValueInteger(I) == Klapka; },
                             Text(IntegerToText(Klapka)), Bunka(S)});
    }
    PridejAnoNe("PRAZDNA_KOMORA", P.PozadovanaPouzePriprava);
}

bool TKontroly::TypVyhovuje(int ARadek, TDebugTyp *ODebugTyp) const
{
    const auto Nesplnena = std::find_if(FKontroly.begin(), FKontroly.end(),
                                        [&](const TKontrola &K) { return !K.Vyhovuje(ARadek); });
    const bool Vyhovuje = Nesplnena == FKontroly.end();
    if (ODebugTyp) {
        ODebugTyp->TypID = FData.GetRowIDs()[ARadek];
        ODebugTyp->Vyhovuje = Vyhovuje;
        if (!Vyhovuje) {
            ODebugTyp->NevyhovujiciParametr = Nesplnena->Parametr;
            ODebugTyp->PozadovanaHodnota = Nesplnena->Pozadovano(ARadek);
            ODebugTyp->SkutecnaHodnota = Nesplnena->Skutecnost(ARadek);
        }
    }
    return Vyhovuje;
}

QStringList TElement::DejSeznamTypu(const TPozadovaneParametryElementu &APozadovaneParametry,
                                    Tqrv_StringListObjects *OSeznamParametru) const
{
    if (OSeznamParametru)
        OSeznamParametru->Clear();
    if (!DataElementu)
        return {};

    const TKontroly Kontroly(*DataElementu, APozadovaneParametry, DruhElementu);
    const TTabulkaHodnot::TSloupec Skupiny = DataElementu->NajdiSloupec("SKUPINA_ID");
    QSet<QString> ZnameSkupiny;
    // Of each group only the first one, when that is asked for; a type without a group stands for itself.
    const auto JeDalsiVeSkupine = [&](int ARadek) {
        if (!APozadovaneParametry.PouzeReprezentantyTypu || Skupiny.GetValue(ARadek).isEmpty())
            return false;
        const qsizetype Pocet = ZnameSkupiny.size();
        ZnameSkupiny.insert(Skupiny.GetValue(ARadek).toUpper());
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
        if (Kontroly.TypVyhovuje(I, DebugTyp) && !JeDalsiVeSkupine(I))
            Typy += IDs[I];
    }
    return Typy;
}
