/*
 * Builds the water heater's window and lets the user join the heater compactly with a neighbour.
 * The click goes to Komora through Uprav, and NastavParametry shows the outcome, with a text that
 * depends on the product line.
 */
#include "_Kom_003_OhrivacVodni.h"

#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"

TFKomoraOhrivacVodni::TFKomoraOhrivacVodni()
{
    setWindowTitle("Ohřívač vodní");
    PridejFrame(FrameMediumTeplotyPrutok, Uprostred);
    auto *Radky = new TRadky;
    Radky->Pridej(CheckZkompaktneni, "CheckZkompaktneni", {});
    Uprostred->addLayout(Radky);
    PridejStranyAVytlak();

    CheckZkompaktneni->OnUserClick = [this] {
        Uprav([&] { Komora->NastavZkompaktneniSeSousedem(CheckZkompaktneni->isChecked()); });
    };
}

void TFKomoraOhrivacVodni::NastavParametry()
{
    TFKomora::NastavParametry();
    FrameNastaveniVzduchu->LabelStranaObsluhy->SetCaption(GetLangText("TextPripojkaVody", "Přípojka vody"));

    const int Rada = Komora->DejRaduJednotky();
    const auto &Spojena = Komora->Zkompaktneni;
    // Other lines do not offer it, so the text below has to tell only these two apart.
    CheckZkompaktneni->setVisible(Rada == _radaGURAN || Rada == _radaDAVLA);
    CheckZkompaktneni->setText(
        Rada == _radaDAVLA ? GetLangText("TextZkompaktneniSVentilatorem", "Zkompaktnění s ventilátorem")
                           : GetLangText("TextZkompaktneniSFiltrem", "Zkompaktnění s filtrem"));
    CheckZkompaktneni->setEnabled(Komora->LzeZkompaktnit());
    // One set flag, for whichever neighbour, is enough for the tick.
    CheckZkompaktneni->setChecked(std::find(Spojena.begin(), Spojena.end(), true) != Spojena.end());
}
