/*
 * Reads a small table of settings, where each row is a key and each further column a variant, and
 * checks lookup by key or row number and conversion to numbers.
 */
#include "Navrhar_S_LokalniNastaveni.h"

#include <gtest/gtest.h>

TEST(LokalniNastaveni, ReadsTheChosenVariant)
{
    TLokalniHodnotyData Data;
    // The decimal comma of 250,5 is read as 250.5.
    Data.ReadFromLines({"ID\tVALUE_CZ\tVALUE_SK", "Company_Name\tVzduch\tVzduch SK",
                        "Air_Flow_Min\t250,5\t300", "calculate_ERP\t1\t0"});
    Data.ZvoleneLokalniNastaveniID = "CZ";
    // Spaces around the key and its case do not matter.
    EXPECT_EQ(Data.GetValue(" company_name "), "Vzduch");
    EXPECT_EQ(Data.GetValue("Company_Name", "VALUE_SK"), "Vzduch SK");
    EXPECT_EQ(Data.GetValue(1), "Vzduch");
    EXPECT_EQ(Data.GetValue(1, "ID"), "Company_Name");
    EXPECT_EQ(Data.GetValueFloat("Air_Flow_Min"), 250.5);
    EXPECT_EQ(Data.GetValueInteger("calculate_ERP"), 1);
    EXPECT_TRUE(Data.GetValueBool("calculate_ERP"));

    Data.ZvoleneLokalniNastaveniID = "SK";
    EXPECT_EQ(Data.GetValueInteger("Air_Flow_Min"), 300);
    EXPECT_FALSE(Data.GetValueBool("calculate_ERP"));
    // A missing key or column gives an empty value, not an error.
    EXPECT_EQ(Data.GetValue("missing"), "");
    EXPECT_EQ(Data.GetValueFloat("Air_Flow_Min", "VALUE_PL"), 0);
}
