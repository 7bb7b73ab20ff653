#pragma once

#include "Klapky.h"
#include "Komory.h"
#include "qrv_UserChoice.h"

// What a face is, by the numbers under which it is stored.
enum TTypPropojeni : unsigned char {
    _tpNenastaveno = 0,
    _tpVolnyProstor = 1, // open
    _tpPanel = 2,
    _tpKlapkaVnitrni = 3,
    _tpKlapkaVnejsi = 4, // stands in front of the face
    _tpDvere = 5
};
constexpr bool IsStored(TTypPropojeni ATyp)
{
    return ATyp <= _tpDvere;
}

struct TOtvor { // mm
    double A = 0, B = 0;
    bool operator==(const TOtvor &) const = default;
    bool JeCtverec() const { return A == B; }
};

struct TJednoPokracovaniHodnoty {
    TTypPropojeni TypPropojeni = _tpPanel;
    bool VzduchVen = false; // air leaves the chamber through the face
    double Rozmer_A = 0;    // of the opening, mm
    double Rozmer_B = 0;
    double Rozmer_L = 0; // depth of the damper or the door
    bool PovolenVolnyProstor = false;
    bool PovolenPanel = false;
};

// One face of a chamber whose faces are chosen one by one.
class TJednoPokracovani : public Tqrv_WithValues<Tqrv_Persistent, TJednoPokracovaniHodnoty> {
public:
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;

    bool JeKlapka() const { return TypPropojeni == _tpKlapkaVnitrni || TypPropojeni == _tpKlapkaVnejsi; }
    bool JePruchozi() const { return TypPropojeni == _tpVolnyProstor || JeKlapka(); }
    bool JeNaPotrubi() const { return PripojeniNaPotrubi->JeZvoleno(); }

    std::unique_ptr<Tqrv_UserChoice> PripojeniNaPotrubi;
    std::unique_ptr<TKlapka> Klapka;

protected:
    // An option counts its own versions, in the oldest files too.
    static void Volba(auto &S, auto &AVolba)
    {
        const TVerzeSouboruScope Scope(500);
        S.Fields(AVolba);
    }
};

// A chamber with six such faces: free space and mixing box. Its openings lie in the middle of the faces. It
// may get air of both branches, which it mixes.
class TKomoraSeStenami : public TKomora {
public:
    using TKomora::TKomora;

    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;

    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;
    void NastavParametry() override;
    void NastavPokracovani() override;
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod) override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;
    TVysledekUpravy NastavPoEditaci() override;
    bool JePripojeniJednotkyNaVzduch(const TPripojeniNaVzduch &APripojeni) const override;
    std::optional<TVnitrniSipka> DejVnitrniSipku(TMistoPripojeni AMisto) const override;
    bool PridavaOdvadenyVzduch() const override;
    std::vector<TElement *> DejPrislusenstvi() const override;
    // One price may cover several dampers.
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override
    {
        TElement::ZapisDoCenovehoRozpisu(OCenovyRozpis);
    }

    // By the main places, from _stP to _stKS
    using TPokracovaniVzduchu = std::array<std::unique_ptr<TJednoPokracovani>, std::size(HlavniMista)>;
    TPokracovaniVzduchu PokracovaniVzduchu;

protected:
    virtual std::unique_ptr<TJednoPokracovani> VytvorPokracovani() = 0;
    // The branch of a face without a neighbour, for its opening and for the unit
    virtual bool DejVetevOtvoru(TMistoPripojeni AMisto) const = 0;
    virtual bool DejVetevSteny(TMistoPripojeni AMisto) const = 0;
    // In a unit that has no exhaust chambers: the air of the rooms comes back through that face.
    virtual bool JeStenaCirkulace(TMistoPripojeni AMisto) const = 0;
    virtual Tqrv_Point3D DejPosunStredu() const { return {}; } // of the openings from the middle, mm

    void OtocSteny(int AOsa, bool ADopredu); // by a quarter turn

    // Width and height of the duct at a face, as the unit's sizes name them.
    double DejRozmerJednotky(const QString &ARadek) const;

private:
    struct TVstup {
        TMistoPripojeni Misto = _stNezvoleno;
        bool Privod = true;
        bool MaSouseda = false;
        const TJednoPropojeni *Propojka = nullptr;
    };
    void UrciZmenuVetve();
    void NastavOtvor(TMistoPripojeni AMisto);
    std::vector<TVstup> DejVstupy(bool ALetni) const;
    void UrciVystupniVzduch(bool ALetni);
    std::pair<double, double> DejStredSteny(TMistoPripojeni AMisto) const;
};
