#pragma once

#include <array>
#include <QString>

enum TFrekvenceHluku { _fr31_5, _fr63, _fr125, _fr250, _fr500, _fr1000, _fr2000, _fr4000, _fr8000 };
constexpr int PocetPasem = _fr8000 + 1;

constexpr double FrekvencePasem[PocetPasem] = {31.5, 63, 125, 250, 500, 1000, 2000, 4000, 8000};   // Hz
constexpr double KorekcePasemA[PocetPasem] = {-39.4, -26.2, -16.1, -8.6, -3.2, 0, 1.2, 1.1, -1.1}; // dB
inline const QString NazvyPasem[PocetPasem] = {"31.5", "63",   "125",  "250", "500",
                                               "1000", "2000", "4000", "8000"};
inline const QString NazvyPasemID[PocetPasem] = {"31_5", "63",   "125",  "250", "500",
                                                 "1000", "2000", "4000", "8000"};
inline const QString NazvyPasemKratce[PocetPasem] = {"31.5", "63", "125", "250", "500",
                                                     "1k",   "2k", "4k",  "8k"};

// Sound in octave bands, dB: THluk{}[_fr63]. A new one is silent.
struct THluk {
    double &operator[](int APasmo) { return Hladiny[APasmo]; }
    double operator[](int APasmo) const { return Hladiny[APasmo]; }
    bool operator==(const THluk &) const = default;
    auto begin() { return Hladiny.begin(); } // stored and walked through like an array
    auto end() { return Hladiny.end(); }
    auto begin() const { return Hladiny.begin(); }
    auto end() const { return Hladiny.end(); }

    std::array<double, PocetPasem> Hladiny = {};
};

inline void VynulujHluk(THluk &AHluk)
{
    AHluk = {};
}
inline bool JsouHlukyStejne(const THluk &A, const THluk &B)
{
    return A == B;
}

// Band by band
THluk MaximumHluku(const THluk &A, const THluk &B);
THluk RozdilHluku(const THluk &A, const THluk &B); // A - B
THluk SectiHluky(const THluk &A, const THluk &B);  // of two sources that sound together

// The level of a band by its frequency, as a text also "31,5" or "1k"; 0 when there is no such band.
double DejHodnotuHlukuFrekvence(const THluk &AHluk, double AFrekvence);
double DejHodnotuHlukuPasma(const THluk &AHluk, const QString &APasmo);

double DejHladinuA(const THluk &AHluk); // the whole spectrum as the ear weights it, dB(A)

// Sound pressure of a source with the sound power AHluk.
struct TMistoPoslechu {
    int Q;    // directivity of the source: 1 in free space, 2 on a floor, 4 at a wall
    double r; // m from it
};
THluk DejHlukVeVzdalenosti(const THluk &AHluk, TMistoPoslechu AMisto);
// The other way round: the sound power of a casing on the floor with this pressure at a distance, m; dB(A)
double DejVykonSkrine(const THluk &ATlak, double AVzdalenost);
