/*
 * Exercises views that hold no records of their own. A filter shows chosen records of a table or
 * of another filter, numbers them from 1 and passes changes on to its source, and a deletion at
 * any level must reach the filters that share the table. The last test covers a table whose
 * records are the items of a list, with values supplied by events. The fixture gives the filter
 * tests five contacts, split into companies and persons.
 */
#include "qrv_DataFilter.h"
#include "qrv_DataDirect.h"
#include "SampleObjects.h"

#include <gtest/gtest.h>

// The values of a field in the active order: "a b c".
static QString Column(const Tqrv_Data &AData, const QString &AField)
{
    QStringList Values;
    for (int I = 1; I <= AData.GetRecordCount(); ++I)
        Values += AData.GetValue(I, AField);
    return Values.join(' ');
}

// Companies and persons in one table, each shown through a filter of its own.
class DataFilter : public testing::Test {
protected:
    DataFilter()
    {
        Contacts.InsertFields({"TYPE", "NAME", "COMPANY", "OK", "PAID"});
        Contacts.InsertRecords({{"COMPANY", "Vzduch", "1", "X", ""},
                                {"PERSON", "Nováková", "1", "", "T"},
                                {"COMPANY", "Klima", "2", "", ""},
                                {"PERSON", "Adam", "2", "x", "1"},
                                {"PERSON", "Malá", "1", "N", ""}});
        // Created in the source, since the filters below choose their order from its indexes by
        // name.
        Contacts.CreateIndex("NAME");
        Companies.SetSourceData(&Contacts);
        Companies.SetFilter("COMPANY", "TYPE");
        Persons.SetSourceData(&Contacts);
        Persons.SetFilter("PERSON", "TYPE");
    }

    // Declared before the filters, so it is destroyed after them.
    Tqrv_Data Contacts;
    Tqrv_DataFilter Companies;
    Tqrv_DataFilter Persons;
};

TEST_F(DataFilter, EveryFilterFollowsADeletion)
{
    Tqrv_DataFilter Found; // a window's own choice of the persons
    // A filter over a filter: a deletion has to pass through Persons to reach it.
    Found.SetSourceData(&Persons);
    Found.SetFilter("1", "COMPANY");
    Tqrv_DataFilter All;
    All.SetSourceData(&Contacts);
    All.SetIndex("NAME");
    EXPECT_EQ(Column(Found, "NAME"), "Nováková Malá");

    // Record 1 of this filter is Vzduch. It leaves the table itself, so the filter without a
    // condition loses it too, and the numbers behind it shift in the others.
    Companies.DeleteRecord(1);
    EXPECT_EQ(Column(Companies, "NAME"), "Klima");
    EXPECT_EQ(Column(Persons, "NAME"), "Nováková Adam Malá");
    EXPECT_EQ(Column(Found, "NAME"), "Nováková Malá");
    EXPECT_EQ(Column(All, "NAME"), "Adam Klima Malá Nováková");

    Found.SetActiveRecord(2);
    Found.DeleteRecord(1);
    EXPECT_EQ(Column(Persons, "NAME"), "Adam Malá");
    EXPECT_EQ(Column(Found, "NAME"), "Malá");
    // Malá was active as record 2 and stays active as record 1 after Nováková is gone.
    EXPECT_EQ(Found.GetActiveRecord(), 1);
    Contacts.DeleteRecord(1);
    EXPECT_EQ(Column(Companies, "NAME"), "");
    EXPECT_EQ(Column(All, "NAME"), "Adam Malá");

    Contacts.DeleteAllRecords();
    EXPECT_EQ(Found.GetRecordCount() + Persons.GetRecordCount() + All.GetRecordCount(), 0);
}

