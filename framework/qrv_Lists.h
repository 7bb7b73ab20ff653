#pragma once

#include "qrv_Persistent.h"

#include <functional>
#include <iterator>
#include <QStringList>
#include <vector>

class Iqrv_Progress;
class THistoryListItem;
class Tqrv_IniFile;
class TWorkbookSheet;

// Lists of stored objects. Indexes begin at 0, and the class tells who owns:
//
//                                   looks only          owns
//   objects                         Tqrv_List           TListObjects
//   lines, each with an object      Tqrv_StringList     Tqrv_StringListObjects
//   lines, each with a text                             TStringListPChar
//
// A place may be empty. Loops leave the empty places out, and every access can ask for a class:
//
//   for (TKomora *Komora : SeznamKomor.Items<TKomora>())
//       Komora->SpoctiPracovniBod();
//   TKomora *Prvni = SeznamKomor.GetObjectAt<TKomora>(0); // null outside the list or for another class
//
// A function that only reads takes what both owners share, a const Tqrv_ListBase & or
// const Tqrv_StringListBase &, and one that only needs the lines a QStringList.

// The objects of a class in a list. The list may change during the loop; removing an entry that was passed
// leaves out the next one.
template<class T>
class Tqrv_ObjectsOfClass {
public:
    explicit Tqrv_ObjectsOfClass(const std::vector<Tqrv_Persistent *> &AItems) : FItems(&AItems) {}

    class TIterator {
    public:
        explicit TIterator(const std::vector<Tqrv_Persistent *> *AItems) : FItems(AItems) { ++*this; }
        T *operator*() const { return FObject; }
        bool operator==(std::default_sentinel_t) const { return !FObject; }
        TIterator &operator++()
        {
            for (FObject = nullptr; !FObject && FNext < FItems->size(); ++FNext)
                FObject = dynamic_cast<T *>((*FItems)[FNext]);
            return *this;
        }

    private:
        const std::vector<Tqrv_Persistent *> *FItems;
        std::size_t FNext = 0;
        T *FObject = nullptr;
    };
    TIterator begin() const { return TIterator(FItems); }
    std::default_sentinel_t end() const { return {}; }

private:
    const std::vector<Tqrv_Persistent *> *FItems;
};

// -1 puts the first object before the second.
using TListObjectsCompareFunc = std::function<int(const Tqrv_Persistent *, const Tqrv_Persistent *)>;

// Reads an entry whose class is not registered; the entry is then left out. False fails the load.
using Tqrv_ListNoGetClassProc = std::function<bool(TReader &AReader, const QString &AClassName)>;

// How a list is read. With a Class, its entries were stored without class names.
struct TListLoadOptions {
    Tqrv_Persistent *Owner = nullptr; // of the objects read
    Tqrv_PersistentClass Class = nullptr;
    Tqrv_ListNoGetClassProc OnUnknownClass = nullptr;
    const bool *Stop = nullptr; // True ends the load after the entry being read, and fails it
    std::function<void(THistoryListItem &AItem)> OnHistoryItem = nullptr; // THistoryList: after each item
};

struct TListSaveOptions {
    bool ClassNames = true;
    int HistoryCount = -1; // THistoryList: stored states per item, -1 for all
};

// What both lists of objects share: reading and ordering.
class Tqrv_ListBase {
public:
    virtual ~Tqrv_ListBase();

    int Count() const { return int(FItems.size()); }
    Tqrv_Persistent *GetObjectAt(int AIndex) const { return IsIndex(AIndex) ? FItems[AIndex] : nullptr; }
    template<class T>
    T *GetObjectAt(int AIndex) const
    {
        return dynamic_cast<T *>(GetObjectAt(AIndex));
    }
    template<class T>
    Tqrv_ObjectsOfClass<T> Items() const
    {
        return Tqrv_ObjectsOfClass<T>(FItems);
    }
    auto begin() const { return Items<Tqrv_Persistent>().begin(); }
    auto end() const { return std::default_sentinel; }
    int IndexOf(const Tqrv_Persistent *AItem) const; // -1 when absent

    void Exchange(int AIndex1, int AIndex2);
    void Move(int AFrom, int ATo);

    void SortBy(const TListObjectsCompareFunc &ACompare); // stable

    virtual void Clear(); // an owning list frees its objects

    // These accept null.
    static void _Clear(Tqrv_ListBase *AList);
    static QString _CountToStr(const Tqrv_ListBase *AList);

