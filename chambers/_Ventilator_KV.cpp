/*
 * Lets the user choose a fan with its motor, casing, speed and accessories, and shows the matching
 * types in a grid and a pressure chart. The form changes the fan it refers to, which
 * EditujVentilatorKV makes a copy. Changes run through Uprav, which then has NastavParametry
 * refresh the controls from the fan. Two lists are shared: MozneTypy holds the candidates for the
 * present requirements, VhodneTypy the rows of the grid. A changed requirement chooses the rows
 * anew, while a changed operating point refreshes the figures of the rows already there.
 */
#include "_Ventilator_KV.h"

#include "_HlukJednotky.h"
#include "Cursor.h"
#include "GrafTlaku.h"
#include "Kontext.h"
#include "OknoKomory.h"
#include "OvladaceKomor.h"
#include "qrv_Arrays.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "RadioNew.h"
#include "Rady.h"
#include "UserInterface.h"

#include <QVBoxLayout>

// One section of the ini file keeps both the window size and the choice of types to show.
constexpr char Sekce[] = "OKNO VENTILATOR KV";
constexpr char KlicZobrazitVse[] = "ZOBRAZIT VSE";

// --- Its controls

TFVentilatorKV::TFVentilatorKV(TVentilatorKV &AVentilator) : Ventilator(AVentilator)
{
    setWindowTitle("Ventilátor");
    // The default constraint sets just a minimum size, so the window can be enlarged and its saved
    // size restored.
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    auto *Vpravo = new QGridLayout;
    Vpravo->setSpacing(4);
    Vpravo->addLayout(SestavHodnoty(), 0, 0);
    Vpravo->addLayout(SestavPrislusenstvi(), 0, 1);
    Vpravo->addLayout(SestavSani(), 1, 0, 1, 2);
    Okno->setSpacing(6);
    Okno->addLayout(SestavPozadavky(), 0, 0);
    Okno->addLayout(Vpravo, 0, 1);
    auto *Dole = new QHBoxLayout;
    Dole->setSpacing(8);
    Dole->addLayout(SestavSeznam());
    Dole->addLayout(SestavGraf(), 1);
    Okno->addLayout(Dole, 1, 0, 1, 2);
    Okno->setRowStretch(1, 1);
    PridejTlacitko(ButAkustickeUdaje, "ButAkustickeUdaje", "Akustické údaje");
    // A true result means the figures in the grid and the chart may no longer fit the fan, so they
    // are calculated again.
    ButAkustickeUdaje->OnClick = [this] {
        if (ZobrazAkustickeUdajeJednotky(Ventilator))
            Uprav([this] { SpoctiPracovniBody(); });
    };
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    const bool Vse = Kontext().IniWin->ReadBool(Sekce, KlicZobrazitVse, true);
    // Has to be set before VytvorSeznamTypu, because VyberVhodneTypy reads this radio. The bool
    // serves as the tag: false is 0 for suitable types, true is 1 for all types.
    RadioZobrazitVentilatory->SetTagRadioItemIndex(Vse);
    const bool MaTyp = !Ventilator.TypID.isEmpty();
    // A fan that comes with a type keeps it on opening. One without a type gets the best suitable
    // one at once, if there is any.
    VytvorSeznamTypu(/*AZachovatTyp=*/MaTyp);
    // The saved filter would hide the fan's own type here, so the form changes to all types.
    // MozneTypy is still current, which is why choosing the rows again is enough.
    if (!Vse && MaTyp && !NajdiVhodny(Ventilator.TypID)) {
        RadioZobrazitVentilatory->SetTagRadioItemIndex(1);
        VyberVhodneTypy(/*AZachovatTyp=*/true);
    }
}

// Names a control and hands it back with its exact type, so that creating, naming and storing it
// fit into one expression.
template<class T>
static T *Pojmenuj(T *AControl, const QString &AName)
{
    AControl->setObjectName(AName);
    return AControl;
}

// Wraps a layout in a titled group box and appends it to the column. The box takes over AObsah, so
// the caller must not delete it or use it elsewhere, but may still add rows to it, as NoveRadky
// does.
static Tqrv_GroupBox *NovyPanel(QBoxLayout &ASloupec, const QString &AName, const QString &ACaption,
                                QLayout *AObsah)
{
    auto *Panel = Pojmenuj(new Tqrv_GroupBox, AName);
    Panel->setTitle(ACaption);
    Panel->setLayout(AObsah);
    AObsah->setContentsMargins(8, 2, 8, 4);
    ASloupec.addWidget(Panel);
    return Panel;
}

namespace {

// One choice in a radio group. Tag carries the number that handlers and NastavVyber work with;
// TagString is for choices that the number does not tell apart, such as positions 3 and 3a.
struct TMoznost {
    QString Nazev;
    QString Popis;
    int Tag;
    QString TagString = {};
};

} // namespace

// Radio buttons under each other, or with a QHBoxLayout beside each other.
static Tqrv_GroupBox *NovyVyber(QBoxLayout &ASloupec, const QString &AName, const QString &ACaption,
                                const std::vector<TMoznost> &AMoznosti, QBoxLayout *AObsah,
                                const std::function<void(const Tqrv_vcl_RadioButton &)> &AZvoleno)
{
    // The kind of layout passed in settles the spacing: 12 between buttons side by side, 1 between
    // buttons under each other.
    AObsah->setSpacing(dynamic_cast<QHBoxLayout *>(AObsah) ? 12 : 1);
    for (const TMoznost &Moznost : AMoznosti) {
        auto *Radio = Pojmenuj(new Tqrv_vcl_RadioButton, Moznost.Nazev);
        Radio->setText(Moznost.Popis);
        Radio->Tag = Moznost.Tag;
        Radio->TagString = Moznost.TagString;
        // AZvoleno is copied into the handler, since the reference may point to a temporary of the
        // caller that is gone by the time of the click. Radio is a pointer, so copying it still
        // leads to the same button.
        Radio->OnUserClick = [AZvoleno, Radio] { AZvoleno(*Radio); };
        AObsah->addWidget(Radio);
    }
    AObsah->addStretch(1);
    return NovyPanel(ASloupec, AName, ACaption, AObsah);
}

