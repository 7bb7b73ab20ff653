/*
 * Checks what a heat recovery calculator has answered, and adjusts it when the efficiency is
 * multiplied by a coefficient. OpravUcinnost sets the efficiency, the heat and one outlet first;
 * then OchladTeplyProud reads that heat and outlet A from the same result to work out the water
 * lost by the warm stream B.
 */
#include "VymenikyRekuperace.h"

#include "_Vzduchotechnika.h"
#include "qrv_MathUtils.h"

#include <algorithm>
#include <array>
#include <cmath>

bool JeVysledek(const TVysledekRekuperace &V)
{
    const std::array Cisla = {V.VystupA.Teplota, V.VystupB.Teplota, V.TepelnyZisk,
                              V.Ucinnost,        V.Kondenzat,       V.Odvlhceni};
    // What is missing counts as 0. Then air that has been warmed leaves at 0 °C on both sides, and a stream
    // loses nothing, or the whole pressure of the air.
    const bool JsouTeploty = V.TepelnyZisk == 0 || V.VystupA.Teplota != 0 || V.VystupB.Teplota != 0;
    // Both limits are strict, so a loss of 0 Pa is refused. NaN and infinity fail these
    // comparisons too, so the losses need no place among the numbers tested by isfinite.
    const auto JeZtrata = [](double AZtrata) { return AZtrata > 0 && AZtrata < 100000; };
    return std::ranges::all_of(Cisla, [](double A) { return std::isfinite(A); }) && JsouTeploty &&
           JeZtrata(V.TlakovaZtrataA) && JeZtrata(V.TlakovaZtrataB);
}

TVysledekRekuperace DejOdmitnuty(const TProudyRekuperace &AProudy)
{
    TVysledekRekuperace Vysledek(AProudy);
    Vysledek.Odmitnuto = true;
    return Vysledek;
}

double DejHustotuVzduchu(double t)
{
    return DejVzduchotechniku().HustotaVzduchuDleHeatex101325Pa.DejY(t);
}

double DejHmotnostniPrutok(const TProudVzduchu &AProud, bool AStandardni)
{
    const double Hustota = DejHustotuVzduchu(AProud.Stav.Teplota);
    return AProud.Prutok * (AStandardni ? Hustota / 1.2 : Hustota) / 3600;
}

TStavVzduchu DejStavPriTeplote(const TStavVzduchu &AStav, double t)
{
    return {t, RelativniVlhkostZAbsolutni(t, AbsolutniVlhkostZRelativni(AStav))};
}

// Takes the heat from the warm stream, whose water condenses at the colder one.
static void OchladTeplyProud(const TProudyRekuperace &AProudy, bool ALeto, TVysledekRekuperace &O)
{
    const double tA = AProudy.A.Stav.Teplota;
    THX_Diagram Vymenik;
    Vymenik.PrutokVzduchu = AProudy.B.Prutok;
    Vymenik.StredniTeplotaMedia = (tA + O.VystupA.Teplota) / 2;
    Vymenik.SetVstup(AProudy.B.Stav);
    // Without condensation where the air is too dry for it.
    if (!Vymenik.OchladVykonem(O.TepelnyZisk, TZpusobChlazeni::PoPrimce))
        return;
    const THX_Diagram::TBod &Vystup = Vymenik.GetVystup();
    // In summer the outlet that OpravUcinnost has set stays. In winter stream B cannot leave
    // colder than A came in.
    if (!ALeto)
        O.VystupB = {std::max(Vystup.Teplota, tA),
                     TRelativniVlhkost(ClampReal(Vystup.RelativniVlhkost.Hodnota, 0, 100))};
    O.Odvlhceni = (Vymenik.GetVstup().AbsolutniVlhkost.Hodnota - Vystup.AbsolutniVlhkost.Hodnota) * 1000;
    O.Kondenzat = Vymenik.GetKondenzaceVody();
}

void OpravUcinnost(double AKoeficient, const TProudyRekuperace &AProudy, bool ALeto, TVysledekRekuperace &O)
{
    if (AKoeficient == 1)
        return;
    const auto &[A, B] = AProudy;
    const double Puvodni = O.VystupA.Teplota - A.Stav.Teplota;
    // The cap limits the heat as well, because that is scaled by the ratio of the temperature
    // changes, not by the coefficient. With A entering at -10 °C and leaving at 8 °C, B at 20 °C
    // and 60 %, a coefficient of 1.1 gives 66 % and a change of 19.8 K, so the heat is multiplied
    // by 19.8 / 18.
    O.Ucinnost = std::min(AKoeficient * O.Ucinnost, 100.0);
    const double Zmena = (B.Stav.Teplota - A.Stav.Teplota) * O.Ucinnost / 100;
    if (Puvodni > 0)
        O.TepelnyZisk *= Zmena / Puvodni;
    if (ALeto)
        O.VystupB = DejStavPriTeplote(B.Stav, B.Stav.Teplota - Zmena);
    else
        O.VystupA = DejStavPriTeplote(A.Stav, A.Stav.Teplota + Zmena);
    OchladTeplyProud(AProudy, ALeto, O);
}
