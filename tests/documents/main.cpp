/*
 * Hands TestMain the function that registers the classes these tests need.
 */
#include "DruhyKomor.h"
#include "RegisterClasses.h"
#include "TestMain.h"

static void RegisterClasses()
{
    RegisterModelClasses();
    RegistrujDruhyKomor();
}

int main(int argc, char **argv)
{
    return TestMain(argc, argv, RegisterClasses);
}
