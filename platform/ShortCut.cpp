/*
 * Converts between Qt's keys and shortcut numbers, in which the low byte is the key's code and the
 * top three bits are the modifiers. CodeOfKey and KeyOfCode are the two directions on which the
 * other functions build. Both read the table Codes, so an entry there works both ways.
 */
#include "ShortCut.h"

#include <QKeyEvent>

// Keys whose code is neither their character nor in a row with others.
static constexpr std::pair<int, int> Codes[] = {
    {Qt::Key_Backspace, 8}, {Qt::Key_Tab, 9},     {Qt::Key_Backtab, 9}, {Qt::Key_Return, 13},
    {Qt::Key_Enter, 13},    {Qt::Key_Escape, 27}, {Qt::Key_PageUp, 33}, {Qt::Key_PageDown, 34},
    {Qt::Key_End, 35},      {Qt::Key_Home, 36},   {Qt::Key_Left, 37},   {Qt::Key_Up, 38},
    {Qt::Key_Right, 39},    {Qt::Key_Down, 40},   {Qt::Key_Insert, 45}, {Qt::Key_Delete, 46},
};
constexpr int CodeNumpad0 = 96;
constexpr int CodeF1 = 112;

static bool IsDigit(int AKey)
{
    return AKey >= Qt::Key_0 && AKey <= Qt::Key_9;
}

static int CodeOfKey(int AKey)
{
    if (IsDigit(AKey) || (AKey >= Qt::Key_A && AKey <= Qt::Key_Z) || AKey == Qt::Key_Space)
        return AKey;
    if (AKey >= Qt::Key_F1 && AKey <= Qt::Key_F24)
        return AKey - Qt::Key_F1 + CodeF1;
    for (const auto &[Key, Code] : Codes)
        if (Key == AKey)
            return Code;
    return 0;
}

static int KeyOfCode(int ACode)
{
    if (ACode >= CodeF1 && ACode < CodeF1 + 24)
        return ACode - CodeF1 + Qt::Key_F1;
    // The first match wins, so the order of the table matters: 9 becomes Tab, not Backtab, and 13
    // Return, not Enter.
    for (const auto &[Key, Code] : Codes)
        if (Code == ACode)
            return Key;
    // Letters, digits and the space bar are their own codes. Others, such as 96 for the keypad's
    // 0, give no key.
    return CodeOfKey(ACode) == ACode ? ACode : 0;
}

int GetKeyCode(const QKeyEvent &AEvent)
{
    // On a Czech keyboard the upper row types letters with hooks; its keys are still those of the digits.
    constexpr int ScanCode1 = 10;
    const int Code = CodeOfKey(AEvent.key());
    const int Place = int(AEvent.nativeScanCode()) - ScanCode1;
    // Scan code 10 is the key of 1 and 19 that of 0: Place 9 gives (9 + 1) % 10 = 0.
    if (!Code && Place >= 0 && Place <= 9)
        return '0' + (Place + 1) % 10;
    // The keypad's 5 becomes 53 - 48 + 96 = 101, while the upper row's stays 53.
    return IsDigit(Code) && AEvent.modifiers() & Qt::KeypadModifier ? Code - '0' + CodeNumpad0 : Code;
}

static TShortCut WithModifiers(int ACode, Qt::KeyboardModifiers AModifiers)
{
    // Modifiers without a key are no shortcut.
    if (!ACode)
        return 0;
    return ACode | (AModifiers & Qt::ShiftModifier ? scShift : 0) |
           (AModifiers & Qt::ControlModifier ? scCtrl : 0) | (AModifiers & Qt::AltModifier ? scAlt : 0);
}

TShortCut ShortCutFromKeyMessage(const QKeyEvent &AEvent)
{
    return WithModifiers(GetKeyCode(AEvent), AEvent.modifiers());
}

QKeySequence ToKeySequence(TShortCut AShortCut)
{
    const int Key = KeyOfCode(AShortCut & 0xFF);
    if (!Key)
        return {};
    Qt::KeyboardModifiers Modifiers;
    Modifiers.setFlag(Qt::ShiftModifier, AShortCut & scShift);
    Modifiers.setFlag(Qt::ControlModifier, AShortCut & scCtrl);
    Modifiers.setFlag(Qt::AltModifier, AShortCut & scAlt);
    return QKeyCombination(Modifiers, Qt::Key(Key));
}

TShortCut TextToShortCut(const QString &AText)
{
    const QKeySequence Keys(AText, QKeySequence::PortableText);
    // A sequence of several strokes does not fit into one number.
    if (Keys.count() != 1)
        return 0;
    return WithModifiers(CodeOfKey(Keys[0].key()), Keys[0].keyboardModifiers());
}

QString ShortCutToText(TShortCut AShortCut)
{
    return ToKeySequence(AShortCut).toString(QKeySequence::NativeText);
}
