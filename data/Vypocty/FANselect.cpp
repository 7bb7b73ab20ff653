/*
 * Calculates fans from a few formulas and answers requests in JSON. ZAJsonRequestW parses the
 * request and Odpovez chooses by "cmd": "get_chart" draws, "select" describes the fan found last,
 * and anything else is a search. DejDotaz turns the request into sizes for one fan, DejChod finds
 * the working point, and the answers and the chart are built on it. The last fan and the answer
 * text are static, so a search must come before "select" and requests must not overlap.
 */
#include <array>
#include <cmath>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPainter>
#include <QTemporaryDir>

// Fans by their article number: here those of the sample catalogue, which begin with 900. The impeller
// follows from the place where it is built in, and its EC motor turns it as fast as the working point needs.

namespace {

using THladiny = std::array<double, 8>; // from 63 Hz on, dB

struct TDotaz {
    double Pocet = 1;
    double Prutok = 0; // m³/s, of one fan
    double Tlak = 0;   // Pa, static
    // Zero means that there is no fan; "select" relies on this.
    double Prumer = 0; // m
};

struct TChod {
    double Rychlost = 0; // of the blades' ends, m/s
    double Fi = 0;       // flow coefficient
    double Dynamicky = 0;
    double Celkovy = 0; // Pa
};

} // namespace

constexpr double NejvyssiRychlost = 55;
// The curve in DejTlak is still just above zero here: 1.05 - 0.108 - 0.778 - 0.140 = 0.024.
constexpr double FiNejvic = 0.36; // where the pressure ends
// Relative to the level that DejHluk adds to each band.
constexpr THladiny Vytlak = {-7, -5, -6, -7, -9, -13, -18, -24};
constexpr THladiny Sani = {-10, -9, -8, -11, -13, -17, -22, -28};
constexpr THladiny KorekceA = {-26.2, -16.1, -8.6, -3.2, 0, 1.2, 1.1, -1.1};

static TDotaz DejDotaz(const QJsonObject &APozadavek)
{
    const auto Cislo = [&](const char *ANazev) {
        // Values must come as JSON strings; a missing one or a bare number reads as 0.
        return APozadavek[QLatin1String(ANazev)].toString().toDouble();
    };
    TDotaz D;
    // At least one fan, as the flow and the area are divided by this.
    D.Pocet = std::max(1.0, Cislo("zawall_size"));
    // From m³/h of all fans to m³/s of one: 14400 for two fans is 2.
    D.Prutok = Cislo("qv") / 3600 / D.Pocet;
    D.Tlak = Cislo("psf");
    const double Plocha = Cislo("installation_width_mm") * Cislo("installation_height_mm") / 1e6 / D.Pocet;
    // A share of the side of a square as large as the area per fan: 2000 x 1000 mm for two fans is
    // 1 m² each and gives 0.58 m.
    D.Prumer = 0.58 * std::sqrt(Plocha);
    return D;
}

// --- The fan

static double DejPlochu(const TDotaz &D)
{
    return M_PI / 4 * D.Prumer * D.Prumer;
}

static double DejTlak(const TDotaz &D, double APrutok, double ARychlost)
{
    const double Fi = APrutok / DejPlochu(D) / ARychlost;
    return 0.6 * ARychlost * ARychlost * (1.05 - 0.3 * Fi - 6 * Fi * Fi - 3 * Fi * Fi * Fi);
}

static TChod DejChod(const TDotaz &D)
{
    // Flow and diameter must be above zero, which Odpovez checks before calling.
    const double v = D.Prutok / DejPlochu(D);
    TChod Chod;
    Chod.Dynamicky = 0.6 * v * v;
    Chod.Celkovy = D.Tlak + Chod.Dynamicky;
    // The lowest speed at which the flow coefficient stays within FiNejvic.
    double Od = v / FiNejvic;
    double Do = Od + 1000;
    // At a fixed flow the pressure rises with the speed, so halving the range finds the speed. The
    // lower end moves up while the pressure is too small, otherwise the upper end moves down; 50
    // steps narrow 1000 m/s to about 1e-12.
    for (int I = 0; I < 50; ++I) {
        const double Stred = (Od + Do) / 2;
        (DejTlak(D, D.Prutok, Stred) < Chod.Celkovy ? Od : Do) = Stred;
    }
    Chod.Rychlost = Do;
    Chod.Fi = v / Do;
    return Chod;
}

