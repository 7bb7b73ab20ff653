#include "_SeznamFirem.h"

#include "_Firma.h"
#include "_SeznamPartneruRavex.h"
#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "ZaznamyKontaktu.h"

#include <QApplication>
#include <QKeyEvent>
#include <QSplitter>

constexpr char Sekce[] = "OKNO SEZNAM FIREM";

TFSeznamFirem::TFSeznamFirem(TKontakty &AKontakty, TRoleFirmy ARole)
    : FKontakty(AKontakty), FRole(ARole), FPanely(new QSplitter(Qt::Vertical))
{
    setWindowTitle("Seznam firem");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1100, 600);
    FPanely->setChildrenCollapsible(false);
    Okno->addWidget(FPanely, 0, 0);
    SestavFirmy();
    SestavOsoby();
    FPanely->setStretchFactor(0, 2);
    FPanely->setStretchFactor(1, 1);
    PridejTlacitko(ButVybrat, "ButVybrat", "&Vybrat", mrOk);
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    Filtruj();
    GridFirmy->setFocus();
}

void TFSeznamFirem::AfterSetLangVersion()
{
    if (FRole == rfNavrhar) {
        setWindowTitle(GetLangText("TextSeznamNavrharu", "Seznam navrhářů"));
        SFirma = GetLangText("TextNavrhar", "Návrhář");
    } else if (FRole == rfZakaznik) {
        setWindowTitle(GetLangText("TextSeznamZakazniku", "Seznam zákazníků"));
        SFirma = GetLangText("TextZakaznik", "Zákazník");
    }

    // Both lists end at the same place.
    const QList<TButtonNew *> Sloupec = {ButPridatFirmu, ButUpravitFirmu, ButOdstranitFirmu, ButPridatZRavexu,
                                         ButPridatOsobu, ButUpravitOsobu, ButOdstranitOsobu};
    int Sirka = 0;
    for (const TButtonNew *Tlacitko : Sloupec)
        Sirka = std::max(Sirka, Tlacitko->sizeHint().width());
    for (TButtonNew *Tlacitko : Sloupec)
        Tlacitko->setMinimumWidth(Sirka);
}

// A list with its heading, its search and, in the column beside it, its buttons.
QGridLayout *TFSeznamFirem::NovyPanel(const QString &ANazev, const QString &ANadpis, Tqrv_GridData *&AGrid,
                                      const QString &ANazevHledani, const QString &APopisekHledani,
                                      Tqrv_vcl_Edit *&AHledat)
{
    auto *Panel = new Tqrv_vcl_Panel;
    Panel->setObjectName("Panel" + ANazev);
    FPanely->addWidget(Panel);
    auto *Mrizka = new QGridLayout(Panel);
    Mrizka->setContentsMargins(0, 0, 0, 0);
    const auto NovyPopisek = [](const QString &AName, const QString &ACaption, QWidget *AControl) {
        auto *Label = new Tqrv_vcl_Label(ACaption);
        Label->setObjectName(AName);
        Label->SetFocusControl(AControl);
        return Label;
    };
    AGrid = new Tqrv_GridData;
    AGrid->setObjectName("Grid" + ANazev);
    AGrid->SetOption(goRowSelect, true);
    AGrid->SetOption(goColSizing, true);
    AGrid->HintDelimiter.clear();
    AGrid->HintValues = true;
    AGrid->ColumnWidthTypeSave = true;
    AGrid->ColumnWidthTypeFileName = "$(KonfigWin)";
    AGrid->OnDblClick = [this] { ButVybrat->click(); };
    AGrid->setMinimumHeight(120);
    AHledat = new Tqrv_vcl_Edit;
    AHledat->setObjectName("Edit" + ANazevHledani);
    AHledat->OnValueChange = [this] { Filtruj(); };
    Mrizka->addWidget(NovyPopisek("Label" + ANazev, ANadpis, AGrid), 0, 0);
    Mrizka->addWidget(NovyPopisek("Label" + ANazevHledani, APopisekHledani, AHledat), 0, 1);
    Mrizka->addWidget(AHledat, 0, 2);
    Mrizka->addWidget(AGrid, 1, 0, 1, 3);
    Mrizka->setColumnStretch(0, 1);
    Mrizka->setColumnStretch(2, 1);
    auto *Tlacitka = new QVBoxLayout;
    Tlacitka->setSpacing(4);
    Mrizka->addLayout(Tlacitka, 1, 3, Qt::AlignTop);
    return Mrizka;
}

