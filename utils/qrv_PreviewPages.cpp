/*
 * Lays out pages of a preview in a scrolled area and paints them. Each change of the preview,
 * first page, zoom or size goes through Arrange, which works out the page height, has PlacePages
 * set the rectangles in FPlaces and adjusts the scroll bars. Painting only shifts these rectangles
 * by the scrolled distance. A page that gets finished later appears only after Arrange has run
 * again.
 */
#include "qrv_PreviewPages.h"

#include <QPaintEvent>
#include <QScrollBar>

static constexpr struct {
    double Factor; // of the control's height
    // Indexed by the zoom less MinZoom, so there must be one entry for each step from MinZoom to
    // MaxZoom: -2 takes the first, 0 the third.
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
    // With four pages at a time and 3 as the first page, this is 6.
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

void Tqrv_PreviewPages::Arrange()
{
    const auto [Factor, Pages] = Zooms[FZoom - MinZoom];
    // An enlarged page leaves room for both bars, also while they are hidden: a bar that comes and goes with
    // the size of the page would do so without end.
    const QSize Full = maximumViewportSize();
    const QSize Bars(verticalScrollBar()->sizeHint().width(), horizontalScrollBar()->sizeHint().height());
    const QSize Room = Factor > 1 ? Full - Bars : Full;
    // One gap is taken off at the top and one below each row. In a room 620 high a single page
    // gets 604, and each of two rows gets 298: 8 + 298 + 8 + 298 + 8 = 620.
    int Height = int((Room.height() - Gap) * Factor) / (Pages > 2 ? 2 : 1) - Gap;
    QSize All = PlacePages(Height);
    if (Factor == 1 && All.width() > Room.width()) { // whole pages, also in a narrow window
        const int Gaps = Pages > 1 ? 3 * Gap : 2 * Gap;
        // Only the pages shrink, the gaps do not, so these are left out of the proportion. A page
        // 427 wide and 604 high in a room of 300 gets 604 * 284 / 427, that is 401, and fits with
        // its gaps.
        Height = Height * std::max(0, Room.width() - Gaps) / (All.width() - Gaps);
        All = PlacePages(Height);
    }
    for (TPlace &Place : FPlaces)
        Place.Rect.translate(std::max(0, (Room.width() - All.width()) / 2), 0);

    const bool TooWide = All.width() > Room.width();
    // The lower bar takes height away only when it is needed, whereas the width stays that of Room
    // in any case.
    const QSize Visible(Room.width(), TooWide ? Room.height() : Full.height());
    horizontalScrollBar()->setPageStep(Visible.width());
    verticalScrollBar()->setPageStep(Visible.height());
    horizontalScrollBar()->setRange(0, std::max(0, All.width() - Visible.width()));
    verticalScrollBar()->setRange(0, std::max(0, All.height() - Visible.height()));
    viewport()->update();
}

// Two side by side, four in two rows; the height is that of an upright one. Returns the room they take.
QSize Tqrv_PreviewPages::PlacePages(int AHeight)
{
    const int Width = int(std::nearbyint(AHeight * 210 / 297.0));
    QSize All;
    FPlaces.clear();
    for (int i = FFirstPage, X = Gap, Y = Gap; i <= GetLastPage(); ++i) {
        // Pages are finished in order, so the first one missing ends the row. The place shares
        // ownership of its page, which stays valid if the preview is replaced.
        const auto Page = FPreview ? FPreview->GetPage(i) : nullptr;
        if (!Page)
            break;
        // The third page opens the second row, a full upright height lower, even if the pages
        // above it lie on their side.
        if (i == FFirstPage + 2) {
            X = Gap;
            Y += AHeight + Gap;
        }
        const QSize Size = Page->Orientation == poPortrait ? QSize(Width, AHeight) : QSize(AHeight, Width);
        FPlaces.push_back({Page, QRect(QPoint(X, Y), Size)});
        X += Size.width() + Gap;
        // Grows to the right and lower edges including the gap. Without pages the size stays
        // invalid, which Arrange turns into empty scroll ranges.
        All = All.expandedTo({X, Y + Size.height() + Gap});
    }
    return All;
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
        // Keeps a picture that paints beyond its paper off the neighbouring pages; the frame is
        // drawn after the clip has been removed.
        Painter.setClipRect(Place);
        TCanvas(&Painter).StretchDraw(Place, Page->Picture, Page->Size);
        Painter.restore();
        Painter.setPen(Qt::darkGray);
        // Qt draws the right and lower lines one dot past the rectangle, so this frame lies just
        // outside the page on all sides.
        Painter.drawRect(Place.adjusted(-1, -1, 0, 0));
    }
}
