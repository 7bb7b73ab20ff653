/*
 * Keeps lists of pointers to Tqrv_Persistent objects and moves them to and from a stream.
 * Tqrv_ListBase does the ordering, the removal and the stream loops on one shared vector, FItems,
 * and its FOwnership decides whether an object that leaves is freed. Tqrv_List only looks at its
 * objects, while TListObjects takes them in and hands them out as unique_ptr. Loading runs from
 * Load through LoadEntries to ReadListEntry, and saving from Save through SaveEntries to
 * WriteListEntry, so those two entry functions must agree on one format.
 */
#include "qrv_Lists.h"

#include "Ensure.h"
#include "Progress.h"

#include <algorithm>
#include <utility>

// --- Tqrv_ListBase

Tqrv_ListBase::~Tqrv_ListBase()
{
    DeleteItems(0, Count());
}

Tqrv_ListBase &Tqrv_ListBase::operator=(Tqrv_ListBase &&AOther)
{
    if (this != &AOther) {
        DeleteItems(0, Count());
        // The source must end empty, or its destructor would free the same objects again.
        // FOwnership stays as it is, since the class of the list fixes it.
        FItems = std::exchange(AOther.FItems, {});
        ProcessBar = AOther.ProcessBar;
    }
    return *this;
}

// Null is searched like any pointer and finds the first empty place.
int Tqrv_ListBase::IndexOf(const Tqrv_Persistent *AItem) const
{
    const auto Found = std::find(FItems.begin(), FItems.end(), AItem);
    return Found == FItems.end() ? -1 : int(Found - FItems.begin());
}

void Tqrv_ListBase::Exchange(int AIndex1, int AIndex2)
{
    Ensure(IsIndex(AIndex1) && IsIndex(AIndex2), "Exchange outside a list");
    std::swap(FItems[AIndex1], FItems[AIndex2]);
}

void Tqrv_ListBase::Move(int AFrom, int ATo)
{
    Ensure(IsIndex(AFrom) && IsIndex(ATo), "Move outside a list");
    const auto Begin = FItems.begin();
    // The entry ends at index ATo and those between shift by one. In A B C D, Move(0, 2) gives B C
    // A D and Move(3, 1) gives A D B C.
    if (AFrom < ATo)
        std::rotate(Begin + AFrom, Begin + AFrom + 1, Begin + ATo + 1);
    else
        std::rotate(Begin + ATo, Begin + AFrom, Begin + AFrom + 1);
}

void Tqrv_ListBase::SortBy(const TListObjectsCompareFunc &ACompare)
{
    // Exactly -1 counts as before; another negative result such as -2 does not. Empty places reach
    // ACompare as null.
    if (ACompare)
        std::stable_sort(FItems.begin(), FItems.end(),
                         [&](auto *A, auto *B) { return ACompare(A, B) == -1; });
}

void Tqrv_ListBase::Clear()
{
    DeleteItems(0, Count());
}

void Tqrv_ListBase::_Clear(Tqrv_ListBase *AList)
{
    if (AList)
        AList->Clear();
}

QString Tqrv_ListBase::_CountToStr(const Tqrv_ListBase *AList)
{
    return AList ? QString::number(AList->Count()) : "nil";
}

void Tqrv_ListBase::DeleteItems(int AFrom, int ATo)
{
    const auto From = FItems.begin() + AFrom;
    const auto To = FItems.begin() + ATo;
    // Stays empty for a list that only looks, so the loop below frees nothing.
    std::vector<Tqrv_Persistent *> Freed;
    if (FOwnership == Owns)
        Freed.assign(From, To);
    FItems.erase(From, To);
    for (Tqrv_Persistent *Item : Freed) // out of the list before their destructors look at it
        delete Item;
}

void Tqrv_ListBase::ReplaceItem(int AIndex, Tqrv_Persistent *AItem)
{
    Tqrv_Persistent *Old = std::exchange(FItems[AIndex], AItem);
    // Putting the same object back must not free it.
    if (FOwnership == Owns && Old != AItem)
        delete Old;
}

bool Tqrv_ListBase::LoadEntries(TReader &AReader, const TListLoadOptions &AOptions,
                                const std::function<void()> &AReadEntry)
{
    return AReader.Guarded([&] {
        AReader.List([&] {
            while (!AReader.EndOfList()) {
                AReadEntry();
                // Checked after a whole entry, so the list keeps complete objects; the throw makes
                // Guarded return false.
                if (AOptions.Stop && *AOptions.Stop)
                    throw EStreamError("Stopped");
            }
        });
    });
}

bool Tqrv_ListBase::SaveEntries(TWriter &AWriter, const std::function<void(int)> &AWriteEntry) const
{
    return AWriter.Guarded([&] {
        AWriter.List([&] {
            for (int I = 0; I < Count(); ++I) {
                AWriteEntry(I);
                if (ProcessBar)
                    ProcessBar->AddProgress(1);
            }
        });
    });
}

// --- Tqrv_List

void Tqrv_List::Insert(int AIndex, Tqrv_Persistent *AItem)
{
    Ensure(AIndex >= 0 && AIndex <= Count(), "Insert outside a list");
    FItems.insert(FItems.begin() + AIndex, AItem);
}

