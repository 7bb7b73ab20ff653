#include "Ohrivac.h"

#include <QPushButton>

TZkusebniEdit::TZkusebniEdit()
{
    connect(this, &QLineEdit::textEdited, this, [this] { FZmena.Start(ValueChangeDelay); });
}

void TZkusebniEdit::focusOutEvent(QFocusEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    QLineEdit::focusOutEvent(AEvent);
    if (Self && IsLeaving(*AEvent))
        FZmena.Finish();
}

TZkusebniCheck::TZkusebniCheck()
{
    connect(this, &QCheckBox::clicked, this, [this] { OnUserClick(); });
}

TFrameProvedeni::TFrameProvedeni()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelProvedeni", "Provedení pláště");
    Radky->Pridej(RadioPozink, "RadioPozink", "pozinkovaný plech")->Tag = 1;
    Radky->Pridej(RadioLak, "RadioLak", "lakovaný plech")->Tag = 2;
    Okno->addLayout(Radky, 0, 0);
}

TFOhrivac::TFOhrivac()
{
    setWindowTitle("Ohřívač elektrický");

    auto *Radky = new TRadky;
    Radky->Nadpis("LabelVzduch", "Vzduch");
    Radky->Pridej(EditPrutok, "EditPrutok", "Průtok", "m3/h");
    Radky->Pridej(EditVystup, "EditVystup", "Výstupní teplota", "°C")->EditPrecision = 1;
    Radky->Pridej(EditVykon, "EditVykon", "Výkon", "kW")->EditPrecision = 1;
    Radky->Pridej(ComboNapeti, "ComboNapeti", "Jmenovité napětí")->addItems({"3 x 400 V", "230 V"});
    Radky->Pridej(CheckOptimalni, "CheckOptimalni", "Zvolit vždy optimální ohřívač");
    Okno->addLayout(Radky, 0, 0);

    FrameProvedeni = new TFrameProvedeni;
    Okno->addWidget(FrameProvedeni, 1, 0, Qt::AlignTop);
    Okno->setRowStretch(1, 1);

    Graf = new QFrame;
    Graf->setFrameStyle(QFrame::StyledPanel);
    Graf->setMinimumSize(320, 260);
    Okno->addWidget(Graf, 0, 1, 2, 1);

    PridejTlacitko(ButOK, "ButOK", "&OK", mrOk);
    PridejTlacitko(ButCancel, "ButCancel", "&Zpět", mrCancel);
}
