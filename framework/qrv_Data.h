#pragma once

#include "qrv_DataStore.h"
#include "qrv_Lists.h"
#include "qrv_Types.h"

#include <map>
#include <optional>
#include <QDateTime>
#include <QObject>
#include <QSet>

class TWorkbook;
class TWorkbookSheet;

struct Tqrv_DataFieldFormat {
    int FieldType = 1;     // 0 for fields read from a file
    int Length = 0;        // in characters; the column's width in a workbook
    int Decimals = 0;      // of the real numbers stored in it
    int VisibleLength = 0; // the column's width in a view, in characters
    int Alignment = 0;     // 0 left, 1 centre, 2 right
};

// A field of a table, or a column of a view.
class Tqrv_DataField : public Tqrv_Persistent, public Tqrv_DataFieldFormat {
public:
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &AReader) override;
    bool Save(TWriter &AWriter) const override;

    // Of the current language without an ID.
    void TranslateHeaderText(const QString &ALangVersionID = {});
    std::optional<Tqrv_MyAlign> GetAlign() const; // none for another number

    QString name;
    QString HeaderName;       // as it is shown
    QString HeaderTextSource; // before translation; may refer to language texts

    // For views.
    bool MergeToRight = false; // one cell with the right neighbour
    int ViewType = 0;
};

std::unique_ptr<Tqrv_DataField> CreateDataField(const QString &AName, const QString &AHeaderName = {},
                                                const Tqrv_DataFieldFormat &AFormat = {});

class Tqrv_Data;

// Below 0 puts IValue1 before IValue2. AData gives further values of both records by their numbers.
using Tqrv_DataCompareFunction = int (*)(const Tqrv_Data &AData, const QString &IValue1,
                                         const QString &IValue2, const QString &AField, int IRecord1,
                                         int IRecord2);

struct Tqrv_DataSortKey {
    QString Field;
    Qt::SortOrder Order = Qt::AscendingOrder;
    Tqrv_DataCompareFunction CompareFunction = nullptr; // without one, in letter order
};

// One order of a table's records. It belongs to the state in which it was made: after loading it may describe
// other records. Places that it does not know are 0.
class Tqrv_DataFieldIndex : public Tqrv_Persistent {
public:
    int GetAbsRecordNumber(int APosition) const { return ArrayItem(Indexes, APosition); }
    int GetPosition(int AAbsRecordNumber) const { return ArrayItem(BackIndexes, AAbsRecordNumber); }
    bool HasLength(int ARecordCount) const;
    void UpdateBackIndexes(int ARecordCount);
    void Move(int AFrom, int ATo); // the record at one position to another one

    QString Field; // its name; an index over several fields has one of its own
    bool CaseSensitive = true;
    bool AutoReIndex = false; // only stored
    int SortedCount = 0;      // so many of the first places are in order; behind them stand newer records
    Tqrv_DataCompareFunction CompareFunction = nullptr;
    Tqrv_ArrayOfInteger Indexes;     // absolute record numbers in order
    Tqrv_ArrayOfInteger BackIndexes; // for each absolute record number its position, from 1

private:
    void UpdatePositions(int AFrom, int ATo);
    static int ArrayItem(const Tqrv_ArrayOfInteger &AArray, int ANumber)
    {
        return ANumber >= 1 && ANumber <= int(AArray.size()) ? AArray[ANumber - 1] : 0;
    }
};

// The value that an event is about.
struct Tqrv_DataPlace {
    int RecordNumber;
    int AbsRecordNumber;
    int FieldNumber; // 0 for a name that the table does not know
    const QString &FieldName;
};
using Tqrv_DataGetValue = std::function<void(const Tqrv_DataPlace &APlace, QString &AValue)>;
using Tqrv_DataSetValue = Tqrv_DataGetValue;

// Hears what becomes of a table's records: a filter holds their numbers.
class Iqrv_DataListener {
public:
    virtual ~Iqrv_DataListener() = default;
    virtual void AfterDeleteRecord(int AAbsRecordNumber) = 0; // those behind it have moved up by one
    virtual void AfterDeleteAllRecords() = 0;                 // also before other ones are loaded
};

struct Tqrv_DataFindOptions {
    bool OnlyEqual = false; // otherwise the value begins with the text
    bool CaseSensitive = false;
    bool FirstRecord = false; // of neighbours that match in the active order
    bool LastRecord = false;
};

