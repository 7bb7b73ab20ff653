/*
 * Shows the inner values of one chamber in a modal window and writes nothing back. The constructor
 * stacks three parts in Okno: dimensions beside working points in row 0, the sound table in row 1
 * and the openings in row 2. The first two parts are filled once with finished texts, while the
 * grid of openings asks for its cells through callbacks that read the chamber. The way in is
 * ZobrazInterniParametryKomory, as the class is declared in this source file.
 */
#include "_KomoraInterniParametry.h"

#include "FrameKomory.h"
#include "Jednotky.h"
#include "qrv_DataDirect.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

// In no namespace: the name is the key of its texts.
class TFKomoraInterniParametry : public Tqrv_Form {
public:
    explicit TFKomoraInterniParametry(const TKomora &AKomora);

private:
    void SestavRozmery(QGridLayout &AMrizka);
    void SestavProvozy(QGridLayout &AMrizka);
    void SestavHluk();
    // Appends to TabulkaHluk, so SestavHluk must have created the table first.
    void ZapisRadekHluku(const QString &APopis, const THluk &AHluk);
    void SestavPripojky();
    QString DejHodnotuPripojky(TMistoPripojeni AMisto, const QString &ASloupec) const;

    // A reference and not a copy: the chamber must outlive the window, because the grid reads it
    // on demand.
    const TKomora &Komora;
    Tqrv_StringAlignGrid *TabulkaHluk;
    // The view points at this source and the grid at the view, so both are members and not locals
    // of SestavPripojky. Declared before the view, it is also destroyed after it.
    Tqrv_DataDirect DataPripojky;
    Tqrv_View ViewPripojky;
    Tqrv_GridData *SeznamPripojek;
    TButtonNew *ButOK, *ButCancel;
};

static void PridejPopisek(QGridLayout &AMrizka, const QString &AText, int ARadek, int ASloupec)
{
    AMrizka.addWidget(new Tqrv_vcl_Label(AText), ARadek, ASloupec);
}

static void PridejEdit(QGridLayout &AMrizka, const QString &AName, const QString &AText, int ARadek,
                       int ASloupec)
{
    auto *Edit = new Tqrv_vcl_Edit;
    Edit->setObjectName(AName);
    Edit->SetText(AText);
    NastavJenKeCteni(*Edit);
    Edit->setFixedWidth(80);
    AMrizka.addWidget(Edit, ARadek, ASloupec);
}

TFKomoraInterniParametry::TFKomoraInterniParametry(const TKomora &AKomora) : Komora(AKomora)
{
    setWindowTitle("Interní parametry komory");
    auto *Horni = new QHBoxLayout;
    Horni->setSpacing(32);
    // Each part gets a grid of its own, so the row heights of one do not disturb the other.
    for (const auto Sestav :
         {&TFKomoraInterniParametry::SestavRozmery, &TFKomoraInterniParametry::SestavProvozy}) {
        auto *Mrizka = new QGridLayout;
        Mrizka->setVerticalSpacing(4);
        (this->*Sestav)(*Mrizka);
        Horni->addLayout(Mrizka);
    }
    // Takes the spare width, which keeps both grids together at the left.
    Horni->addStretch();
    // The labels and edits were made without a parent; they get the window as parent when their
    // layout joins it.
    Okno->addLayout(Horni, 0, 0);
    SestavHluk();
    SestavPripojky();
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    ButOK->setFocus();
}

