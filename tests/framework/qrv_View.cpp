#include "qrv_View.h"
#include "Files.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

// Each column as "name|header|visible length|alignment|merge|view type".
static QStringList Columns(const Tqrv_View &AView)
{
    QStringList Result;
    for (const auto *Field : AView.GetFields().Objects<Tqrv_DataField>())
        Result += QString("%1|%2|%3|%4|%5|%6")
                      .arg(Field->name, Field->HeaderName)
                      .arg(Field->VisibleLength)
                      .arg(Field->Alignment)
                      .arg(Field->MergeToRight)
                      .arg(Field->ViewType);
    return Result;
}

TEST(View, ShowsTheColumnsOfATable)
{
    Tqrv_View View;
    EXPECT_EQ(View.GetRecordCount(), 0);
    EXPECT_EQ(View.GetValue(1, "ID"), "");
    {
        Tqrv_Data Data;
        Data.InsertFields({"ID", "NAME", "CITY"});
        Data.InsertRecords({{"1", "$(TextFirma:Firma)", "Brno"}, {"2", "", "Praha"}});
        View.Data = &Data;
        View.InsertFieldsFromData(&Data);
        View.InsertField("price", "Cena", 8, /*AAlignment=*/1, /*AIndex=*/1);
        View.DeleteFields({"city"});
        EXPECT_EQ(View.GetFields().Lines(), QStringList({"PRICE", "ID", "NAME"}));
        EXPECT_EQ(View.GetFieldIndex("name"), 3);
        EXPECT_EQ(View.GetContent()[1], "\t2\t");
        EXPECT_EQ(View.DataToStringList()[1], "2\t");

        View.EmptyRecordsEndCount = 2;
        EXPECT_EQ(View.GetRecordCount(), 4);
        EXPECT_EQ(View.GetValue(4, "ID"), "");
        View.OnGetFieldValue = [](const Tqrv_DataPlace &APlace, QString &AValue) {
            AValue += QString(" %1").arg(APlace.FieldNumber);
        };
        EXPECT_EQ(View.GetValue(2, "CITY"), "Praha 0");
        View.SetValue(2, "ID", "5");
        EXPECT_EQ(View.FindValue("5", "ID"), 2);
    }
    EXPECT_EQ(View.GetRecordCount(), 0);
}

TEST(View, GivesTheLookOfACell)
{
    Tqrv_View View;
    const auto AlignOf = [&](const QString &AName) {
        Tqrv_CellProperties Cell{.Align = Tqrv_MyAlign::alRight};
        View.GetValueProperties(1, AName, Cell);
        return Cell.Align;
    };
    View.InsertField("A", "", 5, 1);
    View.InsertField("B", "", 5, 7);
    EXPECT_EQ(AlignOf("A"), Tqrv_MyAlign::alCenter);
    EXPECT_EQ(AlignOf("B"), Tqrv_MyAlign::alRight);
    View.OnGetCellProperties = [](int, const QString &, Tqrv_CellProperties &ACell) {
        ACell.Align = Tqrv_MyAlign::alLeft;
    };
    EXPECT_EQ(AlignOf("A"), Tqrv_MyAlign::alLeft);
    EXPECT_EQ(AlignOf("NONE"), Tqrv_MyAlign::alRight);
}

TEST(View, KeepsItsColumnsInAFile)
{
    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("sloupce.txt");
    Tqrv_View View;
    View.InsertField("NAME", "Název", 20);
    View.InsertField("ID", "číslo\rpoložky", 5, 2);
    ASSERT_TRUE(View.SaveToFile(FileName));
    QByteArray Bytes;
    ReadWholeFile(FileName, Bytes);
    EXPECT_EQ(Bytes, "NAME\tN\xE1zev\t20\t0\r\nID\t\xE8\xEDslo<13>polo\x9Eky\t5\t2\r\n");

    Tqrv_View Loaded;
    EXPECT_TRUE(Loaded.LoadFromFile(FileName));
    EXPECT_EQ(Columns(Loaded), Columns(View));
    EXPECT_FALSE(Loaded.LoadFromFile("none.txt"));
    EXPECT_EQ(Loaded.GetFieldCount(), 0);
}

TEST(View, IsStoredWithAForm)
{
    Tqrv_View View;
    View.InsertField("NAME", "Název", 20, 1);
    View.InsertField("ID", "", 300);
    View.GetField("NAME")->MergeToRight = true;
    View.GetField("ID")->ViewType = 3;
    TWriter Writer;
    View.Save(Writer);
    const auto Loaded = [](const QByteArray &ABytes) {
        TReader Reader(ABytes);
        Tqrv_View Result;
        Result.Load(Reader);
        return Columns(Result);
    };
    EXPECT_EQ(Loaded(Writer.Bytes()), QStringList({"NAME|Název|20|1|1|0", "ID||300|0|0|3"}));

    // The older form has neither version nor view types.
    const QByteArray Old("\1\6\3\"A\"\6\3\"a\"\2\5\2\2\x8"
                         "\6\3\"B\"\6\3\"b\"\2\6\2\0\x9"
                         "\0",
                         32);
    EXPECT_EQ(Loaded(Old), QStringList({"A|a|5|2|0|0", "B|b|6|0|1|0"}));
    EXPECT_EQ(Loaded(Old.chopped(2)), QStringList("A|a|5|2|0|0"));
    EXPECT_EQ(Loaded(QByteArray(Old).replace(11, 2, "\x9")), QStringList("B|b|6|0|1|0")); // no number
    EXPECT_EQ(Loaded({}), QStringList());
}
