/*
 * Plays a user in the windows of free space, end element and mixing box, then compares the
 * chambers with what was entered. A test builds its unit with NovaJednotka or takes the one that
 * is already there, adds a chamber with Vloz and passes the user's steps as a callback to Edituj
 * or VlozSOknem. A window opened from another window gets its steps through WhenOpen, which has to
 * come before the click. Where a test runs in several languages, the added chamber is removed at
 * the end of each round, so the next starts from the same unit.
 */
#include "_Kom_009_KoncovyElement.h"
#include "_Kom_010_VolnyProstor.h"
#include "_Kom_025_SmesovaciKomora.h"
#include "Kontext.h"
#include "Messages.h"
#include "OknaKomor.h"
#include "qrv_CAD_D.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

class OknaKomorSeStenami : public OknaKomor {
protected:
    void SetUp() override
    {
        // The base goes first, so that the library set below is not put into a context the base
        // has yet to prepare.
        OknaKomor::SetUp();
        Kontext().KnihovnaElementu = std::make_unique<TKnihovnaElementu>();
        // Reads into the library made just above, so the two lines cannot change places. Each test
        // gets a new library and reads the symbols again.
        Kontext().KnihovnaElementu->NactiSouborLexikalnichSymbolu(Kontext().DataPath + "nakresy.ppl");
    }
    // Casting to a reference throws std::bad_cast when the chamber is of another type, so a wrong
    // T ends the test instead of reading foreign memory. The ID must belong to a chamber of the
    // unit, because the pointer is dereferenced unchecked.
    template<class T>
    T &Dej(int AID)
    {
        return dynamic_cast<T &>(*Jednotka->DejKomoru(AID));
    }
    // The window of one face, opened from that of the chamber.
    static void EditujStranu(TFKomoraVolnyProstor &AOkno, TMistoPripojeni AMisto,
                             const std::function<void(TFVolnyProstorStrana &)> &AAct)
    {
        // The steps are registered before the click, since the window they act on opens only with
        // it.
        WhenOpen<TFVolnyProstorStrana>(AAct);
        Click(*AOkno.Strany[AMisto].But);
    }
    // Takes the last item of a combo without knowing its text, which differs by language. End goes
    // to whatever has the focus, so the combo has to get it first.
    static void ZvolPosledni(const QWidget &AOkno, QWidget &ACombo)
    {
        ACombo.setFocus();
        Press(AOkno, Qt::Key_End);
    }
    // The default button, whatever has the focus.
    static void Potvrd(TOknoKomory &AOkno)
    {
        AOkno.ButOK->setFocus();
        Press(AOkno, Qt::Key_Return);
    }
};

TEST_F(OknaKomorSeStenami, ASupplyUnitTakesRecirculatedAir)
{
    // Units with a single branch. Only in the supply unit may the opening be given to the other
    // branch, which turns it into recirculated air.
    for (const TDruhZarizeni Druh : {_druhZarizeniPrivod, _druhZarizeniOdvod}) {
        NovaJednotka(_radaGURAN, 25, Druh);
        const int ID = Vloz(_deVolnyProstor)->ID;
        Edituj<TFKomoraVolnyProstor>(ID, [&](auto &F) {
            EditujStranu(F, _stH, [&](auto &S) {
                Zvol(*S.RadioButtonKlapkaVnitrni);
                Zvol(*S.RadioSmerVzduchuDovnitr);
                // Must hold before the next step, which clicks a radio on this panel.
                EXPECT_EQ(S.PanelVetev->isEnabled(), Druh == _druhZarizeniPrivod);
                if (Druh == _druhZarizeniPrivod)
                    Zvol(*S.RadioOdvod);
                Potvrd(S);
            });
            Potvrd(F);
        });
        // Closes the top opening with an end element before the drawing is made.
        Vloz(_deKoncovyElement, Jednotka->DejKomoru(ID), _stH);
        QStringList Texty = Nakresli("Cirkulace");
        Texty.sort();
        // Keeps only texts of exactly three capitals, so dimensions and other labels drop out.
        // They were sorted because the order of drawing does not matter here. The supply unit
        // shows three kinds of air twice each, the exhaust unit EHA twice and ETA four times.
        EXPECT_EQ(Texty.filter(QRegularExpression("^[A-Z]{3}$")).join(' ').toStdString(),
                  Druh == _druhZarizeniPrivod ? "ODA ODA RCA RCA SUP SUP" : "EHA EHA ETA ETA ETA ETA");
        // An opening with exhaust air must not turn the supply unit into one with both branches.
        EXPECT_FALSE(Jednotka->MaObeVetve());
    }
}