// Kinds of table files. Of a file without one it is chosen by the name.
enum Tqrv_DataFileType { ftByName = 0, ftText = 1, ftXls = 2, ftCommaText = 4, ftXlsx = 5 };

struct Tqrv_DataRange { // of a worksheet; -1 is the last used one
    int FirstColumn = 1;
    int FirstRow = 1;
    int LastColumn = -1;
    int LastRow = -1;
};

struct Tqrv_DataCloseOptions {
    bool Save = false;
    bool SaveThroughLocalCopy = false; // on a network drive
    QString Password = {};
};

// A table in memory, from a workbook or text file: named fields, and records whose values are all texts.
//
//     Cena = Cenik.GetValueFloat(CisloVyrobku, "CV", "CENA");
//
//     for (int I = 1; I <= Firmy.GetRecordCount(); ++I)
//         Mesta += Firmy.GetValue(I, "CITY");
//
// Records count from 1 in the order of the active index. Their absolute numbers, which the operations ending
// in Abs take, are their places in the stored order; without an active index the two are the same. -1, -2 ...
// are the records of the edit buffer, and 0 is none.
//
// Fields count from 1 and are found in any letter case. Direct fields, whose values come from the events,
// have negative numbers. What is not there reads as empty, 0 or null, and storing into it does nothing.
class Tqrv_Data : public QObject {
public:
    explicit Tqrv_Data(QObject *AOwner = nullptr);
    explicit Tqrv_Data(const QString &AFileName, int AFileType = ftByName);
    ~Tqrv_Data() override;

    static QString _DataName(const Tqrv_Data *AData) { return AData ? AData->DataName : QString(); }

    // --- Files, of the kinds of Tqrv_DataFileType. None is written over that the table failed to read.

    bool Open(const QString &APassword = {}, bool AOpenFromLocalCopy = false); // FileName
    bool Close(const Tqrv_DataCloseOptions &AOptions = {});
    virtual bool Load(const QString &AFileName, const QString &APassword = {});
    virtual bool Save(const QString &AFileName = {}, const QString &APassword = {}); // FileName becomes this
    bool SaveToFile(const QString &AFileName, const QString &APassword = {});
    bool IsActual() const; // the loaded files have not changed since

    bool LoadFromTAB(const QString &AFileName);
    void ReadFromLines(const QStringList &ALines);
    bool SaveToTAB(const QString &AFileName = {});
    void SaveToLines(QStringList &ALines, bool AIncludeHeader, bool AIncludeCommentLine) const;
    void SaveToClipBoard(bool AIncludeHeader, bool AIncludeCommentLine) const;

    bool LoadFromXLS(const QString &AFileName, const QString &APassword = {}, const QString &ASheetName = {});
    bool LoadFromXLS(const TWorkbookSheet &ASheet, const Tqrv_DataRange &ARange = {}); // adds to the table
    bool SaveToXLS(const QString &AFileName, int AFileType, const QString &APassword = {});
    void SaveToXLS(TWorkbookSheet &ASheet) const;

    // For a file whose records lie as they do here. Text is saved in the active order: let IndexesSaving
    // write the indexes with it.
    bool LoadIndexes(const QString &AFileName = {});
    bool SaveIndexes(const QString &AFileName = {}) const;

    int GetSourceFileLineNumberAbs(int AAbsRecordNumber) const; // 0 when it came from no file

    virtual void ClearAll();              // indexes and FileName stay
    void TakeContent(Tqrv_Data &ASource); // of the same file: fields, records, marks and indexes

    // --- Fields

    int InsertField(std::unique_ptr<Tqrv_DataField> AField);
    int InsertField(const QString &AName, int ILength = 0, const QString &ANazev = {});
    int InsertFields(const QStringList &ANames);
    void InsertDirectFields(const QStringList &ANames);
    void SetDirectFields(const QStringList &ANames); // in place of the old ones
    void DeleteField(const QString &AField);
    void DeleteFields(const QStringList &ANames);
    void DeleteAllFields();
    void CopyStructure(const Tqrv_Data *ASource); // the records go

