/*
 * Keeps a table's records in sorted orders and finds records by value. Each order lists its record
 * numbers in sequence together with the reverse list, and the two must change together. Numbers
 * count from 1, with 0 for no index or no record. Record numbers follow the active order, absolute
 * numbers the table itself. FindValue searches the field's index by halving and falls back to
 * SearchValue, which uses the hashes in FKeys where it can. Those hashes lead to record numbers of
 * the active order, so changing that order clears them.
 */
#include "qrv_Data.h"

#include "Progress.h"
#include "qrv_Collation.h"
#include "qrv_Debug.h"
#include "qrv_StringBaseUtils.h"

#include <numeric>
#include <QScopeGuard>
#include <ranges>

// --- Tqrv_DataFieldIndex

bool Tqrv_DataFieldIndex::HasLength(int ARecordCount) const
{
    // An order of another length leaves records out or points past the end, so sorting and
    // searching test this before they rely on it.
    return int(Indexes.size()) == ARecordCount && int(BackIndexes.size()) == ARecordCount;
}

void Tqrv_DataFieldIndex::UpdateBackIndexes(int ARecordCount)
{
    BackIndexes.assign(ARecordCount, 0);
    UpdatePositions(1, int(Indexes.size()));
}

void Tqrv_DataFieldIndex::UpdatePositions(int AFrom, int ATo)
{
    // Numbers that lie outside the table are passed over, since they have no place in BackIndexes.
    for (int Position = AFrom; Position <= ATo; ++Position)
        if (const int Number = Indexes[Position - 1]; Number >= 1 && Number <= int(BackIndexes.size()))
            BackIndexes[Number - 1] = Position;
}

// Takes the record at AFrom to ATo and shifts those between by one place. With 5, 2, 9, 4, a move
// from 1 to 3 gives 2, 9, 5, 4. Both positions must lie within Indexes.
void Tqrv_DataFieldIndex::Move(int AFrom, int ATo)
{
    const auto First = Indexes.begin();
    if (AFrom < ATo)
        std::rotate(First + AFrom - 1, First + AFrom, First + ATo);
    else
        std::rotate(First + ATo - 1, First + AFrom - 1, First + AFrom);
    UpdatePositions(std::min(AFrom, ATo), std::max(AFrom, ATo));
}

// --- The indexes of a table

Tqrv_DataFieldIndex *Tqrv_Data::GetIndex(const QString &AFieldName) const
{
    return FIndexes.GetObjectAt<Tqrv_DataFieldIndex>(AFieldName);
}

Tqrv_DataFieldIndex *Tqrv_Data::GetIndex(int AIndex) const
{
    return FIndexes.GetObjectAt<Tqrv_DataFieldIndex>(AIndex - 1);
}

int Tqrv_Data::GetAbsRecordNumber(int ARecordNumber) const
{
    // Without an active index both kinds of number are the same; negative numbers pass through
    // unchanged.
    if (!FActiveIndex || ARecordNumber < 0)
        return ARecordNumber;
    const Tqrv_DataFieldIndex *Index = GetIndex(FActiveIndex);
    return Index ? Index->GetAbsRecordNumber(ARecordNumber) : 0;
}

int Tqrv_Data::GetRecordNumber(int AAbsRecordNumber) const
{
    if (!FActiveIndex || AAbsRecordNumber < 0)
        return AAbsRecordNumber;
    const Tqrv_DataFieldIndex *Index = GetIndex(FActiveIndex);
    return Index ? Index->GetPosition(AAbsRecordNumber) : 0;
}

void Tqrv_Data::SetActiveIndex(int AIndex)
{
    FActiveIndex = AIndex;
    // They lead to record numbers of the previous order; FindKey gathers them anew when needed.
    FKeys.clear();
}

bool Tqrv_Data::SetIndex(const QString &AField)
{
    // An unknown name gives 0, so the table is back in its own order even when this returns false.
    // An empty name asks for that order.
    SetActiveIndex(FIndexes.IndexOf(AField) + 1);
    if (!AField.isEmpty() && !FActiveIndex)
        return false;
    if (OnSortChanged)
        OnSortChanged(UpperCaseAscii(AField));
    return true;
}

