/*
 * Keeps the members of a coil request in lists by class, so that they can be written to JSON and
 * filled from the answer by name. Assigning a parameter calls PoZmene, which marks the
 * alternatives that no longer count; answers are stored directly, without it.
 */
#include "LeelCoilObject.h"

#include "qrv_StringBaseUtils.h"
#include "UJsonExe.h"

#include <QJsonDocument>

TLeelClen::TLeelClen(TLeelCoilObject &AObjekt, const char *ANazev, THodnota AHodnota, bool AJeVystup)
    : Objekt(AObjekt), Nazev(ANazev), JeVystup(AJeVystup), Hodnota(std::move(AHodnota))
{
    // Base classes are constructed first and close their list with UzavriTridu, so the last list
    // belongs to the class under construction.
    Objekt.FTridy.back().push_back(this);
}

bool TLeelClen::JeZadan() const
{
    // Variants of different types are never equal, so the int and the double need separate tests.
    // A bool matches none of them and is always sent, as is LeelNepouzito.
    return Hodnota != THodnota(LeelNezadano) && Hodnota != THodnota(double(LeelNezadano)) &&
           Hodnota != THodnota("$$$");
}

std::vector<const TLeelClen *> TLeelCoilObject::DejCleny() const
{
    std::vector<const TLeelClen *> Cleny;
    for (auto Trida = FTridy.rbegin(); Trida != FTridy.rend(); ++Trida)
        Cleny.insert(Cleny.end(), Trida->begin(), Trida->end());
    return Cleny;
}

// --- Request and answer

QString TLeelClen::DejJson(int ADesetinna) const
{
    const auto Json = [&]<class T>(const T &A) -> QString {
        if constexpr (std::is_same_v<T, QString>)
            return ZapisTextJson(A);
        else if constexpr (std::is_same_v<T, bool>)
            return A ? "true" : "false";
        else
            return RealToText(A, -ADesetinna, {.Separator = "."});
    };
    return std::visit(Json, Hodnota);
}

QString TLeelCoilObject::GetAsJSON() const
{
    QStringList Cleny;
    // For a TLeelCoilFluid its own members come first, then those of TLeelCoil and
    // TLeelCoilGeneral.
    for (const TLeelClen *Clen : DejCleny())
        if (!Clen->JeVystup && Clen->JeZadan())
            Cleny += QString("\"%1\":%2").arg(Clen->Nazev, Clen->DejJson(9));
    return '{' + Cleny.join(',') + '}';
}

void TLeelCoilObject::SetAsJSON(const QString &AOdpoved)
{
    // Text that is not JSON gives an empty object, and the outputs then keep their values.
    const QJsonObject Odpoved =
        QJsonDocument::fromJson(QString(AOdpoved).replace('\'', '"').toUtf8()).object();
    for (const auto &Trida : FTridy)
        for (TLeelClen *Clen : Trida)
            if (const QLatin1String Nazev(Clen->Nazev); Clen->JeVystup && Odpoved.contains(Nazev))
                Clen->Hodnota = DejTextJson(Odpoved[Nazev]);
}

// --- Members that depend on others

static void Nepouzij(std::initializer_list<TLeelClen *> ACleny)
{
    // Keeps the type held, as reading a parameter with std::get would throw on another. For
    // numbers only.
    for (TLeelClen *Clen : ACleny)
        if (std::holds_alternative<int>(Clen->Hodnota))
            Clen->Hodnota = LeelNepouzito;
        else
            Clen->Hodnota = double(LeelNepouzito);
}

// Of these only the one set last counts.
static void NechPosledni(const TLeelClen &AZmeneny, std::initializer_list<TLeelClen *> ACleny)
{
    if (std::find(ACleny.begin(), ACleny.end(), &AZmeneny) == ACleny.end())
        return;
    for (TLeelClen *Clen : ACleny)
        if (Clen != &AZmeneny)
            Nepouzij({Clen});
}

TLeelCoilEvaporator::TLeelCoilEvaporator()
{
    // Makes PARAM85 the default choice: PARAM86 becomes LeelNepouzito, PARAM85 itself stays unset.
    PoZmene(PARAM85);
}

void TLeelCoilEvaporator::PoZmene(const TLeelClen &AZmeneny)
{
    NechPosledni(AZmeneny, {&PARAM85, &PARAM86});
}

TLeelCoilFluid::TLeelCoilFluid()
{
    PoZmene(PARAM59);
    PoZmene(PARAM47);
}

void TLeelCoilFluid::PoZmene(const TLeelClen &AZmeneny)
{
    NechPosledni(AZmeneny, {&PARAM42, &PARAM59});
    NechPosledni(AZmeneny, {&PARAM45, &PARAM55, &PARAM47});
    // Runs after every assignment, so PARAM43 must be set first: a PARAM90 assigned while the
    // medium is not 99 is overwritten at once.
    if (PARAM43 != 99) {
        PARAM61.Hodnota = QString("");
        Nepouzij({&PARAM90, &PARAM91, &PARAM92, &PARAM93});
    }
    if (PARAM43 != 5)
        Nepouzij({&PARAM89});
}
