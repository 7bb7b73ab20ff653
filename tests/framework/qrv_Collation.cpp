/*
 * Checks the comparison of texts and the weight of single characters behind it. Sorting, equality
 * and the weights themselves are tested separately.
 */
#include "qrv_Collation.h"

#include <gtest/gtest.h>
#include <set>

TEST(Collation, SortsInCzechOrder)
{
    // Ch has no place of its own: Chata stands before Čára and Hala. Digits follow the letters.
    const QStringList Sorted = {"",     "-5",  " a",    "Cena", "cenaa", "Chata", "Čára", "Dům",
                                "Hala", "Žák", "Ωmega", "Яма",  "\r",    "10",    "2"};
    QStringList Texts(Sorted.rbegin(), Sorted.rend());
    std::sort(Texts.begin(), Texts.end(),
              [](const QString &A, const QString &B) { return CompareTextsCollated(A, B) < 0; });
    EXPECT_EQ(Texts.join('|'), Sorted.join('|'));
}

TEST(Collation, FoldsPlainLettersOnly)
{
    EXPECT_EQ(CompareTextsCollated(u"cena", u"CENA"), 0);
    // The small accented letter stays behind its capital here, while plain c and C count as equal.
    EXPECT_EQ(CompareTextsCollated(u"čas", u"Čas"), 1);
    EXPECT_EQ(CompareTextsCollatedCase(u"cena", u"Cena"), 1);
    EXPECT_EQ(CompareTextsCollatedCase(u"cena", u"cen"), 1);
}

TEST(Collation, EveryCodeUnitHasItsOwnPlace)
{
    const std::pair<char16_t, quint32> Rows[] = {
        {u'\'', 0},  {u' ', 43},  {u'A', 153}, {u'a', 154}, {u'Á', 158}, {u'B', 176}, {u'C', 178},
        {u'Č', 184}, {u'D', 186}, {u'E', 194}, {u'É', 200}, {u'Ě', 206}, {u'H', 221}, {u'I', 223},
        {u'R', 295}, {u'Ř', 301}, {u'S', 303}, {u'Š', 310}, {u'Z', 353}, {u'Ž', 359}, {u'ž', 360},
        {u'Α', 361}, {0, 665},    {u'0', 697}, {u'9', 706}};
    for (const auto &[Char, Weight] : Rows)
        EXPECT_EQ(CollationWeight(Char), Weight) << int(Char);

    // A set drops duplicates, so its full size proves that no two of the 65536 code units share a
    // weight.
    std::set<quint32> Weights;
    for (int Code = 0; Code < 0x10000; ++Code)
        Weights.insert(CollationWeight(QChar(Code)));
    EXPECT_EQ(Weights.size(), 0x10000u);
}
