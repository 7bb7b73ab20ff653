/*
 * Lays out what the documents share, namely fitted text, grey boxes, headers and the footer, and
 * walks the project to print its prices and then the chosen devices. TiskniAkci decides which
 * parts a device gets and hands it to TiskniZarizeni, which picks the printing method by the
 * device's class. Pis may shrink the output's font but puts it back, so callers set a font once
 * and print several texts with it. T.PositionY is the shared cursor in millimetres: the headers
 * and TiskniPruh move it, while after TiskniRadek the caller has to.
 */
#include "Dokument.h"

#include "Akce.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_TextFormat.h"
#include "qrv_vcl_Image.h"
#include "Ventilatory_KV.h"

#include <QFileInfo>

static bool JeVerzeVyrobce()
{
    return Kontext().VerzeVyrobce == 2;
}

// --- Texts

QString Tucne(const QString &AText)
{
    // An empty text stays empty, so tests for emptiness such as the one in TiskniRadek still work
    // on the result.
    return AText.isEmpty() ? AText : QChar(fcBoldOn) + AText;
}

QString SVelkym(QString AText)
{
    if (!AText.isEmpty())
        AText[0] = AText[0].toUpper();
    return AText;
}

QString TextDesetin(double AHodnota)
{
    // At most one zero goes, so one decimal remains: 12 gives "12,00" and then "12,0", while 12.25
    // keeps both.
    const QString Text = RealToText(AHodnota, 2);
    return Text.endsWith('0') ? Text.chopped(1) : Text;
}

// Tries the present font, then smaller ones down to 5 in steps of 0.25, then two lines; a text of
// size 7 has eight steps before it is broken. A Sirka of 0 switches the fitting off.
void TDokument::Pis(double AX, double AY, const QString &AText, const TZarovnani &AZarovnani)
{
    constexpr double NejmensiPismo = 5;
    const TFont Font = T.OutputFont();
    const double Vyska = T.GetStandardLineHeight();
    const auto JeSiroky = [&] {
        return AZarovnani.Sirka > 0 && T.GetTextPrintedWidth(AText) > AZarovnani.Sirka;
    };
    while (JeSiroky() && T.OutputFont().Size > NejmensiPismo)
        T.SetFont(T.OutputFont().Size - 0.25);
    if (JeSiroky()) {
        // PisVeDvouRadcich wants the middle of the line, so a top position moves down by half the
        // height of the original font. For a centred text AY is the middle already.
        PisVeDvouRadcich(AX, AZarovnani.Y == TTextAlignY::Top ? AY + Vyska / 2 : AY, AText, AZarovnani);
    } else {
        // Smaller letters stand on the same line.
        constexpr double Ucari = 0.8;
        // Ucari is the share of the line height that counts as lying above the letters' common
        // line. When the height shrinks from 4 mm to 3 mm, the text moves down by 0.8 mm.
        const double Niz = AZarovnani.Y == TTextAlignY::Top ? (Vyska - T.GetStandardLineHeight()) * Ucari : 0;
        T.PrintTextAt(AX, AY + Niz, AText, AZarovnani.X, AZarovnani.Y);
    }
    // Callers go on printing without setting the font again, so the smaller one must not stay.
    T.SetFont(Font);
}

// Above and below the middle, as small as two lines need.
void TDokument::PisVeDvouRadcich(double AX, double AStred, const QString &AText, const TZarovnani &AZarovnani)
{
    // Goes on shrinking from the size at which Pis gave up. At this limit the last wrapping is
    // taken as it is, and lines after the second are not printed. The font is left changed; Pis
    // restores it.
    constexpr double NejmensiPismo = 3.5;
    std::vector<TWrappedLine> Radky;
    for (;; T.SetFont(T.OutputFont().Size - 0.25)) {
        Radky = WrapFormattedText(AText, T.OutputFont(), {AZarovnani.Sirka, AZarovnani.Sirka});
        const bool VejdouSe =
            Radky.size() <= 2 && std::all_of(Radky.begin(), Radky.end(),
                                             [&](const auto &A) { return A.Width <= AZarovnani.Sirka; });
        if (VejdouSe || T.OutputFont().Size <= NejmensiPismo)
            break;
    }
    constexpr double Sevreni = 0.9; // of the lines
    // Half the block's height above the middle: two lines of 3 mm take 5.4 mm and start 2.7 mm
    // higher.
    double Y = AStred - T.GetStandardLineHeight() * Sevreni * double(std::min<size_t>(Radky.size(), 2)) / 2;
    for (size_t I = 0; I < std::min<size_t>(Radky.size(), 2); ++I) {
        T.SetFont(Radky[I].Font);
        T.PrintTextAt(AX, Y, Radky[I].Text, AZarovnani.X);
        Y += T.GetStandardLineHeight() * Sevreni;
    }
}

