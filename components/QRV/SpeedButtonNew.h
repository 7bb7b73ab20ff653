#pragma once

#include "Canvas.h"
#include "Event.h"
#include "qrv_Component.h"
#include "qrv_Persistent.h"
#include "qrv_Types.h"

#include <QToolButton>

enum TSpeedButtonNewKind { sbkNormal, sbkArrow, qrv_sbTriangle };

// Where the shape on a speed button stands, and how it looks in each state of the button.
struct TSpeedButtonNewLook {
    int SizeX = 10;
    int SizeY = 10;
    bool ScaleX = true; // scale and alignment are only stored
    bool ScaleY = true;
    int PositionX = 10; // of its middle
    int PositionY = 10;
    int AlignmentX = 1;
    int AlignmentY = 1;
    TCanvasTools UpCanvas;
    TCanvasTools DownCanvas;
    TCanvasTools DisableCanvas;
    TCanvasTools ExclusiveCanvas; // stays pressed
};

// What a speed button draws itself.
class TSpeedButtonNewObject : public Tqrv_WithValues<Tqrv_Persistent, TSpeedButtonNewLook> {
public:
    virtual Tqrv_ArrayOfPoints_2D Outline() const { return {}; }

    // All in one list, as stored forms have it.
    bool Load(TReader &AReader) override;
    bool Save(TWriter &AWriter) const override;

protected:
    virtual void ReadFields(TReader &AReader);
    virtual void WriteFields(TWriter &AWriter) const;
};

class TSpeedButtonNewArrow : public TSpeedButtonNewObject {
public:
    Tqrv_ArrayOfPoints_2D Outline() const override;
    void Assign(const Tqrv_Persistent *ASource) override;

    int ArrowType = 0; // only stored
    int Direction = 0; // 0 right, 1 up, 2 left, 3 down

protected:
    void ReadFields(TReader &AReader) override;
    void WriteFields(TWriter &AWriter) const override;
};

class Tqrv_SpeedButtonTriangle : public TSpeedButtonNewObject {
public:
    Tqrv_ArrayOfPoints_2D Outline() const override;
    void Assign(const Tqrv_Persistent *ASource) override;

    int Direction = 0; // like that of an arrow

protected:
    void ReadFields(TReader &AReader) override;
    void WriteFields(TWriter &AWriter) const override;
};

// A button that never takes the focus, for tool bars and lists of choices. LoadGlyph puts a picture on it.
class TSpeedButtonNew : public QToolButton, public Tqrv_Component, public Iqrv_ComponentText {
public:
    explicit TSpeedButtonNew(const QString &ACaption = {});

    QString GetCaption() const override { return FCaption; }
    void SetCaption(const QString &ACaption) override;

    TEvent<> OnClick;

    // Buttons of one group, a number above 0, stay pressed when they are clicked, one at a time. With
    // AllowAllUp a second click releases the button again.
    void SetGroupIndex(int AGroupIndex);
    int GetGroupIndex() const { return FGroupIndex; }
    bool AllowAllUp = false;
    void SetDown(bool ADown);
    bool GetDown() const { return isChecked(); }

    // A drawn shape in place of a picture; the caption then stands where it is told to. A new kind keeps what
    // both shapes have.
    void SetKind(TSpeedButtonNewKind AKind);
    TSpeedButtonNewKind GetKind() const { return FKind; }
    TSpeedButtonNewObject *GlyphObject() const { return FGlyphObject.get(); } // null for sbkNormal
    int TextPositionX = 30;
    int TextPositionY = 11;

    void Assign(const TSpeedButtonNew &ASource); // size, caption and shape

    bool Load(TReader &AReader) override; // the drawn shape
    bool Save(TWriter &AWriter) const override;

protected:
    void nextCheckState() override;
    void paintEvent(QPaintEvent *AEvent) override;

private:
    using QToolButton::setChecked; // SetDown
    using QToolButton::setText;    // SetCaption
    const TCanvasTools &StateTools() const;

    QString FCaption;
    int FGroupIndex = 0;
    TSpeedButtonNewKind FKind = sbkNormal;
    std::unique_ptr<TSpeedButtonNewObject> FGlyphObject;
};
