#pragma once

#include <functional>
#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

class TFHlavni;

// An installation in a folder of its own, with a user who starts the program there.
class Instalace : public testing::Test {
protected:
    Instalace();
    ~Instalace() override;

    QString Soubor(const QString &AName) const { return QDir(FSlozka.path()).absoluteFilePath(AName); }
    void Zapis(const QString &AName, const QByteArray &AObsah) const; // makes its folder too

    // Runs the program until the user has closed it.
    void Spust(const std::function<void(TFHlavni &)> &AUzivatel, const QStringList &AParametry = {}) const;
    // Presses the keys that end the program, and that button in the question.
    static void Ukonci(TFHlavni &AHlavni, const char *AOdpoved = "ButYes");
    static void VyberSoubor(const QString &AFileName); // in the next file dialog; an empty name gives up

private:
    QTemporaryDir FSlozka;
};
