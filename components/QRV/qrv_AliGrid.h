#pragma once

#include "qrv_GridLook.h"
#include "qrv_StringGrid.h"
#include "qrv_Types.h"

#include <optional>
#include <QLineEdit>

class Tqrv_InplaceEditor;

// Where a cell's picture stands.
struct Tqrv_GridImageProperties {
    int HorizontalAlignment = 0; // 0 left, 1 centre, 2 right
};

// The fonts that take another size together with that of the grid.
struct Tqrv_GridFonts {
    bool Rows = false;
    bool Cols = false;
    bool Cells = false;
};

// A grid whose cells have an alignment, colour, font, hint and picture, and can be edited in place:
//
//     GridUtlum->SetText("63\t125\t250");
//     GridUtlum->AlignCol.Set(2, Tqrv_MyAlign::alRight);
//     GridUtlum->ColorCell.Set({2, 0}, clYellow);
class Tqrv_StringAlignGrid : public Tqrv_StringGrid {
public:
    Tqrv_StringAlignGrid();

    // --- Looks. A cell has its own, else that of its column, its row or the whole grid. Header cells have
    // columns and rows of their own: FixAlignCol, FixColorRow, FontColFixed ...

    TCellLook<Tqrv_MyAlign> AlignCell{viewport()};
    TLineLook<Tqrv_MyAlign> AlignCol{viewport()}, AlignRow{viewport()};
    TLineLook<Tqrv_MyAlign> FixAlignCol{viewport()}, FixAlignRow{viewport()};

    TCellLook<TColor> ColorCell{viewport()};
    TLineLook<TColor> ColorCol{viewport()}, ColorRow{viewport()};
    TLineLook<TColor> FixColorCol{viewport()}, FixColorRow{viewport()};

    TCellLook<TFont> FontCell{viewport()};
    TLineLook<TFont> FontCol{viewport()}, FontRow{viewport()};
    TLineLook<TFont> FontColFixed{viewport()}, FontRowFixed{viewport()};

    TCellLook<QString> HintCell{viewport()};

    // A picture, or the number of one that CreateGlyphBitmap makes.
    TCellLook<QImage> ImageCell{viewport()};
    TLineLook<QImage> ImageCol{viewport()}, ImageRow{viewport()};
    TCellLook<int> ImageIndexCell{viewport()};
    TLineLook<int> ImageIndexCol{viewport()}, ImageIndexRow{viewport()};
    TCellLook<Tqrv_GridImageProperties> ImagePropCell{viewport()};
    TLineLook<Tqrv_GridImageProperties> ImagePropCol{viewport()}, ImagePropRow{viewport()};
    void ResetImages();
    void ResetImagesCol(int ACol);
    void ResetImagesRow(int ARow);

    TGridValue<Tqrv_MyAlign> Alignment{viewport(), Tqrv_MyAlign::alLeft};
    TGridValue<TColor> Color{viewport(), clWindow};
    TFont GetFont() const;
    TFont GetFontFixed() const { return FFontFixed; }
    void SetFontFixed(const TFont &AFont);                         // of the header
    void SetFont(const TFont &AFont);                              // of every cell, with fitting rows
    void ChangeFontSize(double ASize, Tqrv_GridFonts AFonts = {}); // columns and rows grow with it

    // What counts for a cell.
    Tqrv_MyAlign GetDrawAlign(int ACol, int ARow) const;
    TColor GetDrawColor(int ACol, int ARow) const;
    TFont GetDrawFont(int ACol, int ARow) const;
    QImage GetDrawImage(int ACol, int ARow) const;
    std::optional<Tqrv_GridImageProperties> GetDrawImageProperties(int ACol, int ARow) const;

    TGridValue<TColor> SelectedCellColor{viewport(), clActiveCaption};
    TGridValue<TColor> SelectedFontColor{viewport(), clWhite};
    bool SelectedDrawing = true;
    int CellLeftDistance = 0; // between text and border, besides a small margin
    int CellRightDistance = 0;
    bool HintHeaders = false; // shown under the mouse
    bool HintValues = false;

    // --- Columns, rows and texts. Looks, sizes and texts go along; only pictures stay where they are.

    void InsertCol(int ACol); // before it, but behind the header
    void InsertRow(int ARow);
    void RemoveCol(int ACol); // none of the header
    void RemoveRow(int ARow);

    // Lines of texts with TABs between the cells.
    void SetText(const QString &AText, bool ISetRowCount = false, bool ISetColCount = false);
    QString GetText() const;
    void ClearContent();
    int FindValueInCol(const QString &AValue, int ACol) const; // the first row from 0, or -1

    // One number of the caller's own for each row, such as the item that it shows; -1 when there is none.
    int GetRowIndexedItemIndexes(int ARow) const;
    void SetRowIndexedItemIndexes(int ARow, int AIndex);
    int GetRowIndexedItemIndex() const { return GetRowIndexedItemIndexes(GetRow()); }
    void SetRowIndexedItemIndex(int AIndex); // goes to its row

    // --- Sizes

    virtual void OptimizeRowHeight(int ARow); // fits its texts
    void OptimizeRowHeight();
    int GetOptimalHeight();
    void OptimizeHeight(); // of the whole grid
    // -1 takes what the others leave; relative ones are parts of the total. Without a total they fill the
    // grid.
    void SetColWidths(Tqrv_ArrayOfReal AWidths, double ATotalWidth = 0, bool ARelative = false);

