/*
 * Assembles the direct evaporator's window from refrigerant and cooler frames, sides and outlet.
 */
#include "_Kom_005_ChladicPrimyVyparnik.h"

TFKomoraChladicPrimyVyparnik::TFKomoraChladicPrimyVyparnik()
{
    setWindowTitle("Přímý výparník");
    PridejFrame(FramePrimyVyparnikChladivo, Uprostred);
    PridejFrame(FrameChladic, Uprostred);
    PridejStranyAVytlak();
}
