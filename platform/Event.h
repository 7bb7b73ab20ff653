#pragma once

#include <concepts>
#include <functional>
#include <QTimer>

// Ends the exception that is being handled: a line in the log at once, and a message box when Qt is back in
// its event loop. For catch blocks. With AOnce the user hears of the same error only once: one in painting
// comes back with every repaint.
void ReportException(bool AOnce = false) noexcept;

// An event of a control: one handler, set by assignment.
//
//     EditVystup->OnValueChange = [this] { EditVystupValueChange(); };
//
// It can be read, taken off with nullptr and put back. Values that the handler may change are references:
// TEvent<bool &>. The handler may replace itself or delete its control, so whoever fires an event checks a
// QPointer before touching `this` again. Exceptions end here, for they must not cross Qt's frames.
template<class... TArgs>
class TEvent {
public:
    TEvent() = default;
    TEvent(std::nullptr_t) {}
    template<std::invocable<TArgs...> THandler>
    TEvent(THandler AHandler) : FHandler(std::move(AHandler))
    {
    }

    explicit operator bool() const { return bool(FHandler); }

    void operator()(TArgs... AArgs) const noexcept
    {
        try {
            if (const auto Handler = FHandler)
                Handler(std::forward<TArgs>(AArgs)...);
        } catch (...) {
            ReportException();
        }
    }

private:
    std::function<void(TArgs...)> FHandler;
};

// An action that waits until the user has been silent for a while. His next click or shortcut does not wait:
// whoever types a number and saves at once wants the new number saved.
class TDelayedEvent : private QObject {
public:
    explicit TDelayedEvent(std::function<void()> AAction);

    void Start(int AMilliseconds); // the silence begins anew; 0 runs the action at once
    void Finish();                 // runs what still waits now, and not again: on leaving and closing
    bool IsWaiting() const { return FTimer.isActive(); }

private:
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override; // of the whole program, while it waits
    void Run();

    QTimer FTimer;
    std::function<void()> FAction;
};
