#include "Jednotky.h"
#include "NakresPopisy.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_TextSize.h"
#include "Rady.h"

Tqrv_CAD_ViewDirection TJednotka::DejHlavniPohled() const
{
    const bool Shora = Rada == _radaGURAN ? JednotkaOtocena_X90 : Rada == _radaFENKO || Rada == _radaDAVLA;
    return Shora ? Tqrv_CAD_ViewDirection::_qrv_ViewTop : Tqrv_CAD_ViewDirection::_qrv_ViewFront;
}

// --- One view

void TJednotka::NastavNakres(TCAD_Nakres &ANakres, TParametryKresleni &AParametry)
{
    TOdstupKot &Odstup = AParametry.OdstupKot;
    Odstup.Init(/*AVychoziOdstup1=*/12, /*AVychoziOdstup2=*/8, /*AKrokKoty=*/8, /*AVyskaTextu=*/6,
                /*AKrokSipky=*/6);
    NastavVolnoOkoloKomor(); // what stands free shows its arrows
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        Komora->NastavNakresZarizeni(ANakres, AParametry);
    Odstup.NastavNoveOdstupy();
    Striska->NastavNakres(ANakres, AParametry);
    Odstup.NastavNoveOdstupy();
    Ram->NastavNakres(ANakres, AParametry);
    Odstup.NastavNoveOdstupy();
    NastavNakresPopisy(ANakres, AParametry);
    TZarizeni::NastavNakres(ANakres, AParametry);
    NastavNakresNazevPohledu(ANakres, AParametry);
}

// --- Labels of the air

namespace {

// A label as a view shows it: X to the right, Y up, Z towards the viewer.
struct TPopisVPohledu {
    std::unique_ptr<TNakresPopis> Popis;
    Tqrv_Point3D Misto; // beside its opening
    Tqrv_Point3D Smer;
    TKvadr Komora;
};

} // namespace

static Tqrv_Point3D DejBodVPohledu(const Tqrv_Point3D &A, int APohled)
{
    return APohled == _pohledZpredu  ? Tqrv_Point3D{A.X, A.Z, -A.Y}
           : APohled == _pohledZBoku ? Tqrv_Point3D{A.Y, A.Z, A.X}
                                     : A;
}

static TKvadr DejKvadrVPohledu(const TKvadr &A, int APohled)
{
    const Tqrv_Point3D B = DejBodVPohledu({A.X1, A.Y1, A.Z1}, APohled),
                       C = DejBodVPohledu({A.X2, A.Y2, A.Z2}, APohled);
    return {B.X, B.Y, std::min(B.Z, C.Z), C.X, C.Y, std::max(B.Z, C.Z)};
}

static bool LeziNa(const TPopisVPohledu &A, const TKvadr &K)
{
    return A.Misto.X > K.X1 && A.Misto.X < K.X2 && A.Misto.Y > K.Y1 && A.Misto.Y < K.Y2;
}

// Both openings look to the same end of the unit, and their labels are nearly as high in the view. The lower
// chamber counts: heat recovery is two storeys high.
static bool StojiVedleSebe(const TPopisVPohledu &A, const TPopisVPohledu &B)
{
    const double Vyska = std::min(A.Komora.Y2 - A.Komora.Y1, B.Komora.Y2 - B.Komora.Y1);
    return A.Smer.X != 0 && A.Smer == B.Smer && std::abs(A.Misto.Y - B.Misto.Y) < 0.4 * Vyska;
}

static void PresunDoPoloviny(TPopisVPohledu &A, bool AHorni, int APohled)
{
    const double Y = A.Komora.Y1 + (AHorni ? 0.75 : 0.25) * (A.Komora.Y2 - A.Komora.Y1);
    (APohled == _pohledShora ? A.Popis->Y : A.Popis->Z) += Y - A.Misto.Y;
    A.Misto.Y = Y;
}

// Out of boxes whose edge would run through it. An edge that is farther away than a label is long leaves it
// at its opening.
static void PresunPred(const std::vector<TKvadr> &AKvadry, TPopisVPohledu &A)
{
    constexpr double DelkaPopisu = 600; // in the smallest drawings, mm
    double Posun = 0;
    for (const TKvadr &K : AKvadry) {
        const double KOkraji = A.Smer.X * ((A.Smer.X > 0 ? K.X2 : K.X1) - A.Misto.X) +
                               A.Smer.Y * ((A.Smer.Y > 0 ? K.Y2 : K.Y1) - A.Misto.Y);
        if (LeziNa(A, K) && KOkraji < DelkaPopisu)
            Posun = std::max(Posun, KOkraji);
    }
    TNakresPopis &P = *A.Popis;
    P.X += Posun * P.DX;
    P.Y += Posun * P.DY;
    P.Z += Posun * P.DZ;
    A.Misto.X += Posun * A.Smer.X;
    A.Misto.Y += Posun * A.Smer.Y;
}

