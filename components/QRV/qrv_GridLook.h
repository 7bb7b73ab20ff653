#pragma once

#include <compare>
#include <functional>
#include <map>
#include <QWidget>

struct TGridCell {
    int Col;
    int Row;

    auto operator<=>(const TGridCell &) const = default;
};

// What counts for the whole grid.
template<class T>
class TGridValue {
public:
    TGridValue(QWidget *AViewport, T AValue) : FViewport(AViewport), FValue(AValue) {}
    operator T() const { return FValue; }
    void operator=(T AValue)
    {
        FValue = AValue;
        FViewport->update();
    }

private:
    QWidget *FViewport;
    T FValue;
};

// One kind of look, such as a colour, of those columns, rows or cells of a grid that have one.
template<class TPlace, class T>
class TGridLook {
public:
    explicit TGridLook(QWidget *AViewport) : FViewport(AViewport) {}

    const T *Find(TPlace APlace) const // null when it has none
    {
        const auto Found = FValues.find(APlace);
        return Found == FValues.end() ? nullptr : &Found->second;
    }
    void Set(TPlace APlace, T AValue)
    {
        FValues.insert_or_assign(APlace, std::move(AValue));
        FViewport->update();
    }
    void Reset(TPlace APlace)
    {
        FValues.erase(APlace);
        FViewport->update();
    }
    void Clear()
    {
        FValues.clear();
        FViewport->update();
    }

    const std::map<TPlace, T> &Values() const { return FValues; } // by column, then by row

    // Gives each value the place that AMove makes of its old one; false drops it.
    void Move(const std::function<bool(TPlace &APlace)> &AMove)
    {
        std::map<TPlace, T> Moved;
        for (auto &[Place, Value] : FValues)
            if (TPlace NewPlace = Place; AMove(NewPlace))
                Moved.emplace(NewPlace, std::move(Value));
        FValues = std::move(Moved);
    }

private:
    QWidget *FViewport;
    std::map<TPlace, T> FValues;
};

template<class T>
using TCellLook = TGridLook<TGridCell, T>;
template<class T>
using TLineLook = TGridLook<int, T>;
