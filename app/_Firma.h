#pragma once

#include "Firmy.h"
#include "qrv_Forms.h"

class Tqrv_vcl_Edit;
class TRadky;

// Edits of which each shows one text of a record.
template<class T>
class TEdityZaznamu {
public:
    Tqrv_vcl_Edit *Pridej(TRadky &ARadky, const QString &AName, const QString &ACaption, QString T::*AUdaj);
    void Napln(const T &AZaznam);
    void Prevezmi(T &OZaznam) const;

private:
    std::vector<std::pair<Tqrv_vcl_Edit *, QString T::*>> FEdity;
};

// One company.
class TFFirma : public Tqrv_Form {
public:
    TFFirma();

    void AfterSetLangVersion() override;
    // All but name and department, for every window that edits a company.
    static void PridejUdaje(TRadky &ARadky, TEdityZaznamu<TFirmaAdresa> &AFirma);

    TEdityZaznamu<TFirmaAdresa> Firma;
    Tqrv_vcl_Edit *EditNazev;
    TButtonNew *ButOK, *ButZpet, *ButNapoveda;

private:
    TRadky *FRadky;
    Tqrv_vcl_Edit *FEditOddeleni;
};

// A company, a person of it, or both.
class TFFirmaOsoba : public Tqrv_Form {
public:
    TFFirmaOsoba(bool AFirma, bool AOsoba);

    TEdityZaznamu<TFirmaAdresa> Firma;
    TEdityZaznamu<TFirmaOsobaUdaje> Osoba;
    Tqrv_vcl_Edit *EditNazev = nullptr, *EditJmeno = nullptr;
    TButtonNew *ButOK, *ButZpet;
};

// True when the user has confirmed them; otherwise they stay as they were.
bool EditujFirmu(const QString &ACaption, TFirma &AFirma);
bool EditujOsobuFirmy(const QString &ACaption, TFirma *AFirma, TFirmaOsobaUdaje *AOsoba);
