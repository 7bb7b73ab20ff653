/*
 * Holds a project in memory: its head, its devices and the prices derived from them. Each device
 * sits in a history item, with its active state and the earlier ones for undo. Methods that add,
 * remove or reorder devices end in SpoctiCelkovouCenu, which builds the totals and both price
 * breakdowns anew from the devices chosen for the offer. Devices refer to their partners by ID, so
 * a changed link has to be written into each state that DejStavy returns, or undo would bring the
 * old one back.
 */
#include "Akce.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "qrv_Debug.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_WindowsUtils.h"
#include "Rady.h"
#include "UserInterface.h"
#include "Zarizeni.h"

// --- TParametryAkce

void TParametryAkce::InitData()
{
    Tqrv_WithValues::InitData();
    for (auto *Firma : {&Navrhar, &Zakaznik, &Vypracoval})
        *Firma = Create<TFirma>(this);
    Vypracoval_NazevPocitace = GetComputerNameText() + " / " + GetUserNameText();
}

void TParametryAkce::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    // A source of another type leaves the three companies as they are. The member pointers pick
    // the same company on both sides.
    if (const auto *Source = CorrectSource<TParametryAkce>(ASource))
        for (auto Firma : {&TParametryAkce::Navrhar, &TParametryAkce::Zakaznik, &TParametryAkce::Vypracoval})
            AssignPersistentField(this->*Firma, (Source->*Firma).get(), this);
}

QString TParametryAkce::DejCeleCisloAkce() const
{
    return AppendWithDelimiter(CisloAkce, CisloAkceDodatek, "-");
}

QString TParametryAkce::DejCeleCisloNabidky() const
{
    return AppendWithDelimiter(CisloNabidky, CisloNabidkyDodatek, "-");
}

// --- TAkce

std::unique_ptr<TAkce> TAkce::Nova()
{
    const QString Predpona = "RABAT_";
    auto Akce = Create<TAkce>();
    // Each discount column becomes a group named by the rest of its ID: "RABAT_X1" gives "X1".
    // Columns that start otherwise are passed over.
    for (const QString &Sloupec : Kontext().Rabaty->GetColIDs())
        if (Sloupec.startsWith(Predpona))
            Akce->RabatoveSkupiny.Skupiny.push_back({.Nazev = Sloupec.mid(Predpona.size())});
    return Akce;
}

void TAkce::InitData()
{
    Tqrv_Persistent::InitData();
    ParametryAkce = Create<TParametryAkce>(this);
    ParametryAkce->DatumAkce = DateToTextAs("d.m.yyyy", QDate::currentDate());
    FSeznamZarizeni.MaxItemsCount = 5;
}

void TAkce::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    // Copies the TChybaAkce part and nothing else of the project; DejKopii is the way to its
    // contents.
    if (const auto *Source = CorrectSource<TAkce>(ASource))
        TChybaAkce::operator=(*Source);
}

std::unique_ptr<TAkce> TAkce::DejKopii() const
{
    auto Kopie = Create<TAkce>();
    Kopie->FileName = FileName;
    Kopie->RabatoveSkupiny = RabatoveSkupiny;
    Kopie->ParametryAkce->Assign(ParametryAkce.get());
    // Added straight to the list, because PridejZarizeni would give out new IDs, and the links
    // between partners rest on them. The price breakdowns are not copied: they stay empty until
    // SpoctiCelkovouCenu is called on the copy.
    for (const TZarizeni *Zarizeni : DejSeznamZarizeni())
        Kopie->FSeznamZarizeni.Add(Create<THistoryListItem>(nullptr, CreateCopy(Zarizeni, Kopie.get())));
    return Kopie;
}

void TAkce::SetUlozeno(bool AUlozeno)
{
    FUlozeno = AUlozeno;
    // The flag changes in any case, but a project that the main window does not show must not
    // overwrite the status text.
    if (ZobrazovatStav)
        TUserInterface::Get().SetStatusText(AUlozeno ? GetLangText("TextAkceUlozena", "Uložena")
                                                     : GetLangText("TextAkceModifikovana", "Změněna"));
}

