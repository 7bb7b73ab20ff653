/*
 * Turns a list of drawing objects into the text of one IFC4 file, kept in memory until it is
 * saved. Execute writes the fixed frame, lets each object write itself through the IFC_ methods
 * and closes with a device that is tied to the forms collected on the way. The IFC_ methods build
 * a form from small entities, which append a line to FOutput and return its number for the lines
 * that refer to it. Numbers, global IDs, colour styles and the current geometry style are shared
 * state, so the order of calls shapes the file. SaveToFile and GetOutput have something to give
 * only after Execute.
 */
#include "qrv_CAD_IFC_Export.h"

#include "Files.h"
#include "qrv_CAD_Curves.h"
#include "qrv_CAD_Lines.h"
#include "qrv_StringBaseUtils.h"

#include <QFileInfo>

// --- Values. The file is ASCII, and its real numbers always have a ".".

static QString Encode(const QString &AText)
{
    QString Result;
    for (const QChar Char : AText) {
        if (Char == '\\')
            Result += "\\\\";
        else if (Char >= ' ' && Char <= '~')
            Result += Char;
        else
            Result += QString("\\X2\\%1\\X0\\").arg(Char.unicode(), 4, 16, QChar('0')).toUpper();
    }
    return Result;
}

static QString Text(const QString &AText)
{
    // Double quotes turn into single ones first, so that the doubling catches them as well: 5"
    // pipe ends up as '5'' pipe'. In the other order the turned quote would stay single and end
    // the text early.
    return "'" + Encode(AText).replace('"', "'").replace("'", "''") + "'";
}

static QString Real(double AValue)
{
    // STEP would take a number without a point for an integer, so 1 has to become 1.0.
    const QString Result = RealToText(AValue, -6, {.Separator = "."});
    return Result.contains('.') ? Result : Result + ".0";
}

static QString Metres(double AMM)
{
    // Millimetres go in and metres come out: 1250 is written with the value 1.25. The factor takes
    // no notice of FParams.Units, so a length unit named there has to agree with it.
    return RealToText(AMM / 1000, 3, {.Separator = "."});
}

static QString List(const QStringList &AItems)
{
    return "(" + AItems.join(", ") + ")";
}

// --- The file

void Tqrv_IFC_Export::Execute()
{
    *this = Tqrv_IFC_Export(FParams);
    // The assignment above has put counters, colours and output back to their start. A second run
    // therefore gives the same numbers, and leaving here means that there is nothing to save.
    if (!FParams.Commands)
        return;
    Header();
    for (const Tqrv_CAD_ObjectPtr &Object : *FParams.Commands) {
        // Read before the object writes itself, so the style holds for this object and those after
        // it until another one is named. Other values are passed over, as the text later goes
        // between dots as an IFC enumeration.
        const QString Style = Object->UzivatelskeParametry.GetValue("~IFC_COMMAND:TARGET_GEOMETRY_STYLE");
        if (Style == "AREA" || Style == "CURVE")
            FTargetGeometryStyleID = Style;
        Object->WriteToIFC(*this);
    }
    // The header is in the output by now, so only the items can tell whether there is a drawing.
    // Footer needs at least one for its list.
    if (FObjectsToExport.isEmpty())
        FOutput.clear();
    else
        Footer();
}

bool Tqrv_IFC_Export::SaveToFile(const QString &AFileName) const
{
    // Without output ReplaceFile isn't called, and a file that already has this name is left
    // alone.
    return !FOutput.isEmpty() && ReplaceFile(AFileName, FOutput);
}

// Of 22 characters, and the same for the same thing in every file.
QString Tqrv_IFC_Export::GlobalID()
{
    // The prefix has 9 characters and the counter is padded to 13. The number depends only on the
    // order of calls: Header uses 1 to 7 and forms use none, so the device gets
    // 1NavrharS0000000000008. A call added earlier would shift the IDs of what follows.
    return "'1NavrharS" + QString::number(++FGlobalIndex).rightJustified(13, '0') + "'";
}