// Builds the choices that decide which types come into question. Each handler is wrapped in
// Pozaduj, so a click both changes the fan and builds the list of types anew.
QLayout *TFVentilatorKV::SestavPozadavky()
{
    auto *Sloupec = new QVBoxLayout;
    Sloupec->setSpacing(4);
    PanelVentilatorRada =
        NovyVyber(*Sloupec, "PanelVentilatorRada", "Řada",
                  {{"RadioVentilatorTypKVS",
                    "KVS - nízkotlaký s přímým pohonem s dopředu zahnutými lopatkami", _radaKVS},
                   {"RadioVentilatorTypKVT",
                    "KVT - středotlaký s přímým pohonem s dozadu zahnutými lopatkami", _radaKVT},
                   {"RadioVentilatorTypKVS_PR",
                    "KVS - PR - nízkotlaký s řemenovým pohonem s dopředu zahnutými lopatkami", _radaKVS_PR}},
                  new QVBoxLayout,
                  Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) { Ventilator.NastavRadu(ARadio.Tag); }));

    auto *Radek = new QHBoxLayout;
    // The tags are the phase counts themselves, 1 and 3, and go into MotorPocetFazi as they are.
    RadioPocetFazi = NovyVyber(
        *Radek, "RadioPocetFazi", "Motor",
        {{"Radio1Fazove", "1 f - jednofázový", 1}, {"Radio3Fazove", "3 f - třífázový", 3}}, new QHBoxLayout,
        Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) { Ventilator.MotorPocetFazi = ARadio.Tag; }));
    PanelProvedeniLevePrave = NovyVyber(
        *Radek, "PanelProvedeniLevePrave", "Provedení",
        {{"RadioProcedeniLeve", "L - levé", 0}, {"RadioProcedeniPrave", "P - pravé", 1}}, new QHBoxLayout,
        Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) { Ventilator.NastavProvedeniPrave(ARadio.Tag); }));
    Sloupec->addLayout(Radek);

    // The tags 1 to 4 are stored in ProvedeniPlaste and also compared with the permitted values in
    // NastavParametry. Renumbering them here would break both.
    PanelProvedeniPlaste = NovyVyber(
        *Sloupec, "PanelProvedeniPlaste", "Materiál",
        {{"RadioPlastZ", "Z - pozinkovaný plech", 1},
         {"RadioPlastE", "E - pozinkovaný plech + vnější povrchový email", 2},
         {"RadioPlastAKV1",
          "AKV1 - antikorový plech (ČSN 17240, DIN 1.4301) pro farmaceutický a potravinářský průmysl", 3},
         {"RadioPlastAKV2", "AKV2 - antikorový plech (ČSN 17348, DIN 1.4571) pro chemický průmysl", 4}},
        new QVBoxLayout,
        Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) { Ventilator.ProvedeniPlaste = ARadio.Tag; }));
    PanelProstredi = NovyVyber(
        *Sloupec, "PanelProstredi", "Prostředí",
        {{"RadioProstrediBNV", "bez nebezpečí výbuchu", 0},
         {"RadioProstrediEX1",
          "Ex 1 - pro prostředí ZONA1 a ZONA2 - není možné regulovat otáčky frekvenčním měničem", 1},
         {"RadioProstrediEX1_FM",
          "Ex 1 - FM -  pro prostředí ZONA1 a ZONA2 - je možné regulovat otáčky frekvenčním měničem (FM)", 2},
         {"RadioProstrediEX2_FM",
          "Ex 2 - FM -  pro prostředí ZONA2 vně i uvnitř - je možné regulovat otáčky frekvenčním měničem "
          "(FM)",
          3}},
        new QVBoxLayout, Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) {
            Ventilator.ProvedeniProProstredi = ARadio.Tag;
        }));
    Sloupec->addStretch(1);
    return Sloupec;
}

