#pragma once

#include "qrv_CAD_Expressions.h"
#include "qrv_CAD_GraphicsObject.h"

// The statements of the form NAME ( ARGUMENTS ): what draws, and what sets the looks of all that follows.
class TPrikazy : public TVyrazy {
public:
    // --- The next argument, with the "(" or "," before it

    double Real();
    int Cele() { return ZaokrouhliNaCele(Real()); }
    Tqrv_Point3D Bod();
    QString Text(); // in quotes
    QString Retezec();
    THodnota Hodnota();
    const THodnota &Promenna();
    // A variable with an array of points. When something else comes next, it is left there.
    std::optional<Tqrv_ArrayOfPoints3D> PoleBodu();

    // Those at the end may be missing; what has another type counts as missing too.
    bool JeDalsi() const { return Symbol() == ","_sym; }
    std::optional<THodnota> Volitelny(TTyp ATyp);
    double VolitelnyReal(double ADefault = 0);
    int VolitelnyCele(int ADefault = 0) { return ZaokrouhliNaCele(VolitelnyReal(ADefault)); }

    // --- What the statement does; nothing in a branch that isn't taken

    // Returns the object, to be set up further, or null.
    template<class T, class... TArgs>
    T *Pridej(const TArgs &...AArgs)
    {
        if (!FMaUcinek)
            return nullptr;
        Spotrebuj(TSpotreba::PraceObjektu);
        auto Objekt = std::make_unique<T>(AArgs..., Parametry, UzivatelskeParametry);
        T *Result = Objekt.get();
        FObjekty.push_back(std::move(Objekt));
        return Result;
    }
    // Something round, with at least that many points in each of its rings.
    template<class T, class... TArgs>
    void PridejKulate(int APointsCount, int APocetKruhu, const TArgs &...AArgs)
    {
        if (T *Teleso = Pridej<T>(AArgs...)) {
            Teleso->PointsCount = std::max(Teleso->PointsCount, APointsCount);
            Spotrebuj(TSpotreba::PraceBodu * APocetKruhu * Teleso->PointsCount);
        }
    }
    template<class T>
    void Nastav(T &OParametr, const std::type_identity_t<T> &AHodnota) const
    {
        if (FMaUcinek)
            OParametr = AHodnota;
    }
    void NastavUzivatelsky(const QString &ANazev, const QString &AHodnota); // an empty value removes it

    Tqrv_CAD_GraphicsParams &Parametry; // of what is drawn from now on
    Tqrv_StringList UzivatelskeParametry;

protected:
    TPrikazy(const Tqrv_ArrayOfInteger &ASymboly, TPromenne &APromenne, TSpotreba &ASpotreba,
             Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
        : TVyrazy(ASymboly, APromenne, ASpotreba),
          Parametry(AParametry),
          UzivatelskeParametry(AUzivatelskeParametry)
    {
    }

    bool ProvedPrikaz(); // False when the next word is none of them

    Tqrv_CAD_Objects FObjekty;
    int FOddelovac = 0; // what stands before the next argument

private:
    void PrectiOddelovac();
};
