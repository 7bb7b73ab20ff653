/*
 * Works out the size, perimeter, feet and mass of the frame under a unit, then draws, prices and
 * stores it. NastavProvedeni takes the heights of frame and feet from the catalogue of sizes, and
 * from them NastavRozmery and SpoctiDelkuObvodu fill the remaining values. Dimensions, drawing and
 * price use those results, so they need NastavProvedeni to have run first. The owner must be a
 * TJednotka: its chambers tell where the parts lie, and its size selects the rows of the
 * catalogue.
 */
#include "Ramy.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"

// --- Stored form

static void Rozmery(auto &S, auto &O)
{
    S.Fields(O.Provedeni, O.VyskaNozickyIndex, O.Delka, O.Sirka, O.Vyska, O.VyskaRam, O.VyskaNozicky);
}

// One template both reads and writes, which keeps the order of fields the same in both directions.
static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] {
        Rozmery(S, O);
        S.Fields(O.DelkaObvodu, O.PocetNozicek);
    });
    S.Block(513, [&] { S.Fields(O.PocetCasti); });
    S.Block(609, [&] { S.Fields(O.DelkaObvoduUctovana); });
}

// Files without blocks hold the same sizes in a plain row. Those before version 17 have no
// perimeter and no number of feet, so both keep the values they had.
static void StareHodnoty(TReader &R, TRam &O)
{
    Rozmery(R, O);
    if (GlobalVerzeSouboru >= 17)
        R.Fields(O.DelkaObvodu, O.PocetNozicek);
}

bool TRam::Load(TReader &R)
{
    return TElement::Load(R) && LoadZaElementem(R);
}

bool TRam::LoadZaElementem(TReader &R)
{
    const bool Nacteno = R.Record([&] { Bloky(R, *this); }, [&] { StareHodnoty(R, *this); });
    // Files up to 608 lack the charged length, so it is derived from the perimeter. The rounding
    // works in metres and the field is in mm, hence the division and the multiplication.
    if (Nacteno && GlobalVerzeSouboru <= 608)
        DelkaObvoduUctovana = DejUctovaneMnozstvi(DelkaObvodu / 1000) * 1000;
    return Nacteno;
}

bool TRam::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Sizes

static double DejRozmer(const TJednotka &AJednotka, const QString &ANazev)
{
    return Kontext().Rozmery->GetValueFloat(ANazev, AJednotka.VelikostID());
}

// Reads the heights numbered from 1 and stops at the first that is not above zero. With 100, 150,
// 0 and 200 in the catalogue only the first two are offered, so the numbering must have no gaps.
static std::vector<double> DejVyskyNozicek(const TJednotka &AJednotka)
{
    std::vector<double> Vysky;
    while (true) {
        const double Vyska = DejRozmer(AJednotka, "RAM_NOZICKY_VYSKA_" + QString::number(Vysky.size() + 1));
        if (Vyska <= 0)
            return Vysky;
        Vysky.push_back(Vyska);
    }
}

std::vector<double> TRam::DejMozneVysky(int IProvedeni) const
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka || (IProvedeni != 1 && IProvedeni != 2))
        return {};
    const double Ram = DejRozmer(*Jednotka, "RAM_VYSKA");
    if (IProvedeni == 1)
        return {Ram};
    // The order of the feet is kept, so a place in this list plus one is a VyskaNozickyIndex. A
    // frame of 100 with feet of 100 and 150 gives 200 and 250.
    std::vector<double> Vysky = DejVyskyNozicek(*Jednotka);
    for (double &Vyska : Vysky)
        Vyska += Ram;
    return Vysky;
}

void TRam::NastavProvedeni(int IProvedeni)
{
    Provedeni = IProvedeni;
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka)
        return;
    const std::vector<double> Nozicky = DejVyskyNozicek(*Jednotka);
    // This must come before the clamp, whose upper bound would otherwise be 0, below its lower
    // bound of 1.
    if (MaNozicky() && Nozicky.empty())
        Provedeni = 1;
    // Index 3 becomes 2 when the new size has two heights. Without feet the index is left alone,
    // so the user's choice is still there when feet return.
    if (MaNozicky())
        VyskaNozickyIndex = std::clamp(VyskaNozickyIndex, 1, int(Nozicky.size()));
    VyskaRam = JeOsazen() ? DejRozmer(*Jednotka, "RAM_VYSKA") : 0;
    VyskaNozicky = MaNozicky() ? Nozicky[VyskaNozickyIndex - 1] : 0;
    // The order matters: the total height adds up the two heights set above, and the mass of the
    // feet is looked up by VyskaNozicky.
    NastavRozmery();
    SpoctiDelkuObvodu();
}

void TRam::NastavRozmery()
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka)
        return;
    Delka = JeOsazen() ? Jednotka->Delka : 0;
    Sirka = JeOsazen() ? Jednotka->Sirka : 0;
    Vyska = JeOsazen() ? VyskaRam + VyskaNozicky : 0;
}

// --- Parts: one under each chamber or block that stands on the bottom

namespace {

struct TCastRamu {
    double X, Y, Z; // corner
    double Delka, Sirka;
};

} // namespace

