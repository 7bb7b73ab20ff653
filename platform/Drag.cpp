#include "Drag.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPointer>

namespace {

struct TPlace {
    TDragTarget *Target = nullptr;
    QPoint Point = {}; // in the target
};

TPlace FindPlace(const QPoint &AGlobal)
{
    for (QWidget *Control = QApplication::widgetAt(AGlobal); Control; Control = Control->parentWidget())
        if (auto *Target = dynamic_cast<TDragTarget *>(Control))
            return {Target, Control->mapFromGlobal(AGlobal)};
    return {};
}

bool IsLeft(QEvent *AEvent)
{
    return static_cast<QMouseEvent *>(AEvent)->button() == Qt::LeftButton;
}

QPoint GlobalPlace(QEvent *AEvent)
{
    return static_cast<QMouseEvent *>(AEvent)->globalPosition().toPoint();
}

// Takes the user's input from the windows, which get it before their controls.
class TDrag : public QObject {
public:
    TDrag(QWidget &ASource, std::function<void()> AOnEnd)
        : FSource(&ASource),
          FOnEnd(std::move(AOnEnd)),
          FBeganPressed(QGuiApplication::mouseButtons() & Qt::LeftButton),
          FPressed(FBeganPressed)
    {
        QGuiApplication::setOverrideCursor(Qt::ForbiddenCursor);
        qApp->installEventFilter(this);
    }
    ~TDrag() override { QGuiApplication::restoreOverrideCursor(); }

    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override
    {
        if (!AReceiver->isWindowType())
            return false;
        switch (AEvent->type()) {
        case QEvent::MouseMove:
            ShowCursor(GlobalPlace(AEvent));
            return true;
        case QEvent::MouseButtonPress:
            if (!FPressed && IsLeft(AEvent) && !FindPlace(GlobalPlace(AEvent)).Target) {
                End();
                return false; // who clicks elsewhere wants that
            }
            FPressed = FPressed || IsLeft(AEvent);
            return true;
        case QEvent::MouseButtonDblClick:
            return true;
        case QEvent::MouseButtonRelease:
            if (FPressed && IsLeft(AEvent))
                Drop(GlobalPlace(AEvent));
            return !(FBeganPressed && IsLeft(AEvent)); // the control that got the press waits for it
        case QEvent::ShortcutOverride:                 // accepted: no shortcut is looked for
            AEvent->accept();
            return true;
        case QEvent::KeyPress:
            if (static_cast<QKeyEvent *>(AEvent)->key() == Qt::Key_Escape)
                End();
            return true;
        default:
            return false;
        }
    }

private:
    bool IsAccepted(const TPlace &APlace) const
    {
        return FSource && APlace.Target && APlace.Target->DragOver(*FSource, APlace.Point);
    }
    void ShowCursor(const QPoint &AGlobal)
    {
        QGuiApplication::changeOverrideCursor(IsAccepted(FindPlace(AGlobal)) ? Qt::DragMoveCursor
                                                                             : Qt::ForbiddenCursor);
    }
    void Drop(const QPoint &AGlobal);
    void End(const TPlace &APlace = {});

    QPointer<QWidget> FSource;
    std::function<void()> FOnEnd;
    bool FBeganPressed;
    bool FPressed;
};

std::unique_ptr<TDrag> Present;

// Waits until the event is over: what is dropped may open a window, which needs the mouse. Until then the
// drag goes on, or the second click of a double one would open another window below that.
void TDrag::Drop(const QPoint &AGlobal)
{
    QMetaObject::invokeMethod(
        this, [this, AGlobal] { End(FindPlace(AGlobal)); }, Qt::QueuedConnection);
}

void TDrag::End(const TPlace &APlace)
{
    const bool Accepted = IsAccepted(APlace);
    const QPointer<QWidget> Source = FSource;
    const auto OnEnd = std::move(FOnEnd);
    Present = nullptr; // and with it this
    if (Accepted && Source)
        APlace.Target->DragDrop(*Source, APlace.Point);
    if (OnEnd)
        OnEnd();
}

} // namespace

void BeginDrag(QWidget &ASource, std::function<void()> AOnEnd)
{
    Present = std::make_unique<TDrag>(ASource, std::move(AOnEnd));
}

bool IsDragging()
{
    return bool(Present);
}
