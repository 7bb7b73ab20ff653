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

std::vector<TDruhElementu> DejSeznamDruhuKomor(int ARada, const TJednotka &AJednotka)
{
    const bool ObeVetve = AJednotka.DruhZarizeni == _druhZarizeniPrivodOdvod;
    const bool PouzeOdvod = AJednotka.DruhZarizeni == _druhZarizeniOdvod;
    std::vector<TDruhElementu> Druhy = DejDruhyRady(ARada);
    std::erase_if(Druhy, [&](TDruhElementu ADruh) {
        switch (ADruh) {
        case _deRekuperatorDeskovy:
        case _deRekuperatorRotacni:
            return !ObeVetve || AJednotka.Smesovani || !JeDruhKomory(ADruh);
        case _deZvlhcovac:
            return Kontext().VerzeVyrobce != 2 || !JeDruhKomory(ADruh);
        case _deOhrivacVodni:
        case _deOhrivacElektricky:
        case _deOhrivacPlynovy:
        case _deChladicVodni:
        case _deChladicPrimyVyparnik:
            return PouzeOdvod || !JeDruhKomory(ADruh);
        default:
            return !JeDruhKomory(ADruh);
        }
    });
    return Druhy;
}
