#pragma once

#include <exception>

namespace vexolan {

// A quantity that is divided by was zero. The setters and the calculation turn it into an error code.
class DivideByZeroException : public std::exception {
public:
    const char *what() const noexcept override { return "Divide by zero exception"; }
};

// The divisor itself, which must not be zero.
inline double Divisor(double Value)
{
    if (Value == 0)
        throw DivideByZeroException();
    return Value;
}

} // namespace vexolan
