#pragma once

#include "Canvas.h"
#include "Event.h"
#include "qrv_Component.h"
#include "qrv_GridAxis.h"

#include <QAbstractScrollArea>
#include <QBasicTimer>

class QWheelEvent;

// What the user may do in a grid.
enum TGridOption {
    goRangeSelect = 1, // select a block of cells
    goRowSelect = 2,   // select whole rows only
    goEditing = 4,
    goColSizing = 8,
    goColMoving = 16, // by dragging the header
    goRowMoving = 32
};
Q_DECLARE_FLAGS(TGridOptions, TGridOption)
Q_DECLARE_OPERATORS_FOR_FLAGS(TGridOptions)

// A grid of texts with a header, a current cell and a selected block. It scrolls by whole cells. Columns and
// rows count from 0, the fixed ones of the header included.
class Tqrv_StringGrid : public QAbstractScrollArea, public Tqrv_Component {
public:
    int GetColCount() const { return FCols.Count(); }
    int GetRowCount() const { return FRows.Count(); }
    void SetColCount(int ACount); // at least 1
    void SetRowCount(int ACount);
    int GetFixedCols() const { return FCols.Fixed(); }
    int GetFixedRows() const { return FRows.Fixed(); }
    void SetFixedCols(int ACount);
    void SetFixedRows(int ACount);
    bool IsFixedCell(int ACol, int ARow) const { return ACol < GetFixedCols() || ARow < GetFixedRows(); }

    QString GetCell(int ACol, int ARow) const; // empty outside the grid
    void SetCell(int ACol, int ARow, const QString &AText);

    int GetColWidth(int ACol) const { return FCols.Size(ACol); }
    int GetRowHeight(int ARow) const { return FRows.Size(ARow); }
    void SetColWidth(int ACol, int AWidth); // -1 hides it
    void SetRowHeight(int ARow, int AHeight);
    int GetDefaultRowHeight() const { return FRows.DefaultSize(); }
    void SetDefaultRowHeight(int AHeight);                       // all rows take it
    int CalcTotalWidth() const { return FCols.TotalSize() + 4; } // with the frame
    int CalcTotalHeight() const { return FRows.TotalSize() + 4; }

    // The current cell; -1 when nothing is selected. One outside the grid or in the header is not taken.
    int GetCol() const { return FCurrent.x(); }
    int GetRow() const { return FCurrent.y(); }
    void SetCol(int ACol, bool IAddMissingCol = false);
    void SetRow(int ARow, bool IAddMissingRow = false);
    QRect GetSelection() const; // its right and bottom cells belong to it
    void SetSelection(const QRect &ACells);
    void ClearSelection();

    int GetLeftCol() const { return FCols.First(); }
    int GetTopRow() const { return FRows.First(); }
    void SetTopRow(int ARow);

    QRect GetCellRect(int ACol, int ARow) const; // null in the header and where the grid is not scrolled to
    int UrciRadek(int AY) const { return FRows.At(AY); } // -1 below the last row
    // With IIgnoreNearlyGridLine also -1 where a border can be dragged.
    int UrciSloupec(int AX, bool IIgnoreNearlyGridLine = false) const;

    bool HasOption(TGridOption AOption) const { return FOptions & AOption; }
    void SetOption(TGridOption AOption, bool AOn);

    TEvent<> OnDblClick; // on a cell
    TEvent<QWheelEvent &, bool & /* AHandled */> OnMouseWheel;

protected:
    Tqrv_StringGrid();

    QRect CellRect(int ACol, int ARow) const; // header cells too; null where it does not show

    virtual void PrepareRow(int) {} // whenever its texts are asked for; may set them and its height
    virtual void DrawCell(TCanvas &ACanvas, int ACol, int ARow, const QRect &ARect, bool ASelected) = 0;
    virtual void AfterPaint() {}
    virtual void PlaceChildren(); // the scroll bars; after scrolling, or when sizes have changed

    // Moves the current cell, to the nearest one that is no header; with AExtend the selected block grows.
    virtual void MoveTo(const QPoint &ACell, bool AExtend);
    virtual void ClickCurrentCell() {} // which was the current one before
    virtual void ClickHeader(int) {}   // of the column
    virtual void DblClick() { OnDblClick(); }
    virtual void MoveCol(TGridMove AMove);
    virtual void MoveRow(TGridMove AMove);

    void paintEvent(QPaintEvent *AEvent) override;
    void resizeEvent(QResizeEvent *AEvent) override;
    void scrollContentsBy(int, int) override;
    void focusInEvent(QFocusEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseMoveEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override;
    void wheelEvent(QWheelEvent *AEvent) override;
    void timerEvent(QTimerEvent *AEvent) override;

private:
    void PrepareRows();
    void PlacesChanged();
    void CountsChanged();
    bool ScrollToCurrent();
    bool MoveByKey(const QKeyEvent &AEvent);
    QPoint CellAt(const QPoint &APosition) const;
    int BorderAt(const QPoint &APosition) const; // the column that can be widened there, or -1
    void DragTo(const QPoint &APosition);
    void DropHeader(const QPoint &APosition);

    TGridAxis FCols{5, 1, 64};
    TGridAxis FRows{5, 1, 24};
    std::vector<QStringList> FCells; // by row; what was never set may be missing
    QPoint FCurrent{1, 1};
    QPoint FAnchor{1, 1};       // the other corner of the selected block
    bool FShowsCurrent = false; // the user has not scrolled away from the current cell
    bool FUpdatingScrollBars = false;
    QPoint FWheelRest; // less than a row or column
    TGridOptions FOptions = goRangeSelect;

    enum { Nothing, ClickedAgain, Selecting, SizingCol, PressedHeader } FMouse = Nothing;
    bool FClickedInto = false; // the click that brought the focus only selects
    QPoint FPressedCell;
    QPoint FMousePosition;
    int FToBorder = 0;       // from the mouse
    QBasicTimer FAutoScroll; // while a block is drawn beyond the edge
};
