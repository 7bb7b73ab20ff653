#include "_Kom_017_Zvlhcovac.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"

void TKomoraZvlhcovac::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Zvlhcovace.get();
    MistoPrivoduEnergie = _stBezPrivoduEnergie;
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { S.Fields(O.DX, O.ZpusobZvlhcovani, O.MediumVlhceni, O.VyrobniKod); });
}

bool TKomoraZvlhcovac::Load(TReader &R)
{
    if (!TPruchoziKomora::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Load_V499(R); }))
        return false;
    if (GlobalVerzeSouboru <= 13)
        DX = XX;
    return true;
}

bool TKomoraZvlhcovac::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Life

TVysledekUpravy TKomoraZvlhcovac::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                     bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        TPruchoziKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    MistoPrivoduEnergie = StranaObsluhy;
    return Vysledek;
}

// --- Type

QString TKomoraZvlhcovac::DejDruhID() const
{
    return ZpusobZvlhcovani == 0 ? "VLHCENI_V" : ZpusobZvlhcovani == 1 ? "VLHCENI_P" : "";
}

void TKomoraZvlhcovac::NactiParametryZDat()
{
    TPruchoziKomora::NactiParametryZDat();
    const QString Druh = DataElementu ? DataElementu->GetValue(TypID, "DRUH") : QString();
    if (Druh == "VLHCENI_P")
        ZpusobZvlhcovani = 1;
    else if (Druh == "VLHCENI_V")
        ZpusobZvlhcovani = 0;
}

void TKomoraZvlhcovac::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TPruchoziKomora::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanaDelka = DX;
}

void TKomoraZvlhcovac::UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                               const TPozadovaneParametryElementu *APozadovaneParametry)
{
    TPruchoziKomora::UrciTyp(AZachovatVelikost, ASpocitatPracovniBod, APozadovaneParametry);
    UrciVyrobniKod();
}

void TKomoraZvlhcovac::NastavRozmery()
{
    TPruchoziKomora::NastavRozmery();
    if (DataElementu && !TypID.isEmpty()) // without a type it still asks for its length
        DX = DataElementu->GetValueFloat(TypID, "DELKA");
    Delka = DX;
    NastavRozmeryDokonci();
}

// --- Production code. It tells the sides as the air sees them.

void TKomoraZvlhcovac::NastavPoZmeneSmeruVzduchu()
{
    TPruchoziKomora::NastavPoZmeneSmeruVzduchu();
    UrciVyrobniKod();
}

void TKomoraZvlhcovac::UrciVyrobniKod()
{
    const TJednotka *Jednotka = DejJednotku();
    const QString Druh = ZpusobZvlhcovani == 0 ? "VOD" : ZpusobZvlhcovani == 1 ? "PAR" : "";
    VyrobniKod = (Jednotka ? Jednotka->DejOznaceni({}) + "ZV-" : "") + Druh + "-" + RealToText(DX, 0) + "-" +
                 (JeProvedeniPrave(MistoPrivoduEnergie) ? "P" : "L") + "-" + RealToText(MediumVlhceni, 0) +
                 "-PO" + IntegerToText(DejCisloStrany(StranaObsluhy));
}

QString TKomoraZvlhcovac::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                     const QString &ALangVersionID) const
{
    QString Hodnota = TPruchoziKomora::DejHodnotu(AFieldName, AParametry, ALangVersionID);
    if (AFieldName != "PARAMETRY")
        return Hodnota;
    if (ZpusobZvlhcovani == 0)
        Hodnota = GetLangText("TextVoda_m", "voda", ALangVersionID);
    else if (ZpusobZvlhcovani == 1)
        Hodnota = GetLangText("TextPara_m", "pára", ALangVersionID);
    return Hodnota + " " + RealToText(MediumVlhceni, 0) + " " + GetLangText("TextKg_m", "kg", ALangVersionID);
}

bool TKomoraZvlhcovac::VolejPopisKomory()
{
    return PopisKomory<TFKomoraZvlhcovac>(*this);
}
