/*
 * Chooses an actuator from the catalogue by the size of the unit and keeps the values of its type.
 * UrciTyp and NahradTyp take their candidates from DejVhodneTypy and DejTypyProVelikost, which
 * compare the rows with the fields that NactiParametryZDat has filled. InitData attaches the
 * table, and the column of sizes must be set before a type is sought.
 */
#include "Serva.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"

void TServo::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Serva.get();
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.Napeti, O.Ovladani, O.Pruzina, O.Moment);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
}

bool TServo::Load(TReader &R)
{
    return TElement::Load(R) && R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
}

bool TServo::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type

void TServo::NactiParametryZDat()
{
    TElement::NactiParametryZDat();
    if (!DataElementu)
        return;
    Napeti = DataElementu->GetValueInteger(TypID, "NAPETI");
    Ovladani = DataElementu->GetValue(TypID, "OVLADANI");
    Pruzina = DataElementu->GetValueBool(TypID, "PRUZINA");
    Moment = DataElementu->GetValueFloat(TypID, "MOMENT");
}

void TServo::UrciTyp()
{
    const QStringList Typy = DejVhodneTypy();
    // When nothing fits, a type that the catalogue no longer knows is kept, while a known one is
    // cleared, as value(0) of an empty list is an empty text.
    if (!Typy.contains(TypID, Qt::CaseInsensitive) && (!Typy.isEmpty() || !ChybiTypVKatalogu()))
        NastavTyp(Typy.value(0));
}

void TServo::NahradTyp()
{
    UrciTyp();
    if (MaTypVKatalogu())
        return;
    // Here the size alone decides, and the first row with a price wins. If there is none, the
    // result of UrciTyp stands.
    for (const QString &ID : DejTypyProVelikost())       // with another voltage, control or spring
        if (!DataElementu->GetValue(ID, "CV").isEmpty()) // the row for no actuator has no price
            return NastavTyp(ID);
}

QStringList TServo::DejTypyProVelikost() const
{
    const auto *Jednotka = FindOwnerOfClass<TJednotka>(Owner);
    const QString VelikostID = Jednotka ? Jednotka->VelikostID() : QString();
    if (!DataElementu || VelikostID.isEmpty())
        return {};
    QStringList Typy;
    for (const QString &ID : DataElementu->GetRowIDs())
        if (ObsahujePolozku(DataElementu->GetValue(ID, DataElementuSloupecVelikost), VelikostID,
                            Qt::CaseSensitive))
            Typy += ID;
    return Typy;
}

QStringList TServo::DejVhodneTypy() const
{
    QStringList Typy;
    // An empty TypID lets every row of the right size through, since the fields then describe no
    // chosen type.
    for (const QString &ID : DejTypyProVelikost())
        if (TypID.isEmpty() || (DataElementu->GetValueInteger(ID, "NAPETI") == Napeti &&
                                DataElementu->GetValue(ID, "OVLADANI") == Ovladani &&
                                DataElementu->GetValueBool(ID, "PRUZINA") == Pruzina))
            Typy += ID;
    return Typy;
}
