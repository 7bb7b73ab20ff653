#pragma once

#include "_Smesovani.h"
#include "Kom_010_VolnyProstor.h"
#include "OknoKomory.h"

class TCAD_D;

class TFKomoraVolnyProstor : public TFKomora<TKomoraVolnyProstor> {
public:
    TFKomoraVolnyProstor();
    void NastavParametry() override;
    void done(int AResult) override; // OK only for a space that can be built
    void Potvrd() override;

    Tqrv_vcl_ComboBox *ComboDelka, *ComboMistoPrivoduEnergie, *ComboStranaObsluhy;
    TButtonNew *ButSmesovani, *ButParametryDoSpecifikace;
    Tqrv_vcl_Edit *EditVyrobniKod;
    TCAD_D *ImageNakresSten; // names the sides by their numbers
    struct TStrana {
        TButtonNew *But;
        Tqrv_vcl_Label *Memo;
    };
    std::array<TStrana, std::size(HlavniMista)> Strany; // by the main places

protected:
    void ZmenProvedeni() override;

private:
    void PridejStranu(QGridLayout &ARadky, TMistoPripojeni AMisto, const QString &AZkratka,
                      const QString &ANazev);
    void EditujStranu(TMistoPripojeni AMisto);
    void NastavComboDelka();

    std::optional<TSmesovani> Smesovani; // once the user has opened it
};

// One face of a free space
class TFVolnyProstorStrana : public TFKomora<TKomoraVolnyProstor> {
public:
    explicit TFVolnyProstorStrana(TMistoPripojeni AMisto);
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelDruhPokracovani, *PanelSmerVzduchu, *PanelVetev, *PanelOtvorRozmer;
    Tqrv_vcl_RadioButton *RadioButtonVolnyProstor, *RadioButtonPanel, *RadioButtonKlapkaVnitrni;
    Tqrv_vcl_RadioButton *RadioButtonKlapkaVnejsi, *RadioButtonDvere;
    Tqrv_vcl_RadioButton *RadioSmerVzduchuDovnitr, *RadioSmerVzduchuVen, *RadioPrivod, *RadioOdvod;
    Tqrv_vcl_CheckBox *CheckPripojeniNaPotrubi, *CheckZkompaktneni;
    Tqrv_vcl_ComboBox *ComboKlapkaRozmer;
    TFrameKlapkaServo *FrameKlapkaServo;

private:
    void PridejUdalosti();
    TVolnyProstorJednoPokracovani &DejStenu() const { return Komora->DejPokracovani(Misto); }

    TMistoPripojeni Misto;
};

// Lets the user edit one face; False when he went back.
inline bool EditujStranuVolnehoProstoru(TKomoraVolnyProstor &AKomora, TMistoPripojeni AMisto)
{
    return PopisKomory<TFVolnyProstorStrana>(AKomora, AMisto);
}