static double DejOtacky(const TDotaz &D, double ARychlost)
{
    // Speed of the blade ends over the circumference, per minute: 55 m/s at 0.58 m gives 1811.
    return std::round(60 * ARychlost / M_PI / D.Prumer);
}

// W, of all fans
static double DejPrikon(const TDotaz &D, const TChod &AChod, double AUcinnost)
{
    return D.Pocet * D.Prutok * AChod.Celkovy / AUcinnost;
}

static double DejUcinnost(const TChod &AChod) // with the motor
{
    // Best at a flow coefficient of 0.2, where it is 0.9 * 0.72 = 0.648. It reaches zero only at
    // 0.4, beyond FiNejvic, so dividing by it is possible on the whole curve.
    return 0.9 * (7.2 * AChod.Fi - 18 * AChod.Fi * AChod.Fi);
}

static THladiny DejHluk(const TDotaz &D, const TChod &AChod, THladiny APasma)
{
    // The part with the flow coefficient is lowest at 0.2, where it gives 35. Twice the total flow
    // adds 3 dB. Flow and pressure must be above zero for the logarithms.
    const double Hladina = 40 - 50 * AChod.Fi + 125 * AChod.Fi * AChod.Fi +
                           10 * std::log10(D.Pocet * D.Prutok) + 20 * std::log10(AChod.Celkovy);
    for (double &Pasmo : APasma)
        Pasmo += Hladina;
    return APasma;
}

static double DejHladinuA(const THladiny &AHluk)
{
    // Levels add up as powers, not as decibels: two equal bands of 60 dB make 63 dB.
    double Soucet = 0;
    for (size_t I = 0; I < AHluk.size(); ++I)
        Soucet += std::pow(10, (AHluk[I] + KorekceA[I]) / 10);
    return 10 * std::log10(Soucet);
}

// --- Answers. All values are texts.

static QString Text(double ACislo)
{
    return QString::number(ACislo, 'f', 2);
}

static QString Text(const THladiny &AHluk)
{
    QStringList Hladiny;
    for (const double Hladina : AHluk)
        Hladiny += QString::number(Hladina, 'f', 1);
    return Hladiny.join(',');
}

static QJsonObject Najdi(const TDotaz &D, const QString &AClanek)
{
    const TChod Chod = DejChod(D);
    const double Prikon = DejPrikon(D, Chod, DejUcinnost(Chod));
    // The current is that of three phases at 400 V with a power factor of 0.9, so 1000 W give 1.60
    // A.
    return {{"ARTICLE_NO", AClanek},
            {"IS_EC", "1"},
            {"ZA_PSF", Text(D.Tlak)},
            {"ZA_PD", Text(Chod.Dynamicky)},
            {"ZA_PF", Text(Chod.Celkovy)},
            {"ZA_U", "400"},
            {"ZA_I", Text(Prikon / 400 / std::sqrt(3) / 0.9)},
            {"ZA_N", Text(DejOtacky(D, Chod.Rychlost))},
            {"ZA_NMAX", Text(DejOtacky(D, NejvyssiRychlost))},
            {"ZA_PSYS", Text(Prikon)},
            {"ZA_ETAF_SYS", Text(100 * DejUcinnost(Chod))},
            {"ZA_WEIGHT", Text(D.Pocet * 160 * D.Prumer * D.Prumer)},
            {"ZA_LWA6", Text(DejHladinuA(DejHluk(D, Chod, Vytlak)))},
            {"ZA_LWA5", Text(DejHladinuA(DejHluk(D, Chod, Sani)))},
            {"MOTOR_POLES", "4"}};
}

