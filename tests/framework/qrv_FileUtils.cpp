/*
 * Checks the file helpers on real files in a temporary folder. A test usually puts files there
 * with Write or WriteOfYear, calls a helper with the full path and looks at the result through
 * Read or Files. Full disks, desktop programs and the user's answers are played by objects that
 * work while they are in scope, so their place in a block matters. Many cases check that names are
 * found whatever their case, and that a failed action leaves the old files as they were.
 */
#include "qrv_FileUtils.h"

#include "Files.h"
#include "FullDisk.h"
#include "Messages.h"
#include "Pathes.h"
#include "SampleDesktop.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDir>
#include <QTemporaryDir>
#include <QUrl>

namespace {

class FileUtils : public testing::Test {
protected:
    void Write(const QString &AName, const QByteArray &ABytes = "x")
    {
        // The folder part is created first, so a test can write "x/y/e.txt" at once.
        QDir().mkpath(QFileInfo(Folder + AName).path());
        // A failed ASSERT returns from Write alone; the test that called it goes on.
        ASSERT_TRUE(ReplaceFile(Folder + AName, ABytes));
    }
    void WriteOfYear(const QString &AName, int AYear, const QByteArray &ABytes = "x")
    {
        Write(AName, ABytes);
        // The date is set after writing, because writing would change it again.
        SetFileDateTime(Folder + AName, QDateTime(QDate(AYear, 1, 1), QTime(8, 0)));
    }
    QByteArray Read(const QString &AName)
    {
        // This word stays when the file cannot be read, so tests compare with "missing" to see
        // that a file is gone.
        QByteArray Bytes = "missing";
        ReadWholeFile(Folder + AName, Bytes);
        return Bytes;
    }
    // Gives names in sorted order, without hidden files and subfolders.
    QString Files() { return QDir(Folder).entryList(QDir::Files).join(' '); }

    // Must stay above Folder, which is built from its path; members are initialized in the order
    // of declaration.
    const QTemporaryDir Temp;
    const QString Folder = Temp.path() + "/";
};

} // namespace

TEST_F(FileUtils, NamesAreTakenApartAtBothSeparators)
{
    // The dot in the folder "Data.1" must not start an extension. For "Cenik.1.TAB" the last dot
    // counts: changing replaces ".TAB", while ensuring appends ".xls" after it. "Cenik.XLS"
    // already has the extension in another case, so ensuring leaves it alone.
    const struct {
        QString Name, WithoutExt, WithPath, Ext, Changed, Ensured;
    } Cases[] = {{"C:\\Data.1\\Cenik", "Cenik", "C:\\Data.1\\Cenik", "", "C:\\Data.1\\Cenik.xls",
                  "C:\\Data.1\\Cenik.xls"},
                 {"/Data.1/Cenik.1.TAB", "Cenik.1", "/Data.1/Cenik.1", ".TAB", "/Data.1/Cenik.1.xls",
                  "/Data.1/Cenik.1.TAB.xls"},
                 {"Cenik.XLS", "Cenik", "Cenik", ".XLS", "Cenik.xls", "Cenik.XLS"}};
    for (const auto &[Name, WithoutExt, WithPath, Ext, Changed, Ensured] : Cases) {
        EXPECT_EQ(GetFileNameWithoutExtension(Name, /*AWithPath=*/false), WithoutExt);
        EXPECT_EQ(GetFileNameWithoutExtension(Name, /*AWithPath=*/true), WithPath);
        EXPECT_EQ(GetFileNameExtension(Name), Ext);
        EXPECT_EQ(ChangeFileExtension(Name, "xls"), Changed);
        EXPECT_EQ(EnsureFileExtension(Name, "xls"), Ensured);
    }
    EXPECT_EQ(ChangeFileExtension("a.b.c", ""), "a.b");
    // The extension goes inside the closing quote.
    EXPECT_EQ(EnsureFileExtension("\"Hala A\"", ".nvr"), "\"Hala A.nvr\"");
    EXPECT_EQ(EnsureFileExtension("", "nvr"), "");
    EXPECT_EQ(IncludeBackslash("Data") + IncludeBackslash("x\\") + IncludeBackslash(""), "Data/x\\");
    EXPECT_EQ(ExcludeBackslash("Data\\") + ExcludeBackslash("/x/"), "Data/x");
    // Packs three results into one number: 2 for xlsx, 1 for tab and 0 for an unknown type give
    // 200 + 10 + 0.
    EXPECT_EQ(GetTableFileType(".xlsx") * 100 + GetTableFileType("Tab") * 10 + GetTableFileType("doc"), 210);
}

