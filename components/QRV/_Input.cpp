/*
 * Asks for one text or number in a modal window with an edit, OK and Cancel. InputString and
 * InputValue build a TFInput, put the present value in its edit, run Ask and write the result back
 * only after OK; the int version goes through the double one. TValueEdit filters characters twice,
 * before a key is handled and after an edit that let some through.
 */
#include "_Input.h"

#include "qrv_Forms.h"
#include "qrv_Radky.h"
#include "qrv_TextSize.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

#include <QKeyEvent>
#include <QScreen>

// Takes no notice of characters that it refuses; the selected text stays too.
class TValueEdit : public Tqrv_vcl_Edit {
public:
    TValueEdit();

    Tqrv_SetOfChar PossibleChars; // empty: all

protected:
    bool event(QEvent *AEvent) override;

private:
    void RemoveRefusedChars();
};

class TFInput : public Tqrv_Form {
public:
    TFInput(const QString &ACaption, const QString &APrompt, const TInputOptions &AOptions);

    bool Ask();

    TValueEdit *EditValue;

private:
    void FitInputWidth();
    void EditValueChange();

    const TInputOptions Options;
    TButtonNew *ButOK, *ButCancel;
};

TValueEdit::TValueEdit()
{
    // QLineEdit emits textEdited for the user's edits but not for setText, so a text set by the
    // program does not pass this filter.
    connect(this, &QLineEdit::textEdited, this, [this] { RemoveRefusedChars(); });
}

bool TValueEdit::event(QEvent *AEvent)
{
    QString Typed;
    if (AEvent->type() == QEvent::KeyPress)
        Typed = static_cast<QKeyEvent *>(AEvent)->text();
    else if (AEvent->type() == QEvent::InputMethod)
        Typed = static_cast<QInputMethodEvent *>(AEvent)->commitString();
    // Backspace, Enter and the like give no text or a control character, so they are handled as
    // usual even when a set of characters is given.
    const bool IsText = !Typed.isEmpty() && Typed[0].isPrint();
    // Swallowed only if nothing would remain. With digits allowed, a typed "a" ends here and the
    // selection survives, while "1a" from an input method goes on and loses its "a" in
    // RemoveRefusedChars.
    if (IsText && !PossibleChars.IsEmpty() && KeepCharsInSet(Typed, PossibleChars).isEmpty())
        return true;
    return Tqrv_vcl_Edit::event(AEvent);
}

// Those that were pasted among others.
void TValueEdit::RemoveRefusedChars()
{
    const auto Kept = [this](const QString &AText) { return KeepCharsInSet(AText, PossibleChars); };
    if (PossibleChars.IsEmpty() || Kept(text()) == text())
        return;
    // Counted before the text is replaced: with digits allowed and the cursor at 4 in "1a2b3", the
    // left part keeps "12", so the cursor goes to 2 in "123".
    const auto Cursor = Kept(text().left(cursorPosition())).size();
    SetText(Kept(text()));
    setCursorPosition(int(Cursor));
}

TFInput::TFInput(const QString &ACaption, const QString &APrompt, const TInputOptions &AOptions)
    : Options(AOptions)
{
    setWindowTitle(ACaption);
    auto *Radky = new TRadky;
    Radky->Pridej(EditValue, "EditValue", APrompt, Options.TextAfter);
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1); // what is left over goes to the edit
    Radky->setColumnMinimumWidth(2, 0);
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    if (Options.LabelFont)
        for (int Column : {0, 2})
            if (const QLayoutItem *Label = Radky->itemAtPosition(1, Column))
                SetFont(Label->widget(), *Options.LabelFont);
    if (Options.EditFont)
        EditValue->SetStateFont(Tqrv_EditState::_stateNormal, *Options.EditFont);
    EditValue->SetEditAlign(Options.Align);
    EditValue->SetMaxLength(Options.MaxLength);
    EditValue->PossibleChars = Options.PossibleChars;
    connect(EditValue, &QLineEdit::textChanged, this, [this] { EditValueChange(); });
}

