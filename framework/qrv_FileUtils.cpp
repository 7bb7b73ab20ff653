/*
 * Names are taken apart and rebuilt here as plain strings, while the functions that look at, copy
 * or delete a caller's file first send its name through FindFile. Copying is layered: SearchFiles
 * lists a tree, CopyListedFile decides about one entry, and CopyFileWithProgress moves its bytes
 * into a QSaveFile that takes the target's place at the very end. Byte counts and checksums travel
 * back up in TCopyResult. Between blocks and between files the user interface gets its turn, so
 * callbacks and other code may run in the middle of a copy.
 */
#include "qrv_FileUtils.h"

#include "Files.h"
#include "Programs.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_WindowsUtils.h"
#include "UserInterface.h"
#include "Wait.h"

#include <cerrno>
#include <fcntl.h>
#include <mutex>
#include <numeric>
#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>
#include <QSaveFile>
#include <QStorageInfo>
#include <QTemporaryDir>
#include <sys/file.h>
#include <unistd.h>

// --- Names of files

static bool IsSeparator(QChar AChar)
{
    return AChar == '/' || AChar == '\\';
}

// Where the name without its folder begins
static qsizetype NameStart(const QString &AFileName)
{
    // lastIndexOf gives -1 without a separator, so a bare name starts at 0. The later of both
    // kinds counts: in "a/b\c" the name starts at 4.
    return std::max(AFileName.lastIndexOf('/'), AFileName.lastIndexOf('\\')) + 1;
}

// The place of the extension's dot, or the end of the name
static qsizetype ExtensionStart(const QString &AFileName)
{
    const qsizetype Dot = AFileName.lastIndexOf('.');
    // A dot in a folder's name is no extension: "dir.d/file" has its dot at 3 but its name at 6,
    // so the end, 10, is returned. In ".profile" the dot is at the start of the name, and all of
    // it counts as the extension.
    return Dot >= NameStart(AFileName) ? Dot : AFileName.size();
}

static QString WithDot(const QString &AExt)
{
    // Empty stays empty, by which ChangeFileExtension removes an extension. A dot anywhere is
    // enough, so a suffix such as "_old.txt" is appended as it stands.
    return AExt.isEmpty() || AExt.contains('.') ? AExt : '.' + AExt;
}

QString IncludeBackslash(const QString &APath)
{
    // A separator added to an empty path would turn "no folder" into the root.
    return APath.isEmpty() || IsSeparator(APath.back()) ? APath : APath + '/';
}

QString ExcludeBackslash(const QString &APath)
{
    return !APath.isEmpty() && IsSeparator(APath.back()) ? APath.chopped(1) : APath;
}

QString ChangeFileExtension(const QString &AFileName, const QString &AExt)
{
    // Only the last extension is exchanged: "plan.v2.doc" with "txt" becomes "plan.v2.txt".
    return AFileName.left(ExtensionStart(AFileName)) + WithDot(AExt);
}

QString EnsureFileExtension(const QString &AFileName, const QString &AExt)
{
    const QString Name = StripQuotes(AFileName);
    const QString Ext = WithDot(AExt);
    // The extension may stand anywhere in the name and in any letter case: with "txt" both
    // "Plan.TXT" and "plan.txt.bak" stay as they are. The search starts behind the folder, whose
    // name doesn't count.
    if (Name.isEmpty() || Name.indexOf(Ext, NameStart(Name), Qt::CaseInsensitive) >= 0)
        return AFileName;
    // If StripQuotes changed the name, the quotes go around the longer one again, so that the
    // extension lands inside them.
    return Name == AFileName ? Name + Ext : AddQuotes(Name + Ext);
}

QString GetFileNameWithoutExtension(const QString &AFileName, bool AWithPath)
{
    const QString Name = AFileName.left(ExtensionStart(AFileName));
    return AWithPath ? Name : Name.mid(NameStart(Name));
}

QString GetFileNameExtension(const QString &AFileName)
{
    return AFileName.mid(ExtensionStart(AFileName));
}

