#include "Files.h"
#include "Pathes.h"
#include "qrv_Data.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_Stream.h"

#include <numeric>
#include <QFile>
#include <QPointer>
#include <QScopeGuard>

// --- Opening and closing. Reading a sheet and copying let events go on, and a handler may free the table:
// after them the table is touched only when they succeeded.

static bool IsOnFixedDrive(const QString &AFileName)
{
    const TDriveType Type = GetDriveTypeOfPath(AFileName);
    return Type == dtFixed || Type == dtRamDisk;
}

bool Tqrv_Data::Open(const QString &APassword, bool AOpenFromLocalCopy)
{
    if (IsLoading())
        return false;
    FileName = GlobalUsedPathes().TranslatePath(FileName);
    const QString File = FindFile(FileName);
    const QDateTime Date = GetFileDateTime(File);
    const QPointer<Tqrv_Data> Self(this);

    QString Source = File;
    const auto RemoveCopy = qScopeGuard([&] {
        if (Source != File)
            QFile::remove(Source);
    });
    if (AOpenFromLocalCopy && !IsOnFixedDrive(File)) {
        Source = GetUniqueTempFileName("data", GetFileNameExtension(File));
        if (!CopyFileWithProgress(File, Source))
            QFile::remove(Source);
        if (!Self)
            return false;
    }

    ClearAll();
    FUnreadFiles += {File, Source};
    if (!QFile::exists(Source))
        return false;
    Active = false;
    const bool Loaded = Load(Source, APassword);
    if (Self && !FUnreadFiles.contains(Source))
        FUnreadFiles.remove(File);
    if (!Loaded)
        return false;
    FileNameDate = Date;
    FFileNames.clear(); // it may name the copy
    return true;
}

bool Tqrv_Data::Close(const Tqrv_DataCloseOptions &AOptions)
{
    if (IsLoading())
        return false;
    if (AOptions.Save) {
        const bool Saved = AOptions.SaveThroughLocalCopy && !IsOnFixedDrive(FileName)
                               ? SaveThroughLocalCopy(AOptions.Password)
                               : SaveToFile(FileName, AOptions.Password);
        if (!Saved)
            return false;
    }
    ClearFieldsAndRecords();
    Active = false;
    return true;
}

bool Tqrv_Data::SaveThroughLocalCopy(const QString &APassword)
{
    const QPointer<Tqrv_Data> Self(this);
    const QString LocalCopy = GetUniqueTempFileName("data", GetFileNameExtension(FileName));
    if (!CanWriteOver(FileName) || !WriteFile(LocalCopy, APassword)) {
        QFile::remove(LocalCopy);
        return false;
    }
    if (!CopyFileWithProgress(LocalCopy, FileName) || !Self) // what was not copied stays there
        return false;
    QFile::remove(LocalCopy);
    FileSaved(FileName);
    return true;
}

static bool IsUnchanged(const QString &AFileName, const QDateTime &ASince)
{
    const QDateTime Date = GetFileDateTime(AFileName);
    return Date.isValid() && Date <= ASince;
}

bool Tqrv_Data::IsActual() const
{
    return (FileName.isEmpty() || IsUnchanged(FileName, FileNameDate)) &&
           std::all_of(FFileNames.begin(), FFileNames.end(),
                       [](const auto &File) { return IsUnchanged(File.first, File.second); });
}

// --- Loading and saving by the kind of the file

bool Tqrv_Data::Load(const QString &AFileName, const QString &APassword)
{
    if (IsLoading())
        return false;
    if (FileType == ftByName)
        FileType = GetTableFileType(GetFileNameExtension(AFileName));
    const QDateTime Date = GetFileDateTime(FileName); // who writes while it is read, makes the table old
    bool Loaded = false;
    switch (FileType) {
    case ftText:
    case ftCommaText:
        FieldDelimiter = FileType == ftText ? "\t" : ",";
        Loaded = LoadFromTAB(AFileName);
        break;
    case ftXls:
    case ftXlsx:
        Loaded = LoadFromXLS(AFileName, APassword);
    }
    if (Loaded)
        FileNameDate = Date;
    return Loaded;
}

bool Tqrv_Data::Save(const QString &AFileName, const QString &APassword)
{
    TLogProc Log("Tqrv_Data.Save:", DataName);
    const bool Saved = SaveToFile(AFileName, APassword);
    if (Saved && !AFileName.isEmpty())
        FileName = AFileName;
    return Log.Result(Saved);
}

bool Tqrv_Data::SaveToFile(const QString &AFileName, const QString &APassword)
{
    TLogProc Log("Tqrv_Data.SaveToFile:", AFileName);
    const QString Name = AFileName.isEmpty() ? FileName : AFileName;
    const bool Saved = WriteFile(Name, APassword);
    if (Saved)
        FileSaved(Name);
    return Log.Result(Saved);
}

bool Tqrv_Data::WriteFile(const QString &AFileName, const QString &APassword)
{
    if (FileType == ftByName)
        FileType = GetTableFileType(GetFileNameExtension(AFileName));
    switch (FileType) {
    case ftText:
        FieldDelimiter = "\t"; // the table may come from a comma-separated file
        return WriteTAB(AFileName);
    case ftXls:
    case ftXlsx:
        return SaveToXLS(AFileName, FileType, APassword);
    default:
        return false;
    }
}

// The table does not hold what stands in a file that it failed to read. While another program held that file,
// or the network was away, saving would replace everybody's records by a few new ones. A closed table, which
// has no fields, would leave nothing of them.
bool Tqrv_Data::CanWriteOver(const QString &AFileName) const
{
    const QString File = FindFile(AFileName);
    if (IsLoading() || ((FUnreadFiles.contains(File) || !GetFieldCount()) && QFile::exists(File))) {
        GlobalDebugLog().WriteError("Not saved, because it has not been read: " + AFileName);
        return false;
    }
    return true;
}