    Iqrv_Progress *ProcessBar = nullptr; // advances by 1 per entry saved

protected:
    enum TOwnership { LooksOnly, Owns };
    explicit Tqrv_ListBase(TOwnership AOwnership) : FOwnership(AOwnership) {}
    Tqrv_ListBase(const Tqrv_ListBase &) = default;
    Tqrv_ListBase(Tqrv_ListBase &&) = default;
    Tqrv_ListBase &operator=(const Tqrv_ListBase &) = default;
    Tqrv_ListBase &operator=(Tqrv_ListBase &&AOther);

    bool IsIndex(int AIndex) const { return AIndex >= 0 && AIndex < Count(); }
    void DeleteItems(int AFrom, int ATo); // ATo is the first that stays
    void ReplaceItem(int AIndex, Tqrv_Persistent *AItem);

    // The stored form of every list: list begin, the entries, list end. False when anything threw.
    bool LoadEntries(TReader &AReader, const TListLoadOptions &AOptions,
                     const std::function<void()> &AReadEntry);
    bool SaveEntries(TWriter &AWriter, const std::function<void(int AIndex)> &AWriteEntry) const;

    std::vector<Tqrv_Persistent *> FItems;

private:
    TOwnership FOwnership;
};

// Looks at objects that live elsewhere.
class Tqrv_List : public Tqrv_ListBase {
public:
    Tqrv_List() : Tqrv_ListBase(LooksOnly) {}

    void Add(Tqrv_Persistent *AItem) { FItems.push_back(AItem); }
    void Insert(int AIndex, Tqrv_Persistent *AItem);
    void AddList(const Tqrv_ListBase *AList); // nothing for null
    void Delete(int AIndex);                  // nothing outside the list
    void RemoveFromList(const Tqrv_Persistent *AItem) { Delete(IndexOf(AItem)); }
};

// Owns its objects, and stores them with their class names, so that a list of several classes comes back
// as it was.
class TListObjects : public Tqrv_ListBase {
public:
    TListObjects() : Tqrv_ListBase(Owns) {}
    TListObjects(TListObjects &&) = default;
    TListObjects &operator=(TListObjects &&) = default;

    // Returns the object, to be filled further.
    template<class T>
    T *Add(std::unique_ptr<T> AItem)
    {
        T *Item = AItem.get();
        InsertAt(Count(), std::move(AItem));
        return Item;
    }
    void InsertAt(int AIndex, std::unique_ptr<Tqrv_Persistent> AItem); // appends outside the list

    // Frees the object that stood there. -1 appends; beyond the end, empty places fill the gap.
    void SetItem(int AIndex, std::unique_ptr<Tqrv_Persistent> AItem);

    // Removes an entry and frees its object, or hands it to the caller; nothing outside the list.
    void FreeItem(int AIndex);
    void FreeItem(const Tqrv_Persistent *AItem) { FreeItem(IndexOf(AItem)); }
    [[nodiscard]] std::unique_ptr<Tqrv_Persistent> Take(int AIndex);

    TListObjects CreateCopy(Tqrv_Persistent *ANewOwner) const;
    // Takes copies of all objects of another list; nothing for null.
    void AssignWithNewObjects(const Tqrv_ListBase *AList, Tqrv_Persistent *ANewOwner, bool AClear = true);

    // After a failure the entries read before it stay.
    virtual bool Load(TReader &AReader, const TListLoadOptions &AOptions = {});
    virtual bool Save(TWriter &AWriter, const TListSaveOptions &AOptions = {}) const;
};

// The order of the lines in a sorted list: by code unit, whatever the machine's language.
int CompareLines(QStringView ALine1, QStringView ALine2, Qt::CaseSensitivity ACase = Qt::CaseInsensitive);

// What all string lists share: the lines. They are compared without regard to case, also for letters beyond
// z; only IndexOfNoCase and NAME=VALUE fold just a to z. A sorted list takes each line once, at its place,
// and refuses what would break the order.
class Tqrv_StringListBase : protected Tqrv_ListBase {
public:
    const QStringList &Lines() const { return FLines; }
    using Tqrv_ListBase::Count;
    QString GetStringAt(int AIndex) const { return FLines.value(AIndex); } // empty outside the list
    QString GetLast() const { return GetStringAt(Count() - 1); }
    QString Text() const; // CR LF after every line

