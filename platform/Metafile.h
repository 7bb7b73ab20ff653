#pragma once

#include <QPicture>

// Turns a WMF file into a picture of that size, in pixels of a screen at 100 %. False when it is damaged.
bool ReadMetafile(QByteArray ABytes, QPicture &OPicture, QSize &OSize);
