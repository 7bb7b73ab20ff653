/*
 * Builds a form for an electric heater from labelled rows, with a nested frame for the casing and
 * an empty framed panel beside them. TRadky creates the controls and hands them back through the
 * members given to it, so a member can be used only after its Pridej call.
 */
#include "Ohrivac.h"

TFrameProvedeni::TFrameProvedeni()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelProvedeni", "Provedení pláště");
    // The tags 1 and 2 tell the two choices apart by number instead of by text.
    Radky->Pridej(RadioPozink, "RadioPozink", "pozinkovaný plech")->Tag = 1;
    Radky->Pridej(RadioLak, "RadioLak", "lakovaný plech")->Tag = 2;
    Okno->addLayout(Radky, 0, 0);
}

TFOhrivac::TFOhrivac()
{
    setWindowTitle("Ohřívač elektrický");

    auto *Radky = new TRadky;
    Radky->Nadpis("LabelVzduch", "Vzduch");
    Radky->Pridej(EditPrutok, "EditPrutok", "Průtok", "m³/h")->EditNumberThousendSeperator = " ";
    Radky->Pridej(EditVystup, "EditVystup", "Výstupní teplota", "°C")->EditPrecision = 1;
    Radky->Pridej(EditVykon, "EditVykon", "Výkon", "kW")->EditPrecision = 1;
    Radky->Pridej(ComboNapeti, "ComboNapeti", "Jmenovité napětí");
    ComboNapeti->AddIndexed("3 x 400 V", 400);
    ComboNapeti->AddIndexed("230 V", 230);
    // Selects by the number stored with the entry, 400, not by its position.
    ComboNapeti->SetIndexedItemIndex(400);
    Radky->Pridej(CheckOptimalni, "CheckOptimalni", "Zvolit vždy optimální ohřívač");
    EditPrutok->EditType = Tqrv_EditTypes::_etPositiveInteger;
    EditVystup->EditType = Tqrv_EditTypes::_etReal;
    EditVykon->EditType = Tqrv_EditTypes::_etPositiveReal;
    Okno->addLayout(Radky, 0, 0);

    FrameProvedeni = new TFrameProvedeni;
    Okno->addWidget(FrameProvedeni, 1, 0, Qt::AlignTop);
    // The second row takes the spare height, which keeps the input rows together at the top.
    Okno->setRowStretch(1, 1);

    Graf = new QFrame;
    Graf->setFrameStyle(QFrame::StyledPanel);
    Graf->setMinimumSize(320, 260);
    Okno->addWidget(Graf, 0, 1, 2, 1);

    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}