static std::vector<TCastRamu> DejCasti(const TJednotka &AJednotka)
{
    std::vector<TCastRamu> Casti;
    for (const TKomora *K : AJednotka.SeznamKomor.Items<TKomora>()) {
        // The first chamber of a compact block stands for all of it, so the others must not add
        // parts of their own.
        const bool DalsiVBloku = K->JeKompaktVzduchove && !K->JePrvniKompaktniKomora;
        if (K->Z1 != AJednotka.ZV1 || DalsiVBloku || K->DruhElementu == _deKoncovyElement)
            continue;
        // A block may also go through the depth of the unit, or upwards.
        const auto Rozmer = [&](TOsa AOsa, double AKomora) {
            // Only the dimension along the axis of the block is replaced. A block with a total of
            // 1200 along X gives one part 1200 long and as wide as its chamber; a block going
            // upwards keeps both dimensions of its first chamber.
            return K->JeKompaktVzduchove && K->KompaktOsa == AOsa ? K->CelkovyRozmerKompaktu : AKomora;
        };
        Casti.push_back({K->X1, K->Y1, K->Z1, Rozmer(_osaX, K->XX), Rozmer(_osaY, K->YY)});
    }
    return Casti;
}

void TRam::SpoctiDelkuObvodu()
{
    // Cleared before the checks, so that a frame that is not fitted keeps no mass or number of
    // feet from before.
    DelkaObvodu = DelkaObvoduUctovana = Hmotnost = 0;
    PocetNozicek = PocetCasti = 0;
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka || !JeOsazen())
        return;
    for (const TCastRamu &Cast : DejCasti(*Jednotka)) {
        // Each part has its own full perimeter, also where two parts touch. Two parts of 1000 by
        // 800 give 2 * 3600 = 7200 mm.
        DelkaObvodu += 2 * (Cast.Delka + Cast.Sirka);
        ++PocetCasti;
    }
    Hmotnost = DejRozmer(*Jednotka, "RAM_HMOTNOST_M") * DelkaObvodu / 1000;
    if (MaNozicky()) {
        PocetNozicek = 4 * PocetCasti;
        // The row is found by the height of the feet without decimals: 150 mm reads
        // RAM_NOZICKY_HMOTNOST_150_KS. Three parts count it twelve times.
        Hmotnost += PocetNozicek *
                    DejRozmer(*Jednotka, "RAM_NOZICKY_HMOTNOST_" + RealToText(VyskaNozicky, 0) + "_KS");
    }
    DelkaObvoduUctovana = DejUctovaneMnozstvi(DelkaObvodu / 1000) * 1000;
}

// --- Drawing

void TRam::VytvorKoty(TListObjects &ISeznamKot)
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    // The frame hangs below the unit, whose bottom stays at ZV1, so the dimension runs downwards
    // from there.
    if (Jednotka && JeOsazen())
        PridejKotuVysky(ISeznamKot, *this, *Jednotka, Jednotka->ZV1 - Vyska, Jednotka->ZV1);
}

void TRam::NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka || !JeOsazen())
        return;
    for (const TCastRamu &Cast : DejCasti(*Jednotka)) {
        auto Prvek = std::make_unique<TElementSceny>("RAM");
        // The element is placed by the middle of the part in plan but by the bottom of the unit in
        // height. A part from X 0 with a length of 1200 is placed at X 600.
        Prvek->Poloha({Cast.X + Cast.Delka / 2, Cast.Y + Cast.Sirka / 2, Cast.Z});
        Prvek->NastavParametrR("X", Cast.Delka);
        Prvek->NastavParametrR("Y", Cast.Sirka);
        Prvek->NastavParametrR("Z_RAM", VyskaRam);
        Prvek->NastavParametrR("Z_NOZICKY", VyskaNozicky);
        AParametry.PridejElementDoNakresu(ANakres, std::move(Prvek));
    }
}

// --- Price

static QString DejTextCasti(int APocet)
{
    if (APocet == 1)
        return GetLangText("TextRamSeSkladaZJedneCasti_m", "z jedné části");
    return ReplaceFirst(GetLangText("TextRamSeSkladaZsCasti_m", "počet částí: %s"), "%s",
                        QString::number(APocet));
}

void TRam::ZapisDoCenovehoRozpisu(TListObjects &ICenovyRozpis) const
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka || !JeOsazen())
        return;
    // Builds the key of a price row from the kind, the height without decimals and the size of the
    // unit, such as RAM_100_ followed by the size.
    const auto Vyber = [&](const QString &ACo, double AVyska) {
        return ACo + "_" + RealToText(AVyska, 0) + "_" + Jednotka->VelikostID();
    };
    TListObjects Polozky;
    PridejPolozkuDleVyberu(Polozky, *this, Vyber("RAM", VyskaRam), DelkaObvoduUctovana / 1000,
                           DejTextCasti(PocetCasti));
    if (MaNozicky())
        PridejPolozkuDleVyberu(Polozky, *this, Vyber("NOZICKY", VyskaNozicky), PocetNozicek,
                               /*IParametry=*/{});
    PresunPolozky(Polozky, ICenovyRozpis);
}
