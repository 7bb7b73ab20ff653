/*
 * Draws the pressure chart of a fan from one TTlakVentilatoru. The constructor sets the fixed
 * look, and Zobraz then rebuilds the axis texts, curves and working point between BeginUpDate and
 * EndUpDate, so nothing of an earlier fan remains.
 */
#include "GrafTlaku.h"

#include "qrv_LangVersions.h"

TGrafTlaku::TGrafTlaku()
{
    TFont Font = ToTFont(font());
    SetVzhled({.OkrajLevy = 62,
               .OkrajPravy = 24,
               .OkrajDolni = 44,
               .OkrajHorni = 12,
               .FontPopisOs = Font,
               .FontPopisOsY = Font,
               .FontSouradnice = Font,
               .FontSouradniceY = Font,
               .BarvaMrizka = RGB(210, 210, 210),
               .BarvaOsy = RGB(170, 170, 170),
               .CheckCoordinateTextPositionX = true});
}

void TGrafTlaku::Zobraz(const TTlakVentilatoru &ATlak)
{
    BeginUpDate();
    Clear();
    TGrafVzhled Popisky = Vzhled();
    Popisky.PopisOsyX = GetLangText("TextGrafPrutokVzduchu", "Průtok vzduchu [m³/h]");
    Popisky.PopisOsyY = GetLangText("TextGrafTlakVentilatoru", "Tlak ventilátoru [Pa]");
    SetVzhled(Popisky);

    const auto Pridej = [&](double AOtacky, TColor ABarva, int ASirka) {
        auto Funkce = ATlak.VytvorFunkci(AOtacky);
        Funkce->Barva = ABarva;
        Funkce->SirkaCary = ASirka;
        PridejKrivku(std::move(Funkce));
    };
    // The present and the highest speed get curves of their own below. With 30, 40 and 50, the
    // present being 40, this loop draws 30 in grey; then 50 follows in black and 40 in red.
    for (const double Otacky : ATlak.JineOtacky)
        if (Otacky != ATlak.Otacky && Otacky != ATlak.NejvyssiOtacky)
            Pridej(Otacky, RGB(51, 51, 51), 1);
    if (ATlak.NejvyssiOtacky != ATlak.Otacky)
        Pridej(ATlak.NejvyssiOtacky, clBlack, 2);
    Pridej(ATlak.Otacky, clRed, 2); // on top

    auto Bod = Create<TGrafKurzor>();
    Bod->PolohaX = ATlak.Prutok;
    Bod->PolohaY = ATlak.Tlak;
    Bod->Styl = TGrafKurzor::Kolecko;
    Bod->Barva = clBlack;
    Bod->SirkaCary = 2;
    PridejKurzor(std::move(Bod));
    // A working point above the top of the axis would be out of sight, so the top is raised to a
    // value of the series at or above it.
    if (ATlak.Tlak > OsaY().HorniMez)
        SetHorniMezY(ZaradMezDoRady(ATlak.Tlak, TZaokrouhleni::Nahoru, CiselnaRadaY));
    EndUpDate();
    update();
}
