#pragma once

#include "Firmy.h"
#include "qrv_DataFilter.h"

// Companies and their persons, from which the user takes those of a project: one table for each role. A row
// is a company or a person (TYPE), and a person has the COMPANY_INT_ID of its company.
//
// All users of an installation share the tables. So every change reads the file anew, and afterwards rows
// have other numbers: keep their IDs. A row that somebody has deleted while another one worked with it comes
// back.
class TKontakty {
public:
    // Makes the file when there is none, from AStarySoubor of older versions.
    TKontakty(const QString &ASoubor, const QString &AStarySoubor);

    void Aktualizuj(); // after others have changed the file
    TTabulkyKontaktu DejTabulky();

    // --- Changes. When one cannot be saved, the user has been told, and nothing has changed. Those that
    // return an ID return none then.

    QString PridejFirmu(const TFirma &AFirma, const TFirmaOsobaUdaje &AOsoba); // a person needs a name
    QString PridejOsobu(const QString &AFirmaID, const TFirmaOsobaUdaje &AOsoba);
    bool UpravFirmu(const TFirma &APuvodni, const TFirma &ANova);
    bool UpravOsobu(const QString &AFirmaID, const TFirmaOsobaUdaje &APuvodni, const TFirmaOsobaUdaje &ANova);
    bool Odstran(const QStringList &AIDs);
    // From the business database, into the company of the same registration number, if there is one.
    QString PrevezmiPartnera(const TFirma &APartner, const std::vector<TFirmaOsobaUdaje> &AOsoby);

    Tqrv_Data Data;

private:
    bool Zmen(const std::function<void(Tqrv_Data &AData)> &AZmena);
    int NajdiNeboVrat(Tqrv_Data &AData, const QString &AID) const;

    const QString FStarySoubor;
    Tqrv_DataFilter FFirmy, FOsoby;
};

void KontaktyInit();
void UvolniKontakty();
TKontakty &DejKontakty(TRoleFirmy ARole);

// Companies that differ only in gaps, blanks and letter case become one, with the persons of all.
void NajdiDuplicity(Tqrv_Data &AData);
