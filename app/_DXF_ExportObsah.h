#pragma once

#include "qrv_Forms.h"

#include <QTimer>

class TCAD_D;
class TObsahExportuDXF;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;
class TZarizeni;

// What of a device goes into a DXF file. The drawing follows the choices.
class TFDXF_ExportObsah : public Tqrv_Form {
public:
    TFDXF_ExportObsah(TZarizeni &AZarizeni, TObsahExportuDXF &AObsah);

    void ZapisObsah(); // what the controls say

    Tqrv_vcl_Panel *PanelVystup3D, *PanelPohledy2D;
    Tqrv_vcl_RadioButton *RadioButtonNew1, *RadioButtonNew2; // 3D, 2D
    Tqrv_vcl_CheckBox *CheckJednotka, *CheckDetaily, *CheckKoty, *CheckPohledNarys, *CheckPohledPudorys;
    Tqrv_vcl_Edit *EditHladinaJednotka, *EditHladinaDetaily, *EditHladinaKoty, *EditNazevBloku;
    TCAD_D *Nakres;
    TButtonNew *ButOK, *ButCancel;

protected:
    void resizeEvent(QResizeEvent *AEvent) override;

private:
    QLayout *SestavVystup();
    QWidget *SestavHladiny();
    void ZobrazObsah();
    void RefreshObsah();
    void NakresliNahled();

    TZarizeni &Zarizeni;
    TObsahExportuDXF &Obsah;
    const bool FJednotka;
    QTimer FNahled; // restarted by each click: a drawing takes a while
};

bool NastavDXFExport(TZarizeni &AZarizeni, TObsahExportuDXF &AObsah); // False: the user went back
