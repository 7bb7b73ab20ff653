/*
 * Holds a scene of elements and turns it into a drawing in two cached steps: elements become
 * graphics objects, and these become drawing commands for one view, sorted and scaled. A flag
 * guards each step; changing the scene makes the first one stale, changing the objects or the view
 * the second. Drawing, exporting and picking first bring up to date what they need. Objects added
 * from outside are also kept as originals and copied in again when the scene is translated. Edits
 * of the translated objects, such as colours, texts or visibility, therefore last until that
 * happens.
 */
#include "qrv_CAD_Nakres.h"

#include "Cursor.h"
#include "qrv_CAD_DXF_Import.h"
#include "qrv_CAD_Order.h"
#include "qrv_FileUtils.h"
#include "UserInterface.h"

// Lengths and scales below this count as zero, before anything is divided by them.
static constexpr double NulovaDelka = 1e-10;

TCAD_Nakres::TCAD_Nakres(const TKnihovnaElementu *AKnihovna) : KnihovnaElementu(AKnihovna)
{
    FPaintInfo.SirkaOkraje = 40;
    FPaintInfo.Umisteni.Meritko = 1;
    SetVzhled({});
    SetVelikost({100, 50});
    DefaultTranslateParameters.WidthPenGlobal = false;
    DefaultTranslateParameters.StylePenGlobal = false;
    DefaultTranslateParameters.StyleBrushGlobal = false;
}

void TCAD_Nakres::SetVzhled(const TNakresVzhled &AVzhled)
{
    FVzhled = AVzhled;
    FPaintInfo.NazevPohleduZobrazovat = AVzhled.NazevPohleduZobrazovat;
    FPaintInfo.NazevPohleduX = AVzhled.NazevPohleduX;
    FPaintInfo.NazevPohleduY = AVzhled.NazevPohleduY;
    FPaintInfo.FontNadpisu = AVzhled.FontNadpisu;
    FPaintInfo.FontTextu = AVzhled.FontTextu;
    FPaintInfo.FontKot = AVzhled.FontKot;
    PohledZmenen(); // texts of another size change the scale
}

// --- Scene elements

void TCAD_Nakres::ScenaZmenena()
{
    FPrelozenaModelovanaScena = false;
    Zmeneno();
}

void TCAD_Nakres::PohledZmenen()
{
    FPaintInfo.PrelozenyVystupniPrikazy = false;
    Zmeneno();
}

void TCAD_Nakres::NastavZdroj(TCADSourceType ASourceType, const QString &AFileName)
{
    FSourceType = ASourceType;
    FSourceDXF_FileName = AFileName;
}

// The element gets its position, counted from 1, as ID and IntID. Removing an earlier element
// shifts the positions but not the IDs, so DejElementSceny and DejElementScenyDleID can then give
// different elements for one number. 0 means that nothing was added.
int TCAD_Nakres::PridejElementSceny(std::unique_ptr<TElementSceny> AElement)
{
    if (!AElement)
        return 0;
    const int ID = DejPocetElementuSceny() + 1;
    AElement->ID = AElement->IntID = ID;
    FElementySceny.push_back(std::move(AElement));
    NastavZdroj(TCADSourceType::sourceElements);
    ScenaZmenena();
    return ID;
}

void TCAD_Nakres::OdstranElementSceny(int I)
{
    if (!DejElementSceny(I))
        return;
    FElementySceny.erase(FElementySceny.begin() + I - 1);
    ScenaZmenena();
}

void TCAD_Nakres::SmazVsechnyElementySceny()
{
    FElementySceny.clear();
    // The user's originals go as well, or the next translation would bring them back.
    FGrafickeObjektyUzivatele.clear();
    FGrafickeObjekty.clear();
    FPaintInfo.VystupniPrikazy.clear();
    ScenaZmenena();
}

TElementSceny *TCAD_Nakres::DejElementSceny(int I) const
{
    return I >= 1 && I <= DejPocetElementuSceny() ? FElementySceny[I - 1].get() : nullptr;
}

static TElementSceny *Najdi(const std::vector<std::unique_ptr<TElementSceny>> &AElementy,
                            int TSoucastka::*ACislo, int AHodnota)
{
    const auto Element = std::find_if(AElementy.begin(), AElementy.end(),
                                      [&](const auto &AElement) { return (*AElement).*ACislo == AHodnota; });
    return Element == AElementy.end() ? nullptr : Element->get();
}

