/*
 * Prints the sheets of one unit: technical data, dimension drawing and specification, each closed
 * by its own page break. The printing methods share T.PositionY: a block starts where the last one
 * left it and moves it on. Supply and extract fill two columns, over several pages if need be;
 * heat recovery follows in the right column, then mixing, noise and Ecodesign across the page.
 * Each of these later sections first reserves its height through ZajistiMisto, so that it moves to
 * a new page instead of being split.
 */
#include "Dokument.h"
#include "Jednotky.h"

// The data sheet: both branches side by side, then what concerns the whole unit.

static constexpr double MezeraSloupcu = 5;

// Each column is an offset and a width. On paper 185 wide, (185 - 5) / 2 gives 90, so the columns
// run from 0 to 90 and from 95 to 185.
TDokument::TSloupce TDokument::DejSloupce() const
{
    const double Sirka = (T.ClientPaperWidth() - MezeraSloupcu) / 2;
    return {{0, Sirka}, {Sirka + MezeraSloupcu, Sirka}};
}

void TDokument::TiskniJednotku(TJednotka &AJednotka, const TObsahZarizeni &AObsah)
{
    // Only the value 0 lets the technical data and the drawing through; the specification is
    // printed for any value.
    const bool UplnyNavrh = AJednotka.RozsahVypoctu == 0;
    if (AObsah.TechnickeParametry && UplnyNavrh) {
        TiskniTechnickeUdaje(AJednotka);
        T.NewPage();
    }
    if (AObsah.Nakres && UplnyNavrh) {
        // The drawing is laid out by the paper's width and height, so the orientation must change
        // before it. It is turned back ahead of NewPage so that the next page starts upright.
        T.SetPaperOrientation(poLandscape);
        TiskniJednotkaRozmerovyNakres(AJednotka, *AObsah.Nakres);
        T.SetPaperOrientation(poPortrait);
        T.NewPage();
    }
    if (AObsah.Specifikace) {
        TiskniHlavickuMala(AJednotka.PoziceVProjektu, DejTitulekSpecifikace(*AObsah.Specifikace));
        T.PositionY += 2;
        TiskniZarizeniSpecifikace(AJednotka, *AObsah.Specifikace);
        T.NewPage();
    }
}

// AVyska must cover all that the caller prints before its next check. With a client height of 277
// and the position at 250, a block of 27 still fits, while one of 27.5 goes to a new page under a
// repeated small header. ASPruhem is false for callers that print the strip themselves, otherwise
// a new page would carry two.
void TDokument::ZajistiMisto(double AVyska, TZarizeni &AZarizeni, bool ASPruhem)
{
    if (T.PositionY + AVyska <= T.ClientPaperHeight())
        return;
    T.NewPage();
    TiskniHlavickuMala(AZarizeni.DejPoziciVProjektu(), DejTitulek(TextDokumentu("TextTechnickeUdaje_V")));
    if (ASPruhem)
        TiskniPruh();
}

