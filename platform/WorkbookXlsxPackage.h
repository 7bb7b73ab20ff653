#pragma once

#include "WorkbookXlsxXml.h"

#include <deque>
#include <map>
#include <QHash>

struct zip;
struct zip_source;

constexpr int XlsxRows = 1'048'576;
constexpr int XlsxColumns = 16'384;

// An XLSX file: a zip of parts that refer to each other by relations. Part names have no "/" before them.
// Everything throws EWorkbookError when the file is broken.
class TXlsxPackage {
public:
    struct TRelation {
        QString Type; // the last word of its address: "worksheet", "styles"
        QString Part; // empty when it leads out of the file
    };
    using TRelations = std::map<QString, TRelation>; // by their identifiers

    TXlsxPackage() : TXlsxPackage(QByteArray()) {} // without parts
    explicit TXlsxPackage(const QByteArray &ABytes);
    ~TXlsxPackage();
    TXlsxPackage(const TXlsxPackage &) = delete;
    TXlsxPackage &operator=(const TXlsxPackage &) = delete;

    bool HasPart(const QString &AName) const { return FParts.contains(AName.toLower()); }
    void ParsePart(const QString &AName, TXmlHandler &AHandler);
    QByteArray ReadPart(const QString &AName);

    TRelations Relations(const QString &APart); // of the whole file when the part's name is empty
    static QString RelationsPart(const QString &APart);

    void WritePart(const QString &AName, const QByteArray &AContent); // in place of the one of that name
    void RemovePart(const QString &AName);

    QByteArray Save(); // the file's bytes; ends the use of the package

private:
    void OpenPart(const QString &AName, const std::function<void(const TXmlSource &)> &AReader);

    QByteArray FBytes;
    zip_source *FSource;
    zip *FZip;
    QHash<QString, quint64> FParts;   // places in the zip by lower-case names
    std::deque<QByteArray> FContents; // of written parts, until the zip is saved
    qint64 FRoom;                     // what parts may still unfold to
};

// What the workbook's main part says.
struct TXlsxWorkbook {
    struct TSheet {
        QString Name;
        QString Part;
    };

    explicit TXlsxWorkbook(TXlsxPackage &APackage);

    QString PartOfType(const QString &AType) const; // empty when there is none

    QString Part;
    TXlsxPackage::TRelations Relations;
    std::vector<TSheet> Sheets; // worksheets in the order of their tabs
    bool Date1904 = false;
};
