/*
 * Changes or re-reads a table file that several running programs share, working in a second table
 * so that the caller's content stays as it was until the other steps have succeeded. Both entry
 * points lock the file, fill the new table through ReadAnew, show it to a callback, rebuild the
 * orders and hand the content over with TakeContent. A change is saved before that, under the
 * lock.
 */
#include "qrv_DataShared.h"

#include "Files.h"
#include "Pathes.h"
#include "qrv_Data.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"

#include <QFile>
#include <QPointer>

// Must come before Open, which needs the name and type. A setting left out here would have its
// default while the file is read and saved again.
static void CopySettings(const Tqrv_Data &ASource, Tqrv_Data &OData)
{
    OData.FileName = ASource.FileName;
    OData.FileType = ASource.FileType;
    OData.FileNameIndexes = ASource.FileNameIndexes;
    OData.IndexesSaving = ASource.IndexesSaving;
    OData.DataName = ASource.DataName;
    OData.FieldDelimiter = ASource.FieldDelimiter;
    OData.CommentStartChar = ASource.CommentStartChar;
    OData.IncludeHeader = ASource.IncludeHeader;
    OData.IncludeCommentLine = ASource.IncludeCommentLine;
    OData.IgnoreEmptyLines = ASource.IgnoreEmptyLines;
    OData.IgnoreCommentLines = ASource.IgnoreCommentLines;
    OData.KeepOriginalFile = ASource.KeepOriginalFile;
    OData.DecimalSeparator = ASource.DecimalSeparator;
}

// Index files hold no comparison functions, so these orders are made again from the caller's
// table. Orders without a function are skipped.
static void UpdateOrders(const Tqrv_Data &ASource, Tqrv_Data &OData)
{
    for (int I = 1; I <= ASource.GetIndexCount(); ++I)
        if (const Tqrv_DataFieldIndex &Order = *ASource.GetIndex(I); Order.CompareFunction)
            OData.UpdateIndex(Order.Field, Order.CompareFunction);
}

static bool ReadAnew(const TFileLock &ALock, const Tqrv_Data &ASource, Tqrv_Data &OData)
{
    CopySettings(ASource, OData);
    if (!QFile::exists(FindFile(OData.FileName))) {
        // The lock must agree that the file is missing. Otherwise one that merely cannot be seen
        // would pass for an empty table.
        if (!ALock.IsFileMissing())
            return false;
        OData.CopyStructure(&ASource);
        OData.Active = true;
        return true;
    }
    if (!OData.Open())
        return false;
    // Follows Open, because LoadIndexes compares the hash of the text just read. Its result is
    // ignored: a damaged index file does not make the table unreadable.
    if (OData.IndexesSaving)
        OData.LoadIndexes();
    return true;
}

// Others take their table for up to date while its file is no later than when they read it. But two saves may
// fall into one tick of the clock, and a clock may be put back. Some drives know only every other second.
static QDateTime MakeLater(const QString &AFileName, const QDateTime &AThan)
{
    QDateTime Date = GetFileDateTime(AFileName);
    // If both dates are 12:00:00.000, the first try sets 12:00:00.001. A drive with two-second
    // steps may still give back 12:00:00, and then the second try sets 12:00:02.
    for (const int Milliseconds : {1, 2000}) {
        if (Date > AThan)
            break;
        SetFileDateTime(AFileName, AThan.addMSecs(Milliseconds));
        Date = GetFileDateTime(AFileName);
    }
    return Date;
}

TSharedData ChangeSharedData(Tqrv_Data &AData, const std::function<bool(Tqrv_Data &AData)> &AChange,
                             const TSharedDataOptions &AOptions)
{
    const TLogProc Log("ChangeSharedData:", AData.FileName);
    AData.FileName = GlobalUsedPathes().TranslatePath(AData.FileName);
    TFileLock Lock(AData.FileName);
    if (!Lock.Take(AOptions.WaitMs))
        return TSharedData::Locked;

    const QPointer<Tqrv_Data> Target(&AData); // reading a workbook lets events through
    Tqrv_Data New;
    if (!ReadAnew(Lock, AData, New) || !Target)
        return TSharedData::Unread;
    if (!AChange(New))
        return TSharedData::Refused;
    UpdateOrders(AData, New);
    // Taken before saving, which replaces the file and its date.
    const QDateTime Replaced = GetFileDateTime(New.FileName);
    if (!New.SaveToFile(New.FileName))
        return TSharedData::Unsaved;
    New.FileNameDate = MakeLater(New.FileName, Replaced);
    AData.TakeContent(New);
    if (AOptions.AfterSaving)
        AOptions.AfterSaving();
    return TSharedData::Done;
}

TSharedData ReadSharedData(Tqrv_Data &AData, const std::function<bool(Tqrv_Data &AData)> &AAccept)
{
    const TLogProc Log("ReadSharedData:", AData.FileName);
    AData.FileName = GlobalUsedPathes().TranslatePath(AData.FileName);
    TFileLock Lock(AData.FileName);
    Lock.Take(/*AWaitMs=*/1000); // or table and orders may belong to two states; UpdateOrders sees that
    const QPointer<Tqrv_Data> Target(&AData);
    Tqrv_Data New;
    if (!ReadAnew(Lock, AData, New) || !Target)
        return TSharedData::Unread;
    if (AAccept && !AAccept(New))
        return TSharedData::Refused;
    // The files are no longer needed, so others need not wait while the orders are made.
    Lock.Release();
    UpdateOrders(AData, New);
    AData.TakeContent(New);
    return TSharedData::Done;
}
