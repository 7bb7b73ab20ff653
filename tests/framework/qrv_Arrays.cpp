/*
 * Checks the object arrays, whose places count from 1, and the functions over plain value arrays,
 * whose indexes count from 0 unless a base is given. Each test builds its own arrays, changes them
 * and compares the result, so the tests may run in any order. A place outside an object array
 * reads as null, which shows here where an array ends.
 */
#include "qrv_Arrays.h"

#include <gtest/gtest.h>

static std::vector<int> Numbers(const Tqrv_Array1D &AArray)
{
    std::vector<int> Result;
    for (int I = 1; I <= AArray.GetPocet(); ++I) {
        // An empty place or an object of another class reads as 0, which no test object carries,
        // so it shows up in the comparison.
        const auto *Number = ObjectAsClassOrNil<Tqrv_ClassInteger>(AArray.FGetPole(I));
        Result.push_back(Number ? Number->ValueInteger : 0);
    }
    return Result;
}

TEST(Arrays, SortedPlace)
{
    for (bool EqualByOrder : {true, false})
        for (bool Ascending : {true, false}) {
            const auto Array = Create<Tqrv_Array1D>();
            int Order = 0;
            for (double Key : {5, 3, 5, 1}) {
                Array->Zarad(std::make_unique<Tqrv_ClassInteger>(++Order),
                             {.CompareValue = Key, .Ascending = Ascending, .EqualByOrder = EqualByOrder});
            }
            std::vector<int> Expected = {4, 2, 1, 3};
            // With EqualByOrder the two objects with key 5 keep their order of insertion, 1 before
            // 3, in both directions. The reversal below would turn them round, so the swap comes
            // first: 4 2 1 3 becomes 4 2 3 1 and then 1 3 2 4.
            if (Ascending != EqualByOrder)
                std::swap(Expected[2], Expected[3]);
            if (!Ascending)
                std::reverse(Expected.begin(), Expected.end());
            EXPECT_EQ(Numbers(*Array), Expected) << Ascending << EqualByOrder;
        }
}

TEST(Arrays, NewPlacesGetObjectsOfTheArraysOwner)
{
    const auto Owner = Create<Tqrv_ClassInteger>();
    const auto Array = Create<Tqrv_Array1D>(Owner.get());
    Array->SetPocet(1);
    EXPECT_EQ(Array->FGetPole(1), nullptr);
    Array->CellClass = ClassOf<Tqrv_ClassInteger>();
    Array->SetPocet(3);
    ASSERT_NE(ObjectAsClassOrNil<Tqrv_ClassInteger>(Array->FGetPole(3)), nullptr);
    EXPECT_EQ(Array->FGetPole(3)->Owner, Owner.get());

    Array->Vymaz(2);
    // Two places are left by now, so this changes nothing.
    Array->Vymaz(3);
    EXPECT_EQ(Array->GetPocet(), 2);
    EXPECT_EQ(Array->FGetPole(3), nullptr);
}

TEST(Arrays, OwnsWhatItWasGivenToOwn)
{
    static int Alive = 0;
    struct TCounted : Tqrv_Persistent {
        TCounted() { ++Alive; }
        ~TCounted() override { --Alive; }
    };
    const auto Borrowed = std::make_unique<TCounted>();
    {
        const auto Array = Create<Tqrv_Array1D>();
        Array->Pridej(Borrowed.get(), {});
        Array->Pridej(std::make_unique<TCounted>(), {.Position = 1});
        // A position may be one past the last item. The array now holds an owned, the borrowed and
        // an owned object, and 5 is too far.
        Array->Pridej(std::make_unique<TCounted>(), {.Position = 3});
        EXPECT_EQ(Array->FGetPole(2), Borrowed.get());
        EXPECT_THROW(Array->Pridej(nullptr, {.Position = 5}), std::logic_error);
        EXPECT_EQ(Alive, 3);
        // Shrinking destroys the owned object on place 3. The end of the array destroys the one on
        // place 1 and spares the borrowed one.
        Array->SetPocet(2);
        EXPECT_EQ(Alive, 2);
    }
    EXPECT_EQ(Alive, 1);
}

TEST(Arrays, TableOfObjects)
{
    const auto Table = Create<Tqrv_Array2D>();
    Table->CellClass = ClassOf<Tqrv_ClassInteger>();
    Table->SetPocetRadku(2);
    Table->SetPocetSloupcu(3);
    // The row added after the columns needs objects in its cells too, because Cell dereferences
    // what it finds without a check.
    Table->SetPocetRadku(3);
    const auto Cell = [&](int I, int J) -> int & {
        return ObjectAsClassOrNil<Tqrv_ClassInteger>(Table->FGetPole(I, J))->ValueInteger;
    };
    for (int I = 1; I <= 3; ++I)
        for (int J = 1; J <= 3; ++J)
            Cell(I, J) = 10 * I + J;

    // Without the first column and the second row, 12 13 and 32 33 remain. The first exchange puts
    // 32 33 on top; the second names a row 3 that is gone and changes nothing.
    Table->VymazSloupec(1);
    Table->VymazRadek(2);
    Table->ExchangeRows(1, 2);
    Table->ExchangeRows(1, 3);
    EXPECT_EQ(Table->GetPocetRadku(), 2);
    EXPECT_EQ(Table->GetPocetSloupcu(), 2);
    EXPECT_EQ(Cell(1, 1), 32);
    EXPECT_EQ(Cell(2, 2), 13);
    EXPECT_EQ(Table->FGetPole(2, 3), nullptr);
    EXPECT_EQ(Table->FGetPole(0, 1), nullptr);
}

