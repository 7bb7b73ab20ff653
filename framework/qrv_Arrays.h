#pragma once

#include "qrv_Persistent.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_Types.h"

#include <algorithm>

// Arrays of stored objects, and what the framework adds to the vectors of qrv_Types.h.

// One place of such an array: it owns an object that comes as a unique_ptr and only looks at one that comes
// as a plain pointer.
class Tqrv_ArrayCell {
public:
    Tqrv_ArrayCell(Tqrv_Persistent *AObject = nullptr) : FObject(AObject) {}
    template<class T>
    Tqrv_ArrayCell(std::unique_ptr<T> AObject) : FOwned(std::move(AObject)), FObject(FOwned.get())
    {
    }

    Tqrv_Persistent *Get() const { return FObject; }

private:
    std::unique_ptr<Tqrv_Persistent> FOwned;
    Tqrv_Persistent *FObject;
};

// What both arrays share: how they fill new places.
class Tqrv_Array : public Tqrv_Persistent {
public:
    // New places get an object of this class, with the owner of the array as its owner. Without a class they
    // stay empty.
    Tqrv_PersistentClass CellClass = nullptr;

protected:
    Tqrv_ArrayCell NewCell() const;
};

// A row of objects, each with a number to sort by. Positions count from 1.
class Tqrv_Array1D : public Tqrv_Array {
public:
    int GetPocet() const { return int(FArray.size()); }
    void SetPocet(int APocet);

    // Outside the array these give null and do nothing. An owned object that leaves its place is freed.
    Tqrv_Persistent *FGetPole(int I) const { return IsInside(I) ? FArray[I - 1].Cell.Get() : nullptr; }
    void FSetPole(int I, Tqrv_ArrayCell ICell); // the number stays
    void Vymaz(int I);

    struct TPlace {
        int Position = -1; // up to Pocet + 1; -1 appends
        double CompareValue = 0;
    };
    void Pridej(Tqrv_ArrayCell ICell, const TPlace &APlace);

    struct TOrder {
        double CompareValue = 0;
        bool Ascending = true;
        bool EqualByOrder = true; // after those with the same number, not before them
    };
    void Zarad(Tqrv_ArrayCell ICell, const TOrder &AOrder);

private:
    struct TItem {
        Tqrv_ArrayCell Cell;
        double CompareValue = 0;
    };
    bool IsInside(int I) const { return I >= 1 && I <= GetPocet(); }

    std::vector<TItem> FArray;
};

// A table of objects. Rows and columns count from 1.
class Tqrv_Array2D : public Tqrv_Array {
public:
    int GetPocetRadku() const { return int(FArray.size()); }
    int GetPocetSloupcu() const { return FPocetSloupcu; }
    void SetPocetRadku(int APocet);
    void SetPocetSloupcu(int APocet);

    // Outside the table these give null and do nothing. An owned object that leaves its place is freed.
    Tqrv_Persistent *FGetPole(int I, int J) const;
    void FSetPole(int I, int J, Tqrv_ArrayCell ICell);
    void VymazRadek(int I);
    void VymazSloupec(int J);
    void ExchangeRows(int IIndex1, int IIndex2);

private:
    using TRow = std::vector<Tqrv_ArrayCell>;
    bool IsRow(int I) const { return I >= 1 && I <= GetPocetRadku(); }
    bool IsColumn(int J) const { return J >= 1 && J <= FPocetSloupcu; }
    void Resize(TRow &ARow, int APocet) const;

    std::vector<TRow> FArray;
    int FPocetSloupcu = 0;
};

// --- Vectors. Indexes begin at 0.

Tqrv_ArrayOfPoints_2D RoundPoints2D(const Tqrv_ArrayOfPoints2D &APoints);

// The item, or the default outside the array. Index -255 is the last item.
template<class T>
T ArrayItemOrDefault(const std::vector<T> &AArray, int AIndex, const std::type_identity_t<T> &ADefault)
{
    const int Index = AIndex == -255 ? int(AArray.size()) - 1 : AIndex;
    return Index >= 0 && Index < int(AArray.size()) ? AArray[Index] : ADefault;
}

// Where an item goes: Tqrv_InsertAt{2} is an index, and a sorted place lies behind equal items.
enum class Tqrv_InsertAt : int { End = -1, Ascending = -2, Descending = -3 };

// Does nothing for an index outside the array; only an array of reals is filled up to it with zeros.
template<class T>
void ArrayInsertItem(std::vector<T> &AArray, std::type_identity_t<T> AItem, Tqrv_InsertAt APlace)
{
    int Index = APlace == Tqrv_InsertAt::End ? int(AArray.size()) : int(APlace);
    if constexpr (std::is_same_v<T, int> || std::is_same_v<T, double>) {
        const auto BehindLast = [&](auto AStaysBefore) {
            return int(AArray.rend() - std::find_if(AArray.rbegin(), AArray.rend(), AStaysBefore));
        };
        if (APlace == Tqrv_InsertAt::Ascending)
            Index = BehindLast([&](T AOther) { return AOther <= AItem; });
        else if (APlace == Tqrv_InsertAt::Descending)
            Index = BehindLast([&](T AOther) { return AOther >= AItem; });
    }
    if (std::is_same_v<T, double> && Index > int(AArray.size()))
        AArray.resize(Index);
    if (Index >= 0 && Index <= int(AArray.size()))
        AArray.insert(AArray.begin() + Index, std::move(AItem));
}

template<class T>
void ArrayDeleteItem(std::vector<T> &AArray, int AIndex) // nothing outside the array
{
    if (AIndex >= 0 && AIndex < int(AArray.size()))
        AArray.erase(AArray.begin() + AIndex);
}

struct Tqrv_IndexOfOptions {
    int Base = 0; // the index of the first item
};
template<class T>
int ArrayIndexOf(const std::vector<T> &AArray, const std::type_identity_t<T> &AItem,
                 const Tqrv_IndexOfOptions &AOptions = {}) // -1 when absent
{
    const auto Found = std::find(AArray.begin(), AArray.end(), AItem);
    return Found == AArray.end() ? -1 : int(Found - AArray.begin()) + AOptions.Base;
}

template<class T>
bool ArrayContains(const std::vector<T> &AArray, const std::type_identity_t<T> &AItem)
{
    return std::find(AArray.begin(), AArray.end(), AItem) != AArray.end();
}

void SortIntegerArray(Tqrv_ArrayOfInteger &AArray, bool AAscending = true);

struct Tqrv_SplitOptions {
    bool KeepEmpty = false;  // texts: empty items too
    bool ReadPrices = false; // reals: "12,--" is 12, otherwise 0 as every item that is no number
};
// The items of a delimited text, as texts (trimmed), reals or integers: SplitTextToArray<int>(Text, ";").
template<class T>
std::vector<T> SplitTextToArray(QString AText, const QString &ADelimiter, Tqrv_SplitOptions AOptions = {});

QString JoinArrayToText(const Tqrv_ArrayOfString &AArray, const QString &ADelimiter);
QString JoinArrayToText(const Tqrv_ArrayOfInteger &AArray, const QString &ADelimiter,
                        const TNumberFormat &AFormat = {});
QString JoinArrayToText(const Tqrv_ArrayOfReal &AArray, const QString &ADelimiter, int ADecimals,
                        const TNumberFormat &AFormat = {});

// For the fields of a block: like the stream's own operations these throw when it fails.
Tqrv_ArrayOfInteger LoadIntegerArray(TReader &AReader);
void SaveIntegerArray(const Tqrv_ArrayOfInteger &AArray, TWriter &AWriter);
