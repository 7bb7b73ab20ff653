#pragma once

#include "qrv_Persistent.h"

// What the catalogue or the user says about an option.
enum class Tqrv_Volba {
    Nepovolena = 0,
    Volitelna = 1,        // the user decides; the default stays as it is
    VychoziZvolena = 2,   // the user decides; chosen by default
    VychoziNezvolena = 3, // the user decides; not chosen by default
    Povinna = 4,
    UzivatelZvolil = 11,
    UzivatelOdmitl = 12,
    Nerozpoznana = 255 // no known code; as Volitelna
};

// The choice for a text of the catalogue, such as "ZAKAZ", "DEF" or "POVIN". OViditelna becomes False for
// an option that is not even shown.
Tqrv_Volba ChoiceFromCode(const QString &AKod, bool *OViditelna = nullptr);

// An optional feature of a chamber or device: forbidden, mandatory, or left to the user with a default.
class Tqrv_UserChoice : public Tqrv_Persistent {
public:
    explicit Tqrv_UserChoice(bool IVychoziVolba = false) : UzivatelPozaduje(IVychoziVolba) {}

    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &AReader) override;
    bool Save(TWriter &AWriter) const override;

    bool JeZvoleno() const { return VolbaPovinna || (!VolbaNepovolena && UzivatelPozaduje); }
    bool JeVolitelna() const { return !VolbaPovinna && !VolbaNepovolena; }

    // By a code of the catalogue. Only with ISetDefault it also decides what the user gets by default.
    void NastavDleKodu(const QString &AKod, bool ISetDefault);

    struct TChoiseOptions {
        bool SetDefault = false;
        bool UserRequires = false; // chosen by default, whatever the choice says
    };
    void SetByChoise(Tqrv_Volba AVolba, TChoiseOptions AOptions);
    Tqrv_Volba GetIndex() const;
    void SetIndex(Tqrv_Volba AIndex) { SetByChoise(AIndex, {.SetDefault = true}); }

    void NastavPovinnaNepovolena(bool IPovinna); // False forbids it
    void NastavPovinnaNepovolena(int IStav);     // -1 forbidden, 1 mandatory, otherwise optional
    void NastavVolitelna() { NastavPovinnaNepovolena(0); }

    void NastavVychoziHodnotu(bool AHodnota);
    void NastavUzivatelPozaduje(bool AHodnota);
    void NastavDleNepovolenaPovinna(); // makes the user's wish follow what is mandatory or forbidden

    // These accept null: nothing is chosen, nothing can be chosen or set.
    static bool _JeZvoleno(const Tqrv_UserChoice *AChoice) { return AChoice && AChoice->JeZvoleno(); }
    static bool _JeVolitelna(const Tqrv_UserChoice *AChoice) { return AChoice && AChoice->JeVolitelna(); }
    static void _NastavDleKodu(Tqrv_UserChoice *AChoice, const QString &AKod, bool ISetDefault);
    static void _NastavDleVolby(Tqrv_UserChoice *AChoice, Tqrv_Volba AVolba, bool ISetDefault);

    bool VolbaPovinna = false;
    bool VolbaNepovolena = false;
    bool VolbaViditelna = true;
    bool UzivatelPozaduje = false;
    bool UzivatelZmenilVychozihoHodnotu = false;
    bool NastavenoDleKodu = false; // not stored

private:
    void LoadRecord(TReader &AReader);
    void LoadWish(TReader &AReader);
};
