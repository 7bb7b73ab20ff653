#pragma once

#include <functional>

class QPoint;
class QWidget;

// Drag and drop inside the program. Qt's own does nothing without a display, and needs a button held.

// A control onto which others can be dropped.
class TDragTarget {
public:
    virtual ~TDragTarget() = default;

    virtual bool DragOver(QWidget &ASource, const QPoint &APlace) = 0; // whether it may be dropped there
    virtual void DragDrop(QWidget &ASource, const QPoint &APlace) = 0;
};

// A drag that begins with the left button down ends when that is released. One that a tool button or a menu
// item begins follows the pointer to the next click; where that finds no target, the control there gets it
// too. Escape cancels both. AOnEnd runs after either end.
void BeginDrag(QWidget &ASource, std::function<void()> AOnEnd = {});
bool IsDragging();
