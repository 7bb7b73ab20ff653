/*
 * Turns a list of CAD objects into the bytes of a DXF file, as a model or as a flat view. Execute
 * picks the objects to be written, adds header and tables, sorts the objects into blocks and lets
 * each object write itself by calling back the DXF methods. Those turn model points into drawing
 * points and hand them to the Zapis helpers, which append to one shared buffer, FVystup.
 * Attributes have to be added before Execute, because they are written along with the blocks, and
 * SaveToFile has something to save only after it. Block names go through one map, so that
 * attributes, block definitions and their insertions agree.
 */
#include "qrv_CAD_DXF_Output.h"

#include "Files.h"
#include "qrv_CAD_Curves.h"
#include "qrv_StringBaseUtils.h"

using enum Tqrv_CAD_ViewDirection;

// --- Names

static constexpr int NejvetsiDelka = 28;

// Works in steps: reduce to ASCII, raise to upper case, replace what is left over by "_", then
// cut. "Deska 12/b" becomes "DESKA_12_B". An invalid time, which is the default, adds no ending.
QString MakeDxfName(const QString &AText, const QDateTime &ACas)
{
    static const TCharSet Pripustne = TCharSet::Range('A', 'Z') | TCharSet::Range('0', '9') | "-_";
    QString Jmeno = UpperCaseAscii(ReduceToAscii(AText, '_'));
    for (QChar &Znak : Jmeno)
        if (!Pripustne.Contains(Znak))
            Znak = '_';
    QString Konec;
    if (ACas.isValid())
        Konec = '-' + DateToTextAs("yymd", ACas.date()) + '-' + TimeToTextAs("hms", ACas.time());
    // Runs of "_" are collapsed before the cut, so they do not use up the 28 characters. Only the
    // front part is shortened; the time stays whole, since names made from the same text differ in
    // nothing else.
    return CollapseRepeatedChar(Jmeno, '_').left(NejvetsiDelka - Konec.size()) + Konec;
}

static bool JeTisknutelneAscii(QChar AZnak)
{
    // Control characters fall outside too. A tab or line break inside a value would upset the
    // file, where each code and each value has a line of its own.
    return AZnak >= ' ' && AZnak <= '~';
}

// Users type the names of blocks and layers freely. What the file can hold stays as it is.
static QString DejJmeno(const QString &ANazev)
{
    static const TCharSet Zakazane = "`<>/\\\":;?*|,=";
    const QString Jmeno = TrimText(ANazev);
    // An empty name passes this test and stays empty. Callers count on that: it means no block in
    // VyjmiBloky and layer "0" in ZapisEntitu.
    const bool Pripustne = std::all_of(Jmeno.begin(), Jmeno.end(), [](QChar Znak) {
        return JeTisknutelneAscii(Znak) && !Zakazane.Contains(Znak);
    });
    // A name that passes keeps its case, spaces and full length; the limit of 28 applies only to
    // rewritten ones. "a/b" becomes "A_B".
    return Pripustne ? Jmeno : MakeDxfName(Jmeno);
}

// Names that differ only in what the file cannot hold, or far from their beginning, get a number.
QString Tqrv_DXF_Output::DejJmenoBloku(const QString &ANazev)
{
    // The key ignores case and outer spaces, so "Deska" and " DESKA" are one block. The name given
    // at the first call is returned from then on, whether an attribute or an object asks.
    const QString Klic = TrimText(ANazev).toUpper();
    if (const auto Zname = FJmenaBloku.find(Klic); Zname != FJmenaBloku.end())
        return Zname->second;

    const QString Zaklad = DejJmeno(ANazev);
    QString Jmeno = Zaklad;
    const auto JeObsazene = [&] {
        return std::ranges::any_of(FJmenaBloku,
                                   [&](const auto &Jine) { return SameTextAscii(Jine.second, Jmeno); });
    };
    // Jmeno is captured by reference, so each round tests the newest candidate. With "a/b" and
    // "a?b" both bases are "A_B": the first keeps it, the second becomes "A_B_2". The base is cut
    // to make room for the number.
    for (int I = 2; JeObsazene(); ++I) {
        const QString Konec = '_' + QString::number(I);
        Jmeno = Zaklad.left(NejvetsiDelka - Konec.size()) + Konec;
    }
    return FJmenaBloku[Klic] = Jmeno;
}

// The form in which the file holds any letter.
static QString DejKodZnaku(QChar AZnak)
{
    // Four hexadecimal digits, padded with zeros: "A" gives \U+0041. It works on UTF-16 units, so
    // a character beyond 16 bits comes out as two such codes.
    return "\\U+" + QString::number(AZnak.unicode(), 16).toUpper().rightJustified(4, '0');
}

// --- Geometry

