/*
 * Keeps the columns that a grid shows and answers its questions about cells. The columns lie in
 * FFields, in display order and found by name; the values stay in the table behind Data, and the
 * methods that use it check first whether it is there. A value read passes from the table through
 * the expansion of text references to OnGetFieldValue, which has the last word. Column numbers
 * count from 1 outside and from 0 in the list, hence the shifts by one.
 */
#include "qrv_View.h"

#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"

void Tqrv_View::Assign(const Tqrv_View *AView)
{
    if (!AView)
        return;
    // Data, the handlers and the other public settings of this view stay as they are.
    FFields.AssignWithNewObjects(&AView->FFields, nullptr);
    FPocetRadkuHlavicky = AView->FPocetRadkuHlavicky;
}

// --- Columns

void Tqrv_View::InsertField(const QString &IName, const QString &IHeaderName, int IVisibleLength,
                            int AAlignment, int AIndex)
{
    // Nothing is inserted without a name; LoadFromFile relies on this for empty lines.
    if (!IName.isEmpty())
        InsertField(CreateDataField(UpperCaseAscii(IName), IHeaderName,
                                    {.VisibleLength = IVisibleLength, .Alignment = AAlignment}),
                    AIndex);
}

void Tqrv_View::InsertField(std::unique_ptr<Tqrv_DataField> AField, int AIndex)
{
    if (!AField)
        return;
    // Copied first, because in the call below AField could be moved from before its name is read.
    const QString Name = AField->name;
    FFields.InsertAt(AIndex - 1, Name, std::move(AField));
}

void Tqrv_View::InsertFieldsFromData(const Tqrv_Data *AData)
{
    if (AData)
        FFields.AssignWithNewObjects(&AData->GetFields(), nullptr, /*AClear=*/false);
}

void Tqrv_View::DeleteFields(const QStringList &ANames)
{
    for (const QString &Name : ANames)
        DeleteField(Name);
}

Tqrv_DataField *Tqrv_View::GetField(const QString &IName) const
{
    return FFields.GetObjectAt<Tqrv_DataField>(IName);
}

Tqrv_DataField *Tqrv_View::GetField(int AIndex) const
{
    return FFields.GetObjectAt<Tqrv_DataField>(AIndex - 1);
}

int Tqrv_View::GetTotalVisibleLength() const
{
    int Total = 0;
    for (const auto *Field : FFields.Objects<Tqrv_DataField>())
        Total += Field->VisibleLength;
    return Total;
}

void Tqrv_View::Loaded()
{
    for (auto *Field : FFields.Objects<Tqrv_DataField>())
        Field->TranslateHeaderText();
}

// --- Values

int Tqrv_View::GetRecordCount() const
{
    // With 10 records and EmptyRecordsEndCount 2 the grid gets 12 rows, so GetValue may be asked
    // for rows 11 and 12, which the table does not have.
    return Data ? Data->GetRecordCount() + EmptyRecordsEndCount : 0;
}

QString Tqrv_View::GetValue(int ARecordNumber, const QString &AFieldName) const
{
    if (!Data)
        return {};
    QString Value = Data->GetValue(ARecordNumber, AFieldName);
    if (TranslateValues)
        Value = ExpandTextTemplates(Value);
    if (OnGetFieldValue)
        OnGetFieldValue({ARecordNumber, ARecordNumber, GetFieldIndex(AFieldName), AFieldName}, Value);
    return Value;
}

void Tqrv_View::SetValue(int ARecordNumber, const QString &AFieldName, const QString &AValue)
{
    if (Data)
        Data->SetValue(ARecordNumber, AFieldName, AValue);
}

void Tqrv_View::GetValueProperties(int ARecordNumber, const QString &AFieldName,
                                   Tqrv_CellProperties &AProperties) const
{
    const Tqrv_DataField *Field = GetField(AFieldName);
    if (!Field)
        return;
    // A column without an alignment of its own leaves the caller's; the handler runs afterwards
    // and can override both.
    AProperties.Align = Field->GetAlign().value_or(AProperties.Align);
    if (OnGetCellProperties)
        OnGetCellProperties(ARecordNumber, AFieldName, AProperties);
}

int Tqrv_View::FindValue(const QString &AValue, const QString &AField,
                         const Tqrv_DataFindOptions &AOptions) const
{
    return Data ? Data->FindValue(AValue, AField, AOptions) : 0;
}

QStringList Tqrv_View::GetPopupValuesForField(const QString &AFieldName) const
{
    QStringList Values;
    if (OnGetPopupValuesForField)
        OnGetPopupValuesForField(AFieldName, Values);
    return Values;
}

