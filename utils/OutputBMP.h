#pragma once

#include "Output.h"

// Paints pages on a canvas of 1200 dots per inch, the same for screen, paper and PDF. A target only brings
// the canvas of each page. Without one, as here, nothing is painted, and the pages are counted:
//
//     TOutputBMP Pocitani;
//     TiskProc(Pocitani);
//     Output.SetPageCounts(Pocitani.PageCounts());
class TOutputBMP : public TOutput {
public:
    using TOutput::TOutput;

    using TOutput::PrintImage;
    using TOutput::PrintTable;
    void PrintTextRotate90(double AX, double AY, const QString &AText, TTextAlign AAlignX = TTextAlign::Left,
                           TTextAlignY AAlignY = TTextAlignY::Top) override;
    void PrintLine(double AX1, double AY1, double AX2, double AY2) override;
    void PrintRectangleColor(double AX1, double AY1, double AX2, double AY2, TColor AColorLine,
                             TColor AColorBack) override;
    void PrintRoundRectangle(double AX1, double AY1, double AX2, double AY2, double AR) override;
    void PrintPolygon(const Tqrv_ArrayOfPoints2D &APoints) override;
    void PrintEllipse(double AX, double AY, double ARX, double ARY) override;
    void PrintTable(double AX, double AY, Tqrv_Table &ATable, const TTableFlow &AFlow = {}) override;
    Tqrv_RectFloat PrintImage(const TPicture &APicture, const TImagePlace &APlace) override;
    void PrintGraf(double AX1, double AY1, double AX2, double AY2, const TGraf &AGraf) override;
    bool NeedsDrawing() override { return FPrepareCanvas() != nullptr; }
    void PrintImage(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, bool ABackground = false) override;
    void SetPaintInfo(Tqrv_CAD_PaintInfo &PI, const Tqrv_RectFloat &ARect,
                      double AMarginWidth) const override;

protected:
    // A page that is to be output begins, upright or in landscape. Returns its canvas, which the target keeps
    // until FClosePage.
    virtual TCanvas *FOpenPage() { return nullptr; }
    virtual void FClosePage() {} // the page is complete

    void FDoAddNewPage() override;
    void FFinishPage() override;
    void FPrintTextPart(double AX, double AY, const QString &AText) override;

    // From millimetres of the band that is printed to dots of the page.
    int PrevedNaPixelyX(double AX) const;
    int PrevedNaPixelyY(double AY) const;
    QPoint FToDots(double AX, double AY) const { return {PrevedNaPixelyX(AX), PrevedNaPixelyY(AY)}; }
    QRect FToDots(const Tqrv_RectFloat &ARect) const;

    TCanvas *FPageCanvas = nullptr; // of the page; null when it is not output

private:
    friend class TTiskTabulky;

    TCanvas *FPrepareCanvas(); // with the output's font, pen and brush; null when nothing is to be painted
};
