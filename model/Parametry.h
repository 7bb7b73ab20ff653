#pragma once

// Limits and defaults of calculations: temperatures in °C, humidities in %. The catalogue gives them before
// anything is calculated.

// Air that enters a heat exchanger between supply and exhaust.
struct TMezeRekuperace {
    double Teplota_Zimni_Privod_Vstup_Min = 0;
    double Teplota_Zimni_Privod_Vstup_Max = 0;
    double Teplota_Zimni_Odvod_Vstup_Min = 0;
    double Teplota_Zimni_Odvod_Vstup_Max = 0;
    double Teplota_Letni_Privod_Vstup_Min = 0;
    double Teplota_Letni_Privod_Vstup_Max = 0;
    double Teplota_Letni_Odvod_Vstup_Min = 0;
    double Teplota_Letni_Odvod_Vstup_Max = 0;
};

// Air and water of a water coil.
struct TMezeVodnihoVymeniku {
    double Teplota_Vstup_Min = 0;
    double Teplota_Vstup_Max = 0;
    double Teplota_Vystup_Min = 0;
    double Teplota_Vystup_Max = 0;
    double Teplota_Vstup_Voda_Min = 0;
    double Teplota_Vstup_Voda_Max = 0;
    double Teplota_Vystup_Voda_Min = 0;
    double Teplota_Vystup_Voda_Max = 0;
    double TepelnySpad_Voda_Min = 0;
};

struct TParametry {
    TMezeRekuperace DR;       // plate exchangers
    TMezeRekuperace RR;       // rotary ones
    TMezeVodnihoVymeniku VO;  // heaters
    TMezeVodnihoVymeniku VCH; // coolers

    // Air of new devices.
    double Teplota_Zimni_Privod_Vstup_Default = 0;
    double Vlhkost_Zimni_Privod_Vstup_Default = 0;
    double Teplota_Zimni_Odvod_Vstup_Default = 0;
    double Vlhkost_Zimni_Odvod_Vstup_Default = 0;
    double Teplota_Letni_Privod_Vstup_Default = 0;
    double Vlhkost_Letni_Privod_Vstup_Default = 0;
    double Teplota_Letni_Odvod_Vstup_Default = 0;
    double Vlhkost_Letni_Odvod_Vstup_Default = 0;
    double Teplota_Zimni_Privod_Vystup_Default = 0;
    double Teplota_Letni_Privod_Vystup_Default = 0;
};
