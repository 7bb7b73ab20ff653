/*
 * Exercises an in-memory table of text values: reading and writing, events, the edit buffer,
 * indexes, searches and field definitions. Records have an absolute number, their place in
 * storage, and a record number, their place in the order of the active index; without an active
 * index the two agree. Most calls take the record number, and the tests read whole columns through
 * it to see order and content at once. Field, record and index changes must keep marks, the active
 * record and remembered search results in step, which the later tests check by mixing them.
 */
#include "qrv_Data.h"

#include "qrv_StringBaseUtils.h"

#include <gtest/gtest.h>
#include <random>

// Records as texts: "1;Praha" are the values of the fields in their order.
static void Fill(Tqrv_Data &AData, const QStringList &AFields, const QStringList &ARecords)
{
    // The fields come first, since the values of a record are assigned to them by position.
    AData.InsertFields(AFields);
    for (const QString &Record : ARecords)
        AData.InsertRecord(Record, ";");
}

// A field's values in the order of the active index.
static QString Column(const Tqrv_Data &AData, const QString &AField)
{
    QStringList Values;
    for (int I = 1; I <= AData.GetRecordCount(); ++I)
        Values += AData.GetValue(I, AField);
    // Empty values still add a separator, so a trailing or doubled space in an expected text
    // stands for an empty value.
    return Values.join(' ');
}

// The order of an index, as absolute record numbers.
static QString Order(const Tqrv_Data &AData, const QString &AIndex)
{
    const Tqrv_DataFieldIndex *Index = AData.GetIndex(AIndex);
    EXPECT_TRUE(Index && Index->HasLength(AData.GetRecordCount()));
    QStringList Numbers;
    for (int Position = 1; Index && Position <= AData.GetRecordCount(); ++Position) {
        Numbers += QString::number(Index->GetAbsRecordNumber(Position));
        // Both directions of the index must agree: going from a position to a record and back ends
        // at the same position. A record listed twice would fail here.
        EXPECT_EQ(Index->GetPosition(Index->GetAbsRecordNumber(Position)), Position);
    }
    return Numbers.join(' ');
}

// --- Values

TEST(Data, ValuesAreTextsConvertedWhenRead)
{
    Tqrv_Data Data;
    // The spaces around 12,5 are dropped on the way in, the decimal comma is understood when the
    // number is read, and 99999999999 does not fit an int and reads as 0.
    Fill(Data, {"id", "Hodnota"}, {"a;  12,5 ", "b;7", "c;ano", "d;ne", "e;", "f;99999999999"});
    EXPECT_EQ(Data.GetFieldName(1), "ID");
    EXPECT_EQ(Data.GetValue(1, "HODNOTA"), "12,5");
    EXPECT_EQ(Data.GetValueFloat("A", "Id", "hodnota"), 12.5);
    EXPECT_EQ(Data.GetValueInteger(2, "HODNOTA"), 7);
    EXPECT_EQ(Data.GetValueInteger(6, "HODNOTA"), 0);
    for (const auto &[Value, IsTrue] : {std::pair("ano", true),
                                        {"Pravda", true},
                                        {"x", true},
                                        {"1", true},
                                        {"*", true},
                                        {"yes", true},
                                        {"T", true},
                                        {"", false},
                                        {"ne", false},
                                        {"0", false},
                                        {"F", false}}) {
        Data.SetValue(1, "HODNOTA", Value);
        EXPECT_EQ(Data.GetValueBool(1, "HODNOTA"), IsTrue) << Value;
        // The same value is read once by record number and once by searching for a key, and both
        // ways must judge it alike.
        EXPECT_EQ(Data.GetValueBool("a", "ID", "HODNOTA"), IsTrue) << Value;
    }
}

