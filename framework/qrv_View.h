#pragma once

#include "Font.h"
#include "qrv_Data.h"

#include <QPointer>

// How a grid draws a cell.
struct Tqrv_CellProperties {
    TColor CellColor = clWhite;
    TFont Font = {};
    Tqrv_MyAlign Align = Tqrv_MyAlign::alLeft;
};

// The columns of a table that a grid shows.
//
//     ViewFirmy.InsertField("COMPANY", "$(TextFirma)", 40);
//     ViewFirmy.Data = &Firmy;
class Tqrv_View : public QObject {
public:
    explicit Tqrv_View(QObject *AOwner = nullptr) : QObject(AOwner) {}
    void Assign(const Tqrv_View *AView); // its columns; nothing for null

    // --- Columns, from 1 and in any letter case. A new one is appended, or inserted before column AIndex.

    void InsertField(const QString &IName, const QString &IHeaderName, int IVisibleLength, int AAlignment = 0,
                     int AIndex = -1);
    void InsertField(std::unique_ptr<Tqrv_DataField> AField, int AIndex = -1);
    void InsertFieldsFromData(const Tqrv_Data *AData);
    void DeleteField(const QString &IName) { FFields.Delete(IName); }
    void DeleteFields(const QStringList &ANames);
    void DeleteAllFields() { FFields.Clear(); }

    const Tqrv_StringListObjects &GetFields() const { return FFields; }
    int GetFieldCount() const { return FFields.Count(); }
    Tqrv_DataField *GetField(const QString &IName) const;
    Tqrv_DataField *GetField(int AIndex) const;
    QString GetFieldName(int AIndex) const { return FFields.GetStringAt(AIndex - 1); }
    int GetFieldIndex(const QString &IName) const { return FFields.IndexOf(IName) + 1; }
    int GetTotalVisibleLength() const;
    int GetHeaderRowCount() const { return FPocetRadkuHlavicky; }
    void Loaded(); // once the form is complete: headers in the current language

    // --- What the grid shows

    int GetRecordCount() const; // with the empty ones at the end
    QString GetValue(int ARecordNumber, const QString &AFieldName) const;
    void SetValue(int ARecordNumber, const QString &AFieldName, const QString &AValue);
    void GetValueProperties(int ARecordNumber, const QString &AFieldName,
                            Tqrv_CellProperties &AProperties) const; // nothing for a name that is no column
    int FindValue(const QString &AValue, const QString &AField,
                  const Tqrv_DataFindOptions &AOptions = {}) const;
    QStringList GetPopupValuesForField(const QString &AFieldName) const;

    // A line for each record of the table, with TABs between the values.
    QStringList GetContent() const { return GetLines(/*AFirstColumn=*/1); }
    QStringList DataToStringList() const { return GetLines(/*AFirstColumn=*/2); }

    // --- Columns in a text file, and as a form stores them. What cannot be read is left out.

    bool LoadFromFile(const QString &AFileName);
    bool SaveToFile(const QString &AFileName) const;
    void Load(TReader &AReader);
    void Save(TWriter &AWriter) const; // nothing without columns

    QPointer<Tqrv_Data> Data;
    int EmptyRecordsEndCount = 0;
    bool TranslateValues = false; // references to language texts inside them
    QString TagString;

    std::function<void(int ARecordNumber, const QString &AFieldName, Tqrv_CellProperties &AProperties)>
        OnGetCellProperties;
    Tqrv_DataGetValue OnGetFieldValue; // may change the value read
    std::function<void(const QString &AFieldName, QStringList &AValues)> OnGetPopupValuesForField;

private:
    QStringList GetLines(int AFirstColumn) const;

    Tqrv_StringListObjects FFields;
    int FPocetRadkuHlavicky = 1;
};
