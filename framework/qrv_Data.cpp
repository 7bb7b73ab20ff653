/*
 * Keeps a table as one column of texts per field, with the marks and source lines of the records
 * in a parallel list. Reads and writes by record number are turned into absolute numbers and end
 * in GetValueAbs and SetValueAbs, where the events can step in. Rows being edited wait in a buffer
 * under negative numbers until Post stores them. A change to the records or fields has to keep
 * columns, record list, buffer, indexes and remembered keys in step, and deletions are also told
 * to the listeners.
 */
#include "qrv_Data.h"

#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Workbook.h"

#include <utility>

// --- Tqrv_DataField

std::unique_ptr<Tqrv_DataField> CreateDataField(const QString &AName, const QString &AHeaderName,
                                                const Tqrv_DataFieldFormat &AFormat)
{
    auto Field = Create<Tqrv_DataField>();
    Field->name = AName;
    // The source starts out equal to the shown text, so that TranslateHeaderText has something to
    // translate from.
    Field->HeaderName = Field->HeaderTextSource = AHeaderName;
    static_cast<Tqrv_DataFieldFormat &>(*Field) = AFormat;
    return Field;
}

void Tqrv_DataField::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<Tqrv_DataField>(ASource)) {
        name = Source->name;
        HeaderName = Source->HeaderName;
        HeaderTextSource = Source->HeaderTextSource;
        static_cast<Tqrv_DataFieldFormat &>(*this) = *Source;
    }
}

bool Tqrv_DataField::Load(TReader &AReader)
{
    return AReader.Guarded([&] {
        name = AReader.ReadString();
        HeaderName = AReader.ReadString();
        // The numbers have no names in the stream: their order here has to be the one in which
        // Save writes them.
        for (int *Number : {&FieldType, &Length, &Decimals, &VisibleLength, &Alignment})
            *Number = AReader.ReadInteger();
    });
}

bool Tqrv_DataField::Save(TWriter &AWriter) const
{
    return AWriter.Guarded([&] {
        AWriter.WriteString(name);
        AWriter.WriteString(HeaderName);
        for (int Number : {FieldType, Length, Decimals, VisibleLength, Alignment})
            AWriter.WriteInteger(Number);
    });
}

void Tqrv_DataField::TranslateHeaderText(const QString &ALangVersionID)
{
    // Translation starts from the source and not from HeaderName, so it can be repeated for
    // another language. Without a source the header stays as it is.
    if (!HeaderTextSource.isEmpty())
        HeaderName = ExpandTextTemplatesIn(DecodeCharCodes(HeaderTextSource), ALangVersionID);
}

std::optional<Tqrv_MyAlign> Tqrv_DataField::GetAlign() const
{
    static constexpr Tqrv_MyAlign Aligns[] = {Tqrv_MyAlign::alLeft, Tqrv_MyAlign::alCenter,
                                              Tqrv_MyAlign::alRight};
    // The range is checked before the array is read, as Alignment may hold whatever number Load
    // has found.
    return Alignment >= 0 && Alignment <= 2 ? std::optional(Aligns[Alignment]) : std::nullopt;
}

// --- Tqrv_Data

Tqrv_Data::Tqrv_Data(QObject *AOwner) : QObject(AOwner) {}

Tqrv_Data::Tqrv_Data(const QString &AFileName, int AFileType) : FileName(AFileName), FileType(AFileType) {}

Tqrv_Data::~Tqrv_Data() = default;

void Tqrv_Data::ClearAll()
{
    ClearFieldsAndRecords();
    FDirectFields.Clear();
    FFileNames.clear();
}

