/*
 * Tests heat recovery exchangers, plate and wheel, as chambers that two branches of a unit pass
 * through: stored form, neighbours, drawing and calculated air. The fixture registers subclasses
 * whose dialog is a callback, so an edit runs through the unit as if a user had made it. Typically
 * a test builds a unit, hangs chambers on the openings, edits it, and compares neighbours,
 * openings or stored bytes with those from before. Openings are asked for by branch and direction
 * through Dej, as an edit may move them to another side. SetUp loads two calculation libraries,
 * which some tests replace with ones that give no answer.
 */
#include "Datafile.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "DruhyKomor.h"
#include "Heatex.h"
#include "JednotkaVzorku.h"
#include "Kom_001_Ventilator.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_011_RekuperatorDeskovy.h"
#include "Kom_012_RekuperatorRotacni.h"
#include "Kom_021_OhrivacPlynovy.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "ParametryKresleni.h"
#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "TovarnaKomor.h"
#include "Ulozeni.h"

TEST(Rekuperatory, AreStored)
{
    ZkontrolujUlozeni<TKomoraRekuperacni>("501 4o 4e 3o 9v; 615 o");
    ZkontrolujUlozeni<TKomoraRekuperatorDeskovy>(
        "501 2o; 510 s f; 537 3f; 539 b; 540 4o; 544 4o; 569 i; 600 2o;"
        "669 f; 966 i; 971 e; 972 3f; 973 5f; 975 2f");
    ZkontrolujUlozeni<TKomoraRekuperatorRotacni>("501 b; 510 s 4f; 511; 514 i; 536 6f");

    const auto K = Create<TKomoraRekuperacni>();
    // Save writes the unset side without complaint; it is Load that has to refuse it, so the
    // damage does not reach a unit.
    K->PolohaVystupuVzduchuOdvod = _stNezvoleno; // from a damaged file
    TWriter W;
    EXPECT_TRUE(K->Save(W));
    TReader R(W.Bytes());
    EXPECT_FALSE(K->Load(R));
}

namespace {

// Chambers whose dialogs do what a test wants.
template<class T>
class TSDialogem : public T {
public:
    // One callback per kind, shared by its objects and kept until it is set again. It has to be
    // set before an edit or an insertion opens the dialog, as calling an empty std::function
    // throws.
    static inline std::function<void(T &)> Dialog;

    bool VolejPopisKomory() override
    {
        // Works on a copy and assigns it back, so the chamber in the unit is unchanged while the
        // callback runs, and pointers to it still hold afterwards. Returning true stands for a
        // confirmed dialog.
        const auto Kopie = CreateCopy(this, this->Owner);
        Dialog(*static_cast<T *>(Kopie.get()));
        this->Assign(Kopie.get());
        return true;
    }
};
using TDeskovy = TSDialogem<TKomoraRekuperatorDeskovy>;
using TRotacni = TSDialogem<TKomoraRekuperatorRotacni>;

class Rekuperator : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        // From here on the factory creates the subclasses. Without this the casts to TDeskovy and
        // TRotacni in Postav would give null.
        RegistrujDruhKomory<TDeskovy>(_deRekuperatorDeskovy);
        RegistrujDruhKomory<TRotacni>(_deRekuperatorRotacni);
        ASSERT_TRUE(NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll"));
        ASSERT_TRUE(NactiKnihovnuVexolan("vexolan.dll"));
    }
    void TearDown() override
    {
        // The registrations outlive the fixture, so the regular ones are put back before other
        // tests create chambers.
        RegistrujDruhyKomor();
        JednotkaVzorku::TearDown();
    }

    // Alone in a unit that is as large as its flow
    template<class T>
    T *Postav(TRada ARada, int AVelikost)
    {
        // The flow is a hundred times the size, so 25 gets 2500 m³/h.
        NovaJednotka(ARada, AVelikost, _druhZarizeniPrivodOdvod, AVelikost * 100);
        const bool JeRotacni = std::is_same_v<T, TRotacni>;
        return dynamic_cast<T *>(Vloz(JeRotacni ? _deRekuperatorRotacni : _deRekuperatorDeskovy));
    }
    // A filter and a silencer at each opening
    void PridejVetve(const TKomoraRekuperacni &AVymenik)
    {
        const int ID = AVymenik.ID;
        for (const bool Privod : {true, false})
            for (const bool Vystup : {false, true}) {
                // Found again by its ID for each opening, so that the loop does not depend on
                // AVymenik while chambers are being inserted.
                auto *Vymenik = static_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(ID));
                const TMistoPripojeni Misto = Vymenik->Dej(Privod, Vystup);
                TKomora *Filtr = Vloz(_deFiltr, Vymenik, Misto);
                ASSERT_TRUE(Filtr) << Misto;
                ASSERT_TRUE(Vloz(_deTlumic, Filtr, DejStranuMista(Misto))) << Misto;
            }
    }

    // Between the exchanger and the rooms, with a damper for what is recirculated
    void VlozProstor(const TKomoraRekuperacni &AVymenik, bool APrivod, TMistoPripojeni AKlapka)
    {
        // The opening towards the rooms is the outlet of the supply path but the inlet of the
        // exhaust path, so APrivod serves for both arguments.
        auto *K = dynamic_cast<TKomoraVolnyProstor *>(Vloz(_deVolnyProstor, Jednotka->DejKomoru(AVymenik.ID),
                                                           AVymenik.Dej(APrivod, /*AVystup=*/APrivod)));
        ASSERT_TRUE(K);
        K->NastavPredEditaci();
        K->ZmenDruhSteny(AKlapka, _tpKlapkaVnitrni);
        // What is recirculated leaves the exhaust row and enters the supply row. On both sides of
        // the damper it counts as exhaust air.
        K->DejPokracovani(AKlapka).VzduchVen = !APrivod;
        K->DejPokracovani(AKlapka).Privod = false;
        K->NastavPoEditaci();
        Jednotka->ProjdiPripojeniOdKomory(K);
    }

    // Runs a change the way the user would, through the dialog of the active chamber. Dialog is
    // static, which is why a const pointer is enough. A caller that passes a lambda has to name T,
    // as it cannot be deduced from a lambda for the std::function parameter.
    template<class T>
    void Uprav(const TSDialogem<T> *AVymenik, const std::function<void(T &)> &AZmena)
    {
        AVymenik->Dialog = AZmena;
        Jednotka->NastavAktivniKomoru(AVymenik->ID);
        EXPECT_EQ(Jednotka->EditujAktivniKomoru(), TVysledekUpravy::Hotovo);
    }

    // The chambers at the four openings, each with the one behind it
    QString Sousedi(const TKomoraRekuperacni &K) const
    {
        // Lists the openings by branch and direction and not by side, so the text stays equal when
        // the openings move and their rows go along. Filter 2 with silencer 3 behind it gives
        // "2-3", a free opening "0-0".
        QStringList Texty;
        for (const bool Privod : {true, false})
            for (const bool Vystup : {false, true}) {
                const TMistoPripojeni Misto = K.Dej(Privod, Vystup);
                const TKomora *Prvni = K.DejSousedniKomoru(Misto);
                const TKomora *Druha = Prvni ? Prvni->DejSousedniKomoru(DejStranuMista(Misto)) : nullptr;
                Texty +=
                    QString::number(Prvni ? Prvni->ID : 0) + "-" + QString::number(Druha ? Druha->ID : 0);
                // A check on the side: a neighbour has to belong to the branch of the path it
                // hangs on.
                EXPECT_TRUE(!Prvni || Prvni->Privod == Privod) << Misto;
            }
        return Texty.join(' ');
    }
};

// The stored bytes serve as a fingerprint of a whole unit: equal bytes mean that nothing that is
// stored differs.
QByteArray Uloz(const TJednotka &AJednotka)
{
    TWriter W;
    EXPECT_TRUE(AJednotka.Save(W));
    return W.Bytes();
}

} // namespace

TEST_F(Rekuperator, RecoversHeatInEverySize)
{
    const auto Zkontroluj = [&](const TKomoraRekuperacni &K) {
        SCOPED_TRACE(qPrintable(K.TypID));
        ZkontrolujPripojeni();
        for (const bool Letni : {false, true}) {
            const TPracovniBodRekuperator &Rekuperace = *K.DejPracovniBodRekuperace(Letni);
            EXPECT_GT(Rekuperace.UcinnostRekuperace, 50);
            EXPECT_LT(Rekuperace.UcinnostRekuperace, 90);
            EXPECT_GT(Rekuperace.TepelnyZisk, 1);
            for (const bool Privod : {true, false}) {
                const TPracovniBod &Bod = *K.DejPracovniBod(Privod, Letni);
                EXPECT_GT(Bod.TlakovaZtrata, 90);
                EXPECT_LT(Bod.TlakovaZtrata, 330);
                EXPECT_EQ(Bod.TlakovaZtrataPriPozadovanemPrutoku, Bod.TlakovaZtrata);
                // The next chamber gets the air, so a heater there needs less power.
                const TKomora *Dalsi = K.DejSousedniKomoru(K.Dej(Privod, /*AVystup=*/true));
                EXPECT_EQ(Dalsi->DejPracovniBod(Privod, Letni)->VstupniTeplota, Bod.VystupniTeplota);
                EXPECT_GT(std::abs(Bod.VystupniTeplota - Bod.VstupniTeplota), 1);
            }
        }
        EXPECT_GE(K.DejPracovniBodRekuperace(false)->UcinnostRekuperaceEN308, 60);
        EXPECT_EQ(K.FunkceUcinnostRekuperace->GetPocetBodu(), 7);
        EXPECT_EQ(K.FunkceTepelnyZiskZimni->GetPocetBodu(), 8);
        EXPECT_EQ(K.FunkceTepelnyZiskLetni->GetPocetBodu(), 8);
        TListObjects Ceny;
        K.ZapisDoCenovehoRozpisu(Ceny);
        EXPECT_GT(Ceny.Count(), 0);
        for (const TCenaPolozka *Polozka : Ceny.Items<TCenaPolozka>())
            EXPECT_GT(Polozka->Cena, 0) << qPrintable(Polozka->CenikID);
    };
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const int Velikost : DejSeznamVelikosti(Rada)) {
            auto *Deskovy = Postav<TDeskovy>(Rada, Velikost);
            ASSERT_TRUE(Deskovy);
            PridejVetve(*Deskovy);
            // Counterflow plates are refused above size 100, which leaves one shape there and two
            // up to it.
            int PocetTvaru = 0;
            for (const int Tvar : {_tvarProtiproudy, _tvarKrizovy})
                if (Deskovy->LzeNastavitTvar(Tvar, /*AZobrazitHlaseni=*/false)) {
                    ++PocetTvaru;
                    // The dialog assigns its result back to the same object, so Deskovy stays
                    // valid for the next shape.
                    Uprav<TKomoraRekuperatorDeskovy>(Deskovy, [&](auto &K) { K.NastavTvarVymeniku(Tvar); });
                    EXPECT_EQ(Deskovy->Tvar, Tvar);
                    Zkontroluj(*Deskovy);
                }
            EXPECT_EQ(PocetTvaru, Velikost > 100 ? 1 : 2);
            auto *Rotacni = Postav<TRotacni>(Rada, Velikost);
            ASSERT_TRUE(Rotacni);
            PridejVetve(*Rotacni);
            Zkontroluj(*Rotacni);

            // A fan that is too weak has to overcome the loss at the required flow all the same.
            TPracovniBod &Bod = *Rotacni->ZimniProvoz;
            const double Ztrata = Bod.TlakovaZtrata;
            // Only the actual flow is halved. The loss at that flow has to fall by more than a
            // fifth, while the one at the required flow has to come out as before.
            Bod.PrutokVzduchu /= 2;
            Rotacni->SpoctiPracovniBod();
            EXPECT_LT(Bod.TlakovaZtrata, 0.8 * Ztrata);
            EXPECT_NEAR(Bod.TlakovaZtrataPriPozadovanemPrutoku, Ztrata, 1e-9);
        }
}

