/*
 * Builds the page of the current project and keeps it in step with the data. Edits in the head
 * write straight into the project's parameters and mark it as unsaved. The list shows lines of a
 * price summary or of a detailed breakdown, which callbacks of DataAkceZarizeni turn into text. A
 * value typed into the list is not stored in its line: ZapisHodnotu writes it to the device behind
 * the line and has the totals counted again. The chosen line and the active device of the main
 * window follow each other through ZmenaRadku and VyberRadekZarizeni.
 */
#include "FrameAkce.h"

#include "_SeznamFirem.h"
#include "Akce.h"
#include "ButtonNew.h"
#include "EmailAkce.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "Ovladace.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "qrv_Menu.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"
#include "StavOkna.h"
#include "UpravaPolozky.h"
#include "Zarizeni.h"
#include "ZmenaZarizeni.h"

#include <QHBoxLayout>

// FSirky takes a reference to the grid, so the grid must exist first. Members are initialised in
// the order of their declaration, hence GridAkceZarizeni has to stay above FSirky in the class.
TFrameAkce::TFrameAkce(TFHlavni &AHlavni)
    : GridAkceZarizeni(new Tqrv_GridData), FHlavni(AHlavni), FSirky(*GridAkceZarizeni, "PARAMETRY")
{
    setWindowTitle("Akce");
    Okno->setContentsMargins(8, 8, 8, 4);
    Okno->setVerticalSpacing(6);
    SestavHlavicku();
    SestavSeznam();
    // Row 0 holds the head, row 1 the caption of the list and row 2 the grid, which takes the
    // spare height.
    Okno->setRowStretch(2, 1);
    setFocusProxy(GridAkceZarizeni);
}

// --- The head of the project

void TFrameAkce::SestavHlavicku()
{
    auto *Hlavicka = new QHBoxLayout;
    Hlavicka->setSpacing(24);
    const auto NovySloupec = [&](int ADil) { // the edits take the room
        auto *Radky = new TRadky;
        Radky->setColumnStretch(0, 0);
        Radky->setColumnStretch(1, 1);
        Hlavicka->addLayout(Radky, ADil);
        return Radky;
    };
    // The three columns share the width 3 : 1 : 1. Radky is pointed at each new column in turn, so
    // the order of these lines decides where an edit lands.
    TRadky *Radky = NovySloupec(3);
    Radky->Pridej(EditAkceNazev, "EditAkceNazev", "Název akce");
    Radky->Pridej(EditAkceZakaznik, "EditAkceZakaznik", "Zákazník");
    Radky->Pridej(EditAkceNavrhar, "EditAkceNavrhar", "Návrhář");
    Radky->Pridej(EditAkceVypracoval, "EditAkceVypracoval", "Vypracoval");
    PridejTlacitkoKEditu(*Radky, *EditAkceNazev, "SpeedButtonNew1",
                         [this] { FHlavni.Prikazy.Proved("MenuItemAkceNastaveni"); });
    // The three company buttons are kept in members because NastavTlacitka enables and disables
    // them later.
    SpeedAkceZakaznik = PridejVyberFirmy(*Radky, *EditAkceZakaznik, "SpeedAkceZakaznik",
                                         [this] { VyberFirmuAkce(rfZakaznik, &TParametryAkce::Zakaznik); });
    SpeedAkceNavrhar = PridejVyberFirmy(*Radky, *EditAkceNavrhar, "SpeedAkceNavrhar",
                                        [this] { VyberFirmuAkce(rfNavrhar, &TParametryAkce::Navrhar); });
    SpeedAkceVypracoval = PridejVyberFirmy(*Radky, *EditAkceVypracoval, "SpeedAkceVypracoval", [this] {
        VyberFirmuAkce(rfVypracoval, &TParametryAkce::Vypracoval);
    });
    Radky = NovySloupec(1);
    Radky->Pridej(EditAkceCisloAkce, "EditAkceCisloAkce", "Číslo akce");
    Radky->Pridej(EditAkceDatumAkce, "EditAkceDatumAkce", "Datum vytvoření");
    Radky->Pridej(EditAkceCisloNabidky, "EditAkceCisloNabidky", "Číslo nabídky");
    Radky->Pridej(EditAkceDatumNabidky, "EditAkceDatumNabidky", "Datum nabídky");
    Radky = NovySloupec(1);
    Radky->Pridej(EditAkceCenaCelkem, "EditAkceCenaCelkem", "Celková cena", "Kč");
    Radky->Pridej(EditAkceCenaCelkemPoRabatu, "EditAkceCenaCelkemPoRabatu", "Cena celkem po slevě", "Kč");
    Radky->setRowStretch(Radky->rowCount(), 1); // fewer rows than beside it
    Okno->addLayout(Hlavicka, 0, 0);

    for (Tqrv_vcl_Edit *Edit : {EditAkceCisloAkce, EditAkceCenaCelkem, EditAkceCenaCelkemPoRabatu})
        Edit->SetReadOnly(true);
    for (Tqrv_vcl_Edit *Edit : {EditAkceCenaCelkem, EditAkceCenaCelkemPoRabatu})
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
    Pripoj(EditAkceNazev, &TParametryAkceHodnoty::NazevAkce);
    Pripoj(EditAkceDatumAkce, &TParametryAkceHodnoty::DatumAkce);
    Pripoj(EditAkceDatumNabidky, &TParametryAkceHodnoty::DatumNabidky);
    // This edit cannot use Pripoj, since the suffix of the number must be taken off before the
    // number is stored.
    EditAkceCisloNabidky->OnValueChange = [this] { EditAkceCisloNabidkyValueChange(); };
}

