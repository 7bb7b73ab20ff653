/*
 * Shows chosen records of a source table under numbers of its own. While a filter is set,
 * FFilterTable maps each absolute number here to one in the source; otherwise the numbers are the
 * same in both. Every filtering goes through Keep, which rebuilds that table, and reads and writes
 * translate their number before they reach the source. The indexes are copies in the filter's
 * numbers, so whatever changes the table or the source's order must be followed by
 * CopyIndexesFromSource. As a listener, the filter also renumbers itself when the source loses
 * records.
 */
#include "qrv_DataFilter.h"

#include "qrv_Arrays.h"
#include "qrv_Debug.h"
#include "qrv_StringBaseUtils.h"

#include <numeric>

Tqrv_DataFilter::~Tqrv_DataFilter()
{
    // The QPointer is null if the source was destroyed first, and then there is nothing to leave.
    if (FSourceData)
        FSourceData->RemoveListener(this);
}

void Tqrv_DataFilter::SetSourceData(Tqrv_Data *ASourceData)
{
    // The old source has to drop this listener before the pointer changes, or its deletions would
    // go on renumbering a table that belongs to another source. Null leaves the filter without a
    // source and with no records.
    if (FSourceData)
        FSourceData->RemoveListener(this);
    FSourceData = ASourceData;
    if (FSourceData)
        FSourceData->AddListener(this);
    ClearFilter();
}

int Tqrv_DataFilter::GetRecordCount() const
{
    if (!FSourceData)
        return 0;
    return FFiltered ? int(FFilterTable.size()) : FSourceData->GetRecordCount();
}

int Tqrv_DataFilter::GetRecordNumberInSource(int AAbsRecordNumber) const
{
    // 0 means no such record, and callers test for it. With a table of {2, 5, 7}, record 2 gives 5
    // and record 4 gives 0.
    if (AAbsRecordNumber < 1 || AAbsRecordNumber > GetRecordCount())
        return 0;
    return FFiltered ? FFilterTable[AAbsRecordNumber - 1] : AAbsRecordNumber;
}

// --- Filtering

void Tqrv_DataFilter::Keep(bool AClear, const std::function<bool(int AAbsRecordNumber)> &AStays)
{
    if (!FSourceData)
        return;
    // Kept as a source number, because the filter's own number may mean another record once the
    // table is rebuilt.
    const int OldActive = GetRecordNumberInSource(FActiveRecord);
    // An unfiltered table is empty, so the first filtering has to start from all records even
    // without AClear.
    if (AClear || !FFiltered) {
        FFilterTable.resize(FSourceData->GetRecordCount());
        std::iota(FFilterTable.begin(), FFilterTable.end(), 1);
        FFiltered = true;
        CopyIndexesFromSource(); // by which the record numbers are told
    }
    std::vector<int> Kept;
    // AStays reads through the current table, so the result is gathered apart and put in place
    // after the loop. Going backwards fills Kept in reverse: if 2 and 4 stay out of 1 to 4, Kept
    // is {4, 2} and the table becomes {2, 4}.
    for (int I = GetRecordCount(); I >= 1; --I)
        if (AStays(I))
            Kept.push_back(GetRecordNumberInSource(I));
    FFilterTable.assign(Kept.rbegin(), Kept.rend());
    CopyIndexesFromSource();

    if (GetRecordNumberInSource(GetAbsRecordNumber(1)) != OldActive)
        FActiveRecord = 0; // the same number, but another record
    SetActiveRecord(1);
}

QString Tqrv_DataFilter::GetSourceValue(int AAbsRecordNumber, const QString &AField) const
{
    return FSourceData->GetValueAbs(GetRecordNumberInSource(AAbsRecordNumber), AField);
}

void Tqrv_DataFilter::SetFilter(int AFilter, const QString &AFieldName, bool AClear)
{
    // An unknown field leaves the present filter untouched, even with AClear.
    if (GetFieldIndex(AFieldName))
        Keep(AClear, [&](int I) { return TextToInteger(GetSourceValue(I, AFieldName)) == AFilter; });
}

