#pragma once

#include "qrv_Persistent.h"

#include <QString>

class Tqrv_Data;

// What a company is to a project.
enum TRoleFirmy { rfZakaznik, rfNavrhar, rfVypracoval };

// Contacts: companies with COMPANY_ID, COMPANY and COMPANY_INT_ID, their persons with COMPANY_INT_ID and
// NAME. Both have PHONE, FAX and EMAIL.
struct TTabulkyKontaktu {
    const Tqrv_Data *Firmy = nullptr;
    const Tqrv_Data *Osoby = nullptr;
};

struct TFirmaAdresa {
    bool operator==(const TFirmaAdresa &) const = default;

    QString Nazev;
    QString Oddeleni;
    QString Ulice;
    QString PSC;
    QString Mesto;
    QString Stat;
    QString ICO; // registration number
    QString DIC; // tax number
    QString Tel;
    QString Fax;
    QString Email;
    QString WWW;
};

// A company as it stands on an offer: designing engineer, customer or producer.
class TFirma : public Tqrv_Persistent, public TFirmaAdresa {
public:
    void Clear();
    void ClearContent() override { Clear(); }
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString IntID; // in the program's own contacts
    QString ExtID; // in the business database

private:
    void NactiAdresu(TReader &R);
    void NactiBloky(TReader &R);
    void NactiStarouAdresu(TReader &R);
    void ZapisAdresu(TWriter &W) const;
};

bool JsouFirmyStejne(const TFirma &A, const TFirma &B); // but for their IDs

struct TFirmaOsobaUdaje {
    QString IntID; // the IDs are not stored
    QString ExtID;
    QString Jmeno;
    QString Tel;
    QString Fax;
    QString Email;
};

// A contact person of a company.
class TFirmaOsoba : public Tqrv_Persistent, public TFirmaOsobaUdaje {
public:
    void Clear() { TFirmaOsobaUdaje::operator=({}); }
    void ClearContent() override { Clear(); }
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};
