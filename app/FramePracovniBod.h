#pragma once

#include "qrv_Forms.h"

class TPracovniBodJednotka;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;
class TZarizeni;

// What a device can do: its flows and pressures, weight and Ecodesign rating. The panel keeps its size,
// whatever it shows.
class TFramePracovniBod : public Tqrv_Frame {
public:
    TFramePracovniBod();

    void NastavPanelPracovniBod(TZarizeni &AZarizeni);

    struct TVetev { // supply or exhaust
        Tqrv_vcl_Edit *EditPrutok, *EditVystupniTlak, *EditPrurezovaRychlost;
        QList<QWidget *> Osazena;  // all that shows when the device has the branch
        QList<QWidget *> Rychlost; // of these, what fans do not have
        QWidget *PanelPracovniBodNeni;
    };
    Tqrv_vcl_Edit *EditKonstrukcePozice, *EditKonstrukceVelikost, *EditHmotnost;
    TVetev Privod, Odvod;
    Tqrv_vcl_Edit *EditPracovniBodErP_Pozadovane, *EditPracovniBodErP_Skutecne;
    Tqrv_vcl_Label *LabelErP_Hlaseni;

private:
    void SestavVetve();
    TVetev NovaVetev(QGridLayout &AMrizka, int ARadek, const QString &AID, const QString &ANeni);
    static void NastavVetev(const TVetev &AVetev, const TPracovniBodJednotka &ABod);
    void NastavErP(const TZarizeni &AZarizeni);

    QWidget *PanelPracovniBodErP;
    Tqrv_vcl_Label *LabelPrurezovaRychlost;
};
