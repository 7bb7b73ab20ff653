#pragma once

#include "qrv_Data.h"
#include "qrv_Persistent.h"
#include "qrv_Types.h"

#include <QHash>
#include <QStringList>

// A key with its text in every language.
class Tqrv_Text : public Tqrv_Persistent {
public:
    void Assign(const Tqrv_Persistent *ASource) override;

    // The text of a language, counted from 1; empty when there is none.
    QString GetValue(int AVersionIndex) const;

    QString ID;      // the key as it is written in the table
    QString Status;  // "N" keeps the text from windows and from the text editor
    QString UserKey; // groups texts for the text editor
    Tqrv_ArrayOfString Values;
    Tqrv_ArrayOfBoolean Translate; // the text is marked as translated
};

QString UpperKey(const QString &AKey);              // as keys are compared and sorted
QString IndexedKey(const QString &AKey, int AItem); // "TextStrana" and 1: "TextStrana_01"

// The language table as it stands in a file: a row for each key and columns for each language. After
// comments, which begin with "#", comes the header:
//
//     ID    STATUS    USER_KEY    TEXT_CZ    TRANS_CZ    TEXT_EN    TRANS_EN
//
// The rows are sorted by key, code unit by code unit, so the texts of a window stand together.
class Tqrv_LangTable {
public:
    // The file type is ftText or ftXls. False when there is no table to be read; the log says why.
    bool Load(const QString &AFileName, int AFileType, const QString &APassword = {});
    bool Save(const QString &AFileName, int AFileType, const QString &APassword = {}) const;
    // Adds the rows of another table. Languages that both have keep their place here.
    void Merge(const Tqrv_LangTable &ATable) { AddLines(ATable.GetLines()); }

    // Rows count from 0. Keys are asked for in upper case.
    int Count() const { return int(FRows.size()); }
    Tqrv_Text *GetTextAt(int ARow) const; // null outside the table
    QString GetKeyAt(int ARow) const { return FRows[ARow].Key; }
    int LowerBound(const QString &AKey) const; // the first row that is not before the key
    Tqrv_Text *Find(const QString &AKey) const { return FTexts.value(AKey); }
    void Add(std::unique_ptr<Tqrv_Text> AText);
    void Delete(const QString &AKey);

    // The languages in their order, from 1. IDs are in upper case.
    QStringList VersionIDs;
    QString GetVersionID(int AVersionIndex) const { return VersionIDs.value(AVersionIndex - 1); }
    int GetVersionIndex(const QString &AVersionID) const
    {
        return int(VersionIDs.indexOf(AVersionID.toUpper())) + 1;
    }

private:
    struct TRow {
        QString Key;
        std::unique_ptr<Tqrv_Text> Text;
    };

    bool AddLines(const std::vector<QStringList> &ALines);
    std::vector<QStringList> GetLines() const;

    std::vector<TRow> FRows;
    QHash<QString, Tqrv_Text *> FTexts; // the same ones by key
};
