#include "Wait.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <QTimer>
#include <QWidget>

static bool IsUserInterfaceThread()
{
    return qobject_cast<QApplication *>(QCoreApplication::instance()) &&
           QThread::currentThread() == QCoreApplication::instance()->thread();
}

// A modal window that is never on the screen: Qt then keeps the user's input from all that were there before.
static std::shared_ptr<QWidget> ShowBlocker()
{
    auto Blocker = std::make_shared<QWidget>();
    Blocker->setAttribute(Qt::WA_DontShowOnScreen);
    Blocker->setWindowModality(Qt::ApplicationModal);
    Blocker->show();
    return Blocker;
}

TWait::TWait()
{
    static std::weak_ptr<QWidget> Present;
    if (!IsUserInterfaceThread())
        return;
    FBlocker = Present.lock();
    if (!FBlocker)
        Present = FBlocker = ShowBlocker();
}

void TWait::ProcessEvents()
{
    if (IsUserInterfaceThread())
        QCoreApplication::processEvents();
}

bool TWait::Until(const std::function<bool()> &ADone, int AMilliseconds)
{
    constexpr int Step = 10; // what is waited for need not send an event
    const QDeadlineTimer End(AMilliseconds);
    while (!ADone()) {
        if (End.hasExpired())
            return false;
        if (IsUserInterfaceThread()) {
            QTimer::singleShot(Step, [] {});
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        } else {
            QThread::msleep(Step);
        }
    }
    return true;
}