TEST(Arrays, InsertItem)
{
    const struct {
        Tqrv_ArrayOfInteger Before;
        Tqrv_InsertAt Place;
        Tqrv_ArrayOfInteger After;
    } Cases[] = {
        {{1, 2}, Tqrv_InsertAt{0}, {3, 1, 2}},
        {{1, 2}, Tqrv_InsertAt{2}, {1, 2, 3}},
        {{1, 2}, Tqrv_InsertAt{3}, {1, 2}},
        {{1, 2}, Tqrv_InsertAt{-4}, {1, 2}},
        {{1, 2}, Tqrv_InsertAt::End, {1, 2, 3}},
        {{1, 5}, Tqrv_InsertAt::Ascending, {1, 3, 5}},
        {{4, 5}, Tqrv_InsertAt::Ascending, {3, 4, 5}},
        {{5, 1}, Tqrv_InsertAt::Descending, {5, 3, 1}},
    };
    for (const auto &Case : Cases) {
        Tqrv_ArrayOfInteger Array = Case.Before;
        ArrayInsertItem(Array, 3, Case.Place);
        EXPECT_EQ(Array, Case.After) << int(Case.Place);
    }

    Tqrv_ArrayOfReal Reals = {1};
    // Unlike the integers above, reals are extended with zeros up to the wanted index.
    ArrayInsertItem(Reals, 7, Tqrv_InsertAt{3});
    EXPECT_EQ(Reals, (Tqrv_ArrayOfReal{1, 0, 0, 7}));
    Tqrv_ArrayOfString Texts = {"a"};
    ArrayInsertItem(Texts, "b", Tqrv_InsertAt::Ascending); // only numbers have a sorted place
    EXPECT_EQ(Texts, Tqrv_ArrayOfString{"a"});
}

TEST(Arrays, ReadingAndSearching)
{
    EXPECT_EQ(ArrayItemOrDefault(Tqrv_ArrayOfInteger{}, -255, 7), 7);
    EXPECT_EQ(ArrayItemOrDefault(Tqrv_ArrayOfInteger{1, 2}, -255, 7), 2);
    EXPECT_EQ(ArrayItemOrDefault(Tqrv_ArrayOfBoolean{false}, 1, true), true);
    EXPECT_EQ(ArrayIndexOf(Tqrv_ArrayOfString{"a", "b"}, "b", {.Base = 1}), 2);
    EXPECT_EQ(ArrayIndexOf(Tqrv_ArrayOfString{"a", "b"}, "B", {.Base = 1}), -1);
    EXPECT_TRUE(ArrayContains(Tqrv_ArrayOfInteger{1, 2}, 2));
    Tqrv_ArrayOfInteger Array = {3, 1, 2};
    // Index 3 is past the end, so all three items reach the sort.
    ArrayDeleteItem(Array, 3);
    SortIntegerArray(Array, /*AAscending=*/false);
    EXPECT_EQ(Array, (Tqrv_ArrayOfInteger{3, 2, 1}));
    // Halves go to the even neighbour: 0.5 becomes 0 and 1.5 becomes 2.
    EXPECT_EQ(RoundPoints2D({{0.5, 1.5}, {-2.6, 3}}), (Tqrv_ArrayOfPoints_2D{{0, 2}, {-3, 3}}));
}

TEST(Arrays, SplitAndJoin)
{
    EXPECT_EQ(SplitTextToArray<QString>(" a ;; b;", ";"), (Tqrv_ArrayOfString{"a", "b"}));
    EXPECT_EQ(SplitTextToArray<QString>(" a ;; b;", ";", {.KeepEmpty = true}),
              (Tqrv_ArrayOfString{"a", "", "b"}));
    EXPECT_EQ(SplitTextToArray<double>("1,5;x;12.--", ";"), (Tqrv_ArrayOfReal{1.5, 0, 0}));
    EXPECT_EQ(SplitTextToArray<double>("1,5;x;12.--", ";", {.ReadPrices = true}),
              (Tqrv_ArrayOfReal{1.5, 0, 12}));
    // Numbers keep their places: an empty part becomes 0 instead of being dropped, and so does
    // 1.5, which is no integer.
    EXPECT_EQ(SplitTextToArray<int>("7;; 8;1.5", ";"), (Tqrv_ArrayOfInteger{7, 0, 8, 0}));

    EXPECT_EQ(JoinArrayToText(Tqrv_ArrayOfString{"", "a", ""}, ";"), ";a;");
    EXPECT_EQ(JoinArrayToText(Tqrv_ArrayOfInteger{1, 23}, ";", {.Width = -2}), "01;23");
    EXPECT_EQ(JoinArrayToText(Tqrv_ArrayOfReal{1.5, 2}, ";", -2), "1.5;2");
}

TEST(Arrays, StoredIntegers)
{
    TWriter Writer;
    SaveIntegerArray({5, 300}, Writer);
    // A type byte precedes each value, which is stored low byte first: 02 02 is the count 2, 02 05
    // the number 5, and 03 2c 01 is 0x012c, or 300.
    EXPECT_EQ(Writer.Bytes().toHex(' '), "02 02 02 05 03 2c 01");
    TReader Reader(Writer.Bytes());
    EXPECT_EQ(LoadIntegerArray(Reader), (Tqrv_ArrayOfInteger{5, 300}));

    // A huge or negative count ends at the end of the data.
    for (const char *Bytes : {"04 ff ff ff 7f 02 05", "02 ff", ""}) {
        // The first text announces 2147483647 items and brings one, the second announces -1, the
        // third has no count.
        TReader Broken(QByteArray::fromHex(Bytes));
        EXPECT_THROW(LoadIntegerArray(Broken), EStreamError) << Bytes;
    }
}
