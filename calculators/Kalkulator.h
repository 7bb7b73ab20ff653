#pragma once

#include <QProcess>

// The process of an outside calculator. It gets no window, no input and no shell, and it never outlives this
// program.
class TKalkulator : public QProcess {
public:
    ~TKalkulator() override { Ukonci(); }

    // Without the file, one line on standard error names it.
    bool Spust(const QString &ASoubor, const QStringList &AParametry);
    bool Skoncil();
    void Ukonci(); // at once, with the programs that it started itself
};

// Whether it pays to wait for a calculator. Every wait keeps the user from working, and one edit asks dozens
// of times.
class TSpolehlivost {
public:
    bool LzeCekat() const { return FMlceni < 2; } // not silent twice in a row
    void ZapisOdpoved() { FMlceni = 0; }
    void ZapisMlceni(const QString &ASoubor);
    void ZapisChybi() { FMlceni = 2; }

    static inline int Limit = 30000; // for one answer, ms

private:
    int FMlceni = 0;
};
