/*
 * Lets the user choose the product line and size of a unit, of its fan, or of both, and changes
 * the caller's objects after confirmation. The window works on copies: NastavRadu() fills the list
 * with one candidate per size of the line, rates each by its air velocity and selects a row. OK
 * runs through done() into PouzijVelikost(), which tries the size on a further copy and can refuse
 * to close. SeznamZarizeni and IndexyVhodnosti run in parallel and have to change together.
 * VyberVelikostZarizeni() finally assigns the result back.
 */
#include "_ZarizeniVelikost.h"

#include "Cursor.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "Rady.h"
#include "UpravyKomor.h"

#include <QHBoxLayout>
#include <QKeyEvent>

// A unit counts as new when its line may be changed or when it has no size yet, that is size 0.
// Such a unit cannot be confirmed without an offered size, see NastavRadu().
TFZarizeniVelikost::TFZarizeniVelikost(const TVyberVelikosti &AVyber)
    : Rada(AVyber.Rada),
      KontrolovatPrutokTlak(AVyber.KontrolovatPrutokTlak),
      NovaJednotka(AVyber.Jednotka && (AVyber.ZmenitRadu || AVyber.Jednotka->Velikost == 0))
{
    if (AVyber.Jednotka)
        Jednotka = CreateCopy(AVyber.Jednotka, AVyber.Jednotka->Owner);
    if (AVyber.Ventilator)
        Ventilator = CreateCopy(AVyber.Ventilator, AVyber.Ventilator->Owner);
    setWindowTitle("Velikost jednotky");
    Okno->setVerticalSpacing(10);
    SestavRady(AVyber);
    SestavVelikosti();
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // Needs the buttons, as it enables ButOK. It also shows or hides the size panel, which decides
    // where the focus goes below.
    NastavRadu();
    (PanelVelikost->isHidden() ? static_cast<QWidget *>(ButOK) : GridZarizeni)->setFocus();
}

// --- The product line

void TFZarizeniVelikost::SestavRady(const TVyberVelikosti &AVyber)
{
    PanelRada = new Tqrv_vcl_Panel;
    PanelRada->setObjectName("PanelRada");
    auto *Radky = new QVBoxLayout(PanelRada);
    Radky->setContentsMargins(0, 0, 0, 0);
    Radky->setSpacing(4);
    const auto Pridej = [&](Tqrv_vcl_RadioButton *&ARadio, const char *AName, const QString &ACaption,
                            int ARada) {
        ARadio = new Tqrv_vcl_RadioButton;
        ARadio->setObjectName(AName);
        ARadio->setText(ACaption);
        const bool Ventilatory = JeRadaVentilatoru(ARada);
        // A line can be picked just when there is an object to carry it: the fan for fan lines,
        // the unit for the others. RadioRadaJednotky() relies on this when it dereferences one of
        // them.
        ARadio->setEnabled(AVyber.ZmenitRadu && (Ventilatory ? bool(Ventilator) : bool(Jednotka)));
        // The fan lines share one button, so it is checked for any of them. Rada keeps the exact
        // line until the user clicks, and then becomes _radaKVS.
        ARadio->setChecked(ARada == Rada || (Ventilatory && JeRadaVentilatoru(Rada)));
        // ARada is captured by value, because the handler runs after this method has returned.
        ARadio->OnUserClick = [=, this] { RadioRadaJednotky(ARada); };
        Radky->addWidget(ARadio);
    };
    Pridej(RadioKVS_KVT, "RadioKVS_KVT", "&KVS, KVS - PR, KVT - radiální ventilátory", _radaKVS);
    Pridej(RadioFENKO, "RadioFENKO", "&FENKO - stavebnicový větrací a klimatizační systém", _radaFENKO);
    Pridej(RadioDAVLA, "RadioDAVLA", "&DAVLA - sestavné klimatizační jednotky - ploché", _radaDAVLA);
    Pridej(RadioGURAN, "RadioGURAN", "&GURAN - sestavné klimatizační jednotky", _radaGURAN);
    Pridej(RadioBrimo, "RadioBrimo", "&BRIMO - nová řada jednotek", _radaBRIMO);
    Okno->addWidget(PanelRada, 0, 0);
}

void TFZarizeniVelikost::RadioRadaJednotky(int ARada)
{
    // The line goes into the copy as well, since DejKandidata() makes the candidates from it.
    if (JeRadaVentilatoru(ARada))
        Ventilator->Rada = ARada;
    else
        Jednotka->Rada = ARada;
    Rada = ARada;
    NastavRadu();
}

