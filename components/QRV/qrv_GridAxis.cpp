/*
 * Does the pixel arithmetic for one direction of a grid. Shown lays out the fixed lines and then
 * those from FFirst on; At and WholeCount read its result. FirstToShow counts backwards from a
 * line and so gives SetFirst and ScrollTo their limits. Changes of the line count or of the fixed
 * lines pass FFirst through Inside, which keeps it off the fixed lines.
 */
#include "qrv_GridAxis.h"

#include <algorithm>
#include <numeric>

int TGridMove::NewPlace(int AIndex) const
{
    if (AIndex == From)
        return To;
    const int Between = AIndex - (From != Outside && AIndex > From);
    return Between + (To != Outside && Between >= To);
}

TGridAxis::TGridAxis(int ACount, int AFixed, int ADefaultSize)
    : FSizes(ACount, ADefaultSize), FFixed(AFixed), FFirst(AFixed), FDefaultSize(ADefaultSize)
{
}

void TGridAxis::SetCount(int ACount)
{
    FSizes.resize(std::max(ACount, 1), FDefaultSize);
    FFirst = Inside(FFirst);
}

void TGridAxis::SetFixed(int AFixed)
{
    FFixed = std::max(AFixed, 0);
    FFirst = Inside(FFixed);
}

int TGridAxis::Inside(int AIndex) const
{
    return std::max(std::min(AIndex, Count() - 1), FFixed);
}

int TGridAxis::Next(int AIndex, int AStep) const
{
    for (int I = AIndex + AStep; I >= FFixed && I < Count(); I += AStep)
        if (FSizes[I] > 0)
            return I;
    return AIndex;
}

void TGridAxis::SetDefaultSize(int ASize)
{
    FDefaultSize = ASize;
    std::fill(FSizes.begin(), FSizes.end(), ASize);
}

void TGridAxis::SetSize(int AIndex, int ASize)
{
    if (Contains(AIndex))
        FSizes[AIndex] = std::max(ASize, -1);
}

int TGridAxis::TotalSize() const
{
    // A hidden line's size of -1 cancels its grid line, so it adds nothing.
    return std::accumulate(FSizes.begin(), FSizes.end(), Count() * GridLineWidth);
}

void TGridAxis::Move(TGridMove AMove)
{
    MoveItem(FSizes, AMove, FDefaultSize);
    // Taking out the last remaining line leaves the list empty; SetCount puts one back.
    SetCount(Count());
}

std::vector<TGridAxis::TShown> TGridAxis::Shown(int AExtent) const
{
    std::vector<TShown> Result;
    for (int I = 0, Start = 0; I < Count() && (!I || Start < AExtent); ++I) {
        // Jumps over what is scrolled away: with 1 fixed line and FFirst 5 the indexes are 0, 5,
        // 6.
        if (I == FFixed)
            I = std::max(I, FFirst);
        Result.push_back({I, Start, FSizes[I]});
        Start = Result.back().End();
    }
    return Result;
}

int TGridAxis::At(int APixel, int AToBorder) const
{
    for (const TShown &Line : Shown(APixel + 1))
        if (APixel >= Line.Start && APixel < Line.End())
            return APixel - Line.Start < AToBorder || Line.End() - APixel < AToBorder ? -1 : Line.Index;
    return -1;
}

int TGridAxis::FirstToShow(int AIndex, int AExtent) const
{
    int Room = AExtent + GridLineWidth; // the last grid line may be cut off
    for (int I = 0; I < std::min(FFixed, Count()); ++I)
        Room -= FSizes[I] + GridLineWidth;
    int First = AIndex;
    for (int I = AIndex; I >= FFixed; --I) {
        Room -= FSizes[I] + GridLineWidth;
        if (Room < 0)
            break;
        First = I;
    }
    return First;
}

int TGridAxis::LastFirst(int AExtent) const
{
    return std::max(FirstToShow(Count() - 1, AExtent), FFixed);
}

int TGridAxis::WholeCount(int AExtent) const
{
    int Result = 0;
    for (const TShown &Line : Shown(AExtent))
        Result += Line.Index >= FFixed && Line.Start + Line.Size <= AExtent;
    return std::max(Result, 1);
}

bool TGridAxis::SetFirst(int AFirst, int AExtent)
{
    const int Old = FFirst;
    FFirst = std::clamp(AFirst, FFixed, LastFirst(AExtent));
    return FFirst != Old;
}

bool TGridAxis::ScrollTo(int AIndex, int AExtent)
{
    if (!Contains(AIndex) || AIndex < FFixed)
        return false;
    const int Old = FFirst;
    FFirst = std::clamp(FFirst, FirstToShow(AIndex, AExtent), AIndex);
    return FFirst != Old;
}