QLayout *TFVentilatorKV::SestavSani()
{
    auto *Sloupec = new QVBoxLayout;
    Sloupec->setSpacing(4);
    std::vector<TMoznost> Polohy;
    // The text of the position is used three times: in the object name, as the caption and as
    // TagString. The number 0 marks the left side, and the loop below gives 1 for the right.
    for (const char *Poloha : {"1", "1a", "3", "3a", "5"})
        Polohy.push_back({QString("RadioPoloha") + Poloha, Poloha, 0, Poloha});
    for (const char *Poloha : {"2", "2a", "4", "4a", "6"})
        Polohy.push_back({QString("RadioPoloha") + Poloha, Poloha, 1, Poloha});
    PanelProvedeniTyp = NovyVyber(*Sloupec, "PanelProvedeniTyp", "Poloha sání", Polohy, new QHBoxLayout,
                                  Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) {
                                      // A position settles the side as well, so both fields are
                                      // written together. Clicking 3a stores 0 and "3a", clicking
                                      // 4 stores 1 and "4"; the panel for left or right follows at
                                      // the next refresh.
                                      Ventilator.ProvedeniPrave = ARadio.Tag;
                                      Ventilator.PolohaSani = ARadio.TagString;
                                  }));

    CheckSaniSvisle = Pojmenuj(new Tqrv_vcl_CheckBox, "CheckSaniSvisle");
    CheckSaniSvisle->setText("Sání ve svislé poloze");
    CheckSaniSvisle->OnUserClick = [this] {
        Uprav([this] {
            // The box and the radio buttons beside it share one field. Ticking stores 1, which is
            // also the tag of the first support, and unticking stores 0 for no vertical intake;
            // the second support is then chosen by its radio button with tag 2.
            Ventilator.SaniProvedeni = CheckSaniSvisle->isChecked();
            VytvorSeznamTypu(/*AZachovatTyp=*/false);
        });
    };
    auto *Sani = new QHBoxLayout;
    Sani->addWidget(CheckSaniSvisle);
    PanelSaniVolby = NovyVyber(
        *Sani, "PanelSaniVolby", {},
        {{"RedioBrimo1", "H - pevný krček", 1}, {"RedioBrimo2", "HL - nožičky s pryžovými pružinami", 2}},
        new QHBoxLayout,
        Pozaduj([this](const Tqrv_vcl_RadioButton &ARadio) { Ventilator.SaniProvedeni = ARadio.Tag; }));
    PanelSaniVolby->setFlat(true);
    Sloupec->addLayout(Sani);
    return Sloupec;
}

// Builds the required values, the electrical parameters and the protection and converter fields.
// Both electrical panels are created here, and NastavParametry shows the one that fits the fan's
// series.
QLayout *TFVentilatorKV::SestavHodnoty()
{
    auto *Sloupec = new QVBoxLayout;
    Sloupec->setSpacing(4);
    auto *Hodnoty = new TRadky;
    Hodnoty->Pridej(EditPozadovanyPrutokVzduchu, "EditPozadovanyPrutokVzduchu", "Průtok vzduchu", "m³/h");
    Hodnoty->Pridej(EditPozadovanyTlak, "EditPozadovanyTlak", "Tlak ventilátoru", "Pa");
    for (Tqrv_vcl_Edit *Edit : {EditPozadovanyPrutokVzduchu, EditPozadovanyTlak}) {
        Edit->EditType = Tqrv_EditTypes::_etPositiveInteger;
        Edit->ValueChangeDelay = ZpozdeniVypoctu;
        // Both fields can share this handler, because ZmenPozadovaneHodnoty reads flow and
        // pressure together whichever of them changed.
        Edit->OnValueChange = [this] { Uprav([this] { ZmenPozadovaneHodnoty(); }); };
    }
    Hodnoty->Pridej(ButUrcitVhodneVentilatory, "ButUrcitVhodneVentilatory", "Určit vhodné ventilátory");
    ButUrcitVhodneVentilatory->OnClick = [this] {
        Uprav([this] {
            // The filter is set first, since VyberVhodneTypy reads it. The candidates need no
            // rebuilding: ZmenPozadovaneHodnoty has already recalculated them for the new values.
            RadioZobrazitVentilatory->SetTagRadioItemIndex(0);
            VyberVhodneTypy(/*AZachovatTyp=*/false);
        });
    };
    PanelPozadovaneHodnoty = NovyPanel(*Sloupec, "PanelPozadovaneHodnoty", "Požadované hodnoty", Hodnoty);

    auto *KVS = new TRadky;
    KVS->Pridej(ComboOtacky, "ComboOtacky", "Zvolené otáčky", "Hz");
    KVS->Pridej(EditOtackyOptimalni, "EditOtackyOptimalni", "Optimální otáčky", "Hz")->SetReadOnly(true);
    KVS->Pridej(CheckOtackyOptimalni, "CheckOtackyOptimalni", "použít vždy optimální");
    PanelElektrickeParametryKVS =
        NovyPanel(*Sloupec, "PanelElektrickeParametryKVS", "Elektrické parametry", KVS);
    ComboOtacky->OnUserClick = [this] {
        const int Otacky = ComboOtacky->GetIndexedItemIndex();
        // The combo holds whole numbers while the fan's speed need not be one: 49.6 is shown as
        // 50, and picking 50 again changes nothing. Without this check, picking the speed already
        // shown would switch off the automatic optimum.
        if (Otacky == std::nearbyint(Ventilator.Otacky))
            return;
        Uprav([&] {
            // A speed chosen by hand ends the automatic optimum. The rows of the grid stay and
            // just get new figures, hence SpoctiPracovniBody and no new selection of types.
            Ventilator.NastavovatOptimalniOtacky = false;
            Ventilator.NastavOtacky(Otacky, Ventilator.DejStupenOtacek(Otacky));
            SpoctiPracovniBody();
        });
    };
    CheckOtackyOptimalni->OnUserClick = [this] {
        Uprav([this] {
            Ventilator.NastavovatOptimalniOtacky = CheckOtackyOptimalni->isChecked();
            Ventilator.UrciOptimalniOtacky();
            SpoctiPracovniBody();
        });
    };

    auto *KVS_PR = new TRadky;
    KVS_PR->Pridej(ComboSynchronniOtacky, "ComboSynchronniOtacky", "Synchronní otáčky", "ot/min");
    KVS_PR->Pridej(CheckSynchronniOtackyOptimalni, "CheckSynchronniOtackyOptimalni", "použít vždy optimální");
    PanelElektrickeParametryKVS_PR =
        NovyPanel(*Sloupec, "PanelElektrickeParametryKVS_PR", "Elektrické parametry", KVS_PR);
    // Unlike ComboOtacky, this rebuilds the whole selection of types. The fan's type is kept, and
    // VyberVhodneTypy adds its row when the filter would leave it out.
    ComboSynchronniOtacky->OnUserClick = [this] {
        Uprav([this] {
            Ventilator.NastavovatOptimalniJmenoviteOtacky->NastavUzivatelPozaduje(false);
            Ventilator.NastavSynchronniOtacky(ComboSynchronniOtacky->GetIndexedItemIndex());
            VytvorSeznamTypu(/*AZachovatTyp=*/true);
        });
    };
    CheckSynchronniOtackyOptimalni->OnUserClick = [this] {
        Uprav([this] {
            Ventilator.NastavovatOptimalniJmenoviteOtacky->NastavUzivatelPozaduje(
                CheckSynchronniOtackyOptimalni->isChecked());
            Ventilator.UrciOptimalniOtacky();
            VytvorSeznamTypu(/*AZachovatTyp=*/true);
        });
    };

    auto *Spolecne = new TRadky;
    Spolecne->setContentsMargins(8, 0, 8, 0);
    Spolecne->Pridej(EditDoporuceneJisteni, "EditDoporuceneJisteni", "Doporučené jištění")->SetReadOnly(true);
    Spolecne->Pridej(CheckFrekvencniMenidVDodavce, "CheckFrekvencniMenidVDodavce",
                     "frekvenční měnič součást dodávky");
    // This box and CheckFrekvencniMenic among the accessories both switch the same
    // RegulatorOtacek; the refresh at the end of Uprav updates both from it.
    CheckFrekvencniMenidVDodavce->OnUserClick = [this] {
        Uprav([this] {
            Ventilator.RegulatorOtacek->NastavOsazeno(CheckFrekvencniMenidVDodavce->isChecked());
            Ventilator.UrciTypyPrislusenstvi();
        });
    };
    Sloupec->addLayout(Spolecne);
    Sloupec->addStretch(1);
    return Sloupec;
}

