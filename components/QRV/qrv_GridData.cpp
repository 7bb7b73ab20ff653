/*
 * Shows the records of a view in a grid, where row 0 holds the headers and row N stands for record
 * N. SetView takes over the fields as columns, and the rows are read one by one when PrepareRow
 * first asks for them. The current row and the active record of the data are kept together from
 * both sides: GoToActiveRecord moves the grid, SyncActiveRecord moves the data. Edits, pasting and
 * clearing first settle which record each row means, then write through WriteValue and end with
 * ReLoad. Column widths are calculated from the fields, replaced by stored ones once the grid is
 * visible, and saved when the view changes or the window is about to close.
 */
#include "qrv_GridData.h"

#include "Pathes.h"
#include "qrv_DataFilter.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextSize.h"

#include <QKeyEvent>

static constexpr TColor SortFieldColor = RGB(0xB0, 0xB0, 0xB0);
static constexpr QChar GroupMark(1);

Tqrv_GridData::Tqrv_GridData()
{
    SetDefaultRowHeight(16);
    SetFixedCols(0);
    SetFontFixed(GetFontFixed());
    SetOption(goRangeSelect, false);
    SetOption(goRowSelect, true);
    SetView(nullptr);
}

// --- The view and its rows

void Tqrv_GridData::SetView(Tqrv_View *AView)
{
    // Has to come before Clear, because it works from the old view's field names and column
    // widths.
    SaveWidths();
    Clear();
    FView = AView;
    FFields = AView ? AView->GetFields().Lines() : QStringList();
    SetColCount(int(FFields.size()));
    ForgetRows();
    SetCol(0);
    SetRow(1);
    if (!AView)
        return;
    // Clear cuts this connection when another view is set, so the end of an earlier view cannot
    // empty the grid.
    connect(AView, &QObject::destroyed, this, [this] { SetView(nullptr); });
    // The calculated widths come first and are remembered in FOwnWidths; LoadWidths then puts the
    // stored ones over them. Saving tells the two apart by that.
    SetColumnWidths();
    LoadWidths();
    GoToActiveRecord();
}

void Tqrv_GridData::SetNewView(Tqrv_View *AView)
{
    if (AView != FView)
        SetView(AView);
}

void Tqrv_GridData::Clear()
{
    if (FView)
        disconnect(FView, nullptr, this, nullptr);
    FView = nullptr;
    FFields.clear();
    FReadRows.clear();
}

void Tqrv_GridData::ReLoad()
{
    if (!FView)
        return;
    // Other fields mean other columns, so everything is built anew. With the same fields only the
    // rows are forgotten, and the column widths stay.
    if (FFields != FView->GetFields().Lines())
        return SetView(FView);
    ForgetRows();
    GoToActiveRecord();
}

void Tqrv_GridData::ForgetRows()
{
    // The header and at least one row below it: no records give 2 rows, five records give 6.
    SetRowCount(1 + std::max(FView ? FView->GetRecordCount() : 0, 1));
    FReadRows.assign(GetRowCount(), false);
    // Set again for its effect on all rows: those that ReLoadRow made taller go back to one line
    // until they are read anew.
    SetDefaultRowHeight(GetDefaultRowHeight());
}

void Tqrv_GridData::PrepareRow(int ARow)
{
    if (FView && FFields != FView->GetFields().Lines())
        SetView(FView);
    // The size is checked after SetView, which may have left fewer rows than ARow needs.
    if (ARow < int(FReadRows.size()) && !FReadRows[ARow])
        ReLoadRow(ARow);
}

