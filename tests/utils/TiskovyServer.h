#pragma once

#include <QProcess>
#include <QStringList>
#include <QTemporaryDir>

// A print server of the test's own. Its printers "Kancelar" and "Dopisy", which knows no A4, keep the jobs
// and print nothing. While it lives, the program finds no others.
class TTiskovyServer {
public:
    TTiskovyServer();
    ~TTiskovyServer();

    QStringList DejPDF() const;       // the files of all jobs, in their order
    QByteArray DejVolby(int i) const; // what job i, from 1, was told, among other bytes

private:
    QString Soubor(const QString &AName) const { return FFolder.filePath(AName); }
    void Zapis(const QString &AName, const QByteArray &AContent) const;

    QTemporaryDir FFolder;
    QProcess FServer;
};