void TDokument::PisDoprostred(double AX1, double AX2, double AY, const QString &AText)
{
    Pis((AX1 + AX2) / 2, AY, AText,
        {.X = TTextAlign::Center, .Y = TTextAlignY::Center, .Sirka = AX2 - AX1 - 2});
}

// A text may reach to where the next one begins.
void TDokument::TiskniRadek(const TSloupecListu &AS, const TRadekListu &ARadek)
{
    constexpr double Mezera = 0.8;
    // Left edge of a text within the column. The formula needs Left, Center and Right to count as
    // 0, 1 and 2, so that nothing, half the width or the whole width is subtracted.
    const auto DejZacatek = [&](const TTextRadku &AText) {
        return AText.X - T.GetTextPrintedWidth(AText.Text) * int(AText.Zarovnani) / 2;
    };
    for (const TTextRadku &Text : ARadek) {
        // The whole row is searched, so the order of its texts does not matter. A text at 1 whose
        // left-aligned neighbour stands at 48 gets 48 - 0.8 - 1 = 46.2 mm.
        double Konec = AS.Sirka - Mezera;
        for (const TTextRadku &Dalsi : ARadek)
            if (Dalsi.X > Text.X && !Dalsi.Text.isEmpty())
                Konec = std::min(Konec, DejZacatek(Dalsi) - Mezera);
        // Other alignments get a width of 0 and are not fitted. The least width for a left one is
        // 1, because 0 or less would switch the fitting off just where room is shortest.
        const bool Vlevo = Text.Zarovnani == TTextAlign::Left;
        Pis(AS.X + Text.X, T.PositionY, Text.Text,
            {.X = Text.Zarovnani, .Sirka = Vlevo ? std::max(Konec - Text.X, 1.0) : 0});
    }
}

// --- Lines and boxes

void TDokument::NastavSedouCaru()
{
    T.SetPenStyle(psSolid);
    T.SetColorLine(SedaDokumentu);
    T.SetPenWidth(SirkaCaryDokumentu);
}

void TDokument::TiskniRam(double AX1, double AY1, double AX2, double AY2, TColor ABarva)
{
    T.PrintRectangleColor(AX1, AY1, AX2, AY2, SedaDokumentu, ABarva);
}

void TDokument::TiskniPruh()
{
    NastavSedouCaru();
    TiskniRam(0, T.PositionY, T.ClientPaperWidth(), T.PositionY + 1.5, SedaDokumentu);
    T.PositionY += 3.5;
}

// --- Headers

// Both headers have three columns: the maker's logo and address at the left, the title and what the document
// is about in the middle, numbers at the right. Their lowest boxes end at the same height.
static constexpr double LevySloupec = 56;
static constexpr double StredniSloupec = 62;
static constexpr double StredniUdaje = 74;
// Leaves a gap of 10 mm before the right column, where the small labels of TiskniTitulekACislo
// stand. On a page 190 mm wide the middle ends at 145 and the right column starts at 155.
static constexpr double PravyOkrajStredu = 45; // from the right edge
static constexpr double PravySloupec = 35;
static constexpr double VyskaUdaje = 4.5;

QString TDokument::DejTitulek(const QString &AObsah)
{
    return (JeVerzeVyrobce() ? TextDokumentu("TextTechnickaSpecifikace_V") : TextDokumentu("TextNabidka_V")) +
           " - " + AObsah;
}

