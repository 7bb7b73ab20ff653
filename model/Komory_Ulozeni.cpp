/*
 * Reads and writes a chamber with one shared description of its fields, so both directions keep
 * the same order. Bloky lists the numbered blocks and starts with Zaklad; the overloads of
 * Propojky and KomoryIDs supply what differs between a TReader and a TWriter. After a successful
 * read, Load restores the owners of the connecting pieces and lets DoplnStareSoubory fill in what
 * older files lack. GlobalVerzeSouboru steers the exceptions for old versions.
 */
#include "Komory.h"

#include "Datafile.h"
#include "PripojovaciHrdla.h"
#include "qrv_Arrays.h"
#include "Rady.h"

using TPropojeni = TPodleMist<std::unique_ptr<TJednoPropojeni>>;

// A flag goes before each place, also an empty one, so the number and order of the places are part
// of the format.
static void Propojky(TWriter &W, const TPropojeni &APropojeni)
{
    for (const auto &Propojka : APropojeni) {
        W.WriteBoolean(Propojka != nullptr);
        if (Propojka)
            W.WriteObject(*Propojka);
    }
}

static void Propojky(TReader &R, TPropojeni &OPropojeni)
{
    for (auto &Propojka : OPropojeni) {
        // Replaces whatever connection the place had; a false flag leaves it empty.
        Propojka = R.ReadBoolean() ? Create<TJednoPropojeni>() : nullptr;
        if (Propojka)
            R.ReadObject(*Propojka);
    }
}

static void KomoryIDs(TWriter &W, const std::vector<int> &AIDs)
{
    SaveIntegerArray(AIDs, W);
}

static void KomoryIDs(TReader &R, std::vector<int> &OIDs)
{
    OIDs = LoadIntegerArray(R);
}

static void Rozmery(auto &S, auto &O)
{
    // The order is the file format: moving a field here would misread existing files.
    S.Fields(O.X1, O.Y1, O.Z1, O.X2, O.Y2, O.Z2, O.XX, O.YY, O.ZZ);
    S.Fields(O.GrafickyOkrajX1, O.GrafickyOkrajY1, O.GrafickyOkrajZ1, O.GrafickyOkrajX2, O.GrafickyOkrajY2,
             O.GrafickyOkrajZ2);
}

static void Zaklad(auto &S, auto &O)
{
    Rozmery(S, O);
    Propojky(S, O.Propojeni);
    S.Fields(O.ZimniProvoz, O.LetniProvoz, O.Privod, O.ZmenaPrivodOdvodPovolena);
    // These versions have one more number at this point. It must be consumed, or the fields after
    // it would shift.
    if (GlobalVerzeSouboru <= 7) {
        double Nepouzity = 0;
        S.Fields(Nepouzity);
    }
    S.Fields(O.Tlumeni, O.StranaObsluhy, O.PripojovaciHrdla, O.KotaDelkaNarys->Umisteni,
             O.KotaVyskaNarys->Umisteni, O.KotaDelkaPudorys->Umisteni, O.KotaSirkaPudorys->Umisteni);
}

