/*
 * Keeps the openings of a chamber and their links to neighbours, and answers questions about them.
 * Propojeni has one slot for each place, null where there is no opening. A link is the ID of the
 * other chamber and the place on it, held at both ends and looked up through the unit at each
 * query, so whoever breaks it must clear both ends. The counts and tests build on DejPropojku and
 * DejSousedniKomoru, while turning and mirroring only work out places and change no opening.
 */
#include "Komory.h"

#include "Jednotky.h"
#include "PripojovaciHrdla.h"
#include "Rady.h"

// --- The openings

TJednoPropojeni *TKomora::DejPropojku(TMistoPripojeni AMisto) const
{
    // Null means either an invalid place or one without an opening. The pointer is writable even
    // from a const chamber, and OdpojSouseda relies on that to change its neighbour.
    return JeMistoPripojeni(AMisto) ? Propojeni[AMisto].get() : nullptr;
}

void TKomora::NastavPropojku(TMistoPripojeni AMisto, const TPropojka &APropojka)
{
    if (!JeMistoPripojeni(AMisto))
        return;
    // An existing opening is reused, so its link to a neighbour and its duct flag survive; only
    // the direction, offsets and sizes are overwritten.
    if (!Propojeni[AMisto])
        Propojeni[AMisto] = Create<TJednoPropojeni>(this);
    TJednoPropojeni &P = *Propojeni[AMisto];
    P.VzduchVen = APropojka.VzduchVen;
    P.Umisteni_A = APropojka.Umisteni_A;
    P.Umisteni_B = APropojka.Umisteni_B;
    P.Umisteni_C = APropojka.Umisteni_C;
    P.Rozmer_A = APropojka.Rozmer_A;
    P.Rozmer_B = APropojka.Rozmer_B;
}

void TKomora::ZrusPropojku(TMistoPripojeni AMisto)
{
    if (!DejPropojku(AMisto))
        return;
    // Must come before the opening is dropped, since the link is stored in it. In the other order
    // the neighbour would keep the ID of this chamber.
    OdpojSouseda(AMisto);
    Propojeni[AMisto] = nullptr;
}

void TKomora::OdpojSouseda(TMistoPripojeni AMisto)
{
    TJednoPropojeni *Propojka = DejPropojku(AMisto);
    if (!Propojka)
        return;
    // The far end goes first: DejSousedniKomoru finds the neighbour by the ID that the last line
    // of this method sets to -1.
    if (const TKomora *Soused = DejSousedniKomoru(AMisto))
        if (TJednoPropojeni *Protejsi = Soused->DejPropojku(Propojka->MistoSouseda))
            Protejsi->SousedniKomoraID = -1;
    Propojka->SousedniKomoraID = -1;
}

bool TKomora::VolnaPropojka(TMistoPripojeni AMisto) const
{
    // A place without an opening is not free. An opening whose stored ID finds no chamber in the
    // unit counts as free.
    return DejPropojku(AMisto) && !DejSousedniKomoru(AMisto);
}

Tqrv_Point3D TKomora::DejSouradnicePropojky(TMistoPripojeni AMisto) const
{
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    if (!Propojka)
        return {};
    const double A = Propojka->Umisteni_A;
    const double B = Propojka->Umisteni_B;
    const double C = Propojka->Umisteni_C;
    // A and B run from the lower corner along the two axes of the face, and C points outwards.
    // With X2 = 1000, Y1 = Z1 = 0, A = 300, B = 200 and C = 50, an opening in _stP lies at (1050,
    // 300, 200).
    switch (DejStranuMista(AMisto)) {
    case _stP:
        return {X2 + C, Y1 + A, Z1 + B};
    case _stL:
        return {X1 - C, Y1 + A, Z1 + B};
    case _stH:
        return {X1 + A, Y1 + B, Z2 + C};
    case _stD:
        return {X1 + A, Y1 + B, Z1 - C};
    case _stOS:
        return {X1 + A, Y2 + C, Z1 + B};
    default:
        return {X1 + A, Y1 - C, Z1 + B};
    }
}