QString TDokument::DejTitulekSpecifikace(const TObsahSpecifikace &AObsah)
{
    if (JeVerzeVyrobce())
        return TextDokumentu("TextTechnickaSpecifikace_V");
    return DejTitulek(AObsah.VcetneCen ? TextDokumentu("TextCenovaSpecifikace_V")
                                       : TextDokumentu("TextSpecifikace_V"));
}

void TDokument::TiskniLogo(double AY)
{
    TiskniRam(0, AY, LevySloupec, AY + 7);
    const TLokalniHodnotyData *Hodnoty = Kontext().LokalniHodnoty.get();
    const QString Logo = Hodnoty ? Hodnoty->GetValue("PrintLogo") : QString();
    // Without local values or a logo name the frame stays empty. The image keeps 1 mm from the
    // frame, which leaves it 54 by 5 mm.
    if (!Logo.isEmpty())
        T.PrintImage(Kontext().DataPath + Logo, {.X1 = 1, .Y1 = AY + 1, .X2 = LevySloupec - 1, .Y2 = AY + 6});
}

void TDokument::TiskniTitulekACislo(double AY, const QString &ATitulek, bool ATucne)
{
    const double W = T.ClientPaperWidth();
    TiskniRam(StredniSloupec, AY, W - PravyOkrajStredu, AY + 7, SedaDokumentu);
    T.SetFont(10, {});
    PisDoprostred(StredniSloupec, W - PravyOkrajStredu, AY + 3.5, Tucne(ATitulek));

    const auto Popis = [&](double AYPopisu, const QString &AText) {
        T.SetFont(6, {});
        Pis(W - PravySloupec - 2, AYPopisu, AText, {.X = TTextAlign::Right, .Sirka = 7});
    };
    Popis(AY + 1, TextDokumentu("TextNabidka_K_m"));
    Popis(AY + 3, TextDokumentu("TextCislo_K_m"));
    TiskniRam(W - PravySloupec, AY, W, AY + 7, SedaDokumentu);
    T.SetFont(12, {});
    // List is passed on with its placeholders, since the page number and count are not known here.
    const QString Cislo = Akce.ParametryAkce->DejCeleCisloNabidky(), List = "%spage%spgdelim( / )%scount";
    PisDoprostred(W - PravySloupec, W, AY + 3.5, ATucne ? Tucne(Cislo) : Cislo);
    Popis(AY + 9, TextDokumentu("TextList_m"));
    TiskniRam(W - PravySloupec, AY + 8, W, AY + 8 + VyskaUdaje);
    T.SetFont(8, {});
    PisDoprostred(W - PravySloupec, W, AY + 8 + VyskaUdaje / 2, ATucne ? Tucne(List) : List);
}

void TDokument::TiskniUdajHlavicky(double &OY, const QString &APopis, const QString &AUdaj)
{
    const double Vpravo = T.ClientPaperWidth() - PravyOkrajStredu, Uprostred = OY + VyskaUdaje / 2;
    T.SetFont(7, {});
    TiskniRam(StredniUdaje, OY, Vpravo, OY + VyskaUdaje);
    Pis(StredniSloupec, Uprostred, APopis + ":", {.Y = TTextAlignY::Center, .Sirka = 11.5});
    Pis(StredniUdaje + 2, Uprostred, Tucne(AUdaj),
        {.Y = TTextAlignY::Center, .Sirka = Vpravo - StredniUdaje - 3});
    OY += VyskaUdaje;
}

void TDokument::TiskniAkciAZarizeni(double &OY, const std::optional<QString> &APozice)
{
    const TParametryAkce &P = *Akce.ParametryAkce;
    // The project's own number stands before its name only while there is no offer number.
    const QString Cislo = P.CisloNabidky.isEmpty() ? P.DejCeleCisloAkce() : QString();
    TiskniUdajHlavicky(OY, TextDokumentu("TextAkce_V"), AppendWithDelimiter(Cislo, P.NazevAkce, " - "));
    if (APozice)
        TiskniUdajHlavicky(OY, TextDokumentu("TextZarizeni_K_V"), *APozice);
}

