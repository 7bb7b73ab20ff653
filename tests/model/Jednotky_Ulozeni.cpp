/*
 * Checks that a unit survives saving and loading, and that files of older versions are brought up
 * to date while they are read. Ulozena and Nactena make the round trip through bytes; Prevedena
 * does the same while an older file version is in force. The tests of upgrades come in pairs of
 * neighbouring versions: the last one that needs the change and the first one that is read as it
 * stands.
 */
#include "Datafile.h"
#include "Kontext.h"
#include "Tabulky.h"
#include "Ulozeni.h"
#include "ZkusebniJednotka.h"

static QByteArray Ulozena(const TJednotka &AJednotka)
{
    TWriter W;
    EXPECT_TRUE(AJednotka.Save(W));
    return W.Bytes();
}

static std::unique_ptr<TJednotka> Nactena(const QByteArray &AObsah)
{
    auto Jednotka = Create<TJednotka>();
    TReader R(AObsah);
    // A unit that does not load is dropped and the caller gets null, which the tests use as the
    // sign of a refused file.
    return Jednotka->Load(R) ? std::move(Jednotka) : nullptr;
}

// As a program of that version saved it.
static std::unique_ptr<TJednotka> Prevedena(const TJednotka &AJednotka, int AVerze)
{
    // The scope lasts until the return value is ready, so the old version rules both the writing
    // and the reading.
    const TVerzeSouboruScope Verze(AVerze);
    return Nactena(Ulozena(AJednotka));
}

TEST(Jednotka, IsStored)
{
    // The device has size, line and weight too.
    ZkontrolujUlozeni<TJednotka>("501 2v 24f v 2i o; 524 b; 668 13f");
}

TEST_F(ZkusebniJednotka, ComesBackAsItWas)
{
    TKomora *Filtr = Vloz(_deFiltr);
    Vloz(_deOhrivacVodni, Filtr);
    Jednotka->ProvedVypocty();
    auto *Polozka = Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
    Polozka->Cena = 77;
    Polozka->CenuZadalUzivatelPrimo = true;
    auto *Kota = Jednotka->SeznamKot.GetObjectAt<TJednotkaKota>(0);
    Kota->ZadanoUzivatelem = true;
    Kota->Odstup = 33;
    // Calculated again after the edits, so that the saved state is a settled one and a further
    // calculation after loading can be compared with it byte for byte.
    Jednotka->ProvedVypocty();

    const QByteArray Obsah = Ulozena(*Jednotka);
    const auto Nova = Nactena(Obsah);
    ASSERT_TRUE(Nova);
    EXPECT_EQ(Ulozena(*Nova), Obsah);
    // The price and the offset entered by the user must outlive this calculation as well.
    Nova->ProvedVypocty();
    EXPECT_EQ(Ulozena(*Nova), Obsah);
    EXPECT_EQ(Nova->CenovyRozpis.GetObjectAt<TCenaPolozka>(0)->Cena, 77);
    EXPECT_EQ(Nova->SeznamKot.GetObjectAt<TJednotkaKota>(0)->Odstup, 33);
    EXPECT_EQ(Nova->SeznamKomor.PrivodniVetev.size(), 2u);
}

TEST_F(ZkusebniJednotka, OnlyChambersAreReadAsChambers)
{
    Vloz(_deFiltr);
    // The qualified call goes round PridejKomoru and puts an object that is no chamber into the
    // list. It can be saved, but the loading has to refuse it.
    Jednotka->SeznamKomor.TListObjects::Add(Create<TJednotkaKota>(Jednotka.get()));
    EXPECT_FALSE(Nactena(Ulozena(*Jednotka)));
}

TEST_F(ZkusebniJednotka, OldFilesKeepTheirChambers)
{
    Kontext().Rozmery->NactiObsah(Radky("ID|GURAN_010|FENKO_010|BRIMO_010\n"
                                        "SIRKA|500|500|500\nVYSKA|400|400|400\n"
                                        "DELKA_OHRIVAC_VODNI|300|300|300"));
    TKomora *Filtr = Vloz(_deFiltr);
    Vloz(_deOhrivacVodni, Filtr);
    Jednotka->ProvedVypocty();
    const QString Puvodni = Rada();
    for (const int Verze : {501, 520, 577, 611, 654, 659, 667, 959, 979, 995})
        for (const TRada RadaJednotky : {_radaGURAN, _radaFENKO, _radaBRIMO}) {
            SCOPED_TRACE(QString("%1 %2").arg(Verze).arg(RadaJednotky).toStdString());
            const auto Stara = CreateCopy(Jednotka.get(), nullptr);
            Stara->Rada = RadaJednotky;
            auto Nova = Prevedena(*Stara, Verze);
            ASSERT_TRUE(Nova);
            // Rada() describes the unit of the fixture, so the loaded one takes its place for a
            // while. Until the swap back, Nova is the original, with which the length is compared.
            std::swap(Jednotka, Nova);
            EXPECT_EQ(Rada().toStdString(), Puvodni.toStdString());
            EXPECT_GT(Jednotka->SeznamKot.Count(), 0);
            EXPECT_EQ(Jednotka->CelaDelka, Nova->CelaDelka);
            std::swap(Jednotka, Nova);
        }
}

