/*
 * Answers every call to read or write an XLS workbook with an EWorkbookError.
 */
#include "WorkbookFormats.h"

TWorkbookResult ReadXls(const QByteArray &, const QString &, std::vector<TWorkbookSheet> &)
{
    throw EWorkbookError("Not yet");
}

QByteArray WriteXls(const std::vector<TWorkbookSheet> &, const QString &, const TWorkbookOriginal *)
{
    throw EWorkbookError("Not yet");
}