bool TFInput::Ask()
{
    // An edit that is empty from the start emits no textChanged, so the state of OK has to be set
    // once here.
    EditValueChange();
    FitInputWidth();
    return ShowModal() == mrOk;
}

void TFInput::FitInputWidth()
{
    constexpr int Usual = 129, Frame = 12;
    const int Text = GetControlTextSize(*EditValue, QString(Options.MaxLength, 'X')).width() + Frame;
    const int Monitor = screen()->availableSize().width();
    // For a moment the edit is as wide as the monitor, so that its row decides the width of the
    // window and the difference is what stands around it. With a monitor of 1920 and a hint of
    // 2070, Others is 150; a window Width of 500 then leaves the edit 350.
    EditValue->setMinimumWidth(Monitor);
    const int Others = sizeHint().width() - Monitor;
    // A given window width goes before the maximum length, and that before the usual width.
    int Width = Options.MaxLength > 0 ? Text : Usual;
    if (Options.Width > 0)
        Width = Options.Width - Others;
    // The inner max keeps the upper bound from falling below 0, as std::clamp is undefined when
    // its bounds are reversed.
    EditValue->setMinimumWidth(std::clamp(Width, 0, std::max(0, Monitor - Others)));
}

void TFInput::EditValueChange()
{
    // A text of which TrimText leaves nothing counts as empty.
    ButOK->setEnabled(Options.CanEmpty || !TrimText(EditValue->text()).isEmpty());
}

bool InputString(const QString &ACaption, const QString &APrompt, QString &AValue,
                 const TInputOptions &AOptions)
{
    const auto F = Tqrv_Form::Create<TFInput>(ACaption, APrompt, AOptions);
    F->EditValue->SetText(AValue);
    if (!F->Ask())
        return false;
    AValue = F->EditValue->text();
    return true;
}

static Tqrv_EditTypes EditTypeOf(TTypHodnoty AKind)
{
    switch (AKind) {
    case TTypHodnoty::_InputValueString:
        return Tqrv_EditTypes::_etString;
    case TTypHodnoty::_InputValuePositiveInteger:
    case TTypHodnoty::_InputValuePositiveLongint:
        return Tqrv_EditTypes::_etPositiveInteger;
    case TTypHodnoty::_InputValueReal:
        return Tqrv_EditTypes::_etReal;
    case TTypHodnoty::_InputValuePositiveReal:
        return Tqrv_EditTypes::_etPositiveReal;
    // _InputValueByte comes here too; its range is applied only by the int version of InputValue,
    // after the window has closed.
    default:
        return Tqrv_EditTypes::_etInteger;
    }
}

bool InputValue(const QString &ACaption, const QString &APrompt, double &AValue, TTypHodnoty AKind,
                const TInputOptions &AOptions)
{
    TInputOptions Options = AOptions;
    // The set of characters is meant for texts; emptying it in the copy switches off the filter of
    // TValueEdit.
    Options.PossibleChars = {};
    const auto F = Tqrv_Form::Create<TFInput>(ACaption, APrompt, Options);
    F->EditValue->EditPrecision = AOptions.Precision;
    F->EditValue->SetValueFloat(AValue);
    F->EditValue->EditType = EditTypeOf(AKind);
    if (!F->Ask())
        return false;
    AValue = F->EditValue->GetValueFloat();
    return true;
}

bool InputValue(const QString &ACaption, const QString &APrompt, int &AValue, TTypHodnoty AKind,
                const TInputOptions &AOptions)
{
    double Value = AValue;
    if (!InputValue(ACaption, APrompt, Value, AKind, AOptions))
        return false;
    const bool IsByte = AKind == TTypHodnoty::_InputValueByte;
    // Clamped before the cast, because converting a double outside the range of int is undefined.
    // In the default rounding mode halves go to the even number, so 2.5 gives 2; for a byte, 300
    // gives 255 and -5 gives 0.
    AValue = int(std::clamp<double>(std::nearbyint(Value), IsByte ? 0 : INT_MIN, IsByte ? 255 : INT_MAX));
    return true;
}
