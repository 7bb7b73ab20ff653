/*
 * Translates between text with embedded format codes and the document of a QTextEdit, and adds an
 * edit that works with both. InsertFormatCodes cuts the text into runs at the control characters
 * and changes the format between them; DocumentToFormatCodes walks through blocks and fragments
 * and lets TFormatCodesWriter put down a code where the look changes. Pasted HTML takes both ways
 * in turn, so it is reduced to what the codes can carry. Events of the edit pass through
 * HandleInput, which tells changes by the user from those by the program and starts FChange for
 * the former.
 */
#include "qrv_RichEdit.h"

#include "Cursor.h"
#include "Font.h"
#include "qrv_TextFormat.h"

#include <QClipboard>
#include <QContextMenuEvent>
#include <QGuiApplication>
#include <QMenu>
#include <QMimeData>
#include <QTextBlock>
#include <QTextDocument>
#include <QTextDocumentFragment>

// --- Format codes

static void ApplyCode(int ACode, const QString &ADigits, QTextCharFormat &AFormat)
{
    // Each code sets one property and leaves the others, so codes add up until they are switched
    // off. An unknown code changes nothing.
    switch (ACode) {
    case fcBoldOn:
    case fcBoldOff:
        AFormat.setFontWeight(ACode == fcBoldOn ? QFont::Bold : QFont::Normal);
        break;
    case fcItalicOn:
    case fcItalicOff:
        AFormat.setFontItalic(ACode == fcItalicOn);
        break;
    case fcUnderlineOn:
    case fcUnderlineOff:
        AFormat.setFontUnderline(ACode == fcUnderlineOn);
        break;
    case fcFontSize: {
        TFont Font;
        Font.Size = std::max(4, DecodeCodeInteger(ADigits));
        AFormat.setProperty(QTextFormat::FontPixelSize, ToQFont(Font).pixelSize());
        break;
    }
    case fcColor:
        AFormat.setForeground(ToQColor(std::max(0, DecodeCodeInteger(ADigits))));
        break;
    }
}

static void InsertFormatCodes(QTextCursor ACursor, QString AText, bool ARepeatBaseFormat)
{
    // Three kinds of line end become one, so that "\r\n" does not make two blocks.
    AText.replace("\r\n", "\r").replace('\n', '\r');
    const QTextCharFormat Base; // all as the edit's own font has it
    QTextCharFormat Format = Base;
    QString Run;
    const auto InsertRun = [&] { ACursor.insertText(std::exchange(Run, QString()), Format); };

    // The whole insertion is a single step for undo.
    ACursor.beginEditBlock();
    for (int Position = 1; Position <= AText.size(); ++Position) {
        const QChar Char = AText[Position - 1];
        // A tab is a control character too, but belongs to the text.
        if (!IsControlChar(Char) || Char == '\t') {
            Run += Char;
            continue;
        }
        // What has been collected still has the old format, so it goes in before the code or line
        // end takes effect.
        InsertRun();
        if (Char == '\r') {
            ACursor.insertBlock();
            // Otherwise bold that is still on at the end of a line goes on in the next. A text has
            // to be read as it was written: this matches AResetAtLineBreak of the writer.
            if (ARepeatBaseFormat)
                Format = Base;
        } else {
            QString Digits;
            const int Code = ReadFormatCode(AText, Position, &Digits);
            ApplyCode(Code, Digits, Format);
        }
    }
    InsertRun();
    ACursor.endEditBlock();
}

namespace {

// Writes a text with format codes, piece by piece.
class TFormatCodesWriter {
public:
    explicit TFormatCodesWriter(bool AResetAtLineBreak) : FResetAtLineBreak(AResetAtLineBreak) {}

    void LineBreak()
    {
        Result += '\r';
        // The reader will start the line plain, so codes still in force have to be written again.
        if (FResetAtLineBreak)
            FLast = {};
    }

