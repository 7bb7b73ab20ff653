/*
 * Loads and saves a project: a marker, the file version, then the content, old files having a flat
 * layout and newer ones numbered blocks. Reading and writing run the same templates, so the order
 * of fields in them is the file format. The version is set globally while content is read or
 * written, because nested objects depend on it. After loading, repairs bring data of older
 * versions up to date. The raw bytes of the file are kept to notice when somebody else has changed
 * it.
 */
#include "Akce.h"

#include "Files.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "qrv_Debug.h"
#include "Zarizeni.h"

static const QString ZnackaSouboru = "KVL_NAVRHAR_S";

// --- TParametryAkce

static void Zaklad(auto &S, auto &O)
{
    // Shared by the flat layout and block 501, so a change of order here breaks the reading of
    // both kinds of files.
    S.Fields(O.NazevAkce, O.CisloAkce, O.DatumAkce, O.CisloNabidky, O.DatumNabidky, O.Poznamka);
    S.Fields(O.Navrhar, O.Zakaznik, O.Vypracoval);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] {
        Zaklad(S, O);
        S.Fields(O.Vypracoval_NazevPocitace, O.CenaCelkem, O.CenaCelkemPoRabatu, O.MenaID);
    });
    S.Block(509, [&] { S.Fields(O.PoznamkaTiskSpecifikace); });
    S.Block(515, [&] { S.Fields(O.DatumImportu); });
    S.Block(517, [&] { S.Fields(O.CenikVerze); });
    S.Block(607, [&] { S.Fields(O.CisloNabidkyDodatek); });
    S.Block(608, [&] { S.Fields(O.CisloAkceDodatek); });
    S.Block(611, [&] { S.Fields(O.MenaKurs); });
    S.Block(653, [&] { S.Fields(O.EmailAdresati, O.EmailPredmet, O.EmailObsah); });
}

// The flat layout has no block numbers, so the version alone tells which fields are present.
// Version 10, for example, has the two prices but no computer name. The reads must follow the
// order of the stream.
void TParametryAkce::Load_V499(TReader &R)
{
    Zaklad(R, *this);
    Vypracoval_NazevPocitace = GlobalVerzeSouboru >= 16 ? R.ReadString() : QString();
    if (GlobalVerzeSouboru > 4)
        R.Fields(CenaCelkem, CenaCelkemPoRabatu);
    R.Fields(MenaID);
}

bool TParametryAkce::Load(TReader &R)
{
    return R.Record([&] { Bloky(R, *this); }, [&] { Load_V499(R); });
}

bool TParametryAkce::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// --- TAkce

// ASeznamZarizeni reads or writes the devices with their history.
static void Obsah(auto &S, auto &O, const auto &ASeznamZarizeni, const TListLoadOptions &ACeny)
{
    // The devices stand between the parameters and the price lists. They come as a callback
    // because reading and writing them take different options, while their place must stay the
    // same.
    S.Fields(O.ParametryAkce);
    ASeznamZarizeni();
    S.Object(O.CenovyRozpisSouhrnny, ACeny);
    S.Object(O.CenovyRozpisDetailni, ACeny);
    S.Fields(O.RabatoveSkupiny);
}

// The error data is separate from the project, so that saving can pass default values in its
// place; loading passes the project for both.
static void Bloky(auto &S, auto &O, auto &AChyba, const auto &ASeznamZarizeni,
                  const TListLoadOptions &ACeny = {})
{
    S.Block(501, [&] { Obsah(S, O, ASeznamZarizeni, ACeny); });
    S.Block(633, [&] {
        S.Fields(AChyba.ChybaVAkci, AChyba.ChybaPozice, AChyba.ChybaPoziceIndex, AChyba.ChybaNazev,
                 AChyba.ChybaPopis);
    });
}

