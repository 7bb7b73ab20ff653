/*
 * Checks how JPEG images are read, written and converted by their options, and how LoadPicture
 * opens files of several kinds. Most JPEG tests need no files: Squares draws a known picture, Jpeg
 * turns it into bytes in memory, and Load reads these back, sometimes after bytes have been
 * changed on purpose. Damaged JPEG data must throw EJPEGException, whereas LoadPicture answers
 * with an empty picture.
 */
#include "Picture.h"

#include "Files.h"
#include "FullDisk.h"
#include "JpgImg.h"

#include <gtest/gtest.h>
#include <QBuffer>
#include <QTemporaryDir>

// A red square and a blue one, side by side.
static QImage Squares()
{
    QImage Bitmap(64, 32, QImage::Format_RGB32);
    TCanvas Canvas(&Bitmap);
    Canvas.Brush.Color = clRed;
    Canvas.FillRect({0, 0, 32, 32});
    Canvas.Brush.Color = clBlue;
    Canvas.FillRect({32, 0, 32, 32});
    return Bitmap;
}

static QByteArray Jpeg(const TJPEGOptions &AOptions = {})
{
    TJPEGImage Image;
    Image.Bitmap = Squares();
    Image.SetOptions(AOptions);
    QBuffer Stream;
    Stream.open(QIODevice::WriteOnly);
    Image.SaveToStream(Stream);
    return Stream.data();
}

static void Load(TJPEGImage &AImage, QByteArray ABytes)
{
    QBuffer Stream(&ABytes);
    Stream.open(QIODevice::ReadOnly);
    AImage.LoadFromStream(&Stream);
}

static bool IsNear(QColor A, QColor B)
{
    // JPEG doesn't keep colours exactly, so the differences of the three channels may add up to
    // 11.
    return std::abs(A.red() - B.red()) + std::abs(A.green() - B.green()) + std::abs(A.blue() - B.blue()) < 12;
}

TEST(JPEG, OptionsShowAtOnce)
{
    TJPEGImage Image;
    Load(Image, Jpeg());
    EXPECT_EQ(Image.Bitmap.format(), QImage::Format_Indexed8);

    // Red becomes the gray 76 because its weight in the brightness is 0.299, and 0.299 × 255 is
    // about 76. A count of 0 means that the bitmap has no colour table.
    const struct {
        const char *Name;
        TJPEGOptions Options;
        int Depth;
        int Colors; // of the table
        QColor Left;
    } Cases[] = {
        {"true color", {.NumOfColors = TNumOfColors::TrueColor}, 24, 0, Qt::red},
        {"16 colors", {.NumOfColors = TNumOfColors::_16}, 8, 16, Qt::red},
        {"no dither", {.DCTMethod = TDCTMethod::FloatingPoint, .Dither = TDither::None}, 8, 256, Qt::red},
        {"fast", {.FastProcessing = true, .NoSmooth = true}, 8, 256, Qt::red},
        {"gray", {.GrayScale = true}, 8, 256, QColor(76, 76, 76)},
        {"true gray", {.GrayScale = true, .NumOfColors = TNumOfColors::TrueColor}, 8, 0, QColor(76, 76, 76)},
    };
    for (const auto &[Name, Options, Depth, Colors, Left] : Cases) {
        // The image is not loaded again, so the options must convert the picture that is already
        // there, each time from its full colours: true gray follows a table of 256.
        Image.SetOptions(Options);
        EXPECT_EQ(Image.Bitmap.depth(), Depth) << Name;
        EXPECT_LE(Image.Bitmap.colorCount(), Colors) << Name;
        EXPECT_TRUE(IsNear(Image.Bitmap.pixelColor(8, 8), Left)) << Name;
    }
    // A null stream is no error but empties the picture.
    Image.LoadFromStream(nullptr);
    EXPECT_TRUE(Image.Bitmap.isNull());
}

TEST(JPEG, OptionsOfWriting)
{
    TJPEGImage Image;
    Load(Image, Jpeg({.Quality = 5}));
    EXPECT_FALSE(IsNear(Image.Bitmap.pixelColor(8, 8), Qt::red));
    // FF C2 is the marker that begins a progressive frame; a baseline one begins with FF C0.
    const QByteArray ProgressiveFrame("\xFF\xC2", 2);
    EXPECT_TRUE(Jpeg({.Progressive = true}).contains(ProgressiveFrame));
    EXPECT_FALSE(Jpeg().contains(ProgressiveFrame));
    const QImage Gray = QImage::fromData(Jpeg({.GrayScale = true}), "jpg");
    EXPECT_TRUE(Gray.isGrayscale());
}

TEST(JPEG, ReportsProgress)
{
    TJPEGImage Image;
    Image.ProgressStep = 25;
    int Reports = 0;
    Image.OnProgress = [&] { ++Reports; };
    Load(Image, Jpeg());
    // One report for each 25 percent: 100 / 25 = 4.
    EXPECT_EQ(Reports, 4);
}

