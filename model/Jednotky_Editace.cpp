#include "Jednotky.h"

TVysledekUpravy TJednotka::VlozKomoru(TDruhElementu, int, TKomora *, TMistoPripojeni, bool)
{
    return TVysledekUpravy::NeniCoVlozit;
}

TVysledekUpravy TJednotka::PresunKomoru(TKomora *, TKomora *, TMistoPripojeni)
{
    return TVysledekUpravy::Hotovo;
}

TVysledekUpravy TJednotka::EditujAktivniKomoru()
{
    return TVysledekUpravy::NicAktivni;
}

std::unique_ptr<TKomora> TJednotka::VyjmiKomoru(TKomora *AKomora, bool)
{
    return SeznamKomor.VyjmiKomoru(AKomora);
}

void TJednotka::OdstranAktivniKomoru() {}

void TJednotka::OdstranPrechody() {}

void TJednotka::OdstranVsechnyKomory() {}

void TJednotka::ZmenSmerVzduchu(bool, bool) {}

void TJednotka::ZmenSmerVzduchu(TKomora *, TMistoPripojeni, bool) {}

void TJednotka::ZrcadloveOtoc() {}

void TJednotka::ZmenPrivodOdvod(TZmenaVetve) {}

bool TJednotka::PosunKurzor(TMistoPripojeni)
{
    return false;
}

QString TJednotka::TextChyby(TVysledekUpravy)
{
    return {};
}