// --- Devices

TZarizeni *TAkce::DejZarizeni(int AIndex) const
{
    return FSeznamZarizeni.GetActiveObject<TZarizeni>(AIndex - 1);
}

std::vector<TZarizeni *> TAkce::DejSeznamZarizeni() const
{
    std::vector<TZarizeni *> Seznam;
    for (int I = 1; I <= DejPocetZarizeni(); ++I)
        Seznam.push_back(DejZarizeni(I));
    return Seznam;
}

TZarizeni *TAkce::DejZarizeniPodleID(int AID) const
{
    for (TZarizeni *Zarizeni : DejSeznamZarizeni())
        if (Zarizeni->ID == AID)
            return Zarizeni;
    return nullptr;
}

int TAkce::DejIndexZarizeni(const TZarizeni *AZarizeni) const
{
    return FSeznamZarizeni.GetIndexOf(AZarizeni) + 1;
}

int TAkce::DejIndexZarizeniVNabidce(int AZarizeniID) const
{
    for (const TCenaPolozka *Polozka : CenovyRozpisSouhrnny.Items<TCenaPolozka>())
        if (Polozka->ZarizeniID == AZarizeniID)
            return CenovyRozpisSouhrnny.IndexOf(Polozka) + 1;
    return 0;
}

TZarizeni *TAkce::DejZarizeniVNabidce(int AIndex) const
{
    const auto *Polozka = CenovyRozpisSouhrnny.GetObjectAt<TCenaPolozka>(AIndex - 1);
    return Polozka ? DejZarizeniPodleID(Polozka->ZarizeniID) : nullptr;
}

TKomora *TAkce::DejKomoru(int AID_Jednotka, int AID_Komora) const
{
    const TZarizeni *Jednotka = DejZarizeniPodleID(AID_Jednotka);
    return Jednotka ? Jednotka->DejKomoru(AID_Komora) : nullptr;
}

TZarizeni *TAkce::PridejZarizeni(std::unique_ptr<TZarizeni> AZarizeni)
{
    TZarizeni *Zarizeni = AZarizeni.get();
    if (!Zarizeni)
        return nullptr;
    Zarizeni->Owner = this;
    // Found while the device is not in the list yet, so an ID that it brings along does not count.
    Zarizeni->NastavID(NajdiVolneIDJednotky());
    FSeznamZarizeni.Add(Create<THistoryListItem>(nullptr, std::move(AZarizeni)));
    SpoctiCelkovouCenu();
    return Zarizeni;
}

void TAkce::VymazZarizeni(int AIndex)
{
    const TZarizeni *Vymazane = DejZarizeni(AIndex);
    if (!Vymazane)
        return;
    // Kept because FreeItem destroys the device. If the IDs are 3, 5 and 7 and 7 is deleted,
    // NajdiVolneIDJednotky gives 7 again, and a link left behind would lead to the wrong device.
    const int ID = Vymazane->ID;
    FSeznamZarizeni.FreeItem(AIndex - 1);
    for (const TZarizeni *Zarizeni : DejSeznamZarizeni())
        for (TZarizeni *Stav : DejStavy(Zarizeni))
            if (Stav->DruhaVetevZarizeniID == ID) // which the next new device may get
                Stav->NastavDruhouVetev(-1);
    SpoctiCelkovouCenu();
    SetUlozeno(false);
}

void TAkce::ProhodZarizeni(int AIndex1, int AIndex2)
{
    if (!DejZarizeni(AIndex1) || !DejZarizeni(AIndex2) || AIndex1 == AIndex2)
        return;
    FSeznamZarizeni.Exchange(AIndex1 - 1, AIndex2 - 1);
    SpoctiCelkovouCenu();
}