void Tqrv_DataFilter::SetFilter(const QString &AFilter, const QString &AFieldName, bool ITotalEqual,
                                bool AClear)
{
    if (GetFieldIndex(AFieldName))
        Keep(AClear, [&](int I) {
            const QString Value = GetSourceValue(I, AFieldName);
            // An empty filter matches empty values when equality is asked for. As a part to look
            // for it keeps nothing, though QString finds an empty string in every value.
            return ITotalEqual ? Value == AFilter : !AFilter.isEmpty() && Value.contains(AFilter);
        });
}

void Tqrv_DataFilter::FilterByFlags(bool AFilter, const QStringList &AFieldNames, bool AClear)
{
    const TCharSet True = "*1APTXY"; // no small letters, other than in a table's values
    // Only the first character of a value counts, and an empty value is false. One fitting field
    // is enough for either setting, so a record with "1" and "0" passes for true and for false
    // alike. An empty list of fields keeps no record.
    Keep(AClear, [&](int I) {
        return std::any_of(AFieldNames.begin(), AFieldNames.end(), [&](const QString &Field) {
            const QString Value = GetSourceValue(I, Field);
            return (!Value.isEmpty() && True.Contains(Value[0])) == AFilter;
        });
    });
}

void Tqrv_DataFilter::SetFilter(const Tqrv_DataFilterRecordInclude &IProc, bool AClear)
{
    // Without a function every record asked about stays.
    Keep(AClear, [&](int I) { return !IProc || IProc(*this, GetRecordNumber(I), I); });
}

void Tqrv_DataFilter::SetFilterEmptyValues(const QString &AFieldName, bool IEmpty, bool AClear)
{
    Keep(AClear, [&](int I) { return GetSourceValue(I, AFieldName).isEmpty() == IEmpty; });
}

void Tqrv_DataFilter::ClearFilter()
{
    // Must be reset before the indexes are copied, since CopyIndexFromSource decides by it whether
    // to translate the numbers.
    FFiltered = false;
    FFilterTable.clear();
    CopyIndexesFromSource();
}

// --- Indexes

void Tqrv_DataFilter::CopyIndexesFromSource()
{
    Tqrv_StringListObjects Indexes;
    // Without a source the loop does not run, and the filter ends up with no indexes.
    for (int I = 1; FSourceData && I <= FSourceData->GetIndexCount(); ++I) {
        const Tqrv_DataFieldIndex &Index = *FSourceData->GetIndex(I);
        Indexes.AddObject(Index.Field, CopyIndexFromSource(Index));
    }
    ReplaceIndexes(std::move(Indexes));
}

std::unique_ptr<Tqrv_DataFieldIndex>
Tqrv_DataFilter::CopyIndexFromSource(const Tqrv_DataFieldIndex &AIndex) const
{
    auto Copy = Create<Tqrv_DataFieldIndex>();
    Copy->Field = AIndex.Field;
    Copy->CaseSensitive = AIndex.CaseSensitive;
    Copy->AutoReIndex = AIndex.AutoReIndex;
    // Unfiltered numbers equal those of the source, so both arrays can be taken over as they are.
    if (!FFiltered) {
        Copy->Indexes = AIndex.Indexes;
        Copy->BackIndexes = AIndex.BackIndexes;
        return Copy;
    }

    const auto Report = [](int ANumber, std::size_t ALength) {
        GlobalDebugLog().WriteError(
            QString("Tqrv_Data.CopyIndexFromSource:  Index=%1 - /e <1, %2>").arg(ANumber).arg(ALength));
    };
    // Each record is put at its source position under its filter number, and the gaps are then
    // closed. If the source order is {3, 1, 2} and the table holds {1, 3}, the slots become {2, 1,
    // 0} and the index {2, 1}. A record that the source index does not cover is reported and left
    // out.
    Copy->Indexes.resize(AIndex.Indexes.size());
    for (int I = 1; I <= GetRecordCount(); ++I) {
        const int Record = FFilterTable[I - 1];
        const int Position = AIndex.GetPosition(Record);
        if (Record > int(AIndex.BackIndexes.size()))
            Report(Record, AIndex.BackIndexes.size());
        else if (Position < 1 || Position > int(AIndex.Indexes.size()))
            Report(Position, AIndex.Indexes.size());
        else
            Copy->Indexes[Position - 1] = I;
    }
    std::erase(Copy->Indexes, 0);
    // Only now are the positions final, because erasing the zeros has moved the entries.
    Copy->UpdateBackIndexes(GetRecordCount());
    return Copy;
}

