/*
 * Shows a heat recovery chamber in three parts: a table of air values for one season, charts of
 * efficiency and heat gain over air flow, and a drawing of the ways of the air. They all read the
 * chamber last passed to NastavKomoru, so nothing may be shown or changed before that call. Edits
 * and buttons write straight into the chamber and then raise OnZmena; they don't refresh the
 * display themselves, which happens when NastavKomoru runs Zobraz again. The charts only read.
 */
#include "FrameRekuperace.h"

#include "ButtonNew.h"
#include "GrafNew.h"
#include "KomoryRekuperacni.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_D.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"

// The cast is to a reference, so a chamber of another type throws std::bad_cast instead of giving
// null. Komora must already be set. The method is const, yet the chamber it returns can be
// changed, because only the pointer belongs to the frame.
TKomoraRekuperacni &TFrameRekuperace::DejRekuperator() const
{
    return dynamic_cast<TKomoraRekuperacni &>(*Komora);
}

// --- Air

TFrameRekuperacePrutokTeploty::TFrameRekuperacePrutokTeploty(bool ALetni) : Letni(ALetni)
{
    auto *Radky = new TRadky;
    // Column 0 holds the row captions and the columns named here follow from 1, so supply air
    // stands in 1, exhaust air in 2 and units in 3.
    enum { SloupecPrivod = 1, SloupecOdvod, SloupecJednotka };
    Radky->setColumnMinimumWidth(SloupecPrivod, 60);
    Radky->setColumnMinimumWidth(SloupecOdvod, 60);
    // The label goes into the row that is last at the moment of the call, so a row must exist
    // before its further cells are added.
    const auto PridejPopisek = [Radky](int ASloupec, const QString &ANazev, const QString &APopis) {
        auto *Label = new Tqrv_vcl_Label(APopis);
        Label->setObjectName(ANazev);
        Radky->addWidget(Label, Radky->rowCount() - 1, ASloupec);
        return Label;
    };
    LabelObdobi = PridejPopisek(0, "LabelObdobi", {});
    QFont Font;
    Font.setBold(true);
    LabelObdobi->setFont(Font);
    PridejPopisek(SloupecPrivod, "LabelPrivod", "Přívod");
    PridejPopisek(SloupecOdvod, "LabelOdvod", "Odvod");

    // The edit of the exhaust air stands where other rows have their unit.
    const auto PridejOdvod = [&](Tqrv_vcl_Edit *&AEdit, const QString &ANazev, const QString &AJednotka) {
        // AEdit refers to the pointer member itself, so this assignment fills the field of the
        // frame. As the cell lands in the last row, each call must directly follow the Pridej of
        // the supply edit it belongs to.
        AEdit = new Tqrv_vcl_Edit;
        AEdit->setObjectName("Edit" + ANazev);
        // The edit's own preferred width is ignored, so the column's minimum of 60 and the free
        // space decide how wide it gets.
        AEdit->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        Radky->addWidget(AEdit, Radky->rowCount() - 1, SloupecOdvod);
        PridejPopisek(SloupecJednotka, "Label" + ANazev + "Jednotka", AJednotka);
    };
    Radky->Pridej(EditPrivodPrutok, "EditPrivodPrutok", "Průtok vzduchu");
    PridejOdvod(EditOdvodPrutok, "OdvodPrutok", "m³/h");
    Radky->Pridej(EditPrivodTlakovaZtrata, "EditPrivodTlakovaZtrata", "Tlaková ztráta");
    PridejOdvod(EditOdvodTlakovaZtrata, "OdvodTlakovaZtrata", "Pa");
    Radky->Pridej(EditPrivodVstupniTeplota, "EditPrivodVstupniTeplota", "Vstupní teplota");
    PridejOdvod(EditOdvodVstupniTeplota, "OdvodVstupniTeplota", "°C");
    Radky->Pridej(EditPrivodVstupniVlhkost, "EditPrivodVstupniVlhkost", "Vstupní vlhkost");
    PridejOdvod(EditOdvodVstupniVlhkost, "OdvodVstupniVlhkost", "%");
    Radky->Pridej(EditPrivodVystupniTeplota, "EditPrivodVystupniTeplota", "Výstupní teplota");
    PridejOdvod(EditOdvodVystupniTeplota, "OdvodVystupniTeplota", "°C");
    Radky->Pridej(EditPrivodVystupniVlhkost, "EditPrivodVystupniVlhkost", "Výstupní vlhkost");
    PridejOdvod(EditOdvodVystupniVlhkost, "OdvodVystupniVlhkost", "%");
    Radky->Pridej(EditUcinnostRekuperace, "EditUcinnostRekuperace", "Účinnost rekuperace", "%");
    Radky->Pridej(EditUcinnostRekuperaceSucha, "EditUcinnostRekuperaceSucha", "Účinnost rekuperace suchá *",
                  "%");
    Radky->Pridej(EditTepelnyZisk, "EditTepelnyZisk", "Tepelný zisk", "kW");
    Radky->Pridej(EditOdvlhceni, "EditOdvlhceni", "Odvlhčení", "g/kg");
    Radky->Pridej(EditKondenzaceVody, "EditKondenzaceVody", "Kondenzace vody", "l/h");
    LabelVyvazenyPrutok = Radky->Nadpis("LabelVyvazenyPrutok", "* s vyváženým hmotnostním průtokem");
    // A default font clears the settings made on this label, so the footnote takes the font of its
    // surroundings.
    LabelVyvazenyPrutok->setFont({});
    Okno->addLayout(Radky, 0, 0);
    // The empty row 1 takes the spare height and keeps the table at the top.
    Okno->setRowStretch(1, 1);

    // These are results, which the user can't type. The four inlet temperatures and humidities are
    // left out, since Zobraz decides about them at each showing.
    for (Tqrv_vcl_Edit *Edit :
         {EditPrivodPrutok, EditOdvodPrutok, EditPrivodTlakovaZtrata, EditOdvodTlakovaZtrata,
          EditPrivodVystupniTeplota, EditOdvodVystupniTeplota, EditPrivodVystupniVlhkost,
          EditOdvodVystupniVlhkost, EditUcinnostRekuperace, EditUcinnostRekuperaceSucha, EditTepelnyZisk,
          EditOdvlhceni, EditKondenzaceVody}) {
        NastavJenKeCteni(*Edit);
        Edit->EditPrecision = 1;
    }
    // This must come after the loop above, which would otherwise set the precision of flows and
    // pressure losses back to 1.
    for (Tqrv_vcl_Edit *Edit :
         {EditPrivodPrutok, EditOdvodPrutok, EditPrivodTlakovaZtrata, EditOdvodTlakovaZtrata})
        Edit->EditPrecision = 0;

    // One handler serves four edits: ANastav picks the quantity, APrivod the stream, and Letni
    // comes from the frame. The handler outlives this call, but AEdit is a reference, so what it
    // captures is the edit itself and not a local variable.
    const auto Prepocitej = [this](Tqrv_vcl_Edit &AEdit, Tqrv_EditTypes ATyp, bool APrivod,
                                   void (TKomoraRekuperacni::*ANastav)(bool, bool, double)) {
        AEdit.EditType = ATyp;
        AEdit.EditPrecision = 1;
        AEdit.ValueChangeDelay = 3000; // all points of the curves are calculated anew
        AEdit.OnValueChange = [this, &AEdit, APrivod, ANastav] {
            (DejRekuperator().*ANastav)(APrivod, Letni, AEdit.GetValueFloat());
            // The working point is calculated after the new input is stored and before OnZmena, so
            // that listeners find results that match the input.
            DejRekuperator().SpoctiPracovniBod();
            OnZmena();
        };
    };
    using enum Tqrv_EditTypes;
    // Temperatures may be below zero, humidities may not, hence the different edit types.
    Prepocitej(*EditPrivodVstupniTeplota, _etReal, true, &TKomoraRekuperacni::NastavVstupniTeplotu);
    Prepocitej(*EditOdvodVstupniTeplota, _etReal, false, &TKomoraRekuperacni::NastavVstupniTeplotu);
    Prepocitej(*EditPrivodVstupniVlhkost, _etPositiveReal, true, &TKomoraRekuperacni::NastavVstupniVlhkost);
    Prepocitej(*EditOdvodVstupniVlhkost, _etPositiveReal, false, &TKomoraRekuperacni::NastavVstupniVlhkost);
}

