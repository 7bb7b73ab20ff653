/*
 * Tests a gauge through its value, its change reports, its painting and the mouse. Most checks
 * follow the call directly, so the gauge must have done its work before the setter returns.
 */
#include "Drggauge.h"

#include "Font.h"
#include "TestMain.h"

#include <gtest/gtest.h>
#include <QGridLayout>
#include <QTest>

TEST(Gauge, KeepsItsValueInRange)
{
    TDragGauge Gauge;
    QList<double> Changes;
    Gauge.OnChange = [&](double AValue) { Changes.append(AValue); };
    // 150 is cut to 100 and the second 100 reports nothing; -5 becomes 0. NaN also ends as 0 and
    // is reported although the value was 0 already. The later cut to 50 by SetMaxValue isn't
    // reported.
    for (double Value : {150.0, 100.0, -5.0, std::nan("")})
        Gauge.SetCurValue(Value);
    Gauge.AddProgress(60);
    Gauge.SetMaxValue(50);
    EXPECT_EQ(Gauge.GetCurValue(), 50);
    EXPECT_EQ(Changes, QList<double>({100, 0, 0, 60}));
}

TEST(Gauge, LetsEventsThrough)
{
    TDragGauge Gauge;
    bool Stopped = false;
    QTimer::singleShot(0, [&] { Stopped = true; });
    int Steps = 0;
    // The loop itself doesn't return to the event loop, so the timer can fire only if AddProgress
    // handles events. The limit of 100 ends a failing run.
    for (; !Stopped && Steps < 100; ++Steps)
        Gauge.AddProgress(0.01);
    EXPECT_LT(Steps, 100);
}

TEST(Gauge, PaintsEveryNewPercent)
{
    struct TPainted : TDragGauge {
        void paintEvent(QPaintEvent *AEvent) override
        {
            TDragGauge::paintEvent(AEvent);
            Value = GetCurValue();
        }
        double Value = -1;
    } Gauge;
    Gauge.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&Gauge));
    for (double Value : {99.0, 99.6, 100.0}) {
        Gauge.SetCurValue(Value);
        // No wait stands here: the painting must happen inside SetCurValue. Whole percents are
        // compared, so 99.6 may still show the painting of 99.
        EXPECT_EQ(int(Gauge.Value), int(Value));
    }
}

TEST(Gauge, TheUserSetsItWhenAllowed)
{
    TDragGauge Gauge;
    Gauge.resize(200, 20);
    QTest::mousePress(&Gauge, Qt::LeftButton, {}, {98, 5});
    EXPECT_EQ(Gauge.GetCurValue(), 50);
    QTest::mouseRelease(&Gauge, Qt::LeftButton, {}, {98, 5});
    Gauge.AllowUserDrag = false;
    QTest::mouseClick(&Gauge, Qt::LeftButton, {}, {20, 5});
    EXPECT_EQ(Gauge.GetCurValue(), 50);
}

TEST(Gauge, Looks)
{
    QWidget Window;
    auto *Grid = new QGridLayout(&Window);
    for (TBorderStyle Border : {bsSimple, bsComplex})
        for (int Value : {0, 20, 49, 50, 100}) {
            auto *Gauge = new TDragGauge;
            Gauge->BorderStyle = Border;
            Gauge->BarColor = clNavy;
            SetFont(Gauge, {.Color = clWhite, .Style = fsBold});
            if (Border == bsSimple)
                Gauge->TextStyle = tsNumbers;
            Gauge->SetCurValue(Value);
            Grid->addWidget(Gauge, Value, Border);
            const QImage Painted = Gauge->grab().toImage();
            int Filled = 0;
            // Counts the navy pixels of one row near the top; their share must match the value, so
            // 20 allows 17 to 23 percent.
            for (int X = 0; X < Painted.width(); ++X)
                Filled += Painted.pixelColor(X, 3) == ToQColor(clNavy);
            EXPECT_NEAR(Filled * 100.0 / Painted.width(), Value, 3) << Border;
        }
    SavePicture(Window, "Gauge");
}
