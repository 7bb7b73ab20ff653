/*
 * Builds and runs the window for a fan whose openings, motor position, surroundings and voltage
 * can be changed, though not every combination is made. The radio buttons hand their change to
 * Zkus, which keeps a copy of the chamber, applies the change together with a new search for a
 * type, and puts the copy back if the type was lost. NastavParametry shows the result and enables
 * only the choices that the chamber allows. Tags and the order of the buttons link them to values,
 * so building, showing and handling must agree on them.
 */
#include "_Kom_001_Ventilator_FENKO.h"

#include "Jednotky.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "UserInterface.h"

#include <QHBoxLayout>

static QString DejOznaceniMista(TMistoPripojeni AMisto)
{
    return GetLangTextItem("TextOznaceniMistoPripojeni", AMisto);
}

// Narrow ones, which stand side by side.
static TRadky *NovyPanel(Tqrv_vcl_Panel *&OPanel, const QString &ANazev, QBoxLayout &ARadek)
{
    OPanel = new Tqrv_vcl_Panel;
    OPanel->setObjectName(ANazev);
    ARadek.addWidget(OPanel, 0, Qt::AlignTop);
    auto *Radky = new TRadky(OPanel);
    Radky->setContentsMargins(0, 0, 0, 0);
    // With no minimum width the columns shrink to their contents, and the panels fit next to each
    // other.
    for (const int Sloupec : {1, 2})
        Radky->setColumnMinimumWidth(Sloupec, 0);
    return Radky;
}

TFKomoraVentilator_FENKO::TFKomoraVentilator_FENKO()
{
    setWindowTitle("Ventilátor");
    auto *Radky = new TRadky;
    PridejOtacky(*Radky, "Zvolené otáčky stupeň");
    NastavJenKeCteni(*Radky->Pridej(EditOtackyOptimalni, "EditOtackyOptimalni", "Optimální otáčky stupeň"));
    NastavJenKeCteni(*Radky->Pridej(EditVykon, "EditVykon", "Jmenovitý výkon motoru", "kW"));
    NastavJenKeCteni(
        *Radky->Pridej(EditSynchronniOtacky, "EditSynchronniOtacky", "Synchronní otáčky", "ot/min"));
    Hodnoty->addLayout(Radky);
    PridejFrame(FrameMotorUcinnost, Hodnoty);

    auto *Motor = new QHBoxLayout;
    TRadky *Volby = NovyPanel(RadioNapeti, "RadioNapeti", *Motor);
    Volby->Nadpis("LabelNapeti", "Napětí");
    // The Tag is the voltage itself: the click handler passes it to ZmenNapeti, and NastavMotor
    // finds the button to select by it.
    Volby->Pridej(RadioNapeti230, "RadioNapeti230", "230 V")->Tag = 230;
    Volby->Pridej(RadioNapeti400, "RadioNapeti400", "400 V")->Tag = 400;
    Volby = NovyPanel(PanelProstredi, "PanelProstredi", *Motor);
    Volby->Nadpis("LabelProstredi", "Pro prostředí");
    // The order counts: NastavMotor selects by a bool used as an index, so 0 must be the ordinary
    // one and 1 the Ex 1. The same holds for the inside and outside motor below.
    Volby->Pridej(RadioProvedeniObycejne, "RadioProvedeniObycejne", "obyčejné");
    Volby->Pridej(RadioProvedeniEx1, "RadioProvedeniEx1", "Ex 1");
    Volby = NovyPanel(PanelUmisteniMotoru, "PanelUmisteniMotoru", *Motor);
    Volby->Nadpis("LabelUmisteniMotoru", "Umístění");
    Volby->Pridej(RadioMotorVnitrni, "RadioMotorVnitrni", "vestavěný");
    Volby->Pridej(RadioMotorVnejsi, "RadioMotorVnejsi", "vnější");
    Volby = NovyPanel(PanelMotorVneSmer, "PanelMotorVneSmer", *Motor);
    Volby->Nadpis("LabelMotorVneSmer", "otočený");
    // The texts are left empty because the sides depend on the fan; NastavMotor fills them in.
    Volby->Pridej(RadioMoznaPolohaMotoruVne1, "RadioMoznaPolohaMotoruVne1", {});
    Volby->Pridej(RadioMoznaPolohaMotoruVne2, "RadioMoznaPolohaMotoruVne2", {});
    PodGrafem->addLayout(Motor);

    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->LabelStranaObsluhy->hide();
    FrameNastaveniVzduchu->PanelStranaObsluhy->hide();
    auto *Smery = new QHBoxLayout;
    PridejSmer(SmerSani, *Smery, "SmerSani", "Sání", /*AVytlak=*/false);
    PridejSmer(SmerVytlak, *Smery, "SmerVytlak", "Výtlak", /*AVytlak=*/true);
    Vpravo->addLayout(Smery);
    PridejFrame(FrameProvedeniPlaste, Vpravo);

    // Radio is captured by value, since the loop variable is gone by the time of the click.
    for (Tqrv_vcl_RadioButton *Radio : {RadioNapeti230, RadioNapeti400})
        Radio->OnUserClick = [this, Radio] { ZmenNapeti(Radio->Tag); };
    RadioProvedeniObycejne->OnUserClick = RadioProvedeniEx1->OnUserClick = [this] {
        Zkus([&] {
            Komora->NevybusneProvedeni = RadioProvedeniEx1->isChecked();
            // Either choice puts the motor outside, the ordinary one too.
            Komora->MotorVne = true;
            UrciTyp();
        });
    };
    RadioMotorVnitrni->OnUserClick = RadioMotorVnejsi->OnUserClick = [this] {
        Zkus([&] {
            Komora->MotorVne = RadioMotorVnejsi->isChecked();
            UrciTyp();
        });
    };
    RadioMoznaPolohaMotoruVne1->OnUserClick = RadioMoznaPolohaMotoruVne2->OnUserClick = [this] {
        Zkus([&] {
            // The bool serves as an index: the first button gives 0, the side from
            // DejStranuMotoru, the second gives 1, the side opposite.
            Komora->MotorVneStrana = DejMoznePolohyMotoruVne()[RadioMoznaPolohaMotoruVne2->isChecked()];
            Komora->NastavRozmery();
            UrciTyp(); // a corner fan turns the other way then
        });
    };
}

