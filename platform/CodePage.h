#pragma once

#include <QByteArray>
#include <QString>

// The ANSI code page of the program's files: windows-1250.
QString TextFromAnsi(QByteArrayView ABytes);
QByteArray TextToAnsi(const QString &AText); // "?" for a letter that the code page lacks
