#pragma once

#include <functional>
#include <gtest/gtest.h>
#include <QApplication>
#include <QPoint>
#include <QTimer>

class QWidget;
class Tqrv_Form;
class Tqrv_StringGrid;

// What the user does. Keys and clicks go to the window, as from the desktop: so Qt withholds them when a
// modal one is above it.

void Press(const QWidget &AForm, Qt::Key AKey, Qt::KeyboardModifiers AModifiers = {});
void Type(const QWidget &AForm, const QString &AText);
void Click(const QWidget &AControl); // in its middle
void Click(const QWidget &AControl, const QPoint &APlace, Qt::KeyboardModifiers AModifiers = {});
void Drag(const QWidget &AControl, const QPoint &AFrom, const QPoint &ATo);
QPoint PlaceOf(const Tqrv_StringGrid &AGrid, int ACol, int ARow); // on its viewport

bool BecomesActive(const QWidget &AForm);
void Show(QWidget &AForm);
// Shows the window modally, lets the user act and returns the result.
int ShowModal(Tqrv_Form &AForm, const std::function<void()> &AAct);

// Lets the user act in the window of class T that opens next, modally.
template<class T>
void WhenOpen(const std::function<void(T &AForm)> &AAct)
{
    QTimer::singleShot(0, [AAct] {
        QWidget *Form = QApplication::activeModalWidget();
        if (!Form) // not yet
            return WhenOpen(AAct);
        if (auto *Expected = dynamic_cast<T *>(Form); Expected && BecomesActive(*Form))
            return AAct(*Expected);
        ADD_FAILURE() << "another window opened";
        Form->close();
    });
}