TEST_F(Rekuperator, BranchesFollowTheOpenings)
{
    using D = TKomoraRekuperatorDeskovy;
    struct TZmena {
        const char *Nazev;
        std::function<void(D &)> Zmen;
        const char *Typ; // the end of its ID, where the line has such a one
    };
    const auto Zamen = [](auto &K) { K.ZamenPrivodOdvod(); };
    const auto Obrat = [](auto &K) { K.ZmenSmerPrivodu(), K.ZmenSmerOdvodu(); };
    const auto Natoc = [](bool AVertikalne) {
        return [=](D &K) {
            // The request takes effect with NastavPoZmeneKonstrukce, so the two calls belong
            // together, here as in the tests below.
            K.PolohaVertikalni->NastavUzivatelPozaduje(AVertikalne);
            K.NastavPoZmeneKonstrukce();
        };
    };
    // The changes build on one another, so their order matters: "lying and swapped" expects K1L
    // only because "lying" came before it, and "standing" is what leads back to K1.
    const TZmena Zmeny[] = {{"swapped", Zamen, "P1"},
                            {"supply reversed", [](D &K) { K.ZmenSmerPrivodu(); }, "P1"},
                            {"exhaust reversed", [](D &K) { K.ZmenSmerOdvodu(); }, "P1"},
                            {"swapped again", Zamen, "P1"},
                            {"crossed", [](D &K) { K.NastavTvarVymeniku(_tvarKrizovy); }, "K1"},
                            {"lying", Natoc(false), "K1L"},
                            {"lying and swapped", Zamen, "K1L"},
                            {"lying and reversed", Obrat, "K1L"},
                            {"standing", Natoc(true), "K1"},
                            {"doubled", [](D &K) { K.NastavPocetVymeniku(2); }, "K2"},
                            {"doubled and swapped", Zamen, "K2"},
                            {"doubled and reversed", Obrat, "K2"},
                            {"single again", [](D &K) { K.NastavTvarVymeniku(_tvarProtiproudy); }, "P1"}};
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const bool Oblouky : {false, true}) {
            const bool MaOblouky = Rada == _radaFENKO || Rada == _radaDAVLA;
            if (Oblouky && !MaOblouky)
                continue;
            const QString Nazev = DejNazevRady(Rada) + (Oblouky ? "_45" : "");
            SCOPED_TRACE(qPrintable(Nazev));
            auto *Deskovy = Postav<TDeskovy>(Rada, 25);
            ASSERT_TRUE(Deskovy);
            Uprav<D>(Deskovy, [&](D &K) { K.PouzijOblouky(Oblouky); });
            PridejVetve(*Deskovy);
            const QString Puvodni = Sousedi(*Deskovy);
            Nakresli(Nazev);
            for (const TZmena &Zmena : Zmeny) {
                SCOPED_TRACE(Zmena.Nazev);
                // These two lines lack the lying and the doubled form. They pass over six of the
                // thirteen changes and take the rest in the same order.
                if (MaOblouky && (QString(Zmena.Typ) == "K1L" || QString(Zmena.Typ) == "K2"))
                    continue;
                Uprav<D>(Deskovy, Zmena.Zmen);
                ZkontrolujPripojeni();
                EXPECT_EQ(Sousedi(*Deskovy), Puvodni);
                EXPECT_EQ(Deskovy->TypID, "DV_" + DejNazevRady(Rada) + "_025_" + Zmena.Typ);
            }

            auto *Rotacni = Postav<TRotacni>(Rada, 25);
            ASSERT_TRUE(Rotacni);
            PridejVetve(*Rotacni);
            for (const std::function<void(TKomoraRekuperatorRotacni &)> &Zmena :
                 {std::function<void(TKomoraRekuperatorRotacni &)>(Zamen), {Obrat}, {Zamen}}) {
                Uprav<TKomoraRekuperatorRotacni>(Rotacni, Zmena);
                ZkontrolujPripojeni();
                EXPECT_EQ(Sousedi(*Rotacni), Puvodni);
            }
            Nakresli(Nazev + "_wheel");
        }
}

// The rows that cross in a flat exchanger of FENKO change their sides, with all that stands in and beside
// them.
TEST_F(Rekuperator, RowsTurnWithWhatHangsOnThem)
{
    auto *Deskovy = Postav<TDeskovy>(_radaFENKO, 25);
    // If the insertion fails, the neighbour is returned, so the chain can be built on and the
    // failure is reported instead of ending in a null pointer.
    const auto Pridej = [&](TDruhElementu ADruh, const TKomora *ASoused, TMistoPripojeni AMisto) {
        TKomora *Nova = Vloz(ADruh, Jednotka->DejKomoru(ASoused->ID), AMisto);
        EXPECT_TRUE(Nova) << ADruh << " at " << AMisto;
        return Nova ? Nova : Jednotka->DejKomoru(ASoused->ID);
    };
    // Edits a chamber in the unit directly, without a dialog: the change is bracketed by
    // NastavPredEditaci and NastavPoEditaci, then the type is chosen anew with the size kept, and
    // the unit is calculated.
    const auto Zmen = [&]<class T>(TKomora *AKomora, const std::function<void(T &)> &AZmena) {
        AKomora->NastavPredEditaci();
        AZmena(dynamic_cast<T &>(*AKomora));
        AKomora->NastavPoEditaci();
        AKomora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        Jednotka->ProvedVypocty();
    };
    for (const bool Privod : {true, false})
        for (const bool Vystup : {false, true}) {
            const TMistoPripojeni Misto = Deskovy->Dej(Privod, Vystup);
            // The supply outlet gets a gas heater with a transition, so the chambers behind it are
            // of another size than the exchanger.
            TKomora *Prvni = Pridej(Privod && Vystup ? _deOhrivacPlynovy : _deFiltr, Deskovy, Misto);
            if (Privod && Vystup) // it leads to a smaller size
                Zmen.operator()<TKomoraOhrivacPlynovy>(Prvni, [&](auto &K) {
                    K.ZvolPrechod(K.DejPrechodProPropojku(Misto), "PRECHOD_P_FENKO_025_16");
                });
            const TKomora *Skrin = Pridej(_deSmesovaciKomora, Prvni, Misto);
            // The free sides of the mixing chamber get a damper and an end piece, so there is also
            // something beside the row that has to turn with it. The side where the row goes on is
            // left free.
            for (const TMistoPripojeni Strana : HlavniMista)
                if (Skrin->VolnaPropojka(Strana) && Strana != Misto)
                    Pridej(_deKoncovyElement, Pridej(_deKlapka, Skrin, Strana), Strana);
            if (!Vystup) {
                Pridej(Privod ? _deRekuperatorDeskovy : _deKoncovyElement, Pridej(_deFiltr, Skrin, Misto),
                       Misto);
                continue;
            }
            TKomora *Ventilator = Pridej(_deVentilator, Skrin, Misto);
            Zmen.operator()<TKomoraVentilator>(Ventilator,
                                               [](auto &K) { K.NastavOtvory(K.PolohaVstupuVzduchu, _stH); });
            Pridej(_deKoncovyElement, Ventilator, _stH);
        }
    const auto Spoje = [&] {
        QStringList Texty;
        // One line for each chamber: ID, type and the sorted IDs of its neighbours. The sides are
        // left out, since they are expected to change while the links are not.
        for (const TKomora *K : Jednotka->SeznamKomor.Items<TKomora>()) {
            QStringList Sousede;
            for (const TMistoPripojeni Misto : MistaPripojeni)
                if (const TKomora *Soused = K->DejSousedniKomoru(Misto))
                    Sousede += QString::number(Soused->ID);
            Sousede.sort();
            Texty += QString("%1 %2: ").arg(K->ID, 2).arg(K->TypID) + Sousede.join(' ');
        }
        Texty.sort();
        return Texty.join('\n').toStdString();
    };
    ZkontrolujPripojeni();
    const std::string Puvodni = Spoje();
    const double Cena = Jednotka->CenaCelkem;
    // Two swaps in a row lead back to the start, the reversal then alters only the supply path,
    // and the last swap acts on this mixed state.
    for (const bool Zamenit : {true, true, false, true}) {
        Uprav<TKomoraRekuperatorDeskovy>(Deskovy, [&](auto &K) {
            if (Zamenit)
                K.ZamenPrivodOdvod();
            else
                K.ZmenSmerPrivodu();
        });
        Nakresli("Odbocky" + QString::number(Deskovy->PolohaVstupuVzduchuPrivod));
        ZkontrolujPripojeni();
        EXPECT_EQ(Spoje(), Puvodni);
        // The chambers are the same and only stand elsewhere, so the price may not change at all.
        EXPECT_EQ(Jednotka->CenaCelkem, Cena);
    }
}

// Beside a chamber of either branch, before or behind it, with another one on the other side or without,
// while the user turns any of the paths in the dialog
TEST_F(Rekuperator, IsPutIntoEitherBranch)
{
    // ATyp only carries a type, the class whose Dialog is set, and its value is not used.
    const auto Zkus = [&](auto ATyp, TRada ARada, TDruhElementu ADruh) {
        using T = typename decltype(ATyp)::type;
        for (int I = 0; I < 32; ++I) {
            const bool Privod = I & 1, Pred = I & 2, Mezi = I & 4;
            SCOPED_TRACE(qPrintable(QString("%1 %2 %3").arg(DejNazevRady(ARada)).arg(ADruh).arg(I)));
            NovaJednotka(ARada, 25, _druhZarizeniPrivodOdvod, 2500);
            TKomora *Filtr = Vloz(_deFiltr);
            Filtr->Privod = Privod;
            Filtr->NastavPrivodOdvod();
            const TMistoPripojeni Misto = Pred ? _stL : _stP;
            if (Mezi)
                Vloz(_deTlumic, Filtr, Misto);
            T::Dialog = [I](auto &K) {
                if (I & 8)
                    K.ZmenSmerPrivodu();
                if (I & 16)
                    K.ZmenSmerOdvodu();
            };
            ASSERT_EQ(Jednotka->VlozKomoru(ADruh, 0, Filtr, Misto, /*ADialog=*/true),
                      TVysledekUpravy::Hotovo);
            ZkontrolujPripojeni();
            const auto *Vymenik = dynamic_cast<T *>(Jednotka->DejAktivniKomoru());
            ASSERT_TRUE(Vymenik);
            // Before the filter the exchanger meets it with its outlet, behind it with its inlet,
            // whatever was reversed in the dialog.
            EXPECT_EQ(Vymenik->DejSousedniKomoru(Vymenik->Dej(Privod, Pred)), Filtr);
            // The other end of the same path is taken exactly when there was a silencer.
            EXPECT_EQ(Vymenik->DejSousedniKomoru(Vymenik->Dej(Privod, !Pred)) != nullptr, Mezi);
        }
    };
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        Zkus(std::type_identity<TDeskovy>(), Rada, _deRekuperatorDeskovy);
        Zkus(std::type_identity<TRotacni>(), Rada, _deRekuperatorRotacni);
    }
}

