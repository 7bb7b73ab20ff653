#pragma once

#include "qrv_GridData.h"

#include <functional>
#include <map>

// The widths of a list's columns. One column takes the room that the others leave. Where that is little, the
// others give up what their texts don't need; where it is more than enough, cut texts get some of it. Those
// that the user has changed stay so, also after the next start.
class TSirkySloupcu {
public:
    TSirkySloupcu(Tqrv_GridData &AGrid, const QString &APruzny) : FGrid(AGrid), FPruzny(APruzny) {}

    void Prizpusob();      // when the list has another size or content
    void PrelozHlavicky(); // in the current language
    void Nacti();          // as they were left; once the list has its columns
    void ZmenSloupce(const std::function<void(Tqrv_View &)> &AZmena);
    void Uloz() const;

private:
    using TSirky = std::map<QString, int>; // by field

    TSirky DejSirky(Tqrv_GD_ColumnWidthType ADruh);
    int DejSirkuTextu(const QString &ASloupec) const;
    int DejPrebytek(const QString &ASloupec) const;
    int Uber(TSirky &ASirky, int ASchazi) const; // returns how much
    void Pridej(TSirky &ASirky, int AVolno) const;
    void NastavVychozi();
    TSirky DejZmenene() const;
    void NastavSirky(const TSirky &ASirky);
    void NastavZmenene(const TSirky &ASirky);

    Tqrv_GridData &FGrid;
    QString FPruzny;
    TSirky FHlavicky; // as wide as their headers
    TSirky FPlne;     // with room for all
    TSirky FVychozi;  // as the program has set them
};
