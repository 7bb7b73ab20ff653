/*
 * Reports a failed check on standard error, then throws its text; a QString is converted only on
 * failure.
 */
#include "Ensure.h"

#include <cstdio>
#include <stdexcept>

void Ensure(bool Condition, const char *Text)
{
    if (Condition)
        return;
    std::fprintf(stderr, "Navrhar-S: %s\n", Text);
    throw std::logic_error(Text);
}

void Ensure(bool Condition, const QString &Text)
{
    if (!Condition)
        Ensure(false, Text.toUtf8().constData());
}
