/*
 * Keeps a curve as points joined by straight lines, and finds Y for X and X for Y on it. For n
 * points PoleK and PoleQ hold the n - 1 lines Y = K * X + Q, and FVzestupne tells whether X
 * ascends, on which the search in DejY depends. A change of the points therefore has to end in
 * SpoctiUseky, unless the lines are copied or loaded with them. PridejBod puts a point in its
 * place by X and is the way in for formulas, INI sections and text lines, while the object stream
 * brings finished lines. Points are numbered from 1, array items and lines from 0.
 */
#include "Krivky.h"

#include "qrv_Arrays.h"
#include "qrv_IniFile.h"
#include "qrv_MathUtils.h"
#include "qrv_VCL_GraphicsUtils.h"

void TKrivka::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    // Null for a source that is no curve; the points and the look then stay as they were.
    if (const auto *Source = CorrectSource<TKrivka>(ASource)) {
        AssignBody(*Source);
        TKrivkaVzhled::operator=(*Source);
        Parametry.AssignWithNewObjects(&Source->Parametry, this);
    }
}

void TKrivka::AssignBody(const TKrivka &ASource)
{
    // The lines and FVzestupne go along with the points, so nothing has to be calculated, and
    // lines that were loaded from a stream stay exactly as they were.
    BodyX = ASource.BodyX;
    BodyY = ASource.BodyY;
    PoleK = ASource.PoleK;
    PoleQ = ASource.PoleQ;
    FVzestupne = ASource.FVzestupne;
}

void TKrivka::AssignBody(const TKrivka &ASource, double IMinX, double IMaxX)
{
    // Clears its own points first, so ASource has to be another curve. The ends of the range are
    // not added: from points at 0, 10 and 20 the range 5 to 20 takes those at 10 and 20.
    SmazVsechnyBody();
    for (int I = 1; I <= ASource.GetPocetBodu(); ++I)
        if (IsInRangeReal(ASource.FReadX(I), IMinX, IMaxX))
            PridejBod(ASource.FReadX(I), ASource.FReadY(I));
}

// --- Points

static bool JsouVzestupne(const Tqrv_ArrayOfReal &APole)
{
    // Equal neighbours still count as ascending, as in 1, 2, 2, 3. So do an empty array and a
    // single point, where there is no pair to fail.
    const auto NeniZa = [](double A, double B) { return !(A <= B); }; // also for what is no number
    return std::adjacent_find(APole.begin(), APole.end(), NeniZa) == APole.end();
}

void TKrivka::SpoctiUseky()
{
    // The size is unsigned: less one, that of an empty array would become a huge number.
    const size_t Useku = BodyX.empty() ? 0 : BodyX.size() - 1;
    PoleK.resize(Useku);
    PoleQ.resize(Useku);
    for (size_t I = 0; I < Useku; ++I) {
        const double Delka = BodyX[I + 1] - BodyX[I];
        // Points (2, 10) and (4, 20) give K = 5 and Q = 10 - 5 * 2 = 0, hence Y = 15 at X = 3. Two
        // points at practically the same X would divide by nearly zero; they get K = 0 and so the
        // Y of the first one.
        PoleK[I] = std::abs(Delka) <= 1e-12 ? 0 : (BodyY[I + 1] - BodyY[I]) / Delka;
        PoleQ[I] = BodyY[I] - PoleK[I] * BodyX[I];
    }
    FVzestupne = JsouVzestupne(BodyX);
}

void TKrivka::VlozBod(int AIndex, double AX, double AY)
{
    // As a failed calculation gives them: they would spoil the order of the points and the chart's bounds.
    if (!std::isfinite(AX) || !std::isfinite(AY))
        return;
    // AIndex counts from 0 and may equal the number of points, which appends.
    BodyX.insert(BodyX.begin() + AIndex, AX);
    BodyY.insert(BodyY.begin() + AIndex, AY);
    SpoctiUseky();
}

void TKrivka::PridejBod(double AX, double AY)
{
    // Looks for the first point that is not before AX, which supposes ascending points. An X that
    // is already there keeps its old Y: after (1, 5) the point (1, 7) is ignored. What is no
    // number finds no place, arrives at the end and is turned away by VlozBod.
    const auto Dalsi = std::find_if(BodyX.begin(), BodyX.end(), [&](double X) { return AX <= X; });
    if (Dalsi == BodyX.end() || *Dalsi != AX)
        VlozBod(int(Dalsi - BodyX.begin()), AX, AY);
}

