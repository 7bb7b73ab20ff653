#pragma once

class QWidget;
class TFHlavni;

struct TRadekRozpisu {
    bool PridalUzivatel = false;
    bool RucniCena = false;
};

// What the main window shows and what is chosen there. It is worked out once, and all commands go by it.
struct TStavOkna {
    // --- The installation

    int VerzeVyrobce = 0;          // see TKontext
    bool NazvyAutomaticky = false; // projects are named and registered by the program
    bool ExportDatabaze = false;   // started to export for the business database
    bool Vyvojar = false;          // FrameworkUser

    // --- The project and its active device

    bool Akce = false;          // a project is open
    int PocetZarizeni = 0;      // in it
    bool CisloNabidky = false;  // it has an offer number
    bool Zarizeni = false;      // a device is active
    bool PlnyVypocet = false;   // … whose scope is the full design
    bool Jednotka = false;      // … and which is a unit
    bool AktivniKomora = false; // … with an active chamber
    bool LzeZpet = false;       // its last change can be taken back
    bool PrvniVNabidce = false;
    bool PosledniVNabidce = false;

    // --- The page. The first and the last are False without an active device.

    bool StrankaAkce = false;
    bool StrankaKonstrukce = false;
    bool StrankaSpecifikace = false;
    bool DetailniRozpis = false; // on the page of the project

    // --- The lists of that unit; nothing of another device

    TRadekRozpisu RadekAkce; // the current row in the list of the project
    bool AkceMaRucniCenu = false;
    TRadekRozpisu RadekSpecifikace;
    bool RadekSpecifikacePrvni = false; // among those that the user has added
    bool RadekSpecifikacePosledni = false;
    bool SpecifikaceMaPridane = false;
    bool SpecifikaceMaRucniHodnoty = false; // a price or a text is not that of the price list
};

TStavOkna DejStavOkna(TFHlavni &AHlavni, const QWidget *AStranka);
