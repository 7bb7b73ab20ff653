#include "qrv_RegisterClasses.h"

#include "qrv_Persistent.h"

void RegisterFrameworkClasses()
{
    RegisterClass<Tqrv_Persistent>();
    RegisterClass<Tqrv_ClassString>();
    RegisterClass<Tqrv_ClassInteger>();
}
