#include "TovarnaKomor.h"

#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Debug.h"

#include <map>

static std::map<TDruhElementu, Tqrv_PersistentClass> &TridyKomor()
{
    static std::map<TDruhElementu, Tqrv_PersistentClass> Tridy;
    return Tridy;
}

void RegistrujDruhKomory(TDruhElementu ADruh, Tqrv_PersistentClass ATrida)
{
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
    if (!JeDruhKomory(ADruh))
        return nullptr;
    std::unique_ptr<Tqrv_Persistent> Objekt = NewObject(TridyKomor()[ADruh], AJednotka);
    std::unique_ptr<TKomora> Komora(static_cast<TKomora *>(Objekt.release()));
    Komora->Zaloz(ASousedniKomora, AMistoSouseda);
    if (AProvedeni > 0)
        Komora->NastavVariantu(AProvedeni);
    return Komora;
}

static std::vector<TDruhElementu> DejDruhyRady(int ARada)
{
    switch (ARada) {
    case _radaGURAN:
    case _radaBRIMO:
        return {_deVentilator,
                _deOhrivacVodni,
                _deOhrivacElektricky,
                _deOhrivacPlynovy,
                _deChladicVodni,
                _deChladicPrimyVyparnik,
                _deFiltr,
                _deTlumic,
                _deVolnyProstor,
                _deKoncovyElement,
                _deRekuperatorDeskovy,
                _deRekuperatorRotacni,
                _deZvlhcovac};
    case _radaFENKO:
        return {_deVentilator,
                _deOhrivacVodni,
                _deOhrivacElektricky,
                _deOhrivacPlynovy,
                _deChladicVodni,
                _deChladicPrimyVyparnik,
                _deFiltr,
                _deTlumic,
                _deSmesovaciKomora,
                _deKlapka,
                _deKoncovyElement,
                _deRekuperatorDeskovy,
                _deRekuperatorRotacni,
                _dePruznaVlozka,
                _dePrechod,
                _deMezikus};
    case _radaDAVLA:
        return {_deVentilator,
                _deOhrivacVodni,
                _deOhrivacElektricky,
                _deChladicVodni,
                _deChladicPrimyVyparnik,
                _deFiltr,
                _deTlumic,
                _deSmesovaciKomora,
                _deKlapka,
                _deRekuperatorDeskovy,
                _deRekuperatorRotacni,
                _dePruznaVlozka};
    default:
        return {};
    }
}

static bool MaVyuziti(TDruhElementu ADruh, const TJednotka &AJednotka)
{
    switch (ADruh) {
    case _deRekuperatorDeskovy:
    case _deRekuperatorRotacni:
        return AJednotka.DruhZarizeni == _druhZarizeniPrivodOdvod && !AJednotka.Smesovani;
    case _deZvlhcovac:
        return Kontext().VerzeVyrobce == 2; // only the maker himself designs them
    case _deOhrivacVodni:
    case _deOhrivacElektricky:
    case _deOhrivacPlynovy:
    case _deChladicVodni:
    case _deChladicPrimyVyparnik:
        return AJednotka.DruhZarizeni != _druhZarizeniOdvod;
    default:
        return true;
    }
}

std::vector<TDruhElementu> DejSeznamDruhuKomor(const TJednotka &AJednotka)
{
    std::vector<TDruhElementu> Druhy = DejDruhyRady(AJednotka.Rada);
    std::erase_if(Druhy, [&](TDruhElementu D) { return !JeDruhKomory(D) || !MaVyuziti(D, AJednotka); });
    return Druhy;
}
