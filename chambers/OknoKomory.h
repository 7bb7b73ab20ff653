#pragma once

#include "FrameKomory.h"
#include "Komory.h"

#include <QVBoxLayout>

// How long the user has to be silent before a value that he types is taken, when it is limited or starts a
// calculation, ms
constexpr int ZpozdeniVypoctu = 1000;

// What the dialogs of all chambers share. Write a dialog as a TFKomora, see below.
class TOknoKomory : public Tqrv_Form {
public:
    // Shows the chamber in every control. Overrides call the inherited one, which fills the frames, and fill
    // their own.
    virtual void NastavParametry();
    void AfterSetLangVersion() override;

    // Null in a dialog that has not made them
    TFrameKomoraZahlavi *FrameZahlavi = nullptr; // all have it
    TFrameKomoraSeznamTypu *FrameSeznamTypu = nullptr;
    TFrameKomoraPrutok *FramePrutok = nullptr;
    TFrameProvedeniPlaste *FrameProvedeniPlaste = nullptr;
    TFramePokracovani *FramePokracovani = nullptr;
    TFrameKomoraNastaveniVzduchu *FrameNastaveniVzduchu = nullptr;
    TFrameSaniVytlak *FrameSaniVytlak = nullptr;
    TFrameCelaNaPotrubi *FrameCela = nullptr;
    TFrameKompaktVertikalni *FrameKompaktVertikalni = nullptr;
    TButtonNew *ButOK, *ButCancel;

    // After OK, once the chamber has taken over its copy: for what the dialog has kept for the unit.
    virtual void Potvrd() {}

protected:
    TOknoKomory();
    virtual TKomora *DejKomoru() const = 0; // the copy

    // A frame shows the chamber from then on, and what the user changes in it fills the window anew.
    template<class TFrame, class... TArgs>
    TFrame *PridejFrame(TFrame *&AFrame, QBoxLayout *ASloupec, TArgs... AArgs)
    {
        AFrame = new TFrame(AArgs...);
        PripojFrame(*AFrame);
        ASloupec->addWidget(AFrame);
        return AFrame;
    }
    void PridejSeznamTypu(); // at the left edge

    // Runs a change under the hourglass and then shows all that follows from it.
    void Uprav(const std::function<void()> &AZmena);

    // --- What the common frames bring about. A dialog whose chamber has to do more overrides them.

    virtual void ZmenTyp(const QString &ATypID); // the user has clicked on another type
    virtual void ZmenProvedeni();                // air, sides or casing have changed: the type is chosen anew

    // Two columns for frames and rows, beside the list of types. What is wide goes below them, into
    // row 2 of Okno.
    QVBoxLayout *Vlevo, *Vpravo;

private:
    void PripojFrame(TFrameKomory &AFrame);

    QHBoxLayout *Sloupce;
    std::vector<TFrameKomory *> Framy;
};

// The dialog of one kind of chamber, T. It edits a copy, which the chamber takes over on OK:
//
//     class TFKomoraFiltr : public TFKomora<TKomoraFiltr> {
//     public:
//         TFKomoraFiltr();                 // frames, controls and their events
//         void NastavParametry() override; // fills all of them from Komora
//     };
//
//     bool TKomoraFiltr::VolejPopisKomory()
//     {
//         return PopisKomory<TFKomoraFiltr>(*this);
//     }
//
// What several kinds have in common stands in a TZaklad, which is derived from TOknoKomory.
template<class T, class TZaklad = TOknoKomory>
class TFKomora : public TZaklad {
public:
    using TTypKomory = T;

    void NastavKomoru(T &AKomora)
    {
        Komora = &AKomora;
        Jednotka = AKomora.DejJednotku();
        this->NastavParametry();
    }

protected:
    TKomora *DejKomoru() const override { return Komora; }

    T *Komora = nullptr;           // the copy
    TJednotka *Jednotka = nullptr; // its unit; the copy does not stand in it
};

// Lets the user edit the chamber; False when he went back.
//
// Some changes reach its neighbours at once. Whoever began the edit restores the unit after False.
template<class TOkno, class... TArgs>
bool PopisKomory(typename TOkno::TTypKomory &AKomora, TArgs... AArgs)
{
    const auto Kopie = CreateCopy(&AKomora, AKomora.Owner);
    const auto Okno = Tqrv_Form::Create<TOkno>(AArgs...);
    Okno->NastavKomoru(*Kopie);
    if (Okno->ShowModal() != mrOk)
        return false;
    AKomora.Assign(Kopie.get());
    Okno->Potvrd();
    return true;
}
