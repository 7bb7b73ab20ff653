#include "qrv_PreviewPages.h"

#include <QPaintEvent>
#include <QScrollBar>

static constexpr struct {
    double Factor; // of the control's height
    int Pages;
} Zooms[] = {{1, 4}, {1, 2}, {1, 1}, {1.5, 1}, {2, 1}, {2.8, 1}, {4, 1}, {6, 1}, {8, 1}};

static constexpr int Gap = 8; // around the pages

Tqrv_PreviewPages::Tqrv_PreviewPages()
{
    setFocusPolicy(Qt::StrongFocus);
    viewport()->setBackgroundRole(QPalette::Mid);
    viewport()->setAutoFillBackground(true);
    horizontalScrollBar()->setSingleStep(20);
    verticalScrollBar()->setSingleStep(20);
}

void Tqrv_PreviewPages::SetPreview(std::shared_ptr<const Tqrv_OutputPreview> APreview)
{
    FPreview = std::move(APreview);
    Arrange();
}

void Tqrv_PreviewPages::SetFirstPage(int APage)
{
    FFirstPage = APage;
    horizontalScrollBar()->setValue(0);
    Arrange();
}

int Tqrv_PreviewPages::GetLastPage() const
{
    return FFirstPage + Zooms[FZoom - MinZoom].Pages - 1;
}

void Tqrv_PreviewPages::SetZoom(int AZoom)
{
    FZoom = std::clamp(AZoom, MinZoom, MaxZoom);
    Arrange();
}

void Tqrv_PreviewPages::resizeEvent(QResizeEvent *)
{
    Arrange();
}

// Two pages stand side by side, four in two rows.
void Tqrv_PreviewPages::Arrange()
{
    const auto [Factor, Pages] = Zooms[FZoom - MinZoom];
    const int Rows = Pages > 2 ? 2 : 1;
    const QSize Room = viewport()->size();
    const int Height = int((Room.height() - Gap) * Factor) / Rows - Gap;
    const int Width = int(std::nearbyint(Height * 210 / 297.0));

    FPlaces.clear();
    QSize All;
    for (int i = 0, X = Gap, Y = Gap; i < Pages; ++i) {
        const auto Page = FPreview ? FPreview->GetPage(FFirstPage + i) : nullptr;
        if (!Page)
            break;
        if (i == 2) {
            X = Gap;
            Y += Height + Gap;
        }
        const QSize Size = Page->Orientation == poPortrait ? QSize(Width, Height) : QSize(Height, Width);
        FPlaces.push_back({Page, QRect(QPoint(X, Y), Size)});
        X += Size.width() + Gap;
        All = All.expandedTo({X, Y + Size.height() + Gap});
    }
    for (TPlace &Place : FPlaces)
        Place.Rect.translate(std::max(0, (Room.width() - All.width()) / 2), 0);

    horizontalScrollBar()->setRange(0, std::max(0, All.width() - Room.width()));
    horizontalScrollBar()->setPageStep(Room.width());
    verticalScrollBar()->setRange(0, std::max(0, All.height() - Room.height()));
    verticalScrollBar()->setPageStep(Room.height());
    viewport()->update();
}

void Tqrv_PreviewPages::paintEvent(QPaintEvent *AEvent)
{
    QPainter Painter(viewport());
    const QPoint Scrolled(horizontalScrollBar()->value(), verticalScrollBar()->value());
    for (const auto &[Page, Rect] : FPlaces) {
        const QRect Place = Rect.translated(-Scrolled);
        if (!Place.intersects(AEvent->rect()))
            continue;
        Painter.fillRect(Place, Qt::white);
        Painter.save();
        Painter.setClipRect(Place);
        TCanvas(&Painter).StretchDraw(Place, Page->Picture, Page->Size);
        Painter.restore();
        Painter.setPen(Qt::darkGray);
        Painter.drawRect(Place.adjusted(-1, -1, 0, 0));
    }
}