static double SkalarniSoucin(const Tqrv_Vector_3D &A, const Tqrv_Vector_3D &B)
{
    return A.X * B.X + A.Y * B.Y + A.Z * B.Z;
}

namespace {
// Flat figures have coordinates in their own plane, whose axes follow from its normal.
struct TOsyRoviny {
    // Follows the arbitrary axis rule of DXF, by which readers get the same axes back from the
    // normal alone. The normal {0, 0, 1} gives X = {1, 0, 0} and Y = {0, 1, 0}, so figures in plan
    // keep their coordinates. {0, -1, 0} gives X = {1, 0, 0} and Y = {0, 0, 1}.
    explicit TOsyRoviny(const Tqrv_Vector_3D &ANormala /* of length 1 */) : Z(ANormala)
    {
        // The limit belongs to the format. With another one, normals close to the vertical would
        // get a different X axis here than in the reader, and the figure would appear turned.
        static constexpr double TemerSvisla = 1.0 / 64;
        const bool Svisla = std::abs(Z.X) < TemerSvisla && std::abs(Z.Y) < TemerSvisla;
        const Tqrv_Vector_3D Vedle = Svisla ? Tqrv_Vector_3D{0, 1, 0} : Tqrv_Vector_3D{0, 0, 1};
        X = NormalizeVector3D(CrossProduct3D(Vedle, Z));
        // Needs no normalizing: Z and X are perpendicular and both of length 1.
        Y = CrossProduct3D(Z, X);
    }
    Tqrv_Point3D DejBod(const Tqrv_Point3D &ABod) const
    {
        // The third coordinate is the distance of the plane from the origin, the same for all
        // points of one flat figure.
        return {SkalarniSoucin(ABod, X), SkalarniSoucin(ABod, Y), SkalarniSoucin(ABod, Z)};
    }
    double DejUhel(const Tqrv_Vector_3D &ASmer) const // from 0 up to 360
    {
        // Rounding comes before the test for negative angles. So -0.0001 ends as 0 and not as
        // 359.9999, while -90 becomes 270.
        const double Uhel = RoundToMultiple(CartesianToSpherical(DejBod(ASmer)).Azimuth, {.Step = 0.001});
        return Uhel < 0 ? Uhel + 360 : Uhel;
    }

    Tqrv_Vector_3D X;
    Tqrv_Vector_3D Y;
    Tqrv_Vector_3D Z;
};
} // namespace

// A flat figure looks the same from behind. Seen from above, simple readers find it too, which know no
// planes.
static Tqrv_Vector_3D DejHorniNormalu(const Tqrv_Vector_3D &ANormala)
{
    // A normal with Z of exactly 0 stays as it is. Turning the normal over also reverses the sense
    // in which angles run, which DXFArc has to make up for.
    return ANormala.Z < 0 ? Tqrv_Vector_3D{-ANormala.X, -ANormala.Y, -ANormala.Z} : ANormala;
}

// Turns the model so that its plan shows the view.
static Tqrv_Rotation3D DejNatoceni(Tqrv_CAD_ViewDirection APohled)
{
    // Views other than front and left leave the model unturned.
    switch (APohled) {
    case _qrv_ViewFront:
        return {.X = 270};
    case _qrv_ViewLeft:
        return {.X = 270, .Y = 270};
    default:
        return {};
    }
}

Tqrv_Vector_3D Tqrv_DXF_Output::DejSmer(const Tqrv_Vector_3D &AVektor) const
{
    // Directions are turned but not scaled, so a vector keeps its length and a scaled radius has
    // to be worked out apart from it.
    return RotatePoint3D(AVektor, DejNatoceni(FParametry.Pohled));
}

Tqrv_Point3D Tqrv_DXF_Output::DejBod(const Tqrv_Point3D &ABod) const
{
    // The turn has to come before Z is dropped, since in a front view the height of the model lies
    // in Z until then. After it a flat view has all its points at Z = 0, on which the flat
    // branches of DXFSolid and ZapisObrys build.
    Tqrv_Rotation3D Natoceni = DejNatoceni(FParametry.Pohled);
    Natoceni.Step = 0.001; // as for placed objects
    const Tqrv_Point3D Bod = RotatePoint3D(ABod, Natoceni);
    return {FKoeficient * Bod.X, FKoeficient * Bod.Y, FParametry.Vystup3D ? FKoeficient * Bod.Z : 0};
}

// --- The file

void Tqrv_DXF_ExportFormat::SetView(int AView)
{
    // The reverse of GetView: 0 is the model together with the view of value 0, and 3 is the flat
    // view of value 2. The number must belong to an existing view, as the cast does not check it.
    Vystup3D = AView == 0;
    Pohled = Tqrv_CAD_ViewDirection(std::max(AView - 1, 0));
}

