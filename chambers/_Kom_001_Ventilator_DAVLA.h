#pragma once

#include "OknoVentilatoru.h"

// Fans of the line DAVLA: each has the speed of its motor, so the chart compares types.
class TFKomoraVentilator_DAVLA : public TOknoVentilatoru {
public:
    TFKomoraVentilator_DAVLA();
    void NastavParametry() override;

    Tqrv_vcl_CheckBox *CheckMotorDvouOtackovy, *CheckZobrazitVsechnyOtacky;
    Tqrv_vcl_CheckBox *CheckZkompaktneni;
    Tqrv_vcl_CheckBox *CheckVytlakManzeta;
    Tqrv_vcl_ComboBox *ComboManzetaRozmer;

protected:
    void ZmenTyp(const QString &ATypID) override;

private:
    void NastavManzetu();
    std::optional<TTlakVentilatoru> DejKrivkyTypu() const;
    void ZmenMotorDvouOtackovy();
    void Zkompaktni();
};