void TFZarizeniVelikost::NastavRadu()
{
    // The order matters: the candidate is picked from the new list, and the grid is reloaded after
    // that.
    NaplnSeznamVelikosti();
    VyberKandidata();
    GridZarizeni->ReLoad(); // goes to that one
    NastavPolohuNaVysku();
    PanelVelikost->setVisible(!JeRadaVentilatoru(Rada));
    const bool Zadna = Jednotka && SeznamZarizeni.Count() == 0;
    LabelZadnaVelikost->setVisible(Zadna);
    // With no size offered, a new unit cannot be confirmed. A unit that already has a size can:
    // PouzijVelikost() then finds no candidate and leaves it as it is. Fan lines have an empty
    // list by nature and do not block OK.
    ButOK->setEnabled(!Zadna || !NovaJednotka || JeRadaVentilatoru(Rada));
}

// --- Its sizes

void TFZarizeniVelikost::SestavVelikosti()
{
    PanelVelikost = new QWidget;
    PanelVelikost->setObjectName("PanelVelikost");
    auto *Radky = new QVBoxLayout(PanelVelikost);
    Radky->setContentsMargins(0, 0, 0, 0);
    SestavLegendu(*Radky);

    enum { Vlevo, Uprostred, Vpravo };
    ViewZarizeni.InsertField("KLAVESA", "", 5, Vlevo);
    ViewZarizeni.InsertField("VELIKOST", "$(TextVelikost)", 20, Vlevo);
    // A unit for exhaust alone gets no supply column, and the next condition does the reverse.
    // Without a unit both are inserted, though the panel then serves no purpose but to exist.
    if (!Jednotka || Jednotka->DruhZarizeni != _druhZarizeniOdvod)
        ViewZarizeni.InsertField("PRUREZOVA_RYCHLOST_PRIVOD", "$(TextPrivod)", 20, Vpravo);
    if (!Jednotka || Jednotka->DruhZarizeni != _druhZarizeniPrivod)
        ViewZarizeni.InsertField("PRUREZOVA_RYCHLOST_ODVOD", "$(TextOdvod)", 20, Vpravo);
    // Takes its fields from the view, so they have to be inserted there first.
    DataZarizeni.InsertDirectFields(ViewZarizeni.GetFields().Lines());
    DataZarizeni.OnGetFieldValueFromList = [](const Tqrv_DataListPlace &AMisto, QString &AHodnota) {
        const auto *Kandidat = dynamic_cast<TJednotka *>(AMisto.ListItem);
        if (!Kandidat)
            return;
        // The row number is also the key that picks the row in KeyDown(), which works for rows 1
        // to 9.
        if (AMisto.FieldName == "KLAVESA")
            AHodnota = QString::number(AMisto.RecordNumber);
        else if (AMisto.FieldName == "VELIKOST")
            AHodnota = Kandidat->DejOznaceni({.VelikostVzdy = true});
        else
            AHodnota = Kandidat->DejHodnotu(AMisto.FieldName);
    };
    DataZarizeni.SetList(&SeznamZarizeni);
    ViewZarizeni.Data = &DataZarizeni;

    Radky->addWidget(GridZarizeni = new Tqrv_GridData);
    GridZarizeni->setObjectName("GridZarizeni");
    GridZarizeni->SetView(&ViewZarizeni);
    GridZarizeni->setMinimumSize(440, 250);
    GridZarizeni->OnDblClick = [this] { ButOK->click(); };
    GridZarizeni->OnCellProperties = [this](int, int ARadek, bool, TFont &AFont, TColor &ABarva,
                                            Tqrv_MyAlign &) {
        // Grid rows count from 1 and the ratings from 0, so row 3 takes its colour from index 2.
        // Row 0 and rows without a rating keep their look.
        if (ARadek < 1 || ARadek > int(IndexyVhodnosti.size()))
            return;
        AFont.Color = clBlack;
        AFont.Style = ARadek == GridZarizeni->GetRow() ? fsBold : TFontStyles();
        ABarva = DejBarvu(IndexyVhodnosti[ARadek - 1]);
    };

    LabelZadnaVelikost = new Tqrv_vcl_Label("Požadovaný průtok vzduchu nezajistí žádná velikost této řady.");
    LabelZadnaVelikost->setObjectName("LabelZadnaVelikost");
    SetColor(LabelZadnaVelikost, QPalette::WindowText, clRed);
    Radky->addWidget(LabelZadnaVelikost);
    CheckPolohaNaVysku = new Tqrv_vcl_CheckBox;
    CheckPolohaNaVysku->setObjectName("CheckPolohaNaVysku");
    CheckPolohaNaVysku->setText("&poloha na výšku");
    Radky->addWidget(CheckPolohaNaVysku);
    Okno->addWidget(PanelVelikost, 1, 0);
}

