#pragma once

#include "qrv_Persistent.h"
#include "qrv_Types.h"

#include <QHash>
#include <QStringList>

class TWorkbookSheet;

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

QString UpperKey(const QString &AKey); // as keys are compared and sorted

// Part of a sheet; -1 is the last used column or row.
struct TSheetRange {
    int FirstColumn = 1, FirstRow = 1, LastColumn = -1, LastRow = -1;
};

// The language table as it stands in a file: a row for each key and columns for each language. After
// comments, which begin with "#", comes the header:
//
//     ID    STATUS    USER_KEY    TEXT_CZ    TRANS_CZ    TEXT_EN    TRANS_EN
//
// The rows are sorted by key, code unit by code unit, so the texts of a window stand together.
class Tqrv_LangTable {
public:
    // The types of files, as GetTableFileType tells them.
    enum TFileType { Tab = 1, Xls = 2 };

    // These add to the table: languages that it has keep their place. False when there is no header to be
    // read, and nothing is added.
    bool Load(const QString &AFileName, int AFileType, const QString &APassword = {});
    bool LoadFromTAB(const QString &AFileName);
    bool LoadFromXLS(const QString &AFileName, const QString &APassword = {});
    bool LoadFromXLS(const TWorkbookSheet &ASheet, TSheetRange ARange = {});

    bool Save(const QString &AFileName, int AFileType, const QString &APassword = {}) const;
    bool SaveToTAB(const QString &AFileName) const;
    bool SaveToXLS(const QString &AFileName, const QString &APassword = {}) const;
    void SaveToXLS(TWorkbookSheet &ASheet) const;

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
    int GetVersionIndex(const QString &AVersionID) const { return int(VersionIDs.indexOf(AVersionID)) + 1; }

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
