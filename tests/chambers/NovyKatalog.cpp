#include "Akce.h"
#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kom_001_Ventilator.h"
#include "Kom_009_KoncovyElement.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_Data.h"
#include "qrv_LangStore.h"
#include "Ventilatory_KV.h"

namespace {

// Devices whose makers have delivered new tables since.
class NovyKatalog : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        NovaJednotka(_radaGURAN, 40);
        FiltrID = Vloz(_deFiltr)->ID;
        VentilatorID = Vloz(_deVentilator, Jednotka->DejAktivniKomoru())->ID;
        TlumicID = Vloz(_deTlumic, Jednotka->DejAktivniKomoru())->ID;
        ASSERT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_F7");
    }

    TKomora &Komora(int AID) const { return *Jednotka->DejKomoru(AID); }
    TCenaPolozka &Polozka(int AKomoraID) const
    {
        for (TCenaPolozka *Polozka : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
            if (Polozka->ElementID == AKomoraID)
                return *Polozka;
        throw std::logic_error("no line");
    }
    static void Odstran(TTabulkaHodnot &ATabulka, const QString &AZacatek)
    {
        for (const QString &ID : QStringList(ATabulka.GetRowIDs()))
            if (ID.startsWith(AZacatek))
                ATabulka.OdstranIdentifikator(ID);
    }
    // The same fan has a stronger motor now.
    void VymenMotor() const
    {
        const QString ID = Komora(VentilatorID).TypID;
        TTabulkaHodnot &Ventilatory = *Kontext().Ventilatory[_radaGURAN];
        Ventilatory.SetValue(ID, "TYP", "GVE nový");
        Ventilatory.SetValue(ID, "VYK", "7.5");
    }
    static QByteArray Obsah(const TJednotka &AJednotka)
    {
        TWriter W;
        AJednotka.SeznamKomor.Save(W);
        return W.Bytes();
    }

    int FiltrID = 0, VentilatorID = 0, TlumicID = 0;
};

} // namespace

TEST_F(NovyKatalog, AUnitComesIntoItAsAWhole)
{
    for (const bool PredUpravou : {false, true}) {
        SCOPED_TRACE(PredUpravou);
        SetUp();
        auto &Ventilator = dynamic_cast<TKomoraVentilator &>(Komora(VentilatorID));
        Ventilator.NastavovatOptimalniVykon = false; // otherwise the program takes the weakest that suffices
        const QString Tlumic = Komora(TlumicID).TypID;
        const double Delka = Jednotka->Delka;
        VymenMotor();
        Kontext().Tlumice->SetValue(Tlumic, "DELKA", "700"); // was 600
        if (PredUpravou)
            Jednotka->PrevezmiKatalog();
        else
            Jednotka->ProvedVypocty();
        EXPECT_EQ(Ventilator.Typ, "GVE nový");
        EXPECT_EQ(Ventilator.MotorVykon, 7.5);
        EXPECT_EQ(Komora(TlumicID).TypID, Tlumic);
        EXPECT_EQ(Jednotka->Delka, Delka + 100);
        ZkontrolujPripojeni();
        EXPECT_TRUE(Jednotka->NahrazeneTypy.isEmpty());
    }
}

TEST_F(NovyKatalog, WhatIsNoLongerMadeGivesWay)
{
    Polozka(FiltrID).Cena = 11111;
    Polozka(FiltrID).CenuZadalUzivatelPrimo = true;
    Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7");
    Kontext().Filtry->SetValue("FILTR_GURAN_040_M5", "DEFAULT", "1"); // which a new filter gets now
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_M5");
    EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList("GFI 40 F7 → GFI 40 M5"));
    EXPECT_EQ(Polozka(FiltrID).Cena, 11111);
    EXPECT_EQ(Polozka(FiltrID).Typ, "GFI 40 M5");

    // One with the same class is better, and one that is only no longer offered stays.
    SetUp();
    Kontext().Filtry->AddCol("ATYP");
    Kontext().Filtry->SetValue("FILTR_GURAN_040_F7", "ATYP", "1");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_F7");
    Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7");
    Kontext().Filtry->SetValue("FILTR_GURAN_040_F9", "FILTRACE_1", "F7");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_F9");

    // A fan that is too strong now gives way too. The user reads what his offer has said until then.
    SetUp();
    const QString Ventilator = Komora(VentilatorID).Typ;
    VymenMotor();
    Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7");
    Jednotka->ProvedVypocty();
    EXPECT_NE(Komora(VentilatorID).Typ, "GVE nový");
    EXPECT_EQ(Jednotka->NahrazeneTypy.last(), Ventilator + " → " + Komora(VentilatorID).Typ);
}