// The groups of the headers begin on the same line in every column.
static void AlignGroups(QStringList &AHeaders)
{
    std::vector<QStringList> Columns;
    std::vector<qsizetype> Lines; // of each group
    for (const QString &Header : AHeaders) {
        // A line break beside a mark is dropped, as the mark becomes a line break itself in the
        // end and would otherwise count twice.
        Columns.push_back(QString(Header)
                              .replace(QString("\r") + GroupMark, GroupMark)
                              .replace(GroupMark + QString("\r"), GroupMark)
                              .split(GroupMark));
        Lines.resize(std::max(Lines.size(), size_t(Columns.back().size())));
        for (qsizetype I = 0; I < Columns.back().size(); ++I)
            Lines[I] = std::max(Lines[I], Columns.back()[I].count('\r'));
    }
    for (qsizetype Col = 0; Col < AHeaders.size(); ++Col) {
        QStringList &Groups = Columns[Col];
        for (qsizetype I = 0; I < Groups.size(); ++I)
            Groups[I] += QString(Lines[I] - Groups[I].count('\r'), '\r');
        AHeaders[Col] = Groups.join('\r');
    }
}

void Tqrv_GridData::ReLoadRow(int I)
{
    if (I < 0 || I >= int(FReadRows.size()))
        return;
    // Marked before the reading starts, so that PrepareRow does not begin the same row again if it
    // is called meanwhile.
    FReadRows[I] = true;
    QStringList Texts, Hints;
    for (int Col = 0; Col < GetColCount(); ++Col) {
        const QString Text = I == 0 ? GetHeader(Col) : FView ? FView->GetValue(I, GetField(Col)) : QString();
        Texts += GetPart(Text, 1);
        Hints += GetPart(Text, 2);
    }
    // Needs the headers of all columns at once, which is why the texts are collected first and put
    // into the cells in a second loop.
    if (I == 0)
        AlignGroups(Texts);
    qsizetype Lines = 1;
    for (int Col = 0; Col < GetColCount(); ++Col) {
        SetCell(Col, I, Texts[Col]);
        if (Hints[Col].isEmpty())
            HintCell.Reset({Col, I});
        else
            HintCell.Set({Col, I}, Hints[Col]);
        Lines = std::max(Lines, Texts[Col].count('\r') + 1);
    }
    // The tallest cell decides: a text with two line breaks takes 3 lines, which is 48 pixels at a
    // default height of 16.
    SetRowHeight(I, int(Lines) * GetDefaultRowHeight());
}

QString Tqrv_GridData::GetPart(const QString &AText, int APart) const
{
    if (HintDelimiter.isEmpty())
        return APart == 1 ? AText : QString();
    return GetNthToken(AText, APart, HintDelimiter);
}

QString Tqrv_GridData::GetHeader(int ACol) const
{
    const Tqrv_DataField *Field = FView ? FView->GetField(ACol + 1) : nullptr;
    // Columns count from 0, the fields of the view from 1. The replacement works on a copy and
    // leaves one character for each line break, which is what the line counts here look for.
    return Field ? QString(Field->HeaderName).replace("\r\n", "\r") : QString();
}

void Tqrv_GridData::TranslateHeaders()
{
    // Has to run before row 0 is read, since it is what translates the header texts of the fields.
    SetColumnWidths();
    ReLoadRow(0);
}

void Tqrv_GridData::OptimizeRowHeight(int ARow)
{
    if (ARow == 0)
        TranslateHeaders();
    else
        Tqrv_StringAlignGrid::OptimizeRowHeight(ARow);
}

// --- Looks

void Tqrv_GridData::DoCellProperties(int ACol, int ARow, bool ASelected, TFont &AFont, TColor &ACellColor,
                                     Tqrv_MyAlign &AAlign)
{
    Tqrv_StringAlignGrid::DoCellProperties(ACol, ARow, ASelected, AFont, ACellColor, AAlign);
    if (ARow == 0) {
        if (IsSortField(ACol))
            ACellColor = SortFieldColor;
    } else if (FView && (SetColors || SetFonts || SetAligns)) {
        // Starts with the grid's own looks, so whatever the view leaves alone stays as it was.
        Tqrv_CellProperties Cell{ACellColor, AFont, AAlign};
        FView->GetValueProperties(ARow, GetField(ACol), Cell);
        AAlign = Cell.Align;
        if (ASelected && SelectedDrawing) // or nobody would see that it is selected
            Cell.Font.Color = AFont.Color;
        else
            ACellColor = Cell.CellColor;
        AFont = Cell.Font;
    }
}

