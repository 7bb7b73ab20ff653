/*
 * Lets the user set the options a printer offers for two-sided printing, colour and paper tray.
 * The form reads the printer's options once, when it is created, fills one combo from each and
 * selects what was chosen earlier. Nothing is written to the printer object until
 * EditPrinterProperties calls Accept after a confirmed dialog.
 */
#include "_qrv_PrinterProperties.h"

#include "OutputPrint.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Combo.h"

bool EditPrinterProperties(Tqrv_Printer &APrinter)
{
    if (!WaitForPrinter())
        return false;
    const auto Form = Tqrv_Form::Create<TFqrv_PrinterProperties>(APrinter);
    // The form can tell this only after its constructor has read the options, so it is created
    // even if it is not shown.
    if (Form->IsEmpty()) {
        TUserInterface::Get().MessageMovieDlg(
            GetLangText("TextTiskarnaNemaVlastnosti", "Tiskárna nenabízí žádné vlastnosti."), mtInformation,
            mbOK);
        return false;
    }
    if (Form->ShowModal() != mrOk)
        return false;
    Form->Accept();
    return true;
}

TFqrv_PrinterProperties::TFqrv_PrinterProperties(Tqrv_Printer &APrinter)
    : Printer(APrinter), Options(APrinter.GetOptions())
{
    setWindowTitle("Vlastnosti tiskárny");
    auto *Radky = new TRadky;
    Radky->Pridej(ComboSides, "ComboSides", "Oboustranný tisk");
    Radky->Pridej(ComboColor, "ComboColor", "Barva");
    Radky->Pridej(ComboTray, "ComboTray", "Zásobník papíru");
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    // Filling needs the combos that the rows above have created. The option names must be the same
    // as in Accept, or a stored choice would not be found again.
    Fill(*ComboSides, "sides");
    Fill(*ComboColor, "print-color-mode");
    Fill(*ComboTray, "media-source");
}

// The usual choices in the language of the program; trays are called as the printer does.
static QString TextOf(const TPrinterOption::TChoice &AChoice)
{
    static constexpr struct {
        const char *Value;
        const char *Key;
        const char *Default;
    } Texts[] = {{"one-sided", "TextTiskJednostranny", "jednostranný"},
                 {"two-sided-long-edge", "TextTiskObracetPoDelce", "obracet po delší straně"},
                 {"two-sided-short-edge", "TextTiskObracetPoSirce", "obracet po kratší straně"},
                 {"auto", "TextTiskAutomaticky", "automaticky"},
                 {"color", "TextTiskBarevne", "barevně"},
                 {"monochrome", "TextTiskCernobile", "černobíle"}};
    for (const auto &[Value, Key, Default] : Texts)
        if (AChoice.Value == Value)
            return GetLangText(Key, Default);
    return AChoice.Text;
}

void TFqrv_PrinterProperties::Fill(Tqrv_vcl_ComboBox &ACombo, const QString &AOption)
{
    const auto Option = std::ranges::find(Options, AOption, &TPrinterOption::Name);
    // A combo for an option the printer lacks is hidden and stays without items, so Accept passes
    // it over.
    ACombo.setVisible(Option != Options.end());
    if (Option == Options.end())
        return;
    for (const TPrinterOption::TChoice &Choice : Option->Choices)
        ACombo.AddIndexed(TextOf(Choice), Choice.Value);
    // The first choice stands for no choice of the user and is selected unless ChosenOptions has
    // an entry for this option.
    ACombo.setCurrentIndex(0);
    for (const auto &[Name, Value] : Printer.ChosenOptions)
        if (Name == AOption)
            ACombo.SetStringIndexedItemIndex(Value);
}

void TFqrv_PrinterProperties::Accept()
{
    // Starting from an empty list makes a combo that was set back to its first item lose its
    // earlier entry. With "two-sided-long-edge" chosen as the second item and the other combos on
    // their first, the list holds just that value under "sides".
    Printer.ChosenOptions.clear();
    const std::pair<const char *, const Tqrv_vcl_ComboBox *> Combos[] = {
        {"sides", ComboSides}, {"print-color-mode", ComboColor}, {"media-source", ComboTray}};
    for (const auto &[Name, Combo] : Combos)
        if (Combo->currentIndex() > 0) // otherwise the printer does it by itself
            Printer.ChosenOptions.push_back({Name, Combo->GetStringIndexedItemIndex()});
}