TEST_F(ZkusebniJednotka, OldFilesGetTheirUpgrades)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr);
    Ohrivac->ZimniProvoz->VstupniTeplota = -15;
    Jednotka->PracovniBodZimniPrivod->VystupniTlak = 250;
    Kontext().Parametry.Teplota_Zimni_Odvod_Vstup_Default = 21;

    const auto Tlak = [&](int AVerze) {
        return Prevedena(*Jednotka, AVerze)->PracovniBodLetniPrivod->VystupniTlak;
    };
    // Up to version 506 the summer point takes over the 250 of the winter point; from 507 on its
    // own stored value, 0, stands.
    EXPECT_EQ(Tlak(506), 250);
    EXPECT_EQ(Tlak(507), 0);

    const auto Teploty = [&](int AVerze) {
        const auto J = Prevedena(*Jednotka, AVerze);
        return std::pair(J->PracovniBodZimniPrivod->VstupniTeplota, J->PracovniBodZimniOdvod->VstupniTeplota);
    };
    // Up to 596 the supply temperature comes from the heater and the exhaust temperature from the
    // default parameter; from 597 on the stored zeros are kept.
    EXPECT_EQ(Teploty(596), std::pair(-15.0, 21.0));
    EXPECT_EQ(Teploty(597), std::pair(0.0, 0.0));

    TKomora *Druhy = Vloz(_deOhrivacVodni, Ohrivac); // first in the list, but not in the air
    ASSERT_EQ(Jednotka->SeznamKomor.GetObjectAt<TKomora>(0), Druhy);
    Ohrivac->ZimniProvoz->VstupniTeplota = -15;
    Druhy->ZimniProvoz->VstupniTeplota = 20;
    EXPECT_EQ(Teploty(596), std::pair(-15.0, 21.0));
    // The second heater goes out again, so that the checks below deal with chambers 1 and 2 alone.
    Jednotka->NastavAktivniKomoru(Druhy->ID);
    Jednotka->OdstranAktivniKomoru();

    Jednotka->PrivodniVetevOsazena = Jednotka->OdvodniVetevOsazena = true;
    const auto Ucinnost = [&](int AVerze) {
        return Prevedena(*Jednotka, AVerze)->CertifikaceEcodesignParametry->UvazovatVentilatoryUcinnost;
    };
    Jednotka->CertifikaceEcodesignParametry->UvazovatVentilatoryUcinnost = true;
    EXPECT_TRUE(Ucinnost(990));

    Ohrivac->DejPropojku(_stL)->SousedniKomoraID = 7; // the filter alone knows the heater
    const auto Soused = [&](int AVerze) {
        const auto J = Prevedena(*Jednotka, AVerze);
        return J->DejKomoru(1)->DejPropojku(_stP)->SousedniKomoraID;
    };
    // Up to 992 a link that the neighbour does not return is cut and reads -1; from 993 on it
    // stays as stored.
    EXPECT_EQ(Soused(992), -1);
    EXPECT_EQ(Soused(993), 2);

    // A chamber with the ID -1 is removed. The result tells whether anything was, hence false the
    // second time.
    Ohrivac->ID = -1;
    EXPECT_TRUE(Jednotka->OdstranKomoryBezID_V650());
    EXPECT_EQ(Jednotka->SeznamKomor.Count(), 1);
    EXPECT_FALSE(Jednotka->OdstranKomoryBezID_V650());
}

// A longer filter in the catalogue of today moves what stands behind it.
TEST_F(ZkusebniJednotka, ChambersOfOldFilesArePlacedAnew)
{
    TKomora *Filtr = Vloz(_deFiltr);
    Vloz(_deOhrivacVodni, Filtr);
    // Both edges move by 50, so the heater keeps its length and a gap opens behind the filter. Up
    // to 654 the placing closes it; from 655 on the stored position holds.
    Jednotka->DejKomoru(2)->X1 += 50;
    Jednotka->DejKomoru(2)->X2 += 50;
    const auto Mezera = [&](int AVerze) {
        const auto J = Prevedena(*Jednotka, AVerze);
        return std::nearbyint(J->DejKomoru(2)->X1 - J->DejKomoru(1)->X2);
    };
    EXPECT_EQ(Mezera(654), 0);
    EXPECT_EQ(Mezera(655), 50);
}
