#pragma once

class QApplication;

// Runs the program from start-up until its main window closes; returns the exit code.
int RunProgram(QApplication &Application);
