#include "qrv_CAD_Order.h"

#include "qrv_CAD_TextCommands.h"
#include "qrv_StringBaseUtils.h"

namespace {

// What the order asks of a command, close together: every command is compared with many others.
struct TKlic {
    explicit TKlic(const Tqrv_vcl_CAD_GraphicsCommand &APrikaz)
        : Meze(APrikaz.Meze),
          MinHloubka(APrikaz.Meze_Translated.MinZ),
          MaxHloubka(APrikaz.Meze_Translated.MaxZ),
          Hloubka(APrikaz.Hloubka),
          Nalepka(APrikaz.Parametry.Nalepka)
    {
    }

    Tqrv_Bounds3D Meze;
    double MinHloubka;
    double MaxHloubka;
    double Hloubka;
    int Nalepka;
};

} // namespace

// Whether A lies wholly behind, below or left of B.
static bool LeziZa(const Tqrv_Bounds3D &A, const Tqrv_Bounds3D &B)
{
    return A.MinY >= B.MaxY || A.MaxZ <= B.MinZ || A.MaxX <= B.MinX;
}

static bool LeziVJedneRovine(const Tqrv_Bounds3D &A, const Tqrv_Bounds3D &B)
{
    const auto Spolecna = [](double AMinA, double AMaxA, double AMinB, double AMaxB) {
        return std::abs(AMinA - AMinB) < 0.1 && std::abs(AMinA - AMaxA) < 0.1 &&
               std::abs(AMinB - AMaxB) < 0.1;
    };
    return Spolecna(A.MinX, A.MaxX, B.MinX, B.MaxX) || Spolecna(A.MinY, A.MaxY, B.MinY, B.MaxY) ||
           Spolecna(A.MinZ, A.MaxZ, B.MinZ, B.MaxZ);
}

static bool ZustanePredPodleHloubky(const TKlic &A, const TKlic &B)
{
    if (LeziZa(A.Meze, B.Meze))
        return true;
    if (LeziZa(B.Meze, A.Meze))
        return false;
    if (A.Nalepka != B.Nalepka && LeziVJedneRovine(A.Meze, B.Meze))
        return A.Nalepka < B.Nalepka;
    return A.Hloubka > B.Hloubka;
}

static bool ZustanePredPodleZakryti(const TKlic &A, const TKlic &B)
{
    if (A.MaxHloubka + 0.1 < B.MinHloubka)
        return true;
    if (B.MaxHloubka + 0.1 < A.MinHloubka)
        return false;
    const double StredA = (A.MinHloubka + A.MaxHloubka) / 2;
    const double StredB = (B.MinHloubka + B.MaxHloubka) / 2;
    return StredA == StredB ? LeziZa(B.Meze, A.Meze) : StredB > StredA;
}

// Puts each command before the first one that does not stay before it. No sorting algorithm does, because
// neither relation is a strict order.
template<class TZustanePred>
static void Zarad(Tqrv_CAD_Commands &APrikazy, TZustanePred AZustanePred)
{
    std::vector<TKlic> Klice;
    for (const auto &Prikaz : APrikazy)
        Klice.emplace_back(*Prikaz);
    std::vector<const TKlic *> Poradi;
    for (const TKlic &Klic : Klice)
        Poradi.insert(std::find_if(Poradi.begin(), Poradi.end(),
                                   [&](const TKlic *A) { return !AZustanePred(*A, Klic); }),
                      &Klic);

    Tqrv_CAD_Commands Serazene;
    for (const TKlic *Klic : Poradi)
        Serazene.push_back(std::move(APrikazy[Klic - Klice.data()]));
    APrikazy = std::move(Serazene);
}

void SeradPodleHloubky(Tqrv_CAD_Commands &APrikazy)
{
    Zarad(APrikazy, ZustanePredPodleHloubky);
}

static void VynechZakryte(Tqrv_CAD_Commands &APrikazy)
{
    const auto JeZakryty = [&](const Tqrv_vcl_CAD_GraphicsCommand &APrikaz) {
        return !dynamic_cast<const TTextOutD *>(&APrikaz) &&
               std::any_of(APrikazy.begin(), APrikazy.end(), [&](const auto &ADalsi) {
                   return ADalsi.get() != &APrikaz && ADalsi->ZakryvaPrikaz(APrikaz);
               });
    };
    Tqrv_CAD_Commands Videne;
    std::vector<bool> Zakryte;
    for (const auto &Prikaz : APrikazy)
        Zakryte.push_back(JeZakryty(*Prikaz));
    for (std::size_t I = 0; I < APrikazy.size(); ++I)
        if (!Zakryte[I])
            Videne.push_back(std::move(APrikazy[I]));
    APrikazy = std::move(Videne);
}

void SeradPodleZakryti(Tqrv_CAD_Commands &APrikazy)
{
    VynechZakryte(APrikazy);
    Zarad(APrikazy, ZustanePredPodleZakryti);
}

void SeradPodlePlanu(Tqrv_CAD_Commands &APrikazy, const QString &APlan)
{
    Tqrv_CAD_Commands Serazene;
    for (const QString &Skupina : APlan.split(';')) {
        const auto Cislo = [&](int I) { return TextToInteger(GetNthToken(Skupina, I, "~")); };
        const auto Patri = [&, Od = Cislo(2), Do = Cislo(3)](const auto &APrikaz) {
            return APrikaz && APrikaz->Parametry.ID >= Od && APrikaz->Parametry.ID <= Do;
        };
        Tqrv_CAD_Commands Prikazy;
        for (auto &Prikaz : APrikazy)
            if (Patri(Prikaz))
                Prikazy.push_back(std::move(Prikaz));
        if (Cislo(1) == 2)
            SeradPodleZakryti(Prikazy);
        else
            SeradPodleHloubky(Prikazy);
        std::move(Prikazy.begin(), Prikazy.end(), std::back_inserter(Serazene));
    }
    APrikazy = std::move(Serazene);
}
