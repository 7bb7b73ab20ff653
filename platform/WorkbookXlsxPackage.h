#pragma once

#include "XmlPackage.h"

constexpr int XlsxRows = 1'048'576;
constexpr int XlsxColumns = 16'384;

// What the workbook's main part says.
struct TXlsxWorkbook {
    struct TSheet {
        QString Name;
        QString Part;
    };

    explicit TXlsxWorkbook(TXmlPackage &APackage);

    QString PartOfType(const QString &AType) const; // empty when there is none

    QString Part;
    TXmlPackage::TRelations Relations;
    std::vector<TSheet> Sheets; // worksheets in the order of their tabs
    bool Date1904 = false;
};