// Adds one accessory row: a check box for whether the element is fitted and a combo for its type.
// The address of AElement is kept in the handlers and in Prislusenstvi, so the element has to stay
// in place as long as the form is in use.
void TFVentilatorKV::PridejPrislusenstvi(QGridLayout &ARadky, TElement &AElement, const QString &ANazev,
                                         const QString &APopis)
{
    const TPrislusenstvi P = {Pojmenuj(new Tqrv_vcl_CheckBox, "CheckPrislusenstvi" + ANazev),
                              Pojmenuj(new Tqrv_vcl_ComboBox, "ComboPrislusenstvi" + ANazev), &AElement};
    P.Check->setText(APopis);
    // P is captured by value because the local struct ends with this call. Its copies hold the
    // same pointers, so the handlers reach the same controls and element.
    P.Check->OnUserClick = [this, P] {
        Uprav([&] {
            P.Element->NastavOsazeno(P.Check->isChecked());
            Ventilator.UrciTypyPrislusenstvi();
        });
    };
    P.Combo->OnUserClick = [this, P] {
        Uprav([&] {
            P.Element->NastavTyp(P.Combo->GetStringIndexedItemIndex());
            Ventilator.UrciTypyPrislusenstvi();
        });
    };
    // Taken before either widget is added, so that both land in the same new row. In the motor
    // panel the converter occupies row 0, the count is 1, and the base plate goes to row 1.
    const int Radek = ARadky.rowCount();
    ARadky.addWidget(P.Check, Radek, 0);
    ARadky.addWidget(P.Combo, Radek, 1);
    Prislusenstvi.push_back(P);
}

QLayout *TFVentilatorKV::SestavPrislusenstvi()
{
    auto *Sloupec = new QVBoxLayout;
    Sloupec->setSpacing(4);
    // The panel already owns the grid when it is returned, so rows are added to a layout that is
    // in place.
    const auto NoveRadky = [&](const QString &AName, const QString &ACaption) {
        auto *Radky = new QGridLayout;
        Radky->setVerticalSpacing(3);
        Radky->setColumnStretch(0, 1);
        Radky->setColumnMinimumWidth(1, 110);
        NovyPanel(*Sloupec, AName, ACaption, Radky);
        return Radky;
    };
    const TVentilatorKV &V = Ventilator;
    QGridLayout *Motor = NoveRadky("PanelPrislusenstviMotor", "Motor");
    // The converter does not use PridejPrislusenstvi, since its type is not chosen here but shown
    // in a read-only field. For the same reason it is not in Prislusenstvi, and
    // NastavPrislusenstvi refreshes it separately.
    CheckFrekvencniMenic = Pojmenuj(new Tqrv_vcl_CheckBox, "CheckFrekvencniMenic");
    CheckFrekvencniMenic->setText("frekvenční měnič");
    CheckFrekvencniMenic->OnUserClick = [this] {
        Uprav([this] {
            Ventilator.RegulatorOtacek->NastavOsazeno(CheckFrekvencniMenic->isChecked());
            Ventilator.UrciTypyPrislusenstvi();
        });
    };
    EditFrekvencniMenic = Pojmenuj(new Tqrv_vcl_Edit, "EditFrekvencniMenic");
    EditFrekvencniMenic->SetReadOnly(true);
    // With Ignored the layout disregards the preferred width of the field, so it takes the width
    // of the column and does not widen it.
    EditFrekvencniMenic->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    Motor->addWidget(CheckFrekvencniMenic, 0, 0);
    Motor->addWidget(EditFrekvencniMenic, 0, 1);
    PridejPrislusenstvi(*Motor, *V.MotorPodstavnaDeska, "PodstavnaDeska", "podstavná deska");
    PridejPrislusenstvi(*Motor, *V.MotorKryt, "KrytMotoru", "kryt motoru");
    QGridLayout *Sani = NoveRadky("PanelPrislusenstviSani", "Sání");
    PridejPrislusenstvi(*Sani, *V.SaniPruznaVlozka, "SaniPruznaVlozka", "pružná vložka");
    PridejPrislusenstvi(*Sani, *V.SaniNastavec, "SaniNastavec", "nástavec");
    PridejPrislusenstvi(*Sani, *V.SaniKryciMrizka, "SaniKryciMrizka", "krycí mřížka");
    QGridLayout *Vytlak = NoveRadky("PanelPrislusenstviVytlak", "Výtlak");
    PridejPrislusenstvi(*Vytlak, *V.VytlakPruznaVlozka, "VytlakPruznaVlozka", "pružná vložka");
    PridejPrislusenstvi(*Vytlak, *V.VytlakNastavec, "VytlakNastavec", "nástavec");
    Sloupec->addStretch(1);
    return Sloupec;
}