void TFKomoraVentilator_FENKO::PridejSmer(TSmer &OSmer, QBoxLayout &ARadek, const QString &ANazev,
                                          const QString &APopis, bool AVytlak)
{
    TRadky *Radky = NovyPanel(OSmer.Panel, "Panel" + ANazev, ARadek);
    Radky->Nadpis("Label" + ANazev, APopis);
    for (const TMistoPripojeni Misto : {_stL, _stH, _stD, _stP, _stKS, _stOS}) {
        // Indexing creates the entry in the map, and Pridej fills it through the reference.
        // ZobrazSmer later goes through the same map.
        Tqrv_vcl_RadioButton *&Radio = OSmer.Radia[Misto];
        Radky->Pridej(Radio, QString("Radio%1%2").arg(ANazev).arg(Misto), {})->Tag = Misto;
        // AVytlak and Misto are copied into the handler, which outlives this call; the inner
        // lambda may use references, as Zkus runs it at once.
        Radio->OnUserClick = [=, this] { Zkus([&] { PresunOtvor(AVytlak, Misto); }); };
    }
}

// --- What they show

void TFKomoraVentilator_FENKO::NastavParametry()
{
    TOknoVentilatoru::NastavParametry();
    EditOtackyOptimalni->setVisible(!Komora->JeVentilatorZA());
    // Stage 3 at 40 Hz reads "3. stupeň 40 Hz".
    EditOtackyOptimalni->SetText(QString("%1. %2 %3 %4")
                                     .arg(Komora->OptimalniOtackyStupen)
                                     .arg(GetLangText("TextStupen_m", "stupeň"),
                                          RealToText(Komora->OptimalniOtacky, 0),
                                          GetLangText("TextHz", "Hz")));
    NastavMotor();
    const bool Otocit = Komora->ZmenitSmerVzduchu; // until then each opening is still the other one
    // Only the permitted places are exchanged; the position comes from DejOtvor for the opening
    // itself.
    ZobrazSmer(SmerSani, Komora->DejOtvor(/*AVytlak=*/false),
               Otocit ? Komora->VytlakSmerMozny : Komora->SaniSmerMozny);
    ZobrazSmer(SmerVytlak, Komora->DejOtvor(/*AVytlak=*/true),
               Otocit ? Komora->SaniSmerMozny : Komora->VytlakSmerMozny);
}

void TFKomoraVentilator_FENKO::NastavMotor()
{
    RadioNapeti->SetTagRadioItemIndex(Komora->MotorNapeti);
    PanelProstredi->SetRadioItemIndex(Komora->NevybusneProvedeni);
    PanelProstredi->setEnabled(Komora->LzeNevybusneProvedeni());
    PanelUmisteniMotoru->SetRadioItemIndex(Komora->MotorVne);
    PanelUmisteniMotoru->setEnabled(Komora->LzeMotorVne());
    PanelMotorVneSmer->setVisible(Komora->MotorVne);
    const auto Polohy = DejMoznePolohyMotoruVne();
    const std::array Radia = {RadioMoznaPolohaMotoruVne1, RadioMoznaPolohaMotoruVne2};
    for (size_t I = 0; I < Polohy.size(); ++I) {
        Radia[I]->setText(DejOznaceniMista(Polohy[I]));
        // A side can be chosen only if DejVolnouStranuMotoru gives it back unchanged, that is, if
        // the motor would not have to go elsewhere.
        Radia[I]->setEnabled(Komora->DejVolnouStranuMotoru(Polohy[I]) == Polohy[I]);
    }
    // What is selected is the side the motor really gets, which may differ from the stored
    // MotorVneStrana. If it is neither of the two, the index is -1.
    const TMistoPripojeni Strana = Komora->DejVolnouStranuMotoru(Komora->MotorVneStrana);
    const auto Zvolena = std::find(Polohy.begin(), Polohy.end(), Strana);
    PanelMotorVneSmer->SetRadioItemIndex(Zvolena == Polohy.end() ? -1 : int(Zvolena - Polohy.begin()));
}