void TAkce::NastavPoradiJednotky(const TZarizeni *AZarizeni, int AIndex)
{
    const int Puvodni = DejIndexZarizeni(AZarizeni);
    if (!Puvodni || !DejZarizeni(AIndex) || Puvodni == AIndex)
        return;
    // The devices in between shift by one: in A B C D, moving D to 2 gives A D B C, while
    // ProhodZarizeni(2, 4) gives A D C B.
    FSeznamZarizeni.Move(Puvodni - 1, AIndex - 1);
    SpoctiCelkovouCenu();
}

// Each device goes in front of the first that must come later.
void TAkce::SeradZarizeniPodlePozice()
{
    for (int I = 2; I <= DejPocetZarizeni(); ++I) {
        int Misto = 1;
        while (Misto < I &&
               PorovnejPrirozene(DejZarizeni(Misto)->PoziceVProjektu, DejZarizeni(I)->PoziceVProjektu) != 1)
            ++Misto;
        FSeznamZarizeni.Move(I - 1, Misto - 1);
    }
    SpoctiCelkovouCenu();
}

int TAkce::NajdiVolneIDJednotky() const
{
    // Gaps are not filled: IDs 1 and 4 give 5, and a project without devices gives 1.
    int Nejvyssi = 0;
    for (const TZarizeni *Zarizeni : DejSeznamZarizeni())
        Nejvyssi = std::max(Nejvyssi, Zarizeni->ID);
    return Nejvyssi + 1;
}

bool TAkce::JeVolnaPozice(const QString &APozice) const
{
    const std::vector<TZarizeni *> Seznam = DejSeznamZarizeni();
    // Letter case does not matter, so "p1" is taken when there is a "P1". A device's own position
    // counts as well, so a caller that tests an unchanged one gets false.
    return std::none_of(Seznam.begin(), Seznam.end(), [&](const TZarizeni *Zarizeni) {
        return Zarizeni->PoziceVProjektu.compare(APozice, Qt::CaseInsensitive) == 0;
    });
}

// Their earlier states follow too: undo in a device takes back only the partner that was chosen there.
void TAkce::PrizpusobDruheVetve(const TZarizeni &AZarizeni, const TZarizeni *ADruha)
{
    // Say 1 and 2 were partners, as were 3 and 4, and now 1 gets 3. Then 3 receives 1, while 2 and
    // 4 are left with -1, which means no partner. AZarizeni itself is skipped, so its own link is
    // up to the caller. Without ADruha, only those that pointed to AZarizeni are released.
    for (const TZarizeni *Jine : DejSeznamZarizeni()) {
        const int Puvodni = Jine->DruhaVetevZarizeniID;
        const bool Opusteno = Puvodni == AZarizeni.ID || (ADruha && Puvodni == ADruha->ID);
        const int Nova = Jine == ADruha ? AZarizeni.ID : Opusteno ? -1 : Puvodni;
        if (Jine != &AZarizeni && Nova != Puvodni)
            for (TZarizeni *Stav : DejStavy(Jine))
                Stav->NastavDruhouVetev(Nova);
    }
}

// --- Undo

void TAkce::UlozZArizeniDoHistorie(const TZarizeni *AZarizeni, const QString &AOperace)
{
    const TLogProc Log("UlozZArizeniDoHistorie");
    FSeznamZarizeni.Push(AZarizeni, AOperace);
}

void TAkce::ObnovZarizeniZHistorie(const TZarizeni *AZarizeni)
{
    // Also ends the call for a device that is not in the project, so the lookup below finds one.
    if (!DejPocetPredchozichOperaci(AZarizeni))
        return;
    // The lookup gives access for changes, which the const parameter does not. The same object is
    // used after Pop, so pointers to the device held elsewhere stay valid.
    TZarizeni *Zarizeni = DejZarizeni(DejIndexZarizeni(AZarizeni));
    const bool VNabidce = Zarizeni->ElementZvolenProTisk; // the offer chooses its devices, not their steps
    FSeznamZarizeni.Pop(Zarizeni);
    Zarizeni->ElementZvolenProTisk = VNabidce;
    Zarizeni->ObnovDruhouVetev();
}

void TAkce::OdstranZarizeniZHistorie(const TZarizeni *AZarizeni)
{
    FSeznamZarizeni.RemoveTop(AZarizeni);
}