void Tqrv_Data::DeleteIndex(const QString &AField)
{
    FIndexes.Delete(AField);
    SetActiveIndex(0);
    ModifiedIndexes = true;
}

void Tqrv_Data::ReplaceIndexes(Tqrv_StringListObjects AIndexes)
{
    // Kept by name, because the same index may have another number in the new list, or none.
    const QString Active = GetActiveIndexName();
    FIndexes = std::move(AIndexes);
    SetActiveIndex(FIndexes.IndexOf(Active) + 1);
}

void Tqrv_Data::ForgetOrders()
{
    // The numbers stay, but with a SortedCount of 0 UpdateIndex checks the whole order again.
    for (auto *Index : FIndexes.Objects<Tqrv_DataFieldIndex>())
        Index->SortedCount = 0;
}

// --- Building an index

static int CompareCollated(const Tqrv_Data &, const QString &IValue1, const QString &IValue2, const QString &,
                           int, int)
{
    return CompareTextsCollated(IValue1, IValue2);
}

static int CompareCollatedCase(const Tqrv_Data &, const QString &IValue1, const QString &IValue2,
                               const QString &, int, int)
{
    return CompareTextsCollatedCase(IValue1, IValue2);
}

void Tqrv_Data::CreateIndex(const QString &AField, Qt::CaseSensitivity ACase)
{
    CreateIndex(AField, ACase == Qt::CaseSensitive ? CompareCollatedCase : CompareCollated);
}

void Tqrv_Data::CreateIndex(const QString &AField, Tqrv_DataCompareFunction ACompareFunction,
                            Qt::SortOrder AOrder)
{
    const TLogProc Log("Tqrv_Data.CreateIndex:", DataName);
    if (!GetFieldIndex(AField)) {
        GlobalDebugLog().WriteError(objectName() + ": Nenalezena položka " + UpperCaseAscii(AField));
        return;
    }
    BuildIndex(AField, {{AField, AOrder, ACompareFunction}});
    GetIndex(AField)->CompareFunction = ACompareFunction;
}

void Tqrv_Data::CreateIndexMulti(const QString &AName, const std::vector<Tqrv_DataSortKey> &AKeys)
{
    const TLogProc Log("Tqrv_Data.CreateIndexMulti:", DataName);
    if (!AKeys.empty())
        BuildIndex(AName, AKeys);
}

// Starts from the numbers 1 to the record count and sorts them all. An existing index is reused in
// its place, so the numbers of the other indexes stay valid.
void Tqrv_Data::BuildIndex(const QString &AName, const std::vector<Tqrv_DataSortKey> &AKeys)
{
    const QString Name = UpperCaseAscii(AName);
    if (!GetIndex(Name))
        FIndexes.AddObject(Name, Create<Tqrv_DataFieldIndex>());
    Tqrv_DataFieldIndex &Index = *GetIndex(Name);
    Index.Field = Name;
    Index.Indexes.resize(GetRecordCount());
    std::iota(Index.Indexes.begin(), Index.Indexes.end(), 1);
    Index.SortedCount = 0;
    SortIndex(Index, AKeys);
}

