/*
 * Drives the fan windows of the four lines as a user would and compares them with the unit behind
 * them. NovyVentilator builds a unit with a fan, Otevri opens its window, and DejStav notes what
 * the window shows before a key closes it. After OK, ZkontrolujPoOK holds that note against the
 * chamber, the working point and a window opened again. The tests share the unit of the fixture
 * and find the fan by its ID each time. The FANselect function is global, so it is reset after
 * every test.
 */
#include "_Kom_001_Ventilator_DAVLA.h"
#include "_Kom_001_Ventilator_FENKO.h"
#include "_Kom_001_Ventilator_GURAN_BRIMO.h"
#include "Datafile.h"
#include "Kontext.h"
#include "Messages.h"
#include "OknaKomor.h"
#include "qrv_MathUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"

class OknaVentilatoru : public OknaKomor {
protected:
    void TearDown() override
    {
        // A library or a substitute set by one test would otherwise answer in the next one.
        NastavFANselect(nullptr);
        OknaKomor::TearDown();
    }

    // Behind a filter and a silencer.
    int NovyVentilator(TRada ARada, int AVelikost = 25, double AExterniTlak = 150)
    {
        // The flow follows from the size: 25 gives 2500 m³/h.
        NovaJednotka(ARada, AVelikost, _druhZarizeniPrivod, AVelikost * 100, AExterniTlak);
        // The filter is inserted first and the silencer to its right, so the fan has a neighbour
        // on its suction side. Some openings are therefore not free in the tests below.
        TKomora *Tlumic = Vloz(_deTlumic, Vloz(_deFiltr), _stP);
        return Vloz(_deVentilator, Tlumic, _stP)->ID;
    }
    const TKomoraVentilator &DejVentilator(int AID) const
    {
        // The ID has to be in the unit. A chamber of another type throws std::bad_cast here.
        return dynamic_cast<TKomoraVentilator &>(*Jednotka->DejKomoru(AID));
    }
    const TPracovniBodJednotka &Bod() const
    {
        return *Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false);
    }

    // On the larger monitor all of the window shows.
    template<class TOkno>
    void Otevri(int AID, const std::function<void(TOkno &AOkno)> &AAct)
    {
        Edituj<TOkno>(AID, [&](TOkno &F) {
            F.move(820, 40);
            QCoreApplication::processEvents(); // it takes the room that is there
            AAct(F);
        });
    }

    // What a user sees of the fan.
    struct TStav {
        // These are the texts as shown, so that a difference in rounding or format counts as well.
        QString Typ, Prutok, Tlak, Vykon, Prikon;
        bool PrutokVyhovuje, TlakVyhovuje;
        bool operator==(const TStav &) const = default;
    };
    // Has to be called while the window is open. The type stays empty when no button is checked.
    static TStav DejStav(const TOknoVentilatoru &F)
    {
        QString Typ;
        for (const auto *Tlacitko : F.FrameSeznamTypu->findChildren<QToolButton *>())
            if (Tlacitko->isChecked())
                Typ = dynamic_cast<const TSpeedButtonNew *>(Tlacitko)->TagString;
        // An edit in any other state than the normal one counts as a warning that the value is not
        // enough.
        const auto Vyhovuje = [](const Tqrv_vcl_Edit *AEdit) {
            return AEdit->GetState() == Tqrv_EditState::_stateNormal;
        };
        return {Typ,
                F.FramePrutok->EditPrutok->text(),
                F.FramePrutok->EditTlakovaZtrata->text(),
                F.EditVykon->text(),
                F.FrameMotorUcinnost->EditSkutecnyPrikon->text(),
                Vyhovuje(F.FramePrutok->EditPrutok),
                Vyhovuje(F.FramePrutok->EditTlakovaZtrata)};
    }
    // The window says after OK what it has said before, and the unit has the same fan.
    void ZkontrolujPoOK(int AID, const TStav &AStav)
    {
        const TKomoraVentilator &V = DejVentilator(AID);
        EXPECT_EQ(V.TypID, AStav.Typ);
        EXPECT_EQ(Bod().PrutokVyhovuje(), AStav.PrutokVyhovuje);
        EXPECT_EQ(Bod().TlakVyhovuje(), AStav.TlakVyhovuje);
        TStav Nyni;
        // Escape leaves this second look without effect, so a test can go on with the same fan.
        Otevri<TOknoVentilatoru>(AID, [&](TOknoVentilatoru &F) {
            Nyni = DejStav(F);
            Press(F, Qt::Key_Escape);
        });
        // The single comparisons tell which text differs; the last one adds the two judgements.
        EXPECT_EQ(Nyni.Typ, AStav.Typ);
        EXPECT_EQ(Nyni.Prutok, AStav.Prutok);
        EXPECT_EQ(Nyni.Tlak, AStav.Tlak);
        EXPECT_EQ(Nyni.Vykon, AStav.Vykon);
        EXPECT_EQ(Nyni.Prikon, AStav.Prikon);
        EXPECT_TRUE(Nyni == AStav);
    }
};

