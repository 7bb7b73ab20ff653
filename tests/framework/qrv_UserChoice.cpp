#include "qrv_UserChoice.h"

#include <gtest/gtest.h>

static QByteArray Saved(const Tqrv_UserChoice &AChoice)
{
    TWriter Writer;
    EXPECT_TRUE(AChoice.Save(Writer));
    return Writer.Bytes().toHex(' ').toUpper();
}

TEST(UserChoice, CodesOfTheCatalogue)
{
    const struct {
        const char *Kod;
        Tqrv_Volba Volba;
        bool Viditelna;
    } Cases[] = {
        {"-1", Tqrv_Volba::Nepovolena, true},      {"Off", Tqrv_Volba::Nepovolena, true},
        {"hide", Tqrv_Volba::Nepovolena, false},   {"ON", Tqrv_Volba::Volitelna, true},
        {"DEF", Tqrv_Volba::VychoziZvolena, true}, {"NODEF", Tqrv_Volba::VychoziNezvolena, true},
        {" povin\t", Tqrv_Volba::Povinna, true},   {"ALL_DEF", Tqrv_Volba::Povinna, true},
        {"", Tqrv_Volba::Nerozpoznana, true},      {"2", Tqrv_Volba::Nerozpoznana, true},
    };
    for (const auto &Case : Cases) {
        bool Viditelna = !Case.Viditelna;
        EXPECT_EQ(ChoiceFromCode(Case.Kod, &Viditelna), Case.Volba) << Case.Kod;
        EXPECT_EQ(Viditelna, Case.Viditelna) << Case.Kod;
    }
}

TEST(UserChoice, CodeDecidesTheDefaultOnlyWhenAsked)
{
    const auto Choice = Create<Tqrv_UserChoice>();
    Choice->NastavDleKodu("DEF", /*ISetDefault=*/false);
    EXPECT_FALSE(Choice->JeZvoleno());
    Choice->NastavDleKodu("DEF", /*ISetDefault=*/true);
    EXPECT_TRUE(Choice->JeZvoleno());
    EXPECT_TRUE(Choice->NastavenoDleKodu);
    Choice->NastavDleKodu("?", /*ISetDefault=*/true);
    EXPECT_TRUE(Choice->JeZvoleno());
    EXPECT_FALSE(Choice->NastavenoDleKodu);
    Choice->NastavDleKodu("NODEF", /*ISetDefault=*/true);
    EXPECT_FALSE(Choice->JeZvoleno());
}

TEST(UserChoice, MandatoryAndForbiddenOverruleTheWish)
{
    const auto Choice = Create<Tqrv_UserChoice>(nullptr, /*IVychoziVolba=*/true);
    EXPECT_TRUE(Choice->JeZvoleno());
    Choice->NastavPovinnaNepovolena(false);
    EXPECT_FALSE(Choice->JeZvoleno());
    EXPECT_FALSE(Choice->JeVolitelna());
    Choice->NastavUzivatelPozaduje(false);
    Choice->NastavPovinnaNepovolena(true);
    EXPECT_TRUE(Choice->JeZvoleno());
    Choice->NastavVolitelna();
    EXPECT_FALSE(Choice->JeZvoleno());
    EXPECT_TRUE(Choice->JeVolitelna());
    EXPECT_FALSE(Tqrv_UserChoice::_JeZvoleno(nullptr));
    EXPECT_FALSE(Tqrv_UserChoice::_JeVolitelna(nullptr));
}

TEST(UserChoice, IndexSurvivesARoundTrip)
{
    for (Tqrv_Volba Volba : {Tqrv_Volba::Nepovolena, Tqrv_Volba::VychoziZvolena, Tqrv_Volba::Povinna,
                             Tqrv_Volba::UzivatelZvolil, Tqrv_Volba::UzivatelOdmitl}) {
        const auto Choice = Create<Tqrv_UserChoice>();
        Choice->SetIndex(Volba);
        EXPECT_EQ(Choice->GetIndex(), Volba);
    }
}

TEST(UserChoice, StoredBytesAndCopies)
{
    const auto Choice = Create<Tqrv_UserChoice>();
    Choice->VolbaPovinna = true;
    Choice->VolbaViditelna = false;
    Choice->UzivatelPozaduje = true;
    Choice->UzivatelZmenilVychozihoHodnotu = true;
    Choice->NastavenoDleKodu = true;
    const QByteArray Bytes = Saved(*Choice);
    EXPECT_EQ(Bytes, "01 01 02 0A 02 0A 00 01 03 F4 01 09 08 09 00 01 02 0A 09 08 00 00");

    const auto Copy = CreateCopy(Choice.get(), nullptr);
    EXPECT_EQ(Saved(*Copy), Bytes);
    EXPECT_TRUE(Copy->NastavenoDleKodu);

    const auto Loaded = Create<Tqrv_UserChoice>();
    TReader Reader(QByteArray::fromHex(Bytes));
    EXPECT_TRUE(Loaded->Load(Reader));
    EXPECT_EQ(Saved(*Loaded), Bytes);
}

TEST(UserChoice, LoadsEveryOlderForm)
{
    const struct {
        const char *Name;
        const char *Bytes;
        bool Loads;
    } Cases[] = {
        {"three values", "08 08 09", true},
        {"without a version", "01 01 03 F4 01 08 08 09 00 00", true},
        {"version 1", "01 01 02 0A 02 01 00 01 03 F4 01 08 08 09 00 00", true},
        {"with a newer block", "01 01 03 F4 01 08 08 09 00 01 02 0B 01 0D 00 00 00", true},
        {"unknown first block", "01 01 02 0B 08 08 09 00 00", false},
        {"without its last block", "01 01 02 0A 02 0A 00 01 03 F4 01 08 08 09 00 00", false},
        {"cut off", "01 01 03 F4 01 08", false},
        {"nothing", "", false},
    };
    const TVerzeSouboruScope OldFile(400); // an option has versions of its own
    for (const auto &Case : Cases) {
        const auto Choice = Create<Tqrv_UserChoice>();
        TReader Reader(QByteArray::fromHex(Case.Bytes));
        EXPECT_EQ(Choice->Load(Reader), Case.Loads) << Case.Name;
        if (Case.Loads) {
            EXPECT_TRUE(Choice->UzivatelPozaduje && Choice->VolbaViditelna) << Case.Name;
            EXPECT_EQ(Reader.Position(), QByteArray::fromHex(Case.Bytes).size()) << Case.Name;
        }
    }
}
