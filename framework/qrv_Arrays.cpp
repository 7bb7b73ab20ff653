/*
 * Holds objects in a row or a table with positions counted from 1, and splits, joins, sorts and
 * streams plain vectors. Both containers store Tqrv_ArrayCell values, so dropping or replacing a
 * cell frees its object only if the cell owns it, and growing fills the new places through
 * NewCell. Negative sizes and bad insert positions go to Ensure. The table keeps each row exactly
 * FPocetSloupcu cells long, and its bounds checks rely on that.
 */
#include "qrv_Arrays.h"

#include "Ensure.h"

Tqrv_ArrayCell Tqrv_Array::NewCell() const
{
    // CellClass counts at the moment a place is made; setting it later leaves existing places as
    // they are.
    return CellClass ? Tqrv_ArrayCell(NewObject(CellClass, Owner)) : nullptr;
}

void Tqrv_Array1D::SetPocet(int APocet)
{
    Ensure(APocet >= 0, "An array cannot have a negative length");
    if (APocet < GetPocet())
        FArray.resize(APocet);
    // Cells can't be copied and each place needs its own object, so places are added one by one,
    // with 0 as their number.
    while (GetPocet() < APocet)
        FArray.push_back({NewCell()});
}

void Tqrv_Array1D::FSetPole(int I, Tqrv_ArrayCell ICell)
{
    if (IsInside(I))
        FArray[I - 1].Cell = std::move(ICell);
}

void Tqrv_Array1D::Vymaz(int I)
{
    if (IsInside(I))
        FArray.erase(FArray.begin() + I - 1);
}

void Tqrv_Array1D::Pridej(Tqrv_ArrayCell ICell, const TPlace &APlace)
{
    // With 3 items, -1 becomes position 4, which inserts at the end.
    const int Position = APlace.Position == -1 ? GetPocet() + 1 : APlace.Position;
    Ensure(Position >= 1 && Position <= GetPocet() + 1, "An object was added outside its array");
    FArray.insert(FArray.begin() + Position - 1, {std::move(ICell), APlace.CompareValue});
}

void Tqrv_Array1D::Zarad(Tqrv_ArrayCell ICell, const TOrder &AOrder)
{
    // Finds the first item that must stand behind the new one, which needs an array already sorted
    // in the same direction. Ascending 1, 3, 3, 5 with a new 3 stops at 5; with EqualByOrder off
    // it stops at the first 3. Without a match the item is appended.
    const auto Follows = [&](const TItem &AItem) {
        // Equal numbers are settled first, because the comparison below would count them as
        // following in descending order.
        if (AItem.CompareValue == AOrder.CompareValue)
            return !AOrder.EqualByOrder;
        return AOrder.Ascending == (AItem.CompareValue > AOrder.CompareValue);
    };
    const auto Place = std::find_if(FArray.begin(), FArray.end(), Follows);
    FArray.insert(Place, {std::move(ICell), AOrder.CompareValue});
}

void Tqrv_Array2D::Resize(TRow &ARow, int APocet) const
{
    if (APocet < int(ARow.size()))
        ARow.resize(APocet);
    while (int(ARow.size()) < APocet)
        ARow.push_back(NewCell());
}

void Tqrv_Array2D::SetPocetRadku(int APocet)
{
    Ensure(APocet >= 0, "A table cannot have a negative number of rows");
    const int Before = GetPocetRadku();
    FArray.resize(APocet);
    // Rows added by resize are empty and must get their cells before FGetPole may index them.
    for (int Row = Before; Row < APocet; ++Row)
        Resize(FArray[Row], FPocetSloupcu);
}

void Tqrv_Array2D::SetPocetSloupcu(int APocet)
{
    Ensure(APocet >= 0, "A table cannot have a negative number of columns");
    // Kept apart from the rows, so a width set while there are none still applies to rows added
    // later.
    FPocetSloupcu = APocet;
    for (TRow &Row : FArray)
        Resize(Row, APocet);
}

Tqrv_Persistent *Tqrv_Array2D::FGetPole(int I, int J) const
{
    return IsRow(I) && IsColumn(J) ? FArray[I - 1][J - 1].Get() : nullptr;
}

void Tqrv_Array2D::FSetPole(int I, int J, Tqrv_ArrayCell ICell)
{
    if (IsRow(I) && IsColumn(J))
        FArray[I - 1][J - 1] = std::move(ICell);
}

