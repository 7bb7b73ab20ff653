#pragma once

#include <algorithm>
#include <QString>
#include <vector>

// How a table keeps its texts. A price list is asked at random, and nearly all the time goes into waiting for
// memory. What is read together lies close together here: a search takes half the time that it takes with
// QString and QHash, and the table two thirds of the memory.

// The values of one field. Places count from 0.
class Tqrv_DataColumn {
public:
    Tqrv_DataColumn() = default;
    explicit Tqrv_DataColumn(std::size_t ACount) : FPlaces(ACount) {}

    QStringView operator[](int AIndex) const // until the next change
    {
        return QStringView(FTexts).mid(FPlaces[AIndex].First, FPlaces[AIndex].Length);
    }
    void Add(const QString &AText)
    {
        FPlaces.push_back({});
        Set(int(FPlaces.size()) - 1, AText);
    }
    void Set(int AIndex, const QString &AText)
    {
        TPlace &Place = FPlaces[AIndex];
        FUsed += AText.size() - Place.Length;
        if (AText.size() > Place.Length) {
            Place.First = FTexts.size();
            FTexts.resize(FTexts.size() + AText.size());
        }
        Place.Length = int(AText.size());
        std::copy(AText.utf16(), AText.utf16() + AText.size(), FTexts.begin() + Place.First);
        if (FTexts.size() > 2 * FUsed + 1000)
            RemoveGaps();
    }
    void Delete(int AIndex)
    {
        FUsed -= FPlaces[AIndex].Length;
        FPlaces.erase(FPlaces.begin() + AIndex);
    }
    void Exchange(int AIndex1, int AIndex2) { std::swap(FPlaces[AIndex1], FPlaces[AIndex2]); }

private:
    struct TPlace {
        unsigned First = 0;
        int Length = 0;
    };

    void RemoveGaps()
    {
        std::u16string Texts;
        Texts.reserve(FUsed);
        for (TPlace &Place : FPlaces) {
            const unsigned First = unsigned(Texts.size());
            Texts.append(FTexts, Place.First, Place.Length);
            Place.First = First;
        }
        FTexts = std::move(Texts);
    }

    std::vector<TPlace> FPlaces;
    std::u16string FTexts;
    std::size_t FUsed = 0; // of FTexts
};

// Where to begin looking for a key. For each value of a field, known by its hash, no record before the number
// kept here holds it. So a value that goes needs no attention, and one that comes only its record's number.
class Tqrv_DataKeys {
public:
    // Null when no record holds the value. The caller may raise the number.
    int *FindFirst(std::size_t AHash)
    {
        TPlace &Place = FindPlace(AHash);
        return Place.First ? &Place.First : nullptr;
    }
    void Add(std::size_t AHash, int ARecordNumber)
    {
        if (2 * FCount >= FPlaces.size())
            Grow();
        TPlace &Place = FindPlace(AHash);
        FCount += !Place.First;
        Place = {AHash, Place.First ? std::min(Place.First, ARecordNumber) : ARecordNumber};
    }
    void RecordsMovedUp(int ARecordNumber) // those behind it, by one
    {
        for (TPlace &Place : FPlaces)
            Place.First -= Place.First > ARecordNumber;
    }

private:
    struct TPlace {
        std::size_t Hash = 0;
        int First = 0; // 0 where it is free
    };

    TPlace &FindPlace(std::size_t AHash) // or the free place for it
    {
        const std::size_t Mask = FPlaces.size() - 1;
        std::size_t I = AHash & Mask;
        while (FPlaces[I].First && FPlaces[I].Hash != AHash)
            I = (I + 1) & Mask;
        return FPlaces[I];
    }
    void Grow()
    {
        const std::vector<TPlace> Old = std::exchange(FPlaces, std::vector<TPlace>(2 * FPlaces.size()));
        for (const TPlace &Place : Old)
            if (Place.First)
                FindPlace(Place.Hash) = Place;
    }

    std::vector<TPlace> FPlaces = std::vector<TPlace>(64); // always a power of 2
    std::size_t FCount = 0;
};
