#pragma once

#include <functional>
#include <QPoint>
#include <Qt>

class QWidget;
class Tqrv_Form;

// What the user does. Keys and clicks go to the window, as from the desktop: so Qt withholds them when a
// modal one is above it.

void Press(const QWidget &AForm, Qt::Key AKey, Qt::KeyboardModifiers AModifiers = {});
void Type(const QWidget &AForm, const char *AText);
void Click(const QWidget &AControl); // in its middle
void Click(const QWidget &AControl, const QPoint &APlace);

bool BecomesActive(const QWidget &AForm);
void Show(QWidget &AForm);
// Shows the window modally, lets the user act and returns the result.
int ShowModal(Tqrv_Form &AForm, const std::function<void()> &AAct);
