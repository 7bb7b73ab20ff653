/*
 * Holds a table of cells read from tab-separated texts or workbooks and answers by row ID and
 * column name. Two name lists translate names into positions, and these must match the positions
 * of the stored cells, so rows and columns are added or removed in both together. Several files
 * can be loaded into one table, where later ones add to or overwrite earlier ones. A reload fills
 * a new table first and takes its content over only if every file could be read. Missing rows,
 * columns and cells read as empty.
 */
#include "Datafile.h"

#include "Files.h"
#include "Progress.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_StringBaseUtils.h"
#include "Workbook.h"

#include <limits>
#include <QFileInfo>

// --- TSeznamNazvu

int TSeznamNazvu::Najdi(const QString &ANazev) const
{
    // Nearly all are asked for as they stand here.
    auto Nalezeny = FIndexy.find(ANazev);
    // The list knows a name as written and in upper case, so a differently mixed spelling needs
    // this second try. The result is -1 if both fail.
    if (Nalezeny == FIndexy.end())
        Nalezeny = FIndexy.find(ANazev.toUpper());
    return Nalezeny == FIndexy.end() ? -1 : *Nalezeny;
}

// Adds the name only; the caller must add the cells at the same position. A name that is already
// there gets a new position, but Najdi goes on giving the first one.
int TSeznamNazvu::Pridej(const QString &ANazev)
{
    FNazvy.append(ANazev);
    const int Index = int(FNazvy.size()) - 1;
    ZapisIndex(Index);
    return Index;
}

void TSeznamNazvu::Zmen(int AIndex, const QString &ANazev)
{
    FNazvy[AIndex] = ANazev;
    // The whole index is rebuilt, because the old name may have hidden a later row with the same
    // one.
    SpoctiIndexy();
}

void TSeznamNazvu::Odstran(int AIndex)
{
    FNazvy.removeAt(AIndex);
    // Positions behind the removed name move down by one, so the stored ones would point to the
    // wrong rows.
    SpoctiIndexy();
}

void TSeznamNazvu::SpoctiIndexy()
{
    FIndexy.clear();
    for (int I = 0; I < int(FNazvy.size()); ++I)
        ZapisIndex(I);
}

void TSeznamNazvu::ZapisIndex(int AIndex)
{
    // The first owner of a spelling keeps it. With "a" at 0 and "A" at 1, the upper case of the
    // first takes "A" as well, and both spellings lead to 0.
    for (const QString &Nazev : {FNazvy[AIndex], FNazvy[AIndex].toUpper()})
        if (!FIndexy.contains(Nazev))
            FIndexy.insert(Nazev, AIndex);
}

// --- Cells

// Only digits, and few enough for an int. The empty text is 0.
static bool JeKratkeCislo(const QString &AText)
{
    // Nine digits reach 999,999,999, which fits in an int; ten might not.
    return AText.size() <= 9 &&
           std::all_of(AText.begin(), AText.end(), [](QChar AZnak) { return AZnak >= '0' && AZnak <= '9'; });
}

TTabulkaHodnot::TBunka::TBunka(const QString &AText) : Text(AText)
{
    // Most cells are such numbers or words. Read like any other text, they take a quarter longer to load.
    if (JeKratkeCislo(AText)) {
        // "305" grows as 3, 30, 305. An empty text skips the loop and stays 0, so an empty cell
        // counts as a valid zero.
        for (const QChar Cifra : AText)
            CeleCislo = 10 * CeleCislo + Cifra.digitValue();
        Cislo = CeleCislo;
        return;
    }
    // The text cannot be empty here, because the branch above has taken that case. NaN marks a
    // cell that is not a number.
    if (AText.front().isLetter()) {
        Cislo = std::numeric_limits<double>::quiet_NaN();
        return;
    }
    Cislo = TextToReal(AText);
    // A result of 0 may be a real zero or an unreadable text, so the slower check is needed only
    // then.
    if (Cislo == 0 && !IsValidNumber(AText))
        Cislo = std::numeric_limits<double>::quiet_NaN();
    // CeleCislo stays 0 for "2.5", for NaN and for whole numbers outside the range of an int such
    // as 3000000000. It then differs from Cislo, which is how GetValueInteger recognizes such
    // cells.
    if (Cislo != 0 && Cislo == std::trunc(Cislo))
        if (const qint64 Cele = TextToInteger(AText); Cele == int(Cele))
            CeleCislo = int(Cele);
}