void TJednotka::NastavNakresPopisy(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    const int Pohled = AParametry.PohledDilci;
    std::vector<TPopisVPohledu> Popisy;
    for (const TNakresPopis *Popis : PripojeniNaVzduchPopisy.Items<TNakresPopis>()) {
        const TKomora *Komora = DejKomoru(Popis->KomoraID);
        if (!Komora || Pohled == _pohledPerspektiva || AParametry.Model3D) {
            Popis->NastavNakres(ANakres, AParametry);
            continue;
        }
        const TNakresPopis &P = *Popis;
        Popisy.push_back(
            {CreateCopy(Popis, Popis->Owner), DejBodVPohledu({P.X + P.DX, P.Y + P.DY, P.Z + P.DZ}, Pohled),
             DejBodVPohledu({P.DX, P.DY, P.DZ}, Pohled), DejKvadrVPohledu(Komora->DejKvadr(), Pohled)});
    }
    // The nearest ones first; files may hold them in the order of editing.
    std::stable_sort(Popisy.begin(), Popisy.end(), [](const TPopisVPohledu &A, const TPopisVPohledu &B) {
        return std::pair(-A.Komora.Z2, A.Popis->KomoraID) < std::pair(-B.Komora.Z2, B.Popis->KomoraID);
    });

    std::vector<TKvadr> Komory, KoncoveElementy, Manzety, CastiStrisky;
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        Komory.push_back(DejKvadrVPohledu(Komora->DejKvadr(), Pohled));
        if (Komora->JeKoncovyElement())
            KoncoveElementy.push_back(Komory.back());
        if (const auto Manzeta = Komora->DejManzetu())
            Manzety.push_back(DejKvadrVPohledu(*Manzeta, Pohled));
    }
    if (Striska->JeOsazena())
        for (const TStriskaCast *Cast : Striska->SamostatneCasti.Items<TStriskaCast>())
            CastiStrisky.push_back(DejKvadrVPohledu(*Cast, Pohled));
    std::vector<TPopisVPohledu *> Nakreslene;
    for (TPopisVPohledu &A : Popisy) {
        TNakresPopis &Popis = *A.Popis;
        const auto JeZakryty = [&] {
            return A.Smer.Z < 0 || std::any_of(Komory.begin(), Komory.end(), [&](const TKvadr &K) {
                       return LeziNa(A, K) && K.Z1 >= A.Komora.Z2;
                   });
        };
        const auto LeziNaKomore = [&] {
            return std::any_of(Komory.begin(), Komory.end(), [&](const TKvadr &K) { return LeziNa(A, K); });
        };
        if (!JeZakryty()) {
            PresunPred(CastiStrisky, A);
            PresunPred(KoncoveElementy, A); // of the other row, which stand out of the roof
            if (!LeziNaKomore())
                PresunPred(Manzety, A); // on a chamber it hides what it lies on
        }
        // Two that are as high stand in different halves of their openings.
        const auto Vedle = std::find_if(Nakreslene.begin(), Nakreslene.end(),
                                        [&](const TPopisVPohledu *B) { return StojiVedleSebe(A, *B); });
        if (Vedle != Nakreslene.end()) {
            TPopisVPohledu &B = **Vedle;
            const bool Horni = 2 * B.Misto.Y >= B.Komora.Y1 + B.Komora.Y2;
            PresunDoPoloviny(B, Horni, Pohled);
            PresunDoPoloviny(A, !Horni, Pohled);
        }
        Popis.LeziNaKomore = LeziNaKomore();
        // Where there is no room on the chambers either, another view shows it.
        if (JeZakryty() || (Popis.LeziNaKomore &&
                            std::any_of(Nakreslene.begin(), Nakreslene.end(), [&](const TPopisVPohledu *B) {
                                return StojiVedleSebe(A, *B) &&
                                       std::abs(A.Misto.X - B->Misto.X) < A.Komora.X2 - A.Komora.X1;
                            })))
            continue;
        if (Pohled == _pohledZBoku && Popis.DY != 0)
            Popis.ZarovnaniY = 2 - Popis.ZarovnaniY; // to the side, and not up or down as in the plan
        Nakreslene.push_back(&A);
    }
    for (const TPopisVPohledu *A : Nakreslene)
        A->Popis->NastavNakres(ANakres, AParametry);
}

// --- Name of the view

