#pragma once

#include "_Smesovani.h"
#include "Kom_025_SmesovaciKomora.h"
#include "OknoKomory.h"

class TCAD_D;

class TFSmesovaciKomora : public TFKomora<TKomoraSmesovaci> {
public:
    TFSmesovaciKomora();
    void NastavParametry() override;
    void AfterSetLangVersion() override;
    void Potvrd() override;

    Tqrv_vcl_Panel *PanelKlapkaUmisteni;
    Tqrv_vcl_RadioButton *RadioKlapkaUmisteni1, *RadioKlapkaUmisteni2;
    TFrameKlapkaServo *FrameKlapkaServo;
    TFrameOtoceni *FrameOtoceni;
    TButtonNew *ButSmesovani;

    // A button beside each opening turns its air round. It stays when the drawing changes: the click on it
    // may follow right after another change.
    struct TNakresSkrine {
        TCAD_D *Nakres = nullptr;
        int Pohled = 0; // TPohled
        std::map<TMistoPripojeni, TButtonNew *> Sipky = {};
    };
    TNakresSkrine NakresNarys, NakresPudorys, NakresPerspektiva;

protected:
    void ZmenProvedeni() override;

private:
    void PridejNakres(QGridLayout &AKam, int ARadek, int ASloupec, TNakresSkrine &ANakres, int APohled,
                      const QString &ANazev);
    void Nakresli(const TNakresSkrine &ANakres);
    std::pair<TMistoPripojeni, TMistoPripojeni> DejMoznePolohyKlapky() const;

    std::optional<TSmesovani> Smesovani; // once the user has opened it
};
