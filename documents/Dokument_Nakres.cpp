/*
 * Prints the drawing sheet of a device: header and frame, the views, a legend of air kinds at the
 * lower left and a title block at the lower right. TiskniRozmerovyNakres picks the method by the
 * device's type. For a unit, NastavCAD must come first, because it sets up the paint info through
 * which DejParametryKresleni converts line widths. The views are then composed and printed as one
 * image, and the legend and title block go over it.
 */
#include "Dokument.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_LangStore.h"
#include "Rady.h"
#include "Ventilatory_KV.h"

// Dimension drawings: a sheet in landscape with a title block.

void TDokument::TiskniRozmerovyNakres(TZarizeni &AZarizeni, const TVolbyNakresu &AObsah)
{
    // The run-time type decides: a device of neither type prints nothing, and AObsah matters only
    // for a TJednotka.
    if (auto *Jednotka = dynamic_cast<TJednotka *>(&AZarizeni))
        TiskniJednotkaRozmerovyNakres(*Jednotka, AObsah);
    else if (auto *Ventilator = dynamic_cast<TVentilatorKV *>(&AZarizeni))
        TiskniVentilatorRozmerovyNakres(*Ventilator);
}

// Returns the top edge of the frame, below the header, so that the caller can place its drawing
// inside. The grey line colour is set back to black for what is drawn next.
double TDokument::TiskniRamNakresu(TZarizeni &AZarizeni)
{
    TiskniHlavickuMala(AZarizeni.PoziceVProjektu, DejTitulek(TextDokumentu("TextRozmerovyNakres_V")));
    const double Y = T.PositionY;
    NastavSedouCaru();
    T.PrintRectangle(0, Y, T.ClientPaperWidth(), T.ClientPaperHeight());
    T.SetColorLine(clBlack);
    T.SetPenWidth(0);
    T.SetFont(9, {});
    return Y;
}

void TDokument::NastavCAD(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, const Tqrv_RectFloat &AMisto) const
{
    TNakresVzhled Vzhled = ANakres.Vzhled();
    Vzhled.BarvaPodklad = Vzhled.BarvaRamecku = clWhite;
    Vzhled.FontKot.Size = 8;
    ANakres.SetVzhled(Vzhled);
    ANakres.SortingMetod = 2; // by depth, the chambers of crossing branches would hide each other's signs
    T.SetPaintInfo(PI, AMisto, /*AMarginWidth=*/20);
}

std::unique_ptr<TParametryKresleni> TDokument::DejParametryKresleni(const Tqrv_CAD_PaintInfo &PI, int APohled,
                                                                    quint64 AObsah)
{
    auto P = Create<TParametryKresleni>();
    P->PohledCelkovy = P->PohledDilci = APohled;
    P->Obsah = AObsah;
    // Widths are given in millimetres and converted through PI, so PI must be set up for the paper
    // before this is called.
    P->SirkaCaryObrysy = PI.LineWidth_MMToPixels(0.35, 1);
    P->SirkaCaryZnacky = PI.LineWidth_MMToPixels(0.1, 1);
    P->LangVersionID = GlobalLangVersions().Secondary().VersionID;
    return P;
}

// With all that is drawn outside of its body, as the weight is. Motors and flanges may reach into the heights
// of roof and frame, so these count where they lie.
static QString DejCelkoveRozmery(const TJednotka &J)
{
    TMeze Meze;
    // The body is extended downwards by the height of the frame, and later additions can only
    // widen the box. As this one is always added, Kvadr has a value below even without chambers or
    // a roof. An X range from -50 to 2450 is printed as 2500.
    Meze.Pridej({J.XV1, J.YV1, J.ZV1 - J.Ram->Vyska, J.XV2, J.YV2, J.ZV2});
    for (const TKomora *Komora : J.SeznamKomor.Items<TKomora>())
        Komora->MezeGrafickychRozmeru(Meze);
    if (J.Striska->JeOsazena())
        for (const TStriskaCast *Cast : J.Striska->SamostatneCasti.Items<TStriskaCast>())
            Meze.Pridej(*Cast);
    const TKvadr &K = *Meze.Kvadr;
    return RealToText(K.X2 - K.X1, 0) + " x " + RealToText(K.Y2 - K.Y1, 0) + " x " +
           RealToText(K.Z2 - K.Z1, 0) + " " + TextDokumentu("TextMm_m");
}