// Puts the numbers behind the first ASorted to their places. A comparison of the caller's may contradict
// itself; the standard library's sorting need not bear that.
template<class TIsBefore>
static void SortNumbers(std::vector<int> &ANumbers, int ASorted, TIsBefore AIsBefore)
{
    std::vector<int> New(ANumbers.begin() + ASorted, ANumbers.end()), Merged(New.size());
    const std::size_t Count = New.size();
    // Merges neighbouring runs of Width numbers, with Width 1, 2, 4 and so on; five numbers take
    // three passes. The last run of a pass may be shorter or have no partner.
    for (std::size_t Width = 1; Width < Count; Width *= 2) {
        for (std::size_t First = 0; First < Count; First += 2 * Width) {
            const auto Middle = New.begin() + std::min(First + Width, Count);
            const auto End = New.begin() + std::min(First + 2 * Width, Count);
            std::merge(New.begin() + First, Middle, Middle, End, Merged.begin() + First, AIsBefore);
        }
        New.swap(Merged);
    }

    // Merges the new numbers into the old ones from the back, so that no unread number is
    // overwritten. With 1, 3, 5 old and 2, 4 new in plain order, 4 goes behind 3 and pushes 5 to
    // the end, then 2 goes behind 1 and pushes 3 one place on. Each search ends where the previous
    // number was put.
    auto End = ANumbers.begin() + ASorted, Free = ANumbers.end();
    for (auto Number = New.rbegin(); Number != New.rend(); ++Number) {
        const auto Place = std::partition_point(ANumbers.begin(), End,
                                                [&](int AOther) { return !AIsBefore(*Number, AOther); });
        Free = std::move_backward(Place, End, Free);
        *--Free = *Number;
        End = Place;
    }
}

// Only the numbers behind SortedCount are sorted and then merged in, so those before it must
// already be in order by the same keys.
void Tqrv_Data::SortIndex(Tqrv_DataFieldIndex &AIndex, std::vector<Tqrv_DataSortKey> AKeys)
{
    for (Tqrv_DataSortKey &Key : AKeys)
        if (!Key.CompareFunction)
            Key.CompareFunction = CompareCollatedCase;

    // Comparisons and events read further values by the numbers that they get.
    const auto Restore = qScopeGuard([&, ActiveIndex = FActiveIndex] { SetActiveIndex(ActiveIndex); });
    SetActiveIndex(0);

    const int Count = GetRecordCount();
    std::vector<std::vector<QString>> Values(AKeys.size(), std::vector<QString>(Count)); // null until read
    // Reads a value when it is first compared and keeps it. The lists never change their size
    // here, so one reference stays valid while the other value is fetched.
    const auto GetKey = [&](std::size_t AKey, int ARecord) -> const QString & {
        QString &Value = Values[AKey][ARecord - 1];
        if (Value.isNull())
            Value = GetValueAbs(ARecord, AKeys[AKey].Field);
        return Value;
    };
    const auto IsBefore = [&](int ARecord1, int ARecord2) {
        for (std::size_t K = 0; K < AKeys.size(); ++K) {
            const int Result = AKeys[K].CompareFunction(*this, GetKey(K, ARecord1), GetKey(K, ARecord2),
                                                        AKeys[K].Field, ARecord1, ARecord2);
            if (Result)
                return AKeys[K].Order == Qt::DescendingOrder ? Result > 0 : Result < 0;
        }
        // Records equal in every key go by their number, so no two tie. Equal records 3 and 7
        // stand as 3, 7, or as 7, 3 when the last key is descending.
        return AKeys.back().Order == Qt::DescendingOrder ? ARecord1 > ARecord2 : ARecord1 < ARecord2;
    };
    SortNumbers(AIndex.Indexes, AIndex.SortedCount, IsBefore);
    if (ProcessBar)
        ProcessBar->AddProgress(Count - AIndex.SortedCount);
    AIndex.UpdateBackIndexes(Count);
    AIndex.SortedCount = Count;
    ModifiedIndexes = true;
}

void Tqrv_Data::UpdateIndex(const QString &AField, Tqrv_DataCompareFunction ACompareFunction)
{
    Tqrv_DataFieldIndex *Index = GetIndex(AField);
    if (!Index || !Index->HasLength(GetRecordCount()))
        return CreateIndex(AField, ACompareFunction);
    // An order with no sorted part recorded may still be right. If the check confirms it,
    // SortIndex has no numbers left to compare.
    if (!Index->SortedCount && CheckIndex(AField, ACompareFunction))
        Index->SortedCount = GetRecordCount();
    SortIndex(*Index, {{AField, Qt::AscendingOrder, ACompareFunction}});
    Index->CompareFunction = ACompareFunction;
}

