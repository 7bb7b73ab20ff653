/*
 * Cools air by evaporating a refrigerant, on top of the shared exchanger code. The chosen
 * catalogue type supplies circuits, preparation flag and connection diameters through
 * NastavParametry, and NastavPozadovaneParametry asks for the same circuits and flag when a type
 * is looked up again. For the calculation, DejUlohu passes on the evaporating temperature,
 * SpoctiPracovniBod fixes the coefficient first, and VyhovujePracovniBod judges the result by
 * capacity. Load completes older files from the catalogue, so InitData must have set DataElementu
 * before it.
 */
#include "_Kom_005_ChladicPrimyVyparnik.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Krivky.h"
#include "qrv_CAD_Elements.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"

TKomoraChladicPrimyVyparnik::TKomoraChladicPrimyVyparnik() : Tqrv_WithValues(_deChladicPrimyVyparnik)
{
    MediumIndexDLL = -1;
    MediumPolohaPripojky = _stKS;
}

void TKomoraChladicPrimyVyparnik::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().ChladiceVypar.get();
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    const auto Krivka = Create<TKrivka>(); // of capacity and pressure loss; nothing fills them
    S.Fields(O.PozadovanaVystupniTeplota, O.KrajniVystupniTeplota, O.Odvlhceni, O.KondenzaceVody);
    S.Fields(O.PozadovanyVykon, O.SkutecnyVykon, O.MaximalniVykon, O.ZadanPozadovanyVykon, O.VymenikVyhovuje);
    S.Fields(O.PocetRad, O.PocetOkruhu, O.MediumTyp, O.MediumNazev, O.MediumVyparovaciTeplota);
    S.Fields(O.MediumPolohaPripojky, O.NastavovatOptimalniVymenik, Krivka, Krivka);
}

static void Bloky(auto &S, auto &O)
{
    // One template serves Load and Save, so a new field belongs in a new block with a higher
    // number, with a matching step in Load for files that lack it.
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(518, [&] { S.Fields(O.KoeficientKOCH); });
    S.Block(607, [&] {
        S.Fields(O.MediumPripojkaPrumerText, O.MediumPripojka1PrumerText, O.MediumPripojka2PrumerText);
    });
    S.Block(631, [&] { S.Fields(O.PouzePriprava); });
    S.Block(649, [&] { S.Fields(O.MediumID, O.MediumIndexDLL); });
    S.Block(988, [&] { S.Fields(O.KodVymeniku); });
}

