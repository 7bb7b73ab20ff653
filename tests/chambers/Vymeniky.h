#pragma once

#include "JednotkaVzorku.h"
#include "LeelCoilsWrapper.h"
#include "VymenikyTCHKL.h"

#include "Kontext.h"

// A unit with the sample calculators of coils.
class Vymeniky : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        Kontext().REcalcPath = Kontext().DataPath + "ReCalc/";
        Kontext().LLCPath = Kontext().DataPath + "LLC/";
        SpustLeelCoilsWrapper();
    }
    void TearDown() override
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        JednotkaVzorku::TearDown();
    }

    template<class T>
    T *VlozVymenik(TDruhElementu ADruh, TKomora *ASoused = nullptr)
    {
        auto *Komora = dynamic_cast<T *>(Vloz(ADruh, ASoused));
        EXPECT_TRUE(Komora) << ADruh;
        return Komora;
    }
};
