#pragma once

#include <QGridLayout>
#include <QScrollArea>

// What a window shows above its buttons. On a monitor that is too small for the window, this scrolls, and the
// buttons stay.
class Tqrv_FormContent : public QScrollArea {
public:
    Tqrv_FormContent();

    QGridLayout *Okno;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return Limited(Okno->totalMinimumSize()); }
    bool hasHeightForWidth() const override { return Okno->hasHeightForWidth(); }
    int heightForWidth(int AWidth) const override;

private:
    QSize Room() const;
    QSize Limited(const QSize &ASize) const;
};
