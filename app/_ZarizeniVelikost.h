#pragma once

#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_View.h"

class QBoxLayout;
class TJednotka;
class Tqrv_GridData;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Label;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;
class TZarizeni;

// What the user chooses: a product line, and for a unit its size.
struct TVyberVelikosti {
    int Rada = 0;
    TJednotka *Jednotka = nullptr;      // either may be missing
    TZarizeni *Ventilator = nullptr;    // a device of the lines of fans
    bool KontrolovatPrutokTlak = false; // of the unit's fans, with the new size
    bool ZmenitRadu = false;
};

class TFZarizeniVelikost : public Tqrv_Form {
public:
    explicit TFZarizeniVelikost(const TVyberVelikosti &AVyber);

    Tqrv_vcl_Panel *PanelRada;
    Tqrv_vcl_RadioButton *RadioKVS_KVT, *RadioFENKO, *RadioDAVLA, *RadioGURAN, *RadioBrimo;
    QWidget *PanelVelikost; // hidden for fans
    Tqrv_GridData *GridZarizeni;
    Tqrv_vcl_Label *LabelZadnaVelikost; // why the list is empty
    Tqrv_vcl_CheckBox *CheckPolohaNaVysku;
    TButtonNew *ButOK, *ButCancel;

    int Rada;
    std::unique_ptr<TJednotka> Jednotka; // copies, which OK changes
    std::unique_ptr<TZarizeni> Ventilator;

    void done(int AResult) override;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;

private:
    enum TVhodnost { vhNevyhovujici = -1, vhDoporucena, vhPredimenzovana, vhNeniVetev = -2 };

    void SestavRady(const TVyberVelikosti &AVyber);
    void SestavVelikosti();
    void SestavLegendu(QBoxLayout &APanel);
    void RadioRadaJednotky(int ARada);

    void NastavRadu(); // with its sizes
    void NaplnSeznamVelikosti();
    std::unique_ptr<TJednotka> DejKandidata(int AVelikost) const; // null when it does not carry the flow
    void VyberKandidata();
    void NastavPolohuNaVysku();
    static TVhodnost UrciVhodnostVelikosti(const TJednotka &AKandidat, bool APrivod);
    static TVhodnost UrciVhodnostVelikosti(const TJednotka &AKandidat);
    static TColor DejBarvu(TVhodnost AVhodnost);

    bool PouzijVelikost(); // the chosen one; False when a chamber is not made in it, or the user gives it up
    bool PotvrditVelikost(const TJednotka &AZmenena) const; // though its fans may not reach what is required

    const bool KontrolovatPrutokTlak;
    const bool NovaJednotka;
    TListObjects SeznamZarizeni; // a copy of the unit for each size that is offered
    std::vector<TVhodnost> IndexyVhodnosti;
    Tqrv_DataDirect DataZarizeni;
    Tqrv_View ViewZarizeni;
};

// False: the user went back, and all is as it was.
bool VyberVelikostZarizeni(TVyberVelikosti &AVyber);

// Why the fans of the unit do not do what is required; empty when they do.
QString DejTextNevyhovujicihoBodu(const TJednotka &AJednotka);
