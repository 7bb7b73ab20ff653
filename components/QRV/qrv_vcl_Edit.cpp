/*
 * Shows a text or a number in one line and reads the number back from that line, except while a
 * written one waits for EndUpDate. The program's numbers pass ShowValue, ShowNumber and ShowText,
 * which writes under FSetting and clears FEdited. Keys pass keyPressEvent and the validator, then
 * TextEdited sets FEdited and starts the delayed event. FOldText is what ValueChanged compares
 * with, so the order of ValueAccept, FormatTyped and the events decides what is reported.
 */
#include "qrv_vcl_Edit.h"

#include "qrv_StringBaseUtils.h"

#include <QFocusEvent>
#include <QRegularExpression>
#include <QScopedValueRollback>
#include <QValidator>

using enum Tqrv_EditTypes;
using enum Tqrv_EditState;

static bool IsReal(Tqrv_EditTypes AType)
{
    return AType == _etReal || AType == _etPositiveReal;
}

static bool IsPositive(Tqrv_EditTypes AType)
{
    return AType == _etPositiveInteger || AType == _etPositiveReal;
}

// Judges a single key. "1-2" gets past it and is refused by the validator, which sees the whole
// text.
static bool CanBeTyped(QChar AChar, Tqrv_EditTypes AType)
{
    return (AChar >= '0' && AChar <= '9') || (AChar == '-' && !IsPositive(AType)) ||
           ((AChar == ',' || AChar == '.') && IsReal(AType));
}

// Lets only numbers into an edit for numbers, and one line into one for texts, however they come: typed,
// pasted or by an input method.
class Tqrv_vcl_Edit::TFilter : public QValidator {
public:
    explicit TFilter(Tqrv_vcl_Edit *AEdit) : QValidator(AEdit), FEdit(*AEdit) {}

    State validate(QString &AText, int &ACursor) const override
    {
        // The program's text is let through as it is: a thousands blank would be removed below,
        // and an integer grouped as "1.234" refused.
        if (FEdit.FSetting)
            return Acceptable;
        if (FEdit.IsText()) {
            const QString Before = ToOneLine(AText.left(ACursor));
            AText = Before + AText.mid(ACursor);
            ACursor = int(Before.size());
            return Acceptable;
        }
        static const QRegularExpression Integer("^-?\\d*$");
        // "12,-" is an amount without pennies. A second separator stays, or "1.234,5" would become 1,2345.
        static const QRegularExpression Real("^-?[\\d.,]*([.,]-)?$");
        const QString Number = Clean(AText);
        if (!(IsReal(FEdit.EditType) ? Real : Integer).match(Number).hasMatch())
            return Invalid;
        // The cursor moves back by the characters cleaned away before it: "1 234" with the cursor
        // at 5 becomes "1234" with it at 4. This needs the old AText, so it comes first.
        ACursor = int(Clean(AText.left(ACursor)).size());
        AText = Number;
        return Acceptable;
    }

private:
    QString Clean(QString AText) const
    {
        AText.removeIf([](QChar Char) { return Char.isSpace(); }); // tables separate thousands by them
        // A minus pasted into a positive edit is dropped, not refused: "-5" gives "5".
        return IsPositive(FEdit.EditType) && AText.startsWith('-') ? AText.mid(1) : AText;
    }

    const Tqrv_vcl_Edit &FEdit;
};

Tqrv_vcl_Edit::Tqrv_vcl_Edit()
    : FValueChange([this] {
          // Accepted first, so that ValueChanged() is false within the handler, and because the
          // handler may delete the edit.
          ValueAccept();
          OnValueChange();
      })
{
    LangScan = false;
    setAcceptDrops(false); // a drop would land in the grouped text
    setValidator(new TFilter(this));
    connect(this, &QLineEdit::textEdited, this, [this] { TextEdited(); });
    connect(this, &QLineEdit::textChanged, this, [this] { TextChanged(); });
}

// --- The value and its text

// Without the separators that the control itself has put in.
QString Tqrv_vcl_Edit::PlainText() const
{
    return FEdited || FGroupedBy.isEmpty() ? text() : text().remove(FGroupedBy);
}

