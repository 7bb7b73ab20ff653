/*
 * Supplies a fan whose flow, pressure, speed and noise follow from short formulas, with a
 * catalogue of four rows. DejPotrebneOtacky picks the speed from what the unit asks for in winter,
 * and UrciOptimalniHodnoty turns it into a motor and a speed. Both setters then recalculate the
 * operating point, where the flow is limited by the speed and written to the unit's point as well
 * as the fan's own.
 */
#pragma once

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Rady.h"
#include "Tabulky.h"
#include "TovarnaKomor.h"
#include "Ventilatory.h"

// A fan of the line GURAN that is easily calculated by hand. It turns at 30, 40 or 50 Hz; at 50 Hz it carries
// up to 7200 m³/h, has 1000 Pa when it is closed and loses 100 Pa per (m³/s)². Motors of 1 kW turn it at up
// to 40 Hz, those of 2 kW, which are 100 mm longer, at all speeds.
class TZkusebniVentilator : public TVentilatorJednotky {
public:
    TZkusebniVentilator()
    {
        DruhElementu = _deVentilator;
        NastavovatOptimalniOtacky = true;
        Otacky = 30;
        MotorVykon = 1;
    }

    // Call it in each test that needs the fan, once the context is set up: the rows live in the
    // context and go when that is replaced.
    static void NactiKatalog()
    {
        Kontext().Ventilatory[_radaGURAN]->NactiObsah(Radky("ID|TYP|VELIKOST|VYK|DELKA|QM_MAX|AB|HM|CV\n"
                                                            "V10_1|K1|10|1|600|1.9|0.00001|40|\n"
                                                            "V10_2|K2|10|2|700|2|0.00001|50|\n"
                                                            "V16_1|K1|16|1|600|2.5|0.00001|60|\n"
                                                            "V16_2|K2|16|2|700|3|0.00001|70|"));
        RegistrujDruhKomory<TZkusebniVentilator>(_deVentilator);
    }

    void InitData() override
    {
        TVentilatorJednotky::InitData();
        DataElementu = Kontext().Ventilatory[_radaGURAN].get();
        ZimniHluk = Create<TPracovniBodVentilator>(this);
        LetniHluk = Create<TPracovniBodVentilator>(this);
    }

    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override
    {
        TVentilatorJednotky::NastavPozadovaneParametry(AParametry);
        // V10_1 and V10_2 share a size and differ in VYK, so the power has to be among the
        // requirements. NastavVykon therefore sets MotorVykon before it calls UrciTyp.
        AParametry.PozadovanyVykon = MotorVykon;
    }

    void SpoctiPracovniBod() override
    {
        for (const bool Letni : {false, true}) {
            TPracovniBodJednotka &Bod = *DejJednotku()->DejPracovniBod(Privod, Letni);
            // The request is cut to what the speed can carry. At 30 Hz that is 7200 * 30 / 50 =
            // 4320 m³/h, so 5000 becomes 4320 while 3600 stays.
            Bod.PrutokVzduchu = DejPracovniBod(Privod, Letni)->PrutokVzduchu =
                std::min(Bod.PozadovanyPrutokVzduchu, DejNejvetsiPrutok(Otacky));
        }
        TVentilatorJednotky::SpoctiPracovniBod();
        ZimniHluk->Ucinnost = 60;
        // In kW, with the 0.6 matching the 60 % above. At 50 Hz, 3600 m³/h and 900 Pa give 1 * 900
        // / 1000 / 0.6 = 1.5. Only the winter point gets these two values.
        ZimniHluk->SkutecnyPrikon =
            ZimniProvoz->PrutokVzduchu / 3600 * ZimniProvoz->TlakovaZtrata / 1000 / 0.6;
    }
    void SpoctiTlakovouZtratu() override
    {
        for (TPracovniBod *Bod : {ZimniProvoz.get(), LetniProvoz.get()})
            Bod->TlakovaZtrata = DejTlak(Otacky, Bod->PrutokVzduchu);
    }