int TAkce::DejPocetPredchozichOperaci(const TZarizeni *AZarizeni) const
{
    const THistoryListItem *Polozka = FSeznamZarizeni.GetItemForObject(AZarizeni);
    return Polozka ? Polozka->PreviousObjects.Count() : 0;
}

QString TAkce::DejPredchoziOperaci(const TZarizeni *AZarizeni, int AIndex) const
{
    const THistoryListItem *Polozka = FSeznamZarizeni.GetItemForObject(AZarizeni);
    return Polozka ? Polozka->PreviousObjects.GetStringAt(AIndex - 1) : QString();
}

std::vector<TZarizeni *> TAkce::DejStavy(const TZarizeni *AZarizeni) const
{
    std::vector<TZarizeni *> Stavy;
    if (const THistoryListItem *Polozka = FSeznamZarizeni.GetItemForObject(AZarizeni)) {
        Stavy.push_back(static_cast<TZarizeni *>(Polozka->ActiveObject.get()));
        for (TZarizeni *Stav : Polozka->PreviousObjects.Objects<TZarizeni>())
            Stavy.push_back(Stav);
    }
    return Stavy;
}

std::unique_ptr<TAkce> TAkce::DejKopiiPredZmenou() const
{
    auto Kopie = DejKopii();
    // Found by its place, since the copy has objects of its own in the same order. MeneneZarizeni
    // must be set and have an earlier state, otherwise at(1) below throws.
    const TZarizeni *Zarizeni = Kopie->DejZarizeni(DejIndexZarizeni(MeneneZarizeni));
    // The copy comes without earlier states, so the newest one is put in and then taken back by
    // the ordinary undo, which also keeps the choice for the offer.
    Kopie->FSeznamZarizeni.InsertTop(Zarizeni, CreateCopy(DejStavy(MeneneZarizeni).at(1), Kopie.get()), {});
    Kopie->ObnovZarizeniZHistorie(Zarizeni);
    Kopie->SpoctiCelkovouCenu();
    return Kopie;
}

// --- Prices

// Something was added while the price list was missing.
static bool ChybiCenyZCeniku(const TZarizeni *AZarizeni)
{
    // Counts a line that was not found, unless the user added it himself, if it has no ID for the
    // price list or its ID can be found there now.
    for (const TCenaPolozka *P : AZarizeni->CenovyRozpis.Items<TCenaPolozka>())
        if (P->PolozkaNenalezenaVCeniku && !P->PolozkuPridalUzivatel &&
            (P->DatabazeCenikID.isEmpty() || NajdiVCeniku(P->DatabazeCenikID)))
            return true;
    return false;
}

// Another price list has other prices. One that was not read has none, so the old ones stay.
void TAkce::PrevezmiCenik()
{
    const int Radek = NajdiVCeniku("CENIK_VERZE");
    if (!Radek)
        return;
    // The head takes the new version at once, and the old one is kept for the comparison. It is
    // trimmed too, so that blanks around it alone cause no new prices.
    const QString Puvodni =
        std::exchange(ParametryAkce->CenikVerze, TrimText(Kontext().Cenik->GetValue(Radek, "TYP")));
    const std::vector<TZarizeni *> Seznam = DejSeznamZarizeni();
    if (TrimText(Puvodni) != ParametryAkce->CenikVerze ||
        std::any_of(Seznam.begin(), Seznam.end(), ChybiCenyZCeniku))
        PrepoctiCeny();
}

void TAkce::PrepoctiCeny()
{
    // Earlier states get the new prices as well, so undo does not return to old ones. The totals
    // are not added up here; SpoctiCelkovouCenu does that.
    for (const TZarizeni *Zarizeni : DejSeznamZarizeni())
        for (TZarizeni *Stav : DejStavy(Zarizeni))
            Stav->PrevezmiCenik();
}

