#include "_Kom_005_ChladicPrimyVyparnik.h"

TFKomoraChladicPrimyVyparnik::TFKomoraChladicPrimyVyparnik()
{
    setWindowTitle("Přímý výparník");
    PridejFrame(FramePrimyVyparnikChladivo, Uprostred);
    PridejFrame(FrameChladic, Uprostred);
    PridejFrame(FrameKompaktVertikalni, Uprostred);
    PridejFrame(FrameCela, Uprostred);
    Uprostred->addStretch(1);
}
