#pragma once

#include "ButtonNew.h"
#include "qrv_Debug.h"
#include "qrv_Persistent.h"
#include "qrv_WindowSize.h"
#include "UserInterface.h"

#include <atomic>
#include <concepts>
#include <memory>
#include <QDialog>
#include <QGridLayout>

class QHBoxLayout;
class QPushButton;
class QShortcutEvent;
class Tqrv_FormContent;
class Tqrv_vcl_Label;

// A part that several windows share, with a class of its own. Its constructor builds it like a window.
class Tqrv_Frame : public QWidget, public Tqrv_Component {
protected:
    Tqrv_Frame();

    QGridLayout *Okno;
};

// Base of the program's windows. The constructor builds the controls and lays them out:
//
//     TFOhrivac::TFOhrivac()
//     {
//         setWindowTitle("Ohřívač elektrický");
//         auto *Radky = new TRadky;
//         Radky->Pridej(EditVystup, "EditVystup", "Výstupní teplota", "°C")->EditPrecision = 1;
//         EditVystup->OnValueChange = [this] { EditVystupValueChange(); };
//         Okno->addLayout(Radky, 0, 0);
//         PridejTlacitko(ButOK, "ButOK", bkOK);
//         PridejTlacitko(ButCancel, "ButCancel", bkCancel);
//     }
//
//     auto F = Tqrv_Form::Create<TFOhrivac>();
//     if (F->ShowModal() == mrOk)
class Tqrv_Form : public QDialog, public Tqrv_Component {
public:
    // Runs the constructor, names the window and its frames after their classes and sets the texts.
    template<std::derived_from<Tqrv_Form> T, class... TArgs>
    static std::unique_ptr<T> Create(TArgs &&...AArgs)
    {
        const TLogProc Log("Tqrv_Form.Create:", ClassNameOf(typeid(T)));
        auto Form = std::make_unique<T>(std::forward<TArgs>(AArgs)...);
        Form->AfterCreate();
        return Form;
    }

    int ShowModal();        // returns how the window was closed, a TModalResult or a button's own number
    int SwitchToModal();    // for a window that is open already
    void ShowInFront();     // not modal, but open to input when the window below is
    TEvent<> OnBeforeClose; // the user closes the window by its frame
    // Every way out comes here: first delayed events that still wait, then CloseQuery.
    void done(int AResult) override;
    void reject() override { done(mrCancel); }
    void setVisible(bool AVisible) override;

    virtual void AfterSetLangVersion() {} // the language has changed: refresh the texts set by code
    virtual bool CloseQuery() { return true; }
    // Somebody asks for fresh content; what the arguments and the result mean is the window's own matter.
    virtual int UpDateContent(qint64, qint64, const QString &, Tqrv_Persistent *) { return 0; }

    static inline QPointer<Tqrv_Form> MainForm; // of the program; the start-up sets it

    // --- Place and size. The first show puts the window in the middle of this monitor, unless it has a place
    // already.

    TDefaultMonitor DefaultMonitor = dmActiveForm;
    bool Creating_SetPosition = true;
    std::atomic<bool> Showning_Finished = false; // the window has come up; any thread may ask

    void SetPositionTo(const QPoint &APlace); // the middle of the monitor when the place lies outside all
    void CorrectMarginsToScreen();            // inside its monitor, and not larger than that
    void Maximize();

    TEvent<> OnResizeDelay; // the size has been the same for ResizingDelay
    int ResizingDelay = 0;  // ms
    TEvent<Qt::WindowStates, Qt::WindowStates> OnWindowStateChange; // the old and the new one

    // --- What the keys of every window open. The start-up fills them in.

    // True when the texts were changed. The path is that of the control under the mouse: window, frames,
    // name.
    enum TEditedTexts { etControl = 3, etHistory, etAll };
    static inline std::function<bool(const QString &AKeyPath, TEditedTexts)> EditLanguageTexts;
    static inline std::function<void()> ShowDebugMessages;

    static void WWW_LabelClick(const Tqrv_vcl_Label &ALabel); // opens the link that LayoutFormattedText made

protected:
    Tqrv_Form();

    // Makes a button at the lower edge; with a result it closes the window. OK and Yes are the default
    // button, which Enter clicks unless another button has the focus; Cancel, or else No, is clicked by
    // Escape.
    template<class T>
    T *PridejTlacitko(T *&AButton, const QString &AName, const QString &ACaption, int AResult = mrNone)
    {
        AButton = new T;
        ZaradTlacitko(AButton, AName, ACaption, AResult);
        return AButton;
    }
    TButtonNew *PridejTlacitko(TButtonNew *&AButton, const QString &AName, TBitBtnKind AKind);

    // The keys of the whole window, before the control that has the focus. True keeps a key from it.
    virtual bool KeyDown(QKeyEvent &) { return false; }
    virtual bool KeyUp(QKeyEvent &) { return false; }

    void changeEvent(QEvent *AEvent) override;
    void closeEvent(QCloseEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void resizeEvent(QResizeEvent *AEvent) override;
    bool eventFilter(QObject *AReceiver, QEvent *AEvent) override;

    bool Creating_SetLangTexts = true; // Create sets the texts of the language

    // The window fits its content, which scrolls where the monitor is too small; for one that the user may
    // size:
    //     layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    QGridLayout *Okno;
    QHBoxLayout *Tlacitka; // the buttons at the lower edge
    QPushButton *CancelButton = nullptr;

private:
    using QDialog::exec; // ShowModal
    using QDialog::open;
    void AfterCreate();
    void PutButtonsLast();
    void BeginAtDefaultButton();
    void PutOnTaskBar();
    void ShowDefaultButton();
    void SetFirstPosition();
    QWidget *PutInFront(); // returns the window below
    bool FilterKey(QObject *AReceiver, QKeyEvent &AEvent);
    bool IsHeldFromWindowBefore(const QKeyEvent &AEvent);
    bool RefusesShortCut(const QKeyEvent &AEvent);
    bool IsWithheldFromEdit(QObject *AReceiver, const QKeyEvent &AEvent) const;
    void ClickByKey(QAbstractButton *AButton);
    bool ClickByLetter(QObject *AReceiver, const QShortcutEvent &AEvent);
    bool ClickShortCut(const QKeyEvent &AEvent);
    bool EditTexts(const QKeyEvent &AEvent);
    void EditTextsUnderMouse();
    void ResizeDelay();
    void ZaradTlacitko(QPushButton *AButton, const QString &AName, const QString &ACaption, int AResult);

    Tqrv_FormContent *FContent; // with Okno
    QPointer<QPushButton> FDefaultButton;
    bool IsShownOnTaskBar = false;
    bool FIsResizing = false;   // OnResizeDelay runs
    bool FKeyBeganHere = false; // the one that was pressed last
    Qt::WindowStates FOldWindowState;
    TDelayedEvent FResizeDelay{[this] { ResizeDelay(); }};
};

// Runs a dialog of Qt's own, such as the one for files, and returns its result. The program's have ShowModal.
int ShowDialog(QDialog &ADialog);

// The window on top of the others, also while another program is in front; null when none is open.
QWidget *WindowInFront();