TColor TFZarizeniVelikost::DejBarvu(TVhodnost AVhodnost)
{
    // Rows and legend both take their colours from here, so they cannot drift apart. Whatever is
    // neither unsuitable nor recommended comes out green.
    return AVhodnost == vhNevyhovujici ? clRed
           : AVhodnost == vhDoporucena ? RGB(224, 224, 224)
                                       : RGB(0, 255, 0);
}

void TFZarizeniVelikost::SestavLegendu(QBoxLayout &APanel)
{
    auto *Legenda = new QHBoxLayout;
    const auto Pridej = [&](const QString &AName, TVhodnost AVhodnost, const QString &ACaption) {
        auto *Barva = new QWidget;
        Barva->setObjectName("Shape" + AName);
        Barva->setFixedSize(16, 16);
        Barva->setAutoFillBackground(true);
        SetColor(Barva, QPalette::Window, DejBarvu(AVhodnost));
        auto *Label = new Tqrv_vcl_Label(ACaption);
        Label->setObjectName("Label" + AName);
        Legenda->addWidget(Barva);
        Legenda->addWidget(Label);
        Legenda->addSpacing(10);
    };
    Pridej("Nevyhovujici", vhNevyhovujici, "nevyhovující velikosti");
    Pridej("Doporucene", vhDoporucena, "doporučené velikosti");
    Pridej("Predimenzovane", vhPredimenzovana, "předimenzované velikosti");
    Legenda->addStretch();
    APanel.addLayout(Legenda);
}

void TFZarizeniVelikost::NaplnSeznamVelikosti()
{
    const THourglass Hourglass;
    SeznamZarizeni.Clear();
    IndexyVhodnosti.clear();
    // Leaves both lists empty, on which VyberKandidata() and KeyDown() rely when there is no unit.
    if (!Jednotka || JeRadaVentilatoru(Rada))
        return;
    for (const int Velikost : DejSeznamVelikosti(Rada))
        if (auto Kandidat = DejKandidata(Velikost)) {
            // Rated before the move, which leaves Kandidat empty. A size that gives no candidate
            // is skipped in both lists, so their indexes stay equal.
            IndexyVhodnosti.push_back(UrciVhodnostVelikosti(*Kandidat));
            SeznamZarizeni.Add(std::move(Kandidat));
        }
}

std::unique_ptr<TJednotka> TFZarizeniVelikost::DejKandidata(int AVelikost) const
{
    // A full copy for each size, so trying one out does not touch the unit being edited.
    auto Kandidat = CreateCopy(Jednotka.get(), Jednotka->Owner);
    Kandidat->Velikost = AVelikost;
    for (const bool JePrivod : {true, false}) {
        TPracovniBodJednotka &Bod = *Kandidat->DejPracovniBod(JePrivod, /*ALetni=*/false);
        // The velocity is to be judged at the required flow, so this has to be set before the
        // calculation below.
        Bod.PrutokVzduchu = Bod.PozadovanyPrutokVzduchu;
        const bool MaVetev = Kandidat->DruhZarizeni != (JePrivod ? _druhZarizeniOdvod : _druhZarizeniPrivod);
        // Just a branch the unit has can rule a size out. With a maximum of 4500, a required flow
        // of 5000 drops the size, while exactly 4500 keeps it.
        if (MaVetev && Bod.PozadovanyPrutokVzduchu > Kandidat->DejMaximalniPrutok())
            return nullptr;
    }
    Kandidat->SpoctiRozmery(); // the cross-section of that size
    Kandidat->SpoctiPrurezovouRychlost();
    return Kandidat;
}

TFZarizeniVelikost::TVhodnost TFZarizeniVelikost::UrciVhodnostVelikosti(const TJednotka &AKandidat,
                                                                        bool APrivod)
{
    // A supply unit has no exhaust to rate and the other way round; this value then counts neither
    // for nor against the size.
    if (AKandidat.DruhZarizeni == (APrivod ? _druhZarizeniOdvod : _druhZarizeniPrivod))
        return vhNeniVetev;
    const double Rychlost = AKandidat.DejPracovniBod(APrivod, /*ALetni=*/false)->PrurezovaRychlost;
    const TTabulkaHodnot &Rozmery = *Kontext().Rozmery;
    // Both limits themselves are still recommended. With limits of 2 and 3, for example, 3.1 is
    // unsuitable, 2 and 3 are recommended and 1.9 is oversized.
    if (Rychlost > Rozmery.GetValueFloat("PRUREZ_RYCHLOST_MAX", AKandidat.VelikostID()))
        return vhNevyhovujici;
    return Rychlost < Rozmery.GetValueFloat("PRUREZ_RYCHLOST_MIN", AKandidat.VelikostID()) ? vhPredimenzovana
                                                                                           : vhDoporucena;
}