void TFrameAkce::VyberFirmuAkce(TRoleFirmy ARole, std::unique_ptr<TFirma> TParametryAkce::*AFirma)
{
    TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return;
    TParametryAkce &P = *Akce->ParametryAkce;
    // VyberFirmu works on the company inside P, so the former customer has to be copied
    // beforehand. PrevezmiEmail needs both to decide whether the kept mail still belongs to the
    // customer.
    const auto Puvodni = CreateCopy(&P, nullptr);
    if (!VyberFirmu(ARole, *(P.*AFirma)))
        return;
    // Comes after the choice, when P already holds the new company. The same call serves a change
    // of designer or author: the customer is then the same and the mail stays.
    PrevezmiEmail(P, *Puvodni);
    Akce->SetUlozeno(false);
    FHlavni.AktualizujObsah();
}

void TFrameAkce::Pripoj(Tqrv_vcl_Edit *AEdit, QString TParametryAkceHodnoty::*AUdaj)
{
    // The project is looked up at each change and not captured, so the connection made once in
    // SestavHlavicku serves whichever project is current. Without a project the text is not
    // stored.
    AEdit->OnValueChange = [AEdit, AUdaj] {
        if (TAkce *Akce = Kontext().AktualniAkce) {
            *Akce->ParametryAkce.*AUdaj = AEdit->text();
            Akce->SetUlozeno(false);
        }
    };
}

// The edit shows the number with its suffix, which is stored apart.
void TFrameAkce::EditAkceCisloNabidkyValueChange()
{
    TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return;
    TParametryAkce &P = *Akce->ParametryAkce;
    P.CisloNabidky = TrimText(EditAkceCisloNabidky->text());
    // With the suffix 2, Dodatek is "-2" and "123-2" is stored as "123". With no suffix Dodatek is
    // a lone hyphen of size 1, and the size test keeps a number such as "123-" whole.
    if (const QString Dodatek = '-' + P.CisloNabidkyDodatek;
        Dodatek.size() > 1 && P.CisloNabidky.endsWith(Dodatek))
        P.CisloNabidky.chop(Dodatek.size());
    Akce->SetUlozeno(false);
    // The state of the customer and author buttons depends on the offer number, which has just
    // changed.
    FHlavni.NastavTlacitka();
}