// Gives the text of one grid cell. The keys have to agree with the field names in SestavSeznam, as
// a name not found here gives an empty text and no error.
static QString DejHodnotu(const TMoznyVentilator &A, const QString &ASloupec)
{
    using V = const TMoznyVentilator &;
    // Built once, at the first call. The entries are plain function pointers, so the lambdas must
    // not capture anything. Prutok is held per hour and divided by 3600 for the column per second:
    // 7200 m³/h is shown as 2 m³/s.
    static const QHash<QString, QString (*)(V)> Sloupce = {
        {"ID", [](V A) { return A.TypID; }},
        {"TYP", [](V A) { return ExpandTextTemplates(A.Typ); }},
        {"PRUTOK", [](V A) { return RealToText(A.Prutok, 0); }},
        {"PRUTOK_MS", [](V A) { return RealToText(A.Prutok / 3600, 3); }},
        {"TLAK", [](V A) { return RealToText(A.Tlak, 0); }},
        {"JM_VYKON_MOTORU", [](V A) { return RealToText(A.MotorVykon, 2); }},
        {"PB_VYKON_MOTORU", [](V A) { return RealToText(A.SkutecnyVykon, 2); }},
        {"AK_TLAK", [](V A) { return RealToText(A.AkustickyTlakOkoliLpA, 1); }},
        {"AK_VYKON", [](V A) { return RealToText(A.AkustickyVykonVytlakLwA, 1); }},
        {"KRYTI", [](V A) { return A.MotorKryti; }},
    };
    const auto Sloupec = Sloupce.find(ASloupec);
    return Sloupec == Sloupce.end() ? QString() : (*Sloupec)(A);
}

// The grid keeps no copy of the rows but reads them from VhodneTypy through the two callbacks.
// After a change of that list it has to be reloaded, which NastavParametry does.
QLayout *TFVentilatorKV::SestavSeznam()
{
    DataVentilatory.InsertDirectFields({"ID", "TYP", "PRUTOK", "PRUTOK_MS", "TLAK", "JM_VYKON_MOTORU",
                                        "PB_VYKON_MOTORU", "AK_TLAK", "AK_VYKON", "KRYTI"});
    DataVentilatory.OnGetRecordCount = [this](int &APocet) { APocet = int(VhodneTypy.size()); };
    DataVentilatory.OnGetFieldValueFromList = [this](const Tqrv_DataListPlace &AMisto, QString &AHodnota) {
        // Records are numbered from 1 and the vector from 0, so record 1 is VhodneTypy[0]. A
        // number out of range, such as the 0 used for no active record, leaves AHodnota as it was.
        if (AMisto.RecordNumber >= 1 && AMisto.RecordNumber <= int(VhodneTypy.size()))
            AHodnota = DejHodnotu(VhodneTypy[AMisto.RecordNumber - 1], AMisto.FieldName);
    };
    enum { Vlevo, Uprostred, Vpravo };
    const auto Sloupec = [this](const char *ANazev, const QString &ANadpis, const QString &AJednotka) {
        ViewVentilatory.InsertField(ANazev, ANadpis + "###13[" + AJednotka + ']', 11, Vpravo);
    };
    ViewVentilatory.InsertField("TYP", "$(TextTyp)", 30, Vlevo);
    Sloupec("PRUTOK", "$(TextPrutok)###13", "$(TextM3H_m)");
    Sloupec("PRUTOK_MS", "$(TextPrutok)###13", "$(TextM3s_m)");
    Sloupec("TLAK", "$(TextTlak)###13", "$(TextPa)");
    Sloupec("JM_VYKON_MOTORU", "$(TextJmenovityVykonMotoru_13)", "$(TextKW_m)");
    Sloupec("PB_VYKON_MOTORU", "$(TextVykonMotoruVPracBode13)", "$(TextKW_m)");
    Sloupec("AK_TLAK", "$(TextAkustickyTlakDoOkoli_13) LpA", "$(TextDB_m)");
    Sloupec("AK_VYKON", "$(TextAkustickyVykonDoVytlaku_13) LwA", "$(TextDB_m)");
    ViewVentilatory.InsertField("KRYTI", "$(TextKryti13)", 11, Uprostred);
    ViewVentilatory.Data = &DataVentilatory;

    auto *Radky = new QVBoxLayout;
    Radky->setSpacing(4);
    // The handler ignores the button it gets, because VyberVhodneTypy asks the group itself.
    // Pozaduj is not used: the filter does not alter the requirements, so the candidates can stay.
    RadioZobrazitVentilatory = NovyVyber(*Radky, "RadioZobrazitVentilatory", "Zobrazit",
                                         {{"RadioZobrazitVhodne", "pouze vhodné ventilátory", 0},
                                          {"RadioZobrazitVsechny", "všechny ventilátory", 1}},
                                         new QHBoxLayout, [this](const Tqrv_vcl_RadioButton &) {
                                             Uprav([this] { VyberVhodneTypy(/*AZachovatTyp=*/false); });
                                         });
    GridVentilatory = Pojmenuj(new Tqrv_GridData, "GridVentilatory");
    GridVentilatory->SetView(&ViewVentilatory);
    GridVentilatory->setMinimumSize(810, 150); // with all columns
    GridVentilatory->OnDataSetActiveRecord = [this](int ARadek) {
        // Rows outside the list are ignored, and so is the type the fan already has.
        // NastavParametry sets the active record too, and without the last check such a change
        // could lead back into Uprav.
        if (ARadek < 1 || ARadek > int(VhodneTypy.size()) || VhodneTypy[ARadek - 1].TypID == Ventilator.TypID)
            return;
        Uprav([&] { Ventilator.PrevezmiTyp(VhodneTypy[ARadek - 1]); });
    };
    // Goes through the OK button, so that a double click ends the form in the same way as OK.
    GridVentilatory->OnDblClick = [this] { ButOK->click(); };
    Radky->addWidget(GridVentilatory, 1);
    return Radky;
}

