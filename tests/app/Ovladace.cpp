/*
 * Checks that a company's name, postal code and town fill one edit line, and its tool tip two
 * lines.
 */
#include "Ovladace.h"

#include "Firmy.h"
#include "qrv_vcl_Edit.h"

#include <gtest/gtest.h>

TEST(Ovladace, ShowACompanyInOneLine)
{
    TFirma Firma;
    Firma.Nazev = "Vzor s.r.o.";
    Firma.PSC = "110 00";
    Firma.Mesto = "Praha";
    Tqrv_vcl_Edit Edit;
    ZobrazAdresuFirmy(Edit, Firma);
    EXPECT_EQ(Edit.text(), "Vzor s.r.o., 110 00 Praha");
    EXPECT_EQ(Edit.toolTip(), "Vzor s.r.o.\n110 00 Praha");
}
