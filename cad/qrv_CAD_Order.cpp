#include "qrv_CAD_Order.h"

#include "qrv_CAD_TextCommands.h"
#include "qrv_StringBaseUtils.h"

#include <functional>

namespace {

// What the order asks of a command, close together: every command is compared with many others.
struct TKlic {
    explicit TKlic(const Tqrv_vcl_CAD_GraphicsCommand &APrikaz)
        : Meze(APrikaz.Meze),
          MinHloubka(APrikaz.Prumet.Meze.MinZ),
          MaxHloubka(APrikaz.Prumet.Meze.MaxZ),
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

// Whether A lies wholly behind, below or left of B.
bool LeziZa(const Tqrv_Bounds3D &A, const Tqrv_Bounds3D &B)
{
    return A.MinY >= B.MaxY || A.MaxZ <= B.MinZ || A.MaxX <= B.MinX;
}

bool LeziVJedneRovine(const Tqrv_Bounds3D &A, const Tqrv_Bounds3D &B)
{
    const auto Spolecna = [](double AMinA, double AMaxA, double AMinB, double AMaxB) {
        return std::abs(AMinA - AMinB) < 0.1 && std::abs(AMinA - AMaxA) < 0.1 &&
               std::abs(AMinB - AMaxB) < 0.1;
    };
    return Spolecna(A.MinX, A.MaxX, B.MinX, B.MaxX) || Spolecna(A.MinY, A.MaxY, B.MinY, B.MaxY) ||
           Spolecna(A.MinZ, A.MaxZ, B.MinZ, B.MaxZ);
}

// Two rules for which commands stay before another one. Jiste answers the plain cases, and so for the box
// around many of them too.
struct TPodleHloubky {
    static bool Jiste(const TKlic &A, const TKlic &B) { return LeziZa(A.Meze, B.Meze); }
    static bool Zustane(const TKlic &A, const TKlic &B)
    {
        if (Jiste(A, B))
            return true;
        if (LeziZa(B.Meze, A.Meze))
            return false;
        if (A.Nalepka != B.Nalepka && LeziVJedneRovine(A.Meze, B.Meze))
            return A.Nalepka < B.Nalepka;
        return A.Hloubka > B.Hloubka;
    }
};

struct TPodleZakryti {
    static bool Jiste(const TKlic &A, const TKlic &B) { return A.MaxHloubka + 0.1 < B.MinHloubka; }
    static bool Zustane(const TKlic &A, const TKlic &B)
    {
        if (Jiste(A, B))
            return true;
        if (Jiste(B, A))
            return false;
        const double StredA = (A.MinHloubka + A.MaxHloubka) / 2;
        const double StredB = (B.MinHloubka + B.MaxHloubka) / 2;
        return StredA == StredB ? LeziZa(B.Meze, A.Meze) : StredB > StredA;
    }
};

// Puts each command before the first one that does not stay before it. No sorting algorithm does, because
// neither rule is a strict order.
template<class TPravidlo>
class TPoradi {
public:
    void Zarad(const TKlic &AKlic)
    {
        std::size_t I = 0;
        std::size_t Misto = FUseky[0].DejMisto(AKlic);
        while (Misto == FUseky[I].Klice.size() && I + 1 < FUseky.size())
            Misto = FUseky[++I].DejMisto(AKlic);
        FUseky[I].Vloz(Misto, AKlic);
        if (FUseky[I].Klice.size() == MaxUsek)
            Rozdel(I);
    }

    std::vector<const TKlic *> DejKlice() const
    {
        std::vector<const TKlic *> Klice;
        for (const TUsek &Usek : FUseky)
            Klice.insert(Klice.end(), Usek.Klice.begin(), Usek.Klice.end());
        return Klice;
    }

private:
    static constexpr std::size_t MaxUsek = 32;

    // Commands that follow each other. Most sections are passed at a glance.
    struct TUsek {
        std::size_t DejMisto(const TKlic &AKlic) const
        {
            if (Klice.empty() || TPravidlo::Jiste(*Obal, AKlic))
                return Klice.size();
            return std::find_if(Klice.begin(), Klice.end(),
                                [&](const TKlic *A) { return !TPravidlo::Zustane(*A, AKlic); }) -
                   Klice.begin();
        }
        void Vloz(std::size_t AMisto, const TKlic &AKlic)
        {
            Klice.insert(Klice.begin() + AMisto, &AKlic);
            if (!Obal)
                Obal = AKlic;
            Obal->Meze.MinY = std::min(Obal->Meze.MinY, AKlic.Meze.MinY);
            Obal->Meze.MaxZ = std::max(Obal->Meze.MaxZ, AKlic.Meze.MaxZ);
            Obal->Meze.MaxX = std::max(Obal->Meze.MaxX, AKlic.Meze.MaxX);
            Obal->MaxHloubka = std::max(Obal->MaxHloubka, AKlic.MaxHloubka);
        }

        std::vector<const TKlic *> Klice;
        std::optional<TKlic> Obal; // as far as Jiste asks for it
    };

    void Rozdel(std::size_t AUsek)
    {
        const TUsek Usek = std::exchange(FUseky[AUsek], {});
        FUseky.emplace(FUseky.begin() + AUsek);
        for (std::size_t I = 0; I < MaxUsek; ++I) {
            TUsek &Pulka = FUseky[I < MaxUsek / 2 ? AUsek : AUsek + 1];
            Pulka.Vloz(Pulka.Klice.size(), *Usek.Klice[I]);
        }
    }

