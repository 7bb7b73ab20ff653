#pragma once

#include "qrv_Forms.h"

class TCenaPolozka;
class Tqrv_vcl_Edit;
struct TCenaPolozkaHodnoty;

// An item of the specification. It is edited itself, so that its prices follow at once.
class TFPolozkaSpecifikace : public Tqrv_Form {
public:
    explicit TFPolozkaSpecifikace(TCenaPolozka &APolozka);

    void Zapis(); // all edits into the item, but for the price, which it has already

    Tqrv_vcl_Edit *EditCenikID, *EditTyp, *EditNazev, *EditParametry, *EditRabatovaSkupina;
    Tqrv_vcl_Edit *EditRabat, *EditCena, *EditMnozstvi, *EditCenaCelkem, *EditCenaCelkemPoRabatu;
    TButtonNew *ButOK, *ButCancel;

private:
    void Napln(); // but not the edit in which the user is typing

    TCenaPolozka &Polozka;
    std::vector<std::pair<Tqrv_vcl_Edit *, QString TCenaPolozkaHodnoty::*>> FTexty;
    std::vector<std::pair<Tqrv_vcl_Edit *, double TCenaPolozkaHodnoty::*>> FCisla;
};

bool EditujPolozkuSpecifikace(TCenaPolozka &APolozka); // False: the user went back; the item is not as it was
