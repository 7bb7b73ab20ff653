#include "Jednotky.h"

#include "Rady.h"

TVysledekUpravy TJednotka::PripojKomory(TKomora *AKomora1, TMistoPripojeni AMisto1, TKomora *AKomora2,
                                        TMistoPripojeni AMisto2, bool APropojit)
{
    if (!AKomora1 || !AKomora2)
        return TVysledekUpravy::ChybiKomora;
    if (DejStranuMista(AMisto1) != DejProtilehleMisto(AMisto2))
        return TVysledekUpravy::MistaNejsouProtilehla;
    TJednoPropojeni *Propojka1 = AKomora1->DejPropojku(AMisto1);
    TJednoPropojeni *Propojka2 = AKomora2->DejPropojku(AMisto2);
    if (!Propojka1 || !Propojka2)
        return TVysledekUpravy::NeniPropojka;

    // The openings lie on each other, and the second chamber gets the corner that touches the first one.
    const TKomora &K1 = *AKomora1;
    TKomora &K2 = *AKomora2;
    const double A = Propojka1->Umisteni_A - Propojka2->Umisteni_A;
    const double B = Propojka1->Umisteni_B - Propojka2->Umisteni_B;
    const double Mezera = Propojka1->Umisteni_C + Propojka2->Umisteni_C;
    const TMistoPripojeni Strana = DejStranuMista(AMisto1);
    const int Osa = DejOsuMista(AMisto1);
    K2.X1 = K1.X1 + A;
    K2.Y1 = K1.Y1 + (Osa == _osaX ? A : B);
    K2.Z1 = K1.Z1 + B;
    switch (Strana) {
    case _stP:
        K2.X1 = K1.X2 + Mezera;
        break;
    case _stL:
        K2.X2 = K1.X1 - Mezera;
        break;
    case _stH:
        K2.Z1 = K1.Z2 + Mezera;
        break;
    case _stD:
        K2.Z2 = K1.Z1 - Mezera;
        break;
    case _stOS:
        K2.Y1 = K1.Y2 + Mezera;
        break;
    default:
        K2.Y2 = K1.Y1 - Mezera;
    }
    K2.NastavOkraje(Strana != _stL, Strana != _stKS, Strana != _stD);

    if (APropojit) {
        Propojka1->SousedniKomoraID = K2.ID;
        Propojka1->MistoSouseda = AMisto2;
        Propojka2->SousedniKomoraID = K1.ID;
        Propojka2->MistoSouseda = AMisto1;
    }
    return TVysledekUpravy::Hotovo;
}

void TJednotka::PripojVsechnySousedy(TKomora *AKomora)
{
    if (!AKomora)
        return;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        for (TKomora *Soused : SeznamKomor.Items<TKomora>()) {
            if (Soused == AKomora)
                continue;
            const auto MistoSouseda =
                std::find_if(std::begin(MistaPripojeni), std::end(MistaPripojeni), [&](TMistoPripojeni M) {
                    return LzePropojitMista(*AKomora, Misto, *Soused, M);
                });
            if (MistoSouseda != std::end(MistaPripojeni))
                PropojMista(*AKomora, Misto, *Soused, *MistoSouseda);
        }
}

bool TJednotka::LzePropojitMista(const TKomora &A, TMistoPripojeni AMistoA, const TKomora &B,
                                 TMistoPripojeni AMistoB)
{
    if (DejStranuMista(AMistoA) != DejProtilehleMisto(AMistoB) || !A.VolnaPropojka(AMistoA) ||
        !B.VolnaPropojka(AMistoB))
        return false;
    // A face with two openings belongs to both branches, and so does what stands against it.
    const auto MaDveMista = [](const TKomora &AKomora, TMistoPripojeni AMisto) {
        return AKomora.DejPropojku(AKomora.DejDalsiPropojkuNaStejneStrane(AMisto)) != nullptr;
    };
    if ((MaDveMista(A, AMistoA) || MaDveMista(B, AMistoB)) &&
        A.DejPropojku(AMistoA)->Privod != B.DejPropojku(AMistoB)->Privod)
        return false;

    const bool PrekryvajiX = A.X1 <= B.X2 && B.X1 <= A.X2;
    const bool PrekryvajiY = A.Y1 <= B.Y2 && B.Y1 <= A.Y2;
    const bool PrekryvajiZ = A.Z1 <= B.Z2 && B.Z1 <= A.Z2;
    switch (DejStranuMista(AMistoA)) {
    case _stP:
        return A.X2 == B.X1 && PrekryvajiY && PrekryvajiZ;
    case _stL:
        return A.X1 == B.X2 && PrekryvajiY && PrekryvajiZ;
    case _stH:
        return A.Z2 == B.Z1 && PrekryvajiX && PrekryvajiY;
    case _stD:
        return A.Z1 == B.Z2 && PrekryvajiX && PrekryvajiY;
    case _stOS:
        return A.Y2 == B.Y1 && PrekryvajiX && PrekryvajiZ;
    default:
        return A.Y1 == B.Y2 && PrekryvajiX && PrekryvajiZ;
    }
}

void TJednotka::PropojMista(TKomora &A, TMistoPripojeni AMistoA, TKomora &B, TMistoPripojeni AMistoB)
{
    TJednoPropojeni &PropojkaA = *A.DejPropojku(AMistoA);
    TJednoPropojeni &PropojkaB = *B.DejPropojku(AMistoB);
    PropojkaA.SousedniKomoraID = B.ID;
    PropojkaA.MistoSouseda = AMistoB;
    PropojkaB.SousedniKomoraID = A.ID;
    PropojkaB.MistoSouseda = AMistoA;
    B.NastavSmerVzduchuNaPropojce(AMistoB, !PropojkaA.VzduchVen);
}
