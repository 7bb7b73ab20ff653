/*
 * Edits a humidifier unit: the method, the length and the amount of water or steam. Handlers
 * change the unit inside Uprav, while NastavParametry goes the other way, relabels the amount to
 * suit the method and rebuilds the list of lengths. Steam is the one method a click can set; a
 * click on water ends in a message.
 */
#include "_Kom_017_Zvlhcovac.h"

#include "Datafile.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

TFKomoraZvlhcovac::TFKomoraZvlhcovac()
{
    setWindowTitle("Zvlhčovací komora");

    PridejFrame(FramePrutok, Vlevo);
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelZpusobZvlhcovani", "Způsob zvlhčování");
    TRadky *Zpusob = Radky->PridejPanel(PanelZpusobZvlhcovani, "PanelZpusobZvlhcovani");
    // The tags are the values of ZpusobZvlhcovani, and NastavParametry selects the button by them:
    // 0 is water, 1 is steam.
    Zpusob->Pridej(RadioVodni, "RadioVodni", "vodní")->Tag = 0;
    Zpusob->Pridej(RadioParni, "RadioParni", "parní")->Tag = 1;
    Radky->Pridej(ComboDelka, "ComboDelka", "Délka", "mm");
    Radky->Pridej(EditVlhceni, "EditVlhceni", "Množství vody", "kg/h");
    LabelVlhceniMnozstvi = Radky->DejPopisek(EditVlhceni);
    EditVlhceni->EditType = Tqrv_EditTypes::_etPositiveReal;
    EditVlhceni->EditPrecision = -2;
    EditVlhceni->ValueChangeDelay = ZpozdeniVypoctu;
    Vlevo->addLayout(Radky);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);

    auto *Kod = new TRadky;
    NastavJenKeCteni(*Kod->Pridej(EditVyrobniKod, "EditVyrobniKod", "Značení"));
    Kod->setColumnStretch(0, 0);
    Kod->setColumnStretch(1, 1);
    Kod->setColumnMinimumWidth(1, 260);
    Okno->addLayout(Kod, 2, 0);

    RadioVodni->OnUserClick = RadioParni->OnUserClick = [this] { ZmenZpusob(); };
    ComboDelka->OnUserClick = [this] {
        Uprav([&] {
            Komora->DX = ComboDelka->GetIndexedItemIndex();
            Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        });
    };
    EditVlhceni->OnValueChange = [this] {
        Uprav([&] {
            Komora->MediumVlhceni = EditVlhceni->GetValueFloat();
            // The amount affects the product code here; the type is not determined again, as it is
            // after a change of length.
            Komora->UrciVyrobniKod();
        });
    };
}

void TFKomoraZvlhcovac::NastavParametry()
{
    TFKomora::NastavParametry();
    PanelZpusobZvlhcovani->SetTagRadioItemIndex(Komora->ZpusobZvlhcovani);
    LabelVlhceniMnozstvi->SetCaption(Komora->ZpusobZvlhcovani == 1
                                         ? GetLangText("TextMnozstviPary", "Množství páry")
                                         : GetLangText("TextMnozstviVody", "Množství vody"));
    EditVlhceni->SetValueFloat(Komora->MediumVlhceni);
    Komora->UrciVyrobniKod();
    EditVyrobniKod->SetText(Komora->VyrobniKod);
    NastavSeznamDelek();
}

void TFKomoraZvlhcovac::NastavSeznamDelek()
{
    ComboDelka->clear();
    TPozadovaneParametryElementu Parametry = Komora->DejPozadovaneParametry();
    // The present length must not narrow the search, or the user could not switch to another one.
    Parametry.PozadovanaDelka = 0;
    // Types may share a length: 600, 600 and 900 give two rows, 600 and 900. A row is keyed by its
    // length, which the click handler writes straight to DX. Types without a positive DELKA are
    // left out.
    for (const QString &ID : Komora->DejSeznamTypu(Parametry))
        if (const int Delka = Komora->DataElementu->GetValueInteger(ID, "DELKA");
            Delka > 0 && ComboDelka->GetIntegerIndexOf(Delka) < 0)
            ComboDelka->AddIndexed(QString::number(Delka), Delka);
    // Rows are keyed by whole numbers, so DX is rounded first: 599.6 selects the row 600.
    ComboDelka->SetIndexedItemIndex(int(std::nearbyint(Komora->DX)));
}

void TFKomoraZvlhcovac::ZmenProvedeni()
{
    // Energy is connected on the operating side. This is set first, so that the base class already
    // handles the change with the new place.
    Komora->MistoPrivoduEnergie = Komora->StranaObsluhy;
    TFKomora::ZmenProvedeni();
}

void TFKomoraZvlhcovac::ZmenZpusob()
{
    if (RadioVodni->isChecked()) { // the maker offers it, the catalogue does not
        TUserInterface::Get().MessageMovieDlg(GetLangText("TextNaDotaz", "Na dotaz"), mtInformation, mbOK);
        // The unit has not been changed, so a refresh from it puts the radio buttons back to the
        // stored method.
        return NastavParametry();
    }
    Uprav([&] {
        // The method is set before the type is determined, and the unit's own NastavParametry
        // comes last, when the type is known.
        Komora->ZpusobZvlhcovani = 1;
        Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        Komora->NastavParametry();
    });
}