// Reads the table directly, so neither TranslateValues nor OnGetFieldValue changes these texts,
// and the empty records at the end are left out. With columns A, B and C, AFirstColumn 2 gives
// lines of B and C.
QStringList Tqrv_View::GetLines(int AFirstColumn) const
{
    QStringList Lines;
    for (int I = 1; Data && I <= Data->GetRecordCount(); ++I) {
        QStringList Values;
        for (const QString &Column : FFields.Lines().mid(AFirstColumn - 1))
            Values += Data->GetValue(I, Column);
        Lines += Values.join('\t');
    }
    return Lines;
}

// --- Column list file: name, header, visible length and alignment of each column

bool Tqrv_View::LoadFromFile(const QString &AFileName)
{
    // Cleared before reading, so a file that cannot be read leaves the view without columns.
    DeleteAllFields();
    Tqrv_StringList Lines;
    if (!Lines.LoadFromFile(AFileName))
        return false;
    for (const QString &Line : Lines.Lines()) {
        const QStringList Cells = Line.split('\t');
        // Even an empty line splits into one cell, so Cells[0] exists; the others may be missing
        // and then count as empty texts.
        InsertField(DecodeCharCodes(Cells[0]), DecodeCharCodes(Cells.value(1)),
                    int(TextToInteger(Cells.value(2))), int(TextToInteger(Cells.value(3))));
    }
    return true;
}

bool Tqrv_View::SaveToFile(const QString &AFileName) const
{
    Tqrv_StringList Lines;
    for (const auto *Field : FFields.Objects<Tqrv_DataField>())
        Lines.Add(QStringList{EncodeCellText(Field->name), EncodeCellText(Field->HeaderName),
                              IntegerToText(Field->VisibleLength), IntegerToText(Field->Alignment)}
                      .join('\t'));
    return Lines.SaveToFile(AFileName);
}

// --- Columns stored with a form

void Tqrv_View::Save(TWriter &AWriter) const
{
    if (!GetFieldCount())
        return;
    AWriter.List([&] {
        // A number above 0 tells Load that a ViewType closes each column.
        AWriter.WriteInteger(1); // version
        for (const auto *Field : FFields.Objects<Tqrv_DataField>()) {
            AWriter.WriteString('"' + Field->name + '"');
            AWriter.WriteString('"' + Field->HeaderTextSource + '"');
            AWriter.WriteInteger(Field->VisibleLength);
            AWriter.WriteInteger(Field->Alignment);
            AWriter.WriteBoolean(Field->MergeToRight);
            AWriter.WriteInteger(Field->ViewType);
        }
    });
}

static QString WithoutQuotes(const QString &AText)
{
    return AText.mid(1, AText.size() - 2);
}

// Null when it is damaged; the reader then stands behind the value that does not fit.
static std::unique_ptr<Tqrv_DataField> ReadColumn(TReader &AReader, bool AHasViewType)
{
    // Holds the reader as it was before the latest value, so that a failed read can be taken back.
    TReader Value = AReader;
    const auto Next = [&]() -> TReader & {
        Value = AReader;
        return AReader;
    };
    try {
        const QString Name = WithoutQuotes(Next().ReadString());
        const QString Header = WithoutQuotes(Next().ReadString());
        auto Field = CreateDataField(Name, Header);
        Field->Length = Field->VisibleLength = Next().ReadInteger();
        Field->Alignment = Next().ReadInteger();
        Field->MergeToRight = Next().ReadBoolean();
        // In a list without it, this read would take the name of the next column.
        if (AHasViewType)
            Field->ViewType = Next().ReadInteger();
        return Field;
    } catch (const EStreamError &) {
        // Back to the value that failed, then past it. Without the skip, the loop in Load would
        // meet the same value again and never end.
        AReader = Value;
        if (!AReader.EndOfList())
            AReader.Guarded([&] { AReader.SkipValue(); });
        return nullptr;
    }
}

void Tqrv_View::Load(TReader &AReader)
{
    DeleteAllFields();
    AReader.Guarded([&] {
        AReader.List([&] {
            const TValueType First = AReader.NextValue();
            const bool HasVersion =
                First == vaInt8 || First == vaInt16 || First == vaInt32 || First == vaInt64;
            // A list without a version starts directly with a column name, which must not be
            // consumed here; the test of HasVersion keeps ReadInt64 from running.
            const bool HasViewType = HasVersion && AReader.ReadInt64() > 0;
            while (!AReader.EndOfList())
                InsertField(ReadColumn(AReader, HasViewType));
        });
    });
}