void Tqrv_IFC_Export::Header()
{
    // A target of out/unit.ifc gives unit.ifc here, unless a name is set.
    const QString FileName = FParams.ExportFileName.isEmpty() ? QFileInfo(FParams.TargetFileName).fileName()
                                                              : FParams.ExportFileName;
    // Without a set date two runs over the same drawing differ in this line of the header.
    const QDateTime Date = FParams.ExportDate.isValid() ? FParams.ExportDate : QDateTime::currentDateTime();
    // Takes the first counted number, #1000, before its entity exists, because the project in #1
    // has to name it; Units writes the line later. Without units the project gets $, the STEP sign
    // for no value.
    const QString UnitsID = FParams.Units.empty() ? "$" : GetCommandID();
    // These numbers are set by hand and stay below 1000, where GetCommandID starts, so the two
    // can't meet. Project #1, site #22, building #24 and storey #25 form a tree, joined by #13 to
    // #15. Footer counts on #9, #10, #11, #25 and #27. A braced list is evaluated from first to
    // last, which keeps the global IDs in order.
    const QString Lines[] = {
        "ISO-10303-21;",
        "HEADER;",
        "FILE_DESCRIPTION(('ViewDefinition [CoordinationView_V2.0]'),'2;1');",
        "FILE_NAME(" + Text(FileName) + ",",
        Text(Date.toString("yyyy-MM-ddTHH:mm:ss")) + ",",
        "(" + Text(FParams.ProjectFilePath) + "),",
        "(" + Text(FParams.AuthentificationID) + "),",
        "'Navrhar-S',",
        Text(FParams.Company) + ",",
        "'');",
        "FILE_SCHEMA(('IFC4'));",
        "ENDSEC;",
        "",
        "DATA;",
        "#1 = IFCPROJECT(" + GlobalID() + ",#2,$,$,$,$,$,(#8)," + UnitsID + ");",
        "#2 = IFCOWNERHISTORY ( #5,#6, $,.ADDED.,1417173800,#5,#6,1417173800 ) ;",
        "#3 = IFCPERSON('','','',$,$,$,$,$);",
        "#4 = IFCORGANIZATION('','','',$,$);",
        "#5 = IFCPERSONANDORGANIZATION ( #3 ,#4 ,$ ) ;",
        "#6 = IFCAPPLICATION(#7," + Text(FParams.SWVersion) + "," + Text(FParams.SWName) + "," +
            Text(FParams.SWName) + ");",
        "#7 = IFCORGANIZATION('NAVRHAR'," + Text(FParams.Company) + "," + Text(FParams.Company) + ",$,$);",
        "#8 = IFCGEOMETRICREPRESENTATIONCONTEXT($,'Typ',3,1.00000000000000E-5,#10,#12);",
        "#9 = IFCGEOMETRICREPRESENTATIONSUBCONTEXT('Body','Typ',*,*,*,*,#8,$,.MODEL_VIEW.,$);",
        "#10 = IFCAXIS2PLACEMENT3D(#11,$,$);",
        "#11 = IFCCARTESIANPOINT((0.0,0.0,0.0));",
        "#12 = IFCDIRECTION((0.,1.));",
        "#13 = IFCRELAGGREGATES(" + GlobalID() + ",#2,$,$,#1,(#22));",
        "#14 = IFCRELAGGREGATES(" + GlobalID() + ",#2,$,$,#22,(#24));",
        "#15 = IFCRELAGGREGATES(" + GlobalID() + ",#2,$,$,#24,(#25));",
        "#22 = IFCSITE(" + GlobalID() + ",#2,'Default',$,$,#23,$,$,.ELEMENT.,(0,0,0,0),(0,0,0,0),0.,$,$);",
        "#23 = IFCLOCALPLACEMENT($,#10);",
        "#24 = IFCBUILDING(" + GlobalID() + ",#2,$,$,$,#26,$,$,.ELEMENT.,$,$,$);",
        "#25 = IFCBUILDINGSTOREY(" + GlobalID() +
            ",#2,'Default Building Storey',$,$,#27,$,'Default Building Storey',.ELEMENT.,0.);",
        "#26 = IFCLOCALPLACEMENT(#23,#10);",
        "#27 = IFCLOCALPLACEMENT(#26,#10);",
    };
    // toLatin1 loses nothing of the parameters, as Text has made them plain ASCII.
    for (const QString &Line : Lines)
        FOutput += Line.toLatin1() + "\r\n";
    if (!FParams.Units.empty())
        Units(UnitsID);
}

