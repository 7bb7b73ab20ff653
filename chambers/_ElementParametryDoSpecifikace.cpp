/*
 * Lets the user edit four specification texts of an element in a modal window and writes back only
 * those that he changed. The constructor builds the fields, and Edituj ties each of them to a text
 * of the element and to the flag that marks the text as the user's own.
 */
#include "_ElementParametryDoSpecifikace.h"

#include "Elementy.h"
#include "qrv_Forms.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Edit.h"

class TFElementParametryDoSpecifikace : public Tqrv_Form {
public:
    TFElementParametryDoSpecifikace();
    bool Edituj(TElement &AElement);

private:
    Tqrv_vcl_Edit *EditObjednaciCislo, *EditTyp, *EditNazev, *EditParametry;
    TButtonNew *ButOK, *ButCancel;
};

TFElementParametryDoSpecifikace::TFElementParametryDoSpecifikace()
{
    setWindowTitle("Parametry do specifikace");
    auto *Radky = new TRadky;
    Radky->Pridej(EditObjednaciCislo, "EditObjednaciCislo", "Obj. číslo");
    Radky->Pridej(EditTyp, "EditTyp", "Typ");
    Radky->Pridej(EditNazev, "EditNazev", "Název");
    Radky->Pridej(EditParametry, "EditParametry", "Parametry");
    Radky->setColumnMinimumWidth(1, 360);
    Radky->setColumnMinimumWidth(2, 0); // there are no units
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}

bool TFElementParametryDoSpecifikace::Edituj(TElement &AElement)
{
    // Pointers to members let one loop serve all four texts; a further text needs only its field
    // and a row in the table below.
    struct TText {
        Tqrv_vcl_Edit *Edit;
        QString TElementHodnoty::*Text;
        bool TElementHodnoty::*Vlastni;
    };
    const TText Texty[] = {
        {EditObjednaciCislo, &TElementHodnoty::SpecifikaceObjednaciCislo,
         &TElementHodnoty::SpecifikaceObjednaciCisloVlastni},
        {EditTyp, &TElementHodnoty::SpecifikaceTyp, &TElementHodnoty::SpecifikaceTypVlastni},
        {EditNazev, &TElementHodnoty::SpecifikaceNazev, &TElementHodnoty::SpecifikaceNazevVlastni},
        {EditParametry, &TElementHodnoty::SpecifikaceParametry,
         &TElementHodnoty::SpecifikaceParametryVlastni},
    };
    for (const TText &T : Texty)
        T.Edit->SetText(AElement.*T.Text);
    // Nothing has been written to the element yet, so leaving without OK needs no undoing.
    if (ShowModal() != mrOk)
        return false;
    for (const TText &T : Texty) {
        // An unchanged text must not touch its flag, or the element's own text would become the
        // user's just by pressing OK.
        if (T.Edit->text() == AElement.*T.Text) // the element may have written it itself
            continue;
        AElement.*T.Text = T.Edit->text();
        AElement.*T.Vlastni = !T.Edit->text().isEmpty();
    }
    // Confirmed with OK, even if no text was changed.
    return true;
}

bool EditujParametryDoSpecifikace(TElement *AElement)
{
    return AElement && Tqrv_Form::Create<TFElementParametryDoSpecifikace>()->Edituj(*AElement);
}
