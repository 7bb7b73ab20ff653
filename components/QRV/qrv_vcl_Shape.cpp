/*
 * Draws a rectangle round sibling controls chosen by Tag or TagString. Both ways end in SetFramed,
 * which moves the event filter from the old controls to the new ones and places the frame. From
 * then on, their moves and resizes place it again.
 */
#include "qrv_vcl_Shape.h"

#include "qrv_FormUtils.h"

#include <QMouseEvent>

// AField picks the member to compare, so one search serves both tags. Siblings that are no
// Tqrv_Component are passed over; the shape has tags itself and must not frame itself.
template<class T>
static QList<QPointer<QWidget>> SiblingsWith(const QWidget *AShape, T Tqrv_Component::*AField,
                                             const T &AValue)
{
    QList<QPointer<QWidget>> Result;
    for (QWidget *Control : GetChildControls(AShape->parentWidget(), /*ARecursive=*/false))
        if (auto *Component = dynamic_cast<Tqrv_Component *>(Control);
            Component && Control != AShape && Component->*AField == AValue)
            Result.append(Control);
    return Result;
}

void Tqrv_vcl_Shape::SetTagRadioItemIndex(int ATag)
{
    const auto Siblings = SiblingsWith(this, &Tqrv_Component::Tag, ATag);
    if (!Siblings.isEmpty())
        SetFramed(Siblings);
}

void Tqrv_vcl_Shape::SetTagStringRadioItemIndex(const QString &ATagString)
{
    // A search for an empty string would frame the siblings whose TagString is empty.
    if (ATagString.isEmpty())
        SetFramed({});
    else
        SetFramed(SiblingsWith(this, &Tqrv_Component::TagString, ATagString));
    setVisible(!FFramed.isEmpty());
}

void Tqrv_vcl_Shape::SetFramed(const QList<QPointer<QWidget>> &AControls)
{
    // A control deleted meanwhile has left a null pointer here.
    for (QWidget *Control : FFramed)
        if (Control)
            Control->removeEventFilter(this);
    FFramed = AControls;
    for (QWidget *Control : FFramed)
        Control->installEventFilter(this);
    PlaceRoundFramed();
}

void Tqrv_vcl_Shape::PlaceRoundFramed()
{
    QRect Framed;
    for (const QWidget *Control : FFramed)
        if (Control)
            Framed |= Control->geometry();
    // Controls from 10 to 59 across, with edges of 1, give a frame from 9 to 61. With nothing to
    // frame, the old place stays.
    if (!Framed.isNull())
        setGeometry(Framed.adjusted(-ShapeCursorEdgeLeft, -ShapeCursorEdgeTop, ShapeCursorEdgeRight + 1,
                                    ShapeCursorEdgeBottom + 1));
}

bool Tqrv_vcl_Shape::eventFilter(QObject *, QEvent *AEvent)
{
    if (AEvent->type() == QEvent::Move || AEvent->type() == QEvent::Resize)
        PlaceRoundFramed();
    return false;
}

void Tqrv_vcl_Shape::mousePressEvent(QMouseEvent *AEvent)
{
    FKlik.Stiskni(*AEvent);
}

void Tqrv_vcl_Shape::mouseReleaseEvent(QMouseEvent *AEvent)
{
    if (FKlik.Pust(*AEvent, *this))
        OnClick();
}

void Tqrv_vcl_Shape::mouseDoubleClickEvent(QMouseEvent *AEvent)
{
    if (AEvent->button() == Qt::LeftButton)
        OnDblClick();
}

void Tqrv_vcl_Shape::paintEvent(QPaintEvent *)
{
    TCanvas Canvas(this);
    Canvas.Pen = Pen;
    Canvas.Brush = Brush;
    // Only the canvas turns silver; Pen keeps its colour for when the shape is enabled again.
    if (!isEnabled())
        Canvas.Pen.Color = clSilver;
    // A width of 3 gives Edge 1 and a rectangle from 1 to width() - 1.
    const int Edge = Pen.Width / 2; // a thick line lies on both sides of its path
    Canvas.Rectangle(Edge, Edge, width() + 1 - Pen.Width + Edge, height() + 1 - Pen.Width + Edge);
}
