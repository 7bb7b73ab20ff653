#pragma once

#include "OutputFile.h"

#include <variant>

// Pages that were set in millimetres as one flow for a word processor: paragraphs, tables and pictures below
// each other, in sections of the same paper. Lengths are twips, of which a point has 20. Every line has an
// exact height, so a page breaks where the report has broken it, whatever fonts the reader has.

int MmToTwips(double AMM);
int ToHalfPoints(double AFontSize); // never larger, for a text that is too long would miss the next tab stop

struct TFlowText {
    int Tab = 0; // stop at which it stands; 0 goes on behind the text before it
    TTextAlign TabAlign = TTextAlign::Left;
    std::vector<TFormattedRun> Runs;
};

struct TFlowPicture {
    int X; // from the left border
    int Y; // from the top of its paragraph, with which it moves
    int Width;
    int Height;
    QByteArray PNG;
};

struct TFlowParagraph {
    int LineHeight = 20;
    bool IsNewPage = false;
    bool KeepWithNext = false;
    std::optional<TRecordedLine> Line = {}; // across the page, at its top
    TTextAlign Align = TTextAlign::Left;
    int FirstIndent = 0; // from the left border
    int LeftIndent = 0;
    int RightIndent = 0;
    std::vector<TFlowText> Texts = {};
    std::vector<TFlowPicture> Pictures = {};
};

struct TFlowCell {
    int Column;  // in the table
    int Columns; // that it takes
    int Left;    // from the left border
    int Right;
    int BottomMargin;         // below the texts
    bool BeginsMerge = false; // the cells below belong to it,
    bool IsMerged = false;    // or it to that above
    const Tqrv_TableCell *Cell;
    std::vector<TFlowParagraph> Paragraphs; // at least one
};

struct TFlowRow {
    int Height;      // grows with a text that the reader makes longer
    bool BeginsPage; // the first of its page, but for repeated ones
    bool IsHeader;   // repeated on every page
    bool MaySplit;   // taller than a page
    std::vector<TFlowCell> Cells;
};

struct TFlowTable {
    std::shared_ptr<const Tqrv_Table> Table;
    int Left = 0;
    int TextMargin = 0; // between the left border of a cell and its text
    std::vector<TFlowRow> Rows = {};
};

using TFlow = std::vector<std::variant<TFlowParagraph, TFlowTable>>;

struct TFlowSection {
    bool IsLandscape = false;
    int Width = 0;
    int Height = 0;
    int Left = 0; // borders of the body
    int Right = 0;
    int Top = 0;
    int Bottom = 0;
    int HeaderTop = 0; // from the paper's edge
    int FooterBottom = 0;
    TFlow Header = {};
    TFlow Body = {}; // ends in a paragraph
    TFlow Footer = {};
};

// ARoom is left at the end of each page for what the format adds to it.
std::vector<TFlowSection> MakeFlow(const std::vector<TRecordedPage> &APages, int ARoom = 0);

// A piece of a text that is a page field, or none.
struct TFlowPiece {
    QString Text; // of a field the number that it shows at first
    QChar Field;
};
std::vector<TFlowPiece> SplitPageFields(const QString &AText);
QString TextWithoutFields(const QString &AText); // with the numbers in their place

// The texts of a page gathered in lines, from left to right.
struct TTextLine {
    double Top;      // no line begins above that before it
    double Baseline; // of its tallest text
    double Height;
    std::vector<const TRecordedText *> Texts;
};
std::vector<TTextLine> GatherLines(const std::vector<TRecordedText> &ATexts);