int GetTableFileType(const QString &AExtension)
{
    static const QHash<QString, int> Types = {{"TAB", 1}, {"XLS", 2}, {"XLSX", 2}, {"CSV", 4}};
    // startsWith serves as the number of characters to drop, 1 for ".xlsx" and 0 for "xlsx"; both
    // give 2. An unknown extension gives the default of value(), 0.
    return Types.value(AExtension.mid(AExtension.startsWith('.')).toUpper());
}

QString MakeValidFileName(const QString &AText, bool AToAscii)
{
    // Both separators are in the set, so the text has to be a bare name: "a/b" becomes "a_b".
    static const TCharSet Invalid = TCharSet::Range(0, 31) | "\"'*,/:;<>?\\";
    QString Name = AText;
    std::replace_if(
        Name.begin(), Name.end(), [](QChar Char) { return Invalid.Contains(Char); }, QChar('_'));
    return AToAscii ? ReduceFileNameToAscii(Name) : Name;
}

QString ReduceFileNameToAscii(const QString &AFileName)
{
    const qsizetype Start = NameStart(AFileName);
    return AFileName.left(Start) + ReduceToAscii(AFileName.mid(Start), '_');
}

QString ReplaceCharsNotInSet(const QString &AText, const QString &AReplacement)
{
    // The range from 'A' takes in the backslash, which therefore stays, while "/" and ":" are
    // replaced. AReplacement may have any length, so the result can be shorter or longer than the
    // text.
    static const TCharSet Allowed = TCharSet(" #$-.0123456789") | TCharSet::Range('A', 255);
    QString Result;
    for (const QChar Char : AText)
        Result += Allowed.Contains(Char) ? QString(Char) : AReplacement;
    return Result;
}

QString GetShortFileName(const QString &AFileName)
{
    const QString Name = UnquoteText(AFileName);
    // canonicalFilePath is empty for a file that doesn't exist; then the unquoted name has to do.
    const QString Canonical = QFileInfo(FindFile(Name)).canonicalFilePath();
    return Canonical.isEmpty() ? Name : Canonical;
}

bool IsSameFileName(const QString &AName1, const QString &AName2)
{
    // Two files may differ in their letter case alone; one that is still to be written has none yet.
    const QString Name = GetShortFileName(AName1);
    const auto Case = QFile::exists(Name) ? Qt::CaseSensitive : Qt::CaseInsensitive;
    return Name.compare(GetShortFileName(AName2), Case) == 0;
}

// --- Temporary files

static bool IsOfThisUserAlone(const QString &AFolder)
{
    // One of these bits is enough to refuse the folder: mode 0700 passes, 0750 doesn't.
    constexpr auto Others = QFile::ReadGroup | QFile::WriteGroup | QFile::ExeGroup | QFile::ReadOther |
                            QFile::WriteOther | QFile::ExeOther;
    const QFileInfo Folder(AFolder);
    // isDir follows links, so a link to a folder would pass without the test for links.
    return Folder.isDir() && !Folder.isSymLink() && Folder.ownerId() == getuid() &&
           !(Folder.permissions() & Others);
}

// The descriptor stays open on purpose, since the lock lasts only as long as it does; both go when
// the process ends. The lock is shared, so several running programs can hold it at once, and
// LOCK_NB keeps the call from waiting. O_CLOEXEC keeps programs started from here from inheriting
// the descriptor and with it the lock.
void KeepTempFolder(const QString &AFolder)
{
    // systemd-tmpfiles asks for this lock.
    flock(open(QFile::encodeName(AFolder), O_RDONLY | O_CLOEXEC), LOCK_SH | LOCK_NB);
}