// The parameters are copied, so later changes by the caller have no effect. The list of objects is
// only pointed to and must live until Execute is done. The factor for inches is 1 / 25.4.
Tqrv_DXF_Output::Tqrv_DXF_Output(const Tqrv_DXF_ExportFormat &AParametry)
    : FParametry(AParametry),
      FKoeficient(AParametry.JednotkyRozmeru == Tqrv_DimmensionsUnits::Inches ? 0.039370078 : 1)
{
}

void Tqrv_DXF_Output::PridejAtributy(const Tqrv_StringList &ASeznam)
{
    // Missing fields at the end of a line read as empty texts. Block and attribute names are
    // brought into the form of the file at once, so the later comparisons need no further
    // conversion.
    for (const QString &Radek : ASeznam.Lines()) {
        const QStringList Pole = Radek.split('\t');
        const TAtribut Atribut = {
            DejJmenoBloku(Pole.value(0)),
            DejJmeno(Pole.value(1)),
            Pole.value(2),
            Pole.value(3) == "1",
            {TextToReal(Pole.value(4)), TextToReal(Pole.value(5)), TextToReal(Pole.value(6))}};
        // Two names that became equal through the conversion count as one, and so do names that
        // differ only in case. The list grows over several calls, so this also holds between them.
        // Lines without an attribute name are left out.
        const bool Znamy = std::any_of(FAtributy.begin(), FAtributy.end(), [&](const TAtribut &A) {
            return SameTextAscii(A.Blok, Atribut.Blok) && SameTextAscii(A.Nazev, Atribut.Nazev);
        });
        if (!Znamy && !Atribut.Nazev.isEmpty())
            FAtributy.push_back(Atribut);
    }
}

void Tqrv_DXF_Output::Execute()
{
    // Emptied first, so that a run without objects leaves nothing of an earlier one behind and
    // SaveToFile returns false.
    FVystup.clear();
    if (!FParametry.Prikazy || FParametry.Prikazy->empty())
        return;
    TObjekty Objekty = DejViditelneObjekty();
    Tqrv_Bounds3D Meze;
    for (const Tqrv_CAD_ObjectPtr &Objekt : *FParametry.Prikazy)
        Objekt->SetBorders(Meze);

    // Layers are collected while Objekty is still complete. VyjmiBloky later leaves only the free
    // objects in it, and layers used just inside blocks would be absent from the table.
    PridejHlavicku(FVystup);
    PridejTabulky(FVystup, DejHladiny(Objekty), Meze);
    std::vector<TBlok> Bloky;
    // Without blocks the objects all stay in Objekty and go straight into the drawing. Attributes
    // are then not written, as they hang on blocks.
    if (FParametry.VystupBloky) {
        Bloky = VyjmiBloky(Objekty);
        ZapisBloky(Bloky);
    }
    ZapisVykres(Objekty, Bloky);
    Zapis({{"  0", "EOF"}});
}

bool Tqrv_DXF_Output::SaveToFile(const QString &AFileName) const
{
    // An empty result ends here, before an existing file could be replaced.
    return !FVystup.isEmpty() && ReplaceFile(AFileName, FVystup);
}

QStringList Tqrv_DXF_Output::DejHladiny(const TObjekty &AObjekty)
{
    QStringList Hladiny;
    for (const Tqrv_CAD_GraphicsObject *Objekt : AObjekty) {
        // Cleaned by the same function as in ZapisEntitu, so the table and the entities use the
        // same names. Of spellings that differ in case the first is listed.
        const QString Hladina = DejJmeno(Objekt->Parametry.Hladina);
        if (!Hladina.isEmpty() && !Hladiny.contains(Hladina, Qt::CaseInsensitive))
            Hladiny += Hladina;
    }
    return Hladiny.isEmpty() ? QStringList("0") : Hladiny;
}

// --- Which objects are written

static TPrumet DejPrumet(const Tqrv_CAD_GraphicsObject &AObjekt, Tqrv_CAD_ViewDirection APohled)
{
    // The turn changes an object, so it is done on a copy and the drawing keeps its own.
    const Tqrv_CAD_ObjectPtr Otoceny = AObjekt.CreateCopy();
    Otoceny->Umisteni({}, DejNatoceni(APohled));
    TPrumet Prumet;
    for (const Tqrv_Point3D &Bod : Otoceny->GetPolygon())
        Prumet.Pridej(Bod);
    return Prumet;
}

