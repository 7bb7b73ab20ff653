/*
 * Builds a panel of three columns once and afterwards only changes its texts, marks and
 * visibility: what the device is at the left, supply and exhaust in the middle, the ErP rating at
 * the right. The constructor creates the widgets, and NovaVetev records those of a branch in two
 * lists. NastavPanelPracovniBod goes through these lists to decide what shows, then passes the
 * figures on to NastavVetev and NastavErP. The edits are output only, so nothing flows back to the
 * device.
 */
#include "FramePracovniBod.h"

#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_MathUtils.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"
#include "Zarizeni.h"

static Tqrv_vcl_Label *NovyPopisek(const QString &AName, const QString &ACaption)
{
    auto *Label = new Tqrv_vcl_Label(ACaption);
    Label->setObjectName(AName);
    return Label;
}

// What is hidden leaves its place free.
static void NechMisto(QWidget &AControl)
{
    // sizePolicy() returns a copy, so the changed policy has to be set back.
    QSizePolicy Policy = AControl.sizePolicy();
    Policy.setRetainSizeWhenHidden(true);
    AControl.setSizePolicy(Policy);
}

TFramePracovniBod::TFramePracovniBod()
{
    Okno->setHorizontalSpacing(24);
    auto *Radky = new TRadky;
    Radky->Pridej(EditKonstrukcePozice, "EditKonstrukcePozice", "Pozice");
    Radky->Pridej(EditKonstrukceVelikost, "EditKonstrukceVelikost", "Velikost");
    Radky->Pridej(EditHmotnost, "EditHmotnost", "Hmotnost", "kg");
    Radky->setColumnMinimumWidth(1, 150);
    EditHmotnost->SetEditAlign(Tqrv_EditAlign::_alignRight);
    Okno->addLayout(Radky, 0, 0, Qt::AlignTop);
    SestavVetve();

    PanelPracovniBodErP = new QWidget;
    PanelPracovniBodErP->setObjectName("PanelPracovniBodErP");
    Radky = new TRadky(PanelPracovniBodErP);
    Radky->setContentsMargins(0, 0, 0, 0);
    Radky->Pridej(EditPracovniBodErP_Pozadovane, "EditPracovniBodErP_Pozadovane", "Požadované ErP");
    Radky->Pridej(EditPracovniBodErP_Skutecne, "EditPracovniBodErP_Skutecne", "Dosažené ErP");
    LabelErP_Hlaseni = NovyPopisek("LabelErP_Hlaseni", "Jednotka nesplňuje požadované ErP !");
    SetColor(LabelErP_Hlaseni, QPalette::WindowText, clRed);
    NechMisto(*LabelErP_Hlaseni);
    // rowCount() is the first row below those already added, and the span of -1 reaches to the
    // last column.
    Radky->addWidget(LabelErP_Hlaseni, Radky->rowCount(), 0, 1, -1);
    NechMisto(*PanelPracovniBodErP);
    Okno->addWidget(PanelPracovniBodErP, 0, 2, Qt::AlignTop);
    // The empty column 3 takes the spare width, so the three parts keep together at the left.
    Okno->setColumnStretch(3, 1);
    // Comes last, because findChildren finds only edits that are already in the panel. The cast to
    // a reference throws on a QLineEdit of another class.
    for (QLineEdit *Edit : findChildren<QLineEdit *>())
        dynamic_cast<Tqrv_vcl_Edit &>(*Edit).SetReadOnly(true);
}

void TFramePracovniBod::SestavVetve()
{
    // Column 0 names the branch. Each quantity then takes two columns, the edit and its unit, so
    // the headings start at 1, 3 and 5 and span two.
    auto *Mrizka = new QGridLayout;
    Mrizka->setHorizontalSpacing(6);
    Mrizka->setVerticalSpacing(4);
    Mrizka->addWidget(NovyPopisek("LabelPrutokVzduchu", "Průtok vzduchu"), 0, 1, 1, 2);
    Mrizka->addWidget(NovyPopisek("LabelVystupniTlak", "Výstupní tlak"), 0, 3, 1, 2);
    LabelPrurezovaRychlost = NovyPopisek("LabelPrurezovaRychlost", "Průřezová rychlost");
    NechMisto(*LabelPrurezovaRychlost);
    Mrizka->addWidget(LabelPrurezovaRychlost, 0, 5, 1, 2);
    Mrizka->addWidget(NovyPopisek("LabelPrivod", "Přívod"), 1, 0);
    Mrizka->addWidget(NovyPopisek("LabelOdvod", "Odvod"), 2, 0);
    Privod = NovaVetev(*Mrizka, 1, "Privod", "přívod není osazen");
    Odvod = NovaVetev(*Mrizka, 2, "Odvod", "odvod není osazen");
    Okno->addLayout(Mrizka, 0, 1, Qt::AlignTop);
}

