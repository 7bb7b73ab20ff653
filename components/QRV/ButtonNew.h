#pragma once

#include "Event.h"
#include "qrv_Component.h"
#include "ShortCut.h"

#include <QPushButton>

// Standard buttons of dialogs, the same in every window; Tqrv_Form::PridejTlacitko makes them.
enum TBitBtnKind {
    bkCustom,
    bkOK,
    bkCancel,
    bkHelp,
    bkYes,
    bkNo,
    bkClose,
    bkAbort,
    bkRetry,
    bkIgnore,
    bkAll
};
int GetKindResult(TBitBtnKind AKind);    // how the button closes its window
QString GetKindGlyph(TBitBtnKind AKind); // its picture, for LoadGlyph

enum TShortCutTextPosition { _shcPosNone, _shcPosLeft, _shcPosRight };

// A push button that can show its keyboard shortcut: "(Ctrl+S)   Uložit".
class TButtonNew : public QPushButton, public Tqrv_Component, public Iqrv_ComponentText {
public:
    explicit TButtonNew(const QString &ACaption = {});

    QString GetCaption() const override { return FCaption; } // without the shortcut
    void SetCaption(const QString &ACaption) override;
    // Takes caption and picture of the kind. The caption follows the language, unless the button gets one of
    // its own: from the code or from a line in the language table.
    void SetKind(TBitBtnKind AKind);
    void TranslateCompTexts() override;
    void OpenHelpOnClick(); // hides the button where there is no help file

    // The window clicks the button that its key belongs to.
    void SetShortCut(TShortCut AShortCut, TShortCutTextPosition APosition = _shcPosLeft);
    bool IsShortCut(const QKeyEvent &AEvent) const;

    TEvent<> OnClick;

    QSize sizeHint() const override;

private:
    using QPushButton::setShortcut; // the letter marked in the caption
    using QPushButton::setText;     // SetCaption
    void RefreshCaption();

    QString FCaption;
    TBitBtnKind FKind = bkCustom;
    QString FKindCaption; // as the language had it last
    TShortCut FShortCut = 0;
    TShortCutTextPosition FShortCutTextPosition = _shcPosLeft;
};