void TFrameRekuperacePrutokTeploty::Zobraz()
{
    LabelObdobi->SetCaption(Letni ? GetLangText("TextLetniProvoz", "Letní provoz")
                                  : GetLangText("TextZimniProvoz", "Zimní provoz"));
    // The result is dereferenced unchecked: the chamber must have a working point for both streams
    // in the season shown.
    const TPracovniBod &Privod = *Komora->DejPracovniBod(/*APrivod=*/true, Letni);
    EditPrivodPrutok->SetValueFloat(Privod.PrutokVzduchu);
    // Only the size of the loss is shown: a stored -85 appears as 85.
    EditPrivodTlakovaZtrata->SetValueFloat(std::abs(Privod.TlakovaZtrata));
    EditPrivodVstupniTeplota->SetValueFloat(Privod.VstupniTeplota);
    EditPrivodVstupniVlhkost->SetValueFloat(Privod.VstupniVlhkost);
    EditPrivodVystupniTeplota->SetValueFloat(Privod.VystupniTeplota);
    EditPrivodVystupniVlhkost->SetValueFloat(Privod.VystupniVlhkost);
    const TPracovniBod &Odvod = *Komora->DejPracovniBod(/*APrivod=*/false, Letni);
    EditOdvodPrutok->SetValueFloat(Odvod.PrutokVzduchu);
    EditOdvodTlakovaZtrata->SetValueFloat(std::abs(Odvod.TlakovaZtrata));
    EditOdvodVstupniTeplota->SetValueFloat(Odvod.VstupniTeplota);
    EditOdvodVstupniVlhkost->SetValueFloat(Odvod.VstupniVlhkost);
    EditOdvodVystupniTeplota->SetValueFloat(Odvod.VystupniTeplota);
    EditOdvodVystupniVlhkost->SetValueFloat(Odvod.VystupniVlhkost);

    // The flags are indexed by stream and then by season, with bool as 0 or 1: [1][0] is supply
    // air in winter. One flag governs both temperature and humidity of a stream.
    const auto &Zapisovat = DejRekuperator().PriznakyZapisovatVstup;
    for (Tqrv_vcl_Edit *Edit : {EditPrivodVstupniTeplota, EditPrivodVstupniVlhkost})
        Edit->SetReadOnly(!Zapisovat[/*APrivod=*/true][Letni]);
    for (Tqrv_vcl_Edit *Edit : {EditOdvodVstupniTeplota, EditOdvodVstupniVlhkost})
        Edit->SetReadOnly(!Zapisovat[/*APrivod=*/false][Letni]);

    const TPracovniBodRekuperator &Rekuperace = *DejRekuperator().DejPracovniBodRekuperace(Letni);
    EditUcinnostRekuperace->SetValueFloat(Rekuperace.UcinnostRekuperace);
    EditUcinnostRekuperaceSucha->SetValueFloat(Rekuperace.UcinnostRekuperaceEN308);
    EditTepelnyZisk->SetValueFloat(Rekuperace.TepelnyZisk);
    EditOdvlhceni->SetValueFloat(Rekuperace.Odvlhceni);
    EditKondenzaceVody->SetValueFloat(Rekuperace.KondenzaceVody);

    // Nothing is recovered, although there is something: the calculator is missing or refuses.
    const double Rozdil = (Odvod.VstupniTeplota - Privod.VstupniTeplota) * (Letni ? -1 : 1);
    // Rozdil is positive when there is something to recover. In winter, exhaust air at 22 and
    // supply air at -12 give 34; in summer, 26 and 32 give -6, turned to 6. With no difference,
    // the opposite one or a stream standing still, zero efficiency is a valid result and isn't
    // marked.
    const bool Nespocteno = Rekuperace.UcinnostRekuperace == 0 && Rozdil > 0 && Privod.PrutokVzduchu > 0 &&
                            Odvod.PrutokVzduchu > 0;
    // The flag is passed on when it is false too, so a mark doesn't outlast the state that caused
    // it.
    for (Tqrv_vcl_Edit *Edit : {EditUcinnostRekuperace, EditUcinnostRekuperaceSucha, EditTepelnyZisk})
        NastavBarvuEditu(*Edit, Nespocteno);
}

