#pragma once

#include "PracovniBod.h"
#include "qrv_Lists.h"

// What a device keeps of its Ecodesign evaluation. Efficiencies are in %, pressure losses in Pa.

struct TEcodesign_ParametryVetveHodnoty {
    double VentilatorPrikon = 0; // kW
    double VentilatorUcinnost = 0;
    int FiltrStupenFiltrace = 0;        // the number in its class: 7 for F7
    double VentilatorTlakovaZtrata = 0; // losses as far as they count
    double FiltrTlakovaZtrata = 0;
    double RekuperatorTlakovaZtrata = 0;
    double CelkovaTlakovaZtrata = 0;
    double SFP = 0; // specific fan power, W/(m³/s)
};

// One air branch.
class TEcodesign_ParametryVetve : public Tqrv_WithValues<Tqrv_Persistent, TEcodesign_ParametryVetveHodnoty> {
public:
    void ClearContent() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};

struct TEcodesign_HodnoceniHodnoty {
    // From the Ecodesign table at every evaluation, not stored
    double VentilatorPozadovanaMinimalniUcinnostKoef1 = 0;
    double VentilatorPozadovanaMinimalniUcinnostKoef2 = 0;
    double VentilatorPozadovanaMinimalniUcinnostKoef3 = 0;
    double VentilatorPozadovanaMinimalniUcinnostKoef4 = 0;
    double PozadovanaMaximalniSFP_Koef1 = 0;
    double PozadovanaMaximalniSFP_Koef2 = 0;
    double PozadovanaMaximalniSFP_Koef3 = 0;
    double PozadovanaMaximalniSFP_Koef4 = 0;
    double PozadovanaMaximalniSFP_Koef5 = 0;
    double SFP_ToleranceKoef = 0;
    std::array<double, 4> KorekceFiltryKoef = {};

    double RekuperatorPozadovanaMinimalniUcinnost = 0;
    double VentilatorPrivodPozadovanaMinimalniUcinnost = 0;
    double VentilatorOdvodPozadovanaMinimalniUcinnost = 0;

    // What the limit of the specific fan power is made of, W/(m³/s)
    double BonusUcinnost = 0;
    double KorekcePrutok = 0;
    double KorekceFiltry = 0;
    double BonusyOstatni = 0;
    double SFP_Limit = 0;

    bool VyhovujeUcinnostRekuperace = false;
    bool VyhovujeUcinnostVentilatoruPrivod = false;
    bool VyhovujeUcinnostVentilatoruOdvod = false;
    bool VyhovujeStupenFiltracePrivod = false;
    bool VyhovujeStupenFiltraceOdvod = false;
    bool VyhovujeSFP = false;
    bool Vyhovuje = false; // not stored: the record says which stage passed
};

// The limits and verdicts of one stage of the regulation.
class TEcodesign_Hodnoceni : public Tqrv_WithValues<Tqrv_Persistent, TEcodesign_HodnoceniHodnoty> {
public:
    void ClearContent() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};

struct TCertifikaceEcodesignHodnoty {
    bool UvazovatVentilatoryUcinnost = false;
    double UcinnostRekuperace = 0;
    bool JednotkaJeSRekuperaci = false;
    int JednotkaRekuperaceDruh = 0; // 1 plate exchanger, 2 rotary exchanger, 3 run-around system
    bool JednotkaJeSeSamostatnymPrivodemOdvodem = false;
    double Jednotka_SFP = 0;
    int Hodnoceni = 0; // 0 none passed, 1 stage 2016, 2 stage 2018
    QString HodnoceniText;
    Tqrv_StringList EcoDesignHlaseni; // not stored
};

class TCertifikaceEcodesign : public Tqrv_WithValues<Tqrv_Persistent, TCertifikaceEcodesignHodnoty> {
public:
    void InitData() override;
    void ClearContent() override; // leaves the owned objects
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TEcodesign_Hodnoceni *DejVypocet_ErP(int IHodnoceni) const; // by the numbers of Hodnoceni; null for 0
    TEcodesign_ParametryVetve *DejVypocet_SFP(bool IPrivod) const;
    bool PodlehaEcodesignu() const; // by heat recovery or a filter; False as long as nothing is evaluated
    static int DejHodnoceni_RLT(int IHodnoceni); // 1 is the best; 255 for an unknown number

    // Texts for documents, in a language or as keys that are resolved later.
    struct TJazykTextu {
        bool PouzeKlic = false;
        QString LangVersionID = {}; // empty: the current language
    };
    QString DejTextHodnoceni(bool IVcetneVyhovuje, const TJazykTextu &AJazyk) const;
    QString DejTextTypZarizeni(const TJazykTextu &AJazyk) const;
    QString DejTextTypZZT(const TJazykTextu &AJazyk) const; // the kind of heat recovery

    std::unique_ptr<TPracovniBod> ZimniProvozPrivod;
    std::unique_ptr<TPracovniBod> ZimniProvozOdvod;
    std::unique_ptr<TEcodesign_ParametryVetve> ParametryPrivod;
    std::unique_ptr<TEcodesign_ParametryVetve> ParametryOdvod;
    std::unique_ptr<TEcodesign_Hodnoceni> Hodnoceni_2016;
    std::unique_ptr<TEcodesign_Hodnoceni> Hodnoceni_2018;
};