bool Tqrv_Data::CheckIndex(const QString &AField, Tqrv_DataCompareFunction ACompareFunction)
{
    const Tqrv_DataFieldIndex *Index = GetIndex(AField);
    const int Count = GetRecordCount();
    if (!Index || !Count || !Index->HasLength(Count))
        return false;
    if (!ACompareFunction)
        ACompareFunction = CompareCollated;

    const auto Restore = qScopeGuard([&, ActiveIndex = FActiveIndex] { SetActiveIndex(ActiveIndex); });
    // GetValue follows the active order, so reading records 1 to Count walks through this index.
    SetActiveIndex(FIndexes.IndexOf(AField) + 1);
    QString Value = GetValue(1, AField);
    for (int I = 2; I <= Count; ++I) {
        const QString Next = GetValue(I, AField);
        if (ACompareFunction(*this, Value, Next, Index->Field, I - 1, I) > 0)
            return false;
        Value = Next;
    }
    return true;
}

// --- Searching

static QString FoldCase(const QString &AValue, bool ACaseSensitive)
{
    return ACaseSensitive ? AValue : UpperCaseAscii(AValue);
}

// Workbooks and web pages hold blanks that do not break; nobody types them.
static QString PlainBlanks(QString AValue)
{
    return AValue.replace(QChar::Nbsp, ' ');
}

// Finds the first position whose value does not come before AValue, or one past the last when all
// do. AValue must already be folded as ACaseSensitive says.
int Tqrv_Data::FindPlace(const Tqrv_DataFieldIndex &AIndex, const QString &AField, const QString &AValue,
                         bool ACaseSensitive, int ALeftOut) const
{
    const int Count = GetRecordCount() - (ALeftOut ? 1 : 0);
    const auto Positions = std::views::iota(1, Count + 1);
    const auto Place = std::ranges::partition_point(Positions, [&](int APosition) {
        // Steps over the record at ALeftOut. With five records and ALeftOut 2, places 1 to 4 mean
        // positions 1, 3, 4 and 5, so the result counts without that record, as Move needs.
        const int Position = APosition + (ALeftOut && APosition >= ALeftOut);
        const QString Value = GetValueAbs(AIndex.GetAbsRecordNumber(Position), AField);
        return CompareTextsCollatedCase(AValue, FoldCase(Value, ACaseSensitive)) > 0;
    });
    return int(Place - Positions.begin()) + 1;
}

void Tqrv_Data::PlaceChangedRecord(const QString &AField, int AAbsRecordNumber)
{
    Tqrv_DataFieldIndex *Index = GetIndex(AField);
    const int From = Index ? Index->GetPosition(AAbsRecordNumber) : 0;
    if (!From || !Index->HasLength(GetRecordCount()) || Index->GetAbsRecordNumber(From) != AAbsRecordNumber)
        return;
    const QString Value = FoldCase(GetValueAbs(AAbsRecordNumber, AField), Index->CaseSensitive);
    // The changed record is left out of the search, because its new value may break the order that
    // halving relies on.
    Index->Move(From, FindPlace(*Index, AField, Value, Index->CaseSensitive, From));
    if (Index == GetIndex(FActiveIndex))
        for (auto &[Field, Keys] : FKeys)
            Keys.RecordsMovedUp(From);
}

int Tqrv_Data::FindValue(const QString &AValue, const QString &AField,
                         const Tqrv_DataFindOptions &AOptions) const
{
    const int Count = GetRecordCount();
    if (!Count || AField.isEmpty() || AValue.isEmpty())
        return 0;
    const QString Sought = FoldCase(AValue, AOptions.CaseSensitive);
    const Tqrv_DataFieldIndex *Index = GetIndex(AField);
    if (!Index || !Index->HasLength(Count))
        return SearchValue(Sought, AField, AOptions);

    const auto Matches = [&](int ARecordNumber) {
        const QString Value = FoldCase(GetValue(ARecordNumber, AField), AOptions.CaseSensitive);
        return AOptions.OnlyEqual ? Value == Sought : Value.startsWith(Sought);
    };
    const int Position = FindPlace(*Index, AField, Sought, AOptions.CaseSensitive);
    // The place belongs to the field's index, but the caller needs a number in the active order,
    // which may be another one.
    int Record = GetRecordNumber(Index->GetAbsRecordNumber(Position));
    // Without OnlyEqual the record at the place is returned even if its value does not begin with
    // the sought text.
    if (AOptions.OnlyEqual && (!Record || !Matches(Record)))
        return SearchValue(Sought, AField, AOptions); // the index may have another order
    while (AOptions.FirstRecord && Record > 1 && Matches(Record - 1))
        --Record;
    while (AOptions.LastRecord && Record && Record < Count && Matches(Record + 1))
        ++Record;
    return Record;
}