// A damaged file may hold anything where a device belongs, and IDs that leave no room for the next one.
static void ZkontrolujZarizeni(const THistoryListItem &APolozka)
{
    // An int ends at 2,147,483,647, so IDs up to this limit leave room for counting on.
    constexpr int NejvyssiID = 1'000'000'000;
    const Tqrv_Persistent *Aktivni = APolozka.ActiveObject.get();
    const auto Zkontroluj = [&](const Tqrv_Persistent *AStav) {
        const auto *Zarizeni = dynamic_cast<const TZarizeni *>(AStav);
        // The order of the tests matters: a missing active object fails the cast and throws before
        // Aktivni is dereferenced. Earlier states must also be of the same class record as the
        // active one.
        if (!Zarizeni || Zarizeni->ClassRecord() != Aktivni->ClassRecord() || Zarizeni->ID > NejvyssiID)
            throw EStreamError("Not a device");
    };
    Zkontroluj(Aktivni);
    for (const Tqrv_Persistent *Stav : APolozka.PreviousObjects.Objects<Tqrv_Persistent>())
        Zkontroluj(Stav);
}

void TAkce::NactiObsah(TReader &R)
{
    const TListLoadOptions Ceny{.Owner = this};
    const auto SeznamZarizeni = [&] {
        R.ReadObject(FSeznamZarizeni, TListLoadOptions{.Owner = this, .OnHistoryItem = ZkontrolujZarizeni});
    };
    // Files below version 500 hold the content directly, without a list around it and without the
    // block of error data.
    if (GlobalVerzeSouboru < 500)
        return Obsah(R, *this, SeznamZarizeni, Ceny);
    R.List([&] {
        Bloky(R, *this, *this, SeznamZarizeni, Ceny);
        // Whatever follows the known blocks is passed over up to the end of the list.
        R.SkipListRest();
    });
}

bool TAkce::Load(TReader &R)
{
    return R.Guarded([&] {
        if (R.ReadString() != ZnackaSouboru)
            throw EStreamError("Not a project");
        const int Verze = R.ReadInteger();
        {
            // Objects inside the project choose their layout by GlobalVerzeSouboru, so it must be
            // that of the file while they load. The scope ends before the repairs, which get the
            // version as an argument.
            const TVerzeSouboruScope Scope(Verze);
            NactiObsah(R);
        }
        OpravStarouAkci(Verze);
    });
}

// GlobalVerzeSouboru must already be set to the version being written; saving to a file does so
// through a scope. Marker, version and record stand in the order in which loading reads them.
bool TAkce::Save(TWriter &W, const TUlozeniAkce &AUlozeni) const
{
    const TChybaAkce BezChyby;
    // A reference, so the error data is not copied; BezChyby is declared first because it has to
    // outlive it.
    const TChybaAkce &Chyba = AUlozeni.ZapsatChyboveInformace ? *this : BezChyby;
    const auto SeznamZarizeni = [&] {
        W.WriteObject(FSeznamZarizeni, TListSaveOptions{.HistoryCount = AUlozeni.PocetOperaciHistorie});
    };
    W.WriteString(ZnackaSouboru);
    W.WriteInteger(GlobalVerzeSouboru);
    return W.Record([&] { Bloky(W, *this, Chyba, SeznamZarizeni); });
}

// Returns the current bytes of the project's own file if they differ from those last loaded or
// saved. The result is empty for another path, a project without a file, an unreadable file or
// equal content. The disk is read only after the paths have matched.
QByteArray TAkce::DejCiziZmenu(const QString &ASoubor) const
{
    QByteArray Soubor;
    const bool Zmenen =
        !FileName.isEmpty() && ASoubor == FileName && ReadWholeFile(FileName, Soubor) && Soubor != FSoubor;
    return Zmenen ? Soubor : QByteArray();
}

std::unique_ptr<TAkce> TAkce::Load(const QString &AFileName)
{
    TLogProc Log("TAkce.Load: ", AFileName);
    auto Akce = Create<TAkce>();
    // The bytes go straight into the project, which keeps them for DejCiziZmenu, and the reader
    // works on them there.
    const bool Precteno = ReadWholeFile(AFileName, Akce->FSoubor);
    TReader R(Akce->FSoubor);
    if (!Log.Result(Precteno && Akce->Load(R)))
        return nullptr;
    // Set only after success; a project that fails to load is dropped as a whole.
    Akce->FileName = AFileName;
    return Akce;
}