void Tqrv_IFC_Export::Units(const QString &AAssignmentID)
{
    QStringList UnitIDs;
    QString LengthID;
    QString TimeID;
    for (const auto &[Type, Name, Prefix] : FParams.Units) {
        // LENGTH, METRE and MILLI give IFCSIUNIT(*,.LENGTHUNIT.,.MILLI.,.METRE.). The words go in
        // as they are, so they have to be IFC's own.
        UnitIDs += Entity("IFCSIUNIT(*,." + Type + "UNIT.," + (Prefix.isEmpty() ? "$" : "." + Prefix + ".") +
                          ",." + Name + ".)");
        // If there are several units of length or time, the derived ones below are built on the
        // last.
        if (Type == "LENGTH")
            LengthID = UnitIDs.last();
        if (Type == "TIME")
            TimeID = UnitIDs.last();
    }
    // Writes a unit of length to the given power per time: with metre and second, exponent 3 gives
    // m³/s and exponent 1 gives m/s.
    const auto AddPerTime = [&](const QString &AType, int ALengthExponent) {
        const QString Length =
            Entity("IFCDERIVEDUNITELEMENT(" + LengthID + "," + QString::number(ALengthExponent) + ")");
        const QString Time = Entity("IFCDERIVEDUNITELEMENT(" + TimeID + ",-1)");
        UnitIDs += Entity("IFCDERIVEDUNIT(" + List({Length, Time}) + ",." + AType + ".,$)");
    };
    if (!LengthID.isEmpty() && !TimeID.isEmpty()) {
        AddPerTime("VOLUMETRICFLOWRATEUNIT", 3);
        AddPerTime("LINEARVELOCITYUNIT", 1);
    }
    // Doesn't go through Entity, which would draw a new number instead of the one that #1 already
    // names.
    FOutput += (AAssignmentID + " = IFCUNITASSIGNMENT(" + List(UnitIDs) + ");\r\n").toLatin1();
}

// The device, whose type has the form.
void Tqrv_IFC_Export::Footer()
{
    // The form is written once and reached through Map: the type owns the map, and the device
    // shows it as a mapped item.
    const QString Form =
        Entity("IFCSHAPEREPRESENTATION(#9,'Body','SweptSolid'," + List(FObjectsToExport) + ")");
    const QString Map = Entity("IFCREPRESENTATIONMAP(#10," + Form + ")");
    // Origin #11 and scale 1 leave the mapped body where it was drawn.
    const QString Operator = Entity("IFCCARTESIANTRANSFORMATIONOPERATOR3D($,$,#11,1.,$)");
    const QString Mapped = Entity("IFCMAPPEDITEM(" + Map + "," + Operator + ")");
    const QString Body = Entity("IFCSHAPEREPRESENTATION(#9,'Body','MappedRepresentation',(" + Mapped + "))");
    const QString Shape = Entity("IFCPRODUCTDEFINITIONSHAPE($,$,(" + Body + "))");
    // Stands at the storey's placement #27, but belongs to the storey only through the containment
    // relation below.
    const QString Device = Entity("IFCENERGYCONVERSIONDEVICE(" + GlobalID() + ",#2,'Pos 1/0',$," +
                                  Text(FParams.PositionName) + ",#27," + Shape + ",$)");
    const QString Type = Entity("IFCUNITARYEQUIPMENTTYPE(" + GlobalID() + ",#2,'Family1',$,$,$,(" + Map +
                                "),$," + Text(FParams.DeviceName) + ",.AIRCONDITIONINGUNIT.)");
    Entity("IFCRELDEFINESBYTYPE(" + GlobalID() + ",#2,$,$,(" + Device + ")," + Type + ")");
    Entity("IFCRELCONTAINEDINSPATIALSTRUCTURE(" + GlobalID() + ",#2,$,$,(" + Device + "),#25)");
    Attribs(Device);
    FOutput += "ENDSEC;\r\nEND-ISO-10303-21;\r\n";
}