    void UrciOptimalniHodnoty(TOptimalniHodnoty ANastavovat) override
    {
        // The optimum is stored even when ANastavovat asks for no change, so it can be read
        // without being applied.
        OptimalniOtacky = DejPotrebneOtacky();
        // 30, 40 and 50 Hz are the steps 1, 2 and 3.
        OptimalniOtackyStupen = int(OptimalniOtacky / 10) - 2;
        if (ANastavovat.Vykon)
            NastavVykon(DejOptimalniVykon());
        if (ANastavovat.Otacky)
            NastavOtacky(OptimalniOtacky, OptimalniOtackyStupen);
    }
    void NastavOtacky(double AOtacky, int) override
    {
        Otacky = AOtacky;
        SpoctiPracovniBod();
    }
    void NastavVykon(double AVykon) override
    {
        MotorVykon = AVykon;
        UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        SpoctiPracovniBod();
    }
    // 40 Hz itself is still within the reach of the smaller motor.
    double DejOptimalniVykon() const override { return DejPotrebneOtacky() > 40 ? 2 : 1; }

    // 80 dB at the outlet, 70 dB at the inlet and 50 dB around the unit in every band
    void SpoctiHluk() override
    {
        for (TPracovniBodVentilator *Bod : {ZimniHluk.get(), LetniHluk.get()}) {
            Bod->AkustickyVykonVytlak.Hladiny.fill(80);
            Bod->AkustickyVykonVytlakLwA = DejHladinuA(Bod->AkustickyVykonVytlak);
            Bod->AkustickyVykonSani.Hladiny.fill(70);
            Bod->AkustickyVykonSaniLwA = DejHladinuA(Bod->AkustickyVykonSani);
            Bod->AkustickyTlakOkoli.Hladiny.fill(50);
        }
    }
    TPracovniBodVentilator *DejPracovniBodVentilator(bool ALetni) const override
    {
        return (ALetni ? LetniHluk : ZimniHluk).get();
    }
    bool JeOptimalizaceJmenovitychOtacek() const override { return false; }
    std::vector<double> DejMozneSynchronniOtackyVentilatoru() const override { return {1500}; }
    std::vector<double> DejMozneFrekvenceVentilatoru(const QString &) const override { return {30, 40, 50}; }

    std::unique_ptr<TPracovniBodVentilator> ZimniHluk, LetniHluk;

private:
    static double DejNejvetsiPrutok(double AOtacky) { return 7200 * AOtacky / 50; }
    // Pressure falls with the square of the flow and grows with the square of the speed. At 30 Hz
    // and 4320 m³/h, the most it carries there, 360 - 144 = 216 Pa remain.
    static double DejTlak(double AOtacky, double APrutok)
    {
        return 1000 * std::pow(AOtacky / 50, 2) - 100 * std::pow(APrutok / 3600, 2);
    }
    double DejPotrebneOtacky() const
    {
        const TPracovniBodJednotka &Bod = *DejJednotku()->DejPracovniBod(Privod, /*ALetni=*/false);
        const double Prutok = Bod.PozadovanyPrutokVzduchu;
        // The lowest speed wins that carries the flow and gives more than the losses and the
        // external pressure together. For 3600 m³/h against 300 Pa, 30 Hz gives 360 - 100 = 260,
        // which is too little; 40 Hz gives 640 - 100 = 540 and is taken.
        for (const double Frekvence : {30, 40})
            if (DejNejvetsiPrutok(Frekvence) >= Prutok &&
                DejTlak(Frekvence, Prutok) >
                    Bod.TlakovaZtrataPriPozadovanemPrutoku + Bod.PozadovanyExterniTlak)
                return Frekvence;
        // Also the answer when even 50 Hz is not enough; the caller gets no sign of that, and
        // SpoctiPracovniBod then limits the flow.
        return 50;
    }
};