void TFKomoraVentilator_FENKO::ZobrazSmer(const TSmer &ASmer, TMistoPripojeni APoloha,
                                          const std::array<bool, std::size(HlavniMista)> &AMozne)
{
    // The place is used as an index into AMozne, so each place in Radia must be lower than the
    // size of HlavniMista.
    for (const auto &[Misto, Radio] : ASmer.Radia) {
        Radio->setText(DejOznaceniMista(Misto));
        Radio->setEnabled(AMozne[Misto]);
    }
    ASmer.Panel->SetTagRadioItemIndex(APoloha);
}

// --- Changes

std::array<TMistoPripojeni, 2> TFKomoraVentilator_FENKO::DejMoznePolohyMotoruVne() const
{
    // NastavMotor and the click handler both rely on this order: index 0 belongs to the first
    // button, 1 to the second.
    const TMistoPripojeni Strana = Komora->DejStranuMotoru();
    return {Strana, DejProtilehleMisto(Strana)};
}

void TFKomoraVentilator_FENKO::Zkus(const std::function<void()> &AZmena, const QString &AHlaseni)
{
    // Must be taken before the change, as it is both the way back and the record of whether there
    // was a type.
    const auto Puvodni = CreateCopy(Komora, Komora->Owner);
    bool Jde = true;
    UpravVentilator([&] {
        AZmena();
        // It fails only when a type was lost. A fan that had none before may stay without one, so
        // the user can go on setting it up.
        Jde = !Komora->TypID.isEmpty() || Puvodni->TypID.isEmpty();
        if (!Jde)
            Komora->Assign(Puvodni.get());
    });
    if (Jde)
        return;
    const QString Hlaseni =
        AHlaseni.isEmpty() ? GetLangText("TextProTutoVelikostJednotkys1SeNevyrabiPozadovanyVentilator",
                                         "Pro tuto velikost jednotky %s1 se nevyrábí požadovaný ventilátor.")
                           : AHlaseni;
    // The size goes in for %s1 here for both texts; a caller with its own text has to fill in any
    // other mark first. The replacement is done on a copy because replace alters the string in
    // place.
    TUserInterface::Get().MessageMovieDlg(QString(Hlaseni).replace("%s1", Jednotka->DejOznaceni({})), mtError,
                                          mbCancel);
}

void TFKomoraVentilator_FENKO::UrciTyp()
{
    using P = TPozadovaneParametryElementu;
    // The lists name the requests that may give way: at first none, then the power, then the
    // speed.
    Komora->UrciTypSUstupky(Komora->DejPozadovaneParametry(),
                            {{}, {&P::PozadovanyVykon}, {&P::PozadovaneOtacky}}, /*AZachovatVelikost=*/true);
}

void TFKomoraVentilator_FENKO::ZmenNapeti(int ANapeti)
{
    const QString Hlaseni =
        GetLangText("TextProTutoVelikostJednotkys1SeNevyrabiVentilatorSPozadovanymNapetims2",
                    "Pro tuto velikost jednotky %s1 se nevyrábí ventilátor s požadovaným napětím %s2.");
    Zkus(
        [&] {
            using P = TPozadovaneParametryElementu;
            Komora->MotorNapeti = ANapeti;
            // Unlike in UrciTyp, even the first list lets much go, including the explosion-proof
            // design and the outside motor, so a new voltage can change these as well. The maker
            // gives way only in the second list, and the voltage is in neither.
            Komora->UrciTypSUstupky(
                Komora->DejPozadovaneParametry(),
                {{&P::PozadovanaSkupina, &P::PozadovanyVykon, &P::PozadovaneOtacky,
                  &P::PozadovaneNevybusneProvedeni, &P::PozadovanyVentilatorFENKO_MotorVne},
                 {&P::PozadovanyVyrobce}},
                /*AZachovatVelikost=*/true);
        },
        QString(Hlaseni).replace("%s2", QString::number(ANapeti) + ' ' + GetLangText("TextV", "V")));
}

void TFKomoraVentilator_FENKO::PresunOtvor(bool AVytlak, TMistoPripojeni AMisto)
{
    const TMistoPripojeni Puvodni = Komora->DejOtvor(!AVytlak);
    // Both openings cannot share a place. If the intake is moved to _stH and the outlet is there,
    // the outlet goes to the side opposite _stH; if the outlet is elsewhere, it stays.
    const TMistoPripojeni Druhy = AMisto == Puvodni ? DejProtilehleMisto(AMisto) : Puvodni;
    // The intake is the first argument and the outlet the second, whichever of them the user
    // moved.
    Komora->NastavOtvory(AVytlak ? Druhy : AMisto, AVytlak ? AMisto : Druhy);
    Komora->NastavRozmery(); // an outside motor keeps out of the way of the air
    UrciTyp();
}
