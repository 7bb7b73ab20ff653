#include "Datafile.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "Heatex.h"
#include "JednotkaVzorku.h"
#include "Kom_011_RekuperatorDeskovy.h"
#include "Kom_012_RekuperatorRotacni.h"
#include "Kontext.h"

#include <QCoreApplication>

namespace {

class Rekuperatory : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        ASSERT_TRUE(NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll"));
        ASSERT_TRUE(NactiKnihovnuVexolan("vexolan.dll"));
    }

    // In the middle of both branches, with two chambers at each opening
    template<class T>
    T *Postav(TRada ARada, int AVelikost, TDruhElementu ADruh)
    {
        NovaJednotka(ARada, AVelikost, _druhZarizeniPrivodOdvod, AVelikost * 100);
        auto *Vymenik = dynamic_cast<T *>(Vloz(ADruh));
        if (!Vymenik)
            return nullptr;
        const int ID = Vymenik->ID;
        for (const bool Privod : {true, false})
            for (const bool Vystup : {false, true}) {
                const TMistoPripojeni Misto = Vymenik->Dej(Privod, Vystup);
                const TKomora *Filtr = Vloz(_deFiltr, Vymenik, Misto);
                EXPECT_TRUE(Filtr) << Misto;
                EXPECT_TRUE(Filtr && Vloz(_deTlumic, Jednotka->DejKomoru(Filtr->ID), DejStranuMista(Misto)));
                Vymenik = static_cast<T *>(Jednotka->DejKomoru(ID));
            }
        return Vymenik;
    }

    // As the dialog does it.
    template<class T>
    void Uprav(T *AVymenik, const std::function<void(T &)> &AZmena)
    {
        EXPECT_EQ(AVymenik->NastavPredEditaci(), TVysledekUpravy::Hotovo);
        const auto Kopie = CreateCopy(AVymenik, Jednotka.get());
        AZmena(*static_cast<T *>(Kopie.get()));
        AVymenik->Assign(Kopie.get());
        EXPECT_EQ(AVymenik->NastavPoEditaci(), TVysledekUpravy::Hotovo);
        AVymenik->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        Jednotka->ProjdiPripojeniOdKomory(AVymenik);
        Jednotka->ProvedVypocty();
    }

    // The chambers at the four openings, each with the one behind it
    QString Sousedi(const TKomoraRekuperacni &K) const
    {
        QStringList Texty;
        for (const bool Privod : {true, false})
            for (const bool Vystup : {false, true}) {
                const TMistoPripojeni Misto = K.Dej(Privod, Vystup);
                const TKomora *Prvni = K.DejSousedniKomoru(Misto);
                const TKomora *Druha = Prvni ? Prvni->DejSousedniKomoru(DejStranuMista(Misto)) : nullptr;
                Texty +=
                    QString::number(Prvni ? Prvni->ID : 0) + "-" + QString::number(Druha ? Druha->ID : 0);
                EXPECT_TRUE(!Prvni || Prvni->Privod == Privod) << Misto;
            }
        return Texty.join(' ');
    }
    static QString Polohy(const TKomoraRekuperacni &K)
    {
        static const char *const Nazvy[] = {"P",   "H",   "L",  "D",  "OS", "KS",
                                            "OSL", "KSP", "PH", "HL", "LD", "DP"};
        return QString("%1>%2 %3>%4")
            .arg(Nazvy[K.PolohaVstupuVzduchuPrivod], Nazvy[K.PolohaVystupuVzduchuPrivod],
                 Nazvy[K.PolohaVstupuVzduchuOdvod], Nazvy[K.PolohaVystupuVzduchuOdvod]);
    }
};

} // namespace

TEST_F(Rekuperatory, BothBranchesFollowTheOpenings)
{
    using K = TKomoraRekuperatorDeskovy;
    const struct {
        const char *Nazev;
        std::function<void(K &)> Zmena;
    } Zmeny[] = {
        {"swapped", [](K &V) { V.ZamenPrivodOdvod(); }},
        {"supply reversed", [](K &V) { V.ZmenSmerPrivodu(); }},
        {"exhaust reversed", [](K &V) { V.ZmenSmerOdvodu(); }},
        {"swapped", [](K &V) { V.ZamenPrivodOdvod(); }},
        {"both reversed", [](K &V) { V.ZmenSmerPrivodu(), V.ZmenSmerOdvodu(); }},
        {"other kind", [](K &V) { V.NastavTvarVymeniku(1 - V.Tvar); }},
        {"turned",
         [](K &V) { V.PolohaVertikalni->NastavUzivatelPozaduje(false), V.NastavPoZmeneKonstrukce(); }},
        {"swapped", [](K &V) { V.ZamenPrivodOdvod(); }},
        {"turned back",
         [](K &V) { V.PolohaVertikalni->NastavUzivatelPozaduje(true), V.NastavPoZmeneKonstrukce(); }},
        {"doubled", [](K &V) { V.NastavTvarVymeniku(0), V.NastavPocetVymeniku(2); }},
        {"doubled, swapped", [](K &V) { V.ZamenPrivodOdvod(); }},
        {"doubled, both reversed", [](K &V) { V.ZmenSmerPrivodu(), V.ZmenSmerOdvodu(); }},
        {"single counterflow", [](K &V) { V.NastavTvarVymeniku(1); }},
    };
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        auto *V = Postav<K>(Rada, 25, _deRekuperatorDeskovy);
        ASSERT_TRUE(V);
        const QString Puvodni = Sousedi(*V);
        int I = 0;
        Nakresli(DejNazevRady(Rada) + "_0");
        for (const auto &[Nazev, Zmena] : Zmeny) {
            SCOPED_TRACE(qPrintable(DejNazevRady(Rada) + " " + QString::number(++I) + " " + Nazev));
            if ((Rada == _radaFENKO || Rada == _radaDAVLA) && QString(Nazev).contains("ubled"))
                continue;
            Uprav<K>(V, Zmena);
            ZkontrolujPripojeni();
            EXPECT_EQ(Sousedi(*V), Puvodni);
            EXPECT_GT(V->ZimniProvozRekuperace->UcinnostRekuperace, 40);
            printf("%s %d %s: %s %s\n", qPrintable(DejNazevRady(Rada)), I, Nazev, qPrintable(V->TypID),
                   qPrintable(Polohy(*V)));
            Nakresli(DejNazevRady(Rada) + "_" + QString::number(I));
        }
    }
}
