/*
 * Draws an arrow or a triangle on a tool button, and loads and saves that shape. The button owns
 * at most one shape, made by SetKind; the base shape holds the place and the drawing tools, the
 * derived ones add a direction and an outline. Load fills the shape that is already there, so the
 * kind must be set first and match the saved one. Painting lets Qt draw the button, then adds
 * outline and caption with the tools of the current state.
 */
#include "SpeedButtonNew.h"

#include "qrv_VCL_GraphicsUtils.h"

// --- The shapes

bool TSpeedButtonNewObject::Load(TReader &AReader)
{
    // ReadFields is virtual, so the fields of a derived shape are read inside the same list, after
    // the common ones.
    return AReader.Guarded([&] { AReader.List([&] { ReadFields(AReader); }); });
}

bool TSpeedButtonNewObject::Save(TWriter &AWriter) const
{
    return AWriter.Record([&] { WriteFields(AWriter); });
}

// Serves reader and writer alike, so both keep to one order of fields.
static void PlaceFields(auto &S, auto &O)
{
    S.Fields(O.SizeX, O.SizeY, O.ScaleX, O.ScaleY, O.PositionX, O.PositionY, O.AlignmentX, O.AlignmentY);
}

void TSpeedButtonNewObject::ReadFields(TReader &AReader)
{
    // At version 0 the place is not in the stream and keeps its values; the tools follow in either
    // case.
    if (AReader.ReadInteger() > 0) // version
        PlaceFields(AReader, *this);
    for (TCanvasTools *Tools : {&UpCanvas, &DownCanvas, &DisableCanvas, &ExclusiveCanvas})
        if (!ReadCanvasTools(AReader, *Tools))
            throw EStreamError("Drawing tools could not be loaded");
}

void TSpeedButtonNewObject::WriteFields(TWriter &AWriter) const
{
    AWriter.WriteInteger(1);
    PlaceFields(AWriter, *this);
    for (const TCanvasTools *Tools : {&UpCanvas, &DownCanvas, &DisableCanvas, &ExclusiveCanvas})
        WriteCanvasTools(AWriter, *Tools);
}

Tqrv_ArrayOfPoints_2D TSpeedButtonNewArrow::Outline() const
{
    // With the default size and place, direction 0 gives the ends (15, 10) and (5, 10), direction
    // 1 gives (10, 5) and (10, 15), as y grows downwards.
    const QPoint Middle(PositionX, PositionY);
    const QPoint Half[] = {{SizeX / 2, 0}, {0, -(SizeY / 2)}, {-(SizeX / 2), 0}, {0, SizeY / 2}};
    // Direction can come from a stream, so it is checked before it indexes Half. The empty outline
    // means that no polygon is drawn.
    if (Direction < 0 || Direction > 3)
        return {};
    return MakeArrowPolygon(Middle + Half[Direction], Middle - Half[Direction]);
}

void TSpeedButtonNewArrow::Assign(const Tqrv_Persistent *ASource)
{
    TSpeedButtonNewObject::Assign(ASource);
    // Direction belongs to each shape and not to their base, so an arrow made from a triangle
    // starts with its own default, 0.
    if (const auto *Source = CorrectSource<TSpeedButtonNewArrow>(ASource)) {
        ArrowType = Source->ArrowType;
        Direction = Source->Direction;
    }
}

void TSpeedButtonNewArrow::ReadFields(TReader &AReader)
{
    TSpeedButtonNewObject::ReadFields(AReader);
    ArrowType = AReader.ReadInteger();
    Direction = AReader.ReadInteger();
}

void TSpeedButtonNewArrow::WriteFields(TWriter &AWriter) const
{
    TSpeedButtonNewObject::WriteFields(AWriter);
    AWriter.WriteInteger(ArrowType);
    AWriter.WriteInteger(Direction);
}

Tqrv_ArrayOfPoints_2D Tqrv_SpeedButtonTriangle::Outline() const
{
    const QPoint Middle(PositionX, PositionY);
    // Halves are whole numbers: a size of 11 gives 5 on both sides of the middle, so corners 10
    // apart.
    const QPoint Half(SizeX / 2, SizeY / 2);
    return MakeTrianglePolygon(Middle - Half, Middle + Half, Direction);
}

void Tqrv_SpeedButtonTriangle::Assign(const Tqrv_Persistent *ASource)
{
    TSpeedButtonNewObject::Assign(ASource);
    if (const auto *Source = CorrectSource<Tqrv_SpeedButtonTriangle>(ASource))
        Direction = Source->Direction;
}

void Tqrv_SpeedButtonTriangle::ReadFields(TReader &AReader)
{
    TSpeedButtonNewObject::ReadFields(AReader);
    Direction = AReader.ReadInteger();
}

void Tqrv_SpeedButtonTriangle::WriteFields(TWriter &AWriter) const
{
    TSpeedButtonNewObject::WriteFields(AWriter);
    AWriter.WriteInteger(Direction);
}

