/*
 * Serves requests one after another: main reads the request file, removes it, has Spocti calculate
 * the coil and replaces the reply file, then sleeps until inotify reports a change in the
 * directory. Spocti turns the numbered parameters into air, medium and coil in SI units, checks
 * them, and only then calculates. A refused request is answered with the text Error and the TChyba
 * number instead of an object.
 */
#include "Json.h"
#include "Vymeniky.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <sys/inotify.h>
#include <unistd.h>

// Calculates coils until it is told to end: LeelCoilsWrapperConsole.exe REQUEST_FILE REPLY_FILE

static TVymenik DejVymenik(const TPozadavek &P)
{
    constexpr double RoztecTrubek = 0.025; // m
    TVymenik Vymenik = {.Delka = P.Cislo("PARAM10") / 1000,
                        .Vyska = P.Cislo("PARAM26") * RoztecTrubek,
                        .PocetRad = P.Cislo("PARAM25"),
                        .RoztecLamel = P.Cislo("PARAM29"),
                        .TrubekVCeste = P.Cislo("PARAM27")};
    // 4 rows of 20 tubes with 8 in a path make 10 paths. Without tubes in a path PocetCest stays
    // 0, and JeCely refuses the coil.
    if (Vymenik.TrubekVCeste > 0)
        Vymenik.PocetCest = Vymenik.PocetRad * P.Cislo("PARAM26") / Vymenik.TrubekVCeste;
    return Vymenik;
}

static TMedium DejMedium(const TPozadavek &P)
{
    constexpr int PrimyVyparnik = 3;
    // The refrigerant evaporates at one temperature, so inlet and outlet are equal and no flow is
    // given.
    if (P.Cislo("PARAM3") == PrimyVyparnik)
        return {.Vstup = P.Cislo("PARAM85"), .Vystup = P.Cislo("PARAM85")};
    return {.Vstup = P.Cislo("PARAM40"),
            .Vystup = P.Cislo("PARAM45"),
            .Prutok = P.Cislo("PARAM55") / 3600,
            .Koncentrace = std::max(P.Cislo("PARAM59"), 0.0),
            .ZadanPrutok = P.Cislo("PARAM55") > 0};
}

static std::string Spocti(const TPozadavek &P)
{
    const double Prutok = P.Cislo("PARAM54") / 3600;
    const TStav Vstup = DejStav(P.Cislo("PARAM36"), P.Cislo("PARAM39") / 100);
    const TVzduch Vzduch = {Prutok * StandardniHustota, Vstup};
    const TMedium Medium = DejMedium(P);
    const TVymenik Vymenik = DejVymenik(P);
    // This must precede the speed below, which divides by the length and the height.
    const TChyba Chyba = Vymenik.JeCely() ? DejChybu(Vzduch, Medium) : chVymenik;
    if (Chyba)
        return "Error " + std::to_string(Chyba);

    const double Rychlost = Prutok / Vymenik.Delka / Vymenik.Vyska;
    const TVysledekVymeniku V = SpoctiVymenik(Vzduch, Medium, PodilVymeniku(Vymenik, Rychlost));
    return DejJson({
        {"OUT_05", V.Vystup.t},
        {"OUT_08", DejRelativniVlhkost(V.Vystup) * 100},
        {"OUT_16", V.Medium.Vystup},
        {"OUT_17", V.Medium.Prutok * 3600},
        {"OUT_21", DejZtratuMedia(Vymenik, V.Medium.Prutok) / 1000},
        {"OUT_91", V.Vykon / 1000},
        {"OUT_230", DejZtratuVzduchu(Vymenik, Rychlost)},
    });
}

static std::string Precti(const std::string &ASoubor)
{
    std::ifstream Soubor(ASoubor);
    return {std::istreambuf_iterator<char>(Soubor), {}};
}

// In one go, so that nobody reads half of it.
static void Zapis(const std::string &ASoubor, const std::string &AText)
{
    // The temporary stream is closed at the end of this statement, so the text is written out
    // before the rename.
    std::ofstream(ASoubor + ".part") << AText;
    std::filesystem::rename(ASoubor + ".part", ASoubor);
}

int main(int argc, char **argv)
{
    if (argc != 3)
        return 1;
    const std::string SouborPozadavku = argv[1];
    const int Zmeny = inotify_init1(IN_CLOEXEC);
    // The directory is watched, as the file itself comes and goes. The watch starts before the
    // first reading, so a request that arrives between reading and waiting still wakes the loop.
    inotify_add_watch(Zmeny, std::filesystem::path(SouborPozadavku).parent_path().c_str(),
                      IN_MOVED_TO | IN_CREATE | IN_CLOSE_WRITE);
    for (;;) {
        const std::string Pozadavek = Precti(SouborPozadavku);
        if (Pozadavek.starts_with("CLOSE"))
            return 0;
        if (Pozadavek.ends_with('\n')) { // it is whole
            // Removed before the reply appears, or a next request sent at once on seeing the reply
            // could be deleted unread.
            std::filesystem::remove(SouborPozadavku);
            Zapis(argv[2], Spocti(TPozadavek(Pozadavek)));
        }
        // What happened is not looked at: after any event the loop simply tries the request file
        // again.
        char Udalosti[4096];
        if (read(Zmeny, Udalosti, sizeof Udalosti) <= 0)
            return 1;
    }
}