// The model is written whole. A flat view leaves out what lies behind other objects.
Tqrv_DXF_Output::TObjekty Tqrv_DXF_Output::DejViditelneObjekty() const
{
    TObjekty Objekty;
    // The list stays empty, yet Execute still writes a complete file, only without entities.
    if (FParametry.Pohled == _qrv_ViewThrough) // where all falls into one point
        return Objekty;
    // Outlines stand in the same order as the objects, since the loop below pairs them by index.
    // For the model there are none, so its objects cannot count as hidden.
    std::vector<TPrumet> Prumety;
    if (!FParametry.Vystup3D)
        for (const Tqrv_CAD_ObjectPtr &Objekt : *FParametry.Prikazy)
            Prumety.push_back(DejPrumet(*Objekt, FParametry.Pohled));
    for (std::size_t I = 0; I < FParametry.Prikazy->size(); ++I) {
        const Tqrv_CAD_GraphicsObject *Objekt = (*FParametry.Prikazy)[I].get();
        // Circles are kept even when covered. The search also meets the object's own outline, so
        // Zakryva must be false for an outline against itself, or the object would vanish.
        const bool Zakryty = !dynamic_cast<const TCircle *>(Objekt) &&
                             std::any_of(Prumety.begin(), Prumety.end(),
                                         [&](const TPrumet &Jiny) { return Jiny.Zakryva(Prumety[I]); });
        if (!Zakryty)
            Objekty.push_back(Objekt);
    }
    return Objekty;
}

// --- Blocks

std::vector<Tqrv_DXF_Output::TBlok> Tqrv_DXF_Output::VyjmiBloky(TObjekty &AObjekty)
{
    // Objects are grouped by the block name used in the file. Blocks stand in the order of their
    // first objects, and objects keep their order within a block.
    std::vector<TBlok> Bloky;
    TObjekty Volne;
    for (const Tqrv_CAD_GraphicsObject *Objekt : AObjekty) {
        const QString Nazev = DejJmenoBloku(Objekt->Parametry.Blok);
        if (Nazev.isEmpty()) {
            Volne.push_back(Objekt);
            continue;
        }
        auto Blok = std::find_if(Bloky.begin(), Bloky.end(),
                                 [&](const TBlok &B) { return SameTextAscii(B.Nazev, Nazev); });
        // Inserting may move the elements of the vector, so the iterator is taken anew from the
        // result.
        if (Blok == Bloky.end())
            Blok = Bloky.insert(Blok, {Nazev, DejJmeno(Objekt->Parametry.Hladina), {}});
        Blok->Objekty.push_back(Objekt);
    }
    AObjekty = Volne;
    return Bloky;
}

void Tqrv_DXF_Output::ZapisBloky(const std::vector<TBlok> &ABloky)
{
    Zapis({{"  0", "SECTION"}, {"  2", "BLOCKS"}});
    for (const TBlok &Blok : ABloky) {
        ZapisOdkaz("BLOCK", Blok);
        // The flag 66 is 64 plus the bit 2, which announces attribute definitions. The base point
        // is the origin, which lets ZapisVykres insert the block without any shift.
        Zapis({{"  70", MaAtributy(Blok) ? "66" : "64"}, {"  10", "0"}, {"  20", "0"}});
        ZapisAtributy("ATTDEF", Blok);
        for (const Tqrv_CAD_GraphicsObject *Objekt : Blok.Objekty)
            Objekt->WriteToDXF(*this);
        Zapis({{"  0", "ENDBLK"}});
    }
    Zapis({{"  0", "ENDSEC"}});
}

void Tqrv_DXF_Output::ZapisVykres(const TObjekty &AObjekty, const std::vector<TBlok> &ABloky)
{
    Zapis({{"  0", "SECTION"}, {"  2", "ENTITIES"}});
    for (const Tqrv_CAD_GraphicsObject *Objekt : AObjekty)
        Objekt->WriteToDXF(*this);
    for (const TBlok &Blok : ABloky) {
        ZapisOdkaz("INSERT", Blok);
        // Objects in a block already have their final coordinates, so it is inserted at the
        // origin, on its own base point.
        Zapis({{"  10", "0.0"}, {"  20", "0.0"}, {"  30", "0"}});
        if (MaAtributy(Blok)) {
            // This flag makes readers expect attributes up to a SEQEND. The two belong together
            // and are written only when at least one attribute exists.
            Zapis({{"  66", "1"}});
            ZapisAtributy("ATTRIB", Blok);
            Zapis({{"  0", "SEQEND"}});
        }
    }
    Zapis({{"  0", "ENDSEC"}});
}

void Tqrv_DXF_Output::ZapisOdkaz(const char *AEntita, const TBlok &ABlok)
{
    // Definition and insertion share this beginning, so the name that links them is the same in
    // both.
    Zapis({{"  0", AEntita}, {"  2", ABlok.Nazev}});
    if (!ABlok.Hladina.isEmpty())
        Zapis({{"  8", ABlok.Hladina}});
}