bool TTabulkaHodnot::TBunka::GetBool() const
{
    // Only the first character counts, in either case: "x", "true" and "10" are true, while "0",
    // "No" and an empty text are false.
    return !Text.isEmpty() && QStringView(u"1ATX").contains(UpperCaseAscii(Text.front()));
}

const TTabulkaHodnot::TBunka &TTabulkaHodnot::DejBunku(int AIndex, int ASloupec) const
{
    // One shared empty cell lets a failed lookup return a reference like any other.
    static const TBunka Prazdna;
    // The column has no upper check: it comes from the column list, and each row has as many cells
    // as that list has names.
    const bool JeVTabulce = AIndex >= 0 && AIndex < int(FObsah.Hodnoty.size()) && ASloupec >= 0;
    return JeVTabulce ? FObsah.Hodnoty[AIndex][ASloupec] : Prazdna;
}

const TTabulkaHodnot::TBunka &TTabulkaHodnot::DejBunku(int AIndex, const QString &APolozka) const
{
    // An empty name finds nothing, even if the table has a column without a heading.
    return DejBunku(AIndex, APolozka.isEmpty() ? -1 : FObsah.Sloupce.Najdi(APolozka));
}

const TTabulkaHodnot::TBunka &TTabulkaHodnot::DejBunku(const QString &ID, const QString &APolozka) const
{
    return DejBunku(ID.isEmpty() ? -1 : FObsah.Radky.Najdi(ID), APolozka);
}

// --- Reading

QString TTabulkaHodnot::GetValue(const QString &ID, const QString &APolozka) const
{
    return DejBunku(ID, APolozka).Text;
}

QString TTabulkaHodnot::GetValue(int AIndex, const QString &APolozka) const
{
    return DejBunku(AIndex, APolozka).Text;
}

int TTabulkaHodnot::GetValueInteger(const QString &ID, const QString &APolozka) const
{
    const TBunka &Bunka = DejBunku(ID, APolozka);
    // Catches texts, fractions and numbers too large for an int in one comparison. "2.5" is
    // reported and read as 0; an empty cell passes without a message.
    if (Bunka.CeleCislo != Bunka.Cislo)
        OhlasNeplatnouHodnotu("integer", Bunka, ID, APolozka);
    return Bunka.CeleCislo;
}

// Reading by position reports nothing about an invalid cell, unlike reading by ID.
int TTabulkaHodnot::GetValueInteger(int AIndex, const QString &APolozka) const
{
    return DejBunku(AIndex, APolozka).CeleCislo;
}

double TTabulkaHodnot::GetValueFloat(const QString &ID, const QString &APolozka) const
{
    const TBunka &Bunka = DejBunku(ID, APolozka);
    if (std::isnan(Bunka.Cislo))
        OhlasNeplatnouHodnotu("real", Bunka, ID, APolozka);
    return Bunka.GetFloat();
}

double TTabulkaHodnot::GetValueFloat(int AIndex, const QString &APolozka) const
{
    return DejBunku(AIndex, APolozka).GetFloat();
}

bool TTabulkaHodnot::GetValueBool(const QString &ID, const QString &APolozka) const
{
    return DejBunku(ID, APolozka).GetBool();
}

bool TTabulkaHodnot::GetValueBool(int AIndex, const QString &APolozka) const
{
    return DejBunku(AIndex, APolozka).GetBool();
}

void TTabulkaHodnot::OhlasNeplatnouHodnotu(const char *ADruh, const TBunka &ABunka, const QString &ID,
                                           const QString &APolozka) const
{
    GlobalDebugLog().WriteError(DataName + "\t: Neplatná hodnota " + ADruh + " \"" + ABunka.Text +
                                "\" na identifikátoru \"" + ID + ":::" + APolozka);
}

int TTabulkaHodnot::FindValue(const QString &AHodnota, const QString &ISloupec,
                              Qt::CaseSensitivity ICase) const
{
    const QString Hledana = TrimText(AHodnota);
    const QString Sloupec = TrimText(ISloupec);
    if (Hledana.isEmpty())
        return -1;
    // Searches from the end, so of several matching rows the last one wins, while a lookup by ID
    // gives the first. The text sought is trimmed, the cells are compared as they are.
    int Index = int(FObsah.Hodnoty.size()) - 1;
    while (Index >= 0 && GetValue(Index, Sloupec).compare(Hledana, ICase) != 0)
        --Index;
    return Index;
}

