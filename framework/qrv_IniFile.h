#pragma once

#include "Stream.h"

#include <memory>
#include <QStringList>

// An INI file. Sections and keys are found whatever their letter case, comments and the order of the lines
// stay. A section can inherit the keys of another one:
//
//     [Tiskarna 2](Tiskarna 1)
//
// Every change is saved at once. Objects of one file share its lines, and a change reads the file anew before
// it is made, so nothing is lost that another object or another running program has written. A change that
// cannot be saved is made again with the next one.
class Tqrv_IniFile {
public:
    // Loaded when it exists. Functions that take an INI file take its name too.
    Tqrv_IniFile(const QString &AFileName);

    QString FileName() const { return FFileName; }

    // Values; of a key that the section lacks, that of the section it inherits from, else the default.
    QString ReadString(const QString &ASection, const QString &AKey, const QString &ADefault = {}) const;
    int ReadInteger(const QString &ASection, const QString &AKey, int ADefault = 0) const;
    bool ReadBool(const QString &ASection, const QString &AKey, bool ADefault = false) const;
    double ReadFloat(const QString &ASection, const QString &AKey, double ADefault = 0) const;

    // An inherited key is changed or deleted where it stands. Names of sections hold neither "]" nor "=",
    // those of keys no "="; others are refused, and the log says so.
    void WriteString(const QString &ASection, const QString &AKey, const QString &AValue);
    void WriteInteger(const QString &ASection, const QString &AKey, int AValue);
    void WriteBool(const QString &ASection, const QString &AKey, bool AValue);
    void WriteFloat(const QString &ASection, const QString &AKey, double AValue);
    void DeleteKey(const QString &ASection, const QString &AKey);

    bool SectionExists(const QString &ASection) const;
    bool ValueExists(const QString &ASection, const QString &AKey) const;
    QStringList ReadSections() const;                             // in upper case
    QStringList ReadSectionsOrig() const;                         // as written
    QStringList ReadSection(const QString &ASection) const;       // its keys, inherited ones first
    QStringList ReadSectionOrig(const QString &ASection) const;   // inherited keys, then its own lines
    QStringList ReadSectionValues(const QString &ASection) const; // its own lines
    void WriteSection(const QString &ASection, const QStringList &ALines); // in place of the old one
    void EraseSection(const QString &ASection);

    QStringList GetContent() const;
    void SetContent(const QStringList &ALines);

    bool Load(); // the file anew; when it cannot be read, the lines stay
    bool Save(); // what is not saved yet

    // Name, switches and lines, on the object stream.
    bool Load(TReader &AReader);
    bool Save(TWriter &AWriter) const;

    bool ReadOnly = false;         // changes stay in memory until the file is read again
    bool ReadThrough = false;      // reads anew whenever the file has changed
    bool WriteThrough = true;      // otherwise Save does it
    int KeepPreviousFileCount = 0; // numbered backups

private:
    struct TContent;
    using TChange = std::function<void(QStringList &ALines)>;

    const QStringList &Lines() const;
    void Change(const QString &APlace, TChange AChange);
    bool CheckNames(const QString &ASection, const QString &AKey = {}) const;

    QString FFileName;
    std::shared_ptr<TContent> FContent;
};
