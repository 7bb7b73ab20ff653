#pragma once

#include "qrv_LabelInc.h"
#include "qrv_UserChoice.h"

class Tqrv_vcl_CheckBox : public Tqrv_CaptionButton<QCheckBox> {
public:
    // Shows an option: only an optional one can be clicked.
    void NastavDleVolby(const Tqrv_UserChoice *AVolba);
    void NastavDleVolby(Tqrv_Volba AVolba);
    void NastavDleVolby(const QString &AKod); // a code of the catalogue, such as "POVIN"

    // The box as an option of its own. While VolbaNastavovat is on, a mandatory option is checked, a
    // forbidden one is not, and both are disabled; otherwise the user's wish decides.
    void SetVolbaNastavovat(bool AValue);
    void SetVolbaNepovolena(bool AValue); // True ends VolbaPovinna
    void SetVolbaPovinna(bool AValue);    // True ends VolbaNepovolena
    void SetVolbaUzivatelPozaduje(bool AValue);
    void NastavVolbaNepovolenaPovinna(bool IPovinna); // False forbids it

    bool GetVolbaNastavovat() const { return FVolbaNastavovat; }
    bool GetVolbaNepovolena() const { return FVolbaNepovolena; }
    bool GetVolbaPovinna() const { return FVolbaPovinna; }
    bool GetVolbaUzivatelPozaduje() const { return FVolbaUzivatelPozaduje; }

protected:
    void UserClick() override;

private:
    void NastavDlePriznaku();

    bool FVolbaNastavovat = false;
    bool FVolbaNepovolena = false;
    bool FVolbaPovinna = false;
    bool FVolbaUzivatelPozaduje = false;
};