std::pair<double, double> TKomora::DejZakladniRozmeryPropojky(TMistoPripojeni AMisto) const
{
    const TJednotka *Jednotka = DejJednotku();
    // Without a unit or a valid place both sizes are zero.
    if (!Jednotka || !JeMistoPripojeni(AMisto))
        return {};
    const double SirkaJednotky = Jednotka->DejSirku();
    const double VyskaJednotky = Jednotka->DejVysku();
    // On top and bottom B runs along Y, where the width of the unit lies, so the pair is swapped:
    // a unit 600 wide and 400 high gives (600, 400) at a side and (400, 600) on top.
    return DejOsuMista(AMisto) == _osaZ ? std::pair(VyskaJednotky, SirkaJednotky)
                                        : std::pair(SirkaJednotky, VyskaJednotky);
}

void TKomora::NastavPokracovani()
{
    // Only outlets take over the state of the air leaving this chamber, so the results of both
    // seasons must be ready by now. Inlets keep their values.
    for (const auto &Propojka : Propojeni)
        if (Propojka && Propojka->VzduchVen) {
            Propojka->TeplotaZimni = ZimniProvoz->VystupniTeplota;
            Propojka->VlhkostZimni = ZimniProvoz->VystupniVlhkost;
            Propojka->TeplotaLetni = LetniProvoz->VystupniTeplota;
            Propojka->VlhkostLetni = LetniProvoz->VystupniVlhkost;
        }
    NastavPropojkyPripojeniNaPotrubi();
}

void TKomora::NastavParametryPropojek()
{
    // Stands before the return so that gas heaters and transitions get it too.
    NastavPrivodOdvod();
    // These two join different sizes.
    if (DruhElementu == _deOhrivacPlynovy || DruhElementu == _dePrechod)
        return;
    for (const auto &Propojka : Propojeni)
        if (Propojka)
            Propojka->Velikost = Velikost;
}

// --- Neighbours

TKomora *TKomora::DejSousedniKomoru(TMistoPripojeni AMisto, bool APouzitZEditace) const
{
    int SousedID = -1; // of most places, and the unit need not be asked
    if (JeMistoPripojeni(AMisto)) {
        // While editing, the table replaces the stored link completely: a -1 in it means no
        // neighbour, even if the opening still holds an ID.
        if (APouzitZEditace && Editace_SousedniKomory)
            SousedID = (*Editace_SousedniKomory)[AMisto].KomoraID;
        else if (Propojeni[AMisto])
            SousedID = Propojeni[AMisto]->SousedniKomoraID;
    }
    const TJednotka *Jednotka = SousedID >= 0 ? DejJednotku() : nullptr;
    return Jednotka ? Jednotka->DejKomoru(SousedID) : nullptr;
}

TMistoPripojeni TKomora::DejMistoPripojeniSouseda(TMistoPripojeni AMisto, bool APouzitZEditace) const
{
    if (APouzitZEditace && Editace_SousedniKomory && JeMistoPripojeni(AMisto))
        return (*Editace_SousedniKomory)[AMisto].Misto;
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    // _stP is only a filler for a place without an opening, so test for the opening before relying
    // on the answer.
    return Propojka ? Propojka->MistoSouseda : _stP;
}

int TKomora::DejPocetPropojek() const
{
    return int(std::count_if(Propojeni.begin(), Propojeni.end(), [](const auto &P) { return P != nullptr; }));
}

int TKomora::DejPocetVolnychPropojek() const
{
    return DejPocetPropojek() - DejPocetSousedu();
}

int TKomora::DejPocetSousedu() const
{
    // An empty filter matches every neighbour.
    return DejPocetSousednichKomorTypu({});
}

int TKomora::DejPocetSousednichKomorTypu(const THledanySoused &ASoused) const
{
    // A field left empty in ASoused is compared with the value itself and so always fits. Druh and
    // Privod are those of the neighbour, but VzduchVen belongs to the opening on this chamber.
    int Pocet = 0;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TKomora *Soused = DejSousedniKomoru(Misto))
            Pocet += Soused->DruhElementu == ASoused.Druh.value_or(Soused->DruhElementu) &&
                     Soused->Privod == ASoused.Privod.value_or(Soused->Privod) &&
                     Propojeni[Misto]->VzduchVen == ASoused.VzduchVen.value_or(Propojeni[Misto]->VzduchVen);
    return Pocet;
}

int TKomora::DejPocetPropojekTypu(bool APrivod, bool AVzduchVen, bool AVcetneVolnychPropojek) const
{
    // Privod is read from the opening here, not from the neighbour as in
    // DejPocetSousednichKomorTypu.
    int Pocet = 0;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TJednoPropojeni *P = DejPropojku(Misto))
            Pocet += P->Privod == APrivod && P->VzduchVen == AVzduchVen &&
                     (AVcetneVolnychPropojek || DejSousedniKomoru(Misto));
    return Pocet;
}

