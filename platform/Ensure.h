#pragma once

#include <QString>

// Checks what only a mistake of ours can break, in the released program too: a line on standard error
// and a std::logic_error, which ends at the event that began the operation.
void Ensure(bool Condition, const char *Text);
void Ensure(bool Condition, const QString &Text);
