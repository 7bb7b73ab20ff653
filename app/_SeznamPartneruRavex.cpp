/*
 * Lets the user filter the partners of the business database, pick one and get it back with its
 * persons. Typing and moving in the company list do not search at once: they start timers, and the
 * company search, when it runs, refills DataFirmy and ends with the person search, which fills
 * DataOsoby for the active company. The lists can therefore lag behind the input, which done()
 * settles before it accepts a choice. A connection has to exist before the window is created,
 * because the constructor already searches.
 */
#include "_SeznamPartneruRavex.h"

#include "Cursor.h"
#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

#include <QHBoxLayout>
#include <QSplitter>

constexpr char Sekce[] = "OKNO SEZNAM FIREM IS";

TFSeznamPartneruRavex::TFSeznamPartneruRavex(const TFiltrPartneru &AFiltr) : FFiltr(AFiltr)
{
    setWindowTitle("Seznam obchodních partnerů v IS Ravex");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1000, 600);
    auto *Filtr = new QHBoxLayout;
    Filtr->setSpacing(6);
    auto *LabelFiltr = new Tqrv_vcl_Label("&Filtr");
    LabelFiltr->setObjectName("LabelFiltr");
    EditFiltrRetezec = new Tqrv_vcl_Edit;
    EditFiltrRetezec->setObjectName("EditFiltrRetezec");
    LabelFiltr->SetFocusControl(EditFiltrRetezec);
    auto *LabelFiltrNapoveda =
        new Tqrv_vcl_Label("(filtruje dle sloupců \"Firma\", \"Osoba\", \"Město\" a \"IČO\")");
    LabelFiltrNapoveda->setObjectName("LabelFiltrNapoveda");
    Filtr->addWidget(LabelFiltr);
    Filtr->addWidget(EditFiltrRetezec, 1);
    Filtr->addWidget(LabelFiltrNapoveda);
    Okno->addLayout(Filtr, 0, 0);
    SestavSeznamy();
    PridejTlacitko(ButOK, "ButOK", "&Vybrat", mrOk);
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);

    for (QTimer *Hledani : {&FHledaniFirem, &FHledaniOsob})
        Hledani->setSingleShot(true);
    connect(&FHledaniFirem, &QTimer::timeout, this, [this] { ProvedFiltraciFirem(); });
    connect(&FHledaniOsob, &QTimer::timeout, this, [this] { ProvedFiltraciOsob(); });
    // Each change starts the 800 ms anew: letters typed at 0, 300 and 600 ms lead to a single
    // search at about 1400 ms.
    EditFiltrRetezec->OnValueChange = [this] { FHledaniFirem.start(800); };
    // The shorter delay lets the user run through the companies with the arrow keys without a
    // query for each row he passes.
    DataFirmy.OnSetActiveRecord = [this](int, int) { FHledaniOsob.start(300); };
    ProvedFiltraciFirem();
    EditFiltrRetezec->setFocus();
}

void TFSeznamPartneruRavex::SestavSeznamy()
{
    auto *Panely = new QSplitter(Qt::Vertical);
    Panely->setChildrenCollapsible(false);
    Okno->addWidget(Panely, 1, 0);
    Okno->setRowStretch(1, 1);
    // AGrid is a reference to the member pointer, so the call itself sets GridFirmy or GridOsoby;
    // both have to be set before the views are attached below.
    const auto NovySeznam = [&](Tqrv_GridData *&AGrid, const QString &ANazev, const QString &ANadpis) {
        auto *Panel = new QWidget;
        auto *Mrizka = new QVBoxLayout(Panel);
        Mrizka->setContentsMargins(0, 0, 0, 0);
        auto *Label = new Tqrv_vcl_Label(ANadpis);
        Label->setObjectName("Label" + ANazev);
        AGrid = new Tqrv_GridData;
        AGrid->setObjectName("Grid" + ANazev);
        AGrid->SetOption(goRowSelect, true);
        AGrid->SetOption(goColSizing, true);
        AGrid->HintDelimiter.clear();
        AGrid->HintValues = true;
        AGrid->setMinimumHeight(100);
        Mrizka->addWidget(Label);
        Mrizka->addWidget(AGrid, 1);
        Panely->addWidget(Panel);
    };
    NovySeznam(GridFirmy, "Firmy", "Firmy");
    NovySeznam(GridOsoby, "Osoby", "Další kontaktní osoby");
    // Of the height gained by enlarging the window, the companies take three parts and the persons
    // one.
    Panely->setStretchFactor(0, 3);
    Panely->setStretchFactor(1, 1);

    ViewFirmy.InsertField("adrnaz", "$(TextFirma)", 30);
    ViewFirmy.InsertField("adr1", "$(TextKontaktniOsoba)", 20);
    ViewFirmy.InsertField("adrul", "$(TextUlice)", 20);
    ViewFirmy.InsertField("adrme", "$(TextMesto)", 16);
    ViewFirmy.InsertField("adrpsc", "$(TextPSC)", 8);
    ViewFirmy.InsertField("czeme", "$(TextZeme)", 8);
    ViewFirmy.InsertField("ico", "$(TextICO)", 10);
    ViewFirmy.InsertField("dico", "$(TextDIC)", 12);
    ViewFirmy.Data = &DataFirmy;
    GridFirmy->SetView(&ViewFirmy);
    // Through the button, so that its disabled state, set when the search finds nothing, holds for
    // the double click too.
    GridFirmy->OnDblClick = [this] { ButOK->click(); };
    ViewOsoby.InsertField("OSOBA", "$(TextOsoba)", 30);
    ViewOsoby.InsertField("TELEFON", "$(TextTelefon)", 30);
    ViewOsoby.InsertField("emailp", "$(TextEmail)", 30);
    ViewOsoby.Data = &DataOsoby;
    GridOsoby->SetView(&ViewOsoby);
}