TEST_F(NovyKatalog, AUnitStaysWhenNothingTakesThePlaceOfAChamber)
{
    Odstran(*Kontext().Filtry, "FILTR_GURAN_040");
    VymenMotor();
    const QByteArray Puvodni = Obsah(*Jednotka);
    EXPECT_FALSE(Jednotka->LzePrepocitat());
    Jednotka->PrevezmiCenik();
    EXPECT_EQ(Obsah(*Jednotka), Puvodni);
    Jednotka->ProvedVypocty(); // as an edit does, which is refused then
    EXPECT_FALSE(Jednotka->ZkontrolujTypyKomorPoZmene());
}

// Two chambers in one casing have one price while the block is made.
TEST_F(NovyKatalog, ChambersOfALostBlockStandAlone)
{
    TKomora &Filtr = Komora(FiltrID);
    TKomora &Ohrivac = *Vloz(_deOhrivacVodni, &Filtr);
    Filtr.Zkompaktneni[_stP] = true;
    Filtr.NastavZkompaktneni();
    Jednotka->ProvedVypocty();
    const QString Blok = Filtr.KompaktVzduchoveTypID;
    ASSERT_NE(Blok, "");
    const int PocetRadku = Jednotka->CenovyRozpis.Count();
    const double Delka = Jednotka->Delka;
    Tqrv_Data &Kompakty = *Kontext().Kompakty;
    Kompakty.DeleteRecord(Kompakty.FindValue(Blok, "ID"));
    Jednotka->ProvedVypocty();
    EXPECT_FALSE(Filtr.JeKompaktVzduchove || Ohrivac.JeKompaktVzduchove);
    EXPECT_EQ(Jednotka->CenovyRozpis.Count(), PocetRadku + 1);
    EXPECT_GT(Jednotka->Delka, Delka);
    ZkontrolujPripojeni();
}

TEST_F(NovyKatalog, AnActuatorWithoutASuccessorKeepsItsLine)
{
    auto &Konec = dynamic_cast<TKomoraKoncovyElement &>(*Vloz(_deKoncovyElement, &Komora(TlumicID)));
    TServo &Servo = *Konec.Klapka->Servo;
    const QString Typ = Servo.TypID;
    Kontext().Serva->OdstranIdentifikator(Typ);
    Jednotka->ProvedVypocty();
    EXPECT_TRUE(Servo.MaTypVKatalogu());
    EXPECT_EQ(Jednotka->NahrazeneTypy.size(), 1);
    const QString Dalsi = Servo.TypID;
    Odstran(*Kontext().Serva, "SERVO_");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Servo.TypID, Dalsi);

    // Another fan for another flow has nothing to do with it.
    Jednotka->NahrazeneTypy.clear();
    const QString Ventilator = Komora(VentilatorID).TypID;
    Jednotka->PracovniBodZimniPrivod->PozadovanyPrutokVzduchu = 6000;
    Jednotka->ZmenPrutokVzduchu();
    EXPECT_NE(Komora(VentilatorID).TypID, Ventilator);
    EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList());
}

TEST_F(NovyKatalog, AnEndPlateStaysWhenItsChamberGivesWay)
{
    NovaJednotka(_radaDAVLA, 25);
    auto &Filtr = dynamic_cast<TPruchoziKomora &>(*Vloz(_deFiltr));
    TElement &Celo = *Filtr.DejCelo(/*AVytlak=*/false);
    Celo.NastavOsazeno(true);
    const QString Typ = Celo.TypID;
    ASSERT_EQ(Typ, "CELO_DAVLA_025");
    Kontext().MezikusyPruzneVlozky->OdstranIdentifikator(Typ);
    Kontext().Filtry->OdstranIdentifikator(Filtr.TypID);
    Jednotka->ProvedVypocty();
    EXPECT_TRUE(Filtr.MaTypVKatalogu());
    EXPECT_EQ(Celo.TypID, Typ);
}

