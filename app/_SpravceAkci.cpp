/*
 * Shows the registered projects and their devices in one list, narrows it by words and check
 * boxes, and returns the file and device index of the active row. The register belongs to
 * Kontext(); DataFiltrAkce lays the filter over it, and the grid, the buttons and the getters of
 * the current row work with the filtered records. Changes of the filter end in Filtruj(), which
 * has Vyhovuje() judge the records and then brings the grid and buttons up to date. The export
 * goes back to the register itself. ZobrazSpravceAkci() opens the register first, since the
 * constructor already needs it.
 */
#include "_SpravceAkci.h"

#include "_NahledZarizeni.h"
#include "Akce.h"
#include "Cursor.h"
#include "Kontext.h"
#include "qrv_FileUtils.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "SeznamAkci.h"
#include "SouborAkce.h"

#include <QHBoxLayout>
#include <QKeyEvent>

constexpr char Sekce[] = "OKNO SPRAVCE AKCI";

TFSpravceAkci::TFSpravceAkci()
{
    setWindowTitle("Seznam akcí");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1100, 620);
    SestavFiltr();
    SestavSeznam();
    PridejTlacitko(ButNahledZarizeni, "ButNahledZarizeni", "&Náhled zařízení");
    PridejTlacitko(ButOznacitZaznam, "ButOznacitZaznam", "Označit zázna&m");
    PridejTlacitko(ButImportovatDoRavexu, "ButImportovatDoRavexu", "&Importovat do Ravexu");
    PridejTlacitko(ButVlozitZarizeniDoAkce, "ButVlozitZarizeniDoAkce", "&Vložit zařízení do akce", mrYes);
    PridejTlacitko(ButOK, "ButOK", "&Otevřít akci", mrOk);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    ButNahledZarizeni->OnClick = [this] { Nahled(); };
    ButOznacitZaznam->OnClick = [this] { OznacZaznam(); };
    ButImportovatDoRavexu->OnClick = [this] { ImportujDoRavexu(); };
    // Marking serves the export alone, so the two buttons show and hide together.
    for (QWidget *Tlacitko : {ButOznacitZaznam, ButImportovatDoRavexu})
        Tlacitko->setVisible(Kontext().ImportRavexMode);
    // Has to come last: it reads the edit and the check boxes from SestavFiltr(), reloads the grid
    // from SestavSeznam() and sets the state of the buttons created above.
    Filtruj();
    GridAkce->setFocus();
}

void TFSpravceAkci::SestavFiltr()
{
    const Tqrv_IniFile &Ini = *Kontext().IniUziv;
    auto *Filtr = new QHBoxLayout;
    Filtr->setSpacing(6);
    auto *LabelHledat = new Tqrv_vcl_Label("&Filtr");
    LabelHledat->setObjectName("LabelHledat");
    EditHledat = new Tqrv_vcl_Edit;
    EditHledat->setObjectName("EditHledat");
    LabelHledat->SetFocusControl(EditHledat);
    EditHledat->OnValueChange = [this] { Filtruj(); };
    Filtr->addWidget(LabelHledat);
    Filtr->addWidget(EditHledat, 1);
    Filtr->addSpacing(16);
    const auto Pridej = [&](Tqrv_vcl_CheckBox *&ACheck, const char *ANazev, const QString &APopisek,
                            const char *AKlic) {
        ACheck = new Tqrv_vcl_CheckBox;
        ACheck->setObjectName(ANazev);
        ACheck->setText(APopisek);
        // A missing key counts as true, so a user without stored settings sees everything.
        ACheck->setChecked(Ini.ReadBool(Sekce, AKlic, true));
        Filtr->addWidget(ACheck);
    };
    Pridej(CheckVcetneZarizeni, "CheckVcetneZarizeni", "zobrazit zařízení v akcích", "ZOBRAZIT ZARIZENI");
    Pridej(CheckZobrazitAkce, "CheckZobrazitAkce", "zobrazit akce", "ZOBRAZIT AKCE");
    Pridej(CheckZobrazitNabidky, "CheckZobrazitNabidky", "zobrazit nabídky", "ZOBRAZIT NABIDKY");
    // Stored settings with both switched off would hide every row, as a row needs one of the two.
    // PrepniZobrazeni() keeps this rule from then on.
    if (!CheckZobrazitAkce->isChecked() && !CheckZobrazitNabidky->isChecked())
        CheckZobrazitAkce->setChecked(true);
    CheckVcetneZarizeni->OnUserClick = [this] { Filtruj(); };
    CheckZobrazitAkce->OnUserClick = [this] { PrepniZobrazeni(*CheckZobrazitAkce, *CheckZobrazitNabidky); };
    CheckZobrazitNabidky->OnUserClick = [this] {
        PrepniZobrazeni(*CheckZobrazitNabidky, *CheckZobrazitAkce);
    };
    Okno->addLayout(Filtr, 0, 0);
}