// Not above or below another chamber, where a path would be missing
TEST_F(Rekuperator, IsOfferedWhereItCanStand)
{
    const struct {
        TRada Rada;
        TDruhElementu Druh;
        bool Napric; // in a row across the unit
    } Cases[] = {
        {_radaGURAN, _deRekuperatorDeskovy, false}, {_radaGURAN, _deRekuperatorRotacni, false},
        {_radaFENKO, _deRekuperatorDeskovy, true},  {_radaFENKO, _deRekuperatorRotacni, false},
        {_radaDAVLA, _deRekuperatorDeskovy, true},  {_radaDAVLA, _deRekuperatorRotacni, false},
        {_radaBRIMO, _deRekuperatorDeskovy, false}, {_radaBRIMO, _deRekuperatorRotacni, false},
    };
    for (const auto &[Rada, Druh, Napric] : Cases)
        for (const TMistoPripojeni Misto : HlavniMista) {
            NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod, 2500);
            auto *Prostor = static_cast<TKomoraVolnyProstor *>(Vloz(_deVolnyProstor));
            // Turns that side into an open one, so that there is something to connect to in the
            // direction being asked for.
            Prostor->ZmenDruhSteny(Misto, _tpVolnyProstor);
            const int Osa = DejOsuMista(Misto);
            // Along the X axis it always fits, along Y only where Napric is set, and along Z
            // never.
            EXPECT_EQ(Jednotka->LzePripojitKomoru({.Druh = Druh}, Prostor, Misto),
                      Osa == _osaX || (Osa == _osaY && Napric))
                << qPrintable(DejNazevRady(Rada)) << ' ' << Druh << " at " << Misto;
        }
}

// From one side of a filter to the other one, and from one branch to the other
TEST_F(Rekuperator, IsMovedToAnotherNeighbour)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const TDruhElementu Druh : {_deRekuperatorDeskovy, _deRekuperatorRotacni})
            for (const bool Privod : {true, false})
                for (const TMistoPripojeni Misto : {_stL, _stP}) {
                    SCOPED_TRACE(qPrintable(
                        QString("%1 %2 %3 %4").arg(DejNazevRady(Rada)).arg(Druh).arg(Privod).arg(Misto)));
                    NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod, 2500);
                    TKomora *Filtr = Vloz(_deFiltr);
                    Filtr->Privod = Privod;
                    Filtr->NastavPrivodOdvod();
                    const int FiltrID = Filtr->ID;
                    const int ID = Vloz(Druh, Filtr, Misto)->ID;
                    const TMistoPripojeni Druhe = DejProtilehleMisto(Misto);
                    EXPECT_EQ(
                        Jednotka->PresunKomoru(Jednotka->DejKomoru(ID), Jednotka->DejKomoru(FiltrID), Druhe),
                        TVysledekUpravy::Hotovo);
                    ZkontrolujPripojeni();
                    const auto &V = static_cast<const TKomoraRekuperacni &>(*Jednotka->DejKomoru(ID));
                    // Taken from the filter: where it draws air in, the outlet of the exchanger
                    // has to face it, and the other way round. The expectation thus holds whether
                    // or not the move turned the air.
                    const bool Vystup = !Jednotka->DejKomoru(FiltrID)->DejPropojku(Druhe)->VzduchVen;
                    EXPECT_EQ(V.DejSousedniKomoru(V.Dej(Privod, Vystup)), Jednotka->DejKomoru(FiltrID));
                }
}

// When a mixing chamber turns the air of a row, the other path keeps its direction.
TEST_F(Rekuperator, ARowIsReversedThroughItsOwnPath)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const bool Privod : {true, false}) {
            SCOPED_TRACE(qPrintable(DejNazevRady(Rada)));
            auto *V = Postav<TDeskovy>(Rada, 25);
            PridejVetve(*V);
            const TPolohyCest Puvodni = *V;
            const TMistoPripojeni Misto = V->Dej(Privod, /*AVystup=*/false);
            // Two steps out from the inlet is the silencer at the end of the row. The air is
            // turned there, so the change has to travel through the filter to reach the exchanger.
            TKomora *Prvni = V->DejSousedniKomoru(Misto)->DejSousedniKomoru(DejStranuMista(Misto));
            Jednotka->ZmenSmerVzduchu(Prvni, DejStranuMista(Misto), /*AVzduchVen=*/false);
            for (const bool Vystup : {false, true}) {
                EXPECT_EQ(V->Dej(Privod, Vystup), Puvodni.Dej(Privod, !Vystup));
                EXPECT_EQ(V->Dej(!Privod, Vystup), Puvodni.Dej(!Privod, Vystup));
            }
            ZkontrolujPripojeni();
        }
}

// Its openings are not in the middle of its faces.
TEST_F(Rekuperator, AcrossTheUnitItIsMirroredWithItsRow)
{
    NovaJednotka(_radaDAVLA, 25, _druhZarizeniPrivodOdvod);
    TKomora *Box = Vloz(_deSmesovaciKomora);
    Vloz(_deTlumic, Box, _stL);
    ASSERT_TRUE(Vloz(_deRekuperatorDeskovy, Box, _stOS));
    // If the exchanger kept its off-centre openings as they were, it would be shifted against the
    // mixing chamber and the unit could come out with another length.
    const double Delka = Jednotka->CelaDelka;
    Jednotka->ZrcadloveOtoc();
    EXPECT_EQ(Jednotka->CelaDelka, Delka);
    ZkontrolujPripojeni();
}

TEST_F(Rekuperator, KeepsItsBranchesThroughEditsOfTheUnit)
{
    const auto Zkus = [&](TKomoraRekuperacni *V, TRada ARada) {
        PridejVetve(*V);
        const QString Puvodni = Sousedi(*V);
        Jednotka->ZrcadloveOtoc();
        ZkontrolujPripojeni();
        EXPECT_EQ(Sousedi(*V), Puvodni);

        // Each path has its own direction.
        const TPolohyCest Polohy = *V;
        // Each path is turned in two of the three steps, so both are back at the start after the
        // last one.
        for (const auto &[Privod, Odvod] :
             {std::pair(true, true), std::pair(false, true), std::pair(true, false)}) {
            const TPolohyCest Predchozi = *V;
            Jednotka->ZmenSmerVzduchu(Privod, Odvod);
            ZkontrolujPripojeni();
            for (const bool Vystup : {false, true}) {
                // Comparing the two flags swaps the ends when the path was turned: with Privod
                // true the outlet is expected where the inlet was.
                EXPECT_EQ(V->Dej(true, Vystup), Predchozi.Dej(true, Vystup != Privod));
                EXPECT_EQ(V->Dej(false, Vystup), Predchozi.Dej(false, Vystup != Odvod));
            }
        }
        EXPECT_TRUE(Polohy == *V);

        for (const int Velikost : DejSeznamVelikosti(ARada)) {
            Jednotka->PrepniNaVelikost(Velikost);
            ZkontrolujPripojeni();
            EXPECT_EQ(Sousedi(*V), Puvodni);
            EXPECT_EQ(V->DataElementu->GetValueInteger(V->TypID, "VELIKOST"), Velikost);
        }

        const QByteArray Ulozena = Uloz(*Jednotka);
        EXPECT_EQ(Uloz(*CreateCopy(Jednotka.get(), nullptr)), Ulozena);
        for (const int Verze : {INT_MAX, 975, 970, 637, 600}) {
            if (Verze <= 637 && ARada == _radaBRIMO)
                continue; // the line is newer
            // Saving and loading both happen under the older version, so the unit is written in
            // the form of its time and not merely read.
            const TVerzeSouboruScope Scope(Verze);
            const auto Nactena = Create<TJednotka>();
            TReader R(Uloz(*Jednotka));
            ASSERT_TRUE(Nactena->Load(R)) << Verze;
            const auto *Nacteny = static_cast<TKomoraRekuperacni *>(Nactena->DejKomoru(V->ID));
            EXPECT_TRUE(*Nacteny == static_cast<const TPolohyCest &>(*V)) << Verze;
            EXPECT_EQ(Nacteny->XX, V->XX) << Verze;
            EXPECT_EQ(Nacteny->TypID, V->TypID) << Verze;
            // Only the current form is compared byte for byte; for older ones the checks above
            // have to do.
            EXPECT_TRUE(Verze < INT_MAX || Uloz(*Nactena) == Ulozena);
        }
        Jednotka->NastavAktivniKomoru(V->ID);
        Jednotka->OdstranAktivniKomoru();
        ZkontrolujPripojeni();
    };
    // Pocet stands for two things: the number of exchangers for GURAN and BRIMO, and for the other
    // two whether bends are used.
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const int Pocet : {1, 2}) {
            SCOPED_TRACE(qPrintable(DejNazevRady(Rada) + " " + QString::number(Pocet)));
            auto *Deskovy = Postav<TDeskovy>(Rada, 25);
            Uprav<TKomoraRekuperatorDeskovy>(Deskovy, [&](TKomoraRekuperatorDeskovy &K) {
                K.NastavTvarVymeniku(_tvarKrizovy); // built in all sizes
                if (Rada == _radaGURAN || Rada == _radaBRIMO)
                    K.NastavPocetVymeniku(Pocet);
                else
                    K.PouzijOblouky(Pocet == 2);
            });
            Zkus(Deskovy, Rada);
            Zkus(Postav<TRotacni>(Rada, 25), Rada);
        }
}

