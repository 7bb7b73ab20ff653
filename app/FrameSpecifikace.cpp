/*
 * Shows the price breakdown of the active device as a grid that can be edited in place, with the
 * totals below. NastavZarizeni attaches the list of the device to the data, the view picks the
 * columns, and the callbacks set in SestavSeznam produce the texts and take the edits. An edit has
 * to pass LzeEditovat, then ZapisHodnotu stores it as one change of the device and has the prices
 * calculated anew. PrepniNaZarizeniSpecifikace only reloads what is attached, so a new device has
 * to be attached first. Records count from 1 inside, while DejRadek and PrejdiNaRadek count from
 * 0.
 */
#include "FrameSpecifikace.h"

#include "Hlavni.h"
#include "Komory.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"
#include "StavOkna.h"
#include "UpravaPolozky.h"
#include "Zarizeni.h"
#include "ZmenaZarizeni.h"

#include <QHBoxLayout>
#include <QMouseEvent>

// NALEZENO is no value of the item but a note made here, empty when the item is in the price list.
// A value the user entered gets a mark behind it, so 1250 reads "1250 *)". The result is meant for
// display and must not be written back as it is.
static QString DejHodnotu(const TCenaPolozka &APolozka, const QString &ASloupec)
{
    if (ASloupec == "NALEZENO")
        return APolozka.PolozkaNenalezenaVCeniku
                   ? GetLangText("TextObjCisloNenalezenoVCeniku", "objednací číslo není v ceníku")
                   : QString();
    const QString Hodnota = APolozka.DejHodnotu(ASloupec);
    return (ASloupec == "TYP" ? NahradLokalniHodnoty(Hodnota) : Hodnota) +
           (ZadalUzivatel(APolozka, ASloupec) ? " *)" : "");
}

// FSirky takes the grid by reference. The grid is created in time because its pointer is declared
// before FSirky in the class, and members are initialised in that order.
TFrameSpecifikace::TFrameSpecifikace(TFHlavni &AHlavni)
    : GridZarizeniSpecifikace(new Tqrv_GridData),
      FHlavni(AHlavni),
      FSirky(*GridZarizeniSpecifikace, "PARAMETRY")
{
    setWindowTitle("Specifikace zařízení");
    Okno->setContentsMargins(8, 8, 8, 4);
    Okno->setVerticalSpacing(6);
    SestavSeznam();
    SestavPatu();
    // The window gives the focus to the page, and this passes it on to the grid.
    setFocusProxy(GridZarizeniSpecifikace);
}

void TFrameSpecifikace::SestavSeznam()
{
    Tqrv_GridData &Grid = *GridZarizeniSpecifikace;
    Okno->addWidget(&Grid, 0, 0);
    Grid.setObjectName("GridZarizeniSpecifikace");
    Grid.SetOption(goRowSelect, false);
    Grid.SetOption(goEditing, true);
    Grid.SetOption(goColSizing, true);
    Grid.DblClickInputToEditing = true;
    Grid.HintDelimiter.clear();
    Grid.HintValues = Grid.HintHeaders = Grid.SetFonts = true;
    Grid.OnCanEditField = [this](const QString &ASloupec, int ARadek, bool &ALze) {
        ALze = LzeEditovat(ASloupec, ARadek);
    };
    // Editing starts from the bare value. The mark that DejHodnotu adds would otherwise be stored
    // with it.
    Grid.OnBeforeEditField = [](const QString &, int, QString &AHodnota) {
        AHodnota = OdstranZnacku(AHodnota);
    };
    Grid.installEventFilter(this);
    Grid.OnMouseUp = [this](const QMouseEvent &AEvent) { PridejMysi(AEvent); };

    // A list item of another class leaves AHodnota as it came.
    DataZarizeniSpecifikace.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &AMisto,
                                                         QString &AHodnota) {
        if (const auto *Polozka = dynamic_cast<TCenaPolozka *>(AMisto.ListItem))
            AHodnota = DejHodnotu(*Polozka, AMisto.FieldName);
    };
    DataZarizeniSpecifikace.OnSetFieldValueToList =
        [this](const Tqrv_DataListPlace &AMisto, const QString &AHodnota) { ZapisHodnotu(AMisto, AHodnota); };
    SestavSloupce();
    ViewZarizeniSpecifikace.EmptyRecordsEndCount = 1; // to add behind the last item
    // Red goes to the order number alone, so the item is looked up for that column only. The empty
    // line at the end has no item, hence the test for null.
    ViewZarizeniSpecifikace.OnGetCellProperties = [this](int ARadek, const QString &ASloupec,
                                                         Tqrv_CellProperties &ABunka) {
        const TCenaPolozka *Polozka = ASloupec == "OBJ_CISLO" ? DejPolozku(ARadek) : nullptr;
        if (Polozka && Polozka->PolozkaNenalezenaVCeniku)
            ABunka.Font.Color = clRed;
    };
    ViewZarizeniSpecifikace.Data = &DataZarizeniSpecifikace;
    Grid.SetView(&ViewZarizeniSpecifikace);
    FSirky.Nacti();
    // The handler leads to TFHlavni::NastavTlacitka, which uses the pointers to all pages. The one
    // to this page is set only after the constructor returns, so nothing that follows in it may
    // move the active record.
    DataZarizeniSpecifikace.OnSetActiveRecord = [this](int, int) { FHlavni.NastavTlacitka(); };
}