// ADole is the lower edge of the box.
void TDokument::TiskniUdajPodPopisem(double AX1, double AX2, double ADole, const QString &APopis,
                                     const QString &AUdaj)
{
    T.SetFont(7, {});
    // The label begins 3.3 mm above the box, so label and box together need 7.8 mm above ADole.
    Pis((AX1 + AX2) / 2, ADole - VyskaUdaje - 3.3, APopis + ":",
        {.X = TTextAlign::Center, .Sirka = AX2 - AX1});
    TiskniRam(AX1, ADole - VyskaUdaje, AX2, ADole);
    PisDoprostred(AX1, AX2, ADole - VyskaUdaje / 2, Tucne(AUdaj));
}

static constexpr double PrvniRadekHlavicky = 4; // from the top of the page

void TDokument::TiskniHlavickuVelka(const std::optional<QString> &APozice, const QString &ATitulek)
{
    const TKontext &K = Kontext();
    const TParametryAkce &P = *Akce.ParametryAkce;
    const double W = T.ClientPaperWidth();
    T.NewLine(PrvniRadekHlavicky);
    const double Y0 = T.PositionY;
    // Follows from the middle column: 8 mm for the title, then 10 or 24 mm, then two rows of 4.5
    // mm, which makes 27 or 41. A change to one of these needs the same change here.
    const double Dole = Y0 + (JeVerzeVyrobce() ? 27 : 41);
    NastavSedouCaru();
    TiskniLogo(Y0);
    TiskniTitulekACislo(Y0, ATitulek, /*ATucne=*/true);

    const QString Telefon = TextDokumentu("TextTelefon_K_m") + " : ";
    const QString Email = TextDokumentu("TextEmail_m") + " : ";
    QStringList Firma = {Telefon + K.FirmaTelefon, Email + K.FirmaEmail};
    if (!JeVerzeVyrobce())
        Firma = QStringList{K.FirmaNazev, K.FirmaAdresa1, K.FirmaAdresa2} + Firma;
    const double Y1 = Y0 + 8;
    T.SetFont(8, {});
    for (int I = 0; I < Firma.size(); ++I)
        Pis(2, Y1 + 1 + 4 * I, Firma[I], {.Sirka = LevySloupec - 4});
    T.PrintRectangle(0, Y1, LevySloupec, Y1 + 1 + 4 * double(Firma.size()));
    TiskniUdajPodPopisem(0, 39, Dole, TextDokumentu("TextZpracoval_V"),
                         AppendWithDelimiter(P.Vypracoval->Nazev, P.Vypracoval->Oddeleni, ", "));
    TiskniUdajPodPopisem(40, LevySloupec, Dole, TextDokumentu("TextDatum_V"), P.DatumAkce);

    double Y = Y0 + 8;
    if (JeVerzeVyrobce()) {
        Y += 10;
    } else {
        const TFirma &Z = *P.Zakaznik;
        TiskniRam(StredniUdaje, Y, W - PravyOkrajStredu, Y + 23);
        T.SetFont(7, {});
        Pis(StredniSloupec, Y + 1, TextDokumentu("TextPro_V") + ":", {.Sirka = 11.5});
        const QString Radky[] = {Tucne(AppendWithDelimiter(Z.Nazev, Z.Oddeleni, ", ")), Tucne(Z.Ulice),
                                 Tucne(AppendWithDelimiter(Z.PSC, Z.Mesto, " ")), Telefon + Tucne(Z.Tel),
                                 Email + Tucne(Z.Email)};
        for (int I = 0; I < int(std::size(Radky)); ++I)
            Pis(StredniUdaje + 2, Y + 1 + 4 * I, Radky[I],
                {.Sirka = W - PravyOkrajStredu - StredniUdaje - 3});
        Y += 24;
    }
    // Without the device's row the project's row moves down by one, so that it still ends at Dole.
    if (!APozice)
        Y += VyskaUdaje;
    TiskniAkciAZarizeni(Y, APozice);
    TiskniUdajPodPopisem(W - PravySloupec, W, Dole, TextDokumentu("TextNavrhar_V"), P.Navrhar->Nazev);

    T.SetColorBackground(clWhite);
    T.SetPosition(0, Dole + 1);
}