// Counterflow plates end with size 100, lying ones with 63.
TEST_F(Rekuperator, AnotherKindComesWhereTheUnitIsTooLarge)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO})
        for (const bool Vertikalni : {true, false}) {
            auto *V = Postav<TDeskovy>(Rada, 25);
            Uprav<TKomoraRekuperatorDeskovy>(V, [&](TKomoraRekuperatorDeskovy &K) {
                K.PolohaVertikalni->NastavUzivatelPozaduje(Vertikalni);
                // Over the two series the flap is fitted both on standing and on lying exchangers:
                // GURAN has it when standing, BRIMO when lying.
                K.BypassovaKlapka->NastavOsazeno(Vertikalni == (Rada == _radaGURAN));
                K.NastavPoZmeneKonstrukce();
            });
            PridejVetve(*V);
            const QString Puvodni = Sousedi(*V);
            const bool Bypass = V->BypassovaKlapka->ElementOsazen;
            for (const int Velikost : DejSeznamVelikosti(Rada)) {
                SCOPED_TRACE(qPrintable(QString("%1 %2").arg(V->TypID).arg(Velikost)));
                Jednotka->PrepniNaVelikost(Velikost);
                EXPECT_TRUE(Jednotka->ZkontrolujTypyKomorPoZmene());
                // At size 100 a standing exchanger still has counterflow plates, while a lying one
                // has changed to crossflow. The orientation stays the user's choice, and it is the
                // shape that gives way.
                EXPECT_EQ(V->Tvar, Velikost <= (Vertikalni ? 100 : 63) ? _tvarProtiproudy : _tvarKrizovy);
                EXPECT_EQ(V->TypID.endsWith('L'), !Vertikalni);
                EXPECT_EQ(V->BypassovaKlapka->ElementOsazen, Bypass);
                ZkontrolujPripojeni();
                EXPECT_EQ(Sousedi(*V), Puvodni);
            }
        }
}

// A row that changes its side may pass a free opening of the exchanger on its way.
TEST_F(Rekuperator, TurnedRowsAreNotLinkedByChance)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    const int FiltrID = Vloz(_deFiltr)->ID;
    const int ChladicID = Vloz(_deChladicVodni, Jednotka->DejKomoru(FiltrID), _stL)->ID;
    const auto *Kolo =
        static_cast<TRotacni *>(Vloz(_deRekuperatorRotacni, Jednotka->DejKomoru(FiltrID), _stP));
    // Tells which end of the exhaust path lies on the left. If it is the outlet, true asks for the
    // outlet again, otherwise false asks for the inlet, so the silencer is put on the left in both
    // cases.
    const bool VlevoVystup = DejStranuMista(Kolo->Dej(/*APrivod=*/false, /*AVystup=*/true)) == _stL;
    ASSERT_TRUE(Vloz(_deTlumic, Jednotka->DejKomoru(Kolo->ID), Kolo->Dej(/*APrivod=*/false, VlevoVystup)));
    Uprav<TKomoraRekuperatorRotacni>(Kolo, [](auto &K) { K.ZmenSmerPrivodu(); });
    ZkontrolujPripojeni();
    // The wheel has to keep exactly two neighbours, the filter and the silencer; a third would be
    // a link made by mere contact.
    EXPECT_EQ(Kolo->DejPocetSousedu(), 2);
    Uprav<TKomoraRekuperatorRotacni>(Kolo, [](auto &K) { K.ZmenSmerOdvodu(); });
    ZkontrolujPripojeni();
    EXPECT_EQ(Kolo->DejPocetSousedu(), 2);
    TKomora *Chladic = Jednotka->DejKomoru(ChladicID);
    for (const TMistoPripojeni Misto : {_stL, _stP})
        if (Chladic->VolnaPropojka(Misto))
            Vloz(_deTlumic, Chladic, Misto);
    ZkontrolujPripojeni();
    // Filter, cooler, wheel and silencer make four, so exactly one more silencer was inserted: the
    // cooler had one free end and not two.
    EXPECT_EQ(Jednotka->SeznamKomor.Count(), 5);
}

// They wait for it. Whatever the user turns in its dialog, its neighbour and those of the other branch
// follow.
TEST_F(Rekuperator, AnotherOneTakesOverTheRows)
{
    const auto Zkus = [&](auto ATyp, TDruhElementu ADruh) {
        using T = typename decltype(ATyp)::type;
        for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
            for (int I = 0; I < 8; ++I) {
                SCOPED_TRACE(qPrintable(QString("%1 %2 %3").arg(DejNazevRady(Rada)).arg(ADruh).arg(I)));
                const bool Privod = I & 1;
                const int ID = Postav<T>(Rada, 25)->ID;
                int SousedID = 0;
                // Three openings are taken, both of the other branch and the inlet of the tested
                // one. The order counts, as SousedID keeps the last one, and that is the neighbour
                // the new exchanger is put to.
                for (const auto &[Vetev, Vystup] :
                     {std::pair(!Privod, false), std::pair(!Privod, true), std::pair(Privod, false)}) {
                    auto *V = static_cast<T *>(Jednotka->DejKomoru(ID));
                    SousedID = Vloz(_deFiltr, V, V->Dej(Vetev, Vystup))->ID;
                }
                const auto *V = static_cast<T *>(Jednotka->DejKomoru(ID));
                // Has to be read before the exchanger is removed: the side of the neighbour on
                // which it stood.
                const TMistoPripojeni Misto = V->DejMistoPripojeniSouseda(V->Dej(Privod, /*AVystup=*/false));
                Jednotka->NastavAktivniKomoru(ID);
                Jednotka->OdstranAktivniKomoru();
                T::Dialog = [I](auto &K) {
                    if (I & 2)
                        K.ZmenSmerPrivodu();
                    if (I & 4)
                        K.ZmenSmerOdvodu();
                };
                ASSERT_EQ(Jednotka->VlozKomoru(ADruh, 0, Jednotka->DejKomoru(SousedID), Misto,
                                               /*ADialog=*/true),
                          TVysledekUpravy::Hotovo);
                ZkontrolujPripojeni();
                // It was put to one neighbour only. The other two, of the other branch, have to be
                // linked by the insertion itself.
                EXPECT_EQ(Jednotka->DejAktivniKomoru()->DejPocetSousedu(), 3);
            }
    };
    Zkus(std::type_identity<TDeskovy>(), _deRekuperatorDeskovy);
    Zkus(std::type_identity<TRotacni>(), _deRekuperatorRotacni);
}

// Whichever of its neighbours it is put to, the unit is as if built so from the start: also with a mixing
// section, and when a wheel is turned in its window at once.
TEST_F(Rekuperator, AnotherKindTakesOverTheRows)
{
    // Hides the Postav of the fixture: this one builds the complete unit in which the kinds are
    // compared.
    const auto Postav = [&](TRada ARada, TDruhElementu ADruh, bool ASmesovani) {
        NovaJednotka(ARada, 25, _druhZarizeniPrivodOdvod, 2500);
        const int ID = Vloz(ADruh)->ID;
        PridejVetve(dynamic_cast<TKomoraRekuperacni &>(*Jednotka->DejKomoru(ID)));
        auto *V = dynamic_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(ID));
        if (ASmesovani) {
            VlozProstor(*V, /*APrivod=*/false, _stD);
            VlozProstor(*V, /*APrivod=*/true, _stH);
        }
        // Inserted between the exchanger and the filter that is already at its supply inlet, so
        // the entering air is preheated.
        Vloz(_deOhrivacElektricky, V, V->Dej(/*APrivod=*/true, /*AVystup=*/false));
        return dynamic_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(ID));
    };
    const auto Popis = [&] {
        const TJednotka &J = *Jednotka;
        return QString("%1 x %2 x %3 mm, %4 kg, %5 Kč")
            .arg(J.CelaDelka)
            .arg(J.CelaSirka)
            .arg(J.CelaVyska)
            .arg(J.Hmotnost)
            .arg(J.Cena);
    };
    double Teplota = 0;
    bool Otocit = false;
    const auto Dialog = [&](TKomoraRekuperacni &K) {
        // Taken inside the dialog, to see whether the air that the user finds there has already
        // passed the heater.
        Teplota = K.DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false)->VstupniTeplota;
        if (Otocit) {
            K.ZmenSmerPrivodu();
            K.ZmenSmerOdvodu();
        }
    };
    TDeskovy::Dialog = Dialog;
    TRotacni::Dialog = Dialog;
    for (const auto &[Rada, Smesovani] : {std::pair(_radaGURAN, false),
                                          {_radaGURAN, true},
                                          {_radaBRIMO, false},
                                          {_radaBRIMO, true},
                                          {_radaDAVLA, false}})
        for (const auto &[Stary, Novy] : {std::pair(_deRekuperatorDeskovy, _deRekuperatorRotacni),
                                          std::pair(_deRekuperatorRotacni, _deRekuperatorDeskovy)}) {
            // The unit built with the new kind from the start gives the expected values, before
            // the old kind is replaced in a second one.
            const TKomoraRekuperacni *V = Postav(Rada, Novy, Smesovani);
            const QString MaByt = Popis();
            const double Predehrata = V->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false)->VstupniTeplota;
            // Bits 1 and 2 choose the opening whose neighbour takes the new exchanger, and bit 4
            // turns both paths in the dialog. That one is tried only for a wheel, hence 8 cases
            // against 4.
            for (int I = 0; I < (Novy == _deRekuperatorRotacni ? 8 : 4); ++I) {
                Otocit = I & 4;
                SCOPED_TRACE(qPrintable(
                    QString("%1 %2 %3 %4").arg(DejNazevRady(Rada)).arg(Smesovani).arg(Novy).arg(I)));
                V = Postav(Rada, Stary, Smesovani);
                const TMistoPripojeni Otvor = V->Dej(I & 1, I & 2);
                const TMistoPripojeni Misto = V->DejMistoPripojeniSouseda(Otvor);
                const int SousedID = V->DejSousedniKomoru(Otvor)->ID;
                Jednotka->NastavAktivniKomoru(V->ID);
                Jednotka->OdstranAktivniKomoru();
                ASSERT_EQ(
                    Jednotka->VlozKomoru(Novy, 0, Jednotka->DejKomoru(SousedID), Misto, /*ADialog=*/true),
                    TVysledekUpravy::Hotovo);
                EXPECT_EQ(Popis().toStdString(), MaByt.toStdString());
                EXPECT_EQ(Jednotka->DejAktivniKomoru()->DejPocetSousedu(), 4);
                EXPECT_EQ(Teplota, Predehrata);
                ZkontrolujPripojeni();
            }
        }

    // One row has become longer meanwhile, as where a heater had to do without heat recovery.
    const TKomoraRekuperacni *V = Postav(_radaGURAN, _deRekuperatorDeskovy, /*ASmesovani=*/false);
    TKomora *Privodni = V->DejSousedniKomoru(V->PolohaVystupuVzduchuPrivod);
    TKomora *Odvodni = V->DejSousedniKomoru(V->PolohaVstupuVzduchuOdvod);
    Jednotka->NastavAktivniKomoru(V->ID);
    Jednotka->OdstranAktivniKomoru();
    // The filter takes the place next to the supply chamber, so the two rows no longer end in line
    // when the wheel is put to the exhaust one. It still has to find four neighbours.
    ASSERT_TRUE(Vloz(_deFiltr, Privodni, _stL));
    ASSERT_TRUE(Vloz(_deRekuperatorRotacni, Odvodni, _stL));
    EXPECT_EQ(Jednotka->DejAktivniKomoru()->DejPocetSousedu(), 4);
    ZkontrolujPripojeni();
}