TEST_F(OknaVentilatoru, FitTheirTextsInEveryLine)
{
    // The library has to be there before the windows open, as one of the fans photographed is
    // calculated by it.
    ASSERT_TRUE(NactiKnihovnuFANselect(Kontext().VypoctyDataPath + "Fans_za/FANselect.dll"));
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        VKazdemJazyce([&] {
            const int ID = NovyVentilator(Rada);
            Otevri<TOknoVentilatoru>(ID, [&](TOknoVentilatoru &F) {
                Vyfot(F, "Ventilator_" + DejNazevRady(Rada));
                // This line also has a fan from the library, whose window looks different, so it
                // gets a picture of its own.
                if (Rada == _radaGURAN) {
                    Click(*F.FrameSeznamTypu->DejTlacitko("VENT_GURAN_025_EC"));
                    Vyfot(F, "Ventilator_ZA");
                }
                Press(F, Qt::Key_Escape);
            });
        });
}

TEST_F(OknaVentilatoru, SayWhatTheUnitShowsAfterwards)
{
    ASSERT_TRUE(NactiKnihovnuFANselect(Kontext().VypoctyDataPath + "Fans_za/FANselect.dll"));
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const double Tlak : {100, 600}) {
            int ID = NovyVentilator(Rada, 25, Tlak);
            QStringList Typy;
            // The first visit only collects the types on offer and is cancelled. Each of them then
            // gets a visit of its own that ends with OK.
            Otevri<TOknoVentilatoru>(ID, [&](TOknoVentilatoru &F) {
                for (const auto *Tlacitko : F.FrameSeznamTypu->findChildren<QToolButton *>())
                    Typy += dynamic_cast<const TSpeedButtonNew *>(Tlacitko)->TagString;
                Press(F, Qt::Key_Escape);
            });
            EXPECT_GE(Typy.size(), 2);
            // The unit is not built again between the types, so each choice starts from the one
            // before it.
            for (const QString &Typ : Typy) {
                SCOPED_TRACE(qPrintable(Typ + ' ' + QString::number(Tlak)));
                TStav Stav;
                Otevri<TOknoVentilatoru>(ID, [&](TOknoVentilatoru &F) {
                    Click(*F.FrameSeznamTypu->DejTlacitko(Typ));
                    // The note is taken after the click and before Return, since it must hold what
                    // the user saw when agreeing.
                    Stav = DejStav(F);
                    Press(F, Qt::Key_Return);
                });
                EXPECT_EQ(Stav.Typ, Typ);
                ZkontrolujPoOK(ID, Stav);
            }
        }
}

TEST_F(OknaVentilatoru, LeaveTheUnitAloneWhenTheUserGoesBack)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA}) {
        const int ID = NovyVentilator(Rada);
        // The whole unit is compared in its saved form, so a change in any saved member is found,
        // not only in the fan.
        const auto Uloz = [&] {
            TWriter W;
            EXPECT_TRUE(Jednotka->Save(W));
            return W.Bytes();
        };
        const QByteArray Puvodni = Uloz();
        Otevri<TOknoVentilatoru>(ID, [&](TOknoVentilatoru &F) {
            // Every type is clicked and the converter switched, so that the window has calculated
            // a lot before it is left.
            for (const auto *Tlacitko : F.FrameSeznamTypu->findChildren<QToolButton *>())
                Click(*Tlacitko);
            Zvol(*F.FrameMotorUcinnost->CheckFrekvencniMenidVDodavce);
            Press(F, Qt::Key_Escape);
        });
        EXPECT_EQ(Uloz(), Puvodni) << Rada;
    }
}

