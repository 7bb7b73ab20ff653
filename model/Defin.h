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

// Ask before a place indexes anything.
constexpr bool JeMistoPripojeni(TMistoPripojeni AMisto)
{
    return AMisto < PocetMistPripojeni;
}
constexpr bool IsStored(TMistoPripojeni AMisto)
{
    return JeMistoPripojeni(AMisto) || AMisto >= _stBezPrivoduEnergie;
}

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
