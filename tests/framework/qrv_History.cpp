/*
 * Checks the undo history of objects. A THistoryList has one item per object, with the active
 * object and copies of its earlier states, newest first. Push adds a copy, Pop puts the newest one
 * back into the same object, and RemoveTop throws it away. The tests compare whole items as text,
 * in memory and after saving and loading.
 */
#include "qrv_History.h"

#include "SampleObjects.h"

#include <gtest/gtest.h>

class History : public testing::Test {
protected:
    static void SetUpTestSuite() { RegisterSampleClasses(); }

    // A fan whose poles went from 0 to 6 in six operations, and a bolt without history.
    void SetUp() override
    {
        List.MaxItemsCount = 5;
        Fan = SampleMotor("fan", 0).release();
        // The item takes ownership; Fan stays a plain pointer, valid as long as the list holds the
        // item.
        List.Add(Create<THistoryListItem>(nullptr, std::unique_ptr<Tqrv_Persistent>(Fan)));
        List.Add(Create<THistoryListItem>(nullptr, SamplePart("bolt")));
        // Push comes before the increment, so "from 5" stores 5 while the fan ends at 6. Six
        // pushes against a limit of 5 drop "from 0".
        for (Fan->Poles = 0; Fan->Poles < 6; ++Fan->Poles)
            List.Push(Fan, "from " + QString::number(Fan->Poles));
    }

    static QString States(const THistoryListItem *AItem)
    {
        QStringList Result;
        for (int I = 0; I < AItem->PreviousObjects.Count(); ++I)
            Result += AItem->PreviousObjects.GetStringAt(I) + "=" +
                      Described(AItem->PreviousObjects.GetObjectAt(I));
        return Described(AItem->ActiveObject.get()) + " " + Result.join(", ");
    }

    THistoryList List;
    TSampleMotor *Fan = nullptr;
};

TEST_F(History, KeepsTheNewestStatesAndRestoresThemOneByOne)
{
    const THistoryListItem *Item = List.GetItemForObject(Fan);
    EXPECT_EQ(States(Item), "fan:6 from 5=fan:5, from 4=fan:4, from 3=fan:3, from 2=fan:2, from 1=fan:1");

    // Pop turns 6 back into 5; RemoveTop then drops "from 4" without touching the fan.
    List.Pop(Fan);
    List.RemoveTop(Fan);
    EXPECT_EQ(States(Item), "fan:5 from 3=fan:3, from 2=fan:2, from 1=fan:1");
    EXPECT_EQ(List.GetActiveObject<TSampleMotor>(0), Fan); // whoever holds the object still holds it

    EXPECT_TRUE(List.InsertTop(Fan, SampleMotor("fan", 8), "kept"));
    EXPECT_FALSE(List.InsertTop(SamplePart("stranger").get(), SamplePart("x"), "lost"));
    // Four states are left (8, 3, 2, 1), so the fifth Pop finds nothing and changes nothing.
    for (int I = 0; I < 5; ++I)
        List.Pop(Fan);
    EXPECT_EQ(States(Item), "fan:1 ");
    EXPECT_EQ(List.GetIndexOf(List.GetActiveObject(1)), 1);
    // The index is looked up by active object, so the item itself is not found.
    EXPECT_EQ(List.GetIndexOf(Item), -1);

    List.MaxItemsCount = 0;
    List.Push(Fan, "none");
    EXPECT_EQ(States(Item), "fan:1 ");
}

TEST_F(History, IsSavedWithSomeOfItsStates)
{
    TWriter Writer;
    ASSERT_TRUE(List.Save(Writer, {.HistoryCount = 2}));
    const auto Owner = Create<TSamplePart>();
    int Items = 0;
    THistoryList Loaded;
    TReader Reader(Writer.Bytes());
    EXPECT_TRUE(
        Loaded.Load(Reader, {.Owner = Owner.get(), .OnHistoryItem = [&](THistoryListItem &) { ++Items; }}));
    EXPECT_EQ(Items, 2);
    EXPECT_EQ(States(Loaded.GetObjectAt<THistoryListItem>(0)), "fan:6 from 5=fan:5, from 4=fan:4");
    EXPECT_EQ(States(Loaded.GetObjectAt<THistoryListItem>(1)), "bolt ");
    EXPECT_EQ(Loaded.GetActiveObject(0)->Owner, Owner.get());
    // A state pushed after loading must get the owner too, like the loaded ones.
    Loaded.Push(Loaded.GetActiveObject(0), "next");
    for (const Tqrv_Persistent *State :
         Loaded.GetObjectAt<THistoryListItem>(0)->PreviousObjects.Objects<Tqrv_Persistent>())
        EXPECT_EQ(State->Owner, Owner.get());
    Loaded.RemoveTop(Loaded.GetActiveObject(0));

    Loaded.Pop(Loaded.GetActiveObject(0));
    EXPECT_EQ(States(CreateCopy(Loaded.GetObjectAt<THistoryListItem>(0), nullptr).get()),
              "fan:5 from 4=fan:4");
}

TEST_F(History, BrokenObjectsFailTheLoad)
{
    // The active object's record lacks its block.
    TWriter Broken;
    Broken.List([&] {
        Broken.List([&] {
            Broken.WriteString("TSamplePart");
            Broken.List([] {});
            Broken.WriteString("operation");
            WriteListEntry(Broken, SamplePart("bolt").get(), {});
        });
    });
    THistoryList Loaded;
    TReader Reader(Broken.Bytes());
    EXPECT_FALSE(Loaded.Load(Reader));
    // The item is dropped whole, though the state in its history is intact.
    EXPECT_EQ(Loaded.Count(), 0);

    // A device is not lost with its history.
    TWriter Writer;
    ASSERT_TRUE(List.Save(Writer));
    // The stream ends inside the second state. Load reports the failure but keeps the fan and the
    // state read before it.
    TReader Cut(Writer.Bytes().first(Writer.Bytes().indexOf("from 4")));
    EXPECT_FALSE(Loaded.Load(Cut));
    ASSERT_EQ(Loaded.Count(), 1);
    EXPECT_EQ(States(Loaded.GetObjectAt<THistoryListItem>(0)), "fan:6 from 5=fan:5");
}