void TDokument::TiskniTechnickeUdaje(TJednotka &AJednotka)
{
    TiskniHlavickuVelka(AJednotka.DejPoziciVProjektu(), DejTitulek(TextDokumentu("TextTechnickeUdaje_V")));
    TiskniPruh();
    const auto [Levy, Pravy] = DejSloupce();
    TVetevListu Privod = DejVetevListu(AJednotka, /*APrivod=*/true);
    TVetevListu Odvod = DejVetevListu(AJednotka, /*APrivod=*/false);
    double KonecPrivodu = 0;
    // The largest size_t stands for "no page yet", so the first pass cannot be taken for one
    // without progress. 7 items left and then 3 go on to another page; 3 and again 3 end the loop.
    for (size_t Zbyvalo = size_t(-1);;) {
        const double Y = T.PositionY;
        TiskniJednotkaVetev(Privod, Levy);
        // Both columns must start at the same height, so the position is put back while the end of
        // the supply is kept. After the loop T.PositionY is the end of the extract column.
        KonecPrivodu = std::exchange(T.PositionY, Y);
        TiskniJednotkaVetev(Odvod, Pravy);
        const size_t Zbyva = Privod.Zbyva.size() + Odvod.Zbyva.size();
        if (Zbyva == 0 || Zbyva == Zbyvalo) // a page that takes nothing is followed by no other
            break;
        Zbyvalo = Zbyva;
        T.NewPage();
        TiskniHlavickuMala(AJednotka.DejPoziciVProjektu(), DejTitulek(TextDokumentu("TextTechnickeUdaje_V")));
        TiskniPruh();
    }
    // Heat recovery may open a new page. If it does not, the next section must clear the longer
    // column: supply ending at 180 and recovery at 150 give 181. If it does, KonecPrivodu belongs
    // to the previous page and is ignored.
    const int Stranka = T.Page();
    TiskniJednotkaRekuperator(AJednotka, Pravy);
    T.PositionY = (T.Page() == Stranka ? std::max(KonecPrivodu, T.PositionY) : T.PositionY) + 1;
    TiskniZarizeniSmesovani(AJednotka, Pravy.X);
    TiskniZarizeniHluky(AJednotka);
    // One device serving both branches leaves the second pointer null, so its verdict is printed
    // once.
    TJednotka *Druha = Odvod.Jednotka == Privod.Jednotka ? nullptr : Odvod.Jednotka;
    for (TJednotka *Jednotka : {Privod.Jednotka, Druha}) // each has a verdict of its own
        if (Jednotka && Jednotka->CertifikaceEcodesignPozadovane > 0)
            TiskniZarizeniEcodesign(*Jednotka);
}

// --- Heat recovery

void TDokument::TiskniJednotkaRekuperator(TJednotka &AJednotka, const TSloupecListu &AS)
{
    const TKomora *Komora = AJednotka.DejRekuperator();
    if (!Komora)
        return;
    const bool Deskovy = Komora->DruhElementu == _deRekuperatorDeskovy;
    // Heading, frame and both seasons are reserved together, so a change to what is printed below
    // must change these heights too.
    ZajistiMisto(Deskovy ? 72 : 64, AJednotka, /*ASPruhem=*/true);
    TiskniNadpisSloupce(AS, TextDokumentu("TextCAST_ZZT_V"));
    TiskniRamecek(
        AS, 5, Deskovy ? TextDokumentu("TextDeskovyRekuperator_V") : TextDokumentu("TextRotacniRekuperator"),
        Komora->DejTypNazev());
    T.PositionY -= 1; // the seasons are joined to it
    TiskniRekuperaci(*Komora, /*ALetni=*/false, AS);
    TiskniRekuperaci(*Komora, /*ALetni=*/true, AS);
    T.PositionY += 1;
}

// --- Sections over the whole width

void TDokument::TiskniNadpisOddilu(double ASirka, const QString &AText)
{
    // T.PositionY stays at the top of the heading, which is 5 high: callers add their own distance
    // and may first print captions on the same line. The font is left at 7 for the rows.
    NastavSedouCaru();
    TiskniRam(0, T.PositionY, ASirka, T.PositionY + 5, SedaDokumentu);
    T.SetFont(9, {});
    PisDoprostred(0, ASirka, T.PositionY + 2.5, Tucne(AText));
    T.SetFont(7, {});
}

void TDokument::TiskniZarizeniSmesovani(TZarizeni &AZarizeni, double ASloupec2)
{
    const double Zimni = AZarizeni.SmesovaniMinimalniRozsahZimni,
                 Letni = AZarizeni.SmesovaniMinimalniRozsahLetni;
    if (Zimni == 0 && Letni == 0)
        return;
    // The 11 is 6 for the heading and 5 for the row.
    ZajistiMisto(11, AZarizeni, /*ASPruhem=*/true);
    TiskniNadpisOddilu(80, TextDokumentu("TextSmesovani_VM"));
    T.PositionY += 6;
    const double Y = T.PositionY;
    TiskniRam(0, Y, T.ClientPaperWidth(), Y + 4);
    Pis(1, Y + 0.6, TextDokumentu("TextPodilCirkulacnihoVzduchuNaCelkovemMnozstviPrivadenehoVzduchu"),
        {.Sirka = ASloupec2 - 1});
    Pis(ASloupec2 + 1, Y + 0.6,
        SVelkym(TextDokumentu("TextZimniProvoz_m")) + " / " + TextDokumentu("TextLetniProvoz_m"),
        {.Sirka = 62});
    const auto Podil = [&](double AX, double AHodnota) {
        Pis(AX, Y + 0.6, Tucne(RealToText(AHodnota, 1)), {.X = TTextAlign::Right});
        Pis(AX + 1, Y + 0.6, Tucne("%"));
    };
    Podil(ASloupec2 + 74, Zimni);
    Podil(ASloupec2 + 86, Letni);
    T.PositionY = Y + 5;
}

