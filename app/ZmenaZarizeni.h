#pragma once

#include <QString>

class TFHlavni;
class TZarizeni;

// A change of the active device that the user can take back. It first stores the device under the name of the
// operation. What is not confirmed is restored when the change ends, after an exception too.
//
//     TZmenaZarizeni Zmena(F, "$(TextZmenaRamu)");
//     if (EditujRam(*F.AktivniJednotka))
//         Zmena.Potvrd();
//
// Restoring replaces all chambers: keep their IDs.
class TZmenaZarizeni {
public:
    TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace);
    TZmenaZarizeni(TFHlavni &AHlavni, const QString &AOperace, TZarizeni &AZarizeni); // of any device
    ~TZmenaZarizeni();
    TZmenaZarizeni(const TZmenaZarizeni &) = delete;

    // The first of these counts.
    void Potvrd();  // keeps the change: new totals, not saved, refresh
    void Vrat();    // makes the device as it was; before a message about the reason
    void Zapomen(); // only forgets the stored state: the device has not changed

private:
    bool Ukonci(); // False when it has ended before

    TFHlavni &FHlavni;
    TZarizeni *FZarizeni;
};
