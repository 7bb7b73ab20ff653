#pragma once

#include "OutputBMP.h"

// What a report has written on a page. Places and sizes are millimetres of the band.

struct TRecordedParagraph {
    TParagraph Edges;
    QString Text; // as it was before it was wrapped, without format codes
};

struct TRecordedText {
    double X;
    double Y;
    QSizeF Size;
    std::vector<TFormattedRun> Runs;
    TTextAlign Align = TTextAlign::Left;                      // the edge that the report has set
    std::shared_ptr<const TRecordedParagraph> Paragraph = {}; // the same for all its lines
    bool IsTurned = false;                                    // reads upwards from Y + Size.width()
};

struct TRecordedPicture {
    Tqrv_RectFloat Place;
    QByteArray PNG; // shared by equal ones
};

struct TRecordedTable {
    double X;
    int EndPage; // index of the page on which it ends
    std::shared_ptr<const Tqrv_Table> Table;
};

struct TRecordedLine {
    double Y;
    double Width;
    TColor Color;
};

struct TRecordedBand {
    std::vector<TRecordedText> Texts;
    std::vector<TRecordedPicture> Pictures;
    std::vector<TRecordedTable> Tables;
    std::vector<TRecordedLine> SeparatingLines; // across the page
};

struct TPageSize {
    bool operator==(const TPageSize &) const = default;

    TPrinterOrientation Orientation = poPortrait;
    double Width = 0;
    double Height = 0;
    QMarginsF Borders;
    double HeaderHeight = 0;
    double FooterHeight = 0;
    double BodyHeight() const
    {
        return Height - Borders.top() - Borders.bottom() - HeaderHeight - FooterHeight;
    }
};

struct TRecordedPage {
    TPageSize Size = {};
    bool IsContinuous = false; // what stood before did not fit
    TRecordedBand Header = {};
    TRecordedBand Body = {};
    TRecordedBand Footer = {};
};

// Page fields in recorded texts: a mark, the number that was measured and the end. The marks take no room.
struct TPageField {
    static constexpr QChar Page = u'\x2061', Count = u'\x2062', End = u'\x2063';
};

// Base of the files that a word processor or an editor opens, one for each document. It paints nothing but
// charts and drawings, and keeps what is written, page by page, until the document is complete. The file
// holds all pages.
class TOutputFile : public TOutputBMP {
public:
    using TOutputBMP::TOutputBMP;

    bool BeginPrint(const QString &ATitle) override;
    bool EndPrint() override;
    bool SaveToFile(const QString &AFileName) override;
    QString CorrectPageText(const QString &AText) const override; // numbers become page fields

    using TOutputBMP::PrintImage;
    using TOutputBMP::PrintTable;
    void PrintTextRotate90(double AX, double AY, const QString &AText, TTextAlign AAlignX = TTextAlign::Left,
                           TTextAlignY AAlignY = TTextAlignY::Top) override;
    void PrintLineSeparating(double AStepY) override;
    void PrintTable(double AX, double AY, Tqrv_Table &ATable, const TTableFlow &AFlow = {}) override;
    Tqrv_RectFloat PrintImage(const TPicture &APicture, const TImagePlace &APlace) override;
    void PrintGraf(double AX1, double AY1, double AX2, double AY2, const TGraf &AGraf) override;
    bool NeedsDrawing() override { return TOutput::NeedsDrawing(); }
    void PrintImage(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, bool ABackground = false) override;

protected:
    // The content of the file. It may throw when it cannot be made.
    virtual QByteArray FMakeFile(const std::vector<TRecordedPage> &APages) const = 0;

    void FDoAddNewPage() override;
    void FFinishPage() override;
    bool FPrintParagraph(const QString &AText, const TParagraph &AParagraph) override;
    void FPrintRuns(double AX, double AY, const std::vector<TFormattedRun> &ARuns,
                    TTextAlign AJustifyX = TTextAlign::Left) override;

    QString FTitle;

private:
    TRecordedBand &FBand();
    void FRecordPicture(const Tqrv_RectFloat &APlace, const QImage &ABitmap);
    void FPaintPicture(const Tqrv_RectFloat &APlace, const std::function<void()> &APaint);

    std::vector<TRecordedPage> FPages;
    std::shared_ptr<const TRecordedParagraph> FParagraph; // that is being printed
    std::map<std::tuple<qint64, int, int>, QByteArray> FPNGs;
};
