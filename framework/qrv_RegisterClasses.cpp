/*
 * Registers five classes in one go, each by its type alone through the RegisterClass template.
 */
#include "qrv_RegisterClasses.h"

#include "qrv_History.h"
#include "qrv_UserChoice.h"

void RegisterFrameworkClasses()
{
    RegisterClass<Tqrv_Persistent>();
    RegisterClass<Tqrv_UserChoice>();
    RegisterClass<Tqrv_ClassString>();
    RegisterClass<Tqrv_ClassInteger>();
    RegisterClass<THistoryListItem>();
}