// --- Charts

constexpr TColor BarvaZima = RGB(47, 95, 208);
// Winter is blue and summer orange, which tells the two curves apart where they share a chart.
constexpr TColor BarvaLeto = RGB(208, 96, 32);

static TGrafNew *NovyGraf(const QString &ANazev, const QString &APopisOsyY)
{
    auto *Graf = new TGrafNew;
    Graf->setObjectName(ANazev);
    Graf->setMinimumSize(300, 165);
    // Designated initializers must keep the order in which the fields are declared; the fields not
    // named keep their defaults.
    Graf->SetVzhled({.PopisOsyX = "Průtok vzduchu [m³/h]",
                     .PopisOsyY = APopisOsyY,
                     .OkrajLevy = 42,  // for a title beside "12,5"
                     .OkrajPravy = 20, // for a letter behind the last point
                     .OkrajDolni = 34,
                     .OkrajHorni = 20,
                     .FontPopisOsY = {.Size = 7}, // it is as long as the axis
                     .BarvaRamecek = clSilver,
                     .BarvaMrizka = RGB(224, 224, 224)});
    return Graf;
}

TFrameRekuperaceGrafy::TFrameRekuperaceGrafy()
    : GrafUcinnostRekuperace(NovyGraf("GrafUcinnostRekuperace", "Účinnost rekuperace [%]")),
      GrafTepelnyZisk(NovyGraf("GrafTepelnyZisk", "Tepelný zisk [kW]"))
{
    Okno->addWidget(GrafUcinnostRekuperace, 0, 0);
    Okno->addWidget(GrafTepelnyZisk, 1, 0);
}

