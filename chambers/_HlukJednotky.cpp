/*
 * Shows the sound power at the outlets of a unit and its sound pressure at a chosen distance, both
 * in frequency bands. ZobrazAkustickeUdajeJednotky opens the window on a copy of the device, so
 * changes reach the original only after OK. The two grids read their rows from the Radky of each
 * table, which NaplnSeznamy refills from the device. A new distance goes into the working points,
 * the device is computed again and the tables are refilled.
 */
#include "_HlukJednotky.h"

#include "_qrv_TextEditor.h"
#include "Cursor.h"
#include "Komory.h"
#include "OknoKomory.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextFormat.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Zarizeni.h"

#include <QHBoxLayout>

// The position of LWA_LPA among the columns that SestavTabulku inserts, counted from 0; it must
// change with their order.
constexpr int SloupecHladina = 1;

TFHlukJednotky::TFHlukJednotky(TZarizeni &AZarizeni) : Zarizeni(AZarizeni)
{
    setWindowTitle("Akustické údaje jednotky");
    const auto PridejNadpis = [&](const char *AName, const QString &ACaption, int ARadek) {
        auto *Label = new Tqrv_vcl_Label(ACaption);
        Label->setObjectName(AName);
        Okno->addWidget(Label, ARadek, 0);
    };
    PridejNadpis("LabelAkustickyVykon", "Akustický výkon", 0);
    SestavTabulku(AkustickyVykon, "GridAkustickyVykon", /*AVyska=*/230);
    Okno->addWidget(AkustickyVykon.Grid, 1, 0);
    PridejNadpis("LabelAkustickyTlak", "Akustický tlak", 2);
    SestavTabulku(AkustickyTlak, "GridAkustickyTlak", /*AVyska=*/44);
    Okno->addWidget(AkustickyTlak.Grid, 3, 0);

    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(3, 1);
    Radky->Pridej(EditAkustickyTlakOkoliVzdalenost, "EditAkustickyTlakOkoliVzdalenost",
                  "Akustický tlak do okolí ve &vzdálenosti", "m");
    EditAkustickyTlakOkoliVzdalenost->EditType = Tqrv_EditTypes::_etPositiveReal;
    EditAkustickyTlakOkoliVzdalenost->EditPrecision = 1;
    // The whole unit is computed after a change, so the field waits for a pause in typing.
    EditAkustickyTlakOkoliVzdalenost->ValueChangeDelay = ZpozdeniVypoctu;
    EditAkustickyTlakOkoliVzdalenost->OnValueChange = [this] { ZmenVzdalenost(); };
    // ZmenVzdalenost ignores a zero and rounds the rest, so on leaving the field shows the
    // distance that really applies.
    EditAkustickyTlakOkoliVzdalenost->OnExit = [this] { ZobrazVzdalenost(); };
    Okno->addLayout(Radky, 4, 0);

    PridejTlacitko(ButDetailVypoctu, "ButDetailVypoctu", "&Detail výpočtu");
    ButDetailVypoctu->OnClick = [this] { ButDetailVypoctuClick(); };
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    ZobrazVzdalenost();
    EditAkustickyTlakOkoliVzdalenost->setFocus();
}

// The rows contain translated texts, so they are filled here and not in the constructor. The
// filling must come first, because the widths are measured on the result.
void TFHlukJednotky::AfterSetLangVersion()
{
    NaplnSeznamy();
    constexpr int Posuvnik = 20; // of many rows
    for (const TTabulka *Tabulka : {&AkustickyVykon, &AkustickyTlak}) {
        Tabulka->Grid->SetColumnWidths(); // the headers decide too
        Tabulka->Grid->setMinimumWidth(Tabulka->Grid->CalcTotalWidth() + Posuvnik);
    }
}

// --- The tables