static QString PropertyValue(const Tqrv_IFC_ExportParameters::TProperty &AProperty)
{
    // Text is quoted, while numbers are parsed and written anew, so the raw value isn't pasted
    // into the entity.
    if (AProperty.Type == "TEXT")
        return "IFCLABEL(" + Text(AProperty.Value) + ")";
    if (AProperty.Type == "INT")
        return "IFCINTEGER(" + IntegerToText(TextToInteger(AProperty.Value)) + ")";
    // LENGTH with 2.5 gives IFCLENGTHMEASURE(2.5). The value is taken as it stands, without the
    // division by 1000 that coordinates get.
    const QString Type = AProperty.Type == "REAL" ? "REAL" : AProperty.Type + "MEASURE";
    return "IFC" + Type + "(" + Real(TextToReal(AProperty.Value)) + ")";
}

void Tqrv_IFC_Export::Attribs(const QString &ADeviceID)
{
    for (const Tqrv_IFC_ExportParameters::TAttribsGroup &Group : FParams.Attribs) {
        QStringList Properties;
        for (const Tqrv_IFC_ExportParameters::TProperty &Property : Group.Properties)
            if (!Property.Name.isEmpty())
                Properties += Entity("IFCPROPERTYSINGLEVALUE(" + Text(Property.Name) + ",$," +
                                     PropertyValue(Property) + ",$)");
        // IFC wants at least one property in a set. Leaving before GlobalID is called also means
        // that such a group uses up no ID.
        if (Properties.isEmpty())
            continue;
        const QString Set = Entity("IFCPROPERTYSET(" + GlobalID() + ",#2," + Text(Group.Name) + ",$," +
                                   List(Properties) + ")");
        Entity("IFCRELDEFINESBYPROPERTIES(" + GlobalID() +
               ",#2,' NameRelDefByProperties ',' DescriptionRelDefByProperties ',(" + ADeviceID + ")," + Set +
               ")");
    }
}

// --- What forms consist of

QString Tqrv_IFC_Export::Entity(const QString &ADefinition)
{
    // The definition is complete by now, so entities made while it was put together are already
    // written, under lower numbers. Each call appends a whole line, so nested ones can't mix their
    // text.
    const QString ID = GetCommandID();
    FOutput += (ID + " = " + ADefinition + ";\r\n").toLatin1();
    return ID;
}

QString Tqrv_IFC_Export::Point(const Tqrv_Point3D &APoint)
{
    return Entity("IFCCARTESIANPOINT((" + Metres(APoint.X) + "," + Metres(APoint.Y) + "," + Metres(APoint.Z) +
                  "))");
}

QString Tqrv_IFC_Export::Direction(const Tqrv_Vector_3D &ADirection)
{
    // Only the way counts, not the length: (0, 0, 500) becomes (0, 0, 1). A zero vector is no
    // valid IFC direction, so the Z axis takes its place.
    Tqrv_Vector_3D Unit = NormalizeVector3D(ADirection);
    if (Unit == Tqrv_Vector_3D())
        Unit.Z = 1;
    return Entity("IFCDIRECTION((" + Real(Unit.X) + "," + Real(Unit.Y) + "," + Real(Unit.Z) + "))");
}

