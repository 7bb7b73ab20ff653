#pragma once

#include "Canvas.h"

// The content of a picture file: a bitmap or, from WMF files, a metafile, which stays sharp at every size.
struct TPicture {
    QImage Bitmap;
    QPicture Metafile;
    QSize MetafileSize;

    bool IsEmpty() const { return Size().isEmpty(); }
    QSize Size() const; // in pixels of a screen at 100 %
    void Draw(TCanvas &ACanvas, const QRect &ATarget) const;
};

// By the extension: BMP, GIF, PNG, JPG, JPEG or WMF. Empty for another kind, or when it cannot be read; a
// damaged JPEG file is an EJPEGException.
//
// For screens with finer pixels the file may have a companion of twice its size, such as "Sipka@2x.png".
TPicture LoadPicture(const QString &AFileName);

// One of the program's own pictures, see data/Obrazky; null when there is none of that name.
QImage LoadBitmapResource(const QString &AName);
QString BitmapResourcePath(); // their folder
