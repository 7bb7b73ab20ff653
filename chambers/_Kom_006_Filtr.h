/*
 * Declares the filter window, whose private helpers link each joining box with a kind of neighbour
 * and a side of the air flow.
 */
#pragma once

#include "Kom_006_Filtr.h"
#include "OknoKomory.h"

class Tqrv_vcl_ComboBox;

class TFKomoraFiltr : public TFKomora<TKomoraFiltr> {
public:
    TFKomoraFiltr();
    void NastavParametry() override;

    Tqrv_vcl_ComboBox *ComboTlakovaRezerva;
    Tqrv_vcl_Edit *EditFiltrace1, *EditFiltrace2;
    Tqrv_vcl_Panel *PanelZkompaktneni;
    Tqrv_vcl_CheckBox *CheckZkompaktneniOhrivac, *CheckZkompaktneniSani, *CheckZkompaktneniVytlak;

protected:
    void ZmenTyp(const QString &ATypID) override;

private:
    // A neighbour with which the filter can be built as one
    struct TZkompaktneni {
        Tqrv_vcl_CheckBox *Check;
        TDruhElementu Druh;
        // Compared with VzduchVen of a connection: true means the place where air leaves the
        // filter, false the one where it enters.
        bool NaVytlaku;
    };
    std::array<TZkompaktneni, 3> DejZkompaktneni() const;
    TMistoPripojeni DejMisto(const TZkompaktneni &AZkompaktneni) const;
    void Zkompaktni(const TZkompaktneni &AZkompaktneni);
};
