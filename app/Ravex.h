#pragma once

#include <QString>

class Tqrv_Data;

// The business database of the installation, whose partners become contacts. It is only read, through the
// ODBC data source RAVEXP. The windows stand still meanwhile, so every request has a time limit.

bool PripojRavex(
    QString *OChyba = nullptr); // True at once when it is connected; OChyba is what the driver says
void OdpojRavex();

struct TFiltrPartneru {
    QString Text = {}; // in their name, town, registration number or persons
    bool ZobrazitOdberatele = true;
    bool ZobrazitDodavatele = true;
};

// They replace the records. After a failure there are none, and the connection is closed: the next one is
// new.
bool NajdiPartnery(const TFiltrPartneru &AFiltr, Tqrv_Data &OFirmy); // columns by the names of the database
bool NajdiOsobyPartnera(const QString &AICO, Tqrv_Data &OOsoby);     // OSOBA and TELEFON, telep and emailp