    void Add(QString AText, const QFont &AFont, TColor AColor)
    {
        // A picture stands in the text as a replacement character, and a control character would
        // be read back as a code.
        const auto IsForeign = [](QChar AChar) {
            return AChar == QChar::ObjectReplacementCharacter || (IsControlChar(AChar) && AChar != '\t');
        };
        // Returns before any code is written: a piece without text leaves no switches behind and
        // does not alter FLast.
        if (AText.removeIf(IsForeign).isEmpty())
            return;
        const TState Now{AFont.bold(), AFont.italic(), AFont.underline(), AColor};
        AddSwitch(FLast.Bold, Now.Bold, fcBoldOn, fcBoldOff);
        AddSwitch(FLast.Italic, Now.Italic, fcItalicOn, fcItalicOff);
        AddSwitch(FLast.Underline, Now.Underline, fcUnderlineOn, fcUnderlineOff);
        if (Now.Color != FLast.Color)
            Result += MakeColorFormatCode(Now.Color);
        FLast = Now;
        Result += AText;
    }

    QString Result;

private:
    // The look that a reader assumes before the first code. Plain black text therefore gets no
    // codes.
    struct TState {
        bool Bold = false;
        bool Italic = false;
        bool Underline = false;
        TColor Color = clBlack;
    };

    void AddSwitch(bool ALast, bool ANow, TFormatCode AOn, TFormatCode AOff)
    {
        if (ANow != ALast)
            Result += QChar(ANow ? AOn : AOff);
    }

    const bool FResetAtLineBreak;
    TState FLast;
};

} // namespace

static TColor AsItIs(const QColor &AColor)
{
    return RGB(AColor.red(), AColor.green(), AColor.blue());
}

// A text from a dark page would vanish on white paper.
static TColor Readable(const QColor &AColor)
{
    // White has a grey value of 255 and yellow 215, so both turn black; pure red with 87 stays
    // red.
    return qGray(AColor.rgb()) > 170 ? clBlack : AsItIs(AColor);
}

static QString DocumentToFormatCodes(const QTextDocument &ADocument, bool AResetAtLineBreak,
                                     TColor (*AColorOf)(const QColor &) = AsItIs)
{
    TFormatCodesWriter Codes(AResetAtLineBreak);
    for (QTextBlock Block = ADocument.begin(); Block.isValid(); Block = Block.next()) {
        // Breaks stand between blocks: three paragraphs give two.
        if (Block != ADocument.begin())
            Codes.LineBreak();
        for (auto i = Block.begin(); !i.atEnd(); ++i) {
            const QTextCharFormat Format = i.fragment().charFormat();
            // What the fragment leaves open comes from the document's font, so its bold counts as
            // well.
            const QFont Font = Format.font().resolve(ADocument.defaultFont());
            const QColor Color = Format.foreground().color(); // black when there is none
            // Shift+Enter ends a line within the paragraph.
            const QStringList Lines = i.fragment().text().split(QChar::LineSeparator);
            for (const QString &Line : Lines) {
                // Compared by address, because a later piece may have the same text as the first.
                if (&Line != &Lines.first())
                    Codes.LineBreak();
                Codes.Add(Line, Font, AColorOf(Color));
            }
        }
    }
    return Codes.Result;
}

void FormatCodesToRichEdit(QTextEdit &AEdit, const QString &AText, bool ARepeatBaseFormat)
{
    const THourglass Hourglass;
    AEdit.clear();
    // clear() keeps the current format when the cursor is already at the start.
    AEdit.setCurrentCharFormat({});
    AEdit.setUndoRedoEnabled(false); // the first undo must not empty the text
    InsertFormatCodes(AEdit.textCursor(), AText, ARepeatBaseFormat);
    AEdit.setUndoRedoEnabled(true);
    // The insertion has pushed the edit's own cursor to the end of the text.
    AEdit.moveCursor(QTextCursor::Start);
}

void InsertFormatCodesToRichEdit(QTextEdit &AEdit, const QString &AText, bool ARepeatBaseFormat)
{
    InsertFormatCodes(AEdit.textCursor(), AText, ARepeatBaseFormat);
    AEdit.ensureCursorVisible();
}

QString RichEditToFormatCodes(const QTextEdit &AEdit, bool AResetAtLineBreak)
{
    return DocumentToFormatCodes(*AEdit.document(), AResetAtLineBreak);
}

// --- The edit