bool Tqrv_GridData::IsSortField(int ACol) const
{
    const Tqrv_Data *Data = GetData();
    if (!Data)
        return false;
    int Col = FindCol(Data->GetActiveIndexName());
    const auto *Filter = dynamic_cast<const Tqrv_DataFilter *>(Data);
    // A filter without a sort column of its own is marked by the order of the data it filters.
    if (Col < 0 && Filter && Filter->GetSourceData())
        Col = FindCol(Filter->GetSourceData()->GetActiveIndexName());
    return Col == ACol;
}

QString Tqrv_GridData::GetHint(int ACol, int ARow) const
{
    const QString Text = GetCell(ACol, ARow); // reads the row's hints too
    const QString Hint = Tqrv_StringAlignGrid::GetHint(ACol, ARow);
    // A hint of its own wins; without one, a text that is cut off in its cell is shown whole.
    return !Hint.isEmpty() || FitsCell(ACol, ARow) ? Hint : Text;
}

// --- The active record

void Tqrv_GridData::GoToActiveRecord()
{
    Tqrv_Data *Data = GetData();
    if (!Data)
        return;
    const int Active = Data->GetActiveRecord();
    // The data has no active record within the view, so here the grid decides and hands over its
    // current row.
    if (Active < 1 || Active > FView->GetRecordCount())
        Data->SetActiveRecord(GetRow());
    else if (Active != GetRow()) // otherwise it may stay scrolled away
        SetRow(Active);
}

void Tqrv_GridData::SyncActiveRecord()
{
    Tqrv_Data *Data = GetData();
    const int Row = GetRow();
    // Stopping when the record is already active keeps OnDataSetActiveRecord to real changes,
    // however often this is called.
    if (!Data || !Data->GetRecordCount() || Row < 1 || Data->GetActiveRecord() == Row)
        return;
    Data->SetActiveRecord(Row);
    OnDataSetActiveRecord(Row);
}

void Tqrv_GridData::AfterPaint()
{
    // Queued, so that the data and its handlers run after the painting and not in the middle of
    // it. Qt drops the call if the grid is gone by then.
    if (SetActiveRecordByPaint)
        QMetaObject::invokeMethod(
            this, [this] { SyncActiveRecord(); }, Qt::QueuedConnection);
}

// An arrow may still be held when the next key already opens the record, or when a shortcut takes that key.
bool Tqrv_GridData::event(QEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    // Qt sends this event before it tries shortcuts and before the key press itself, so both
    // already find the right active record.
    if (AEvent->type() == QEvent::ShortcutOverride && !static_cast<QKeyEvent *>(AEvent)->isAutoRepeat())
        SyncActiveRecord();
    // A handler of OnDataSetActiveRecord may delete the grid. Then the event counts as handled and
    // no member is touched.
    return !Self || Tqrv_StringAlignGrid::event(AEvent);
}

// While an arrow is held, only its end counts; a click elsewhere does not wait for it.
void Tqrv_GridData::keyPressEvent(QKeyEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    Tqrv_StringAlignGrid::keyPressEvent(AEvent);
    // Puts the delayed event off practically without end while keys keep coming; the release of
    // the key starts it again with no delay.
    if (Self)
        FKeyMoved.Start(INT_MAX);
}

void Tqrv_GridData::keyReleaseEvent(QKeyEvent *AEvent)
{
    Tqrv_StringAlignGrid::keyReleaseEvent(AEvent);
    // A held key can also send releases while it repeats; only the real one counts.
    if (!AEvent->isAutoRepeat())
        FKeyMoved.Start(0);
}

// Another button opens a menu, which is for the record under the mouse.
void Tqrv_GridData::mousePressEvent(QMouseEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    Tqrv_StringAlignGrid::mousePressEvent(AEvent);
    if (Self && AEvent->button() != Qt::LeftButton)
        SyncActiveRecord();
    if (Self)
        OnMouseDown(*AEvent);
}

