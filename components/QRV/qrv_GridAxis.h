#pragma once

#include <utility>
#include <vector>

// A column or row that goes from one place to another. From Outside it is new, and to Outside it is removed.
struct TGridMove {
    static constexpr int Outside = -1;
    int From;
    int To;

    int NewPlace(int AIndex) const; // of any column or row
};

// In a list with an item for each column or row.
template<class TItems>
void MoveItem(TItems &AItems, TGridMove AMove, typename TItems::value_type ANewItem = {})
{
    auto Item = std::move(ANewItem);
    if (AMove.From != TGridMove::Outside) {
        Item = std::move(AItems[AMove.From]);
        AItems.erase(AItems.begin() + AMove.From);
    }
    if (AMove.To != TGridMove::Outside)
        AItems.insert(AItems.begin() + AMove.To, std::move(Item));
}

// The columns of a grid, or its rows. The fixed ones come first and always show; behind them shows First, to
// which the grid is scrolled. Sizes are pixels without the grid line; a line of size -1 takes no room at all.
class TGridAxis {
public:
    static constexpr int GridLineWidth = 1;

    TGridAxis(int ACount, int AFixed, int ADefaultSize);

    int Count() const { return int(FSizes.size()); }
    void SetCount(int ACount);
    int Fixed() const { return FFixed; }
    void SetFixed(int AFixed);
    bool Contains(int AIndex) const { return AIndex >= 0 && AIndex < Count(); }
    int Inside(int AIndex) const;          // the nearest line that is not fixed
    int Next(int AIndex, int AStep) const; // the next one that is not hidden, or AIndex at the end

    int DefaultSize() const { return FDefaultSize; }
    void SetDefaultSize(int ASize); // all lines take it
    int Size(int AIndex) const { return Contains(AIndex) ? FSizes[AIndex] : 0; }
    void SetSize(int AIndex, int ASize);
    int TotalSize() const; // with the grid lines
    void Move(TGridMove AMove);

    // What shows in a window of that many pixels; the last one may be cut off.
    struct TShown {
        int Index;
        int Start;
        int Size;
        int End() const { return Start + Size + GridLineWidth; }
    };
    std::vector<TShown> Shown(int AExtent) const;
    // -1 behind the last line, and within AToBorder pixels of a border.
    int At(int APixel, int AToBorder = 0) const;

    int First() const { return FFirst; }
    int LastFirst(int AExtent) const;       // where scrolling ends
    int WholeCount(int AExtent) const;      // how many scrolled ones show whole, at least 1
    bool SetFirst(int AFirst, int AExtent); // these return whether the grid was scrolled
    bool ScrollTo(int AIndex, int AExtent); // as little as needed to show it whole

private:
    int FirstToShow(int AIndex, int AExtent) const;

    std::vector<int> FSizes;
    int FFixed;
    int FFirst;
    int FDefaultSize;
};