    using Tqrv_ListBase::GetObjectAt;
    template<class T = Tqrv_Persistent>
    T *GetObjectAt(const QString &ALine) const
    {
        return GetObjectAt<T>(IndexOf(ALine));
    }
    template<class T>
    Tqrv_ObjectsOfClass<T> Objects() const
    {
        return Items<T>();
    }
    Tqrv_Persistent *GetLastObject() const { return GetObjectAt(Count() - 1); }
    int GetObjectIndex(const Tqrv_Persistent *AObject) const { return Tqrv_ListBase::IndexOf(AObject); }

    int IndexOf(const QString &ALine) const; // -1 when absent
    int IndexOfNoCase(const QString &ALine) const;
    // Binary search of a sorted list; OIndex is where the line is or belongs.
    bool Find(const QString &ALine, int *OIndex = nullptr) const;

    void Sort();
    void SetSorted(bool ASorted);
    bool IsSorted() const { return FSorted; }
    void SetCaseSensitive(bool ACaseSensitive);
    bool IsCaseSensitive() const { return FCase == Qt::CaseSensitive; }

    int Add(const QString &ALine); // returns its index
    void AddStrings(QStringList ALines);
    bool AddIfNoIncluded(const QString &ALine);
    void AddFromString(const QString &AText, const QString &ADelimiter); // the non-empty parts, trimmed
    void Insert(int AIndex, const QString &ALine);
    void InsertAndInc(int &AIndex, const QString &ALine) { Insert(AIndex++, ALine); }
    void SetStringAt(int AIndex, const QString &ALine); // nothing outside the list
    void SetText(const QString &AText);
    void SetCount(int ACount);
    void Exchange(int AIndex1, int AIndex2);
    void Move(int AFrom, int ATo);

    void Clear() override;
    void Delete(int AIndex); // nothing outside the list
    void Delete(const QString &ALine) { Delete(IndexOf(ALine)); }
    void TrimFrom(int AIndex); // deletes the lines from there on
    void TrimBegin();          // deletes blank lines
    void TrimEnd();

    // Lines of the form NAME=VALUE; blanks in the name do not count.
    int GetNameIndex(const QString &AName, Qt::CaseSensitivity ACase = Qt::CaseInsensitive) const;
    QString GetValueName(int AIndex) const;
    QString GetValue(const QString &AName, Qt::CaseSensitivity ACase = Qt::CaseInsensitive,
                     bool *OValueExists = nullptr) const;
    void SetValue(const QString &AName, const QString &AValue,
                  Qt::CaseSensitivity ACase = Qt::CaseInsensitive);
    void DeleteValue(const QString &AName, Qt::CaseSensitivity ACase = Qt::CaseInsensitive);

    // Every line as a text of its own.
    void TrimEndOfLines();
    void ExtendLinesToLength(int ALength, QChar AFillChar);
    void ClearColumn(int AColumn, const QString &ADelimiter);
    int GetLinesContains(const QString &AText, bool AOnlyEqual) const;
    int GetCharCount(int ALine, bool AIncludeCRLF) const;
    int GetSubStringCount(const QString &AText) const;

    // Text in any of the encodings that TextFromFileBytes knows. False when the file cannot be read or
    // written; the list, or the old file, is then unchanged.
    bool LoadFromFile(const QString &AFileName);
    bool LoadFromFile(const QString &AFileName, int AFileType, const QString &APassword); // 2: a workbook
    bool SaveToFile(const QString &AFileName) const;

    // The cells of a column, trimmed, from row 1 to the last used one. Of a file the first column is read,
    // from the sheet of that name or the first one; when it cannot be opened, the list is empty.
    void LoadFromXLS(const TWorkbookSheet &ASheet, int AColumn);
    bool LoadFromXLS(const QString &AFileName, const QString &APassword = {}, const QString &ASheetName = {});

    // The lines as values of the keys 0, 1, 2 … of a section; other keys do not count. False for null.
    bool LoadFromIni(const Tqrv_IniFile *AIni, const QString &ASection);
    bool SaveToIni(Tqrv_IniFile *AIni, const QString &ASection) const;

    // The lines alone, on the object stream.
    bool Load(TReader &AReader);
    bool Save(TWriter &AWriter) const;

    static QString _CountToStr(const Tqrv_StringListBase *AList); // accepts null

    using Tqrv_ListBase::ProcessBar;
    int MaxCount = 0; // an insertion drops the last lines beyond it; 0 for no limit

protected:
    explicit Tqrv_StringListBase(TOwnership AOwnership) : Tqrv_ListBase(AOwnership) {}
    Tqrv_StringListBase(const Tqrv_StringListBase &) = default;
    Tqrv_StringListBase(Tqrv_StringListBase &&) = default;
    Tqrv_StringListBase &operator=(const Tqrv_StringListBase &) = default;
    Tqrv_StringListBase &operator=(Tqrv_StringListBase &&AOther);