TEST_F(OknaKomorSeStenami, FreeSpaceIsOpenedDamperedAndLengthened)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod);
    VKazdemJazyce([&] {
        const int ID = Vloz(_deVolnyProstor)->ID;
        // Copied as a number before the window opens, because the chamber itself gets the new
        // length.
        const double Delka = Dej<TKomoraVolnyProstor>(ID).Delka;
        EXPECT_EQ(
            Edituj<TFKomoraVolnyProstor>(ID,
                                         [](auto &F) {
                                             EditujStranu(F, _stP, [](auto &S) {
                                                 Zvol(*S.RadioButtonKlapkaVnitrni);
                                                 EXPECT_TRUE(S.CheckPripojeniNaPotrubi->isEnabled());
                                                 Zvol(*S.CheckPripojeniNaPotrubi);
                                                 ZvolPosledni(S, *S.ComboKlapkaRozmer); // the square one
                                                 Vyfot(S, "VolnyProstorStrana");
                                                 Potvrd(S);
                                             });
                                             EditujStranu(F, _stKS, [](auto &S) {
                                                 Zvol(*S.RadioButtonDvere);
                                                 Vyfot(S, "VolnyProstorDvere");
                                                 Potvrd(S);
                                             });
                                             // Free space is chosen for the top, but Escape drops
                                             // it, so further down this face must still be a
                                             // panel.
                                             EditujStranu(F, _stH, [](auto &S) { // gone back
                                                 Zvol(*S.RadioButtonVolnyProstor);
                                                 Press(S, Qt::Key_Escape);
                                             });
                                             // The last length must be greater than the initial
                                             // one for the comparison below to hold.
                                             ZvolPosledni(F, *F.ComboDelka);
                                             Vyfot(F, "VolnyProstor");
                                             // The preview must have drawn something by now. Its
                                             // content is not compared.
                                             EXPECT_GT(F.ImageNakresSten->DejPocetGrafickychObjektu(), 0);
                                             Potvrd(F);
                                         }),
            TVysledekUpravy::Hotovo);
        const auto &K = Dej<TKomoraVolnyProstor>(ID);
        EXPECT_EQ(K.DejPokracovani(_stP).TypPropojeni, _tpKlapkaVnitrni);
        // Equal sides show that the last damper size, the square one, was taken over from the
        // window of the face.
        EXPECT_EQ(K.DejPokracovani(_stP).Rozmer_A, K.DejPokracovani(_stP).Rozmer_B);
        EXPECT_TRUE(K.DejPokracovani(_stP).JeNaPotrubi());
        EXPECT_EQ(K.DejPokracovani(_stKS).TypPropojeni, _tpDvere);
        EXPECT_EQ(K.DejPokracovani(_stH).TypPropojeni, _tpPanel);
        EXPECT_GT(K.Delka, Delka);
        // The service side is expected on the face that got the door.
        EXPECT_EQ(K.StranaObsluhy, _stKS);
        // Works on the active chamber, which is the free space put in at the start of the round.
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaKomorSeStenami, FreeSpaceThatCannotBeBuiltIsRefused)
{
    // Collects the messages in the order they come, so the first refusal is at index 0 and the
    // second at index 1.
    TMessageRecorder Hlaseni;
    const int ID = Vloz(_deVolnyProstor)->ID;
    Edituj<TFKomoraVolnyProstor>(ID, [](auto &F) {
        // Both openings blow outwards.
        EditujStranu(F, _stL, [](auto &S) {
            // Turning the left opening outwards leaves none that lets air in, so OK has to be
            // refused and the window has to stay.
            Zvol(*S.RadioSmerVzduchuVen);
            Potvrd(S);
        });
        Potvrd(F);
        EXPECT_TRUE(F.isVisible());
        // Four are open.
        for (const TMistoPripojeni Misto : {_stH, _stD})
            EditujStranu(F, Misto, [](auto &S) {
                // The two openings from the start and these two make four, one more than the three
                // allowed.
                Zvol(*S.RadioButtonVolnyProstor);
                Potvrd(S);
            });
        Potvrd(F);
        EXPECT_TRUE(F.isVisible());
        // OK was refused twice, so the window is left with Escape, which also drops the faces
        // changed so far.
        Press(F, Qt::Key_Escape);
    });
    // Fatal on a wrong count, because the next lines index the list. Their texts are Czech, so the
    // test relies on that language being set.
    ASSERT_EQ(Hlaseni.Messages.size(), 2);
    EXPECT_TRUE(Hlaseni.Messages[0].contains("alespoň jednu stranu sání")) << qPrintable(Hlaseni.Messages[0]);
    EXPECT_TRUE(Hlaseni.Messages[1].contains("nejvýše 3 volné")) << qPrintable(Hlaseni.Messages[1]);
    // None of the refused changes may have reached the chamber, so it has no error to report.
    EXPECT_EQ(Dej<TKomoraVolnyProstor>(ID).DejChybu(), "");
}

// What the user enters about the air of the unit counts only with the OK of the chamber.
TEST_F(OknaKomorSeStenami, RecirculationWaitsForOK)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod);
    const int ID = Vloz(_deVolnyProstor)->ID;
    // A known start that differs from the -20 typed below.
    Jednotka->PracovniBodZimniPrivod->VstupniTeplota = -12;
    // Escape has to come first: it must leave -12. After Return the unit holds -20, and a later
    // Escape round would find that value.
    for (const Qt::Key Konec : {Qt::Key_Escape, Qt::Key_Return}) {
        Edituj<TFKomoraVolnyProstor>(ID, [&](auto &F) {
            // The inner window is confirmed in both rounds. Only the key that closes the chamber's
            // window differs, so that key alone decides.
            WhenOpen<Tqrv_Form>([](Tqrv_Form &S) {
                Type(S, "-20"); // the first edit has the focus
                Press(S, Qt::Key_Return);
            });
            Click(*F.ButSmesovani);
            F.ButOK->setFocus();
            Press(F, Konec);
        });
        EXPECT_EQ(Jednotka->PracovniBodZimniPrivod->VstupniTeplota, Konec == Qt::Key_Return ? -20 : -12);
    }
}