bool Tqrv_DXF_Output::MaAtributy(const TBlok &ABlok) const
{
    return std::any_of(FAtributy.begin(), FAtributy.end(),
                       [&](const TAtribut &A) { return SameTextAscii(A.Blok, ABlok.Nazev); });
}

void Tqrv_DXF_Output::ZapisAtributy(const char *AEntita, const TBlok &ABlok)
{
    for (const TAtribut &Atribut : FAtributy) {
        if (!SameTextAscii(Atribut.Blok, ABlok.Nazev))
            continue;
        // Attributes come with points of the model and are turned and scaled like the objects.
        const Tqrv_Point3D Bod = DejBod(Atribut.Bod);
        QString Hodnota;
        // Printable characters stay readable and others become codes: "é" is written as \U+00E9.
        // This also keeps line breaks out of the value.
        for (const QChar Znak : Atribut.Hodnota)
            Hodnota += JeTisknutelneAscii(Znak) ? QString(Znak) : DejKodZnaku(Znak);
        Zapis({{"  0", AEntita}, {"  2", Atribut.Nazev}, {"  1", Hodnota}});
        Zapis({{"  70", Atribut.Viditelny ? "0" : "1"},
               {"  10", RealToText(Bod.X, 1, {.Separator = "."})},
               {"  20", RealToText(Bod.Y, 1, {.Separator = "."})},
               {"  30", DXFKratce(Bod.Z)}});
    }
}

// --- What entities consist of

void Tqrv_DXF_Output::ZapisEntitu(const char *AEntita, const QString &ALayerName)
{
    const QString Hladina = DejJmeno(ALayerName);
    Zapis({{"  0", AEntita}, {"  8", Hladina.isEmpty() ? "0" : Hladina}});
}

void Tqrv_DXF_Output::ZapisBod(int AIndex, const Tqrv_Point3D &ABod)
{
    static constexpr const char *Kody[][3] = {{"  10", "  20", "  30"},
                                              {"  11", "  21", "  31"},
                                              {"  12", "  22", "  32"},
                                              {"  13", "  23", "  33"}};
    // AIndex picks the row and must be from 0 to 3; index 2 gives the codes 12, 22 and 32.
    const auto &[KodX, KodY, KodZ] = Kody[AIndex];
    Zapis({{KodX, DXFNaSetiny(ABod.X)}, {KodY, DXFNaSetiny(ABod.Y)}, {KodZ, DXFKratce(ABod.Z)}});
}

// Readers derive the axes of the plane from it, so hundredths are too few for a slanted one.
static QString DejSlozkuSmeru(double AHodnota)
{
    // A component of 0.6 is written in hundredths. 0.70710678 is almost 0.003 away from 0.71 and
    // gets the longer form.
    const bool StaciSetiny = std::abs(AHodnota - RoundToMultiple(AHodnota, {.Step = 0.01})) < 1e-10;
    return StaciSetiny ? DXFNaSetiny(AHodnota) : DXFKratce(AHodnota);
}

void Tqrv_DXF_Output::ZapisNormalu(const Tqrv_Vector_3D &ANormala)
{
    // Must be the normal whose axes gave the coordinates of the entity. Readers work out these
    // axes from it to find the place in space.
    Zapis({{"  210", DejSlozkuSmeru(ANormala.X)},
           {"  220", DejSlozkuSmeru(ANormala.Y)},
           {"  230", DejSlozkuSmeru(ANormala.Z)}});
}

void Tqrv_DXF_Output::ZapisTloustku(double AWidth)
{
    // Only a negative width is written, as tenths without sign: -0.5 gives 5. Zero and positive
    // widths leave the group out.
    if (AWidth < 0)
        Zapis({{"  39", RealToText(-10 * AWidth, 0)}});
}

void Tqrv_DXF_Output::ZapisUsecku(const QString &ALayerName, const Tqrv_Point3D &AFrom,
                                  const Tqrv_Point3D &ATo, double AWidth)
{
    // Takes points that are already turned and scaled. Going through DXFLine instead would turn
    // and scale them a second time.
    ZapisEntitu("LINE", ALayerName);
    Zapis({{"  6", "CONTINUOUS"}});
    ZapisBod(0, AFrom);
    ZapisBod(1, ATo);
    ZapisTloustku(AWidth);
}

void Tqrv_DXF_Output::ZapisPlochu(const QString &ALayerName, const TRohy &ACorners, double AWidth)
{
    ZapisEntitu("3DFACE", ALayerName);
    for (int I = 0; I < 4; ++I)
        ZapisBod(I, ACorners[I]);
    ZapisTloustku(AWidth);
}

// --- Lines and faces

void Tqrv_DXF_Output::DXFLine(const QString &ALayerName, const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                              double AWidth)
{
    ZapisUsecku(ALayerName, DejBod(AFrom), DejBod(ATo), AWidth);
}