void TAkce::VratNastaveniCen(TJednotka &AJednotka) const
{
    std::vector<TZarizeni *> Stavy = DejStavy(&AJednotka);
    // Starts at 2, so the newest earlier state always stays. If operation 3 set all prices, the
    // list is cut to indexes 0 to 2, and states 1 and 2 are passed on. AJednotka must belong to
    // this project, because subspan(1) needs at least the active state.
    for (size_t I = 2; I < Stavy.size(); ++I)
        if (const QString Operace = DejPredchoziOperaci(&AJednotka, int(I));
            Operace == OperaceZmenaRabatu || Operace == OperaceAktualizaceCen)
            Stavy.resize(I); // meant for all prices, and so for those of before
    AJednotka.VratNastaveniCen(std::span(Stavy).subspan(1));
}

void TAkce::SpoctiCelkovouCenu()
{
    // PridejDoRozpisu adds to these sums and lists, so they have to start empty; otherwise a
    // second call would count the devices twice.
    ParametryAkce->CenaCelkem = ParametryAkce->CenaCelkemPoRabatu = 0;
    CenovyRozpisSouhrnny.Clear();
    CenovyRozpisDetailni.Clear();
    for (const TZarizeni *Zarizeni : DejSeznamZarizeni())
        if (Zarizeni->ElementZvolenProTisk)
            PridejDoRozpisu(*Zarizeni);
}

static void NastavSouhrn(TCenaPolozka &APolozka, const TZarizeni &AZarizeni)
{
    APolozka.PolozkaJeZarizeni = true;
    APolozka.ZarizeniID = AZarizeni.ID;
    // Marks the line of the device itself; lines of its breakdown carry their index there, from 0.
    APolozka.ZarizeniIndex = -1;
    APolozka.PoziceVProjektu = AZarizeni.PoziceVProjektu;
    APolozka.Typ = AZarizeni.DejHodnotu("TYP");
    APolozka.Nazev = AZarizeni.Nazev;
    APolozka.Parametry = AZarizeni.DejHodnotu("PARAMETRY");
    APolozka.Poznamka = AZarizeni.PoznamkaZarizeni;
    APolozka.Cena = AZarizeni.Cena;
    APolozka.Mnozstvi = AZarizeni.Mnozstvi;
    APolozka.CenaCelkem = AZarizeni.CenaCelkem;
    APolozka.CenaPoRabatu = AZarizeni.CenaPoRabatu;
    APolozka.CenaCelkemPoRabatu = AZarizeni.CenaCelkemPoRabatu;
    // The discount in percent: a price of 200 reduced to 150 gives 50 * 100 / 200 = 25. A price of
    // zero would mean dividing by zero, so Rabat is then left alone.
    if (AZarizeni.Cena > 0)
        APolozka.Rabat = (AZarizeni.Cena - AZarizeni.CenaPoRabatu) * 100 / AZarizeni.Cena;
}

void TAkce::PridejDoRozpisu(const TZarizeni &AZarizeni)
{
    TCenaPolozka *Souhrn = CenovyRozpisSouhrnny.Add(Create<TCenaPolozka>(this));
    NastavSouhrn(*Souhrn, AZarizeni);
    CenovyRozpisDetailni.Add(CreateCopy(Souhrn, this));
    // Only the device's own line enters the totals. The breakdown lines below are parts of the
    // same price and would count it again.
    ParametryAkce->CenaCelkem += Souhrn->CenaCelkem;
    ParametryAkce->CenaCelkemPoRabatu += Souhrn->CenaCelkemPoRabatu;

    for (int I = 0; I < AZarizeni.CenovyRozpis.Count(); ++I) {
        const auto *Polozka = AZarizeni.CenovyRozpis.GetObjectAt<TCenaPolozka>(I);
        if (!Polozka)
            continue;
        TCenaPolozka *Detail = CenovyRozpisDetailni.Add(CreateCopy(Polozka, this));
        Detail->ZarizeniID = AZarizeni.ID;
        Detail->ZarizeniIndex = I;
        // Multiplies the copy, so the device's own breakdown stays as it was and repeated calls do
        // not multiply it further.
        Detail->VynasobProZarizeni(AZarizeni.Mnozstvi);
    }
}