void TFrameAkce::PrepniNaAkci()
{
    // Without a project the edits are left alone and only the list is loaded again.
    if (const TAkce *Akce = Kontext().AktualniAkce) {
        const TParametryAkce &P = *Akce->ParametryAkce;
        // This decides who fills in the offer. If true, the number can be typed and the offer date
        // is hidden. If false, the number is read-only and the date is shown, open to editing once
        // there is a number.
        const bool JeVyrobce = Kontext().VerzeVyrobce == 2;
        EditAkceNazev->SetText(P.NazevAkce);
        EditAkceDatumAkce->SetText(P.DatumAkce);
        EditAkceCisloAkce->SetText(P.DejCeleCisloAkce());
        ZobrazAdresuFirmy(*EditAkceZakaznik, *P.Zakaznik);
        ZobrazAdresuFirmy(*EditAkceNavrhar, *P.Navrhar);
        ZobrazAdresuFirmy(*EditAkceVypracoval, *P.Vypracoval);
        EditAkceCisloNabidky->SetText(P.DejCeleCisloNabidky());
        EditAkceCisloNabidky->setToolTip(P.DejCeleCisloNabidky());
        EditAkceCisloNabidky->SetReadOnly(!JeVyrobce);
        EditAkceDatumNabidky->SetText(P.DatumNabidky);
        EditAkceDatumNabidky->setVisible(!JeVyrobce);
        EditAkceDatumNabidky->SetReadOnly(P.CisloNabidky.isEmpty());
        EditAkceCenikVerze->SetText(P.CenikVerze);
        EditAkceCenaCelkem->SetText(FormatujCislo(P.CenaCelkem));
        EditAkceCenaCelkemPoRabatu->SetText(FormatujCislo(P.CenaCelkemPoRabatu));
    }
    GridAkceZarizeni->ReLoad();
    FSirky.Prizpusob();
}

void TFrameAkce::NastavTlacitka(const TStavOkna &AStav)
{
    LabelAkceRucneZadanaCena->setVisible(AStav.AkceMaRucniCenu);
    // The designer can be chosen whenever there is a project, with or without an offer number.
    SpeedAkceNavrhar->setEnabled(AStav.Akce);
    // Customer and author belong to an offer. Where offers are not numbered, every project is one.
    for (TButtonNew *Tlacitko : {SpeedAkceZakaznik, SpeedAkceVypracoval})
        Tlacitko->setEnabled(AStav.Akce && (AStav.CisloNabidky || !AStav.VerzeVyrobce));
}

void TFrameAkce::resizeEvent(QResizeEvent *AEvent)
{
    // The base class handles the new size first, then the columns are fitted to it.
    Tqrv_Frame::resizeEvent(AEvent);
    FSirky.Prizpusob();
}

// --- The list of devices