// --- Interpolation

namespace {

// Two places of an axis and how far the value lies on the way from the first one to the second.
struct TPoloha {
    int Dolni = 0;
    int Horni = 0;
    double Podil = 0;
};

} // namespace

static std::optional<TPoloha> NajdiPolohu(const TSeznamNazvu &ANazvy, const TOsaInterpolace &AOsa)
{
    // Without a value the prefix is the full name, and the result is that single place.
    if (!AOsa.Hodnota) {
        const int Index = ANazvy.Najdi(AOsa.Prefix);
        return Index < 0 ? std::nullopt : std::optional(TPoloha{Index, Index});
    }
    std::vector<int> Osa; // the names that begin with the prefix
    // The places are taken in table order without sorting. Their numbers must rise, because the
    // ends are used as the limits and the search between them is binary.
    for (int I = 0; I < int(ANazvy.Nazvy().size()); ++I)
        if (ANazvy.Nazvy()[I].startsWith(AOsa.Prefix))
            Osa.push_back(I);
    if (Osa.empty())
        return {};
    // The number follows the prefix: "Q100" with the prefix "Q" is 100.
    const auto Cislo = [&](int AIndex) { return TextToReal(ANazvy.Nazvy()[AIndex].mid(AOsa.Prefix.size())); };

    const double X = *AOsa.Hodnota;
    const int Posledni = int(Osa.size()) - 1;
    int Dolni = 0, Horni = 0;
    if (X < Cislo(Osa.front())) {
        if (AOsa.PodRozsahem == TOsaInterpolace::Nic)
            return {};
        // Extrapolation needs the first two places; otherwise, or with a single place, both ends
        // are the first one and its value holds.
        Horni = AOsa.PodRozsahem == TOsaInterpolace::Extrapolace ? std::min(1, Posledni) : 0;
    } else if (X > Cislo(Osa.back())) {
        if (AOsa.NadRozsahem == TOsaInterpolace::Nic)
            return {};
        Horni = Posledni;
        // The same at the upper end, with the last two places or the last one twice.
        Dolni = AOsa.NadRozsahem == TOsaInterpolace::Extrapolace ? std::max(Posledni - 1, 0) : Posledni;
    } else if (Posledni > 0) {
        const auto JePred = [&](int AIndex, double AX) { return Cislo(AIndex) < AX; };
        // Leaving out the first and last place keeps Horni between 1 and Posledni, so Dolni
        // exists. On the axis 100, 200, 300 the value 250 gives the places of 200 and 300.
        Horni = int(std::lower_bound(Osa.begin() + 1, Osa.end() - 1, X, JePred) - Osa.begin());
        Dolni = Horni - 1;
        const double KDolni = X - Cislo(Osa[Dolni]);
        const double KHorni = Cislo(Osa[Horni]) - X;
        // The rounding modes settle on one place by setting both ends equal. For 250 between 200
        // and 300 the distances are equal, and the nearer value is then the upper one, 300.
        if (AOsa.VRozsahu == TOsaInterpolace::VyssiHodnota ||
            (AOsa.VRozsahu == TOsaInterpolace::BlizsiHodnota && KHorni <= KDolni) ||
            (AOsa.VRozsahu == TOsaInterpolace::NizsiHodnota && KHorni == 0))
            Dolni = Horni;
        else if (AOsa.VRozsahu != TOsaInterpolace::Interpolace)
            Horni = Dolni;
    }
    const double Delka = Cislo(Osa[Horni]) - Cislo(Osa[Dolni]);
    // Between 200 and 300, 250 gives 0.5 and an extrapolated 350 gives 1.5; below an axis starting
    // with 100 and 200, 50 gives -0.5. Equal ends give 0 instead of a division by zero.
    return TPoloha{Osa[Dolni], Osa[Horni], Delka == 0 ? 0 : (X - Cislo(Osa[Dolni])) / Delka};
}