void Tqrv_DXF_Output::DXFRectangle(const QString &ALayerName, const TRohy &ACorners, double AWidth)
{
    const auto &[P1, P2, P3, P4] = ACorners;
    ZapisPlochu(ALayerName, {DejBod(P1), DejBod(P2), DejBod(P3), DejBod(P4)}, AWidth);
}

void Tqrv_DXF_Output::DXFSolid(const QString &ALayerName, const TRohy &ACorners)
{
    const auto &[P1, P2, P3, P4] = ACorners;
    // In a flat view all corners have Z = 0, so the normal is known. For the model it comes from
    // the two diagonals: the square (0,0), (1,0), (1,1), (0,1) gives (1,1,0) x (-1,1,0) = (0,0,2),
    // shortened to (0,0,1).
    Tqrv_Vector_3D Normala = {0, 0, 1};
    if (FParametry.Vystup3D)
        Normala = NormalizeVector3D(DejSmer(CrossProduct3D(VectorBetween(P1, P3), VectorBetween(P2, P4))));
    // Corners in one line have no plane, and the entity is left out.
    if (Normala == Tqrv_Vector_3D())
        return;
    const TOsyRoviny Osy(DejHorniNormalu(Normala));
    ZapisEntitu("SOLID", ALayerName);
    int Index = 0;
    // The square above is written as (0,0), (1,0), (0,1), (1,1). In the order round its edge it
    // would look like a bow tie. Each corner first goes into the drawing and then into the plane.
    for (const Tqrv_Point3D &Roh : {P1, P2, P4, P3}) // this entity goes from side to side
        ZapisBod(Index++, Osy.DejBod(DejBod(Roh)));
    ZapisNormalu(Osy.Z);
}

// Triangles about the first point. Bits tell which of their four edges are not seen: those inside, and the
// third, which has no length.
void Tqrv_DXF_Output::DXFPolygon(const QString &ALayerName, const Tqrv_ArrayOfPoints3D &ABody)
{
    // Five points give Posledni = 3 and the triangles 0-1-2, 0-2-3 and 0-3-4 with the flags 12, 13
    // and 5. A single triangle needs no flags, and fewer than three points give nothing. The first
    // point must see the whole outline, as in a convex one.
    const int Posledni = int(ABody.size()) - 2;
    for (int I = 1; I <= Posledni; ++I) {
        ZapisEntitu("3DFACE", ALayerName);
        if (Posledni > 1)
            Zapis({{"  70", IntegerToText((I > 1 ? 1 : 0) + 4 + (I < Posledni ? 8 : 0))}});
        int Index = 0;
        for (const int Roh : {0, I, I + 1, I + 1})
            ZapisBod(Index++, DejBod(ABody[Roh]));
    }
}

void Tqrv_DXF_Output::DXFCube(const QString &ALayerName, const TBoxCorners &ACorners, double AWidth)
{
    // Corners 0 to 3 go round one side and 4 to 7 round the opposite one in the same order, so
    // corner I + 4 faces corner I. Another order would give twisted faces.
    static constexpr int Steny[][4] = {{0, 1, 2, 3}, {4, 5, 6, 7}, {0, 1, 5, 4},
                                       {2, 3, 7, 6}, {1, 2, 6, 5}, {0, 3, 7, 4}};
    for (const auto &[I1, I2, I3, I4] : Steny)
        DXFRectangle(ALayerName, {ACorners[I1], ACorners[I2], ACorners[I3], ACorners[I4]}, AWidth);
}

// --- Circles and round bodies

void Tqrv_DXF_Output::DXFCircle(const QString &ALayerName, const Tqrv_Point3D &ACenter,
                                const Tqrv_Point3D &ANormal, double AR)
{
    const Tqrv_Vector_3D Normala = NormalizeVector3D(DejSmer(ANormal));
    // ZapisObrys relies on this: for a full cylinder it passes an inner radius of 0 and expects no
    // circle.
    if (Normala == Tqrv_Vector_3D() || AR <= 0)
        return;
    const Tqrv_Point3D Stred = DejBod(ACenter);
    const double R = FKoeficient * AR;
    if (!FParametry.Vystup3D && std::abs(Normala.Z) <= 1e-10) { // the view sees its edge
        // The line runs across the normal within the drawing. For the normal {1, 0, 0}, a radius
        // of 5 and the centre at the origin it goes from (0, 5) to (0, -5).
        ZapisUsecku(ALayerName, MovePoint3D(Stred, {-R * Normala.Y, R * Normala.X, 0}),
                    MovePoint3D(Stred, {R * Normala.Y, -R * Normala.X, 0}), 0);
        return;
    }
    const TOsyRoviny Osy(DejHorniNormalu(Normala));
    ZapisEntitu("CIRCLE", ALayerName);
    ZapisBod(0, Osy.DejBod(Stred));
    Zapis({{"  40", DXFNaSetiny(R)}});
    ZapisNormalu(Osy.Z);
}

