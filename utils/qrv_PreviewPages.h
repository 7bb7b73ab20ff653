#pragma once

#include "qrv_Component.h"
#include "qrv_OutputPreview.h"

#include <QAbstractScrollArea>

// Shows pages of a preview, one or several at a time, as high as the control or enlarged.
class Tqrv_PreviewPages : public QAbstractScrollArea, public Tqrv_Component {
public:
    Tqrv_PreviewPages();

    void SetPreview(std::shared_ptr<const Tqrv_OutputPreview> APreview);
    void SetFirstPage(int APage); // from 1
    int GetFirstPage() const { return FFirstPage; }
    int GetLastPage() const; // of those that have a place now, whether they are there or not

    static constexpr int MinZoom = -2; // four pages; -1 shows two
    static constexpr int MaxZoom = 6;
    void SetZoom(int AZoom); // 0 fits one page into the control
    int GetZoom() const { return FZoom; }

    QSize sizeHint() const override { return {640, 620}; }

protected:
    void paintEvent(QPaintEvent *AEvent) override;
    void resizeEvent(QResizeEvent *AEvent) override;

private:
    struct TPlace {
        std::shared_ptr<const Tqrv_OutputPage> Page;
        QRect Rect;
    };
    void Arrange();
    QSize PlacePages(int AHeight);

    std::shared_ptr<const Tqrv_OutputPreview> FPreview;
    int FFirstPage = 1;
    int FZoom = 0;
    std::vector<TPlace> FPlaces; // on the scrolled surface
};