static void PridejTlacitkoPanelu(QGridLayout &AMrizka, TButtonNew *&ATlacitko, const QString &ANazev,
                                 const QString &APopisek, const TEvent<> &AOnClick)
{
    ATlacitko = new TButtonNew(APopisek);
    ATlacitko->setObjectName(ANazev);
    ATlacitko->OnClick = AOnClick;
    AMrizka.itemAtPosition(1, 3)->layout()->addWidget(ATlacitko);
}

void TFSeznamFirem::SestavFirmy()
{
    QGridLayout &Mrizka =
        *NovyPanel("Firmy", "Firmy", GridFirmy, "HledatFirmu", "Hledat &firmu", EditHledatFirmu);
    PridejTlacitkoPanelu(Mrizka, ButPridatFirmu, "ButPridatFirmu", "&Přidat firmu",
                         [this] { PridejFirmu(); });
    PridejTlacitkoPanelu(Mrizka, ButUpravitFirmu, "ButUpravitFirmu", "&Upravit", [this] { UpravFirmu(); });
    PridejTlacitkoPanelu(Mrizka, ButOdstranitFirmu, "ButOdstranitFirmu", "&Odstranit",
                         [this] { OdstranFirmu(); });
    PridejTlacitkoPanelu(Mrizka, ButPridatZRavexu, "ButPridatZRavexu", "Přidat z &Ravexu",
                         [this] { PridejZRavexu(); });
    ViewFirmy.InsertField("COMPANY", "$(TextFirma)", 30);
    ViewFirmy.InsertField("STREET", "$(TextUlice)", 20);
    ViewFirmy.InsertField("ZIP_CODE", "$(TextPSC)", 8);
    ViewFirmy.InsertField("CITY", "$(TextMesto)", 16);
    ViewFirmy.InsertField("STATE", "$(TextStat)", 8);
    ViewFirmy.InsertField("COMPANY_ID", "$(TextICO)", 10);
    ViewFirmy.InsertField("PHONE", "$(TextTelefon)", 18);
    ViewFirmy.InsertField("FAX", "$(TextFax)", 18);
    ViewFirmy.InsertField("EMAIL", "$(TextEmail)", 22);
    DataFiltrFirmy.SetSourceData(&FKontakty.Data);
    DataFiltrFirmy.SetIndex("COMPANY");
    ViewFirmy.Data = &DataFiltrFirmy;
    GridFirmy->SetView(&ViewFirmy);
    DataFiltrFirmy.OnSetActiveRecord = [this](int, int) {
        if (!FFiltruje)
            FiltrujOsoby();
    };
}

void TFSeznamFirem::SestavOsoby()
{
    QGridLayout &Mrizka =
        *NovyPanel("Osoby", "Kontaktní osoby", GridOsoby, "HledatOsobu", "Hledat oso&bu", EditHledatOsobu);
    PridejTlacitkoPanelu(Mrizka, ButPridatOsobu, "ButPridatOsobu", "Př&idat osobu",
                         [this] { PridejOsobu(); });
    PridejTlacitkoPanelu(Mrizka, ButUpravitOsobu, "ButUpravitOsobu", "Upr&avit osobu",
                         [this] { UpravOsobu(); });
    PridejTlacitkoPanelu(Mrizka, ButOdstranitOsobu, "ButOdstranitOsobu", "O&dstranit osobu",
                         [this] { OdstranOsobu(); });
    ViewOsoby.InsertField("NAME", "$(TextKontaktniOsoba)", 30);
    ViewOsoby.InsertField("PHONE", "$(TextTelefon)", 20);
    ViewOsoby.InsertField("FAX", "$(TextFax)", 20);
    ViewOsoby.InsertField("EMAIL", "$(TextEmail)", 30);
    DataFiltrOsoby.SetSourceData(&FKontakty.Data);
    DataFiltrOsoby.SetIndex("NAME");
    ViewOsoby.Data = &DataFiltrOsoby;
    GridOsoby->SetView(&ViewOsoby);
}

// --- Searching