void Tqrv_DXF_Output::DXFArc(const QString &ALayerName, const Tqrv_Point3D &ACenter,
                             const Tqrv_Point3D &ANormal, double AR, double AStartFi, double AEndFi)
{
    const Tqrv_Vector_3D Normala = NormalizeVector3D(DejSmer(ANormal));
    if (Normala == Tqrv_Vector_3D() || AR <= 0)
        return;
    const TOsyRoviny Osy(DejHorniNormalu(Normala));
    const double Pocatek = Osy.Z == Normala ? AStartFi : AEndFi; // from behind, the other end is first
    // The given angles count from the axes of TRovina, those in the file from the axes of the
    // drawing's plane. So the starting direction is taken in the model, turned, and measured anew.
    const double StartFi = Osy.DejUhel(DejSmer(TRovina(ACenter, ANormal).DejSmer(Pocatek)));
    ZapisEntitu("ARC", ALayerName);
    ZapisBod(0, Osy.DejBod(DejBod(ACenter)));
    // The sweep stays the same whichever end comes first. The end may pass 360: a start of 300
    // with a sweep of 90 is written as 390.
    Zapis({{"  40", DXFNaSetiny(FKoeficient * AR)},
           {"  50", DXFNaSetiny(StartFi)},
           {"  51", DXFNaSetiny(StartFi + AEndFi - AStartFi)}});
    ZapisNormalu(Osy.Z);
}

// A flat view shows a round body that runs along one of its axes as a plain figure. False for others.
bool Tqrv_DXF_Output::ZapisObrys(const QString &ALayerName, const Tqrv_Point3D &AStart,
                                 const Tqrv_Point3D &AEnd, const TRadii &ARadii, double AInnerR)
{
    const Tqrv_Vector_3D Osa = VectorBetween(AStart, AEnd);
    const auto &[X, Y, Z] = DejSmer(Osa);
    // A little slant is allowed: an axis of length 100 may lean about 1.4 to the side. An axis
    // without length gives -0.01 here and ends in the first branch, where DXFCircle draws nothing.
    const double TemerDelka = VectorLength3D(Osa) - 0.01;
    if (FParametry.Vystup3D)
        return false;
    if (std::abs(Z) > TemerDelka) { // the view looks along it
        DXFCircle(ALayerName, AStart, Osa, ARadii.Start);
        DXFCircle(ALayerName, AStart, Osa, AInnerR);
        return true;
    }
    if (std::abs(X) <= TemerDelka && std::abs(Y) <= TemerDelka)
        return false;
    // The edges lie across the axis. A body from (0,0) to (100,0) with radius 5 gives the corners
    // (0,-5), (0,5), (100,5) and (100,-5).
    const Tqrv_Vector_3D Napric =
        std::abs(X) > std::abs(Y) ? Tqrv_Vector_3D{0, 1, 0} : Tqrv_Vector_3D{1, 0, 0};
    const auto Okraj = [&](const Tqrv_Point3D &AStred, double AR) {
        return MovePoint3D(DejBod(AStred), {FKoeficient * AR * Napric.X, FKoeficient * AR * Napric.Y, 0});
    };
    ZapisPlochu(ALayerName,
                {Okraj(AStart, -ARadii.Start), Okraj(AStart, ARadii.Start), Okraj(AEnd, ARadii.End),
                 Okraj(AEnd, -ARadii.End)},
                0);
    return true;
}

void Tqrv_DXF_Output::ZapisPlast(const QString &ALayerName, const Tqrv_ArrayOfPoints3D &AKruh1,
                                 const Tqrv_ArrayOfPoints3D &AKruh2)
{
    // One face for each point of the first ring. Both rings need the same number of points, in
    // matching positions.
    for (std::size_t I = 0; I < AKruh1.size(); ++I)
        DXFRectangle(ALayerName, DejBok(AKruh1, AKruh2, I), 0);
}

// The rings at both ends of a round body.
static std::array<Tqrv_ArrayOfPoints3D, 2> DejKruhy(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                                                    const Iqrv_DXF_Output::TRadii &ARadii, int ANVertex)
{
    const Tqrv_Vector_3D Osa = VectorBetween(AStart, AEnd);
    // Both rings come from one plane and have the same number of points, so points of equal index
    // face each other and ZapisPlast gets untwisted sides.
    const TRovina Rovina(AStart, Osa);
    return {Rovina.Kruznice(ARadii.Start, ANVertex),
            Rovina.Kruznice(ARadii.End, ANVertex, VectorLength3D(Osa))};
}

