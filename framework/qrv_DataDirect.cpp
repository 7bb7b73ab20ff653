/*
 * Serves a table whose records are places in a list held elsewhere. SetList and SetStringList
 * choose the one list in use, and without either the count comes from OnGetRecordCount. Reads and
 * writes pack the position and its object into a place for the events, and fall back to Tqrv_Data
 * where no event is set.
 */
#include "qrv_DataDirect.h"

#include <utility>

void Tqrv_DataDirect::SetList(const Tqrv_ListBase *AList)
{
    FList = AList;
    FStringList = nullptr;
}

void Tqrv_DataDirect::SetStringList(const Tqrv_StringListBase *AList)
{
    FList = nullptr;
    FStringList = AList;
}

void Tqrv_DataDirect::FreeList()
{
    // The member is already null when the destructor of the list runs, so nothing can reach the
    // dying list through this table.
    delete std::exchange(FList, nullptr);
    delete std::exchange(FStringList, nullptr);
}

int Tqrv_DataDirect::GetRecordCount() const
{
    int Count = 0;
    if (FList)
        Count = FList->Count();
    else if (FStringList)
        Count = FStringList->Count();
    else if (OnGetRecordCount)
        OnGetRecordCount(Count);
    return RecordAheadOfListCount + Count + RecordsBehindListCount;
}

Tqrv_Persistent *Tqrv_DataDirect::GetObjectAtAbsolutePos(int AAbsRecordNumber) const
{
    // Records count from 1 and list places from 0: with two records ahead of the list, record 3 is
    // place 0.
    const int Index = AAbsRecordNumber - RecordAheadOfListCount - 1;
    Tqrv_Persistent *Object = nullptr;
    if (FList)
        Object = FList->GetObjectAt(Index);
    else if (FStringList)
        Object = FStringList->GetObjectAt(Index);
    if (OnGetObject)
        OnGetObject(GetRecordNumber(AAbsRecordNumber), AAbsRecordNumber, Object);
    return Object;
}

Tqrv_DataListPlace Tqrv_DataDirect::GetPlace(int AAbsRecordNumber, const QString &AField) const
{
    return {AAbsRecordNumber, GetFieldIndex(AField), AField, GetObjectAtAbsolutePos(AAbsRecordNumber)};
}

QString Tqrv_DataDirect::GetValueAbs(int AAbsRecordNumber, const QString &AField) const
{
    // -1 stands for the active record, and other negative numbers become 0.
    const int Record = AAbsRecordNumber == -1 ? FActiveRecord : std::max(AAbsRecordNumber, 0);
    if (!OnGetFieldValueFromList)
        return Tqrv_Data::GetValueAbs(Record, AField);
    QString Value;
    OnGetFieldValueFromList(GetPlace(Record, AField), Value);
    return Value;
}

void Tqrv_DataDirect::SetValueAbs(int AAbsRecordNumber, const QString &AField, const QString &AValue)
{
    if (OnSetFieldValueToList)
        OnSetFieldValueToList(GetPlace(AAbsRecordNumber, AField), AValue);
    else
        Tqrv_Data::SetValueAbs(AAbsRecordNumber, AField, AValue);
}