// The order matters: the values 0, 1 and 2 go to InsertField as the alignment, and
// ZobrazDetailniSloupce passes a plain 0 for the left.
enum { Vlevo, Uprostred, Vpravo };

void NastavSloupceSpecifikace(Tqrv_View &V)
{
    V.InsertField("OBJ_CISLO", "$(TextObjednaciCislo_K)", 15, Vlevo);
    V.InsertField("TYP", "$(TextTyp)", 45, Vlevo);
    V.InsertField("NAZEV", "$(TextNazev)", 20, Vlevo);
    V.InsertField("PARAMETRY", "$(TextParametry)", 30, Vlevo);
    V.InsertField("CENA", "$(TextCena)", 15, Vpravo);
    V.InsertField("MNOZSTVI", "$(TextPocetKusu)", 12, Vpravo);
    V.InsertField("RABAT", "$(TextRabat)", 12, Vpravo);
    V.InsertField("RABATOVA_SKUPINA", "$(TextRabatovaSkupina)", 6, Uprostred);
    V.InsertField("CENA_CELKEM_PO_RABATU", "$(TextCenaCelkem)", 15, Vpravo);
}

void TFrameSpecifikace::SestavSloupce()
{
    Tqrv_View &V = ViewZarizeniSpecifikace;
    NastavSloupceSpecifikace(V);
    V.InsertField("NALEZENO", "$(TextPoznamka)", 30, Vlevo);
    // The data get the two detail fields from the start, although the view does not show them yet.
    // ZobrazDetailniSloupce then has to change the view alone.
    DataZarizeniSpecifikace.InsertDirectFields(V.GetFields().Lines() +
                                               QStringList{"TYP_ID", "OBJ_CISLO_DATABAZE"});
}