void Tqrv_DXF_Output::DXFCylinder(const QString &ALayerName, const Tqrv_Point3D &AStart,
                                  const Tqrv_Point3D &AEnd, const TRadii &ARadii, int ANVertex)
{
    // A plain figure takes the place of the faces where the view allows it. Otherwise only the
    // mantle is written and the ends stay open.
    if (ZapisObrys(ALayerName, AStart, AEnd, ARadii, 0))
        return;
    const auto [Kruh1, Kruh2] = DejKruhy(AStart, AEnd, ARadii, ANVertex);
    ZapisPlast(ALayerName, Kruh1, Kruh2);
}

void Tqrv_DXF_Output::DXFTube(const QString &ALayerName, const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                              const TRadii &AOuter, const TRadii &AInner, int ANVertex)
{
    if (ZapisObrys(ALayerName, AStart, AEnd, AOuter, AInner.Start))
        return;
    const auto [Vnejsi1, Vnejsi2] = DejKruhy(AStart, AEnd, AOuter, ANVertex);
    ZapisPlast(ALayerName, Vnejsi1, Vnejsi2);
    if (FParametry.Pohled != _qrv_ViewAxonometry) // the only view that looks into it
        return;
    const auto [Vnitrni1, Vnitrni2] = DejKruhy(AStart, AEnd, AInner, ANVertex);
    // The rings between outer and inner wall close both ends, with the inner mantle between them.
    ZapisPlast(ALayerName, Vnejsi1, Vnitrni1);
    ZapisPlast(ALayerName, Vnitrni1, Vnitrni2);
    ZapisPlast(ALayerName, Vnejsi2, Vnitrni2);
}

// --- Texts

// Across the plane in which a text lies, towards its reader. None for a text that is seen from its edge.
static std::optional<Tqrv_Vector_3D> DejNormaluTextu(const Tqrv_Vector_3D &ARozmery)
{
    static constexpr double Nejmensi = 1e-6;
    // Takes the sizes of the box round the text. Two of them must be more than zero, and the plan
    // is tried first, so a box with all three sizes counts as lying in plan.
    if (ARozmery.X > Nejmensi && ARozmery.Y > Nejmensi)
        return Tqrv_Vector_3D{0, 0, 1};
    if (ARozmery.X > Nejmensi && ARozmery.Z > Nejmensi)
        return Tqrv_Vector_3D{0, -1, 0};
    if (ARozmery.Y > Nejmensi && ARozmery.Z > Nejmensi)
        return Tqrv_Vector_3D{1, 0, 0};
    return {};
}

// Fitted between two points of its base line.
void Tqrv_DXF_Output::DXF_Text_2(const QString &ALayerName, const Tqrv_Point3D &ACorner1,
                                 const Tqrv_Point3D &ACorner2, double AUhelNatoceni, const QString &AText)
{
    // The box makes the order of the corners irrelevant. An upright text seen from above keeps
    // only one size, has no normal and is left out.
    Tqrv_Bounds3D Meze;
    Meze.Widen(DejBod(ACorner1));
    Meze.Widen(DejBod(ACorner2));
    const std::optional<Tqrv_Vector_3D> Normala =
        DejNormaluTextu({Meze.MaxX - Meze.MinX, Meze.MaxY - Meze.MinY, Meze.MaxZ - Meze.MinZ});
    if (!FParametry.VystupTexty || AText.isEmpty() || AText.contains('\r') || !Normala)
        return;
    const TOsyRoviny Osy(*Normala);
    // For each of the three possible normals the axes of the plane point along positive axes of
    // the drawing. So the smallest corner is the lower left one and the largest the upper right.
    const Tqrv_Point3D Roh1 = Osy.DejBod({Meze.MinX, Meze.MinY, Meze.MinZ});
    const Tqrv_Point3D Roh2 = Osy.DejBod({Meze.MaxX, Meze.MaxY, Meze.MaxZ});
    QString Kody;
    // Here every character becomes a code, even plain letters, unlike in the values of attributes.
    for (const QChar Znak : AText)
        Kody += DejKodZnaku(Znak);
    ZapisEntitu("TEXT", ALayerName);
    Zapis({{"  1", Kody}});
    ZapisBod(0, Roh1);
    // The second point keeps the height of the first, so both lie on the base line. A box from
    // (10,20) to (60,25) gives a line from (10,20) to (60,20) and a text height of 5.
    ZapisBod(1, {Roh2.X, Roh1.Y, Roh1.Z});
    Zapis({{"  40", DXFNaSetiny(Roh2.Y - Roh1.Y)},
           {"  50", DXFKratce(AUhelNatoceni)},
           {"  72", "5"},
           {"  73", "0"}});
    ZapisNormalu(*Normala);
}
