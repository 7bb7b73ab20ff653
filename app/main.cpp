#include "Program.h"

#include <QApplication>

int main(int argc, char **argv)
{
    QApplication Application(argc, argv);
    return RunProgram(Application);
}