QString GetTempDirectory()
{
    const QString Name = QDir::tempPath() + "/Navrhar_S-" + QString::number(getuid());
    // The result isn't needed: the folder may be there from an earlier run, and the check below
    // judges whatever bears the name now.
    QDir().mkdir(Name, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    if (IsOfThisUserAlone(Name)) {
        static std::once_flag Kept;
        // Once per process is enough, and each further call would leave one more descriptor open.
        std::call_once(Kept, KeepTempFolder, Name);
        return Name + '/';
    }
    // Everybody can write there, and somebody has taken the name.
    static const QString Other = [&] {
        // QTemporaryDir adds random characters to the name and creates the folder. Its removal is
        // switched off because Folder itself ends with this lambda, while the path is used until
        // the program ends. Being static, it is the same for all later calls that get this far.
        QTemporaryDir Folder(Name);
        Folder.setAutoRemove(false);
        return Folder.path() + '/';
    }();
    return Other;
}

QString GetUniqueTempFileName(const QString &APrefix, const QString &AExt, bool AInTempFolder)
{
    // With the default arguments the first name tried is "$TempFile1.tmp". Outside the temporary
    // folder the prefix may bring a folder of its own.
    const QString Start =
        (AInTempFolder ? GetTempDirectory() : "") + (APrefix.isEmpty() ? "$TempFile" : APrefix);
    const QString Ext = AExt.isEmpty() ? ".tmp" : AExt.startsWith('.') ? AExt : '.' + AExt;
    for (int N = 1;; ++N) {
        QFile File(Start + QString::number(N) + Ext);
        // NewOnly tests and creates in one step, so two programs can't both get the same name. If
        // opening fails although no such file exists, as in a folder that is missing or can't be
        // written, higher numbers would fail too and the loop would never end; the name is then
        // returned without a file behind it.
        if (File.open(QIODevice::NewOnly) || !File.exists())
            return File.fileName();
    }
}

// --- Looking at files

QDateTime GetFileDateTime(const QString &AFileName)
{
    return QFileInfo(FindFile(AFileName)).lastModified();
}

void SetFileDateTime(const QString &AFileName, const QDateTime &ADateTime)
{
    QFile File(FindFile(AFileName));
    // ExistingOnly keeps a missing file from being created empty. Qt sets the time only on an open
    // file.
    if (File.open(QIODevice::ReadWrite | QIODevice::ExistingOnly))
        File.setFileTime(ADateTime, QFile::FileModificationTime);
}

int CompareFileDates(const QString &AFileName1, const QString &AFileName2)
{
    const auto Time = [](const QString &FileName) {
        const QDateTime DateTime = GetFileDateTime(FileName);
        // A missing file gets -1 and so counts as older than a file from 1970 or later; two
        // missing files are equal.
        return DateTime.isValid() ? DateTime.toMSecsSinceEpoch() : -1;
    };
    return CompareInt(Time(AFileName1), Time(AFileName2));
}

qint64 GetFileSizeByName(const QString &AFileName)
{
    const QFileInfo File(FindFile(AFileName));
    // A folder gives -1 too.
    return File.isFile() ? File.size() : -1;
}

bool IsFileLocked(const QString &AFileName)
{
    QFile File(FindFile(AFileName));
    if (!File.exists())
        return false;
    // A file that can't be opened for writing counts as locked, whatever the reason, missing
    // rights included.
    if (!File.open(QIODevice::ReadWrite | QIODevice::ExistingOnly))
        return true;
    // The zeros matter: they place the lock at the start of the file, and the kernel demands an
    // l_pid of 0 for this kind of lock.
    struct flock FirstByte = {};
    FirstByte.l_type = F_WRLCK;
    FirstByte.l_len = 1;
    // F_OFD_SETLK doesn't wait. Its locks belong to the open file and not to the process, so it
    // also meets locks that this program holds through another handle. Only a conflict counts as
    // locked; a file system that knows no locks fails with another error and gives False. A lock
    // gained here goes when File closes on return.
    return fcntl(File.handle(), F_OFD_SETLK, &FirstByte) != 0 && (errno == EAGAIN || errno == EACCES);
}

TDriveType GetDriveTypeOfPath(const QString &APath)
{
    // Keys are the names that the system reports for mounted file systems. Whatever isn't listed
    // counts as dtFixed.
    static const QHash<QByteArray, TDriveType> Types = {{"nfs", dtNetwork},   {"nfs4", dtNetwork},
                                                        {"cifs", dtNetwork},  {"smb3", dtNetwork},
                                                        {"tmpfs", dtRamDisk}, {"fuse.sshfs", dtNetwork}};
    QString Path = QFileInfo(FindFile(APath)).absoluteFilePath();
    // A path that is still to be created is judged by its nearest existing folder:
    // "/mnt/share/new/a.txt" by "/mnt/share" if "new" is missing. The path is absolute, so the
    // climb ends at "/" at the latest.
    while (!QFile::exists(Path))
        Path = QFileInfo(Path).path();
    return Types.value(QStorageInfo(Path).fileSystemType(), dtFixed);
}

// --- Searching

static QRegularExpression MaskExpression(const QString &AMasks)
{
    QStringList Expressions;
    for (const QString &Part : AMasks.split(';')) {
        // escape() puts a backslash before "*" and "?" too, which is why the escaped forms are
        // replaced: "*.doc;a?.txt" becomes ".*\.doc|a.\.txt". "*.*" needs its own case, or it
        // would miss names without a dot, such as "Makefile".
        const QString Mask = TrimText(Part);
        if (!Mask.isEmpty())
            Expressions += Mask == "*.*"
                               ? QString(".*")
                               : QRegularExpression::escape(Mask).replace("\\*", ".*").replace("\\?", ".");
    }
    // "(?!)" never matches, so masks such as "" or ";" find no file.
    const QString Expression = Expressions.isEmpty() ? "(?!)" : Expressions.join('|');
    // The anchors enclose all the alternatives as one group, so each mask has to fit the whole
    // name. The dot takes line breaks as well, since a file name may contain them.
    return QRegularExpression(QRegularExpression::anchoredPattern(Expression),
                              QRegularExpression::CaseInsensitiveOption |
                                  QRegularExpression::DotMatchesEverythingOption);
}

// ARelative grows on the way down, from "" to "a/" to "a/b/", and becomes the RelativeName by
// which a copy rebuilds the tree. A folder's own files come before those of its subfolders.
static void SearchFolder(const QString &AFolder, const QString &ARelative, const QRegularExpression &AMasks,
                         int ALevels, std::vector<Tqrv_FileInfo> &OFiles)
{
    QFileInfoList Folders;
    for (const QFileInfo &Entry :
         QDir(AFolder + ARelative).entryInfoList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot)) {
        // isDir follows links, so a link to a folder lands among the folders and is left out
        // below, while a link to a file is listed like a file.
        if (Entry.isDir())
            Folders.append(Entry);
        else if (AMasks.match(Entry.fileName()).hasMatch())
            OFiles.push_back({Entry.fileName(), Entry.filePath(), ARelative + Entry.fileName(),
                              GetFileNameExtension(Entry.fileName()), Entry.size(), Entry.lastModified()});
    }
    // Counting down from -1 never meets 0, so the search goes down to the last level; 1 takes the
    // folder and its direct subfolders.
    if (ALevels == 0)
        return;
    for (const QFileInfo &Folder : Folders)
        if (!Folder.isSymLink()) // it may lead back up
            SearchFolder(AFolder, ARelative + Folder.fileName() + '/', AMasks, ALevels - 1, OFiles);
}