void TFHlukJednotky::SestavTabulku(TTabulka &ATabulka, const char *AGrid, int AVyska)
{
    Tqrv_View &View = ATabulka.View;
    View.InsertField("MISTO", "$(TextFrekvence) [$(TextHz)]", 55);
    const auto PridejSloupec = [&](const QString &AName, const QString &AHlavicka) {
        View.InsertField(AName, AHlavicka, 8, /*AAlignment=*/2);
    };
    PridejSloupec("LWA_LPA", "$(TextA___HladinaHlukuA)");
    // The name of a column carries its band: 31.5 becomes FREKVENCE_31_5 with the caption 31,5.
    // DejHodnotu turns the name back into the band, so both conversions must change together.
    for (int I = 0; I < PocetPasem; ++I)
        PridejSloupec("FREKVENCE_" + QString(NazvyPasemKratce[I]).toUpper().replace('.', '_'),
                      QString(NazvyPasemKratce[I]).replace('.', ','));
    PridejSloupec("JEDNOTKY", {});
    // The data take their field names from the view, so the columns are listed only once.
    ATabulka.Data.InsertDirectFields(View.GetFields().Lines());
    // Both handlers read Radky at the moment they are asked, so after a change of the rows a
    // ReLoad of the grid is enough. They hold a reference to the table, which therefore must
    // outlive its grid's use of them.
    ATabulka.Data.OnGetRecordCount = [&ATabulka](int &OPocet) { OPocet = int(ATabulka.Radky.size()); };
    ATabulka.Data.OnGetFieldValueFromList = [this, &ATabulka](const Tqrv_DataListPlace &AMisto,
                                                              QString &AHodnota) {
        // Records are numbered from 1 and the rows from 0. Outside the range the value is left as
        // it came.
        const int Index = AMisto.RecordNumber - 1;
        if (Index >= 0 && Index < int(ATabulka.Radky.size()))
            AHodnota = DejHodnotu(ATabulka.Radky[Index], AMisto.FieldName);
    };
    View.Data = &ATabulka.Data;

    ATabulka.Grid = new Tqrv_GridData;
    ATabulka.Grid->setObjectName(AGrid);
    ATabulka.Grid->SetView(&View);
    ATabulka.Grid->OnCellProperties = [](int ASloupec, int ARadek, bool, TFont &AFont, TColor &,
                                         Tqrv_MyAlign &) {
        if (ASloupec == SloupecHladina && ARadek > 0)
            AFont.Style = fsBold;
    };
    ATabulka.Grid->setFixedHeight(AVyska);
    ATabulka.Grid->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff); // all columns fit
}

// Any column name not handled by the conditions is taken for a band, so a new column that is not
// one needs its own condition before the end.
QString TFHlukJednotky::DejHodnotu(const TTabulka::TRadek &ARadek, const QString &ASloupec) const
{
    constexpr double NejmensiHladina = 25; // below, the room is louder
    if (ASloupec == "MISTO")
        return ARadek.Misto;
    if (ASloupec == "LWA_LPA")
        return RealToText(ARadek.HladinaHluku, 1);
    if (ASloupec == "JEDNOTKY")
        return GetLangText("TextdB_m", "dB");
    // The column stays in the table and only its cells are empty.
    if (ASloupec == "FREKVENCE_31_5" && !ZobrazovatFrekvenci_31_5)
        return {};
    const double Hladina =
        DejHodnotuHlukuPasma(ARadek.Hluk, QString(ASloupec).remove("FREKVENCE_").replace('_', '.'));
    // A band of 24.9 is shown as <25 and one of 25 as a number with one decimal. The total level
    // in LWA_LPA has no such limit.
    return Hladina < NejmensiHladina ? "<" + RealToText(NejmensiHladina, 0) : RealToText(Hladina, 1);
}

static QString DejTextMista(const THlukVystupZJednotky &AHluk)
{
    QString Text = GetLangText("TextAkustickyVykon_m", "akustický výkon") + " " +
                   GetLangTextItem("TextSaniVytlak_m", AHluk.Vytlak) + " " +
                   GetLangTextItem("TextOdvodPrivod_m", AHluk.Privod);
    // Not every outlet has a chamber; without one the text ends with the direction.
    if (AHluk.Komora)
        Text += " (" + GetLangTextItem("TextOznaceniKomory_m", AHluk.Komora->DruhElementu) + ")";
    return Text;
}

// The winter calculation as lines of text. NaplnSeznamy uses it to enable the button and
// ButDetailVypoctuClick to show it, so the button is enabled exactly when there were lines to
// show.
static QStringList DejVypocet(const TZarizeni &AZarizeni)
{
    QStringList Vypocet;
    AZarizeni.DejVypocetHluku(Vypocet, /*ALetni=*/false);
    return Vypocet;
}

