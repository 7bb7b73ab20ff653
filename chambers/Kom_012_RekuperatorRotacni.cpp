#include "_Kom_012_RekuperatorRotacni.h"

#include "Datafile.h"
#include "Heatex.h"
#include "Jednotky.h"
#include "Kalkulator.h"
#include "Kontext.h"
#include "qrv_CAD_Elements.h"
#include "qrv_CAD_Nakres.h"
#include "Rady.h"

void TKomoraRekuperatorRotacni::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().RotacniVymeniky.get();
    PolohaVstupuVzduchuPrivod = _stP;
    PolohaVystupuVzduchuPrivod = _stLD;
    PolohaVstupuVzduchuOdvod = _stL;
    PolohaVystupuVzduchuOdvod = _stPH;
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.OsazenFrekvencniMenic);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(510, [&] {
        S.Fields(O.VymenikTyp, O.VymenikDelka, O.VymenikPrumer, O.VymenikPrumerKanalku, O.VymenikOtacky);
    });
    S.Block(511, [] {});
    S.Block(514, [&] { S.Fields(O.VymenikMaterial); });
    S.Block(536, [&] { S.Fields(O.Rozmer_C, O.Rozmer_D, O.Rozmer_H, O.Rozmer_K, O.Rozmer_M, O.Rozmer_W); });
}

bool TKomoraRekuperatorRotacni::Load(TReader &R)
{
    if (!TKomoraRekuperacni::Load(R))
        return false;
    const int Verze = GlobalVerzeSouboru;
    if (Verze > 11 && !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    if (Verze <= 509)
        NactiVymenik();
    if (Verze <= 513)
        VymenikMaterial = 1;
    if (Verze <= 631) {
        PolohaVertikalni->NastavUzivatelPozaduje(true);
        PolohaVertikalni->NastavPovinnaNepovolena(/*IPovinna=*/true);
        NastavPolohyPropojek();
    }
    ZapamatujVypocet();
    return true;
}

bool TKomoraRekuperatorRotacni::Save(TWriter &W) const
{
    return TKomoraRekuperacni::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- A new chamber

void TKomoraRekuperatorRotacni::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TKomoraRekuperacni::Zaloz(ASousedniKomora, AMistoSouseda);
    NastavCestuOd(/*APrivod=*/true, _stLD);
    NastavCestuOd(/*APrivod=*/false, _stPH);
    PolohaVertikalni->NastavUzivatelPozaduje(true);
    PolohaVertikalni->NastavPovinnaNepovolena(/*IPovinna=*/true);
    if (const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr)
        NastavCestyDleSouseda(Propojka->Privod, !Propojka->VzduchVen, DejProtilehlouPropojku(AMistoSouseda));
    SpoctiPracovniBod();
}

// On a side where it has an opening already, the path stays. The other air flows against it.
void TKomoraRekuperatorRotacni::NastavCestyDleSouseda(bool APrivod, bool AVystup, TMistoPripojeni AMisto)
{
    if (DejStranuMista(AMisto) != DejStranuMista(Dej(APrivod, AVystup))) {
        if (AVystup)
            NastavCestuDo(APrivod, AMisto);
        else
            NastavCestuOd(APrivod, AMisto);
    }
    NastavCestuOd(!APrivod, DejDalsiPropojkuNaStejneStrane(Dej(APrivod, /*AVystup=*/true)));
}

void TKomoraRekuperatorRotacni::ZamenPrivodOdvod()
{
    const TPolohyCest Puvodni = *this;
    NastavCestuOd(/*APrivod=*/true, Puvodni.PolohaVystupuVzduchuOdvod);
    NastavCestuDo(/*APrivod=*/false, Puvodni.PolohaVstupuVzduchuPrivod);
}

// --- Type

void TKomoraRekuperatorRotacni::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TKomoraRekuperacni::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanFrekvencniMenic = OsazenFrekvencniMenic;
    if (DataElementu) // another wheel has the same filling
        AParametry.PozadovanaSkupina = DataElementu->GetValue(TypID, "SKUPINA_ID").toUpper();
}

void TKomoraRekuperatorRotacni::NastavParametry()
{
    TKomoraRekuperacni::NastavParametry();
    if (!DataElementu)
        return;
    NactiVymenik();
    VymenikMaterial = DataElementu->GetValueInteger(TypID, "VYMENIK_MATERIAL");
}

