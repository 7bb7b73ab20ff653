#pragma once

#include <functional>
#include <QByteArray>
#include <QStringList>
#include <vector>

// What the program or library of a maker has calculated last for a chamber. While it does not answer, or no
// longer knows the chamber, this one keeps these results, but only for what they were calculated for.
class TPosledniVypocet {
public:
    struct TZadani {
        QStringList Texty;
        std::vector<double> Cisla;
    };

    // AVysledky are the chamber's own stored form of its results. A task that was refused may have some too.
    void Zapamatuj(const TZadani &AZadani, const QByteArray &AVysledky, bool AVyreseno = true);
    const QByteArray *Najdi(const TZadani &AZadani) const; // null for what nobody has calculated
    bool JePrazdny() const { return FVypocty.empty(); }    // of a new chamber

    // A refusal is an answer only where the calculator still knows the chamber. Then it refuses neither what
    // it has solved before nor an easy task, which it is asked only now.
    bool PlatiOdmitnuti(const TZadani &AZadani, const std::function<bool()> &AVyresiSnadne) const;

private:
    struct TVypocet {
        TZadani Zadani;
        QByteArray Vysledky;
        bool Vyreseno;
    };
    const TVypocet *NajdiVypocet(const TZadani &AZadani) const;

    std::vector<TVypocet> FVypocty; // the last one first
};
