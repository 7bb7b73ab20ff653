#pragma once

#include <optional>
#include <QJsonObject>
#include <QStringList>

class TSpolehlivost;

// Calculators that run once for each request, which stands on their command line.

// What the program writes to its standard output, while events go on. Empty when it cannot be started or
// takes too long.
QByteArray SpustProgramACtiVystup(const QString &AProgram, const QStringList &AParametry);

// The calculator in the folder REcalcPath. Requests and answers are JSON objects.
class TJsonExe {
public:
    // Nothing without an answer: that has a number of each of these names, or a "result" that says why it has
    // none.
    static std::optional<QJsonObject> Call(const QString &APozadavek, const QStringList &AVysledky);
    static TSpolehlivost &DejSpolehlivost();
};

// The member as a text, whether it is written as one or as a number.
QString DejTextJson(const QJsonValue &AHodnota);

// A number of an answer: 0 without one, but nan where it is "nan" or "inf", which must not pass for 0.
double DejCisloOdpovedi(const QString &AText);

// The text as it stands in a request, in its quotes.
QString ZapisTextJson(const QString &AText);
