#pragma once

#include <QStringList>

// Makes the element library of its sources, see Prvky/README.md. Throws a std::exception for one that fails.
void BuildElementLibrary(const QString &AFileName, const QStringList &ASources);
