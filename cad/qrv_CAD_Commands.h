#pragma once

#include "qrv_CAD_Defin.h"

// Output commands: the flat drawing instructions of one view. A graphics object makes them for a view:
//
//   auto Cara = std::make_unique<TLineD>(ProjectToView(APohled, A), ProjectToView(APohled, B), Parametry,
//                                        UzivatelskeParametry);
//   Cara->NastavBody(APohled, {A, B});
//   OTarget.push_back(std::move(Cara));
//
// Whoever paints calls Prepocti after each change of scale, origin or resolution, then Nakresli as often as
// needed. All that depends on the target comes from the paint context, so a command belongs to one context,
// on whatever thread.

// Millimetres are those of the view, and of paper where it says so; names that begin with G are dots.
class Tqrv_vcl_CAD_GraphicsCommand {
public:
    Tqrv_vcl_CAD_GraphicsCommand(const Tqrv_CAD_GraphicsParams &AParametry,
                                 const Tqrv_StringList &AUzivatelskeParametry);
    virtual ~Tqrv_vcl_CAD_GraphicsCommand() = default;
    Tqrv_vcl_CAD_GraphicsCommand(const Tqrv_vcl_CAD_GraphicsCommand &) = delete;
    Tqrv_vcl_CAD_GraphicsCommand &operator=(const Tqrv_vcl_CAD_GraphicsCommand &) = delete;

    // The outline in the model, by which commands are ordered and hidden. Sets the depth to its mean
    // distance.
    void NastavBody(Tqrv_CAD_ViewDirection APohled, const Tqrv_ArrayOfPoints3D &ABody);

    void Prepocti(const Tqrv_CAD_PaintInfo &PI, const Tqrv_CAD_Placement &AUmisteni);
    void Nakresli(const Tqrv_CAD_PaintInfo &PI); // leaves the canvas's font, pen and brush as they were

    // Widens the extent of the drawing by this command. What is sized on paper grows in it when the scale
    // shrinks; before a scale is set only its anchors count.
    virtual void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const = 0;
    virtual bool JeZavislyNaMeritku() const { return false; }

    // For the mouse, in dots.
    virtual bool PatriXY(int AX, int AY) const;
    virtual double DejVzdalenost(int AX, int AY) const; // 1e10 for what cannot be near

    bool ZakryvaPrikaz(const Tqrv_vcl_CAD_GraphicsCommand &APrikaz) const
    {
        return Prumet.Zakryva(APrikaz.Prumet);
    }

    virtual void NastavBarvy(TColor AColorPen, TColor AColorFill);

    double Hloubka = 0; // the distance from the viewer
    Tqrv_CAD_GraphicsParams Parametry;
    Tqrv_StringList UzivatelskeParametry;

    Tqrv_Bounds3D Meze; // of the outline in the model
    TPrumet Prumet;     // of the outline in the view

protected:
    virtual void Umisti(const Tqrv_CAD_PaintInfo &PI) = 0; // computes the dots
    virtual void Kresli(const Tqrv_CAD_PaintInfo &PI) = 0; // pen and brush are set up

    void NastavPeroAStetec(const Tqrv_CAD_PaintInfo &PI) const;
    TColor DejBarvuCary(const Tqrv_CAD_PaintInfo &PI) const;
    TColor DejBarvuVyplne(const Tqrv_CAD_PaintInfo &PI) const;

    Tqrv_CAD_Placement FUmisteni;
};

class TLineD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    TLineD(const Tqrv_Point2D &ABod1, const Tqrv_Point2D &ABod2, const Tqrv_CAD_GraphicsParams &AParametry,
           const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;
    double DejVzdalenost(int AX, int AY) const override;

    Tqrv_Point2D Bod1;
    Tqrv_Point2D Bod2;
    QPoint GBod1;
    QPoint GBod2;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;
};

// A face of four corners.
class TQuadrAngleD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    using TBody = std::array<Tqrv_Point2D, 4>;
    TQuadrAngleD(const TBody &ABody, const Tqrv_CAD_GraphicsParams &AParametry,
                 const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;
    bool PatriXY(int AX, int AY) const override;
    double DejVzdalenost(int AX, int AY) const override;
    void NastavBarvy(TColor AColorPen, TColor AColorFill) override;

    TBody Body;
    std::array<TColor, 4> Line_Color; // edge 0 runs from corner 0 to 1; an edge in ColorFill cannot be seen
    std::array<QPoint, 4> GBody;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;

private:
    TColor DejNovouBarvu(TColor AHrana, TColor AColorPen, TColor AColorFill) const;
};

class TPolygonD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    TPolygonD(const Tqrv_ArrayOfPoints2D &ABody, const Tqrv_CAD_GraphicsParams &AParametry,
              const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;
    bool PatriXY(int AX, int AY) const override;

    Tqrv_ArrayOfPoints2D Body;
    Tqrv_ArrayOfPoints_2D GBody;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;
};

// A circle, or as an ellipse one that leans by the two angles, in degrees. Without Fi it is a circle.
class TEllipseD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    TEllipseD(const Tqrv_Point2D &AStred, double AR, double AFi, double APSi,
              const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;

    Tqrv_Point2D Stred;
    double R;
    double Fi;
    double PSi;
    QPoint GStred;
    int GR = 0;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;
};

// An arrow of the same size on paper at every scale.
class TArrowD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    enum TProvedeni { Line, Triangle, Block, Block2, Flow }; // Flow: a circle with a dot, or a cross
    struct TTvar {
        Tqrv_Point2D Smer;  // from the anchor's end to the other one, mm of paper
        Tqrv_Point2D Posun; // of the anchor's end, mm of paper
        int Orientace = 0;  // 0 for the tip at the anchor's end
        int Provedeni = Line;
    };
    TArrowD(const Tqrv_Point2D &ABod, const TTvar &ATvar, const Tqrv_CAD_GraphicsParams &AParametry,
            const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;
    bool JeZavislyNaMeritku() const override { return true; }
    bool PatriXY(int AX, int AY) const override;

    Tqrv_Point2D Bod;
    TTvar Tvar;
    QPoint GBod1; // the anchor's end
    QPoint GBod2;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;

private:
    QPoint DejSpicku() const { return Tvar.Orientace == 0 ? GBod1 : GBod2; }
    QPoint DejKonec() const { return Tvar.Orientace == 0 ? GBod2 : GBod1; }
    Tqrv_ArrayOfPoints_2D DejObrys() const;
};

// An invisible point that is found by its number.
class TPointD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    TPointD(const Tqrv_Point2D &ABod, const Tqrv_Point2D &APosun /* mm of paper */, int AID_Point,
            const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;

    Tqrv_Point2D Bod;
    Tqrv_Point2D Posun;
    int ID_Point;
    QPoint GBod;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &) override {}
};
