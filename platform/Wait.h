#pragma once

#include <functional>
#include <memory>

class QObject;

// Lets events go on while the program works or waits for something outside. While one lives, the user's
// input reaches only windows that were opened after it: the wait window and its questions. No second command
// starts meanwhile, and nothing closes.
//
// Who types goes on with the next field without looking, so keys are not lost: they arrive after the wait.
//
// A wait inside another one changes nothing, so every step of a gauge may make its own.
class TWait {
public:
    TWait();

    void ProcessEvents();
    // Waits until ADone answers true; false when the time is up. Without a time it waits for ever.
    bool Until(const std::function<bool()> &ADone, int AMilliseconds = -1);

private:
    std::shared_ptr<QObject> FInputGate;
};