// An earlier state keeps what is no longer made, and a unit that nobody has edited gets such a state.
TEST_F(NovyKatalog, ANewPriceListRecalculatesUnitsWithOtherDesignations)
{
    const auto Akce = TAkce::Nova();
    auto &J = dynamic_cast<TJednotka &>(*Akce->PridejZarizeni(std::move(Jednotka)));
    const QString Filtr = J.DejKomoru(FiltrID)->TypID;
    Kontext().Filtry->OdstranIdentifikator(Filtr);
    J.PrevezmiCenik();
    EXPECT_EQ(J.DejKomoru(FiltrID)->TypID, Filtr) << "priced alone";

    const QString ID = J.DejKomoru(VentilatorID)->TypID;
    Kontext().Ventilatory[_radaGURAN]->SetValue(ID, "TYP", "GVE nový");
    Akce->UlozZArizeniDoHistorie(&J, "Změna");
    Akce->ParametryAkce->CenikVerze = "loni";
    Akce->PrevezmiCenik();
    EXPECT_EQ(J.DejKomoru(VentilatorID)->Typ, "GVE nový");
    EXPECT_NE(J.DejKomoru(FiltrID)->TypID, Filtr);
    for (int Krok = 0; Krok < 2; ++Krok) {
        Akce->ObnovZarizeniZHistorie(&J);
        EXPECT_EQ(J.DejKomoru(FiltrID)->TypID, Filtr);
    }
    EXPECT_EQ(Akce->DejPocetPredchozichOperaci(&J), 0);

    // An actuator alone is enough for such a state.
    J.PrevezmiKatalog();
    J.VlozKomoru(_deKoncovyElement, 0, J.DejKomoru(TlumicID), _stP, /*ADialog=*/false);
    const auto &Konec = dynamic_cast<const TKomoraKoncovyElement &>(*J.DejAktivniKomoru());
    const QString Servo = Konec.Klapka->Servo->TypID;
    Kontext().Serva->OdstranIdentifikator(Servo);
    Kontext().Ventilatory[_radaGURAN]->SetValue(J.DejKomoru(VentilatorID)->TypID, "TYP", "GVE novější");
    J.PrevezmiCenik();
    EXPECT_NE(Konec.Klapka->Servo->TypID, Servo);
    EXPECT_EQ(Akce->DejPocetPredchozichOperaci(&J), 1);
}

TEST_F(NovyKatalog, ARadialFanTakesItsMotorOver)
{
    auto V = Create<TVentilatorKV>();
    V->Zaloz();
    V->NastavRadu(_radaKVS);
    V->DejZimniBod().PozadovanyPrutokVzduchu = 1500;
    V->PrevezmiTyp(V->VytvorSeznamTypuProPozadavky().front());
    TTabulkaHodnot &Ventilatory = *Kontext().Ventilatory[_radaKVS];
    Ventilatory.SetValue(V->TypID, "VYK", "9");
    Ventilatory.SetValue(V->TypID, "DOP_JISTENI", "40 A");
    V->Otacky = 43; // which the type no longer has
    V->PrevezmiCenik();
    EXPECT_EQ(V->MotorVykon, 9);
    EXPECT_EQ(V->DoporuceneJisteni, "40 A");
    EXPECT_GT(V->DejStupenOtacek(V->Otacky), 0);
    EXPECT_GT(V->DejZimniBod().PrutokVzduchu, 0);

    // Accessories that are no longer offered or made keep their lines, and do not hold up the motor.
    TTabulkaHodnot &Prislusenstvi = *Kontext().PrislusenstviKV;
    V->SaniPruznaVlozka->NastavOsazeno(true);
    V->VytlakPruznaVlozka->NastavOsazeno(true);
    const QString Sani = V->SaniPruznaVlozka->TypID, Vytlak = V->VytlakPruznaVlozka->TypID;
    ASSERT_FALSE(Sani.isEmpty() || Vytlak.isEmpty());
    Prislusenstvi.AddCol("ATYP");
    Prislusenstvi.SetValue(Sani, "ATYP", "1");
    Prislusenstvi.OdstranIdentifikator(Vytlak);
    Ventilatory.SetValue(V->TypID, "VYK", "10");
    V->PrevezmiCenik();
    EXPECT_EQ(V->MotorVykon, 10);
    EXPECT_EQ(V->SaniPruznaVlozka->TypID, Sani);
    EXPECT_EQ(V->VytlakPruznaVlozka->TypID, Vytlak);

    GlobalLangVersions().SetVersion("CZ");
    V->RegulatorOtacek->NastavOsazeno(true);
    V->UrciTypyPrislusenstvi();
    const QString Regulator = V->RegulatorOtacek->Typ;
    EXPECT_NE(Regulator, "");
    Kontext().Cenik = std::make_unique<Tqrv_Data>(); // the program starts without prices too
    V->PrevezmiKatalog();
    EXPECT_EQ(V->RegulatorOtacek->Typ, Regulator);

    const QString Puvodni = V->TypID;
    Ventilatory.OdstranIdentifikator(Puvodni);
    V->PrevezmiCenik();
    EXPECT_EQ(V->TypID, Puvodni) << "priced alone";
    V->PrevezmiKatalog();
    EXPECT_TRUE(V->MaTypVKatalogu());
    EXPECT_EQ(V->NahrazeneTypy.size(), 1);
}
