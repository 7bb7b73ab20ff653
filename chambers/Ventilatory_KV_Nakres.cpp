/*
 * Puts the DXF drawings of a radial fan and its accessories on one sheet and fills in their texts.
 * NastavNakres has PridejNakres load a drawing, move it to its place and hand its objects to the
 * sheet, and DoplnText replaces the marks in the texts on the way. Values come from the data table
 * of the element being drawn, the words on handedness and inlet from the fan. NastavNakresProDXF
 * goes another way and loads a single file straight into the sheet.
 */
#include "Datafile.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_DXF_Import.h"
#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_TextSize.h"
#include "Ventilatory_KV.h"

#include <QDir>

// The drawings of radial fans are DXF files, seen from above.

QString DejSouborDXF(const QString &ANazev)
{
    // With one kind of separator the tests below also see "a\..\..\b", which is cleaned to "../b"
    // and refused.
    const QString Nazev = ANazev.trimmed().replace('\\', '/');
    const QString Cesta = QDir::cleanPath(Nazev);
    // Cleaning leaves at the front those ".." that lead out, so a look at the start is enough;
    // "a/../b" has become "b" and may pass.
    if (Nazev.isEmpty() || QDir::isAbsolutePath(Cesta) || Cesta == ".." || Cesta.startsWith("../"))
        return {};
    // The parts are joined as they stand, so DXFPath has to end in a separator.
    return Kontext().DXFPath + ChangeFileExtension(Cesta, "dxf");
}

// --- Texts

// The value that a drawing asks for. Names of columns do not tell small letters from capitals.
static QString DejHodnotuNakresu(const TElement &AElement, const QString &ANazev)
{
    // Hence a small first letter is marked by a suffix: "D2" asks for RD2, "d2" for Rd2_m.
    const bool Mala = !ANazev.isEmpty() && ANazev[0] >= 'a' && ANazev[0] <= 'z';
    return AElement.DataElementu ? AElement.DataElementu->GetValue(
                                       AElement.TypID, "R" + ANazev + (Mala ? QString("_m") : QString()))
                                 : QString();
}

// "$D2 mm" has the value of the column RD2 up to the blank, which goes too.
static QString DoplnHodnoty(const QString &AText, const TElement &AElement)
{
    QString Text = AText;
    // A value may hold a "$" of its own, so the search starts afresh in each round. The two limits
    // end it when values refer to each other in a circle.
    for (int I = 0; I < MaxReferenceRounds && Text.size() < AText.size() + MaxReferenceGrowth; ++I) {
        const int Zacatek = int(Text.indexOf('$'));
        if (Zacatek < 0)
            break;
        int Konec = Zacatek + 1;
        while (Konec < Text.size() && Text[Konec] != ' ' && Text[Konec] != '$')
            ++Konec;
        const QString Nazev = Text.mid(Zacatek + 1, Konec - Zacatek - 1).trimmed();
        // A "$" may end the name instead of a blank and goes too: with 120 in RD2, "$D2$ mm" gives
        // "120 mm", but "$D2 mm" gives "120mm".
        Text.replace(Zacatek, Konec + 1 - Zacatek, DejHodnotuNakresu(AElement, Nazev));
    }
    return Text;
}

// Replaces a text only when the whole of it is one of the marks; others come back unchanged, so
// DoplnText can send its texts through here.
static QString DejTextProvedeni(const QString &AText, const TVentilatorKV &AVentilator,
                                const QString &ALangVersionID)
{
    const bool Prave = AVentilator.ProvedeniPrave;
    const auto Text = [&](const char *AKlic) { return GetLangText(AKlic, {}, ALangVersionID); };
    const QString Poloha = Text("TextZvolenaPolohaSani") + ": " + AVentilator.PolohaSani;
    if (AText == "#Provedeni_LP")
        return Text(Prave ? "TextProvedeniPrave" : "TextProvedeniLeve") + ", " + Poloha;
    if (AText == "#Poloha_sani_text1")
        return Poloha;
    if (AText == "#Poloha_sani_text2")
        return Text(Prave ? "TextPolohaSaniPText2" : "TextPolohaSaniLText2");
    if (AText == "#Poloha_sani_text3")
        return Text(Prave ? "TextPolohaSaniPText3" : "TextPolohaSaniLText3");
    return AText;
}

// Stretches about the middle: 10 and 30 with a ratio of 1.5 become 5 and 35.
static void Roztahni(double &AMez1, double &AMez2, double APomer)
{
    const double Stred = (AMez1 + AMez2) / 2;
    AMez1 = Stred + (AMez1 - Stred) * APomer;
    AMez2 = Stred + (AMez2 - Stred) * APomer;
}

