#pragma once

#include <QKeySequence>
#include <QString>

class QKeyEvent;

// A key with its modifiers in one number, as the settings store it: the key's code plus scShift, scCtrl and
// scAlt. Ctrl+Shift+F2 is 0x6071; 0 is no shortcut.
using TShortCut = quint16;
constexpr TShortCut scShift = 0x2000;
constexpr TShortCut scCtrl = 0x4000;
constexpr TShortCut scAlt = 0x8000;

// Letters and digits have their character as code, F1 has 112. 0 for a key without a code.
int GetKeyCode(const QKeyEvent &AEvent);
TShortCut ShortCutFromKeyMessage(const QKeyEvent &AEvent);

QKeySequence ToKeySequence(TShortCut AShortCut);
TShortCut TextToShortCut(const QString &AText); // "Ctrl+F12"; 0 for an empty or unknown text
QString ShortCutToText(TShortCut AShortCut);    // as menus show it
