/*
 * Builds the dialog of a transition chamber, which adds an axonometric drawing and rotation
 * controls to the common chamber form. A rotation is applied to the chamber through Uprav, and
 * NastavParametry draws the scene from the chamber.
 */
#include "_Kom_041_Prechod.h"

#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_D.h"

TFKomoraPrechod::TFKomoraPrechod()
{
    setWindowTitle("Přechod");
    PridejSeznamTypu();

    NakresPerspektiva = new TCAD_D;
    NakresPerspektiva->setObjectName("NakresPerspektiva");
    NakresPerspektiva->KnihovnaElementu = Kontext().KnihovnaElementu.get();
    NakresPerspektiva->SetPohled(Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry);
    NakresPerspektiva->SetAutomatickeMeritko(true);
    NakresPerspektiva->setMinimumSize(360, 280);
    Vlevo->addWidget(NakresPerspektiva);

    Vpravo->addWidget(FrameOtoceni = new TFrameOtoceni);
    FrameOtoceni->OnOtoc = [this](int AOsa, bool ADopredu) { Uprav([&] { Komora->Otoc(AOsa, ADopredu); }); };
}

void TFKomoraPrechod::NastavParametry()
{
    TFKomora::NastavParametry();
    NakresPerspektiva->BeginUpDate();
    // The scene is emptied first, or the new drawing would be laid over the previous one.
    NakresPerspektiva->SmazVsechnyElementySceny();
    Komora->NastavNakresZarizeni(*NakresPerspektiva, *::Create<TParametryKresleni>());
    NakresPerspektiva->EndUpDate();
    NakresPerspektiva->update();
}
