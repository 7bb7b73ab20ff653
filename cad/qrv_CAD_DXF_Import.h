#pragma once

#include "qrv_CAD_GraphicsObject.h"

// Reads drawings of bought-in parts from DXF files: lines, faces, circles, arcs, texts and dimensions. Blocks
// come as copies of their objects.
class TImportDXF {
public:
    // Appends the objects and returns 0. Nothing is added and -1 returned when the file cannot be read or is
    // damaged.
    int LoadFromFile(const QString &AFileName, Tqrv_CAD_Objects &OObjekty) const;
    int LoadFromBytes(const QByteArray &ABytes, Tqrv_CAD_Objects &OObjekty) const;

    bool LangVersionTranslate = true; // references to language texts
};
