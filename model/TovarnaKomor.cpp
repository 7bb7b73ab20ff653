/*
 * Maps chamber kinds to classes, makes chambers from that map and lists the kinds that a unit may
 * be offered. Registration fills the map, which both creation and the list consult, so it must
 * come first: an unregistered kind yields null and drops out of the list. The list also needs a
 * table row with the unit's product line, and a use for the kind in that unit.
 */
#include "TovarnaKomor.h"

#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Debug.h"

#include <map>

static std::map<TDruhElementu, Tqrv_PersistentClass> &TridyKomor()
{
    // Built on the first call, so a kind can be registered even while other global objects are
    // still being constructed.
    static std::map<TDruhElementu, Tqrv_PersistentClass> Tridy;
    return Tridy;
}

void RegistrujDruhKomory(TDruhElementu ADruh, Tqrv_PersistentClass ATrida)
{
    // A second registration of a kind replaces the class of the first.
    TridyKomor()[ADruh] = ATrida;
}

bool JeDruhKomory(TDruhElementu ADruh)
{
    return TridyKomor().count(ADruh) > 0;
}

std::unique_ptr<TKomora> VytvorKomoru(TDruhElementu ADruh, int AProvedeni, TJednotka *AJednotka,
                                      TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TLogProc Log("VytvorKomoru");
    // Asked before the lookup below, because operator[] would insert an empty entry for an unknown
    // kind, and JeDruhKomory would then report it as registered.
    if (!JeDruhKomory(ADruh))
        return nullptr;
    std::unique_ptr<Tqrv_Persistent> Objekt = NewObject(TridyKomor()[ADruh], AJednotka);
    // The cast is unchecked, so a registered class must derive from TKomora.
    std::unique_ptr<TKomora> Komora(static_cast<TKomora *>(Objekt.release()));
    Komora->Zaloz(ASousedniKomora, AMistoSouseda);
    if (AProvedeni > 0)
        Komora->NastavVariantu(AProvedeni);
    return Komora;
}

namespace {

struct TNabidkaDruhu {
    TDruhElementu Druh;
    std::vector<int> Rady; // that are built of it
};

} // namespace

// In the order in which they are shown.
static const std::vector<TNabidkaDruhu> &NabidkaDruhu()
{
    static const std::vector<int> Vsechny = {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO};
    static const std::vector<TNabidkaDruhu> Nabidka = {
        {_deVentilator, Vsechny},
        {_deOhrivacVodni, Vsechny},
        {_deOhrivacElektricky, Vsechny},
        {_deOhrivacPlynovy, {_radaGURAN, _radaFENKO, _radaBRIMO}},
        {_deChladicVodni, Vsechny},
        {_deChladicPrimyVyparnik, Vsechny},
        {_deFiltr, Vsechny},
        {_deTlumic, Vsechny},
        {_deVolnyProstor, {_radaGURAN, _radaBRIMO}},
        {_deSmesovaciKomora, {_radaFENKO, _radaDAVLA}},
        {_deKlapka, {_radaFENKO, _radaDAVLA}},
        {_deKoncovyElement, {_radaGURAN, _radaFENKO, _radaBRIMO}},
        {_deRekuperatorDeskovy, Vsechny},
        {_deRekuperatorRotacni, Vsechny},
        {_deZvlhcovac, {_radaGURAN, _radaBRIMO}},
        {_dePruznaVlozka, {_radaFENKO, _radaDAVLA}},
        {_dePrechod, {_radaFENKO}},
        {_deMezikus, {_radaFENKO}},
    };
    return Nabidka;
}

static bool MaVyuziti(TDruhElementu ADruh, const TJednotka &AJednotka)
{
    // A recuperator needs both air streams in this device, and mixing rules it out.
    if (JeRekuperator(ADruh))
        return AJednotka.DruhZarizeni == _druhZarizeniPrivodOdvod && !AJednotka.Smesovani;
    if (ADruh == _deZvlhcovac)
        return Kontext().VerzeVyrobce == 2; // only the maker himself designs them
    if (JeOhrivac(ADruh) || JeChladic(ADruh))
        return AJednotka.DruhZarizeni != _druhZarizeniOdvod;
    return true;
}

std::vector<TDruhElementu> DejSeznamDruhuKomor(const TJednotka &AJednotka)
{
    std::vector<TDruhElementu> Druhy;
    for (const auto &[Druh, Rady] : NabidkaDruhu())
        if (std::find(Rady.begin(), Rady.end(), AJednotka.Rada) != Rady.end() && JeDruhKomory(Druh) &&
            MaVyuziti(Druh, AJednotka))
            Druhy.push_back(Druh);
    return Druhy;
}