// Left of the dimension lines, at the top.
void TJednotka::NastavNakresNazevPohledu(TCAD_Nakres &ANakres, TParametryKresleni &AParametry) const
{
    const QString Nazev = DejNazevPohledu(AParametry.PohledDilci, AParametry.LangVersionID);
    if (!AParametry.JeObsah(_obsahNazevPohledu) || Nazev.isEmpty())
        return;
    double &Vlevo = AParametry.OdstupKot.Vyuzite.L1;
    const int I = ANakres.PridejElementSceny(std::make_unique<TText>(
        Tqrv_Point3D{X1, Y2, Z2}, Tqrv_Vector_3D{-(Vlevo + 10), 0, 0}, TTextOut::TZarovnani{.X = 2}, "NPBR",
        Nazev, AParametry.BarvaCary, AParametry.BarvaPodkladu));
    ANakres.DejElementSceny(I)->ID = AParametry.NakresID;
    Vlevo += GetTextWidthMMByFont(Nazev, ANakres.Vzhled().FontTextu);
}

// --- Sheets. Each view has a block of numbers for its elements, by which it is turned and moved.

static constexpr int VelikostBloku = 1'000'000;

static int DejBlok(TPohled APohled)
{
    return APohled * VelikostBloku;
}

static void UmistiPohled(TCAD_Nakres &ANakres, TPohled APohled, const Tqrv_Point3D &APosun,
                         const Tqrv_Rotation3D &ANatoceni = {})
{
    const int Blok = DejBlok(APohled);
    ANakres.DodatecneUmistiGrafickeObjekty(Blok, Blok + VelikostBloku - 1, APosun, ANatoceni);
}

void TJednotka::NastavPohled(TCAD_Nakres &ANakres, TPohled APohled, TParametryKresleni *AParametry)
{
    if (!AParametry)
        return;
    AParametry->NakresID = DejBlok(APohled);
    NastavNakres(ANakres, *AParametry);
}

void TJednotka::NastavNakres_1(TCAD_Nakres &ANakres, TParametryKresleni &AParametry)
{
    ANakres.SmazVsechnyElementySceny();
    NastavPohled(ANakres, _pohledZpredu, &AParametry);
}

namespace {

// What views leave free for their dimension lines, mm of paper.
struct TMistoNaListu {
    double Sirka = 0; // of the whole sheet
    double Vyska = 0;
    double MezeraVodorovna = 0; // between the side view and the others
    double MezeraSvisla = 0;    // between front view and plan
};

} // namespace

static TMistoNaListu DejMistoProKoty(const TPohledyNaListu &APohledy, double AMezera)
{
    TMistoNaListu M = {AMezera, AMezera, AMezera, AMezera};
    const auto PridejKonce = [&](const TOdstupKot &AOdstup) {
        const double Vlevo =
            AOdstup.Vyuzite.L1 > 0 ? AOdstup.Vyuzite.L1 + AOdstup.VyskaTextu : AOdstup.Vyuzite.L1;
        M.Sirka += Vlevo + AOdstup.Vyuzite.L2;
        M.MezeraVodorovna += Vlevo;
    };
    if (APohledy.Narys) {
        const TOdstupKot &Odstup = APohledy.Narys->OdstupKot;
        PridejKonce(Odstup);
        M.MezeraSvisla += Odstup.Vyuzite.H1;
        M.Vyska = M.MezeraSvisla + Odstup.Vyuzite.H2;
    }
    if (APohledy.Pudorys) {
        const TOdstupKot &Odstup = APohledy.Pudorys->OdstupKot;
        if (!APohledy.Narys)
            PridejKonce(Odstup);
        M.MezeraSvisla += Odstup.Vyuzite.B2;
        M.Vyska += Odstup.Vyuzite.B1 + Odstup.Vyuzite.B2;
    }
    if (APohledy.Bokorys) {
        const TOdstupKot::TStrany &Vyuzite = APohledy.Bokorys->OdstupKot.Vyuzite;
        M.Sirka += Vyuzite.B1 + Vyuzite.B2;
        M.Vyska = std::max(M.Vyska, Vyuzite.H1 + Vyuzite.H2);
    }
    return M;
}

void TJednotka::NastavNakres_2(TCAD_Nakres &ANakres, const Tqrv_CAD_PaintSettings &PI,
                               const TPohledyNaListu &APohledy)
{
    ANakres.SmazVsechnyElementySceny();
    if (!MaRozmery())
        return;
    NastavPohled(ANakres, _pohledZpredu, APohledy.Narys);
    NastavPohled(ANakres, _pohledShora, APohledy.Pudorys);

    // 25 mm between the views, or more for their dimension lines
    const TMistoNaListu Koty = DejMistoProKoty(APohledy, /*AMezera=*/0);
    const int Mezera = PI.MmToDots_Y(std::max(25.0, Koty.MezeraSvisla + 10));
    const int VolnaSirka = PI.Width - 2 * PI.SirkaOkraje - PI.MmToDots_X(Koty.Sirka);
    const int VolnaVyska = PI.Height - 2 * PI.SirkaOkraje - std::max(Mezera, PI.MmToDots_Y(Koty.Vyska + 10));
    const double Meritko = std::min(VolnaSirka / CelaDelka, VolnaVyska / (CelaSirka + CelaVyska));
    if (Meritko <= 0)
        return ANakres.SmazVsechnyElementySceny(); // no room for them
    const Tqrv_Point3D DoPocatku = {-X1, -Y1, -Z1};
    UmistiPohled(ANakres, _pohledZpredu, DoPocatku);
    UmistiPohled(ANakres, _pohledShora, DoPocatku);
    // The plan lies below the front view.
    UmistiPohled(ANakres, _pohledShora, {0, 0, -(CelaSirka + Mezera / Meritko)}, {.X = 90});
}