void TKrivka::PridejBodNaKonec(double AX, double AY)
{
    // Takes the points in the order they come. Should X go back, SpoctiUseky clears FVzestupne and
    // DejY searches line by line.
    VlozBod(GetPocetBodu(), AX, AY);
}

void TKrivka::PridejBody(const Tqrv_ArrayOfReal &AX, const Tqrv_ArrayOfReal &AY)
{
    // What the longer array has in excess is ignored.
    for (size_t I = 0; I < std::min(AX.size(), AY.size()); ++I)
        PridejBod(AX[I], AY[I]);
}

int TKrivka::NajdiNejblizsiBod(double AX) const
{
    const auto JeBliz = [&](double A, double B) { return std::abs(AX - A) < std::abs(AX - B); };
    const auto Nejblizsi = std::min_element(BodyX.begin(), BodyX.end(), JeBliz);
    // The number of the point from 1, or 0 when the curve is empty, so callers can test it as a
    // condition. Of two points equally far the first wins: for AX = 5 between 4 and 6 it is the
    // one at 4.
    return Nejblizsi == BodyX.end() ? 0 : int(Nejblizsi - BodyX.begin()) + 1;
}

void TKrivka::OpravBod(double AX, double AY)
{
    if (const int I = NajdiNejblizsiBod(AX)) {
        // X is changed first, so that OpravBodY finds the point at distance 0 and recalculates the
        // lines for both changes. The point keeps its place in the arrays even if AX passes a
        // neighbour; FVzestupne then turns false.
        BodyX[I - 1] = AX;
        OpravBodY(AX, AY);
    }
}

void TKrivka::OpravBodY(double AX, double AY)
{
    if (const int I = NajdiNejblizsiBod(AX)) {
        BodyY[I - 1] = AY;
        SpoctiUseky();
    }
}

void TKrivka::DeletePoint(double AX)
{
    // Deletes the nearest point, however far from AX it lies.
    DeletePoint(NajdiNejblizsiBod(AX));
}

// The type of the argument decides: DeletePoint(1) deletes the first point, DeletePoint(1.0) the
// one nearest to X = 1.
void TKrivka::DeletePoint(int AIndex)
{
    ArrayDeleteItem(BodyX, AIndex - 1);
    ArrayDeleteItem(BodyY, AIndex - 1);
    SpoctiUseky();
}

void TKrivka::SmazVsechnyBody()
{
    BodyX.clear();
    BodyY.clear();
    // Empties the lines as well and sets FVzestupne to true.
    SpoctiUseky();
}

// --- Curves from formulas

void TKrivka::VytvorParabolu(double A, double B, double C, double IDolniX, double IHorniX)
{
    // With A = 0 it is no parabola. Points that the curve already has are not cleared, here or
    // below.
    if (IDolniX >= IHorniX || A == 0)
        return;
    const auto Y = [&](double X) { return A * X * X + B * X + C; };
    // Halves a piece until its chord is as good as the curve. On one side of the vertex five halvings are
    // enough; a height within the rounding of Y would never let it end.
    const std::function<void(double, double, double, int)> Zjemni = [&](double X1, double X2, double Vyska,
                                                                        int Puleni) {
        // Vyska stays that of the whole piece, so the tolerance is the same at each depth. For Y =
        // X * X from 0 to 1 the chord is off by 0.25 in the middle, and each halving leaves a
        // quarter of that: after five it is 0.00024, below 0.0005. This gives 32 lines and 33
        // points.
        const double Stred = (X1 + X2) / 2;
        const double Odchylka = Y(Stred) - (Y(X1) + Y(X2)) / 2;
        if (std::abs(Odchylka) <= 0.0005 * std::abs(Vyska) || Puleni == 10)
            return;
        PridejBod(Stred, Y(Stred));
        Zjemni(Stred, X2, Vyska, Puleni + 1);
        Zjemni(X1, Stred, Vyska, Puleni + 1);
    };
    const auto PridejUsek = [&](double X1, double X2) {
        PridejBod(X1, Y(X1));
        PridejBod(X2, Y(X2));
        Zjemni(X1, X2, Y(X2) - Y(X1), 0);
    };

    // Split at the vertex, since a piece across it can have ends of equal height: from -1 to 1 on
    // Y = X * X the height is 0, and so would be the tolerance. The vertex is handed over twice,
    // and PridejBod ignores the second one.
    const double Vrchol = -B / (2 * A);
    if (IDolniX < Vrchol && Vrchol < IHorniX) {
        PridejUsek(IDolniX, Vrchol);
        PridejUsek(Vrchol, IHorniX);
    } else {
        PridejUsek(IDolniX, IHorniX);
    }
}

