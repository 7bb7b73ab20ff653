#pragma once

#include "KomoryOhrivaciChladici.h"
#include "PosledniVypocet.h"
#include "VypocetVymeniku.h"

struct TKomoraVymenikuHodnoty {
    int PocetRad = 0; // of tubes
    QString KodVymeniku;
    QString MediumID;
    QString MediumNazev;
    int MediumIndexDLL = 0; // the medium's number with the maker's program
    TMistoPripojeni MediumPolohaPripojky = _stP;
    double Odvlhceni = 0;      // g per kg of dry air; of coolers
    double KondenzaceVody = 0; // l/h
    // --- Not stored
    int VypocetVysledek = 0; // code of the LEEL calculator
    bool JeUplny = true;     // the calculator tells more than its whole power
    TPosledniVypocet PosledniVypocet;
};

// A finned coil with a medium, which its maker's program calculates: water heater, water cooler, evaporator.
class TKomoraVymeniku : public Tqrv_WithValues<TKomoraOhrivacChladic, TKomoraVymenikuHodnoty> {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavParametry() override;
    void NastavPoPresunuNaJinouStranu() override;
    void SpoctiPracovniBod() override;
    bool MaZtratuZKatalogu() const override { return false; }
    void NastavOptimalniVymenik() override;
    virtual bool VyhovujePracovniBod(const TVykonVymeniku &AVykon) const;
    virtual void NastavMedium(const QString &AMediumID);
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;
    QString DejTextVysledekVypoctu() const;

protected:
    virtual const TTabulkaHodnot &DejMedia() const = 0;
    virtual TUlohaVymeniku DejUlohu() const;
    // The requirement that the user has not given follows from the one that he has. False when the calculator
    // should have told it, but did not answer.
    virtual bool DopoctiPozadavek(const TVykonVymeniku &APlny);
    // The medium at the actual capacity; returns what the coil does then.
    virtual TVykonVymeniku SpoctiMedium(const TVykonVymeniku &APlny) { return APlny; }
    virtual QString DejTextMedia(const QString &ALangVersionID) const = 0;
    void NactiVyrobce();
    void NastavMediumIndexDLL();
    bool JeSlabsi(const QString &ATypID) const override;

    void ZapamatujVypocet(); // also after loading: what the file holds was calculated once
    // Everything that follows from the answers of the calculator
    virtual void ZapisVysledky(TWriter &W) const;
    virtual void NactiVysledky(TReader &R);

private:
    TPosledniVypocet::TZadani DejZadani() const;
    TVykonVymeniku DejPlnyVykon(const TUlohaVymeniku &AUloha) const;
    bool ZpracujVykon(const TVykonVymeniku &APlny); // False without all answers
    void SpoctiVystupniVlhkost(const TVykonVymeniku &AVymenik);
};

struct TKomoraVodnihoVymenikuHodnoty {
    double MediumKoncentrace = 0; // %
    double MediumKoncentraceMin = 0;
    double MediumKoncentraceMax = 0;
    double MediumVstupniTeplota = 0; // °C
    double MediumVystupniTeplota = 0;
    double MediumPrutok = 0;                 // l/h
    double MediumPrutokKg_S = 0;             // kg/s
    bool MediumZadanaVystupniTeplota = true; // otherwise the flow is given
    double MediumTlakovaZtrata = 0;          // kPa
    double MediumPripojkaPrumer = 0;         // mm
};

// Its medium is water or glycol.
class TKomoraVodnihoVymeniku : public Tqrv_WithValues<TKomoraVymeniku, TKomoraVodnihoVymenikuHodnoty> {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    void NastavParametry() override;
    void NastavMedium(const QString &AMediumID) override;
    std::unique_ptr<TElementSceny> DejNakres() const override;

    // --- The dialog

    void NastavKoncentraci(double AKoncentrace);
    void NastavVstupniTeplotuMedia(double ATeplota);
    void NastavVystupniTeplotuMedia(double ATeplota); // from now on it is given,
    void NastavPrutokMedia(double APrutok);           // or the flow
    void NastavVlastniVypocet(bool AVlastni);

protected:
    const TTabulkaHodnot &DejMedia() const override;
    TUlohaVymeniku DejUlohu() const override;
    TVykonVymeniku SpoctiMedium(const TVykonVymeniku &APlny) override;
    QString DejTextMedia(const QString &ALangVersionID) const override;
    void ZapisVysledky(TWriter &W) const override;
    void NactiVysledky(TReader &R) override;
};
