#pragma once

#include "Defin.h"
#include "qrv_Persistent.h"

// What an element asks of its catalogue type. Every field begins with the value that asks for nothing, but
// for PozadovanyPouzeStandardniTypy. Of the whole numbers that begin with -1, most are 0 for no and 1 for
// yes.
struct TPozadovaneParametryElementu {
    int PozadovanyVyrobce = 0;
    bool PozadovanyPouzeStandardniTypy = true;
    QString PozadovanaSkupina;
    QString PozadovanaRada;
    QString PozadovanyDruh; // several are separated by ";"
    int PozadovanaVelikost = 0;
    bool PouzeReprezentantyTypu = false;    // only the first fitting type of each group
    double PozadovanaVelikostPripojkyA = 0; // mm
    double PozadovanaVelikostPripojkyB = 0;
    QString PozadovanaStranaObsluhy;
    QString PozadovanePripojeni;
    double PozadovanyPrutok = 0; // m³/h
    double PozadovanyVykon = 0;  // kW
    int PozadovanyPocetRad = 0;
    int PozadovanyPocetOkruhu = 0;
    QString PozadovanyStupenFiltrace1;
    QString PozadovanyStupenFiltrace2;
    QString PozadovaneProvedeni;
    int PozadovanyDruhFiltru1 = -1;
    int PozadovanyDruhFiltru2 = -1;
    int PozadovanyManProstorStrana = 0;
    TMistoPripojeni PozadovanaStranaSani = _stNezvoleno;
    TMistoPripojeni PozadovanaStranaVytlaku = _stNezvoleno;
    double PozadovanaDelka = 0; // mm
    int PozadovanFrekvencniMenic = -1;
    int PozadovanyTlumicDifusorovy = -1;
    int PozadovanyVentilatorFENKO_MotorVne = -1;
    int PozadovanyMotorDvouOtackovy = -1;
    int PozadovaneProvedeniPlaste = -1;
    int PozadovaneNevybusneProvedeni = -1;
    int PozadovaneProstredi = -1;
    int PozadovaneVestaveneVykonovePrvky_EO = -1;
    int PozadovaneNapeti = -1;    // V
    double PozadovaneOtacky = -1; // 1/min
    int PozadovanyPocetFazi = -1;
    int PozadovanRohovyVentilator = -1;
    int PozadovaneHorizontalniSani = -1;
    int PozadovanaVertikalniPoloha = -1;
    int PozadovanyPocet_RV_Vymeniku = -1;
    int PozadovanyTvar = -1;
    double PozadovanaVyskaProMotor = -1; // mm
    int PozadovanaSmesovaciKlapka = -1;
    int PozadovanaPouzePriprava = -1;
};

struct TDebugTypHodnoty {
    QString TypID;
    QString NevyhovujiciParametr;
    QString PozadovanaHodnota;
    QString SkutecnaHodnota;
    bool Vyhovuje = false;
};

// Why a type does not fit.
class TDebugTyp : public Tqrv_WithValues<Tqrv_Persistent, TDebugTypHodnoty> {};

// Whether a cell such as "GURAN_010; GURAN_016" names the item.
bool ObsahujePolozku(QStringView ASeznam, QStringView APolozka,
                     Qt::CaseSensitivity ACase = Qt::CaseInsensitive);