// A free space in each row, open to each other: a heater before one of them moves only its own row, whichever
// chamber was edited last.
TEST_F(Rekuperator, AMixingSectionLeavesNoGapInTheRows)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        SCOPED_TRACE(Rada);
        TKomora *V = Postav<TDeskovy>(Rada, 25);
        const auto &Cesty = dynamic_cast<const TKomoraRekuperacni &>(*V);
        VlozProstor(Cesty, /*APrivod=*/false, _stD);
        const TKomora *Odvodni = Jednotka->DejAktivniKomoru();
        VlozProstor(Cesty, /*APrivod=*/true, _stH);
        const TKomora *Privodni = Jednotka->DejAktivniKomoru();
        ASSERT_EQ(Privodni->DejSousedniKomoru(_stH), Odvodni);
        ZkontrolujPripojeni();

        const TKomora *Ohrivac = Vloz(_deOhrivacElektricky, V, Cesty.PolohaVystupuVzduchuPrivod);
        TKomora *Filtr = Vloz(_deFiltr, V, Cesty.PolohaVstupuVzduchuPrivod);
        // The walk starts from each chamber in turn, as the positions must not depend on where it
        // begins. The heater stands between the exchanger and the supply space, so only that space
        // is moved.
        for (TKomora *Upravena : Jednotka->SeznamKomor.DejPodleID()) {
            SCOPED_TRACE(Upravena->ID);
            Jednotka->ProjdiPripojeniOdKomory(Upravena);
            Jednotka->ProvedVypocty();
            EXPECT_EQ(Odvodni->X1, V->X2);
            EXPECT_EQ(Ohrivac->X1, V->X2);
            EXPECT_EQ(Privodni->X1, Ohrivac->X2);
            // The exhaust space does not add to the length, as it starts beside the heater, right
            // behind the exchanger.
            EXPECT_EQ(Jednotka->Delka, Filtr->XX + V->XX + Ohrivac->XX + Privodni->XX);
        }

        // Without the exchanger nothing else holds the exhaust row, also when the walk begins elsewhere.
        Jednotka->ProjdiPripojeniOdKomory(Filtr);
        Jednotka->NastavAktivniKomoru(V->ID);
        Jednotka->OdstranAktivniKomoru();
        // With the exchanger gone, the opening between the spaces is the only link, so they have
        // to stand face to face again.
        EXPECT_EQ(Odvodni->X1, Privodni->X1);
    }
}

// A filter between the free spaces would lie inside one of them, or meet only one where a row is longer.
TEST_F(Rekuperator, AMixingSectionHasNoRoomBetweenTheRows)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        SCOPED_TRACE(Rada);
        TKomora *V = Postav<TDeskovy>(Rada, 25);
        const auto &Cesty = dynamic_cast<const TKomoraRekuperacni &>(*V);
        VlozProstor(Cesty, /*APrivod=*/false, _stD);
        TKomora *Odvodni = Jednotka->DejAktivniKomoru();
        const auto LzePodOdvod = [&] {
            return Jednotka->LzePripojitKomoru({.Druh = _deFiltr}, Odvodni, _stD);
        };
        EXPECT_TRUE(LzePodOdvod());
        Vloz(_deVolnyProstor, V, Cesty.Dej(/*APrivod=*/true, /*AVystup=*/true)); // not open to it yet
        // A supply space now stands there. Although the two are not joined, the filter would need
        // the same room.
        EXPECT_FALSE(LzePodOdvod());
        Jednotka->OdstranAktivniKomoru();

        VlozProstor(Cesty, /*APrivod=*/true, _stH);
        TKomora *Privodni = Jednotka->DejAktivniKomoru();
        // Asks from both spaces, since the answer may not depend on the side from which the filter
        // is offered.
        const auto LzeMezi = [&] {
            const bool Lze = Jednotka->LzePripojitKomoru({.Druh = _deFiltr}, Privodni, _stH);
            EXPECT_EQ(Jednotka->LzePripojitKomoru({.Druh = _deFiltr}, Odvodni, _stD), Lze);
            return Lze;
        };
        EXPECT_FALSE(LzeMezi());
        // In the line of its own row the filter still fits, so the refusal concerns only the place
        // between the spaces.
        EXPECT_TRUE(Jednotka->LzePripojitKomoru({.Druh = _deFiltr}, Privodni, _stL));
        // Makes the exhaust row longer, so the spaces no longer stand face to face, and the answer
        // has to remain no.
        Vloz(_deFiltr, V, Cesty.PolohaVstupuVzduchuOdvod);
        EXPECT_FALSE(LzeMezi());

        Jednotka->NastavAktivniKomoru(V->ID);
        Jednotka->OdstranAktivniKomoru();
        EXPECT_TRUE(LzeMezi()); // the rows give way
        Vloz(_deFiltr, Privodni, _stH);
        ZkontrolujPripojeni();
    }
}

// Between two exchangers, whether one row holds them or both. There the silencer can still be moved.
TEST_F(Rekuperator, ARowThatGoesOnInTheOtherBranchHasRoom)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        SCOPED_TRACE(Rada);
        TKomora *V = Postav<TDeskovy>(Rada, 25);
        const auto &Cesty = dynamic_cast<const TKomoraRekuperacni &>(*V);
        // Here the damper lies at _stP, in line with the row, so the air goes on as exhaust air
        // behind the space.
        VlozProstor(Cesty, /*APrivod=*/true, _stP);
        TKomora *Privodni = Jednotka->DejAktivniKomoru();
        TKomora *Tlumic = Vloz(_deTlumic, V, Cesty.PolohaVystupuVzduchuPrivod);
        TKomora *Odvodni = Vloz(_deFiltr, Privodni, _stP);
        TDeskovy::Dialog = [](auto &K) { K.ZamenPrivodOdvod(); };
        ASSERT_EQ(Jednotka->VlozKomoru(_deRekuperatorDeskovy, 0, Odvodni, _stP, /*ADialog=*/true),
                  TVysledekUpravy::Hotovo);
        TKomora *Druhy = Jednotka->DejAktivniKomoru();
        // One row alone holds the two exchangers so far, and it can still become longer.
        EXPECT_TRUE(Jednotka->LzePripojitKomoru({.Druh = _deFiltr}, Privodni, _stP));

        const TKomora *Vedle = Vloz(_deTlumic, Vloz(_deVolnyProstor, V, Cesty.PolohaVstupuVzduchuOdvod));
        // The filter has to meet the silencer of the other row. From here on two rows hold the
        // exchangers, and their lengths depend on each other.
        ASSERT_EQ(Vloz(_deFiltr, Druhy, _stL)->DejSousedniKomoru(_stL), Vedle);
        // The silencer comes from the same row, between the same two exchangers, so the move
        // leaves the length of that row as it is.
        EXPECT_TRUE(
            Jednotka->LzePripojitKomoru({.Druh = _deTlumic, .PosouvanaKomora = Tlumic}, Privodni, _stP));
        EXPECT_EQ(Jednotka->PresunKomoru(Tlumic, Privodni, _stP), TVysledekUpravy::Hotovo);
        ZkontrolujPripojeni();
    }
}

// Nothing is recirculated where both branches pass through one chamber.
TEST_F(Rekuperator, ItsOpeningsAreLabelledByTheirBranches)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const TDruhElementu Druh : {_deRekuperatorDeskovy, _deRekuperatorRotacni}) {
            SCOPED_TRACE(qPrintable(DejNazevRady(Rada) + " " + QString::number(Druh)));
            NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod, 2500);
            const auto &V = static_cast<const TKomoraRekuperacni &>(*Vloz(Druh));
            // Run with the exhaust inlet free and again with an end piece on it. Both times one
            // opening counts under OdvodSani and none as recirculated.
            const auto Zkontroluj = [&] {
                const auto Pocty = Jednotka->DejPocetDruhuVzduchuPodlePopisu();
                EXPECT_EQ(Pocty.OdvodSani, 1);
                EXPECT_EQ(Pocty.CirkulaceSani, 0);
            };
            Zkontroluj();
            ASSERT_TRUE(Vloz(_deKoncovyElement, Jednotka->DejKomoru(V.ID), V.PolohaVstupuVzduchuOdvod));
            Zkontroluj();
        }
}

// All four stand in the main view, each in its own storey or half, whichever chamber was edited last.
TEST_F(Rekuperator, OpeningsWithoutAChamberKeepTheirLabels)
{
    const auto Zkontroluj = [&](int AID) {
        const auto &V = static_cast<const TKomoraRekuperacni &>(*Jednotka->DejKomoru(AID));
        // Seen from above the rows lie side by side, and seen from the front one lies over the
        // other, so it is Y or Z that tells the openings apart.
        const bool Shora = Jednotka->DejHlavniPohled() == Tqrv_CAD_ViewDirection::_qrv_ViewTop;
        std::map<QString, double> Otvory;
        for (const bool Privod : {true, false})
            for (const bool Vystup : {false, true}) {
                const Tqrv_Point3D Otvor = V.DejSouradnicePropojky(V.Dej(Privod, Vystup));
                Otvory[DejTextOznaceniVzduchu(Privod, Vystup, /*ICirkulace=*/false)] =
                    Shora ? Otvor.Y : Otvor.Z;
            }
        TCAD_Nakres Nakres(&DejKnihovnu());
        const auto Parametry = Create<TParametryKresleni>();
        Parametry->PohledCelkovy = Parametry->PohledDilci = Shora ? _pohledShora : _pohledZpredu;
        Jednotka->NastavNakres_1(Nakres, *Parametry);
        QStringList Texty;
        for (int I = 1; I <= Nakres.DejPocetElementuSceny(); ++I)
            if (const auto *Text = dynamic_cast<const TText *>(Nakres.DejElementSceny(I))) {
                Texty += Text->SText;
                // A quarter of the width or height is the tolerance, so a label in the other
                // storey or half does not pass.
                EXPECT_NEAR(Shora ? Text->Bod.Y : Text->Bod.Z, Otvory[Text->SText], (Shora ? V.YY : V.ZZ) / 4)
                    << qPrintable(Text->SText);
            }
        Texty.sort();
        // The sorted list shows that each label occurs exactly once; a missing, doubled or foreign
        // one changes the text.
        EXPECT_EQ(Texty.join(' '), "EHA ETA ODA SUP");
    };
    for (const auto &[Rada, Druh] :
         {std::pair(_radaGURAN, _deRekuperatorDeskovy), std::pair(_radaGURAN, _deRekuperatorRotacni),
          std::pair(_radaBRIMO, _deRekuperatorDeskovy), std::pair(_radaDAVLA, _deRekuperatorDeskovy)})
        for (int Osazene = 0; Osazene < 16; ++Osazene) {
            SCOPED_TRACE(qPrintable(QString("%1 %2 %3").arg(DejNazevRady(Rada)).arg(Druh).arg(Osazene)));
            NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod, 2500);
            const int ID = Vloz(Druh)->ID;
            for (int I = 0; I < 4; ++I)
                if (Osazene & 1 << I) {
                    auto *V = static_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(ID));
                    ASSERT_TRUE(Vloz(I % 2 ? _deVentilator : _deFiltr, V, V->Dej(I < 2, I % 2)));
                }
            Zkontroluj(ID);
            // Relies on the chambers of a new unit being numbered from 1 without gaps.
            for (int Upravena = 1; Upravena <= Jednotka->SeznamKomor.Count(); ++Upravena) {
                Jednotka->ProjdiPripojeniOdKomory(Jednotka->DejKomoru(Upravena));
                Jednotka->ProvedVypocty();
                Zkontroluj(ID);
            }
        }
}

