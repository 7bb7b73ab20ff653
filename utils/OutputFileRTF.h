/*
 * Declares the writer of RTF files, whose protected constructor lets a derived class use the same
 * writer under another output kind.
 */
#pragma once

#include "OutputFile.h"

// RTF files, which every word processor opens.
class TOutputFileRTF : public TOutputFile {
public:
    TOutputFileRTF() : TOutputFileRTF(okRTF) {}

    QString DefaultKoncovka() const override { return "rtf"; }
    QString FiltrKoncovky() const override;

protected:
    explicit TOutputFileRTF(TOutputKind AKind) : TOutputFile(AKind) {}

    QByteArray FMakeFile(const std::vector<TRecordedPage> &APages) const override;
};
