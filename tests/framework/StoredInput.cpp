/*
 * Turns arbitrary bytes into a check of one list class: load, save, load again, save again, and
 * compare the two saved forms. The first byte picks the class and its load and save functions, the
 * second the file version, and the rest is the data.
 */
#include "StoredInput.h"

#include "qrv_History.h"
#include "SampleObjects.h"

// Loads a new TList; null when the bytes are refused.
template<class TList, class TLoad>
static std::unique_ptr<TList> Loaded(const QByteArray &ABytes, TLoad ALoad)
{
    TReader Reader(ABytes);
    auto List = std::make_unique<TList>();
    return ALoad(*List, Reader) ? std::move(List) : nullptr;
}

template<class TList, class TLoad, class TSave>
static bool ComesBack(const QByteArray &ABytes, int AVersion, TLoad ALoad, TSave ASave)
{
    // The chosen version holds only for this first load; the scope ends with the lambda, before
    // anything is saved.
    const auto First = [&] {
        const TVerzeSouboruScope Scope(AVersion);
        return Loaded<TList>(ABytes, ALoad);
    }();
    // Refusing the input is a correct answer, not a failure.
    if (!First)
        return true;
    TWriter Saved, SavedAgain;
    if (!ASave(*First, Saved))
        return false;
    const auto Second = Loaded<TList>(Saved.Bytes(), ALoad);
    // The input itself is not compared, as other bytes may stand for the same list.
    return Second && ASave(*Second, SavedAgain) && Saved.Bytes() == SavedAgain.Bytes();
}

template<class TList>
static bool ComesBack(const QByteArray &ABytes, int AVersion)
{
    return ComesBack<TList>(
        ABytes, AVersion, [](TList &List, TReader &R) { return List.Load(R); },
        [](const TList &List, TWriter &W) { return List.Save(W); });
}

bool LoadStoredInput(const QByteArray &AInput)
{
    if (AInput.size() < 2)
        return true;
    const QByteArray Bytes = AInput.mid(2);
    const int Version = AInput[1] & 1 ? 499 : 600;
    // The cast keeps the remainder from being negative where char is signed.
    switch (quint8(AInput[0]) % 6) {
    case 0:
        return ComesBack<TListObjects>(Bytes, Version);
    case 1:
        // Names are not saved here, so loading must be told the class.
        return ComesBack<TListObjects>(
            Bytes, Version,
            [](TListObjects &List, TReader &R) { return List.Load(R, {.Class = ClassOf<TSampleMotor>()}); },
            [](const TListObjects &List, TWriter &W) { return List.Save(W, {.ClassNames = false}); });
    case 2:
        return ComesBack<Tqrv_StringListObjects>(
            Bytes, Version, [](Tqrv_StringListObjects &List, TReader &R) { return List.LoadObjects(R); },
            [](const Tqrv_StringListObjects &List, TWriter &W) { return List.SaveObjects(W); });
    case 3:
        return ComesBack<Tqrv_StringList>(Bytes, Version);
    case 4:
        return ComesBack<TStringListPChar>(Bytes, Version);
    default:
        return ComesBack<THistoryList>(Bytes, Version);
    }
}