// Row 0 holds the axis letters and column 0 the row labels, so the values start at row 1, column
// 1.
void TFKomoraInterniParametry::SestavRozmery(QGridLayout &AMrizka)
{
    struct TOsaKomory {
        const char *Osa;
        double Od, Do, Delka;
    };
    const TKomora &K = Komora;
    int Sloupec = 1;
    for (const auto &[Osa, Od, Do, Delka] :
         {TOsaKomory{"X", K.X1, K.X2, K.XX}, {"Y", K.Y1, K.Y2, K.YY}, {"Z", K.Z1, K.Z2, K.ZZ}}) {
        // The object name is built from the axis: for Y the edits are EditY1, EditY2 and EditYY,
        // all in column 2.
        const QString Edit = QString("Edit") + Osa;
        PridejPopisek(AMrizka, Osa, 0, Sloupec);
        PridejEdit(AMrizka, Edit + "1", RealToText(Od, 1), 1, Sloupec);
        PridejEdit(AMrizka, Edit + "2", RealToText(Do, 1), 2, Sloupec);
        // The column moves on in the last call of the round, after the other three have used it.
        PridejEdit(AMrizka, Edit + Osa, RealToText(Delka, 1), 3, Sloupec++);
    }
    PridejPopisek(AMrizka, "1", 1, 0);
    PridejPopisek(AMrizka, "2", 2, 0);
    PridejPopisek(AMrizka, GetLangText("TextRozmer", "Rozměr"), 3, 0);
    PridejPopisek(AMrizka, GetLangText("TextVetev", "Větev"), 4, 0);
    PridejEdit(AMrizka, "EditVetev", GetLangTextItem("TextPrivodOdvod", K.Privod), 4, 1);
    PridejPopisek(AMrizka, "ID", 5, 0);
    PridejEdit(AMrizka, "EditID", QString::number(K.ID), 5, 1);
    PridejPopisek(AMrizka, GetLangText("TextVelikost", "Velikost"), 6, 0);
    PridejEdit(AMrizka, "EditVelikost", QString::number(K.Velikost), 6, 1);
}

void TFKomoraInterniParametry::SestavProvozy(QGridLayout &AMrizka)
{
    // One row of the table. The pointer to member lets the same row read its value from the winter
    // and from the summer point.
    struct TVelicina {
        const char *Nazev;
        QString Popisek;
        double TPracovniBodHodnoty::*Hodnota;
        int Desetin;
    };
    const TVelicina Veliciny[] = {
        {"PrutokVzduchu", GetLangText("TextPrutokVzduchu", "Průtok vzduchu") + " [m³/h]",
         &TPracovniBodHodnoty::PrutokVzduchu, 0},
        {"TlakovaZtrata", GetLangText("TextTlakovaZtrata", "Tlaková ztráta") + " [Pa]",
         &TPracovniBodHodnoty::TlakovaZtrata, 1},
        {"VstupniTeplota", GetLangText("TextVstupniTeplota", "Vstupní teplota") + " [°C]",
         &TPracovniBodHodnoty::VstupniTeplota, 1},
        {"VstupniVlhkost", GetLangText("TextVstupniVlhkost", "Vstupní vlhkost") + " [%]",
         &TPracovniBodHodnoty::VstupniVlhkost, 1},
        {"VystupniTeplota", GetLangText("TextVystupniTeplota", "Výstupní teplota") + " [°C]",
         &TPracovniBodHodnoty::VystupniTeplota, 1},
        {"VystupniVlhkost", GetLangText("TextVystupniVlhkost", "Výstupní vlhkost") + " [%]",
         &TPracovniBodHodnoty::VystupniVlhkost, 1}};
    PridejPopisek(AMrizka, GetLangText("TextZima", "Zima"), 0, 1);
    PridejPopisek(AMrizka, GetLangText("TextLeto", "Léto"), 0, 2);
    // Row 0 has the season headings, so the six quantities fill rows 1 to 6.
    int Radek = 1;
    for (const TVelicina &V : Veliciny) {
        PridejPopisek(AMrizka, V.Popisek, Radek, 0);
        // Captures Radek by reference and so writes into the current row. A missing working point
        // gives an empty edit, which keeps the grid in shape. For the first quantity the names are
        // EditZimniPrutokVzduchu and EditLetniPrutokVzduchu.
        const auto Pridej = [&](const QString &AProvoz, const TPracovniBod *ABod, int ASloupec) {
            PridejEdit(AMrizka, "Edit" + AProvoz + V.Nazev,
                       ABod ? RealToText(ABod->*V.Hodnota, V.Desetin) : QString(), Radek, ASloupec);
        };
        Pridej("Zimni", Komora.ZimniProvoz.get(), 1);
        Pridej("Letni", Komora.LetniProvoz.get(), 2);
        ++Radek;
    }
}

