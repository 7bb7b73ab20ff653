#pragma once

#include <functional>

class Tqrv_Data;

enum class TSharedData {
    Done,
    Refused, // the change said so
    Locked,  // other programs did not let go of the file, or its folder cannot be written
    Unread,  // the file is there, but cannot be read
    Unsaved,
};

struct TSharedDataOptions {
    std::function<void()> AfterSaving =
        {};             // what nobody may do at the same time, such as writing another file
    int WaitMs = 10000; // for other programs
};

// Changes a table that several running programs share: takes the file's lock, reads the file anew, makes the
// change, saves, and gives the lock back. When a step fails, file and table are as before; the caller tells
// the user.
//
//     if (ChangeSharedData(Zakaznici, [&](Tqrv_Data &AData) { return AData.InsertRecord(Firma) > 0; }) !=
//         TSharedData::Done)
//         ShowFileSaveError(Zakaznici.FileName);
//
// AChange gets the new content in a table of its own, without events and in stored order. Its records have
// other numbers than those of the old content: find them by their key. A missing file begins as an empty
// table with the fields of AData. False refuses the change.
//
// Afterwards AData holds the new content. Its orders, each made by one comparison function, are up to date;
// its filters are empty until they are set again. Ask the user nothing meanwhile: a lock of 30 s counts as
// left behind, and whoever has lost it saves nothing.
TSharedData ChangeSharedData(Tqrv_Data &AData, const std::function<bool(Tqrv_Data &AData)> &AChange,
                             const TSharedDataOptions &AOptions = {});

// Reads the file anew, with its orders. AAccept may refuse what is in it, or complete it. It waits for
// others, but goes on without the lock when that takes long.
TSharedData ReadSharedData(Tqrv_Data &AData, const std::function<bool(Tqrv_Data &AData)> &AAccept = {});
