#include "qrv_FormContent.h"

#include "qrv_FormUtils.h"
#include "qrv_WindowSize.h"

namespace {

// Tells the window's layout at once of every change, as a layout within it would.
class TOkno : public QGridLayout {
public:
    TOkno(Tqrv_FormContent &AContent, QWidget *AControl) : QGridLayout(AControl), FContent(AContent) {}

    void invalidate() override
    {
        QGridLayout::invalidate();
        FContent.updateGeometry();
    }

private:
    Tqrv_FormContent &FContent;
};

} // namespace

Tqrv_FormContent::Tqrv_FormContent()
{
    setFrameShape(QFrame::NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Preferred);
    viewport()->setObjectName({}); // the keys of the window's texts know nothing of it
    setWidgetResizable(true);
    setWidget(new QWidget);
    Okno = new TOkno(*this, widget());
}

// What the window's other parts leave on the monitor.
QSize Tqrv_FormContent::Room() const
{
    const QLayout &Layout = *window()->layout();
    QSize Room = GetRoomOnMonitor(*window()).shrunkBy(Layout.contentsMargins());
    if (const QWidget *Menu = Layout.menuBar())
        Room.rheight() -= Menu->sizeHint().height();
    for (int i = 0; i < Layout.count(); ++i)
        if (QLayoutItem *Item = Layout.itemAt(i); Item->widget() != this && !Item->isEmpty())
            Room.rheight() -= Item->sizeHint().height() + Layout.spacing();
    return Room;
}

QSize Tqrv_FormContent::Limited(const QSize &ASize) const
{
    return FitWithScrollBars(*this, ASize, Room());
}

QSize Tqrv_FormContent::sizeHint() const
{
    Okno->activate(); // or the layouts in it may still have their old size
    return Limited(Okno->totalSizeHint());
}

int Tqrv_FormContent::heightForWidth(int AWidth) const
{
    return std::min(Okno->totalHeightForWidth(AWidth), Room().height());
}
