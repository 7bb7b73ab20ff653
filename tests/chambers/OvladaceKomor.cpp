/*
 * Checks the functions that fill dialog controls from a chamber: the controls of an accessory, the
 * combo boxes for sides, media, refrigerants, fan speeds and frequencies, and the look of a label
 * and a check box. The fixture holds the controls, and a test passes the same ones to several
 * calls in a row, so a call also has to replace what the call before it left there. In between the
 * test changes the chamber and reads back texts, indexes and enabled states.
 */
#include "OvladaceKomor.h"

#include "JednotkaVzorku.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

namespace {

class OvladaceKomor : public JednotkaVzorku {
protected:
    // Returns the entries in display order, so one comparison of lists covers their number, order
    // and wording.
    static QStringList Polozky(const Tqrv_vcl_ComboBox &ACombo)
    {
        QStringList Texty;
        for (int I = 0; I < ACombo.count(); ++I)
            Texty += ACombo.itemText(I);
        return Texty;
    }
    Tqrv_vcl_ComboBox Combo;
    Tqrv_vcl_CheckBox Check;
    Tqrv_vcl_Label Popisek;
    Tqrv_vcl_Edit Typ, Mnozstvi, Cena;
};

} // namespace

TEST_F(OvladaceKomor, ShowAnAccessory)
{
    TKomora *Filtr = Vloz(_deFiltr);
    const TOvladaceElementu Ovladace = {.CheckOsazeno = &Check,
                                        .ComboTyp = &Combo,
                                        .EditTyp = &Typ,
                                        .EditMnozstvi = &Mnozstvi,
                                        .EditCena = &Cena,
                                        .PridatNeosazeno = true};
    Filtr->Mnozstvi = 2;
    Filtr->CenaCelkem = 1234.5;
    NastavOvladaceElementu(Ovladace, Filtr);
    EXPECT_TRUE(Check.isChecked() && Check.isEnabled() && Combo.isEnabled());
    EXPECT_EQ(Combo.GetStringIndexedItemIndex(), Filtr->TypID);
    EXPECT_EQ(Combo.currentText(), Typ.text());
    // PridatNeosazeno adds one entry to the types offered, and it stands last.
    EXPECT_EQ(Combo.count(), 1 + Filtr->DejSeznamTypu().size());
    EXPECT_EQ(Combo.itemText(Combo.count() - 1), "neosazen");
    EXPECT_EQ(Mnozstvi.GetValueFloat(), 2);
    EXPECT_EQ(Cena.text(), FormatujCislo(1234.5));
    // The price of 1234.5 is still stored, but the flag takes precedence over it in the text.
    Filtr->CenaNaDotaz = true;
    NastavOvladaceElementu(Ovladace, Filtr);
    EXPECT_EQ(Cena.text(), "na dotaz");

    Filtr->ElementOsazen = false;
    NastavOvladaceElementu(Ovladace, Filtr);
    EXPECT_FALSE(Check.isChecked());
    EXPECT_EQ(Combo.currentText(), "neosazen");
    // The joined text is empty only if all three fields are.
    EXPECT_EQ(Typ.text() + Mnozstvi.text() + Cena.text(), "");

    Filtr->ElementOsazen = Filtr->ElementPovinny = true;
    Filtr->TypID = "OLD";
    Filtr->Typ = "Discontinued";
    NastavOvladaceElementu(Ovladace, Filtr);
    EXPECT_FALSE(Check.isEnabled());
    EXPECT_EQ(Combo.currentText(), "Discontinued");

    // Without a chamber the controls are emptied and disabled, rather than left as the last
    // chamber set them.
    NastavOvladaceElementu(Ovladace, nullptr);
    EXPECT_FALSE(Check.isChecked() || Check.isEnabled() || Combo.isEnabled());
    EXPECT_EQ(Combo.count(), 0);
    NastavOvladaceElementu({}, Filtr); // a dialog without any of them
}

