#pragma once

#include "Elementy_VyberTypu.h"

#include <QString>
#include <vector>

class IVentilator;
class TElement;
class TKomora;
struct TOtvor;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;

// What the dialogs of chambers and devices show in the same way. Lists are filled anew and select the present
// value.

// The controls of an accessory: whether it is fitted, of which type, how many and at what price. A dialog has
// those that it needs.
struct TOvladaceElementu {
    Tqrv_vcl_CheckBox *CheckOsazeno = nullptr;
    Tqrv_vcl_ComboBox *ComboTyp = nullptr;
    Tqrv_vcl_Edit *EditTyp = nullptr;
    Tqrv_vcl_Edit *EditMnozstvi = nullptr;
    Tqrv_vcl_Edit *EditCena = nullptr;
    bool PridatNeosazeno = false; // as a type without an ID
    bool CheckPovolen = true;
    bool ComboPovolen = true;
};
void NastavOvladaceElementu(const TOvladaceElementu &AOvladace, const TElement *AElement,
                            const TPozadovaneParametryElementu &APozadovaneParametry = {});
void NastavComboTypu(Tqrv_vcl_ComboBox &ACombo, const TElement &AElement, bool APovolen,
                     const TPozadovaneParametryElementu &APozadovaneParametry = {});

// --- Sides of a chamber, keyed by TMistoPripojeni

constexpr int BezPrivoduEnergie = 254;
void NastavComboMistoPrivoduEnergie(Tqrv_vcl_ComboBox &ACombo, const TKomora &AKomora);
void NastavComboStranaObsluhy(Tqrv_vcl_ComboBox &ACombo, const TKomora &AKomora);

// --- Openings of a face, "500 x 700 mm". 0 x 0 when none is chosen.

void NastavComboOtvoru(Tqrv_vcl_ComboBox &ACombo, const std::vector<TOtvor> &AMozne, const TOtvor &AZvoleny);
TOtvor DejZvolenyOtvor(const Tqrv_vcl_ComboBox &ACombo, const std::vector<TOtvor> &AMozne);

// --- Media, keyed by the rows of their tables. Of one that is no longer sold the box shows the name.

void NastavComboMediumVody(Tqrv_vcl_ComboBox &ACombo, const QString &AID, const QString &ANazev);
void NastavComboChladivo(Tqrv_vcl_ComboBox &ACombo, const QString &AID, const QString &ANazev);

// --- Speeds of a fan, keyed by their whole numbers. The caller selects.

// With AStupne as the steps of a motor.
void NastavComboFrekvence(Tqrv_vcl_ComboBox &ACombo, const IVentilator &AVentilator, bool AStupne);
void NastavComboSynchronniOtacky(Tqrv_vcl_ComboBox &ACombo, const IVentilator &AVentilator);

// --- Others

// Whether the chamber is built as one with that below or above it, in the line BRIMO.
void NastavCheckBoxZkompaktneni(Tqrv_vcl_CheckBox &ACheck, const TKomora &AKomora, bool ADole);
void NastavBarvuPopisku(Tqrv_vcl_Label &ALabel, bool AVarovani); // for an edit see NastavBarvuEditu
