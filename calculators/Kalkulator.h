#pragma once

#include <functional>
#include <QDeadlineTimer>
#include <QProcess>

// The process of an outside calculator. It gets no window, no input and no shell, and it never outlives this
// program.
class TKalkulator : public QProcess {
public:
    ~TKalkulator() override { Ukonci(); }

    bool Spust(const QString &ASoubor, const QStringList &AParametry);
    bool Skoncil();
    void Ukonci(); // at once, with the programs that it started itself

    // Bytes. Who answers more is ended: one that writes without end would fill the memory.
    static constexpr qint64 LimitOdpovedi = 1 << 20;

private:
    void Zabij();
};

// How an outside calculator has behaved so far. Whoever asks it writes here what came of it.
class TSpolehlivost {
public:
    static TSpolehlivost &Dej(const QString &ASoubor); // of the program or library in that file
    static void Zapomen();                             // for the end of the program

    // Every wait keeps the user from working, and one edit asks dozens of times. So a calculator that was too
    // slow twice in a row rests.
    bool LzeCekat() const { return FMlceni < 2 || FOdpocinek.hasExpired(); }

    void ZapisOdpoved();
    void ZapisMlceni();                           // it was too slow
    void ZapisBezOdpovedi(const QString &ADuvod); // it is missing, has ended or wrote nonsense
    // A chamber of this type got no result: the calculator is silent, or no longer knows it.
    void ZapisNespocteny(const QString &ATyp) { FNespoctene += ATyp; }
    // Of a library that is missing: it may be there by now. Looks for it once in each edit.
    bool NactiZnovu(const std::function<bool()> &ANacti);

    static inline int Limit = 30000;      // for one answer, ms
    static inline int Odpocinek = 300000; // ms

private:
    friend void OhlasVypadkyKalkulatoru();
    std::optional<QStringList> DejVypadek(); // with the types concerned; nothing when the user knows

    QString FSoubor;
    int FMlceni = 0;
    QDeadlineTimer FOdpocinek;
    // Since the last edit
    bool FOdpovedel = false;
    bool FSelhal = false;
    QStringList FNespoctene; // types
    // The user knows
    bool FOhlasen = false;
    QStringList FOhlaseneTypy;
};

// At the end of an edit: names the calculators that did not answer in it, once until they work again, and the
// types that they no longer know.
void OhlasVypadkyKalkulatoru();