// A curve with the working point. Without the other stream it has no points.
static void PridejPrubeh(TGraf &AGraf, const TKrivka &AKrivka, double APrutok, double AHodnota, TColor ABarva,
                         const QString &AZnacka = {})
{
    // The point is added before the curve, so it is there even when the curve can't be.
    TGrafKurzor *Kurzor = AGraf.PridejKurzor(Create<TGrafKurzor>());
    Kurzor->PolohaX = APrutok;
    Kurzor->PolohaY = AHodnota;
    Kurzor->Styl = TGrafKurzor::Kolecko;
    Kurzor->Barva = ABarva;
    Kurzor->SirkaCary = 2;
    // The chart gets its own copy, so the colour set below doesn't touch the chamber's curve. Null
    // means that no curve was added, and then there is no last point for a letter either.
    TKrivka *Krivka = AGraf.PridejKrivku(CreateCopy(&AKrivka, nullptr));
    if (!Krivka)
        return;
    Krivka->Barva = ABarva;
    if (AZnacka.isEmpty())
        return;
    TGrafLegenda *Legenda = AGraf.PridejLegendu(Create<TGrafLegenda>());
    Legenda->Text = AZnacka;
    Legenda->X = 2;
    Legenda->VztazenoKPracovnimuBodu = true;
    // Points are numbered from 1, so the count is also the index of the last one: with 8 points,
    // point 8 is read.
    Legenda->PracovniBodX = Krivka->FReadX(Krivka->GetPocetBodu());
    Legenda->PracovniBodY = Krivka->FReadY(Krivka->GetPocetBodu());
    Legenda->ZarovnaniY = TGrafLegenda::NaStred;
}

