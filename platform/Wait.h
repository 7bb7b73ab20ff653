#pragma once

#include <functional>
#include <memory>

class QWidget;

// Lets events go on while the program works or waits for something outside. While one lives, the user's
// input reaches only windows that are shown modally after it: the wait window and its questions. So no
// second command starts meanwhile, and nothing closes.
//
// A wait inside another one changes nothing, so every step of a gauge may make its own.
class TWait
{
public:
    TWait();
    TWait(const TWait &) = delete;
    TWait &operator=(const TWait &) = delete;

    void ProcessEvents();
    // Waits until ADone answers true; false when the time is up. Without a time it waits for ever.
    bool Until(const std::function<bool()> &ADone, int AMilliseconds = -1);

private:
    std::shared_ptr<QWidget> FBlocker;
};
