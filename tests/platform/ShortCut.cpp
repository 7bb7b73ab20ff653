/*
 * Checks that shortcuts keep their stored numbers when converted from text, to text and from key
 * presses.
 */
#include "ShortCut.h"

#include <gtest/gtest.h>
#include <QKeyEvent>

TEST(ShortCut, HasTheNumberOfTheStoredSettings)
{
    // The number is the key plus flags: 0x4000 for Ctrl, 0x2000 for Shift, 0x8000 for Alt.
    // Ctrl+Shift+F2 is 0x4000 + 0x2000 + 0x71 = 0x6071. Unknown key names give 0.
    const std::pair<const char *, TShortCut> Texts[] = {
        {"Ctrl+Shift+F2", 0x6071},
        {"Ctrl+F12", 0x407B},
        {"Shift+Ctrl+S", 0x6053},
        {"Alt+K", 0x804B},
        {"Del", 0x2E},
        {"Ctrl+Up", 0x4026},
        {"", 0},
        {"Ctrl+Nic", 0},
    };
    for (const auto &[Text, ShortCut] : Texts) {
        EXPECT_EQ(TextToShortCut(Text), ShortCut) << Text;
        EXPECT_EQ(ToKeySequence(ShortCut), QKeySequence(ShortCut ? Text : "")) << Text;
        EXPECT_EQ(TextToShortCut(ShortCutToText(ShortCut)), ShortCut) << Text;
    }
}

TEST(ShortCut, KnowsThePressedKey)
{
    // Backtab counts as Shift with Tab, 0x2000 + 9. For the Czech key the scan code 10 decides,
    // not the plus sign. A modifier pressed alone gives 0.
    const std::tuple<int, Qt::KeyboardModifiers, quint32, TShortCut> Keys[] = {
        {Qt::Key_F2, Qt::ControlModifier | Qt::ShiftModifier, 0, 0x6071},
        {Qt::Key_Backtab, Qt::ShiftModifier, 0, 0x2009},
        {Qt::Key_7, Qt::KeypadModifier, 79, 103},
        {Qt::Key_Plus, {}, 10, '1'}, // the first key of a Czech keyboard
        {Qt::Key_Control, Qt::ControlModifier, 37, 0},
    };
    for (const auto &[Key, Modifiers, ScanCode, ShortCut] : Keys)
        EXPECT_EQ(ShortCutFromKeyMessage(QKeyEvent(QEvent::KeyPress, Key, Modifiers, ScanCode, 0, 0)),
                  ShortCut);
}