void TJednotka::NastavNakres_3(TCAD_Nakres &ANakres, const Tqrv_CAD_PaintSettings &PI,
                               const TPohledyNaListu &APohledy, const TMezeryNaListu &AMezery)
{
    ANakres.SmazVsechnyElementySceny();
    if (!MaRozmery())
        return;
    NastavPohled(ANakres, _pohledZpredu, APohledy.Narys);
    NastavPohled(ANakres, _pohledShora, APohledy.Pudorys);
    NastavPohled(ANakres, _pohledZBoku, APohledy.Bokorys);

    double Svisla = 0, Vodorovna = 0; // gaps, mm of the model
    if (bool(APohledy.Narys) + bool(APohledy.Pudorys) + bool(APohledy.Bokorys) >= 2) {
        const TMistoNaListu Misto = DejMistoProKoty(APohledy, AMezery.Vychozi);
        const auto BodyX = [&](double AMM) { return PI.MmToDots_X(std::max(AMM, AMezery.Minimalni)); };
        const auto BodyY = [&](double AMM) { return PI.MmToDots_Y(std::max(AMM, AMezery.Minimalni)); };
        const double Delky =
            (APohledy.Narys || APohledy.Pudorys ? CelaDelka : 0) + (APohledy.Bokorys ? CelaSirka : 0);
        const double Vysky =
            (APohledy.Narys || APohledy.Bokorys ? CelaVyska : 0) + (APohledy.Pudorys ? CelaSirka : 0);
        const double Meritko = std::min((PI.Width - 2 * PI.SirkaOkraje - BodyX(Misto.Sirka)) / Delky,
                                        (PI.Height - 2 * PI.SirkaOkraje - BodyY(Misto.Vyska)) / Vysky);
        if (Meritko <= 0)
            return ANakres.SmazVsechnyElementySceny();
        Svisla = BodyY(Misto.MezeraSvisla) / Meritko;
        Vodorovna = BodyX(Misto.MezeraVodorovna) / Meritko;
    }
    // The plan below the front view, the view from the right on its left
    UmistiPohled(ANakres, _pohledShora, {0, 0, Z1 - Y2 - Svisla}, {.X = 90});
    UmistiPohled(ANakres, _pohledZBoku, {X1 - Y2 - Vodorovna, 0, 0}, {.Z = 270});
}

// --- DXF

static std::unique_ptr<TParametryKresleni> VytvorParametryDXF(const TObsahExportuDXF &AObsah, TPohled APohled,
                                                              const QString &APripona)
{
    auto Parametry = Create<TParametryKresleni>();
    Parametry->PohledCelkovy = Parametry->PohledDilci = APohled;
    if (AObsah.KreslitKoty)
        Parametry->Obsah = _obsahKoty;
    Parametry->DXF->Assign(&AObsah);
    if (!APripona.isEmpty()) // names of blocks are short
        Parametry->DXF->NazevBloku = AObsah.NazevBloku.left(26) + APripona;
    return Parametry;
}

void TJednotka::NastavNakresProDXF(TCAD_Nakres &ANakres, const TObsahExportuDXF &AObsah)
{
    if (AObsah.Vystup3D) {
        const auto Parametry = VytvorParametryDXF(AObsah, _pohledZpredu, /*APripona=*/{});
        Parametry->Model3D = true;
        NastavNakres_1(ANakres, *Parametry);
        return;
    }
    std::unique_ptr<TParametryKresleni> Narys, Pudorys;
    if (AObsah.Pohled_Narys)
        Narys = VytvorParametryDXF(AObsah, _pohledZpredu, "_N");
    if (AObsah.Pohled_Pudorys)
        Pudorys = VytvorParametryDXF(AObsah, _pohledShora, "_P");
    if (Pudorys)
        NastavNakres_2(ANakres, ANakres.PaintInfo(), {.Narys = Narys.get(), .Pudorys = Pudorys.get()});
    else if (Narys)
        NastavNakres_1(ANakres, *Narys);
    else
        ANakres.SmazVsechnyElementySceny();
    // The file shows the sheet from above.
    ANakres.DodatecneUmistiGrafickeObjekty(-1, -1, {}, {.X = 270});
}