QString Tqrv_IFC_Export::Placement(const Tqrv_Point3D &APoint, const Tqrv_Vector_3D &AAxis,
                                   const Tqrv_Vector_3D &AAxisX)
{
    // Point and axis are written in steps of their own, since C++ doesn't fix the order in which
    // the operands of + are evaluated, and the numbers could differ between builds. AAxis becomes
    // the local Z; AAxisX must not be parallel to it.
    const QString PointID = Point(APoint);
    const QString AxisID = Direction(AAxis);
    return Entity("IFCAXIS2PLACEMENT3D(" + PointID + "," + AxisID + "," + Direction(AAxisX) + ")");
}

// X points upwards, as far as the axis lets it.
QString Tqrv_IFC_Export::PlacementAcross(const Tqrv_Point3D &APoint, const Tqrv_Vector_3D &AAxis)
{
    return Placement(APoint, AAxis, TRovina(APoint, AAxis).DejSmer(90));
}

// A closed line. In a profile its points are flat.
QString Tqrv_IFC_Export::Outline(QStringList APoints)
{
    // Repeats the number of the first point: #1000, #1001, #1002 become a list of four that ends
    // in #1000. The list must not be empty, since first() needs an item.
    APoints += APoints.first();
    return Entity("IFCPOLYLINE(" + List(APoints) + ")");
}

QString Tqrv_IFC_Export::Profile(const Tqrv_ArrayOfPoints2D &APoints, const QString &AStyleID)
{
    // The points are in the profile's own plane, and the placement of the solid decides where they
    // land. AREA stands for a filled face, CURVE for its outline alone.
    QStringList Points;
    for (const Tqrv_Point2D &P : APoints)
        Points += Entity("IFCCARTESIANPOINT((" + Metres(P.X) + "," + Metres(P.Y) + "))");
    return Entity("IFCARBITRARYCLOSEDPROFILEDEF(." + AStyleID + ".,'Family1'," + Outline(Points) + ")");
}

QString Tqrv_IFC_Export::Solid(const QString &AProfileID, const QString &APlacementID, double ALength)
{
    // Draws out along the local Z, so the way of the body comes from the placement alone. IFC
    // wants a positive length here, and a body that runs backwards needs a turned placement.
    return Entity("IFCEXTRUDEDAREASOLID(" + AProfileID + "," + APlacementID + "," + Direction({0, 0, 1}) +
                  "," + Metres(ALength) + ")");
}

QString Tqrv_IFC_Export::ColorStyle(const QString &AName, TColor AColor, double ATransparency)
{
    // The name alone is the key: the first object that uses it settles colour and transparency for
    // the later ones. The reference stays valid while the entities are written, as a std::map
    // doesn't move its items.
    QString &ID = FColorStyles[AName];
    if (ID.isEmpty()) {
        // IFC wants the parts of a colour from 0 to 1. 12632256 is C0C0C0 in hex, so each part is
        // 192 of 255, about 0.753.
        const QColor Color = ToQColor(AColor);
        const QString RGB = Entity("IFCCOLOURRGB($," + Real(Color.redF()) + "," + Real(Color.greenF()) + "," +
                                   Real(Color.blueF()) + ")");
        const QString Rendering = Entity("IFCSURFACESTYLERENDERING(" + RGB + "," + Real(ATransparency) +
                                         ",$,$,$,$,$,$,.NOTDEFINED.)");
        const QString Surface = Entity("IFCSURFACESTYLE(" + Text(AName) + ",.BOTH.,(" + Rendering + "))");
        ID = Entity("IFCPRESENTATIONSTYLEASSIGNMENT((" + Surface + "))");
    }
    return ID;
}