TElementSceny *TCAD_Nakres::DejElementScenyDleID(int AID) const
{
    return Najdi(FElementySceny, &TSoucastka::ID, AID);
}

TElementSceny *TCAD_Nakres::DejElementScenyDleIntID(int AIntID) const
{
    return Najdi(FElementySceny, &TSoucastka::IntID, AIntID);
}

QStringList TCAD_Nakres::GetElementsOnScene() const
{
    QStringList Radky;
    for (const auto &Element : FElementySceny) {
        Radky += {Element->Nazev, QString(27, '-')};
        for (const TParametr &Parametr : Element->SeznamParametru)
            Radky += Parametr.Nazev + '\t' + Parametr.TypToStr() + '\t' + Parametr.HodnotaToStr();
    }
    return Radky;
}

// --- Graphics objects

void TCAD_Nakres::PridejGrafickyObjekt(Tqrv_CAD_ObjectPtr AObjekt)
{
    Tqrv_CAD_Objects Objekty;
    if (AObjekt)
        Objekty.push_back(std::move(AObjekt));
    PridejGrafickeObjekty(std::move(Objekty));
}

// The working list gets a copy and the user's list the original, which later edits don't touch. If
// the scene still waits for its translation, that step empties the working list and copies the
// originals in, so nothing is doubled. The pointers mustn't be null.
void TCAD_Nakres::PridejGrafickeObjekty(Tqrv_CAD_Objects AObjekty)
{
    if (AObjekty.empty())
        return;
    for (Tqrv_CAD_ObjectPtr &Objekt : AObjekty) {
        FGrafickeObjekty.push_back(Objekt->CreateCopy());
        FGrafickeObjektyUzivatele.push_back(std::move(Objekt));
    }
    VyradNeplatneObjekty();
    NastavZdroj(TCADSourceType::sourceObjects);
    PohledZmenen();
}

int TCAD_Nakres::LoadFromDXFFile(const QString &AFileName, int AID)
{
    Tqrv_CAD_Objects Objekty;
    const int Vysledek = TImportDXF().LoadFromFile(AFileName, Objekty);
    if (AID != 0)
        for (const Tqrv_CAD_ObjectPtr &Objekt : Objekty)
            Objekt->ZarizeniID = Objekt->Parametry.ID = AID;
    PridejGrafickeObjekty(std::move(Objekty));
    // Adding objects sets the source to sourceObjects, so this has to come after it. It also
    // applies to a file that gave no objects.
    NastavZdroj(TCADSourceType::sourceDXF, AFileName);
    return Vysledek;
}

Tqrv_CAD_GraphicsObject *TCAD_Nakres::DejGrafickyObjekt(int I) const
{
    return I >= 1 && I <= DejPocetGrafickychObjektu() ? FGrafickeObjekty[I - 1].get() : nullptr;
}

// Hands the objects over and leaves the list empty. The flag of the scene isn't touched, so a
// translated scene stays without them until something changes it.
Tqrv_CAD_Objects TCAD_Nakres::VyjmiVsechnyGrafickeObjekty()
{
    PohledZmenen();
    return std::exchange(FGrafickeObjekty, {});
}

// The common path for edits of the translated objects. The scene is translated first, or a
// translation still due would throw the edit away; validity is checked afterwards, because an edit
// can produce coordinates that aren't numbers.
void TCAD_Nakres::ZmenObjekty(const std::function<void(Tqrv_CAD_GraphicsObject &)> &AZmena)
{
    PrelozScenu();
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjekty)
        AZmena(*Objekt);
    VyradNeplatneObjekty();
    PohledZmenen();
}

// One coordinate that is no number would spoil the extent of the whole drawing.
void TCAD_Nakres::VyradNeplatneObjekty()
{
    std::erase_if(FGrafickeObjekty, [this](const Tqrv_CAD_ObjectPtr &AObjekt) {
        if (AObjekt->JePlatny())
            return false;
        const TElementSceny *Element = DejElementScenyDleID(AObjekt->ZarizeniID);
        ZapisChybu(Element ? Element->Nazev : AObjekt->GetName(),
                   {.ErrorNumber = _qrv_CAD_err_UnSpecified, .ErrorMessage = "Souřadnice není číslo"});
        return true;
    });
}

