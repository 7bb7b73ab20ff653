#include "Application.h"
#include "Program.h"

int main(int argc, char **argv)
{
    const TApplication Application(argc, argv);
    return ProgramMain(Application.applicationFilePath(), Application.arguments().mid(1));
}
