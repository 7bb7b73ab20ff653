#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kom_009_KoncovyElement.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_025_SmesovaciKomora.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Elements.h"
#include "qrv_CAD_Nakres.h"
#include "Ulozeni.h"

class KomorySeStenami : public JednotkaVzorku {
protected:
    template<class T = TKomoraVolnyProstor>
    T &Dej(int AID)
    {
        return dynamic_cast<T &>(*Jednotka->DejKomoru(AID));
    }

    // As the dialog does it.
    template<class T = TKomoraVolnyProstor>
    void Uprav(int AID, auto AZmena)
    {
        T &Komora = Dej<T>(AID);
        Komora.NastavPredEditaci();
        AZmena(Komora);
        Komora.NastavPoEditaci();
        Komora.UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        Jednotka->ProjdiPripojeniOdKomory(&Komora);
        Jednotka->ProvedVypocty();
    }

    QString Ceny(int AID)
    {
        TListObjects Polozky;
        Jednotka->DejKomoru(AID)->ZapisDoCenovehoRozpisu(Polozky);
        QStringList Texty;
        for (const TCenaPolozka *P : Polozky.Items<TCenaPolozka>())
            Texty += P->CenikID + (P->Cena > 0 ? "" : "?");
        return Texty.join(' ');
    }

    static QByteArray Uloz(const TJednotka &AJednotka)
    {
        TWriter W;
        EXPECT_TRUE(AJednotka.Save(W));
        return W.Bytes();
    }

    // A copy and the project file hold the same unit, also after it was calculated anew.
    void ZkontrolujKopiiASoubor()
    {
        const QByteArray Ulozena = Uloz(*Jednotka);
        EXPECT_EQ(Uloz(*CreateCopy(Jednotka.get(), nullptr)), Ulozena);
        auto Nactena = Create<TJednotka>();
        TReader R(Ulozena);
        ASSERT_TRUE(Nactena->Load(R));
        EXPECT_EQ(Uloz(*Nactena), Ulozena);
        Jednotka = std::move(Nactena);
        Jednotka->ProvedVypocty();
        ZkontrolujPripojeni();
    }

    // The drawing without what stands out from the box.
    TKvadr DejMezeNakresu(const TKomora &AKomora)
    {
        TCAD_Nakres Nakres(&DejKnihovnu());
        auto Prvek = AKomora.DejNakres();
        Prvek->NastavParametrB("KRESLIT_DETAILY", false);
        Nakres.PridejElementSceny(std::move(Prvek));
        Nakres.PrekladScenyDoGrafickychObjektu();
        const Tqrv_Bounds3D M = Nakres.DejMezeGrafickychObjektu();
        return {M.MinX, M.MinY, M.MinZ, M.MaxX, M.MaxY, M.MaxZ};
    }

    static void ZkontrolujKvadr(const TKvadr &A, const TKvadr &B)
    {
        EXPECT_NEAR(A.X1, B.X1, 0.01);
        EXPECT_NEAR(A.Y1, B.Y1, 0.01);
        EXPECT_NEAR(A.Z1, B.Z1, 0.01);
        EXPECT_NEAR(A.X2, B.X2, 0.01);
        EXPECT_NEAR(A.Y2, B.Y2, 0.01);
        EXPECT_NEAR(A.Z2, B.Z2, 0.01);
    }
};

// --- Free space

TEST_F(KomorySeStenami, NewFreeSpace)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        NovaJednotka(Rada, 25);
        const int ID = Vloz(_deVolnyProstor)->ID;
        const TKomoraVolnyProstor &K = Dej(ID);
        EXPECT_EQ(K.VyrobniKod.section(' ', 1).toStdString(), "25 VP - 600 - VP1 - VP2 - PO3");
        EXPECT_TRUE(K.DejPropojku(_stP)->VzduchVen);
        EXPECT_FALSE(K.DejPropojku(_stL)->VzduchVen);
        EXPECT_EQ(K.DejChybu(), "");
        for (const QString &Typ : K.DejTypyDelek()) {
            Uprav(ID, [&](TKomoraVolnyProstor &A) { A.ZmenDelku(Typ); });
            EXPECT_FALSE(Ceny(ID).contains('?')) << qPrintable(Dej(ID).VyrobniKod);
            EXPECT_NEAR(Dej(ID).X2 - Dej(ID).X1, Dej(ID).ZakladniDelka, 0.01);
        }
    }
}

