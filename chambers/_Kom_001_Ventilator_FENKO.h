#pragma once

#include "OknoVentilatoru.h"

// Fans of the line FENKO: air in and out on any side, and the motor inside or outside.
class TFKomoraVentilator_FENKO : public TOknoVentilatoru {
public:
    TFKomoraVentilator_FENKO();
    void NastavParametry() override;

    Tqrv_vcl_Edit *EditOtackyOptimalni;
    Tqrv_vcl_Panel *RadioNapeti, *PanelProstredi, *PanelUmisteniMotoru, *PanelMotorVneSmer;
    Tqrv_vcl_RadioButton *RadioNapeti230, *RadioNapeti400;
    Tqrv_vcl_RadioButton *RadioProvedeniObycejne, *RadioProvedeniEx1;
    Tqrv_vcl_RadioButton *RadioMotorVnitrni, *RadioMotorVnejsi;
    Tqrv_vcl_RadioButton *RadioMoznaPolohaMotoruVne1, *RadioMoznaPolohaMotoruVne2;

    struct TSmer {
        Tqrv_vcl_Panel *Panel;
        std::map<TMistoPripojeni, Tqrv_vcl_RadioButton *> Radia;
    };
    TSmer SmerSani, SmerVytlak;

private:
    void PridejSmer(TSmer &OSmer, QBoxLayout &ARadek, const QString &ANazev, const QString &APopis,
                    bool AVytlak);
    void ZobrazSmer(const TSmer &ASmer, TMistoPripojeni APoloha,
                    const std::array<bool, std::size(HlavniMista)> &AMozne);
    void NastavMotor();

    // A change that may leave no type: then all is as it was, and the user is told.
    void Zkus(const std::function<void()> &AZmena, const QString &AHlaseni = {});
    void UrciTyp(); // for what the fan is asked, with another motor or speed when none is made
    void ZmenNapeti(int ANapeti);
    void PresunOtvor(bool AVytlak, TMistoPripojeni AMisto);
    std::array<TMistoPripojeni, 2> DejMoznePolohyMotoruVne() const;
};