QLayout *TFVentilatorKV::SestavGraf()
{
    auto *Radky = new QVBoxLayout;
    Radky->addWidget(GrafTlak = Pojmenuj(new TGrafTlaku, "GrafTlak"), 1);
    CheckZobrazitVsechnyOtacky = Pojmenuj(new Tqrv_vcl_CheckBox, "CheckZobrazitVsechnyOtacky");
    CheckZobrazitVsechnyOtacky->setText("Zobrazit všechny otáčky");
    // The box affects nothing but the chart, so a full refresh through Uprav is not needed.
    CheckZobrazitVsechnyOtacky->OnUserClick = [this] { NastavGrafy(); };
    Radky->addWidget(CheckZobrazitVsechnyOtacky);
    return Radky;
}

// --- What they show

TFVentilatorKV::TZvoleno TFVentilatorKV::Pozaduj(const TZvoleno &AZmena)
{
    // AZmena is copied, since the returned handler lives longer than the function passed in. The
    // inner lambda may use references because Uprav runs it before returning. The fan's type is
    // not held on to: it stays if it is still among the rows, otherwise VyberVhodneTypy picks
    // another.
    return [this, AZmena](const Tqrv_vcl_RadioButton &ARadio) {
        Uprav([&] {
            AZmena(ARadio);
            VytvorSeznamTypu(/*AZachovatTyp=*/false);
        });
    };
}

// The common path of a change: AZmena alters the fan or the lists, then the controls are set from
// the result. Other controls that depend on the change are thereby brought up to date, so handlers
// need not set them one by one.
void TFVentilatorKV::Uprav(const std::function<void()> &AZmena)
{
    // Named so that it lives until the end of the method and spans both the calculation and the
    // refresh.
    const THourglass Hodiny;
    AZmena();
    NastavParametry();
}

// By the tags of the radio buttons.
static void NastavVyber(Tqrv_GroupBox &APanel, int AHodnota, const std::vector<int> &APovolene)
{
    // The value is selected even if it is not among the permitted ones; those just decide which
    // buttons can be clicked. An empty APovolene disables the whole group.
    APanel.SetTagRadioItemIndex(AHodnota);
    // Tag comes from Tqrv_Component and not from QRadioButton, hence the cast. Its result is used
    // at once, so the radio buttons in such a panel have to derive from both. With {3} permitted,
    // the button with tag 1 is disabled.
    for (auto *Tlacitko : APanel.findChildren<QRadioButton *>())
        Tlacitko->setEnabled(ArrayContains(APovolene, dynamic_cast<Tqrv_Component *>(Tlacitko)->Tag));
}

