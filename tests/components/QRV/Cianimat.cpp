/*
 * Tests an animated picture control on a strip of four plain frames, 20 pixels wide. The fixture's
 * handler appends the current frame at each reported change, so the tests read the sequence from
 * Frames.
 */
#include "Cianimat.h"

#include <gtest/gtest.h>
#include <QTest>

// Four frames: red, blue, white and black.
static QImage Strip()
{
    QImage Bitmap(80, 10, QImage::Format_RGB32);
    for (int X = 0; X < 80; ++X)
        for (int Y = 0; Y < 10; ++Y)
            Bitmap.setPixelColor(X, Y, QList<QColor>{Qt::red, Qt::blue, Qt::white, Qt::black}[X / 20]);
    return Bitmap;
}

class Animation : public testing::Test {
protected:
    Animation()
    {
        Animated.setFixedWidth(20);
        Animated.SetBitMap(Strip());
        Animated.FrameCount = 4;
        Animated.OnChangeFrame = [this] { Frames.append(Animated.GetFrame()); };
    }

    TciAnimated Animated;
    QList<int> Frames;
};

TEST_F(Animation, FramesRepeat)
{
    // Frame 0 is current already and reports nothing, -1 wraps to 3, 6 wraps to 6 - 4 = 2, and the
    // repeated 2 is silent again.
    for (int Frame : {0, -1, 6, 2, 3})
        Animated.SetFrame(Frame);
    EXPECT_EQ(Frames, QList({3, 2, 3}));
    Animated.SetBitMap({});
    EXPECT_EQ(Animated.height(), 30);
    EXPECT_EQ(Animated.width(), 20);
}

TEST_F(Animation, ShowsAFrameInItsOwnSize)
{
    EXPECT_EQ(Animated.height(), 10);
    Animated.SetFrame(1);
    EXPECT_EQ(Animated.grab().toImage().pixelColor(19, 5), QColor(Qt::blue));
    Animated.SetFrame(2);
    // Frame 2 is the white one, so the window colour must show through.
    Animated.SetTransparentColor(clWhite);
    EXPECT_EQ(Animated.grab().toImage().pixelColor(5, 5), Animated.palette().color(QPalette::Window));
    QImage Fine = Strip().scaled(160, 20); // for a screen with finer pixels
    Fine.setDevicePixelRatio(2);
    Animated.SetBitMap(Fine);
    Animated.SetFrame(3);
    EXPECT_EQ(Animated.size(), QSize(20, 10));
    EXPECT_EQ(Animated.grab().toImage().pixelColor(1, 5), QColor(Qt::black));
}

TEST_F(Animation, StopsAtTheEndWithoutLoop)
{
    const struct {
        bool Reverse;
        // The cases depend on their order: the reverse run starts at frame 3, where the forward
        // run stopped.
        QList<int> Frames;
    } Cases[] = {{false, {1, 2, 3}}, {true, {2, 1, 0}}};
    Animated.Loop = false;
    for (const auto &Case : Cases) {
        Frames.clear();
        Animated.Reverse = Case.Reverse;
        // An interval of 0 holds the picture still even while it plays.
        Animated.SetInterval(0);
        Animated.SetPlay(true);
        QTest::qWait(10);
        EXPECT_TRUE(Frames.isEmpty());
        Animated.SetInterval(1);
        EXPECT_TRUE(QTest::qWaitFor([&] { return !Animated.GetPlay(); }));
        EXPECT_EQ(Frames, Case.Frames);
    }
}