TEST_F(DataFilter, HasTheOrderOfTheSourceIndexes)
{
    EXPECT_TRUE(Persons.SetIndex("NAME"));
    EXPECT_EQ(Column(Persons, "NAME"), "Adam Malá Nováková");
    // Absolute numbers count within the filter: Nováková is its first record but the second of
    // Contacts.
    EXPECT_EQ(Persons.GetValueAbs(1, "NAME"), "Nováková");
    // Record 3 is Nováková in this order. Under the new name it moves to place 2, which is the
    // result.
    EXPECT_EQ(Persons.SetValue(3, "NAME", "Bílá"), 2);
    EXPECT_EQ(Column(Persons, "NAME"), "Adam Bílá Malá");

    // Appended records stand last until a value changes.
    Persons.InsertRecord({"TYPE=PERSON", "NAME=Aneta"});
    EXPECT_EQ(Column(Persons, "NAME"), "Adam Bílá Malá Aneta");
    EXPECT_EQ(Column(Companies, "NAME"), "Vzduch Klima");
    EXPECT_EQ(Contacts.GetRecordCount(), 6);

    // Another index may go; theirs stays the active one.
    Contacts.CreateIndex("COMPANY");
    Contacts.DeleteIndex("NAME");
    Contacts.CreateIndex("NAME");
    Persons.SetFilter("PERSON", "TYPE");
    EXPECT_EQ(Column(Persons, "NAME"), "Adam Aneta Bílá Malá");

    // The chosen function reads the record that it is asked about.
    Persons.SetFilter([](const Tqrv_Data &AData, int ARecordNumber, int AAbsRecordNumber) {
        // Both numbers must lead to the same record, whichever of them the function uses.
        EXPECT_EQ(AData.GetValue(ARecordNumber, "NAME"), AData.GetValueAbs(AAbsRecordNumber, "NAME"));
        return AData.GetValue(ARecordNumber, "NAME").startsWith('A');
    });
    EXPECT_EQ(Column(Persons, "NAME"), "Adam Aneta");
}

TEST_F(DataFilter, ChoosesByValues)
{
    Tqrv_DataFilter Filter;
    Filter.SetSourceData(&Contacts);
    const auto Found = [&](auto... AFilter) {
        Filter.SetFilter(AFilter...);
        return Column(Filter, "NAME");
    };
    // Names for the third and fourth arguments of SetFilter: false asks for a part of the value
    // instead of the whole, and false keeps the former choice and narrows it.
    constexpr bool Contains = false, Narrow = false;
    EXPECT_EQ(Found(2, "COMPANY"), "Klima Adam");
    EXPECT_EQ(Found("PERSON", "TYPE", /*ITotalEqual=*/true, Narrow), "Adam");
    EXPECT_EQ(Found("l", "NAME", Contains), "Klima Malá");
    // An empty text is not taken as part of every name; it chooses nothing.
    EXPECT_EQ(Found("", "NAME", Contains), "");
    EXPECT_EQ(Found(true, "OK"), "Vzduch"); // no small letters
    // With several fields, one true value is enough: X for Vzduch, T for Nováková and 1 for Adam.
    EXPECT_EQ(Found(true, QStringList({"OK", "PAID"})), "Vzduch Nováková Adam");
    // No such field exists, so the choice of the line before stays in force.
    EXPECT_EQ(Found(false, "NONE"), "Vzduch Nováková Adam");
    Filter.SetFilterEmptyValues("OK", /*IEmpty=*/true);
    EXPECT_EQ(Column(Filter, "NAME"), "Nováková Klima");
    Filter.ClearFilter();
    EXPECT_EQ(Filter.GetRecordCount(), 5);
}

TEST_F(DataFilter, TellsWhenAnotherRecordBecomesActive)
{
    QString Heard;
    Persons.OnSetActiveRecord = [&](int ARecordNumber, int) {
        Heard += Persons.GetValue(ARecordNumber, "NAME") + ' ';
    };
    Persons.SetFilter("Adam", "NAME");
    Persons.SetFilter("2", "COMPANY", /*ITotalEqual=*/true, /*AClear=*/false);
    Persons.SetActiveRecord(0);
    // The first filter makes Adam active. The second keeps him, so nothing is reported, and moving
    // to record 0 adds an empty name with its space.
    EXPECT_EQ(Heard, "Adam  ");
}