// Swaps the contents, so ASource is left with the old fields, records and columns of this table.
// Direct fields stay where they are.
void Tqrv_Data::TakeContent(Tqrv_Data &ASource)
{
    // The rows of the edit buffer are laid out by the old fields and must not outlive them.
    Cancel();
    std::swap(FFields, ASource.FFields);
    std::swap(FRecords, ASource.FRecords);
    std::swap(FColumns, ASource.FColumns);
    std::swap(FFileNames, ASource.FFileNames);
    std::swap(FXLS, ASource.FXLS);
    std::swap(FUnreadFiles, ASource.FUnreadFiles);
    FileType = ASource.FileType;
    FileNameDate = ASource.FileNameDate;
    Active = ASource.Active;
    ModifiedStructure = ASource.ModifiedStructure;
    ModifiedData = ASource.ModifiedData;
    ModifiedIndexes = ASource.ModifiedIndexes;
    FActiveRecord = 0;
    ReplaceIndexes(std::move(ASource.FIndexes));
    // Listeners hold numbers of the old records, which now mean other ones.
    AllRecordsDeleted();
}

void Tqrv_Data::AddListener(Iqrv_DataListener *AListener)
{
    FListeners.push_back(AListener);
}

void Tqrv_Data::RemoveListener(Iqrv_DataListener *AListener)
{
    std::erase(FListeners, AListener);
}

// --- Fields

int Tqrv_Data::InsertField(std::unique_ptr<Tqrv_DataField> AField)
{
    if (!AField)
        return 0;
    AField->name = UpperCaseAscii(AField->name);
    // A copy is needed, because the next call gives the field away together with its name.
    const QString Name = AField->name;
    FFields.AddObject(Name, std::move(AField));
    AddColumns();
    ModifiedStructure = true;
    // The new field is the last one, so the count is also its number.
    return FFields.Count();
}

int Tqrv_Data::InsertField(const QString &AName, int ILength, const QString &ANazev)
{
    if (AName.isEmpty())
        return 0;
    return InsertField(CreateDataField(AName, ANazev, {.Length = ILength, .VisibleLength = ILength}));
}

int Tqrv_Data::InsertFields(const QStringList &ANames)
{
    // Ends as the number of the last field inserted; an empty name in the last place makes it 0.
    int Result = 0;
    for (const QString &Name : ANames)
        Result = InsertField(Name);
    return Result;
}

void Tqrv_Data::InsertDirectFields(const QStringList &ANames)
{
    for (const QString &Name : ANames)
        FDirectFields.AddObject(Name, CreateDataField(Name, Name, {.Length = 20, .VisibleLength = 20}));
    ModifiedStructure = true;
}

void Tqrv_Data::SetDirectFields(const QStringList &ANames)
{
    FDirectFields.Clear();
    InsertDirectFields(ANames);
}

// An ordinary field is looked for first; a direct one is deleted only when no ordinary field has
// the name.
void Tqrv_Data::DeleteField(const QString &AField)
{
    const int Index = FFields.IndexOf(AField);
    if (Index >= 0) {
        FFields.Delete(Index);
        // The column and the values in the edit buffer go with the field, since all of them are
        // found by its position.
        FColumns.erase(FColumns.begin() + Index);
        for (QStringList &Record : FTemporaryRecords)
            Record.removeAt(Index);
        // Keys are remembered by field number, and the fields behind the deleted one have just
        // moved down by one.
        FKeys.clear();
    } else {
        FDirectFields.Delete(AField);
    }
    ModifiedStructure = true;
}

void Tqrv_Data::DeleteFields(const QStringList &ANames)
{
    for (const QString &Name : ANames)
        DeleteField(Name);
}

void Tqrv_Data::DeleteAllFields()
{
    FFields.Clear();
    FDirectFields.Clear();
    ModifiedStructure = true;
}

// A null source leaves the table without fields. The direct fields are dropped too, and those of
// the source are not copied.
void Tqrv_Data::CopyStructure(const Tqrv_Data *ASource)
{
    Tqrv_StringListObjects Fields; // copied first: the source may be this table
    if (ASource)
        Fields.AssignWithNewObjects(&ASource->GetFields(), nullptr);
    DeleteAllRecords();
    DeleteAllFields();
    FFields = std::move(Fields);
    AddColumns();
}

