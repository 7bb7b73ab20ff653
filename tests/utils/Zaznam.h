/*
 * Keeps a list of the texts and lines sent to an output, so that a test can ask what went to which
 * page. The constructor sets the borders and begins the print, so an object is ready for printing
 * at once. Texts arrive through FPrintTextPart and lines through PrintLine, both marked with the
 * current page.
 */
#pragma once

#include "OutputBMP.h"

// An output that paints nothing and remembers what it was to paint, and where.
class TZaznam : public TOutputBMP {
public:
    struct TPolozka {
        int Page;
        double X;
        double Y;
        QString Text; // "|" for a line
    };

    static constexpr double SmallestBorder = 4;

    TZaznam()
    {
        SetUnprintableBorders({SmallestBorder, SmallestBorder, SmallestBorder, SmallestBorder});
        SetBorders(10, 10, 10, 10); // the body is 190 x 277 mm
        BeginPrint("");
    }

    void PrintLine(double AX1, double AY1, double AX2, double AY2) override
    {
        TOutputBMP::PrintLine(AX1, AY1, AX2, AY2);
        // Just the starting point is kept; the end of the line is lost.
        Lines.push_back({Page(), AX1, AY1, "|"});
    }

    std::vector<TPolozka> Texts, Lines;

    QStringList TextsOfPage(int APage) const
    {
        QStringList Result;
        for (const TPolozka &Text : Texts)
            if (Text.Page == APage)
                Result += Text.Text;
        return Result;
    }
    const TPolozka &Find(const QString &AText) const
    {
        // Static, because a reference to it is returned. A missing text gives page 0 and an empty
        // Text. A found item lies in Texts, so its reference holds until the next text is
        // recorded.
        static const TPolozka None = {0, 0, 0, {}};
        const auto Found = std::find_if(Texts.begin(), Texts.end(),
                                        [&](const TPolozka &AItem) { return AItem.Text == AText; });
        return Found == Texts.end() ? None : *Found;
    }

protected:
    TCanvas *FOpenPage() override { return &FBlind; }
    void FPrintTextPart(double AX, double AY, const QString &AText) override
    {
        Texts.push_back({Page(), AX, AY, AText});
    }

private:
    TCanvas FBlind;
};
