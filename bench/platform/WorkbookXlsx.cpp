/*
 * Times opening and saving XLSX with catalogue content laid out as other programs write it.
 * Catalogue() puts the XML together by hand, so that the reader is measured on a layout that does
 * not come from WriteXlsx. SaveXlsx opens those bytes once and then times only the writing.
 */
#include "Workbook.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsxPackage.h"

#include <benchmark/benchmark.h>

// The large catalogue once more, as users' spreadsheet programs write it: they keep the texts in a part of
// their own and name every attribute. Their files are half as long again as ours.

static constexpr int Rows = 20000;
static constexpr int Columns = 20;

static QByteArray Catalogue()
{
    QByteArray Sheet = "<worksheet><sheetData>";
    QByteArray Texts = "<sst>";
    int TextCount = 0;
    for (int Row = 1; Row <= Rows; ++Row) {
        Sheet += QString(R"(<row r="%1" customFormat="false" ht="12.8" hidden="false" customHeight="false">)")
                     .arg(Row)
                     .toUtf8();
        for (int Column = 1; Column <= Columns; Column += 2) {
            // Adds one cell with its address, type and value; a single letter for the column is
            // enough up to 26 columns.
            const auto Cell = [&](int AColumn, const char *AType, const QString &AValue) {
                Sheet += QString(R"(<c r="%1%2" s="0" t="%3"><v>%4</v></c>)")
                             .arg(QChar('A' + AColumn - 1))
                             .arg(Row)
                             .arg(AType, AValue)
                             .toUtf8();
            };
            // A cell of type s holds no text but the index of one in the shared list, counted from
            // 0 in the order in which the texts are added. Each text has its own entry, 200,000 in
            // all.
            Cell(Column, "s", QString::number(TextCount++));
            Cell(Column + 1, "n", QString::number((Row * 137 + Column) / 100.0, 'g', 15));
            Texts += QString(R"(<si><t xml:space="preserve">Ventilátor %1-%2</t></si>)")
                         .arg(Row)
                         .arg(Column)
                         .toUtf8();
        }
        Sheet += "</row>";
    }

    // The parts are found by following relations: the package names the book, and the book's own
    // relations name the sheet and the texts. The names must therefore agree in all of them.
    TXmlPackage Package;
    Package.WritePart(
        "_rels/.rels",
        R"(<Relationships><Relationship Id="1" Type="/officeDocument" Target="book"/></Relationships>)");
    Package.WritePart("book", R"(<workbook><sheets><sheet name="Ceník" id="1"/></sheets></workbook>)");
    Package.WritePart("_rels/book.rels",
                      R"(<Relationships><Relationship Id="1" Type="/worksheet" Target="sheet"/>)"
                      R"(<Relationship Id="2" Type="/sharedStrings" Target="texts"/></Relationships>)");
    Package.WritePart("sheet", Sheet + "</sheetData></worksheet>");
    Package.WritePart("texts", Texts + "</sst>");
    return Package.Save();
}

static void OpenForeignXlsx(benchmark::State &AState)
{
    const auto Bytes = Catalogue();
    for (auto _ : AState) {
        TWorkbook Workbook;
        // The column count shows that the sheet was really read and not just the package opened.
        if (Workbook.OpenBytes(Bytes) != TWorkbookResult::Ok || Workbook.Sheet(1).ColumnCount() != Columns)
            AState.SkipWithError("The workbook does not open");
    }
}
BENCHMARK(OpenForeignXlsx)->Unit(benchmark::kMillisecond);

static void SaveXlsx(benchmark::State &AState)
{
    TWorkbook Workbook;
    Workbook.OpenBytes(Catalogue());
    // The sheet is copied here, outside the timing.
    const std::vector Sheets{Workbook.Sheet(1)};
    const QString Password = AState.range(0) ? "tajné" : "";
    for (auto _ : AState)
        benchmark::DoNotOptimize(WriteXlsx(Sheets, Password, nullptr));
}
BENCHMARK(SaveXlsx)->Unit(benchmark::kMillisecond)->ArgName("password")->Arg(0)->Arg(1);
