/*
 * Keeps an element with an axis and a servo of its own through creation, copying and saving, and
 * puts the two ends of the axis into words. Load and Save share one list of fields.
 */
#include "Klapky.h"

#include "qrv_LangVersions.h"

void TKlapka::InitData()
{
    Tqrv_WithValues::InitData();
    Servo = Create<TServo>(this);
}

void TKlapka::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    // The content is copied, so each object keeps its own servo.
    if (const auto *Zdroj = CorrectSource<TKlapka>(ASource))
        Servo->Assign(Zdroj->Servo.get());
}

static void Zaklad(auto &S, auto &O)
{
    // The order here is the order in the saved data.
    S.Fields(O.StranaOsy, O.Osa, O.Servo);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
}

bool TKlapka::Load(TReader &R)
{
    return TElement::Load(R) && R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
}

bool TKlapka::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}

QString TKlapka::DejNazevStrany(bool AStrana, const QString &ALangVersionID) const
{
    // With _osaY, true gives "vzadu" and false "vpředu"; an axis not listed gives an empty text.
    switch (Osa) {
    case _osaX:
        return AStrana ? GetLangText("TextVpravo_m", "vpravo", ALangVersionID)
                       : GetLangText("TextVlevo_m", "vlevo", ALangVersionID);
    case _osaY:
        return AStrana ? GetLangText("TextVzadu_m", "vzadu", ALangVersionID)
                       : GetLangText("TextVpredu_m", "vpředu", ALangVersionID);
    case _osaZ:
        return AStrana ? GetLangText("TextNahore_m", "nahoře", ALangVersionID)
                       : GetLangText("TextDole_m", "dole", ALangVersionID);
    default:
        return {};
    }
}