bool TAkce::Save(const QString &AFileName, const TUlozeniAkce &AUlozeni)
{
    TLogProc Log("TAkce.Save: ", AFileName);
    if (AFileName.isEmpty())
        return Log.Result(false);
    const TVerzeSouboruScope Scope(VerzeSouboru);
    TWriter W;
    // While a device is being changed, the state before the change is written, not the
    // half-finished one.
    const bool Prevedeno = MeneneZarizeni ? DejKopiiPredZmenou()->Save(W, AUlozeni) : Save(W, AUlozeni);
    const QByteArray Soubor = W.Bytes();
    const bool Zapsano = Prevedeno && ReplaceFile(AFileName, Soubor);
    // The name is taken over even when writing failed, and the project is then marked as not
    // saved. A copy saved without this option leaves both as they were.
    if (AUlozeni.NastavitNazevSouboru) {
        FileName = AFileName;
        SetUlozeno(Zapsano);
    }
    // Has to follow the change of FileName, or the bytes of a file saved under a new name would
    // not be remembered. After a failed write the old bytes stay.
    if (Zapsano && FileName == AFileName) // also by a copy
        FSoubor = Soubor;
    return Log.Result(Zapsano);
}

// --- Projects of older versions

// Who was chosen by a device that was still being made named it by the ID 0, and some have kept a partner
// that has another one now. Such files have the same version as new ones.
static void OpravDruheVetve(const TAkce &AAkce)
{
    const auto DejDruhou = [&](const TZarizeni *AZarizeni) {
        return AAkce.DejZarizeniPodleID(AZarizeni->DruhaVetevZarizeniID);
    };
    for (int I = AAkce.DejPocetZarizeni(); I >= 1; --I) { // the last one was made last
        TZarizeni *Zarizeni = AAkce.DejZarizeni(I);
        // If device 4 names 3 as its partner while 3 still holds 0, 4 is joined with 3.
        if (const TZarizeni *Druha = DejDruhou(Zarizeni); Druha && Druha->DruhaVetevZarizeniID == 0)
            Zarizeni->PripojDruhouVetev(Druha->ID);
    }
    // Must come after the joining, or the pairs with a 0 would be broken up here. If 3 names 4
    // while 4 and 5 name each other, 3 loses its partner and the other two stay together.
    for (TZarizeni *Zarizeni : AAkce.DejSeznamZarizeni())
        if (const TZarizeni *Druha = DejDruhou(Zarizeni); !Druha || DejDruhou(Druha) != Zarizeni)
            Zarizeni->NastavDruhouVetev(-1);
}

// IDs are made unique before partners are looked up by them, and the total price is computed after
// price lines have been removed. Version 500 goes through every repair, 620 skips the phone
// numbers, and 700 gets the partners alone.
void TAkce::OpravStarouAkci(int AVerze)
{
    if (AVerze <= 598)
        OpravFirmyTelefon_V598();
    if (AVerze <= 653) {
        OpravID_V650();
        OpravChybneKomoryID_V650();
        SpoctiCelkovouCenu();
    }
    OpravDruheVetve(*this);
}

static int NajdiFirmu(const Tqrv_Data &AFirmy, const TFirma &AFirma)
{
    const auto Najdi = [&](const QString &AText, const QString &ASloupec) {
        return AText.isEmpty() ? 0
                               : AFirmy.FindValue(AText, ASloupec, {.OnlyEqual = true, .FirstRecord = true});
    };
    const int Radek = Najdi(AFirma.ICO, "COMPANY_ID");
    // Rows count from 1 and 0 means not found. The name is tried only when the company number is
    // empty or unknown.
    return Radek ? Radek : Najdi(AFirma.Nazev, "COMPANY");
}