void TCAD_Nakres::ZapisChybu(const QString &ANazev, const TPopisChyby &AChyba)
{
    if (FChyba.ErrorNumber != _chNeni) // the first one stays
        return;
    FErrorElementName = ANazev;
    FChyba = AChyba;
}

void TCAD_Nakres::OdstranGrafickyObjekt(int I)
{
    if (!DejGrafickyObjekt(I))
        return;
    FGrafickeObjekty.erase(FGrafickeObjekty.begin() + I - 1);
    PohledZmenen();
}

void TCAD_Nakres::DodatecneUmistiGrafickeObjekty(int AID_Zacatek, int AID_Konec, const Tqrv_Point3D &APosun,
                                                 const Tqrv_Rotation3D &ANatoceni)
{
    ZmenObjekty([&](Tqrv_CAD_GraphicsObject &AObjekt) {
        // -1 as the start takes in every object. The range applies to ZarizeniID, whereas the
        // methods for colours and texts compare Parametry.ID.
        if (AID_Zacatek == -1 || IsInRangeInteger(AObjekt.ZarizeniID, AID_Zacatek, AID_Konec))
            AObjekt.Umisteni(APosun, ANatoceni);
    });
}

void TCAD_Nakres::MirrorX()
{
    ZmenObjekty([](Tqrv_CAD_GraphicsObject &AObjekt) { AObjekt.MirrorX(); });
}

void TCAD_Nakres::SetLayerVisible(const QString &AHladina, bool AVisible)
{
    ZmenObjekty([&](Tqrv_CAD_GraphicsObject &AObjekt) {
        if (AObjekt.Parametry.Hladina == AHladina)
            AObjekt.Parametry.Viditelny = AVisible;
    });
}

// Switches the finished commands of one output, without a new translation. It lasts until they are
// built again from the objects, whose own visibility is unchanged.
void TCAD_Nakres::SetLayerVisible(const QString &AHladina, Tqrv_CAD_PaintInfo &PI, bool AVisible)
{
    for (const auto &Prikaz : PI.VystupniPrikazy)
        if (Prikaz->Parametry.Hladina == AHladina)
            Prikaz->Parametry.Viditelny = AVisible;
}

void TCAD_Nakres::NastavBarvyPrikazu(int AID, TColor ABarvaCary, TColor ABarvaVyplne)
{
    ZmenObjekty([&](Tqrv_CAD_GraphicsObject &AObjekt) {
        if (AObjekt.Parametry.ID != AID)
            return;
        AObjekt.Parametry.ColorPen = DejBarvu(ABarvaCary);
        AObjekt.Parametry.ColorFill = DejBarvu(ABarvaVyplne);
    });
}

static bool PatriElementu(const Tqrv_CAD_GraphicsObject &AObjekt, int AID)
{
    return AID < 0 || AObjekt.Parametry.ID == AID;
}

void TCAD_Nakres::NahradTextyKot(int AID, const Tqrv_StringList &AHodnoty)
{
    // The longer prefix is tried first: "pr." also fits "pr. D1" and would leave a space in front
    // of the name. With 50 as the value of D1, "Pr. D1" becomes "pr. 50"; the prefix is written as
    // in this list, not as it was found.
    const auto DejPredponu = [](const QString &AText) -> QString {
        for (const char *Predpona : {"pr. ", "pr."})
            if (AText.startsWith(Predpona, Qt::CaseInsensitive))
                return Predpona;
        return {};
    };
    ZmenObjekty([&](Tqrv_CAD_GraphicsObject &AObjekt) {
        auto *Kota = dynamic_cast<TDimension *>(&AObjekt);
        if (!Kota || !PatriElementu(AObjekt, AID))
            return;
        const QString Predpona = DejPredponu(Kota->KotaText);
        // The current text is the key. Once it is replaced the name is gone, and new values can't
        // find it until the scene is translated again.
        const QString Hodnota = AHodnoty.GetValue(Kota->KotaText.mid(Predpona.size()));
        if (!Hodnota.isEmpty())
            Kota->KotaText = Predpona + Hodnota;
    });
}

