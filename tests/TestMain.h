#pragma once

class QString;
class QWidget;

// Runs the tests of one folder in a QApplication without a display, which has two monitors all the same.
// RegisterClasses is that of the folder under test; null for a folder without stored classes.
int TestMain(int argc, char **argv, void (*RegisterClasses)());

// For looking at a window: saves it as NAME.png in the folder that the environment variable PICTURES names.
void SavePicture(QWidget &AWindow, const QString &AName);
