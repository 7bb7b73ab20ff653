#pragma once

#include "OutputFile.h"

// Plain text in UTF-8. What stands side by side on the page does so in letters of equal width.
class TOutputFileText : public TOutputFile {
public:
    TOutputFileText() : TOutputFile(okPlainText) {}

    QString DefaultKoncovka() const override { return "txt"; }
    QString FiltrKoncovky() const override;

protected:
    QByteArray FMakeFile(const std::vector<TRecordedPage> &APages) const override;
};