void Tqrv_IFC_Export::AddItem(const QString &AItemID, const Tqrv_StringList &AUserParams)
{
    FObjectsToExport += AItemID;
    // An author of elements writes texts in double quotes.
    const QString Param = AUserParams.GetValue("~IFC_PARAM");
    // The item is in the output already, so its number can be filled in: for item #1004,
    // "#ncommand" turns into #1004. The author picks the number of the added line, which has to be
    // one that GetCommandID, counting up from 1000, won't reach.
    if (!Param.isEmpty())
        FOutput += Encode(Param).replace("#ncommand", AItemID).replace('"', '\'').toLatin1() + "\r\n";

    // split gives at least one part, so first() works without the key too. value() gives an empty
    // text for a part that is left out.
    const QStringList Style = AUserParams.GetValue("~IFC_COMMAND:COLOR_STYLE").split(';');
    if (!Style.first().isEmpty())
        Entity("IFCSTYLEDITEM(" + AItemID + ",(" +
               ColorStyle(Style.first(), TColor(TextToInteger(Style.value(1))), TextToReal(Style.value(2))) +
               "),$)");
}

// --- Lines

void Tqrv_IFC_Export::IFC_Line(const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                               const Tqrv_StringList &AUserParams)
{
    const QString From = Point(AFrom);
    AddItem(Entity("IFCPOLYLINE(" + List({From, Point(ATo)}) + ")"), AUserParams);
}

void Tqrv_IFC_Export::IFC_Rectangle(const TRohy &ACorners, const Tqrv_StringList &AUserParams)
{
    // The outline takes the corners as they come, so they have to go round the rectangle and not
    // across it.
    QStringList Points;
    for (const Tqrv_Point3D &P : ACorners)
        Points += Point(P);
    AddItem(Outline(Points), AUserParams);
}

void Tqrv_IFC_Export::IFC_Polygon(const Tqrv_ArrayOfPoints3D &APoints)
{
    // Fewer than three points enclose no face.
    if (APoints.size() < 3)
        return;
    QStringList Points;
    for (const Tqrv_Point3D &P : APoints)
        Points += Point(P);
    // There are no user parameters to hand on, so such a form gets neither a colour nor added
    // lines.
    AddItem(Outline(Points), {});
}

void Tqrv_IFC_Export::IFC_Circle(const Tqrv_Point3D &ACenter, double AR, const Tqrv_Point3D &ANormVector,
                                 const Tqrv_StringList &AUserParams)
{
    // Tested before the placement is made, so a circle without a radius leaves no stray entities
    // behind.
    if (AR > 0)
        AddItem(Entity("IFCCIRCLE(" + PlacementAcross(ACenter, ANormVector) + "," + Metres(AR) + ")"),
                AUserParams);
}

// --- Bodies

// A profile lies in the plane of two axes of the model. Drawn out the wrong way it would be mirrored, so it
// begins at the other end then.
void Tqrv_IFC_Export::IFC_Polygon3D(const Tqrv_Point3D &AStartPoint, const Tqrv_Point3D &AEndPoint,
                                    const Tqrv_ArrayOfPoints2D &APoints, const Tqrv_StringList &AUserParams)
{
    const Tqrv_Vector_3D Way = VectorBetween(AStartPoint, AEndPoint);
    const std::optional<Tqrv_Axis> Axis = DejOsu(Way);
    if (APoints.size() < 3 || !Axis)
        return;
    const bool MirrorY = TextToInteger(AUserParams.GetValue("~IFC_POLYGON_NO_MIRROR_Y")) == 0;
    // IFC takes the local Y as axis × X. With the X chosen below, that is +Z for a way along +X,
    // +Y for +Z, and +Z only for a way along -Y; the other ways would turn the profile over. A
    // body along Y from 0 to 500 thus starts at 500 and runs back by 500, filling the same space.
    // A nonzero ~IFC_POLYGON_NO_MIRROR_Y keeps the way along +Y as it is.
    const bool Mirrored = *Axis == Tqrv_Axis::X   ? Way.X < 0
                          : *Axis == Tqrv_Axis::Y ? Way.Y > 0 && MirrorY
                                                  : Way.Z < 0;
    // The model axis that the first coordinate of the profile follows.
    const Tqrv_Vector_3D AxisX = *Axis == Tqrv_Axis::X ? Tqrv_Vector_3D{0, 1, 0} : Tqrv_Vector_3D{1, 0, 0};
    // IFC_Cube comes through here and so follows the current geometry style too, as IFC_Cylinder
    // does; IFC_Pyramide is fixed to AREA.
    const QString ProfileID = Profile(APoints, FTargetGeometryStyleID);
    const QString PlacementID = Mirrored ? Placement(AEndPoint, VectorBetween(AEndPoint, AStartPoint), AxisX)
                                         : Placement(AStartPoint, Way, AxisX);
    AddItem(Solid(ProfileID, PlacementID, VectorLength3D(Way)), AUserParams);
}

