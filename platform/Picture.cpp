/*
 * Loads picture files, choosing the reader by the extension, into a TPicture that holds either a
 * bitmap or a metafile, and draws whichever is there. An unknown extension or a failed read leaves
 * the picture empty, but a JPEG that cannot be read throws an EJPEGException.
 */
#include "Picture.h"

#include "Files.h"
#include "JpgImg.h"
#include "Metafile.h"

#include <QFileInfo>
#include <QGuiApplication>
#include <QImageReader>

QSize TPicture::Size() const
{
    // In device-independent pixels: a bitmap 64 wide with a ratio of 2 counts as 32.
    return Bitmap.isNull() ? MetafileSize : Bitmap.deviceIndependentSize().toSize();
}

void TPicture::Draw(TCanvas &ACanvas, const QRect &ATarget) const
{
    if (Bitmap.isNull())
        ACanvas.StretchDraw(ATarget, Metafile, MetafileSize);
    else
        ACanvas.StretchDraw(ATarget, Bitmap);
}

static QImage LoadBitmap(const QFileInfo &AFile, const QString &AKind)
{
    const QString Fine = AFile.path() + '/' + AFile.completeBaseName() + "@2x." + AFile.suffix();
    const bool IsFineScreen = qGuiApp && qGuiApp->devicePixelRatio() > 1;
    // The reader knows by the name that such a picture has half the size.
    return QImageReader(IsFineScreen && QFile::exists(Fine) ? Fine : AFile.filePath(), AKind.toLatin1())
        .read();
}

TPicture LoadPicture(const QString &AFileName)
{
    const QFileInfo File(FindFile(AFileName));
    const QString Kind = File.suffix().toLower();
    TPicture Picture;
    if (Kind == "bmp" || Kind == "gif" || Kind == "png") {
        Picture.Bitmap = LoadBitmap(File, Kind);
    } else if (Kind == "jpg" || Kind == "jpeg") {
        TJPEGImage Image;
        Image.LoadFromFile(File.filePath());
        Picture.Bitmap = Image.Bitmap;
    } else if (Kind == "wmf") {
        QByteArray Bytes;
        // ReadMetafile sets the size only on success, so a damaged file leaves both members as
        // they were.
        if (ReadWholeFile(File.filePath(), Bytes))
            ReadMetafile(Bytes, Picture.Metafile, Picture.MetafileSize);
    }
    return Picture;
}

QString BitmapResourcePath()
{
    return QCoreApplication::applicationDirPath() + "/Data/Obrazky/";
}

QImage LoadBitmapResource(const QString &AName)
{
    return LoadPicture(BitmapResourcePath() + AName + ".png").Bitmap;
}
