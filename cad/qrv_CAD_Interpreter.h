#pragma once

#include "qrv_CAD_GraphicsObject.h"
#include "qrv_CAD_Parameters.h"

#include <map>

class TKnihovnaElementu;

// Drawings show these numbers.
enum TChyba {
    _chNeni,
    _qrv_CAD_err_UnSpecified,
    _qrv_CAD_err_ElementNoName,
    _qrv_CAD_err_NoLibrary,
    _chOcekavanySymbol,
    _chDlouhyVstup, // or a loop, an array or a nesting beyond all measure
    _chNeniInicializovana,
    _chNesouladTypu,
    _chDuplicitniIdentifikator,
    _chNeznamyIdentifikator,
    _chDeleniNulou,
    _chMaloParametru,
    _chCyclickeVlozeni,
    _qrv_CAD_err_ElementNotFound,
    _qrv_CAD_err_CycleStepZero
};

struct TPopisChyby {
    QString TextChyba() const; // empty without an error

    TChyba ErrorNumber = _chNeni;
    int ErrorPosition = 0;     // in the source of the component
    QString ErrorMessage = {}; // what it concerns
    int ErrorExpectedSymbol = 0;
};

// A variable of a component.
struct TPromenna {
    bool Platna = false; // it has a value
    THodnota Hodnota;
};
using TPromenne = std::map<QString, TPromenna>; // by names in upper case

// Translates the components of a drawing into graphics objects. What one of them sets, such as colours, line
// widths or the layer, stays for the next.
//
//   TPopisAnalyza Analyza(&Knihovna);
//   Analyza.SetColor(clBlack, clWhite, clSilver);
//   if (!Analyza.Analyzuj(Soucastka, GrafickeObjekty))
//       ErrorMessage = Analyza.GetError().TextChyba();
class TPopisAnalyza {
public:
    explicit TPopisAnalyza(const TKnihovnaElementu *AKnihovna) : KnihovnaElementu(AKnihovna) {}

    void SetColor(int APen, int AFill, int ABack); // as DejBarvu takes them

    // Adds the graphics objects, in their place; none when it fails.
    bool Analyzuj(const TSoucastka &ASoucastka, Tqrv_CAD_Objects &OObjekty);

    // Of the last translation.
    const TPopisChyby &GetError() const { return FChyba; }
    const TPromenne &DejPromenne() const { return FPromenne; }

    Tqrv_CAD_GraphicsParams ParametryPrekladu;

private:
    const TKnihovnaElementu *KnihovnaElementu; // only looks
    TPopisChyby FChyba;
    TPromenne FPromenne;
};
