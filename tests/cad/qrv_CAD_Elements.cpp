/*
 * Tests scene elements, which hold parameters by name and turn into graphics objects. An ordinary
 * element needs a library for that, while a dimension builds its object alone and passes on its
 * number, colour, layer and style. The written parameters and attributes are compared as whole
 * texts, so their order and rounding count too.
 */
#include "qrv_CAD_Elements.h"

#include <gtest/gtest.h>

static std::string Radky(const QStringList &ARadky)
{
    return ARadky.join('\n').toStdString();
}

TEST(Elements, HoldParametersByName)
{
    TElementSceny Element("Kanal");
    Element.NastavParametrR("Sirka", 5);
    Element.NastavParametrS("SIRKA", "pět");
    Element.NastavParametrB("Dvere", true);
    Element.NastavParametrR("delka", 0.12345);
    Element.NastavParametr("Profil", {_t2D_points_array, {{1, 2, 0}, {300, 0.6, 0}}});
    Element.Poloha({100, 0, 2.5}, {.Z = 90});
    // Parameters come sorted by name, whatever order they were set in. Numbers keep three
    // decimals, and points lose Z and are padded to three digits after rounding, so 0.6 becomes
    // 001.
    EXPECT_EQ(Radky(Element.WriteParameters()), "KANAL\n"
                                                "X,Y,Z\t100\t0\t2.5\n"
                                                "FiX, FiY, FiZ\t0\t0\t90\n"
                                                "--------------------\n"
                                                "DELKA=\t0.123\n"
                                                "DVERE=\t1\n"
                                                "PROFIL=\t(001 ; 002) ; (300 ; 001)\n"
                                                "SIRKA=\tpět");

    Element.PridejAtribut("BLOK", "Název", "Kanál", true, {1, 2, 3.25});
    // Coordinates keep one decimal, and the tie 3.25 goes up to 3.3.
    EXPECT_EQ(Radky(Element.SeznamAtributu.Lines()), "BLOK\tNázev\tKanál\t1\t1.0\t2.0\t3.3");
}

TEST(Elements, BuiltInOnesNeedNoComponent)
{
    Tqrv_CAD_Objects Objekty;
    // Without a library the element has no drawing, and the list must stay untouched.
    EXPECT_FALSE(TElementSceny("KANAL").TranslateElementsToGraphicsObjects(nullptr, Objekty));
    EXPECT_TRUE(Objekty.empty());

    TKota Kota({0, 0, 0}, {100, 0, 0}, {0, 0, -1}, 8, "N", "100", /*AColorLine=*/-12, clWhite);
    Kota.ID = 7;
    Kota.Styl.FontSize = 6;
    Kota.UzivatelskeParametry.SetValue("$LAYER", "Koty");
    ASSERT_TRUE(Kota.TranslateElementsToGraphicsObjects(nullptr, Objekty));
    const auto &Dimension = dynamic_cast<const TDimension &>(*Objekty.at(0));
    EXPECT_EQ(Dimension.ZarizeniID, 7);
    EXPECT_EQ(Dimension.Parametry.ColorPen, clRed);
    EXPECT_EQ(Dimension.Parametry.Hladina, "KOTY");
    EXPECT_EQ(Dimension.KotovaciCara, (Tqrv_Point3D{100, 0, 0}));
    // The unit direction times the distance of 8.
    EXPECT_EQ(Dimension.KotovaciCaraOdstup, (Tqrv_Vector_3D{0, 0, -8}));
    EXPECT_EQ(Dimension.Styl.FontSize, 6);
    EXPECT_EQ(Dimension.Styl.FontSizeMin, 4);
}