    std::vector<TUsek> FUseky = std::vector<TUsek>(1);
};

using TIndexy = std::vector<std::size_t>;

template<class TPravidlo>
TIndexy DejPoradi(const Tqrv_CAD_Commands &APrikazy)
{
    std::vector<TKlic> Klice;
    for (const auto &Prikaz : APrikazy)
        Klice.emplace_back(*Prikaz);
    TPoradi<TPravidlo> Poradi;
    for (const TKlic &Klic : Klice)
        Poradi.Zarad(Klic);

    TIndexy Indexy;
    for (const TKlic *Klic : Poradi.DejKlice())
        Indexy.push_back(Klic - Klice.data());
    return Indexy;
}

void Preskladej(Tqrv_CAD_Commands &APrikazy, const TIndexy &APoradi)
{
    Tqrv_CAD_Commands Serazene;
    for (const std::size_t I : APoradi)
        Serazene.push_back(std::move(APrikazy[I]));
    APrikazy = std::move(Serazene);
}

// Where a command shows in the view. Z stands for the third direction in which the edges of boxes run in the
// perspective.
Tqrv_Bounds3D DejObrys(const Tqrv_vcl_CAD_GraphicsCommand &APrikaz)
{
    Tqrv_Bounds3D Obrys;
    for (const Tqrv_Point3D &Bod : APrikaz.Prumet.Body)
        Obrys.Widen({Bod.X, Bod.Y, Bod.X + Bod.Y});
    return Obrys;
}

bool PrekryvajiSe(const Tqrv_Bounds3D &A, const Tqrv_Bounds3D &B)
{
    static constexpr double Dotyk = 0.1;
    return A.MinX + Dotyk < B.MaxX && B.MinX + Dotyk < A.MaxX && A.MinY + Dotyk < B.MaxY &&
           B.MinY + Dotyk < A.MaxY && A.MinZ + Dotyk < B.MaxZ && B.MinZ + Dotyk < A.MaxZ;
}

// The place of a command depends on the first one that it must precede, wherever those stand that it hides.
// So each one waits here until all of them are painted. On one face labels lie over each other, in the order
// in which they came.
TIndexy OdlozBlizsi(const Tqrv_CAD_Commands &APrikazy, const TIndexy &APoradi)
{
    std::vector<Tqrv_Bounds3D> Meze, Obrysy;
    for (const auto &Prikaz : APrikazy) {
        Meze.push_back(Prikaz->Meze);
        Obrysy.push_back(DejObrys(*Prikaz));
    }
    const auto JePod = [&](std::size_t A, std::size_t B) {
        if (!PrekryvajiSe(Obrysy[A], Obrysy[B]))
            return false;
        const bool Za = LeziZa(Meze[A], Meze[B]);
        if (Za != LeziZa(Meze[B], Meze[A]))
            return Za;
        const int NalepkaA = APrikazy[A]->Parametry.Nalepka, NalepkaB = APrikazy[B]->Parametry.Nalepka;
        return LeziVJedneRovine(Meze[A], Meze[B]) && std::pair(NalepkaA, A) < std::pair(NalepkaB, B);
    };

    TIndexy Poradi;
    std::vector<char> Zarazene(APrikazy.size());
    auto Prvni = APoradi.begin(); // all before it have their place
    const std::function<void(std::size_t)> Zarad = [&](std::size_t A) {
        Zarazene[A] = true; // at once, for things that hide each other in a circle
        for (auto B = Prvni; B != APoradi.end(); ++B)
            if (!Zarazene[*B] && JePod(*B, A))
                Zarad(*B);
        Poradi.push_back(A);
    };
    for (; Prvni != APoradi.end(); ++Prvni)
        if (!Zarazene[*Prvni])
            Zarad(*Prvni);
    return Poradi;
}

void VynechZakryte(Tqrv_CAD_Commands &APrikazy)
{
    const auto JeZakryty = [&](const Tqrv_vcl_CAD_GraphicsCommand &APrikaz) {
        return !dynamic_cast<const TTextOutD *>(&APrikaz) &&
               std::any_of(APrikazy.begin(), APrikazy.end(),
                           [&](const auto &ADalsi) { return ADalsi->ZakryvaPrikaz(APrikaz); });
    };
    std::vector<bool> Zakryte;
    for (const auto &Prikaz : APrikazy)
        Zakryte.push_back(JeZakryty(*Prikaz));
    for (std::size_t I = 0; I < APrikazy.size(); ++I)
        if (Zakryte[I])
            APrikazy[I] = nullptr;
    std::erase(APrikazy, nullptr);
}

} // namespace

void SeradPodleHloubky(Tqrv_CAD_Commands &APrikazy)
{
    Preskladej(APrikazy, OdlozBlizsi(APrikazy, DejPoradi<TPodleHloubky>(APrikazy)));
}

void SeradPodleZakryti(Tqrv_CAD_Commands &APrikazy)
{
    VynechZakryte(APrikazy);
    Preskladej(APrikazy, DejPoradi<TPodleZakryti>(APrikazy));
}

void SeradPodlePlanu(Tqrv_CAD_Commands &APrikazy, const QString &APlan)
{
    Tqrv_CAD_Commands Serazene;
    for (const QString &Skupina : APlan.split(';')) {
        const auto Cislo = [&](int I) { return TextToInteger(GetNthToken(Skupina, I, "~")); };
        const qint64 Od = Cislo(2);
        const qint64 Do = Cislo(3);
        Tqrv_CAD_Commands Prikazy;
        for (auto &Prikaz : APrikazy)
            if (Prikaz && Prikaz->Parametry.ID >= Od && Prikaz->Parametry.ID <= Do)
                Prikazy.push_back(std::move(Prikaz));
        if (Cislo(1) == 2)
            SeradPodleZakryti(Prikazy);
        else
            SeradPodleHloubky(Prikazy);
        std::move(Prikazy.begin(), Prikazy.end(), std::back_inserter(Serazene));
    }
    APrikazy = std::move(Serazene);
}
