/*
 * Keeps a curve made of points and interpolates in it; Load and Save carry the points as bare
 * pairs of X and Y.
 */
#include "qrv_CurveComponent.h"

TKrivkaComp::TKrivkaComp(const Tqrv_ArrayOfPoints2D &ABody)
{
    for (const Tqrv_Point2D &Bod : ABody)
        Krivka->PridejBod(Bod.X, Bod.Y);
}

double TKrivkaComp::DejY(double X) const
{
    return Krivka->DejY(X, {.Dole = true, .Nahore = true});
}

bool TKrivkaComp::Load(TReader &R)
{
    Krivka->SmazVsechnyBody();
    return R.Record([&] {
        while (!R.EndOfList()) {
            // X needs a statement of its own: C++ leaves open in which order the arguments of a
            // call are evaluated.
            const double X = R.ReadFloat();
            Krivka->PridejBod(X, R.ReadFloat());
        }
    });
}

bool TKrivkaComp::Save(TWriter &W) const
{
    return W.Record([&] {
        for (int I = 1; I <= Krivka->GetPocetBodu(); ++I) {
            W.WriteFloat(Krivka->FReadX(I));
            W.WriteFloat(Krivka->FReadY(I));
        }
    });
}
