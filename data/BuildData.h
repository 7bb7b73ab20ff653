#pragma once

#include <QByteArray>
#include <QString>
#include <QStringList>
#include <stdexcept>

// What the pieces of the build tool share. An error names the source and its line, and ends the build.

inline void Check(bool ACondition, const QString &AError)
{
    if (!ACondition)
        throw std::runtime_error(AError.toStdString());
}

// A line of a source that is not for the reader only. Its cells are trimmed.
struct TSourceLine {
    QString Place; // "Texty/Okna.txt:12: "
    bool IsIndented;
    QStringList Cells;
};

// An error in a formula becomes one at its place in the source.
template<typename TAct>
auto At(const QString &APlace, TAct AAct)
{
    try {
        return AAct();
    } catch (const std::exception &Error) {
        const QString Text = QString::fromUtf8(Error.what());
        throw std::runtime_error((Text.contains(".txt:") ? Text : APlace + Text).toStdString());
    }
}

QString ReadText(const QString &AFileName);

// Cells stand between " | ". Empty lines and those that begin with "#" are left out.
std::vector<TSourceLine> ReadLines(const QString &AFileName);

// The first row is the header.
void WriteWorkbook(const QString &AFileName, const std::vector<QStringList> &ARows);

// All workbooks of the catalogue into a folder, from all of its sources.
void BuildCatalogue(const QString &AFolder, const QStringList &ASources);

// The element library from the sources in Prvky. Each element is tried out, so that mistakes come to light.
void BuildElementLibrary(const QString &AFileName, const QStringList &ASources);

// A DXF file from its sources in Vykresy.
void BuildDrawing(const QString &AFileName, const QStringList &ASources);
