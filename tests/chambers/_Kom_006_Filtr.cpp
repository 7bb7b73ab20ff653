/*
 * Opens the filter window and checks what each line offers in it and what remains in the unit
 * after OK. A test inserts a filter, changes it through the window and then reads the chamber by
 * its ID. Where the air can turn, neighbours and openings are checked together, as the window has
 * to refuse a side that is taken.
 */
#include "_Kom_006_Filtr.h"

#include "OknaKomor.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

using OknoFiltru = OknaKomor;

TEST_F(OknoFiltru, FitsItsTextsInEveryLine)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        VKazdemJazyce([&] {
            // The second size of each line is used, so its list needs at least two.
            NovaJednotka(Rada, DejSeznamVelikosti(Rada)[1]);
            Edituj<TFKomoraFiltr>(Vloz(_deFiltr)->ID, [&](TFKomoraFiltr &F) {
                Vyfot(F, "Filtr_" + DejNazevRady(Rada));
                // Each of these parts belongs to one line only and has to be hidden in the others;
                // FENKO has none of them.
                EXPECT_EQ(F.PanelZkompaktneni->isVisible(), Rada == _radaGURAN);
                EXPECT_EQ(F.FrameSaniVytlak->isVisible(), Rada == _radaBRIMO);
                EXPECT_EQ(F.FrameCela->isVisible(), Rada == _radaDAVLA);
                Press(F, Qt::Key_Escape);
            });
        });
}

TEST_F(OknoFiltru, AddsAReserveForADirtyFilter)
{
    const int ID = Vloz(_deFiltr)->ID;
    Edituj<TFKomoraFiltr>(ID, [](TFKomoraFiltr &F) {
        const double Ztrata = F.FramePrutok->EditTlakovaZtrata->GetValueFloat();
        F.ComboTlakovaRezerva->setFocus();
        // The last reserve is 100 %, so the loss shown doubles: 80 Pa would become 160. The
        // tolerance of 1 covers the rounding of both numbers.
        Press(F, Qt::Key_End);
        EXPECT_NEAR(F.FramePrutok->EditTlakovaZtrata->GetValueFloat(), 2 * Ztrata, 1);
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Jednotka->DejKomoru(ID)->TlakovaRezerva, 100);
}

TEST_F(OknoFiltru, IsBuiltAsOneWithAWaterHeater)
{
    const int ID = Vloz(_deFiltr)->ID;
    // The window offers the joint design only with the neighbour that is there, so the heater has
    // to be inserted first.
    ASSERT_TRUE(Vloz(_deOhrivacVodni, Jednotka->DejKomoru(ID), _stP));
    Edituj<TFKomoraFiltr>(ID, [](TFKomoraFiltr &F) {
        EXPECT_FALSE(F.CheckZkompaktneniSani->isEnabled());
        EXPECT_TRUE(F.CheckZkompaktneniOhrivac->isEnabled());
        Zvol(*F.CheckZkompaktneniOhrivac);
        EXPECT_TRUE(F.CheckZkompaktneniOhrivac->isChecked());
        Press(F, Qt::Key_Return);
    });
    EXPECT_TRUE(Jednotka->DejKomoru(ID)->JeKompaktVzduchove);
}

TEST_F(OknoFiltru, TakesTheAirFromAbove)
{
    NovaJednotka(_radaBRIMO, 25);
    const int ID = Vloz(_deFiltr)->ID;
    Edituj<TFKomoraFiltr>(ID, [](TFKomoraFiltr &F) {
        Zvol(*F.FrameSaniVytlak->RadioSaniVertikalniNahoru);
        EXPECT_TRUE(F.FrameSaniVytlak->RadioSaniVertikalniNahoru->isChecked());
        Press(F, Qt::Key_Return);
    });
    // Only the inlet moves to the top; the air still leaves to the right.
    EXPECT_EQ(Jednotka->DejKomoru(ID)->DejVstupVzduchu(), _stH);
    EXPECT_EQ(Jednotka->DejKomoru(ID)->DejSmerVzduchu(), _stP);

    // An opening with a neighbour stays, and no other one goes there.
    const int Nad = Vloz(_deFiltr, Jednotka->DejKomoru(ID), _stH)->ID;
    Edituj<TFKomoraFiltr>(ID, [](TFKomoraFiltr &F) {
        EXPECT_FALSE(F.FrameSaniVytlak->PanelProvedeniSani->isEnabled());
        Press(F, Qt::Key_Escape);
    });
    // For a chamber above another one the left and right buttons serve as down and up. The one
    // checked at the start shows that the last turn was kept.
    const auto Obrat = [&](bool ANahoru) {
        Edituj<TFKomoraFiltr>(Nad, [&](TFKomoraFiltr &F) {
            const auto &Vzduch = *F.FrameNastaveniVzduchu;
            EXPECT_EQ(Vzduch.RadioDoleva->text(), "dolů");
            EXPECT_EQ(Vzduch.RadioDoprava->text(), "nahoru");
            EXPECT_EQ(Vzduch.RadioDoleva->isChecked(), ANahoru);
            Zvol(ANahoru ? *Vzduch.RadioDoprava : *Vzduch.RadioDoleva);
            Press(F, Qt::Key_Return);
        });
        EXPECT_EQ(Jednotka->DejKomoru(Nad)->DejSmerVzduchu(), ANahoru ? _stH : _stD);
        ZkontrolujPripojeni();
    };
    Obrat(/*ANahoru=*/true);
    // With the air going up, the neighbour is no longer at the inlet, so the inlet can be chosen
    // again. The top stays closed, because the upper filter is still there.
    Edituj<TFKomoraFiltr>(ID, [](TFKomoraFiltr &F) {
        EXPECT_TRUE(F.FrameSaniVytlak->PanelProvedeniSani->isEnabled());
        EXPECT_FALSE(F.FrameSaniVytlak->RadioSaniVertikalniNahoru->isEnabled());
        Press(F, Qt::Key_Escape);
    });
    Obrat(/*ANahoru=*/false);
}

// An end plate at the inlet, which the air reaches only when it has turned
TEST_F(OknoFiltru, KeepsItsEndPlate)
{
    NovaJednotka(_radaDAVLA, 25);
    const int ID = Vloz(_deFiltr)->ID;
    const auto Upravit = [&](const std::function<void(TFKomoraFiltr &)> &AZmena) {
        Edituj<TFKomoraFiltr>(ID, [&](TFKomoraFiltr &F) {
            AZmena(F);
            EXPECT_TRUE(F.FrameCela->CheckSaniCelo->isChecked());
            EXPECT_FALSE(F.FrameCela->CheckVytlakCelo->isChecked());
            Press(F, Qt::Key_Return);
        });
    };
    // The air is turned before the plate is chosen, so the plate belongs to the new inlet on the
    // right.
    Upravit([](TFKomoraFiltr &F) {
        Zvol(*F.FrameNastaveniVzduchu->RadioDoleva);
        Zvol(*F.FrameCela->CheckSaniCelo);
    });
    EXPECT_EQ(Jednotka->DejKomoru(ID)->DejVstupVzduchu(), _stP);
    // Two visits without a change have to leave the plate at the inlet; it must not move to the
    // other end when the window is filled in again.
    for (int I = 0; I < 2; ++I)
        Upravit([](TFKomoraFiltr &) {});
}