// --- Sound

void TFKomoraInterniParametry::SestavHluk()
{
    TabulkaHluk = new Tqrv_StringAlignGrid;
    TabulkaHluk->setObjectName("TabulkaHluk");
    TabulkaHluk->SetColCount(PocetPasem + 1);
    // Just the heading for now; ZapisRadekHluku adds a row for each line of values.
    TabulkaHluk->SetRowCount(1);
    TabulkaHluk->SetColWidth(0, 160);
    TabulkaHluk->SelectedDrawing = false;
    for (int I = 0; I < PocetPasem; ++I) {
        TabulkaHluk->SetColWidth(I + 1, 52);
        TabulkaHluk->SetCell(I + 1, 0, NazvyPasem[I]);
        TabulkaHluk->AlignCol.Set(I + 1, Tqrv_MyAlign::alRight);
    }
    ZapisRadekHluku(GetLangText("TextUtlumKomory", "Útlum komory"), Komora.Tlumeni);
    // The point is asked for in the chamber's own branch. Without one the row is left out, so the
    // table has one to three rows below the heading.
    if (const TPracovniBod *Bod = Komora.DejPracovniBod(Komora.Privod, /*ALetni=*/false))
        ZapisRadekHluku(GetLangText("TextAkVykonZimni", "Ak. výkon - zimní"), Bod->AkustickyVykon);
    if (const TPracovniBod *Bod = Komora.DejPracovniBod(Komora.Privod, /*ALetni=*/true))
        ZapisRadekHluku(GetLangText("TextAkVykonLetni", "Ak. výkon - letní"), Bod->AkustickyVykon);
    // Must come after the last row is added, as the height is fixed to what the table holds now.
    TabulkaHluk->setFixedHeight(TabulkaHluk->CalcTotalHeight());
    Okno->addWidget(TabulkaHluk, 1, 0);
}

void TFKomoraInterniParametry::ZapisRadekHluku(const QString &APopis, const THluk &AHluk)
{
    // The count before growing is the index of the new row: with the heading alone it is 1, the
    // table grows to 2 rows and the texts go into row 1.
    const int Radek = TabulkaHluk->GetRowCount();
    TabulkaHluk->SetRowCount(Radek + 1);
    TabulkaHluk->SetCell(0, Radek, APopis);
    for (int I = 0; I < PocetPasem; ++I)
        TabulkaHluk->SetCell(I + 1, Radek, RealToText(AHluk[I], 0));
}

// --- Openings

void TFKomoraInterniParametry::SestavPripojky()
{
    // These field names are the ones DejHodnotuPripojky compares with, so a name must be changed
    // in both places.
    ViewPripojky.InsertField("MISTO", "$(TextMisto)", 15);
    ViewPripojky.InsertField("SOUSED", "$(TextSoused)", 20);
    ViewPripojky.InsertField("SOUSED_ID", "$(TextSousedID)", 10);
    ViewPripojky.InsertField("UMISTENI", "$(TextUmisteni)", 18);
    ViewPripojky.InsertField("ROZMER", "$(TextRozmer)", 15);
    ViewPripojky.InsertField("PRUTOK", "$(TextPrutok)", 20);
    ViewPripojky.InsertField("TEPLOTA", "$(TextTeplota)", 20);
    ViewPripojky.InsertField("SMER", "$(TextSmer)", 20);
    ViewPripojky.InsertField("VETEV", "$(TextVetev)", 10);
    ViewPripojky.InsertField("ZKOMPAKTNENI", "$(TextZkompaktneni)", 10);
    ViewPripojky.InsertField("VELIKOST", "$(TextVelikost)", 10);
    ViewPripojky.Data = &DataPripojky;
    ViewPripojky.Loaded();
    // The source takes its fields from the view, which must have all of them by now.
    DataPripojky.InsertDirectFields(ViewPripojky.GetFields().Lines());
    // One record for each place of connection, whether or not anything is connected there.
    DataPripojky.OnGetRecordCount = [](int &OPocet) { OPocet = PocetMistPripojeni; };
    // Records count from 1 and places from 0, so record 1 asks for place 0. A number outside the
    // range leaves AHodnota untouched.
    DataPripojky.OnGetFieldValueFromList = [this](const Tqrv_DataListPlace &AMisto, QString &AHodnota) {
        if (AMisto.RecordNumber >= 1 && AMisto.RecordNumber <= PocetMistPripojeni)
            AHodnota = DejHodnotuPripojky(TMistoPripojeni(AMisto.RecordNumber - 1), AMisto.FieldName);
    };
    SeznamPripojek = new Tqrv_GridData;
    SeznamPripojek->setObjectName("SeznamPripojek");
    SeznamPripojek->SetView(&ViewPripojky);
    SeznamPripojek->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    SeznamPripojek->SetColumnWidths();
    // There is no horizontal scroll bar, so the grid must be wide enough for all columns. The sum
    // is right only after SetColumnWidths.
    SeznamPripojek->setMinimumSize(SeznamPripojek->CalcTotalWidth() + 20, 240);
    Okno->addWidget(SeznamPripojek, 2, 0);
}

