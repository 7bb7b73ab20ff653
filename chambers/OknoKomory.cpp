/*
 * Lays out the common part of a chamber dialog and runs the cycle that keeps it current. A frame
 * reports a change through OnZmena or OnTyp, Uprav applies it to the copy that DejKomoru gives,
 * and NastavParametry then shows the chamber in the frames listed in Framy. Frames enter that list
 * through PridejFrame, so one added in another way would not be refilled.
 */
#include "OknoKomory.h"

#include "Cursor.h"

TOknoKomory::TOknoKomory() : Vlevo(new QVBoxLayout), Vpravo(new QVBoxLayout), Sloupce(new QHBoxLayout)
{
    auto *Zahlavi = new QVBoxLayout;
    PridejFrame(FrameZahlavi, Zahlavi);
    Okno->addLayout(Zahlavi, 0, 0);
    Sloupce->setSpacing(16);
    for (QVBoxLayout *Sloupec : {Vlevo, Vpravo}) {
        Sloupec->setSpacing(12);
        auto *SMezerou = new QVBoxLayout;
        SMezerou->addLayout(Sloupec);
        SMezerou->addStretch(1);
        Sloupce->addLayout(SMezerou);
    }
    Okno->addLayout(Sloupce, 1, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}

void TOknoKomory::PridejSeznamTypu()
{
    auto *Sloupec = new QVBoxLayout;
    PridejFrame(FrameSeznamTypu, Sloupec);
    // Index 0 puts the list to the left of both columns, which the constructor has already added.
    Sloupce->insertLayout(0, Sloupec);
    FrameSeznamTypu->OnTyp = [this](const QString &ATypID) { Uprav([&] { ZmenTyp(ATypID); }); };
}

void TOknoKomory::PripojFrame(TFrameKomory &AFrame)
{
    Framy.push_back(&AFrame);
    AFrame.OnZmena = [this, &AFrame] {
        Uprav([&] {
            if (AFrame.UrcujeTyp())
                ZmenProvedeni();
        });
    };
}

void TOknoKomory::Uprav(const std::function<void()> &AZmena)
{
    const THourglass Hodiny;
    AZmena();
    NastavParametry();
}

void TOknoKomory::NastavParametry()
{
    for (TFrameKomory *Frame : Framy)
        Frame->NastavKomoru(*DejKomoru());
}

void TOknoKomory::AfterSetLangVersion()
{
    // The language may be set before NastavKomoru has given the dialog its copy, and then there is
    // nothing to show.
    if (DejKomoru())
        NastavParametry();
}

void TOknoKomory::ZmenTyp(const QString &ATypID)
{
    DejKomoru()->NastavTyp(ATypID);
    DejKomoru()->SpoctiPracovniBod();
}

void TOknoKomory::ZmenProvedeni()
{
    DejKomoru()->NastavProvedeni();
    DejKomoru()->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
}