void TCAD_Nakres::NahradTextyTextu(int AID, const Tqrv_StringList &AHodnoty)
{
    ZmenObjekty([&](Tqrv_CAD_GraphicsObject &AObjekt) {
        auto *Text = dynamic_cast<Tqrv_GO_Text *>(&AObjekt);
        if (!Text || !PatriElementu(AObjekt, AID))
            return;
        if (const QString Hodnota = AHodnoty.GetValue(Text->SText); !Hodnota.isEmpty())
            Text->SText = Hodnota;
    });
}

static Tqrv_Bounds3D DejMeze(const Tqrv_CAD_GraphicsObject &AObjekt)
{
    Tqrv_Bounds3D Meze;
    AObjekt.SetBorders(Meze);
    return Meze;
}

static bool LeziUvnitr(const Tqrv_Bounds3D &A, const Tqrv_Bounds3D &AVnejsi)
{
    // Bounds with the minimum above the maximum are turned away first, since they could pass the
    // rest: a MinX of 1e10 and a MaxX of -1e10 satisfy both comparisons with limits of 0 and 100.
    return A.MinX <= A.MaxX && A.MinX >= AVnejsi.MinX && A.MaxX <= AVnejsi.MaxX && A.MinY >= AVnejsi.MinY &&
           A.MaxY <= AVnejsi.MaxY && A.MinZ >= AVnejsi.MinZ && A.MaxZ <= AVnejsi.MaxZ;
}

// Adds to the selection; an object has to lie completely inside the limits. The marks sit on the
// translated objects, so a new translation of the scene drops them.
void TCAD_Nakres::ProvedVyberGrafickychObjektu(const Tqrv_Bounds3D &AMeze)
{
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjekty)
        Objekt->Vybrany = Objekt->Vybrany || LeziUvnitr(DejMeze(*Objekt), AMeze);
}

void TCAD_Nakres::ZrusVyberGrafickychObjektu()
{
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjekty)
        Objekt->Vybrany = false;
}

void TCAD_Nakres::OdstranVybraneGrafickeObjekty()
{
    std::erase_if(FGrafickeObjekty, [](const Tqrv_CAD_ObjectPtr &AObjekt) { return AObjekt->Vybrany; });
    PohledZmenen();
}

void TCAD_Nakres::UmistiVybraneGrafickeObjekty(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni)
{
    ZmenObjekty([&](Tqrv_CAD_GraphicsObject &AObjekt) {
        if (AObjekt.Vybrany)
            AObjekt.Umisteni(APosun, ANatoceni);
    });
}

Tqrv_Bounds3D TCAD_Nakres::DejMezeGrafickychObjektu() const
{
    // Without objects Meze would keep its starting values, so zeros are given instead.
    if (FGrafickeObjekty.empty())
        return {0, 0, 0, 0, 0, 0};
    Tqrv_Bounds3D Meze;
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjekty)
        Objekt->SetBorders(Meze);
    return Meze;
}

Tqrv_Point3D TCAD_Nakres::NajdiNejblizsiSouradnice(const Tqrv_Point3D &ABod) const
{
    // A starting value comes back for an axis that no object improves, so an empty drawing gives
    // 1e10 three times.
    Tqrv_Point3D Nejblizsi = {1e10, 1e10, 1e10};
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjekty)
        Objekt->NajdiNejblizsiSouradnice(ABod, Nejblizsi);
    return Nejblizsi;
}

// --- View

void TCAD_Nakres::SetPohled(Tqrv_CAD_ViewDirection APohled)
{
    if (APohled == FPaintInfo.Pohled)
        return;
    FPaintInfo.Pohled = APohled;
    PohledZmenen();
}

void TCAD_Nakres::NastavNazevPohledu(Tqrv_CAD_ViewDirection APohled, const QString &ANazev)
{
    FNazevPohledu[int(APohled)] = ANazev;
    // The name is drawn straight from FNazevPohledu, so the commands stay valid.
    Zmeneno();
}

void TCAD_Nakres::SetVelikost(const QSize &AVelikost, int ADPI)
{
    if (AVelikost == QSize(FPaintInfo.Width, FPaintInfo.Height) && ADPI == FPaintInfo.X_DPI)
        return;
    FPaintInfo.Width = AVelikost.width();
    FPaintInfo.Height = AVelikost.height();
    FPaintInfo.X_DPI = FPaintInfo.Y_DPI = ADPI;
    UchytitMeritko();
    Zmeneno();
}