void Tqrv_IFC_Export::IFC_Pyramide(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                                   const THalfSizes &AAtStart, const THalfSizes &AAtEnd,
                                   const Tqrv_StringList &AUserParams)
{
    const Tqrv_Vector_3D Axis = VectorBetween(AStart, AEnd);
    if (Axis == Tqrv_Vector_3D())
        return;
    // Takes half sizes round the middle: 100 and 50 give a rectangle of 200 by 100. Both ends get
    // their corners in the same order, so corner meets corner along the taper.
    const auto Rectangle = [&](double ARX, double ARY) {
        return Profile({{-ARX, -ARY}, {-ARX, ARY}, {ARX, ARY}, {ARX, -ARY}}, "AREA");
    };
    const QString StartID = Rectangle(AAtStart.R1, AAtStart.R2);
    // A body that doesn't taper has 100 and 50 at the start and 50 and 100 at the end.
    const QString EndID = Rectangle(AAtEnd.R2, AAtEnd.R1); // whose first side lies along the second one here
    const QString PlacementID = PlacementAcross(AStart, Axis);
    AddItem(Entity("IFCEXTRUDEDAREASOLIDTAPERED(" + StartID + "," + PlacementID + "," + Direction({0, 0, 1}) +
                   "," + Metres(VectorLength3D(Axis)) + "," + EndID + ")"),
            AUserParams);
}

void Tqrv_IFC_Export::IFC_Cube(const Tqrv_Point3D &ACorner1, const Tqrv_Point3D &ACorner2,
                               const Tqrv_StringList &AUserParams)
{
    // Sorts the coordinates, so the two corners may be any opposite ones.
    Tqrv_Bounds3D Box;
    Box.Widen(ACorner1);
    Box.Widen(ACorner2);
    // The profile holds the model's own X and Y, which is why the way runs on the Z axis. Corners
    // (300, 50, 500) and (100, 200, 40) give X 100 to 300, Y 50 to 200 and a length of 460 from Z
    // 40. Going upwards, it is never mirrored.
    IFC_Polygon3D({0, 0, Box.MinZ}, {0, 0, Box.MaxZ},
                  {{Box.MinX, Box.MinY}, {Box.MinX, Box.MaxY}, {Box.MaxX, Box.MaxY}, {Box.MaxX, Box.MinY}},
                  AUserParams);
}

void Tqrv_IFC_Export::IFC_Cylinder(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd, double AR,
                                   const Tqrv_StringList &AUserParams)
{
    const Tqrv_Vector_3D Axis = VectorBetween(AStart, AEnd);
    // Leaves before the first entity is written, so nothing unused gets into the file.
    if (Axis == Tqrv_Vector_3D() || AR <= 0)
        return;
    const QString Middle = Entity("IFCCARTESIANPOINT((0.0,0.0))");
    const QString AxisX = Entity("IFCDIRECTION((1.0,0.0))");
    const QString Flat = Entity("IFCAXIS2PLACEMENT2D(" + Middle + "," + AxisX + ")");
    const QString ProfileID = Entity("IFCCIRCLEPROFILEDEF(." + FTargetGeometryStyleID + ".,'Family1'," +
                                     Flat + "," + Metres(AR) + ")");
    // A circle looks the same from both sides, so the axis may slant and run either way without
    // the care that IFC_Polygon3D takes.
    AddItem(Solid(ProfileID, PlacementAcross(AStart, Axis), VectorLength3D(Axis)), AUserParams);
}