    int AddLine(const QString &ALine, Tqrv_Persistent *AObject);
    void InsertLine(int AIndex, const QString &ALine, Tqrv_Persistent *AObject);

private:
    bool IsSame(const QString &ALine1, const QString &ALine2) const;
    void EnsureUnsorted() const;
    template<class TChange>
    void ChangeLines(TChange AChange);

    QStringList FLines; // one per item
    Qt::CaseSensitivity FCase = Qt::CaseInsensitive;
    bool FSorted = false;
};

// Lines; the objects attached to them live elsewhere.
class Tqrv_StringList : public Tqrv_StringListBase {
public:
    Tqrv_StringList() : Tqrv_StringListBase(LooksOnly) {}
    Tqrv_StringList(const QStringList &ALines) : Tqrv_StringList() { AddStrings(ALines); }

    int AddObject(const QString &ALine, Tqrv_Persistent *AObject) { return AddLine(ALine, AObject); }
    void InsertAt(int AIndex, const QString &ALine, Tqrv_Persistent *AObject); // appends outside the list
    void PutObject(int AIndex, Tqrv_Persistent *AObject);                      // nothing outside the list
    void SetObject(const QString &ALine, Tqrv_Persistent *AObject);            // adds a missing line

    void AddFromList(const Tqrv_ListBase &AList); // an empty line per object
    // Lines of another list with their objects; ALast included.
    void CopyFrom(const Tqrv_StringListBase &ALines, int AFirst, int ALast);
    void InsertStrings(int AIndex, const Tqrv_StringListBase &ALines);
};

// Lines that own the objects attached to them: a line that goes frees its object.
class Tqrv_StringListObjects : public Tqrv_StringListBase {
public:
    Tqrv_StringListObjects() : Tqrv_StringListBase(Owns) {}
    Tqrv_StringListObjects(Tqrv_StringListObjects &&) = default;
    Tqrv_StringListObjects &operator=(Tqrv_StringListObjects &&) = default;

    int AddObject(const QString &ALine, std::unique_ptr<Tqrv_Persistent> AObject);
    void InsertAt(int AIndex, const QString &ALine, std::unique_ptr<Tqrv_Persistent> AObject);
    void PutObject(int AIndex, std::unique_ptr<Tqrv_Persistent> AObject);
    void SetObject(const QString &ALine, std::unique_ptr<Tqrv_Persistent> AObject);
    void FreeItem(int AIndex) { Delete(AIndex); }
    [[nodiscard]] std::unique_ptr<Tqrv_Persistent> TakeObject(int AIndex); // the line stays

    void MoveObjectsFrom(Tqrv_StringListObjects &AList); // which ends empty
    void AssignWithNewObjects(const Tqrv_StringListBase *AList, Tqrv_Persistent *ANewOwner,
                              bool AClear = true);

    // Lines and objects, as TListObjects stores them.
    bool LoadObjects(TReader &AReader, const TListLoadOptions &AOptions = {});
    bool SaveObjects(TWriter &AWriter, const TListSaveOptions &AOptions = {}) const;
};

// IDs, each with a text.
class TStringListPChar : public Tqrv_StringListBase {
public:
    TStringListPChar() : Tqrv_StringListBase(Owns) {}
    TStringListPChar(TStringListPChar &&) = default;
    TStringListPChar &operator=(TStringListPChar &&) = default;
    void Assign(const Tqrv_StringListBase &ASource);

    void AddText(const QString &AID, const QString &AText);
    QString GetTextAt(int AIndex) const; // empty outside the list
    QString GetTextAt(const QString &AID) const { return GetTextAt(IndexOf(AID)); }
    QString GetAllTexts(const QString &ADelimiter) const;
    void SetTextAt(int AIndex, const QString &AText);         // nothing outside the list
    void SetTextAt(const QString &AID, const QString &AText); // adds a missing ID

    bool Load(TReader &AReader);
    bool Save(TWriter &AWriter) const;
};

// One object in a stored list: an empty place, or [class name and] object. For the lists only.
void WriteListEntry(TWriter &AWriter, const Tqrv_Persistent *AObject, const TListSaveOptions &AOptions);
// False when OnUnknownClass took the entry over; throws when it cannot be read.
bool ReadListEntry(TReader &AReader, const TListLoadOptions &AOptions,
                   std::unique_ptr<Tqrv_Persistent> &OObject);
