#pragma once

#include "Krivky.h"

// A curve of the points in this order.
inline std::unique_ptr<TKrivka> Krivka(const Tqrv_ArrayOfPoints2D &ABody)
{
    auto Krivka = Create<TKrivka>();
    for (const Tqrv_Point2D &Bod : ABody)
        Krivka->PridejBodNaKonec(Bod.X, Bod.Y);
    return Krivka;
}
