/*
 * Checks how pictures are found by name, cached, put on buttons, painted by an image widget and
 * used as radio-style choices. The Images tests write files into a temporary folder and ask a list
 * that reads from it, so a changed file shows whether an answer came from memory or from disk. The
 * RadioImage tests put an image and a shape on one window and judge a choice by the shape's place,
 * its tags and how often its OnClick ran.
 */
#include "qrv_vcl_Image.h"

#include "Files.h"
#include "JpgImg.h"
#include "qrv_vcl_Shape.h"

#include <gtest/gtest.h>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>

// The file's suffix picks the format. A failed assertion ends only this helper, so the calling
// test is marked as failed but runs on.
static void SaveBitmap(const QString &AFileName, const QSize &ASize, const QColor &AColor = Qt::red)
{
    QImage Bitmap(ASize, QImage::Format_RGB32);
    Bitmap.fill(AColor);
    ASSERT_TRUE(Bitmap.save(AFileName));
}

class Images : public testing::Test {
protected:
    const QTemporaryDir Temp;
    // Temp has to stay declared before List, since members are initialised in that order and the
    // list takes its folder from it.
    Tqrv_vcl_ImagesList List{Temp.path() + "/"};
};

TEST_F(Images, AreFoundByNameAndReadOnce)
{
    EXPECT_EQ(List.GetImage("Fan"), nullptr);
    SaveBitmap(Temp.filePath("Fan.png"), {20, 10});
    SaveBitmap(Temp.filePath("Fan.bmp"), {30, 10});
    const TPicture *Fan = List.GetImage("Fan"); // a missing file is looked for again
    ASSERT_NE(Fan, nullptr);
    EXPECT_EQ(Fan->Size().width(), 30); // BMP comes first

    // With the BMP gone, the same pointer for another letter case shows that the picture came from
    // memory. A name with a suffix reads that very file, here the PNG, 20 wide.
    EXPECT_TRUE(QFile::remove(Temp.filePath("Fan.bmp")));
    EXPECT_EQ(List.GetImage("FAN"), Fan);
    EXPECT_EQ(List.GetImage("fan.png")->Size().width(), 20);
    EXPECT_EQ(List.GetImage(Temp.path().replace('/', '\\') + "\\fan.PNG")->Size().width(), 20);
}

TEST_F(Images, DamagedOnes)
{
    for (const char *Name : {"a.txt", "a.png", "a.jpg"})
        ASSERT_TRUE(ReplaceFile(Temp.filePath(Name), "no picture"));
    EXPECT_EQ(List.GetImage("a.txt"), nullptr);
    EXPECT_EQ(List.GetImage("a.png"), nullptr);
    EXPECT_THROW(List.GetImage("a.jpg"), EJPEGException);
    // Good files now replace the damaged ones. The PNG stays null because its failure was
    // remembered, while the JPEG, which threw, is read again.
    for (const char *Name : {"a.png", "a.jpg"})
        SaveBitmap(Temp.filePath(Name), {20, 10});
    EXPECT_EQ(List.GetImage("a.png"), nullptr);
    EXPECT_NE(List.GetImage("a.jpg"), nullptr);
}

TEST_F(Images, OnButtons)
{
    SaveBitmap(Temp.filePath("a.png"), {20, 10});
    ASSERT_TRUE(QFile::copy(SAMPLES "../platform/Pictures/Ctverec.wmf", Temp.filePath("b.wmf")));
    EXPECT_NE(List.GetImage("b"), nullptr);
    QPushButton Button;
    // The list can read the WMF, yet it leaves a button without an icon, as a missing or empty
    // name does. Loading "a" first in each round shows that the old icon is removed.
    for (const char *None : {"b", "missing", ""}) {
        LoadGlyph(Button, "a", List);
        EXPECT_EQ(Button.icon().availableSizes(), QList{QSize(20, 10)});
        LoadGlyph(Button, None, List);
        EXPECT_TRUE(Button.icon().isNull()) << None;
    }
}

TEST_F(Images, AutoLoadWaitsForThePaint)
{
    SaveBitmap(Temp.filePath("a.png"), {20, 10});
    Tqrv_vcl_Image Image;
    Image.resize(100, 100);
    Image.Center = Image.Stretch = Image.Proportional = true;
    Image.AutoLoad = true;
    Image.SetFileName(Temp.filePath("a"));
    // Setting the name reads nothing yet; grab() paints the widget, and only then is the file
    // loaded.
    EXPECT_TRUE(Image.GetPicture().IsEmpty());
    const QImage Painted = Image.grab().toImage();
    // 20x10 stretched in proportion into 100x100 becomes 100x50, centred between y = 25 and 75, so
    // y = 50 is inside the picture and y = 20 above it.
    EXPECT_EQ(Painted.pixelColor(50, 50), QColor(Qt::red));
    EXPECT_NE(Painted.pixelColor(50, 20), QColor(Qt::red));
    EXPECT_EQ(Image.sizeHint(), QSize(20, 10));
    Image.SetFileName("b");
    EXPECT_TRUE(Image.GetPicture().IsEmpty());
}

