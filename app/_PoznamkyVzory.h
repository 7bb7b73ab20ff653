#pragma once

#include "qrv_Data.h"
#include "qrv_Forms.h"
#include "qrv_View.h"
#include "VzoryPoznamek.h"

class QSplitter;
class Tqrv_GridData;
class Tqrv_RichEdit;

// The templates of notes. Each change is saved at once.
class TFPoznamkyVzory : public Tqrv_Form {
public:
    TFPoznamkyVzory();

    void NactiVelikost();
    void UlozVelikost() const;

    bool Modifikovano = false; // a template was added, changed or deleted

    Tqrv_GridData *GridVzory;
    Tqrv_RichEdit *RichPoznamka;
    TButtonNew *ButPridat, *ButEditovat, *ButPrejmenovat, *ButOdstranit, *ButZpet;

private:
    void NactiVzory();
    const TPoznamkaVzor *DejVzor(); // the current one
    void ZobrazVzor();
    bool Uloz(const TPoznamkaVzor &AVzor);
    void Pridej();
    void Edituj();
    void Prejmenuj();
    void Odstran();

    std::vector<TPoznamkaVzor> FVzory;
    Tqrv_Data FData;
    Tqrv_View FView;
    QSplitter *FPanely;
};

bool EditujVzoryPoznamek(); // True when one was changed
bool ZadejNazevVzoru(QString &ANazev);
