#pragma once

#include <functional>
#include <map>
#include <QString>

class Tqrv_GridData;
class Tqrv_View;

// The widths of a list's columns. One column takes the room that the others leave. Those that the user has
// changed stay so, also after the next start.
class TSirkySloupcu {
public:
    TSirkySloupcu(Tqrv_GridData &AGrid, const QString &APruzny) : FGrid(AGrid), FPruzny(APruzny) {}

    void Prizpusob();      // when the list has another size
    void PrelozHlavicky(); // in the current language
    void Nacti();          // as they were left; once the list has its columns
    void ZmenSloupce(const std::function<void(Tqrv_View &)> &AZmena);
    void Uloz() const;

private:
    using TSirky = std::map<QString, int>; // by field

    void NastavVychozi();
    TSirky DejZmenene() const;
    void NastavZmenene(const TSirky &ASirky);

    Tqrv_GridData &FGrid;
    QString FPruzny;
    TSirky FVychozi; // as the program has set them
};
