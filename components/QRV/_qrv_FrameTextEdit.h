#pragma once

#include "Font.h"
#include "qrv_Forms.h"

#include <optional>

class QTextCharFormat;
class Tqrv_RichEdit;
class Tqrv_vcl_ComboBox;
class TSpeedButtonNew;

// What the editor of formatted texts offers; a set of them is their sum.
enum Tqrv_TextEditOption {
    teFontName = 1 << 0,
    teFontStyle = 1 << 1,
    teFontSize = 1 << 2,
    teColor = 1 << 3,
    teWordWrap = 1 << 8,
    teReadOnly = 1 << 16
};

// A formatted text, such as a note, with a tool bar for its formats.
class Tqrv_FrameTextEdit : public Tqrv_Frame {
public:
    Tqrv_FrameTextEdit();

    void Init(const QString &AText, int AOptions, const std::optional<TFont> &AFont = {});
    QString GetText() const; // with its format codes
    void SetEnabled(bool AEnabled);

    TEvent<> OnChange; // the user has changed a format; the text itself is a matter of RichEdit

    Tqrv_vcl_ComboBox *ComboFontName, *ComboFontSize;
    TSpeedButtonNew *SpeedBold, *SpeedItalic, *SpeedUnderline, *SpeedColor;
    Tqrv_RichEdit *RichEdit;

    bool eventFilter(QObject *ABox, QEvent *AEvent) override;

private:
    void UpdateFormatControls();
    void ChangeFormat(const QTextCharFormat &AFormat);
    void ApplyFontName();
    void ApplyFontSize();
    void SpeedBoldClick();
    void SpeedItalicClick();
    void SpeedUnderlineClick();
    void SpeedColorClick();

    QWidget *PanelTop;
};