std::vector<Tqrv_FileInfo> SearchFiles(const QString &AFolder, const QString &AMasks, int ALevels)
{
    std::vector<Tqrv_FileInfo> Files;
    SearchFolder(IncludeBackslash(FindFile(AFolder)), {}, MaskExpression(AMasks), ALevels, Files);
    return Files;
}

void SortFileListByDate(std::vector<Tqrv_FileInfo> &AFiles)
{
    // Files of equal time keep the order in which they were found.
    std::ranges::stable_sort(AFiles, {}, [](const Tqrv_FileInfo &File) { return File.DateTime; });
}

QString FindFileByExtensions(const QString &AFolder, const QString &AName, const QStringList &AExts,
                             bool AWithFolder)
{
    for (const QString &Ext : AExts) {
        const QString Name = FindFile(IncludeBackslash(AFolder) + AName + WithDot(Ext));
        if (QFileInfo(Name).isFile())
            return AWithFolder ? Name : Name.mid(NameStart(Name));
    }
    return {};
}

// --- Copying and deleting

static int AddChecksums(qint64 AChecksum1, qint64 AChecksum2)
{
    // The checksum is the sum of all bytes modulo 65535, so neither the cut into blocks nor the
    // order of files changes it. 65000 and 1000 give 66000 - 65535 = 465.
    return int((AChecksum1 + AChecksum2) % 65535);
}

