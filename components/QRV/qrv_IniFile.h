#pragma once

#include "qrv_Persistent.h"

#include <QStringList>

// An INI file. Sections and keys are found whatever their letter case, comments and the order of the lines
// stay. A section can inherit the keys of another one:
//
//     [Tiskarna 2](Tiskarna 1)
//
// Every change is saved at once. Objects of one file share its lines, and a change reads the file anew before
// it is made, so nothing is lost that another object or another running program has written.
class Tqrv_IniFile {
public:
    explicit Tqrv_IniFile(const QString &AFileName); // loaded when it exists
    ~Tqrv_IniFile();

    QString FileName() const;

    // Values; of a key that the section lacks, that of the section it inherits from, else the default.
    QString ReadString(const QString &ASection, const QString &AKey, const QString &ADefault = {});
    int ReadInteger(const QString &ASection, const QString &AKey, int ADefault = 0);
    bool ReadBool(const QString &ASection, const QString &AKey, bool ADefault = false);
    double ReadFloat(const QString &ASection, const QString &AKey, double ADefault = 0);

    void WriteString(const QString &ASection, const QString &AKey, const QString &AValue);
    void WriteInteger(const QString &ASection, const QString &AKey, int AValue);
    void WriteBool(const QString &ASection, const QString &AKey, bool AValue);
    void WriteFloat(const QString &ASection, const QString &AKey, double AValue);

    bool SectionExists(const QString &ASection);
    bool ValueExists(const QString &ASection, const QString &AKey);
    QStringList ReadSections();                             // in upper case
    QStringList ReadSectionsOrig();                         // as written
    QStringList ReadSection(const QString &ASection);       // its keys, inherited ones first
    QStringList ReadSectionOrig(const QString &ASection);   // inherited keys, then its own lines
    QStringList ReadSectionValues(const QString &ASection); // its own lines
    void WriteSection(const QString &ASection,
                      const QStringList &ALines); // in place of the old one, in one save
    void EraseSection(const QString &ASection);
    void DeleteKey(const QString &ASection, const QString &AKey);

    QStringList GetContent();
    void SetContent(const QStringList &ALines);

    bool ReadOnly = false;
    bool ReadThrough = false; // reads anew whenever the file is newer
    bool WriteThrough = true;
    int KeepPreviousFileCount = 0; // numbered backups

private:
    struct TContent;
    std::shared_ptr<TContent> FContent;
};