void Tqrv_Data::FileSaved(const QString &AFileName)
{
    FUnreadFiles.remove(FindFile(AFileName));
    if (IndexesSaving)
        SaveIndexesOfFile(AFileName);
    ModifiedStructure = ModifiedData = ModifiedIndexes = false;
}

// --- Index file. It describes the records as the table file holds them, not as they lie in memory.

QString Tqrv_Data::IndexFileOf(const QString &AFileName) const
{
    return FileNameIndexes.isEmpty() ? ChangeFileExtension(AFileName, "ndx")
                                     : GlobalUsedPathes().TranslatePath(FileNameIndexes);
}

// Each record has one place, and both arrays tell the same.
static bool IsOrder(const Tqrv_DataFieldIndex &AIndex)
{
    const int Count = int(AIndex.Indexes.size());
    int Record = 1;
    while (Record <= Count && AIndex.GetAbsRecordNumber(AIndex.GetPosition(Record)) == Record)
        ++Record;
    return Record > Count && AIndex.HasLength(Count);
}

bool Tqrv_Data::LoadIndexes(const QString &AFileName)
{
    Tqrv_StringListObjects Indexes;
    QByteArray Bytes;
    bool Loaded = ReadWholeFile(AFileName.isEmpty() ? IndexFileOf(FileName) : AFileName, Bytes);
    try {
        Tqrv_FileStream File(Bytes);
        for (int Missing = Loaded ? File.ReadInteger() : 0; Missing > 0; --Missing) {
            auto Index = Create<Tqrv_DataFieldIndex>();
            Index->Field = File.ReadString();
            Index->CaseSensitive = File.ReadInteger();
            Index->AutoReIndex = File.ReadInteger();
            Index->Indexes = File.ReadIntegers();
            Index->BackIndexes = File.ReadIntegers();
            if (!IsOrder(*Index))
                throw EStreamError("Damaged index");
            const QString Name = Index->Field;
            Indexes.AddObject(Name, std::move(Index));
        }
        // Only the orders that were saved with this very file need no check.
        if (Loaded && !File.AtEnd() && File.ReadInteger() == int(FTextHash))
            for (auto *Index : Indexes.Objects<Tqrv_DataFieldIndex>())
                Index->SortedCount = int(Index->Indexes.size());
    } catch (const EStreamError &) {
        Indexes.Clear();
        Loaded = false;
    }
    FIndexes = std::move(Indexes);
    SetActiveIndex(FActiveIndex); // the caller chooses one
    return Loaded;
}

static std::vector<int> AllRecords(int ACount)
{
    std::vector<int> Records(ACount);
    std::iota(Records.begin(), Records.end(), 1);
    return Records;
}

// Of the active index, unless that belongs to other records and would lose some.
std::vector<int> Tqrv_Data::GetRecordsInOrder() const
{
    const int Count = GetRecordCount();
    std::vector<int> Records;
    std::vector<char> Found(Count + 1);
    for (int I = 1; I <= Count; ++I) {
        const int Record = GetAbsRecordNumber(I);
        if (Record < 1 || Record > Count || std::exchange(Found[Record], true))
            return AllRecords(Count);
        Records.push_back(Record);
    }
    return Records;
}

bool Tqrv_Data::SaveIndexes(const QString &AFileName) const
{
    return WriteIndexes(AFileName.isEmpty() ? IndexFileOf(FileName) : AFileName, AllRecords(GetRecordCount()),
                        /*AWithTextHash=*/false);
}

bool Tqrv_Data::SaveIndexesOfFile(const QString &AFileName) const
{
    const std::vector<int> Records = FileType == ftText ? GetRecordsInOrder() : AllRecords(GetRecordCount());
    std::vector<int> Numbers(Records.size());
    const auto IsEmpty = [&](int ARecord) { // such a record does not come back
        const QStringList &Fields = GetFields().Lines();
        return std::all_of(Fields.begin(), Fields.end(),
                           [&](const QString &Field) { return GetValueAbs(ARecord, Field).isEmpty(); });
    };
    int Number = 0;
    for (int Record : Records)
        if (!IsEmpty(Record))
            Numbers[Record - 1] = ++Number;
    return WriteIndexes(IndexFileOf(AFileName), Numbers, FileType == ftText);
}

bool Tqrv_Data::WriteIndexes(const QString &AFileName, const std::vector<int> &ANumbers,
                             bool AWithTextHash) const
{
    const auto NumberOf = [&](int ARecord) {
        return ARecord >= 1 && ARecord <= int(ANumbers.size()) ? ANumbers[ARecord - 1] : 0;
    };
    Tqrv_FileStream File;
    File.WriteInteger(GetIndexCount());
    for (const auto *Index : FIndexes.Objects<Tqrv_DataFieldIndex>()) {
        const auto Written = Create<Tqrv_DataFieldIndex>();
        for (int Record : Index->Indexes)
            if (const int Number = NumberOf(Record))
                Written->Indexes.push_back(Number);
        Written->UpdateBackIndexes(int(Written->Indexes.size()));

        File.WriteString(Index->Field);
        File.WriteInteger(Index->CaseSensitive);
        File.WriteInteger(Index->AutoReIndex);
        File.WriteIntegers(Written->Indexes);
        File.WriteIntegers(Written->BackIndexes);
    }
    if (AWithTextHash) // older programs do not read as far
        File.WriteInteger(int(FTextHash));
    return ReplaceFile(AFileName, File.Bytes());
}