int Tqrv_Data::FindValue(int AValue, const QString &AField, const Tqrv_DataFindOptions &AOptions) const
{
    return FindValue(IntegerToText(AValue), AField, AOptions);
}

int Tqrv_Data::SearchValue(const QString &AValue, const QString &AField,
                           const Tqrv_DataFindOptions &AOptions) const
{
    const QString Sought = PlainBlanks(AValue);
    int Record = 1;
    const int Field = GetFieldIndex(AField);
    const Tqrv_DataFieldIndex *Order = GetIndex(FActiveIndex); // that of other records hides some of these
    // The hashes are made from whole stored values, so they cannot serve beginnings or values that
    // an event supplies.
    if (AOptions.OnlyEqual && Field > 0 && HoldsValues() && !OnGetValue &&
        (!Order || Order->HasLength(GetRecordCount()))) {
        // FindKey ignores case, so 0 settles a case-sensitive search too. Otherwise the loop goes
        // on from the first candidate: with "ABC" in record 4 and "abc" in record 9, a search for
        // "abc" starts at 4 and returns 9.
        Record = FindKey(Field, UpperCaseAscii(Sought));
        if (!Record || !AOptions.CaseSensitive)
            return Record;
    }
    for (; Record <= GetRecordCount(); ++Record) {
        const QString Value =
            FoldCase(TrimText(PlainBlanks(GetValue(Record, AField))), AOptions.CaseSensitive);
        if (AOptions.OnlyEqual ? Value == Sought : Value.startsWith(Sought))
            return Record;
    }
    return 0;
}

static QString KeyOf(QStringView AValue)
{
    return UpperCaseAscii(TrimText(PlainBlanks(AValue.toString())));
}

int Tqrv_Data::FindKey(int AField, const QString &AKey) const
{
    // The first search in a field reads all its records; later ones reuse the hashes.
    const auto [Found, IsNew] = FKeys.try_emplace(AField);
    Tqrv_DataKeys &Keys = Found->second;
    if (IsNew)
        for (int I = 1; I <= GetRecordCount(); ++I)
            Keys.Add(qHash(KeyOf(GetStoredValue(GetAbsRecordNumber(I), AField))), I);

    const std::size_t Hash = qHash(AKey);
    // Only a starting point: another text can share the hash, so the loop compares the texts
    // themselves.
    int *First = Keys.FindFirst(Hash);
    if (!First)
        return 0;
    for (int I = *First; I <= GetRecordCount(); ++I) {
        const QStringView Value = GetStoredValue(GetAbsRecordNumber(I), AField);
        if (Value == AKey || KeyOf(Value) == AKey)
            return I;
        // Moves the start past records that no longer have this hash, so later searches skip them.
        // If records 3 and 4 have changed, a start of 3 becomes 5.
        if (I == *First && qHash(KeyOf(Value)) != Hash)
            ++*First; // its value has changed since
    }
    return 0;
}

// Reads the stored value, so the new one must be in place before the call. The old hash stays
// behind until FindKey meets it. Fields not yet searched have nothing to renew.
void Tqrv_Data::RememberKeys(int AAbsRecordNumber)
{
    if (const int Record = GetRecordNumber(AAbsRecordNumber))
        for (auto &[Field, Keys] : FKeys)
            Keys.Add(qHash(KeyOf(GetStoredValue(AAbsRecordNumber, Field))), Record);
}