void TKrivka::CreateByPolynomial(const Tqrv_ArrayOfReal &IKoefs, const Tqrv_ArrayOfReal &IPowers,
                                 const TRozsah &ARozsah)
{
    // A step that is lost in the rounding of X would never reach the end.
    for (double X = ARozsah.MinX; X < ARozsah.MaxX && X + ARozsah.StepX > X; X += ARozsah.StepX) {
        // MaxX itself gets no point: 0 to 10 by 2 gives X = 0, 2, 4, 6 and 8. A step of zero or
        // below gives no points at all.
        double Y = 0;
        // Coefficients and powers belong together by index: {1, 2} with {0, 2} means 1 + 2 * X *
        // X, which is 9 at X = 2.
        for (size_t I = 0; I < std::min(IKoefs.size(), IPowers.size()); ++I)
            Y += IKoefs[I] * PowerReal(X, IPowers[I]);
        PridejBod(X, Y);
    }
}

// --- What the curve says

double TKrivka::GetMinimumY() const
{
    return MinOfReals(BodyY);
}

double TKrivka::GetMaximumY() const
{
    return MaxOfReals(BodyY);
}

double TKrivka::GetMaximumY(double IXmin, double IXmax) const
{
    Tqrv_ArrayOfReal Hodnoty;
    if (IXmin > IXmax)
        return 0;
    // The ends of the range are read off the lines, so a range between two points has its maximum
    // too: on (0, 0) to (10, 100) the range 2 to 4 gives 40. An end outside the curve is left out,
    // because DejY would answer 0 for it. Between the ends a straight line can peak at a point
    // only, and the next loop collects those.
    for (double X : {IXmin, IXmax})
        if (GetPocetBodu() > 0 && IsInRangeReal(X, GetMinimumX(), GetMaximumX()))
            Hodnoty.push_back(DejY(X));
    for (int I = 1; I <= GetPocetBodu(); ++I)
        if (IsInRangeReal(FReadX(I), IXmin, IXmax))
            Hodnoty.push_back(FReadY(I));
    return MaxOfReals(Hodnoty);
}

void TKrivka::SetMinimumX(double AValue)
{
    if (GetPocetBodu() < 2 || !std::isfinite(AValue))
        return;
    // Y is taken before the deleting, while the line through AValue still exists. The same step
    // shortens or extends: on (0, 0) to (10, 100) the value 4 adds (4, 40) and the first point
    // then goes, while -5 adds (-5, -50) on the extended line and nothing is deleted.
    PridejBod(AValue, DejY(AValue, {.Dole = true, .Nahore = true}));
    // One point is left in any case: a value behind the last point leaves just the new one.
    while (GetPocetBodu() > 1 && GetMinimumX() < AValue)
        DeletePoint(1);
}

void TKrivka::SetMaximumX(double AValue)
{
    if (GetPocetBodu() < 2 || !std::isfinite(AValue))
        return;
    PridejBod(AValue, DejY(AValue, {.Dole = true, .Nahore = true}));
    // The number of the last point changes with each deletion, so it is asked for again.
    while (GetPocetBodu() > 1 && GetMaximumX() > AValue)
        DeletePoint(GetPocetBodu());
}

// The first line between whose ends X lies, from 0; -1 when there is none. X lies between the first and the
// last point.
static int NajdiUsek(const Tqrv_ArrayOfReal &ABodyX, bool AVzestupne, double X)
{
    if (!AVzestupne) {
        // Points out of order cannot be halved, so the lines are tried one after another.
        for (size_t I = 1; I < ABodyX.size(); ++I)
            if (IsInRangeReal(X, ABodyX[I - 1], ABodyX[I]))
                return int(I) - 1;
        return -1;
    }
    // Halves the lines without branches, which the processor could not foretell.
    const double *Konce = ABodyX.data() + 1;
    for (size_t Zbyva = ABodyX.size() - 1; Zbyva > 1;) {
        const size_t Polovina = Zbyva / 2;
        const double *const Dalsi = Konce + Polovina;
        // The probability 0.5 tells the compiler that neither outcome is likelier. The builtin is
        // one of GCC and Clang.
        Konce = __builtin_expect_with_probability(Dalsi[-1] < X, 1, 0.5) ? Dalsi : Konce;
        Zbyva -= Polovina;
    }
    return int(Konce - ABodyX.data()) - 1;
}

