/*
 * Tests the functions that tell what the library offers: the list of models, the accessories and
 * the plate data of a model. The caller owns the buffers, so the tests fill them with a marker and
 * check where the writing stops.
 */
#include "Calls.h"

TEST(CatalogueQueries, ListTheModels)
{
    auto *GetProducts = Vexolan().Function<decltype(GET_PRODUCTS)>("GET_PRODUCTS@4");
    ASSERT_TRUE(GetProducts);
    // 1409 characters, the closing zero and one marker that must survive.
    QByteArray Text(1411, 'x');
    EXPECT_EQ(GetProducts(Text.data()), Text.data());
    // The length is given because the text contains a zero byte, at which it would otherwise end.
    EXPECT_TRUE(Text.endsWith(QByteArray("VOT+15, DORVATEK, Counterflow heat exchanger\r\n\0x", 48)));

    const QList<QByteArray> Lines = Text.split('\n');
    EXPECT_EQ(Lines.size(), 32); // the last one is the rest behind the list
    EXPECT_EQ(Lines[0], "DORVATEK\r");
    EXPECT_EQ(Lines[1], "VOX+23, DORVATEK, Counterflow heat exchanger\r");
    EXPECT_EQ(Lines[4], "VOX+39-XXX-22, DORVATEK, Counterflow heat exchanger\r");
    EXPECT_EQ(GetProducts(nullptr), nullptr);
}

TEST(CatalogueQueries, ListNoAccessories)
{
    auto *GetAccessory = Vexolan().Function<decltype(GET_ACCESSORY)>("GET_ACCESSORY@8");
    ASSERT_TRUE(GetAccessory);
    QByteArray Text(12, 'x');
    EXPECT_EQ(GetAccessory(nullptr, Text.data()), Text.data());
    EXPECT_EQ(Text, QByteArray("DORVATEK\r\n\0x", 12));
}

TEST(CatalogueQueries, TellThePlateDataOfAModel)
{
    auto *GetStandards = Vexolan().Function<decltype(GET_STANDARDS)>("GET_STANDARDS@24");
    ASSERT_TRUE(GetStandards);
    // The 7s at both ends show that only elements 1 to 4 are written; an unknown or null model
    // gets zeros there.
    const std::pair<const char *, std::vector<double>> Cases[] = {
        {"VOX+53", {7, 533, 758, 0.1, 2.4, 7}},
        {"VOX+53-XXX-22", {7, 533, 758, 0.1, 2.2, 7}},
        {"VOT+15", {7, 151, 496, 0.1, 3.2, 7}},
        {"vox+53", {7, 0, 0, 0, 0, 7}},
        {nullptr, {7, 0, 0, 0, 0, 7}}};
    for (const auto &[Model, Expected] : Cases) {
        std::vector<double> Standards(6, 7);
        GetStandards(nullptr, nullptr, Model, nullptr, nullptr, Standards.data());
        EXPECT_EQ(Standards, Expected) << (Model ? Model : "null");
    }
}