void TFSpravceAkci::UlozNastaveni() const
{
    // The keys must be the ones SestavFiltr() reads, or the choice is lost at the next start.
    Tqrv_IniFile &Ini = *Kontext().IniUziv;
    Ini.WriteBool(Sekce, "ZOBRAZIT ZARIZENI", CheckVcetneZarizeni->isChecked());
    Ini.WriteBool(Sekce, "ZOBRAZIT AKCE", CheckZobrazitAkce->isChecked());
    Ini.WriteBool(Sekce, "ZOBRAZIT NABIDKY", CheckZobrazitNabidky->isChecked());
}

// --- The list

void TFSpravceAkci::SestavSeznam()
{
    Tqrv_View &V = ViewAkce;
    V.InsertField("OZNACENO", {}, 2);
    V.InsertField("CISLO_AKCE", "$(TextCisloAkce)", 12);
    V.InsertField("DATUM_IMPORTU", "$(TextDatumImportu)", 11);
    V.InsertField("NAZEV_AKCE", "$(TextNazevAkce)", 30);
    V.InsertField("CISLO_NABIDKY", "$(TextCisloNabidky)", 12);
    V.InsertField("DATUM_NABIDKY", "$(TextDatumNabidky)", 11);
    V.InsertField("ZARIZENI_NAZEV", "$(TextZarizeni)", 24);
    V.InsertField("NAVRHAR", "$(TextNavrhar)", 20);
    V.InsertField("ZAKAZNIK", "$(TextZakaznik)", 30);
    V.InsertField("SOUBOR", "$(TextSoubor)", 20);
    V.InsertField("VYPRACOVAL_PC", "$(TextVypracoval)", 16);
    // A bare pointer: Kontext() keeps the ownership, and the register has to outlive this window.
    DataFiltrAkce.SetSourceData(Kontext().DataAkce.get());
    DataFiltrAkce.SetIndex("CISLO_AKCE");
    ViewAkce.Data = &DataFiltrAkce;
    // A column is sorted by the order of its name; what shows is the whole number.
    ViewAkce.OnGetFieldValue = [this](const Tqrv_DataPlace &AMisto, QString &AHodnota) {
        if (AMisto.FieldName == "CISLO_AKCE")
            AHodnota = DataFiltrAkce.GetValue(AMisto.RecordNumber, "CISLO_AKCE_CELE");
    };

    Okno->addWidget(GridAkce = new Tqrv_GridData, 1, 0);
    Okno->setRowStretch(1, 1);
    GridAkce->setObjectName("GridAkce");
    GridAkce->SetOption(goRowSelect, true);
    GridAkce->SetOption(goColSizing, true);
    GridAkce->HintDelimiter.clear();
    GridAkce->HintValues = true;
    GridAkce->ColumnWidthTypeSave = true;
    GridAkce->ColumnWidthTypeFileName = "$(KonfigWin)";
    GridAkce->OnCellProperties = [this](int, int ARadek, bool AVybrana, TFont &AFont, TColor &ABarva,
                                        Tqrv_MyAlign &) { NastavBunku(ARadek, AVybrana, AFont, ABarva); };
    // The row of a project has no device to look into; its disabled button makes the double click
    // do nothing.
    GridAkce->OnDblClick = [this] {
        if (ButNahledZarizeni->isEnabled())
            Nahled();
    };
    GridAkce->SetView(&ViewAkce);
    // The handler uses the buttons, which the constructor creates after this method. Until then
    // nothing may move the active record.
    DataFiltrAkce.OnSetActiveRecord = [this](int, int) { NastavTlacitka(); };
}

void TFSpravceAkci::NastavBunku(int ARadek, bool AVybrana, TFont &AFont, TColor &ABarva)
{
    // Records count from 1, so row 0 and rows past the count have no values to decide by.
    if (ARadek == 0 || ARadek > DataFiltrAkce.GetRecordCount())
        return;
    const bool Zarizeni = !DataFiltrAkce.GetValue(ARadek, "ZARIZENI_INDEX").isEmpty();
    const bool Nabidka = !DataFiltrAkce.GetValue(ARadek, "CISLO_NABIDKY").isEmpty();
    // A device is tested first, because its row can carry an offer number as well. Unselected, a
    // device of an offer is thus white, the row of the offer itself light grey and that of a
    // project darker grey. The selected row keeps the distinction in three shades of dark blue.
    if (AVybrana)
        ABarva = Zarizeni ? RGB(0, 0, 128) : Nabidka ? RGB(0, 0, 119) : RGB(0, 0, 51);
    else
        ABarva = Zarizeni ? clWhite : Nabidka ? RGB(221, 221, 221) : RGB(170, 170, 170);
    AFont.Color = AVybrana ? clWhite : clBlack;
    // Bold sets the heading rows apart from the devices listed with them. With the devices hidden,
    // all rows would be bold and it would tell nothing.
    if (!Zarizeni && CheckVcetneZarizeni->isChecked())
        AFont.Style |= fsBold;
}