// Stopped is kept apart from Failed because a stop by the caller shows no error message;
// CopyFileWithProgress returns False for both.
enum class TCopyEnd { Copied, Stopped, Failed };

static TCopyEnd CopyBlocks(QFile &ASource, QSaveFile &ATarget, const TCopyOptions &AOptions,
                           TCopyResult &OResult)
{
    // A file of up to 16777215 bytes is copied in one block, and then the loop below processes no
    // events.
    constexpr qint64 BlockSize = (1 << 24) - 1;
    if (!OpenForReading(ASource) || !OpenReplacement(ATarget))
        return TCopyEnd::Failed;
    if (AOptions.FileGauge) {
        AOptions.FileGauge->SetCurValue(0);
        AOptions.FileGauge->SetMaxValue(double(ASource.size()));
    }
    TWait Wait;
    while (!ASource.atEnd()) {
        if (OResult.Copied > 0) // small files are often copied in the middle of something else
            Wait.ProcessEvents();
        // It is asked before the first block too, so a stop during a directory copy takes effect
        // before the next file has any data written.
        if (AOptions.Stopped && AOptions.Stopped())
            return TCopyEnd::Stopped;
        const QByteArray Block = ASource.read(BlockSize);
        // atEnd() has just said that there is more, so an empty block means a read error; going on
        // would loop forever.
        if (Block.isEmpty() || ATarget.write(Block) != Block.size())
            return TCopyEnd::Failed;
        OResult.Copied += Block.size();
        // char may be signed; without quint8 a byte of 255 would count as -1.
        OResult.Checksum = AddChecksums(
            OResult.Checksum, std::accumulate(Block.begin(), Block.end(), qint64(0),
                                              [](qint64 Sum, char Byte) { return Sum + quint8(Byte); }));
        if (AOptions.FileGauge)
            AOptions.FileGauge->SetCurValue(double(OResult.Copied));
        // This gauge may span many files, so it gets the size of each block, while FileGauge is
        // set to the file's own position.
        if (AOptions.TotalGauge)
            AOptions.TotalGauge->AddProgress(double(Block.size()));
    }
    return TCopyEnd::Copied;
}

// A copied program can still be started, and a copy is as old as its source.
static bool FinishCopy(const QFile &ASource, QSaveFile &ATarget)
{
    constexpr auto Executable = QFile::ExeOwner | QFile::ExeGroup | QFile::ExeOther;
    // Only the executable bits are added, the other permissions of the target stay: 0644 with a
    // source of 0755 becomes 0755. This and the time are set while the target is still open, so
    // that the file has both when it takes its place.
    ATarget.setPermissions(ATarget.permissions() | (ASource.permissions() & Executable));
    ATarget.setFileTime(ASource.fileTime(QFile::FileModificationTime), QFile::FileModificationTime);
    return PutInPlace(ATarget);
}

bool CopyFileWithProgress(const QString &ASource, const QString &ATarget, const TCopyOptions &AOptions,
                          TCopyResult *OResult)
{
    QFile Source(FindFile(ASource));
    QSaveFile Target(FindFile(ATarget));
    TCopyResult Result;
    if (!Source.exists())
        return false;
    TCopyEnd End = CopyBlocks(Source, Target, AOptions, Result);
    if (End == TCopyEnd::Copied && !FinishCopy(Source, Target))
        End = TCopyEnd::Failed;
    if (End == TCopyEnd::Failed && AOptions.ShowError) {
        const QStringList Lines = {
            GetLangText("TextNastalaChybaPriKopirovaniSouboru", "Nastala chyba při kopírování souboru"),
            ASource, GetLangText("TextNaSoubor_m", "na soubor"), ATarget + " !"};
        TUserInterface::Get().MessageMovieDlg(Lines.join('\r'), mtError, mbCancel);
    }
    // After a stop or a failure the result is zero even if blocks were written, as none of them
    // reached the target.
    if (OResult)
        *OResult = End == TCopyEnd::Copied ? Result : TCopyResult();
    return End == TCopyEnd::Copied;
}