// Brings columns and edit buffer into line with FFields after fields were added. Columns are only
// appended here, each with a place for every present record, so whoever removes a field has to
// erase its column as DeleteField does.
void Tqrv_Data::AddColumns()
{
    while (int(FColumns.size()) < FFields.Count())
        FColumns.emplace_back(FRecords.size());
    for (QStringList &Record : FTemporaryRecords)
        Record.resize(FFields.Count());
}

Tqrv_DataField *Tqrv_Data::GetField(const QString &AField) const
{
    const int Index = GetFieldIndex(AField);
    // The sign tells the two lists apart. A name found in neither gives 0 and so position -1,
    // where there is no field.
    return Index < 0 ? GetDirectField(-Index) : GetField(Index);
}

Tqrv_DataField *Tqrv_Data::GetField(int AFieldIndex) const
{
    return GetFields().GetObjectAt<Tqrv_DataField>(AFieldIndex - 1);
}

Tqrv_DataField *Tqrv_Data::GetDirectField(const QString &AField) const
{
    return GetDirectFields().GetObjectAt<Tqrv_DataField>(AField);
}

Tqrv_DataField *Tqrv_Data::GetDirectField(int AFieldIndex) const
{
    return GetDirectFields().GetObjectAt<Tqrv_DataField>(AFieldIndex - 1);
}

// An ordinary field hides a direct one of the same name. The third field gives 3, the first direct
// one -1, and a name in neither list 0.
int Tqrv_Data::GetFieldIndex(const QString &AField) const
{
    const int Index = GetFields().IndexOf(AField) + 1;
    return Index ? Index : -(GetDirectFields().IndexOf(AField) + 1);
}

// --- Reading values

QString Tqrv_Data::GetValue(int ARecordNumber, const QString &AField) const
{
    return GetValueAbs(GetAbsRecordNumber(ARecordNumber), AField);
}

QString Tqrv_Data::GetValue(const QString &AKey, const QString &IKeyField, const QString &AField) const
{
    // Only an ordinary field can serve as the key, because direct ones have no stored values to
    // search.
    if (AField.isEmpty() || GetFieldIndex(IKeyField) <= 0)
        return {};
    const int Record = FindValue(AKey, IKeyField, {.OnlyEqual = true, .FirstRecord = true});
    return Record ? GetValue(Record, AField) : QString();
}

QString Tqrv_Data::GetValueAbs(int AAbsRecordNumber, const QString &AField) const
{
    QString Value;
    if (const int Field = GetFieldIndex(AField); Field > 0) {
        // While nothing is being edited, -1 stands for the active record; otherwise it is the
        // first row of the edit buffer.
        const bool ReadsActive = AAbsRecordNumber == -1 && FTemporaryRecords.empty();
        Value = TrimText(GetStoredValue(ReadsActive ? FActiveRecord : AAbsRecordNumber, Field).toString());
    }
    // The event is called for direct and unknown fields as well, with an empty value that it can
    // fill in. It still gets the number that was asked for, even when the active record was read.
    CallValueEvent(OnGetValue, AAbsRecordNumber, AField, Value);
    return Value;
}

void Tqrv_Data::CallValueEvent(const Tqrv_DataGetValue &AEvent, int AAbsRecordNumber, const QString &AField,
                               QString &AValue) const
{
    if (AEvent)
        AEvent({GetRecordNumber(AAbsRecordNumber), AAbsRecordNumber, GetFieldIndex(AField), AField}, AValue);
}

// Only the first character counts, in either case: "yes" is true by its Y, while "no", "0" and an
// empty text are false. SetValueBool writes T or F to match.
static bool ToBool(const QString &AValue)
{
    return !AValue.isEmpty() && TCharSet("*1APTXY").Contains(UpperCaseAscii(AValue[0]));
}

static int ToInteger(const QString &AValue)
{
    const qint64 Value = TextToInteger(AValue);
    // A number that does not survive the conversion to int becomes 0: 3000000000 would turn into
    // -1294967296, which differs, so the result is 0.
    return Value == int(Value) ? int(Value) : 0;
}