double TKrivka::DejY(double X, TVypocetY AVypocet) const
{
    // 0 is the answer wherever there is no value, here as well as outside the points, so a caller
    // cannot tell it from a real zero.
    if (BodyX.size() < 2 || std::isnan(X))
        return 0;
    int Usek;
    // Outside the points the first or the last line is extended, provided that AVypocet allows
    // that side.
    if (X < BodyX.front())
        Usek = AVypocet.Dole ? 0 : -1;
    else if (X > BodyX.back())
        Usek = AVypocet.Nahore ? int(PoleK.size()) - 1 : -1;
    else
        Usek = NajdiUsek(BodyX, FVzestupne, X);
    if (Usek < 0)
        return 0;

    // LogY counts together with LogX; alone it gives 0.
    if (!AVypocet.LogX)
        return AVypocet.LogY ? 0 : PoleK[Usek] * X + PoleQ[Usek];
    if (X <= 0)
        return 0;
    const double Y = PoleK[Usek] * std::log(X) + PoleQ[Usek];
    return AVypocet.LogY ? std::exp(Y) : Y;
}

double TKrivka::DejX(double Y) const
{
    // Keeps the first X found; 0 also stands for none.
    const Tqrv_ArrayOfReal Nalezene = NajdiX(Y, {});
    return Nalezene.empty() ? 0 : Nalezene.front();
}

Tqrv_ArrayOfReal TKrivka::NajdiX(double AY, THledaniX AHledani) const
{
    Tqrv_ArrayOfReal Nalezene;
    const int Useku = int(PoleK.size());
    // Turns Y = K * X + Q round, so it may be used just for lines with K other than 0. Level ones
    // are sorted out before each call.
    const auto XnaPrimce = [&](int I) { return (AY - PoleQ[I]) / PoleK[I]; };

    // The extended line counts only where it really lies before the first point. Otherwise the hit
    // is on the curve itself, and the loop would add it again. The result keeps this order: before
    // the curve, on it, behind it.
    if (AHledani.PodMin && Useku > 1 && PoleK.front() != 0)
        if (const double X = XnaPrimce(0); X < BodyX.front())
            Nalezene.push_back(X);
    for (int Krok = 0; Krok < Useku; ++Krok) {
        // The search ends at the first line that reaches AY, so the direction chooses among
        // several. With Y = 0, 10, 0 at X = 0, 1, 2, the value 5 gives 0.5 when ascending and 1.5
        // otherwise.
        const int I = AHledani.Vzestupne ? Krok : Useku - 1 - Krok;
        if (!IsInRangeReal(AY, std::min(BodyY[I], BodyY[I + 1]), std::max(BodyY[I], BodyY[I + 1])))
            continue;
        // On a level line any X would do, so both of its ends are returned.
        if (PoleK[I] != 0)
            Nalezene.push_back(XnaPrimce(I));
        else
            Nalezene.insert(Nalezene.end(), {BodyX[I], BodyX[I + 1]});
        break;
    }
    if (AHledani.NadMax && Useku > 1 && PoleK.back() != 0)
        if (const double X = XnaPrimce(Useku - 1); X > BodyX.back())
            Nalezene.push_back(X);
    return Nalezene;
}

// --- Object stream. A curve counts its own versions, not those of the file.

static constexpr int Verze = 10;

bool TKrivka::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(Verze, [&] {
            W.WriteInteger(GetPocetBodu());
            for (size_t I = 0; I < BodyX.size(); ++I) {
                W.WriteFloat(BodyX[I]);
                W.WriteFloat(BodyY[I]);
            }
            // No count is written, as loading derives it from that of the points. NactiObsah has
            // to read in exactly this order.
            for (size_t I = 0; I < PoleK.size(); ++I) {
                W.WriteFloat(PoleK[I]);
                W.WriteFloat(PoleQ[I]);
            }
            W.WriteObject(Parametry);
        });
    });
}