TEST_F(OknaVentilatoru, JudgeTheFanByItsOwnBranch)
{
    // The supply asks for 100 Pa and the exhaust for 3000, in winter and in summer. A fan that is
    // enough for one branch is thus too weak for the other, and the verdict shows which one was
    // used.
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500, 100);
    for (const bool Letni : {false, true})
        Jednotka->DejPracovniBod(/*APrivod=*/false, Letni)->PozadovanyExterniTlak = 3000;
    // The pressures were written straight into the working points, so the unit has to be
    // calculated again before a window opens.
    Jednotka->ProvedVypocty();
    const auto Vloz = [&](Qt::Key AKlavesa) {
        return VlozSOknem<TFKomoraVentilator>(_deVentilator, nullptr, _stP, [&](TFKomoraVentilator &F) {
            F.move(820, 40);
            QCoreApplication::processEvents();
            // The window begins with the supply. Switching to the exhaust has to change the
            // verdict at once, before OK.
            EXPECT_TRUE(DejStav(F).TlakVyhovuje);
            Zvol(*F.FrameNastaveniVzduchu->RadioOdvod);
            EXPECT_FALSE(DejStav(F).TlakVyhovuje);
            Press(F, AKlavesa);
        });
    };
    // The cancelled insertion comes first, because the empty unit shows that nothing was left
    // behind. The second one does insert the fan, and the exhaust confirms what the window said.
    EXPECT_EQ(Vloz(Qt::Key_Escape), TVysledekUpravy::Zruseno);
    EXPECT_EQ(Jednotka->SeznamKomor.Count(), 0);
    EXPECT_EQ(Vloz(Qt::Key_Return), TVysledekUpravy::Hotovo);
    EXPECT_FALSE(Jednotka->DejPracovniBod(/*APrivod=*/false, /*ALetni=*/false)->TlakVyhovuje());
}

// The old one was so weak that the heater got along with a smaller coil.
TEST_F(OknaVentilatoru, FindAStrongerFanForTheFullFlow)
{
    const int ID = NovyVentilator(_radaGURAN, 25, 400);
    // The heater stands behind the fan, so its resistance and coil depend on the flow that the fan
    // gives.
    ASSERT_TRUE(Vloz(_deOhrivacVodni, Jednotka->DejKomoru(ID), _stP));
    const auto Vyber = [&](bool AOptimalni) {
        TStav Stav;
        Otevri<TFKomoraVentilator>(ID, [&](TFKomoraVentilator &F) {
            if (AOptimalni) {
                Zvol(*F.CheckOtackyOptimalni);
            } else {
                // The key goes to the window, so the list of speeds needs the focus first. Home
                // takes its first item, the lowest speed.
                F.ComboOtacky->setFocus();
                Press(F, Qt::Key_Home);
            }
            Stav = DejStav(F);
            Press(F, Qt::Key_Return);
        });
        ZkontrolujPoOK(ID, Stav);
        // Only the optimal speed reaches the flow.
        EXPECT_EQ(Stav.PrutokVyhovuje, AOptimalni);
    };
    // The order matters: the weak fan has to be confirmed first, so that the second visit starts
    // from its reduced state.
    Vyber(false);
    Vyber(true);
}