// Several block numbers meet the limits in DoplnStareSoubory: 503 goes with Verze <= 502, 506 with
// <= 505 and 538 with <= 537. A new block needs a number of its own and, where a default is not
// enough, a step there.
static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(503, [&] {
        S.Fields(O.NezkompaktneneXX, O.NezkompaktneneYY, O.NezkompaktneneZZ);
        // Versions up to 506 had the last and the first exchanged.
        const bool Prohozene = GlobalVerzeSouboru <= 506;
        S.Fields(Prohozene ? O.ZkompaktneneZZ : O.ZkompaktneneXX, O.ZkompaktneneYY,
                 Prohozene ? O.ZkompaktneneXX : O.ZkompaktneneZZ);
        S.Fields(O.CelkovyRozmerKompaktu, O.JeKompaktVzduchove, O.JePrvniKompaktniKomora,
                 O.KompaktVzduchoveTypID, O.Zkompaktneni);
    });
    S.Block(506, [&] { S.Fields(O.KompaktOsa); });
    S.Block(521, [&] { S.Fields(O.ProvedeniPlaste); });
    S.Block(538, [&] { S.Fields(O.Delka, O.Sirka, O.Vyska); });
    S.Block(545, [&] { S.Fields(O.TlakovaRezerva); });
    S.Block(552, [&] { S.Fields(O.Priruba_Delka, O.Priruba_Sirka); });
    S.Block(562, [&] { S.Fields(O.TepelneIzolovana); });
    S.Block(567, [&] { S.Fields(O.Velikost); });
    S.Block(602, [&] { S.Fields(O.MistoPrivoduEnergie); });
    S.Block(603, [&] { S.Fields(O.PripojeniPosunDelka, O.PripojeniPosunSirka, O.PripojeniPosunVyska); });
    // Zaklad handles only Umisteni of these four; here the whole objects are passed.
    S.Block(613,
            [&] { S.Fields(O.KotaDelkaNarys, O.KotaVyskaNarys, O.KotaDelkaPudorys, O.KotaSirkaPudorys); });
    S.Block(623, [&] { S.Fields(O.JeVolnoVlevoOdKomory, O.JeVolnoVpravoOdKomory); });
    // Repeats the two flags of block 623 ahead of the four new ones.
    S.Block(624, [&] {
        S.Fields(O.JeVolnoVlevoOdKomory, O.JeVolnoVpravoOdKomory, O.JeVolnoPredKomorou, O.JeVolnoZaKomorou,
                 O.JeVolnoPodKomorou, O.JeVolnoNadKomorou);
    });
    S.Block(640, [&] { S.Fields(O.PripojeniSirka, O.PripojeniVyska); });
    S.Block(969, [&] {
        KomoryIDs(S, O.KonstrukcneSpojeneKomoryIDs);
        S.Fields(O.JeKompaktKonstrukcne, O.JeKompaktKonstrukcnePrvniKomora, O.KompaktKonstrukcneTypID);
    });
    S.Block(978, [&] { S.Fields(O.KompaktTyp); });
    S.Block(985, [&] { S.Fields(O.VlastniVypocet); });
}

bool TKomora::Load(TReader &R)
{
    if (!TElement::Load(R))
        return false;
    // The first reader takes the blocks that Save writes, the second takes Zaklad alone.
    const bool Nacteno = R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
    if (Nacteno) {
        // The owner is not among the fields above, so it has to be set again after each load.
        for (auto *Hrdlo : PripojovaciHrdla)
            Hrdlo->Owner = this;
        DoplnStareSoubory();
    }
    return Nacteno;
}

bool TKomora::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// The steps add up: a file of version 500 passes through all of them except the first. They rely
// on the loaded sizes and TypID, so they run after the fields have been read.
void TKomora::DoplnStareSoubory()
{
    const int Verze = GlobalVerzeSouboru;
    if (Verze <= 7 && DataElementu)
        Hmotnost = DataElementu->GetValueFloat(TypID, "HM");
    if (Verze <= 502)
        NastavRozmeryKompaktu();
    if (Verze <= 505)
        KompaktOsa = DejOsuZkompaktneni();
    if (Verze <= 537) {
        Delka = XX;
        Sirka = YY;
        Vyska = ZZ;
    }
    if (Verze <= 561 && DejRaduJednotky() == _radaDAVLA && DataElementu)
        TepelneIzolovana = DataElementu->GetValueBool(TypID, "IZO");
    // A chamber of the kind _dePrechod is left out, and its connections keep their own sizes.
    if (Verze <= 571 && DruhElementu != _dePrechod && DataElementu) {
        Velikost = DataElementu->GetValueInteger(TypID, "VELIKOST");
        for (const auto &Propojka : Propojeni)
            if (Propojka)
                Propojka->Velikost = Velikost;
    }
    // Files from 552 to 626 do hold these two values, but those of the type table replace them.
    if (Verze <= 626 && DataElementu) {
        Priruba_Delka = DataElementu->GetValueFloat(TypID, "R_DW");
        Priruba_Sirka = DataElementu->GetValueFloat(TypID, "R_W");
    }
}

// The first joined place decides the axis; -1 stands for none.
int TKomora::DejOsuZkompaktneni() const
{
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (Zkompaktneni[Misto])
            return DejOsuMista(Misto);
    return -1;
}