// The rows of flat units stand one behind the other in the front view.
TEST_F(Rekuperator, TheCuffOfAFanLeavesTheLabelOfTheOtherRowFree)
{
    for (const bool Privod : {false, true})
        for (const bool Zrcadlove : {false, true}) {
            SCOPED_TRACE(Privod * 10 + Zrcadlove);
            const auto &V = dynamic_cast<const TKomoraRekuperacni &>(*Postav<TDeskovy>(_radaDAVLA, 25));
            auto *Ventilator = dynamic_cast<TKomoraVentilator *>(
                Vloz(_deVentilator, Jednotka->DejKomoru(V.ID), V.Dej(Privod, /*AVystup=*/true)));
            // The cuff sits at the outlet of this fan, at the end of the unit where the other row
            // has its inlet.
            Ventilator->NastavManzetuNaVytlaku(true);
            Vloz(_deVentilator, Jednotka->DejKomoru(V.ID), V.Dej(!Privod, /*AVystup=*/false));
            if (Zrcadlove)
                Jednotka->ZrcadloveOtoc();
            TCAD_Nakres Nakres(&DejKnihovnu());
            const auto Parametry = Create<TParametryKresleni>();
            Parametry->PohledCelkovy = Parametry->PohledDilci = _pohledZpredu;
            Jednotka->NastavNakres_1(Nakres, *Parametry);
            std::map<QString, double> X;
            for (int I = 1; I <= Nakres.DejPocetElementuSceny(); ++I)
                if (const auto *Text = dynamic_cast<const TText *>(Nakres.DejElementSceny(I)))
                    X[Text->SText] = Text->Bod.X;
            ASSERT_EQ(X.size(), 4);
            // The supply outlet and the exhaust inlet lie at the same end. With Privod true, ETA
            // has to stand level with SUP; otherwise ODA with EHA.
            EXPECT_NEAR(X[Privod ? "ETA" : "ODA"], X[Privod ? "SUP" : "EHA"], 1);
        }
}

TEST_F(Rekuperator, AWheelKeepsItsSizeBesideSmallerFans)
{
    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivodOdvod);
    TKomora *Kolo = Vloz(_deRekuperatorRotacni);
    const double Sirka = Kolo->YY;
    Jednotka->Velikost = 16; // that of the fans, behind a transition
    // The size was set directly and not through PrepniNaVelikost, so the wheel itself is not
    // exchanged and only its dimensions are worked out again.
    Kolo->NastavRozmery();
    EXPECT_EQ(Kolo->YY, Sirka);
}

TEST_F(Rekuperator, AUnitWithAWheelIsAsHighAsItsOtherChambers)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaBRIMO}) {
        auto *Kolo = Postav<TRotacni>(Rada, 25);
        const auto DejRozmery = [&] {
            Jednotka->SpoctiRozmery();
            return std::pair(Jednotka->Sirka, Jednotka->Vyska);
        };
        ASSERT_TRUE(Vloz(_deKoncovyElement, Kolo, Kolo->Dej(true, true)));
        EXPECT_EQ(DejRozmery(), std::pair(Kolo->YY, Kolo->ZZ)) << Rada;

        const TKomora *Filtr = Vloz(_deFiltr, Kolo, Kolo->Dej(false, true)); // in the other storey
        ASSERT_TRUE(Filtr);
        EXPECT_EQ(DejRozmery(), std::pair(Filtr->YY, Filtr->ZZ)) << Rada;
        // Brings the filter to the front of the list, as the result must not depend on the order
        // of the chambers.
        Jednotka->SeznamKomor.Move(2, 0);
        EXPECT_EQ(DejRozmery(), std::pair(Filtr->YY, Filtr->ZZ)) << Rada;
    }
}

// Their tips lie at the outlets.
TEST_F(Rekuperator, TheSketchShowsBothWaysOfTheAir)
{
    TKnihovnaElementu Knihovna;
    Knihovna.NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA})
        for (int I = 0; I < 16; ++I) {
            auto *V = Postav<TDeskovy>(Rada, 25);
            Uprav<TKomoraRekuperatorDeskovy>(V, [&](TKomoraRekuperatorDeskovy &K) {
                if (I & 1)
                    K.ZamenPrivodOdvod();
                if (I & 2)
                    K.ZmenSmerOdvodu();
                if (I & 4)
                    K.ZmenSmerPrivodu();
                // Bit 8 has two meanings: standing or lying for GURAN, and bends for the other
                // two.
                if (Rada == _radaGURAN) {
                    K.PolohaVertikalni->NastavUzivatelPozaduje(I & 8);
                    K.NastavPoZmeneKonstrukce();
                } else {
                    K.PouzijOblouky(I & 8);
                }
            });
            TCAD_Nakres Nakres(&Knihovna);
            V->NastavNakresSmerVzduchu(Nakres, *Create<TParametryKresleni>());
            Nakres.ProvedKompletniPreklad();
            for (const auto &[Privod, Barva] : {std::pair(true, 13664303), std::pair(false, 2787296)}) {
                Tqrv_Bounds3D Hrot;
                // The tip of an arrow is recognised as a polygon with three points in the fill
                // colour of its branch.
                for (const auto &Objekt : Nakres.DejVsechnyGrafickeObjekty())
                    if (Objekt->Parametry.ColorFill == Barva && Objekt->GetPolygon().size() == 3)
                        Objekt->SetBorders(Hrot);
                // Distance from the middle of the tip's bounds to an opening, measured in space,
                // as the openings can also differ in height.
                const auto Vzdalenost = [&](TMistoPripojeni AMisto) {
                    const Tqrv_Point3D P = V->DejSouradnicePropojky(AMisto);
                    return std::hypot(P.X - (Hrot.MinX + Hrot.MaxX) / 2, P.Y - (Hrot.MinY + Hrot.MaxY) / 2,
                                      P.Z - (Hrot.MinZ + Hrot.MaxZ) / 2);
                };
                // The outlet of its own path has to be nearer to the tip than any of the three
                // other openings; no fixed distance is needed.
                const double Vystup = Vzdalenost(V->Dej(Privod, /*AVystup=*/true));
                for (const TMistoPripojeni Jine :
                     {V->Dej(Privod, false), V->Dej(!Privod, false), V->Dej(!Privod, true)})
                    EXPECT_LT(Vystup, Vzdalenost(Jine))
                        << qPrintable(DejNazevRady(Rada)) << ' ' << I << ' ' << Privod;
            }
        }
}

TEST_F(Rekuperator, SoundGoesOnAlongItsOwnPath)
{
    auto *V = Postav<TRotacni>(_radaGURAN, 25);
    PridejVetve(*V);
    // Damps the second value by 5 and the first not at all: 80, 80 becomes 80, 75 in winter, and
    // the 3 in summer is used up.
    V->Tlumeni = THluk{{0, 5}};
    EXPECT_TRUE(V->NastavHlukVKomore({.Zimni = {{80, 80}}, .Letni = {{0, 3}}, .Vytlak = true, .Privod = true},
                                     V->Dej(true, false)));
    EXPECT_EQ(V->ZimniProvoz->AkustickyVykon, (THluk{{80, 75}}));
    EXPECT_GT(V->DejSousedniKomoru(V->Dej(true, true))->ZimniProvoz->AkustickyVykonLwA, 40);
    EXPECT_EQ(V->LetniProvoz->AkustickyVykonLwA, 0); // silent
    // The exhaust path runs through the same wheel, but the sound of the supply air must not reach
    // it.
    EXPECT_EQ(V->ZimniProvozOdvod->AkustickyVykon, THluk{});
}

// The rest of the supply air has passed the exchanger.
TEST_F(Rekuperator, MixesOnlyWhatIsRecirculated)
{
    auto *V = Postav<TDeskovy>(_radaDAVLA, 25);
    V->SmesovaciKlapka->NastavOsazeno(true);
    const auto Vystup = [&](bool APrivod, double APodil) {
        // The share is changed for the unit and everything calculated anew before the outlet is
        // read, so the calls do not depend on one another.
        Jednotka->SmesovaniMinimalniRozsahZimni = APodil;
        Jednotka->ProvedVypocty();
        return V->DejPropojku(V->Dej(APrivod, /*AVystup=*/true))->TeplotaZimni;
    };
    const double Ohraty = Vystup(true, 0), Odvadeny = Vystup(false, 0);
    const double Odsavany = V->ZimniProvozOdvod->VstupniTeplota;
    EXPECT_GT(Odsavany, Ohraty + 2);
    for (const int Podil : {1, 50, 100}) {
        // A linear mixture: at 50 it lies halfway between the heated fresh air and the extract
        // air, and at 100 it is the extract air alone.
        EXPECT_NEAR(Vystup(true, Podil), Ohraty + (Odsavany - Ohraty) * Podil / 100, 0.01) << Podil;
        EXPECT_EQ(Vystup(false, Podil), Odvadeny);
    }
}

// Recirculated air gains nothing in the exchanger, but the fans still have to press all of it through.
TEST_F(Rekuperator, RecoversTheHeatOfTheFreshAir)
{
    auto *V = Postav<TDeskovy>(_radaDAVLA, 25);
    V->SmesovaciKlapka->NastavOsazeno(true);
    const auto DejHodnoty = [&](double APodil) {
        Jednotka->SmesovaniMinimalniRozsahZimni = APodil;
        Jednotka->ProvedVypocty();
        const TPracovniBodRekuperator &R = *V->ZimniProvozRekuperace;
        // The order matters for the loop at the end: the first three are totals that go with the
        // amount of fresh air, the last three belong to the air itself or to the whole flow.
        return std::array{R.TepelnyZisk, R.KondenzaceVody,     V->FunkceTepelnyZiskZimni->DejY(2500),
                          R.Odvlhceni,   R.UcinnostRekuperace, V->ZimniProvoz->TlakovaZtrata};
    };
    const auto Vse = DejHodnoty(0), Pul = DejHodnoty(50);
    EXPECT_NEAR(Vse[0], 27.4, 0.05);
    EXPECT_GT(Vse[1], 1);
    EXPECT_GT(Vse[2], 20);
    // With half the air recirculated, a gain of 27.4 becomes 13.7, while drying, efficiency and
    // pressure loss stay as they were.
    for (size_t I = 0; I < Vse.size(); ++I)
        EXPECT_NEAR(Pul[I], I < 3 ? Vse[I] / 2 : Vse[I], 1e-9) << I;
}