// --- The scale

using TPrikazy = std::vector<Tqrv_vcl_CAD_GraphicsCommand *>;

static TPrikazy DejVsechny(const Tqrv_CAD_PaintInfo &PI)
{
    TPrikazy Prikazy;
    for (const auto &Prikaz : PI.VystupniPrikazy)
        Prikazy.push_back(Prikaz.get());
    return Prikazy;
}

static void Umisti(const Tqrv_CAD_PaintInfo &PI, const TPrikazy &APrikazy)
{
    // PosunX and PosunY are in dots and the origin in units of the view, hence the division: 30
    // dots at scale 2 move the origin by 15. The shift goes into a copy, so PI.Umisteni stays
    // without it.
    Tqrv_CAD_Placement Umisteni = PI.Umisteni;
    if (std::abs(Umisteni.Meritko) > NulovaDelka) {
        Umisteni.PocatekX -= PI.PosunX / Umisteni.Meritko;
        Umisteni.PocatekY -= PI.PosunY / Umisteni.Meritko;
    }
    for (Tqrv_vcl_CAD_GraphicsCommand *Prikaz : APrikazy)
        Prikaz->Prepocti(PI, Umisteni);
}

// The tighter direction sets the scale. For bounds of 100 x 20 from (0, 0) on 480 x 280 dots with
// a margin of 40, min(400 / 100, 200 / 20) is 4; the origin is (-10, -25) when centred, otherwise
// (-10, -10). The caller must make sure that neither side of the bounds is zero.
static Tqrv_CAD_Placement DejUmisteni(const Tqrv_CAD_PaintSettings &PI, const Tqrv_Bounds2D &AOkraje)
{
    const double Sirka = AOkraje.MaxX - AOkraje.MinX;
    const double Vyska = AOkraje.MaxY - AOkraje.MinY;
    const double M = std::min(std::abs(PI.Width - 2 * PI.SirkaOkraje) / Sirka,
                              std::abs(PI.Height - 2 * PI.SirkaOkraje) / Vyska);
    if (M < NulovaDelka)
        return {};
    if (PI.CentrovatUmisteni)
        return {AOkraje.MinX - (PI.Width / M - Sirka) / 2, AOkraje.MinY - (PI.Height / M - Vyska) / 2, M};
    return {AOkraje.MinX - PI.SirkaOkraje / M, AOkraje.MinY - PI.SirkaOkraje / M, M};
}

static void Uchyt(Tqrv_CAD_PaintInfo &PI, const Tqrv_Bounds2D &AOkraje)
{
    PI.Okraje = AOkraje;
    PI.Umisteni = DejUmisteni(PI, AOkraje);
}

// Texts and dimensions are as large on paper at every scale, so in the model they grow when it shrinks. False
// when that finds no end.
static bool UchytSTexty(Tqrv_CAD_PaintInfo &PI, const Tqrv_Bounds2D &AOkraje, const TPrikazy &ATexty)
{
    for (int Krok = 0; Krok < 50; ++Krok) {
        const double Predchozi = PI.Umisteni.Meritko;
        Umisti(PI, ATexty);
        // Each round starts from the bounds of the geometry alone; starting from the last result
        // would let them grow but never shrink.
        Tqrv_Bounds2D Okraje = AOkraje;
        for (const Tqrv_vcl_CAD_GraphicsCommand *Text : ATexty)
            Text->ZjistiOkraje(PI, Okraje);
        Uchyt(PI, Okraje);
        // A change of 1 % or less ends the search. Without texts the first round gives the same
        // scale again and ends it at once.
        if (std::abs(PI.Umisteni.Meritko - Predchozi) <= 0.01 * Predchozi)
            return true;
    }
    return false;
}

