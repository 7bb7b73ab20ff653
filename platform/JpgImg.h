#pragma once

#include "Event.h"

#include <QImage>
#include <stdexcept>

class QIODevice;

class EJPEGException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class TNumOfColors { _16, _256, TrueColor };
enum class TDither { None, FS, Ordered };
enum class TDCTMethod { Integ, FastInteg, FloatingPoint };

struct TJPEGOptions {
    // Both ways.
    bool GrayScale = false;
    TDCTMethod DCTMethod = TDCTMethod::Integ;
    bool FastProcessing = false; // at the cost of the colours when reading, of the size when writing

    // Reading. Fewer colours give an image with a colour table.
    TNumOfColors NumOfColors = TNumOfColors::_256;
    TDither Dither = TDither::FS;
    bool NoSmooth = false;
    bool OnePass = false; // colours that suit every picture, not this one

    // Writing.
    int Quality = 75; // 0 to 100
    bool Progressive = false;
};

// A JPEG picture. What cannot be read whole is an error, an EJPEGException, and the old picture stays.
class TJPEGImage {
public:
    // Without a stream or name the picture becomes empty.
    void LoadFromStream(QIODevice *AStream);
    void LoadFromFile(const QString &AFileName);
    void SaveToStream(QIODevice &AStream) const;
    void SaveToFile(const QString &AFileName) const;

    const TJPEGOptions &Options() const { return FOptions; }
    void SetOptions(const TJPEGOptions &AOptions); // a picture that was read is read again

    QImage Bitmap;

    TEvent<> OnProgress; // when so many percent more of the lines are read or written
    int ProgressStep = 10;

private:
    void Load(const QByteArray &ABytes, const TJPEGOptions &AOptions);
    std::function<void(int ALine, int AHeight)> ProgressOf() const;

    TJPEGOptions FOptions;
    QByteArray FBytes; // as they were read
};