TEST_F(OknaKomorSeStenami, EndElementChangesWayAndOpening)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        NovaJednotka(Rada, 25);
        // The free space stays for all languages of one range. Only the end element on its left
        // face is put in and taken out again.
        const int Prostor = Vloz(_deVolnyProstor)->ID;
        VKazdemJazyce([&] {
            const int ID = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Prostor), _stL)->ID;
            Edituj<TFKomoraKoncovyElement>(ID, [&](auto &F) {
                Zvol(*F.RadioKrytKlapka);
                ZvolPosledni(F, *F.ComboRozmer); // the square one
                // The range goes into the name as a number, so that the pictures of the two ranges
                // stay apart.
                Vyfot(F, QString("KoncovyElement%1").arg(Rada));
                Potvrd(F);
            });
            const auto &K = Dej<TKomoraKoncovyElement>(ID);
            EXPECT_EQ(K.TypUkonceni, _tuKrytKlapka);
            // The last size is square, so equal sides tell that it was taken. The next check then
            // finds the same side on the face of the free space, though only the end element was
            // edited.
            EXPECT_EQ(K.PozadovanyRozmer_A, K.PozadovanyRozmer_B);
            // The face goes along.
            EXPECT_EQ(Dej<TKomoraVolnyProstor>(Prostor).DejPokracovani(_stL).Rozmer_A, K.PozadovanyRozmer_A);
            EXPECT_EQ(K.DejDruhID(), "PPK_KLAPKA");
            Jednotka->OdstranAktivniKomoru();
        });
    }
}