// --- The button

TSpeedButtonNew::TSpeedButtonNew(const QString &ACaption)
{
    setFocusPolicy(Qt::NoFocus);
    SetCaption(ACaption);
    connect(this, &QToolButton::clicked, this, [this] { OnClick(); });
}

void TSpeedButtonNew::SetCaption(const QString &ACaption)
{
    FCaption = ACaption;
    setText(FKind == sbkNormal ? FCaption : QString()); // with a shape the button writes it itself
    setToolButtonStyle(text().isEmpty() ? Qt::ToolButtonIconOnly : Qt::ToolButtonTextBesideIcon);
    update();
}

void TSpeedButtonNew::SetGroupIndex(int AGroupIndex)
{
    FGroupIndex = AGroupIndex;
    setCheckable(FGroupIndex > 0);
}

void TSpeedButtonNew::SetDown(bool ADown)
{
    // The pressed button of a group refuses to be released unless AllowAllUp is set, also when the
    // program asks.
    if (ADown == isChecked() || (!ADown && !AllowAllUp))
        return;
    setChecked(ADown);
    if (!ADown || !parentWidget())
        return;
    // Siblings are released by setChecked, since SetDown(false) would refuse without AllowAllUp.
    // Only direct children of the same parent are searched, so equal group numbers under different
    // parents do not disturb each other.
    for (QToolButton *Sibling :
         parentWidget()->findChildren<QToolButton *>(QString(), Qt::FindDirectChildrenOnly))
        if (auto *Button = dynamic_cast<TSpeedButtonNew *>(Sibling);
            Button && Button != this && Button->FGroupIndex == FGroupIndex)
            Button->setChecked(false);
}

void TSpeedButtonNew::nextCheckState()
{
    // Replaces Qt's own toggle, so that a click obeys the group like a call of SetDown. Outside a
    // group the button is not checkable and stays up.
    SetDown(!GetDown());
}

static std::unique_ptr<TSpeedButtonNewObject> NewGlyphObject(TSpeedButtonNewKind AKind)
{
    switch (AKind) {
    case sbkArrow:
        return Create<TSpeedButtonNewArrow>();
    case qrv_sbTriangle:
        return Create<Tqrv_SpeedButtonTriangle>();
    case sbkNormal:
        break;
    }
    return nullptr;
}

void TSpeedButtonNew::SetKind(TSpeedButtonNewKind AKind)
{
    if (AKind == FKind)
        return;
    FKind = AKind;
    auto Object = NewGlyphObject(AKind);
    // Only from shape to shape is there something to take over; after sbkNormal the new shape
    // starts with its defaults. AssignPartial is raised because the two are of different classes.
    if (Object && FGlyphObject) {
        Object->AssignPartial = true;
        Object->Assign(FGlyphObject.get());
        Object->AssignPartial = false;
    }
    FGlyphObject = std::move(Object);
    // Whether Qt or paintEvent writes the caption depends on FKind, so it is set again.
    SetCaption(FCaption);
}

void TSpeedButtonNew::Assign(const TSpeedButtonNew &ASource)
{
    FKind = ASource.FKind;
    // A copy of its own, so later changes to one button's shape do not reach the other.
    FGlyphObject = CreateCopy(ASource.FGlyphObject.get(), nullptr);
    TextPositionX = ASource.TextPositionX;
    TextPositionY = ASource.TextPositionY;
    resize(ASource.size());
    SetCaption(ASource.FCaption);
}

bool TSpeedButtonNew::Load(TReader &AReader)
{
    // Without a shape nothing is read and the result is true; Save likewise writes nothing.
    const bool Result = !FGlyphObject || FGlyphObject->Load(AReader);
    update();
    return Result;
}

bool TSpeedButtonNew::Save(TWriter &AWriter) const
{
    return !FGlyphObject || FGlyphObject->Save(AWriter);
}

const TCanvasTools &TSpeedButtonNew::StateTools() const
{
    // The order decides: disabled goes before held down, and held down before staying pressed.
    // Needs a shape, which paintEvent checks first.
    if (!isEnabled())
        return FGlyphObject->DisableCanvas;
    if (isDown())
        return FGlyphObject->DownCanvas;
    return isChecked() ? FGlyphObject->ExclusiveCanvas : FGlyphObject->UpCanvas;
}

void TSpeedButtonNew::paintEvent(QPaintEvent *AEvent)
{
    QToolButton::paintEvent(AEvent);
    if (!FGlyphObject)
        return;
    TCanvas Canvas(this);
    Canvas = StateTools();
    if (const auto Outline = FGlyphObject->Outline(); !Outline.empty())
        Canvas.Polygon(Outline);
    // Set after the polygon, which needs its filling; the text then gets no filled box behind it.
    Canvas.Brush.Style = bsClear;
    Canvas.TextOut(TextPositionX, TextPositionY, FCaption);
}