void TKomoraRekuperatorRotacni::NactiVymenik()
{
    if (!DataElementu)
        return;
    VymenikTyp = DataElementu->GetValue(TypID, "VYMENIK_TYP");
    VymenikDelka = DataElementu->GetValueFloat(TypID, "VYMENIK_DELKA");
    VymenikPrumer = DataElementu->GetValueFloat(TypID, "VYMENIK_PRUMER");
    VymenikPrumerKanalku = DataElementu->GetValueFloat(TypID, "VYMENIK_PRUMER_KANALKU");
    VymenikOtacky = DataElementu->GetValueFloat(TypID, "VYMENIK_OTACKY");
}

// --- Shape

void TKomoraRekuperatorRotacni::NastavRozmery()
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return;
    // The size of the unit follows its fans, which may be smaller than the wheel.
    const auto Rozmer = [&](const QString &ARadek) {
        return Kontext().Rozmery->GetValueFloat(ARadek, VelikostID());
    };
    XX = Rozmer("DELKA_ROTACNI_VYMENIK");
    YY = Rozmer("SIRKA_ROTACNI_VYMENIK");
    ZZ = Rozmer("VYSKA_ROTACNI_VYMENIK");
    if (Jednotka->JednotkaOtocena_X90)
        std::swap(YY, ZZ);

    const auto RozmerTypu = [&](const QString &ASloupec) {
        return Jednotka->Rada == _radaFENKO && DataElementu ? DataElementu->GetValueFloat(TypID, ASloupec)
                                                            : 0;
    };
    Rozmer_C = RozmerTypu("RC");
    Rozmer_D = RozmerTypu("RD");
    Rozmer_H = RozmerTypu("RH");
    Rozmer_K = RozmerTypu("RK");
    Rozmer_M = RozmerTypu("RM");
    Rozmer_W = RozmerTypu("RW");
    NastavRozmeryDokonci();
}

void TKomoraRekuperatorRotacni::NastavPolohyPropojek()
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return;
    if (Jednotka->Rada != _radaFENKO && Jednotka->Rada != _radaDAVLA)
        return TKomoraRekuperacni::NastavPolohyPropojek();
    // FENKO has openings smaller than the halves of the wheel. On its side, the unit has them side by side.
    const bool Otocena = Jednotka->JednotkaOtocena_X90;
    const bool JeFENKO = Jednotka->Rada == _radaFENKO;
    const double Vyska = Otocena ? YY : ZZ;
    const double Sirka = Otocena ? ZZ : YY;
    const double Napric = JeFENKO ? Rozmer_C / 2 + Rozmer_H : Sirka / 2;
    const double Odspodu = JeFENKO ? Rozmer_D / 2 + Rozmer_K : Vyska / 4;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (TJednoPropojeni *Propojka = DejPropojku(Misto)) {
            const double Vys = Misto == _stPH || Misto == _stL ? Vyska - Odspodu : Odspodu;
            Propojka->Umisteni_A = Otocena ? Vys : Napric;
            Propojka->Umisteni_B = Otocena ? Napric : Vys;
        }
}

TMistoPripojeni TKomoraRekuperatorRotacni::OdpovidajiciPropojka(TMistoPripojeni AMisto) const
{
    static constexpr TPodleMist<TMistoPripojeni> Protejsi = {_stLD, _stDP, _stPH, _stHL, _stP, _stP,
                                                             _stP,  _stP,  _stL,  _stD,  _stP, _stH};
    return JeMistoPripojeni(AMisto) ? Protejsi[AMisto] : _stP;
}

// Its casing may stand out from the sides of the unit, which has the width and height of the other chambers.
void TKomoraRekuperatorRotacni::MezeRozmeru(TMeze &OMeze, bool /*AVnitrek*/) const
{
    TKvadr Kvadr = DejKvadr();
    if (const TJednotka *Jednotka = DejJednotku())
        for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            if (Komora->DruhElementu != _deRekuperatorRotacni && !Komora->JeKoncovyElement()) {
                const TKvadr Jiny = Komora->DejKvadr(); // any of them, since all are added
                Kvadr = {Kvadr.X1, Jiny.Y1, Jiny.Z1, Kvadr.X2, Jiny.Y2, Jiny.Z2};
                break;
            }
    OMeze.Pridej(Kvadr);
}

// --- Air

const TMezeRekuperace &TKomoraRekuperatorRotacni::DejMezeVstupu() const
{
    return Kontext().Parametry.RR;
}

bool TKomoraRekuperatorRotacni::JeKnihovna() const
{
    return JeKnihovnaHeatex();
}