namespace {

// One row of the noise table, either a sound power or a sound pressure. Only pressure rows fill
// Vzdalenost, and the code below tells the two kinds apart by it.
struct TRadekHluku {
    QString Popis;
    THluk Hluk;
    double Hladina;
    std::optional<double> Vzdalenost = {}; // m, of the sound pressure around the device
};

} // namespace

// Each branch has a device of its own.
static bool JsouDve(TZarizeni &AZarizeni)
{
    const TZarizeni *Privod = AZarizeni.DejVetevZarizeni(/*APrivod=*/true);
    const TZarizeni *Odvod = AZarizeni.DejVetevZarizeni(/*APrivod=*/false);
    return Privod && Odvod && Privod != Odvod;
}

static std::vector<TRadekHluku> DejRadkyHluku(TZarizeni &AZarizeni)
{
    std::vector<TRadekHluku> Radky;
    const TZarizeni *Prvni = nullptr;
    const bool Dve = JsouDve(AZarizeni);
    for (const bool Vetev : {true, false}) {
        const TZarizeni *Zarizeni = AZarizeni.DejVetevZarizeni(Vetev);
        // A device serving both branches comes up twice and is skipped the second time. No rows
        // are lost, as the loops below ask for both values of Privod anyway.
        if (!Zarizeni || Zarizeni == Prvni)
            continue;
        Prvni = Zarizeni;
        const auto DejVetev = [](bool APrivod) {
            return " " + GetSecondaryLangTextN("TextOdvodPrivod_m", APrivod);
        };
        for (const bool Vytlak : {true, false})
            for (const bool Privod : {true, false})
                for (const THlukVystupZJednotky &Vystup : Zarizeni->DejHluky(Privod, Vytlak))
                    Radky.push_back({TextDokumentu("TextAkustickyVykon_m") + " " +
                                         GetSecondaryLangTextN("TextSaniVytlak_m", Vytlak) + DejVetev(Privod),
                                     Vystup.Hluk, Vystup.HladinaHluku});
        const TPracovniBodJednotka &Bod = Zarizeni->DejBodHluku();
        // One pressure row closes each device's rows; it names the branch only when there are two
        // devices to tell apart.
        Radky.push_back({TextDokumentu("TextAkustickyTlak_m") + " " + TextDokumentu("TextDoOkoli_m") +
                             (Dve ? DejVetev(Vetev) : QString()),
                         Bod.AkustickyTlakOkoli, Bod.AkustickyTlakOkoliLpA,
                         Bod.AkustickyTlakOkoliVzdalenost});
    }
    return Radky;
}