TEST_F(DataFilter, MarksAndEditsRecordsOfTheSource)
{
    Persons.SetRecordMark(2, 7);
    Contacts.SetRecordMark(1, 7);
    EXPECT_EQ(Contacts.GetRecordMark(4), 7);
    // Record 1 of Contacts has the same mark but is a company, so the filter does not count it.
    EXPECT_EQ(Persons.GetRecordMarksCount(7), 1);

    Persons.SetActiveRecord(3);
    EXPECT_EQ(Persons.GetValue(-1, "NAME"), "Malá");
    Persons.Edit();
    Persons.SetValue(-1, "NAME", "Velká");
    EXPECT_EQ(Persons.GetValue(-1, "NAME"), "Velká");
    Persons.Post();
    EXPECT_EQ(Contacts.GetValue(5, "NAME"), "Velká");
    Persons.Insert();
    EXPECT_EQ(Persons.GetValue(-1, "NAME"), "");
    Persons.SetValue(-1, "NAME", "Nová");
    Persons.Post();
    // The new record belongs to the filter through which it was inserted, although its TYPE was
    // left empty.
    EXPECT_EQ(Column(Persons, "NAME"), "Nováková Adam Velká Nová");

    EXPECT_EQ(Persons.GetValueAbs(9, "NAME"), "");
    Persons.SetValueAbs(9, "NAME", "nobody");
    // The result is the number in Contacts, which had six records. The copy does not join the
    // filter, whose count stays at 4.
    EXPECT_EQ(Persons.DuplicateRecord(1), 7);
    EXPECT_EQ(Persons.GetRecordCount(), 4);
    Contacts.InsertDirectFields({"SHOWN"});
    QStringList Lines;
    Persons.SaveToLines(Lines, /*AIncludeHeader=*/true, /*AIncludeCommentLine=*/false);
    EXPECT_EQ(Lines.mid(0, 2),
              QStringList({"TYPE\tNAME\tCOMPANY\tOK\tPAID\tSHOWN\t", "PERSON\tNováková\t1\t\tT\t\t"}));
}

TEST_F(DataFilter, OutlivesItsSource)
{
    auto Source = std::make_unique<Tqrv_Data>();
    Source->InsertFields({"ID"});
    Source->InsertRecords({{"1"}});
    Persons.SetSourceData(Source.get());
    // A new source drops the former condition; PERSON in TYPE would find nothing here.
    EXPECT_EQ(Column(Persons, "ID"), "1");
    Source.reset();
    // With the source gone the filter acts as an empty table: counts and insertion give 0, and the
    // calls below do nothing.
    EXPECT_EQ(Persons.GetRecordCount() + Persons.GetFieldCount() + Persons.InsertRecord({"ID=1"}), 0);
    EXPECT_FALSE(Persons.Save());
    Persons.SetFilter(1, "ID");
    Persons.SetValue(1, "ID", "1");
    EXPECT_EQ(Persons.GetValue(1, "ID"), "");
}

TEST(DataDirect, ShowsTheObjectsOfAList)
{
    TListObjects Parts;
    for (const char *Name : {"bolt", "nut", "fan"})
        Parts.Add(SamplePart(Name));
    Tqrv_DataDirect Data;
    Data.InsertFields({"NAME"});
    Data.SetList(&Parts);
    // Puts one record without a list item in front, so the list starts at record 2. Four empty
    // values make the three spaces below.
    Data.RecordAheadOfListCount = 1;
    EXPECT_EQ(Column(Data, "NAME"), "   ");
    Data.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &APlace, QString &AValue) {
        // The record ahead of the list has no item; the cast then gives null and the value becomes
        // a dash.
        const auto *Part = dynamic_cast<TSamplePart *>(APlace.ListItem);
        AValue = Part && APlace.FieldNumber == 1 ? Part->Name : "-";
    };
    Data.OnSetFieldValueToList = [](const Tqrv_DataListPlace &APlace, const QString &AValue) {
        dynamic_cast<TSamplePart &>(*APlace.ListItem).Name = AValue;
    };
    EXPECT_EQ(Column(Data, "NAME"), "- bolt nut fan");
    Data.SetValue(4, "NAME", "ash");
    EXPECT_EQ(Data.GetObjectAt<TSamplePart>(4)->Name, "ash");
    EXPECT_EQ(Data.GetObjectAt(5), nullptr);
    EXPECT_EQ(Data.FindValue("NUT", "NAME", {.OnlyEqual = true}), 3);
    Data.DeleteRecord(1); // it has none of its own

    Data.CreateIndex("NAME");
    Data.SetIndex("NAME");
    Data.SetActiveRecord(1);
    EXPECT_EQ(Data.GetValue(-1, "NAME") + ' ' + Column(Data, "NAME"), "- - ash bolt nut");

    Data.SetIndex({});
    Data.SetList(nullptr);
    Data.OnGetRecordCount = [](int &ACount) { ACount = 7; };
    // Without a list the handler supplies the count, and the record ahead is added to its 7.
    EXPECT_EQ(Data.GetRecordCount(), 8);
    auto *Lines = new Tqrv_StringList;
    Lines->AddObject("line", Parts.GetObjectAt(0));
    Data.SetStringList(Lines);
    // A string list supplies its attached objects, not its texts. Its single line counts instead
    // of the 7 from the handler.
    EXPECT_EQ(Column(Data, "NAME"), "- bolt");
    Data.FreeList();
    EXPECT_EQ(Data.GetStringList(), nullptr);
}
