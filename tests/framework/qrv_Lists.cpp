/*
 * Tests of object lists and string lists that run short chains of calls and compare the outcome as
 * text. Described turns objects and lists into strings such as "bolt, -, fan:6", where "-" is an
 * empty place, and Saved returns the bytes a list writes. The storage tests pass such bytes from a
 * TWriter to a TReader and compare what comes back. Within a test the steps build on one another,
 * so moving one changes the expected values below it.
 */
#include "qrv_Lists.h"

#include "Progress.h"
#include "SampleObjects.h"
#include "StoredInput.h"
#include "Workbook.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

class Lists : public testing::Test {
protected:
    // googletest calls this once, before the first test of the suite. The registration lets
    // loading turn a stored class name into an object.
    static void SetUpTestSuite() { RegisterSampleClasses(); }

    // bolt, an empty place, fan
    static TListObjects Mixed()
    {
        TListObjects List;
        List.Add(SamplePart("bolt"));
        // Index 2 lies beyond the end, so the list grows to three places and index 1 stays null.
        List.SetItem(2, SampleMotor("fan", 6));
        return List;
    }
};

// EXPECT_TRUE and not ASSERT_TRUE, because ASSERT macros return without a value and so do not
// compile in a function with a result.
template<class TList>
static QByteArray Saved(const TList &AList)
{
    TWriter Writer;
    EXPECT_TRUE(AList.Save(Writer));
    return Writer.Bytes();
}

TEST_F(Lists, LoopsGiveTheObjectsOfAClass)
{
    const TListObjects Owning = Mixed();
    QStringList Seen;
    // The typed loop passes over the bolt and the empty place; the plain loop below passes over
    // the empty place alone. So the fan is seen twice and the bolt once.
    for (const TSampleMotor *Motor : Owning.Items<TSampleMotor>())
        Seen += Described(Motor);
    for (const Tqrv_Persistent *Object : Owning)
        Seen += Described(Object);
    EXPECT_EQ(Seen.join(" "), "fan:6 bolt fan:6");

    // Looking holds the same pointers as Owning without owning them. It starts with three places;
    // the loop adds the bolt and the fan, and at five places the condition stops it, although the
    // loop goes on to visit the added ones.
    Tqrv_List Looking;
    Looking.AddList(&Owning);
    for (Tqrv_Persistent *Object : Looking)
        if (Looking.Count() < 5)
            Looking.Add(Object); // the list may grow meanwhile
    EXPECT_EQ(Described(Looking), "bolt, -, fan:6, bolt, fan:6");
    // Takes out the first of the two bolts and closes the gap. The object itself lives on in
    // Owning.
    Looking.RemoveFromList(Owning.GetObjectAt(0));
    EXPECT_EQ(Described(Looking), "-, fan:6, bolt, fan:6");
}

TEST_F(Lists, OwningListsReplaceAndHandOverTheirObjects)
{
    TListObjects List = Mixed();
    List.SetItem(0, SamplePart("nut"));
    // Index -1 means append, while -2 is refused and leaves the list as it was. InsertAt is more
    // lenient: 99 is beyond the end and still appends.
    List.SetItem(-1, SamplePart("last"));
    List.SetItem(-2, SamplePart("nowhere"));
    List.InsertAt(99, SamplePart("end"));
    List.InsertAt(0, SamplePart("first"));
    EXPECT_EQ(Described(List), "first, nut, -, fan:6, last, end");

    // Take hands over the ownership and closes the gap, leaving first, nut, -, last, end. Freeing
    // "first" shifts the rest down, index 99 is ignored, Move gives -, last, end, nut, and
    // Exchange swaps the first two.
    const std::unique_ptr<Tqrv_Persistent> Taken = List.Take(3);
    List.FreeItem(List.GetObjectAt(0));
    List.FreeItem(99);
    List.Move(0, 3);
    List.Exchange(0, 1);
    EXPECT_EQ(Described(List) + " and " + Described(Taken.get()), "last, -, end, nut and fan:6");

    const TListObjects Kept = std::move(List);
    // The moved-from List is usable again once it is assigned. The copies get Taken as their
    // owner, while Kept holds the originals.
    List = Kept.CreateCopy(Taken.get());
    EXPECT_EQ(List.GetObjectAt(0)->Owner, Taken.get());
    // Source and target are the same list, so copying has to end at the four entries present at
    // the start and not run on into those it adds. The empty place is copied too, which makes
    // eight.
    List.AssignWithNewObjects(&List, nullptr, /*AClear=*/false);
    EXPECT_EQ(Described(List), "last, -, end, nut, last, -, end, nut");
}

