#pragma once

#include "qrv_CAD_DXF_Output.h"
#include "qrv_CAD_Elements.h"
#include "qrv_CAD_IFC_Export.h"
#include "qrv_CAD_Interpreter.h"

// How a drawing looks on its own surface.
struct TNakresVzhled {
    TColor BarvaPodklad = RGB(128, 128, 128);
    TColor BarvaRamecku = clYellow;
    int SirkaRamecku = 0; // pixels
    bool NazevPohleduZobrazovat = true;
    int NazevPohleduX = 0; // pixels
    int NazevPohleduY = 0;
    TFont FontNadpisu = {.Color = clYellow};
    TFont FontTextu = {.Name = "Arial", .Size = 10, .Color = clYellow, .Style = fsBold};
    TFont FontKot = FontTextu;
};

// A drawing: what the model places into it, drawn from any side on any canvas. TCAD_D shows it in a window;
// documents, which are made on a thread of their own, paint a plain one:
//
//   TCAD_Nakres Nakres(&Knihovna);
//   Jednotka.NastavNakres(Nakres, PI, Parametry);
//   Nakres.NakresliPlochu(PI);
//
// Elements become graphics objects, and these the commands of a view, when something needs them. Positions
// count from 1, and outside there is null.
class TCAD_Nakres {
public:
    explicit TCAD_Nakres(const TKnihovnaElementu *AKnihovna = nullptr);
    virtual ~TCAD_Nakres() = default;
    TCAD_Nakres(const TCAD_Nakres &) = delete;
    TCAD_Nakres &operator=(const TCAD_Nakres &) = delete;

    const TNakresVzhled &Vzhled() const { return FVzhled; }
    void SetVzhled(const TNakresVzhled &AVzhled);

    // --- Scene elements

    // Gives the element its place in the scene as ID and IntID, and returns it; 0 for null.
    int PridejElementSceny(std::unique_ptr<TElementSceny> AElement);
    void OdstranElementSceny(int I); // the others keep their numbers
    void SmazVsechnyElementySceny(); // and all graphics objects
    int DejPocetElementuSceny() const { return int(FElementySceny.size()); }
    TElementSceny *DejElementSceny(int I) const;
    TElementSceny *DejElementScenyDleID(int AID) const;
    TElementSceny *DejElementScenyDleIntID(int AIntID) const;
    QStringList GetElementsOnScene() const; // with their parameters

    // --- Graphics objects: those added here, then those of the elements

    void PridejGrafickyObjekt(Tqrv_CAD_ObjectPtr AObjekt);
    void PridejGrafickeObjekty(Tqrv_CAD_Objects AObjekty);
    // Adds a drawing from a file, as that of the element if there is one. 0, or -1 for a failure.
    int LoadFromDXFFile(const QString &AFileName, int AID = 0);
    int DejPocetGrafickychObjektu() const { return int(FGrafickeObjekty.size()); }
    Tqrv_CAD_GraphicsObject *DejGrafickyObjekt(int I) const;
    const Tqrv_CAD_Objects &DejVsechnyGrafickeObjekty() const { return FGrafickeObjekty; }
    Tqrv_CAD_Objects VyjmiVsechnyGrafickeObjekty();

    // These change the present objects, which last until the scene is translated anew.
    void OdstranGrafickyObjekt(int I);
    void OdstranVsechnyGrafickeObjekty() { VyjmiVsechnyGrafickeObjekty(); }
    // Turns and moves those drawn for these elements; from -1 on all.
    void DodatecneUmistiGrafickeObjekty(int AID_Zacatek, int AID_Konec, const Tqrv_Point3D &APosun,
                                        const Tqrv_Rotation3D &ANatoceni = {});
    void MirrorX();
    void SetLayerVisible(const QString &AHladina, bool AVisible);
    static void SetLayerVisible(const QString &AHladina, Tqrv_CAD_PaintInfo &PI, bool AVisible);
    void NastavBarvyPrikazu(int AID, TColor ABarvaCary, TColor ABarvaVyplne); // negative: of the palette
    // Put values in the place of texts, which are their names. "pr. " before a name stays. -1 for all
    // elements.
    void NahradTextyKot(int AID, const Tqrv_StringList &AHodnoty);
    void NahradTextyTextu(int AID, const Tqrv_StringList &AHodnoty);

    void ProvedVyberGrafickychObjektu(const Tqrv_Bounds3D &AMeze); // those that lie wholly inside
    void ZrusVyberGrafickychObjektu();
    void OdstranVybraneGrafickeObjekty();
    void UmistiVybraneGrafickeObjekty(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni = {});

    Tqrv_Bounds3D DejMezeGrafickychObjektu() const; // zeros for an empty drawing
    // Each coordinate of the nearest corners; 1e10 where there is none.
    Tqrv_Point3D NajdiNejblizsiSouradnice(const Tqrv_Point3D &ABod) const;

    TCADSourceType SourceType() const { return FSourceType; }
    const QString &SourceDXF_FileName() const { return FSourceDXF_FileName; }

    // --- View