TFZarizeniVelikost::TVhodnost TFZarizeniVelikost::UrciVhodnostVelikosti(const TJednotka &AKandidat)
{
    const TVhodnost Privod = UrciVhodnostVelikosti(AKandidat, true);
    const TVhodnost Odvod = UrciVhodnostVelikosti(AKandidat, false);
    // One unsuitable branch spoils the size, and otherwise one recommended branch is enough.
    // Supply recommended with exhaust oversized gives recommended; supply oversized with no
    // exhaust gives oversized.
    if (Privod == vhNevyhovujici || Odvod == vhNevyhovujici)
        return vhNevyhovujici;
    return Privod == vhDoporucena || Odvod == vhDoporucena ? vhDoporucena : vhPredimenzovana;
}

// The present size. When it is not offered, the first recommended one, then the smallest oversized one; when
// all are too small, the largest.
void TFZarizeniVelikost::VyberKandidata()
{
    int Radek = 0;
    // Jednotka may be null here, but the list is then empty and the loop does not reach it; record
    // 0 is set.
    for (int I = 0; I < SeznamZarizeni.Count(); ++I)
        if (SeznamZarizeni.GetObjectAt<TJednotka>(I)->Velikost == Jednotka->Velikost)
            Radek = I + 1;
    if (!Radek) {
        // Each later hit overrides the one before, so the recommended sizes are looked up last.
        // For the ratings unsuitable, recommended, oversized, oversized, Radek goes from 4 to 3
        // and ends at 2.
        Radek = SeznamZarizeni.Count();
        for (const TVhodnost Vhodnost : {vhPredimenzovana, vhDoporucena})
            if (const auto I = std::find(IndexyVhodnosti.begin(), IndexyVhodnosti.end(), Vhodnost);
                I != IndexyVhodnosti.end())
                Radek = int(I - IndexyVhodnosti.begin()) + 1;
    }
    DataZarizeni.SetActiveRecord(Radek);
}

void TFZarizeniVelikost::NastavPolohuNaVysku()
{
    if (!Jednotka || JeRadaVentilatoru(Rada))
        return;
    // The upright position exists for _radaFENKO alone; for another line of units the box is
    // cleared, and confirming takes that state over into the unit.
    CheckPolohaNaVysku->setChecked(Rada == _radaFENKO && Jednotka->JednotkaOtocena_X90);
    CheckPolohaNaVysku->setEnabled(Rada == _radaFENKO && Jednotka->LzeNatocit_X90());
}

// --- Confirming

bool TFZarizeniVelikost::KeyDown(QKeyEvent &AEvent)
{
    const bool JeNumericka = AEvent.modifiers() & Qt::KeypadModifier;
    // The digit itself is the row: '3' - '0' is 3. Other keys fall outside 1 to 9, and a modifier
    // other than the keypad's leaves the key unused.
    const int Radek = (JeNumericka ? AEvent.key() : GetKeyCode(AEvent)) - '0';
    if ((AEvent.modifiers() & ~Qt::KeypadModifier) || Radek < 1 || Radek > 9 ||
        Radek > SeznamZarizeni.Count())
        return false;
    DataZarizeni.SetActiveRecord(Radek);
    // The row is set in the grid too, since the bold type follows GetRow(). The click then
    // confirms at once, with the same checks as the mouse.
    GridZarizeni->SetRow(Radek);
    ButOK->click();
    return true;
}

void TFZarizeniVelikost::done(int AResult)
{
    // A refused size keeps the window open. Other results close it without any check.
    if (AResult != mrOk || PouzijVelikost())
        Tqrv_Form::done(AResult);
}

