#pragma once

#include "qrv_Data.h"

#include <concepts>
#include <QPointer>

// Whether a record stays in the filter; the numbers are the filter's own.
using Tqrv_DataFilterRecordInclude =
    std::function<bool(const Tqrv_Data &AData, int ARecordNumber, int AAbsRecordNumber)>;

// Some records of another table. Fields, values, marks and the edit buffer are that table's; the choice of
// records, their order and the active record are the filter's.
//
//     Firmy.SetSourceData(&Zakaznici);
//     Firmy.SetFilter("COMPANY", "TYPE");
//
// What is inserted, changed or deleted through the filter changes the source. Every filter follows when the
// source loses a record; new ones, unless they came through it, it shows after the next filtering.
class Tqrv_DataFilter : public Tqrv_Data, private Iqrv_DataListener {
public:
    explicit Tqrv_DataFilter(QObject *AOwner = nullptr) : Tqrv_Data(AOwner) {}
    ~Tqrv_DataFilter() override;

    void SetSourceData(Tqrv_Data *ASourceData);
    Tqrv_Data *GetSourceData() const { return FSourceData; }
    int GetRecordNumberInSource(int AAbsRecordNumber) const; // absolute in both

    // These keep the records whose value equals the filter. Without AClear they choose among those that the
    // filter still holds. The first record becomes the active one.
    void SetFilter(int AFilter, const QString &AFieldName, bool AClear = true);
    void SetFilter(const QString &AFilter, const QString &AFieldName, bool ITotalEqual = true,
                   bool AClear = true); // otherwise those that contain it
    void SetFilter(std::same_as<bool> auto AFilter, const QString &AFieldName, bool AClear = true)
    {
        if (GetFieldIndex(AFieldName))
            SetFilter(AFilter, QStringList(AFieldName), AClear);
    }
    void SetFilter(std::same_as<bool> auto AFilter, const QStringList &AFieldNames, bool AClear = true)
    {
        FilterByFlags(AFilter, AFieldNames, AClear); // in one of the fields at least
    }
    void SetFilter(const Tqrv_DataFilterRecordInclude &IProc, bool AClear = true);
    void SetFilterEmptyValues(const QString &AFieldName, bool IEmpty, bool AClear = true);
    void ClearFilter();

    bool Load(const QString &AFileName, const QString &APassword = {}) override;
    bool Save(const QString &AFileName = {}, const QString &APassword = {}) override;

    const Tqrv_StringListObjects &GetFields() const override;
    const Tqrv_StringListObjects &GetDirectFields() const override;
    int GetRecordCount() const override;
    QString GetValueAbs(int AAbsRecordNumber, const QString &AField) const override;
    void SetValueAbs(int AAbsRecordNumber, const QString &AField, const QString &AValue) override;
    Tqrv_Persistent *GetObjectAtAbsolutePos(int AAbsRecordNumber) const override;

    using Tqrv_Data::InsertRecord;
    int InsertRecord(const QStringList &AValues) override; // the number of records in the filter
    int InsertRecords(std::vector<QStringList> ARecords) override;
    int DuplicateRecord(int ARecordNumber) override; // the copy comes with the next filtering
    void DeleteRecordAbs(int AAbsRecordNumber) override;

    int GetRecordMarkAbs(int AAbsRecordNumber) const override;
    void SetRecordMarkAbs(int AAbsRecordNumber, int IMark) override;
    void ResetRecordMarks(int IMark = 0) override; // of the whole source

    void Insert() override;
    void Edit() override;
    void Post() override;
    void Cancel() override;
    bool IsEditing() const override { return FSourceData && FSourceData->IsEditing(); }

protected:
    QStringList GetLineFields() const override;
    bool HoldsValues() const override { return false; }

private:
    void AfterDeleteRecord(int AAbsRecordNumber) override;
    void AfterDeleteAllRecords() override;
    int AfterInsert(int AOldSourceCount);

    void FilterByFlags(bool AFilter, const QStringList &AFieldNames, bool AClear);
    // Asks for each record from the last to the first.
    void Keep(bool AClear, const std::function<bool(int AAbsRecordNumber)> &AStays);
    QString GetSourceValue(int AAbsRecordNumber, const QString &AField) const;

    void CopyIndexesFromSource();
    std::unique_ptr<Tqrv_DataFieldIndex> CopyIndexFromSource(const Tqrv_DataFieldIndex &AIndex) const;

    QPointer<Tqrv_Data> FSourceData;
    bool FFiltered = false;        // otherwise it holds every record of the source
    std::vector<int> FFilterTable; // the absolute number in the source of each record
};
