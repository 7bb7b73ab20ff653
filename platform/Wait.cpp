/*
 * Keeps events running during a wait, while an application-wide event filter holds back input to
 * windows that were already open. The first wait on the user interface thread makes the filter and
 * waits inside it share it. The end of the last one removes it and posts the kept keys and mouse
 * releases again. On other threads there is no filter, and waiting is sleeping between checks.
 */
#include "Wait.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QEvent>
#include <QPointer>
#include <QThread>
#include <QTimer>
#include <QWindow>

static bool IsUserInterfaceThread()
{
    return qobject_cast<QApplication *>(QCoreApplication::instance()) &&
           QThread::currentThread() == QCoreApplication::instance()->thread();
}

namespace {

// Keeps the user's input from the windows that are open when it is made.
class TInputGate : public QObject {
public:
    TInputGate()
    {
        for (QWindow *Window : QGuiApplication::topLevelWindows())
            if (Window->isVisible())
                FClosed.append(Window);
        // On the application object the filter sees an event before the window does, and so before
        // the window hands it on to a widget.
        qApp->installEventFilter(this);
    }

    ~TInputGate() override
    {
        // Posted in the order they came. postEvent takes ownership, hence the release; events of a
        // window destroyed meanwhile are dropped.
        for (auto &[Window, Event] : FKept)
            if (Window)
                QCoreApplication::postEvent(Window, Event.release());
    }

    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override
    {
        auto *Window = qobject_cast<QWindow *>(AReceiver);
        if (!Window || !FClosed.contains(Window))
            return false;
        switch (AEvent->type()) {
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonDblClick:
            FClicked = true;
            return true;
        case QEvent::MouseButtonRelease: // of a press that led to this wait, by leaving an edit
        case QEvent::KeyPress:
        case QEvent::KeyRelease:
            if (!FClicked) // after a refused click they would go to the wrong field
                FKept.emplace_back(Window, AEvent->clone());
            return true;
        case QEvent::ShortcutOverride: // accepted: no shortcut is looked for
            AEvent->accept();
            return true;
        case QEvent::MouseMove:
        case QEvent::Wheel:
        case QEvent::TouchBegin:
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
        case QEvent::DragEnter:
        case QEvent::Drop:
        case QEvent::Close:
            AEvent->ignore();
            return true;
        default:
            return false;
        }
    }

private:
    QList<QPointer<QWindow>> FClosed;
    std::vector<std::pair<QPointer<QWindow>, std::unique_ptr<QEvent>>> FKept;
    bool FClicked = false;
};

} // namespace

TWait::TWait()
{
    // Weak, so that the waits alone keep the gate alive. Only the user interface thread gets past
    // the check below, so no lock is needed.
    static std::weak_ptr<QObject> Present;
    if (!IsUserInterfaceThread())
        return;
    FInputGate = Present.lock();
    if (!FInputGate)
        Present = FInputGate = std::make_shared<TInputGate>();
}

void TWait::ProcessEvents()
{
    if (IsUserInterfaceThread())
        QCoreApplication::processEvents();
}

bool TWait::Until(const std::function<bool()> &ADone, int AMilliseconds)
{
    constexpr int Step = 10; // what is waited for need not send an event
    // -1 never expires. With 0, ADone is still asked once.
    const QDeadlineTimer End(AMilliseconds);
    while (!ADone()) {
        if (End.hasExpired())
            return false;
        if (IsUserInterfaceThread()) {
            // Wakes the call below after 10 ms when no other event comes, so that ADone is asked
            // again.
            QTimer::singleShot(Step, [] {});
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        } else {
            QThread::msleep(Step);
        }
    }
    return true;
}
