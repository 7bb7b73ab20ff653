#pragma once

#include "qrv_Forms.h"
#include "ShortCut.h"

class Tqrv_RichEdit;

// Shows a longer text, which may hold format codes; its lines end in CR.
class TFMemoMessage : public Tqrv_Form {
public:
    // The buttons are mbYes, mbNo, mbOK and mbCancel.
    TFMemoMessage(const QString &ACaption, const QString &AText, int AButtons);

    TShortCut HotKeySelectAll = 0;

    void AfterSetLangVersion() override { FitMemoMessageSize(); }

protected:
    bool KeyDown(QKeyEvent &AEvent) override;

private:
    void FitMemoMessageSize();

    Tqrv_RichEdit *RichMessage;
};

// Modally, with the button OK or Back.
void ShowMemoMessage(const QString &ACaption, const QString &AText, bool AOKButton = false,
                     TShortCut AHotKeySelectAll = 0);