TEST_F(OvladaceKomor, OfferSidesMediaAndSpeeds)
{
    struct TKomoraSeStranami : TKomora {
        std::vector<TMistoPripojeni> DejMozneStranyProObsluhu() const override { return {_stKS, _stOS}; }
        std::vector<TMistoPripojeni> DejMozneStranyProPrivodEnergie() const override { return {_stH}; }
    };
    const auto Komora = Create<TKomoraSeStranami>();
    Komora->StranaObsluhy = _stOS;
    NastavComboStranaObsluhy(Combo, *Komora);
    EXPECT_EQ(Polozky(Combo), QStringList({"Strana 3", "Strana 4"}));
    EXPECT_EQ(Combo.GetIndexedItemIndex(), _stOS);
    Komora->MistoPrivoduEnergie = TMistoPripojeni(BezPrivoduEnergie);
    NastavComboMistoPrivoduEnergie(Combo, *Komora);
    EXPECT_EQ(Polozky(Combo), QStringList({"není", "Strana 5"}));
    EXPECT_EQ(Combo.currentIndex(), 0);

    NastavComboMediumVody(Combo, "WATER", {});
    EXPECT_GT(Combo.count(), 1);
    EXPECT_EQ(Combo.GetStringIndexedItemIndex(), "WATER");
    NastavComboChladivo(Combo, "R22", "R22"); // which is no longer sold
    EXPECT_GT(Combo.count(), 1);
    // A value that is not among the entries selects none; the placeholder shows it instead.
    EXPECT_EQ(Combo.currentIndex(), -1);
    EXPECT_EQ(Combo.placeholderText(), "R22");

    struct TVentilator : IVentilator {
        // 1499.6 is offered rounded, as 1500, and is found by that integer.
        std::vector<double> DejMozneSynchronniOtackyVentilatoru() const override { return {1499.6, 3000}; }
        std::vector<double> DejMozneFrekvenceVentilatoru(const QString &) const override { return {25, 50}; }
    } Zkusebni;
    NastavComboSynchronniOtacky(Combo, Zkusebni);
    EXPECT_EQ(Polozky(Combo), QStringList({"1500", "3000"}));
    EXPECT_EQ(Combo.GetIntegerIndexOf(1500), 0);
    // The step is the place in the list, counted from 1, while the frequency stays the key: 50 Hz
    // is step 2 in row 1.
    NastavComboFrekvence(Combo, Zkusebni, /*AStupne=*/true);
    EXPECT_EQ(Polozky(Combo), QStringList({"1. stupeň 25 Hz", "2. stupeň 50 Hz"}));
    EXPECT_EQ(Combo.GetIntegerIndexOf(50), 1);
}

TEST_F(OvladaceKomor, ShowWhatStandsOnTop)
{
    NastavBarvuPopisku(Popisek, /*AVarovani=*/true);
    EXPECT_TRUE(Popisek.font().bold());
    EXPECT_EQ(Popisek.palette().color(QPalette::WindowText), QColor(170, 0, 0));
    NastavBarvuPopisku(Popisek, /*AVarovani=*/false);
    EXPECT_FALSE(Popisek.font().bold());

    NovaJednotka(_radaBRIMO, 25);
    TKomora *Dolni = Vloz(_deFiltr);
    TKomora *Horni = Vloz(_deFiltr);
    // The upper chamber has to begin where the lower one ends before the two are joined along the
    // vertical axis.
    Horni->Z1 = Dolni->Z2;
    Horni->NastavOkraje(true, true, true);
    Jednotka->SpojKonstrukcneKomory(*Dolni, *Horni, _osaZ);
    NastavCheckBoxZkompaktneni(Check, *Horni, /*ADole=*/true);
    EXPECT_TRUE(Check.isChecked());
    EXPECT_EQ(Check.text(), "zkompaktnění se spodní komorou (filtr)");
    // Nothing stands above it, so the box is cleared and locked and its text names no chamber.
    NastavCheckBoxZkompaktneni(Check, *Horni, /*ADole=*/false);
    EXPECT_FALSE(Check.isChecked() || Check.isEnabled());
    EXPECT_EQ(Check.text(), "zkompaktnění s horní komorou");
    Jednotka->Rada = _radaGURAN;
    NastavCheckBoxZkompaktneni(Check, *Horni, /*ADole=*/true);
    EXPECT_TRUE(Check.isHidden());
}
