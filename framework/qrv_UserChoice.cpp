/*
 * Holds the state of one option: whether it is compulsory, forbidden or visible, what the user
 * wants, and whether that wish is the user's own decision. Text codes become a Tqrv_Volba in
 * ChoiceFromCode, SetByChoise spreads that over the flags, and GetIndex derives a Tqrv_Volba from
 * them again. Saving writes numbered blocks, and loading also accepts two older layouts.
 */
#include "qrv_UserChoice.h"

#include "qrv_StringBaseUtils.h"

Tqrv_Volba ChoiceFromCode(const QString &AKod, bool *OViditelna)
{
    static const QHash<QString, Tqrv_Volba> Choices = {
        {"-1", Tqrv_Volba::Nepovolena},          {"0", Tqrv_Volba::Nepovolena},
        {"ZAKAZ", Tqrv_Volba::Nepovolena},       {"OFF", Tqrv_Volba::Nepovolena},
        {"HIDE", Tqrv_Volba::Nepovolena},        {"1", Tqrv_Volba::Volitelna},
        {"ON", Tqrv_Volba::Volitelna},           {"DEF", Tqrv_Volba::VychoziZvolena},
        {"NODEF", Tqrv_Volba::VychoziNezvolena}, {"ALL", Tqrv_Volba::Povinna},
        {"POVIN", Tqrv_Volba::Povinna},          {"ALL_DEF", Tqrv_Volba::Povinna},
    };
    // Case and surrounding blanks do not matter: " def " is found as "DEF".
    const QString Kod = UpperCaseAscii(TrimText(AKod));
    // HIDE is the one code that hides the option; an unknown code leaves it visible.
    if (OViditelna)
        *OViditelna = Kod != "HIDE";
    return Choices.value(Kod, Tqrv_Volba::Nerozpoznana);
}

void Tqrv_UserChoice::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    const auto *Source = CorrectSource<Tqrv_UserChoice>(ASource);
    // With no fitting source, the fields below keep their values, though the base class has
    // already done its part.
    if (!Source)
        return;
    VolbaPovinna = Source->VolbaPovinna;
    VolbaNepovolena = Source->VolbaNepovolena;
    VolbaViditelna = Source->VolbaViditelna;
    UzivatelPozaduje = Source->UzivatelPozaduje;
    UzivatelZmenilVychozihoHodnotu = Source->UzivatelZmenilVychozihoHodnotu;
    NastavenoDleKodu = Source->NastavenoDleKodu;
}

// An option counts its own versions, not those of the file. The first block states the version and has the
// same number as the last one.
static constexpr int VersionBlock = 10;
static constexpr int WishBlock = 500;
static constexpr int UserBlock = 10;
// LoadRecord expects the user block from version 10 on, so this number must not fall below 10
// while Save writes that block.
static constexpr int CurrentVersion = 10;

bool Tqrv_UserChoice::Save(TWriter &AWriter) const
{
    // The base class's data comes first, and if writing it fails, nothing of the option follows.
    // NastavenoDleKodu is not stored.
    return Tqrv_Persistent::Save(AWriter) && AWriter.Record([&] {
        AWriter.Block(VersionBlock, [&] { AWriter.WriteInteger(CurrentVersion); });
        AWriter.Block(WishBlock, [&] {
            // LoadWish reads these three in the same order; they carry no names that would reveal
            // a swap.
            AWriter.WriteBoolean(VolbaPovinna);
            AWriter.WriteBoolean(VolbaNepovolena);
            AWriter.WriteBoolean(UzivatelPozaduje);
        });
        AWriter.Block(UserBlock, [&] {
            AWriter.WriteBoolean(UzivatelZmenilVychozihoHodnotu);
            AWriter.WriteBoolean(VolbaViditelna);
        });
    });
}

bool Tqrv_UserChoice::Load(TReader &AReader)
{
    return Tqrv_Persistent::Load(AReader) && AReader.Guarded([&] {
        // Looks at the kind of the next value: a list begins a record of blocks, anything else is
        // taken as the three bare booleans.
        if (AReader.NextValue() == vaList)
            LoadRecord(AReader);
        else // the oldest form
            LoadWish(AReader);
    });
}

void Tqrv_UserChoice::LoadRecord(TReader &AReader)
{
    // A wrong number has to stop the reading, because the booleans behind it would land in the
    // wrong fields.
    const auto CheckBlock = [](int ANumber, int AExpected) {
        if (ANumber != AExpected)
            throw EStreamError("Unexpected block");
    };
    AReader.List([&] {
        std::optional<int> Version; // older ones state none and begin with the wish
        AReader.List([&] {
            const int Number = AReader.ReadInteger();
            // A current record reads 10 with the version, 500 with the wish, 10 with the user's
            // part. One that starts with 500 has no version, and its wish is read right here.
            if (Number == VersionBlock) {
                Version = AReader.ReadInteger();
            } else {
                CheckBlock(Number, WishBlock);
                LoadWish(AReader);
            }
        });
        if (Version)
            AReader.List([&] {
                CheckBlock(AReader.ReadInteger(), WishBlock);
                LoadWish(AReader);
            });
        // Records without this block leave both fields as they were before loading.
        if (Version && *Version >= 10)
            AReader.List([&] {
                CheckBlock(AReader.ReadInteger(), UserBlock);
                UzivatelZmenilVychozihoHodnotu = AReader.ReadBoolean();
                VolbaViditelna = AReader.ReadBoolean();
            });
        // Passes over blocks that may follow the known ones.
        AReader.SkipListRest();
    });
}

