/*
 * Steps through a strip of frames by a timer and paints the part of the bitmap that belongs to the
 * current frame. Play state and interval both lead to StartTimer, which alone starts or stops the
 * timer. Each tick goes through SetFrame, so listeners hear of timed and requested changes alike.
 */
#include "Cianimat.h"

#include "Canvas.h"

#include <QPointer>

TciAnimated::TciAnimated()
{
    setFixedSize(30, 30);
    FTimer.callOnTimeout(this, [this] { NextFrame(); });
}

void TciAnimated::SetBitMap(const QImage &ABitMap)
{
    FBitMap = ABitMap;
    const int Height = int(FBitMap.deviceIndependentSize().height());
    setFixedHeight(Height > 0 ? Height : 30);
    update();
}

void TciAnimated::PlaySquares(const QImage &ABitMap)
{
    SetBitMap(ABitMap);
    setFixedWidth(height());
    // A bitmap of 240 x 30 gives 8 frames. The inner limit avoids a division by zero for an empty
    // image, the outer one keeps the count fit for the modulo in SetFrame.
    FrameCount = std::max(1, ABitMap.width() / std::max(1, ABitMap.height()));
    SetFrame(0);
    SetPlay(true);
}

void TciAnimated::SetInterval(int AMilliseconds)
{
    if (AMilliseconds == FInterval)
        return;
    FInterval = AMilliseconds;
    StartTimer();
}

void TciAnimated::SetPlay(bool APlay)
{
    if (APlay == FPlay)
        return;
    FPlay = APlay;
    StartTimer();
}

void TciAnimated::StartTimer()
{
    if (FPlay && FInterval > 0)
        FTimer.start(FInterval);
    else
        FTimer.stop();
}

void TciAnimated::SetFrame(int AFrame)
{
    // With 8 frames, 10 becomes 2, and -1, the step back from the first frame, becomes 7.
    const int Frame = AFrame < 0 ? FrameCount - 1 : AFrame % FrameCount;
    if (Frame == FFrame)
        return;
    FFrame = Frame;
    update();
    OnChangeFrame();
}

void TciAnimated::NextFrame()
{
    // A handler of OnChangeFrame may delete the control. The pointer is then null and no member is
    // touched after SetFrame.
    const QPointer<QWidget> This = this;
    SetFrame(FFrame + (Reverse ? -1 : 1));
    if (This && !Loop && FFrame == (Reverse ? 0 : FrameCount - 1))
        SetPlay(false);
}

void TciAnimated::SetTransparentColor(TColor AColor)
{
    FTransparentColor = AColor;
    update();
}

void TciAnimated::paintEvent(QPaintEvent *)
{
    TCanvas Canvas(this);
    if (FBitMap.isNull()) {
        Canvas.FillRect(rect());
        return;
    }
    const double Scale = FBitMap.devicePixelRatio();
    // The control measures in logical pixels, the bitmap in its own: at a ratio of 2 and a width
    // of 30, frame 2 starts at 120.
    const QRect Source(QPoint(int(FFrame * width() * Scale), 0), size() * Scale);
    QImage Frame = FBitMap.copy(Source);
    if (FTransparentColor >= 0)
        Frame.setAlphaChannel(Frame.createMaskFromColor(ToQColor(FTransparentColor).rgb(), Qt::MaskOutColor));
    Canvas.StretchDraw(rect(), Frame);
}
