#pragma once

#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "Ventilatory_KV.h"

class QBoxLayout;
class QGridLayout;
class TGrafTlaku;
class Tqrv_GridData;
class Tqrv_GroupBox;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_RadioButton;

// Chooses a radial fan from the list of those that do what the user asks for.
class TFVentilatorKV : public Tqrv_Form {
public:
    explicit TFVentilatorKV(TVentilatorKV &AVentilator); // a copy, which it changes
    void AfterSetLangVersion() override { NastavParametry(); }
    void done(int AResult) override;

    Tqrv_GroupBox *PanelVentilatorRada, *RadioPocetFazi, *PanelProvedeniLevePrave, *PanelProvedeniTyp;
    Tqrv_GroupBox *PanelProvedeniPlaste, *PanelProstredi, *PanelSaniVolby, *RadioZobrazitVentilatory;
    Tqrv_vcl_CheckBox *CheckSaniSvisle;

    Tqrv_GroupBox *PanelPozadovaneHodnoty;
    Tqrv_vcl_Edit *EditPozadovanyPrutokVzduchu, *EditPozadovanyTlak;
    TButtonNew *ButUrcitVhodneVentilatory;

    Tqrv_GroupBox *PanelElektrickeParametryKVS, *PanelElektrickeParametryKVS_PR;
    Tqrv_vcl_ComboBox *ComboOtacky, *ComboSynchronniOtacky;
    Tqrv_vcl_Edit *EditOtackyOptimalni, *EditDoporuceneJisteni;
    Tqrv_vcl_CheckBox *CheckOtackyOptimalni, *CheckSynchronniOtackyOptimalni, *CheckFrekvencniMenidVDodavce;

    Tqrv_vcl_CheckBox *CheckFrekvencniMenic;
    Tqrv_vcl_Edit *EditFrekvencniMenic;
    struct TPrislusenstvi {
        Tqrv_vcl_CheckBox *Check;
        Tqrv_vcl_ComboBox *Combo;
        TElement *Element; // of the copy
    };
    std::vector<TPrislusenstvi> Prislusenstvi; // in the order of the fan's

    Tqrv_GridData *GridVentilatory;
    TGrafTlaku *GrafTlak;
    Tqrv_vcl_CheckBox *CheckZobrazitVsechnyOtacky;
    TButtonNew *ButOK, *ButCancel;

private:
    QLayout *SestavPozadavky();
    QLayout *SestavHodnoty();
    QLayout *SestavPrislusenstvi();
    QLayout *SestavSani();
    QLayout *SestavSeznam();
    QLayout *SestavGraf();
    void PridejPrislusenstvi(QGridLayout &ARadky, TElement &AElement, const QString &ANazev,
                             const QString &APopis);

    // For a radio button by which the user asks for other types.
    using TZvoleno = std::function<void(const Tqrv_vcl_RadioButton &ARadio)>;
    TZvoleno Pozaduj(const TZvoleno &AZmena);

    // Runs a change under the hourglass and then shows all that follows from it.
    void Uprav(const std::function<void()> &AZmena);
    void NastavParametry();
    void NastavPrislusenstvi();
    void NastavGrafy();

    // The types on offer, anew. A type that is not to be kept gives way to the best one when it is no longer
    // among them.
    void VytvorSeznamTypu(bool AZachovatTyp);
    void VyberVhodneTypy(bool AZachovatTyp);
    void SpoctiPracovniBody(); // the same types for other values
    const TMoznyVentilator *NajdiVhodny(const QString &ATypID) const;
    void ZmenPozadovaneHodnoty();

    TVentilatorKV &Ventilator;
    TMozneVentilatory MozneTypy;  // all that do what is asked for
    TMozneVentilatory VhodneTypy; // those that the grid shows
    bool ZmenaPB = false;         // the required values have changed since these were chosen
    Tqrv_DataDirect DataVentilatory;
    Tqrv_View ViewVentilatory;
};

// Edits the fan. False: the user went back, and all is as it was.
bool EditujVentilatorKV(TVentilatorKV &AVentilator);