static bool IsNumber(const QString &AText)
{
    static const QRegularExpression WithoutPennies("[.,]-$");
    return AText.isEmpty() || IsValidNumber(QString(AText).remove(WithoutPennies));
}

// What the user typed, unless it is no number; else what the program wrote last.
QString Tqrv_vcl_Edit::CountingText() const
{
    const QString Text = PlainText();
    if (IsText() || !FEdited || IsNumber(Text))
        return Text;
    // With "1 234" written by the program, grouped by a blank, and "1.234,5" typed, "1234" counts.
    return FGroupedBy.isEmpty() ? FTextOutside : QString(FTextOutside).remove(FGroupedBy);
}

double Tqrv_vcl_Edit::TextNumber() const
{
    return TextToReal(CountingText());
}

double Tqrv_vcl_Edit::GetValueFloat() const
{
    if (FWaitingValue)
        return *FWaitingValue;
    // Undoes K * value + Q. With K = 1.8 and Q = 32 a shown 212 gives (212 - 32) / 1.8 = 100. A K
    // of 0 can't be undone and gives 0.
    return FKoef_K == 0 ? 0 : (TextNumber() - FKoef_Q) / FKoef_K;
}

int Tqrv_vcl_Edit::GetValueInteger() const
{
    // Limited before the cast, as a double beyond the range of int has no defined conversion: 3e9
    // gives INT_MAX.
    return int(std::clamp<double>(std::nearbyint(GetValueFloat()), INT_MIN, INT_MAX));
}

void Tqrv_vcl_Edit::SetValueFloat(double AValue)
{
    // The type is set before ShowValue, which formats by it. The sign counts only when the type
    // changes: after 5 is written into an edit for texts, no minus can be typed.
    if (!IsReal(EditType))
        EditType = AValue < 0 ? _etReal : _etPositiveReal;
    ShowValue(AValue);
}

void Tqrv_vcl_Edit::SetValueInteger(int AValue)
{
    if (IsText() || IsReal(EditType))
        EditType = AValue < 0 ? _etInteger : _etPositiveInteger;
    ShowValue(AValue);
}

void Tqrv_vcl_Edit::SetText(const QString &AText)
{
    // Otherwise EndUpDate would write the waiting number over this text.
    FWaitingValue.reset();
    ShowText(AText);
    ValueAccept();
}

void Tqrv_vcl_Edit::EndUpDate()
{
    // Cleared first, or ShowValue would only put the number aside again.
    FUpDating = false;
    if (FWaitingValue)
        ShowValue(*FWaitingValue);
}

void Tqrv_vcl_Edit::SetReCalcValueKoef(double AK, double AQ)
{
    // Read with the old K and Q, then shown with the new ones. An edit without a number must not
    // get one by this.
    const double Value = GetValueFloat();
    const bool HasValue = FWaitingValue || (!IsText() && IsValidNumber(PlainText()));
    FKoef_K = AK;
    FKoef_Q = AQ;
    if (HasValue)
        ShowValue(Value);
}

void Tqrv_vcl_Edit::ShowValue(double AValue)
{
    FWaitingValue.reset();
    const double Number = FKoef_K * AValue + FKoef_Q;
    // A dialog writes back what the user is typing: "12," is 12 already, and must not lose its comma.
    const bool IsBeingTyped = FEdited && qFuzzyCompare(Number, TextNumber());
    if (FUpDating)
        FWaitingValue = AValue;
    else if (!IsBeingTyped)
        ShowNumber(Number);
    ValueAccept();
}

void Tqrv_vcl_Edit::ShowNumber(double ANumber)
{
    const TNumberFormat Format{.Width = EditNumberTotalChars,
                               .Separator = EditNumberDecimalSeperator,
                               .Thousands = EditNumberThousendSeperator};
    if (!std::isfinite(ANumber))
        ShowText({});
    else if (IsReal(EditType))
        ShowText(RealToText(ANumber, EditPrecision, Format), EditNumberThousendSeperator);
    else
        ShowText(RealToText(std::nearbyint(ANumber), 0, Format), EditNumberThousendSeperator);
}

