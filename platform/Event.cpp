/*
 * Brings errors from catch blocks to the user, and runs delayed actions. ReportException logs at
 * once and queues the message for the application's thread. TDelayedEvent filters the whole
 * program's events while its timer runs; the timeout and Finish both lead to Run.
 */
#include "Event.h"

#include "UserInterface.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QPointer>
#include <QSet>

static QString ReasonOfException()
{
    try {
        // Needs an exception that is being handled: without one, this ends the program.
        throw;
    } catch (const std::exception &E) {
        return QString::fromUtf8(E.what());
    } catch (...) {
        return "Neznámá chyba";
    }
}

void ReportException(bool AOnce) noexcept
{
    const QString Reason = ReasonOfException();
    TUserInterface::Get().WriteError(Reason);
    if (!qApp)
        return;
    const auto Tell = [Reason, AOnce] { // runs on the thread of the windows
        static QSet<QString> Told;
        if (AOnce && Told.contains(Reason))
            return;
        // Remembered without AOnce too, so a later call with it stays silent.
        Told.insert(Reason);
        TUserInterface::Get().MessageMovieDlg(Reason, mtError, mbCancel);
    };
    QMetaObject::invokeMethod(qApp, Tell, Qt::QueuedConnection);
}

TDelayedEvent::TDelayedEvent(std::function<void()> AAction) : FAction(std::move(AAction))
{
    FTimer.setSingleShot(true);
    QObject::connect(&FTimer, &QTimer::timeout, &FTimer, [this] { Run(); });
}

void TDelayedEvent::Run()
{
    qApp->removeEventFilter(this);
    const auto Action = FAction; // which may delete the control, and this with it
    Action();
}

void TDelayedEvent::Start(int AMilliseconds)
{
    FTimer.start(AMilliseconds);
    qApp->installEventFilter(this);
    // The timer runs even for 0, because Finish does nothing without it.
    if (AMilliseconds <= 0)
        Finish();
}

void TDelayedEvent::Finish()
{
    if (!FTimer.isActive())
        return;
    FTimer.stop();
    Run();
}

static bool IsCommand(const QEvent &AEvent)
{
    if (AEvent.type() != QEvent::ShortcutOverride) // comes before the key does anything
        return AEvent.type() == QEvent::MouseButtonPress;
    const auto &Key = static_cast<const QKeyEvent &>(AEvent);
    return Key.modifiers() & (Qt::ControlModifier | Qt::AltModifier) ||
           (Key.key() >= Qt::Key_F1 && Key.key() <= Qt::Key_F35);
}

bool TDelayedEvent::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    const QPointer<QObject> Receiver = AReceiver;
    if (IsCommand(*AEvent))
        Finish();
    // The action may have deleted the receiver, and then the event must go no further. It may have
    // deleted this too, so only the local pointer is read.
    return !Receiver;
}