TEST(Data, WhatIsNotThereIsEmptyAndTakesNothing)
{
    Tqrv_Data Data;
    Fill(Data, {"ID", "A"}, {"1;x"});
    Data.InsertDirectFields({"Primo"});
    for (const int Record : {0, 2, -1, -2, INT_MAX, INT_MIN}) {
        EXPECT_EQ(Data.GetValueAbs(Record, "A"), Record == -1 ? "x" : ""); // -1: the active record
        // Reading -1 gives the active record, but writing to it needs Edit or Insert first.
        // Without them this changes nothing, and the value is still x after the loop.
        Data.SetValue(Record, "A", "y");
        Data.SetRecordMark(Record, 1);
        Data.DeleteRecord(Record);
        EXPECT_EQ(Data.DuplicateRecord(Record), 0);
    }
    EXPECT_EQ(Data.GetValue(1, "NENI"), "");
    // An empty key, an unknown field and a direct field all find nothing, so the three texts add
    // up to an empty one.
    EXPECT_EQ(Data.GetValue("", "ID", "A") + Data.GetValue("1", "NENI", "A") +
                  Data.GetValue("1", "PRIMO", "A"),
              "");
    // Writing returns a record number, and 0 means that no value was stored.
    EXPECT_EQ(Data.SetValue("2", "ID", "A", "y") + Data.SetValueFloat(1, "NENI", 1), 0);
    EXPECT_EQ(Data.GetValue(1, "A"), "x");
    // Direct fields are numbered downwards from -1 and are not among those that GetField counts
    // from 1.
    EXPECT_EQ(Data.GetFieldIndex("primo"), -1);
    EXPECT_FALSE(Data.GetField(0) || Data.GetField(3) || Data.GetObjectAt(1));
}

TEST(Data, NumbersAreStoredWithTheDecimalsOfTheirField)
{
    Tqrv_Data Data;
    Data.InsertField(CreateDataField("Cena", "Cena", {.Decimals = 2}));
    Data.InsertRecords({{}});
    Data.SetValueFloat(1, "CENA", 12.5);
    EXPECT_EQ(Data.GetValue(1, "CENA"), "12.50");
    // The separator is applied when a number is written, so 12.50 has to be set again to become
    // 12,50.
    Data.DecimalSeparator = ",";
    Data.SetValueFloat(1, "CENA", 12.5);
    EXPECT_EQ(Data.GetValue(1, "CENA"), "12,50");
}

TEST(Data, EventsChangeValuesOnce)
{
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"2", "1"});
    Data.InsertDirectFields({"Primo"});
    Data.CreateIndex("A");
    Data.SetIndex("A");
    QStringList Events;
    const auto Log = [&](const Tqrv_DataPlace &APlace, QString &AValue) {
        Events += QString("%1/%2/%3%4=%5")
                      .arg(APlace.RecordNumber)
                      .arg(APlace.AbsRecordNumber)
                      .arg(APlace.FieldName)
                      .arg(APlace.FieldNumber)
                      .arg(AValue);
        // What the handler leaves in AValue is what gets stored or returned. Each pass adds one
        // mark, so a handler called twice for one access would show.
        AValue += "!";
    };
    Data.OnSetValue = Log;
    Data.SetValue(1, "A", "0");
    Data.InsertRecord({" a = 5 ", "PRIMO=6", "NENI=7"});
    Data.OnSetValue = nullptr;
    Data.OnGetValue = Log;
    EXPECT_EQ(Data.GetValue(1, "A"), "0!!");
    EXPECT_EQ(Data.GetValue(3, "primo"), "!");
    // The index makes the stored record 2 the first one, hence 1/2. Fields of a record being
    // inserted report 0/0 because it has no number yet, the direct field reports although it
    // stores nothing, and the unknown NENI is skipped. The stored 0! gains its second mark on
    // reading.
    EXPECT_EQ(Events.join(" "), "1/2/A1=0 0/0/A1= 5 0/0/Primo-1=6 1/2/A1=0! 3/3/primo-1=");
}

// --- Fields and records

TEST(Data, FieldsComeAndGoWithTheirValues)
{
    Tqrv_Data Data;
    Fill(Data, {"A", "B", "C"}, {"1;2;3", "4;5;6"});
    // The result is not needed. The search gives the table a chance to remember column C, which
    // the deletion of B then moves from third to second place.
    Data.GetValue("6", "C", "A");
    Data.DeleteField("b");
    EXPECT_EQ(Data.GetValue("6", "C", "A"), "4"); // C is now the second one
    Data.InsertField(CreateDataField("D"));
    Data.SetValue(1, "D", "nová");
    EXPECT_EQ(Column(Data, "A") + "|" + Column(Data, "C") + "|" + Column(Data, "D"), "1 4|3 6|nová ");

    Tqrv_Data Copy;
    Fill(Copy, {"X"}, {"1"});
    // The structure replaces the field X and its record as well, so the two records copied next
    // are the first ones, and the single one after them gets number 3.
    Copy.CopyStructure(&Data);
    EXPECT_EQ(Copy.GetFields().Lines().join(' '), "A C D");
    EXPECT_EQ(Copy.InsertAllRecordsFrom(&Data), 2);
    EXPECT_EQ(Copy.InsertRecordFrom(&Data, 1), 3);
    // Overwrites record 2, whose C was 6, with the source's first record, so that C is 3 in all
    // three.
    Copy.CopyRecord(2, &Data, 1);
    EXPECT_EQ(Column(Copy, "C"), "3 3 3");
    Copy.CopyStructure(nullptr);
    EXPECT_EQ(Copy.GetFieldCount() + Copy.GetRecordCount(), 0);
}

