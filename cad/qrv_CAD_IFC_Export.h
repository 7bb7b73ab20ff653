#pragma once

#include "qrv_CAD_Export.h"
#include "qrv_CAD_GraphicsObject.h"

#include <QDateTime>

// What an IFC file says about the unit in the drawing.
struct Tqrv_IFC_ExportParameters {
    struct TUnit {
        QString Type;   // LENGTH, TIME …
        QString Name;   // METRE, SECOND …
        QString Prefix; // MILLI …; empty for none
    };
    struct TProperty {
        QString Name;
        QString Type; // INT, REAL, TEXT or a measure such as LENGTH
        QString Value;
    };
    struct TAttribsGroup {
        QString Name;
        std::vector<TProperty> Properties;
    };

    QString TempFileName;
    QString TargetFileName;
    QString ExportFileName; // inside the file; empty for that of the target
    QDateTime ExportDate;   // null for now
    QString Company;
    QString SWName;
    QString SWVersion;
    QString PositionName;
    QString DeviceName;
    QString ProjectFilePath;
    QString AuthentificationID; // the author
    std::vector<TAttribsGroup> Attribs;
    std::vector<TUnit> Units;
    const Tqrv_CAD_Objects *Commands = nullptr; // only looks
};

// Writes a drawing as an IFC4 file for building models: one air-handling unit with its body and properties.
//
// The user parameters of an object may hold lines for this file:
//   ~IFC_COMMAND:TARGET_GEOMETRY_STYLE=CURVE      outlines from here on; AREA for bodies
//   ~IFC_COMMAND:COLOR_STYLE=Steel;12632256;0.5   name, colour and transparency of this object
//   ~IFC_PARAM=#5000 = IFC…(#ncommand);           written as it is, "#ncommand" for the object, texts in "
//   ~IFC_POLYGON_NO_MIRROR_Y=1                    a profile along Y is drawn out backwards
class Tqrv_IFC_Export : public Iqrv_IFC_Export {
public:
    explicit Tqrv_IFC_Export(const Tqrv_IFC_ExportParameters &AParams) : FParams(AParams) {}

    void Execute();
    bool SaveToFile(const QString &AFileName) const; // False also when no object has a form

    const QByteArray &GetOutput() const { return FOutput; }

    // For the objects, which write themselves.
    void IFC_Line(const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                  const Tqrv_StringList &AUserParams) override;
    void IFC_Rectangle(const TRohy &ACorners, const Tqrv_StringList &AUserParams) override;
    void IFC_Circle(const Tqrv_Point3D &ACenter, double AR, const Tqrv_Point3D &ANormVector,
                    const Tqrv_StringList &AUserParams) override;
    void IFC_Polygon(const Tqrv_ArrayOfPoints3D &APoints) override;
    void IFC_Polygon3D(const Tqrv_Point3D &AStartPoint, const Tqrv_Point3D &AEndPoint,
                       const Tqrv_ArrayOfPoints2D &APoints, const Tqrv_StringList &AUserParams) override;
    void IFC_Pyramide(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd, const THalfSizes &AAtStart,
                      const THalfSizes &AAtEnd, const Tqrv_StringList &AUserParams) override;
    void IFC_Cube(const Tqrv_Point3D &ACorner1, const Tqrv_Point3D &ACorner2,
                  const Tqrv_StringList &AUserParams) override;
    void IFC_Cylinder(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd, double AR,
                      const Tqrv_StringList &AUserParams) override;

private:
    void Header();
    void Units(const QString &AAssignmentID);
    void Footer();
    void Attribs(const QString &ADeviceID);
    QString GlobalID();

    // These write an entity and return its number, such as "#1000".
    QString GetCommandID() { return "#" + QString::number(FObjectIndex++); }
    QString Entity(const QString &ADefinition);
    QString Point(const Tqrv_Point3D &APoint);
    QString Direction(const Tqrv_Vector_3D &ADirection);
    QString Placement(const Tqrv_Point3D &APoint, const Tqrv_Vector_3D &AAxis, const Tqrv_Vector_3D &AAxisX);
    QString PlacementAcross(const Tqrv_Point3D &APoint, const Tqrv_Vector_3D &AAxis);
    QString Outline(QStringList APoints);
    QString Profile(const Tqrv_ArrayOfPoints2D &APoints, const QString &AStyleID);
    QString Solid(const QString &AProfileID, const QString &APlacementID, double ALength);
    QString ColorStyle(const QString &AName, TColor AColor, double ATransparency);

    // The form of an object is complete, and has this number.
    void AddItem(const QString &AItemID, const Tqrv_StringList &AUserParams);

    Tqrv_IFC_ExportParameters FParams;
    QByteArray FOutput;
    int FObjectIndex = 1000;
    int FGlobalIndex = 0;
    QString FTargetGeometryStyleID = "AREA";
    std::map<QString, QString> FColorStyles; // their numbers by name
    QStringList FObjectsToExport;            // the numbers of all forms
};