bool TFZarizeniVelikost::PouzijVelikost()
{
    // No candidate is active for a fan line or when no size is offered. There is no size to switch
    // to then, and closing is allowed.
    const auto *Kandidat = DataZarizeni.GetActiveObject<TJednotka>();
    if (!Kandidat)
        return true;
    // Another copy: who does not confirm the size chooses again for the unit as it was.
    auto Zmenena = CreateCopy(Jednotka.get(), Jednotka->Owner);
    {
        const THourglass Hourglass;
        Zmenena->PrepniNaVelikost(Kandidat->Velikost);
    }
    // The chambers are checked on the switched copy, before the user is asked about flow and
    // pressure; a size that cannot be made needs no question.
    if (QStringList Hlaseni; !Zmenena->ZkontrolujTypyKomorPoZmene(&Hlaseni)) {
        ZobrazNevyrabeneKomory(GetLangText("TextTutoZmenuNelzeProvest", "Tuto změnu nelze provést."),
                               Hlaseni);
        return false;
    }
    if (!PotvrditVelikost(*Zmenena))
        return false;
    // Past the last possible refusal: up to here neither the fan nor the unit of the window has
    // changed.
    if (Ventilator)
        Ventilator->PrepniNaVelikost(Kandidat->Velikost);
    Jednotka = std::move(Zmenena);
    return true;
}

bool TFZarizeniVelikost::PotvrditVelikost(const TJednotka &AZmenena) const
{
    if (!KontrolovatPrutokTlak)
        return true;
    const QString Text = DejTextNevyhovujicihoBodu(AZmenena);
    if (Text.isEmpty())
        return true;
    TUserInterface &UI = TUserInterface::Get();
    // The list is not empty here, as the caller has an active candidate from it. Its last entry is
    // taken for the largest size.
    const auto *Nejvetsi = SeznamZarizeni.GetObjectAt<TJednotka>(SeznamZarizeni.Count() - 1);
    // No larger size could help, so the user is told and the size is accepted without a question.
    if (AZmenena.Velikost == Nejvetsi->Velikost) {
        UI.MessageMovieDlg(Text, mtError, mbCancel);
        return true;
    }
    const QString Dotaz = GetLangText("TextChcetePrestoZvolitTutoVelikostJednotky",
                                      "Chcete přesto zvolit tuto velikost jednotky?");
    return UI.MessageMovieDlg(Text + "\r" + Dotaz, mtConfirmation, mbYes + mbNo) == mrYes;
}

// An empty text means that the unit meets both requirements. Flow is tested before pressure, so a
// unit failing in both is reported for its flow.
QString DejTextNevyhovujicihoBodu(const TJednotka &AJednotka)
{
    // Takes the test as a pointer to a member function and applies it to both seasons of each
    // branch with a fan chamber, at most four working points. A branch without a fan is not
    // tested.
    const auto Vyhovuje = [&](bool (TPracovniBodJednotka::*AZkouska)() const) {
        for (const bool JePrivod : {true, false})
            if (AJednotka.DejKomoruPodleDruhu(_deVentilator, JePrivod))
                for (const bool Letni : {false, true})
                    if (!(AJednotka.DejPracovniBod(JePrivod, Letni)->*AZkouska)())
                        return false;
        return true;
    };
    if (!Vyhovuje(&TPracovniBodJednotka::PrutokVyhovuje))
        return GetLangText("TextTatoJednotkaNeniSchopnaZajistitPozadovanyPrutokVzduchu",
                           "Tato jednotka není schopna zajistit požadovaný průtok vzduchu.");
    if (!Vyhovuje(&TPracovniBodJednotka::TlakVyhovuje))
        return GetLangText("TextTatoJednotkaNeniSchopnaZajistitPozadovanyVystupniTlak",
                           "Tato jednotka není schopna zajistit požadovaný výstupní tlak.");
    return {};
}

bool VyberVelikostZarizeni(TVyberVelikosti &AVyber)
{
    // With neither a unit nor a fan there is nothing to size, and the window is not created.
    if (!AVyber.Jednotka && !AVyber.Ventilator)
        return false;
    const auto F = Tqrv_Form::Create<TFZarizeniVelikost>(AVyber);
    if (F->ShowModal() != mrOk)
        return false;
    const THourglass Hourglass;
    AVyber.Rada = F->Rada;
    if (TJednotka *Jednotka = AVyber.Jednotka) {
        // Remembered before Assign() overwrites it. The window has calculated its copy without
        // regard to the check box, so a changed position needs a new calculation.
        const bool Otocena = Jednotka->JednotkaOtocena_X90;
        Jednotka->Assign(F->Jednotka.get());
        Jednotka->JednotkaOtocena_X90 = F->CheckPolohaNaVysku->isChecked();
        if (Jednotka->JednotkaOtocena_X90 != Otocena) {
            Jednotka->ProjdiRozmery();
            Jednotka->ProvedVypocty(); // places the chambers anew
        }
        Jednotka->SpoctiRozmery();
    }
    // The window holds a copy of the fan exactly when the caller has passed one, so this test
    // covers both pointers.
    if (AVyber.Ventilator)
        AVyber.Ventilator->Assign(F->Ventilator.get());
    return true;
}
