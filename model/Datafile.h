#pragma once

#include "qrv_Data.h"

#include <optional>

// Names in their order, found in any letter case; of equal ones the first.
class TSeznamNazvu {
public:
    const QStringList &Nazvy() const { return FNazvy; }
    int Najdi(const QString &ANazev) const; // its index, -1 when absent

    int Pridej(const QString &ANazev); // returns its index
    void Zmen(int AIndex, const QString &ANazev);
    void Odstran(int AIndex);

private:
    void ZapisIndex(int AIndex);
    void SpoctiIndexy();

    QStringList FNazvy;
    QHash<QString, int> FIndexy; // of every name as it stands here and in upper case
};

// One axis of an interpolation: the rows or columns whose names are the prefix and a number, such as T20, T40
// and T60. They stand in ascending order.
struct TOsaInterpolace {
    enum TMimo { KrajniHodnota, Extrapolace, Nic };
    enum TUvnitr { Interpolace, BlizsiHodnota, VyssiHodnota, NizsiHodnota };

    QString Prefix;
    std::optional<double> Hodnota = {}; // without it, Prefix is the whole name of the only row or column
    TMimo PodRozsahem = KrajniHodnota;
    TUvnitr VRozsahu = Interpolace;
    TMimo NadRozsahem = KrajniHodnota;
};

// Catalogue values: a grid of texts, found by the ID of the row, which stands in the first column, and the
// name of the column.
//
//     Ztrata = DataElementu->GetValueFloat(TypID, "ZTRATA");
//
// Letter case does not matter. What is not there reads as empty, 0 or false. Any thread may read.
class TTabulkaHodnot : public Tqrv_Persistent {
public:
    // A new table; it is active when all was read. A group file lists files of its folder.
    static std::unique_ptr<TTabulkaHodnot> LoadFile(const QString &AFileName, const QString &IPassword = {},
                                                    Tqrv_DataFileType IFileType = ftByName);
    static std::unique_ptr<TTabulkaHodnot> LoadFileGroup(const QString &AFileName,
                                                         const QString &IPassword = {},
                                                         Tqrv_DataFileType IFileType = ftByName);
    bool GetActive() const { return FActive; } // holds what was loaded

    // Reads FileNames again. The table stays as it is when one of them cannot be read or lost all its rows.
    bool ReLoad();

    // Takes over what another table has loaded; that one is empty afterwards.
    void PrevezmiObsah(TTabulkaHodnot &AZdroj);

    // As text; without a name to the text file that the table was read from.
    bool Save(const QString &AFileName = {}) const;

    void Assign(const Tqrv_Persistent *ASource) override;
    void ClearContent() override; // FileNames stay

    // --- Values. Rows count from 0. A text that is no number is reported when it is read by ID.

    QString GetValue(const QString &ID, const QString &APolozka) const;
    QString GetValue(int AIndex, const QString &APolozka) const;
    int GetValueInteger(const QString &ID, const QString &APolozka) const;
    int GetValueInteger(int AIndex, const QString &APolozka) const;
    double GetValueFloat(const QString &ID, const QString &APolozka) const;
    double GetValueFloat(int AIndex, const QString &APolozka) const;
    bool GetValueBool(const QString &ID, const QString &APolozka) const;
    bool GetValueBool(int AIndex, const QString &APolozka) const;

    // One column, looked up once for reading many rows. A change of the table ends its use.
    class TSloupec {
    public:
        const QString &GetValue(int AIndex) const { return FTabulka->DejBunku(AIndex, FSloupec).Text; }
        double GetValueFloat(int AIndex) const { return FTabulka->DejBunku(AIndex, FSloupec).GetFloat(); }
        bool GetValueBool(int AIndex) const { return FTabulka->DejBunku(AIndex, FSloupec).GetBool(); }

    private:
        friend class TTabulkaHodnot;
        TSloupec(const TTabulkaHodnot &ATabulka, int ASloupec) : FTabulka(&ATabulka), FSloupec(ASloupec) {}

