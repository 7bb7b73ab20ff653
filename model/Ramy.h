#pragma once

#include "Elementy.h"

class TCAD_Nakres;
class TParametryKresleni;

struct TRamHodnoty {
    int Provedeni = 0;         // 0 none, 1 frame, 2 frame with feet
    int VyskaNozickyIndex = 1; // among those that the catalogue offers, from 1
    double Delka = 0;          // lengths in mm
    double Sirka = 0;
    double Vyska = 0; // of frame and feet
    double VyskaRam = 0;
    double VyskaNozicky = 0;
    double DelkaObvodu = 0;         // of all parts
    double DelkaObvoduUctovana = 0; // whole metres, in mm
    int PocetNozicek = 0;
    int PocetCasti = 0;
};

// The base frame of a device.
class TRam : public Tqrv_WithValues<TElement, TRamHodnoty> {
public:
    TRam() : Tqrv_WithValues(_deRam) {}
    bool Load(TReader &R) override;
    bool LoadZaElementem(TReader &R); // the second half of Load
    bool Save(TWriter &W) const override;

    bool JeOsazen() const { return Provedeni != 0; } // ElementOsazen is always set
    bool MaNozicky() const { return Provedeni == 2; }
    // When the unit has got another size, this finds the heights anew. A size with fewer heights of feet
    // gives its last one, a size without feet the plain frame.
    void NastavProvedeni(int IProvedeni);
    void NastavRozmery();
    std::vector<double> DejMozneVysky(int IProvedeni) const; // of frame and feet
    void SpoctiDelkuObvodu();

    void VytvorKoty(TListObjects &ISeznamKot) override;
    void NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
    void ZapisDoCenovehoRozpisu(TListObjects &ICenovyRozpis) const override;

    using TRamHodnoty::Provedeni; // not the text of the catalogue
};