    // --- Editing. Enter, arrows, clicks and leaving the grid confirm, Escape cancels.

    void EditCell(int ACol, int ARow);
    void SetEditorMode(bool AOn); // the current cell, if it may be edited
    bool IsEditing() const override { return FEditedCell.has_value(); }
    void BeforeCloseQuery() override { ConfirmEditing(); }
    void ConfirmEditing() { CloseEditor(/*AConfirmed=*/true); }
    void CancelEditing() { CloseEditor(/*AConfirmed=*/false); }
    Tqrv_InplaceEditor *GetInplaceEditor() const { return FEditor; } // null before the first edit

    void GotoNextRow() { SetRow(GetRow() + 1); }
    void GotoPreviousRow() { SetRow(GetRow() - 1); }

    void CopySelectionToClipboard() const;
    // Repeated over the whole selected block, without the cells that may not be edited.
    virtual void PasteFromClipboard();

    bool AutoSetAfterEditing = false; // back to selecting rows
    bool DblClickInputToEditing = false;
    bool EditorSelectAll = true; // what is typed takes the place of the old text
    bool KeyDeleteClearSelected = false;
    int LastClickCol = -1;
    int LastClickRow = -1;

    // --- Events

    TEvent<int /* ACol */, int /* ARow */, bool /* ASelected */, TFont &, TColor & /* ACellColor */,
           Tqrv_MyAlign &>
        OnCellProperties;
    TEvent<int /* ACol */, int /* ARow */, bool & /* ACanEdit */> OnCanEdit;
    TEvent<int /* AEditedCol */, int /* AEditedRow */, QString /* AEditorValue */, QString /* ACellValue */,
           bool /* AValueConfirmated */>
        OnEditorClose;
    TEvent<> OnEditorClosed;
    TEvent<int /* ACol */, int /* ARow */, QString /* AValue */> OnClipBoardPaste;
    TEvent<int /* ACol */, int /* ARow */, QString & /* AClipBoardText */, bool & /* ADoProcessPasteEvent */,
           bool & /* ADoProcessFieldsEvents */>
        OnClipBoardPasteOwn;
    TEvent<> OnClearSelectedBefore;
    TEvent<> OnClearSelectedAfter;

    // Looks and texts; each look under its name, in the form that stored windows have.
    bool Load(TReader &AReader) override;
    bool Save(TWriter &AWriter) const override;

protected:
    virtual void DoCellProperties(int ACol, int ARow, bool ASelected, TFont &AFont, TColor &ACellColor,
                                  Tqrv_MyAlign &AAlign);
    virtual bool CanEditCell(int ACol, int ARow);
    virtual QString GetEditorText(int ACol, int ARow) { return GetCell(ACol, ARow); } // to begin with
    virtual void DoEditorOpened(int, int) {}                                          // column and row
    virtual void DoEditorClose(int ACol, int ARow, const QString &AEditorValue, const QString &ACellValue,
                               bool AConfirmed);
    virtual void DoEditorClosed();
    virtual void DoClearSelected();
    virtual void DoClipBoardPaste(int ACol, int ARow, const QString &AValue);
    virtual void ClearSelected();
    virtual QString GetHint(int ACol, int ARow) const; // what shows under the mouse

    bool FitsCell(int ACol, int ARow) const; // its text shows whole

    void DrawCell(TCanvas &ACanvas, int ACol, int ARow, const QRect &ARect, bool ASelected) override;
    void PlaceChildren() override;
    void MoveTo(const QPoint &ACell, bool AExtend) override;
    void MoveCol(TGridMove AMove) override;
    void MoveRow(TGridMove AMove) override;
    void ClickCurrentCell() override { SetEditorMode(true); }
    void DblClick() override;
    bool viewportEvent(QEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void inputMethodEvent(QInputMethodEvent *AEvent) override;
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;

private:
    friend Tqrv_InplaceEditor;
    int TextMargin(int ARow) const { return ARow < GetFixedRows() ? 4 : 2; }
    void DrawImage(TCanvas &ACanvas, int ACol, int ARow, QRect &ATextRect) const;
    int TextRoom(int AWidth, int ARow) const; // in a cell of that width
    void DrawText(TCanvas &ACanvas, const QRect &ARect, int ARow, const QString &AText,
                  Tqrv_MyAlign AAlign) const;

    bool KeyDown(QKeyEvent &AEvent); // true when it was for editing
    void TypeIntoCell(QEvent &AEvent);
    void RememberClick(const QMouseEvent &AEvent);
    bool EditorKeyDown(QKeyEvent &AEvent); // true when the key is not for the editor
    void CloseEditor(bool AConfirmed);

    TFont FFontFixed;
    std::vector<int> FRowIndexedItemIndexes;
    Tqrv_InplaceEditor *FEditor = nullptr;
    std::optional<TGridCell> FEditedCell;
};

// The edit in a cell of the grid.
class Tqrv_InplaceEditor : public QLineEdit {
public:
    explicit Tqrv_InplaceEditor(Tqrv_StringAlignGrid &AGrid);

    QString OldValue;           // of the cell when editing began
    int LastPressedKeyCode = 0; // a Qt::Key
    Qt::KeyboardModifiers LastPressedKeyShift = {};

protected:
    void paintEvent(QPaintEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void focusOutEvent(QFocusEvent *AEvent) override;
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;

private:
    void RemoveLineEnds();

    Tqrv_StringAlignGrid &FGrid;
    bool FSelectsWhole = false; // by a double click, which is still going on
};
