#pragma once

#include <QByteArray>
#include <QStringList>
#include <vector>

// What the program or library of a maker has calculated last for a chamber. While it does not answer, the
// chamber keeps these results, but only for what they were calculated for.
class TPosledniVypocet {
public:
    struct TZadani {
        QStringList Texty;
        std::vector<double> Cisla;
    };

    // AVysledky are the chamber's own stored form of its results.
    void Zapamatuj(const TZadani &AZadani, const QByteArray &AVysledky);
    const QByteArray *Najdi(const TZadani &AZadani) const; // null for what nobody has calculated

private:
    TZadani FZadani;
    QByteArray FVysledky;
};