TEST_F(Lists, SortingIsStableAndOnlyMinusOneMeansBefore)
{
    // Builds a comparison that returns ABefore for a lighter A, 1 for a heavier one and 0 for
    // equal weights. The cast is not checked, so the list must hold parts and no empty place.
    const auto ByWeight = [](int ABefore) {
        return [=](const Tqrv_Persistent *A, const Tqrv_Persistent *B) {
            const auto Weight = [](const Tqrv_Persistent *P) {
                return dynamic_cast<const TSamplePart *>(P)->Weight;
            };
            return Weight(A) < Weight(B) ? ABefore : Weight(A) > Weight(B);
        };
    };
    TListObjects List;
    for (const auto &[Name, Weight] : {std::pair("a", 2), {"b", 1}, {"c", 2}, {"d", 1}})
        List.Add(SamplePart(Name, Weight));
    // -2 does not count as "before", so nothing moves although b and d are lighter.
    List.SortBy(ByWeight(-2));
    EXPECT_EQ(Described(List), "a, b, c, d");
    // With -1 the weights 1 come first, and b before d and a before c keep the order in which they
    // were added.
    List.SortBy(ByWeight(-1));
    EXPECT_EQ(Described(List), "b, d, a, c");
}

TEST_F(Lists, AreStoredWithTheirClassNames)
{
    TListObjects Plain;
    Plain.Add(Create<Tqrv_ClassInteger>());
    Plain.SetItem(-1, nullptr);
    // Hex 11 is 17, the length of the class name; three bytes before it and two behind it make 22.
    // The size must be given, since QByteArray would otherwise end the text at the zero byte and
    // lose it. The integer object adds no bytes of its own.
    EXPECT_EQ(Saved(Plain), QByteArray("\x01\x06\x11Tqrv_ClassInteger\x0D\x00", 22));

    const auto Owner = Create<TSamplePart>();
    TListObjects Loaded;
    TReader Reader(Saved(Mixed()));
    EXPECT_TRUE(Loaded.Load(Reader, {.Owner = Owner.get()}));
    EXPECT_EQ(Described(Loaded), "bolt, -, fan:6");
    EXPECT_EQ(Loaded.GetObjectAt(2)->Owner, Owner.get());
}

TEST_F(Lists, WithoutClassNamesNeedAClass)
{
    TListObjects Parts;
    Parts.Add(SamplePart("bolt"));
    Parts.Add(SamplePart("nut"));
    TWriter Writer;
    // Without class names the bytes don't tell which class to create, so the reader has to be
    // given one in its options. The load without a class below is refused.
    ASSERT_TRUE(Parts.Save(Writer, {.ClassNames = false}));

    TListObjects Loaded;
    TReader Reader(Writer.Bytes());
    EXPECT_TRUE(Loaded.Load(Reader, {.Class = ClassOf<TSamplePart>()}));
    EXPECT_EQ(Described(Loaded), "bolt, nut");
    TReader Nameless(Writer.Bytes());
    EXPECT_FALSE(Loaded.Load(Nameless));

    // An object that reads nothing would be read for ever.
    TReader Endless(Writer.Bytes());
    // Tqrv_ClassInteger takes no bytes from the reader, so the position would never reach the end
    // of the list. The load gives up, and the two parts loaded before are gone as well.
    EXPECT_FALSE(Loaded.Load(Endless, {.Class = ClassOf<Tqrv_ClassInteger>()}));
    EXPECT_EQ(Loaded.Count(), 0);
}