// --- Records that come and go

int Tqrv_DataFilter::AfterInsert(int AOldSourceCount)
{
    // New records are taken to be at the end of the source, and they join the filter whether or
    // not they would pass it.
    if (FFiltered)
        for (int Record = AOldSourceCount + 1; Record <= FSourceData->GetRecordCount(); ++Record)
            FFilterTable.push_back(Record);
    CopyIndexesFromSource();
    return GetRecordCount();
}

int Tqrv_DataFilter::InsertRecord(const QStringList &AValues)
{
    if (!FSourceData)
        return 0;
    const int OldCount = FSourceData->GetRecordCount();
    FSourceData->InsertRecord(AValues);
    return AfterInsert(OldCount);
}

int Tqrv_DataFilter::InsertRecords(std::vector<QStringList> ARecords)
{
    if (!FSourceData)
        return 0;
    const int OldCount = FSourceData->GetRecordCount();
    FSourceData->InsertRecords(std::move(ARecords));
    return AfterInsert(OldCount);
}

int Tqrv_DataFilter::DuplicateRecord(int ARecordNumber)
{
    // The number goes from the order here to the absolute one, then to the source's absolute
    // number, and below to the source's own order.
    const int Record = GetRecordNumberInSource(GetAbsRecordNumber(ARecordNumber));
    return Record ? FSourceData->DuplicateRecord(FSourceData->GetRecordNumber(Record)) : 0;
}

void Tqrv_DataFilter::DeleteRecordAbs(int AAbsRecordNumber)
{
    if (const int Record = GetRecordNumberInSource(AAbsRecordNumber))
        FSourceData->DeleteRecordAbs(Record); // which tells every filter
}

void Tqrv_DataFilter::AfterDeleteRecord(int AAbsRecordNumber)
{
    // The number that comes in is the source's, and its place here must be found before it is
    // erased. With {2, 5, 7}, deleting 5 gives place 2 and leaves {2, 6}; deleting 3 gives 0 and
    // leaves {2, 4, 6}, and no deletion is reported here.
    int Deleted = AAbsRecordNumber;
    if (FFiltered) {
        Deleted = ArrayIndexOf(FFilterTable, AAbsRecordNumber) + 1; // 0 when it was not shown
        std::erase(FFilterTable, AAbsRecordNumber);
        for (int &Record : FFilterTable)
            Record -= Record > AAbsRecordNumber;
    }
    CopyIndexesFromSource();
    if (Deleted)
        RecordDeleted(Deleted);
}

void Tqrv_DataFilter::AfterDeleteAllRecords()
{
    // FFiltered stays as it was, so a filtered table remains filtered, with no records.
    FFilterTable.clear();
    CopyIndexesFromSource();
    AllRecordsDeleted();
}

// --- Through to the source

bool Tqrv_DataFilter::Load(const QString &AFileName, const QString &APassword)
{
    return FSourceData && FSourceData->Load(AFileName, APassword);
}

bool Tqrv_DataFilter::Save(const QString &AFileName, const QString &APassword)
{
    return FSourceData && FSourceData->Save(AFileName, APassword);
}

// Gives the getters below something to refer to when there is no source.
static const Tqrv_StringListObjects NoFields;