TEST_F(FileUtils, NamesBecomeValid)
{
    // One "_" replaces each bad character, so "?", the tab and the backslash give three in a row.
    EXPECT_EQ(MakeValidFileName("Hala: č. 5?\t\\x"), "Hala_ č. 5___x");
    EXPECT_EQ(MakeValidFileName("Hala č. 5", /*AToAscii=*/true), "Hala c. 5");
    // The folder keeps its accents, since changing them would point to another folder. A character
    // without an ASCII counterpart becomes "_".
    EXPECT_EQ(ReduceFileNameToAscii("/Zakázky/Příčka€"), "/Zakázky/Pricka_");
    EXPECT_EQ(ReplaceCharsNotInSet("a/b(1) á", "+"), "a+b+1+ á");
}

TEST_F(FileUtils, PathMacrosBecomeFolders)
{
    Tqrv_UsedPathes Pathes;
    for (const char *Line : {"DataPath=C:\\Data\\", "UserPath=$(DataPath)/User/", "Loop=$(loop)x"})
        Pathes.Add(Line);
    // Where two separators meet, the later one stays: "C:\Data\" before "/User/" gives
    // "C:\Data/User/", and "\a.xls" then replaces the last slash.
    EXPECT_EQ(Pathes.TranslatePath("$(UserPath)\\a.xls"), "C:\\Data/User\\a.xls");
    EXPECT_EQ(Pathes.TranslatePath("$(unknown)/a.xls"), "/a.xls");
    EXPECT_EQ(Pathes.TranslatePath("a (2).xls"), "a (2).xls");
    // A macro that names itself must come to an end; how many rounds it takes is left open.
    EXPECT_TRUE(Pathes.TranslatePath("$(Loop)").endsWith("xx"));
    EXPECT_EQ(GlobalUsedPathes().TranslatePath("$(ProgramPath)/a"),
              QCoreApplication::applicationDirPath() + "/a");
}

TEST_F(FileUtils, TheSameFileHasOneName)
{
    Write("Hala.nvr");
    QFile::link(Folder + "Hala.nvr", Folder + "link.nvr");
    // Quotes, a ".\" step and the case of letters make no difference.
    EXPECT_TRUE(IsSameFileName(Folder + "Hala.nvr", "\"" + Folder + ".\\HALA.nvr\""));
    EXPECT_TRUE(IsSameFileName(Folder + "Hala.nvr", Folder + "link.nvr"));
    // Neither file exists, so there is nothing on the disk to compare and the names must decide.
    EXPECT_TRUE(IsSameFileName(Folder + "new.nvr", Folder + "New.nvr"));
    EXPECT_FALSE(IsSameFileName(Folder + "new1.nvr", Folder + "new2.nvr"));
}

TEST_F(FileUtils, TemporaryFilesBelongToTheUser)
{
    const QString Name = GetUniqueTempFileName("data", "xls");
    EXPECT_TRUE(Name.startsWith(GetTempDirectory() + "data") && Name.endsWith(".xls"));
    const QString Next = GetUniqueTempFileName("data", "xls");
    EXPECT_NE(Next, Name);
    EXPECT_TRUE(DeleteFileWithRetry(Name) && DeleteFileWithRetry(Next));
    EXPECT_FALSE(QFileInfo(GetTempDirectory()).permissions() & (QFile::ReadGroup | QFile::ReadOther));
}

TEST_F(FileUtils, TellsTimeSizeAndPlace)
{
    WriteOfYear("old.txt", 2001, "123");
    WriteOfYear("new.txt", 2024);
    // The file is "old.txt"; the other case must still find it.
    EXPECT_EQ(GetFileDateTime(Folder + "OLD.txt").date().year(), 2001);
    EXPECT_FALSE(GetFileDateTime(Folder + "missing").isValid());
    EXPECT_EQ(CompareFileDates(Folder + "old.txt", Folder + "new.txt"), -1);
    // A missing file counts as older than an existing one.
    EXPECT_EQ(CompareFileDates(Folder + "old.txt", Folder + "missing"), 1);
    EXPECT_EQ(GetFileSizeByName(Folder + "old.txt"), 3);
    // -1 keeps a missing file apart from an empty one.
    EXPECT_EQ(GetFileSizeByName(Folder + "missing"), -1);
    EXPECT_EQ(GetDriveTypeOfPath("/dev/shm/missing/a.xls"), dtRamDisk);
    EXPECT_EQ(GetDriveTypeOfPath("/"), dtFixed);
}

TEST_F(FileUtils, SeesTheLockOfAnother)
{
    Write("answer.json");
    EXPECT_FALSE(IsFileLocked(Folder + "missing"));
    EXPECT_FALSE(IsFileLocked(Folder + "answer.json"));
    QFile File(Folder + "answer.json");
    ASSERT_TRUE(File.open(QIODevice::ReadWrite));
    // Zero start and length mean the whole file, however long it grows; this kind of lock also
    // needs l_pid to be zero.
    struct flock Whole = {};
    Whole.l_type = F_WRLCK;
    // An F_OFD_SETLK lock belongs to the open file, not to the process, so it also blocks another
    // opening in this same process. A plain F_SETLK lock would not conflict here.
    ASSERT_EQ(fcntl(File.handle(), F_OFD_SETLK, &Whole), 0);
    EXPECT_TRUE(IsFileLocked(Folder + "answer.json"));
}