TEST_F(Lists, LoadsStopAtWhatTheyCannotRead)
{
    TWriter Writer;
    // A list with an entry of an unregistered class between two good ones. The 13 stands for the
    // content of that object.
    Writer.List([&] {
        WriteListEntry(Writer, SamplePart("bolt").get(), {});
        Writer.WriteString("TSampleGhost");
        Writer.WriteInteger(13);
        WriteListEntry(Writer, SamplePart("nut").get(), {});
    });
    TListObjects List;
    TReader Reader(Writer.Bytes());
    // Without a handler the load ends at the unknown name but keeps what it has read up to there.
    EXPECT_FALSE(List.Load(Reader));
    EXPECT_EQ(Described(List), "bolt");

    QString Unknown;
    TReader Again(Writer.Bytes());
    // The handler has to read the content of the unknown object itself, here the 13; otherwise the
    // reader would stand at a number where the next class name is due. Returning true lets the
    // load go on to the nut, and no empty place is left for the ghost.
    EXPECT_TRUE(List.Load(Again, {.OnUnknownClass = [&](TReader &R, const QString &AClassName) {
                              Unknown = AClassName + QString::number(R.ReadInteger());
                              return true;
                          }}));
    EXPECT_EQ(Described(List) + " " + Unknown, "bolt, nut TSampleGhost13");

    // The flag is set from the start, and still the bolt is loaded before the load ends with
    // false.
    const bool Stop = true;
    TReader Stopped(Saved(Mixed()));
    EXPECT_FALSE(List.Load(Stopped, {.Stop = &Stop}));
    EXPECT_EQ(Described(List), "bolt");
}

