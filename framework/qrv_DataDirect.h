#pragma once

#include "qrv_Data.h"

// A value of a record and the object behind that record; null without one.
struct Tqrv_DataListPlace {
    int RecordNumber; // absolute
    int FieldNumber;
    const QString &FieldName;
    Tqrv_Persistent *ListItem;
};
using Tqrv_DataObjectList_GetFieldValueEvent =
    std::function<void(const Tqrv_DataListPlace &APlace, QString &AValue)>;
using Tqrv_DataObjectList_SetFieldValueEvent =
    std::function<void(const Tqrv_DataListPlace &APlace, const QString &AValue)>;

// A table over a list of objects: one record for each place, with values from the events.
//
//     DataZarizeni.InsertFields({"NAZEV", "CENA"});
//     DataZarizeni.SetList(&Akce->SeznamZarizeni);
//     DataZarizeni.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &APlace, QString &AValue) { ... };
//
// The list lives elsewhere, and must be detached before it goes. Without one, OnGetRecordCount tells the
// number of records.
class Tqrv_DataDirect : public Tqrv_Data {
public:
    explicit Tqrv_DataDirect(QObject *AOwner = nullptr) : Tqrv_Data(AOwner) {}

    // Null detaches the list, of either kind.
    void SetList(const Tqrv_ListBase *AList);
    void SetStringList(const Tqrv_StringListBase *AList);
    const Tqrv_ListBase *GetList() const { return FList; }
    const Tqrv_StringListBase *GetStringList() const { return FStringList; }
    void FreeList(); // for one that was made with new

    int GetRecordCount() const override;
    QString GetValueAbs(int AAbsRecordNumber, const QString &AField) const override;
    void SetValueAbs(int AAbsRecordNumber, const QString &AField, const QString &AValue) override;
    Tqrv_Persistent *GetObjectAtAbsolutePos(int AAbsRecordNumber) const override;

    int RecordAheadOfListCount = 0; // records without an object
    int RecordsBehindListCount = 0;

    std::function<void(int &ARecordCount)> OnGetRecordCount;
    Tqrv_DataObjectList_GetFieldValueEvent OnGetFieldValueFromList;
    Tqrv_DataObjectList_SetFieldValueEvent OnSetFieldValueToList;

protected:
    bool HoldsValues() const override { return false; }

private:
    Tqrv_DataListPlace GetPlace(int AAbsRecordNumber, const QString &AField) const;

    const Tqrv_ListBase *FList = nullptr;
    const Tqrv_StringListBase *FStringList = nullptr;
};