static bool Obsahuje(const Tqrv_Data &AData, int AZaznam, const QStringList &ASloupce, const QString &AText)
{
    return AText.isEmpty() || std::any_of(ASloupce.begin(), ASloupce.end(), [&](const QString &ASloupec) {
               return AData.GetValueAbs(AZaznam, ASloupec).toUpper().contains(AText);
           });
}

// The current company stays the current one while it is shown.
void TFSeznamFirem::Filtruj()
{
    static const QStringList Prohledavane = {"COMPANY",    "STREET", "ZIP_CODE", "CITY", "STATE",
                                             "COMPANY_ID", "TAX_ID", "PHONE",    "FAX",  "EMAIL"};
    const QString Text = TrimText(EditHledatFirmu->text()).toUpper();
    const QString Puvodni = DejIDFirmy();
    FFiltruje = true;
    DataFiltrFirmy.SetFilter([&](const Tqrv_Data &AData, int, int AZaznam) {
        return AData.GetValueAbs(AZaznam, "TYPE") == "COMPANY" &&
               Obsahuje(AData, AZaznam, Prohledavane, Text);
    });
    if (const int Radek =
            Puvodni.isEmpty() ? 0 : DataFiltrFirmy.FindValue(Puvodni, "ID", {.OnlyEqual = true}))
        DataFiltrFirmy.SetActiveRecord(Radek);
    FFiltruje = false;
    GridFirmy->ReLoad();
    FiltrujOsoby();
}

void TFSeznamFirem::FiltrujOsoby()
{
    static const QStringList Prohledavane = {"NAME", "PHONE", "FAX", "EMAIL"};
    const QString Text = TrimText(EditHledatOsobu->text()).toUpper();
    const int Firma = DataFiltrFirmy.GetActiveRecord();
    const QString FirmaIntID = DataFiltrFirmy.GetValue(Firma, "COMPANY_INT_ID");
    DataFiltrOsoby.SetFilter([&](const Tqrv_Data &AData, int, int AZaznam) {
        return Firma && AData.GetValueAbs(AZaznam, "TYPE") == "PERSON" &&
               AData.GetValueAbs(AZaznam, "COMPANY_INT_ID") == FirmaIntID &&
               Obsahuje(AData, AZaznam, Prohledavane, Text);
    });
    GridOsoby->ReLoad();
    NastavTlacitka();
}

void TFSeznamFirem::NastavTlacitka()
{
    const bool Firma = DataFiltrFirmy.GetRecordCount(), Osoba = DataFiltrOsoby.GetRecordCount();
    for (TButtonNew *Tlacitko : {ButVybrat, ButUpravitFirmu, ButOdstranitFirmu, ButPridatOsobu})
        Tlacitko->setEnabled(Firma);
    for (TButtonNew *Tlacitko : {ButUpravitOsobu, ButOdstranitOsobu})
        Tlacitko->setEnabled(Osoba);
}

// Who types in a list looks for something, and the arrows go on to what was found.
bool TFSeznamFirem::KeyDown(QKeyEvent &AEvent)
{
    const bool Pismeno = !AEvent.text().isEmpty() && AEvent.text()[0].isLetterOrNumber() &&
                         !(AEvent.modifiers() & (Qt::ControlModifier | Qt::AltModifier));
    const bool Sipka = AEvent.key() == Qt::Key_Down || AEvent.key() == Qt::Key_Up;
    for (const auto &[Grid, Edit] :
         {std::pair(GridFirmy, EditHledatFirmu), std::pair(GridOsoby, EditHledatOsobu)}) {
        if (Grid->hasFocus() && Pismeno) {
            Edit->setFocus();
            Edit->SetText(Edit->text() + AEvent.text());
            Edit->end(/*mark=*/false);
            Filtruj();
            return true;
        }
        if (Edit->hasFocus() && Sipka) {
            Grid->setFocus();
            QApplication::sendEvent(Grid, &AEvent);
            return true;
        }
    }
    return false;
}

// --- The current rows

QString TFSeznamFirem::DejIDFirmy()
{
    return DataFiltrFirmy.GetValue(DataFiltrFirmy.GetActiveRecord(), "ID");
}

QString TFSeznamFirem::DejIDOsoby()
{
    return DataFiltrOsoby.GetValue(DataFiltrOsoby.GetActiveRecord(), "ID");
}