QString TFSpravceAkci::DejSoubor()
{
    return DataFiltrAkce.GetValue(DataFiltrAkce.GetActiveRecord(), "SOUBOR");
}

int TFSpravceAkci::DejZarizeniIndex()
{
    return DataFiltrAkce.GetValueInteger(DataFiltrAkce.GetActiveRecord(), "ZARIZENI_INDEX");
}

// --- The filter

// One of the two always shows.
void TFSpravceAkci::PrepniZobrazeni(Tqrv_vcl_CheckBox &AZmeneny, Tqrv_vcl_CheckBox &ADruhy)
{
    // Unchecking the last one switches to the other: with projects alone shown, a click on their
    // box leaves the offers shown. Checking a box does not touch the other.
    if (!AZmeneny.isChecked())
        ADruhy.setChecked(true);
    Filtruj();
}

// Judges one record by the absolute number the filter passes in. That number belongs to the
// GetValueAbs() calls and must not be mixed with the row numbers of the filtered list.
bool TFSpravceAkci::Vyhovuje(const Tqrv_Data &AData, int AAbsZaznam) const
{
    if (!CheckVcetneZarizeni->isChecked() && !AData.GetValueAbs(AAbsZaznam, "ZARIZENI_INDEX").isEmpty())
        return false;
    const bool Nabidka = !AData.GetValueAbs(AAbsZaznam, "CISLO_NABIDKY").isEmpty();
    // A device follows the box of its own kind: with an offer number it goes with the offers,
    // without one with the projects.
    if (!(Nabidka ? CheckZobrazitNabidky : CheckZobrazitAkce)->isChecked())
        return false;
    static const QStringList Prohledavane = {"CISLO_AKCE",     "NAZEV_AKCE", "CISLO_NABIDKY", "DATUM_NABIDKY",
                                             "ZARIZENI_NAZEV", "NAVRHAR",    "ZAKAZNIK"};
    // All words have to occur in the same column, in whatever order. "brno hala" finds the project
    // name "Hala Brno 2", but not a project "Hala" whose customer is "Brno". Without words every
    // record passes.
    return FSlova.isEmpty() ||
           std::any_of(Prohledavane.begin(), Prohledavane.end(), [&](const QString &ASloupec) {
               const QString Hodnota = AData.GetValueAbs(AAbsZaznam, ASloupec).toUpper();
               return std::all_of(FSlova.begin(), FSlova.end(),
                                  [&](const QString &ASlovo) { return Hodnota.contains(ASlovo); });
           });
}

void TFSpravceAkci::Filtruj()
{
    // Both sides are put in upper case, so case does not matter, while accents do. Empty parts are
    // dropped: a text of mere spaces gives no words and thus no restriction.
    FSlova = EditHledat->text().toUpper().split(' ', Qt::SkipEmptyParts);
    // Needs FSlova from the line above, since Vyhovuje() reads it for each record.
    DataFiltrAkce.SetFilter(
        [this](const Tqrv_Data &AData, int, int AAbsZaznam) { return Vyhovuje(AData, AAbsZaznam); });
    GridAkce->ReLoad();
    // Called here as well as on a move of the active record, so that the buttons fit the new list
    // even if the record number has stayed the same.
    NastavTlacitka();
}

bool TFSpravceAkci::KeyDown(QKeyEvent &AEvent)
{
    // From the filter, the user walks through what it has found.
    static const std::map<int, int> Kroky = {
        {Qt::Key_Up, -1}, {Qt::Key_Down, 1}, {Qt::Key_PageUp, -20}, {Qt::Key_PageDown, 20}};
    const auto Krok = Kroky.find(AEvent.key());
    const int Pocet = DataFiltrAkce.GetRecordCount();
    // The empty list has to leave here: std::clamp below is undefined when its upper bound 0 is
    // less than its lower bound 1.
    if (!EditHledat->hasFocus() || Krok == Kroky.end() || !Pocet)
        return false;
    // Steps past an end stop at it: in a list of 12, PageUp from row 5 gives -15 and so row 1,
    // PageDown gives 25 and so row 12.
    DataFiltrAkce.SetActiveRecord(std::clamp(DataFiltrAkce.GetActiveRecord() + Krok->second, 1, Pocet));
    GridAkce->ReLoad();
    return true;
}

