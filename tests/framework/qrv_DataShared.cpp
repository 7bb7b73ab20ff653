/*
 * Runs ChangeSharedData and ReadSharedData on real files in a temporary folder: by several
 * processes at once, after a clock that went back, and against refusals, a foreign lock, a silent
 * drive, a vanished folder and outdated orders in a.ndx. A test prepares a Tqrv_Data, passes a
 * callback that edits it, and then checks the result code, the table in memory and often the file
 * itself. The C functions access, opendir and readdir are replaced here and fail as SilentFrom and
 * BeginsLists tell them; with SilentFrom empty they work as usual.
 */
#include "qrv_DataShared.h"
#include "Files.h"
#include "FullDisk.h"
#include "qrv_Data.h"
#include "qrv_DataFilter.h"
#include "qrv_FileUtils.h"

#include <dirent.h>
#include <dlfcn.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <QDir>
#include <QFile>
#include <QLockFile>
#include <QTemporaryDir>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

static int CompareNumbersDown(const Tqrv_Data &, const QString &IValue1, const QString &IValue2,
                              const QString &, int, int)
{
    return IValue2.toInt() - IValue1.toInt();
}

// The server's drive is silent, once somebody has that lock; perhaps only while a folder is listed.
static QByteArray SilentFrom;
static bool BeginsLists;

static bool IsSilent()
{
    // The system call is made directly because access is replaced below and itself asks IsSilent;
    // the two would call each other without end. As the file is looked up anew, silence begins
    // when the lock appears and ends when it goes.
    return !SilentFrom.isEmpty() && syscall(SYS_access, SilentFrom.data(), F_OK) == 0;
}

extern "C" int access(const char *AFileName, int AMode) noexcept
{
    if (!IsSilent())
        return int(syscall(SYS_access, AFileName, AMode));
    errno = EHOSTDOWN;
    return -1;
}

