/*
 * Holds switches for looking into the drawing and the specification. Two of them turn flags of the
 * drawing area on and off, and the third shows or hides the detailed columns of the specification.
 * The state is not stored here: the check marks are read from the drawing area and the page each
 * time the buttons are refreshed. A pointer to the flag lets one pair of functions serve both
 * drawing switches.
 */
#include "FrameKonstrukce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "KonstrukcniPlocha.h"
#include "qrv_CAD_D.h"
#include "qrv_LangVersions.h"
#include "UserInterface.h"

// Returns a reference to the flag itself, so that Prepni can change it and JeZapnuta can read it
// in the same way.
static bool &DejVolbu(TFHlavni &F, bool TCAD_D::*AVolba)
{
    return F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha->*AVolba;
}

// The flag is turned over before the buttons are refreshed, as the check mark is read from it. The
// instruction appears only on switching on, when a click on the drawing gets its new meaning.
static void Prepni(TFHlavni &F, bool TCAD_D::*AVolba, const QString &ANavod)
{
    bool &Volba = DejVolbu(F, AVolba);
    Volba = !Volba;
    F.NastavTlacitka();
    if (Volba)
        TUserInterface::Get().MessageMovieDlg(ANavod, mtInformation, mbOK);
}

static void VlastnostiElementu(TFHlavni &F)
{
    Prepni(F, &TCAD_D::ShowDebugInfoOnClick,
           GetLangText("TextKliknutimSeZobraziParametry",
                       "Kliknutím na element nákresu se zobrazí jeho parametry"));
}

static void ElementyVEditoru(TFHlavni &F)
{
    Prepni(
        F, &TCAD_D::ShowElementInEditorOnClick,
        GetLangText("TextKliknutimSeZobraziVEditoru", "Kliknutím na element nákresu se zobrazí v editoru"));
}

// Only the pointer to the flag is kept. The flag is looked up at each call, so the check mark
// shows its present value.
static auto JeZapnuta(bool TCAD_D::*AVolba)
{
    return [AVolba](TFHlavni &F) { return DejVolbu(F, AVolba); };
}

static bool MaDetailniPolozky(const TFHlavni &F)
{
    return F.PageZarizeniSpecifikace->MaDetailniSloupce();
}

static void DetailniPolozky(TFHlavni &F)
{
    // Asks the page for its present state and passes the opposite, then refreshes the check mark.
    F.PageZarizeniSpecifikace->ZobrazDetailniSloupce(!MaDetailniPolozky(F));
    F.NastavTlacitka();
}

// For the developers of the framework.
TPrikaz PrikazyQRV()
{
    const TPrikaz Testy = {.Nazev = "MenuItemQRV_Testy",
                           .Popisek = "Testování",
                           .Polozky = {
                               {"MenuItemQRV_VlastnostiGrafickychElementu",
                                "Zobrazovat vlastnosti grafických elementů",
                                {},
                                {},
                                VlastnostiElementu,
                                {},
                                {},
                                JeZapnuta(&TCAD_D::ShowDebugInfoOnClick)},
                               {"MenuItemQRV_GrafickeElementyVEditoru",
                                "Zobrazovat grafické elementy v editoru",
                                {},
                                {},
                                ElementyVEditoru,
                                {},
                                {},
                                JeZapnuta(&TCAD_D::ShowElementInEditorOnClick)},
                           }};
    // The condition stands at the menu and hides its entry in the bar. The items within have no
    // conditions of their own.
    return {.Nazev = "MenuItemQRV",
            .Popisek = "QRV",
            .Viditelny = &TStavOkna::Vyvojar,
            .Polozky = {
                Testy,
                {.Nazev = "MenuItemZobrazovatDetailniPolokySpecifikace",
                 .Popisek = "Zobrazovat detailní položky specifikace",
                 .Proved = DetailniPolozky,
                 .Zaskrtnuty = MaDetailniPolozky},
            }};
}
