/*
 * Edits a mixing chamber through three drawings, with buttons that rotate it, turn the air at its
 * openings and move its damper. Changes go to the unit inside Uprav; NastavParametry then brings
 * the widgets up to date, redraws the views and moves the arrow buttons to the openings. Mixing
 * parameters take another path: they are edited in a copy, Smesovani, which Potvrd writes to
 * Jednotka.
 */
#include "_Kom_025_SmesovaciKomora.h"

#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_D.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

static constexpr int VelikostSipky = 22; // pixels

TFSmesovaciKomora::TFSmesovaciKomora()
{
    setWindowTitle("Směšovací klapka");
    auto *Nakresy = new QGridLayout;
    PridejNakres(*Nakresy, 0, 0, NakresNarys, _pohledZpredu, "NakresNarys");
    PridejNakres(*Nakresy, 1, 0, NakresPudorys, _pohledShora, "NakresPudorys");
    PridejNakres(*Nakresy, 0, 1, NakresPerspektiva, _pohledPerspektiva, "NakresPerspektiva");
    Nakresy->addWidget(FrameOtoceni = new TFrameOtoceni, 1, 1, Qt::AlignTop);
    Vlevo->addLayout(Nakresy);

    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->SkryjSmerVzduchu();
    FrameNastaveniVzduchu->SkryjStranuObsluhy();
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelKlapka", "Klapka");
    TRadky *Umisteni = Radky->PridejPanel(PanelKlapkaUmisteni, "PanelKlapkaUmisteni");
    // Both buttons start without a text. NastavParametry names them after the two ends of the
    // duct, which depend on the damper's axis.
    Umisteni->Pridej(RadioKlapkaUmisteni1, "RadioKlapkaUmisteni1", {});
    Umisteni->Pridej(RadioKlapkaUmisteni2, "RadioKlapkaUmisteni2", {});
    Vpravo->addLayout(Radky);
    Vpravo->addWidget(FrameKlapkaServo = new TFrameKlapkaServo);
    auto *Okna = new TRadky;
    Okna->Pridej(ButSmesovani, "ButSmesovani", "Parametry směšování");
    Vpravo->addLayout(Okna);

    FrameOtoceni->OnOtoc = [this](int AOsa, bool ADopredu) { Uprav([&] { Komora->Otoc(AOsa, ADopredu); }); };
    // The pair is asked for at the click and not stored, because a rotation can bring the damper
    // to another axis.
    RadioKlapkaUmisteni1->OnUserClick = [this] {
        Uprav([&] { Komora->PresunKlapku(DejMoznePolohyKlapky().first); });
    };
    RadioKlapkaUmisteni2->OnUserClick = [this] {
        Uprav([&] { Komora->PresunKlapku(DejMoznePolohyKlapky().second); });
    };
    // The damper shown in the frame serves as the pattern for the unit's dampers. DejKlapku must
    // not return null here, which is why the frame is hidden while there is no damper.
    FrameKlapkaServo->OnZmena = [this] { Uprav([&] { Komora->NastavKlapkyDle(*Komora->DejKlapku()); }); };
    ButSmesovani->OnClick = [this] {
        // Read from Jednotka on the first opening only. Later ones go on with the values edited so
        // far.
        if (!Smesovani)
            Smesovani = DejSmesovani(*Jednotka);
        EditujSmesovani(*Smesovani);
    };
}

// Creates one view and, unless it is the perspective, its arrow buttons. APohled must be one of
// the three keys of Pohledy, as at() throws for others.
void TFSmesovaciKomora::PridejNakres(QGridLayout &AKam, int ARadek, int ASloupec, TNakresSkrine &ANakres,
                                     int APohled, const QString &ANazev)
{
    static const std::map<int, Tqrv_CAD_ViewDirection> Pohledy = {
        {_pohledZpredu, Tqrv_CAD_ViewDirection::_qrv_ViewFront},
        {_pohledShora, Tqrv_CAD_ViewDirection::_qrv_ViewTop},
        {_pohledPerspektiva, Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry}};
    auto *Nakres = new TCAD_D;
    Nakres->setObjectName(ANazev);
    Nakres->KnihovnaElementu = Kontext().KnihovnaElementu.get();
    Nakres->SetPohled(Pohledy.at(APohled));
    Nakres->SetAutomatickeMeritko(true);
    // The margin leaves room for the arrows, which stand outside the box: 22 + 8 = 30.
    Nakres->SetSirkaOkraje(VelikostSipky + 8);
    // The buttons are placed before the window comes up.
    Nakres->setFixedSize(240, 210);
    Nakres->resize(240, 210);
    // Sets the drawing and the view and leaves Sipky empty, so it has to come before the arrows
    // are added.
    ANakres = {Nakres, APohled};
    AKam.addWidget(Nakres, ARadek, ASloupec);
    if (APohled == _pohledPerspektiva)
        return;
    // Openings on the axis of sight get no arrow. The front view gives _stL a horizontal arrow and
    // _stH a vertical one and skips _stKS; the view from above skips _stH and gives _stKS a
    // vertical one.
    for (const TMistoPripojeni Misto : HlavniMista) {
        if (DejOsuMista(Misto) == (APohled == _pohledZpredu ? _osaY : _osaZ))
            continue; // seen from the front
        auto *Sipka = new TButtonNew(DejOsuMista(Misto) == _osaX ? "↔" : "↕");
        // The drawing becomes the parent, so it owns the button, and move() in Nakresli counts
        // from the drawing's corner.
        Sipka->setParent(Nakres);
        Sipka->setObjectName(QString("ButSipka%1").arg(Misto));
        Sipka->setFixedSize(VelikostSipky, VelikostSipky);
        Sipka->Tag = Misto;
        Sipka->OnClick = [this, Misto] { Uprav([&] { Komora->ZmenSmerVzduchuSteny(Misto); }); };
        ANakres.Sipky[Misto] = Sipka;
    }
}

