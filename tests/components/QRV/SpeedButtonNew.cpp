/*
 * Checks the speed button: which buttons of a group are down, what survives a change of kind, how
 * the shape is stored and how it is painted. The shape belongs to the button and is reached
 * through GlyphObject, which is null for the normal kind. SetKind has to come before any access to
 * the shape, and the pointer has to be fetched anew after it.
 */
#include "SpeedButtonNew.h"

#include <gtest/gtest.h>
#include <QHBoxLayout>
#include <QTest>

TEST(SpeedButton, OneOfAGroupIsDown)
{
    QWidget Window;
    QHBoxLayout Layout(&Window);
    TSpeedButtonNew A("A"), B("B"), Other("C");
    int Clicks = 0;
    for (TSpeedButtonNew *Button : {&A, &B, &Other}) {
        Layout.addWidget(Button);
        // A and B form group 1 and exclude each other, while Other is alone in group 2 and must
        // not be touched by them.
        Button->SetGroupIndex(Button == &Other ? 2 : 1);
        Button->OnClick = [&] { ++Clicks; };
    }
    Other.AllowAllUp = true;
    const auto Click = [](TSpeedButtonNew &AButton) { QTest::mouseClick(&AButton, Qt::LeftButton); };
    const auto Down = [&] { return QList{A.GetDown(), B.GetDown(), Other.GetDown()}; };

    A.SetDown(true);
    EXPECT_EQ(Clicks, 0);
    Click(Other);
    EXPECT_EQ(Down(), QList({true, false, true}));
    Click(B);
    EXPECT_EQ(Down(), QList({false, true, true}));
    // A second click leaves B down, because its group does not allow all buttons up. Other has
    // AllowAllUp and comes up again. Both clicks still count, which makes four in all.
    Click(B);
    Click(Other);
    EXPECT_EQ(Down(), QList({false, true, false}));
    EXPECT_EQ(Clicks, 4);
}

TEST(SpeedButton, KindsKeepWhatTheyShare)
{
    TSpeedButtonNew Button("Nahoru");
    EXPECT_EQ(Button.GlyphObject(), nullptr);
    Button.SetKind(sbkArrow);
    // A shape takes the place of the text on the button, but the caption is kept and returns with
    // sbkNormal.
    EXPECT_EQ(Button.text(), "");
    EXPECT_EQ(Button.GetCaption(), "Nahoru");
    Button.GlyphObject()->SizeX = 33;
    Button.GlyphObject()->DownCanvas.Pen.Width = 7;
    dynamic_cast<TSpeedButtonNewArrow &>(*Button.GlyphObject()).Direction = 3;

    Button.SetKind(qrv_sbTriangle);
    const auto &Triangle = dynamic_cast<Tqrv_SpeedButtonTriangle &>(*Button.GlyphObject());
    // The size and the pens are common to both kinds and are carried over. Direction is a field of
    // each kind on its own, so the 3 of the arrow does not reach the triangle.
    EXPECT_EQ(Triangle.SizeX, 33);
    EXPECT_EQ(Triangle.DownCanvas.Pen.Width, 7);
    EXPECT_EQ(Triangle.Direction, 0);

    Button.SetKind(sbkNormal);
    EXPECT_EQ(Button.GlyphObject(), nullptr);
    EXPECT_EQ(Button.text(), "Nahoru");
}

static QByteArray Save(const TSpeedButtonNew &AButton)
{
    TWriter Writer;
    EXPECT_TRUE(AButton.Save(Writer));
    return Writer.Bytes();
}

TEST(SpeedButton, StoresItsShape)
{
    TSpeedButtonNew Button("A");
    // A button without a shape writes no bytes, yet Save still reports success.
    EXPECT_TRUE(Save(Button).isEmpty());
    for (TSpeedButtonNewKind Kind : {sbkArrow, qrv_sbTriangle}) {
        Button.SetKind(Kind);
        TSpeedButtonNewObject &Shape = *Button.GlyphObject();
        int Number = 20;
        // The fields get different numbers, 21 to 30, so that two fields swapped in Save or Load
        // would show.
        for (int *Field : {&Shape.SizeX, &Shape.SizeY, &Shape.PositionX, &Shape.PositionY, &Shape.AlignmentX,
                           &Shape.AlignmentY, &Shape.UpCanvas.Pen.Width, &Shape.DownCanvas.Pen.Width,
                           &Shape.DisableCanvas.Pen.Width, &Shape.ExclusiveCanvas.Pen.Width})
            *Field = ++Number;
        Shape.ScaleX = Shape.ScaleY = false;
        if (auto *Arrow = dynamic_cast<TSpeedButtonNewArrow *>(&Shape))
            Arrow->ArrowType = Arrow->Direction = 2;
        if (auto *Triangle = dynamic_cast<Tqrv_SpeedButtonTriangle *>(&Shape))
            Triangle->Direction = 2;
        const QByteArray Stored = Save(Button);

        TSpeedButtonNew Read;
        // The kind is set by hand before Load, whereas Assign below brings it along from the other
        // button.
        Read.SetKind(Kind);
        TReader Reader(Stored);
        EXPECT_TRUE(Read.Load(Reader));
        // Comparing the bytes of a second Save covers the stored fields without naming them again.
        EXPECT_EQ(Save(Read), Stored);
        TSpeedButtonNew Copy;
        Copy.Assign(Button);
        EXPECT_EQ(Save(Copy), Stored);

        // Three bytes are missing at the end, and Load has to report this by its result.
        TReader Cut(Stored.first(Stored.size() - 3));
        EXPECT_FALSE(Read.Load(Cut));
    }
}

TEST(SpeedButton, DrawsItsShapeForEachState)
{
    TSpeedButtonNew Button;
    Button.resize(60, 40);
    Button.SetGroupIndex(1);
    Button.SetKind(qrv_sbTriangle);
    TSpeedButtonNewObject &Shape = *Button.GlyphObject();
    Shape.SizeX = Shape.SizeY = 20;
    Shape.PositionX = Shape.PositionY = 20;
    Shape.UpCanvas.Brush.Color = clRed;
    Shape.DownCanvas.Brush.Color = clYellow;
    Shape.DisableCanvas.Brush.Color = clSilver;
    Shape.ExclusiveCanvas.Brush.Color = clBlue;
    const auto Color = [&] {
        const QImage Painted = Button.grab().toImage();
        // The picture is in device pixels, so the point is scaled; with a ratio of 2 it is (40,
        // 40).
        return Painted.pixelColor(QPoint(20, 20) * Painted.devicePixelRatio());
    };

    EXPECT_EQ(Color(), ToQColor(clRed));
    QTest::mousePress(&Button, Qt::LeftButton);
    EXPECT_EQ(Color(), ToQColor(clYellow));
    QTest::mouseRelease(&Button, Qt::LeftButton);
    // The button is in a group and stays down after the release. That state has its own canvas,
    // different from the one while the mouse is held.
    EXPECT_EQ(Color(), ToQColor(clBlue));
    Button.setEnabled(false);
    // The button is still down, but being disabled goes first.
    EXPECT_EQ(Color(), ToQColor(clSilver));
}