void TFrameAkce::SestavSeznam()
{
    auto *Nadpis = new QHBoxLayout;
    const auto NovyPopisek = [&](const QString &AName, const QString &ACaption) {
        auto *Label = new Tqrv_vcl_Label(ACaption);
        Label->setObjectName(AName);
        Nadpis->addWidget(Label);
        return Label;
    };
    NovyPopisek("LabelAkceZarizeni", "Zařízení v akci")->SetFocusControl(GridAkceZarizeni);
    Nadpis->addSpacing(24);
    Nadpis->addWidget(CheckAkceZobrazitDetailniRozpis = new Tqrv_vcl_CheckBox);
    CheckAkceZobrazitDetailniRozpis->setObjectName("CheckAkceZobrazitDetailniRozpis");
    CheckAkceZobrazitDetailniRozpis->setText("Zobrazit detailní rozpis");
    CheckAkceZobrazitDetailniRozpis->OnUserClick = [this] {
        // The order matters: a line number of the former list means something else in the new one,
        // so the line of the active device is looked up after the lists are exchanged. The column
        // for order numbers is added or removed next.
        NastavDataAkceZarizeniList(Kontext().AktualniAkce);
        VyberRadekZarizeni(FHlavni.AktivniZarizeni);
        NastavSloupce();
        GridAkceZarizeni->setFocus();
        FHlavni.NastavTlacitka();
    };
    Nadpis->addSpacing(24);
    auto *Cenik = new TRadky;
    Cenik->Pridej(EditAkceCenikVerze, "EditAkceCenikVerze", "Verze ceníku");
    Cenik->setColumnStretch(0, 0);
    Cenik->setColumnStretch(1, 1);
    EditAkceCenikVerze->SetReadOnly(true);
    EditAkceCenikVerze->SetHintByText(true);
    Nadpis->addLayout(Cenik, 5); // room for a long name
    Nadpis->addStretch(1);
    LabelAkceRucneZadanaCena = NovyPopisek("LabelAkceRucneZadanaCena", "*) ručně zadaná hodnota");
    Okno->addLayout(Nadpis, 1, 0);

    Okno->addWidget(GridAkceZarizeni, 2, 0);
    GridAkceZarizeni->setObjectName("GridAkceZarizeni");
    GridAkceZarizeni->SetOption(goRowSelect, false);
    GridAkceZarizeni->SetOption(goEditing, true);
    GridAkceZarizeni->SetOption(goColSizing, true);
    GridAkceZarizeni->DblClickInputToEditing = true;
    GridAkceZarizeni->HintDelimiter.clear();
    GridAkceZarizeni->HintValues = GridAkceZarizeni->HintHeaders = true;
    GridAkceZarizeni->OnCanEditField = [this](const QString &ASloupec, int ARadek, bool &ALze) {
        ALze = LzeEditovat(ASloupec, ARadek);
    };
    // DejHodnotu adds " *)" to a price that the user entered by hand. The mark is for display, so
    // it is taken off before the text goes into the editor.
    GridAkceZarizeni->OnBeforeEditField = [](const QString &ASloupec, int, QString &AHodnota) {
        if (ASloupec == "CENA")
            AHodnota = OdstranZnacku(AHodnota);
    };
    GridAkceZarizeni->OnCellProperties = [this](int, int ARadek, bool AVybrany, TFont &AFont, TColor &ABarva,
                                                Tqrv_MyAlign &) {
        NastavBarvy(ARadek, AVybrany, AFont, ABarva);
    };

    // An item that is not a TCenaPolozka leaves AHodnota as it came.
    DataAkceZarizeni.OnGetFieldValueFromList = [this](const Tqrv_DataListPlace &AMisto, QString &AHodnota) {
        if (const auto *Polozka = dynamic_cast<TCenaPolozka *>(AMisto.ListItem))
            AHodnota = DejHodnotu(*Polozka, AMisto.FieldName);
    };
    DataAkceZarizeni.OnSetFieldValueToList =
        [this](const Tqrv_DataListPlace &AMisto, const QString &AHodnota) { ZapisHodnotu(AMisto, AHodnota); };
    DataAkceZarizeni.OnSetActiveRecord = [this](int, int) { ZmenaRadku(); };
    SestavSloupce();
    // A device with a discount of 0 stands out in red and bold. Its items and the other columns
    // keep their look.
    ViewAkceZarizeni.OnGetCellProperties = [this](int ARadek, const QString &ASloupec,
                                                  Tqrv_CellProperties &ABunka) {
        const TCenaPolozka *Polozka = ASloupec == "RABAT" ? DejPolozku(ARadek) : nullptr;
        if (Polozka && Polozka->PolozkaJeZarizeni && Polozka->Rabat == 0) {
            ABunka.Font.Color = clRed;
            ABunka.Font.Style |= fsBold;
        }
    };
    GridAkceZarizeni->SetFonts = true;
    // The view gets its data before the grid gets the view, and the widths are read last, when the
    // columns of SestavSloupce are in place.
    ViewAkceZarizeni.Data = &DataAkceZarizeni;
    GridAkceZarizeni->SetView(&ViewAkceZarizeni);
    FSirky.Nacti();

    auto *PopupMenuSeznamZarizeni = new TMenu(this);
    TMenuItem *Item;
    PopupMenuSeznamZarizeni->Pridej(Item, "Zobrazitkonstrukci1", "Zobrazit konstrukci");
    Item->OnClick = [this] { FHlavni.Prikazy.Proved("MenuItemZobrazitKonstrukci"); };
    PopupMenuSeznamZarizeni->Pridej(Item, "Zobrazitspecifikaci1", "Zobrazit specifikaci");
    Item->OnClick = [this] { FHlavni.Prikazy.Proved("MenuItemZobrazitSpecifikaciZarizeni"); };
    GridAkceZarizeni->setContextMenuPolicy(Qt::CustomContextMenu);
    // The signal of a scroll area gives the place in coordinates of its viewport, so it is the
    // viewport that converts it for the screen.
    connect(GridAkceZarizeni, &QWidget::customContextMenuRequested, this, [=, this](const QPoint &AMisto) {
        PopupMenuSeznamZarizeni->popup(GridAkceZarizeni->viewport()->mapToGlobal(AMisto));
    });
}