void Tqrv_Array2D::VymazRadek(int I)
{
    if (IsRow(I))
        FArray.erase(FArray.begin() + I - 1);
}

void Tqrv_Array2D::VymazSloupec(int J)
{
    if (!IsColumn(J))
        return;
    for (TRow &Row : FArray)
        Row.erase(Row.begin() + J - 1);
    // Must go down together with the rows, or IsColumn would admit a column that is gone.
    --FPocetSloupcu;
}

void Tqrv_Array2D::ExchangeRows(int IIndex1, int IIndex2)
{
    // Swaps the row vectors, so the objects stay where they are in memory.
    if (IsRow(IIndex1) && IsRow(IIndex2))
        FArray[IIndex1 - 1].swap(FArray[IIndex2 - 1]);
}

Tqrv_ArrayOfPoints_2D RoundPoints2D(const Tqrv_ArrayOfPoints2D &APoints)
{
    Tqrv_ArrayOfPoints_2D Result;
    Result.reserve(APoints.size());
    for (const Tqrv_Point2D &Point : APoints)
        Result.push_back(RoundToPoint(Point));
    return Result;
}

void SortIntegerArray(Tqrv_ArrayOfInteger &AArray, bool AAscending)
{
    if (AAscending)
        std::sort(AArray.begin(), AArray.end());
    else
        std::sort(AArray.begin(), AArray.end(), std::greater());
}

template<class T>
std::vector<T> SplitTextToArray(QString AText, const QString &ADelimiter, Tqrv_SplitOptions AOptions)
{
    std::vector<T> Items;
    while (!AText.isEmpty()) {
        const QString Item = TrimText(CutToken(AText, ADelimiter));
        // Numbers keep a place for each item, while texts drop empty ones unless KeepEmpty is set:
        // "1;;3" gives the reals 1, 0, 3 but the texts "1", "3".
        if constexpr (std::is_same_v<T, int>)
            Items.push_back(int(TextToInteger(Item)));
        else if constexpr (std::is_same_v<T, double>)
            Items.push_back(AOptions.ReadPrices || IsValidNumber(Item) ? TextToReal(Item) : 0);
        else if (AOptions.KeepEmpty || !Item.isEmpty())
            Items.push_back(Item);
    }
    return Items;
}

// The template's body is visible only here, so another item type needs its own line.
template Tqrv_ArrayOfString SplitTextToArray(QString, const QString &, Tqrv_SplitOptions);
template Tqrv_ArrayOfReal SplitTextToArray(QString, const QString &, Tqrv_SplitOptions);
template Tqrv_ArrayOfInteger SplitTextToArray(QString, const QString &, Tqrv_SplitOptions);

template<class T, class TToText>
static QString Join(const std::vector<T> &AArray, const QString &ADelimiter, TToText AToText)
{
    QString Result;
    for (size_t I = 0; I < AArray.size(); ++I)
        Result += (I ? ADelimiter : QString()) + AToText(AArray[I]);
    return Result;
}

QString JoinArrayToText(const Tqrv_ArrayOfString &AArray, const QString &ADelimiter)
{
    return Join(AArray, ADelimiter, [](const QString &AItem) { return AItem; });
}

QString JoinArrayToText(const Tqrv_ArrayOfInteger &AArray, const QString &ADelimiter,
                        const TNumberFormat &AFormat)
{
    return Join(AArray, ADelimiter, [&](int AItem) { return IntegerToText(AItem, AFormat); });
}

QString JoinArrayToText(const Tqrv_ArrayOfReal &AArray, const QString &ADelimiter, int ADecimals,
                        const TNumberFormat &AFormat)
{
    return Join(AArray, ADelimiter, [&](double AItem) { return RealToText(AItem, ADecimals, AFormat); });
}

Tqrv_ArrayOfInteger LoadIntegerArray(TReader &AReader)
{
    const int Count = AReader.ReadInteger();
    if (Count < 0)
        throw EStreamError("Array with a negative length");
    Tqrv_ArrayOfInteger Array;
    // Grows as items arrive, so a damaged count reserves no memory in advance.
    while (int(Array.size()) < Count)
        Array.push_back(AReader.ReadInteger());
    return Array;
}

void SaveIntegerArray(const Tqrv_ArrayOfInteger &AArray, TWriter &AWriter)
{
    // The count goes first, as LoadIntegerArray expects.
    AWriter.WriteInteger(qint64(AArray.size()));
    for (int Item : AArray)
        AWriter.WriteInteger(Item);
}