TEST_F(FileUtils, SearchTakesMasksAndLevels)
{
    for (const char *Name : {"a.DOC", "b", ".c", "x/d.doc", "x/y/e.txt"})
        Write(Name);
    // The link leads back to the top folder; a search that followed it would find the same files
    // again and again.
    QFile::link(Folder, Folder + "x/up");
    const auto Found = [&](const QString &Masks, int Levels) {
        QStringList Names;
        for (const Tqrv_FileInfo &File : SearchFiles(Folder, Masks, Levels))
            Names.append(File.RelativeName);
        return Names.join(' ');
    };
    // "*.*" also takes names without a dot and hidden ones, and -1 sets no limit on depth.
    EXPECT_EQ(Found("*.*", -1), ".c a.DOC b x/d.doc x/y/e.txt");
    // "x/y/e.txt" fits the second mask but lies two folders deep, beyond the limit of 1. The empty
    // mask after the last ";" adds nothing.
    EXPECT_EQ(Found("*.doc; ?.txt;", 1), "a.DOC x/d.doc");
    EXPECT_EQ(Found(" ;", -1), "");
    // There is no "a.txt", so the next extension is tried; the dot before it is optional.
    EXPECT_EQ(FindFileByExtensions(Folder, "A", {"txt", ".doc"}, /*AWithFolder=*/false), "a.DOC");
    EXPECT_EQ(FindFileByExtensions(Folder, "x", {""}), "");
}

TEST_F(FileUtils, CopyIsWholeOrNotMade)
{
    WriteOfYear("source", 2001, "\x01\xFF");
    Write("target", "old");
    TCopyResult Result;
    {
        // The copy must fail on the full disk. This failure, the stop and the missing source below
        // must leave the old target and no partial file beside it.
        const TFullDisk Full(1);
        EXPECT_FALSE(CopyFileWithProgress(Folder + "source", Folder + "target", {}, &Result));
    }
    EXPECT_FALSE(
        CopyFileWithProgress(Folder + "source", Folder + "target", {.Stopped = [] { return true; }}));
    EXPECT_FALSE(CopyFileWithProgress(Folder + "missing", Folder + "target"));
    EXPECT_EQ(Read("target"), "old");
    EXPECT_EQ(Files(), "source target");

    QFile::setPermissions(Folder + "source", QFile::ReadOwner | QFile::ExeOwner);
    EXPECT_TRUE(CopyFileWithProgress(Folder + "source", Folder + "target", {}, &Result));
    EXPECT_EQ(Read("target"), "\x01\xFF");
    EXPECT_EQ(Result.Copied, 2);
    // The checksum adds the bytes as unsigned numbers: 1 + 255 = 256. Signed bytes would give 0.
    EXPECT_EQ(Result.Checksum, 256);
    // The date goes along with the bytes, which later comparisons by date depend on.
    EXPECT_EQ(CompareFileDates(Folder + "source", Folder + "target"), 0);
    EXPECT_TRUE(QFileInfo(Folder + "target").isExecutable());
}

TEST_F(FileUtils, FolderCopyTakesOnlyNewerFiles)
{
    WriteOfYear("from/changed", 2024, "new");
    WriteOfYear("to/changed", 2001, "old");
    WriteOfYear("from/x/kept", 2001, "from");
    WriteOfYear("to/x/kept", 2024, "kept");
    Write("from/x/y/added", "added");
    Write("from/x/y/temporary");
    QStringList Created;
    TCopyResult Result;
    // The first copied file makes "temporary" vanish from the source while the copy still runs.
    // That must not fail the whole copy.
    const TCopyDirectoryOptions Options = {
        .OnlyNewer = true,
        .OnAfterFile = [&](const TCopiedFile &) { QFile::remove(Folder + "from/x/y/temporary"); },
        .OnDirCreated = [&](const QString &Name) { Created.append(Name); }};
    EXPECT_TRUE(CopyDirectoryFiles(Folder + "from", Folder + "TO", Options, &Result));
    EXPECT_EQ(Read("to/changed") + Read("to/x/kept") + Read("to/x/y/added"), "newkeptadded");
    // "to/x" existed before, so just the new folder is reported, spelled as on the disk although
    // the call said "TO".
    EXPECT_EQ(Created.join(' '), Folder + "to/x/y");
    // 3 bytes of "new" and 5 of "added"; the kept and the vanished file add nothing.
    EXPECT_EQ(Result.Copied, 8);
    EXPECT_FALSE(CopyDirectoryFiles(Folder + "missing", Folder + "to"));
}