TEST_F(Lists, HostileFilesAreRefused)
{
    // What tests/fuzz/run has found.
    for (const char *Input : {"01 FF 01 06 00 02 00 02 00 00 00 06 00 BD 00 00 62",
                              "A9 0D 01 0C 00 00 00 00 15 F6 94 94 C0 64 FF FF FF 03 01 16 00 08"})
        EXPECT_TRUE(LoadStoredInput(QByteArray::fromHex(Input))) << Input;

    // Objects within objects, without an end.
    TWriter Motor;
    // The opening mark is written by hand because Writer.List takes the whole content at once, and
    // here the list has to stay open.
    Motor.WriteValue(vaList);
    WriteListEntry(Motor, SampleMotor("fan", 4).get(), {});
    // Without its last four bytes the entry stays open, so the next repetition is read as
    // something inside it.
    const QByteArray UpToAccessories = Motor.Bytes().chopped(4);
    for (const QByteArray &Level : {UpToAccessories, QByteArray("\x01\x06\x10THistoryListItem")}) {
        TListObjects List;
        // Ten thousand levels must end in a refusal and not in an exhausted call stack. The
        // half-read outer object is not kept either, hence the count of 0.
        TReader Reader(Level.repeated(10'000));
        EXPECT_FALSE(List.Load(Reader));
        EXPECT_EQ(List.Count(), 0);
    }
}

TEST_F(Lists, StringListsFindLinesWithoutRegardToCase)
{
    // "a_" next to "AB" is a touchy pair: "_" lies between the capital and the small letters, so
    // its place depends on the direction of case folding. Sorting and Find have to fold alike, or
    // Find misses lines in the sorted list.
    Tqrv_StringList List({"žluťák", "b", "Čáp", "a_", "AB"});
    EXPECT_EQ(List.IndexOf("ŽLUŤÁK"), 0);
    EXPECT_EQ(List.IndexOfNoCase("ŽLUŤÁK"), -1); // folds a to z only
    EXPECT_EQ(List.IndexOfNoCase("ab"), 4);
    EXPECT_FALSE(List.AddIfNoIncluded("čÁP"));

    List.SetSorted(true);
    for (const QString &Line : QStringList(List.Lines())) {
        int Index = -1;
        EXPECT_TRUE(List.Find(Line.toUpper(), &Index));
        EXPECT_EQ(List.GetStringAt(Index), Line);
    }
    int Place = -1;
    // For a line that is not there Find returns false but still gives the index where it belongs,
    // the same one that Add then uses.
    EXPECT_FALSE(List.Find("aa", &Place));
    EXPECT_EQ(List.Add("aa"), Place);
    EXPECT_EQ(List.Add("AA"), Place); // a sorted list has each line once
    EXPECT_EQ(List.Count(), 6);
    // An index chosen by the caller could break the order, so a sorted list refuses Insert with an
    // exception.
    EXPECT_THROW(List.Insert(0, "z"), std::logic_error);

    List.SetCaseSensitive(true);
    EXPECT_EQ(List.IndexOf("AA"), -1);
}

TEST_F(Lists, StringListsReadNamesAndValues)
{
    Tqrv_StringList List({"first", " key = 5", "Key=6", "Čas=1"});
    bool Exists = false;
    // The name is compared without the blanks around it, while the value keeps its own, hence "
    // 5". The first match wins; with case respected it is the second line.
    EXPECT_EQ(List.GetValue("Key", Qt::CaseInsensitive, &Exists), " 5");
    EXPECT_TRUE(Exists);
    EXPECT_EQ(List.GetValue("Key", Qt::CaseSensitive), "6");
    EXPECT_EQ(List.GetValue("none", Qt::CaseInsensitive, &Exists), "");
    EXPECT_FALSE(Exists);
    // A line without "=" counts as a name as a whole.
    EXPECT_EQ(List.GetNameIndex("FIRST"), 0);
    EXPECT_EQ(List.GetNameIndex("čas"), -1); // only a to z are folded

    // Replaces the whole first matching line, so the spelling " key " gives way to "KEY". A new
    // name is appended, and its value may contain "=", since the first one divides the line.
    List.SetValue("KEY", "7");
    List.SetValue("new", "a=b");
    List.DeleteValue("first");
    EXPECT_EQ(List.Lines().join("|"), "KEY=7|Key=6|Čas=1|new=a=b");
    EXPECT_EQ(List.GetValue("new"), "a=b");
}

TEST_F(Lists, StringListsEditTheirLines)
{
    Tqrv_StringList List;
    // Items are trimmed and empty ones left out, so b and c remain. InsertAndInc moves Index on to
    // 1, and the two strings go in behind the "a".
    List.AddFromString(" b ;; c;", ";");
    int Index = 0;
    List.InsertAndInc(Index, "a");
    List.InsertStrings(Index, Tqrv_StringList({"1", "2"}));
    EXPECT_EQ(List.Lines().join("|"), "a|1|2|b|c");

    // Inserting beyond the limit drops lines at the end: a, new, 1, 2, b, c is cut to three.
    // SetText below is not bound by it and gives six lines.
    List.MaxCount = 3;
    List.Insert(1, "new");
    EXPECT_EQ(List.Lines().join("|"), "a|new|1");

    // CR LF, a single LF and a single CR each end a line, and the last break opens no further one.
    // The trims then remove two blank lines at the top, one at the end, and the blank and tab
    // behind "x;y".
    List.SetText("\r\n \nx;y \t\r\rlast\n\n");
    EXPECT_EQ(List.Count(), 6);
    List.TrimBegin();
    List.TrimEnd();
    List.TrimEndOfLines();
    EXPECT_EQ(List.Text(), "x;y\r\n\r\nlast\r\n");
    List.ExtendLinesToLength(4, '.');
    EXPECT_EQ(List.Lines().join("|"), "x;y.|....|last");
    // Counts places and not lines: one dot in "x;y." and four in "....". GetLinesContains counts
    // lines, hence 2 for the same dot.
    EXPECT_EQ(List.GetSubStringCount("."), 5);
    EXPECT_EQ(List.GetLinesContains("last", /*AOnlyEqual=*/true), 1);
    EXPECT_EQ(List.GetLinesContains(".", /*AOnlyEqual=*/false), 2);
    // Lines without the delimiter consist of the first column alone and become empty.
    List.ClearColumn(1, ";");
    EXPECT_EQ(List.Lines().join("|"), ";y.||");
    List.SetCount(1);
    List.SetCount(2);
    EXPECT_EQ(List.Text(), ";y.\r\n\r\n");
}

TEST_F(Lists, StringListsReadFilesOfEveryEncoding)
{
    const QTemporaryDir Folder;
    const QString Name = Folder.filePath("lines.txt");
    Tqrv_StringList List;
    // The same two lines as Windows-1250, UTF-8 without and with a byte order mark, and UTF-16 in
    // both byte orders. The line ends vary as well, and a final one adds no empty line.
    for (const char *Bytes : {"4B E8 0D 0A 62", "4B C4 8D 0D 0A 62", "EF BB BF 4B C4 8D 0A 62 0A",
                              "FF FE 4B 00 0D 01 0D 00 62 00", "FE FF 00 4B 01 0D 00 0A 00 62"}) {
        QFile File(Name);
        ASSERT_TRUE(File.open(QIODevice::WriteOnly));
        File.write(QByteArray::fromHex(Bytes));
        File.close();
        EXPECT_TRUE(List.LoadFromFile(Name));
        EXPECT_EQ(List.Lines().join("|"), "Kč|b") << Bytes;
    }
    EXPECT_FALSE(List.LoadFromFile(Folder.filePath("missing.txt")));
    // A failed load leaves the lines of the previous one.
    EXPECT_EQ(List.Count(), 2);

    EXPECT_TRUE(List.SaveToFile(Name));
    QFile File(Name);
    ASSERT_TRUE(File.open(QIODevice::ReadOnly));
    // Plain text is written in the code page with CR LF after each line, also the last.
    EXPECT_EQ(File.readAll(), "K\xE8\r\nb\r\n");

    // Neither a letter that the code page lacks, nor letters whose bytes there would read as UTF-8.
    for (const char *Text : {"m³/h\r\n", "Ă©\r\n"}) {
        List.SetText(Text);
        EXPECT_TRUE(List.SaveToFile(Name) && List.LoadFromFile(Name));
        EXPECT_EQ(List.Text(), Text);
    }
    EXPECT_FALSE(List.SaveToFile(Folder.filePath("missing/lines.txt")));
}

TEST_F(Lists, StringListsReadAColumnOfAWorkbook)
{
    const QTemporaryDir Folder;
    const QString Name = Folder.filePath("lines.xlsx");
    TWorkbook Workbook;
    Workbook.Sheet(1).SetText(1, 1, " Kč ");
    Workbook.Sheet(1).SetNumber(3, 1, 2.5);
    Workbook.Sheet(1).SetText(4, 2, "beside");
    ASSERT_TRUE(Workbook.Save(Name, TWorkbookKind::Xlsx, "secret"));

    Tqrv_StringList List;
    EXPECT_TRUE(List.LoadFromFile(Name, 2, "secret"));
    // One line for each row down to the last used one: text is trimmed, the number gets a decimal
    // comma, and rows 2 and 4 are empty in this column. Row 4 counts because of the text beside
    // it.
    EXPECT_EQ(List.Lines().join("|"), "Kč||2,5|");
    List.LoadFromXLS(Workbook.Sheet(1), 2);
    EXPECT_EQ(List.Lines().join("|"), "|||beside");
    // Unlike a text file that does not exist, a wrong password leaves the list empty.
    EXPECT_FALSE(List.LoadFromXLS(Name, "wrong"));
    EXPECT_EQ(List.Count(), 0);
}

TEST_F(Lists, LinesOwnTheirObjects)
{
    Tqrv_StringListObjects List;
    List.AddObject("b", SamplePart("bolt"));
    List.AddObject("a", SampleMotor("fan", 6));
    List.Add("c");
    // The objects move along with their lines. Later lookups ignore case, and asking for a motor
    // at "b" gives null because a plain part hangs there.
    List.SetSorted(true);
    EXPECT_EQ(Described(List.GetObjectAt("A")), "fan:6");
    EXPECT_EQ(List.GetObjectAt<TSampleMotor>("b"), nullptr);
    List.SetObject("B", SamplePart("nut"));
    // The sorted list already has a "b", so neither the line nor the new object is taken and the
    // nut stays.
    List.AddObject("b", SamplePart("dropped"));

    TWriter Writer;
    ASSERT_TRUE(List.SaveObjects(Writer));
    Tqrv_StringListObjects Loaded;
    TReader Reader(Writer.Bytes());
    EXPECT_TRUE(Loaded.LoadObjects(Reader));
    // Copying from itself doubles the lines to six, and the cut at index 4 leaves a, b, c, a.
    // Moving from itself in between must not lose them.
    Loaded.AssignWithNewObjects(&Loaded, nullptr, /*AClear=*/false);
    Loaded.MoveObjectsFrom(Loaded);
    Loaded.TrimFrom(4);
    List.MoveObjectsFrom(Loaded); // a sorted list: the second "a" is not taken
    EXPECT_EQ(Loaded.Count(), 0);
    EXPECT_EQ(List.Lines().join("|"), "a|b|c");
    EXPECT_EQ(Described(List.GetObjectAt(0)) + Described(List.GetObjectAt(1)) +
                  Described(List.GetLastObject()),
              "fan:6nut-");

    // Also the lines alone.
    EXPECT_EQ(Saved(List).toHex(' '), "01 02 03 06 01 61 06 01 62 06 01 63 00");
    TReader Lines(Saved(List));
    EXPECT_TRUE(List.Load(Lines));
    EXPECT_EQ(List.Lines().join("|"), "a|b|c");
    EXPECT_EQ(List.GetObjectAt(0), nullptr);
}

TEST_F(Lists, TextsHangOnTheirIDs)
{
    TStringListPChar List;
    List.AddText("One", "1");
    List.Add("None");
    // Finds "One" regardless of case and replaces its text. "Two" is unknown and gets added, while
    // an empty ID is ignored. "None" has no text and leaves no gap in the joined result.
    List.SetTextAt("ONE", "first");
    List.SetTextAt("Two", "2");
    List.SetTextAt("", "nothing");
    EXPECT_EQ(List.GetTextAt("two"), "2");
    EXPECT_EQ(List.GetAllTexts("+"), "first+2");

    TStringListPChar Loaded;
    TReader Reader(Saved(List));
    // Here Save does store the texts along with the lines, and Assign copies them. A plain string
    // list as the source brings none.
    EXPECT_TRUE(Loaded.Load(Reader));
    List.Assign(Loaded);
    EXPECT_EQ(List.Lines().join("|") + " " + List.GetAllTexts("+"), "One|None|Two first+2");
    List.Assign(Tqrv_StringList({"x"}));
    EXPECT_EQ(List.GetTextAt(0), "");
}

TEST_F(Lists, SavingReportsItsProgress)
{
    // Adds up the reported steps. It is declared before the list, so it outlives the pointer that
    // the list keeps to it.
    struct : Iqrv_Progress {
        void SetMaxValue(double) override {}
        void SetCurValue(double) override {}
        void AddProgress(double AValue) override { Value += AValue; }
        double GetMaxValue() const override { return 0; }
        double GetCurValue() const override { return Value; }
        double Value = 0;
    } Progress;
    TListObjects List = Mixed();
    List.ProcessBar = &Progress;
    Saved(List);
    // Three places give three steps, the empty one included.
    EXPECT_EQ(Progress.Value, 3);
}