// A text that fills a box keeps the height of its letters.
static void DoplnText(Tqrv_GO_Text &AObjekt, const TElement &AElement, const TVentilatorKV &AVentilator,
                      const TFont &AFont, const QString &ALangVersionID)
{
    if (!AObjekt.SText.contains('$') && !AObjekt.SText.contains('#'))
        return;
    // Has to be measured before the text is replaced, as the ratio below compares old and new.
    const double PuvodniSirka = GetTextWidthMMByFont(AObjekt.SText, AFont);
    // From the inside out: templates first, as they may bring in "$" names, then the values, and
    // last the "#" marks.
    AObjekt.SText =
        DejTextProvedeni(DoplnHodnoty(ExpandTextTemplatesIn(AObjekt.SText, ALangVersionID), AElement),
                         AVentilator, ALangVersionID);
    auto *Box = dynamic_cast<TTextTo *>(&AObjekt);
    if (!Box)
        return;
    // The widening comes before the stretching: X from 0 to 40 becomes 0 to 60, and a text twice
    // as wide then makes it -30 to 90.
    Box->Roh2.X = Box->Roh1.X + 1.5 * (Box->Roh2.X - Box->Roh1.X);
    if (PuvodniSirka <= 0)
        return;
    const double Pomer = GetTextWidthMMByFont(AObjekt.SText, AFont) / PuvodniSirka;
    if (std::nearbyint(AObjekt.UhelNatoceni) == 90)
        Roztahni(Box->Roh1.Y, Box->Roh2.Y, Pomer);
    else
        Roztahni(Box->Roh1.X, Box->Roh2.X, Pomer);
}

// --- Placing

namespace {

struct TMistoNakresu {
    int ID;
    double X; // of its middle, mm
    double Y;
};

} // namespace

// An invisible face, by which the mouse finds the drawing between its lines.
static Tqrv_CAD_ObjectPtr VytvorPlochu(const Tqrv_Bounds3D &AMeze)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.StylePen = psClear;
    Parametry.StyleBrush = bsClear;
    const TRohy Rohy =
        TRectangle::RohyVRovine(Tqrv_Axis::Z, AMeze.MinZ, {AMeze.MinX, AMeze.MinY}, {AMeze.MaxX, AMeze.MaxY});
    return std::make_unique<TRectangle>(Rohy, /*ASolid3D=*/false, Parametry, Tqrv_StringList());
}

// One of the element's drawings, from 1. False when it has none.
static bool PridejNakres(TCAD_Nakres &ANakres, const TElement &AElement, int ACast,
                         const TMistoNakresu &AMisto, const TVentilatorKV &AVentilator,
                         const TParametryKresleni &AParametry)
{
    // Parts count from 1, the list from 0. A part beyond its end gives an empty name, and so no
    // drawing.
    const QString Soubor = DejSouborDXF(AElement.DXF_NakresFileName.split(';').value(ACast - 1));
    TImportDXF Import;
    Import.LangVersionTranslate = false; // into the language of the drawing, see below
    Tqrv_CAD_Objects Objekty;
    // Leaves before the sheet is touched, so a drawing that fails adds nothing to it.
    if (!AElement.ElementOsazen || Soubor.isEmpty() || Import.LoadFromFile(Soubor, Objekty) != 0 ||
        Objekty.empty())
        return false;

    // Measured before the texts are filled in, so that long values do not shift the drawing.
    Tqrv_Bounds3D Meze;
    for (const Tqrv_CAD_ObjectPtr &Objekt : Objekty)
        Objekt->SetBorders(Meze);
    Objekty.push_back(VytvorPlochu(Meze));
    // Bounds from 10 to 50 have their middle at 30; for a place at 120 the shift is 90.
    const Tqrv_Vector_3D Posun = {AMisto.X - (Meze.MinX + Meze.MaxX) / 2,
                                  AMisto.Y - (Meze.MinY + Meze.MaxY) / 2, 0};
    for (const Tqrv_CAD_ObjectPtr &Objekt : Objekty) {
        Objekt->ZarizeniID = Objekt->Parametry.ID = AMisto.ID;
        Objekt->Parametry.ColorPen = AParametry.BarvaCary;
        Objekt->Umisteni(Posun, {});
        if (auto *Text = dynamic_cast<Tqrv_GO_Text *>(Objekt.get()))
            DoplnText(*Text, AElement, AVentilator, ANakres.Vzhled().FontTextu, AParametry.LangVersionID);
    }
    ANakres.PridejGrafickeObjekty(std::move(Objekty));
    return true;
}

Tqrv_CAD_ViewDirection TVentilatorKV::DejHlavniPohled() const
{
    return Tqrv_CAD_ViewDirection::_qrv_ViewTop;
}

void TVentilatorKV::NastavNakres(TCAD_Nakres &ANakres, TParametryKresleni &AParametry)
{
    constexpr int KrokID = 100000;
    const auto Pridej = [&](const TElement &AElement, int ACast, const TMistoNakresu &AMisto) {
        return PridejNakres(ANakres, AElement, ACast, AMisto, *this, AParametry);
    };
    Pridej(*this, 1, {KrokID, 0, 0});
    // The same ID as the first drawing, so both count as the fan.
    Pridej(*this, 2, {KrokID, 0, -60});
    int ID = KrokID;
    int Pocet = 0; // beside the fan, in columns of three
    for (const TElement *Element : DejPrislusenstvi()) {
        // Goes up even when nothing gets drawn, so the ID depends on the place in the list alone:
        // 200000 for the first accessory, 300000 for the second.
        ID += KrokID;
        // Pridej adds 1 or 0, so an accessory without a drawing leaves no gap. The first three
        // stand at X 120 with Y 40, 0 and -40, the fourth at 190 and 40.
        Pocet += Pridej(*Element, 1, {ID, 120.0 + 70 * (Pocet / 3), 40.0 - 40 * (Pocet % 3)});
    }
}

void TVentilatorKV::NastavNakresProDXF(TCAD_Nakres &ANakres, const TObsahExportuDXF & /*AObsah*/)
{
    if (const QString Soubor = DejSouborDXF(DXF_FileName); !Soubor.isEmpty())
        ANakres.LoadFromDXFFile(Soubor);
}