// Sets the controls from the fan and the current lists. It expects the lists to be up to date, so
// a handler must finish its recalculation before Uprav gets here.
void TFVentilatorKV::NastavParametry()
{
    const TVentilatorKV &V = Ventilator;
    PanelVentilatorRada->SetTagRadioItemIndex(V.Rada);
    NastavVyber(*RadioPocetFazi, V.MotorPocetFazi, V.DejVolby(VolbyPocetFaziKV));
    PanelProvedeniLevePrave->SetTagRadioItemIndex(V.ProvedeniPrave);
    // A fan without a position is shown with 5. This concerns the display alone; PolohaSani is not
    // filled in here.
    PanelProvedeniTyp->SetTagStringRadioItemIndex(V.PolohaSani.isEmpty() ? "5" : V.PolohaSani);
    NastavVyber(*PanelProvedeniPlaste, V.ProvedeniPlaste, V.DejVolby(VolbyPlasteKV));
    NastavVyber(*PanelProstredi, V.ProvedeniProProstredi, V.DejVolby(VolbyProstrediKV));
    const std::vector<int> SvisleSani = V.DejVolby(VolbySvislehoSaniKV);
    CheckSaniSvisle->setChecked(V.SaniProvedeni > 0);
    CheckSaniSvisle->setEnabled(!SvisleSani.empty());
    // The supports can be chosen only with a vertical intake. At SaniProvedeni 0 the empty list
    // disables both buttons; at 1 or 2 SvisleSani decides which are enabled.
    NastavVyber(*PanelSaniVolby, V.SaniProvedeni, V.SaniProvedeni > 0 ? SvisleSani : std::vector<int>());
    // The winter point can stand for both seasons, as ZmenPozadovaneHodnoty writes the same flow
    // and pressure to summer and winter.
    EditPozadovanyPrutokVzduchu->SetValueFloat(V.DejZimniBod().PozadovanyPrutokVzduchu);
    EditPozadovanyTlak->SetValueFloat(V.DejZimniBod().PozadovanyExterniTlak);
    // Enabled after flow or pressure has changed, while the rows are still those chosen for the
    // earlier values.
    ButUrcitVhodneVentilatory->setEnabled(ZmenaPB);

    PanelElektrickeParametryKVS->setVisible(V.Rada != _radaKVS_PR);
    EditOtackyOptimalni->SetValueFloat(V.OptimalniOtacky);
    NastavComboFrekvence(*ComboOtacky, V, /*AStupne=*/false);
    // The entries have to be filled in before one is selected. The speed is rounded because the
    // entries are indexed by whole numbers.
    ComboOtacky->SetIndexedItemIndex(int(std::nearbyint(V.Otacky)));
    CheckOtackyOptimalni->setChecked(V.NastavovatOptimalniOtacky);
    PanelElektrickeParametryKVS_PR->setVisible(V.Rada == _radaKVS_PR);
    NastavComboSynchronniOtacky(*ComboSynchronniOtacky, V);
    ComboSynchronniOtacky->SetIndexedItemIndex(int(std::nearbyint(V.MotorJmenoviteOtacky)));
    CheckSynchronniOtackyOptimalni->NastavDleVolby(V.NastavovatOptimalniJmenoviteOtacky.get());
    EditDoporuceneJisteni->SetText(V.DoporuceneJisteni);
    CheckFrekvencniMenidVDodavce->setChecked(V.RegulatorOtacek->ElementOsazen);
    CheckFrekvencniMenidVDodavce->setEnabled(V.RegulatorOtacek->ElementVolitelny());

    // The distance from the start of the vector is the index from 0, and the grid counts from 1:
    // the third type gives 2 + 1 = 3. If the fan's type is not shown, record 0 leaves no row
    // active.
    const TMoznyVentilator *Vhodny = NajdiVhodny(V.TypID);
    DataVentilatory.SetActiveRecord(Vhodny ? int(Vhodny - VhodneTypy.data()) + 1 : 0);
    GridVentilatory->ReLoad();
    NastavPrislusenstvi();
    NastavGrafy();
}

void TFVentilatorKV::NastavPrislusenstvi()
{
    NastavOvladaceElementu({.CheckOsazeno = CheckFrekvencniMenic, .EditTyp = EditFrekvencniMenic},
                           Ventilator.RegulatorOtacek.get());
    // Filled in once from the fan and used for the whole loop, so the accessories are offered
    // types for the same requirements.
    TPozadovaneParametryElementu Parametry;
    Ventilator.NastavPozadovaneParametryPrislusenstvi(Parametry);
    // The combo is enabled just for an element that is fitted, so a type cannot be picked for an
    // accessory that is left out.
    for (const TPrislusenstvi &P : Prislusenstvi)
        NastavOvladaceElementu(
            {.CheckOsazeno = P.Check, .ComboTyp = P.Combo, .ComboPovolen = P.Element->ElementOsazen},
            P.Element, Parametry);
}

void TFVentilatorKV::NastavGrafy()
{
    const TVentilatorKV &V = Ventilator;
    const std::vector<double> Frekvence = V.DejMozneFrekvenceVentilatoru();
    // Without any possible frequency there is no curve to draw, and back() below must not be
    // called on an empty vector. The chart is cleared so that the curve of the previous fan does
    // not remain.
    if (Frekvence.empty()) {
        GrafTlak->Clear();
        return;
    }
    // The last frequency is taken as the highest, so DejMozneFrekvenceVentilatoru has to return
    // them in ascending order. The other speeds are passed on only when the box is ticked.
    // VytvorFunkci makes a new curve for each speed it is called with.
    GrafTlak->Zobraz(
        {.Otacky = V.Otacky,
         .JineOtacky = CheckZobrazitVsechnyOtacky->isChecked() ? Frekvence : std::vector<double>(),
         .NejvyssiOtacky = Frekvence.back(),
         .VytvorFunkci =
             [&](double AOtacky) {
                 auto Funkce = ::Create<TKrivka>();
                 V.VytvorFunkciTlakuVentilatoru(*Funkce, AOtacky);
                 return Funkce;
             },
         .Prutok = V.DejZimniBod().PrutokVzduchu,
         .Tlak = V.DejZimniBod().TlakVentilatoru});
}

// --- The list of types

const TMoznyVentilator *TFVentilatorKV::NajdiVhodny(const QString &ATypID) const
{
    // Looks among the rows of the grid, not among the candidates in MozneTypy. The pointer leads
    // into VhodneTypy and is valid until that vector changes; nullptr means that the type is not
    // shown.
    const auto Vhodny = std::find_if(VhodneTypy.begin(), VhodneTypy.end(),
                                     [&](const TMoznyVentilator &V) { return V.TypID == ATypID; });
    return Vhodny == VhodneTypy.end() ? nullptr : &*Vhodny;
}

// The full rebuild for a changed requirement. The candidates have to be renewed first, because
// VyberVhodneTypy would otherwise choose from those for the earlier requirement.
void TFVentilatorKV::VytvorSeznamTypu(bool AZachovatTyp)
{
    MozneTypy = Ventilator.VytvorSeznamTypuProPozadavky();
    VyberVhodneTypy(AZachovatTyp);
}

