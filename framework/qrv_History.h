#pragma once

#include "qrv_Lists.h"

// An object with the states it had before the last operations.
class THistoryListItem : public Tqrv_Persistent {
public:
    explicit THistoryListItem(std::unique_ptr<Tqrv_Persistent> AObject = nullptr);
    void Assign(const Tqrv_Persistent *ASource) override;

    // Stores a copy of the active object, or a state that the caller had kept. Beyond AMaxItemsCount the
    // oldest states go; -1 keeps all.
    void Push(const QString &AOperationName, int AMaxItemsCount = -1);
    void InsertTop(std::unique_ptr<Tqrv_Persistent> AStoredObject, const QString &AOperationName,
                   int AMaxItemsCount = -1);
    void Pop();       // the active object takes over the newest state and stays the same object
    void RemoveTop(); // forgets the newest state

    bool Load(TReader &AReader) override { return Load(AReader, {}); }
    bool Save(TWriter &AWriter) const override { return Save(AWriter, {}); }
    bool Load(TReader &AReader, const TListLoadOptions &AOptions);
    bool Save(TWriter &AWriter, const TListSaveOptions &AOptions) const;

    std::unique_ptr<Tqrv_Persistent> ActiveObject;
    Tqrv_StringListObjects PreviousObjects; // operation names with the states before them, newest first
};

// Undo history: objects in use, each in a THistoryListItem with its earlier states.
class THistoryList : public TListObjects {
public:
    // A state is stored before an operation, under the operation's name. All do nothing for an object that
    // is not in the list.
    void Push(const Tqrv_Persistent *AObject, const QString &AOperationName);
    void Pop(const Tqrv_Persistent *AObject);
    void RemoveTop(const Tqrv_Persistent *AObject);
    // A state that the caller had kept; False when the object is not in the list.
    bool InsertTop(const Tqrv_Persistent *AObject, std::unique_ptr<Tqrv_Persistent> AStoredObject,
                   const QString &AOperationName);

    template<class T = Tqrv_Persistent>
    T *GetActiveObject(int AIndex) const
    {
        const THistoryListItem *Item = GetObjectAt<THistoryListItem>(AIndex);
        return Item ? dynamic_cast<T *>(Item->ActiveObject.get()) : nullptr;
    }
    int GetIndexOf(const Tqrv_Persistent *AObject) const; // -1 when absent
    THistoryListItem *GetItemForObject(const Tqrv_Persistent *AObject) const;

    bool Load(TReader &AReader, const TListLoadOptions &AOptions = {}) override; // adds to the list
    bool Save(TWriter &AWriter, const TListSaveOptions &AOptions = {}) const override;

    int MaxItemsCount = -1; // stored states per object; -1 for no limit
};
