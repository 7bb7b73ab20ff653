/*
 * Builds the window of a free-space chamber and a second window for a single one of its faces. The
 * main window lists all six faces with a short description; a face's button opens the second
 * window, and after it is accepted the service side is checked and the production code made anew.
 * Both windows edit through Komora and refresh in NastavParametry. Mixing data are held apart in
 * Smesovani and reach the unit only through Potvrd, while done refuses OK as long as Komora
 * reports an error.
 */
#include "_Kom_010_VolnyProstor.h"

#include "_ElementParametryDoSpecifikace.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "OvladaceKomor.h"
#include "qrv_CAD_D.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

TFKomoraVolnyProstor::TFKomoraVolnyProstor()
{
    setWindowTitle("Volný prostor");

    ImageNakresSten = new TCAD_D;
    ImageNakresSten->setObjectName("ImageNakresSten");
    ImageNakresSten->setFixedSize(330, 240);
    ImageNakresSten->SetPohled(Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    ImageNakresSten->SetAutomatickeMeritko(true);
    ImageNakresSten->SetSirkaOkraje(8);
    // The look starts from its defaults, and only the background, the view name and the text
    // colours are changed before it is handed over as a whole.
    TNakresVzhled Vzhled;
    Vzhled.BarvaPodklad = clWhite;
    Vzhled.NazevPohleduZobrazovat = false;
    Vzhled.FontTextu.Color = Vzhled.FontKot.Color = clBlack;
    ImageNakresSten->SetVzhled(Vzhled);
    ImageNakresSten->LoadFromDXFFile(Kontext().PicturePath + "GURAN_vysvetlivky.dxf");
    Vlevo->addWidget(ImageNakresSten);

    auto *Radky = new TRadky;
    Radky->Pridej(ComboDelka, "ComboDelka", "Délka", "mm");
    Radky->Pridej(ComboMistoPrivoduEnergie, "ComboMistoPrivoduEnergie", "Strana přívodu energie");
    Radky->Pridej(ComboStranaObsluhy, "ComboStranaObsluhy", "Strana obsluhy");
    Vlevo->addLayout(Radky);
    PridejFrame(FrameNastaveniVzduchu, Vlevo);
    FrameNastaveniVzduchu->SkryjSmerVzduchu();
    FrameNastaveniVzduchu->SkryjStranuObsluhy();
    PridejFrame(FrameKompaktVertikalni, Vlevo);

    auto *Steny = new QGridLayout;
    Steny->setHorizontalSpacing(8);
    // The numbers in the captions are those used in the drawing above, so a caption and the
    // drawing must change together.
    PridejStranu(*Steny, _stL, "L", "1 - levá strana");
    PridejStranu(*Steny, _stP, "P", "2 - pravá strana");
    PridejStranu(*Steny, _stKS, "KS", "3 - přední strana");
    PridejStranu(*Steny, _stOS, "OS", "4 - zadní strana");
    PridejStranu(*Steny, _stH, "H", "5 - horní strana");
    PridejStranu(*Steny, _stD, "D", "6 - spodní strana");
    Vpravo->addLayout(Steny);
    auto *Okna = new TRadky;
    Okna->Pridej(ButSmesovani, "ButSmesovani", "Směšování");
    Okna->Pridej(ButParametryDoSpecifikace, "ButParametryDoSpecifikace", "Parametry do specifikace");
    Vpravo->addLayout(Okna);

    auto *Dole = new TRadky;
    // The production code is worked out by Komora and only displayed here, hence the read-only
    // field.
    NastavJenKeCteni(*Dole->Pridej(EditVyrobniKod, "EditVyrobniKod", "Výrobní kód"));
    // The stretch goes to the second column, so the code field takes the spare width and its label
    // stays narrow.
    Dole->setColumnStretch(0, 0);
    Dole->setColumnStretch(1, 1);
    Dole->setColumnMinimumWidth(2, 0);
    Okno->addLayout(Dole, 2, 0);

    ComboDelka->OnUserClick = [this] {
        // The string index of a length is a type ID, not a number of millimetres; see
        // NastavComboDelka.
        Uprav([&] { Komora->ZmenDelku(ComboDelka->GetStringIndexedItemIndex()); });
    };
    ComboMistoPrivoduEnergie->OnUserClick = [this] {
        Uprav([&] {
            Komora->ZmenMistoPrivoduEnergie(TMistoPripojeni(ComboMistoPrivoduEnergie->GetIndexedItemIndex()));
        });
    };
    ComboStranaObsluhy->OnUserClick = [this] {
        Uprav([&] { Komora->ZmenStranuObsluhy(TMistoPripojeni(ComboStranaObsluhy->GetIndexedItemIndex())); });
    };
    ButSmesovani->OnClick = [this] {
        // The mixing is read from the unit on the first click only. Later clicks reopen the kept
        // copy, so what was entered before is still there.
        if (!Smesovani)
            Smesovani = DejSmesovani(*Jednotka);
        EditujSmesovani(*Smesovani);
    };
    ButParametryDoSpecifikace->OnClick = [this] { EditujParametryDoSpecifikace(Komora); };
}

void TFKomoraVolnyProstor::PridejStranu(QGridLayout &ARadky, TMistoPripojeni AMisto, const QString &AZkratka,
                                        const QString &ANazev)
{
    auto *But = new TButtonNew(ANazev);
    But->setObjectName("ButStrana" + AZkratka);
    // AMisto is captured by value, as the handler runs long after this call has returned.
    But->OnClick = [this, AMisto] { EditujStranu(AMisto); };
    auto *Memo = new Tqrv_vcl_Label;
    Memo->setObjectName("Memo" + AZkratka);
    Memo->setFrameShape(QFrame::StyledPanel);
    Memo->setAlignment(Qt::AlignLeft | Qt::AlignTop);
    // With a line spacing of 16 pixels the height is 3 * 16 + 6 = 54. A door with its hand and air
    // direction needs all three lines.
    Memo->setMinimumSize(240, 3 * fontMetrics().lineSpacing() + 6); // three lines
    // The row is read once, because adding the button raises rowCount and the label would
    // otherwise land one row lower.
    const int Radek = ARadky.rowCount();
    ARadky.addWidget(But, Radek, 0);
    ARadky.addWidget(Memo, Radek, 1);
    // NastavParametry uses the label of every main place without a test, so each of them has to be
    // registered through this method.
    Strany[AMisto] = {But, Memo};
}

// --- Filling

static QString DejPopisSteny(const TVolnyProstorJednoPokracovani &AStena)
{
    // Gathers one entry per line: the kind of face, then the actuator of a damper, then the air
    // direction if air can pass. An outer damper with air passing thus gives up to three lines, a
    // plain panel just one.
    QStringList Radky;
    switch (AStena.TypPropojeni) {
    case _tpVolnyProstor:
        Radky += GetLangText("TextVolnyProstor_m", "volný prostor");
        break;
    case _tpPanel:
        Radky += GetLangText("TextPanel_m", "panel");
        break;
    case _tpKlapkaVnitrni:
        Radky += GetLangText("TextKlapkaVnitrni_m", "klapka vnitřní");
        break;
    case _tpKlapkaVnejsi:
        Radky += GetLangText("TextKlapkaVnejsi_m", "klapka vnější");
        break;
    case _tpDvere:
        Radky += GetLangText("TextDvere_m", "dveře");
        Radky += AStena.DverePrave ? GetLangText("TextPrave_m", "pravé") : GetLangText("TextLeve_m", "levé");
        break;
    default:
        break;
    }
    // The actuator is read only for dampers; its type may hold templates, which are expanded for
    // display.
    if (AStena.JeKlapka())
        Radky += ExpandTextTemplates(AStena.Klapka->Servo->Typ);
    // VzduchVen serves as the item number, so item 0 of the text is the inward direction and item
    // 1 the outward one.
    if (AStena.JePruchozi())
        Radky += GetLangText("TextVzduch_m", "vzduch") + ' ' +
                 GetLangTextItem("TextSmerVzduchu", AStena.VzduchVen);
    // A part with no text, such as an actuator type that expands to nothing, would otherwise leave
    // a blank line.
    Radky.removeAll(QString());
    return Radky.join('\r');
}

void TFKomoraVolnyProstor::NastavComboDelka()
{
    ComboDelka->clear();
    // Lengths come from the element's data, so without it the box stays empty.
    if (!Komora->DataElementu)
        return;
    // Each length is a type of its own: the text is its DELKA without decimals and the index is
    // its type ID. A length of 500.0 is shown as "500" while the ID behind it is what ZmenDelku
    // receives.
    for (const QString &ID : Komora->DejTypyDelek())
        ComboDelka->AddIndexed(RealToText(Komora->DataElementu->GetValueFloat(ID, "DELKA"), 0), ID);
    // Selecting comes after filling, as the current type must be among the items to be found.
    ComboDelka->SetStringIndexedItemIndex(Komora->TypID);
}

void TFKomoraVolnyProstor::NastavParametry()
{
    TFKomora::NastavParametry();
    NastavComboDelka();
    NastavComboMistoPrivoduEnergie(*ComboMistoPrivoduEnergie, *Komora);
    NastavComboStranaObsluhy(*ComboStranaObsluhy, *Komora);
    // The descriptions are made anew for all main places, since a change elsewhere in the chamber
    // can alter a face too.
    for (const TMistoPripojeni Misto : HlavniMista)
        Strany[Misto].Memo->SetCaption(DejPopisSteny(Komora->DejPokracovani(Misto)));
    EditVyrobniKod->SetText(Komora->VyrobniKod);
}

// --- Events

void TFKomoraVolnyProstor::ZmenProvedeni()
{
    // The branch is taken from Komora itself, so it must already hold the wanted value when this
    // is called.
    Komora->ZmenVetev(Komora->Privod);
}

void TFKomoraVolnyProstor::EditujStranu(TMistoPripojeni AMisto)
{
    // When the user goes back, the service side and the production code are left as they are.
    if (!EditujStranuVolnehoProstoru(*Komora, AMisto))
        return;
    Uprav([&] {
        // The service side is checked first, so that the code is made from the side that results.
        Komora->ZkontrolujStranuObsluhy();
        Komora->UrciVyrobniKod();
    });
}

void TFKomoraVolnyProstor::done(int AResult)
{
    // Only OK is checked, so the window can be cancelled even while the space has an error. If
    // there is one, the base class is not called, and the window stays open behind the message.
    const QString Chyba = AResult == mrOk ? Komora->DejChybu() : QString();
    if (Chyba.isEmpty())
        TFKomora::done(AResult);
    else
        TUserInterface::Get().MessageMovieDlg(Chyba, mtError, mbCancel);
}

void TFKomoraVolnyProstor::Potvrd()
{
    // Without a visit to the mixing window there is nothing to write, and the unit keeps its own
    // values.
    if (Smesovani)
        NastavSmesovani(*Jednotka, *Smesovani);
}

// --- One face

TFVolnyProstorStrana::TFVolnyProstorStrana(TMistoPripojeni AMisto) : Misto(AMisto)
{
    FrameZahlavi->hide();

    auto *Radky = new TRadky;
    TRadky *Druh = Radky->PridejPanel(PanelDruhPokracovani, "PanelDruhPokracovani");
    // The order of these five buttons is fixed by TTypPropojeni: item index plus one is the type.
    // Free space is item 0 and type 1, so a button inserted between them would shift the types of
    // those after it.
    Druh->Pridej(RadioButtonVolnyProstor, "RadioButtonVolnyProstor", "volný prostor");
    Druh->Pridej(RadioButtonPanel, "RadioButtonPanel", "panel");
    Druh->Pridej(RadioButtonKlapkaVnitrni, "RadioButtonKlapkaVnitrni", "klapka vnitřní");
    Druh->Pridej(RadioButtonKlapkaVnejsi, "RadioButtonKlapkaVnejsi", "klapka vnější");
    Druh->Pridej(RadioButtonDvere, "RadioButtonDvere", "dveře");
    Radky->Pridej(CheckPripojeniNaPotrubi, "CheckPripojeniNaPotrubi", "připojení na potrubí");
    Radky->Pridej(CheckZkompaktneni, "CheckZkompaktneni", "zkompaktnění s filtrem");
    Vlevo->addLayout(Radky);

    // Gives each panel a block of its own in the right column and returns the panel's inner rows
    // for further controls. The panel pointer is passed by reference, so the member itself is set.
    const auto NovyPanel = [this](Tqrv_vcl_Panel *&APanel, const QString &ANazev) {
        auto *Blok = new TRadky;
        Vpravo->addLayout(Blok);
        return Blok->PridejPanel(APanel, ANazev);
    };
    TRadky *Smer = NovyPanel(PanelSmerVzduchu, "PanelSmerVzduchu");
    Smer->Nadpis("LabelSmerVzduchu", "Směr vzduchu");
    // Inward comes first because the refresh uses VzduchVen as the item number, 0 for inward and 1
    // for outward.
    Smer->Pridej(RadioSmerVzduchuDovnitr, "RadioSmerVzduchuDovnitr", "dovnitř");
    Smer->Pridej(RadioSmerVzduchuVen, "RadioSmerVzduchuVen", "ven");
    TRadky *Vetev = NovyPanel(PanelVetev, "PanelVetev");
    Vetev->Nadpis("LabelVetev", "Větev");
    // Supply is the first item but has the value 1, so this pair is selected by tag and not by
    // item number.
    Vetev->Pridej(RadioPrivod, "RadioPrivod", "přívod")->Tag = 1;
    Vetev->Pridej(RadioOdvod, "RadioOdvod", "odvod")->Tag = 0;
    NovyPanel(PanelOtvorRozmer, "PanelOtvorRozmer")->Pridej(ComboKlapkaRozmer, "ComboKlapkaRozmer", "Rozměr");
    Vpravo->addWidget(FrameKlapkaServo = new TFrameKlapkaServo);
    // Runs last, because it attaches handlers to controls that must all exist by then.
    PridejUdalosti();
}

void TFVolnyProstorStrana::PridejUdalosti()
{
    for (Tqrv_vcl_RadioButton *Radio : {RadioButtonVolnyProstor, RadioButtonPanel, RadioButtonKlapkaVnitrni,
                                        RadioButtonKlapkaVnejsi, RadioButtonDvere})
        Radio->OnUserClick = [this] {
            Uprav([&] {
                // Turns the item back into a type: the second button, the panel, has index 1 and
                // gives 2. NastavParametry subtracts the same one.
                Komora->ZmenDruhSteny(Misto, TTypPropojeni(PanelDruhPokracovani->GetRadioItemIndex() + 1));
            });
        };
    CheckPripojeniNaPotrubi->OnUserClick = [this] {
        Uprav([&] { Komora->ZmenPripojeniNaPotrubi(Misto, CheckPripojeniNaPotrubi->isChecked()); });
    };
    CheckZkompaktneni->OnUserClick = [this] {
        Uprav([&] { Komora->ZmenZkompaktneni(Misto, CheckZkompaktneni->isChecked()); });
    };
    RadioSmerVzduchuDovnitr->OnUserClick = RadioSmerVzduchuVen->OnUserClick = [this] {
        Uprav([&] {
            // The direction is written straight into the face, so NastavPokracovani has to follow
            // for Komora to take it into account.
            DejStenu().VzduchVen = RadioSmerVzduchuVen->isChecked();
            Komora->NastavPokracovani();
        });
    };
    RadioPrivod->OnUserClick =
        RadioOdvod->OnUserClick = [this] { Uprav([&] { DejStenu().Privod = RadioPrivod->isChecked(); }); };
    ComboKlapkaRozmer->OnUserClick = [this] {
        Uprav([&] {
            // Sizes are requested for this face again, from the same call that fills the box, so
            // that the selection and the list belong together.
            Komora->ZmenOtvor(Misto, DejZvolenyOtvor(*ComboKlapkaRozmer, Komora->DejMozneOtvory(Misto)));
        });
    };
    // A change of the damper's actuator is followed by a new production code.
    FrameKlapkaServo->OnZmena = [this] { Uprav([&] { Komora->UrciVyrobniKod(); }); };
}

static QString DejNazevSteny(TMistoPripojeni AMisto)
{
    switch (AMisto) {
    case _stP:
        return GetLangText("TextPravaStrana_m", "pravá strana");
    case _stH:
        return GetLangText("TextHorniStrana_m", "horní strana");
    case _stL:
        return GetLangText("TextLevaStrana_m", "levá strana");
    case _stD:
        return GetLangText("TextSpodniStrana_m", "spodní strana");
    case _stOS:
        return GetLangText("TextZadniStrana_m", "zadní strana");
    // The front face has no case of its own, so any place not listed above is called the front as
    // well.
    default:
        return GetLangText("TextPredniStrana_m", "přední strana");
    }
}

void TFVolnyProstorStrana::NastavParametry()
{
    TFKomora::NastavParametry();
    setWindowTitle(GetLangText("TextVolnyProstor", "Volný prostor") + ' ' + DejNazevSteny(Misto));
    // A reference into Komora, not a copy, so the values below are those the handlers have just
    // changed.
    const TVolnyProstorJednoPokracovani &Stena = DejStenu();

    // Types start at 1 and items at 0; the order of the buttons in the constructor relies on this.
    PanelDruhPokracovani->SetRadioItemIndex(Stena.TypPropojeni - 1);
    RadioButtonVolnyProstor->setEnabled(Stena.PovolenVolnyProstor);
    RadioButtonPanel->setEnabled(Stena.PovolenPanel);
    RadioButtonKlapkaVnitrni->setEnabled(Stena.PovolenaKlapkaVnitrni);
    RadioButtonKlapkaVnejsi->setEnabled(Stena.PovolenaKlapkaVnejsi);
    RadioButtonDvere->setEnabled(Stena.PovolenyDvere);

    // Two conditions work together: the first decides whether air settings are shown, the second
    // whether they can be used. A panel not connected to a duct shows them greyed, and ticking the
    // duct connection enables them. Faces that are neither passable nor a panel hide them.
    const bool MuzeBytOtvor = Stena.JePruchozi() || Stena.TypPropojeni == _tpPanel;
    const bool MaVzduch = Stena.JePruchozi() || (Stena.TypPropojeni == _tpPanel && Stena.JeNaPotrubi());
    PanelSmerVzduchu->setVisible(MuzeBytOtvor);
    PanelSmerVzduchu->setEnabled(MaVzduch && Stena.PovolenaZmenaSmeruVzduchu);
    PanelSmerVzduchu->SetRadioItemIndex(Stena.VzduchVen);
    PanelVetev->setVisible(MuzeBytOtvor);
    PanelVetev->setEnabled(MaVzduch && Jednotka->DruhZarizeni != _druhZarizeniOdvod); // or recirculated
    PanelVetev->SetTagRadioItemIndex(Stena.Privod);

    CheckPripojeniNaPotrubi->setVisible(MuzeBytOtvor);
    CheckPripojeniNaPotrubi->setEnabled(Stena.PripojeniNaPotrubi->JeVolitelna());
    CheckPripojeniNaPotrubi->setChecked(Stena.JeNaPotrubi());
    // Joining with a filter is possible only for faces on the X axis; the axis is tested first, so
    // the chamber is not asked about the others.
    CheckZkompaktneni->setEnabled(DejOsuMista(Misto) == _osaX && Komora->LzeZkompaktnit(Misto, _deFiltr));
    CheckZkompaktneni->setChecked(Komora->Zkompaktneni[Misto]);

    // A damper needs a size in any case, other faces only if they carry air and are connected to a
    // duct.
    PanelOtvorRozmer->setVisible(Stena.JeKlapka() || (MaVzduch && Stena.JeNaPotrubi()));
    NastavComboOtvoru(*ComboKlapkaRozmer, Komora->DejMozneOtvory(Misto), {Stena.Rozmer_A, Stena.Rozmer_B});

    // The damper object is read for every face, fitted or not, so it must exist even where its
    // frame is hidden.
    FrameKlapkaServo->setVisible(Stena.Klapka->ElementOsazen);
    FrameKlapkaServo->NastavKlapku(*Stena.Klapka);
}