// AFile is a copy that OnBeforeFile may change; what follows goes by the changed values. False
// comes only from a failed or stopped copy, which also leaves out OnAfterFile. A skipped file
// gives True and still reaches OnAfterFile.
static bool CopyListedFile(TCopiedFile AFile, const TCopyDirectoryOptions &AOptions, TCopyResult &OTotal)
{
    AFile.Target = FindFile(AFile.Target);
    // Since the folder was read, another program may have put its temporary file away.
    AFile.Skip =
        !QFile::exists(FindFile(AFile.Source)) || (AOptions.OnlyNewer && QFile::exists(AFile.Target) &&
                                                   CompareFileDates(AFile.Source, AFile.Target) <= 0);
    // Skip is already worked out, so the callback can see it and overturn it. With OnlyNewer files
    // of equal time are skipped: a copy bears its source's time, so an unchanged file isn't copied
    // again.
    if (AOptions.OnBeforeFile)
        AOptions.OnBeforeFile(AFile);
    if (!AFile.Skip && (AFile.Overwrite || !QFile::exists(AFile.Target))) {
        const QString Folder = QFileInfo(AFile.Target).path();
        // mkpath may create several levels, but the callback hears only of the deepest one.
        if (!QFile::exists(Folder) && QDir().mkpath(Folder) && AOptions.OnDirCreated)
            AOptions.OnDirCreated(Folder);
        TCopyResult Copied;
        if (!CopyFileWithProgress(AFile.Source, AFile.Target, AOptions.File, &Copied))
            return false;
        OTotal.Copied += Copied.Copied;
        OTotal.Checksum = AddChecksums(OTotal.Checksum, Copied.Checksum);
    }
    if (AOptions.OnAfterFile)
        AOptions.OnAfterFile(AFile);
    return true;
}

bool CopyDirectoryFiles(const QString &ASource, const QString &ATarget, const TCopyDirectoryOptions &AOptions,
                        TCopyResult *OResult)
{
    TCopyResult Total;
    const QString Target = IncludeBackslash(FindFile(ATarget));
    bool Copied = QFileInfo(FindFile(ASource)).isDir() && QDir().mkpath(Target);
    TWait Wait;
    // The list is complete before the first file is copied, so files created meanwhile aren't
    // picked up, even if the target lies inside the source. all_of stops at the first False.
    if (Copied)
        Copied = std::ranges::all_of(SearchFiles(ASource, "*.*", -1), [&](const Tqrv_FileInfo &File) {
            Wait.ProcessEvents();
            return CopyListedFile({File.FullName, Target + File.RelativeName}, AOptions, Total);
        });
    // Unlike for a single file, the total is handed out after a failure too and covers the files
    // copied until then.
    if (OResult)
        *OResult = Total;
    return Copied;
}

bool MakeNumberedBackup(const QString &AFileName, int AMaxCount)
{
    const QString Name = FindFile(AFileName);
    const QString Start = GetFileNameWithoutExtension(Name, /*AWithPath=*/true) + ".back";
    // The mask below also finds backups of other files and names like "plan.backup". This
    // expression lets through only the file's own name with digits at the end, and escape() keeps
    // special characters in the name literal.
    const QRegularExpression IsBackup(
        QRegularExpression::anchoredPattern(QRegularExpression::escape(Start.mid(NameStart(Start))) + "\\d+"),
        QRegularExpression::CaseInsensitiveOption);
    std::vector<Tqrv_FileInfo> Backups = SearchFiles(Name.left(NameStart(Name)), "*.back*");
    std::erase_if(Backups, [&](const Tqrv_FileInfo &File) { return !IsBackup.match(File.Name).hasMatch(); });
    if (int(Backups.size()) >= AMaxCount) {
        SortFileListByDate(Backups);
        // A copy bears its source's time, so the first one holds the oldest state of the file and
        // needn't be the backup made first. With AMaxCount 0 and no backups there is nothing to
        // write over, and the result is False.
        return !Backups.empty() && CopyFileWithProgress(Name, Backups.front().FullName);
    }
    int Number = 1;
    const auto Backup = [&] { return Start + QString::number(Number).rightJustified(3, '0'); };
    // The first free number is taken, so gaps are filled: beside 001 and 003 the next one is 002.
    while (QFile::exists(FindFile(Backup())))
        ++Number;
    return CopyFileWithProgress(Name, Backup());
}