// Nor for what a free space adds behind it. One that takes it from the other free space leaves the exchanger
// only the fresh air.
TEST_F(Rekuperator, RecoversNoHeatForWhatIsRecirculatedBehindIt)
{
    for (const bool ZProstoru : {false, true}) {
        SCOPED_TRACE(ZProstoru);
        const auto &V = *Postav<TDeskovy>(_radaGURAN, 25);
        VlozProstor(V, /*APrivod=*/true, _stH);
        if (ZProstoru)
            VlozProstor(V, /*APrivod=*/false, _stD);
        const TPracovniBod &Bod = *V.ZimniProvoz;
        const auto DejHodnoty = [&](double APodil) {
            Jednotka->SmesovaniMinimalniRozsahZimni = APodil;
            Jednotka->ProvedVypocty();
            // Air taken from the exhaust space does not pass the exchanger: a share of 60 leaves
            // 2500 - 25 * 60 = 1000. With one space alone the flow stays at 2500, and only the
            // heat gain is reduced.
            EXPECT_EQ(Bod.PrutokVzduchu, ZProstoru ? 2500 - 25 * APodil : 2500);
            const TPracovniBodRekuperator &R = *V.ZimniProvozRekuperace;
            const double Ohrati = Bod.VystupniTeplota - Bod.VstupniTeplota;
            // Divided by the rise in temperature, the gain shows the amount of air it was worked
            // out for, although another flow also alters the efficiency.
            return std::array{R.TepelnyZisk / Ohrati,
                              V.FunkceTepelnyZiskZimni->DejY(Bod.PrutokVzduchu) / Ohrati,
                              R.KondenzaceVody / R.Odvlhceni};
        };
        const auto Vse = DejHodnoty(0), Cast = DejHodnoty(60);
        // Of the air, 60 % is recirculated, so 0.4 of the totals remain in both arrangements.
        for (size_t I = 0; I < Vse.size(); ++I)
            EXPECT_NEAR(Cast[I] / Vse[I], 0.4, 0.005) << I;
    }
}

// The calculator does not answer when one stream has more than twice the air of the other.
TEST_F(Rekuperator, ResistsTheAirAlsoWithoutHeatRecovery)
{
    auto *V = Postav<TDeskovy>(_radaGURAN, 25);
    const double Odvod = V->ZimniProvozOdvod->TlakovaZtrata, Privod = V->ZimniProvoz->TlakovaZtrata;
    // Cuts the required and the actual flow to a quarter, 2500 to 625, which puts the streams at 4
    // to 1.
    for (TPracovniBod *Bod : {V->ZimniProvoz.get(), V->LetniProvoz.get()})
        Bod->PrutokVzduchu = Bod->PozadovanyPrutokVzduchu /= 4;
    V->SpoctiPracovniBod();
    EXPECT_EQ(V->ZimniProvozRekuperace->UcinnostRekuperace, 0);
    EXPECT_NEAR(V->ZimniProvozOdvod->TlakovaZtrata, Odvod, 0.05 * Odvod);
    EXPECT_EQ(V->ZimniProvozOdvod->TlakovaZtrataPriPozadovanemPrutoku, V->ZimniProvozOdvod->TlakovaZtrata);
    // A loss rising with the square of the flow would come down to 0.0625 of the former one, a
    // linear one to 0.25, and the limits enclose that range.
    EXPECT_GT(V->ZimniProvoz->TlakovaZtrata, 0.05 * Privod);
    EXPECT_LT(V->ZimniProvoz->TlakovaZtrata, 0.25 * Privod);
}

// What leaves the one enters the other, and the other way round.
TEST_F(Rekuperator, TwoInARowSettleInOneRecalculation)
{
    auto *V = Postav<TDeskovy>(_radaDAVLA, 25);
    ASSERT_TRUE(Vloz(_deRekuperatorDeskovy, V, V->PolohaVystupuVzduchuPrivod));
    const auto DejOhraty = [&] {
        Jednotka->ProvedVypocty();
        return V->ZimniProvoz->VystupniTeplota;
    };
    // Changed after the insertion, so that the first calculation starts from results that belong
    // to other air.
    Jednotka->PracovniBodZimniPrivod->VstupniTeplota = -5;
    const double Ohraty = DejOhraty();
    // A second run may change nothing noticeable. If the first one had stopped halfway between the
    // two exchangers, the temperature would move on here.
    EXPECT_NEAR(DejOhraty(), Ohraty, 0.001);
}

TEST_F(Rekuperator, TheEnteredAirIsThatOfTheUnitOnceTheEditIsDone)
{
    auto *V = Postav<TRotacni>(_radaGURAN, 25);
    const TPracovniBod &Bod = *Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false);
    const double Puvodni = Bod.VstupniTeplota;
    Uprav<TKomoraRekuperatorRotacni>(V, [&](auto &K) {
        // The callback gets the copy made by the dialog, and the temperature reaches the unit only
        // when the edit is done.
        K.NastavVstupniTeplotu(/*APrivod=*/true, /*ALetni=*/false, -17);
        EXPECT_EQ(Bod.VstupniTeplota, Puvodni); // the user can still go back
    });
    EXPECT_EQ(Bod.VstupniTeplota, -17);
    EXPECT_EQ(V->ZimniProvoz->VstupniTeplota, -17);
}

TEST_F(Rekuperator, WithoutCalculatorsTheAirPassesUnchanged)
{
    const auto DejVykonOhrivace = [this] {
        auto *V = Postav<TDeskovy>(_radaGURAN, 25);
        const TKomora *Ohrivac = Vloz(_deOhrivacElektricky, V, V->PolohaVystupuVzduchuPrivod);
        return Ohrivac ? Ohrivac->DejSkutecnyVykon() : 0;
    };
    const double SRekuperaci = DejVykonOhrivace();
    EXPECT_GT(SRekuperaci, 0);
    // A library that does not exist takes the place of the one loaded in SetUp; the result is not
    // checked, as failing is the point.
    NactiKnihovnuHeatex("neni.dll");
    NactiKnihovnuVexolan("neni.dll");
    EXPECT_GT(DejVykonOhrivace(), 2 * SRekuperaci);
    const auto Zkontroluj = [&](const TKomoraRekuperacni &K) {
        ZkontrolujPripojeni();
        EXPECT_EQ(K.ZimniProvozRekuperace->UcinnostRekuperace, 0);
        EXPECT_EQ(K.ZimniProvoz->VystupniTeplota, K.ZimniProvoz->VstupniTeplota);
        EXPECT_EQ(K.ZimniProvozOdvod->VystupniTeplota, K.ZimniProvozOdvod->VstupniTeplota);
    };
    auto *Deskovy = Postav<TDeskovy>(_radaGURAN, 25);
    PridejVetve(*Deskovy);
    Zkontroluj(*Deskovy);
    Deskovy->NastavTvarVymeniku(_tvarKrizovy);
    Zkontroluj(*Deskovy);
    Zkontroluj(*Postav<TRotacni>(_radaGURAN, 25));
}

// A unit from a file keeps what was calculated for its air: without the libraries, and with new ones that do
// not know its exchanger. The pressure loss stays for other air too, for the fan goes by it.
TEST_F(Rekuperator, WithoutCalculatorsItKeepsWhatWasCalculatedForItsAir)
{
    const auto Zkontroluj = [this](TKomoraRekuperacni *AVymenik, const char *AKnihovna) {
        // The unit is replaced below and AVymenik with it, so the chamber is known only by its ID
        // from then on.
        const int ID = AVymenik->ID;
        SCOPED_TRACE(qPrintable(AVymenik->TypID + ' ' + AKnihovna));
        Vloz(_deOhrivacElektricky, AVymenik, AVymenik->PolohaVystupuVzduchuPrivod);
        if (Jednotka->Rada == _radaGURAN) {
            VlozProstor(*AVymenik, /*APrivod=*/true, _stKS);
            Jednotka->SmesovaniMinimalniRozsahZimni = 60;
            Jednotka->ProjdiPripojeniOdKomory(AVymenik); // which is then read before the free space
        }
        Jednotka->ProvedVypocty();
        const QByteArray Ulozena = Uloz(*Jednotka);
        NactiKnihovnuHeatex(AKnihovna);
        NactiKnihovnuVexolan(AKnihovna);
        Jednotka = Create<TJednotka>();
        TReader R(Ulozena);
        ASSERT_TRUE(Jednotka->Load(R));
        Jednotka->ProvedVypocty();
        // Recalculating has to give back the very same bytes, so the stored results were taken
        // over and not lost.
        EXPECT_EQ(Uloz(*Jednotka), Ulozena);

        const auto DejProvoz = [&]() -> const TPracovniBod & {
            return *Jednotka->DejKomoru(ID)->ZimniProvoz;
        };
        const double Ztrata = DejProvoz().TlakovaZtrata;
        EXPECT_GT(Ztrata, 90);
        // One degree is enough to make it other air: the stored temperatures no longer apply and
        // the air passes unchanged, while the pressure loss remains.
        Jednotka->PracovniBodZimniPrivod->VstupniTeplota += 1;
        Jednotka->ProvedVypocty();
        EXPECT_EQ(DejProvoz().VystupniTeplota, DejProvoz().VstupniTeplota);
        EXPECT_NEAR(DejProvoz().TlakovaZtrata, Ztrata, 1e-6);
        Jednotka->PracovniBodZimniPrivod->VstupniTeplota -= 1;
        if (Jednotka->SmesovaniMinimalniRozsahZimni > 0) { // the gain was that of another share
            // The stored gain belongs to a share of 60, so at 30 it must not be used.
            Jednotka->SmesovaniMinimalniRozsahZimni = 30;
            Jednotka->ProvedVypocty();
            EXPECT_EQ(static_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(ID))
                          ->ZimniProvozRekuperace->TepelnyZisk,
                      0);
            Jednotka->SmesovaniMinimalniRozsahZimni = 60;
        }
        // Back at the stored conditions the stored results have to apply again, so they may not
        // have been dropped in between.
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Uloz(*Jednotka), Ulozena);
        // The next call builds its exchanger with the calculators, so they are loaded again here.
        NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll");
        NactiKnihovnuVexolan("vexolan.dll");
    };
    for (const char *Knihovna : {"neni.dll", "neznajici.dll"}) {
        Zkontroluj(Postav<TDeskovy>(_radaGURAN, 25), Knihovna);
        Zkontroluj(Postav<TDeskovy>(_radaFENKO, 25), Knihovna);
        Zkontroluj(Postav<TRotacni>(_radaGURAN, 25), Knihovna);
    }
}