void TDokument::TiskniZarizeniHluky(TZarizeni &AZarizeni)
{
    const std::vector<TRadekHluku> Radky = DejRadkyHluku(AZarizeni);
    // Not every fan is known at 31.5 Hz.
    const int PrvniPasmo = std::any_of(Radky.begin(), Radky.end(), [](const TRadekHluku &ARadek) {
        // A single pressure row below 1 here makes PrvniPasmo 1, which drops the first band from
        // the captions and from every row, sound powers included. Otherwise it is 0 and all bands
        // are shown.
        return ARadek.Vzdalenost && ARadek.Hluk[_fr31_5] < 1;
    });
    // Keeps the table on one page: 8 rows ask for 4 * 8 + 11.5 = 43.5, the 11.5 being for what
    // stands above them.
    ZajistiMisto(4 * double(Radky.size()) + 11.5, AZarizeni, /*ASPruhem=*/false);
    TiskniPruh();
    TiskniNadpisOddilu(75, TextDokumentu("TextHlukoveUdaje_VM"));
    const double W = T.ClientPaperWidth();
    const auto Doprostred = [&](double AX, double AY, const QString &AText) {
        Pis(AX, AY, AText, {.X = TTextAlign::Center, .Y = TTextAlignY::Center});
    };
    // The place depends on the band's index alone, 96 for band 0 and 104 for band 1, so the other
    // columns do not move when the first is left out.
    const auto DejXPasma = [](int APasmo) { return 96.0 + 8 * APasmo; };
    constexpr double XHladina = 88, XJednotka = 166.5;
    double Y = T.PositionY + 2.5;
    Doprostred(XHladina, Y, Tucne("A"));
    for (int Pasmo = PrvniPasmo; Pasmo < PocetPasem; ++Pasmo)
        Doprostred(DejXPasma(Pasmo), Y, NazvyPasemKratce[Pasmo]);
    Doprostred(XJednotka, Y, TextDokumentu("TextHz"));

    T.PositionY += 6;
    for (const TRadekHluku &Radek : Radky) {
        TiskniRam(0, T.PositionY, W - 20, T.PositionY + 4);
        Y = T.PositionY + 2;
        Pis(1, Y, SVelkym(Radek.Popis), {.Y = TTextAlignY::Center, .Sirka = 81});
        Doprostred(XHladina, Y, Tucne(RealToText(Radek.Hladina, 1)));
        // A band at 24.9 is shown as below 25, one at exactly 25 as a number.
        for (int Pasmo = PrvniPasmo; Pasmo < PocetPasem; ++Pasmo)
            Doprostred(DejXPasma(Pasmo), Y,
                       Radek.Hluk[Pasmo] >= 25 ? RealToText(Radek.Hluk[Pasmo], 1) : QString("<25"));
        Doprostred(XJednotka, Y, TextDokumentu("TextdB_m"));
        if (Radek.Vzdalenost) {
            TiskniRam(W - 18, T.PositionY, W, T.PositionY + 4);
            Pis(W - 17, Y,
                TextDokumentu("TextL___Delka___m") + " = " + RealToText(*Radek.Vzdalenost, -1) + " " +
                    TextDokumentu("TextM_m"),
                {.Y = TTextAlignY::Center, .Sirka = 16});
        }
        T.PositionY += 4;
    }
}

// --- Ecodesign

