#pragma once

#include <functional>
#include <QString>
#include <QStringList>

// Where the names in a formula get their values. Both throw for what is not there.
struct TFormulaNames {
    std::function<QString(const QString &AName)> Value;
    // The cell of a row of any workbook of the catalogue.
    std::function<QString(const QString &ATable, const QString &AID, const QString &AColumn)> Cell;
};

// The text with each {formula} replaced by its result. In a formula stand
//
//     numbers, 'texts' and names
//     + - * / ^, = <> < <= > >=, and, or, condition ? one : other
//     round(x), round(x, step), up(x, step), min(a, b), max(a, b), sqrt(x), exp(x), ln(x)
//     digits(n, count)                  7 as 007
//     cell('Rozmery', ID, 'SIRKA')      a cell of another workbook
QString FillFormulas(const QString &AText, const TFormulaNames &ANames);