// Each overall dimension stands in one view only.
void TDokument::TiskniJednotkaRozmerovyNakres(TJednotka &AJednotka, const TVolbyNakresu &AObsah)
{
    const double Y = TiskniRamNakresu(AJednotka);
    // Only the header and the frame are done when no drawing is needed.
    if (!T.NeedsDrawing())
        return;
    TCAD_Nakres Nakres(Kontext().KnihovnaElementu.get());
    Tqrv_CAD_PaintInfo PI;
    NastavCAD(Nakres, PI, {20, Y + 2, T.ClientPaperWidth() - 2, T.ClientPaperHeight() - 2});

    const TVolbyNakresu &O = AObsah;
    const auto Koty = [](bool AChce, quint64 ABity) { return AChce ? ABity : 0; };
    const auto Pohled = [&](TPohled APohled, quint64 AKoty) {
        return DejParametryKresleni(PI, APohled, _obsahNazevPohledu | _obsahCernobile | AKoty);
    };
    std::unique_ptr<TParametryKresleni> Narys, Pudorys, Bokorys;
    // The front view has first claim on X and Z, the top view on Y. With only the top and side
    // views chosen, X moves to the top view and Z to the side view. Chamber dimensions follow the
    // same rule for X, but none go to the side view.
    if (O.Narys)
        Narys = Pohled(_pohledZpredu, Koty(O.KotyJednotky, _obsahKotyJednotkyX | _obsahKotyJednotkyZ) |
                                          Koty(O.KotyKomor, _obsahKotyKomorX | _obsahKotyKomorZ));
    if (O.Pudorys)
        Pudorys = Pohled(_pohledShora, Koty(O.KotyJednotky, _obsahKotyJednotkyY) |
                                           Koty(O.KotyJednotky && !O.Narys, _obsahKotyJednotkyX) |
                                           Koty(O.KotyKomor, _obsahKotyKomorY) |
                                           Koty(O.KotyKomor && !O.Narys, _obsahKotyKomorX));
    if (O.Bokorys)
        Bokorys = Pohled(_pohledZBoku, Koty(O.KotyJednotky && !O.Narys, _obsahKotyJednotkyZ) |
                                           Koty(O.KotyJednotky && !O.Pudorys, _obsahKotyJednotkyY));
    // A view that was not chosen is passed as null. The parameters stay owned by this method and
    // live until after the image is printed.
    AJednotka.NastavNakres_3(Nakres, PI, {Narys.get(), Pudorys.get(), Bokorys.get()},
                             {.Vychozi = 15, .Minimalni = 25});
    T.PrintImage(Nakres, PI);

    TiskniLegenduVzduchu(AJednotka);
    TiskniRazitko(AJednotka, DejCelkoveRozmery(AJednotka));
}

void TDokument::TiskniLegenduVzduchu(const TJednotka &AJednotka)
{
    const TJednotka::TPoctyPripojeni P = AJednotka.DejPocetDruhuVzduchuPodlePopisu();
    struct TDruhVzduchu {
        int Pocet;
        bool Privod, VzduchVen, Cirkulace;
    };
    std::vector<TDruhVzduchu> Druhy = {{P.PrivodSani, true, false, false},
                                       {P.PrivodVytlak, true, true, false},
                                       {P.OdvodSani, false, false, false},
                                       {P.OdvodVytlak, false, true, false},
                                       {P.CirkulaceSani, true, false, true}};
    // Kinds without a connection must go first, since the height of the table follows from the
    // rest: 3 kinds take 15 upwards from the bottom edge.
    std::erase_if(Druhy, [](const TDruhVzduchu &ADruh) { return ADruh.Pocet == 0; });
    if (Druhy.empty())
        return;
    // The legend takes 105 from the left and the title block 90 from the right, so the two stay
    // apart only on paper wider than 195.
    constexpr double Vyska = 5, Sirka = 105, Sloupec = 20;
    const QString Jazyk = GlobalLangVersions().Secondary().VersionID;
    double Y = T.ClientPaperHeight() - Vyska * double(Druhy.size());
    NastavSedouCaru();
    T.SetFont(9, {});
    TiskniRam(0, Y, Sirka, T.ClientPaperHeight());
    T.PrintLine(Sloupec, Y, Sloupec, T.ClientPaperHeight());
    for (const TDruhVzduchu &D : Druhy) {
        T.PrintLine(0, Y, Sirka, Y);
        Pis(5, Y + Vyska / 2, DejTextOznaceniVzduchu(D.Privod, D.VzduchVen, D.Cirkulace, Jazyk),
            {.Y = TTextAlignY::Center});
        Pis(Sloupec + 5, Y + Vyska / 2, DejTextPopisuVzduchu(D.Privod, D.VzduchVen, D.Cirkulace, Jazyk),
            {.Y = TTextAlignY::Center, .Sirka = Sirka - Sloupec - 6});
        Y += Vyska;
    }
}

// Of a device without sizes the row stays empty.
void TDokument::TiskniRazitko(const TZarizeni &AZarizeni, const QString &ARozmery)
{
    // From the top, the block gives 10 to the designation and 5 each to dimensions and weight. The
    // dividing line starts at H - 10, so only the two lower rows are split, into columns 50 and 40
    // wide.
    const double W = T.ClientPaperWidth(), H = T.ClientPaperHeight(), Vlevo = W - 90, Stred = W - 40;
    NastavSedouCaru();
    TiskniRam(Vlevo, H - 20, W, H);
    T.PrintLine(Vlevo, H - 10, W, H - 10);
    T.PrintLine(Vlevo, H - 5, W, H - 5);
    T.PrintLine(Stred, H - 10, Stred, H);
    T.SetFont(12, {});
    PisDoprostred(Vlevo, W, H - 15,
                  Tucne(AZarizeni.DejOznaceni({}, GlobalLangVersions().Secondary().VersionID)));
    T.SetFont(8, {});
    const auto Radek = [&](double AY, const QString &APopis, const QString &AHodnota) {
        Pis(Vlevo + 1, AY, APopis, {.Y = TTextAlignY::Center, .Sirka = Stred - Vlevo - 2});
        Pis(Stred + 1, AY, Tucne(AHodnota), {.Y = TTextAlignY::Center, .Sirka = W - Stred - 2});
    };
    if (!ARozmery.isEmpty())
        Radek(H - 7.5, TextDokumentu("TextCelkoveRozmery") + " (" + TextDokumentu("TextRozmeryZnaceni") + ")",
              ARozmery);
    Radek(H - 2.5, TextDokumentu("TextHmotnost"),
          RealToText(AZarizeni.Hmotnost, 0) + " " + TextDokumentu("TextKg_m"));
}
