#pragma once

#include "qrv_CAD_Commands.h"

// The output commands that carry texts. What they fill on the target is known once they are painted, and
// that is where the mouse hits them.

// A dimension: two extension lines, the dimension line with its arrowheads, and the text.
class TDimensionD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    TDimensionD(const Tqrv_Point2D &ABod1, const Tqrv_Point2D &ABod2, const QString &ATextKoty,
                const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;
    bool JeZavislyNaMeritku() const override { return true; }
    bool PatriXY(int AX, int AY) const override;

    Tqrv_Point2D Bod1; // the measured points
    Tqrv_Point2D Bod2;
    Tqrv_Point2D KotovaciCara;                // the dimension line runs past this point, at first Bod2,
    Tqrv_Point2D KotovaciCaraOdstup = {5, 5}; // moved by this; mm of paper
    Tqrv_CAD_DimensionStyle Styl;
    QString TextKoty;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;

private:
    struct TCara {
        Tqrv_Point2D Bod1; // on the side of the measured point of that number
        Tqrv_Point2D Bod2;

        bool JeVodorovna() const { return std::abs(Bod1.Y - Bod2.Y) < 1e-10; } // all others count as upright
        double DejDelku() const
        {
            return JeVodorovna() ? std::abs(Bod1.X - Bod2.X) : std::abs(Bod1.Y - Bod2.Y);
        }
    };
    struct TText {
        TFont Font;
        QPoint Bod;
        QPoint ProtejsiRoh;
        QPoint Odkaz1; // the line under a text beyond the ends
        QPoint Odkaz2;
        bool VejdeSe = true;
    };
    TCara DejKotovaciCaru(const Tqrv_CAD_PaintInfo &PI) const;
    TFont DejFontTextu(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara, int APozice) const;
    std::optional<TText> DejText(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara) const;
    std::optional<TText> DejText(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara, int APozice) const;
    void KresliCary(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara) const;
    void KresliSipky(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara) const;

    Tqrv_Point2D GBod1;
    Tqrv_Point2D GBod2;
    Tqrv_Point2D GKotovaciCara;
    Tqrv_Bounds2D GText; // as last painted
};

// Lines of text at a point, each on a background if there is one.
class TTextOutD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    TTextOutD(const Tqrv_Point2D &ABod, const Tqrv_Point2D &AOdstup, int AZarovnatX, int AZarovnatY,
              const QString &AText, const Tqrv_CAD_GraphicsParams &AParametry,
              const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;
    bool JeZavislyNaMeritku() const override { return true; }
    bool PatriXY(int AX, int AY) const override;

    Tqrv_Point2D Bod;
    Tqrv_Point2D Odstup;     // from the point, mm of paper
    int ZarovnatX;           // 0 begins there, 1 is centred, 2 ends there
    int ZarovnatY;           // 0 hangs below, 1 is centred, 2 stands above
    QString SText;           // lines end in CR
    double Velikost = -1;    // height of the letters, mm; -1 for that of the font
    double UhelNatoceni = 0; // 90 reads upwards, all others lie level
    std::optional<Tqrv_CAD_TextBackground> BackGround;

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;

private:
    struct TRadek {
        QString Text;
        QPoint Bod; // where it is written
        QRect Obdelnik;
    };
    TFont DejFont(const Tqrv_CAD_PaintInfo &PI) const;
    std::vector<TRadek> DejRadky(const Tqrv_CAD_PaintInfo &PI) const;
    bool JeSvisly() const { return UhelNatoceni == 90; }

    QPoint GBod;
    int GVelikost = -1;
    Tqrv_Bounds2D GText; // as last painted
};

// A line of text in the largest font that fits into a box.
class TTextToD : public Tqrv_vcl_CAD_GraphicsCommand {
public:
    struct TFontSizes {
        int Min = -1; // points; -1 for the usual ones, 2 and 64
        int Max = -1;
    };
    TTextToD(const Tqrv_Point2D &ARoh1, const Tqrv_Point2D &ARoh2, int AZarovnaniX, int AZarovnaniY,
             const TFontSizes &AFontSizes, const QString &AText, const Tqrv_CAD_GraphicsParams &AParametry,
             const Tqrv_StringList &AUzivatelskeParametry);

    void ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const override;

    Tqrv_Point2D Roh1; // top left
    Tqrv_Point2D Roh2;
    int ZarovnaniX; // as ZarovnatX above
    int ZarovnaniY;
    TFontSizes FontSizes;
    QString SText;
    double UhelNatoceni = 0; // 90, to the degree, reads upwards

protected:
    void Umisti(const Tqrv_CAD_PaintInfo &PI) override;
    void Kresli(const Tqrv_CAD_PaintInfo &PI) override;

private:
    QPoint GRoh1;
    QPoint GRoh2;
};