void TCAD_Nakres::NastavAutomatickeMeritko(Tqrv_CAD_PaintInfo &PI) const
{
    Tqrv_Bounds2D Okraje;
    TPrikazy Texty;
    for (const auto &Prikaz : PI.VystupniPrikazy) {
        if (Prikaz->JeZavislyNaMeritku())
            Texty.push_back(Prikaz.get());
        else
            Prikaz->ZjistiOkraje(PI, Okraje);
    }
    // Bounds without width or height would mean dividing by zero, so the scale then stays as it
    // was.
    if (Okraje.MaxX - Okraje.MinX > NulovaDelka && Okraje.MaxY - Okraje.MinY > NulovaDelka) {
        Uchyt(PI, Okraje);
        if (!UchytSTexty(PI, Okraje, Texty))
            TUserInterface::Get().WriteError(GetName() + ": měřítko neiteruje !");
    }
    // Everything is placed again: the texts were last placed with the scale before the final one,
    // and the rest not yet for this scale.
    Umisti(PI, DejVsechny(PI));
}

void TCAD_Nakres::SetMeritko(double AMeritko)
{
    FPaintInfo.Umisteni.Meritko = AMeritko;
    Umisti(FPaintInfo, DejVsechny(FPaintInfo));
    Zmeneno();
}

void TCAD_Nakres::SetAutomatickeMeritko(bool AAutomaticky)
{
    FPaintInfo.AutomatickeMeritko = AAutomaticky;
    if (AAutomaticky)
        UchytitMeritko();
    Zmeneno();
}

void TCAD_Nakres::SetSirkaOkraje(int ASirka)
{
    FPaintInfo.SirkaOkraje = ASirka;
    if (FPaintInfo.AutomatickeMeritko)
        UchytitMeritko();
    Zmeneno();
}

// --- Drawing

void TCAD_Nakres::PrelozScenu()
{
    if (!FPrelozenaModelovanaScena)
        PrekladScenyDoGrafickychObjektu();
}

void TCAD_Nakres::PrekladScenyDoGrafickychObjektu()
{
    // Stays false when the library is missing, so a later call tries again, while the message is
    // written once.
    FPrelozenaModelovanaScena = false;
    if (!KnihovnaElementu && !FElementySceny.empty()) {
        if (!std::exchange(FZapsanaChybejiciKnihovna, true))
            TUserInterface::Get().WriteError(GetName() + ": Není nastavena knihovna grafických elementů !");
        return;
    }

    const THourglass Hourglass;
    // Edits of the translated objects end here. The user's objects come first, then those of the
    // elements in scene order.
    FGrafickeObjekty.clear();
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjektyUzivatele)
        FGrafickeObjekty.push_back(Objekt->CreateCopy());

    TPopisAnalyza Analyza(KnihovnaElementu);
    Analyza.ParametryPrekladu = DefaultTranslateParameters;
    Analyza.SetColor(clBlack, clWhite, FVzhled.BarvaPodklad);
    FErrorElementName.clear();
    FChyba = {};
    // GetError tells of the last translation, so it is read before the next element runs. A
    // failure doesn't stop the others.
    for (const auto &Element : FElementySceny)
        if (!Element->TranslateElementsToGraphicsObjects(&Analyza, FGrafickeObjekty))
            ZapisChybu(Element->Nazev, Analyza.GetError());
    VyradNeplatneObjekty();
    // Set even after errors, or a faulty component would be translated again at each drawing.
    FPrelozenaModelovanaScena = true;
    FPaintInfo.PrelozenyVystupniPrikazy = false;
}

void TCAD_Nakres::PrelozPohled(Tqrv_CAD_PaintInfo &PI)
{
    const THourglass Hourglass;
    PI.VystupniPrikazy.clear();
    for (const Tqrv_CAD_ObjectPtr &Objekt : FGrafickeObjekty)
        Objekt->Transformace(PI.Pohled, PI.VystupniPrikazy);
    // Commands are drawn in list order, later ones over earlier ones, and UrciPrikaz searches from
    // the end. The sorting thus decides both what covers what and what is picked.
    if (ResitViditelnost)
        SeradVystupniPrikazy(PI.VystupniPrikazy);
    if (PI.AutomatickeMeritko)
        NastavAutomatickeMeritko(PI);
    else
        Umisti(PI, DejVsechny(PI));
    PI.PrelozenyVystupniPrikazy = true;
}

