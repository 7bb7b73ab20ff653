/*
 * Copies contact details between structs and table rows, driven by two tables that pair a column
 * name with a pointer to a member. One template walks such a table to write and another to read,
 * and the public functions only choose the table that fits the type. A further text column
 * therefore needs one more line in its table, and is then both read and written.
 */
#include "ZaznamyKontaktu.h"

#include "qrv_Data.h"

template<class T>
struct TSloupecKontaktu {
    const char *Nazev;
    QString T::*Udaj;
};

constexpr TSloupecKontaktu<TFirmaAdresa> SloupceFirmy[] = {
    {"COMPANY", &TFirmaAdresa::Nazev},  {"NAME", &TFirmaAdresa::Oddeleni}, {"STREET", &TFirmaAdresa::Ulice},
    {"ZIP_CODE", &TFirmaAdresa::PSC},   {"CITY", &TFirmaAdresa::Mesto},    {"STATE", &TFirmaAdresa::Stat},
    {"COMPANY_ID", &TFirmaAdresa::ICO}, {"TAX_ID", &TFirmaAdresa::DIC},    {"PHONE", &TFirmaAdresa::Tel},
    {"FAX", &TFirmaAdresa::Fax},        {"EMAIL", &TFirmaAdresa::Email},   {"WWW", &TFirmaAdresa::WWW},
};

constexpr TSloupecKontaktu<TFirmaOsobaUdaje> SloupceOsoby[] = {
    {"NAME", &TFirmaOsobaUdaje::Jmeno},
    {"PHONE", &TFirmaOsobaUdaje::Tel},
    {"FAX", &TFirmaOsobaUdaje::Fax},
    {"EMAIL", &TFirmaOsobaUdaje::Email},
};

// ORadek is renewed after each SetValue, so the next column goes to the row where the record is
// now. A field emptied since AZnamy differs as well and is written as empty text.
template<class T>
static void Zapis(Tqrv_Data &AData, int &ORadek, const T &AKontakt, const T &AZnamy, const auto &ASloupce)
{
    for (const auto &Sloupec : ASloupce)
        if (AKontakt.*Sloupec.Udaj != AZnamy.*Sloupec.Udaj)
            ORadek = AData.SetValue(ORadek, Sloupec.Nazev, AKontakt.*Sloupec.Udaj);
}

template<class T>
static void Nacti(const Tqrv_Data &AData, int ARadek, T &OKontakt, const auto &ASloupce)
{
    // The IDs are read outside the column tables, so Zapis never writes them.
    OKontakt.IntID = AData.GetValue(ARadek, "ID");
    OKontakt.ExtID = AData.GetValue(ARadek, "ID_RAVEX");
    for (const auto &Sloupec : ASloupce)
        OKontakt.*Sloupec.Udaj = AData.GetValue(ARadek, Sloupec.Nazev);
}

void ZapisFirmuDoDat(Tqrv_Data &AData, int &ORadek, const TFirma &AFirma, const TFirmaAdresa &AZnama)
{
    // T has to be named: AFirma and AZnama are of different types, and the compiler could not
    // deduce one T from both.
    Zapis<TFirmaAdresa>(AData, ORadek, AFirma, AZnama, SloupceFirmy);
}

void ZapisOsobuDoDat(Tqrv_Data &AData, int &ORadek, const TFirmaOsobaUdaje &AOsoba,
                     const TFirmaOsobaUdaje &AZnama)
{
    Zapis(AData, ORadek, AOsoba, AZnama, SloupceOsoby);
}

void NactiFirmuZDat(const Tqrv_Data &AData, int ARadek, TFirma &OFirma)
{
    Nacti(AData, ARadek, OFirma, SloupceFirmy);
}

void NactiOsobuZDat(const Tqrv_Data &AData, int ARadek, TFirmaOsobaUdaje &OOsoba)
{
    Nacti(AData, ARadek, OOsoba, SloupceOsoby);
}