void Tqrv_List::AddList(const Tqrv_ListBase *AList)
{
    const int Added = AList ? AList->Count() : 0; // it may be this list
    for (int I = 0; I < Added; ++I)
        Add(AList->GetObjectAt(I));
}

void Tqrv_List::Delete(int AIndex)
{
    if (IsIndex(AIndex))
        DeleteItems(AIndex, AIndex + 1);
}

// --- TListObjects

void TListObjects::InsertAt(int AIndex, std::unique_ptr<Tqrv_Persistent> AItem)
{
    // AItem lets go only after the insertion, so it still frees the object if the vector cannot
    // grow.
    FItems.insert(IsIndex(AIndex) ? FItems.begin() + AIndex : FItems.end(), AItem.get());
    static_cast<void>(AItem.release());
}

void TListObjects::SetItem(int AIndex, std::unique_ptr<Tqrv_Persistent> AItem)
{
    if (AIndex < -1)
        return;
    if (AIndex == -1)
        AIndex = Count();
    // With 2 entries and AIndex 4 the list grows to 5: places 2 and 3 stay null, and 4 takes the
    // object.
    if (AIndex >= Count())
        FItems.resize(AIndex + 1);
    ReplaceItem(AIndex, AItem.release());
}

void TListObjects::FreeItem(int AIndex)
{
    if (IsIndex(AIndex))
        DeleteItems(AIndex, AIndex + 1);
}

std::unique_ptr<Tqrv_Persistent> TListObjects::Take(int AIndex)
{
    if (!IsIndex(AIndex))
        return nullptr;
    std::unique_ptr<Tqrv_Persistent> Item(FItems[AIndex]);
    FItems.erase(FItems.begin() + AIndex);
    return Item;
}

TListObjects TListObjects::CreateCopy(Tqrv_Persistent *ANewOwner) const
{
    TListObjects Copy;
    Copy.AssignWithNewObjects(this, ANewOwner);
    return Copy;
}

void TListObjects::AssignWithNewObjects(const Tqrv_ListBase *AList, Tqrv_Persistent *ANewOwner, bool AClear)
{
    if (!AList)
        return;
    TListObjects Copies; // made first: the source may be this list
    for (int I = 0; I < AList->Count(); ++I)
        Copies.Add(::CreateCopy(AList->GetObjectAt(I), ANewOwner));
    if (AClear)
        Clear();
    FItems.insert(FItems.end(), Copies.FItems.begin(), Copies.FItems.end());
    // This list owns the copies now; left in Copies, they would be freed on return.
    Copies.FItems.clear();
}

bool TListObjects::Load(TReader &AReader, const TListLoadOptions &AOptions)
{
    Clear();
    return LoadEntries(AReader, AOptions, [&] {
        std::unique_ptr<Tqrv_Persistent> Object;
        if (ReadListEntry(AReader, AOptions, Object))
            Add(std::move(Object));
    });
}

bool TListObjects::Save(TWriter &AWriter, const TListSaveOptions &AOptions) const
{
    return SaveEntries(AWriter, [&](int I) { WriteListEntry(AWriter, FItems[I], AOptions); });
}

// --- Entries

void WriteListEntry(TWriter &AWriter, const Tqrv_Persistent *AObject, const TListSaveOptions &AOptions)
{
    if (!AObject)
        return AWriter.WriteValue(vaNil);
    // Without the name, the entry can be read back only by a load that sets AOptions.Class.
    if (AOptions.ClassNames)
        AWriter.WriteString(AObject->ClassName());
    AWriter.WriteObject(*AObject);
}

static Tqrv_PersistentClass ReadClass(TReader &AReader, const TListLoadOptions &AOptions)
{
    const QString Name = AReader.ReadString();
    const Tqrv_PersistentClass Class = FindClass(Name);
    // A handler that returns true has read the entry itself. The null class returned then makes
    // ReadListEntry answer false.
    if (!Class && !(AOptions.OnUnknownClass && AOptions.OnUnknownClass(AReader, Name)))
        throw EStreamError("Class not found: " + Name.toStdString());
    return Class;
}

bool ReadListEntry(TReader &AReader, const TListLoadOptions &AOptions,
                   std::unique_ptr<Tqrv_Persistent> &OObject)
{
    OObject = nullptr;
    if (AReader.NextValue() == vaNil) {
        AReader.ReadValue();
        return true;
    }
    // Taken before the class name. With AOptions.Class no name is read, so an object that reads
    // nothing leaves the position here.
    const qsizetype Start = AReader.Position();
    const Tqrv_PersistentClass Class = AOptions.Class ? AOptions.Class : ReadClass(AReader, AOptions);
    if (!Class)
        return false;
    if (!Class->New)
        throw EStreamError("Abstract class: " + Class->Name.toStdString());

    std::unique_ptr<Tqrv_Persistent> Object = Class->New(AOptions.Owner);
    AReader.ReadObject(*Object);
    if (AReader.Position() == Start)
        throw EStreamError("Empty entry"); // the list would never end
    // Handed over only when fully read; after a throw OObject stays null and the partly read
    // object is freed.
    OObject = std::move(Object);
    return true;
}
