#pragma once

#include "OutputFileRTF.h"

// Documents of Word: ".docx" files, or for Word 97 an RTF file named ".doc", which word processors open too.
class TOutputFileWord : public TOutputFileRTF {
public:
    explicit TOutputFileWord(TOutputKind AKind = okWord) : TOutputFileRTF(AKind) {}

    QString DefaultKoncovka() const override { return Kind == okWord97 ? "doc" : "docx"; }
    QString FiltrKoncovky() const override;

protected:
    QByteArray FMakeFile(const std::vector<TRecordedPage> &APages) const override;
};