TEST(Data, DeletionKeepsMarksAndTheActiveRecord)
{
    struct TListener : Iqrv_DataListener {
        void AfterDeleteRecord(int AAbsRecordNumber) override { Heard += QString::number(AAbsRecordNumber); }
        void AfterDeleteAllRecords() override { Heard += "*"; }
        QString Heard;
    } Listener;
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"a", "b", "c", "d", "e"});
    Data.AddListener(&Listener);
    for (int I = 1; I <= 5; ++I)
        Data.SetRecordMark(I, 10 * I);
    Data.SetActiveRecord(4);
    // The records behind the deleted one move up with their marks: the marks become 10 30 40 50,
    // and the active d goes from 4 to 3.
    Data.DeleteRecord(2);
    EXPECT_EQ(Data.GetRecordMark(2), 30);
    EXPECT_EQ(Data.GetValue(-1, "A"), "d");
    EXPECT_EQ(Data.GetRecordMarksCount(50), 1);
    Data.ResetRecordMarks(50);
    EXPECT_EQ(Data.GetRecordMark(4), 0);
    EXPECT_EQ(Data.GetRecordMark(3), 40);
    EXPECT_EQ(Data.GetValue(Data.DuplicateRecord(1), "A"), "a");

    Data.DeleteAllRecords();
    Data.UpDateRecordNumber();
    EXPECT_EQ(Data.GetActiveRecord(), 0);
    Data.InsertRecord({"A=nový"});
    // Marks do not outlive their records: the new record 1 must not inherit the 10 of the old one.
    EXPECT_EQ(Data.GetRecordMark(1), 0);
    Data.RemoveListener(&Listener);
    // The listener has been removed, so Heard keeps one number for the single deletion and one
    // star for the deletion of all.
    Data.ClearAll();
    EXPECT_EQ(Listener.Heard, "2*");
}

TEST(Data, TheActiveRecordMovesInTheActiveOrder)
{
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"c", "a", "b"});
    Data.CreateIndex("A");
    Data.SetIndex("a");
    QString Events;
    Data.OnSetActiveRecord = [&](int ARecordNumber, int AAbsRecordNumber) {
        Events += QString("%1/%2 ").arg(ARecordNumber).arg(AAbsRecordNumber);
    };
    Data.First();
    // Already at the first record, so neither the place nor the event log changes. The same holds
    // for Next after Last.
    Data.Previous();
    Data.Next();
    Data.Last();
    Data.Next();
    Data.SetActiveRecord("A", "A");
    // The handler may set either number and the other follows from it: record number 2 leads to
    // absolute 3, and below, absolute 1 leads to record number 3. Both moves are reported through
    // OnSetActiveRecord too.
    Data.OnGetActiveRecord = [](int &ARecordNumber, int &) { ARecordNumber = 2; };
    EXPECT_EQ(Data.GetActiveRecord(), 2);
    Data.OnGetActiveRecord = [](int &, int &AAbsRecordNumber) { AAbsRecordNumber = 1; };
    EXPECT_EQ(Data.GetActiveRecord(), 3);
    EXPECT_EQ(Events, "1/2 2/3 3/1 1/2 2/3 3/1 ");
}

