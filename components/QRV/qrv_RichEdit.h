#pragma once

#include "Colors.h"
#include "Event.h"
#include "qrv_Component.h"

#include <QTextEdit>

// A formatted text, such as a note: bold, italic, underlined and coloured.
class Tqrv_RichEdit : public QTextEdit, public Tqrv_Component {
public:
    Tqrv_RichEdit();

    int ValueChangeDelay = 0; // ms of silence before OnUserChange
    TEvent<> OnUserChange;

    bool UseFontHotKey = false;       // Ctrl+B, Ctrl+I and Ctrl+U format the selected text
    bool OwnClipBoardService = false; // Ctrl+C copies it without its formatting

    void SetReadOnly(bool AReadOnly);
    bool AutoColor = false; // SetReadOnly changes the colour too
    TColor ColorOnNotReadOnly = clWindow;
    TColor ColorOnReadOnly = clBtnFace;

    QTextCharFormat SelectedFormat() const; // of the first selected letter, else of the next one typed

    void SetCursor(int ARow, int ACol); // both from 0; a wrapped line is several rows
    int NeededHeight() const;           // to show the whole text, once the edit is visible

    void BeforeCloseQuery() override { FChange.Finish(); }
    bool TakesLanguageFont() const override { return false; }

protected:
    bool event(QEvent *AEvent) override;
    bool viewportEvent(QEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void inputMethodEvent(QInputMethodEvent *AEvent) override;
    void contextMenuEvent(QContextMenuEvent *AEvent) override;
    void focusOutEvent(QFocusEvent *AEvent) override;
    QMimeData *createMimeDataFromSelection() const override;
    void insertFromMimeData(const QMimeData *ASource) override;

private:
    using QTextEdit::setReadOnly; // SetReadOnly
    template<class T>
    bool HandleInput(const QEvent &AEvent, const T &AHandle);
    bool SwitchStyle(const QKeyEvent &AEvent);
    void ReplaceSelected(const QString &AText);

    TDelayedEvent FChange{[this] { OnUserChange(); }};
    bool FChanged = false;
};

// A text with format codes as the content of the edit, and back. Font sizes are shown, but not taken back.
// When a line begins without formatting, whatever the line before ended with, ask for it in both directions.
void FormatCodesToRichEdit(QTextEdit &AEdit, const QString &AText, bool ARepeatBaseFormat);
// At the cursor, in place of what is selected; one step for undoing.
void InsertFormatCodesToRichEdit(QTextEdit &AEdit, const QString &AText, bool ARepeatBaseFormat);
QString RichEditToFormatCodes(const QTextEdit &AEdit, bool AResetAtLineBreak);
