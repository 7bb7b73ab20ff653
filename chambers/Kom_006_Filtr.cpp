/*
 * Keeps a filter of one or two stages matched to the catalogue. The current classes, kind and
 * access side go out as requirements in NastavPozadovaneParametry, UrciTyp looks for a type and
 * loosens them step by step, and NastavParametry reads the values of the found type back. A
 * missing second stage is empty text in the chamber but "-" in the catalogue, and it is converted
 * in both directions. Load fills from the catalogue what older files do not hold.
 */
#include "_Kom_006_Filtr.h"

#include "Datafile.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"
#include "Rady.h"

void TKomoraFiltr::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Filtry.get();
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] {
        S.Fields(O.StupenFiltrace1, O.StupenFiltrace2, O.DruhFiltru1, O.DruhFiltru2, O.MaximalniTeplota);
    });
    S.Block(580, [&] { S.Fields(O.ManProstorStrana); });
}

bool TKomoraFiltr::Load(TReader &R)
{
    if (!TPruchoziKomora::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Load_V499(R); }))
        return false;
    // Load_V499 skips the kinds for these versions, so they come from the catalogue type.
    if (GlobalVerzeSouboru <= 6)
        NactiDruhFiltru();
    if (GlobalVerzeSouboru <= 579)
        NactiManProstor();
    return true;
}

void TKomoraFiltr::Load_V499(TReader &R)
{
    R.Fields(StupenFiltrace1, StupenFiltrace2);
    // The kinds lie between the classes and the temperature; reading them from a version that
    // lacks them would shift the temperature that follows.
    if (GlobalVerzeSouboru > 6)
        R.Fields(DruhFiltru1, DruhFiltru2);
    R.Fields(MaximalniTeplota);
}

bool TKomoraFiltr::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type

static const QString BezStupne = "-"; // what the catalogue has in place of a second stage

void TKomoraFiltr::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TPruchoziKomora::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanyStupenFiltrace1 = StupenFiltrace1;
    // A filter with "F7" alone must ask for "F7" and "-", since empty text is not what the
    // catalogue holds for a missing stage.
    AParametry.PozadovanyStupenFiltrace2 = StupenFiltrace2.isEmpty() ? BezStupne : StupenFiltrace2;
    AParametry.PozadovanyDruhFiltru1 = DruhFiltru1;
    AParametry.PozadovanyManProstorStrana = ManProstorStrana;
}

void TKomoraFiltr::UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                           const TPozadovaneParametryElementu *APozadovaneParametry)
{
    // Works on a copy, because the loop below clears requirements and the caller's set must stay
    // as it is.
    TPozadovaneParametryElementu Parametry =
        APozadovaneParametry ? *APozadovaneParametry : DejPozadovaneParametry();
    TPruchoziKomora::UrciTyp(AZachovatVelikost, ASpocitatPracovniBod, &Parametry);
    // Requirements are given up in this order and stay given up: first kind, second kind, then
    // access side. The search is repeated after each and stops as soon as there is a type. The
    // filter classes are never dropped, so TypID may still be empty at the end.
    for (int TPozadovaneParametryElementu::*Pozadavek :
         {&TPozadovaneParametryElementu::PozadovanyDruhFiltru1,
          &TPozadovaneParametryElementu::PozadovanyDruhFiltru2,
          &TPozadovaneParametryElementu::PozadovanyManProstorStrana}) {
        if (!TypID.isEmpty())
            return;
        Parametry.*Pozadavek = 0;
        TPruchoziKomora::UrciTyp(AZachovatVelikost, ASpocitatPracovniBod, &Parametry);
    }
}

void TKomoraFiltr::NastavMozneSaniVytlak()
{
    TPruchoziKomora::NastavMozneSaniVytlak();
    if (!DataElementu)
        return;
    // Intake from _stH is possible only if the catalogue has a type that meets all the present
    // requirements with that side as well.
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    Parametry.PozadovanaStranaSani = _stH;
    SaniSmerH_Mozny = !DejSeznamTypu(Parametry).isEmpty();
}

void TKomoraFiltr::NastavParametry()
{
    TPruchoziKomora::NastavParametry();
    // Without a type it still asks for its classes. Any other filter would take its place unnoticed, while
    // the user is told of a chamber without a type.
    if (!DataElementu || TypID.isEmpty())
        return;
    StupenFiltrace1 = DataElementu->GetValue(TypID, "FILTRACE_1");
    StupenFiltrace2 = DataElementu->GetValue(TypID, "FILTRACE_2");
    // Turned back to empty text, on which DejTextTridaFiltrace relies to leave out the separator.
    if (StupenFiltrace2 == BezStupne)
        StupenFiltrace2.clear();
    MaximalniTeplota = DataElementu->GetValueFloat(TypID, "MAX_TEPLOTA");
    NactiDruhFiltru();
    NactiManProstor();
}

void TKomoraFiltr::NactiDruhFiltru()
{
    // Without a catalogue the kind is 0, for which DejTextDruhFiltru gives no text.
    DruhFiltru1 = DataElementu ? DejDruhFiltru(DataElementu->GetValue(TypID, "DRUH_1")) : 0;
    DruhFiltru2 = DataElementu ? DejDruhFiltru(DataElementu->GetValue(TypID, "DRUH_2")) : 0;
}

void TKomoraFiltr::NactiManProstor()
{
    ManProstorStrana = DataElementu ? DataElementu->GetValueInteger(TypID, "MPROSTOR") : 0;
}

// --- Class and texts

int TKomoraFiltr::DejTriduFiltrace() const
{
    // "M5" with "F7" counts as 7. Only the numbers are compared, not the letters.
    return std::max(DejCisloZTextu(StupenFiltrace1), DejCisloZTextu(StupenFiltrace2));
}

QString TKomoraFiltr::DejTextTridaFiltrace() const
{
    const QString Oddelovac = StupenFiltrace1.isEmpty() || StupenFiltrace2.isEmpty() ? "" : " / ";
    return StupenFiltrace1 + Oddelovac + StupenFiltrace2;
}

QString TKomoraFiltr::DejTextDruhFiltru(int ADruh, const QString &ALangVersionID)
{
    switch (ADruh) {
    case 1:
        return GetLangText("TextDeskovy_m", "deskový", ALangVersionID);
    case 2:
        return GetLangText("TextDeskovySVanickou_m", "deskový s vaničkou", ALangVersionID);
    case 3:
        return GetLangText("TextKapsovy_m", "kapsový", ALangVersionID);
    default:
        return {};
    }
}

QString TKomoraFiltr::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                 const QString &ALangVersionID) const
{
    if (AFieldName == "PARAMETRY")
        return DejTextTridaFiltrace();
    return TPruchoziKomora::DejHodnotu(AFieldName, AParametry, ALangVersionID);
}

bool TKomoraFiltr::VolejPopisKomory()
{
    return PopisKomory<TFKomoraFiltr>(*this);
}