void TFSmesovaciKomora::AfterSetLangVersion()
{
    NakresNarys.Nakres->NastavNazevPohledu(Tqrv_CAD_ViewDirection::_qrv_ViewFront,
                                           GetLangText("TextPohledZpredu", "Pohled zpředu"));
    NakresPudorys.Nakres->NastavNazevPohledu(Tqrv_CAD_ViewDirection::_qrv_ViewTop,
                                             GetLangText("TextPohledShora", "Pohled shora"));
    TFKomora::AfterSetLangVersion();
}

// --- Filling

// The ends of the duct.
std::pair<TMistoPripojeni, TMistoPripojeni> TFSmesovaciKomora::DejMoznePolohyKlapky() const
{
    // Indexed by the axis, so the rows must keep the order of the axis constants. A damper at _stP
    // gives the pair _stL and _stP. If the damper has no valid position, both halves are
    // _stNezvoleno, and NastavParametry hides the panel.
    static constexpr std::pair<TMistoPripojeni, TMistoPripojeni> PodleOsy[] = {
        {_stL, _stP}, {_stKS, _stOS}, {_stH, _stD}};
    const TMistoPripojeni Klapka1 = Komora->DejPolohuKlapky1();
    return JeMistoPripojeni(Klapka1) ? PodleOsy[DejOsuMista(Klapka1)] : std::pair(_stNezvoleno, _stNezvoleno);
}

void TFSmesovaciKomora::NastavParametry()
{
    TFKomora::NastavParametry();

    const auto [Poloha1, Poloha2] = DejMoznePolohyKlapky();
    // The place is tested first because it then serves as an index into PokracovaniVzduchu.
    const auto MaKlapku = [this](TMistoPripojeni AMisto) {
        return JeMistoPripojeni(AMisto) &&
               Komora->PokracovaniVzduchu[AMisto]->TypPropojeni == _tpKlapkaVnitrni;
    };
    PanelKlapkaUmisteni->setVisible(JeMistoPripojeni(Poloha1));
    // Selects the end that holds an inner damper, the first one if both do; -1 leaves both buttons
    // off.
    PanelKlapkaUmisteni->SetRadioItemIndex(MaKlapku(Poloha1) ? 0 : MaKlapku(Poloha2) ? 1 : -1);
    RadioKlapkaUmisteni1->setText(GetLangTextItem("TextOznaceniMistoPripojeni", Poloha1));
    RadioKlapkaUmisteni2->setText(GetLangTextItem("TextOznaceniMistoPripojeni", Poloha2));
    TKlapka *Klapka = Komora->DejKlapku();
    if (Klapka)
        FrameKlapkaServo->NastavKlapku(*Klapka);
    FrameKlapkaServo->setVisible(Klapka); // filled before, or the new window would be too narrow for it

    // The unit is asked for each axis and direction separately, since one may be possible without
    // the other.
    for (const int Osa : {_osaX, _osaY, _osaZ}) {
        FrameOtoceni->Otoceni[Osa].Zpet->setEnabled(Komora->LzeOtocit(Osa, /*ADopredu=*/false));
        FrameOtoceni->Otoceni[Osa].Dopredu->setEnabled(Komora->LzeOtocit(Osa, /*ADopredu=*/true));
    }
    for (const TNakresSkrine *Nakres : {&NakresNarys, &NakresPudorys, &NakresPerspektiva})
        Nakresli(*Nakres);
}

// The drawing is rebuilt first and the arrows are placed afterwards, because their points are
// looked up in the new content.
void TFSmesovaciKomora::Nakresli(const TNakresSkrine &ANakres)
{
    const auto Parametry = ::Create<TParametryKresleni>();
    Parametry->Obsah = _obsahVnitrniSipky | _obsahVnitrniSipkyVzdy;
    Parametry->PohledCelkovy = Parametry->PohledDilci = ANakres.Pohled;
    TCAD_D &Nakres = *ANakres.Nakres;
    Nakres.BeginUpDate();
    Komora->NastavNakresMoznePokracovani(Nakres, *Parametry);
    Nakres.EndUpDate();
    Nakres.update();

    for (const auto &[Misto, Sipka] : ANakres.Sipky) {
        // The point of an opening is numbered 100 + Misto. If this view has no such point, its
        // arrow is hidden but kept for a later redraw.
        const TPointD *Point = Nakres.NajdiPoint(-1, 100 + Misto);
        Sipka->setVisible(Point);
        if (!Point)
            continue;
        const int V = VelikostSipky;
        // move() takes the top left corner, so the offsets shift the button off the point. With V
        // = 22 and a point at (100, 60), _stP gives (100, 49), _stL (78, 49), _stD (89, 60) and
        // the default (89, 38).
        QPoint Roh = Point->GBod;
        switch (Misto) { // outside the box
        case _stP:
            Roh += QPoint(0, -V / 2);
            break;
        case _stL:
            Roh += QPoint(-V, -V / 2);
            break;
        case _stD:
        case _stKS:
            Roh += QPoint(-V / 2, 0);
            break;
        default:
            Roh += QPoint(-V / 2, -V);
        }
        Sipka->move(Roh);
    }
}

// --- Events

void TFSmesovaciKomora::ZmenProvedeni()
{
    // Replaces the base handling: the unit gets its present Privod through ZmenVetev.
    Komora->ZmenVetev(Komora->Privod);
}

void TFSmesovaciKomora::Potvrd()
{
    // Empty unless the user opened the mixing parameters, in which case Jednotka keeps what it
    // had.
    if (Smesovani)
        NastavSmesovani(*Jednotka, *Smesovani);
}
