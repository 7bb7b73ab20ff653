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

// The text with each {formula} replaced by its result, a fraction with as many digits that count and that
// decimal point. In a formula stand
//
//     numbers, 'texts' and names
//     + - * / ^, = <> < <= > >=, and, or, condition ? one : other
//     round(x), round(x, step), up(x, step), min(a, b), max(a, b), sqrt(x), exp(x), ln(x)
//     fit(x, '2;4;6;10')                the first of the series that is not below x
//     digits(n, count)                  7 as 007
//     cell('Rozmery', ID, 'SIRKA')      a cell of another workbook
QString FillFormulas(const QString &AText, const TFormulaNames &ANames, int ADigits,
                     QChar ADecimalPoint = '.');
