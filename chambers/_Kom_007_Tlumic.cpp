/*
 * Builds the window of a silencer chamber: its design, the position of its splitters and a
 * read-only table of attenuation by frequency band. The handlers write the user's choice into
 * Komora inside Uprav, and NastavParametry copies the state of Komora back into the radio buttons
 * and the second row of the table. The table's headings are written once when it is created, so a
 * refresh touches only the values.
 */
#include "_Kom_007_Tlumic.h"

#include "qrv_AliGrid.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

// Frequencies and the attenuation below them
static Tqrv_StringAlignGrid *NovaTabulkaUtlumu()
{
    auto *Grid = new Tqrv_StringAlignGrid;
    Grid->setObjectName("GridUtlum");
    // The extra column holds the row headings "Hz" and "dB", which is why band 0 is written to
    // column 1 everywhere.
    Grid->SetColCount(1 + PocetPasem);
    Grid->SetRowCount(2);
    Grid->SetFixedRows(1);
    Grid->SetFixedCols(1);
    Grid->SetCell(0, 0, "Hz");
    Grid->SetCell(0, 1, "dB");
    for (int Pasmo = 0; Pasmo < PocetPasem; ++Pasmo)
        Grid->SetCell(1 + Pasmo, 0, NazvyPasemKratce[Pasmo]);
    for (int Sloupec = 0; Sloupec < Grid->GetColCount(); ++Sloupec)
        Grid->SetColWidth(Sloupec, 44);
    Grid->Alignment = Tqrv_MyAlign::alCenter;
    Grid->SelectedDrawing = false;
    Grid->setFocusPolicy(Qt::NoFocus);
    // The totals depend on the columns, rows and widths set above, so the size is fixed last.
    Grid->setFixedSize(Grid->CalcTotalWidth(), Grid->CalcTotalHeight());
    return Grid;
}

TFKomoraTlumic::TFKomoraTlumic()
{
    setWindowTitle("Tlumič");
    PridejSeznamTypu();

    PridejFrame(FramePrutok, Vlevo);
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelProvedeni", "Provedení");
    TRadky *Provedeni = Radky->PridejPanel(PanelProvedeni, "PanelProvedeni");
    Provedeni->Pridej(RadioStandardni, "RadioStandardni", "standardní");
    Provedeni->Pridej(RadioDifusorove, "RadioDifusorove", "difusorové");
    TRadky *Kulisy = Radky->PridejPanel(PanelKulisyUmisteni, "PanelKulisyUmisteni");
    Kulisy->Nadpis("LabelKulisy", "Kulisy");
    // The tag is the place itself, so the handler can cast the selected tag straight to
    // TMistoPripojeni.
    Kulisy->Pridej(RadioKulisyNahore, "RadioKulisyNahore", "na horní straně")->Tag = _stH;
    Kulisy->Pridej(RadioKulisyDole, "RadioKulisyDole", "na dolní straně")->Tag = _stD;
    Vlevo->addLayout(Radky);
    PridejFrame(FramePokracovani, Vlevo);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);

    auto *Utlum = new TRadky;
    Utlum->Nadpis("LabelUtlum", "Útlum");
    // The column span of -1 lets the table reach the right edge of the layout.
    Utlum->addWidget(GridUtlum = NovaTabulkaUtlumu(), Utlum->rowCount(), 0, 1, -1, Qt::AlignLeft);
    Okno->addLayout(Utlum, 2, 0);

    // Both buttons share one handler, and reading the diffuser button alone is enough to tell the
    // two designs apart. The request is stored before ZmenProvedeni is called, so that the call
    // finds the new choice.
    RadioStandardni->OnUserClick = RadioDifusorove->OnUserClick = [this] {
        Uprav([&] {
            Komora->ProvedeniDifusorove->NastavUzivatelPozaduje(RadioDifusorove->isChecked());
            ZmenProvedeni();
        });
    };
    RadioKulisyNahore->OnUserClick = RadioKulisyDole->OnUserClick = [this] {
        Uprav([&] { Komora->UmisteniKulis = TMistoPripojeni(PanelKulisyUmisteni->GetTagRadioItemIndex()); });
    };
}

void TFKomoraTlumic::NastavParametry()
{
    TFKomora::NastavParametry();
    // The yes or no doubles as the item number, 0 for standard and 1 for diffuser, so the two
    // buttons must keep the order in which they were added.
    PanelProvedeni->SetRadioItemIndex(Komora->ProvedeniDifusorove->JeZvoleno());
    PanelProvedeni->setEnabled(Komora->ProvedeniDifusorove->JeVolitelna());
    PanelKulisyUmisteni->setVisible(Komora->Rozmer_C > 0);
    PanelKulisyUmisteni->SetTagRadioItemIndex(Komora->UmisteniKulis);
    for (int Pasmo = 0; Pasmo < PocetPasem; ++Pasmo)
        GridUtlum->SetCell(1 + Pasmo, 1, QString::number(std::nearbyint(Komora->Tlumeni[Pasmo])));
}

void TFKomoraTlumic::ZmenTyp(const QString &ATypID)
{
    // The base class changes the type first, so that NastavProvedeni works with the new one.
    TFKomora::ZmenTyp(ATypID);
    Komora->NastavProvedeni();
}
