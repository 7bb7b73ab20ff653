#pragma once

#include "qrv_CAD_Defin.h"

// The text of a DXF file: lines in pairs, a group code and its value. All of it is ASCII.

// Numbers always have a ".".
QString DXFNaSetiny(double AHodnota); // 12.50
QString DXFKratce(double AHodnota);   // 12.5, up to ten decimals

using TDXFSkupiny = std::initializer_list<std::pair<const char *, QString>>;
void PridejSkupiny(QByteArray &AText, TDXFSkupiny ASkupiny);

// The sections ahead of the drawing. Of the drawing they need the layers and the extent, which a CAD program
// shows first.
void PridejHlavicku(QByteArray &AText);
void PridejTabulky(QByteArray &AText, const QStringList &AHladiny, const Tqrv_Bounds3D &AMeze);
