#pragma once

#include "Firmy.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_History.h"

class TJednotka;
class TKomora;
class TZarizeni;

// Undo steps of the operations that set all prices anew
constexpr char OperaceZmenaRabatu[] = "$(TextZmenaRabatu)", OperaceAktualizaceCen[] = "$(TextAktualizaceCen)";

struct TParametryAkceHodnoty {
    QString NazevAkce;
    QString CisloAkce;
    QString CisloAkceDodatek;
    QString DatumAkce; // dates as texts: 31.12.2026
    QString CisloNabidky;
    QString CisloNabidkyDodatek;
    QString DatumNabidky;
    QString DatumImportu; // into the project register
    QString Poznamka;
    QString PoznamkaTiskSpecifikace;
    QString Vypracoval_NazevPocitace; // computer / user
    QString EmailAdresati;
    QString EmailPredmet;
    QString EmailObsah;
    QString CenikVerze; // of the price list with which the prices were computed
    double CenaCelkem = 0;
    double CenaCelkemPoRabatu = 0;
    QString MenaID = "CZK";
    double MenaKurs = 1;
};

// The head of a project.
class TParametryAkce : public Tqrv_WithValues<Tqrv_Persistent, TParametryAkceHodnoty> {
public:
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString DejCeleCisloAkce() const; // with its suffix
    QString DejCeleCisloNabidky() const;

    std::unique_ptr<TFirma> Navrhar;    // designing engineer
    std::unique_ptr<TFirma> Zakaznik;   // customer
    std::unique_ptr<TFirma> Vypracoval; // who prepared the offer

private:
    void Load_V499(TReader &R);
};

// What a user reports about a device; it travels with the project.
struct TChybaAkce {
    bool ChybaVAkci = false;
    QString ChybaPozice;
    int ChybaPoziceIndex = 0;
    QString ChybaNazev;
    QString ChybaPopis;
};

struct TUlozeniAkce {
    bool NastavitNazevSouboru = true; // otherwise a copy is written, and the project stays changed
    bool ZapsatChyboveInformace = false;
    int PocetOperaciHistorie = -1; // stored states of each device; -1 for all
};

// A project: its head, its devices with their earlier states, its prices.
class TAkce : public Tqrv_Persistent, public TVlastnikRabatu, public TChybaAkce {
public:
    static std::unique_ptr<TAkce> Nova();                         // with the discount groups of today
    static std::unique_ptr<TAkce> Load(const QString &AFileName); // null when it cannot be read whole
    // When false, the old file is still there.
    bool Save(const QString &AFileName, const TUlozeniAkce &AUlozeni = {});

    // What the file holds. A project of an older version is brought up to date by Load.
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override { return Save(W, {}); }
    bool Save(TWriter &W, const TUlozeniAkce &AUlozeni) const;

    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override; // the report of an error alone
    // With its head and its devices as they are now, without their earlier states: for documents.
    std::unique_ptr<TAkce> DejKopii() const;

    // What somebody else has written into the project's file since it was loaded or saved. Nothing for other
    // files, nor for one that cannot be read.
    QByteArray DejCiziZmenu(const QString &ASoubor) const;

    bool GetUlozeno() const { return FUlozeno; }
    void SetUlozeno(bool AUlozeno);

    // --- Devices, from 1; null and 0 outside

    int DejPocetZarizeni() const { return FSeznamZarizeni.Count(); }
    TZarizeni *DejZarizeni(int AIndex) const;
    std::vector<TZarizeni *> DejSeznamZarizeni() const;
    TZarizeni *DejZarizeniPodleID(int AID) const;
    int DejIndexZarizeni(const TZarizeni *AZarizeni) const;
    int DejIndexZarizeniVNabidce(int AZarizeniID) const; // its line of the summary
    TZarizeni *DejZarizeniVNabidce(int AIndex) const;
    TKomora *DejKomoru(int AID_Jednotka, int AID_Komora) const;

    TZarizeni *PridejZarizeni(std::unique_ptr<TZarizeni> AZarizeni); // gives it the next ID
    void VymazZarizeni(int AIndex);
    void ProhodZarizeni(int AIndex1, int AIndex2);
    void NastavPoradiJednotky(const TZarizeni *AZarizeni, int AIndex);
    void SeradZarizeniPodlePozice();
    int NajdiVolneIDJednotky() const;
    bool JeVolnaPozice(const QString &APozice) const;
    // What the others hold when a device gets the partner ADruha, or none.
    void PrizpusobDruheVetve(const TZarizeni &AZarizeni, const TZarizeni *ADruha);

    // --- Undo

    void UlozZArizeniDoHistorie(const TZarizeni *AZarizeni, const QString &AOperace);
    void ObnovZarizeniZHistorie(const TZarizeni *AZarizeni);
    void OdstranZarizeniZHistorie(const TZarizeni *AZarizeni); // the newest state
    int DejPocetPredchozichOperaci(const TZarizeni *AZarizeni) const;
    QString DejPredchoziOperaci(const TZarizeni *AZarizeni, int AIndex) const; // newest first, from 1
    // The one in the middle of a change, for which a window may be open. Files hold its state before that:
    // new chambers have neither results nor prices yet.
    const TZarizeni *MeneneZarizeni = nullptr;

    // --- Prices

    // Prices anew when the price list is another one than theirs. Only with a change that the user keeps: an
    // offer that he just looks at stays as it was made.
    void PrevezmiCenik();
    void PrepoctiCeny();
    // After a chamber has been put in or taken out: types that come back have again what the user had set in
    // their price lines.
    void VratNastaveniCen(TJednotka &AJednotka) const;
    void SpoctiCelkovouCenu(); // totals and both price lists

    // --- For the business database

    QString DejNazevSouboruProExportDoInformacnihoSystemu() const;
    bool ExportujDataDoInformacnihoSystemu(const QString &AFileName) const;

    std::unique_ptr<TParametryAkce> ParametryAkce;
    QString FileName;
    bool ZobrazovatStav = false;       // the project that the main window shows: its state stands there
    TListObjects CenovyRozpisSouhrnny; // a line for each device
    TListObjects CenovyRozpisDetailni; // … followed by those of its breakdown

private:
    // The device with its earlier states: what is brought up to date in it alone, undo would take back.
    std::vector<TZarizeni *> DejStavy(const TZarizeni *AZarizeni) const;
    std::unique_ptr<TAkce> DejKopiiPredZmenou() const;

    void PridejDoRozpisu(const TZarizeni &AZarizeni);

    void NactiObsah(TReader &R);

    // What files up to these versions need
    void OpravStarouAkci(int AVerze);
    void OpravFirmyTelefon_V598();
    void OpravID_V650();
    void OpravChybneKomoryID_V650();

    QByteArray FSoubor; // its content when it was loaded or saved
    bool FUlozeno = true;
    THistoryList FSeznamZarizeni; // TZarizeni only
};
