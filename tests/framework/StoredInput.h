#pragma once

#include <QByteArray>

// Loads bytes that nobody can trust with one of the list loaders: the first byte chooses it, the second one
// the file version. What was loaded must come back the same when saved and loaded again; False if not.
bool LoadStoredInput(const QByteArray &AInput);
