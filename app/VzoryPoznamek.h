#pragma once

#include <QString>
#include <vector>

// A text that users put into notes again and again. Each lies in a file of its own, in a folder that users
// can share: the name in the first line, below it the text.
struct TPoznamkaVzor {
    QString FileName;
    QString Nazev;
    QString Obsah; // with format codes
};

std::vector<TPoznamkaVzor> NactiVzoryPoznamek(); // in the order of their files

// Without ASoubor into a new file. False: the user has been told, and nothing has changed.
bool UlozPoznamkuJakoVzor(const QString &ANazev, const QString &AObsah, const QString &ASoubor = {});