void Tqrv_GridData::mouseReleaseEvent(QMouseEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    Tqrv_StringAlignGrid::mouseReleaseEvent(AEvent);
    // The left button sets the record here, on release, and the handlers of OnMouseUp then find it
    // active.
    if (Self)
        SyncActiveRecord();
    if (Self)
        OnMouseUp(*AEvent);
}

void Tqrv_GridData::ClickHeader(int ACol)
{
    Tqrv_Data *Data = GetData();
    const QString Field = GetField(ACol);
    if (!Data || Field.isEmpty() || !Data->GetIndex(Field)) // SetIndex would drop the old order
        return;
    // A row number means a record only in the present order, so the current row is handed over
    // before SetIndex changes that order.
    SyncActiveRecord();
    Data->SetIndex(Field);
    const QPointer<QWidget> Self = this;
    OnDataSortingChanged(Field);
    if (Self)
        ReLoad();
}

// --- Editing

bool Tqrv_GridData::EditujHodnotu(int AZaznam, const QString &APolozka)
{
    const int Col = FindCol(APolozka);
    // Asked before anything changes, so a refusal leaves the focus, the options and the current
    // cell alone.
    if (Col < 0 || !CanEditCell(Col, AZaznam))
        return false;
    setFocus();
    // The editor belongs to a single cell, so selection by whole rows has to give way. Both
    // options stay like this when the method returns.
    SetOption(goRowSelect, false);
    SetOption(goEditing, true);
    MoveTo(QPoint(Col, AZaznam), /*AExtend=*/false);
    SetEditorMode(true);
    return true;
}

bool Tqrv_GridData::CanEditField(int ACol, int ARecordNumber)
{
    bool CanEdit = !GetField(ACol).isEmpty();
    // CanEdit goes in as true, so a handler has to act only to refuse. A column without a field is
    // refused without asking.
    if (CanEdit)
        OnCanEditField(GetField(ACol), ARecordNumber, CanEdit);
    return CanEdit;
}

void Tqrv_GridData::MoveToNextEditableField(bool IVertical, bool INext)
{
    Tqrv_Data *Data = GetData();
    if (!Data || GetField(GetCol()).isEmpty())
        return;
    const int Step = INext ? 1 : -1;
    const int Active = Data->GetActiveRecord();
    if (IVertical) {
        int Record = Active + Step;
        while (Record >= 1 && Record <= Data->GetRecordCount() && !CanEditField(GetCol(), Record))
            Record += Step;
        // No editable record lies in that direction, so the current one stays.
        if (Record < 1 || Record > Data->GetRecordCount())
            return;
        // The data goes first; SyncActiveRecord then finds the row already active and raises no
        // event.
        Data->SetActiveRecord(Record);
        SetRow(Record);
    } else {
        int Col = GetCol() + Step;
        while (Col >= 0 && Col < GetColCount() && !CanEditField(Col, Active))
            Col += Step;
        SetCol(Col);
    }
}

bool Tqrv_GridData::CanEditCell(int ACol, int ARow)
{
    return OnCanEditField ? CanEditField(ACol, ARow) : Tqrv_StringAlignGrid::CanEditCell(ACol, ARow);
}

QString Tqrv_GridData::GetEditorText(int ACol, int ARow)
{
    QString Value = GetCell(ACol, ARow);
    if (!GetField(ACol).isEmpty())
        OnBeforeEditField(GetField(ACol), ARow, Value);
    return Value;
}

// A value written to the field that sorts the table moves its record. So the records of all rows are settled
// before the first value is written, and what shows is read anew after the last.
void Tqrv_GridData::SettleRecords(int AFirstRow, int ALastRow)
{
    FRecords.clear();
    for (int Row = AFirstRow; GetData() && Row <= ALastRow; ++Row) {
        // Reads the row while it still shows its settled record. ClearSelected later tests these
        // texts, even when an earlier write has moved the record elsewhere.
        PrepareRow(Row);
        FRecords[Row] = GetData()->GetAbsRecordNumber(Row);
    }
}

