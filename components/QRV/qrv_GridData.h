#pragma once

#include "qrv_AliGrid.h"
#include "qrv_IniFile.h"
#include "qrv_View.h"

enum Tqrv_GD_ColumnWidthType {
    ssFixed,     // as many characters as the view says
    ssAutomatic, // that of the header
    ssHigher     // the larger of both
};

// A grid that shows a table through a view:
//
//     ViewFirmy.InsertField("COMPANY", "$(TextFirma)", 40);
//     ViewFirmy.Data = &Firmy;
//     GridFirmy->SetView(&ViewFirmy);
//
// Row 0 is the header, row N shows record N. A click on a header sorts the table, if it has an index for the
// field, and the table's active record follows the current row.
class Tqrv_GridData : public Tqrv_StringAlignGrid {
public:
    Tqrv_GridData();

    void SetView(Tqrv_View *AView); // null shows nothing
    void SetNewView(Tqrv_View *AView);
    Tqrv_View *GetView() const { return FView; }
    void Clear(); // forgets the view; what the grid shows stays

    void ReLoad(); // after every change of the table; the records are read when they come into view
    void ReLoadRow(int I);
    void TranslateHeaders();           // after a change of the language
    void SetColumnWidths();            // by ColumnWidthType
    int GetFreeWidth() const;          // beside all columns; below 0 when they don't fit
    void SetOptimalColWidth(int ACol); // the room that the other columns leave
    void SetOptimalColWidth(const QString &AField) { SetOptimalColWidth(FindCol(AField)); }
    int GetFieldWidth(const QString &AField) const { return GetColWidth(FindCol(AField)); }
    void OptimizeRowHeight(int ARow) override;
    using Tqrv_StringAlignGrid::OptimizeRowHeight;

    bool EditujHodnotu(int AZaznam, const QString &APolozka); // opens the editor, if the field may be edited
    void MoveToNextEditableField(bool IVertical, bool INext);
    void SetColByName(const QString &IName) { SetCol(FindCol(IName)); }
    void SetselectedVisible() { SetRow(GetRow()); }

    // The widths that the user has chosen, in a section named after the window and the grid.
    void NactiSirkySloupcu(const Tqrv_IniFile &AIni);
    void UlozSirkySloupcu(Tqrv_IniFile AIni) const;

    // With one of these, the view says how cells look.
    bool SetColors = false;
    bool SetFonts = false;
    bool SetAligns = false;

    // Between a value and its hint, in texts of the program's tables. A list of users' texts has none.
    QString HintDelimiter = QStringLiteral("|");
    Tqrv_GD_ColumnWidthType ColumnWidthType = ssHigher;
    bool ColumnWidthTypeSave = false; // keeps those widths in this INI file
    QString ColumnWidthTypeFileName;  // may begin with a path macro
    bool SetActiveRecordByPaint = false;

    TEvent<int /* ARecordNumber */> OnDataSetActiveRecord;
    TEvent<QString /* AFieldName */> OnDataSortingChanged;
    TEvent<QString /* AFieldName */, int /* ARecordNumber */, bool & /* ACanEdit */> OnCanEditField;
    TEvent<QString /* AFieldName */, int /* ARecordNumber */, QString & /* AValue */> OnBeforeEditField;
    TEvent<const QMouseEvent &> OnMouseDown; // the record under the mouse is active already
    TEvent<const QMouseEvent &> OnMouseUp;

    void PasteFromClipboard() override;
    void BeforeCloseQuery() override;
    bool TakesLanguageFont() const override { return false; }

protected:
    void PrepareRow(int ARow) override;
    void AfterPaint() override;
    void DoCellProperties(int ACol, int ARow, bool ASelected, TFont &AFont, TColor &ACellColor,
                          Tqrv_MyAlign &AAlign) override;
    QString GetHint(int ACol, int ARow) const override;
    bool CanEditCell(int ACol, int ARow) override;
    QString GetEditorText(int ACol, int ARow) override;
    void DoEditorOpened(int ACol, int ARow) override;
    void DoEditorClose(int ACol, int ARow, const QString &AEditorValue, const QString &ACellValue,
                       bool AConfirmed) override;
    void DoClipBoardPaste(int ACol, int ARow, const QString &AValue) override;
    void ClearSelected() override;
    void ClickHeader(int ACol) override;
    bool event(QEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void keyReleaseEvent(QKeyEvent *AEvent) override;
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void showEvent(QShowEvent *AEvent) override;

private:
    Tqrv_Data *GetData() const { return FView ? FView->Data.data() : nullptr; }
    QString GetField(int ACol) const { return FView ? FView->GetFieldName(ACol + 1) : QString(); }
    int FindCol(const QString &AField) const { return FView ? FView->GetFieldIndex(AField) - 1 : -1; }
    bool IsSortField(int ACol) const;
    bool CanEditField(int ACol, int ARecordNumber); // as far as OnCanEditField tells
    void SyncActiveRecord();
    void GoToActiveRecord();

    void ForgetRows();
    QString GetHeader(int ACol) const;
    QString GetPart(const QString &AText, int APart) const; // 1 shows, 2 is the hint

    void SettleRecords(int AFirstRow, int ALastRow);
    void WriteValue(int ACol, int ARow, const QString &AValue);

    int GetFixedWidth(int ACol) const; // for the letters that the view counts with
    QString WidthsSection() const;
    QString WidthsFileName() const;
    void LoadWidths();
    void SaveWidths();

    QPointer<Tqrv_View> FView;
    QStringList FFields;               // of the columns that the grid has
    std::vector<bool> FReadRows;       // whose texts are those of the table
    std::map<int, int> FRecords;       // of the rows that are being written, by their absolute numbers
    std::map<QString, int> FOwnWidths; // of the fields, as SetColumnWidths has made them
    bool FWidthsLoaded = false;
    TDelayedEvent FKeyMoved{[this] { SyncActiveRecord(); }};
};