TEST_F(FileUtils, BackupsReplaceTheOldest)
{
    WriteOfYear("Konfig.back001", 2003);
    WriteOfYear("Konfig.back003", 2002);
    // This file and the next only look like backups of Konfig.ini. They are the oldest here, so a
    // loose mask would replace them first.
    WriteOfYear("Konfig.backup", 2001, "mine");
    WriteOfYear("Konfig2.back002", 2001, "other");
    WriteOfYear("Konfig.ini", 2024, "1");
    // Number 002 is free and is used before an existing backup is replaced.
    EXPECT_TRUE(MakeNumberedBackup(Folder + "Konfig.ini", 3));
    EXPECT_EQ(Read("Konfig.back002"), "1");
    WriteOfYear("Konfig.ini", 2025, "2");
    // Now 001 to 003 are taken, and 003 from 2002 is older than 001 from 2003.
    EXPECT_TRUE(MakeNumberedBackup(Folder + "Konfig.ini", 3));
    EXPECT_EQ(Read("Konfig.back003"), "2");
    EXPECT_EQ(Files(),
              "Konfig.back001 Konfig.back002 Konfig.back003 Konfig.backup Konfig.ini Konfig2.back002");
    EXPECT_EQ(Read("Konfig.backup") + Read("Konfig2.back002"), "mineother");

    // In a shared folder, the next backup may be a colleague's.
    QFile::setPermissions(Folder, QFileInfo(Folder).permissions() | QFile::WriteGroup);
    // The limit of 4 leaves 004 free, so a new file is made, which the group may write to like the
    // folder.
    EXPECT_TRUE(MakeNumberedBackup(Folder + "Konfig.ini", 4));
    EXPECT_TRUE(QFileInfo(Folder + "Konfig.back004").permission(QFile::WriteGroup));
}

TEST_F(FileUtils, DeletingCanBeTriedAgain)
{
    Write("a");
    Write("x/b");
    // An empty name is refused, since QDir would take it for the current folder.
    EXPECT_FALSE(DeleteFilesInDirectory(""));
    EXPECT_TRUE(DeleteFilesInDirectory(Folder));
    EXPECT_EQ(Read("a") + Read("x/b"), "missingx");
    EXPECT_TRUE(DeleteFileWithRetry(Folder + "x/B"));
    // The first call has already deleted the file; a file that is not there counts as deleted.
    EXPECT_TRUE(DeleteFileWithRetry(Folder + "x/B"));

    TMessageRecorder User;
    User.Answers = {mrRetry, mrIgnore};
    int Answer = 0;
    // A folder cannot be deleted as a file, so the user is asked. Retry fails and asks again,
    // Ignore gives up: two messages, and the last answer is handed back.
    EXPECT_FALSE(DeleteFileWithRetry(Folder + "x", {.Buttons = mbRetry | mbIgnore, .Answer = &Answer}));
    EXPECT_EQ(Answer, mrIgnore);
    EXPECT_EQ(User.Messages, QStringList(2, "Nastala chyba při odstraňování souboru " + Folder + "x !"));
}

TEST_F(FileUtils, FilesOpenInTheirPrograms)
{
    TSampleDesktop Desktop;
    // %i adds no argument, as the program has no icon, and %% stands for one percent sign. The
    // backslashes are read twice, first as "\\" and then as "\$", which leaves "$".
    Desktop.AddProgram("prohlizec", "application/pdf", R"(%i --title %c "a \\$ b" 100%% --file=%f %U)");
    // The "%f" in the name must stay as it is once the name is put into the command.
    const QString Name = "Nabídka č. 5 %f.PDF";
    Write(Name);
    EXPECT_TRUE(GetAssociatedProgram("PDF").endsWith("/prohlizec"));
    EXPECT_EQ(GetAssociatedProgram(".unknown"), "");
    EXPECT_FALSE(AskOpenFileInAssociatedProgram(Folder + "missing.pdf", /*AAsk=*/false));

    TMessageRecorder User;
    User.Answers = {mrNo, mrYes};
    EXPECT_FALSE(AskOpenFileInAssociatedProgram(Folder + Name, /*AAsk=*/true));
    // The blank before the name is ignored. The answer No above must start nothing.
    EXPECT_TRUE(AskOpenFileInAssociatedProgram(" " + Folder + Name, /*AAsk=*/true));
    EXPECT_EQ(User.Messages.last(), "Chcete otevřít vytvořený soubor v programu prohlizec ?");
    EXPECT_EQ(Desktop.ArgumentsOf("prohlizec").join('|'),
              "--title|The prohlizec|a $ b|100%|--file=" + Folder + Name + "|" +
                  QUrl::fromLocalFile(Folder + Name).toEncoded());
}
