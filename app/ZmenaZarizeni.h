#pragma once

#include <QString>

class TFHlavni;
class TZarizeni;

// A change of the active device that the user can take back. It first stores the device under the name of the
// operation. What is not confirmed is restored when the change ends, after an exception too.
//
//     TZmenaNavrhu Zmena(F, "$(TextZmenaRamu)");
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

protected:
    TFHlavni &FHlavni;

private:
    bool Ukonci(); // False when it has ended before

    TZarizeni *FZarizeni;
};

// A change of what the device is, not only of its prices, texts and dimension lines. So it first comes into
// today's catalogue, before any window shows it, and the user is told which types have given way.
class TZmenaNavrhu : public TZmenaZarizeni {
public:
    TZmenaNavrhu(TFHlavni &AHlavni, const QString &AOperace);

    // Keeps the change when all chambers are made in the form that they need now. Otherwise the device is as
    // it was, and the user is told which are not; AUvod says what cannot be done.
    bool Potvrd(const QString &AUvod = {});
};

// Tells the user once which types of the project's devices have given way to others.
void OhlasNahrazeneTypy();
