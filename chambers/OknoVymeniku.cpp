/*
 * Builds the dialogs of heaters and coolers upon the common chamber dialog and replaces its
 * reactions to a new type or casing by those that an exchanger needs. The air stands at the left
 * and the sides at the right, and derived dialogs fill Uprostred between them. Their constructors
 * add to Uprostred first and then call PridejStrany or PridejStranyAVytlak, which close that
 * column.
 */
#include "OknoVymeniku.h"

#include "KomoryOhrivaciChladici.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "Rady.h"

static TKomoraOhrivacChladic &DejVymenik(TKomora *AKomora)
{
    // The cast is to a reference, so a chamber of another kind throws std::bad_cast. The pointer
    // must not be null, so this is for use after NastavKomoru.
    return dynamic_cast<TKomoraOhrivacChladic &>(*AKomora);
}

TOknoOhrivaceChladice::TOknoOhrivaceChladice() : Uprostred(new QVBoxLayout)
{
    PridejSeznamTypu();

    auto *Vzduch = new QVBoxLayout;
    PridejFrame(FramePrutok, Vzduch);
    PridejFrame(FrameTeplotaVzduchu, Vzduch);
    auto *Radky = new TRadky;
    Radky->Pridej(CheckNastavovatOptimalniVymenik, "CheckNastavovatOptimalniVymenik", {});
    Vzduch->addLayout(Radky);
    Vzduch->addStretch(1);
    Uprostred->setSpacing(Vlevo->spacing());
    auto *Parametry = new QHBoxLayout;
    Parametry->setSpacing(16);
    Parametry->addLayout(Vzduch);
    Parametry->addLayout(Uprostred);
    Vlevo->addLayout(Parametry);

    CheckNastavovatOptimalniVymenik->OnUserClick = [this] {
        Uprav([&] {
            DejVymenik(DejKomoru()).NastavVzdyOptimalni(CheckNastavovatOptimalniVymenik->isChecked());
        });
    };
}

void TOknoOhrivaceChladice::NastavParametry()
{
    TOknoKomory::NastavParametry();
    CheckNastavovatOptimalniVymenik->setText(
        GetLangText("TextZvolitOptimalniVymenik", "Zvolit vždy optimální výměník"));
    CheckNastavovatOptimalniVymenik->setChecked(DejVymenik(DejKomoru()).NastavovatOptimalniVymenik);
}

void TOknoOhrivaceChladice::ZmenTyp(const QString &ATypID)
{
    // The inherited method is not called: ZvolTyp takes the place of both its steps, setting the
    // type and calculating the working point.
    DejVymenik(DejKomoru()).ZvolTyp(ATypID);
}

// The new type has only the pressure loss of the catalogue, and the capacity is that of the former one.
void TOknoOhrivaceChladice::ZmenProvedeni()
{
    TOknoKomory::ZmenProvedeni();
    DejKomoru()->SpoctiPracovniBod();
}

void TOknoOhrivaceChladice::PridejStrany()
{
    PridejFrame(FrameKompaktVertikalni, Uprostred);
    PridejFrame(FrameCela, Uprostred);
    // The stretch ends the column, and anything added to Uprostred later would stand below the
    // gap.
    Uprostred->addStretch(1);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    PridejFrame(FrameProvedeniPlaste, Vpravo);
}

// --- Finned coils

void TOknoVymeniku::PridejStranyAVytlak()
{
    PridejStrany();
    PridejFrame(FrameSaniVytlak, Vpravo);
    FrameSaniVytlak->PanelProvedeniSani->hide();
    FrameSaniVytlak->RadioVytlakVertikalniDolu->hide();
}

void TOknoVymeniku::NastavParametry()
{
    TOknoOhrivaceChladice::NastavParametry();
    // Decided at each fill and not in the constructor, where the dialog has no chamber yet whose
    // line could be asked.
    FrameSaniVytlak->setVisible(DejKomoru()->DejRaduJednotky() == _radaBRIMO);
}