TEST(Data, TheEditBufferChangesNothingUntilPost)
{
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"b", "a", "c"});
    Data.CreateIndex("A");
    Data.SetIndex("A");

    Data.Insert();
    Data.Insert();
    // After two Insert calls, -1 addresses the first new record and -2 the second. The table
    // itself shows neither until Post appends them in that order.
    Data.SetValue(-1, "A", "x");
    Data.SetValue(-2, "A", "y");
    EXPECT_EQ(Data.GetValue(-2, "A") + Column(Data, "A"), "ya b c");
    Data.Post();
    EXPECT_EQ(Column(Data, "A"), "a b c x y");

    Data.SetActiveRecord(1);
    Data.Edit();
    Data.SetActiveRecord(2);
    Data.Edit(); // begins anew
    Data.SetValue(-1, "A", "B");
    // Deleting a in front of the edited record shifts its number. Post must still write B to the
    // record that was being edited, not to the one now standing at the old number.
    Data.DeleteRecord(1);
    Data.Post();
    EXPECT_EQ(Column(Data, "A"), "B c x y");

    Data.Edit();
    Data.SetValue(-1, "A", "ztracená");
    Data.DeleteRecord(Data.GetActiveRecord());
    // The edited record is gone, so its buffer has nowhere to go and is dropped. After Cancel
    // below there is nothing to post either.
    Data.Post();
    Data.Edit();
    Data.Cancel();
    Data.Post();
    EXPECT_EQ(Column(Data, "A"), "c x y");
}

// --- Indexes

static int CompareNumbers(const Tqrv_Data &, const QString &IValue1, const QString &IValue2, const QString &,
                          int, int)
{
    return CompareInt(TextToInteger(IValue1), TextToInteger(IValue2));
}

// By the field A, then by the other field: both records are read by the numbers that the comparison gets.
static int CompareAThenB(const Tqrv_Data &AData, const QString &IValue1, const QString &IValue2,
                         const QString &, int IRecord1, int IRecord2)
{
    const int Result = IValue1.compare(IValue2);
    return Result ? Result : AData.GetValue(IRecord1, "B").compare(AData.GetValue(IRecord2, "B"));
}

// Claims that the first value is smaller whichever way round the two are given, which no real
// order can satisfy.
static int CompareAsSmaller(const Tqrv_Data &, const QString &, const QString &, const QString &, int, int)
{
    return -1;
}

TEST(Data, IndexesOrderRecords)
{
    Tqrv_Data Data;
    Fill(Data, {"A", "B"}, {"b;10", "A;9", "a;10", "B;8", "a;9"});
    Data.CreateIndex("A");
    EXPECT_EQ(Order(Data, "A"), "2 3 5 1 4");
    EXPECT_TRUE(Data.CheckIndex("A"));
    // The index folds case and puts b;10 before B;8, while the plain comparison wants capitals
    // first.
    EXPECT_FALSE(Data.CheckIndex("A", CompareAThenB));
    Data.CreateIndex("A", Qt::CaseSensitive);
    // Case only decides between otherwise equal letters: the result is A a a B b, not A B a a b as
    // a comparison by character code gives below.
    EXPECT_EQ(Order(Data, "A"), "2 3 5 4 1");
    Data.CreateIndex("A", nullptr, Qt::DescendingOrder); // equal ones in reverse too
    EXPECT_EQ(Order(Data, "A"), "1 4 5 3 2");
    Data.CreateIndex("A", CompareAThenB);
    // B is compared as text here, so 10 comes before 9 and record 3 before record 5.
    EXPECT_EQ(Order(Data, "A"), "2 4 3 5 1");
    EXPECT_TRUE(Data.CheckIndex("A", CompareAThenB));
    Data.CreateIndex("B", CompareNumbers);
    EXPECT_EQ(Order(Data, "B"), "4 2 5 1 3");

    Data.CreateIndex("B", CompareAsSmaller); // contradicts itself
    // The sort cannot be right, but the index must still hold usable record numbers, up to its
    // last position.
    EXPECT_EQ(Data.GetIndex("B")->GetPosition(Data.GetIndex("B")->GetAbsRecordNumber(5)), 5);

    Data.CreateIndexMulti("dve", {{"A"}, {"B", Qt::DescendingOrder, CompareNumbers}});
    // The two records with a are decided by the second key, where 10 comes before 9 in descending
    // order of numbers.
    EXPECT_EQ(Order(Data, "DVE"), "2 3 5 4 1");
    // The same name in other letters replaces the index, which is why the count below is 3 and not
    // 4.
    Data.CreateIndexMulti("DVE", {{"B"}, {"A"}});
    EXPECT_EQ(Order(Data, "DVE"), "3 1 4 2 5");
    EXPECT_EQ(Data.GetIndexCount(), 3);

    // An event takes the value from another field of the record.
    Data.InsertDirectFields({"OBE"});
    Data.OnGetValue = [&](const Tqrv_DataPlace &APlace, QString &AValue) {
        // Limits the handler to the direct field, so that the reads of B and A inside it return
        // their own values. Records 1 to 5 give 10b, 9A, 10a, 8B and 9a.
        if (APlace.FieldNumber < 0)
            AValue = Data.GetValue(APlace.RecordNumber, "B") + Data.GetValue(APlace.RecordNumber, "A");
    };
    Data.CreateIndex("OBE");
    EXPECT_EQ(Order(Data, "OBE"), "3 1 4 2 5");
    Data.DeleteIndex("OBE");

    Data.CreateIndex("NENI");
    EXPECT_FALSE(Data.GetIndex("NENI") || Data.CheckIndex("NENI") || Data.CheckIndex(""));
}