// Behind a heater there is nothing to recover, but the verdict on its design goes by the standard's
// conditions.
TEST_F(Rekuperator, WithoutCalculatorsItKeepsTheEfficiencyOfTheStandard)
{
    Postav<TDeskovy>(_radaGURAN, 25);
    // Both streams enter equally warm, so the efficiency in operation is 0, while the one by EN
    // 308 is still worked out.
    Jednotka->PracovniBodZimniPrivod->VstupniTeplota = Jednotka->PracovniBodZimniOdvod->VstupniTeplota;
    Jednotka->ProvedVypocty();
    const QByteArray Ulozena = Uloz(*Jednotka);
    const auto DejRekuperaci = [this] {
        return Jednotka->DejKomoruPodleDruhu(_deRekuperatorDeskovy)->DejPracovniBodRekuperace(false);
    };
    EXPECT_EQ(DejRekuperaci()->UcinnostRekuperace, 0);
    for (const char *Knihovna : {"neni.dll", "neznajici.dll"}) {
        NactiKnihovnuVexolan(Knihovna);
        Jednotka = Create<TJednotka>();
        TReader R(Ulozena);
        ASSERT_TRUE(Jednotka->Load(R));
        Jednotka->ProvedVypocty();
        EXPECT_GT(DejRekuperaci()->UcinnostRekuperaceEN308, 50) << Knihovna;
        EXPECT_EQ(Uloz(*Jednotka), Ulozena) << Knihovna;
    }
}

// Without its damper no air is recirculated.
TEST_F(Rekuperator, WithoutCalculatorsItKeepsRecirculatedAirWhileItHasADamper)
{
    const int ID = Postav<TDeskovy>(_radaDAVLA, 25)->ID;
    const auto NastavKlapku = [&](bool AOsazena) -> const TPracovniBod & {
        // Looked up by ID on each call, because the unit is replaced between the calls.
        auto &V = dynamic_cast<TDeskovy &>(*Jednotka->DejKomoru(ID));
        V.SmesovaciKlapka->NastavOsazeno(AOsazena);
        Jednotka->ProvedVypocty();
        return *V.ZimniProvoz;
    };
    Jednotka->SmesovaniMinimalniRozsahZimni = 50;
    // A copy of the temperature, as the returned reference belongs to the unit that is given up
    // below.
    const double Smes = NastavKlapku(true).VystupniTeplota;
    const QByteArray Ulozena = Uloz(*Jednotka);
    NactiKnihovnuVexolan("neni.dll");
    Jednotka = Create<TJednotka>();
    TReader R(Ulozena);
    ASSERT_TRUE(Jednotka->Load(R));
    EXPECT_EQ(NastavKlapku(true).VystupniTeplota, Smes);
    const TPracovniBod &BezKlapky = NastavKlapku(false);
    EXPECT_EQ(BezKlapky.VystupniTeplota, BezKlapky.VstupniTeplota);
}

// The same exchanger comes from another maker now, who has a calculator of his own.
TEST_F(Rekuperator, TheMakerIsThatOfTheRow)
{
    const QString VUD = "DV_GURAN_016_P1", HEAT = "DV_GURAN_016_K1";
    for (const auto &[Typ, Novy] : {std::pair(VUD, HEAT), std::pair(HEAT, VUD)}) {
        SCOPED_TRACE(Typ.toStdString());
        // Each pass overwrites a row of the catalogue, so the second one starts from a fresh
        // set-up.
        SetUp();
        auto *K = Postav<TDeskovy>(_radaGURAN, 16);
        PridejVetve(*K);
        K->NastavTyp(Novy);
        Jednotka->ProvedVypocty();
        const double Ucinnost = K->ZimniProvozRekuperace->UcinnostRekuperace, Delka = K->XX;
        EXPECT_GT(Ucinnost, 50);
        K->NastavTyp(Typ);
        Jednotka->ProvedVypocty();
        // The types have to differ clearly, or the comparison after the change would prove
        // nothing.
        EXPECT_GT(std::abs(K->ZimniProvozRekuperace->UcinnostRekuperace - Ucinnost), 1);
        TTabulkaHodnot &Katalog = *Kontext().DeskoveVymeniky;
        // Copies the other row column by column, all but the ID, so the type keeps its name and
        // becomes the other exchanger.
        for (const QString &Sloupec : QStringList(Katalog.GetColIDs()))
            if (Sloupec != "ID")
                Katalog.SetValue(Typ, Sloupec, Katalog.GetValue(Novy, Sloupec));
        Jednotka->PrevezmiKatalog();
        EXPECT_EQ(K->TypID, Typ);
        EXPECT_NEAR(K->ZimniProvozRekuperace->UcinnostRekuperace, Ucinnost, 1e-6);
        EXPECT_EQ(K->XX, Delka);
        ZkontrolujPripojeni();
    }
}

// A line without bypasses has none in its weight either.
TEST_F(Rekuperator, OneThatGivesWayHasItsFinalWeight)
{
    auto *K = Postav<TDeskovy>(_radaFENKO, 40);
    ASSERT_FALSE(K->BypassovaKlapka->ElementOsazen);
    Kontext().DeskoveVymeniky->OdstranIdentifikator(K->TypID);
    Jednotka->PrevezmiKatalog();
    ASSERT_TRUE(K->MaTypVKatalogu());
    // Exactly the weight of the catalogue row: nothing for a bypass may be left over from the
    // change of type.
    EXPECT_EQ(K->Hmotnost, Kontext().DeskoveVymeniky->GetValueFloat(K->TypID, "HM"));
}

// The paths of two run otherwise than those of one, and the rows go with them.
TEST_F(Rekuperator, AnotherNumberOfExchangersKeepsTheRows)
{
    const QString Jeden = "DV_GURAN_025_K1", Dva = "DV_GURAN_025_K2";
    // The first two pairs rewrite the row of the type, which keeps its ID; in the other two the
    // types with that number of exchangers are deleted, and another has to be chosen.
    for (const auto &[Typ, Novy] : {std::pair(Jeden, Dva), std::pair(Dva, Jeden), std::pair(Jeden, QString()),
                                    std::pair(Dva, QString())}) {
        SCOPED_TRACE((Typ + ' ' + Novy).toStdString());
        SetUp();
        auto *K = Postav<TDeskovy>(_radaGURAN, 25);
        K->NastavTyp(Typ);
        Jednotka->ProvedVypocty();
        PridejVetve(*K);
        const QString Rady = Sousedi(*K);
        const int Pocet = K->VymenikyPocet;
        TTabulkaHodnot &Katalog = *Kontext().DeskoveVymeniky;
        if (Novy.isEmpty()) { // none with as many is made any more
            // Goes through a copy of the IDs, as rows are removed on the way.
            for (const QString &ID : QStringList(Katalog.GetRowIDs()))
                if (Katalog.GetValueInteger(ID, "VYMENIKY_POCET") == Pocet)
                    Katalog.OdstranIdentifikator(ID);
        } else {
            for (const QString &Sloupec : QStringList(Katalog.GetColIDs()))
                if (Sloupec != "ID")
                    Katalog.SetValue(Typ, Sloupec, Katalog.GetValue(Novy, Sloupec));
        }
        Jednotka->PrevezmiKatalog();
        EXPECT_FALSE(K->TypID.isEmpty());
        EXPECT_EQ(K->VymenikyPocet, 3 - Pocet);
        EXPECT_EQ(Sousedi(*K), Rady);
        ZkontrolujPripojeni();
    }
}

// A kind without a calculator
TEST_F(Rekuperator, RecoversByCoefficientsOfTheCatalogue)
{
    TTabulkaHodnot &Tabulka = *Kontext().RotacniVymeniky;
    // The content is replaced, so the expected numbers do not depend on the real catalogue. With 0
    // under KDR the type BEZ recovers nothing, though its first coefficient is 0.8.
    Tabulka.NactiObsah(
        {"ID\tA1RV\tA2RV\tA3RV\tA4RV\tKDR", "K\t0.8\t-0.2\t0.1\t-0.1\t2", "BEZ\t0.8\t0\t0\t0\t0"});
    const auto K = Create<TKomoraRekuperacni>(Jednotka.get());
    K->DataElementu = &Tabulka;
    // Half the exhaust air halves the 60 % in winter. In summer the exhaust leads with 0.5 m³/s:
    // 0.8 - 0.2 * 0.5 + 0.1 * 0.25 - 0.1 * 0.125 = 0.7125, times the fourth root of 2, the ratio
    // of the flows.
    const struct {
        const char *Typ;
        double Privod, Odvod;
        double Zima, Leto; // %
    } Cases[] = {
        {"K", 3600, 3600, 60, 60}, // 0.8 - 0.2 + 0.1 - 0.1 at 1 m³/s
        {"K", 3600, 1800, 30,
         71.25 * std::sqrt(std::sqrt(2))}, // the leading stream: 1 m³/s, and in summer 0.5
        {"K", 3600, 0, 0, 0},
        {"BEZ", 3600, 3600, 0, 0},
    };
    for (const auto &[Typ, Privod, Odvod, Zima, Leto] : Cases) {
        K->TypID = Typ;
        for (const bool Letni : {false, true}) {
            K->DejPracovniBod(true, Letni)->PrutokVzduchu = Privod;
            K->DejPracovniBod(false, Letni)->PrutokVzduchu = Odvod;
            // Winter has 0 outside and 20 inside, summer 32 and 26, so the supply air is heated in
            // the one and cooled in the other.
            K->DejPracovniBod(true, Letni)->VstupniTeplota = Letni ? 32 : 0;
            K->DejPracovniBod(false, Letni)->VstupniTeplota = Letni ? 26 : 20;
        }
        K->SpoctiPracovniBod();
        EXPECT_NEAR(K->ZimniProvozRekuperace->UcinnostRekuperace, Zima, 1e-9);
        EXPECT_NEAR(K->LetniProvozRekuperace->UcinnostRekuperace, Leto, 1e-9);
        // At 60 % the supply air leaves with 20 * 0.6 = 12 degrees in winter, and the exhaust air
        // with 26 + 6 * 0.6 = 29.6 in summer.
        EXPECT_NEAR(K->ZimniProvoz->VystupniTeplota, 20 * Zima / 100, 1e-9);
        EXPECT_NEAR(K->LetniProvozOdvod->VystupniTeplota, 26 + 6 * Leto / 100, 1e-9);
        // The supply flow is 1 m³/s in all cases, so 1.2 is the heat taken up by the air per
        // degree: 1.2 * 20 * 0.6 = 14.4 kW.
        EXPECT_NEAR(K->ZimniProvozRekuperace->TepelnyZisk, 1.2 * 20 * Zima / 100, 1e-9);
        EXPECT_NEAR(K->FunkceUcinnostRekuperace->DejY(3600), Zima, 0.5); // between two points
        EXPECT_NEAR(K->FunkceTepelnyZiskZimni->DejY(3600), 1.2 * 20 * Zima / 100, 0.5);
    }
}
