#include "JpgImg.h"
#include "Metafile.h"

#include <QBuffer>
#include <QGuiApplication>

// Feeds the readers of JPEG and WMF pictures with altered files: tests/fuzz/run Pictures 300
extern "C" int LLVMFuzzerTestOneInput(const unsigned char *AData, std::size_t ASize)
{
    static int Arguments = 1;
    static char Name[] = "fuzz";
    static char *Names[] = {Name};
    static const QGuiApplication Application(Arguments, Names); // texts of metafiles need its fonts

    QByteArray Bytes(reinterpret_cast<const char *>(AData), qsizetype(ASize));
    QBuffer Stream(&Bytes);
    Stream.open(QIODevice::ReadOnly);
    try {
        TJPEGImage().LoadFromStream(&Stream);
    } catch (const EJPEGException &) {
    }
    QPicture Picture;
    QSize Size;
    ReadMetafile(Bytes, Picture, Size);
    return 0;
}