bool TKomora::JeKonecVetve(bool APrivod) const
{
    int Pocet = 0;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TKomora *Soused = DejSousedniKomoru(Misto))
            Pocet += Soused->PatriDoVetve(APrivod);
    // One neighbour in the branch or none makes an end, so a lone chamber is an end too; two or
    // more put it in the middle.
    return Pocet < 2;
}

bool TKomora::JePripojeniJednotkyNaVzduch(const TPripojeniNaVzduch &APripojeni) const
{
    // More openings in all than linked ones means that at least one is free: 2 against 1 is true,
    // 1 against 1 is false.
    return !APripojeni.PouzeStandardni &&
           DejPocetPropojekTypu(APripojeni.Privod, APripojeni.VzduchVen, /*AVcetneVolnychPropojek=*/true) >
               DejPocetPropojekTypu(APripojeni.Privod, APripojeni.VzduchVen,
                                    /*AVcetneVolnychPropojek=*/false);
}

TMistoPripojeni TKomora::DejHlavniSmerVzduchu() const
{
    const TMistoPripojeni Vstup = DejVstupVzduchu(), Vystup = DejSmerVzduchu();
    // When air turns inside the chamber, the axis that comes first in order decides. In by _stL
    // and out by _stH, with _osaX before _osaZ, gives _stP, the way the air was going when it came
    // in. Without a valid inlet the outlet decides.
    return JeMistoPripojeni(Vstup) && DejOsuMista(Vstup) < DejOsuMista(Vystup) ? DejProtilehleMisto(Vstup)
                                                                               : Vystup;
}

bool TKomora::JeSmerVzduchuDoprava() const
{
    return JeNaKonciOsy(DejHlavniSmerVzduchu());
}

// --- How the places lie to each other

TMistoPripojeni TKomora::DejDalsiPropojkuNaStejneStrane(TMistoPripojeni AMisto) const
{
    // Getting AMisto back means that its face has no other place.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (Misto != AMisto && DejStranuMista(Misto) == DejStranuMista(AMisto))
            return Misto;
    return AMisto;
}

TMistoPripojeni TKomora::DejSousedniPropojku(TMistoPripojeni AMisto, int AOsa, bool ADopredu) const
{
    return DejDalsiMisto(AMisto, AOsa, ADopredu);
}

TMistoPripojeni TKomora::DejOtocenouPropojku(TMistoPripojeni AMisto, int APocetOtoceni90, int AOsa) const
{
    // Each turn walks the ring until the face changes, so two places on one face cost one turn,
    // not two. The walk is limited by PocetMistPripojeni because around an axis through the face
    // it would never leave it. A count of zero or less returns AMisto.
    TMistoPripojeni Misto = AMisto;
    for (int Otoceni = 0; Otoceni < APocetOtoceni90; ++Otoceni) {
        const TMistoPripojeni Strana = DejStranuMista(Misto);
        // A ring may pass two places of one face.
        for (int Krok = 0; Krok < PocetMistPripojeni && DejStranuMista(Misto) == Strana; ++Krok)
            Misto = DejSousedniPropojku(Misto, AOsa, /*ADopredu=*/true);
        if (DejStranuMista(Misto) == Strana)
            return AMisto; // the axis goes through this face
    }
    return Misto;
}

TMistoPripojeni TKomora::DejZrcadlovouPropojku(int AOsa, TMistoPripojeni AMisto) const
{
    return DejZrcadloveMisto(AMisto, AOsa);
}

// --- Spigots

TPripojovaciHrdlo *TKomora::VytvorHrdlo(TMistoPripojeni AStrana, double ARozmer_A, double ARozmer_B,
                                        double ADelka, double AUmisteni_A, double AUmisteni_B)
{
    // The list takes the new spigot over and the caller gets a pointer into it. Nothing looks for
    // an earlier one, so two calls for the same side add two spigots.
    auto *Hrdlo = PripojovaciHrdla.Add(Create<TPripojovaciHrdlo>(this));
    Hrdlo->Strana = AStrana;
    Hrdlo->Rozmer_A = ARozmer_A;
    Hrdlo->Rozmer_B = ARozmer_B;
    Hrdlo->Delka = ADelka;
    Hrdlo->Umisteni_A = AUmisteni_A;
    Hrdlo->Umisteni_B = AUmisteni_B;
    return Hrdlo;
}