double TTabulkaHodnot::CalcInterpolatedValue(const TOsaInterpolace &ARadky,
                                             const TOsaInterpolace &ASloupce) const
{
    const std::optional<TPoloha> Radek = NajdiPolohu(FObsah.Radky, ARadky);
    const std::optional<TPoloha> Sloupec = NajdiPolohu(FObsah.Sloupce, ASloupce);
    // An axis that finds no place makes the whole result 0.
    if (!Radek || !Sloupec)
        return 0;
    const auto HodnotaVRadku = [&](int ARadek) {
        // Cells are read by ID, so one that is not a number is reported in the log.
        const QString &ID = GetRowIDs()[ARadek];
        const double Dolni = GetValueFloat(ID, GetColIDs()[Sloupec->Dolni]);
        return Dolni + Sloupec->Podil * (GetValueFloat(ID, GetColIDs()[Sloupec->Horni]) - Dolni);
    };
    // Each row is first interpolated across the columns, then the two results between the rows.
    // With 10 and 20 in one row, 30 and 40 in the other and both shares 0.5, the steps are 15, 35
    // and 25.
    const double Dolni = HodnotaVRadku(Radek->Dolni);
    return Dolni + Radek->Podil * (HodnotaVRadku(Radek->Horni) - Dolni);
}

// --- Writing

void TTabulkaHodnot::SetValue(const QString &IID, const QString &APolozka, const QString &AHodnota,
                              bool ICreateRowID)
{
    // Only a missing row can be created here; an unknown column ends in the log and nothing is
    // written.
    if (ICreateRowID && FObsah.Radky.Najdi(IID) < 0)
        PridejIdentifikator(IID);
    const int Radek = FObsah.Radky.Najdi(IID);
    const int Sloupec = FObsah.Sloupce.Najdi(APolozka);
    if (Radek < 0 || Sloupec < 0) {
        GlobalDebugLog().WriteError(DataName + "\t: V tabulce hodnot nenalezeno požadované ID ! \"" + IID +
                                    ":::" + APolozka + "\"");
        return;
    }
    // The assignment makes a new cell from the text, so its numbers are worked out again.
    FObsah.Hodnoty[Radek][Sloupec] = AHodnota;
    // The first column holds the ID, so writing there renames the row, and from then on it is
    // found by the new text.
    if (Sloupec == 0)
        FObsah.Radky.Zmen(Radek, AHodnota.toUpper());
}

void TTabulkaHodnot::SetValueInteger(const QString &IID, const QString &APolozka, int AHodnota,
                                     bool ICreateRowID)
{
    SetValue(IID, APolozka, IntegerToText(AHodnota), ICreateRowID);
}

void TTabulkaHodnot::SetValueFloat(const QString &IID, const QString &APolozka, double AHodnota,
                                   bool ICreateRowID)
{
    SetValue(IID, APolozka, RealToText(AHodnota, -6), ICreateRowID);
}

// False is stored as an empty text, which GetBool reads as false.
void TTabulkaHodnot::SetValueBool(const QString &IID, const QString &APolozka, bool AHodnota,
                                  bool ICreateRowID)
{
    SetValue(IID, APolozka, AHodnota ? "1" : "", ICreateRowID);
}

// --- Rows and columns

QString TTabulkaHodnot::DejNazev(const QStringList &ANazvy, int I, const char *ACo) const
{
    // Numbers count from 1 here, while the methods with AIndex count from 0. Out of range, the
    // error is logged and the name is empty.
    if (I < 1 || I > ANazvy.size())
        GlobalDebugLog().WriteError(DataName + "\t: Požadován " + ACo + " mimo rozsah ! " + IntegerToText(I));
    return ANazvy.value(I - 1);
}

QString TTabulkaHodnot::DejIdentifikator(int I) const
{
    return DejNazev(GetRowIDs(), I, "identifikator");
}

QString TTabulkaHodnot::DejSloupec(int I) const
{
    return DejNazev(GetColIDs(), I, "sloupec");
}

int TTabulkaHodnot::NajdiZacatekIdentifikatoru(const QString &IID) const
{
    // The comparison respects case, and an empty beginning matches the first row. The result
    // counts from 0, with -1 for no match.
    const auto Nalezeny = std::find_if(GetRowIDs().begin(), GetRowIDs().end(),
                                       [&](const QString &ID) { return ID.startsWith(IID); });
    return Nalezeny == GetRowIDs().end() ? -1 : int(Nalezeny - GetRowIDs().begin());
}