// Chooses the rows of the grid and then settles the fan's type. The present type stays if the
// caller asks for it or if it is among the rows. Otherwise the fan gets the best type, or the
// first row if the best one is not shown, and with no rows its type is cleared.
void TFVentilatorKV::VyberVhodneTypy(bool AZachovatTyp)
{
    // Called even when all types are to be shown, because the ID it returns is needed below for
    // picking a type.
    const QString Nejlepsi = Ventilator.UrciVhodneTypy(MozneTypy, &VhodneTypy, /*AVybratVzdy=*/true);
    const auto PridejVlastniTyp = [this] {
        // Adds the row of the fan's own type, unless it is there already. A type that is not among
        // the candidates either is not added.
        if (!NajdiVhodny(Ventilator.TypID))
            std::copy_if(MozneTypy.begin(), MozneTypy.end(), std::back_inserter(VhodneTypy),
                         [this](const TMoznyVentilator &V) { return V.TypID == Ventilator.TypID; });
    };
    // With the filter on, the belt-driven series keeps the row of its own type even if it is
    // unsuitable. For the other series the constructor changes to all types instead.
    if (RadioZobrazitVentilatory->GetTagRadioItemIndex() == 1)
        VhodneTypy = MozneTypy;
    else if (AZachovatTyp && Ventilator.Rada == _radaKVS_PR)
        PridejVlastniTyp();
    // The rows now match the required values, so the button for choosing them has nothing left to
    // do.
    ZmenaPB = false;
    if (AZachovatTyp || NajdiVhodny(Ventilator.TypID))
        return Ventilator.UrciTypyPrislusenstvi();
    // Checked before front() is used below. With the type cleared, done() refuses OK until another
    // one is found.
    if (VhodneTypy.empty()) {
        Ventilator.NastavTyp({});
        return Ventilator.UrciTypyPrislusenstvi();
    }
    const TMoznyVentilator *Vhodny = NajdiVhodny(Nejlepsi);
    Ventilator.PrevezmiTyp(Vhodny ? *Vhodny : VhodneTypy.front());
    Ventilator.UrciOptimalniOtacky(); // with a belt they may belong to another type
    // The step above may have given the fan another type, so its row is looked for again and added
    // if missing. Vhodny must not be used after this, as a growing vector can move its elements.
    PridejVlastniTyp();
}

// Refreshes the figures without choosing again, for changes such as the speed. The fan keeps its
// type, and unsuitable rows are not sorted out until VyberVhodneTypy runs.
void TFVentilatorKV::SpoctiPracovniBody()
{
    MozneTypy = Ventilator.VytvorSeznamTypuProPozadavky();
    // Collected separately, because NajdiVhodny still searches the old VhodneTypy during the
    // copying.
    TMozneVentilatory Nove;
    // With A and B shown, C on the fan and A, B, C and D as candidates, the new rows are A, B and
    // C. A shown type that is no longer a candidate drops out, and the order is that of MozneTypy.
    std::copy_if(
        MozneTypy.begin(), MozneTypy.end(), std::back_inserter(Nove),
        [this](const TMoznyVentilator &V) { return V.TypID == Ventilator.TypID || NajdiVhodny(V.TypID); });
    VhodneTypy = std::move(Nove);
}

void TFVentilatorKV::ZmenPozadovaneHodnoty()
{
    for (const bool Letni : {false, true}) {
        // The result is dereferenced without a test, so the fan's branch must have an operating
        // point for both seasons.
        TPracovniBodJednotka &Bod = *Ventilator.DejPracovniBod(Ventilator.Privod, Letni);
        Bod.PozadovanyPrutokVzduchu = EditPozadovanyPrutokVzduchu->GetValueFloat();
        Bod.PozadovanyExterniTlak = EditPozadovanyTlak->GetValueFloat();
    }
    // The optimal speed comes before the figures, so that they are calculated with the speed the
    // fan ends up with.
    Ventilator.UrciOptimalniOtacky();
    SpoctiPracovniBody();
    // The rows keep the types chosen for the earlier values; the flag enables the button that
    // chooses them anew.
    ZmenaPB = true;
}

// --- Leaving

void TFVentilatorKV::done(int AResult)
{
    // OK needs a type. Without one the base method is not called, so the form stays open after the
    // message, while Cancel passes through in any case.
    if (AResult == mrOk && Ventilator.TypID.isEmpty()) {
        TUserInterface::Get().MessageMovieDlg(
            GetLangText("TextNeniVybranZadnyTypVentilatoru", "Není vybrán žádný typ ventilátoru"), mtError,
            mbCancel);
        return;
    }
    Tqrv_Form::done(AResult);
}

// Edits a copy and writes it back only after OK, so the caller's fan is unchanged when the result
// is false.
bool EditujVentilatorKV(TVentilatorKV &AVentilator)
{
    // Declared before the form, which refers to it, and therefore destroyed after it. The copy
    // gets the same owner as the original.
    const auto Kopie = CreateCopy(&AVentilator, AVentilator.Owner);
    const auto F = Tqrv_Form::Create<TFVentilatorKV>(*Kopie);
    LoadWindowSize(*F, *Kontext().IniWin, Sekce);
    const int Vysledek = F->ShowModal();
    // The size and the filter are saved before the result is tested, so they are remembered after
    // Cancel too. The filter saved is the one set at closing, even if the constructor or the
    // button changed it.
    SaveWindowSize(*F, *Kontext().IniWin, Sekce);
    Kontext().IniWin->WriteBool(Sekce, KlicZobrazitVse,
                                F->RadioZobrazitVentilatory->GetTagRadioItemIndex() == 1);
    if (Vysledek != mrOk)
        return false;
    AVentilator.Assign(Kopie.get());
    return true;
}