bool Tqrv_Data::GetValueBool(int ARecordNumber, const QString &AField) const
{
    return ToBool(GetValue(ARecordNumber, AField));
}

bool Tqrv_Data::GetValueBool(const QString &AKey, const QString &IKeyField, const QString &AField) const
{
    return ToBool(GetValue(AKey, IKeyField, AField));
}

int Tqrv_Data::GetValueInteger(int ARecordNumber, const QString &AField) const
{
    return ToInteger(GetValue(ARecordNumber, AField));
}

int Tqrv_Data::GetValueInteger(const QString &AKey, const QString &IKeyField, const QString &AField) const
{
    return ToInteger(GetValue(AKey, IKeyField, AField));
}

double Tqrv_Data::GetValueFloat(int ARecordNumber, const QString &AField) const
{
    return TextToReal(GetValue(ARecordNumber, AField));
}

double Tqrv_Data::GetValueFloat(const QString &AKey, const QString &IKeyField, const QString &AField) const
{
    return TextToReal(GetValue(AKey, IKeyField, AField));
}

// A plain table has no objects behind its records. A derived class can supply them here, and
// OnGetObject can set or replace what FindObjectAt returns.
Tqrv_Persistent *Tqrv_Data::GetObjectAtAbsolutePos(int) const
{
    return nullptr;
}

Tqrv_Persistent *Tqrv_Data::FindObjectAt(int ARecordNumber) const
{
    const int AbsRecordNumber = GetAbsRecordNumber(ARecordNumber);
    Tqrv_Persistent *Object = GetObjectAtAbsolutePos(AbsRecordNumber);
    if (OnGetObject)
        OnGetObject(ARecordNumber, AbsRecordNumber, Object);
    return Object;
}

// --- Storing values

int Tqrv_Data::SetValue(int ARecordNumber, const QString &AField, const QString &AValue)
{
    // The absolute number is taken first and translated back afterwards, because storing the value
    // may move the record in the active order.
    const int AbsRecordNumber = GetAbsRecordNumber(ARecordNumber);
    SetValueAbs(AbsRecordNumber, AField, AValue);
    return GetRecordNumber(AbsRecordNumber);
}

int Tqrv_Data::SetValue(const QString &AKey, const QString &IKeyField, const QString &AField,
                        const QString &AValue)
{
    if (AField.isEmpty() || GetFieldIndex(IKeyField) <= 0)
        return 0;
    const int Record = FindValue(AKey, IKeyField, {.OnlyEqual = true});
    return Record ? SetValue(Record, AField, AValue) : 0;
}

void Tqrv_Data::SetValueAbs(int AAbsRecordNumber, const QString &AField, const QString &AValue)
{
    QString Value = AValue;
    // Called before anything is stored, so that the value as the event leaves it is what gets
    // stored. For a direct field this call is all that happens to the value.
    CallValueEvent(OnSetValue, AAbsRecordNumber, AField, Value);

    const int Field = GetFieldIndex(AField);
    if (Field > 0 && IsStored(AAbsRecordNumber)) {
        FColumns[Field - 1].Set(AAbsRecordNumber - 1, Value);
        // The new value has to be in the column before the orders are marked, the record is placed
        // and its keys are remembered, since these steps work for the value now stored.
        ForgetOrders();
        PlaceChangedRecord(AField, AAbsRecordNumber);
        RememberKeys(AAbsRecordNumber);
    } else if (Field > 0 && IsTemporary(AAbsRecordNumber)) {
        // A row in the buffer belongs to no index and no remembered key yet; Post sees to these.
        FTemporaryRecords[-AAbsRecordNumber - 1][Field - 1] = Value;
    }
    ModifiedData = ModifiedIndexes = true;
}

int Tqrv_Data::SetValueBool(int ARecordNumber, const QString &AField, bool AValue)
{
    return SetValue(ARecordNumber, AField, QString(AValue ? 'T' : 'F'));
}