    Tqrv_CAD_ViewDirection GetPohled() const { return FPaintInfo.Pohled; }
    void SetPohled(Tqrv_CAD_ViewDirection APohled);
    QString GetNazevPohledu() const { return FNazevPohledu[int(GetPohled())]; }
    void NastavNazevPohledu(Tqrv_CAD_ViewDirection APohled, const QString &ANazev);

    // The drawing's own surface and what is on it.
    const Tqrv_CAD_PaintInfo &PaintInfo() const { return FPaintInfo; }
    void SetVelikost(const QSize &AVelikost, int ADPI = 96);
    void SetMeritko(double AMeritko); // holds until the next automatic one
    void SetAutomatickeMeritko(bool AAutomaticky);
    void SetSirkaOkraje(int ASirka);
    void UchytitMeritko() { NastavAutomatickeMeritko(FPaintInfo); }

    // --- Drawing

    void PrekladScenyDoGrafickychObjektu(); // anew
    // The first element that could not be drawn, and why. The others are there all the same.
    const QString &ErrorElementName() const { return FErrorElementName; }
    const TPopisChyby &GetError() const { return FChyba; }
    void ProvedKompletniPreklad(); // what is due, up to the commands of the view
    // On the drawing's own surface or another one, with the size, resolution, view and colours of that.
    void NakresliPlochu(Tqrv_CAD_PaintInfo &PI);
    void NastavAutomatickeMeritko(Tqrv_CAD_PaintInfo &PI) const;

    // Write the whole drawing. False without objects or when the file cannot be written.
    bool VystupDoDXF(Tqrv_DXF_ExportFormat AParametry);
    bool ExportToIFC(Tqrv_IFC_ExportParameters AParams);

    // --- What lies where on the drawing's own surface, in pixels

    // The topmost command at a place, or else the nearest one less than AVneVzdalenost away; null for none.
    template<class T = Tqrv_vcl_CAD_GraphicsCommand>
    T *UrciElementSceny(int AX, int AY, int AVneVzdalenost = 0)
    {
        const auto Patri = [](Tqrv_vcl_CAD_GraphicsCommand *APrikaz) {
            return bool(dynamic_cast<T *>(APrikaz));
        };
        return static_cast<T *>(UrciPrikaz(AX, AY, AVneVzdalenost, Patri));
    }
    int UrciElementScenyID(int AX, int AY, int AVneVzdalenost = 0); // -1 for none
    int UrciVybratelnyElementID(int AX, int AY); // passes over captions and arrows, which have the ID 0

    // Identified points; with an ID below 0 of any element. Null for none.
    TPointD *NajdiPoint(int AID_Element, int AID_Point);
    TPointD *NajdiNejblizsiPoint(int AID_Element, int AX, int AY, int AMaxVzdalenost = -1);

    // Between pixels and the model. Depth is 0; so is all where a view has no such way.
    Tqrv_Point3D UrciSouradniceSceny(const Tqrv_Point2D &APixel);
    Tqrv_Point2D UrciSouradnicePlochy(const Tqrv_Point3D &ABod);

    // --- What the translation goes by

    const TKnihovnaElementu *KnihovnaElementu; // only looks
    Tqrv_CAD_GraphicsParams DefaultTranslateParameters;
    bool ResitViditelnost = true; // near things cover far ones
    int SortingMetod = -1;        // 2 by cover, see qrv_CAD_Order.h
    QString SortingPlan;

protected:
    virtual void Zmeneno() {} // something that shows
    virtual QString GetName() const { return "Nakres"; }

    Tqrv_CAD_PaintInfo FPaintInfo;

private:
    using TPodminka = bool (*)(Tqrv_vcl_CAD_GraphicsCommand *);
    Tqrv_vcl_CAD_GraphicsCommand *UrciPrikaz(int AX, int AY, int AVneVzdalenost, TPodminka APatri);

    void PrelozScenu(); // if it is due
    void PrelozPohled(Tqrv_CAD_PaintInfo &PI);
    void ProvedKompletniPreklad(Tqrv_CAD_PaintInfo &PI);
    void SeradVystupniPrikazy(Tqrv_CAD_Commands &APrikazy) const;
    std::vector<TPointD *> DejPointy(int AID_Element);
    void ScenaZmenena(); // has to be translated anew,
    void PohledZmenen(); // or only its view
    void NastavZdroj(TCADSourceType ASourceType, const QString &AFileName = {});
    // For changes of the present objects, which the next translation of the scene would undo.
    void ZmenObjekty(const std::function<void(Tqrv_CAD_GraphicsObject &)> &AZmena);
    void VyradNeplatneObjekty();
    void ZapisChybu(const QString &ANazev, const TPopisChyby &AChyba);

    TNakresVzhled FVzhled;
    Tqrv_CAD_ViewName FNazevPohledu;

    std::vector<std::unique_ptr<TElementSceny>> FElementySceny;
    Tqrv_CAD_Objects FGrafickeObjektyUzivatele;
    Tqrv_CAD_Objects FGrafickeObjekty;
    bool FPrelozenaModelovanaScena = true;
    TCADSourceType FSourceType = TCADSourceType::sourceNone;
    QString FSourceDXF_FileName;

    QString FErrorElementName;
    TPopisChyby FChyba;
    bool FZapsanaChybejiciKnihovna = false;
};