        const TTabulkaHodnot *FTabulka;
        int FSloupec;
    };
    TSloupec NajdiSloupec(const QString &APolozka) const { return {*this, FObsah.Sloupce.Najdi(APolozka)}; }

    // Between up to four cells; 0 where an axis has no value.
    double CalcInterpolatedValue(const TOsaInterpolace &ARadky, const TOsaInterpolace &ASloupce) const;

    // The last row whose cell is the text, -1 when none is.
    int FindValue(const QString &AHodnota, const QString &ISloupec,
                  Qt::CaseSensitivity ICase = Qt::CaseInsensitive) const;

    // With ICreateRowID a missing row is added; without the row or the column nothing is stored.
    void SetValue(const QString &IID, const QString &APolozka, const QString &AHodnota,
                  bool ICreateRowID = false);
    void SetValueInteger(const QString &IID, const QString &APolozka, int AHodnota,
                         bool ICreateRowID = false);
    void SetValueFloat(const QString &IID, const QString &APolozka, double AHodnota,
                       bool ICreateRowID = false);
    void SetValueBool(const QString &IID, const QString &APolozka, bool AHodnota, bool ICreateRowID = false);

    // --- Rows and columns

    const QStringList &GetRowIDs() const { return FObsah.Radky.Nazvy(); }
    const QStringList &GetColIDs() const { return FObsah.Sloupce.Nazvy(); }
    QString DejIdentifikator(int I) const; // from 1
    QString DejSloupec(int I) const;
    int NajdiIdentifikator(const QString &IID) const { return FObsah.Radky.Najdi(IID); } // -1 when absent
    int NajdiZacatekIdentifikatoru(const QString &IID) const; // the first row that begins so, -1 when none
    void PridejIdentifikator(const QString &IID);
    void OdstranIdentifikator(const QString &IID);
    void AddCol(const QString &IColName);

    // --- Loading into the table: rows and columns that it has are written over, others added

    bool NactiSoubor(const QString &AFileName, const QString &IPassword = {},
                     Tqrv_DataFileType IFileType = ftByName);
    void NactiObsah(const QStringList &ALines);
    bool LoadFromXLS(const TWorkbookSheet &ASheet); // false without a header

    QString DataName;                    // the file that the table was made from
    QStringList FileNames;               // those that were loaded
    Iqrv_Progress *ProcessBar = nullptr; // advances by 1 per row saved

private:
    struct TBunka {
        TBunka() = default;
        TBunka(const QString &AText);

        double GetFloat() const { return std::isnan(Cislo) ? 0 : Cislo; }
        bool GetBool() const;

        QString Text;
        // Read once, when the text is stored.
        double Cislo = 0; // NaN for a text that is no number
        int CeleCislo = 0;
    };
    struct TObsah {
        TSeznamNazvu Radky;
        TSeznamNazvu Sloupce;
        std::vector<std::vector<TBunka>> Hodnoty; // by row and column
    };

    const TBunka &DejBunku(int AIndex, int ASloupec) const;
    const TBunka &DejBunku(int AIndex, const QString &APolozka) const;
    const TBunka &DejBunku(const QString &ID, const QString &APolozka) const;
    void OhlasNeplatnouHodnotu(const char *ADruh, const TBunka &ABunka, const QString &ID,
                               const QString &APolozka) const;
    QString DejNazev(const QStringList &ANazvy, int I, const char *ACo) const;

    bool LoadFromTAB(const QString &AFileName);
    bool LoadFromXLS(const QString &AFileName, const QString &APassword);
    int NajdiNeboPridejRadek(const QString &AID);
    int NajdiNeboPridejSloupec(const QString &ANazev);
    void PridejRadek(const QString &AID, const QString &APrvniBunka);

    TObsah FObsah;
    int FPrectenoRadku = 0;      // from the last file
    QStringList FPrazdneSoubory; // those without a row
    bool FActive = false;
    Tqrv_DataFileType FFileType = ftByName;
    QString FPassword;
};
