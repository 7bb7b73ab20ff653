#include "TestMain.h"

int main(int argc, char **argv)
{
    return TestMain(argc, argv, nullptr);
}