TFramePracovniBod::TVetev TFramePracovniBod::NovaVetev(QGridLayout &AMrizka, int ARadek, const QString &AID,
                                                       const QString &ANeni)
{
    // The pointers have to start as null: Pridej recognises the velocity by comparing AEdit with
    // EditPrurezovaRychlost, which must not match while the two edits before it are added.
    TVetev Vetev = {};
    int Sloupec = 1;
    const auto Pridej = [&](Tqrv_vcl_Edit *&AEdit, const QString &AName, const QString &AJednotka) {
        AEdit = new Tqrv_vcl_Edit;
        AEdit->setObjectName("Edit" + AName + AID);
        AMrizka.setColumnMinimumWidth(Sloupec, 70);
        // This replaces the whole policy, so NechMisto has to come after it, or the place would
        // not be kept. An ignored width asks for no room, which leaves the minimum of 70 to the
        // column.
        AEdit->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed); // as wide as the column
        AEdit->SetEditAlign(Tqrv_EditAlign::_alignRight);
        AEdit->EditNumberThousendSeperator = " ";
        Tqrv_vcl_Label *Jednotka = NovyPopisek("Label" + AName + AID + "Jednotka", AJednotka);
        Jednotka->setContentsMargins(4, 0, 4, 0);
        for (QWidget *Control : std::initializer_list<QWidget *>{AEdit, Jednotka}) {
            NechMisto(*Control);
            AMrizka.addWidget(Control, ARadek, Sloupec++);
            Vetev.Osazena += Control;
            if (AEdit == Vetev.EditPrurezovaRychlost)
                Vetev.Rychlost += Control;
        }
    };
    Pridej(Vetev.EditPrutok, "Prutok", "m³/h");
    Pridej(Vetev.EditVystupniTlak, "VystupniTlak", "Pa");
    Pridej(Vetev.EditPrurezovaRychlost, "PrurezovaRychlost", "m/s");
    Vetev.EditPrurezovaRychlost->EditPrecision = 1;
    // The notice lies over the same cells as the edits. Three pairs have moved Sloupec from 1 to
    // 7, so it spans 6 columns, 1 to 6.
    AMrizka.addWidget(Vetev.PanelPracovniBodNeni = NovyPopisek("LabelPracovniBod" + AID + "Neni", ANeni),
                      ARadek, 1, 1, Sloupec - 1);
    return Vetev;
}

void TFramePracovniBod::NastavPanelPracovniBod(TZarizeni &AZarizeni)
{
    EditKonstrukcePozice->SetText(AZarizeni.PoziceVProjektu);
    EditKonstrukceVelikost->SetText(AZarizeni.DejOznaceni({}));
    EditHmotnost->SetValueFloat(AZarizeni.Hmotnost);
    const bool Rychlost = !JeRadaVentilatoru(AZarizeni.Rada);
    LabelPrurezovaRychlost->setVisible(Rychlost);
    // A widget shows when the device has the branch and, if it belongs to the velocity, when the
    // device is no fan. The values are set even for a hidden branch.
    const auto Nastav = [&](const TVetev &AVetev, bool AOsazena, const TPracovniBodJednotka &ABod) {
        for (QWidget *Control : AVetev.Osazena)
            Control->setVisible(AOsazena && (Rychlost || !AVetev.Rychlost.contains(Control)));
        AVetev.PanelPracovniBodNeni->setVisible(!AOsazena);
        NastavVetev(AVetev, ABod);
    };
    // Only a pure exhaust device lacks the supply, and only a pure supply device the exhaust; any
    // other kind shows both. Both working points are dereferenced in each case, so neither may be
    // null.
    Nastav(Privod, AZarizeni.DruhZarizeni != _druhZarizeniOdvod, *AZarizeni.PracovniBodZimniPrivod);
    Nastav(Odvod, AZarizeni.DruhZarizeni != _druhZarizeniPrivod, *AZarizeni.PracovniBodZimniOdvod);
    NastavErP(AZarizeni);
}

void TFramePracovniBod::NastavVetev(const TVetev &AVetev, const TPracovniBodJednotka &ABod)
{
    // Without a flow above 0 the edit shows the required one, unmarked. With 0 and 2500 required
    // it shows 2500.
    const bool MaPrutok = ABod.PrutokVzduchu > 0;
    AVetev.EditPrutok->SetValueFloat(MaPrutok ? ABod.PrutokVzduchu : ABod.PozadovanyPrutokVzduchu);
    NastavBarvuEditu(*AVetev.EditPrutok, MaPrutok && !ABod.PrutokVyhovuje());
    // Rounded for display only: 247 shows as 250, while TlakVyhovuje judges the working point
    // itself.
    AVetev.EditVystupniTlak->SetValueFloat(RoundToMultiple(ABod.VystupniTlak, {.Step = 10}));
    NastavBarvuEditu(*AVetev.EditVystupniTlak, !ABod.TlakVyhovuje());
    AVetev.EditPrurezovaRychlost->SetValueFloat(ABod.PrurezovaRychlost);
}

void TFramePracovniBod::NastavErP(const TZarizeni &AZarizeni)
{
    const TCertifikaceEcodesign &Ecodesign = *AZarizeni.CertifikaceEcodesignParametry;
    const int Pozadovane = AZarizeni.CertifikaceEcodesignPozadovane;
    // A requirement of 0 hides the whole panel, and the message in it too, whatever is set below.
    PanelPracovniBodErP->setVisible(Pozadovane > 0);
    EditPracovniBodErP_Pozadovane->SetText(DejTextHodnoceniErP(Pozadovane));
    EditPracovniBodErP_Skutecne->SetText(DejTextHodnoceniErP(Ecodesign.Hodnoceni));
    const bool Podleha = Ecodesign.PodlehaEcodesignu();
    // Two cases raise the message: the device is not subject to Ecodesign, or its rating is lower
    // than required, such as 1 against 2. An equal rating is enough.
    LabelErP_Hlaseni->setVisible(!Podleha || Ecodesign.Hodnoceni < Pozadovane);
    LabelErP_Hlaseni->SetCaption(
        Podleha
            ? GetSecondaryLangText("Jednotka_Nesplnuje_Pozadovane_ErP", "Jednotka nesplňuje požadované ErP !")
            : GetSecondaryLangText("TextZarizeni_Nepodleha_Ecodesign", "Zařízení nepodléhá Ecodesignu"));
}
