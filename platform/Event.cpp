#include "Event.h"

#include "UserInterface.h"

#include <QCoreApplication>
#include <QSet>

static QString ReasonOfException()
{
    try {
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
    const auto Action = FAction; // which may delete the control, and this with it
    Action();
}

void TDelayedEvent::Start(int AMilliseconds)
{
    FTimer.start(AMilliseconds);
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
