/*
 * Times opening a large workbook and taking all its cells as text, for XLS, XLSX and, where
 * WITH_FREEXL is set, the FreeXL library. CatalogueFile() writes each file once, and the
 * benchmarks share it. OpenWorkbook also reports how much heap the opened workbook holds.
 */
#include "Workbook.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <QFile>
#include <QTemporaryDir>
#ifdef WITH_FREEXL
#include <freexl.h>
#endif

// A large catalogue: 20,000 rows of 20 columns, half texts and half numbers. Opening it and taking every cell
// as text may last 100 ms as XLS and 300 ms as XLSX, and the open workbook may hold 40 MB.

static constexpr int Rows = 20000;
// Has to be even, as CatalogueFile() fills the columns in pairs.
static constexpr int Columns = 20;

static QString CatalogueFile(TWorkbookKind AKind)
{
    // Static, so that the files last until the program ends and later runs find them.
    static const QTemporaryDir Folder;
    const auto FileName = Folder.filePath(AKind == TWorkbookKind::Xls ? "Catalogue.xls" : "Catalogue.xlsx");
    if (!QFile::exists(FileName)) {
        TWorkbook Workbook;
        auto &Sheet = Workbook.Sheet(1);
        for (int Row = 1; Row <= Rows; ++Row) {
            for (int Column = 1; Column <= Columns; Column += 2) {
                Sheet.SetText(Row, Column, QString("Ventilátor %1-%2").arg(Row).arg(Column));
                // Row 1 starts with the text Ventilátor 1-1 and the number (137 + 1) / 100 = 1.38.
                Sheet.SetNumber(Row, Column + 1, (Row * 137 + Column) / 100.0);
            }
        }
        Workbook.Save(FileName, AKind);
    }
    return FileName;
}

static void OpenWorkbook(benchmark::State &AState, TWorkbookKind AKind)
{
    const auto FileName = CatalogueFile(AKind);
    size_t Held = 0;
    for (auto _ : AState) {
        const auto Before = mallinfo2();
        TWorkbook Workbook;
        if (Workbook.Open(FileName) != TWorkbookResult::Ok)
            AState.SkipWithError("The workbook does not open");
        const auto After = mallinfo2();
        // glibc counts the large blocks that it maps singly in hblkhd and not in uordblks, so both
        // are needed. The value is taken before the cells are read and so leaves out what their
        // texts need.
        Held = After.uordblks + After.hblkhd - Before.uordblks - Before.hblkhd;

        const auto &Sheet = Workbook.Sheet(1);
        for (int Row = 1; Row <= Sheet.RowCount(); ++Row) {
            for (int Column = 1; Column <= Sheet.ColumnCount(); ++Column)
                benchmark::DoNotOptimize(Sheet.GetText(Row, Column));
        }
    }
    AState.counters["held_MB"] = Held / 1e6;
}
BENCHMARK_CAPTURE(OpenWorkbook, Xls, TWorkbookKind::Xls)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWorkbook, Xlsx, TWorkbookKind::Xlsx)->Unit(benchmark::kMillisecond);

#ifdef WITH_FREEXL
static QString TextOf(const FreeXL_CellValue &AValue)
{
    switch (AValue.type) {
    case FREEXL_CELL_TEXT:
    case FREEXL_CELL_SST_TEXT:
        return QString::fromUtf8(AValue.value.text_value);
    case FREEXL_CELL_INT:
        return QString::number(AValue.value.int_value);
    case FREEXL_CELL_DOUBLE:
        // 15 digits give 1.38 back as 1.38, without the rounding tail that 17 digits would show.
        return QString::number(AValue.value.double_value, 'g', 15);
    default:
        return {};
    }
}

// The same file through FreeXL, for comparison.
static void OpenWithFreeXl(benchmark::State &AState)
{
    const auto FileName = CatalogueFile(TWorkbookKind::Xls).toLocal8Bit();
    for (auto _ : AState) {
        const void *Handle = nullptr;
        unsigned RowCount = 0;
        unsigned short ColumnCount = 0;
        if (freexl_open(FileName, &Handle) != FREEXL_OK ||
            freexl_select_active_worksheet(Handle, 0) != FREEXL_OK ||
            freexl_worksheet_dimensions(Handle, &RowCount, &ColumnCount) != FREEXL_OK || RowCount != Rows)
            AState.SkipWithError("The workbook does not open");
        // FreeXL counts rows and columns from 0, TWorkbook from 1.
        for (unsigned Row = 0; Row < RowCount; ++Row) {
            for (unsigned short Column = 0; Column < ColumnCount; ++Column) {
                FreeXL_CellValue Value;
                freexl_get_cell_value(Handle, Row, Column, &Value);
                // The text belongs to the handle, so TextOf copies it before freexl_close.
                benchmark::DoNotOptimize(TextOf(Value));
            }
        }
        freexl_close(Handle);
    }
}
BENCHMARK(OpenWithFreeXl)->Unit(benchmark::kMillisecond);
#endif