    virtual const Tqrv_StringListObjects &GetFields() const { return FFields; }
    virtual const Tqrv_StringListObjects &GetDirectFields() const { return FDirectFields; }
    int GetFieldCount() const { return GetFields().Count(); }
    int GetDirectFieldCount() const { return GetDirectFields().Count(); }
    Tqrv_DataField *GetField(const QString &AField) const; // a direct one too
    Tqrv_DataField *GetField(int AFieldIndex) const;
    Tqrv_DataField *GetDirectField(const QString &AField) const;
    Tqrv_DataField *GetDirectField(int AFieldIndex) const;
    QString GetFieldName(int AFieldIndex) const { return GetFields().GetStringAt(AFieldIndex - 1); }
    int GetFieldIndex(const QString &AField) const;

    // --- Values. They are read without blanks at their ends. A key finds the first record that holds it, in
    // any letter case.

    QString GetValue(int ARecordNumber, const QString &AField) const;
    QString GetValue(const QString &AKey, const QString &IKeyField, const QString &AField) const;
    virtual QString GetValueAbs(int AAbsRecordNumber, const QString &AField) const;
    bool GetValueBool(int ARecordNumber, const QString &AField) const;
    bool GetValueBool(const QString &AKey, const QString &IKeyField, const QString &AField) const;
    int GetValueInteger(int ARecordNumber, const QString &AField) const;
    int GetValueInteger(const QString &AKey, const QString &IKeyField, const QString &AField) const;
    double GetValueFloat(int ARecordNumber, const QString &AField) const;
    double GetValueFloat(const QString &AKey, const QString &IKeyField, const QString &AField) const;

    // These return the record's number, which changes when the active index is that of the field.
    int SetValue(int ARecordNumber, const QString &AField, const QString &AValue);
    int SetValue(const QString &AKey, const QString &IKeyField, const QString &AField, const QString &AValue);
    virtual void SetValueAbs(int AAbsRecordNumber, const QString &AField, const QString &AValue);
    int SetValueBool(int ARecordNumber, const QString &AField, bool AValue);
    int SetValueInteger(int ARecordNumber, const QString &AField, int AValue);
    int SetValueFloat(int ARecordNumber, const QString &AField, double AValue); // with the field's decimals

    // The object behind a record; of the class that is asked for, or null.
    virtual Tqrv_Persistent *GetObjectAtAbsolutePos(int AAbsRecordNumber) const;
    template<class T = Tqrv_Persistent>
    T *GetObjectAt(int ARecordNumber) const
    {
        return dynamic_cast<T *>(FindObjectAt(ARecordNumber));
    }
    template<class T = Tqrv_Persistent>
    T *GetActiveObject()
    {
        return GetObjectAt<T>(GetActiveRecord());
    }

    // --- Records. New ones come last, the last of them becomes the active record, and its absolute number is
    // the result.

    virtual int GetRecordCount() const { return int(FRecords.size()); }
    virtual int InsertRecord(const QStringList &AValues); // lines FIELD=VALUE
    int InsertRecord(const QString &AValues, const QString &ADelimiter);
    virtual int InsertRecords(std::vector<QStringList> ARecords); // each by the order of the fields
    int InsertRecordFrom(const Tqrv_Data *ASourceData, int ISourceRecord);
    int InsertAllRecordsFrom(const Tqrv_Data *AData);
    virtual int DuplicateRecord(int ARecordNumber);
    void CopyRecord(int ITargetIndex, const Tqrv_Data *ASourceData, int ISourceIndex);
    void DeleteRecord(int ARecordNumber) { DeleteRecordAbs(GetAbsRecordNumber(ARecordNumber)); }
    virtual void DeleteRecordAbs(int AAbsRecordNumber);
    virtual void DeleteAllRecords();
    bool ExchangeRecords(int IRecord1, int IRecord2); // in the stored order or in the edit buffer

    // --- The active record

    int GetActiveRecord();
    void SetActiveRecord(int ARecordNumber);
    void SetActiveRecord(const QString &AValue, const QString &AField);
    void UpDateRecordNumber(); // moves it among the records, when there are any
    void First() { SetActiveRecord(1); }
    void Last() { SetActiveRecord(GetRecordCount()); }
    void Previous();
    void Next();

    // --- Marks: a number for each record, 0 at first

    int GetRecordMark(int ARecordNumber) const { return GetRecordMarkAbs(GetAbsRecordNumber(ARecordNumber)); }
    void SetRecordMark(int ARecordNumber, int IMark)
    {
        SetRecordMarkAbs(GetAbsRecordNumber(ARecordNumber), IMark);
    }
    virtual int GetRecordMarkAbs(int AAbsRecordNumber) const;
    virtual void SetRecordMarkAbs(int AAbsRecordNumber, int IMark);
    int GetRecordMarksCount(int IMark) const;
    virtual void ResetRecordMarks(int IMark = 0); // those equal to IMark; 0 for all

