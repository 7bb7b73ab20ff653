/*
 * Objects are kept here together with copies of their earlier states, so that operations can be
 * undone. Push puts a copy on top before an operation; Pop writes the top state back into the
 * living object and drops it. THistoryList finds the item by the object's address and passes on
 * its own limit. In a stream the object comes first, followed by pairs of operation name and
 * state, newest first.
 */
#include "qrv_History.h"

// --- THistoryListItem

THistoryListItem::THistoryListItem(std::unique_ptr<Tqrv_Persistent> AObject)
    : ActiveObject(std::move(AObject))
{
}

void THistoryListItem::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<THistoryListItem>(ASource)) {
        // The active object is replaced by a new one here, unlike in Pop, so pointers to the
        // former one no longer hold.
        ActiveObject = CreateCopy(Source->ActiveObject.get(), _Owner(Source->ActiveObject.get()));
        PreviousObjects.AssignWithNewObjects(&Source->PreviousObjects, Source->Owner);
    }
}

void THistoryListItem::Push(const QString &AOperationName, int AMaxItemsCount)
{
    InsertTop(CreateCopy(ActiveObject.get(), _Owner(ActiveObject.get())), AOperationName, AMaxItemsCount);
}

void THistoryListItem::InsertTop(std::unique_ptr<Tqrv_Persistent> AStoredObject,
                                 const QString &AOperationName, int AMaxItemsCount)
{
    // Without an active object no states are kept; a state handed over is freed on return.
    if (!ActiveObject || !AStoredObject)
        return;
    PreviousObjects.InsertAt(0, AOperationName, std::move(AStoredObject));
    // The newest state is at 0, so cutting at the limit drops the oldest: with a limit of 3, a
    // fourth state at index 3 goes. 0 keeps none.
    if (AMaxItemsCount >= 0)
        PreviousObjects.TrimFrom(AMaxItemsCount);
}

void THistoryListItem::Pop()
{
    if (!ActiveObject || PreviousObjects.Count() == 0)
        return;
    // Assign keeps the object's address, by which others hold it and THistoryList finds it. It has
    // to come before RemoveTop, which frees the state.
    ActiveObject->Assign(PreviousObjects.GetObjectAt(0));
    RemoveTop();
}

void THistoryListItem::RemoveTop()
{
    PreviousObjects.FreeItem(0);
}

bool THistoryListItem::Load(TReader &AReader, const TListLoadOptions &AOptions)
{
    // The old states are gone even if reading fails later.
    PreviousObjects.Clear();
    return AReader.Guarded([&] {
        AReader.List([&] {
            ReadListEntry(AReader, AOptions, ActiveObject);
            while (!AReader.EndOfList()) {
                const QString OperationName = AReader.ReadString();
                std::unique_ptr<Tqrv_Persistent> State;
                ReadListEntry(AReader, AOptions, State);
                // States come newest first, so adding them in turn keeps their order. One that
                // stayed null is left out with its name, and reading goes on behind it.
                if (State)
                    PreviousObjects.AddObject(OperationName, std::move(State));
            }
        });
    });
}

bool THistoryListItem::Save(TWriter &AWriter, const TListSaveOptions &AOptions) const
{
    const int States = PreviousObjects.Count();
    // With 5 states and a HistoryCount of 2, those at 0 and 1 are saved, the two newest.
    const int Saved = AOptions.HistoryCount < 0 ? States : std::min(States, AOptions.HistoryCount);
    return AWriter.Guarded([&] {
        AWriter.List([&] {
            WriteListEntry(AWriter, ActiveObject.get(), AOptions);
            for (int I = 0; I < Saved; ++I) {
                AWriter.WriteString(PreviousObjects.GetStringAt(I));
                WriteListEntry(AWriter, PreviousObjects.GetObjectAt(I), AOptions);
            }
        });
    });
}

// --- THistoryList

void THistoryList::Push(const Tqrv_Persistent *AObject, const QString &AOperationName)
{
    if (THistoryListItem *Item = GetItemForObject(AObject))
        Item->Push(AOperationName, MaxItemsCount);
}

void THistoryList::Pop(const Tqrv_Persistent *AObject)
{
    if (THistoryListItem *Item = GetItemForObject(AObject))
        Item->Pop();
}

void THistoryList::RemoveTop(const Tqrv_Persistent *AObject)
{
    if (THistoryListItem *Item = GetItemForObject(AObject))
        Item->RemoveTop();
}

bool THistoryList::InsertTop(const Tqrv_Persistent *AObject, std::unique_ptr<Tqrv_Persistent> AStoredObject,
                             const QString &AOperationName)
{
    THistoryListItem *Item = GetItemForObject(AObject);
    if (Item)
        Item->InsertTop(std::move(AStoredObject), AOperationName, MaxItemsCount);
    // True says that the object is in the list. If it isn't, the state is freed here.
    return Item != nullptr;
}

int THistoryList::GetIndexOf(const Tqrv_Persistent *AObject) const
{
    const THistoryListItem *Item = GetItemForObject(AObject);
    return Item ? IndexOf(Item) : -1;
}

THistoryListItem *THistoryList::GetItemForObject(const Tqrv_Persistent *AObject) const
{
    for (THistoryListItem *Item : Items<THistoryListItem>())
        if (Item->ActiveObject.get() == AObject)
            return Item;
    return nullptr;
}

bool THistoryList::Load(TReader &AReader, const TListLoadOptions &AOptions)
{
    return LoadEntries(AReader, AOptions, [&] {
        auto Item = Create<THistoryListItem>();
        const bool Whole = Item->Load(AReader, AOptions);
        if (!Whole && !Item->ActiveObject)
            throw EStreamError("History item could not be loaded");
        // Added before the throw below, which would otherwise free the object together with Item.
        // OnHistoryItem hears only of items that were read whole.
        THistoryListItem *Added = Add(std::move(Item)); // an object outlives its broken history
        if (!Whole)
            throw EStreamError("Stored state could not be loaded");
        if (AOptions.OnHistoryItem)
            AOptions.OnHistoryItem(*Added);
    });
}

bool THistoryList::Save(TWriter &AWriter, const TListSaveOptions &AOptions) const
{
    return SaveEntries(AWriter, [&](int I) {
        const THistoryListItem *Item = GetObjectAt<THistoryListItem>(I);
        // An entry of another type ends the saving with an error, so that no entry is silently
        // left out.
        if (!Item)
            throw EStreamError("Not a history item");
        AWriter.WriteObject(*Item, AOptions);
    });
}