// What people build every day has a price, the rest is made on request.
TEST_F(KomorySeStenami, ProductionCodeFindsThePrice)
{
    using TZmena = std::function<void(TKomoraVolnyProstor &)>;
    const struct {
        const char *Kod;
        const char *Cena;
        TZmena Zmena;
    } Cases[] = {
        {"VP1 - VP2 - DV3 - PO3", "G10-025-6B3", [](auto &K) { K.ZmenDruhSteny(_stKS, _tpDvere); }},
        {"CE1 : 650 - VP2 - PO3", "G10-025-6C3", [](auto &K) { K.ZmenPripojeniNaPotrubi(_stL, true); }},
        {"VP1 - KI2A : 650 - PO3", "G10-025-6K23 Z93-005-A",
         [](auto &K) { K.ZmenDruhSteny(_stP, _tpKlapkaVnitrni); }},
        {"VP1 - VP2 - PO3 - KI5A : 500", "G10-025-6RA5K Z93-005-A",
         [](auto &K) { K.ZmenDruhSteny(_stH, _tpKlapkaVnitrni); }},
        {"VP1 - VP2 - PO3 - VP6", "G10-025-6RA6", [](auto &K) { K.ZmenDruhSteny(_stD, _tpVolnyProstor); }},
        {"CE1 : 650 - KE2A : 650 - PO3 - PE3", "?",
         [](auto &K) {
             K.ZmenPripojeniNaPotrubi(_stL, true);
             K.ZmenDruhSteny(_stP, _tpKlapkaVnejsi);
             K.ZmenMistoPrivoduEnergie(_stKS);
         }},
    };
    for (const auto &Case : Cases) {
        NovaJednotka(_radaGURAN, 25);
        const int ID = Vloz(_deVolnyProstor)->ID;
        Uprav(ID, Case.Zmena);
        EXPECT_EQ(Dej(ID).VyrobniKod.toStdString(), std::string("GURAN 25 VP - 600 - ") + Case.Kod);
        EXPECT_EQ(Ceny(ID).toStdString(), Case.Cena);
        EXPECT_EQ(Dej(ID).SpecifikaceTyp, Dej(ID).VyrobniKod);
        Dej(ID).SpecifikaceTyp = "vlastní";
        Jednotka->ZrcadloveOtoc();
        EXPECT_EQ(Dej(ID).SpecifikaceTyp, "vlastní");
    }
}

