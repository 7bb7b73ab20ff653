/*
 * Registers four framework classes by type, with one RegisterClass call for each.
 */
#include "qrv_RegisterClasses.h"

#include "qrv_History.h"

void RegisterFrameworkClasses()
{
    RegisterClass<Tqrv_Persistent>();
    RegisterClass<Tqrv_ClassString>();
    RegisterClass<Tqrv_ClassInteger>();
    RegisterClass<THistoryListItem>();
}