bool TKrivka::Load(TReader &R)
{
    // NactiObsah appends to the arrays, so they have to be empty before it.
    SmazVsechnyBody();
    const bool Nacteno = Tqrv_Persistent::Load(R) && R.Guarded([&] { R.List([&] { NactiObsah(R); }); });
    if (Nacteno) {
        // The lines came from the stream, so just the order of the points is still to be found
        // out.
        FVzestupne = JsouVzestupne(BodyX);
    } else { // the whole points before the error stay
        // An error between the two numbers of a point leaves an X without its Y, which is cut off
        // here. SpoctiUseky then replaces whatever part of the lines had been read.
        BodyX.resize(BodyY.size());
        SpoctiUseky();
    }
    return Nacteno;
}

void TKrivka::NactiObsah(TReader &R)
{
    const bool JeBlok = R.NextValue() == vaList; // older ones are not made of blocks
    if (JeBlok)
        R.CheckValue(vaList);
    const int VerzeBloku = R.ReadInteger();
    // A block of another version is refused, whereas a record without a block is read whatever its
    // number.
    if (JeBlok && VerzeBloku != Verze)
        throw EStreamError("Unexpected block");

    const int Pocet = R.ReadInteger();
    for (int I = 0; I < Pocet; ++I) {
        BodyX.push_back(R.ReadFloat());
        BodyY.push_back(R.ReadFloat());
    }
    // Starts at 1, as there is one line fewer than points; for an empty curve or a single point
    // nothing is read.
    for (size_t I = 1; I < BodyX.size(); ++I) {
        PoleK.push_back(R.ReadFloat());
        PoleQ.push_back(R.ReadFloat());
    }
    R.ReadObject(Parametry);

    if (VerzeBloku >= Verze) {
        R.CheckValue(vaNull);
        R.SkipListRest();
    }
}

// --- INI section

void TKrivka::Save(Tqrv_IniFile &AIni, const QString &ASection) const
{
    // X and Y go into two lists and belong together by position. The lines are not stored, since
    // Load gets them again through PridejBod, which also sorts the points and drops a repeated X.
    AIni.WriteSection(ASection, {"POINTS_X=" + JoinArrayToText(BodyX, ";", -9),
                                 "POINTS_Y=" + JoinArrayToText(BodyY, ";", -9), "ID=" + ID, "NAME=" + Nazev,
                                 "HINT=" + Hint});
}

void TKrivka::Load(const Tqrv_IniFile &AIni, const QString &ASection)
{
    SmazVsechnyBody();
    QString TextX = AIni.ReadString(ASection, "POINTS_X");
    QString TextY = AIni.ReadString(ASection, "POINTS_Y");
    // Both lists lose a token in each pass, so a bad number costs its own pair and the others stay
    // in step: "1;x;3" with "4;5;6" gives (1, 4) and (3, 6). The shorter list ends the reading.
    while (!TextX.isEmpty() && !TextY.isEmpty()) {
        const QString X = CutToken(TextX, ";");
        const QString Y = CutToken(TextY, ";");
        if (IsValidNumber(X) && IsValidNumber(Y))
            PridejBod(TextToReal(X), TextToReal(Y));
    }
    ID = AIni.ReadString(ASection, "ID");
    Nazev = AIni.ReadString(ASection, "NAME");
    Hint = AIni.ReadString(ASection, "HINT");
}

// --- Text lines

void TKrivka::Zapis(QStringList &ALines, const TZapis &AZapis) const
{
    const auto ZapisParametr = [&](const char *ANazev, const QString &AHodnota, bool AZapsat) {
        // The brackets join "=" with the QString first; ANazev and "=" are both C strings and
        // could not be added.
        if (AZapsat)
            ALines += ANazev + ("=" + AHodnota);
    };
    if (AZapis.VcetneParametru) {
        ZapisParametr("NAZEV", Nazev, !Nazev.isEmpty());
        ZapisParametr("ZNACKA_INDEX", ZnackaIndex, !ZnackaIndex.isEmpty());
        ZapisParametr("ZNACKA_POPIS", ZnackaPopis, !ZnackaPopis.isEmpty());
        ZapisParametr("ZOBRAZOVAT_KRIVKU", "0", !Zobrazovat);
        ZapisParametr("ZOBRAZOVAT_BODY", "1", ZobrazovatBody);
        ZapisParametr("BARVA_CARY", IntegerToText(ColorToPaletteIndex(Barva)), Barva != clWhite);
        ZapisParametr("STYL_CARY", IntegerToText(StylCary), StylCary != psSolid);
        ZapisParametr("SIRKA_CARY", IntegerToText(SirkaCary), SirkaCary != 1);
        ZapisParametr("SIRKA_CARY_MM", RealToText(SirkaCaryMM, -3), SirkaCaryMM > 0);
        ALines += Parametry.Lines();
    }
    for (size_t I = 0; I < BodyX.size(); ++I)
        ALines += QString(RealToText(BodyX[I], AZapis.DesetinyX) + AZapis.Oddelovac +
                          RealToText(BodyY[I], AZapis.DesetinyY))
                      .replace('.', ',');
}

