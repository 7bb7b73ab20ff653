/*
 * Gives a pass-through chamber one damper of its own, which is set up with the chamber, copied and
 * stored along with it, and has its type determined again whenever the parameters or the size are
 * set.
 */
#include "_Kom_026_Klapka.h"

#include "Kontext.h"
#include "Navrhar_S_Ceny.h"

void TKomoraKlapka::InitData()
{
    TPruchoziKomora::InitData();
    DataElementu = Kontext().Klapky.get();
    Klapka = Create<TKlapka>(this);
    Klapka->Osa = _osaY;
    Klapka->Servo->DataElementuSloupecVelikost = "KLAPKA";
}

void TKomoraKlapka::Assign(const Tqrv_Persistent *ASource)
{
    TPruchoziKomora::Assign(ASource);
    // The copy goes into the damper this chamber already owns, so InitData must have run before.
    if (const auto *Zdroj = CorrectSource<TKomoraKlapka>(ASource))
        Klapka->Assign(Zdroj->Klapka.get());
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { S.Fields(O.Klapka); });
}

bool TKomoraKlapka::Load(TReader &R)
{
    return TPruchoziKomora::Load(R) && R.Record([&] { Bloky(R, *this); }, [&] { Load_V499(R); });
}

bool TKomoraKlapka::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Actuator

void TKomoraKlapka::NastavParametry()
{
    TPruchoziKomora::NastavParametry();
    Klapka->UrciTyp();
    // Added only after UrciTyp, so that it is the weight of the actuator that the damper has by
    // then.
    Hmotnost += Klapka->Servo->Hmotnost;
}

void TKomoraKlapka::NastavPoZmeneVelikosti()
{
    TPruchoziKomora::NastavPoZmeneVelikosti();
    Klapka->UrciTyp();
}

std::vector<TElement *> TKomoraKlapka::DejPrislusenstvi() const
{
    std::vector<TElement *> Prislusenstvi = TPruchoziKomora::DejPrislusenstvi();
    // The list gets a plain pointer; the damper keeps ownership of the actuator.
    if (Klapka->ElementOsazen)
        Prislusenstvi.push_back(Klapka->Servo.get());
    return Prislusenstvi;
}

bool TKomoraKlapka::VolejPopisKomory()
{
    return PopisKomory<TFKomoraKlapka>(*this);
}
