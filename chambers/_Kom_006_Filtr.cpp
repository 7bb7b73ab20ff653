/*
 * Builds the window of a filter chamber and keeps its controls in step with the chamber object
 * Komora. The constructor creates the controls and attaches handlers that change Komora inside
 * Uprav, while NastavParametry works the other way and writes the state of Komora into the
 * controls. The three boxes for joining the filter with a neighbour are driven by one table from
 * DejZkompaktneni, and DejMisto turns the air side named there into a place of the chamber.
 */
#include "_Kom_006_Filtr.h"

#include "Jednotky.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "Rady.h"

TFKomoraFiltr::TFKomoraFiltr()
{
    setWindowTitle("Filtr");
    PridejSeznamTypu();

    PridejFrame(FramePrutok, Vlevo);
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelFiltrace", "Filtrace");
    NastavJenKeCteni(*Radky->Pridej(EditFiltrace1, "EditFiltrace1", "1. stupeň"));
    NastavJenKeCteni(*Radky->Pridej(EditFiltrace2, "EditFiltrace2", "2. stupeň"));
    Radky->Pridej(ComboTlakovaRezerva, "ComboTlakovaRezerva", "Tlaková rezerva na zanesení filtru", "%");
    // The percentage is both the text and the index value, so the handler can store the chosen
    // index as the reserve directly.
    for (const int Procent : {0, 25, 50, 75, 100})
        ComboTlakovaRezerva->AddIndexed(QString::number(Procent), Procent);
    TRadky *Zkompaktneni = Radky->PridejPanel(PanelZkompaktneni, "PanelZkompaktneni");
    Zkompaktneni->Pridej(CheckZkompaktneniOhrivac, "CheckZkompaktneniOhrivac",
                         "Zkompaktnění s vodním ohřívačem");
    Zkompaktneni->Pridej(CheckZkompaktneniSani, "CheckZkompaktneniSani",
                         "Zkompaktnění s volnou komorou na sání");
    Zkompaktneni->Pridej(CheckZkompaktneniVytlak, "CheckZkompaktneniVytlak",
                         "Zkompaktnění s volnou komorou na výtlaku");
    Vlevo->addLayout(Radky);
    PridejFrame(FrameKompaktVertikalni, Vlevo);
    PridejFrame(FrameCela, Vlevo);
    PridejFrame(FrameProvedeniPlaste, Vlevo);

    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    PridejFrame(FrameSaniVytlak, Vpravo);
    FrameSaniVytlak->PanelProvedeniVytlaku->hide();
    FrameSaniVytlak->RadioSaniVertikalniDolu->hide();
    PridejFrame(FramePokracovani, Vpravo);

    ComboTlakovaRezerva->OnUserClick = [this] {
        Uprav([&] {
            Komora->TlakovaRezerva = ComboTlakovaRezerva->GetIndexedItemIndex();
            Komora->SpoctiPracovniBod();
        });
    };
    // Must come after the boxes are created, as the table copies their pointers. The entry is
    // captured by value because the array is a temporary that ends with the loop.
    for (const TZkompaktneni &Z : DejZkompaktneni())
        Z.Check->OnUserClick = [this, Z] { Uprav([&] { Zkompaktni(Z); }); };
}

void TFKomoraFiltr::NastavParametry()
{
    TFKomora::NastavParametry();
    // Items exist for whole numbers only, so a stored 24.6 is looked up as 25.
    ComboTlakovaRezerva->SetIndexedItemIndex(int(std::nearbyint(Komora->TlakovaRezerva)));
    // Trimming removes the joining space when one part is empty: no kind and class "F7" give "F7".
    const auto Stupen = [](int ADruh, const QString &ATrida) {
        return QString(TKomoraFiltr::DejTextDruhFiltru(ADruh) + ' ' + ATrida).trimmed();
    };
    EditFiltrace1->SetText(Stupen(Komora->DruhFiltru1, Komora->StupenFiltrace1));
    EditFiltrace2->SetText(Stupen(Komora->DruhFiltru2, Komora->StupenFiltrace2));

    const int Rada = Komora->DejRaduJednotky();
    FrameSaniVytlak->setVisible(Rada == _radaBRIMO);
    PanelZkompaktneni->setVisible(Rada == _radaGURAN);
    for (const TZkompaktneni &Z : DejZkompaktneni()) {
        const TMistoPripojeni Misto = DejMisto(Z);
        const TKomora *Soused = Komora->DejSousedniKomoru(Misto, /*APouzitZEditace=*/true);
        Z.Check->setEnabled(JeMistoPripojeni(Misto) && Komora->LzeZkompaktnit(Misto, Z.Druh));
        // The flag is kept by place, so both outlet boxes read the same entry, and the kind of the
        // neighbour decides which one is ticked. With a water heater at the outlet the free-space
        // box stays clear.
        Z.Check->setChecked(Soused && Soused->DruhElementu == Z.Druh && Komora->Zkompaktneni[Misto]);
    }
}

void TFKomoraFiltr::ZmenTyp(const QString &ATypID)
{
    TFKomora::ZmenTyp(ATypID);
    Komora->ZkontrolujMozneSaniVytlak();
    // Joining chosen under the former type must not survive a type that does not allow it at all.
    if (!Komora->LzeZkompaktnit())
        Komora->ZrusZkompaktneni();
}

// --- Blocks with a neighbour

std::array<TFKomoraFiltr::TZkompaktneni, 3> TFKomoraFiltr::DejZkompaktneni() const
{
    return {{{CheckZkompaktneniOhrivac, _deOhrivacVodni, /*NaVytlaku=*/true},
             {CheckZkompaktneniSani, _deVolnyProstor, /*NaVytlaku=*/false},
             {CheckZkompaktneniVytlak, _deVolnyProstor, /*NaVytlaku=*/true}}};
}

TMistoPripojeni TFKomoraFiltr::DejMisto(const TZkompaktneni &AZkompaktneni) const
{
    // Takes the first place that has a connection with the wanted air direction; places without a
    // connection are skipped. With no match the result is _stNezvoleno, so test it with
    // JeMistoPripojeni before using it as an index.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TJednoPropojeni *Propojka = Komora->DejPropojku(Misto);
            Propojka && Propojka->VzduchVen == AZkompaktneni.NaVytlaku)
            return Misto;
    return _stNezvoleno;
}

void TFKomoraFiltr::Zkompaktni(const TZkompaktneni &AZkompaktneni)
{
    // Clearing every place first leaves at most one joined neighbour: ticking the inlet box drops
    // a join at the outlet.
    Komora->Zkompaktneni = {};
    if (const TMistoPripojeni Misto = DejMisto(AZkompaktneni); JeMistoPripojeni(Misto))
        Komora->Zkompaktneni[Misto] = AZkompaktneni.Check->isChecked();
}