static QJsonObject Vyber(const TDotaz &D)
{
    // The power below is for one fan and does not depend on the working point: at 0.58 m it is
    // 2.91 m³/s times 1318 Pa over 0.6, about 6.4 kW.
    const TChod Chod = DejChod(D);
    // The motor is made for the best point at the highest speed.
    const double Prikon = 0.2 * DejPlochu(D) * NejvyssiRychlost *
                          DejTlak(D, 0.2 * DejPlochu(D) * NejvyssiRychlost, NejvyssiRychlost) / 0.6 / 1000;
    // DejChod knows no speed limit, so a fan that would have to turn too fast is still answered,
    // but marked "0".
    return {{"IS_VALID", Chod.Rychlost <= NejvyssiRychlost ? "1" : "0"},
            {"NOMINAL_VOLTAGE", "400"},
            {"NOMINAL_FREQUENCY", "50"},
            {"NOMINAL_SPEED", Text(DejOtacky(D, NejvyssiRychlost))},
            {"POWER_INPUT_KW", Text(Prikon)},
            {"MAX_CURRENT", Text(Prikon * 1000 / 400 / std::sqrt(3) / 0.9)},
            {"MAX_FREQUENCY", "50"},
            {"MAX_TEMPERATURE_C", "40"},
            {"CALC_LW6_OKT", Text(DejHluk(D, Chod, Vytlak))},
            {"CALC_LW5_OKT", Text(DejHluk(D, Chod, Sani))}};
}

// Between the lines of a grid: 1, 2 or 5 with zeros, so that there are four to ten
static double DejKrok(double ANejvic)
{
    // The power of ten below a quarter of the range. For 3000 the quarter is 750, so this is 100,
    // the digit 7.5 becomes 5 and the step 500.
    const double Rad = std::pow(10, std::floor(std::log10(ANejvic / 4)));
    const double Cislice = ANejvic / 4 / Rad;
    return Rad * (Cislice >= 5 ? 5 : Cislice >= 2 ? 2 : 1);
}

