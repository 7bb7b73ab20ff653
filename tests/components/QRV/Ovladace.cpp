#include "qrv_Forms.h"
#include "qrv_FormUtils.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "RadioNew.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>

using enum Tqrv_EditTypes;

namespace {

// One of each control in its states, to be looked at.
class TFOvladace : public Tqrv_Form {
public:
    TFOvladace()
    {
        setWindowTitle("Ovládače");
        auto *Hodnoty = new TRadky;
        Hodnoty->Nadpis("LabelHodnoty", "Hodnoty");
        PridejCislo(Hodnoty, "EditPrutok", "Průtok", "m³/h", 12500);
        PridejCislo(Hodnoty, "EditTlak", "Externí tlak", "Pa", 350)->SetRequired(true);
        PridejCislo(Hodnoty, "EditVykon", "Výkon", "kW", 48.25)->SetReadOnly(true);
        Tqrv_vcl_Edit *Rychlost = PridejCislo(Hodnoty, "EditRychlost", "Rychlost", "m/s", 3.1);
        Rychlost->ColorOnHighValueState = RGB(255, 160, 160);
        Rychlost->SetState(Tqrv_EditState::_stateHighValue);
        Tqrv_vcl_Edit *Nazev;
        Hodnoty->Pridej(Nazev, "EditNazev", "Název")->SetText("Větrání sportovní haly, přístavba");
        Okno->addLayout(Hodnoty, 0, 0, Qt::AlignTop);

        auto *Volby = new TRadky;
        Volby->Nadpis("LabelVolby", "Volby");
        PridejCombo(Volby, "ComboMedium", "Médium")->SetIndexedItemIndex(1);
        PridejCombo(Volby, "ComboServo", "Servopohon")->SetColorOnEmptyState(clYellow);
        Tqrv_vcl_CheckBox *Check;
        Volby->Pridej(Check, "CheckOptimalni", "Zvolit vždy optimální ohřívač")->setChecked(true);
        Volby->Pridej(Check, "CheckSifon", "Sifon")->NastavDleVolby(Tqrv_Volba::Povinna);
        Volby->Pridej(Check, "CheckDlouhy",
                      "Při každé změně průtoku vzduchu vybrat nejmenší velikost, která splní požadavky");
        Check->LabelInc.WordWrap = true;
        Tqrv_vcl_RadioButton *Radio;
        Volby->Pridej(Radio, "RadioLeva", "levá strana")->setChecked(true);
        Volby->Pridej(Radio, "RadioPrava", "pravá strana");
        Okno->addLayout(Volby, 0, 1, Qt::AlignTop);

        TButtonNew *Button;
        PridejTlacitko(Button, "ButUlozit", "&Uložit", mrNone)->SetShortCut(scCtrl + 'S');
        PridejTlacitko(Button, "ButOK", bkOK);
        PridejTlacitko(Button, "ButCancel", bkCancel);
    }

private:
    static Tqrv_vcl_Edit *PridejCislo(TRadky *ARadky, const char *AName, const char *ACaption,
                                      const char *AUnit, double AValue)
    {
        Tqrv_vcl_Edit *Edit;
        ARadky->Pridej(Edit, AName, ACaption, AUnit);
        Edit->EditPrecision = -2;
        Edit->EditNumberThousendSeperator = " ";
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
        Edit->SetValueFloat(AValue);
        return Edit;
    }
    static Tqrv_vcl_ComboBox *PridejCombo(TRadky *ARadky, const char *AName, const char *ACaption)
    {
        Tqrv_vcl_ComboBox *Combo;
        ARadky->Pridej(Combo, AName, ACaption)->AddIndexed("voda", 1);
        Combo->AddIndexed("etylenglykol 30 %", 2);
        return Combo;
    }
};

} // namespace

// Save the pictures with PICTURES=/tmp ./test -R Ovladace and look at them, also with QT_SCALE_FACTOR=2.
TEST(Ovladace, FitTheirTextsInEveryLanguage)
{
    NumberTextDecimalSeparator = ',';
    const auto F = Tqrv_Form::Create<TFOvladace>();
    Show(*F);
    SavePicture(*F, "Ovladace-cs");
    static constexpr std::pair<const char *, const char *> English[] = {
        {"LabelHodnoty", "Values"},
        {"LabelPrutok", "Air flow"},
        {"LabelTlak", "External pressure drop"},
        {"LabelVykon", "Heating capacity"},
        {"LabelRychlost", "Face velocity"},
        {"LabelNazev", "Name"},
        {"LabelVolby", "Options"},
        {"LabelMedium", "Heating medium"},
        {"LabelServo", "Servo drive"},
        {"CheckOptimalni", "Always choose the optimal heater"},
        {"CheckSifon", "Siphon"},
        {"CheckDlouhy",
         "After each change of the air flow choose the smallest size that meets the requirements"},
        {"RadioLeva", "left side"},
        {"RadioPrava", "right side"},
        {"ButUlozit", "&Save"},
        {"ButCancel", "&Back"},
    };
    for (const auto &[Name, Caption] : English)
        FindTextProperty(FindComponent(F.get(), Name), "Caption")->Set(0, Caption);
    QCoreApplication::processEvents();
    SavePicture(*F, "Ovladace-en");
    for (QWidget *Control : GetChildControls(F.get(), /*ARecursive=*/true)) {
        EXPECT_GE(Control->width(), Control->minimumSizeHint().width()) << qPrintable(Control->objectName());
        EXPECT_GE(Control->height(), Control->heightForWidth(Control->width()))
            << qPrintable(Control->objectName());
    }
    for (QWidget *Control : GetChildControls(F.get(), /*ARecursive=*/false))
        Control->setEnabled(false);
    SavePicture(*F, "Ovladace-en-disabled");
    NumberTextDecimalSeparator = '.';
}
