#pragma once

#include "Defin.h"
#include "qrv_Lists.h"

class TElement;

// For RealToText and edits: as many decimals as count. So discounts and exchange rates are shown.
constexpr int VsechnaMista = -6;

// Discounts for the groups of the price list.
struct TRabatoveSkupiny {
    struct TSkupina {
        QString Nazev;
        double Rabat = 0; // %
    };
    std::vector<TSkupina> Skupiny;

    double DejRabat(const QString &ISkupina) const;     // 0 for a group that is not listed
    void Dopln(const QString &ISkupina, double IRabat); // unless it is listed

    bool Load(TReader &R);
    bool Save(TWriter &W) const;
};

// What gives its elements discounts: a device, and the project. The nearest one up the owners decides.
struct TVlastnikRabatu {
    TRabatoveSkupiny RabatoveSkupiny;
};

struct TCenaPolozkaHodnoty {
    QString PoziceVProjektu;
    QString CenikID; // order number
    QString TypID;
    QString Typ;
    QString Nazev;
    QString Parametry;

    // The same as it came from the price list and the element; the user may have written other texts
    QString DatabazeCenikID;
    QString DatabazeTyp;
    QString DatabazeNazev;
    QString DatabazeParametry;

    QString RabatovaSkupina;
    double Cena = 0;                     // of a unit
    double KoeficientJednotkoveCeny = 1; // times the list price, when prices are refreshed
    double Mnozstvi = 0;
    double CenaCelkem = 0;
    double Rabat = 0; // %
    double CenaPoRabatu = 0;
    double CenaCelkemPoRabatu = 0;
    bool CenuZadalUzivatelPrimo = false;
    double RabatovaSlevaCelkem = 0; // 0 or negative
    QString Poznamka;

    bool PolozkaJeZarizeni = false; // the head line of a device
    bool PolozkaJePoznamka = false;
    bool PolozkuPridalUzivatel = false;
    bool PolozkaJeZCeniku = false;
    bool PolozkaNenalezenaVCeniku = false;

    int ZarizeniIndex = 0;
    int ZarizeniID = 0;
    int ElementID = 0;    // the chamber, roof or frame that wrote the line
    int ElementIndex = 0; // the line's place in the breakdown, from 1
};

// What an item takes over from its row of the price list.
enum TUdajeCeniku { ucNazvy = 1 /* type and name */, ucParametry = 2, ucCena = 4, ucRabatovaSkupina = 8 };

// A line of a price breakdown. Lines outlive the elements that wrote them, so they come without an owner:
// the device or project that keeps them becomes it.
class TCenaPolozka : public Tqrv_WithValues<Tqrv_Persistent, TCenaPolozkaHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    // Code, texts, price and discount group from the price list.
    void NactiZCeniku(const QString &ICenikID);
    // These data anew, texts in the current language. What the list does not have stays as it is, with an
    // order number that it lacks all of them; then False.
    bool PrevezmiZCeniku(int AUdaje);
    void NastavDatabazoveHodnoty(); // the present texts count as those that came from there
    QString DejKodCeniku() const;   // its number there; old files know it only as the user has left it
    void ZapomenKodCeniku();        // what the line stands for has got another one
    // What the price list doesn't tell is that of the line which this one continues: name and discount group
    // of a number that it lacks, whose price is asked for, and the designation of the same type. Without a
    // list the price too; one with a new number counts as not found, and so gets its own price later.
    void DoplnZPuvodni(const TCenaPolozka &APolozka);
    void ZachovejTyp(const TCenaPolozka &APolozka); // as it came from there, whatever the list says now

    void SpoctiCenuPoRabatu(); // first this one
    void SpoctiCenuCelkem();
    void VynasobProZarizeni(double APocet); // of a device that is sold so many times

    // What the user set by hand in the line that stood in this one's place. ARabatSkupiny is what the device
    // gives to that line's discount group; another discount has been typed.
    void ZkopirujNastaveniUzivatele(const TCenaPolozka &APolozka, double ARabatSkupiny); // price, discount
    void ZkopirujParametryUzivatele(const TCenaPolozka &APolozka);

    void ZkopirujTexty(const TCenaPolozka &APolozka); // type, name and parameters

    // The text of a column, such as "CENA", for grids and documents. Texts of the catalogue may hold codes
    // and references; what the user has written stands as it is.
    bool JeTextUzivatele(const QString &IFieldName) const;
    QString DejHodnotu(const QString &IFieldName, const QString &ILangVersionID = {}) const;
};

bool JeCenik(); // False: it could not be read

// The row of the price list with this order number, or with this value in another column; 0 when there is
// none.
int NajdiVCeniku(const QString &AHodnota, const QString &ASloupec = "CV");

// The lines that the elements have written; the others are the user's own.
std::vector<TCenaPolozka *> DejSpoctene(const TListObjects &ICenovyRozpis);

// Moves the lines behind those of the other list. IVlastnik is who keeps them now, if they stay.
void PresunPolozky(TListObjects &IZdroj, TListObjects &ICil, Tqrv_Persistent *IVlastnik = nullptr);

// Lines of one element with the same code and type become one. What the user touched stays as it is.
void SlucStejnePolozky(TListObjects &ICenovyRozpis);

// The lines of a part, such as an actuator, as further lines of the chamber that it belongs to. Nothing for
// a part that is missing or not fitted.
void PridejPolozkyServa(TListObjects &ICenovyRozpis, int IKomoraID, const TElement *IServo);

// The lines of a fan's speed controller, if it is fitted. Its type is one or several codes of the price list.
void PridejPolozkyRegulatoru(TListObjects &ICenovyRozpis, const TElement &IVentilator,
                             const TElement &IRegulator);

// A line for the row of the price list that has this key in PARAMETRY_VYBER, if there is one. Roofs, frames
// and feet have no catalogue type that would name their code. A unit without chambers needs none of them.
void PridejPolozkuDleVyberu(TListObjects &ICenovyRozpis, const TElement &IElement, const QString &IVyber,
                            double IMnozstvi, const QString &IParametry);

// Roofs are sold by whole m² and frames by whole metres.
inline double DejUctovaneMnozstvi(double AMnozstvi)
{
    return std::nearbyint(AMnozstvi + 0.499);
}

// The order of chambers in the breakdown of a unit.
int PoradiKomoryVRozpisu(TDruhElementu IDruhElementu);
