#include "Kom_001_Ventilator.h"

#include "JednotkaVzorku.h"

class Ventilator : public JednotkaVzorku {
protected:
};

TEST_F(Ventilator, Proba)
{
    for (const auto &[Rada, Velikost] :
         {std::pair(_radaGURAN, 40), {_radaFENKO, 40}, {_radaDAVLA, 25}, {_radaBRIMO, 40}})
        for (const double Tlak : {100, 200, 300, 400, 500, 600, 800, 1000, 2000}) {
            NovaJednotka(Rada, Velikost, _druhZarizeniPrivod, Velikost * 100, Tlak);
            auto *V = static_cast<TKomoraVentilator *>(Vloz(_deVentilator));
            if (!V) {
                printf("null %d\n", Rada);
                continue;
            }
            const auto *B = Jednotka->DejPracovniBod(true, false);
            printf("%d p %.0f: %s ot %.0f opt %.0f vyk %.2f opt %.2f jm %.0f | Q %.0f p %.0f vyst %.0f ok %d "
                   "%d | uc %.1f hr %.2f "
                   "pr %.2f LwA %.1f %.1f %.1f\n",
                   Rada, Tlak, qPrintable(V->TypID), V->Otacky, V->OptimalniOtacky, V->MotorVykon,
                   V->OptimalniVykon, V->MotorJmenoviteOtacky, B->PrutokVzduchu, B->TlakVentilatoru,
                   B->VystupniTlak, B->PrutokVyhovuje(), B->TlakVyhovuje(), V->ZimniProvozHluk->Ucinnost,
                   V->ZimniProvozHluk->SkutecnyVykon, V->ZimniProvozHluk->SkutecnyPrikon,
                   V->ZimniProvozHluk->AkustickyVykonVytlakLwA, V->ZimniProvozHluk->AkustickyVykonSaniLwA,
                   V->ZimniProvozHluk->AkustickyTlakOkoliLpA);
        }
}