static QJsonObject Nakresli(const TDotaz &D, QSize AVelikost)
{
    // Static because the path goes to the caller, who opens the picture after this function has
    // returned. Each new chart overwrites the last one.
    static const QTemporaryDir Slozka; // goes with the program
    const TChod Chod = DejChod(D);
    // The axes reach as far as the faster of the two curves, so the red one fits in even above the
    // highest speed.
    const double Prutok = FiNejvic * DejPlochu(D) * std::max(NejvyssiRychlost, Chod.Rychlost);
    const double Tlak = 1.1 * DejTlak(D, 0, std::max(NejvyssiRychlost, Chod.Rychlost));
    // The margins hold the title and the numbers along the axes.
    const QRectF Plocha = QRectF({}, AVelikost).adjusted(60, 40, -20, -50);
    const auto Bod = [&](double Q, double p) {
        // Pixels count downwards, so the pressure is subtracted from the bottom edge.
        return QPointF(Plocha.left() + Q / Prutok * Plocha.width(),
                       Plocha.bottom() - p / Tlak * Plocha.height());
    };

    QImage Graf(AVelikost, QImage::Format_RGB32);
    Graf.fill(Qt::white);
    QPainter P(&Graf);
    P.setRenderHint(QPainter::Antialiasing);
    P.drawText(QRectF(0, 0, AVelikost.width(), 40), Qt::AlignCenter, "UKÁZKA / SAMPLE");
    P.drawText(Plocha.adjusted(0, 0, 0, 45), Qt::AlignBottom | Qt::AlignHCenter, "m³/h");
    P.drawText(QPointF(10, 30), "Pa");
    const auto Nadepis = [&](const QLineF &ACara, const QRectF &AMisto, int AZarovnani, double AHodnota) {
        P.setPen(Qt::lightGray);
        P.drawLine(ACara);
        P.setPen(Qt::black);
        P.drawText(AMisto, AZarovnani, QString::number(AHodnota));
    };
    // Curves are computed in m³/s of one fan, but the axis shows m³/h of all fans.
    const double NaHodinu = 3600 * D.Pocet;
    const double KrokPrutoku = DejKrok(Prutok * NaHodinu);
    for (double Q = 0; Q <= Prutok * NaHodinu; Q += KrokPrutoku) {
        const QPointF Dole = Bod(Q / NaHodinu, 0);
        Nadepis({Dole, {Dole.x(), Plocha.top()}}, {Dole.x() - 40, Dole.y() + 4, 80, 20}, Qt::AlignHCenter, Q);
    }
    const double KrokTlaku = DejKrok(Tlak);
    for (double p = 0; p <= Tlak; p += KrokTlaku) {
        const QPointF Vlevo = Bod(0, p);
        Nadepis({Vlevo, {Plocha.right(), Vlevo.y()}}, {0, Vlevo.y() - 10, 54, 20},
                Qt::AlignRight | Qt::AlignVCenter, p);
    }
    for (const auto &[Rychlost, Barva] :
         {std::pair(NejvyssiRychlost, Qt::black), std::pair(Chod.Rychlost, Qt::red)}) {
        QPolygonF Krivka;
        for (int I = 0; I <= 50; ++I) {
            // Runs from no flow to FiNejvic at this curve's own speed, so a faster fan has a
            // longer curve.
            const double Q = I / 50.0 * FiNejvic * DejPlochu(D) * Rychlost;
            Krivka += Bod(Q, DejTlak(D, Q, Rychlost));
        }
        P.setPen(QPen(Barva, 2));
        P.drawPolyline(Krivka);
    }
    P.setBrush(Qt::red);
    // Lies on the red curve, whose speed was sought for just this flow and pressure.
    P.drawEllipse(Bod(D.Prutok, Chod.Celkovy), 4, 4);
    // The painter must let go of the picture before it is saved.
    P.end();
    const QString Soubor = Slozka.filePath("graf.png");
    return {{"CHART_FILE", Graf.save(Soubor) ? Soubor : QString()}};
}

static QJsonArray Odpovez(const QJsonObject &APozadavek)
{
    static TDotaz Nalezeny; // what "select" speaks of
    const QString Prikaz = APozadavek["cmd"].toString();
    if (Prikaz == "select")
        return Nalezeny.Prumer > 0 ? QJsonArray{Vyber(Nalezeny)} : QJsonArray();

    const TDotaz D = DejDotaz(APozadavek);
    const QString Clanek = APozadavek["article_no"].toString();
    // These limits keep the divisions and logarithms further on defined, so nothing is calculated
    // before they are checked.
    const bool JeZnamy = Clanek.startsWith("900") && D.Prumer > 0 && D.Prutok > 0 && D.Tlak >= 0;
    if (Prikaz == "get_chart")
        return JeZnamy ? QJsonArray{Nakresli(D, {APozadavek["chart_width"].toString().toInt(),
                                                 APozadavek["chart_height"].toString().toInt()})}
                       : QJsonArray();
    // An unsuccessful search clears the last fan, so "select" then answers with an empty array. A
    // chart request returns above and leaves it alone.
    Nalezeny = JeZnamy ? D : TDotaz();
    return JeZnamy ? QJsonArray{Najdi(D, Clanek)} : QJsonArray();
}

extern "C" const char16_t *ZAJsonRequestW(const char16_t *APozadavek)
{
    // The returned pointer points into this string, so the caller must copy the answer before
    // asking again.
    static std::u16string Odpoved; // until the next request
    // Text that is not valid JSON becomes an empty object, which counts as a search without an
    // article and is answered with "[]".
    const QJsonObject Pozadavek = QJsonDocument::fromJson(QString::fromUtf16(APozadavek).toUtf8()).object();
    Odpoved =
        QString::fromUtf8(QJsonDocument(Odpovez(Pozadavek)).toJson(QJsonDocument::Compact)).toStdU16String();
    return Odpoved.c_str();
}