void TFrameSpecifikace::SestavPatu()
{
    auto *Pata = new QHBoxLayout;
    Pata->setSpacing(24);
    // Each edit gets rows of its own, so that they stand side by side in the footer. Radky->Pridej
    // sets AEdit, which is why it can be made read-only only afterwards.
    const auto Pridej = [&](Tqrv_vcl_Edit *&AEdit, const QString &AName, const QString &ACaption,
                            const QString &AUnit = {}) {
        auto *Radky = new TRadky;
        Radky->Pridej(AEdit, AName, ACaption, AUnit);
        Radky->setColumnStretch(0, 0);
        Radky->setColumnMinimumWidth(1, 110);
        Radky->setColumnMinimumWidth(2, 0);
        AEdit->SetReadOnly(true);
        Pata->addLayout(Radky);
    };
    Pridej(EditSpeciffikacePozice, "EditSpeciffikacePozice", "Pozice");
    Pridej(EditSpecifikaceCenaCelkem, "EditSpecifikaceCenaCelkem", "Celková cena", "Kč");
    Pridej(EditSpecifikaceCenaCelkemPoRabatu, "EditSpecifikaceCenaCelkemPoRabatu", "Cena celkem po slevě",
           "Kč");
    EditSpecifikaceCenaCelkem->SetEditAlign(Tqrv_EditAlign::_alignRight);
    EditSpecifikaceCenaCelkemPoRabatu->SetEditAlign(Tqrv_EditAlign::_alignRight);
    // Pushes the note about the mark to the right edge.
    Pata->addStretch();
    LabelSpecifikaceRucneZadanaHodnota = new Tqrv_vcl_Label("*) ručně zadaná hodnota");
    LabelSpecifikaceRucneZadanaHodnota->setObjectName("LabelSpecifikaceRucneZadanaHodnota");
    Pata->addWidget(LabelSpecifikaceRucneZadanaHodnota);
    Okno->addLayout(Pata, 1, 0);
}

void TFrameSpecifikace::NastavZarizeni(const TZarizeni *AZarizeni)
{
    // The data work on the list inside the device. Detach it with null before the device goes
    // away, as TFHlavni::VymenAkci does.
    DataZarizeniSpecifikace.SetList(AZarizeni ? &AZarizeni->CenovyRozpis : nullptr);
}

void TFrameSpecifikace::PrepniNaZarizeniSpecifikace()
{
    // Without a device the fields below keep their last texts; the grid is reloaded in either
    // case.
    if (TZarizeni *Zarizeni = FHlavni.AktivniZarizeni) {
        EditSpeciffikacePozice->SetText(Zarizeni->PoziceVProjektu);
        EditSpecifikaceCenaCelkem->SetText(FormatujCislo(Zarizeni->CenaCelkem));
        EditSpecifikaceCenaCelkemPoRabatu->SetText(FormatujCislo(Zarizeni->CenaCelkemPoRabatu));
    }
    GridZarizeniSpecifikace->ReLoad();
    FSirky.Prizpusob();
}

void TFrameSpecifikace::NastavTlacitka(const TStavOkna &AStav)
{
    LabelSpecifikaceRucneZadanaHodnota->setVisible(AStav.SpecifikaceMaRucniHodnoty);
}

void TFrameSpecifikace::resizeEvent(QResizeEvent *AEvent)
{
    Tqrv_Frame::resizeEvent(AEvent);
    FSirky.Prizpusob();
}

// The keys that move an item stay without effect where it cannot go on. The list would jump to its end.
bool TFrameSpecifikace::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    // The cast is valid only for a key event, so the type is tested first.
    const auto *Klavesa = AEvent->type() == QEvent::KeyPress ? static_cast<QKeyEvent *>(AEvent) : nullptr;
    // Returning true keeps the key from the grid. Qt offers a key to the shortcuts before it sends
    // KeyPress, so an enabled command with these keys still gets them. Only Ctrl alone matches;
    // with Shift added the key goes on.
    return (Klavesa && Klavesa->modifiers() == Qt::ControlModifier &&
            (Klavesa->key() == Qt::Key_Up || Klavesa->key() == Qt::Key_Down)) ||
           Tqrv_Frame::eventFilter(AReceiver, AEvent);
}

// --- Rows

TCenaPolozka *TFrameSpecifikace::DejPolozku(int ARadek) const
{
    // LzeEditovat and ZapisHodnotu rely on null for a line without an item.
    return DataZarizeniSpecifikace.GetObjectAt<TCenaPolozka>(ARadek);
}

int TFrameSpecifikace::DejRadek() const
{
    return std::clamp(GridZarizeniSpecifikace->GetRow() - 1, 0, DataZarizeniSpecifikace.GetRecordCount());
}