void Tqrv_UserChoice::LoadWish(TReader &AReader)
{
    VolbaPovinna = AReader.ReadBoolean();
    VolbaNepovolena = AReader.ReadBoolean();
    UzivatelPozaduje = AReader.ReadBoolean();
}

void Tqrv_UserChoice::NastavDleKodu(const QString &AKod, bool ISetDefault)
{
    // VolbaViditelna is set here directly, since a Tqrv_Volba does not tell HIDE from the other
    // forbidding codes.
    const Tqrv_Volba Volba = ChoiceFromCode(AKod, &VolbaViditelna);
    SetByChoise(Volba, {.SetDefault = ISetDefault});
}

// Both restrictions and the mark of a user's change are always set anew, even for an unrecognised
// choice, which clears them. The wish changes only in the cases below; otherwise the former one
// stays, also for a compulsory or forbidden option.
void Tqrv_UserChoice::SetByChoise(Tqrv_Volba AVolba, TChoiseOptions AOptions)
{
    VolbaNepovolena = AVolba == Tqrv_Volba::Nepovolena;
    VolbaPovinna = AVolba == Tqrv_Volba::Povinna;
    UzivatelZmenilVychozihoHodnotu =
        AVolba == Tqrv_Volba::UzivatelZvolil || AVolba == Tqrv_Volba::UzivatelOdmitl;
    // A decision of the user counts regardless of SetDefault. For the rest, SetDefault is
    // required, and UserRequires wins over VychoziNezvolena because it is tested first.
    if (UzivatelZmenilVychozihoHodnotu)
        UzivatelPozaduje = AVolba == Tqrv_Volba::UzivatelZvolil;
    else if (AOptions.SetDefault && (AVolba == Tqrv_Volba::VychoziZvolena || AOptions.UserRequires))
        UzivatelPozaduje = true;
    else if (AOptions.SetDefault && AVolba == Tqrv_Volba::VychoziNezvolena)
        UzivatelPozaduje = false;
    NastavenoDleKodu = !UzivatelZmenilVychozihoHodnotu && AVolba != Tqrv_Volba::Nerozpoznana;
}

// The order of the tests is the precedence: forbidden, compulsory, the user's decision, then the
// default. VychoziNezvolena never comes back: after "NODEF" with a default set, the result is
// Volitelna.
Tqrv_Volba Tqrv_UserChoice::GetIndex() const
{
    if (VolbaNepovolena)
        return Tqrv_Volba::Nepovolena;
    if (VolbaPovinna)
        return Tqrv_Volba::Povinna;
    if (UzivatelZmenilVychozihoHodnotu)
        return UzivatelPozaduje ? Tqrv_Volba::UzivatelZvolil : Tqrv_Volba::UzivatelOdmitl;
    return UzivatelPozaduje ? Tqrv_Volba::VychoziZvolena : Tqrv_Volba::Volitelna;
}

void Tqrv_UserChoice::NastavPovinnaNepovolena(bool IPovinna)
{
    NastavPovinnaNepovolena(IPovinna ? 1 : -1);
}

void Tqrv_UserChoice::NastavPovinnaNepovolena(int IStav)
{
    // 1 makes the option compulsory and -1 forbidden; any other number, such as 0, lifts both.
    VolbaPovinna = IStav == 1;
    VolbaNepovolena = IStav == -1;
    NastavenoDleKodu = false;
}

// Replaces a decision of the user too and makes the value count as a default again, whereas
// NastavUzivatelPozaduje marks it as the user's own.
void Tqrv_UserChoice::NastavVychoziHodnotu(bool AHodnota)
{
    UzivatelPozaduje = AHodnota;
    UzivatelZmenilVychozihoHodnotu = false;
}

void Tqrv_UserChoice::NastavUzivatelPozaduje(bool AHodnota)
{
    UzivatelPozaduje = AHodnota;
    UzivatelZmenilVychozihoHodnotu = true;
}

// Brings the wish in line with the restrictions, so it belongs after they are set: a compulsory
// option becomes wanted, a forbidden one unwanted. A free option keeps its wish.
void Tqrv_UserChoice::NastavDleNepovolenaPovinna()
{
    if (!JeVolitelna())
        UzivatelPozaduje = VolbaPovinna;
    NastavenoDleKodu = false;
}

// A null AChoice is passed over, so callers with an optional object need no test of their own.
void Tqrv_UserChoice::_NastavDleKodu(Tqrv_UserChoice *AChoice, const QString &AKod, bool ISetDefault)
{
    if (AChoice)
        AChoice->NastavDleKodu(AKod, ISetDefault);
}

void Tqrv_UserChoice::_NastavDleVolby(Tqrv_UserChoice *AChoice, Tqrv_Volba AVolba, bool ISetDefault)
{
    if (AChoice)
        AChoice->SetByChoise(AVolba, {.SetDefault = ISetDefault});
}