void TKomoraRekuperatorRotacni::ZapisNespocteny() const
{
    DejSpolehlivostHeatex().ZapisNespocteny(DejTypNazev());
}

TVysledekRekuperace TKomoraRekuperatorRotacni::Spocti(const TProudyRekuperace &AProudy,
                                                      const TZpusobRekuperace &AZpusob) const
{
    return SpoctiRotacniRegeneracniVymenikHeatex({.Typ = VymenikTyp,
                                                  .Material = VymenikMaterial,
                                                  .Prumer = VymenikPrumer,
                                                  .PrumerKanalku = VymenikPrumerKanalku,
                                                  .Delka = VymenikDelka,
                                                  .Otacky = VymenikOtacky},
                                                 AProudy, AZpusob);
}

void TKomoraRekuperatorRotacni::SpoctiRekuperaci(bool ALetni)
{
    const TProudyRekuperace Proudy = DejProudy(ALetni);
    const TVysledekRekuperace Vysledek = Spocti(Proudy);
    NastavVysledek(ALetni, Vysledek);
    NastavTlakoveZtraty(ALetni, Vysledek,
                        [this](const TProudyRekuperace &AProudy) { return Spocti(AProudy); });
    if (ALetni)
        LetniProvozRekuperace->UcinnostRekuperaceEN308 = Vysledek.Ucinnost;
    else
        ZimniProvozRekuperace->UcinnostRekuperaceEN308 =
            Spocti(Proudy, {.Vyrovnane = true, .StandardniPrutok = true}).Ucinnost;
}

std::optional<double> TKomoraRekuperatorRotacni::DejUcinnost(const TProudyRekuperace &AProudy) const
{
    return Spocti(AProudy).Ucinnost;
}

std::optional<double> TKomoraRekuperatorRotacni::DejTepelnyZisk(bool /*ALetni*/,
                                                                const TProudyRekuperace &AProudy) const
{
    return Spocti(AProudy).TepelnyZisk;
}

// --- Drawing

std::unique_ptr<TElementSceny> TKomoraRekuperatorRotacni::DejNakres() const
{
    if (!DejJednotku())
        return nullptr;
    auto Prvek = std::make_unique<TElementSceny>("KOMORA_REKUPERATOR_ROTACNI");
    Prvek->Poloha({(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2});
    Prvek->NastavParametrR("X", XX);
    Prvek->NastavParametrR("Y", YY);
    Prvek->NastavParametrR("Z", ZZ);
    Prvek->NastavParametrR("C", Rozmer_C);
    Prvek->NastavParametrR("D", Rozmer_D);
    Prvek->NastavParametrR("H", Rozmer_H);
    Prvek->NastavParametrR("K", Rozmer_K);
    Prvek->NastavParametrR("M", Rozmer_M);
    Prvek->NastavParametrR("W", Rozmer_W);
    Prvek->NastavParametrB("DELENI_SVISLE", JednotkaOtocena_X90());
    Prvek->NastavParametrR("POLOHA_PRIVODU", PolohaVystupuVzduchuPrivod);
    Prvek->NastavParametrR("POLOHA_ODVODU", PolohaVstupuVzduchuOdvod);
    Prvek->NastavParametrB("KRESLIT_SMER_VZDUCHU", false);
    return Prvek;
}

std::unique_ptr<TElementSceny> TKomoraRekuperatorRotacni::DejNakresDetail() const
{
    auto Prvek = TKomoraRekuperacni::DejNakresDetail();
    if (Prvek) {
        Prvek->NastavParametrB("KRESLIT_VNITRNI_OZNACENI_VETVI", false);
        Prvek->NastavParametrB("KRESLIT_SMER_VZDUCHU", true);
    }
    return Prvek;
}

void TKomoraRekuperatorRotacni::NastavNakresSmerVzduchu(TCAD_Nakres &ANakres,
                                                        const TParametryKresleni &) const
{
    auto Prvek = std::make_unique<TElementSceny>("ROTACNI_REKUPERATOR_NAKRES_VZDUCHU");
    Prvek->NastavParametrR("POLOHA_VSTUPU_PRIVOD", DejMistoVNakresu(PolohaVstupuVzduchuPrivod));
    Prvek->NastavParametrR("POLOHA_VSTUPU_ODVOD", DejMistoVNakresu(PolohaVstupuVzduchuOdvod));
    ANakres.PridejElementSceny(std::move(Prvek));
}

bool TKomoraRekuperatorRotacni::VolejPopisKomory()
{
    return PopisKomory<TFKomoraRekuperatorRotacni>(*this);
}