static bool VyberRadek(Tqrv_Data &AData, const QString &AHodnota, const QString &ASloupec)
{
    const int Radek = AHodnota.isEmpty() ? 0 : AData.FindValue(AHodnota, ASloupec, {.OnlyEqual = true});
    if (Radek)
        AData.SetActiveRecord(Radek);
    return Radek;
}

void TFSeznamFirem::UkazFirmu(const QString &AID)
{
    EditHledatFirmu->SetText({});
    Filtruj();
    VyberRadek(DataFiltrFirmy, AID, "ID");
    GridFirmy->ReLoad();
    GridFirmy->setFocus(); // the next Enter chooses it
}

void TFSeznamFirem::UkazOsobu(const QString &AFirmaID, const QString &AID)
{
    EditHledatOsobu->SetText({});
    Filtruj();
    VyberRadek(DataFiltrFirmy, AFirmaID, "ID");
    VyberRadek(DataFiltrOsoby, AID, "ID");
    GridFirmy->ReLoad();
    GridOsoby->ReLoad();
    GridOsoby->setFocus();
}

// The ID of another installation means another company there.
static bool JeTaFirma(const Tqrv_Data &AData, int ARadek, const TFirma &AFirma)
{
    const auto Stejne = [&](const QString &AHodnota, const QString &ASloupec) {
        return !AHodnota.isEmpty() &&
               !AData.GetValue(ARadek, ASloupec).compare(AHodnota, Qt::CaseInsensitive);
    };
    return Stejne(AFirma.Nazev, "COMPANY") || Stejne(AFirma.ICO, "COMPANY_ID");
}

void TFSeznamFirem::Najdi(const TFirma &AFirma)
{
    const int Radek =
        AFirma.IntID.isEmpty() ? 0 : DataFiltrFirmy.FindValue(AFirma.IntID, "ID", {.OnlyEqual = true});
    if (Radek && JeTaFirma(DataFiltrFirmy, Radek, AFirma))
        DataFiltrFirmy.SetActiveRecord(Radek);
    else if (!VyberRadek(DataFiltrFirmy, AFirma.ICO, "COMPANY_ID"))
        VyberRadek(DataFiltrFirmy, AFirma.Nazev, "COMPANY");
    VyberRadek(DataFiltrOsoby, AFirma.Oddeleni, "NAME");
    GridFirmy->ReLoad();
    GridOsoby->ReLoad();
}

void TFSeznamFirem::NactiVyber(TFirma &OFirma)
{
    const Tqrv_Data &Data = FKontakty.Data;
    const auto NajdiRadek = [&](const QString &AID) {
        return AID.isEmpty() ? 0 : Data.FindValue(AID, "ID", {.OnlyEqual = true});
    };
    const int Firma = NajdiRadek(DejIDFirmy());
    if (!Firma)
        return;
    NactiFirmuZDat(Data, Firma, OFirma);
    TFirmaOsobaUdaje Osoba;
    if (const int Radek = NajdiRadek(DejIDOsoby()))
        NactiOsobuZDat(Data, Radek, Osoba);
    const auto Prevezmi = [](QString &OUdaj, const QString &AOsoby) {
        if (!AOsoby.isEmpty())
            OUdaj = AOsoby;
    };
    Prevezmi(OFirma.Oddeleni, Osoba.Jmeno);
    Prevezmi(OFirma.Tel, Osoba.Tel);
    Prevezmi(OFirma.Fax, Osoba.Fax);
    Prevezmi(OFirma.Email, Osoba.Email);
}

// --- Changes. What cannot be saved comes back in its dialog as it was typed.

void TFSeznamFirem::PridejFirmu()
{
    const auto Firma = ::Create<TFirma>();
    TFirmaOsobaUdaje Osoba;
    QString ID;
    while (ID.isEmpty() && EditujOsobuFirmy(SFirma, Firma.get(), &Osoba))
        ID = FKontakty.PridejFirmu(*Firma, Osoba);
    if (!ID.isEmpty())
        UkazFirmu(ID);
}

