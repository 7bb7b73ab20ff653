#pragma once

#include "qrv_CAD_DXF_Text.h"
#include "qrv_CAD_Export.h"
#include "qrv_CAD_GraphicsObject.h"

#include <QDateTime>

// A name that every CAD program takes for a block or a layer: A to Z, digits, "-" and "_", at most 28 of
// them. The time, if there is one, stands at its end.
QString MakeDxfName(const QString &AText, const QDateTime &ACas = {});

enum class Tqrv_DimmensionsUnits { Millimetres, Inches };

// What a DXF file is to hold, and what happens with it.
struct Tqrv_DXF_ExportFormat {
    // 0 for the model, then the views from 1 on.
    int GetView() const { return Vystup3D ? 0 : int(Pohled) + 1; }
    void SetView(int AView);

    QString DefaultAdresar = {}; // where the save dialog begins
    QString VystupniSoubor = {};
    bool OpenFile = true;       // once it is saved
    bool OpenFileDialog = true; // ask before that

    const Tqrv_CAD_Objects *Prikazy = nullptr; // only looks
    Tqrv_DimmensionsUnits JednotkyRozmeru = Tqrv_DimmensionsUnits::Millimetres;
    Tqrv_CAD_ViewDirection Pohled = Tqrv_CAD_ViewDirection::_qrv_ViewTop;
    bool Vystup3D = true;    // the model, lying as the view shows it; otherwise the flat view
    bool VystupBloky = true; // objects that name a block are put into it
    bool VystupTexty = false;
};

// Writes a drawing as a DXF file of release 12, which every CAD program opens.
//
//   Tqrv_DXF_Output Vystup(Parametry);
//   Vystup.PridejAtributy(Element.SeznamAtributu);
//   Vystup.Execute();
//   Vystup.SaveToFile(Parametry.VystupniSoubor);
class Tqrv_DXF_Output : public Iqrv_DXF_Output {
public:
    explicit Tqrv_DXF_Output(const Tqrv_DXF_ExportFormat &AParametry);

    // Attributes of blocks, each a line of seven fields between tabs: block, name, value, "1" for a visible
    // one, X, Y, Z. A block has each name once: the first one stays.
    void PridejAtributy(const Tqrv_StringList &ASeznam);
    void Execute();
    bool SaveToFile(const QString &AFileName) const; // False without objects too

    const QByteArray &GetVystup() const { return FVystup; }

    // For the objects, which write themselves.
    Tqrv_CAD_ViewDirection GetPohled() const override { return FParametry.Pohled; }
    bool GetVystup3D() const override { return FParametry.Vystup3D; }
    void DXFLine(const QString &ALayerName, const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                 double AWidth) override;
    void DXFRectangle(const QString &ALayerName, const TRohy &ACorners, double AWidth) override;
    void DXFSolid(const QString &ALayerName, const TRohy &ACorners) override;
    void DXFPolygon(const QString &ALayerName, const Tqrv_ArrayOfPoints3D &ABody) override;
    void DXFCube(const QString &ALayerName, const TBoxCorners &ACorners, double AWidth) override;
    void DXFCylinder(const QString &ALayerName, const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                     const TRadii &ARadii, int ANVertex) override;
    void DXFTube(const QString &ALayerName, const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                 const TRadii &AOuter, const TRadii &AInner, int ANVertex) override;
    void DXFCircle(const QString &ALayerName, const Tqrv_Point3D &ACenter, const Tqrv_Point3D &ANormal,
                   double AR) override;
    void DXFArc(const QString &ALayerName, const Tqrv_Point3D &ACenter, const Tqrv_Point3D &ANormal,
                double AR, double AStartFi, double AEndFi) override;
    void DXF_Text_2(const QString &ALayerName, const Tqrv_Point3D &ACorner1, const Tqrv_Point3D &ACorner2,
                    double AUhelNatoceni, const QString &AText) override;

private:
    using TObjekty = std::vector<const Tqrv_CAD_GraphicsObject *>;
    struct TBlok {
        QString Nazev;
        QString Hladina; // of its first object
        TObjekty Objekty;
    };
    struct TAtribut {
        QString Blok;
        QString Nazev;
        QString Hodnota;
        bool Viditelny;
        Tqrv_Point3D Bod;
    };

    TObjekty DejViditelneObjekty() const;
    static QStringList DejHladiny(const TObjekty &AObjekty);
    QString DejJmenoBloku(const QString &ANazev);      // in the file
    std::vector<TBlok> VyjmiBloky(TObjekty &AObjekty); // leaves the objects outside of blocks
    void ZapisBloky(const std::vector<TBlok> &ABloky);
    void ZapisVykres(const TObjekty &AObjekty, const std::vector<TBlok> &ABloky);
    void ZapisOdkaz(const char *AEntita, const TBlok &ABlok);
    bool MaAtributy(const TBlok &ABlok) const;
    void ZapisAtributy(const char *AEntita, const TBlok &ABlok);

    // From the model into the drawing, whose plane is that of the view.
    Tqrv_Vector_3D DejSmer(const Tqrv_Vector_3D &AVektor) const;
    Tqrv_Point3D DejBod(const Tqrv_Point3D &ABod) const;

    // These take points of the drawing.
    void Zapis(TDXFSkupiny ASkupiny) { PridejSkupiny(FVystup, ASkupiny); }
    void ZapisEntitu(const char *AEntita, const QString &ALayerName);
    void ZapisBod(int AIndex, const Tqrv_Point3D &ABod);
    void ZapisNormalu(const Tqrv_Vector_3D &ANormala);
    void ZapisTloustku(double AWidth);
    void ZapisUsecku(const QString &ALayerName, const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                     double AWidth);
    void ZapisPlochu(const QString &ALayerName, const TRohy &ACorners, double AWidth);

    bool ZapisObrys(const QString &ALayerName, const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                    const TRadii &ARadii, double AInnerR);
    void ZapisPlast(const QString &ALayerName, const Tqrv_ArrayOfPoints3D &AKruh1,
                    const Tqrv_ArrayOfPoints3D &AKruh2);

    Tqrv_DXF_ExportFormat FParametry;
    double FKoeficient; // units of the file in a millimetre
    std::vector<TAtribut> FAtributy;
    std::map<QString, QString> FJmenaBloku; // by the names in upper case
    QByteArray FVystup;
};