TEST_F(OknaKomorSeStenami, LouvreIsTurned)
{
    NovaJednotka(_radaFENKO, 25);
    const int Filtr = Vloz(_deFiltr)->ID;
    VKazdemJazyce([&] {
        const int ID = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Filtr), _stL)->ID;
        Edituj<TFKomoraKoncovyElement_FENKO>(ID, [](auto &F) {
            Vyfot(F, "KoncovyElement_FENKO");
            // The cuff is chosen first only to see that it hides the position. The louvre brings
            // the choice back, and only then can it be turned.
            Zvol(*F.RadioButtonKlapkaManzeta);
            EXPECT_FALSE(F.RadioPolohaVertikalni->isVisible());
            Zvol(*F.RadioButtonKlapka);
            Zvol(*F.RadioPolohaVertikalni);
            Potvrd(F);
        });
        // The vertical position shows in the type as the ending _V.
        EXPECT_EQ(Jednotka->DejKomoru(ID)->DejDruhID(), "ZALUZIE_V");
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaKomorSeStenami, MixingBoxIsTurnedAndItsDamperMoved)
{
    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivodOdvod);
    VKazdemJazyce([&] {
        const int ID = Vloz(_deSmesovaciKomora)->ID;
        Edituj<TFSmesovaciKomora>(ID, [](auto &F) {
            Vyfot(F, "SmesovaciKomora");
            const QWidget &Serva = *F.FrameKlapkaServo->ComboServopohon;
            // The combo must be at least as wide as its own size hint, in each language.
            EXPECT_GE(Serva.width(), Serva.sizeHint().width());
            // The third opening goes from the back to the top.
            Click(*F.FrameOtoceni->Otoceni[_osaX].Zpet);
            ZvolPosledni(F, *F.FrameKlapkaServo->ComboServopohon); // none
            EXPECT_TRUE(F.RadioKlapkaUmisteni2->isChecked());
            // The turn left the damper at the second place, so this choice is a real change. It
            // ends on the left face, where the internal damper is expected below.
            Zvol(*F.RadioKlapkaUmisteni1);
            TButtonNew *Nahore = F.NakresNarys.Sipky[_stH];
            // Unequal flags mean that exactly one of the two arrows shows: the third opening is
            // either at the top or at the bottom, not at both.
            ASSERT_TRUE(Nahore->isVisible() != F.NakresNarys.Sipky[_stD]->isVisible());
            // Clicking the arrow reverses the air on the left, which is why VzduchVen is expected
            // there.
            Click(*F.NakresNarys.Sipky[_stL]);
            Vyfot(F, "SmesovaciKomoraOtocena");
            Potvrd(F);
        });
        const auto &K = Dej<TKomoraSmesovaci>(ID);
        EXPECT_EQ(K.PokracovaniVzduchu[_stL]->TypPropojeni, _tpKlapkaVnitrni);
        EXPECT_EQ(K.PokracovaniVzduchu[_stP]->TypPropojeni, _tpVolnyProstor);
        EXPECT_TRUE(K.PokracovaniVzduchu[_stL]->VzduchVen);
        // The last item of the actuator combo stands for none, so the damper must be left without
        // one.
        EXPECT_FALSE(K.DejKlapku()->Servo->ElementOsazen);
        Jednotka->OdstranAktivniKomoru();
    });
}

