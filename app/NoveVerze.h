#pragma once

#include <QDate>
#include <QTimer>

class TFHlavni;

// Once a day the program asks the maker's server whether there is a newer version, and then leaves the user
// in peace for two weeks. Both addresses are settings of the installation; without them it does not ask.
class TNoveVerze {
public:
    explicit TNoveVerze(TFHlavni &AHlavni);

    void Spust(); // when the main window is shown

    // By the dates of the last announcement and of the last test.
    static bool JeCas(const QString &ADatumHlaseni, const QString &ADatumTestovani, QDate ADnes);
    static QString DejNovejsiVerzi(const QByteArray &AInformace); // empty when there is none

private:
    void TestNoveVerzeNaInternetu();
    void UpozorniNaNovouVerzi();

    TFHlavni &FHlavni;
    QTimer TimerTestovatInternet;
    QTimer FUpozorneni; // waits until the user has a moment
    QString FNovaVerze;
};