// Order matters here: the place and the neighbour can be told without a connection, while all
// columns after the null test read P.
QString TFKomoraInterniParametry::DejHodnotuPripojky(TMistoPripojeni AMisto, const QString &ASloupec) const
{
    const TJednoPropojeni *P = Komora.DejPropojku(AMisto);
    const TKomora *Soused = Komora.DejSousedniKomoru(AMisto);
    const auto Cislo = [](double A, int ADesetin = 0) { return RealToText(A, ADesetin); };
    if (ASloupec == "MISTO")
        return GetLangTextItem("TextOznaceniMistoPripojeni", AMisto);
    // Three cases: a neighbour gives its kind, a connection with no neighbour gives the text for
    // unoccupied, and neither gives an empty cell.
    if (ASloupec == "SOUSED")
        return Soused ? GetLangTextItem("TextOznaceniKomory_m", Soused->DruhElementu)
               : P    ? GetLangText("TextNeosazeno_m", "neosazeno")
                      : QString();
    if (ASloupec == "SOUSED_ID")
        return Soused ? QString::number(Soused->ID) : QString();
    if (!P)
        return {};
    // The order is C, A, B: with C 100, A 50 and B 0 the cell reads 100 x 50 x 0 mm.
    if (ASloupec == "UMISTENI")
        return Cislo(P->Umisteni_C) + " x " + Cislo(P->Umisteni_A) + " x " + Cislo(P->Umisteni_B) + " mm";
    if (ASloupec == "ROZMER")
        return Cislo(P->Rozmer_A) + " x " + Cislo(P->Rozmer_B) + " mm";
    if (ASloupec == "PRUTOK")
        return Cislo(P->PrutokVzduchu) + " m³/h";
    // Winter first, then summer.
    if (ASloupec == "TEPLOTA")
        return Cislo(P->TeplotaZimni, 1) + " / " + Cislo(P->TeplotaLetni, 1) + " °C";
    if (ASloupec == "SMER")
        return GetLangTextItem("TextSmerVzduchu", P->VzduchVen);
    if (ASloupec == "VETEV")
        return GetLangTextItem("TextPrivodOdvod", P->Privod);
    // Kept by the chamber for each place and not by the connection, yet shown only where a
    // connection exists.
    if (ASloupec == "ZKOMPAKTNENI")
        return Komora.Zkompaktneni[AMisto] ? "X" : "";
    // Reached by VELIKOST and by any name not tested above, so a new field without its own branch
    // would show this number.
    return QString::number(P->Velikost);
}

bool ZobrazInterniParametryKomory(const TKomora *AKomora)
{
    // The null test comes first, so no window is made from a null pointer. The form is a temporary
    // that lives until the whole expression is done, which covers ShowModal.
    return AKomora && Tqrv_Form::Create<TFKomoraInterniParametry>(*AKomora)->ShowModal() == mrOk;
}