void Tqrv_GridData::WriteValue(int ACol, int ARow, const QString &AValue)
{
    const QString Field = GetField(ACol);
    if (!GetData() || Field.isEmpty())
        return;
    // Finds where the settled record is now. Say rows 2 and 3 hold the absolute records 17 and 9:
    // if writing to 17 moves it down to row 5, record 9 is found in row 2. The callers must have
    // settled ARow before.
    const int Settled = GetData()->GetRecordNumber(FRecords[ARow]);
    FView->SetValue(Settled ? Settled : ARow /* one of the view's empty records */, Field, AValue);
}

void Tqrv_GridData::DoEditorOpened(int, int ARow)
{
    // Settled at opening, so the value reaches the record that was being edited even if the order
    // changes before the editor closes.
    SettleRecords(ARow, ARow);
}

void Tqrv_GridData::DoEditorClose(int ACol, int ARow, const QString &AEditorValue, const QString &ACellValue,
                                  bool AConfirmed)
{
    const QPointer<QWidget> Self = this;
    Tqrv_StringAlignGrid::DoEditorClose(ACol, ARow, AEditorValue, ACellValue, AConfirmed);
    if (!Self)
        return;
    SyncActiveRecord(); // a key may have moved on; the current row stays with its record
    // What shows may be less than what is stored: without the hint, translated, rounded. So what was only
    // looked at stays, and what was typed is written, also when it is the same.
    if (AConfirmed && GetInplaceEditor()->isModified())
        WriteValue(ACol, ARow, AEditorValue);
    // Also after a cancelled edit: the cells show again what the view returns, not what was typed.
    ReLoad();
}

void Tqrv_GridData::PasteFromClipboard()
{
    SettleRecords(GetSelection().top(), GetSelection().bottom());
    // Each pasted cell arrives in DoClipBoardPaste, which relies on the rows settled above.
    // Reading anew waits until the whole paste is done.
    Tqrv_StringAlignGrid::PasteFromClipboard();
    ReLoad();
}

void Tqrv_GridData::DoClipBoardPaste(int ACol, int ARow, const QString &AValue)
{
    Tqrv_StringAlignGrid::DoClipBoardPaste(ACol, ARow, AValue);
    WriteValue(ACol, ARow, AValue);
}

void Tqrv_GridData::ClearSelected()
{
    if (!FView)
        return Tqrv_StringAlignGrid::ClearSelected();
    const QRect Cells = GetSelection();
    SettleRecords(Cells.top(), Cells.bottom());
    for (int Row = Cells.top(); Row <= Cells.bottom(); ++Row)
        for (int Col = Cells.left(); Col <= Cells.right(); ++Col)
            if (!GetCell(Col, Row).isEmpty() && CanEditCell(Col, Row))
                WriteValue(Col, Row, {});
    ReLoad();
}

// --- Widths of the columns

int Tqrv_GridData::GetFixedWidth(int ACol) const
{
    // Relies on a view being set. The callers loop over FFields, which Clear empties together with
    // FView.
    const Tqrv_DataField *Field = FView->GetField(ACol + 1);
    return Field ? Field->VisibleLength * GetTextWidthByFont("s", GetFont()) : 0;
}

void Tqrv_GridData::SetColumnWidths()
{
    const int Letter = GetTextWidthByFont("s", GetFont());
    for (int Col = 0; Col < FFields.size(); ++Col) {
        Tqrv_DataField *Field = FView->GetField(Col + 1);
        if (!Field) // the next painting takes the columns anew
            break;
        Field->TranslateHeaderText();
        // The groups stand below each other when shown, so they are measured as separate lines
        // too.
        const QString Header = GetPart(GetHeader(Col), 1).replace(GroupMark, '\r');
        const int Fixed = GetFixedWidth(Col);
        const int Automatic = Letter + GetTextWidthByFont(Header, GetFontFixed()) + CellRightDistance;
        // For a letter of 6 pixels, a VisibleLength of 10 gives a fixed width of 60. If the header
        // needs 78, the last case takes 78.
        SetColWidth(Col, ColumnWidthType == ssFixed       ? Fixed
                         : ColumnWidthType == ssAutomatic ? Automatic
                                                          : std::max(Fixed, Automatic));
        FOwnWidths[FFields[Col]] = GetColWidth(Col);
        if (const auto Align = Field->GetAlign()) {
            AlignCol.Set(Col, *Align);
            FixAlignCol.Set(Col, *Align);
        }
    }
}