void TTabulkaHodnot::PridejRadek(const QString &AID, const QString &APrvniBunka)
{
    // Name and cells are added together, with one empty cell for each column. In a table without
    // columns the row has no cell to hold the ID.
    FObsah.Radky.Pridej(AID);
    std::vector<TBunka> &Bunky = FObsah.Hodnoty.emplace_back(GetColIDs().size());
    if (!Bunky.empty())
        Bunky[0] = APrvniBunka;
}

void TTabulkaHodnot::PridejIdentifikator(const QString &IID)
{
    // The row is listed in upper case, while its first cell keeps the spelling given. Whether the
    // ID already exists is not checked here; SetValue does that before calling.
    if (!IID.isEmpty())
        PridejRadek(IID.toUpper(), IID);
}

void TTabulkaHodnot::OdstranIdentifikator(const QString &IID)
{
    const int Index = FObsah.Radky.Najdi(IID);
    if (Index < 0)
        return;
    // Both lists lose the same position and so stay in step.
    FObsah.Radky.Odstran(Index);
    FObsah.Hodnoty.erase(FObsah.Hodnoty.begin() + Index);
}

void TTabulkaHodnot::AddCol(const QString &IColName)
{
    NajdiNeboPridejSloupec(IColName.toUpper());
}

int TTabulkaHodnot::NajdiNeboPridejRadek(const QString &AID)
{
    // Counts rows that already exist too, because NactiSoubor uses the number to tell whether the
    // file held data.
    ++FPrectenoRadku;
    // An ID from an earlier file reuses its row, which is how a later file completes or overwrites
    // it.
    if (const int Index = FObsah.Radky.Najdi(AID); Index >= 0)
        return Index;
    PridejRadek(AID, AID);
    return int(FObsah.Hodnoty.size()) - 1;
}

int TTabulkaHodnot::NajdiNeboPridejSloupec(const QString &ANazev)
{
    if (const int Index = FObsah.Sloupce.Najdi(ANazev); Index >= 0)
        return Index;
    // Rows that exist already get an empty cell at the end, where the new column stands in the
    // list.
    for (std::vector<TBunka> &Bunky : FObsah.Hodnoty)
        Bunky.emplace_back();
    return FObsah.Sloupce.Pridej(ANazev);
}

void TTabulkaHodnot::ClearContent()
{
    // File names, password and type stay, so ReLoad can fill the table again.
    FObsah = {};
    FActive = false;
}

void TTabulkaHodnot::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TTabulkaHodnot>(ASource)) {
        // FActive, the password and the file type are not taken over from the source.
        FObsah = Source->FObsah;
        DataName = Source->DataName;
        FileNames = Source->FileNames;
        FPrazdneSoubory = Source->FPrazdneSoubory;
    }
}

// --- Files

static bool JePoznamka(const QString &AText)
{
    // The second form is a comment whose cell was put in quotes.
    return AText.startsWith('#') || AText.startsWith("\"#");
}

static Tqrv_DataFileType DejDruh(const QString &AFileName, Tqrv_DataFileType AFileType)
{
    if (AFileType != ftByName)
        return AFileType;
    // By name, whatever is not recognized as a workbook is read as text.
    return GetTableFileType(GetFileNameExtension(AFileName)) == ftXls ? ftXls : ftText;
}

std::unique_ptr<TTabulkaHodnot> TTabulkaHodnot::LoadFile(const QString &AFileName, const QString &IPassword,
                                                         Tqrv_DataFileType IFileType)
{
    auto Tabulka = Create<TTabulkaHodnot>();
    Tabulka->DataName = AFileName;
    Tabulka->FileNames = QStringList(AFileName);
    Tabulka->FPassword = IPassword;
    Tabulka->FFileType = IFileType;
    // The table is returned even if loading fails, and is then empty.
    Tabulka->ReLoad();
    return Tabulka;
}

