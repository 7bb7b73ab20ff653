#pragma once

#include "qrv_Forms.h"

class QPlainTextEdit;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_Label;
class TSpeedButtonNew;

// Shows the log as it grows, and what of it is recorded.
class TFqrv_DebugMessage : public Tqrv_Form {
public:
    TFqrv_DebugMessage();
    ~TFqrv_DebugMessage() override;

    void ShowSwitches(); // as they stand now
    void AfterSetLangVersion() override;

    QPlainTextEdit *MemoComment;
    TSpeedButtonNew *ButCommentGoToDown, *ButCommentAddSplitLine, *ButCommentClipboard;
    Tqrv_vcl_Label *LabelFile;
    Tqrv_vcl_CheckBox *CheckMessageToFile, *CheckMessageToScreen, *CheckMessageToWindowsMessage;
    Tqrv_vcl_CheckBox *CheckErrors, *CheckDetailedMessage, *CheckQRV_User;
    TButtonNew *ButZpet;

private:
    void AddNewLines();
    void CopyLastPart();

    struct TSwitch {
        Tqrv_vcl_CheckBox *Check;
        std::atomic<bool> &Value;
    };
    std::vector<TSwitch> FSwitches;
    int FShown = 0; // lines of the log
};

// The one debug window; null until it is first opened. Closed, it goes on collecting lines.
inline std::unique_ptr<TFqrv_DebugMessage> GlobalDebugMessageWindow;

void ShowDebugMessages(); // above all other windows, also a modal one
