#pragma once

// Kinds of elements, places and devices, by the numbers under which they are stored.

enum TDruhElementu : int {
    _deNeurcen = -1,
    _deVentilator = 1,
    _deOhrivacVodni = 3,
    _deChladicVodni = 4,
    _deChladicPrimyVyparnik = 5,
    _deFiltr = 6,
    _deTlumic = 7,
    _deKoncovyElement = 9,
    _deVolnyProstor = 10,
    _deRekuperatorDeskovy = 11,
    _deRekuperatorRotacni = 12,
    _deZvlhcovac = 17,
    _deOhrivacElektricky = 20,
    _deOhrivacPlynovy = 21,
    _deSmesovaciKomora = 25,
    _deKlapka = 26,
    _dePruznaVlozka = 40,
    _dePrechod = 41,
    _dePrechodHranateKulate = 42,
    _deOblouk = 43,
    _deMezikus = 44,

    // Accessories of a radial fan
    _dePodstavnaDeska = 51,
    _deKrytMotoru = 52,
    _deSaniPruznaVlozka = 53,
    _deSaniNastavec = 54,
    _deSaniKryciMrizka = 55,
    _deVytlakPruznaVlozka = 56,
    _deVytlakNastavec = 57,

    _deRam = 90,
    _deStriska = 91,
    _deCeloNaPotrubi = 92,
    _deJednotka = 101
};

constexpr bool JeOhrivac(TDruhElementu ADruh)
{
    return ADruh == _deOhrivacVodni || ADruh == _deOhrivacElektricky || ADruh == _deOhrivacPlynovy;
}
constexpr bool JeChladic(TDruhElementu ADruh)
{
    return ADruh == _deChladicVodni || ADruh == _deChladicPrimyVyparnik;
}
constexpr bool JeRekuperator(TDruhElementu ADruh)
{
    return ADruh == _deRekuperatorDeskovy || ADruh == _deRekuperatorRotacni;
}

// Places where a chamber meets its neighbours: one on each of its six faces, and a second one on each. A unit
// is seen from its service side.
enum TMistoPripojeni : unsigned char {
    _stP = 0,  // right end
    _stH = 1,  // top
    _stL = 2,  // left end
    _stD = 3,  // bottom
    _stOS = 4, // service side
    _stKS = 5, // opposite the service side

    _stOSL = 6,
    _stKSP = 7,
    _stPH = 8,
    _stHL = 9,
    _stLD = 10,
    _stDP = 11,

    _stBezPrivoduEnergie = 254,
    _stNezvoleno = 255
};
constexpr int PocetMistPripojeni = 12;
constexpr TMistoPripojeni MistaPripojeni[] = {_stP,   _stH,   _stL,  _stD,  _stOS, _stKS,
                                              _stOSL, _stKSP, _stPH, _stHL, _stLD, _stDP};
constexpr TMistoPripojeni HlavniMista[] = {_stP, _stH, _stL, _stD, _stOS, _stKS};

// Ask before a place indexes anything.
constexpr bool JeMistoPripojeni(TMistoPripojeni AMisto)
{
    return AMisto < PocetMistPripojeni;
}
constexpr bool IsStored(TMistoPripojeni AMisto)
{
    return JeMistoPripojeni(AMisto) || AMisto >= _stBezPrivoduEnergie;
}

// Axes of a unit: along it to the right, across it towards the service side, upwards.
enum TOsa : int { _osaX, _osaY, _osaZ };
constexpr bool IsStored(TOsa AOsa)
{
    return AOsa >= _osaX && AOsa <= _osaZ;
}

struct TKvadr {
    double X1 = 0, Y1 = 0, Z1 = 0, X2 = 0, Y2 = 0, Z2 = 0; // mm in the unit
};

enum TPohled : int { _pohledZpredu = 1, _pohledShora = 2, _pohledZBoku = 3, _pohledPerspektiva = 4 };

// Which branches a device serves.
enum TDruhZarizeni : unsigned char {
    _druhZarizeniPrivod = 0,
    _druhZarizeniOdvod = 1,
    _druhZarizeniPrivodOdvod = 2
};
constexpr bool IsStored(TDruhZarizeni ADruh)
{
    return ADruh <= _druhZarizeniPrivodOdvod;
}