// --- Searching. What fails leaves its list empty.

void TFSeznamPartneruRavex::ProvedFiltraciFirem()
{
    const THourglass Hourglass;
    // done() calls this while the timer is still running. Without the stop, the same search would
    // come once more and done() would go on taking it for pending.
    FHledaniFirem.stop();
    // Just the text is replaced; whatever else the caller has set in the filter stays in force for
    // later searches.
    FFiltr.Text = EditFiltrRetezec->text();
    NajdiPartnery(FFiltr, DataFirmy);
    // Comes before the person search, which takes its key from the active record.
    DataFirmy.First();
    GridFirmy->ReLoad();
    ButOK->setEnabled(DataFirmy.GetRecordCount());
    // Called directly, so that the persons of the previous company do not stay beside the new list
    // for another 300 ms.
    ProvedFiltraciOsob();
}

void TFSeznamPartneruRavex::ProvedFiltraciOsob()
{
    const THourglass Hourglass;
    FHledaniOsob.stop();
    NajdiOsobyPartnera(DataFirmy.GetValue(DataFirmy.GetActiveRecord(), "ico"), DataOsoby);
    GridOsoby->ReLoad();
}

// --- Choosing

// What is chosen has to be what the user sees: a search that still waits comes first.
void TFSeznamPartneruRavex::done(int AResult)
{
    // The window stays open here: the search may have put another company on the active row, so
    // the user has to confirm again what he now sees.
    if (AResult == mrOk && FHledaniFirem.isActive())
        return ProvedFiltraciFirem();
    // The company itself is settled in this case and just its persons are late, so they are loaded
    // and the window closes.
    if (AResult == mrOk && FHledaniOsob.isActive())
        ProvedFiltraciOsob();
    Tqrv_Form::done(AResult);
}

// To be called after a confirmed choice, while the window object still exists. The persons are
// appended to OOsoby, which is not cleared first.
void TFSeznamPartneruRavex::NactiVyber(TFirma &OFirma, std::vector<TFirmaOsobaUdaje> &OOsoby)
{
    const int Radek = DataFirmy.GetActiveRecord();
    // Pairs a column with the field it fills, so another value needs one more pair. The columns
    // come from the data, not from the view: "intcd", "tel", "fax" and "email" are not shown in
    // the grid.
    const std::pair<const char *, QString *> Udaje[] = {
        {"intcd", &OFirma.ExtID}, {"adrnaz", &OFirma.Nazev}, {"adr1", &OFirma.Oddeleni},
        {"adrul", &OFirma.Ulice}, {"adrpsc", &OFirma.PSC},   {"adrme", &OFirma.Mesto},
        {"czeme", &OFirma.Stat},  {"ico", &OFirma.ICO},      {"dico", &OFirma.DIC},
        {"tel", &OFirma.Tel},     {"fax", &OFirma.Fax},      {"email", &OFirma.Email}};
    for (const auto &[Sloupec, Udaj] : Udaje)
        *Udaj = DataFirmy.GetValue(Radek, Sloupec);
    // Records count from 1, up to and including the count.
    for (int I = 1; I <= DataOsoby.GetRecordCount(); ++I) {
        TFirmaOsobaUdaje &Osoba = OOsoby.emplace_back();
        Osoba.Jmeno = DataOsoby.GetValue(I, "OSOBA");
        Osoba.Tel = DataOsoby.GetValue(I, "telep");
        Osoba.Email = DataOsoby.GetValue(I, "emailp");
    }
}

bool VyberPartneraRavex(TFirma &OFirma, std::vector<TFirmaOsobaUdaje> &OOsoby, const TFiltrPartneru &AFiltr)
{
    QString Chyba;
    bool Pripojeno;
    {
        // The block ends the hourglass before the message below waits for the user.
        const THourglass Hourglass;
        Pripojeno = PripojRavex(&Chyba);
    }
    if (!Pripojeno) {
        TUserInterface::Get().MessageMovieDlg(
            JoinWithSeparator(GetLangText("TextNastalaChyba", "Nastala chyba"), Chyba, "\r"), mtError,
            mbCancel);
        return false;
    }
    const auto F = Tqrv_Form::Create<TFSeznamPartneruRavex>(AFiltr);
    LoadWindowSize(*F, *Kontext().IniWin, Sekce);
    // Confirming is not enough: without an active record there would be nothing to copy, and the
    // caller's structures stay untouched.
    const bool Vybrano = F->ShowModal() == mrOk && F->DataFirmy.GetActiveRecord();
    if (Vybrano)
        F->NactiVyber(OFirma, OOsoby);
    // The size is kept after going back as well.
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    return Vybrano;
}