void TCAD_Nakres::SeradVystupniPrikazy(Tqrv_CAD_Commands &APrikazy) const
{
    // A sorting plan wins over SortingMetod. Method 2 is passed over in axonometry, which is
    // sorted by depth instead.
    if (!SortingPlan.isEmpty())
        SeradPodlePlanu(APrikazy, SortingPlan);
    else if (SortingMetod == 2 && GetPohled() != Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry)
        SeradPodleZakryti(APrikazy);
    else
        SeradPodleHloubky(APrikazy);
}

void TCAD_Nakres::ProvedKompletniPreklad()
{
    ProvedKompletniPreklad(FPaintInfo);
}

void TCAD_Nakres::ProvedKompletniPreklad(Tqrv_CAD_PaintInfo &PI)
{
    if (!FPrelozenaModelovanaScena) {
        PrekladScenyDoGrafickychObjektu();
        // The translation clears the flag of FPaintInfo alone; PI may be another output, whose
        // commands would be stale.
        PI.PrelozenyVystupniPrikazy = false;
    }
    if (!PI.PrelozenyVystupniPrikazy)
        PrelozPohled(PI);
}

void TCAD_Nakres::NakresliPlochu(Tqrv_CAD_PaintInfo &PI)
{
    ProvedKompletniPreklad(PI);
    if (!PI.Canvas)
        return;
    PI.BarvaCary = DejBarvu(PI.BarvaCary);
    PI.BarvaVyplne = DejBarvu(PI.BarvaVyplne);
    TCanvas &Canvas = *PI.Canvas;
    const TCanvasState State(Canvas);
    const TBrush Podklad = {.Color = PI.VlastniBarvy ? PI.BarvaPodkladu : FVzhled.BarvaPodklad};
    Canvas.Brush = Podklad;
    if (PI.KreslitPodklad)
        Canvas.FillRect({PI.PosunX, PI.PosunY, PI.Width, PI.Height});
    for (const auto &Prikaz : PI.VystupniPrikazy)
        if (Prikaz->Parametry.Viditelny)
            Prikaz->Nakresli(PI);
    if (PI.NazevPohleduZobrazovat) {
        Canvas.Font = PI.FontNadpisu;
        Canvas.TextOut(PI.PosunX + PI.NazevPohleduX, PI.PosunY + PI.NazevPohleduY,
                       FNazevPohledu[int(PI.Pohled)]);
    }
}

// The settings come by value, so what is filled in here doesn't reach the caller. False means that
// there was nothing to write or that saving failed; how opening the file went isn't reported.
bool TCAD_Nakres::VystupDoDXF(Tqrv_DXF_ExportFormat AParametry)
{
    PrelozScenu();
    if (FGrafickeObjekty.empty())
        return false;
    AParametry.Prikazy = &FGrafickeObjekty;
    AParametry.VystupTexty = true;
    Tqrv_DXF_Output Vystup(AParametry);
    for (const auto &Element : FElementySceny)
        Vystup.PridejAtributy(Element->SeznamAtributu);
    Vystup.Execute();
    if (!Vystup.SaveToFile(AParametry.VystupniSoubor))
        return false;
    if (AParametry.OpenFile)
        AskOpenFileInAssociatedProgram(AParametry.VystupniSoubor, AParametry.OpenFileDialog);
    return true;
}

bool TCAD_Nakres::ExportToIFC(Tqrv_IFC_ExportParameters AParams)
{
    PrelozScenu();
    AParams.Commands = &FGrafickeObjekty;
    Tqrv_IFC_Export Export(AParams);
    Export.Execute();
    // When a temporary name is given, the target file isn't written here and the result speaks of
    // the temporary one.
    return Export.SaveToFile(AParams.TempFileName.isEmpty() ? AParams.TargetFileName : AParams.TempFileName);
}

// --- What lies where

Tqrv_vcl_CAD_GraphicsCommand *TCAD_Nakres::UrciPrikaz(int AX, int AY, int AVneVzdalenost, TPodminka APatri)
{
    ProvedKompletniPreklad();
    Tqrv_vcl_CAD_GraphicsCommand *Nejblizsi = nullptr;
    double Vzdalenost = AVneVzdalenost;
    // The search goes from the topmost command down. A hit ends it, even after a near miss above;
    // among near misses the smallest distance below the limit wins, and the topmost on a tie. With
    // a limit of 5, distances of 4, 3 and 5 give the second.
    for (auto I = FPaintInfo.VystupniPrikazy.rbegin(); I != FPaintInfo.VystupniPrikazy.rend(); ++I) {
        Tqrv_vcl_CAD_GraphicsCommand &Prikaz = **I;
        if (!APatri(&Prikaz))
            continue;
        if (Prikaz.PatriXY(AX, AY))
            return &Prikaz;
        // With a limit of 0, V is 0 too and 0 < 0 fails, so only direct hits count.
        if (const double V = AVneVzdalenost > 0 ? Prikaz.DejVzdalenost(AX, AY) : 0; V < Vzdalenost) {
            Vzdalenost = V;
            Nejblizsi = &Prikaz;
        }
    }
    return Nejblizsi;
}