// A number stands without separators and blanks while the user is in the edit.
void Tqrv_vcl_Edit::ShowText(const QString &AText, const QString &AGroupedBy)
{
    // AText and AGroupedBy may be these very fields, as when Leave calls, so neither may be
    // cleared first. FTextOutside keeps the grouped form even while the bare one is shown.
    FTextOutside = AText;
    FGroupedBy = AGroupedBy;
    FEdited = false;
    QString Text = AText;
    if (FEntered && !IsText())
        Text = TrimText(AGroupedBy.isEmpty() ? Text : Text.remove(AGroupedBy));

    const QScopedValueRollback Setting(FSetting, true);
    LimitLength(int(Text.size()));
    // Setting the same text again would lose the cursor, the selection and the undo history.
    if (Text != text())
        QLineEdit::setText(Text);
    if (!FEntered)
        setCursorPosition(0); // a long text is seen from its beginning
}

// --- The user

void Tqrv_vcl_Edit::Enter()
{
    // Set before ShowText, which picks the bare form by it. ValueAccept then makes the text found
    // on entering the measure for leaving.
    FEntered = true;
    ShowText(text(), FGroupedBy);
    ValueAccept();
    if (!isReadOnly())
        selectAll();
    OnEnter();
}

// Gives a typed number its final form. That may be rounded, which is no change: who computes with the number
// has got it as it was typed.
void Tqrv_vcl_Edit::FormatTyped()
{
    if (!FEdited)
        return;
    const double Typed = TextNumber();
    const bool HasFormat = (IsReal(EditType) && EditPrecision > 0) || !EditNumberThousendSeperator.isEmpty();
    const bool IsUsual = text().isEmpty() || IsValidNumber(text()); // "12,-" is not
    // True only when the typed text is no number; the program's last text then comes back.
    if (CountingText() != text())
        ShowText(FTextOutside, FGroupedBy);
    else if (!IsText() && (HasFormat || !IsUsual))
        ShowNumber(Typed);
    else
        ShowText(text());
    ValueAccept();
}

void Tqrv_vcl_Edit::Leave()
{
    const QPointer<Tqrv_vcl_Edit> Self(this);
    // Asked before Finish, which accepts the value when it fires the event.
    const bool Changed = ValueChanged();
    // Already out while the handler runs: a focus event that it causes can't lead here again, and
    // a number that it writes appears grouped.
    FEntered = false;
    FValueChange.Finish();
    if (!Self)
        return;
    FormatTyped();
    // Needed when nothing was typed: FormatTyped has then returned at once and the bare form still
    // stands.
    ShowText(FTextOutside, FGroupedBy);
    OnExit();
    if (Self && Changed)
        OnValueChangeExit();
}

// Enter closes a window without leaving the edit.
void Tqrv_vcl_Edit::BeforeCloseQuery()
{
    if (!FEntered)
        return;
    const QPointer<Tqrv_vcl_Edit> Self(this);
    const bool Changed = ValueChanged();
    FValueChange.Finish();
    if (!Self)
        return;
    // This accepts the typed value. FEntered stays true, so Leave may still follow, but it won't
    // report the same value again.
    FormatTyped();
    if (Changed)
        OnValueChangeExit();
}

bool Tqrv_vcl_Edit::ValueChanged() const
{
    // Numbers are compared as numbers: "12" retyped as "12,0" is no change.
    return IsText() ? text() != FOldText : TextNumber() != TextToReal(FOldText);
}

void Tqrv_vcl_Edit::TextEdited()
{
    FEdited = true;
    if (OnValueChange && (ValueChanged() || FValueChange.IsWaiting()))
        FValueChange.Start(std::max(1, ValueChangeDelay)); // Qt is not done with the text yet, see event
}

void Tqrv_vcl_Edit::TextChanged()
{
    if (FAutoState)
        UpdateEditState();
    if (FHintByText)
        setToolTip(text());
}