static int NajdiOsobu(const Tqrv_Data &AOsoby, const QString &AFirmaIntID, const QString &AJmeno)
{
    // The name must match within the same company, since another one may have a person of that
    // name. An empty name finds nobody.
    for (int I = 1; I <= AOsoby.GetRecordCount() && !AJmeno.isEmpty(); ++I)
        if (AOsoby.GetValue(I, "COMPANY_INT_ID") == AFirmaIntID && AOsoby.GetValue(I, "NAME") == AJmeno)
            return I;
    return 0;
}

static void PrevezmiSpojeni(TFirma &AFirma, const Tqrv_Data &AKontakty, int ARadek)
{
    if (!ARadek)
        return;
    // All three values are replaced together, even by empty ones from the table; row 0 changes
    // nothing.
    AFirma.Tel = AKontakty.GetValue(ARadek, "PHONE");
    AFirma.Fax = AKontakty.GetValue(ARadek, "FAX");
    AFirma.Email = AKontakty.GetValue(ARadek, "EMAIL");
}

static void OpravTelefon(TFirma &AFirma, const TTabulkyKontaktu &AKontakty)
{
    // The address is moved before the search, so it is put right even if the company is in no
    // table.
    if (AFirma.Tel.contains('@') && AFirma.Email.isEmpty())
        AFirma.Email = std::exchange(AFirma.Tel, {});
    const int Firma = AKontakty.Firmy ? NajdiFirmu(*AKontakty.Firmy, AFirma) : 0;
    if (!Firma)
        return;
    PrevezmiSpojeni(AFirma, *AKontakty.Firmy, Firma);
    if (AKontakty.Osoby) {
        const QString FirmaIntID = AKontakty.Firmy->GetValue(Firma, "COMPANY_INT_ID");
        // Runs after the company's values, so that a person's own contacts win. The person's name
        // is looked for in Oddeleni.
        PrevezmiSpojeni(AFirma, *AKontakty.Osoby, NajdiOsobu(*AKontakty.Osoby, FirmaIntID, AFirma.Oddeleni));
    }
}

// E-mail addresses stood among the phone numbers.
void TAkce::OpravFirmyTelefon_V598()
{
    const auto &DejTabulky = Kontext().DejTabulkyKontaktu;
    const auto Kontakty = [&](TRoleFirmy ARole) {
        // Without a source of tables an empty set is passed on.
        return DejTabulky ? DejTabulky(ARole) : TTabulkyKontaktu();
    };
    OpravTelefon(*ParametryAkce->Zakaznik, Kontakty(rfZakaznik));
    OpravTelefon(*ParametryAkce->Navrhar, Kontakty(rfNavrhar));
    OpravTelefon(*ParametryAkce->Vypracoval, Kontakty(rfVypracoval));
}

// Of devices with one ID the first keeps it.
void TAkce::OpravID_V650()
{
    for (int I = DejPocetZarizeni(); I >= 2; --I)
        if (const TZarizeni *Zarizeni = DejZarizeni(I); DejZarizeniPodleID(Zarizeni->ID) != Zarizeni) {
            // Looked up anew for each device, because the previous one has just been taken. Its
            // stored states get the same ID, so the device keeps it whichever state is active.
            const int VolneID = NajdiVolneIDJednotky();
            for (TZarizeni *Stav : DejStavy(Zarizeni))
                Stav->NastavID(VolneID);
        }
}

// Only their own lines go: the others keep the prices of the offer.
void TAkce::OpravChybneKomoryID_V650()
{
    for (const TZarizeni *Zarizeni : DejSeznamZarizeni())
        for (TZarizeni *Stav : DejStavy(Zarizeni)) {
            if (!Stav->OdstranKomoryBezID_V650())
                continue;
            // Runs backwards because a removal shifts the lines behind it. Lines of another class
            // come out as null and are left alone.
            for (int I = Stav->CenovyRozpis.Count() - 1; I >= 0; --I)
                if (const auto *P = Stav->CenovyRozpis.GetObjectAt<TCenaPolozka>(I); P && P->ElementID == -1)
                    Stav->OdstranCenovouPolozku(P);
        }
}
