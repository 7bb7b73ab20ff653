/*
 * Fits a flexible connector to one of the openings that the size of its unit offers. The offered
 * pairs are read from the table of dimensions, the present pair is checked against them, and the
 * box then takes its width and height from the result. NastavTyp runs these three steps in that
 * order, because each one uses what the one before has left. The length alone comes from the row
 * of the type.
 */
#include "_Kom_040_PruznaVlozka.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Rady.h"

void TKomoraPruznaVlozka::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().MezikusyPruzneVlozky.get();
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(573, [&] { S.Fields(O.Rozmer_B, O.Rozmer_A); });
}

bool TKomoraPruznaVlozka::Load(TReader &R)
{
    if (!TPruchoziKomora::Load(R) || !R.Record([&] { Bloky(R, *this); }))
        return false;
    // For files up to this version the stored opening is checked against the offer again and the
    // box is set from it; later ones keep what they hold.
    if (GlobalVerzeSouboru <= 628) {
        NastavMozneRozmeryManzety();
        NastavRozmeryManzety();
        NastavRozmery();
    }
    return true;
}

bool TKomoraPruznaVlozka::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type

void TKomoraPruznaVlozka::NastavTyp(const QString &AID, bool ASpocitatPracovniBod)
{
    const bool Nevybusne = NevybusneProvedeni;
    TPruchoziKomora::NastavTyp(AID, ASpocitatPracovniBod);
    if (TypID.isEmpty()) // it still asks for what the user has chosen
        NevybusneProvedeni = Nevybusne;
    NastavMozneRozmeryManzety();
    NastavRozmeryManzety();
    NastavRozmery();
}

void TKomoraPruznaVlozka::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TPruchoziKomora::NastavPozadovaneParametry(AParametry);
    // Only this series can offer several openings, so only here does the request name the chosen
    // one.
    if (DejRaduJednotky() != _radaDAVLA)
        return;
    AParametry.PozadovanaVelikostPripojkyA = Rozmer_A;
    AParametry.PozadovanaVelikostPripojkyB = Rozmer_B;
}

void TKomoraPruznaVlozka::NastavPoZmeneVelikosti()
{
    // The search for a type asks for an opening that the new size has.
    Rozmer_A = Rozmer_B = 0;
    // With both dimensions at zero this picks the first opening of the new size, before the base
    // class asks for a type.
    NastavMozneRozmeryManzety();
    TPruchoziKomora::NastavPoZmeneVelikosti();
    NastavRozmery();
}

// --- Opening and size

void TKomoraPruznaVlozka::NastavMozneRozmeryManzety()
{
    MozneRozmery_A.clear();
    MozneRozmery_B.clear();
    const TTabulkaHodnot &Rozmery = *Kontext().Rozmery;
    const auto Nabidni = [&](const QString &ARadek_A, const QString &ARadek_B, bool AJenKladne = false) {
        const double A = Rozmery.GetValueFloat(ARadek_A, VelikostID());
        const double B = Rozmery.GetValueFloat(ARadek_B, VelikostID());
        if (AJenKladne && (A <= 0 || B <= 0))
            return;
        MozneRozmery_A.push_back(A);
        MozneRozmery_B.push_back(B);
    };
    switch (DejRaduJednotky()) {
    case _radaFENKO:
        Nabidni("SIRKA", "VYSKA");
        break;
    case _radaDAVLA: {
        const QString Radek_A = "ROZMER_A_MANZETA", Radek_B = "ROZMER_B_MANZETA";
        Nabidni(Radek_A, Radek_B);
        // Numbered rows are tried from _2 until one is missing. A row without a positive pair is
        // skipped but does not end the search: with _2 at zero and _3 filled, the offer is the
        // unnumbered pair and _3.
        for (int I = 2; Rozmery.NajdiIdentifikator(Radek_A + QString("_%1").arg(I)) >= 0; ++I)
            Nabidni(Radek_A + QString("_%1").arg(I), Radek_B + QString("_%1").arg(I), /*AJenKladne=*/true);
        break;
    }
    default:
        break;
    }
    if (Rozmer_A == 0 || Rozmer_B == 0)
        NastavPrvniRozmeryManzety();
}

void TKomoraPruznaVlozka::NastavRozmeryManzety()
{
    const auto JeMozny = [](const std::vector<double> &AMozne, double ARozmer) {
        return std::find(AMozne.begin(), AMozne.end(), ARozmer) != AMozne.end();
    };
    // With an empty offer neither dimension is found, and both become 0.
    if (!JeMozny(MozneRozmery_A, Rozmer_A) || !JeMozny(MozneRozmery_B, Rozmer_B))
        NastavPrvniRozmeryManzety();
}

void TKomoraPruznaVlozka::NastavPrvniRozmeryManzety()
{
    Rozmer_A = MozneRozmery_A.empty() ? 0 : MozneRozmery_A.front();
    Rozmer_B = MozneRozmery_B.empty() ? 0 : MozneRozmery_B.front();
}

void TKomoraPruznaVlozka::NastavRozmery()
{
    if (DataElementu)
        Delka = DataElementu->GetValueFloat(TypID, "DELKA");
    Sirka = Rozmer_A;
    Vyska = Rozmer_B;
    NastavRozmeryDokonci();
}

bool TKomoraPruznaVlozka::VolejPopisKomory()
{
    NastavMozneRozmeryManzety(); // files do not hold them
    return PopisKomory<TFKomoraPruznaVlozka>(*this);
}