extern "C" DIR *opendir(const char *AFolder)
{
    if (!IsSilent() || BeginsLists)
        return fdopendir(open(AFolder, O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    errno = EHOSTDOWN;
    return nullptr;
}

extern "C" dirent *readdir(DIR *AFolder)
{
    static const auto Next = reinterpret_cast<dirent *(*)(DIR *)>(dlsym(RTLD_NEXT, "readdir"));
    dirent *Entry = Next(AFolder);
    while (IsSilent() && Entry && !SilentFrom.endsWith(Entry->d_name)) // the lock is the last that it tells
        Entry = Next(AFolder);
    // A null from readdir means the end of the list if errno is unchanged, and an error if it is
    // set. The call after the lock's entry lands here, so the reader gets part of a list and then
    // a failure.
    if (IsSilent() && !Entry)
        errno = EHOSTDOWN;
    return Entry;
}

class DataShared : public testing::TestWithParam<const char *> {
protected:
    // As a program opens it.
    void Prepare(Tqrv_Data &OData) const
    {
        OData.FileName = FileName;
        OData.IndexesSaving = FileName.endsWith(".tab");
        OData.InsertFields({"ID", "A"});
        OData.CreateIndex("ID", CompareNumbersDown);
        OData.SetIndex("ID");
    }
    static bool Add(Tqrv_Data &AData, int AID)
    {
        return AData.InsertRecord({"ID=" + QString::number(AID), "A=x"}) > 0;
    }
    static QString IDs(const Tqrv_Data &AData)
    {
        QStringList Result;
        for (int I = 1; I <= AData.GetRecordCount(); ++I)
            Result += AData.GetValue(I, "ID");
        return Result.join(' ');
    }

    const QTemporaryDir Folder;
    // Initialised from Folder, so it must stay declared after it.
    QString FileName = Folder.filePath("a.tab");
};

TEST_P(DataShared, RunningProgramsLoseNothingAndNumberWithoutGaps)
{
    FileName = Folder.filePath(GetParam());
    constexpr int Programs = 3, Count = 25;
    for (int P = 0; P < Programs; ++P)
        if (!fork()) {
            Tqrv_Data Data;
            Prepare(Data);
            bool Done = true;
            // The new ID is the count found inside the change plus one. Two programs that started
            // from the same old state would both write the same number.
            for (int I = 0; I < Count; ++I)
                Done = Done && ChangeSharedData(Data, [](Tqrv_Data &AData) {
                                   return Add(AData, AData.GetRecordCount() + 1);
                               }) == TSharedData::Done;
            // Without _exit the child would go on with the test itself, and in the end remove
            // Folder under the other processes.
            _exit(Done ? 0 : 1);
        }
    for (int P = 0; P < Programs; ++P) {
        int State = 1;
        wait(&State);
        EXPECT_EQ(State, 0);
    }

    Tqrv_Data Data;
    Prepare(Data);
    ASSERT_EQ(ReadSharedData(Data), TSharedData::Done);
    ASSERT_EQ(Data.GetRecordCount(), Programs * Count);
    for (int I = 1; I <= Programs * Count; ++I) // in the table's own order, the last one first
        EXPECT_EQ(Data.GetValueInteger(I, "ID"), Programs * Count + 1 - I);
    EXPECT_TRUE(QDir(Folder.path()).entryList({"*.lock"}).isEmpty());
}

TEST_P(DataShared, OthersNoticeASaveThoughTheClockWasPutBack)
{
    FileName = Folder.filePath(GetParam());
    Tqrv_Data Data, Other;
    Prepare(Data);
    Prepare(Other);
    const auto Save = [&] {
        return ChangeSharedData(Data, [](Tqrv_Data &AData) { return Add(AData, 1); }) == TSharedData::Done;
    };
    ASSERT_TRUE(Save());
    // The file now looks an hour newer than the clock, so the next save may carry an earlier date
    // than the one Other has read. A check for a later date alone would miss it. The second round
    // starts from a file that Save has just written.
    SetFileDateTime(FileName, QDateTime::currentDateTime().addSecs(3600));
    for (int I = 0; I < 2; ++I) {
        ASSERT_EQ(ReadSharedData(Other), TSharedData::Done);
        EXPECT_TRUE(Other.IsActual());
        ASSERT_TRUE(Save());
        EXPECT_FALSE(Other.IsActual());
        EXPECT_TRUE(Data.IsActual());
    }
}
// One run as text, one as a workbook. The TEST_F cases below share the fixture but have no
// parameter, so they must not call GetParam and keep the default a.tab.
INSTANTIATE_TEST_SUITE_P(, DataShared, testing::Values("a.tab", "a.xls"));

TEST_F(DataShared, WhatFailsLeavesFileAndTableAsTheyWere)
{
    Tqrv_Data Data;
    Prepare(Data);
    const auto Change = [&](int AWaitMs = 10000) {
        return ChangeSharedData(Data, [](Tqrv_Data &AData) { return Add(AData, 7); }, {.WaitMs = AWaitMs});
    };
    ASSERT_EQ(ChangeSharedData(Data, [](Tqrv_Data &AData) { return Add(AData, 1) && Add(AData, 2); }),
              TSharedData::Done);
    // Data shows its descending index, 2 1, while the freshly opened InFile has no index set and
    // shows the order in which the records were added, 1 2.
    const auto ExpectUnchanged = [&] {
        EXPECT_EQ(IDs(Data), "2 1");
        Tqrv_Data InFile(FileName);
        EXPECT_TRUE(InFile.Open());
        EXPECT_EQ(IDs(InFile), "1 2");
    };

    EXPECT_EQ(ChangeSharedData(Data, [](Tqrv_Data &AData) { return Add(AData, 3) && false; }),
              TSharedData::Refused);
    ExpectUnchanged();
    {
        const TFullDisk FullDisk(30);
        EXPECT_NE(Change(), TSharedData::Done);
    }
    ExpectUnchanged();
    {
        QLockFile Other(FileName + ".lock");
        ASSERT_TRUE(Other.lock());
        EXPECT_EQ(Change(20), TSharedData::Locked);
    }
    ExpectUnchanged();

    // Naming the lock lets the calls work until it is taken, so the failure falls into the middle
    // of the change and not before it.
    SilentFrom = QFile::encodeName(FileName + ".lock");
    for (const bool Begins : {false, true}) {
        BeginsLists = Begins;
        EXPECT_EQ(Change(), TSharedData::Unread);
        EXPECT_EQ(ReadSharedData(Data), TSharedData::Unread);
    }
    SilentFrom.clear();
    ExpectUnchanged();

    const QString Moved = Folder.path() + "-";
    ASSERT_TRUE(QDir().rename(Folder.path(), Moved));
    // With the folder gone no lock file can be made, which is reported as Locked although nobody
    // holds it.
    EXPECT_EQ(Change(), TSharedData::Locked);
    EXPECT_EQ(ReadSharedData(Data), TSharedData::Unread);
    ASSERT_TRUE(QDir().rename(Moved, Folder.path()));
    ExpectUnchanged();

    const QString Workbook = Folder.filePath("b.xls");
    ASSERT_TRUE(ReplaceFile(Workbook, "damaged"));
    Data.FileName = Workbook;
    Data.FileType = ftByName;
    EXPECT_EQ(Change(), TSharedData::Unread);
    EXPECT_EQ(IDs(Data), "2 1");
}

TEST_F(DataShared, OrderOfAnotherStateIsMadeAnew)
{
    Tqrv_Data Data, Other;
    Prepare(Data);
    Prepare(Other);
    Tqrv_DataFilter View;
    View.SetSourceData(&Data);
    const auto Set = [](const QString &AIDs) {
        return [AIDs](Tqrv_Data &AData) {
            AData.DeleteAllRecords();
            for (const QString &ID : AIDs.split(' '))
                Add(AData, ID.toInt());
            return true;
        };
    };
    QByteArray OldOrders;
    ASSERT_EQ(ChangeSharedData(Other, Set("1 2 3")), TSharedData::Done);
    ASSERT_TRUE(ReadWholeFile(Folder.filePath("a.ndx"), OldOrders));
    ASSERT_EQ(ChangeSharedData(Other, Set("5 4 6")), TSharedData::Done);
    // The orders put back belong to 1 2 3, where descending means records 3, 2, 1. Applied to 5 4
    // 6 they would give 6 4 5. Both states have three records, so a count cannot reveal the
    // mismatch.
    ASSERT_TRUE(ReplaceFile(Folder.filePath("a.ndx"), OldOrders));

    ASSERT_EQ(ReadSharedData(Data), TSharedData::Done);
    EXPECT_EQ(IDs(Data), "6 5 4");
    View.SetFilter(QString("x"), "A");
    EXPECT_EQ(View.GetRecordCount(), 3);
    EXPECT_TRUE(Data.IsActual());
}

// The program was ended after the table, before its orders. The next save takes out what they do not know.
TEST_F(DataShared, OrdersOfAnInterruptedSaveMayMissTheNewestRecords)
{
    Tqrv_Data Data;
    Prepare(Data);
    const auto Replace = [&](std::initializer_list<int> ADeleted, std::initializer_list<int> AAdded) {
        return ChangeSharedData(Data, [&](Tqrv_Data &AData) {
            for (const int ID : ADeleted)
                AData.DeleteRecord(AData.FindValue(ID, "ID", {.OnlyEqual = true}));
            for (const int ID : AAdded)
                Add(AData, ID);
            return true;
        });
    };
    QByteArray OldOrders;
    ASSERT_EQ(Replace({}, {1, 2, 3}), TSharedData::Done);
    ASSERT_TRUE(ReadWholeFile(Folder.filePath("a.ndx"), OldOrders));
    ASSERT_EQ(Replace({1, 2, 3}, {4, 6, 5, 8, 7}), TSharedData::Done);
    ASSERT_TRUE(ReplaceFile(Folder.filePath("a.ndx"), OldOrders));
    // The table holds 4 6 5 8 7, but the orders know three records. The fourth and fifth, 8 and 7,
    // are missing from them and are the very ones to delete. The old order 3, 2, 1 would also read
    // 5 6 4, so it has to be sorted anew.
    EXPECT_EQ(Replace({7, 8}, {}), TSharedData::Done);
    EXPECT_EQ(IDs(Data), "6 5 4");
}

// A save only puts the new records to their places. The file is for older programs too, which believe it.
TEST_F(DataShared, SavedOrdersFollowTheRecords)
{
    Tqrv_Data Data;
    Prepare(Data);
    const auto Change = [&](const QString &ADeleted, std::initializer_list<int> AAdded) {
        EXPECT_EQ(ChangeSharedData(Data,
                                   [&](Tqrv_Data &AData) {
                                       if (const int Record =
                                               AData.FindValue(ADeleted, "ID", {.OnlyEqual = true}))
                                           AData.DeleteRecord(Record);
                                       for (const int ID : AAdded)
                                           Add(AData, ID);
                                       return true;
                                   }),
                  TSharedData::Done);
        Tqrv_Data InFile(FileName);
        EXPECT_TRUE(InFile.Open() && InFile.LoadIndexes() && InFile.CheckIndex("ID", CompareNumbersDown));
        return IDs(Data);
    };
    EXPECT_EQ(Change("", {3, 9, 5}), "9 5 3");
    EXPECT_EQ(Change("5", {4, 12, 1}), "12 9 4 3 1");
    EXPECT_EQ(Change("12", {}), "9 4 3 1");
    // Changing the ID of an existing record must move its place too. By the lists expected here, 3
    // is replaced, the first record stored, and not 9, the first in descending order: 9 4 3 1
    // becomes 20 9 4 1, and 11 then goes second.
    ASSERT_EQ(ChangeSharedData(Data, [](Tqrv_Data &AData) { return AData.SetValue(1, "ID", "20") > 0; }),
              TSharedData::Done);
    EXPECT_EQ(Change("", {11}), "20 11 9 4 1");
}
