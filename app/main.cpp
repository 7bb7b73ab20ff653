#include "Application.h"
#include "Program.h"

int main(int argc, char **argv)
{
    TApplication Application(argc, argv);
    return RunProgram(Application);
}