// Every computation of the device replaces its chambers, so the rows hold their names.
void TFHlukJednotky::NaplnSeznamy()
{
    // The loops set the order of the rows: those with Vytlak come first, and within each group
    // those with Privod. DejHluky takes the two flags the other way round.
    AkustickyVykon.Radky.clear();
    for (const bool Vytlak : {true, false})
        for (const bool Privod : {true, false})
            for (const THlukVystupZJednotky &H : Zarizeni.DejHluky(Privod, Vytlak))
                AkustickyVykon.Radky.push_back({DejTextMista(H), H.HladinaHluku, H.Hluk});
    const TPracovniBodJednotka &Bod = Zarizeni.DejBodHluku();
    AkustickyTlak.Radky = {{GetLangText("TextAkustickyTlak_m", "akustický tlak") + " " +
                                GetLangText("TextDoOkoli_m", "do okolí"),
                            Bod.AkustickyTlakOkoliLpA, Bod.AkustickyTlakOkoli}};

    // One row below 1 in either table is enough to hide the band in both. This must be settled
    // before the grids are reloaded, as DejHodnotu reads it for each cell.
    ZobrazovatFrekvenci_31_5 = true;
    for (const TTabulka *Tabulka : {&AkustickyVykon, &AkustickyTlak})
        for (const TTabulka::TRadek &Radek : Tabulka->Radky)
            if (Radek.Hluk[_fr31_5] < 1)
                ZobrazovatFrekvenci_31_5 = false;
    ButDetailVypoctu->setEnabled(!DejVypocet(Zarizeni).isEmpty()); // only units have one
    AkustickyVykon.Grid->ReLoad();
    AkustickyTlak.Grid->ReLoad();
}

// --- The distance

void TFHlukJednotky::ZobrazVzdalenost()
{
    EditAkustickyTlakOkoliVzdalenost->SetValueFloat(Zarizeni.DejBodHluku().AkustickyTlakOkoliVzdalenost);
}

void TFHlukJednotky::ZmenVzdalenost()
{
    // At the source itself there is no sound pressure, so the last distance stays.
    const double Vzdalenost = std::round(EditAkustickyTlakOkoliVzdalenost->GetValueFloat() * 10) / 10;
    // The rounding to tenths comes first: 2.46 becomes 2.5, but 0.04 becomes 0 and is ignored like
    // an empty distance.
    if (Vzdalenost <= 0)
        return;
    const THourglass Hourglass;
    // Both air flows get the distance for summer and winter alike, so no working point is left
    // with the old one.
    for (const bool Privod : {true, false})
        for (const bool Letni : {false, true})
            Zarizeni.DejPracovniBod(Privod, Letni)->AkustickyTlakOkoliVzdalenost = Vzdalenost;
    // The noise is computed from the new working points and the tables from the new noise, so the
    // order matters. The old rows must not stay, as they belong to the previous distance.
    Zarizeni.SpoctiPracovniBod();
    Zarizeni.SpoctiHluk();
    NaplnSeznamy();
}

void TFHlukJednotky::ButDetailVypoctuClick()
{
    // The first column holds the descriptions and is replaced whole, which also takes it back to
    // the default alignment; the other ten hold numbers aligned to the right.
    std::vector<TTextColumn> Sloupce(11, {.Width = 8, .Align = TTextAlign::Right});
    Sloupce[0] = {.Width = 50};
    // The calculation is taken from the device again at each click, so it agrees with the distance
    // set last.
    QStringList Vypocet = FormatTableText(DejVypocet(Zarizeni), Sloupce);
    EditujRadkyTextu(GetLangText("TextVypocetAkustickychUdaju", "Výpočet akustických údajů"), Vypocet,
                     teReadOnly,
                     {.Width = 1000, .Height = 800, .Font = TFont{.Name = "Courier New", .Size = 8}});
}

bool ZobrazAkustickeUdajeJednotky(TZarizeni &AZarizeni)
{
    // The window recomputes the device at every change of the distance. On a copy this can simply
    // be thrown away when the user does not confirm.
    const auto Kopie = CreateCopy(&AZarizeni, AZarizeni.Owner);
    if (Tqrv_Form::Create<TFHlukJednotky>(*Kopie)->ShowModal() != mrOk)
        return false;
    // Takes over the whole computed state, not only the distance, so the original needs no new
    // calculation here.
    AZarizeni.Assign(Kopie.get());
    return true;
}