// Options in one picture, chosen by clicks and by their tags.
class RadioImage : public testing::Test {
protected:
    RadioImage()
    {
        TPicture Picture;
        Picture.Bitmap = QImage(100, 20, QImage::Format_RGB32);
        Image->SetPicture(Picture);
        Image->Stretch = Image->Proportional = true;
        Image->setGeometry(10, 10, 400, 80);
        Image->RadioShape = Shape;
        Image->RadioMultiImage = true;
        // Borders in pixels of the picture: at 400x80 the 100x20 picture is four times as large,
        // so they fall at 0, 100, 200 and 400 in the widget.
        Image->RadioSections = {0, 25, 50, 100};
        Image->RadioTagIndexes = {1, 2, 3};
        Image->RadioTagStringIndexes = {"A", "B", "C"};
        Shape->OnClick = [this] { ++Choices; };
        Shape->hide();
        Window.show();
    }

    void Click(int AX) { QTest::mouseClick(Image, Qt::LeftButton, {}, {AX, 40}); }

    QWidget Window;
    Tqrv_vcl_Image *Image = new Tqrv_vcl_Image;
    Tqrv_vcl_Shape *Shape = new Tqrv_vcl_Shape;
    int Choices = 0;

private:
    // The window becomes the owner here and deletes both objects with itself. It is already shown
    // by the constructor, so the added image needs a show() of its own.
    void SetUp() override
    {
        Image->setParent(&Window);
        Image->show();
        Shape->setParent(&Window);
    }
};

TEST_F(RadioImage, ClicksChoose)
{
    // A click on the border x = 100 still belongs to the first section. The places are in the
    // window, so the image's own offset of 10 is added.
    const struct {
        int X;
        int Tag;
        QRect Place;
    } Cases[] = {{100, 1, {10, 10, 100, 80}}, {150, 2, {110, 10, 100, 80}}, {399, 3, {210, 10, 200, 80}}};
    for (const auto &[X, Tag, Place] : Cases) {
        Click(X);
        EXPECT_TRUE(Shape->isVisible());
        EXPECT_EQ(Shape->Tag, Tag);
        EXPECT_EQ(Shape->geometry(), Place) << Tag;
    }
    EXPECT_EQ(Choices, 3);

    Image->resize(500, 80); // the picture fills 400 of them
    Click(450);
    EXPECT_EQ(Choices, 3);
}

TEST_F(RadioImage, TheChoiceStaysWhenThePictureIsResized)
{
    Image->SetRadioShapeTagIndex(2);
    // At width 200 the scale is 2: the section from 25 to 50 lies at 50 to 100, plus the offset of
    // 10.
    for (int Width : {200, 400, 200}) {
        Image->resize(Width, Width / 5);
        EXPECT_EQ(Shape->TagString, "B");
        EXPECT_EQ(Shape->geometry(), QRect(10 + Width / 4, 10, Width / 4, Width / 5));
    }
    Image->RadioTagIndexes.clear();
    Image->SetRadioShapeTagStringIndex("C");
    Image->resize(400, 80);
    EXPECT_EQ(Shape->TagString, "C");

    // An unknown string hides the shape, and a resize must not bring it back. Choices made by code
    // never call OnClick, hence the 0 below.
    Image->SetRadioShapeTagStringIndex("D");
    EXPECT_TRUE(Shape->isHidden());
    Image->resize(200, 40);
    EXPECT_TRUE(Shape->isHidden());
    EXPECT_EQ(Choices, 0);
}

TEST_F(RadioImage, SeveralPicturesShareAShape)
{
    Image->RadioMultiImage = false;
    Image->TagString = "first";
    auto *Second = new Tqrv_vcl_Image;
    Second->setParent(&Window);
    Second->RadioShape = Shape;
    Second->Tag = 2;
    Second->show();

    Click(20);
    EXPECT_EQ(Shape->TagString, "first");
    EXPECT_EQ(Shape->geometry(), QRect(9, 9, 402, 82));
    // Only the chosen image may carry the shape along, so resizing the other one leaves it alone.
    Second->resize(30, 30);
    EXPECT_EQ(Shape->TagString, "first");
    Image->move(20, 10);
    EXPECT_EQ(Shape->x(), 19);
    QTest::mouseClick(Second, Qt::LeftButton);
    EXPECT_EQ(Shape->Tag, 2);
    EXPECT_EQ(Shape->geometry(), QRect(-1, -1, 32, 32));
}
