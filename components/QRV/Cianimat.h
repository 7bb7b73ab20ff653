#pragma once

#include "Colors.h"
#include "Event.h"
#include "qrv_Component.h"

#include <QImage>
#include <QWidget>

// Plays an animation whose frames stand side by side in one bitmap. Each is as large as the control.
class TciAnimated : public QWidget, public Tqrv_Component {
public:
    TciAnimated();

    void SetBitMap(const QImage &ABitMap); // the control becomes as high as the bitmap
    const QImage &GetBitMap() const { return FBitMap; }
    void PlaySquares(const QImage &ABitMap); // whose frames are as wide as high
    int FrameCount = 1;

    // It runs while Play is on and the interval is above 0.
    void SetInterval(int AMilliseconds);
    int GetInterval() const { return FInterval; }
    void SetPlay(bool APlay);
    bool GetPlay() const { return FPlay; }
    bool Loop = true; // otherwise it stops at the last frame
    bool Reverse = false;

    void SetFrame(int AFrame); // from 0, also beyond the last: they repeat
    int GetFrame() const { return FFrame; }
    TEvent<> OnChangeFrame;

    void SetTransparentColor(TColor AColor); // for bitmaps without transparent places; -1 is none
    TColor GetTransparentColor() const { return FTransparentColor; }

    bool IsGraphic() const override { return true; }

protected:
    void paintEvent(QPaintEvent *AEvent) override;

private:
    void NextFrame();
    void StartTimer();

    QImage FBitMap;
    QTimer FTimer;
    int FInterval = 0;
    int FFrame = 0;
    TColor FTransparentColor = -1;
    bool FPlay = false;
};
