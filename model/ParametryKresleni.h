#pragma once

#include "Canvas.h"
#include "JednotkyKoty.h"

class TElementSceny;
class Tqrv_IniFile;

// What of a drawing is shown.
enum TObsahNakresu : quint64 {
    // Dimension lines of the chambers and of the whole unit, along each axis
    _obsahKotyKomorX = 0x01,
    _obsahKotyKomorY = 0x02,
    _obsahKotyKomorZ = 0x04,
    _obsahKotyJednotkyX = 0x08,
    _obsahKotyJednotkyY = 0x10,
    _obsahKotyJednotkyZ = 0x20,
    _obsahKoty = 0x3F,

    _obsahVnitrniSipky = 0x40,
    _obsahVnitrniSipkyVzdy = 0x80, // also on chambers that stand behind others
    _obsahNazevPohledu = 0x100,
    _obsahBodyPripojeni = 0x200,
    _obsahCernobile = quint64(1) << 63
};

struct TObsahExportuDXFHodnoty {
    QString HladinaZarizeni = "0"; // layers
    QString HladinaDetaily = "0";
    QString HladinaKoty = "0";
    bool KreslitDetaily = true;
    bool KreslitKoty = false;
    QString NazevBloku;
    bool Vystup3D = true;
    bool Pohled_Narys = true;
    bool Pohled_Pudorys = true;
    int TypExportu = 0;
};

class TObsahExportuDXF : public Tqrv_WithValues<Tqrv_Persistent, TObsahExportuDXFHodnoty> {
public:
    void NastavElement(TElementSceny &AElement) const;
    void Nacti(const Tqrv_IniFile &AIni);
    void Zapis(Tqrv_IniFile &AIni) const;
};

// How far the dimension lines reach on the six sides of a drawing, mm of paper: at both ends of the length
// (L), width (B) and height (H).
struct TOdstupKot {
    struct TStrany {
        double L1 = 0, L2 = 0, B1 = 0, B2 = 0, H1 = 0, H2 = 0;
    };

    void Init(double AVychoziOdstup1, double AVychoziOdstup2, double AKrokKoty, double AVyskaTextu,
              double AKrokSipky);
    void NastavNoveOdstupy();

    TStrany Odstupy;
    TStrany Nove;
    TStrany Vyuzite;
    double KrokKoty = 0;
    double KrokSipky = 0;
    double VyskaTextu = 0;
};

// What a device hands to everything that draws itself.
class TParametryKresleni : public Tqrv_Persistent {
public:
    // Gives the element colours, line widths and the settings of a DXF file, and places it. Its ID counts
    // from NakresID.
    void PridejElementDoNakresu(TCAD_Nakres &ANakres, std::unique_ptr<TElementSceny> AElement,
                                bool AAktivni = false, int AID = 0) const;
    bool JeObsah(quint64 ABity) const { return (Obsah & ABity) != 0; }

    int NakresID = 0; // of the elements that are placed
    int PohledCelkovy = _pohledZpredu;
    int PohledDilci = _pohledZpredu; // the one that is being placed
    bool Model3D = false;            // looked at from any side
    quint64 Obsah = 0;               // bits of TObsahNakresu
    int SirkaCaryObrysy = 0;
    int SirkaCaryZnacky = 0;
    TColor BarvaCary = clWhite;
    TColor BarvaPodkladu = RGB(128, 0, 0);
    TColor BarvaCaryAktivni = clWhite;
    TColor BarvaPodkladuAktivni = RGB(255, 0, 0);
    TColor BarvaPlochy = RGB(170, 170, 170);
    TOdstupKot OdstupKot;
    std::unique_ptr<TObsahExportuDXF> DXF = Create<TObsahExportuDXF>();
    QString LangVersionID;
};
