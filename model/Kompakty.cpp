/*
 * Decides which neighbouring chambers may form a block, finds the type of the block in the table
 * Kompakty and divides its length. The kinds are tested first by product line and air direction;
 * the type search then needs a row with both type IDs.
 */
#include "Kompakty.h"

#include "Kontext.h"
#include "qrv_Data.h"

#include <numeric>

// AVzduchVen: its air goes to the other chamber of the pair.
static bool LzeZkompaktnitDruh(int ARada, TDruhElementu ADruh, bool AVzduchVen)
{
    switch (ADruh) {
    case _deVentilator:
        return ARada == _radaDAVLA;
    case _deOhrivacVodni:
        // GURAN takes a heater that receives air from its partner, DAVLA one that sends air to it.
        return (ARada == _radaGURAN && !AVzduchVen) || (ARada == _radaDAVLA && AVzduchVen);
    case _deFiltr:
        return ARada == _radaGURAN;
    default:
        return ADruh == _deVolnyProstor;
    }
}

bool LzeZkompaktnitDruhy(int ARada, const TDvojiceKomor &ADvojice)
{
    const auto &[Druh, DruhSouseda, VzduchVen] = ADvojice;
    if (Druh == _deVentilator && VzduchVen)
        return false; // it is joined to the chamber from which it draws
    // The partner sees the same flow from the other side, hence the reversed flag.
    return LzeZkompaktnitDruh(ARada, Druh, VzduchVen) && LzeZkompaktnitDruh(ARada, DruhSouseda, !VzduchVen);
}

static QString NajdiKompakt(const QString &ATypID1, const QString &ATypID2, bool AVObouPoradich)
{
    // Without this, an empty ID would match a row whose cell is empty.
    if (ATypID1.isEmpty() || ATypID2.isEmpty())
        return {};
    const auto JeTyp = [](const QString &A, const QString &B) {
        return A.compare(B, Qt::CaseInsensitive) == 0;
    };
    const Tqrv_Data &Kompakty = *Kontext().Kompakty;
    // Records count from 1, and the first matching row wins.
    for (int I = 1; I <= Kompakty.GetRecordCount(); ++I) {
        const QString Prvni = Kompakty.GetValue(I, "ID_KOM_1");
        const QString Druhy = Kompakty.GetValue(I, "ID_KOM_2");
        if ((JeTyp(Prvni, ATypID1) && JeTyp(Druhy, ATypID2)) ||
            (AVObouPoradich && JeTyp(Prvni, ATypID2) && JeTyp(Druhy, ATypID1)))
            return Kompakty.GetValue(I, "ID");
    }
    return {};
}

QString DejTypKompaktu(const QString &ATypID, const QString &ATypIDSouseda)
{
    return NajdiKompakt(ATypID, ATypIDSouseda, /*AVObouPoradich=*/true);
}

QString DejTypKonstrukcnihoKompaktu(const QString &ATypIDHorni, const QString &ATypIDDolni)
{
    return NajdiKompakt(ATypIDHorni, ATypIDDolni, /*AVObouPoradich=*/false);
}

bool ChybiTypKompaktu(const QString &AKompaktTypID)
{
    return !AKompaktTypID.isEmpty() &&
           !Kontext().Kompakty->FindValue(AKompaktTypID, "ID", {.OnlyEqual = true, .FirstRecord = true});
}

std::vector<double> RozdelDelkuKompaktu(double ADelkaKompaktu, std::vector<double> ADelkyKomor)
{
    const double Soucet = std::accumulate(ADelkyKomor.begin(), ADelkyKomor.end(), 0.0);
    // Also covers an empty list, for which back() below would be invalid.
    if (Soucet <= 0)
        return ADelkyKomor;
    double Zbyva = ADelkaKompaktu;
    for (double &Delka : ADelkyKomor) {
        // A length of 1000 over three chambers of 333 gives 333 each; the remaining 1 goes to the
        // last, which gets 334.
        Delka = std::nearbyint(Delka * ADelkaKompaktu / Soucet);
        Zbyva -= Delka;
    }
    ADelkyKomor.back() += Zbyva;
    return ADelkyKomor;
}