void TDokument::TiskniZarizeniEcodesign(TZarizeni &AZarizeni)
{
    const TCertifikaceEcodesign &E = *AZarizeni.CertifikaceEcodesignParametry;
    const TEcodesign_Hodnoceni &Meze = *E.Hodnoceni_2018;
    const bool Dve = JsouDve(AZarizeni); // then there is one row: no recovery, and the fans do not count
    // The two heights differ by 12, three rows of 4: recovery, supply fan and extract fan.
    ZajistiMisto(Dve ? 20.5 : 32.5, AZarizeni, /*ASPruhem=*/false);
    T.PositionY += 1;
    TiskniPruh();
    const QString Pozice = Dve ? AZarizeni.PoziceVProjektu : QString();
    TiskniNadpisOddilu(80, AppendWithDelimiter(TextDokumentu("TextEcoDesign"), Pozice, " - "));
    const double Pozadovane = T.ClientPaperWidth() / 2 - 10;
    Pis(Pozadovane, T.PositionY + 2.5, Tucne("r. 2018"), {.Y = TTextAlignY::Center});
    // From here T.PositionY is the middle of a row, not its top, as the texts are centred on it: 5
    // for the heading and 2.5 more.
    T.PositionY += 7.5;

    struct TUdaj {
        QString Popis;
        QString Velicina;
        double Hodnota;
    };
    // The value is right-aligned 22 past the start of its symbol, so in the left half, with 44 for
    // the description, it ends at 66.
    const auto Polovina = [&](double AX, double ASirkaPopisu, const TUdaj &AUdaj, const QString &AJednotka) {
        const double Y = T.PositionY, X = AX + ASirkaPopisu;
        Pis(AX, Y, AUdaj.Popis, {.Y = TTextAlignY::Center, .Sirka = ASirkaPopisu - 1});
        Pis(X, Y, AUdaj.Velicina, {.Y = TTextAlignY::Center, .Sirka = 14});
        Pis(X + 22, Y, Tucne(RealToText(AUdaj.Hodnota, 0)),
            {.X = TTextAlign::Right, .Y = TTextAlignY::Center});
        Pis(X + 23, Y, Tucne(AJednotka), {.Y = TTextAlignY::Center});
    };
    const auto Radek = [&](const TUdaj &ASkutecny, const TUdaj &AMez, const QString &AJednotka) {
        Polovina(0, 44, ASkutecny, AJednotka);
        Polovina(Pozadovane, 64, AMez, AJednotka);
        T.PositionY += 4;
    };
    Radek({TextDokumentu("TextMernyPrikonJednotky"), TextDokumentu("TextMernyPrikonJednotkyVelicina___"),
           E.Jednotka_SFP},
          {TextDokumentu("TextPozadovanyMernyPrikonJednotky_k"),
           TextDokumentu("TextMernyPrikonJednotkyVelicinaMin___"), Meze.SFP_Limit},
          TextDokumentu("TextWm3s"));
    // A zero efficiency drops the row. Only Radek moves the position, so a dropped row leaves no
    // gap.
    if (E.UcinnostRekuperace != 0)
        Radek({TextDokumentu("TextUcinnostRekuperace"), TextDokumentu("TextUcinnostRekuperaceVelicina___"),
               E.UcinnostRekuperace},
              {TextDokumentu("TextPozadovanaMinUcinnostRekuperace"),
               TextDokumentu("TextUcinnostRekuperaceVelicinaMin___"),
               Meze.RekuperatorPozadovanaMinimalniUcinnost},
              "%");
    const auto Ventilator = [&](double AUcinnost, double AMez, const QString &AVetev,
                                const QString &AVelicina, const QString &AVelicinaMin) {
        if (E.UvazovatVentilatoryUcinnost && AUcinnost != 0)
            Radek(
                {TextDokumentu("TextUcinnostVentilatoru") + " - " + AVetev, AVelicina, AUcinnost},
                {TextDokumentu("TextPozadovanaMinUcinnostVentilatoru") + " - " + AVetev, AVelicinaMin, AMez},
                "%");
    };
    Ventilator(E.ParametryPrivod->VentilatorUcinnost, Meze.VentilatorPrivodPozadovanaMinimalniUcinnost,
               TextDokumentu("TextPrivod_m"), TextDokumentu("TextUcinnostVentilatoruPrivodVelicina___"),
               TextDokumentu("TextUcinnostVentilatoruPrivodVelicinaMin___"));
    Ventilator(E.ParametryOdvod->VentilatorUcinnost, Meze.VentilatorOdvodPozadovanaMinimalniUcinnost,
               TextDokumentu("TextOdvod_m"), TextDokumentu("TextUcinnostVentilatoruOdvodVelicina___"),
               TextDokumentu("TextUcinnostVentilatoruOdvodVelicinaMin___"));

    // The order matters: a device not subject to Ecodesign gets that text whatever its Hodnoceni.
    // Above 1 the requirements are met; otherwise E words the result itself.
    const QString Hodnoceni = !E.PodlehaEcodesignu() ? TextDokumentu("TextZarizeni_Nepodleha_Ecodesign")
                              : E.Hodnoceni > 1      ? TextDokumentu("TextZarizeniSplnujePozadavky___")
                                                     : E.DejTextHodnoceni(/*IVcetneVyhovuje=*/true, {});
    Pis(0, T.PositionY, Tucne(Hodnoceni), {.Y = TTextAlignY::Center, .Sirka = T.ClientPaperWidth()});
    T.PositionY += 4;
}