Tqrv_RichEdit::Tqrv_RichEdit()
{
    setTabChangesFocus(true);
    // Also comes when the program changes the text; HandleInput decides whether the mark counts.
    connect(this, &QTextEdit::textChanged, this, [this] { FChanged = true; });
}

template<class T>
bool Tqrv_RichEdit::HandleInput(const QEvent &AEvent, const T &AHandle)
{
    if (!IsUserInput(AEvent))
        return AHandle();
    const bool IsKeyUp = AEvent.type() == QEvent::KeyRelease;
    // The handler may lead to the deletion of this edit. Then no member may be touched any more.
    const QPointer<QWidget> Self = this;
    FChanged = false;
    const bool Result = AHandle();
    // Releasing a key while a notice is waiting starts the delay again, so a key held down for
    // long does not use it up.
    if (Self && (std::exchange(FChanged, false) || (IsKeyUp && FChange.IsWaiting())))
        FChange.Start(ValueChangeDelay);
    return Result;
}

bool Tqrv_RichEdit::event(QEvent *AEvent)
{
    // Before a menu of the window takes the key.
    if (AEvent->type() == QEvent::ShortcutOverride && SwitchStyle(*static_cast<QKeyEvent *>(AEvent))) {
        AEvent->accept();
        return true;
    }
    return HandleInput(*AEvent, [&] { return QTextEdit::event(AEvent); });
}

bool Tqrv_RichEdit::viewportEvent(QEvent *AEvent)
{
    return HandleInput(*AEvent, [&] { return QTextEdit::viewportEvent(AEvent); });
}

void Tqrv_RichEdit::contextMenuEvent(QContextMenuEvent *AEvent)
{
    const std::unique_ptr<QMenu> Menu(createStandardContextMenu(AEvent->pos()));
    Menu->exec(AEvent->globalPos()); // Qt would return at once, before the user chooses
}

void Tqrv_RichEdit::focusOutEvent(QFocusEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    QTextEdit::focusOutEvent(AEvent);
    if (Self && IsLeaving(*AEvent))
        FChange.Finish();
}

// Qt asks the letter before the cursor, which need not be selected.
QTextCharFormat Tqrv_RichEdit::SelectedFormat() const
{
    QTextCursor Cursor = textCursor();
    if (!Cursor.hasSelection())
        return currentCharFormat();
    // charFormat() tells about the letter before the position. For a selection from 3 to 7 this
    // asks at 4, which is the letter at 3.
    Cursor.setPosition(Cursor.selectionStart() + 1);
    return Cursor.charFormat();
}

bool Tqrv_RichEdit::SwitchStyle(const QKeyEvent &AEvent)
{
    if (!UseFontHotKey || isReadOnly() || AEvent.modifiers() != Qt::ControlModifier)
        return false;
    const QTextCharFormat Now = SelectedFormat();
    // Holds nothing but the property being switched, so merging keeps the rest. The first selected
    // letter decides: a selection that starts bold and goes on plain becomes plain throughout.
    QTextCharFormat Next;
    switch (AEvent.key()) {
    case Qt::Key_B:
        Next.setFontWeight(Now.fontWeight() > QFont::Normal ? QFont::Normal : QFont::Bold);
        break;
    case Qt::Key_I:
        Next.setFontItalic(!Now.fontItalic());
        break;
    case Qt::Key_U:
        Next.setFontUnderline(!Now.fontUnderline());
        break;
    default:
        return false;
    }
    // A repeated key is still taken, but does not switch to and fro while it is held.
    if (AEvent.type() == QEvent::KeyPress && !AEvent.isAutoRepeat())
        mergeCurrentCharFormat(Next);
    return true;
}

void Tqrv_RichEdit::keyPressEvent(QKeyEvent *AEvent)
{
    const QString Selected = textCursor().selection().toPlainText();
    if (OwnClipBoardService && AEvent->matches(QKeySequence::Copy) && !Selected.isEmpty())
        QGuiApplication::clipboard()->setText(Selected);
    else if (!Selected.isEmpty() && !isReadOnly() && TypesText(*AEvent))
        ReplaceSelected(AEvent->text());
    else if (!SwitchStyle(*AEvent))
        QTextEdit::keyPressEvent(AEvent);
}