    // --- Edit buffer: Insert or Edit, fill record -1, then Post or Cancel

    virtual void Insert(); // a new record
    virtual void Edit();   // the active one
    virtual void Post();
    virtual void Cancel();
    virtual bool IsEditing() const { return !FTemporaryRecords.empty(); }

    // --- Indexes and searching. New records stand last in every index until it is built anew or their value
    // changes, which puts them in ascending letter order.

    void CreateIndex(const QString &AField, Qt::CaseSensitivity ACase = Qt::CaseInsensitive);
    void CreateIndex(const QString &AField, Tqrv_DataCompareFunction ACompareFunction,
                     Qt::SortOrder AOrder = Qt::AscendingOrder);
    void CreateIndexMulti(const QString &AName, const std::vector<Tqrv_DataSortKey> &AKeys);
    void UpdateIndex(const QString &AField, Tqrv_DataCompareFunction ACompareFunction); // with what is new
    void DeleteIndex(const QString &AField);
    bool SetIndex(const QString &AField); // makes it the active one; none for an empty name
    bool CheckIndex(const QString &AField, Tqrv_DataCompareFunction ACompareFunction = nullptr);

    int GetIndexCount() const { return FIndexes.Count(); }
    Tqrv_DataFieldIndex *GetIndex(const QString &AFieldName) const;
    Tqrv_DataFieldIndex *GetIndex(int AIndex) const;
    int GetActiveIndex() const { return FActiveIndex; }
    QString GetActiveIndexName() const { return FIndexes.GetStringAt(FActiveIndex - 1); }
    int GetAbsRecordNumber(int ARecordNumber) const;
    int GetRecordNumber(int AAbsRecordNumber) const;

    // The number of a record, 0 when none matches. In an indexed field, a search for the beginning gives the
    // first record that does not stand before the text.
    int FindValue(const QString &AValue, const QString &AField,
                  const Tqrv_DataFindOptions &AOptions = {}) const;
    int FindValue(int AValue, const QString &AField, const Tqrv_DataFindOptions &AOptions = {}) const;

    void AddListener(Iqrv_DataListener *AListener);
    void RemoveListener(Iqrv_DataListener *AListener);

    bool Active = false; // holds loaded data
    QString FileName;    // may begin with a path macro until it is opened
    int FileType = ftByName;
    QString FileNameIndexes;
    bool IndexesSaving = false; // with the table
    QDateTime FileNameDate;     // of the file when it was loaded
    QString DataName;           // for the log

    QString FieldDelimiter = QStringLiteral("\t");
    QString CommentStartChar = QStringLiteral("#");
    bool IncludeHeader = true;
    bool IncludeCommentLine = true;
    bool IgnoreEmptyLines = true;
    bool IgnoreCommentLines = true;
    bool KeepOriginalFile = false;                  // a workbook is saved with its other sheets and formats
    QString DecimalSeparator = QStringLiteral("x"); // of numbers stored; "x": the program's own

    bool EndsInLineEnd = true; // the text file that was read; one that was cut off may not

    bool ModifiedStructure = false; // since it was loaded or saved
    bool ModifiedData = false;
    bool ModifiedIndexes = false;

    Iqrv_Progress *ProcessBar = nullptr; // advances by 1 per record saved or sorted

    std::function<void(const QString &AIndexedField)> OnSortChanged;
    Tqrv_DataGetValue OnGetValue; // may change the value read
    Tqrv_DataSetValue OnSetValue; // may change the value before it is stored
    std::function<void(int ARecordNumber, int AAbsRecordNumber, Tqrv_Persistent *&AObject)> OnGetObject;
    std::function<void(int &ARecordNumber, int &AAbsRecordNumber)> OnGetActiveRecord; // may choose another
    std::function<void(int ARecordNumber, int AAbsRecordNumber)> OnSetActiveRecord;

protected:
    // For reading files. Fields, records and edit buffer go; indexes and direct fields stay.
    void ClearFieldsAndRecords();
    int AddFieldFromFile(const QString &AName); // its number; a field of that name may be there already
    void AddRecordFromFile(const QStringList &AValues, int ASourceFileLineNumber);
    QStringList GetStoredValues(int AAbsRecordNumber) const; // with the blanks at their ends
    void ReplaceIndexes(Tqrv_StringListObjects AIndexes);

