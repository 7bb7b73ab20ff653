/*
 * Finds the workbook part through the relations of the package, reads the date system and the list
 * of sheets from it, and resolves the relation id of each sheet to a part. Relations first holds
 * those of the package and then those of the workbook part, so after construction PartOfType
 * answers for the workbook.
 */
#include "WorkbookXlsxPackage.h"

#include "WorkbookFormats.h"

namespace {

class TWorkbookHandler : public TXmlHandler {
public:
    std::vector<std::pair<QString, QString>> Sheets; // name and relation
    bool IsWorkbook = false;
    bool Date1904 = false;

    void BeginElement(std::string_view AName, const TXmlAttributes &AAttributes) override
    {
        if (AName == "workbook")
            IsWorkbook = true;
        else if (AName == "workbookPr")
            Date1904 = AAttributes["date1904"] == "1" || AAttributes["date1904"] == "true";
        else if (AName == "sheet")
            Sheets.emplace_back(DecodeXmlText(AAttributes["name"]), DecodeXmlText(AAttributes["id"]));
    }
};

} // namespace

TXlsxWorkbook::TXlsxWorkbook(TXmlPackage &APackage)
{
    Relations = APackage.Relations({});
    Part = PartOfType("officeDocument");
    TWorkbookHandler Workbook;
    APackage.ParsePart(Part, Workbook);
    if (!Workbook.IsWorkbook)
        throw EWorkbookError("No workbook");

    Date1904 = Workbook.Date1904;
    Relations = APackage.Relations(Part);
    for (const auto &[Name, RelationId] : Workbook.Sheets) {
        const auto Relation = Relations.find(RelationId);
        // An id that leads nowhere ends the reading, while a tab of another type is passed over. A
        // position in Sheets can therefore be lower than that of the tab.
        if (Relation == Relations.end())
            throw EWorkbookError("Sheet missing");
        if (Relation->second.Type == "worksheet") // charts have a tab too
            Sheets.push_back({Name, Relation->second.Part});
    }
}

QString TXlsxWorkbook::PartOfType(const QString &AType) const
{
    const auto Relation = std::find_if(Relations.begin(), Relations.end(),
                                       [&](const auto &R) { return R.second.Type == AType; });
    return Relation == Relations.end() ? QString() : Relation->second.Part;
}