void TFrameRekuperaceGrafy::Zobraz()
{
    const TKomoraRekuperacni &K = DejRekuperator();
    // Clearing comes first, or each showing would add its curves to the former ones. ANapln runs
    // before Napln returns, so the fillings may capture local variables by reference.
    const auto Napln = [](TGrafNew &AGraf, const std::function<void()> &ANapln) {
        AGraf.BeginUpDate();
        AGraf.Clear();
        ANapln();
        AGraf.EndUpDate();
        AGraf.update();
    };
    Napln(*GrafUcinnostRekuperace, [&] {
        PridejPrubeh(*GrafUcinnostRekuperace, *K.FunkceUcinnostRekuperace, K.ZimniProvoz->PrutokVzduchu,
                     K.ZimniProvozRekuperace->UcinnostRekuperace, BarvaZima);
        // The axis ends at 100 % however low the curve stays, so charts of different chambers can
        // be compared by eye. Heat gain has no such natural limit.
        GrafUcinnostRekuperace->SetHorniMezY(100);
    });
    Napln(*GrafTepelnyZisk, [&] {
        PridejPrubeh(*GrafTepelnyZisk, *K.FunkceTepelnyZiskZimni, K.ZimniProvoz->PrutokVzduchu,
                     K.ZimniProvozRekuperace->TepelnyZisk, BarvaZima, GetLangText("TextZnackaZimy", "Z"));
        PridejPrubeh(*GrafTepelnyZisk, *K.FunkceTepelnyZiskLetni, K.LetniProvoz->PrutokVzduchu,
                     K.LetniProvozRekuperace->TepelnyZisk, BarvaLeto, GetLangText("TextZnackaLeta", "L"));
    });
}

// --- Ways of the air

TFrameRekuperaceCesty::TFrameRekuperaceCesty() : Nakres(new TCAD_D), LabelPohled(new Tqrv_vcl_Label)
{
    Nakres->setObjectName("Nakres");
    // The drawing only borrows the library of elements, which the context keeps owning.
    Nakres->KnihovnaElementu = Kontext().KnihovnaElementu.get();
    Nakres->SetAutomatickeMeritko(true);
    Nakres->SetVzhled({.BarvaPodklad = clWhite, .NazevPohleduZobrazovat = false});
    Nakres->SetSirkaOkraje(4);
    Nakres->setMinimumSize(150, 150);
    LabelPohled->setObjectName("LabelPohled");
    Okno->addWidget(LabelPohled, 0, 0);
    Okno->addWidget(Nakres, 1, 0);
    // Spare width goes to the drawing, while the column of buttons stays narrow.
    Okno->setColumnStretch(0, 1);
    auto *Radky = new TRadky;
    Radky->Pridej(ButProhoditPrivodOdvod, "ButProhoditPrivodOdvod", "zaměnit přívod / odvod");
    Radky->Pridej(ButSmerPrivodu, "ButSmerPrivodu", "směr přívodu");
    Radky->Pridej(ButSmerOdvodu, "ButSmerOdvodu", "směr odvodu");
    Okno->addLayout(Radky, 1, 1, Qt::AlignTop);

    ButProhoditPrivodOdvod->OnClick = [this] {
        DejRekuperator().ZamenPrivodOdvod();
        OnZmena();
    };
    ButSmerPrivodu->OnClick = [this] { ZmenSmer(/*APrivod=*/true); };
    ButSmerOdvodu->OnClick = [this] { ZmenSmer(/*APrivod=*/false); };
}

void TFrameRekuperaceCesty::ZmenSmer(bool APrivod)
{
    TKomoraRekuperacni &K = DejRekuperator();
    // This is asked before anything is turned, since the first turn could change the answer. When
    // the ways share a direction, either button turns both; otherwise each turns its own stream.
    // OnZmena comes once, after both turns.
    const bool Oba = K.MajiCestySpolecnySmer();
    if (APrivod || Oba)
        K.ZmenSmerPrivodu();
    if (!APrivod || Oba)
        K.ZmenSmerOdvodu();
    OnZmena();
}

void TFrameRekuperaceCesty::Zobraz()
{
    // One flag picks both the caption and the direction of view, so they can't disagree: a
    // vertical chamber is seen from the front, others from above.
    const bool Vertikalni = DejRekuperator().PolohaVertikalni->JeZvoleno();
    LabelPohled->SetCaption(DejNazevPohledu(Vertikalni ? _pohledZpredu : _pohledShora));
    Nakres->BeginUpDate();
    Nakres->SetPohled(Vertikalni ? Tqrv_CAD_ViewDirection::_qrv_ViewFront
                                 : Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    // Without this, the elements of the previous showing would stay under the new ones.
    Nakres->SmazVsechnyElementySceny();
    DejRekuperator().NastavNakresSmerVzduchu(*Nakres, *Create<TParametryKresleni>());
    Nakres->EndUpDate();
    Nakres->update();
}