TEST(Data, TheActiveIndexNumbersTheRecords)
{
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"c", "a", "b"});
    Data.CreateIndex("A");
    QStringList Events;
    Data.OnSortChanged = [&](const QString &AField) { Events += "<" + AField + ">"; };
    EXPECT_TRUE(Data.SetIndex("a"));
    EXPECT_EQ(Data.GetValue(1, "A") + Data.GetValueAbs(1, "A"), "ac");
    EXPECT_EQ(Data.GetRecordNumber(1), 3);
    EXPECT_EQ(Data.GetAbsRecordNumber(4), 0);
    // An unknown name also switches the active index off. Together with the empty name that
    // follows, it raises only one event.
    EXPECT_FALSE(Data.SetIndex("NENI"));
    EXPECT_EQ(Data.GetActiveIndexName(), "");
    EXPECT_TRUE(Data.SetIndex(""));
    EXPECT_EQ(Events.join(""), "<A><>");
    Data.SetIndex("A");
    Data.DeleteIndex("A");
    // Deleting the active index brings back the order of storage.
    EXPECT_EQ(Column(Data, "A"), "c a b");
}

TEST(Data, IndexesFollowChanges)
{
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"d", "b", "f"});
    Data.CreateIndex("A");
    Data.SetIndex("A");
    Data.InsertRecords({{"a"}, {"e"}});
    EXPECT_EQ(Column(Data, "A"), "b d f a e"); // new ones last
    // Returns the new place of the record. Only the changed one is moved: c goes between b and d,
    // while the appended e keeps its place behind f.
    EXPECT_EQ(Data.SetValue(4, "A", "c"), 2);
    EXPECT_EQ(Column(Data, "A"), "b c d f e");
    EXPECT_EQ(Data.SetValue(1, "A", "g"), 5);
    EXPECT_EQ(Column(Data, "A"), "c d f e g");
    Data.DeleteRecord(1);
    EXPECT_EQ(Column(Data, "A"), "d f e g");
    // The deleted c was stored as record 4, so e drops from 5 to 4 in the index as well.
    EXPECT_EQ(Order(Data, "A"), "1 3 4 2");
    Data.DeleteAllRecords();
    Data.InsertRecord("z", ";");
    EXPECT_EQ(Column(Data, "A"), "z");
}

// --- Searching

TEST(Data, SearchesWithAndWithoutIndex)
{
    Tqrv_Data Data;
    Fill(Data, {"A"}, {"VO-30", "vo-10", "Čep", "V\u00A0O", "VO-10"});
    struct TCase {
        QString Value;
        Tqrv_DataFindOptions Options;
        // Both are absolute numbers. They differ where several records fit, because a search
        // through the index meets them in its own order: 3 4 2 5 1.
        int Found, FoundInIndex;
    };
    const TCase Cases[] = {{"vo-10", {.OnlyEqual = true}, 2, 2},
                           {"VO-10", {.OnlyEqual = true, .CaseSensitive = true}, 5, 5},
                           {"vo-10", {.OnlyEqual = true, .LastRecord = true}, 2, 5},
                           {"v o", {.OnlyEqual = true}, 4, 4},
                           {"V\u00A0O", {.OnlyEqual = true}, 4, 4},
                           {"čep", {.OnlyEqual = true}, 0, 0},
                           {"VO", {.OnlyEqual = true}, 0, 0},
                           {"VO", {}, 1, 2},
                           {"W", {}, 0, 0},
                           {"U", {}, 0, 4}, // the first that does not stand before it
                           {"", {}, 0, 0}};
    for (const TCase &Case : Cases)
        EXPECT_EQ(Data.FindValue(Case.Value, "a", Case.Options), Case.Found) << Case.Value.toStdString();
    Data.CreateIndex("A");
    for (const TCase &Case : Cases) {
        Data.SetIndex("A");
        // FindValue answers with a place in the active order, which has to be turned back into an
        // absolute number for the comparison.
        const int Found = Data.GetAbsRecordNumber(Data.FindValue(Case.Value, "a", Case.Options));
        EXPECT_EQ(Found, Case.FoundInIndex) << Case.Value.toStdString();
    }
    Data.CreateIndex("A", nullptr, Qt::DescendingOrder);
    EXPECT_EQ(Data.GetAbsRecordNumber(Data.FindValue("VO-30", "A", {.OnlyEqual = true})), 1);
    Data.InsertRecord("12", ";");
    EXPECT_EQ(Data.FindValue(12, "A", {.OnlyEqual = true}), 6); // behind the order of the index
}