// An outdoor air section below, the room's air above it, and a damper between them.
TEST_F(KomorySeStenami, TwoFreeSpacesMixTheAir)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO})
        for (const TMistoPripojeni Misto : {_stH, _stOS}) {
            SCOPED_TRACE(Rada * 10 + Misto);
            NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod);
            for (const bool Letni : {false, true}) {
                Jednotka->DejPracovniBod(true, Letni)->VstupniTeplota = Letni ? 32 : -14;
                Jednotka->DejPracovniBod(true, Letni)->VstupniVlhkost = 40;
                Jednotka->DejPracovniBod(false, Letni)->VstupniTeplota = Letni ? 26 : 22;
                Jednotka->DejPracovniBod(false, Letni)->VstupniVlhkost = 40;
            }
            const int S = Vloz(_deVolnyProstor)->ID;
            Uprav(S, [&](auto &K) {
                K.DejPokracovani(Misto).VzduchVen = false;
                K.ZmenDruhSteny(Misto, _tpKlapkaVnitrni);
            });
            const int F = Vloz(_deFiltr, &Dej(S), _stP)->ID;
            const int O = Vloz(_deVolnyProstor, &Dej(S), Misto)->ID;
            Uprav(O, [&](TKomoraVolnyProstor &K) {
                K.ZmenVetev(false);
                K.ZmenDruhSteny(Misto, _tpPanel);
                K.ZmenDruhSteny(_stL, _tpVolnyProstor);
                K.ZmenDruhSteny(_stP, _tpVolnyProstor);
                K.DejPokracovani(_stL).VzduchVen = true;
                K.DejPokracovani(_stP).VzduchVen = false;
                K.ZkontrolujStranuObsluhy();
                EXPECT_EQ(K.DejChybu(), "");
            });
            Vloz(_deKoncovyElement, &Dej(S), _stL, _tuKryt);
            Vloz(_deKoncovyElement, &Dej(O), _stL, _tuKrytKlapka);
            Vloz(_deFiltr, &Dej(O), _stP);
            EXPECT_TRUE(Dej(S).JeSmesovaciKomora());
            EXPECT_TRUE(Dej(O).JeSmesovaciKomora());

            const auto Teplota = [&](bool ALetni) {
                return Jednotka->DejKomoru(F)->DejPracovniBod(true, ALetni)->VstupniTeplota;
            };
            const auto Zkontroluj = [&](const char *APo) {
                SCOPED_TRACE(APo);
                ZkontrolujPripojeni();
                for (const int ID : {S, O})
                    EXPECT_FALSE(Ceny(ID).contains('?')) << qPrintable(Dej(ID).VyrobniKod);
                // A quarter of the supply air comes from the room: -14 + 0.25 * 36, 32 - 0.25 * 6
                Jednotka->SmesovaniMinimalniRozsahZimni = Jednotka->SmesovaniMinimalniRozsahLetni = 25;
                Jednotka->ZmenPrutokVzduchu();
                EXPECT_NEAR(Teplota(false), -5, 0.5);
                EXPECT_NEAR(Teplota(true), 30.5, 0.5);
                Jednotka->SmesovaniMinimalniRozsahZimni = 0;
                Jednotka->ZmenPrutokVzduchu();
                EXPECT_NEAR(Teplota(false), -14, 0.01);
            };
            Zkontroluj("new");
            Nakresli(QString("Smesovani%1_%2").arg(Rada).arg(Misto));
            Jednotka->ZrcadloveOtoc();
            Zkontroluj("mirrored");
            for (const int Velikost : DejSeznamVelikosti(Rada)) {
                Jednotka->PrepniNaVelikost(Velikost);
                Zkontroluj("resized");
            }
            ZkontrolujKopiiASoubor();
            Zkontroluj("loaded");
            Jednotka->ZmenSmerVzduchu(true, true);
            ZkontrolujPripojeni();
            Jednotka->ZmenSmerVzduchu(true, true);
            Zkontroluj("reversed twice");
        }
}

// --- End elements

TEST_F(KomorySeStenami, EndElementsCloseEveryFace)
{
    const std::pair<TRada, std::vector<int>> Rady[] = {{_radaGURAN, {1, 2, 3, 4, 5}},
                                                       {_radaBRIMO, {1, 2, 3, 4, 5}}};
    for (const auto &[Rada, Druhy] : Rady)
        for (const int Druh : Druhy) {
            SCOPED_TRACE(Rada * 10 + Druh);
            NovaJednotka(Rada, 25);
            const int ID = Vloz(_deVolnyProstor)->ID;
            std::map<TMistoPripojeni, int> Konce;
            for (const TMistoPripojeni Misto : HlavniMista) {
                if (!Dej(ID).DejPropojku(Misto))
                    Uprav(ID, [&](auto &K) {
                        K.ZmenDruhSteny(Misto, Misto == _stOS ? _tpKlapkaVnitrni : _tpVolnyProstor);
                    });
                const TKomora *Konec = Vloz(_deKoncovyElement, &Dej(ID), Misto, Druh);
                ASSERT_TRUE(Konec) << Misto;
                Konce[Misto] = Konec->ID;
            }
            const auto Zkontroluj = [&](const char *APo) {
                SCOPED_TRACE(APo);
                ZkontrolujPripojeni();
                for (const auto &[_, KonecID] : Konce) {
                    const auto &K = Dej<TKomoraKoncovyElement>(KonecID);
                    const TMistoPripojeni Misto = DejProtilehleMisto(K.PolohaPripojeni);
                    SCOPED_TRACE(Misto);
                    const auto &Stena = Dej(ID).DejPokracovani(Misto);
                    EXPECT_GT(Stena.Rozmer_A, 0);
                    EXPECT_EQ(K.PozadovanyRozmer_A, Stena.Rozmer_A);
                    EXPECT_EQ(K.PozadovanyRozmer_B, Stena.Rozmer_B);
                    EXPECT_EQ(K.DataElementu->GetValueFloat(K.TypID, "R_A"), Stena.Rozmer_A);
                    EXPECT_FALSE(Ceny(KonecID).contains('?'));
                    EXPECT_NE(Ceny(KonecID), "");
                    ZkontrolujKvadr(DejMezeNakresu(K), K.DejKvadr());
                }
            };
            Zkontroluj("new");
            Nakresli(QString("Konce%1_%2").arg(Rada).arg(Druh));
            Jednotka->ZrcadloveOtoc();
            Zkontroluj("mirrored");
            Jednotka->ZmenSmerVzduchu(true, true);
            Zkontroluj("reversed");
            Uprav(ID, [&](auto &K) {
                K.ZmenOtvor(_stP, K.DejMozneOtvory(_stP).back()); // the square one
            });
            Zkontroluj("another opening");
            for (const int Velikost : DejSeznamVelikosti(Rada)) {
                Jednotka->PrepniNaVelikost(Velikost);
                Zkontroluj("resized");
            }
            ZkontrolujKopiiASoubor();
            Zkontroluj("loaded");
        }
}