std::unique_ptr<TTabulkaHodnot>
TTabulkaHodnot::LoadFileGroup(const QString &AFileName, const QString &IPassword, Tqrv_DataFileType IFileType)
{
    auto Tabulka = Create<TTabulkaHodnot>();
    Tabulka->DataName = AFileName;
    Tabulka->FPassword = IPassword;
    Tabulka->FFileType = IFileType;
    Tqrv_StringList Radky;
    if (!Radky.LoadFromFile(AFileName)) {
        ShowFileLoadError(AFileName);
        return Tabulka;
    }
    // The names in the group file are relative to its own folder, wherever FindFile has found it.
    const QString Slozka = QFileInfo(FindFile(AFileName)).path() + '/';
    for (const QString &Radek : Radky.Lines())
        if (const QString Soubor = TrimText(Radek); !Soubor.isEmpty() && !JePoznamka(Soubor))
            Tabulka->FileNames += Slozka + Soubor;
    Tabulka->ReLoad();
    return Tabulka;
}

bool TTabulkaHodnot::ReLoad()
{
    // The files are read into a separate table, so a failure in one of them leaves the present
    // content untouched. A file that had rows before and has none now also counts as a failure,
    // but one that was empty last time is accepted.
    const auto Nova = Create<TTabulkaHodnot>();
    for (const QString &Soubor : FileNames) {
        if (!Nova->NactiSoubor(Soubor, FPassword, FFileType))
            return false;
        // Somebody may be saving it.
        if (FActive && Nova->FPrazdneSoubory.contains(Soubor) && !FPrazdneSoubory.contains(Soubor)) {
            ShowFileLoadError(Soubor);
            return false;
        }
    }
    PrevezmiObsah(*Nova);
    return true;
}

void TTabulkaHodnot::PrevezmiObsah(TTabulkaHodnot &AZdroj)
{
    // Only what was read moves over; names, password and file type remain those of this table.
    FObsah = std::exchange(AZdroj.FObsah, {});
    FPrazdneSoubory = std::exchange(AZdroj.FPrazdneSoubory, {});
    FActive = std::exchange(AZdroj.FActive, false);
}

bool TTabulkaHodnot::NactiSoubor(const QString &AFileName, const QString &IPassword,
                                 Tqrv_DataFileType IFileType)
{
    TLogProc Log("TTabulkaHodnot.NactiSoubor");
    GlobalDebugLog().Write("Loading file " + AFileName);
    FileNames += AFileName;
    // Counted for each file separately, so that an empty one is noticed even when others have
    // filled the table.
    FPrectenoRadku = 0;
    bool Nacteno = false;
    switch (DejDruh(AFileName, IFileType)) {
    case ftText:
        Nacteno = LoadFromTAB(AFileName);
        break;
    case ftXls:
    case ftXlsx:
        Nacteno = LoadFromXLS(AFileName, IPassword);
        break;
    default:
        break;
    }
    if (FPrectenoRadku == 0)
        FPrazdneSoubory += AFileName;
    // One file that could be read is enough to make the table active.
    if (Nacteno)
        FActive = true;
    else
        GlobalDebugLog().WriteError("Error Loading file " + AFileName);
    return Log.Result(Nacteno);
}

bool TTabulkaHodnot::LoadFromTAB(const QString &AFileName)
{
    Tqrv_StringList Radky;
    if (!Radky.LoadFromFile(AFileName)) {
        ShowFileLoadError(AFileName);
        return false;
    }
    NactiObsah(Radky.Lines());
    return true;
}

void TTabulkaHodnot::NactiObsah(const QStringList &ALines)
{
    // Set before the header is looked for: a text with nothing but comments counts as loaded, with
    // no rows.
    FActive = true;
    const auto Hlavicka = std::find_if(ALines.begin(), ALines.end(), [](const QString &Radek) {
        return !Radek.isEmpty() && !JePoznamka(Radek);
    });
    if (Hlavicka == ALines.end())
        return;

    // Translates the columns of the file into those of the table, since files may order them
    // differently. If the table has ID, A, B and the file ID, B, the list is 0, 2.
    std::vector<int> Sloupce;
    for (const QString &Nazev : Hlavicka->split('\t'))
        Sloupce.push_back(NajdiNeboPridejSloupec(TrimText(Nazev).toUpper()));

    for (auto Radek = Hlavicka + 1; Radek != ALines.end(); ++Radek) {
        if (Radek->startsWith('#') || TrimText(*Radek).isEmpty())
            continue;
        const QStringList Pole = Radek->split('\t');
        // The first column is taken as the ID, whatever its heading says.
        const int Index = NajdiNeboPridejRadek(UnquoteText(UpperCaseAscii(TrimText(Pole[0]))));
        // Starts at 1 because the ID is already in place. A short line gives empty texts for the
        // missing cells, and these overwrite values from earlier files.
        for (std::size_t I = 1; I < Sloupce.size(); ++I)
            FObsah.Hodnoty[Index][Sloupce[I]] = UnquoteText(Pole.value(I));
    }
}