bool DeleteFilesInDirectory(const QString &AFolder)
{
    if (AFolder.isEmpty()) // Qt takes it for the current folder
        return false;
    bool Deleted = true;
    for (const QFileInfo &File :
         QDir(FindFile(AFolder)).entryInfoList(QDir::Files | QDir::Hidden | QDir::System))
        Deleted = QFile::remove(File.filePath()) && Deleted;
    return Deleted;
}

bool DeleteFileWithRetry(const QString &AFileName, const TDeleteOptions &AOptions)
{
    const QString Name = FindFile(AFileName);
    // This is what the caller gets if no message was shown.
    int Answer = mrOk;
    // A file that isn't there counts as deleted.
    bool Deleted = !QFile::exists(Name);
    while (!Deleted) {
        Deleted = QFile::remove(Name);
        // Without buttons there is a single silent try. Otherwise the loop runs until the file is
        // deleted or the answer isn't mrRetry.
        if (Deleted || AOptions.Buttons == 0)
            break;
        const QString Message = GetLangText("TextNastalaChybaPriOdstranovaniSouborus",
                                            "Nastala chyba při odstraňování souboru %s !");
        Answer = TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Message, "%s", AFileName), mtError,
                                                       AOptions.Buttons);
        if (Answer != mrRetry)
            break;
    }
    if (AOptions.Timeout > 0)
        TWait().Until([&] { return !QFile::exists(Name); }, AOptions.Timeout);
    if (AOptions.Answer)
        *AOptions.Answer = Answer;
    return Deleted;
}

void ShowFileError(const QString &AText, const QString &AFileName)
{
    TUserInterface::Get().MessageMovieDlg(ReplaceFirst(AText, "%s", AFileName), mtError, mbCancel);
}

void ShowFileLoadError(const QString &AFileName)
{
    ShowFileError(
        GetLangText("TextPriNacitaniSouborusDosloKChybe", "Při načítání souboru %s došlo k chybě !"),
        AFileName);
}

void ShowFileSaveError(const QString &AFileName)
{
    ShowFileError(
        GetLangText("TextPriUkladaniSouboruSNastalaChyba", "Při ukládání souboru %s nastala chyba !"),
        AFileName);
}

// --- Files in their programs

QString GetOpenCommandOfExtension(const QString &AExt)
{
    // "txt", ".txt" and "a.txt" all give ".txt": without a dot lastIndexOf is -1, and the text is
    // taken from 0.
    const QString Ext = '.' + AExt.mid(AExt.lastIndexOf('.') + 1);
    return ReadRegistryString(HKEY_CLASSES_ROOT, Ext + "\\shell\\open\\command");
}

QString GetAssociatedProgram(const QString &AExt)
{
    return GetProgramOfCommand(GetOpenCommandOfExtension(AExt));
}

bool AskOpenFileInAssociatedProgram(const QString &AFileName, bool AAsk)
{
    const QString Name = FindFile(TrimText(AFileName));
    const QString Command = GetOpenCommandOfExtension(GetFileNameExtension(Name));
    const QString Program = GetProgramOfCommand(Command);
    // This comes before the question, so the user isn't asked about something that can't be
    // opened.
    if (!QFileInfo(Name).isFile() || Program.isEmpty())
        return false;
    if (AAsk) {
        const QString Question = GetLangText("TextChceteOtevritVytvorenySouborVProgramuS",
                                             "Chcete otevřít vytvořený soubor v programu %s ?");
        // Closing the message counts as a refusal as well. The caller gets the same False as for a
        // missing program.
        if (TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Question, "%s", QFileInfo(Program).fileName()),
                                                  mtConfirmation, mbYes | mbNo) != mrYes)
            return false;
    }
    return ExecuteProgram(Program, GetArgumentsOfCommand(Command, Name), {.WorkDir = "$PROGRAM_PATH"});
}