void TFrameSpecifikace::PrejdiNaRadek(int ARadek)
{
    // The reverse of DejRadek: 0 goes to the first record.
    DataZarizeniSpecifikace.SetActiveRecord(ARadek + 1);
}

bool TFrameSpecifikace::MaDetailniSloupce() const
{
    // The index serves as the answer, so 0 means that the column is not there.
    return ViewZarizeniSpecifikace.GetFieldIndex("TYP_ID");
}

void TFrameSpecifikace::ZobrazDetailniSloupce(bool AZobrazit)
{
    FSirky.ZmenSloupce([=](Tqrv_View &V) {
        if (AZobrazit) {
            V.InsertField("TYP_ID", "Typ ID", 15, 0, 1);
            V.InsertField("OBJ_CISLO_DATABAZE", "Data ceník ID", 15, 0, 2);
        } else {
            V.DeleteFields({"TYP_ID", "OBJ_CISLO_DATABAZE"});
        }
    });
}

// --- Editing in place

bool TFrameSpecifikace::LzeEditovat(const QString &ASloupec, int ARadek) const
{
    const TCenaPolozka *Polozka = DejPolozku(ARadek);
    if (!Polozka || !FHlavni.AktivniZarizeni)
        return false;
    // These three can be changed on any item, calculated or added.
    if (ASloupec == "RABAT" || ASloupec == "CENA" || ASloupec == "PARAMETRY")
        return true;
    // The quantity is open only where the user added the item. One that he took from the price
    // list thus lets him change its quantity, but not its name, unless the rule below finds a
    // chamber for it.
    if (ASloupec == "MNOZSTVI")
        return Polozka->PolozkuPridalUzivatel;
    if (ASloupec == "OBJ_CISLO" || ASloupec == "TYP" || ASloupec == "NAZEV")
        return (Polozka->PolozkuPridalUzivatel && !Polozka->PolozkaJeZCeniku) ||
               DejKomoruSTexty(*FHlavni.AktivniZarizeni, *Polozka);
    return false;
}

void TFrameSpecifikace::ZapisHodnotu(const Tqrv_DataListPlace &AMisto, const QString &AHodnota)
{
    TZarizeni *Zarizeni = FHlavni.AktivniZarizeni;
    const int Radek = AMisto.RecordNumber;
    if (!Zarizeni || !DejPolozku(Radek))
        return;
    // Opened before the item is touched. Each way out from here ends it, by Zapomen when nothing
    // was written or by Potvrd after the new totals.
    TZmenaZarizeni Zmena(FHlavni, "$(TextUpravaCen)");
    // Looked up again, so that no pointer from before Zmena was created is used after it.
    TCenaPolozka &Polozka = *DejPolozku(Radek);
    // ZapisText has the first try, and the general function follows only if it declines. The
    // leading :: is needed, as this method hides the function of the same name.
    if (!ZapisText(*Zarizeni, Polozka, AMisto.FieldName, AHodnota) &&
        !::ZapisHodnotu(Polozka, AMisto.FieldName, AHodnota))
        return Zmena.Zapomen();
    if (AMisto.FieldName == "OBJ_CISLO" && DejKomoruSTexty(*Zarizeni, Polozka))
        Zarizeni->SpoctiCenu(); // a free space may have its price by that number
    else
        Zarizeni->SpoctiCelkovouCenu();
    Zmena.Potvrd();
}

void TFrameSpecifikace::PridejMysi(const QMouseEvent &AEvent)
{
    const int Radek = GridZarizeniSpecifikace->UrciRadek(AEvent.position().toPoint().y());
    if (AEvent.button() != Qt::RightButton || Radek == 0) // the header
        return;
    // The click only chooses the command, with Ctrl an item of the user's own, otherwise one from
    // the price list. The line under the mouse is not passed on.
    FHlavni.Prikazy.Proved(AEvent.modifiers() & Qt::ControlModifier ? "MenuItemSpecifikacePridatVlastni"
                                                                    : "MenuItemSpecifikacePridatZCeniku");
}