bool TTabulkaHodnot::LoadFromXLS(const QString &AFileName, const QString &APassword)
{
    TWorkbook Sesit;
    if (Sesit.Open(AFileName, APassword) != TWorkbookResult::Ok || Sesit.SheetCount() == 0) {
        ShowFileLoadError(AFileName);
        return false;
    }
    // Only the first sheet is read. One without a header still counts as loaded and ends up among
    // the empty files.
    LoadFromXLS(Sesit.Sheet(1));
    return true;
}

bool TTabulkaHodnot::LoadFromXLS(const TWorkbookSheet &ASheet)
{
    // Lets a comment or heading begin in a later column, as the first cells of the row may be
    // empty.
    const auto DejPrvni = [&](int ARadek) { // the first text of the row
        QString Text;
        for (int I = 1; I <= ASheet.ColumnCount() && Text.isEmpty(); ++I)
            Text = TrimText(ASheet.GetText(ARadek, I));
        return Text;
    };
    int Radek = 1;
    while (Radek <= ASheet.RowCount() && (DejPrvni(Radek).isEmpty() || JePoznamka(DejPrvni(Radek))))
        ++Radek;
    if (Radek > ASheet.RowCount())
        return false;

    // Pairs are needed because columns without a heading are left out, so positions in the list do
    // not match those in the sheet.
    std::vector<std::pair<int, int>> Sloupce; // in the sheet and in the table
    for (int I = 1; I <= ASheet.ColumnCount(); ++I)
        if (const QString Nazev = TrimText(ASheet.GetText(Radek, I)).toUpper(); !Nazev.isEmpty())
            Sloupce.emplace_back(I, NajdiNeboPridejSloupec(Nazev));

    for (++Radek; Radek <= ASheet.RowCount(); ++Radek) {
        const QString ID = ASheet.GetText(Radek, 1);
        if (ID.isEmpty() || JePoznamka(ID))
            continue;
        const int Index = NajdiNeboPridejRadek(UnquoteText(TrimText(ID).toUpper()));
        // Column 1 has already served as the ID and is not written again.
        for (const auto &[VSesitu, VTabulce] : Sloupce)
            if (VSesitu > 1)
                FObsah.Hodnoty[Index][VTabulce] = UnquoteText(ASheet.GetText(Radek, VSesitu));
    }
    FActive = true;
    return true;
}

// What a text file can hold: reading takes off the quotes around a cell, and a line end would end the row.
static QString DejTextBunky(QString AText)
{
    // A text that unquoting would change gets an outer pair of quotes, with the inner ones
    // doubled, so that reading gives it back with its own quotes.
    if (UnquoteText(AText) != AText)
        AText = '"' + AText.replace("\"", "\"\"") + '"';
    // A tab would start a new cell, so it becomes a space too. The pair \r\n goes first, to leave
    // one space instead of two.
    return AText.replace("\r\n", " ").replace('\r', ' ').replace('\n', ' ').replace('\t', ' ');
}

bool TTabulkaHodnot::Save(const QString &AFileName) const
{
    // Neither a workbook nor a group file turns into a text, nor a file that could not be read.
    const bool JeZTextu =
        FActive && FileNames == QStringList(DataName) && DejDruh(DataName, FFileType) == ftText;
    // An empty name means writing back to the source, which is allowed only for a table loaded
    // from one text file.
    if (AFileName.isEmpty() && !JeZTextu)
        return false;

    // Loading passes over the "#" line as a comment and takes the next one as the header. Row IDs
    // need no extra column, because the first cell holds them.
    QStringList Radky = {"#", GetColIDs().join('\t')};
    for (const std::vector<TBunka> &Bunky : FObsah.Hodnoty) {
        QStringList Texty;
        for (const TBunka &Bunka : Bunky)
            Texty += DejTextBunky(Bunka.Text);
        Radky += Texty.join('\t');
        if (ProcessBar)
            ProcessBar->AddProgress(1);
    }
    return Tqrv_StringList(Radky).SaveToFile(AFileName.isEmpty() ? DataName : AFileName);
}
