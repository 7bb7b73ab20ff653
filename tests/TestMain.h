#pragma once

// Runs the tests of one folder in a QApplication without a display. RegisterClasses is that of the
// folder under test; null for a folder without stored classes.
int TestMain(int argc, char **argv, void (*RegisterClasses)());
