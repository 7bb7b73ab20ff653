#pragma once

#include <QWidget>

class Tqrv_StringGrid;

// Keys and clicks go to the window, as from the desktop: so Qt withholds them when a modal one is above it.
void Press(const QWidget &AControl, Qt::Key AKey, Qt::KeyboardModifiers AModifiers = {});
void Type(const QWidget &AControl, const QString &AText);
void Click(const QWidget &AControl);
void ClickAt(const QWidget &AControl, const QPoint &APlace, Qt::KeyboardModifiers AModifiers = {});
void Drag(const QWidget &AControl, const QPoint &AFrom, const QPoint &ATo);

bool BecomesActive(const QWidget &AForm);
void Show(QWidget &AForm);

// The middle of a cell that shows, for a click on the grid's viewport.
QPoint PlaceOf(const Tqrv_StringGrid &AGrid, int ACol, int ARow);