bool TKomoraChladicPrimyVyparnik::Load(TReader &R)
{
    if (!Tqrv_WithValues::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    if (GlobalVerzeSouboru <= 573)
        Typ = DataElementu->GetValue(TypID, "TYP");
    if (GlobalVerzeSouboru <= 606)
        NastavPrumeryPripojek();
    // The limit lies above the block number 631, so files from 631 to 679 have their stored flag
    // replaced by that of the catalogue type.
    if (GlobalVerzeSouboru <= 679)
        PouzePriprava = DataElementu->GetValueBool(TypID, "PRAZDNA_KOMORA");
    if (GlobalVerzeSouboru <= 648) {
        // Only versions 643 to 648 are searched by the stored name. Row -1 stands for older files
        // as well as for a name not found, and both end with R407C.
        const int Radek = GlobalVerzeSouboru >= 643 ? DejMedia().FindValue(MediumNazev, "NAZEV") : -1;
        NastavMedium(Radek >= 0 ? DejMedia().GetRowIDs()[Radek] : "R407C");
    }
    // Unlike NastavParametry, this takes over only the code, so the other stored values stay as
    // they were read.
    if (GlobalVerzeSouboru <= 987) {
        NactiVyrobce();
        KodVymeniku = DataElementu->GetValue(TypID, "KOD_VYMENIKU");
    }
    ZapamatujVypocet();
    return true;
}

bool TKomoraChladicPrimyVyparnik::Save(TWriter &W) const
{
    return Tqrv_WithValues::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type and refrigerant

void TKomoraChladicPrimyVyparnik::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    Tqrv_WithValues::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanyPocetOkruhu = PocetOkruhu;
    AParametry.PozadovanaPouzePriprava = PouzePriprava;
}

void TKomoraChladicPrimyVyparnik::NastavParametry()
{
    Tqrv_WithValues::NastavParametry();
    PocetOkruhu = DataElementu->GetValueInteger(TypID, "POCET_OKRUHU");
    PouzePriprava = DataElementu->GetValueBool(TypID, "PRAZDNA_KOMORA");
    NastavPrumeryPripojek();
}

void TKomoraChladicPrimyVyparnik::NastavPrumeryPripojek()
{
    MediumPripojkaPrumerText = DataElementu->GetValue(TypID, "MEDIUM_PRIPOJKA_PRUMER");
    // Splits at the first slash: "16 / 22" gives "16" and "22". Without a slash the whole text
    // goes to the first connection and the second stays empty.
    MediumPripojka1PrumerText = TrimText(MediumPripojkaPrumerText.section('/', 0, 0));
    MediumPripojka2PrumerText = TrimText(MediumPripojkaPrumerText.section('/', 1));
}

const TTabulkaHodnot &TKomoraChladicPrimyVyparnik::DejMedia() const
{
    return *Kontext().Chladiva;
}

void TKomoraChladicPrimyVyparnik::NastavVyparovaciTeplotu(double ATeplota)
{
    // Values outside 0 to 10 °C are moved to the nearer limit, so -3 becomes 0 and 12 becomes 10,
    // before the chamber is recalculated.
    MediumVyparovaciTeplota = std::clamp(ATeplota, 0.0, 10.0);
    Prepocitej();
}

// --- Calculation

TUlohaVymeniku TKomoraChladicPrimyVyparnik::DejUlohu() const
{
    // The base class fills the common part first; the lines below then overwrite what differs for
    // an evaporator. The evaporating temperature travels in the field for the inlet temperature of
    // the medium.
    TUlohaVymeniku Uloha = Tqrv_WithValues::DejUlohu();
    Uloha.Druh = TDruhVymeniku::Vyparnik;
    Uloha.PocetOkruhu = PocetOkruhu;
    Uloha.Medium.VstupniTeplota = MediumVyparovaciTeplota;
    return Uloha;
}

void TKomoraChladicPrimyVyparnik::SpoctiPracovniBod()
{
    // Must precede the base calculation. A chamber with VlastniVypocet, or one outside a unit,
    // goes on with the coefficient it has.
    if (const TJednotka *Jednotka = DejJednotku(); Jednotka && !VlastniVypocet)
        KoeficientKOCH = Jednotka->KoeficientKOCH;
    Tqrv_WithValues::SpoctiPracovniBod();
}

// By the capacity, also where the temperature is required.
bool TKomoraChladicPrimyVyparnik::VyhovujePracovniBod(const TVykonVymeniku &AVykon) const
{
    if (!AVykon.MuzeStacit())
        return false;
    const double Vstup = LetniProvoz->VstupniTeplota;
    // Share of the reached cooling that is needed. With air at 32 °C, 20 °C required and 17 °C
    // reached it is 12 / 15 = 0.8, so a capacity of 30 is compared with 24. With 14 °C required it
    // is 1.2, and 36 would be needed. A capacity given by the user is used directly instead.
    const double Podil = (Vstup - DejPozadovanouVystupniTeplotu()) / (Vstup - AVykon.Vystup.Teplota);
    return JeDost(AVykon.Vykon, ZadanPozadovanyVykon ? PozadovanyVykon : Podil * AVykon.Vykon);
}

// --- Texts and drawing

QString TKomoraChladicPrimyVyparnik::DejHodnotu(const QString &AFieldName,
                                                const TParametryDejHodnotu &AParametry,
                                                const QString &ALangVersionID) const
{
    if (AFieldName == "PARAMETRY" && PouzePriprava) // no coil that could have any
        return {};
    return Tqrv_WithValues::DejHodnotu(AFieldName, AParametry, ALangVersionID);
}

QString TKomoraChladicPrimyVyparnik::DejTextMedia(const QString &ALangVersionID) const
{
    return QString("%1 %2, %3 %4")
        .arg(GetLangText("TextMedium_m", "médium", ALangVersionID), MediumNazev,
             RealToText(MediumVyparovaciTeplota, 0), GetLangText("TextstC", "°C", ALangVersionID));
}

std::unique_ptr<TElementSceny> TKomoraChladicPrimyVyparnik::DejNakres() const
{
    auto Prvek = Tqrv_WithValues::DejNakres();
    if (!Prvek)
        return nullptr;
    const QString Mm = GetSecondaryLangText("TextMM_m", "mm");
    Prvek->NastavParametrR("VYMENIK_POCET_OKRUHU", PocetOkruhu);
    // The drawing gets each diameter twice: as a number for the geometry and as text with the unit
    // for the label.
    Prvek->NastavParametrR("PRIPOJKA_MEDIA_1_PRUMER", TextToReal(MediumPripojka1PrumerText));
    Prvek->NastavParametrR("PRIPOJKA_MEDIA_2_PRUMER", TextToReal(MediumPripojka2PrumerText));
    Prvek->NastavParametrS("PRIPOJKA_MEDIA_TEXT", MediumPripojkaPrumerText + Mm);
    Prvek->NastavParametrS("PRIPOJKA_MEDIA_1_TEXT", MediumPripojka1PrumerText + Mm);
    Prvek->NastavParametrS("PRIPOJKA_MEDIA_2_TEXT", MediumPripojka2PrumerText + Mm);
    return Prvek;
}

// --- The dialog

bool TKomoraChladicPrimyVyparnik::VolejPopisKomory()
{
    return PopisKomory<TFKomoraChladicPrimyVyparnik>(*this);
}
