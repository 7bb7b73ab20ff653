/*
 * Passes the settings of a drawing to scene elements, keeps the DXF export choices in an ini file
 * and holds the reach of the dimension lines on each side. PridejElementDoNakresu gives an element
 * its colours and line widths, lets the DXF settings add layers and block name, then hands it to
 * the drawing and sets its ID. For the offsets, Init comes first, and NastavNoveOdstupy later
 * makes the values in Nove the current ones.
 */
#include "ParametryKresleni.h"

#include "qrv_CAD_Nakres.h"
#include "qrv_IniFile.h"

// --- TObsahExportuDXF

void TObsahExportuDXF::NastavElement(TElementSceny &AElement) const
{
    AElement.NastavParametrS("BLOK", NazevBloku);
    AElement.NastavParametrS("HLADINA_ZARIZENI", HladinaZarizeni);
    AElement.NastavParametrS("HLADINA_DETAILY", HladinaDetaily);
    AElement.NastavParametrS("HLADINA_KOTY", HladinaKoty);
    AElement.NastavParametrB("KRESLIT_DETAILY", KreslitDetaily);
    AElement.NastavParametrB("KRESLIT_KOTY", KreslitKoty);
}

static const QString SekceObsah = "DXF EXPORT";
static const QString SekcePohledy = "qrv_DXF_Export";

// NazevBloku and TypExportu have no key here or in Zapis, so they keep the values they had.
// Section and key must match in both methods, or a saved choice is not found again.
void TObsahExportuDXF::Nacti(const Tqrv_IniFile &AIni)
{
    HladinaZarizeni = AIni.ReadString(SekceObsah, "HLADINA ZARIZENI", "0");
    HladinaDetaily = AIni.ReadString(SekceObsah, "HLADINA DETAILY", "0");
    HladinaKoty = AIni.ReadString(SekceObsah, "HLADINA KOTY", "0");
    KreslitDetaily = AIni.ReadBool(SekceObsah, "KRESLIT DETAILY", true);
    KreslitKoty = AIni.ReadBool(SekceObsah, "KRESLIT KOTY", true);
    Pohled_Narys = AIni.ReadBool(SekcePohledy, "POHLED NARYS", true);
    Pohled_Pudorys = AIni.ReadBool(SekcePohledy, "POHLED PUDORYS", true);
    Vystup3D = AIni.ReadBool(SekcePohledy, "VYSTUP_3D", true);
}

void TObsahExportuDXF::Zapis(Tqrv_IniFile &AIni) const
{
    AIni.WriteString(SekceObsah, "HLADINA ZARIZENI", HladinaZarizeni);
    AIni.WriteString(SekceObsah, "HLADINA DETAILY", HladinaDetaily);
    AIni.WriteString(SekceObsah, "HLADINA KOTY", HladinaKoty);
    AIni.WriteBool(SekceObsah, "KRESLIT DETAILY", KreslitDetaily);
    AIni.WriteBool(SekceObsah, "KRESLIT KOTY", KreslitKoty);
    AIni.WriteBool(SekcePohledy, "POHLED NARYS", Pohled_Narys);
    AIni.WriteBool(SekcePohledy, "POHLED PUDORYS", Pohled_Pudorys);
    AIni.WriteBool(SekcePohledy, "VYSTUP_3D", Vystup3D);
}

// --- TOdstupKot

void TOdstupKot::Init(double AVychoziOdstup1, double AVychoziOdstup2, double AKrokKoty, double AVyskaTextu,
                      double AKrokSipky)
{
    // Texts stand left of their lines and above them, so those sides need more room.
    Odstupy = Nove = {.L1 = AVychoziOdstup1,
                      .L2 = AVychoziOdstup2,
                      .B1 = AVychoziOdstup2,
                      .B2 = AVychoziOdstup1,
                      .H1 = AVychoziOdstup2,
                      .H2 = AVychoziOdstup1};
    Vyuzite = {};
    KrokKoty = AKrokKoty;
    VyskaTextu = AVyskaTextu;
    KrokSipky = AKrokSipky;
}

// A side that grew leaves its former reach in Vyuzite: with Odstupy.L1 10 and Nove.L1 18,
// Vyuzite.L1 becomes 10 and Odstupy.L1 18. Other sides keep their earlier Vyuzite.
void TOdstupKot::NastavNoveOdstupy()
{
    for (double TStrany::*Strana :
         {&TStrany::L1, &TStrany::L2, &TStrany::B1, &TStrany::B2, &TStrany::H1, &TStrany::H2})
        if (Nove.*Strana > Odstupy.*Strana)
            Vyuzite.*Strana = Odstupy.*Strana;
    // Has to follow the loop, which compares with the old reach.
    Odstupy = Nove;
}

// --- TParametryKresleni

void TParametryKresleni::PridejElementDoNakresu(TCAD_Nakres &ANakres, std::unique_ptr<TElementSceny> AElement,
                                                bool AAktivni, int AID) const
{
    if (!AElement)
        return;
    // Black and white wins over the active state; BarvaPlochy is passed on the same either way.
    const bool Cernobile = JeObsah(_obsahCernobile);
    AElement->NastavParametrR("BARVA_CARY", Cernobile ? clBlack : AAktivni ? BarvaCaryAktivni : BarvaCary);
    AElement->NastavParametrR("BARVA_PODKLADU", Cernobile  ? clWhite
                                                : AAktivni ? BarvaPodkladuAktivni
                                                           : BarvaPodkladu);
    AElement->NastavParametrR("BARVA_PLOCHY", BarvaPlochy);
    AElement->NastavParametrR("SIRKA_CARY_OBRYSY", SirkaCaryObrysy);
    AElement->NastavParametrR("SIRKA_CARY_ZNACKY", SirkaCaryZnacky);
    DXF->NastavElement(*AElement);

    // AElement is moved away here, so the ID is set through the index. NakresID 200 and AID 3 give
    // 203.
    const int I = ANakres.PridejElementSceny(std::move(AElement));
    ANakres.DejElementSceny(I)->ID = NakresID + AID;
}
