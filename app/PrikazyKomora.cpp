/*
 * Holds the commands for the active chamber of a unit. Moving and placing dimensions are done
 * here, while editing and removing are handled by functions from elsewhere. The commands use the
 * active unit without a test and rely on MaKomoru to be disabled without a chamber.
 */
#include "_KotaUmisteni.h"
#include "FrameKonstrukce.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "KonstrukcniPlocha.h"
#include "qrv_LangVersions.h"
#include "UpravyKomor.h"
#include "ZmenaZarizeni.h"

static void Presunout(TFHlavni &F)
{
    TJednotka &Jednotka = *F.AktivniJednotka;
    TKomora *Komora = Jednotka.DejAktivniKomoru();
    // A chamber that cannot be moved at all is passed over in silence. One that cannot be taken
    // out is refused with the reasons collected in Hlaseni.
    if (!Jednotka.LzePosunoutKomoru(Komora))
        return;
    QStringList Hlaseni;
    if (Jednotka.LzeVyjmoutKomoru(Komora, &Hlaseni))
        F.PageZarizeniKonstrukce->Plocha->PresunoutAktivniKomoru();
    else
        ZobrazNevyrabeneKomory(GetLangText("TextTutoKomoryNelzePosunout", "Tuto komoru nelze přesunout."),
                               Hlaseni);
}

static void UmisteniKot(TFHlavni &F)
{
    // Begun before the dialog, which edits the chamber itself. Only a confirmed dialog gets to
    // Potvrd.
    TZmenaZarizeni Zmena(F, "$(TextUmisteniKot)");
    if (EditujKotyKomory(*F.AktivniJednotka, *F.AktivniJednotka->DejAktivniKomoru()))
        Zmena.Potvrd();
}

// The page is part of the condition because Ctrl+E, Del and Ctrl+Del also belong to commands of
// the specification page.
static bool MaKomoru(const TStavOkna &S)
{
    return S.StrankaKonstrukce && S.AktivniKomora;
}

TPrikaz PrikazyKomora()
{
    return {.Nazev = "MenuItemKomora",
            .Popisek = "Komora",
            .Povolen = &TStavOkna::Jednotka,
            .Polozky = {
                {"MenuItemKomoraEditovat", "Editovat ...", "Ctrl+E", MaKomoru, EditovatKomoru},
                {"MenuItemKomoraOdstranit", "Odstranit ...", "Del", MaKomoru, OdstranitKomoru},
                {"MenuItemKomoraPresunout", "Přesunout ...", "Ctrl+M", MaKomoru, Presunout},
                {"MenuItemKomoraOdstranitVsechny", "Odstranit všechny ...", "Ctrl+Del", MaKomoru,
                 OdstranitVsechnyKomory},
                {"MenuItemKomoraUmisteniKot", "Umístění kót ...", "Shift+Ctrl+T", MaKomoru, UmisteniKot},
            }};
}
