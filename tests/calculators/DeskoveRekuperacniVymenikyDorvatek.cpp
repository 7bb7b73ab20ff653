#include "DeskoveRekuperacniVymenikyDorvatek.h"

#include <gtest/gtest.h>

TEST(DeskoveRekuperacniVymenikyDorvatek, FindsItsLibraryAndDoesWithoutIt)
{
    EXPECT_TRUE(NactiKnihovnuVexolan("vexolan.dll"));
    EXPECT_FALSE(NactiKnihovnuVexolan("vexolan2.dll"));
}
