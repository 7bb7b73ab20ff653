#pragma once

#include "Event.h"
#include "Font.h"
#include "qrv_Component.h"
#include "qrv_Types.h"

#include <map>
#include <optional>
#include <QLineEdit>

// A double click selects a number or date whole, but a text by word. Qt ends a word at "," and ".".
bool IsSelectedWhole(const QString &AText);

// One line for a text or a number. A number is always the one that the edit shows: whatever is typed, pasted
// or written by the program, GetValueFloat reads it from the text. What is typed and is no number as a whole,
// such as "1.234,5", doesn't count: the number from before holds, and shows again on leaving.
//
//     EditVystup->EditPrecision = 1;
//     EditVystup->SetValueFloat(Komora->VystupniTeplota);
//     EditVystup->OnValueChange = [this] { EditVystupValueChange(); };
class Tqrv_vcl_Edit : public QLineEdit, public Tqrv_Component {
public:
    Tqrv_vcl_Edit();

    // Writing a number makes an edit for texts one for numbers.
    void SetValueFloat(double AValue);
    void SetValueInteger(int AValue);
    void SetText(const QString &AText);
    double GetValueFloat() const;
    int GetValueInteger() const; // halves go to the even neighbour

    // Numbers written in between are shown once, at the end.
    void BeginUpDate() { FUpDating = true; }
    void EndUpDate();

    // --- Events. OnValueChange comes once the user has been silent for ValueChangeDelay, at the latest on
    // leaving, and finds the number as it was typed; then the edit rounds it to its decimals.
    // OnValueChangeExit comes on leaving, with a value that ValueAccept has not seen.

    int ValueChangeDelay = 0; // ms
    TEvent<> OnValueChange;
    TEvent<> OnValueChangeExit;
    TEvent<> OnEnter;
    TEvent<> OnExit;
    bool ValueChanged() const;
    void ValueAccept() { FOldText = CountingText(); }

    // --- What is typed

    Tqrv_EditTypes EditType = Tqrv_EditTypes::_etString;
    bool FirstCharUpper = false;
    void SetMaxLength(int ALength); // 0: no limit
    void SetReadOnly(bool AReadOnly);
    QChar EditKeyByTab = '\t'; // goes on to the next control
    bool WantTab = false;      // Tab does not

    // --- How numbers are shown

    int EditPrecision = 0;                    // decimals; -2: up to two, as few as needed
    int EditNumberTotalChars = 0;             // filled with blanks, a negative number with zeros
    QString EditNumberThousendSeperator;      // while the user is elsewhere
    QString EditNumberDecimalSeperator = "x"; // "x": the program's own
    // The edit shows K * value + Q.
    void SetReCalcValueKoef_K(double AK) { SetReCalcValueKoef(AK, FKoef_Q); }
    void SetReCalcValueKoef_Q(double AQ) { SetReCalcValueKoef(FKoef_K, AQ); }

    // --- What the edit thinks of its value

    void SetState(Tqrv_EditState AState); // _stateEmpty clears the text
    Tqrv_EditState GetState() const { return FState; }
    // The value, and the state by a required value; a value beyond it by less than a soft factor is soft.
    void SetValue(double AValue, double IRequiredValue, bool IRequiredGreater, bool ICanBeEqual);
    double SoftLowValueKoef = 0;
    double SoftHighValueKoef = 0;

    // The state follows the value: empty, zero, too low, too high.
    void SetAutoState(bool AAutoState) { Change(FAutoState, AAutoState); }
    void SetStateReferenceValueLow(double AValue) { Change(FStateReferenceValueLow, AValue); }
    void SetStateReferenceValueHigh(double AValue) { Change(FStateReferenceValueHigh, AValue); }

    // --- Colours

    // By the state, and whether the edit is read-only or required.
    void SetAutoColors(bool AAutoColors) { Change(FAutoColors, AAutoColors); }
    void SetRequired(bool ARequired) { Change(FRequired, ARequired); }
    // Read-only and required edits keep their colour in any state.
    void SetAutoStateReadOnlyNormal(bool AValue) { Change(FAutoStateReadOnlyNormal, AValue); }
    void SetColor(TColor AColor); // until the next state
    TColor ColorOnNormalState = clWhite;
    TColor ColorOnReadOnly = clSilver;
    TColor ColorOnRequired = clYellow;
    TColor ColorOnEmptyState = clWindow; // or zero
    TColor ColorOnLowValueState = clWindow;
    TColor ColorOnHighValueState = clWindow;
    void SetStateFont(Tqrv_EditState AState, const TFont &AFont); // the others have the normal one

    void SetEditAlign(Tqrv_EditAlign AAlign);
    // For texts longer than the edit.
    void SetHintByText(bool AHintByText) { Change(FHintByText, AHintByText); }

    void BeforeCloseQuery() override;
    bool TakesLanguageFont() const override { return false; }

protected:
    bool event(QEvent *AEvent) override;
    bool focusNextPrevChild(bool ANext) override;
    void focusInEvent(QFocusEvent *AEvent) override;
    void focusOutEvent(QFocusEvent *AEvent) override;
    void hideEvent(QHideEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;

private:
    class TFilter;
    using QLineEdit::clear; // these would bypass what is above
    using QLineEdit::setAlignment;
    using QLineEdit::setMaxLength;
    using QLineEdit::setReadOnly;
    using QLineEdit::setText;

    bool IsText() const { return EditType == Tqrv_EditTypes::_etString; }
    QString PlainText() const;
    QString CountingText() const;
    double TextNumber() const;

    void SetReCalcValueKoef(double AK, double AQ);
    void ShowValue(double AValue);
    void ShowNumber(double ANumber);
    void ShowText(const QString &AText, const QString &AGroupedBy = {});
    void LimitLength(int APresentLength);

    void Enter();
    void Leave();
    void FormatTyped();
    void TextEdited();
    void TextChanged();

    template<class T>
    void Change(T &AField, T AValue)
    {
        AField = AValue;
        TextChanged();
        ApplyState();
    }
    void UpdateEditState();
    void ApplyState();
    std::optional<TColor> StateColor() const;

    static constexpr int NoLimit = 32767; // that of QLineEdit
    int FMaxLength = NoLimit;
    double FKoef_K = 1;
    double FKoef_Q = 0;
    bool FUpDating = false;
    std::optional<double> FWaitingValue; // written since BeginUpDate

    QString FOldText;            // the text that was reported or accepted last
    QString FTextOutside;        // the text as it is shown while the user is elsewhere
    QString FGroupedBy;          // the separator that the control itself has put into it
    bool FEntered = false;       // the user is in the edit, also while a message box is open
    bool FEdited = false;        // the text is the user's
    bool FSetting = false;       // the text is being written by the program
    bool FClicked = false;       // into the edit, so that the release selects all
    bool FDoubleClicked = false; // a number or date: the same
    TDelayedEvent FValueChange;

    Tqrv_EditState FState = Tqrv_EditState::_stateNormal;
    double FStateReferenceValueLow = 0;
    double FStateReferenceValueHigh = 0;
    bool FAutoState = false;
    bool FAutoColors = true;
    bool FRequired = false;
    bool FAutoStateReadOnlyNormal = false;
    bool FHintByText = false;
    std::map<Tqrv_EditState, TFont> FStateFonts;
};
