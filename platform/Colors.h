#pragma once

#include <QColor>

// Colours are stored and compared as integers, with blue in the high byte and red in the low one. Negative
// ones name a colour of the system. They become QColor only when something is painted.
using TColor = int;

constexpr TColor RGB(int ARed, int AGreen, int ABlue)
{
    return ARed | AGreen << 8 | ABlue << 16;
}

constexpr TColor clBlack = RGB(0, 0, 0);
constexpr TColor clNavy = RGB(0, 0, 128);
constexpr TColor clSilver = RGB(192, 192, 192);
constexpr TColor clRed = RGB(255, 0, 0);
constexpr TColor clYellow = RGB(255, 255, 0);
constexpr TColor clBlue = RGB(0, 0, 255);
constexpr TColor clWhite = RGB(255, 255, 255);

constexpr TColor clActiveCaption = TColor(0x80000002);
constexpr TColor clWindow = TColor(0x80000005);
constexpr TColor clBtnFace = TColor(0x8000000F);
constexpr TColor clBtnHighlight = TColor(0x80000014);

QColor ToQColor(TColor AColor);
TColor ColorToRGB(TColor AColor); // the same colour without names of the system