// --- What is done with a row

void TFSpravceAkci::NastavTlacitka()
{
    // The index of a device starts at 1; the row of a project reads as 0.
    const bool Zarizeni = DejZarizeniIndex() > 0;
    ButOK->setEnabled(DataFiltrAkce.GetRecordCount() > 0);
    // Taking a device over also needs an open project to put it into, whereas opening works from
    // any row.
    ButVlozitZarizeniDoAkce->setEnabled(Zarizeni && Kontext().AktualniAkce);
    ButNahledZarizeni->setEnabled(Zarizeni);
}

void TFSpravceAkci::Nahled()
{
    // The active row must be that of a device; the button and the double click both see to it. The
    // register's name of the file is turned by DejSouborAkce() into the one to load.
    const TNacteneZarizeni Nactene = NactiZarizeniZeSouboru(DejSouborAkce(DejSoubor()), DejZarizeniIndex());
    ZobrazNahledZarizeni(Nactene.Zarizeni);
}

void TFSpravceAkci::OznacZaznam()
{
    const int Zaznam = DataFiltrAkce.GetActiveRecord();
    DataFiltrAkce.SetRecordMark(Zaznam, DataFiltrAkce.GetRecordMark(Zaznam) ? 0 : 1);
    // Moves on to the next row, so that repeated clicks mark a run of rows. On the last one it
    // stays: from 10 of 10, min(11, 10) is 10.
    DataFiltrAkce.SetActiveRecord(std::min(Zaznam + 1, DataFiltrAkce.GetRecordCount()));
    GridAkce->ReLoad();
}

// False: the user knows why.
static bool ExportujAkci(const QString &ASoubor, QStringList &OSoubory)
{
    // Load() gives no project when the file cannot be read, and the message names the source file;
    // a failed write names the target instead.
    const auto Akce = TAkce::Load(ASoubor);
    if (!Akce) {
        ShowFileError(
            GetLangText("TextPriNacitaniSouborusNastalaChyba", "Při načítání souboru %s nastala chyba !"),
            ASoubor);
        return false;
    }
    const QString Cil = Akce->DejNazevSouboruProExportDoInformacnihoSystemu();
    if (!Akce->ExportujDataDoInformacnihoSystemu(Cil)) {
        ShowFileSaveError(Cil);
        return false;
    }
    // Added after the write has succeeded, so the closing message lists just files that exist.
    OSoubory += Cil;
    return true;
}

void TFSpravceAkci::ImportujDoRavexu()
{
    // The loop goes over the register and not over the filtered list, so a record marked earlier
    // and filtered out since is exported too. Marked devices are passed over, because the export
    // works on whole project files.
    const Tqrv_Data &Data = *Kontext().DataAkce;
    QStringList Vybrane, Zapsane;
    for (int I = 1; I <= Data.GetRecordCount(); ++I)
        if (Data.GetRecordMark(I) == 1 && Data.GetValue(I, "ZARIZENI_INDEX").isEmpty())
            Vybrane += DejSouborAkce(Data.GetValue(I, "SOUBOR"));
    if (Vybrane.isEmpty()) {
        TUserInterface::Get().MessageMovieDlg(
            GetLangText("TextOznacteNejprveAkce", "Označte nejprve akce, které mají být importovány !"),
            mtError, mbCancel);
        return;
    }
    {
        const THourglass Hourglass;
        // The first failure ends the run without the closing message. Files written before it stay
        // on the disk.
        for (const QString &Soubor : Vybrane)
            if (!ExportujAkci(Soubor, Zapsane))
                return;
    }
    TUserInterface::Get().MessageMovieDlg(
        GetLangText("TextAkceBylyZapsanyDoSouboru", "Akce byly úspěšně zapsány do souborů") + '\r' +
            Zapsane.join('\r') + '.',
        mtInformation, mbOK);
}

int ZobrazSpravceAkci(QString &ASoubor, int &AZarizeniIndex)
{
    // Without a register there is no window, and both output parameters keep their values.
    if (!OtevriSeznamAkci())
        return mrCancel;
    const auto F = Tqrv_Form::Create<TFSpravceAkci>();
    LoadWindowSize(*F, *Kontext().IniWin, Sekce);
    const int Vysledek = F->ShowModal();
    // The settings and the window size are stored after cancelling too.
    F->UlozNastaveni();
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    // Filled in whatever the result, so the caller has to look at the result before using them.
    // The window object is still alive here, and with it the active record.
    ASoubor = F->DejSoubor();
    AZarizeniIndex = F->DejZarizeniIndex();
    return Vysledek;
}