    // The columns of text lines; an empty name makes an empty one.
    virtual QStringList GetLineFields() const { return GetFields().Lines(); }

    // For tables whose values lie elsewhere.
    void CallValueEvent(const Tqrv_DataGetValue &AEvent, int AAbsRecordNumber, const QString &AField,
                        QString &AValue) const;
    void RecordDeleted(int AAbsRecordNumber);         // the active record and the listeners follow
    void AllRecordsDeleted();                         // the same for all
    virtual bool HoldsValues() const { return true; } // False: they change unseen, so no key is remembered

    int FActiveRecord = 0; // absolute

private:
    struct TRecord {
        int Mark = 0;
        int SourceFileLineNumber = 0;
    };

    bool IsStored(int AAbsRecordNumber) const
    {
        return AAbsRecordNumber >= 1 && AAbsRecordNumber <= int(FRecords.size());
    }
    bool IsTemporary(int AAbsRecordNumber) const
    {
        return AAbsRecordNumber < 0 && AAbsRecordNumber >= -int(FTemporaryRecords.size());
    }
    QStringView GetStoredValue(int AAbsRecordNumber, int AField) const; // also of the edit buffer
    void AddRecord(const QStringList &AValues, const TRecord &ARecord);
    void AddColumns();
    void MakeRecordActive(int ARecordNumber, int AAbsRecordNumber);
    Tqrv_Persistent *FindObjectAt(int ARecordNumber) const;

    void BuildIndex(const QString &AName, const std::vector<Tqrv_DataSortKey> &AKeys);
    void SortIndex(Tqrv_DataFieldIndex &AIndex, std::vector<Tqrv_DataSortKey> AKeys);
    void SetActiveIndex(int AIndex);
    void ForgetOrders(); // a value has changed: every index has to be checked
    void PlaceChangedRecord(const QString &AField, int AAbsRecordNumber);
    // The first position whose value does not stand before this one; one of them can be left out.
    int FindPlace(const Tqrv_DataFieldIndex &AIndex, const QString &AField, const QString &AValue,
                  bool ACaseSensitive, int ALeftOut = 0) const;
    int SearchValue(const QString &AValue, const QString &AField, const Tqrv_DataFindOptions &AOptions) const;

    int FindKey(int AField, const QString &AKey) const;
    void RememberKeys(int AAbsRecordNumber);

    Tqrv_StringListObjects FFields;
    Tqrv_StringListObjects FDirectFields;
    std::vector<TRecord> FRecords;
    std::vector<Tqrv_DataColumn> FColumns; // for each field the values of all records
    std::vector<QStringList> FTemporaryRecords;
    bool FInserting = false;     // they are new ones
    int FEditedRecordNumber = 0; // absolute
    Tqrv_StringListObjects FIndexes;
    int FActiveIndex = 0;                       // from 1
    mutable std::map<int, Tqrv_DataKeys> FKeys; // of the fields that were searched for one
    std::vector<Iqrv_DataListener *> FListeners;

    // Files
    bool IsLoading() const { return !FLoading.expired(); }
    bool CanWriteOver(const QString &AFileName) const;
    bool WriteFile(const QString &AFileName, const QString &APassword);
    bool WriteTAB(const QString &AFileName);
    bool SaveThroughLocalCopy(const QString &APassword);
    void FileSaved(const QString &AFileName);
    QStringList MakeLines(bool AIncludeHeader, bool AIncludeCommentLine,
                          QString (*AEncode)(const QString &AText)) const;
    std::vector<int> GetRecordsInOrder() const; // their absolute numbers
    QString IndexFileOf(const QString &AFileName) const;
    bool SaveIndexesOfFile(const QString &AFileName) const;
    // With a new number for each record; 0 leaves it out.
    bool WriteIndexes(const QString &AFileName, const std::vector<int> &ANumbers, bool AWithTextHash) const;

    std::size_t FTextHash = 0;               // of the text file, to know the indexes that belong to it
    std::weak_ptr<bool> FLoading;            // lives while a sheet is being read
    QSet<QString> FUnreadFiles;              // their content is not in the table
    std::map<QString, QDateTime> FFileNames; // the workbooks that were read, with their dates
    std::shared_ptr<TWorkbook> FXLS;         // kept for the next save
};
