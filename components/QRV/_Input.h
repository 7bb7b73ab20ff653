#pragma once

#include "Font.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_Types.h"

#include <optional>

struct TInputOptions {
    bool CanEmpty = false; // otherwise OK waits for a text
    int MaxLength = 0;     // characters; 0: no limit
    int Width = 0;         // of the window, in pixels; 0: as its content needs
    Tqrv_EditAlign Align = Tqrv_EditAlign::_alignLeft;
    std::optional<TFont> LabelFont = {};
    std::optional<TFont> EditFont = {};

    Tqrv_SetOfChar PossibleChars = {}; // of a text; empty: all
    int Precision = 0;                 // decimals of a number
    QString TextAfter = {};            // its unit
};

// They ask for one value in a window. True when the user confirmed it, otherwise it stays as it was.
bool InputString(const QString &ACaption, const QString &APrompt, QString &AValue,
                 const TInputOptions &AOptions = {});
bool InputValue(const QString &ACaption, const QString &APrompt, int &AValue, TTypHodnoty AKind,
                const TInputOptions &AOptions = {});
bool InputValue(const QString &ACaption, const QString &APrompt, double &AValue, TTypHodnoty AKind,
                const TInputOptions &AOptions = {});