int Tqrv_Data::SetValueInteger(int ARecordNumber, const QString &AField, int AValue)
{
    return SetValue(ARecordNumber, AField, IntegerToText(AValue));
}

int Tqrv_Data::SetValueFloat(int ARecordNumber, const QString &AField, double AValue)
{
    // The field is needed for its number of decimals, so an unknown name ends here, before
    // OnSetValue could be called.
    const Tqrv_DataField *Field = GetField(AField);
    if (!Field)
        return 0;
    return SetValue(ARecordNumber, AField,
                    RealToText(AValue, Field->Decimals, {.Separator = DecimalSeparator}));
}

// --- Records

QStringView Tqrv_Data::GetStoredValue(int AAbsRecordNumber, int AField) const
{
    if (IsStored(AAbsRecordNumber))
        return FColumns[AField - 1][AAbsRecordNumber - 1];
    if (IsTemporary(AAbsRecordNumber))
        return FTemporaryRecords[-AAbsRecordNumber - 1][AField - 1];
    return {};
}

int Tqrv_Data::InsertRecord(const QStringList &AValues)
{
    QStringList Record(GetFieldCount());
    // Each line is taken as a copy because CutToken shortens it: from "CITY=Brno" it takes the
    // name and leaves "Brno" in Value.
    for (QString Value : AValues) {
        const int Field = GetFieldIndex(TrimText(CutToken(Value, "=")));
        if (!Field)
            continue;
        Value = TrimSpaces(Value, TTextEnds::End);
        // The record does not exist yet, so the event gets 0 as its number. A value for a direct
        // field goes to the event and nowhere else.
        CallValueEvent(OnSetValue, 0, Field > 0 ? GetField(Field)->name : GetDirectField(-Field)->name,
                       Value);
        if (Field > 0)
            Record[Field - 1] = Value;
    }
    return InsertRecords({Record});
}

int Tqrv_Data::InsertRecord(const QString &AValues, const QString &ADelimiter)
{
    QString Rest = AValues;
    QStringList Record;
    // Cuts one piece per field; text behind the last of them is dropped.
    for (int I = 0; I < GetFieldCount(); ++I)
        Record += CutToken(Rest, ADelimiter);
    return InsertRecords({Record});
}

int Tqrv_Data::InsertRecords(std::vector<QStringList> ARecords)
{
    if (ARecords.empty())
        return 0;
    for (const QStringList &Values : ARecords) {
        AddRecord(Values, {});
        const int Count = int(FRecords.size());
        for (auto *Index : FIndexes.Objects<Tqrv_DataFieldIndex>()) {
            // Only an index that covered exactly the records before this one is extended; one of
            // another length belongs to another state. The new record stands last in both orders,
            // so its number and its position are the same. SortedCount stays, which marks it as
            // not sorted in yet.
            if (Index->HasLength(Count - 1)) {
                Index->Indexes.push_back(Count);
                Index->BackIndexes.push_back(Count);
            }
        }
        RememberKeys(Count);
    }
    // Set directly, so OnSetActiveRecord is not called for inserted records.
    FActiveRecord = int(FRecords.size());
    ModifiedData = ModifiedIndexes = true;
    return FActiveRecord;
}

void Tqrv_Data::AddRecord(const QStringList &AValues, const TRecord &ARecord)
{
    for (int I = 0; I < int(FColumns.size()); ++I)
        FColumns[I].Add(AValues.value(I));
    FRecords.push_back(ARecord);
}

int Tqrv_Data::InsertRecordFrom(const Tqrv_Data *ASourceData, int ISourceRecord)
{
    if (!ASourceData)
        return 0;
    QStringList Record;
    // Values are matched by field name, so the two tables may order their fields differently.
    for (const QString &Name : GetFields().Lines())
        Record += ASourceData->GetValue(ISourceRecord, Name);
    return InsertRecords({Record});
}