TEST(JPEG, DamagedOnesLeaveTheOldPicture)
{
    const QByteArray Whole = Jpeg();
    QByteArray Huge = Whole; // claims 65000 × 65000 pixels
    const qsizetype Frame = Whole.indexOf("\xFF\xC0");
    // Marker, length and precision take 2 + 2 + 1 bytes, so height and width follow at offset 5
    // with two bytes each. FD E8 is 65000.
    Huge.replace(Frame + 5, 4, "\xFD\xE8\xFD\xE8");
    QByteArray Comment = Whole; // a comment that is shorter than its own length
    // Goes in right after the two bytes that start the file. The length of a segment includes its
    // own two bytes, so 0 is less than the least possible value.
    Comment.insert(2, QByteArray("\xFF\xFE\0\0", 4));

    TJPEGImage Image;
    Load(Image, Whole);
    const QImage Old = Image.Bitmap;
    for (const QByteArray &Bytes :
         {Whole.first(Whole.size() / 2), Whole.mid(2), Huge, QByteArray("no picture")})
        EXPECT_THROW(Load(Image, Bytes), EJPEGException);
    // None of the failed loads may have touched the picture, not even those that got as far as
    // decoding a part.
    EXPECT_EQ(Image.Bitmap, Old);
    try {
        // With only the last 20 bytes gone the decoder could still deliver a picture, but its
        // warnings must count as a failure.
        Load(Image, Whole.first(Whole.size() - 20));
        ADD_FAILURE();
    } catch (const EJPEGException &Error) {
        EXPECT_STREQ(Error.what(), "There are warnings");
    }
    EXPECT_THROW(Image.LoadFromFile("missing.jpg"), EJPEGException);
    EXPECT_NO_THROW(Load(Image, Comment));
}

// A scan costs the file some bytes and the reader a walk through the whole picture.
TEST(JPEG, HasNotTooManyScans)
{
    const QByteArray Gray = Jpeg({.GrayScale = true});
    const qsizetype Frame = Gray.indexOf("\xFF\xC0");
    const qsizetype Scan = Gray.indexOf("\xFF\xDA");
    const auto Picture = [&](int ACount) { // with three parts, each in scans of its own
        QByteArray Bytes = Gray.first(Scan);
        // Replaces the frame header of one part by one for three: the length is 8 + 3 × 3 = 17,
        // the height 0x20 = 32 and the width 0x40 = 64. The size is passed along because the bytes
        // contain zeros.
        Bytes.replace(Frame + 2, 11, QByteArray("\0\x11\x08\0\x20\0\x40\3\1\x11\0\2\x11\0\3\x11\0", 17));
        // Takes the gray scan without the end marker, writes the number of the part at offset 5,
        // after marker, length and count, and repeats the result. A count of 1000 thus gives 3000
        // scans.
        for (const char Part : {'\1', '\2', '\3'})
            Bytes += Gray.mid(Scan).chopped(2).replace(5, 1, &Part, 1).repeated(ACount);
        return Bytes + Gray.last(2);
    };
    TJPEGImage Image;
    EXPECT_NO_THROW(Load(Image, Picture(1)));
    EXPECT_EQ(Image.Bitmap.size(), QSize(64, 32));
    EXPECT_THROW(Load(Image, Picture(1000)), EJPEGException);
}

TEST(JPEG, FailsOnAFullDisk)
{
    const QTemporaryDir Temp;
    TJPEGImage Image;
    Image.Bitmap = Squares();
    Image.SaveToFile(Temp.filePath("a.jpg"));
    EXPECT_FALSE(LoadPicture(Temp.filePath("A.JPG")).IsEmpty());

    const TFullDisk Full(100);
    EXPECT_THROW(Image.SaveToFile(Temp.filePath("a.jpg")), EJPEGException);
    // The buffer was never opened, so nothing can be written to it.
    QBuffer Closed;
    EXPECT_THROW(Image.SaveToStream(Closed), EJPEGException);
}

TEST(Picture, Kinds)
{
    const QTemporaryDir Temp;
    for (const char *Kind : {"bmp", "png", "jpg"}) {
        const QString Name = Temp.filePath("Picture.") + Kind;
        ASSERT_TRUE(Squares().save(Name));
        const TPicture Picture = LoadPicture(Name);
        EXPECT_EQ(Picture.Size(), QSize(64, 32)) << Kind;
        EXPECT_TRUE(IsNear(Picture.Bitmap.pixelColor(40, 8), Qt::blue)) << Kind;
    }
    ASSERT_TRUE(ReplaceFile(Temp.filePath("Text.png"), "no picture"));
    ASSERT_TRUE(ReplaceFile(Temp.filePath("Text.wmf"), "no picture"));
    for (const char *Name : {"Text.png", "Text.wmf", "missing.png", "Picture"})
        EXPECT_TRUE(LoadPicture(Temp.filePath(Name)).IsEmpty()) << Name;
}

TEST(Picture, MetafilesStaySharp)
{
    const TPicture Picture = LoadPicture(SAMPLES "Pictures/Ctverec.wmf");
    EXPECT_TRUE(Picture.Bitmap.isNull());
    // Two inches at 96 pixels each give 192, one inch gives 96.
    EXPECT_EQ(Picture.Size(), QSize(192, 96)); // 2 × 1 inch

    QImage Bitmap(800, 400, QImage::Format_RGB32);
    Bitmap.fill(Qt::white);
    TCanvas Canvas(&Bitmap);
    Picture.Draw(Canvas, Bitmap.rect());
    EXPECT_EQ(Bitmap.pixelColor(200, 200), QColor(Qt::red));
    // White and black lie only 10 pixels apart here, about 2.4 pixels at the original width of
    // 192. The drawing must therefore be scaled as lines and not as a finished bitmap.
    EXPECT_EQ(Bitmap.pixelColor(30, 200), QColor(Qt::white));
    EXPECT_EQ(Bitmap.pixelColor(40, 200), QColor(Qt::black));
}