const Tqrv_StringListObjects &Tqrv_DataFilter::GetFields() const
{
    return FSourceData ? FSourceData->GetFields() : NoFields;
}

const Tqrv_StringListObjects &Tqrv_DataFilter::GetDirectFields() const
{
    return FSourceData ? FSourceData->GetDirectFields() : NoFields;
}

QStringList Tqrv_DataFilter::GetLineFields() const
{
    return GetFields().Lines() + GetDirectFields().Lines() + QStringList(""); // ends in a delimiter
}

QString Tqrv_DataFilter::GetValueAbs(int AAbsRecordNumber, const QString &AField) const
{
    if (!FSourceData)
        return {};
    int Record = AAbsRecordNumber;
    // During editing, negative numbers go to the source unchanged. Otherwise -1 is the filter's
    // active record, which need not be the source's, and a number without a record yields an empty
    // value that OnGetValue still receives.
    if (!IsEditing() || AAbsRecordNumber >= 0)
        Record = GetRecordNumberInSource(AAbsRecordNumber == -1 ? FActiveRecord : AAbsRecordNumber);
    QString Value = Record ? FSourceData->GetValueAbs(Record, AField) : QString();
    CallValueEvent(OnGetValue, AAbsRecordNumber, AField, Value);
    return Value;
}

void Tqrv_DataFilter::SetValueAbs(int AAbsRecordNumber, const QString &AField, const QString &AValue)
{
    if (!FSourceData)
        return;
    QString Value = AValue;
    CallValueEvent(OnSetValue, AAbsRecordNumber, AField, Value);
    const int Record = AAbsRecordNumber < 0 ? AAbsRecordNumber : GetRecordNumberInSource(AAbsRecordNumber);
    if (Record)
        FSourceData->SetValueAbs(Record, AField, Value);
    // A new value in an indexed field can move the record in the source's order. The filter is not
    // applied again, so the record stays even if it no longer fits.
    if (GetIndex(AField))
        CopyIndexesFromSource();
}

Tqrv_Persistent *Tqrv_DataFilter::GetObjectAtAbsolutePos(int AAbsRecordNumber) const
{
    const int Record = GetRecordNumberInSource(AAbsRecordNumber);
    return Record ? FSourceData->GetObjectAtAbsolutePos(Record) : nullptr;
}

int Tqrv_DataFilter::GetRecordMarkAbs(int AAbsRecordNumber) const
{
    const int Record = GetRecordNumberInSource(AAbsRecordNumber);
    return Record ? FSourceData->GetRecordMarkAbs(Record) : 0;
}

void Tqrv_DataFilter::SetRecordMarkAbs(int AAbsRecordNumber, int IMark)
{
    if (const int Record = GetRecordNumberInSource(AAbsRecordNumber))
        FSourceData->SetRecordMarkAbs(Record, IMark);
}

void Tqrv_DataFilter::ResetRecordMarks(int IMark)
{
    if (FSourceData)
        FSourceData->ResetRecordMarks(IMark);
}

void Tqrv_DataFilter::Insert()
{
    if (FSourceData)
        FSourceData->Insert();
}

void Tqrv_DataFilter::Edit()
{
    // The source edits its own active record, so the filter's has to be made active there first.
    if (const int Record = GetRecordNumberInSource(FActiveRecord))
        FSourceData->SetActiveRecord(FSourceData->GetRecordNumber(Record));
    if (FSourceData)
        FSourceData->Edit();
}

void Tqrv_DataFilter::Post()
{
    if (!FSourceData)
        return;
    // Posting may add a record, and the count from before shows which ones are new. After an edit
    // that adds none, only the indexes are copied again.
    const int OldCount = FSourceData->GetRecordCount();
    FSourceData->Post();
    AfterInsert(OldCount);
}

void Tqrv_DataFilter::Cancel()
{
    if (FSourceData)
        FSourceData->Cancel();
}
