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
    static QSet<QString> Told;
    const QString Reason = ReasonOfException();
    TUserInterface::Get().WriteError(Reason);
    if (AOnce && Told.contains(Reason))
        return;
    Told.insert(Reason);
    if (qApp)
        QMetaObject::invokeMethod(
            qApp, [Reason] { TUserInterface::Get().MessageMovieDlg(Reason, mtError, mbCancel); },
            Qt::QueuedConnection);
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