void TFSeznamFirem::UpravFirmu()
{
    const auto Puvodni = ::Create<TFirma>();
    NactiFirmuZDat(DataFiltrFirmy, DataFiltrFirmy.GetActiveRecord(), *Puvodni);
    const auto Firma = CreateCopy(Puvodni.get(), nullptr);
    bool Ulozeno = false;
    while (!Ulozeno && EditujFirmu(SFirma, *Firma))
        Ulozeno = FKontakty.UpravFirmu(*Puvodni, *Firma);
    if (Ulozeno)
        UkazFirmu(Puvodni->IntID);
}

static bool Potvrdi(const QString &ADotaz)
{
    return TUserInterface::Get().MessageMovieDlg(ADotaz, mtConfirmation, mbYes | mbNo) == mrYes;
}

void TFSeznamFirem::OdstranFirmu()
{
    if (!Potvrdi(GetLangText("TextOpravduChceteTutoFirmuOdstranitZDatabaze",
                             "Opravdu chcete tuto firmu odstranit z databáze ?")))
        return;
    const int Radek = DataFiltrFirmy.GetActiveRecord();
    QStringList IDs = {DejIDFirmy()};
    for (int I = 1; I <= DataFiltrOsoby.GetRecordCount(); ++I)
        IDs += DataFiltrOsoby.GetValue(I, "ID");
    if (!FKontakty.Odstran(IDs))
        return;
    UkazFirmu({});
    DataFiltrFirmy.SetActiveRecord(std::min(Radek, DataFiltrFirmy.GetRecordCount()));
    GridFirmy->ReLoad();
}

void TFSeznamFirem::PridejOsobu()
{
    const QString FirmaID = DejIDFirmy();
    TFirmaOsobaUdaje Osoba;
    QString ID;
    while (ID.isEmpty() && EditujOsobuFirmy(SFirma, nullptr, &Osoba))
        ID = FKontakty.PridejOsobu(FirmaID, Osoba);
    if (!ID.isEmpty())
        UkazOsobu(FirmaID, ID);
}

void TFSeznamFirem::UpravOsobu()
{
    const QString FirmaID = DejIDFirmy();
    TFirmaOsobaUdaje Puvodni;
    NactiOsobuZDat(DataFiltrOsoby, DataFiltrOsoby.GetActiveRecord(), Puvodni);
    TFirmaOsobaUdaje Osoba = Puvodni;
    bool Ulozeno = false;
    while (!Ulozeno && EditujOsobuFirmy(SFirma, nullptr, &Osoba))
        Ulozeno = FKontakty.UpravOsobu(FirmaID, Puvodni, Osoba);
    if (Ulozeno)
        UkazOsobu(FirmaID, Puvodni.IntID);
}

void TFSeznamFirem::OdstranOsobu()
{
    const QString FirmaID = DejIDFirmy();
    const int Radek = DataFiltrOsoby.GetActiveRecord();
    if (!Potvrdi(GetLangText("TextOpravduChceteTutoOsobuOdstranitZDatabaze",
                             "Opravdu chcete tuto osobu odstranit z databáze ?")) ||
        !FKontakty.Odstran({DejIDOsoby()}))
        return;
    UkazOsobu(FirmaID, {});
    DataFiltrOsoby.SetActiveRecord(std::min(Radek, DataFiltrOsoby.GetRecordCount()));
    GridOsoby->ReLoad();
}

void TFSeznamFirem::PridejZRavexu()
{
    const auto Partner = ::Create<TFirma>();
    std::vector<TFirmaOsobaUdaje> Osoby;
    if (!VyberPartneraRavex(*Partner, Osoby,
                            {.ZobrazitOdberatele = true, .ZobrazitDodavatele = FRole == rfNavrhar}))
        return;
    if (const QString ID = FKontakty.PrevezmiPartnera(*Partner, Osoby); !ID.isEmpty()) {
        EditHledatOsobu->SetText({});
        UkazFirmu(ID);
    }
}

bool VyberFirmu(TRoleFirmy ARole, TFirma &AFirma)
{
    TKontakty &Kontakty = DejKontakty(ARole);
    Kontakty.Aktualizuj();
    const auto F = Tqrv_Form::Create<TFSeznamFirem>(Kontakty, ARole);
    LoadWindowSize(*F, *Kontext().IniWin, Sekce);
    F->Najdi(AFirma);
    const bool Vybrano = F->ShowModal() == mrOk;
    if (Vybrano)
        F->NactiVyber(AFirma);
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    return Vybrano;
}