TEST_F(OknaVentilatoru, ShowAtOnceWhetherASpeedIsEnough)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO}) {
        SCOPED_TRACE(Rada);
        const int ID = NovyVentilator(Rada);
        TStav Stav;
        const auto Vyber = [&](Qt::Key AKlavesa) {
            Otevri<TOknoVentilatoru>(ID, [&](TOknoVentilatoru &F) {
                F.ComboOtacky->setFocus();
                // The state is read right after the key, with no other step between, as the
                // verdict has to follow the speed at once.
                Press(F, AKlavesa);
                Stav = DejStav(F);
                Press(F, Qt::Key_Return);
            });
            ZkontrolujPoOK(ID, Stav);
        };
        Vyber(Qt::Key_Home); // the lowest speed
        // Either of the two may fail at the lowest speed, depending on the fan, but not neither.
        EXPECT_FALSE(Stav.PrutokVyhovuje && Stav.TlakVyhovuje);
        // A speed chosen by hand switches the automatic choice off, or the next calculation would
        // replace it.
        EXPECT_FALSE(DejVentilator(ID).NastavovatOptimalniOtacky);
        Vyber(Qt::Key_End);
        EXPECT_TRUE(Stav.PrutokVyhovuje && Stav.TlakVyhovuje);
        // End takes the last of the possible frequencies, and the fan has to keep just that one.
        EXPECT_EQ(DejVentilator(ID).Otacky, DejVentilator(ID).DejMozneFrekvenceVentilatoru().back());
    }
}

TEST_F(OknaVentilatoru, TakeAMotorOfTheUsersChoice)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        const int ID = NovyVentilator(Rada, 25, 500);
        // The fan has just been chosen by the program, so this is the power it holds for the best.
        const double Nejlepsi = DejVentilator(ID).MotorVykon;
        EXPECT_TRUE(Bod().TlakVyhovuje());
        Otevri<TFKomoraVentilator>(ID, [&](TFKomoraVentilator &F) {
            // A stronger motor picked by hand unticks the optimal power, but the best value stays
            // on show beside it. Ticking it again brings the first motor back.
            Click(*F.FrameSeznamTypu->DejTlacitko("VENT_" + DejNazevRady(Rada) + "_025_3"));
            EXPECT_FALSE(F.CheckVykonOptimalni->isChecked());
            EXPECT_GT(F.EditVykon->GetValueFloat(), Nejlepsi);
            EXPECT_EQ(F.EditVykonOptimalni->GetValueFloat(), Nejlepsi);
            Zvol(*F.CheckVykonOptimalni);
            EXPECT_EQ(F.EditVykon->GetValueFloat(), Nejlepsi);
            EXPECT_FALSE(F.FrameSaniVytlak->RadioSaniVertikalniNahoru->isEnabled()); // the silencer is there
            // The outlet is turned upwards after the motor was settled, and neither choice may
            // undo the other.
            Zvol(*F.FrameSaniVytlak->RadioVytlakVertikalniNahoru);
            Press(F, Qt::Key_Return);
        });
        EXPECT_EQ(DejVentilator(ID).MotorVykon, Nejlepsi);
        EXPECT_EQ(DejVentilator(ID).PolohaVystupuVzduchu, _stH);
        ZkontrolujPripojeni();
    }
}

// The air turns only after OK, but the window shows what will be then.
TEST_F(OknaVentilatoru, TurnTheAirTogetherWithTheOpenings)
{
    // The window type cannot be deduced from a lambda, which is why the calls below name it
    // through operator().
    const auto Vloz = [&]<class TOkno>(TRada ARada, const std::function<void(TOkno &)> &AZvolOtvory) {
        SCOPED_TRACE(ARada);
        NovaJednotka(ARada, 25, _druhZarizeniPrivod, 2500);
        const auto Vysledek = VlozSOknem<TOkno>(_deVentilator, nullptr, _stP, [&](TOkno &F) {
            F.move(820, 40);
            QCoreApplication::processEvents();
            // The air is turned first and the openings are chosen after it. Choosing them must not
            // turn the air back.
            Zvol(*F.FrameNastaveniVzduchu->RadioDoprava);
            AZvolOtvory(F);
            EXPECT_TRUE(F.FrameNastaveniVzduchu->RadioDoprava->isChecked());
            Press(F, Qt::Key_Return);
        });
        EXPECT_EQ(Vysledek, TVysledekUpravy::Hotovo);
        // With the air to the right the inlet is on the left, and the outlet chosen downwards
        // gives the direction in which the air leaves.
        EXPECT_EQ(Jednotka->DejAktivniKomoru()->DejVstupVzduchu(), _stL);
        EXPECT_EQ(Jednotka->DejAktivniKomoru()->DejSmerVzduchu(), _stD);
        // A type has to be found for this position as well.
        EXPECT_FALSE(Jednotka->DejAktivniKomoru()->TypID.isEmpty());
    };
    for (const TRada Rada : {_radaGURAN, _radaBRIMO})
        Vloz.operator()<TFKomoraVentilator>(Rada, [](TFKomoraVentilator &F) {
            // Both openings are set one after the other and looked at only then, so a choice that
            // resets the other one is found.
            Zvol(*F.FrameSaniVytlak->RadioVytlakVertikalniDolu);
            Zvol(*F.FrameSaniVytlak->RadioSaniHorizontalni);
            EXPECT_TRUE(F.FrameSaniVytlak->RadioVytlakVertikalniDolu->isChecked());
            EXPECT_TRUE(F.FrameSaniVytlak->RadioSaniHorizontalni->isChecked());
        });
    Vloz.operator()<TFKomoraVentilator_FENKO>(_radaFENKO, [](TFKomoraVentilator_FENKO &F) {
        // The inlet has followed the air to the left without being chosen, and it stays there when
        // the outlet changes.
        EXPECT_TRUE(F.SmerSani.Radia[_stL]->isChecked());
        Zvol(*F.SmerVytlak.Radia[_stD]);
        EXPECT_TRUE(F.SmerSani.Radia[_stL]->isChecked());
        EXPECT_TRUE(F.SmerVytlak.Radia[_stD]->isChecked());
    });
}