bool Tqrv_vcl_Edit::event(QEvent *AEvent)
{
    const QPointer<Tqrv_vcl_Edit> Self(this);
    const bool IsEnter = AEvent->type() == QEvent::KeyPress &&
                         static_cast<QKeyEvent *>(AEvent)->matches(QKeySequence::InsertParagraphSeparator);
    const bool Result = QLineEdit::event(AEvent);
    // By now QLineEdit has finished with the key. Without a delay the event started by TextEdited
    // fires here, and Enter fires it whatever the delay.
    if (Self && AEvent->isInputEvent() && (ValueChangeDelay <= 0 || IsEnter))
        FValueChange.Finish(); // the handler may delete the edit
    return Result;
}

void Tqrv_vcl_Edit::focusInEvent(QFocusEvent *AEvent)
{
    QLineEdit::focusInEvent(AEvent);
    if (FEntered)
        return; // back from a message box
    // The press that follows moves the cursor and drops the selection made by Enter, so
    // mouseReleaseEvent has to select again.
    FClicked = AEvent->reason() == Qt::MouseFocusReason;
    Enter();
}

void Tqrv_vcl_Edit::focusOutEvent(QFocusEvent *AEvent)
{
    const QPointer<Tqrv_vcl_Edit> Self(this);
    QLineEdit::focusOutEvent(AEvent);
    if (Self && FEntered && IsLeaving(*AEvent))
        Leave();
}

void Tqrv_vcl_Edit::hideEvent(QHideEvent *AEvent)
{
    QLineEdit::hideEvent(AEvent);
    // A spontaneous hide comes from the window system, as when the window is minimised; the user
    // is then still in the edit.
    if (FEntered && !AEvent->spontaneous())
        Leave();
}

bool IsSelectedWhole(const QString &AText)
{
    return std::none_of(AText.begin(), AText.end(), [](QChar AChar) { return AChar.isLetter(); });
}

void Tqrv_vcl_Edit::mouseDoubleClickEvent(QMouseEvent *AEvent)
{
    QLineEdit::mouseDoubleClickEvent(AEvent);
    FDoubleClicked = IsSelectedWhole(text());
}

// Until then Qt selects what the mouse moves over.
void Tqrv_vcl_Edit::mouseReleaseEvent(QMouseEvent *AEvent)
{
    QLineEdit::mouseReleaseEvent(AEvent);
    // Both flags are used up here whatever the outcome, so none is left for a later click. Part of
    // the text marked while clicking into the edit stays marked.
    const bool Entered = std::exchange(FClicked, false) && !isReadOnly() && !hasSelectedText();
    if (std::exchange(FDoubleClicked, false) || Entered)
        selectAll();
}

bool Tqrv_vcl_Edit::focusNextPrevChild(bool ANext)
{
    return !WantTab && QLineEdit::focusNextPrevChild(ANext);
}

void Tqrv_vcl_Edit::keyPressEvent(QKeyEvent *AEvent)
{
    const QString Text = AEvent->text();
    const bool IsCommand = AEvent->modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    // A shortcut counts as no character. It isn't printable then and goes to Qt, so copy, paste
    // and undo work in an edit for numbers too.
    const QChar Char = Text.isEmpty() || IsCommand ? QChar() : Text[0];
    if (WantTab && Char == '\t')
        return;
    if (!Char.isNull() && Char == EditKeyByTab) {
        QLineEdit::focusNextPrevChild(true);
    } else if (IsText() && FirstCharUpper && text().isEmpty() && Char.isLower()) {
        QKeyEvent Upper(AEvent->type(), AEvent->key(), AEvent->modifiers(), Text.toUpper());
        QLineEdit::keyPressEvent(&Upper);
    } else if (IsText() || !Char.isPrint() || CanBeTyped(Char, EditType)) {
        QLineEdit::keyPressEvent(AEvent);
    }
}

// --- Settings that take effect at once

void Tqrv_vcl_Edit::SetMaxLength(int ALength)
{
    FMaxLength = ALength > 0 ? ALength : NoLimit;
    LimitLength(int(text().size()));
}

// The limit is for the user: Qt would cut off the end of the program's numbers too.
void Tqrv_vcl_Edit::LimitLength(int APresentLength)
{
    // With a limit of 5 the program's "1 234 567" raises it to 9; the next ShowText sets it anew.
    if (const int Length = std::max(FMaxLength, APresentLength); Length != maxLength())
        QLineEdit::setMaxLength(Length);
}