void TFrameAkce::SestavSloupce()
{
    enum { Vlevo, Uprostred, Vpravo };
    // The field names are also the keys that DejHodnotu, LzeEditovat and ZapisZarizeni compare
    // with. A renamed column has to be renamed there too.
    Tqrv_View &V = ViewAkceZarizeni;
    V.InsertField("JE_VNABIDCE", "$(TextVNabidce)", 12, Vlevo);
    V.InsertField("POZICE", "$(TextPozice)", 20, Vlevo);
    V.InsertField("TYP", "$(TextTyp)", 30, Vlevo);
    V.InsertField("PARAMETRY", "$(TextParametry)", 60, Vlevo);
    V.InsertField("CENA", "$(TextCenaElementu13)", 15, Vpravo);
    V.InsertField("CENA_ZARIZENI", "$(TextCenaZarizeni13)", 15, Vpravo);
    V.InsertField("MNOZSTVI", "$(TextPocetKusu)", 12, Vpravo);
    V.InsertField("RABAT", "$(TextRabat)", 12, Vpravo);
    V.InsertField("RABATOVA_SKUPINA", "$(TextRabatovaSkupina)", 12, Uprostred);
    V.InsertField("CENA_CELKEM_PO_RABATU", "$(TextCenaCelkem)", 15, Vpravo);
    V.InsertField("POZNAMKA", "$(TextPoznamkaZarizeni)", 30, Vlevo);
    // The data know OBJ_CISLO from the start although the view does not show it yet. NastavSloupce
    // can then add the column to the view alone.
    DataAkceZarizeni.InsertDirectFields(V.GetFields().Lines() + QStringList("OBJ_CISLO"));
}

// Only the items have order numbers. Without them the parameters get the room.
void TFrameAkce::NastavSloupce()
{
    // The new column takes the index that TYP has at that moment. The position is looked up
    // because it is not fixed here.
    FSirky.ZmenSloupce([this](Tqrv_View &V) {
        if (CheckAkceZobrazitDetailniRozpis->isChecked())
            V.InsertField("OBJ_CISLO", "$(TextObjednaciCislo_K)", 25, 0, V.GetFieldIndex("TYP"));
        else
            V.DeleteField("OBJ_CISLO");
    });
}

void TFrameAkce::NastavDataAkceZarizeniList(TAkce *AAkce)
{
    // Both lists belong to the project, and the grid data are given the address of one of them.
    const bool Detailni = CheckAkceZobrazitDetailniRozpis->isChecked();
    DataAkceZarizeni.SetList(!AAkce     ? nullptr
                             : Detailni ? &AAkce->CenovyRozpisDetailni
                                        : &AAkce->CenovyRozpisSouhrnny);
}

void TFrameAkce::VyberRadekZarizeni(const TZarizeni *AZarizeni)
{
    // Record 0 stands for no line, as the lines are counted from 1.
    if (!AZarizeni)
        return DataAkceZarizeni.SetActiveRecord(0);
    const auto JeJeho = [&](int ARadek) {
        const TCenaPolozka *Polozka = DejPolozku(ARadek);
        return Polozka && Polozka->ZarizeniID == AZarizeni->ID;
    };
    // A device can have several lines in the detailed list. If the current one is already among
    // them, it stays, and the user is not thrown back to the first line of the device.
    if (JeJeho(DataAkceZarizeni.GetActiveRecord()))
        return;
    for (int Radek = 1; Radek <= DataAkceZarizeni.GetRecordCount(); ++Radek)
        if (JeJeho(Radek))
            return DataAkceZarizeni.SetActiveRecord(Radek);
    // It is not in the offer. Commands are for the device that the list shows as chosen.
    if (!DataAkceZarizeni.GetRecordCount())
        return FHlavni.NastavAktivniZarizeni(nullptr);
    // The current line is kept, but at least the first is chosen: 0 becomes 1, while 4 stays 4.
    // ZmenaRadku is called directly so that the device of this line becomes active even when the
    // record number has not changed.
    DataAkceZarizeni.SetActiveRecord(std::max(DataAkceZarizeni.GetActiveRecord(), 1));
    ZmenaRadku();
}