void TKrivka::Nacti(const QStringList &ALines)
{
    const auto ZacinaCislem = [](const QString &ALine) {
        static const TCharSet Znaky = "+,-.0123456789";
        return !ALine.isEmpty() && Znaky.Contains(ALine[0]);
    };
    // Clears the parameters but not the points: those in the lines are added to the ones the curve
    // has.
    Parametry.Clear();
    for (const QString &Line : ALines) {
        const QString Radek = TrimText(Line);
        // A name has to stand before the equals sign, and a line that begins like a number is left
        // to the second pass.
        if (const qsizetype Rovnitko = Radek.indexOf('='); Rovnitko > 0 && !ZacinaCislem(Radek))
            ZpracujParametr(Radek.left(Rovnitko), Radek.mid(Rovnitko + 1));
    }
    for (const QString &Line : ALines) {
        const QString X = GetNthToken(Line, 1, " ");
        const QString Y = GetNthToken(Line, 2, " ");
        // The first character, which may be a mere sign or comma, just suggests a number, so both
        // tokens are checked as well.
        if (ZacinaCislem(Line) && IsValidNumber(X) && IsValidNumber(Y))
            PridejBod(TextToReal(X), TextToReal(Y));
    }
}

void TKrivka::ZpracujParametr(const QString &AParametr, const QString &AHodnota)
{
    if (AParametr == "NAZEV")
        Nazev = AHodnota;
    else if (AParametr == "ZNACKA_INDEX")
        ZnackaIndex = AHodnota;
    else if (AParametr == "ZNACKA_POPIS")
        ZnackaPopis = AHodnota;
    else if (AParametr == "ZOBRAZOVAT_KRIVKU")
        Zobrazovat = AHodnota == "1";
    else if (AParametr == "ZOBRAZOVAT_BODY")
        ZobrazovatBody = AHodnota == "1";
    else if (AParametr == "BARVA_CARY")
        Barva = PaletteIndexToColor(int(TextToInteger(AHodnota)));
    else if (AParametr == "STYL_CARY")
        StylCary = TPenStyle(TextToInteger(AHodnota));
    else if (AParametr == "SIRKA_CARY")
        SirkaCary = int(TextToInteger(AHodnota));
    else if (AParametr == "SIRKA_CARY_MM")
        SirkaCaryMM = TextToReal(AHodnota);
    // Runs for the names handled above too, so Parametry holds the text of each parameter that was
    // read, known or not.
    ZapisParametrS(AParametr, AHodnota);
}

QString TKrivka::GetTextPoints(const QString &AXY_Delimiter, const QString &APointsDelimiter) const
{
    QStringList Body;
    for (size_t I = 0; I < BodyX.size(); ++I)
        Body += RealToText(BodyX[I], -3) + AXY_Delimiter + RealToText(BodyY[I], -3);
    return Body.join(APointsDelimiter);
}

// --- Free parameters

int TKrivka::DejParametrI(const QString &AParametr) const
{
    return int(TextToInteger(DejParametrS(AParametr)));
}

double TKrivka::DejParametrR(const QString &AParametr) const
{
    return TextToReal(DejParametrS(AParametr));
}

void TKrivka::ZapisParametrS(const QString &AParametr, const QString &AHodnota)
{
    // Parameters are kept as text. The typed variants below convert their value and come here;
    // DejParametrI and DejParametrR convert it back.
    Parametry.SetValue(AParametr, AHodnota);
}

void TKrivka::ZapisParametrI(const QString &AParametr, int AHodnota)
{
    ZapisParametrS(AParametr, IntegerToText(AHodnota));
}

void TKrivka::ZapisParametrR(const QString &AParametr, double AHodnota)
{
    ZapisParametrS(AParametr, RealToText(AHodnota, -6));
}
