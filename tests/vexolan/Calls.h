#pragma once

#include "Library.h"
#include "Vexolan.h"

#include <gtest/gtest.h>

// The library as the program loads it
inline TLibrary &Vexolan()
{
    static TLibrary Library("vexolan.dll");
    return Library;
}
