#pragma once

#include <QStringList>

// Makes the element library of its sources in Prvky. Throws a std::exception for an element with a mistake.
void BuildElementLibrary(const QString &AFileName, const QStringList &ASources);