// Letters may come in this way too, an accent before its letter.
void Tqrv_RichEdit::inputMethodEvent(QInputMethodEvent *AEvent)
{
    // An accent that still waits for its letter is only preedit text, yet it already replaces the
    // selection.
    const bool Types = !AEvent->commitString().isEmpty() || !AEvent->preeditString().isEmpty();
    if (Types && textCursor().hasSelection()) {
        // Has to be read before the selection is gone; set again below for the letters that
        // follow.
        const QTextCharFormat Format = SelectedFormat();
        ReplaceSelected(AEvent->commitString());
        setCurrentCharFormat(Format);
        // Already inserted above, so Qt must not do it a second time. The preedit text is left for
        // it.
        AEvent->setCommitString({});
    }
    QTextEdit::inputMethodEvent(AEvent);
}

// The new text looks like the one in its place. Qt would take the format of the letter before the cursor.
void Tqrv_RichEdit::ReplaceSelected(const QString &AText)
{
    QTextCursor Cursor = textCursor();
    Cursor.beginEditBlock(); // or undo would also take back what was typed before
    Cursor.insertText(AText, SelectedFormat());
    Cursor.endEditBlock();
    ensureCursorVisible();
}

constexpr char FromHere[] = "FromHere"; // with the colours that the user has set himself

QMimeData *Tqrv_RichEdit::createMimeDataFromSelection() const
{
    QMimeData *Data = QTextEdit::createMimeDataFromSelection();
    Data->setProperty(FromHere, true);
    return Data;
}

// Other programs hand over tables, pictures and fonts too. Shown is only what will be stored.
void Tqrv_RichEdit::insertFromMimeData(const QMimeData *ASource)
{
    // Plain text goes in as it is, without looking for format codes, and takes the format of its
    // place.
    if (!ASource->hasHtml()) {
        if (ASource->hasText())
            ReplaceSelected(ASource->text());
        return;
    }
    QTextDocument Pasted;
    Pasted.setHtml(ASource->html());
    // Without the mark the property is invalid and counts as false, so HTML from elsewhere gets
    // readable colours.
    const auto ColorOf = ASource->property(FromHere).toBool() ? AsItIs : Readable;
    // Both flags are false, so that a format runs on over line ends in writing and in reading
    // alike.
    InsertFormatCodes(textCursor(), DocumentToFormatCodes(Pasted, /*AResetAtLineBreak=*/false, ColorOf),
                      /*ARepeatBaseFormat=*/false);
    ensureCursorVisible();
}

void Tqrv_RichEdit::SetReadOnly(bool AReadOnly)
{
    setReadOnly(AReadOnly);
    // Must follow setReadOnly, which sets these flags anew.
    if (AReadOnly)
        setTextInteractionFlags(textInteractionFlags() | Qt::TextSelectableByKeyboard);
    if (AutoColor)
        SetColor(this, QPalette::Base, AReadOnly ? ColorOnReadOnly : ColorOnNotReadOnly);
}

// Rows are those on the screen, wrapped lines included. If the first paragraph takes three, row 3
// is the start of the second. A row past the end leaves the cursor where it is.
void Tqrv_RichEdit::SetCursor(int ARow, int ACol)
{
    for (QTextBlock Block = document()->begin(); Block.isValid(); Block = Block.next()) {
        // A block that has not been laid out yet has no lines, but counts as one.
        const int Rows = std::max(1, Block.layout()->lineCount());
        if (ARow < Rows) {
            const int Start = ARow > 0 ? Block.layout()->lineAt(ARow).textStart() : 0;
            QTextCursor Cursor = textCursor();
            // The count includes the closing paragraph mark: "abc" has 4, and 3 is the last valid
            // position.
            Cursor.setPosition(std::min(Block.position() + Start + ACol, document()->characterCount() - 1));
            setTextCursor(Cursor);
            return;
        }
        ARow -= Rows;
    }
}

int Tqrv_RichEdit::NeededHeight() const
{
    // The difference of the heights is what frame and scroll bar take. A document of 83.2 in an
    // edit of 100 with a viewport of 96 needs 84 + 4 = 88.
    return int(std::ceil(document()->size().height())) + height() - viewport()->height();
}