TEST_F(KomorySeStenami, LouvresAndGrillesEndADuct)
{
    NovaJednotka(_radaFENKO, 25);
    const int Filtr = Vloz(_deFiltr)->ID;
    const int Zaluzie = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Filtr), _stL)->ID;
    const int Mrizka = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Filtr), _stP, _tuMrizka)->ID;
    EXPECT_EQ(Ceny(Zaluzie), "F09-025-H");
    EXPECT_EQ(Ceny(Mrizka), "F09-025-M");
    Uprav<TKomoraKoncovyElement>(Zaluzie, [](auto &K) { K.ZmenPolohu(/*AVertikalni=*/true); });
    EXPECT_EQ(Ceny(Zaluzie), "F09-025-V");
    ZkontrolujPripojeni();
    QStringList Texty = Nakresli("KonceFENKO");
    Texty.sort();
    EXPECT_EQ(Texty.join(' '), "ODA ODA Pohled shora Pohled zpředu SUP SUP");
    ZkontrolujKopiiASoubor();
}

// --- Mixing box

TEST_F(KomorySeStenami, MixingBoxStandsInTwelveWays)
{
    for (const TRada Rada : {_radaFENKO, _radaDAVLA})
        for (const bool Otocena : {false, true}) {
            std::map<int, std::vector<std::pair<int, bool>>> Cesty = {{25, {}}}; // turns to each orientation
            for (size_t Pocet = 0; Pocet != Cesty.size();) {
                Pocet = Cesty.size();
                for (const auto &[Index, Cesta] : std::map(Cesty))
                    for (const int Osa : {_osaX, _osaY, _osaZ}) {
                        NovaJednotka(Rada, 25);
                        Jednotka->JednotkaOtocena_X90 = Otocena;
                        const int ID = Vloz(_deSmesovaciKomora)->ID;
                        ASSERT_EQ(Dej<TKomoraSmesovaci>(ID).PolohaIndex, 25);
                        auto Nova = Cesta;
                        Nova.emplace_back(Osa, true);
                        Uprav<TKomoraSmesovaci>(ID, [&](auto &K) {
                            for (const auto &[O, Dopredu] : Nova)
                                EXPECT_TRUE(K.Otoc(O, Dopredu));
                        });
                        Cesty.emplace(Dej<TKomoraSmesovaci>(ID).PolohaIndex, Nova);
                    }
            }
            ASSERT_EQ(Cesty.size(), 12u);

            for (const auto &[Index, Cesta] : Cesty) {
                SCOPED_TRACE(Rada * 1000 + Otocena * 100 + Index);
                NovaJednotka(Rada, 25);
                Jednotka->JednotkaOtocena_X90 = Otocena;
                const int ID = Vloz(_deSmesovaciKomora)->ID;
                Uprav<TKomoraSmesovaci>(ID, [&](auto &K) {
                    for (const auto &[Osa, Dopredu] : Cesta)
                        K.Otoc(Osa, Dopredu);
                });
                const auto Zkontroluj = [&](const char *APo) {
                    SCOPED_TRACE(APo);
                    ZkontrolujPripojeni();
                    const auto &K = Dej<TKomoraSmesovaci>(ID);
                    EXPECT_NE(Ceny(ID), "");
                    EXPECT_FALSE(Ceny(ID).contains('?'));
                    ZkontrolujKvadr(DejMezeNakresu(K), K.DejKvadr());
                    // The duct runs past the damper at the side; what stands at its ends continues it.
                    for (const TMistoPripojeni Misto : {K.DejPolohuKlapky1(), K.DejPolohuKlapky2()})
                        if (const TKomora *Soused = K.DejSousedniKomoru(Misto)) {
                            const int Osa = DejOsuMista(Misto);
                            const double Prurez = (K.XX * K.YY * K.ZZ) / K.Delka;
                            const double Souseda = Soused->XX * Soused->YY * Soused->ZZ /
                                                   (Osa == _osaX   ? Soused->XX
                                                    : Osa == _osaY ? Soused->YY
                                                                   : Soused->ZZ);
                            EXPECT_NEAR(Prurez - K.Rozmer_D * K.Sirka, Souseda, 1);
                        }
                };
                Zkontroluj("alone");
                Nakresli(QString("Box%1_%2_%3").arg(Rada).arg(Otocena).arg(Index, 2, 10, QChar('0')));
                const TMistoPripojeni Konec1 = Dej<TKomoraSmesovaci>(ID).DejPolohuKlapky1();
                ASSERT_TRUE(Vloz(_deKlapka, Jednotka->DejKomoru(ID), Konec1));
                ASSERT_TRUE(Vloz(_deKlapka, Jednotka->DejKomoru(ID), DejProtilehleMisto(Konec1)));
                Zkontroluj("between two");
                Nakresli(QString("Rada%1_%2_%3").arg(Rada).arg(Otocena).arg(Index, 2, 10, QChar('0')));
                EXPECT_EQ(Dej<TKomoraSmesovaci>(ID).PolohaIndex, Index);
                Jednotka->ZrcadloveOtoc();
                Zkontroluj("mirrored");
                Jednotka->ZmenSmerVzduchu(true, true);
                Zkontroluj("reversed");
                for (const int Velikost : DejSeznamVelikosti(Rada)) {
                    Jednotka->PrepniNaVelikost(Velikost);
                    Zkontroluj("resized");
                }
                ZkontrolujKopiiASoubor();
                Zkontroluj("loaded");
            }
        }
}

