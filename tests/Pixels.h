#pragma once

#include "Canvas.h"

#include <functional>
#include <string>

// A drawing on white as text, a line per row: "#" black, "+" another colour, "." white.
std::string Pixels(QSize ASize, const std::function<void(TCanvas &)> &ADraw);