int Tqrv_GridData::GetFreeWidth() const
{
    constexpr int Margin = 30; // with the scroll bar
    // Negative when the columns are wider than the grid, which makes SetOptimalColWidth shrink its
    // column. With a width of 600 and columns of 500 in total, 70 are free and a column of 100
    // grows to 170.
    return width() - CalcTotalWidth() - Margin;
}

void Tqrv_GridData::SetOptimalColWidth(int ACol)
{
    if (ACol >= 0 && ACol < GetColCount())
        SetColWidth(ACol, std::max(GetColWidth(ACol) + GetFreeWidth(), 0));
}

static QString WidthKey(const QString &AField)
{
    return AField + ".Width";
}

QString Tqrv_GridData::WidthsSection() const
{
    const QWidget *Owner = GetOwner(this);
    return (Owner ? Owner->objectName() : QString()) + '.' + objectName();
}

// Earlier versions stored the fixed widths too, as if the user had chosen them.
void Tqrv_GridData::NactiSirkySloupcu(const Tqrv_IniFile &AIni)
{
    for (int Col = 0; Col < FFields.size(); ++Col)
        if (const int Width = AIni.ReadInteger(WidthsSection(), WidthKey(FFields[Col]));
            Width > 0 && Width != GetFixedWidth(Col))
            SetColWidth(Col, Width);
}

// The others follow their headers, which another language makes longer.
void Tqrv_GridData::UlozSirkySloupcu(Tqrv_IniFile AIni) const
{
    QStringList Lines;
    for (int Col = 0; Col < FFields.size(); ++Col)
        if (const auto Own = FOwnWidths.find(FFields[Col]);
            Own == FOwnWidths.end() || Own->second != GetColWidth(Col))
            Lines += WidthKey(FFields[Col]) + '=' + QString::number(GetColWidth(Col));
    AIni.WriteSection(WidthsSection(), Lines);
}

// Empty when there is none, or a macro in it is not known.
QString Tqrv_GridData::WidthsFileName() const
{
    const QString FileName = GlobalUsedPathes().TranslatePath(ColumnWidthTypeFileName);
    // With ColumnWidthTypeSave off the name is empty as well, which turns off both loading and
    // saving.
    return ColumnWidthTypeSave && !FileName.contains('$') ? FileName : QString();
}

// While a window is being made, neither it nor its grid has a name.
void Tqrv_GridData::LoadWidths()
{
    // Stays false while the grid is hidden, which also blocks SaveWidths. So calculated widths
    // cannot replace the stored ones before those were read.
    FWidthsLoaded = isVisible();
    if (const QString FileName = WidthsFileName(); FWidthsLoaded && !FileName.isEmpty())
        NactiSirkySloupcu(FileName);
}

void Tqrv_GridData::SaveWidths()
{
    if (const QString FileName = WidthsFileName(); FWidthsLoaded && FView && !FileName.isEmpty())
        UlozSirkySloupcu(FileName);
}

void Tqrv_GridData::showEvent(QShowEvent *AEvent)
{
    Tqrv_StringAlignGrid::showEvent(AEvent);
    // Only the first show reads the file; hiding and showing again keeps the widths the user has
    // set since.
    if (!FWidthsLoaded)
        LoadWidths();
}

void Tqrv_GridData::BeforeCloseQuery()
{
    Tqrv_StringAlignGrid::BeforeCloseQuery();
    SaveWidths();
}