int Tqrv_Data::InsertAllRecordsFrom(const Tqrv_Data *AData)
{
    // All values are read before the first record is inserted, so AData may be this table itself.
    // The records come in the active order of the source.
    std::vector<QStringList> Records(AData ? AData->GetRecordCount() : 0);
    for (const QString &Name : GetFields().Lines())
        for (int I = 0; I < int(Records.size()); ++I)
            Records[I] += AData->GetValue(I + 1, Name);
    return InsertRecords(std::move(Records));
}

int Tqrv_Data::DuplicateRecord(int ARecordNumber)
{
    const int AbsRecordNumber = GetAbsRecordNumber(ARecordNumber);
    if (!IsStored(AbsRecordNumber))
        return 0;
    // Takes the stored texts as they are, with the blanks at their ends and without asking the
    // events.
    const int Copy = InsertRecords({GetStoredValues(AbsRecordNumber)});
    // Sets a copy apart both from records read from a file and from other inserted ones, which
    // have 0.
    FRecords[Copy - 1].SourceFileLineNumber = -1;
    return Copy;
}

void Tqrv_Data::CopyRecord(int ITargetIndex, const Tqrv_Data *ASourceData, int ISourceIndex)
{
    if (!ASourceData)
        return;
    const int AbsRecordNumber = GetAbsRecordNumber(ITargetIndex); // stays when the record moves in the order
    for (const QString &Name : GetFields().Lines())
        SetValueAbs(AbsRecordNumber, Name, ASourceData->GetValue(ISourceIndex, Name));
}

void Tqrv_Data::DeleteRecordAbs(int AAbsRecordNumber)
{
    if (!IsStored(AAbsRecordNumber))
        return;
    // Remembered keys count records in the active order, so the record's number there has to be
    // found before the indexes lose it.
    if (const int Record = GetRecordNumber(AAbsRecordNumber))
        for (auto &[Field, Keys] : FKeys)
            Keys.RecordsMovedUp(Record);
    FRecords.erase(FRecords.begin() + AAbsRecordNumber - 1);
    for (Tqrv_DataColumn &Column : FColumns)
        Column.Delete(AAbsRecordNumber - 1);
    for (auto *Index : FIndexes.Objects<Tqrv_DataFieldIndex>()) {
        const int Position = Index->GetPosition(AAbsRecordNumber); // 0: an older order does not know it
        // Shrinks the sorted part only if the record stood in it. For the order 3, 1, 2, all
        // sorted, deleting record 1 finds position 2 and leaves two sorted places.
        Index->SortedCount -= Position > 0 && Position <= Index->SortedCount;
        std::erase(Index->Indexes, AAbsRecordNumber);
        // Records behind the deleted one have moved up: what is left of that order, 3, 2, becomes
        // 2, 1. The positions are then worked out anew from it.
        for (int &Number : Index->Indexes)
            Number -= Number > AAbsRecordNumber;
        Index->UpdateBackIndexes(int(FRecords.size()));
    }
    if (FEditedRecordNumber == AAbsRecordNumber)
        FEditedRecordNumber = 0;
    FEditedRecordNumber -= FEditedRecordNumber > AAbsRecordNumber;
    ModifiedData = ModifiedIndexes = true;
    // Comes last, so that listeners find the columns and indexes already adjusted.
    RecordDeleted(AAbsRecordNumber);
}

void Tqrv_Data::RecordDeleted(int AAbsRecordNumber)
{
    // With record 5 active, deleting 3 makes it 4. Deleting 5 itself leaves the number, which then
    // means the record that followed.
    FActiveRecord -= FActiveRecord > AAbsRecordNumber;
    // Goes through a copy of the list, as a listener may add or remove listeners while it is being
    // called.
    for (Iqrv_DataListener *Listener : std::vector(FListeners))
        Listener->AfterDeleteRecord(AAbsRecordNumber);
}

void Tqrv_Data::AllRecordsDeleted()
{
    for (Iqrv_DataListener *Listener : std::vector(FListeners))
        Listener->AfterDeleteAllRecords();
}

