/*
 * Lets the user describe a fault, or read a description, in one modal window. The constructor
 * copies the texts into the edits, and EditujHlaseniChyby copies them back after OK; sending is
 * left to the caller.
 */
#include "_HlaseniChybyEmailem.h"

#include "Akce.h"
#include "qrv_Radky.h"
#include "qrv_RichEdit.h"
#include "qrv_vcl_Edit.h"

TFHlaseniChybyEmailem::TFHlaseniChybyEmailem(const TChybaAkce &AChyba, bool AJenCist)
{
    setWindowTitle("Hlášení chyby");
    // The default constraint leaves the window resizable, so the size set next is a start and not
    // a fixed one.
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(600, 360);
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(2, 0); // no units
    Radky->Pridej(EditPozice, "EditPozice", "&Pozice");
    Radky->Pridej(EditNazev, "EditNazev", "&Název chyby");
    Radky->Pridej(RichPopis, "RichPopis", "Popis &chyby");
    // The row just added, so the description takes all spare height.
    const int Popis = Radky->rowCount() - 1;
    Radky->setRowStretch(Popis, 1);
    Radky->itemAtPosition(Popis, 0)->setAlignment(Qt::AlignTop);
    Okno->addLayout(Radky, 0, 0);
    EditPozice->SetText(AChyba.ChybaPozice);
    EditNazev->SetText(AChyba.ChybaNazev);
    RichPopis->setPlainText(AChyba.ChybaPopis);
    // Plain text only, since it is read back with toPlainText.
    RichPopis->setAcceptRichText(false);
    RichPopis->setTabChangesFocus(true);
    for (Tqrv_vcl_Edit *Edit : {EditPozice, EditNazev})
        Edit->SetReadOnly(AJenCist);
    RichPopis->SetReadOnly(AJenCist);

    PridejTlacitko(ButOK, "ButOK", "&Odeslat emailem", mrOk);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // Without this button a reader cannot confirm. The focus then goes to the position if that is
    // empty, otherwise to the name.
    ButOK->setVisible(!AJenCist);
    (AChyba.ChybaPozice.isEmpty() ? EditPozice : EditNazev)->setFocus();
}

bool EditujHlaseniChyby(TChybaAkce &AChyba, bool AJenCist)
{
    const auto F = Tqrv_Form::Create<TFHlaseniChybyEmailem>(AChyba, AJenCist);
    if (F->ShowModal() != mrOk)
        return false;
    AChyba.ChybaPozice = F->EditPozice->text();
    AChyba.ChybaNazev = F->EditNazev->text();
    AChyba.ChybaPopis = F->RichPopis->toPlainText();
    return true;
}
