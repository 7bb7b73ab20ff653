#pragma once

#include <QStringList>

// The lines of a table for a test: cells are separated by "|", rows by line ends.
inline QStringList Radky(QString ATabulka)
{
    return ATabulka.replace('|', '\t').split('\n');
}
