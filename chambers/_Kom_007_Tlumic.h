/*
 * Declares the silencer window, whose control pointers are set by the constructor and must exist
 * before NastavParametry runs.
 */
#pragma once

#include "Kom_007_Tlumic.h"
#include "OknoKomory.h"

class Tqrv_StringAlignGrid;

class TFKomoraTlumic : public TFKomora<TKomoraTlumic> {
public:
    TFKomoraTlumic();
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelProvedeni, *PanelKulisyUmisteni;
    Tqrv_vcl_RadioButton *RadioStandardni, *RadioDifusorove, *RadioKulisyNahore, *RadioKulisyDole;
    Tqrv_StringAlignGrid *GridUtlum;

protected:
    void ZmenTyp(const QString &ATypID) override;
};
