#pragma once

#include <QString>
#include <QWidget>

class QAbstractScrollArea;
class QAction;
class QKeySequence;
class Tqrv_Form;
class Tqrv_Persistent;
class Tqrv_vcl_Edit;

// --- Finding controls

// The direct child controls in their order; then, when recursive, those of each child in the same way.
QList<QWidget *> GetChildControls(const QWidget *AControl, bool ARecursive);
// The first direct child with that tag; null when there is none.
QWidget *FindControlByTag(const QWidget *AParent, int ATag);

// The control itself or the nearest one around it that is a T.
template<class T>
T *FindParentOfClass(QWidget *AControl)
{
    for (; AControl; AControl = AControl->parentWidget())
        if (auto *Parent = dynamic_cast<T *>(AControl))
            return Parent;
    return nullptr;
}

bool IsPointInControl(const QWidget *AControl, const QPoint &AScreenPoint);
// The deepest control with a name at the point, or AControl itself; null when the point lies outside it.
QWidget *FindControlAtPos(QWidget *AControl, const QPoint &AScreenPoint);

// --- Showing and placing

struct TStacking {
    int Gap = 0;                    // below the control
    bool Stack = true;              // False: the next control goes to the same place
    bool AdjustParentWidth = false; // the parent grows for a control that appears, and shrinks when it goes
    bool AdjustParentHeight = false;
};
// Shows and enables the control, or neither. In a panel with a layout that is all, for the layout closes the
// gaps. Without one, a visible control is placed at ATop, which moves on to the place below it:
//
//     int Top = 10;
//     SetControlVisible(PanelSifon, Komora->MaSifon(), &Top);
//     SetControlVisible(PanelServo, Komora->MaServo(), &Top);
void SetControlVisible(QWidget *AControl, bool AVisible, int *ATop = nullptr,
                       const TStacking &AStacking = {});

// The first place beside the control. QRect::right and bottom are one less.
int GetControlRight(const QWidget *AControl); // 0 for null
int GetControlBottom(const QWidget *AControl);
void SetControlRightAt(QWidget *AControl, int ARight);
void SetControlBottomAt(QWidget *AControl, int ABottom);
// Moves ATarget to the place of ASource, also when they have different parents.
void PlaceControlOverControl(const QWidget *ASource, QWidget *ATarget, const QPoint &AOffset = {});

// The size of an area that scrolls what does not fit into the room.
QSize FitWithScrollBars(const QAbstractScrollArea &AArea, const QSize &AContent, const QSize &ARoom);

// A read-only edit stays empty.
void SetEditValueOrClear(Tqrv_vcl_Edit *AEdit, double AValue);
// Red and bold, when the value is not what is required.
void NastavBarvuEditu(Tqrv_vcl_Edit &AEdit, bool AVarovani);

// --- What the user is doing

Tqrv_Form *GetActiveForm();                      // null while another program is in front
bool IsTextEditControl(const QWidget *AControl); // an edit, or a grid or tree with an open editor
bool HasActiveInPlaceEditor(QWidget *AControl);  // a cell or label in it is being edited
bool IsFormEditing(QWidget *AControl);           // the same anywhere in its window
// The hint under the mouse, in the status bar of the active window: "StatusBar", else "StatusBar1".
void ShowHintInStatusBar();

// --- Menus and the main window

void SetMenuItemAvailable(QAction *AItem, bool AValue); // enabled and visible, or neither
// Several items may share a shortcut, when only one of them is enabled at a time.
void SetMenuItemEnabledShortCut(QAction *AItem, bool AEnabled, const QKeySequence &AShortCut);

// Asks the program's main window to refresh its content, see Tqrv_Form::UpDateContent. 0 without one.
int UpdateMainFormContent(qint64 ATag1 = 0, qint64 ATag2 = 0, const QString &ATagString = {},
                          Tqrv_Persistent *AData = nullptr);