void Tqrv_Data::DeleteAllRecords()
{
    FRecords.clear();
    for (Tqrv_DataColumn &Column : FColumns)
        Column = {};
    Cancel();
    for (auto *Index : FIndexes.Objects<Tqrv_DataFieldIndex>()) {
        Index->Indexes.clear();
        Index->BackIndexes.clear();
        Index->SortedCount = 0;
    }
    FKeys.clear();
    ModifiedData = ModifiedIndexes = true;
    AllRecordsDeleted();
}

// Takes absolute numbers, both of stored records or both of the edit buffer; a mixed pair such as
// 2 and -1 is refused, and so is a record with itself.
bool Tqrv_Data::ExchangeRecords(int IRecord1, int IRecord2)
{
    if (IRecord1 == IRecord2)
        return false;
    if (IsStored(IRecord1) && IsStored(IRecord2))
        for (Tqrv_DataColumn &Column : FColumns)
            Column.Exchange(IRecord1 - 1, IRecord2 - 1);
    else if (IsTemporary(IRecord1) && IsTemporary(IRecord2))
        FTemporaryRecords[-IRecord1 - 1].swap(FTemporaryRecords[-IRecord2 - 1]);
    else
        return false;
    // The numbers now stand for other values, so neither remembered keys nor orders can be relied
    // on.
    FKeys.clear();
    ForgetOrders();
    return true;
}

// --- The active record

int Tqrv_Data::GetActiveRecord()
{
    // Reading can change the active record: the event may alter either number, and the relative
    // one wins when both differ. The change then goes through MakeRecordActive and so also reaches
    // OnSetActiveRecord.
    if (OnGetActiveRecord) {
        const int RecordNumber = GetRecordNumber(FActiveRecord);
        int NewRecordNumber = RecordNumber, NewAbsRecordNumber = FActiveRecord;
        OnGetActiveRecord(NewRecordNumber, NewAbsRecordNumber);
        if (NewRecordNumber != RecordNumber)
            SetActiveRecord(NewRecordNumber);
        else
            MakeRecordActive(GetRecordNumber(NewAbsRecordNumber), NewAbsRecordNumber);
    }
    return GetRecordNumber(FActiveRecord);
}

void Tqrv_Data::SetActiveRecord(int ARecordNumber)
{
    MakeRecordActive(ARecordNumber, GetAbsRecordNumber(ARecordNumber));
}

void Tqrv_Data::MakeRecordActive(int ARecordNumber, int AAbsRecordNumber)
{
    // Keeps the event from being called without a change, also when its own handler sets the same
    // record again.
    if (AAbsRecordNumber == FActiveRecord)
        return;
    // Stored before the event, so that a handler that asks for the active record gets the new one.
    FActiveRecord = AAbsRecordNumber;
    if (OnSetActiveRecord)
        OnSetActiveRecord(ARecordNumber, AAbsRecordNumber);
}

void Tqrv_Data::SetActiveRecord(const QString &AValue, const QString &AField)
{
    // When nothing matches, the search gives 0 and no record is active any more.
    SetActiveRecord(FindValue(AValue, AField, {.OnlyEqual = true}));
}

void Tqrv_Data::UpDateRecordNumber()
{
    // The upper limit is applied last, so an empty table gives 0 and not 1.
    SetActiveRecord(std::min(std::max(GetActiveRecord(), 1), GetRecordCount()));
}

void Tqrv_Data::Previous()
{
    if (const int Active = GetActiveRecord(); Active > 1)
        SetActiveRecord(Active - 1);
}

void Tqrv_Data::Next()
{
    if (const int Active = GetActiveRecord(); Active < GetRecordCount())
        SetActiveRecord(Active + 1);
}

// --- Marks

int Tqrv_Data::GetRecordMarkAbs(int AAbsRecordNumber) const
{
    return IsStored(AAbsRecordNumber) ? FRecords[AAbsRecordNumber - 1].Mark : 0;
}

void Tqrv_Data::SetRecordMarkAbs(int AAbsRecordNumber, int IMark)
{
    if (IsStored(AAbsRecordNumber))
        FRecords[AAbsRecordNumber - 1].Mark = IMark;
}

