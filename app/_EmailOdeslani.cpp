/*
 * Lets the user edit the recipients, subject and text of an email; nothing is sent here. The
 * controls are filled once from a TEmailAkce, and DejEmail reads them back for EditujEmail after
 * OK. Four buttons add known addresses to the recipients, and another stores the current text as
 * the default in the user's settings.
 */
#include "_EmailOdeslani.h"

#include "Akce.h"
#include "Kontext.h"
#include "qrv_IniFile.h"
#include "qrv_Radky.h"
#include "qrv_RichEdit.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"

#include <QHBoxLayout>

constexpr char Sekce[] = "WINDOW EMAIL";

TFEmailOdeslani::TFEmailOdeslani(const TEmailAkce &AEmail)
{
    setWindowTitle("Odeslání akce emailem");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(720, 480);
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(2, 0); // no units
    Radky->Pridej(RichAdresati, "RichAdresati", "&Adresáti");
    // The row just added is the last one. Its number is kept because the alignment of its label is
    // set further down.
    const int Adresati = Radky->rowCount() - 1;
    auto *Adresy = new QHBoxLayout;
    Adresy->setSpacing(6);
    SestavAdresy(*Adresy);
    Radky->addLayout(Adresy, Radky->rowCount(), 1);
    Radky->Pridej(EditPredmet, "EditPredmet", "&Předmět");
    Radky->Pridej(RichObsah, "RichObsah", "&Obsah");
    const int Obsah = Radky->rowCount() - 1;
    Radky->setRowStretch(Obsah, 1);
    for (int Radek : {Adresati, Obsah})
        Radky->itemAtPosition(Radek, 0)->setAlignment(Qt::AlignTop);
    RichAdresati->setMaximumHeight(80);
    for (Tqrv_RichEdit *Edit : {RichAdresati, RichObsah}) {
        // DejEmail reads plain text, so formatting that is pasted in would be lost anyway.
        Edit->setAcceptRichText(false);
        Edit->setTabChangesFocus(true);
    }
    Okno->addLayout(Radky, 0, 0);

    PridejTlacitko(ButVychoziText, "ButVychoziText", "&Nastavit text jako výchozí");
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // Writes at the click, so going back from the form afterwards doesn't undo it.
    ButVychoziText->OnClick = [this] {
        // The mail program takes lines that end in both.
        const QString Text = RichObsah->toPlainText().replace("\n", "\r\n");
        // The codes 0 to 31 include both line-end characters. Encoding them keeps a text of
        // several lines in one value of the ini file.
        Kontext().IniUziv->WriteString("EMAIL", "OBSAH", EncodeCharCodes(Text, TCharSet::Range(0, 31)));
    };
    RichAdresati->setPlainText(AEmail.Adresati);
    EditPredmet->SetText(AEmail.Predmet);
    RichObsah->setPlainText(AEmail.Obsah);
    RichAdresati->setFocus();
}

void TFEmailOdeslani::SestavAdresy(QBoxLayout &APanel)
{
    const auto Pridej = [&](TButtonNew *&AButton, const char *ANazev, const QString &APopisek,
                            const std::function<QString()> &ADejAdresu) {
        AButton = new TButtonNew;
        AButton->setObjectName(ANazev);
        AButton->SetCaption(APopisek);
        // Captures by value, since the parameters are gone when the button is clicked. The address
        // is asked for at each click, and append puts it on a line of its own.
        AButton->OnClick = [=, this] { RichAdresati->append(ADejAdresu()); };
        APanel.addWidget(AButton);
    };
    // Gives a function that looks up the firm at the time of the click, in the Akce that is then
    // current. With none, the address is empty.
    const auto Firma = [](std::unique_ptr<TFirma> TParametryAkce::*AFirma) {
        return [=] {
            const TAkce *Akce = Kontext().AktualniAkce;
            return Akce ? ((*Akce->ParametryAkce).*AFirma)->Email : QString();
        };
    };
    Pridej(ButNavrhar, "ButNavrhar", "Ná&vrhář", Firma(&TParametryAkce::Navrhar));
    Pridej(ButVypracoval, "ButVypracoval", "Vyp&racoval", Firma(&TParametryAkce::Vypracoval));
    Pridej(ButZakaznik, "ButZakaznik", "Zá&kazník", Firma(&TParametryAkce::Zakaznik));
    Pridej(ButVyrobce, "ButVyrobce", "Výro&bce", [] { return Kontext().FirmaEmail; });
    APanel.addStretch();
}

TEmailAkce TFEmailOdeslani::DejEmail() const
{
    return {RichAdresati->toPlainText(), EditPredmet->text(), RichObsah->toPlainText()};
}

// AEmail changes only after OK, while the window size is saved either way.
bool EditujEmail(TEmailAkce &AEmail)
{
    const auto F = Tqrv_Form::Create<TFEmailOdeslani>(AEmail);
    LoadWindowSize(*F, *Kontext().IniWin, Sekce);
    const bool Potvrzeno = F->ShowModal() == mrOk;
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    if (Potvrzeno)
        AEmail = F->DejEmail();
    return Potvrzeno;
}
