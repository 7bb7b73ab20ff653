/*
 * Shows in a modal window which types of a chamber's table meet its requirements, and for the
 * others the parameter that fails with its required and real value. The constructor has the
 * chamber fill a list of TDebugTyp, and the grid reads it through DataSeznam, which asks
 * DejHodnotuTypu for each value by the name of its field. NajdiVyhovujici moves the active record
 * to a suitable type, both on opening and from the button.
 */
#include "_DebugSeznamTypu.h"

#include "Cursor.h"
#include "Datafile.h"
#include "Komory.h"
#include "Kontext.h"
#include "qrv_DataDirect.h"
#include "qrv_Forms.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"

#include <QApplication>
#include <QClipboard>

class TFElementuSeznamTypu : public Tqrv_Form {
public:
    explicit TFElementuSeznamTypu(const TKomora &AKomora);
    // Detaches the list while both objects still exist.
    ~TFElementuSeznamTypu() override { DataSeznam.SetStringList(nullptr); }

private:
    bool NajdiVyhovujici(int AOdZaznamu); // the next one, from the beginning after the last

    Tqrv_StringListObjects SeznamParametru; // a TDebugTyp for each type
    Tqrv_DataDirect DataSeznam;
    Tqrv_View ViewSeznam;
    Tqrv_GridData *GridSeznam;
    TButtonNew *ButNajdiVyhovujici, *ButVlozitID_DoSchranky, *ButCancel;
};

// The names compared here must be those given to DataSeznam and ViewSeznam in the constructor. An
// unknown name or an item of another type leaves AHodnota as it came. RESULT is also what
// NajdiVyhovujici searches by, so its text is not only for the eye.
static void DejHodnotuTypu(const Tqrv_DataListPlace &AMisto, QString &AHodnota)
{
    const auto *Typ = dynamic_cast<const TDebugTyp *>(AMisto.ListItem);
    if (!Typ)
        return;
    if (AMisto.FieldName == "RESULT")
        AHodnota = Typ->Vyhovuje ? "X" : "";
    else if (AMisto.FieldName == "TYPE_ID")
        AHodnota = Typ->TypID;
    else if (AMisto.FieldName == "PARAMETER")
        AHodnota = Typ->NevyhovujiciParametr;
    else if (AMisto.FieldName == "REQUIRED")
        AHodnota = Typ->PozadovanaHodnota;
    else if (AMisto.FieldName == "REAL")
        AHodnota = Typ->SkutecnaHodnota;
}

TFElementuSeznamTypu::TFElementuSeznamTypu(const TKomora &AKomora) : GridSeznam(new Tqrv_GridData)
{
    setWindowTitle(AKomora.DataElementu->DataName);
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(900, 560);

    AKomora.DejSeznamTypu(AKomora.DejPozadovaneParametry(), &SeznamParametru);
    DataSeznam.InsertFields({"RESULT", "TYPE_ID", "PARAMETER", "REQUIRED", "REAL"});
    DataSeznam.OnGetFieldValueFromList = DejHodnotuTypu;
    DataSeznam.SetStringList(&SeznamParametru);
    ViewSeznam.InsertField("RESULT", "$(TextVyhovuje)", 9, /*AAlignment=*/1);
    ViewSeznam.InsertField("TYPE_ID", "$(TextTypID)", 42);
    ViewSeznam.InsertField("PARAMETER", "$(TextNevyhovujiciParametr)", 24);
    ViewSeznam.InsertField("REQUIRED", "$(TextPozadovanaHodnota)", 20);
    ViewSeznam.InsertField("REAL", "$(TextSkutecnaHodnota)", 20);
    ViewSeznam.Data = &DataSeznam;
    ViewSeznam.Loaded();
    GridSeznam->setObjectName("GridSeznam");
    GridSeznam->SetView(&ViewSeznam);
    Okno->addWidget(GridSeznam, 0, 0);

    PridejTlacitko(ButNajdiVyhovujici, "ButNajdiVyhovujici", "Najdi vyhovující");
    PridejTlacitko(ButVlozitID_DoSchranky, "ButVlozitID_DoSchranky", "Vložit ID do schránky");
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // The search starts behind the active record, so repeated clicks go through the suitable types
    // one after another and then begin again.
    ButNajdiVyhovujici->OnClick = [this] {
        const THourglass Hodiny;
        NajdiVyhovujici(DataSeznam.GetActiveRecord() + 1);
    };
    ButVlozitID_DoSchranky->OnClick = [this] {
        QApplication::clipboard()->setText(DataSeznam.GetValue(DataSeznam.GetActiveRecord(), "TYPE_ID"));
    };
    // The window opens on the first suitable type, or on the first record when there is none.
    if (!NajdiVyhovujici(1))
        DataSeznam.First();
}

bool TFElementuSeznamTypu::NajdiVyhovujici(int AOdZaznamu)
{
    const int Pocet = DataSeznam.GetRecordCount();
    for (int I = 0; I < Pocet; ++I) {
        // Records are numbered from 1. With 5 records and a start at 4 the order is 4, 5, 1, 2, 3;
        // a start at 6, behind the last one, gives 1. An empty list never gets here, so there is
        // no division by zero.
        const int Zaznam = (AOdZaznamu - 1 + I) % Pocet + 1;
        if (DataSeznam.GetValueBool(Zaznam, "RESULT")) {
            DataSeznam.SetActiveRecord(Zaznam);
            GridSeznam->ReLoad();
            return true;
        }
    }
    return false;
}

void ZobrazSeznamTypuKomory(const TKomora *AKomora)
{
    // The constructor reads the name of the table from DataElementu without asking, so both must
    // be checked before the window is created.
    if (!AKomora || !AKomora->DataElementu)
        return;
    static const QString Sekce = "OKNO DEBUG SEZNAM TYPU";
    const auto F = Tqrv_Form::Create<TFElementuSeznamTypu>(*AKomora);
    if (Kontext().IniWin)
        LoadWindowSize(*F, *Kontext().IniWin, Sekce, /*ASetPosition=*/false);
    F->ShowModal();
    // The size is kept however the window was closed.
    if (Kontext().IniWin)
        SaveWindowSize(*F, *Kontext().IniWin, Sekce);
}
