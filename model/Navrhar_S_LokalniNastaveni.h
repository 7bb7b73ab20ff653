#pragma once

#include "qrv_Data.h"

// Settings of the country or sales organisation: company data, texts and defaults. A row for each key, and
// for each variant a column named VALUE_ and its ID. That of the chosen variant is read, unless a field is
// named.
//
//     FirmaNazev = LokalniHodnoty.GetValue("Company_Name");
class TLokalniHodnotyData : public Tqrv_Data {
public:
    using Tqrv_Data::Tqrv_Data;

    QString GetValue(int IRecord, const QString &IField = {}) const;
    QString GetValue(const QString &IKey, const QString &IField = {}) const;
    int GetValueInteger(const QString &IKey, const QString &IField = {}) const;
    double GetValueFloat(const QString &IKey, const QString &IField = {}) const;
    bool GetValueBool(const QString &IKey, const QString &IField = {}) const;

    QString ZvoleneLokalniNastaveniID;
    QString VychoziLokalniNastaveniID;
    bool JeVychozi = true;

private:
    QString DejSloupec(const QString &IField) const
    {
        return IField.isEmpty() ? "VALUE_" + ZvoleneLokalniNastaveniID : IField;
    }
};