TCenaPolozka *TFrameAkce::DejPolozku(int ARadek) const
{
    return DataAkceZarizeni.GetObjectAt<TCenaPolozka>(ARadek);
}

TCenaPolozka *TFrameAkce::DejPolozkuZarizeni(const TCenaPolozka &ARadek)
{
    // Needs a current project. The device is found by its ID, and ZarizeniIndex then points into
    // its own price list, so the result is the item itself and not the line shown on the page.
    const TZarizeni *Zarizeni = Kontext().AktualniAkce->DejZarizeniPodleID(ARadek.ZarizeniID);
    return Zarizeni && !ARadek.PolozkaJeZarizeni
               ? Zarizeni->CenovyRozpis.GetObjectAt<TCenaPolozka>(ARadek.ZarizeniIndex)
               : nullptr;
}

QString TFrameAkce::DejHodnotu(const TCenaPolozka &APolozka, const QString &ASloupec) const
{
    // Those of a device are made of words, and the language may have changed since the totals.
    if (ASloupec == "PARAMETRY" && APolozka.PolozkaJeZarizeni)
        if (const TZarizeni *Zarizeni = Kontext().AktualniAkce->DejZarizeniPodleID(APolozka.ZarizeniID))
            return Zarizeni->DejHodnotu(ASloupec);
    // Reached also by the parameters of a device that is no longer found; the text stored in the
    // line then has to do.
    const QString Hodnota = APolozka.DejHodnotu(ASloupec);
    if (ASloupec == "TYP")
        return NahradLokalniHodnoty(Hodnota);
    return ASloupec == "CENA" && APolozka.CenuZadalUzivatelPrimo ? Hodnota + " *)" : Hodnota;
}

// The user moves to another line: its device is the active one.
void TFrameAkce::ZmenaRadku()
{
    TAkce *Akce = Kontext().AktualniAkce;
    const TCenaPolozka *Polozka = DejPolozku(DataAkceZarizeni.GetActiveRecord());
    if (!Akce || !Polozka)
        return;
    // Moving between lines of one device does not activate it again. The buttons are set in either
    // case, since they may depend on the line.
    TZarizeni *Zarizeni = Akce->DejZarizeniPodleID(Polozka->ZarizeniID);
    if (Zarizeni && Zarizeni != FHlavni.AktivniZarizeni)
        FHlavni.NastavAktivniZarizeni(Zarizeni);
    FHlavni.NastavTlacitka();
}

// --- Editing in place

bool TFrameAkce::LzeEditovat(const QString &ASloupec, int ARadek) const
{
    const TCenaPolozka *Polozka = DejPolozku(ARadek);
    if (!Polozka)
        return false;
    // Position and note belong to the device as a whole, so they can be written only in its own
    // line.
    if (ASloupec == "POZICE" || ASloupec == "POZNAMKA")
        return Polozka->PolozkaJeZarizeni;
    // The number of pieces is open for a device and for items that the user added. Other items
    // keep theirs.
    if (ASloupec == "MNOZSTVI")
        return Polozka->PolozkaJeZarizeni || Polozka->PolozkuPridalUzivatel;
    // A discount can be written in any line. A price can be written only for an item, not in the
    // line of a device.
    return ASloupec == "RABAT" || (ASloupec == "CENA" && !Polozka->PolozkaJeZarizeni);
}

// False leaves the device as it was.
static bool ZapisZarizeni(TZarizeni &AZarizeni, const QString &ASloupec, const QString &AHodnota)
{
    // Read ahead for the columns that need a number; position and note ignore it. A quantity must
    // not be negative and is rounded, so 2.6 becomes 3, and 0 is accepted. A discount goes to each
    // item of the device. An if without braces inside that loop would take over the else that
    // follows.
    const auto Cislo = PrectiCislo(AHodnota);
    if (ASloupec == "POZICE")
        AZarizeni.PoziceVProjektu = TrimText(AHodnota);
    else if (ASloupec == "POZNAMKA")
        AZarizeni.PoznamkaZarizeni = AHodnota;
    else if (ASloupec == "MNOZSTVI" && Cislo && *Cislo >= 0)
        AZarizeni.Mnozstvi = std::nearbyint(*Cislo);
    else if (ASloupec == "RABAT" && Cislo)
        for (TCenaPolozka *Polozka : AZarizeni.CenovyRozpis.Items<TCenaPolozka>())
            NastavRabat(*Polozka, *Cislo);
    else
        return false;
    return true;
}