void TDokument::TiskniHlavickuMala(const QString &APozice, const QString &ATitulek)
{
    const TKontext &K = Kontext();
    T.NewLine(PrvniRadekHlavicky);
    const double Y0 = T.PositionY;
    NastavSedouCaru();
    TiskniLogo(Y0);
    TiskniTitulekACislo(Y0, ATitulek, /*ATucne=*/false);
    T.SetFont(8, {});
    Pis(2, Y0 + 9, TextDokumentu("TextTelefon_K_m") + " : " + K.FirmaTelefon, {.Sirka = LevySloupec - 4});
    Pis(2, Y0 + 13, TextDokumentu("TextEmail_m") + " : " + K.FirmaEmail, {.Sirka = LevySloupec - 4});
    // Ends 17 mm below Y0, level with the two rows of the middle column: 8 + 2 * 4.5.
    T.PrintRectangle(0, Y0 + 8, LevySloupec, Y0 + 17);
    double Y = Y0 + 8;
    TiskniAkciAZarizeni(Y, APozice);
    T.SetColorBackground(clWhite);
    T.SetPosition(0, Y + 1);
}

void TDokument::TiskniPatu()
{
    const TKontext &K = Kontext();
    NastavSedouCaru();
    T.SetPosition(0, 0);
    T.PrintLineSeparating(2);
    T.SetFont(8, {});
    // Both texts bypass Pis, so neither is made smaller or broken when it is long.
    T.PrintTextAt(0, 2,
                  TextDokumentu("TextVerzeProgramu") + ": " +
                      AppendWithDelimiter(K.VerzeProgramu, K.DatumVytvoreni, " - "));
    T.PrintTextAt(T.ClientPaperWidth(), 2,
                  TextDokumentu("TextSoubor") + ": " + QFileInfo(Akce.FileName).fileName(),
                  TTextAlign::Right);
}

// --- The project: its prices, then each device that the offer holds

void TDokument::TiskniAkci(const TObsahAkce &AObsah)
{
    if (AObsah.Specifikace)
        TiskniSpecifikaciAkce(*AObsah.Specifikace);
    std::vector<const TZarizeni *> Vytistena; // units with their technical data
    for (TZarizeni *Zarizeni : Akce.DejSeznamZarizeni()) {
        if (T.IsCancelled())
            return;
        if (!Zarizeni->ElementZvolenProTisk)
            continue;
        // A copy for this device, so that switching off its technical data does not affect the
        // next ones.
        TObsahZarizeni Obsah = AObsah.Zarizeni;
        // The data sheet of a unit shows both branches, also when each is a unit of its own. A fan has its
        // own.
        if (dynamic_cast<const TJednotka *>(Zarizeni)) {
            // Either branch may belong to another unit. If unit A has the supply and unit B the
            // exhaust, the sheet of A shows both; when B comes, its supply branch is found to be
            // A, and B gets only its other parts.
            for (const bool Privod : {true, false})
                if (std::find(Vytistena.begin(), Vytistena.end(), Zarizeni->DejVetevZarizeni(Privod)) !=
                    Vytistena.end())
                    Obsah.TechnickeParametry = false;
            // A unit that fails this test is not remembered, so the unit with its other branch
            // still gets a data sheet.
            if (Obsah.TechnickeParametry && Zarizeni->RozsahVypoctu == 0)
                Vytistena.push_back(Zarizeni);
        }
        TiskniZarizeni(*Zarizeni, Obsah);
    }
}

void TDokument::TiskniZarizeni(TZarizeni &AZarizeni, const TObsahZarizeni &AObsah)
{
    // A device of neither class prints nothing.
    if (auto *Jednotka = dynamic_cast<TJednotka *>(&AZarizeni))
        TiskniJednotku(*Jednotka, AObsah);
    else if (auto *Ventilator = dynamic_cast<TVentilatorKV *>(&AZarizeni))
        TiskniVentilatorKV(*Ventilator, AObsah);
}