TEST_F(KomorySeStenami, MixingBoxMeetsItsNeighbour)
{
    const struct {
        TMistoPripojeni Misto;
        int PolohaIndex;
    } Cases[] = {{_stP, 24}, {_stL, 25}, {_stH, 12}, {_stD, 10}};
    for (const auto &Case : Cases) {
        NovaJednotka(_radaFENKO, 25);
        const int Prvni = Vloz(_deSmesovaciKomora)->ID;
        Uprav<TKomoraSmesovaci>(Prvni, [&](auto &K) {
            while (K.DejPolohuKlapky1() != Case.Misto && K.DejPolohuKlapky2() != Case.Misto)
                K.Otoc(_osaY, true);
        });
        const TKomora *Druha = Vloz(_deSmesovaciKomora, Jednotka->DejKomoru(Prvni), Case.Misto);
        ASSERT_TRUE(Druha) << Case.Misto;
        EXPECT_EQ(static_cast<const TKomoraSmesovaci *>(Druha)->PolohaIndex, Case.PolohaIndex) << Case.Misto;
        EXPECT_EQ(Druha->DejPocetPropojek(), 3) << Case.Misto;
        ZkontrolujPripojeni();
        // No panel may come before a neighbour.
        Uprav<TKomoraSmesovaci>(Druha->ID, [&](auto &K) {
            EXPECT_FALSE(K.Otoc(DejOsuMista(Case.Misto) == _osaX ? _osaZ : _osaX, /*ADopredu=*/false));
            EXPECT_TRUE(K.Otoc(DejOsuMista(Case.Misto), true));
        });
        ZkontrolujPripojeni();
    }
}

// --- Stored form

TEST(KomorySeStenamiUlozeni, AreStored)
{
    ZkontrolujUlozeni<TVolnyProstorJednoPokracovani>("501 e o b 3f 2o b; 666 b");
    ZkontrolujUlozeni<TKomoraVolnyProstor>("504 6o s v; 549 v; 563 f");
    ZkontrolujUlozeni<TSmesovaciKomoraJednoPokracovani>("501 e o b 3f 2o 4b");
    ZkontrolujUlozeni<TKomoraSmesovaci>("500 6o; 548 4f v; 550 i; 618 2f");
    ZkontrolujUlozeni<TKomoraKoncovyElement>("501 i e 2f 2o; 504 b; 554 2f; 595 b");
}