// Exact searches remember where they found what. Whatever happens to the table, they answer as a plain
// search, which an event enforces.
TEST(Data, KeysAreFoundAfterEveryChange)
{
    // The fixed seed repeats the same steps on each run, so the step number in a failure leads
    // back to it.
    std::mt19937 Random(7);
    const auto Upto = [&](int ACount) { return int(Random() % ACount) + 1; };
    // Up to three k and a number from 1 to 12 make only 48 keys, so that duplicates, repeated hits
    // and vanished keys are frequent.
    const auto RandomKey = [&] { return QString(Upto(4) - 1, 'k') + QString::number(Upto(12)); };
    Tqrv_Data Data;
    Data.InsertFields({"ID", "JINY"});
    for (int Step = 0; Step < 20'000; ++Step) {
        // The record may be one past the last, which also tries changes to a record that is not
        // there. Numbers above 55 change nothing and leave just the search.
        const int Record = Upto(Data.GetRecordCount() + 1), What = Upto(100);
        if (What <= 12)
            Data.InsertRecords({{RandomKey(), RandomKey()}});
        else if (What <= 22)
            Data.DeleteRecord(Record);
        else if (What <= 50)
            Data.SetValue(Record, What % 2 ? "ID" : "JINY", RandomKey());
        else if (What == 51)
            Data.CreateIndex(Upto(2) == 1 ? "ID" : "JINY");
        else if (What == 52)
            Data.SetIndex(QStringList{"", "ID", "JINY"}[Upto(3) - 1]);
        else if (What == 53)
            Data.DeleteIndex("ID");
        else if (What == 54)
            Data.ExchangeRecords(Record, 1);
        else if (What == 55) // the indexes stay those of the old records
            Data.ReadFromLines({"ID\tJINY", RandomKey(), RandomKey(), '\t' + RandomKey()});

        const QString Key = RandomKey(), Field = Upto(2) == 1 ? "ID" : "JINY";
        const int Found = Data.FindValue(Key, Field, {.OnlyEqual = true});
        // The handler does nothing, but its presence rules out remembered results, as values could
        // then differ from the stored ones. It is removed after the comparison so that the next
        // step may use them again.
        Data.OnGetValue = [](const Tqrv_DataPlace &, QString &) {};
        ASSERT_EQ(Found, Data.FindValue(Key, Field, {.OnlyEqual = true})) << Step;
        Data.OnGetValue = nullptr;
    }
}

// --- Field definitions

TEST(Data, FieldDefinitionsAreStoredAndCopied)
{
    // The numbers are type, length, decimals, visible length and alignment, in the order compared
    // at the end. The <13> in the header stands for the character with that code, a carriage
    // return.
    const auto Field = CreateDataField("CENA", "Cena<13>Kč", {5, 10, 2, 12, 1});
    Field->TranslateHeaderText();
    EXPECT_EQ(Field->HeaderName, "Cena\rKč");

    TWriter Writer;
    ASSERT_TRUE(Field->Save(Writer));
    TReader Reader(Writer.Bytes());
    const auto Loaded = Create<Tqrv_DataField>();
    ASSERT_TRUE(Loaded->Load(Reader));
    // The first Load has consumed the only definition, so a second one reports failure at the end
    // of the data.
    EXPECT_FALSE(Loaded->Load(Reader));
    Loaded->TranslateHeaderText(); // nothing to translate
    const auto Copy = CreateCopy(Loaded.get(), nullptr);
    EXPECT_EQ(Copy->name + Copy->HeaderName, "CENACena\rKč");
    for (const Tqrv_DataField *F : {Loaded.get(), Copy.get()})
        EXPECT_EQ(std::vector({F->FieldType, F->Length, F->Decimals, F->VisibleLength, F->Alignment}),
                  std::vector({5, 10, 2, 12, 1}));
}