// The list shows the quantity of all pieces of the device.
static QString DejMnozstviVKuse(const TZarizeni &AZarizeni, const QString &AHodnota)
{
    const auto Cislo = PrectiCislo(AHodnota);
    if (!Cislo || *Cislo < 0)
        return AHodnota; // which is refused
    // For a device of 3 pieces, a typed 7 gives 7 / 3 = 2.33, which is 2 for one piece. A typed 1
    // gives 0.33, which rounds to 0 and is raised to 1. The divisor is at least 1, so a device
    // with quantity 0 causes no division by zero.
    const double Mnozstvi = std::nearbyint(*Cislo / std::max(AZarizeni.Mnozstvi, 1.0));
    return QString::number(std::max(Mnozstvi, 1.0), 'f', 0);
}

// The new totals make all lines anew, so this one is not touched after the beginning.
void TFrameAkce::ZapisHodnotu(const Tqrv_DataListPlace &AMisto, const QString &AHodnota)
{
    TAkce *Akce = Kontext().AktualniAkce;
    const auto *Radek = dynamic_cast<TCenaPolozka *>(AMisto.ListItem);
    // The line only tells which device is meant. With no project, no line or no device there is
    // nothing to write to.
    TZarizeni *Zarizeni = Akce && Radek ? Akce->DejZarizeniPodleID(Radek->ZarizeniID) : nullptr;
    if (!Zarizeni)
        return;
    const bool JeRabatZarizeni = Radek->PolozkaJeZarizeni && AMisto.FieldName == "RABAT";
    // Created before anything is written, so that it stands around the whole change. A discount
    // for the whole device gets an operation name of its own, other edits share one.
    TZmenaZarizeni Zmena(FHlavni, JeRabatZarizeni ? OperaceZmenaRabatu : "$(TextUpravaCen)", *Zarizeni);
    bool Zapsano;
    if (Radek->PolozkaJeZarizeni) {
        Zapsano = ZapisZarizeni(*Zarizeni, AMisto.FieldName, AHodnota);
    } else {
        // Null when the item is not found in the device. Nothing is written then and the change is
        // dropped below.
        TCenaPolozka *Polozka = DejPolozkuZarizeni(*Radek);
        const bool JeMnozstvi = AMisto.FieldName == "MNOZSTVI";
        // The :: is needed, because inside the class the plain name means this method and hides
        // the free function. Only a quantity is converted to one piece; other values go on as
        // typed.
        Zapsano = Polozka && ::ZapisHodnotu(*Polozka, AMisto.FieldName,
                                            JeMnozstvi ? DejMnozstviVKuse(*Zarizeni, AHodnota) : AHodnota);
    }
    // A refused value ends here, before the totals are counted and the change confirmed.
    if (!Zapsano)
        return Zmena.Zapomen();
    // The price of the device must be counted before the change is confirmed, so that what follows
    // from Potvrd already meets the new total.
    Zarizeni->SpoctiCelkovouCenu();
    Zmena.Potvrd();
}

// --- Colours

void TFrameAkce::NastavBarvy(int ARadek, bool AVybrany, TFont &AFont, TColor &ABarva) const
{
    // Rows from 1 up hold lines. The header and rows without an item keep the colours they came
    // with.
    const TCenaPolozka *Polozka = ARadek > 0 ? DejPolozku(ARadek) : nullptr;
    if (!Polozka)
        return;
    // Lines of devices are grey and those of items white. When chosen, they get two slightly
    // different dark blues.
    if (Polozka->PolozkaJeZarizeni)
        ABarva = AVybrany ? RGB(0, 0, 102) : RGB(221, 221, 221);
    else
        ABarva = AVybrany ? RGB(0, 0, 128) : clWhite;
    // Bold marks where a device begins among its items, so it is used in the detailed list and not
    // in the summary.
    if (Polozka->PolozkaJeZarizeni && CheckAkceZobrazitDetailniRozpis->isChecked())
        AFont.Style |= fsBold;
}