// The opening there has the branch of its path.
TEST_F(OknaKomorSeStenami, HeatRecoveryDecidesAboutTheBranchBesideIt)
{
    // TOkno appears in no parameter and cannot be deduced, so the calls below name it through
    // operator().
    const auto Zkontroluj = [this]<class TOkno>(TRada ARada, TDruhElementu ADruh) {
        for (const bool UVymeniku : {true, false}) {
            NovaJednotka(ARada, 25, _druhZarizeniPrivodOdvod);
            TKomora *Soused = Vloz(UVymeniku ? _deRekuperatorDeskovy : _deFiltr);
            // The same check serves twice: in the window that inserts the chamber and in the one
            // that edits it afterwards. Both must offer the same choice.
            const auto Zkus = [=](TOkno &F) {
                EXPECT_EQ(F.FrameNastaveniVzduchu->RadioPrivodOdvod->isEnabled(), !UVymeniku);
                Potvrd(F);
            };
            EXPECT_EQ(VlozSOknem<TOkno>(ADruh, Soused, _stP, Zkus), TVysledekUpravy::Hotovo);
            EXPECT_EQ(Edituj<TOkno>(Jednotka->AktivniKomoraID, Zkus), TVysledekUpravy::Hotovo);
        }
    };
    Zkontroluj.operator()<TFKomoraVolnyProstor>(_radaGURAN, _deVolnyProstor);
    Zkontroluj.operator()<TFSmesovaciKomora>(_radaFENKO, _deSmesovaciKomora);
}

TEST_F(OknaKomorSeStenami, AreInsertedBesideAFilter)
{
    // This lambda hides the fixture's Vloz, so the filter inside has to be inserted through the
    // qualified name.
    const auto Vloz = [this]<class TOkno>(TRada ARada, TDruhElementu ADruh,
                                          const std::function<void(TOkno &)> &AAct) {
        NovaJednotka(ARada, 25);
        const int Filtr = JednotkaVzorku::Vloz(_deFiltr)->ID;
        // Attaches the new chamber to the right of the filter, so its own left face is the one
        // that meets it.
        const auto Vysledek = VlozSOknem<TOkno>(ADruh, Jednotka->DejKomoru(Filtr), _stP, [&](TOkno &F) {
            AAct(F);
            Potvrd(F);
        });
        EXPECT_EQ(Vysledek, TVysledekUpravy::Hotovo);
        // The filter and the new chamber, nothing else.
        EXPECT_EQ(Jednotka->SeznamKomor.Count(), 2);
        ZkontrolujPripojeni();
    };
    Vloz.operator()<TFKomoraVolnyProstor>(_radaGURAN, _deVolnyProstor, [](auto &F) {
        EditujStranu(F, _stL, [](auto &S) { // towards the filter
            EXPECT_FALSE(S.RadioButtonPanel->isEnabled());
            EXPECT_FALSE(S.RadioButtonDvere->isEnabled());
            EXPECT_FALSE(S.CheckPripojeniNaPotrubi->isEnabled());
            Press(S, Qt::Key_Escape);
        });
    });
    Vloz.operator()<TFKomoraKoncovyElement>(_radaBRIMO, _deKoncovyElement,
                                            [](auto &F) { Zvol(*F.RadioManzeta); });
    Vloz.operator()<TFSmesovaciKomora>(_radaFENKO, _deSmesovaciKomora, [](auto &F) {
        EXPECT_FALSE(F.FrameOtoceni->Otoceni[_osaZ].Zpet->isEnabled()); // a panel would meet the filter
        Click(*F.FrameOtoceni->Otoceni[_osaX].Dopredu);
        // Two turns about Y follow one about X. The button is checked first, because clicking a
        // disabled one would change nothing and the test would prove nothing.
        TButtonNew &Otocit = *F.FrameOtoceni->Otoceni[_osaY].Zpet;
        ASSERT_TRUE(Otocit.isEnabled());
        Click(Otocit);
        Click(Otocit); // now it blows into the filter
    });
}
