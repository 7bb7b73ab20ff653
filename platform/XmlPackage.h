#pragma once

#include "WorkbookXlsxXml.h"

#include <deque>
#include <map>
#include <QHash>

struct zip;
struct zip_source;

// A workbook (XLSX) or text document (DOCX): a zip of parts that refer to each other by relations. Part names
// have no "/" before them.
// Everything throws EWorkbookError when the file is broken.
class TXmlPackage {
public:
    struct TRelation {
        QString Type; // the last word of its address: "worksheet", "styles"
        QString Part; // empty when it leads out of the file
    };
    using TRelations = std::map<QString, TRelation>; // by their identifiers

    TXmlPackage() : TXmlPackage(QByteArray()) {} // without parts
    explicit TXmlPackage(const QByteArray &ABytes);
    ~TXmlPackage();
    TXmlPackage(const TXmlPackage &) = delete;
    TXmlPackage &operator=(const TXmlPackage &) = delete;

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
