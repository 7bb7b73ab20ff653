#include "qrv_LangVersions.h"

#include <gtest/gtest.h>

TEST(LangVersions, TextsWithoutAStoreAreTheirDefaults)
{
    EXPECT_EQ(GetLangText("TextChyba", "Chyba"), "Chyba");
    EXPECT_EQ(GetLangText("TextChyba"), "");
    EXPECT_EQ(GetLangTextItem("TextStrana", 1, "levá", "CZ"), "levá");
    EXPECT_EQ(GetSecondaryLangText("TextKus", "kus", 3), "kus");
}

TEST(LangVersions, ExpandsReferences)
{
    const std::pair<const char *, const char *> Cases[] = {
        {"a $(TextCena:Cena) b", "a Cena b"},
        {"$(textCena:Cena $(TextMena:v Kč)) bez DPH", "Cena v Kč bez DPH"},
        {"$(TextCena)", ""},
        {"$(TextKus:%scount ks %s;%scount=3;%S=oceli)", "3 ks oceli"},
        {"$(TextCena:Cena", "$(TextCena:Cena"},
        {"$(DataPath) a###13b###0", "$(DataPath) a\rb"}};
    for (const auto &[Text, Expanded] : Cases)
        EXPECT_EQ(ExpandTextTemplates(Text), Expanded) << Text;
    EXPECT_EQ(ExpandTextTemplates("$(TextAdresa:Ulice\rMěsto;$LINE=-1)"), "Město");
    EXPECT_EQ(ExpandTextTemplatesIn("$(TextCena:Cena)", "EN"), "Cena");
}
