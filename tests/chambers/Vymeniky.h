#pragma once

#include "Kontext.h"
#include "LeelCoilsWrapper.h"
#include "OknaKomor.h"
#include "VymenikyTCHKL.h"

// A unit with the sample calculators of coils.
class Vymeniky : public OknaKomor {
protected:
    void SetUp() override
    {
        OknaKomor::SetUp();
        Kontext().REcalcPath = Kontext().DataPath + "ReCalc/";
        Kontext().LLCPath = Kontext().DataPath + "LLC/";
        SpustLeelCoilsWrapper();
    }
    void TearDown() override
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        OknaKomor::TearDown();
    }

    static void OdstranKalkulatory() // with all that they have answered
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        Kontext().REcalcPath = Kontext().LLCPath = "/nikde/";
    }

    template<class T>
    T *VlozVymenik(TDruhElementu ADruh, TKomora *ASoused = nullptr)
    {
        auto *Komora = dynamic_cast<T *>(Vloz(ADruh, ASoused));
        EXPECT_TRUE(Komora) << ADruh;
        return Komora;
    }
};