int Tqrv_Data::GetRecordMarksCount(int IMark) const
{
    int Result = 0;
    // Reads through the virtual functions, so a derived table that keeps its marks elsewhere is
    // counted by them.
    for (int I = 1; I <= GetRecordCount(); ++I)
        Result += GetRecordMarkAbs(I) == IMark;
    return Result;
}

void Tqrv_Data::ResetRecordMarks(int IMark)
{
    for (TRecord &Record : FRecords)
        if (IMark == 0 || Record.Mark == IMark)
            Record.Mark = 0;
}

// --- Edit buffer

void Tqrv_Data::Insert()
{
    // Calling Insert again adds another row, the second being -2, and Post stores them all
    // together. A running Edit is dropped first.
    if (!FInserting)
        Cancel();
    FTemporaryRecords.push_back(QStringList(FFields.Count()));
    FInserting = true;
}

void Tqrv_Data::Edit()
{
    Cancel();
    // Without a stored active record the buffer gets a row of empty texts, and Post will store
    // nothing.
    FEditedRecordNumber = IsStored(FActiveRecord) ? FActiveRecord : 0;
    FTemporaryRecords.push_back(GetStoredValues(FEditedRecordNumber));
}

void Tqrv_Data::Post()
{
    if (FInserting) {
        // The rows are taken out of the buffer before they are inserted, so the table no longer
        // counts as being edited while that happens.
        InsertRecords(std::exchange(FTemporaryRecords, {}));
    } else if (FEditedRecordNumber) {
        // Writes the whole row back without calling OnSetValue, which SetValueAbs has already
        // called while the row was being filled. The row has one value per field because
        // AddColumns and DeleteField adjust the buffer too.
        for (int I = 0; I < FFields.Count(); ++I)
            FColumns[I].Set(FEditedRecordNumber - 1, FTemporaryRecords.front()[I]);
        ForgetOrders();
        RememberKeys(FEditedRecordNumber);
        ModifiedData = ModifiedIndexes = true;
    }
    Cancel();
}

void Tqrv_Data::Cancel()
{
    FTemporaryRecords.clear();
    FInserting = false;
    FEditedRecordNumber = 0;
}

// --- For reading files

void Tqrv_Data::ClearFieldsAndRecords()
{
    FFields.Clear();
    FColumns.clear();
    FRecords.clear();
    Cancel();
    FKeys.clear();
    // The indexes keep their old numbers here and are only marked for checking, while
    // DeleteAllRecords empties them.
    ForgetOrders();
    AllRecordsDeleted();
}

// Keeps the name as the file writes it and leaves ModifiedStructure alone, as reading a file is no
// change to it. A repeated name gives the number of the field already there.
int Tqrv_Data::AddFieldFromFile(const QString &AName)
{
    if (const int Index = FFields.IndexOf(AName); Index >= 0)
        return Index + 1;
    FFields.AddObject(AName, CreateDataField(AName, {}, {.FieldType = 0}));
    AddColumns();
    return FFields.Count();
}

// Unlike InsertRecords, leaves the indexes, the active record and the Modified flags as they are.
void Tqrv_Data::AddRecordFromFile(const QStringList &AValues, int ASourceFileLineNumber)
{
    AddRecord(AValues, {.SourceFileLineNumber = ASourceFileLineNumber});
    RememberKeys(int(FRecords.size()));
}

QStringList Tqrv_Data::GetStoredValues(int AAbsRecordNumber) const
{
    QStringList Values;
    for (int I = 1; I <= FFields.Count(); ++I)
        Values += GetStoredValue(AAbsRecordNumber, I).toString();
    return Values;
}

int Tqrv_Data::GetSourceFileLineNumberAbs(int AAbsRecordNumber) const
{
    return IsStored(AAbsRecordNumber) ? FRecords[AAbsRecordNumber - 1].SourceFileLineNumber : 0;
}