void Tqrv_vcl_Edit::SetReadOnly(bool AReadOnly)
{
    QLineEdit::setReadOnly(AReadOnly);
    setFocusPolicy(AReadOnly ? Qt::ClickFocus : Qt::StrongFocus);
    ApplyState();
}

void Tqrv_vcl_Edit::SetEditAlign(Tqrv_EditAlign AAlign)
{
    // Indexed by the enum, so the order must be that of Tqrv_EditAlign.
    static constexpr Qt::AlignmentFlag Flags[] = {Qt::AlignLeft, Qt::AlignRight, Qt::AlignHCenter};
    QLineEdit::setAlignment(Flags[int(AAlign)] | Qt::AlignVCenter);
}

// --- The state and its colour

void Tqrv_vcl_Edit::SetState(Tqrv_EditState AState)
{
    if (FState == AState)
        return;
    FState = AState;
    if (AState == _stateEmpty)
        SetText({});
    ApplyState();
}

void Tqrv_vcl_Edit::SetValue(double AValue, double IRequiredValue, bool IRequiredGreater, bool ICanBeEqual)
{
    SetValueFloat(AValue);
    // Example: at most 10 is wanted and SoftHighValueKoef is 1.2. Then 9 is normal, 11.5 is soft
    // high, as 10 * 1.2 = 12, and 13 is high.
    if (AValue == IRequiredValue ? ICanBeEqual : IRequiredGreater == (AValue > IRequiredValue))
        SetState(_stateNormal);
    else if (AValue > IRequiredValue)
        SetState(AValue <= IRequiredValue * SoftHighValueKoef ? _stateSoftHighValue : _stateHighValue);
    else if (AValue < IRequiredValue)
        SetState(AValue < IRequiredValue * SoftLowValueKoef ? _stateLowValue : _stateSoftLowValue);
}

void Tqrv_vcl_Edit::UpdateEditState()
{
    const double Value = IsReal(EditType) ? GetValueFloat() : GetValueInteger();
    // The first match wins. With limits of 5 and 10, 0 is zero and not too low, 3 is too low, 5
    // and 10 are normal, 12 is too high.
    if (TrimText(text()).isEmpty())
        FState = _stateEmpty;
    else if (IsText())
        FState = _stateNormal;
    else if (Value == 0)
        FState = _stateZero;
    else if (Value < FStateReferenceValueLow)
        FState = _stateLowValue;
    else if (Value > FStateReferenceValueHigh)
        FState = _stateHighValue;
    else
        FState = _stateNormal;
    ApplyState();
}

void Tqrv_vcl_Edit::SetStateFont(Tqrv_EditState AState, const TFont &AFont)
{
    // Keeps the edit's own font before a state font replaces it; a normal font already stored
    // stays. ApplyState relies on this entry for states without a font.
    FStateFonts.try_emplace(_stateNormal, ToTFont(font()));
    FStateFonts[AState] = AFont;
    ApplyState();
}

void Tqrv_vcl_Edit::SetColor(TColor AColor)
{
    ::SetColor(this, QPalette::Base, AColor);
}

void Tqrv_vcl_Edit::ApplyState()
{
    if (!FStateFonts.empty()) {
        const auto Own = FStateFonts.find(FState);
        SetFont(this, Own != FStateFonts.end() ? Own->second : FStateFonts[_stateNormal]);
    }
    if (const auto Color = StateColor(); Color && FAutoColors)
        SetColor(*Color);
}

// None for the soft states: the edit keeps its colour.
std::optional<TColor> Tqrv_vcl_Edit::StateColor() const
{
    const bool HasOwn = FAutoStateReadOnlyNormal && (isReadOnly() || FRequired);
    switch (HasOwn ? _stateNormal : FState) {
    case _stateNormal:
        return isReadOnly() ? ColorOnReadOnly : FRequired ? ColorOnRequired : ColorOnNormalState;
    case _stateEmpty:
    case _stateZero:
        return ColorOnEmptyState;
    case _stateLowValue:
        return ColorOnLowValueState;
    case _stateHighValue:
        return ColorOnHighValueState;
    default:
        return {};
    }
}
