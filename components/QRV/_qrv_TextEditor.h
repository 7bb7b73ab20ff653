#pragma once

#include "_qrv_FrameTextEdit.h"

class TFqrv_EditText : public Tqrv_Form {
public:
    TFqrv_EditText();

    Tqrv_FrameTextEdit *FrameEditor;
    TButtonNew *ButOK, *ButCancel;
};

struct TEditTextWindow {
    int Width = -1; // the usual one
    int Height = -1;
    std::optional<TFont> Font = {};
};

// Lets the user edit a text with format codes, and returns whether he confirmed it; otherwise it stays.
//
//     if (EditujText("Poznámka", Akce->Poznamka, teWordWrap | teFontStyle))
//
// AOptions is a sum of Tqrv_TextEditOption.
bool EditujText(const QString &ACaption, QString &AText, int AOptions, const TEditTextWindow &AWindow = {});
bool EditujRadkyTextu(const QString &ACaption, QStringList &AList, int AOptions,
                      const TEditTextWindow &AWindow = {});
