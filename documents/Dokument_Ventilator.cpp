/*
 * Prints the document of a radial fan from up to three parts: technical data, a dimensional
 * drawing and a specification. TiskniVentilatorKV picks them by AObsah, and each part closes its
 * own page. The specification uses the same table as other devices, while the technical data are
 * first gathered into TUdajeVentilatoru and then printed by TiskniVentilator.
 */
#include "Dokument.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "Ventilatory_KV.h"

// The document of a radial fan: like a unit's, with one column.

void TDokument::TiskniVentilatorKV(TVentilatorKV &AVentilator, const TObsahZarizeni &AObsah)
{
    // The data sheet and the drawing need a full design; the specification is printed without it
    // too.
    const bool UplnyNavrh = AVentilator.RozsahVypoctu == 0;
    if (AObsah.TechnickeParametry && UplnyNavrh) {
        TiskniHlavickuVelka(AVentilator.DejPoziciVProjektu(),
                            DejTitulek(TextDokumentu("TextTechnickeUdaje_V")));
        TiskniPruh();
        TiskniVentilatorKV_Parametry(AVentilator, DejSloupce().Levy);
        TiskniZarizeniHluky(AVentilator);
        T.NewPage();
    }
    if (AObsah.Nakres && UplnyNavrh) {
        // The page is turned before anything is drawn on it, and turned back before NewPage, so
        // that what follows starts upright.
        T.SetPaperOrientation(poLandscape);
        TiskniVentilatorRozmerovyNakres(AVentilator);
        T.SetPaperOrientation(poPortrait);
        T.NewPage();
    }
    // May be empty, which means that no specification is wanted, so it is tested before it is
    // dereferenced.
    if (AObsah.Specifikace) {
        TiskniHlavickuMala(AVentilator.PoziceVProjektu,
                           TextDokumentu("TextNabidka_V") + " - " +
                               (AObsah.Specifikace->VcetneCen ? TextDokumentu("TextCenovaSpecifikace_V")
                                                              : TextDokumentu("TextSpecifikace_V")));
        T.PositionY += 2;
        TiskniZarizeniSpecifikace(AVentilator, *AObsah.Specifikace);
        T.NewPage();
    }
}

void TDokument::TiskniVentilatorKV_Parametry(const TVentilatorKV &AVentilator, const TSloupecListu &AS)
{
    const TVentilatorKV &V = AVentilator;
    TiskniNadpisSloupce(AS,
                        V.Privod ? TextDokumentu("TextPrivodniCast_V") : TextDokumentu("TextOdvodniCast_V"));
    TiskniPracovniBod(AS, V.DejZimniBod(), /*ASRychlosti=*/false, /*ASVentilatorem=*/true);

    TUdajeVentilatoru U;
    U.Titulek = TextDokumentu("TextVentilator_V");
    U.Typ = V.DejTypNazev();
    U.Tlak = V.DejZimniBod().TlakVentilatoru;
    U.MotorTyp = V.MotorTyp;
    U.Otacky = {{58, SVelkym(TextDokumentu("TextNaPrimo_m")) + " " + Tucne(RealToText(V.Otacky, 0)) + " " +
                         TextDokumentu("TextHz")}};
    U.Napeti = V.MotorNapetiText;
    U.Proud = V.MotorProudText;
    U.MotorVykon = V.MotorVykon;
    U.JmenoviteOtacky = V.MotorJmenoviteOtackyText;
    U.Prikon = V.ZimniProvozVentilator->SkutecnyPrikon;
    U.VykonNaHrideli = V.ZimniProvozVentilator->SkutecnyVykon;
    U.Kryti = V.MotorKryti;
    U.Jisteni = V.DoporuceneJisteni;
    // The regulator object has to exist even when none is fitted. Its type is filled in either
    // way, and MaRegulator tells whether there is one.
    U.MaRegulator = V.RegulatorOtacek->ElementOsazen;
    U.Regulator = V.RegulatorOtacek->DejTypNazev();
    TiskniVentilator(AS, U);
}

void TDokument::TiskniVentilatorRozmerovyNakres(TVentilatorKV &AVentilator)
{
    // The frame comes before the test because it is needed even when the output wants no drawing;
    // the title block is then left out along with the picture.
    const double Y = TiskniRamNakresu(AVentilator);
    if (!T.NeedsDrawing())
        return;
    TCAD_Nakres Nakres(Kontext().KnihovnaElementu.get());
    Tqrv_CAD_PaintInfo PI;
    NastavCAD(Nakres, PI, {2, Y + 2, T.ClientPaperWidth() - 2, T.ClientPaperHeight() - 2});
    Nakres.SetPohled(Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    // The same view as in Nakres above and in the parameters below; change all three together.
    PI.Pohled = Tqrv_CAD_ViewDirection::_qrv_ViewTop;
    AVentilator.NastavNakres(Nakres, *DejParametryKresleni(PI, _pohledShora, _obsahNazevPohledu));
    T.PrintImage(Nakres, PI);
    TiskniRazitko(AVentilator, /*ARozmery=*/{});
}
