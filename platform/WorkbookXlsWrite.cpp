#include "WorkbookFormats.h"
QByteArray WriteXls(const std::vector<TWorkbookSheet> &, const QString &, const TWorkbookOriginal *)
{
    throw EWorkbookError("Not yet");
}