int TCAD_Nakres::UrciElementScenyID(int AX, int AY, int AVneVzdalenost)
{
    const Tqrv_vcl_CAD_GraphicsCommand *Prikaz = UrciElementSceny(AX, AY, AVneVzdalenost);
    return Prikaz ? Prikaz->Parametry.ID : -1;
}

int TCAD_Nakres::UrciVybratelnyElementID(int AX, int AY)
{
    const auto MaID = [](Tqrv_vcl_CAD_GraphicsCommand *APrikaz) { return APrikaz->Parametry.ID > 0; };
    const Tqrv_vcl_CAD_GraphicsCommand *Prikaz = UrciPrikaz(AX, AY, /*AVneVzdalenost=*/0, MaID);
    return Prikaz ? Prikaz->Parametry.ID : -1;
}

// The pointers belong to FPaintInfo and hold until its commands are built again. A negative
// AID_Element takes the points of the whole drawing.
std::vector<TPointD *> TCAD_Nakres::DejPointy(int AID_Element)
{
    ProvedKompletniPreklad();
    std::vector<TPointD *> Pointy;
    for (const auto &Prikaz : FPaintInfo.VystupniPrikazy)
        if (auto *Point = dynamic_cast<TPointD *>(Prikaz.get());
            Point && (AID_Element < 0 || Point->Parametry.ID == AID_Element))
            Pointy.push_back(Point);
    return Pointy;
}

TPointD *TCAD_Nakres::NajdiPoint(int AID_Element, int AID_Point)
{
    for (TPointD *Point : DejPointy(AID_Element))
        if (Point->ID_Point == AID_Point)
            return Point;
    return nullptr;
}

TPointD *TCAD_Nakres::NajdiNejblizsiPoint(int AID_Element, int AX, int AY, int AMaxVzdalenost)
{
    TPointD *Nejblizsi = nullptr;
    // -1 means practically no limit. A distance must be smaller than the limit, so 0 finds
    // nothing.
    double Vzdalenost = AMaxVzdalenost == -1 ? 1e10 : AMaxVzdalenost;
    for (TPointD *Point : DejPointy(AID_Element)) {
        const double V = std::hypot(Point->GBod.x() - AX, Point->GBod.y() - AY);
        if (V < Vzdalenost) {
            Vzdalenost = V;
            Nejblizsi = Point;
        }
    }
    return Nejblizsi;
}

Tqrv_Point3D TCAD_Nakres::UrciSouradniceSceny(const Tqrv_Point2D &APixel)
{
    ProvedKompletniPreklad();
    if (FPaintInfo.Umisteni.Meritko == 0)
        return {};
    const Tqrv_Point2D Bod = FPaintInfo.Umisteni.ToView(APixel);
    // A pixel has two coordinates, so the one along the view is set to 0; views other than these
    // two give a default point. The vertical changes its sign: (10, -5) becomes (10, 0, 5) from
    // the front and (10, 5, 0) from the top.
    switch (GetPohled()) {
    case Tqrv_CAD_ViewDirection::_qrv_ViewFront:
        return {Bod.X, 0, -Bod.Y};
    case Tqrv_CAD_ViewDirection::_qrv_ViewTop:
        return {Bod.X, -Bod.Y, 0};
    default:
        return {};
    }
}

Tqrv_Point2D TCAD_Nakres::UrciSouradnicePlochy(const Tqrv_Point3D &ABod)
{
    // Translating may change the scale and the origin, so it has to come before the conversion.
    ProvedKompletniPreklad();
    return FPaintInfo.Umisteni.ToDots(ProjectToView(GetPohled(), ABod));
}
