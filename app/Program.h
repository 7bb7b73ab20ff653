#pragma once

#include <QStringList>

// Runs the program from its start until the main window closes; returns the exit code, which is 1 when a
// table of the catalogue is missing. The settings lie beside the program's file.
int ProgramMain(const QString &ASouborProgramu, const QStringList &AParametry);