TEST_F(OknaVentilatoru, FenkoTurnsAirAndMotor)
{
    const int ID = NovyVentilator(_radaFENKO);
    TStav Stav;
    Otevri<TFKomoraVentilator_FENKO>(ID, [&](TFKomoraVentilator_FENKO &F) {
        EXPECT_TRUE(F.RadioMotorVnejsi->isChecked());
        EXPECT_TRUE(F.SmerSani.Radia[_stL]->isChecked());
        EXPECT_FALSE(F.SmerSani.Radia[_stH]->isEnabled()); // the silencer is there
        // Left is the side of the inlet.
        EXPECT_FALSE(F.SmerVytlak.Radia[_stL]->isEnabled());
        Zvol(*F.RadioProvedeniEx1);
        // The list of types changes with the design and has to be laid out before it is
        // photographed and measured.
        QCoreApplication::processEvents();
        Vyfot(F, "Ventilator_FENKO_Ex1");
        const auto *Typy = F.FrameSeznamTypu->findChild<QWidget *>("PanelSeznam");
        EXPECT_EQ(Typy->visibleRegion().boundingRect().width(), Typy->width()); // none is cut off
        // Back to the ordinary design, as the next choices start from it.
        Zvol(*F.RadioProvedeniObycejne);
        Zvol(*F.SmerVytlak.Radia[_stKS]);
        Zvol(*F.RadioMoznaPolohaMotoruVne2);
        EXPECT_TRUE(F.RadioMoznaPolohaMotoruVne2->isChecked());
        Vyfot(F, "Ventilator_FENKO_rohovy");
        Stav = DejStav(F);
        Press(F, Qt::Key_Return);
    });
    ZkontrolujPoOK(ID, Stav);
    EXPECT_EQ(DejVentilator(ID).PolohaVystupuVzduchu, _stKS);
    // The second of the offered motor positions is the one downwards for this outlet.
    EXPECT_EQ(DejVentilator(ID).MotorVneStrana, _stD);
    // The type itself has changed to one that its table marks as ROHOVY; the new outlet alone
    // would not do.
    EXPECT_TRUE(DejVentilator(ID).DataElementu->GetValueBool(DejVentilator(ID).TypID, "ROHOVY"));
    ZkontrolujPripojeni();

    Otevri<TFKomoraVentilator_FENKO>(ID, [&](TFKomoraVentilator_FENKO &F) {
        // An inner motor has no side to choose, so that panel goes. At 230 V the placement and the
        // surroundings are fixed too, but their panels stay visible and are only disabled.
        Zvol(*F.RadioMotorVnitrni);
        EXPECT_FALSE(F.PanelMotorVneSmer->isVisible());
        Zvol(*F.RadioNapeti230);
        EXPECT_FALSE(F.PanelUmisteniMotoru->isEnabled());
        EXPECT_FALSE(F.PanelProstredi->isEnabled());
        Stav = DejStav(F);
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(DejVentilator(ID).MotorNapeti, 230);
    EXPECT_FALSE(DejVentilator(ID).MotorVne);
    ZkontrolujPoOK(ID, Stav);
}

TEST_F(OknaVentilatoru, FenkoKeepsTheMotorOfTheUsersChoice)
{
    const int ID = NovyVentilator(_radaFENKO);
    const double Puvodni = DejVentilator(ID).MotorVykon;
    double Vykon = 0;
    Otevri<TFKomoraVentilator_FENKO>(ID, [&](TFKomoraVentilator_FENKO &F) {
        // Neither a new casing nor a turned outlet may bring back the motor that the program would
        // choose. Both make the window look for the fan again.
        Click(*F.FrameSeznamTypu->DejTlacitko("VENT_FENKO_025_2_V4"));
        Vykon = F.EditVykon->GetValueFloat();
        Zvol(*F.FrameProvedeniPlaste->RadioPozink_RAL_7035);
        EXPECT_EQ(F.EditVykon->GetValueFloat(), Vykon);
        Zvol(*F.SmerVytlak.Radia[_stKS]);
        EXPECT_EQ(F.EditVykon->GetValueFloat(), Vykon);
        Press(F, Qt::Key_Return);
    });
    // The chosen motor has to differ from the first one, or the checks above would prove nothing.
    EXPECT_GT(Vykon, Puvodni);
    EXPECT_EQ(DejVentilator(ID).MotorVykon, Vykon);
    EXPECT_EQ(DejVentilator(ID).ProvedeniPlaste, 2);
}

TEST_F(OknaVentilatoru, FenkoKeepsItsFanWhenNoneIsMadeAsAsked)
{
    const int ID = NovyVentilator(_radaFENKO);
    // The fan is chosen while the table is whole. The rows for the three requests below are
    // removed only after that.
    const QString Typ = DejVentilator(ID).TypID;
    TTabulkaHodnot &Tabulka = *Kontext().Ventilatory[_radaFENKO];
    // The loop runs over a copy of the identifiers, because it removes rows from the table.
    for (const QString &Jiny : QStringList(Tabulka.GetRowIDs()))
        if (Jiny.contains("025") && (Jiny.contains("U2") || Jiny.contains("V4E") || Jiny.contains("U4")))
            Tabulka.OdstranIdentifikator(Jiny);
    TMessageRecorder Zpravy;
    Otevri<TFKomoraVentilator_FENKO>(ID, [&](TFKomoraVentilator_FENKO &F) {
        const TStav Stav = DejStav(F);
        // Each request is refused: its button does not stay checked, and the window shows the same
        // fan as before.
        for (const auto *Radio : {F.RadioNapeti230, F.RadioProvedeniEx1, F.RadioMotorVnitrni}) {
            Zvol(*Radio);
            EXPECT_FALSE(Radio->isChecked());
            EXPECT_TRUE(DejStav(F) == Stav);
        }
        Press(F, Qt::Key_Return);
    });
    // One message belongs to each button, in the order of the loop, so the first is about the
    // voltage. A percent sign left over would mean a text whose placeholder was not filled in.
    ASSERT_EQ(Zpravy.Messages.size(), 3);
    EXPECT_TRUE(Zpravy.Messages[0].contains("230 V")) << qPrintable(Zpravy.Messages[0]);
    EXPECT_FALSE(Zpravy.Messages.join("").contains('%'));
    EXPECT_EQ(DejVentilator(ID).TypID, Typ);
}

TEST_F(OknaVentilatoru, DavlaHasItsCuffAndTwoSpeeds)
{
    const int ID = NovyVentilator(_radaDAVLA);
    QString Manzeta;
    Otevri<TFKomoraVentilator_DAVLA>(ID, [&](TFKomoraVentilator_DAVLA &F) {
        // The sizes open only with the cuff itself. The last one is taken, so that a default is
        // not mistaken for the choice.
        EXPECT_FALSE(F.ComboManzetaRozmer->isEnabled());
        Zvol(*F.CheckVytlakManzeta);
        EXPECT_GE(F.ComboManzetaRozmer->count(), 2);
        F.ComboManzetaRozmer->setFocus();
        Press(F, Qt::Key_End);
        EXPECT_EQ(F.ComboManzetaRozmer->currentIndex(), F.ComboManzetaRozmer->count() - 1);
        Manzeta = F.ComboManzetaRozmer->GetStringIndexedItemIndex();
        // The second speed is added after the cuff, whose size has to survive the change of the
        // motor.
        Zvol(*F.CheckMotorDvouOtackovy);
        EXPECT_TRUE(F.CheckMotorDvouOtackovy->isChecked());
        Press(F, Qt::Key_Return);
    });
    const TKomoraVentilator &V = DejVentilator(ID);
    EXPECT_TRUE(V.MotorDvouOtackovy);
    EXPECT_EQ(V.ManzetaNaVytlaku->TypID, Manzeta);
    // The dimension has to come from the row of the chosen cuff, not from the one offered first.
    EXPECT_EQ(V.ManzetaNaVytlaku->Rozmer_A,
              V.ManzetaNaVytlaku->DataElementu->GetValueFloat(Manzeta, "ROZMER_A"));
}

TEST_F(OknaVentilatoru, ShowTheChartOfTheLibrary)
{
    ASSERT_TRUE(NactiKnihovnuFANselect(Kontext().VypoctyDataPath + "Fans_za/FANselect.dll"));
    const int ID = NovyVentilator(_radaGURAN);
    TMessageRecorder Zpravy;
    // The recorder keeps all messages of the test, so the count is the total up to that call.
    const auto Zkontroluj = [&](bool AVyhovuje, int APocetZprav = 0) {
        Otevri<TFKomoraVentilator>(ID, [&](TFKomoraVentilator &F) {
            // Only the first visit has to choose the fan of the library. The later ones find it in
            // the unit.
            if (!DejVentilator(ID).JeVentilatorZA())
                Click(*F.FrameSeznamTypu->DejTlacitko("VENT_GURAN_025_EC"));
            // The program's own chart is never shown for such a fan. Its place is taken either by
            // the picture from the library or by the label that says it does not suit.
            EXPECT_FALSE(F.FrameGraf->GrafTlak->isVisible());
            EXPECT_EQ(F.FrameGraf->LabelNevyhovujeZA->isVisible(), !AVyhovuje);
            EXPECT_EQ(F.FrameGraf->ImageGrafZA->isVisible(), AVyhovuje);
            EXPECT_FALSE(F.PanelVykonOptimalni->isVisible());
            EXPECT_FALSE(F.FrameMotorUcinnost->PanelFrekvencniMenic->isVisible());
            if (AVyhovuje) {
                EXPECT_EQ(F.FrameGraf->ImageGrafZA->GetPicture().Size(), QSize(620, 407));
                EXPECT_GT(F.EditOtackyMax->GetValueFloat(), F.EditOtackyPracBod->GetValueFloat());
            }
            Press(F, Qt::Key_Return);
        });
        EXPECT_EQ(Zpravy.Messages.size(), APocetZprav);
    };
    Zkontroluj(true);
    NastavFANselect(nullptr);
    // Without the library there is no picture, but also no message, and the fan can still be
    // confirmed.
    Zkontroluj(false); // the fan is still the one that was selected
    // It knows the fan, but not for so much pressure.
    NastavFANselect([](const QString &APozadavek) {
        // A search finds nothing unless its psf is 100. Any other request gets the same fan, so it
        // remains known while the search for it fails.
        return APozadavek.contains("\"search\"") && !APozadavek.contains("\"psf\": \"100\"")
                   ? "[]"
                   : R"([{"IS_EC":"1","ZA_PSF":"100","ZA_PF":"110","ZA_N":"900","ZA_PSYS":"90","IS_VALID":"1"}])";
    });
    Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false)->PozadovanyExterniTlak = 900;
    // The pressure is set in the working point directly, so the calculation has to be run before
    // the window shows the failure.
    Jednotka->ProvedVypocty();
    Zkontroluj(false, 1);
}
